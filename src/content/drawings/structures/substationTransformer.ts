// The transformer of the power substation, in the basin that would catch its oil.
import { arcPoints, type DrawnShape, drawnCapsule, drawnCircle, drawnPolyline, drawnRect } from "../drawnKit";
import { hollowBox, steelBar, uprightPair } from "./record";
import { porcelainInsulatorShapes, SUBSTATION_LAYOUT } from "./substationLayout";

const { gravel, thin, tankFloor, tankTop, highBushing, lowBushing } = SUBSTATION_LAYOUT;
const [tankLeft, tankRight] = SUBSTATION_LAYOUT.tank;
const [coreLeft, coreRight] = SUBSTATION_LAYOUT.core;
const [windowBottom, windowTop] = SUBSTATION_LAYOUT.coreWindow;
/** Inner faces of the walls, and the lid that lies on them. */
const [innerLeft, innerRight] = [tankLeft + 0.06, tankRight - 0.06];
/**
 * The cover is 0.08 thick, so its top is at 4.18; flanges and supports on the tank start there.
 */
const lid = tankTop + 0.08;
/**
 * This is also the top of the core, and it leaves 0.12 empty below the cover.
 */
const oilLevel = 3.98;

function basinShapes(): DrawnShape[] {
  // The three beds of gravel fill what the walls and the two plinths leave free: the plinths take
  // 0.55 to 1.15 and 3.05 to 3.65. The wheels touch the rails because 0.92 - 0.15 = 0.77, the top
  // of the rail. The earth cable starts in the tank's bottom plate and ends at (-0.3, 0.2), the
  // end of the yard's grid.
  return [
    drawnRect(-0.1, 0, 4.9, 0.1, "concrete", "fundo da bacia de contenção"),
    ...uprightPair(-0.1, 4.9, 0.1, 0.62, "concrete", "mureta da bacia", 0.15),
    ...[
      [0.05, 0.55],
      [1.15, 3.05],
      [3.65, 4.75],
    ].map(([x0, x1]) => drawnRect(x0, 0.1, x1, gravel, "granite", "brita da bacia")),
    ...[0.55, 3.05].flatMap((x) => [
      drawnRect(x, 0.1, x + 0.6, 0.7, "concrete", "base do trilho"),
      drawnRect(x + 0.15, 0.7, x + 0.45, 0.77, "steel_mild", "trilho"),
      drawnCircle(x + 0.3, 0.92, 0.15, "steel_mild", "roda"),
      drawnCircle(x + 0.3, 0.92, 0.05, "steel_mild", "eixo da roda"),
      drawnRect(x + 0.25, 0.92, x + 0.35, tankFloor, "steel_mild", "garfo da roda"),
    ]),
    drawnCapsule(0.28, 1.06, 0.25, 0.25, 0.022, "copper", "aterramento do tanque"),
    drawnCapsule(0.25, 0.25, -0.3, 0.2, 0.022, "copper", "aterramento do tanque"),
  ];
}

function tankShapes(): DrawnShape[] {
  // The ribs lie outside the walls, from 0.24 to 0.3 on the left, and the cover is just as wide as
  // they are. The control cabinet leans on them at 0.24.
  return [
    drawnRect(0.25, 1.02, 3.95, tankFloor, "steel_mild", "fundo do tanque"),
    ...uprightPair(tankLeft, tankRight, tankFloor, tankTop, "steel_mild", "parede do tanque", 0.06),
    drawnRect(0.24, tankTop, 3.96, lid, "steel_mild", "tampa do tanque"),
    ...[2, 3].flatMap((y) =>
      uprightPair(tankLeft - 0.06, tankRight + 0.06, y - 0.06, y + 0.06, "steel_mild", "nervura do tanque", 0.06),
    ),
  ];
}

/** Left faces of the three legs. */
const coreLegs = [coreLeft, 1.95, 3.05];
/** Behind both ends of the core. */
const beams = [
  [coreLeft - 0.1, coreLeft],
  [coreRight, coreRight + 0.1],
] as const;

function coreShapes(): DrawnShape[] {
  // Legs are 0.3 wide, so the third, from 3.05, ends at the right edge of the core, 3.35. A change
  // to the core's width needs new leg positions too.
  return [
    drawnRect(coreLeft, 1.2, coreRight, windowBottom, "steel_mild", "jugo de baixo do núcleo"),
    drawnRect(coreLeft, windowTop, coreRight, oilLevel, "steel_mild", "jugo de cima do núcleo"),
    ...coreLegs.map((x) => drawnRect(x, windowBottom, x + 0.3, windowTop, "steel_mild", "perna do núcleo")),
    ...beams.flatMap(([x0, x1]) => [
      drawnRect(x0, tankFloor, x1, 1.5, "steel_mild", "viga de prensagem"),
      drawnRect(x0, windowTop, x1, oilLevel, "steel_mild", "viga de prensagem"),
    ]),
  ];
}

