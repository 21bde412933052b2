// A hardened aircraft shelter, cut across its width, with a fighter parked sideways in it. The fighter is drawn in a
// frame of its own, standing on y = 0 with its nose at x = 0, and then set on the floor.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  mirrorDrawn,
  path,
  translateDrawn,
} from "../drawnKit";
import { type DrawnStructure, drawnTrapezoid, hollowBox, steelBar, uprightPair } from "./record";

/** The lines of the section, m. */
const SHELTER_LAYOUT = {
  /** Inner and outer end of the footings, on both sides. */
  footing: [10.1, 11.8],
  footingTop: 0.9,
  /** Surface of the floor. */
  floor: 0.4,
  /** The liner's inner face: half its span at the floor, and its rise above it. */
  linerSpan: 10.5,
  linerRise: 8,
  archThickness: 0.4,
  /** Skin of the fighter, and the walls of tanks. */
  skin: 0.045,
  /** Where the fighter's frame stands. */
  fighter: [-8, 0.4],
  /** Height of the engine's axis, in the fighter's frame. */
  engineAxis: 1.97,
  /** Axle and tyre radius, in the fighter's frame. */
  noseWheel: [5.03, 0.229],
  mainWheel: [9.03, 0.352],
} as const;

/**
 * Several arch radii, and the heights of equipment on the floor, are written as plain numbers that
 * agree with these values. A change here has to be carried over to them by hand.
 */
const { footingTop, floor, linerSpan, linerRise, archThickness, skin, engineAxis } = SHELTER_LAYOUT;
/**
 * The left footing uses the same two values with a minus sign, and the floor slab fills the
 * stretch between the inner ends.
 */
const [footingInner, footingOuter] = SHELTER_LAYOUT.footing;
/**
 * fighterY has to equal the floor's height, because the fighter's tyres touch y = 0 in its own
 * frame.
 */
const [fighterX, fighterY] = SHELTER_LAYOUT.fighter;
/**
 * The tyre's radius is also the height of its axle. In the shelter this axle lies at -8 + 5.03 =
 * -2.97.
 */
const [noseAxle, noseTyre] = SHELTER_LAYOUT.noseWheel;
const [mainAxle, mainTyre] = SHELTER_LAYOUT.mainWheel;

/** Half an ellipse over the floor, from the right foot to the left. */
function shelterArchPoints(rx: number, ry: number, steps = 64): Point[] {
  // The extra point closes the far end: with 64 steps, k = 0 gives the right foot at (rx, floor),
  // k = 32 the crown at floor + ry, and k = 64 the left foot. Steps are equal in angle, not in
  // length.
  return Array.from({ length: steps + 1 }, (_, k) => {
    const angle = (Math.PI * k) / steps;
    return [rx * Math.cos(angle), floor + ry * Math.sin(angle)];
  });
}

/** Height of such an ellipse above x. */
function archHeight(x: number, rx: number, ry: number): number {
  // Beyond the feet the term under the root would be negative and give NaN, so it is held at 0 and
  // the result is the floor. For x = -10 on the liner, 1 - (10 / 10.5)² is about 0.093, which
  // gives 0.4 + 8 × 0.305, about 2.84.
  return floor + ry * Math.sqrt(Math.max(0, 1 - (x / rx) ** 2));
}

/** Height of the liner's inner face above x. */
function shelterLinerHeight(x: number): number {
  // Callers that hang something from the liner add 0.03 to this, which puts the end inside the 5
  // cm sheet and leaves no gap under the curve.
  return archHeight(x, linerSpan, linerRise);
}

/**
 * Used directly as a flatMap callback, so a second parameter would receive the array index.
 */
function hangingLampShapes(x: number): DrawnShape[] {
  // The lamp's parts are measured down from here, so a lamp off the middle hangs lower: the
  // ceiling is 8.4 at x = 0 and about 7.73 at x = 4.2.
  const ceiling = shelterLinerHeight(x);
  // The chain ends where the shade begins, 1 m under the ceiling, and the glass closes the shade's
  // wide lower edge.
  return [
    steelBar(x, ceiling + 0.03, x, ceiling - 1, 0.022, "corrente da luminária"),
    drawnTrapezoid(x, ceiling - 1.35, ceiling - 1, 0.7, 0.36, "al_6061", "luminária"),
    drawnRect(x - 0.3, ceiling - 1.4, x + 0.3, ceiling - 1.35, "glass", "vidro da luminária"),
  ];
}

