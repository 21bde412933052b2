// The double-cab pickup, cut through the driver's seat.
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
  drawnShape,
  path,
  steeringWheelShapes,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { ladderFrame, panelMaker, rectFrame, rod } from "./parts";

/**
 * Also the thickness of the front wheel arch and the rear bumper, which do not go through panel.
 * The description of the pickup states it as 8 mm.
 */
const PANEL = 0.008;
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");
/** Seat pan and dashboard. */
const { panel: thickPanel } = panelMaker(0.01, "steel_mild");

/**
 * The fitted cushion and backrest and the target's crew list share this seat. In cabin() the pan
 * at 0.8 and the anchor at (2.47, 0.81) are set by hand to suit it.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2.42, 0.9], reclina: 12 };
/**
 * As with the rear hub, the height repeats the tyre radius of 0.388 passed to wheelShapes. Change
 * both or the tyre leaves the ground at height 0.
 */
const FRONT_HUB: Point = [1, 0.388];
const REAR_HUB: Point = [4.085, 0.388];
/**
 * The floor panel, the foot of the firewall, the cab's rear wall and the seat legs all end here,
 * so they move together. The rubber cab mounts do not: their 0.565 to 0.575 is written out in
 * body().
 */
const CAB_FLOOR = 0.58;

function pickupLadderFrame(): DrawnShape[] {
  // Lower edge of the rail. With the height of 0.14 the top lies at 0.60 under the engine, 0.56
  // under the cab and 0.76 under the bed. Mounts and supports elsewhere use these heights as plain
  // numbers and have to follow a change here.
  const rail = path([0.16, 0.46, 1.3, 0.46, 1.6, 0.42, 3.3, 0.42, 3.7, 0.62, 5.22, 0.62]);
  // The first and last cross members stand 1 cm inside the ends of the rail, and those at 3.3 and
  // 3.7 mark the bends where it climbs over the rear axle.
  return ladderFrame(rail, 0.14, [0.17, 0.6, 1.05, 1.45, 1.95, 2.45, 2.95, 3.3, 3.7, 4.15, 4.6, 5.21]);
}

function pickupEngine(x0: number): DrawnShape[] {
  const x1 = x0 + 0.5;
  // The outer two pistons stand high and the inner two low, as they move in pairs in a
  // four-cylinder engine. With x0 = 0.62 the centres are 0.705, 0.815, 0.925 and 1.035.
  const cylinders = [0.99, 0.92, 0.92, 0.99].flatMap((top, k) => {
    const x = x0 + 0.085 + 0.11 * k;
    // The piston is 2 mm narrower than the bore on either side. Even k leans the connecting rod
    // forward and odd k backward, and the lower ends all meet the crankshaft's line at 0.73.
    return [
      drawnRect(x - 0.046, 0.79, x + 0.046, 1.02, null, "cilindro"),
      drawnRect(x - 0.044, top - 0.07, x + 0.044, top, "al_6061", "pistão"),
      rod("biela", 0.011, [x, top - 0.05, k % 2 === 0 ? x - 0.02 : x + 0.02, 0.73]),
      drawnCircle(x - 0.02, 1.095, 0.014, "steel_mild", "comando", 16),
      drawnCircle(x + 0.02, 1.095, 0.014, "steel_mild", "comando", 16),
    ];
  });
  // The cylinders come after the block and the head because they lie inside them. The two rubber
  // mounts start at 0.605, just above the rail's top at 0.60. One reaches the oil pan at 0.62, the
  // other the bell housing.
  return [
    ...panel("cárter", [x0 + 0.04, 0.68, x0 + 0.05, 0.62, x1 - 0.05, 0.62, x1 - 0.04, 0.68]),
    drawnRect(x0 + 0.06, 0.625, x1 - 0.06, 0.655, "oil_hydraulic", "óleo do motor"),
    drawnRect(x0, 0.68, x1, 1.02, "cast_iron", "bloco"),
    drawnRect(x0 + 0.03, 0.69, x1 - 0.03, 0.79, null, "cárter (ar)"),
    drawnRect(x0 - 0.01, 1.02, x1 + 0.01, 1.13, "al_6061", "cabeçote"),
    drawnRect(x0 - 0.01, 1.13, x1 + 0.01, 1.17, "al_6061", "tampa de válvulas"),
    drawnRect(x0 - 0.05, 0.68, x0, 1.12, "al_6061", "tampa da distribuição"),
    rod("virabrequim", 0.018, [x0 + 0.03, 0.73, x1 - 0.03, 0.73]),
    ...cylinders,
    drawnShape([x1, 0.66, x1 + 0.22, 0.7, x1 + 0.22, 0.92, x1, 1], "al_6061", "capa seca"),
    rod("coxim", 0.014, [x0 + 0.08, 0.605, x0 + 0.08, 0.62], "rubber"),
    rod("coxim", 0.014, [x1 + 0.12, 0.605, x1 + 0.12, 0.7], "rubber"),
  ];
}

