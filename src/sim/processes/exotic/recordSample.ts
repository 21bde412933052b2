// Records of particles for the next frame: all of them while there is room, then a fair sample of them.
import { hash2 } from "./exoticHash";

export class RecordSample {
  /** The records, `width` numbers each. */
  readonly data: Float32Array;
  count = 0;
  /** Particles offered since the sample was emptied. */
  seen = 0;

  constructor(
    private readonly capacity: number,
    private readonly width: number,
  ) {
    this.data = new Float32Array(capacity * width);
  }

  clear(): void {
    this.count = 0;
    this.seen = 0;
  }

  /** Where in `data` the record of the next particle goes; −1 when it is left out. */
  place(particle: number): number {
    const turn = this.seen++;
    if (this.count < this.capacity) return this.width * this.count++;
    const slot = hash2(particle, turn) % (turn + 1);
    return slot < this.capacity ? this.width * slot : -1;
  }
}
