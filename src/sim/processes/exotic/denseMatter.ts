// Matter so dense that it destroys what it touches, leaves the edge of the cut glowing, and pulls at the rest.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { kick } from "../kicks";
import { MatterBox } from "../matterBox";
import { TouchCells } from "../touchCells";
import type { RemoveParticle, Shield, TriggerHooks } from "../types";
import { BondRings } from "./bondRings";
import { BOIL_SHARE, BOILING_POINT, MELTING_POINT, raiseTemp } from "./exoticMaterials";
import { coveredArea, groupMatter, type LiveGroup, measure } from "./matterGroups";

const { ALIVE } = PARTICLE_FLAGS;

/** Dense matter touches what is this close, in lattice spacings. */
const CUT_REACH = 1.45;
/** How hot the rings around a cut get from the second one on, in melting points. */
const SCORCH_RINGS = [0.97, 0.93, 0.89, 0.85, 0.81, 0.77, 0.73, 0.69, 0.65, 0.61, 0.57, 0.53];
/** Rings around a cut in which explosives go off and fuel catches fire. */
const DETONATING_RINGS = 2;
const IGNITING_RINGS = 3;
/** A destroyed drop of fuel sets so many others on fire, this far around it, in lattice spacings. */
const LIT_DROPS = 4;
const LIT_REACH = 3;
/** m/s² */
const MOST_PULL = 3e4;
/** Share of the lattice spacing that the strongest pull may move matter in one step, on its own. */
const PULL_STEP = 0.05;
/** Cuts that a frame shows. */
const SHOWN_CUTS = 240;

const IS_DENSE = Uint8Array.from(MATERIALS, ({ exotic }) => (exotic?.kind === "dense" ? 1 : 0));
const ANY_MATERIAL = new Uint8Array(MATERIALS.length).fill(1);

/** All dense matter of one material in one body. */
interface DenseGroup extends LiveGroup {
  readonly body: number;
  /** Pull at the distance of one side length, m/s². */
  readonly gravity: number;
  /** Temperature of the edge of a cut, K. */
  readonly cutTemp: number;
  /** Share of the momentum of what it destroys that it takes on. */
  readonly drag: number;
  /** Least relative speed at which it destroys, m/s. */
  readonly minSpeed: number;
  /** Side of a square of its area, m. */
  readonly side: number;
  /** Momentum taken on since it last pulled, kg·m/s. */
  px: number;
  py: number;
}

/** Two particles: a dense one, and the one that it has destroyed. */
export interface DenseTouch {
  readonly dense: number;
  readonly struck: number;
}

export class DenseMatter {
  groups: DenseGroup[] = [];
  /** Kinetic energy given to matter since the run start, J. */
  work = 0;
  /** Longest next time step, s. */
  dtCap = Number.POSITIVE_INFINITY;
  shield: Shield | null = null;
  /** The first cuts since the last frame, six numbers each, and how many there were in all. */
  readonly cutBuf: number[] = [];
  cutSeen = 0;

  /** Group of each particle, −1 for ordinary matter. */
  private groupOf = new Int32Array(0);
  private readonly cells = new TouchCells();
  private readonly pulled = new MatterBox();
  private readonly rings = new BondRings();

  get alive(): boolean {
    return this.groups.some(({ alive }) => alive > 0);
  }

  setScene(state: SimState, h: number): void {
    this.groups = groupMatter(state, IS_DENSE).flatMap(({ mat, body, list }) => {
      const { exotic } = MATERIALS[mat];
      if (exotic?.kind !== "dense") return [];
      const side = Math.sqrt(coveredArea(list.length, h));
      return [{ ...exotic, mat, body, list, side, px: 0, py: 0, cx: 0, cy: 0, mass: 0, alive: list.length }];
    });
    this.groupOf = new Int32Array(this.groups.length > 0 ? state.n : 0).fill(-1);
    for (const [index, { list }] of this.groups.entries()) for (const i of list) this.groupOf[i] = index;
  }

  reset(): void {
    this.work = 0;
    this.dtCap = Number.POSITIVE_INFINITY;
    for (const group of this.groups) {
      group.px = 0;
      group.py = 0;
      group.alive = group.list.length;
    }
    this.forgetCuts();
  }

  forgetCuts(): void {
    this.cutBuf.length = 0;
    this.cutSeen = 0;
  }

