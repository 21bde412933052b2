// Makes the answer to a tick: the render buffer, the readings, the events, and what each visual effect needs.

import { NEUTRON_KIND } from "../../processes/nuclear/nuclear";
import { MAX_NEUTRONS } from "../../state/codes";
import { RECORD_BYTES } from "../../state/renderRecord";
import type { SimState } from "../../state/SimState";
import type { SimFrame, TickRequest } from "../protocol";
import type { RunStats } from "../runReadings";
import type { SimWorld } from "../SimWorld";
import type { StepResult } from "../stepLoop";
import { GasCloud } from "./gasFrames";
import { RenderFill } from "./renderFill";

/** Least time between two full statistics, which look at every particle, ms. */
const STATS_PERIOD = 100;

/** What a tick did before its frame is built. */
interface TickRun {
  readonly stepped: StepResult;
  readonly playing: boolean;
  /** When the tick arrived, on the high-resolution clock. */
  readonly startedAt: number;
}

export class FrameBuilder {
  readonly fill: RenderFill;
  /** The run has changed: the next readings come with full statistics. */
  statsDue = true;
  private readingsBefore = false;
  private statsAt = Number.NEGATIVE_INFINITY;
  private readonly cloud = new GasCloud();
  /** The run that the cloud belongs to. */
  private cloudEpoch = 0;

  constructor(private readonly world: SimWorld) {
    this.fill = new RenderFill(world);
  }

  build(state: SimState, tick: TickRequest, { stepped, playing, startedAt }: TickRun): SimFrame {
    const { world, fill } = this;
    const { time, bondCore, bondPool } = world;
    const fillStart = performance.now();
    const buffer = this.fillBuffer(state, tick);
    const fillEnd = performance.now();
    const scalars = world.statsScalars();
    const stats = this.dueStats(tick.readings, fillEnd);
    const statsEnd = performance.now();
    const effects = this.effects(state, tick.originX, tick.originY, stepped.substeps > 0);
    const end = performance.now();
    return {
      type: "frame",
      buffer,
      count: state.n,
      originX: tick.originX,
      originY: tick.originY,
      stamp: fill.stamp,
      fillEpoch: world.fillEpoch,
      gen: tick.gen,
      simTime: time.simTime,
      dt: time.dt,
      substeps: stepped.substeps,
      capped: stepped.capped,
      stepMs: stepped.elapsedMs,
      substepCostMs: world.substepCostMs,
      playing,
      fillMs: fillEnd - fillStart,
      statsMs: statsEnd - fillEnd,
      otherMs: end - statsEnd,
      workerMs: end - startedAt,
      parallelSweeps: bondPool?.parallelSweeps ?? 0,
      bondCore,
      bondCoreWhy: world.bondCoreWhy,
      contactCore: state.wasm?.contactsOn ? "wasm" : "ts",
      bondThreads: bondPool?.threads ?? 1,
      wasmThreads: bondPool?.wasmThreads ?? 0,
      scalars,
      stats,
      ...effects,
      ...(tick.dirty ? { dirtySince: fill.since, dirty: fill.rewritten() } : {}),
    };
  }

  /** Fills the tick's buffer, or a new one when there is none or it is too small. */
  private fillBuffer(state: SimState, tick: TickRequest): ArrayBuffer {
    const size = RECORD_BYTES * state.n;
    const { buffer, originX, originY } = tick;
    if (buffer && buffer.byteLength >= size) {
      this.fill.fill(state, buffer, originX, originY, tick.bufferStamp, tick.bufferEpoch);
      return buffer;
    }
    const fresh = new ArrayBuffer(Math.max(size, RECORD_BYTES));
    this.fill.fill(state, fresh, originX, originY);
    return fresh;
  }

  /** The full statistics when somebody looks at them and they are new, or old enough. */
  private dueStats(wanted: boolean, now: number): RunStats | null {
    const due = wanted && (this.statsDue || !this.readingsBefore || now - this.statsAt >= STATS_PERIOD);
    this.readingsBefore = wanted;
    if (!due) return null;
    this.statsDue = false;
    this.statsAt = now;
    return this.world.stats();
  }

