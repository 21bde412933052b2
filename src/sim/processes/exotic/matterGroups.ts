// Groups of particles that are one piece of one material, and the room that they take.
import { PARTICLE_FLAGS } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import type { SimState } from "../../state/SimState";

interface MatterGroup {
  readonly mat: number;
  readonly body: number;
  /** Its particles. */
  readonly list: Int32Array;
}

/**
 * Groups the live particles of all materials that `wanted` marks with 1, by material and body. The group whose first
 * particle comes first is the first one.
 */
export function groupMatter({ n, flags, matId, bodyId }: SimState, wanted: ArrayLike<number>): MatterGroup[] {
  const groups = new Map<number, { mat: number; body: number; particles: number[] }>();
  for (let i = 0; i < n; i++) {
    const mat = matId[i];
    if (wanted[mat] !== 1 || (flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    const key = 65536 * mat + bodyId[i];
    const group = groups.get(key);
    if (group) group.particles.push(i);
    else groups.set(key, { mat, body: bodyId[i], particles: [i] });
  }
  return Array.from(groups.values(), ({ mat, body, particles }) => ({ mat, body, list: Int32Array.from(particles) }));
}

/** A group whose particles may go. */
export interface LiveGroup {
  readonly mat: number;
  readonly list: Int32Array;
  /** Number, mass (kg) and centre of the particles that are left. */
  alive: number;
  mass: number;
  cx: number;
  cy: number;
}

/** Counts and weighs the live particles of a group and finds their centre. */
export function measure({ posX, posY, mass, flags }: SimState, group: LiveGroup): void {
  let alive = 0;
  let total = 0;
  let sumX = 0;
  let sumY = 0;
  for (const i of group.list) {
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    alive++;
    total += mass[i];
    sumX += mass[i] * posX[i];
    sumY += mass[i] * posY[i];
  }
  group.alive = alive;
  group.mass = total;
  if (total === 0) return;
  group.cx = sumX / total;
  group.cy = sumY / total;
}

/** Area that so many particles cover, m². */
export function coveredArea(count: number, h: number): number {
  return count * SQRT3_HALF * h * h;
}

/** Live particles of an electrical device. */
export function liveMembers({ devStart, devList, eList, flags }: SimState, device: number): number {
  let live = 0;
  for (let k = devStart[device]; k < devStart[device + 1]; k++) {
    if ((flags[eList[devList[k]]] & PARTICLE_FLAGS.ALIVE) !== 0) live++;
  }
  return live;
}
