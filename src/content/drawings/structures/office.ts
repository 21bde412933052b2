// A six-storey office building of steel and glass, cut through its lift core. The underside of its raft is y = 0.
import {
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnEllipse,
  drawnPolygon,
  drawnPolyline,
  drawnRect,
  mirrorDrawn,
  path,
  translateDrawn,
} from "../../targets/drawnKit";
import { type DrawnStructure, drawnTrapezoid, hollowBox, uprightPair } from "./record";

/** The lines of the section, m. */
const OFFICE_LAYOUT = {
  /** Outer faces of the facades. */
  front: -5.5,
  back: 5.5,
  /** Glass, steel decks, chords and posts of the trusses, panels of the furniture. */
  sheet: 0.055,
  /** Tops of the slabs, from the ground floor up. */
  floors: [0.4, 4, 7.6, 11.2, 14.8, 18.4],
  roof: 22,
  slab: 0.15,
  trussDepth: 0.4,
  /** Left and right rooms; between them stand the walls of the core. */
  spans: [
    [-5.39, -1.4],
    [1.4, 5.39],
  ],
  coreWall: 0.15,
  columns: [-5.05, 5.05],
  /** Top and bottom of the panes over the floor. */
  glazing: [0.08, 2.6],
  /** The ceiling hangs so far under the next floor. */
  ceilingDrop: 1,
  machineRoom: 23.6,
  coreTop: 26.2,
  coreRoof: 26.4,
  /** Centre and radius. */
  sheave: [0.6, 24.2, 0.3],
  carRope: 0.3,
  counterweightRope: 0.9,
} as const;

const { front, back, sheet, floors, roof, slab, trussDepth, spans, coreWall, machineRoom, coreTop, coreRoof } =
  OFFICE_LAYOUT;
const { carRope, counterweightRope } = OFFICE_LAYOUT;
const [[leftStart, leftEnd], [rightStart, rightEnd]] = spans;
const [groundFloor, firstFloor, secondFloor, thirdFloor, fourthFloor, fifthFloor] = floors;
const [sheaveX, sheaveY, sheaveRadius] = OFFICE_LAYOUT.sheave;
/** The floor or roof above each floor. */
const nextFloors = [...floors.slice(1), roof];
/** Every glazed part of the building. */
const GLAZING = "glass";

/** The places from the first one on that lie below the limit. */
function placesEvery(first: number, step: number, limit: number): number[] {
  const places: number[] = [];
  for (let x = first; x < limit; x += step) places.push(x);
  return places;
}

/** Under the slab with its top at this height. */
function trussShapes(top: number, x0: number, x1: number): DrawnShape[] {
  const deck = top - slab - sheet;
  const chord = deck - trussDepth;
  const panels = Math.max(2, Math.round((x1 - x0) / 0.45));
  const pitch = (x1 - x0) / panels;
  const heightAt = (k: number) => (k % 2 === 0 ? chord + sheet : deck);
  return [
    drawnRect(x0, chord, x1, chord + sheet, "steel_mild", "banzo de baixo da viga"),
    ...Array.from({ length: panels }, (_, k) =>
      drawnCapsule(
        x0 + pitch * k,
        heightAt(k),
        x0 + pitch * (k + 1),
        heightAt(k + 1),
        0.025,
        "steel_mild",
        "diagonal da viga",
      ),
    ),
    ...uprightPair(x0, x1, chord + sheet, deck, "steel_mild", "montante da viga", sheet),
  ];
}

function officeFrameShapes(): DrawnShape[] {
  return [
    drawnRect(front, 0, back, groundFloor, "concrete", "radier"),
    ...[0.08, 0.32].map((y) => drawnCapsule(-5.2, y, 5.2, y, 0.025, "steel_mild", "armadura do radier")),

    ...nextFloors.flatMap((top) =>
      spans.flatMap(([x0, x1]) => [
        drawnRect(x0, top - slab, x1, top, "concrete", "laje"),
        drawnRect(x0, top - slab - sheet, x1, top - slab, "steel_mild", "fôrma de aço da laje"),
        ...trussShapes(top, x0 + 0.25, x1 - 0.05),
      ]),
    ),

    ...OFFICE_LAYOUT.columns.flatMap((x) => [
      ...uprightPair(x - 0.16, x + 0.16, groundFloor, 23, "steel_mild", "pilar de aço", sheet),
      drawnRect(x - 0.3, groundFloor, x + 0.3, groundFloor + 0.05, "steel_mild", "placa de base do pilar"),
    ]),

    ...[leftEnd, rightStart - coreWall].flatMap((x) => [
      drawnRect(x, groundFloor, x + coreWall, coreTop, "concrete", "parede do núcleo"),
      drawnCapsule(x + coreWall / 2, 0.5, x + coreWall / 2, 26.1, 0.022, "steel_mild", "armadura do núcleo"),
    ]),
    ...floors.flatMap((floor) => [
      drawnRect(leftEnd, floor, leftEnd + coreWall, floor + 2.1, "steel_304", "porta de pavimento do elevador"),
      drawnRect(-1.46, floor + 2.1, leftEnd, floor + 2.2, "steel_304", "moldura da porta"),
      drawnRect(-1.46, floor + 1, leftEnd, floor + 1.25, "polycarbonate", "botoeira"),
    ]),
  ];
}

