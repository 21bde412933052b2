/*
 * Tests the stored record of use and the two decisions made from it and from the present moment.
 * The tests of the record go through `start`, which loads the modules anew over stubbed storage,
 * because review.ts and usage.ts keep their counts in module variables and usage.ts counts an
 * opening as it loads. The clock stands at `NOON` and a bare event target plays the page, so time
 * and visibility change only when a test says so. The decisions are pure functions: their tables
 * take a state that passes and change it to land on either side of a limit.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stubStorage } from "../../ui/device/testDevice";
import { type ReviewMoment, type ReviewState, reviewEligible, reviewMomentOk } from "./review";

const KEY = "tarvex.review.v1";
const MINUTE = 60_000;
const DAY = 1440 * MINUTE;
/**
 * Months count from 0, so 2 is March. The time is local, as in `localDay`, so the day reads
 * 2026-03-07 in whatever time zone the tests run.
 */
const NOON = new Date(2026, 2, 7, 12).getTime();

/**
 * Enough in all respects to be asked. `lastDay` is the day before `NOON`, so a start at `NOON`
 * adds a day as well as a session.
 */
const REGULAR: ReviewState = {
  sessions: 9,
  sims: 30,
  days: 4,
  lastDay: "2026-03-06",
  firstSeen: NOON - 10 * DAY,
  asks: 0,
  lastAskAt: 0,
  lastAskSessions: 0,
  lastAskSims: 0,
};

/**
 * Serves both as `document` and as the target behind the global `addEventListener`.
 */
let page: EventTarget & { hidden: boolean };

function show(visible: boolean): void {
  // Set before the event goes out, because the listener in review.ts reads `document.hidden` to
  // tell leaving from returning.
  page.hidden = !visible;
  page.dispatchEvent(new Event("visibilitychange"));
}

/** The app starts with what is stored. */
async function start(entries: Readonly<Record<string, string>>) {
  // Storage has to be in place before the imports: usage.ts reads and writes it while loading.
  const stored = stubStorage(entries);
  // Without this a second start would find `tracked` still set, and `startReviewTracking` would
  // return at once.
  vi.resetModules();
  const { countFire } = await import("./usage");
  const review = await import("./review");
  review.startReviewTracking(Date.now());
  // `record` reads what was really written, not what the module holds in memory.
  return { ...review, countFire, stored, record: (): ReviewState => JSON.parse(stored.get(KEY) ?? "null") };
}

