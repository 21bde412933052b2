// Where a drop-down list goes, and how keys move through it.
import { clamp } from "../../numbers";

export interface ListboxPlacement {
  /** Viewport pixels, like all the rest. */
  readonly left: number;
  readonly top: number;
  readonly maxHeight: number;
  readonly minWidth: number;
}

/** A list that fits this much opens downwards, even with more room above. */
const ENOUGH_HEIGHT = 160;
const LEAST_HEIGHT = 80;
const LEAST_WIDTH = 120;
const GAP = 2;

/** The next active option, or −1 for a key that doesn't move. No option is active at −1. */
export function listboxMove(key: string, active: number, count: number): number {
  if (count <= 0) return -1;
  switch (key) {
    case "ArrowDown":
      return Math.min(count - 1, Math.max(-1, active) + 1);
    case "ArrowUp":
      return active < 0 ? count - 1 : Math.max(0, active - 1);
    case "Home":
      return 0;
    case "End":
      return count - 1;
    default:
      return -1;
  }
}

export function placeListbox(
  button: { readonly left: number; readonly top: number; readonly bottom: number; readonly width: number },
  listHeight: number,
  viewWidth: number,
  viewHeight: number,
  margin = 8,
): ListboxPlacement {
  const below = viewHeight - button.bottom - margin;
  const above = button.top - margin;
  const opensDown = below >= Math.min(listHeight, ENOUGH_HEIGHT) || below >= above;
  const maxHeight = Math.max(LEAST_HEIGHT, Math.min(listHeight, opensDown ? below : above));
  const minWidth = Math.max(button.width, LEAST_WIDTH);
  return {
    left: clamp(button.left, margin, viewWidth - margin - minWidth),
    top: opensDown ? button.bottom + GAP : Math.max(margin, button.top - GAP - maxHeight),
    maxHeight,
    minWidth,
  };
}
