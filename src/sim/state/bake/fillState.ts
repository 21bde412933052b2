// Writes what a bake has gathered into the arrays of a new state.
import type { SceneBody } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS } from "../codes";
import { isSolid } from "../materials/material";
import { MATERIALS } from "../materials/materials";
import type { SimState } from "../SimState";
import { type BakeRun, depthOf, materialsMet, particleMass } from "./bakeRun";
import { LEAST_MELTING_POINT, SOFT_TISSUE } from "./bondMaterial";

/** Turns counts that stand at k + 1 into the start of each k, with the total at the end. */
export function accumulate(counts: Int32Array, length: number): void {
  // Starting at 1 leaves the first entry as it is, which is 0 for fresh counts. Counts of 2, 0 and
  // 3 stand as 0, 2, 0, 3 and become 0, 2, 2, 5: group k then runs from counts[k] up to, but not
  // including, counts[k + 1], and an empty group has equal ends.
  for (let k = 1; k < length; k++) counts[k] += counts[k - 1];
}

/**
 * Each column is copied from place 0, so an index that internBondMaterial gave out reads the same
 * record here. A column left out would leave that property unset for every bond.
 */
export function fillBondMaterials(state: SimState, { bondMaterials: table }: BakeRun): void {
  state.bmK.set(table.k);
  state.bmFy.set(table.fy);
  state.bmFt.set(table.ft);
  state.bmFc.set(table.fc);
  state.bmDuct.set(table.duct);
  state.bmTau.set(table.tau);
  state.bmDamp.set(table.damp);
  state.bmBrittle.set(table.brittle);
  state.bmG.set(table.g);
  state.bmTm.set(table.tm);
  state.bmDc.set(table.dc);
}

/** @param emitters the scene holds matter that fissions by itself */
export function fillMaterialTables(state: SimState, emitters: boolean): void {
  // The tables are filled for at most the first 256 materials.
  for (const [index, material] of MATERIALS.slice(0, 256).entries()) {
    const { flammable, energetic, nuclear } = material;
    // The floor is the one that bonds get in appendBondMaterial, so particle and bond agree: a
    // solid that melts at 273 K is entered as 300 K. Matter that isn't solid gets 0.
    state.matTm[index] = isSolid(material) ? Math.max(material.meltingPoint, LEAST_MELTING_POINT) : 0;
    // A material that burns or reacts gets 0 here, which also keeps it from getting a latent heat
    // below.
    state.matTb[index] = flammable || energetic ? 0 : material.boilingPoint;
    if (flammable) {
      state.matIgnition[index] = flammable.ignitionTemp;
      state.matBurnTime[index] = flammable.burnDuration;
      state.matBurnEnergy[index] = flammable.heatOfCombustion;
      state.matSpread[index] = flammable.spreadFactor;
      state.matFlameSpeed[index] = flammable.flameSpeed ?? 0;
    }
    if (energetic) {
      state.matEnergy[index] = energetic.energyPerKg;
      state.matFrontSpeed[index] = energetic.frontSpeed;
      state.matTempTrigger[index] = energetic.tempSensitivity;
      state.matShockTrigger[index] = energetic.shockSensitivity;
      state.matDetonates[index] = energetic.mode === "detonate" ? 1 : 0;
      state.matTrain[index] = energetic.train ? 1 : 0;
      // For a material that is also flammable the cook-off value stays 0, whatever its energetic
      // record says.
      state.matCookOff[index] = flammable ? 0 : (energetic.cookOff ?? 0);
    }
    if (nuclear) {
      state.matFissionSigma[index] = nuclear.fissionSigma;
      state.matNu[index] = nuclear.neutronYield ?? 0;
      state.matFissionEnergy[index] = nuclear.energyPerKg ?? 0;
      state.matSpontaneous[index] = nuclear.spontaneous ?? 0;
      state.matCrushSpeed[index] = nuclear.crushSpeed ?? 0;
      state.matArmDensity[index] = nuclear.armDensity ?? 0;
      state.matReflectSigma[index] = nuclear.reflectSigma ?? 0;
      state.matAbsorbSigma[index] = nuclear.absorbSigma ?? 0;
    }
    // This reads the tables written just above, so it has to come after the three branches.
    const ignites = state.matIgnition[index] > 0 || state.matTempTrigger[index] > 0;
    const sigmas = [state.matFissionSigma, state.matReflectSigma, state.matAbsorbSigma];
    // Cross-sections count only when the scene has emitters; without them a material that merely
    // reflects or absorbs is not marked.
    const passesGas = ignites || (emitters && sigmas.some((sigma) => sigma[index] > 0));
    state.matGasPass[index] = passesGas ? 1 : 0;
    const { vaporizationHeat = 0, specificHeat } = material;
    if (vaporizationHeat > 0 && specificHeat > 0 && state.matTb[index] > 0 && !passesGas) {
      // Heat per kilogram over heat per kilogram and kelvin leaves kelvins: 2e6 J/kg at 4000 J/(kg
      // K) is entered as 500 K.
      state.matLatentK[index] = vaporizationHeat / specificHeat;
    }
  }
}

