// Strange matter: ordinary matter that is bonded to it or touches it turns into it, one particle after the other.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { TimeHeap } from "../timeHeap";
import { TouchCells } from "../touchCells";
import { grain, hash2, hash2Unit } from "./exoticHash";
import { BURST_KIND, GLINT_KIND } from "./exoticKinds";
import { KIND_OF, MATTER_KIND } from "./unstableMaterials";
import { TOUCH_REACH, type UnstableRun } from "./unstableRun";

const { ALIVE, BURNING, REACTING, SPENT } = PARTICLE_FLAGS;

/** Contacts are searched once in so many substeps. */
const CONTACT_PERIOD = 3;
const MOST_CONVERSIONS = 60000;
/** m/s */
const USUAL_SPEED = 90;
/** Size of the patches that turn sooner or later than others, in lattice spacings. */
const PATCH = 7;
/** Matter that only touches strange matter turns in this share of the time. */
const TOUCH_TIME = 0.6;
/** Playback speed that is always allowed, and the least time that a change takes to cross the scene on the screen, s. */
const LEAST_SPEED_CAP = 2e-4;
const SHOW_TIME = 16;
const SHOWN = 60;

/** What is to become of a particle. */
const UNTOUCHED = 0;
const WAITING = 1;
const DONE = 2;

export class StrangeMatter {
  /** All strange matter; it only ever grows. */
  private strangeList = new Int32Array(0);
  private strangeN = 0;
  /** How much of it the scene began with. */
  private startN = 0;
  private strangeMat = 0;
  /** Speed of the change, m/s. */
  private speed = USUAL_SPEED;
  private queued = new Uint8Array(0);
  private readonly due = new TimeHeap();
  private readonly cells = new TouchCells();

  constructor(private readonly run: UnstableRun) {}

  get present(): boolean {
    return this.strangeN > 0;
  }

  setScene({ n, flags, matId }: SimState): void {
    const start: number[] = [];
    for (let i = 0; i < n; i++) {
      if ((flags[i] & ALIVE) !== 0 && KIND_OF[matId[i]] === MATTER_KIND.STRANGE) start.push(i);
    }
    const size = start.length > 0 ? n : 0;
    this.queued = new Uint8Array(size);
    this.strangeList = new Int32Array(size);
    this.strangeList.set(start);
    this.startN = start.length;
    if (start.length === 0) return;
    this.strangeMat = matId[start[0]];
    const { exotic } = MATERIALS[this.strangeMat];
    if (exotic?.kind === "strange") this.speed = exotic.speed;
  }

  /** Goes back to the strange matter of the start, from which the change sets out anew. */
  reset(state: SimState): void {
    this.strangeN = this.startN;
    this.queued.fill(UNTOUCHED);
    this.due.clear();
    for (let k = 0; k < this.startN; k++) this.spread(state, this.strangeList[k], 0);
  }

  pass(state: SimState): void {
    const { run, due } = this;
    if (run.turn % CONTACT_PERIOD === 0) this.findContacts(state);
    for (let count = 0; count < MOST_CONVERSIONS && due.earliest <= run.now; count++) {
      const time = due.earliest;
      const i = due.pop();
      this.queued[i] = DONE;
      if (!isConvertible(state, i)) continue;
      this.convert(state, i);
      this.spread(state, i, time);
    }
    if (due.size === 0) return;
    run.speedCap = Math.min(run.speedCap, Math.max(LEAST_SPEED_CAP, run.diag / (SHOW_TIME * this.speed)));
  }

  /** Adds a few particles, others in every frame. */
  addRecords(state: SimState, records: number[], originX: number, originY: number, frame: number): void {
    const { posX, posY, flags } = state;
    if (this.strangeN === 0) return;
    for (let k = 0; k < SHOWN; k++) {
      const i = this.strangeList[hash2(k, frame) % this.strangeN];
      if ((flags[i] & ALIVE) === 0) continue;
      records.push(BURST_KIND.GLINT, posX[i] - originX, posY[i] - originY, GLINT_KIND.STRANGE, 0, 0, 0, 0);
    }
  }

  private convert(state: SimState, i: number): void {
    state.matId[i] = this.strangeMat;
    state.chunkStamp[state.chunkOf[i]] = state.renderFrame;
    this.strangeList[this.strangeN++] = i;
    this.run.pushGlint(state, i, GLINT_KIND.CONVERTED);
  }

  /** Lets the change run on over the bonds of a particle that turned at `time`. */
  private spread(state: SimState, i: number, time: number): void {
    const { nbrBond, bState, bI, bJ } = state;
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
      const bond = nbrBond[slot];
      if (bond < 0 || bState[bond] === 0) continue;
      const other = bI[bond] === i ? bJ[bond] : bI[bond];
      if (this.queued[other] === UNTOUCHED && isConvertible(state, other)) {
        this.schedule(other, time + this.delay(state, i, other));
      }
    }
  }

  private schedule(i: number, time: number): void {
    this.queued[i] = WAITING;
    this.due.push(time, i);
  }

  /** Time that the change takes from one particle to the next, s. */
  private delay({ h, posX, posY }: SimState, from: number, to: number): number {
    const dx = posX[to] - posX[from];
    const dy = posY[to] - posY[from];
    const patch = grain(posX[to], posY[to], PATCH * h);
    const tardy = (0.25 + 1.6 * patch * patch * patch) * (0.5 + hash2Unit(to, from));
    return (Math.sqrt(dx * dx + dy * dy) / this.speed) * tardy;
  }

  /** Schedules what touches strange matter without a bond. */
  private findContacts(state: SimState): void {
    const { numChunks, chunkStart, posX, posY, bondCount } = state;
    const { cells, queued, run } = this;
    this.placeSurface(state);
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, cells)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if (queued[i] !== UNTOUCHED || bondCount[i] >= 6 || !cells.holds(posX[i], posY[i])) continue;
        if (!isConvertible(state, i)) continue;
        if (cells.listTouching(state, i) === 0) continue;
        const strange = cells.found[0];
        if (run.shields(state, i, strange)) continue;
        this.schedule(i, run.now + TOUCH_TIME * this.delay(state, strange, i));
      }
    }
  }

  /** Sorts the strange matter that something may touch into cells. */
  private placeSurface({ h, posX, posY, flags, bondCount }: SimState): void {
    const { cells, strangeList } = this;
    cells.begin(TOUCH_REACH * h);
    // Backwards, so that a search finds the last ones first.
    for (let k = this.strangeN - 1; k >= 0; k--) {
      const i = strangeList[k];
      if ((flags[i] & ALIVE) !== 0 && bondCount[i] < 6) cells.add(i, posX[i], posY[i]);
    }
  }
}

/** Live ordinary matter that nothing is happening to, and that belongs to no circuit. */
function isConvertible({ flags, matId, eCount, eOf }: SimState, i: number): boolean {
  if ((flags[i] & (ALIVE | REACTING | BURNING | SPENT)) !== ALIVE) return false;
  return KIND_OF[matId[i]] === MATTER_KIND.ORDINARY && (eCount === 0 || eOf[i] < 0);
}
