// A page with a button that opens the catalogue as a picker, and a log of what comes of it.
import { useState } from "react";
import { createRoot } from "react-dom/client";
import { useAppStore } from "../../src/app/state/store";
import { CataloguePicker } from "../../src/library/catalogue/CataloguePicker";
import "../../src/app/ui/theme.css";

const log: string[] = [];

function Page() {
  const [open, setOpen] = useState(false);
  const libraryVersion = useAppStore((state) => state.libraryVersion);
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Choose
      </button>
      {open && (
        <CataloguePicker
          kind="projectile"
          selectedId="rpg7"
          importable
          libraryVersion={libraryVersion}
          onPick={(id, kind) => log.push(`${kind} ${id}`)}
          onClose={() => {
            log.push("closed");
            setOpen(false);
          }}
        />
      )}
    </>
  );
}

export function show(): void {
  const root = document.createElement("div");
  root.id = "root";
  document.body.append(root);
  createRoot(root).render(<Page />);
}

/** What was told since the last call. */
export function taken(): string[] {
  return log.splice(0);
}
