// How people sit, stand and lie back, and the anatomical section of each posture.
import { direction, rotatePoint } from "../../scene/geometry";
import type { Point, Shape } from "../../scene/sceneTypes";
import { airwayPoint, headAirway, headShapes, NECK_X, neckShapes } from "./head";
import { armShapes, hipJointShapes, legShapes } from "./limbs";
import { rotateShapes } from "./outlineKit";
import { torsoShapes } from "./trunk";

export type Posture = "standing" | "sitting" | "reclined";

export interface PosedFigure {
  readonly shapes: readonly Shape[];
  /** What lands on a seat: the point under the buttocks at the hip line. */
  readonly seat: Point;
}

/** The joints that every figure of a posture shares. */
interface PostureFrame {
  readonly hip: Point;
  readonly knee: Point;
  readonly ankle: Point;
  readonly toe: Point;
  /** From the hip joint to the shoulders. */
  readonly trunkLength: number;
  /** Turn of the upper body about the hip joint. */
  readonly lean: number;
  readonly seat: Point;
}

export const POSTURES: Readonly<Record<Posture, PostureFrame>> = {
  standing: {
    hip: [0, 0.92],
    knee: [0.004, 0.48],
    ankle: [0.012, 0.075],
    toe: [-0.075, 0.035],
    trunkLength: 0.545,
    lean: 0,
    seat: [0, 0.44],
  },
  sitting: {
    hip: [-0.02, 0.055],
    knee: [-0.44, 0.075],
    ankle: [-0.495, -0.365],
    toe: [-0.575, -0.405],
    trunkLength: 0.5,
    lean: 0,
    seat: [0, 0],
  },
  reclined: {
    hip: [-0.02, 0.05],
    knee: [-0.45, 0.105],
    ankle: [-0.615, 0.02],
    toe: [-0.7, -0.03],
    trunkLength: 0.5,
    lean: (-2 * Math.PI) / 9,
    seat: [0, 0],
  },
};

/** Neck, trunk and head; the trunk begins 7 cm below the hip joint. */
function upperBodyShapes(hipY: number, trunkLength: number, hipX: number, seated = false): Shape[] {
  const shoulderY = hipY + trunkLength;
  const neck = [NECK_X, shoulderY - 0.005, shoulderY + 0.12] as const;
  const head = [0.006, shoulderY + 0.205] as const;
  return [
    ...neckShapes(...neck),
    ...torsoShapes(hipY - 0.07, shoulderY, hipX, seated),
    ...headShapes(...head, 0.115),
    ...headAirway(...head, airwayPoint(...neck)),
  ];
}

/** Where the elbow of an arm lies between a shoulder and a wrist. Out of reach, the arm points straight at the wrist. */
function twoLinkElbow([ax, ay]: Point, [bx, by]: Point, upper: number, lower: number): Point {
  const reach = Math.hypot(bx - ax, by - ay) || 1;
  const [ex, ey] = direction([ax, ay], [bx, by]);
  const along = Math.min(upper, (upper * upper - lower * lower + reach * reach) / (2 * reach));
  const aside = Math.sqrt(Math.max(upper * upper - along * along, 0));
  const [nx, ny] = ex > 0 ? [ey, -ex] : [-ey, ex];
  return [ax + ex * along + nx * aside, ay + ey * along + ny * aside];
}

/** The arm that is seen; a standing figure shows none. */
function posedArm(posture: Posture): Shape[] {
  switch (posture) {
    case "standing":
      return [];
    case "sitting":
      return armShapes([-0.055, 0.475], [-0.115, 0.235], [-0.285, 0.215]);
    case "reclined": {
      const { hip, lean } = POSTURES.reclined;
      const shoulder = rotatePoint(-0.055, 0.47, ...hip, lean);
      const wrist: Point = [-0.26, 0.25];
      return armShapes(shoulder, twoLinkElbow(shoulder, wrist, 0.29, 0.235), wrist);
    }
  }
}

export function posedDummy(posture: Posture): PosedFigure {
  const { hip, knee, ankle, toe, trunkLength, lean, seat } = POSTURES[posture];
  const seated = posture !== "standing";
  return {
    shapes: [
      ...legShapes(hip, knee, ankle, toe, seated),
      ...rotateShapes(upperBodyShapes(hip[1], trunkLength, hip[0], seated), ...hip, lean),
      ...hipJointShapes(hip, knee),
      ...posedArm(posture),
    ],
    seat,
  };
}
