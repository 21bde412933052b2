// What the dialog round the material lab asks of it, and the edits that the lab has left unsaved behind it.
import type { MaterialTuning } from "../../sim/state/tuning/tuning";
import { tuningDiffCount, withEdits } from "./tuningValues";

/** How the dialog asks the lab to close, which may have a question first. */
export interface LabGuard {
  /** Takes back the open question, else asks to close. */
  escape(): void;
  requestClose(): void;
}

/** Holds the guard while the lab is shown. */
export interface LabGuardSlot {
  current: LabGuard | null;
}

/** Lasts as long as the page. */
let labEdits: MaterialTuning = {};

/** What the lab opens with: all values of the materials that are edited, and of no others. */
export function keptEdits(): MaterialTuning {
  return labEdits;
}

/** The lab tells of every edit, so nothing is lost however it goes away. */
export function keepEdits(edits: MaterialTuning): void {
  labEdits = edits;
}

export function labHasUnsavedEdits(saved: MaterialTuning): boolean {
  return tuningDiffCount(withEdits(saved, labEdits), saved) > 0;
}
