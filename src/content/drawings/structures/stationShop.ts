// The shop of the petrol station, from its front to the stockroom, and what stands on its roof.
import { type DrawnShape, drawnCapsule, drawnCircle, drawnEllipse, drawnRect } from "../drawnKit";
import { FURNITURE_BOARD as BOARD, hollowBox, rebarBar, uprightPair } from "./record";
import { STATION_LAYOUT } from "./stationLayout";

/**
 * The floor tiles fill the 0.04 between ground (3.12) and shopFloor (3.16), so furniture starts at
 * shopFloor, while subsoil and slab bound the footing beams under the yard slab.
 */
const { subsoil, slab, ground, shop, shopFloor } = STATION_LAYOUT;
/**
 * Underside 6.77 and top 6.97 of the roof slab. Heights written as plain numbers, such as 6.82 for
 * the slab's bars or 7.77 for the parapet, do not follow when the layout changes.
 */
const [roofUnderside, roof] = STATION_LAYOUT.roofSlab;

/**
 * Stacks the front from the ground to the slab without a gap: 3.12, 3.22, 6.02, 6.12, 6.42, 6.77.
 * Each part starts at the height where the one below ends, so a changed height has to be changed
 * in both neighbours, or the front comes apart.
 */
function shopShellShapes(): DrawnShape[] {
  /** The front hangs before x = 0, the back wall stands inside the shop's end. */
  const [front, wall] = [-0.06, 9.4];
  // The footing at 7.9 lies under the stockroom partition, and the one at 9.35 ends flush with the
  // shop at 9.6. The ceiling board spans 6.22 to 6.26: lamps touch it from below, their housings
  // from above, and the hangers tie it to the slab. The window pane is 0.05 thick and centred in
  // the back wall, around x = 9.5.
  return [
    drawnRect(0, ground, shop, shopFloor, "alumina", "porcelanato"),
    ...[0, 9.35, 7.9].map((x) => drawnRect(x, subsoil, x + 0.25, slab, "concrete", "viga baldrame")),

    drawnRect(front, ground, 0.06, 3.22, "al_6061", "soleira de alumínio"),
    drawnRect(front, 3.22, 0, 6.02, "glass", "vidro temperado da fachada"),
    drawnRect(front, 6.02, 0.06, 6.12, "al_6061", "travessa do caixilho"),
    drawnRect(front, 6.12, 0, 6.42, "glass", "vidro de cima"),
    drawnRect(front, 6.42, 0.2, roofUnderside, "concrete", "viga da fachada"),

    drawnRect(0, roofUnderside, shop, roof, "concrete", "laje da loja"),
    rebarBar(0.1, 6.82, 9.5, 6.82, "armadura da laje"),
    drawnRect(0.2, roof, wall, roof + BOARD, "asphalt", "manta de impermeabilização"),
    drawnRect(0, roof, 0.2, 7.77, "brick", "platibanda"),
    drawnRect(front, 7.77, 0.24, 7.81, "steel_mild", "rufo"),
    drawnRect(front, 6.57, 0, 7.73, "al_6061", "painel do letreiro"),
    drawnRect(front - BOARD, 6.85, front, 7.25, "polycarbonate", "letras do letreiro"),
    drawnRect(wall, roof, shop, 7.47, "brick", "platibanda"),
    drawnRect(wall - BOARD, 7.47, shop + BOARD, 7.51, "steel_mild", "rufo"),

    drawnRect(wall, shopFloor, shop, 5.02, "brick", "parede dos fundos"),
    drawnRect(wall, 5.02, shop, 5.08, "steel_mild", "caixilho do basculante"),
    drawnRect(9.475, 5.08, 9.525, 5.62, "glass", "basculante"),
    drawnRect(wall, 5.62, shop, 5.68, "steel_mild", "caixilho do basculante"),
    drawnRect(wall, 5.68, shop, roofUnderside, "brick", "parede dos fundos"),

    drawnRect(0, 6.22, wall, 6.26, "gypsum", "forro de gesso"),
    ...[1, 2.6, 4.2, 5.8, 7.4, 9].map((x) =>
      drawnRect(x - 0.02, 6.26, x + 0.02, roofUnderside, "steel_mild", "pendural do forro"),
    ),
    ...[1.7, 3.9, 6.1, 8.3].flatMap((x) => [
      drawnRect(x - 0.3, 6.18, x + 0.3, 6.22, "glass", "luminária"),
      drawnRect(x - 0.3, 6.26, x + 0.3, 6.32, "al_6061", "corpo da luminária"),
    ]),
  ];
}

