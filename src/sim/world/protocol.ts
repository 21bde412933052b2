// What the page and the simulation worker say to each other: one union for each direction.
import type { Box, Scene } from "../../scene/sceneTypes";
import type { AirWaveFrame } from "../processes/shown/airWave";
import type { SmokeWallFrame } from "../processes/shown/smokeWalls";
import type { StateBuffer } from "../state/BufferArena";
import type { BakeInfo } from "../state/bakeInfo";
import type { StateSizes } from "../state/stateViews";
import type { MaterialTuning } from "../state/tuning/tuning";
import type { FrameScalars, RunStats } from "./runReadings";

export interface LoadRequest {
  readonly type: "load";
  readonly scene: Scene;
  readonly materials?: MaterialTuning;
}

/** Asks for one frame; while the run plays, simulated time advances first. */
export interface TickRequest {
  readonly type: "tick";
  /** Wall-clock time since the last tick, ms, 0 while paused; and now, on the real clock or the recorder's. */
  readonly wallDt: number;
  readonly wallNow: number;
  /** What positions in the frame are relative to, m. */
  readonly originX: number;
  readonly originY: number;
  /** Limits of the stepping. */
  readonly budgetMs: number;
  readonly maxSubsteps: number;
  /** A render buffer to fill, with the stamp and the epoch of what it still holds; −1 for nothing of use. */
  readonly buffer: ArrayBuffer | null;
  readonly bufferStamp: number;
  readonly bufferEpoch: number;
  /** The frame echoes it, so that the client knows frames of an earlier run. */
  readonly gen: number;
  /** The full statistics are looked at. */
  readonly readings: boolean;
  /** Simulated time must follow the wall clock exactly: a film is being recorded. */
  readonly exact: boolean;
  readonly view: Box | null;
  /** Particles from this speed on leave streaks, m/s; 0 for none. */
  readonly blur: number;
  /** The frame shall tell which particles it rewrote. */
  readonly dirty?: true;
}

export interface StepRequest {
  readonly type: "step";
  /** Substeps, one frame of the display, or simulated seconds. */
  readonly mode: "substep" | "visual" | "time";
  readonly amount?: number;
}

export interface SpeedRequest {
  readonly type: "setSpeed";
  readonly mode: "auto" | "manual";
  /** Simulated seconds per wall-clock second. */
  readonly manualSpeed?: number;
  /** The user's pace of the automatic speed. */
  readonly autoMul?: number;
}

export interface ParamRequest {
  readonly type: "setParam";
  /** One of `WorldParams`, or "dtMax". */
  readonly key: string;
  readonly value: number;
}

/** Asks how fast a particle is. */
export interface ProbeRequest {
  readonly type: "probeSpeed";
  readonly index: number;
  readonly ticket: number;
}

/** How the compiled core may be used. */
export interface WasmChoice {
  readonly on: boolean;
  /** The browser is one that runs it well. */
  readonly engine: boolean;
  /** It solves contacts too. */
  readonly contacts: boolean;
}

export interface WasmRequest extends WasmChoice {
  readonly type: "wasm";
}

/** Threads that may share the work, the simulation worker included. */
export const MOST_THREADS = 4;

/** How many threads solve bonds, the simulation worker included. */
export interface ThreadsRequest {
  readonly type: "threads";
  readonly count: number;
}

export type SimRequest =
  | LoadRequest
  | TickRequest
  | StepRequest
  | SpeedRequest
  | ParamRequest
  | ProbeRequest
  | WasmRequest
  | ThreadsRequest
  | { readonly type: "play" | "pause" | "restart" | "remote" };

/** A window of the gas grid. */
export interface GasFrame {
  /** One byte a cell, row by row from the window's lowest. */
  readonly data: Uint8Array<ArrayBuffer>;
  /** The whole grid: cells, lower left corner and cell size, m. */
  readonly nx: number;
  readonly ny: number;
  readonly x0: number;
  readonly y0: number;
  readonly cell: number;
  /** Largest energy of a cell in the window, J. */
  readonly max: number;
  /** 0 to 1. */
  readonly strength: number;
  /** The window's first column and row, and its size in cells. */
  readonly sx: number;
  readonly sy: number;
  readonly sw: number;
  readonly sh: number;
}

