/*
 * Checks the light as the CPU computes it: without a WebGL context there is no texture, and `at`
 * reads the distances that `setShadow` copied. The map has to come first, then `update` with the
 * flashes, which sets radius, brightness and colour; only then does `at` give the light of that
 * moment.
 */
import { expect, test } from "vitest";
import { SHADOW_BINS } from "../../sim/processes/shown/lightMap";
import { BlastLight } from "./blastLight";

const KILOGRAM = 4.184e6;

/** A kilogram of TNT at (10, 0), with a surface half a metre above it. */
function payload(): Float32Array {
  // Only the second quarter of the directions, up and to the left, is blocked. That is why the
  // tests look from 10 - 1e-4, just left of the source.
  const distances = Array.from({ length: SHADOW_BINS }, (_, k) => (Math.floor((4 * k) / SHADOW_BINS) === 1 ? 0.5 : 9));
  return Float32Array.of(1, 10, 0, 9, KILOGRAM, ...distances);
}

const flash = (x: number, age = 0) => ({ x, y: 0, energy: KILOGRAM, level: 1, age, spread: 0, strong: true });

function lightAt(light: BlastLight, x: number, y: number, edge = 0.1): number[] {
  const rgb = new Float32Array(3);
  light.at(x, y, edge, rgb);
  return [...rgb];
}

test("the light of a blast reaches up to the first surface and a little into it, and ends at four lamp radii", () => {
  const light = new BlastLight(null);
  light.setShadow(payload());
  light.update([flash(10.5)], 3, 0);
  const [open] = lightAt(light, 10, -0.55);
  expect(open).toBeCloseTo(3.8 / (1 + (0.55 / 0.9) ** 2) ** 2, 4);
  // Mirrored points are equally far from the source, so the ratio leaves only the shadow: 0.05 m
  // behind the surface, with an edge of 0.1 m, gives 1 - 0.05 / 0.1 = 0.5.
  const seen = [0.45, 0.55, 0.61].map((y) => lightAt(light, 10 - 1e-4, y)[0] / lightAt(light, 10, -y)[0]);
  expect(seen).toEqual([expect.closeTo(1, 3), expect.closeTo(0.5, 2), 0]);
  // Where nothing lets it in, it stops at once.
  expect(lightAt(light, 10 - 1e-4, 0.51, 0)[0]).toBe(0);
  expect([lightAt(light, 13.5, 0)[0] > 0, lightAt(light, 13.61, 0)[0]]).toEqual([true, 0]);
});

test("a blast shines as long as there is a flash near it", () => {
  const light = new BlastLight(null);
  light.setShadow(payload());
  const lit = (x: number) => {
    light.update([flash(x)], 0, 0);
    return lightAt(light, 10, -0.1)[0] > 0;
  };
  // With a radius of 0.9 m a flash counts within 1.5 * 0.9 = 1.35 m.
  expect([lit(11.3), lit(11.4)]).toEqual([true, false]);
  // Null keeps the last map, while a map of 0 lights takes the light away.
  light.setShadow(null);
  expect(lit(10)).toBe(true);
  light.setShadow(Float32Array.of(0));
  expect(lit(10)).toBe(false);
});

test("its colour cools from yellow-white to the orange of embers", () => {
  const light = new BlastLight(null);
  light.setShadow(payload());
  // The colour falls from 5200 K to 2600 K in 0.35 s: halfway it is at 3900 K, and later it stays
  // at the end.
  const colours = [0, 0.175, 0.35, 5].map((age) => {
    light.update([flash(10, age)], 0, 0);
    return [...light.col.subarray(0, 3)].map((value) => Math.round(100 * value));
  });
  expect(colours).toEqual([
    [100, 91, 83],
    [100, 80, 63],
    [100, 64, 31],
    [100, 64, 31],
  ]);
});
