// Keeps what is told about a drawing in step with it. Its cells change in place, so the editor says when they have.

import { jetFor } from "../../content/projectiles/jets";
import { useAppStore } from "../../ui/state/store";
import { checkCircuit } from "../analysis/circuitCheck";
import { buildEnergyMap } from "../analysis/energyMap";
import { buildDefinition } from "./designs";
import type { Editor } from "./editor";

/** Before each part of the analysis, so that the page can show what has changed, and edits come together; ms. */
const CIRCUIT_CHECK_DELAY = 40;
const JET_CHECK_DELAY_MS = 300;

function planEnergy(editor: Editor): void {
  const { graph } = editor.state.circuit;
  editor.set({ energy: graph && buildEnergyMap(graph) });
}

function checkJet(editor: Editor): void {
  const entry = buildDefinition(editor, "editor-jet");
  editor.set({ formsJet: entry.kind === "projectile" && jetFor(entry.def) !== null });
}

/** Runs the last of the calls that come within a delay, and never while a stroke is drawn. */
function whenQuiet(editor: Editor, delay: number, work: (editor: Editor) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const run = () => (editor.isPainting ? start() : work(editor));
  const start = () => {
    clearTimeout(timer);
    timer = setTimeout(run, delay);
  };
  return { start, cancel: () => clearTimeout(timer) };
}

/** Follows until the returned function is called. */
export function followSheet(editor: Editor): () => void {
  const plan = whenQuiet(editor, CIRCUIT_CHECK_DELAY, planEnergy);
  const wiring = whenQuiet(editor, CIRCUIT_CHECK_DELAY, () => {
    editor.set({ circuit: checkCircuit(editor.state.art) });
    plan.start();
  });
  const jet = whenQuiet(editor, JET_CHECK_DELAY_MS, checkJet);
  const leaveEditor = editor.store.subscribe((state, before) => {
    const isPainted = state.stats.cells > 0;
    const isEdited = state.art !== before.art || state.edits !== before.edits;
    if (isEdited) {
      editor.measure();
      // The circuit that was found lies in cells that are others now.
      plan.cancel();
      wiring.start();
    }
    if (editor.kind === "target" || (!isEdited && isPainted === before.stats.cells > 0)) return;
    if (editor.state.stats.cells > 0) {
      jet.start();
    } else {
      jet.cancel();
      if (editor.state.formsJet) editor.set({ formsJet: false });
    }
  });
  // What is critical depends on the materials as the user has tuned them.
  const leaveApp = useAppStore.subscribe(({ materialTuning }, before) => {
    if (materialTuning !== before.materialTuning) editor.measure();
  });
  return () => {
    leaveEditor();
    leaveApp();
    wiring.cancel();
    plan.cancel();
    jet.cancel();
  };
}
