import { readdirSync } from "node:fs";
import { basename } from "node:path";
import { expect, test } from "vitest";
import { SAMPLE_FILES } from "./sampleFiles";

// A missing recording is silently made up for, so nobody would hear of it.
test("the page delivers every recording that it asks for, and no other", () => {
  const asked = SAMPLE_FILES.map(({ url }) => basename(url));
  expect(asked.toSorted()).toEqual(readdirSync("public/sfx").toSorted());
});
