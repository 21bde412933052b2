// How people sit, stand and lie back.
import type { Point, Shape } from "../sceneTypes";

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
