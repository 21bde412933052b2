// A jeweller's floor safe, cut down the middle; its door faces the shots.
import { type DrawnShape, drawnCapsule, drawnCircle, drawnRect, drawnShape } from "../drawnKit";
import { type DrawnStructure, drawnTrapezoid, hollowBox } from "./record";

/** The lines of the section, m. The feet stand on y = 0. */
const SAFE_LAYOUT = {
  /** Outer face of the door. */
  front: -0.43,
  back: 0.42,
  bottom: 0.06,
  top: 1.5,
} as const;

/**
 * x grows from the door toward the back, so front is the smallest of the depths and shots reach it
 * before the walls behind.
 */
const { front, back, bottom, top } = SAFE_LAYOUT;
/** Steel skin of the walls, m. */
const SKIN = 0.01;
/** Walls of the boxes and of the drawer, m. */
const BOX_WALL = 0.012;
/** Where the door ends and the compartment begins. */
const doorBack = -0.27;
/**
 * The steel lining ends at 0.33, so this value leaves 1 cm of it standing behind the compartment.
 */
const compartmentBack = 0.32;
/** The bottom and the top edge of the door, each 4 mm from its frame. */
const [doorBottom, doorTop] = [0.154, 1.406];
/**
 * Upper faces of the shelves, on which the contents stand. The coin bag's 0.965 and the velvet's
 * 0.577, which is 0.565 plus BOX_WALL, are written out, so they have to move with these.
 */
const [middleShelf, upperShelf] = [0.565, 0.965];

/**
 * A steel block with concrete laid over its middle, which leaves SKIN of steel on the four sides.
 * Both sides must be longer than twice SKIN: the lower frame, from 0.06 to 0.15, keeps concrete
 * from 0.07 to 0.14.
 */
function safeWallShapes(x0: number, y0: number, x1: number, y1: number, name: string): DrawnShape[] {
  return [
    drawnRect(x0, y0, x1, y1, "steel_mild", `${name} (chapa de fora)`),
    drawnRect(x0 + SKIN, y0 + SKIN, x1 - SKIN, y1 - SKIN, "concrete_hs", `${name} (enchimento)`),
  ];
}

/**
 * x is the left end of the wide lower edge, and 0.058 is half its width. A bar at -0.25 ends at
 * -0.134, 4 mm short of the next one at -0.13.
 */
function goldBarShape(x: number, y: number): DrawnShape {
  return drawnTrapezoid(x + 0.058, y, y + 0.03, 0.116, 0.1, "gold", "barra de ouro");
}

/**
 * Later shapes cut into earlier ones. The lining replaces the middle of the wall block, and the
 * void then leaves 1 cm of lining below, above and behind, but none at doorBack, where both begin.
 */
const body: readonly DrawnShape[] = [
  drawnRect(-0.41, 0, -0.31, bottom, "steel_mild", "pé"),
  drawnRect(0.3, 0, 0.4, bottom, "steel_mild", "pé"),
  drawnRect(-0.41, 0, 0.4, 0.02, "steel_mild", "base de chumbar"),
  ...safeWallShapes(doorBack, bottom, back, top, "corpo"),
  ...safeWallShapes(front, 1.41, doorBack, top, "batente de cima"),
  ...safeWallShapes(front, bottom, doorBack, 0.15, "batente de baixo"),
  drawnRect(doorBack, 0.15, 0.33, 1.41, "steel_mild", "forro de aço"),
  drawnRect(doorBack, 0.16, compartmentBack, 1.4, null, "dentro do cofre"),
];

/**
 * The hardened plate comes last because it replaces the front 16 mm of the steel slab, up to
 * -0.414, where the concrete starts.
 */
const door: readonly DrawnShape[] = [
  drawnRect(front, doorBottom, doorBack, doorTop, "steel_mild", "porta (chapa de dentro)"),
  drawnRect(-0.414, 0.164, -0.282, 1.396, "concrete_hs", "porta (enchimento)"),
  drawnRect(front, doorBottom, -0.414, doorTop, "steel_hha", "placa endurecida contra broca"),
];

/**
 * These parts sit inside the door and the frame, so they must follow both. The upper bolt runs
 * from 1.35 to 1.48, across the 4 mm gap at 1.406 and 7 cm into the frame.
 */
