// Which size, bit rate and encoder a frame-exact video gets.

import { clamp } from "../../numbers";
import { isIosUserAgent, isNativeIos } from "../../platformProbes";
import { closeCodec, encodePicture } from "./codecs";

/** Frames per second. */
export const VIDEO_FPS = 60;
const LONGEST_SIDE = 1920;
const SHORTEST_SIDE = 1080;
const BITS_PER_PIXEL = 0.09;
/** How long an encoder may take for its first picture. */
const PROBE_TIMEOUT_MS = 6000;

/** The level as codec names have it; its largest picture, and most per second, in macroblocks of 16 × 16 pixels. */
const H264_LEVELS = [
  ["1F", 3600, 108_000],
  ["20", 5120, 216_000],
  ["28", 8192, 245_760],
  ["2A", 8704, 522_240],
  ["32", 22_080, 589_824],
  ["33", 36_864, 983_040],
  ["34", 36_864, 2_073_600],
] as const;

export function isIosLike(): boolean {
  return isNativeIos() || (typeof navigator !== "undefined" && isIosUserAgent());
}

/** Whether videos can be encoded picture by picture. */
export function smoothRecordingAllowed(iosLike: boolean): boolean {
  const offered = typeof VideoEncoder !== "undefined" && typeof VideoFrame !== "undefined";
  return !iosLike && offered && typeof document !== "undefined";
}

/** Fits into Full HD, lying or standing, and is never enlarged; encoders want even sides. */
export function fitVideoSize(width: number, height: number): { width: number; height: number } {
  const long = Math.max(width, height, 1);
  const short = Math.max(Math.min(width, height), 1);
  const scale = Math.min(1, LONGEST_SIDE / long, SHORTEST_SIDE / short);
  const even = (side: number) => Math.max(2, 2 * Math.floor((side * scale) / 2));
  return { width: even(width), height: even(height) };
}

/** bit/s */
export function videoBitrate(width: number, height: number): number {
  return Math.round(clamp(width * height * VIDEO_FPS * BITS_PER_PIXEL, 3_000_000, 12_000_000));
}

/** The Baseline codecs that may hold a video of this size, the least demanding first. */
export function h264Codecs(width: number, height: number): string[] {
  const blocks = Math.ceil(width / 16) * Math.ceil(height / 16);
  return H264_LEVELS.filter(
    ([, mostBlocks, mostPerSecond]) => blocks <= mostBlocks && blocks * VIDEO_FPS <= mostPerSecond,
  ).map(([level]) => `avc1.42E0${level}`);
}

/** What the encoders have shown that they can do, for as long as the page lives. */
const probes = new Map<string, boolean>();

function probeKey({ codec, width, height }: VideoEncoderConfig): string {
  return `${codec} ${width}x${height}`;
}

/** An encoder has held back its first picture. It would do so at every level, and each costs the user the same wait. */
let encoderSilent = false;

/** Later recordings do without this encoder. */
export function rejectVideoEncoder(config: VideoEncoderConfig): void {
  probes.set(probeKey(config), false);
}

/** Some encoders that call themselves supported never deliver anything. */
async function probeVideoEncoder(config: VideoEncoderConfig, canvas: HTMLCanvasElement): Promise<boolean> {
  const key = probeKey(config);
  const known = probes.get(key);
  if (known !== undefined) return known;
  const works = await deliversPicture(config, canvas);
  probes.set(key, works);
  return works;
}

function deliversPicture(config: VideoEncoderConfig, canvas: HTMLCanvasElement): Promise<boolean> {
  return new Promise((resolve) => {
    const answer = (works: boolean) => {
      clearTimeout(timer);
      closeCodec(encoder);
      resolve(works);
    };
    const encoder = new VideoEncoder({ output: () => answer(true), error: () => answer(false) });
    const timer = setTimeout(() => {
      encoderSilent = true;
      answer(false);
    }, PROBE_TIMEOUT_MS);
    try {
      encoder.configure(config);
      encodePicture(encoder, canvas, { timestamp: 0 }, true);
    } catch {
      answer(false);
    }
  });
}

/** The first configuration that really encodes the canvas; null when none does. */
export async function chooseVideoConfig(canvas: HTMLCanvasElement): Promise<VideoEncoderConfig | null> {
  const { width, height } = canvas;
  for (const codec of h264Codecs(width, height)) {
    if (encoderSilent) return null;
    const config: VideoEncoderConfig = {
      codec,
      width,
      height,
      bitrate: videoBitrate(width, height),
      framerate: VIDEO_FPS,
      bitrateMode: "variable",
      latencyMode: "quality",
      avc: { format: "avc" },
    };
    try {
      const { supported } = await VideoEncoder.isConfigSupported(config);
      if (supported && (await probeVideoEncoder(config, canvas))) return config;
    } catch {
      // The next one may do.
    }
  }
  return null;
}