  /** The events first: the dust, the light and the air wave of this frame start from them. */
  private effects(state: SimState, originX: number, originY: number, advance: boolean) {
    const { world, cloud } = this;
    const { simTime } = world.time;
    if (this.cloudEpoch !== world.fillEpoch) {
      this.cloudEpoch = world.fillEpoch;
      cloud.clear();
    }
    return {
      events: world.drainEvents(),
      gas: cloud.frame(world.grid, world.ultraImpact, advance),
      smokeWalls: world.smokeWalls.frame(state, advance),
      glow: world.glow.frame(state, advance),
      lightShadow: world.blastShadow.frame(state, advance),
      airWave: world.airWave.frame(state, simTime),
      neutrons: neutronFrame(state, originX, originY, world.neutronRange),
      electric: state.eDevCount > 0 ? world.electric.frame(state, originX, originY, simTime) : null,
      fireballs: world.fireballs.frame(originX, originY),
      plumes: world.plumes.frame(originX, originY, advance),
      exotic: exoticFrame(world, state, originX, originY),
    };
  }
}

/** The live neutrons: position, heading, and the share of `range` that each may still fly, plus 2 for a hot one. */
export function neutronFrame(state: SimState, originX: number, originY: number, range: number): Float32Array | null {
  const { neutronAlive, nKind, nX, nY, nVX, nVY, nLife } = state;
  if (neutronAlive <= 0) return null;
  const records = new Float32Array(4 * neutronAlive);
  let at = 0;
  for (let slot = 0; slot < MAX_NEUTRONS && at < records.length; slot++) {
    if (nKind[slot] === NEUTRON_KIND.NONE) continue;
    const left = range > 0 ? Math.min(1, nLife[slot] / range) : 1;
    records[at++] = nX[slot] - originX;
    records[at++] = nY[slot] - originY;
    records[at++] = Math.atan2(nVY[slot], nVX[slot]);
    records[at++] = nKind[slot] === NEUTRON_KIND.HOT ? left + 2 : left;
  }
  return records.subarray(0, at);
}

/** The records of all modules of exotic matter in one list; asking a module empties what it gathered. */
function exoticFrame(world: SimWorld, state: SimState, x: number, y: number): Float32Array | null {
  const { exotic, beams, unstable, field, warp, kinetic, vacuum } = world;
  const now = world.time.simTime;
  return join([
    exotic.present ? exotic.frame(x, y, now, state) : null,
    beams.present ? beams.frame(x, y, now) : null,
    unstable.present || unstable.bursting ? unstable.frame(state, x, y) : null,
    field.present ? field.frame(x, y) : null,
    warp.present ? warp.frame(x, y) : null,
    kinetic.present ? kinetic.frame(x, y, now) : null,
    vacuum.present ? vacuum.frame(x, y) : null,
  ]);
}

function join(parts: readonly (ArrayLike<number> | null)[]): Float32Array | null {
  const length = parts.reduce((sum, part) => sum + (part?.length ?? 0), 0);
  if (length === 0) return null;
  const joined = new Float32Array(length);
  let at = 0;
  for (const part of parts) {
    if (!part) continue;
    joined.set(part, at);
    at += part.length;
  }
  return joined;
}

/** The memory that moves to the page with a frame: every array in it that has its memory for itself. */
export function transfersOf(frame: SimFrame): ArrayBuffer[] {
  const parts = Object.values(frame).flatMap((part) => (ArrayBuffer.isView(part) ? [part] : Object.values(part ?? {})));
  const buffers = parts
    .filter((part) => ArrayBuffer.isView(part))
    .filter(({ byteLength, buffer }) => byteLength > 0 && byteLength === buffer.byteLength)
    .map(({ buffer }) => buffer);
  return [frame.buffer, ...buffers.filter((buffer) => buffer instanceof ArrayBuffer)];
}
