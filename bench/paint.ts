// How long painting on the largest sheet holds the page, in headless Chromium.

import { addressOf, launchChromium, serveSources } from "../scripts/headless";
import type { PixelCanvasProps } from "../src/editor/canvas/canvasInputs";
import type { fillCost, PaintCost } from "./paint.page";

/**
 * These inputs replace the defaults of the stage in the page; what an entry leaves out stays as it
 * is there. The plain rectangle, for example, is drawn with size 3 and radial 0.
 */
const STROKES: readonly (readonly [name: string, inputs: Partial<PixelCanvasProps>])[] = [
  ["brush of 3 cells", { tool: "brush", size: 3 }],
  ["brush of 48 cells, 24 images", { tool: "brush", size: 48, radial: 24 }],
  ["line of 48 cells", { tool: "line", size: 48 }],
  ["rectangle", { tool: "rect" }],
  ["ellipse, mirrored twice", { tool: "ellipse", mirrorX: true, mirrorY: true }],
  ["rectangle, 24 images", { tool: "rect", radial: 24 }],
];

export async function run(): Promise<void> {
  const server = await serveSources();
  const browser = await launchChromium();
  try {
    const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
    // The page must come from this server, because the import below starts with a slash and is
    // resolved against the page's own address.
    await page.goto(`${addressOf(server)}tests/browser/blank.html`);
    // The call travels as source text, so the argument has to survive JSON: plain data does, a
    // function would not. The name must be an export of the page module, and evaluate waits for
    // the promise.
    const call = <Result>(name: string, argument: unknown) =>
      page.evaluate<Result>(`import("/bench/paint.page.tsx").then((m) => m.${name}(${JSON.stringify(argument)}))`);
    for (const [name, inputs] of STROKES) {
      const { stepMs, longestMs } = await call<PaintCost>("strokeCost", inputs);
      console.log(`${name}: ${stepMs.toFixed(1)} ms a step, at most ${longestMs.toFixed(1)} ms`);
    }
    for (const sheet of ["empty", "chequered", "combed"]) {
      const { fillMs, undoMs } = await call<Awaited<ReturnType<typeof fillCost>>>("fillCost", sheet);
      console.log(`fill on a sheet that is ${sheet}: ${fillMs.toFixed(0)} ms, taking it back: ${undoMs.toFixed(0)} ms`);
    }
  } finally {
    await browser.close();
    await server.close();
  }
}
