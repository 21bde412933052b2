// Turns one body of a scene into particles and bonds.

import { SIM_DEFAULTS } from "../../../scene/geometry";
import type { Box, SceneBody, SideBands } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS } from "../codes";
import { FORWARD_DIRECTIONS, findLatticeSite, type LatticeFrame } from "../lattice";
import { MAX_CHUNKS } from "../limits";
import { soundSpeed } from "../materials/material";
import { IS_SOLID, MATERIALS } from "../materials/materials";
import { SceneTooLargeError } from "../SceneTooLargeError";
import { type BakeRun, type BodyFactors, depthOf, particleMass } from "./bakeRun";
import { bodyBounds } from "./bodyShapes";
import { type BodySites, fillBody } from "./bodySites";
import { internBondMaterial, SOFT_TISSUE, SOFT_TISSUE_DAMPING } from "./bondMaterial";
import { assignGrains, grainBondFactor, grainScaleOf, grainsEnabled } from "./grains";
import { projectilePlanarFactor } from "./projectileZones";

/**
 * Clamps what the scene asks for. The mass scale never drops below 1, and stiffness follows it
 * unless set: `massScale` 4 alone gives `stiff` 4, while `massScale` 0.5 alone gives 1.
 * Confinement applies to targets only. The depth is provisional, since `bakeBody` changes it once
 * the sites are known.
 */
function bodyFactors({ settings, hosts }: BakeRun, body: SceneBody): BodyFactors {
  const isTarget = body.kind === "target";
  const massScale = Math.max(1, body.massScale ?? 1);
  return {
    isTarget,
    depth: isTarget ? 2 : 1,
    confine: isTarget ? settings.confinement : 1,
    strength: settings.strength[body.kind],
    massScale,
    stiff: Math.max(0.05, body.stiffScale ?? massScale),
    yieldBoost: Math.max(0.1, body.yieldScale ?? 1),
    jetOrHost: body.slab !== undefined || hosts.has(body.id),
  };
}

/** The bands along a body's sides that are held in place, and those that swallow waves. */
class SideSupport {
  private readonly held: Float64Array;
  private readonly soft: Float64Array;
  /** Distances of the last point from the left, right, bottom and top side, m. */
  private readonly distance = new Float64Array(4);

  constructor(
    private readonly box: Box,
    anchor: SideBands = {},
    absorb: SideBands = {},
  ) {
    // A side that is not named gets width 0, which the tests below take as no band. The order
    // left, right, bottom, top must match that of `distance`.
    const widths = ({ left = 0, right = 0, bottom = 0, top = 0 }: SideBands) =>
      Float64Array.of(left, right, bottom, top);
    this.held = widths(anchor);
    this.soft = widths(absorb);
  }

  /**
   * Overwrites the shared `distance`, so each query measures its own point first. Points are in
   * the body's own frame, before rotation, as is the box.
   */
  private measure(x: number, y: number): void {
    this.distance[0] = x - this.box[0];
    this.distance[1] = this.box[2] - x;
    this.distance[2] = y - this.box[1];
    this.distance[3] = this.box[3] - y;
  }

  isHeld(x: number, y: number): boolean {
    this.measure(x, y);
    for (let side = 0; side < 4; side++) {
      // The comparison is strict: with a band of width 2, a point at distance 2 is free.
      if (this.held[side] > 0 && this.distance[side] < this.held[side]) return true;
    }
    return false;
  }

  /** 1 at the held band of a side, falling to 0 across the soft band behind it. */
  absorption(x: number, y: number): number {
    this.measure(x, y);
    let most = 0;
    for (let side = 0; side < 4; side++) {
      const width = this.soft[side];
      if (!(width > 0)) continue;
      // The soft band starts where the held one ends. With 2 held and 4 soft, a point at distance
      // 3 has depth 1 and gets 0.75; at distance 6 it gets 0, and further in the negative value
      // loses against `most`. Where bands overlap, the strongest counts.
      const depth = this.distance[side] - this.held[side];
      most = Math.max(most, depth <= 0 ? 1 : 1 - depth / width);
    }
    return most;
  }
}

/**
 * Gives the sites their final particles. A chunk is a parallelogram of so many sites a side; the particles stand chunk
 * by chunk, and within a chunk in site order.
 */
