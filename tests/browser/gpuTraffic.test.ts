/*
 * Checks that uploads to the GPU are both complete and small, and that the brake holds frames back
 * only for a limited time. The page does the work on a real context and returns plain records,
 * which are judged here.
 */
import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type { brakeFrames, uploadChanges } from "./gpuTraffic.page";

const PAGE = "tests/browser/gpuTraffic.page.ts";

test("the GPU holds the whole frame after every upload, though most send only what changed", async () => {
  const { page } = await openBlank();
  const size = { count: 20_000, steps: 60 };
  const run = await callInPage<ReturnType<typeof uploadChanges>>(page, PAGE, "uploadChanges", size);
  expect(run).toMatchObject({ wrong: [], gpuErrors: [] });
  // Less than 16 bytes for each of the 20,000 items, so below 320,000, means that only parts were
  // sent. The page asks for 13 whole frames among its 60, which leaves 47 that may be partial.
  const parts = run.sent.filter((bytes) => bytes < 16 * size.count);
  expect(parts.length).toBeGreaterThan(size.steps / 2);
  expect(Math.max(...parts)).toBeLessThanOrEqual(8 * size.count);
});

test("frames are held back while the GPU lags, but never for long", async () => {
  const { page } = await openBlank();
  const answers = await callInPage<Awaited<ReturnType<typeof brakeFrames>>>(page, PAGE, "brakeFrames");
  expect(answers).toEqual({
    "one old frame": false,
    "the oldest is 199 ms old": false,
    "200 ms": true,
    "held for 249 ms": true,
    "held for 250 ms": false,
    "right after": false,
    "held, released, pending": [2, 1, 0],
    "frames remembered": 64,
    "all finished": false,
    "the context is lost": [false, 0],
  });
});
