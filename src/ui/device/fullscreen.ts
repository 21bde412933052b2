// Full screen, where the browser grants it. A refusal changes nothing.
import { IS_IOS_APP } from "./platform";

async function changeScreen(on: boolean): Promise<void> {
  try {
    if (on) {
      if (!document.fullscreenElement) await document.documentElement.requestFullscreen();
      // Not awaited: the phone may take its time to turn.
      screen.orientation.lock("landscape").catch(() => {});
    } else if (document.fullscreenElement) {
      await document.exitFullscreen();
      // Last: some browsers can't turn the screen at all.
      screen.orientation.unlock();
    }
  } catch {
    // Some phones know no full screen.
  }
}

let lastChange = Promise.resolve();

/** Takes the whole screen, turned to landscape, or gives it back. */
export function setImmersiveScreen(on: boolean): void {
  if (IS_IOS_APP) return;
  // One after the other: a screen that is still on its way to full can't be given back.
  lastChange = lastChange.then(() => changeScreen(on));
}

export async function toggleFullscreen(): Promise<void> {
  try {
    if (document.fullscreenElement) await document.exitFullscreen();
    else await document.documentElement.requestFullscreen();
  } catch {
    // As above.
  }
}
