/*
 * Checks how the shots and targets of a composition change when another target or projectile is
 * picked, or an item is added or copied. The tests share one stage and work out the expected
 * places from the default shots of the registry's own targets and projectiles. That stage is
 * reused from test to test, so the functions have to hand back new compositions and leave it as it
 * is. Its shots differ in direction, because a level shot from the left is treated unlike a steep
 * one.
 */
import { expect, test } from "vitest";
import { aimShot, defaultShot, targetWorldBounds } from "../../../content/placement";
import { getProjectile } from "../../../content/projectiles/registry";
import { getTarget } from "../../../content/targets/registry";
import type { Composition } from "../../../scene/sceneTypes";
import { copyItem, newShot, replaceProjectile, replaceTarget } from "./pickedItems";

/** The plate has been moved, and the shots have been set by hand. */
const STAGE: Composition = {
  quality: "low",
  seed: 1,
  gravity: false,
  targets: [
    { targetId: "steel6", x: 2, y: 0.5, rotation: 0.3 },
    { targetId: "steel6", x: 3, y: -4, rotation: 0 },
  ],
  shots: [
    { projectileId: "9mm_fmj", x: -5, y: 0.5, speed: 123, angle: 0, yaw: 0.2, spin: 9, locked: true },
    { projectileId: "50bmg", x: 2, y: 1, speed: 456, angle: -Math.PI / 2 },
    { projectileId: "50bmg", x: 9, y: 3, speed: 456, angle: Math.PI / 2 },
    { projectileId: "50bmg", x: 3, y: -3, speed: 456, angle: -Math.PI / 2 },
  ],
};

/** Where the n-th shot at a target starts when that stands in the place of the first. */
function startAt(targetId: string, projectileId: string, n: number) {
  // The default shot is placed for a target at the origin, so the place of the first target, (2,
  // 0.5), is added afterwards. The rotation has to go in before, as the default shot depends on
  // it.
  const { x, y } = defaultShot(getTarget(targetId), getProjectile(projectileId), n, STAGE.targets[0].rotation);
  return { x: x + 2, y: y + 0.5 };
}

test("when a target becomes another one, its shots follow, and none starts in it or misses it", () => {
  const { targets, shots } = replaceTarget(STAGE, 0, "m1a2");
  expect(targets).toEqual([{ ...STAGE.targets[0], targetId: "m1a2" }, STAGE.targets[1]]);
  // The first two shots meet the plate at (2, 0.5). The third flies up from (9, 3) and meets
  // nothing, so it counts as a shot at the first target. The fourth flies down onto the second
  // target.
  const [level, above, aside, other] = shots;
  // A level shot is built anew from the default one and keeps only its projectile and speed: the
  // yaw, spin and lock set by hand are gone.
  expect(level).toEqual({ projectileId: "9mm_fmj", ...startAt("m1a2", "9mm_fmj", 0), speed: 123, angle: 0 });
  expect(above.x).toBeCloseTo(2);
  expect(above.angle).toBe(STAGE.shots[1].angle);
  expect(above.y).toBeGreaterThan(targetWorldBounds(targets[0])[3]);
  // This shot would miss the new target too, so it turns towards it but stays where it was.
  const { angle } = aimShot({ targets: [targets[0]] }, getProjectile("50bmg"), aside.x, aside.y);
  expect(aside).toEqual({ ...STAGE.shots[2], angle });
  // The very same object comes back for a shot at another target, not an equal copy.
  expect(other).toBe(STAGE.shots[3]);
});

test("another projectile flies at its own speed; it starts elsewhere only where it flies level from the left", () => {
  const { defaultSpeed } = getProjectile("apfsds_120");
  const replaced = (index: number, targets = STAGE.targets) =>
    replaceProjectile({ ...STAGE, targets }, index, "apfsds_120").shots[index];
  const [level, steep] = STAGE.shots.map((shot) => ({ ...shot, projectileId: "apfsds_120", speed: defaultSpeed }));
  expect(replaced(0)).toEqual({ ...level, x: startAt("steel6", "apfsds_120", 0).x });
  // Without a target there is nothing to keep a distance from, so even the level shot stays where
  // it is.
  expect(replaced(0, [])).toEqual(level);
  expect(replaced(1)).toEqual(steep);
});

test("a new shot joins the others before the first target; without one it starts left of the middle", () => {
  const { defaultSpeed } = getProjectile("50bmg");
  // The stage holds four shots, so the new one takes number 4, counted from 0.
  expect(newShot(STAGE, "50bmg").placement).toMatchObject(startAt("steel6", "50bmg", 4));
  expect(newShot({ ...STAGE, targets: [] }, "50bmg").placement).toEqual({
    projectileId: "50bmg",
    x: -0.2,
    y: 0,
    speed: defaultSpeed,
    angle: 0,
  });
});

test("a copy stands beside what it is a copy of, unless that has gone", () => {
  const [target] = STAGE.targets;
  const [level, down] = STAGE.shots;
  const copies = (stage: Composition) => [
    copyItem(stage, { kind: "target", placement: target }).placement,
    copyItem(stage, { kind: "shot", placement: level }).placement,
    copyItem(stage, { kind: "shot", placement: down }).placement,
  ];
  expect(copies({ ...STAGE, targets: [], shots: [] })).toEqual([target, level, down]);
  const [copiedTarget, copiedLevel, copiedDown] = copies(STAGE);
  expect(copiedTarget).toEqual({ ...target, x: expect.any(Number) });
  expect(targetWorldBounds(copiedTarget as typeof target)[0]).toBeGreaterThan(targetWorldBounds(STAGE.targets[1])[2]);
  // One step aside is enough: it is 1.5 calibres long, and a place counts as free from one calibre
  // on.
  expect(copiedLevel).toEqual({ ...level, y: level.y + 1.5 * getProjectile("9mm_fmj").params.caliber });
  // A step aside is square to the flight. For a shot straight down it leads along x, and y moves
  // by no more than a rounding error.
  expect(copiedDown.y).toBeCloseTo(down.y);
  expect(copiedDown.x).toBeGreaterThan(down.x + 0.0127);
});
