// The mid-size sedan, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCircle,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  path,
  steeringWheelShapes,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { panelMaker, rectFrame, rod, SIX_MM_PANELS } from "./parts";

/**
 * Skin thickness in metres. The wheel arches pass it straight to drawnPolyline because they join
 * an arc to plain corners; the other skins get it through panel and curvedPanel. The description
 * ends with SIX_MM_PANELS, so a new value here affects that sentence too.
 */
const PANEL = 0.006;
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");
/** Seat pan and dashboard. */
const { panel: thickPanel } = panelMaker(0.008, "steel_mild");

/**
 * The cushion, the backrest and tripulacao share this object, so foam and driver move together.
 * The pan, the rails and the ancora have their own numbers and do not follow.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2.4, 0.52], reclina: 15 };
/**
 * In metres: x runs back from the front bumper, y up from the road. The arch and the suspension
 * read the hub, but the wheelShapes call repeats the height 0.334 as a literal, so change both.
 */
const FRONT_HUB: Point = [0.965, 0.334];
const REAR_HUB: Point = [3.79, 0.334];

/** Lies across the car: one of its cylinders is cut. */
function sedanEngine(x: number): DrawnShape[] {
  // Takes a half-width, so parts stay centred on the cylinder axis: with x = 0.47, a half of 0.13
  // spans 0.34 to 0.60. A null material stands for empty space.
  const box = (half: number, y0: number, y1: number, material: string | null, label: string) =>
    drawnRect(x - half, y0, x + half, y1, material, label);
  // Order matters: solids come first, then the hollows and parts inside them. The block is laid
  // down, the crankcase air opened in it, then the 49 mm liner, the 44 mm bore and the 43 mm
  // piston, which leaves 1 mm of play a side. The water stops at 0.47, above the crankcase roof at
  // 0.44, so block metal keeps the two apart.
  return [
    ...drawnPolyline(
      path([x - 0.13, 0.33, x - 0.12, 0.245, x + 0.12, 0.245, x + 0.13, 0.33]),
      0.005,
      "steel_mild",
      "cárter",
    ),
    box(0.114, 0.25, 0.29, "oil_hydraulic", "óleo do motor"),
    box(0.13, 0.33, 0.62, "al_6061", "bloco"),
    drawnShape([x - 0.15, 0.62, x + 0.15, 0.62, x + 0.13, 0.74, x - 0.13, 0.74], "al_6061", "cabeçote"),
    box(0.11, 0.74, 0.775, "al_6061", "tampa de válvulas"),
    box(0.1, 0.34, 0.44, null, "cárter (ar)"),
    box(0.049, 0.44, 0.62, "cast_iron", "camisa"),
    box(0.044, 0.44, 0.62, null, "cilindro"),
    drawnRect(x - 0.075, 0.47, x - 0.058, 0.6, "water", "água do motor"),
    drawnRect(x + 0.058, 0.47, x + 0.075, 0.6, "water", "água do motor"),
    box(0.043, 0.535, 0.6, "al_6061", "pistão"),
    rod("biela", 0.011, [x, 0.55, x + 0.03, 0.4]),
    drawnCircle(x, 0.385, 0.03, "steel_mild", "virabrequim", 24),
    drawnShape([x - 0.04, 0.62, x + 0.04, 0.62, x + 0.025, 0.645, x - 0.025, 0.645], null, "câmara"),
    rod("válvula de admissão", 0.004, [x + 0.02, 0.645, x + 0.045, 0.71]),
    rod("válvula de escape", 0.004, [x - 0.02, 0.645, x - 0.045, 0.71]),
    drawnCircle(x - 0.05, 0.722, 0.016, "steel_mild", "comando", 16),
    drawnCircle(x + 0.05, 0.722, 0.016, "steel_mild", "comando", 16),
    ...drawnPolyline(
      path([x + 0.15, 0.68, x + 0.21, 0.7, x + 0.24, 0.62, x + 0.2, 0.52]),
      0.03,
      "polycarbonate",
      "coletor de admissão",
    ),
    ...drawnPolyline(
      path([x - 0.15, 0.66, x - 0.19, 0.62, x - 0.2, 0.45, x - 0.17, 0.3]),
      0.03,
      "steel_mild",
      "coletor de escape",
    ),
    rod("coxim", 0.012, [x - 0.08, 0.245, x - 0.08, 0.225], "rubber"),
    rod("coxim", 0.012, [x + 0.08, 0.245, x + 0.08, 0.225], "rubber"),
  ];
}

