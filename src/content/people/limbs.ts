// Arms and legs in section, with hands, feet and the hip joint. Metres; joints are points.
import { direction, distance, mm } from "../../scene/geometry";
import type { Point, Shape } from "../../scene/sceneTypes";
import { turnedRectPart } from "../sectionParts";
import { SKIN_THICKNESS } from "./head";
import { limbOutline, type RadiusProfile } from "./limbOutline";
import {
  ellipseShape,
  type LimbFrame,
  leanTissue,
  limbFrame,
  longBone,
  polygonOffsetter,
  ribbonShape,
  segmentRibbon,
  smoothOffsetter,
  tissueBands,
} from "./outlineKit";

/**
 * Left is the side 90° counter-clockwise from the way down the limb: for a figure facing −x with
 * the arm hanging, left is its back and right its front. Halfway between the rows at 0.18 and 0.45
 * the radii are halfway too, 0.043 and 0.0455.
 */
const UPPER_ARM: RadiusProfile = [
  [0, 0.047, 0.049],
  [0.18, 0.045, 0.047],
  [0.45, 0.041, 0.044],
  [0.8, 0.035, 0.037],
  [1, 0.032, 0.033],
];
/**
 * The first row lies within a millimetre of the last row of UPPER_ARM, so the outline hardly steps
 * at the elbow.
 */
const FOREARM: RadiusProfile = [
  [0, 0.033, 0.034],
  [0.22, 0.037, 0.036],
  [0.6, 0.031, 0.029],
  [1, 0.024, 0.023],
];
/**
 * The last row equals the first row of SHIN, 0.048 and 0.05, which lets the two segments meet at
 * the knee without a step. Change both rows together.
 */
const THIGH: RadiusProfile = [
  [0, 0.073, 0.068],
  [0.12, 0.075, 0.072],
  [0.35, 0.068, 0.073],
  [0.6, 0.061, 0.066],
  [0.85, 0.051, 0.055],
  [1, 0.048, 0.05],
];
/**
 * The left radius swells to 0.057 at t = 0.32 while the right one shrinks to 0.038, which puts the
 * calf behind the bone.
 */
const SHIN: RadiusProfile = [
  [0, 0.048, 0.05],
  [0.12, 0.05, 0.046],
  [0.32, 0.057, 0.038],
  [0.55, 0.047, 0.032],
  [0.8, 0.034, 0.028],
  [1, 0.029, 0.028],
];

/** From the ankle–toe line to the axis of an arched foot. */
const FOOT_PITCH = Math.atan2(0.04, 0.087);

/** One segment of a limb, seen along its bone. */
interface Segment {
  readonly axis: Point;
  readonly angle: number;
  readonly length: number;
  /** Metres along the bone, and to its left. */
  readonly place: LimbFrame;
  /** A share of the bone, and metres to its left. */
  readonly at: LimbFrame;
}

/**
 * Both frames start at `from` and share the axis; they differ only in how the distance along it is
 * given. On a bone of 0.4 m, `at(0.5, 0.034)` and `place(0.2, 0.034)` are the same point. The
 * distance aside is in metres in both, so inner parts stretch with the bone but keep their depth.
 */
function segmentBetween(from: Point, to: Point): Segment {
  const axis = direction(from, to);
  const length = distance(from, to);
  const place = limbFrame(from, axis);
  return {
    axis,
    angle: Math.atan2(axis[1], axis[0]),
    length,
    place,
    at: (share, aside) => place(share * length, aside),
  };
}

/**
 * `halfWidth` is in millimetres here, unlike in `ribbonShape`: 1.6 gives a band 3.2 mm wide.
 */
function septum(points: readonly Point[], halfWidth: number, label: string): Shape {
  return ribbonShape(points, mm(halfWidth), "fat", label);
}

/**
 * The order of the result is the order of drawing: muscle, then what lies in it, then fat and skin
 * over their edges. The hand comes last and so covers the end of the forearm.
 */
