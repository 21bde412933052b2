// The particles in the way of a beam, in the order in which it meets them.
export class HitList {
  count = 0;
  private particles = new Int32Array(64);
  private distances = new Float64Array(64);
  private order = new Uint32Array(64);

  clear(): void {
    this.count = 0;
  }

  add(particle: number, distance: number): void {
    if (this.count === this.particles.length) this.grow();
    this.particles[this.count] = particle;
    this.distances[this.count++] = distance;
  }

  /** Sorts the hits, nearest first; equal ones keep their order. */
  sort(): void {
    const { distances, order } = this;
    for (let k = 0; k < this.count; k++) order[k] = k;
    order.subarray(0, this.count).sort((a, b) => distances[a] - distances[b] || a - b);
  }

  /** The k-th hit after sorting. */
  particle(k: number): number {
    return this.particles[this.order[k]];
  }

  distance(k: number): number {
    return this.distances[this.order[k]];
  }

  private grow(): void {
    const { particles, distances } = this;
    this.particles = new Int32Array(2 * particles.length);
    this.particles.set(particles);
    this.distances = new Float64Array(2 * distances.length);
    this.distances.set(distances);
    this.order = new Uint32Array(2 * particles.length);
  }
}