function shelterArchShapes(): DrawnShape[] {
  // Both half-axes are 0.12 less than the liner's. The hangers take their lower ends from the same
  // pair, which makes them meet the tray.
  const [traySpan, trayRise] = [10.38, 7.88];
  // Drops the steep ends near the feet. The points run from right to left, so those that remain
  // are one unbroken stretch, ending at about x = ±8.34, beyond the outer hangers at ±7.5.
  const tray = shelterArchPoints(traySpan, trayRise).filter(([x]) => Math.abs(x) < 8.5);
  // Starts inside the valve on the air pipe, and its lower end hangs at the place where the oil
  // drum is drawn later.
  const airHose = path([-10, 1.65, -9.7, 1.5, -9.75, 1.2, -9.95, 1.1]);
  // Concrete goes before the steel and paint that lie in it, or it would cover them. The arch
  // radii are centre lines: the liner's 10.525 is linerSpan plus half of 0.05, and the concrete's
  // 10.75 starts at the liner's outer face, 10.55, and adds half of archThickness.
  return [
    drawnRect(-footingOuter, 0, -footingInner, footingTop, "concrete", "sapata do arco"),
    drawnRect(footingInner, 0, footingOuter, footingTop, "concrete", "sapata do arco"),
    drawnRect(-footingInner, 0, footingInner, floor, "concrete", "piso de concreto"),
    steelBar(-9.9, 0.1, 9.9, 0.1, 0.022, "armadura do piso"),
    drawnRect(-footingInner, floor - 0.03, footingInner, floor, "asphalt", "pintura epóxi do piso"),

    ...drawnPolyline(shelterArchPoints(10.525, 8.025), 0.05, "steel_mild", "forro de chapa ondulada"),
    ...drawnPolyline(shelterArchPoints(10.75, 8.25), archThickness, "concrete", "arco de concreto armado"),
    ...drawnPolyline(shelterArchPoints(10.63, 8.13), 0.04, "steel_mild", "armadura de dentro do arco"),
    ...drawnPolyline(shelterArchPoints(10.87, 8.37), 0.04, "steel_mild", "armadura de fora do arco"),

    drawnRect(-0.5, 8.85, 0.5, 8.95, "steel_mild", "base do respiro"),
    drawnRect(-0.25, 8.95, 0.25, 9.5, "steel_mild", "respiro"),
    drawnRect(-0.21, 9, 0.21, 9.4, "aramid", "tela do respiro"),
    drawnShape([-0.45, 9.5, 0.45, 9.5, 0, 9.75], "steel_mild", "chapéu do respiro"),

    ...[-4.2, 0, 4.2].flatMap(hangingLampShapes),
    ...drawnPolyline(tray, 0.05, "steel_mild", "calha de cabos"),
    ...[-7.5, -2.5, 2.5, 7.5].map((x) =>
      steelBar(x, shelterLinerHeight(x) + 0.03, x, archHeight(x, traySpan, trayRise), 0.022, "suporte da calha"),
    ),

    drawnCapsule(-10, floor, -10, shelterLinerHeight(-10) + 0.03, 0.03, "copper", "tubo de ar comprimido"),
    drawnRect(-10.06, 1.6, -9.94, 1.8, "brass", "registro do ar"),
    ...drawnPolyline(catmullRom(airHose, 4), 0.04, "rubber", "mangueira de ar"),
  ];
}

/** Outer skins, canopy, spine and intake duct: label, material, steps from point to point, and the points. */
const FIGHTER_SKIN: readonly (readonly [string, string, number, readonly number[]])[] = [
  ["radome", "fiberglass", 6, [0, 1.83, 0.4, 2, 1, 2.2, 1.9, 2.38]],
  ["radome", "fiberglass", 6, [0, 1.83, 0.4, 1.68, 1, 1.58, 1.9, 1.5]],
  ["pele do nariz", "al_7075", 1, [1.9, 2.38, 2.6, 2.5]],
  ["pele do nariz", "al_7075", 5, [1.9, 1.5, 3, 1.47, 3.8, 1.5, 4.25, 1.64]],
  ["antepara do radar", "al_7075", 1, [1.9, 1.5, 1.9, 2.38]],
  ["canopi", "polycarbonate", 6, [2.6, 2.5, 3.2, 2.8, 3.8, 3.03, 4.3, 3.12, 4.9, 3.09, 5.5, 2.98, 6, 2.85]],
  ["espinha", "al_7075", 6, [6, 2.85, 7, 2.72, 8.5, 2.64, 9.6, 2.62]],
  ["carenagem da deriva", "al_7075", 1, [9.6, 2.62, 10.1, 2.95, 14.2, 2.95, 14.2, 2.45, 14, 2.43]],
  ["barriga", "al_7075", 6, [4.45, 1, 6, 0.98, 9, 0.98, 10.5, 1.02, 12, 1.12, 13.2, 1.35, 14, 1.52]],
  ["duto de ar", "al_7075", 6, [4.25, 1.64, 5.2, 1.68, 6.5, 1.85, 8, 2.13, 9.9, 2.44]],
  ["duto de ar", "al_7075", 6, [4.45, 1, 5.5, 1.04, 7, 1.18, 8.5, 1.38, 9.9, 1.5]],
];

