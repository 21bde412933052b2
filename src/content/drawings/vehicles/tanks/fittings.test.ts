/*
 * Checks the shared tank parts by their outer boxes, which show position and size at once. Each
 * test builds a set of parts, picks those with one label in the order they were made, and compares
 * their edges with fixed numbers. The labels are the handle on the parts, so renaming one in the
 * builders leaves its list empty here.
 */
import { expect, test } from "vitest";
import type { TankFitting } from "../../../tanks/measured";
import { ammoRackFittings, engineCutawayFittings } from "./fittings";

/** Left, bottom, right and top of a part. */
function box({ points }: TankFitting): number[] {
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  // Rounding to hundredths drops floating-point noise, so that `toEqual` can compare exactly.
  return [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)].map((v) => Math.round(v * 100) / 100);
}

const boxes = (fittings: readonly TankFitting[], label: string) =>
  fittings.filter((fitting) => fitting.label === label).map(box);

test("racked rounds lie in a frame, with a shelf between each two", () => {
  const rack = ammoRackFittings(5000, 140, 4, 980, 120, "estante");
  const [frame, ...shelves] = boxes(rack, "estante");
  expect(frame).toEqual([4980, 100, 6000, 750]);
  // The pitch is 1.25 × 120 = 150, so the shelves lie 150, 300 and 450 above the base at 140.
  expect(shelves.map(([, y0, , y1]) => (y0 + y1) / 2)).toEqual([290, 440, 590]);
  expect(boxes(rack, "granada")[3]).toEqual([5568.4, 605, 5980, 725]);

  const single = ammoRackFittings(0, 0, 1, 1000, 100, "estante", true);
  expect(single.map(({ label }) => label)).toEqual([
    "estante",
    "estante: vão",
    "estojo",
    "propelente",
    "granada",
    "carga",
  ]);
  expect(single.every(({ turret }) => turret)).toBe(true);
});

test("an engine grows in height with its scale, but its walls don't", () => {
  const engine = engineCutawayFittings(5050, 6450, 1.2, 175, 230, [560, 450, 510, 510, 450, 560]);
  expect(boxes(engine, "bloco do motor")).toEqual([[5050, 480, 6450, 828]]);
  expect(boxes(engine, "cabeçote")).toEqual([[5050, 828, 6450, 948]]);
  // The heights scale but the 22 mm wall doesn't: 130 × 1.2 + 22 = 178 and 280 × 1.2 - 22 = 314.
  expect(boxes(engine, "cárter de óleo: vão")).toEqual([[5092, 178, 6408, 314]]);
  const pistons = boxes(engine, "pistão");
  expect(pistons.map(([x0, y0]) => [x0, y0])).toEqual([
    [5087.5, 672],
    [5317.5, 540],
    [5547.5, 612],
    [5777.5, 612],
    [6007.5, 540],
    [6237.5, 672],
  ]);
  // Each rod reaches into its piston.
  expect(boxes(engine, "biela").map(([, , , y1], k) => y1 - pistons[k][1])).toEqual(new Array(6).fill(20));
});
