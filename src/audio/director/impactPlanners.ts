// Plans what is heard of bodies that fly, hit, bounce, break and are torn.

import { clamp } from "../../numbers";
import { MATERIALS } from "../../sim/state/materials/materials";
import {
  type AcousticProfile,
  acousticClass,
  acousticProfile,
  DEFAULT_ACOUSTICS,
  energyProfile,
  hitDuration,
  tearDuration,
} from "../acoustics";
import type { PlateTear, ShotFlight, SoundFrameInput, WorldPoint } from "../orders";
import { addToCluster, type EventBins, type EventCluster, isWithin, nearestWithin, type Timed } from "./eventBins";
import { TokenBucket } from "./TokenBucket";
import { energyGainDb, type PlannedVoice, type VoiceTable } from "./voiceTable";

/** A hit is heard as the start of all that breaks and rattles around it for this long, s. */
const RECENT_HIT = 0.4;
/** From this speed on an impact sounds of more than the two bodies, m/s. */
const HYPER_SPEED = 2000;

/** Bounces: how far apart in widths of the shot, how strong against the strongest contact, how often. */
const BOUNCE_REACH = 3;
const LEAST_BOUNCE = 0.025;
const BOUNCE_PAUSE = 0.4;
const MOST_BOUNCES = 5;
/** s */
const CONTACT_SPOT_LIFE = 8;

/** So many bonds that break at once in a new place crack, J each. */
const CRACK_BONDS = 12;
const BOND_ENERGY = 0.5;
const CLOUD_LIFE = 1;
const CLOUD_SMOOTHING = 0.2;
/** Of all fracture clouds together, per second. */
const MOST_GRAINS = 60;

const DEBRIS_LIFE = 0.9;

/** Where the shot has touched something. */
interface ContactSpot {
  x: number;
  y: number;
  /** Last touched. */
  t: number;
  /** The strongest impact there, J. */
  peak: number;
}

/** A place where bonds go on breaking. It lasts as long as its voice. */
interface FractureCloud {
  readonly voice: PlannedVoice;
  readonly timbre: AcousticProfile;
  x: number;
  y: number;
  /** Bonds broken per second, smoothed. */
  rate: number;
  /** Bonds have broken in this frame. */
  live: boolean;
  /** It has begun in this frame. */
  fresh: boolean;
  /** The part of a grain that is still owed. */
  carry: number;
}

/** A place that rattles. It lasts as long as its voice. */
interface DebrisSpot extends WorldPoint {
  readonly voice: PlannedVoice;
  readonly timbre: AcousticProfile;
}

const TIMBRES = MATERIALS.map(acousticProfile);

/** How a material sounds, by its index; −1 is no material. */
function timbreOf(material: number): AcousticProfile {
  return TIMBRES[material] ?? DEFAULT_ACOUSTICS;
}

/** What is struck at a point: a target, if one is there. */
function struckMaterial({ material }: SoundFrameInput, { x, y }: WorldPoint): number {
  const target = material(x, y, "target");
  return target >= 0 ? target : material(x, y, "any");
}

/** The energy that the shots of the run came with, J. */
function shotEnergy({ readings }: SoundFrameInput): number {
  return Math.max(readings.keInitial, 1);
}

/** Decades above 30 bonds a second. */
function fractureDecades(rate: number): number {
  return Math.log10(Math.max(rate / 30, 1e-12));
}

function cloudLevelDb(rate: number): number {
  return clamp(-36 + 6 * fractureDecades(rate), -36, -12);
}

/** Grains per second. */
function cloudGrainRate(rate: number): number {
  return clamp(6 + 8 * fractureDecades(rate), 3, 40);
}

