// The Mi-24V, drawn from its own origin and then lifted until its wheels stand on the ground.
import type { Point } from "../../../scene/sceneTypes";
import {
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCapsule,
  drawnCircle,
  drawnLoop,
  drawnPolyline,
  drawnRect,
  drawnShape,
  offsetPolyline,
  path,
  translateDrawn,
  wheelShapes,
} from "../drawnKit";
import { seatBack } from "../fittedSeats";
import { backPlate, rotorBlade, seatOnLegs, tailRotor } from "./helicopterParts";
import { heightAt, panelMaker, rectFrame } from "./parts";

/** Thickness of skin, frames and floors. */
const SKIN = 0.018;
/**
 * Panels are centred on their run, so things that rest on one start half a skin, 0.009, above it.
 * A last argument swaps the aluminium for another material at the same thickness.
 */
const { panel: skin, curvedPanel: curvedSkin } = panelMaker(SKIN, "al_7075");
/**
 * Added to the hub heights this gives the wheel radii: -0.36 + 0.6 = 0.24 at the nose and -0.24 +
 * 0.6 = 0.36 at the main wheels. Both tyres then touch y 0.
 */
const LIFT = 0.6;
/**
 * Centre line of the floor panel. The frames below end here and the seat legs stand on it, so the
 * gunner's station follows this number, apart from the seat itself.
 */
const GUNNER_FLOOR = 0.31;
const PILOT_FLOOR = 0.985;
/**
 * Base for the engine mounts, the gearbox and the auxiliary unit, and the upper end of the cabin
 * frames.
 */
const ENGINE_DECK = 2.36;

/**
 * Below zero because the helicopter is drawn from its own origin. The lift is applied once, at the
 * end.
 */
const NOSE_HUB: Point = [2.1, -0.36];
const MAIN_HUB: Point = [6.49, -0.24];

/**
 * In the drawing's own coordinates, like the shapes around it. The crew list needs the lifted copy
 * instead.
 */
const GUNNER: DrawnCrewSeat = { postura: "sitting", assento: [1.22, 0.68], reclina: 8 };
const PILOT: DrawnCrewSeat = { postura: "sitting", assento: [2.62, 1.33], reclina: 10 };

/** The upper and the lower edge of the tail boom. */
const BOOM_TOP = path([9.3, 2.83, 13, 2.62, 14.7, 2.5]);
/**
 * Repeats the last stretch of the belly skin, so change both together. It starts at x 10.3, and a
 * frame ahead of that must state its lower end itself.
 */
const BOOM_UNDERSIDE = path([10.3, 1.4, 16.05, 2.08]);

/** Two panes of glass and a sheet of plastic inside them. */
function armouredGlass(label: string, run: readonly number[]): DrawnShape[] {
  // The layers sit 0.019 and 0.037 from the first line, each a millimetre less than edge to edge,
  // so they overlap and leave no slit. Together they are 56 mm thick. The offset side depends on
  // the run's direction, so windscreens are given from bottom to top.
  const outer = path(run);
  return [
    ...drawnPolyline(outer, 0.02, "glass", label),
    ...drawnPolyline(offsetPolyline(outer, 0.019), 0.02, "glass", label),
    ...drawnPolyline(offsetPolyline(outer, 0.037), 0.018, "polycarbonate", label),
  ];
}

function steelSeatArmour(seat: DrawnCrewSeat, length = 0.62): DrawnShape {
  // The same length goes to the seat back and to the plate, which keeps the armour as long as the
  // back it covers.
  return backPlate(seatBack(seat, length), length, 0.122, 0.018, "steel_hha");
}

function mi24Seat(
  seat: DrawnCrewSeat,
  x0: number,
  x1: number,
  panY: number,
  floorY: number,
  legXs: readonly number[],
): DrawnShape[] {
  // Lowering the pan by half its thickness puts its upper face at panY. For the gunner the centre
  // line is 0.541 and the face 0.55. The armour plate is added after the seat, so it lies on top.
  const pan = skin("bacia do assento", [x0 - 0.01, panY - 0.009, x1 + 0.02, panY - 0.009], "steel_mild");
  return [...seatOnLegs(seat, x0, x1, panY, floorY, legXs, pan, 0.02), steelSeatArmour(seat)];
}