function orderByChunk(run: BakeRun, sites: BodySites, { qmin, W }: LatticeFrame, body: number): void {
  // Works as a counting sort on each band of rows: one pass counts the sites of each chunk, the
  // next hands out the numbers. That gives every chunk an unbroken range of particles.
  const { q, rowStart, H, particle } = sites;
  const { chunkBody } = run;
  const chunkOf = run.particles.chunkOf.data;
  const side = SIM_DEFAULTS.chunkSize;
  // Of the chunks in the band of rows at hand: first their sites are counted, then it is the next free particle.
  const next = new Int32Array(Math.ceil(W / side) + 1);
  const chunk = new Int32Array(next.length);
  let free = run.particleCount;
  // Each round covers `side` rows, the last one possibly fewer. `rowStart` turns the rows into a
  // range of sites.
  for (let row = 0; row < H; row += side) {
    const from = rowStart[row];
    const to = rowStart[Math.min(H, row + side)];
    // These starting values make an empty band skip the loop over columns and clear nothing.
    let first = next.length;
    let last = -1;
    for (let e = from; e < to; e++) {
      const column = Math.floor((q[e] - qmin) / side);
      next[column]++;
      if (column < first) first = column;
      if (column > last) last = column;
    }
    // Turns counts into first particle numbers. With `free` at 100 and counts 3, 0 and 5, the
    // first column starts at 100, the second gets no chunk, the third starts at 103, and `free`
    // ends at 108.
    for (let column = first; column <= last; column++) {
      const size = next[column];
      if (size === 0) continue;
      // Checked before the push, so chunk numbers stay below the limit over all bodies together.
      if (chunkBody.length === MAX_CHUNKS) throw new SceneTooLargeError(`over ${MAX_CHUNKS} chunks`);
      // `push` returns the new length, so one less is the number of the chunk just added.
      chunk[column] = chunkBody.push(body) - 1;
      next[column] = free;
      free += size;
    }
    for (let e = from; e < to; e++) {
      const column = Math.floor((q[e] - qmin) / side);
      const p = next[column]++;
      particle[e] = p;
      chunkOf[p] = chunk[column];
    }
    // The next band counts into the same array and needs zeros there; only the columns touched are
    // cleared.
    next.fill(0, first, last + 1);
  }
}

/** Places the particles in the world; returns their mass and its centre. */
function placeParticles(run: BakeRun, sites: BodySites, body: SceneBody, index: number, box: Box) {
  const { count, x, y, material, shape, particle, shapes } = sites;
  const { position, rotation = 0, structuralDamping = 0 } = body;
  const factors = run.factors[index];
  const posX = run.particles.posX.data;
  const posY = run.particles.posY.data;
  const matId = run.particles.matId.data;
  const flags = run.particles.flags.data;
  const damping = run.particles.damping.data;
  run.particles.bodyId.data.fill(index, run.particleCount, run.particleCount + count);
  // Null when the body names no bands, which spares every particle the test.
  const support = body.anchor || body.absorb ? new SideSupport(box, body.anchor, body.absorb) : null;
  const cos = Math.cos(rotation);
  const sin = Math.sin(rotation);
  // A dormant body's particles are placed and get mass and bonds like others, but without the
  // alive flag.
  const life = body.dormant ? 0 : PARTICLE_FLAGS.ALIVE;
  const phases = { solid: 0, liquid: PARTICLE_FLAGS.LIQUID, granular: PARTICLE_FLAGS.GRANULAR };

  let mass = 0;
  let momentX = 0;
  let momentY = 0;
  for (let e = 0; e < count; e++) {
    const p = particle[e];
    const m = material[e];
    const record = MATERIALS[m];
    const { anchored, hidden } = shapes[shape[e]];
    // Turns the site about the body's origin, then shifts it. A quarter turn takes the site (1, 0)
    // to (0, 1) before the shift.
    posX[p] = position[0] + x[e] * cos - y[e] * sin;
    posY[p] = position[1] + x[e] * sin + y[e] * cos;
    matId[p] = m;

    let flag = life | phases[record.phase];
    // Only in a target does an indestructible material pin its particles; in a projectile they
    // stay free to move.
    const lasting = factors.isTarget && record.indestructible === true;
    if (anchored || lasting || support?.isHeld(x[e], y[e])) flag |= PARTICLE_FLAGS.PINNED;
    if (hidden) flag |= PARTICLE_FLAGS.HIDDEN;
    flags[p] = flag;

    let rate = structuralDamping;
    if (factors.isTarget && SOFT_TISSUE[m] === 1 && rate < SOFT_TISSUE_DAMPING) rate = SOFT_TISSUE_DAMPING;
    const share = support?.absorption(x[e], y[e]) ?? 0;
    // The share enters squared, so damping sets in gently: halfway through the band it is a
    // quarter of the full rate of half the sound speed over `h`. The larger of this and the rate
    // so far is kept; they do not add up.
    if (share > 0) rate = Math.max(rate, (share * share * 0.5 * soundSpeed(record)) / run.h);
    damping[p] = rate;

    const kilograms = particleMass(run, factors, m);
    mass += kilograms;
    momentX += kilograms * posX[p];
    momentY += kilograms * posY[p];
  }
  // A body without mass falls back on its position, which avoids dividing by zero.
  const centroid: readonly [number, number] = mass > 0 ? [momentX / mass, momentY / mass] : position;
  return { mass, centroid };
}

