// Plates in section: single ones, stacks of layers, and whole outlines whose corners are mitred.
import { direction, distance, mm, pointInPolygon, polygonOf } from "../../scene/geometry";
import type { Point, Shape } from "../../scene/sceneTypes";
import { polygonPart } from "../sectionParts";
import { layersDepth, type TargetLayer } from "../targets/model";
import type { ArmourOutline, ArmourRun } from "./model";

/** A corner is mitred only when its point lies within this many times the two thicknesses: sharper ones stay square. */
const MITRE_REACH = 2.5;
/** The same for the foot of a turret's plate on the hull: cut level, a flatter one would reach out over the ring. */
const FOOT_REACH = 1.5;
/** Thickness of the struts in a spaced stack. */
const SPACER = mm(40);

/** The corners of an outline, from its start to its end. */
export function outlineCorners(outline: { readonly from: Point; readonly runs: readonly { readonly to: Point }[] }) {
  return [outline.from, ...outline.runs.map(({ to }) => to)];
}

/** A line moved to its left. */
export function besideLine(a: Point, b: Point, distance: number): [Point, Point] {
  const [dx, dy] = direction(a, b);
  return [
    [a[0] - dy * distance, a[1] + dx * distance],
    [b[0] - dy * distance, b[1] + dx * distance],
  ];
}

/** The strip along a line from one distance on its left side to another. */
function strip(a: Point, b: Point, from: number, to: number): Point[] {
  return [...besideLine(a, b, from), ...besideLine(a, b, to).reverse()];
}

/** A plate whose middle lies on the line from a to b. */
export function platePolygon(
  a: Point,
  b: Point,
  thickness: number,
  material: string,
  label: string,
  welded = true,
): Shape {
  return polygonPart(strip(a, b, -thickness / 2, thickness / 2), material, label, 0, welded);
}

function layerLabel(label: string, layer: TargetLayer): string {
  return layer.label === undefined ? label : `${label}: ${layer.label}`;
}

/** A stack whose outer face lies `outerFace` to the left of the line from a to b; the first layer is the outermost. */
export function stackShapes(
  a: Point,
  b: Point,
  layers: readonly TargetLayer[],
  label: string,
  outerFace: number,
): Shape[] {
  let face = outerFace;
  return layers.map((layer) => {
    const outer = face - (layer.gap ?? 0);
    face = outer - layer.thickness;
    return polygonPart(strip(a, b, face, outer), layer.material, layerLabel(label, layer));
  });
}

/** What carries a plate that stands off the next one of its stack: a strut near each end of the gap. */
function spacerShapes(a: Point, b: Point, layers: readonly TargetLayer[], outerFace: number): Shape[] {
  let face = outerFace;
  return layers.flatMap(({ thickness, material, gap = 0 }, k) => {
    const [from, to] = [face, face - gap].map((distance) => besideLine(a, b, distance));
    face -= gap + thickness;
    if (k === 0 || gap === 0) return [];
    return [0.12, 0.88].map((f) => platePolygon(mix(...from, f), mix(...to, f), SPACER, material, "suporte"));
  });
}

/** A stack centred on the line from a to b, or `offset` to its left. */
export function layeredPlateShapes(
  a: Point,
  b: Point,
  layers: readonly TargetLayer[],
  label: string,
  offset = 0,
): Shape[] {
  const outerFace = layersDepth(layers) / 2 + offset;
  return [...stackShapes(a, b, layers, label, outerFace), ...spacerShapes(a, b, layers, outerFace)];
}

/** Where an outline crosses a height: the x of each edge that isn't level. Its ends count. */
export function crossingsAtHeight(points: readonly Point[], height: number): number[] {
  const crossings: number[] = [];
  for (let i = 1; i < points.length; i++) {
    const [x0, y0] = points[i - 1];
    const [x1, y1] = points[i];
    if (y0 === y1 || height < Math.min(y0, y1) || height > Math.max(y0, y1)) continue;
    crossings.push(x0 + ((x1 - x0) * (height - y0)) / (y1 - y0));
  }
  return crossings;
}