/** Plans for one run: the next one gets new planners. */
export class ImpactPlanners {
  private recentHits: Timed[] = [];
  private contactSpots: ContactSpot[] = [];
  private lastBounce = Number.NEGATIVE_INFINITY;
  private bounces = 0;
  private clouds: FractureCloud[] = [];
  private debris: DebrisSpot[] = [];
  private readonly rattle = new TokenBucket(30, 3);
  /** The voices of projectiles in flight. */
  private readonly flying = new Map<number, PlannedVoice>();

  constructor(private readonly voices: VoiceTable) {}

  /** `step`: the time of the frame, s. */
  plan(input: SoundFrameInput, { contact, blows, fractures, impacts }: EventBins, step: number): void {
    const { now } = this.voices;
    this.recentHits = this.recentHits.filter(({ t }) => now - t <= RECENT_HIT);
    if (contact) {
      this.firstContact(input, contact);
      // Before the bounces, so that the blows of this frame tell how strong the contact was.
      this.contactSpots.push({ ...contact, t: now, peak: 0 });
    }
    this.bounceHits(input, blows);
    this.fracture(input, fractures, step);
    this.debrisHits(input, impacts, step);
    for (const tear of input.tears ?? []) this.tear(input, tear);
    this.flight(input, input.flights ?? []);
  }

  private firstContact(input: SoundFrameInput, at: WorldPoint): void {
    const struck = struckMaterial(input, at);
    const projectile = input.material(at.x, at.y, "projectile");
    const own = timbreOf(projectile);
    const rings = own.kind === "solid" || own.kind === "shatter";
    const tick = projectile >= 0 && projectile !== struck && rings ? own : null;
    this.hit(at, shotEnergy(input), timbreOf(struck), tick, (input.hitSpeed ?? 0) > HYPER_SPEED);
  }

  /** `tick`: the projectile's own sound. */
  private hit(
    { x, y }: WorldPoint,
    energy: number,
    profile: AcousticProfile,
    tick: AcousticProfile | null = null,
    hyper = false,
  ): void {
    const { voices } = this;
    const timbre = energyProfile(profile, energy);
    // Even a hit that finds no room keeps what follows from it silent.
    this.recentHits.push({ x, y, t: voices.now });
    const started = voices.start("hit", { x, y }, energyGainDb(energy), hitDuration(timbre));
    if (!started) return;
    voices.orders.push({ op: "hit", ...started.start, timbre, tick: tick && energyProfile(tick, energy), hyper });
  }

  private nearRecentHit(at: WorldPoint, distance: number): boolean {
    return this.recentHits.some((hit) => isWithin(hit, at, 2 * distance));
  }

  /** Later impacts of the shot, at new places. */
  private bounceHits(input: SoundFrameInput, blows: EventBins["blows"]): void {
    const { now, stretch } = this.voices;
    const reach = BOUNCE_REACH * (input.shotSize ?? 0);
    if (!(reach > 0) || this.contactSpots.length === 0) return;
    const groups: EventCluster[] = [];
    for (const blow of blows) addToCluster(groups, blow, blow.energy, reach);
    this.contactSpots = this.contactSpots.filter(({ t }) => now - t <= CONTACT_SPOT_LIFE);
    for (const group of groups) {
      const spot = nearestWithin(this.contactSpots, group, reach);
      if (spot) {
        spot.x += (group.x - spot.x) / 2;
        spot.y += (group.y - spot.y) / 2;
        spot.t = now;
        spot.peak = Math.max(spot.peak, group.sum);
        continue;
      }
      const strongest = this.contactSpots.reduce((peak, other) => Math.max(peak, other.peak), 0);
      if (strongest <= 0 || group.sum < LEAST_BOUNCE * strongest) continue;
      if (now - this.lastBounce < BOUNCE_PAUSE * stretch || this.bounces >= MOST_BOUNCES) continue;
      this.lastBounce = now;
      this.bounces++;
      this.contactSpots.push({ x: group.x, y: group.y, t: now, peak: group.sum });
      const share = clamp(group.sum / strongest, 0.05, 1) * 0.6 * 0.4 ** (this.bounces - 1);
      this.hit(group, shotEnergy(input) * share, timbreOf(struckMaterial(input, group)));
    }
  }

