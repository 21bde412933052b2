// The shader programs of every layer, and the guard that keeps a driver's crash from being the end of the picture.
//
// Some phone drivers refuse a shader; some take the whole process down while they compile a program or draw with it
// for the first time. A refusal steps the program down to a simpler variant at once. A death is found at the next
// start: the phone shell keeps the mark that was set before the deadly step.

import type { ShaderPair } from "../shaders/common";
import {
  BASE_GUARD_LEVELS,
  type GpuBridgeState,
  type GpuGuardState,
  GUARD_RUNGS,
  type GuardedProgram,
  type GuardLevels,
  type GuardRung,
  guardRung,
  isGuardFatal,
  type PerProgram,
  parseRecord,
  raisedLevels,
  resolveGuardLevels,
} from "./guardLevels";

function compileShader(gl: WebGL2RenderingContext, type: GLenum, source: string): WebGLShader {
  const shader = gl.createShader(type);
  if (!shader) throw new Error("createShader falhou");
  gl.shaderSource(shader, source);
  gl.compileShader(shader);
  if (gl.getShaderParameter(shader, gl.COMPILE_STATUS)) return shader;
  const log = gl.getShaderInfoLog(shader) ?? "";
  gl.deleteShader(shader);
  throw new Error(`Erro de shader: ${log}\n${source}`);
}

function linkProgram(gl: WebGL2RenderingContext, vertexSource: string, fragmentSource: string): WebGLProgram {
  const program = gl.createProgram();
  if (!program) throw new Error("createProgram falhou");
  const vertex = compileShader(gl, gl.VERTEX_SHADER, vertexSource);
  const fragment = compileShader(gl, gl.FRAGMENT_SHADER, fragmentSource);
  gl.attachShader(program, vertex);
  gl.attachShader(program, fragment);
  gl.linkProgram(program);
  // They live on as long as the program that they are attached to.
  gl.deleteShader(vertex);
  gl.deleteShader(fragment);
  if (gl.getProgramParameter(program, gl.LINK_STATUS)) return program;
  const log = gl.getProgramInfoLog(program) ?? "";
  gl.deleteProgram(program);
  throw new Error(`Erro de link: ${log}`);
}

/** Whether an error means that the driver refused a program, so that a simpler variant may pass. */
export function isShaderRefusal(error: unknown): boolean {
  return error instanceof Error && /^Erro de (shader|link)/.test(error.message);
}

/** Null stands for a uniform that the program doesn't use; setting it does nothing. */
export type UniformLocations<Name extends string> = Readonly<Record<Name, WebGLUniformLocation | null>>;

function uniformLocations<Name extends string>(
  gl: WebGL2RenderingContext,
  program: WebGLProgram,
  names: readonly Name[],
): UniformLocations<Name> {
  const entries = names.map((name) => [name, gl.getUniformLocation(program, name)] as const);
  return Object.fromEntries(entries) as Record<Name, WebGLUniformLocation | null>;
}

/** What the driver calls itself, or the empty text. */
export function gpuRendererName(gl: WebGL2RenderingContext): string {
  try {
    const info = gl.getExtension("WEBGL_debug_renderer_info");
    const name: unknown = gl.getParameter(info ? info.UNMASKED_RENDERER_WEBGL : gl.RENDERER);
    return typeof name === "string" ? name : "";
  } catch {
    return "";
  }
}

/** Whether the processor draws, for want of a graphics chip. */
export function drawsInSoftware(gl: WebGL2RenderingContext): boolean {
  return /swiftshader|llvmpipe|softpipe|basic render/i.test(gpuRendererName(gl));
}

/** The phone shell's memory: what is written here outlives the death of the process. */
interface GpuGuardBridge {
  state(): string;
  mark(step: string): void;
  save(text: string): void;
}

