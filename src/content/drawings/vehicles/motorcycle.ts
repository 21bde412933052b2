// The commuter motorcycle, cut down the middle.
import { degToRad } from "../../../scene/geometry";
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCapsule,
  drawnCircle,
  drawnEllipse,
  drawnLoop,
  drawnPolyline,
  drawnRect,
  drawnShape,
  path,
  polarPoint,
  rotateDrawn,
  wheelShapes,
} from "../drawnKit";
import { fittedSeatCushion } from "../fittedSeats";
import { panelMaker, rectFrame, rod, tankFilling } from "./parts";

/**
 * Builds a motorcycle in side section, front wheel to the left and ground at y 0. A few shared
 * points, the hubs, the crankshaft and the tilted steering axis, place the forks, frame tubes and
 * engine relative to one another. Hollow parts are made by drawing a solid, clearing it with a
 * null shape and then adding the contents, so the order inside and between the groups matters. The
 * tank comes last and clears the frame tube where the two overlap.
 */
const { panel, curvedPanel } = panelMaker(0.006, "polycarbonate");
/** Radius of the frame tubes. */
const TUBE = 0.014;

/**
 * The negative recline leans the rider forward, towards the grips. The seat cushion is fitted to
 * this pose.
 */
const RIDER: DrawnCrewSeat = { postura: "sitting", assento: [1.52, 0.81], reclina: -12 };
/**
 * The height is the wheel radius, 0.309, at both ends. The radius is written again where the
 * wheels are made.
 */
const FRONT_HUB: Point = [0.33, 0.309];
const REAR_HUB: Point = [1.641, 0.309];
/**
 * The swing arm starts here. The frame's pivot plate is written out around the same place and does
 * not follow.
 */
const SWING_ARM_PIVOT: Point = [1.21, 0.4];
/**
 * Origin for the cylinder's measurements and the centre it is tilted about.
 */
const CRANKSHAFT: Point = [0.86, 0.34];

/** Of the steering axis, from the vertical. */
const RAKE = 26.5;

function steeringAxisAt(y: number): Point {
  // Meets the ground at x 0.231 and moves back as it rises. At y 0.95 it gives x 0.705.
  return [0.231 + y * Math.tan(degToRad(RAKE)), y];
}

/** The fork stands ahead of the steering axis. */
function forkAt(up: number): Point {
  // The argument is a length along the fork, not a height. The angle, 63.5 degrees from the
  // horizontal, keeps the fork parallel to the steering axis, 0.055 ahead of it at equal height.
  return polarPoint(...FRONT_HUB, up, 90 - RAKE);
}

/** Drawn upright, then leaned forward about the crankshaft. */
function motorcycleEngine(): DrawnShape[] {
  const [cx, cy] = CRANKSHAFT;
  // Heights are measured from the crankshaft and widths to both sides of it, so the cylinder moves
  // with that point.
  const box = (half: number, y0: number, y1: number, material: string | null, label: string) =>
    drawnRect(cx - half, cy + y0, cx + half, cy + y1, material, label);
  // Cuts pairs of notches into the two sides, 0.03 apart in height. The reach is a millimetre more
  // than the half width, 0.086 against 0.085 for the cylinder, so no thin wall is left at the
  // edge.
  const fins = (count: number, y0: number, gap: number, reach: number) =>
    Array.from({ length: count }, (_, k) => {
      const y = cy + y0 + 0.03 * k;
      return [
        drawnRect(cx - reach, y, cx - reach + 0.026, y + gap, null, "aleta"),
        drawnRect(cx + reach - 0.026, y, cx + reach, y + gap, null, "aleta"),
      ];
    }).flat();
  /** Narrows upwards. */
  const trapezoid = (x0: number, y0: number, x1: number, y1: number, material: string | null, label: string) =>
    drawnShape([cx - x0, cy + y0, cx + x0, cy + y0, cx + x1, cy + y1, cx - x1, cy + y1], material, label);
  // Solids and voids alternate, so the order counts: the liner fills part of the finned block, the
  // bore empties it, and piston and rod go into the bore. The piston has 0.7 mm of play on each
  // side.
  const upright = [
    box(0.085, 0.1, 0.27, "al_6061", "cilindro"),
    ...fins(5, 0.115, 0.015, 0.086),
    trapezoid(0.09, 0.27, 0.08, 0.36, "al_6061", "cabeçote"),
    ...fins(2, 0.285, 0.014, 0.091),
    box(0.06, 0.36, 0.39, "al_6061", "tampa de válvulas"),
    box(0.034, 0.06, 0.27, "cast_iron", "camisa"),
    box(0.0287, 0.06, 0.27, null, "cilindro"),
    box(0.028, 0.19, 0.235, "al_6061", "pistão"),
    rod("biela", 0.008, [cx, cy + 0.2, cx + 0.015, cy + 0.03]),
    trapezoid(0.026, 0.27, 0.016, 0.285, null, "câmara"),
  ];
  // Turning about the crankshaft leaves the lower end in line with the flywheel. The top of the
  // valve cover, 0.39 above it, moves forward by 0.10 to about (0.76, 0.72).
  return rotateDrawn(upright, 15, CRANKSHAFT);
}

