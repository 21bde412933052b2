// The four-seat light aircraft, cut through the pilot's seat.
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
  polarPoint,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { panelMaker, rod } from "./parts";

/**
 * Builds a light aircraft in side section, nose at x 0 and ground at y 0, from thin panels, rods
 * and filled outlines. Closed parts such as the wing and crankcase are first emptied with a null
 * shape and then given walls and contents, so the order within a list matters. The wheel hubs, the
 * propeller axis and the pilot's seat are shared constants that tie separate groups together. The
 * exported target joins the groups into one list, with the wheels under the legs that hold them.
 */
const SKIN = 0.01;
/**
 * The helpers fix thickness and default material. A last argument replaces the material but keeps
 * the thickness.
 */
const { panel: skin, curvedPanel: curvedSkin } = panelMaker(SKIN, "al_6061");
/**
 * The firewall is made with this helper too, so it is 12 mm thick although it is steel.
 */
const { panel: pane, curvedPanel: curvedPane } = panelMaker(0.012, "polycarbonate");

/**
 * The cushion and backrest are fitted to this seat and the crew list uses it as well, so the
 * figure and the chair move together.
 */
const PILOT: DrawnCrewSeat = { postura: "sitting", assento: [2.4, 1.04], reclina: 10 };
/**
 * The height equals the nose wheel's radius, 0.195, which puts the tyre on the ground. The main
 * hub does the same with 0.222. The radii are written again where the wheels are made, so change
 * both.
 */
const NOSE_HUB: Point = [1.09, 0.195];
const MAIN_HUB: Point = [2.77, 0.222];
/**
 * The crankshaft, cylinders and blades follow this height. The spinner and the hub flange are
 * written out around 1.29 and must be moved by hand.
 */
const PROPELLER_AXIS = 1.29;

/** Flat below, and full enough over the cabin for two spars and a tank. */
const WING = catmullRom(
  path([
    1.98, 2.06, 2.1, 1.995, 2.3, 1.975, 2.7, 1.975, 3.15, 1.975, 3.4, 2, 3.61, 2.035, 3.4, 2.1, 3.12, 2.15, 2.7, 2.187,
    2.38, 2.185, 2.1, 2.135,
  ]),
  3,
  true,
);

/** A symmetric four-digit section from its trailing edge over the top and back below. Thickness as a share of the chord. */
function airfoilOutline(x: number, y: number, chord: number, thickness: number, count: number): Point[] {
  // One lap of the angle draws the whole section: the first half runs forward over the top, the
  // second half returns below. For the tailplane, k = 4 of 16 gives s = 0.5 and a half thickness
  // of 0.058, so the point is (7.51, 1.228).
  return Array.from({ length: count }, (_, k) => {
    const turn = (2 * Math.PI * k) / count;
    // The cosine packs points near both ends, where the shape needs them. With 16 points the first
    // step covers about 0.04 of the chord and a step at the middle about 0.19.
    const s = (1 + Math.cos(turn)) / 2;
    // The polynomial does not quite reach zero at s = 1. The sine is zero there for k = 0, so the
    // trailing edge is still a single point on the chord line.
    const half = 5 * thickness * (0.2969 * Math.sqrt(s) - s * (0.126 + s * (0.3516 - s * (0.2843 - s * 0.1015))));
    return [x + s * chord, y + Math.sign(Math.sin(turn)) * half * chord];
  });
}

const TAILPLANE = airfoilOutline(6.78, 1.17, 1.46, 0.09, 16);

/** One of the flat-four's, seen end-on. */
function finnedCylinder(x: number, y: number): DrawnShape[] {
  // Twelve slots, 30 degrees apart, turn the rim into fins. They reach from 0.083 to 0.113, so
  // they break through the edge at 0.108 and stop short of the liner at 0.078.
  const gaps = Array.from({ length: 12 }, (_, k) =>
    drawnRotatedRect(...polarPoint(x, y, 0.098, 30 * k), 0.03, 0.012, 30 * k, null, "vão das aletas"),
  );
  return [
    drawnCircle(x, y, 0.108, "al_6061", "aletas do cilindro", 40),
    ...gaps,
    drawnCircle(x, y, 0.078, "cast_iron", "camisa", 40),
    drawnCircle(x, y, 0.065, "al_6061", "pistão", 40),
  ];
}

/**
 * The outline is made of open runs that share end points. The windscreen, for instance, starts
 * where the cowling ends at (1.45, 1.63) and stops where the roof starts at (2, 1.965). Move a
 * joint in both runs or the skin opens.
 */