/** Sets a body in motion, turning about a point; returns how far its particles reach from there, m. */
function setMoving(
  run: BakeRun,
  start: number,
  end: number,
  [vx, vy]: readonly [number, number],
  spin: number,
  [cx, cy]: readonly [number, number],
): number {
  const posX = run.particles.posX.data;
  const posY = run.particles.posY.data;
  const velX = run.particles.velX.data;
  const velY = run.particles.velY.data;
  // Keeps the largest squared distance, so a single root at the end is enough.
  let reach2 = 0;
  for (let p = start; p < end; p++) {
    const dx = posX[p] - cx;
    const dy = posY[p] - cy;
    // Launch velocity plus the turn about the centre. With spin 2, a particle 1 m above the centre
    // gains -2 m/s in x, and one 1 m to the right gains +2 m/s in y.
    velX[p] = vx - spin * dy;
    velY[p] = vy + spin * dx;
    reach2 = Math.max(reach2, dx * dx + dy * dy);
  }
  return Math.sqrt(reach2);
}

/** Joins neighbouring solid sites of one shape, and of two shapes that are both welded. */
function bondSites(run: BakeRun, sites: BodySites, index: number): void {
  const { count, rmin, rowStart, q, r, x, y, material, shape, particle, shapes } = sites;
  const { h, bondMaterials, random, hiddenRandom, settings, weibullScales } = run;
  const factors = run.factors[index];
  const { confine, strength, depth, stiff, yieldBoost } = factors;
  let solids = 0;
  for (let e = 0; e < count; e++) solids += IS_SOLID[material[e]];
  // Each solid site starts at most three bonds, so this is room enough for the loop below, which
  // writes without checking.
  run.bonds.reserve(run.bondCount + 3 * solids);
  const bondI = run.bonds.i.data;
  const bondJ = run.bonds.j.data;
  const bondColour = run.bonds.colour.data;
  const bondRest = run.bonds.rest.data;
  const bondMaterial = run.bonds.material.data;
  const bondScale = run.bonds.scale.data;
  const bondJoint = run.bonds.joint.data;
  const bondGrain = run.bonds.grain.data;
  const grains = grainsEnabled ? assignGrains(count, x, y, material, grainScaleOf, h, index) : null;
  // Depth depends on the body and the material alone, so it is worked out once for each material
  // rather than for each bond.
  const depths = Float64Array.from(MATERIALS, (_, m) => depthOf(factors, m));

  let bond = run.bondCount;
  for (let e = 0; e < count; e++) {
    const mE = material[e];
    if (IS_SOLID[mE] === 0) continue;
    // Looking only forward finds each pair of neighbours once, from one of its two ends.
    for (let direction = 0; direction < 3; direction++) {
      let f: number;
      // The neighbour in the same row can only be the next site, provided the row has not ended
      // and there is no gap: with `q` values 4, 5 and 7, 4 joins 5 but 5 joins nothing. The other
      // two directions lead into the next row and need a search.
      if (direction === 0) f = e + 1 < rowStart[r[e] - rmin + 1] && q[e + 1] === q[e] + 1 ? e + 1 : -1;
      else f = findLatticeSite(sites, q[e] + FORWARD_DIRECTIONS[direction][0], r[e] + 1);
      if (f < 0 || IS_SOLID[material[f]] === 0) continue;
      const shapeE = shapes[shape[e]];
      const shapeF = shapes[shape[f]];
      const same = shapeE === shapeF;
      if (!same && !(shapeE.welded && shapeF.welded)) continue;

      const mF = material[f];
      // Between two shapes the weaker interface decides, so factors 0.6 and 0.9 give 0.6. Inside
      // one shape the joint is 1, whatever its own factor says.
      const joint = same ? 1 : Math.min(shapeE.interfaceFactor, shapeF.interfaceFactor);
      const grain = grainBondFactor(grains, e, f);
      const dx = x[f] - x[e];
      const dy = y[f] - y[e];
      // The material with the lower modulus sets the scatter of the bond; on a tie it is that of
      // `e`.
      const weaker = MATERIALS[mE].weibullModulus <= MATERIALS[mF].weibullModulus ? mE : mF;
      // Bonds that touch a hidden shape draw from their own stream, so they do not shift the draws
      // of the others. Draws follow the order of the loop, and changing that order changes the
      // baked strengths.
      const stream = shapeE.hidden || shapeF.hidden ? hiddenRandom : random;
      bondI[bond] = particle[e];
      bondJ[bond] = particle[f];
      // Six colours, two for each direction, such that bonds of one colour share no particle.
      // Along a row the parity of `q` alternates them: the bond from `q` 4 gets 0, the one from 5
      // gets 1. In the other directions the row decides, so direction 1 from row 5 gets 3.
      bondColour[bond] = 2 * direction + ((direction === 0 ? q[e] : r[e]) & 1);
      bondRest[bond] = Math.sqrt(dx * dx + dy * dy);
      bondMaterial[bond] = internBondMaterial(
        bondMaterials,
        h,
        mE,
        mF,
        joint * confine,
        strength,
        depths[mE],
        depths[mF],
        depth,
        settings.ductility,
        stiff,
        yieldBoost,
        depths[mE],
        depths[mF],
        grain,
      );
      bondScale[bond] = stream.weibull(MATERIALS[weaker].weibullModulus, weibullScales[weaker]);
      bondJoint[bond] = joint;
      bondGrain[bond] = grain;
      bond++;
    }
  }
  run.bondCount = bond;
}

