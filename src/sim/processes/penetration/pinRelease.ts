// Bodies hang on pinned particles, which nothing moves. A hard enough blow, push or strain tears such pins out one by
// one: those that hold nothing but other pins, and most others of bodies that may come off their anchors.
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { INT32_MAX, PARTICLE_FLAGS } from "../../state/codes";
import type { Material } from "../../state/materials/material";
import { MATERIALS } from "../../state/materials/materials";
import type { PinHolder, SimState } from "../../state/SimState";

const { ALIVE, PINNED, CAND_STATIC, COMPRESSED } = PARTICLE_FLAGS;

/** Bounds of the speed of a blow that tears a pin out, m/s. */
const MIN_RELEASE_SPEED = 10;
const MAX_RELEASE_SPEED = 150;
/** Pushes of a blast add up over about this time, s. */
const PUSH_DECAY = 5e-4;
/** A bond strained or damaged beyond this pulls its pin out. */
const STRAIN_LIMIT = 0.002;
const DAMAGE_LIMIT = 0.05;
/** A body that may come off its anchors always hangs on this share of its pins. */
const KEPT_SHARE = 0.25;

/** The speed at which a blow makes the material yield, m/s. */
function releaseSpeed({ yieldStrength, youngModulus, density }: Material): number {
  const speed = (2 * yieldStrength) / Math.sqrt(youngModulus * density);
  return Math.min(MAX_RELEASE_SPEED, Math.max(MIN_RELEASE_SPEED, speed));
}

/** The pins of one chunk: a range of `list`. */
interface PinGroup {
  readonly chunk: number;
  readonly from: number;
  to: number;
  /** Pins that still hold. */
  held: number;
}

export class PinRelease implements PinHolder {
  now = 0;
  readonly can: Uint8Array;
  /** Release speed of each pin, m/s. */
  private readonly threshold: Float32Array;
  /** Decaying sum of the pushes on each pin, m/s, and when it was last brought up to date, s. */
  private readonly push: Float32Array;
  private readonly pushedAt: Float64Array;
  /** 1 for pins with an intact bond to a particle that can move. */
  private readonly edge: Uint8Array;
  private readonly list: Int32Array;
  private readonly groups: PinGroup[] = [];
  /** Group of each chunk, −1 for none. */
  private readonly groupOf: Int32Array;
  /** Pins of each body that hold more than pins, and how many of them always stay: all, if it never comes off. */
  private readonly left: Int32Array;
  private readonly keep: Int32Array;
  /** The state's `topology` when they were counted. */
  private countedAt = -1;

  private constructor(state: SimState, pins: readonly number[], releases: readonly boolean[]) {
    const { n, numChunks, matId, chunkOf } = state;
    this.can = new Uint8Array(n);
    this.threshold = new Float32Array(n);
    this.push = new Float32Array(n);
    this.pushedAt = new Float64Array(n);
    this.edge = new Uint8Array(n);
    this.list = Int32Array.from(pins);
    this.groupOf = new Int32Array(numChunks).fill(-1);
    this.left = new Int32Array(releases.length);

    for (const [at, i] of pins.entries()) {
      this.can[i] = 1;
      this.threshold[i] = releaseSpeed(MATERIALS[matId[i]]);
      this.addToGroup(chunkOf[i], at);
    }
    this.reset(state);
    this.keep = this.left.map((count, body) => (releases[body] ? Math.ceil(KEPT_SHARE * count) : INT32_MAX));
  }

  /** All pins that have bonds; null when there are none. `releases` tells which bodies may come off their anchors. */
  static build(state: SimState, releases: readonly boolean[]): PinRelease | null {
    const { n, flags, matId, bondCount } = state;
    const pins: number[] = [];
    for (let i = 0; i < n; i++) {
      if ((flags[i] & PINNED) !== 0 && bondCount[i] > 0 && !MATERIALS[matId[i]].indestructible) pins.push(i);
    }
    return pins.length > 0 ? new PinRelease(state, pins, releases) : null;
  }

  /** Places the pin at `at` in `list` into the group of its chunk. */
  private addToGroup(chunk: number, at: number): void {
    const last = this.groups.at(-1);
    if (last?.chunk === chunk) {
      last.to = at + 1;
      return;
    }
    if (this.groupOf[chunk] >= 0) throw new Error("pinRelease: um chunk em dois trechos");
    this.groupOf[chunk] = this.groups.length;
    this.groups.push({ chunk, from: at, to: at + 1, held: 0 });
  }

  /** Starts a run: the pins that the state holds now hold again. */
  reset(state: SimState): void {
    const { flags } = state;
    this.now = 0;
    this.push.fill(0);
    this.pushedAt.fill(0);
    this.edge.fill(0);
    for (const group of this.groups) {
      group.held = 0;
      for (let at = group.from; at < group.to; at++) {
        const i = this.list[at];
        if ((flags[i] & PINNED) === 0) continue;
        group.held++;
        if (this.atEdge(state, i)) this.edge[i] = 1;
      }
    }
    this.count(state);
  }

