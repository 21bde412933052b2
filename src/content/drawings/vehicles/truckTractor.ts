// The two-axle tractor unit of a semi-truck, cut through the driver's seat.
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
  drawnShape,
  path,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { crossedRods, largeSteeringWheel, panelMaker, rod, type StraightSix, straightSix, tankFilling } from "./parts";

/**
 * Lines are drawn with half their thickness on either side, so what rests on a panel must allow
 * for 8 mm.
 */
const PANEL = 0.016;
/**
 * Both makers carry this thickness and mild steel with them; a last argument replaces the
 * material, as for the windscreen.
 */
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");

/**
 * The seat cushion, the backrest and the crew list share this one seat. The seat pan, scissors and
 * base have fixed coordinates of their own and must be moved by hand with it.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [1.3, 1.85], reclina: 6 };
const FRONT_HUB: Point = [1.18, 0.506];
const REAR_HUB: Point = [4.93, 0.506];
/**
 * Centre line of the floor panel, set half a thickness down so that its upper face lies at 1.45.
 */
const CAB_FLOOR = 1.45 - PANEL / 2;

/**
 * Measured from the front of the engine and from the crankshaft's height, not from the ground. The
 * oil fits inside the pan: the pan's floor line is at -0.38 with a 0.02 wall, so the inner face is
 * at -0.37, where the oil begins.
 */
const TRUCK_SIX: StraightSix = {
  length: 1.08,
  pan: { gauge: 0.02, run: [0.08, -0.12, 0.1, -0.38, 0.96, -0.38, 0.98, -0.12], oil: [0.11, -0.37, 0.95, -0.28] },
  levels: [-0.14, 0.09, 0.5, 0.66, 0.72],
  wall: 0.03,
  crankshaft: { r: 0.04, from: -0.08, to: 1.1 },
  cylinders: [0.14, 0.16, 0.13],
  pistons: [0.126, 0.1, 0.13, 0.22],
  rods: [0.016, 0.03, 0.1],
};

/**
 * The lower ends of the mounts stay at 0.71 whatever `yCrank` is, because they rest on the frame's
 * lower flange at 0.7. Along the length they do move with `x0`.
 */
function truckEngine(x0: number, yCrank: number): DrawnShape[] {
  return [
    ...straightSix(TRUCK_SIX, x0, yCrank),
    rod("coxim", 0.02, [x0 + 0.06, yCrank - 0.05, x0 - 0.02, 0.71], "rubber"),
    rod("coxim", 0.02, [x0 + 1.02, yCrank - 0.05, x0 + 1.12, 0.71], "rubber"),
  ];
}

function chassis(): DrawnShape[] {
  // Ten cross members from 0.24 to 5.19 tie the two flanges together. The spacing would put the
  // next at 5.74, past the end of the frame, so the closing one at 5.66 is drawn separately.
  const members = Array.from({ length: 10 }, (_, k) => {
    const x = 0.24 + 0.55 * k;
    return drawnRect(x, 0.7, x + 0.05, 0.97, "steel_mild", "travessa");
  });
  return [
    ...panel("longarina (aba de baixo)", [0.18, 0.7, 5.71, 0.7]),
    ...panel("longarina (aba de cima)", [0.18, 0.97, 5.71, 0.97]),
    drawnRect(0.18, 0.42, 0.24, 0.97, "steel_mild", "suporte do para-choque"),
    ...members,
    drawnRect(5.66, 0.7, 5.71, 0.97, "steel_mild", "travessa"),
  ];
}

function drivetrain(): DrawnShape[] {
  // The parts follow one another from front to back and share their joints: the fan shaft ends at
  // 1.36, where the engine starts, and the engine is 1.08 long, so the gearbox begins at 2.44.
  // Moving the engine means moving these neighbours too.
  return [
    drawnRect(0.56, 0.62, 0.63, 1.38, "al_6061", "radiador"),
    ...panel("defletor do radiador", [0.63, 1.37, 1.2, 1.31], "polycarbonate"),
    ...panel("defletor do radiador", [0.63, 0.63, 1.2, 0.73], "polycarbonate"),
    drawnRect(1.2, 0.74, 1.24, 1.3, "polycarbonate", "ventoinha"),
    rod("eixo da ventoinha", 0.025, [1.24, 1.02, 1.36, 1.02]),
    ...truckEngine(1.36, 0.66),
    ...drawnLoop(
      path([2.44, 0.36, 2.62, 0.38, 3.32, 0.44, 3.32, 0.88, 2.62, 0.95, 2.44, 0.98]),
      0.024,
      "al_6061",
      "câmbio",
    ),
    drawnCircle(2.78, 0.66, 0.15, "steel_mild", "embreagem"),
    drawnCircle(3.05, 0.6, 0.11, "steel_mild", "engrenagem"),
    drawnCircle(3.05, 0.82, 0.07, "steel_mild", "engrenagem"),
    rod("eixo do câmbio", 0.035, [2.44, 0.66, 3.32, 0.62]),
    ...drawnPolyline(path([3.32, 0.62, 4.77, 0.54]), 0.06, "steel_mild", "cardã"),
  ];
}

