// Takes particles out of a run: what flew far away, what has settled, what a process erases, and debris past its time.
import type { Box } from "../../../scene/sceneTypes";
import type { BakeInfo } from "../../state/bakeInfo";
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { SLEEP_SPEED } from "../kernels/lawNumbers";
import { flood, markGroundedIfChanged } from "./grounding";
import { watchVessels } from "./vessels";

const { ALIVE, PINNED, LIQUID, GRANULAR, BURNING, REACTING, SPENT } = PARTICLE_FLAGS;

/** Substeps between two searches for far and settled particles. */
const RETIRE_PERIOD = 64;
/** Substeps between two looks at what rests in vessels: a splash soon has its weight back. */
const WATCH_PERIOD = 8;
/** A free particle at most this fast has settled, m/s. */
const SETTLED_SPEED = 1.5 * SLEEP_SPEED;
/** It may still be this much warmer than its surroundings, K. */
const SETTLED_HEAT = 30;
/** Least span that a scene counts with, m. */
const LEAST_SPAN = 0.3;
const FAR_DEBRIS_DEFAULT = 2.5;
/** In scene spans: what moved less is part of the scene, however far from the view. */
const LEAST_TRAVEL = 0.1;
/** Debris passes and full searches for new debris, ms. */
const PASS_PERIOD = 50;
const SCAN_PERIOD = 250;
const LONGEST_FADE = 500;
const FADE_LEVELS = 15;
/** Larger pieces stay, however loose they are. */
const SMALL_PIECE = 40;
const STAMP_LIMIT = 1e9;

/** Particles that never settle for good. */
const LASTING = LIQUID | GRANULAR | PINNED | BURNING | REACTING;

/** What the debris passes read of their world, and the energy books they write. */
export interface DebrisWorld {
  readonly params: {
    /** Wall-clock seconds before loose debris is retired; 0 for never. */
    readonly debrisLife: number;
    /** In scene spans. */
    readonly farDebris: number;
    /** In view sizes; 0 measures from the scene in place of the view. */
    readonly farView: number;
  };
  /** The visible box [x0, y0, x1, y1], when it is known. */
  readonly view: Box | null;
  /** 1 at the index of every projectile body. */
  readonly shotBody: Uint8Array;
  /** Kinetic energy of the last substep, J. */
  lastKe: number;
  /** Kinetic energy that left the run with its particles, J. */
  farKE: number;
}

/** The debris of one loaded scene. */
export class Debris {
  /** 1 for particles that had a bond at load, and for those that were grounded then. */
  readonly startedBonded: Uint8Array;
  readonly wasGrounded: Uint8Array;
  /** Debris clock at which each particle became loose debris, ms; 0 for what is none. */
  readonly looseSince: Float64Array;
  /** Fade level of each particle, 0 to 15. */
  readonly fadeOf: Uint8Array;
  /** Loose debris that the last pass found. */
  readonly debrisList: Int32Array;
  debrisCount = 0;
  /** Wall-clock time of the run, ms, and when the last pass and the last full search ran. */
  debrisClock = 0;
  private lastDebrisPass = 0;
  private lastDebrisScan = Number.NEGATIVE_INFINITY;
  private retireCount = 0;

  /** Pieces measured in the current full pass: a particle's mark is the stamp plus the number of its piece. */
  private readonly debrisMark: Int32Array;
  private debrisStamp = 0;
  private readonly debrisSize: number[] = [];

  private readonly sceneBox: Box;
  private readonly startX: Float64Array;
  private readonly startY: Float64Array;

  /** The state must be freshly grounded; `snapshot` is a copy of its whole buffer. */
  constructor(
    private readonly state: SimState,
    info: BakeInfo,
    snapshot: Uint8Array,
    private readonly world: DebrisWorld,
  ) {
    const { n, posX, posY } = state;
    this.startedBonded = state.bondCount.slice(0, n).map((bonds) => (bonds > 0 ? 1 : 0));
    this.wasGrounded = state.grounded.slice(0, n);
    this.looseSince = new Float64Array(n);
    this.fadeOf = new Uint8Array(n);
    this.debrisList = new Int32Array(n);
    this.debrisMark = new Int32Array(n);
    this.sceneBox = info.bounds;
    this.startX = new Float64Array(snapshot.buffer, snapshot.byteOffset + posX.byteOffset, n);
    this.startY = new Float64Array(snapshot.buffer, snapshot.byteOffset + posY.byteOffset, n);
  }