/** Between the ceiling and the slab over it, in both rooms. */
function floorServicesShapes(nextLevel: number): DrawnShape[] {
  const ceiling = nextLevel - OFFICE_LAYOUT.ceilingDrop;
  const above = ceiling + sheet;
  const [ductBottom, ductTop, pipe] = [ceiling + 0.1, ceiling + 0.25 + sheet, ceiling + 0.35];
  const chord = nextLevel - slab - sheet - trussDepth;
  return spans.flatMap(([x0, x1]) => {
    const [duct, ductEnd] = [x0 + 0.25, x1 - 0.25];
    const middle = (x0 + x1) / 2;
    return [
      drawnRect(x0, ceiling, x1, above, "gypsum", "forro mineral"),
      ...placesEvery(x0 + 0.4, 1.2, x1 - 0.2).map((x) =>
        drawnCapsule(x, above, x, chord + 0.02, 0.022, "steel_mild", "tirante do forro"),
      ),
      ...placesEvery(x0 + 0.9, 1.6, x1 - 0.5).flatMap((x) => [
        drawnRect(x - 0.3, ceiling - 0.02, x + 0.3, above, GLAZING, "luminária"),
        drawnRect(x - 0.3, above, x + 0.3, above + 0.06, "al_6061", "corpo da luminária"),
      ]),

      drawnRect(duct, ductBottom, ductEnd, ductBottom + sheet, "steel_mild", "duto de ar"),
      drawnRect(duct, ductTop - sheet, ductEnd, ductTop, "steel_mild", "duto de ar"),
      drawnRect(duct, ductBottom, duct + sheet, ductTop, "steel_mild", "tampa do duto"),
      drawnRect(middle - 0.2, above, middle + 0.2, ductBottom, "al_6061", "difusor"),
      ...placesEvery(duct + 0.6, 1.8, ductEnd).map((x) =>
        drawnRect(x, ductBottom + sheet, x + sheet, ductTop - sheet, "steel_mild", "suporte do duto"),
      ),

      drawnCapsule(duct, pipe, ductEnd, pipe, 0.03, "steel_mild", "tubo do sprinkler"),
      ...placesEvery(duct + 0.5, 1.4, ductEnd).map((x) =>
        drawnCapsule(x, pipe, x, above, 0.025, "brass", "bico de sprinkler"),
      ),
      drawnCapsule(ductEnd - 0.1, pipe, ductEnd - 0.1, ductTop, 0.025, "steel_mild", "suporte do sprinkler"),
    ];
  });
}

/** The glass stands at x; the transoms reach from the slab to the outer face. */
function facadeShapes(mullion: number, glass: number, transom: readonly [number, number]): DrawnShape[] {
  const [paneBottom, paneTop] = OFFICE_LAYOUT.glazing;
  const parapet = 23.1;
  return [
    drawnRect(mullion, groundFloor, mullion + sheet, parapet, "al_6061", "montante da fachada"),
    ...floors.flatMap((floor, storey) => {
      const [bottom, top] = [floor + paneBottom, floor + paneTop];
      return [
        drawnRect(glass, bottom, glass + sheet, top, GLAZING, "vidro laminado da fachada"),
        drawnRect(transom[0], floor, transom[1], bottom, "al_6061", "travessa"),
        drawnRect(transom[0], top, transom[1], top + 0.08, "al_6061", "travessa"),
        drawnRect(glass, top + 0.08, glass + sheet, nextFloors[storey], "al_6061", "painel opaco (spandrel)"),
      ];
    }),
    drawnRect(glass, roof, glass + sheet, parapet, "al_6061", "revestimento da platibanda"),
  ];
}

function glassFacadeShapes(): DrawnShape[] {
  const pane = front + sheet;
  return [
    ...facadeShapes(pane, front, [front, leftStart]),
    // On this side the glass hangs clear of the mullion, on the transoms alone.
    ...facadeShapes(rightEnd - sheet, back - sheet, [rightEnd, back]),

    drawnRect(front, 0.48, pane, 2.8, GLAZING, "porta automática de vidro"),
    drawnRect(pane, 2.8, -5.1, 2.95, "al_6061", "caixa do motor da porta"),
    drawnRect(-7.1, 3.1, front, 3.16, "steel_mild", "viga da marquise"),
    drawnRect(-7.1, 3.16, front, 3.16 + sheet, GLAZING, "vidro da marquise"),
    drawnCapsule(-7, 3.16, front, 4.1, 0.022, "steel_mild", "tirante da marquise"),
    drawnRect(-7.1, 2.98, -7.05, 3.1, "steel_mild", "pingadeira"),
  ];
}

/** A seat without a back. */
function officeStoolShapes(x: number, floor: number): DrawnShape[] {
  const parts = [
    drawnRect(0, 0, 0.45, sheet, "steel_mild", "base da cadeira"),
    drawnRect(0.195, sheet, 0.255, 0.45, "steel_mild", "coluna da cadeira"),
    drawnRect(0, 0.45, 0.45, 0.53, "foam_pu", "assento"),
  ];
  return translateDrawn(parts, x, floor);
}