  /** Destroys all matter of other bodies that touches a group, and tells of the last such touch. */
  cut(state: SimState, remove: RemoveParticle, hooks: TriggerHooks): DenseTouch | null {
    if (!this.placeGroups(state)) return null;
    let touch: DenseTouch | null = null;
    const { numChunks, chunkStart, posX, posY, flags, matId } = state;
    const { cells } = this;
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, cells)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & ALIVE) === 0 || IS_DENSE[matId[i]] === 1 || !cells.holds(posX[i], posY[i])) continue;
        const cutter = this.findCutter(state, i);
        if (cutter < 0) continue;
        this.destroy(state, i, cutter, remove, hooks);
        touch = { dense: cutter, struck: i };
      }
    }
    return touch;
  }

  /** Each group pulls at what is near and takes the recoil. */
  pull(state: SimState, dt: number): void {
    this.dtCap = Number.POSITIVE_INFINITY;
    for (const group of this.groups) if (group.alive > 0 && group.mass > 0) this.densePass(state, group, dt);
  }

  /** Sorts the live dense matter into cells and measures the groups; false when nothing is left of them. */
  private placeGroups(state: SimState): boolean {
    let left = 0;
    this.cells.begin(CUT_REACH * state.h);
    // Backwards, so that a search finds the last ones first.
    for (let g = this.groups.length - 1; g >= 0; g--) {
      const group = this.groups[g];
      measure(state, group);
      left += group.alive;
      this.cells.addLive(state, group.list, group.list.length);
    }
    return left > 0;
  }

  /** The dense particle that destroys this one, −1 for none. */
  private findCutter(state: SimState, i: number): number {
    const { posX, posY, velX, velY, bodyId } = state;
    const { cells, groups, groupOf, shield } = this;
    const count = cells.listTouching(state, i);
    for (let k = 0; k < count; k++) {
      const dense = cells.found[k];
      if (bodyId[dense] === bodyId[i] || shield?.blocks(posX[i], posY[i], posX[dense], posY[dense])) continue;
      const { minSpeed } = groups[groupOf[dense]];
      const vx = velX[dense] - velX[i];
      const vy = velY[dense] - velY[i];
      if (minSpeed > 0 && vx * vx + vy * vy < minSpeed * minSpeed) continue;
      return dense;
    }
    return -1;
  }

  private destroy(state: SimState, i: number, cutter: number, remove: RemoveParticle, hooks: TriggerHooks): void {
    const { posX, posY, velX, velY, mass, matId, matEnergy, matIgnition, bondCount } = state;
    const group = this.groups[this.groupOf[cutter]];
    const vx = velX[cutter] - velX[i];
    const vy = velY[cutter] - velY[i];
    group.px -= group.drag * mass[i] * vx;
    group.py -= group.drag * mass[i] * vy;
    this.scorch(state, i, group.cutTemp, hooks);
    const material = matId[i];
    if (matEnergy[material] > 0) hooks.detonate(i);
    else if (matIgnition[material] > 0 && bondCount[i] === 0) lightDrops(state, i, hooks);
    if (this.cutSeen < SHOWN_CUTS) this.cutBuf.push(posX[i], posY[i], vx, vy, material, group.mat);
    this.cutSeen++;
    remove(i);
  }

  /** Heats what is bonded to a particle that is about to go, ring by ring, and sets off what can't stand it. */
  private scorch(state: SimState, i: number, cutTemp: number, hooks: TriggerHooks): void {
    const { matId, matEnergy, matIgnition } = state;
    const { found, ends } = this.rings;
    this.rings.walk(state, i, SCORCH_RINGS.length + 1, ANY_MATERIAL);
    for (let ring = 1; ring < ends.length; ring++) {
      for (let k = ends[ring - 1]; k < ends[ring]; k++) {
        const other = found[k];
        const material = matId[other];
        const heat = ring === 1 ? cutTemp : Math.min(cutTemp, SCORCH_RINGS[ring - 2] * MELTING_POINT[material]);
        raiseTemp(state, other, Math.min(heat, BOIL_SHARE * BOILING_POINT[material]));
        if (matEnergy[material] > 0 && ring <= DETONATING_RINGS) hooks.detonate(other);
        else if (matIgnition[material] > 0 && ring <= IGNITING_RINGS) hooks.ignite(other);
      }
    }
  }

  private densePass(state: SimState, group: DenseGroup, dt: number): void {
    const { h, numChunks, chunkStart, posX, posY, mass, invMass, flags, matId, bodyId } = state;
    const { pulled, shield } = this;
    const { cx, cy, side, body } = group;
    const reach = Math.max(0.15, 10 * side);
    const strength = group.gravity * side;
    const softening = Math.max(2 * h, 0.5 * side);
    pulled.around(cx, cy, reach);
    let work = 0;
    let strongest = 0;
    let px = 0;
    let py = 0;
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, pulled)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & ALIVE) === 0 || invMass[i] === 0 || bodyId[i] === body || IS_DENSE[matId[i]] === 1) continue;
        const dx = cx - posX[i];
        const dy = cy - posY[i];
        const s2 = dx * dx + dy * dy;
        if (!(s2 >= 1e-12 && s2 < reach * reach) || shield?.blocks(posX[i], posY[i], cx, cy)) continue;
        const s = Math.sqrt(s2);
        const fade = 1 - s2 / (reach * reach);
        const pull = Math.min(MOST_PULL, (strength / Math.max(s, softening)) * fade * fade);
        const dvx = (pull * dt * dx) / s;
        const dvy = (pull * dt * dy) / s;
        work += kick(state, i, dvx, dvy, dt);
        px += mass[i] * dvx;
        py += mass[i] * dvy;
        if (pull > strongest) strongest = pull;
      }
    }
    state.chunkBoxDrift += strongest * dt * dt;
    recoil(state, group, px, py, dt);
    if (work > 0) this.work += work;
    if (strongest > 0) this.dtCap = Math.min(this.dtCap, Math.sqrt((PULL_STEP * h) / strongest));
  }
}

