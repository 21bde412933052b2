// What the sections of people are drawn with: smooth outlines that skin and fat peel off, ribbons, rings and bones.
// Metres and radians; a figure faces −x. Outlines are lists of points, and only shapes hold flat lists.
import { direction, ellipsePoints, mm, rotatePoint, shapePolygon } from "../../scene/geometry";
import type { Point, Shape, ShapeGeom } from "../../scene/sceneTypes";
import { polygonPart } from "../sectionParts";

/** A closed outline. A vertex of weight 0 keeps its place when the outline is moved in: there the body is cut. */
export interface Outline {
  readonly points: readonly Point[];
  readonly weights: readonly number[];
}

/** An outline moved in by a distance; it always has the same number of points. */
export type InsetOutline = (distance: number) => Point[];

function mapGeometry(geom: ShapeGeom, move: (x: number, y: number) => Point, turn: number): ShapeGeom {
  switch (geom.kind) {
    case "polygon": {
      const points: number[] = [];
      for (let i = 0; i + 1 < geom.points.length; i += 2) points.push(...move(geom.points[i], geom.points[i + 1]));
      return { ...geom, points };
    }
    case "capsule": {
      const [x1, y1] = move(geom.x1, geom.y1);
      const [x2, y2] = move(geom.x2, geom.y2);
      return { ...geom, x1, y1, x2, y2 };
    }
    case "rect": {
      const [x, y] = move(geom.x, geom.y);
      return { ...geom, x, y, ...(turn !== 0 && { rot: (geom.rot ?? 0) + turn }) };
    }
    case "circle": {
      const [x, y] = move(geom.x, geom.y);
      return { ...geom, x, y };
    }
    case "pixels":
      return geom;
  }
}

/** Places points in the frame of a limb: so far along its axis from the origin, and so far to the side. */
export type LimbFrame = (along: number, aside: number) => Point;

/** The side is the left of the axis unless another one is given. */
export function limbFrame([x, y]: Point, [ux, uy]: Point, [nx, ny]: Point = [-uy, ux]): LimbFrame {
  return (along, aside) => [x + ux * along + nx * aside, y + uy * along + ny * aside];
}

/** Counter-clockwise about (cx, cy). Pixel sheets stay as they are. */
export function rotateShapes(shapes: readonly Shape[], cx: number, cy: number, angle: number): readonly Shape[] {
  if (angle === 0) return shapes;
  const turn = (x: number, y: number) => rotatePoint(x, y, cx, cy, angle);
  return shapes.map((shape) => ({ ...shape, geom: mapGeometry(shape.geom, turn, angle) }));
}

/** Pixel sheets stay as they are. */
export function translateShapes(shapes: readonly Shape[], dx: number, dy: number): readonly Shape[] {
  if (dx === 0 && dy === 0) return shapes;
  const shift = (x: number, y: number): Point => [x + dx, y + dy];
  return shapes.map((shape) => ({ ...shape, geom: mapGeometry(shape.geom, shift, 0) }));
}

/** x0, y0, x1, y1 of all shapes but pixel sheets, voids included: `shapesBounds` is the box of what is filled. */
export function shapeBounds(shapes: readonly Shape[]): [number, number, number, number] {
  let x0 = Number.POSITIVE_INFINITY;
  let y0 = Number.POSITIVE_INFINITY;
  let x1 = Number.NEGATIVE_INFINITY;
  let y1 = Number.NEGATIVE_INFINITY;
  const include = (x: number, y: number, reach: number) => {
    x0 = Math.min(x0, x - reach);
    y0 = Math.min(y0, y - reach);
    x1 = Math.max(x1, x + reach);
    y1 = Math.max(y1, y + reach);
  };
  for (const { geom } of shapes) {
    switch (geom.kind) {
      case "polygon":
      case "rect": {
        const { minX, minY, maxX, maxY } = shapePolygon(geom);
        include(minX, minY, 0);
        include(maxX, maxY, 0);
        break;
      }
      case "capsule":
        include(geom.x1, geom.y1, geom.r);
        include(geom.x2, geom.y2, geom.r);
        break;
      case "circle":
        include(geom.x, geom.y, geom.r);
        break;
      case "pixels":
        break;
    }
  }
  return [x0, y0, x1, y1];
}

/** Counter-clockwise from the end of the first axis. */
export function ellipseOutline(cx: number, cy: number, rx: number, ry: number, n = 16, tilt = 0): Point[] {
  return ellipsePoints(cx, cy, rx, ry, n).map(([x, y]) => rotatePoint(x, y, cx, cy, tilt));
}

/** Positive for a counter-clockwise outline. */
function signedArea(points: readonly Point[]): number {
  let twice = 0;
  for (let i = 0; i < points.length; i++) {
    const [x0, y0] = points[i];
    const [x1, y1] = points[(i + 1) % points.length];
    twice += x0 * y1 - x1 * y0;
  }
  return twice / 2;
}

/** Cuts the corners of a closed outline, once for each pass; the weights are mixed as the points are. */
export function chaikinSmooth(points: readonly Point[], weights: readonly number[], passes: number): Outline {
  let outline: Outline = { points, weights };
  for (let pass = 0; pass < passes; pass++) {
    const cut: Point[] = [];
    const mixed: number[] = [];
    for (let i = 0; i < outline.points.length; i++) {
      const next = (i + 1) % outline.points.length;
      const [ax, ay] = outline.points[i];
      const [bx, by] = outline.points[next];
      const a = outline.weights[i];
      const b = outline.weights[next];
      cut.push([0.75 * ax + 0.25 * bx, 0.75 * ay + 0.25 * by], [0.25 * ax + 0.75 * bx, 0.25 * ay + 0.75 * by]);
      mixed.push(0.75 * a + 0.25 * b, 0.25 * a + 0.75 * b);
    }
    outline = { points: cut, weights: mixed };
  }
  return outline;
}

