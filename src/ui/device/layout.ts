// Which layout the window gets: a header bar with a panel beside the stage, or two small bars over a phone's screen.
import { useSyncExternalStore } from "react";
import { IS_DESKTOP_MODE } from "./platform";

/** The place in the compact header that the player puts its record button into. */
export const ISLAND_REC_SLOT = "island-rec";

/** How far down the compact header lies over the screen below it, CSS pixels; 0 under a header bar. */
export function headerReach(): number {
  return document.getElementById(ISLAND_REC_SLOT)?.parentElement?.getBoundingClientRect().bottom ?? 0;
}

const desktopWidth = typeof matchMedia === "undefined" ? null : matchMedia("(min-width: 1024px)");

function onWidthChange(listener: () => void): () => void {
  desktopWidth?.addEventListener("change", listener);
  return () => desktopWidth?.removeEventListener("change", listener);
}

function hasDesktopWidth(): boolean {
  return desktopWidth?.matches ?? false;
}

/** Whether the side panel fits beside the stage. */
export function useDesktopLayout(): boolean {
  return useSyncExternalStore(onWidthChange, hasDesktopWidth);
}

/** Whether the header shrinks to floating bars: never on a computer, however narrow its window. */
export function useCompactLayout(): boolean {
  return !useDesktopLayout() && !IS_DESKTOP_MODE;
}
