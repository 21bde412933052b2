/*
 * Checks where targets and shots land on a stage by calling the placement functions on small
 * compositions and comparing positions, angles and boxes with known values. Several tests chain
 * their calls: the placement that one call returns goes into the stage of the next, which then has
 * to treat that seat or spot as taken. A cart with seats and a van drawn from its nose are
 * registered while the module loads, because a placement names its target only by id and every
 * lookup goes through the registry.
 */
import { expect, test } from "vitest";
import { degToRad } from "../scene/geometry";
import type { Composition, Shape, TargetPlacement } from "../scene/sceneTypes";
import { shapesBounds } from "../sim/state/bake/bodyShapes";
import {
  aimShot,
  compositionBounds,
  defaultShot,
  localToWorld,
  placeNewTarget,
  placeTargetAt,
  seatedTargets,
  targetsBounds,
  targetWorldBounds,
} from "./placement";
import { getProjectile } from "./projectiles/registry";
import { rectPart } from "./sectionParts";
import { blockTarget } from "./targets/makers";
import { targetShapes } from "./targets/model";
import { getTarget, registerUserTarget } from "./targets/registry";

/**
 * The two reclined seats differ in lean, so the rotation of a dummy tells which one it took. Their
 * order counts too: placeNewTarget takes the first free seat that fits, so the one at 30° goes
 * before the one at 60°.
 */
const cart = blockTarget("cart", "Cart", 2, 1, "steel_mild", {
  crew: [
    { dummyId: "dummy_reclined", x: -0.5, y: 0, recline: 30 },
    { dummyId: "dummy_sitting", x: 0.5, y: 0 },
    { dummyId: "dummy_reclined", x: 0, y: 0, recline: 60 },
  ],
});
registerUserTarget(cart);

/** Drawn from its front on: its origin is the foot of its nose. */
const van: TargetPlacement = { targetId: "van", x: 0, y: 0, rotation: 0 };
/**
 * The box runs from 0 to 6 across and from 0 to 2 up. Half its diagonal is only about 3.16, so
 * room measured from the origin by that alone would end far short of the right edge.
 */
const vanSection = [rectPart(3, 1, 6, 2, "steel_mild", "body")];
registerUserTarget({ ...cart, id: van.targetId, spec: { kind: "custom", shapes: vanSection, width: 6, height: 2 } });

function stage(...targets: TargetPlacement[]): Composition {
  return { targets, shots: [], quality: "medium", seed: 1, gravity: true };
}
/**
 * The quarter turn takes a point (a, b) of the cart to (3 - b, 1 + a). The reclined seats thus lie
 * at (3, 0.5) and (3, 1), the sitting one at (3, 1.5), and the cart covers x from 2.5 to 3.5 and y
 * from 0 to 2.
 */
const parked: TargetPlacement = { targetId: "cart", x: 3, y: 1, rotation: Math.PI / 2 };

/**
 * Rounded to 1e-9, so that toEqual can compare exactly in spite of the rotation's rounding errors.
 * A target without a seat gives its origin.
 */
function seatPoint(placement: TargetPlacement): number[] {
  const { seat = [0, 0] } = getTarget(placement.targetId);
  return localToWorld(placement, ...seat).map((value) => Math.round(value * 1e9) / 1e9);
}

test("a dummy sits down on a free seat of its own kind, leaning as the seat does; without one it stands beside", () => {
  const reclined = getTarget("dummy_reclined");
  const driver = placeNewTarget(stage(parked), reclined);
  expect(seatPoint(driver)).toEqual([3, 0.5]);
  // The cart's 90° less the seat's 30°.
  expect(driver.rotation).toBeCloseTo(Math.PI / 3, 12);
  const second = placeNewTarget(stage(parked, driver), reclined);
  expect(seatPoint(second)).toEqual([3, 1]);
  expect(seatedTargets(stage(parked, driver, second))).toEqual([false, true, true]);
  const third = placeNewTarget(stage(parked, driver, second), reclined);
  // Only the sitting seat is left, which is of another kind. Half the cart's diagonal, about 1.12,
  // already takes the dummy past 3 + 1.12.
  expect(third.x).toBeGreaterThan(4);
  expect(third).toMatchObject({ y: 0, rotation: 0 });
});

