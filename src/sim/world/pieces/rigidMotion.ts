// How a set of particles would move as one rigid body.

export class RigidMotion {
  /** Sums over the particles: mass, momentum, mass × position. */
  m = 0;
  px = 0;
  py = 0;
  mx = 0;
  my = 0;
  /** Mass × squared distance from the origin, and angular momentum about the origin. */
  mr2 = 0;
  l = 0;

  /** Velocity of the centre of mass, m/s. */
  ux = 0;
  uy = 0;
  /** Centre of mass, m. */
  cx = 0;
  cy = 0;
  /** Moment of inertia about it, kg m²; 0 for a single point. */
  inertia = 0;
  /** rad/s, counter-clockwise. */
  omega = 0;

  clear(): void {
    this.m = 0;
    this.px = 0;
    this.py = 0;
    this.mx = 0;
    this.my = 0;
    this.mr2 = 0;
    this.l = 0;
  }

  add(m: number, x: number, y: number, vx: number, vy: number): void {
    this.m += m;
    this.px += m * vx;
    this.py += m * vy;
    this.mx += m * x;
    this.my += m * y;
    this.mr2 += m * (x * x + y * y);
    this.l += m * (x * vy - y * vx);
  }

  /** Finds the translation and rotation that carry the momentum of all that was added. */
  solve(): void {
    const { m } = this;
    this.ux = this.px / m;
    this.uy = this.py / m;
    this.cx = this.mx / m;
    this.cy = this.my / m;
    const inertia = this.mr2 - m * (this.cx * this.cx + this.cy * this.cy);
    const spin = this.l - m * (this.cx * this.uy - this.cy * this.ux);
    this.inertia = inertia > 1e-30 * m ? inertia : 0;
    this.omega = this.inertia > 0 ? spin / inertia : 0;
  }

  /** Slows how the motion carries a point, with an impulse of so many N s at most. */
  rub(x: number, y: number, most: number): void {
    const { m, inertia, cx, cy } = this;
    const slipX = this.ux - this.omega * (y - cy);
    const slipY = this.uy + this.omega * (x - cx);
    const slip = Math.sqrt(slipX * slipX + slipY * slipY);
    if (slip === 0) return;
    const arm = ((x - cx) * slipY - (y - cy) * slipX) / slip;
    const turn = inertia > 0 ? arm / inertia : 0;
    const impulse = Math.min(most, slip / (1 / m + arm * turn));
    this.ux -= (impulse * slipX) / (slip * m);
    this.uy -= (impulse * slipY) / (slip * m);
    this.omega -= impulse * turn;
  }

  /** Squared speed of a particle relative to the motion. */
  residual2(x: number, y: number, vx: number, vy: number): number {
    const rx = vx - this.ux + this.omega * (y - this.cy);
    const ry = vy - this.uy - this.omega * (x - this.cx);
    return rx * rx + ry * ry;
  }
}
