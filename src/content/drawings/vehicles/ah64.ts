// The AH-64D, drawn level and then pitched until both its wheels stand on the ground.
import { rotatePoint } from "../../../scene/geometry";
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCapsule,
  drawnCircle,
  drawnEllipse,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  path,
  rotateDrawn,
  wheelShapes,
} from "../drawnKit";
import { seatBack } from "../fittedSeats";
import { backPlate, rotorBlade, seatOnLegs, tailRotor } from "./helicopterParts";
import { heightAt, panelMaker, rectFrame } from "./parts";

/** Thickness of skin, frames and glazing. */
const SKIN = 0.017;
/**
 * Both helpers are bound to the skin's thickness and alloy. A further argument replaces the alloy
 * for one run, as the glazing and the steel firewall do.
 */
const { panel: skin, curvedPanel: curvedSkin } = panelMaker(SKIN, "al_7075");
/**
 * Like the other coordinates up to the final assembly, these heights belong to the level drawing,
 * before the pitch. The fuel cells and the magazine repeat BELLY and DECK as 0.962 and 2.288, each
 * 12 mm inside, so those numbers must move too.
 */
const BELLY = 0.95;
const DECK = 2.3;
const GUNNER_FLOOR = 1.17;
const PILOT_FLOOR = 1.72;

/**
 * The height equals MAIN_TYRE, so the main wheel already touches y = 0 in the level drawing. The
 * pitch turns about this point, which keeps that wheel on the ground.
 */
const MAIN_HUB: Point = [4.1, 0.32];
/**
 * In the level drawing this wheel hangs 1.25 - 0.2 = 1.05 above the ground; the pitch brings it
 * down.
 */
const TAIL_HUB: Point = [14.8, 1.25];
const MAIN_TYRE = 0.32;
const TAIL_TYRE = 0.2;

/**
 * Used three times: for the armour behind the back, for the seat on its legs and, once pitched,
 * for the crew entry. The seat's pan, legs and floor are separate numbers in cockpit.
 */
const GUNNER: DrawnCrewSeat = { postura: "sitting", assento: [2.42, 1.57], reclina: 6 };
const PILOT: DrawnCrewSeat = { postura: "sitting", assento: [3.52, 2.11], reclina: 8 };

function ah64FuelCell(x0: number, x1: number, levelY: number, name: string): DrawnShape[] {
  // The bag's outline lies 12 mm inside the bay, and the fuel another 8.5 mm in, which is half of
  // SKIN, so it meets the rubber's inner face. Above levelY the cell stays unfilled.
  return [
    ...rectFrame(x0 + 0.012, 0.962, x1 - 0.012, 2.288, SKIN, "rubber", `${name} (bolsa)`),
    drawnRect(x0 + 0.0205, 0.9705, x1 - 0.0205, levelY, "diesel", `${name} (querosene)`),
  ];
}

/** Three shelves of upright rounds that stand close together. */
function magazine30mm(x0: number, x1: number): DrawnShape[] {
  // Twice the case's half-width of 0.017, so neighbouring cases touch without overlapping.
  const pitch = 0.034;
  // Leaves 0.05 at either end and drops any fraction: a bay of 1 m gives 0.9 / 0.034 ≈ 26.5, so 26
  // rounds on a shelf.
  const rounds = Math.floor((x1 - x0 - 0.1) / pitch);
  const shelves = [0.98, 1.45, 1.9].flatMap((y) => {
    // y is the shelf's centre line, so half its thickness lifts the rounds onto its upper face.
    const foot = y + SKIN / 2;
    // The added half centres a round in its own pitch: in the bay that starts at 5.4 the first
    // stands at 5.467.
    const row = Array.from({ length: rounds }, (_, k) => round30mm(x0 + 0.05 + pitch * (k + 0.5), foot));
    return [...skin("estante do paiol", [x0 + 0.02, y, x1 - 0.02, y], "steel_mild"), ...row.flat()];
  });
  return [...rectFrame(x0 + 0.012, 0.962, x1 - 0.012, 2.288, SKIN, "steel_mild", "paiol"), ...shelves];
}

