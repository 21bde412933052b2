// Tells which shaders a crash was seen with: once they change, the program gets another chance.
import type { PerProgram } from "./guardLevels";
import type { ShaderPair, ShaderProgramTable } from "./shaders/common";
import { PARTICLE_SHADERS } from "./shaders/particle";

/** All sources of each guarded program: every layer's shaders have a row here. */
const SHADER_TABLES: PerProgram<ShaderProgramTable | ShaderPair> = {
  particle: PARTICLE_SHADERS,
};

/** The 32-bit FNV-1a hash of the text's character codes. */
export function fnv1aHex(text: string): string {
  let hash = 2166136261;
  for (let k = 0; k < text.length; k++) hash = Math.imul(hash ^ text.charCodeAt(k), 16777619);
  return (hash >>> 0).toString(16);
}

export function shaderFingerprints(): PerProgram<string> {
  return Object.fromEntries(
    Object.entries(SHADER_TABLES).map(([name, table]) => [name, fnv1aHex(JSON.stringify(table))]),
  );
}
