// Targets by id: the built-in ones, and beside them the user's own.
import { TARGETS } from "./catalogue";
import type { TargetDef } from "./model";

const TARGETS_BY_ID: ReadonlyMap<string, TargetDef> = new Map(TARGETS.map((def) => [def.id, def]));
const USER_TARGETS = new Map<string, TargetDef>();

/** Adds a target, or replaces the user's one with this id. */
export function registerUserTarget(def: TargetDef): void {
  USER_TARGETS.set(def.id, def);
}

export function unregisterUserTarget(id: string): void {
  USER_TARGETS.delete(id);
}

export function listUserTargets(): TargetDef[] {
  return [...USER_TARGETS.values()].filter(({ unlisted }) => !unlisted);
}

export function allTargets(): TargetDef[] {
  return [...TARGETS, ...listUserTargets()];
}

/** The user's target wins over a built-in one with the same id. */
export function getTarget(id: string): TargetDef {
  const def = USER_TARGETS.get(id) ?? TARGETS_BY_ID.get(id);
  if (!def) throw new Error(`Unknown target: ${id}`);
  return def;
}

export function isBuiltinTarget(id: string): boolean {
  return TARGETS_BY_ID.has(id);
}
