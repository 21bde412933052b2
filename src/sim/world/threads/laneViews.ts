// What each thread of a bond pool has to itself in the shared memory. The compiled core knows these arrays by name, as it
// does those of `stateViews.ts`.
import type { BufferArena } from "../../state/BufferArena";
import { ContactCounts, NextRecords } from "../../state/passes";

/** The room that the views are carved from; it exists before them, so that they can be plain fields. */
class LaneRoom {
  constructor(
    protected readonly chunks: number,
    protected readonly arena: BufferArena,
  ) {}
}

export class LaneViews extends LaneRoom {
  readonly next = this.arena.record(NextRecords);
  /** Largest bond correction of each awake chunk, m, and the chunks that have one. */
  readonly corrMax = this.arena.f32(this.chunks);
  readonly corrected = this.arena.i32(this.chunks);

  // What the state's of these names are to one thread

  readonly contactCounts = this.arena.record(ContactCounts);
  readonly stripWoken = this.arena.u8(this.chunks);
  readonly stripWokenList = this.arena.i32(this.chunks);
  readonly wakeMark = this.arena.u8(this.chunks);
  readonly wakeList = this.arena.i32(this.chunks);
  readonly passMax = this.arena.f64(this.chunks);
  readonly passTouched = this.arena.i32(this.chunks);
}
