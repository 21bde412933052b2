// The formula single-seater, cut down its centre line. Fibreglass stands for its carbon fibre.
import { direction } from "../../../scene/geometry";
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
import { fittedSeatCushion, seatBack } from "../fittedSeats";
import { panelMaker, rod } from "./parts";

/**
 * Draws a racing car in side section, in metres, from the front wing at x = 0 to the rear end
 * plate at 5.6. Small helpers turn a chord, a seat or an engine position into shapes, and
 * argument-free builders combine them with fixed coordinates for each region of the car. The
 * regions are not computed from one another; they join because their end points agree, so a shared
 * point has to be changed on both sides. The exported target lists bodywork and machinery first,
 * then the wheels, and the suspension last so that its arms lie over them.
 */
const { panel, curvedPanel } = panelMaker(0.012, "fiberglass");
const WING = 0.014;

const DRIVER: DrawnCrewSeat = { postura: "reclined", assento: [2.42, 0.19], reclina: 15 };
/**
 * Used for the wheel positions and for the suspension rods that start at a hub. The height of 0.36
 * is also the wheel radius, so the tyres touch y = 0.
 */
const FRONT_HUB: Point = [1.22, 0.36];
const REAR_HUB: Point = [4.82, 0.36];

/** As thick as told at both ends, thickest three eighths along. */
function wingElement(start: Point, end: Point, thickness: number, material: string, label: string): DrawnShape {
  // A unit vector along the chord. Turned a quarter, it becomes (-uy, ux), the direction in which
  // the thickness is laid off below.
  const [ux, uy] = direction(start, end);
  const edge = (side: number) =>
    Array.from({ length: 9 }, (_, k): Point => {
      const s = k / 8;
      // The curve is zero at both ends, so Math.max holds it at the given thickness there. With
      // 0.014 it peaks at k = 3, where 3.96 * 0.612 * 0.625 is about 1.52 and the element is 0.021
      // thick. The sign is applied after the maximum; inside it, the negative side would lose its
      // curve.
      const half = (side * Math.max(thickness, 3.96 * thickness * Math.sqrt(s) * (1 - s))) / 2;
      return [start[0] + s * (end[0] - start[0]) - uy * half, start[1] + s * (end[1] - start[1]) + ux * half];
    });
  // The second edge is reversed so that the outline goes out along one side and returns along the
  // other; otherwise it would cross itself.
  return drawnShape([...edge(1), ...edge(-1).reverse()], material, label);
}

function racingSeatShell(
  seat: DrawnCrewSeat,
  backAngleDeg: number,
  length: number,
  thickness: number,
  gap: number,
): DrawnShape {
  const { reach, deg, at } = seatBack(seat, length, 0.02, backAngleDeg);
  // The rectangle is placed by its centre, hence the two halves. For the cockpit's shell, 0.05
  // thick with a gap of 0.012, the centre lies 0.037 beyond the reach of the back and 0.31 along
  // it, which leaves exactly the gap in front.
  const middle = at(reach + gap + thickness / 2, length / 2);
  return drawnRotatedRect(...middle, length, thickness, deg, "foam_pu", "concha do banco");
}

/** One bank of the V6, with the turbocharger before and behind it. */
function formulaEngine(x0: number): DrawnShape[] {
  const x1 = x0 + 0.48;
  const crank = 0.16;
  // Each lift moves a piston and the upper end of its connecting rod together, while the lower end
  // stays on the crank line. The bore is 0.001 wider than the piston on either side and is cut out
  // of the liner, so liner, bore and piston must keep this order. At the highest lift the piston
  // top is at 0.37, below the deck at 0.4.
  const cylinders = [0.05, 0, 0.05].flatMap((lift, k) => {
    const x = x0 + 0.1 + 0.14 * k;
    return [
      drawnRect(x - 0.042, 0.23, x + 0.042, 0.4, "cast_iron", "camisa"),
      drawnRect(x - 0.04, 0.23, x + 0.04, 0.4, null, "cilindro"),
      drawnRect(x - 0.039, 0.27 + lift, x + 0.039, 0.32 + lift, "al_6061", "pistão"),
      rod("biela", 0.009, [x, 0.29 + lift, x, crank], "titanium"),
    ];
  });
  // The block comes before the cylinders, since its rectangle would otherwise cover them. Nearly
  // everything moves with x0, but the exhaust ends at a fixed x of 5.3, so shifting the engine
  // stretches or shortens the pipe.
  return [
    drawnRect(x0, 0.1, x1, 0.4, "al_6061", "bloco"),
    drawnRect(x0, 0.4, x1, 0.5, "al_6061", "cabeçote"),
    drawnRect(x0 + 0.02, 0.11, x1 - 0.02, 0.21, null, "cárter (ar)"),
    rod("virabrequim", 0.018, [x0 + 0.03, crank, x1 - 0.03, crank]),
    ...cylinders,
    rod("comando", 0.012, [x0 + 0.03, 0.46, x1 - 0.03, 0.46]),
    ...panel("plenum", [x0 + 0.03, 0.5, x0 + 0.05, 0.6, x1 - 0.05, 0.6, x1 - 0.03, 0.5], "polycarbonate"),
    drawnCircle(x0 - 0.06, 0.32, 0.055, "al_6061", "compressor"),
    drawnCircle(x1 + 0.07, 0.32, 0.05, "steel_304", "turbina"),
    rod("eixo do turbo", 0.01, [x0 - 0.06, 0.32, x1 + 0.07, 0.32], "steel_304"),
    rod("suporte do compressor", 0.012, [x0 - 0.06, 0.32, x0 - 0.06, 0.13], "al_6061"),
    ...drawnPolyline(path([x1 + 0.07, 0.37, x1 + 0.3, 0.42, 5.3, 0.42]), 0.03, "steel_304", "escapamento"),
  ];
}