export function armShapes(shoulder: Point, elbow: Point, wrist: Point): Shape[] {
  const { points } = limbOutline([shoulder, elbow, wrist], [UPPER_ARM, FOREARM]);
  // The round end at the shoulder is cut: the trunk goes on there.
  const cut = points.length - 7;
  // `limbOutline` puts the seven points of the shoulder's round end last, so they get weight 0 and
  // stay put when the outline is moved in. Their neighbours, the first left point and the last
  // right one, move half as far, which thins skin and fat out towards the cut instead of ending
  // them abruptly.
  const weights = points.map((_, i) => (i >= cut ? 0 : i === 0 || i === cut - 1 ? 0.5 : 1));
  const { core, bands } = tissueBands(polygonOffsetter(points, weights), "braço", SKIN_THICKNESS, mm(7));
  const upper = segmentBetween(shoulder, elbow);
  const lower = segmentBetween(elbow, wrist);
  return [
    core,
    septum([upper.at(0.2, 0.004), upper.at(0.55, 0.002), upper.at(0.9, 0)], 1.6, "braço: septo"),
    septum([lower.at(0.12, -0.004), lower.at(0.5, -0.002), lower.at(0.85, 0)], 1.6, "antebraço: septo"),
    ribbonShape(
      [upper.at(0.15, -0.024), upper.at(0.6, -0.022), lower.at(0.2, -0.02), lower.at(0.8, -0.012)],
      mm(2.2),
      "organ",
      "artéria braquial",
    ),
    ...longBone(upper.at(0.12, 0), upper.place(upper.length - mm(14), 0), mm(11), mm(4), "úmero"),
    ellipseShape(...shoulder, mm(22), mm(22), "bone", "cabeça do úmero"),
    ellipseShape(...upper.place(upper.length - mm(10), 0), mm(17), mm(14), "bone", "cotovelo", upper.angle),
    ...longBone(lower.at(0, mm(8)), lower.at(1, mm(6)), mm(7), mm(2.5), "ulna"),
    ...longBone(lower.place(mm(14), -mm(8)), lower.at(1, -mm(6)), mm(8), mm(3), "rádio"),
    ...bands,
    ...handShapes(wrist, lower.axis, 0.08),
  ];
}

/** `axis` is the unit vector along the forearm. */
function handShapes(wrist: Point, axis: Point, length: number): Shape[] {
  // Two scales are in use: `at` takes shares of the hand's length, while `place` takes metres for
  // the ends, which stay the same for a hand of another length.
  const place = limbFrame(wrist, axis);
  const at = (share: number, aside: number) => place(share * length, aside);
  // The outline begins and ends 12 mm before the wrist, inside the forearm, so no gap shows at the
  // joint. Each point needs its weight in the second list: the two at the wrist have 0, and the
  // skin reaches full thickness from the third point on.
  const outline = smoothOffsetter(
    [
      place(-0.012, 0.021),
      at(0.22, 0.025),
      at(0.55, 0.026),
      at(0.8, 0.022),
      at(0.95, 0.01),
      place(length - 0.002, -0.006),
      at(0.9, -0.02),
      at(0.68, -0.025),
      at(0.4, -0.024),
      at(0.15, -0.022),
      place(-0.012, -0.02),
    ],
    [0, 0.5, 1, 1, 1, 1, 1, 1, 1, 0.5, 0],
    1,
  );
  const { core, bands } = leanTissue(outline, "mão", mm(4));
  const angle = Math.atan2(axis[1], axis[0]);
  return [
    core,
    turnedRectPart(...at(0.12, 0), 0.16 * length, mm(28), angle, "bone", "carpo"),
    segmentRibbon(at(0.24, 0.01), at(0.62, 0.012), mm(4), "bone", "metacarpo"),
    segmentRibbon(at(0.64, 0.012), at(0.86, 0.004), mm(3.5), "bone", "falange"),
    segmentRibbon(at(0.86, 0.004), at(0.82, -0.014), mm(3), "bone", "falange"),
    segmentRibbon(at(0.24, -0.01), at(0.46, -0.016), mm(4), "bone", "polegar"),
    ...bands,
  ];
}

/** Head and neck of the thigh bone, which stand in the socket of the pelvis. */
export function hipJointShapes(hip: Point, knee: Point): Shape[] {
  // Only `place` is needed: the joint keeps its size in metres, however long the thigh is.
  const { place } = segmentBetween(hip, knee);
  return [
    segmentRibbon(hip, place(0.05, -0.004), mm(13), "bone", "colo do fêmur"),
    ellipseShape(...hip, mm(24), mm(24), "bone", "cabeça do fêmur"),
    ellipseShape(...place(0.046, -0.018), mm(15), mm(13), "bone", "trocânter"),
  ];
}

/**
 * Limits both radii and leaves t alone, so the rows stay in order. With a limit of 0.06 the
 * thigh's row (0.6, 0.061, 0.066) becomes (0.6, 0.06, 0.06), while (0.85, 0.051, 0.055) stays as
 * it is.
 */
