// Ends the motion of a substep: velocities from the way travelled, fresh chunk boxes, and sleep for what has come to rest.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SleepParams, VelocityReport } from "../../state/kernelRecords";
import { MotionPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { STILL2 } from "./lawNumbers";
import { limitRebound } from "./rebound";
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

/** One record for all substeps: its report holds until the next call. */
const ownPass = new MotionPass();

const floatOfBin = new Float32Array(1);
const bitsOfBin = new Uint32Array(floatOfBin.buffer);

/** The bin of the speed histogram that a squared speed falls into: each bin spans a factor 2 of v². */
export function speedBin(v2: number): number {
  floatOfBin[0] = v2;
  return Math.min(Math.max((bitsOfBin[0] >>> 23) - 113, 0), 63);
}

/** Holds the solver to the `taken` joules of motion that it took in earlier substeps; returns what is left of them. */
export function holdRebound(state: SimState, dt: number, taken: number): number {
  const { wasm } = state;
  const pass = wasm?.motion ?? ownPass;
  pass.dt = dt;
  pass.numChunks = state.numChunks;
  return wasm ? wasm.rebound(taken) : limitRebound(state, pass, taken);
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
  const pass = wasm?.motion ?? ownPass;
  pass.dt = dt;
  pass.h = state.h;
  pass.vCap = vCap;
  pass.energyIn = energyIn;
  pass.vSleep = sleep.vSleep;
  pass.corrEps = sleep.corrEps;
  pass.minSubsteps = sleep.minSubsteps;
  pass.minTime = sleep.minTime;
  pass.gravity = sleep.gravity;
  [pass.awayX0, pass.awayY0, pass.awayX1, pass.awayY1] = free ? awayBox : EVERYWHERE;
  pass.renderFrame = state.renderFrame;
  pass.numChunks = numChunks;
  pass.vMax = 0;
  pass.vMaxBonded = 0;
  pass.activeChunks = 0;
  pass.activeParticles = 0;
  pass.ke = 0;
  speedHist.fill(0);
  for (let c = 0; c < numChunks; c++) {
    // The compiled core goes on to the next chunk that has something to report.
    if (wasm) c = wasm.velocities(c);
    if (c < numChunks && chunkActive[c] !== 0) updateChunk(state, pass, c, free);
  }
  pass.vMax = Math.sqrt(pass.vMax);
  pass.vMaxBonded = Math.sqrt(pass.vMaxBonded);
  state.vMaxSeen = pass.vMax;
  state.chunkBoxDrift = 0;
  return pass;
}

/** Adds an awake chunk to the report, whose speeds stay squared until all chunks are in it. */
function updateChunk(state: SimState, pass: MotionPass, c: number, free: OutsideReports | null): void {
  const { posX, posY, prevX, prevY, velX, velY, invMass, mass, flags, bondCount, speedHist, chunkStart } = state;
  const { awayX0, awayY0, awayX1, awayY1, vCap, energyIn } = pass;
  const perSecond = 1 / pass.dt;
  const cap2 = vCap * vCap;
  const shortMove = 0.8 * state.h;
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  let fastest2 = 0;
  let fastestBonded2 = pass.vMaxBonded;
  let ke = pass.ke;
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
  pass.vMaxBonded = fastestBonded2;
  pass.ke = ke;
  if (fastest2 > pass.vMax) pass.vMax = fastest2;
  state.chunkMaxV2[c] = fastest2;
  state.chunkStamp[c] = state.renderFrame;
  // Adding 0 leaves no −0, which would tell in what order the particles were looked at.
  state.chunkMinX[c] = minX + 0;
  state.chunkMinY[c] = minY + 0;
  state.chunkMaxX[c] = maxX + 0;
  state.chunkMaxY[c] = maxY + 0;
  if (fallsAsleep(state, pass, c, fastest2)) return;
  pass.activeChunks++;
  pass.activeParticles += end - chunkStart[c];
}

function reportOutside(free: OutsideReports, i: number, v2: number, bonded: boolean): void {
  if (v2 > free.fast2) free.fast2 = v2;
  if (bonded) {
    if (v2 > free.fastBonded2) free.fastBonded2 = v2;
    if (v2 > free.seed2) free.seed(i);
  }
  free.out(i);
}
