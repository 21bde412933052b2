// What the device is trusted with: the highest quality level it starts at, and how many pixels the player draws.

import { QUALITY_PRESETS } from "../../content/quality";
import { readStoredText, storeText } from "../../keyValueStore";

declare global {
  interface Navigator {
    /** GB, rounded and capped by the browser; not every browser tells it. */
    readonly deviceMemory?: number;
  }
}

const GPU_STORAGE_KEY = "tarvex.gpu.v1";
const MAX_STORED_GPU_NAME = 120;

const TOP_LEVEL = QUALITY_PRESETS.length - 1;

/** Quality levels of graphics chips that are too slow for the top one; the first match decides. */
const GPU_CAPS: readonly (readonly [RegExp, number])[] = [
  [/PowerVR (Rogue )?(GE8\d{3}|G6\d{3}|GX6\d{3})\b|PowerVR SGX/i, 0],
  [/Mali-(400|450|T6\d\d|T7\d\d|T8\d\d|G31|G51)\b|Mali-G52 MC1\b/i, 0],
  [/Adreno \(TM\) (3\d\d|4\d\d|50\d|51\d)\b/i, 0],
  [/Adreno \(TM\) (530|540|60\d|61\d|620)\b/i, 1],
  [/Mali-(G52|G57|G71|G72)\b/i, 1],
  [/PowerVR (Rogue )?GM9\d{3}\b|\bBXM-/i, 1],
];

export function saveGpuRenderer(name: string): void {
  storeText(GPU_STORAGE_KEY, name.slice(0, MAX_STORED_GPU_NAME));
}

/** The renderer name of the last start, or the empty text. */
function loadGpuRenderer(): string {
  return readStoredText(GPU_STORAGE_KEY) ?? "";
}

/** Narrower than `isMobileDevice`: only phones and tablets whose quality needs holding down. */
function isMobileUserAgent(): boolean {
  if (typeof navigator === "undefined") return false;
  const { userAgent, userAgentData, maxTouchPoints } = navigator;
  if (typeof userAgentData?.mobile === "boolean") return userAgentData.mobile;
  if (/Android|iPhone|iPod/i.test(userAgent)) return true;
  return /iPad|Macintosh/.test(userAgent) && maxTouchPoints > 1;
}

function hardwareQualityCap(): number {
  const device = typeof navigator === "undefined" ? null : navigator;
  const cores = device?.hardwareConcurrency || 4;
  const memory = device?.deviceMemory ?? 8;
  if (isMobileUserAgent()) {
    if (memory <= 2 || cores <= 4) return 0;
    return memory <= 4 ? 1 : 2;
  }
  if (cores <= 2 || memory <= 2) return 0;
  if (cores <= 4 || memory <= 4) return 1;
  return cores <= 8 ? 2 : TOP_LEVEL;
}

export function gpuQualityCap(renderer: string): number {
  return GPU_CAPS.find(([names]) => names.test(renderer))?.[1] ?? TOP_LEVEL;
}

/** The highest quality level that the device gets without the user's asking. */
export function autoMaxQuality(renderer = loadGpuRenderer()): number {
  return Math.min(hardwareQualityCap(), gpuQualityCap(renderer));
}

export function uaMentionsAndroid(userAgent: string): boolean {
  return /android/i.test(userAgent);
}

/** 0 when the text names no version. */
export function androidMajor(userAgent: string): number {
  return Number(/Android (\d+)/.exec(userAgent)?.[1] ?? 0);
}

export interface DeviceFacts {
  readonly android: boolean;
  /** 0 when unknown. */
  readonly androidMajor: number;
  /** The graphics chip is not trusted with the top quality level. */
  readonly weakGpu: boolean;
}

interface PixelRatioFacts extends DeviceFacts {
  readonly safeStart: boolean;
  readonly deviceRatio: number;
  /** The canvas in layout pixels. */
  readonly cssWidth: number;
  readonly cssHeight: number;
}

function isWeakAndroid({ android, androidMajor, weakGpu }: DeviceFacts): boolean {
  return android && (weakGpu || (androidMajor >= 1 && androidMajor <= 13));
}

/** The share of smoke that the device draws. */
export function weakAndroidScale(facts: DeviceFacts): number {
  return isWeakAndroid(facts) ? 0.5 : 1;
}

/** Drawn pixels per layout pixel. */
export function devicePixelRatioFor(facts: PixelRatioFacts): number {
  const { android, safeStart, deviceRatio, cssWidth, cssHeight } = facts;
  const ratio = Number.isFinite(deviceRatio) && deviceRatio > 0 ? deviceRatio : 1;
  if (safeStart) return Math.min(ratio, 1);
  if (!android) return Math.min(ratio, 2);
  const weak = isWeakAndroid(facts);
  const wanted = Math.min(ratio, weak ? 1.5 : 2);
  const area = Math.max(1, cssWidth) * Math.max(1, cssHeight);
  const mostPixels = weak ? 900_000 : 2_000_000;
  // A picture coarser than the layout would be worse than a slow one.
  return Math.max(Math.min(ratio, 1), Math.min(wanted, Math.sqrt(mostPixels / area)));
}