/**
 * The sprocket is a disc with a null disc inside, which also clears the end of the swing arm. The
 * hub is drawn after that to fill the centre again.
 */
function rearSuspension(): DrawnShape[] {
  return [
    rod("balança", 0.022, [...SWING_ARM_PIVOT, ...REAR_HUB]),
    rod("amortecedor", 0.021, [1.581, 0.349, 1.585, 0.735]),
    rod("mola", 0.028, [1.586, 0.479, 1.6, 0.62]),
    drawnCircle(...REAR_HUB, 0.1, "steel_mild", "coroa", 32),
    drawnCircle(...REAR_HUB, 0.07, null, "coroa (vão)", 32),
    drawnCircle(...REAR_HUB, 0.04, "steel_mild", "cubo"),
  ];
}

function forkAndBars(): DrawnShape[] {
  // Both yokes are level because the fork lengths match the axis heights: (0.78 - 0.309) / cos
  // 26.5° gives 0.526, and 0.95 gives 0.716. A changed rake or yoke height needs new lengths.
  return [
    rod("garfo", 0.02, [...FRONT_HUB, ...forkAt(0.72)]),
    rod("botinha do garfo", 0.026, [...FRONT_HUB, ...forkAt(0.3)], "al_6061"),
    rod("caixa de direção", 0.024, [...steeringAxisAt(0.78), ...steeringAxisAt(0.95)]),
    rod("mesa inferior", 0.014, [...forkAt(0.526), ...steeringAxisAt(0.78)]),
    rod("mesa superior", 0.014, [...forkAt(0.716), ...steeringAxisAt(0.95)], "al_6061"),
    rod("torre do guidão", 0.014, [0.67, 0.955, 0.665, 1.01]),
    // Over the tank to the rider's hands.
    ...drawnPolyline(path([0.665, 1.01, 0.69, 1.07, 0.9, 1.07, 1.02, 1.02]), 0.022, "steel_mild", "guidão"),
    rod("manopla", 0.017, [1.02, 1.02, 1.109, 0.966], "rubber"),
    drawnShape([0.6, 0.97, 0.655, 0.965, 0.65, 1, 0.59, 1.01], "polycarbonate", "painel"),
  ];
}

function headlight(): DrawnShape[] {
  // The curve is left open at the back. The loop drawn from it joins the last point to the first
  // and so makes the rear wall.
  const shell = catmullRom(path([0.625, 0.835, 0.55, 0.835, 0.49, 0.87, 0.47, 0.93, 0.5, 1, 0.57, 1.035, 0.635, 1]), 4);
  return [
    ...drawnLoop(shell, 0.006, "polycarbonate", "carenagem do farol"),
    ...drawnPolyline(path([0.488, 0.873, 0.47, 0.93, 0.488, 0.98]), 0.008, "glass", "lente do farol"),
    drawnEllipse(0.525, 0.93, 0.05, 0.065, "al_6061", "refletor do farol"),
    drawnEllipse(0.53, 0.93, 0.035, 0.05, null, "refletor (vão)"),
    rod("suporte do farol", 0.006, [0.568, 0.955, 0.64, 0.955]),
    rod("suporte do farol", 0.006, [0.568, 0.905, 0.62, 0.905]),
  ];
}

/**
 * Two tubes start on the steering axis at 0.86 and 0.8, within the steering head that spans 0.78
 * to 0.95, and follow a changed rake. The down tube ends at the front of the tilted cylinder head.
 */
function frame(): DrawnShape[] {
  return [
    rod("espinha do quadro", TUBE, [...steeringAxisAt(0.86), 0.97, 0.805]),
    rod("tubo frontal", TUBE, [...steeringAxisAt(0.8), 0.7, 0.63]),
    rod("suporte do motor", 0.012, [0.84, 0.82, 0.79, 0.71]),
    rod("tubo do pivô", TUBE, [1.21, 0.21, 1.21, 0.7]),
    drawnRect(1.175, 0.34, 1.255, 0.46, "steel_mild", "placa do pivô"),
    rod("trilho do banco", TUBE, [1.21, 0.7, 1.95, 0.775]),
    rod("tubo de reforço", 0.012, [1.23, 0.46, 1.56, 0.735]),
  ];
}

/**
 * The crankcase is emptied before oil, flywheel and cylinder go in. The oil stops at 0.275 and the
 * flywheel's lowest point is 0.28, so the two do not overlap. The liner reaches down into the
 * crank space, which joins the bore to it.
 */
