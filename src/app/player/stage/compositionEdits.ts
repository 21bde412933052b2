// What the user does to a composition on the stage. Every edit gives a new composition and leaves the old one as it is.
import { getProjectile } from "../../../content/projectiles/registry";
import { getTarget } from "../../../content/targets/registry";
import type { Composition, ShotPlacement, TargetPlacement } from "../../../scene/sceneTypes";

/** What the user can add; duplicates and pasted items may go beyond. */
export const MAX_SHOTS = 8;
export const MAX_TARGETS = 12;

export type ItemKind = "shot" | "target";

/** A placed item by its place in its list. */
export interface ItemRef {
  readonly kind: ItemKind;
  readonly index: number;
}

/** A placed item by itself. */
export type StageItem =
  | { readonly kind: "shot"; readonly placement: ShotPlacement }
  | { readonly kind: "target"; readonly placement: TargetPlacement };

function resolves(find: (id: string) => unknown, id: string): boolean {
  try {
    find(id);
    return true;
  } catch {
    return false;
  }
}

/** Without the items whose definition is gone; the same object when there are none. */
export function dropUnknownItems(composition: Composition): Composition {
  const targets = composition.targets.filter(({ targetId }) => resolves(getTarget, targetId));
  const shots = composition.shots.filter(({ projectileId }) => resolves(getProjectile, projectileId));
  const allKnown = targets.length === composition.targets.length && shots.length === composition.shots.length;
  return allKnown ? composition : { ...composition, targets, shots };
}

/** What the items are, in their order. All must be known. */
export function placedDesigns({ targets, shots }: Composition): readonly object[] {
  return [
    ...targets.map(({ targetId }) => getTarget(targetId)),
    ...shots.map(({ projectileId }) => getProjectile(projectileId)),
  ];
}

export function findItem({ shots, targets }: Composition, kind: ItemKind, index: number): StageItem | null {
  if (kind === "shot") return index in shots ? { kind, placement: shots[index] } : null;
  return index in targets ? { kind, placement: targets[index] } : null;
}

function withoutLock<Placement extends { readonly locked?: boolean }>(placement: Placement): Omit<Placement, "locked"> {
  const { locked: _, ...free } = placement;
  return free;
}

/** The new item is the last of its list, and free to be dragged even when it is the copy of a locked one. */
export function withItem(composition: Composition, { kind, placement }: StageItem): Composition {
  return kind === "shot"
    ? { ...composition, shots: [...composition.shots, withoutLock(placement)] }
    : { ...composition, targets: [...composition.targets, withoutLock(placement)] };
}

export function withoutItem(composition: Composition, kind: ItemKind, index: number): Composition {
  return kind === "shot"
    ? { ...composition, shots: composition.shots.filter((_, i) => i !== index) }
    : { ...composition, targets: composition.targets.filter((_, i) => i !== index) };
}

export function changeShot(composition: Composition, index: number, changes: Partial<ShotPlacement>): Composition {
  const shots = composition.shots.map((shot, i) => (i === index ? { ...shot, ...changes } : shot));
  return { ...composition, shots };
}

export function changeTarget(composition: Composition, index: number, changes: Partial<TargetPlacement>): Composition {
  const targets = composition.targets.map((target, i) => (i === index ? { ...target, ...changes } : target));
  return { ...composition, targets };
}

/** A locked item can be selected, but not dragged. */
export function isLocked(composition: Composition, kind: ItemKind, index: number): boolean {
  return findItem(composition, kind, index)?.placement.locked === true;
}

export function toggleLock(composition: Composition, kind: ItemKind, index: number): Composition {
  const item = findItem(composition, kind, index);
  if (!item) return composition;
  const locked = !item.placement.locked;
  return kind === "shot" ? changeShot(composition, index, { locked }) : changeTarget(composition, index, { locked });
}

/** Whether the same targets stand on both stages, in whatever places. */
export function sameTargets({ targets: a }: Composition, { targets: b }: Composition): boolean {
  return a.length === b.length && a.every(({ targetId }, i) => targetId === b[i].targetId);
}

/** Absent fields equal empty ones; lists and records must be the same objects. */
function sameIgnoringLock(a: object, b: object): boolean {
  const fields = new Set([...Object.keys(a), ...Object.keys(b)]);
  fields.delete("locked");
  return [...fields].every((field) => Reflect.get(a, field) === Reflect.get(b, field));
}

function sameItems(a: readonly object[], b: readonly object[]): boolean {
  return a.length === b.length && a.every((item, i) => sameIgnoringLock(item, b[i]));
}

/** Whether two compositions differ in their locks at most, so that a run of one is a run of the other. */
export function sameComposition(a: Composition, b: Composition): boolean {
  if (a === b) return true;
  const { shots: shotsA, targets: targetsA, ...restA } = a;
  const { shots: shotsB, targets: targetsB, ...restB } = b;
  return sameIgnoringLock(restA, restB) && sameItems(shotsA, shotsB) && sameItems(targetsA, targetsB);
}