/** Weight 1 for every vertex. */
export function evenWeights(points: readonly Point[]): number[] {
  return points.map(() => 1);
}

/** Moves an outline inward, whichever way round it runs; a negative distance moves it outward. */
export function polygonOffsetter(
  points: readonly Point[],
  weights: readonly number[] = evenWeights(points),
): InsetOutline {
  const side = signedArea(points) > 0 ? 1 : -1;
  const offsets = points.map((point, i): Point => {
    const before = direction(points[(i + points.length - 1) % points.length], point);
    const after = direction(point, points[(i + 1) % points.length]);
    const normal: Point = [-before[1] * side, before[0] * side];
    const sum: Point = [normal[0] - after[1] * side, normal[1] + after[0] * side];
    const length = Math.hypot(sum[0], sum[1]);
    const bisector: Point = length < 1e-9 ? normal : [sum[0] / length, sum[1] / length];
    // A sharp corner moves by at most twice the distance.
    const reach = weights[i] / Math.max(0.5, bisector[0] * normal[0] + bisector[1] * normal[1]);
    return [bisector[0] * reach, bisector[1] * reach];
  });
  return (distance) => points.map(([x, y], i) => [x + offsets[i][0] * distance, y + offsets[i][1] * distance]);
}

export function smoothOffsetter(
  points: readonly Point[],
  weights: readonly number[] = evenWeights(points),
  passes = 2,
): InsetOutline {
  const outline = chaikinSmooth(points, weights, passes);
  return polygonOffsetter(outline.points, outline.weights);
}

/** A polygon with its corners cut. */
export function softPolygon(points: readonly Point[], material: string, label: string): Shape {
  return polygonPart(chaikinSmooth(points, evenWeights(points), 1).points, material, label);
}

/** The band between two outlines with the same number of points. */
export function ringPolygon(outer: readonly Point[], inner: readonly Point[], material: string, label: string): Shape {
  const back = [...inner].reverse();
  return polygonPart([...outer, outer[0], inner[0], ...back], material, label);
}

export function ellipseShape(
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  material: string,
  label: string,
  tilt = 0,
): Shape {
  return polygonPart(ellipseOutline(cx, cy, rx, ry, 18, tilt), material, label);
}

/** A band of even width along a line, with round ends. */
export function ribbonShape(points: readonly Point[], halfWidth: number, material: string, label: string): Shape {
  const last = points.length - 1;
  const left: Point[] = [];
  const right: Point[] = [];
  const angles: number[] = [];
  for (let i = 0; i <= last; i++) {
    const [x, y] = points[i];
    const [tx, ty] = direction(points[Math.max(0, i - 1)], points[Math.min(last, i + 1)]);
    let reach = halfWidth;
    if (i > 0 && i < last) {
      const [ux, uy] = direction(points[i - 1], points[i]);
      reach /= Math.max(0.5, ux * tx + uy * ty);
    }
    left.push([x - ty * reach, y + tx * reach]);
    right.push([x + ty * reach, y - tx * reach]);
    angles.push(Math.atan2(tx, -ty));
  }
  const cap = ([x, y]: Point, from: number): Point[] =>
    [1, 2, 3, 4, 5].map((k) => {
      const angle = from - (k * Math.PI) / 6;
      return [x + halfWidth * Math.cos(angle), y + halfWidth * Math.sin(angle)];
    });
  const outline = [
    ...left,
    ...cap(points[last], angles[last]),
    ...right.reverse(),
    ...cap(points[0], angles[0] + Math.PI),
  ];
  return polygonPart(outline, material, label);
}

/** A straight ribbon. */
export function segmentRibbon(from: Point, to: Point, halfWidth: number, material: string, label: string): Shape {
  return ribbonShape([from, to], halfWidth, material, label);
}

/** A bone with its marrow. */
export function longBone(from: Point, to: Point, halfWidth: number, wall: number, name: string): Shape[] {
  return [
    segmentRibbon(from, to, halfWidth, "bone", name),
    segmentRibbon(from, to, Math.max(halfWidth - wall, mm(1.5)), "fat", `${name}: medula`),
  ];
}

/** The muscle of a body segment, and its cover. The muscle is drawn first and the bands last, over the edges of what lies inside. */
interface Tissue {
  readonly core: Shape;
  readonly bands: readonly Shape[];
}

export function tissueBands(outline: InsetOutline, name: string, skin = mm(4.5), fat = mm(10)): Tissue {
  const underSkin = outline(skin);
  const underFat = outline(skin + fat);
  return {
    core: polygonPart(underFat, "muscle", `${name}: músculo`),
    bands: [
      ringPolygon(underSkin, underFat, "fat", `${name}: gordura`),
      ringPolygon(outline(0), underSkin, "skin", `${name}: pele`),
    ],
  };
}

/** A segment with muscle right under its skin, as hands and feet have it. */
export function leanTissue(outline: InsetOutline, name: string, skin: number): Tissue {
  const underSkin = outline(skin);
  return {
    core: polygonPart(underSkin, "muscle", `${name}: músculo`),
    bands: [ringPolygon(outline(0), underSkin, "skin", `${name}: pele`)],
  };
}
