// What the kinds of unstable matter share while a scene runs.
import { SIM_DEFAULTS } from "../../../scene/geometry";
import { SIM_EVENT } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import type { Shield } from "../types";
import { GLINT_KIND } from "./exoticKinds";
import { RecordSample } from "./recordSample";

/** Unstable matter touches what is this close, in lattice spacings. */
export const TOUCH_REACH = 1.3;

const GLINTS = 400;
const GLINT_WIDTH = 3;
/** One in so many conversions throws a spark. */
const SPARK_PERIOD = 256;

export class UnstableRun {
  /** Kinetic energy and heat given to matter since the run start, J. */
  work = 0;
  heated = 0;
  /** Fastest playback, simulated seconds per wall-clock second. */
  speedCap = Number.POSITIVE_INFINITY;
  /** A burst opened in this substep. */
  born = false;
  /** Downward acceleration, m/s², and length of the substep, s: set before every touch. */
  gravity = 9.81;
  stepDt = 0;
  shield: Shield | null = null;

  /** Substeps with unstable matter, and simulated time, s. */
  turn = 0;
  now = 0;
  /** Temperature of the surroundings, K, diagonal of the scene and height of the ground, m. */
  ambient: number = SIM_DEFAULTS.ambientTemp;
  diag = 0;
  ground: number | null = null;
  /** Particles that flash in the next frame: position and kind. */
  readonly glints = new RecordSample(GLINTS, GLINT_WIDTH);

  pushGlint(state: SimState, particle: number, kind: number): void {
    const { data, seen } = this.glints;
    const at = this.glints.place(particle);
    if (at < 0) return;
    const x = state.posX[particle];
    const y = state.posY[particle];
    data[at] = x;
    data[at + 1] = y;
    data[at + 2] = kind;
    if (kind === GLINT_KIND.CONVERTED && seen % SPARK_PERIOD === 0) state.pushEvent(SIM_EVENT.SPARK, x, y, 1);
  }

  /** A force field around the first particle keeps the second away from it. */
  shields({ posX, posY }: SimState, inner: number, outer: number): boolean {
    return this.shield?.blocks(posX[inner], posY[inner], posX[outer], posY[outer]) ?? false;
  }
}
