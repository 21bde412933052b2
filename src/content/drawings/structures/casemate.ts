// A coastal gun bunker of 1943, cut down the middle.
import { arcPoints, type DrawnShape, drawnCapsule, drawnCircle, drawnRect, drawnShape, path } from "../drawnKit";
import { FURNITURE_BOARD as BOARD, type DrawnStructure, hollowBox, placesEvery, rebarBar } from "./record";

/**
 * Concrete and mild steel are chosen here for the block and its fittings. Shapes of brass, wood,
 * glass or armour steel name their material where they are drawn.
 */
const CASEMATE_MATERIALS = {
  walls: "concrete",
  /** Beams, pedestal, cradle, breech, recoil brake, periscope, ducts, door, bunk posts, obstacle. */
  fittings: "steel_mild",
} as const;

/** The lines of the section, m. */
const CASEMATE_LAYOUT = {
  /** Outer faces. */
  front: -4.5,
  rear: 4.6,
  gunRoom: [-2.5, 1],
  crewRoom: [1.6, 3.4],
  ground: 0.5,
  floor: 1.1,
  ceiling: 3.3,
  roof: 5.1,
} as const;

const { walls, fittings } = CASEMATE_MATERIALS;
/**
 * The embrasure, the front bank and the earth on the roof repeat some of these values as plain
 * numbers, such as -4.5, -2.5 and 5.1, so moving a face means changing those too.
 */
const { front, rear, ground, floor, ceiling, roof } = CASEMATE_LAYOUT;
/**
 * What the rooms leave of the block is its walls: 2 m in front (-4.5 to -2.5), 0.6 m between the
 * rooms (1 to 1.6) and 1.2 m at the rear (3.4 to 4.6).
 */
const [gunRoomFront, gunRoomRear] = CASEMATE_LAYOUT.gunRoom;
const [crewRoomFront, crewRoomRear] = CASEMATE_LAYOUT.crewRoom;

/** Concrete between a bar and the face, m. */
const COVER = 0.12;

/** Two straight bars along a slab, or up a wall, with cross bars and a zigzag of diagonals between them. */
function rebarCage(slab: boolean, x0: number, x1: number, y0: number, y1: number, spacing: number): DrawnShape[] {
  const [start, end] = slab ? [x0 + COVER, x1 - COVER] : [y0 + COVER, y1 - COVER];
  // For the roof, 3.3 to 5.1, the long bars lie at 3.42 and 4.98. A member must be thicker than
  // twice COVER, or low and high change places.
  const [low, high] = slab ? [y0 + COVER, y1 - COVER] : [x0 + COVER, x1 - COVER];
  // u runs along the member, v across it.
  const bar = (u0: number, v0: number, u1: number, v1: number, label?: string) =>
    slab ? rebarBar(u0, v0, u1, v1, label) : rebarBar(v0, u0, v1, u1, label);
  // The tiny margin keeps a crossing that lands on the end from being lost to rounding. A wall
  // cage running from 1.22 to 3.18 in steps of 0.55 crosses at 1.22, 1.77, 2.32 and 2.87, and the
  // shorter remainder gets no closing bar.
  const crossings = placesEvery(start, spacing, end + 1e-9);
  return [
    bar(start, low, end, low),
    bar(start, high, end, high),
    ...crossings.map((u) => bar(u, low, u, high)),
    ...crossings.slice(1).map((u, k) => {
      // Because of the slice, crossings[k] is the crossing before u. Swapping the ends on each
      // turn starts a diagonal where the last one stopped: down from 4.98 to 3.42 in the roof,
      // then back up. A single crossing gives no diagonal.
      const [from, to] = k % 2 === 0 ? [high, low] : [low, high];
      return bar(crossings[k], from, u, to, "vergalhão diagonal");
    }),
  ];
}

/** An I-beam standing on y. */
function roofBeamShapes(x: number, y: number): DrawnShape[] {
  // Flange, web and flange stack to 0.28 m. Called with the ceiling as y, a beam fills 3.3 to
  // 3.58, so it is sunk in the slab with its lower face flush with the ceiling.
  return [
    drawnRect(x - 0.07, y, x + 0.07, y + 0.045, fittings, "viga do teto (mesa)"),
    drawnRect(x - 0.0225, y + 0.045, x + 0.0225, y + 0.235, fittings, "viga do teto (alma)"),
    drawnRect(x - 0.07, y + 0.235, x + 0.07, y + 0.28, fittings, "viga do teto (mesa)"),
  ];
}

