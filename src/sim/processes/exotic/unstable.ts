// Antimatter, strange matter, hyper-acid, fusion cores and their bursts as one module of the world.
import type { Box } from "../../../scene/sceneTypes";
import type { SimState } from "../../state/SimState";
import type { MatterHooks } from "../types";
import { Acid } from "./acid";
import { Antimatter } from "./antimatter";
import { BURST_STYLE, Bursts } from "./bursts";
import { BURST_KIND } from "./exoticKinds";
import { FusionCores } from "./fusionCores";
import { StrangeMatter } from "./strangeMatter";
import { UnstableRun } from "./unstableRun";

/** Strength of the burst of merged black holes: its radius in radii of the new hole. */
const MERGER_BLAST = 55;

export class Unstable extends UnstableRun {
  /** The scene began with unstable matter. */
  present = false;
  active = false;
  private readonly bursts = new Bursts(this);
  private readonly antimatter = new Antimatter(this, this.bursts);
  private readonly fusionCores = new FusionCores(this.bursts);
  private readonly strangeMatter = new StrangeMatter(this);
  private readonly acid = new Acid(this);
  /** Frames served: each shows other samples. */
  private frameN = 0;

  /** The scene began with antimatter or fusion cores. */
  get hasAnti(): boolean {
    return this.antimatter.present || this.fusionCores.present;
  }

  get bursting(): boolean {
    return this.bursts.active;
  }

  /** Longest next time step, s. */
  get dtCap(): number {
    return this.bursts.dtCap;
  }

  setScene(state: SimState, h: number, ambient: number, [x0, y0, x1, y1]: Box, ground: number | null): void {
    this.ambient = ambient;
    this.diag = Math.hypot(x1 - x0, y1 - y0) + 0.001;
    this.ground = ground;
    this.antimatter.setScene(state, h);
    this.fusionCores.setScene(state);
    this.strangeMatter.setScene(state);
    this.acid.setScene(state);
    this.reset(state);
  }

  reset(state: SimState): void {
    this.work = 0;
    this.heated = 0;
    this.speedCap = Number.POSITIVE_INFINITY;
    this.born = false;
    this.turn = 0;
    this.glints.clear();
    this.bursts.reset();
    this.antimatter.reset();
    this.fusionCores.reset();
    this.strangeMatter.reset(state);
    this.acid.reset();
    this.present = this.hasAnti || this.strangeMatter.present || this.acid.present;
    this.active = this.present;
  }

  /** One substep of everything but the bursts. */
  touch(state: SimState, now: number, hooks: MatterHooks, fireballsActive: boolean): void {
    const { antimatter, fusionCores, strangeMatter, acid } = this;
    this.born = false;
    this.speedCap = Number.POSITIVE_INFINITY;
    if (!this.active) return;
    this.now = now;
    this.turn++;
    if (antimatter.present) antimatter.pass(state, hooks);
    if (strangeMatter.present) strangeMatter.pass(state);
    if (acid.present) acid.pass(state, hooks);
    if (fireballsActive || this.bursting) fusionCores.light(state, hooks);
    this.active = this.bursting || strangeMatter.present || acid.active || antimatter.alive || fusionCores.waiting;
    if (!this.active) this.speedCap = Number.POSITIVE_INFINITY;
  }

  /** The burst of two black holes that have merged into one of radius `r`. */
  openMerger(state: SimState, x: number, y: number, r: number, hooks: MatterHooks): void {
    this.bursts.open(state, x, y, Math.PI * r * r, MERGER_BLAST, BURST_STYLE.MERGER, hooks);
    this.active = true;
  }

  /** Fires the fusion cores that devices belong to. */
  fuse(state: SimState, devices: readonly number[], now: number, hooks: MatterHooks): void {
    this.now = now;
    this.fusionCores.fuse(state, devices, hooks);
    this.active ||= this.bursting;
  }

  /** Spreads the bursts. */
  burst(state: SimState, dt: number, hooks: MatterHooks): void {
    this.bursts.spread(state, dt, hooks);
  }

  /** Records of all that is to be seen, null when there is nothing; the glints gathered for them are forgotten. */
  frame(state: SimState, originX: number, originY: number): Float32Array | null {
    const records: number[] = [];
    const frame = ++this.frameN;
    this.antimatter.addRecords(state, records, originX, originY, frame);
    this.fusionCores.addRecords(state, records, originX, originY);
    this.bursts.addRecords(records, originX, originY);
    const { data, count } = this.glints;
    for (let at = 0; at < 3 * count; at += 3) {
      records.push(BURST_KIND.GLINT, data[at] - originX, data[at + 1] - originY, data[at + 2], 0, 0, 0, 0);
    }
    this.glints.clear();
    this.acid.addRecords(state, records, originX, originY, frame);
    this.strangeMatter.addRecords(state, records, originX, originY, frame);
    return records.length > 0 ? Float32Array.from(records) : null;
  }
}
