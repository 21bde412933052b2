// The sheets that undo and redo go back to. Each change makes a new history, so that one that is taken back leaves the
// old one whole.
import { cloneGrid } from "../../content/pixelSheet";
import type { PixelArt } from "../../scene/sceneTypes";

const MOST_STEPS = 60;

export interface SheetHistory {
  /** Copies of the sheet from before each edit, the newest last. */
  readonly past: readonly PixelArt[];
  /** … and from before each undo. */
  readonly future: readonly PixelArt[];
}

export const NO_HISTORY: SheetHistory = { past: [], future: [] };

interface HistoryStep {
  readonly sheet: PixelArt;
  readonly history: SheetHistory;
}

/** Keeps the sheet, which is about to be changed. */
export function pushSheet({ past }: SheetHistory, sheet: PixelArt): SheetHistory {
  return { past: [...past.slice(1 - MOST_STEPS), cloneGrid(sheet)], future: [] };
}

/** Null when there is nothing to go back to. */
export function stepBack({ past, future }: SheetHistory, now: PixelArt): HistoryStep | null {
  const sheet = past.at(-1);
  return sheet ? { sheet, history: { past: past.slice(0, -1), future: [...future, cloneGrid(now)] } } : null;
}

export function stepForward({ past, future }: SheetHistory, now: PixelArt): HistoryStep | null {
  const step = stepBack({ past: future, future: past }, now);
  return step && { ...step, history: { past: step.history.future, future: step.history.past } };
}