function body(): DrawnShape[] {
  const lamp = catmullRom(path([0.05, 1.08, 0.13, 1.17, 0.28, 1.19, 0.27, 1.11, 0.13, 1.07]), 3, true);
  // The cab is a closed ring: bonnet, windscreen, roof, rear wall, floor and firewall share their
  // corner points, such as (1.37, 1.33), where three of them meet. The wheel arch has a radius of
  // 0.45, 6.2 cm more than the tyre, and ends on the firewall at (1.48, 0.78).
  return [
    ...curvedPanel(
      "para-choque e grade",
      5,
      [0.14, 1.18, 0.05, 1.1, 0.015, 0.95, 0, 0.8, 0, 0.62, 0.04, 0.48, 0.13, 0.42, 0.36, 0.41],
      "polycarbonate",
    ),
    ...curvedPanel("capô", 6, [0.14, 1.18, 0.6, 1.245, 1, 1.29, 1.37, 1.33]),
    ...panel("para-brisa", [1.37, 1.33, 2, 1.79], "glass"),
    ...curvedPanel("teto", 6, [2, 1.79, 2.4, 1.81, 2.9, 1.815, 3.3, 1.805, 3.47, 1.79]),
    ...panel("parede de trás da cabine", [3.47, 1.79, 3.5, 1.7]),
    ...panel("vidro traseiro da cabine", [3.5, 1.7, 3.525, 1.36], "glass"),
    ...panel("parede de trás da cabine", [3.525, 1.36, 3.53, CAB_FLOOR]),
    ...panel("assoalho da cabine", [1.62, CAB_FLOOR, 3.53, CAB_FLOOR]),
    ...panel("parede corta-fogo", [1.37, 1.33, 1.45, 1.05, 1.48, 0.78, 1.62, CAB_FLOOR]),
    ...[1.75, 2.45, 3.1, 3.45].map((x) => rod("coxim da cabine", 0.012, [x, 0.565, x, 0.575], "rubber")),
    drawnShape(lamp, "polycarbonate", "farol"),
    ...drawnPolyline(
      [[0.55, 0.6], ...arcPoints(...FRONT_HUB, 0.45, 150, 30, 10), [1.48, 0.78]],
      PANEL,
      "steel_mild",
      "caixa de roda dianteira",
    ),
  ];
}

function loadBed(): DrawnShape[] {
  // The bed is open at the top and starts 5 cm behind the cab, so the frame alone joins the two.
  // Its four supports rise from the rail's top at 0.76, which is level from x = 3.7 on.
  return [
    ...panel("caçamba", [3.58, 1.316, 3.58, 0.86, 5.29, 0.86, 5.29, 1.316]),
    ...[3.75, 4.2, 4.65, 5.15].map((x) => rod("apoio da caçamba", 0.01, [x, 0.76, x, 0.86])),
    drawnRect(5.29, 0.98, 5.33, 1.22, "polycarbonate", "lanterna"),
    ...rectFrame(5.2, 0.52, 5.335, 0.67, PANEL, "steel_mild", "para-choque traseiro"),
    rod("suporte do para-choque", 0.012, [5.2, 0.62, 5.32, 0.62]),
  ];
}

function frontEnd(): DrawnShape[] {
  // The steel beam reaches x = 0.17, 1 cm past the start of the rail at 0.16, and this overlap
  // ties the bumper to the frame. The radiator's foot likewise stands on the rail's top at 0.60.
  return [
    drawnRect(0, 0.5, 0.1, 0.64, "foam_pu", "absorvedor"),
    drawnRect(0.1, 0.48, 0.17, 0.66, "steel_mild", "travessa do para-choque"),
    rod("suporte do radiador", 0.01, [0.25, 0.6, 0.25, 0.67]),
    drawnRect(0.23, 0.66, 0.27, 1.1, "al_6061", "radiador"),
    ...pickupEngine(0.62),
  ];
}

