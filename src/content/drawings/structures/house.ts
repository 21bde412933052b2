// A one-storey brick house, cut from front to back. y = 0 is the bottom of the sub-floor.
import { type DrawnShape, drawnCapsule, drawnCircle, drawnPolyline, drawnRect, path } from "../drawnKit";
import {
  bedShapes,
  bookshelfShapes,
  ceilingFanShapes,
  chairShapes,
  coffeeTableShapes,
  diningTableShapes,
  floorLampShapes,
  fridgeShapes,
  kitchenCounterShapes,
  paintingShapes,
  pendantLampShapes,
  sofaShapes,
  stoveShapes,
  tvRackShapes,
  wallCabinetShapes,
  wardrobeShapes,
} from "./furniture";
import { FURNITURE_BOARD as BOARD, type DrawnStructure } from "./record";

/** The lines of the section, m. */
const HOUSE_LAYOUT = {
  /** Outer faces of the walls. */
  front: -5.4,
  rear: 5.4,
  floor: 0.24,
  ceiling: 3,
  slabTop: 3.14,
  /** Left face. */
  livingWall: -1.26,
} as const;

/**
 * The sections below take their positions from these names, but some numbers are written out to
 * match them, such as the window glass and the slab's reinforcement. Those must be changed by hand
 * if a wall or the slab moves.
 */
const { front, rear, floor, ceiling, slabTop, livingWall } = HOUSE_LAYOUT;
/** Inner faces of the outer walls. */
const [innerFront, innerRear] = [front + 0.2, rear - 0.2];
/**
 * The right face of the living-room wall, -1.14, where the kitchen begins.
 */
const kitchenWall = livingWall + 0.12;
/**
 * The right face too, unlike livingWall, so this wall reaches left from here to 2.14.
 */
const bedroomWall = 2.26;

/**
 * The outer walls start on the sub-floor at 0.2 and the tiles are laid between them, while the
 * inner walls stand on the tiles at 0.24. The reinforcement follows the slab in the list because
 * it lies inside it.
 */
const shell: readonly DrawnShape[] = [
  drawnRect(front, 0, rear, 0.2, "concrete", "contrapiso"),
  drawnRect(innerFront, 0.2, innerRear, floor, "alumina", "piso de cerâmica"),
  drawnRect(front, 0.2, innerFront, ceiling, "brick", "parede da frente"),
  drawnRect(innerRear, 0.2, rear, ceiling, "brick", "parede dos fundos"),
  drawnRect(livingWall, floor, kitchenWall, ceiling, "brick", "parede da sala"),
  drawnRect(bedroomWall - 0.12, floor, bedroomWall, ceiling, "brick", "parede do quarto"),
  drawnRect(front, ceiling, rear, slabTop, "concrete", "laje"),
  drawnRect(-5.35, 3.025, 5.35, 3.05, "steel_mild", "armadura da laje"),
];

/**
 * The empty opening is cut from the front wall, so this list has to come after the shell, and the
 * frame and glass after the opening. The frame strips of 0.05 leave 1.05 to 2.15 for the glass.
 * The curtain ends at 1.2, above the sofa back at 0.24 + 0.85 = 1.09.
 */
const frontWindow: readonly DrawnShape[] = [
  drawnRect(front, 1, innerFront, 2.2, null, "vão da janela"),
  drawnRect(front, 2.2, innerFront, 2.36, "concrete", "verga"),
  drawnRect(front, 1, innerFront, 1.05, "wood_pine", "caixilho de baixo"),
  drawnRect(front, 2.15, innerFront, 2.2, "wood_pine", "caixilho de cima"),
  drawnRect(-5.32, 1.05, -5.28, 2.15, "glass", "vidro da janela"),
  drawnRect(front - 0.12, 0.96, innerFront, 1, "granite", "peitoril"),
  drawnCapsule(innerFront, 2.45, -5.1, 2.45, 0.02, "steel_mild", "varão da cortina"),
  drawnRect(-5.14, 1.2, -5.1, 2.45, "aramid", "cortina"),
];

/**
 * The pendant hangs over the middle of the coffee table: -4.05 + 0.8 / 2 = -3.65. Moving or
 * widening the table means moving the lamp.
 */
const livingRoom: readonly DrawnShape[] = [
  ...sofaShapes(innerFront, floor),
  ...coffeeTableShapes(-4.05, floor, 0.8),
  ...floorLampShapes(-3, floor),
  ...tvRackShapes(-2.45, floor, 1.2),
  drawnRect(-1.56, 2, livingWall, 2 + BOARD, "wood_pine", "prateleira de parede"),
  drawnRect(-1.41, 2 + BOARD, -1.28, 2.26, "wood_pine", "livros"),
  drawnRect(-1.55, 2 + BOARD, -1.45, 2.18, "alumina", "vaso de planta"),
  ...pendantLampShapes(-3.65, ceiling, 0.7),
];

