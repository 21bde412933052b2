// The compact hatchback, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCircle,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  path,
  placeDrawn,
  steeringWheelShapes,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { panelMaker, rectFrame, rod, SIX_MM_PANELS } from "./parts";

/**
 * Draws a small car in side section, in metres, with a thin gauge for the skin and a thicker one
 * for bumpers, pans and the tank. The body, engine bay, cabin and rear axle are separate lists
 * that share the hubs and the driver and otherwise meet at repeated coordinates. The engine is
 * drawn relative to a given x, and the spare wheel about the origin before being turned and moved
 * into place. Wheels open the final list and the body follows, so the mechanical parts and the
 * seats lie over both.
 */
const PANEL = 0.006;
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");
/** Bumpers, frames, pans and tanks. */
const { panel: thickPanel, curvedPanel: thickCurve } = panelMaker(0.008, "steel_mild");

const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [1.95, 0.5], reclina: 16 };
/**
 * Both hubs stand 0.281 above the ground, the radius given to wheelShapes, so the car rests on y =
 * 0. The arches, dampers and axle parts are placed from these points as well.
 */
const FRONT_HUB: Point = [0.8, 0.281];
const REAR_HUB: Point = [3.161, 0.281];

/** Lies across the car: one of its cylinders is cut. */
function hatchbackEngine(x: number): DrawnShape[] {
  // A rectangle centred on the cylinder axis, so symmetrical parts need only a half width. Parts
  // lying to one side, such as the water jackets, are written out instead.
  const box = (half: number, y0: number, y1: number, material: string | null, label: string) =>
    drawnRect(x - half, y0, x + half, y1, material, label);
  // Solids come before the air cut from them: the block, then the crankcase up to 0.4 and the bore
  // from 0.4 to the deck at 0.55, which form one cavity. The piston goes in afterwards with 0.001
  // of clearance on either side and its top 0.015 below the deck. The connecting rod's lower end
  // is 0.025 off the axis, within the crank circle's radius of 0.026.
  return [
    ...thickPanel("cárter", [x - 0.11, 0.31, x - 0.1, 0.25, x + 0.1, 0.25, x + 0.11, 0.31]),
    box(0.095, 0.256, 0.285, "oil_hydraulic", "óleo do motor"),
    box(0.11, 0.31, 0.55, "cast_iron", "bloco"),
    box(0.085, 0.32, 0.4, null, "cárter (ar)"),
    box(0.035, 0.4, 0.55, null, "cilindro"),
    drawnRect(x - 0.065, 0.42, x - 0.05, 0.53, "water", "água do motor"),
    drawnRect(x + 0.05, 0.42, x + 0.065, 0.53, "water", "água do motor"),
    box(0.034, 0.48, 0.535, "al_6061", "pistão"),
    rod("biela", 0.009, [x, 0.495, x + 0.025, 0.36]),
    drawnCircle(x, 0.355, 0.026, "steel_mild", "virabrequim", 24),
    drawnShape([x - 0.13, 0.55, x + 0.13, 0.55, x + 0.11, 0.65, x - 0.11, 0.65], "al_6061", "cabeçote"),
    drawnShape([x - 0.03, 0.55, x + 0.03, 0.55, x + 0.02, 0.57, x - 0.02, 0.57], null, "câmara"),
    drawnCircle(x, 0.615, 0.016, "steel_mild", "comando", 16),
    box(0.09, 0.65, 0.68, "al_6061", "tampa de válvulas"),
    ...drawnPolyline(
      path([x - 0.1, 0.61, x - 0.165, 0.59, x - 0.18, 0.5, x - 0.16, 0.44]),
      0.025,
      "polycarbonate",
      "coletor de admissão",
    ),
    ...drawnPolyline(
      path([x + 0.1, 0.6, x + 0.15, 0.55, x + 0.155, 0.42, x + 0.14, 0.32]),
      0.025,
      "steel_mild",
      "coletor de escape",
    ),
    rod("coxim", 0.012, [x - 0.07, 0.25, x - 0.07, 0.226], "rubber"),
    rod("coxim", 0.012, [x + 0.07, 0.25, x + 0.07, 0.226], "rubber"),
  ];
}

/** Cut across its axis, about the origin. */
function hatchbackSpareWheel(): DrawnShape[] {
  // The cut passes through the tyre twice, once on either side of the hub. Its outer edge is 0.223
  // + 0.058 = 0.281 and its inner edge 0.165, the same two figures given for the road wheels. The
  // air must follow the rubber it hollows, leaving a wall of 0.016.
  const tyre = [-0.223, 0.223].flatMap((x) => [
    drawnRect(x - 0.058, -0.072, x + 0.058, 0.072, "rubber", "estepe"),
    drawnRect(x - 0.042, -0.056, x + 0.042, 0.056, null, "ar do estepe"),
  ]);
  // The rim edges reach out to 0.175 and so overlap the tyre by 0.01, which keeps the wheel in one
  // piece.
  return [
    ...tyre,
    drawnRect(-0.17, -0.006, 0.17, 0.006, "steel_mild", "roda do estepe"),
    drawnRect(-0.175, -0.04, -0.162, 0.04, "steel_mild", "aro do estepe"),
    drawnRect(0.162, -0.04, 0.175, 0.04, "steel_mild", "aro do estepe"),
    drawnRect(-0.045, -0.02, 0.045, 0.02, "steel_mild", "cubo do estepe"),
  ];
}

