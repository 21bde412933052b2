// A heap of particles, or of other numbers, ordered by time: the earliest comes out first, equal times in no particular
// order.

export class TimeHeap {
  size = 0;
  private times = new Float64Array(256);
  private particles = new Int32Array(256);

  /** Time of the earliest entry, infinite when there is none. */
  get earliest(): number {
    return this.size > 0 ? this.times[0] : Number.POSITIVE_INFINITY;
  }

  clear(): void {
    this.size = 0;
  }

  push(time: number, particle: number): void {
    if (this.size === this.times.length) this.grow();
    const { times, particles } = this;
    let at = this.size++;
    while (at > 0) {
      const parent = (at - 1) >> 1;
      if (!(times[parent] > time)) break;
      times[at] = times[parent];
      particles[at] = particles[parent];
      at = parent;
    }
    times[at] = time;
    particles[at] = particle;
  }

  /** Takes the particle of the earliest entry out; −1 when there is none. */
  pop(): number {
    if (this.size === 0) return -1;
    const { times, particles } = this;
    const earliest = particles[0];
    const size = --this.size;
    const time = times[size];
    const particle = particles[size];
    let at = 0;
    for (let child = 1; child < size; child = 2 * at + 1) {
      if (child + 1 < size && times[child + 1] < times[child]) child++;
      if (!(times[child] < time)) break;
      times[at] = times[child];
      particles[at] = particles[child];
      at = child;
    }
    times[at] = time;
    particles[at] = particle;
    return earliest;
  }

  private grow(): void {
    const times = new Float64Array(2 * this.times.length);
    const particles = new Int32Array(2 * this.particles.length);
    times.set(this.times);
    particles.set(this.particles);
    this.times = times;
    this.particles = particles;
  }
}
