// The law of the bonds: what two materials, the lattice and the settings of a body make of the bond between two
// particles. Bonds of equal inputs share one record.
import { envKnob } from "../../../envKnob";
import { SQRT3_HALF } from "../lattice";
import { MAX_BOND_MATERIALS } from "../limits";
import { isBrittle, type Material, soundSpeed } from "../materials/material";
import { MATERIALS } from "../materials/materials";
import { SceneTooLargeError } from "../SceneTooLargeError";
import { GRAIN_COHESIVE_CAP, grainExponents } from "./grains";

/** Confinement of target bonds, and multiplier of every ductility. */
export const DEFAULT_CONFINEMENT = 1.6;
export const DEFAULT_DUCTILITY = 1.5;

/** Least tensile strength of a brittle material, in Young's moduli. */
const BRITTLE_TENSILE_RATIO = 5e-4;
/** Largest plastic strain of a bond between metals, and of any other. */
const METAL_DUCTILITY_CAP = 0.8;
const BOND_DUCTILITY_CAP = 2.5;
/** Above this yield stress bonds gain ductility, Pa. */
const HIGH_YIELD_STRESS = 1e9;
const HIGH_YIELD_EXPONENT = 1.6;
const HARD_STEEL_DUCTILITY = 0.8;
/** Strength of the materials that hold together under the highest pressures. */
const HOLD_FACTOR = envKnob("TARVEX_HOLD", 1.25);
/** Tensile strength of steel that is cast into masonry. */
const GRIP_FACTOR = envKnob("TARVEX_GRIP", 2.5);
/** Nothing solid melts below this in a run, K: scenes are at room temperature, and ice must last until it is warmed. */
export const LEAST_MELTING_POINT = 300;

const HARD_STEELS: ReadonlySet<string> = new Set(["steel_rha", "steel_hha"]);
const HOLD_MATERIALS: ReadonlySet<string> = new Set(["tungsten", "du"]);
const GRIP_STEELS: ReadonlySet<string> = new Set([
  "steel_mild",
  "steel_rha",
  "steel_hha",
  "steel_cast",
  "steel_304",
  "steel_maraging",
]);
const GRIP_MASONRY: ReadonlySet<string> = new Set(["concrete", "concrete_hs", "brick"]);

/** Depth factor of soft tissue in a target, and its least damping rate, 1/s. */
export const SOFT_TISSUE_DEPTH = 0.15;
export const SOFT_TISSUE_DAMPING = 8000;

export function isSoftTissue({ category, phase, yieldStrength }: Material): boolean {
  return category === "organic" && phase === "solid" && yieldStrength < 5e6;
}

/** 1 for each material index that is soft tissue. */
export const SOFT_TISSUE = Uint8Array.from(MATERIALS, (material) => (isSoftTissue(material) ? 1 : 0));

export function isSoftTissueIndex(material: number): boolean {
  return SOFT_TISSUE[material] !== 0;
}

function highYieldFactor(a: Material, b: Material): number {
  const stress = Math.min(a.yieldStrength, b.yieldStrength);
  return stress <= HIGH_YIELD_STRESS ? 1 : (stress / HIGH_YIELD_STRESS) ** HIGH_YIELD_EXPONENT;
}

function hardSteelFactor(a: Material, b: Material): number {
  return HARD_STEELS.has(a.id) || HARD_STEELS.has(b.id) ? HARD_STEEL_DUCTILITY : 1;
}

function holdFactor({ id }: Material): number {
  return HOLD_MATERIALS.has(id) ? HOLD_FACTOR : 1;
}

function gripFactor(a: Material, b: Material): number {
  const grips = (GRIP_STEELS.has(a.id) && GRIP_MASONRY.has(b.id)) || (GRIP_STEELS.has(b.id) && GRIP_MASONRY.has(a.id));
  return grips ? GRIP_FACTOR : 1;
}

/** Tensile strength of a brittle material against its own stiffness, Pa. */
function brittleStrength({ tensileStrength, youngModulus }: Material): number {
  return Math.max(tensileStrength, youngModulus * BRITTLE_TENSILE_RATIO);
}

/** How far a brittle bond opens before it lets go, m; 0 when it snaps at once. */
export function cohesiveLength(a: Material, b: Material): number {
  let length = Number.POSITIVE_INFINITY;
  for (const material of [a, b]) {
    if (!isBrittle(material)) continue;
    const toughness = material.fractureToughness ?? 0;
    if (toughness === 0) return 0;
    const strength = material.category === "mineral" ? material.tensileStrength : brittleStrength(material);
    length = Math.min(length, (2 * toughness * toughness) / (material.youngModulus * strength));
  }
  return Number.isFinite(length) ? length : 0;
}

