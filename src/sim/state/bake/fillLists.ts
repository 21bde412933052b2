// The particle lists of a new state, each grouped by chunk: what the passes of a substep walk instead of all particles.

import { PARTICLE_FLAGS } from "../codes";
import { SQRT3_HALF } from "../lattice";
import { isNuclearActive } from "../materials/material";
import { MATERIALS } from "../materials/materials";
import type { SimState } from "../SimState";
import { spallVelocityRatio } from "../spallRules";
import type { BakeRun } from "./bakeRun";
import { accumulate } from "./fillState";

/** Metals that are harder to spall than this, against armour steel, never do. */
const MAX_SPALL_RATIO = 4;
/** Kinetic energy per metre of depth × width from which a scene's shots make plates spall, J. */
const SPALL_MIN_ENERGY = 6e4;
/** Half-width of the corridor around the shot axis that doesn't spall, in widths of the shot. */
const SPALL_CLEAR_FACTOR = 1.5;

/** An explosive that stretches so far before it tears spreads on armour. */
const SQUASH_DUCTILITY = 1;

export function isFuze(material: number): boolean {
  return (MATERIALS[material].energetic?.jolt ?? 0) > 0;
}

/**
 * The particles at the surface of target metal that can spall, in their order.
 *
 * @param bondCount bonds of each particle
 */
export function findSpallCandidates(run: BakeRun, bondCount: Uint8Array): number[] {
  const { particles, particleCount, factors } = run;
  const matId = particles.matId.data;
  const bodyId = particles.bodyId.data;
  const flags = particles.flags.data;
  const spalls = Uint8Array.from(MATERIALS, (material) =>
    material.category === "metal" && spallVelocityRatio(material) <= MAX_SPALL_RATIO ? 1 : 0,
  );
  const candidates: number[] = [];
  for (let p = 0; p < particleCount; p++) {
    if (bondCount[p] === 0 || bondCount[p] === 6 || spalls[matId[p]] === 0) continue;
    if (factors[bodyId[p]].isTarget && (flags[p] & PARTICLE_FLAGS.PINNED) === 0) candidates.push(p);
  }
  return candidates;
}

export function listReactive(state: SimState): void {
  const { numChunks, chunkStart, chunkReactStart, chunkReactEnd, reactive, matId } = state;
  const reacts = Uint8Array.from(MATERIALS, ({ flammable, energetic }) => (flammable || energetic ? 1 : 0));
  let count = 0;
  for (let c = 0; c < numChunks; c++) {
    chunkReactStart[c] = count;
    for (let p = chunkStart[c]; p < chunkStart[c + 1]; p++) if (reacts[matId[p]] === 1) reactive[count++] = p;
    chunkReactEnd[c] = count;
  }
  chunkReactStart[numChunks] = count;
  state.reactiveCount = count;
}

export function listFissile(state: SimState): void {
  const { n, fissile, matId, mass, matSpontaneous } = state;
  const active = Uint8Array.from(MATERIALS, (material) => (isNuclearActive(material) ? 1 : 0));
  for (let p = 0; p < n; p++) {
    if (active[matId[p]] === 0) continue;
    fissile[state.fissileCount++] = p;
    const rate = mass[p] * matSpontaneous[matId[p]];
    state.spontRate += rate;
    state.spontPeak = Math.max(state.spontPeak, rate);
  }
}

/** Impact fuzes go off when their velocity jumps away from the one noted here. */
export function listFuzes(state: SimState, { met }: BakeRun): void {
  const { n, fuzeList, fuzeVX, fuzeVY, matJolt, matId, velX, velY } = state;
  if (fuzeList.length === 0) return;
  for (const [index, { energetic }] of MATERIALS.entries()) if (met[index] === 1) matJolt[index] = energetic?.jolt ?? 0;
  for (let p = 0; p < n; p++) {
    if (matJolt[matId[p]] <= 0) continue;
    const at = state.fuzeCount++;
    fuzeList[at] = p;
    fuzeVX[at] = velX[p];
    fuzeVY[at] = velY[p];
  }
}

