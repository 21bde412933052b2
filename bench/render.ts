// What a particle frame costs the page's main thread, whole and when little has changed, in headless Chromium.
import { addressOf, launchChromium, serveSources } from "../scripts/headless";
import type { FrameCost } from "./render.page";

const COUNTS = [18_000, 110_000, 500_000];

export async function run(): Promise<void> {
  const server = await serveSources();
  const browser = await launchChromium();
  try {
    const page = await browser.newPage();
    await page.goto(`${addressOf(server)}tests/browser/blank.html`);
    for (const count of COUNTS) {
      // A share of 1 sends no ranges, so the whole frame counts as new. With 0.05, the changes lie
      // in ten clusters: for 110,000 particles, 550 in each.
      for (const changed of [1, 0.05]) {
        // The page is shared by all rounds, so the module is loaded once, while each call builds
        // its own stage and renderer.
        const call = `import("/bench/render.page.ts").then((m) => m.frameCost(${JSON.stringify({ count, changed })}))`;
        const { uploadMs, drawMs, megabytes } = await page.evaluate<FrameCost>(call);
        console.log(
          `${count} particles, ${100 * changed} % changed: upload ${uploadMs.toFixed(3)} ms ` +
            `(${megabytes.toFixed(2)} MB), draw calls ${drawMs.toFixed(3)} ms`,
        );
      }
    }
  } finally {
    await browser.close();
    await server.close();
  }
}