/** A line as thick as the fighter's skin. */
function skinLine(points: readonly number[], material: string, label: string): DrawnShape[] {
  // The points are x and y in turn, and the line stays open unless the first point is repeated at
  // the end, as fuselageTankShapes does.
  return drawnPolyline(path(points), skin, material, label);
}

/**
 * Drawn in the fighter's frame, before the cockpit, the tanks and the engine that fill it.
 */
function airframeShapes(): DrawnShape[] {
  // Outline of the tailplane, which is drawn first so that the skin and the engine lie over it.
  const tailplane = [12.9, 1.33, 15.02, 1.22, 14.95, 1.15, 12.9, 1.25];
  // The canopy gets its 5 cm by its label, so renaming "canopi" would thin it to the common skin.
  // The tops of the three frames follow the lower wall of the intake duct as a straight slope: at
  // x = 7.4 the frame ends at 1 + 0.09 × 2.95, about 1.27.
  return [
    drawnShape(tailplane, "al_6061", "profundor"),
    ...FIGHTER_SKIN.flatMap(([label, material, steps, points]) =>
      drawnPolyline(catmullRom(path(points), steps), label === "canopi" ? 0.05 : skin, material, label),
    ),
    ...skinLine([10.5, 1.03, 10.75, 0.48, 12, 0.55, 12, 1.12], "al_6061", "aleta ventral"),
    ...[6.2, 7.4, 8.6].map((x) => drawnCapsule(x, 0.98, x, 1 + 0.09 * (x - 4.45), 0.025, "al_7075", "caverna")),
    drawnCapsule(9.85, 0.98, 9.85, 1.52, 0.025, "al_7075", "caverna do motor"),
    drawnCapsule(9.85, 2.42, 9.85, 2.63, 0.025, "al_7075", "caverna do motor"),

    ...skinLine([11.68, 2.95, 13.81, 5.13, 15.15, 5.11, 14.15, 2.95], "al_7075", "deriva"),
    drawnCapsule(12.4, 2.95, 14.25, 5.1, 0.025, "al_7075", "longarina da deriva"),
    drawnCapsule(13.6, 2.95, 14.75, 5.1, 0.025, "al_7075", "eixo do leme"),
    drawnCapsule(12.6, 3.9, 14.75, 3.9, 0.022, "al_7075", "nervura da deriva"),
    drawnCapsule(14.4, 5.11, 14.4, 5.3, 0.03, "al_6061", "antena da deriva"),
  ];
}

