// Where the parts of the power substation stand, and what several of them are drawn with.
import { type DrawnShape, drawnEllipse, drawnRect } from "../drawnKit";
import { placesEvery } from "./record";

/** The lines of the section, m. */
export const SUBSTATION_LAYOUT = {
  /** Ends of the soil and the gravel, and their tops. */
  yard: [-11.6, 11.6],
  soil: 0.35,
  gravel: 0.5,
  /** Top of the footings of stands and gantry. */
  footing: 0.65,
  /** Sheets and angles of steel. */
  thin: 0.045,
  gantry: [-10.6, -10.05],
  gantryArm: 9.9,
  /** The line, the trap and the surge arrester below it. */
  line: -7.3,
  lineY: 8.55,
  disconnect: [-5.55, -4.55],
  breaker: [-3.45, -2.25],
  currentTransformer: -1.15,
  /** Outer faces of the tank. */
  tank: [0.3, 3.9],
  tankFloor: 1.1,
  tankTop: 4.1,
  core: [0.85, 3.35],
  /** Bottom and top of the windows in the core. */
  coreWindow: [1.4, 3.68],
  highBushing: 0.55,
  lowBushing: 3.72,
  firewall: [4.95, 5.25],
  firewallTop: 6.5,
  house: [5.55, 11.6],
  houseFloor: 0.8,
  ceiling: 4.1,
  batteryWall: 7.75,
} as const;

/** A porcelain column with its sheds. */
export function porcelainInsulatorShapes(
  x: number,
  y0: number,
  y1: number,
  halfWidth = 0.07,
  shedRadius = 0.13,
  label = "isolador de porcelana",
): DrawnShape[] {
  return [
    drawnRect(x - halfWidth, y0, x + halfWidth, y1, "alumina", label),
    ...placesEvery(y0 + 0.12, 0.16, y1 - 0.08).map((y) =>
      drawnEllipse(x, y, shedRadius, 0.03, "alumina", "saia do isolador", 16),
    ),
  ];
}