function engine(): DrawnShape[] {
  return [
    // Low behind the cylinder: the rider's leg is there.
    drawnShape(
      [
        0.73, 0.27, 0.78, 0.195, 1.22, 0.195, 1.22, 0.245, 0.975, 0.245, 0.965, 0.42, 0.93, 0.47, 0.78, 0.47, 0.73,
        0.42,
      ],
      "al_6061",
      "cárter",
    ),
    drawnCircle(...CRANKSHAFT, 0.085, null, "vão do virabrequim", 32),
    drawnRect(0.92, 0.215, 1.15, 0.232, null, "vão do câmbio"),
    drawnRect(0.8, 0.258, 0.92, 0.275, "oil_hydraulic", "óleo do motor"),
    drawnCircle(...CRANKSHAFT, 0.06, "steel_mild", "volante do virabrequim"),
    ...motorcycleEngine(),
    rod("pedaleira", 0.01, [1.01, 0.262, 1.09, 0.262], "rubber"),
    rod("suporte da pedaleira", 0.008, [1.1, 0.24, 1.1, 0.262]),
  ];
}

/**
 * The pipe starts at the cylinder head and ends where the silencer begins. The null capsule, 12 mm
 * smaller in radius, comes after both and hollows the silencer.
 */
function exhaust(): DrawnShape[] {
  const header = catmullRom(
    path([0.71, 0.63, 0.67, 0.55, 0.665, 0.4, 0.7, 0.27, 0.8, 0.18, 1, 0.175, 1.22, 0.22, 1.36, 0.3]),
    5,
  );
  return [
    ...drawnPolyline(header, 0.03, "steel_mild", "coletor"),
    rod("silencioso", 0.055, [1.36, 0.3, 1.92, 0.44]),
    drawnCapsule(1.36, 0.3, 1.92, 0.44, 0.043, null, "silencioso (vão)"),
    rod("suporte do silencioso", 0.012, [1.25, 0.37, 1.36, 0.35]),
  ];
}

/**
 * The pan ends at the rear of the seat rail, (1.95, 0.775). The rider's cushion is shaped to the
 * pose, while the pillion pad is a plain outline.
 */
function seatAndTail(): DrawnShape[] {
  return [
    ...drawnPolyline(path([1.16, 0.7, 1.95, 0.775]), 0.008, "steel_mild", "bacia do banco"),
    fittedSeatCushion(RIDER, 1.17, 1.63, 0.07, 0.012, 0.7),
    drawnShape([1.64, 0.745, 1.95, 0.775, 1.95, 0.84, 1.66, 0.82], "foam_pu", "banco do garupa"),
    ...rectFrame(1.226, 0.5, 1.4, 0.69, 0.006, "polycarbonate", "caixa do filtro"),
    ...curvedPanel("rabeta", 4, [1.95, 0.84, 2, 0.835, 2.01, 0.79, 1.94, 0.765]),
    drawnShape([2.003, 0.785, 2.03, 0.79, 2.025, 0.825, 2, 0.83], "polycarbonate", "lanterna"),
    ...panel("para-lama traseiro", [1.94, 0.765, 1.995, 0.67, 2.012, 0.5]),
    drawnRect(2.01, 0.5, 2.018, 0.67, "al_6061", "placa"),
  ];
}

function fuelTank(): DrawnShape[] {
  const wall = catmullRom(
    path([0.71, 0.835, 0.84, 0.825, 0.97, 0.85, 1.09, 0.88, 1.1, 0.925, 1, 0.985, 0.86, 1.03, 0.74, 1.035, 0.69, 0.97]),
    4,
    true,
  );
  // The tank is cleared first because the frame's spine passes through its lower front. Then come
  // the wall and the petrol, which starts 4 mm inside the outline and reaches 0.935, about 0.1
  // below the top.
  return [
    drawnShape(wall, null, "tanque (vão)"),
    ...drawnLoop(wall, 0.006, "steel_mild", "tanque"),
    tankFilling(wall, 0.004, 0.935, "gasoline", "gasolina"),
    drawnRect(0.82, 1.03, 0.88, 1.05, "steel_mild", "tampa do tanque"),
  ];
}

/**
 * The front mudguard is an arc round the front hub with radius 0.344, 35 mm outside the tyre, so
 * it follows the hub but not the tyre size. The aim point is at the headlight lens.
 */
export const MOTORCYCLE_STANDARD: DrawnTarget = {
  id: "motorcycle_standard",
  name: "Commuter motorcycle",
  description:
    "A 160 cc street bike, cut down the middle. It is 2.03 m long and 1.09 m tall. The air-cooled single hangs in a steel diamond frame under the 16 L petrol tank, and the wheels are 18-inch. Tubes and panels are drawn thicker than the real ones, so the bike is stiffer here.",
  kind: "cars",
  facts: { year: 2016, origin: "Brazil", lengthM: 2.03, massKg: 130, fuel: "petrol", topSpeedKmh: 120 },
  formas: [
    ...wheelShapes(REAR_HUB[0], 0.309, 0.229),
    ...rearSuspension(),
    ...wheelShapes(FRONT_HUB[0], 0.309, 0.229),
    ...drawnPolyline(arcPoints(...FRONT_HUB, 0.344, 50, 145, 10), 0.006, "polycarbonate", "para-lama dianteiro"),
    ...forkAndBars(),
    ...headlight(),
    ...frame(),
    ...engine(),
    ...exhaust(),
    ...seatAndTail(),
    ...fuelTank(),
  ],
  tripulacao: [RIDER],
  mira: [0.47, 0.95],
};
