// The gamma emitter floods a cone with radiation: it heats matter, explosives until they go off, breaks its bonds and
// knocks neutrons out of what fissions. Dense matter casts a shadow.
import { SIM_DEFAULTS } from "../../../scene/geometry";
import { PARTICLE_FLAGS } from "../../state/codes";
import { FACTORY_MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import type { MatterHooks } from "../types";
import {
  type BeamScene,
  beamHash,
  DENSITY,
  deviceOf,
  type Emitter,
  heatTo,
  IS_FISSILE,
  IS_ORGANIC,
} from "./beamMatter";
import { HitList } from "./hitList";

export const GAMMA_HALF_ANGLE = 0.22;
/** The cone is split into so many rays, each with a shadow of its own. */
const RAYS = 64;
const RAY_ANGLE = (2 * GAMMA_HALF_ANGLE) / RAYS;
/** Lead of this density weakens the rays e-fold in a sixtieth of a metre. */
const LEAD_DENSITY = 11340;
const LEAD_ABSORPTION = 60;
/** Closer than this the intensity grows no more, m; weaker rays than this do nothing. */
const NEAREST = 0.05;
const LEAST_INTENSITY = 0.001;
/** What rays of intensity 1 do in a second: kelvin, broken bonds and neutron pairs of a particle. */
const HEATING = 2e4;
const BOND_RATE = 3;
const NEUTRON_RATE = 2000;
/** Living tissue suffers so much more. */
const ORGANIC_GAIN = 4;
/** How hot the rays alone make each material, K: tissue, ice and liquids nearly boil, all else nearly melts. */
const HOTTEST = Float64Array.from(FACTORY_MATERIALS, ({ category, boilingPoint, meltingPoint }) => {
  const nearlyMelted = 0.9 * meltingPoint;
  return category === "organic" || nearlyMelted < SIM_DEFAULTS.ambientTemp ? boilingPoint - 3 : nearlyMelted;
});
/** Explosives get so much hotter than it takes for them to go off, K. */
const TRIGGER_MARGIN = 3;
/** Particles that give off neutrons in a turn, and how many each gives. */
const MOST_SOURCES = 12;
const NEUTRONS = 2;

const rays = Array.from({ length: RAYS }, () => new HitList());

/** Lets a gamma emitter shine for a time, s. */
export function irradiate(beams: BeamScene, state: SimState, emitter: Emitter, time: number, hooks: MatterHooks): void {
  emitter.reach = beams.diag;
  gather(beams, state, emitter);
  let sources = 0;
  for (const [index, ray] of rays.entries()) {
    ray.sort();
    let depth = 0;
    for (let k = 0; k < ray.count; k++) {
      const i = ray.particle(k);
      const distance = ray.distance(k);
      const intensity = Math.exp(-depth) / Math.max(distance, NEAREST);
      // How the particle lies across this ray, which goes from 0 to 1. Near the emitter it covers many.
      const middle = rayPlace(state, i, emitter) - index;
      const half = halfWidth(beams.h, distance);
      const covered = Math.min(1, middle + half) - Math.max(0, middle - half);
      depth += LEAD_ABSORPTION * (DENSITY[state.matId[i]] / LEAD_DENSITY) * beams.h * covered;
      // It feels the ray through its middle.
      if (intensity < LEAST_INTENSITY || middle < 0 || middle >= 1) continue;
      harm(beams, state, i, intensity * time);
      const emits = IS_FISSILE[state.matId[i]] === 1 && sources < MOST_SOURCES;
      if (!emits || !(beamHash(i, beams.turn ^ 23505) < NEUTRON_RATE * intensity * time)) continue;
      hooks.neutrons(state.posX[i], state.posY[i], NEUTRONS);
      sources++;
    }
  }
}

/** What a dose does to a particle: intensity × time. */
function harm(beams: BeamScene, state: SimState, i: number, dose: number): void {
  const { temp, matId, matTempTrigger } = state;
  const material = matId[i];
  const felt = dose * (IS_ORGANIC[material] === 1 ? ORGANIC_GAIN : 1);
  const trigger = matTempTrigger[material];
  const hottest = trigger > 0 ? trigger + TRIGGER_MARGIN : HOTTEST[material];
  heatTo(beams, state, i, Math.min(hottest, temp[i] + HEATING * felt));
  if (beamHash(i, beams.turn) < BOND_RATE * felt) breakRandomBond(state, i, beams.turn);
}

/** Where a particle of the cone lies among the rays: k to k + 1 is the k-th. */
function rayPlace({ posX, posY }: SimState, i: number, { x, y, dx, dy }: Emitter): number {
  const px = posX[i] - x;
  const py = posY[i] - y;
  return (Math.atan2(py * dx - px * dy, px * dx + py * dy) + GAMMA_HALF_ANGLE) / RAY_ANGLE;
}

/** Half of the width of a particle at a distance, in rays. */
function halfWidth(h: number, distance: number): number {
  return h / (2 * distance * RAY_ANGLE);
}

/** Sorts everything in the cone into the rays that it lies across. */
function gather({ diag, h, shield }: BeamScene, state: SimState, emitter: Emitter): void {
  const { device, x, y, dx, dy } = emitter;
  const { numChunks, chunkStart, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY, posX, posY, flags } = state;
  const slope = Math.tan(GAMMA_HALF_ANGLE);
  for (const ray of rays) ray.clear();
  for (let chunk = 0; chunk < numChunks; chunk++) {
    // The corner that lies furthest ahead.
    const farX = (dx > 0 ? chunkMaxX[chunk] : chunkMinX[chunk]) - x;
    const farY = (dy > 0 ? chunkMaxY[chunk] : chunkMinY[chunk]) - y;
    if (farX * dx + farY * dy < 0) continue;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
      const px = posX[i] - x;
      const py = posY[i] - y;
      const along = px * dx + py * dy;
      const across = py * dx - px * dy;
      if (!(along > 0 && along <= diag) || Math.abs(across) > along * slope || deviceOf(state, i) === device) continue;
      if (shield?.on && shield.blocks(posX[i], posY[i], x, y)) continue;
      const distance = Math.hypot(px, py);
      const middle = rayPlace(state, i, emitter);
      const half = halfWidth(h, distance);
      const last = Math.min(RAYS - 1, Math.floor(middle + half));
      for (let ray = Math.max(0, Math.floor(middle - half)); ray <= last; ray++) rays[ray].add(i, distance);
    }
  }
}

/** Breaks one of a particle's bonds. */
function breakRandomBond(state: SimState, particle: number, turn: number): void {
  const first = Math.floor(6 * beamHash(particle, turn ^ 935));
  for (let k = 0; k < 6; k++) if (state.breakBond(particle, 6 * particle + ((first + k) % 6))) return;
}
