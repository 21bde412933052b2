// A hashed grid over all matter outside the scene: finds what flies beside a cluster, and joins neighbours into groups.
import { nextPow2 } from "../../state/BufferArena";
import { gridHash } from "../../state/cellRanges";
import { PARTICLE_FLAGS } from "../../state/codes";
import { GrowableArray } from "../../state/GrowableArray";
import type { SimState } from "../../state/SimState";
import { countingSort } from "../kernels/contactSort";
import { type FragmentClusters, int32s, VISIT_FLAG } from "./fragmentClusters";

/** Past this generation the slots are cleared and counting starts again. */
const LAST_STAMP = 1073741823;

export class FragmentGrid {
  /** 1 / cell size, 1/m. */
  gridInv = 0;
  slotMask = 0;
  /** The present grid: slots of older generations count as empty, so that nobody has to clear them. */
  stamp = 0;
  /** Generation and cell of each slot. */
  slotStamp = new Int32Array(0);
  slotX = new Int32Array(0);
  slotY = new Int32Array(0);
  /** A cluster with a particle in the slot, −1 for none. */
  slotRep = new Int32Array(0);
  /** The slot holds a live particle of no cluster. */
  slotBlk = new Uint8Array(0);
  /** The slot's particles were all followed. */
  slotDone = new Uint8Array(0);
  /** The particles sorted by slot. */
  gridStart = new Int32Array(1);
  readonly gridList = new GrowableArray(int32s);
  readonly gridKey = new GrowableArray(int32s);
  readonly gridItem = new GrowableArray(int32s);
  private readonly beside = new GrowableArray(int32s);

  /** Sorts in the live ones of the outside particles, and sleeping matter that lies outside near awake chunks. */
  buildGrid(state: SimState, outs: Int32Array, nOuts: number, cell: number, away: readonly number[]): void {
    const { posX, posY } = state;
    const count = this.collect(state, outs, nOuts, away);
    this.openSlots(nextPow2(Math.max(64, 4 * count)));
    const inv = 1 / Math.max(cell, 4 * state.h);
    this.gridInv = inv;
    const { gridStart, slotMask } = this;
    const item = this.gridItem.data;
    const key = this.gridKey.data;
    for (let k = 0; k < count; k++) {
      const i = item[k];
      key[k] = this.claim(Math.floor(posX[i] * inv), Math.floor(posY[i] * inv));
    }
    countingSort(gridStart, slotMask + 1, this.gridList.data, item, key, count);
  }

