// The light of every cell of an energy plan at a moment, as pixels: the glow, its tint, and scorched cells.
import { clamp, smoothstep } from "../../numbers";
import { REACTION } from "./energyParts";
import { CELL_CLASS, CELL_FLAG, DEVICE_STATE, type EnergyDevice, type EnergyMap } from "./energyRecords";

/** Red, green and blue from 0 to 1. */
export type GlowColour = readonly [red: number, green: number, blue: number];

export const GLOW_COLOURS = {
  live: [0.3, 1, 0.82],
  pulse: [0.85, 1, 0.95],
  armed: [1, 0.72, 0.26],
  spark: [1, 0.94, 0.72],
  delay: [1, 0.52, 0.12],
  highVoltage: [0.62, 0.5, 1],
  highVoltageCore: [0.88, 0.84, 1],
  lamp: [1, 0.88, 0.62],
  heat: [1, 0.38, 0.08],
  fire: [1, 0.2, 0.12],
  flash: [1, 0.96, 0.84],
  radio: [0.45, 1, 0.75],
  magnet: [0.78, 0.56, 1],
  short: [1, 0.6, 0.16],
  flame: [1, 0.4, 0.07],
} as const satisfies Record<string, GlowColour>;

const {
  live,
  pulse,
  armed,
  spark,
  delay,
  highVoltage,
  highVoltageCore,
  lamp,
  heat,
  fire,
  flash,
  radio,
  magnet,
  short,
  flame,
} = GLOW_COLOURS;

/** Newly powered cells light up for so long, ms. */
const FRESH_TIME = 240;

/** The moment that is drawn. */
export interface PlanMoment {
  /** Runs on for ever, s. */
  readonly T: number;
  /** Time of the plan, negative before it begins, s. */
  readonly P: number;
  /** Fades from 1 to 0 at the end of each loop. */
  readonly F: number;
}

/** Pixel views of the three layers; rows count from the top. */
export interface GlowLayers {
  readonly glow: Uint32Array;
  readonly tint: Uint32Array;
  readonly scorch: Uint32Array;
}

/** The light of the cell at hand. */
const sum = new Float64Array(3);

function addGlow(colour: GlowColour, weight: number): void {
  sum[0] += colour[0] * weight;
  sum[1] += colour[1] * weight;
  sum[2] += colour[2] * weight;
}

/** A colour as the 32-bit views of images hold it, its parts from 0 to 255. */
export function pixel(red: number, green: number, blue: number, alpha: number): number {
  return red | (green << 8) | (blue << 16) | (alpha << 24);
}

function channel(value: number): number {
  return value >= 1 ? 255 : Math.floor(value * 255);
}

/** A pulse where x is 0, with a tail behind it and the rise of the next one `spacing` away. */
function pulseEnvelope(x: number, spacing: number, tail: number, front: number): number {
  const ahead = (spacing - x) / front;
  return Math.max(Math.exp(-x / tail), Math.exp(-ahead * ahead));
}

function flameFlicker(T: number, col: number, row: number): number {
  return 0.5 + 0.22 * Math.sin(8 * T - 0.9 * row + 0.5 * col) + 0.12 * Math.sin(19 * T - 1.7 * row - 0.8 * col);
}

/** A flash at 0 that starts a little earlier. */
function flashEnvelope(x: number): number {
  if (x < -0.04) return 0;
  return x < 0 ? 1 + x / 0.04 : Math.exp(-x / 0.16);
}

/** The same number in [0, 1) for the same whole numbers. */
function sparkHash(a: number, b: number): number {
  let n = Math.imul(a ^ 1540483477, 668265261) ^ Math.imul(b + 374761393, 2654435761);
  n = Math.imul(n ^ (n >>> 15), 2246822507);
  return ((n ^ (n >>> 13)) >>> 0) / 2 ** 32;
}

/** The pulses that run along wires: about as far apart and as fast on the screen at every zoom. */
interface Waves {
  readonly spacing: number;
  readonly tail: number;
  readonly front: number;
  readonly phase: number;
  /** Short circuits pulse faster. */
  readonly shortPhase: number;
}

function wavesAt(zoom: number, T: number): Waves {
  const spacing = clamp(56 / zoom, 7, 36);
  const phase = T * clamp(100 / zoom, 5, 34);
  return {
    spacing,
    tail: Math.max(1.5, 0.3 * spacing),
    front: Math.max(0.9, 0.08 * spacing),
    phase,
    shortPhase: 2.6 * phase,
  };
}

function waveAt({ spacing, tail, front, phase, shortPhase }: Waves, isShort: boolean, at: number): number {
  const x = ((isShort ? shortPhase : phase) - at) % spacing;
  return pulseEnvelope(x < 0 ? x + spacing : x, spacing, tail, front);
}

/**
 * Paints all records of a plan into cleared layers, each at its pixel of `pix`. `fresh` tells from which clock time (ms)
 * newly powered cells are shown, 0 for others. Returns whether a cell was scorched.
 */