function round30mm(x: number, foot: number): DrawnShape[] {
  const shoulder = foot + 0.11;
  const ogive = foot + 0.165;
  // The powder follows the brass so that it shows inside the case, with 7 mm of brass on either
  // side. The projectile starts at the shoulder, where the case ends, and its tip is 0.18 above
  // the foot.
  return [
    drawnRect(x - 0.017, foot, x + 0.017, shoulder, "brass", "estojo de 30 mm"),
    drawnRect(x - 0.01, foot + 0.012, x + 0.01, foot + 0.1, "propellant", "pólvora"),
    drawnShape(
      [x - 0.014, shoulder, x + 0.014, shoulder, x + 0.01, ogive, x, foot + 0.18, x - 0.01, ogive],
      "steel_mild",
      "projétil de 30 mm",
    ),
  ];
}

function seatArmourPlates(seat: DrawnCrewSeat, length = 0.62): DrawnShape[] {
  // Both plates are placed from this one back, so a change of seat or length carries them along
  // together.
  const back = seatBack(seat, length);
  return [backPlate(back, length, 0.121, 0.016, "alumina"), backPlate(back, length, 0.135, 0.016, "aramid")];
}

function armouredSeat(
  seat: DrawnCrewSeat,
  x0: number,
  x1: number,
  panY: number,
  floorY: number,
  legXs: readonly number[],
): DrawnShape[] {
  // Two layers of 16 mm directly below panY, with the alumina uppermost. They go to seatOnLegs as
  // part of the seat, so panY must lie well above floorY: for the gunner 1.43 against 1.17.
  const pan = [
    drawnRect(x0 - 0.01, panY - 0.016, x1 + 0.02, panY, "alumina", "blindagem do assento"),
    drawnRect(x0 - 0.01, panY - 0.032, x1 + 0.02, panY - 0.016, "aramid", "blindagem do assento"),
  ];
  return [...seatOnLegs(seat, x0, x1, panY, floorY, legXs, pan, 0.03), ...seatArmourPlates(seat)];
}

function ah64RotorBlade(xRoot: number, xTip: number, droop: number): DrawnShape[] {
  // hubY has to match the height of the rotor's hub, 3.92 in mainRotor, or the blades would not
  // meet it.
  const make = {
    stations: 16,
    hubY: 3.92,
    thickness: 0.07,
    skin: "fiberglass",
    spar: "steel_304",
    sparWidth: 0.016,
  };
  // The root may lie at a larger x than the tip: the forward blade runs from 4.6 to -2.365, the
  // other from 5.3 to 12.265. Both tips are 7.315 from the mast at 4.95, which makes the disc
  // 14.63 across.
  return rotorBlade(make, xRoot, xTip, droop);
}

