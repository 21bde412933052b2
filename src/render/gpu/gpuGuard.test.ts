/*
 * Runs the guard through whole app lives: a fake phone shell keeps its fields while processes come
 * and go, and the tests read the levels at which the next start opens. A start raises the process
 * id, sets how the last process ended and opens the guard, which reads the shell's state, settles
 * the levels, saves them and clears the mark. Refusals and draws on the returned session write to
 * the same shell, so a later start in the same test sees them. Each test gets a new shell, which
 * must be in the global scope before the guard opens.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { clearGuardMarks, type GpuGuardSession, openGpuGuard } from "./gpuGuard";
import { GUARDED_PROGRAMS, type GuardedProgram, isGuardFatal, type PerProgram } from "./guardLevels";

const HOUR = 3600 * 1000;
const AGENT = "Mozilla/5.0 (Linux; Android 15; Phone) Chrome/140.0.0.0 Mobile";
/**
 * Values must be 1 to 16 small hex digits. Others are dropped when the saved state is read, and a
 * changed shader would then pass for one seen for the first time.
 */
const SHADERS: PerProgram<string> = { particle: "a1", comp: "b2", fireball: "c3", smoke: "d4" };

/** The native side of the phone shell: it remembers, whatever happens to the page's process. */
class PhoneShell {
  step = "";
  stepPid = 0;
  pid = 1;
  exit = "none";
  saved = "";
  fp = "phone";
  now = 1e12;
  agent = AGENT;
  renderer = "Adreno (TM) 740";
  shaders = SHADERS;

  state() {
    const { step, stepPid, pid, exit, saved, fp } = this;
    return JSON.stringify({ step, stepPid, pid, exit, saved, fp });
  }

  /**
   * The process id is kept with the mark, since the guard blames a mark only on a process other
   * than the current one.
   */
  mark(step: string) {
    this.step = step;
    this.stepPid = this.pid;
  }

  save(text: string) {
    this.saved = text;
  }

  /** Opens the app again after its process ended like this. */
  start(exit = "user") {
    // The id must rise before the guard opens, or the mark left behind would look like this
    // process's own and be ignored.
    this.pid++;
    this.exit = exit;
    return openGpuGuard(this.renderer, this.agent, this.shaders, this.now);
  }

  /** Starts once more after the process died while this mark was up. */
  startAfter(step: string, exit = "crash") {
    this.mark(step);
    return this.start(exit);
  }
}

let phone: PhoneShell;