function fuselage(): DrawnShape[] {
  return [
    ...curvedSkin("capô", 5, [0.27, 1.47, 0.45, 1.55, 0.9, 1.6, 1.45, 1.63]),
    ...curvedSkin("capô (baixo)", 5, [0.27, 1.12, 0.33, 0.98, 0.5, 0.86, 0.9, 0.74, 1.42, 0.66]),
    ...skin("boca do capô", [0.27, 1.12, 0.24, 1.2, 0.24, 1.38, 0.27, 1.47]),
    ...curvedSkin("barriga", 6, [1.42, 0.66, 2, 0.62, 3, 0.62, 4, 0.68, 5.2, 0.82, 6.4, 0.97, 7.4, 1.08, 7.95, 1.17]),
    ...curvedSkin("dorso do cone de cauda", 6, [4.55, 1.68, 5.5, 1.65, 6.5, 1.62, 7.2, 1.52, 7.95, 1.3]),
    ...skin("ponta da cauda", [7.95, 1.3, 7.98, 1.24, 7.95, 1.17]),
    ...pane("parede de fogo", [1.42, 0.66, 1.42, 1.635], "steel_304"),
    ...pane("para-brisa", [1.45, 1.63, 2, 1.965]),
    ...curvedPane("vidro traseiro", 4, [3.53, 1.965, 4.1, 1.83, 4.55, 1.68]),
    ...skin("piso", [1.42, 0.695, 4.3, 0.695]),
    ...[1.7, 2.3, 2.9, 3.5, 4].map((x) => rod("caverna", 0.008, [x, 0.625, x, 0.7], "al_6061")),
    ...skin("antepara do bagageiro", [4.3, 0.7, 4.35, 1.1, 4.45, 1.69]),
    ...skin("teto da cabine", [2, 1.965, 3.53, 1.965]),
  ];
}

/**
 * The wing is emptied first, then gets its skin, spars and tank. The spars are just tall enough to
 * reach from lower to upper skin at their own x. The fuel starts 7 mm inside the tank outline and
 * ends at 2.105, below the tank's top, which leaves an air space.
 */
function wingAndTail(): DrawnShape[] {
  return [
    drawnShape(WING, null, "asa (vão)"),
    ...drawnLoop(WING, SKIN, "al_6061", "pele da asa"),
    drawnRotatedRect(2.38, 2.075, 0.215, 0.014, 90, "al_7075", "longarina dianteira"),
    drawnRotatedRect(3.12, 2.06, 0.17, 0.014, 90, "al_7075", "longarina traseira"),
    ...drawnLoop(path([2.44, 2.005, 3.05, 2.005, 3.05, 2.135, 2.44, 2.15]), SKIN, "al_6061", "tanque"),
    drawnRect(2.447, 2.011, 3.043, 2.105, "gasoline", "avgas"),
    rod("apoio do tanque", 0.008, [2.44, 2.01, 2.38, 2.01], "al_6061"),
    rod("apoio do tanque", 0.008, [3.05, 2.01, 3.12, 2.01], "al_6061"),
    ...skin(
      "deriva e leme",
      [6.4, 1.63, 6.85, 1.82, 7.1, 2, 7.58, 2.7, 8.2, 2.72, 8.25, 2.63, 8.12, 1.75, 8.02, 1.3, 7.95, 1.3],
    ),
    ...skin("longarina da deriva", [7.3, 1.5, 7.66, 2.7]),
    ...skin("eixo do leme", [7.75, 1.37, 7.96, 2.71]),
    drawnShape(TAILPLANE, null, "profundor (vão)"),
    ...drawnLoop(TAILPLANE, SKIN, "al_6061", "estabilizador e profundor"),
  ];
}

/**
 * The null outline lies 1 to 2 cm inside the crankcase and leaves its wall. The shaft, bearings
 * and cylinders have to come after it or they would be wiped out. The mounts end at x 1.42, on the
 * firewall.
 */
function engine(): DrawnShape[] {
  const crankcase = path([0.5, 1.1, 1.14, 1.1, 1.22, 1.18, 1.22, 1.39, 1.14, 1.47, 0.5, 1.47, 0.42, 1.39, 0.42, 1.18]);
  const inside = path([0.51, 1.12, 1.13, 1.12, 1.2, 1.19, 1.2, 1.38, 1.13, 1.45, 0.51, 1.45, 0.44, 1.38, 0.44, 1.19]);
  return [
    drawnShape(crankcase, "al_6061", "cárter"),
    drawnShape(inside, null, "cárter (vão)"),
    ...skin("cárter de óleo", [0.62, 1.1, 0.62, 0.96, 1, 0.96, 1, 1.1]),
    drawnRect(0.627, 0.966, 0.993, 1.02, "oil_hydraulic", "óleo"),
    rod("virabrequim", 0.028, [0.3, PROPELLER_AXIS, 1.14, PROPELLER_AXIS]),
    ...[0.46, 0.73, 1].map((x) => drawnRect(x - 0.015, 1.12, x + 0.015, 1.45, "al_6061", "mancal")),
    ...finnedCylinder(0.6, PROPELLER_AXIS),
    ...finnedCylinder(0.88, PROPELLER_AXIS),
    ...drawnPolyline(path([0.9, 1.19, 1.06, 1.07, 1.06, 0.95, 1, 0.95]), 0.03, "al_6061", "tubo de admissão"),
    ...drawnPolyline(
      catmullRom(path([0.62, 1.18, 0.7, 1.02, 0.9, 0.86, 1.1, 0.76]), 4),
      0.035,
      "steel_304",
      "escapamento",
    ),
    rod("berço do motor", 0.012, [1.2, 1.4, 1.42, 1.55]),
    rod("berço do motor", 0.012, [1.21, 1.28, 1.42, 1.2]),
    rod("berço do motor", 0.012, [1.19, 1.16, 1.42, 0.9]),
  ];
}

