// Furniture and appliances in section. A piece stands with its left end at x on the floor; what hangs has its place
// from the ceiling or from its lower end. Each is drawn about its own origin and then set in place.
import type { Point } from "../../../scene/sceneTypes";
import {
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnEllipse,
  drawnRect,
  drawnShape,
  mirrorDrawn,
  path,
  translateDrawn,
} from "../drawnKit";
import { FURNITURE_BOARD as BOARD, drawnTrapezoid, hollowBox, uprightPair } from "./record";

/** Mirrored about the middle of x0 and x1, if the flag says so. */
function mirrorPartsIf(parts: readonly DrawnShape[], x0: number, x1: number, flag: boolean): DrawnShape[] {
  // The axis is the middle of the piece's own extent, so a mirrored piece still fills x0 to x1 and
  // its left end stays where the caller puts it. The other branch copies the readonly input into a
  // new array.
  return flag ? mirrorDrawn(parts, (x0 + x1) / 2) : [...parts];
}

/**
 * Unmirrored, the sofa faces right: the backrest takes 0 to 0.18 and the seat runs on to 0.9.
 * Heights stack from legs (0.1) to frame (0.25) to seat foam (0.43), so a change to one top means
 * moving what rests on it.
 */
export function sofaShapes(x: number, floor: number, mirror = false): DrawnShape[] {
  // uprightPair takes both x values first and then the two heights, whereas drawnRect takes one
  // corner and then the other.
  const parts = [
    ...uprightPair(0.05, 0.85, 0, 0.1, "wood_oak", "pé do sofá"),
    drawnRect(0, 0.1, 0.9, 0.25, "wood_pine", "estrutura do sofá"),
    drawnRect(0, 0.25, 0.18, 0.85, "wood_pine", "estrutura do encosto"),
    drawnRect(0.18, 0.25, 0.9, 0.43, "foam_pu", "assento"),
    drawnRect(0.18, 0.43, 0.33, 0.82, "foam_pu", "almofada do encosto"),
    drawnEllipse(0.42, 0.57, 0.1, 0.15, "aramid", "almofada solta"),
  ];
  // Mirroring comes before the move because its axis, 0.45, is in the sofa's own coordinates;
  // after the move it would throw the sofa elsewhere. Flipped, the backrest goes from 0–0.18 to
  // 0.72–0.9.
  return translateDrawn(mirrorPartsIf(parts, 0, 0.9, mirror), x, floor);
}

/**
 * Legs, top and glass shelf follow width, while the book stays at 0.1 to 0.36 and the vase keeps
 * its distance from the right end. The vase's left side is at width - 0.29, so it clears the book
 * while width is above 0.65.
 */
export function coffeeTableShapes(x: number, floor: number, width = 0.8): DrawnShape[] {
  // Centre line of the vase, whose outline is written about x = 0 and then shifted by this amount.
  // With width 0.8 it is 0.6, and the widest points at ±0.09 land at 0.51 and 0.69.
  const vase = width - 0.2;
  const parts = [
    ...uprightPair(0.02, width - 0.02, 0, 0.41, "wood_oak", "pé da mesinha"),
    drawnRect(0, 0.41, width, 0.45, "wood_oak", "tampo da mesinha"),
    drawnRect(0.06, 0.12, width - 0.06, 0.16, "glass", "prateleira de vidro"),
    drawnRect(0.1, 0.45, 0.36, 0.49, "wood_pine", "livro"),
    drawnShape(
      path([-0.05, 0.45, 0.05, 0.45, 0.09, 0.57, 0.04, 0.7, -0.04, 0.7, -0.09, 0.57]).map(([px, py]) => [
        vase + px,
        py,
      ]),
      "glass",
      "vaso",
    ),
  ];
  return translateDrawn(parts, x, floor);
}