function transformerOilShapes(): DrawnShape[] {
  // The oil is put together from rectangles around the core. The two narrow ones are what the
  // windings leave open in a window: the first leg ends at 1.15 and its windings reach 0.32
  // further, to 1.47, while those of the second leg start at 1.95 - 0.32 = 1.63. The outer columns
  // also cover the place of the outermost windings, which are drawn later.
  return [
    [innerLeft, beams[0][0], tankFloor, oilLevel],
    [beams[1][1], innerRight, tankFloor, oilLevel],
    ...beams.map(([x0, x1]) => [x0, x1, 1.5, windowTop]),
    [1.47, 1.63, windowBottom, windowTop],
    [2.57, 2.73, windowBottom, windowTop],
  ].map(([x0, x1, y0, y1]) => drawnRect(x0, y0, x1, y1, "oil_hydraulic", "óleo do transformador"));
}

/** The windings on one side of a leg, from its face outward. */
function windingShapes(face: number, side: -1 | 1, highLabel: string): DrawnShape[] {
  // The coils stay 0.12 short of the window at both ends, and rings of cardboard fill that space.
  const [bottom, top] = [1.52, 3.56];
  // Distances count from the leg's face. With side -1 the first x is the larger one: from face
  // 0.85 the high voltage coil runs from 0.665 to 0.53, so the rectangle gets its corners in
  // reverse order.
  const layer = (d0: number, d1: number, y0: number, y1: number, material: string, label: string) =>
    drawnRect(face + side * d0, y0, face + side * d1, y1, material, label);
  // Wood parts the low voltage coil from the steel leg, the two coils from each other, and both
  // from the yokes. The depths follow on without gaps, so a thicker layer shifts those outside it
  // and narrows the oil between the legs.
  return [
    layer(0, 0.045, windowBottom, windowTop, "wood_pine", "cilindro de papelão isolante"),
    layer(0.045, 0.14, bottom, top, "copper", "bobina de baixa tensão"),
    layer(0.14, 0.185, windowBottom, windowTop, "wood_pine", "papelão entre as bobinas"),
    layer(0.185, 0.32, bottom, top, "copper", highLabel),
    layer(0.045, 0.32, windowBottom, bottom, "wood_pine", "anel de papelão"),
    layer(0.045, 0.32, top, windowTop, "wood_pine", "anel de papelão"),
  ];
}

function bushingShapes(): DrawnShape[] {
  // The porcelain foot comes after the flange and the cover, and the conductor after the foot, so
  // 0.11 of alumina stays between copper and steel on either side. The cables end at 3.58, just
  // above the coils: x = 0.6 lies over the high voltage coil left of the first leg, x = 3.45 over
  // the low voltage coil right of the third.
  return [
    drawnRect(0.33, lid, 0.77, 4.26, "steel_mild", "flange da bucha"),
    drawnRect(0.41, 3.75, 0.69, 4.26, "alumina", "pé da bucha (porcelana)"),
    ...porcelainInsulatorShapes(highBushing, 4.26, 6.2, 0.11, 0.2, "bucha de alta tensão"),
    drawnRect(0.52, 3.75, 0.58, 6.2, "copper", "condutor da bucha"),
    drawnRect(0.43, 6.2, 0.67, 6.3, "al_6061", "terminal da bucha"),
    drawnCapsule(highBushing, 3.75, 0.6, 3.58, 0.025, "copper", "cabo de ligação da bobina"),

    drawnRect(3.56, lid, 3.88, 4.24, "steel_mild", "flange da bucha"),
    drawnRect(3.62, 3.8, 3.82, 4.24, "alumina", "pé da bucha (porcelana)"),
    ...porcelainInsulatorShapes(lowBushing, 4.24, 5.05, 0.08, 0.14, "bucha de baixa tensão"),
    drawnRect(3.695, 3.8, 3.745, 5.05, "copper", "condutor da bucha"),
    drawnRect(3.62, 5.05, 3.82, 5.12, "copper", "terminal de baixa"),
    drawnCapsule(lowBushing, 3.8, 3.45, 3.58, 0.025, "copper", "cabo de ligação da bobina"),
  ];
}