/** A turboshaft in section on its mounts, 0.54 m tall. */
function turboshaftEngine(x0: number, x1: number, yAxis: number): DrawnShape[] {
  // Discs are 0.48 tall in a casing of 0.54 with 0.02 walls, which leaves about a centimetre at
  // the top and bottom.
  const disc = (x: number, width: number, material: string, label: string) =>
    drawnRect(x - width / 2, yAxis - 0.24, x + width / 2, yAxis + 0.24, material, label);
  const liner = (y: number) =>
    drawnPolyline(path([x0 + 0.95, y, x0 + 1.35, y]), 0.02, "steel_304", "câmara de combustão");
  // Runs from the liner, 0.17 from the axis, to the casing at 0.27. A side of -1 gives the lower
  // strut and 1 the upper.
  const strut = (x: number, side: number) =>
    drawnCapsule(x, yAxis + 0.17 * side, x, yAxis + 0.27 * side, 0.012, "steel_mild", "suporte da câmara");
  // Bridges the space between casing and deck, 2.43 down to 2.36 for an axis at 2.7. A lower axis
  // shortens it.
  const mount = (x: number) => drawnCapsule(x, yAxis - 0.27, x, ENGINE_DECK, 0.018, "steel_mild", "coxim do motor");
  // The compressor and burner are placed from x0 but the turbine from x1. The burner ends at x0 +
  // 1.35 and the first turbine disc stands at x1 - 0.45, so the engine must be longer than about
  // 1.8 m. Here it is 1.9.
  return [
    ...rectFrame(x0, yAxis - 0.27, x1, yAxis + 0.27, 0.02, "steel_mild", "carcaça do TV3-117"),
    drawnCapsule(x0 - 0.15, yAxis, x1 + 0.2, yAxis, 0.035, "steel_mild", "eixo do motor"),
    ...[0, 1, 2, 3, 4, 5, 6].map((k) => disc(x0 + 0.15 + 0.1 * k, 0.024, "titanium", "disco do compressor")),
    ...liner(yAxis - 0.17),
    ...liner(yAxis + 0.17),
    ...[x0 + 1, x0 + 1.3].flatMap((x) => [strut(x, -1), strut(x, 1)]),
    ...[0.45, 0.3, 0.15].map((back) => disc(x1 - back, 0.03, "steel_304", "disco da turbina")),
    drawnShape([x0 - 0.22, yAxis, x0, yAxis + 0.1, x0, yAxis - 0.1], "al_6061", "cubo da entrada"),
    mount(x0 + 0.3),
    mount(x1 - 0.3),
  ];
}

function mi24RotorBlade(xRoot: number, xTip: number, droop: number): DrawnShape[] {
  // The hub height of 3.95 is also the top of the mast and the axis of the hub, where it is
  // written again. Change them together.
  const make = { stations: 18, hubY: 3.95, thickness: 0.075, skin: "al_7075", spar: "titanium", sparWidth: 0.018 };
  return rotorBlade(make, xRoot, xTip, droop);
}

function mi24TailRotor(x: number, y: number): DrawnShape[] {
  // Blade angles in degrees, 120 apart, which spaces three blades evenly.
  const blades = [80, 200, 320];
  return tailRotor({ material: "al_7075", r: 0.06, reach: [0.12, 1.954], hubRadius: 0.15, blades }, x, y);
}

/**
 * Separate open runs meet at shared points and close the fuselage: the gunner's windscreen and the
 * nose both start at (0.1, 0.62), and the boom's upper edge meets the fin at (14.7, 2.5). A moved
 * corner has to change in both runs. The titanium discs cover the joints between flat and curved
 * glass.
 */
