// The school bus, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCircle,
  drawnLoop,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  path,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { crossedRods, largeSteeringWheel, panelMaker, rectFrame, rod, type StraightSix, straightSix } from "./parts";

/**
 * The rail flanges and the seat pans are drawn with this gauge too, not just the shell, so a
 * change also alters how these parts touch their neighbours.
 */
const PANEL = 0.02;
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");

/**
 * Both occupants sit at the same height of 1.47 although their seats differ: this one stands on a
 * sprung pedestal, the passenger's on plain legs.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2.1, 1.47], reclina: 5 };
const PASSENGER: DrawnCrewSeat = { postura: "sitting", assento: [3.4, 1.47], reclina: 5 };
/**
 * The height is the tyre radius of 0.527. springs() repeats 1.75 and 8.684 for the leaf springs,
 * which must move with the hubs.
 */
const FRONT_HUB: Point = [1.75, 0.527];
const REAR_HUB: Point = [8.684, 0.527];
/** Top of the passenger floor. */
const FLOOR = 1.08;

/**
 * Heights count from the crankshaft, which busEngine puts at 0.78, so the block ends at 1.22 and
 * the valve cover at 1.42. The highest piston has its bottom at 0.12 + 0.2 × 0.95 = 0.31 and its
 * crown at 0.39, below the cylinder's end at 0.42. The sixth cylinder is centred at 0.11 + 5 ×
 * 0.124 = 0.73, within the length of 0.84.
 */
const BUS_SIX: StraightSix = {
  length: 0.84,
  pan: { gauge: 0.02, run: [0.08, -0.12, 0.1, -0.34, 0.72, -0.34, 0.74, -0.12], oil: [0.11, -0.33, 0.71, -0.25] },
  levels: [-0.13, 0.07, 0.44, 0.58, 0.64],
  wall: 0.03,
  crankshaft: { r: 0.035, from: -0.06, to: 0.86 },
  cylinders: [0.11, 0.124, 0.107],
  pistons: [0.104, 0.08, 0.12, 0.2],
  rods: [0.014, 0.02, 0.08],
};

function busEngine(x0: number, yCrank: number): DrawnShape[] {
  // The upper ends of the mounts move with the engine, but the lower ends stay at 0.71, on the
  // rail's lower flange. Another yCrank therefore stretches the mounts and does not lift them off
  // the frame.
  return [
    ...straightSix(BUS_SIX, x0, yCrank),
    rod("coxim", 0.018, [x0 + 0.05, yCrank - 0.05, x0 - 0.02, 0.71], "rubber"),
    rod("coxim", 0.018, [x0 + 0.79, yCrank - 0.05, x0 + 0.87, 0.71], "rubber"),
  ];
}

function busBenchSeat(x: number): DrawnShape[] {
  // All positions count from x, which lies near the rear of the cushion. The steel sheet sits 3.5
  // cm behind the middle of the 10 cm backrest, so it lies within the foam near its rear face. A
  // short rod joins the backrest to the pan, as the two do not touch otherwise.
  return [
    drawnShape([x - 0.42, 1.38, x + 0.1, 1.38, x + 0.12, 1.45, x - 0.38, 1.47, x - 0.43, 1.43], "foam_pu", "assento"),
    ...panel("bacia do banco", [x - 0.4, 1.37, x + 0.14, 1.37]),
    drawnRotatedRect(x + 0.2, 1.75, 0.7, 0.1, 85, "foam_pu", "encosto"),
    drawnRotatedRect(x + 0.235, 1.74, 0.66, 0.02, 85, "steel_mild", "armação do encosto"),
    rod("pé do encosto", 0.012, [x + 0.2, 1.41, x + 0.12, 1.37]),
    rod("perna do banco", 0.014, [x - 0.3, 1.37, x - 0.3, FLOOR]),
    rod("perna do banco", 0.014, [x + 0.08, 1.37, x + 0.08, FLOOR]),
  ];
}

function chassis(): DrawnShape[] {
  // The last of the 18 stands at 0.12 + 0.7 × 17 = 12.02, and its upper part ends at 12.08, just
  // inside the rear wall at 12.09.
  const members = Array.from({ length: 18 }, (_, k) => {
    const x = 0.12 + 0.7 * k;
    // The lower piece links the two flanges of the rail. The upper one goes on to 1.064, slightly
    // into the floor, whose 2 cm sheet is centred on 1.07, and so carries the body.
    return [
      drawnRect(x, 0.7, x + 0.05, 0.957, "steel_mild", "travessa"),
      drawnRect(x, 0.957, x + 0.06, 1.064, "steel_mild", "travessa da carroceria"),
    ];
  });
  return [
    ...panel("longarina (aba de baixo)", [0.1, 0.7, 12.09, 0.7]),
    ...panel("longarina (aba de cima)", [0.1, 0.957, 12.09, 0.957]),
    ...members.flat(),
  ];
}

