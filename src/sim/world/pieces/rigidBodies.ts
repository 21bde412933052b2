// A body in free flight needs no solver: it moves as one until it slows down, comes near anything or is disturbed.
import type { BakedBody } from "../../state/bakeInfo";
import { FREE_FLAG, PARTICLE_FLAGS } from "../../state/codes";
import type { VelocityReport } from "../../state/kernelRecords";
import type { SimState } from "../../state/SimState";
import { speedBin } from "../../state/speedBins";
import { SLEEP_SPEED, SLEEP_SUBSTEPS, SLEEP_TIME, STEP_LIMIT, STILL2, TOLERANCE } from "../kernels/lawNumbers";
import { RigidMotion } from "./rigidMotion";
import { SpinHold } from "./spinHold";

const MIN_PARTICLES = 64;
/** Matter that never moves as one. */
const UNFIT = PARTICLE_FLAGS.PINNED | PARTICLE_FLAGS.LIQUID | PARTICLE_FLAGS.GRANULAR | PARTICLE_FLAGS.HIDDEN;
/** Matter that something happens to, besides. */
const DISTURBED =
  UNFIT |
  PARTICLE_FLAGS.REACTING |
  PARTICLE_FLAGS.BURNING |
  PARTICLE_FLAGS.SPENT |
  PARTICLE_FLAGS.FISSIONING |
  PARTICLE_FLAGS.COMPRESSED |
  PARTICLE_FLAGS.SUBSTEPPED |
  FREE_FLAG;
/** Temperatures this close to the ambient one count as cold, K. */
const TEMP_SLACK = 0.01;
/** What the lattice of a spinning body may work, as a share of the speed of its rim. */
const SPIN_SLACK = 0.02;

/** One body of the scene. */
class RigidBody {
  /** A candidate turns rigid at most once; what is out stays out for the run. */
  phase: "never" | "candidate" | "rigid" | "out" = "never";
  /** Launched with spin. */
  readonly spun: boolean;
  /** First chunk and last chunk + 1; −1 without chunks. */
  c0 = -1;
  c1 = -1;
  /** Quiet substeps in a row, and their time, s. */
  quiet = 0;
  quietTime = 0;
  mass = 0;
  /** Velocity of the centre of mass, m/s, in single precision as the particles have it. */
  vx = 0;
  vy = 0;
  /** The most that the squared speed of a particle can be. */
  v2 = 0;
  /** Moved in this substep and not yet reported. */
  moved = false;
  /** Way since the body became rigid, m, and the boxes of its chunks then: four values each. */
  accX = 0;
  accY = 0;
  box0 = new Float64Array(0);
  /** Angular velocity, rad/s, and angle turned since the body became rigid. */
  omega = 0;
  theta = 0;
  /** Centre of mass of a spinning body, how far its particles reach, and where each stood when it became rigid. */
  comX = 0;
  comY = 0;
  rMax = 0;
  qx = new Float64Array(0);
  qy = new Float64Array(0);

  constructor(readonly baked: BakedBody) {
    this.spun = (baked.spin ?? 0) !== 0 && !baked.dormant;
  }
}

export class RigidBodies {
  /** The scene allows rigid bodies at all. */
  sceneOk = false;
  /** Bodies that are rigid now. */
  rigidCount = 0;
  /** Their kinetic energy in the last substep, J. */
  ke = 0;
  /** One for each body of the scene. */
  private bodies: readonly RigidBody[] = [];
  private readonly spinHold = new SpinHold();
  private readonly motion = new RigidMotion();

  /** Starts a run: finds the bodies that may become rigid. */
  setup(state: SimState, bakeBodies: readonly BakedBody[], hasJets: boolean): void {
    const { matId, matSpontaneous, n, numChunks, chunkBody } = state;
    this.rigidCount = 0;
    this.ke = 0;
    this.bodies = bakeBodies.map((baked) => new RigidBody(baked));
    const spinning = this.bodies.filter((body) => body.spun);
    this.spinHold.setup(
      state,
      spinning.map((body) => body.baked),
    );
    this.sceneOk = !hasJets && state.eDevCount === 0 && !matId.subarray(0, n).some((id) => matSpontaneous[id] > 0);
    if (!this.sceneOk) return;
    for (let c = 0; c < numChunks; c++) {
      const body = this.bodies[chunkBody[c]];
      if (body.c0 < 0) body.c0 = c;
      body.c1 = c + 1;
    }
    for (const body of this.bodies) {
      if (isFit(state, body)) body.phase = "candidate";
    }
  }