function cabin(): DrawnShape[] {
  // The rear seat's base runs on to 3.53 to meet the cab's rear wall, which its backrest also
  // touches. The tank ends at 0.413, under the rail at 0.42, and the diesel lies 6 mm inside the
  // walls and up to 0.38.
  return [
    drawnShape([1.38, 1.325, 1.75, 1.43, 1.86, 1.39, 1.87, 1.27, 1.78, 1.2, 1.41, 1.2], "foam_pu", "painel"),
    ...thickPanel("painel (parte de baixo)", [1.85, 1.25, 1.8, 1.09, 1.64, 1.03, 1.46, 1.02], "polycarbonate"),
    rod("suporte do painel", 0.01, [1.43, 1.12, 1.6, 1.21]),
    rod("suporte do painel", 0.01, [1.46, 0.95, 1.58, 1.03]),
    ...steeringWheelShapes(1.95, 1.33, 115, 0.19, [1.8, 1.32]),
    rod("braço do pedal", 0.008, [1.465, 0.93, 1.62, 0.77]),
    rod("pedal", 0.012, [1.61, 0.78, 1.65, 0.7]),
    fittedSeatCushion(DRIVER, 2.04, 2.48, 0.09, 0.012, 0.8),
    ...thickPanel("bacia do banco", [2.04, 0.8, 2.5, 0.8]),
    rod("trilho do banco", 0.01, [2.1, 0.8, 2.1, CAB_FLOOR]),
    rod("trilho do banco", 0.01, [2.42, 0.8, 2.42, CAB_FLOOR]),
    ...fittedBackrest(DRIVER, { ancora: [2.47, 0.81] }),
    drawnRect(2.98, 0.82, 3.42, 0.95, "foam_pu", "assento traseiro"),
    ...thickPanel("base do banco traseiro", [2.98, 0.82, 3.53, 0.82]),
    rod("pé do banco traseiro", 0.01, [3.04, 0.82, 3.04, CAB_FLOOR]),
    rod("pé do banco traseiro", 0.01, [3.38, 0.82, 3.38, CAB_FLOOR]),
    drawnRect(3.42, 0.93, 3.526, 1.55, "foam_pu", "encosto traseiro"),
    ...rectFrame(2.9, 0.3, 3.55, 0.413, 0.01, "steel_mild", "tanque"),
    drawnRect(2.906, 0.306, 3.544, 0.38, "diesel", "diesel"),
  ];
}

function suspension(): DrawnShape[] {
  // The middle point lies 6.7 cm above the rear hub, so the spring rests on the axle of radius
  // 0.06. It is written as a number and must follow REAR_HUB.
  const spring = catmullRom(path([3.42, 0.5, 3.75, 0.465, 4.085, 0.455, 4.4, 0.47, 4.72, 0.54]), 5);
  // The leaf spring hangs from the rail at both ends: the front bracket meets its lower edge at
  // (3.4, 0.47), on the slope, and the shackle behind meets it at 0.62.
  return [
    rod("bandeja inferior", 0.016, [...FRONT_HUB, 1.32, 0.47]),
    rod("mola e amortecedor", 0.018, [...FRONT_HUB, 1.1, 0.82]),
    drawnCircle(...REAR_HUB, 0.06, "steel_mild", "eixo traseiro"),
    ...drawnPolyline(spring, 0.03, "steel_mild", "feixe de molas"),
    rod("suporte do feixe", 0.015, [3.42, 0.5, 3.4, 0.47]),
    rod("jumelo", 0.015, [4.72, 0.54, 4.74, 0.62]),
    rod("amortecedor traseiro", 0.016, [...REAR_HUB, 3.93, 0.62]),
  ];
}

export const PICKUP_MIDSIZE: DrawnTarget = {
  id: "pickup_midsize",
  name: "Double-cab pickup",
  description:
    "A four-door pickup on a ladder frame, cut through the driver's seat. It is 5.34 m long and 1.82 m tall. The 2.8 L four-cylinder diesel stands lengthwise, the 80 L tank hangs under the frame, and the open bed rides on leaf springs. The panels are drawn 8 mm thick against under 1 mm in the real one, so the shell is stiffer here.",
  kind: "cars",
  facts: { year: 2015, origin: "Japan", lengthM: 5.34, massKg: 2100, fuel: "diesel", topSpeedKmh: 175 },
  formas: [
    ...pickupLadderFrame(),
    ...body(),
    ...loadBed(),
    ...frontEnd(),
    ...cabin(),
    ...wheelShapes(FRONT_HUB[0], 0.388, 0.216, { raios: 6 }),
    ...wheelShapes(REAR_HUB[0], 0.388, 0.216, { raios: 6 }),
    ...suspension(),
  ],
  tripulacao: [DRIVER],
  mira: [1.5, 1.6],
};
