// What happened since the last frame: the state's own events, and blasts, detonation fronts and smoke, each gathered into
// a few records however many particles take part.
import { SIM_EVENT } from "../state/codes";
import { SQRT3_HALF } from "../state/lattice";
import type { SimState } from "../state/SimState";

const MAX_BLASTS = 32;
const MAX_SMOKES = 64;
const FRONT_SAMPLES = 1024;
/** Explosives with a front at least this fast detonate hot, m/s. */
const HOT_FRONT = 1500;
/** The largest age that a FRONT record can carry beside its weight. */
const OLDEST_FRONT = 0.99;

/** The render-only fields that follow the gathered events. */
export interface EventFields {
  readonly blastShadow: { note(x: number, y: number, joules: number): void };
  readonly airWave: { note(x: number, y: number, joules: number, now: number): void };
  readonly smokeWalls: { note(x: number, y: number, area: number): void };
}

/** Points gathered around weighted centres, apart by kind. */
class PointGroups {
  count = 0;
  readonly kind: Uint16Array;
  readonly weight: Float64Array;
  private readonly sumX: Float64Array;
  private readonly sumY: Float64Array;

  constructor(room: number) {
    this.kind = new Uint16Array(room);
    this.weight = new Float64Array(room);
    this.sumX = new Float64Array(room);
    this.sumY = new Float64Array(room);
  }

  centreX(group: number): number {
    return this.sumX[group] / this.weight[group];
  }

  centreY(group: number): number {
    return this.sumY[group] / this.weight[group];
  }

  /** Adds a point to the nearest group of its kind within `radius`, or beyond it when there is no room for another. */
  add(x: number, y: number, weight: number, kind: number, radius: number): void {
    let group = -1;
    let least2 = Number.POSITIVE_INFINITY;
    for (let g = 0; g < this.count; g++) {
      if (this.kind[g] !== kind) continue;
      const dx = this.centreX(g) - x;
      const dy = this.centreY(g) - y;
      const distance2 = dx * dx + dy * dy;
      if (distance2 >= least2) continue;
      least2 = distance2;
      group = g;
    }
    if (!(least2 <= radius * radius) && this.count < this.kind.length) {
      group = this.count++;
      this.kind[group] = kind;
      this.weight[group] = 0;
      this.sumX[group] = 0;
      this.sumY[group] = 0;
    }
    if (group < 0) return;
    this.weight[group] += weight;
    this.sumX[group] += x * weight;
    this.sumY[group] += y * weight;
  }
}

export class EventCollector {
  /** Blasts weigh by their energy in J, smoke by its particles; the kind of smoke is its material. */
  private readonly blasts = new PointGroups(MAX_BLASTS);
  private readonly smokes = new PointGroups(MAX_SMOKES);

  /** A fair sample of the particles that have detonated since the last drain. */
  private readonly frontX = new Float32Array(FRONT_SAMPLES);
  private readonly frontY = new Float32Array(FRONT_SAMPLES);
  /** Simulated time at which each started to react. */
  private readonly frontAt = new Float64Array(FRONT_SAMPLES);
  private readonly frontHot = new Uint8Array(FRONT_SAMPLES);
  private frontN = 0;
  private frontSeen = 0;
  private frontRng = 2654435769;
  /** Simulated time of the last drain. */
  private drainedAt = 0;

  reset(now: number): void {
    this.blasts.count = 0;
    this.smokes.count = 0;
    this.frontN = 0;
    this.frontSeen = 0;
    this.drainedAt = now;
  }

  /** Takes pairs of particle and joules. */
  collectBlasts(state: SimState, pairs: readonly number[]): void {
    const { posX, posY, h } = state;
    const radius = Math.max(4 * h, 0.005);
    for (let at = 0; at < pairs.length; at += 2) {
      const i = pairs[at];
      if (pairs[at + 1] > 0) this.blasts.add(posX[i], posY[i], pairs[at + 1], 0, radius);
    }
  }

  /** Takes the detonated particles of such pairs. */
  collectFront(state: SimState, pairs: readonly number[]): void {
    const { posX, posY, matId, h } = state;
    const radius = Math.max(6 * h, 0.008);
    for (let at = 0; at < pairs.length; at += 2) {
      const i = pairs[at];
      this.sampleFront(state, i);
      this.smokes.add(posX[i], posY[i], 1, matId[i], radius);
    }
  }

  /** Every detonated particle has the same chance of being among the samples at the drain. */
  private sampleFront(state: SimState, i: number): void {
    const slot = this.frontN < FRONT_SAMPLES ? this.frontN++ : this.nextRandom() % (this.frontSeen + 1);
    this.frontSeen++;
    if (slot >= FRONT_SAMPLES) return;
    this.frontX[slot] = state.posX[i];
    this.frontY[slot] = state.posY[i];
    this.frontAt[slot] = state.reactAt[i];
    this.frontHot[slot] = state.matFrontSpeed[state.matId[i]] >= HOT_FRONT ? 1 : 0;
  }

  private nextRandom(): number {
    this.frontRng = (Math.imul(this.frontRng, 1664525) + 1013904223) >>> 0;
    return this.frontRng;
  }

  /** Hands over all events since the last drain, four values each: code, x, y and value. */
  drain(state: SimState, now: number, fields: EventFields): Float32Array<ArrayBuffer> {
    const { blasts, smokes, frontN } = this;
    const queued = 4 * state.eventCount;
    const events = new Float32Array(queued + 4 * (blasts.count + frontN + smokes.count));
    events.set(state.events.subarray(0, queued));
    let at = queued;
    const write = (code: number, x: number, y: number, value: number) => {
      events[at++] = code;
      events[at++] = x;
      events[at++] = y;
      events[at++] = value;
    };

    for (let g = 0; g < blasts.count; g++) {
      const x = blasts.centreX(g);
      const y = blasts.centreY(g);
      write(SIM_EVENT.BLAST, x, y, blasts.weight[g]);
      fields.blastShadow.note(x, y, blasts.weight[g]);
      fields.airWave.note(x, y, blasts.weight[g], now);
    }

    const interval = Math.max(now - Math.min(this.drainedAt, now), 1e-12);
    const share = Math.max(1, Math.round(this.frontSeen / frontN));
    for (let k = 0; k < frontN; k++) {
      const age = Math.min(OLDEST_FRONT, Math.max(0, (now - this.frontAt[k]) / interval));
      write(SIM_EVENT.FRONT, this.frontX[k], this.frontY[k], this.frontHot[k] !== 0 ? share + age : -(share + age));
    }

    for (let g = 0; g < smokes.count; g++) {
      const x = smokes.centreX(g);
      const y = smokes.centreY(g);
      const area = smokes.weight[g] * SQRT3_HALF * state.h * state.h;
      write(SIM_EVENT.SMOKE, x, y, smokeValue(smokes.kind[g], area));
      fields.smokeWalls.note(x, y, area);
    }

    state.eventCount = 0;
    this.reset(now);
    return events;
  }
}

/** Packs a material and an area in m² as `decodeSmokeValue` unpacks them. */
function smokeValue(material: number, area: number): number {
  return 100 * material + Math.min(99.9, Math.max(0, Math.log10(area) + 20));
}
