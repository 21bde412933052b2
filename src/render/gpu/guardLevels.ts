// The ladder of variants of each guarded program, and how deaths of earlier processes move programs down it.
import { isRecord } from "../../isRecord";
import { clamp } from "../../numbers";

/** `off`: the layer does without the program. `fatal`: without the program there is no picture at all. */
export type GuardRung = "main" | "safe" | "basic" | "off" | "fatal";

const OPTIONAL: readonly GuardRung[] = ["main", "off"];
const REPLACEABLE: readonly GuardRung[] = ["main", "safe", "off"];
const VITAL: readonly GuardRung[] = ["main", "safe", "basic", "fatal"];

/** The rungs of each program; its level is an index into them. Step marks know only names of 3 to 10 small letters. */
export const GUARD_RUNGS = {
  particle: VITAL,
  copy: OPTIONAL,
  blur: OPTIONAL,
  comp: VITAL,
  neutron: OPTIONAL,
  electric: OPTIONAL,
  fireball: REPLACEABLE,
  flash: OPTIONAL,
  plasma: OPTIONAL,
  exotic: OPTIONAL,
  accretion: OPTIONAL,
  beam: OPTIONAL,
  smoke: OPTIONAL,
  trail: OPTIONAL,
  wave: OPTIONAL,
};

export type GuardedProgram = keyof typeof GUARD_RUNGS;

export type GuardLevels = Readonly<Record<GuardedProgram, number>>;

/** A value for some of the programs. */
export type PerProgram<Value> = Partial<Record<GuardedProgram, Value>>;

export const GUARDED_PROGRAMS = Object.keys(GUARD_RUNGS).filter(isGuardedProgram);

/** Every program in its full variant. */
export const BASE_GUARD_LEVELS = Object.fromEntries(GUARDED_PROGRAMS.map((program) => [program, 0])) as GuardLevels;

function isGuardedProgram(name: string): name is GuardedProgram {
  return Object.hasOwn(GUARD_RUNGS, name);
}

export function guardRung(levels: PerProgram<number>, program: GuardedProgram): GuardRung {
  const rungs = GUARD_RUNGS[program];
  const level = Math.trunc(levels[program] ?? 0);
  return rungs[clamp(level, 0, rungs.length - 1)];
}

/** Whether no picture is possible. */
export function isGuardFatal(levels: PerProgram<number>): boolean {
  return guardRung(levels, "particle") === "fatal" || guardRung(levels, "comp") === "fatal";
}

/** The levels worth storing: those above 0. */
export function raisedLevels(levels: GuardLevels): PerProgram<number> {
  const raised: PerProgram<number> = {};
  for (const program of GUARDED_PROGRAMS) if (levels[program] > 0) raised[program] = levels[program];
  return raised;
}

/** What is remembered across starts. */
export interface GpuGuardState {
  v: 1;
  /** The device, driver and browser that the rest holds for. */
  sig: string;
  /** Levels above 0. */
  lv: PerProgram<number>;
  /** Deaths by program and level, such as `comp:1`. */
  strike: Record<string, number>;
  /** The level at which a program last drew and lived. */
  ok: PerProgram<number>;
  /** Fingerprints of the shaders that all this was learned with. */
  h: PerProgram<string>;
  /** Since when no picture has been possible, in ms since 1970. */
  fatalAt?: number;
}

/** What the shell tells about the previous process and this one. */
export interface GpuBridgeState {
  /** The last step mark, and the process that wrote it. */
  readonly step: string;
  readonly stepPid: number;
  readonly pid: number;
  /** How the previous process ended. */
  readonly exit: string;
  readonly saved: string;
  /** Names the device. */
  readonly fp: string;
}

/** A step mark: a program is compiled or draws for the first time at a level. */
const GUARD_STEP_PATTERN = /^(prog|draw):([a-z]{3,10}):(\d)$/;

const FINGERPRINT = /^[0-9a-f]{1,16}$/;

/** After this long without a picture the programs get another chance. */
const FATAL_FOR_MS = 72 * 3600 * 1000;

/** The record that a JSON text holds, or null. */
export function parseRecord(text: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(text);
    return isRecord(value) ? value : null;
  } catch {
    return null;
  }
}

function sanitizeGuardLevels(value: unknown): PerProgram<number> {
  const levels: PerProgram<number> = {};
  if (!isRecord(value)) return levels;
  for (const program of GUARDED_PROGRAMS) {
    const level = value[program];
    if (typeof level !== "number" || !Number.isInteger(level)) continue;
    if (level >= 0 && level < GUARD_RUNGS[program].length) levels[program] = level;
  }
  return levels;
}

function sanitizeStrikes(value: unknown): Record<string, number> {
  const strikes: Record<string, number> = {};
  if (!isRecord(value)) return strikes;
  for (const [key, count] of Object.entries(value)) {
    if (!GUARD_STEP_PATTERN.test(`prog:${key}`)) continue;
    if (typeof count === "number" && count > 0 && count < 100) strikes[key] = Math.floor(count);
  }
  return strikes;
}

function sanitizeFingerprints(value: unknown): PerProgram<string> {
  const prints: PerProgram<string> = {};
  if (!isRecord(value)) return prints;
  for (const program of GUARDED_PROGRAMS) {
    const print = value[program];
    if (typeof print === "string" && FINGERPRINT.test(print)) prints[program] = print;
  }
  return prints;
}

