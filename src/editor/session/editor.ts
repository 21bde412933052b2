// One paint editor, outside the interface: the sheet with its history, the settings of the tools and of the design, and
// what the screen has open. Components show its `state` and call plain functions that work on it.
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { gridCellCount, MAX_GRID, padGrid } from "../../content/pixelSheet";
import type { Anchoring } from "../../content/targets/model";
import { getLocale } from "../../i18n/language";
import { type TextKey, translate } from "../../i18n/translate";
import type { CarriedProps } from "../../library/designs/designFields";
import { clamp } from "../../numbers";
import { gridBounds } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";
import { materialIndex } from "../../sim/state/materials/materials";
import type { DesignKind } from "../../ui/state/store";
import { withUnit } from "../../ui/units";
import { type CircuitCheck, NO_CIRCUIT } from "../analysis/circuitCheck";
import { type CriticalityResult, checkCriticality, NO_CRITICALITY } from "../analysis/criticality";
import type { EnergyMap } from "../analysis/energyRecords";
import type { GrownSheet, PaintTool, Stamp } from "../canvas/canvasInputs";
import { DEFAULT_SPEED } from "./drafts";
import { NO_HISTORY, pushSheet, type SheetHistory, stepBack, stepForward } from "./history";
import { presetSheet, SHEET_PRESETS } from "./sheetPresets";

/** Of the brush, cells. */
export const MAX_NIB = 48;

/** While a stroke is drawn, the drawing is measured no more often than this, ms. */
const MEASURE_GAP = 125;
/** Measuring takes at most one part in so many of the time, so that a stroke on a full sheet stays smooth. */
const MEASURE_SHARE = 8;

/** What is painted. */
interface DrawingStats {
  readonly cells: number;
  readonly widthMm: number;
  readonly heightMm: number;
}

/** What lies over the editor. */
export type EditorDialog =
  | "controls"
  | "resize"
  | "picker"
  /** An unsaved drawing is about to be replaced. */
  | { readonly replace: () => void }
  /** One of the user's designs is about to be deleted. */
  | { readonly doomed: { readonly id: string; readonly name: string } };

export interface EditorState {
  /** Tools change its cells in place: it is another record only when its size or its cells' size is another one. */
  readonly art: PixelArt;
  /** Rises after every finished change of the cells. */
  readonly edits: number;
  /** Rises when the whole sheet is to be shown again. */
  readonly fitToken: number;
  /** What the analysis has found shall come into sight. */
  readonly findingsWanted: boolean;

  readonly tool: PaintTool;
  /** The cell value that is painted: the material's index + 1, or 0 for empty. */
  readonly value: number;
  readonly nib: number;
  readonly erasing: boolean;
  readonly outline: boolean;
  readonly replace: boolean;
  readonly mirrorX: boolean;
  readonly mirrorY: boolean;
  readonly radial: boolean;
  readonly copies: number;
  readonly showGrid: boolean;
  readonly showCircuit: boolean;

  readonly name: string;
  /** The design in the library that saving writes over. */
  readonly designId: string | null;
  /** m/s */
  readonly speed: number;
  readonly anchoring: Anchoring;
  readonly vehicleHull: boolean;
  readonly carried: CarriedProps;
  /** The library has no copy of the drawing as it is now. */
  readonly dirty: boolean;

  /** What has become of the last operation, in the language in which it is asked for. */
  readonly notice: (() => string) | null;
  readonly stamp: Stamp | null;
  readonly drawerOpen: boolean;
  readonly toolsShown: boolean;
  readonly moreOpen: boolean;
  readonly dialog: EditorDialog | null;

  readonly stats: DrawingStats;
  readonly criticality: CriticalityResult;
  readonly circuit: CircuitCheck;
  readonly energy: EnergyMap | null;
  /** The drawing is a shaped charge. */
  readonly formsJet: boolean;
}

