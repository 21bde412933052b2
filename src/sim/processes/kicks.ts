// Speed that a process gives to single particles after they have moved.
import type { SimState } from "../state/SimState";

/** Changes a particle's velocity as if it had done so at the start of the substep; returns the kinetic energy given, J. */
export function kick(state: SimState, particle: number, dvx: number, dvy: number, dt: number): number {
  const { posX, posY, velX, velY, mass, bondCount } = state;
  const work = mass[particle] * (dvx * (velX[particle] + dvx / 2) + dvy * (velY[particle] + dvy / 2));
  velX[particle] += dvx;
  velY[particle] += dvy;
  posX[particle] += dvx * dt;
  posY[particle] += dvy * dt;
  const speed2 = velX[particle] * velX[particle] + velY[particle] * velY[particle];
  if (bondCount[particle] >= 2 && speed2 > state.kickV2Max) state.kickV2Max = speed2;
  state.disturb(particle);
  return work;
}