/** The stored state, or null when it can't be used. */
function parseGuardState(text: string, now: number): GpuGuardState | null {
  const stored = parseRecord(text);
  if (stored?.v !== 1 || typeof stored.sig !== "string") return null;
  const state: GpuGuardState = {
    v: 1,
    sig: stored.sig,
    lv: sanitizeGuardLevels(stored.lv),
    strike: sanitizeStrikes(stored.strike),
    ok: sanitizeGuardLevels(stored.ok),
    h: sanitizeFingerprints(stored.h),
  };
  // A clock that was set back must not prolong the wait.
  if (typeof stored.fatalAt === "number" && Number.isFinite(stored.fatalAt)) {
    state.fatalAt = Math.min(stored.fatalAt, now);
  }
  return state;
}

/** A second chance: back to the full variant, or to `safe` for a program that had got that far down. */
function capToSafeRung(program: GuardedProgram, level: number): number {
  const safe = GUARD_RUNGS[program].indexOf("safe");
  return safe > 0 && level >= safe ? safe : 0;
}

function freshState(signature: string): GpuGuardState {
  return { v: 1, sig: signature, lv: {}, strike: {}, ok: {}, h: {} };
}

/** What stays of a state when the driver may have changed, or enough time has passed. */
function resetState(old: GpuGuardState, signature: string): GpuGuardState {
  const state = { ...freshState(signature), h: old.h };
  for (const program of GUARDED_PROGRAMS) {
    const level = old.lv[program] ?? 0;
    if (level > 0) state.lv[program] = capToSafeRung(program, level);
  }
  return state;
}

/** Forgets what was learned with shaders that have changed since. */
function noteFingerprints(state: GpuGuardState, fingerprints: PerProgram<string>): void {
  for (const program of GUARDED_PROGRAMS) {
    const print = fingerprints[program];
    if (print === undefined || state.h[program] === print) continue;
    if (state.h[program] !== undefined) {
      const level = state.lv[program];
      if (level !== undefined) state.lv[program] = capToSafeRung(program, level);
      delete state.ok[program];
      for (const key of Object.keys(state.strike)) if (key.startsWith(`${program}:`)) delete state.strike[key];
    }
    state.h[program] = print;
  }
}

/** The program and level that an earlier process died in, or null. */
function stepLeftBehind(bridge: GpuBridgeState | null): { program: GuardedProgram; level: number } | null {
  if (!bridge || bridge.stepPid === bridge.pid) return null;
  const match = GUARD_STEP_PATTERN.exec(bridge.step);
  if (!match || !isGuardedProgram(match[2])) return null;
  return { program: match[2], level: Number(match[3]) };
}

/**
 * Counts a death against the program it happened in and tells whether the program steps down. A variant that has
 * drawn before gets a second chance; so does one that may not be to blame; a step to `safe` costs nothing and is
 * taken at once.
 */
function stepsDown(state: GpuGuardState, program: GuardedProgram, level: number, crashed: boolean): boolean {
  const next = GUARD_RUNGS[program][level + 1];
  const key = `${program}:${level}`;
  if (next !== "safe") {
    state.strike[key] = (state.strike[key] ?? 0) + 1;
    if (next === "fatal" && !crashed) return false;
    const neverDrew = state.ok[program] !== level;
    if (!(crashed && neverDrew) && state.strike[key] < 2) return false;
  }
  delete state.strike[key];
  return true;
}

interface ResolvedGuard {
  readonly levels: GuardLevels;
  readonly state: GpuGuardState;
  /** The program that was stepped down because the previous process died in it. */
  readonly escalated: GuardedProgram | null;
}

/** The levels of this start: what was stored, what the device is known for, and how the previous process ended. */
export function resolveGuardLevels(
  bridge: GpuBridgeState | null,
  signature: string,
  fingerprints: PerProgram<string>,
  quirks: PerProgram<number>,
  now: number,
): ResolvedGuard {
  const saved = parseGuardState(bridge?.saved ?? "", now);
  const waited = saved?.fatalAt !== undefined && now - saved.fatalAt > FATAL_FOR_MS;
  const reset = saved !== null && (saved.sig !== signature || waited);
  let state = saved ?? freshState(signature);
  if (reset) state = resetState(state, signature);
  noteFingerprints(state, fingerprints);

  const levels = { ...BASE_GUARD_LEVELS };
  for (const program of GUARDED_PROGRAMS) levels[program] = Math.max(state.lv[program] ?? 0, quirks[program] ?? 0);

  let escalated: GuardedProgram | null = null;
  const step = stepLeftBehind(bridge);
  // A crash under another driver says little about this one: it then counts like any other death.
  const crashed = bridge?.exit === "crash" && !reset;
  const died = bridge !== null && ["crash", "anr", "unknown", "none"].includes(bridge.exit);
  if (step && died && step.level >= levels[step.program] && step.level + 1 < GUARD_RUNGS[step.program].length) {
    if (stepsDown(state, step.program, step.level, crashed)) {
      levels[step.program] = step.level + 1;
      escalated = step.program;
    }
  }

  state.lv = raisedLevels(levels);
  if (isGuardFatal(levels)) state.fatalAt ??= now;
  else delete state.fatalAt;
  return { levels, state, escalated };
}
