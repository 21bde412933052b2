// Ends the motion of a substep: velocities from the way travelled, fresh chunk boxes, and sleep for what has come to rest.
import { blockCount, largest, openPass, overChunks, total } from "../../state/chunkPasses";
import { CHUNK_BLOCK, PARTICLE_FLAGS, TALLY } from "../../state/codes";
import type { VelocityReport } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import { speedBin } from "../../state/speedBins";
import type { StateViews } from "../../state/stateViews";
import { STILL2 } from "./lawNumbers";
import { fallsAsleep } from "./sleep";

/** Takes the particles that have left the box: the free fragments do. Speeds are squared. */
interface OutsideReports {
  fast2: number;
  fastBonded2: number;
  /** A bonded particle faster than this is handed to `seed`. */
  readonly seed2: number;
  seed(i: number): void;
  out(i: number): void;
}

const EVERYWHERE = [-Infinity, -Infinity, Infinity, Infinity];

/**
 * Derives all velocities of the awake chunks, none above `vCap` unless the run's energy `energyIn` (J) accounts for it.
 * With `free`, particles outside the box `awayBox` are reported there instead of limiting the time step.
 */
export function updateVelocities(
  state: SimState,
  dt: number,
  vCap: number,
  energyIn: number,
  awayBox: readonly number[],
  free: OutsideReports | null,
): VelocityReport {
  const pass = openPass(state, dt);
  pass.vCap = vCap;
  pass.energyIn = energyIn;
  [pass.awayX0, pass.awayY0, pass.awayX1, pass.awayY1] = free ? awayBox : EVERYWHERE;
  overChunks(state, "update_velocities", updateBlocks);
  if (free) reportOutside(state, free);
  fillHistogram(state);
  const vMax = Math.sqrt(largest(state, TALLY.FASTEST));
  state.vMaxSeen = vMax;
  state.chunkBoxDrift = 0;
  return {
    vMax,
    vMaxBonded: Math.sqrt(largest(state, TALLY.FASTEST_BONDED)),
    activeChunks: total(state, TALLY.ACTIVE_CHUNKS),
    activeParticles: total(state, TALLY.ACTIVE_PARTICLES),
    ke: total(state, TALLY.ENERGY),
  };
}

function fillHistogram(state: SimState): void {
  const { speedHist, tally } = state;
  const end = TALLY.SIZE * blockCount(state);
  speedHist.fill(0);
  for (let at = 0; at < end; at += TALLY.SIZE) {
    if (tally[at + TALLY.FASTEST] === 0) continue;
    for (let bin = 0; bin < speedHist.length; bin++) speedHist[bin] += tally[at + bin];
  }
}

/** Derives the velocities in some blocks; particles outside the box are left over. */
export function updateBlocks(state: StateViews, from: number, to: number): void {
  const { chunkActive, tally, pass } = state;
  for (let block = from; block < to; block++) {
    const end = Math.min(CHUNK_BLOCK * (block + 1), pass.numChunks);
    const at = TALLY.SIZE * block;
    tally.fill(0, at, at + TALLY.SIZE);
    for (let c = CHUNK_BLOCK * block; c < end; c++) {
      state.chunkLeft[c] = 0;
      if (chunkActive[c] !== 0) updateChunk(state, c, at);
    }
  }
}

/** Adds an awake chunk to the tally that starts at `tallyAt`. */
function updateChunk(state: StateViews, c: number, tallyAt: number): void {
  const { posX, posY, prevX, prevY, velX, velY, invMass, mass, flags, bondCount, chunkStart, chunkLeft, tally } = state;
  const { awayX0, awayY0, awayX1, awayY1, vCap, energyIn } = state.pass;
  const perSecond = 1 / state.pass.dt;
  const cap2 = vCap * vCap;
  const shortMove = 0.8 * state.pass.h;
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  let fastest2 = 0;
  let fastestBonded2 = tally[tallyAt + TALLY.FASTEST_BONDED];
  let ke = tally[tallyAt + TALLY.ENERGY];
  const end = chunkStart[c + 1];
  for (let i = chunkStart[c]; i < end; i++) {
    const x = posX[i];
    const y = posY[i];
    if (x < minX) minX = x;
    if (x > maxX) maxX = x;
    if (y < minY) minY = y;
    if (y > maxY) maxY = y;
    if (invMass[i] === 0) {
      velX[i] = 0;
      velY[i] = 0;
      continue;
    }
    const moveX = x - prevX[i];
    const moveY = y - prevY[i];
    let vx = moveX * perSecond;
    let vy = moveY * perSecond;
    let v2 = vx * vx + vy * vy;
    if (v2 > cap2) {
      // A flight, or a kick within a short move, may be as fast as all the energy of the run could make the particle.
      const earned =
        (flags[i] & PARTICLE_FLAGS.SUBSTEPPED) !== 0 || moveX * moveX + moveY * moveY <= shortMove * shortMove;
      const allowed2 = earned ? Math.max((2 * energyIn) / mass[i], cap2) : cap2;
      if (v2 > allowed2) {
        const share = Math.sqrt(allowed2 / v2);
        vx *= share;
        vy *= share;
        v2 = allowed2;
      }
    }
    velX[i] = vx;
    velY[i] = vy;
    ke += 0.5 * mass[i] * v2;
    if (v2 > fastest2) fastest2 = v2;
    if (x < awayX0 || x > awayX1 || y < awayY0 || y > awayY1) {
      state.leftOver[chunkStart[c] + chunkLeft[c]++] = i;
      continue;
    }
    if (v2 > fastestBonded2 && bondCount[i] >= 2) fastestBonded2 = v2;
    if (v2 > STILL2) tally[tallyAt + speedBin(v2)] += mass[i];
  }
  tally[tallyAt + TALLY.FASTEST_BONDED] = fastestBonded2;
  tally[tallyAt + TALLY.ENERGY] = ke;
  if (fastest2 > tally[tallyAt + TALLY.FASTEST]) tally[tallyAt + TALLY.FASTEST] = fastest2;
  state.chunkMaxV2[c] = fastest2;
  state.chunkStamp[c] = state.pass.renderFrame;
  // Adding 0 leaves no −0, which would tell in what order the particles were looked at.
  state.chunkMinX[c] = minX + 0;
  state.chunkMinY[c] = minY + 0;
  state.chunkMaxX[c] = maxX + 0;
  state.chunkMaxY[c] = maxY + 0;
  if (fallsAsleep(state, c, fastest2)) return;
  tally[tallyAt + TALLY.ACTIVE_CHUNKS]++;
  tally[tallyAt + TALLY.ACTIVE_PARTICLES] += end - chunkStart[c];
}

function reportOutside(state: SimState, free: OutsideReports): void {
  const { numChunks, chunkStart, chunkLeft, leftOver, velX, velY, bondCount } = state;
  for (let c = 0; c < numChunks; c++) {
    const end = chunkStart[c] + chunkLeft[c];
    for (let k = chunkStart[c]; k < end; k++) {
      const i = leftOver[k];
      const v2 = velX[i] * velX[i] + velY[i] * velY[i];
      if (v2 > free.fast2) free.fast2 = v2;
      if (bondCount[i] >= 2) {
        if (v2 > free.fastBonded2) free.fastBonded2 = v2;
        if (v2 > free.seed2) free.seed(i);
      }
      free.out(i);
    }
  }
}