  /** Hands bodies back to the solver when something violent goes on, or when something woke one of their chunks. */
  settle(state: SimState, gate: boolean): void {
    if (this.rigidCount === 0) return;
    for (const body of this.bodies) {
      if (body.phase === "rigid" && (!gate || someChunkAwake(state, body))) this.exit(state, body);
    }
  }

  move(state: SimState, dt: number, gx: number, gy: number): void {
    if (this.rigidCount === 0) return;
    for (const body of this.bodies) {
      if (body.phase !== "rigid") continue;
      const vx = body.vx + gx * dt;
      const vy = body.vy + gy * dt;
      if (body.spun) this.moveSpun(state, body, dt, vx, vy);
      else this.moveStraight(state, body, dt, vx, vy);
    }
  }

  private moveStraight(state: SimState, body: RigidBody, dt: number, vx: number, vy: number): void {
    const { posX, posY, prevX, prevY, velX, velY, chunkStart, chunkStamp, h, renderFrame } = state;
    const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
    const { c0, c1, box0 } = body;
    const stepX = vx * dt;
    const stepY = vy * dt;
    const reach = STEP_LIMIT * h;
    if (stepX * stepX + stepY * stepY > reach * reach) {
      this.exit(state, body);
      return;
    }
    const end = chunkStart[c1];
    for (let i = chunkStart[c0]; i < end; i++) {
      prevX[i] = posX[i];
      prevY[i] = posY[i];
      posX[i] += stepX;
      posY[i] += stepY;
      velX[i] = vx;
      velY[i] = vy;
    }
    body.vx = Math.fround(vx);
    body.vy = Math.fround(vy);
    body.v2 = vx * vx + vy * vy;
    body.accX += stepX;
    body.accY += stepY;
    for (let c = c0, at = 0; c < c1; c++, at += 4) {
      chunkMinX[c] = box0[at] + body.accX;
      chunkMinY[c] = box0[at + 1] + body.accY;
      chunkMaxX[c] = box0[at + 2] + body.accX;
      chunkMaxY[c] = box0[at + 3] + body.accY;
      chunkStamp[c] = renderFrame;
    }
    body.moved = true;
  }

  private moveSpun(state: SimState, body: RigidBody, dt: number, vx: number, vy: number): void {
    const { posX, posY, prevX, prevY, velX, velY, chunkStart } = state;
    const { c0, c1, qx, qy, omega } = body;
    body.theta += omega * dt;
    body.comX += vx * dt;
    body.comY += vy * dt;
    const cos = Math.cos(body.theta);
    const sin = Math.sin(body.theta);
    const start = chunkStart[c0];
    const end = chunkStart[c1];
    for (let i = start; i < end; i++) {
      const ox = cos * qx[i - start] - sin * qy[i - start];
      const oy = sin * qx[i - start] + cos * qy[i - start];
      prevX[i] = posX[i];
      prevY[i] = posY[i];
      posX[i] = body.comX + ox;
      posY[i] = body.comY + oy;
      velX[i] = vx - omega * oy;
      velY[i] = vy + omega * ox;
    }
    for (let c = c0; c < c1; c++) refitChunk(state, c);
    body.vx = Math.fround(vx);
    body.vy = Math.fround(vy);
    body.v2 = (Math.sqrt(vx * vx + vy * vy) + Math.abs(omega) * body.rMax) ** 2;
    body.moved = true;
  }

  /** Keeps spinning bodies together that the solver moves. */
  holdSpin(state: SimState, dt: number): void {
    const { spinHold, bodies } = this;
    spinHold.refresh(state);
    for (let piece = 0; piece < spinHold.holdPieces; piece++) {
      if (bodies[spinHold.holdBody.data[piece]].phase !== "rigid") spinHold.pull(state, dt, piece);
    }
  }