function outerSkin(): DrawnShape[] {
  return [
    ...armouredGlass("para-brisa blindado do artilheiro", [0.1, 0.62, 0.33, 1.24]),
    ...armouredGlass("para-brisa blindado do piloto", [1.9, 1.66, 2.22, 2.22]),
    ...curvedSkin("bolha do artilheiro", 5, [0.33, 1.24, 0.7, 1.58, 1.2, 1.75, 1.6, 1.7, 1.85, 1.5], "glass"),
    ...curvedSkin("bolha do piloto", 5, [2.22, 2.22, 2.6, 2.36, 2.9, 2.33, 3.12, 2.2], "glass"),
    ...skin("arco entre as bolhas", [1.85, 1.5, 1.9, 1.66], "titanium"),
    drawnCircle(0.33, 1.24, 0.03, "titanium", "arco da bolha"),
    drawnCircle(2.22, 2.22, 0.03, "titanium", "arco da bolha"),
    ...curvedSkin(
      "carenagem dos motores",
      4,
      [3.12, 2.2, 3.15, 2.6, 3.25, 2.95, 4.5, 3.03, 4.66, 3.27, 5.5, 3.31, 6.8, 3.31, 8, 3.2, 9, 2.88, 9.3, 2.83],
    ),
    ...drawnPolyline(BOOM_TOP, SKIN, "al_7075", "cone de cauda"),
    ...skin("deriva", [14.7, 2.5, 15.75, 3.55, 16.6, 4.42, 17.45, 4.32, 16.05, 2.22, 16.05, 2.08]),
    ...curvedSkin("nariz", 4, [0.1, 0.62, 0, 0.45, 0.04, 0.3, 0.3, 0.13, 0.9, 0.04, 1.5, 0.08, 2.1, 0.18]),
    ...skin("ventre", [2.1, 0.18, 6.6, 0.18, 7.4, 0.27, 8.45, 0.6, 9.4, 1.03, 10.3, 1.4, 16.05, 2.08]),
  ];
}

function chinTurret(): DrawnShape[] {
  // Thirty rounds, each 0.023 wide, stand side by side from x 0.98 to 1.67, inside the box that
  // spans 0.95 to 1.7. A greater count or pitch would run through its wall.
  const rounds = Array.from({ length: 30 }, (_, k) => {
    const x = 0.98 + 0.023 * (k + 0.5);
    // The powder follows its case because it has to lie on top of the brass.
    return [
      drawnRect(x - 0.0115, 0.136, x + 0.0115, 0.25, "brass", "cartucho de 12,7 mm"),
      drawnRect(x - 0.006, 0.16, x + 0.006, 0.23, "propellant", "pólvora"),
    ];
  });
  return [
    drawnCircle(0.55, 0.02, 0.19, "steel_mild", "torre USPU-24"),
    drawnCircle(0.55, 0.02, 0.172, null, "torre (vão)"),
    drawnRect(0.38, -0.05, 0.86, 0.07, "steel_mild", "caixa da Yak-B"),
    drawnCapsule(-0.5, 0.01, 0.4, 0.01, 0.045, "steel_hha", "canos da Yak-B"),
    ...rectFrame(0.95, 0.13, 1.7, 0.3, SKIN, "steel_mild", "cunhete"),
    ...rounds.flat(),
    drawnCapsule(0.38, 1.18, 0.78, 1.2, 0.05, "al_6061", "mira KPS-53"),
  ];
}

/**
 * The bulkhead at x 1.86 is the step between the two floors: both floor panels end on it. The
 * frames below tie the floors to the belly. Each seat gets the floor height of its own station, so
 * its legs reach the right panel.
 */