function isGuardBridge(value: unknown): value is GpuGuardBridge {
  if (typeof value !== "object" || value === null) return false;
  return ["state", "mark", "save"].every((name) => typeof Reflect.get(value, name) === "function");
}

function gpuGuardBridge(): GpuGuardBridge | null {
  const bridge: unknown = Reflect.get(globalThis, "TarvexGpuGuard");
  return isGuardBridge(bridge) ? bridge : null;
}

/** The guard is there to help: a bridge that fails must not stop the picture. */
function ignoringErrors(call: () => void): void {
  try {
    call();
  } catch {
    // Nothing can be done about it.
  }
}

/** Forgets every crash, so that the next start tries the full programs again. */
export function clearGuardMarks(): void {
  const bridge = gpuGuardBridge();
  ignoringErrors(() => bridge?.save(""));
  ignoringErrors(() => bridge?.mark(""));
}

/**
 * The rungs at which the layers of one build compile their programs.
 *
 * A layer asks for the `rung` of its program and does without the program at `off`. It calls `compiling` right before
 * it links the program and lets every error out of its constructor. Around each draw it calls `drawing` and `drew`.
 */
export class GpuGuardSession {
  readonly levels: GuardLevels;
  readonly bridge: GpuGuardBridge | null;
  readonly state: GpuGuardState | null;
  /** Programs and variants whose first draw the driver has survived. */
  readonly verified = new Set<string>();
  private readonly pixel = new Uint8Array(4);
  private compilingNow: GuardedProgram | null = null;

  constructor(levels: GuardLevels, bridge: GpuGuardBridge | null = null, state: GpuGuardState | null = null) {
    this.levels = levels;
    this.bridge = bridge;
    this.state = state;
  }

  rung(program: GuardedProgram): GuardRung {
    return guardRung(this.levels, program);
  }

  private mark(step: string): void {
    ignoringErrors(() => this.bridge?.mark(step));
  }

  private save(): void {
    if (this.state) ignoringErrors(() => this.bridge?.save(JSON.stringify(this.state)));
  }

  /** Makes the GPU finish all that was asked of it. */
  private drain(gl: WebGL2RenderingContext): void {
    ignoringErrors(() => gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, this.pixel));
  }

  compiling(program: GuardedProgram): void {
    this.compilingNow = program;
    this.mark(`prog:${program}:${this.levels[program]}`);
  }

  compiled(): void {
    this.compilingNow = null;
    this.mark("");
  }

  /** `variant` tells the programs apart that a layer draws under one guarded name. */
  drawing(gl: WebGL2RenderingContext, program: GuardedProgram, variant = ""): void {
    if (!this.bridge || this.verified.has(drawKey(program, variant))) return;
    // Work left over from other programs must not be blamed on this one.
    this.drain(gl);
    this.mark(`draw:${program}:${this.levels[program]}`);
  }

  /** `persist` is false for a draw that doesn't prove the whole program. */
  drew(gl: WebGL2RenderingContext, program: GuardedProgram, variant = "", persist = true): void {
    if (!this.bridge || this.verified.has(drawKey(program, variant))) return;
    this.verified.add(drawKey(program, variant));
    this.drain(gl);
    this.mark("");
    if (!this.state || !persist) return;
    const level = this.levels[program];
    const strike = `${program}:${level}`;
    if (this.state.ok[program] === level && !Object.hasOwn(this.state.strike, strike)) return;
    this.state.ok[program] = level;
    delete this.state.strike[strike];
    this.save();
  }

  /** After a refusal: the session to build all layers with, or null when no simpler variant is left. */
  afterCompileError(): GpuGuardSession | null {
    const program = this.compilingNow;
    this.compiled();
    if (!program || this.levels[program] + 1 >= GUARD_RUNGS[program].length) return null;
    const levels = { ...this.levels, [program]: this.levels[program] + 1 };
    if (this.state) {
      this.state.lv = raisedLevels(levels);
      if (isGuardFatal(levels)) this.state.fatalAt ??= Date.now();
      this.save();
    }
    return new GpuGuardSession(levels, this.bridge, this.state);
  }
}