/**
 * The pieces stand in a tight row: the table ends at 0.5 where the chair begins, the stove runs
 * from 0.94 to 1.54, and the counter goes on to 2.14, the bedroom wall. The wall cabinet ends
 * there as well, 1.79 + 0.35. The hood repeats the width of the stove.
 */
const kitchen: readonly DrawnShape[] = [
  ...fridgeShapes(kitchenWall, floor),
  ...diningTableShapes(-0.3, floor, 0.8),
  ...chairShapes(0.5, floor),
  ...stoveShapes(0.94, floor),
  ...kitchenCounterShapes(1.54, floor, 0.6),
  ...wallCabinetShapes(1.79, 1.75, 0.35, 0.7),
  drawnRect(0.94, 1.95, 1.54, 2.05, "steel_mild", "coifa"),
  drawnRect(1.16, 2.05, 1.32, ceiling, "steel_mild", "duto da coifa"),
  ...pendantLampShapes(0.1, ceiling, 0.8),
];

/**
 * The row fills the room exactly: bed from 2.26 to 4.26, bookshelf to 4.6, wardrobe to 5.2, the
 * inner face of the rear wall. A change to one width shifts its neighbours.
 */
const bedroom: readonly DrawnShape[] = [
  ...bedShapes(bedroomWall, floor, 2),
  ...paintingShapes(bedroomWall, 1.6),
  ...wardrobeShapes(4.6, floor, 0.6, 2.1),
  ...ceilingFanShapes(3.4, ceiling),
  ...bookshelfShapes(4.26, floor, 0.34, 1),
];

/**
 * The tank is a solid block with an empty one inside, both ending at 3.89, where the lid closes
 * it. It stands on the slab, so its lower edge follows slabTop while its top does not.
 */
const roofSpace: readonly DrawnShape[] = [
  drawnRect(-1.5, slabTop, -0.4, 3.89, "fiberglass", "caixa d'água"),
  drawnRect(-1.5 + BOARD, slabTop + BOARD, -0.4 - BOARD, 3.89, null, "caixa d'água (dentro)"),
  drawnRect(-1.54, 3.89, -0.36, 3.89 + BOARD, "fiberglass", "tampa da caixa d'água"),
  drawnCapsule(-0.4, 3.24, -0.18, 3.16, 0.02, "uhmwpe", "cano da caixa"),
];

/**
 * The tiles run parallel to the rafters, 0.07 higher at the same x, so both lines must change
 * together when the pitch does. The struts end near the rafter line, which is at about 4.04 for x
 * = ±2.8.
 */
const roof: readonly DrawnShape[] = [
  ...drawnPolyline(path([-6, 2.95, 0, 5, 6, 2.95]), 0.09, "wood_pine", "caibro"),
  drawnRect(-0.045, slabTop, 0.045, 4.98, "wood_pine", "pendural"),
  // They stand on the slab, beside the water tank.
  ...drawnPolyline(path([-1.8, slabTop, -2.8, 4.02]), 0.07, "wood_pine", "escora"),
  ...drawnPolyline(path([1.8, slabTop, 2.8, 4.02]), 0.07, "wood_pine", "escora"),
  drawnRect(-2.45, 4.14, 2.45, 4.22, "wood_pine", "linha alta"),
  ...drawnPolyline(path([-6.05, 3.003, 0, 5.07, 6.05, 3.003]), 0.045, "brick", "telhas"),
  drawnCircle(0, 5.1, 0.07, "brick", "cumeeira"),
  drawnRect(-6.1, 2.86, -6, 3.06, "wood_pine", "testeira"),
  drawnRect(6, 2.86, 6.1, 3.06, "wood_pine", "testeira"),
];

/**
 * The unit stands 0.04 clear of the wall on its bracket. The fan is centred in the case: (5.44 +
 * 5.92) / 2 = 5.68 and (2.04 + 2.56) / 2 = 2.3.
 */
const airConditioner: readonly DrawnShape[] = [
  drawnRect(rear, 2, 5.9, 2.04, "steel_mild", "suporte"),
  drawnRect(5.44, 2.04, 5.92, 2.56, "steel_mild", "condensadora"),
  drawnCircle(5.68, 2.3, 0.18, "polycarbonate", "hélice"),
  drawnCircle(5.68, 2.3, 0.05, "steel_mild", "motor da hélice"),
];

/**
 * The shell comes first because the window cuts into it and the rooms are placed against it. The
 * mira point lies on the front face at 1.6, halfway up the window opening from 1 to 2.2.
 */
export const HOUSE_FURNISHED: DrawnStructure = {
  id: "house_furnished",
  name: "Furnished house",
  description:
    "A brick house cut from front to back, with its living room, kitchen and bedroom all furnished under a concrete slab and a clay-tiled roof. There is plenty to hit: the sofa, the TV, the fridge full of food, the stove with its pan, the bed and the wardrobe of clothes.",
  formas: [...shell, ...frontWindow, ...livingRoom, ...kitchen, ...bedroom, ...roofSpace, ...roof, ...airConditioner],
  mira: [front, 1.6],
};