/** The radar, the cockpit with its empty seat, and the electronics in front of it and behind it. */
function cockpitShapes(): DrawnShape[] {
  // The back, rails and parachute of the seat share the angle of 62 degrees, which keeps them
  // parallel. The avionics boards come after their bay, because its void would erase them; walls
  // of 0.07 leave it open from 1.85 to 2.45, just the height of the boards.
  return [
    drawnRotatedRect(1.05, 1.94, 0.07, 0.62, 8, "al_6061", "antena do radar"),
    drawnCapsule(1.05, 1.94, 1.9, 1.94, 0.03, "al_6061", "suporte do radar"),
    drawnRect(2, 1.55, 2.55, 1.85, "al_6061", "aviônica"),
    drawnCapsule(1.9, 1.7, 2.05, 1.7, 0.03, "al_6061", "suporte da aviônica"),

    ...skinLine([2.9, 1.48, 2.9, 2, 2.62, 2.48], "al_7075", "antepara da cabine"),
    ...skinLine([2.9, 1.95, 4.85, 1.95], "al_7075", "piso da cabine"),
    drawnCapsule(3.4, 1.95, 3.4, 1.48, 0.025, "al_7075", "apoio do piso"),
    drawnCapsule(4.2, 1.95, 4.2, 1.62, 0.025, "al_7075", "apoio do piso"),
    drawnShape([3.12, 2.28, 3.42, 2.34, 3.44, 2.62, 3.12, 2.64], "al_6061", "painel"),
    drawnShape([3.42, 2.36, 3.47, 2.36, 3.49, 2.58, 3.43, 2.58], "glass", "telas do painel"),
    drawnRect(3.08, 2.62, 3.5, 2.68, "foam_pu", "protetor do painel"),
    drawnRect(3.2, 2.68, 3.36, 2.77, "al_6061", "caixa do HUD"),
    ...drawnPolyline(path([3.3, 2.76, 3.36, 2.88]), 0.04, "glass", "vidro do HUD"),
    drawnCapsule(3.15, 2.4, 2.75, 2.25, 0.025, "al_6061", "suporte do painel"),
    steelBar(3.7, 1.95, 3.75, 2.3, 0.025, "manche lateral"),

    drawnRect(3.85, 1.95, 4.35, 2.06, "steel_mild", "balde do assento ejetor"),
    drawnRect(3.88, 2.06, 4.28, 2.13, "foam_pu", "almofada do assento"),
    drawnRotatedRect(4.45, 2.5, 0.85, 0.08, 62, "foam_pu", "encosto do assento ejetor"),
    drawnRotatedRect(4.55, 2.52, 0.95, 0.06, 62, "steel_mild", "trilhos do assento ejetor"),
    drawnRotatedRect(4.62, 2.9, 0.18, 0.13, 62, "aramid", "paraquedas"),
    steelBar(4.3, 2, 4.84, 2.05, 0.025, "trilho do assento"),

    ...skinLine([4.85, 1.68, 4.85, 2.56, 6, 2.82], "al_7075", "antepara de trás"),
    ...hollowBox(4.95, 1.78, 5.52, 2.52, "al_6061", "baia de aviônica", "baia de aviônica (vão)", 0.07),
    ...[5.13, 5.29].map((x) => drawnRect(x, 1.85, x + 0.05, 2.45, "fiberglass", "placas de aviônica")),
  ];
}

/** A fuel cell: its floor and its roof run from x0 to x1, and the fuel stands level in it. */
function fuselageTankShapes(
  x0: number,
  x1: number,
  bottom0: number,
  bottom1: number,
  top0: number,
  top1: number,
  level: number,
  label: string,
): DrawnShape[] {
  // The wall is a line centred on the outline, so half its thickness lies inside. The fuel is
  // drawn in by that much to end at the wall's inner face.
  const inset = skin / 2;
  const [left, right] = [x0 + inset, x1 - inset];
  // The level has to lie above both ends of the floor, or the fuel's outline would cross itself,
  // and below the roof. In F-1 the floor rises from 1.82 to 2.1 and the roof falls from 2.74 to
  // 2.62, with the fuel at 2.45 between them.
  return [
    drawnShape(
      [left, bottom0 + inset, right, bottom1 + inset, right, level, left, level],
      "diesel",
      "querosene de aviação",
    ),
    ...skinLine([x0, bottom0, x1, bottom1, x1, top1, x0, top0, x0, bottom0], "al_6061", label),
  ];
}

function fuelCellShapes(): DrawnShape[] {
  // The two supports bridge the gaps from 5.5 to 5.7 and from 7.55 to 7.75, tying the avionics bay
  // to the first tank and that tank to the second.
  return [
    ...fuselageTankShapes(5.7, 7.55, 1.82, 2.1, 2.74, 2.62, 2.45, "tanque F-1"),
    ...fuselageTankShapes(7.75, 9.55, 2.13, 2.42, 2.62, 2.58, 2.5, "tanque A-1"),
    drawnCapsule(5.5, 2.3, 5.7, 2.3, 0.025, "al_6061", "suporte"),
    drawnCapsule(7.55, 2.4, 7.75, 2.4, 0.025, "al_6061", "suporte"),
  ];
}

/**
 * The upper and lower halves mirror each other about engineAxis, but just the shaft and the cones
 * on it read that value. The casings at 2.45 and 1.49, for example, are plain numbers with 1.97 as
 * their mean, so moving the axis means moving them too.
 */