  private fracture(input: SoundFrameInput, clusters: readonly EventCluster[], step: number): void {
    const { voices } = this;
    this.clouds = this.clouds.filter(({ voice }) => voices.has(voice));
    for (const cloud of this.clouds) {
      cloud.live = false;
      cloud.fresh = false;
    }
    for (const cluster of clusters) {
      const cloud = nearestWithin(this.clouds, cluster, input.mergeDist);
      if (cloud) this.feedCloud(cloud, cluster, step);
      else this.breakAnew(input, cluster, step);
    }
    for (const cloud of this.clouds) if (!cloud.live) cloud.rate *= Math.exp(-step / CLOUD_SMOOTHING);
    this.sendGrains(step);
  }

  private feedCloud(cloud: FractureCloud, cluster: EventCluster, step: number): void {
    cloud.rate += (cluster.sum / step - cloud.rate) * (1 - Math.exp(-step / CLOUD_SMOOTHING));
    cloud.x += 0.3 * (cluster.x - cloud.x);
    cloud.y += 0.3 * (cluster.y - cloud.y);
    cloud.live = true;
    this.voices.feed(cloud.voice, CLOUD_LIFE);
  }

  private breakAnew(input: SoundFrameInput, cluster: EventCluster, step: number): void {
    const { voices } = this;
    const { x, y, sum } = cluster;
    const rate = sum / step;
    const cracks = sum >= CRACK_BONDS && !this.nearRecentHit(cluster, input.mergeDist);
    const voice = voices.admit("cloud", cloudLevelDb(rate), CLOUD_LIFE);
    if (!voice && !cracks) return;
    const timbre = timbreOf(input.material(x, y, "any"));
    if (cracks) this.hit(cluster, BOND_ENERGY * sum, timbre);
    // Both may have taken the room of another cloud, and the crack even that of this one.
    this.clouds = this.clouds.filter((cloud) => voices.has(cloud.voice));
    if (voices.has(voice)) this.clouds.push({ voice, timbre, x, y, rate, live: true, fresh: true, carry: 0.6 });
  }

  private sendGrains(step: number): void {
    const { voices } = this;
    const live = this.clouds.filter((cloud) => cloud.live);
    const wanted = live.reduce((sum, { rate }) => sum + cloudGrainRate(rate), 0);
    const scale = Math.min(1, MOST_GRAINS / wanted);
    for (const cloud of live) {
      const { voice, timbre, rate, fresh } = cloud;
      cloud.carry += cloudGrainRate(rate) * scale * step;
      const whole = Math.floor(cloud.carry);
      cloud.carry -= whole;
      const n = fresh ? Math.max(1, whole) : whole;
      const placed = voices.placed(cloud, cloudLevelDb(rate));
      voice.level = placed.level;
      if (n === 0) continue;
      voices.orders.push({ op: "grains", id: voice.id, timbre, n, window: step, seed: voices.random(), ...placed });
    }
  }

  /** The rattle of small impacts, where nothing louder is heard. */
  private debrisHits(input: SoundFrameInput, clusters: readonly EventCluster[], step: number): void {
    const { voices, rattle, clouds } = this;
    const { mergeDist } = input;
    rattle.fill(step);
    for (const cluster of clusters) {
      const breaks = clouds.some((cloud) => isWithin(cloud, cluster, mergeDist));
      if (breaks || this.nearRecentHit(cluster, mergeDist)) continue;
      const n = rattle.allow(cluster.n);
      if (n === 0) continue;
      const placed = voices.placed(cluster, clamp(energyGainDb(cluster.sum) - 6, -40, -16));
      this.debris = this.debris.filter(({ voice }) => voices.has(voice));
      const spot =
        this.debris.find((other) => isWithin(other, cluster, mergeDist)) ??
        this.addDebrisSpot(input, cluster, placed.level);
      if (!spot) continue;
      const { voice, timbre } = spot;
      voices.feed(voice, DEBRIS_LIFE);
      voice.level = placed.level;
      rattle.take(n);
      voices.orders.push({ op: "debris", id: voice.id, timbre, n, window: step, seed: voices.random(), ...placed });
    }
  }