/** A cartridge lying on its side, its nose toward the shots; its case begins at x. */
function casemateShellShapes(x: number, y: number): DrawnShape[] {
  // Seven x, y pairs measured from the mouth of the case. The base reaches 0.02 into the case and
  // the tip lies 0.17 in front of it, so a round takes up x - 0.17 to x + 0.42.
  const nose = [0.02, -0.03, 0.02, 0.03, -0.08, 0.03, -0.15, 0.012, -0.17, 0, -0.15, -0.012, -0.08, -0.03];
  // Each filling follows the body that holds it. The propellant starts at x + 0.03, just behind
  // the projectile's base.
  return [
    drawnRect(x, y - 0.035, x + 0.42, y + 0.035, "brass", "estojo"),
    drawnRect(x + 0.03, y - 0.02, x + 0.4, y + 0.02, "propellant", "propelente"),
    drawnShape(
      path(nose).map(([px, py]) => [x + px, y + py]),
      "steel_mild",
      "granada",
    ),
    drawnRect(x - 0.1, y - 0.016, x, y + 0.016, "tnt", "carga"),
  ];
}

/**
 * Order matters: the rooms open the solid block, and the embrasure and doorway come after the
 * cages so that no bars cross them. Two sloping bars then follow the embrasure above and below.
 * The opening narrows inward from 1.35 m high at the front face to 0.6 m at the gun room.
 */
const concrete: readonly DrawnShape[] = [
  drawnRect(-9.2, 0.2, 5.4, ground, "soil", "terreno"),
  drawnShape([-9, 0.5, -4.5, 0.5, -4.5, 1.45, -6.2, 1.05], "soil", "aterro da frente"),
  drawnRect(front, ground, rear, roof, walls, "concreto armado"),
  drawnRect(gunRoomFront, floor, gunRoomRear, ceiling, null, "sala do canhão"),
  drawnRect(crewRoomFront, floor, crewRoomRear, ceiling, null, "sala da guarnição"),

  ...rebarCage(true, front, rear, ceiling, roof, 0.6),
  ...rebarCage(true, front, rear, ground, floor, 0.6),
  ...rebarCage(false, front, gunRoomFront, floor, ceiling, 0.55),
  ...rebarCage(false, gunRoomRear, crewRoomFront, floor, ceiling, 0.55),
  ...rebarCage(false, crewRoomRear, rear, floor, ceiling, 0.55),

  drawnShape(
    [
      ...[-2.5, 1.95, -3.1, 1.95, -3.1, 1.85, -3.75, 1.85, -3.75, 1.72, -4.5, 1.6],
      ...[-4.5, 2.95, -3.75, 2.8, -3.75, 2.68, -3.1, 2.68, -3.1, 2.55, -2.5, 2.55],
    ],
    null,
    "seteira",
  ),
  drawnRect(gunRoomRear, floor, crewRoomFront, 3.05, null, "vão da porta estanque"),
  rebarBar(-4.38, 3.12, -2.62, 2.72),
  rebarBar(-4.38, 1.43, -2.62, 1.78),
  ...[-2.25, -1.75, -0.85, -0.35, 0.15, 0.65, 1.9, 2.45, 3.2].flatMap((x) => roofBeamShapes(x, ceiling)),
];

/**
 * The slot follows the plate and the barrel follows the slot, which leaves 0.01 m above and below
 * the barrel's thick end. The handwheel works the same way: disc, hole, then the shaft across the
 * hole to the pedestal's face at -0.25.
 */
const gun: readonly DrawnShape[] = [
  drawnRect(-2.56, 1.8, -2.34, 2.7, "steel_rha", "placa de blindagem da seteira"),
  drawnRect(-2.56, 2.19, -2.34, 2.31, null, "fresta do cano"),
  drawnRect(-0.65, floor, -0.05, 1.2, fittings, "base do pedestal"),
  drawnRect(-0.45, 1.2, -0.25, 1.95, fittings, "pedestal"),
  drawnRect(-0.9, 1.95, 0.05, 2.21, fittings, "berço"),
  drawnShape([0.05, 2.2, 0.05, 2.3, -2.95, 2.285, -2.95, 2.215], "steel_hha", "cano"),
  drawnRect(-3.05, 2.2, -2.9, 2.3, "steel_hha", "boca"),
  drawnCapsule(-1.3, 2.13, -0.05, 2.13, 0.045, fittings, "freio de recuo"),
  drawnRect(0.05, 2.09, 0.6, 2.38, fittings, "culatra"),
  drawnRect(0.22, 2.12, 0.32, 2.35, "brass", "cunha da culatra"),
  drawnCircle(-0.03, 1.72, 0.13, fittings, "volante de elevação"),
  drawnCircle(-0.03, 1.72, 0.08, null, "volante de elevação (vazado)"),
  drawnRect(-0.25, 1.7, 0.07, 1.74, fittings, "eixo do volante"),
];

/**
 * A round placed at 0.54 runs from 0.37 to 0.96, exactly the gap between the uprights. Centres sit
 * 0.035 above a shelf and 0.07 apart, so rounds touch without overlapping. The top one ends at
 * 2.06, just under the breech at 2.09.
 */
const ammunition: readonly DrawnShape[] = [
  drawnRect(0.33, floor, 0.37, 1.99, "wood_pine", "estante (montante)"),
  drawnRect(0.96, floor, 1, 1.99, "wood_pine", "estante (montante)"),
  drawnRect(0.33, 1.5, 1, 1.54, "wood_pine", "prateleira"),
  drawnRect(0.33, 1.95, 1, 1.99, "wood_pine", "prateleira"),
  ...[1.575, 1.645, 2.025].flatMap((y) => casemateShellShapes(0.54, y)),
  ...hollowBox(-1.9, floor, -1.15, 1.38, "wood_pine", "caixote de munição", "caixote (dentro)"),
  ...[1.175, 1.245].flatMap((y) => casemateShellShapes(-1.65, y)),
];

