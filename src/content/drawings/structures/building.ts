// A small reinforced-concrete building, cut through its staircase. No soil is drawn: its foundation stands on y = 0.
import { direction, distance } from "../../../scene/geometry";
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnPolyline,
  drawnRect,
  drawnShape,
  offsetPolyline,
  path,
} from "../drawnKit";
import {
  bathtubShapes,
  bedShapes,
  bookshelfShapes,
  ceilingFanShapes,
  chairShapes,
  coffeeTableShapes,
  deskShapes,
  diningTableShapes,
  floorLampShapes,
  fridgeShapes,
  kitchenCounterShapes,
  nightstandShapes,
  paintingShapes,
  pendantLampShapes,
  sofaShapes,
  stoveShapes,
  toiletShapes,
  tvRackShapes,
  wardrobeShapes,
} from "./furniture";
import { FURNITURE_BOARD as BOARD, type DrawnStructure, drawnTrapezoid, hollowBox, rebarBar } from "./record";

/** The lines of the section, m. */
const BUILDING_LAYOUT = {
  /** Left faces of the facades, and their thickness. */
  front: -7,
  rear: 6.8,
  facade: 0.2,
  /** Tops of the foundation and of the two floor slabs. */
  floors: [0.3, 3.5, 6.7],
  /** Top of the roof slab. */
  roof: 9.9,
  slab: 0.2,
  columns: [
    [-2.4, -2.1],
    [2.1, 2.4],
  ],
  stairOpening: [-1.2, 2.1],
  balcony: -8.3,
  /** Thickness of a bar. */
  bar: 0.04,
} as const;

const { front, rear, facade, floors, roof, slab, columns, balcony, bar } = BUILDING_LAYOUT;
const [ground, first, second] = floors;
/**
 * The opening ends at 2.1, the left face of the rear column, so the slabs behind the stairs begin
 * at that face and run across the column.
 */
const [stairLeft, stairRight] = BUILDING_LAYOUT.stairOpening;
const [[frontColumn, frontColumnBack], [rearColumn, rearColumnBack]] = columns;
/**
 * The inner face of the front wall, −6.8, and the outer face of the rear wall, 7. The rooms lie
 * between −6.8 and 6.8.
 */
const [innerFront, outerRear] = [front + facade, rear + facade];
/** Undersides of the slabs. */
const ceilings = [first - slab, second - slab, roof - slab];

/** Lacing between two points: bars that run from side to side of a band. */
function zigzagRebar(a: Point, b: Point, width: number, pitch: number, label: string): DrawnShape[] {
  // The pitch is a divisor below; zero would ask for an endless number of bars.
  if (pitch <= 0) return [];
  const length = distance(a, b);
  // One pitch covers a bar out and a bar back, so each bar takes half of it. Rounding to a whole
  // count stretches the bars a little to fill the length: the foundation has 14.52 m at pitch 1,
  // which gives 29 bars of about 0.501 m along the band. A very short band still gets one.
  const count = Math.max(1, Math.round(length / (pitch / 2)));
  const [dx, dy] = direction(a, b);
  // A point on the edge of the band after k bars. Side 1 is to the left of the way from a to b,
  // which is the upper edge when the band runs to the right.
  const at = (k: number, side: number): Point => {
    const along = (length / count) * k;
    const across = (side * width) / 2;
    return [a[0] + dx * along - dy * across, a[1] + dy * along + dx * across];
  };
  return Array.from({ length: count }, (_, k) => {
    // The sides alternate, so each bar starts where the one before it ended. The first starts on
    // the right of the way, at the bottom in a slab.
    const side = k % 2 === 0 ? -1 : 1;
    return rebarBar(...at(k, side), ...at(k + 1, -side), label);
  });
}

