// Plays the energy plans of small circuits over nothing, and reads how bright their cells are.
import { CircuitFlowOverlay } from "../../src/editor/analysis/CircuitFlowOverlay";
import { buildCircuitGraph } from "../../src/editor/analysis/circuitGraph";
import { buildEnergyMap } from "../../src/editor/analysis/energyMap";
import { sheet } from "../../src/sim/state/testSheet";

export interface FlowMoment {
  /** Clock time, ms. */
  readonly now: number;
  /** A circuit that is drawn anew at this moment; without one, the last goes on. */
  readonly rows?: readonly string[];
  readonly reduced?: boolean;
}

const ZOOM = 8;

/** The brightness of each cell of the lowest row at each moment, from 0 to 765. */
export function playFlow(moments: readonly FlowMoment[]): number[][] {
  const overlay = new CircuitFlowOverlay();
  const canvas = document.createElement("canvas");
  const context = canvas.getContext("2d", { willReadFrequently: true });
  if (!context) throw new Error("No drawing context");
  let art = sheet("");
  return moments.map(({ now, rows, reduced = false }) => {
    if (rows) {
      art = sheet(...rows);
      const graph = buildCircuitGraph(art);
      overlay.update(graph && buildEnergyMap(graph), now);
    }
    canvas.width = art.w * ZOOM;
    canvas.height = art.h * ZOOM;
    context.fillRect(0, 0, canvas.width, canvas.height);
    overlay.draw(context, { zoom: ZOOM, x: 0, y: 0 }, now, reduced);
    return Array.from({ length: art.w }, (_, col) => {
      const [red, green, blue] = context.getImageData((col + 0.5) * ZOOM, (art.h - 0.5) * ZOOM, 1, 1).data;
      return red + green + blue;
    });
  });
}
