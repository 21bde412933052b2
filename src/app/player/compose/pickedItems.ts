// What becomes of a composition when an item is picked from the catalogue for it, or copied.

import { aimShot, defaultShot, placeCopy, placeNewTarget, targetWorldBounds } from "../../../content/placement";
import type { ProjectileDef } from "../../../content/projectiles/model";
import { getProjectile } from "../../../content/projectiles/registry";
import { getTarget } from "../../../content/targets/registry";
import { degToRad, distance, rotatePoint } from "../../../scene/geometry";
import type { Box, Composition, ShotPlacement, TargetPlacement } from "../../../scene/sceneTypes";
import { changeShot, changeTarget, type StageItem } from "../stage/compositionEdits";

/** The n-th shot at a target, wherever that stands. */
export function shotAt({ targetId, x, y, rotation }: TargetPlacement, projectile: ProjectileDef, n = 0): ShotPlacement {
  const shot = defaultShot(getTarget(targetId), projectile, n, rotation);
  return { ...shot, x: shot.x + x, y: shot.y + y };
}

/** As the form shows its direction. */
function fliesLevel({ angle }: ShotPlacement): boolean {
  return Math.abs(angle) < degToRad(0.5);
}

/** The room of a target as a shot sees it, which starts at the origin and flies along x. */
function roomAhead({ x, y, angle }: ShotPlacement, target: TargetPlacement): Box {
  const [ahead, aside] = rotatePoint(target.x - x, target.y - y, 0, 0, -angle);
  return targetWorldBounds({ ...target, x: ahead, y: aside, rotation: target.rotation - angle });
}

function isMet([, low, far, high]: Box): boolean {
  return far > 0 && low < 0 && high > 0;
}

/** The place of the target that a shot meets first. One that meets none counts as a shot at the first. */
function targetOf({ targets }: Composition, shot: ShotPlacement): number {
  let least = Number.POSITIVE_INFINITY;
  let met = 0;
  for (const [index, target] of targets.entries()) {
    const room = roomAhead(shot, target);
    if (!isMet(room) || room[0] >= least) continue;
    least = room[0];
    met = index;
  }
  return met;
}

/**
 * The n-th shot at another target, as fast as before. One that flies level from the left starts right before it. The
 * others are aimed anew where they would miss it, and start further back where they would start in it.
 */
function followTarget(target: TargetPlacement, shot: ShotPlacement, n: number): ShotPlacement {
  const { x, y, speed, angle } = shot;
  const projectile = getProjectile(shot.projectileId);
  if (fliesLevel(shot)) return { ...shotAt(target, projectile, n), speed };
  const room = roomAhead(shot, target);
  if (!isMet(room)) return { ...shot, angle: aimShot({ targets: [target] }, projectile, x, y).angle };
  const [backX, backY] = rotatePoint(Math.max(0, projectile.params.length - room[0]), 0, 0, 0, angle);
  return { ...shot, x: x - backX, y: y - backY };
}

/** The same shots at another target. */
export function shotsAt(target: TargetPlacement, shots: readonly ShotPlacement[]): ShotPlacement[] {
  return shots.map((shot, n) => followTarget(target, shot, n));
}

/** The shots at the target follow when it becomes another one. */
export function replaceTarget(composition: Composition, index: number, targetId: string): Composition {
  const replaced = changeTarget(composition, index, { targetId });
  const shots = composition.shots.map((shot, n) =>
    targetOf(composition, shot) === index ? followTarget(replaced.targets[index], shot, n) : shot,
  );
  return { ...replaced, shots };
}

/** A longer round needs more room before the target than a short one, if it flies level from the left. */
export function replaceProjectile(composition: Composition, index: number, projectileId: string): Composition {
  const projectile = getProjectile(projectileId);
  const changes = { projectileId, speed: projectile.defaultSpeed };
  const shot = composition.shots[index];
  const target = composition.targets.at(targetOf(composition, shot));
  const moves = target && fliesLevel(shot);
  return changeShot(composition, index, moves ? { ...changes, x: shotAt(target, projectile, index).x } : changes);
}

export function newTarget(composition: Composition, targetId: string): StageItem {
  return { kind: "target", placement: placeNewTarget(composition, getTarget(targetId)) };
}

export function newShot({ targets, shots }: Composition, projectileId: string): StageItem {
  const projectile = getProjectile(projectileId);
  const { params, defaultSpeed } = projectile;
  const placement = targets[0]
    ? shotAt(targets[0], projectile, shots.length)
    : { projectileId, x: -Math.max(2 * params.length, 0.2), y: 0, speed: defaultSpeed, angle: 0 };
  return { kind: "shot", placement };
}

type Place = Pick<ShotPlacement, "x" | "y">;

function isTaken({ x, y }: Place, items: readonly Place[], room: number): boolean {
  return items.some((item) => distance([item.x, item.y], [x, y]) < room);
}

/** A copy of an item. Where that still has its place the copy stands beside it: two in one would burst apart. */
export function copyItem(composition: Composition, item: StageItem): StageItem {
  const { targets, shots } = composition;
  if (item.kind === "target") {
    return isTaken(item.placement, targets, 1e-3)
      ? { ...item, placement: placeCopy(composition, item.placement) }
      : item;
  }
  let { placement } = item;
  const { caliber } = getProjectile(placement.projectileId).params;
  const [asideX, asideY] = rotatePoint(0, 1.5 * caliber, 0, 0, placement.angle);
  while (isTaken(placement, shots, caliber)) {
    placement = { ...placement, x: placement.x + asideX, y: placement.y + asideY };
  }
  return { ...item, placement };
}
