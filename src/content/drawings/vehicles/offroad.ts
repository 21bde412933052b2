// The two-door off-roader, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCircle,
  drawnEllipse,
  drawnLoop,
  drawnPolyline,
  drawnRect,
  drawnShape,
  path,
  steeringWheelShapes,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { heightAt, ladderFrame, panelMaker, rectFrame, rod } from "./parts";

/**
 * Thickness of the shell in metres. The runs in body() that contain arc points take it directly,
 * since panel wants a flat list of numbers. The description below quotes the same 9 mm.
 */
const PANEL = 0.009;
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");

/**
 * Cushion, backrest and crew entry all read this object. The seat pan, its rails and the backrest
 * anchor are separate numbers in cabin() that have to follow it.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2.3, 0.92], reclina: 12 };
/**
 * The height equals the tyre radius of 0.415 given to wheelShapes, which sets the wheels on height
 * 0. axles() repeats the x of both hubs as plain numbers for the springs, so a hub cannot be moved
 * here alone.
 */
const FRONT_HUB: Point = [0.742, 0.415];
const REAR_HUB: Point = [3.201, 0.415];
const FLOOR = 0.57;

/** The lower edge of the rails, which drop between the axles. */
const RAIL = path([0.28, 0.62, 1.05, 0.62, 1.35, 0.42, 2.55, 0.42, 2.85, 0.58, 3.95, 0.58]);
const RAIL_HEIGHT = 0.13;

/**
 * Gives the lower edge, so callers add RAIL_HEIGHT to reach the top. At x = 1.2, halfway down the
 * slope from 0.62 to 0.42, it returns 0.52, and the top lies at 0.65.
 */
function suvRailHeight(x: number): number {
  return heightAt(RAIL, x);
}

/** Upright; its ends stand on its axis. */
function coilSpring(x: number, y0: number, y1: number, label: string): DrawnShape[] {
  // Dividing k by 5 makes five equal rises from y0 to y1. The front spring, from 0.47 to 0.625,
  // climbs 0.031 a step.
  const turns = [0, 0.055, -0.055, 0.055, -0.055, 0].map((aside, k): Point => [x + aside, y0 + ((y1 - y0) * k) / 5]);
  return drawnPolyline(turns, 0.016, "steel_mild", label);
}

/** Cut across its axis. */
function offroadSpareWheel(): DrawnShape[] {
  // The outline spans 0.685 to 1.515, which is 0.83 or twice the radius of the road wheels, so
  // both sizes should change together.
  const tyre = catmullRom(
    path([
      3.975, 1.515, 4.193, 1.515, 4.233, 1.435, 4.233, 0.765, 4.193, 0.685, 3.975, 0.685, 3.935, 0.765, 3.935, 1.435,
    ]),
    3,
    true,
  );
  return [
    ...drawnLoop(tyre, 0.04, "rubber", "estepe"),
    ...rectFrame(3.975, 0.88, 4.173, 1.32, 0.014, "al_6061", "aro do estepe"),
    rod("suporte do estepe", 0.015, [3.9, 1.16, 3.985, 1.16]),
    rod("suporte do estepe", 0.015, [3.9, 1, 3.985, 1]),
  ];
}

/** One bank of the V6. */
function offroadEngine(x0: number): DrawnShape[] {
  const x1 = x0 + 0.42;
  // The three numbers are the heights of the piston crowns. With x0 = 0.56 the cylinders stand at
  // 0.66, 0.766 and 0.872. The lowest crown, 0.91, puts the piston's bottom at 0.845, still above
  // the cylinder's foot at 0.82.
  const cylinders = [0.98, 0.91, 0.945].flatMap((top, k) => {
    const x = x0 + 0.1 + 0.106 * k;
    // From the centre outwards, the piston ends at 0.040, where the liner begins, and the bore
    // ends at 0.048. With a pitch of 0.106, 1 cm of block remains between neighbouring bores.
    return [
      drawnRect(x - 0.048, 0.82, x + 0.048, 1.01, null, "cilindro"),
      drawnRect(x - 0.046, 0.82, x - 0.04, 1.01, "cast_iron", "camisa"),
      drawnRect(x + 0.04, 0.82, x + 0.046, 1.01, "cast_iron", "camisa"),
      drawnRect(x - 0.04, top - 0.065, x + 0.04, top, "al_6061", "pistão"),
      rod("biela", 0.011, [x, top - 0.045, k === 1 ? x + 0.02 : x - 0.02, 0.77]),
      drawnCircle(x - 0.022, 1.08, 0.014, "steel_mild", "comando", 16),
      drawnCircle(x + 0.022, 1.08, 0.014, "steel_mild", "comando", 16),
    ];
  });
  // Keep the order from the outside in: the block and head are solid, the spaces with null
  // material lie inside the block, and the pistons, rods and camshafts come last. The crankcase
  // space ends at 0.82, where the bores begin, so the two join.
  return [
    ...drawnPolyline(
      path([x0 + 0.03, 0.72, x0 + 0.04, 0.66, x1 - 0.04, 0.66, x1 - 0.03, 0.72]),
      0.008,
      "steel_mild",
      "cárter",
    ),
    drawnRect(x0 + 0.05, 0.665, x1 - 0.05, 0.69, "oil_hydraulic", "óleo do motor"),
    drawnRect(x0, 0.72, x1, 1.01, "al_6061", "bloco"),
    drawnRect(x0 + 0.03, 0.73, x1 - 0.03, 0.82, null, "cárter (ar)"),
    drawnRect(x0 - 0.01, 1.01, x1 + 0.01, 1.11, "al_6061", "cabeçote"),
    drawnRect(x0 - 0.01, 1.11, x1 + 0.01, 1.145, "polycarbonate", "tampa de válvulas"),
    drawnRect(x0 - 0.05, 0.72, x0, 1.1, "al_6061", "tampa da distribuição"),
    rod("virabrequim", 0.018, [x0 + 0.03, 0.77, x1 - 0.03, 0.77]),
    ...cylinders,
    drawnShape([x1, 0.7, x1 + 0.28, 0.72, x1 + 0.28, 0.94, x1, 0.99], "al_6061", "capa seca"),
  ];
}