/**
 * Outer panels share their end points: the bonnet ends at (0.95, 1.02), where the windscreen
 * starts, and the glass ends at (1.68, 1.405), where the roof starts. Moving one point alone opens
 * a gap. The floor steps up from 0.226 to 0.4 behind the front seat to make room for the tank
 * beneath.
 */
function bodyShell(): DrawnShape[] {
  // The arc runs from 168 to 12 degrees, over the top from front to back, in the same direction as
  // the foot points added around it below. Swapping the angles would make the line double back. A
  // radius of 0.33 clears the tyre by 0.049.
  const frontArch = arcPoints(...FRONT_HUB, 0.33, 168, 12, 10);
  const rearArch = arcPoints(...REAR_HUB, 0.32, 168, 12, 10);
  return [
    ...curvedPanel("capô", 6, [0.08, 0.82, 0.4, 0.885, 0.7, 0.95, 0.95, 1.02]),
    ...curvedPanel("frente", 4, [0.08, 0.82, 0.045, 0.74, 0.035, 0.62, 0.04, 0.54]),
    ...curvedPanel("teto", 6, [1.68, 1.405, 1.9, 1.438, 2.6, 1.445, 3.1, 1.432, 3.27, 1.4]),
    ...curvedPanel("tampa traseira", 4, [3.6, 1, 3.632, 0.8, 3.64, 0.58]),
    ...panel("para-brisa", [0.95, 1.02, 1.68, 1.405], "glass"),
    ...panel("vidro traseiro", [3.27, 1.4, 3.6, 1], "glass"),
    ...thickCurve(
      "para-choque dianteiro",
      4,
      [0.04, 0.54, 0, 0.51, -0.005, 0.4, 0.01, 0.3, 0.08, 0.265, 0.34, 0.26],
      "polycarbonate",
    ),
    drawnRect(0.035, 0.34, 0.075, 0.47, "steel_mild", "travessa do para-choque"),
    ...thickCurve(
      "para-choque traseiro",
      4,
      [3.64, 0.58, 3.688, 0.56, 3.695, 0.42, 3.68, 0.31, 3.62, 0.28, 3.4, 0.275],
      "polycarbonate",
    ),
    drawnShape([0.03, 0.6, 0.075, 0.6, 0.085, 0.745, 0.042, 0.745], "glass", "farol"),
    drawnShape([3.615, 0.59, 3.648, 0.59, 3.64, 0.83, 3.61, 0.83], "polycarbonate", "lanterna"),
    ...drawnPolyline([[0.46, 0.215], ...frontArch, [1.14, 0.215]], PANEL, "steel_mild", "caixa de roda dianteira"),
    ...drawnPolyline([[2.8, 0.226], ...rearArch, [3.5, 0.3]], PANEL, "steel_mild", "caixa de roda traseira"),
    ...panel("parede corta-fogo", [0.955, 1.01, 1, 0.72, 1.1, 0.5, 1.22, 0.226]),
    ...panel("assoalho", [1.22, 0.226, 2.38, 0.226, 2.44, 0.4, 2.96, 0.4, 3, 0.45, 3.62, 0.45, 3.64, 0.58]),
    ...panel("tapete", [1.24, 0.233, 2.36, 0.233], "rubber"),
    ...drawnPolyline(path([3.04, 0.95, 3.61, 0.95]), 0.012, "polycarbonate", "tampão do porta-malas"),
  ];
}

/**
 * The rubber mounts under the engine reach down to 0.226 and stand on the subframe at 0.215. The
 * engine's x of 0.37 therefore has to keep them between 0.2 and 0.5, where the subframe lies; they
 * now fall at 0.3 and 0.44.
 */