/**
 * The screen is on the left of the body, so the TV faces left unless mirrored. The console ends at
 * 0.45 and the speaker starts at width - 0.35, so the two overlap once width drops below 0.8.
 */
export function tvRackShapes(x: number, floor: number, width = 1.2, mirror = false): DrawnShape[] {
  // Also the mirror axis, so a flip leaves the foot and neck in place and swaps screen and body.
  // At width 1.2 the screen moves from 0.54–0.58 to 0.62–0.66.
  const tv = width / 2;
  const parts = [
    ...hollowBox(0, 0, width, 0.5, "wood_oak", "rack", "rack (dentro)"),
    drawnRect(BOARD, 0.23, width - BOARD, 0.27, "wood_oak", "prateleira do rack"),
    drawnRect(0.15, 0.27, 0.45, 0.33, "polycarbonate", "videogame"),
    drawnRect(width - 0.35, 0.27, width - 0.15, 0.42, "polycarbonate", "caixa de som"),
    drawnRect(tv - 0.16, 0.5, tv + 0.16, 0.54, "steel_mild", "pé da TV"),
    drawnRect(tv - 0.03, 0.54, tv + 0.03, 0.62, "steel_mild", "pescoço da TV"),
    drawnRect(tv - 0.02, 0.62, tv + 0.06, 1.38, "polycarbonate", "corpo da TV"),
    drawnRect(tv - 0.06, 0.63, tv - 0.02, 1.37, "glass", "tela da TV"),
  ];
  return translateDrawn(mirrorPartsIf(parts, 0, width, mirror), x, floor);
}

/**
 * Picked with row % 4, so the fifth row repeats the first. That 4 is written out in the loop and
 * must change along with the length of this list.
 */
const BOOK_MATERIALS = ["wood_pine", "wood_oak", "wood_pine", "aramid"];

/**
 * The pitch of the rows is fixed at 0.38, so a taller case gets more rows, not taller ones. The
 * depth must exceed 2 * BOARD + 0.02 for the books to keep a positive width.
 */
export function bookshelfShapes(x: number, floor: number, depth = 0.35, height = 1.9): DrawnShape[] {
  const parts = hollowBox(0, 0, depth, height, "wood_pine", "estante", "estante (dentro)");
  // A row is added while the point 0.3 above its base still lies under the top board, so a case no
  // taller than 0.3 + 2 * BOARD stays empty. For height 1, row 2 would need BOARD + 1.06 to be
  // less than 1 - BOARD, so it is left out.
  for (let row = 0; BOARD + 0.38 * row + 0.3 < height - BOARD; row++) {
    const y = BOARD + 0.38 * row;
    if (row > 0) parts.push(drawnRect(BOARD, y, depth - BOARD, y + BOARD, "wood_pine", "prateleira"));
    // Row 0 stands on the bottom board of the box, whose top is already at BOARD. Later rows have
    // a shelf of their own, so their books start one board higher.
    const foot = row > 0 ? y + BOARD : y;
    // Even rows get books 0.22 tall and odd rows 0.27. With the pitch of 0.38, the taller ones
    // leave 0.11 - BOARD of air under a shelf that follows.
    const top = foot + (row % 2 === 0 ? 0.22 : 0.27);
    parts.push(drawnRect(BOARD + 0.01, foot, depth - BOARD - 0.01, top, BOOK_MATERIALS[row % 4], "livros"));
  }
  return translateDrawn(parts, x, floor);
}

/**
 * Symmetrical about x = 0, so cx is the middle of the lamp and not its left end, and a mirror flag
 * would change nothing. The pole ends at 1.5, which is 0.05 inside the shade that starts at 1.45.
 */
export function floorLampShapes(cx: number, floor: number): DrawnShape[] {
  const parts = [
    drawnRect(-0.15, 0, 0.15, 0.04, "steel_mild", "base da luminária"),
    drawnRect(-0.02, 0.04, 0.02, 1.5, "steel_mild", "haste da luminária"),
    drawnTrapezoid(0, 1.45, 1.75, 0.4, 0.24, "aramid", "cúpula"),
    drawnCircle(0, 1.52, 0.04, "glass", "lâmpada"),
  ];
  return translateDrawn(parts, cx, floor);
}