/** Bakes the next body of the scene; `sites` is scratch that all bodies share. */
export function bakeBody(run: BakeRun, sites: BodySites, body: SceneBody, index: number): void {
  const { id, name = id, kind, position, velocity = [0, 0], angularVelocity = 0, slab } = body;
  const factors = bodyFactors(run, body);
  // `run.factors` holds this same object, so the changes to `depth` below reach the functions that
  // read it by index.
  run.factors.push(factors);
  run.maxStiff = Math.max(run.maxStiff, factors.stiff);
  const start = run.particleCount;
  const spin = body.dormant ? 0 : angularVelocity;
  let mass = 0;
  let centroid = position;

  const box = bodyBounds(body);
  // A body without a box gets no particles, but still its factors and its entry in `run.bodies`,
  // which keeps the numbering in step with the scene.
  if (box !== null) {
    const frame = fillBody(sites, body, box, run.h, run.random, start, run.scene.snapWires === true, run.met);
    if (!factors.isTarget) {
      // A given slab wins; otherwise the depth is derived from the filled sites, so `fillBody` has
      // to come first.
      factors.depth = slab ?? projectilePlanarFactor(sites.x, sites.y, sites.material, sites.count, run.h);
    }
    // Applies to targets as well: their depth of 2 is scaled by the fullness. It must be final
    // before `bondSites` reads it.
    factors.depth *= sites.fullness;

    const end = start + sites.count;
    // Room must exist before `orderByChunk` and `placeParticles` write to the columns.
    run.particles.reserve(end);
    orderByChunk(run, sites, frame, index);
    ({ mass, centroid } = placeParticles(run, sites, body, index, box));
    const still: readonly [number, number] = [0, 0];
    const reach = setMoving(run, start, end, body.dormant ? still : velocity, spin, centroid);
    const radius = spin !== 0 && mass > 0 ? reach : Math.max(box[2] - box[0], box[3] - box[1]);
    const speed = Math.sqrt(velocity[0] * velocity[0] + velocity[1] * velocity[1]);
    // Combines the launch speed with the rim speed: velocity (3, 4), angular velocity 10 and
    // radius 0.2 give 5 + 2 = 7. It uses the body's given motion even when dormant, though its
    // particles stand still for now.
    run.maxLaunchSpeed = Math.max(run.maxLaunchSpeed, speed + Math.abs(angularVelocity) * radius);
    // Moved forward only here, because the steps above take the old value as the body's first
    // particle.
    run.particleCount = end;

    // Needs the particle numbers that `orderByChunk` gave the sites, and must run before the next
    // body overwrites the shared `sites`.
    bondSites(run, sites, index);
    run.electric?.addBody(sites, body.rotation ?? 0);
  }

  // The optional marks are left out unless they apply. `planar` appears only for a projectile
  // whose final depth exceeds 1, and a body without particles has equal start and end.
  run.bodies.push({
    id,
    name,
    kind,
    index,
    particleStart: start,
    particleEnd: run.particleCount,
    mass,
    centroid,
    velocity,
    ...(spin !== 0 && { spin }),
    ...(body.dormant && { dormant: true }),
    ...(!factors.isTarget && factors.depth > 1 && { planar: factors.depth }),
    ...(!factors.isTarget && slab !== undefined && { jet: true }),
  });
}
