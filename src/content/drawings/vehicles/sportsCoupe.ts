// The rear-engined sports coupé, cut through the driver's seat.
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
import { panelMaker, rectFrame, rod } from "./parts";

/**
 * The description states 8 mm in plain text, so it has to change with this value.
 */
const PANEL = 0.008;
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");

/**
 * Hip point and recline for the foam, the backrest and tripulacao alike. The hip is 0.16 m lower
 * than in the sedan and the back leans 28 degrees instead of 15, which suits the lower roof.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2.28, 0.36], reclina: 28 };
/**
 * Front and rear wheels differ in size, so the hubs sit at different heights. Each height is
 * repeated in its wheelShapes call and must match it.
 */
const FRONT_HUB: Point = [0.993, 0.335];
const REAR_HUB: Point = [3.443, 0.357];

/** The three cylinders of the near bank, seen end-on. */
function coupeFlatSix(): DrawnShape[] {
  // Each cylinder is a 56.5 mm liner circle with a 45.5 mm empty circle laid over it, which leaves
  // an 11 mm wall. Only the middle one (k = 1) gets a piston; the outer two stay open. The water
  // strip ends 72 mm ahead of the centre, so 15.5 mm of block separates it from the liner.
  const cylinders = [3.74, 3.92, 4.1].flatMap((x, k) => [
    drawnCircle(x, 0.44, 0.0565, "cast_iron", "camisa", 28),
    drawnCircle(x, 0.44, 0.0455, null, "cilindro", 28),
    ...(k === 1 ? [drawnCircle(x, 0.44, 0.044, "al_6061", "pistão", 28)] : []),
    drawnRect(x - 0.085, 0.375, x - 0.072, 0.505, "water", "água do motor"),
  ]);
  // The block must come before the cylinders, which are set into it. Short rods bridge the gaps
  // between the larger parts: the turbo's front edge is at 4.33 - 0.065 = 4.265, and the exhaust
  // rod spans 4.25 to 4.28 to tie it to the block.
  return [
    drawnRect(3.6, 0.24, 4.25, 0.62, "al_6061", "bloco"),
    ...cylinders,
    ...drawnPolyline(path([3.63, 0.66, 4.22, 0.66]), 0.06, "polycarbonate", "coletor de admissão"),
    rod("pé do coletor", 0.014, [3.65, 0.62, 3.65, 0.64], "al_6061"),
    rod("pé do coletor", 0.014, [4.2, 0.62, 4.2, 0.64], "al_6061"),
    drawnCircle(4.33, 0.49, 0.065, "steel_mild", "turbo"),
    rod("coletor de escape", 0.02, [4.25, 0.49, 4.28, 0.49]),
    ...rectFrame(4.22, 0.23, 4.4, 0.37, 0.01, "steel_mild", "silencioso"),
    rod("escape", 0.015, [4.33, 0.425, 4.33, 0.375]),
    rod("coxim do motor", 0.014, [3.75, 0.205, 3.75, 0.24], "rubber"),
    rod("coxim do motor", 0.014, [4.15, 0.205, 4.15, 0.24], "rubber"),
  ];
}

/**
 * Neighbouring skins repeat their shared end point, such as [1.5, 0.9] for luggage lid and
 * windscreen, so edit both lists together.
 */
function bodyShell(): DrawnShape[] {
  const lamp = catmullRom(path([0.03, 0.555, 0.06, 0.6, 0.2, 0.648, 0.22, 0.6, 0.1, 0.55]), 3, true);
  // The slats are level while the lid falls away, so each starts about 10 mm below the lid and
  // meets it at its rear end. The 0.03 drop per step follows the lid's slope: the heights are
  // 0.985, 0.955, 0.925 and 0.895.
  const louvres = [3.7, 3.8, 3.9, 4].map((x, k) => {
    const y = 0.985 - 0.03 * k;
    return rod("grelha", 0.006, [x, y, x + 0.04, y], "polycarbonate");
  });
  return [
    ...curvedPanel(
      "para-choque dianteiro",
      5,
      [0.06, 0.6, 0.01, 0.51, 0, 0.42, 0.02, 0.3, 0.07, 0.2, 0.2, 0.155, 0.45, 0.145],
      "polycarbonate",
    ),
    ...curvedPanel("tampa do porta-malas", 6, [0.06, 0.6, 0.3, 0.68, 0.7, 0.77, 1.1, 0.84, 1.5, 0.9], "al_6061"),
    ...panel("para-brisa", [1.5, 0.9, 2.1, 1.235], "glass"),
    ...curvedPanel("teto", 5, [2.1, 1.235, 2.475, 1.298, 2.7, 1.285, 2.92, 1.245]),
    ...panel("vidro traseiro", [2.92, 1.245, 3.52, 1.05], "glass"),
    ...curvedPanel("tampa do motor", 5, [3.52, 1.05, 3.85, 0.95, 4.12, 0.865, 4.3, 0.81, 4.42, 0.77], "al_6061"),
    ...louvres,
    ...curvedPanel(
      "para-choque traseiro",
      5,
      [4.42, 0.77, 4.48, 0.68, 4.519, 0.52, 4.505, 0.36, 4.45, 0.245, 4.3, 0.205],
      "polycarbonate",
    ),
    drawnShape([4.42, 0.63, 4.497, 0.63, 4.48, 0.69, 4.425, 0.76, 4.38, 0.76], "polycarbonate", "lanterna"),
    drawnShape(lamp, "polycarbonate", "farol"),
  ];
}