  /** Counts what each body hangs on: where a wall is gone, its footing holds nothing. */
  private count(state: SimState): void {
    const { flags, bodyId, topology } = state;
    this.countedAt = topology;
    this.left.fill(0);
    for (const i of this.list) if ((flags[i] & PINNED) !== 0 && this.atEdge(state, i)) this.left[bodyId[i]]++;
  }

  /** Lets go of the pins that have broken off, or are struck hard enough or strained too far in this substep. */
  struck(state: SimState, dt: number): void {
    const { flags, bondCount, chunkNear } = state;
    const { list, edge } = this;
    for (const { chunk, from, to, held } of this.groups) {
      if (held === 0 || chunkNear[chunk] === 0) continue;
      for (let at = from; at < to; at++) {
        const i = list[at];
        if ((flags[i] & (PINNED | ALIVE)) !== (PINNED | ALIVE)) continue;
        if (bondCount[i] === 0 || (edge[i] !== 0 && overstrained(state, i))) {
          this.free(state, i);
          continue;
        }
        if ((flags[i] & (CAND_STATIC | COMPRESSED)) === 0) continue;
        const speed = strikeSpeed(state, i, dt);
        if (speed > 0) this.hit(state, i, speed);
      }
    }
  }

  hit(state: SimState, particle: number, speed: number): boolean {
    if (!this.holds(state, particle) || !(speed > this.threshold[particle])) return false;
    return this.free(state, particle);
  }

  pushed(state: SimState, particle: number, dv: number): boolean {
    if (!this.holds(state, particle) || !(dv > 0)) return false;
    const { push, pushedAt, now } = this;
    const since = now - pushedAt[particle];
    push[particle] = (since > 0 ? push[particle] * Math.exp(-since / PUSH_DECAY) : push[particle]) + dv;
    pushedAt[particle] = now;
    return push[particle] > this.threshold[particle] && this.free(state, particle);
  }

  private holds(state: SimState, particle: number): boolean {
    return this.can[particle] !== 0 && (state.flags[particle] & PINNED) !== 0;
  }

  /** Lets a pin go, unless the body needs it to hang on. */
  private free(state: SimState, i: number): boolean {
    const { bodyId, chunkOf, nbrBond, bState, bI, bJ } = state;
    const body = bodyId[i];
    if (this.atEdge(state, i)) {
      if (this.keep[body] === INT32_MAX) return false;
      if (state.topology !== this.countedAt) this.count(state);
      if (this.left[body] <= this.keep[body]) return false;
      this.left[body]--;
    }
    this.groups[this.groupOf[chunkOf[i]]].held--;
    state.flags[i] &= ~PINNED;
    state.invMass[i] = 1 / state.mass[i];
    state.topology++;
    // The count has followed.
    this.countedAt++;
    state.disturb(i);
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
      const bond = nbrBond[slot];
      if (bond < 0 || bState[bond] === 0) continue;
      const other = bI[bond] === i ? bJ[bond] : bI[bond];
      if (this.can[other] !== 0) this.edge[other] = 1;
    }
    return true;
  }

  /** The pin holds something that was never pinned. */
  private atEdge(state: SimState, i: number): boolean {
    const { nbrBond, bState, bI, bJ, flags } = state;
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
      const bond = nbrBond[slot];
      if (bond < 0 || bState[bond] === 0) continue;
      const other = bI[bond] === i ? bJ[bond] : bI[bond];
      if (this.can[other] === 0 && (flags[other] & PINNED) === 0) return true;
    }
    return false;
  }
}

function overstrained(state: SimState, i: number): boolean {
  const { nbrBond, bState, bPlastic, bDmg } = state;
  for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
    const bond = nbrBond[slot];
    if (bond < 0 || bState[bond] === 0) continue;
    if (Math.abs(bPlastic[bond]) > STRAIN_LIMIT || bDmg[bond] > DAMAGE_LIMIT) return true;
  }
  return false;
}

/** The hardest blow on a pin in this substep, m/s: how fast something sinks into it, times its share of the mass. */
function strikeSpeed(state: SimState, i: number, dt: number): number {
  const { h, posX, posY, prevX, prevY, mass, invMass, bodyId, grounded, cellEntries } = state;
  const x = posX[i];
  const y = posY[i];
  const ranges = cellRanges(state, Math.floor(x / h), Math.floor(y / h), 1);
  let hardest = 0;
  for (let r = 0; r < ranges; r++) {
    for (let e = CELL_RANGES[2 * r]; e < CELL_RANGES[2 * r + 1]; e++) {
      const other = cellEntries[e];
      // What stands on these very pins doesn't strike them.
      if (invMass[other] === 0 || (bodyId[other] === bodyId[i] && grounded[other] !== 0)) continue;
      const dx = posX[other] - x;
      const dy = posY[other] - y;
      const distance = Math.sqrt(dx * dx + dy * dy);
      if (distance >= h || distance < 1e-12) continue;
      const px = prevX[other] - prevX[i];
      const py = prevY[other] - prevY[i];
      const closing = h - distance - Math.max(0, h - Math.sqrt(px * px + py * py));
      const speed = ((closing / dt) * mass[other]) / (mass[i] + mass[other]);
      if (speed > hardest) hardest = speed;
    }
  }
  return hardest;
}