/** Gives a group the momentum of what it has destroyed, less the momentum that its pull has just given. */
function recoil(state: SimState, group: DenseGroup, px: number, py: number, dt: number): void {
  const { flags, invMass } = state;
  const dvx = (group.px - px) / group.mass;
  const dvy = (group.py - py) / group.mass;
  group.px = 0;
  group.py = 0;
  if (dvx === 0 && dvy === 0) return;
  for (const i of group.list) if ((flags[i] & ALIVE) !== 0 && invMass[i] !== 0) kick(state, i, dvx, dvy, dt);
  state.chunkBoxDrift += Math.sqrt(dvx * dvx + dvy * dvy) * dt;
}

/** A destroyed drop of fuel sets a few others in its chunk on fire. */
function lightDrops(state: SimState, drop: number, hooks: TriggerHooks): void {
  const { h, posX, posY, flags, matId, matIgnition, chunkOf, chunkStart } = state;
  const reach2 = LIT_REACH * h * (LIT_REACH * h);
  const chunk = chunkOf[drop];
  let lit = 0;
  for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1] && lit < LIT_DROPS; i++) {
    if (i === drop || (flags[i] & ALIVE) === 0 || !(matIgnition[matId[i]] > 0)) continue;
    const dx = posX[i] - posX[drop];
    const dy = posY[i] - posY[drop];
    if (dx * dx + dy * dy > reach2) continue;
    hooks.ignite(i);
    lit++;
  }
}

/**
 * The rod that stands for a measured group: the angle of its axis (rad), the half length of its core and the half
 * thickness around it (m). The spread of the live particles gives the length, their area the thickness.
 */
export function denseShape(state: SimState, group: DenseGroup): readonly [number, number, number] {
  const { h, posX, posY, flags } = state;
  const { list, cx, cy, alive } = group;
  let sxx = 0;
  let syy = 0;
  let sxy = 0;
  for (const i of list) {
    if ((flags[i] & ALIVE) === 0) continue;
    const dx = posX[i] - cx;
    const dy = posY[i] - cy;
    sxx += (dx * dx) / alive;
    syy += (dy * dy) / alive;
    sxy += (dx * dy) / alive;
  }
  const mean = (sxx + syy) / 2;
  const spread = Math.sqrt(((sxx - syy) / 2) ** 2 + sxy * sxy);
  // An even rod of half length L has a deviation of L / √3 along its axis.
  const core = Math.sqrt(3) * (Math.sqrt(mean + spread) - Math.sqrt(Math.max(0, mean - spread)));
  // The core with a half circle at either end covers the area: 4 · core · thickness + π · thickness².
  const thickness = (Math.sqrt(4 * core * core + Math.PI * coveredArea(alive, h)) - 2 * core) / Math.PI;
  return [Math.atan2(2 * sxy, sxx - syy) / 2, core, thickness];
}