/** Concrete with two steel chords in bands of their own, and lacing over its core. */
function trussedSlabShapes(
  spans: readonly Point[],
  top: number,
  thickness: number,
  cover: number,
  pitch: number,
  label: string,
  rebarLabel: string,
): DrawnShape[] {
  const bottom = top - thickness;
  // Undersides of the two chords. For a slab with its top at 3.5, 0.2 thick and with 0.03 of
  // cover, they are 3.33 and 3.43. The thickness must exceed twice the cover plus two bars, or no
  // core is left between the chords.
  const [lower, upper] = [bottom + cover, top - cover - bar];
  // Concrete and chords lie side by side instead of over each other, and a block of concrete one
  // bar long closes each end of a chord. The lacing comes last because it has to lie over the
  // core. Its band is as wide as the distance between the centre lines of the chords, 0.1 in a
  // slab 0.2 thick.
  return spans.flatMap(([x0, x1]) => [
    drawnRect(x0, bottom, x1, lower, "concrete", label),
    drawnRect(x0, lower + bar, x1, upper, "concrete", label),
    drawnRect(x0, upper + bar, x1, top, "concrete", label),
    ...[lower, upper].flatMap((y) => [
      drawnRect(x0, y, x0 + bar, y + bar, "concrete", label),
      drawnRect(x1 - bar, y, x1, y + bar, "concrete", label),
      drawnRect(x0 + bar, y, x1 - bar, y + bar, "steel_mild", `${rebarLabel} (banzo)`),
    ]),
    ...zigzagRebar(
      [x0 + bar, bottom + thickness / 2],
      [x1 - bar, bottom + thickness / 2],
      thickness - 2 * cover - bar,
      pitch,
      `${rebarLabel} (diagonal)`,
    ),
  ]);
}

/** Under a slab, at the face of a column; `side` is the way it reaches out. */
function corbelShapes(x: number, y: number, side: 1 | -1): DrawnShape[] {
  // The bar rises at 45°, parallel to the sloping face, from 0.08 inside the column to 0.08 above
  // the underside of the slab, so it ties the corbel to both.
  return [
    drawnShape([x, y, x + side * 0.3, y, x, y - 0.3], "concrete", "mísula"),
    rebarBar(x - side * 0.08, y - 0.28, x + side * 0.28, y + 0.08, "barra da mísula"),
  ];
}

/**
 * A square beam of 0.2 whose four bars sit 0.055 from the nearest faces. Called with floor + 3, it
 * fills the height between the brick, which ends at floor + 2.8, and the underside of the next
 * slab: 3.1 to 3.3 on the ground floor.
 */
function tieBeamShapes(x: number, top: number): DrawnShape[] {
  const bars = [0.055, 0.145].flatMap((dx) => [0.055, 0.145].map((dy): Point => [x + dx, top - 0.2 + dy]));
  return [
    drawnRect(x, top - 0.2, x + 0.2, top, "concrete", "cinta de amarração"),
    ...bars.map((centre) => drawnCircle(...centre, bar / 2, "steel_mild", "barra da cinta", 16)),
  ];
}

/**
 * Builds a flight from its foot to its head in either direction: `run` is negative when it climbs
 * to the left, and `way` carries that sign to the bars. The lower flight on the ground floor goes
 * from (−1.2, 0.3) to (1.2, 1.9) in 9 steps, each about 0.267 long and 0.178 high. `steps` must be
 * at least 1, and the two ends must differ in x.
 */
function stairFlightShapes([x0, y0]: Point, [x1, y1]: Point, steps: number): DrawnShape[] {
  const run = (x1 - x0) / steps;
  const rise = (y1 - y0) / steps;
  const way = Math.sign(run);
  // The underside starts half a step in and 0.2 below the foot, so the flight reaches down into
  // the floor it stands on.
  const soffit: readonly [Point, Point] = [
    [x0 + run / 2, y0 - 0.2],
    [x1, y1 - 0.25],
  ];
  const outline: Point[] = [[x0, y0]];
  for (let k = 0; k < steps; k++) {
    // Each pass adds the top of a riser and the far end of its tread. The last tread ends at (x1,
    // y1), level with the landing or floor it leads to.
    const tread = y0 + rise * (k + 1);
    outline.push([x0 + run * k, tread], [x0 + run * (k + 1), tread]);
  }
  // Head first, so that the outline returns along the underside without crossing itself.
  outline.push(soffit[1], soffit[0]);
  // A negative offset moves a line to the left of its way. Multiplied by `way`, it moves the bar
  // up into the concrete for both directions of climb.
  const [foot, head] = offsetPolyline(soffit, -0.06 * way);
  // From here the last bar runs level, 0.1 below the head. For a flight that ends on the floor at
  // 3.5 this is 3.4, the middle of the slab.
  const bend: Point = [x1 + 0.06 * way, y1 - 0.1];
  return [
    drawnShape(outline, "concrete", "escada"),
    rebarBar(...foot, ...head, "armadura da escada"),
    rebarBar(...head, ...bend, "armadura da escada"),
    rebarBar(...bend, x1 + 0.4 * way, y1 - 0.1, "armadura da escada (ancoragem)"),
  ];
}

