// Runs in a page: how long one event holds it when the largest sheet is painted on.
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { MAX_GRID, newGrid } from "../src/content/pixelSheet";
import type { PaintTool, PixelCanvasProps } from "../src/editor/canvas/canvasInputs";
import { PixelCanvas } from "../src/editor/canvas/PixelCanvas";

const STEPS = 40;
const SIDE = 900;

export interface PaintCost {
  /** The median and the longest step of a stroke, ms. */
  readonly stepMs: number;
  readonly longestMs: number;
}

type Sheet = "empty" | "chequered" | "combed";

/** What the sheet holds before: nothing, every other cell, or one long winding corridor. */
function painted(sheet: Sheet): Uint8Array {
  const { data } = newGrid(MAX_GRID, MAX_GRID, 0.005);
  for (let cell = 0; cell < data.length; cell++) {
    const col = cell % MAX_GRID;
    const row = Math.floor(cell / MAX_GRID);
    if (sheet === "chequered" && (col + row) % 2 === 0) data[cell] = 2;
    // Every other column is a wall with one door, by turns at the top and at the bottom.
    if (sheet === "combed" && col % 2 === 1 && row !== (col % 4 === 1 ? 0 : MAX_GRID - 1)) data[cell] = 2;
  }
  return data;
}

class Stage {
  private readonly root;
  private readonly art = newGrid(MAX_GRID, MAX_GRID, 0.005);
  private props: PixelCanvasProps;
  private readonly canvas: HTMLCanvasElement;

  constructor(inputs: Partial<PixelCanvasProps>, sheet: Sheet) {
    const element = document.createElement("div");
    element.style.cssText = `width: ${SIDE}px; height: ${SIDE}px`;
    document.body.replaceChildren(element);
    this.art.data.set(painted(sheet));
    const none = () => {};
    this.props = {
      art: this.art,
      tool: "brush",
      value: 3,
      size: 3,
      erasing: false,
      outline: false,
      mirrorX: false,
      mirrorY: false,
      radial: 0,
      replace: true,
      showGrid: true,
      circuit: null,
      energy: null,
      fitToken: 0,
      stamp: null,
      onGrow: () => ({ art: this.art, dc: 0, dr: 0, full: false }),
      onBeginStroke: none,
      onChange: none,
      onStrokeEnd: none,
      onPick: none,
      onSizeStep: none,
      onStampDone: none,
      ...inputs,
    };
    this.root = createRoot(element);
    this.render();
    const canvas = element.querySelector("canvas");
    if (!canvas) throw new Error("The canvas is missing");
    this.canvas = canvas;
  }

  /** ms */
  send(type: string, x: number, y: number): number {
    const buttons = type === "pointerup" ? 0 : 1;
    const event = new PointerEvent(type, { pointerId: 1, buttons, clientX: x, clientY: y, bubbles: true });
    const start = performance.now();
    this.canvas.dispatchEvent(event);
    return performance.now() - start;
  }

  /** As an undo does it: other cells in the same sheet, ms. */
  restore(data: Uint8Array): number {
    const start = performance.now();
    this.art.data.set(data);
    this.render();
    return performance.now() - start;
  }

  end(): void {
    this.root.unmount();
  }

  private render(): void {
    flushSync(() => this.root.render(<PixelCanvas {...this.props} />));
  }
}

const nextFrame = () => new Promise(requestAnimationFrame);

/** A stroke from corner to corner. */
export async function strokeCost(inputs: { tool: PaintTool } & Partial<PixelCanvasProps>): Promise<PaintCost> {
  const stage = new Stage(inputs, "chequered");
  stage.send("pointerdown", 30, 30);
  const steps: number[] = [];
  for (let k = 1; k <= STEPS; k++) {
    await nextFrame();
    const at = 30 + ((SIDE - 60) * k) / STEPS;
    steps.push(stage.send("pointermove", at, at));
  }
  stage.send("pointerup", SIDE, SIDE);
  stage.end();
  steps.sort((a, b) => a - b);
  return { stepMs: steps[STEPS >> 1], longestMs: steps[STEPS - 1] };
}

/** A fill, and taking it back, ms. */
export async function fillCost(sheet: Sheet): Promise<{ readonly fillMs: number; readonly undoMs: number }> {
  const stage = new Stage({ tool: "fill" }, sheet);
  await nextFrame();
  const fillMs = stage.send("pointerdown", SIDE / 2, SIDE / 2);
  await nextFrame();
  const undoMs = stage.restore(painted(sheet));
  stage.end();
  return { fillMs, undoMs };
}