function mix([ax, ay]: Point, [bx, by]: Point, fraction: number): Point {
  return [ax + (bx - ax) * fraction, ay + (by - ay) * fraction];
}

/** The face of a plate, from where its run starts to where it ends. */
interface Face {
  readonly start: Point;
  readonly end: Point;
}

/** Where the lines of two faces meet; nowhere when they are parallel. */
function meetingPoint(a: Face, b: Face): Point | undefined {
  const [ax, ay] = direction(a.start, a.end);
  const [bx, by] = direction(b.start, b.end);
  const cross = ax * by - ay * bx;
  if (Math.abs(cross) < 1e-9) return undefined;
  const along = ((b.start[0] - a.start[0]) * by - (b.start[1] - a.start[1]) * bx) / cross;
  return [a.start[0] + ax * along, a.start[1] + ay * along];
}

/** The layers of a run fill the depth between its two faces. */
function runLayers({ thickness, label }: ArmourRun, layers: readonly TargetLayer[], outer: Face, inner: Face): Shape[] {
  let depth = 0;
  return layers.map((layer) => {
    const from = (depth + (layer.gap ?? 0)) / thickness;
    depth += (layer.gap ?? 0) + layer.thickness;
    const to = depth / thickness;
    const points = [
      mix(outer.start, inner.start, from),
      mix(outer.end, inner.end, from),
      mix(outer.end, inner.end, to),
      mix(outer.start, inner.start, to),
    ];
    return polygonPart(points, layer.material, layerLabel(label, layer));
  });
}

interface PlatedOutline {
  readonly plates: readonly Shape[];
  /** The line of the inner faces; it crosses the openings. */
  readonly inside: readonly Point[];
}

/** The plates of an outline. In a closed one the last plate meets the first; the ends of an open one stand level. */
export function plateRunShapes(outline: ArmourOutline, closed: boolean): PlatedOutline {
  const { runs } = outline;
  const corners = outlineCorners(outline);
  const outer = runs.map((_, k): Face => ({ start: corners[k], end: corners[k + 1] }));
  const square = runs.map(({ thickness }, k): Face => {
    const [start, end] = besideLine(corners[k], corners[k + 1], thickness);
    return { start, end };
  });
  const ground = ([x, y]: Point) => ({ face: { start: [x, y], end: [x + 1, y] }, thickness: 0 }) as const;
  /** The plate that ends or starts at a corner. */
  const plateAt = (k: number, corner: Point) => {
    if (!closed && (k < 0 || k === runs.length)) return ground(corner);
    const run = (k + runs.length) % runs.length;
    return { face: square[run], thickness: runs[run].thickness };
  };
  const whole = polygonOf(corners.flat());
  // mitres[k] is the inner corner between run k and the one before.
  const mitres = corners.map((corner, k) => {
    const before = plateAt(k - 1, corner);
    const after = plateAt(k, corner);
    const reach = !closed && (k === 0 || k === runs.length) ? FOOT_REACH : MITRE_REACH;
    const point = meetingPoint(before.face, after.face);
    if (!point || distance(point, corner) > reach * (before.thickness + after.thickness)) return undefined;
    // Two plates never meet outside: a short thick one would lead the other out through the roof.
    return before.thickness * after.thickness === 0 || pointInPolygon(whole, ...point) ? point : undefined;
  });
  const inner = square.map(({ start, end }, k): Face => ({ start: mitres[k] ?? start, end: mitres[k + 1] ?? end }));

  const plates = runs.flatMap((run, k) => {
    if (run.thickness <= 0) return [];
    if (run.layers) return runLayers(run, run.layers, outer[k], inner[k]);
    const points = [outer[k].start, outer[k].end, inner[k].end, inner[k].start];
    return [polygonPart(points, run.material, run.label, 0, run.welded)];
  });
  const inside: Point[] = [];
  for (const { start, end } of inner) {
    for (const point of [start, end]) {
      const last = inside.at(-1);
      if (!last || distance(point, last) >= 1e-9) inside.push(point);
    }
  }
  return { plates, inside };
}
