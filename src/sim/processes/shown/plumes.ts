// Glowing plumes of the matter that boils away: a few balls of vapour that push the air outwards, cool and fade. They are
// only shown: nothing in the run feels them.
import { SIM_DEFAULTS } from "../../../scene/geometry";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { airEnergy, hotGlowShare, ionisationEnergy, ionisationLevel, plumeGlow } from "./vapour";

const MOST_PLUMES = 40;
const RECORD_SIZE = 16;
/** Vapour this near to a plume joins it, in lattice spacings. */
const JOIN_REACH = 6;
/** Plumes whose centres are nearer than this share of the larger radius become one. */
const MERGE_SHARE = 0.6;
/** Energy that ionises the vapour once, against its specific heat, K. */
const IONISATION_SCALE = 29012.80971854703;

/** kg/m³ and J/(kg·K) */
const AIR_DENSITY = 1.2;
const AIR_HEAT = 718;
const STEFAN_BOLTZMANN = 5.670374e-8;
/** A cooler plume gives no light, and a hotter one no more than at the second temperature, K. */
const LEAST_RADIANT = 1100;
const MOST_RADIANT = 8000;
/** A plume that still expands this fast doesn't fade, m/s. */
const FADE_SPEED = 2000;
const MOST_EXPANSION_STEPS = 64;
const HOTTEST = 1e7;
const BISECTIONS = 14;

/** What never got this hot (K) or this strong (J) isn't shown. */
const SHOWN_HEAT = 2200;
const SHOWN_ENERGY = 40;
/** Frames in which time passes: how long a plume is shown before it fades, and how long it fades. */
const SHOWN_FRAMES = 140;
const FADE_FRAMES = 30;

/** A disc of vapour and the air that it has swallowed, one metre deep. */
interface Plume {
  x: number;
  y: number;
  /** kg of vapour */
  mass: number;
  /** J/K */
  heatCapacity: number;
  /** Energy that ionises all of it once, J. */
  ionisation: number;
  /** Sum of boiling point × mass, K·kg. */
  boiling: number;
  /** J: now, and all that it was ever given. */
  energy: number;
  fed: number;
  /** m, m/s and K */
  r: number;
  u: number;
  T: number;
  peakT: number;
  /** −1 until it fades, then 0 to 1. */
  fade: number;
  red: number;
  green: number;
  blue: number;
  /** 0 to 1 */
  readonly seed: number;
  /** Frames in which it was shown. */
  seen: number;
}

const GLOW = MATERIALS.map(plumeGlow);

export class Plumes {
  /** K */
  ambient: number = SIM_DEFAULTS.ambientTemp;

  private plumes: Plume[] = [];
  /** Plumes made since the run start. */
  private made = 0;

  reset(): void {
    this.plumes = [];
    this.made = 0;
  }

  /** Takes the vapour of a heat pass: particle, joules, x and y velocity of each. */
  feed(state: SimState, vapour: readonly number[], h: number): void {
    const { posX, posY, mass, invHeatCap, matId, matTb } = state;
    for (let at = 0; at + 4 <= vapour.length; at += 4) {
      const i = vapour[at];
      const joules = vapour[at + 1];
      if (!(joules > 0 && mass[i] > 0 && invHeatCap[i] > 0)) continue;
      const boilingPoint = matTb[matId[i]];
      const plume = this.plumeAt(posX[i], posY[i], boilingPoint, h);
      if (!plume) continue;
      const heatCapacity = 1 / invHeatCap[i];
      const [red, green, blue] = GLOW[matId[i]];
      tint(plume, red, green, blue, mass[i]);
      plume.mass += mass[i];
      plume.heatCapacity += heatCapacity / 2;
      plume.ionisation += IONISATION_SCALE * heatCapacity;
      plume.boiling += boilingPoint * mass[i];
      plume.energy += joules;
      plume.fed += joules;
    }
  }

  /** The plume that vapour at a point joins: one near it, a new one, or the nearest when there are too many. */
  private plumeAt(x: number, y: number, boilingPoint: number, h: number): Plume | null {
    let nearest: Plume | null = null;
    let least = Number.POSITIVE_INFINITY;
    let near: Plume | null = null;
    let leastNear = Number.POSITIVE_INFINITY;
    for (const plume of this.plumes) {
      if (plume.fade >= 0) continue;
      const away = distance(plume, x, y);
      if (away < least) {
        least = away;
        nearest = plume;
      }
      if (away < leastNear && away < Math.max(plume.r, JOIN_REACH * h)) {
        leastNear = away;
        near = plume;
      }
    }
    if (near) return near;
    if (this.plumes.length >= MOST_PLUMES) return nearest;
    const plume = newPlume(x, y, 0.6 * h, boilingPoint, (this.made++ * 0.618034) % 1);
    this.plumes.push(plume);
    return plume;
  }