function fifthWheel(): DrawnShape[] {
  // The throat has no material and empties what was drawn before it, so it must come after the
  // casting. It reaches a little beyond the top (1.151 against 1.15) and the rear edge, so that no
  // thin skin is left there, while 2 cm of metal remain below it.
  return [
    drawnRect(3.88, 0.97, 4.98, 1.01, "steel_mild", "placa de montagem"),
    drawnShape([4.26, 1.01, 4.6, 1.01, 4.52, 1.07, 4.34, 1.07], "steel_mild", "mancal da quinta roda"),
    drawnShape([4, 1.06, 4.89, 1.06, 4.89, 1.15, 4.05, 1.15, 3.97, 1.1], "steel_cast", "quinta roda"),
    drawnRect(4.4, 1.08, 4.91, 1.151, null, "garganta do pino-rei"),
  ];
}

function fuelTank(): DrawnShape[] {
  // The smoothed line is open at the top. Repeating its first point closes the tank with a
  // straight lid, and the 0.009 given to the filling is half the wall, which keeps the diesel off
  // the wall's own thickness.
  const wall = catmullRom(path([3.36, 0.93, 3.36, 0.47, 3.42, 0.4, 4.24, 0.4, 4.3, 0.47, 4.3, 0.93]), 3);
  return [
    ...drawnPolyline([...wall, wall[0]], 0.018, "steel_mild", "tanque"),
    tankFilling(wall, 0.009, 0.8, "diesel", "diesel"),
    rod("cinta do tanque", 0.018, [3.55, 0.94, 3.55, 0.97]),
    rod("cinta do tanque", 0.018, [4.1, 0.94, 4.1, 0.97]),
  ];
}

function cab(): DrawnShape[] {
  // Just the roof curve is smoothed. The two points of the rear wall are added afterwards, so the
  // wall stays straight down to the floor. The cab then rests on the frame through the pivot in
  // front and the air spring behind, both reaching up to the floor panel.
  const roof = catmullRom(
    path([0.29, 2.94, 0.31, 3.17, 0.42, 3.39, 0.72, 3.56, 1.25, 3.7, 1.85, 3.77, 2.15, 3.772]),
    4,
  );
  return [
    ...drawnPolyline([...roof, [2.27, 3.7], [2.27, CAB_FLOOR]], PANEL, "steel_mild", "cabine"),
    ...curvedPanel("frente da cabine", 4, [0.14, 2.04, 0.09, 1.7, 0.06, 1.3, 0.05, 0.97]),
    ...panel("para-brisa", [0.14, 2.04, 0.29, 2.945], "glass"),
    ...panel("piso da cabine", [0.45, CAB_FLOOR, 2.27, CAB_FLOOR]),
    ...panel("parede dianteira", [0.45, CAB_FLOOR, 0.38, 1.62, 0.12, 1.88]),
    ...panel("degrau da cabine", [0.06, 1.12, 0.38, 1.12, 0.46, 1.44]),
    ...panel("console de teto", [0.3, 3.07, 0.95, 3.07, 1.02, 3.64], "polycarbonate"),
    rod("pivô da cabine", 0.025, [0.55, 1.44, 0.62, 0.97]),
    rod("mola a ar da cabine", 0.035, [2.17, 1.44, 2.17, 1.02], "rubber"),
    drawnRect(2.09, 0.97, 2.25, 1.02, "steel_mild", "suporte da cabine"),
    ...panel("para-choque", [0.2, 0.38, 0.02, 0.38, 0, 0.62, 0.02, 0.97, 0.2, 0.97], "polycarbonate"),
    drawnRect(0.06, 0.46, 0.22, 0.58, "steel_mild", "barra de proteção"),
    drawnShape([0.008, 0.68, 0.07, 0.68, 0.08, 0.86, 0.018, 0.86], "polycarbonate", "farol"),
  ];
}