  /** Adds the bodies that moved to what the velocity pass saw. */
  report(state: SimState, report: VelocityReport): void {
    this.ke = 0;
    if (this.rigidCount === 0) return;
    const solved = report.ke;
    const { chunkStart, chunkMaxV2, speedHist } = state;
    for (const body of this.bodies) {
      if (!body.moved) continue;
      body.moved = false;
      const { c0, c1, v2 } = body;
      report.activeChunks += c1 - c0;
      report.activeParticles += chunkStart[c1] - chunkStart[c0];
      if (body.spun) {
        reportSpun(state, body, report);
        continue;
      }
      report.ke += 0.5 * body.mass * v2;
      raiseSpeeds(state, report, Math.sqrt(v2));
      chunkMaxV2.fill(v2, c0, c1);
      if (v2 > STILL2) speedHist[speedBin(v2)] += body.mass;
    }
    this.ke = report.ke - solved;
  }

  /** Lets bodies become rigid and hands others back. `vMax` is the largest speed that the solver saw. */
  decide(state: SimState, dt: number, vMax: number, groundY: number | null, ambient: number, allowed: boolean): void {
    if (!this.sceneOk) return;
    let fastest = vMax;
    for (const body of this.bodies) {
      if (body.phase === "rigid") fastest = Math.max(fastest, Math.sqrt(body.v2));
    }
    for (const body of this.bodies) {
      if (body.phase === "rigid") {
        const slow = body.vx * body.vx + body.vy * body.vy < 4 * SLEEP_SPEED * SLEEP_SPEED;
        if (slow || isNear(state, body, fastest, dt, groundY)) this.exit(state, body);
      }
      if (body.phase !== "candidate") continue;
      const look = this.look(state, body, ambient);
      if (look === "unsettled") {
        body.quiet = 0;
        body.quietTime = 0;
      } else if (look === "disturbed" || isNear(state, body, fastest, dt, groundY)) {
        body.phase = "out";
      } else {
        body.quiet++;
        body.quietTime += dt;
        const settled = body.quiet >= SLEEP_SUBSTEPS && body.quietTime >= SLEEP_TIME;
        if (look === "fast" && allowed && settled) this.enter(state, body);
      }
    }
  }

  /**
   * Writes a candidate's motion into its record and judges it: "fast" and "slow" bodies move as one, an "unsettled" one
   * spins and may still come to it, a "disturbed" one never will.
   */
  private look(state: SimState, body: RigidBody, ambient: number): "fast" | "slow" | "unsettled" | "disturbed" {
    const { motion } = this;
    if (!isUndisturbed(state, body, ambient)) return "disturbed";
    this.fit(state, body);
    // The rim of a fast spinning lattice always works a little.
    const slack = Math.max(SLEEP_SPEED, SPIN_SLACK * Math.abs(body.omega) * body.rMax);
    const still = largestCorrection(state, body) < TOLERANCE * state.h * (slack / SLEEP_SPEED);
    if (!still || !this.movesAsOne(state, body, slack)) return body.spun ? "unsettled" : "disturbed";
    const speed2 = motion.ux * motion.ux + motion.uy * motion.uy;
    body.v2 = (Math.sqrt(speed2) + Math.abs(body.omega) * body.rMax) ** 2;
    return speed2 >= 9 * SLEEP_SPEED * SLEEP_SPEED ? "fast" : "slow";
  }

  /** Finds the rigid motion of a body; one without spin only moves on. */
  private fit(state: SimState, body: RigidBody): void {
    const { posX, posY, velX, velY, mass, chunkStart } = state;
    const { motion } = this;
    const start = chunkStart[body.c0];
    const end = chunkStart[body.c1];
    motion.clear();
    for (let i = start; i < end; i++) motion.add(mass[i], posX[i], posY[i], velX[i], velY[i]);
    motion.solve();
    body.mass = motion.m;
    body.vx = Math.fround(motion.ux);
    body.vy = Math.fround(motion.uy);
    if (!body.spun) {
      motion.omega = 0;
      return;
    }
    let far2 = 0;
    for (let i = start; i < end; i++) {
      const rx = posX[i] - motion.cx;
      const ry = posY[i] - motion.cy;
      far2 = Math.max(far2, rx * rx + ry * ry);
    }
    body.omega = motion.omega;
    body.comX = motion.cx;
    body.comY = motion.cy;
    body.rMax = Math.sqrt(far2);
  }

