// The page's end of the simulation worker.
import type { Scene } from "../../../scene/sceneTypes";
import type { BakeInfo } from "../../state/bakeInfo";
import type { MaterialTuning } from "../../state/tuning/tuning";
import type { SimFrame, SimReply, SimRequest, SpeedRequest, StepRequest, TickRequest, WasmChoice } from "../protocol";
import { FrameQueue } from "./FrameQueue";
import { bondThreadCount, wasmChoice } from "./platformChoice";

/** What a caller says of a tick; the client adds what its queue knows. */
type TickOptions = Pick<TickRequest, "wallDt" | "wallNow" | "originX" | "originY" | "budgetMs" | "maxSubsteps"> &
  Partial<Pick<TickRequest, "readings" | "exact" | "view" | "blur">>;

/** What the client needs of a worker. */
export interface SimThread {
  onmessage: ((event: MessageEvent<SimReply>) => void) | null;
  onerror: ((event: ErrorEvent) => void) | null;
  postMessage(request: SimRequest, transfer: Transferable[]): void;
  terminate(): void;
}

/** A load that the worker has yet to answer. */
interface PendingLoad {
  resolve(info: BakeInfo): void;
  reject(error: Error): void;
}

/** The worker could not do what it was asked to. */
export class SimError extends Error {
  override readonly name = "SimError";

  constructor(
    message: string,
    /** "sceneTooLarge" for a scene over the limits. */
    readonly code?: string,
  ) {
    super(message);
  }
}

const NOT_STARTED = "The simulation worker does not start";

function startWorker(): Worker {
  return new Worker(new URL("../worker/sim.worker.ts", import.meta.url), { type: "module" });
}

function startBondWorker(): Worker {
  const worker = new Worker(new URL("../threads/bondWorker.web.ts", import.meta.url), { type: "module" });
  worker.onerror = ({ message }) => console.warn("bond worker:", message);
  return worker;
}

export class SimClient {
  readonly queue = new FrameQueue();
  /** The scene that was loaded last. */
  info: BakeInfo | null = null;
  /** Called after every frame that arrives. */
  onFrame: (() => void) | null = null;
  /** Called when the worker reports an error or fails itself; `code` is that of a `SimError`. */
  onError: ((message: string, code?: string) => void) | null = null;
  /** Frames shall tell which particles they rewrote. */
  dirtyRanges = false;
  /** The threads that share the worker's bonds, in the order of their lanes. */
  private readonly bondWorkers: Worker[] = [];
  private pendingLoad: PendingLoad | null = null;
  /** The worker answers nothing. */
  private unstarted = false;
  private probeTicket = 0;
  private onProbe: ((speed: number) => void) | null = null;
  private toldThreads = false;

  constructor(
    private readonly worker: SimThread = startWorker(),
    core: WasmChoice = wasmChoice(),
  ) {
    worker.onmessage = ({ data }) => this.receive(data);
    worker.onerror = ({ message }) => {
      // Only a worker whose script can't be loaded fails without a message.
      this.unstarted = !message;
      this.fail(message || NOT_STARTED);
    };
    this.startThreads(bondThreadCount());
    this.send({ type: "wasm", ...core });
  }

  /** The simulation worker must know its threads before it judges whether the compiled core can run on all of them. */
  private startThreads(count: number): void {
    if (count <= 1) return;
    for (let lane = 1; lane < count; lane++) this.bondWorkers.push(startBondWorker());
    this.send({ type: "threads", count });
    console.info(`Tarvex: ligações em ${count} núcleos (?threads=0 desliga)`);
  }

  /** Bakes a scene and makes it the one that runs. When that fails, the scene before it stays. */
  load(scene: Scene, materials: MaterialTuning = {}): Promise<BakeInfo> {
    this.queue.reset(true);
    return new Promise((resolve, reject) => {
      this.pendingLoad = { resolve, reject };
      if (this.unstarted) this.fail(NOT_STARTED);
      else this.send({ type: "load", scene, materials });
    });
  }

  get canTick(): boolean {
    return this.info !== null && this.queue.canSend;
  }

  /** Asks for the next frame; false when it is not time for one. */
  tick(options: TickOptions): boolean {
    if (!this.canTick) return false;
    const spare = this.queue.send();
    const request: TickRequest = {
      readings: false,
      exact: false,
      view: null,
      blur: 0,
      ...options,
      type: "tick",
      buffer: spare?.buffer ?? null,
      bufferStamp: spare?.stamp ?? -1,
      bufferEpoch: spare?.epoch ?? -1,
      gen: this.queue.gen,
      ...(this.dirtyRanges ? { dirty: true } : {}),
    };
    this.send(request, spare ? [spare.buffer] : []);
    return true;
  }

  /** The oldest frame that waits. Its buffer goes back with `recycle` once its particles are drawn or copied. */
  take(): SimFrame | null {
    return this.queue.take();
  }

  /** `stamp` and `epoch` are the frame's `stamp` and `fillEpoch`. */
  recycle(buffer: ArrayBuffer, stamp = -1, epoch = -1): void {
    this.queue.recycle(buffer, stamp, epoch);
  }

  play(): void {
    this.send({ type: "play" });
  }

  pause(): void {
    this.send({ type: "pause" });
  }

  restart(): void {
    this.queue.reset(false);
    this.send({ type: "restart" });
  }

  /** Presses the scene's remote trigger. */
  remote(): void {
    this.send({ type: "remote" });
  }

  step(mode: StepRequest["mode"], amount?: number): void {
    this.send({ type: "step", mode, amount });
  }

  setSpeed(mode: SpeedRequest["mode"], manualSpeed?: number, autoMul?: number): void {
    this.send({ type: "setSpeed", mode, manualSpeed, autoMul });
  }

  setParam(key: string, value: number): void {
    this.send({ type: "setParam", key, value });
  }

  /** Asks for a particle's speed, m/s; only the latest question is answered. */
  probeSpeed(index: number, onProbe: (speed: number) => void): void {
    this.onProbe = onProbe;
    this.send({ type: "probeSpeed", index, ticket: ++this.probeTicket });
  }

  dispose(): void {
    this.worker.terminate();
    for (const bondWorker of this.bondWorkers) bondWorker.terminate();
    this.bondWorkers.length = 0;
  }

  private send(request: SimRequest, transfer: Transferable[] = []): void {
    this.worker.postMessage(request, transfer);
  }

  private receive(reply: SimReply): void {
    switch (reply.type) {
      case "loaded":
        this.info = reply.info;
        this.pendingLoad?.resolve(reply.info);
        this.pendingLoad = null;
        break;
      case "frame":
        this.tellThreads(reply);
        this.queue.arrive(reply);
        this.onFrame?.();
        break;
      case "probeSpeed":
        if (reply.ticket !== this.probeTicket) break;
        this.onProbe?.(reply.speed);
        break;
      case "bondAttach":
        this.bondWorkers[reply.index - 1]?.postMessage(reply.msg);
        break;
      case "error":
        if (reply.tick) this.queue.lost();
        this.fail(reply.message, reply.code);
        break;
      default:
        reply satisfies never;
    }
  }

  private fail(message: string, code?: string): void {
    this.pendingLoad?.reject(new SimError(message, code));
    this.pendingLoad = null;
    this.onError?.(message, code);
  }

  private tellThreads({ parallelSweeps }: SimFrame): void {
    if (this.toldThreads || parallelSweeps === 0) return;
    this.toldThreads = true;
    console.info("Tarvex: ligações rodando em vários núcleos");
  }
}
