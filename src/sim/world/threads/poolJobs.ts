// What each lane of the bond pool does of a job: the kernels of one thread, over some of the work. Whatever depends on the
// order of the work is written down for the simulation worker.
import { coolBlocks } from "../../processes/fire/cooling";
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import type { ChunkJob, ChunkKernel } from "../../state/chunkPasses";
import type { BondParams, ContactParams } from "../../state/kernelRecords";
import { BondPass, ContactPass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { WasmFault } from "../core/coreFault";
import type { WasmLane } from "../core/WasmLane";
import type { BondEffects } from "../kernels/bondLaw";
import { BOND_SPALL, newBondStats, openBonds, relaxBlocks, sweepBonds } from "../kernels/bonds";
import { listPressed } from "../kernels/candidates";
import type { ContactEffects } from "../kernels/contactLaw";
import { stripContacts } from "../kernels/contactStrips";
import { fillContacts } from "../kernels/contacts";
import { integrateBlocks } from "../kernels/integrate";
import { COLOURS, WAKE_PUSH } from "../kernels/lawNumbers";
import { limitRebound, weighRebound } from "../kernels/rebound";
import { applyStripWakes, notePush, noteWake } from "../kernels/stripWakes";
import { updateBlocks } from "../kernels/velocities";
import { COUNTER_STRIDE, POOL_CTL, POOL_FAULT, POOL_MODE, POOL_PAR, type PoolViews, shareStart } from "./poolLayout";

/** The script kernels of the passes over chunks. */
const CHUNK_KERNELS: Record<ChunkJob, ChunkKernel> = {
  integrate_blocks: integrateBlocks,
  relax_bonds: relaxBlocks,
  list_pressed: listPressed,
  weigh_rebound: weighRebound,
  limit_rebound: limitRebound,
  update_velocities: updateBlocks,
  cool_blocks: coolBlocks,
};
/** Every thread tells a pass by its place here. */
export const CHUNK_JOBS = Object.keys(CHUNK_KERNELS) as ChunkJob[];

/** The lanes count anew for each job. */
const NOTHING_YET = newBondStats();

/** One lane of a pool: the state as its thread sees it, and what it needs to work on it. */
export class PoolLane {
  readonly bondParams: BondParams = {
    ambient: 0,
    heatBoost: 1,
    heatBudget: 0,
    spall: BOND_SPALL,
    hardening: 2,
    damageDt: 0,
    forceConf: 1,
    extraLevel: 0,
  };
  readonly contactParams: ContactParams = {
    contactHeat: 0,
    relaxSpeed: 0,
    heatBudget: 0,
    cohesionSpeed: 0,
    viscosity: 0,
  };
  readonly bondPass = new BondPass();
  readonly contactPass = new ContactPass();
  readonly bondRecords: BondRecords;
  readonly contactRecords: ContactRecords;
  /** The next contact record, and the `ROUND` of those before it. */
  records = 0;
  round = 0;

  constructor(
    readonly state: SimState,
    readonly pool: PoolViews,
    /** 0 for the simulation worker. */
    readonly index: number,
    readonly core: WasmLane | null,
  ) {
    this.bondRecords = new BondRecords(pool, index);
    this.contactRecords = new ContactRecords(pool, index);
  }
}

/**
 * Does a lane's share of the job that is open, then what others have left of theirs. Shares are the same chunks in pass
 * after pass, which a thread then finds in its own cache. A lane reads the orders only while it holds a work item, so they
 * can't change under it; and nobody waits for a lane that comes too late to take one.
 */
export function runJob(lane: PoolLane): void {
  const { ctl, threads } = lane.pool;
  let done = 0;
  for (let turn = 0; turn < threads; turn++) {
    const owner = (lane.index + turn) % threads;
    for (let item = takeItem(lane.pool, owner); item >= 0; item = takeItem(lane.pool, owner)) {
      // After a fault the state is lost: what is left of the job is only counted.
      if (Atomics.load(ctl, POOL_CTL.FAULT) === 0) tryItem(lane, item);
      done++;
    }
  }
  if (done === 0) return;
  const items = ctl[POOL_CTL.BLOCKS];
  if (Atomics.add(ctl, POOL_CTL.DONE, done) === items - done) Atomics.notify(ctl, POOL_CTL.DONE);
}

/** Takes a work item of a lane's share; −1 when none is left. */
function takeItem({ ctl, left, threads }: PoolViews, owner: number): number {
  const at = COUNTER_STRIDE * owner;
  if (Atomics.load(left, at) <= 0) return -1;
  const taken = Atomics.sub(left, at, 1);
  return taken > 0 ? shareStart(ctl[POOL_CTL.BLOCKS], owner, threads) + taken - 1 : -1;
}

function tryItem(lane: PoolLane, item: number): void {
  try {
    runItem(lane, item);
  } catch (error) {
    const fault = error instanceof WasmFault ? POOL_FAULT.CORE : POOL_FAULT.LANE;
    Atomics.store(lane.pool.ctl, POOL_CTL.FAULT, fault);
    console.warn("Tarvex: erro em um dos núcleos", error);
  }
}

function runItem(lane: PoolLane, item: number): void {
  const { ctl, blocks } = lane.pool;
  if (lane.index > 0) followWorld(lane.state, lane.pool);
  switch (ctl[POOL_CTL.MODE]) {
    case POOL_MODE.CHUNKS:
      chunkItem(lane, blocks[item], blocks[item + 1]);
      break;
    case POOL_MODE.CONTACTS:
      contactItem(lane, ctl[POOL_CTL.COLOR] + COLOURS * item);
      break;
    default:
      bondItem(lane, blocks[item], blocks[item + 1]);
  }
}

/** Copies what the simulation worker's state holds outside its buffer. */
function followWorld(state: SimState, { ctl, par }: PoolViews): void {
  state.h = par[POOL_PAR.H];
  state.trackStrain = par[POOL_PAR.TRACK] !== 0;
  state.renderFrame = ctl[POOL_CTL.FRAME];
  state.hashMask = par[POOL_PAR.MASK];
}

function bondItem(lane: PoolLane, from: number, to: number): void {
  const { state, pool, index, bondParams, core } = lane;
  const { par, breaks, visited, diag } = pool;
  const dt = par[POOL_PAR.DT];
  bondParams.ambient = par[POOL_PAR.AMBIENT];
  bondParams.heatBoost = par[POOL_PAR.HEAT_BOOST];
  bondParams.spall = par[POOL_PAR.SPALL];
  bondParams.hardening = par[POOL_PAR.HARDENING];
  bondParams.damageDt = par[POOL_PAR.DAMAGE_DT];
  bondParams.forceConf = par[POOL_PAR.FORCE_CONF];
  const pass = core ? core.bonds : lane.bondPass;
  openBonds(pass, state, dt, NOTHING_YET, bondParams);
  if (core) core.slice(from, to, pool, index);
  else poolSweepBonds(lane, from, to);
  breaks[3 * index] += pass.breaks;
  breaks[3 * index + 1] += pass.breaksDmg;
  breaks[3 * index + 2] += pass.breaksDuct;
  visited[index] += pass.bondsVisited;
  if (pass.diagBondCorr > diag[index]) diag[index] = pass.diagBondCorr;
}

/** The final pass over some ranges. Bonds that reach in wait for the replay: whether they count depends on who wakes. */
function poolSweepBonds({ state, pool, bondPass, bondRecords }: PoolLane, from: number, to: number): void {
  for (let range = from; range < to; range++) {
    if (state.rangeList[range] !== 0) {
      pool.counts[4 * range] = someReachIn(state, range) ? 1 : 0;
      continue;
    }
    bondRecords.open(range);
    bondPass.elastic = 0;
    sweepBonds(state, bondPass, range, range + 1, bondRecords);
    pool.E[pool.posStart[range]] = bondPass.elastic;
    bondRecords.close(range);
  }
}

/** Chunks only wake during a pass: when no bond of the range reaches in at its start, none does later. */
function someReachIn({ rangeStart, rangeEnd, inBondIdx, bI, chunkOf, chunkActive }: SimState, range: number): boolean {
  for (let slot = rangeStart[range]; slot < rangeEnd[range]; slot++) {
    if (chunkActive[chunkOf[bI[inBondIdx[slot]]]] === 0) return true;
  }
  return false;
}

/** Counts the pairs that a strip might have. */
function boundStrip({ state }: PoolLane, strip: number): number {
  const { stripStart, stripEnd, seqCx, seqCy } = state;
  let bound = 0;
  for (let k = stripStart[strip]; k < stripEnd[strip]; k++) {
    const ranges = cellRanges(state, seqCx[k], seqCy[k], 1);
    for (let r = 0; r < 2 * ranges; r += 2) bound += CELL_RANGES[r + 1] - CELL_RANGES[r];
  }
  return bound;
}

/** Solves a strip, unless its records might not fit: it is then left over. */
function contactItem(lane: PoolLane, strip: number): void {
  const { state, pool, index, contactParams } = lane;
  const { ctl, par, csStart, csCount, cNWake, cNTouched, cPairs, cDiag, threads } = pool;
  const core = ctl[POOL_CTL.SCRIPT_CONTACTS] === 0 ? lane.core : null;
  if (lane.round !== ctl[POOL_CTL.ROUND]) {
    lane.round = ctl[POOL_CTL.ROUND];
    lane.records = shareStart(par[POOL_PAR.RECORDS], index, threads);
  }
  const dt = par[POOL_PAR.DT];
  const from = state.stripStart[strip];
  const to = state.stripEnd[strip];
  contactParams.contactHeat = par[POOL_PAR.CONTACT_HEAT];
  contactParams.relaxSpeed = par[POOL_PAR.RELAX_SPEED];
  contactParams.heatBudget = par[POOL_PAR.HEAT_BUDGET];
  contactParams.cohesionSpeed = par[POOL_PAR.COHESION_SPEED];
  contactParams.viscosity = par[POOL_PAR.VISCOSITY];
  const pass = core ? core.contacts : lane.contactPass;
  fillContacts(pass, state, dt, contactParams);
  const room = shareStart(par[POOL_PAR.RECORDS], index + 1, threads) - lane.records;
  if ((core ? core.boundStrip(strip) : boundStrip(lane, strip)) > room) {
    csCount[strip] = -1;
    return;
  }
  csStart[strip] = lane.records;
  pass.diagContactCorr = cDiag[index];
  pass.nWake = cNWake[index];
  pass.nTouched = cNTouched[index];
  if (core) core.contactSlice(from, to, pool, index, strip);
  else poolContactSlice(lane, from, to, strip);
  lane.records += csCount[strip];
  cPairs[index] += pass.pairs;
  cDiag[index] = pass.diagContactCorr;
  cNWake[index] = pass.nWake;
  cNTouched[index] = pass.nTouched;
}

function poolContactSlice(
  { state, contactPass, contactRecords }: PoolLane,
  from: number,
  to: number,
  strip: number,
): void {
  contactRecords.open(strip);
  stripContacts(state, contactPass, contactRecords, from, to);
  contactRecords.close(contactPass, strip);
}

function chunkItem({ state, pool, core }: PoolLane, from: number, to: number): void {
  const job = CHUNK_JOBS[pool.ctl[POOL_CTL.PASS]];
  if (core) core.overChunks(state, job, from, to);
  else CHUNK_KERNELS[job](state, state.pass, from, to);
}

/** Writes down the effects of a final bond pass, range by range. */
class BondRecords implements BondEffects {
  private heats = 0;
  private breaks = 0;
  private wakes = 0;

  constructor(
    private readonly pool: PoolViews,
    private readonly lane: number,
  ) {}

  open(range: number): void {
    const start = this.pool.posStart[range];
    this.heats = start;
    this.breaks = start;
    this.wakes = start;
  }

  close(range: number): void {
    const { counts, posStart } = this.pool;
    const start = posStart[range];
    counts[4 * range + 1] = this.heats - start;
    counts[4 * range + 2] = this.breaks - start;
    counts[4 * range + 3] = this.wakes - start;
  }

  /** Only the second particle of a bond can be in a sleeping chunk here: there is room for one record a bond. */
  correct(state: SimState, pass: BondPass, chunk: number, corr: number): void {
    const { WI, WA, ntouched, bondLanes } = this.pool;
    if (state.chunkActive[chunk] === 0) {
      state.chunkStamp[chunk] = pass.renderFrame;
      WI[this.wakes] = chunk;
      WA[this.wakes++] = corr;
      return;
    }
    const { lmax, touched } = bondLanes[this.lane];
    const before = lmax[chunk];
    if (!(corr > before)) return;
    lmax[chunk] = corr;
    // The smallest corrections are 0 in 32 bits.
    if (before === 0 && lmax[chunk] !== 0) touched[ntouched[this.lane]++] = chunk;
  }

  heat(_state: SimState, _pass: BondPass, b: number, heat: number): void {
    this.pool.HB[this.heats] = b;
    this.pool.HQ[this.heats++] = heat;
  }

  broken(_state: SimState, _pass: BondPass, b: number, energy: number): void {
    this.pool.KB[this.breaks] = b;
    this.pool.KF[this.breaks++] = energy;
  }
}

/** Writes down the effects of contacts, strip by strip. */
class ContactRecords implements ContactEffects {
  private readonly stripWoken: Uint8Array;
  private readonly stripWokenList: Int32Array;
  private readonly wakeMark: Uint8Array;
  private readonly wakeList: Int32Array;
  private readonly passMax: Float64Array;
  private readonly passTouched: Int32Array;
  private strip = 0;
  private record = 0;

  constructor(
    private readonly pool: PoolViews,
    lane: number,
  ) {
    const { cStripWoken, cStripList, cWake, cWakeList, cPassMax, cTouched } = pool.contactLanes[lane];
    this.stripWoken = cStripWoken;
    this.stripWokenList = cStripList;
    this.wakeMark = cWake;
    this.wakeList = cWakeList;
    this.passMax = cPassMax;
    this.passTouched = cTouched;
  }

  open(strip: number): void {
    this.strip = strip;
    this.record = this.pool.csStart[strip];
    this.pool.csHasFc[strip] = 0;
  }

  close(pass: ContactPass, strip: number): void {
    this.pool.csCount[strip] = this.record - this.pool.csStart[strip];
    applyStripWakes(pass, this.stripWoken, this.stripWokenList, this.wakeMark, this.wakeList);
  }

  woken(): Uint8Array {
    return this.stripWoken;
  }

  /** Several lanes may push particles of one chunk: its largest push waits for the end of the pass, also when it is awake. */
  push(state: SimState, pass: ContactPass, chunk: number, awake: boolean, distance: number): void {
    const known = awake && distance <= state.chunkMaxCorr[chunk];
    if (!known) notePush(pass, this.passMax, this.passTouched, chunk, distance);
    if (!awake && distance > WAKE_PUSH * pass.h) noteWake(pass, this.stripWoken, this.stripWokenList, chunk);
  }

  touch(
    state: SimState,
    _pass: ContactPass,
    a: number,
    b: number,
    x: number,
    y: number,
    impact: number,
    friction: number,
    heat: number,
  ): void {
    const { crI, crJ, crQ, crQf, crX, crY, crE, crF, csFc, csHasFc } = this.pool;
    const { bodyId, posX, posY } = state;
    const record = this.record++;
    crI[record] = a;
    crJ[record] = b;
    crQ[record] = heat;
    crQf[record] = friction;
    crX[record] = x;
    crY[record] = y;
    crE[record] = impact;
    crF[record] = impact > 0 ? 1 : 0;
    if (csHasFc[this.strip] !== 0 || bodyId[a] === bodyId[b]) return;
    const at = 4 * this.strip;
    csHasFc[this.strip] = 1;
    csFc[at] = 0.5 * (x + posX[b]);
    csFc[at + 1] = 0.5 * (y + posY[b]);
    csFc[at + 2] = bodyId[a];
    csFc[at + 3] = bodyId[b];
  }
}
