// What stands on the six floors of the office building.
import { type DrawnShape, drawnCapsule, drawnRect, translateDrawn } from "../drawnKit";
import {
  filingCabinetShapes,
  officeStoolShapes,
  openPlanDeskShapes,
  pottedPlantShapes,
  waterCoolerShapes,
} from "./officeFurniture";
import { GLAZING, OFFICE_LAYOUT } from "./officeLayout";
import { drawnTrapezoid, hollowBox, steelBar, uprightPair } from "./record";

/**
 * Furnishes the six floors of the office building, with one exported function per floor that
 * returns a flat list of shapes in building coordinates. Movable pieces come from officeFurniture
 * and are given an x and a floor level; fittings of a single room are written here, with heights
 * added to the level of their floor. Rooms run from -5.39 to -1.4 on the left and from 1.4 to 5.39
 * on the right. The x figures are fitted to one another by hand, so a piece that grows or moves
 * has to be checked against its neighbours.
 */
const { sheet, floors, spans } = OFFICE_LAYOUT;
/**
 * Taken by position, from the ground up, so the order of floors in the layout decides which level
 * a room gets: 0.4 for the first name, 18.4 for the last.
 */
const [groundFloor, firstFloor, secondFloor, thirdFloor, fourthFloor, fifthFloor] = floors;
/**
 * Room side of the left facade, 0.11 inside its outer face at -5.5; rightEnd is its counterpart at
 * 5.39.
 */
const leftStart = spans[0][0];
const rightEnd = spans[1][1];

/** The ground floor. */
export function receptionDeskShapes(): DrawnShape[] {
  const floor = groundFloor;
  // Upper face of the granite, 0.4 + 1.1 + 0.055 = 1.555, on which the monitor and the telephone
  // stand.
  const top = floor + 1.1 + sheet;
  // uprightPair gets the outer faces of the counter, -4.1 and -2.945; taking 0.055 off at both
  // ends gives the shelf, -4.045 to -3. Further right the fit is close: the desk's chair ends at 2
  // + 1.95 = 3.95, the cabinet takes 4.02 to 4.52 and the plasterboard wall begins at 4.6.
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
      // Recorders are 0.18 high and 0.35 apart from base to base. The fifth spans 2.1 to 2.28,
      // under the top of the rack at 2.4; a sixth would begin above it.
      const y = floor + 0.3 + 0.35 * k;
      return drawnRect(4.85, y, 5.28, y + 0.18, "al_6061", "gravador de vídeo");
    }),
    // Measured from the underside of the raft: from the floor, the upper one would stand in the ceiling.
    ...[2, 2.45].flatMap((y) => [
      drawnRect(4.7, y, 4.76, y + 0.38, GLAZING, "monitor das câmeras"),
      drawnRect(4.65, y + 0.15, 4.7, y + 0.23, "steel_mild", "suporte dos monitores"),
    ]),
  ];
}

/** The first floor. */
export function meetingRoomShapes(): DrawnShape[] {
  const floor = firstFloor;
  const top = floor + 0.72 + sheet;
  // Side -1 puts the chair by the facade, from -5.05, and the foot of the partition ends at
  // -2.985, just short of the cabinet at -2.85. The glass wall is 2.6 high because floors lie 3.6
  // apart and the ceiling hangs 1 below the next floor; a change to either leaves a gap or pushes
  // the wall through the ceiling.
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
  // The units and the bowl of the sink reach up to under, 8.48; the appliances stand on top,
  // 8.535.
  const [under, top] = [floor + 0.88, floor + 0.88 + sheet];
  // The null shape empties the steel bowl, so it has to come after it. The tap rises at 4.46, just
  // past the bowl's edge at 4.4, and the spout runs back to 4.2 so that it ends over the hollow,
  // which spans 3.955 to 4.345.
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
  // Inner faces of the two sides. The shelves span between them, and what stands on a shelf starts
  // at its upper face, such as 0.7 + 0.055 for the bottles.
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
  // Unlike the shared furniture, the fridge has its place fixed here: it covers 1.45 to 2.15,
  // clear of the small table that begins at 2.5.
  return translateDrawn(parts, 1.45, secondFloor);
}

