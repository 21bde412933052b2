// The speed at which a charge as a whole moves when it goes off: its gas keeps it.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";

const UNKNOWN = 0;
const KNOWN = 1;

export class ChargeMotion {
  /** The velocity found last, m/s. */
  x = 0;
  y = 0;
  /** By body. */
  private velX = new Float32Array(0);
  private velY = new Float32Array(0);
  private known = new Uint8Array(0);

  reset(): void {
    this.known.fill(UNKNOWN);
  }

  /** Finds the velocity of the particle's charge, which is measured once a run. */
  find(state: SimState, particle: number): void {
    const body = state.bodyId[particle];
    if (body >= this.known.length) this.reserve(body + 1);
    if (this.known[body] === UNKNOWN) {
      this.measure(state, particle);
      this.velX[body] = this.x;
      this.velY[body] = this.y;
      this.known[body] = KNOWN;
    }
    this.x = this.velX[body];
    this.y = this.velY[body];
  }

  /** The mean velocity of what is left of the body's explosive; without any, the particle's own. */
  private measure(state: SimState, particle: number): void {
    const { numChunks, chunkBody, chunkStart, bodyId, flags, matId, matEnergy, mass, velX, velY } = state;
    const body = bodyId[particle];
    let total = 0;
    let px = 0;
    let py = 0;
    for (let c = 0; c < numChunks; c++) {
      if (chunkBody[c] !== body) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0 || !(matEnergy[matId[i]] > 0)) continue;
        total += mass[i];
        px += mass[i] * velX[i];
        py += mass[i] * velY[i];
      }
    }
    this.x = total > 0 ? px / total : velX[particle];
    this.y = total > 0 ? py / total : velY[particle];
  }

  private reserve(bodies: number): void {
    const length = Math.max(bodies, 2 * this.known.length, 8);
    const { velX, velY, known } = this;
    this.velX = new Float32Array(length);
    this.velY = new Float32Array(length);
    this.known = new Uint8Array(length);
    this.velX.set(velX);
    this.velY.set(velY);
    this.known.set(known);
  }
}