/** The top begins at x and is 1.2 m long. With side 1 the chair is on its right and the partition on its left. */
function openPlanDeskShapes(x: number, floor: number, side: 1 | -1): DrawnShape[] {
  const top = 0.72 + sheet;
  const parts = [
    ...uprightPair(0, 1.2, 0, 0.72, "steel_mild", "pé da mesa", sheet),
    drawnRect(-0.03, 0.72, 1.23, top, "wood_pine", "tampo da mesa"),
    drawnRect(0.1, top, 0.4, top + sheet, "polycarbonate", "pé do monitor"),
    drawnRect(0.22, top + sheet, 0.28, top + 0.15, "polycarbonate", "haste do monitor"),
    drawnRect(0.21, top + 0.15, 0.29, top + 0.55, "polycarbonate", "monitor"),
    drawnRect(0.29, top + 0.17, 0.29 + sheet, top + 0.53, "glass", "tela"),
    drawnRect(0.5, top, 0.85, top + sheet, "polycarbonate", "teclado"),
    drawnRect(sheet, 0, sheet + 0.24, 0.45, "steel_mild", "gabinete do computador"),
    drawnRect(0.92, top, 1.17, top + 0.12, "wood_pine", "papéis"),

    drawnRect(1.35, 0, 1.95, sheet, "steel_mild", "base da cadeira"),
    drawnRect(1.62, sheet, 1.68, 0.45, "steel_mild", "coluna da cadeira"),
    drawnRect(1.4, 0.45, 1.95, 0.53, "foam_pu", "assento"),
    drawnRect(1.87, 0.53, 1.95, 1.1, "foam_pu", "encosto"),

    drawnRect(-0.03 - sheet, 0.06, -0.03, 1.36, "aramid", "divisória de tecido"),
    drawnRect(-0.06 - sheet, 0, 0, 0.06, "al_6061", "pé da divisória"),
  ];
  return translateDrawn(side > 0 ? parts : mirrorDrawn(parts, 0.6), x, floor);
}

function filingCabinetShapes(x: number, floor: number, height = 1.3): DrawnShape[] {
  const [left, right] = [sheet, 0.5 - sheet];
  const parts = [
    drawnRect(0, 0, 0.5, sheet, "steel_mild", "arquivo"),
    ...uprightPair(0, 0.5, 0, height, "steel_mild", "arquivo", sheet),
    drawnRect(0, height, 0.5, height + sheet, "steel_mild", "arquivo"),
    ...placesEvery(sheet, 0.42, height - 0.3).flatMap((y, k) => {
      const files = (bottom: number) => drawnRect(left, bottom, right - 0.04, y + 0.3, "wood_pine", "pastas");
      // The lowest files stand on the bottom of the cabinet.
      if (k === 0) return [files(y)];
      return [drawnRect(left, y, right, y + sheet, "steel_mild", "gaveta"), files(y + sheet)];
    }),
  ];
  return translateDrawn(parts, x, floor);
}

function waterCoolerShapes(x: number, floor: number): DrawnShape[] {
  const top = 0.95;
  const parts = [
    drawnRect(0, 0, 0.35, top, "steel_mild", "bebedouro"),
    drawnRect(sheet, 0.1, 0.35 - sheet, top - 0.1, null, "dentro do bebedouro"),
    drawnRect(0.1, 0.1, 0.25, 0.28, "cast_iron", "compressor"),
    drawnRect(-0.06, 0.72, 0, 0.78, "polycarbonate", "torneira"),
    drawnRect(0.03, top, 0.32, top + 0.5, "polycarbonate", "galão"),
    drawnRect(0.03 + sheet, top + sheet, 0.32 - sheet, top + 0.45, "water", "água do galão"),
  ];
  return translateDrawn(parts, x, floor);
}

function pottedPlantShapes(x: number, floor: number): DrawnShape[] {
  const parts = [
    drawnPolygon(path([0, 0, 0.35, 0, 0.4, 0.45, -0.05, 0.45]), "alumina", "vaso de cerâmica"),
    drawnRect(0.01, 0.35, 0.34, 0.42, "soil", "terra do vaso"),
    drawnRect(0.15, 0.42, 0.2, 1.2, "wood_oak", "tronco da planta"),
    drawnEllipse(0.175, 1.35, 0.35, 0.25, "wood_pine", "folhagem"),
  ];
  return translateDrawn(parts, x, floor);
}

/** The ground floor. */
function receptionDeskShapes(): DrawnShape[] {
  const floor = groundFloor;
  const top = floor + 1.1 + sheet;
  return [
    ...uprightPair(-4.1, -2.945, floor, floor + 1.1, "wood_oak", "balcão da recepção", sheet),
    drawnRect(-4.045, floor + 0.5, -3, floor + 0.5 + sheet, "wood_oak", "prateleira"),
    drawnRect(-4.2, floor + 1.1, -2.95, top, "granite", "tampo de granito"),
    drawnRect(-3.52, top, -3.44, top + 0.4, "polycarbonate", "monitor da recepção"),
    drawnRect(-3.44, top + 0.05, -3.44 + sheet, top + 0.37, GLAZING, "tela"),
    drawnRect(-3.95, top, -3.73, top + 0.07, "polycarbonate", "telefone"),
    ...officeStoolShapes(-2.8, floor),

    ...[-2.2, -1.85].flatMap((x) => [
      drawnRect(x, floor, x + 0.2, floor + 1, "steel_304", "catraca"),
      drawnRect(x + 0.2, floor + 0.75, x + 0.24, floor + 1, GLAZING, "portinhola de vidro"),
    ]),
    ...pottedPlantShapes(-5.05, floor),
    ...openPlanDeskShapes(2, floor, 1),
    drawnRect(4.6, floor, 4.65, floor + 2.4, "gypsum", "parede de drywall"),
    ...filingCabinetShapes(4.02, floor),

    drawnRect(4.79, floor, 5.34, floor + 2, "steel_mild", "rack do gravador"),
    ...Array.from({ length: 5 }, (_, k) => {
      const y = floor + 0.3 + 0.35 * k;
      return drawnRect(4.85, y, 5.28, y + 0.18, "al_6061", "gravador de vídeo");
    }),
    // Both hang under the ceiling, on the drywall.
    ...[2, 2.45].flatMap((y) => [
      drawnRect(4.7, y, 4.76, y + 0.38, GLAZING, "monitor das câmeras"),
      drawnRect(4.65, y + 0.15, 4.7, y + 0.23, "steel_mild", "suporte dos monitores"),
    ]),
  ];
}

