// What the sections of vehicles and structures are drawn with: parts, transforms, curves, wheels, and the target made
// of them. Metres and degrees; a vehicle faces −x and stands on y = 0. A later part lies over the earlier ones.
// The keys of the drawings are Portuguese.
import { clamp } from "../../numbers";
import { degToRad, direction, ellipsePoints, polygonOf, rectPoints, rotatePoint } from "../../scene/geometry";
import type { Point } from "../../scene/sceneTypes";
import { MATERIAL_INDEX } from "../../sim/state/materials/materials";
import { DUMMY_ID_BY_POSTURE } from "../people/fittingFigures";
import type { Posture } from "../people/postures";
import { type PartOutline, polygonPart } from "../sectionParts";
import type { CrewMember, TargetDef, VehicleFacts } from "../targets/model";

export interface DrawnShape {
  /** The outline: x0, y0, x1, y1, … */
  readonly pontos: readonly number[];
  /** Null for a void, which cuts the parts before it. */
  readonly material: string | null;
  /** Label. */
  readonly rotulo: string;
}

export interface DrawnCrewSeat {
  readonly postura: Posture;
  /** Where the occupant's own seat point lies. */
  readonly assento: Point;
  /** How far the occupant leans back. */
  readonly reclina?: number;
}

/** What the drawings of vehicles and of structures have in common. */
export interface DrawnSection {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  /** The parts, from the bottom up. */
  readonly formas: readonly DrawnShape[];
  /** Where default shots aim. */
  readonly mira: Point;
}

export interface DrawnTarget extends DrawnSection {
  readonly kind: "military" | "trucks" | "cars" | "aircraft";
  readonly facts: VehicleFacts;
  /** The crew. */
  readonly tripulacao: readonly DrawnCrewSeat[];
}

export const POSTURE_DUMMY_IDS: Readonly<Record<Posture, string>> = {
  ...DUMMY_ID_BY_POSTURE,
  standing: "dummy_standing",
};

function checkMaterialId(id: string | null): string | null {
  if (id !== null && !MATERIAL_INDEX.has(id)) {
    throw new Error(`Material desconhecido: "${id}". A lista sai de: npm run materials`);
  }
  return id;
}

/** Every maker ends here: a drawing with an unknown material stops the program at its start. */
export function drawnShape(outline: PartOutline, material: string | null, rotulo: string): DrawnShape {
  return { pontos: outline.flat(), material: checkMaterialId(material), rotulo };
}

/** The points of a flat list: x0, y0, x1, y1, … */
export function path(flat: readonly number[]): Point[] {
  return Array.from({ length: flat.length / 2 }, (_, i) => [flat[2 * i], flat[2 * i + 1]]);
}

export function drawnRect(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  material: string | null,
  label: string,
): DrawnShape {
  return drawnShape([x0, y0, x1, y0, x1, y1, x0, y1], material, label);
}

/** Centred on (cx, cy), w long in the direction `deg`. */
export function drawnRotatedRect(
  cx: number,
  cy: number,
  w: number,
  h: number,
  deg: number,
  material: string | null,
  label: string,
): DrawnShape {
  return drawnShape(rectPoints(cx, cy, w, h, degToRad(deg)), material, label);
}

export function drawnEllipse(
  cx: number,
  cy: number,
  rx: number,
  ry: number,
  material: string | null,
  label: string,
  n = 48,
): DrawnShape {
  return drawnShape(ellipsePoints(cx, cy, rx, ry, n), material, label);
}

export function drawnCircle(
  cx: number,
  cy: number,
  r: number,
  material: string | null,
  label: string,
  n = 48,
): DrawnShape {
  return drawnEllipse(cx, cy, r, r, material, label, n);
}

/** Direction of the way from the first point to the second, degrees. */
function bearing(x1: number, y1: number, x2: number, y2: number): number {
  return (Math.atan2(y2 - y1, x2 - x1) * 180) / Math.PI;
}

/** A bar with round ends about the two points. */
export function drawnCapsule(
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  r: number,
  material: string | null,
  label: string,
): DrawnShape {
  const axis = bearing(x1, y1, x2, y2);
  const outline = [
    ...arcPoints(x2, y2, r, axis - 90, axis + 90, 10),
    ...arcPoints(x1, y1, r, axis + 90, axis + 270, 10),
  ];
  return drawnShape(outline, material, label);
}

