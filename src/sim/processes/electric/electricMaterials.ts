// What the circuits ask of materials, by material index.
import { PARTICLE_FLAGS } from "../../state/codes";
import { CIRCUIT_ROLE, circuitRole, DEVICE_KIND, DEVICE_KIND_BY_MATERIAL } from "../../state/materials/electricKinds";
import { MATERIALS } from "../../state/materials/materials";
import { onTuningChange } from "../../state/tuning/liveTuning";

/** J/(m³·K) */
export const VOLUMETRIC_HEAT_CAPACITY = new Float64Array(MATERIALS.length);
/** Field that air holds, V/m. */
export const AIR_BREAKDOWN = 3e6;
/** Field that the material holds before an arc gets through, V/m. */
export const DIELECTRIC_STRENGTH = new Float64Array(MATERIALS.length);

export const IS_LIQUID = Uint8Array.from(MATERIALS, ({ phase }) => (phase === "liquid" ? 1 : 0));
export const IS_FLAMMABLE = Uint8Array.from(MATERIALS, ({ flammable }) => (flammable ? 1 : 0));

/** How an arc strikes a material: as bare metal, or only where a wire has lost its insulation. */
export const ARC_CLASS = { NONE: 0, BARE: 1, WIRE: 2 } as const;

export const ARC_CLASS_BY_MATERIAL = Uint8Array.from(DEVICE_KIND_BY_MATERIAL, (kind) => {
  if (kind === DEVICE_KIND.WIRE) return ARC_CLASS.WIRE;
  if (kind === DEVICE_KIND.METAL || kind === DEVICE_KIND.TERMINAL || kind === DEVICE_KIND.FUSE) return ARC_CLASS.BARE;
  const role = circuitRole(kind);
  return role === CIRCUIT_ROLE.SOURCE || role === CIRCUIT_ROLE.SINK ? ARC_CLASS.BARE : ARC_CLASS.NONE;
});

const WIRE_DIELECTRIC = 3e7;
const SOLID_DIELECTRIC = 1e7;

function readTunedValues(): void {
  for (const [index, { density, specificHeat, electric }] of MATERIALS.entries()) {
    VOLUMETRIC_HEAT_CAPACITY[index] = density * specificHeat;
    const usual = electric?.kind === "wire" ? WIRE_DIELECTRIC : SOLID_DIELECTRIC;
    DIELECTRIC_STRENGTH[index] = electric?.dielectric ?? usual;
  }
}
readTunedValues();
onTuningChange(readTunedValues);

/** Live matter of these flags carries current; metal that has melted away does not. */
export function conducts(flags: number, material: number): boolean {
  if ((flags & PARTICLE_FLAGS.ALIVE) === 0) return false;
  return (flags & PARTICLE_FLAGS.LIQUID) === 0 || IS_LIQUID[material] === 1;
}
