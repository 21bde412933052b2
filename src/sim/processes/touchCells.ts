// Finds which of many particles another one touches.
import { PARTICLE_FLAGS } from "../state/codes";
import type { SimState } from "../state/SimState";
import { CellLists } from "./cellLists";
import { MatterBox } from "./matterBox";

/** The box holds all places from which a listed particle can be touched. */
export class TouchCells extends MatterBox {
  private readonly cells = new CellLists();
  private reach = 0;

  /** What `listTouching` found last. */
  get found(): Int32Array {
    return this.cells.found;
  }

  /** Starts anew: things touch that are no farther apart than `reach`, m. */
  begin(reach: number): void {
    this.reach = reach;
    this.cells.clear(reach);
    this.clear();
  }

  /** Adds a particle. A search finds those of one cell in the order in which they came. */
  add(particle: number, x: number, y: number): void {
    this.cells.add(particle, x, y);
    this.include(x - this.reach, y - this.reach);
    this.include(x + this.reach, y + this.reach);
  }

  /** Adds the first `count` particles of a list as far as they live, the last one first. */
  addLive({ posX, posY, flags }: SimState, list: Int32Array, count: number): void {
    for (let k = count - 1; k >= 0; k--) {
      const i = list[k];
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) !== 0) this.add(i, posX[i], posY[i]);
    }
  }

  /** Lists in `found` the live particles that one touches; returns how many. */
  listTouching({ posX, posY, flags }: SimState, particle: number): number {
    const { cells, reach } = this;
    const x = posX[particle];
    const y = posY[particle];
    const around = cells.findAround(x, y);
    const { found } = cells;
    let count = 0;
    for (let k = 0; k < around; k++) {
      const other = found[k];
      const dx = posX[other] - x;
      const dy = posY[other] - y;
      if ((flags[other] & PARTICLE_FLAGS.ALIVE) !== 0 && dx * dx + dy * dy <= reach * reach) found[count++] = other;
    }
    return count;
  }
}
