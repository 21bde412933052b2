// A neighbourhood petrol station, cut from the street to the back.
import { clamp } from "../../../numbers";
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnShape,
  drawnCapsule,
  drawnEllipse,
  drawnPolyline,
  drawnRect,
  drawnShape,
  path,
  polarPoint,
} from "../drawnKit";
import { FURNITURE_BOARD as BOARD, type DrawnStructure, steelBar, uprightPair } from "./record";
import { STATION_LAYOUT } from "./stationLayout";
import { stationShopShapes } from "./stationShop";

/**
 * Builds a section through a petrol station as one long list of flat shapes. Small functions draw
 * a group each, and GAS_STATION joins their lists in an order that matters, since later shapes lie
 * over earlier ones: the ground, what is buried in it, the islands, the canopy, the vent, the shop
 * and the cage. x runs from the street to the back and y upwards. Lines shared by several groups
 * come from STATION_LAYOUT; many other levels are written out as figures, so a change to the
 * layout has to be checked against them.
 */
const { street, back, rock, subsoil, slab, ground, tankRadius, bottomChord, topChord, vent } = STATION_LAYOUT;
const [pitLeft, pitRight] = STATION_LAYOUT.pit;
const [tankX, tankY] = STATION_LAYOUT.tank;
const [canopyFront, canopyBack] = STATION_LAYOUT.canopy;

/** A ring seen end-on; `r` is the middle of its wall. */
function drawnRing(
  cx: number,
  cy: number,
  r: number,
  thickness: number,
  material: string,
  label: string,
): DrawnShape[] {
  // The arc begins and ends at the same point, so the stroke closes on itself. The thickness is
  // split about r: 1.075 with 0.05 gives a wall from 1.05 to 1.1.
  return drawnPolyline(arcPoints(cx, cy, r, 0, 360, 48), thickness, material, label);
}

/** What a round tank seen end-on holds below its level. */
function liquidSegment(cx: number, cy: number, r: number, level: number, material: string, label: string): DrawnShape {
  // Height of the surface above the centre, negative below it. The clamp keeps d / r within -1 and
  // 1, outside which asin gives NaN, so a level over the top means a full tank and one under the
  // bottom an empty one.
  const d = clamp(level - cy, -r, r);
  // Angle, in degrees, at which the surface meets the wall. With r = 1 and a surface 0.5 above the
  // centre it is 30, so the arc below runs from 150 to 390.
  const s = (Math.asin(d / r) * 180) / Math.PI;
  // The arc goes from the left end of the surface through the bottom, at 270, to the right end;
  // closing the outline draws the flat surface. At the centre line this is 180 to 360, the lower
  // half.
  return drawnShape(arcPoints(cx, cy, r, 180 - s, 360 + s, 40), material, label);
}

/** Two halves that leave a round hole between them. */
function rectWithHoleShapes(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  cx: number,
  cy: number,
  r: number,
  material: string,
  label: string,
): DrawnShape[] {
  // One outline cannot hold a hole, so the block is split along cx. This half goes round its outer
  // corners to the bottom middle, then up the left side of the hole: from -90 to -270 the arc
  // passes -180. Running to 90 instead would follow the right side. The hole has to lie within the
  // rectangle.
  const left = [...path([cx, y1, x0, y1, x0, y0, cx, y0]), ...arcPoints(cx, cy, r, -90, -270, 24)];
  // The mirror case: up the outer right side to the top middle, then down the right side of the
  // hole from 90 through 0 to -90.
  const right = [...path([cx, y0, x1, y0, x1, y1, cx, y1]), ...arcPoints(cx, cy, r, 90, -90, 24)];
  return [drawnShape(left, material, label), drawnShape(right, material, label)];
}