/** Nothing ignites or goes off below these. */
export function fillReactionThresholds(state: SimState, run: BakeRun): void {
  const materials = materialsMet(run);
  const fuels = materials.flatMap(({ flammable }) => flammable ?? []);
  const explosives = materials.flatMap(({ energetic }) => energetic ?? []);
  // A material that is both fuel and explosive enters both lists. With neither in the scene,
  // Math.min gets no arguments and returns Infinity, a threshold that no temperature reaches.
  state.minReactTemp = Math.min(
    ...fuels.map(({ ignitionTemp }) => ignitionTemp),
    ...explosives.map(({ tempSensitivity }) => tempSensitivity),
  );
  state.minShockTrigger = Math.min(...explosives.map(({ shockSensitivity }) => shockSensitivity));
}

/** @param kept share of its mass that each particle keeps; null when all keep all of it */
export function fillParticles(state: SimState, run: BakeRun, kept: Float64Array | null, ambientTemp: number): void {
  // Runs before fillBonds, fillCrossBonds and fillChunks: they read chunkOf, and fillChunks the
  // positions too. Only the first n entries of each gathered column are taken.
  const { particles, particleCount: n, factors, volume, random, hiddenRandom } = run;
  const { matId, bodyId, flags, mass, invMass, invHeatCap, fric, seed, gasPush } = state;
  state.posX.set(particles.posX.data.subarray(0, n));
  state.posY.set(particles.posY.data.subarray(0, n));
  state.prevX.set(state.posX);
  state.prevY.set(state.posY);
  state.velX.set(particles.velX.data.subarray(0, n));
  state.velY.set(particles.velY.data.subarray(0, n));
  state.damp.set(particles.damping.data.subarray(0, n));
  matId.set(particles.matId.data.subarray(0, n));
  bodyId.set(particles.bodyId.data.subarray(0, n));
  state.chunkOf.set(particles.chunkOf.data.subarray(0, n));
  flags.set(particles.flags.data.subarray(0, n));
  // −1 marks a direction without a bond, since 0 is a valid bond place. Filling this after
  // fillBonds would wipe out the links it writes.
  state.nbrBond.fill(-1);
  state.temp.fill(ambientTemp, 0, n);
  state.fuel.fill(1, 0, n);
  state.reactAt.fill(-1, 0, n);

  for (let p = 0; p < n; p++) {
    const material = matId[p];
    const { density, specificHeat, friction } = MATERIALS[material];
    const own = factors[bodyId[p]];
    const share = kept === null ? 1 : kept[p];
    const kilograms = particleMass(run, own, material) * share;
    mass[p] = kilograms;
    // A pinned particle keeps its real mass but has an inverse mass of 0, so an impulse scaled by
    // it can't move the particle.
    invMass[p] = (flags[p] & PARTICLE_FLAGS.PINNED) !== 0 ? 0 : 1 / kilograms;
    // The heat capacity comes from the full depth of the body; the kept share lowers the mass but
    // not this.
    invHeatCap[p] = 1 / (density * volume * own.depth * specificHeat);
    fric[p] = friction;
    // Hidden particles draw from their own generator, so adding or removing them doesn't shift the
    // seeds of the others. Each particle takes one draw, in index order.
    seed[p] = ((flags[p] & PARTICLE_FLAGS.HIDDEN) !== 0 ? hiddenRandom : random).nextU32();
    // Gas pushes on the surface that a particle stands for: a thinned one has less of it.
    const push = own.isTarget && SOFT_TISSUE[material] === 1 ? depthOf(own, material) / own.depth : share;
    gasPush[p] = Math.min(push, 1);
  }
}

/**
 * Sorts the bonds by colour and, within a colour, by the chunk of their first particle. No particle occurs twice within
 * a colour, so the solver may take its bonds in any order. Returns the place of each bond by its order of creation.
 */
