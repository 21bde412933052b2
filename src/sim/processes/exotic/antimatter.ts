// Antimatter: the first touch of other matter sets the whole piece off.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { TouchCells } from "../touchCells";
import type { MatterHooks } from "../types";
import { BURST_STYLE, type Bursts } from "./bursts";
import { hash2, hash2Unit } from "./exoticHash";
import { BURST_KIND, GLINT_KIND } from "./exoticKinds";
import { coveredArea, groupMatter, type LiveGroup, measure } from "./matterGroups";
import { KIND_OF, MATTER_KIND } from "./unstableMaterials";
import { TOUCH_REACH, type UnstableRun } from "./unstableRun";

const { ALIVE } = PARTICLE_FLAGS;

/** Radius of a burst in equivalent radii of the annihilated patch, where the material gives none. */
const USUAL_BLAST = 18;
/** Mean speed at which annihilation runs through a piece, m/s. */
const FUSE_SPEED = 2500;
/** Antimatter this close to the ground line touches it, in lattice spacings. */
const GROUND_REACH = 0.55;
/** Particles of each piece that a frame shows. */
const SHOWN = 14;

const IS_ANTI = KIND_OF.map((kind) => (kind === MATTER_KIND.ANTI ? 1 : 0));

interface AntiGroup extends LiveGroup {
  readonly blast: number;
  /** Side of a square of its area, m. */
  readonly side: number;
  /** When and where the first of it annihilated; infinite before that. */
  fuseT: number;
  fx: number;
  fy: number;
}

export class Antimatter {
  private groups: AntiGroup[] = [];
  /** Group of each particle, −1 for all that is no antimatter. */
  private groupOf = new Int32Array(0);
  private readonly cells = new TouchCells();
  /** Annihilations of this pass: their number, and the sums of their places and strengths. */
  private pendN = 0;
  private pendX = 0;
  private pendY = 0;
  private pendBlast = 0;

  constructor(
    private readonly run: UnstableRun,
    private readonly bursts: Bursts,
  ) {}

  /** The scene began with antimatter. */
  get present(): boolean {
    return this.groups.length > 0;
  }

  get alive(): boolean {
    return this.groups.some(({ alive }) => alive > 0);
  }

  setScene(state: SimState, h: number): void {
    this.groups = groupMatter(state, IS_ANTI).map(({ mat, list }) => {
      const { exotic } = MATERIALS[mat];
      const blast = (exotic?.kind === "anti" ? exotic.blast : undefined) ?? USUAL_BLAST;
      const side = Math.sqrt(coveredArea(list.length, h));
      const live = { alive: list.length, mass: 0, cx: 0, cy: 0 };
      return { mat, list, blast, side, ...live, fuseT: Number.POSITIVE_INFINITY, fx: 0, fy: 0 };
    });
    this.groupOf = new Int32Array(this.present ? state.n : 0).fill(-1);
    for (const [index, { list }] of this.groups.entries()) for (const i of list) this.groupOf[i] = index;
  }

  reset(): void {
    this.pendN = 0;
    for (const group of this.groups) {
      group.alive = group.list.length;
      group.fuseT = Number.POSITIVE_INFINITY;
    }
  }

  /** Annihilates what touches antimatter, what lies on the ground, and what the fuse has reached. */
  pass(state: SimState, hooks: MatterHooks): void {
    this.pendN = 0;
    this.pendX = 0;
    this.pendY = 0;
    this.pendBlast = 0;
    if (this.place(state)) this.meetMatter(state, hooks);
    for (const group of this.groups) if (group.alive > 0) this.burnThrough(state, group, hooks);
    if (this.pendN === 0) return;
    const x = this.pendX / this.pendN;
    const y = this.pendY / this.pendN;
    const area = coveredArea(this.pendN, state.h);
    this.bursts.open(state, x, y, area, this.pendBlast / this.pendN, BURST_STYLE.ANNIHILATION, hooks);
  }

  /** Adds a record for each piece and a few of its particles; they change from frame to frame. */
  addRecords(state: SimState, records: number[], originX: number, originY: number, frame: number): void {
    const { posX, posY, flags } = state;
    for (const group of this.groups) {
      measure(state, group);
      const { mat, list, side, alive, cx, cy } = group;
      if (alive === 0) continue;
      records.push(BURST_KIND.ANTI, cx - originX, cy - originY, side, alive, mat, 0, 0);
      for (let k = 0; k < SHOWN; k++) {
        const i = list[hash2(k, frame) % list.length];
        if ((flags[i] & ALIVE) === 0) continue;
        records.push(BURST_KIND.GLINT, posX[i] - originX, posY[i] - originY, GLINT_KIND.ANTI, 0, 0, 0, 0);
      }
    }
  }

  /** Sorts the live antimatter into cells; false when nothing is left of it. */
  private place(state: SimState): boolean {
    let left = 0;
    this.cells.begin(TOUCH_REACH * state.h);
    // Backwards, so that a search finds the last ones first.
    for (let g = this.groups.length - 1; g >= 0; g--) {
      const group = this.groups[g];
      if (group.alive === 0) continue;
      measure(state, group);
      left += group.alive;
      this.cells.addLive(state, group.list, group.list.length);
    }
    return left > 0;
  }

  private meetMatter(state: SimState, hooks: MatterHooks): void {
    const { numChunks, chunkStart, posX, posY, flags, matId } = state;
    const { cells, run } = this;
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, cells)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & ALIVE) === 0 || !cells.holds(posX[i], posY[i])) continue;
        const kind = KIND_OF[matId[i]];
        if (kind === MATTER_KIND.ANTI || kind === MATTER_KIND.STABLE) continue;
        if (cells.listTouching(state, i) === 0) continue;
        const anti = cells.found[0];
        if (run.shields(state, i, anti) || run.shields(state, anti, i)) continue;
        this.annihilate(state, anti, hooks);
        hooks.remove(i);
      }
    }
  }

  /** The ground and the fuse of a piece. */
  private burnThrough(state: SimState, group: AntiGroup, hooks: MatterHooks): void {
    const { h, posX, posY, flags } = state;
    const { now, ground } = this.run;
    const floor = ground === null ? Number.NEGATIVE_INFINITY : ground + GROUND_REACH * h;
    for (const i of group.list) {
      if ((flags[i] & ALIVE) !== 0 && posY[i] < floor) this.annihilate(state, i, hooks);
    }
    if (group.fuseT === Number.POSITIVE_INFINITY) return;
    const front = FUSE_SPEED * (now - group.fuseT);
    for (const i of group.list) {
      if ((flags[i] & ALIVE) === 0) continue;
      const dx = posX[i] - group.fx;
      const dy = posY[i] - group.fy;
      const reach = front * (0.8 + 0.4 * hash2Unit(i, 77));
      if (dx * dx + dy * dy <= reach * reach) this.annihilate(state, i, hooks);
    }
  }

  private annihilate({ posX, posY }: SimState, i: number, hooks: MatterHooks): void {
    const group = this.groups[this.groupOf[i]];
    if (group.fuseT === Number.POSITIVE_INFINITY) {
      group.fuseT = this.run.now;
      group.fx = posX[i];
      group.fy = posY[i];
    }
    this.pendN++;
    this.pendX += posX[i];
    this.pendY += posY[i];
    this.pendBlast += group.blast;
    group.alive--;
    hooks.remove(i);
  }
}