beforeEach(() => {
  phone = new PhoneShell();
  vi.stubGlobal("TarvexGpuGuard", phone);
  // A refusal that ends the picture is timed with Date.now(), so the frozen clock has to agree
  // with `phone.now`. Later changes to `phone.now` reach only the opening of the guard.
  vi.useFakeTimers({ now: phone.now });
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/** A GPU whose read-backs fail: the guard goes on without them. */
const noGpu: WebGL2RenderingContext = Object.create(null);

function drawOnce(session: GpuGuardSession, program: GuardedProgram, variant = "", persist = true) {
  session.drawing(noGpu, program, variant);
  session.drew(noGpu, program, variant, persist);
}

const raised = ({ levels }: GpuGuardSession) =>
  Object.fromEntries(GUARDED_PROGRAMS.filter((name) => levels[name] > 0).map((name) => [name, levels[name]]));

// A step to `safe` is taken at the first death. Elsewhere a crash at a level that never drew is
// enough, while other deaths need two strikes: a hang at particle:1 leaves one strike and no
// raised level. The last two rows fail because a mark holds a single digit, and because `smoke`
// has only levels 0 and 1.
test.each<[string, string, string, object]>([
  ["a crash where a simpler variant of the same picture is left", "prog:particle:0", "crash", { particle: 1 }],
  ["a hang there", "draw:comp:0", "anr", { comp: 1 }],
  ["a crash in a variant that never drew", "draw:particle:1", "crash", { particle: 2 }],
  ["a hang in it", "draw:particle:1", "anr", {}],
  ["a crash that leaves no variant but off", "draw:smoke:0", "crash", { smoke: 1 }],
  ["an unexplained death there", "draw:smoke:0", "unknown", {}],
  ["a crash in the last variant of a vital program", "draw:comp:2", "crash", { comp: 3 }],
  ["a hang in it", "draw:comp:2", "anr", {}],
  ["the user closed the app", "prog:particle:0", "user", {}],
  ["a program that isn't guarded", "prog:unknown:0", "crash", {}],
  ["a mark that no version writes", "prog:particle:12", "crash", {}],
  ["a step beyond the ladder", "draw:smoke:1", "crash", {}],
])("the first death decides: %s", (_, step, exit, expected) => {
  const { session, escalated } = phone.startAfter(step, exit);
  expect(raised(session)).toEqual(expected);
  expect(escalated).toBe(Object.keys(expected)[0] ?? null);
  // The death has been dealt with: another start changes nothing.
  expect(raised(phone.start("crash").session)).toEqual(expected);
});

test("a page that is loaded again while a program compiles has not died", () => {
  phone.start().session.compiling("particle");
  phone.exit = "crash";
  // Opens without `start`, so the process id stays the same and the mark is not taken for a death,
  // even though the exit says crash.
  expect(raised(openGpuGuard(phone.renderer, phone.agent, phone.shaders, phone.now).session)).toEqual({});
});

test("a variant that has drawn before falls at its second death in a row, and every good draw pardons it", () => {
  drawOnce(phone.start().session, "smoke");
  const { session } = phone.startAfter("draw:smoke:0");
  expect(raised(session)).toEqual({});
  // This draw deletes the strike that the first crash left. The next crash counts as the first
  // again, and only the one after it, with no draw between, makes two.
  drawOnce(session, "smoke");
  expect(raised(phone.startAfter("draw:smoke:0").session)).toEqual({});
  expect(raised(phone.startAfter("draw:smoke:0").session)).toEqual({ smoke: 1 });
});

test("hangs never take the picture away, however many there are", () => {
  phone.startAfter("draw:comp:1");
  // Before `fatal`, a death that is no crash adds a strike but returns before strikes are
  // compared, so five of them still leave level 2.
  for (let k = 0; k < 5; k++) expect(raised(phone.startAfter("draw:comp:2", "anr").session)).toEqual({ comp: 2 });
  expect(raised(phone.startAfter("draw:comp:2", "crash").session)).toEqual({ comp: 3 });
});

test("marks are up exactly while a program is compiled or drawn for the first time", () => {
  const { session } = phone.start();
  const steps: string[] = [];
  // Replaced after the start, so the empty mark written while opening is not in the list.
  phone.mark = (step) => steps.push(step);
  session.compiling("fireball");
  session.compiled();
  drawOnce(session, "flash");
  drawOnce(session, "flash");
  drawOnce(session, "flash", "front");
  // The second plain draw is silent because it is already verified. `front` is verified
  // separately, yet its mark reads the same, as marks carry only program and level.
  expect(steps).toEqual(["prog:fireball:0", "", "draw:flash:0", "", "draw:flash:0", ""]);
});

test("a draw that proves only half of a program pardons nothing", () => {
  const { session } = phone.startAfter("draw:particle:1", "anr");
  drawOnce(session, "particle", "lean", false);
  // The first hang left one strike on particle:1, and this one makes two, which is enough for
  // level 2.
  expect(raised(phone.startAfter("draw:particle:1", "anr").session)).toEqual({ particle: 2 });
});

test("a refused program is stepped down at once, and stays so in later starts", () => {
  const { session } = phone.start();
  // Without a program being compiled there is nothing to step down.
  expect(session.afterCompileError()).toBeNull();
  session.compiling("fireball");
  const safe = session.afterCompileError();
  expect(safe?.rung("fireball")).toBe("safe");
  safe?.compiling("fireball");
  const off = safe?.afterCompileError();
  expect(off?.rung("fireball")).toBe("off");
  off?.compiling("fireball");
  expect(off?.afterCompileError()).toBeNull();
  expect(raised(phone.start().session)).toEqual({ fireball: 2 });
});

/** Takes `particle` to the end of its ladder, and `fireball` and `smoke` to theirs. */
function loseThePicture() {
  let session: GpuGuardSession | null = phone.start().session;
  for (const program of ["smoke", "fireball", "fireball", "particle", "particle", "particle"] as const) {
    session?.compiling(program);
    // Each refusal returns a new session one level lower, so the loop must go on with that one. It
    // ends at smoke 1, fireball 2 and particle 3, which is `fatal`.
    session = session?.afterCompileError() ?? null;
  }
  expect(session && isGuardFatal(session.levels)).toBe(true);
}

function setBackAndWait() {
  phone.now -= 1000 * HOUR;
  // This start caps the stored time at the earlier clock and saves it. Without it the wait would
  // be counted from the old time, 1000 hours ahead.
  phone.start();
  phone.now += 72 * HOUR + 1;
}

// The wait must be exceeded, so exactly 72 hours changes nothing. A reset then caps particle 3 and
// fireball 2 at `safe`, level 1, and takes smoke to 0 because it has no such rung. New shaders
// reset only their own program.
test.each<[string, () => void, object]>([
  ["72 hours", () => (phone.now += 72 * HOUR), { particle: 3, fireball: 2, smoke: 1 }],
  ["a moment more", () => (phone.now += 72 * HOUR + 1), { particle: 1, fireball: 1 }],
  ["72 hours after the clock was set back", setBackAndWait, { particle: 1, fireball: 1 }],
  ["a new web view", () => (phone.agent = AGENT.replace("140", "141")), { particle: 1, fireball: 1 }],
  ["a new driver", () => (phone.renderer = "Adreno (TM) 741"), { particle: 1, fireball: 1 }],
  ["another device", () => (phone.fp = "tablet"), { particle: 1, fireball: 1 }],
  [
    "new fireball shaders",
    () => (phone.shaders = { ...SHADERS, fireball: "c4" }),
    { particle: 3, fireball: 1, smoke: 1 },
  ],
  ["the user asked for it", clearGuardMarks, {}],
])("what was given up gets another chance in time: %s", (_, change, expected) => {
  loseThePicture();
  change();
  expect(raised(phone.start().session)).toEqual(expected);
});

test("a crash under another driver is no proof against this one", () => {
  drawOnce(phone.start().session, "smoke");
  phone.mark("draw:smoke:0");
  phone.fp = "phone with a new system";
  // The new signature also wipes the record that `smoke` once drew. Were this still counted as a
  // crash, it would step down at once; instead it is a first strike.
  expect(raised(phone.start("crash").session)).toEqual({});
});

test.each<[string, unknown, object]>([
  ["no text of ours", "{", {}],
  ["another version", { v: 2, lv: { smoke: 1 } }, {}],
  ["no signature", { sig: 7, lv: { smoke: 1 } }, {}],
  ["a sound state", { lv: { smoke: 1 } }, { smoke: 1 }],
  ["levels outside the ladder", { lv: { smoke: 2, particle: 4, comp: -1, beam: 0.5, flash: "1" } }, {}],
  ["one strike", { strike: { "smoke:0": 1.5 } }, { smoke: 1 }],
  ["strikes that can't be", { strike: { "smoke:0": 100, "smoke:": 5 } }, {}],
])("a stored state is used only where it makes sense: %s", (_, saved, expected) => {
  phone.start();
  const { sig } = JSON.parse(phone.saved);
  // The signature comes from a real start, because a foreign one would cause a reset. The case is
  // spread last so that it can replace `v` and `sig`. The hang that follows adds one strike: a
  // stored 1.5 is floored to 1 and becomes 2, so `smoke` falls.
  phone.saved = typeof saved === "string" ? saved : JSON.stringify({ v: 1, sig, ...Object(saved) });
  expect(raised(phone.startAfter("draw:smoke:0", "anr").session)).toEqual(expected);
});

test.each([
  ["Mozilla/5.0 (Linux; Android 15; Phone) Chrome/140", {}],
  ["Mozilla/5.0 (Linux; Android 16; Phone) Chrome/140", { particle: 1, comp: 1, fireball: 1 }],
  ["Mozilla/5.0 (Linux; Android 10; K) Chrome/140", { particle: 1, comp: 1, fireball: 1 }],
  ["Mozilla/5.0 (Linux) Chrome/140", { particle: 1, comp: 1, fireball: 1 }],
])("a GPU known to crash starts with the safe variants: %s", (agent, expected) => {
  phone.agent = agent;
  phone.renderer = "ANGLE (Qualcomm, adreno (tm) 619, OpenGL ES 3.2)";
  expect(raised(phone.start().session)).toEqual(expected);
  phone.renderer = "Adreno (TM) 6190";
  // The raised levels were saved, and a new driver name would only cap them at `safe`, so they
  // must go for the full variants to return.
  phone.saved = "";
  expect(raised(phone.start().session)).toEqual({});
});

test("without a phone shell every program starts in full, and a refusal counts for this start only", () => {
  // With no `save` this doesn't count as a bridge, so the shared default session is used and even
  // the levels for known GPUs are not applied.
  vi.stubGlobal("TarvexGpuGuard", { state: () => "{}", mark: () => {} });
  const open = () => openGpuGuard("Adreno (TM) 619", "", SHADERS).session;
  expect(raised(open())).toEqual({});
  const session = open();
  session.compiling("comp");
  expect(session.afterCompileError()?.rung("comp")).toBe("safe");
  expect(raised(open())).toEqual({});
});

test("a shell that fails doesn't stop the picture", () => {
  const fail = () => {
    throw new Error("dead object");
  };
  vi.stubGlobal("TarvexGpuGuard", { state: fail, mark: fail, save: fail });
  const { session } = openGpuGuard("GPU", AGENT, SHADERS);
  session.compiling("comp");
  drawOnce(session, "comp");
  clearGuardMarks();
  // The levels live in the session too, so stepping down works though nothing could be saved.
  expect(session.afterCompileError()?.rung("comp")).toBe("safe");
});
