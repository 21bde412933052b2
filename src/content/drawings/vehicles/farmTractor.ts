// The four-wheel-drive farm tractor, cut down the middle.
import type { Point } from "../../../scene/sceneTypes";
import {
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCircle,
  drawnPolyline,
  drawnRect,
  drawnShape,
  path,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { crossedRods, largeSteeringWheel, panelMaker, rod, type StraightSix, straightSix } from "./parts";

/**
 * Builds the side section of a tractor as one flat list of shapes in metres, with x running back
 * from the front weights and y up from the ground. The builder functions take no arguments and
 * share the hubs and driver declared here; beyond that, neighbouring parts meet by matching
 * numbers. Order in the list matters: a later shape goes over an earlier one, and a null material
 * is air that opens the solids before it. The exported target puts the wheels first, then the
 * drive line, the axles and the cab.
 */
const { panel, curvedPanel } = panelMaker(0.016, "steel_mild");

/**
 * The seat point feeds the crew list, the cushion and the backrest. The pan, scissor rods and
 * steering wheel have coordinates of their own, so moving the driver means moving those too.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [3.18, 1.72], reclina: 5 };
/**
 * Both hubs sit at the height of their wheel radius, 0.7125 here and 0.9245 behind, which puts the
 * tyres on y = 0. The radii are repeated as literals where the wheels are made.
 */
const FRONT_HUB: Point = [0.88, 0.7125];
const REAR_HUB: Point = [3.645, 0.9245];

/**
 * Coordinates are offsets from the point given at the call, (1, 1.2), so the length of 0.84 ends
 * the engine at x = 1.84, where the gearbox outline begins. The oil starts 0.01 inside the pan
 * run, half the pan's gauge.
 */
const TRACTOR_SIX: StraightSix = {
  length: 0.84,
  pan: { gauge: 0.02, run: [0.08, -0.12, 0.1, -0.32, 0.72, -0.32, 0.74, -0.12], oil: [0.11, -0.31, 0.71, -0.24] },
  levels: [-0.13, 0.07, 0.42, 0.56, 0.62],
  wall: 0.03,
  crankshaft: { r: 0.035, from: -0.06, to: 0.86 },
  cylinders: [0.11, 0.124, 0.106],
  pistons: [0.102, 0.08, 0.11, 0.19],
  rods: [0.014, 0.02, 0.08],
};

function frontAndDrivetrain(): DrawnShape[] {
  return [
    drawnRect(0, 0.95, 0.36, 1.3, "cast_iron", "pesos dianteiros"),
    drawnRect(0.3, 0.9, 1.1, 1.1, "steel_cast", "chassi dianteiro"),
    ...curvedPanel("capô", 5, [0.4, 1.8, 0.46, 1.88, 0.8, 1.95, 1.5, 2.02, 2.4, 2.065]),
    ...panel("grade", [0.4, 1.8, 0.37, 1.55, 0.36, 1.3], "polycarbonate"),
    drawnShape([0.365, 1.66, 0.42, 1.66, 0.43, 1.78, 0.38, 1.78], "polycarbonate", "farol"),
    drawnRect(0.5, 1.08, 0.58, 1.84, "al_6061", "radiador"),
    rod("suporte do capô", 0.012, [0.54, 1.84, 0.54, 1.95]),
    drawnRect(0.86, 1.3, 0.9, 1.78, "polycarbonate", "ventoinha"),
    rod("eixo da ventoinha", 0.02, [0.9, 1.54, 1, 1.54]),
    ...straightSix(TRACTOR_SIX, 1, 1.2),
    // Closed in front by the flange on the engine.
    ...drawnPolyline(
      path([1.84, 1.08, 1.84, 0.88, 2.1, 0.8, 3.4, 0.8, 3.4, 1.24, 2.1, 1.27, 1.84, 1.62]),
      0.03,
      "cast_iron",
      "câmbio",
    ),
    drawnCircle(2.05, 1.05, 0.17, "steel_mild", "embreagem"),
    drawnCircle(2.45, 1, 0.13, "steel_mild", "engrenagem"),
    drawnCircle(2.75, 1.08, 0.1, "steel_mild", "engrenagem"),
    drawnCircle(3.05, 1, 0.12, "steel_mild", "engrenagem"),
    rod("eixo do câmbio", 0.03, [1.84, 1.2, 3.38, 1.02]),
  ];
}

/**
 * The axle housing goes from the outside in: iron to 0.34, air to 0.27, which leaves a wall of
 * 0.07, then the gear and the shaft. The pinion starts where the gearbox shaft ends, at (3.38,
 * 1.02), and stops 0.206 from the hub, just inside the gear's radius of 0.21.
 */
function axlesAndHitch(): DrawnShape[] {
  return [
    drawnCircle(...REAR_HUB, 0.34, "cast_iron", "carcaça do eixo traseiro", 40),
    drawnCircle(...REAR_HUB, 0.27, null, "carcaça do eixo traseiro (ar)"),
    drawnCircle(...REAR_HUB, 0.21, "steel_mild", "coroa"),
    drawnCircle(...REAR_HUB, 0.07, "steel_mild", "semieixo"),
    rod("pinhão", 0.035, [3.38, 1.02, 3.445, 0.9745]),
    drawnShape([3.825, 0.7, 4.045, 0.74, 4.085, 1.48, 3.945, 1.54, 3.805, 1.2], "cast_iron", "torre do engate"),
    rod("braço de levante", 0.035, [3.975, 1.47, 4.595, 1.4]),
    rod("tirante de levante", 0.022, [4.495, 1.4, 4.445, 0.76]),
    rod("barra inferior", 0.04, [3.945, 0.74, 4.895, 0.78]),
    rod("terceiro ponto", 0.035, [4.065, 1.3, 4.845, 1.26]),
    rod("tomada de força", 0.03, [4.045, 0.95, 4.265, 0.95]),
    drawnCircle(...FRONT_HUB, 0.18, "cast_iron", "diferencial dianteiro"),
    rod("pino de oscilação", 0.05, [0.88, 0.8625, 0.88, 0.92], "steel_cast"),
  ];
}

/**
 * The air rectangle comes before the fittings but after the wheels, because the rear tyre reaches
 * up to 1.849 and into the cab's area. Its edges follow the inner faces of the panels: the roof
 * line at 2.88 is 0.14 thick, so it spans 2.81 to 2.95.
 */
function cab(): DrawnShape[] {
  return [
    drawnRect(2.41, 1.33, 3.85, 2.81, null, "cabine (ar)"),
    ...drawnPolyline(path([2.28, 2.88, 4.07, 2.88]), 0.14, "polycarbonate", "teto"),
    ...panel("para-brisa", [2.4, 1.322, 2.4, 2.06, 2.33, 2.82], "glass"),
    ...panel("vidro de trás", [3.86, 2.82, 3.86, 1.62], "glass"),
    ...panel("parede de trás", [3.86, 1.62, 3.86, 1.322]),
    ...panel("piso da cabine", [2.4, 1.322, 3.86, 1.322]),
    rod("coxim da cabine", 0.03, [2.46, 1.3, 2.46, 1.28], "rubber"),
    rod("coxim da cabine", 0.03, [3.695, 1.3, 3.695, 1.28], "rubber"),
    drawnShape([2.42, 1.33, 2.53, 1.33, 2.56, 1.92, 2.46, 1.97, 2.42, 1.75], "polycarbonate", "console da coluna"),
    ...largeSteeringWheel([2.62, 2.12], 150, 0.2, [2.5, 1.94], [0.14, 0.07]),
    rod("pedal", 0.012, [2.44, 1.36, 2.49, 1.5]),
    fittedSeatCushion(DRIVER, 2.86, 3.32, 0.1, 0.012, 1.57),
    ...panel("bacia do banco", [2.86, 1.565, 3.32, 1.565]),
    drawnRect(2.98, 1.325, 3.24, 1.39, "steel_mild", "base do banco"),
    ...crossedRods(3.01, 1.38, 3.21, 1.56, 0.016, "steel_mild", "tesoura do banco"),
    ...fittedBackrest(DRIVER, { ancora: [3.3, 1.57] }),
  ];
}

export const TRACTOR_FARM: DrawnTarget = {
  id: "tractor_farm",
  name: "Farm tractor",
  description:
    "A mid-size four-wheel-drive tractor, cut down the middle where the driver sits. It is 4.9 m long and 2.95 m tall to the cab roof, on rear wheels of 1.85 m. The 6.8 L straight-six stands under the long bonnet, the cast-iron gearbox and rear axle are the backbone, and the three-point hitch hangs at the back. The panels are drawn 16 mm thick against the real 1 to 2 mm, so that they hold together at this size, which stiffens the shell.",
  kind: "trucks",
  facts: { year: 2015, origin: "Germany", lengthM: 4.93, massKg: 7700, fuel: "diesel", topSpeedKmh: 40 },
  formas: [
    ...wheelShapes(FRONT_HUB[0], 0.7125, 0.356, { aro: "steel_mild", raios: 8 }),
    ...wheelShapes(REAR_HUB[0], 0.9245, 0.483, { aro: "steel_mild", raios: 10 }),
    ...frontAndDrivetrain(),
    ...axlesAndHitch(),
    ...cab(),
  ],
  tripulacao: [DRIVER],
  mira: [2.36, 2.42],
};