export function paintGlow(
  map: EnergyMap,
  layers: GlowLayers,
  pix: Int32Array,
  fresh: Float64Array | null,
  zoom: number,
  moment: PlanMoment,
  now: number,
): boolean {
  const { cells } = map;
  const waves = wavesAt(zoom, moment.T);
  let burning = false;
  for (let record = 0; record < cells.length; record++) {
    const shownFrom = fresh !== null && now > 0 ? fresh[record] : 0;
    if (now < shownFrom) continue;
    sum[0] = 0;
    sum[1] = 0;
    sum[2] = 0;
    const scorch = addRecord(map, record, waves, moment);
    if (scorch > 0.01) {
      layers.scorch[pix[record]] = pixel(255, 120, 45, Math.floor(Math.min(1, scorch) * 255));
      burning = true;
    }
    if (shownFrom > 0 && now - shownFrom < FRESH_TIME) addGlow(pulse, 0.9 * (1 - (now - shownFrom) / FRESH_TIME));

    const red = sum[0];
    const green = sum[1];
    const blue = sum[2];
    const most = Math.max(red, green, blue);
    if (most <= 0) continue;
    layers.glow[pix[record]] = pixel(channel(red), channel(green), channel(blue), 255);
    const alpha = Math.min(150, Math.floor(400 * most));
    layers.tint[pix[record]] = pixel(channel(red / most), channel(green / most), channel(blue / most), alpha);
  }
  return burning;
}

/** Adds the light of a record; returns how much its cell is scorched. */
function addRecord(map: EnergyMap, record: number, waves: Waves, moment: PlanMoment): number {
  const { T, P, F } = moment;
  const cell = map.cells[record];
  const at = map.at[record];
  const flags = map.flags[record];
  const isShort = (flags & CELL_FLAG.SHORT) !== 0;
  const isBlowing = isShort && (flags & CELL_FLAG.FUSE) !== 0;
  /** Since energy or fire came. */
  const age = P - at;
  switch (map.cls[record]) {
    case CELL_CLASS.ENERGIZED:
      addGlow((flags & CELL_FLAG.HV) !== 0 ? highVoltage : live, 0.13 + 0.05 * Math.sin(1.2 * T - 0.25 * at));
      if (isBlowing) addGlow(short, 0.5 + 0.4 * Math.sin(17 * T));
      return 0;
    case CELL_CLASS.CURRENT:
      addGlow(isShort ? short : live, 0.22);
      addGlow(isShort ? flash : pulse, 0.9 * waveAt(waves, isShort, at));
      if (isBlowing) addGlow(short, 0.5 + 0.4 * Math.sin(17 * T));
      return 0;
    case CELL_CLASS.SOURCE:
      addSource(cell, flags, waves, T);
      return 0;
    case CELL_CLASS.ARMED:
      if (P >= 0) addGlow(spark, 1.1 * flashEnvelope(age));
      addGlow(armed, P >= 0 && age > 0 ? 0.17 * F : 0.07);
      return 0;
    case CELL_CLASS.GATE:
      addGate(map.devices[map.dev[record]], at, moment);
      return 0;
    case CELL_CLASS.DELAY:
      if (P < 0 || age < 0) {
        addGlow(delay, 0.07);
        return 0;
      }
      addGlow(flash, 1.2 * Math.exp(-age / 0.07));
      addGlow(delay, 0.15 * F + 0.85 * Math.exp(-age / 0.3));
      if (age < 0.25 && sparkHash(cell, Math.floor(30 * T)) > 0.8) addGlow(spark, 0.8);
      return 0;
    case CELL_CLASS.PIEZO: {
      const col = cell % map.w;
      const row = Math.floor(cell / map.w);
      addGlow(highVoltage, 0.1 + 0.05 * Math.sin(5 * T + 0.8 * col + 0.6 * row));
      if (P >= 0) addGlow(highVoltageCore, 1.3 * Math.exp(-P / 0.12));
      return 0;
    }
    case CELL_CLASS.LOAD: {
      const device = map.dev[record];
      loadGlow(map.devices[device], cell % map.w, Math.floor(cell / map.w), device, moment);
      return 0;
    }
    case CELL_CLASS.BLAST:
      if (P < 0 || age < 0) return 0;
      if ((flags & CELL_FLAG.DEFLAGRATE) === 0) {
        addGlow(flash, 1.9 * Math.exp(-age / 0.09));
        addGlow(short, 0.5 * Math.exp(-age / 0.45));
      } else {
        addGlow(short, 1.2 * Math.exp(-age / 0.25));
        addGlow(delay, 0.3 * Math.exp(-age / 0.8) * F);
      }
      return 0.75 * Math.exp(-age / 0.6);
    case CELL_CLASS.FLAME: {
      if (P < 0 || age < 0) return 0;
      const burning = smoothstep(age, 0, 0.15) * F;
      addGlow(flash, 0.5 * Math.exp(-age / 0.08));
      addGlow(flame, (0.08 + 0.5 * flameFlicker(T, cell % map.w, Math.floor(cell / map.w))) * burning);
      return 0.85 * burning;
    }
    default:
      return 0;
  }
}

