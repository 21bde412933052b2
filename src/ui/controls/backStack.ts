// The back button of the Android app closes what was opened last, and leaves the app only when nothing is open.
import { IS_ANDROID_APP } from "../device/platform";

type Handler = () => void;

declare global {
  /** Called by the phone shell when the back button is pressed; false when nothing was open. */
  var __tarvexBack: (() => boolean) | undefined;
}

export class BackStack {
  readonly #onChange: (open: boolean) => void;
  /** Wrapped, so that a handler pushed twice is two entries. */
  readonly #items: { readonly handler: Handler }[] = [];

  /** Hears when the stack gets its first entry and when it loses its last. */
  constructor(onChange: (open: boolean) => void) {
    this.#onChange = onChange;
  }

  get size(): number {
    return this.#items.length;
  }

  /** The result takes the handler out again; it may be called more than once. */
  push(handler: Handler): () => void {
    const item = { handler };
    this.#items.push(item);
    if (this.size === 1) this.#onChange(true);
    return () => {
      const index = this.#items.indexOf(item);
      if (index < 0) return;
      this.#items.splice(index, 1);
      if (this.size === 0) this.#onChange(false);
    };
  }

  /** Runs the newest handler and drops it; false when there is none. */
  back(): boolean {
    const item = this.#items.pop();
    if (!item) return false;
    if (this.size === 0) this.#onChange(false);
    try {
      item.handler();
    } catch {
      // The button did its work all the same: the app must not close instead.
    }
    return true;
  }
}

async function holdBackButton(on: boolean): Promise<void> {
  try {
    await globalThis.TarvexPlugins?.BackGuard.setOpen({ on });
  } catch {
    // The button then leaves the app, as it does without us.
  }
}

let stack: BackStack | null = null;

/** Null outside the Android app. */
function getBackStack(): BackStack | null {
  if (!IS_ANDROID_APP) return null;
  if (!stack) {
    const created = new BackStack(holdBackButton);
    globalThis.__tarvexBack = () => created.back();
    stack = created;
  }
  return stack;
}

/** Lets the back button close an overlay. Whoever closes it in another way calls the result. */
export function pushBackHandler(handler: Handler): () => void {
  return getBackStack()?.push(handler) ?? (() => {});
}
