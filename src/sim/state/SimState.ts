// The state of one running simulation: the arrays of `StateViews` plus the counters that live outside their buffer.
import { allocStateBuffer, BufferArena, type StateBuffer } from "./BufferArena";
import type { ChunkJob, Crew } from "./chunkPasses";
import { wakeChunk } from "./chunks";
import { MAX_EVENTS, PARTICLE_FLAGS } from "./codes";
import { type StateSizes, StateViews } from "./stateViews";

export type { StateSizes } from "./stateViews";

/** The counters that, with a copy of the buffer, restore a state. */
const SCALARS = [
  "n",
  "nb",
  "nbIn",
  "numBM",
  "eventCount",
  "reactiveCount",
  "fissileCount",
  "neutronHead",
  "neutronAlive",
  "neutronBackground",
  "neutronHot",
  "spontDebt",
  "spontRate",
  "spontPeak",
  "eCount",
  "eDevCount",
  "fuzeCount",
  "spallCount",
  "spallDirX",
  "spallDirY",
  "spallAxisX",
  "spallAxisY",
  "spallClear",
] as const;

export type StateScalars = Record<(typeof SCALARS)[number], number>;

/** Pins that a hard enough blow tears out of the ground. */
export interface PinHolder {
  /** Simulated time, set before the pins are asked. */
  now: number;
  reset(state: SimState): void;
  struck(state: SimState, dt: number): void;
  /** 1 for each particle whose pin can be torn out. */
  readonly can: Uint8Array;
  /** True when the blow freed the particle. */
  hit(state: SimState, particle: number, speed: number): boolean;
  /** True when a push that changes the speed by `dv`, with those shortly before it, freed the particle. */
  pushed(state: SimState, particle: number, dv: number): boolean;
}

/** Liquid or grains that lie in something, and the particles of it that they touch. */
export interface Vessel {
  readonly filling: Int32Array;
  readonly walls: Int32Array;
  /** Where these are. */
  readonly chunks: Int32Array;
  /** Live particles and bonds of the walls while they are whole. */
  readonly hold: number;
  /** No wall has a crack; the filling hangs on the ground with them. */
  whole: boolean;
  rests: boolean;
  /** Where the filling lay at the start, m. */
  readonly startX: Float64Array;
  readonly startY: Float64Array;
}

/** What the compiled core does: each leaves the bytes that the script kernel of the same job would leave. */
export type CoreJob =
  | ChunkJob
  | "solve_ranges"
  | "slice_ranges"
  | "replay_ranges"
  | "heat_ranges"
  | "solve_contacts"
  | "solve_strip"
  | "slice_strip"
  | "bound_strip";

/** The compiled core of a state. */
export interface BondCore {
  /** Contacts run in the core too. */
  contactsOn: boolean;
  /** Does a job; its numbers are addresses in the core's memory or places in the state's lists. */
  run(job: CoreJob, ...numbers: number[]): number;
}

export class SimState extends StateViews {
  readonly buffer: StateBuffer;
  /** Byte offset of the first view: 0, or a whole number of 64 KiB pages inside the compiled core's memory. */
  readonly base: number;

  /** The slot of `burnLeft` under its second name: heat stored above the boiling point, in kelvin. */
  readonly latent = this.burnLeft;

  n = 0;
  nb = 0;
  nbIn = 0;
  numBM = 0;
  /** Raised whenever bonds break or particles appear or die, so that cached pieces can tell they are stale. */
  topology = 0;
  /** `topology` when `grounded` and the loose pieces were last worked out. */
  groundedAt = -1;
  eventCount = 0;
  /** Static candidates placed by the bake; later ones were added as bonds broke. */
  candStaticBase = 0;
  /** Lowest ignition temperature or temperature sensitivity of the scene's materials, K. */
  minReactTemp = Number.POSITIVE_INFINITY;
  /** Lowest shock sensitivity of the scene's energetic materials, m/s. */
  minShockTrigger = Number.POSITIVE_INFINITY;
  /** Stamp of the render fill: a pass that changes a chunk writes it into `chunkStamp`. */
  renderFrame = 0;
  /**
   * 1 for each particle that is still attached, 0 where its piece has come loose from a structure; null without structures.
   * Damping goes by `undamped`.
   */
  keepDamp: Uint8Array | null = null;
  pinRelease: PinHolder | null = null;
  /** 1 for particles of structural bodies and soft tissue. */
  structural: Uint8Array | null = null;
  /** One root particle for each held piece. */
  pieceRoots = new Int32Array(0);
  /** Loose piece of each particle, −1 for none. */
  pieceOf: Int32Array = new Int32Array(0);
  /** Particles of the loose pieces, piece by piece. */
  looseList = new Int32Array(0);
  looseCount = 0;
  vessels: readonly Vessel[] = [];
  /** 1 for each particle that lies in a vessel without a crack; empty without vessels. */
  contained = new Uint8Array(0);
  bondsVisited = 0;
  /** Highest temperature reached, K. */
  hottest = 0;
  /** Largest particle speed of the last velocity update, m/s. */
  vMaxSeen = 0;
  /** Largest squared speed that a process gave a particle since the world last cleared it. */
  kickV2Max = 0;
  /** Distance by which chunk boxes may lag since the last velocity update, m. */
  chunkBoxDrift = 0;
  prevCorrMax = 0;
  reactiveCount = 0;
  fissileCount = 0;
  /** Next slot of the neutron ring. */
  neutronHead = 0;
  neutronAlive = 0;
  neutronBackground = 0;
  neutronHot = 0;
  /** Spontaneous fissions owed but not yet emitted. */
  spontDebt = 0;
  /** Sum over fissile particles of mass × spontaneous rate, and its largest single term. */
  spontRate = 0;
  spontPeak = 0;
  eCount = 0;
  eDevCount = 0;
  fuzeCount = 0;
  spallCount = 0;
  /** Unit shot direction for spalling; (0, 0) switches the pass off. */
  spallDirX = 0;
  spallDirY = 0;
  /** A point on the shot axis. */
  spallAxisX = 0;
  spallAxisY = 0;
  /** Half-width of the corridor around the shot axis inside which nothing spalls, m. */
  spallClear = 0;
  /** The compiled core bound to this state; null for the script kernels. */
  wasm: BondCore | null = null;
  /** Threads that share the passes over chunks. */
  crew: Crew | null = null;