function addSource(cell: number, flags: number, waves: Waves, T: number): void {
  if ((flags & CELL_FLAG.CAPACITOR) !== 0) addGlow(highVoltage, 0.3 + 0.1 * Math.sin(2.2 * T));
  else if ((flags & CELL_FLAG.HV_SOURCE) !== 0) {
    addGlow(highVoltage, 0.24);
    if (sparkHash(cell, Math.floor(14 * T)) > 0.93) addGlow(highVoltageCore, 0.9);
  } else {
    const isShort = (flags & CELL_FLAG.SHORT) !== 0;
    addGlow(live, 0.34 + ((flags & CELL_FLAG.FLOW) !== 0 ? 0.4 * waveAt(waves, isShort, 0) : 0));
    if (isShort) addGlow(short, 0.3 + 0.25 * Math.sin(9 * T));
  }
}

function addGate({ holds, click }: EnergyDevice, at: number, { T, P, F }: PlanMoment): void {
  const hasClicked = P >= 0 && click >= 0 && P >= click;
  const isReached = P >= 0 && P >= at;
  if (holds && !hasClicked) addGlow(armed, 0.2 + 0.18 * (0.5 + 0.5 * Math.sin(3.3 * T)));
  else if (!isReached) addGlow(armed, 0.07);
  if (hasClicked) addGlow(spark, 1.3 * Math.exp(-(P - click) / 0.1));
  if (P < 0 || at === Number.POSITIVE_INFINITY) return;
  addGlow(spark, 0.9 * flashEnvelope(P - at));
  if (P > at) addGlow(armed, 0.3 * F);
}

/** The light of one cell of a load, which is the device number `index`. */
function loadGlow(load: EnergyDevice, col: number, row: number, index: number, moment: PlanMoment): void {
  const { T, P, F } = moment;
  const isNow = load.state === DEVICE_STATE.NOW;
  const since = isNow ? Number.POSITIVE_INFINITY : P >= 0 ? P - load.at : -1;
  const isOn = since >= 0;
  const fade = isNow ? 1 : F;
  switch (load.react) {
    case REACTION.LIGHT:
      if (!isOn) return;
      addGlow(lamp, 0.95 * smoothstep(since, 0, 0.12) * fade * (0.96 + 0.04 * Math.sin(9.7 * T + index)));
      addGlow(flash, 0.8 * Math.exp(-since / 0.1));
      return;
    case REACTION.FLASH:
      if (isOn) addGlow(lamp, 1.6 * Math.exp(-since / 0.15));
      return;
    case REACTION.HEAT:
      if (isOn) addGlow(heat, Math.min(1, since / 0.8) * fade * (0.5 + 0.15 * Math.sin(1.4 * T + index)));
      return;
    case REACTION.MAGNET:
      if (isOn) addGlow(magnet, fade * (0.42 + 0.1 * Math.sin(4 * T)));
      return;
    case REACTION.RADIO:
      if (isOn) addGlow(radio, fade * (0.32 + 0.2 * Math.sin(6 * T)));
      return;
    case REACTION.SHORT:
      if (isOn) addGlow(heat, fade * (0.6 + 0.15 * Math.sin(21 * T) + 0.1 * Math.sin(13.7 * T)));
      return;
    case REACTION.FIRE:
    case REACTION.FLAME:
      firingGlow(load, col, row, moment);
      return;
    default:
      if (isNow) addGlow(live, 0.07);
      else if (isOn) addGlow(pulse, 0.35 * Math.exp(-since / 0.12));
  }
}

/** A detonator or an igniter: it waits, blinks when it has power from the start, and goes off. */
function firingGlow(load: EnergyDevice, col: number, row: number, { T, P, F }: PlanMoment): void {
  const isDetonator = load.react === REACTION.FIRE;
  const isNow = load.state === DEVICE_STATE.NOW;
  const fired = load.fire >= 0 && P >= load.fire ? P - load.fire : -1;
  const beat = (0.5 + 0.5 * Math.sin(16 * T)) ** 2;
  if (isDetonator) {
    if (isNow) addGlow(fire, 0.2 + 0.8 * beat);
    else if (fired < 0) addGlow(fire, 0.08 + 0.05 * Math.sin(2.4 * T));
    if (fired < 0) return;
    addGlow(flash, 1.8 * Math.exp(-fired / 0.1));
    addGlow(short, 0.45 * Math.exp(-fired / 0.4));
  } else if (fired >= 0) {
    addGlow(flame, (0.08 + 0.6 * flameFlicker(T, col, row)) * F);
    addGlow(flash, 1.2 * Math.exp(-fired / 0.1));
  } else if (isNow) addGlow(short, 0.2 + 0.7 * beat);
  else addGlow(delay, 0.08);
}
