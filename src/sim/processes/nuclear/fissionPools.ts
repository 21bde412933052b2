// The energy of a chain reaction, gathered where it is released until it bursts out as a fireball.
import type { Fireballs } from "./fireballs";

/** Energy closer together than this is one pool, m. */
const POOL_MERGE_RADIUS = 0.06;
const MAX_POOLS = 4;
/** Pools fade within about this time, s. */
const POOL_DECAY = 0.002;
/** Fissions that make a fireball. On a coarse lattice each counts for as many as it would be at this spacing, m. */
export const BURST_LIMIT = 40;
const COUNTED_SPACING = 0.0026;

/** Energy in J, fissions, and sums weighted by energy: of the places, and of their squared distances from the origin. */
interface Pool {
  joules: number;
  fissions: number;
  x: number;
  y: number;
  r2: number;
}

export class FissionPools {
  private pools: Pool[] = [];

  get empty(): boolean {
    return this.pools.length === 0;
  }

  /** Fissions in all pools, as far as they have not faded. */
  get fissions(): number {
    let sum = 0;
    for (const { fissions } of this.pools) sum += fissions;
    return sum;
  }

  clear(): void {
    this.pools = [];
  }

  /** Adds the energy of one fission on a lattice of spacing `h`. */
  add(x: number, y: number, joules: number, h: number): void {
    const nearest = this.nearest(x, y);
    const fissions = Math.max(1, (h / COUNTED_SPACING) ** 2);
    const one = { joules, fissions, x: x * joules, y: y * joules, r2: (x * x + y * y) * joules };
    if (nearest && (this.pools.length === MAX_POOLS || distance(nearest, x, y) <= POOL_MERGE_RADIUS))
      pour(one, nearest);
    else this.pools.push(one);
  }

  fade(dt: number): void {
    const share = Math.exp(-dt / POOL_DECAY);
    for (const pool of this.pools) {
      pool.joules *= share;
      pool.fissions *= share;
      pool.x *= share;
      pool.y *= share;
      pool.r2 *= share;
    }
  }

  /**
   * Lets the pools burst out and returns the energy that did, J. With `feeding`, fireballs near by take it first; else
   * a pool needs enough fissions. What is left stays.
   */
  release(fireballs: Fireballs, feeding: boolean): number {
    this.merge();
    let released = 0;
    this.pools = this.pools.filter((pool) => {
      if (!burst(pool, fireballs, feeding)) return true;
      released += pool.joules;
      return false;
    });
    return released;
  }

  private nearest(x: number, y: number): Pool | null {
    let nearest: Pool | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const pool of this.pools) {
      const away = distance(pool, x, y);
      if (away >= least) continue;
      least = away;
      nearest = pool;
    }
    return nearest;
  }

  /** Pours together the pools that have come close. */
  private merge(): void {
    const apart: Pool[] = [];
    for (const pool of this.pools) {
      const { joules, x, y } = pool;
      const near = apart.find((other) => distance(other, x / joules, y / joules) <= POOL_MERGE_RADIUS);
      if (near) pour(pool, near);
      else apart.push(pool);
    }
    this.pools = apart;
  }
}

/** True when a fireball took the pool's energy or came of it. */
function burst({ joules, fissions, x, y, r2 }: Pool, fireballs: Fireballs, feeding: boolean): boolean {
  const cx = x / joules;
  const cy = y / joules;
  if (feeding && fireballs.feed(cx, cy, joules, 2 * POOL_MERGE_RADIUS)) return true;
  if (fissions < BURST_LIMIT) return false;
  const spread = r2 / joules - (cx * cx + cy * cy);
  fireballs.spawn(cx, cy, joules, spread > 0 ? Math.sqrt(2 * spread) : 0);
  return true;
}

function pour(from: Pool, into: Pool): void {
  into.joules += from.joules;
  into.fissions += from.fissions;
  into.x += from.x;
  into.y += from.y;
  into.r2 += from.r2;
}

function distance({ joules, x, y }: Pool, toX: number, toY: number): number {
  const dx = x / joules - toX;
  const dy = y / joules - toY;
  return Math.sqrt(dx * dx + dy * dy);
}
