// The ring that fills round a held finger. Its hint says what happens when it is full.

/** Pixels a side. */
const RING_SIZE = 140;
/** Between the hint and the edge of the stage. */
const HINT_MARGIN = 8;
/** The phone's header floats over the top of the stage and would hide the hint. */
const HEADER_ROOM = 60;

/** How far the hint moves sideways to stay on a stage of this width; one wider than the stage stays where it is. */
function hintShift(x: number, hintWidth: number, stageWidth: number): number {
  if (stageWidth <= hintWidth + 2 * HINT_MARGIN) return 0;
  const toLeftEdge = HINT_MARGIN + hintWidth / 2 - x;
  const toRightEdge = stageWidth - HINT_MARGIN - hintWidth / 2 - x;
  return Math.min(Math.max(0, toLeftEdge), toRightEdge);
}

/** Starts the ring from empty, round a point of the stage. */
export function showPressRing(ring: HTMLElement, x: number, y: number): void {
  ring.style.left = `${x - RING_SIZE / 2}px`;
  ring.style.top = `${y - RING_SIZE / 2}px`;
  ring.style.visibility = "visible";

  const hint = ring.querySelector<HTMLElement>(".press-hint");
  if (hint) {
    const stageWidth = ring.parentElement?.clientWidth ?? 0;
    hint.style.setProperty("--hint-dx", `${hintShift(x, hint.offsetWidth, stageWidth)}px`);
    hint.classList.toggle("press-hint-below", y - RING_SIZE / 2 - hint.offsetHeight < HEADER_ROOM);
  }

  ring.classList.remove("press-ring-on");
  // The animation starts again only when the page has been laid out without it.
  ring.getBoundingClientRect();
  ring.classList.add("press-ring-on");
}

export function hidePressRing(ring: HTMLElement): void {
  ring.classList.remove("press-ring-on");
  ring.style.visibility = "hidden";
}
