// Plans what is heard of released energy: explosions, fire, heat, electricity and radiation.

import { clamp } from "../../numbers";
import { arcDuration, boomDuration, boomSize, VOICE_DURATIONS } from "../acoustics";
import type { BedKind, ClickKind, SoundFrameInput, WorldPoint } from "../orders";
import {
  type EventBins,
  type EventCluster,
  type ExplosionShot,
  isWithin,
  nearestOfMany,
  type Tally,
  type Timed,
} from "./eventBins";
import type { TokenBucket } from "./TokenBucket";
import { energyGainDb, type PlannedVoice, type VoiceTable } from "./voiceTable";

/** One explosion goes on while shots follow each other this closely, s. */
const SHOT_GAP = 0.4;
/** Energy that arrives this long after the last shot still belongs to it, s. */
const LATE_ENERGY = 0.15;
/** The front of an explosion: so many of its latest shots. */
const FRONT_POINTS = 256;

/** The fission that a nuclear explosion begins with, J, and how long it may pause, s. */
const NUCLEAR_START = 1e6;
const NUCLEAR_GAP = 2;

/** A deflagration roars with this share of its power, at least so many watts, until so long after its last event, s. */
const ROAR_SHARE = 0.25;
const LEAST_ROAR = 10;
const ROAR_GAP = 0.6;

/** s, however slow the motion */
const WHOOMP_PAUSE = 3;
const WHOOMP_IGNITIONS = 25;
const LEAST_FIRE = 300;
/** Events per second. */
const LEAST_SIZZLE = 2;
/** An arc at the same place is silent for this long, s. */
const ARC_PAUSE = 0.05;

const CLICK_LEVELS: Readonly<Record<ClickKind, number>> = { pop: -18, relay: -24, tick: -18 };
/** The pop of a part that fires starts something; other clicks are small change. */
const POP_PRIORITY = 6;

/** An explosion that is heard, and grows. */
interface Boom {
  voice: PlannedVoice | null;
  /** J */
  energy: number;
  /** The level of its last order, dB, and the time of it. */
  level: number;
  lastSwell: number;
}

interface BoomCluster extends Boom, WorldPoint {
  strong: boolean;
  lastShot: number;
  /** The latest shots, oldest first. */
  front: Timed[];
  /** In this frame: its shots, and whether it has taken energy. */
  hits: number;
  grew: boolean;
}

interface NuclearBoom extends Boom {
  voice: PlannedVoice;
  /** When it last grew. */
  last: number;
}

function give(boom: BoomCluster, energy: number): void {
  boom.energy += energy;
  boom.grew = true;
}

/** The part of the way that a value smoothed over `time` goes in a step. */
function smoothing(step: number, time: number): number {
  return 1 - Math.exp(-step / time);
}

function drift(from: WorldPoint | null, to: WorldPoint, part: number): WorldPoint {
  return from ? { x: from.x + part * (to.x - from.x), y: from.y + part * (to.y - from.y) } : to;
}

/** Plans for one run: the next one gets new planners. */
export class EnergyPlanners {
  private booms: BoomCluster[] = [];
  private nuke: NuclearBoom | null = null;
  private lastSpark: WorldPoint | null = null;
  private readonly beds: Partial<Record<BedKind, PlannedVoice | null>> = {};
  private roarAt: WorldPoint | null = null;
  /** W */
  private roarPower = 0;
  private lastDeflag = Number.NEGATIVE_INFINITY;
  private lastWhoomp = Number.NEGATIVE_INFINITY;
  private fireAt: WorldPoint | null = null;
  private sizzleAt: WorldPoint | null = null;
  /** Events per second. */
  private sizzleRate = 0;
  private sizzleBright = 0;
  private recentArcs: Timed[] = [];
  private geigerVoice: PlannedVoice | null = null;

  /** `clicks` measures out what radiation detectors are heard to count. */
  constructor(
    private readonly voices: VoiceTable,
    private readonly clicks: TokenBucket,
  ) {}

  /** `reaction` and `fission`: energy released in this frame, J; `step`: its time, s. */
  plan(input: SoundFrameInput, bins: EventBins, reaction: number, fission: number, step: number): void {
    const leftover = this.detonate(bins.shots, reaction, input.mergeDist);
    this.roar(bins.deflagrations, leftover, step);
    this.nuclear(bins, fission);
    this.burn(bins.ignitions, input.readings.burning, step);
    this.heat(bins.heat, bins.boiling, step);
    this.electric(bins, input.mergeDist);
    this.geiger(bins.radiation, step);
  }

