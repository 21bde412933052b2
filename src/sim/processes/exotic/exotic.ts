// Black holes and dense matter as one module of the world.
import { DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import type { RemoveParticle, Shield, TriggerHooks } from "../types";
import { BlackHoles, type MergeNote } from "./blackHoles";
import { DenseMatter, type DenseTouch, denseShape } from "./denseMatter";
import { EXOTIC_KIND } from "./exoticKinds";
import { measure } from "./matterGroups";

export class Exotic {
  /** The scene can open black holes or holds dense matter. */
  present = false;
  private readonly blackHoles = new BlackHoles();
  private readonly denseMatter = new DenseMatter();

  /** A black hole is open or dense matter is left. */
  get active(): boolean {
    return this.holeOpen || this.denseMatter.alive;
  }

  get holeOpen(): boolean {
    return this.blackHoles.holes.length > 0;
  }

  /** Kinetic energy given to matter since the run start, J. */
  get work(): number {
    return this.blackHoles.work + this.denseMatter.work;
  }

  /** Longest next time step, s. */
  get dtCap(): number {
    return this.active ? Math.min(this.blackHoles.dtCap, this.denseMatter.dtCap) : Number.POSITIVE_INFINITY;
  }

  /** Mergers of black holes; whoever opens their bursts empties the list. */
  get merged(): MergeNote[] {
    return this.blackHoles.merged;
  }

  set shield(shield: Shield | null) {
    this.blackHoles.shield = shield;
    this.denseMatter.shield = shield;
  }

  setScene(state: SimState, h: number, ambient: number): void {
    this.denseMatter.setScene(state, h);
    this.blackHoles.ambient = ambient;
    const generators = state.devKind.subarray(0, state.eDevCount).includes(DEVICE_KIND.BLACKHOLE);
    this.present = generators || this.denseMatter.groups.length > 0;
    this.reset();
  }

  reset(): void {
    this.blackHoles.reset();
    this.denseMatter.reset();
  }

  /** Opens a black hole in the place of each device. */
  spawn(state: SimState, devices: readonly number[], now: number): void {
    this.blackHoles.spawn(state, devices, now);
  }

  /** Dense matter destroys what touches it. */
  cut(state: SimState, remove: RemoveParticle, hooks: TriggerHooks): DenseTouch | null {
    return this.denseMatter.cut(state, remove, hooks);
  }

  /** Black holes and dense matter pull. */
  pull(state: SimState, dt: number, now: number, remove: RemoveParticle): void {
    this.blackHoles.pull(state, dt, now, remove);
    this.denseMatter.pull(state, dt);
  }

  /** Removes the black holes inside a circle. */
  eraseInside(x: number, y: number, r: number): void {
    this.blackHoles.eraseInside(x, y, r);
  }

  /** Records of all that is to be seen, null when there is nothing; what was gathered for them is forgotten. */
  frame(originX: number, originY: number, now: number, state: SimState | null): Float32Array | null {
    const records: number[] = [];
    for (const { x, y, r, K, born } of this.blackHoles.holes) {
      records.push(EXOTIC_KIND.HOLE, x - originX, y - originY, r, now - born, Math.sqrt(K), 0, 0);
    }
    for (const group of this.denseMatter.groups) {
      if (state) measure(state, group);
      if (group.alive === 0) continue;
      const shape = state ? denseShape(state, group) : [0, 0, 0];
      records.push(EXOTIC_KIND.MASS, group.cx - originX, group.cy - originY, group.side, group.mat, ...shape);
    }
    for (const { a, b, cx, cy, d, d0, phi } of this.blackHoles.pairs) {
      const touching = 1.1 * (a.r + b.r);
      const progress = Math.min(1, Math.max(0, 1 - (d - touching) / Math.max(d0 - touching, 1e-9)));
      records.push(EXOTIC_KIND.BINARY, cx - originX, cy - originY, d, phi, progress, a.r + b.r, 0);
    }
    this.addStream(records, originX, originY);
    this.addCuts(records, originX, originY);
    return records.length > 0 ? Float32Array.from(records) : null;
  }

  private addStream(records: number[], originX: number, originY: number): void {
    const { stream } = this.blackHoles;
    const { data, count } = stream;
    const weight = stream.seen / count;
    for (let at = 0; at < 5 * count; at += 5) {
      const x = data[at] - originX;
      const y = data[at + 1] - originY;
      records.push(EXOTIC_KIND.STREAM, x, y, data[at + 2], data[at + 3], data[at + 4], weight, 0);
    }
    stream.clear();
  }

  private addCuts(records: number[], originX: number, originY: number): void {
    const { cutBuf, cutSeen } = this.denseMatter;
    const weight = cutSeen / (cutBuf.length / 6);
    for (let at = 0; at < cutBuf.length; at += 6) {
      const [x, y, vx, vy, mat, dense] = cutBuf.slice(at, at + 6);
      records.push(EXOTIC_KIND.CUT, x - originX, y - originY, vx, vy, mat, dense, weight);
    }
    this.denseMatter.forgetCuts();
  }
}