function drawKey(program: GuardedProgram, variant: string): string {
  return variant === "" ? program : `${program}:${variant}`;
}

export interface Program<Name extends string> {
  readonly program: WebGLProgram;
  readonly u: UniformLocations<Name>;
}

/** Links a guarded program from the variant that its rung names. */
export function linkGuarded<Name extends string>(
  gl: WebGL2RenderingContext,
  gpu: GpuGuardSession,
  name: GuardedProgram,
  shaders: ShaderPair,
  uniforms: readonly Name[],
): Program<Name> {
  gpu.compiling(name);
  const program = linkProgram(gl, shaders.vs, shaders.fs);
  return { program, u: uniformLocations(gl, program, uniforms) };
}

/** Every program in its full variant, and no memory. */
export const DEFAULT_GUARD_SESSION = new GpuGuardSession(BASE_GUARD_LEVELS);

function bridgeText(bridge: GpuGuardBridge): string {
  try {
    return bridge.state();
  } catch {
    return "";
  }
}

function readBridgeState(bridge: GpuGuardBridge): GpuBridgeState | null {
  const told = parseRecord(bridgeText(bridge));
  if (!told) return null;
  const text = (value: unknown, fallback: string) => (typeof value === "string" ? value : fallback);
  const number = (value: unknown, fallback: number) => (typeof value === "number" ? value : fallback);
  const { step, stepPid, pid, exit, saved, fp } = told;
  return {
    step: text(step, ""),
    // The two defaults differ: without process ids every mark counts as left by an earlier process.
    stepPid: number(stepPid, -1),
    pid: number(pid, -2),
    exit: text(exit, "unknown"),
    saved: text(saved, ""),
    fp: text(fp, ""),
  };
}

/** The device, its driver and its web view: when one of them changes, what was learned no longer holds. */
function deviceSignature(rendererName: string, fingerprint: string, userAgent: string): string {
  const webView = /Chrome\/(\d+)/.exec(userAgent)?.[1] ?? "?";
  const signature = `${rendererName.slice(0, 80)}|${fingerprint.slice(0, 120)}|${webView}`;
  return signature.replace(/[^ -~]/g, "?");
}

/** Levels for devices that are known to crash: this GPU does so under Android 16 and later. */
function gpuQuirkLevels(rendererName: string, userAgent: string): PerProgram<number> {
  if (!/Adreno \(TM\) 619\b/i.test(rendererName)) return {};
  const android = /Android (\d+)/.exec(userAgent);
  // A reduced user agent says "Android 10; K" whatever the version is.
  const mayCrash = !android || Number(android[1]) >= 16 || userAgent.includes("Android 10; K");
  return mayCrash ? { particle: 1, comp: 1, fireball: 1 } : {};
}

interface OpenedGuard {
  readonly session: GpuGuardSession;
  /** The program that was stepped down because the previous process died in it. */
  readonly escalated: GuardedProgram | null;
}

/** Picks the rung at which each program starts. */
export function openGpuGuard(
  rendererName: string,
  userAgent: string,
  fingerprints: PerProgram<string>,
  now = Date.now(),
): OpenedGuard {
  const bridge = gpuGuardBridge();
  if (!bridge) return { session: DEFAULT_GUARD_SESSION, escalated: null };
  const told = readBridgeState(bridge);
  const signature = deviceSignature(rendererName, told?.fp ?? "", userAgent);
  const quirks = gpuQuirkLevels(rendererName, userAgent);
  const { levels, state, escalated } = resolveGuardLevels(told, signature, fingerprints, quirks, now);
  ignoringErrors(() => {
    bridge.save(JSON.stringify(state));
    // One death is counted once.
    bridge.mark("");
  });
  return { session: new GpuGuardSession(levels, bridge, state), escalated };
}