/** The first floor. */
function meetingRoomShapes(): DrawnShape[] {
  const floor = firstFloor;
  const top = floor + 0.72 + sheet;
  return [
    ...openPlanDeskShapes(-4.3, floor, -1),
    ...filingCabinetShapes(-2.85, floor),
    ...waterCoolerShapes(-1.9, floor),

    drawnRect(1.8, floor, 1.855, floor + 2.6, GLAZING, "parede de vidro da sala de reunião"),
    ...uprightPair(2.3, 4.55, floor, floor + 0.72, "steel_mild", "pé da mesa de reunião", sheet),
    drawnRect(2.3, floor + 0.72, 4.55, top, "wood_oak", "mesa de reunião"),
    drawnRect(3.3, top, 3.55, top + 0.06, "polycarbonate", "telefone de conferência"),
    drawnRect(2.6, top, 2.95, top + 0.06, "polycarbonate", "notebook"),
    ...[2.45, 4].flatMap((x) => officeStoolShapes(x, floor)),
    drawnRect(5.31, floor + 1, 5.39, floor + 1.8, "polycarbonate", "TV da sala"),
    drawnRect(5.31 - sheet, floor + 1.04, 5.31, floor + 1.76, GLAZING, "tela da TV"),
    drawnRect(5.28, floor + 0.92, 5.39, floor + 1, "steel_mild", "suporte da TV"),
  ];
}

function kitchenCornerShapes(): DrawnShape[] {
  const [floor, left, right] = [secondFloor, 3.6, rightEnd];
  const [under, top] = [floor + 0.88, floor + 0.88 + sheet];
  return [
    ...uprightPair(left, right, floor, under, "wood_pine", "gabinete da pia", sheet),
    drawnRect(left + sheet, floor + 0.3, right - sheet, floor + 0.3 + sheet, "wood_pine", "prateleira"),
    drawnRect(4.6, floor + 0.3 + sheet, 5.1, floor + 0.6, "uhmwpe", "produtos de limpeza"),
    drawnRect(3.57, under, right, top, "granite", "bancada de granito"),
    drawnRect(3.9, floor + 0.62, 4.4, under, "steel_304", "cuba da pia"),
    drawnRect(3.9 + sheet, floor + 0.62 + sheet, 4.4 - sheet, under, null, "dentro da cuba"),
    drawnCapsule(4.46, top, 4.46, floor + 1.25, 0.025, "steel_304", "torneira"),
    drawnCapsule(4.46, floor + 1.25, 4.2, floor + 1.25, 0.022, "steel_304", "bica"),
    drawnRect(4.79, top, 5.34, top + 0.32, "steel_mild", "micro-ondas"),
    drawnRect(4.79 - sheet, top + 0.03, 4.79, top + 0.29, GLAZING, "porta do micro-ondas"),
    drawnRect(3.6, top, 3.86, top + 0.36, "steel_304", "cafeteira"),
    drawnRect(3.7, top + 0.06, 3.86, top + 0.22, GLAZING, "jarra"),
  ];
}

function officeFridgeShapes(): DrawnShape[] {
  const [left, right] = [sheet, 0.7 - sheet];
  const parts = [
    drawnRect(0, 0, 0.7, sheet, "steel_mild", "geladeira"),
    drawnRect(0, sheet, left, 1.8, "steel_mild", "geladeira"),
    drawnRect(right, sheet, 0.7, 1.8, "steel_mild", "porta da geladeira"),
    drawnRect(0, 1.8, 0.7, 1.8 + sheet, "steel_mild", "geladeira"),
    drawnRect(left, 0.7, right, 0.7 + sheet, GLAZING, "prateleira"),
    drawnRect(0.13, 0.7 + sheet, 0.5, 1.04, "uhmwpe", "garrafas"),
    drawnRect(0.12, sheet, 0.52, 0.33, "organ", "comida"),
    drawnRect(left, 1.3, right, 1.3 + sheet, GLAZING, "prateleira"),
    drawnRect(0.15, 1.3 + sheet, 0.47, 1.53, "ice", "gelo"),
  ];
  return translateDrawn(parts, 1.45, secondFloor);
}