function engineShapes(): DrawnShape[] {
  // Each place is the left face of a disc 5 cm thick, so the fan discs at 10 and 10.17 leave 12 cm
  // between them.
  const discs = (places: readonly number[], y0: number, y1: number, material: string, label: string) =>
    places.map((x) => drawnRect(x, y0, x + 0.05, y1, material, label));
  // The shaft comes before the discs, which therefore cover it where they cross. The mounts at the
  // end reach from the casing to the fin fairing above and to the belly below.
  return [
    ...skinLine([9.9, 2.45, 12.6, 2.47, 14, 2.43, 14.65, 2.34], "titanium", "carcaça do motor"),
    ...skinLine([9.9, 1.49, 12.6, 1.47, 14, 1.51, 14.65, 1.6], "titanium", "carcaça do motor"),
    drawnCapsule(9.95, engineAxis, 12.5, engineAxis, 0.05, "steel_maraging", "eixo do motor"),
    drawnCircle(9.92, engineAxis, 0.11, "titanium", "cone do fan", 20),
    ...discs([10, 10.17, 10.34], 1.51, 2.43, "titanium", "disco do fan"),
    drawnShape([10.45, 1.67, 11.45, 1.75, 11.45, 2.19, 10.45, 2.27], "titanium", "compressor"),
    ...skinLine([10.45, 2.27, 10.5, 2.45], "titanium", "estator"),
    ...skinLine([10.45, 1.67, 10.5, 1.49], "titanium", "estator"),
    ...skinLine([11.4, 2.18, 11.95, 2.27, 12, 2.45], "steel_304", "câmara de combustão"),
    ...skinLine([11.4, 1.76, 11.95, 1.67, 12, 1.49], "steel_304", "câmara de combustão"),
    ...discs([12.05, 12.24, 12.43], 1.57, 2.37, "steel_304", "disco de turbina"),
    drawnCapsule(12.5, engineAxis, 12.8, engineAxis, 0.1, "steel_304", "cone de saída"),
    drawnCapsule(12.8, 2.05, 12.8, 2.46, 0.025, "steel_304", "suporte do cone"),
    drawnCapsule(12.8, 1.89, 12.8, 1.48, 0.025, "steel_304", "suporte do cone"),
    drawnCapsule(13.25, 2.1, 13.25, 2.45, 0.025, "steel_304", "estabilizador de chama"),
    drawnCapsule(13.25, 1.84, 13.25, 1.49, 0.025, "steel_304", "estabilizador de chama"),
    // The petals close toward the exit.
    ...[0, 1, 2].flatMap((k) => {
      // Petals are 0.16 long and start 0.18 apart; their rounded ends, 0.03 in radius, bridge the
      // 2 cm between them.
      const x = 14.1 + 0.18 * k;
      // The shift is 0, 0.04 and 0.08 from the first petal to the last.
      const closing = 0.04 * k;
      // Opposite signs bring both rows toward the axis by the same amount. The opening between
      // their centre lines narrows from 2.44 - 1.5 = 0.94 to 2.31 - 1.63 = 0.68 at the exit.
      return [
        drawnCapsule(x, 2.44 - closing, x + 0.16, 2.39 - closing, 0.03, "steel_304", "pétala do bocal"),
        drawnCapsule(x, 1.5 + closing, x + 0.16, 1.55 + closing, 0.03, "steel_304", "pétala do bocal"),
      ];
    }),

    steelBar(10.6, 2.46, 10.6, 2.95, 0.025, "apoio do motor"),
    steelBar(12.6, 2.47, 12.6, 2.95, 0.025, "apoio do motor"),
    steelBar(11.2, 1.48, 11.2, 1.06, 0.025, "apoio do motor"),
    steelBar(13.6, 1.5, 13.6, 1.43, 0.025, "apoio do motor"),
  ];
}

/** Stands on y = 0. */
function fighterWheelShapes(x: number, tyreR: number, rimR: number): DrawnShape[] {
  // Setting the centre at the tyre's own radius puts its lowest point on y = 0. The discs go from
  // large to small, since a larger one drawn later would hide the rest, so rimR must be less than
  // tyreR.
  return [
    drawnCircle(x, tyreR, tyreR, "rubber", "pneu", 40),
    drawnCircle(x, tyreR, rimR, "al_6061", "aro", 32),
    drawnCircle(x, tyreR, 0.35 * rimR, "steel_mild", "cubo", 16),
  ];
}

