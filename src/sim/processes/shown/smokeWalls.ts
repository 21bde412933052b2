// After an explosion, a coarse map of the matter around it, from which dust and smoke are drawn.
import type { Box } from "../../../scene/sceneTypes";
import { PARTICLE_FLAGS } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import { DUST } from "../../state/materials/material";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets, type Region } from "../chunkBox";

const { ALIVE, SPENT, HIDDEN } = PARTICLE_FLAGS;

/** Frames in which time passes: how long the map outlives the last smoke, and how often it is made anew. */
const SMOKE_WALL_LIFETIME = 1500;
const MAP_PERIOD = 6;
/** Cells along a side. */
const MOST_CELLS = 160;
const MOST_COUNTED = 65535;
/** Speed of masonry that one step of `shake` stands for, m/s. */
const SHAKE_STEP = 0.05;

const DUST_CLASS = Uint8Array.from(MATERIALS, ({ dust = DUST.NONE }) => dust);

/** A window of cells, row by row from the lowest; one byte a cell in each array. */
export interface SmokeWallFrame {
  /** How full the cell is, 0 to 255. */
  readonly data: Uint8Array<ArrayBuffer>;
  /** One of `DUST`. */
  readonly dust: Uint8Array<ArrayBuffer>;
  /** Speed of the fastest masonry, in steps of 0.05 m/s. */
  readonly shake: Uint8Array<ArrayBuffer>;
  /** Lower left corner and cell size, m. */
  readonly x0: number;
  readonly y0: number;
  readonly cell: number;
  /** Cells. */
  readonly w: number;
  readonly h: number;
}

export class SmokeWalls {
  private scene: Region = { x0: 0, y0: 0, x1: 0, y1: 0 };
  /** Lattice spacing, m. */
  private h = 0.001;
  /** What the map covers; null while there is no smoke. */
  private box: Region | null = null;
  /** The box has grown since the last map. */
  private grew = false;
  /** Frames in which time has passed since the last smoke and since the last map. */
  private since = 0;
  private sinceMap = 0;

  setScene([x0, y0, x1, y1]: Box, h: number): void {
    this.scene = { x0, y0, x1, y1 };
    this.h = h;
    this.reset();
  }

  reset(): void {
    this.box = null;
    this.grew = false;
    this.since = 0;
    this.sinceMap = 0;
  }

  /** Smoke of exploded matter that covered `area` m². */
  note(x: number, y: number, area: number): void {
    const { scene, box } = this;
    const size = Math.max(scene.x1 - scene.x0, scene.y1 - scene.y0, 1e-6);
    const covered = Math.max(area, 0);
    // The cube root of the charge's mass, taken as a ball of explosive.
    const charge = Math.cbrt(1600 * covered * 2 * Math.sqrt(covered / Math.PI));
    const reach = Math.max(10 * Math.sqrt(covered), 0.2 * size, Math.min(0.5 * size, 3 * charge * charge));
    const x0 = Math.max(scene.x0, x - reach);
    const x1 = Math.min(scene.x1, x + reach);
    const y0 = Math.max(scene.y0, y - 0.6 * reach);
    const y1 = Math.min(scene.y1, y + 1.8 * reach);
    // Smoke far outside the scene has no walls around it.
    if (!(x0 < x1 && y0 < y1)) return;
    this.since = 0;
    if (box && x0 >= box.x0 && y0 >= box.y0 && x1 <= box.x1 && y1 <= box.y1) return;
    this.grew = true;
    this.box = box
      ? {
          x0: Math.min(box.x0, x0),
          y0: Math.min(box.y0, y0),
          x1: Math.max(box.x1, x1),
          y1: Math.max(box.y1, y1),
        }
      : { x0, y0, x1, y1 };
  }

  /** A new map when one is due. */
  frame(state: SimState, advanced: boolean): SmokeWallFrame | null {
    if (!this.box) return null;
    if (advanced) {
      this.since++;
      this.sinceMap++;
    }
    if (this.since > SMOKE_WALL_LIFETIME) {
      this.reset();
      return null;
    }
    if (!this.grew && this.sinceMap < MAP_PERIOD) return null;
    this.grew = false;
    this.sinceMap = 0;
    return this.map(state, this.box);
  }

  private map(state: SimState, { x0, y0, x1, y1 }: Region): SmokeWallFrame {
    const cell = Math.max(2 * this.h, (x1 - x0) / MOST_CELLS, (y1 - y0) / MOST_CELLS);
    const w = cellCount(x1 - x0, cell);
    const h = cellCount(y1 - y0, cell);
    const count = new Uint16Array(w * h);
    const masonry = new Uint16Array(w * h);
    const fastest2 = new Float32Array(w * h);
    const dust = new Uint8Array(w * h);
    this.survey(state, x0, y0, cell, w, h, count, masonry, fastest2, dust);

    const data = new Uint8Array(w * h);
    const shake = new Uint8Array(w * h);
    const perParticle = (255 * SQRT3_HALF * this.h * this.h) / (cell * cell);
    for (let at = 0; at < w * h; at++) {
      data[at] = Math.min(255, Math.round(count[at] * perParticle));
      if (2 * masonry[at] < count[at]) dust[at] = 0;
      shake[at] = Math.min(255, Math.round(Math.sqrt(fastest2[at]) / SHAKE_STEP));
    }
    return { data, dust, shake, x0, y0, cell, w, h };
  }

  /** Counts the particles of each cell, and looks at the masonry among them. */
  private survey(
    state: SimState,
    x0: number,
    y0: number,
    cell: number,
    w: number,
    h: number,
    count: Uint16Array,
    masonry: Uint16Array,
    fastest2: Float32Array,
    dust: Uint8Array,
  ): void {
    const { numChunks, chunkStart, posX, posY, velX, velY, flags, matId, chunkBoxDrift } = state;
    const slack = this.h + chunkBoxDrift;
    const window = { x0: x0 - slack, y0: y0 - slack, x1: x0 + w * cell + slack, y1: y0 + h * cell + slack };
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, window)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & (ALIVE | SPENT | HIDDEN)) !== ALIVE) continue;
        const column = Math.floor((posX[i] - x0) / cell);
        const row = Math.floor((posY[i] - y0) / cell);
        if (!(column >= 0 && column < w && row >= 0 && row < h)) continue;
        const at = row * w + column;
        if (count[at] < MOST_COUNTED) count[at]++;
        const kind = DUST_CLASS[matId[i]];
        if (kind === 0) continue;
        if (masonry[at] < MOST_COUNTED) masonry[at]++;
        dust[at] = kind;
        const v2 = velX[i] * velX[i] + velY[i] * velY[i];
        if (v2 > fastest2[at]) fastest2[at] = v2;
      }
    }
  }
}

function cellCount(length: number, cell: number): number {
  return Math.min(MOST_CELLS, Math.max(1, Math.ceil(length / cell)));
}
