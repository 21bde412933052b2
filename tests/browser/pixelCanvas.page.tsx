// The pixel canvas with a host that does what an editor does for it: it keeps the sheet, grows it, and can undo.
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { blitGrid, newGrid, padGrid } from "../../src/content/pixelSheet";
import { checkCircuit } from "../../src/editor/analysis/circuitCheck";
import { buildEnergyMap } from "../../src/editor/analysis/energyMap";
import type { PixelCanvasProps } from "../../src/editor/canvas/canvasInputs";
import { PixelCanvas } from "../../src/editor/canvas/PixelCanvas";
import type { PixelArt } from "../../src/scene/sceneTypes";
import { sheet } from "../../src/sim/state/testSheet";
import "../../src/ui/controls/theme.css";

export type HostInputs = Partial<Omit<PixelCanvasProps, "art">>;

export interface SheetReading {
  readonly w: number;
  readonly h: number;
  /** The box of the painted cells. */
  readonly bounds: readonly [left: number, bottom: number, right: number, top: number] | null;
  readonly cells: number;
}

const log: string[] = [];
const undoStack: PixelArt[] = [];
let root: Root;
let inputs: PixelCanvasProps;

function render(changes: Partial<PixelCanvasProps>): void {
  inputs = { ...inputs, ...changes };
  root.render(<PixelCanvas {...inputs} />);
}

/** Puts an empty sheet on the page. */
export function show({ w, h, cell = 0.005 }: { w: number; h: number; cell?: number }): void {
  const element = document.createElement("div");
  element.id = "root";
  element.style.height = "100vh";
  document.body.append(element);
  root = createRoot(element);
  render({
    art: newGrid(w, h, cell),
    tool: "brush",
    value: 1,
    size: 3,
    erasing: false,
    outline: false,
    mirrorX: false,
    mirrorY: false,
    radial: 0,
    replace: false,
    showGrid: true,
    circuit: null,
    energy: null,
    fitToken: 0,
    stamp: null,
    onGrow: (col, row, margin) => {
      const grown = padGrid(inputs.art, col, row, margin);
      if (grown.dc !== 0 || grown.dr !== 0) render({ art: grown.art });
      return grown;
    },
    onBeginStroke: () => {
      undoStack.push({ ...inputs.art, data: inputs.art.data.slice() });
      log.push("begin");
    },
    onCancelStroke: () => {
      undoStack.pop();
      log.push("cancel");
    },
    // One line for all the steps of a stroke.
    onChange: () => {
      if (log.at(-1) !== "change") log.push("change");
    },
    onStrokeEnd: () => log.push("end"),
    onPick: (value) => log.push(`pick ${value}`),
    onSizeStep: (step) => log.push(`size ${step}`),
    onStampDone: (placed) => {
      log.push(placed ? "pasted" : "dropped");
      render({ stamp: null });
    },
  });
}

export function set(changes: HostInputs): void {
  flushSync(() => render(changes));
}

/** A new, empty sheet that is fitted into the view. */
export function newSheet({ w, h, cell = 0.005 }: { w: number; h: number; cell?: number }): void {
  undoStack.length = 0;
  log.length = 0;
  flushSync(() => render({ art: newGrid(w, h, cell), fitToken: inputs.fitToken + 1 }));
}

/** In place where the sheet has not grown since, as an editor does it. */
export function undo(): void {
  const before = undoStack.pop();
  if (!before) return;
  const isInPlace = before.data.length === inputs.art.data.length;
  if (isInPlace) inputs.art.data.set(before.data);
  flushSync(() => render(isInPlace ? {} : { art: before }));
}

/** Draws a battery and a lamp in a ring of wire, and shows what the analysis finds. */
export function showCircuit(colours: boolean): void {
  const rows = Array.from({ length: 24 }, (_, row) =>
    row < 4 || row >= 20 ? "r".repeat(60) : `rrrr${(row < 8 ? "." : "B").repeat(8)}${".".repeat(36)}LLLLLLLLrrrr`,
  );
  const small = sheet(...rows);
  const art = newGrid(inputs.art.w, inputs.art.h, inputs.art.cell);
  art.data.set(blitGrid(small.data, small.w, small.h, art.w, art.h, 120, 88));
  const { overlay, graph } = checkCircuit(art);
  const energy = graph && buildEnergyMap(graph);
  flushSync(() => render({ art, circuit: colours ? overlay : null, energy }));
}

function picture(): string | undefined {
  return document.querySelector("canvas")?.toDataURL();
}

/** Whether a canvas that has just come draws the sheet as this one does after all that has been painted on it. */
export async function looksAfresh(): Promise<boolean> {
  // What has been asked for is drawn by then.
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
  const before = picture();
  flushSync(() => root.render(null));
  flushSync(() => render({}));
  return picture() === before;
}

/** Whether the picture changes while nobody touches it. */
export async function isMoving(): Promise<boolean> {
  const first = picture();
  for (let frame = 0; frame < 12; frame++) {
    await new Promise(requestAnimationFrame);
    if (picture() !== first) return true;
  }
  return false;
}

export function placeStamp({ w, h, value = 2 }: { w: number; h: number; value?: number }): void {
  const art = newGrid(w, h, inputs.art.cell);
  // Only its left half, to tell it from its mirror image.
  for (let cell = 0; cell < art.data.length; cell++) if (cell % w < w / 2) art.data[cell] = value;
  flushSync(() => render({ stamp: { art, name: "Half a block" } }));
}

/** What the canvas has told its host since the last call. */
export function takeLog(): string[] {
  return log.splice(0);
}

/** Of the cells that hold a value; of all that are painted without one. */
export function readSheet(value: number | null): SheetReading {
  const { w, h, data } = inputs.art;
  let [left, bottom, right, top] = [w, h, -1, -1];
  let cells = 0;
  for (let cell = 0; cell < data.length; cell++) {
    if (value === null ? data[cell] === 0 : data[cell] !== value) continue;
    const col = cell % w;
    const row = Math.floor(cell / w);
    [left, bottom, right, top] = [Math.min(left, col), Math.min(bottom, row), Math.max(right, col), Math.max(top, row)];
    cells++;
  }
  return { w, h, cells, bounds: cells > 0 ? [left, bottom, right, top] : null };
}
