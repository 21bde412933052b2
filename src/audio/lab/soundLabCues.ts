// What the sound lab lets happen: events and readings as a run would report them, without a run.
import { SIM_EVENT } from "../../sim/state/codes";
import { SoundDirector } from "../director/SoundDirector";
import type { SoundOrder } from "../orders";

/** For how long each cue goes on, s; 0 for a single frame. In the order of the buttons. */
const CUE_DURATIONS = {
  impact: 0,
  fracture: 1.5,
  debris: 2,
  blast: 0.3,
  initiator: 0,
  nuclear: 0.6,
  ignite: 1.5,
  fire: 4,
  melt: 2,
  vaporize: 2,
  arc: 0,
  sensor: 0,
  detonator: 0,
  pulse: 0,
  geiger: 3,
} as const;

export type CueKind = keyof typeof CUE_DURATIONS;

export const SOUND_LAB_CUES = Object.keys(CUE_DURATIONS) as readonly CueKind[];

/** One after the other, this many seconds apart. */
export const SIDE_BY_SIDE_STEP = 1.1;
export const SIDE_BY_SIDE_MATERIALS: readonly string[] = [
  "steel_rha",
  "steel_mild",
  "tungsten",
  "copper",
  "al_6061",
  "lead",
  "glass",
  "alumina",
  "concrete",
  "brick",
  "wood_oak",
  "bone",
  "rubber",
  "gelatin",
  "water",
  "sand",
];

export interface Cue {
  readonly kind: CueKind;
  /** On the page's clock, s. */
  readonly start: number;
  readonly mat: number;
  /** Decimal logarithm of its energy in J, 0 to 9. */
  readonly strength: number;
  /** From −1 to 1 in the view. */
  readonly x: number;
  readonly hyper: boolean;
}

interface RunningCue extends Cue {
  started: boolean;
  /** Events that are due, with the fraction that isn't yet. */
  due: number;
}

interface Readings {
  keInitial: number;
  reactionEnergy: number;
  fissionEnergy: number;
  burning: number;
}

/** One frame of a cue. */
class CueFrame {
  readonly first: boolean;
  /** J */
  readonly energy: number;

  constructor(
    private readonly cue: RunningCue,
    readonly dt: number,
    readonly readings: Readings,
    private readonly events: number[],
    readonly random: () => number,
  ) {
    this.first = !cue.started;
    this.energy = 10 ** cue.strength;
  }

  /** From 1 at the least strength to so many decades at the greatest. */
  grown(decades: number): number {
    return 10 ** ((decades * this.cue.strength) / 9);
  }

  /** How many events of `rate` a second are due by now. */
  due(rate: number, most = Number.POSITIVE_INFINITY): number {
    this.cue.due += rate * this.dt;
    const n = Math.min(most, Math.floor(this.cue.due));
    this.cue.due -= n;
    return n;
  }

  happen(code: number, value: number, aside = 0): void {
    this.events.push(code, this.cue.x + aside, 0, value);
  }

  /** So many events around the place of the cue. */
  scatter(n: number, code: number, value: number, spread: number): void {
    for (let k = 0; k < n; k++) this.happen(code, value, spread * (2 * this.random() - 1));
  }
}

/** J/kg */
const STRONG_CHARGE = 5.6e6;
const WEAK_CHARGE = 2e4;

const heat = (code: number) => (frame: CueFrame) =>
  frame.scatter(frame.due(10 * frame.grown(4), 3000), code, 1800, 0.02);