  /** Starts a run. */
  reset(): void {
    this.looseSince.fill(0);
    this.fadeOf.fill(0);
    this.debrisCount = 0;
    this.debrisClock = 0;
    this.lastDebrisPass = 0;
    this.lastDebrisScan = Number.NEGATIVE_INFINITY;
    this.retireCount = 0;
  }

  /** Forgets all fading, so that what had begun to fade is drawn whole again. */
  forget(): void {
    const { chunkStamp, renderFrame } = this.state;
    this.looseSince.fill(0);
    this.debrisCount = 0;
    if (!this.fadeOf.some((level) => level > 0)) return;
    this.fadeOf.fill(0);
    chunkStamp.fill(renderFrame);
  }

  /**
   * The one way in which the world takes a particle out of the run; its energy leaves the books with it. Its neighbours
   * take no damage, but what it leaves bare can be touched and may fall.
   */
  ventOut(i: number): void {
    this.state.breakAllBonds(i, 0);
    const energy = this.state.takeOut(i);
    this.world.farKE += energy;
    this.world.lastKe -= energy;
  }

  /** Counts a substep; from time to time it brings the grounding up to date and retires what no longer matters. */
  countSubstep(ambient: number): void {
    this.retireCount++;
    if (this.retireCount % WATCH_PERIOD === 0) watchVessels(this.state);
    if (this.retireCount < RETIRE_PERIOD) return;
    this.retireCount = 0;
    markGroundedIfChanged(this.state);
    this.retireDebris(ambient);
  }

  /** Retires what flew far away and free particles that have settled; `ambient` in K. */
  retireDebris(ambient: number): void {
    const { n, flags, posX, posY, velX, velY, temp, bodyId, bondCount } = this.state;
    const { startX, startY } = this;
    const { shotBody, params, view } = this.world;
    const span = sceneSpan(this.sceneBox);
    const fromView = params.farView > 0 && view !== null;
    const [x0, y0, x1, y1] = fromView ? view : this.sceneBox;
    const reach = fromView
      ? params.farView * Math.max(x1 - x0, y1 - y0)
      : (params.farDebris > 0 ? params.farDebris : FAR_DEBRIS_DEFAULT) * span;
    const reach2 = reach * reach;
    const travel2 = fromView ? (LEAST_TRAVEL * span) ** 2 : -1;
    const warm = ambient + SETTLED_HEAT;
    for (let i = 0; i < n; i++) {
      if ((flags[i] & ALIVE) === 0) continue;
      const free = bondCount[i] === 0;
      if ((flags[i] & PINNED) === 0 && (free || shotBody[bodyId[i]] === 0)) {
        const x = posX[i];
        const y = posY[i];
        const far = distance2(outside(x, x0, x1), outside(y, y0, y1)) > reach2;
        if (far && distance2(x - startX[i], y - startY[i]) > travel2) {
          this.ventOut(i);
          continue;
        }
      }
      if (!free || (flags[i] & LASTING) !== 0 || temp[i] > warm) continue;
      if (distance2(velX[i], velY[i]) <= SETTLED_SPEED * SETTLED_SPEED) this.ventOut(i);
    }
  }

  /** Lets wall-clock time go by, ms; loose debris fades and goes when its lifetime is over. */
  advance(ms: number): void {
    this.debrisClock += ms;
    if (!(this.world.params.debrisLife > 0) || this.debrisClock - this.lastDebrisPass < PASS_PERIOD) return;
    this.lastDebrisPass = this.debrisClock;
    const full = this.debrisClock - this.lastDebrisScan >= SCAN_PERIOD;
    if (full) this.lastDebrisScan = this.debrisClock;
    this.debrisPass(full);
  }