/** In the facade with its left face at x; the sill reaches out to the side. */
function buildingWindowShapes(x: number, y0: number, y1: number, side: 1 | -1): DrawnShape[] {
  // The sill reaches 0.12 beyond the outer face: to the left of the front wall, to the right of
  // the rear one.
  const [sillLeft, sillRight] = side < 0 ? [x - 0.12, x + facade] : [x, x + facade + 0.12];
  // The void must come first: it cuts the wall drawn earlier, and would cut the frame and the pane
  // as well if it followed them. The pane ends where the frame begins.
  return [
    drawnRect(x, y0, x + facade, y1, null, "vão da janela"),
    drawnRect(x, y1, x + facade, y1 + 0.15, "concrete", "verga"),
    drawnRect(x, y0, x + facade, y0 + 0.05, "al_6061", "caixilho"),
    drawnRect(x, y1 - 0.05, x + facade, y1, "al_6061", "caixilho"),
    drawnRect(x + 0.08, y0 + 0.05, x + 0.12, y1 - 0.05, "glass", "vidro"),
    drawnRect(sillLeft, y0 - 0.04, sillRight, y0, "granite", "peitoril"),
  ];
}

/** Up to the underside of the roof slab. */
const columnTop = roof - slab;

/**
 * The order matters. The column strips leave gaps of 0.04 at 0.05 from each face, which the chords
 * fill later. Slabs and corbels cross the columns, so the chords and their lacing follow them and
 * stay on top, from 0.08 in the foundation to 9.85 in the roof slab. The stair side of the rear
 * column gets a corbel just under the roof, since the lower slabs leave the stairwell open there.
 */
const structure: readonly DrawnShape[] = [
  ...trussedSlabShapes([[-7.3, 7.3]], ground, 0.3, 0.05, 1, "fundação", "armadura da fundação"),
  drawnRect(-8.2, 0, -7.3, 0.12, "concrete", "calçada"),
  drawnRect(7.3, 0, 8, 0.12, "concrete", "calçada"),

  ...columns.flatMap(([x0, x1]) => [
    drawnRect(x0, ground, x0 + 0.05, columnTop, "concrete", "pilar"),
    drawnRect(x1 - 0.05, ground, x1, columnTop, "concrete", "pilar"),
    drawnRect(x0 + 0.09, ground, x1 - 0.09, columnTop, "concrete", "pilar"),
  ]),

  ...floors.flatMap((floor) => [
    drawnRect(front, floor, innerFront, floor + 2.8, "brick", "fachada da frente"),
    drawnRect(rear, floor, outerRear, floor + 2.8, "brick", "fachada dos fundos"),
    ...tieBeamShapes(front, floor + 3),
    ...tieBeamShapes(rear, floor + 3),
  ]),

  ...(
    [
      [first, "laje", [front, stairLeft], [stairRight, outerRear]],
      [second, "laje", [balcony, stairLeft], [stairRight, outerRear]],
      [roof, "laje de cobertura", [front, outerRear]],
    ] as const
  ).flatMap(([top, label, ...spans]) => [
    ...trussedSlabShapes(spans, top, slab, 0.03, 1.2, label, "treliça da laje"),
    ...corbelShapes(frontColumn, top - slab, -1),
    ...corbelShapes(frontColumnBack, top - slab, 1),
    ...corbelShapes(rearColumnBack, top - slab, 1),
    ...(top === roof ? corbelShapes(rearColumn, top - slab, -1) : []),
  ]),

  ...columns.flatMap(([x0, x1]) => [
    drawnRect(x0 + 0.05, 0.08, x0 + 0.09, 9.85, "steel_mild", "armadura do pilar (banzo)"),
    drawnRect(x1 - 0.09, 0.08, x1 - 0.05, 9.85, "steel_mild", "armadura do pilar (banzo)"),
    ...zigzagRebar([(x0 + x1) / 2, ground], [(x0 + x1) / 2, columnTop], 0.16, 0.8, "armadura do pilar (diagonal)"),
  ]),

  ...[ground, first].flatMap((floor) => [
    ...stairFlightShapes([stairLeft, floor], [1.2, floor + 1.6], 9),
    drawnRect(1.2, floor + 1.4, stairRight, floor + 1.6, "concrete", "patamar"),
    ...stairFlightShapes([1.2, floor + 1.6], [stairLeft, floor + 3.2], 9),
  ]),
  drawnRect(stairLeft - 0.04, second, stairLeft, second + 1, "glass", "guarda-corpo de vidro"),
  drawnRect(stairLeft - 0.06, second + 1, stairLeft + 0.02, second + 1.05, "steel_304", "corrimão"),
];

