// Gives metal plates the shear resistance that a lattice of a few particles across a projectile lacks. Under a slower
// shot the plug is held against the plate around it; around the hole of a rod, or of a shot as hard as the plate, it is
// the ring that is held.

import { zoneWalls } from "../../state/bake/projectileZones";
import type { BakedBody, BakeInfo } from "../../state/bakeInfo";
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { ParticleMarks } from "../particleMarks";
import { isHeld } from "./bonded";
import { elasticOffset, flowAcceleration, shearStiffness, springMove } from "./plasticSpring";
import { FirstPlaces, inWindow, isMetal, type MetalPatch, nearestTarget, PlateSearch } from "./plateSearch";
import { Recoil } from "./recoil";
import { type PlateMatter, plateDrift, RingPlate, ringEdge } from "./ringPlate";
import { shotSize } from "./shotSize";

const { ALIVE } = PARTICLE_FLAGS;

/** The core's face spreads to so many widths of the shot at most. */
const WIDEST_FACE = 3;
/** Every so many-th particle tells how the plate around a plug moves. */
const REFERENCE_SAMPLE = 8;
/** Calls between two looks for further plates. */
const SCAN_PERIOD = 4;
/** Plates hold for so many times as long as the shot flies its own length: by then it has left them, or lies in them. */
const FLIGHTS = 100;
/** A plate's ring is held once this share of the rod has passed; every so many-th particle is weighed. */
const PASSED_SHARE = 0.05;
const MASS_SAMPLE = 4;

interface Point {
  readonly x: number;
  readonly y: number;
}

interface RingShot {
  /** Its particles, up to but without `end`. */
  readonly start: number;
  readonly end: number;
  readonly mass: number;
  /** Direction of flight at load. */
  readonly dx: number;
  readonly dy: number;
  /** Width in which plates are measured, and the width that it gets when it turns from a bullet into a rod, m. */
  d: number;
  rodD: number;
  /** Material of a bullet's core, −1 for a rod. */
  readonly core: number;
  rod: boolean;
  /** How long a plate holds against it, and how long the one under a bullet has done so, s. */
  readonly holdTime: number;
  held: number;
  /** It was a bullet, but the plate is no harder than its core. */
  light: boolean;
  /** Where it struck first; null until then. */
  impact: Point | null;

  /** Width of a bullet's core where it presses on the plate, m. */
  face: number;
  /** The plate under a bullet, and how far it has given way for good, m. */
  plug: MetalPatch | null;
  given: Float64Array;
  /** The loose piece that the plate is; empty when it is fixed to something. */
  piece: Int32Array;

  /** The plates that a rod has met; the next one lies further along its flight than the frontier, m. */
  plates: RingPlate[];
  frontier: number;
  /** Calls since the impact. */
  scans: number;
}

export class PlateRing {
  private shots: RingShot[] = [];
  /** What the plates of rods need; null when no shot can meet one. */
  private matter: PlateMatter | null = null;
  private plateCount = 0;
  private readonly search = new PlateSearch();
  private readonly moved = new ParticleMarks();
  private readonly recoil = new Recoil();

  setScene(state: SimState, info: BakeInfo): void {
    this.shots = info.bodies.flatMap((body) => findShot(state, body) ?? []);
    this.matter = meetsPlates(state, info, this.shots)
      ? {
          first: new FirstPlaces(state, info),
          search: this.search,
          marks: new ParticleMarks(),
          owner: new Int32Array(state.n),
          slot: new Int32Array(state.n),
        }
      : null;
    this.reset();
  }

  /** Returns to the moment after `setScene`. */
  reset(): void {
    for (const shot of this.shots) {
      if (shot.light) {
        turn(shot);
        shot.light = false;
      }
      shot.impact = null;
      shot.face = shot.d;
      shot.plug = null;
      shot.held = 0;
      shot.plates = [];
      shot.frontier = Number.NEGATIVE_INFINITY;
      shot.scans = 0;
    }
    this.matter?.owner.fill(-1);
    this.matter?.slot.fill(-1);
    this.plateCount = 0;
  }

  /** Holds the plugs under bullets. */
  pass(state: SimState, info: BakeInfo, dt: number): void {
    this.moved.clear(state.n);
    for (const shot of this.shots) {
      if (shot.rod) continue;
      shot.impact ??= this.strike(state, info, shot);
      if (!shot.impact || shot.held > shot.holdTime) continue;
      shot.held += dt;
      spreadFace(state, shot, shot.impact);
      if (shot.plug) this.holdPlug(state, shot, shot.plug, shot.impact, dt);
    }
  }

