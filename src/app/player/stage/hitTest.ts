// What lies under a point of the stage. Items that lie on top are found first.
import { rotatePoint } from "../../../scene/geometry";
import type { Composition, Point } from "../../../scene/sceneTypes";
import type { Camera2D } from "./camera";
import type { ItemKind } from "./compositionEdits";
import { GRAB_REACH, SHOT_RING_MIN } from "./layout";
import { handlePoint, type ShotMark, type TargetMark, tipPoint } from "./marks";
import { pointInSolid, type SolidShapes } from "./solids";

/** A press this near to the middle of an arrow's tip always means the tip. */
const TIP_REACH = 12;
/** How far beside a body a press still hits it. */
const BODY_SLACK = 5;

/** The buttons beside the selected item. */
export interface ButtonHit {
  readonly kind: "lock" | "dup" | "del";
  readonly item: ItemKind;
  readonly index: number;
}

/** A shot, its arrow's tip or its speed label; a target or its rotate handle. */
export interface ItemHit {
  readonly kind: "shot" | "arrow" | "speed" | "target" | "targetRot";
  readonly index: number;
}

export type HitResult = ButtonHit | ItemHit;

/** The items of the stage with their marks, in the same order. */
interface StageItems {
  readonly comp: Composition;
  readonly shots: readonly ShotMark[];
  readonly targets: readonly TargetMark[];
}

export function isNear([x, y]: Point, sx: number, sy: number, reach: number): boolean {
  return Math.hypot(sx - x, sy - y) <= reach;
}

/** Whether a body that stands at (x, y), turned by `angle`, has material at a point of the world. */
function touchesBody(solid: SolidShapes, x: number, y: number, angle: number, [wx, wy]: Point, slack: number): boolean {
  const [px, py] = rotatePoint(wx - x, wy - y, 0, 0, -angle);
  return pointInSolid(solid, px, py, slack);
}

export function hitItem(
  { comp, shots, targets }: StageItems,
  sx: number,
  sy: number,
  camera: Camera2D,
): ItemHit | null {
  const world = camera.screenToWorld(sx, sy);
  const slack = BODY_SLACK / camera.zoom;
  const onTip = (reach: number) =>
    comp.shots.findLastIndex((shot, i) => isNear(tipPoint(shot, shots[i], camera), sx, sy, reach));
  const onLabel = () =>
    shots.findLastIndex(
      ({ labelPlace: { x, y, halfWidth } }) => Math.abs(sx - x) <= halfWidth + 4 && Math.abs(sy - y) <= 12,
    );
  const onShot = () =>
    comp.shots.findLastIndex(
      ({ x, y, angle, yaw = 0 }, i) =>
        touchesBody(shots[i].solid, x, y, angle + yaw, world, slack) ||
        isNear(camera.worldToScreen(x, y), sx, sy, SHOT_RING_MIN),
    );
  const onHandle = () =>
    comp.targets.findLastIndex((target, i) => isNear(handlePoint(target, targets[i], camera), sx, sy, GRAB_REACH));
  const onTarget = () =>
    comp.targets.findLastIndex(({ x, y, rotation }, i) => touchesBody(targets[i].solid, x, y, rotation, world, slack));

  // A label close to a tip wins over the outer ring of the tip, but not over its middle.
  const tests: readonly (readonly [ItemHit["kind"], () => number])[] = [
    ["arrow", () => onTip(TIP_REACH)],
    ["speed", onLabel],
    ["arrow", () => onTip(GRAB_REACH)],
    ["shot", onShot],
    ["targetRot", onHandle],
    ["target", onTarget],
  ];
  for (const [kind, find] of tests) {
    const index = find();
    if (index >= 0) return { kind, index };
  }
  return null;
}