/**
 * Heights run down from 0 at the ceiling, hence the minus signs. The drop is the length of the rod
 * alone and the shade adds 0.2 below it: a drop of 0.7 under a ceiling at 3 puts the lowest edge
 * at 2.1.
 */
export function pendantLampShapes(cx: number, ceiling: number, drop = 0.6): DrawnShape[] {
  const parts = [
    drawnRect(-0.02, -drop, 0.02, 0, "steel_mild", "haste do pendente"),
    drawnTrapezoid(0, -drop - 0.2, -drop, 0.36, 0.12, "glass", "cúpula de vidro"),
  ];
  return translateDrawn(parts, cx, ceiling);
}

/**
 * The blades start at the sides of the motor, ±0.1, and reach ±0.65, so the fan needs 1.3 of clear
 * width about cx. Its lowest point is the motor, 0.42 under the ceiling.
 */
export function ceilingFanShapes(cx: number, ceiling: number): DrawnShape[] {
  const parts = [
    drawnRect(-0.02, -0.3, 0.02, 0, "steel_mild", "haste do ventilador"),
    drawnRect(-0.1, -0.42, 0.1, -0.3, "cast_iron", "motor do ventilador"),
    drawnRect(-0.65, -0.38, -0.1, -0.34, "wood_pine", "pá"),
    drawnRect(0.1, -0.38, 0.65, -0.34, "wood_pine", "pá"),
  ];
  return translateDrawn(parts, cx, ceiling);
}

/** On a wall whose face is at x. Mirrored, it turns about that face. */
export function paintingShapes(x: number, bottom: number, mirror = false): DrawnShape[] {
  const parts = [
    drawnRect(0, 0, 0.05, 0.6, "wood_oak", "moldura"),
    drawnRect(0.01, 0.05, 0.05, 0.55, "aramid", "tela pintada"),
  ];
  // Passing 0 twice puts the axis on the wall face instead of the middle of the frame. Flipped,
  // the frame goes from 0–0.05 to -0.05–0, which suits a wall on its right.
  return translateDrawn(mirrorPartsIf(parts, 0, 0, mirror), x, bottom);
}

/**
 * Built from the outside in: cabinet, foam, hollow liner, then shelves and food. The order
 * matters, since the later shapes lie within the earlier ones. Milk and pudding start at 0.79 and
 * the ice at 1.44, the tops of their shelves, and these heights are written out, so they do not
 * follow a shelf that moves.
 */
export function fridgeShapes(x: number, floor: number, mirror = false): DrawnShape[] {
  // The compressor space has a null material, which makes it an empty place in the cabinet. It
  // ends at 0.2, where the foam begins, and leaves 0.03 of steel below and to the left.
  const parts = [
    drawnRect(0, 0, 0.7, 1.8, "steel_mild", "gabinete da geladeira"),
    drawnRect(0.03, 0.2, 0.67, 1.77, "foam_pu", "isolamento"),
    ...hollowBox(0.07, 0.24, 0.63, 1.73, "polycarbonate", "forro", "dentro da geladeira"),
    drawnRect(0.7, 1.1, 0.74, 1.5, "steel_304", "puxador"),
    drawnRect(0.03, 0.03, 0.3, 0.2, null, "vão do compressor"),
    drawnRect(0.03, 0.03, 0.3, 0.07, "steel_mild", "base do compressor"),
    drawnEllipse(0.165, 0.12, 0.09, 0.06, "cast_iron", "compressor"),
    drawnRect(0.11, 0.75, 0.59, 0.79, "glass", "prateleira"),
    drawnRect(0.11, 1.2, 0.59, 1.24, "glass", "prateleira"),
    drawnRect(0.11, 1.4, 0.59, 1.44, "polycarbonate", "divisória do congelador"),
    drawnRect(0.14, 0.28, 0.56, 0.46, "polycarbonate", "gaveta de legumes"),
    drawnCapsule(0.19, 0.82, 0.19, 1, 0.04, "glass", "garrafa de suco"),
    drawnRect(0.28, 0.79, 0.36, 1, "uhmwpe", "caixa de leite"),
    drawnRect(0.41, 0.79, 0.53, 0.87, "gelatin", "pudim"),
    drawnRect(0.2, 1.44, 0.48, 1.62, "ice", "gelo"),
  ];
  // The axis is 0.35, half the cabinet without the handle. The handle sticks out to 0.74 unflipped
  // and to -0.04 flipped, so a mirrored fridge needs room to the left of x.
  return translateDrawn(mirrorPartsIf(parts, 0, 0.7, mirror), x, floor);
}

