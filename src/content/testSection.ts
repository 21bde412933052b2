// For tests: what is at a point of a section.
import { prepareShapes, shapeMaterialAt, topShape } from "../sim/state/bodyShapes";
import { MATERIALS } from "../sim/state/materials";
import type { Shape } from "./sceneTypes";

/** The material at a point, in millimetres; null in the air. */
export function materialAt(shapes: readonly Shape[], x: number, y: number): string | null {
  const prepared = prepareShapes({ shapes });
  const top = topShape(prepared, prepared.length - 1, 0, null, x / 1000, y / 1000);
  return top < 0 ? null : (MATERIALS[shapeMaterialAt(prepared[top], x / 1000, y / 1000)]?.id ?? null);
}