const NOTHING_DRAWN: DrawingStats = { cells: 0, widthMm: 0, heightMm: 0 };

export function measureDrawing(art: PixelArt): DrawingStats {
  const painted = gridBounds(art);
  if (!painted) return NOTHING_DRAWN;
  const { c0, r0, c1, r1 } = painted;
  const mm = art.cell * 1000;
  return { cells: gridCellCount(art), widthMm: (c1 - c0 + 1) * mm, heightMm: (r1 - r0 + 1) * mm };
}

export function defaultName(kind: DesignKind): string {
  return translate(kind === "projectile" ? "paint.defaultProjectileName" : "paint.defaultTargetName");
}

function startState(kind: DesignKind): EditorState {
  return {
    art: presetSheet(SHEET_PRESETS[0]),
    edits: 0,
    fitToken: 0,
    findingsWanted: false,
    tool: "brush",
    value: materialIndex("steel_mild") + 1,
    nib: 3,
    erasing: false,
    outline: false,
    replace: false,
    mirrorX: false,
    mirrorY: false,
    radial: false,
    copies: 6,
    showGrid: true,
    showCircuit: false,
    name: defaultName(kind),
    designId: null,
    speed: DEFAULT_SPEED,
    anchoring: "edges",
    vehicleHull: false,
    carried: {},
    dirty: false,
    notice: null,
    stamp: null,
    drawerOpen: false,
    toolsShown: true,
    moreOpen: false,
    dialog: null,
    stats: NOTHING_DRAWN,
    criticality: NO_CRITICALITY,
    circuit: NO_CIRCUIT,
    energy: null,
    formsJet: false,
  };
}

/** The longest side of a sheet, in the unit that suits it. */
function largestSize(cell: number): string {
  const metres = MAX_GRID * cell;
  const [value, digits, unit]: [number, number, TextKey] =
    metres >= 1 ? [metres, 1, "unit.m"] : [metres * 1000, 0, "unit.mm"];
  const format = { minimumFractionDigits: digits, maximumFractionDigits: digits };
  return withUnit(value.toLocaleString(getLocale(), format), unit);
}

export class Editor {
  /** Told that the drawing was saved; a change ends it. */
  savedNotice: EditorState["notice"] = null;
  readonly store;
  /** The user has begun to draw, or something was loaded: a draft would come too late. */
  edited = false;
  /** Rises with every change that saving would have to store. */
  revision = 0;
  /** Rises when another drawing comes onto the sheet. */
  drawing = 0;
  /** What the library had of the open design when this editor last read or wrote it. */
  libraryCopy: object | undefined;
  private history = NO_HISTORY;
  /** A stroke under way, with what it would be taken back to. */
  private stroke: { readonly history: SheetHistory; wasDirty: boolean } | null = null;
  /** When the drawing may be measured again during a stroke, ms, and the timer that waits for it. */
  private measureFrom = 0;
  private measureTimer: ReturnType<typeof setTimeout> | undefined;

  constructor(readonly kind: DesignKind) {
    this.store = createStore<EditorState>(() => startState(kind));
  }

  get state(): EditorState {
    return this.store.getState();
  }

  get isPainting(): boolean {
    return this.stroke !== null;
  }

  /** For what is no part of the design: tools, notices, what is open. */
  set(changes: Partial<EditorState>): void {
    this.store.setState(changes);
  }

  /** For what the library's copy then lacks. */
  change(changes: Partial<EditorState>): void {
    this.revision++;
    // It stays so, whatever becomes of the stroke.
    if (this.stroke) this.stroke.wasDirty = true;
    this.set({ ...this.noLongerSaved(), ...changes });
  }

  private noLongerSaved(): Partial<EditorState> {
    return { dirty: true, ...(this.state.notice === this.savedNotice && { notice: null }) };
  }

  stepNib(step: number): void {
    this.set({ nib: clamp(this.state.nib + step, 1, MAX_NIB) });
  }

