// The simple figure: a person of few parts, never shown, that seats and crew stations are fitted round.
// Metres and radians, y up; the figure faces −x.
import { direction, mm } from "../../scene/geometry";
import type { Point, Shape } from "../../scene/sceneTypes";
import { capsulePart as capsule, type Profile, polygonPart, profileAt, rectPart } from "../sectionParts";
import {
  chaikinSmooth,
  ellipseOutline,
  evenWeights,
  type InsetOutline,
  leanTissue,
  ringPolygon,
  rotateShapes,
  tissueBands,
} from "./outlineKit";
import { POSTURES, type PosedFigure, type Posture } from "./postures";

/**
 * Together with SIMPLE_FAT this makes 6 + 16 = 22 mm of cover on the trunk. simpleTorsoShapes
 * writes that sum out as mm(22) for its inner faces, so a change to either value has to be made
 * there as well.
 */
const SIMPLE_SKIN = mm(6);
const SIMPLE_FAT = mm(16);
const SIMPLE_SCALP = mm(10);

/** Rows of (height fraction, front x, back x). */
const SIMPLE_TRUNK_PROFILE: readonly (readonly [number, number, number])[] = [
  [0, -0.115, 0.115],
  [0.1, -0.13, 0.12],
  [0.26, -0.135, 0.12],
  [0.4, -0.128, 0.116],
  [0.52, -0.118, 0.113],
  [0.66, -0.124, 0.112],
  [0.8, -0.122, 0.106],
  [0.92, -0.108, 0.096],
  [1, -0.08, 0.082],
];
/**
 * The table is split because profileAt reads a single x per height. At fraction 0.4 the front
 * gives -0.128 and the back 0.116, so the trunk is 0.244 m deep there.
 */
const TRUNK_FRONT: Profile = SIMPLE_TRUNK_PROFILE.map(([f, front]) => [f, front]);
const TRUNK_BACK: Profile = SIMPLE_TRUNK_PROFILE.map(([f, , back]) => [f, back]);

/** About the head's centre, in shares of its width and its size. */
const SIMPLE_HEAD_OUTLINE: readonly Point[] = [
  [-0.1, 1],
  [0.45, 0.88],
  [0.78, 0.48],
  [0.86, 0.02],
  [0.7, -0.4],
  [0.46, -0.66],
  [0.1, -0.86],
  [-0.4, -0.9],
  [-0.62, -0.66],
  [-0.72, -0.52],
  [-0.78, -0.42],
  [-0.74, -0.32],
  [-0.92, -0.24],
  [-0.95, -0.18],
  [-0.72, 0.02],
  [-0.78, 0.22],
  [-0.8, 0.5],
  [-0.58, 0.82],
];

function ellipse([cx, cy]: Point, rx: number, ry: number, material: string, label: string): Shape {
  return polygonPart(ellipseOutline(cx, cy, rx, ry), material, label);
}

/**
 * Two half circles of nine points each; the edges that join them become the straight sides. For an
 * axis from (0, 0) to (1, 0) the first arc turns about (1, 0) from -90° to 90° and the second
 * about (0, 0) from 90° to 270°. If both ends coincide, atan2(0, 0) is 0 and the outline is a
 * plain circle.
 */
function capsuleOutline([x1, y1]: Point, [x2, y2]: Point, r: number): Point[] {
  const axis = Math.atan2(y2 - y1, x2 - x1);
  const arc = (x: number, y: number, from: number): Point[] =>
    Array.from({ length: 9 }, (_, k) => {
      const angle = from + (k * Math.PI) / 8;
      return [x + r * Math.cos(angle), y + r * Math.sin(angle)];
    });
  return [...arc(x2, y2, axis - Math.PI / 2), ...arc(x1, y1, axis + Math.PI / 2)];
}

/** Never thinner than 1.5 mm. */
function capsuleInset(from: Point, to: Point, r: number): InsetOutline {
  // The axis stays and only the radius shrinks: a hand of 28 mm under 6 mm of skin keeps a core of
  // 22 mm. Without the floor, a distance above r would give a negative radius and throw the arcs
  // to the opposite sides.
  return (distance) => capsuleOutline(from, to, Math.max(r - distance, mm(1.5)));
}

