// What becomes of a composition when an item is picked from the catalogue for it.
import { defaultShot, placeNewTarget } from "../../../content/placement";
import type { ProjectileDef } from "../../../content/projectiles/model";
import { getProjectile } from "../../../content/projectiles/registry";
import type { Composition, ShotPlacement, TargetPlacement } from "../../../content/sceneTypes";
import { getTarget } from "../../../content/targets/registry";
import { changeShot, changeTarget, type StageItem } from "../stage/compositionEdits";

/** The n-th shot at a target, wherever that stands. */
export function shotAt({ targetId, x, y }: TargetPlacement, projectile: ProjectileDef, n = 0): ShotPlacement {
  const shot = defaultShot(getTarget(targetId), projectile, n);
  return { ...shot, x: shot.x + x, y: shot.y + y };
}

/** The same shots at another target: as fast as before, and in the same direction. */
export function shotsAt(target: TargetPlacement, shots: readonly ShotPlacement[]): ShotPlacement[] {
  return shots.map(({ projectileId, speed, angle }, n) => ({
    ...shotAt(target, getProjectile(projectileId), n),
    speed,
    angle,
  }));
}

/** The shots aim at the first target, and follow when it becomes another one. */
export function replaceTarget(composition: Composition, index: number, targetId: string): Composition {
  const replaced = changeTarget(composition, index, { targetId });
  return index === 0 ? { ...replaced, shots: shotsAt(replaced.targets[0], replaced.shots) } : replaced;
}

export function replaceProjectile(composition: Composition, index: number, projectileId: string): Composition {
  const projectile = getProjectile(projectileId);
  const changes = { projectileId, speed: projectile.defaultSpeed };
  const target = composition.targets.at(0);
  return changeShot(composition, index, target ? { ...changes, x: shotAt(target, projectile, index).x } : changes);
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
