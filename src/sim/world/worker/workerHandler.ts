// The simulation worker: keeps the one world of the page and answers its messages, one at a time.

import { SceneTooLargeError } from "../../state/SceneTooLargeError";
import { applyTuning, currentTuning } from "../../state/tuning/liveTuning";
import { latchWasmOff, WasmFault } from "../core/coreFault";
import { wasmUnavailableReason } from "../core/coreModule";
import {
  type ErrorReply,
  type LoadRequest,
  MOST_THREADS,
  type ParamRequest,
  type ProbeRequest,
  type SimReply,
  type SimRequest,
  type SpeedRequest,
  type StepRequest,
  type ThreadsRequest,
  type TickRequest,
  type WasmRequest,
} from "../protocol";
import { SimWorld } from "../SimWorld";
import type { StepResult } from "../stepLoop";
import { BondPool, PoolFault } from "../threads/BondPool";
import { isWorldParam } from "../worldParams";
import { wasmSelfCheck } from "./coreCheck";
import { FrameBuilder, transfersOf } from "./frames";
import { workBetweenMessages } from "./slicedWork";
import { warmupRuns } from "./warmup";

type PostReply = (reply: SimReply, transfer?: ArrayBuffer[]) => void;

const WARMUP_MS = 1500;
/** One frame of the display, ms. */
const DISPLAY_MS = 16.7;

/** Messages that leave the run's readings as they are. */
const QUIET: ReadonlySet<SimRequest["type"]> = new Set(["tick", "threads", "wasm", "setSpeed", "play"]);

const NOTHING_STEPPED: StepResult = { substeps: 0, capped: false, elapsedMs: 0, simAdvance: 0 };

export class WorkerHandler {
  private readonly world = new SimWorld();
  private readonly frames = new FrameBuilder(this.world);
  /** Simulated time advances with every tick. */
  private playing = false;
  /** Simulated time that exact ticks have yet to cover, s; negative when the last substep went too far. */
  private timeDebt = 0;
  /** Wall clock of the last tick, ms. */
  private wallNow = 0;
  private readonly warmup = new AbortController();
  private checkingCore = false;

  constructor(private readonly post: PostReply) {
    workBetweenMessages(warmupRuns(), WARMUP_MS, this.warmup.signal).catch(() => {
      // The first real shot then starts cold, and reports what is wrong.
    });
  }

  handle(request: SimRequest): void {
    if (request.type !== "threads" && request.type !== "wasm") this.warmup.abort();
    if (!QUIET.has(request.type)) this.frames.statsDue = true;
    try {
      this.answer(request);
    } catch (error) {
      this.recover(request, error);
    }
  }

  private answer(request: SimRequest): void {
    switch (request.type) {
      case "load":
        this.load(request);
        break;
      case "tick":
        this.tick(request);
        break;
      case "play":
        this.playing = true;
        break;
      case "pause":
        this.playing = false;
        break;
      case "restart":
        this.stop();
        this.world.restart();
        break;
      case "step":
        this.step(request);
        break;
      case "setSpeed":
        this.setSpeed(request);
        break;
      case "setParam":
        this.setParam(request);
        break;
      case "remote":
        this.world.pressRemote();
        break;
      case "probeSpeed":
        this.probeSpeed(request);
        break;
      case "wasm":
        this.chooseCore(request);
        break;
      case "threads":
        this.shareWork(request);
        break;
      default:
        request satisfies never;
    }
  }

  private stop(): void {
    this.playing = false;
    this.timeDebt = 0;
  }

  /** When the scene can't be loaded, the materials and the run before it stay as they were. */
  private load({ scene, materials }: LoadRequest): void {
    const { world } = this;
    const before = currentTuning();
    applyTuning(materials);
    try {
      world.load(scene);
    } catch (error) {
      applyTuning(before);
      throw error;
    }
    this.stop();
    if (this.checkingCore) world.bondCoreWhy = "pending";
    if (world.info) this.post({ type: "loaded", info: world.info });
  }

  private tick(request: TickRequest): void {
    const { world } = this;
    if (!world.state) return;
    const startedAt = performance.now();
    this.wallNow = request.wallNow;
    world.setView(request.view);
    this.frames.fill.setBlurSpeed(request.blur);
    this.postFrame(request, this.playing ? this.advance(request) : NOTHING_STEPPED, startedAt);
  }

  private advance({ wallDt, wallNow, budgetMs, maxSubsteps, exact }: TickRequest): StepResult {
    const { world } = this;
    const { time } = world;
    const due = time.frameAdvance(wallDt, wallNow);
    if (!exact) {
      this.timeDebt = 0;
      return world.step(due, budgetMs, maxSubsteps, wallNow);
    }
    const owed = due + this.timeDebt;
    const before = time.simTime;
    const stepped = owed > 0 ? world.step(owed, budgetMs, maxSubsteps, wallNow) : NOTHING_STEPPED;
    this.timeDebt = stepped.capped ? 0 : owed - (time.simTime - before);
    return stepped;
  }

