// Holds spinning bodies together while the solver moves them: each piece gets the pull towards its centre that its spin
// needs, so that its bonds need not stretch to supply it.
import type { BakedBody } from "../../state/bakeInfo";
import { FREE_FLAG, PARTICLE_FLAGS } from "../../state/codes";
import { GrowableArray } from "../../state/GrowableArray";
import type { SimState } from "../../state/SimState";
import { flood } from "./grounding";
import { RigidMotion } from "./rigidMotion";

/** Smaller pieces get no pull. */
const MIN_MEMBERS = 12;

export class SpinHold {
  private bodies: readonly BakedBody[] = [];
  /** The bonded pieces: their particles, where each piece starts and the last one ends, and its body. */
  private holdMembers = new Int32Array(0);
  private readonly holdStart = new GrowableArray((length) => new Int32Array(length));
  readonly holdBody = new GrowableArray((length) => new Int32Array(length));
  holdPieces = 0;
  /** The state's `topology` when the pieces were told apart. */
  private holdTopology = -1;
  private holdSeen = new Uint8Array(0);
  private readonly motion = new RigidMotion();

  /** Takes the bodies that were launched with spin. */
  setup(state: SimState, spinning: readonly BakedBody[]): void {
    const room = spinning.length > 0 ? state.n : 0;
    this.bodies = spinning;
    this.holdMembers = new Int32Array(room);
    this.holdSeen = new Uint8Array(room);
    this.holdPieces = 0;
    this.holdTopology = -1;
  }

  /** Tells the pieces apart again when bonds broke or particles died. */
  refresh(state: SimState): void {
    if (this.bodies.length > 0 && state.topology !== this.holdTopology) this.holdLabel(state);
  }

  /** Gives a piece its pull over `dt`. */
  pull(state: SimState, dt: number, piece: number): void {
    const { posX, posY, velX, velY, mass, invMass, flags } = state;
    const { holdMembers, motion } = this;
    const start = this.holdStart.data[piece];
    const end = this.holdStart.data[piece + 1];
    motion.clear();
    for (let at = start; at < end; at++) {
      const i = holdMembers[at];
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
      if ((flags[i] & FREE_FLAG) !== 0) return;
      motion.add(mass[i], posX[i], posY[i], velX[i], velY[i]);
    }
    if (!(motion.m > 0)) return;
    motion.solve();
    const share = motion.omega * motion.omega * dt;
    for (let at = start; at < end; at++) {
      const i = holdMembers[at];
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0 || invMass[i] === 0) continue;
      velX[i] -= share * (posX[i] - motion.cx);
      velY[i] -= share * (posY[i] - motion.cy);
    }
  }

  /** Tells the pieces apart; those too small for a pull are left out. */
  private holdLabel(state: SimState): void {
    const { flags } = state;
    const { holdMembers, holdSeen, holdStart, holdBody } = this;
    this.holdTopology = state.topology;
    this.holdPieces = 0;
    let end = 0;
    holdSeen.fill(0);
    for (const { index, particleStart, particleEnd } of this.bodies) {
      for (let i = particleStart; i < particleEnd; i++) {
        if (holdSeen[i] !== 0 || (flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
        holdSeen[i] = 1;
        holdMembers[end] = i;
        const pieceEnd = flood(state, holdMembers, end, end + 1, holdSeen, 1, 1);
        if (pieceEnd - end < MIN_MEMBERS) continue;
        const piece = this.holdPieces++;
        end = pieceEnd;
        holdStart.reserve(piece + 2);
        holdBody.reserve(piece + 1);
        holdStart.data[piece + 1] = end;
        holdBody.data[piece] = index;
      }
    }
  }
}
