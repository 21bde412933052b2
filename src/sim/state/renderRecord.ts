// What the page learns of each particle: the worker packs it; the picture, the pointer's probe and the sound read it.
//
// A record is four 32-bit words, in the order of the particles, dead ones included:
//   0, 1  x and y against the frame's origin, float, m
//   2     the matter word: bits 0–7 material, 8–11 damage × 15, 12–14 bonds, 15 fissioning or reacting, 16–31 kelvin
//   3     the motion word: bits 0–7 flags, 8–15 the particle's seed, 16–23 heading (0 for none), 24–31 speed code
// The particles' vertex shader unpacks the two words in the same way.

export const RECORD_WORDS = 4;
export const RECORD_BYTES = 4 * RECORD_WORDS;
/** Where the two packed words stand in a record. */
export const MATTER_WORD = 2;
export const MOTION_WORD = 3;

/** The records of `count` particles; positions are relative to the origin, m. */
export interface FrameRecords {
  readonly floats: Float32Array;
  readonly words: Uint32Array;
  readonly count: number;
  readonly originX: number;
  readonly originY: number;
}

/** A frame's records, without copying them. */
export function frameRecords(buffer: ArrayBuffer, count: number, originX: number, originY: number): FrameRecords {
  const length = count * RECORD_WORDS;
  const floats = new Float32Array(buffer, 0, length);
  return { floats, words: new Uint32Array(buffer, 0, length), count, originX, originY };
}

/** Speed codes are logarithmic: ⌊63.75 log10(1 + v)⌋. The highest stands for everything above it too. */
export const TOP_SPEED_CODE = 255;

export function packMatter(material: number, harm: number, bonds: number, reacts: number, kelvin: number): number {
  return material | (harm << 8) | ((bonds & 7) << 12) | (reacts << 15) | (kelvin << 16);
}

export function packMotion(flags: number, seed: number, heading: number, speedCode: number): number {
  return flags | (seed << 8) | (heading << 16) | (speedCode << 24);
}

export function recordMaterial(matter: number): number {
  return matter & 255;
}

export function recordBonds(matter: number): number {
  return (matter >>> 12) & 7;
}

export function recordKelvin(matter: number): number {
  return matter >>> 16;
}

export function recordSpeedCode(motion: number): number {
  return motion >>> 24;
}

/** The lowest speed that each code stands for, m/s. */
const CODED_SPEEDS = Float64Array.from(
  { length: TOP_SPEED_CODE + 1 },
  (_, code) => 10 ** ((code * 4) / TOP_SPEED_CODE) - 1,
);

/** The lowest speed that the record's code stands for, m/s. */
export function recordSpeed(motion: number): number {
  return CODED_SPEEDS[recordSpeedCode(motion)];
}

/** No record tells of more, m/s. */
export const TOP_RECORD_SPEED = recordSpeed(TOP_SPEED_CODE << 24);