/** Every point moves toward the centre, but not closer than 1.5 mm. */
function radialInset(cx: number, cy: number, points: readonly Point[]): InsetOutline {
  // The distance counts along the ray from the centre, not square to the edge, so a layer gets
  // thinner where the outline runs slantwise to that ray.
  return (distance) =>
    points.map(([x, y]) => {
      const [ux, uy] = direction([cx, cy], [x, y]);
      const reach = Math.max(Math.hypot(x - cx, y - cy) - distance, mm(1.5));
      return [cx + ux * reach, cy + uy * reach];
    });
}

/**
 * Reads the profiles again for each distance instead of moving finished points: the ends come in
 * by `distance`, the front moves back and the back moves forward. There is no floor as in
 * capsuleInset, so the distance has to stay below half the depth, which is 0.081 m at the narrow
 * top.
 */
function trunkInset(bottomY: number, topY: number): InsetOutline {
  return (distance) => {
    const heights = Array.from(
      { length: 12 },
      (_, k) => bottomY + distance + ((topY - bottomY - 2 * distance) * k) / 11,
    );
    const fraction = (y: number) => (y - bottomY) / (topY - bottomY);
    // Up the front and down the back gives one closed loop. reverse() changes `heights` in place,
    // which works because the front points are already made by then and the array belongs to this
    // call.
    return [
      ...heights.map((y): Point => [profileAt(TRUNK_FRONT, fraction(y)) + distance, y]),
      ...heights.reverse().map((y): Point => [profileAt(TRUNK_BACK, fraction(y)) - distance, y]),
    ];
  };
}

/**
 * Heights are shares of the trunk, so the organs spread with its length, while depths come from
 * the profiles or fixed x values and do not grow with it. The list runs from the core through
 * organs and bones to the bands, and overlapping shapes depend on that order.
 */