function outerSkin(): DrawnShape[] {
  // Separate runs let glass alternate with metal, but together they form one closed outline from
  // the nose over the canopy, spine and fin and back along the belly. Each run's end point is
  // repeated in its neighbour, so a corner has to be moved in both.
  return [
    ...skin("nariz", [0.62, 1.93, 1, 1.98, 1.42, 2.05]),
    ...skin("nariz", [0.62, 1.06, 0.6, 1.5, 0.62, 1.93]),
    ...skin("para-brisa do artilheiro", [1.42, 2.05, 1.95, 2.56], "glass"),
    ...skin("canopi do artilheiro", [1.95, 2.56, 2.62, 2.79], "glass"),
    ...skin("para-brisa do piloto", [2.62, 2.79, 3.05, 3.06], "glass"),
    ...skin("canopi do piloto", [3.05, 3.06, 3.95, 3.11], "glass"),
    ...path([1.95, 2.56, 2.62, 2.79, 3.05, 3.06]).map((joint) =>
      drawnCircle(...joint, 0.025, "al_7075", "arco do canopi", 16),
    ),
    ...curvedSkin(
      "carenagem da transmissão",
      4,
      [3.95, 3.11, 4.6, 3.13, 5.6, 3.13, 6.6, 3.1, 7.4, 3, 8.1, 2.8, 8.9, 2.6, 9.5, 2.56],
    ),
    ...skin("cone de cauda", [9.5, 2.56, 12.9, 2.55]),
    ...curvedSkin(
      "deriva",
      4,
      [12.9, 2.55, 13.3, 2.8, 13.6, 3.45, 13.8, 4.05, 14.05, 4.16, 14.25, 3.94, 14.3, 3.2, 14.32, 2.4, 14.3, 1.62],
    ),
    ...skin("cone de cauda", [14.3, 1.62, 13.75, 1.47, 9, 1]),
    ...skin("ventre", [9, 1, 8, BELLY, 1.2, BELLY, 0.75, 1, 0.62, 1.06]),
  ];
}

function nose(): DrawnShape[] {
  // A null disc hollows each turret, smaller by one SKIN: 0.27 against 0.253 and 0.15 against
  // 0.133. Window, optics and shafts come after it, or it would wipe them out. The avionics boxes
  // start at 1.3885, the upper face of the shelf at 1.38.
  return [
    drawnCircle(0.33, 1.3, 0.27, "al_6061", "TADS"),
    drawnCircle(0.33, 1.3, 0.253, null, "TADS (vão)"),
    ...drawnPolyline(arcPoints(0.33, 1.3, 0.26, 155, 205, 6), 0.02, "glass", "janela do TADS"),
    drawnRect(0.2, 1.24, 0.46, 1.36, "al_6061", "óptica do TADS"),
    drawnCapsule(0.46, 1.3, 0.61, 1.3, 0.03, "steel_mild", "eixo do TADS"),
    drawnCircle(0.47, 1.8, 0.15, "al_6061", "PNVS"),
    drawnCircle(0.47, 1.8, 0.133, null, "PNVS (vão)"),
    drawnCapsule(0.45, 1.8, 0.61, 1.8, 0.03, "steel_mild", "eixo do PNVS"),
    ...skin("prateleira de aviônica", [0.605, 1.38, 1.42, 1.38]),
    drawnRect(0.7, 1.3885, 0.98, 1.7, "al_6061", "aviônica"),
    drawnRect(1.04, 1.3885, 1.34, 1.78, "al_6061", "aviônica"),
    ...skin("antepara do nariz", [1.42, BELLY, 1.42, 2.05]),
  ];
}

function cockpit(): DrawnShape[] {
  // The two floors meet at the bulkhead at x = 2.8, which closes the step of 0.55 between them.
  // The frames run from BELLY to whichever floor lies above them, so they follow a change of
  // either.
  return [
    ...skin("piso do artilheiro", [1.42, GUNNER_FLOOR, 2.8, GUNNER_FLOOR]),
    ...skin("antepara do degrau", [2.8, BELLY, 2.8, PILOT_FLOOR]),
    ...skin("piso do piloto", [2.8, PILOT_FLOOR, 3.95, PILOT_FLOOR]),
    ...skin("caverna", [1.95, BELLY, 1.95, GUNNER_FLOOR]),
    ...skin("caverna", [2.4, BELLY, 2.4, GUNNER_FLOOR]),
    ...skin("caverna", [3.4, BELLY, 3.4, PILOT_FLOOR]),
    ...skin("antepara da cabine", [3.95, BELLY, 3.95, 3.11]),
    drawnRect(3, 1.18, 3.38, 1.55, "al_6061", "aviônica"),
    ...skin("prateleira de aviônica", [2.8, 1.17, 3.4, 1.17]),
    ...drawnPolyline(path([2.725, PILOT_FLOOR, 2.665, 2.775]), 0.032, "polycarbonate", "divisória"),
    ...skin("trilho da divisória", [2.7, PILOT_FLOOR, 2.8, PILOT_FLOOR]),
    ...skin("trilho da divisória", [2.66, 2.76, 2.66, 2.81]),
    drawnShape([1.425, 1.66, 1.62, 1.66, 1.7, 1.94, 1.425, 2], "polycarbonate", "painel do artilheiro"),
    drawnCapsule(1.62, 1.96, 2.02, 2.05, 0.055, "al_6061", "tubo óptico (ORT)"),
    drawnShape([2.69, 2.42, 2.9, 2.46, 2.86, 2.7, 2.68, 2.72], "polycarbonate", "painel do piloto"),
    ...armouredSeat(GUNNER, 2.04, 2.48, 1.43, GUNNER_FLOOR, [2.1, 2.42]),
    ...armouredSeat(PILOT, 3.14, 3.58, 1.97, PILOT_FLOOR, [3.2, 3.52]),
  ];
}

