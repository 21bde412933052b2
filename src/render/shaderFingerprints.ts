// Tells which shaders a crash was seen with: once they change, the program gets another chance.
import type { GuardedProgram, PerProgram } from "./gpu/guardLevels";
import { ACCRETION_SHADERS } from "./shaders/accretion";
import { BEAM_SHADERS } from "./shaders/beam";
import type { ShaderPair, ShaderProgramTable } from "./shaders/common";
import { BLOOM_SHADERS, COMPOSITE_SHADERS, WAVE_SHADERS } from "./shaders/composite";
import { ELECTRIC_SHADERS } from "./shaders/electric";
import { EXOTIC_SHADERS } from "./shaders/exotic";
import { FIREBALL_SHADERS } from "./shaders/fireball";
import { FLASH_SHADERS } from "./shaders/flash";
import { GAS_FIRE_SHADERS } from "./shaders/gasFire";
import { NEUTRON_SHADERS } from "./shaders/neutron";
import { PARTICLE_SHADERS } from "./shaders/particle";
import { PLASMA_SHADERS } from "./shaders/plasma";
import { SMOKE_SHADERS } from "./shaders/smoke";
import { TRAIL_SHADERS } from "./shaders/trail";

/**
 * Either shape works for hashing, since the table is only ever turned into JSON.
 */
type ShaderTable = ShaderProgramTable | ShaderPair;

/** All sources of each guarded program. */
const SHADER_TABLES: Record<GuardedProgram, ShaderTable | readonly ShaderTable[]> = {
  particle: PARTICLE_SHADERS,
  copy: BLOOM_SHADERS.copy,
  blur: BLOOM_SHADERS.blur,
  comp: [COMPOSITE_SHADERS, GAS_FIRE_SHADERS],
  neutron: NEUTRON_SHADERS,
  electric: ELECTRIC_SHADERS,
  fireball: FIREBALL_SHADERS,
  flash: FLASH_SHADERS,
  plasma: PLASMA_SHADERS,
  exotic: EXOTIC_SHADERS,
  accretion: ACCRETION_SHADERS,
  beam: BEAM_SHADERS,
  smoke: SMOKE_SHADERS,
  trail: TRAIL_SHADERS,
  wave: WAVE_SHADERS,
};

/** The 32-bit FNV-1a hash of the text's character codes. */
export function fnv1aHex(text: string): string {
  let hash = 2166136261;
  // The xor comes before the multiplication, which is what sets 1a apart from plain FNV-1.
  // `Math.imul` keeps the low 32 bits of the product, where `*` could pass 2^53 and lose them.
  for (let k = 0; k < text.length; k++) hash = Math.imul(hash ^ text.charCodeAt(k), 16777619);
  // The hash may be negative as a signed integer, and would print with a minus sign without the
  // unsigned shift.
  return (hash >>> 0).toString(16);
}

/**
 * One hash for each guarded program, over names and sources alike: an edit to any of its variants
 * changes it. For `comp`, an edit to either of its two tables does.
 */
export function shaderFingerprints(): PerProgram<string> {
  return Object.fromEntries(
    Object.entries(SHADER_TABLES).map(([name, table]) => [name, fnv1aHex(JSON.stringify(table))]),
  );
}
