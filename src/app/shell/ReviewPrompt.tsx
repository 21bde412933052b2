// Waits for a good moment to ask for a rating. It draws nothing: the phone shows its own sheet.
import { useEffect } from "react";
import { useAppStore } from "../../ui/state/store";
import { isPlayerShown } from "../player/session/fire";
import {
  canAskReview,
  markReviewAsked,
  type ReviewMoment,
  requestReview,
  reviewActivity,
  reviewMomentOk,
  reviewSupported,
  startReviewTracking,
} from "./review";
import { introSeen } from "./usage";

const CHECK_MS = 500;
/** The moment has to stay good for this long. */
const HOLD_MS = 2500;

const COVERING_SELECTOR =
  'dialog[open], [role="dialog"], [role="alertdialog"], [role="menu"], [role="listbox"], [aria-modal="true"]';
const TAKES_INPUT = 'input, textarea, select, [contenteditable]:not([contenteditable="false"])';

/** Something is open over the screen, or the user is about to enter something. */
function somethingCovers(): boolean {
  if (document.activeElement?.matches(TAKES_INPUT)) return true;
  return [...document.querySelectorAll(COVERING_SELECTOR)].some((element) => element.getClientRects().length > 0);
}

function momentAt(now: number): ReviewMoment {
  const { playerBusy, settingsTab, recording, simStartedAt, simEndedAt } = useAppStore.getState();
  return {
    now,
    inSimulator: isPlayerShown(),
    onboarded: introSeen(),
    visible: !document.hidden,
    busy: playerBusy,
    covered: settingsTab !== null || somethingCovers(),
    recording,
    ...reviewActivity(now),
    simStartedAt,
    simEndedAt,
  };
}

export function ReviewPrompt() {
  useEffect(() => {
    if (!reviewSupported()) return;
    startReviewTracking(Date.now());
    let goodSince = 0;
    const timer = setInterval(() => {
      const now = Date.now();
      if (!canAskReview(now) || !reviewMomentOk(momentAt(now))) {
        goodSince = 0;
        return;
      }
      if (goodSince === 0) goodSince = now;
      if (now - goodSince < HOLD_MS) return;
      clearInterval(timer);
      if (markReviewAsked(now)) void requestReview();
    }, CHECK_MS);
    return () => clearInterval(timer);
  }, []);
  return null;
}
