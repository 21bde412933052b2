// A set of particles that can be emptied at no cost, for searches that start anew many times in a substep.

export class ParticleMarks {
  private marks = new Int32Array(0);
  private stamp = 0;

  /** Empties the set; it takes particles below `n`. */
  clear(n: number): void {
    if (this.marks.length < n) {
      this.marks = new Int32Array(n);
      this.stamp = 0;
    }
    // After two thousand million searches the oldest marks would count again.
    if (this.stamp === 0x7fffffff) {
      this.marks.fill(0);
      this.stamp = 0;
    }
    this.stamp++;
  }

  has(particle: number): boolean {
    return this.marks[particle] === this.stamp;
  }

  /** Returns false when the particle was there already. */
  add(particle: number): boolean {
    if (this.marks[particle] === this.stamp) return false;
    this.marks[particle] = this.stamp;
    return true;
  }
}