  private addDebrisSpot(input: SoundFrameInput, { x, y }: WorldPoint, level: number): DebrisSpot | null {
    const voice = this.voices.admit("debris", level, DEBRIS_LIFE);
    if (!voice) return null;
    const spot = { voice, x, y, timbre: timbreOf(input.material(x, y, "any")) };
    this.debris.push(spot);
    return spot;
  }

  /** Only metal is heard to tear. */
  private tear(input: SoundFrameInput, tear: PlateTear): void {
    const { voices } = this;
    const timbre = timbreOf(tear.mat);
    const kind = acousticClass(timbre);
    if (kind !== "metal" && kind !== "dullMetal") return;
    const deep = clamp(Math.log10(Math.max(tear.thickness, 1e-6) / 0.003) / Math.log10(0.1 / 0.003), 0, 1);
    const started = voices.start("tear", tear, energyGainDb(shotEnergy(input)) - 3, tearDuration(deep));
    if (started) voices.orders.push({ op: "tear", ...started.start, timbre, deep });
  }

  private flight(input: SoundFrameInput, flights: readonly ShotFlight[]): void {
    const { voices, flying } = this;
    for (const shot of flights) this.fly(input, shot);
    for (const [id, voice] of flying) {
      if (flights.some((shot) => shot.id === id)) continue;
      flying.delete(id);
      if (!voices.has(voice)) continue;
      voices.drop(voice);
      voices.orders.push({ op: "fly", id: voice.id, level: null, rate: 1, bright: 0, heavy: 0, pan: 0, far: false });
    }
  }

  /** The listener hangs over the middle of the view. */
  private fly({ view }: SoundFrameInput, shot: ShotFlight): void {
    const { voices, flying } = this;
    const { vx, vy } = shot;
    const speed = Math.sqrt(vx * vx + vy * vy);
    if (!(speed > 0)) return;
    const height = Math.max(0.5 * Math.max(view.halfW, view.halfH), 1e-6);
    const passing = Math.max(0.15 * Math.min(view.halfW, view.halfH), 1e-6);
    const dx = view.cx - shot.x;
    const dy = view.cy - shot.y;
    const away2 = dx * dx + dy * dy;
    const approach = (vx * dx + vy * dy) / (speed * Math.sqrt(away2 + passing * passing));
    const doppler = 1 / (1 - 0.35 * clamp(speed / 1000, 0.2, 1) * approach);
    const caliber = Math.max(shot.caliber, 1e-4);
    const pitch = clamp((0.02 / caliber) ** 0.35, 0.5, 1.7) * clamp((speed / 1000) ** 0.2, 0.8, 1.2);
    const loudness = -24 + 8 * Math.log10(speed / 1000) + 5 * Math.log10(caliber / 0.02);
    const distance = Math.sqrt(away2 + height * height);
    const placed = voices.placed(shot, clamp(loudness + 20 * Math.log10(height / distance), -42, -10));

    const known = flying.get(shot.id);
    const voice = voices.has(known) ? known : voices.admit("flight", placed.level, Number.POSITIVE_INFINITY);
    if (!voice) return;
    flying.set(shot.id, voice);
    voice.level = placed.level;
    voices.orders.push({
      op: "fly",
      id: voice.id,
      rate: pitch * doppler,
      bright: clamp(1500 + (3500 * speed) / 1500, 1500, 6000) * doppler,
      heavy: clamp(Math.log10(caliber / 0.02) / Math.log10(0.12 / 0.02), 0, 1),
      ...placed,
    });
  }
}
