// Figures that are never shown: seats, backrests and crew stations are fitted round them by the measures taken here.
// Metres and radians. Measures are relative to the seat point of the figure, which faces −x.
import { clamp } from "../../numbers";
import { shapePolygon } from "../../scene/geometry";
import type { Point, Shape, ShapeGeom } from "../../scene/sceneTypes";
import { customSpec, type TargetDef } from "../targets/model";
import { ellipseOutline, shapeBounds, translateShapes } from "./outlineKit";
import type { PosedFigure, Posture } from "./postures";
import { posedSimpleDummy } from "./simpleFigure";

export type SeatedPosture = Exclude<Posture, "standing">;

export const DUMMY_ID_BY_POSTURE: Readonly<Record<SeatedPosture, string>> = {
  sitting: "dummy_sitting",
  reclined: "dummy_reclined",
};

const FIGURES: Readonly<Record<Posture, PosedFigure>> = {
  standing: posedSimpleDummy("standing"),
  sitting: posedSimpleDummy("sitting"),
  reclined: posedSimpleDummy("reclined"),
};

/** A target of these shapes, centred on their bounds. */
export function bodyTarget(
  id: string,
  name: string,
  shapes: readonly Shape[],
  description: string,
  seat?: Point,
): TargetDef {
  const [x0, y0, x1, y1] = shapeBounds(shapes);
  const cx = (x0 + x1) / 2;
  const cy = (y0 + y1) / 2;
  return {
    id,
    name,
    spec: customSpec(translateShapes(shapes, -cx, -cy)),
    anchoring: "base",
    damping: 8000,
    ...(seat && { seat: [seat[0] - cx, seat[1] - cy] }),
    description,
    tags: ["bodies"],
  };
}

function fittingDummy(
  id: string,
  name: string,
  posture: Posture,
  description: string,
  extraShapes: readonly Shape[] = [],
): TargetDef {
  const { shapes, seat } = FIGURES[posture];
  return bodyTarget(id, name, [...shapes, ...extraShapes], description, seat);
}

export const FITTING_DUMMIES: readonly TargetDef[] = [
  fittingDummy("dummy_standing", "Standing dummy", "standing", ""),
  fittingDummy("dummy_sitting", "Seated dummy", "sitting", ""),
  fittingDummy("dummy_reclined", "Reclined dummy (driver)", "reclined", ""),
];

function geometryPoints(geom: ShapeGeom): readonly Point[] {
  switch (geom.kind) {
    case "polygon":
    case "rect": {
      const { xs, ys } = shapePolygon(geom);
      return Array.from(xs, (x, i): Point => [x, ys[i]]);
    }
    case "capsule": {
      const { x1, y1, x2, y2, r } = geom;
      return [...ellipseOutline(x1, y1, r, r, 10), ...ellipseOutline(x2, y2, r, r, 10)];
    }
    case "circle":
      return ellipseOutline(geom.x, geom.y, geom.r, geom.r, 10);
    case "pixels":
      return [];
  }
}

/** Points round every part but the voids. */
export function shapeOutlinePoints(shapes: readonly Shape[]): Point[] {
  return shapes.flatMap(({ fill, geom }) => (fill.type === "material" ? geometryPoints(geom) : []));
}

/** The points that lie farthest ahead on a part. */
function foremostPoints(geom: ShapeGeom): readonly Point[] {
  const ahead = (x: number, y: number, r: number): Point[] => [
    [x - r, y - r],
    [x - r, y],
    [x - r, y + r],
  ];
  switch (geom.kind) {
    case "polygon":
      return geometryPoints(geom);
    case "capsule":
      return [...ahead(geom.x1, geom.y1, geom.r), ...ahead(geom.x2, geom.y2, geom.r)];
    case "rect":
      return ahead(geom.x, geom.y, Math.max(geom.w, geom.h) / 2);
    case "circle":
      return ahead(geom.x, geom.y, geom.r);
    case "pixels":
      return [];
  }
}

