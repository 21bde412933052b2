// How deep a slab each particle stands for where a projectile strikes. The simulation is flat: a compact projectile
// would push through a target that is twice as deep as itself, so the target is thinned in a zone ahead of it.

import { envKnob, envText } from "../../../envKnob";
import { clamp } from "../../../numbers";
import { SQRT3_HALF } from "../lattice";
import type { Material } from "../materials/material";
import { MATERIALS } from "../materials/materials";

export const zonesEnabled = envKnob("TARVEX_ZONA", 1) > 0;
/** Lateral distance from a zone's axis up to which matter is thinned in full, and from which it isn't, in calibres. */
const ZONE_INNER = envKnob("TARVEX_ZONA_R1", 0.75);
const ZONE_OUTER = envKnob("TARVEX_ZONA_R2", 2);
/** Steps of the fall-off between the two. */
const ZONE_STEPS = 8;
/** Confinement that bonds of thinned particles gain at most, and that of a zoned projectile's own bonds. */
export const ZONE_CONFINEMENT = envKnob("TARVEX_ZONA_CONF", 1.3);
export const ZONE_PROJECTILE_CONFINEMENT = envKnob("TARVEX_ZONA_PCONF", 1.3);
/** The zone fades while ρv²/strength of the projectile rises from the first to the second; infinite switches it off. */
const ZONE_PRESSURE_RANGE = pressureRange(envText("TARVEX_ZONA_PI", "8,12"));
/** Multiplies the share of a rod's plug that is vented. */
export const ZONE_VENT_SHARE = envKnob("TARVEX_ZONA_VENT", 1);
/** A projectile with a zone strikes plates as a planar shot. */
export const zoneWalls = envKnob("TARVEX_ZONA_PAREDE", 1) > 0;
/** A projectile with a larger share of detonating mass gets no zone. */
const MAX_DETONATING_SHARE = 0.12;
/** Least kinetic energy per metre of depth × width of a projectile with a zone, J. */
const ZONE_MIN_ENERGY = 6e4;

function pressureRange(text: string): readonly [from: number, to: number] {
  const bounds = text.split(",").map(Number);
  const bound = (k: number) => (bounds.length === 2 && bounds[k] > 0 ? bounds[k] : Number.POSITIVE_INFINITY);
  return [bound(0), bound(1)];
}

/** The depth factor of a projectile from its particles in its own frame: 1 for a compact one, 2 for a long rod. */
export function projectilePlanarFactor(
  xs: ArrayLike<number>,
  ys: ArrayLike<number>,
  matIds: ArrayLike<number>,
  count: number,
  h: number,
): number {
  if (count < 8) return 1;
  let mx = 0;
  let my = 0;
  for (let i = 0; i < count; i++) {
    if (MATERIALS[matIds[i]].energetic) return 1;
    mx += xs[i];
    my += ys[i];
  }
  mx /= count;
  my /= count;
  let sxx = 0;
  let syy = 0;
  let sxy = 0;
  for (let i = 0; i < count; i++) {
    const dx = xs[i] - mx;
    const dy = ys[i] - my;
    sxx += dx * dx;
    syy += dy * dy;
    sxy += dx * dy;
  }
  const angle = 0.5 * Math.atan2(2 * sxy, sxx - syy);
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  let min = Number.POSITIVE_INFINITY;
  let max = Number.NEGATIVE_INFINITY;
  for (let i = 0; i < count; i++) {
    const along = xs[i] * cos + ys[i] * sin;
    if (along < min) min = along;
    if (along > max) max = along;
  }
  const length = max - min + h;
  const elongation = (length * length) / (count * SQRT3_HALF * h * h);
  return 1 + Math.min(1, Math.max(0, (elongation - 7) / 3));
}

interface ProjectileZone {
  /** Middle of the projectile, m. */
  readonly cx: number;
  readonly cy: number;
  /** Unit vector of its flight. */
  readonly ux: number;
  readonly uy: number;
  /** Width across the flight, m. */
  readonly cal: number;
  /** How far it reaches ahead of its middle, m. */
  readonly front: number;
  /** Strength of the zone, 0 to 1. */
  readonly share: number;
  /** Index in the scene. */
  readonly body: number;
}

/** A baked body as the zones see it. */
export interface ZoneBody {
  readonly kind: "target" | "projectile";
  /** Its particles, without the end. */
  readonly start: number;
  readonly end: number;
  /** A jet that waits inside its host. */
  readonly dormant: boolean;
  /** A shaped-charge jet, or the host of one. */
  readonly jetOrHost: boolean;
  /** Depth factor. */
  readonly planar: number;
}

