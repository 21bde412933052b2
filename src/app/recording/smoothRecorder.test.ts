/*
 * Drives the recorder with a fake encoder, canvas and clock, so that each test decides when
 * pictures are delivered and how much time passes. A test starts a recorder, adds frames, lets the
 * encoder deliver or go wrong, and then counts the pictures in the finished file. The fakes share
 * `encoder`, `codecs` and `readPoint` with the tests; `encoder` is the recorder's own only once
 * `start` has returned.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { SoundOrder } from "../../audio/orders";
import { createSmoothRecorder, type SmoothRecorder } from "./smoothRecorder";
import { readMp4 } from "./testMp4";

/**
 * Handed out with every chunk, because `video` throws when it has no configuration.
 */
const AVC_C = Uint8Array.of(1, 0x42, 0xe0, 0x1f, 0xff, 0xe1, 0, 4, 0x67, 0x42, 0xe0, 0x1f, 1, 0, 2, 0x68, 0xce);

/** The encoder that the newest recording uses; the tests say what it does. */
let encoder: FakeEncoder;
/** Codecs of all encoders that were made. */
let codecs: string[];

/** Waits for the device to finish its pictures. */
let readPoint: () => void;

/**
 * Drops the canvas: the fake encoder reads only the timestamp and the duration.
 */
class FakeFrame {
  constructor(
    _canvas: unknown,
    readonly init: VideoFrameInit,
  ) {}
  close() {}
}

/** Answers its first frame, which only tries it out, and then holds back what it is given. */
class FakeEncoder {
  static isConfigSupported = async () => ({ supported: true });
  state: CodecState = "unconfigured";
  encodeQueueSize = 0;
  readonly waiting: { timestamp: number; key: boolean }[] = [];
  /**
   * A field, so that a test can put a flush that never settles in its place.
   */
  flush = async () => this.deliver();

  constructor(readonly init: VideoEncoderInit) {
    encoder = this;
  }

  configure({ codec }: VideoEncoderConfig) {
    this.state = "configured";
    codecs.push(codec);
  }

  encode({ init: { timestamp = 0, duration } }: FakeFrame, { keyFrame = false }: VideoEncoderEncodeOptions) {
    this.waiting.push({ timestamp, key: keyFrame });
    // The recorder gives each picture a duration, so its pictures wait for `deliver`; one without
    // is answered at once.
    if (duration === undefined) this.deliver();
  }

  /** The oldest pictures, all by default. */
  deliver(count = this.waiting.length) {
    // What is still held when the encoder closes is lost, as the picture counts of the tests
    // expect.
    if (this.state === "closed") return;
    for (const { timestamp, key } of this.waiting.splice(0, count)) {
      const chunk = { timestamp, type: key ? "key" : "delta", byteLength: 9, copyTo: () => {} };
      this.init.output(chunk as unknown as EncodedVideoChunk, {
        decoderConfig: { codec: "", description: AVC_C },
      });
    }
  }

  close() {
    this.state = "closed";
  }

  fail() {
    // The recorder's error callback does nothing, so it learns of the failure only from the closed
    // state.
    this.close();
    this.init.error(new DOMException("Out of memory", "EncodingError"));
  }
}

const CANVAS = { width: 320, height: 180 } as HTMLCanvasElement;
const CLICK: SoundOrder = { op: "click", id: 1, pan: 0, far: false, seed: 0, level: -6, what: "tick" };