const lock: readonly DrawnShape[] = [
  drawnRect(-0.325, 0.2, -0.295, 1.36, "steel_304", "barra dos ferrolhos"),
  drawnRect(-0.33, 1.35, -0.29, 1.48, "steel_304", "ferrolho de cima"),
  drawnRect(-0.33, 0.08, -0.29, 0.21, "steel_304", "ferrolho de baixo"),
  drawnRect(-0.39, 0.74, -0.325, 0.92, "brass", "estojo da fechadura"),
  drawnRect(-0.38, 0.81, -0.335, 0.9, "steel_304", "rodas do segredo"),
  drawnRect(-0.406, 0.72, -0.396, 0.94, "glass", "vidro do relocker"),
  drawnRect(-0.475, 0.79, front, 0.89, "brass", "disco do segredo"),
  drawnRect(-0.485, 0.82, -0.475, 0.86, "brass", "botão do disco"),
  drawnRect(-0.47, 0.58, -0.325, 0.6, "steel_304", "eixo da maçaneta"),
  drawnCapsule(-0.47, 0.5, -0.47, 0.68, 0.016, "steel_304", "maçaneta"),
];

/** Left ends of the bars in each layer, from the shelf up. */
const goldLayers = [
  [-0.25, -0.13, -0.01, 0.11],
  [-0.19, -0.07, 0.05],
  [-0.13, -0.01],
];

/**
 * Gold layers rise by 0.03, the height of one bar, so they start at 0.965, 0.995 and 1.025.
 * Diamonds have their centre at 0.627 + r, which rests them on the velvet whatever their size. The
 * drawer's void reaches its upper edge, so it is open at the top, unlike what hollowBox makes.
 */
const contents: readonly DrawnShape[] = [
  drawnRect(doorBack, 0.95, compartmentBack, upperShelf, "steel_mild", "prateleira de cima"),
  drawnRect(doorBack, 0.55, compartmentBack, middleShelf, "steel_mild", "prateleira do meio"),

  ...goldLayers.flatMap((bars, layer) => bars.map((x) => goldBarShape(x, upperShelf + 0.03 * layer))),
  drawnShape(
    [0.232, 0.965, 0.317, 0.965, 0.317, 1.06, 0.295, 1.13, 0.254, 1.13, 0.232, 1.06],
    "aramid",
    "saco de moedas",
  ),
  drawnCircle(0.262, 0.991, 0.016, "gold", "moeda"),
  drawnCircle(0.29, 1.021, 0.016, "gold", "moeda"),

  ...hollowBox(-0.25, middleShelf, 0.02, 0.71, "wood_oak", "porta-joias", "porta-joias (dentro)", BOX_WALL),
  drawnRect(-0.238, 0.577, 0.008, 0.627, "foam_pu", "forro de veludo"),
  ...[
    [-0.2, 0.014],
    [-0.15, 0.012],
    [-0.1, 0.015],
    [-0.05, 0.012],
  ].map(([x, r]) => drawnCircle(x, 0.627 + r, r, "diamond", "diamante")),
  drawnRect(0.01, 0.7, 0.03, 0.72, "brass", "tampa (dobradiça)"),

  ...hollowBox(
    0.06,
    middleShelf,
    0.31,
    0.76,
    "steel_mild",
    "caixa de dinheiro",
    "caixa de dinheiro (dentro)",
    BOX_WALL,
  ),
  drawnRect(0.08, 0.577, 0.29, 0.69, "wood_pine", "maços de dinheiro"),
  drawnRect(0.14, 0.76, 0.23, 0.775, "steel_mild", "alça"),

  drawnRect(-0.2, 0.16, 0.3, 0.18, "steel_mild", "corrediça"),
  drawnRect(-0.2, 0.18, 0.3, 0.42, "steel_mild", "gaveta"),
  drawnRect(-0.2 + BOX_WALL, 0.18 + BOX_WALL, 0.3 - BOX_WALL, 0.42, null, "gaveta (dentro)"),
  drawnRect(-0.17, 0.192, 0.24, 0.25, "wood_pine", "pasta de documentos"),
  drawnRect(-0.22, 0.28, -0.2, 0.32, "steel_mild", "puxador da gaveta"),
];

/**
 * The body has to come first, since its void would wipe out the contents and its frames would
 * cover the ends of the bolts. With no chao given, drawnStructureTarget leaves the ground out.
 */
export const SAFE_VAULT: DrawnStructure = {
  id: "safe_vault",
  name: "Jeweller's safe",
  description:
    "A floor safe of the grade a jeweller uses, with walls of steel and fire-proof concrete. The door is 16 cm thick and has a hardened plate against drills, bolts that shoot into the frame, and a glass relocker that locks it for good when it breaks. Inside are gold bars, diamonds and cash.",
  formas: [...body, ...door, ...lock, ...contents],
  mira: [front, 0.8],
};