/**
 * Two boxes and a sign stand on each other, meeting at 3.91 and 4.95. The machine faces into the
 * shop: the screen lies in the right wall of the cabinet and the keypad sticks out from it, from
 * 0.95 to 1.05.
 */
function cashMachineShapes(): DrawnShape[] {
  // The safe's wall of 0.07 sets the numbers inside it: the drawers run from 0.3 + 0.07 = 0.37 to
  // 0.95 - 0.07 = 0.88 and so touch both walls, and the lower one rests on the safe's floor at
  // 3.16 + 0.07 = 3.23. A thicker wall needs new drawer ends.
  return [
    ...hollowBox(0.3, shopFloor, 0.95, 3.91, "steel_hha", "cofre do caixa eletrônico", "dentro do cofre", 0.07),
    ...[3.23, 3.53].flatMap((y) => [
      drawnRect(0.37, y, 0.88, y + BOARD, "steel_mild", "gaveta de cédulas"),
      drawnRect(0.44, y + BOARD, 0.81, y + BOARD + 0.2, "wood_pine", "cédulas"),
    ]),
    ...hollowBox(0.3, 3.91, 0.95, 4.95, "steel_mild", "gabinete do caixa eletrônico", "dentro do gabinete"),
    drawnRect(0.6, 3.95, 0.85, 4.1, "steel_mild", "impressora de recibo"),
    drawnRect(0.4, 3.95, 0.44, 4.5, "fiberglass", "placa do caixa eletrônico"),
    drawnRect(0.91, 4.4, 0.95, 4.8, "glass", "tela"),
    drawnRect(0.95, 4.2, 1.05, 4.25, "steel_304", "teclado"),
    drawnRect(0.3, 4.95, 0.95, 5.2, "polycarbonate", "luminoso do banco"),
  ];
}

/**
 * Draws two separate groups: the counter with its stool, standing on the floor, and a display case
 * above it, which hangs from the roof slab. The till's screen ends at 4.78 and the case starts at
 * 5.2, so the rods alone carry the case.
 */
function counterShapes(): DrawnShape[] {
  // The till is a chain of contacts from the granite up: 4.2, 4.3, 4.38, 4.5, 4.78. In the case,
  // the short support comes after the cigarette packs because it passes through the middle of them
  // to carry the shelf at 5.5.
  return [
    drawnRect(1.4, shopFloor, 1.44, 4.16, "wood_oak", "frente do balcão"),
    drawnRect(2.56, shopFloor, 2.6, 4.16, "wood_oak", "fundo do balcão"),
    drawnRect(1.44, 3.66, 2.56, 3.7, "wood_oak", "prateleira do balcão"),
    drawnRect(1.55, 3.7, 2.2, 3.95, "wood_pine", "sacolas e bobinas"),
    drawnRect(1.36, 4.16, 2.64, 4.2, "granite", "tampo de granito"),
    drawnRect(2, 4.2, 2.5, 4.3, "steel_mild", "gaveta do dinheiro"),
    drawnRect(2.05, 4.3, 2.45, 4.38, "polycarbonate", "registradora"),
    drawnRect(2.23, 4.38, 2.27, 4.5, "polycarbonate", "braço da tela"),
    drawnRect(2.23, 4.5, 2.27, 4.78, "glass", "tela da registradora"),
    drawnRect(1.8, 4.2, 1.9, 4.26, "polycarbonate", "maquininha de cartão"),
    drawnRect(1.42, 4.2, 1.6, 4.5, "polycarbonate", "expositor de balas"),
    drawnRect(1.45, 4.5, 1.57, 4.62, "glass", "pote de balas"),
    ...uprightPair(2.74, 3.02, shopFloor, 3.8, "steel_mild", "perna do banquinho"),
    drawnRect(2.7, 3.8, 3.06, 3.88, "foam_pu", "assento do banquinho"),

    ...uprightPair(1.5, 2.5, 5.9, roofUnderside, "steel_mild", "tirante da vitrine"),
    drawnRect(1.44, 5.2, 2.56, 5.24, "polycarbonate", "fundo da vitrine"),
    drawnRect(1.44, 5.86, 2.56, 5.9, "polycarbonate", "tampa da vitrine"),
    drawnRect(1.44, 5.24, 1.48, 5.86, "glass", "vidro da vitrine"),
    drawnRect(2.52, 5.24, 2.56, 5.86, "polycarbonate", "fundo da vitrine"),
    drawnRect(1.56, 5.24, 2.44, 5.42, "wood_pine", "maços de cigarro"),
    drawnRect(1.48, 5.5, 2.52, 5.54, "polycarbonate", "prateleira da vitrine"),
    drawnRect(1.98, 5.24, 2.02, 5.5, "polycarbonate", "suporte da prateleira"),
    drawnRect(1.6, 5.54, 2.4, 5.78, "glass", "garrafas de bebida"),
  ];
}

