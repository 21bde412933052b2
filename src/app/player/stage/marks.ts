// A placed target or shot on the stage: its body in the world, and the handles that it is turned and aimed by.

import { canSpin } from "../../../content/composer";
import { halfDiagonal } from "../../../content/placement";
import type { ProjectileDef } from "../../../content/projectiles/model";
import { projectileShapes } from "../../../content/projectiles/shapes";
import { type TargetDef, targetShapes } from "../../../content/targets/model";
import type { Box, Point, Shape, ShotPlacement, TargetPlacement } from "../../../scene/sceneTypes";
import { shapesBounds } from "../../../sim/state/bake/bodyShapes";
import { formatSpeed } from "../../../ui/units";
import type { Camera2D } from "./camera";
import { arrowHead, arrowLengthPx, arrowTip, type LabelPlace, labelPlace, shotRingHalf, spinMark } from "./layout";
import styles from "./overlay.module.css";
import { setAttributes, shapesGroup, svgElement } from "./shapes";
import { type SolidShapes, solidShapes } from "./solids";

/** Distance from a target to its rotate handle, pixels. */
const HANDLE_REACH = 30;
const HANDLE_RADIUS = 9;
/** How far the handle of an upright target stands above it, pixels. */
export const HANDLE_ROOM = HANDLE_REACH + HANDLE_RADIUS;

const NO_SPIN = { arc: "", head: "" };

interface Mark<Def> {
  /** What the body was drawn from. */
  readonly def: Def;
  readonly shapes: readonly Shape[];
  readonly body: SVGGElement;
  readonly solid: SolidShapes;
  /** Half the diagonal, m. */
  readonly radius: number;
}

export interface TargetMark extends Mark<TargetDef> {
  /** In the target's own frame. */
  readonly box: Box;
  readonly rotLine: SVGLineElement;
  readonly rotHandle: SVGCircleElement;
}

export interface ShotMark extends Mark<ProjectileDef> {
  readonly spins: boolean;
  readonly arrowLine: SVGLineElement;
  readonly arrowHead: SVGPolygonElement;
  readonly grip: SVGCircleElement;
  readonly tip: SVGCircleElement;
  readonly label: SVGTextElement;
  readonly spinArc: SVGPathElement;
  readonly spinHead: SVGPolygonElement;
  /** Pixels; 0 until the arrow is placed. */
  arrowLength: number;
  labelPlace: LabelPlace;
}

function placeBody(body: SVGGElement, x: number, y: number, angle: number): void {
  body.setAttribute("transform", `translate(${x} ${y}) rotate(${(angle * 180) / Math.PI})`);
}

export function targetMark(def: TargetDef): TargetMark {
  const shapes = targetShapes(def);
  return {
    def,
    shapes,
    body: shapesGroup(shapes),
    solid: solidShapes(shapes),
    radius: halfDiagonal(def),
    box: shapesBounds(shapes),
    rotLine: svgElement("line", styles.rotLine),
    rotHandle: svgElement("circle", styles.rotHandle, { r: HANDLE_RADIUS }),
  };
}

/** From the bottom up. */
export function targetHandles({ rotLine, rotHandle }: TargetMark): SVGElement[] {
  return [rotLine, rotHandle];
}

/** Where the rotate handle is: above the target, as the target sees it. */
export function handlePoint({ x, y, rotation }: TargetPlacement, { box }: TargetMark, camera: Camera2D): Point {
  const reach = Math.max(box[3], 0) + HANDLE_REACH / camera.zoom;
  return camera.worldToScreen(x - reach * Math.sin(rotation), y + reach * Math.cos(rotation));
}

export function placeTarget(mark: TargetMark, target: TargetPlacement, camera: Camera2D): void {
  placeBody(mark.body, target.x, target.y, target.rotation);
  const [x1, y1] = camera.worldToScreen(target.x, target.y);
  const [x2, y2] = handlePoint(target, mark, camera);
  setAttributes(mark.rotLine, { x1, y1, x2, y2 });
  setAttributes(mark.rotHandle, { cx: x2, cy: y2 });
}

export function shotMark(def: ProjectileDef): ShotMark {
  const shapes = projectileShapes(def);
  return {
    def,
    shapes,
    body: shapesGroup(shapes),
    solid: solidShapes(shapes),
    radius: Math.hypot(def.params.length, def.params.caliber) / 2,
    spins: canSpin(def),
    arrowLine: svgElement("line", styles.arrowLine),
    arrowHead: svgElement("polygon", styles.arrowHead),
    grip: svgElement("circle", styles.grip, { r: 7 }),
    tip: svgElement("circle", styles.tip, { r: 9 }),
    label: svgElement("text", styles.label),
    spinArc: svgElement("path", styles.spinArc),
    spinHead: svgElement("polygon", styles.spinHead),
    arrowLength: 0,
    labelPlace: { x: 0, y: 0, halfWidth: 0 },
  };
}

/** From the bottom up. */
export function shotHandles({ arrowLine, arrowHead, grip, tip, label, spinArc, spinHead }: ShotMark): SVGElement[] {
  return [arrowLine, arrowHead, grip, tip, label, spinArc, spinHead];
}

/** Where the arrow of a shot ends. */
export function tipPoint({ x, y, angle, speed }: ShotPlacement, { arrowLength }: ShotMark, camera: Camera2D): Point {
  return arrowTip(camera.worldToScreen(x, y), angle, arrowLength || arrowLengthPx(speed));
}

/** No arrow is longer than `longest` pixels. */
export function placeShot(mark: ShotMark, shot: ShotPlacement, camera: Camera2D, longest: number): void {
  const { speed, angle, yaw = 0, spin = 0 } = shot;
  placeBody(mark.body, shot.x, shot.y, angle + yaw);

  const at = camera.worldToScreen(shot.x, shot.y);
  const [x, y] = at;
  mark.arrowLength = Math.min(arrowLengthPx(speed), longest);
  const tip = arrowTip(at, angle, mark.arrowLength);
  // The line ends inside the head, whose point is sharper than the line is wide.
  const [x2, y2] = arrowTip(at, angle, mark.arrowLength - 10);
  setAttributes(mark.arrowLine, { x1: x, y1: y, x2, y2 });
  setAttributes(mark.arrowHead, { points: arrowHead(tip, angle) });
  setAttributes(mark.grip, { cx: x, cy: y });
  setAttributes(mark.tip, { cx: tip[0], cy: tip[1] });

  const text = formatSpeed(speed);
  mark.labelPlace = labelPlace(tip, angle, text);
  mark.label.textContent = text;
  setAttributes(mark.label, { x: mark.labelPlace.x, y: mark.labelPlace.y + 4 });

  const turns = mark.spins && Number.isFinite(spin) && spin !== 0;
  const { arc, head } = turns ? spinMark(at, angle, spin, shotRingHalf(mark.radius * camera.zoom)) : NO_SPIN;
  setAttributes(mark.spinArc, { d: arc });
  setAttributes(mark.spinHead, { points: head });
}