/**
 * The window void needs the brick before it and its frame after it. Plain heights are measured
 * from y = 0, not from the floor, so a new value for `ground` would not move them. The saucer
 * follows the cup and hides its foot, which reaches down to 1.065 while the saucer ends at 1.08.
 * The void of the coffee machine is open to the left, and the brass part drawn after it hangs from
 * its upper edge at 1.6.
 */
const bakery: readonly DrawnShape[] = [
  drawnRect(front, 0.65, innerFront, 3, null, "vão da vitrine"),
  drawnRect(front, 0.65, innerFront, 0.7, "al_6061", "caixilho da vitrine"),
  drawnRect(front, 2.95, innerFront, 3, "al_6061", "caixilho da vitrine"),
  // The pane sits in its frame.
  drawnRect(-6.92, 0.675, -6.88, 2.975, "glass", "vidro da vitrine"),
  ...drawnPolyline(path([-6.99, 3.06, -8.05, 2.64]), 0.05, "aramid", "toldo"),
  drawnRect(-8.07, 2.4, -8.02, 2.66, "aramid", "aba do toldo"),

  drawnRect(-5.85, ground, -5.53, 0.34, "cast_iron", "base da mesinha"),
  drawnRect(-5.71, 0.34, -5.67, 1, "cast_iron", "pé da mesinha"),
  drawnRect(-5.99, 1, -5.39, 1.04, "wood_oak", "tampo da mesinha"),
  drawnCapsule(-5.82, 1.1, -5.82, 1.13, 0.035, "alumina", "xícara"),
  drawnRect(-5.9, 1.04, -5.74, 1.08, "alumina", "pires"),
  ...chairShapes(-6.5, ground, true),
  ...chairShapes(-5.3, ground),

  ...hollowBox(-4.7, ground, -3.4, 1.26, "wood_oak", "balcão de atendimento", "balcão (dentro)"),
  drawnRect(-4.66, 0.76, -3.44, 0.8, "wood_oak", "prateleira"),
  drawnRect(-4.5, 0.8, -3.7, 1.04, "wood_pine", "sacos de pão"),
  drawnRect(-4.74, 1.26, -3.36, 1.3, "granite", "tampo do balcão"),
  ...hollowBox(-4.7, 1.3, -4.03, 1.7, "glass", "vitrine de doces", "vitrine (dentro)"),
  drawnRect(-4.6, 1.34, -4.38, 1.47, "gelatin", "bolo"),
  drawnRect(-4.3, 1.34, -4.14, 1.42, "fat", "pão doce"),
  ...kitchenCounterShapes(-3, ground, 0.6),
  drawnRect(-3.92, 1.3, -3.46, 1.72, "steel_304", "máquina de café"),
  drawnRect(-3.92, 1.36, -3.62, 1.6, null, "máquina (dentro)"),
  drawnRect(-3.82, 1.52, -3.72, 1.6, "brass", "grupo do café"),
  ...[ground + 1.85, ground + 2.3].flatMap((y) => [
    drawnRect(-3.1, y, frontColumn, y + BOARD, "wood_pine", "prateleira de garrafas"),
    ...[-3, -2.85, -2.7, -2.55].map((x) =>
      drawnCapsule(x, y + BOARD + 0.02, x, y + BOARD + 0.21, 0.035, "glass", "garrafa"),
    ),
  ]),
  ...pendantLampShapes(-5.7, ceilings[0], 0.6),
  ...pendantLampShapes(-4.05, ceilings[0], 0.6),
];

/**
 * The door opening starts at the floor, so no brick is left under it. Its frame takes the top 0.05
 * of the opening, and the pane ends below that at 2.55. The letter boxes are fixed to the rear
 * face of the column at 2.4, with their doors in front from 2.62 to 2.66.
 */