/** What stands on the gondola shelves: material, label and height. */
const GONDOLA_GOODS = [
  ["al_6061", "latas de refrigerante", 0.14],
  ["polycarbonate", "salgadinhos", 0.22],
  ["wood_pine", "caixas de biscoito", 0.16],
  ["glass", "garrafas de molho", 0.2],
  ["uhmwpe", "garrafas de óleo", 0.24],
  ["wood_pine", "caixas de cereal", 0.26],
  ["glass", "potes de geleia", 0.12],
  ["polycarbonate", "balas e chocolates", 0.1],
] as const;

/**
 * Draws a double-sided shelf unit 0.9 wide whose left edge is x. Four levels with two sides each
 * give eight places, as many as GONDOLA_GOODS has entries, so each kind of goods stands once at an
 * outer edge and once at the spine.
 */
function gondolaShelfShapes(x: number): DrawnShape[] {
  const spine = x + 0.45;
  const parts = [
    drawnRect(x, shopFloor, x + 0.9, 3.28, "steel_mild", "base da gôndola"),
    drawnRect(spine - 0.02, 3.28, spine + 0.02, 4.78, "steel_mild", "painel da gôndola"),
    drawnRect(spine - 0.1, 4.78, spine + 0.1, 4.82, "steel_mild", "topo da gôndola"),
  ];
  /** Ends of the shelf on each side, of the goods at its outer edge, and of those at the spine. */
  const sides = [
    [x, spine - 0.02, x + 0.02, x + 0.205, x + 0.225, spine - 0.04],
    [spine + 0.02, x + 0.9, x + 0.715, x + 0.88, spine + 0.04, x + 0.695],
  ];
  // Counts places across both loops, left side before right on each level, and so picks the goods;
  // it must not restart per level.
  let k = 0;
  for (const level of [3.28, 3.66, 4.04, 4.42]) {
    // The lowest goods stand directly on the base, whose top is already 3.28; higher up they stand
    // on a board, so their foot is BOARD above the level.
    const foot = level > 3.28 ? level + BOARD : level;
    for (const [x0, x1, outer0, outer1, inner0, inner1] of sides) {
      if (foot > level) parts.push(drawnRect(x0, level, x1, foot, "steel_mild", "prateleira da gôndola"));
      const [material, label, height] = GONDOLA_GOODS[k % 8];
      // Half the list further on, so a place never shows the same goods twice. At k = 5 the outer
      // goods are entry 5, the cereal, and the inner ones entry (5 + 4) % 8 = 1, the crisps.
      const [innerMaterial, innerLabel] = GONDOLA_GOODS[(k + 4) % 8];
      parts.push(drawnRect(outer0, foot, outer1, foot + height, material, label));
      // The height comes from the goods in front, not from the inner entry. On the lowest left
      // place the cans are 0.14 high, so the oil bottles behind them get 0.112 and end at 3.392.
      parts.push(drawnRect(inner0, foot, inner1, foot + 0.8 * height, innerMaterial, innerLabel));
      k++;
    }
  }
  return parts;
}

function coffeeCornerShapes(): DrawnShape[] {
  // The order counts here: the null shape follows the machine that it opens, and the cup follows
  // the opening in which it stands. The opening starts at the machine's left face, x = 6.1, where
  // the buttons sit too. The worktop overhangs the cupboard by 0.03 on both sides.
  return [
    ...uprightPair(6, 6.75, shopFloor, 4.02, "wood_pine", "armário do café"),
    drawnRect(6.04, 3.56, 6.71, 3.6, "wood_pine", "prateleira"),
    drawnRect(6.1, 3.6, 6.35, 3.7, "alumina", "xícaras"),
    drawnRect(6.42, 3.6, 6.66, 3.86, "wood_pine", "pacotes de café"),
    drawnRect(5.97, 4.02, 6.78, 4.06, "granite", "bancada do café"),
    drawnRect(6.1, 4.06, 6.45, 4.56, "steel_304", "máquina de café"),
    drawnRect(6.1, 4.12, 6.25, 4.34, null, "boca da máquina"),
    drawnRect(6.13, 4.12, 6.21, 4.22, "alumina", "copo"),
    drawnRect(6.06, 4.42, 6.1, 4.5, "polycarbonate", "botões"),
    drawnRect(6.54, 4.06, 6.7, 4.2, "polycarbonate", "porta-guardanapos"),
  ];
}

