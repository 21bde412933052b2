// Long work that a worker does piece by piece while no message waits.

/** Work that may be interrupted at every `yield`. */
export type SlicedWork<Result> = Generator<void, Result, void>;

/** No message waits longer than this, ms. */
const SLICE_MS = 8;

/** Does the work between messages; gives null when it was called off or has taken `limitMs`. */
export async function workBetweenMessages<Result>(
  work: SlicedWork<Result>,
  limitMs = Number.POSITIVE_INFINITY,
  signal?: AbortSignal,
): Promise<Result | null> {
  let spent = 0;
  while (spent < limitMs) {
    await new Promise((resolve) => setTimeout(resolve));
    if (signal?.aborted) break;
    const start = performance.now();
    let slice = 0;
    while (slice < SLICE_MS) {
      const progress = work.next();
      if (progress.done) return progress.value;
      slice = performance.now() - start;
    }
    spent += slice;
  }
  return null;
}
