// Undamped metal that stands on the ground would ring for long after a blast: for a while it is damped so that it settles.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { type DrainRecord, pinDistance } from "./blastBodies";

/** Farther pins count as this far, m. */
export const ANCHOR_REACH = 0.5;

/** A particle with more damping than its own. */
interface Drained {
  readonly particle: number;
  readonly ownDamp: number;
  readonly record: DrainRecord;
}

export class BlastDrain {
  /** The records of the bodies whose drain is on. */
  readonly on = new Map<number, DrainRecord>();
  private drained: Drained[] = [];

  get active(): boolean {
    return this.drained.length > 0;
  }

  reset(): void {
    this.on.clear();
    this.drained = [];
  }

  /** Damps a body that the blast has pushed, until the given time at least. */
  start(state: SimState, body: number, record: DrainRecord, until: number): void {
    record.until = Math.max(record.until, until);
    if (record.on) return;
    record.on = true;
    this.on.set(body, record);
    const { h, flags, grounded, damp, matId } = state;
    for (const i of record.members) {
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0 || grounded[i] === 0 || damp[i] > 0) continue;
      const reach = Math.min(ANCHOR_REACH, Math.max(2 * h, pinDistance(state, i, record.pins)));
      const { yieldStrength, density } = MATERIALS[matId[i]];
      this.drained.push({ particle: i, ownDamp: damp[i], record });
      damp[i] = (1.155 * Math.sqrt(yieldStrength / density)) / reach;
    }
  }

  /** Gives their own damping back to the particles whose time is over, that have come loose or that touch something. */
  release({ flags, grounded, contactCount, damp }: SimState, time: number): void {
    this.drained = this.drained.filter(({ particle: i, ownDamp, record }) => {
      const held = (flags[i] & PARTICLE_FLAGS.ALIVE) !== 0 && grounded[i] !== 0 && contactCount[i] === 0;
      if (record.until > time && held) return true;
      damp[i] = ownDamp;
      return false;
    });
    for (const [body, record] of this.on) {
      if (record.until > time) continue;
      record.on = false;
      this.on.delete(body);
    }
  }
}