function drivetrain(): DrawnShape[] {
  // The parts form one line of drive: the crankshaft ends at x = 1.26 and the gearbox shaft starts
  // at 1.24, both at height 0.78, and the propeller shaft takes over at (2, 0.76). Changing the
  // arguments of busEngine breaks this line unless the gearbox follows. The tank hangs from the
  // lower flange at 0.7.
  return [
    drawnRect(0.18, 0.7, 0.25, 1.42, "al_6061", "radiador"),
    drawnRect(0.31, 0.9, 0.34, 1.36, "polycarbonate", "ventoinha"),
    rod("eixo da ventoinha", 0.02, [0.34, 1.13, 0.4, 1.13]),
    ...busEngine(0.4, 0.78),
    ...drawnLoop(path([1.24, 0.56, 1.32, 0.52, 2, 0.6, 2, 0.92, 1.32, 0.96, 1.24, 0.98]), 0.024, "al_6061", "câmbio"),
    drawnCircle(1.5, 0.74, 0.12, "steel_mild", "engrenagem"),
    drawnCircle(1.8, 0.76, 0.1, "steel_mild", "engrenagem"),
    rod("eixo do câmbio", 0.03, [1.24, 0.78, 2, 0.76]),
    ...drawnPolyline(path([2, 0.76, 5.3, 0.66, 8.504, 0.58]), 0.05, "steel_mild", "cardã"),
    rod("mancal do cardã", 0.03, [5.3, 0.66, 5.3, 0.7]),
    ...rectFrame(9.6, 0.38, 10.8, 0.7, 0.016, "steel_mild", "tanque"),
    drawnRect(9.61, 0.39, 10.79, 0.63, "diesel", "diesel"),
  ];
}

function body(): DrawnShape[] {
  const front = catmullRom(path([1.24, 2.53, 1.21, 2.78, 1.26, 2.99, 1.42, 3.1, 1.7, 3.11]), 4);
  // Starts at the same height of 3.11 at which the front curve ends, so the straight stretch
  // between the two becomes a level roof.
  const rear = catmullRom(path([11.84, 3.11, 12.07, 3.07, 12.09, 2.9]), 4);
  // The emergency door's window lies on the same line as the steel rear wall and comes after it in
  // the list. The windscreen, bonnet and firewall meet near (1.18, 1.765).
  return [
    ...drawnPolyline([...front, ...rear, [12.09, 0.64]], PANEL, "steel_mild", "carroceria"),
    ...curvedPanel("capô", 5, [1.18, 1.765, 0.85, 1.715, 0.45, 1.63, 0.19, 1.54, 0.1, 1.43], "fiberglass"),
    ...panel("grade", [0.1, 1.43, 0.08, 1.05, 0.1, 0.7], "fiberglass"),
    ...panel("para-brisa", [1.175, 1.77, 1.24, 2.54], "glass"),
    ...panel("janela da porta de emergência", [12.09, 1.95, 12.09, 2.72], "glass"),
    ...panel("assoalho", [1.32, 1.07, 12.09, 1.07]),
    ...panel("parede corta-fogo", [1.18, 1.765, 1.29, 1.5, 1.32, 1.07]),
    drawnRect(0, 0.46, 0.1, 0.76, "steel_mild", "para-choque dianteiro"),
    drawnRect(12.09, 0.46, 12.19, 0.76, "steel_mild", "para-choque traseiro"),
    drawnRect(0.04, 1.12, 0.1, 1.3, "polycarbonate", "farol"),
    drawnRect(1.14, 2.8, 1.21, 2.92, "polycarbonate", "luz de advertência"),
    drawnRect(12.09, 2.8, 12.16, 2.92, "polycarbonate", "luz de advertência"),
    drawnRect(12.09, 1.3, 12.14, 1.46, "polycarbonate", "lanterna"),
    ...Array.from({ length: 14 }, (_, k) => {
      // The arches run from 2 to 11.75, all under the level part of the roof between 1.7 and
      // 11.84. Further ones would meet the curve at the rear.
      const x = 2 + 0.75 * k;
      return drawnRect(x, 3.05, x + 0.04, 3.11, "steel_mild", "arco do teto");
    }),
  ];
}

