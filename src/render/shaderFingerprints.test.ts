/*
 * Compares the hash of short texts with fixed digests, one of which is only seven digits long.
 */
import { expect, test } from "vitest";
import { fnv1aHex } from "./shaderFingerprints";

test.each([
  ["", "811c9dc5"],
  ["a", "e40c292c"],
  ["foobar", "bf9cf968"],
  // No leading zeros.
  ["akd", "d368b73"],
])("fingerprints are the well-known hash, so they stay the same from version to version: %o", (text, hash) => {
  expect(fnv1aHex(text)).toBe(hash);
});