test.each(["gelatin300", "vest", "dummy_torso", "dummy_head"])("%s takes nobody's seat", (id) => {
  const def = getTarget(id);
  expect(placeNewTarget(stage(parked), def).rotation).toBe(0);
  expect(placeTargetAt(stage(parked), def, 3, 1)).toEqual({ targetId: id, x: 3, y: 1, rotation: 0 });
  // This lies exactly on the sitting dummy's seat, yet must not count as a sitter there.
  const head = { targetId: id, x: 3, y: 1.5, rotation: 0 };
  expect(seatPoint(placeNewTarget(stage(parked, head), getTarget("dummy_sitting")))).toEqual([3, 1.5]);
});

test("a dummy dropped on a vehicle takes the nearest free seat of its own kind; beside it, it stays where it was", () => {
  const reclined = getTarget("dummy_reclined");
  // The sitting seat is nearest, 0.1 away, but doesn't fit. Of the reclined ones, (3, 1) at 0.4
  // wins over (3, 0.5) at 0.9, although the latter comes first in the crew.
  const dropped = placeTargetAt(stage(parked), reclined, 3, 1.4);
  expect(seatPoint(dropped)).toEqual([3, 1]);
  expect(dropped.rotation).toBeCloseTo(Math.PI / 6, 12);
  // The cart's box ends at y = 0, so this drop misses it and no seat is considered.
  expect(placeTargetAt(stage(parked), reclined, 3, -0.2)).toEqual({
    targetId: reclined.id,
    x: 3,
    y: -0.2,
    rotation: 0,
  });
});

test("a body that would touch a vehicle stands beside it, on the same ground", () => {
  const sedan = { targetId: "car_sedan", x: 0, y: 0, rotation: 0 };
  const standing = getTarget("dummy_standing");
  const ahead = placeTargetAt(stage(sedan), standing, 0.5, 0.7);
  // A box is [x0, y0, x1, y1]: the body stands left of the nose at x = 0, so its right edge is the
  // one next to the car.
  const [, feet, back] = targetWorldBounds(ahead);
  expect(feet).toBeCloseTo(0, 9);
  // It reaches a little over the bumper's rounded foot.
  expect(Math.abs(back)).toBeLessThan(0.1);
  // The place is taken now.
  expect(targetWorldBounds(placeTargetAt(stage(sedan, ahead), standing, 0.5, 0.7))[2]).toBeLessThan(ahead.x);
  // Without a vehicle in the way, too.
  const next = placeTargetAt(stage(ahead), standing, ahead.x, 1.2);
  expect(next.y).toBeCloseTo(ahead.y, 9);
  expect(Math.abs(next.x - ahead.x)).toBeGreaterThan(0.1);
  // From here the nearest clear place is past the other end, so the left edge counts.
  expect(targetWorldBounds(placeTargetAt(stage(sedan), standing, 4.5, 0.7))[0]).toBeGreaterThan(4.7);
  expect(targetWorldBounds(placeNewTarget(stage(sedan), standing))[1]).toBeCloseTo(0, 9);
});

test.each([
  ["beside a car, on the ground", "car_sedan", -1.4, 1, 0],
  ["too low beside a car, on the ground", "car_sedan", -1.4, 0.3, 0],
  ["high over a car, in the air", "car_sedan", -1.4, 3, 3 - 0.89],
  ["in a living room, on its floor", "house_furnished", -3.2, 1.6, 0.24],
  ["on the second floor, there", "building_3storey", -6.2, 7.9, 6.7],
])("a person who is dropped %s stands where it was, but for the height", (_, id, x, y, feet) => {
  const person = placeTargetAt(stage(placeNewTarget(stage(), getTarget(id))), getTarget("dummy_standing"), x, y);
  expect(person.x).toBe(x);
  expect(Math.abs(targetWorldBounds(person)[1] - feet)).toBeLessThan(0.02);
});

