// The bake: a scene of shaped bodies becomes the state of a simulation. The same scene and settings give the same bytes.
import { SIM_DEFAULTS } from "../../../scene/geometry";
import type { Scene, SceneBody } from "../../../scene/sceneTypes";
import { nextPow2 } from "../BufferArena";
import type { BakeInfo } from "../bakeInfo";
import { gasCellsFor } from "../limits";
import { MATERIALS } from "../materials/materials";
import { SimState, type StateSizes } from "../SimState";
import { BakeRun } from "./bakeRun";
import { bakeBody } from "./bodyBake";
import { BodySites } from "./bodySites";
import { DEFAULT_CONFINEMENT, DEFAULT_DUCTILITY } from "./bondMaterial";
import {
  aimSpalling,
  findSpallCandidates,
  isFuze,
  listContactCandidates,
  listFissile,
  listFuzes,
  listReactive,
  listSpallCandidates,
} from "./fillLists";
import {
  fillBondMaterials,
  fillBonds,
  fillChunks,
  fillCrossBonds,
  fillMaterialTables,
  fillParticles,
  fillReactionThresholds,
} from "./fillState";
import { zonesEnabled } from "./projectileZones";
import { stepBounds } from "./stepBounds";
import { thinTargets } from "./thinTargets";

/** Speed at which electromagnets can drive matter, m/s. */
const MAGNET_DRIVE_SPEED = 400;

export interface BakeResult {
  readonly state: SimState;
  readonly info: BakeInfo;
}

/** Bonds of each particle. */
function countBonds({ bonds, bondCount, particleCount }: BakeRun): Uint8Array {
  // A bond counts at both its ends, so the sum is twice the number of bonds. `bondSites` looks in
  // three forward directions from each site, which leaves a particle at most three bonds it starts
  // and three it receives, well within a byte.
  const counts = new Uint8Array(particleCount);
  const first = bonds.i.data;
  const second = bonds.j.data;
  for (let bond = 0; bond < bondCount; bond++) {
    counts[first[bond]]++;
    counts[second[bond]]++;
  }
  return counts;
}

/**
 * Counts the bonds whose two ends lie in different chunks. The result sizes the list that
 * `fillCrossBonds` fills later, so both have to see the same chunks and bonds.
 */
function countCrossBonds({ bonds, bondCount, particles }: BakeRun): number {
  const chunkOf = particles.chunkOf.data;
  const first = bonds.i.data;
  const second = bonds.j.data;
  let count = 0;
  for (let bond = 0; bond < bondCount; bond++) if (chunkOf[first[bond]] !== chunkOf[second[bond]]) count++;
  return count;
}

/** Particles of each material. */
function countMaterials({ particles, particleCount }: BakeRun): Int32Array {
  const matId = particles.matId.data;
  const counts = new Int32Array(MATERIALS.length);
  for (let p = 0; p < particleCount; p++) counts[matId[p]]++;
  return counts;
}

/**
 * The columns are reserved ahead of need and can be longer than what is in use, so each is cut to
 * the particles or bonds that exist. Null means the scene has no electric part, and then the sizes
 * gain nothing from it.
 */
function measureCircuits({ electric, particles, particleCount: n, bonds, bondCount, chunkBody }: BakeRun) {
  if (!electric) return null;
  return electric.measure(
    particles.matId.data.subarray(0, n),
    particles.bodyId.data.subarray(0, n),
    particles.chunkOf.data.subarray(0, n),
    particles.velX.data.subarray(0, n),
    particles.velY.data.subarray(0, n),
    bonds.i.data.subarray(0, bondCount),
    bonds.j.data.subarray(0, bondCount),
    chunkBody.length,
  );
}

/** The box of all particles with some room around it. */
function sceneBounds({ particles, particleCount: n, h }: BakeRun): BakeInfo["bounds"] {
  // Without particles the minima and maxima would stay infinite, and the gas cells are sized from
  // this box; an empty scene therefore gets a fixed one.
  if (n === 0) return [-1, -1, 1, 1];
  const posX = particles.posX.data;
  const posY = particles.posY.data;
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  for (let p = 0; p < n; p++) {
    if (posX[p] < minX) minX = posX[p];
    if (posX[p] > maxX) maxX = posX[p];
    if (posY[p] < minY) minY = posY[p];
    if (posY[p] > maxY) maxY = posY[p];
  }
  const room = 10 * h;
  return [minX - room, minY - room, maxX + room, maxY + room];
}

/**
 * Bakes a scene, or raises an error that leaves nothing behind.
 *
 * @param strength factor on the strength of all bonds, or one for each kind of body
 * @param allocate places the state in memory of its own, which must be zeroed; null leaves it to the bake
 */