function stationGroundShapes(): DrawnShape[] {
  // Rock and soil are drawn in two pieces that stop at the edges of the pit, which leaves it open
  // for the tank and its sand. The concrete slab runs across in one piece, so the chamber and the
  // covers in it have to be drawn later.
  return [
    drawnRect(street, rock, pitLeft, subsoil, "bedrock", "rocha"),
    drawnRect(pitRight, rock, back, subsoil, "bedrock", "rocha"),
    drawnRect(street, subsoil, pitLeft, slab, "soil", "solo compactado"),
    drawnRect(pitRight, subsoil, back, slab, "soil", "solo compactado"),
    drawnRect(street, slab, back, ground, "concrete", "piso de concreto do pátio"),
    steelBar(-12.5, 3.04, 11.6, 3.04, 0.02, "tela soldada do piso"),
    drawnRect(pitLeft, 0, pitRight, 0.12, "bedrock", "rocha do fundo da cava"),
    ...uprightPair(pitLeft, pitRight, 0.12, slab, "soil", "parede da cava", 0.3),
  ];
}

function buriedFuelTankShapes(): DrawnShape[] {
  const strap: readonly Point[] = [[-7.8, 0.42], ...arcPoints(tankX, tankY, 1.13, 180, 0, 20), [-5.2, 0.42]];
  // Centre line of the fill pipe, its spill bucket and both lids, which move together when this
  // changes.
  const fill = -7.25;
  const well = -5.12;
  // The sand has a round hole, and the walls, spacers and petrol are laid into it from the outside
  // in. The petrol has radius 0.95, the inner face of the steel wall (0.975 less half of 0.05).
  // The access chamber follows, with a null shape that clears the slab before the pump head is
  // drawn in it. Heights such as 2.68 and 3.07 are plain figures and do not follow the tank if the
  // layout moves it.
  return [
    ...rectWithHoleShapes(-8, 0.12, -5, slab, tankX, tankY, tankRadius, "sand", "areia do reaterro"),
    ...uprightPair(-8, -5, 0.12, 0.42, "concrete", "bloco de ancoragem", 0.4),
    ...drawnPolyline(strap, BOARD, "steel_mild", "cinta de ancoragem"),
    ...drawnRing(tankX, tankY, 1.075, 0.05, "fiberglass", "parede de fora do tanque (fibra de vidro)"),
    ...drawnRing(tankX, tankY, 0.975, 0.05, "steel_mild", "parede de dentro do tanque (aço)"),
    ...Array.from({ length: 8 }, (_, k) => {
      // Both ends lie on one ray from the centre. The walls leave a gap from 1 to 1.05, so 0.96
      // and 1.06 sink the spacer into both. Starting at 22.5 keeps the spacers off 90 degrees,
      // where the pump column passes.
      const [inner, outer] = [0.96, 1.06].map((r) => polarPoint(tankX, tankY, r, 22.5 + 45 * k));
      return steelBar(...inner, ...outer, 0.022, "espaçador");
    }),
    liquidSegment(tankX, tankY, 0.95, 1.9, "gasoline", "gasolina"),

    drawnRect(-6.85, 2.56, -6.15, 2.68, "steel_mild", "colar da boca de visita"),
    ...uprightPair(-6.95, -6.05, 2.68, 3.07, "fiberglass", "câmara de acesso"),
    drawnRect(-6.91, 2.68, -6.09, 3.07, null, "dentro da câmara"),
    drawnRect(-6.95, 3.07, -6.05, ground, "cast_iron", "tampa da câmara"),
    drawnRect(-6.62, 2.68, -6.38, 2.94, "cast_iron", "cabeçote da bomba submersa"),
    steelBar(tankX, 2.68, tankX, 0.92, 0.035, "coluna da bomba"),
    drawnRect(-6.56, 0.62, -6.44, 0.92, "steel_304", "motor da bomba submersa"),
    drawnRect(-6.38, 2.75, -6.28, 2.85, "brass", "válvula de retenção"),

    steelBar(fill, 3.02, fill, 0.77, 0.04, "tubo de descarga"),
    ...uprightPair(fill - 0.2, fill + 0.2, 2.9, 3.07, "fiberglass", "balde de contenção"),
    drawnRect(fill - 0.2, 2.86, fill + 0.2, 2.9, "fiberglass", "fundo do balde"),
    drawnRect(fill - 0.06, 3.02, fill + 0.06, 3.07, "al_6061", "tampa da descarga"),
    drawnRect(fill - 0.2, 3.07, fill + 0.2, ground, "cast_iron", "tampa da descarga no piso"),

    drawnCapsule(well, 0.3, well, 3.06, 0.03, "uhmwpe", "poço de monitoramento"),
    drawnRect(well - 0.08, 3.07, well + 0.08, ground, "cast_iron", "tampa do poço"),
  ];
}