/**
 * Draws the fridge with its door at x and its insulated back at x + 0.85. The machinery sits below
 * the cooled floor, between 3.2 and 3.46, and the shelves above it. Called with x = 7.05, the back
 * ends at 7.9, against the stockroom door.
 */
function drinksFridgeShapes(x: number): DrawnShape[] {
  const back = x + 0.85;
  // Heights of the four coil runs. Bends join the first to the second and the third to the fourth
  // at the right end; the bracket crosses all four and ties them to the base and the cooled floor.
  const coil = [3.26, 3.31, 3.36, 3.41];
  return [
    drawnRect(x, shopFloor, back, 3.2, "steel_mild", "base da geladeira"),
    drawnRect(x, 5.09, back, 5.21, "steel_mild", "tampa da geladeira"),
    drawnRect(back - 0.08, 3.2, back, 5.09, "foam_pu", "fundo isolado"),
    drawnRect(x, 3.46, back - 0.08, 3.5, "steel_mild", "piso refrigerado"),
    drawnRect(x, 3.2, x + BOARD, 3.46, "steel_mild", "grade da frente"),
    drawnRect(x, 3.5, x + 0.05, 3.54, "al_6061", "caixilho da porta"),
    drawnRect(x, 3.54, x + 0.05, 5.05, "glass", "porta de vidro"),
    drawnRect(x, 5.05, x + 0.05, 5.09, "al_6061", "caixilho da porta"),
    drawnRect(x, 4.28, x + 0.05, 4.32, "al_6061", "caixilho da porta"),
    drawnRect(x - BOARD, 4.1, x, 4.5, "al_6061", "puxador"),

    drawnEllipse(x + 0.2, 3.31, 0.11, 0.12, "cast_iron", "compressor"),
    ...coil.map((y) => drawnCapsule(x + 0.4, y, x + 0.6, y, 0.018, "copper", "serpentina")),
    drawnCapsule(x + 0.6, coil[0], x + 0.6, coil[1], 0.018, "copper", "curva da serpentina"),
    drawnCapsule(x + 0.6, coil[2], x + 0.6, coil[3], 0.018, "copper", "curva da serpentina"),
    drawnRect(x + 0.48, 3.2, x + 0.52, 3.46, "steel_mild", "suporte da serpentina"),
    drawnRect(x + 0.67, 3.2, x + 0.71, 3.42, "polycarbonate", "ventoinha"),

    ...[3.5, 3.94, 4.38, 4.78].flatMap((level, k) => {
      const foot = k > 0 ? level + BOARD : level;
      // Reaches from the inner face of the door to the insulation, so it is held at both ends. It
      // is left out at the lowest level, where the cooled floor at 3.5 already carries the goods.
      const shelf = drawnRect(x + 0.05, level, back - 0.08, foot, "steel_mild", "prateleira de arame");
      // A beer bottle's axis starts 0.03 above the foot with a radius of 0.04, so it dips 0.01
      // into the shelf. Without that overlap a round end would meet the flat top in a single
      // point.
      return [
        ...(k > 0 ? [shelf] : []),
        // Round bottles reach a little into what they stand on.
        drawnCapsule(x + 0.13, foot + 0.03, x + 0.13, foot + 0.18, 0.04, "glass", "garrafas de cerveja"),
        drawnRect(x + 0.21, foot, x + 0.35, foot + 0.13, "al_6061", "latas"),
        drawnCapsule(x + 0.43, foot + 0.04, x + 0.43, foot + 0.17, 0.05, "uhmwpe", "garrafas de refrigerante"),
        drawnRect(x + 0.53, foot, x + 0.7, foot + 0.18, "glass", "garrafas de água"),
      ];
    }),
  ];
}