/**
 * The stove faces left: the oven space opens on the left face and the glass fills its first 0.04.
 * That empty shape has to follow the body and come before the glass, rack and tray, which stand
 * inside it.
 */
export function stoveShapes(x: number, floor: number, mirror = false): DrawnShape[] {
  // The pan is a solid block with an empty one inside: 0.14–0.46 against 0.18–0.42 gives walls of
  // 0.04. Both stop at 1.1, so it is open at the top.
  const parts = [
    drawnRect(0, 0, 0.6, 0.85, "steel_mild", "corpo do fogão"),
    drawnRect(0, 0.12, 0.56, 0.7, null, "forno"),
    drawnRect(0, 0.12, 0.04, 0.7, "glass", "vidro do forno"),
    drawnRect(0.04, 0.36, 0.56, 0.4, "steel_mild", "grade do forno"),
    drawnRect(0.13, 0.4, 0.47, 0.46, "cast_iron", "assadeira"),
    drawnRect(0.04, 0.66, 0.56, 0.7, "steel_mild", "teto do forno"),
    drawnRect(0.05, 0.85, 0.17, 0.89, "cast_iron", "grelha"),
    drawnRect(0.24, 0.85, 0.36, 0.89, "cast_iron", "grelha"),
    drawnRect(0.43, 0.85, 0.55, 0.89, "cast_iron", "grelha"),
    drawnRect(0.14, 0.89, 0.46, 1.1, "steel_304", "panela"),
    drawnRect(0.18, 0.93, 0.42, 1.1, null, "panela (dentro)"),
    drawnRect(0.46, 1.03, 0.65, 1.07, "cast_iron", "cabo da panela"),
    drawnRect(-0.02, 0.75, 0.02, 0.81, "polycarbonate", "botões"),
  ];
  // The knobs and the pan handle lie outside the 0 to 0.6 used for the axis. They reach -0.02 and
  // 0.65 unflipped, and 0.62 and -0.05 flipped.
  return translateDrawn(mirrorPartsIf(parts, 0, 0.6, mirror), x, floor);
}

/**
 * The granite overhangs by 0.03 on the left alone and starts at 0.86, so it passes just above the
 * 0.85 body of a stove set against that side. Pot and plates are fixed as far as 0.38, so width
 * must be at least 0.38 + BOARD to hold them.
 */
export function kitchenCounterShapes(x: number, floor: number, width = 0.6): DrawnShape[] {
  const blender = width / 2;
  const parts = [
    ...hollowBox(0, 0, width, 0.86, "wood_pine", "balcão", "balcão (dentro)"),
    drawnRect(BOARD, 0.42, width - BOARD, 0.46, "wood_pine", "prateleira"),
    drawnRect(0.12, 0.04, 0.38, 0.19, "cast_iron", "panela de ferro"),
    drawnRect(0.14, 0.46, 0.38, 0.57, "alumina", "pratos"),
    drawnRect(-0.03, 0.86, width, 0.9, "granite", "bancada de granito"),
    drawnRect(blender - 0.06, 0.9, blender + 0.06, 1.15, "polycarbonate", "liquidificador"),
    drawnRect(blender - 0.04, 1.15, blender + 0.04, 1.19, "polycarbonate", "tampa"),
  ];
  return translateDrawn(parts, x, floor);
}