const lobby: readonly DrawnShape[] = [
  ...deskShapes(2.9, ground, 1.35),
  ...sofaShapes(4.6, ground),
  drawnRect(rear, ground, outerRear, 2.6, null, "vão da porta"),
  drawnRect(rear, 2.6, outerRear, 2.75, "concrete", "verga da porta"),
  drawnRect(rear, 2.55, outerRear, 2.6, "al_6061", "porta de vidro (caixilho)"),
  drawnRect(6.88, ground, 6.92, 2.55, "glass", "porta de vidro"),
  drawnRect(rearColumnBack, 1.35, 2.62, 1.85, "steel_mild", "caixas de correio"),
  drawnRect(2.62, 1.38, 2.66, 1.58, "steel_304", "portinha"),
  drawnRect(2.62, 1.62, 2.66, 1.82, "steel_304", "portinha"),
  ...pendantLampShapes(4.5, ceilings[0], 0.5),
];

/**
 * The head of the front window is as high as it can be: its lintel ends at 6.15 + 0.15 = 6.3,
 * where the brick stops and the tie beam begins. A higher one would lay the lintel over the beam
 * and its bars.
 */
const flat: readonly DrawnShape[] = [
  ...buildingWindowShapes(front, 4.7, 6.15, -1),
  ...sofaShapes(innerFront, first),
  ...coffeeTableShapes(-5.6, first, 0.8),
  ...floorLampShapes(-4.4, first),
  ...tvRackShapes(-3.6, first, 1.2),
  ...paintingShapes(frontColumn, 5.2, true),
  ...pendantLampShapes(-5.2, ceilings[1], 0.7),

  ...fridgeShapes(rearColumnBack, first),
  ...diningTableShapes(3.4, first, 0.9),
  ...chairShapes(4.33, first),
  ...stoveShapes(5.6, first),
  ...kitchenCounterShapes(6.2, first, 0.6),
  ...buildingWindowShapes(rear, 4.8, 6, 1),
  ...pendantLampShapes(3.85, ceilings[1], 0.8),
];

/**
 * The balcony door is cut down to the floor, where the slab runs on to −8.3. In the bathroom the
 * layers build up from the walls: tiles from 4.6 to 4.55 with the shower pipe touching them, and
 * on the column tiles from 2.4 to 2.45 with the mirror on them up to 2.49. Moving a wall means
 * moving its layers too.
 */
const topFloor: readonly DrawnShape[] = [
  drawnRect(front, second, innerFront, 8.9, null, "vão da porta da sacada"),
  drawnRect(front, 8.9, innerFront, 9.05, "concrete", "verga"),
  drawnRect(front, 8.85, innerFront, 8.9, "al_6061", "porta da sacada (caixilho)"),
  drawnRect(-6.92, second, -6.88, 8.85, "glass", "porta da sacada"),
  drawnRect(balcony, second, -8.24, 7.75, "steel_304", "montante do guarda-corpo"),
  drawnCapsule(-8.27, 7.75, -8.21, 7.75, 0.03, "steel_304", "corrimão da sacada"),
  drawnRect(-8.24, second, -8.2, 7.73, "glass", "guarda-corpo de vidro"),
  drawnTrapezoid(-7.55, second, 7, 0.26, 0.4, "alumina", "vaso de planta"),
  drawnTrapezoid(-7.55, 6.85, 7, 0.24, 0.3, "soil", "terra do vaso"),
  drawnRect(-7.57, 6.9, -7.53, 7.5, "wood_oak", "caule"),

  ...wardrobeShapes(-3, second, 0.6, 2.2),
  ...bedShapes(-5, second, 2, true),
  ...nightstandShapes(-5.5, second),
  ...ceilingFanShapes(-4, ceilings[2]),

  drawnRect(4.6, second, 4.72, ceilings[2], "brick", "parede do banheiro"),
  ...toiletShapes(rearColumnBack, second, true),
  ...bathtubShapes(3.12, second, 1.45),
  drawnCapsule(4.53, 7.64, 4.53, 8.74, 0.02, "brass", "cano do chuveiro"),
  drawnRect(4.3, 8.7, 4.55, 8.76, "brass", "chuveiro"),
  drawnRect(rearColumnBack, 7.6, 2.45, 8.9, "alumina", "azulejo"),
  drawnRect(4.55, 7.6, 4.6, 8.9, "alumina", "azulejo"),
  drawnRect(2.45, 7.95, 2.49, 8.55, "glass", "espelho"),

  ...deskShapes(4.75, second, 1.4),
  ...bookshelfShapes(6.45, second, 0.35, 2.2),
  ...pendantLampShapes(5.5, ceilings[2], 0.6),
];

