// A baked scene for tests of exotic matter: it erases particles as the world does, and notes what is set off.
import type { Box } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS, type SIM_EVENT } from "../../state/codes";
import { materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { bakeBlocks, type TestBlock } from "../testScene";
import type { MatterHooks } from "../types";

export class TestMatter {
  readonly state: SimState;
  readonly bounds: Box;
  readonly detonated = new Set<number>();
  readonly ignited = new Set<number>();
  /** Neutrons set free. */
  neutrons = 0;

  readonly remove = (particle: number) => {
    this.state.breakAllBonds(particle, 0);
    this.state.takeOut(particle);
  };

  readonly hooks: MatterHooks = {
    detonate: (particle) => this.detonated.add(particle),
    ignite: (particle) => this.ignited.add(particle),
    neutrons: (_x, _y, count) => {
      this.neutrons += count;
    },
    remove: this.remove,
  };

  constructor(
    readonly h: number,
    readonly blocks: readonly TestBlock[],
  ) {
    const { state, info } = bakeBlocks(h, blocks);
    this.state = state;
    this.bounds = info.bounds;
  }

  /** The devices of a material. */
  devices(material: string): number[] {
    const { devMat, eDevCount } = this.state;
    return [...devMat.keys()].filter((d) => d < eDevCount && devMat[d] === materialIndex(material));
  }

  /** The live particles of a block, or those of one material in it. */
  of(block: number, material = this.blocks[block].material): number[] {
    const { n, bodyId, matId, flags } = this.state;
    const index = materialIndex(material);
    return [...Array(n).keys()].filter(
      (i) => bodyId[i] === block && matId[i] === index && (flags[i] & PARTICLE_FLAGS.ALIVE) !== 0,
    );
  }

  /** Momentum and kinetic energy of everything. */
  motion(): { px: number; py: number; energy: number } {
    const { n, mass, velX, velY } = this.state;
    const total = { px: 0, py: 0, energy: 0 };
    for (let i = 0; i < n; i++) {
      total.px += mass[i] * velX[i];
      total.py += mass[i] * velY[i];
      total.energy += 0.5 * mass[i] * (velX[i] ** 2 + velY[i] ** 2);
    }
    return total;
  }

  /** How often an event was queued. */
  events(code: (typeof SIM_EVENT)[keyof typeof SIM_EVENT]): number {
    const { events, eventCount } = this.state;
    return Array.from({ length: eventCount }, (_, k) => events[4 * k]).filter((queued) => queued === code).length;
  }
}

/** Splits a frame's records and keeps those of one kind, without the kind. */
export function recordsOf(frame: ArrayLike<number> | null, kind: number): number[][] {
  const numbers = Array.from(frame ?? []);
  const records = Array.from({ length: numbers.length / 8 }, (_, k) => numbers.slice(8 * k, 8 * k + 8));
  return records.filter(([code]) => code === kind).map((record) => record.slice(1));
}