  /** No particle strays from the motion last found by `slack`, m/s, or more. */
  private movesAsOne(state: SimState, body: RigidBody, slack: number): boolean {
    const { posX, posY, velX, velY, chunkStart } = state;
    const end = chunkStart[body.c1];
    for (let i = chunkStart[body.c0]; i < end; i++) {
      if (!(this.motion.residual2(posX[i], posY[i], velX[i], velY[i]) < slack * slack)) return false;
    }
    return true;
  }

  /** Takes a body from the solver; its chunks sleep while it flies. */
  private enter(state: SimState, body: RigidBody): void {
    const { posX, posY, velX, velY, chunkStart, chunkActive, chunkQuiet, chunkQuietTime } = state;
    const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
    const { c0, c1, vx, vy, spun, omega } = body;
    const start = chunkStart[c0];
    const end = chunkStart[c1];
    if (spun) {
      body.qx = posX.slice(start, end).map((x) => x - body.comX);
      body.qy = posY.slice(start, end).map((y) => y - body.comY);
    }
    for (let i = start; i < end; i++) {
      velX[i] = spun ? vx - omega * body.qy[i - start] : vx;
      velY[i] = spun ? vy + omega * body.qx[i - start] : vy;
    }
    body.box0 = new Float64Array(4 * (c1 - c0));
    for (let c = c0; c < c1; c++) {
      body.box0.set([chunkMinX[c], chunkMinY[c], chunkMaxX[c], chunkMaxY[c]], 4 * (c - c0));
      chunkActive[c] = 0;
      chunkQuiet[c] = 0;
      chunkQuietTime[c] = 0;
    }
    body.theta = 0;
    body.accX = 0;
    body.accY = 0;
    body.phase = "rigid";
    this.rigidCount++;
  }

  /** Hands a body back to the solver for the rest of the run. */
  private exit(state: SimState, body: RigidBody): void {
    const { chunkActive, chunkQuiet, chunkQuietTime, chunkMaxV2, chunkMaxCorr } = state;
    for (let c = body.c0; c < body.c1; c++) {
      refitChunk(state, c);
      chunkActive[c] = 1;
      chunkQuiet[c] = 0;
      chunkQuietTime[c] = 0;
      chunkMaxV2[c] = body.v2;
      chunkMaxCorr[c] = 0;
    }
    body.moved = false;
    body.phase = "out";
    this.rigidCount--;
  }
}

/** At the start of a run the body is awake, whole and bonded, and nothing about it keeps it from moving as one. */
function isFit(state: SimState, body: RigidBody): boolean {
  const { chunkStart, chunkBody, chunkActive, flags, invMass, damp, bondCount } = state;
  const { c0, c1, baked } = body;
  if (baked.dormant || c0 < 0) return false;
  if (chunkStart[c0] !== baked.particleStart || chunkStart[c1] !== baked.particleEnd) return false;
  if (baked.particleEnd - baked.particleStart < MIN_PARTICLES) return false;
  for (let c = c0; c < c1; c++) {
    if (chunkBody[c] !== baked.index || chunkActive[c] === 0) return false;
  }
  for (let i = baked.particleStart; i < baked.particleEnd; i++) {
    if ((flags[i] & (PARTICLE_FLAGS.ALIVE | UNFIT)) !== PARTICLE_FLAGS.ALIVE) return false;
    if (invMass[i] === 0 || damp[i] !== 0 || bondCount[i] === 0) return false;
  }
  return true;
}