export function wallCabinetShapes(x: number, bottom: number, width = 0.35, height = 0.7): DrawnShape[] {
  // This is the top of the shelf, not its middle: half a board is added so that the board
  // straddles half the height, which is 0.35 for a height of 0.7. The glasses are placed from it
  // and follow the shelf.
  const shelf = height / 2 + BOARD / 2;
  const parts = [
    ...hollowBox(0, 0, width, height, "wood_pine", "armário de parede", "armário (dentro)"),
    drawnRect(BOARD, shelf - BOARD, width - BOARD, shelf, "wood_pine", "prateleira"),
    drawnRect(0.08, BOARD, width - 0.08, 0.13, "alumina", "pratos"),
    ...[0.11, 0.2].map((cup) => drawnCapsule(cup, shelf + 0.02, cup, shelf + 0.1, 0.03, "glass", "copo")),
  ];
  return translateDrawn(parts, x, bottom);
}

export function diningTableShapes(x: number, floor: number, width = 0.9): DrawnShape[] {
  // Centre of the fruit bowl, kept 0.24 from the right end. The fruits lie 0.05 to either side
  // with a radius of 0.045, so 0.01 remains between them, and their lowest point, 0.83, is below
  // the rim at 0.84.
  const bowl = width - 0.24;
  const parts = [
    ...uprightPair(0.04, width - 0.04, 0, 0.71, "wood_oak", "pé da mesa"),
    drawnRect(0, 0.71, width, 0.75, "wood_oak", "tampo da mesa"),
    drawnRect(0.06, 0.75, 0.26, 0.79, "alumina", "prato"),
    drawnCapsule(0.34, 0.77, 0.34, 0.85, 0.03, "glass", "copo"),
    drawnTrapezoid(bowl, 0.75, 0.84, 0.12, 0.26, "alumina", "fruteira"),
    drawnCircle(bowl - 0.05, 0.875, 0.045, "fat", "laranja"),
    drawnCircle(bowl + 0.05, 0.875, 0.045, "gelatin", "maçã"),
  ];
  return translateDrawn(parts, x, floor);
}

/**
 * Unmirrored it faces left, the opposite of the sofa. The right leg is one piece with the back: it
 * runs through the seat and on to 0.95.
 */
export function chairShapes(x: number, floor: number, mirror = false): DrawnShape[] {
  const parts = [
    drawnRect(0.02, 0, 0.06, 0.43, "wood_oak", "pé da cadeira"),
    drawnRect(0.38, 0, 0.42, 0.95, "wood_oak", "pé e encosto da cadeira"),
    drawnRect(0, 0.43, 0.42, 0.47, "wood_oak", "assento"),
    drawnRect(0.34, 0.64, 0.38, 0.92, "wood_oak", "encosto"),
  ];
  return translateDrawn(mirrorPartsIf(parts, 0, 0.42, mirror), x, floor);
}

/**
 * The head is at the left. The slats, mattress and quilt stretch with length, while headboard and
 * pillow stay as they are. The quilt starts at 0.58 and ends 0.05 short of the foot, so length
 * must be above 0.63.
 */
