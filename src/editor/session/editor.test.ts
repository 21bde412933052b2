/*
 * Drives an Editor the way the canvas and the dialogs do, and checks the state that results.
 * Before each test a fresh projectile editor is tied to followSheet, which brings stats and the
 * analysis up to date after edits has risen. Tests write cells straight into art.data, which
 * notifies nobody, so a finished stroke or another counted edit has to follow. Timers run only
 * when a test advances them.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { gridCellCount, MAX_GRID, newGrid } from "../../content/pixelSheet";
import { setLanguage } from "../../i18n/language";
import { materialIndex } from "../../sim/state/materials/materials";
import { Editor } from "./editor";
import { followSheet } from "./followSheet";
import { applyCellSize, applyPreset, applyResize, clearMaterial, openResize } from "./sheetEdits";
import { SHEET_PRESETS } from "./sheetPresets";

const STEEL = materialIndex("steel_mild") + 1;
const COPPER = materialIndex("copper") + 1;

const isPainted = (editor: Editor, cell: number) => editor.state.art.data[cell] !== 0;

/** A stroke over one cell, as the canvas reports it. */
function paint(editor: Editor, cell: number, value = STEEL): void {
  // The history takes the sheet here, so the cell has to be written afterwards, or undo would have
  // nothing to take back.
  editor.beginStroke();
  editor.state.art.data[cell] = value;
  editor.followStroke();
  editor.endStroke();
}

function preset(id: string) {
  const found = SHEET_PRESETS.find((candidate) => candidate.id === id);
  if (!found) throw new Error(`No preset ${id}`);
  return found;
}

let editor: Editor;
let stop: () => void;

beforeEach(() => {
  // The clock is replaced before followSheet runs, so that its delays can be advanced by hand.
  vi.useFakeTimers();
  editor = new Editor("projectile");
  stop = followSheet(editor);
});

afterEach(() => {
  stop();
  vi.useRealTimers();
});

// Of 61 steps the oldest falls out of the history: 60 undos work, ten do nothing, and cell 0 stays
// painted. Redo makes it two cells, the new stroke three, and the last redo finds nothing.
test("undo leads back through the last sixty edits, and a new edit ends redo", () => {
  for (let cell = 0; cell < 61; cell++) paint(editor, cell);
  for (let step = 0; step < 70; step++) editor.undo();
  expect(editor.state.stats.cells).toBe(1);
  editor.redo();
  expect(editor.state.stats.cells).toBe(2);
  paint(editor, 100);
  editor.redo();
  expect(editor.state.stats.cells).toBe(3);
});

// beginStroke ends redo like any other edit, so cancelStroke must bring back the earlier history
// for cell 1 to be redone. The undo in the middle does nothing, because a stroke under way can't
// be stepped over.
test("a stroke that was only the first finger of two leaves no trace, not even in redo", () => {
  paint(editor, 0);
  paint(editor, 1);
  editor.undo();
  editor.set({ dirty: false });
  editor.beginStroke();
  editor.state.art.data[5] = STEEL;
  editor.followStroke();
  editor.undo();
  expect(isPainted(editor, 5)).toBe(true);
  // cancelStroke doesn't restore cells itself, and it measures at once, so they must be put back
  // first. The followStroke that comes late must not mark the drawing as unsaved.
  editor.state.art.data[5] = 0;
  editor.cancelStroke();
  editor.followStroke();
  expect(editor.state).toMatchObject({ dirty: false, stats: { cells: 1 } });
  editor.redo();
  expect(isPainted(editor, 1)).toBe(true);
  editor.undo();
  editor.undo();
  expect(editor.state.stats.cells).toBe(0);
});

test("what else has changed during a stroke stays unsaved when the stroke is taken back", () => {
  editor.beginStroke();
  editor.change({ name: "Dart" });
  editor.cancelStroke();
  expect(editor.state.dirty).toBe(true);
});

test("undoing a stroke that let the sheet grow brings back the smaller one", () => {
  paint(editor, 0);
  const { art } = editor.state;
  editor.beginStroke();
  // Column -10 with a margin of 4 needs 14 more columns, and the width grows by twice that: 300 +
  // 28 = 328. As the size differs, undo puts the kept sheet in place instead of copying its cells.
  const grown = editor.growSheet(-10, 50, 4);
  expect(grown).toMatchObject({ dc: 14, dr: 0, full: false, art: { w: 328, h: 200 } });
  expect(editor.state.art).toBe(grown.art);
  editor.endStroke();
  editor.undo();
  expect(editor.state.art).toEqual(art);
  editor.redo();
  expect(editor.state.art.w).toBe(328);
});

test("a sheet at its largest stays as it is, and says so", () => {
  const art = newGrid(MAX_GRID - 1, 10, 0.005);
  editor.loadArt(art, {});
  // One more column would move nothing, and the canvas would not notice it.
  expect(editor.growSheet(-300, 5, 0)).toEqual({ art, dc: 0, dr: 0, full: true });
  expect(editor.state.art).toBe(art);
  expect(editor.state.notice?.()).toContain("10.2 m");
});

