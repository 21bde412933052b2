/*
 * Draws small sheets as rows of letters and checks which cluster decides the result, what it is
 * named after and how near it comes to a critical size. Expected spans follow from the number of
 * cells, critical ones from the same cached radii that the check reads. The tuning lives in the
 * app's store, which the tests share.
 */
import { beforeEach, expect, test } from "vitest";
import type { PixelArt } from "../../scene/sceneTypes";
import { materialIndex } from "../../sim/state/materials/materials";
import { useAppStore } from "../../ui/state/store";
import { checkCriticality, criticalRadii, NO_CRITICALITY } from "./criticality";

const MATERIAL_OF: Readonly<Record<string, string>> = { p: "pu239", u: "u235", s: "steel_mild" };

function drawing(...rows: string[]): PixelArt {
  // Reversed, because the last string is row 0 of the art.
  const cells = rows.toReversed().flatMap((row) => [...row]);
  const data = Uint8Array.from(cells, (letter) => (letter === "." ? 0 : materialIndex(MATERIAL_OF[letter]) + 1));
  return { w: rows[0].length, h: rows.length, cell: 0.01, data };
}

/** Of a disc with the area of so many cells, m. */
const radius = (cells: number) => Math.sqrt((cells * 1e-4) / Math.PI);

const critical = (material: string) => criticalRadii()[materialIndex(material)];

// A new object also makes `criticalRadii` compute again, as it compares tunings by identity.
beforeEach(() => useAppStore.getState().setMaterialTuning({}));

test("without fissile matter there is nothing to tell", () => {
  expect(checkCriticality(drawing("ss."))).toBe(NO_CRITICALITY);
});

test.each<[what: string, rows: string[], cells: number, main: string, judgedAs: string]>([
  ["cells side by side are one piece", ["pp", "p."], 3, "pu239", "pu239"],
  ["cells that touch at a corner are two", ["p.", ".p"], 1, "pu239", "pu239"],
  ["a row's end doesn't touch the next row's start", ["..p", "p..", "..."], 1, "pu239", "pu239"],
  ["steel parts them", ["ppsppp"], 3, "pu239", "pu239"],
  ["a mixed piece is judged by its most active part", ["uuup"], 4, "u235", "pu239"],
  ["of equal parts, the first one gives the name", ["upup"], 4, "u235", "pu239"],
  ["the worst piece counts, not the largest", ["uuu.pp"], 2, "pu239", "pu239"],
])("%s", (_, rows, cells, main, judgedAs) => {
  const { ratio, material, span, criticalSpan } = checkCriticality(drawing(...rows));
  expect(material?.id).toBe(main);
  expect(span).toBeCloseTo(2 * radius(cells), 12);
  // In "uuup", uranium gives the name with 3 cells to 1, but the plutonium cell sets the limit:
  // the smallest critical radius in the cluster counts.
  expect(criticalSpan).toBe(2 * critical(judgedAs));
  expect(ratio).toBeCloseTo(span / criticalSpan, 12);
});

test("the check follows the user's materials", () => {
  const before = checkCriticality(drawing("pp"));
  useAppStore.getState().setMaterialTuning({ pu239: { "nuclear.neutronYield": 4 } });
  // The drawn area stays the same, so only a smaller critical radius can raise the ratio.
  expect(checkCriticality(drawing("pp")).ratio).toBeGreaterThan(1.2 * before.ratio);
});
