// Keeps long stiff projectiles straight while the time step is too long for their bonds to do it: until something happens
// to them, their pieces are pulled back into the shape that they had.

import { bondedAt } from "../../processes/penetration/bonded";
import { FREE_FLAG, PARTICLE_FLAGS } from "../../state/codes";
import { isSolid, soundSpeed } from "../../state/materials/material";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";

const { ALIVE, LIQUID, GRANULAR, BURNING, REACTING, PINNED, HIDDEN } = PARTICLE_FLAGS;

/** Pieces with such particles follow other rules. */
const SLOW_RIGID_SKIP = LIQUID | GRANULAR | BURNING | REACTING | PINNED | HIDDEN | FREE_FLAG;
/** Bonds hold a material's shape by themselves from this share of its speed of sound on that the solver reaches. */
const UNAIDED_CONF = 0.15;
/** Up to this share the pull is full. */
const FULL_PULL_CONF = 0.05;
/** Softer materials are left alone, m/s. */
const LEAST_SOUND = 1000;
const LEAST_PIECE = 12;
/** Faster pieces are left alone for good; up to the second speed the pull is full, m/s. */
const FAST = 2.5;
const SLOW = 1.5;
/** Length over width from which a piece is pulled, and from which fully. */
const LONG = 2;
const VERY_LONG = 4;
/** Share of its melting point up to which a piece is stiff. */
const STIFF_HEAT = 0.8;

/** One piece as it moves now, for all pieces in turn. */
const motion = {
  mass: 0,
  /** Centre of mass, m, and its speed, m/s. */
  x: 0,
  y: 0,
  speed: 0,
  /** Least speed of sound among its parts, m/s. */
  sound: 0,
};

export class SlowRigid {
  /** The particles of projectiles, and for each particle its place in that list or −1. */
  private parts = new Int32Array(0);
  private slot = new Int32Array(0);
  /** Of each part: speed of sound, 0 for what is never pulled, m/s; and melting point, K. */
  private sound = new Float32Array(0);
  private melting = new Float32Array(0);
  private fastestSound = 0;

  /** Parts grouped by the piece that they belong to; piece p has the members from `starts[p]` to `starts[p + 1]`. */
  private pieces = 0;
  private starts = new Int32Array(1);
  private members = new Int32Array(0);
  private pieceOf = new Int32Array(0);
  /** 1 for pieces with a shape to return to: where their members were from the centre of mass, m. */
  private active = new Uint8Array(0);
  private refX = new Float64Array(0);
  private refY = new Float64Array(0);
  private topology = -1;

  /** 1 for parts of what has flown fast in this run. */
  private wasFast = new Uint8Array(0);
  /** The bonds hold everything by themselves for the rest of the run. */
  private over = false;

  /** `projectileBodies` has 1 at the index of every projectile. */
  setScene({ n, bodyId, matId }: SimState, projectileBodies: Uint8Array): void {
    const particles: number[] = [];
    this.slot = new Int32Array(n).fill(-1);
    for (let i = 0; i < n; i++) if (projectileBodies[bodyId[i]] === 1) this.slot[i] = particles.push(i) - 1;
    this.parts = Int32Array.from(particles);
    this.sound = Float32Array.from(particles, (i) => {
      const material = MATERIALS[matId[i]];
      const sound = soundSpeed(material);
      return isSolid(material) && sound >= LEAST_SOUND ? sound : 0;
    });
    this.melting = Float32Array.from(particles, (i) => MATERIALS[matId[i]].meltingPoint);
    this.fastestSound = this.sound.reduce((most, sound) => Math.max(most, sound), 0);
    const count = particles.length;
    this.members = new Int32Array(count);
    this.pieceOf = new Int32Array(count);
    this.refX = new Float64Array(count);
    this.refY = new Float64Array(count);
    this.wasFast = new Uint8Array(count);
    this.reset();
  }

  reset(): void {
    this.pieces = 0;
    this.active.fill(0);
    this.pieceOf.fill(-1);
    this.wasFast.fill(0);
    this.over = false;
    this.topology = -1;
  }

  /** `passes` is the number of bond passes of this substep. */
  pass(state: SimState, h: number, dt: number, passes: number): void {
    if (this.over || this.fastestSound === 0) return;
    /** How fast the bonds carry a push through the lattice, m/s. */
    const reach = (passes * h) / dt;
    if (reach >= UNAIDED_CONF * this.fastestSound) {
      this.over = true;
      return;
    }
    if (this.topology !== state.topology) this.label(state);
    for (let piece = 0; piece < this.pieces; piece++) this.straighten(state, piece, reach);
  }

  /** Finds the pieces anew. One keeps its shape when all of it comes from the same piece that had one. */
  private label(state: SimState): void {
    const { parts, slot, members } = this;
    const before = this.pieceOf;
    const hadShape = this.active;
    const pieceOf = new Int32Array(parts.length).fill(-1);
    const starts = [0];
    const active: number[] = [];
    let tail = 0;
    for (let first = 0; first < parts.length; first++) {
      if (pieceOf[first] >= 0 || (state.flags[parts[first]] & ALIVE) === 0) continue;
      const piece = active.length;
      let whole = before[first] >= 0 && hadShape[before[first]] === 1;
      pieceOf[first] = piece;
      members[tail++] = first;
      for (let at = starts[piece]; at < tail; at++) {
        const part = members[at];
        const i = parts[part];
        if (before[part] !== before[first]) whole = false;
        for (let bond = 6 * i; bond < 6 * i + 6; bond++) {
          const other = bondedAt(state, i, bond);
          if (other < 0 || slot[other] < 0 || pieceOf[slot[other]] >= 0) continue;
          pieceOf[slot[other]] = piece;
          members[tail++] = slot[other];
        }
      }
      starts.push(tail);
      active.push(whole ? 1 : 0);
    }
    this.pieces = active.length;
    this.starts = Int32Array.from(starts);
    this.active = Uint8Array.from(active);
    this.pieceOf = pieceOf;
    this.topology = state.topology;
  }