function frontWingAndNose(): DrawnShape[] {
  const wing = (x0: number, y0: number, x1: number, y1: number, label: string) =>
    wingElement([x0, y0], [x1, y1], WING, "fiberglass", `asa dianteira: ${label}`);
  // Every flap starts ahead of the trailing edge of the element before it and above it: the first
  // begins at x = 0.3 while the main plane runs to 0.36.
  return [
    wing(0.02, 0.085, 0.36, 0.075, "plano principal"),
    wing(0.3, 0.115, 0.5, 0.15, "flape"),
    wing(0.44, 0.17, 0.6, 0.22, "flape"),
    wing(0.55, 0.235, 0.68, 0.29, "flape"),
    ...drawnLoop(
      path([0.05, 0.06, 0.1, 0.2, 0.4, 0.25, 0.66, 0.31, 0.69, 0.28, 0.6, 0.21, 0.5, 0.14, 0.36, 0.07]),
      WING,
      "fiberglass",
      "placa lateral da asa",
    ),
    ...curvedPanel("bico", 6, [0.12, 0.12, 0.3, 0.25, 0.7, 0.4, 1.1, 0.5, 1.42, 0.56]),
    ...curvedPanel("bico", 6, [0.12, 0.12, 0.4, 0.14, 0.8, 0.22, 1.1, 0.27, 1.42, 0.27]),
    ...panel("pilar da asa", [0.26, 0.08, 0.28, 0.13]),
  ];
}

function rearBodywork(): DrawnShape[] {
  return [
    ...curvedPanel("tampa do motor", 6, [3.32, 0.95, 3.7, 0.88, 4.2, 0.76, 4.7, 0.62, 5.05, 0.48, 5.05, 0.36]),
    ...panel("assoalho", [1.42, 0.045, 4.4, 0.045]),
    drawnRect(1.8, 0.022, 4.2, 0.04, "wood_oak", "prancha"),
    ...curvedPanel("difusor", 6, [4.4, 0.045, 4.8, 0.1, 5.12, 0.22, 5.3, 0.3]),
    ...panel("suporte do assoalho", [4, 0.045, 4, 0.11]),
    ...panel("suporte do difusor", [5, 0.165, 5, 0.19]),
    wingElement([5.12, 0.47], [5.4, 0.45], WING, "fiberglass", "asa de viga"),
    ...panel("suporte da asa de viga", [5.2, 0.46, 5.2, 0.3]),
    wingElement([5.04, 0.8], [5.38, 0.78], WING, "fiberglass", "asa traseira: plano principal"),
    wingElement([5.32, 0.785], [5.585, 0.915], WING, "fiberglass", "asa traseira: flape"),
    ...panel("suporte do flape", [5.34, 0.775, 5.34, 0.8]),
    ...panel("suporte do flape", [5.5, 0.58, 5.5, 0.87]),
    ...drawnPolyline(path([5.17, 0.3, 5.17, 0.79]), 0.02, "titanium", "pilar da asa"),
    ...drawnLoop(
      path([5.04, 0.62, 5.04, 0.84, 5.14, 0.9, 5.35, 0.943, 5.6, 0.943, 5.6, 0.62, 5.45, 0.55, 5.14, 0.55]),
      WING,
      "fiberglass",
      "placa lateral da asa",
    ),
  ];
}

/**
 * The front wall and the top meet the ends of the two nose curves near x = 1.42, at 0.27 and 0.56.
 * Between the top's end at 2.08 and the roll hoop at 3.19 nothing is drawn, which is the cockpit
 * opening.
 */
function survivalCell(): DrawnShape[] {
  return [
    ...panel("célula: fundo", [1.4, 0.05, 3.58, 0.05]),
    ...panel("célula: parede da frente", [1.4, 0.05, 1.4, 0.27]),
    ...curvedPanel("célula: topo", 4, [1.42, 0.56, 1.75, 0.6, 2.08, 0.62]),
    ...panel("painel", [2.06, 0.62, 2.02, 0.56]),
    ...panel("santo antônio", [3.19, 0.49, 3.2, 0.72, 3.24, 0.9, 3.32, 0.944]),
    ...panel("célula: parede de trás", [3.58, 0.05, 3.58, 0.6]),
    ...panel("célula: tampa do tanque", [3.19, 0.5, 3.58, 0.587]),
  ];
}

/**
 * The bag's front edge slopes back with the driver's shell. The petrol stops at 0.38 although the
 * bag rises to 0.57, so the tank is part full, and its edges stay a few millimetres inside the
 * rubber.
 */