function engineBay(): DrawnShape[] {
  return [
    rod("longarina", 0.012, [0.075, 0.34, 0.2, 0.215]),
    rod("quadro auxiliar", 0.012, [0.2, 0.215, 0.5, 0.215]),
    ...rectFrame(0.12, 0.3, 0.16, 0.52, 0.008, "al_6061", "radiador"),
    drawnRect(0.125, 0.305, 0.155, 0.515, "water", "água do radiador"),
    rod("suporte do radiador", 0.008, [0.14, 0.295, 0.14, 0.275]),
    rod("suporte do radiador", 0.008, [0.075, 0.44, 0.115, 0.44]),
    ...hatchbackEngine(0.37),
    ...placeDrawn(hatchbackSpareWheel(), [0.73, 0.745], 20),
    rod("apoio do estepe", 0.01, [0.74, 0.74, 0.76, 0.61]),
    rod("suporte do estepe", 0.01, [0.86, 0.79, 0.995, 0.74]),
    drawnCircle(...FRONT_HUB, 0.05, "al_6061", "diferencial"),
    drawnCircle(...FRONT_HUB, 0.022, "steel_mild", "semieixo"),
    rod("amortecedor dianteiro", 0.016, [...FRONT_HUB, 0.93, 0.62]),
    rod("torre do amortecedor", 0.012, [0.93, 0.62, 1.03, 0.64]),
    rod("bandeja", 0.014, [0.8, 0.261, 1.2, 0.22]),
  ];
}

/**
 * The seat's load goes from the cushion through the pan at 0.4 and the two rails to the floor at
 * 0.226, and the backrest is anchored at the rear end of the pan. The tank is open at the top,
 * just under the raised floor, and petrol fills it only to 0.34.
 */
function cabin(): DrawnShape[] {
  return [
    drawnShape([0.962, 1.012, 1.4, 0.99, 1.45, 0.94, 1.4, 0.87, 0.985, 0.87], "foam_pu", "painel"),
    ...thickPanel("painel (parte de baixo)", [1.4, 0.87, 1.36, 0.74, 1.18, 0.68, 1.03, 0.68], "polycarbonate"),
    rod("suporte do painel", 0.008, [1.015, 0.69, 1.04, 0.68]),
    ...steeringWheelShapes(1.56, 0.96, 118, 0.18, [1.38, 0.91]),
    rod("braço do pedal", 0.007, [1.08, 0.55, 1.15, 0.45]),
    rod("pedal", 0.012, [1.14, 0.47, 1.17, 0.42]),
    fittedSeatCushion(DRIVER, 1.7, 2.12, 0.08, 0.012, 0.4),
    ...thickPanel("bacia do banco", [1.7, 0.4, 2.14, 0.4]),
    rod("trilho do banco", 0.009, [1.76, 0.4, 1.76, 0.226]),
    rod("trilho do banco", 0.009, [2.08, 0.4, 2.08, 0.226]),
    ...fittedBackrest(DRIVER, { espessura: 0.09, ancora: [2.13, 0.405] }),
    drawnShape([2.48, 0.4, 2.94, 0.4, 2.96, 0.52, 2.5, 0.54], "foam_pu", "assento traseiro"),
    drawnRotatedRect(2.99, 0.74, 0.5, 0.09, 80, "foam_pu", "encosto traseiro"),
    rod("pé do encosto traseiro", 0.01, [2.965, 0.52, 2.985, 0.44]),
    ...thickPanel("tanque", [2.46, 0.395, 2.46, 0.2, 2.86, 0.2, 2.86, 0.395]),
    drawnRect(2.466, 0.206, 2.854, 0.34, "gasoline", "gasolina"),
  ];
}

/**
 * The arm and the damper both start at the hub and end at the raised floor, at 0.4 through a
 * hanger and at 0.45 directly. The hub disc comes last and covers the joint.
 */
function rearAxle(): DrawnShape[] {
  return [
    rod("braço traseiro", 0.016, [...REAR_HUB, 2.94, 0.3]),
    rod("suporte do braço", 0.012, [2.94, 0.3, 2.94, 0.4]),
    rod("amortecedor traseiro", 0.016, [...REAR_HUB, 3.24, 0.45]),
    drawnCircle(...REAR_HUB, 0.03, "steel_mild", "cubo traseiro"),
  ];
}

/**
 * The closing sentence of the description is imported text about the panels and does not follow
 * PANEL if that value changes.
 */
export const CAR_COMPACT_HATCH: DrawnTarget = {
  id: "car_compact_hatch",
  name: "Compact hatchback",
  description: `A small three-door car with a transverse 1.0 L four-cylinder in front, cut through the driver's seat. It is 3.69 m long and 1.45 m tall on a 2.36 m wheelbase. The spare wheel lies in the engine bay behind the engine, and the 50 L petrol tank under the rear seat. ${SIX_MM_PANELS}`,
  kind: "cars",
  facts: { year: 1984, origin: "Brazil", lengthM: 3.69, massKg: 805, fuel: "petrol", topSpeedKmh: 151 },
  formas: [
    ...wheelShapes(FRONT_HUB[0], 0.281, 0.165, { aro: "steel_mild", raios: 4 }),
    ...wheelShapes(REAR_HUB[0], 0.281, 0.165, { aro: "steel_mild", raios: 4 }),
    ...bodyShell(),
    ...engineBay(),
    ...cabin(),
    ...rearAxle(),
  ],
  tripulacao: [DRIVER],
  mira: [1.3, 1.22],
};