/** What the zone keeps when the projectile itself begins to flow under the pressure of its impact. */
function pressureShare({ density, yieldStrength, compressiveStrength }: Material, speed: number): number {
  const [from, to] = ZONE_PRESSURE_RANGE;
  if (!Number.isFinite(from) || !Number.isFinite(to)) return 1;
  const strength = yieldStrength > 0 && yieldStrength < 1e11 ? yieldStrength : compressiveStrength;
  const pressure = strength === 0 ? Number.POSITIVE_INFINITY : (density * speed * speed) / strength;
  return clamp((to - pressure) / Math.max(to - from, 1e-9), 0, 1);
}

/**
 * The zones of the fast, compact and inert projectiles of a scene.
 *
 * @param massOf mass of a particle before any thinning, kg
 * @param planarLimit depth factor from which a projectile has no zone
 */
export function projectileZones(
  bodies: readonly ZoneBody[],
  posX: ArrayLike<number>,
  posY: ArrayLike<number>,
  velX: ArrayLike<number>,
  velY: ArrayLike<number>,
  matId: ArrayLike<number>,
  massOf: (particle: number) => number,
  h: number,
  planarLimit: number,
): ProjectileZone[] {
  const zones: ProjectileZone[] = [];
  for (const [body, { kind, start, end, dormant, jetOrHost, planar }] of bodies.entries()) {
    if (kind !== "projectile" || dormant || jetOrHost || end <= start) continue;
    const depthShare = clamp((planarLimit - planar) / (planarLimit - 1), 0, 1);
    if (depthShare <= 0) continue;

    let cx = 0;
    let cy = 0;
    let vx = 0;
    let vy = 0;
    for (let i = start; i < end; i++) {
      cx += posX[i];
      cy += posY[i];
      vx += velX[i];
      vy += velY[i];
    }
    const count = end - start;
    const velocitySum = Math.sqrt(vx * vx + vy * vy);
    if (velocitySum === 0) continue;
    cx /= count;
    cy /= count;
    const ux = vx / velocitySum;
    const uy = vy / velocitySum;

    const massOfMaterial = new Float64Array(MATERIALS.length);
    const materials: number[] = [];
    let low = 0;
    let high = 0;
    let front = 0;
    let energy = 0;
    for (let i = start; i < end; i++) {
      const dx = posX[i] - cx;
      const dy = posY[i] - cy;
      const across = dy * ux - dx * uy;
      const ahead = dx * ux + dy * uy;
      if (across < low) low = across;
      if (across > high) high = across;
      if (ahead > front) front = ahead;
      const material = matId[i];
      if (massOfMaterial[material] === 0) materials.push(material);
      massOfMaterial[material] += massOf(i);
      energy += 0.5 * MATERIALS[material].density * (velX[i] * velX[i] + velY[i] * velY[i]);
    }
    energy *= SQRT3_HALF * h * h;
    if (energy * (high - low + h) < ZONE_MIN_ENERGY) continue;

    let mass = 0;
    let detonating = 0;
    let arms = false;
    let main = materials[0];
    for (const material of materials) {
      const { energetic, nuclear } = MATERIALS[material];
      mass += massOfMaterial[material];
      if (energetic?.mode === "detonate") detonating += massOfMaterial[material];
      if (nuclear?.armDensity) arms = true;
      if (massOfMaterial[material] > massOfMaterial[main]) main = material;
    }
    if (arms || detonating > MAX_DETONATING_SHARE * mass) continue;

    const share = depthShare * pressureShare(MATERIALS[main], velocitySum / count);
    if (share > 0) zones.push({ cx, cy, ux, uy, cal: Math.max(high - low, h), front, share, body });
  }
  return zones;
}

/** The share of its mass, from `floor` to 1, that a target particle at a point keeps. */
export function zoneMassFactor(zones: readonly ProjectileZone[], x: number, y: number, floor: number): number {
  let factor = 1;
  for (const { cx, cy, ux, uy, cal, front, share } of zones) {
    const dx = x - cx;
    const dy = y - cy;
    if (dx * ux + dy * uy < front - cal) continue;
    const calibres = Math.abs(dy * ux - dx * uy) / cal;
    if (calibres >= ZONE_OUTER) continue;
    const fallOff = calibres <= ZONE_INNER ? 0 : (calibres - ZONE_INNER) / Math.max(ZONE_OUTER - ZONE_INNER, 1e-9);
    const step = Math.round(fallOff * ZONE_STEPS) / ZONE_STEPS;
    const full = 1 - share * (1 - floor);
    factor = Math.min(factor, full + (1 - full) * step);
  }
  return factor;
}
