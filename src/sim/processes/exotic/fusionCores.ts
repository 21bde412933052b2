// Fusion cores: power, a nuclear fireball or a burst near by lights them.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import type { MatterHooks } from "../types";
import { BURST_STYLE, type Bursts } from "./bursts";
import { BURST_KIND } from "./exoticKinds";
import { BOILING_POINT } from "./exoticMaterials";
import { coveredArea, groupMatter, type LiveGroup, measure } from "./matterGroups";

const { ALIVE } = PARTICLE_FLAGS;

/** Radius of a burst in equivalent radii of its core. */
const BLAST = 45;
/** A core lights at this temperature, in boiling points. */
const LIGHTING_HEAT = 0.6;

const IS_FUSION = Uint8Array.from(MATERIALS, ({ electric }) => (electric?.kind === "fusion" ? 1 : 0));

interface FusionCore extends LiveGroup {
  done: boolean;
}

/**
 * Lights each core at most once per run: power and heat both end in the same firing step, which
 * removes the core's live matter and opens a burst at its centre.
 */
export class FusionCores {
  private cores: FusionCore[] = [];
  /** Core of each particle, −1 for none. */
  private fusionOf = new Int32Array(0);

  constructor(private readonly bursts: Bursts) {}

  /** The scene began with some. */
  get present(): boolean {
    return this.cores.length > 0;
  }

  /** Some core hasn't fired. */
  get waiting(): boolean {
    return this.cores.some(({ done }) => !done);
  }

  setScene(state: SimState): void {
    this.cores = groupMatter(state, IS_FUSION).map(({ mat, list }) => {
      // The zeros hold until the group is measured, which happens before each reading of the
      // centre.
      return { mat, list, done: false, alive: list.length, mass: 0, cx: 0, cy: 0 };
    });
    // Without cores the map has no entries, so fusing has to return before it looks anything up.
    this.fusionOf = new Int32Array(this.present ? state.n : 0).fill(-1);
    for (const [index, { list }] of this.cores.entries()) for (const i of list) this.fusionOf[i] = index;
  }

  /**
   * The groups and the particle map belong to the scene and are kept; what was lit may fire again.
   */
  reset(): void {
    for (const core of this.cores) core.done = false;
  }

  /** Fires the cores that devices belong to. */
  fuse(state: SimState, devices: readonly number[], hooks: MatterHooks): void {
    const { devStart, devList, eList } = state;
    if (!this.present) return;
    for (const device of devices) {
      for (let k = devStart[device]; k < devStart[device + 1]; k++) {
        const core = this.fusionOf[eList[devList[k]]];
        if (core < 0) continue;
        this.fire(state, this.cores[core], hooks);
        // One particle in a core is enough: the device fires the first core it meets and its
        // search ends.
        break;
      }
    }
  }

  /** Fires the cores that have become hot. */
  light(state: SimState, hooks: MatterHooks): void {
    const { temp, flags } = state;
    for (const core of this.cores) {
      const heat = LIGHTING_HEAT * BOILING_POINT[core.mat];
      // A single live particle above the threshold is enough; with a boiling point of 5000 K that
      // is 3000 K.
      if (core.list.some((i) => (flags[i] & ALIVE) !== 0 && temp[i] > heat)) this.fire(state, core, hooks);
    }
  }

  addRecords(state: SimState, records: number[], originX: number, originY: number): void {
    for (const core of this.cores) {
      if (core.done) continue;
      measure(state, core);
      const { mat, alive, cx, cy } = core;
      if (alive === 0) continue;
      const side = Math.sqrt(coveredArea(alive, state.h));
      records.push(BURST_KIND.ANTI, cx - originX, cy - originY, side, alive, mat, 0, 0);
    }
  }

  private fire(state: SimState, core: FusionCore, hooks: MatterHooks): void {
    if (core.done) return;
    // Set before any matter is removed, so a core fires once even if the burst leads back here; a
    // core with nothing alive is spent too.
    core.done = true;
    measure(state, core);
    const { alive, cx, cy } = core;
    if (alive === 0) return;
    for (const i of core.list) if ((state.flags[i] & ALIVE) !== 0) hooks.remove(i);
    // Uses the live count taken before the removal above, so the burst is sized by all that was
    // left of the core.
    this.bursts.open(state, cx, cy, coveredArea(alive, state.h), BLAST, BURST_STYLE.FUSION, hooks);
  }
}
