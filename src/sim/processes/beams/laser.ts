// The laser cuts a straight channel: it turns what it meets into vapour and leaves the rim of the cut hot.
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import type { SimState } from "../../state/SimState";
import type { MatterHooks } from "../types";
import {
  type BeamScene,
  BOILING_POINT,
  deviceOf,
  type Emitter,
  heatTo,
  IS_CLEAR,
  MELTING_POINT,
  trigger,
  vaporCost,
  vaporTemp,
} from "./beamMatter";
import { HitList } from "./hitList";

/** By mode: speed of the cut through steel (m/s), least depth of a cut (particles), half-width (lattice spacings). */
export const BEAM_MODE_SPEED = [0, 60, 1500] as const;
const BEAM_MODE_MIN = [0, 1.5, 3] as const;
export const BEAM_MODE_WIDTH = [0, 1.3, 2.2] as const;
/** Rings of particles around a cut that are heated, by mode, and to which share of their melting point. */
const RIM_RINGS = [0, 7, 4] as const;
const LASER_RIM_HEAT = [0.98, 0.93, 0.86, 0.78, 0.7, 0.62, 0.55] as const;
/** Light passes through clear matter at this share of the cost. */
const CLEAR_COST = 0.08;
/** Matter that the beam can't vaporise yet stays this far below boiling. */
const MOST_HEAT = 0.99;
/** A force field feels a blow of this energy for each step of the mode, J. */
const FIELD_BLOW = 40;
/** A cutting beam throws sparks once in so many turns. */
const SPARK_TURNS = 8;

const hits = new HitList();

/** Lets a laser shine for a time, s. */
export function cut(beams: BeamScene, state: SimState, emitter: Emitter, time: number, hooks: MatterHooks): void {
  // Light too weak to take the next layer away would only keep it hot: short substeps gather theirs.
  emitter.shone += time;
  const depth = (BEAM_MODE_SPEED[emitter.mode] * emitter.shone) / beams.h;
  if (depth >= BEAM_MODE_MIN[emitter.mode]) {
    emitter.shone = 0;
    deepen(beams, state, emitter, depth, hooks);
  }
  if (!emitter.cutting || beams.turn % SPARK_TURNS !== 0) return;
  const { x, y, dx, dy, reach } = emitter;
  state.pushEvent(SIM_EVENT.SPARK, x + dx * reach, y + dy * reach, 2);
}

/** Takes so many layers of steel away, or as much other matter as that costs. */
function deepen(beams: BeamScene, state: SimState, emitter: Emitter, layers: number, hooks: MatterHooks): void {
  const { h, diag, shield } = beams;
  const { x, y, dx, dy, mode } = emitter;
  const halfWidth = BEAM_MODE_WIDTH[mode] * h;
  const length = shield?.on ? shield.ray(x, y, dx, dy, diag) : diag;
  gather(state, emitter, length, halfWidth);
  emitter.reach = length;
  burn(beams, state, emitter, (layers * 2 * halfWidth) / (SQRT3_HALF * h), hooks);
  if (length < diag && emitter.reach === length) shield?.hit(x + dx * length, y + dy * length, FIELD_BLOW * mode);
  emitter.cutting = emitter.reach < diag && (hits.count > 0 || length < diag);
}

/** Vaporises one hit after another until the budget is spent; the beam ends at the one that it can only heat. */
function burn(beams: BeamScene, state: SimState, emitter: Emitter, budget: number, hooks: MatterHooks): void {
  const { posX, posY, temp, matId } = state;
  let left = budget;
  for (let k = 0; k < hits.count; k++) {
    const i = hits.particle(k);
    const material = matId[i];
    const cost = vaporCost(state, i) * (IS_CLEAR[material] === 1 ? CLEAR_COST : 1);
    trigger(state, i, hooks);
    const paid = Math.min(1, left / cost);
    left -= paid * cost;
    if (paid < 1) {
      const target = Math.min(vaporTemp(material), MOST_HEAT * BOILING_POINT[material]);
      heatTo(beams, state, i, temp[i] + paid * (target - temp[i]));
      emitter.reach = hits.distance(k);
      return;
    }
    heatRim(beams, state, i, emitter.mode);
    state.pushEvent(SIM_EVENT.VAPORIZE, posX[i], posY[i], BOILING_POINT[material]);
    hooks.remove(i);
  }
}

/** Sorts everything in the strip before a laser. */
function gather(state: SimState, { device, x, y, dx, dy }: Emitter, length: number, halfWidth: number): void {
  const { numChunks, chunkStart, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY, posX, posY, flags } = state;
  hits.clear();
  for (let chunk = 0; chunk < numChunks; chunk++) {
    // The middle of the chunk's box and how far the box reaches from there along and across the beam.
    const midX = (chunkMinX[chunk] + chunkMaxX[chunk]) / 2 - x;
    const midY = (chunkMinY[chunk] + chunkMaxY[chunk]) / 2 - y;
    const halfX = (chunkMaxX[chunk] - chunkMinX[chunk]) / 2;
    const halfY = (chunkMaxY[chunk] - chunkMinY[chunk]) / 2;
    const along = midX * dx + midY * dy;
    const reach = halfX * Math.abs(dx) + halfY * Math.abs(dy);
    if (along + reach < 0 || along - reach > length) continue;
    if (Math.abs(midY * dx - midX * dy) - halfX * Math.abs(dy) - halfY * Math.abs(dx) > halfWidth) continue;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
      const px = posX[i] - x;
      const py = posY[i] - y;
      const distance = px * dx + py * dy;
      if (distance < 0 || distance > length || Math.abs(py * dx - px * dy) > halfWidth) continue;
      if (deviceOf(state, i) !== device) hits.add(i, distance);
    }
  }
  hits.sort();
}

const rim: number[] = [];

/** Heats what hangs on a particle that is about to vanish, ring by ring. */
function heatRim(beams: BeamScene, state: SimState, particle: number, mode: number): void {
  const { nbrBond, bState, bI, bJ, matId } = state;
  rim.length = 0;
  rim.push(particle);
  let before = 0;
  let first = 0;
  for (let ring = 0; ring < RIM_RINGS[mode]; ring++) {
    const end = rim.length;
    for (let at = first; at < end; at++) {
      for (let slot = 6 * rim[at]; slot < 6 * rim[at] + 6; slot++) {
        const bond = nbrBond[slot];
        if (bond < 0 || bState[bond] === 0) continue;
        const other = bI[bond] === rim[at] ? bJ[bond] : bI[bond];
        // A neighbour lies in the same ring, the one before or the next.
        if (rim.includes(other, before)) continue;
        rim.push(other);
        heatTo(beams, state, other, LASER_RIM_HEAT[ring] * MELTING_POINT[matId[other]]);
      }
    }
    before = first;
    first = end;
  }
}
