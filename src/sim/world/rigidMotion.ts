// How a set of particles would move as one rigid body.

/** The translation and rotation that carry the momentum of some particles. */
export class RigidMotion {
  /** Velocity of the centre of mass, m/s. */
  ux = 0;
  uy = 0;
  /** Centre of mass, m. */
  cx = 0;
  cy = 0;
  /** rad/s, counter-clockwise. */
  omega = 0;

  /**
   * From sums over the particles: mass, momentum, mass × position, mass × squared distance from the origin, and angular
   * momentum about the origin.
   */
  fit(m: number, px: number, py: number, mx: number, my: number, mr2: number, l: number): void {
    this.ux = px / m;
    this.uy = py / m;
    this.cx = mx / m;
    this.cy = my / m;
    const inertia = mr2 - m * (this.cx * this.cx + this.cy * this.cy);
    const spin = l - m * (this.cx * this.uy - this.cy * this.ux);
    this.omega = inertia > 1e-30 * m ? spin / inertia : 0;
  }

  /** Squared speed of a particle relative to the motion. */
  residual2(x: number, y: number, vx: number, vy: number): number {
    const rx = vx - this.ux + this.omega * (y - this.cy);
    const ry = vy - this.uy - this.omega * (x - this.cx);
    return rx * rx + ry * ry;
  }
}