/** A thick line: its segments, then a disc at each joint. */
export function drawnPolyline(
  points: readonly Point[],
  width: number,
  material: string | null,
  label: string,
): DrawnShape[] {
  const parts: DrawnShape[] = [];
  for (let i = 1; i < points.length; i++) {
    const [x0, y0] = points[i - 1];
    const [x1, y1] = points[i];
    const length = Math.hypot(x1 - x0, y1 - y0);
    if (length === 0) continue;
    const deg = bearing(x0, y0, x1, y1);
    parts.push(drawnRotatedRect((x0 + x1) / 2, (y0 + y1) / 2, length, width, deg, material, label));
  }
  for (const [x, y] of points.slice(1, -1)) parts.push(drawnCircle(x, y, width / 2, material, label, 16));
  return parts;
}

/** A thick line that returns to its start. */
export function drawnLoop(
  points: readonly Point[],
  width: number,
  material: string | null,
  label: string,
): DrawnShape[] {
  return drawnPolyline([...points, ...points.slice(0, 2)], width, material, label);
}

function mapDrawnPoints(list: readonly DrawnShape[], f: (x: number, y: number) => Point): DrawnShape[] {
  return list.map((part) => {
    const pontos: number[] = [];
    for (let i = 0; i + 1 < part.pontos.length; i += 2) pontos.push(...f(part.pontos[i], part.pontos[i + 1]));
    return { ...part, pontos };
  });
}

export function translateDrawn(list: readonly DrawnShape[], dx: number, dy: number): DrawnShape[] {
  return mapDrawnPoints(list, (x, y) => [x + dx, y + dy]);
}

/** Counter-clockwise. */
export function rotateDrawn(list: readonly DrawnShape[], deg: number, [px, py]: Point = [0, 0]): DrawnShape[] {
  return mapDrawnPoints(list, (x, y) => rotatePoint(x, y, px, py, degToRad(deg)));
}

/** Mirrored at the vertical through x = a. */
export function mirrorDrawn(list: readonly DrawnShape[], a = 0): DrawnShape[] {
  return mapDrawnPoints(list, (x, y) => [2 * a - x, y]);
}

/** Turned about the origin, then moved to a point. */
export function placeDrawn(list: readonly DrawnShape[], [px, py]: Point, deg: number): DrawnShape[] {
  return translateDrawn(rotateDrawn(list, deg), px, py);
}

/** A smooth curve through the points, `n` steps from one to the next. */
export function catmullRom(points: readonly Point[], n = 8, closed = false): Point[] {
  const count = points.length;
  if (count < 3) return [...points];
  const at = (i: number) => (closed ? points[(i + count) % count] : points[clamp(i, 0, count - 1)]);
  const curve: Point[] = [];
  for (let i = 0; i < (closed ? count : count - 1); i++) {
    const [p0, p1, p2, p3] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    for (let k = 0; k < n; k++) {
      const t = k / n;
      curve.push([splineAt(p0[0], p1[0], p2[0], p3[0], t), splineAt(p0[1], p1[1], p2[1], p3[1], t)]);
    }
  }
  if (!closed) curve.push(points[count - 1]);
  return curve;
}

/** One coordinate of the uniform Catmull-Rom curve from p1 (t = 0) to p2 (t = 1). */
function splineAt(p0: number, p1: number, p2: number, p3: number, t: number): number {
  return (
    0.5 * (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * t * t + (3 * p1 - p0 - 3 * p2 + p3) * t * t * t)
  );
}

export function polarPoint(cx: number, cy: number, r: number, deg: number): Point {
  return [cx + r * Math.cos(degToRad(deg)), cy + r * Math.sin(degToRad(deg))];
}

/** n + 1 points, both ends included. */
export function arcPoints(cx: number, cy: number, r: number, deg0: number, deg1: number, n = 24): Point[] {
  return Array.from({ length: n + 1 }, (_, k) => polarPoint(cx, cy, r, deg0 + ((deg1 - deg0) * k) / n));
}

/** The line moved to the right of its way. */
export function offsetPolyline(points: readonly Point[], d: number): Point[] {
  return points.map(([x, y], i) => {
    const [dx, dy] = direction(points[Math.max(0, i - 1)], points[Math.min(points.length - 1, i + 1)]);
    return [x + dy * d, y - dx * d];
  });
}

interface WheelOptions {
  /** Height of the hub; the tyre stands on the ground when absent. */
  readonly cy?: number;
  /** Material of the rim; "al_6061" when absent. */
  readonly aro?: string;
  /** Spokes; 5 when absent. */
  readonly raios?: number;
}