function cappedRadii(profile: RadiusProfile, most: number): RadiusProfile {
  return profile.map(([t, left, right]) => [t, Math.min(left, most), Math.min(right, most)]);
}

/**
 * `seated` changes two things: the radii of thigh and shin, and which foot is drawn. The joint at
 * the hip is not part of the result; `hipJointShapes` gives it separately.
 */
export function legShapes(hip: Point, knee: Point, ankle: Point, toe: Point, seated = false): Shape[] {
  const profiles = seated ? [cappedRadii(THIGH, 0.06), cappedRadii(SHIN, 0.042)] : [THIGH, SHIN];
  // No weights are passed, so each point counts fully and skin and fat also run round the end at
  // the hip, unlike at the shoulder.
  const outline = polygonOffsetter(limbOutline([hip, knee, ankle], profiles).points);
  const { core, bands } = tissueBands(outline, "coxa e perna", SKIN_THICKNESS, mm(8));
  const thigh = segmentBetween(hip, knee);
  const shin = segmentBetween(knee, ankle);
  // The front of a bent knee lies between the fronts of thigh and shin.
  const kneeFront = direction([0, 0], [thigh.axis[1] + shin.axis[1], -thigh.axis[0] - shin.axis[0]]);
  // The right-hand normals of both bones are added to find the front. With the thigh along (−1, 0)
  // and the shin along (0, −1) the sum is (−1, 1), so the kneecap sits about 25 mm forward of the
  // knee and 25 mm above it.
  const kneecap: Point = [knee[0] + mm(36) * kneeFront[0], knee[1] + mm(36) * kneeFront[1]];
  const condyles = thigh.place(thigh.length - mm(14), 0);
  return [
    core,
    septum(
      [thigh.at(0.18, -0.04), thigh.at(0.45, -0.042), thigh.at(0.75, -0.036), thigh.at(0.92, -0.03)],
      1.8,
      "coxa: septo",
    ),
    septum([thigh.at(0.2, 0.034), thigh.at(0.5, 0.034), thigh.at(0.8, 0.03)], 1.8, "coxa: septo"),
    septum(
      [shin.at(0.1, 0.018), shin.at(0.32, 0.026), shin.at(0.58, 0.02), shin.at(0.8, 0.01)],
      1.8,
      "panturrilha: septo",
    ),
    septum([shin.at(0.14, -0.01), shin.at(0.5, -0.012), shin.at(0.86, -0.01)], 1.6, "perna: septo"),
    ribbonShape(
      [
        thigh.at(0.1, -0.03),
        thigh.at(0.45, -0.022),
        thigh.at(0.8, 0.01),
        thigh.at(1, 0.026),
        shin.at(0.2, 0.02),
        shin.at(0.6, 0.01),
      ],
      mm(2.4),
      "organ",
      "artéria femoral",
    ),
    ...longBone(thigh.at(0.1, 0.006), thigh.place(thigh.length - mm(18), 0), mm(14), mm(5), "fêmur"),
    ellipseShape(...condyles, mm(26), mm(22), "bone", "côndilos do fêmur", thigh.angle),
    ellipseShape(...kneecap, mm(10), mm(18), "bone", "patela", thigh.angle + Math.PI / 2),
    segmentRibbon(shin.place(mm(4), -mm(4)), shin.place(mm(4), mm(14)), mm(5), "cartilage", "menisco"),
    ellipseShape(...shin.at(0.06, -0.004), mm(26), mm(16), "bone", "platô da tíbia", shin.angle + Math.PI / 2),
    ...longBone(shin.at(0.08, -0.01), shin.at(0.97, -0.006), mm(12), mm(4.5), "tíbia"),
    segmentRibbon(shin.at(0.1, 0.02), shin.at(0.96, 0.014), mm(5.5), "bone", "fíbula"),
    ...bands,
    ...(seated ? flatFootShapes(ankle, toe) : footShapes(ankle, toe)),
  ];
}

/** A foot's outline is cut at the ankle, where it begins and ends. */
function footWeights(points: readonly Point[]): number[] {
  // The smoothing pass mixes these weights along with the points: between 0 and 0.6 it yields 0.15
  // and 0.45, so the skin thickens gradually away from the ankle.
  const last = points.length - 1;
  return points.map((_, i) => (i === 0 || i === last ? 0 : i === 1 || i === last - 1 ? 0.6 : 1));
}