function oilSeparatorShapes(): DrawnShape[] {
  // x0 and x1 are the inner faces, 0.08 in from the outer ones at -12.35 and -11.55; baffle is the
  // left face of the dividing wall.
  const [x0, x1, baffle] = [-12.27, -11.63, -11.97];
  // The baffle begins at 2.64, which leaves 0.06 above the floor for water to pass under it, while
  // the oil floating from 2.82 upwards is held back: 0.05 deep in front and 0.04 behind. It comes
  // last in the list because the water and the air are drawn straight across it.
  return [
    drawnRect(-12.35, 2.5, -11.55, 2.58, "concrete", "fundo da caixa separadora"),
    ...uprightPair(-12.35, -11.55, 2.58, 3.08, "concrete", "parede da caixa separadora", 0.08),
    drawnRect(x0, 2.58, x1, 2.82, "water", "água da caixa separadora"),
    drawnRect(x0, 2.82, baffle, 2.87, "oil_hydraulic", "óleo separado"),
    drawnRect(baffle + BOARD, 2.82, x1, 2.86, "oil_hydraulic", "óleo separado"),
    // Down to the oil, which stands lower behind the baffle.
    drawnShape([x0, 2.87, baffle, 2.87, baffle, 2.86, x1, 2.86, x1, 3.08, x0, 3.08], null, "ar da caixa separadora"),
    drawnRect(-12.35, 3.08, -11.55, ground, "cast_iron", "grelha da canaleta"),
    drawnRect(baffle, 2.64, baffle + BOARD, 3.08, "concrete", "chicana da caixa separadora"),
  ];
}

function fuelLineShapes(): DrawnShape[] {
  // The outer ends have to meet the pumps' risers. dispenserShapes puts a riser at the island's x
  // - 1.15 + 0.275 = x - 0.875, so -10.875 and -3.875 suit islands at -10 and -3. These are plain
  // figures and have to be changed along with the islands.
  return [
    [-7, -10.875],
    [-6, -3.875],
    [tankX, -7],
    [tankX, -6],
  ].map(([x0, x1]) => steelBar(x0, 2.8, x1, 2.8, 0.03, "linha de combustível"));
}