  constructor(sizes: StateSizes, buffer: StateBuffer | null = null, base = 0) {
    const memory = buffer ?? allocStateBuffer(base + SimState.bytes(sizes));
    super(sizes, new BufferArena(memory, base));
    this.buffer = memory;
    this.base = base;
  }

  /** Lattice spacing in metres. */
  get h(): number {
    return this.pass.h;
  }

  set h(spacing: number) {
    this.pass.h = spacing;
  }

  get numChunks(): number {
    return this.pass.numChunks;
  }

  set numChunks(count: number) {
    this.pass.numChunks = count;
  }

  /** The byte size of a state of these sizes. */
  static bytes(sizes: StateSizes): number {
    const measure = new BufferArena(null);
    new StateViews(sizes, measure);
    return measure.offset;
  }

  scalars(): StateScalars {
    return Object.fromEntries(SCALARS.map((key) => [key, this[key]])) as StateScalars;
  }

  /** Takes saved counters back; those that an older record lacks become 0. */
  setScalars(record: Partial<StateScalars>): void {
    for (const key of SCALARS) this[key] = record[key] ?? 0;
  }

  wakeChunk(chunk: number): void {
    wakeChunk(this, chunk);
  }

  /** A process has changed a particle: its chunk is awake from now on, and is drawn again. */
  disturb(particle: number): void {
    const chunk = this.chunkOf[particle];
    this.chunkStamp[chunk] = this.renderFrame;
    if (this.chunkActive[chunk] === 0) this.wakeChunk(chunk);
  }

  /** Queues an event; a full queue drops it. */
  pushEvent(code: number, x: number, y: number, value: number): void {
    if (this.eventCount >= MAX_EVENTS) return;
    const at = 4 * this.eventCount++;
    this.events[at] = code;
    this.events[at + 1] = x;
    this.events[at + 2] = y;
    this.events[at + 3] = value;
  }

  addStaticCandidate(particle: number): void {
    if ((this.flags[particle] & PARTICLE_FLAGS.CAND_STATIC) !== 0) return;
    this.flags[particle] |= PARTICLE_FLAGS.CAND_STATIC;
    this.candStatic[this.pass.candStaticCount++] = particle;
  }

  /**
   * Takes a particle out of the run and returns the kinetic energy that goes with it, J. It also stops for good: the
   * motion passes carry every movable particle, dead or alive, and it would go on setting the time step.
   */
  takeOut(particle: number): number {
    const vx = this.velX[particle];
    const vy = this.velY[particle];
    this.flags[particle] &= ~PARTICLE_FLAGS.ALIVE;
    this.invMass[particle] = 0;
    this.velX[particle] = 0;
    this.velY[particle] = 0;
    this.prevX[particle] = this.posX[particle];
    this.prevY[particle] = this.posY[particle];
    this.topology++;
    this.chunkStamp[this.chunkOf[particle]] = this.renderFrame;
    return 0.5 * this.mass[particle] * (vx * vx + vy * vy);
  }

  /**
   * Breaks every intact bond of a particle and wakes its neighbours' chunks; returns how many broke. Each one damages
   * both its ends by `harm`.
   */
  breakAllBonds(particle: number, harm = 1 / 6): number {
    let broken = 0;
    for (let slot = 6 * particle; slot < 6 * particle + 6; slot++) if (this.cutBond(particle, slot, harm)) broken++;
    if (broken > 0) {
      this.addStaticCandidate(particle);
      this.topology++;
    }
    return broken;
  }

  /** Breaks the bond in one of a particle's slots of `nbrBond` and wakes both ends; false when there is none any more. */
  breakBond(particle: number, slot: number, harm = 1 / 6): boolean {
    if (!this.cutBond(particle, slot, harm)) return false;
    this.addStaticCandidate(particle);
    this.disturb(particle);
    this.topology++;
    return true;
  }

  private cutBond(particle: number, slot: number, harm: number): boolean {
    const { bState, bI, bJ, bondCount, damage } = this;
    const bond = this.nbrBond[slot];
    if (bond < 0 || bState[bond] === 0) return false;
    const other = bI[bond] === particle ? bJ[bond] : bI[bond];
    bState[bond] = 0;
    bondCount[particle]--;
    bondCount[other]--;
    damage[particle] += harm;
    damage[other] += harm;
    this.addStaticCandidate(other);
    this.disturb(other);
    return true;
  }
}
