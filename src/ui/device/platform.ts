// What the page runs in: a browser, the phone app or the desktop app; and what their shells can do for it.
import { isMobileDevice, isNativeIos, isNativePlatform, pageParameter } from "../../platformProbes";

/** What the phone shell puts on the page beside `TarvexShell`. Every operation rejects when the phone refuses it. */
export interface PhonePlugins {
  readonly SystemBars: { hide(): Promise<void> };
  /** While it is open, the back button belongs to the page, which is then called as `__tarvexBack`. */
  readonly BackGuard: { setOpen(options: { on: boolean }): Promise<void> };
  /** Files in the app's cache; data is text, or the base64 form of bytes. */
  readonly FileCache: {
    write(options: { name: string; data: string; encoding: "utf8" | "base64" }): Promise<void>;
    append(options: { name: string; data: string; encoding: "base64" }): Promise<void>;
    uri(options: { name: string }): Promise<{ uri: string }>;
  };
  /** Rejects when the user dismisses the sheet. */
  readonly ShareSheet: { share(options: { title: string; url: string }): Promise<{ activityType?: string }> };
  /** Copies a cached picture or video into the device's gallery. */
  readonly Gallery: { save(options: { name: string; mime: string }): Promise<void> };
  readonly StoreReview: { request(): Promise<{ requested: boolean }> };
}

interface DesktopShell {
  closeWindow(label: string): Promise<void>;
}

declare global {
  var TarvexPlugins: PhonePlugins | undefined;
  var TarvexDesktop: DesktopShell | undefined;
}

/** A probe that fails, as one for the browser does outside a page, counts as no. */
function holds(probe: () => boolean): boolean {
  try {
    return probe();
  } catch {
    return false;
  }
}

function isNativeAndroid(): boolean {
  return globalThis.TarvexShell?.platform === "android";
}

function isAndroidUserAgent(): boolean {
  return /\bAndroid\b/i.test(navigator.userAgent);
}

export function hasDesktopShell(): boolean {
  return globalThis.TarvexDesktop !== undefined;
}

export const IS_IOS_APP = isNativeIos();
export const IS_ANDROID_APP = isNativeAndroid();
export const HAS_DESKTOP_SHELL = hasDesktopShell();
/** A computer rather than a phone or tablet: the wide layout and the main menu. */
export const IS_DESKTOP_MODE = HAS_DESKTOP_SHELL || !(isNativePlatform() || holds(isMobileDevice));

/** Shows what every frame costs. */
export const PERF_MODE = holds(() => pageParameter("perf") === "1");

/** Drivers of Android phones queue frames without end; there the simulation waits for the picture. */
export const BRAKE_MODE = holds(() => {
  const asked = pageParameter("freio");
  return asked === "1" || (asked !== "0" && (IS_ANDROID_APP || isAndroidUserAgent()));
});

export async function closeAppWindow(): Promise<void> {
  try {
    if (globalThis.TarvexDesktop) return await globalThis.TarvexDesktop.closeWindow("main");
  } catch {
    // The page may still close itself.
  }
  window.close();
}
