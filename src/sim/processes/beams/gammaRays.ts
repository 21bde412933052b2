// The gamma emitter floods a cone with radiation: it heats matter, breaks its bonds, sets off explosives and knocks
// neutrons out of what fissions. Dense matter casts a shadow.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import type { MatterHooks } from "../types";
import {
  type BeamScene,
  BOILING_POINT,
  beamHash,
  DENSITY,
  deviceOf,
  type Emitter,
  heatTo,
  IS_ENERGETIC,
  IS_FISSILE,
  IS_ORGANIC,
  MELTING_POINT,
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
/** The rays alone heat tissue to this far below boiling, K, and other matter to this share of its melting point. */
const ORGANIC_MARGIN = 3;
const MELT_SHARE = 0.9;
/** Explosives go off at this share of that temperature. */
const TRIGGER_SHARE = 0.8;
/** Particles that give off neutrons in a turn, and how many each gives. */
const MOST_SOURCES = 12;
const NEUTRONS = 2;

const rays = Array.from({ length: RAYS }, () => new HitList());

/** Lets a gamma emitter shine for a time, s. */
export function irradiate(beams: BeamScene, state: SimState, emitter: Emitter, time: number, hooks: MatterHooks): void {
  emitter.reach = beams.diag;
  gather(beams, state, emitter);
  let sources = 0;
  for (const ray of rays) {
    ray.sort();
    let depth = 0;
    for (let k = 0; k < ray.count; k++) {
      const i = ray.particle(k);
      const distance = ray.distance(k);
      const intensity = Math.exp(-depth) / Math.max(distance, NEAREST);
      const covered = Math.min(1, beams.h / Math.max(distance * RAY_ANGLE, 1e-9));
      depth += LEAD_ABSORPTION * (DENSITY[state.matId[i]] / LEAD_DENSITY) * beams.h * covered;
      if (intensity < LEAST_INTENSITY) continue;
      harm(beams, state, i, intensity * time, hooks);
      const emits = IS_FISSILE[state.matId[i]] === 1 && sources < MOST_SOURCES;
      if (!emits || !(beamHash(i, beams.turn ^ 23505) < NEUTRON_RATE * intensity * time)) continue;
      hooks.neutrons(state.posX[i], state.posY[i], NEUTRONS);
      sources++;
    }
  }
}

/** What a dose does to a particle: intensity × time. */
function harm(beams: BeamScene, state: SimState, i: number, dose: number, hooks: MatterHooks): void {
  const { temp, matId } = state;
  const material = matId[i];
  const organic = IS_ORGANIC[material] === 1;
  const felt = dose * (organic ? ORGANIC_GAIN : 1);
  const ceiling = organic ? BOILING_POINT[material] - ORGANIC_MARGIN : MELT_SHARE * MELTING_POINT[material];
  heatTo(beams, state, i, Math.min(ceiling, temp[i] + HEATING * felt));
  if (IS_ENERGETIC[material] === 1 && temp[i] > TRIGGER_SHARE * ceiling) hooks.detonate(i);
  if (beamHash(i, beams.turn) < BOND_RATE * felt) breakRandomBond(state, i, beams.turn);
}

/** Sorts everything in the cone into its rays. */
function gather({ diag, shield }: BeamScene, state: SimState, { device, x, y, dx, dy }: Emitter): void {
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
      const ray = Math.floor((Math.atan2(across, along) + GAMMA_HALF_ANGLE) / RAY_ANGLE);
      rays[Math.min(RAYS - 1, Math.max(0, ray))].add(i, Math.hypot(px, py));
    }
  }
}

/** Breaks one of a particle's bonds. */
function breakRandomBond(state: SimState, particle: number, turn: number): void {
  const first = Math.floor(6 * beamHash(particle, turn ^ 935));
  for (let k = 0; k < 6; k++) if (state.breakBond(particle, 6 * particle + ((first + k) % 6))) return;
}
