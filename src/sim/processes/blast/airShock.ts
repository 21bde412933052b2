// Blast waves in air. Detonations close together make one charge; its front runs outwards and pushes what stands in its
// sight, as hard as a measured blast would.
import { PARTICLE_FLAGS } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { blastWindSpeed, peakOverpressure, scaledImpulse } from "./airBlastFits";
import { BLAST_BODY, BlastBodies, pinDistance } from "./blastBodies";
import { BlastDrain } from "./blastDrain";
import { type BlastTargets, findTargets } from "./blastTargets";
import { BlastWave, LEAST_IMPULSE } from "./blastWave";
import { WallTracking } from "./wallTracking";

const { ALIVE } = PARTICLE_FLAGS;

/** Matter this far behind the first of its direction stands in its shadow, in lattice spacings. */
const SHADOW = 0.75;
/** Outside of walls, nothing is pushed harder than at this scaled distance. */
const LEAST_LOOSE_DISTANCE = 0.2;
const SHORTEST_PULSE = 1e-6;
/** A pushed body is drained for so long after the pulse, s. */
const DRAIN_TIME = 0.004;

interface Blast {
  readonly wave: BlastWave;
  /** What the wave will load; null until its charge is complete. */
  targets: BlastTargets | null;
}

/** A push that sinks to nothing over its duration. */
interface BlastLoad {
  readonly i: number;
  readonly dx: number;
  readonly dy: number;
  /** Speed gained at the start, m/s². */
  readonly rate: number;
  readonly t0: number;
  readonly td: number;
}

export class AirShock {
  /** Height of the ground line, m. */
  ground: number | null = null;

  private blasts: Blast[] = [];
  private loads: BlastLoad[] = [];
  /** Time since the run start, as far as the module was active, s. */
  private time = 0;
  private loadWork = 0;
  private readonly bodies = new BlastBodies();
  private readonly drain = new BlastDrain();
  private readonly walls = new WallTracking();

  get active(): boolean {
    return this.blasts.length > 0 || this.loads.length > 0 || this.drain.active || this.walls.active;
  }

  /** Kinetic energy given to matter, J. */
  get pushWork(): number {
    return this.loadWork + this.walls.work;
  }

  reset(): void {
    this.blasts = [];
    this.loads = [];
    this.time = 0;
    this.loadWork = 0;
    this.bodies.reset();
    this.drain.reset();
    this.walls.reset();
  }

  /** Takes the detonations of a substep: particle and joules of each. */
  collect(state: SimState, pairs: readonly number[]): void {
    const { h, posX, posY, mass, matId } = state;
    for (let at = 0; at < pairs.length; at += 2) {
      const i = pairs[at];
      const joules = pairs[at + 1];
      const depth = mass[i] / (MATERIALS[matId[i]].density * SQRT3_HALF * h * h);
      if (!(joules > 0 && depth > 0)) continue;
      const x = posX[i];
      const y = posY[i];
      let blast = this.blasts.find(({ wave, targets }) => targets === null && wave.near(x, y, h));
      if (!blast) {
        blast = { wave: new BlastWave(x, y), targets: null };
        this.blasts.push(blast);
      }
      blast.wave.join(x, y, joules, depth, h);
    }
  }

  step(state: SimState, dt: number): void {
    this.time += dt;
    for (let at = this.blasts.length - 1; at >= 0; at--) {
      if (!this.advance(state, this.blasts[at], dt)) this.blasts.splice(at, 1);
    }
    this.walls.compensate(state, dt);
    this.press(state, dt);
    this.drain.release(state, this.time);
  }

  /** False when the blast is over. */
  private advance(state: SimState, blast: Blast, dt: number): boolean {
    const { wave } = blast;
    wave.age += dt;
    if (blast.targets === null) wave.weigh(state.h, this.ground);
    wave.advanceFront(dt);
    if (blast.targets === null) {
      if (wave.waiting) return true;
      wave.centre();
      blast.targets = findTargets(state, wave, this.bodies, this.drain.on);
    }
    return blast.targets !== null && this.sweep(state, wave, blast.targets);
  }