function simpleTorsoShapes(bottomY: number, topY: number): Shape[] {
  const tall = topY - bottomY;
  const height = (f: number) => bottomY + f * tall;
  const innerFront = (f: number) => profileAt(TRUNK_FRONT, f) + mm(22);
  const innerBack = (f: number) => profileAt(TRUNK_BACK, f) - mm(22);
  const spine = (f: number) => profileAt(TRUNK_BACK, f) - mm(44);
  // 60 mm is the 44 mm to the middle of the spine plus half of a vertebra's 32 mm width, so this
  // is the front face of the bones.
  const beforeSpine = (f: number) => profileAt(TRUNK_BACK, f) - mm(60);
  const diaphragm = height(0.55);
  const chestTop = height(0.95);
  const chest = chestTop - diaphragm;
  const floor = height(0.04);
  // As height fractions, gutTop is 0.55 - 0.15 = 0.40 and gutBottom is 0.04 + 0.10 = 0.14.
  const gutTop = diaphragm - 0.15 * tall;
  const gutBottom = floor + 0.1 * tall;
  const gutBack = beforeSpine(0.3);

  const { core, bands } = tissueBands(trunkInset(bottomY, topY), "tronco", SIMPLE_SKIN, SIMPLE_FAT);
  const shapes = [
    core,
    capsule([-0.028, chestTop + 0.02 * tall], [-0.018, diaphragm + 0.62 * chest], mm(11), "cartilage", "traqueia"),
    capsule([-0.018, diaphragm + 0.62 * chest], [0.022, diaphragm + 0.44 * chest], mm(7), "cartilage", "brônquio"),
    capsule([-0.018, diaphragm + 0.62 * chest], [-0.05, diaphragm + 0.4 * chest], mm(6), "cartilage", "brônquio"),
    capsule([0.026, chestTop + 0.02 * tall], [0.042, diaphragm - 0.02 * tall], mm(9), "organ", "esôfago"),
    ellipse([-0.006, diaphragm + 0.54 * chest], 0.088, 0.47 * chest, "lung", "pulmão"),
    ellipse([-0.048, diaphragm + 0.26 * chest], 0.05, 0.28 * chest, "heart", "coração"),
    ellipse([-0.05, diaphragm + 0.28 * chest], 0.03, 0.17 * chest, "blood", "sangue no coração"),
    capsule([-0.044, diaphragm + 0.5 * chest], [0.02, diaphragm + 0.78 * chest], mm(7), "blood", "arco aórtico"),
    capsule([0.028, chestTop - 0.04 * tall], [0.046, diaphragm - 0.06 * tall], mm(8), "blood", "aorta"),
    capsule(
      [innerFront(0.52), diaphragm - 0.025 * tall],
      [innerBack(0.58), diaphragm + 0.015 * tall],
      mm(13),
      "muscle",
      "diafragma",
    ),
    capsule(
      [innerFront(0.3) + mm(16), gutTop],
      [gutBack - mm(16), gutTop + 0.008 * tall],
      mm(23),
      "colon",
      "cólon transverso",
    ),
    capsule(
      [gutBack - mm(18), gutTop],
      [gutBack - mm(22), gutBottom + 0.03 * tall],
      mm(17),
      "colon",
      "cólon descendente",
    ),
    capsule(
      [innerFront(0.26) + mm(17), gutBottom + 0.05 * tall],
      [innerFront(0.4) + mm(17), gutTop],
      mm(16),
      "colon",
      "cólon ascendente",
    ),
  ];
  for (let k = 0; k < 8; k++) {
    // Eight loops go down in seven steps from fraction 0.345 to 0.14 while x switches between
    // -0.04 and 0.002. A step is about 0.029 of the trunk's height and a loop is 0.08 high, so
    // neighbours overlap.
    const y = gutTop - 0.055 * tall - (k / 7) * (gutTop - 0.055 * tall - gutBottom);
    shapes.push(ellipse([-0.04 + 0.042 * (k % 2), y], 0.038, 0.04 * tall, "intestine", "intestino delgado"));
  }
  // These follow the loops because they share ground with them: the bladder reaches up to fraction
  // 0.135, the lowest loop down to 0.10. The disc strip comes before the vertebrae so that they
  // cover it except in the gaps between them.
  shapes.push(
    capsule([gutBack - mm(24), gutBottom + 0.04 * tall], [0.03, floor + 0.02 * tall], mm(17), "colon", "reto"),
    ellipse([-0.046, floor + 0.055 * tall], 0.04, 0.04 * tall, "organ", "bexiga"),
    ellipse([-0.04, diaphragm - 0.075 * tall], 0.06, 0.062 * tall, "liver", "fígado"),
    ellipse([0.026, diaphragm - 0.09 * tall], 0.044, 0.048 * tall, "stomach", "estômago"),
    ellipse([beforeSpine(0.48) - mm(6), diaphragm - 0.055 * tall], 0.026, 0.032 * tall, "spleen", "baço"),
    ellipse([beforeSpine(0.38) - mm(8), diaphragm - 0.175 * tall], 0.024, 0.042 * tall, "kidney", "rim"),
    capsule([spine(0.02), bottomY + 0.02 * tall], [spine(1) + mm(6), topY - mm(13)], mm(13), "cartilage", "discos"),
  );
  for (let k = 0; k < 16; k++) {
    // Sixteen blocks from fraction 0.04 to 0.98. In a trunk of 0.57 m they stand about 36 mm apart
    // and are 26 mm high, which leaves some 10 mm of disc between them.
    const f = 0.04 + (0.94 * k) / 15;
    shapes.push(rectPart(spine(f), height(f), mm(32), mm(26), "bone", "vértebra"));
  }
  shapes.push(
    capsule([spine(0.06) + mm(21), bottomY + 0.08 * tall], [spine(1) + mm(19), topY - mm(7)], mm(7), "brain", "medula"),
  );
  for (let k = 0; k < 8; k++) {
    const f = 0.56 + (0.38 * k) / 7;
    const y = height(f);
    const front = innerFront(f);
    const back = innerBack(f);
    const width = profileAt(TRUNK_BACK, f) - profileAt(TRUNK_FRONT, f);
    shapes.push(
      capsule([front + mm(4), y - 0.028 * tall], [front + 0.2 * width, y - 0.012 * tall], mm(5.5), "bone", "costela"),
      capsule([back - mm(4), y], [back - 0.16 * width, y - 0.008 * tall], mm(5.5), "bone", "costela"),
    );
  }
  shapes.push(
    capsule(
      [innerFront(0.6) + mm(2), diaphragm + 0.08 * chest],
      [innerFront(0.94) - mm(2), chestTop],
      mm(9),
      "bone",
      "esterno",
    ),
    capsule([innerBack(0.8) - mm(4), height(0.78)], [innerBack(0.96) - mm(2), height(0.97)], mm(8), "bone", "escápula"),
    capsule([spine(0.06), height(0.14)], [0.034, bottomY + 0.03 * tall], mm(17), "bone", "sacro"),
    capsule([0.026, height(0.13)], [-0.068, height(0.21)], mm(13), "bone", "ilíaco"),
    ...bands,
  );
  return shapes;
}

