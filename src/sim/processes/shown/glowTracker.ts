// Chooses the glowing fragments that are drawn with trails, and stays with them from frame to frame.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";

const { ALIVE, SPENT, REACTING, HIDDEN } = PARTICLE_FLAGS;

const MOST_TRACKED = 128;
const GLOW_CANDIDATES = 4096;
const RECORD_SIZE = 6;
const FIRST_DRAW = 625341585;

export class GlowTracker {
  /** What the render fill has offered. */
  private readonly candidates = new Int32Array(GLOW_CANDIDATES);
  private candidateCount = 0;
  private tracked = new Int32Array(MOST_TRACKED);
  private next = new Int32Array(MOST_TRACKED);
  private trackedCount = 0;
  /** For each particle, the fill that offered it last; 0 once it has been chosen. */
  private marks = new Uint32Array(0);
  private stamp = 1;
  private random = FIRST_DRAW;

  reset({ n }: SimState): void {
    if (this.marks.length < n) this.marks = new Uint32Array(n);
    else this.marks.fill(0);
    this.candidateCount = 0;
    this.trackedCount = 0;
    this.stamp = 1;
  }

  /** The render fill starts. */
  begin(): void {
    this.candidateCount = 0;
    this.stamp = (this.stamp + 1) >>> 0;
    if (this.stamp !== 0) return;
    this.marks.fill(0);
    this.stamp = 1;
  }

  /** The render fill has met a particle that glows. */
  offer(particle: number, flags: number): void {
    if ((flags & (ALIVE | SPENT | REACTING | HIDDEN)) !== ALIVE) return;
    if (particle < this.marks.length) this.marks[particle] = this.stamp;
    if (this.candidateCount < GLOW_CANDIDATES) this.candidates[this.candidateCount++] = particle;
  }

  /** Particle, x, y, x and y velocity and temperature of each. */
  frame(state: SimState, advanced: boolean): Float32Array | null {
    if (!advanced) return null;
    this.choose();
    if (this.trackedCount === 0) return null;
    const { posX, posY, velX, velY, temp } = state;
    const records = new Float32Array(RECORD_SIZE * this.trackedCount);
    for (let k = 0; k < this.trackedCount; k++) {
      const i = this.tracked[k];
      const at = RECORD_SIZE * k;
      records[at] = i;
      records[at + 1] = posX[i];
      records[at + 2] = posY[i];
      records[at + 3] = velX[i];
      records[at + 4] = velY[i];
      records[at + 5] = temp[i];
    }
    return records;
  }

  /** Keeps what was offered again, and fills the free places with an even sample of the rest. */
  private choose(): void {
    const { candidates, candidateCount, tracked, next, marks, stamp } = this;
    let kept = 0;
    for (let k = 0; k < this.trackedCount; k++) {
      const i = tracked[k];
      if (marks[i] !== stamp) continue;
      marks[i] = 0;
      next[kept++] = i;
    }
    const free = MOST_TRACKED - kept;
    let accepted = 0;
    for (let k = 0; k < candidateCount && free > 0; k++) {
      const i = candidates[k];
      if (marks[i] !== stamp) continue;
      marks[i] = 0;
      const place = accepted < free ? accepted : this.draw() % (accepted + 1);
      if (place < free) next[kept + place] = i;
      accepted++;
    }
    this.trackedCount = kept + Math.min(accepted, free);
    this.tracked = next;
    this.next = tracked;
  }

  private draw(): number {
    this.random = (Math.imul(this.random, 1664525) + 1013904223) >>> 0;
    return this.random;
  }
}