/** Recent calls are found again by their exact arguments: neighbours mostly ask for the same, and a key text is slow. */
const RECENT_CALLS = 1024;
const ARGUMENTS = 13;
const call = new Float64Array(ARGUMENTS);

/** The bond materials of one bake. The columns are those of the state; record i stands at place i of each. */
export class BondMaterialTable {
  readonly keys = new Map<string, number>();
  /** N/m */
  readonly k: number[] = [];
  /** Forces at which a bond yields, tears and is crushed, N. */
  readonly fy: number[] = [];
  readonly ft: number[] = [];
  readonly fc: number[] = [];
  /** Plastic strain allowance. */
  readonly duct: number[] = [];
  /** Crack time, s. */
  readonly tau: number[] = [];
  /** 1/s */
  readonly damp: number[] = [];
  /** W/K */
  readonly g: number[] = [];
  /** Melting temperature, K. */
  readonly tm: number[] = [];
  /** Cohesive opening, m. */
  readonly dc: number[] = [];
  /** 0 ductile, 1 brittle, 2 brittle where every brittle side is a metal. */
  readonly brittle: number[] = [];

  /** The recent calls and what they gave; a slot without one equals no call. */
  readonly recentArguments = new Float64Array(RECENT_CALLS * ARGUMENTS).fill(Number.NaN);
  readonly recentIndex = new Int32Array(RECENT_CALLS);
}

/** What a new bond material is computed from; `lo` is the particle whose material comes first in the table. */
interface BondInputs {
  readonly h: number;
  readonly lo: Material;
  readonly hi: Material;
  /** Confinement × strength factor. */
  readonly strength: number;
  /** The smaller depth factor of the two particles. */
  readonly depth: number;
  readonly kDepthLo: number;
  readonly kDepthHi: number;
  readonly planar: number;
  readonly ductility: number;
  readonly stiff: number;
  readonly yieldBoost: number;
  readonly grain: number;
}

function bondDuctility(lo: Material, hi: Material, ductility: number): number {
  const cap = lo.category === "metal" && hi.category === "metal" ? METAL_DUCTILITY_CAP : BOND_DUCTILITY_CAP;
  const weaker = Math.min(lo.ductility, hi.ductility);
  return Math.min(weaker * ductility * highYieldFactor(lo, hi) * hardSteelFactor(lo, hi), cap);
}

/** The codes of the `brittle` column. */
function brittleCode(lo: Material, hi: Material): number {
  if (!isBrittle(lo) && !isBrittle(hi)) return 0;
  return [lo, hi].every((material) => !isBrittle(material) || material.category === "metal") ? 2 : 1;
}

function tensileStrength(material: Material): number {
  return isBrittle(material) ? brittleStrength(material) : material.tensileStrength;
}

function appendBondMaterial(table: BondMaterialTable, inputs: BondInputs): void {
  const { h, lo, hi, strength, planar, stiff, yieldBoost, grain } = inputs;
  const area = SQRT3_HALF * h * h * inputs.depth;
  const kLo = SQRT3_HALF * lo.youngModulus * h * inputs.kDepthLo * stiff;
  const kHi = SQRT3_HALF * hi.youngModulus * h * inputs.kDepthHi * stiff;
  const holdLo = holdFactor(lo);
  const holdHi = holdFactor(hi);
  const brittle = brittleCode(lo, hi);
  const [grainTensile, grainCompressive, grainOpening] = grainExponents(grain);

  const yieldStress = Math.min(lo.yieldStrength * holdLo, hi.yieldStrength * holdHi);
  const tensileStress = Math.min(tensileStrength(lo) * holdLo, tensileStrength(hi) * holdHi);
  const crushStress = Math.min(lo.compressiveStrength * holdLo, hi.compressiveStrength * holdHi);
  const conductivity =
    (2 * lo.thermalConductivity * hi.thermalConductivity) / (lo.thermalConductivity + hi.thermalConductivity);
  const opening = cohesiveLength(lo, hi);
  const grainedOpening = opening * grainOpening;

  table.k.push((2 * kLo * kHi) / (kLo + kHi));
  table.fy.push(brittle === 0 ? yieldStress * area * strength * yieldBoost : 1e30);
  table.ft.push(tensileStress * area * strength * gripFactor(lo, hi) * grainTensile);
  table.fc.push(crushStress * area * strength * grainCompressive);
  table.duct.push(brittle === 0 ? bondDuctility(lo, hi, inputs.ductility) : 0);
  table.tau.push(h / Math.min(lo.crackSpeed, hi.crackSpeed));
  table.damp.push((Math.max(lo.damping, hi.damping) * Math.min(soundSpeed(lo), soundSpeed(hi))) / h);
  table.g.push(conductivity * h * planar);
  table.tm.push(Math.max(LEAST_MELTING_POINT, Math.min(lo.meltingPoint, hi.meltingPoint)));
  // A strong grain opens farther, but not past the cap unless the bond did so already.
  table.dc.push(
    grainOpening > 1 ? Math.min(grainedOpening, Math.max(opening, GRAIN_COHESIVE_CAP * h)) : grainedOpening,
  );
  table.brittle.push(brittle);
}