  /** Puts another drawing onto the sheet, along with what belongs to it. There is no way back to the old one. */
  loadArt(art: PixelArt, changes: Partial<EditorState>): void {
    this.edited = true;
    this.revision++;
    this.drawing++;
    this.history = NO_HISTORY;
    this.stroke = null;
    const { edits, fitToken } = this.state;
    this.set({ ...changes, art, edits: edits + 1, fitToken: fitToken + 1 });
  }

  /** Replaces the drawing at once, or first asks when unsaved work would be lost. */
  replaceDrawing(replace: () => void): void {
    const { dirty, art } = this.state;
    if (dirty && gridBounds(art)) this.set({ dialog: { replace } });
    else replace();
  }

  /** Keeps the sheet for undo. */
  pushUndo(): void {
    this.edited = true;
    this.history = pushSheet(this.history, this.state.art);
  }

  beginStroke(): void {
    const { history } = this;
    this.pushUndo();
    this.stroke = { history, wasDirty: this.state.dirty };
  }

  /** The canvas has painted. */
  followStroke(): void {
    // The last words of a stroke that another sheet has ended.
    if (!this.stroke) return;
    this.revision++;
    this.set(this.noLongerSaved());
    this.measureTimer ??= setTimeout(() => this.measure(), Math.max(0, this.measureFrom - performance.now()));
  }

  endStroke(): void {
    if (!this.stroke) return;
    this.stroke = null;
    this.set({ edits: this.state.edits + 1 });
  }

  /** The canvas has put the cells back. */
  cancelStroke(): void {
    if (!this.stroke) return;
    const { history, wasDirty } = this.stroke;
    this.history = history;
    this.stroke = null;
    this.set({ dirty: wasDirty });
    this.measure();
  }

  undo(): void {
    this.step(stepBack);
  }

  redo(): void {
    this.step(stepForward);
  }

  private step(take: typeof stepBack): void {
    const { art, edits } = this.state;
    // What is being painted isn't in the history yet.
    const step = this.stroke ? null : take(this.history, art);
    if (!step) return;
    this.history = step.history;
    const { sheet } = step;
    const fits = sheet.w === art.w && sheet.h === art.h && sheet.cell === art.cell;
    if (fits) art.data.set(sheet.data);
    this.change({ art: fits ? art : sheet, edits: edits + 1 });
  }

  /** Changes the cells in place, as one step of the history. */
  applyTransform(operation: (art: PixelArt) => void): void {
    if (this.stroke) return;
    this.pushUndo();
    operation(this.state.art);
    this.change({ edits: this.state.edits + 1 });
  }

  /** Makes room round a cell, as far as sheets may grow. */
  growSheet(col: number, row: number, margin: number): GrownSheet {
    const { art, edits } = this.state;
    const grown = padGrid(art, col, row, margin);
    const { dc, dr, full } = grown;
    const told = () => translate("paint.sheetFull", { cells: MAX_GRID, size: largestSize(art.cell) });
    // Once: a stroke along the edge comes here with every step.
    if (full && this.state.notice?.() !== told()) this.set({ notice: told });
    if (dc === 0 && dr === 0) return { art, dc, dr, full };
    this.change({ art: grown.art, edits: edits + 1 });
    return grown;
  }

  /** Brings up to date what is told while the user draws. */
  measure(): void {
    clearTimeout(this.measureTimer);
    this.measureTimer = undefined;
    const { art } = this.state;
    const start = performance.now();
    this.set({ stats: measureDrawing(art), criticality: checkCriticality(art) });
    const end = performance.now();
    this.measureFrom = Math.max(start + MEASURE_GAP, end + MEASURE_SHARE * (end - start));
  }
}

/** The selected part of the state; the component is drawn again when that part changes. */
export function useEditor<Selected>(editor: Editor, select: (state: EditorState) => Selected): Selected {
  return useStore(editor.store, select);
}