beforeEach(() => {
  codecs = [];
  readPoint = () => {};
  // From here on the time stands still unless a test moves it, which makes the limits exact to the
  // millisecond.
  vi.useFakeTimers();
  const draw = () => {};
  const surface = {
    fillRect: draw,
    drawImage: draw,
    save: draw,
    restore: draw,
    fillText: draw,
    // Looks up `readPoint` at each call, so a test can replace it after the recorder was made.
    getImageData: () => readPoint(),
  };
  const createElement = () => {
    // The context has to lead back to its canvas, since the recorder encodes `surface.canvas`.
    const canvas = { width: 0, height: 0, getContext: () => ({ ...surface, canvas }) };
    return canvas;
  };
  vi.stubGlobal("document", { createElement });
  vi.stubGlobal("VideoFrame", FakeFrame);
  vi.stubGlobal("VideoEncoder", FakeEncoder);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function start(height = CANVAS.height): Promise<SmoothRecorder> {
  const recorder = await createSmoothRecorder(CANVAS.width, height);
  if (!recorder) throw new Error("No recorder");
  return recorder;
}

function add(recorder: SmoothRecorder, count: number): void {
  // Doesn't ask `ready`, so a test can go beyond the backlog that the player would keep to.
  for (let k = 0; k < count; k++) recorder.addFrame(CANVAS);
}

/** Ends the recording and tells how many pictures its file has, and whether a sound track was tried. */
async function finish(recorder: SmoothRecorder) {
  const onSound = vi.fn();
  // Flushes first, so pictures still held by a working encoder count, too.
  await recorder.stop();
  const file = await recorder.video(onSound);
  if (!file) return null;
  const { tracks } = await readMp4(file);
  return { pictures: tracks[0].nb_samples, sound: onSound.mock.calls.length > 0 };
}

test("the player waits while the encoder is behind", async () => {
  const recorder = await start();
  add(recorder, 3);
  expect(recorder.ready()).toBe(true);
  add(recorder, 1);
  expect(recorder.ready()).toBe(false);
  encoder.deliver(1);
  expect(recorder.ready()).toBe(true);
  // Either limit is enough to hold the player: three owed pictures are allowed, but a queue must
  // be shorter than three.
  encoder.encodeQueueSize = 3;
  expect(recorder.ready()).toBe(false);
  encoder.encodeQueueSize = 0;
  expect(await finish(recorder)).toEqual({ pictures: 4, sound: false });
});

test("an encoder that falls silent ends the recording, keeps what it has delivered, and isn't used again", async () => {
  const recorder = await start();
  add(recorder, 3);
  encoder.deliver(2);
  // The limit itself still counts as in time; silence ends the recording from 8001 ms on.
  vi.advanceTimersByTime(8000);
  expect(recorder.ended()).toBe(false);
  vi.advanceTimersByTime(1);
  expect(recorder.ended()).toBe(true);
  expect(recorder.ready()).toBe(true);
  encoder.deliver();
  expect(await finish(recorder)).toEqual({ pictures: 2, sound: false });

  const [rejected] = codecs;
  // Emptied so that it lists only what the second recorder tries.
  codecs = [];
  await start();
  expect(codecs).not.toContain(rejected);
});

test("a long pause is no silence of the encoder", async () => {
  const recorder = await start(200);
  add(recorder, 2);
  encoder.deliver();
  // Nothing is owed during the pause, and the next frame starts the encoder's time anew.
  vi.advanceTimersByTime(60_000);
  add(recorder, 1);
  expect(recorder.ended()).toBe(false);
});

test("an encoder isn't blamed while the device is still drawing its pictures", async () => {
  const recorder = await start(210);
  add(recorder, 3);
  readPoint = () => vi.advanceTimersByTime(3000);
  // After 9 s of silence `ended` reads a point, which takes 3 s more. That is over 200 ms, so the
  // 8 s begin again, but only this once.
  vi.advanceTimersByTime(9000);
  expect(recorder.ended()).toBe(false);
  // By now it has them all, though the device goes on drawing other things as slowly.
  vi.advanceTimersByTime(8001);
  expect(recorder.ended()).toBe(true);
});

test("an encoder that never finishes still leaves a video", async () => {
  const recorder = await start(220);
  add(recorder, 3);
  encoder.deliver(1);
  encoder.flush = () => new Promise(() => {});
  // Not awaited yet: the flush never settles, so the clock must first reach the 20 s limit.
  const finished = finish(recorder);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await finished).toEqual({ pictures: 1, sound: false });
});

// Four pictures are added and two delivered before each fault. A failed encoder loses the other
// two, so 2 stay. One that refuses new pictures still delivers what it holds, so 4 stay. In
// reverse order the fourth is taken, and the third, now too early, closes the encoder, so 3 stay.
test.each<[encoder: string, pictures: number, fault: () => void]>([
  ["fails", 2, () => encoder.fail()],
  [
    "takes no more pictures",
    4,
    () => {
      encoder.encode = () => {
        throw new DOMException("No room", "OperationError");
      };
    },
  ],
  ["mixes up its pictures", 3, () => encoder.waiting.reverse()],
])("of an encoder that %s midway, the %i pictures before that are kept", async (_, pictures, fault) => {
  const recorder = await start(240);
  add(recorder, 4);
  encoder.deliver(2);
  fault();
  encoder.deliver();
  // Brings out the refusal, which shows only when another picture is encoded.
  add(recorder, 1);
  expect(recorder.ended()).toBe(true);
  expect(await finish(recorder)).toEqual({ pictures, sound: false });
});

test("a recording without a picture gives no file, and fails when its encoder has delivered none", async () => {
  // No frame was submitted, which is no error; below, two were submitted and none came back.
  expect(await finish(await start(240))).toBeNull();
  const failing = await start(240);
  add(failing, 2);
  encoder.fail();
  await expect(finish(failing)).rejects.toThrow();
});

test("a video has sound for three minutes, and none when it grows longer", async () => {
  for (const [frames, sound] of [
    [10_799, true],
    [10_800, false],
  ] as const) {
    const recorder = await start(260);
    recorder.sound([CLICK], 1, false);
    add(recorder, frames);
    // The length is checked only when orders arrive. At 10,799 frames these are still kept; at
    // 10,800, which is 180 s × 60, they discard all the sound, the first click included.
    recorder.sound([CLICK], 1, false);
    expect(await finish(recorder)).toEqual({ pictures: frames, sound });
  }
});