export function fillBonds(state: SimState, { bonds, bondCount }: BakeRun): Int32Array {
  const { bondRange, bI, bJ, bRest, bScale, bMat, nbrBond, chunkOf, numChunks } = state;
  const first = bonds.i.data;
  const second = bonds.j.data;
  const colour = bonds.colour.data;
  const material = bonds.material.data;
  const rest = bonds.rest.data;
  const scale = bonds.scale.data;
  const buckets = 6 * numChunks;
  // A counting sort: with 2 chunks, a bond of colour 3 in chunk 1 belongs to bucket 3 × 2 + 1 = 7
  // and is counted at 8, as accumulate expects.
  for (let bond = 0; bond < bondCount; bond++) bondRange[colour[bond] * numChunks + chunkOf[first[bond]] + 1]++;
  accumulate(bondRange, buckets + 1);
  // The cursors are a copy, because they advance while bonds are placed and bondRange must keep
  // the starts.
  const next = bondRange.slice(0, buckets);
  const place = new Int32Array(bondCount);
  for (let bond = 0; bond < bondCount; bond++) {
    const i = first[bond];
    const j = second[bond];
    const at = next[colour[bond] * numChunks + chunkOf[i]]++;
    // Two colours share one lattice direction: 0 and 1 give 0, 2 and 3 give 1, 4 and 5 give 2. The
    // second particle sees the bond from the opposite side, three slots on, so a bond of colour 5
    // fills slot 2 of i and slot 5 of j.
    const direction = colour[bond] >> 1;
    place[bond] = at;
    bI[at] = i;
    bJ[at] = j;
    bRest[at] = rest[bond];
    bScale[at] = scale[bond];
    bMat[at] = material[bond];
    nbrBond[6 * i + direction] = at;
    nbrBond[6 * j + direction + 3] = at;
  }
  state.bState.fill(1, 0, bondCount);
  return place;
}

/** Lists the bonds that reach into another chunk once more, by colour and the chunk of their second particle. */
export function fillCrossBonds(state: SimState, { bonds, bondCount }: BakeRun, place: Int32Array): void {
  const { inBondRange, inBondIdx, chunkOf, numChunks } = state;
  const first = bonds.i.data;
  const second = bonds.j.data;
  const colour = bonds.colour.data;
  const buckets = 6 * numChunks;
  for (let bond = 0; bond < bondCount; bond++) {
    const chunk = chunkOf[second[bond]];
    // The same test must guard the count here and the writing below, or the entries would run past
    // their buckets.
    if (chunk !== chunkOf[first[bond]]) inBondRange[colour[bond] * numChunks + chunk + 1]++;
  }
  accumulate(inBondRange, buckets + 1);
  const next = inBondRange.slice(0, buckets);
  for (let bond = 0; bond < bondCount; bond++) {
    const chunk = chunkOf[second[bond]];
    // What is stored is the sorted place from fillBonds, not the order of creation, so it can
    // index bI, bJ and the other bond arrays.
    if (chunk !== chunkOf[first[bond]]) inBondIdx[next[colour[bond] * numChunks + chunk]++] = place[bond];
  }
}

/**
 * Dormant wins over any velocity, and a body that gives no velocities counts as resting.
 */
function startsMoving({ dormant, velocity = [0, 0], angularVelocity = 0 }: SceneBody): boolean {
  return !dormant && (velocity[0] !== 0 || velocity[1] !== 0 || angularVelocity !== 0);
}

export function fillChunks(state: SimState, { scene, chunkBody }: BakeRun): void {
  const { n, numChunks, chunkStart, chunkOf, posX, posY } = state;
  const { chunkActive, chunkMinX, chunkMinY, chunkMaxX, chunkMaxY } = state;
  // This only counts and moves nothing: the ranges are right only if the particles already lie in
  // chunk order.
  for (let p = 0; p < n; p++) chunkStart[chunkOf[p] + 1]++;
  accumulate(chunkStart, numChunks + 1);
  state.chunkBody.set(chunkBody);
  const moving = Uint8Array.from(scene.bodies, (body) => (startsMoving(body) ? 1 : 0));
  for (let c = 0; c < numChunks; c++) {
    chunkActive[c] = moving[chunkBody[c]];
    // A chunk without particles keeps this inverted box, which no point lies in. The bounds
    // enclose particle centres, with no margin for their size.
    let minX = Number.POSITIVE_INFINITY;
    let minY = Number.POSITIVE_INFINITY;
    let maxX = Number.NEGATIVE_INFINITY;
    let maxY = Number.NEGATIVE_INFINITY;
    for (let p = chunkStart[c]; p < chunkStart[c + 1]; p++) {
      if (posX[p] < minX) minX = posX[p];
      if (posX[p] > maxX) maxX = posX[p];
      if (posY[p] < minY) minY = posY[p];
      if (posY[p] > maxY) maxY = posY[p];
    }
    chunkMinX[c] = minX;
    chunkMinY[c] = minY;
    chunkMaxX[c] = maxX;
    chunkMaxY[c] = maxY;
  }
}