function landingGearShapes(): DrawnShape[] {
  // Legs and braces end at the belly, near y = 1, and come before the wheels so that the tyres and
  // rims cover their lower ends.
  return [
    drawnCapsule(5.08, 1.02, noseAxle, 0.279, 0.045, "steel_maraging", "perna do trem do nariz"),
    steelBar(5.06, 0.65, 5.42, 0.98, 0.03, "braço do trem do nariz"),
    steelBar(noseAxle, 0.4, noseAxle, noseTyre, 0.04, "garfo do nariz"),
    drawnCapsule(8.98, 0.99, mainAxle, mainTyre, 0.06, "steel_maraging", "perna do trem principal"),
    steelBar(9, 0.7, 9.4, 0.98, 0.03, "braço do trem principal"),
    ...fighterWheelShapes(noseAxle, noseTyre, 0.11),
    ...fighterWheelShapes(mainAxle, mainTyre, 0.19),
    drawnRect(4.55, 0.95, 4.8, 1, "steel_mild", "bocal de abastecimento"),
  ];
}

function shelterFighterShapes(): DrawnShape[] {
  // Parts inside the fuselage follow the airframe, so they stay visible where they overlap its
  // skin.
  const fighter = [
    ...airframeShapes(),
    ...cockpitShapes(),
    ...fuelCellShapes(),
    ...engineShapes(),
    ...landingGearShapes(),
  ];
  // Adds -8 to x and 0.4 to y, which takes the nose tip from (0, 1.83) to (-8, 2.23). Shapes made
  // outside this function are in the shelter's frame and must add the shift themselves to meet the
  // fighter.
  return translateDrawn(fighter, fighterX, fighterY);
}

/** Before and behind a tyre that stands on the floor. */
function wheelChockShapes(axle: number, r: number): DrawnShape[] {
  // The axle is given in the shelter's frame. The near face stands at 0.7 of the radius, where the
  // tyre's curve is still lower than the 16 cm of the chock, so the two overlap and leave no gap.
  const [near, far, top] = [axle + 0.7 * r, axle + r, floor + 0.16];
  // The base runs 0.22 past the tyre's edge and the top 0.1, which makes the outer side slope and
  // leaves the side at the tyre upright.
  const outline = [near, floor, far + 0.22, floor, far + 0.1, top, near, top];
  const behind = drawnShape(outline, "rubber", "calço");
  // The front chock is the rear one mirrored about the axle, so a change to the outline reaches
  // both.
  return [...mirrorDrawn([behind], axle), behind];
}

function fuelCartShapes(): DrawnShape[] {
  // Two half circles, the right one from bottom to top and the left one from top to bottom.
  // Joining their ends gives the straight sides, so the order of the arcs matters. The tank spans
  // 0.78 to 1.53 in height and rests on the chassis.
  const tank = [...arcPoints(-6.9, 1.155, 0.375, -90, 90, 8), ...arcPoints(-7.4, 1.155, 0.375, 90, 270, 8)];
  // Shared by the wheels and the axle posts, to keep them in line.
  const axles = [-7.5, -6.25];
  // Fuel first fills the whole tank, then the void removes what is above 1.33, and the wall comes
  // last because the void would otherwise cut into its upper edge. Repeating tank[0] closes the
  // wall.
  return [
    ...axles.flatMap((x) => [
      drawnCircle(x, 0.6, 0.2, "rubber", "roda do carrinho", 24),
      drawnCircle(x, 0.6, 0.08, "steel_mild", "cubo", 12),
    ]),
    drawnRect(-7.75, 0.72, -6, 0.78, "steel_mild", "chassi do carrinho"),
    ...axles.map((x) => drawnRect(x - 0.03, 0.6, x + 0.03, 0.72, "steel_mild", "eixo do carrinho")),

    drawnShape(tank, "diesel", "querosene de aviação"),
    drawnRect(-7.65, 1.33, -6.65, 1.53, null, "ar do tanque"),
    ...drawnPolyline([...tank, tank[0]], skin, "al_6061", "tanque do carrinho"),
    drawnRect(-7.27, 1.53, -7.03, 1.61, "al_6061", "tampa do tanque"),

    drawnRect(-6.48, 0.78, -6.26, 0.98, "cast_iron", "bomba de combustível"),
    drawnRect(-6.6, 0.86, -6.48, 0.91, "steel_mild", "cano"),
    drawnRect(-6.4, 0.98, -6.31, 1.12, "steel_mild", "filtro"),
    drawnCircle(-6.18, 1.23, 0.2, "steel_mild", "carretel da mangueira", 24),
    drawnCircle(-6.18, 1.23, 0.13, "rubber", "mangueira enrolada", 20),
    drawnRect(-6.12, 0.78, -6.07, 1.08, "steel_mild", "suporte do carretel"),
    steelBar(-7.75, 0.75, -8.35, 0.65, 0.03, "cambão"),
    drawnCircle(-8.4, 0.65, 0.06, "steel_mild", "olhal do cambão", 12),
  ];
}

