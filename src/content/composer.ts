// Turns a composition into the scene that the simulation loads: its bodies, and a lattice spacing that suits them.

import { projectileName, targetName } from "../i18n/contentTexts";
import { translate } from "../i18n/translate";
import { clamp } from "../numbers";
import { SIM_DEFAULTS } from "../scene/geometry";
import type { Composition, PixelArt, Scene, SceneBody, ShotPlacement } from "../scene/sceneTypes";
import { spacingForBudget } from "../sim/state/bake/bodyShapes";
import { sceneHasElectrics } from "../sim/state/circuits/electricBuilder";
import { IS_ELECTRICAL_PART } from "../sim/state/materials/electricKinds";
import { materialIndex } from "../sim/state/materials/materials";
import { seatedTargets } from "./placement";
import { jetBodies, jetFor, resizeJetBody } from "./projectiles/jets";
import type { ProjectileDef } from "./projectiles/model";
import { getProjectile } from "./projectiles/registry";
import { projectileShapes } from "./projectiles/shapes";
import { capQuality, getQualityPreset, presetAt } from "./quality";
import { partFeature, targetMinFeature, targetToBody } from "./targets/model";
import { getTarget } from "./targets/registry";
import { wireFeatureCellsCached } from "./wireFeatures";

/** A spacing too coarse for the smallest round gets so many times the particles. */
const FINE_SPACING_FACTOR = 1.8;
/** Particles across the smallest round that are enough. */
const ROUND_WIDTH = 6;
/** 100,000 rpm in rad/s. */
const MAX_SPIN = (100_000 * 2 * Math.PI) / 60;
/** Impacts from this speed on are a flash of vapour, m/s. */
const ULTRA_IMPACT_SPEED = 4500;

/** The spin as far as it is allowed; 0 for what is no number. */
function limitSpin(radPerSec: number): number {
  return Number.isFinite(radPerSec) ? clamp(radPerSec, -MAX_SPIN, MAX_SPIN) : 0;
}

export function rpmToRadPerSec(rpm: number): number {
  return limitSpin((rpm * 2 * Math.PI) / 60);
}

export function radPerSecToRpm(radPerSec: number): number {
  return (radPerSec * 60) / (2 * Math.PI);
}

/** A jet leaves along the axis of its round: such a round must not turn. */
export function canSpin(def: ProjectileDef): boolean {
  return def.tandem === undefined && jetFor(def) === null;
}

/** rad/s */
function shotSpin({ spin = 0 }: ShotPlacement, def: ProjectileDef): number {
  const limited = limitSpin(spin);
  return limited !== 0 && canSpin(def) ? limited : 0;
}

/** The body of the n-th shot. It flies along `angle`, however its yaw turns it. */
export function shotBody(shot: ShotPlacement, n: number): SceneBody {
  const { x, y, speed, angle, yaw = 0 } = shot;
  const def = getProjectile(shot.projectileId);
  const spin = shotSpin(shot, def);
  return {
    id: `shot${n}`,
    name: projectileName(def),
    kind: "projectile",
    shapes: projectileShapes(def),
    position: [x, y],
    rotation: angle + yaw,
    velocity: [speed * Math.cos(angle), speed * Math.sin(angle)],
    ...(spin !== 0 && { angularVelocity: spin }),
    ...(def.slab !== undefined && { slab: def.slab }),
  };
}

interface CompositionBodies {
  /** Targets, shots, then the jets that wait in the shots. */
  readonly bodies: readonly SceneBody[];
  /** One for each target: whether it sits in a crew seat. */
  readonly seated: readonly boolean[];
  /** The bodies that the particles are shared out by. */
  readonly forSpacing: readonly SceneBody[];
}

function compositionBodies(composition: Composition): CompositionBodies {
  const seated = seatedTargets(composition);
  const targets = composition.targets.map(({ targetId, x, y, rotation }, n) => {
    const def = getTarget(targetId);
    return { ...targetToBody(def, [x, y], rotation, `target${n}`), name: targetName(def) };
  });
  const shots = composition.shots.map(shotBody);
  const jets = composition.shots.flatMap(jetBodies);
  const forSpacing = [...targets.filter((_, n) => !seated[n]), ...shots];
  const bodies = [...targets, ...shots, ...jets];
  return { bodies, seated, forSpacing: forSpacing.length > 0 ? forSpacing : bodies };
}

/** The thinnest wire of the sheets in a composition, m; infinite without circuits. */
function thinnestWire(composition: Composition): number {
  const sheets = new Set<PixelArt>();
  for (const { targetId } of composition.targets) {
    const { spec } = getTarget(targetId);
    if (spec.kind === "pixels") sheets.add(spec.art);
  }
  for (const { projectileId } of composition.shots) {
    const { art } = getProjectile(projectileId);
    if (art) sheets.add(art);
  }
  return Math.min(...[...sheets].map((art) => wireFeatureCellsCached(art) * art.cell));
}