  /** Pulls a piece towards its shape, or notes the shape when it has none yet. */
  private straighten(state: SimState, piece: number, reach: number): void {
    const from = this.starts[piece];
    const to = this.starts[piece + 1];
    const hasShape = this.active[piece] === 1;
    this.active[piece] = 0;
    if (to - from < LEAST_PIECE || !this.isStiff(state, from, to)) return;
    if (motion.speed >= FAST) {
      for (let at = from; at < to; at++) this.wasFast[this.members[at]] = 1;
      return;
    }
    const share = reach / motion.sound;
    if (share >= UNAIDED_CONF) return;
    this.active[piece] = 1;
    if (!hasShape) {
      this.noteShape(state, from, to);
      return;
    }
    const bySolver = Math.min(1, (UNAIDED_CONF - share) / (UNAIDED_CONF - FULL_PULL_CONF));
    const bySpeed = Math.min(1, (FAST - motion.speed) / (FAST - SLOW));
    this.pull(state, from, to, bySolver * bySpeed);
  }

  /** Measures the piece's motion; false when some part of it isn't a stiff solid at rest in itself. */
  private isStiff(state: SimState, from: number, to: number): boolean {
    const { posX, posY, velX, velY, mass, temp, flags, chunkOf, chunkActive } = state;
    const { parts, members, sound, melting, wasFast } = this;
    let total = 0;
    let x = 0;
    let y = 0;
    let px = 0;
    let py = 0;
    let slowest = Number.POSITIVE_INFINITY;
    for (let at = from; at < to; at++) {
      const part = members[at];
      const i = parts[part];
      if (wasFast[part] !== 0 || sound[part] === 0) return false;
      if ((flags[i] & (ALIVE | SLOW_RIGID_SKIP)) !== ALIVE || chunkActive[chunkOf[i]] === 0) return false;
      if (melting[part] > 0 && temp[i] > STIFF_HEAT * melting[part]) return false;
      total += mass[i];
      x += mass[i] * posX[i];
      y += mass[i] * posY[i];
      px += mass[i] * velX[i];
      py += mass[i] * velY[i];
      if (sound[part] < slowest) slowest = sound[part];
    }
    motion.mass = total;
    motion.x = x / total;
    motion.y = y / total;
    motion.speed = Math.sqrt(px * px + py * py) / total;
    motion.sound = slowest;
    return true;
  }

  private noteShape({ posX, posY }: SimState, from: number, to: number): void {
    const { parts, members, refX, refY } = this;
    for (let at = from; at < to; at++) {
      const part = members[at];
      refX[part] = posX[parts[part]] - motion.x;
      refY[part] = posY[parts[part]] - motion.y;
    }
  }

  /** Moves the parts of a long piece by a share of the way to where its shape would have them. */
  private pull(state: SimState, from: number, to: number, strength: number): void {
    const { posX, posY, mass } = state;
    const { parts, members, refX, refY } = this;
    let fx = 0;
    let fy = 0;
    for (let at = from; at < to; at++) {
      const part = members[at];
      fx += mass[parts[part]] * refX[part];
      fy += mass[parts[part]] * refY[part];
    }
    fx /= motion.mass;
    fy /= motion.mass;
    let sxx = 0;
    let syy = 0;
    let sxy = 0;
    let dot = 0;
    let cross = 0;
    for (let at = from; at < to; at++) {
      const part = members[at];
      const i = parts[part];
      const qx = refX[part] - fx;
      const qy = refY[part] - fy;
      const px = posX[i] - motion.x;
      const py = posY[i] - motion.y;
      sxx += mass[i] * qx * qx;
      syy += mass[i] * qy * qy;
      sxy += mass[i] * qx * qy;
      dot += mass[i] * (qx * px + qy * py);
      cross += mass[i] * (qx * py - qy * px);
    }
    const share = strength * longShare(sxx, syy, sxy);
    const size = Math.sqrt(dot * dot + cross * cross);
    if (share === 0 || size === 0) return;
    const cos = dot / size;
    const sin = cross / size;
    for (let at = from; at < to; at++) {
      const part = members[at];
      const i = parts[part];
      const qx = refX[part] - fx;
      const qy = refY[part] - fy;
      posX[i] += share * (motion.x + cos * qx - sin * qy - posX[i]);
      posY[i] += share * (motion.y + sin * qx + cos * qy - posY[i]);
    }
  }
}

/** How far a shape with these second moments counts as a long one, 0 to 1. */
function longShare(sxx: number, syy: number, sxy: number): number {
  const mean = (sxx + syy) / 2;
  const spread = Math.sqrt(((sxx - syy) / 2) ** 2 + sxy * sxy);
  const length = mean > spread ? Math.sqrt((mean + spread) / (mean - spread)) : VERY_LONG;
  return Math.min(1, Math.max(0, (length - LONG) / (VERY_LONG - LONG)));
}