function gun(): DrawnShape[] {
  // The turret's upper edge at 0.955 lies within the thickness of the belly skin, which joins the
  // two. Barrel and muzzle piece share the start at x = 1.2; the larger radius of 0.055 makes the
  // sleeve round the 0.04 barrel.
  return [
    drawnShape([2.5, 0.955, 2.6, 0.7, 2.98, 0.7, 3.08, 0.955], "al_6061", "torre do canhão"),
    drawnRect(2.5, 0.64, 2.98, 0.72, "steel_mild", "berço do canhão"),
    drawnRect(2.15, 0.5, 3, 0.66, "steel_mild", "culatra do M230"),
    drawnCapsule(1.2, 0.575, 2.2, 0.575, 0.04, "steel_hha", "cano do M230"),
    drawnCapsule(1.2, 0.575, 1.32, 0.575, 0.055, "steel_mild", "quebra-chamas"),
  ];
}

function midFuselage(): DrawnShape[] {
  // The bays meet on the frames at 5.4 and 6.4, and x0 and x1 of the cells and the magazine must
  // stay on those lines. In the gearbox the null disc of 0.11 leaves a ring gear, and the mast,
  // 0.085 in radius, is drawn through its opening afterwards.
  return [
    ...skin("caverna", [5.4, BELLY, 5.4, DECK]),
    ...skin("caverna", [6.4, BELLY, 6.4, DECK]),
    ...skin("caverna", [8.3, BELLY, 8.3, 2.76]),
    ...skin("convés", [3.95, DECK, 8.3, DECK]),
    ...skin("parede de fogo", [6.7, DECK, 6.7, 3.1], "steel_mild"),
    ...ah64FuelCell(3.95, 5.4, 1.45, "célula dianteira"),
    ...magazine30mm(5.4, 6.4),
    ...ah64FuelCell(6.4, 8.3, 1.48, "célula traseira"),
    ...rectFrame(4.45, DECK, 5.45, 2.95, 0.022, "magnesium", "transmissão"),
    drawnCircle(4.95, 2.55, 0.17, "steel_mild", "coroa", 32),
    drawnCircle(4.95, 2.55, 0.11, null, "coroa (vão)", 32),
    drawnCircle(4.66, 2.47, 0.08, "steel_mild", "pinhão"),
    drawnCircle(5.24, 2.47, 0.08, "steel_mild", "pinhão"),
    drawnCapsule(4.66, 2.47, 4.47, 2.47, 0.025, "steel_mild", "eixo de entrada"),
    drawnCapsule(5.24, 2.47, 5.43, 2.47, 0.025, "steel_mild", "eixo de entrada"),
    drawnCapsule(4.95, 2.55, 4.95, 2.9, 0.085, "steel_mild", "mastro"),
    ...rectFrame(6.85, DECK, 7.55, 2.72, SKIN, "steel_mild", "APU"),
    drawnCapsule(6.9, 2.51, 7.5, 2.51, 0.05, "steel_mild", "turbina da APU"),
    drawnCapsule(5.43, 2.8, 6.7, 2.8, 0.03, "steel_mild", "eixo do rotor de cauda"),
  ];
}

