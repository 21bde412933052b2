// On which side of the screen an iPhone's camera cut-out lies, as classes that the styles go by.

declare global {
  /** Called by the phone shell: "left", "right", or the empty text for neither. */
  var __tarvexIsland: ((side: string) => void) | undefined;
  interface Window {
    /** The phone shell's ears; asked through them, it answers with a call of `__tarvexIsland`. */
    readonly webkit?: {
      readonly messageHandlers?: { readonly tarvexIsland?: { postMessage(message: string): void } };
    };
  }
}

function showSide(side: string): void {
  const { classList } = document.documentElement;
  classList.toggle("ios-island-left", side === "left");
  classList.toggle("ios-island-right", side === "right");
}

/** For a shell that doesn't say: the cut-out is at the top of the upright phone. */
function sideByOrientation(): string {
  const { angle } = screen.orientation ?? { angle: 0 };
  const orientation = window.orientation ?? (angle === 270 ? -90 : angle);
  if (orientation === 90) return "left";
  return orientation === -90 ? "right" : "";
}

export function followIsland(): void {
  let reported: string | null = null;
  globalThis.__tarvexIsland = (side) => {
    reported = side;
    showSide(side);
  };
  const refresh = () => {
    window.webkit?.messageHandlers?.tarvexIsland?.postMessage("");
    showSide(reported ?? sideByOrientation());
  };
  refresh();
  addEventListener("orientationchange", refresh);
  addEventListener("resize", refresh);
}