const HAPPENINGS: Readonly<Record<CueKind, (frame: CueFrame) => void>> = {
  impact(frame) {
    frame.happen(SIM_EVENT.FIRST_CONTACT, 0);
    frame.readings.keInitial = frame.energy;
  },
  fracture: (frame) => frame.scatter(3, SIM_EVENT.FRACTURE, (30 * frame.grown(4) * frame.dt) / 3, 0.01),
  debris(frame) {
    for (let n = frame.due(8); n > 0; n--) {
      frame.scatter(1, SIM_EVENT.IMPACT, frame.energy * (0.1 + 0.9 * frame.random()), 0.2);
    }
  },
  blast(frame) {
    frame.scatter(frame.first ? 30 : 6, SIM_EVENT.DETONATE, STRONG_CHARGE, 0.02);
    frame.readings.reactionEnergy += frame.energy * (frame.first ? 0.4 : (0.6 * frame.dt) / CUE_DURATIONS.blast);
  },
  initiator(frame) {
    frame.happen(SIM_EVENT.DETONATE, WEAK_CHARGE);
    frame.readings.reactionEnergy += Math.max(1, 0.001 * frame.energy);
  },
  nuclear(frame) {
    frame.happen(SIM_EVENT.SPARK, 50);
    frame.readings.fissionEnergy += (1000 * frame.energy * frame.dt) / CUE_DURATIONS.nuclear;
  },
  ignite(frame) {
    if (frame.first) frame.scatter(40, SIM_EVENT.IGNITE, 900, 0.02);
    frame.readings.burning += 30;
  },
  fire(frame) {
    if (frame.first) frame.scatter(20, SIM_EVENT.IGNITE, 900, 0.02);
    frame.readings.burning += frame.grown(4);
  },
  melt: heat(SIM_EVENT.MELT),
  vaporize: heat(SIM_EVENT.VAPORIZE),
  arc(frame) {
    const energy = 0.001 * frame.grown(7);
    frame.happen(SIM_EVENT.ARC, energy, -0.02);
    frame.happen(SIM_EVENT.ARC_END, energy, 0.02);
  },
  sensor: (frame) => frame.happen(SIM_EVENT.SENSOR, 2),
  detonator: (frame) => frame.happen(SIM_EVENT.ELECTRIC_FIRE, 3),
  pulse: (frame) => frame.happen(SIM_EVENT.PULSE, 0.1),
  geiger(frame) {
    const clicks = frame.due(frame.grown(3));
    if (clicks > 0) frame.happen(SIM_EVENT.PULSE, -clicks);
  },
};

const LONGEST_FRAME = 0.1;
const VIEW = { cx: 0, cy: 0, halfW: 1, halfH: 1 };
const MERGE_DISTANCE = 0.15;
const HIT_SPEED = 800;
const HYPER_SPEED = 3000;

/** Plays cues to a director of its own. */
export class CuePlayer {
  private cues: RunningCue[] = [];
  private last = 0;
  /** What everything is made of: the cue that started last decides. */
  private mat = -1;
  private readings: Readings = { keInitial: 0, reactionEnergy: 0, fissionEnergy: 0, burning: 0 };
  private readonly director: SoundDirector;

  constructor(private readonly random: () => number = Math.random) {
    this.director = new SoundDirector({ random });
  }

  get activeVoices(): number {
    return this.director.activeVoices;
  }

  add(cue: Cue): void {
    this.cues.push({ ...cue, started: false, due: 0 });
  }

  /** Forgets all cues and returns the orders that silence them. */
  stop(): SoundOrder[] {
    this.cues = [];
    return this.director.reset();
  }

  /** The orders of the frame at `now` on the page's clock, s. */
  frame(now: number, stretch: number): SoundOrder[] {
    const dt = Math.min(LONGEST_FRAME, now - this.last);
    this.last = now;
    const events: number[] = [];
    const readings = { ...this.readings, burning: 0 };
    let hitSpeed = HIT_SPEED;
    for (const cue of this.cues) {
      if (now < cue.start) continue;
      if (!cue.started) this.mat = cue.mat;
      if (cue.hyper) hitSpeed = HYPER_SPEED;
      HAPPENINGS[cue.kind](new CueFrame(cue, dt, readings, events, this.random));
      cue.started = true;
    }
    this.cues = this.cues.filter(({ kind, start }) => now < start + CUE_DURATIONS[kind]);
    this.readings = readings;
    return this.director.frame({
      events,
      readings,
      now,
      dt,
      view: VIEW,
      mergeDist: MERGE_DISTANCE,
      material: () => this.mat,
      hitSpeed,
      stretch,
    });
  }
}