  private postFrame(request: TickRequest, stepped: StepResult, startedAt: number): void {
    const { state } = this.world;
    if (!state) return;
    const frame = this.frames.build(state, request, { stepped, playing: this.playing, startedAt });
    this.post(frame, transfersOf(frame));
  }

  /** Goes on by hand; the next tick shows it. */
  private step({ mode, amount }: StepRequest): void {
    const { world, wallNow } = this;
    if (!world.state) return;
    this.playing = false;
    if (mode === "substep") {
      const count = Math.max(1, Math.round(amount ?? 1));
      for (let substep = 0; substep < count; substep++) world.substep();
    } else if (mode === "visual") {
      // However long the user waits between two of them.
      world.lastWall = wallNow - DISPLAY_MS;
      world.step(world.time.frameAdvance(DISPLAY_MS, wallNow), 50, 200, wallNow);
    } else {
      world.step(amount ?? 1e-6, 5000, 500_000, wallNow);
    }
  }

  private setSpeed({ mode, manualSpeed, autoMul }: SpeedRequest): void {
    const { time } = this.world;
    time.speedMode = mode;
    if (manualSpeed !== undefined) time.manualSpeed = manualSpeed;
    // The middle of the user's slider is twice the clock's own pace.
    if (autoMul !== undefined) time.autoMul = 2 * autoMul;
  }

  private setParam({ key, value }: ParamRequest): void {
    if (isWorldParam(key)) this.world.setParam(key, value);
    else if (key === "dtMax") this.world.time.dtMax = value;
  }

  private probeSpeed({ index, ticket }: ProbeRequest): void {
    const { state } = this.world;
    let speed = Number.NaN;
    if (state && index >= 0 && index < state.n) {
      const vx = state.velX[index];
      const vy = state.velY[index];
      speed = Math.sqrt(vx * vx + vy * vy);
    }
    this.post({ type: "probeSpeed", ticket, speed });
  }

  /** Starts the pool of bond threads, once for the life of this thread. The page starts and ends the threads themselves. */
  private shareWork({ count }: ThreadsRequest): void {
    const { world } = this;
    const canShare = typeof SharedArrayBuffer !== "undefined" && globalThis.crossOriginIsolated;
    const threads = Math.min(Math.floor(count), MOST_THREADS);
    if (world.bondPool || !canShare || !(threads > 1)) return;
    world.bondPool = new BondPool(threads, (index) => ({
      post: (msg) => this.post({ type: "bondAttach", index, msg }),
      terminate: () => {},
    }));
  }

  private chooseCore({ on, engine, contacts }: WasmRequest): void {
    const { world } = this;
    if (!on && !engine) world.wasmOffWhy = "engine";
    world.wasmContacts = contacts;
    if (!on || world.wasmWanted || this.checkingCore) return;
    if (world.bondPool && wasmUnavailableReason(true) === "threads") world.wasmOffWhy = "threads";
    else if (wasmUnavailableReason(false) === null) this.checkCore();
  }

  /** Lets the next load use the compiled core once it has proved itself. */
  private async checkCore(): Promise<void> {
    const { world } = this;
    this.checkingCore = true;
    try {
      const result = await workBetweenMessages(wasmSelfCheck());
      world.wasmWanted = result?.same === true;
      if (!world.wasmWanted) {
        console.warn("Tarvex: a conferência do WebAssembly deu diferente; as ligações seguem em TS", result);
      }
    } catch (error) {
      console.warn("Tarvex: a conferência do WebAssembly falhou; as ligações seguem em TS", error);
    }
    this.checkingCore = false;
    if (!world.wasmWanted) latchWasmOff("check");
    if (world.bondCoreWhy === "pending") world.bondCoreWhy = world.wasmWanted ? "next" : "check";
  }

  /** After a fault of the compiled core or of a bond thread the scene starts over without it; all else is reported. */
  private recover(request: SimRequest, error: unknown): void {
    let failure = error;
    if (error instanceof WasmFault || error instanceof PoolFault) {
      if (error instanceof WasmFault) {
        console.warn("Tarvex: erro no WebAssembly; a cena recomeça em TS", error.cause);
      } else {
        console.warn("Tarvex: erro nos núcleos das ligações; a cena recomeça em um só", error.message);
        this.world.bondPool?.dispose();
        this.world.bondPool = null;
      }
      this.stop();
      try {
        if (this.startOver(request)) return;
      } catch (reloadError) {
        failure = reloadError;
      }
    }
    this.post(errorReply(failure, request.type === "tick"));
  }

  /** False without a scene. */
  private startOver(request: SimRequest): boolean {
    if (request.type === "load") {
      this.load(request);
      return true;
    }
    if (!this.world.reloadAfterWasmFault()) return false;
    if (request.type === "tick") this.postFrame(request, NOTHING_STEPPED, performance.now());
    return true;
  }
}

function errorReply(error: unknown, tick: boolean): ErrorReply {
  return {
    type: "error",
    message: error instanceof Error ? `${error.message}\n${error.stack}` : String(error),
    ...(error instanceof SceneTooLargeError ? { code: error.code } : {}),
    ...(tick ? { tick: true } : {}),
  };
}