/** Why the bonds of a scene run on the script kernels or in the compiled core. */
export type BondCoreReason =
  "on" | "off" | "engine" | "threads" | "unavailable" | "check" | "fault" | "memory" | "pending" | "next";

/** Times are in seconds of the simulation or milliseconds of the wall clock; records are flat arrays. */
export interface SimFrame {
  readonly type: "frame";
  /** A record (`renderRecord.ts`) for each of `count` particles. */
  readonly buffer: ArrayBuffer;
  readonly count: number;
  /** m; positions in the frame are relative to it, but for those of events and glowing particles. */
  readonly originX: number;
  readonly originY: number;
  /** What `buffer` holds, to be returned with it. */
  readonly stamp: number;
  readonly fillEpoch: number;
  readonly gen: number;
  readonly simTime: number;
  readonly dt: number;
  /** What this frame's tick stepped, and whether a limit cut it short. */
  readonly substeps: number;
  readonly capped: boolean;
  readonly stepMs: number;
  /** Running mean of one substep. */
  readonly substepCostMs: number;
  readonly playing: boolean;
  readonly fillMs: number;
  readonly statsMs: number;
  readonly otherMs: number;
  readonly workerMs: number;
  /** Passes that several threads have shared so far. */
  readonly parallelSweeps: number;
  readonly bondCore: "ts" | "wasm";
  readonly bondCoreWhy: BondCoreReason;
  readonly contactCore: "ts" | "wasm";
  readonly bondThreads: number;
  readonly wasmThreads: number;
  readonly scalars: FrameScalars;
  readonly stats: RunStats | null;
  /** Four values each: a code of `SIM_EVENT`, x, y and value. */
  readonly events: Float32Array;
  readonly gas: GasFrame | null;
  readonly smokeWalls: SmokeWallFrame | null;
  readonly glow: Float32Array | null;
  readonly lightShadow: Float32Array | null;
  readonly airWave: AirWaveFrame | null;
  /** Four values each: x, y, heading, and the share of life that is left, plus 2 for a hot neutron. */
  readonly neutrons: Float32Array | null;
  readonly electric: Float32Array | null;
  readonly fireballs: Float32Array | null;
  readonly plumes: Float32Array | null;
  readonly exotic: Float32Array | null;
  /**
   * Only when the tick asked: the stamp of the earlier fill that this one renewed, and the ranges of particles it
   * rewrote, start and end each; −1 and null when all are new.
   */
  readonly dirtySince?: number;
  readonly dirty?: Uint32Array | null;
}

/** The numbers that size a pool of bond threads. */
export interface PoolShape {
  readonly threads: number;
  readonly chunks: number;
  readonly slots: number;
  readonly particles: number;
}

/** Hands a bond worker its lane of the pool; all memory is shared. */
export interface BondAttach {
  readonly type: "attach";
  readonly sizes: StateSizes;
  readonly state: StateBuffer;
  readonly pool: StateBuffer;
  readonly shape: PoolShape;
  /** The lane, from 1 on. */
  readonly t: number;
  /** Where the state starts in its buffer. */
  readonly base: number;
  /** The compiled core's memory, and where the pool starts in it, when it lies there. */
  readonly memory?: WebAssembly.Memory;
  readonly poolAt?: number;
}

export interface ErrorReply {
  readonly type: "error";
  readonly message: string;
  readonly code?: string;
  /** It was a tick that failed: its frame will not come. */
  readonly tick?: true;
}

export type SimReply =
  | SimFrame
  | ErrorReply
  | { readonly type: "loaded"; readonly info: BakeInfo }
  | { readonly type: "probeSpeed"; readonly ticket: number; readonly speed: number }
  | { readonly type: "bondAttach"; readonly index: number; readonly msg: BondAttach };
