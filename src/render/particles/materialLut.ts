// Two small pictures in which the particle program looks up how a material looks and how heat glows.
import { electricClassOf } from "../../sim/state/materials/electricKinds";
import type { Material } from "../../sim/state/materials/material";
import { MATERIALS } from "../../sim/state/materials/materials";

/** Material ids in a render record; each has a column of the material picture. */
export const LUT_WIDTH = 256;

/** Materials that shimmer, glitter or smoke, with the number by which the particle program knows them. */
const FINISH_INDEX: ReadonlyMap<string, number> = new Map([
  ["gold", 1],
  ["diamond", 2],
  ["napalm", 3],
  ["varnium", 4],
  ["kinetium", 5],
  ["bedrock", 6],
  ["aegis_metal", 7],
]);
const NO_FINISH = 255;

function hasFinish(material: number): boolean {
  return FINISH_INDEX.has(MATERIALS[material]?.id ?? "");
}

/** Whether a scene of these materials needs the animated finishes; an unknown scene does. */
export function needsFxVariant(materials: readonly number[] | null): boolean {
  return materials === null || materials.some(hasFinish);
}

/** How the particle program tells what a reacting particle does. */
const REACTION = { NONE: 0, DETONATES: 1, BURNS: 2 } as const;

function reactionOf({ energetic }: Material): number {
  if (!energetic) return REACTION.NONE;
  return energetic.mode === "detonate" ? REACTION.DETONATES : REACTION.BURNS;
}

/** Row 0: colour and opacity. Row 1: grain, electric class, reaction and finish. Ids without a material are magenta. */
export function materialLutBytes(): Uint8Array {
  const bytes = new Uint8Array(2 * LUT_WIDTH * 4);
  for (let id = 0; id < LUT_WIDTH; id++) {
    const material = MATERIALS[id];
    const look = material ? [...material.color, Math.round(255 * material.alpha)] : [255, 0, 255, 255];
    const traits = material
      ? [
          Math.round(255 * Math.min(1, material.variation)),
          electricClassOf(material),
          reactionOf(material),
          FINISH_INDEX.get(material.id) ?? NO_FINISH,
        ]
      : [0, 0, 0, NO_FINISH];
    bytes.set(look, 4 * id);
    bytes.set(traits, 4 * (LUT_WIDTH + id));
  }
  return bytes;
}

/** The temperatures in K at which matter begins to glow and at which it is white. */
export const HEAT_LUT_RANGE = [523.15, 3473.15] as const;

/** Colour of glowing matter by temperature in K. */
const INCANDESCENCE = [
  [523.15, 70, 10, 4],
  [573.15, 110, 16, 6],
  [673.15, 160, 26, 8],
  [773.15, 200, 40, 10],
  [873.15, 228, 58, 12],
  [973.15, 244, 82, 14],
  [1073.15, 255, 106, 18],
  [1173.15, 255, 134, 28],
  [1273.15, 255, 158, 44],
  [1423.15, 255, 182, 70],
  [1573.15, 255, 203, 104],
  [1773.15, 255, 222, 148],
  [2023.15, 255, 236, 190],
  [2373.15, 255, 246, 224],
  [2873.15, 255, 252, 242],
  [3473.15, 255, 255, 255],
] as const;

/** One row that runs evenly over the temperatures of `HEAT_LUT_RANGE`. */
export function heatLutBytes(): Uint8Array {
  const [coldest, hottest] = HEAT_LUT_RANGE;
  const bytes = new Uint8Array(LUT_WIDTH * 4);
  for (let i = 0; i < LUT_WIDTH; i++) {
    const kelvin = coldest + (i / (LUT_WIDTH - 1)) * (hottest - coldest);
    // The last texel's temperature may come out a rounding error above the last point.
    const found = INCANDESCENCE.findIndex(([upper], k) => k > 0 && kelvin <= upper);
    const k = found < 0 ? INCANDESCENCE.length - 1 : found;
    const below = INCANDESCENCE[k - 1];
    const above = INCANDESCENCE[k];
    const share = Math.min(1, (kelvin - below[0]) / (above[0] - below[0]));
    for (let channel = 1; channel <= 3; channel++) {
      bytes[4 * i + channel - 1] = Math.round(below[channel] + share * (above[channel] - below[channel]));
    }
    bytes[4 * i + 3] = 255;
  }
  return bytes;
}