export function bakeScene(
  scene: Scene,
  strength: number | Readonly<Record<SceneBody["kind"], number>> = 1,
  confinement = DEFAULT_CONFINEMENT,
  ductility = DEFAULT_DUCTILITY,
  allocate?: (sizes: StateSizes) => SimState | null,
): BakeResult {
  const begun = performance.now();
  // A single number stands for both kinds of body; `bodyFactors` later looks the strength up by
  // `body.kind`.
  const strengths = typeof strength === "number" ? { target: strength, projectile: strength } : strength;
  const run = new BakeRun(scene, { strength: strengths, confinement, ductility });
  const sites = new BodySites();
  sites.reserve(run.expected);
  // Bodies must be baked in scene order: each call appends to `run.factors` and then reads its own
  // entry back by `index`.
  for (const [index, body] of scene.bodies.entries()) bakeBody(run, sites, body, index);
  const kept = zonesEnabled ? thinTargets(run) : null;

  // These are copies of the run's counters, so they may be taken only after the last body has
  // moved them forward.
  const { h, particleCount, bondCount, chunkBody } = run;
  const crossBonds = countCrossBonds(run);
  const circuits = measureCircuits(run);
  const bondCounts = countBonds(run);
  const perMaterial = countMaterials(run);
  // Material numbers in ascending order, keeping those with at least one particle.
  const materials = [...MATERIALS.keys()].filter((material) => perMaterial[material] > 0);
  const fuzes = materials.filter(isFuze).reduce((sum, material) => sum + perMaterial[material], 0);
  const spalling = findSpallCandidates(run, bondCounts);
  const bounds = sceneBounds(run);

  // The maxima with 1 keep every array at least one entry long, even in an empty scene. The hash
  // grows with the particles but not below 4096: 3000 particles ask for 6000, which becomes 8192.
  // F and S are left out altogether when there is nothing to list.
  const sizes: StateSizes = {
    N: Math.max(particleCount, 1),
    B: Math.max(bondCount, 1),
    BIN: Math.max(crossBonds, 1),
    C: Math.max(chunkBody.length, 1),
    BM: Math.max(run.bondMaterials.k.length, 1),
    hashSize: nextPow2(Math.max(4096, 2 * particleCount)),
    G: gasCellsFor(bounds, h),
    ...circuits,
    ...(fuzes > 0 && { F: fuzes }),
    ...(spalling.length > 0 && { S: spalling.length }),
  };
  // Without an allocator, or when it returns null, the state is created here from the same sizes.
  const state = allocate?.(sizes) ?? new SimState(sizes);
  // The real counts, which can be smaller than the sizes: an empty scene has room for one particle
  // but `n` is 0.
  state.n = particleCount;
  state.nb = bondCount;
  state.nbIn = crossBonds;
  state.numChunks = chunkBody.length;
  state.numBM = run.bondMaterials.k.length;
  state.h = h;

  const { ambientTemp = SIM_DEFAULTS.ambientTemp, gravity = SIM_DEFAULTS.gravity, ground = null } = scene;
  fillBondMaterials(state, run);
  // The flag is true as soon as one material present in the scene has a spontaneous rate above
  // zero.
  fillMaterialTables(
    state,
    materials.some((material) => (MATERIALS[material].nuclear?.spontaneous ?? 0) > 0),
  );
  fillParticles(state, run, kept, ambientTemp);
  state.bondCount.set(bondCounts);
  // `bondPlace` comes out of this step, and both the circuits and the cross bonds need it, so the
  // bonds have to be written before either.
  const bondPlace = fillBonds(state, run);
  if (circuits) run.electric?.write(state, bondPlace);
  fillCrossBonds(state, run, bondPlace);
  fillChunks(state, run);
  listReactive(state);
  listFissile(state);
  listFuzes(state, run);
  listSpallCandidates(state, spalling);
  aimSpalling(state, run);
  listContactCandidates(state);
  fillReactionThresholds(state, run);

  const electric = run.electric?.info ?? null;
  // The drive speed is nonzero only when the electric info reports magnets. `bakeMs` is taken
  // last, so it covers everything from the first line of the function.
  return {
    state,
    info: {
      particleCount,
      bondCount,
      chunkCount: chunkBody.length,
      h,
      bounds,
      bodies: run.bodies,
      ambientTemp,
      gravity,
      ground,
      maxLaunchSpeed: run.maxLaunchSpeed,
      ...stepBounds(run),
      electric,
      electricDriveSpeed: electric?.magnets ? MAGNET_DRIVE_SPEED : 0,
      materials,
      bakeMs: performance.now() - begun,
    },
  };
}
