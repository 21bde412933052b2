/*
 * Checks firesScifi on the listed experiments, whose ids tell the expected answer, and then on
 * changed input.
 */
import { expect, test } from "vitest";
import { getExperiment, LISTED_EXPERIMENTS } from "../../../content/experiments";
import { firesScifi } from "./sciFiStyle";

test("experiments with imaginary matter fire in their own style, until it is taken off the stage", () => {
  const scifi = LISTED_EXPERIMENTS.filter(({ id, comp }) => firesScifi(id, comp));
  expect(scifi).toEqual(LISTED_EXPERIMENTS.filter(({ id }) => id.startsWith("scifi_")));

  // Both conditions count: an emptied stage fails the second, a different experiment the first.
  const { comp } = getExperiment("scifi_fusion_nuke");
  expect(firesScifi("scifi_fusion_nuke", { ...comp, targets: [] })).toBe(false);
  expect(firesScifi("tiger_vs_t34", comp)).toBe(false);
});