  /** Ages the loose debris; a full pass also looks for new debris among all particles. */
  debrisPass(full: boolean): void {
    const { flags, chunkOf, chunkStamp, renderFrame } = this.state;
    const { looseSince, fadeOf, debrisList, debrisClock } = this;
    const life = 1000 * this.world.params.debrisLife;
    const fade = Math.min(LONGEST_FADE, 0.4 * life);
    if (full) this.startMeasuring();
    const count = full ? this.state.n : this.debrisCount;
    let kept = 0;
    for (let at = 0; at < count; at++) {
      const i = full ? at : debrisList[at];
      if ((flags[i] & ALIVE) === 0) continue;
      let level = 0;
      if (this.isLoose(i, full)) {
        // Never 0, which would mean that the particle isn't loose.
        if (looseSince[i] === 0) looseSince[i] = debrisClock + 1e-6;
        const age = debrisClock - looseSince[i];
        if (age >= life) {
          fadeOf[i] = 0;
          this.ventOut(i);
          continue;
        }
        debrisList[kept++] = i;
        const faded = age - (life - fade);
        if (faded > 0) level = Math.min(FADE_LEVELS, Math.max(1, Math.ceil((FADE_LEVELS * faded) / fade)));
      } else {
        looseSince[i] = 0;
      }
      if (fadeOf[i] === level) continue;
      fadeOf[i] = level;
      chunkStamp[chunkOf[i]] = renderFrame;
    }
    this.debrisCount = kept;
  }

  /** Broken-off fragments and small pieces that have come loose; a quick pass trusts the size that a full one found. */
  private isLoose(i: number, full: boolean): boolean {
    const { flags, bondCount, bodyId, matId, matEnergy, grounded, keepDamp } = this.state;
    const flag = flags[i];
    const fromSolid = this.startedBonded[i] !== 0;
    if ((flag & (PINNED | BURNING | REACTING)) !== 0) return false;
    if ((flag & (LIQUID | GRANULAR)) !== 0 && !fromSolid) return false;
    if (matEnergy[matId[i]] > 0 && (flag & SPENT) === 0) return false;
    if (bondCount[i] === 0) return fromSolid;
    if (this.world.shotBody[bodyId[i]] !== 0) return false;
    const tornOff = grounded[i] === 0 && this.wasGrounded[i] !== 0;
    const dropped = keepDamp !== null && keepDamp[i] === 0;
    return (tornOff || dropped) && (!full || this.smallPiece(i));
  }

  /** Makes all marks of the last full pass stale without clearing them. */
  private startMeasuring(): void {
    this.debrisStamp += this.debrisSize.length + 1;
    this.debrisSize.length = 0;
    if (this.debrisStamp <= STAMP_LIMIT) return;
    this.debrisMark.fill(0);
    this.debrisStamp = 1;
  }

  /** True when the bonded piece that holds the particle is small. Each piece is measured once in a full pass. */
  smallPiece(i: number): boolean {
    const { debrisMark, debrisStamp, debrisSize } = this;
    if (debrisMark[i] < debrisStamp) {
      const { groundQueue } = this.state;
      const mark = debrisStamp + debrisSize.length;
      debrisMark[i] = mark;
      groundQueue[0] = i;
      debrisSize.push(flood(this.state, groundQueue, 0, 1, debrisMark, debrisStamp, mark));
    }
    return debrisSize[debrisMark[i] - debrisStamp] <= SMALL_PIECE;
  }
}

/** Larger side of a box; tiny scenes count as larger than they are, m. */
function sceneSpan([x0, y0, x1, y1]: Box): number {
  return Math.max(x1 - x0, y1 - y0, LEAST_SPAN);
}

/** How far a coordinate lies outside a range. */
function outside(value: number, low: number, high: number): number {
  return value < low ? low - value : Math.max(0, value - high);
}

function distance2(dx: number, dy: number): number {
  return dx * dx + dy * dy;
}