/** The second floor. */
function officeKitchenShapes(): DrawnShape[] {
  const floor = secondFloor;
  return [
    ...openPlanDeskShapes(-4.3, floor, -1),
    ...filingCabinetShapes(-2.85, floor),
    ...pottedPlantShapes(-1.95, floor),
    ...kitchenCornerShapes(),
    ...officeFridgeShapes(),
    drawnRect(2.82, floor + sheet, 2.88, floor + 0.72, "steel_mild", "pé da mesinha"),
    drawnRect(2.67, floor, 3.03, floor + sheet, "steel_mild", "base da mesinha"),
    drawnRect(2.5, floor + 0.72, 3.2, floor + 0.72 + sheet, "wood_oak", "tampo da mesinha"),
    drawnRect(2.8, floor + 0.72 + sheet, 2.9, floor + 0.87, "alumina", "xícara"),
  ];
}

function serverRackShapes(x: number, floor: number): DrawnShape[] {
  const parts = [
    ...uprightPair(0, 0.7, 0, 2, "steel_mild", "coluna do rack", sheet),
    drawnRect(0, 2 - sheet, 0.7, 2, "steel_mild", "teto do rack"),
    ...Array.from({ length: 11 }, (_, k) => {
      const y = 0.1 + 0.17 * k;
      return drawnRect(sheet, y, 0.7 - sheet, y + 0.12, "al_6061", "servidor");
    }),
    drawnCapsule(0.35, 2, 0.35, 2.1, 0.03, "rubber", "cabos do rack"),
  ];
  return translateDrawn(parts, x, floor);
}

/** The third floor. */
function serverRoomShapes(): DrawnShape[] {
  const [slabTop, floor] = [thirdFloor, 11.55];
  return [
    ...Array.from({ length: 7 }, (_, k) => {
      const x = -5.19 + 0.6 * k;
      return drawnRect(x, slabTop, x + 0.06, floor - sheet, "steel_mild", "pedestal do piso elevado");
    }),
    drawnRect(leftStart, floor - sheet, -1.45, floor, "al_6061", "placas do piso elevado"),
    drawnRect(-5.29, slabTop, -1.55, slabTop + 0.1, "rubber", "cabos de rede e de força"),
    drawnRect(-1.9, floor, -1.85, 13.8, "gypsum", "parede da sala de servidores"),
    ...[-4.9, -4.05, -3.2].flatMap((x) => serverRackShapes(x, floor)),

    drawnRect(-2.45, floor, -1.95, floor + 1.9, "steel_mild", "ar-condicionado de precisão"),
    drawnRect(-2.36, floor + 0.95, -2.04, floor + 1.65, "copper", "serpentina"),
    drawnRect(-2.34, floor + 0.25, -2.06, floor + 0.65, "polycarbonate", "ventilador"),

    drawnCapsule(-5.24, floor + 0.1, -5.24, floor + 1.3, 0.12, "steel_mild", "cilindro de gás de incêndio"),
    drawnRect(-5.28, floor + 1.41, -5.2, floor + 1.53, "brass", "válvula do cilindro"),
    drawnCapsule(-5.24, floor + 1.53, -5.24, 13.7, 0.025, "steel_mild", "tubo de descarga do gás"),

    ...openPlanDeskShapes(2, slabTop, 1),
    ...filingCabinetShapes(4.3, slabTop),
  ];
}

/** The safe, and the bookcase that stands on it. */
function directorSafeShapes(): DrawnShape[] {
  const [left, right] = [4.69, 5.29];
  const parts = [
    ...hollowBox(left, 0, right, 0.7, "steel_hha", "cofre", "dentro do cofre", 0.08),
    drawnRect(4.77, 0.08, 5.15, 0.25, "wood_pine", "cédulas"),
    drawnRect(4.79, 0.25, 4.99, 0.33, "gold", "barras de ouro"),
    drawnRect(left, 2.3 - sheet, right, 2.3, "wood_oak", "estante"),
    drawnRect(right - sheet, 0.7, right, 2.3 - sheet, "wood_oak", "estante"),
    ...[1.1, 1.55, 2].flatMap((y) => [
      drawnRect(left, y, right - sheet, y + sheet, "wood_oak", "prateleira"),
      drawnRect(left + 0.06, y + sheet, right - 0.12, y + sheet + 0.18, "wood_pine", "livros"),
    ]),
    drawnRect(left + 0.06, 0.7, right - 0.12, 0.95, "wood_pine", "livros"),
  ];
  return translateDrawn(parts, 0, fourthFloor);
}

/** The fourth floor. */
function boardroomShapes(): DrawnShape[] {
  const floor = fourthFloor;
  const top = floor + 0.82;
  return [
    ...openPlanDeskShapes(-4.3, floor, -1),
    ...filingCabinetShapes(-2.85, floor),
    ...waterCoolerShapes(-1.9, floor),

    drawnRect(1.8, floor, 1.855, floor + 2.6, "wood_oak", "parede de madeira da diretoria"),
    ...uprightPair(2.35, 3.95, floor, floor + 0.75, "wood_oak", "pé da mesa", sheet),
    drawnRect(2.3, floor + 0.75, 4, top, "wood_oak", "mesa da diretoria"),
    drawnRect(2.6, top, 2.68, top + 0.42, "polycarbonate", "monitor"),
    drawnRect(2.95, top, 3.25, top + 0.11, "wood_pine", "livros"),
    drawnRect(3.6, top, 3.66, top + 0.18, "glass", "porta-retrato"),

    drawnRect(4.06, floor, 4.56, floor + sheet, "steel_mild", "base da poltrona"),
    drawnRect(4.04, floor + 0.42, 4.58, floor + 0.55, "foam_pu", "poltrona de couro"),
    drawnRect(4.48, floor + 0.55, 4.58, floor + 1.25, "foam_pu", "encosto da poltrona"),
    drawnRect(4.28, floor + sheet, 4.34, floor + 0.42, "steel_mild", "coluna da poltrona"),
    ...directorSafeShapes(),
  ];
}

