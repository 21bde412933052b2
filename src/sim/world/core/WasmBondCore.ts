// Runs the bond and contact passes of a state in the compiled core. The state lies in the core's memory; a call hands
// over a few numbers in parameter blocks and takes its results out of them.
import { PARTICLE_FLAGS, SIM_EVENT, STRIP_CAPACITY } from "../../state/codes";
import type {
  BondParams,
  BondStats,
  ContactParams,
  ContactStats,
  SleepParams,
  VelocityReport,
} from "../../state/kernelRecords";
import { type BondCore, SimState } from "../../state/SimState";
import { compressiveLimit, SLOW_PHASE_CONF, tensileLimit } from "../kernels/bondLaw";
import { bondConstants } from "../kernels/bonds";
import { MIN_COLUMNS } from "../kernels/contactStrips";
import { IMPACT_SLOTS } from "../kernels/impacts";
import type { PoolViews } from "../threads/poolLayout";
import {
  WASM_BOND_PARAM as BOND,
  WASM_CONTACT_PARAM as CONTACT,
  WASM_MOTION_PARAM as MOTION,
  WASM_BOND_PARAMS_AT,
  WASM_CONTACT_PARAMS,
  WASM_CONTACT_PARAMS_AT,
  WASM_CONTACT_VIEWS,
  WASM_FIRST_SLOT,
  WASM_MORE_VIEWS,
  WASM_PAGE,
  WASM_POINTER_SLOTS,
  WASM_POINTERS_AT,
  WASM_POOL_CONTACT_VIEWS,
  WASM_POOL_VIEWS,
  WASM_STATE_VIEWS,
  WASM_STRIP_VIEWS,
  WASM_TABLES_AT,
  wasmExtraBytes,
} from "./coreMap";
import { type CoreExports, fillContactParams, fillIndex, WasmLane } from "./WasmLane";

/** Slots of a contact block that each array of the impacts may take. */
const IMPACT_ROOM = 8;

const EVERYWHERE = [-Infinity, -Infinity, Infinity, Infinity];

/** Tables by bond material, in the order of their slots. They hold as long as the substep and its limits. */
interface BondTables {
  readonly compl: Float64Array;
  /** The share of the force that a bond feels. */
  readonly forceShare: Float64Array;
  readonly g: Float64Array;
  readonly tmta: Float64Array;
  /** The force within which a bond of full strength surely needs no inelastic law; not a number when it always may. */
  readonly yieldLimit: Float64Array;
  readonly tearLimit: Float64Array;
  readonly crushLimit: Float64Array;
}

export class WasmBondCore implements BondCore {
  contactsOn = true;
  /** The core as the simulation worker runs it. */
  readonly lane: WasmLane;
  private readonly pointers: Uint32Array;
  private readonly tables: BondTables;
  /** 1 for each particle that damping acts on. */
  private readonly keepsDamping: Uint8Array;
  // What the limits in the tables were worked out for
  private spall = 0;
  private hardening = 0;
  private forceConf = 0;

  constructor(
    core: CoreExports,
    readonly memory: WebAssembly.Memory,
    readonly state: SimState,
    readonly shared: boolean,
  ) {
    this.pointers = new Uint32Array(memory.buffer, WASM_POINTERS_AT, WASM_POINTER_SLOTS);
    this.enter(WASM_FIRST_SLOT.state, WASM_STATE_VIEWS);
    this.enter(WASM_FIRST_SLOT.contacts, WASM_CONTACT_VIEWS);
    this.enter(WASM_FIRST_SLOT.strips, WASM_STRIP_VIEWS);
    this.enter(WASM_FIRST_SLOT.more, WASM_MORE_VIEWS);
    if (IMPACT_SLOTS.e.length > IMPACT_ROOM)
      throw new Error("wasm: o rascunho das batidas não cabe na área dos contatos");
    this.tables = this.layTables(state.sizes.BM);
    const extraAt = state.base + SimState.bytes(state.sizes);
    this.keepsDamping = new Uint8Array(memory.buffer, extraAt, wasmExtraBytes(state.sizes)).fill(1);
    this.pointers[WASM_FIRST_SLOT.keepsDamping] = extraAt;
    this.lane = new WasmLane(core, memory, WASM_BOND_PARAMS_AT, WASM_CONTACT_PARAMS_AT, WASM_CONTACT_PARAMS);
    this.lane.bonds[BOND.TAB_DT] = Number.NaN;
    this.lane.bonds[BOND.TAB_TA] = Number.NaN;
  }