function body(): DrawnShape[] {
  // A mount fills the gap between frame and floor. At x = 1.62 it runs from 0.42 + 0.13 = 0.55 up
  // to 0.57, and at 3.75 from 0.71 up to the raised floor at 0.762.
  const bodyMounts = [
    [1.62, FLOOR],
    [2.1, FLOOR],
    [2.5, FLOOR],
    [3.75, 0.762],
  ].map(([x, top]) => rod("coxim da carroceria", 0.012, [x, suvRailHeight(x) + RAIL_HEIGHT, x, top], "rubber"));
  // Neighbouring panels meet at their end points, so a joint has to be moved in both. The floor
  // passes over the rear wheel on an arc of radius 0.5, 8.5 cm outside the tyre. At 44 degrees the
  // arc has come down to 0.762, so it runs level into the floor behind.
  return [
    ...drawnLoop(
      path([0.3, 0.76, 0, 0.76, 0, 0.58, 0.03, 0.54, 0.3, 0.54]),
      PANEL,
      "steel_mild",
      "para-choque dianteiro",
    ),
    ...panel("grade", [0.34, 0.75, 0.37, 1.18], "polycarbonate"),
    drawnEllipse(0.4, 1.03, 0.035, 0.09, "polycarbonate", "farol", 24),
    ...curvedPanel("capô", 5, [0.37, 1.18, 0.9, 1.21, 1.3, 1.235, 1.58, 1.26], "al_6061"),
    ...panel("para-brisa", [1.58, 1.27, 1.94, 1.8], "glass"),
    ...panel("moldura do para-brisa", [1.94, 1.795, 1.94, 1.825], "al_6061"),
    ...panel("capota rígida", [1.94, 1.825, 2.4, 1.845, 3.7, 1.845, 3.86, 1.82, 3.885, 1.66], "fiberglass"),
    ...panel("vidro traseiro", [3.885, 1.66, 3.9, 1.225], "glass"),
    ...panel("tampa traseira", [3.9, 1.225, 3.905, 0.7], "al_6061"),
    drawnRect(3.905, 0.8, 3.93, 0.95, "polycarbonate", "lanterna"),
    ...panel("parede corta-fogo", [1.58, 1.26, 1.5, 0.95, 1.5, FLOOR]),
    ...drawnPolyline(
      [[1.5, FLOOR], [2.7, FLOOR], ...arcPoints(...REAR_HUB, 0.5, 160, 44, 10), [3.905, 0.762], [3.905, 0.7]],
      PANEL,
      "steel_mild",
      "assoalho",
    ),
    ...bodyMounts,
    ...drawnPolyline(
      [[0.32, 0.75], ...arcPoints(...FRONT_HUB, 0.55, 145, 30, 10), [1.42, 0.72]],
      PANEL,
      "al_6061",
      "para-lama dianteiro",
    ),
    ...rectFrame(3.7, 0.52, 4.02, 0.68, PANEL, "steel_mild", "para-choque traseiro"),
    rod("suporte do para-choque", 0.012, [3.85, 0.68, 3.85, 0.71]),
  ];
}