  /** Returns the energy that no explosion has taken. */
  private detonate(shots: readonly ExplosionShot[], energy: number, mergeDist: number): number {
    const { voices } = this;
    const { now } = voices;
    for (const boom of this.booms) {
      boom.hits = 0;
      boom.grew = false;
      boom.front = boom.front.filter(({ t }) => now - t <= SHOT_GAP);
    }
    /** Explosions that are still to be announced. */
    const fresh = new Set<BoomCluster>();
    for (const shot of shots) {
      let boom = this.booms.find((other) => this.continues(other, shot, mergeDist)) ?? nearestOfMany(this.booms, shot);
      if (!boom) {
        boom = this.newBoom(shot);
        this.booms.push(boom);
        fresh.add(boom);
      }
      if (shot.energy > 0) give(boom, shot.energy);
      boom.hits++;
      boom.lastShot = now;
      boom.front.push({ x: shot.x, y: shot.y, t: now });
      if (boom.front.length > FRONT_POINTS) boom.front.shift();
      if (!shot.strong || boom.strong) continue;
      boom.strong = true;
      // What has begun as a pop is heard once more, as a blast.
      if (!voices.has(boom.voice)) continue;
      voices.kill(boom.voice);
      fresh.add(boom);
    }
    const leftover = this.shareEnergy(energy, shots.length);
    for (const boom of this.booms) {
      if (fresh.has(boom)) this.announce(boom);
      else if (boom.grew && voices.has(boom.voice)) {
        const size = boomSize(boom.energy, false);
        const level = voices.placed(boom, energyGainDb(Math.max(boom.energy, 1))).level;
        this.swell(boom, boom.voice, level, size, boomDuration(size, false, !boom.strong));
      }
    }
    this.booms = this.booms.filter(({ voice, lastShot }) => voices.has(voice) && now - lastShot <= SHOT_GAP);
    return leftover;
  }

  /** An explosion runs on near its front: a charge stays one, however large it is. */
  private continues({ front }: BoomCluster, shot: WorldPoint, mergeDist: number): boolean {
    return front.some((point) => isWithin(point, shot, mergeDist));
  }

  private newBoom({ x, y, strong }: ExplosionShot): BoomCluster {
    const { now } = this.voices;
    return {
      voice: null,
      x,
      y,
      energy: 0,
      strong,
      lastShot: now,
      level: Number.NEGATIVE_INFINITY,
      lastSwell: now,
      front: [],
      hits: 0,
      grew: false,
    };
  }

  /** Energy goes to the explosions by their shots of this frame, or to the latest if there are none. */
  private shareEnergy(energy: number, shots: number): number {
    if (!(energy > 0)) return 0;
    const { now } = this.voices;
    if (shots > 0) {
      for (const boom of this.booms) if (boom.hits > 0) give(boom, (energy * boom.hits) / shots);
      return 0;
    }
    const latest = this.booms.findLast(({ lastShot }) => now - lastShot <= LATE_ENERGY);
    if (!latest) return energy;
    give(latest, energy);
    return 0;
  }

  private announce(boom: BoomCluster): void {
    const { voices } = this;
    const weak = !boom.strong;
    const size = boomSize(boom.energy, false);
    const level = energyGainDb(Math.max(boom.energy, 1));
    const started = voices.start("boom", boom, level, boomDuration(size, false, weak));
    boom.voice = started?.voice ?? null;
    if (!started) return;
    boom.level = started.voice.level;
    boom.lastSwell = voices.now;
    voices.orders.push({ op: "boom", ...started.start, size, weak, nuclear: false });
  }

  /** An explosion that has grown lasts longer; it is made louder in steps that can be heard. */
  private swell(boom: Boom, voice: PlannedVoice, level: number, size: number, life: number): void {
    const { voices } = this;
    voice.end = Math.max(voice.end, voices.now + life * voices.stretch);
    const rise = level - boom.level;
    if (!(rise >= 3 || (rise >= 1 && voices.now - boom.lastSwell >= 0.5))) return;
    boom.level = level;
    boom.lastSwell = voices.now;
    voice.level = level;
    voices.orders.push({ op: "swell", id: voice.id, level, size });
  }

  /** The lasting sound of a charge that burns. */
  private roar(deflagrations: Tally, energy: number, step: number): void {
    const { voices, beds } = this;
    const { now } = voices;
    if (deflagrations.n > 0) {
      this.lastDeflag = now;
      this.roarAt = drift(this.roarAt, deflagrations.mean, 0.3);
    }
    this.roarPower += (energy / step - this.roarPower) * smoothing(step, 0.3);
    const power = ROAR_SHARE * this.roarPower;
    const burns = now - this.lastDeflag <= ROAR_GAP && power >= LEAST_ROAR;
    const level = burns ? clamp(energyGainDb(power) - 3, -34, -6) : null;
    const roared = voices.has(beds.roar);
    this.bedOrder("roar", this.roarAt, level, 0, step);
    if (level !== null && !roared && beds.roar) this.whoomp(this.roarAt, Math.min(-8, level + 4));
  }

  private whoomp(at: WorldPoint | null, level: number): void {
    const { voices } = this;
    if (voices.now - this.lastWhoomp <= WHOOMP_PAUSE) return;
    const started = voices.start("whoomp", at, level, VOICE_DURATIONS.whoomp);
    if (!started) return;
    this.lastWhoomp = voices.now;
    voices.orders.push({ op: "whoomp", ...started.start });
  }

