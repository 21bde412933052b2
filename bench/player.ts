// How smoothly the whole page plays the opening experiment after the impact, and who is busy with it. The drawing
// itself is left out: a headless browser does it in software, which says nothing about a graphics card.
import type { Page } from "playwright-core";
import { addressOf, gotoApp, launchChromium, serveSources } from "../scripts/headless";

const SECONDS = 8;

/** Runs in the page before its own code. */
function leaveOutDrawing(): void {
  const none = () => {};
  Object.assign(WebGL2RenderingContext.prototype, {
    drawArrays: none,
    drawElements: none,
    drawArraysInstanced: none,
    drawElementsInstanced: none,
  });
}

/** Runs in the page: milliseconds of each, and the frames that they were spent on. */
async function measure(seconds: number) {
  const spent = { frames: 0, upload: 0, page: 0 };
  const particles = globalThis.__tarvexParticles;
  if (!particles) throw new Error("The page does not tell of its particles");
  const upload = particles.upload.bind(particles);
  particles.upload = (...frame) => {
    const start = performance.now();
    upload(...frame);
    spent.upload += performance.now() - start;
    spent.frames++;
  };
  const request = requestAnimationFrame;
  globalThis.requestAnimationFrame = (callback) =>
    request((time) => {
      const start = performance.now();
      callback(time);
      spent.page += performance.now() - start;
    });
  await new Promise((resolve) => setTimeout(resolve, 1000 * seconds));
  return { ...spent };
}

async function play(page: Page, quality: string): Promise<void> {
  await page.getByText(quality, { exact: true }).click();
  await page.getByRole("button", { name: "Fire" }).click();
  await page.getByRole("button", { name: "Readings" }).click();
  await page.getByText(/^t \+ /).waitFor({ timeout: 120_000 });
  // Nobody looks at the full statistics while a run is watched.
  await page.getByRole("button", { name: "Close the panel" }).click();
  const { frames, upload, page: busy } = await page.evaluate(measure, SECONDS);
  const perf = await page.locator("pre").innerText();
  const share = (ms: number) => `${(ms / SECONDS / 10).toFixed(1)} %`;
  console.log(
    `${quality}: ${(frames / SECONDS).toFixed(1)} frames/s; worker ${/Worker busy: (.*)/.exec(perf)?.[1]}, ` +
      `upload ${share(upload)}, draw calls and readings ${share(busy - upload)}`,
  );
}

export async function run(): Promise<void> {
  const server = await serveSources();
  const browser = await launchChromium();
  try {
    for (const quality of ["Medium", "High"]) {
      const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
      await page.addInitScript(leaveOutDrawing);
      await gotoApp(page, `${addressOf(server)}?perf=1`);
      await play(page, quality);
      await page.close();
    }
  } finally {
    await browser.close();
    await server.close();
  }
}
