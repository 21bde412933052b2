/*
 * Plays a shot through SimClient and its real worker in a browser page, and compares the rows that
 * each playback returns.
 */
import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type { playTwice, refuseInBetween } from "./simClient.page";

const PAGE = "tests/browser/simClient.page.ts";

test("a shot runs in its worker, and a restart repeats it to the bit", async () => {
  const { page, errors } = await openBlank();
  const { particles, first, second } = await callInPage<Awaited<ReturnType<typeof playTwice>>>(page, PAGE, "playTwice");
  // Each row holds the simulated time, the broken bonds and a checksum.
  const [simTime, broken] = first.at(-1) ?? [];
  expect(particles).toBeGreaterThan(500);
  expect(simTime).toBeGreaterThan(first[0][0]);
  expect(broken).toBeGreaterThan(0);
  // The checksum makes this compare the particle records of all 30 frames, not just time and
  // bonds.
  expect(second).toEqual(first);
  expect(errors).toEqual([]);
});

test("a scene that can't be loaded is refused with its reason, and the shot before it runs on", async () => {
  const { page } = await openBlank();
  const { before, refusal, after } = await callInPage<Awaited<ReturnType<typeof refuseInBetween>>>(
    page,
    PAGE,
    "refuseInBetween",
  );
  expect(refusal).toEqual({ message: expect.stringContaining("scene too large"), code: "sceneTooLarge" });
  // Time goes on from where it stood, so the refused load has neither replaced nor rewound the
  // shot.
  expect(after[0]).toBeGreaterThan(before[0]);
});