function simpleNeckShapes(x: number, bottomY: number, topY: number): Shape[] {
  // The round ends of the capsule run 56 mm past both heights and so overlap trunk and head. The
  // bands can come before the inner parts because those stay inside the skin: the spine reaches 26
  // + 16 = 42 mm from the axis, and the skin begins at 50 mm.
  const { core, bands } = leanTissue(capsuleInset([x, bottomY], [x, topY], mm(56)), "pescoço", SIMPLE_SKIN);
  return [
    core,
    ...bands,
    rectPart(x - mm(26), topY - mm(22), mm(26), mm(40), "cartilage", "laringe"),
    capsule([x - mm(22), bottomY], [x - mm(24), topY - mm(30)], mm(11), "cartilage", "traqueia"),
    capsule([x - mm(4), bottomY], [x - mm(2), topY], mm(9), "organ", "esôfago"),
    capsule([x + mm(26), bottomY], [x + mm(24), topY], mm(16), "bone", "cervical"),
    capsule([x + mm(30), bottomY], [x + mm(28), topY], mm(6), "brain", "medula"),
    capsule([x - mm(14), bottomY], [x - mm(12), topY], mm(6), "blood", "carótida"),
  ];
}

function simpleHeadShapes(cx: number, cy: number, size: number): Shape[] {
  const w = 0.86 * size;
  const at = (x: number, y: number): Point => [cx + x * w, cy + y * size];
  const rough = SIMPLE_HEAD_OUTLINE.map(([x, y]) => at(x, y));
  const face = radialInset(cx, cy, chaikinSmooth(rough, evenWeights(rough), 1).points);
  const [ox, oy] = at(0.02, 0.16);
  const cranium = ellipseOutline(ox, oy, 0.74 * w, 0.77 * size);
  const brain = ellipseOutline(ox, oy, 0.74 * w - mm(7), 0.77 * size - mm(7));
  // The same outline is both the face tissue and the inner edge of the scalp ring, so the two meet
  // without a gap.
  const underScalp = face(SIMPLE_SCALP);
  // The brain stem ends 1.05 sizes below the centre, past the lowest outline point at 0.9. As
  // simpleUpperBody places the head, that is about 84 mm above the shoulders and so below the
  // neck's top at 95 mm, which lets the two overlap.
  return [
    polygonPart(underScalp, "fat", "tecido facial"),
    polygonPart(brain, "brain", "cérebro"),
    ringPolygon(cranium, brain, "bone", "crânio"),
    ellipse([ox + 0.34 * w, oy - 0.44 * size], 0.26 * w, 0.2 * size, "cerebellum", "cerebelo"),
    capsule([ox + 0.1 * w, oy - 0.4 * size], [ox + 0.16 * w, cy - 1.05 * size], mm(12), "brain", "tronco encefálico"),
    ellipse(at(-0.56, -0.02), 0.22 * w, 0.2 * size, "cartilage", "seio nasal"),
    capsule(at(-0.66, -0.18), at(-0.9, -0.16), mm(7), "cartilage", "cartilagem nasal"),
    capsule(at(-0.72, -0.4), at(0.1, -0.34), mm(9), "bone", "maxila"),
    capsule(at(-0.44, -0.76), at(0.44, -0.58), mm(10), "bone", "mandíbula"),
    ellipse(at(-0.62, 0.2), 0.13 * w, 0.11 * size, "organ", "olho"),
    ringPolygon(face(0), underScalp, "skin", "couro cabeludo"),
  ];
}