function structure(): DrawnShape[] {
  // The arc ends at 35 degrees, at about [1.304, 0.553]. The next point is [1.52, 0.553], so the
  // luggage floor runs on level to the firewall.
  const frontArch = arcPoints(...FRONT_HUB, 0.38, 162, 35, 8);
  const rearArch = arcPoints(...REAR_HUB, 0.4, 176, 60, 10);
  // The floor is one unbroken line: along the cabin, up over the rear arch and on to [3.52, 1.05],
  // where the rear window meets the engine lid. It therefore also divides the cabin from the
  // engine.
  return [
    ...drawnPolyline(
      [...path([0.26, 0.668, 0.26, 0.45, 0.62, 0.45]), ...frontArch, [1.52, 0.553]],
      PANEL,
      "steel_mild",
      "porta-malas",
    ),
    rod("longarina dianteira", 0.014, [0.15, 0.33, 1.52, 0.16]),
    drawnRect(0.03, 0.29, 0.07, 0.43, "foam_pu", "absorvedor"),
    drawnRect(0.07, 0.28, 0.13, 0.44, "al_6061", "travessa do para-choque"),
    rod("suporte do porta-malas", 0.012, [0.12, 0.4, 0.27, 0.45]),
    ...panel("parede corta-fogo", [1.5, 0.9, 1.52, 0.75, 1.52, 0.16]),
    ...drawnPolyline(
      [...path([1.52, 0.16, 2.78, 0.16, 2.86, 0.3, 3.04, 0.33]), ...rearArch, ...path([3.56, 0.9, 3.52, 1.05])],
      PANEL,
      "steel_mild",
      "assoalho",
    ),
    rod("quadro traseiro", 0.014, [2.78, 0.16, 3.05, 0.2]),
    rod("quadro traseiro", 0.014, [3.05, 0.2, 4.3, 0.205]),
    drawnRect(4.4, 0.3, 4.47, 0.48, "al_6061", "travessa do para-choque traseiro"),
    rod("suporte da travessa", 0.012, [4.3, 0.205, 4.42, 0.31]),
  ];
}

/**
 * The rear backrest's points are typed to fit the rear arch: [3.07, 0.5] lies 0.4 m from the hub,
 * which is the arch radius. They do not follow if the hub or radius changes.
 */
function cabin(): DrawnShape[] {
  return [
    drawnShape([1.507, 0.888, 1.64, 0.93, 1.74, 0.91, 1.76, 0.84, 1.7, 0.78, 1.52, 0.78], "foam_pu", "painel"),
    rod("suporte do painel", 0.01, [1.52, 0.68, 1.66, 0.79]),
    ...steeringWheelShapes(1.78, 0.82, 108, 0.18, [1.7, 0.87]),
    rod("pedal", 0.01, [1.52, 0.54, 1.575, 0.38]),
    fittedSeatCushion(DRIVER, 1.88, 2.36, 0.07, 0.018, 0.22),
    ...drawnPolyline(path([1.88, 0.22, 2.38, 0.22]), 0.01, "steel_mild", "bacia do banco"),
    rod("trilho do banco", 0.009, [1.95, 0.22, 1.95, 0.16]),
    rod("trilho do banco", 0.009, [2.3, 0.22, 2.3, 0.16]),
    ...fittedBackrest(DRIVER, { ancora: [2.35, 0.23] }),
    drawnRect(2.88, 0.305, 3.05, 0.42, "foam_pu", "assento traseiro"),
    // Its back lies on the wheel arch.
    drawnShape(
      [2.96, 0.4, 3.05, 0.4, 3.07, 0.5, 3.12, 0.6, 3.21, 0.7, 3.31, 0.9, 3.24, 0.93],
      "foam_pu",
      "encosto traseiro",
    ),
  ];
}

/**
 * The strut tops end at the wheel arches, and the rear arms at the height of the rear frame, near
 * 0.2.
 */
function suspension(): DrawnShape[] {
  return [
    rod("amortecedor dianteiro", 0.016, [...FRONT_HUB, 1.05, 0.71]),
    rod("braço dianteiro", 0.014, [...FRONT_HUB, 0.75, 0.29]),
    rod("amortecedor traseiro", 0.016, [...REAR_HUB, 3.4, 0.75]),
    rod("braço traseiro", 0.014, [...REAR_HUB, 3.1, 0.205]),
    rod("braço traseiro", 0.014, [...REAR_HUB, 3.7, 0.205]),
  ];
}

/**
 * The tank reaches forward to x = 1.24 and the front tyre back to 0.993 + 0.335 = 1.328, so the
 * tank is listed after the wheels to lie over them. Its petrol comes after the frame and stops at
 * 0.44, with air above.
 */
export const CAR_SPORTS_COUPE: DrawnTarget = {
  id: "car_sports_coupe",
  name: "Rear-engine sports coupé",
  description:
    "A low 2+2 coupé, cut through the driver's seat. It is 4.52 m long and 1.30 m tall, so the driver lies well back. The 3.0 L twin-turbo flat-six hangs behind the rear axle, and the luggage bay and the 63 L petrol tank are in front. The panels are drawn 8 mm thick against about 1 mm in the real car, so its shell is stiffer here.",
  kind: "cars",
  facts: { year: 2019, origin: "Germany", lengthM: 4.52, massKg: 1516, fuel: "petrol", topSpeedKmh: 293 },
  formas: [
    ...bodyShell(),
    ...structure(),
    ...cabin(),
    ...wheelShapes(FRONT_HUB[0], 0.335, 0.241, { raios: 10 }),
    ...wheelShapes(REAR_HUB[0], 0.357, 0.254, { raios: 10 }),
    ...rectFrame(1.24, 0.17, 1.515, 0.545, 0.01, "steel_mild", "tanque"),
    drawnRect(1.246, 0.176, 1.509, 0.44, "gasoline", "gasolina"),
    ...coupeFlatSix(),
    ...suspension(),
  ],
  tripulacao: [DRIVER],
  mira: [1.6, 1.07],
};