/** The largest value in each of n equal parts of [from, to]; undefined where no point falls. Points are (place, value). */
function largestByPart(points: readonly Point[], from: number, to: number, n: number): (number | undefined)[] {
  const largest = new Array<number | undefined>(n).fill(undefined);
  for (const [place, value] of points) {
    const k = clamp(Math.floor(((place - from) / (to - from)) * n), 0, n - 1);
    largest[k] = Math.max(largest[k] ?? Number.NEGATIVE_INFINITY, value);
  }
  return largest;
}

interface FrontBand {
  readonly y0: number;
  readonly y1: number;
  /** How far the figure reaches ahead of its seat point; negative where it stays behind it. */
  readonly ahead: number;
}

/** How far the figure reaches forward, from its lowest band to its highest. */
export function dummyFrontProfile(posture: Posture, bands = 10): FrontBand[] {
  const { shapes, seat } = FIGURES[posture];
  const [, y0, , y1] = shapeBounds(shapes);
  const height = (y1 - y0) / bands;
  const points = shapes.flatMap(({ fill, geom }) => (fill.type === "material" ? foremostPoints(geom) : []));
  const reach = largestByPart(
    points.map(([x, y]) => [y, seat[0] - x]),
    y0,
    y1,
    bands,
  );
  return reach.flatMap((ahead, k) =>
    ahead === undefined ? [] : [{ y0: y0 + k * height - seat[1], y1: y0 + (k + 1) * height - seat[1], ahead }],
  );
}

interface TopColumn {
  readonly x0: number;
  readonly x1: number;
  readonly top: number;
}

/** How high the figure reaches, from front to back. */
function dummyTopProfile(posture: Posture, columns = 16): TopColumn[] {
  const { shapes, seat } = FIGURES[posture];
  const [x0, , x1] = shapeBounds(shapes);
  const width = (x1 - x0) / columns;
  const points = shapeOutlinePoints(shapes);
  const reach = largestByPart(
    points.map(([x, y]) => [x, y - seat[1]]),
    x0,
    x1,
    columns,
  );
  return reach.flatMap((top, k) =>
    top === undefined ? [] : [{ x0: x0 + k * width - seat[0], x1: x0 + (k + 1) * width - seat[0], top }],
  );
}

export interface FigureExtents {
  readonly ahead: number;
  readonly behind: number;
  readonly below: number;
  readonly above: number;
}

function dummyExtents(posture: Posture): FigureExtents {
  const { shapes, seat } = FIGURES[posture];
  const [x0, y0, x1, y1] = shapeBounds(shapes);
  return { ahead: seat[0] - x0, behind: x1 - seat[0], below: seat[1] - y0, above: y1 - seat[1] };
}

export const DUMMY_EXTENTS: Readonly<Record<SeatedPosture, FigureExtents>> = {
  sitting: dummyExtents("sitting"),
  reclined: dummyExtents("reclined"),
};

export const DUMMY_TOP_PROFILES: Readonly<Record<SeatedPosture, readonly TopColumn[]>> = {
  sitting: dummyTopProfile("sitting"),
  reclined: dummyTopProfile("reclined"),
};

function pointsFromSeat({ shapes, seat }: PosedFigure): Point[] {
  return shapeOutlinePoints(shapes).map(([x, y]) => [x - seat[0], y - seat[1]]);
}

/** How far the body hangs below its seat point, close to it. */
export function seatDrop(posture: Posture): number {
  const near = pointsFromSeat(FIGURES[posture]).filter(([x]) => Math.abs(x) <= 0.2);
  return Math.max(0, ...near.map(([, y]) => -y));
}

/** How far the back reaches behind a backrest line that rises from the seat point, leaning back by `angle`. */
export function backrestReach(posture: Posture, angle: number, length: number): number {
  const s = Math.sin(angle);
  const c = Math.cos(angle);
  const beside = pointsFromSeat(FIGURES[posture]).filter(([x, y]) => {
    const along = x * s + y * c;
    return along >= 0 && along <= length;
  });
  return Math.max(0, ...beside.map(([x, y]) => x * c - y * s));
}