function cabin(): DrawnShape[] {
  // The foot of the rear backrest ends at 0.915, the crown of the floor's wheel arch. The tank's
  // top at 0.413 lies just under the rail's lower edge at 0.42, and the petrol stops at 0.38,
  // below the tank's top.
  return [
    drawnShape([1.585, 1.265, 1.7, 1.37, 1.8, 1.34, 1.82, 1.22, 1.74, 1.14, 1.555, 1.14], "foam_pu", "painel"),
    rod("suporte do painel", 0.01, [1.5, 0.98, 1.68, 1.15]),
    ...steeringWheelShapes(1.88, 1.35, 112, 0.19, [1.76, 1.24]),
    rod("braço do pedal", 0.008, [1.5, 0.9, 1.57, 0.77]),
    rod("pedal", 0.012, [1.56, 0.78, 1.59, 0.71]),
    fittedSeatCushion(DRIVER, 1.92, 2.36, 0.09, 0.012, 0.8),
    ...drawnPolyline(path([1.92, 0.8, 2.38, 0.8]), 0.01, "steel_mild", "bacia do banco"),
    rod("trilho do banco", 0.01, [1.98, 0.8, 1.98, FLOOR]),
    rod("trilho do banco", 0.01, [2.3, 0.8, 2.3, FLOOR]),
    ...fittedBackrest(DRIVER, { ancora: [2.35, 0.81] }),
    drawnRect(2.66, 0.81, 3.08, 0.94, "foam_pu", "assento traseiro"),
    ...drawnPolyline(path([2.66, 0.81, 2.9, 0.81]), 0.01, "steel_mild", "base do banco traseiro"),
    rod("pé do banco traseiro", 0.01, [2.7, 0.81, 2.7, FLOOR]),
    ...drawnPolyline(path([3.08, 0.92, 3.32, 1.48]), 0.1, "foam_pu", "encosto traseiro"),
    rod("pé do encosto traseiro", 0.01, [3.16, 1, 3.2, 0.915]),
    rod("santo-antônio", 0.025, [2.62, FLOOR, 2.6, 1.815]),
    rod("santo-antônio", 0.025, [1.96, 1.815, 3.64, 1.815]),
    rod("santo-antônio", 0.025, [3.64, 1.815, 3.68, 0.762]),
    ...rectFrame(1.98, 0.305, 2.52, 0.413, 0.01, "steel_mild", "tanque"),
    drawnRect(1.986, 0.311, 2.514, 0.38, "gasoline", "gasolina"),
    ...drawnPolyline(path([1.95, 0.295, 2.55, 0.295]), 0.01, "steel_mild", "proteção do tanque"),
  ];
}

function axles(): DrawnShape[] {
  // The springs start 5.5 cm above the hub, inside the axle tube of radius 0.06, and end 5 mm
  // above the rail's lower edge. These small overlaps join the axles to the frame.
  return [
    drawnCircle(...FRONT_HUB, 0.06, "steel_mild", "eixo dianteiro"),
    ...coilSpring(0.742, 0.47, suvRailHeight(0.742) + 0.005, "mola dianteira"),
    rod("braço inferior", 0.016, [...FRONT_HUB, 1.3, suvRailHeight(1.3) + 0.01]),
    rod("amortecedor dianteiro", 0.016, [0.802, 0.415, 0.86, 0.9]),
    drawnCircle(...REAR_HUB, 0.06, "steel_mild", "eixo traseiro"),
    ...coilSpring(3.201, 0.47, suvRailHeight(3.201) + 0.005, "mola traseira"),
    rod("braço inferior", 0.016, [...REAR_HUB, 2.75, suvRailHeight(2.75) + 0.01]),
    rod("amortecedor traseiro", 0.016, [3.261, 0.415, 3.45, suvRailHeight(3.45) + 0.01]),
  ];
}

/**
 * The cross members include the four bends of the rail. The gearbox mount at x = 1.2 meets the
 * underside of the bell housing but is not tied to the engine's x0 of 0.56, so moving the engine
 * means moving it too.
 */
export const SUV_OFFROAD: DrawnTarget = {
  id: "suv_offroad",
  name: "Off-road 4x4",
  description:
    "A two-door off-roader on a ladder frame, cut through the driver's seat. It is 4.24 m long with the spare wheel and 1.87 m tall, on 83 cm tyres and solid axles. A 3.6 L V6 drives it, a roll bar stands over the seats, and the 66 L petrol tank hangs under the frame. The panels are drawn 9 mm thick against about 1 mm in the real one, so the shell is stiffer here.",
  kind: "cars",
  facts: { year: 2018, origin: "United States", lengthM: 4.24, massKg: 1939, fuel: "petrol", topSpeedKmh: 160 },
  formas: [
    ...ladderFrame(RAIL, RAIL_HEIGHT, [0.29, 0.62, 1.05, 1.35, 1.75, 2.15, 2.55, 2.85, 3.25, 3.65, 3.94]),
    ...body(),
    ...offroadSpareWheel(),
    drawnRect(0.42, 0.755, 0.46, 1.12, "al_6061", "radiador"),
    rod("suporte do radiador", 0.01, [0.44, 0.765, 0.44, 0.75]),
    ...offroadEngine(0.56),
    rod("coxim do câmbio", 0.014, [1.2, 0.71, 1.2, suvRailHeight(1.2) + RAIL_HEIGHT], "rubber"),
    ...cabin(),
    ...wheelShapes(FRONT_HUB[0], 0.415, 0.216),
    ...wheelShapes(REAR_HUB[0], 0.415, 0.216),
    ...axles(),
  ],
  tripulacao: [DRIVER],
  mira: [1.7, 1.64],
};
