// What all encoders and decoders of the browser have in common: they may never answer, and may close by themselves.

import type { Bytes } from "./mp4";

/** What `inTime` gives when the time has run out. */
export const LATE = Symbol("late");

/** Waits for the work, but no longer than this. */
export async function inTime<Result>(work: Promise<Result>, limitMs: number): Promise<Result | typeof LATE> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<typeof LATE>((resolve) => {
    timer = setTimeout(() => resolve(LATE), limitMs);
  });
  try {
    return await Promise.race([work, limit]);
  } finally {
    clearTimeout(timer);
  }
}

export function closeCodec(codec: VideoEncoder | AudioEncoder | AudioDecoder): void {
  if (codec.state !== "closed") codec.close();
}

export function encodePicture(
  encoder: VideoEncoder,
  canvas: HTMLCanvasElement,
  init: VideoFrameInit,
  keyFrame: boolean,
): void {
  const frame = new VideoFrame(canvas, init);
  try {
    encoder.encode(frame, { keyFrame });
  } finally {
    frame.close();
  }
}

export function asError(reason: unknown): Error {
  return reason instanceof Error ? reason : new Error(String(reason));
}

export function chunkBytes(chunk: EncodedVideoChunk | EncodedAudioChunk): Bytes {
  const bytes = new Uint8Array(chunk.byteLength);
  chunk.copyTo(bytes);
  return bytes;
}

/** A copy of the decoder configuration that an encoder delivers with its first output; null where it has none. */
export function configurationBytes(config: VideoDecoderConfig | AudioDecoderConfig | undefined): Bytes | null {
  const source = config?.description;
  if (!source) return null;
  if (!ArrayBuffer.isView(source)) return new Uint8Array(source).slice();
  return new Uint8Array(source.buffer, source.byteOffset, source.byteLength).slice();
}