/** The body is awake, whole, loose and as cold as its surroundings. */
function isUndisturbed(state: SimState, body: RigidBody, ambient: number): boolean {
  const { chunkStart, chunkActive, chunkThermal, flags, bondCount, grounded, temp } = state;
  for (let c = body.c0; c < body.c1; c++) {
    if (chunkActive[c] === 0 || chunkThermal[c] !== 0) return false;
  }
  const end = chunkStart[body.c1];
  for (let i = chunkStart[body.c0]; i < end; i++) {
    if ((flags[i] & (PARTICLE_FLAGS.ALIVE | DISTURBED)) !== PARTICLE_FLAGS.ALIVE) return false;
    if (bondCount[i] === 0 || grounded[i] !== 0 || !(Math.abs(temp[i] - ambient) <= TEMP_SLACK)) return false;
  }
  return true;
}

function someChunkAwake(state: SimState, body: RigidBody): boolean {
  for (let c = body.c0; c < body.c1; c++) {
    if (state.chunkActive[c] !== 0) return true;
  }
  return false;
}

function largestCorrection(state: SimState, body: RigidBody): number {
  let largest = 0;
  for (let c = body.c0; c < body.c1; c++) largest = Math.max(largest, state.chunkMaxCorr[c]);
  return largest;
}

/** The body could meet the ground or another chunk soon, when that comes at `fastest`. */
function isNear(state: SimState, body: RigidBody, fastest: number, dt: number, groundY: number | null): boolean {
  const { chunkStart, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY, numChunks, h } = state;
  const { c0, c1 } = body;
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  for (let c = c0; c < c1; c++) {
    x0 = Math.min(x0, chunkMinX[c]);
    y0 = Math.min(y0, chunkMinY[c]);
    x1 = Math.max(x1, chunkMaxX[c]);
    y1 = Math.max(y1, chunkMaxY[c]);
  }
  const margin = 8 * h + 3 * (Math.sqrt(body.v2) + fastest) * dt;
  x0 -= margin;
  y0 -= margin;
  x1 += margin;
  y1 += margin;
  // A box that can't be compared is no proof of distance.
  if (!(x0 <= x1 && y0 <= y1) || (groundY !== null && y0 <= groundY)) return true;
  for (let c = 0; c < numChunks; c++) {
    if ((c >= c0 && c < c1) || chunkStart[c] === chunkStart[c + 1]) continue;
    const apart = chunkMinX[c] > x1 || chunkMaxX[c] < x0 || chunkMinY[c] > y1 || chunkMaxY[c] < y0;
    if (!apart) return true;
  }
  return false;
}

/** Fits a chunk's box to its particles, which have moved. */
function refitChunk(state: SimState, c: number): void {
  const { posX, posY, chunkStart } = state;
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  const end = chunkStart[c + 1];
  for (let i = chunkStart[c]; i < end; i++) {
    x0 = Math.min(x0, posX[i]);
    y0 = Math.min(y0, posY[i]);
    x1 = Math.max(x1, posX[i]);
    y1 = Math.max(y1, posY[i]);
  }
  state.chunkMinX[c] = x0;
  state.chunkMinY[c] = y0;
  state.chunkMaxX[c] = x1;
  state.chunkMaxY[c] = y1;
  state.chunkStamp[c] = state.renderFrame;
}

function reportSpun(state: SimState, body: RigidBody, report: VelocityReport): void {
  const { velX, velY, mass, chunkStart, chunkMaxV2, speedHist } = state;
  for (let c = body.c0; c < body.c1; c++) {
    let fastest2 = 0;
    const end = chunkStart[c + 1];
    for (let i = chunkStart[c]; i < end; i++) {
      const v2 = velX[i] * velX[i] + velY[i] * velY[i];
      report.ke += 0.5 * mass[i] * v2;
      if (v2 > STILL2) speedHist[speedBin(v2)] += mass[i];
      if (v2 > fastest2) fastest2 = v2;
    }
    chunkMaxV2[c] = fastest2;
    raiseSpeeds(state, report, Math.sqrt(fastest2));
  }
}

function raiseSpeeds(state: SimState, report: VelocityReport, speed: number): void {
  report.vMax = Math.max(report.vMax, speed);
  report.vMaxBonded = Math.max(report.vMaxBonded, speed);
  state.vMaxSeen = Math.max(state.vMaxSeen, speed);
}
