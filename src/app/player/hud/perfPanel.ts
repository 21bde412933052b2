// Tells developers what every frame costs, when the page is opened with ?perf=1.
import { type TextKey, translate } from "../../../i18n/translate";
import type { SimFrame } from "../../../sim/world/protocol";
import { formatQuantity } from "../../../ui/units";

/**
 * The span over which costs are gathered before they are shown, so the text stays readable.
 */
const PERIOD_MS = 500;
const SCRIPT_KERNELS = "JavaScript";

/** Sums since the panel was last written: milliseconds, counts and bytes. */
function noCosts() {
  // Built afresh for every period, so no sum is carried over from one to the next.
  return { frames: 0, draws: 0, step: 0, fill: 0, stats: 0, other: 0, worker: 0, sound: 0, upload: 0, substeps: 0 };
}

/**
 * What the frame says about the kernels that computed it. These facts aren't summed: the last
 * frame's hold.
 */
type CoreFacts = Pick<SimFrame, "bondCore" | "bondCoreWhy" | "contactCore" | "bondThreads" | "wasmThreads">;

/**
 * Gathers costs through `addFrame` and `addDraw`, and turns them into averages and rates in
 * `update`, which then starts a new period. Frames and draws are counted apart, since they come
 * through separate calls.
 */
export class PerfPanel {
  private costs = noCosts();
  /**
   * Stands in the panel if it is written before the first frame has come.
   */
  private core: CoreFacts = { bondCore: "ts", bondCoreWhy: "off", contactCore: "ts", bondThreads: 1, wasmThreads: 0 };

  /** `since`: when the panel was last written, ms. */
  constructor(private since: number) {}

  /** Takes a frame, with the milliseconds of its sound and the bytes that went to the GPU. */
  addFrame(frame: SimFrame, soundMs: number, uploadedBytes: number): void {
    const { costs } = this;
    costs.frames++;
    costs.step += frame.stepMs;
    costs.fill += frame.fillMs;
    costs.stats += frame.statsMs;
    costs.other += frame.otherMs;
    costs.worker += frame.workerMs;
    costs.sound += soundMs;
    costs.upload += uploadedBytes;
    costs.substeps += frame.substeps;
    const { bondCore, bondCoreWhy, contactCore, bondThreads, wasmThreads } = frame;
    this.core = { bondCore, bondCoreWhy, contactCore, bondThreads, wasmThreads };
  }

  addDraw(): void {
    this.costs.draws++;
  }

  /** Rewrites the panel when it is time. */
  update(panel: HTMLElement | null | undefined, now: number): void {
    const span = now - this.since;
    // Nothing is reset here. While there is no panel the sums and the span grow together, so the
    // first text covers the whole time since the last one.
    if (!panel || span < PERIOD_MS) return;
    panel.textContent = [
      translate("perf.title"),
      ...this.lines(span).map(([key, text]) => `${translate(key)}: ${text}`),
    ].join("\n");
    // The clock and the sums have to start over together, or the rates would divide the counts of
    // one period by the length of another.
    this.since = now;
    this.costs = noCosts();
  }

  /**
   * Mostly means per frame; the step time is also divided by the substeps, and the rates and the
   * load by the span. A worker busy for 400 ms out of 500 gives 80%.
   */
  private lines(span: number): [TextKey, string][] {
    const { costs } = this;
    // A period without frames then shows zeros instead of dividing by zero.
    const frames = Math.max(1, costs.frames);
    const ms = (value: number, decimals = 2) => formatQuantity(value, decimals, "unit.ms");
    // 30 frames in 500 ms make 60.0 a second.
    const perSecond = (count: number) => translate("perf.perSecond", { v: ((count * 1000) / span).toFixed(1) });
    return [
      ["perf.physics", ms(costs.step / frames)],
      ["perf.bonds", this.bondsText()],
      ["perf.contacts", coreName(this.core.contactCore)],
      ["perf.perStep", costs.substeps > 0 ? ms(costs.step / costs.substeps, 3) : "-"],
      ["perf.fill", ms(costs.fill / frames)],
      ["perf.stats", ms(costs.stats / frames)],
      ["perf.other", ms(costs.other / frames)],
      ["perf.total", ms(costs.worker / frames)],
      ["perf.frames", perSecond(costs.frames)],
      ["perf.draws", perSecond(costs.draws)],
      ["perf.busy", `${Math.min(100, (100 * costs.worker) / span).toFixed(0)}%`],
      ["perf.sound", ms(costs.sound / frames)],
      ["perf.upload", `${(costs.upload / frames / 1024).toFixed(0)} KiB`],
    ];
  }

  private bondsText(): string {
    const { bondCore, bondCoreWhy, bondThreads, wasmThreads } = this.core;
    const text = `${coreName(bondCore)} (${translate(`perf.why.${bondCoreWhy}`)})`;
    if (bondThreads <= 1) return text;
    // With the WebAssembly core, some threads may still run without it. For 8 threads of which 5
    // use it, the text ends in "(5 WebAssembly)".
    const some = bondCore === "wasm" && wasmThreads < bondThreads;
    return `${text} · ${translate("perf.cores", { n: bondThreads })}${some ? ` (${wasmThreads} WebAssembly)` : ""}`;
  }
}

function coreName(core: "ts" | "wasm"): string {
  return core === "wasm" ? "WebAssembly" : SCRIPT_KERNELS;
}