function interior(): DrawnShape[] {
  // The seat stands in a stack: base on the floor, crossed rods from 1.51 to 1.71, pan at 1.715
  // and cushion above. The bunk is stacked likewise, with its mattress at 2.03 on a base panel
  // centred at 2.02.
  return [
    drawnShape([0.14, 2.04, 0.4, 2.1, 0.58, 2.06, 0.62, 1.97, 0.45, 1.88, 0.115, 1.87], "foam_pu", "painel"),
    ...largeSteeringWheel([0.73, 2.27], 155, 0.235, [0.55, 2.02], [0.16, 0.08]),
    rod("braço do pedal", 0.01, [0.37, 1.63, 0.54, 1.58]),
    rod("pedal", 0.014, [0.54, 1.59, 0.59, 1.52]),
    fittedSeatCushion(DRIVER, 1.02, 1.46, 0.1, 0.012, 1.72),
    ...panel("bacia do banco", [1.02, 1.715, 1.46, 1.715]),
    drawnRect(1.12, 1.445, 1.38, 1.52, "steel_mild", "base do banco"),
    ...crossedRods(1.15, 1.51, 1.35, 1.71, 0.016, "steel_mild", "tesoura do banco"),
    ...fittedBackrest(DRIVER, { ancora: [1.44, 1.72] }),
    drawnRect(1.66, 2.03, 2.265, 2.17, "foam_pu", "colchão"),
    ...panel("estrado da cama", [1.66, 2.02, 2.27, 2.02]),
    ...panel("frente do gaveteiro", [1.7, 2.02, 1.7, 1.445]),
    ...panel("prateleira do gaveteiro", [1.7, 1.73, 2.27, 1.73]),
  ];
}

function suspension(): DrawnShape[] {
  // The front spring is symmetrical, 0.65 either side of the hub, and its clamp drops 0.07 to the
  // axle. The rear arm passes through the hub to 5.33, the middle of the air bag under the frame.
  return [
    rod("feixe de molas dianteiro", 0.025, [0.53, 0.7, 1.18, 0.576]),
    rod("feixe de molas dianteiro", 0.025, [1.18, 0.576, 1.83, 0.7]),
    rod("grampo da mola", 0.03, [...FRONT_HUB, 1.18, 0.576]),
    rod("braço da suspensão", 0.03, [4.08, 0.7, ...REAR_HUB]),
    rod("braço da suspensão", 0.03, [...REAR_HUB, 5.33, 0.56]),
    drawnRect(5.21, 0.56, 5.45, 0.71, "rubber", "bolsa de ar"),
    drawnCircle(...REAR_HUB, 0.14, "cast_iron", "diferencial"),
  ];
}

/**
 * Later shapes lie over earlier ones, so the order of `formas` matters; the suspension comes last,
 * over the wheels. The wheels repeat the hub height 0.506 as a literal, so it has to be changed
 * here as well as in the hubs.
 */
export const TRUCK_TRACTOR: DrawnTarget = {
  id: "truck_tractor",
  name: "Semi-truck tractor unit",
  description:
    "A European two-axle tractor unit with a high-roof sleeper cab, cut through the driver's seat and shown without its trailer. It is 5.7 m long and 3.8 m tall. The 13 L straight-six diesel stands under the cab, a bunk lies behind the driver, the fifth wheel sits over the rear axle and the diesel tank hangs between the axles. The panels are drawn 16 mm thick against about 1 mm for the real cab skin, so the cab is stiffer than the real one.",
  kind: "trucks",
  facts: { year: 2016, origin: "Sweden", lengthM: 5.71, massKg: 7500, fuel: "diesel", topSpeedKmh: 90 },
  formas: [
    ...chassis(),
    ...drivetrain(),
    ...fifthWheel(),
    ...fuelTank(),
    ...cab(),
    ...interior(),
    ...wheelShapes(FRONT_HUB[0], 0.506, 0.29, { raios: 10 }),
    ...wheelShapes(REAR_HUB[0], 0.506, 0.29, { raios: 10 }),
    ...suspension(),
  ],
  tripulacao: [DRIVER],
  mira: [0.25, 2.6],
};