beforeEach(() => {
  vi.useFakeTimers({ now: NOON });
  page = Object.assign(new EventTarget(), { hidden: false });
  vi.stubGlobal("document", page);
  // Bound, since `addEventListener` fails when it is called without its target.
  vi.stubGlobal("addEventListener", page.addEventListener.bind(page));
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const OLD_COUNTS = { "tarvex.opens.v1": "10", "tarvex.fires.v1": "40" };

// With the old counts, loading usage.ts raises 10 opens to 11; `storedState` takes this start off
// again, and `countSession` adds it as a session: 11. A record that is there but unusable starts
// from nothing, even beside old counts, hence 1, 0, 1. The regular goes from 4 days to 5, but
// stays at 4 when the last session was on the same day.
test.each<[what: string, stored: Record<string, string>, sessions: number, sims: number, days: number]>([
  ["a new user", {}, 1, 0, 1],
  ["a user of a version that only counted", OLD_COUNTS, 11, 40, 1],
  ["damaged counts", { "tarvex.opens.v1": "many", "tarvex.fires.v1": "-3" }, 1, 0, 1],
  ["a regular", { ...OLD_COUNTS, [KEY]: JSON.stringify(REGULAR) }, 10, 30, 5],
  ["a second start on one day", { [KEY]: JSON.stringify({ ...REGULAR, lastDay: "2026-03-07" }) }, 10, 30, 4],
  ["a record with a negative count", { ...OLD_COUNTS, [KEY]: JSON.stringify({ ...REGULAR, asks: -1 }) }, 1, 0, 1],
  ["a record without a field", { ...OLD_COUNTS, [KEY]: JSON.stringify({ ...REGULAR, lastDay: undefined }) }, 1, 0, 1],
  ["a record that began never", { ...OLD_COUNTS, [KEY]: JSON.stringify({ ...REGULAR, firstSeen: 0 }) }, 1, 0, 1],
  ["a record that is no record", { ...OLD_COUNTS, [KEY]: "null" }, 1, 0, 1],
  ["a torn record", { ...OLD_COUNTS, [KEY]: '{"sessions":9' }, 1, 0, 1],
])("what is known of %s goes on from there", async (_, stored, sessions, sims, days) => {
  const { record } = await start(stored);
  expect(record()).toMatchObject({ sessions, sims, days, lastDay: "2026-03-07" });
});

test("runs count, and so does coming back after half an hour", async () => {
  const { record, stored, countFire, noteReviewSim } = await start(OLD_COUNTS);
  countFire();
  noteReviewSim();
  // `countFire` and `noteReviewSim` keep separate counts, both from 40 to 41; neither call moves
  // the other's.
  expect([stored.get("tarvex.fires.v1"), stored.get("tarvex.opens.v1"), record().sims]).toEqual(["41", "11", 41]);
  show(false);
  vi.advanceTimersByTime(29 * MINUTE);
  show(true);
  expect(record().sessions).toBe(11);
  show(false);
  // The time away is measured from the latest hiding, so the 29 minutes before don't add up with
  // these. Exactly 30 are enough.
  vi.advanceTimersByTime(30 * MINUTE);
  show(true);
  expect(record().sessions).toBe(12);
});

test("a regular is asked once in a page, and that is written down first", async () => {
  const { record, canAskReview, markReviewAsked } = await start({ [KEY]: JSON.stringify(REGULAR) });
  // The array is evaluated from left to right: the first call takes the only request of this page,
  // and the other two are refused.
  expect([markReviewAsked(NOON), canAskReview(NOON), markReviewAsked(NOON)]).toEqual([true, false, false]);
  expect(record()).toMatchObject({ asks: 1, lastAskAt: NOON, lastAskSessions: 10, lastAskSims: 30 });
});

test("nobody is asked where it can't be remembered", async () => {
  vi.stubGlobal("localStorage", {
    // The stored record would be good enough to ask, so the refusal below comes from the failed
    // write alone: `startReviewTracking` then sets `tracked` back to null.
    getItem: () => JSON.stringify(REGULAR),
    setItem: () => {
      throw new Error("full");
    },
  });
  vi.resetModules();
  const { startReviewTracking, noteReviewSim, canAskReview } = await import("./review");
  startReviewTracking(NOON);
  noteReviewSim();
  expect(canAskReview(NOON)).toBe(false);
});

/**
 * Just at the limits for asking again: 120 days, 9 - 4 = 5 sessions and 30 - 18 = 12 runs since.
 * Rows that change one field by a single step therefore fail on that field.
 */
const ASKED: ReviewState = { ...REGULAR, asks: 1, lastAskAt: NOON - 120 * DAY, lastAskSessions: 4, lastAskSims: 18 };

test.each<[expected: boolean, what: string, state: ReviewState]>([
  [true, "never asked", REGULAR],
  [true, "just enough of all", { ...REGULAR, sessions: 5, sims: 12, days: 2, firstSeen: NOON - DAY }],
  [false, "4 sessions", { ...REGULAR, sessions: 4 }],
  [false, "11 runs", { ...REGULAR, sims: 11 }],
  [false, "a single day", { ...REGULAR, days: 1 }],
  [false, "known for less than a day", { ...REGULAR, firstSeen: NOON - DAY + 1 }],
  [true, "asked long ago", ASKED],
  [false, "asked less than 120 days ago", { ...ASKED, lastAskAt: NOON - 120 * DAY + 1 }],
  [false, "4 sessions since", { ...ASKED, lastAskSessions: 5 }],
  [false, "11 runs since", { ...ASKED, lastAskSims: 19 }],
  [false, "asked three times", { ...ASKED, asks: 3 }],
])("whether a user may be asked is %s with: %s", (expected, _, state) => {
  expect(reviewEligible(state, NOON)).toBe(expected);
});

/**
 * Also at its limits: hands off for 2000 ms, and a run of 5000 - 2000 = 3000 ms.
 */
const GOOD: ReviewMoment = {
  now: NOON,
  inSimulator: true,
  onboarded: true,
  visible: true,
  busy: false,
  covered: false,
  recording: false,
  quietMs: 2000,
  simStartedAt: NOON - 5000,
  simEndedAt: NOON - 2000,
};

// A start 4900 ms ago makes the run 2900 ms long, too short. An end 7999 ms ago is still fresh,
// 8000 is too late, and an end in the future is refused. Infinity stands for no input so far.
test.each<[expected: boolean, change: Partial<ReviewMoment>]>([
  [true, {}],
  [true, { quietMs: Number.POSITIVE_INFINITY }],
  [false, { inSimulator: false }],
  [false, { onboarded: false }],
  [false, { visible: false }],
  [false, { busy: true }],
  [false, { covered: true }],
  [false, { recording: true }],
  [false, { quietMs: 1999 }],
  [false, { simStartedAt: NOON - 4900 }],
  [false, { simStartedAt: 0 }],
  [true, { simStartedAt: NOON - 12_000, simEndedAt: NOON - 7999 }],
  [false, { simStartedAt: NOON - 12_000, simEndedAt: NOON - 8000 }],
  [false, { simEndedAt: NOON + 1 }],
])("a moment is good: %s, with %o", (expected, change) => {
  expect(reviewMomentOk({ ...GOOD, ...change })).toBe(expected);
});