test("a cell size is taken as people type it, and the drawing keeps its size", () => {
  // This is row 100, column 150. Halving the cell size from 5 to 2.5 mm turns the one cell into 2
  // × 2, hence four cells that still measure 5 mm each way.
  paint(editor, 30_150);
  for (const text of ["", "abc", "0", "-3", "5"]) applyCellSize(editor, text);
  expect(editor.state.art.w).toBe(300);
  applyCellSize(editor, "2,5");
  expect(editor.state.art).toMatchObject({ w: 600, h: 400, cell: 0.0025 });
  expect(editor.state.stats).toEqual({ cells: 4, widthMm: 5, heightMm: 5 });
  editor.undo();
  expect(editor.state.art).toMatchObject({ w: 300, cell: 0.005 });
});

// The drawing is 2000 × 5 mm = 10 m long. Cells of 1 mm would take 10,000 columns, more than a
// sheet may have; at 4.93 mm about 2,030 are enough.
test("cells too fine for the drawing become as fine as they can be", () => {
  const art = newGrid(2000, 4, 0.005);
  art.data.fill(STEEL);
  editor.loadArt(art, {});
  applyCellSize(editor, "1");
  expect(editor.state.art.cell * 1000).toBeCloseTo(4.93, 6);
  expect(editor.state.notice?.()).toContain("4.93 mm");
});

test("the drawing is resized, but not where there is none", () => {
  openResize(editor);
  expect(editor.state).toMatchObject({ dialog: null, notice: expect.any(Function) });
  paint(editor, 30_150);
  openResize(editor);
  // The size is given in cells: 4 × 2 makes eight, and at 5 mm each that is 20 × 10 mm.
  applyResize(editor, 4, 2);
  expect(editor.state).toMatchObject({ dialog: null, stats: { cells: 8 } });
  expect(editor.state.notice?.()).toBe("Resized to 20 × 10 mm.");
  setLanguage("pt");
  // The language outlives the editor, so it is reset even when an expectation fails.
  onTestFinished(() => setLanguage("en"));
  expect(editor.state.notice?.()).toBe("Tamanho mudado para 20 × 10 mm.");
});

// The first undo brings the copper back, the second takes back its stroke and leaves the steel
// cell. Had clearing with empty selected kept a step, two cells would remain.
test("clearing a material is one step, and none while empty is selected", () => {
  paint(editor, 0);
  paint(editor, 1, COPPER);
  editor.set({ value: 0 });
  clearMaterial(editor);
  editor.set({ value: COPPER });
  clearMaterial(editor);
  expect(gridCellCount(editor.state.art)).toBe(1);
  editor.undo();
  editor.undo();
  expect(gridCellCount(editor.state.art)).toBe(1);
});

test("a vehicle's sheet stands on the ground, and no preset writes over the open design", () => {
  const target = new Editor("target");
  target.set({ designId: "meu_x", carried: { massScale: 2 } });
  applyPreset(target, preset("vehicle"));
  expect(target.state).toMatchObject({
    vehicleHull: true,
    anchoring: "base",
    carried: {},
    designId: null,
    dirty: true,
  });
  applyPreset(target, preset("plate"));
  expect(target.state).toMatchObject({ vehicleHull: false, anchoring: "base", art: { w: 120, h: 200, cell: 0.001 } });
});

test("the circuit is checked after a stroke, not during it", () => {
  const { art } = editor.state;
  const [battery, lamp] = ["battery", "lamp"].map((id) => materialIndex(id) + 1);
  for (let row = 90; row < 100; row++) {
    art.data.fill(battery, row * art.w, row * art.w + 10);
    art.data.fill(lamp, row * art.w + 10, row * art.w + 20);
  }
  editor.beginStroke();
  // Growing raises edits in the middle of the stroke, which must not start the check either.
  editor.growSheet(-1, 0, 0);
  vi.advanceTimersByTime(1000);
  expect(editor.state.energy).toBeNull();
  editor.endStroke();
  vi.advanceTimersByTime(1000);
  expect(editor.state.energy?.devices).toHaveLength(1);
  expect(editor.state.circuit.live).toBe(1);
});

test("copper between explosive and the hollow of a nose is told to be a shaped charge, until it is gone", () => {
  const { art } = editor.state;
  for (let row = 60; row < 140; row++) {
    art.data.fill(materialIndex("comp_b") + 1, row * art.w + 60, row * art.w + 140);
    art.data.fill(COPPER, row * art.w + 140, row * art.w + 146);
    art.data.fill(STEEL, row * art.w + 200, row * art.w + 206);
  }
  // Painting empty over an empty cell changes nothing, but it counts as an edit and so starts the
  // wait of 300 ms. Clearing the sheet later takes the finding away without any wait.
  paint(editor, 0, 0);
  vi.advanceTimersByTime(299);
  expect(editor.state.formsJet).toBe(false);
  vi.advanceTimersByTime(1);
  expect(editor.state.formsJet).toBe(true);
  editor.applyTransform(({ data }) => data.fill(0));
  expect(editor.state.formsJet).toBe(false);
});