function driversPlace(): DrawnShape[] {
  // The seat's load passes from the pan at 1.345 through the crossed rods to the pedestal and the
  // floor, with small overlaps at the joints. The steering column starts inside the dashboard,
  // which holds it.
  return [
    drawnShape([1.19, 1.765, 1.4, 1.81, 1.48, 1.76, 1.47, 1.67, 1.4, 1.6, 1.25, 1.6], "foam_pu", "painel"),
    rod("suporte do painel", 0.014, [1.3, 1.42, 1.38, 1.61]),
    ...largeSteeringWheel([1.503, 1.925], 150, 0.25, [1.42, 1.77], [0.16, 0.08]),
    rod("braço do pedal", 0.012, [1.3, 1.38, 1.38, 1.25]),
    rod("pedal", 0.014, [1.38, 1.26, 1.41, 1.18]),
    fittedSeatCushion(DRIVER, 1.84, 2.27, 0.1, 0.012, 1.35),
    ...panel("bacia do banco", [1.84, 1.345, 2.27, 1.345]),
    drawnRect(1.96, 1.075, 2.2, 1.15, "steel_mild", "base do pedestal"),
    ...crossedRods(1.99, 1.14, 2.17, 1.34, 0.016, "steel_mild", "tesoura da suspensão do banco"),
    ...fittedBackrest(DRIVER, { ancora: [2.25, 1.35] }),
    drawnRect(2.66, 1.28, 2.74, 2.06, "foam_pu", "divisória"),
    drawnRect(2.69, 1.075, 2.71, 2.03, "steel_mild", "armação da divisória"),
  ];
}

function passengerSeats(): DrawnShape[] {
  // Eleven plain benches at a pitch of 0.74, the last at 11.54. With the fitted bench ahead of
  // them they make the twelve rows named in the description.
  const benches = Array.from({ length: 11 }, (_, k) => busBenchSeat(4.14 + 0.74 * k));
  // The first row is the one with an occupant, so its cushion and backrest are fitted to
  // PASSENGER. Its headrest is switched off.
  return [
    fittedSeatCushion(PASSENGER, 2.98, 3.52, 0.09, 0.012, 1.38),
    ...panel("bacia do banco", [2.98, 1.37, 3.55, 1.37]),
    ...fittedBackrest(PASSENGER, { apoioDeCabeca: false, ancora: [3.53, 1.37] }),
    rod("perna do banco", 0.014, [3.1, 1.37, 3.1, FLOOR]),
    rod("perna do banco", 0.014, [3.48, 1.37, 3.48, FLOOR]),
    ...benches.flat(),
  ];
}

function springs(): DrawnShape[] {
  // Two straight rods make one spring, with its ends on the rail flange at 0.7 and its lowest
  // point 7 cm above the front hub or 8 cm above the rear one. The clamps bridge that gap and join
  // the axles to the springs.
  return [
    rod("feixe de molas dianteiro", 0.025, [1.13, 0.7, 1.75, 0.597]),
    rod("feixe de molas dianteiro", 0.025, [1.75, 0.597, 2.37, 0.7]),
    rod("grampo da mola", 0.03, [...FRONT_HUB, 1.75, 0.597]),
    rod("feixe de molas traseiro", 0.03, [7.964, 0.7, 8.684, 0.607]),
    rod("feixe de molas traseiro", 0.03, [8.684, 0.607, 9.404, 0.7]),
    rod("grampo da mola", 0.035, [...REAR_HUB, 8.684, 0.607]),
    drawnCircle(...REAR_HUB, 0.13, "cast_iron", "diferencial"),
  ];
}

/**
 * PASSENGER has to stay in the crew list for as long as passengerSeats() fits a bench to that
 * seat. The length of 12.19 is the rear edge of the back bumper, as the front one starts at 0.
 */
export const BUS_SCHOOL: DrawnTarget = {
  id: "bus_school",
  name: "School bus",
  description:
    "A conventional school bus with a short bonnet, cut through the driver's seat. It is 12.2 m long and 3.1 m tall. The 6.7 L straight-six diesel stands ahead of the driver, twelve rows of high-backed padded benches follow him, and the 227 L tank hangs behind the rear axle. The panels are drawn 20 mm thick against the real 1 to 2 mm, so the shell is stiffer here.",
  kind: "trucks",
  facts: { year: 2015, origin: "United States", lengthM: 12.19, massKg: 11500, fuel: "diesel", topSpeedKmh: 105 },
  formas: [
    ...chassis(),
    ...drivetrain(),
    ...body(),
    ...driversPlace(),
    ...passengerSeats(),
    ...wheelShapes(FRONT_HUB[0], 0.527, 0.29, { aro: "steel_mild", raios: 8 }),
    ...wheelShapes(REAR_HUB[0], 0.527, 0.29, { aro: "steel_mild", raios: 8 }),
    ...springs(),
  ],
  tripulacao: [DRIVER, PASSENGER],
  mira: [1.2, 2.17],
};