/** Top of the waterproofing, on which everything on the roof stands. */
const deck = roof + 0.04;
/**
 * The centre line of the panel's frame, rising to the right by 0.63 over 1.5. The frame and the
 * glass are both made from it, but the heights of the two legs are written out and must be changed
 * with it.
 */
const solarPanel = path([-6.05, 10.14, -4.55, 10.77]);

/**
 * The tank is built from separate boards, so its inside is empty without a void. The dish runs
 * along its outer arc and back along the inner one, which closes a shell 0.05 thick; with both
 * arcs in the same direction the outline would cross itself. At 180° it reaches −2.99 and so
 * touches the mast. The legs of the panel end inside its frame, which is drawn over them. The
 * glass is shifted by 0.045, half of both thicknesses, so it rests on the frame.
 */
const roofTop: readonly DrawnShape[] = [
  drawnRect(front, roof, innerFront, roof + 1, "brick", "platibanda"),
  drawnRect(rear, roof, outerRear, roof + 1, "brick", "platibanda"),
  drawnRect(-7.04, roof + 1, -6.76, roof + 1.05, "granite", "rufo"),
  drawnRect(6.76, roof + 1, 7.04, roof + 1.05, "granite", "rufo"),
  drawnRect(innerFront, roof, rear, deck, "asphalt", "impermeabilização"),

  drawnRect(-1.4, deck, -1.1, 10.2, "concrete", "base da caixa"),
  drawnRect(0.1, deck, 0.4, 10.2, "concrete", "base da caixa"),
  drawnRect(-1.5, 10.2, 0.5, 10.2 + BOARD, "fiberglass", "caixa d'água"),
  drawnRect(-1.5, 10.2, -1.5 + BOARD, 11.5, "fiberglass", "caixa d'água"),
  drawnRect(0.5 - BOARD, 10.2, 0.5, 11.5, "fiberglass", "caixa d'água"),
  drawnRect(-1.55, 11.5, 0.55, 11.5 + BOARD, "fiberglass", "tampa da caixa d'água"),
  drawnCapsule(0.5, 10.3, 0.8, 10.3, 0.02, "uhmwpe", "cano"),
  drawnRect(0.78, deck, 0.82, 10.3, "uhmwpe", "cano"),

  ...[3, 4.3].flatMap((x) => [
    drawnRect(x + 0.05, deck, x + 0.75, 10, "steel_mild", "base da condensadora"),
    drawnRect(x, 10, x + 0.8, 10.65, "steel_mild", "condensadora"),
    drawnCircle(x + 0.4, 10.325, 0.24, "polycarbonate", "hélice"),
    drawnCircle(x + 0.4, 10.325, 0.06, "steel_mild", "motor"),
  ]),

  drawnRect(-3.02, deck, -2.98, 12.3, "steel_mild", "mastro da antena"),
  drawnRect(-3.4, 12.1, -2.6, 12.14, "al_6061", "antena"),
  drawnRect(-3.3, 11.8, -2.7, 11.84, "al_6061", "antena"),
  drawnShape(
    [...arcPoints(-2.64, 11.3, 0.35, 150, 280, 12), ...arcPoints(-2.64, 11.3, 0.3, 280, 150, 12)],
    "al_6061",
    "parabólica",
  ),

  drawnRect(-5.97, deck, -5.92, 10.18, "al_6061", "pé do painel"),
  drawnRect(-4.72, deck, -4.67, 10.7, "al_6061", "pé do painel"),
  ...drawnPolyline(solarPanel, 0.05, "al_6061", "moldura do painel"),
  ...drawnPolyline(offsetPolyline(solarPanel, -0.045), 0.04, "glass", "painel solar"),
];

/**
 * `structure` must stay first: the openings in the later lists cut what stands before them, and
 * walls drawn afterwards would close them again. The aim point lies on the outer face of the front
 * wall, in the height of the bakery window, which spans 0.65 to 3.
 */
export const BUILDING_3STOREY: DrawnStructure = {
  id: "building_3storey",
  name: "Three-storey building",
  description:
    "A small building of reinforced concrete, cut through its staircase. On the ground floor are a bakery and the lobby, above them a flat with living room and kitchen, and on the top floor a bedroom with a balcony, a bathroom and a study. The roof carries the water tank, the air-conditioning units, an aerial and a solar panel.",
  formas: [...structure, ...bakery, ...lobby, ...flat, ...topFloor, ...roofTop],
  mira: [front, 1.8],
};
