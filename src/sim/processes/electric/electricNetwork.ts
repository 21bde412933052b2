// The electric circuits of a scene: what conducts forms a network that is solved anew in every substep. Every source
// and every load leads to ground, so a circuit needs no closed loop: whatever touches a live conductor is live.
import type { SimState } from "../../state/SimState";
import type { ReactionStats } from "../fire/reactions";
import type { GasGrid } from "../gas/gasGrid";
import { HighVoltage } from "./electricArcs";
import { Circuit, CircuitReport, type ElectricStats } from "./electricCircuit";
import { LIVE_VOLTAGE, lightDelays } from "./electricDelays";
import { runDevices } from "./electricEffects";
import { ElectricFrames } from "./electricFrame";
import { joinNodes } from "./electricJoins";
import { sense } from "./electricSensors";
import { aggregate, distributePulses, solve } from "./electricSolve";
import { findTopology, scanTopology } from "./electricTopology";

export { type ElectricStats, newElectricStats } from "./electricCircuit";

/** The topology is checked at most once in so many substeps; large networks wait one more for each so many slots. */
const LEAST_SUBSTEPS = 2;
const SLOTS_PER_SUBSTEP = 5000;
/** It isn't found anew earlier than this, s. */
const LEAST_TIME = 2e-5;
/** Sensors and arcs look around once in so many substeps. */
const FIELD_SUBSTEPS = 4;
/** Nets that deliver less draw no paths, W. */
const POWERED = 0.001;

/** What belongs to the state that the network runs on. */
interface Run {
  readonly circuit: Circuit;
  readonly highVoltage: HighVoltage;
  readonly frames: ElectricFrames;
}

export class ElectricNetwork extends CircuitReport {
  /** Made by the first step after a reset. */
  private run: Run | null = null;
  private remotePending = false;
  /** When the topology was checked and found last. */
  private lastSubstep = Number.NEGATIVE_INFINITY;
  private lastTime = Number.NEGATIVE_INFINITY;
  private fieldCount = 0;
  /** Tells which nets delivered power. */
  private poweredKey = 0;

  /** Forgets the run. What the devices did stands in the state. */
  reset(): void {
    this.run = null;
    this.remotePending = false;
    this.fieldCount = 0;
    for (const list of [this.born, this.beams, this.fields, this.fusions, this.vacuums, this.warps]) list.length = 0;
    this.busy = false;
    this.dtCap = Number.POSITIVE_INFINITY;
    this.liveNets = 0;
    this.maxVoltage = 0;
    this.power = 0;
  }

  /** The user's remote button: the next step hands it to the sensors. */
  pressRemote(): void {
    this.remotePending = true;
  }

  /** One substep of length `dt`, which ended at simulated time `now`. */
  step(
    state: SimState,
    dt: number,
    now: number,
    substep: number,
    grid: GasGrid,
    reactions: ReactionStats,
    stats: ElectricStats,
  ): void {
    if (state.eDevCount === 0) return;
    const { circuit, highVoltage } = this.runOf(state);
    circuit.now = now;
    circuit.dt = dt;
    circuit.reactions = reactions;
    circuit.stats = stats;
    const remote = this.remotePending;
    this.remotePending = false;
    this.updateTopology(circuit, substep);
    circuit.clearPulses();
    this.fieldCount = (this.fieldCount + 1) % FIELD_SUBSTEPS;
    const fieldTurn = this.fieldCount === 0;

    sense(circuit, { substep, grid, remote, fieldTurn });
    joinNodes(circuit);
    highVoltage.step(fieldTurn);
    aggregate(circuit);
    distributePulses(circuit);
    solve(circuit);
    runDevices(circuit, highVoltage);
    lightDelays(circuit);
    this.read(circuit);
  }

  private runOf(state: SimState): Run {
    if (this.run?.circuit.state === state) return this.run;
    const circuit = new Circuit(state, this);
    this.lastSubstep = Number.NEGATIVE_INFINITY;
    this.lastTime = Number.NEGATIVE_INFINITY;
    this.run = { circuit, highVoltage: new HighVoltage(circuit), frames: new ElectricFrames(circuit) };
    return this.run;
  }

  private updateTopology(circuit: Circuit, substep: number): void {
    const pause = Math.max(LEAST_SUBSTEPS, Math.ceil(circuit.state.eCount / SLOTS_PER_SUBSTEP));
    if (substep - this.lastSubstep < pause || circuit.now - this.lastTime < LEAST_TIME) return;
    this.lastSubstep = substep;
    if (!circuit.dirty) scanTopology(circuit);
    if (!circuit.dirty) return;
    findTopology(circuit);
    this.lastTime = circuit.now;
  }

  /** Reads what the page shows of the nets. */
  private read(circuit: Circuit): void {
    const { state, nodes, nComp } = circuit;
    const { parent, nodeSrc, nodeV1, nodePower } = nodes;
    let key = 0;
    this.liveNets = 0;
    this.maxVoltage = 0;
    for (let node = 0; node < nComp + state.eDevCount; node++) {
      if (parent[node] !== node || nodeSrc[node] === 0) continue;
      const voltage = Math.abs(nodeV1[node]);
      this.maxVoltage = Math.max(this.maxVoltage, voltage);
      if (voltage < LIVE_VOLTAGE) continue;
      this.liveNets++;
      if (nodePower[node] > POWERED) key = (Math.imul(key, 31) + node + 1) | 0;
    }
    if (key !== this.poweredKey) circuit.version++;
    this.poweredKey = key;
  }

  /** Markers of everything that shows current; null when nothing does. */
  frame(state: SimState, originX: number, originY: number, now: number): Float32Array<ArrayBuffer> | null {
    if (!this.run || this.run.circuit.state !== state) return null;
    return this.run.frames.build(originX, originY, now);
  }
}
