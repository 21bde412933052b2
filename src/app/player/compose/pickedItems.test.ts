import { expect, test } from "vitest";
import { defaultShot } from "../../../content/placement";
import { getProjectile } from "../../../content/projectiles/registry";
import type { Composition } from "../../../content/sceneTypes";
import { getTarget } from "../../../content/targets/registry";
import { newShot, replaceProjectile, replaceTarget } from "./pickedItems";

/** The plate has been moved, and the shots have been set by hand. */
const STAGE: Composition = {
  quality: "low",
  seed: 1,
  gravity: false,
  targets: [
    { targetId: "steel6", x: 2, y: 0.5, rotation: 0.3 },
    { targetId: "steel6", x: 3, y: 0, rotation: 0 },
  ],
  shots: [
    { projectileId: "9mm_fmj", x: -5, y: 1, speed: 123, angle: 0.1, yaw: 0.2, spin: 9, locked: true },
    { projectileId: "50bmg", x: -5, y: 1, speed: 456, angle: 0 },
  ],
};

/** Where the n-th shot at a target starts when that stands at (2, 0.5). */
function startAt(targetId: string, projectileId: string, n: number) {
  const { x, y } = defaultShot(getTarget(targetId), getProjectile(projectileId), n);
  return { x: x + 2, y: y + 0.5 };
}

test("shots follow when the first target becomes another one, as fast as before and in the same direction", () => {
  const { targets, shots } = replaceTarget(STAGE, 0, "rha25");
  expect(targets).toEqual([{ ...STAGE.targets[0], targetId: "rha25" }, STAGE.targets[1]]);
  expect(shots).toEqual([
    { projectileId: "9mm_fmj", ...startAt("rha25", "9mm_fmj", 0), speed: 123, angle: 0.1 },
    { projectileId: "50bmg", ...startAt("rha25", "50bmg", 1), speed: 456, angle: 0 },
  ]);
  expect(replaceTarget(STAGE, 1, "rha25").shots).toBe(STAGE.shots);
});

test("another projectile starts before the first target, at its own speed", () => {
  const { defaultSpeed } = getProjectile("50bmg");
  const { x } = startAt("steel6", "50bmg", 0);
  const replaced = { ...STAGE.shots[0], projectileId: "50bmg", speed: defaultSpeed };
  expect(replaceProjectile(STAGE, 0, "50bmg").shots[0]).toEqual({ ...replaced, x });
  expect(replaceProjectile({ ...STAGE, targets: [] }, 0, "50bmg").shots[0]).toEqual(replaced);
});

test("a new shot joins the others before the first target; without one it starts left of the middle", () => {
  const { defaultSpeed } = getProjectile("50bmg");
  expect(newShot(STAGE, "50bmg").placement).toMatchObject(startAt("steel6", "50bmg", 2));
  expect(newShot({ ...STAGE, targets: [] }, "50bmg").placement).toEqual({
    projectileId: "50bmg",
    x: -0.2,
    y: 0,
    speed: defaultSpeed,
    angle: 0,
  });
});
