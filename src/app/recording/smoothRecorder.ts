// Makes a video in which every picture is exactly 1/60 s of the run, however slowly the device draws: the player makes
// the next picture only when the encoder is ready for it. The sound is made afterwards from the orders of each frame.

import type { SoundTrackFrame } from "../../audio/engine/renderSoundOffline";
import type { SoundTap } from "../../audio/feed/SoundFeed";
import type { FrameRecorder } from "../player/session/session";
import { LONGEST_SOUND, recordSoundTrack } from "./aacTrack";
import { chunkBytes, closeCodec, configurationBytes, encodePicture, inTime, LATE } from "./codecs";
import { type Bytes, type EncodedVideoFrame, muxMp4 } from "./mp4";
import { chooseVideoConfig, fitVideoSize, rejectVideoEncoder, VIDEO_FPS } from "./videoConfig";
import { createVideoSurface, drawVideoPicture } from "./videoPicture";

/** µs */
const FRAME_DURATION = 16_667;
/** Frames from one key frame to the next. */
const KEYFRAME_INTERVAL = 120;
const MAX_VIDEO_BYTES = 300_000_000;
/** Frames that the encoder may hold. */
const MAX_ENCODER_BACKLOG = 3;
/** An encoder that owes pictures and is silent for this long won't deliver any more. */
const ENCODER_STALL_MS = 8000;
/** Whoever waits this long for a single point has a device that is still drawing. */
const SLOW_DRAWING_MS = 200;
const FLUSH_TIMEOUT_MS = 20_000;
/** Frames; a longer video has no sound. */
const SOUND_FRAME_LIMIT = LONGEST_SOUND * VIDEO_FPS;

export class SmoothRecorder implements FrameRecorder {
  readonly ext = "mp4";
  /** Closed once it is of no more use. */
  private readonly encoder: VideoEncoder;
  private readonly encoded: EncodedVideoFrame[] = [];
  private encodedBytes = 0;
  private avcC: Bytes | null = null;
  private submitted = 0;
  /** When the encoder last took or delivered a picture. */
  private lastMoveAt = 0;
  private lastTimestamp = Number.NEGATIVE_INFINITY;
  /** The device has drawn every picture that the encoder was given. */
  private drawn = false;
  /** Null once the video is too long for sound. */
  private sounds: SoundTrackFrame[] | null = [];

  /** Every frame is composed on `surface`, which has the size of the video. */
  constructor(
    private readonly surface: CanvasRenderingContext2D,
    private readonly config: VideoEncoderConfig,
  ) {
    this.encoder = new VideoEncoder({
      output: (chunk, metadata) => this.takeOutput(chunk, metadata),
      // It has closed itself.
      error: () => {},
    });
    this.encoder.configure(config);
  }

  /** The player may make the next frame; it never waits for an encoder that has ended. */
  ready(): boolean {
    if (this.ended()) return true;
    return this.encoder.encodeQueueSize < MAX_ENCODER_BACKLOG && this.owed() <= MAX_ENCODER_BACKLOG;
  }

  /** Frames added so far. */
  frames(): number {
    return this.submitted;
  }

  /** Takes no more frames: the encoder has failed or fallen silent, or the video is as large as it may become. */
  ended(): boolean {
    const silent = performance.now() - this.lastMoveAt > ENCODER_STALL_MS;
    if (this.encoding() && this.owed() > 0 && silent && !this.waitedForPictures()) this.giveUp();
    return !this.encoding() || this.encodedBytes >= MAX_VIDEO_BYTES;
  }

  addFrame(canvas: HTMLCanvasElement): void {
    if (this.ended() || canvas.width === 0 || canvas.height === 0) return;
    this.drawn = false;
    const timestamp = Math.round((this.submitted * 1e6) / VIDEO_FPS);
    const key = this.submitted % KEYFRAME_INTERVAL === 0;
    try {
      drawVideoPicture(this.surface, canvas);
      encodePicture(this.encoder, this.surface.canvas, { timestamp, duration: FRAME_DURATION }, key);
      this.submitted++;
      // Not before: on slow devices it takes seconds to make the picture.
      this.lastMoveAt = performance.now();
    } catch {
      closeCodec(this.encoder);
    }
  }

  /** Comes before the frame that the orders belong to is drawn. */
  readonly sound: SoundTap = (orders, stretch, stopAll = false) => {
    if (!this.sounds) return;
    if (this.submitted >= SOUND_FRAME_LIMIT) {
      this.sounds = null;
    } else if (orders.length > 0 || stopAll) {
      this.sounds.push({ at: this.submitted / VIDEO_FPS, orders: [...orders], stretch, stopAll });
    }
  };

  /** Settles when the encoder has delivered its last picture, or won't do so any more. */
  async stop(): Promise<void> {
    try {
      if (this.encoding() && (await inTime(this.encoder.flush(), FLUSH_TIMEOUT_MS)) === LATE) this.giveUp();
    } catch {
      // What it has delivered until now is a video, too.
    }
    closeCodec(this.encoder);
  }

  /** The video as an MP4 file, null when nothing was recorded; `onSound` is called before the sound is made. */
  async video(onSound: () => void): Promise<Blob | null> {
    const { avcC, encoded, sounds } = this;
    if (this.submitted === 0) return null;
    if (!avcC || encoded.length === 0) throw new Error("h264: o codificador não entregou nenhum quadro");
    const { width, height } = this.config;
    const video = { width, height, fps: VIDEO_FPS, avcC };
    if (sounds && sounds.length > 0) {
      onSound();
      const track = await recordSoundTrack(sounds, encoded.length / VIDEO_FPS);
      try {
        if (track) return muxMp4(video, encoded, track);
      } catch {
        // Better a silent video than none.
      }
    }
    return muxMp4(video, encoded);
  }

  private encoding(): boolean {
    return this.encoder.state === "configured";
  }

  /** Frames that the encoder still has. */
  private owed(): number {
    return this.submitted - this.encoded.length;
  }

  /** On a device that takes seconds to draw, the encoder may still be without its pictures: its time starts anew, once. */
  private waitedForPictures(): boolean {
    if (this.drawn) return false;
    this.drawn = true;
    const before = performance.now();
    // The answer comes only when all has been drawn.
    this.surface.getImageData(0, 0, 1, 1);
    const now = performance.now();
    const waited = now - before > SLOW_DRAWING_MS;
    if (waited) this.lastMoveAt = now;
    return waited;
  }

  private takeOutput(chunk: EncodedVideoChunk, metadata?: EncodedVideoChunkMetadata): void {
    // Whatever follows a picture out of place would be played wrongly, too.
    if (chunk.timestamp <= this.lastTimestamp) {
      closeCodec(this.encoder);
      return;
    }
    this.lastMoveAt = performance.now();
    this.lastTimestamp = chunk.timestamp;
    this.avcC ??= configurationBytes(metadata?.decoderConfig);
    this.encoded.push({ data: chunkBytes(chunk), key: chunk.type === "key" });
    this.encodedBytes += chunk.byteLength;
  }

  /** The encoder has fallen silent. */
  private giveUp(): void {
    closeCodec(this.encoder);
    rejectVideoEncoder(this.config);
  }
}

/** For a canvas of this size; null when this device can't encode it. */
export async function createSmoothRecorder(width: number, height: number): Promise<SmoothRecorder | null> {
  const size = fitVideoSize(width, height);
  const surface = createVideoSurface(size.width, size.height);
  if (!surface) return null;
  const config = await chooseVideoConfig(surface.canvas);
  return config && new SmoothRecorder(surface, config);
}