/**
 * The periscope tube and the air duct rise through gaps left in the row of roof beams, around -1.3
 * and 2.96. Moving either means checking the beam positions in concrete.
 */
const periscopeAndAir: readonly DrawnShape[] = [
  drawnRect(-1.35, 2.6, -1.25, 5.85, fittings, "periscópio"),
  drawnRect(-1.35, 2.6, -1.1, 2.7, fittings, "ocular do periscópio"),
  drawnRect(-1.42, 5.7, -1.18, 5.95, fittings, "cabeça do periscópio"),
  drawnRect(-1.42, 5.78, -1.37, 5.89, "glass", "janela do periscópio"),
  drawnRect(crewRoomFront, 3.18, crewRoomRear, ceiling, fittings, "duto de ventilação"),
  drawnRect(2.9, 3.18, 3.02, 5.8, fittings, "duto de ventilação"),
  drawnRect(2.8, 5.8, 3.12, 5.87, fittings, "chapéu da ventilação"),
  drawnRect(1.97, 2.84, 2.29, 3.18, fittings, "ventilador de manivela"),
  drawnCircle(2.13, 3, 0.12, "cast_iron", "rotor"),
];

/**
 * The table, telephone and water can must stay below the lower bunk at 1.5; the tallest of them
 * end at 1.44. The wall cupboard reaches up to the duct at 3.18, and the helmet's half circle
 * stands on its shelf at 2.92.
 */
const crewRoom: readonly DrawnShape[] = [
  drawnRect(1.24, floor, 1.34, 3.05, fittings, "porta estanque"),
  drawnRect(1.18, 2, 1.24, 2.12, fittings, "tranca"),
  drawnRect(1.34, 2, 1.4, 2.12, fittings, "tranca"),

  drawnCapsule(1.72, floor, 1.72, 2.95, 0.025, fittings, "beliche (montante)"),
  drawnCapsule(3.28, floor, 3.28, 2.95, 0.025, fittings, "beliche (montante)"),
  ...[1.5, 2.35].flatMap((y) => [
    drawnRect(1.72, y, 3.28, y + BOARD, "wood_pine", "estrado"),
    drawnRect(1.76, y + BOARD, 3.24, y + BOARD + 0.13, "foam_pu", "colchão"),
  ]),

  drawnRect(1.9, floor, 1.94, 1.28, "wood_pine", "perna da mesinha"),
  drawnRect(2.46, floor, 2.5, 1.28, "wood_pine", "perna da mesinha"),
  drawnRect(1.86, 1.28, 2.54, 1.32, "wood_pine", "tampo"),
  drawnRect(2.05, 1.32, 2.3, 1.44, "wood_oak", "telefone de campanha"),
  drawnRect(2.7, floor, 2.95, 1.4, fittings, "galão de água"),
  drawnRect(2.78, 1.4, 2.87, 1.44, fittings, "tampa do galão"),

  ...hollowBox(2.45, 2.62, crewRoomRear, 3.18, "wood_pine", "armário de parede", "armário (dentro)"),
  drawnRect(2.49, 2.88, 3.36, 2.92, "wood_pine", "prateleira do armário"),
  drawnShape(arcPoints(2.71, 2.92, 0.13, 0, 180, 12), fittings, "capacete"),
  drawnRect(2.95, 2.66, 3.25, 2.81, "wood_oak", "caixa de primeiros socorros"),
];

const outside: readonly DrawnShape[] = [
  drawnShape([-4.5, 5.1, 4.6, 5.1, 4.1, 5.55, -4, 5.55], "soil", "terra sobre o teto"),
  drawnCapsule(-8.1, 0.52, -7.1, 1.75, 0.06, fittings, "ouriço antitanque"),
  drawnCapsule(-7.1, 0.52, -8.1, 1.75, 0.06, fittings, "ouriço antitanque"),
  drawnRect(-7.66, ground, -7.54, 1.6, fittings, "ouriço antitanque"),
];

/**
 * The concrete goes first because it holds the empty rooms; the gun, racks and furniture are then
 * placed inside them.
 */
export const BUNKER_CASEMATE: DrawnStructure = {
  id: "bunker_casemate",
  name: "Atlantic Wall gun casemate",
  description:
    "A coastal gun bunker of 1943, cut down the middle. The front wall is two metres of reinforced concrete, the roof nearly as thick, and an armour plate closes the stepped embrasure. Behind it stand a 5 cm gun and its rack of live ammunition, and a gas-tight door leads to the crew room.",
  formas: [...concrete, ...gun, ...ammunition, ...periscopeAndAir, ...crewRoom, ...outside],
  mira: [front, 3.6],
  chao: ground,
};