  /** Enters arrays of the state into the pointer table. */
  private enter(slot: number, names: readonly (keyof SimState)[]): void {
    for (const [at, name] of names.entries()) {
      const view = this.state[name];
      if (!ArrayBuffer.isView(view) || view.buffer !== this.memory.buffer) {
        throw new Error(`wasm: a vista ${name} não está na memória do módulo`);
      }
      this.pointers[slot + at] = view.byteOffset;
    }
  }

  /** Room for a pool of so many bytes behind the state: where it starts, or −1 when there is none. */
  poolArea(bytes: number): number {
    if (!this.shared) return -1;
    const length = this.memory.buffer.byteLength;
    const start = 8 * Math.ceil(length / 8);
    const pages = Math.ceil((start + bytes - length) / WASM_PAGE);
    try {
      if (pages > 0) this.memory.grow(pages);
      return start;
    } catch {
      return -1;
    }
  }

  /**
   * Enters the records of a pool in this memory into the pointer table. Their buffer may be another object than that of the
   * memory: growing gives it a new one over the same bytes, at a time of the browser's choice.
   */
  poolPointers(pool: PoolViews): void {
    for (const [at, name] of WASM_POOL_VIEWS.entries()) {
      this.pointers[WASM_FIRST_SLOT.pool + at] = pool[name].byteOffset;
    }
    for (const [at, name] of WASM_POOL_CONTACT_VIEWS.entries()) {
      this.pointers[WASM_FIRST_SLOT.poolContacts + at] = pool[name].byteOffset;
    }
  }

  private layTables(count: number): BondTables {
    const { buffer } = this.memory;
    let at = WASM_TABLES_AT;
    let slot = WASM_FIRST_SLOT.tables;
    const floats = () => {
      const table = new Float64Array(buffer, at, count);
      this.pointers[slot++] = at;
      at += table.byteLength;
      return table;
    };
    return {
      compl: floats(),
      forceShare: floats(),
      g: floats(),
      tmta: floats(),
      yieldLimit: floats(),
      tearLimit: floats(),
      crushLimit: floats(),
    };
  }

  /** Brings the tables up to date for the coming bond passes. */
  prepare(dt: number, params: BondParams): void {
    const { state, tables } = this;
    const { ambient, spall, hardening, forceConf } = params;
    const { bonds } = this.lane;
    const limitsHold = this.spall === spall && this.hardening === hardening && this.forceConf === forceConf;
    if (bonds[BOND.TAB_DT] === dt && bonds[BOND.TAB_TA] === ambient && limitsHold) return;
    bonds[BOND.TAB_DT] = dt;
    bonds[BOND.TAB_TA] = ambient;
    this.spall = spall;
    this.hardening = hardening;
    this.forceConf = forceConf;
    const { compl, g, tmta, quiet } = bondConstants(state, dt, ambient);
    tables.compl.set(compl);
    tables.g.set(g);
    tables.tmta.set(tmta);
    const calm = spall >= 0 && hardening >= 0 && forceConf <= 1;
    const slowPhase = forceConf < SLOW_PHASE_CONF ? forceConf / SLOW_PHASE_CONF : 1;
    for (let m = 0; m < quiet.length; m++) {
      tables.forceShare[m] = state.bmBrittle[m] === 0 ? slowPhase : 1;
      tables.yieldLimit[m] = calm && quiet[m] !== 0 ? state.bmFy[m] : Number.NaN;
      tables.tearLimit[m] = tensileLimit(state, m, params);
      tables.crushLimit[m] = compressiveLimit(state, m, params);
    }
  }

  sweep(
    state: SimState,
    dt: number,
    ranges: number,
    stats: BondStats,
    params: BondParams,
    final: boolean,
    firstRange = 0,
  ): void {
    if (state !== this.state) throw new Error("wasm: varredura pedida para um estado que não é o deste módulo");
    this.prepare(dt, params);
    if (!final) {
      state.bondsVisited += this.lane.project(state, dt, firstRange, ranges);
      return;
    }
    this.lane.fillSweep(state, dt, stats, params);
    this.lane.runBonds("solve_ranges", firstRange, ranges);
    this.sweepOutputs(state, stats);
  }