/** The thinnest electrical part that is a shape of its own, m; infinite without one. */
function thinnestPart(bodies: readonly SceneBody[]): number {
  const parts = bodies.flatMap(({ shapes }) =>
    shapes.filter(({ fill }) => fill.type === "material" && IS_ELECTRICAL_PART[materialIndex(fill.material)] === 1),
  );
  return Math.min(...parts.map(partFeature));
}

/** Calibre of the smallest round, or of the jet inside one; infinite without shots. */
function smallestCalibre(projectiles: readonly ProjectileDef[]): number {
  let smallest = Number.POSITIVE_INFINITY;
  for (const def of projectiles) {
    smallest = Math.min(smallest, def.params.caliber, jetFor(def)?.params.caliber ?? Number.POSITIVE_INFINITY);
  }
  return smallest;
}

interface LatticeChoice {
  readonly h: number;
  /** The thinnest part was fine enough already: so many particles lie across it. */
  readonly floor?: number;
  /** Too coarse for the thinnest wire. */
  readonly snapWires: boolean;
}

function chooseLattice(
  composition: Composition,
  { bodies, seated, forSpacing }: CompositionBodies,
  calibre: number,
): LatticeChoice {
  const { budget, resolution } = composition;
  const preset = getQualityPreset(composition.quality);
  const isAutomatic = resolution === undefined && budget === undefined;
  let h = resolution ?? spacingForBudget({ bodies: forSpacing }, budget ?? preset.budget);
  let floor: number | undefined;
  if (resolution === undefined && h > calibre / ROUND_WIDTH) {
    h = Math.max(calibre / ROUND_WIDTH, h / Math.sqrt(FINE_SPACING_FACTOR));
  } else if (isAutomatic && calibre < Number.POSITIVE_INFINITY) {
    const standing = composition.targets.filter((_, n) => !seated[n]);
    const thinnest = Math.min(calibre, ...standing.map(({ targetId }) => targetMinFeature(getTarget(targetId))));
    if (h < thinnest / preset.roundWidth) {
      h = thinnest / preset.roundWidth;
      floor = preset.roundWidth;
    }
  }
  if (!sceneHasElectrics({ bodies })) return { h, floor, snapWires: false };
  const wire = thinnestWire(composition);
  if (isAutomatic && h > wire / 2) h = Math.max(wire / 2, h / Math.SQRT2);
  return { h, floor, snapWires: h > 0.7 * Math.min(wire, thinnestPart(bodies)) };
}

function latticeWarnings(h: number, floor: number | undefined, projectileWidth: number): string[] {
  const warnings: string[] = [];
  if (floor !== undefined) warnings.push(translate("warn.latticeFloor", { mm: (h * 1000).toFixed(2), count: floor }));
  if (projectileWidth > 0 && projectileWidth < 4) {
    warnings.push(translate("warn.coarseProjectile", { n: projectileWidth.toFixed(1) }));
  }
  return warnings;
}

interface ComposeResult {
  readonly scene: Scene;
  /** The spacing of the scene, m. */
  readonly h: number;
  /** Particles across the smallest round; 0 without shots. */
  readonly projectileWidthInParticles: number;
  /** In the current language. */
  readonly warnings: readonly string[];
}

export function composeScene(composition: Composition): ComposeResult {
  const { targets, shots, seed, gravity } = composition;
  const composed = compositionBodies(composition);
  const projectiles = shots.map(({ projectileId }) => getProjectile(projectileId));
  const calibre = smallestCalibre(projectiles);
  const { h, floor, snapWires } = chooseLattice(composition, composed, calibre);
  const projectileWidthInParticles = shots.length > 0 ? calibre / h : 0;
  const ultraImpact = projectiles.some(
    (def, n) => shots[n].speed >= ULTRA_IMPACT_SPEED && def.roundClass !== "HEAT" && jetFor(def) === null,
  );
  const first = targets.length > 0 ? getTarget(targets[0].targetId) : null;
  const scene: Scene = {
    id: `comp_${first?.id ?? "empty"}`,
    name: first?.name ?? translate("scene.untitled"),
    seed,
    h,
    bodies: composed.bodies.map((body) => (body.dormant ? resizeJetBody(body, h) : body)),
    gravity: gravity ? SIM_DEFAULTS.gravity : 0,
    ground: null,
    ...(snapWires && { snapWires }),
    ...(ultraImpact && { ultraImpact }),
  };
  return { scene, h, projectileWidthInParticles, warnings: latticeWarnings(h, floor, projectileWidthInParticles) };
}

/** The composition with its preset, particles and spacing held to a level; itself when nothing changes. */
export function capCompositionQuality(composition: Composition, maxIndex: number | null): Composition {
  if (maxIndex === null) return composition;
  const { budget } = presetAt(maxIndex);
  let capped = capQuality(composition, maxIndex);
  // Written so that a value that is no number is replaced too.
  if (capped.budget !== undefined && !(capped.budget <= budget)) capped = { ...capped, budget };
  if (capped.resolution !== undefined) {
    const finest = spacingForBudget({ bodies: compositionBodies(composition).forSpacing }, budget);
    if (!(capped.resolution >= finest)) capped = { ...capped, resolution: finest };
  }
  return capped;
}
