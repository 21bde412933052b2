// Smoke, fire and dust as they follow a simulated explosion. They are seen, and act on nothing.
import type { SmokeWallFrame } from "../../sim/processes/shown/smokeWalls";
import { decodeSmokeValue, SIM_EVENT } from "../../sim/state/codes";
import { SeededRandom } from "../../sim/state/random";
import type { GasFrame } from "../../sim/world/protocol";
import { SmokePuffs } from "./smokePuffs";
import { type SmokeScene, WallMap } from "./smokeScene";
import { SmokeSources } from "./smokeSources";
import { smokeStyleOf } from "./smokeStyles";
import { WallDust } from "./wallDust";

/** Longest step of the puffs, s. */
const MAX_STEP = 0.1;

export class SmokeSim implements SmokeScene {
  h = 0.001;
  sceneSize = 1;
  gas: GasFrame | null = null;
  readonly walls = new WallMap();
  random = new SeededRandom(2 ** 32 * Math.random());
  readonly puffs = new SmokePuffs(this);
  private readonly sources = new SmokeSources(this, this.puffs);
  private readonly dust = new WallDust(this, this.puffs);
  /** Simulated time of the last frame, s; not a number before the first. */
  private simNow = Number.NaN;

  /** Whether anything moves while the simulation plays. */
  get active(): boolean {
    return this.puffs.n > 0 || this.sources.count > 0;
  }

  clear(): void {
    this.puffs.n = 0;
    this.sources.clear();
    this.dust.clear();
    this.gas = null;
    this.walls.clear();
    this.simNow = Number.NaN;
  }

  /** Takes a frame of the simulation. Blast fronts and flowing gas raise dust at the pace of its time. */
  feed(events: Float32Array, gas: GasFrame | null, walls: SmokeWallFrame | null, simTime: number): void {
    this.gas = gas;
    if (walls) {
      this.walls.set(walls);
      this.dust.shake(walls);
    }
    const step = simTime - this.simNow;
    this.simNow = simTime;
    if (step > 0) {
      this.dust.lift(step);
      this.dust.advanceWaves(step);
    }
    for (let at = 0; at + 4 <= events.length; at += 4) {
      if (events[at] === SIM_EVENT.SMOKE) this.explode(events[at + 1], events[at + 2], events[at + 3]);
    }
  }

  private explode(x: number, y: number, value: number): void {
    const { mat, area } = decodeSmokeValue(value);
    const style = smokeStyleOf(mat);
    if (!style || !(area > 0)) return;
    this.sources.add(x, y, area, mat, style);
    this.dust.noteWave(x, y, area, mat, this.simNow);
  }

  /** Lets `dt` seconds of the wall clock pass: smoke rises and fades at the same pace however slow the playback is. */
  advance(dt: number): void {
    if (!(dt > 0)) return;
    const step = Math.min(dt, MAX_STEP);
    this.sources.release(step);
    this.puffs.advance(step);
  }
}
