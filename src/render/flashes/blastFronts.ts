// What a detonation or a fire leaves where it has just passed. Embers cool by the wall clock, so that the front can be
// seen at any playback speed. Sparks fly in simulated time: they crawl in slow motion, and stand still with the run.
import { SIM_EVENT } from "../../sim/state/codes";
import { SQRT3_HALF } from "../../sim/state/lattice";
import { PlaybackPace } from "../playbackPace";
import { FRONT_KIND } from "../shaders/flash";
import { FadingRing, POINT_FLOATS } from "./fadingRing";

const MOST_EMBERS = 8192;
const MOST_SPARKS = 192;

interface FrontKind {
  readonly kind: number;
  /** Life of an ember, s. */
  readonly life: number;
  /** Chance of a spark for each particle that reacted. */
  readonly sparks: number;
  /** Speeds of sparks, m/s. */
  readonly slowest: number;
  readonly fastest: number;
  /** How far they get, compared with a detonation. */
  readonly reach: number;
}

const DETONATION: FrontKind = {
  kind: FRONT_KIND.DETONATION,
  life: 0.32,
  sparks: 0.05,
  slowest: 500,
  fastest: 1900,
  reach: 1,
};
const BURNING: FrontKind = {
  kind: FRONT_KIND.BURNING,
  life: 0.6,
  sparks: 0.015,
  slowest: 30,
  fastest: 160,
  reach: 0.5,
};

/** The time that the frame before a front's first one took, and the most that any is taken to take, s. */
const FIRST_FRAME = 1 / 60;
const LONGEST_FRAME = 0.05;
/** How long a charge is remembered after it went off, s. */
const CHARGE_MEMORY = 1.5;
/** Sparks in flight: a few for any charge, and the others for one of this share of the scene's size. */
const FEWEST_SPARKS = 7;
const MORE_SPARKS = 85;
const LARGE_CHARGE = 0.08;

/** What the player sets on the layer. */
export interface FrontScene {
  /** Brightness. */
  readonly gain: number;
  /** Spacing of the lattice, m. */
  readonly h: number;
  /** Larger side of the scene, m. */
  readonly sceneSize: number;
}

export class BlastFronts {
  readonly embers = new FadingRing(MOST_EMBERS);
  readonly sparks = new FadingRing(MOST_SPARKS);
  readonly pace = new PlaybackPace();
  private readonly scene: FrontScene;
  /** Area of what went off lately, m². */
  private charge = 0;

  constructor(scene: FrontScene) {
    this.scene = scene;
  }

  clear(): void {
    this.embers.clear();
    this.sparks.clear();
    this.pace.clear();
    this.charge = 0;
  }

  /** Takes a frame's events and its simulated time; `t` is the wall time, s. */
  feed(events: Float32Array, t: number, simTime: number): void {
    const { pace, embers, sparks, scene } = this;
    const passed = pace.fedAt < 0 ? FIRST_FRAME : Math.min(Math.max(t - pace.fedAt, 0), LONGEST_FRAME);
    const simulated = pace.advance(simTime, t);
    // The run began again.
    if (simulated < 0) sparks.clear();
    sparks.expire(simTime);
    this.charge *= Math.exp(-passed / CHARGE_MEMORY);
    let room: number | null = null;
    for (let at = 0; at + 4 <= events.length; at += 4) {
      if (events[at] !== SIM_EVENT.FRONT) continue;
      const x = events[at + 1];
      const y = events[at + 2];
      const value = events[at + 3];
      const front = value > 0 ? DETONATION : BURNING;
      const weight = Math.max(1, Math.floor(Math.abs(value)));
      // The share of the frame that has passed since the front was here.
      const ago = Math.abs(value) % 1;
      const own = embers.add(x, y, t - ago * passed, front.life);
      embers.points[own] = front.kind;
      embers.points[own + 1] = 1 - ago;
      embers.points[own + 2] = weight;
      this.charge += weight * SQRT3_HALF * scene.h * scene.h;
      if (!(scene.gain > 0) || Math.random() >= front.sparks * weight) continue;
      room ??= this.sparkRoom();
      if (room-- > 0) this.throwSpark(x, y, simTime - ago * Math.max(simulated, 0), front);
    }
  }

  /** How many more sparks may fly: a large charge throws many. */
  private sparkRoom(): number {
    const { charge, scene, sparks, pace } = this;
    const { points, count } = sparks;
    const size = Math.min(1, Math.sqrt(charge) / (LARGE_CHARGE * Math.max(scene.sceneSize, 1e-6)));
    const now = sparks.clockAt(pace.simNow);
    let flying = 0;
    for (let at = 0; at < count * POINT_FLOATS; at += POINT_FLOATS) if (points[at + 2] + points[at + 3] > now) flying++;
    return Math.round(FEWEST_SPARKS + MORE_SPARKS * size) - flying;
  }

  private throwSpark(x: number, y: number, birth: number, { slowest, fastest, reach }: FrontKind): void {
    const { sparks, scene, charge } = this;
    const { rate } = this.pace;
    const speed = slowest + (fastest - slowest) * Math.random() ** 2;
    // Drag brings it to rest after about the size of the charge.
    const way = Math.max(Math.sqrt(charge), 4 * scene.h) * (0.35 + 0.95 * Math.random()) * reach;
    const drag = way / speed;
    // Up to a second of wall time, and up to one and a half if it still flies then.
    const life = Math.max(rate * (0.3 + 0.7 * Math.random()), Math.min(3 * drag, 1.5 * rate));
    const heading = 2 * Math.PI * Math.random();
    const own = sparks.add(x, y, birth, life);
    sparks.points[own] = FRONT_KIND.SPARK;
    sparks.points[own + 1] = drag;
    sparks.points[own + 2] = speed * Math.cos(heading);
    sparks.points[own + 3] = speed * Math.sin(heading);
  }
}