  /** Ends a final bond pass that the lanes of a pool have shared: does what they have written down, in its order. */
  replay(state: SimState, dt: number, ranges: number, stats: BondStats, params: BondParams): void {
    this.lane.fillSweep(state, dt, stats, params);
    this.lane.runBonds("replay_ranges", ranges);
    this.sweepOutputs(state, stats);
  }

  private sweepOutputs(state: SimState, stats: BondStats): void {
    const block = this.lane.bonds;
    stats.breaks = block[BOND.BREAKS];
    stats.bx = block[BOND.BX];
    stats.by = block[BOND.BY];
    stats.plasticWork = block[BOND.PLASTIC];
    stats.fractureEnergy = block[BOND.FRACTURE];
    stats.elastic = block[BOND.ELASTIC];
    stats.breaksDuct = block[BOND.BDUCT];
    stats.breaksDmg = block[BOND.BDMG];
    state.bondsVisited += block[BOND.VISITED];
    state.diagBondCorr = block[BOND.DIAGCORR];
    state.candStaticCount = block[BOND.CANDSTATIC];
  }

  /** Counts the pairs that each contact strip might have, for a pool, and returns the largest number. */
  boundStrips(state: SimState): number {
    const block = this.contactInputs(state);
    fillIndex(block, state);
    block[CONTACT.STRIPS] = state.stripCount;
    return this.lane.runContacts("contact_bounds");
  }

  contacts(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
    const block = this.contactInputs(state);
    block[CONTACT.STRIPS] = state.stripCount;
    block[CONTACT.WILD] = state.stripWild;
    this.solveContacts("solve_contacts", state, dt, stats, params);
  }

  contactsList(state: SimState, dt: number, stats: ContactStats, params: ContactParams): void {
    this.contactInputs(state);
    this.solveContacts("solve_contacts_list", state, dt, stats, params);
  }

  /** The contact block, for a pass over the core's own state. */
  private contactInputs(state: SimState): Float64Array {
    if (state !== this.state) throw new Error("wasm: contatos pedidos para um estado que não é o deste módulo");
    const block = this.lane.contacts;
    block[CONTACT.H] = state.h;
    block[CONTACT.N] = state.candActiveCount;
    return block;
  }

  private solveContacts(
    order: "solve_contacts" | "solve_contacts_list",
    state: SimState,
    dt: number,
    stats: ContactStats,
    params: ContactParams,
  ): void {
    const block = fillContactParams(this.lane.contacts, state, dt, params);
    block[CONTACT.DIAG] = state.diagContactCorr;
    block[CONTACT.FIRST] = stats.firstContact ? 1 : 0;
    block[CONTACT.FC_NEW] = 0;
    block[CONTACT.IMP_N] = IMPACT_SLOTS.count;
    block.set(IMPACT_SLOTS.e, CONTACT.IMP_E);
    block.set(IMPACT_SLOTS.x, CONTACT.IMP_X);
    block.set(IMPACT_SLOTS.y, CONTACT.IMP_Y);
    block.set(IMPACT_SLOTS.ax, CONTACT.IMP_AX);
    block.set(IMPACT_SLOTS.ay, CONTACT.IMP_AY);
    this.lane.runContacts(order);
    this.contactOutputs(state, stats);
  }

  private contactOutputs(state: SimState, stats: ContactStats): void {
    const block = this.lane.contacts;
    IMPACT_SLOTS.count = block[CONTACT.IMP_N];
    for (let slot = 0; slot < IMPACT_SLOTS.e.length; slot++) {
      IMPACT_SLOTS.e[slot] = block[CONTACT.IMP_E + slot];
      IMPACT_SLOTS.x[slot] = block[CONTACT.IMP_X + slot];
      IMPACT_SLOTS.y[slot] = block[CONTACT.IMP_Y + slot];
      IMPACT_SLOTS.ax[slot] = block[CONTACT.IMP_AX + slot];
      IMPACT_SLOTS.ay[slot] = block[CONTACT.IMP_AY + slot];
    }
    state.diagContactCorr = block[CONTACT.DIAG];
    if (block[CONTACT.FC_NEW] !== 0) {
      stats.firstContact = true;
      stats.fcTime = stats.simTime;
      stats.fcX = block[CONTACT.FC_X];
      stats.fcY = block[CONTACT.FC_Y];
      stats.fcBodyA = block[CONTACT.FC_A];
      stats.fcBodyB = block[CONTACT.FC_B];
      state.pushEvent(SIM_EVENT.FIRST_CONTACT, stats.fcX, stats.fcY, 0);
    }
    stats.contactPairs = block[CONTACT.PAIRS];
    stats.frictionWork += block[CONTACT.FRICTION];
    stats.contactHeat += block[CONTACT.HEAT];
  }