/** The side of a foot's axis that points up. */
function upperSide([x, y]: Point): Point {
  // The left of an axis points up only when the axis runs towards +x; otherwise the right is
  // taken. Feet facing either way can thus share one list of offsets. The mirrored list runs round
  // the other way, which `polygonOffsetter` allows for.
  return x > 0 ? [-y, x] : [y, -x];
}

/** The arched foot of a standing figure. */
function footShapes(ankle: Point, toe: Point): Shape[] {
  // Only the direction of the toe counts: this foot has a fixed size, however far away the toe is.
  const toToe = Math.atan2(toe[1] - ankle[1], toe[0] - ankle[0]);
  // Raises the axis above the ankle–toe line by about 0.431 rad, whichever way the foot faces. A
  // toe at (−0.087, −0.04) from the ankle gives −2.711 − 0.431 = −π, a level axis towards −x; at
  // (0.087, −0.04) it gives 0, level towards +x.
  const angle = Math.cos(toToe) < 0 ? toToe - FOOT_PITCH : toToe + FOOT_PITCH;
  const axis: Point = [Math.cos(angle), Math.sin(angle)];
  const at = limbFrame(ankle, axis, upperSide(axis));
  const outline = [
    at(-0.03, 0.036),
    at(-0.044, 0.002),
    at(-0.056, -0.03),
    at(-0.054, -0.058),
    at(-0.036, -0.072),
    at(0, -0.072),
    at(0.05, -0.066),
    at(0.105, -0.072),
    at(0.14, -0.071),
    at(0.152, -0.064),
    at(0.15, -0.054),
    at(0.128, -0.045),
    at(0.09, -0.03),
    at(0.05, -0.01),
    at(0.03, 0.036),
  ];
  const { core, bands } = leanTissue(smoothOffsetter(outline, footWeights(outline), 1), "pé", SKIN_THICKNESS);
  return [
    core,
    ellipseShape(...at(-0.026, -0.06), mm(24), mm(9), "fat", "pé: coxim do calcanhar"),
    ellipseShape(...at(-0.022, -0.036), mm(26), mm(17), "bone", "calcâneo", angle),
    ellipseShape(...at(0.004, -0.01), mm(18), mm(13), "bone", "tálus", angle),
    ellipseShape(...at(0.038, -0.026), mm(14), mm(12), "bone", "navicular", angle),
    segmentRibbon(at(0.052, -0.032), at(0.112, -0.054), mm(5.5), "bone", "metatarso"),
    segmentRibbon(at(0.116, -0.056), at(0.142, -0.06), mm(4.5), "bone", "falange"),
    ...bands,
  ];
}

/** The foot of a seated figure: it reaches from the ankle to the toe in a straight line. */
function flatFootShapes(ankle: Point, toe: Point): Shape[] {
  const { axis, angle, length } = segmentBetween(ankle, toe);
  // The segment's own frames measure to the left, which would be downward for a foot facing −x, so
  // a frame with the upper side is built instead.
  const at = limbFrame(ankle, axis, upperSide(axis));
  // Heel and toe keep their shape and only the stretch between them follows `length`; at 0.1 m the
  // tip lies at 0.12. The length must exceed 0.06, or the upper points at `length - 0.01` and 0.05
  // change order and the outline folds back.
  const outline = [
    at(-0.026, 0.026),
    at(-0.038, 0.006),
    at(-0.034, -0.012),
    at(-0.014, -0.023),
    at(0.03, -0.023),
    at(length - 0.012, -0.023),
    at(length + 0.01, -0.016),
    at(length + 0.02, -0.004),
    at(length + 0.014, 0.01),
    at(length - 0.01, 0.016),
    at(0.05, 0.023),
    at(0.022, 0.026),
  ];
  const { core, bands } = leanTissue(smoothOffsetter(outline, footWeights(outline), 1), "pé", SKIN_THICKNESS);
  return [
    core,
    ellipseShape(...at(-0.014, -0.004), mm(19), mm(13), "bone", "calcâneo", angle),
    ellipseShape(...at(0.006, 0.008), mm(14), mm(11), "bone", "tálus", angle),
    ellipseShape(...at(0.03, 0.004), mm(11), mm(9), "bone", "navicular", angle),
    segmentRibbon(at(0.044, 0.002), at(length - 0.006, -0.006), mm(5), "bone", "metatarso"),
    segmentRibbon(at(length - 0.004, -0.006), at(length + 0.01, -0.004), mm(4), "bone", "falange"),
    ...bands,
  ];
}
