// Ends the motion of a substep: velocities from the way travelled, fresh chunk boxes, and sleep for what has come to rest.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SleepParams, VelocityReport } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import { STILL2 } from "./lawNumbers";

/** Takes the particles that have left the box: the free fragments do. Speeds are squared. */
interface OutsideReports {
  fast2: number;
  fastBonded2: number;
  /** A bonded particle faster than this is handed to `seed`. */
  readonly seed2: number;
  seed(i: number): void;
  out(i: number): void;
}

/** One record for all substeps: it holds until the next call. */
const report: VelocityReport = { vMax: 0, vMaxBonded: 0, activeChunks: 0, activeParticles: 0, ke: 0 };

const floatOfBin = new Float32Array(1);
const bitsOfBin = new Uint32Array(floatOfBin.buffer);

/** The bin of the speed histogram that a squared speed falls into: each bin spans a factor 2 of v². */
export function speedBin(v2: number): number {
  floatOfBin[0] = v2;
  return Math.min(Math.max((bitsOfBin[0] >>> 23) - 113, 0), 63);
}

/**
 * Derives all velocities of the awake chunks, none above `vCap` unless the run's energy `energyIn` (J) accounts for it.
 * With `free`, particles outside the box `awayBox` are reported there instead of limiting the time step.
 */
export function updateVelocities(
  state: SimState,
  dt: number,
  vCap: number,
  energyIn: number,
  sleep: SleepParams,
  awayBox: readonly number[],
  free: OutsideReports | null,
): VelocityReport {
  const { wasm, numChunks, chunkActive, speedHist } = state;
  report.vMax = 0;
  report.vMaxBonded = 0;
  report.activeChunks = 0;
  report.activeParticles = 0;
  report.ke = 0;
  speedHist.fill(0);
  for (let c = 0; c < numChunks; c++) {
    // The compiled core goes on to the next chunk that has something to report.
    if (wasm) c = wasm.velocities(state, dt, vCap, energyIn, sleep, free ? awayBox : null, report, c);
    if (c < numChunks && chunkActive[c] !== 0) updateChunk(state, c, dt, vCap, energyIn, sleep, awayBox, free);
  }
  report.vMax = Math.sqrt(report.vMax);
  report.vMaxBonded = Math.sqrt(report.vMaxBonded);
  state.vMaxSeen = report.vMax;
  state.chunkBoxDrift = 0;
  return report;
}

/** Adds an awake chunk to the report, whose speeds stay squared until all chunks are in it. */
function updateChunk(
  state: SimState,
  c: number,
  dt: number,
  vCap: number,
  energyIn: number,
  sleep: SleepParams,
  awayBox: readonly number[],
  free: OutsideReports | null,
): void {
  const { posX, posY, prevX, prevY, velX, velY, invMass, mass, flags, bondCount, speedHist, chunkStart } = state;
  const [awayX0, awayY0, awayX1, awayY1] = awayBox;
  const perSecond = 1 / dt;
  const cap2 = vCap * vCap;
  const shortMove = 0.8 * state.h;
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  let fastest2 = 0;
  let fastestBonded2 = report.vMaxBonded;
  let ke = report.ke;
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
    const bonded = bondCount[i] >= 2;
    if (free !== null && (x < awayX0 || x > awayX1 || y < awayY0 || y > awayY1)) {
      reportOutside(free, i, v2, bonded);
      continue;
    }
    if (bonded && v2 > fastestBonded2) fastestBonded2 = v2;
    if (v2 > STILL2) speedHist[speedBin(v2)] += mass[i];
  }
  report.vMaxBonded = fastestBonded2;
  report.ke = ke;
  if (fastest2 > report.vMax) report.vMax = fastest2;
  state.chunkMaxV2[c] = fastest2;
  state.chunkStamp[c] = state.renderFrame;
  // Adding 0 leaves no −0, which would tell in what order the particles were looked at.
  state.chunkMinX[c] = minX + 0;
  state.chunkMinY[c] = minY + 0;
  state.chunkMaxX[c] = maxX + 0;
  state.chunkMaxY[c] = maxY + 0;
  if (fallsAsleep(state, c, dt, fastest2, sleep)) return;
  report.activeChunks++;
  report.activeParticles += end - chunkStart[c];
}

function reportOutside(free: OutsideReports, i: number, v2: number, bonded: boolean): void {
  if (v2 > free.fast2) free.fast2 = v2;
  if (bonded) {
    if (v2 > free.fastBonded2) free.fastBonded2 = v2;
    if (v2 > free.seed2) free.seed(i);
  }
  free.out(i);
}

/** Counts the quiet substeps of a chunk and puts it to sleep after enough of them. */
function fallsAsleep(state: SimState, c: number, dt: number, fastest2: number, sleep: SleepParams): boolean {
  const { chunkStart, chunkQuiet, chunkQuietTime, posX, posY, prevX, prevY, velX, velY } = state;
  if (!(fastest2 < sleep.vSleep * sleep.vSleep && state.chunkMaxCorr[c] < sleep.corrEps)) {
    chunkQuiet[c] = 0;
    chunkQuietTime[c] = 0;
    return false;
  }
  chunkQuiet[c]++;
  chunkQuietTime[c] += dt;
  if (chunkQuiet[c] < sleep.minSubsteps || chunkQuietTime[c] < sleep.minTime) return false;
  for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
    velX[i] = 0;
    velY[i] = 0;
    prevX[i] = posX[i];
    prevY[i] = posY[i];
  }
  state.chunkActive[c] = 0;
  chunkQuiet[c] = 0;
  chunkQuietTime[c] = 0;
  return true;
}