function cockpit(): DrawnShape[] {
  return [
    ...skin("piso do artilheiro", [0.2, GUNNER_FLOOR, 1.86, GUNNER_FLOOR], "titanium"),
    ...skin("antepara do degrau", [1.86, 0.18, 1.86, PILOT_FLOOR], "titanium"),
    ...skin("antepara do piloto", [1.86, PILOT_FLOOR, 1.9, 1.66], "titanium"),
    ...skin("piso do piloto", [1.86, PILOT_FLOOR, 3.14, PILOT_FLOOR], "titanium"),
    ...skin("caverna", [0.5, 0.1, 0.5, GUNNER_FLOOR]),
    ...skin("caverna", [0.95, 0.05, 0.95, GUNNER_FLOOR]),
    ...skin("caverna", [2.6, 0.18, 2.6, PILOT_FLOOR]),
    ...skin("antepara blindada", [3.14, 0.18, 3.14, 2.45], "steel_hha"),
    ...rectFrame(1.9, 0.18, 2.4, 0.62, SKIN, "al_7075", "poço da bequilha"),
    drawnRect(2.65, 0.4, 3.08, 0.8, "al_6061", "aviônica"),
    ...skin("prateleira de aviônica", [2.6, 0.4, 3.14, 0.4]),
    drawnShape([1.9, 1.6, 2.08, 1.63, 2.15, 1.84, 2.04, 1.84], "polycarbonate", "painel do piloto"),
    drawnShape([0.3, 0.72, 0.5, 0.74, 0.52, 0.96, 0.36, 0.98], "polycarbonate", "painel do artilheiro"),
    drawnCapsule(0.4, GUNNER_FLOOR, 0.4, 0.74, 0.015, "al_7075", "suporte do painel"),
    ...mi24Seat(GUNNER, 0.86, 1.3, 0.55, GUNNER_FLOOR, [0.92, 1.24]),
    ...mi24Seat(PILOT, 2.25, 2.7, 1.2, PILOT_FLOOR, [2.31, 2.64]),
  ];
}

/**
 * The foam starts at 1.049 and the avionics at 1.209 and 0.589, half a skin above the panels that
 * carry them. The lower tank fits between the frames at 4.05 and 6.55, and its fuel lies 0.015
 * inside the bag and stops below its top. Kerosene uses the diesel material.
 */
function troopCabin(): DrawnShape[] {
  return [
    ...skin("piso da cabine de tropa", [3.14, 0.58, 6.55, 0.58]),
    ...skin("teto da cabine de tropa", [3.14, 1.78, 6.55, 1.78]),
    ...skin("caverna", [4.05, 0.18, 4.05, 0.58]),
    ...skin("caverna", [4.05, 1.78, 4.05, ENGINE_DECK]),
    ...skin("caverna", [6.55, 0.18, 6.55, ENGINE_DECK]),
    ...skin("convés dos motores", [3.14, ENGINE_DECK, 8.45, ENGINE_DECK]),
    ...skin("caverna", [5.3, 1.78, 5.3, ENGINE_DECK]),
    ...skin("banco da tropa", [4.2, 1.04, 6.4, 1.04], "al_6061"),
    drawnRect(4.2, 1.049, 6.4, 1.11, "foam_pu", "assento da tropa"),
    drawnRect(5.285, 1.11, 5.315, 1.62, "al_6061", "encosto da tropa"),
    drawnRect(4.2, 1.3, 6.4, 1.4, "foam_pu", "encosto da tropa"),
    ...[4.3, 5.3, 6.3].map((x) => drawnCapsule(x, 1.04, x, 0.58, 0.014, "steel_mild", "pé do banco")),
    drawnCapsule(5.3, 1.62, 5.3, 1.78, 0.015, "al_6061", "coluna do banco"),
    ...rectFrame(4.075, 0.2, 6.525, 0.56, SKIN, "rubber", "tanque de baixo (bolsa)"),
    drawnRect(4.09, 0.215, 6.51, 0.42, "diesel", "tanque de baixo (querosene)"),
    ...skin("prateleira de aviônica", [3.14, 1.2, 4.05, 1.2]),
    drawnRect(3.3, 1.209, 3.8, 1.55, "al_6061", "aviônica"),
    drawnRect(3.3, 0.589, 3.9, 0.9, "al_6061", "aviônica"),
  ];
}

