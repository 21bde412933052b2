// A page with a button, a drop-down list and the dialogs of the player, which log what is chosen.
import { useState } from "react";
import { createRoot } from "react-dom/client";
import { HeavySceneModal, QualityRiskModal } from "../../src/app/player/view/PlayerDialogs";
import { Select } from "../../src/ui/controls/Select";
import "../../src/ui/controls/theme.css";

/**
 * The values are the labels in lower case, so choosing "Quince" logs "quince".
 */
const FRUITS = ["Apple", "Pear", "Quince"].map((label) => ({ value: label.toLowerCase(), label }));

/**
 * Shared by the component, the key listener and taken, so show and taken have to be called on the
 * same loaded module.
 */
const log: string[] = [];

function Page() {
  // Null shows no dialog, "heavy" the first one, and "both" the second one with the first still
  // mounted.
  const [open, setOpen] = useState<string | null>(null);
  const [fruit, setFruit] = useState("pear");
  // Makes a handler that logs its word and closes whatever is open, both dialogs included.
  const close = (what: string) => () => {
    log.push(what);
    setOpen(null);
  };
  const chooseFruit = (value: string) => {
    log.push(value);
    setFruit(value);
  };
  return (
    <>
      <button type="button" onClick={() => setOpen("heavy")}>
        Fire
      </button>
      <Select dot label="Fruit" options={FRUITS} value={fruit} onChange={chooseFruit} />
      {open && (
        <HeavySceneModal
          text="This is heavy."
          lighter="Lighter"
          anyway="Anyway"
          dontAsk="Don't ask"
          onLighter={(dontAsk) => (dontAsk ? setOpen("both") : close("lighter")())}
          onAnyway={close("anyway")}
          onCancel={close("heavy cancelled")}
        />
      )}
      {open === "both" && (
        <QualityRiskModal
          text="This is risky."
          use="Use it"
          cancel="Cancel"
          onUse={close("used")}
          onCancel={() => {
            log.push("risk cancelled");
            // Goes back to the first dialog instead of closing all, so that a further Escape can
            // cancel that one as well.
            setOpen("heavy");
          }}
        />
      )}
    </>
  );
}

/**
 * To be called once per page: another call would add a second root and log each key twice.
 */
export function show(): void {
  const root = document.createElement("div");
  root.id = "root";
  document.body.append(root);
  // Listens on the window, so it hears just the keys that a dialog or list lets through.
  addEventListener("keydown", ({ key }) => log.push(`page hears ${key}`));
  createRoot(root).render(<Page />);
}

/** What was chosen or heard since the last call. */
export function taken(): string[] {
  return log.splice(0);
}