function isRecent({ recentArguments }: BondMaterialTable, slot: number): boolean {
  const at = slot * ARGUMENTS;
  for (let k = 0; k < ARGUMENTS; k++) if (recentArguments[at + k] !== call[k]) return false;
  return true;
}

/**
 * The index of the bond material between two particles; inputs that differ by more than their rounding make a new one.
 *
 * @param confine confinement of this bond
 * @param strength the world's strength factor for the body
 * @param depthA depth factors of the particles; the smaller sets the cross-section
 * @param planar depth factor of the body
 * @param ductility the world's ductility multiplier
 * @param stiff stiffness scale of the body
 * @param yieldBoost yield scale of the body
 * @param kDepthA depth factors for the stiffness, smaller for thinned particles
 * @param grain grain factor of the bond
 */
export function internBondMaterial(
  table: BondMaterialTable,
  h: number,
  matA: number,
  matB: number,
  confine: number,
  strength: number,
  depthA: number,
  depthB: number,
  planar: number,
  ductility: number,
  stiff: number,
  yieldBoost: number,
  kDepthA = depthA,
  kDepthB = depthB,
  grain = 1,
): number {
  call[0] = matA;
  call[1] = matB;
  call[2] = confine;
  call[3] = strength;
  call[4] = depthA;
  call[5] = depthB;
  call[6] = planar;
  call[7] = ductility;
  call[8] = stiff;
  call[9] = yieldBoost;
  call[10] = kDepthA;
  call[11] = kDepthB;
  call[12] = grain;
  const mix = 131 * matA + 31 * matB + 1000 * grain + 500 * confine + 300 * kDepthA + 700 * kDepthB;
  const slot = mix & (RECENT_CALLS - 1);
  if (isRecent(table, slot)) return table.recentIndex[slot];

  const aFirst = matA < matB;
  const lo = aFirst ? matA : matB;
  const hi = aFirst ? matB : matA;
  const depthLo = aFirst ? depthA : depthB;
  const depthHi = aFirst ? depthB : depthA;
  const kDepthLo = aFirst ? kDepthA : kDepthB;
  const kDepthHi = aFirst ? kDepthB : kDepthA;
  const thousandths = [confine, depthLo, depthHi, planar].map((factor) => Math.round(factor * 1000)).join("|");
  let key = `${lo}|${hi}|${thousandths}|${Math.round(ductility * 100)}|${Math.round(stiff * 1000)}`;
  key += `|${Math.round(yieldBoost * 1000)}|${Math.round(strength * 10000)}`;
  if (kDepthLo !== depthLo || kDepthHi !== depthHi) {
    key += `|k${Math.round(kDepthLo * 1000)}|${Math.round(kDepthHi * 1000)}`;
  }
  if (grain !== 1) key += `|g${Math.round(grain * 10000)}`;

  let index = table.keys.get(key);
  if (index === undefined) {
    index = table.keys.size;
    if (index === MAX_BOND_MATERIALS) throw new SceneTooLargeError(`over ${MAX_BOND_MATERIALS} bond materials`);
    table.keys.set(key, index);
    appendBondMaterial(table, {
      h,
      lo: MATERIALS[lo],
      hi: MATERIALS[hi],
      strength: confine * strength,
      depth: Math.min(depthLo, depthHi),
      kDepthLo,
      kDepthHi,
      planar,
      ductility,
      stiff,
      yieldBoost,
      grain,
    });
  }
  table.recentArguments.set(call, slot * ARGUMENTS);
  table.recentIndex[slot] = index;
  return index;
}
