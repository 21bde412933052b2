// The material table. A material's position in it is its id number in every thread, in the state and in pixel sheets,
// so new records go to the end.

import { CIRCUIT_PARTS, MANUAL_SWITCH } from "./electrical";
import { EXPLOSIVES, FUZES, NUCLEAR } from "./energetic";
import { EXOTIC } from "./exotic";
import { LIQUIDS } from "./liquids";
import { isSolid, type Material } from "./material";
import { STRUCTURAL } from "./structural";
import { TISSUES } from "./tissues";

export const MATERIALS: readonly Material[] = [
  ...STRUCTURAL,
  ...TISSUES,
  ...LIQUIDS,
  ...EXPLOSIVES,
  ...NUCLEAR,
  ...CIRCUIT_PARTS,
  ...FUZES,
  MANUAL_SWITCH,
  ...EXOTIC,
];

/** The records as built: tuning writes to `MATERIALS` of its thread, never to these. */
export const FACTORY_MATERIALS: readonly Readonly<Material>[] = structuredClone(MATERIALS);

export const MATERIAL_INDEX: ReadonlyMap<string, number> = new Map(MATERIALS.map(({ id }, index) => [id, index]));

/** 1 for each material index that is solid: only solids bond. */
export const IS_SOLID = Uint8Array.from(MATERIALS, (material) => (isSolid(material) ? 1 : 0));

export function materialIndex(id: string): number {
  const index = MATERIAL_INDEX.get(id);
  if (index === undefined) throw new Error(`Unknown material: ${id}`);
  return index;
}

export function materialById(id: string): Material {
  return MATERIALS[materialIndex(id)];
}
