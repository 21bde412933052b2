// What a particle frame costs the page's main thread, whole and when little has changed, in headless Chromium.
import { chromium } from "playwright-core";
import { createServer } from "vite";
import { findChromium } from "../scripts/chromium.mjs";
import type { FrameCost } from "./render.page";

const COUNTS = [18_000, 110_000, 500_000];

export async function run(): Promise<void> {
  const server = await createServer({
    logLevel: "warn",
    server: { port: 0, host: "127.0.0.1", hmr: false, watch: null },
  });
  await server.listen();
  const browser = await chromium.launch({
    executablePath: findChromium() ?? undefined,
    args: ["--use-angle=swiftshader", "--enable-unsafe-swiftshader", "--ignore-gpu-blocklist"],
  });
  try {
    const page = await browser.newPage();
    await page.goto(`${server.resolvedUrls?.local[0]}tests/browser/blank.html`);
    for (const count of COUNTS) {
      for (const changed of [1, 0.05]) {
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
