/*
 * Checks that a simulation is shared by several threads and survives the failure of one. The
 * scenarios play inside the page and return summaries of chosen frames, which are compared here.
 * Their functions are imported as types only, so the page's module isn't loaded into the test
 * runner.
 */
import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type { loseThread, shareWork, trapCore } from "./threads.page";

const PAGE = "tests/browser/threads.page.ts";

test("a run is shared by four threads, and by the compiled core on each of them", async () => {
  const { page, errors } = await openBlank();
  const { scripted, compiled } = await callInPage<Awaited<ReturnType<typeof shareWork>>>(page, PAGE, "shareWork");
  // The script kernels come first, so no thread uses the compiled core yet.
  expect(scripted).toMatchObject({ bondThreads: 4, wasmThreads: 0, bondCore: "ts" });
  expect(compiled).toMatchObject({ bondThreads: 4, wasmThreads: 4, bondCore: "wasm", contactCore: "wasm" });
  expect(errors).toEqual([]);
});

test("when a bond thread fails, the scene starts over and runs on in one thread", async () => {
  const { page, errors } = await openBlank();
  const [before, reloaded, after] = await callInPage<Awaited<ReturnType<typeof loseThread>>>(page, PAGE, "loseThread");
  expect(before.bondThreads).toBe(4);
  // A time of 0 shows that the scene was loaded anew and not continued.
  expect(reloaded).toMatchObject({ simTime: 0, bondThreads: 1 });
  expect(after.simTime).toBeGreaterThan(0);
  expect(errors).toEqual([]);
});

test("when the compiled core traps in a bond thread, the scene starts over and runs on without it", async () => {
  const { page, errors } = await openBlank();
  const [before, reloaded, after] = await callInPage<Awaited<ReturnType<typeof trapCore>>>(page, PAGE, "trapCore");
  expect(before).toMatchObject({ bondThreads: 4, bondCore: "wasm" });
  // Only the compiled core is given up: the four threads stay.
  expect(reloaded).toMatchObject({ simTime: 0, bondThreads: 4, bondCore: "ts" });
  expect(after.simTime).toBeGreaterThan(0);
  expect(errors).toEqual([]);
});
