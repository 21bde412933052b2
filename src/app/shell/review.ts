// When the phone app may ask for a rating: of somebody who knows it well, after a run, while nothing is going on, and
// three times at most.
import { isRecord } from "../../isRecord";
import { readStoredText, storeJson } from "../../keyValueStore";
import { IS_ANDROID_APP, IS_IOS_APP } from "../../ui/device/platform";
import { FIRES_STORAGE_KEY, OPENS_STORAGE_KEY, storedCount } from "./usage";

const REVIEW_STORAGE_KEY = "tarvex.review.v1";

// All in ms.
const HOUR = 3_600_000;
const DAY = 24 * HOUR;
/** Hidden for this long, the page counts as left. */
const AWAY = HOUR / 2;
const BETWEEN_ASKS = 120 * DAY;

const MIN_SESSIONS = 5;
const MIN_SIMS = 12;
const MIN_DAYS = 2;
const MAX_ASKS = 3;

export interface ReviewState {
  /** Starts of the app, and returns to it after a while. */
  readonly sessions: number;
  readonly sims: number;
  /** With a session. */
  readonly days: number;
  /** Of the last session, as 2026-03-07; empty at first. */
  readonly lastDay: string;
  /** ms since the epoch, like the other times here. */
  readonly firstSeen: number;
  readonly asks: number;
  /** 0 is never. */
  readonly lastAskAt: number;
  readonly lastAskSessions: number;
  readonly lastAskSims: number;
}

const AMOUNTS = [
  "sessions",
  "sims",
  "days",
  "firstSeen",
  "asks",
  "lastAskAt",
  "lastAskSessions",
  "lastAskSims",
] as const satisfies readonly (keyof ReviewState)[];

function isReviewState(value: unknown): value is ReviewState {
  if (!isRecord(value)) return false;
  const field = (key: keyof ReviewState) => value[key];
  return (
    AMOUNTS.every((key) => Number.isFinite(field(key)) && Number(field(key)) >= 0) &&
    typeof field("lastDay") === "string" &&
    field("firstSeen") !== 0
  );
}

/** Null unless the text is a complete record. */
function parseReviewState(text: string | null): ReviewState | null {
  let stored: unknown;
  try {
    stored = JSON.parse(text ?? "");
  } catch {
    return null;
  }
  if (!isReviewState(stored)) return null;
  return {
    sessions: Math.floor(stored.sessions),
    sims: Math.floor(stored.sims),
    days: Math.floor(stored.days),
    lastDay: stored.lastDay,
    firstSeen: stored.firstSeen,
    asks: Math.floor(stored.asks),
    lastAskAt: stored.lastAskAt,
    lastAskSessions: Math.floor(stored.lastAskSessions),
    lastAskSims: Math.floor(stored.lastAskSims),
  };
}

function freshState(sessions: number, sims: number, now: number): ReviewState {
  return {
    sessions,
    sims,
    days: 0,
    lastDay: "",
    firstSeen: now,
    asks: 0,
    lastAskAt: 0,
    lastAskSessions: 0,
    lastAskSims: 0,
  };
}

/** The date where the user is. */
function localDay(time: number): string {
  const date = new Date(time);
  const pad = (value: number, length: number) => String(value).padStart(length, "0");
  return [pad(date.getFullYear(), 4), pad(date.getMonth() + 1, 2), pad(date.getDate(), 2)].join("-");
}

function countSession(state: ReviewState, now: number): ReviewState {
  const today = localDay(now);
  const days = state.days + (today === state.lastDay ? 0 : 1);
  return { ...state, sessions: state.sessions + 1, days, lastDay: today };
}

export function reviewEligible(state: ReviewState, now: number): boolean {
  const { sessions, sims, days, firstSeen, asks, lastAskAt, lastAskSessions, lastAskSims } = state;
  if (sessions < MIN_SESSIONS || sims < MIN_SIMS || days < MIN_DAYS || now - firstSeen < DAY) return false;
  if (asks === 0) return true;
  if (asks >= MAX_ASKS) return false;
  return (
    now - lastAskAt >= BETWEEN_ASKS && sessions - lastAskSessions >= MIN_SESSIONS && sims - lastAskSims >= MIN_SIMS
  );
}