test.each([
  ["a person", "dummy_standing", -0.89],
  ["a tank", "t34_85", -0.592],
  ["a petrol station, on its street", "gas_station", 3.12],
  // It hangs in the line of fire.
  ["a plate", "rha100", 0],
])("a car beside %s stands on the same ground", (_, id, ground) => {
  // On an empty stage the first target gets y = 0, so the grounds in the table are heights in its
  // own frame.
  const first = placeNewTarget(stage(), getTarget(id));
  const car = placeNewTarget(stage(first), getTarget("car_sedan"));
  expect(targetWorldBounds(car)[1]).toBeCloseTo(ground, 2);
});

test("a new target stands clear to the right of the others", () => {
  const plate = getTarget("rha100");
  const half = Math.hypot(0.1, 0.4) / 2;
  expect(placeNewTarget(stage(), plate).x).toBe(0);
  const at = (x: number) => ({ targetId: "rha100", x, y: 0, rotation: 0 });
  // What ends left of the origin takes no room, as the count starts at 0: 0.206 + 0.15 = 0.356.
  expect(placeNewTarget(stage(at(-5)), plate).x).toBeCloseTo(half + 0.15, 12);
  expect(placeNewTarget(stage(at(1), at(-1)), plate).x).toBeCloseTo(1 + 2 * half + 0.15, 12);
  // A tank with a long gun.
  const tank = placeNewTarget(stage(van), getTarget("x_caudal"));
  // The van's right edge at 6 plus the gap of 0.15.
  expect(targetWorldBounds(tank)[0]).toBeGreaterThanOrEqual(6.15);
});

test("shots at one target spread up and down from its aim point", () => {
  const def = { ...cart, aimPoint: [-1.1, 0.2] as const };
  const bullet = getProjectile("9mm_fmj");
  const { length } = bullet.params;
  const heights = [0, 1, 2, 3, 4].map((n) => defaultShot(def, bullet, n).y);
  // The step is 0.12 of the cart's height of 1, taken above the aim point first, then below.
  for (const [n, y] of [0.2, 0.32, 0.08, 0.44, -0.04].entries()) expect(heights[n]).toBeCloseTo(y, 12);
  // The nose keeps 1.6 lengths off and the position is the round's middle, half a length farther
  // back: 2.1 lengths in all. Without an aim point, the left edge at -1 takes its place.
  expect(defaultShot(def, bullet).x).toBeCloseTo(-1.1 - Math.max(0.02, 2.1 * length), 12);
  expect(defaultShot(cart, bullet).x).toBeCloseTo(-1 - Math.max(0.02, 2.1 * length), 12);
  const round = { ...bullet, params: { ...bullet.params, caliber: 0.7, length: 3 } };
  // HEAT keeps a third of its length off: 3 / 3 + 1.5 = 2.5. A missile keeps its caliber, at most
  // 0.5: 0.5 + 1.5 = 2.
  expect(defaultShot(cart, { ...round, roundClass: "HEAT" }).x).toBeCloseTo(-1 - 2.5, 12);
  expect(defaultShot(cart, { ...round, tags: ["missile"] }).x).toBeCloseTo(-1 - 2, 12);
});

test.each(["car_sedan", "motorcycle_standard", "tiger_i"])("none of eight shots at %s flies past it", (id) => {
  const def = getTarget(id);
  const [, low, , high] = shapesBounds(targetShapes(def));
  const heights = Array.from({ length: 8 }, (_, n) => defaultShot(def, getProjectile("9mm_fmj"), n).y);
  expect(new Set(heights).size).toBe(8);
  for (const y of heights) expect(low < y && y < high).toBe(true);
});