/**
 * The bag's sloping floor follows the belly just above it and its top stays under the engine deck.
 * The fuel repeats the lower corners about 2 cm further in, then ends level at 1.2, well below the
 * bag's top at 2.33.
 */
function rearTank(): DrawnShape[] {
  return [
    ...drawnLoop(
      path([6.58, 0.205, 7.38, 0.29, 8.42, 0.62, 8.42, 2.33, 6.58, 2.33]),
      SKIN,
      "rubber",
      "tanque de trás (bolsa)",
    ),
    drawnShape([6.6, 0.225, 7.38, 0.31, 8.4, 0.64, 8.4, 1.2, 6.6, 1.2], "diesel", "tanque de trás (querosene)"),
    ...skin("caverna", [8.45, 0.62, 8.45, 3.1]),
  ];
}

/**
 * The null disc that opens the ring gear has to come before the mast, which starts at the gear's
 * centre and would be cut by it. Engine shaft, pinion and ring gear carry the drive from x 5.45 to
 * the mast at 6.1. The tail shaft leaves at 3.05 and goes on in the boom.
 */
function driveTrain(): DrawnShape[] {
  return [
    ...turboshaftEngine(3.55, 5.45, 2.7),
    ...rectFrame(5.6, ENGINE_DECK, 6.7, 3.22, 0.024, "magnesium", "transmissão VR-24"),
    drawnCircle(6.1, 2.7, 0.22, "steel_mild", "coroa"),
    drawnCircle(6.1, 2.7, 0.14, null, "coroa (vão)"),
    drawnCircle(5.78, 2.62, 0.09, "steel_mild", "pinhão"),
    drawnCapsule(5.45, 2.7, 5.78, 2.62, 0.03, "steel_mild", "eixo do motor à transmissão"),
    drawnCapsule(6.1, 2.7, 6.1, 3.95, 0.1, "steel_mild", "mastro"),
    ...rectFrame(6.85, ENGINE_DECK, 7.65, 2.85, SKIN, "steel_mild", "APU AI-9V"),
    drawnCapsule(6.9, 2.6, 7.6, 2.6, 0.05, "steel_mild", "turbina da APU"),
    drawnCapsule(6.7, 3.05, 8.45, 3.05, 0.03, "steel_mild", "eixo do rotor de cauda"),
  ];
}

function tailBoom(): DrawnShape[] {
  // Used to find the shaft's height at a given x. The rod drawn below repeats these numbers.
  const shaft = path([9.4, 2.75, 14.5, 2.48]);
  // Frames and hangers take their ends from the boom's edges, so they stay inside a reshaped boom.
  // At x 10.6 a hanger runs from 2.746, just under the upper skin, down to the shaft at 2.686. The
  // frame at 9.4 states 1.03 itself because the underside line starts further back.
  return [
    ...skin("caverna do cone", [9.4, 1.03, 9.4, heightAt(BOOM_TOP, 9.4)]),
    ...[10.6, 11.9, 13.2, 14.5].flatMap((x) =>
      skin("caverna do cone", [x, heightAt(BOOM_UNDERSIDE, x), x, heightAt(BOOM_TOP, x)]),
    ),
    drawnCapsule(8.45, 3.05, 9.4, 2.75, 0.03, "steel_mild", "eixo do rotor de cauda"),
    drawnCapsule(9.4, 2.75, 14.5, 2.48, 0.03, "steel_mild", "eixo do rotor de cauda"),
    ...[10.6, 11.9, 13.2].map((x) =>
      drawnCapsule(x, heightAt(BOOM_TOP, x) - 0.01, x, heightAt(shaft, x), 0.015, "al_6061", "mancal"),
    ),
    drawnRect(14.45, 2.3, 14.75, 2.52, "steel_mild", "caixa intermediária"),
    drawnCapsule(14.7, 2.45, 16.5, 3.95, 0.03, "steel_mild", "eixo da deriva"),
    ...skin("longarina da deriva", [16.05, 2.12, 16.75, 4.38]),
    drawnRect(16.35, 3.82, 16.75, 4.12, "steel_mild", "caixa do rotor de cauda"),
    ...drawnPolyline(path([14.6, 2.2, 16.2, 2.2]), 0.05, "al_7075", "estabilizador"),
    drawnCapsule(15, 1.99, 15.5, 1.3, 0.03, "steel_mild", "patim de cauda"),
    drawnCapsule(15.5, 1.3, 15.4, 2.03, 0.025, "steel_mild", "patim de cauda"),
  ];
}