export function bedShapes(x: number, floor: number, length = 2, mirror = false): DrawnShape[] {
  const parts = [
    drawnRect(0, 0, 0.05, 1.05, "wood_oak", "cabeceira"),
    drawnRect(length - 0.05, 0, length, 0.6, "wood_oak", "peseira"),
    drawnRect(0.05, 0.24, length - 0.05, 0.32, "wood_pine", "estrado"),
    ...uprightPair(0.45, length - 0.45, 0, 0.24, "wood_oak", "pé da cama", 0.06),
    drawnRect(0.05, 0.32, length - 0.05, 0.57, "foam_pu", "colchão"),
    drawnRect(0.58, 0.57, length - 0.05, 0.61, "aramid", "edredom"),
    drawnEllipse(0.29, 0.62, 0.22, 0.07, "foam_pu", "travesseiro"),
  ];
  return translateDrawn(mirrorPartsIf(parts, 0, length, mirror), x, floor);
}

/**
 * The lamp is centred on 0.225, half of the fixed width of 0.45, and its base and pole are written
 * out around that value. A wider stand means changing them together.
 */
export function nightstandShapes(x: number, floor: number): DrawnShape[] {
  const parts = [
    ...hollowBox(0, 0, 0.45, 0.55, "wood_oak", "criado-mudo", "gaveta"),
    drawnRect(BOARD, 0.28, 0.45 - BOARD, 0.32, "wood_oak", "fundo da gaveta"),
    drawnRect(0.125, 0.55, 0.325, 0.59, "steel_mild", "base do abajur"),
    drawnRect(0.205, 0.59, 0.245, 0.75, "steel_mild", "haste do abajur"),
    drawnTrapezoid(0.225, 0.72, 0.95, 0.28, 0.16, "aramid", "cúpula do abajur"),
  ];
  return translateDrawn(parts, x, floor);
}

export function wardrobeShapes(x: number, floor: number, width = 0.6, height = 2.1): DrawnShape[] {
  const shelf = height - 0.4;
  // Shelf and rail are measured from the top, but the shoes stand on the bottom board. The 0.85
  // garment above the boot ends at 0.7 by default; with a height under 1.72 it would reach the
  // boot, whose top is 0.32.
  const rail = height - 0.55;
  // Left edge and length of what hangs from the rail. At 0.08 wide they take 0.2–0.28, 0.35–0.43
  // and 0.44–0.52 for a width of 0.6, and the last two overlap below 0.58.
  const garments = [
    [0.2, 1],
    [width / 2 + 0.05, 0.75],
    [width - 0.16, 0.85],
  ];
  const parts = [
    ...hollowBox(0, 0, width, height, "wood_pine", "guarda-roupa", "guarda-roupa (dentro)"),
    drawnRect(BOARD, shelf - BOARD, width - BOARD, shelf, "wood_pine", "prateleira de cima"),
    drawnRect(0.1, shelf, width - 0.12, shelf + 0.18, "aramid", "cobertor dobrado"),
    drawnCapsule(BOARD, rail, width - BOARD, rail, 0.02, "steel_mild", "cabideiro"),
    ...garments.map(([left, length]) => drawnRect(left, rail - length, left + 0.08, rail, "aramid", "roupa no cabide")),
    drawnRect(0.07, BOARD, 0.25, 0.12, "rubber", "sapato"),
    drawnShape([0.3, BOARD, 0.52, BOARD, 0.52, 0.32, 0.42, 0.32, 0.42, 0.14, 0.3, 0.12], "rubber", "bota"),
  ];
  return translateDrawn(parts, x, floor);
}

export function bathtubShapes(x: number, floor: number, length = 1.6): DrawnShape[] {
  const [left, right] = [0.06, length - 0.06];
  // One U-shaped outline, so the inside needs no empty shape of its own. The points go down and up
  // the outer face, then back along the inner one; another order would make the edges cross. Walls
  // and bottom are 0.06 thick.
  const tub: Point[] = [
    [0, 0.6],
    [0, 0.12],
    [length, 0.12],
    [length, 0.6],
    [right, 0.6],
    [right, 0.18],
    [left, 0.18],
    [left, 0.6],
  ];
  const parts = [
    ...uprightPair(0.15, length - 0.15, 0, 0.12, "cast_iron", "pé da banheira", 0.08),
    drawnShape(tub, "cast_iron", "banheira"),
    drawnRect(length - 0.05, 0.6, length - 0.01, 0.95, "brass", "cano da torneira"),
    drawnRect(length - 0.2, 0.91, length - 0.01, 0.95, "brass", "torneira"),
  ];
  return translateDrawn(parts, x, floor);
}

