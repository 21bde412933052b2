// What device and shell the page runs in.

/** The phone shell announces itself on the page before anything else runs. */
interface PhoneShell {
  readonly platform: "android" | "ios";
}

declare global {
  var TarvexShell: PhoneShell | undefined;
  interface Navigator {
    /** Not every browser has it. */
    readonly userAgentData?: { readonly mobile: boolean };
  }
}

/** Null when the address doesn't carry it. */
export function pageParameter(name: string): string | null {
  return new URLSearchParams(location.search).get(name);
}

export function isNativePlatform(): boolean {
  return globalThis.TarvexShell !== undefined;
}

export function isNativeIos(): boolean {
  return globalThis.TarvexShell?.platform === "ios";
}

/** A phone or tablet; tablets may pass for a Macintosh, which has no touch screen. */
export function isMobileDevice({ userAgent, userAgentData, maxTouchPoints }: Navigator = navigator): boolean {
  if (userAgentData?.mobile) return true;
  if (/Android|iPhone|iPad|iPod|Mobile|Silk|Kindle/i.test(userAgent)) return true;
  return userAgent.includes("Macintosh") && maxTouchPoints > 1;
}

/** The device is pointed at with fingers. */
export function isCoarsePointer(): boolean {
  return typeof matchMedia !== "undefined" && matchMedia("(pointer: coarse)").matches;
}

/** iPads may pass for a Macintosh, which has no touch screen. */
export function isIosUserAgent(): boolean {
  const { userAgent, maxTouchPoints } = navigator;
  return /iPhone|iPad|iPod/.test(userAgent) || (userAgent.includes("Macintosh") && maxTouchPoints > 1);
}