function stockroomShapes(): DrawnShape[] {
  // Door and drywall together close the partition from the floor to the ceiling at 6.22. The
  // freezer walls are 0.08 thick, which leaves 8.18 to 8.87 for the ice. The rack ends at 9.4,
  // where the back wall begins.
  return [
    drawnRect(7.9, shopFloor, 8, 5.26, "wood_pine", "porta do estoque"),
    drawnRect(7.9, 5.26, 8, 6.22, "gypsum", "parede de drywall"),
    drawnRect(8, 4.15, 8.05, 4.2, "steel_304", "maçaneta"),

    drawnRect(8.1, shopFloor, 8.95, 3.24, "steel_mild", "fundo do freezer"),
    ...uprightPair(8.1, 8.95, 3.24, 4.02, "foam_pu", "parede do freezer", 0.08),
    drawnRect(8.1, 4.02, 8.95, 4.06, "glass", "tampa de vidro do freezer"),
    drawnRect(8.22, 3.24, 8.5, 3.6, "ice", "sacos de gelo"),
    drawnRect(8.54, 3.24, 8.83, 3.5, "ice", "sacos de gelo"),

    ...uprightPair(9, 9.4, shopFloor, 5.5, "steel_mild", "coluna da estante"),
    ...[3.76, 4.36, 4.96].flatMap((y) => [
      drawnRect(9.04, y, 9.36, y + BOARD, "steel_mild", "prateleira de aço"),
      drawnRect(9.07, y + BOARD, 9.33, y + 0.38, "wood_pine", "caixas de papelão"),
    ]),
    drawnRect(9.07, shopFloor, 9.33, 3.56, "uhmwpe", "fardos de água"),
  ];
}

function shopRoofShapes(): DrawnShape[] {
  // The waterproofing lies on the slab, so feet and pipes up here start on top of it and not at
  // roof.
  const deck = roof + BOARD;
  // The motor's lower edge is at 7.48 - 0.08 = 7.4 and its bracket goes up to 7.42, so the fan is
  // carried by the base. The copper lines drop through the slab to the ceiling at 6.26. The water
  // fills the tank exactly between its 0.06 walls, 6.36 to 7.84, and leaves 0.25 of air under the
  // lid.
  return [
    ...[1.4, 3.2].flatMap((x) => [
      ...uprightPair(x + 0.06, x + 0.94, deck, 7.05, "rubber", "calço de borracha", 0.08),
      drawnRect(x, 7.05, x + 1, 7.09, "steel_mild", "base da condensadora"),
      ...uprightPair(x, x + 1, 7.09, 7.87, "steel_mild", "condensadora"),
      drawnRect(x, 7.87, x + 1, 7.91, "steel_mild", "tampa da condensadora"),
      drawnCircle(x + 0.5, 7.48, 0.26, "polycarbonate", "hélice"),
      drawnCircle(x + 0.5, 7.48, 0.08, "cast_iron", "motor da hélice"),
      drawnRect(x + 0.48, 7.09, x + 0.52, 7.42, "steel_mild", "suporte do motor"),
      drawnCapsule(x + 1, 7.2, x + 1.2, 7.2, 0.02, "copper", "linha de cobre"),
      drawnCapsule(x + 1.2, 7.2, x + 1.2, 6.26, 0.02, "copper", "linha de cobre"),
      drawnRect(x + 1, 7.16, x + 1.06, 7.24, "brass", "válvula de serviço"),
    ]),

    ...uprightPair(6.5, 7.7, deck, 7.21, "steel_mild", "apoio da caixa", 0.2),
    drawnRect(6.3, 7.21, 7.9, 7.27, "fiberglass", "fundo da caixa d'água"),
    ...uprightPair(6.3, 7.9, 7.27, 8.11, "fiberglass", "parede da caixa d'água", 0.06),
    drawnRect(6.36, 7.27, 7.84, 7.86, "water", "água da caixa"),
    drawnRect(6.26, 8.11, 7.94, 8.15, "fiberglass", "tampa da caixa d'água"),
    drawnRect(7.9, 7.32, 8.1, 7.36, "uhmwpe", "cano da caixa"),
    drawnRect(8.06, deck, 8.1, 7.32, "uhmwpe", "cano da caixa"),
  ];
}

/**
 * Joins the groups, with the shell first and the roof last, so that the copper lines come after
 * the slab they pass through. The two shelf units cover 3.2 to 4.1 and 4.7 to 5.6, which leaves an
 * aisle of 0.6 between them.
 */
export function stationShopShapes(): DrawnShape[] {
  return [
    ...shopShellShapes(),
    ...cashMachineShapes(),
    ...counterShapes(),
    ...gondolaShelfShapes(3.2),
    ...gondolaShelfShapes(4.7),
    ...coffeeCornerShapes(),
    ...drinksFridgeShapes(7.05),
    ...stockroomShapes(),
    ...shopRoofShapes(),
  ];
}