/**
 * The skins meet because neighbours repeat the same end point: bonnet and windscreen share [1.58,
 * 0.99], windscreen and roof [2.35, 1.4]. Move such a point in both lists, or a gap opens in the
 * shell. The firewall hangs from the first of these and ends at [1.42, 0.21], where the front arch
 * and the floor also meet.
 */
function bodyShell(): DrawnShape[] {
  const lamp = catmullRom(path([0.03, 0.585, 0.085, 0.678, 0.185, 0.745, 0.2, 0.7, 0.12, 0.61]), 4, true);
  return [
    ...curvedPanel("capô", 6, [0.18, 0.745, 0.6, 0.83, 1, 0.895, 1.4, 0.955, 1.58, 0.99]),
    // biome-ignore lint/suspicious/noApproximativeNumericConstant: a height, no logarithm
    ...curvedPanel("teto", 6, [2.35, 1.4, 2.65, 1.44, 2.95, 1.443, 3.25, 1.41]),
    ...curvedPanel("tampa do porta-malas", 6, [4.05, 1.04, 4.45, 1.015, 4.8, 0.995]),
    ...curvedPanel(
      "para-choque dianteiro",
      5,
      [0.18, 0.745, 0.08, 0.675, 0.02, 0.56, 0, 0.44, 0.02, 0.32, 0.07, 0.235, 0.16, 0.195, 0.5, 0.2],
      "polycarbonate",
    ),
    ...curvedPanel(
      "para-choque traseiro",
      5,
      [4.8, 0.995, 4.87, 0.9, 4.885, 0.7, 4.87, 0.45, 4.8, 0.29, 4.7, 0.225, 4.25, 0.215],
      "polycarbonate",
    ),
    ...panel("para-brisa", [1.58, 0.99, 2.35, 1.4], "glass"),
    ...panel("vidro traseiro", [3.25, 1.41, 4.05, 1.04], "glass"),
    ...drawnPolyline(
      [[0.5, 0.2], ...arcPoints(...FRONT_HUB, 0.4, 172, 8), [1.42, 0.21]],
      PANEL,
      "steel_mild",
      "caixa de roda dianteira",
    ),
    ...drawnPolyline(
      [[3.35, 0.21], ...arcPoints(...REAR_HUB, 0.4, 172, 8), [4.25, 0.215]],
      PANEL,
      "steel_mild",
      "caixa de roda traseira",
    ),
    ...panel("assoalho", [1.42, 0.21, 2.85, 0.21, 2.93, 0.48, 3.55, 0.48, 3.62, 0.4, 4.25, 0.4, 4.78, 0.4, 4.8, 0.29]),
    ...panel("parede corta-fogo", [1.58, 0.99, 1.54, 0.8, 1.44, 0.5, 1.42, 0.21]),
    ...panel("divisória do porta-malas", [4.05, 1.04, 3.75, 1.04, 3.65, 0.72]),
    drawnShape(lamp, "polycarbonate", "farol"),
    drawnShape([4.8, 0.77, 4.885, 0.77, 4.872, 0.91, 4.81, 0.93], "polycarbonate", "lanterna"),
  ];
}

/**
 * Parts touch in a chain from the bumper back: the foam ends at x = 0.1 where the cross-beam
 * starts, and the side member runs from that beam down to the front end of the subframe at [0.3,
 * 0.215]. The radiator's foot stops at y = 0.285, where the sloping side member passes. The engine
 * mounts end just above the subframe, so engine and subframe heights belong together.
 */
