// The core's memory as `coreMap.ts` divides it.
import { LaneViews } from "../../threads/laneViews";
import { PoolViews } from "../../threads/poolLayout";
import { LANE_POINTERS_AT, LANE_POINTERS_STRIDE, POOL_POINTERS_AT, SCRATCH_BYTES } from "../coreMap";

/** The records of the bond threads' pool. */
export const pool = changetype<PoolViews>(POOL_POINTERS_AT);

/** What this thread has to itself: its records of a shared pass, and memory for notes. */
export let lane = changetype<LaneViews>(0);
export let scratch: usize = 0;

export function useLane(index: i32): void {
  lane = changetype<LaneViews>(LANE_POINTERS_AT + LANE_POINTERS_STRIDE * index);
  scratch = SCRATCH_BYTES * index;
}

/** Bonds that a thread's notes have room for. */
export const NOTES: i32 = 128;

/** What a thread notes of the bonds that do more than pull their particles. */
@unmanaged
export class BondNotes {
  /** Corrections, m, of other chunks than the bonds' own. */
  get corr(): F64s {
    return changetype<F64s>(this);
  }
  get chunk(): I32s {
    return changetype<I32s>(changetype<usize>(this) + 16 * NOTES);
  }
  /** Bonds that need the inelastic law, and their openings, m. */
  get opening(): F64s {
    return changetype<F64s>(changetype<usize>(this) + 8 * NOTES);
  }
  get bond(): I32s {
    return changetype<I32s>(changetype<usize>(this) + 20 * NOTES);
  }
}
