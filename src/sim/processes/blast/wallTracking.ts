// Damped walls that a blast moves. The damping that keeps a structure quiet would swallow the blast: the velocity that
// the blast gave is tracked, and loses only what a wall of that thickness and span loses as it bends.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { ANCHOR_REACH } from "./blastDrain";

const { ALIVE, SUBSTEPPED } = PARTICLE_FLAGS;

/** Slower remains of a blast are dropped, m/s. */
const TRACK_MIN_SPEED = 0.001;
/** Damping of a wall that has yet to move, 1/s. */
const TRACK_RATE_MAX = 1e5;
const MAX_SPAN = 3;
/** Substeps that a wall waits for its push. */
const MOST_IDLE = 4;

/** Rate at which a wall of thickness and span in m loses a blast's speed `u`, m/s; strength in Pa, density in kg/m³. */
function trackedDampRate(u: number, thick: number, span: number, strength: number, density: number): number {
  const a = (4 * density * u * u * span * span) / (strength * thick * thick);
  const deflection = (thick / 2) * (Math.sqrt(1 + 0.75 * a) - 1);
  return deflection > 0 ? Math.min(TRACK_RATE_MAX, u / deflection) : TRACK_RATE_MAX;
}

export class WallTracking {
  /** Kinetic energy given back, J. */
  work = 0;
  private tracked: number[] = [];
  /** For each particle: what is left of the blast's velocity, and all the speed it gave, m/s. */
  private uX = new Float32Array(0);
  private uY = new Float32Array(0);
  private uTot = new Float32Array(0);
  /** Its damping rate, 1/s; 0 when it isn't tracked. */
  private dj = new Float32Array(0);
  /** Thickness and span of its wall, m. */
  private thick = new Float32Array(0);
  private span = new Float32Array(0);
  /** Substeps without a velocity. */
  private idle = new Uint8Array(0);

  get active(): boolean {
    return this.tracked.length > 0;
  }

  reset(): void {
    this.work = 0;
    this.tracked = [];
    this.resize(0);
  }

  /** Tracks a particle of a wall, `pin` away from the nearest pin; `span` is 0 when only that is known. */
  start({ n, h }: SimState, i: number, thick: number, span: number, pin: number): void {
    if (this.dj.length < n) this.resize(n);
    if (this.dj[i] > 0) return;
    const anchor = Math.min(ANCHOR_REACH, pin);
    this.dj[i] = TRACK_RATE_MAX;
    this.thick[i] = thick;
    this.span[i] = Math.max(2 * h, span > anchor ? Math.min(MAX_SPAN, span) : anchor);
    this.uX[i] = 0;
    this.uY[i] = 0;
    this.uTot[i] = 0;
    this.idle[i] = 0;
    this.tracked.push(i);
  }

  /** Notes a push of `dv` along a unit vector, if the particle is tracked. */
  push(state: SimState, i: number, dv: number, dx: number, dy: number): void {
    if (!(this.dj[i] > 0)) return;
    const { yieldStrength, density } = MATERIALS[state.matId[i]];
    this.uX[i] += dv * dx;
    this.uY[i] += dv * dy;
    this.uTot[i] += dv;
    this.dj[i] = trackedDampRate(this.uTot[i], this.thick[i], this.span[i], yieldStrength, density);
  }

  /** Gives back what the structure's damping took too much of the blast's velocity in this substep. */
  compensate(state: SimState, dt: number): void {
    const { tracked, dj } = this;
    let kept = 0;
    for (const i of tracked) {
      if (this.follow(state, i, dt)) tracked[kept++] = i;
      else dj[i] = 0;
    }
    tracked.length = kept;
  }

  /** False when there is nothing left to track. */
  private follow(state: SimState, i: number, dt: number): boolean {
    const { velX, velY, damp, mass, flags } = state;
    const { uX, uY, idle } = this;
    const u = Math.sqrt(uX[i] * uX[i] + uY[i] * uY[i]);
    if (u === 0) {
      idle[i]++;
      return idle[i] <= MOST_IDLE && (flags[i] & ALIVE) !== 0;
    }
    if (u < TRACK_MIN_SPEED || !bendsFreely(state, i)) return false;
    const damped = 1 / (1 + damp[i] * dt);
    const wanted = 1 / (1 + this.dj[i] * dt);
    // Whatever else has slowed the wall has taken from the blast's velocity too.
    const along = (velX[i] * uX[i] + velY[i] * uY[i]) / (u * damped);
    if (!(along > 0)) return false;
    const share = Math.min(1, along / u);
    const ux = uX[i] * share;
    const uy = uY[i] * share;
    const before = velX[i] * velX[i] + velY[i] * velY[i];
    velX[i] += (wanted - damped) * ux;
    velY[i] += (wanted - damped) * uy;
    const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
    this.work += 0.5 * mass[i] * (speed2 - before);
    if (speed2 > state.kickV2Max) state.kickV2Max = speed2;
    uX[i] = ux * wanted;
    uY[i] = uy * wanted;
    return true;
  }

  private resize(n: number): void {
    this.uX = new Float32Array(n);
    this.uY = new Float32Array(n);
    this.uTot = new Float32Array(n);
    this.dj = new Float32Array(n);
    this.thick = new Float32Array(n);
    this.span = new Float32Array(n);
    this.idle = new Uint8Array(n);
  }
}

/** The particle moved with its structure, damped, in this substep. */
function bendsFreely(state: SimState, i: number): boolean {
  const { flags, invMass, chunkActive, chunkOf, bondCount, undamped } = state;
  if ((flags[i] & (ALIVE | SUBSTEPPED)) !== ALIVE || invMass[i] === 0) return false;
  return chunkActive[chunkOf[i]] !== 0 && bondCount[i] >= 2 && undamped[i] === 0;
}
