// Records drawn pictures frame by frame, and looks at the video as a player shows it.
import { aacConfig } from "../../src/app/recording/aacTrack";
import { createSmoothRecorder } from "../../src/app/recording/smoothRecorder";
import { blobToBase64 } from "../../src/ui/saveFile";
import { loadRecordings, RATE } from "./sound.page";

const FPS = 60;
/** The frame with which the hit comes. */
export const HIT = 66;

/** Made from a click of 8 samples, after 8192 and before 16,376 silent ones: real AAC frames, each behind a header. */
async function clickFrames(): Promise<Uint8Array<ArrayBuffer>[]> {
  const bytes = new Uint8Array(await (await fetch(new URL("./click.aac", import.meta.url))).arrayBuffer());
  const frames: Uint8Array<ArrayBuffer>[] = [];
  for (let at = 0; at < bytes.length; ) {
    const end = at + (((bytes[at + 3] & 3) << 11) | (bytes[at + 4] << 3) | (bytes[at + 5] >> 5));
    frames.push(bytes.subarray(at + 7, end));
    at = end;
  }
  return frames;
}

/** Chromium has no AAC encoder of its own here: whatever this one is given, it delivers the click. */
class ClickEncoder {
  static frames: Uint8Array<ArrayBuffer>[] = [];
  /** What the newest one was given, first channel. */
  static given: number[] = [];
  static isConfigSupported = async () => ({ supported: true });
  state = "unconfigured";
  readonly encodeQueueSize = 0;

  constructor(private readonly init: AudioEncoderInit) {
    ClickEncoder.given = [];
  }

  configure() {
    this.state = "configured";
  }

  encode(data: AudioData) {
    const samples = new Float32Array(data.numberOfFrames);
    data.copyTo(samples, { planeIndex: 0 });
    ClickEncoder.given.push(...samples);
  }

  async flush() {
    const duration = 1024e6 / RATE;
    for (const [k, data] of ClickEncoder.frames.entries()) {
      this.init.output(new EncodedAudioChunk({ type: "key", timestamp: k * duration, duration, data }));
    }
  }

  close() {
    this.state = "closed";
  }
}

/** A dark picture with a bright flash in the frame of the hit; from `reshapeAt` on it is upright. */
async function film(frames: number, sound: boolean, reshapeAt = frames): Promise<Blob> {
  const stage = document.createElement("canvas");
  stage.width = 320;
  stage.height = 180;
  const recorder = await createSmoothRecorder(stage.width, stage.height);
  const context = stage.getContext("2d");
  if (!recorder || !context) throw new Error("This browser can't record");
  for (let n = 0; n < frames; n++) {
    while (!recorder.ready()) await new Promise((resolve) => setTimeout(resolve, 1));
    if (n === reshapeAt) stage.width = 90;
    if (n === HIT && sound) {
      recorder.sound([{ op: "click", id: 1, pan: 0, far: false, seed: 0.4, level: 0, what: "relay" }], 1, false);
    }
    context.fillStyle = n === HIT ? "#fff" : "#246";
    context.fillRect(0, 0, stage.width, stage.height);
    recorder.addFrame(stage);
  }
  await recorder.stop();
  const file = await recorder.video(() => {});
  if (!file) throw new Error("Nothing was recorded");
  return file;
}

async function play(file: Blob): Promise<HTMLVideoElement> {
  const video = document.createElement("video");
  video.muted = true;
  video.src = URL.createObjectURL(file);
  await new Promise((resolve, reject) => {
    video.oncanplaythrough = resolve;
    video.onerror = () => reject(new Error(video.error?.message));
  });
  return video;
}

/** Green at two points of the video's frame: in its middle, and at its left edge. */
async function lookAt(video: HTMLVideoElement, frame: number): Promise<[number, number]> {
  // The picture may change only after the seek has ended.
  const shown = new Promise((resolve) => video.requestVideoFrameCallback(resolve));
  await new Promise((resolve) => {
    video.onseeked = resolve;
    video.currentTime = (frame + 0.5) / FPS;
  });
  await shown;
  const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight);
  const context = canvas.getContext("2d");
  if (!context) throw new Error("No canvas");
  context.drawImage(video, 0, 0);
  const green = (x: number) => context.getImageData(x, canvas.height / 2, 1, 1).data[1];
  return [green(canvas.width / 2), green(10)];
}

export async function recordPictures() {
  const file = await film(130, false, 100);
  const video = await play(file);
  const looks: Record<number, [number, number]> = {};
  for (const frame of [HIT - 1, HIT, HIT + 1, 129]) looks[frame] = await lookAt(video, frame);
  return {
    duration: video.duration,
    size: [video.videoWidth, video.videoHeight],
    looks,
    file: await blobToBase64(file),
  };
}

const loudest = (samples: ArrayLike<number>) => {
  let at = 0;
  for (let k = 0; k < samples.length; k++) if (Math.abs(samples[k]) > Math.abs(samples[at])) at = k;
  return at;
};

export async function recordSound() {
  ClickEncoder.frames = await clickFrames();
  Object.assign(globalThis, { AudioEncoder: ClickEncoder });
  const choice = await aacConfig();
  await loadRecordings();
  const file = await film(90, true);
  const given = ClickEncoder.given;
  const peak = Math.abs(given[loudest(given)]);
  const decoded = await new OfflineAudioContext(2, 1, RATE).decodeAudioData(await file.arrayBuffer());
  return {
    delay: choice?.delay,
    givenSamples: given.length,
    /** When the encoder was given the sound of the hit, s. */
    hitGiven: given.findIndex((sample) => Math.abs(sample) > 0.05 * peak) / RATE,
    /** Where the video's sound has its click, samples. */
    click: loudest(decoded.getChannelData(1)),
    duration: (await play(file)).duration,
  };
}