function frontStructure(): DrawnShape[] {
  return [
    rod("quadro auxiliar", 0.012, [0.3, 0.215, 1.42, 0.215]),
    drawnRect(0.03, 0.37, 0.1, 0.48, "foam_pu", "absorvedor"),
    drawnRect(0.1, 0.36, 0.13, 0.49, "steel_mild", "travessa do para-choque"),
    rod("longarina", 0.012, [0.12, 0.38, 0.3, 0.215]),
    drawnRect(0.21, 0.3, 0.24, 0.66, "al_6061", "radiador"),
    rod("suporte do radiador", 0.008, [0.225, 0.31, 0.225, 0.285]),
    ...sedanEngine(0.47),
  ];
}

/**
 * The floor step at y = 0.48 carries the rear seat and leaves room for the tank, whose top is at
 * 0.47. The petrol starts 5 mm inside the tank outline to clear the 8 mm wall, and stops at 0.4 to
 * leave air above it. The front seat rails reach from the pan at 0.43 to the floor at 0.21.
 */
function cabin(): DrawnShape[] {
  return [
    drawnShape([1.585, 0.985, 1.82, 0.975, 1.89, 0.93, 1.86, 0.85, 1.56, 0.85], "foam_pu", "painel"),
    ...thickPanel("painel (parte de baixo)", [1.85, 0.85, 1.81, 0.72, 1.64, 0.68, 1.54, 0.7], "polycarbonate"),
    rod("suporte do painel", 0.008, [1.54, 0.8, 1.66, 0.86]),
    rod("suporte do painel", 0.008, [1.51, 0.7, 1.56, 0.695]),
    ...steeringWheelShapes(1.98, 0.95, 120, 0.185, [1.82, 0.9]),
    rod("braço do pedal", 0.007, [1.49, 0.66, 1.6, 0.44]),
    rod("pedal", 0.012, [1.59, 0.45, 1.62, 0.39]),
    fittedSeatCushion(DRIVER, 2.04, 2.47, 0.09, 0.012, 0.43),
    ...thickPanel("bacia do banco", [2.04, 0.43, 2.49, 0.43]),
    rod("trilho do banco", 0.009, [2.1, 0.43, 2.1, 0.215]),
    rod("trilho do banco", 0.009, [2.42, 0.43, 2.42, 0.215]),
    ...fittedBackrest(DRIVER, { ancora: [2.46, 0.43] }),
    drawnRect(2.98, 0.48, 3.55, 0.62, "foam_pu", "assento traseiro"),
    drawnRotatedRect(3.62, 0.83, 0.58, 0.11, 72, "foam_pu", "encosto traseiro"),
    ...rectFrame(2.96, 0.235, 3.38, 0.47, 0.008, "steel_mild", "tanque"),
    drawnRect(2.965, 0.24, 3.375, 0.4, "gasoline", "gasolina"),
  ];
}

/**
 * Each member starts at a hub and ends on the structure: the front arm at the subframe height of
 * 0.215, the front strut where the tower bar starts towards the firewall.
 */
function suspension(): DrawnShape[] {
  return [
    rod("amortecedor dianteiro", 0.016, [...FRONT_HUB, 0.99, 0.8]),
    rod("barra da torre", 0.008, [0.99, 0.8, 1.56, 0.95]),
    rod("bandeja", 0.014, [...FRONT_HUB, 1.28, 0.215]),
    rod("amortecedor traseiro", 0.016, [...REAR_HUB, 3.68, 0.76]),
    rod("braço traseiro", 0.014, [...REAR_HUB, 3.4, 0.215]),
  ];
}

export const CAR_SEDAN: DrawnTarget = {
  id: "car_sedan",
  name: "Mid-size sedan",
  description: `A four-door family saloon, cut through the driver's seat. It is 4.89 m long and 1.45 m tall. The 2.5 L four-cylinder lies across the car and is seen end-on, and the 60 L petrol tank lies under the rear seat. ${SIX_MM_PANELS}`,
  kind: "cars",
  facts: { year: 2018, origin: "Japan", lengthM: 4.89, massKg: 1530, fuel: "petrol", topSpeedKmh: 210 },
  formas: [
    ...bodyShell(),
    ...frontStructure(),
    ...cabin(),
    ...wheelShapes(FRONT_HUB[0], 0.334, 0.216),
    ...wheelShapes(REAR_HUB[0], 0.334, 0.216),
    ...suspension(),
  ],
  tripulacao: [DRIVER],
  mira: [1.66, 1.12],
};
