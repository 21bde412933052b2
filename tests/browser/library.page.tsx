// A page with buttons that open the catalogue as a picker, and a log of what comes of it.
import { type ComponentProps, useState } from "react";
import { createRoot } from "react-dom/client";
import { CataloguePicker } from "../../src/library/catalogue/CataloguePicker";
import { useAppStore } from "../../src/ui/state/store";
import "../../src/ui/controls/theme.css";

/**
 * Kept outside the component, so entries outlast a picker that has closed and wait for the next
 * call that takes them.
 */
const log: string[] = [];

type Use = Pick<ComponentProps<typeof CataloguePicker>, "kind" | "kinds" | "selectedId">;

/**
 * The keys are also the labels of the buttons, by which a test finds them. Only the first use
 * names no kinds and has an item selected from the start.
 */
const USES: Readonly<Record<string, Use>> = {
  Choose: { kind: "projectile", selectedId: "rpg7" },
  "Copy into a round": { kind: "projectile", kinds: ["target", "projectile"] },
  "Copy into a target": { kind: "target", kinds: ["target", "projectile"] },
};

function Page() {
  const [use, setUse] = useState<Use | null>(null);
  // Read through the hook, so a change of the version in the store renders the page again and
  // reaches an open picker.
  const libraryVersion = useAppStore((state) => state.libraryVersion);
  return (
    <>
      {Object.entries(USES).map(([name, opened]) => (
        <button key={name} type="button" onClick={() => setUse(opened)}>
          {name}
        </button>
      ))}
      {use && (
        <CataloguePicker
          {...use}
          importable
          libraryVersion={libraryVersion}
          onPick={(id, kind) => log.push(`${kind} ${id}`)}
          onClose={() => {
            // Picking does not close anything here: the picker stays until it calls onClose
            // itself, so the log shows whether it does.
            log.push("closed");
            setUse(null);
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
  // Empties the log in place and returns what it held, so no entry is told twice.
  return log.splice(0);
}
