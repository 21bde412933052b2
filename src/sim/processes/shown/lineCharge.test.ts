/*
 * Fits lines through made-up charges and checks the capsule, its section delays and the halving of
 * points. `charge` adds its blasts in order of time from one end along the unit vector (0.6, 0.8),
 * so direction and delays are known beforehand.
 */
import { expect, test } from "vitest";
import { addBlast, blastScale, fitLineCharge, halvePoints, type PendingBlast, pendingBlast } from "./lineCharge";

/** Blasts of 10 g of TNT along a line, one after the other at 7 km/s. */
function charge(length: number, count = 41): PendingBlast {
  const at = (k: number) => (length * k) / (count - 1);
  const pending = pendingBlast(0, 0, 41840, 0);
  for (let k = 1; k < count; k++) addBlast(pending, 0.6 * at(k), 0.8 * at(k), 41840, at(k) / 7000);
  return pending;
}

function lineThrough(pending: PendingBlast) {
  return fitLineCharge(pending, pending.sx / pending.e, pending.sy / pending.e, blastScale(pending.e));
}

test("a long charge is a capsule whose sections go off in turn", () => {
  const line = lineThrough(charge(2));
  if (!line) throw new Error("no line");
  expect([line.ax, line.ay]).toEqual([expect.closeTo(0.6, 5), expect.closeTo(0.8, 5)]);
  // For even blasts √(3 × variance) is about the half-length: 41 points over 2 m give 1.02.
  expect(line.core).toBeCloseTo(1, 1);
  const ball = blastScale(41 * 41840);
  expect((4 / 3) * line.rt ** 3 + 2 * line.core * line.rt ** 2).toBeCloseTo((4 / 3) * ball ** 3, 6);
  const [first, ...later] = line.delays;
  expect(first).toBeCloseTo(0.125 / 7000, 5);
  // `later` starts at the second section, so `line.delays[k]` is the delay before this one.
  for (const [k, delay] of later.entries()) expect(delay).toBeGreaterThan(line.delays[k]);
  expect(lineThrough(charge(0.1))).toBeNull();
});

test("sections without blasts go off between their neighbours, or with the nearest", () => {
  const pending = pendingBlast(-1, 0, 1e5, 0);
  for (const x of [-0.9, 0.9, 1]) addBlast(pending, x, 0, 1e5, x > 0 ? 7e-4 : 0);
  const line = lineThrough(pending);
  // The half-length comes out at 1.65 m, so the blasts fall into sections 1 and 6. Sections 2 to 5
  // get 1.4, 2.8, 4.2 and 5.6 before rounding; 0 and 7 copy the nearest.
  expect(line?.delays.map((delay) => Math.round(1e4 * delay))).toEqual([0, 0, 1, 3, 4, 6, 7, 7]);
});

test("halved points keep their energy, its centre and its time", () => {
  // The second point has 3 of the 4 J, so the joined one lies three quarters of the way: x 3, y 6,
  // time 3.
  expect(halvePoints([0, 0, 1, 0, 4, 8, 3, 4, 7, 7, 7, 7])).toEqual([3, 6, 4, 3, 7, 7, 7, 7]);
  const many = charge(1, 1000);
  expect(many.points.length).toBeLessThanOrEqual(4 * 256);
  let energy = 0;
  for (let at = 2; at < many.points.length; at += 4) energy += many.points[at];
  expect(energy / many.e).toBeCloseTo(1, 9);
});