  /** Where a bullet strikes, with the plate that it meets there; null before, and when it goes on as a rod. */
  private strike(state: SimState, info: BakeInfo, shot: RingShot): Point | null {
    const impact = contactCentre(state, shot, Number.NEGATIVE_INFINITY);
    if (!impact) return null;
    const seed = nearestTarget(state, info, impact.x, impact.y);
    if (seed < 0 || !isMetal(state, seed)) return impact;
    if (MATERIALS[shot.core].yieldStrength >= MATERIALS[state.matId[seed]].yieldStrength) {
      if (!this.matter) return impact;
      turn(shot);
      shot.light = true;
      return null;
    }
    shot.plug = this.search.gather(state, shot, seed, impact.x, impact.y);
    shot.given = new Float64Array(shot.plug.list.length);
    shot.piece = this.search.loosePiece(state, seed);
    return impact;
  }

  /** Pulls the plug under a bullet back towards the plate, and a loose plate towards the plug. */
  private holdPlug(state: SimState, shot: RingShot, plug: MetalPatch, { x, y }: Point, dt: number): void {
    const { posX, posY, chunkOf, chunkActive, matId } = state;
    const { dx, dy, d, face, given, piece } = shot;
    const { list, along, perp } = plug;
    let outside = 0;
    while (outside < list.length && perp[outside] < face) outside++;
    const drift = plateDrift(state, plug, outside, REFERENCE_SAMPLE, shot, x, y);
    if (Number.isNaN(drift)) return;
    for (let k = 0; k < outside && perp[k] <= face / 2; k++) {
      const i = list[k];
      if (!isHeld(state, i) || chunkActive[chunkOf[i]] === 0 || !this.moved.add(i)) continue;
      const material = MATERIALS[matId[i]];
      const stiffness = shearStiffness(material, face / 2);
      const limit = ((face / d) * flowAcceleration(material, face / 2)) / stiffness;
      const offset = (posX[i] - x) * dx + (posY[i] - y) * dy - along[k] - drift;
      const move = springMove(stiffness, elasticOffset(given, k, offset, limit), dt);
      this.recoil.push(state, i, move * dx, move * dy);
    }
    this.recoil.payBack(state, piece);
  }

  /** Holds the rings around the holes of rods, and of bullets that have turned into rods. */
  passRod(state: SimState, _info: BakeInfo, dt: number, firstContact: boolean, rodOn = true, ringOn = true): void {
    const { matter } = this;
    if (!matter || !firstContact) return;
    for (const shot of this.shots) {
      if (!shot.rod || !(shot.light ? ringOn : rodOn)) continue;
      shot.impact ??= contactCentre(state, shot, Number.NEGATIVE_INFINITY);
      if (!shot.impact) continue;
      if (shot.scans % SCAN_PERIOD === 0) this.findPlate(state, matter, shot);
      shot.scans++;
      armNext(state, shot);
      for (const plate of shot.plates) if (plate.armed && plate.held < shot.holdTime) plate.hold(state, dt);
    }
  }

  /** Looks for a plate where the front of a rod has come beyond the last one. */
  private findPlate(state: SimState, matter: PlateMatter, shot: RingShot): void {
    const { dx, dy, d, frontier } = shot;
    const front = contactFront(state, shot);
    if (front <= frontier) return;
    const centre = contactCentre(state, shot, Math.max(frontier, front - d));
    if (!centre) return;
    const plate = this.makePlate(state, matter, shot, centre);
    if (plate) shot.plates.push(plate);
    shot.frontier = plate ? centre.x * dx + centre.y * dy + plate.back : front + d;
  }

  private makePlate(state: SimState, matter: PlateMatter, shot: RingShot, { x, y }: Point): RingPlate | null {
    const seed = matter.first.stillSeed(state, x, y, shot.d);
    if (seed < 0 || !isMetal(state, seed) || matter.owner[seed] >= 0) return null;
    const patch = this.search.gather(state, shot, seed, x, y);
    const edge = ringEdge(patch, shot.d, state.h);
    if (edge === 0) return null;
    const piece = this.search.loosePiece(state, patch.list[0]);
    return new RingPlate(state, matter, shot, this.plateCount++, x, y, patch, edge, piece);
  }
}

/** The shot that a body is, or null when plates don't hold against it. */
function findShot(state: SimState, body: BakedBody): RingShot | null {
  const { kind, dormant, velocity, particleStart: start, particleEnd: end, planar = 1, hole = 0 } = body;
  const speed = Math.sqrt(velocity[0] * velocity[0] + velocity[1] * velocity[1]);
  if (kind !== "projectile" || dormant || speed === 0 || start === end) return null;
  const dx = velocity[0] / speed;
  const dy = velocity[1] / speed;
  const { width, length, area, fast } = shotSize(state, start, end, dx, dy);
  const rodWidth = area / (length + state.h);
  const { core, mass } = weigh(state, start, end);
  if (fast) {
    if (planar <= 1 && !(zoneWalls && hole > 0)) return null;
  } else if (MATERIALS[core].density * speed * speed <= MATERIALS[core].yieldStrength) {
    return null;
  }
  const d = fast ? rodWidth : width + state.h;
  return {
    start,
    end,
    mass,
    dx,
    dy,
    d,
    rodD: rodWidth,
    core: fast ? -1 : core,
    rod: fast,
    holdTime: (FLIGHTS * (length + state.h)) / speed,
    held: 0,
    light: false,
    impact: null,
    face: d,
    plug: null,
    given: new Float64Array(0),
    piece: new Int32Array(0),
    plates: [],
    frontier: Number.NEGATIVE_INFINITY,
    scans: 0,
  };
}