/** Null while nothing is tracked: outside the phone app, or where nothing can be stored. */
let tracked: ReviewState | null = null;
let askedInThisPage = false;
/** 0 is never. */
let lastInputAt = 0;

function save(state: ReviewState): boolean {
  tracked = state;
  return storeJson(REVIEW_STORAGE_KEY, state);
}

/** Users of versions that had no such record bring their counts along. */
function storedState(now: number): ReviewState {
  const text = readStoredText(REVIEW_STORAGE_KEY);
  if (text !== null) return parseReviewState(text) ?? freshState(0, 0, now);
  // This start is among the counted ones, and is counted again as a session.
  const earlierStarts = Math.max(0, storedCount(OPENS_STORAGE_KEY) - 1);
  return freshState(earlierStarts, storedCount(FIRES_STORAGE_KEY), now);
}

export function startReviewTracking(now: number): void {
  if (tracked) return;
  if (!save(countSession(storedState(now), now))) {
    tracked = null;
    return;
  }
  followVisits();
  followInput();
}

function followVisits(): void {
  let hiddenAt = Number.POSITIVE_INFINITY;
  document.addEventListener("visibilitychange", () => {
    const now = Date.now();
    if (document.hidden) hiddenAt = now;
    else if (tracked && now - hiddenAt >= AWAY) save(countSession(tracked, now));
  });
}

function followInput(): void {
  const options = { capture: true, passive: true };
  const stamp = () => {
    lastInputAt = Date.now();
  };
  for (const type of ["pointerdown", "pointerup", "keydown", "wheel", "touchstart", "touchmove"]) {
    addEventListener(type, stamp, options);
  }
  // A mouse that only passes by says nothing.
  addEventListener("pointermove", ({ buttons }) => buttons !== 0 && stamp(), options);
}

export function noteReviewSim(): void {
  if (tracked) save({ ...tracked, sims: tracked.sims + 1 });
}

export function canAskReview(now: number): boolean {
  return tracked !== null && !askedInThisPage && reviewEligible(tracked, now);
}

export function reviewActivity(now: number): { readonly quietMs: number } {
  return { quietMs: lastInputAt === 0 ? Number.POSITIVE_INFINITY : now - lastInputAt };
}

/** Counts the request. False when there must be none, also because it could not be counted. */
export function markReviewAsked(now: number): boolean {
  if (!tracked || !canAskReview(now)) return false;
  askedInThisPage = true;
  const { asks, sessions, sims } = tracked;
  return save({ ...tracked, asks: asks + 1, lastAskAt: now, lastAskSessions: sessions, lastAskSims: sims });
}

export interface ReviewMoment {
  readonly now: number;
  /** The player is shown. */
  readonly inSimulator: boolean;
  /** The introduction is over. */
  readonly onboarded: boolean;
  readonly visible: boolean;
  readonly busy: boolean;
  readonly covered: boolean;
  readonly recording: boolean;
  readonly quietMs: number;
  readonly simStartedAt: number;
  readonly simEndedAt: number;
}

/** Right after a run that was worth watching, with the user's hands off. */
export function reviewMomentOk(moment: ReviewMoment): boolean {
  const { now, quietMs, simStartedAt, simEndedAt } = moment;
  if (!moment.inSimulator || !moment.onboarded || !moment.visible) return false;
  if (moment.busy || moment.covered || moment.recording || quietMs < 2000) return false;
  if (simStartedAt <= 0 || simEndedAt <= 0 || simEndedAt - simStartedAt < 3000) return false;
  return now >= simEndedAt && now - simEndedAt < 8000;
}

/** Only the phone app has a sheet for ratings. */
export function reviewSupported(): boolean {
  return IS_ANDROID_APP || IS_IOS_APP;
}

/** Whether the phone has taken the request; it may still show nothing. */
export async function requestReview(): Promise<boolean> {
  if (!reviewSupported()) return false;
  try {
    const answer = await globalThis.TarvexPlugins?.StoreReview.request();
    return answer?.requested === true;
  } catch {
    return false;
  }
}