function simpleArmShapes(shoulder: Point, elbow: Point, wrist: Point): Shape[] {
  // The hand carries the forearm on in a straight line by 34 % of its length. Sitting, an elbow at
  // (-0.115, 0.235) and a wrist at (-0.285, 0.215) put the fingertips near (-0.343, 0.208).
  const fingertips: Point = [wrist[0] + 0.34 * (wrist[0] - elbow[0]), wrist[1] + 0.34 * (wrist[1] - elbow[1])];
  const upper = tissueBands(capsuleInset(shoulder, elbow, mm(46)), "braço", SIMPLE_SKIN, mm(10));
  const lower = tissueBands(capsuleInset(elbow, wrist, mm(36)), "antebraço", SIMPLE_SKIN, mm(8));
  const hand = leanTissue(capsuleInset(wrist, fingertips, mm(28)), "mão", SIMPLE_SKIN);
  return [
    ...[upper, lower, hand].flatMap(({ core, bands }) => [core, ...bands]),
    capsule(shoulder, elbow, mm(13), "bone", "úmero"),
    capsule(elbow, wrist, mm(10), "bone", "rádio"),
  ];
}

function simpleLegShapes(hip: Point, knee: Point, ankle: Point, toe: Point): Shape[] {
  const thigh = tissueBands(capsuleInset(hip, knee, mm(62)), "coxa", SIMPLE_SKIN, mm(12));
  const shin = tissueBands(capsuleInset(knee, ankle, mm(44)), "perna", SIMPLE_SKIN, mm(9));
  const foot = leanTissue(capsuleInset(ankle, toe, mm(24)), "pé", SIMPLE_SKIN);
  // Bones come after the tissue of the whole leg; placed earlier, the core of the next segment
  // would cover their ends at the knee.
  return [
    ...[thigh, shin, foot].flatMap(({ core, bands }) => [core, ...bands]),
    capsule(hip, knee, mm(17), "bone", "fêmur"),
    capsule(knee, ankle, mm(13), "bone", "tíbia"),
  ];
}

/**
 * Built upright; posedSimpleDummy adds the lean afterwards. Trunk and head follow the neck and so
 * lie over its two ends.
 */
function simpleUpperBody(hipY: number, trunkLength: number): Shape[] {
  const shoulderY = hipY + trunkLength;
  return [
    ...simpleNeckShapes(0.012, shoulderY - 0.005, shoulderY + 0.095),
    ...simpleTorsoShapes(hipY - 0.07, shoulderY),
    ...simpleHeadShapes(0.006, shoulderY + 0.205, 0.115),
  ];
}

/** Shoulder, elbow and wrist. */
const SIMPLE_ARMS: Readonly<Record<Posture, readonly [Point, Point, Point]>> = {
  standing: [
    [-0.055, 1.4],
    [-0.075, 1.09],
    [-0.07, 0.83],
  ],
  sitting: [
    [-0.055, 0.475],
    [-0.115, 0.235],
    [-0.285, 0.215],
  ],
  reclined: [
    [0.04, 0.3],
    [-0.09, 0.25],
    [-0.26, 0.25],
  ],
};

/**
 * Hip, knee, seat and lean come from POSTURES, so the seat point is the one posedDummy gives for
 * that posture. Only the upper body is turned about the hip. The points of SIMPLE_ARMS are used as
 * they stand, so a new lean does not move the arms.
 */
export function posedSimpleDummy(posture: Posture): PosedFigure {
  const { hip, knee, ankle, toe, trunkLength, lean, seat } = POSTURES[posture];
  return {
    shapes: [
      ...simpleLegShapes(hip, knee, ankle, toe),
      ...rotateShapes(simpleUpperBody(hip[1], trunkLength), hip[0], hip[1], lean),
      ...simpleArmShapes(...SIMPLE_ARMS[posture]),
    ],
    seat,
  };
}