  private nuclear({ sparks, lastSpark }: EventBins, energy: number): void {
    const { voices } = this;
    const { now } = voices;
    this.lastSpark = lastSpark ?? this.lastSpark;
    const { nuke } = this;
    const current = nuke && now - nuke.last <= NUCLEAR_GAP && voices.has(nuke.voice) ? nuke : null;
    const at = sparks[0] ?? this.lastSpark;
    if (current && energy > 0) {
      current.energy += energy;
      current.last = now;
      const size = boomSize(current.energy, true);
      const { level } = voices.placed(at, energyGainDb(current.energy));
      this.swell(current, current.voice, level, size, boomDuration(size, true));
    } else if (energy >= NUCLEAR_START) {
      const size = boomSize(energy, true);
      const started = voices.start("nuke", at, energyGainDb(energy), boomDuration(size, true));
      if (!started) return;
      const { voice, start } = started;
      this.nuke = { voice, energy, level: start.level, lastSwell: now, last: now };
      voices.orders.push({ op: "boom", ...start, size, weak: false, nuclear: true });
    } else if (!current && sparks.length > 0) {
      this.click("pop", sparks[0], -28);
    }
  }

  private click(what: ClickKind, at: WorldPoint, level: number, priority?: number): void {
    const { voices } = this;
    const started = voices.start("click", at, level, VOICE_DURATIONS.click, priority);
    if (started) voices.orders.push({ op: "click", ...started.start, what });
  }

  private burn(ignitions: readonly EventCluster[], burning: number, step: number): void {
    if (ignitions.length > 0) {
      const largest = ignitions.reduce((most, cluster) => (cluster.n > most.n ? cluster : most));
      this.fireAt = largest;
      if (largest.n >= WHOOMP_IGNITIONS) this.whoomp(largest, clamp(-22 + 3 * Math.log10(largest.n), -22, -12));
    }
    const level = burning >= LEAST_FIRE ? clamp(-34 + 5 * Math.log10(burning / LEAST_FIRE), -34, -12) : null;
    this.bedOrder("fire", this.fireAt, level, 0, step);
  }

  /** The sizzle of what melts and boils. */
  private heat(events: Tally, boiling: number, step: number): void {
    const part = smoothing(step, 0.25);
    this.sizzleRate += (events.n / step - this.sizzleRate) * part;
    if (events.n > 0) {
      this.sizzleBright += (boiling / events.n - this.sizzleBright) * part;
      this.sizzleAt = drift(this.sizzleAt, events.mean, part);
    }
    const rate = this.sizzleRate;
    const level = rate >= LEAST_SIZZLE ? clamp(-36 + 5 * Math.log10(rate / 10), -36, -16) : null;
    this.bedOrder("sizzle", this.sizzleAt, level, this.sizzleBright, step);
  }

  private electric({ arcs, clicks }: EventBins, mergeDist: number): void {
    const { voices } = this;
    const { now } = voices;
    this.recentArcs = this.recentArcs.filter(({ t }) => now - t < ARC_PAUSE);
    for (const { x, y, sum } of arcs) {
      if (this.recentArcs.some((arc) => isWithin(arc, { x, y }, mergeDist))) continue;
      /** Above a millijoule. */
      const decades = Math.log10(Math.max(sum, 1e-6)) + 3;
      const size = clamp(decades / 7, 0, 1);
      const started = voices.start("arc", { x, y }, clamp(-30 + 3.4 * decades, -30, -6), arcDuration(size));
      if (!started) continue;
      this.recentArcs.push({ x, y, t: now });
      voices.orders.push({ op: "arc", ...started.start, size });
    }
    for (const spot of clicks) {
      this.click(spot.what, spot, CLICK_LEVELS[spot.what], spot.what === "pop" ? POP_PRIORITY : undefined);
    }
  }

  private geiger(radiation: Tally, step: number): void {
    const { voices, clicks } = this;
    clicks.fill(step);
    const n = clicks.allow(Math.round(radiation.n));
    if (n === 0) return;
    const placed = voices.placed(radiation.mean, -20);
    if (!voices.has(this.geigerVoice)) this.geigerVoice = voices.admit("geiger", placed.level, 0.3);
    const voice = this.geigerVoice;
    if (!voice) return;
    voices.feed(voice, 0.3);
    clicks.take(n);
    voices.orders.push({ op: "geiger", id: voice.id, n, window: step, seed: voices.random(), ...placed });
  }

  /** A lasting sound gets an order with every frame while it has a level, and one that releases it. */
  private bedOrder(bed: BedKind, at: WorldPoint | null, level: number | null, bright: number, step: number): void {
    const { voices, beds } = this;
    let voice = beds[bed] ?? null;
    if (!voices.has(voice)) voice = null;
    if (level === null) {
      beds[bed] = null;
      if (!voice) return;
      voices.drop(voice);
      const release = { level: null, pan: 0, far: false, seed: voices.random() };
      voices.orders.push({ op: "bed", id: voice.id, bed, bright, window: step, ...release });
      return;
    }
    const placed = voices.placed(at, level);
    voice ??= voices.admit(bed, placed.level, Number.POSITIVE_INFINITY);
    beds[bed] = voice;
    if (!voice) return;
    voice.level = placed.level;
    voices.orders.push({ op: "bed", id: voice.id, bed, bright, window: step, seed: voices.random(), ...placed });
  }
}