/** The second floor. */
export function officeKitchenShapes(): DrawnShape[] {
  const floor = secondFloor;
  // The foliage of the plant at -1.95 reaches -1.95 + 0.525 = -1.425, barely inside the end of the
  // room at -1.4.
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
      // Servers are 0.12 high with gaps of 0.05. The eleventh spans 1.8 to 1.92, under the roof of
      // the rack at 1.945; a twelfth would run through it.
      const y = 0.1 + 0.17 * k;
      return drawnRect(sheet, y, 0.7 - sheet, y + 0.12, "al_6061", "servidor");
    }),
    drawnCapsule(0.35, 2, 0.35, 2.1, 0.03, "rubber", "cabos do rack"),
  ];
  return translateDrawn(parts, x, floor);
}

/** The third floor. */
export function serverRoomShapes(): DrawnShape[] {
  // Two levels share this storey. Pedestals, floor cables and the desk and cabinet on the right
  // stand on the slab at 11.2; racks and cooling stand on the raised floor, 0.35 higher. That
  // level is a plain figure, so it does not follow a change to the floors in the layout.
  const [slabTop, floor] = [thirdFloor, 11.55];
  // The racks are 0.7 wide with 0.15 between them; the last ends at -2.5, which leaves 0.05 before
  // the air conditioner at -2.45.
  return [
    ...Array.from({ length: 7 }, (_, k) => {
      // Pedestals stand from -5.19 to -1.59 and stop at floor - sheet, the underside of the panels
      // they carry, 0.295 above the slab.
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

    steelBar(-5.24, floor + 0.1, -5.24, floor + 1.3, 0.12, "cilindro de gás de incêndio"),
    drawnRect(-5.28, floor + 1.41, -5.2, floor + 1.53, "brass", "válvula do cilindro"),
    steelBar(-5.24, floor + 1.53, -5.24, 13.7, 0.025, "tubo de descarga do gás"),

    ...openPlanDeskShapes(2, slabTop, 1),
    ...filingCabinetShapes(4.3, slabTop),
  ];
}

/** The safe, and the bookcase that stands on it. */
function directorSafeShapes(): DrawnShape[] {
  const [left, right] = [4.69, 5.29];
  // Walls of 0.08 put the inside of the safe at 4.77 and 0.08, where the banknotes start, and the
  // gold lies on them at 0.25. The lowest books stand on the safe itself. Books on the shelf at 2
  // reach 2.235, only 0.01 below the top board, so raising that shelf or its books would make them
  // overlap the board.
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
  // The x figures above are already those of the building, so the shift raises the shapes to the
  // fourth floor and leaves x alone.
  return translateDrawn(parts, 0, fourthFloor);
}

/** The fourth floor. */
export function boardroomShapes(): DrawnShape[] {
  const floor = fourthFloor;
  // This desk has a top 0.07 thick, from 0.75 to 0.82, so the surface is not derived from sheet as
  // on the other desks.
  const top = floor + 0.82;
  // The right-hand pieces stand in a tight row: desk up to 4, armchair from 4.04 to 4.58, safe and
  // bookcase from 4.69.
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
  // A stall brings just its right-hand partition, at 0.95, and relies on whatever stands to its
  // left to close the other side. The water follows the cistern in the list so that it shows
  // inside, with 0.055 of wall left at its sides and below.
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
export function washroomShapes(): DrawnShape[] {
  const floor = fifthFloor;
  // The first stall is closed on the left by the plasterboard wall at 1.8, the second by the first
  // one's partition at 3.05 to 3.105. The second partition ends at 4.105, which leaves the space
  // up to the counter at 4.84 free.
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
