// Sub-assemblies that several vehicles share: frames, straight-six engines, large steering wheels and sprung seats.
import type { Point } from "../../../scene/sceneTypes";
import {
  catmullRom,
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnLoop,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  offsetPolyline,
  path,
  polarPoint,
  translateDrawn,
} from "../drawnKit";

/** Ends the descriptions of three cars. */
export const SIX_MM_PANELS =
  "The panels are drawn 6 mm thick against under 1 mm in the real car, so that they hold together on a phone, which makes the shell stiffer than the real one.";

/**
 * Writes the panels of a vehicle, which have one gauge and mostly one material: straight runs, and curves with so many
 * steps from point to point. `xy` is x0, y0, x1, y1, …
 */
export function panelMaker(gauge: number, usual: string) {
  return {
    panel: (label: string, xy: readonly number[], material = usual): DrawnShape[] =>
      drawnPolyline(path(xy), gauge, material, label),
    curvedPanel: (label: string, samples: number, xy: readonly number[], material = usual): DrawnShape[] =>
      drawnPolyline(catmullRom(path(xy), samples), gauge, material, label),
  };
}

/** A bar with round ends about two points. */
export function rod(
  label: string,
  r: number,
  xy: readonly [x0: number, y0: number, x1: number, y1: number],
  material = "steel_mild",
): DrawnShape {
  return drawnCapsule(...xy, r, material, label);
}

export function rectFrame(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  width: number,
  material: string | null,
  label: string,
): DrawnShape[] {
  return drawnLoop(path([x0, y0, x1, y0, x1, y1, x0, y1]), width, material, label);
}

/** What fills a tank up to a level. The line of its wall runs counter-clockwise. */
export function tankFilling(
  wall: readonly Point[],
  inset: number,
  level: number,
  material: string,
  label: string,
): DrawnShape {
  const inside = offsetPolyline(wall, -inset).map(([x, y]): Point => [x, Math.min(y, level)]);
  return drawnShape(inside, material, label);
}

/** The height of a line of rising x at a place; beyond its end, that of its last point. */
export function heightAt(line: readonly Point[], x: number): number {
  for (let i = 1; i < line.length; i++) {
    const [x0, y0] = line[i - 1];
    const [x1, y1] = line[i];
    if (x <= x1) return y0 + ((y1 - y0) * (x - x0)) / (x1 - x0);
  }
  return line[line.length - 1][1];
}

/** A ladder frame cut lengthwise: the lower edge of its rails, their height, and the places of its cross members. */
export function ladderFrame(rail: readonly Point[], height: number, members: readonly number[]): DrawnShape[] {
  const upper = rail.map(([x, y]): Point => [x, y + height]);
  return [
    ...drawnPolyline(rail, 0.012, "steel_mild", "longarina (mesa de baixo)"),
    ...drawnPolyline(upper, 0.012, "steel_mild", "longarina (mesa de cima)"),
    ...members.map((x) => {
      const y = heightAt(rail, x);
      return rod("travessa da longarina", 0.008, [x, y, x, y + height]);
    }),
  ];
}

/** Two crossed rods between the corners of a box: what carries a sprung seat. */
export function crossedRods(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  r: number,
  material: string,
  label: string,
): DrawnShape[] {
  return [drawnCapsule(x0, y0, x1, y1, r, material, label), drawnCapsule(x1, y0, x0, y1, r, material, label)];
}

/** The measures of a straight-six, from the front of its block and from the line of its crankshaft. */
export interface StraightSix {
  readonly length: number;
  readonly pan: {
    /** Thickness of the sheet. */
    readonly gauge: number;
    /** x0, y0, x1, y1, … */
    readonly run: readonly number[];
    /** x0, y0, x1, y1 */
    readonly oil: readonly [number, number, number, number];
  };
  /** Heights: the foot of the block, the top of the crankcase, the tops of block, head and valve cover. */
  readonly levels: readonly [foot: number, crankcase: number, block: number, head: number, cover: number];
  /** How far the crankcase and the valve cover stay behind the ends of the block. */
  readonly wall: number;
  readonly crankshaft: { readonly r: number; readonly from: number; readonly to: number };
  /** Centre of the first cylinder, way to the next, and bore. */
  readonly cylinders: readonly [first: number, pitch: number, bore: number];
  /** Width, height, lowest place of the bottom, and stroke. */
  readonly pistons: readonly [width: number, height: number, lowest: number, stroke: number];
  /** Radius, height of the small end above the piston's bottom, and lean at the crankshaft. */
  readonly rods: readonly [r: number, smallEnd: number, lean: number];
}

/** How high the pistons stand: cylinders 1 and 6, 2 and 5, 3 and 4 move together. */
const PISTON_HEIGHTS = [0.95, 0.35, 0.65, 0.65, 0.35, 0.95];

export function straightSix(six: StraightSix, x0: number, yCrank: number): DrawnShape[] {
  const { length, pan, levels, wall, crankshaft } = six;
  const [foot, crankcase, block, head, cover] = levels;
  const [first, pitch, bore] = six.cylinders;
  const [pistonWidth, pistonHeight, lowest, stroke] = six.pistons;
  const [rodRadius, smallEnd, lean] = six.rods;
  const cylinders = PISTON_HEIGHTS.flatMap((f, k) => {
    const x = first + pitch * k;
    const bottom = lowest + stroke * f;
    return [
      drawnRect(x - bore / 2, crankcase, x + bore / 2, block - 0.02, null, "cilindro"),
      drawnRect(x - pistonWidth / 2, bottom, x + pistonWidth / 2, bottom + pistonHeight, "al_6061", "pistão"),
      drawnCapsule(x, bottom + smallEnd, x + (f - 0.65) * lean, 0, rodRadius, "steel_mild", "biela"),
    ];
  });
  const engine = [
    ...drawnPolyline(path(pan.run), pan.gauge, "steel_mild", "cárter"),
    drawnRect(...pan.oil, "oil_hydraulic", "óleo do motor"),
    drawnRect(0, foot, length, block, "cast_iron", "bloco"),
    drawnRect(-0.01, block, length + 0.01, head, "cast_iron", "cabeçote"),
    drawnRect(wall, head, length - wall, cover, "al_6061", "tampa de válvulas"),
    drawnRect(wall, foot + 0.02, length - wall, crankcase, null, "cárter (ar)"),
    drawnCapsule(crankshaft.from, 0, crankshaft.to, 0, crankshaft.r, "steel_mild", "virabrequim"),
    ...cylinders,
  ];
  return translateDrawn(engine, x0, yCrank);
}

/** The wheel of a truck, a bus or a tractor, seen edge-on; `hub` has its length along the wheel and its thickness. */
export function largeSteeringWheel(
  [x, y]: Point,
  deg: number,
  half: number,
  columnEnd: Point,
  hub: readonly [number, number],
): DrawnShape[] {
  const ends = [polarPoint(x, y, half, deg), polarPoint(x, y, -half, deg)];
  return [
    drawnCapsule(...columnEnd, x, y, 0.03, "steel_mild", "coluna de direção"),
    drawnRotatedRect(x, y, ...hub, deg, "polycarbonate", "miolo do volante"),
    ...ends.map((end) => drawnCapsule(x, y, ...end, 0.012, "steel_mild", "raio do volante")),
    ...ends.map((end) => drawnCircle(...end, 0.022, "rubber", "aro do volante", 20)),
  ];
}
