// Thins the targets ahead of the scene's fast, compact projectiles, and confines the bonds that take part in the blow.

import { PARTICLE_FLAGS } from "../codes";
import { type BakeRun, type BodyFactors, depthOf, particleMass } from "./bakeRun";
import { internBondMaterial, SOFT_TISSUE } from "./bondMaterial";
import { projectileZones, ZONE_CONFINEMENT, ZONE_PROJECTILE_CONFINEMENT, zoneMassFactor } from "./projectileZones";

/** Depth factor from which a projectile is as deep as its target and needs no zone. */
const PLANAR_LIMIT = 2;

/** The share of its mass that a fully thinned particle of a body keeps: that of a slab one lattice spacing deep. */
function thinnest({ depth, massScale }: BodyFactors): number {
  return 1 / (depth * massScale);
}

/** Bonds of thinned particles, and those of the projectiles themselves, get the bond material that fits them now. */
function confineBonds(run: BakeRun, kept: Float64Array, zoned: Uint8Array): void {
  const { factors, h, bondMaterials, settings } = run;
  const { i, j, material, joint, grain } = run.bonds;
  const matId = run.particles.matId.data;
  const bodyId = run.particles.bodyId.data;
  const floors = Float64Array.from(factors, thinnest);
  for (let bond = 0; bond < run.bondCount; bond++) {
    const a = i.data[bond];
    const b = j.data[bond];
    const body = bodyId[a];
    if (kept[a] === 1 && kept[b] === 1 && zoned[body] === 0) continue;
    const own = factors[body];
    const floor = floors[body];
    const thinned = floor < 1 ? (1 - kept[a] + 1 - kept[b]) / (1 - floor) : 0;
    // Matter is thinned in eighths, so halves are common here: rounding errors must not turn them down.
    const steps = Math.round(4 * thinned + 1e-9);
    let confine = own.confine * (1 + ((ZONE_CONFINEMENT - 1) * steps) / 8);
    if (zoned[body] === 1) confine *= ZONE_PROJECTILE_CONFINEMENT;
    const depthA = depthOf(own, matId[a]);
    const depthB = depthOf(own, matId[b]);
    material.data[bond] = internBondMaterial(
      bondMaterials,
      h,
      matId[a],
      matId[b],
      joint.data[bond] * confine,
      own.strength,
      depthA,
      depthB,
      own.depth,
      settings.ductility,
      own.stiff,
      own.yieldBoost,
      depthA * kept[a],
      depthB * kept[b],
      grain.data[bond],
    );
  }
}

/** Returns the share of its mass that each particle keeps, or null when all keep all of it. */
export function thinTargets(run: BakeRun): Float64Array | null {
  const { factors, bodies, particleCount, h } = run;
  const matId = run.particles.matId.data;
  const bodyId = run.particles.bodyId.data;
  const flags = run.particles.flags.data;
  const posX = run.particles.posX.data;
  const posY = run.particles.posY.data;
  const zones = projectileZones(
    bodies.map(({ kind, particleStart, particleEnd, dormant = false }, body) => {
      const { jetOrHost, depth } = factors[body];
      return { kind, start: particleStart, end: particleEnd, dormant, jetOrHost, planar: depth };
    }),
    posX,
    posY,
    run.particles.velX.data,
    run.particles.velY.data,
    matId,
    (particle) => particleMass(run, factors[bodyId[particle]], matId[particle]),
    h,
    PLANAR_LIMIT,
  );
  if (zones.length === 0) return null;

  const zoned = new Uint8Array(bodies.length);
  for (const { body, share } of zones) {
    bodies[body].hole = share;
    if (ZONE_PROJECTILE_CONFINEMENT !== 1) zoned[body] = 1;
  }
  const kept = new Float64Array(particleCount).fill(1);
  let thinned = false;
  for (let p = 0; p < particleCount; p++) {
    const own = factors[bodyId[p]];
    if (!own.isTarget || SOFT_TISSUE[matId[p]] === 1 || (flags[p] & PARTICLE_FLAGS.PINNED) !== 0) continue;
    const factor = zoneMassFactor(zones, posX[p], posY[p], thinnest(own));
    if (factor >= 1) continue;
    kept[p] = factor;
    thinned = true;
  }
  confineBonds(run, kept, zoned);
  return thinned ? kept : null;
}