function toolTrolleyShapes(): DrawnShape[] {
  const [left, right] = [4.3, 5.3];
  // Shortened by skin at both ends to fit between the side walls. Its top is y + 0.05, so shelves
  // at 0.82 and 1.08 carry the tools drawn from 0.87 and 1.13.
  const shelf = (y: number) => drawnRect(left + skin, y, right - skin, y + 0.05, "steel_mild", "gaveta");
  // The castors have their centre at 0.48 and a radius of 0.08, which sets them on the floor at
  // 0.4.
  return [
    ...[4.4, 5.2].map((x) => drawnCircle(x, 0.48, 0.08, "rubber", "rodízio", 16)),
    drawnRect(left, 0.54, right, 0.59, "steel_mild", "fundo do carrinho"),
    ...uprightPair(left, right, 0.54, 1.35, "steel_mild", "lateral do carrinho", skin),
    ...[0.82, 1.08].map(shelf),
    drawnRect(4.45, 0.87, 4.95, 0.92, "steel_mild", "chaves"),
    drawnRect(4.5, 1.13, 5.05, 1.2, "cast_iron", "soquetes"),
    drawnRect(left, 1.35, right, 1.4, "steel_mild", "tampo do carrinho"),
    drawnRect(4.5, 1.4, 5, 1.45, "steel_mild", "torquímetro"),
    steelBar(right, 1.22, right + 0.13, 1.22, 0.02, "alça"),
  ];
}

function oxygenCartShapes(): DrawnShape[] {
  // The rounded ends of a cylinder add its radius: from 0.7 and 1.75 it reaches down to 0.57, into
  // the base, and up to 1.88, where the valve starts. The chain comes last to pass over both
  // cylinders.
  return [
    drawnCircle(7.9, 0.52, 0.12, "rubber", "roda do carrinho", 16),
    drawnRect(7.7, 0.57, 8.6, 0.63, "steel_mild", "base do carrinho de oxigênio"),
    // The cart leans on the foot of its upright.
    drawnRect(8.5, floor, 8.55, 2, "steel_mild", "haste do carrinho"),
    drawnRect(8.5, 2, 8.7, 2.05, "steel_mild", "pegador"),
    ...[7.88, 8.25].flatMap((x) => [
      steelBar(x, 0.7, x, 1.75, 0.13, "cilindro de oxigênio"),
      drawnRect(x - 0.04, 1.88, x + 0.04, 2, "brass", "válvula do cilindro"),
    ]),
    drawnRect(7.75, 1.3, 8.5, 1.35, "steel_mild", "corrente do carrinho"),
  ];
}

function workbenchShapes(): DrawnShape[] {
  // Ends of the bench top; legs and shelf are set 4 cm inward. The right end has to stay short of
  // the footing, which starts at 10.1 and rises above the floor.
  const [left, right] = [8.92, 9.88];
  return [
    ...uprightPair(left + 0.04, right - 0.04, floor, 1.28, "steel_mild", "pé da bancada", 0.05),
    drawnRect(left + 0.04, 0.72, right - 0.04, 0.77, "steel_mild", "prateleira"),
    drawnRect(9.1, 0.77, 9.6, 1.03, "wood_pine", "caixas de peças"),
    drawnRect(left, 1.28, right, 1.35, "wood_oak", "tampo da bancada"),
    drawnRect(9, 1.35, 9.25, 1.5, "cast_iron", "morsa"),
    steelBar(9, 1.43, 8.86, 1.38, 0.02, "alavanca da morsa"),
    drawnRect(9.4, 1.35, 9.76, 1.5, "steel_mild", "caixa de ferramentas"),
    drawnRect(9.5, 1.5, 9.66, 1.55, "steel_mild", "alça da caixa"),
  ];
}