/** The pump with its left face at `front`, the sump below it, its hose and its nozzle. */
function dispenserShapes(front: number): { sump: DrawnShape[]; pump: DrawnShape[] } {
  const rear = front + 0.55;
  // The line on which fuel rises: the pipe, impact valve, flexible connector and hose pipe are all
  // centred here.
  const middle = front + 0.275;
  // Shifts x to the pump's front and leaves y alone, so the points below pair a local x with a
  // station height.
  const beside = (flat: readonly number[]): Point[] => path(flat).map(([x, y]) => [front + x, y]);
  // Runs from the outlet at the pump's head, sags to 3.82 and climbs back to the nozzle's handle
  // at 4.22. These few points are rounded by catmullRom before the stroke is drawn.
  const hose = beside([-0.1, 5.31, -0.3, 5.17, -0.36, 4.52, -0.3, 3.87, -0.18, 3.82, -0.14, 4.22]);
  const nozzle = beside([-0.17, 4.2, -0.1, 4.2, -0.09, 4.3, 0, 4.34, 0, 4.39, -0.1, 4.38, -0.17, 4.31]);
  // Two lists, because pumpIslandShapes puts the concrete of the island between them: sump first,
  // then island, then the pump standing on it at 3.32.
  return {
    sump: [
      ...uprightPair(front, rear, 2.62, ground, "fiberglass", "caixa de contenção da bomba", 0.05),
      drawnRect(front, 2.57, rear, 2.62, "fiberglass", "fundo da caixa de contenção"),
      drawnRect(front + 0.05, 2.62, rear - 0.05, ground, null, "dentro da caixa de contenção"),
      drawnRect(middle - 0.05, 2.98, middle + 0.05, 3.08, "brass", "válvula de impacto"),
      drawnRect(middle - 0.025, 2.77, middle + 0.025, 2.98, "steel_mild", "tubo da linha"),
      drawnRect(middle - 0.025, 3.08, middle + 0.025, 3.42, "steel_304", "conexão flexível"),
    ],
    pump: [
      drawnRect(front, 3.32, rear, 3.37, "steel_mild", "base da bomba"),
      drawnRect(front, 3.37, front + BOARD, 4.4, "steel_mild", "porta da parte hidráulica"),
      drawnRect(rear - BOARD, 3.37, rear, 4.4, "steel_mild", "lateral da bomba"),
      drawnRect(front, 4.4, rear, 4.44, "steel_mild", "divisória"),
      drawnEllipse(front + 0.18, 3.56, 0.11, 0.09, "cast_iron", "motor da bomba"),
      drawnRect(front + 0.1, 3.37, front + 0.26, 3.5, "steel_mild", "pé do motor"),
      drawnRect(front + 0.35, 3.37, front + 0.45, 3.65, "steel_mild", "filtro"),
      drawnRect(front + 0.17, 3.82, front + 0.4, 4.1, "brass", "medidor de pistão"),
      drawnRect(front + 0.2, 3.62, front + 0.24, 3.82, "steel_mild", "cano"),
      drawnRect(front + 0.36, 3.65, front + 0.4, 3.82, "steel_mild", "cano"),
      drawnRect(middle - 0.02, 4.1, middle + 0.02, 5.2, "steel_mild", "cano da mangueira"),
      drawnRect(front, 4.44, front + BOARD, 5.2, "steel_mild", "frente do cabeçote"),
      drawnRect(front, 4.57, front + BOARD, 4.92, "glass", "visor"),
      drawnRect(rear - BOARD, 4.44, rear, 5.2, "steel_mild", "lateral do cabeçote"),
      drawnRect(front + 0.1, 4.58, front + 0.14, 4.92, "fiberglass", "placa eletrônica"),
      drawnRect(front + BOARD, 4.73, front + 0.1, 4.77, "fiberglass", "suporte da placa"),
      drawnRect(front - BOARD, 4.45, front, 4.54, "polycarbonate", "teclado"),
      drawnRect(front, 5.2, rear, 5.24, "steel_mild", "tampa do cabeçote"),
      drawnRect(front, 5.24, rear, 5.42, "polycarbonate", "painel da marca"),
      drawnRect(front, 5.42, rear, 5.46, "steel_mild", "topo da bomba"),
      drawnRect(front - 0.12, 5.285, front + 0.03, 5.335, "steel_304", "saída da mangueira"),

      ...drawnPolyline(catmullRom(hose, 6), 0.045, "rubber", "mangueira"),
      drawnRect(front - 0.1, 4.14, front, 4.2, "polycarbonate", "descanso do bico"),
      drawnShape(nozzle, "al_6061", "bico"),
      drawnRect(front - 0.1, 4.2, front - 0.06, 4.29, "steel_mild", "gatilho do bico"),
    ],
  };
}

function canopyColumnShapes(x: number): DrawnShape[] {
  const [left, right] = [x - 0.175, x + 0.175];
  // The downpipe is drawn after the column's sides and inside them, and its outlet passes through
  // the right side to end 0.06 beyond. The two braces leave the column at 7.32 and spread 1 to
  // either side at 8.09, up to the canopy. The anchor bolts run through the base plate down to
  // 2.65.
  return [
    drawnRect(x - 0.28, 3.32, x + 0.28, 3.36, "steel_mild", "placa de base"),
    ...[x - 0.23, x + 0.23].map((bolt) => steelBar(bolt, 2.65, bolt, 3.4, 0.018, "chumbador")),
    ...uprightPair(left, right, 3.36, 8.07, "steel_mild", "pilar"),
    drawnCapsule(x, 8.07, x, 3.5, 0.045, "uhmwpe", "descida da calha"),
    drawnRect(x, 3.455, right + 0.06, 3.545, "uhmwpe", "saída da calha"),
    ...[4.52, 5.72, 6.92].map((y) => drawnRect(left, y, right, y + BOARD, "steel_mild", "travessa do pilar")),
    ...drawnPolyline(path([left, 7.32, x - 1, 8.09]), 0.06, "steel_mild", "mão-francesa"),
    ...drawnPolyline(path([right, 7.32, x + 1, 8.09]), 0.06, "steel_mild", "mão-francesa"),
  ];
}

