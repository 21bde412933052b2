/*
 * Checks the pure helpers behind the compose form and the placing of the add menu against worked
 * numbers, without rendering anything.
 */
import { expect, test } from "vitest";
import { placeMenu } from "./AddMenu";
import { formatComposeLength, roundSpin, sliderToSpin, snapAngle, spinToSlider } from "./composeValues";

test("a finger that comes near zero degrees means zero, a mouse means what it shows", () => {
  const cases: [degrees: number, coarse: boolean, snapped: number][] = [
    [2, true, 0],
    [-3, true, 0],
    [4, true, 4],
    [2, false, 2],
  ];
  for (const [degrees, coarse, snapped] of cases) expect(snapAngle(degrees, coarse)).toBe(snapped);
});

// The slider follows a square root: 3000 / 20,000 is 0.15, whose root is 0.387. Since map also
// passes the index, the helpers must ignore further arguments.
test("the spin slider is fine for slow spins, and ends at 20,000 rpm", () => {
  expect([3000, 0, -20_000, 100_000].map(spinToSlider)).toEqual([387, 0, -1000, 1000]);
  expect([500, 0, -1000].map(sliderToSpin)).toEqual([5000, 0, -20_000]);
  expect([12.34, 99.96, 2999.7].map(roundSpin)).toEqual([12.3, 100, 3000]);
});

test("lengths are written to the centimetre from a metre on", () => {
  expect([0.0065, 0.12, 1.5, 2].map(formatComposeLength)).toEqual(["6.5 mm", "120 mm", "1.50 m", "2.00 m"]);
});

// The menu measures 176 by 120. At 700, 500 it flips to 700 - 176 and 500 - 120. For touch it is
// centred above the finger, 300 - 36 - 120 = 144, or below it where the top lacks room, 60 + 36 =
// 96. A view smaller than the menu leaves the margin of 8.
test("a menu opens beside the point where there is room, and always inside its view", () => {
  const touch = { above: true, gap: 36 };
  const cases: [x: number, y: number, view: [number, number], options: object, place: [left: number, top: number]][] = [
    [100, 100, [800, 600], {}, [100, 100]],
    [700, 500, [800, 600], {}, [524, 380]],
    [400, 300, [800, 600], touch, [312, 144]],
    [100, 60, [800, 600], touch, [12, 96]],
    [50, 50, [100, 90], {}, [8, 8]],
  ];
  for (const [x, y, [width, height], options, [left, top]] of cases) {
    expect(placeMenu(x, y, 176, 120, width, height, options)).toEqual({ left, top });
  }
});