export function wheelShapes(
  x: number,
  tyreRadius: number,
  rimRadius: number,
  { cy = tyreRadius, aro = "al_6061", raios = 5 }: WheelOptions = {},
): DrawnShape[] {
  const reach = 0.96 * rimRadius;
  const rim = catmullRom(arcPoints(x, cy, reach, 0, 330, 11), 4, true);
  const spokes = Array.from({ length: raios }, (_, k) => {
    const deg = 90 + (360 * k) / raios;
    const foot = polarPoint(x, cy, 0.25 * rimRadius, deg);
    const head = polarPoint(x, cy, reach, deg);
    return drawnCapsule(...foot, ...head, Math.max(0.008, 0.07 * rimRadius), aro, "raio");
  });
  return [
    drawnCircle(x, cy, tyreRadius, "rubber", "pneu", 64),
    drawnCircle(x, cy, rimRadius, null, "vão da roda", 64),
    ...drawnPolyline([...rim, rim[0]], Math.max(0.012, 0.07 * rimRadius), aro, "aro"),
    ...spokes,
    drawnCircle(x, cy, Math.max(0.03, 0.3 * rimRadius), aro, "cubo", 24),
  ];
}

/** Seen edge-on: `deg` is the direction of its plane, `half` its radius. */
export function steeringWheelShapes(
  x: number,
  y: number,
  deg: number,
  half = 0.185,
  columnEnd: Point = polarPoint(x, y, 0.3, deg + 90),
): DrawnShape[] {
  const ends = [polarPoint(x, y, half, deg), polarPoint(x, y, -half, deg)];
  return [
    drawnCapsule(...columnEnd, x, y, 0.02, "steel_mild", "coluna de direção"),
    drawnRotatedRect(x, y, 0.13, 0.07, deg, "polycarbonate", "miolo do volante"),
    drawnCapsule(...polarPoint(x, y, 0.06, deg), ...ends[0], 0.005, "steel_mild", "raio do volante"),
    drawnCapsule(...polarPoint(x, y, -0.06, deg), ...ends[1], 0.006, "steel_mild", "raio do volante"),
    ...ends.map((end) => drawnCircle(...end, 0.016, "rubber", "aro do volante", 20)),
  ];
}

/** A tank a third full, with its filler neck. */
export function dieselTankShapes(x0: number, x1: number, y0: number, y1: number): DrawnShape[] {
  const wall = 0.025;
  const level = y0 + 0.35 * (y1 - y0);
  const middle = (x0 + x1) / 2;
  return [
    drawnRect(x0, y0, x1, y1, "steel_mild", "tanque de diesel"),
    drawnRect(x0 + wall, y0 + wall, x1 - wall, y1 - wall, null, "tanque (vão)"),
    drawnRect(x0 + wall, y0 + wall, x1 - wall, level, "diesel", "diesel"),
    drawnRect(middle - 0.05, y1, middle + 0.05, y1 + 0.06, "steel_mild", "bocal"),
  ];
}

/** The driver's seat of a cab with its floor at this height. */
export function cabCrewSeat(x: number, floorY: number): DrawnCrewSeat {
  return { postura: "sitting", assento: [x, floorY + 0.42], reclina: 6 };
}

export function drawnCrewToCrew(seats: readonly DrawnCrewSeat[]): CrewMember[] {
  return seats.map(({ postura, assento: [x, y], reclina = 0 }) => ({
    dummyId: POSTURE_DUMMY_IDS[postura],
    x,
    y,
    ...(reclina !== 0 && { recline: reclina }),
  }));
}

export function drawnSectionTarget(
  { id, name, description, formas, mira }: DrawnSection,
  tags: readonly string[],
): TargetDef {
  const shapes = formas.map(({ pontos, material, rotulo }, z) => polygonPart(pontos, material, rotulo, z));
  // Voids count, too.
  const { minX, minY, maxX, maxY } = polygonOf(formas.flatMap(({ pontos }) => pontos));
  const spec = { kind: "custom", shapes, width: maxX - minX, height: maxY - minY } as const;
  return { id, name, description, spec, anchoring: "base", tags, aimPoint: mira };
}

export function drawnVehicleTarget(drawn: DrawnTarget): TargetDef {
  const { kind, facts, tripulacao } = drawn;
  return {
    ...drawnSectionTarget(drawn, ["vehicles", kind]),
    cut: facts,
    hull: "vehicle",
    ...(tripulacao.length > 0 && { crew: drawnCrewToCrew(tripulacao), crewSeat: tripulacao[0].assento }),
  };
}