test.each([
  ["is aimed into a room starts there", 0.4, "9mm_fmj", 0.4],
  ["is aimed into the wall starts before the wall", -0.7, "9mm_fmj", -1],
  ["is too long for the gap behind a screen starts before it", -0.7, "apfsds_120", -2],
  // The ball reaches 17 mm less far forward at the height of the ledge.
  ["would touch a ledge starts before it", -0.7, "cannonball", -1.2834],
])("a round that %s", (_, aimX, projectileId, face) => {
  const wall = { type: "material", material: "concrete" } as const;
  // A block from -1 to 1 with a room from -0.5 to 0.5, a screen from -2 to -1.9 and a ledge from
  // -1.3 to -1 whose lower side is at 0.04, just above the line of fire. The hidden bar lies right
  // in that line and must not count.
  const shapes: Shape[] = [
    { geom: { kind: "rect", x: 0, y: 0, w: 2, h: 1 }, fill: wall },
    { geom: { kind: "rect", x: 0, y: 0, w: 1, h: 0.5 }, fill: { type: "empty" }, z: 1 },
    { geom: { kind: "rect", x: -1.95, y: 0, w: 0.1, h: 1 }, fill: wall },
    { geom: { kind: "rect", x: -1.15, y: 0.24, w: 0.3, h: 0.4 }, fill: wall },
    { geom: { kind: "rect", x: -1.45, y: 0, w: 0.9, h: 0.01 }, fill: wall, hidden: true },
  ];
  const house = { ...cart, spec: { kind: "custom", shapes, width: 3, height: 1 }, aimPoint: [aimX, 0] } as const;
  const round = getProjectile(projectileId);
  // The face is where the standoff is measured from, be it the aim point or the matter in front of
  // it.
  expect(defaultShot(house, round).x).toBeCloseTo(face - 2.1 * round.params.length, 3);
});

test.each([0, 90, 180, -90])("a shot at a car that was turned by %i° flies at its cabin", (degrees) => {
  const sedan = { targetId: "car_sedan", x: 0, y: 0, rotation: degToRad(degrees) };
  const def = getTarget(sedan.targetId);
  const shot = defaultShot(def, getProjectile("cannonball"), 0, sedan.rotation);
  // The expected height comes from turning the aim point with the car: at 90° its distance along
  // the car becomes its height.
  const [aimX, aimY] = localToWorld(sedan, ...(def.aimPoint ?? [0, 0]));
  expect(shot.y).toBeCloseTo(aimY, 9);
  expect(shot.x).toBeLessThan(aimX);
});

test("shots at a force field generator start outside its field", () => {
  const generator = getTarget("circuit_field");
  // Of 16 × 16 mm.
  const radius = 16 * Math.sqrt((0.016 * 0.016) / Math.PI);
  // The nose is half a length ahead of the position, and it has to stay left of about -0.144.
  for (const round of ["9mm_fmj", "cannonball"].map(getProjectile)) {
    expect(defaultShot(generator, round).x + round.params.length / 2).toBeLessThan(-radius);
  }
});

test("a shot is aimed at the nearest target, unless it starts in the middle of it", () => {
  const bullet = getProjectile("9mm_fmj");
  const near = { targetId: "rha100", x: 1, y: 1, rotation: 0 };
  const far = { targetId: "rha100", x: -5, y: 0, rotation: 0 };
  expect(aimShot(stage(far, near), bullet, 0, 0).angle).toBeCloseTo(Math.PI / 4, 12);
  // The plate at (1, 1) is at distance 0 and gives no direction, so the far one counts, 6 to the
  // left and 1 down.
  expect(aimShot(stage(far, near), bullet, 1, 1).angle).toBeCloseTo(-Math.PI + Math.atan2(1, 6), 12);
  expect(aimShot(stage(), bullet, 1, 1)).toMatchObject({ x: 1, y: 1, angle: 0, speed: bullet.defaultSpeed });
});

test("the view holds turned targets with a margin, and the shots too", () => {
  const shot = { projectileId: "9mm_fmj", x: -2, y: 1, speed: 400, angle: 0 };
  const composition = { ...stage(parked), shots: [shot] };
  // The turned cart is 1 wide and 2 tall, so the margin is 0.05 × 2 = 0.1 on each side.
  for (const [i, edge] of [2.4, -0.1, 3.6, 2.1].entries()) expect(targetsBounds(composition)[i]).toBeCloseTo(edge, 9);
  const [x0, , x1] = compositionBounds(composition);
  // With the shot the room is over 5.5 wide, so the margin grows to more than 0.275.
  expect(x0).toBeLessThan(-2.2);
  expect(x1).toBeGreaterThan(3.7);
  // With no targets both give the same small box round the origin.
  expect(targetsBounds(stage())).toEqual(compositionBounds(stage()));
});