  noteDamping({ keepDamp, pieceOf, pieceTouch, looseList, looseCount }: SimState): void {
    if (keepDamp === null) return;
    const { keepsDamping } = this;
    keepsDamping.set(keepDamp);
    for (let at = 0; at < looseCount; at++) {
      const i = looseList[at];
      if (pieceTouch[pieceOf[i]] !== 0) keepsDamping[i] = 1;
    }
  }

  integrate(state: SimState, dt: number, gx: number, gy: number, cuts: boolean, from: number, to: number): number {
    return this.lane.integrate(state, dt, gx, gy, cuts, from, to);
  }

  velocities(
    state: SimState,
    dt: number,
    vCap: number,
    energyIn: number,
    sleep: SleepParams,
    awayBox: readonly number[] | null,
    report: VelocityReport,
    from: number,
  ): number {
    const block = this.lane.motion;
    block[MOTION.DT] = dt;
    block[MOTION.H] = state.h;
    block[MOTION.V_CAP] = vCap;
    block[MOTION.ENERGY_IN] = energyIn;
    block[MOTION.V_SLEEP] = sleep.vSleep;
    block[MOTION.CORR_EPS] = sleep.corrEps;
    block[MOTION.MIN_SUBSTEPS] = sleep.minSubsteps;
    block[MOTION.MIN_TIME] = sleep.minTime;
    block.set(awayBox ?? EVERYWHERE, MOTION.AWAY);
    block[MOTION.SUBSTEPPED] = PARTICLE_FLAGS.SUBSTEPPED;
    block[MOTION.FRAME] = state.renderFrame;
    block[MOTION.CHUNKS] = state.numChunks;
    block[MOTION.V_MAX] = report.vMax;
    block[MOTION.V_MAX_BONDED] = report.vMaxBonded;
    block[MOTION.ACTIVE_CHUNKS] = report.activeChunks;
    block[MOTION.ACTIVE_PARTICLES] = report.activeParticles;
    block[MOTION.KE] = report.ke;
    const next = this.lane.runMotion("update_velocities", from);
    report.vMax = block[MOTION.V_MAX];
    report.vMaxBonded = block[MOTION.V_MAX_BONDED];
    report.activeChunks = block[MOTION.ACTIVE_CHUNKS];
    report.activeParticles = block[MOTION.ACTIVE_PARTICLES];
    report.ke = block[MOTION.KE];
    return next;
  }

  strips(state: SimState): void {
    const block = this.contactInputs(state);
    block[CONTACT.MAX_STRIPS] = STRIP_CAPACITY;
    block[CONTACT.STRIP_MIN_W] = MIN_COLUMNS;
    block[CONTACT.CMIN] = state.stripCMin;
    block[CONTACT.CMAX] = state.stripCMax;
    block[CONTACT.NWILD] = state.stripNWild;
    this.lane.runContacts("contact_strips");
    state.stripCount = block[CONTACT.STRIPS];
    state.stripWild = block[CONTACT.WILD];
  }

  dense(state: SimState, x0: number, y0: number, width: number, height: number): boolean {
    const block = this.contactInputs(state);
    block[CONTACT.CAND_N] = state.candCount;
    block[CONTACT.X0] = x0;
    block[CONTACT.Y0] = y0;
    block[CONTACT.W] = width;
    block[CONTACT.GH] = height;
    block[CONTACT.STRIPMODE] = state.stripMode ? 1 : 0;
    if (this.lane.runContacts("build_dense") === 0) return false;
    this.takeStripCells(state);
    return true;
  }

  hashed(state: SimState, size: number): void {
    const block = this.contactInputs(state);
    block[CONTACT.CAND_N] = state.candCount;
    block[CONTACT.SIZE] = size;
    block[CONTACT.STRIPMODE] = state.stripMode ? 1 : 0;
    this.lane.runContacts("build_hashed");
    this.takeStripCells(state);
  }

  private takeStripCells(state: SimState): void {
    if (!state.stripMode) return;
    const block = this.lane.contacts;
    state.stripCMin = block[CONTACT.CMIN];
    state.stripCMax = block[CONTACT.CMAX];
    state.stripNWild = block[CONTACT.NWILD];
  }
}
