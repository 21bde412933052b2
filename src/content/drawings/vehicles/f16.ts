// The F-16C, cut down its centre line.
import type { Point } from "../../../scene/sceneTypes";
import {
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCircle,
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
 * Both makers share one gauge and material, and a last argument replaces the material for a single
 * panel, as the fibreglass radome does.
 */
const { panel: skin, curvedPanel: curvedSkin } = panelMaker(0.018, "al_7075");
const { panel: casing } = panelMaker(0.022, "titanium");
const { panel: burnerWall } = panelMaker(0.024, "steel_304");

/**
 * The cushion, the ejection seat and the crew list all take this one object, so the pilot and the
 * seat shift together. The slope of the backrest is passed separately in pilotsSeat().
 */
const PILOT: DrawnCrewSeat = { postura: "reclined", assento: [4.1, 2.22], reclina: -10 };
/**
 * The hub heights, here and for the main wheel, are repeated as plain numbers in the wheelShapes()
 * calls. Change both places together, or the legs will no longer end at the wheel centres.
 */
const NOSE_HUB: Point = [5.03, 0.229];
const MAIN_HUB: Point = [9.03, 0.352];
/**
 * mirrored() reflects about this height, but the discs and the compressor carry fixed heights that
 * are already centred on it, such as 1.5 and 2.44. Changing this value alone would pull the engine
 * apart.
 */
const ENGINE_AXIS = 1.97;
/**
 * Centreline of the floor skin, so the surface is 9 mm higher. The floor props, the pedal and the
 * foot of the seat also end on this line.
 */
const COCKPIT_FLOOR = 1.95;

/**
 * The frame's ends are returned with the shapes so that the caller can fix rods to them without
 * repeating the geometry of the backrest.
 */
interface EjectionSeat {
  readonly formas: readonly DrawnShape[];
  /** Lower and upper end of its frame. */
  readonly pe: Point;
  readonly topo: Point;
}

function ejectionSeat(
  seat: DrawnCrewSeat,
  backAngleDeg: number,
  length: number,
  thickness: number,
  gap: number,
): EjectionSeat {
  const { reach, deg, at } = seatBack(seat, length, 0.05, backAngleDeg);
  // Distances are stacked outward from the pilot's back. With a gap of 0.015 and a thickness of
  // 0.06, the middle of the pad lies 0.045 beyond reach.
  const pad = reach + gap + thickness / 2;
  // The frame is 0.06 thick, so adding half the pad and 0.03 puts its front face against the back
  // of the pad: reach + 0.075 for both. It is 0.12 longer than the pad, hence the ends at -0.06
  // and length + 0.06.
  const frame = pad + thickness / 2 + 0.03;
  return {
    formas: [
      drawnRotatedRect(...at(pad, length / 2), length, thickness, deg, "foam_pu", "encosto do assento ejetor"),
      drawnRotatedRect(...at(frame, length / 2), length + 0.12, 0.06, deg, "steel_mild", "estrutura do assento ejetor"),
    ],
    pe: at(frame, -0.06),
    topo: at(frame, length + 0.06),
  };
}

/** A tank whose floor and roof may slope, filled to a level. */
function jetFuelCell(
  x0: number,
  x1: number,
  bottom0: number,
  bottom1: number,
  top0: number,
  top1: number,
  level: number,
  name: string,
): DrawnShape[] {
  // The fuel follows the sloping floor but has a flat top. Its inset of 0.012 exceeds half the
  // wall, 0.008, and so keeps it off the metal. The level is an absolute height and must stay
  // above both floor ends and below both roof ends. In F-1 the depth falls from 0.648 at the front
  // to 0.358 at the back.
  return [
    ...drawnPolyline(path([x0, bottom0, x1, bottom1, x1, top1, x0, top0, x0, bottom0]), 0.016, "al_6061", name),
    drawnShape(
      [x0 + 0.012, bottom0 + 0.012, x1 - 0.012, bottom1 + 0.012, x1 - 0.012, level, x0 + 0.012, level],
      "diesel",
      "querosene",
    ),
  ];
}

function fuselage(): DrawnShape[] {
  // Shared by the belly skin and the feet of the three frames, which stay on the skin if it moves.
  // The frames' upper ends, about 1.16, 1.27 and 1.37, climb along a straight line close to the
  // lower wall of the intake duct.
  const belly = 0.98;
  // Neighbouring skins meet at shared points: both radome halves end at x 1.9, on the ends of the
  // radar bulkhead, and the spine starts where the canopy stops. The duct closes to 1.5 and 2.44
  // at x 9.9, the same height as the fan discs behind it.
  return [
    // Beside the nozzle, but its tip hangs lower: here it passes below.
    drawnShape([12.9, 1.39, 15.02, 1.24, 15.02, 1.2, 12.9, 1.33], "al_6061", "profundor"),
    ...curvedSkin("radome", 6, [0, 1.83, 0.4, 2, 1, 2.2, 1.9, 2.38], "fiberglass"),
    ...curvedSkin("radome", 6, [0, 1.83, 0.4, 1.68, 1, 1.58, 1.9, 1.5], "fiberglass"),
    ...curvedSkin("pele do nariz", 6, [1.9, 2.38, 2.25, 2.44, 2.6, 2.5]),
    ...curvedSkin("pele do nariz", 6, [1.9, 1.5, 2.7, 1.47, 3.5, 1.53, 4.25, 1.64]),
    ...skin("antepara do radar", [1.9, 1.5, 1.9, 2.38]),
    ...drawnPolyline(
      catmullRom(path([2.6, 2.5, 3.2, 2.8, 3.8, 3.03, 4.3, 3.12, 4.9, 3.09, 5.5, 2.98, 6, 2.85]), 6),
      0.022,
      "polycarbonate",
      "canopi",
    ),
    ...curvedSkin("espinha", 6, [6, 2.85, 7.5, 2.84, 9.5, 2.86, 11.68, 2.95]),
    ...skin("carenagem da deriva", [11.68, 2.95, 14.15, 2.95, 14.62, 2.35]),
    ...curvedSkin("barriga", 6, [4.45, belly, 9.2, belly, 10.6, 1.08, 12.6, 1.32, 14.6, 1.58]),
    ...curvedSkin("duto de ar", 6, [4.25, 1.64, 5.2, 1.68, 6.5, 1.85, 8, 2.13, 9.9, 2.44]),
    ...curvedSkin("duto de ar", 6, [4.45, 1, 5.5, 1.04, 7, 1.18, 8.5, 1.38, 9.9, 1.5]),
    ...skin("lábio da entrada", [4.47, 0.97, 4.43, 1.01]),
    drawnShape([10.9, 1.13, 12.3, 1.29, 12.15, 0.86, 11.5, 0.8], "al_6061", "aleta ventral"),
    ...[6.2, 7.4, 8.6].map((x) => rod("caverna", 0.012, [x, belly, x, 1 + 0.09 * (x - 4.45)], "al_7075")),
    ...skin("caverna do motor", [9.85, 1.01, 9.85, 1.5]),
    ...skin("caverna do motor", [9.85, 2.43, 9.85, 2.87]),
    ...skin("deriva", [11.68, 2.95, 13.81, 5.13, 15.15, 5.11, 14.15, 2.95]),
    ...skin("longarina da deriva", [12.9, 2.95, 14.4, 5.12]),
    ...skin("eixo do leme", [13.6, 2.95, 14.8, 5.11]),
    ...skin("nervura da deriva", [12.7, 4, 14.64, 4]),
  ];
}

function noseAndCockpit(): DrawnShape[] {
  // Each box is a solid followed by a void 0.018 smaller on every side, which leaves its walls.
  // The panel supports run from the bulkhead at x 2.88 to 3.19, ending within the panel's front
  // wall so that they do not poke into its cavity.
  return [
    drawnRotatedRect(1.05, 1.94, 0.05, 0.62, 8, "al_6061", "antena do radar"),
    rod("suporte do radar", 0.03, [1.05, 1.94, 1.9, 1.94], "al_6061"),
    drawnRect(2, 1.55, 2.55, 1.85, "al_6061", "aviônica"),
    drawnRect(2.018, 1.568, 2.532, 1.832, null, "aviônica (vão)"),
    ...skin("antepara da cabine", [2.88, 1.47, 2.88, 2.64]),
    rod("suporte da aviônica", 0.016, [2.1, 1.49, 2.1, 1.56], "al_6061"),
    rod("suporte da aviônica", 0.016, [2.45, 1.48, 2.45, 1.56], "al_6061"),
    ...skin("piso da cabine", [2.9, COCKPIT_FLOOR, 4.85, COCKPIT_FLOOR]),
    ...skin("apoio do piso", [3.4, 1.52, 3.4, COCKPIT_FLOOR]),
    ...skin("apoio do piso", [4.2, 1.63, 4.2, COCKPIT_FLOOR]),
    drawnRect(3.18, 2.32, 3.48, 2.6, "al_6061", "painel"),
    drawnRect(3.198, 2.338, 3.462, 2.582, null, "painel (vão)"),
    drawnRect(3.15, 2.6, 3.5, 2.65, "foam_pu", "protetor do painel"),
    drawnRect(3.24, 2.65, 3.42, 2.72, "al_6061", "caixa do HUD"),
    ...drawnPolyline(path([3.33, 2.71, 3.47, 2.87]), 0.016, "glass", "vidro do HUD"),
    rod("suporte do painel", 0.016, [2.88, 2.52, 3.19, 2.52], "al_6061"),
    rod("suporte do painel", 0.016, [2.88, 2.38, 3.19, 2.38], "al_6061"),
    rod("pedal", 0.018, [3.28, COCKPIT_FLOOR, 3.34, 2.14]),
    ...skin("antepara de trás", [4.85, 1.68, 4.85, 2.56, 6, 2.82]),
  ];
}

function fuel(): DrawnShape[] {
  // The shelf comes last because the bay's void would otherwise cut it between x 4.938 and 5.532.
  // It ends at 5.69, against the wall of the first tank.
  return [
    drawnRect(4.92, 1.75, 5.55, 2.55, "al_6061", "baia de aviônica"),
    drawnRect(4.938, 1.768, 5.532, 2.532, null, "baia de aviônica (vão)"),
    ...jetFuelCell(5.7, 7.55, 1.79, 2.08, 2.76, 2.64, 2.45, "tanque F-1"),
    ...jetFuelCell(7.75, 9.55, 2.1, 2.4, 2.66, 2.62, 2.52, "tanque A-1"),
    // A shelf through the bay, from the cockpit to the first tank.
    rod("suporte", 0.012, [4.85, 2.1, 5.69, 2.1], "al_6061"),
  ];
}

/** Above the axis, then below it. */
function mirrored(make: (y: (offset: number) => number) => DrawnShape[]): DrawnShape[] {
  // Calls make twice, so an offset of 0.48 becomes 2.45 and then 1.49. Heights that do not go
  // through y would be drawn twice in the same place.
  return [1, -1].flatMap((side) => make((offset) => ENGINE_AXIS + side * offset));
}

function engine(): DrawnShape[] {
  // Takes the middle of the disc and its width, so the listed x values are centres.
  const disc = (x: number, width: number, y0: number, y1: number, material: string, label: string) =>
    drawnRect(x - width / 2, y0, x + width / 2, y1, material, label);
  // The casing holds the inner parts: stators, cone struts and flame holders all reach out to
  // offset 0.48. The engine mounts start from the same faces, written out as 2.45 and 1.49, and
  // run to the spine or fin fairing above and the belly below, as at x 12.6, where the belly is at
  // 1.32.
  return [
    ...mirrored((y) => casing("carcaça do motor", [9.9, y(0.48), 13.5, y(0.48), 14.65, y(0.37)])),
    rod("eixo", 0.04, [9.95, ENGINE_AXIS, 12.5, ENGINE_AXIS], "steel_maraging"),
    drawnCircle(9.92, ENGINE_AXIS, 0.1, "titanium", "cone do fan"),
    ...[10, 10.16, 10.32].map((x) => disc(x, 0.035, 1.5, 2.44, "titanium", "fan")),
    drawnShape([10.45, 1.67, 11.45, 1.75, 11.45, 2.19, 10.45, 2.27], "titanium", "compressor"),
    drawnShape([10.48, 1.7, 11.42, 1.78, 11.42, 2.16, 10.48, 2.24], null, "compressor (vão)"),
    ...mirrored((y) => casing("estator", [10.62, y(0.28), 10.62, y(0.48)])),
    ...mirrored((y) => burnerWall("câmara de combustão", [11.44, y(0.2), 11.56, y(0.31), 12.05, y(0.31)])),
    ...[12.05, 12.25, 12.45].map((x) => disc(x, 0.04, 1.59, 2.35, "steel_304", "turbina")),
    rod("cone de saída", 0.1, [12.5, ENGINE_AXIS, 12.8, ENGINE_AXIS], "steel_304"),
    ...mirrored((y) => [rod("suporte do cone", 0.014, [12.75, y(0.09), 12.85, y(0.48)], "steel_304")]),
    ...mirrored((y) => [rod("estabilizador de chama", 0.02, [13.2, y(0.2), 13.2, y(0.48)], "steel_304")]),
    rod("apoio do motor", 0.025, [10.6, 2.45, 10.6, 2.9]),
    rod("apoio do motor", 0.025, [12.7, 2.45, 12.7, 2.95]),
    rod("apoio do motor", 0.025, [10.6, 1.49, 10.6, 1.08]),
    rod("apoio do motor", 0.025, [12.6, 1.49, 12.6, 1.32]),
    rod("apoio do bocal", 0.02, [14.3, 1.57, 14.3, 1.54]),
  ];
}

function landingGear(): DrawnShape[] {
  // The legs start just above the belly line at 0.98, so they are joined to the skin. The nose leg
  // stops 5 cm above its hub and the fork covers the rest, while the main leg runs straight to its
  // hub.
  return [
    ...wheelShapes(NOSE_HUB[0], 0.229, 0.102, { raios: 6 }),
    ...wheelShapes(MAIN_HUB[0], 0.352, 0.184, { raios: 6 }),
    rod("perna do nariz", 0.035, [5.08, 1.02, 5.03, 0.279], "steel_maraging"),
    rod("braço do trem do nariz", 0.025, [5.06, 0.7, 5.5, 0.99]),
    rod("garfo do nariz", 0.03, [5.03, 0.279, ...NOSE_HUB]),
    rod("perna do trem principal", 0.05, [8.98, 0.99, ...MAIN_HUB], "steel_maraging"),
    rod("braço do trem principal", 0.035, [9, 0.7, 9.45, 0.98]),
  ];
}

function pilotsSeat(): DrawnShape[] {
  const { formas, pe, topo } = ejectionSeat(PILOT, 28, 0.8, 0.06, 0.015);
  // The pan is the link between floor and backrest: the foot rises into it from the cockpit floor,
  // and the frame's lower end is tied to it at x 4.28. Both rails stop at 4.84, on the rear
  // bulkhead. The parachute follows the top of the frame, but its angle of 62 is fixed and does
  // not follow the 28 passed above.
  return [
    fittedSeatCushion(PILOT, 3.92, 4.18, 0.05, 0.012, 2.05),
    drawnRect(3.9, 1.99, 4.3, 2.06, "steel_mild", "balde do assento"),
    rod("pé do assento", 0.02, [4.1, COCKPIT_FLOOR, 4.1, 2]),
    ...formas,
    rod("base do assento", 0.02, [...pe, 4.28, 2.02]),
    rod("trilho do assento", 0.018, [...topo, 4.84, 2.5]),
    rod("trilho do assento", 0.018, [4.3, 2, 4.84, 2.05]),
    drawnRotatedRect(topo[0] - 0.03, topo[1] - 0.08, 0.22, 0.13, 62, "aramid", "paraquedas"),
  ];
}

/**
 * The fuselage goes first, so that whatever is fitted inside it is drawn over the skin and not the
 * other way round.
 */
export const JET_F16C: DrawnTarget = {
  id: "jet_f16c",
  name: "F-16C Fighting Falcon",
  description:
    "The single-engined fighter, cut down its centre line. It is 15.06 m long and 5.09 m tall to the tip of the fin. The pilot lies back 30° in an ejection seat under a polycarbonate bubble canopy. Behind him the fuel lies over the S-shaped intake, with diesel in place of jet fuel, and an afterburning turbofan fills the tail. The skin is drawn several times thicker than the real one, so the airframe is stiffer here.",
  kind: "military",
  facts: { year: 1991, origin: "United States", lengthM: 15.06, massKg: 8570, fuel: "jet", topSpeedKmh: 2120 },
  formas: [...fuselage(), ...noseAndCockpit(), ...fuel(), ...engine(), ...landingGear(), ...pilotsSeat()],
  tripulacao: [PILOT],
  mira: [3.4, 2.8],
};