/** The mass of some particles, kg, and the material that holds most of it. */
function weigh({ matId, mass }: SimState, start: number, end: number): { core: number; mass: number } {
  const shares = new Map<number, number>();
  let total = 0;
  for (let i = start; i < end; i++) {
    shares.set(matId[i], (shares.get(matId[i]) ?? 0) + mass[i]);
    total += mass[i];
  }
  let core = matId[start];
  let most = 0;
  for (const [material, share] of shares) {
    if (share <= most) continue;
    most = share;
    core = material;
  }
  return { core, mass: total };
}

/** Some shot is a rod, or may turn into one at a target's metal. */
function meetsPlates({ matId }: SimState, { bodies }: BakeInfo, shots: readonly RingShot[]): boolean {
  if (shots.some(({ rod }) => rod)) return true;
  const cores = shots.map(({ core }) => MATERIALS[core]).filter(({ category }) => category === "metal");
  const hardest = Math.max(...cores.map(({ yieldStrength }) => yieldStrength));
  const gives = MATERIALS.map(({ category, yieldStrength }) => category === "metal" && yieldStrength <= hardest);
  return bodies.some(({ kind, particleStart, particleEnd }) => {
    return kind === "target" && matId.subarray(particleStart, particleEnd).some((material) => gives[material]);
  });
}

/** Makes a rod of a bullet, or a bullet of the rod that it was made into. */
function turn(shot: RingShot): void {
  const { d, rodD } = shot;
  shot.d = rodD;
  shot.rodD = d;
  shot.face = rodD;
  shot.rod = !shot.rod;
}

/** Centre of the shot's particles that touch something, from a place along its flight on; null when there is none. */
function contactCentre(state: SimState, { start, end, dx, dy }: RingShot, from: number): Point | null {
  const { posX, posY, flags, contactCount } = state;
  let x = 0;
  let y = 0;
  let count = 0;
  for (let i = start; i < end; i++) {
    if ((flags[i] & ALIVE) === 0 || contactCount[i] === 0 || posX[i] * dx + posY[i] * dy < from) continue;
    x += posX[i];
    y += posY[i];
    count++;
  }
  return count > 0 ? { x: x / count, y: y / count } : null;
}

/** How far along its flight the shot touches something, m. */
function contactFront(state: SimState, { start, end, dx, dy }: RingShot): number {
  const { posX, posY, flags, contactCount } = state;
  let front = Number.NEGATIVE_INFINITY;
  for (let i = start; i < end; i++) {
    if ((flags[i] & ALIVE) === 0 || contactCount[i] === 0) continue;
    front = Math.max(front, posX[i] * dx + posY[i] * dy);
  }
  return front;
}

/** The core's face grows with the width over which it touches the plate. */
function spreadFace(state: SimState, shot: RingShot, { x, y }: Point): void {
  const { posX, posY, flags, contactCount, matId } = state;
  const { start, end, dx, dy, d, core } = shot;
  let left = Number.POSITIVE_INFINITY;
  let right = Number.NEGATIVE_INFINITY;
  for (let i = start; i < end; i++) {
    if ((flags[i] & ALIVE) === 0 || contactCount[i] === 0 || matId[i] !== core) continue;
    if (!inWindow(shot, posX[i] - x, posY[i] - y)) continue;
    const across = posY[i] * dx - posX[i] * dy;
    left = Math.min(left, across);
    right = Math.max(right, across);
  }
  if (left <= right) shot.face = Math.min(WIDEST_FACE * d, Math.max(shot.face, right - left + state.h));
}

/** Arms the first plate that still waits, once enough of the rod has come out behind it. */
function armNext(state: SimState, { start, end, mass, plates }: RingShot): void {
  const plate = plates.find(({ armed }) => !armed);
  if (!plate) return;
  let passed = 0;
  for (let i = start; i < end; i += MASS_SAMPLE) {
    if ((state.flags[i] & ALIVE) !== 0 && plate.alongOf(state, i) > plate.back + state.h) passed += state.mass[i];
  }
  if (MASS_SAMPLE * passed >= PASSED_SHARE * mass) plate.armed = true;
}