function tailBoom(): DrawnShape[] {
  // The same two points as the boom's lower edge in outerSkin; change them together. Interpolating
  // on them gives each frame its foot: at x = 9.6 that is 1 + 0.47 × 0.6 / 4.75 ≈ 1.059.
  const underside = path([9, 1, 13.75, 1.47]);
  return [
    ...[9.6, 10.8, 12].flatMap((x) => skin("caverna do cone", [x, heightAt(underside, x), x, 2.555])),
    ...skin("caverna do cone", [13, 1.395, 13, 2.56]),
    drawnCapsule(8.3, 2.47, 13.15, 2.47, 0.025, "steel_mild", "eixo do rotor de cauda"),
    ...[9, 10.2, 11.4, 12.6].map((x) => drawnCapsule(x, 2.47, x, 2.555, 0.014, "al_6061", "mancal")),
    drawnRect(13.05, 2.4, 13.3, 2.58, "steel_mild", "caixa intermediária"),
    drawnCapsule(13.25, 2.52, 13.98, 3.9, 0.025, "steel_mild", "eixo da deriva"),
    ...skin("longarina da deriva", [14.2, 1.66, 14.24, 4]),
    ...drawnPolyline(path([13.85, 2.38, 14.85, 2.4]), 0.05, "al_7075", "estabilizador"),
    drawnRect(13.9, 3.82, 14.22, 4.06, "steel_mild", "caixa do rotor de cauda"),
  ];
}

function ah64TailRotor(x: number, y: number): DrawnShape[] {
  // Two pairs of opposite blades, 20 with 200 and 75 with 255. The pairs are 55 degrees apart, not
  // square to each other.
  const blades = [20, 75, 200, 255];
  return tailRotor({ material: "fiberglass", r: 0.05, reach: [0.1, 1.395], hubRadius: 0.13, blades }, x, y);
}

function mainRotor(): DrawnShape[] {
  // The null ellipse hollows the radome to a wall of one SKIN and also wipes out the mast
  // extension inside it. That is why the antenna follows it and the extension is drawn a second
  // time from 4.31, just under the hollow's lowest point at 4.317.
  return [
    ...ah64RotorBlade(4.6, -2.365, 0.3),
    ...ah64RotorBlade(5.3, 12.265, 0.3),
    drawnCapsule(4.47, 3.92, 5.43, 3.92, 0.07, "titanium", "cubo do rotor"),
    drawnEllipse(4.95, 4.02, 0.27, 0.05, "fiberglass", "pás de través (de ponta)"),
    drawnCapsule(4.75, 3.8, 5.15, 3.8, 0.04, "steel_mild", "prato oscilante"),
    drawnCapsule(4.95, 3.92, 4.95, 4.62, 0.06, "steel_mild", "extensão do mastro"),
    drawnEllipse(4.95, 4.62, 0.5, 0.32, "fiberglass", "radome do Longbow", 40),
    drawnEllipse(4.95, 4.62, 0.483, 0.303, null, "radome (vão)", 40),
    drawnRotatedRect(4.9, 4.62, 0.05, 0.5, 4, "al_6061", "antena do radar"),
    drawnCapsule(4.9, 4.62, 4.95, 4.62, 0.03, "steel_mild", "suporte da antena"),
    drawnCapsule(4.95, 4.31, 4.95, 4.62, 0.06, "steel_mild", "extensão do mastro"),
    drawnCapsule(4.95, 2.85, 4.95, 3.92, 0.085, "steel_mild", "mastro"),
  ];
}