function fuelBag(): DrawnShape[] {
  return [
    ...drawnLoop(path([2.86, 0.07, 3.56, 0.07, 3.56, 0.57, 3.2, 0.49, 3.08, 0.42]), 0.012, "rubber", "tanque flexível"),
    drawnShape([2.88, 0.08, 3.548, 0.08, 3.548, 0.38, 3.064, 0.38], "gasoline", "gasolina"),
  ];
}

/**
 * The bolts span the 0.1 between the cell's rear wall at 3.58 and the engine's front at 3.68. The
 * engine ends at 4.16; the gearbox line starts at 4.166, half its wall thickness further on, so
 * the two faces touch.
 */
function powerUnit(): DrawnShape[] {
  return [
    rod("parafuso do motor", 0.016, [3.58, 0.14, 3.68, 0.14], "titanium"),
    rod("parafuso do motor", 0.016, [3.58, 0.48, 3.68, 0.48], "titanium"),
    ...formulaEngine(3.68),
    ...drawnLoop(path([4.166, 0.12, 5.05, 0.18, 5.05, 0.35, 4.166, 0.36]), 0.012, "fiberglass", "câmbio"),
    rod("eixo do câmbio", 0.012, [4.16, 0.25, 5.05, 0.25]),
    rod("eixo do câmbio", 0.012, [4.16, 0.175, 4.76, 0.195]),
    ...[4.38, 4.55, 4.72].map((x) => drawnCircle(x, 0.25, 0.055, "steel_mild", "engrenagem")),
    drawnShape([5.05, 0.2, 5.42, 0.27, 5.42, 0.33, 5.05, 0.34], "fiberglass", "estrutura de impacto traseira"),
    drawnRect(5.42, 0.26, 5.45, 0.34, "polycarbonate", "luz de chuva"),
  ];
}

function cockpit(): DrawnShape[] {
  // Smoothed from five points. The first is the top of the pillar, and the last lands on the roll
  // hoop, so the halo is held at both ends.
  const halo = catmullRom(path([2.16, 0.77, 2.5, 0.79, 2.85, 0.8, 3.08, 0.77, 3.2, 0.68]), 6);
  return [
    rod("braço do pedal", 0.01, [1.6, 0.05, 1.62, 0.3], "titanium"),
    rod("pedal", 0.012, [1.615, 0.29, 1.65, 0.4], "titanium"),
    rod("coluna de direção", 0.012, [1.8, 0.595, 2.12, 0.575]),
    drawnRotatedRect(2.12, 0.575, 0.15, 0.05, 95, "fiberglass", "volante"),
    fittedSeatCushion(DRIVER, 1.7, 2.5, 0.03, 0.01, 0.054),
    racingSeatShell(DRIVER, 55, 0.62, 0.05, 0.012),
    ...panel("pé da concha", [2.75, 0.05, 2.75, 0.23]),
    rod("halo: pilar", 0.022, [2.06, 0.62, 2.16, 0.77], "titanium"),
    ...drawnPolyline(halo, 0.04, "titanium", "halo"),
  ];
}

/**
 * Spreading a hub fills the first two of a rod's four coordinates. The upper arms start 0.1 above
 * the hubs as plain numbers and do not follow if a hub is moved.
 */
function suspension(): DrawnShape[] {
  return [
    rod("braço inferior", 0.014, [...FRONT_HUB, 1.42, 0.27]),
    rod("braço superior", 0.014, [1.22, 0.46, 1.42, 0.52]),
    rod("push-rod", 0.012, [...FRONT_HUB, 1.45, 0.56], "titanium"),
    rod("braço inferior", 0.014, [...REAR_HUB, 4.4, 0.1]),
    rod("braço superior", 0.014, [4.82, 0.46, 4.55, 0.4]),
    rod("pull-rod", 0.012, [4.82, 0.46, 4.6, 0.14], "titanium"),
  ];
}

export const CAR_FORMULA: DrawnTarget = {
  id: "car_formula",
  name: "Formula single-seater",
  description:
    "A ground-effect racing car, cut down its centre line. It is 5.6 m long on a 3.6 m wheelbase and less than a metre tall. The driver lies almost flat under the titanium halo, with a rubber fuel bag at his back and the 1.6 L turbo V6 behind it. The carbon-fibre cell and wings are drawn in fibreglass and thicker than the real ones, so the car is stiffer here.",
  kind: "cars",
  facts: { year: 2022, origin: "Italy", lengthM: 5.6, massKg: 798, fuel: "petrol", topSpeedKmh: 340 },
  formas: [
    ...frontWingAndNose(),
    ...rearBodywork(),
    ...survivalCell(),
    ...fuelBag(),
    ...powerUnit(),
    ...cockpit(),
    ...wheelShapes(FRONT_HUB[0], 0.36, 0.2286, { raios: 10 }),
    ...wheelShapes(REAR_HUB[0], 0.36, 0.2286, { raios: 10 }),
    ...suspension(),
  ],
  tripulacao: [DRIVER],
  mira: [2.09, 0.67],
};