function extinguisherShapes(column: number): DrawnShape[] {
  // Centre line of the cylinder. column is the right face of the pillar, and the bracket reaches
  // 0.08 out from it to hold the extinguisher clear.
  const x = column + 0.15;
  return [
    drawnRect(column, 4.5, column + 0.08, 4.54, "steel_mild", "suporte do extintor"),
    steelBar(x, 4.25, x, 4.65, 0.09, "extintor"),
    drawnCapsule(x, 4.25, x, 4.5, 0.05, "sand", "pó do extintor"),
    drawnRect(x - 0.03, 4.73, x + 0.03, 4.81, "brass", "válvula do extintor"),
    ...drawnPolyline(path([x + 0.02, 4.78, x + 0.1, 4.7, x + 0.1, 4.4]), 0.03, "rubber", "mangote do extintor"),
  ];
}

function pumpIslandShapes(x: number, index: number): DrawnShape[] {
  // The pump covers x - 1.15 to x - 0.6. The bucket fits between it and the pillar's base plate,
  // from x - 0.56 to x - 0.32, so a wider pump would run into the bucket.
  const { sump, pump } = dispenserShapes(x - 1.15);
  // Right face of the pillar, the same half width of 0.175 that canopyColumnShapes uses; both have
  // to change together.
  const column = x + 0.175;
  // The footing and the sump come before the island, whose concrete lies over them, and the pump
  // and pillar come after it. The function is handed straight to flatMap, so index is the position
  // in the list of islands: the first one gets the extinguisher, another gets the paper towels.
  return [
    drawnRect(x - 0.45, subsoil, x + 0.45, slab, "concrete", "sapata do pilar"),
    ...sump,
    drawnRect(x - 1.4, ground, x + 0.9, 3.32, "concrete", "ilha"),
    ...uprightPair(x - 1.4, x + 0.9, 3.28, 3.32, "steel_mild", "cantoneira da ilha"),
    ...[x - 1.3, x + 0.8].flatMap((post) => [
      steelBar(post, 3.3, post, 4.12, 0.07, "protetor da ilha"),
      drawnCapsule(post, 3.3, post, 4.12, 0.035, "concrete", "concreto do protetor"),
    ]),
    ...pump,
    ...canopyColumnShapes(x),

    ...uprightPair(x + 0.3, x + 0.54, 3.36, 3.95, "polycarbonate", "lixeira"),
    drawnRect(x + 0.3, 3.32, x + 0.54, 3.36, "polycarbonate", "fundo da lixeira"),
    drawnRect(x + 0.34, 3.36, x + 0.5, 3.7, "wood_pine", "papel e copos"),
    ...uprightPair(x - 0.56, x - 0.32, 3.36, 3.62, "uhmwpe", "balde"),
    drawnRect(x - 0.56, 3.32, x - 0.32, 3.36, "uhmwpe", "fundo do balde"),
    drawnRect(x - 0.52, 3.36, x - 0.36, 3.56, "water", "água do balde"),
    drawnRect(x - 0.46, 3.36, x - 0.42, 4.5, "al_6061", "cabo do rodo"),

    ...(index === 0
      ? extinguisherShapes(column)
      : [
          drawnRect(column, 4.5, column + 0.06, 4.54, "steel_mild", "suporte do papel"),
          drawnRect(column + 0.06, 4.4, column + 0.2, 4.68, "polycarbonate", "toalheiro de papel"),
        ]),
  ];
}

