/*
 * Decodes all sample files in a browser page and checks the onset, peak and closing silence of
 * each.
 */
import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";
import type { hearAll } from "./recordings.page";

test("every recording can be played, and those of fire and steam never pause", async () => {
  const { page } = await openBlank();
  const recordings = await callInPage<Awaited<ReturnType<typeof hearAll>>>(
    page,
    "tests/browser/recordings.page.ts",
    "hearAll",
  );
  // Must change along with SAMPLE_FILES, so that no recording is lost unnoticed.
  expect(recordings).toHaveLength(122);
  for (const { family, url, onset, peak, rest } of recordings) {
    // Any earlier, and the encoder has smeared the attack.
    expect(onset, url).toBeGreaterThan(0.1);
    expect(onset, url).toBeLessThan(0.14);
    expect(peak, url).toBeGreaterThan(0.05);
    expect(peak, url).toBeLessThan(1);
    // These families may end in less than a millisecond of silence; the others may fade out.
    if (["fire", "boil", "hiss"].includes(family)) expect(rest, url).toBeLessThan(0.001);
  }
});
