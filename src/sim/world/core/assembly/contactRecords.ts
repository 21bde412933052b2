// The contacts of threads that share the strips. As `threads/poolJobs.ts`.
import { ContactCounts } from "../../../state/passes";
import { StateViews } from "../../../state/stateViews";
import { closeStrip, openStrip, recordPush, recordTouch } from "../../threads/poolRecords";
import { U8s } from "./arrays";
import { stripContacts } from "./contactStrips";
import { lane, pool } from "./layout";

/**
 * No object stands behind this type: `sliceStrip` passes a null pointer cast to it, so no method
 * may read `this`. The methods work on the global `lane`, which is 0 until `useLane` has run on
 * the thread.
 */
@unmanaged
class ContactRecords {
  woken(_state: StateViews): U8s {
    return lane.stripWoken;
  }
  counts(_state: StateViews): ContactCounts {
    return lane.contactCounts;
  }
  push(state: StateViews, chunk: i32, awake: boolean, distance: f64): void {
    recordPush(state, lane, chunk, awake, distance);
  }
  touch(state: StateViews, a: i32, b: i32, x: f64, y: f64, impact: f64, friction: f64, heat: f64): void {
    recordTouch(state, pool, lane, a, b, x, y, impact, friction, heat);
  }
}

/**
 * Solves the entries from `stripStart` up to, but not including, `stripEnd`; the records made
 * meanwhile fall between `openStrip` and `closeStrip`.
 */
export function sliceStrip(state: StateViews, strip: i32): void {
  openStrip(pool, lane, strip);
  stripContacts(state, changetype<ContactRecords>(0), state.stripStart[strip], state.stripEnd[strip]);
  closeStrip(pool, lane, strip);
}