function canopyTrussShapes(): DrawnShape[] {
  const post = 0.05;
  /** Left faces; the last post stays inside the canopy. */
  const posts = Array.from({ length: 14 }, (_, k) => Math.min(canopyFront + 0.9 * k, canopyBack - post));
  // Upper faces of the two chords, both 0.05 thick. Posts and diagonals fill the space from low to
  // topChord.
  const [low, high] = [bottomChord + 0.05, topChord + 0.05];
  return [
    drawnRect(canopyFront, bottomChord - BOARD, canopyBack, bottomChord, "al_6061", "forro de alumínio"),
    drawnRect(canopyFront, bottomChord, canopyBack, low, "steel_mild", "banzo de baixo"),
    drawnRect(canopyFront, topChord, canopyBack, high, "steel_mild", "banzo de cima"),
    ...posts.flatMap((x, k) => {
      const parts = [drawnRect(x, low, x + post, topChord, "steel_mild", "montante")];
      // The last post has no neighbour, and posts[k + 1] would be undefined in the diagonal below.
      if (k + 1 === posts.length) return parts;
      // Even bays rise and odd ones fall, so a diagonal starts where the one before it ended: the
      // first reaches the top of post 1, and the second leaves from there.
      const [from, to] = k % 2 === 0 ? [low, topChord] : [topChord, low];
      parts.push(steelBar(x + post / 2, from, posts[k + 1] + post / 2, to, 0.02, "diagonal da treliça"));
      return parts;
    }),
    ...Array.from({ length: 8 }, (_, k) => {
      const x = -12 + 1.5 * k;
      // Purlins are cut to the slope of the roof, which gains 0.1 over 11.7 from x = -12.4: about
      // 8.983 at -12 and 9.073 at -1.5. The roof sheet drawn next repeats this slope in its own
      // end heights, 8.98 and 9.08, so both have to change together.
      return drawnRect(x - 0.05, high, x + 0.05, 8.98 + (0.1 * (x + 12.4)) / 11.7, "steel_mild", "terça");
    }),
    ...drawnPolyline(path([-12.25, 8.98, canopyBack, 9.08]), BOARD, "steel_mild", "telha trapezoidal"),
    drawnRect(canopyFront, high, canopyFront + BOARD, 9.1, "steel_mild", "calha"),
    drawnRect(canopyFront + BOARD, high, -12.2, high + BOARD, "steel_mild", "fundo da calha"),

    drawnRect(canopyFront - BOARD, 7.97, canopyFront, 9.22, "al_6061", "testeira de ACM"),
    drawnRect(canopyFront - 0.08, 9.22, canopyFront + BOARD, 9.26, "al_6061", "arremate da testeira"),
    drawnRect(canopyBack, 7.97, canopyBack + BOARD, 9.22, "al_6061", "testeira de ACM"),
    drawnRect(canopyFront - 0.08, 8.3, canopyFront - BOARD, 8.7, "polycarbonate", "faixa da marca"),

    ...[-11.2, -9.3, -7.4, -5.5, -3.6, -1.7].flatMap((x) => [
      drawnRect(x - 0.25, 8.03, x + 0.25, 8.08, "al_6061", "luminária de LED"),
      drawnRect(x - 0.21, 7.99, x + 0.21, 8.03, "glass", "lente da luminária"),
    ]),
  ];
}

function ventPipeShapes(): DrawnShape[] {
  // Three bars share their end points and so join into one pipe: out of the tank, level at 2.56
  // below the ground, then up at vent. The flame arrester starts where the pipe ends, at 9.37, and
  // the cap sits on it at 9.52.
  return [
    steelBar(-5.8, 2.47, -5.8, 2.56, 0.03, "tubo de respiro"),
    steelBar(-5.8, 2.56, vent, 2.56, 0.03, "tubo de respiro"),
    steelBar(vent, 2.56, vent, 9.37, 0.03, "tubo de respiro"),
    drawnRect(vent - 0.06, 9.37, vent + 0.06, 9.52, "brass", "corta-chamas"),
    drawnShape([vent - 0.13, 9.52, vent + 0.13, 9.52, vent, 9.64], "steel_mild", "chapéu do respiro"),
    ...[4.62, 6.12, 7.37].map((y) => steelBar(vent, y, -0.06, y, 0.02, "abraçadeira do respiro")),
  ];
}