  step(dt: number): void {
    if (this.plumes.length === 0 || !(dt > 0)) return;
    this.merge();
    for (const plume of this.plumes) {
      if (plume.fade >= 0) continue;
      expand(plume, dt);
      const moving = 0.5 * (0.5 * plume.mass + airMass(plume.r)) * plume.u * plume.u;
      plume.T = temperatureOf(plume, Math.max(0, plume.energy - moving), this.ambient);
      plume.peakT = Math.max(plume.peakT, plume.T);
      if (plume.T < plume.boiling / plume.mass && plume.u < FADE_SPEED) plume.fade = 0;
    }
    this.plumes = this.plumes.filter(
      (plume) => !(plume.fade >= 0 && !isShown(plume)) && !(shellOpacity(plume) < 0.01 && hotGlowShare(plume.T) === 0),
    );
  }

  /** Makes one plume of those that overlap. */
  private merge(): void {
    const { plumes } = this;
    for (const [index, plume] of plumes.entries()) {
      if (plume.fade >= 0 || plume.mass === 0) continue;
      for (let at = index + 1; at < plumes.length; at++) {
        const other = plumes[at];
        if (other.fade >= 0 || other.mass === 0) continue;
        if (distance(plume, other.x, other.y) <= MERGE_SHARE * Math.max(plume.r, other.r)) swallow(plume, other);
      }
    }
    this.plumes = plumes.filter(({ mass }) => mass > 0);
  }

  /** Sixteen numbers for each plume, null when there is none to see. Plumes age in frames in which time has passed. */
  frame(originX: number, originY: number, advanced: boolean): Float32Array | null {
    if (advanced) this.age();
    const shown = this.plumes.filter(isShown);
    if (shown.length === 0) return null;
    const x0 = Number.isFinite(originX) ? originX : 0;
    const y0 = Number.isFinite(originY) ? originY : 0;
    const records = new Float32Array(RECORD_SIZE * shown.length);
    for (const [index, plume] of shown.entries()) {
      const temperature = shownTemperature(plume);
      const alpha = plume.fade < 0 ? 1 : 1 - plume.fade;
      const opacity = Math.min(shellOpacity(plume), Math.max(discOpacity(plume), 0.35));
      const air = airMass(plume.r);
      const at = RECORD_SIZE * index;
      records[at] = plume.x - x0;
      records[at + 1] = plume.y - y0;
      records[at + 2] = shownRadius(plume);
      records[at + 3] = temperature;
      records[at + 4] = ionisationLevel(temperature);
      records[at + 5] = alpha;
      records[at + 6] = plume.u;
      records[at + 7] = plume.seed;
      records[at + 8] = plume.red;
      records[at + 9] = plume.green;
      records[at + 10] = plume.blue;
      records[at + 11] = opacity * Math.exp(-plume.seen / 200) * alpha * alpha;
      records[at + 15] = air / (air + plume.mass);
    }
    return records;
  }

  private age(): void {
    for (const plume of this.plumes) {
      plume.seen++;
      if (plume.fade < 0 && plume.seen >= SHOWN_FRAMES) plume.fade = 0;
      if (plume.fade >= 0) plume.fade += 1 / FADE_FRAMES;
    }
    this.plumes = this.plumes.filter(({ fade }) => fade < 1);
  }
}

function newPlume(x: number, y: number, r: number, boilingPoint: number, seed: number): Plume {
  return {
    x,
    y,
    mass: 0,
    heatCapacity: 0,
    ionisation: 0,
    boiling: 0,
    energy: 0,
    fed: 0,
    r,
    u: 0,
    T: boilingPoint,
    peakT: boilingPoint,
    fade: -1,
    red: 0,
    green: 0,
    blue: 0,
    seed,
    seen: 0,
  };
}

function distance(plume: Plume, x: number, y: number): number {
  const dx = plume.x - x;
  const dy = plume.y - y;
  return Math.sqrt(dx * dx + dy * dy);
}

/** Mixes in the glow of more vapour, by mass; the caller adds the mass. */
function tint(plume: Plume, red: number, green: number, blue: number, mass: number): void {
  const share = mass / (plume.mass + mass);
  plume.red += share * (red - plume.red);
  plume.green += share * (green - plume.green);
  plume.blue += share * (blue - plume.blue);
}

/** The first plume takes all of the second, and the place and the size of the stronger one. */
function swallow(plume: Plume, other: Plume): void {
  tint(plume, other.red, other.green, other.blue, other.mass);
  if (other.fed > plume.fed) {
    plume.x = other.x;
    plume.y = other.y;
  }
  if (other.r > plume.r) {
    plume.r = other.r;
    plume.u = other.u;
  }
  plume.mass += other.mass;
  plume.heatCapacity += other.heatCapacity;
  plume.ionisation += other.ionisation;
  plume.boiling += other.boiling;
  plume.energy += other.energy;
  plume.fed += other.fed;
  plume.peakT = Math.max(plume.peakT, other.peakT);
  other.mass = 0;
}

