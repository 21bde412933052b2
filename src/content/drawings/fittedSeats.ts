// Seats that are drawn round the figure who will sit in them.
import { degToRad, type PolygonRecord, pointInPolygon, rotatePoint, shapePolygon } from "../../scene/geometry";
import type { Point } from "../../scene/sceneTypes";
import { FITTING_DUMMIES } from "../people/fittingFigures";
import type { Posture } from "../people/postures";
import {
  type DrawnCrewSeat,
  type DrawnShape,
  drawnCapsule,
  drawnRotatedRect,
  drawnShape,
  POSTURE_DUMMY_IDS,
} from "./drawnKit";

interface FittingDummyFrame {
  /** The parts of the figure in its own frame. */
  readonly polys: readonly PolygonRecord[];
  /** From the drawing into that frame. */
  readonly paraDentro: (x: number, y: number) => Point;
}

interface SeatFigure {
  readonly polys: readonly PolygonRecord[];
  readonly seat: Point;
}

const SEAT_FIGURES = new Map<Posture, SeatFigure>();

/** The figure that fits a seat, and its own seat point. */
function seatFigure({ postura }: DrawnCrewSeat): SeatFigure {
  const known = SEAT_FIGURES.get(postura);
  if (known) return known;
  const id = POSTURE_DUMMY_IDS[postura];
  const dummy = FITTING_DUMMIES.find((figure) => figure.id === id);
  if (dummy?.spec.kind !== "custom") throw new Error(`boneco ${id}`);
  const solid = dummy.spec.shapes.filter(({ fill }) => fill.type === "material");
  const figure = { polys: solid.map(({ geom }) => shapePolygon(geom)), seat: dummy.seat ?? [0, 0] } as const;
  SEAT_FIGURES.set(postura, figure);
  return figure;
}

export function fittingDummyFrame(seat: DrawnCrewSeat): FittingDummyFrame {
  const {
    polys,
    seat: [sx, sy],
  } = seatFigure(seat);
  const [x0, y0] = seat.assento;
  const lean = degToRad(seat.reclina ?? 0);
  const c = Math.cos(lean);
  const s = Math.sin(lean);
  return {
    polys,
    paraDentro: (x, y) => [sx + (x - x0) * c - (y - y0) * s, sy + (x - x0) * s + (y - y0) * c],
  };
}

/** The points of the figure's parts, where it sits in the drawing. */
function fittingDummyOutline(seat: DrawnCrewSeat): Point[] {
  const { polys, seat: own } = seatFigure(seat);
  const [x0, y0] = seat.assento;
  const lean = -degToRad(seat.reclina ?? 0);
  return polys.flatMap(({ xs, ys }) =>
    Array.from(xs, (x, i) => rotatePoint(x0 + x - own[0], y0 + ys[i] - own[1], x0, y0, lean)),
  );
}

function isInside(polys: readonly PolygonRecord[], [x, y]: Point): boolean {
  for (const poly of polys) if (pointInPolygon(poly, x, y)) return true;
  return false;
}

/** The lowest point of the seated figure in each column; NaN where it has none. */
function dummyUnderside(seat: DrawnCrewSeat, x0: number, x1: number, yStart: number, step = 0.01): Point[] {
  const { polys, paraDentro } = fittingDummyFrame(seat);
  const highest = seat.assento[1] + 0.4;
  const underside: Point[] = [];
  for (let x = x0; x <= x1 + 1e-9; x += step) {
    let y = yStart;
    while (y < highest && !isInside(polys, paraDentro(x, y))) y += 0.004;
    underside.push([x, y < highest ? y : Number.NaN]);
  }
  return underside;
}

/** A cushion that follows the figure from below, down to `flatBottom` or as thick as told. */
export function fittedSeatCushion(
  seat: DrawnCrewSeat,
  x0: number,
  x1: number,
  thickness = 0.09,
  gap = 0.012,
  flatBottom?: number,
): DrawnShape {
  const seatY = seat.assento[1];
  let height = seatY - gap;
  const top = dummyUnderside(seat, x0, x1, seatY - 0.25).map(([x, y]): Point => {
    if (!Number.isNaN(y)) height = y - gap;
    return [x, height];
  });
  const bottom = top.map(([x, y]): Point => [x, flatBottom ?? y - thickness]);
  return drawnShape([...top, ...bottom.reverse()], "foam_pu", "assento");
}

/** The plane of a seat's back. */
export interface SeatBack {
  /** How far the figure reaches back from its seat point. */
  readonly reach: number;
  /** Direction up the back, degrees. */
  readonly deg: number;
  /** The point so far behind the seat point and so far up the back. */
  readonly at: (behind: number, up: number) => Point;
}

/** Measures the figure's back between two heights above the seat point, for a back that leans by `recline` degrees. */
export function seatBack(seat: DrawnCrewSeat, to: number, from = 0.03, recline = seat.reclina ?? 0): SeatBack {
  const [x0, y0] = seat.assento;
  const s = Math.sin(degToRad(recline));
  const c = Math.cos(degToRad(recline));
  let reach = Number.NEGATIVE_INFINITY;
  for (const [x, y] of fittingDummyOutline(seat)) {
    const up = (x - x0) * s + (y - y0) * c;
    if (up >= from && up <= to) reach = Math.max(reach, (x - x0) * c - (y - y0) * s);
  }
  if (reach === Number.NEGATIVE_INFINITY) throw new Error(`boneco ${POSTURE_DUMMY_IDS[seat.postura]} sem costas`);
  return { reach, deg: 90 - recline, at: (behind, up) => [x0 + behind * c + up * s, y0 - behind * s + up * c] };
}

interface BackrestOptions {
  /** Thickness of the pad; 0.1 when absent. */
  readonly espessura?: number;
  /** Length of the pad; 0.62 when absent. */
  readonly comprimento?: number;
  /** Gap to the figure; 0.015 when absent. */
  readonly folga?: number;
  /** Where a leg is anchored. */
  readonly ancora?: Point;
  /** Headrest; true when absent. */
  readonly apoioDeCabeca?: boolean;
}

export function fittedBackrest(
  seat: DrawnCrewSeat,
  { espessura = 0.1, comprimento = 0.62, folga = 0.015, ancora, apoioDeCabeca = true }: BackrestOptions = {},
): DrawnShape[] {
  const { reach, deg, at } = seatBack(seat, comprimento);
  const pad = reach + folga + espessura / 2;
  const frame = pad + espessura / 2 - 0.006;
  const middle = comprimento / 2;
  const parts = [
    drawnRotatedRect(...at(pad, middle), comprimento, espessura, deg, "foam_pu", "encosto"),
    drawnRotatedRect(...at(frame, middle), comprimento - 0.04, 0.012, deg, "steel_mild", "armação do encosto"),
  ];
  if (ancora) parts.push(drawnCapsule(...at(frame, 0.03), ...ancora, 0.012, "steel_mild", "pé do encosto"));
  if (apoioDeCabeca) {
    const rod = [...at(pad, comprimento), ...at(pad, comprimento + 0.07)] as const;
    parts.push(
      drawnCapsule(...rod, 0.006, "steel_mild", "haste do apoio"),
      drawnRotatedRect(...at(pad + 0.01, comprimento + 0.13), 0.17, 0.08, deg, "foam_pu", "apoio de cabeça"),
    );
  }
  return parts;
}
