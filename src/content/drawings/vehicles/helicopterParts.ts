// What both helicopters have: rotor blades, tail rotors, and crew seats with armour.
import type { Point } from "../../../scene/sceneTypes";
import {
  type DrawnCrewSeat,
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnPolyline,
  drawnRotatedRect,
  drawnShape,
  polarPoint,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion, type SeatBack } from "../fittedSeats";

interface BladeMake {
  readonly stations: number;
  readonly hubY: number;
  /** Thickness at the root; the tip is 25 mm thinner. */
  readonly thickness: number;
  readonly skin: string;
  readonly spar: string;
  readonly sparWidth: number;
}

/** A blade that droops under its own weight, from the hub to its tip. */
export function rotorBlade(make: BladeMake, xRoot: number, xTip: number, droop: number): DrawnShape[] {
  const { stations, hubY, thickness, skin, spar, sparWidth } = make;
  const line: Point[] = [];
  const upper: Point[] = [];
  const lower: Point[] = [];
  for (let i = 0; i <= stations; i++) {
    const s = i / stations;
    const x = xRoot + (xTip - xRoot) * s;
    const y = hubY - droop * s * s;
    const half = (thickness - 0.025 * s) / 2;
    line.push([x, y]);
    upper.push([x, y + half]);
    lower.push([x, y - half]);
  }
  return [
    drawnShape([...upper, ...lower.reverse()], skin, "pá do rotor"),
    ...drawnPolyline(line.slice(0, -1), sparWidth, spar, "longarina da pá"),
  ];
}

interface TailRotorMake {
  readonly material: string;
  readonly r: number;
  /** Where a blade begins and ends, from the centre of the hub. */
  readonly reach: readonly [number, number];
  readonly hubRadius: number;
  /** Degrees. */
  readonly blades: readonly number[];
}

export function tailRotor(
  { material, r, reach, hubRadius, blades }: TailRotorMake,
  x: number,
  y: number,
): DrawnShape[] {
  const [from, to] = reach;
  return [
    ...blades.map((deg) =>
      drawnCapsule(...polarPoint(x, y, from, deg), ...polarPoint(x, y, to, deg), r, material, "pá do rotor de cauda"),
    ),
    drawnCircle(x, y, hubRadius, "steel_mild", "cubo do rotor de cauda", 24),
  ];
}

/** One plate of armour behind the backrest of a seat; `back` is measured over the same length. */
export function backPlate(
  { reach, deg, at }: SeatBack,
  length: number,
  behind: number,
  thickness: number,
  material: string,
): DrawnShape {
  const centre = at(reach + behind, length / 2 + 0.02);
  return drawnRotatedRect(...centre, length + 0.06, thickness, deg, material, "blindagem do assento");
}

/** Cushion, pan, legs and backrest; the legs stand on the floor and end `legDrop` below the top of the pan. */
export function seatOnLegs(
  seat: DrawnCrewSeat,
  x0: number,
  x1: number,
  panY: number,
  floorY: number,
  legXs: readonly number[],
  pan: readonly DrawnShape[],
  legDrop: number,
): DrawnShape[] {
  return [
    fittedSeatCushion(seat, x0, x1, 0.08, 0.012, panY),
    ...pan,
    ...legXs.map((x) => drawnCapsule(x, panY - legDrop, x, floorY, 0.014, "steel_mild", "pé do assento")),
    ...fittedBackrest(seat, { ancora: [x1 + 0.01, panY - 0.01], apoioDeCabeca: false }),
  ];
}
