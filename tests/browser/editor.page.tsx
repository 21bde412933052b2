// One paint editor on a page of its own.
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import "../../src/app/ui/theme.css";
import { PaintEditor } from "../../src/editor/PaintEditor";

export function show(): void {
  const root = document.createElement("div");
  root.id = "root";
  document.body.append(root);
  const editor = (
    <main style={{ height: "100vh" }}>
      <PaintEditor kind="target" />
    </main>
  );
  // flushSync has React render before show returns; a plain render would only be scheduled, and
  // the caller could find the root still empty.
  flushSync(() => createRoot(root).render(editor));
}
