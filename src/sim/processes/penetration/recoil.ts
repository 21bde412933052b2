// What pushes a part of a loose piece pushes the whole piece back: otherwise it would fly off by itself.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";

export class Recoil {
  /** Sums of mass × way that were given, kg·m, and of their moments about the origin, kg·m². */
  private x = 0;
  private y = 0;
  private turn = 0;

  /** Moves a particle by (dx, dy). */
  push({ posX, posY, mass }: SimState, i: number, dx: number, dy: number): void {
    this.x += mass[i] * dx;
    this.y += mass[i] * dy;
    this.turn += mass[i] * (posX[i] * dy - posY[i] * dx);
    posX[i] += dx;
    posY[i] += dy;
  }

  /** Takes all that was given back out of the awake particles of a piece, which move and turn as one. */
  payBack(state: SimState, piece: Int32Array): void {
    const { posX, posY, mass } = state;
    let total = 0;
    let mx = 0;
    let my = 0;
    let r2 = 0;
    for (const i of piece) {
      if (!isAwake(state, i)) continue;
      total += mass[i];
      mx += mass[i] * posX[i];
      my += mass[i] * posY[i];
      r2 += mass[i] * (posX[i] * posX[i] + posY[i] * posY[i]);
    }
    if (total > 0) {
      const x = mx / total;
      const y = my / total;
      const inertia = r2 - total * (x * x + y * y);
      const angle = inertia > 0 ? (this.turn - x * this.y + y * this.x) / inertia : 0;
      for (const i of piece) {
        if (!isAwake(state, i)) continue;
        const rx = posX[i] - x;
        const ry = posY[i] - y;
        posX[i] -= this.x / total - angle * ry;
        posY[i] -= this.y / total + angle * rx;
      }
    }
    this.x = 0;
    this.y = 0;
    this.turn = 0;
  }
}

function isAwake({ flags, chunkOf, chunkActive }: SimState, i: number): boolean {
  return (flags[i] & PARTICLE_FLAGS.ALIVE) !== 0 && chunkActive[chunkOf[i]] !== 0;
}