function toiletStallShapes(x: number, floor: number): DrawnShape[] {
  const parts = [
    drawnRect(0.95, 0.15, 0.95 + sheet, 2, "polycarbonate", "divisória do box"),
    drawnRect(0.95, 0, 0.95 + sheet, 0.15, "steel_304", "pé da divisória"),
    drawnTrapezoid(0.45, 0, 0.3, 0.25, 0.35, "alumina", "pé do vaso"),
    drawnRect(0.1, 0.3, 0.75, 0.4, "alumina", "bacia"),
    drawnRect(0.1, 0.4, 0.5, 0.4 + sheet, "polycarbonate", "assento"),
    drawnRect(0.5, 0.4, 0.75, 0.8, "alumina", "caixa acoplada"),
    drawnRect(0.5 + sheet, 0.4 + sheet, 0.75 - sheet, 0.7, "water", "água da caixa"),
    drawnRect(0.48, 0.8, 0.77, 0.8 + sheet, "alumina", "tampa da caixa"),
    drawnRect(0.8, 0.95, 0.9, 1.07, "polycarbonate", "papeleira"),
    drawnRect(0.9, 0.98, 0.95, 1.04, "steel_304", "suporte da papeleira"),
  ];
  return translateDrawn(parts, x, floor);
}

/** The fifth floor. */
function washroomShapes(): DrawnShape[] {
  const floor = fifthFloor;
  return [
    ...openPlanDeskShapes(-4.3, floor, -1),
    ...pottedPlantShapes(-2.75, floor),
    ...filingCabinetShapes(-1.95, floor),

    drawnRect(1.8, floor, 1.855, floor + 2.6, "gypsum", "parede do banheiro"),
    ...[2.1, 3.1].flatMap((x) => toiletStallShapes(x, floor)),
    drawnRect(4.88, floor, 4.88 + sheet, floor + 0.85, "steel_304", "pé da bancada"),
    drawnRect(4.84, floor + 0.85, rightEnd, floor + 0.85 + sheet, "granite", "bancada da pia"),
    drawnRect(4.97, floor + 0.7, 5.21, floor + 0.85, "alumina", "cuba"),
    drawnRect(5.33, floor + 1.1, rightEnd, floor + 2, GLAZING, "espelho"),
    drawnCapsule(5.29, floor + 0.4, 5.29, floor + 2.6, 0.03, "copper", "cano de água"),
  ];
}

function liftCarShapes(): DrawnShape[] {
  const [left, right] = [-1.1, 0.5];
  const [floor, ceiling] = [thirdFloor, 13.5];
  const wall = right - sheet;
  return [
    drawnRect(left, 11.05, right, floor, "steel_mild", "plataforma da cabine"),
    drawnRect(left, 10.95, right, 11.05, "steel_mild", "travessa de baixo"),
    drawnRect(-1.06, floor, -1.005, ceiling, "steel_304", "porta da cabine"),
    drawnRect(wall, floor, right, ceiling, "steel_304", "fundo da cabine"),
    drawnRect(left, ceiling, right, ceiling + sheet, "steel_mild", "teto da cabine"),
    drawnRect(left, 10.95, left + sheet, 13.95, "steel_mild", "montante do arcabouço"),
    drawnRect(wall, ceiling, right, 13.95, "steel_mild", "montante do arcabouço"),
    drawnRect(left, 13.85, right, 13.95, "steel_mild", "travessa de cima"),
    drawnRect(-1.005, floor, wall, floor + 0.085, "granite", "piso de granito da cabine"),
    drawnRect(wall - 0.06, floor + 0.9, wall, floor + 0.96, "steel_304", "corrimão"),
    drawnRect(wall - sheet, floor + 1.1, wall, floor + 2, GLAZING, "espelho"),
    drawnRect(-1.005, floor + 0.95, -0.945, floor + 1.35, "polycarbonate", "painel de botões"),
    drawnRect(-0.6, ceiling - sheet, 0, ceiling, GLAZING, "luz da cabine"),

    drawnRect(0.2, 13.95, 0.4, 14.1, "steel_mild", "amarrador dos cabos"),
    drawnRect(0.24, 14.1, 0.36, 14.3, "steel_mild", "mola do cabo"),
  ];
}