function landingGear(): DrawnShape[] {
  // The tail wheel passes its own cy because its hub is not one tyre radius above the ground here.
  // The struts end at the hub constants, so they follow if a wheel is moved.
  return [
    ...wheelShapes(MAIN_HUB[0], MAIN_TYRE, 0.14, { raios: 4 }),
    ...wheelShapes(TAIL_HUB[0], TAIL_TYRE, 0.08, { cy: TAIL_HUB[1], raios: 3 }),
    drawnCapsule(3.55, 0.96, ...MAIN_HUB, 0.05, "steel_mild", "braço do trem"),
    drawnCapsule(4.4, 0.96, ...MAIN_HUB, 0.06, "steel_mild", "amortecedor do trem"),
    drawnCapsule(14.12, 1.6, ...TAIL_HUB, 0.05, "steel_mild", "garfo da bequilha"),
  ];
}

/** The turn about the main hub that brings the tail wheel down to the ground, radians. */
const PITCH =
  Math.asin((TAIL_TYRE - MAIN_TYRE) / Math.hypot(TAIL_HUB[0] - MAIN_HUB[0], TAIL_HUB[1] - MAIN_HUB[1])) -
  Math.atan2(TAIL_HUB[1] - MAIN_HUB[1], TAIL_HUB[0] - MAIN_HUB[0]);
/**
 * About -5.6 degrees. Over the 10.74 m between the hubs the tail hub ends 0.12 below the main hub,
 * at 0.2, which is its tyre's radius. rotateDrawn is given degrees, rotatePoint the radians above.
 */
const PITCH_DEG = (PITCH * 180) / Math.PI;

function pitched([x, y]: Point): Point {
  // The same turn that formas gets from rotateDrawn, for points kept outside that list. Without it
  // the crew and mira would stay where the level drawing had them.
  return rotatePoint(x, y, ...MAIN_HUB, PITCH);
}

function pitchedSeat({ postura, assento, reclina = 0 }: DrawnCrewSeat): DrawnCrewSeat {
  // The pitch is negative and lifts the nose, so subtracting it leans the back further: the
  // gunner's 6 degrees become about 11.6. A seat without reclina counts as upright before the
  // pitch.
  return { postura, assento: pitched(assento), reclina: reclina - PITCH_DEG };
}

/**
 * The whole aircraft is turned once about MAIN_HUB. The rotor's earlier opposite turn cancels the
 * angle but not the shift, so it stays level while its mast still starts at the gearbox centre.
 */
export const HELI_AH64D: DrawnTarget = {
  id: "heli_ah64d",
  name: "AH-64D Apache",
  description:
    "The Longbow version, cut through both armoured seats: the gunner low in front, the pilot higher behind a polycarbonate blast shield. Alumina stands in for the boron carbide of the seats. The rotor is drawn whole: 14.6 m across, on a helicopter 17.7 m long. The gun, the gearbox, two self-sealing fuel cells with the ammunition bay between them and the tail boom lie in the cut, the twin turbines outside it. The skin is drawn 17 mm thick against the real 1 to 2 mm, so the airframe is stiffer than the real one.",
  kind: "military",
  facts: { year: 1997, origin: "United States", lengthM: 17.73, massKg: 5165, fuel: "jet", topSpeedKmh: 293 },
  formas: rotateDrawn(
    [
      ...outerSkin(),
      ...nose(),
      ...cockpit(),
      ...gun(),
      ...midFuselage(),
      ...tailBoom(),
      ...ah64TailRotor(14.05, 3.95),
      // Turned back about the gearbox: the rotor stays level.
      ...rotateDrawn(mainRotor(), -PITCH_DEG, [4.95, 2.55]),
      ...landingGear(),
    ],
    PITCH_DEG,
    MAIN_HUB,
  ),
  tripulacao: [pitchedSeat(GUNNER), pitchedSeat(PILOT)],
  mira: pitched([1.55, 2.175]),
};