/** Air that a plume has swallowed, kg. */
function airMass(r: number): number {
  return AIR_DENSITY * Math.PI * r * r;
}

/** Pushes the air outwards for `dt` seconds, and radiates. */
function expand(plume: Plume, dt: number): void {
  const { mass, T } = plume;
  const radiance = T > LEAST_RADIANT ? STEFAN_BOLTZMANN * Math.min(T, MOST_RADIANT) ** 4 * 2 * Math.PI : 0;
  const emissivity = Math.max(discOpacity(plume), hotGlowShare(T));
  let rest = dt;
  for (let step = 1; step <= MOST_EXPANSION_STEPS && rest > 0; step++) {
    const { r, u } = plume;
    const air = airMass(r);
    const moving = 0.5 * mass + air;
    const heat = Math.max(0, plume.energy - 0.5 * moving * u * u);
    const pressure = ((2 / 3) * heat) / (Math.PI * r * r);
    const pace = Math.sqrt(((10 / 9) * heat) / Math.max(mass + air, 1e-12));
    const time = step === MOST_EXPANSION_STEPS ? rest : Math.min(rest, (0.1 * r) / Math.max(u, pace, 1));
    const grown = r + u * time;
    plume.u = Math.max(0, (moving * u + pressure * 2 * Math.PI * r * time) / (0.5 * mass + airMass(grown)));
    plume.r = grown;
    plume.energy -= Math.min(radiance * emissivity * grown * time, heat);
    rest -= time;
  }
}

/** The temperature at which the plume holds this much heat, J. */
function temperatureOf(plume: Plume, heat: number, ambient: number): number {
  const boilingPoint = plume.boiling / plume.mass;
  const atBoiling = heatAt(plume, boilingPoint, ambient);
  if (heat <= atBoiling) {
    const capacity = plume.heatCapacity + AIR_HEAT * airMass(plume.r);
    return boilingPoint - Math.max(0, atBoiling - heat) / Math.max(capacity, 1e-12);
  }
  let low = 0.9 * plume.T;
  let high = 1.1 * plume.T;
  // The temperature seldom changes much in one substep.
  const near = plume.T > boilingPoint && heatAt(plume, low, ambient) < heat && heat <= heatAt(plume, high, ambient);
  if (!near) {
    low = boilingPoint;
    high = boilingPoint + 1000;
    while (heatAt(plume, high, ambient) < heat && high < HOTTEST) {
      low = high;
      high *= 2;
    }
  }
  for (let step = 0; step < BISECTIONS; step++) {
    const middle = (low + high) / 2;
    if (heatAt(plume, middle, ambient) < heat) low = middle;
    else high = middle;
  }
  return (low + high) / 2;
}

/** Heat that vapour and air hold at a temperature, J. */
function heatAt(plume: Plume, T: number, ambient: number): number {
  const { heatCapacity, boiling, mass, ionisation, r } = plume;
  const air = airMass(r);
  const vapour = heatCapacity * (T - boiling / mass) + ionisation * ionisationEnergy(T);
  return vapour + AIR_HEAT * air * (T - ambient) + air * airEnergy(T);
}

function isShown({ peakT, fed }: Plume): boolean {
  return peakT >= SHOWN_HEAT && fed >= SHOWN_ENERGY;
}

/** Eases towards the boiling point while the plume is shown. */
function shownTemperature({ boiling, mass, T, fade, seen }: Plume): number {
  const boilingPoint = boiling / mass;
  if (fade >= 0) return boilingPoint;
  const left = 1 - Math.min(1, seen / SHOWN_FRAMES);
  return Math.min(T, boilingPoint + (T - boilingPoint) * left * left);
}

/** Radius at which the plume is drawn: it grows quickly at first, and then only drifts apart, m. */
function shownRadius({ fed, r, seen }: Plume): number {
  const size = 0.05 + 0.03 * Math.log10(Math.max(fed, 1000) / 1000);
  return size * (1 - Math.exp(-r / size)) + (0.35 * size * seen) / 60;
}

/** How much the vapour hides when it fills a disc of this radius. */
function opacityAt(mass: number, r: number): number {
  return 1 - Math.exp((-0.6 * 2 * mass) / (Math.PI * Math.max(r, 1e-6)));
}

function discOpacity(plume: Plume): number {
  return opacityAt(plume.mass, plume.r);
}

function shellOpacity(plume: Plume): number {
  return opacityAt(plume.mass, shownRadius(plume));
}