function liftShaftShapes(): DrawnShape[] {
  const [shaftLeft, shaftRight] = [leftEnd + coreWall, rightStart - coreWall];
  const travellingCable = [1.23, 6.3, 0.1, 6, -0.2, 5.1, -0.4, 4.7, -0.6, 5.1, -0.7, 10.2, -0.7, 10.95];
  return [
    drawnRect(shaftLeft, groundFloor, shaftLeft + 0.08, 23.4, "steel_mild", "guia da cabine"),
    drawnRect(shaftRight - 0.08, groundFloor, shaftRight, 23.4, "steel_mild", "guia do contrapeso"),
    ...[
      [-0.3, 0.15],
      [0.9, 0.12],
    ].flatMap(([x, half]) => [
      drawnRect(x - half, groundFloor, x + half, 0.5, "steel_mild", "base do para-choque"),
      drawnRect(x - 0.06, 0.5, x + 0.06, 0.95, "cast_iron", "para-choque"),
      drawnRect(x - 0.08, 0.95, x + 0.08, 1.02, "rubber", "batente do para-choque"),
    ]),

    ...liftCarShapes(),
    ...drawnPolyline(path(travellingCable), 0.065, "rubber", "cabo de manobra"),

    ...uprightPair(0.72, 1.08, 6.6, 8.8, "steel_mild", "arcabouço do contrapeso", sheet),
    drawnRect(0.72, 8.8, 1.08, 8.92, "steel_mild", "travessa do contrapeso"),
    drawnRect(0.72, 6.48, 1.08, 6.6, "steel_mild", "travessa do contrapeso"),
    ...Array.from({ length: 12 }, (_, k) => {
      const y = 6.6 + 0.18 * k;
      return drawnRect(0.775, y, 1.025, y + 0.15, "cast_iron", "bloco do contrapeso");
    }),
    drawnRect(0.8, 8.92, 1, 9.1, "steel_mild", "amarrador do contrapeso"),

    drawnCapsule(carRope, 14.3, carRope, sheaveY, 0.03, "steel_mild", "cabos de aço da cabine"),
    drawnCapsule(counterweightRope, 9.1, counterweightRope, sheaveY, 0.03, "steel_mild", "cabos de aço do contrapeso"),
  ];
}

function machineRoomShapes(): DrawnShape[] {
  const bed = 23.86;
  return [
    // The floor leaves a hole around each rope.
    ...[
      [-1.25, 0.2],
      [0.4, 0.8],
      [1, 1.25],
    ].map(([x0, x1]) => drawnRect(x0, 23.4, x1, machineRoom, "concrete", "laje da casa de máquinas")),
    drawnRect(leftEnd, coreTop, rightStart, coreRoof, "concrete", "teto da casa de máquinas"),

    drawnRect(-0.6, machineRoom, 1.2, 23.72, "steel_mild", "viga da máquina"),
    drawnRect(-0.5, 23.72, 0.95, 23.79, "rubber", "coxim"),
    drawnRect(-0.5, 23.79, 0.95, bed, "steel_mild", "base da máquina"),
    drawnRect(0.52, bed, 0.68, sheaveY, "cast_iron", "mancal da polia"),
    drawnCircle(sheaveX, sheaveY, sheaveRadius, "cast_iron", "polia de tração"),
    drawnCircle(sheaveX, sheaveY, 0.24, "steel_mild", "sulcos dos cabos"),
    drawnCircle(sheaveX, sheaveY, 0.07, "steel_mild", "eixo da polia"),
    drawnRect(-0.45, bed, 0.15, 24.46, "steel_mild", "motor da máquina"),
    drawnRect(-0.36, bed + 0.1, 0.06, 24.36, "copper", "enrolamento do motor"),
    drawnRect(0.15, 24.02, 0.24, 24.38, "cast_iron", "freio"),
    drawnCapsule(0.15, sheaveY, sheaveX, sheaveY, 0.05, "steel_mild", "eixo do motor"),

    ...hollowBox(
      -1.25,
      machineRoom,
      -0.85,
      25.5,
      "steel_mild",
      "quadro de comando do elevador",
      "dentro do quadro",
      sheet,
    ),
    drawnRect(-1.195, 24.6, -0.905, 24.6 + sheet, "steel_mild", "trilho do quadro"),
    drawnRect(-1.14, 24.6 + sheet, -0.96, 24.85, "polycarbonate", "contatores"),
    drawnRect(1.02, 23.72, 1.08, 25.1, "steel_mild", "suporte do limitador"),
    drawnCircle(1.05, 25.22, 0.15, "cast_iron", "limitador de velocidade", 24),
  ];
}

/** On the machine room. */
function rooftopTankShapes(): DrawnShape[] {
  const [bottom, lid] = [coreRoof + sheet, 27.6];
  const mast = 1;
  return [
    drawnRect(-1.3, coreRoof, 1.3, bottom, "fiberglass", "fundo da caixa d'água"),
    ...uprightPair(-1.3, 1.3, coreRoof, lid, "fiberglass", "parede da caixa d'água", sheet),
    drawnRect(-1.3 + sheet, bottom, 1.3 - sheet, 27.35, "water", "água da caixa"),
    drawnRect(-1.35, lid, 1.35, lid + sheet, "fiberglass", "tampa da caixa d'água"),

    drawnCapsule(mast, lid + sheet, mast, 30.4, 0.035, "steel_mild", "mastro da antena"),
    drawnPolygon(path([mast, 29.6, 1.9, 29.8, 1.9, 29.9, mast, 29.75]), "al_6061", "antena de micro-ondas"),
    drawnCapsule(mast, 30.4, mast, 31.3, 0.022, "copper", "captor do para-raios"),
    drawnCircle(mast, 30.4, 0.1, GLAZING, "luz de balizamento", 16),
  ];
}