/**
 * One blade points forward, with its tip at a smaller x than its root, and the other points aft.
 * Both roots lie inside the hub, which is drawn after the blades and covers them.
 */
function mainRotor(): DrawnShape[] {
  return [
    ...mi24RotorBlade(5.7, -2.55, 0.45),
    ...mi24RotorBlade(6.5, 13.1, 0.35),
    drawnCapsule(5.55, 3.95, 6.65, 3.95, 0.1, "titanium", "cubo do rotor"),
    drawnRect(5.98, 4, 6.22, 4.23, "titanium", "topo do cubo"),
    drawnCapsule(5.82, 3.73, 6.38, 3.73, 0.045, "steel_mild", "prato oscilante"),
  ];
}

/**
 * The wheels need an explicit centre height because the ground is not yet at y 0. The legs end at
 * the same hub points and lie over the wheels.
 */
function landingGear(): DrawnShape[] {
  return [
    ...wheelShapes(NOSE_HUB[0], 0.24, 0.1, { cy: NOSE_HUB[1], raios: 4 }),
    ...wheelShapes(MAIN_HUB[0], 0.36, 0.16, { cy: MAIN_HUB[1], raios: 5 }),
    drawnCapsule(2.15, 0.3, ...NOSE_HUB, 0.05, "steel_mild", "perna da bequilha"),
    drawnCapsule(2.35, 0.2, ...NOSE_HUB, 0.03, "steel_mild", "braço da bequilha"),
    drawnCapsule(6.05, 0.19, ...MAIN_HUB, 0.05, "steel_mild", "braço do trem"),
    drawnCapsule(6.85, 0.24, ...MAIN_HUB, 0.055, "steel_mild", "amortecedor do trem"),
  ];
}

function lifted({ assento: [x, y], ...seat }: DrawnCrewSeat): DrawnCrewSeat {
  // Moves the seat point and leaves posture and recline alone. It returns a new object, so the
  // constants used for the shapes stay unlifted. The gunner goes from 0.68 to 1.28.
  return { ...seat, assento: [x, y + LIFT] };
}

/**
 * New shapes belong inside the list passed to translateDrawn, or they would sit 0.6 too low. Crew
 * seats are not part of that list and are lifted separately. The aim point is written with the
 * lift included: 2.03 less 0.6 is 1.43, on the gunner's canopy.
 */
export const HELI_MI24V: DrawnTarget = {
  id: "heli_mi24v",
  name: "Mi-24V Hind",
  description:
    "Gunner and pilot sit behind armoured windscreens on a titanium floor, over the chin turret with its 12.7 mm Yak-B gun. Behind them lies the empty troop cabin, with fuel under it and behind it. One TV3-117 turboshaft is projected into the cut. The helicopter is 17.5 m long, 20.6 m with the rotor. The skin is drawn 18 mm thick instead of 1 to 2 mm, which stiffens the airframe.",
  kind: "military",
  facts: { year: 1976, origin: "Soviet Union", lengthM: 17.5, massKg: 8500, fuel: "jet", topSpeedKmh: 320 },
  formas: translateDrawn(
    [
      ...outerSkin(),
      ...chinTurret(),
      ...cockpit(),
      ...troopCabin(),
      ...rearTank(),
      ...driveTrain(),
      ...tailBoom(),
      ...mi24TailRotor(16.55, 4),
      ...mainRotor(),
      ...landingGear(),
    ],
    0,
    LIFT,
  ),
  tripulacao: [lifted(GUNNER), lifted(PILOT)],
  mira: [0.5, 2.03],
};