export function listSpallCandidates(state: SimState, candidates: readonly number[]): void {
  if (candidates.length === 0) return;
  const { numChunks, chunkOf, spallList, spallChunkStart, spallChunkEnd } = state;
  spallList.set(candidates);
  for (const particle of candidates) spallChunkStart[chunkOf[particle] + 1]++;
  accumulate(spallChunkStart, numChunks + 1);
  spallChunkEnd.set(spallChunkStart.subarray(1));
  state.spallCount = candidates.length;
}

/** Finds the line of the scene's shots when they are strong enough to make plates spall. */
export function aimSpalling(state: SimState, { bodies, h }: BakeRun): void {
  const { posX, posY, velX, velY, matId } = state;
  const shots = bodies.filter(({ kind }) => kind === "projectile");
  let total = 0;
  for (const { particleStart, particleEnd, velocity } of shots) {
    const speed = Math.sqrt(velocity[0] * velocity[0] + velocity[1] * velocity[1]) || 1;
    const nx = -velocity[1] / speed;
    const ny = velocity[0] / speed;
    let energy = 0;
    let low = Number.POSITIVE_INFINITY;
    let high = Number.NEGATIVE_INFINITY;
    for (let p = particleStart; p < particleEnd; p++) {
      energy += 0.5 * MATERIALS[matId[p]].density * (velX[p] * velX[p] + velY[p] * velY[p]);
      const across = posX[p] * nx + posY[p] * ny;
      if (across < low) low = across;
      if (across > high) high = across;
    }
    if (energy > 0) total += energy * SQRT3_HALF * h * h * (high - low + h);
  }
  if (total < SPALL_MIN_ENERGY) return;

  const [vx, vy] = shots.find(({ velocity }) => velocity[0] !== 0 || velocity[1] !== 0)?.velocity ?? [0, 0];
  const speed = Math.sqrt(vx * vx + vy * vy) || 1;
  state.spallDirX = vx / speed;
  state.spallDirY = vy / speed;
  let count = 0;
  let sumX = 0;
  let sumY = 0;
  let low = Number.POSITIVE_INFINITY;
  let high = Number.NEGATIVE_INFINITY;
  let squashes = false;
  const spreads = MATERIALS.map(({ energetic, ductility }) => energetic !== undefined && ductility >= SQUASH_DUCTILITY);
  for (const { particleStart, particleEnd } of shots) {
    for (let p = particleStart; p < particleEnd; p++) {
      const across = posY[p] * state.spallDirX - posX[p] * state.spallDirY;
      if (across < low) low = across;
      if (across > high) high = across;
      if (spreads[matId[p]]) squashes = true;
      sumX += posX[p];
      sumY += posY[p];
      count++;
    }
  }
  state.spallAxisX = sumX / count;
  state.spallAxisY = sumY / count;
  // A squash head pierces nothing: the plate spalls right behind it.
  state.spallClear = squashes ? 0 : SPALL_CLEAR_FACTOR * Math.max(high - low + h, h);
}

/** What can touch something from the start: surfaces, liquids and grains. */
export function listContactCandidates(state: SimState): void {
  const { numChunks, chunkStart, candChunkStart, bondCount, flags } = state;
  const loose = PARTICLE_FLAGS.LIQUID | PARTICLE_FLAGS.GRANULAR;
  for (let c = 0; c < numChunks; c++) {
    candChunkStart[c] = state.pass.candStaticCount;
    for (let p = chunkStart[c]; p < chunkStart[c + 1]; p++) {
      if (bondCount[p] < 6 || (flags[p] & loose) !== 0) state.addStaticCandidate(p);
    }
  }
  candChunkStart[numChunks] = state.pass.candStaticCount;
  state.candStaticBase = state.pass.candStaticCount;
}