function conservatorShapes(): DrawnShape[] {
  // Two half circles of radius 0.3; the straight top and bottom arise where the end of one arc is
  // joined to the start of the other. The first point is repeated below to close the outline,
  // which spans 1.55 to 2.75.
  const outline = [...arcPoints(2.45, 5.15, 0.3, -90, 90, 10), ...arcPoints(1.85, 5.15, 0.3, 90, 270, 10)];
  // The drier's tube enters at 5.35, above the oil level of 5.15, so it opens into the free space.
  return [
    ...uprightPair(1.87, 2.43, lid, 4.87, "steel_mild", "suporte do conservador", 0.06),
    ...drawnPolyline([...outline, outline[0]], thin, "steel_mild", "conservador de óleo"),
    // As wide as the round ends leave room for.
    drawnRect(1.75, 4.88, 2.55, 5.15, "oil_hydraulic", "óleo do conservador"),
    steelBar(2.15, 4.85, 2.15, lid, 0.03, "cano do conservador"),
    drawnRect(2.03, 4.4, 2.27, 4.6, "cast_iron", "relé Buchholz"),
    drawnRect(2.11, 4.46, 2.19, 4.54, "glass", "visor do Buchholz"),
    drawnRect(2.73, 4.95, 2.85, 5.25, "glass", "indicador de nível"),

    steelBar(1.65, 5.35, 1.35, 5.35, 0.02, "tubo do secador"),
    steelBar(1.35, 5.35, 1.35, 4.7, 0.02, "tubo do secador"),
    drawnRect(1.24, 4.3, 1.46, 4.7, "glass", "secador de sílica-gel"),
    drawnRect(1.24 + thin, 4.3 + thin, 1.46 - thin, 4.7 - thin, "sand", "sílica-gel"),
    drawnRect(1.28, 4.24, 1.42, 4.3, "steel_mild", "copo do secador"),
    drawnRect(1.32, lid, 1.38, 4.24, "steel_mild", "suporte do secador"),
  ];
}

function tankFittingShapes(): DrawnShape[] {
  // The tap changer is the one fitting inside the tank: it starts at the inner face of the left
  // wall and stands in the oil, so it must be drawn after the oil.
  return [
    ...hollowBox(-0.1, 2, 0.24, 3.1, "steel_mild", "armário de controle do transformador", "dentro do armário"),
    drawnRect(-0.06, 2.5, 0.2, 2.545, "steel_mild", "trilho de bornes"),
    drawnRect(0, 2.545, 0.14, 2.64, "polycarbonate", "bornes"),
    drawnRect(-0.06, 2.75, 0.1, 2.92, "polycarbonate", "relé de temperatura"),
    drawnRect(-0.145, 2.7, -0.1, 2.85, "glass", "visor do termômetro"),
    drawnCapsule(0.1, 2.04, 0.1, 0.25, 0.03, "rubber", "cabos de controle"),
    drawnRect(innerLeft, 1.2, 0.5, 1.6, "cast_iron", "comutador de derivações"),
    drawnRect(tankLeft - thin, 3.3, tankLeft, 3.6, "al_6061", "placa de identificação"),
  ];
}

function radiatorShapes(): DrawnShape[] {
  const end = 4.62;
  const parts = [
    drawnRect(tankRight, 3.73, end, 3.85, "steel_mild", "coletor de cima"),
    drawnRect(tankRight, 1.45, end, 1.57, "steel_mild", "coletor de baixo"),
  ];
  // Fins stand 0.11 apart and start at 3.96, clear of the tank's ribs. The last of the six starts
  // at 4.51, since one at 4.62 would pass the end of the headers.
  for (let x = 3.96; x + 0.05 <= end; x += 0.11) {
    parts.push(drawnRect(x, 1.57, x + thin, 3.73, "steel_mild", "aleta do radiador"));
    // Oil fills the 0.065 up to the next fin, but is left out where that would reach beyond the
    // headers.
    if (x + 0.11 > end) continue;
    parts.push(drawnRect(x + thin, 1.57, x + 0.11, 3.73, "oil_hydraulic", "óleo do radiador"));
  }
  return [
    ...parts,
    drawnRect(4.2275, 1.1, 4.2725, 1.45, "steel_mild", "suporte do ventilador"),
    drawnRect(3.95, 1, 4.55, 1.1, "polycarbonate", "pás do ventilador (de lado)"),
    drawnRect(4.17, 0.87, 4.33, 1, "cast_iron", "motor do ventilador"),
  ];
}

export function powerTransformerShapes(): DrawnShape[] {
  // Oil has to come before the windings, because its outer rectangles overlap them. Each leg gets
  // windings on both faces, x and x + 0.3, and the left side of the first one carries the label of
  // the coil that the high bushing is tied to.
  return [
    ...basinShapes(),
    ...tankShapes(),
    ...coreShapes(),
    ...transformerOilShapes(),
    ...coreLegs.flatMap((x, leg) => [
      ...windingShapes(x, -1, leg === 0 ? "bobina de alta tensão (ligada à bucha)" : "bobina de alta tensão"),
      ...windingShapes(x + 0.3, 1, "bobina de alta tensão"),
    ]),
    ...bushingShapes(),
    ...conservatorShapes(),
    ...tankFittingShapes(),
    ...radiatorShapes(),
  ];
}
