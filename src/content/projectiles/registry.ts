// Every projectile by its id: the built-in ones, and those that the user drew or imported.
import { PROJECTILES } from "./catalogue";
import { jetDef, type ProjectileDef } from "./model";

const PROJECTILES_BY_ID: ReadonlyMap<string, ProjectileDef> = new Map(PROJECTILES.map((def) => [def.id, def]));
const USER_PROJECTILES = new Map<string, ProjectileDef>();

/** Adds a projectile, or replaces the user's one with the same id in its place. */
export function registerUserProjectile(def: ProjectileDef): void {
  USER_PROJECTILES.set(def.id, def);
}

export function unregisterUserProjectile(id: string): void {
  USER_PROJECTILES.delete(id);
}

export function listUserProjectiles(): ProjectileDef[] {
  return [...USER_PROJECTILES.values()].filter(({ unlisted }) => !unlisted);
}

/** The built-in projectiles, then the user's. */
export function allProjectiles(): ProjectileDef[] {
  return [...PROJECTILES, ...listUserProjectiles()];
}

/** The user's projectile with this id, or else the built-in one. */
export function getProjectile(id: string): ProjectileDef {
  const def = USER_PROJECTILES.get(id) ?? PROJECTILES_BY_ID.get(id);
  if (!def) throw new Error(`Unknown projectile: ${id}`);
  return def;
}

export function isBuiltinProjectile(id: string): boolean {
  return PROJECTILES_BY_ID.has(id);
}

/** The jet of a liner cone of this diameter: it takes identity, speed and texts from `base`. */
export function makeJetProjectile(
  coneDiameter: number,
  base: ProjectileDef | null = null,
  metal = "copper",
): ProjectileDef {
  const { id, name, defaultSpeed, description, tags } = base ?? getProjectile("heat_jet");
  const def = jetDef(id, name, coneDiameter, defaultSpeed, { description, tags });
  return metal === "copper" ? def : { ...def, params: { ...def.params, core: metal } };
}