function extinguisherShapes(): DrawnShape[] {
  // Starts in the valve and swings out to the right of the body before it drops.
  const hose = path([-8.92, 1.9, -8.6, 2, -8.45, 1.3, -8.63, 0.9]);
  // The body covers the upper part of the wheel, so the wheel goes first. With its radius of 0.24
  // the body tops out at 1.79, just inside the valve's lower edge.
  return [
    drawnCircle(-9, 0.62, 0.22, "rubber", "roda do extintor", 24),
    steelBar(-8.95, 0.85, -8.95, 1.55, 0.24, "extintor sobre rodas"),
    drawnRect(-9, 1.78, -8.9, 1.92, "brass", "válvula do extintor"),
    steelBar(-9.14, 1.6, -9.3, 1.85, 0.022, "alça do extintor"),
    ...drawnPolyline(catmullRom(hose, 4), 0.04, "rubber", "mangueira do extintor"),
  ];
}

function oilDrumShapes(): DrawnShape[] {
  const [left, right] = [-9.9, -9.35];
  // Upper face of the drum's bottom plate, 0.445, where both the void and the oil begin.
  const bottom = floor + skin;
  // The void clears the drum's inside before the oil is poured in up to 1.15, which leaves 13 cm
  // of air under the lid. The hoops come last, as they pass over the walls and stand out 3 cm on
  // both sides.
  return [
    drawnRect(left, floor, right, bottom, "steel_mild", "fundo do tambor"),
    ...uprightPair(left, right, floor, 1.28, "steel_mild", "tambor", skin),
    drawnRect(left, 1.28, right, 1.325, "steel_mild", "tampa do tambor"),
    // The hose of the air pipe hangs behind the drum.
    drawnRect(left + skin, bottom, right - skin, 1.28, null, "dentro do tambor"),
    drawnRect(left + skin, bottom, right - skin, 1.15, "oil_hydraulic", "óleo hidráulico"),
    ...[0.7, 1].map((y) => drawnRect(-9.93, y, -9.32, y + 0.04, "steel_mild", "aro do tambor")),
  ];
}

function groundEquipmentShapes(): DrawnShape[] {
  // Given in the shelter's frame: it starts beside the main leg and ends inside the brass pin in
  // the floor.
  const earthingCable = path([1.09, 0.95, 1.49, 0.75, 1.89, 0.48, 2.19, 0.43]);
  // Leaves the reel on the cart, lies along the floor at 0.43, and rises to the lower edge of the
  // refuelling point, which the fighter's shift puts at y = 1.35. Moving the fighter or the cart
  // means moving these points.
  const fuelHose = path([-6.05, 1.18, -5.75, 0.8, -5.3, 0.43, -4.07, 0.43, -3.6, 0.8, -3.32, 1.35]);
  // Axle positions belong to the fighter's frame, so fighterX is added here, giving -2.97 and
  // 1.03.
  return [
    ...wheelChockShapes(fighterX + noseAxle, noseTyre),
    ...wheelChockShapes(fighterX + mainAxle, mainTyre),
    ...drawnPolyline(catmullRom(earthingCable, 4), 0.035, "copper", "cabo de aterramento"),
    drawnRect(2.14, floor, 2.29, 0.52, "brass", "pino de aterramento"),
    ...fuelCartShapes(),
    ...drawnPolyline(catmullRom(fuelHose, 5), 0.05, "rubber", "mangueira de abastecimento"),
    ...toolTrolleyShapes(),
    ...oxygenCartShapes(),
    ...workbenchShapes(),
    ...extinguisherShapes(),
    ...oilDrumShapes(),
  ];
}

/**
 * The equipment has to follow the arch, because the drum's void must hide the air hose drawn
 * there. The floor goes out as chao, so drawnStructureTarget sets the ground at 0.4, on top of the
 * slab. The point in mira lies under the arch, 1.3 m to the left of the fighter's nose.
 */
export const AIRCRAFT_SHELTER: DrawnStructure = {
  id: "aircraft_shelter",
  name: "Aircraft shelter with a fighter",
  description:
    "A hardened aircraft shelter, cut across its width, with an F-16C parked sideways on its concrete floor. The arch is 40 cm of reinforced concrete on a corrugated steel liner. The fighter shows its radar, its cockpit with an empty ejection seat, the S-shaped intake, the afterburning engine, the landing gear and fuselage tanks of jet fuel, for which diesel stands in. A fuel cart under the nose has its hose at the refuelling point, with chocks at the wheels and an earthing cable to the floor. Around them stand the tool trolley, the oxygen cart, a workbench with its vice, a wheeled extinguisher and a drum of hydraulic oil, and lamps hang from the arch.",
  formas: [...shelterArchShapes(), ...shelterFighterShapes(), ...groundEquipmentShapes()],
  mira: [-9.3, 2],
  chao: floor,
};
