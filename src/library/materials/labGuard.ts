// What the dialog round the material lab asks of it, and the edits that the lab has left unsaved behind it.
import type { MaterialTuning } from "../../sim/state/tuning/tuning";
import { tuningDiffCount } from "./tuningValues";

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
let labDraft: MaterialTuning | null = null;

/** What the lab opens with. */
export function openDraft(saved: MaterialTuning): MaterialTuning {
  return labDraft ?? saved;
}

/** The lab tells of every edit, so nothing is lost however it goes away; null when nothing is unsaved. */
export function keepDraft(draft: MaterialTuning | null): void {
  labDraft = draft;
}

export function labHasUnsavedDraft(saved: MaterialTuning): boolean {
  return labDraft !== null && tuningDiffCount(labDraft, saved) > 0;
}