export function toiletShapes(x: number, floor: number, mirror = false): DrawnShape[] {
  // The outline is a solid block, and the basin is an empty shape listed right after it, open at
  // 0.4 where the seat then covers it. The cistern stands at the right, so the toilet faces left
  // unless mirrored.
  const bowl = path([0.14, 0, 0.5, 0, 0.54, 0.2, 0.68, 0.3, 0.68, 0.4, 0, 0.4, 0.04, 0.24]);
  const parts = [
    drawnShape(bowl, "alumina", "vaso"),
    drawnShape([0.05, 0.4, 0.1, 0.26, 0.2, 0.16, 0.34, 0.16, 0.4, 0.4], null, "bacia"),
    drawnRect(0, 0.4, 0.44, 0.44, "polycarbonate", "assento"),
    ...hollowBox(0.46, 0.4, 0.68, 0.82, "alumina", "caixa acoplada", "caixa (dentro)"),
    drawnRect(0.45, 0.82, 0.68, 0.86, "alumina", "tampa da caixa"),
  ];
  return translateDrawn(mirrorPartsIf(parts, 0, 0.68, mirror), x, floor);
}

/**
 * The width covers the chair too: the chair takes 0 to 0.34 and the desk top runs from 0.35 to
 * width, so the default 1.2 gives a top of 0.85.
 */
export function deskShapes(x: number, floor: number, width = 1.2): DrawnShape[] {
  // The monitor is placed from the right end and the keyboard from the left, at 0.4 to 0.6. The
  // monitor's foot starts at width - 0.45, so a width under 1.05 would push it into the keyboard.
  const monitor = width - 0.33;
  const computer = width - 0.5;
  const parts = [
    ...uprightPair(0.37, width, 0, 0.71, "wood_oak", "pé da escrivaninha"),
    drawnRect(0.35, 0.71, width, 0.75, "wood_oak", "tampo da escrivaninha"),
    drawnRect(0.4, 0.75, 0.6, 0.79, "polycarbonate", "teclado"),
    drawnRect(monitor - 0.12, 0.75, monitor + 0.12, 0.79, "steel_mild", "pé do monitor"),
    drawnRect(monitor - 0.02, 0.79, monitor + 0.02, 0.9, "steel_mild", "haste do monitor"),
    drawnRect(monitor - 0.02, 0.88, monitor + 0.04, 1.3, "polycarbonate", "monitor"),
    drawnRect(monitor - 0.06, 0.9, monitor - 0.02, 1.28, "glass", "tela"),
    ...hollowBox(computer, 0, computer + 0.44, 0.45, "steel_mild", "gabinete do computador", "gabinete (dentro)"),
    drawnRect(computer + 0.36, 0.12, computer + 0.4, 0.41, "fiberglass", "placa-mãe"),
    drawnRect(computer + 0.28, 0.22, computer + 0.36, 0.32, "copper", "dissipador"),
    drawnRect(computer + 0.04, 0.04, computer + 0.2, 0.14, "steel_mild", "fonte"),
    drawnRect(0, 0, 0.32, 0.05, "polycarbonate", "base de rodinhas"),
    drawnRect(0.14, 0.05, 0.18, 0.42, "steel_mild", "pistão"),
    drawnRect(0, 0.42, 0.34, 0.5, "foam_pu", "assento"),
    drawnRect(0, 0.5, 0.05, 0.98, "polycarbonate", "encosto"),
  ];
  return translateDrawn(parts, x, floor);
}