function propeller(): DrawnShape[] {
  // The numbers alternate between x and distance from the axis. Only the distances are turned by
  // side, so the tips land at 1.29 + 0.955 = 2.245 and at 0.335 above the ground.
  const blade = (side: number) =>
    drawnShape(
      [0.175, 0.04, 0.23, 0.04, 0.225, 0.5, 0.21, 0.955, 0.19, 0.955, 0.178, 0.5].map((value, i) =>
        i % 2 === 0 ? value : PROPELLER_AXIS + side * value,
      ),
      "al_7075",
      "pá da hélice",
    );
  return [
    drawnRect(0.18, 1.23, 0.32, 1.35, "steel_mild", "flange da hélice"),
    blade(1),
    blade(-1),
    ...curvedSkin("cone da hélice", 4, [0.25, 1.42, 0.1, 1.38, 0, 1.29, 0.1, 1.2, 0.25, 1.16]),
    rod("prato do cone", 0.006, [0.25, 1.16, 0.25, 1.42], "al_6061"),
  ];
}

/**
 * The seat legs end on the floor at about 0.7. The pilot's cushion and back are shaped to his
 * pose, while the rear bench is plain foam because nobody in the crew list sits there.
 */
function cabin(): DrawnShape[] {
  return [
    drawnRect(1.77, 1.2, 1.81, 1.59, "al_6061", "painel"),
    drawnRect(1.7, 1.585, 1.88, 1.625, "foam_pu", "quebra-sol"),
    rod("suporte do painel", 0.01, [1.42, 1.3, 1.78, 1.3], "al_6061"),
    rod("suporte do painel", 0.01, [1.42, 1.52, 1.78, 1.52], "al_6061"),
    rod("eixo do manche", 0.014, [1.8, 1.37, 1.99, 1.37]),
    drawnRotatedRect(2, 1.37, 0.022, 0.2, 0, "polycarbonate", "manche"),
    rod("braço do pedal", 0.01, [1.6, 0.7, 1.63, 0.85]),
    rod("pedal", 0.012, [1.62, 0.84, 1.68, 0.94]),
    fittedSeatCushion(PILOT, 2.04, 2.52, 0.08, 0.012, 0.93),
    ...skin("bacia do banco", [2.04, 0.925, 2.52, 0.925], "steel_mild"),
    rod("pé do banco", 0.01, [2.1, 0.925, 2.1, 0.7]),
    rod("pé do banco", 0.01, [2.47, 0.925, 2.47, 0.7]),
    ...fittedBackrest(PILOT, { comprimento: 0.58, ancora: [2.5, 0.93] }),
    drawnRect(3.15, 0.85, 3.68, 0.99, "foam_pu", "banco de trás"),
    drawnRotatedRect(3.76, 1.28, 0.58, 0.11, 80, "foam_pu", "encosto de trás"),
    rod("pé do banco de trás", 0.012, [3.4, 0.86, 3.4, 0.7]),
    rod("pé do encosto de trás", 0.012, [3.72, 1.02, 3.74, 0.7]),
  ];
}

/**
 * The fork and the main leg end at the hub constants, so they follow the wheels when a hub moves.
 * Their upper ends are fixed to the airframe.
 */
function landingGear(): DrawnShape[] {
  return [
    rod("perna do nariz", 0.024, [1.25, 0.86, 1.13, 0.36]),
    rod("suporte do trem do nariz", 0.014, [1.25, 0.86, 1.42, 0.84]),
    rod("garfo do nariz", 0.016, [1.13, 0.36, ...NOSE_HUB]),
    rod("perna do trem principal", 0.022, [2.98, 0.63, ...MAIN_HUB]),
    rod("fixação do trem", 0.014, [2.8, 0.63, 3.15, 0.63]),
  ];
}

/**
 * The aim point lies close to the windscreen, whose line passes y 1.79 at x 1.72.
 */
export const PLANE_LIGHT: DrawnTarget = {
  id: "plane_light",
  name: "Four-seat light aircraft",
  description:
    "A high-wing trainer and tourer, cut through the pilot's seat. It is 8.28 m long and 2.72 m tall. A 180 hp flat-four turns the propeller, and the fuel tank lies in the wing root over the cabin, with petrol in place of aviation petrol. The aluminium skin is drawn about ten times thicker than the real 0.6 mm, so the airframe is stiffer here.",
  kind: "aircraft",
  facts: { year: 1998, origin: "United States", lengthM: 8.28, massKg: 767, fuel: "avgas", topSpeedKmh: 230 },
  formas: [
    ...fuselage(),
    ...wingAndTail(),
    ...engine(),
    ...propeller(),
    ...cabin(),
    ...wheelShapes(NOSE_HUB[0], 0.195, 0.064, { raios: 4 }),
    ...wheelShapes(MAIN_HUB[0], 0.222, 0.076, { raios: 4 }),
    ...landingGear(),
  ],
  tripulacao: [PILOT],
  mira: [1.72, 1.78],
};