  private collect(state: SimState, outs: Int32Array, nOuts: number, away: readonly number[]): number {
    const { posX, posY, flags, chunkStart, chunkActive, chunkNear } = state;
    const { chunkMinX, chunkMinY, chunkMaxX, chunkMaxY, numChunks } = state;
    const [x0, y0, x1, y1] = away;
    let count = 0;
    this.reserve(nOuts);
    for (let k = 0; k < nOuts; k++) {
      if ((flags[outs[k]] & PARTICLE_FLAGS.ALIVE) !== 0) this.gridItem.data[count++] = outs[k];
    }
    for (let c = 0; c < numChunks; c++) {
      if (chunkActive[c] !== 0 || chunkNear[c] === 0) continue;
      if (chunkMinX[c] >= x0 && chunkMinY[c] >= y0 && chunkMaxX[c] <= x1 && chunkMaxY[c] <= y1) continue;
      this.reserve(count + chunkStart[c + 1] - chunkStart[c]);
      const item = this.gridItem.data;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        const outside = posX[i] < x0 || posX[i] > x1 || posY[i] < y0 || posY[i] > y1;
        if (outside && (flags[i] & PARTICLE_FLAGS.ALIVE) !== 0) item[count++] = i;
      }
    }
    return count;
  }

  private reserve(count: number): void {
    if (count <= this.gridItem.data.length) return;
    for (const column of [this.gridItem, this.gridKey, this.gridList, this.beside]) column.reserve(2 * count);
  }

  /** Starts a new generation with so many slots. */
  private openSlots(count: number): void {
    this.slotMask = count - 1;
    if (count > this.slotStamp.length) {
      this.slotStamp = new Int32Array(count);
      this.slotX = new Int32Array(count);
      this.slotY = new Int32Array(count);
      this.slotRep = new Int32Array(count);
      this.slotBlk = new Uint8Array(count);
      this.slotDone = new Uint8Array(count);
      this.gridStart = new Int32Array(count + 1);
      this.stamp = 0;
    }
    if (this.stamp === LAST_STAMP) {
      this.slotStamp.fill(0);
      this.stamp = 0;
    }
    this.stamp++;
  }

  /** The slot of a cell, or the free one that it would take. */
  private probe(cx: number, cy: number): number {
    const { slotStamp, slotX, slotY, slotMask, stamp } = this;
    let slot = gridHash(cx, cy, slotMask);
    while (slotStamp[slot] === stamp && (slotX[slot] !== (cx | 0) || slotY[slot] !== (cy | 0))) {
      slot = (slot + 1) & slotMask;
    }
    return slot;
  }

  private claim(cx: number, cy: number): number {
    const slot = this.probe(cx, cy);
    if (this.slotStamp[slot] === this.stamp) return slot;
    this.slotStamp[slot] = this.stamp;
    this.slotX[slot] = cx;
    this.slotY[slot] = cy;
    this.slotRep[slot] = -1;
    this.slotBlk[slot] = 0;
    this.slotDone[slot] = 0;
    return slot;
  }

  /** The slot of a cell, or −1 when nothing lies in it. */
  private slotOf(cx: number, cy: number): number {
    const slot = this.probe(cx, cy);
    return this.slotStamp[slot] === this.stamp ? slot : -1;
  }

  /**
   * Follows everything that flies beside a cluster, and beside what that finds. Returns the largest squared speed of all
   * that can't fly by itself.
   */
  gather(state: SimState, clusters: FragmentClusters, away: readonly number[]): number {
    const { flags } = state;
    const { gridStart, slotDone } = this;
    const list = this.gridList.data;
    let fast2 = 0;
    for (let c = 0; c < clusters.nc; c++) {
      const count = this.listBeside(clusters, c);
      const beside = this.beside.data;
      for (let b = 0; b < count; b++) {
        const slot = beside[b];
        if (slotDone[slot] !== 0) continue;
        slotDone[slot] = 1;
        for (let k = gridStart[slot]; k < gridStart[slot + 1]; k++) {
          if ((flags[list[k]] & VISIT_FLAG) === 0) fast2 = Math.max(fast2, clusters.flood(state, list[k], away));
        }
      }
    }
    return fast2;
  }

  /** Joins clusters that share or neighbour a cell, and marks those that have other matter there. */
  link(clusters: FragmentClusters): void {
    const { slotMask, slotStamp, slotRep, slotBlk, stamp } = this;
    for (let slot = 0; slot <= slotMask; slot++) {
      if (slotStamp[slot] === stamp) this.linkSlot(slot, clusters);
    }
    const blocked = clusters.cBlocked.data;
    for (let c = 0; c < clusters.nc; c++) {
      const count = this.listBeside(clusters, c);
      const beside = this.beside.data;
      for (let b = 0; b < count; b++) {
        const slot = beside[b];
        if (slotBlk[slot] !== 0) blocked[c] = 1;
        if (slotRep[slot] >= 0 && slotRep[slot] !== c) clusters.union(slotRep[slot], c);
      }
    }
  }

  /** Lists the slots of the cells that a cluster's box covers or touches; returns how many. */
  private listBeside(clusters: FragmentClusters, c: number): number {
    const { gridInv } = this;
    const box = clusters.cBox.data;
    const x0 = Math.floor(box[4 * c] * gridInv) - 1;
    const y0 = Math.floor(box[4 * c + 1] * gridInv) - 1;
    const x1 = Math.floor(box[4 * c + 2] * gridInv) + 1;
    const y1 = Math.floor(box[4 * c + 3] * gridInv) + 1;
    const beside = this.beside.data;
    let count = 0;
    for (let cy = y0; cy <= y1; cy++) {
      for (let cx = x0; cx <= x1; cx++) {
        const slot = this.slotOf(cx, cy);
        if (slot >= 0) beside[count++] = slot;
      }
    }
    return count;
  }

  private linkSlot(slot: number, clusters: FragmentClusters): void {
    const { owner } = clusters;
    const list = this.gridList.data;
    for (let k = this.gridStart[slot]; k < this.gridStart[slot + 1]; k++) {
      const c = owner[list[k]];
      if (c < 0) this.slotBlk[slot] = 1;
      else if (this.slotRep[slot] < 0) this.slotRep[slot] = c;
      else clusters.union(this.slotRep[slot], c);
    }
  }
}
