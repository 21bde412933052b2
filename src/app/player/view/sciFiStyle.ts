// Experiments with imaginary matter are fired with a button of their own colour.
import { getExperiment } from "../../../content/experiments";
import { gridMaterials } from "../../../content/pixelSheet";
import { getProjectile, isBuiltinProjectile } from "../../../content/projectiles/registry";
import { projectileShapes } from "../../../content/projectiles/shapes";
import { targetShapes } from "../../../content/targets/model";
import { getTarget, isBuiltinTarget } from "../../../content/targets/registry";
import type { Composition, Shape } from "../../../scene/sceneTypes";
import { materialById } from "../../../sim/state/materials/materials";
import type { ItemKind } from "../stage/compositionEdits";

function isScifi(materialId: string): boolean {
  return materialById(materialId).category === "scifi";
}

function shapeUsesScifi({ geom, fill }: Shape): boolean {
  if (geom.kind === "pixels") return gridMaterials(geom).some(isScifi);
  return fill.type === "material" && isScifi(fill.material);
}

function shapesOf(kind: ItemKind, id: string): readonly Shape[] {
  return kind === "shot" ? projectileShapes(getProjectile(id)) : targetShapes(getTarget(id));
}

const ITEMS = new Map<string, boolean>();

/** Whether a built-in item holds imaginary matter; the user's own ones count as ordinary. */
function itemUsesScifi(kind: ItemKind, id: string): boolean {
  if (!(kind === "shot" ? isBuiltinProjectile(id) : isBuiltinTarget(id))) return false;
  const key = `${kind} ${id}`;
  const known = ITEMS.get(key);
  if (known !== undefined) return known;
  const uses = shapesOf(kind, id).some(shapeUsesScifi);
  ITEMS.set(key, uses);
  return uses;
}

function compositionUsesScifi({ targets, shots }: Composition): boolean {
  return (
    targets.some(({ targetId }) => itemUsesScifi("target", targetId)) ||
    shots.some(({ projectileId }) => itemUsesScifi("shot", projectileId))
  );
}

/** False for an experiment that doesn't exist. */
function experimentUsesScifi(id: string): boolean {
  try {
    return compositionUsesScifi(getExperiment(id).comp);
  } catch {
    return false;
  }
}

/** Editing the imaginary matter off the stage makes it an ordinary shot. */
export function firesScifi(experimentId: string, composition: Composition): boolean {
  return experimentUsesScifi(experimentId) && compositionUsesScifi(composition);
}