function airConditionerShapes(): DrawnShape[] {
  const [left, right, base, lid] = [2.2, 4.9, 22.26, 23.86];
  return [
    ...[2.3, 4.5].map((x) => drawnRect(x, 22.06, x + 0.3, 22.16, "steel_mild", "calço do equipamento")),
    drawnRect(left, 22.16, right, base, "steel_mild", "base do equipamento"),
    ...uprightPair(left, right, base, lid, "steel_mild", "gabinete do ar-condicionado", sheet),
    drawnRect(left, lid, right, lid + sheet, "steel_mild", "teto do ar-condicionado"),
    drawnRect(left + sheet, 22.9, left + 0.2, 23.7, "copper", "serpentina"),
    drawnRect(3.5, base, 4, 22.8, "cast_iron", "compressor"),
    ...[2.9, 4.2].flatMap((x) => [
      drawnRect(x - 0.4, lid + sheet, x + 0.4, lid + 2 * sheet, "steel_mild", "anel do ventilador"),
      drawnRect(x - 0.35, lid + 2 * sheet, x + 0.35, lid + 3 * sheet, "polycarbonate", "pás do ventilador"),
    ]),
    drawnRect(2.5, 21.85, 3, 22.16, "steel_mild", "duto que desce à laje"),
  ];
}

/** The crane that carries the window cleaners over the edge of the roof. */
function facadeCraneShapes(): DrawnShape[] {
  const [tip, tower] = [-6.5, -4.3];
  const [lower, upper] = [24.46, 24.66];
  return [
    drawnRect(-5, 22.06, -1.7, 22.16, "steel_mild", "trilho da máquina de fachada"),
    drawnRect(-4.7, 22.28, -2.7, 22.46, "steel_mild", "carro da máquina"),
    ...[-4.5, -2.9].map((x) => drawnCircle(x, 22.23, 0.1, "steel_mild", "roda do carro", 16)),
    drawnRect(-3.38, 22.46, -2.75, 22.95, "cast_iron", "contrapeso do carro"),
    drawnRect(-4.5, 22.46, tower, 24.56, "steel_mild", "torre do braço"),
    drawnRect(tip, lower - 0.1, tower, lower, "steel_mild", "braço da máquina"),
    drawnRect(tip, upper, tower, upper + 0.1, "steel_mild", "braço da máquina"),
    ...Array.from({ length: 5 }, (_, k) => {
      const x = tip + 0.45 * k;
      const [from, to] = k % 2 === 0 ? [upper, lower] : [lower, upper];
      return drawnCapsule(x, from, Math.min(x + 0.45, -4.4), to, 0.022, "steel_mild", "diagonal do braço");
    }),
    drawnRect(tip, lower, tip + 0.08, upper, "steel_mild", "ponta do braço"),
  ];
}

/** In front of the fourth floor. */
function cradleShapes(): DrawnShape[] {
  const [left, right, floor] = [-6.5, -5.65, 15.6];
  const [deck, rail] = [floor + sheet, 16.75];
  return [
    drawnCapsule(-6.45, 24.36, -6.45, rail, 0.025, "steel_mild", "cabo do balancim"),
    drawnCapsule(-6.4, 24.36, -5.75, rail, 0.025, "steel_mild", "cabo do balancim"),
    drawnRect(left, floor, right, deck, "al_6061", "piso do balancim"),
    ...uprightPair(left, right, floor, rail, "al_6061", "guarda-corpo do balancim", sheet),
    drawnRect(left, rail - sheet, right, rail, "al_6061", "corrimão do balancim"),
    drawnRect(left, 16.2, right, 16.2 + sheet, "al_6061", "travessa do balancim"),
    drawnRect(left + sheet, deck, -6.26, deck + 0.22, "steel_mild", "guincho do balancim"),
    drawnRect(-6.12, deck, -5.86, deck + 0.3, "uhmwpe", "balde com água e sabão"),
    drawnRect(-6.12 + sheet, deck + sheet, -5.86 - sheet, deck + 0.3, "water", "água com sabão"),
    drawnCapsule(-5.8, deck + 0.02, -5.72, rail + 0.2, 0.022, "aramid", "rodo de vidro (no cabo)"),
  ];
}

function officeRoofShapes(): DrawnShape[] {
  return [
    ...machineRoomShapes(),
    ...rooftopTankShapes(),
    ...spans.map(([x0, x1]) => drawnRect(x0, roof, x1, 22.06, "asphalt", "manta")),
    ...airConditionerShapes(),
    ...facadeCraneShapes(),
    ...cradleShapes(),
  ];
}

export const OFFICE_GLASS_6: DrawnStructure = {
  id: "office_glass_6",
  name: "Glass office building",
  description:
    "A six-storey office building cut through its lift core, with composite slabs on trussed beams, box columns and floor-to-ceiling glass on aluminium mullions. Every floor has its ceiling, air duct and sprinkler pipe. From the bottom up there are a reception with a security corner, open offices, a meeting room, a kitchen, a server room with a raised floor and fire-suppression gas, a boardroom with a safe, and washrooms. The lift car hangs on steel ropes from the traction sheave, with the counterweight on the other side: cut the ropes and the car drops down the shaft. The roof carries the air-conditioning unit, the lift machine room, the water tank and the façade-cleaning crane, whose cradle hangs in front of the fourth floor.",
  formas: [
    ...officeFrameShapes(),
    ...nextFloors.flatMap(floorServicesShapes),
    ...glassFacadeShapes(),
    ...receptionDeskShapes(),
    ...meetingRoomShapes(),
    ...officeKitchenShapes(),
    ...serverRoomShapes(),
    ...boardroomShapes(),
    ...washroomShapes(),
    ...liftShaftShapes(),
    ...officeRoofShapes(),
  ],
  mira: [front, 5.4],
};