  /** Loads what the front has reached; false when nothing is left ahead of it. */
  private sweep(state: SimState, wave: BlastWave, targets: BlastTargets): boolean {
    const { order, bucketStart, bucket, done } = targets;
    const buckets = bucketStart.length - 1;
    const reached = Math.min(buckets, Math.floor((wave.r - wave.rStart) / bucket));
    if (reached > done) {
      for (let at = bucketStart[done]; at < bucketStart[reached]; at++) this.load(state, wave, targets, order[at]);
      targets.done = reached;
    }
    return reached < buckets;
  }

  /** Works out what the wave does to one particle. */
  private load(state: SimState, wave: BlastWave, { first, firstEnveloped, columns }: BlastTargets, i: number): void {
    const { h, posX, posY, flags, invMass, matId, bodyId, pinRelease } = state;
    const fixed = invMass[i] === 0;
    if ((flags[i] & ALIVE) === 0 || (fixed && pinRelease === null)) return;
    const body = bodyId[i];
    wave.place(posX[i], posY[i], h);
    const { pd, pk, pnx, pny } = wave;
    const inColumn = columns !== null && columns.body[pk] === body && pd <= columns.end[pk] + h / 2;
    const enveloped = (this.bodies.marks[body] & BLAST_BODY.ENVELOPED) !== 0;
    const shadow = enveloped ? Math.min(first[pk], firstEnveloped[pk]) : first[pk];
    if (!inColumn && pd > shadow + SHADOW * h) return;

    wave.scale(posX[i], posY[i]);
    const z = inColumn ? wave.scaledDistance : Math.max(LEAST_LOOSE_DISTANCE, wave.scaledDistance);
    const impulse = wave.scaledCharge * scaledImpulse(z);
    if (impulse < LEAST_IMPULSE) return;
    const thick = inColumn ? columns.end[pk] - first[pk] + SQRT3_HALF * h : SQRT3_HALF * h;
    const gain = inColumn
      ? Math.min(impulse / (columns.density[pk] * thick), blastWindSpeed(z))
      : impulse / (MATERIALS[matId[i]].density * thick);
    if (fixed && !pinRelease?.pushed(state, i, gain)) return;

    const td = Math.max(SHORTEST_PULSE, (2 * impulse) / peakOverpressure(z));
    this.loads.push({ i, dx: pnx, dy: pny, rate: (2 * gain) / td, t0: this.time, td });
    if (inColumn && this.bodies.trackable(state, i)) {
      const pins = this.bodies.trackBodies.get(body) ?? [];
      this.walls.start(state, i, thick, columns.spans[i], pinDistance(state, i, pins));
    }
    const record = this.bodies.drainBodies.get(body);
    if (record) this.drain.start(state, body, record, this.time + td + DRAIN_TIME);
  }

  /** Gives the loaded particles the part of their push that falls into this substep. */
  private press(state: SimState, dt: number): void {
    const { velX, velY, mass, invMass, flags, bondCount } = state;
    const { loads, walls, time } = this;
    let kept = 0;
    for (const load of loads) {
      const { i, dx, dy, rate, t0, td } = load;
      if ((flags[i] & ALIVE) === 0 || invMass[i] === 0) continue;
      const from = Math.max(0, time - dt - t0);
      const to = Math.min(td, time - t0);
      if (to > from) {
        const dv = rate * (to - from - (to * to - from * from) / (2 * td));
        const before = velX[i] * velX[i] + velY[i] * velY[i];
        velX[i] += dv * dx;
        velY[i] += dv * dy;
        const speed2 = velX[i] * velX[i] + velY[i] * velY[i];
        walls.push(state, i, dv, dx, dy);
        this.loadWork += 0.5 * mass[i] * (speed2 - before);
        if (bondCount[i] >= 2 && speed2 > state.kickV2Max) state.kickV2Max = speed2;
        state.disturb(i);
      }
      if (time - t0 < td) loads[kept++] = load;
    }
    loads.length = kept;
  }
}