function gasCylinderShapes(c: number): DrawnShape[] {
  /** The corners of the shell are arcs about these points. */
  const [left, right, bottom, top] = [c - 0.08, c + 0.08, 3.38, 3.65];
  const foot: Point = [c, 3.3];
  // The outline runs anticlockwise from the middle of the bottom and returns there, which closes
  // the stroke; the straight sides come from joining the ends of the arcs. The shell line spans c
  // - 0.16 to c + 0.16 and 3.3 to 3.73.
  const shell = [
    foot,
    ...arcPoints(right, bottom, 0.08, -90, 0, 6),
    ...arcPoints(right, top, 0.08, 0, 90, 6),
    ...arcPoints(left, top, 0.08, 90, 180, 6),
    ...arcPoints(left, bottom, 0.08, 180, 270, 6),
    foot,
  ];
  // Uses the lower corner centres with a radius of 0.06, so the gas stays 0.02 inside the shell
  // line. Its flat surface at 3.63 joins the two ends at c + 0.14 and c - 0.14.
  const gas = [
    ...arcPoints(left, bottom, 0.06, 180, 270, 6),
    ...arcPoints(right, bottom, 0.06, 270, 360, 6),
    ...path([c + 0.14, 3.63, c - 0.14, 3.63]),
  ];
  return [
    drawnRect(c - 0.12, 3.24, c + 0.12, 3.28, "steel_mild", "aro da base"),
    ...drawnPolyline(shell, BOARD, "steel_mild", "casco do botijão"),
    drawnShape(gas, "gasoline", "gás liquefeito (a gasolina do jogo)"),
    ...drawnPolyline(
      path([c - 0.1, 3.73, c - 0.1, 3.85, c + 0.1, 3.85, c + 0.1, 3.73]),
      BOARD,
      "steel_mild",
      "alça do botijão",
    ),
    drawnRect(c - 0.03, 3.75, c + 0.03, 3.82, "brass", "válvula do botijão"),
  ];
}

function gasCylinderCageShapes(): DrawnShape[] {
  const [left, right] = [9.82, 11.53];
  // The concrete ends at 3.24, the height at which the cylinders' base rings start. Cylinders
  // stand 0.45 apart, and their shell lines span 10.01 to 11.23, between the posts at 9.82 and
  // 11.53. gasCylinderShapes goes straight to flatMap, so a second parameter added to it would
  // receive the index.
  return [
    drawnRect(9.75, ground, 11.6, 3.24, "concrete", "base da gaiola"),
    ...[left, right].map((x) => steelBar(x, 3.24, x, 5.07, 0.035, "poste da gaiola")),
    drawnRect(9.75, 5.07, 11.6, 5.11, "steel_mild", "teto da gaiola"),
    ...[4.07, 4.47, 4.87].map((y) => steelBar(left, y, right, y, 0.02, "tela da gaiola")),
    drawnRect(10.4, 4.47, 10.95, 4.77, "polycarbonate", 'placa "gás"'),
    ...[10.17, 10.62, 11.07].flatMap(gasCylinderShapes),
  ];
}

/**
 * The description repeats figures that the shapes hold on their own, such as the fill of the tank,
 * which comes from the level 1.9 in buriedFuelTankShapes; a change to one has to be made in the
 * other. chao is the same ground level the shapes are built on.
 */
export const GAS_STATION: DrawnStructure = {
  id: "gas_station",
  name: "Petrol station",
  description:
    "A neighbourhood petrol station, cut from the street to the back. A double-walled 30,000-litre tank, 70% full of petrol, lies buried between the two pump islands, with its pump, fill and vent pipes; an oil separator sits under the kerb. The shop has a cash machine with its safe, drinks fridges and a coffee corner, and the gas cylinders stand in a cage out the back.",
  formas: [
    ...stationGroundShapes(),
    ...buriedFuelTankShapes(),
    drawnRect(street, slab, street + 0.15, ground + 0.15, "granite", "meio-fio"),
    ...oilSeparatorShapes(),
    ...fuelLineShapes(),
    ...STATION_LAYOUT.islands.flatMap(pumpIslandShapes),
    ...canopyTrussShapes(),
    ...ventPipeShapes(),
    ...stationShopShapes(),
    ...gasCylinderCageShapes(),
  ],
  mira: [-11.15, 4.12],
  chao: ground,
};
