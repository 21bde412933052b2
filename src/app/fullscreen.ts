// Full screen, where the browser grants it. A refusal changes nothing.
import { IS_IOS_APP } from "./platform";

/** Takes the whole screen, turned to landscape, or gives it back. */
export async function setImmersiveScreen(on: boolean): Promise<void> {
  if (IS_IOS_APP) return;
  try {
    if (on) {
      if (!document.fullscreenElement) await document.documentElement.requestFullscreen();
      await screen.orientation.lock("landscape");
    } else if (document.fullscreenElement) {
      screen.orientation.unlock();
      await document.exitFullscreen();
    }
  } catch {
    // Computers can't turn their screens, some phones know no full screen.
  }
}

export async function toggleFullscreen(): Promise<void> {
  try {
    if (document.fullscreenElement) await document.exitFullscreen();
    else await document.documentElement.requestFullscreen();
  } catch {
    // See above.
  }
}
