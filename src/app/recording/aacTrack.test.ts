/*
 * Checks how sound is cut into blocks, moved forward by the encoder's delay and collected as AAC
 * frames, and that trouble ends in an error or in no track. A fake encoder notes what it is fed in
 * a static list and delivers a frame when flushed, so no real codec is needed. The clock is faked
 * as well, which lets limits of many seconds pass at once. Globals and clock are replaced before
 * each test and restored after it.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renderSoundOffline } from "../../audio/engine/renderSoundOffline";
import type { SoundOrder } from "../../audio/orders";
import { audioSpecificConfig, encodeAac, recordSoundTrack } from "./aacTrack";

vi.mock("../../audio/engine/renderSoundOffline");

const CONFIG: AudioEncoderConfig = { codec: "mp4a.40.2", sampleRate: 48_000, numberOfChannels: 2 };
/**
 * In µs. 1024 samples at 48 kHz last 21,333.3, so this is well within the 2 % by which a frame may
 * differ.
 */
const FRAME_DURATION = 21_333;

class FakeData {
  constructor(readonly init: AudioDataInit) {}
  close() {}
}

/** Delivers one frame when it is flushed; `given` is all that it was fed. */
class FakeEncoder {
  static isConfigSupported = async () => ({ supported: true });
  /**
   * Static, because `encodeAac` makes its encoder itself and a test never holds the instance. It
   * has to be emptied before each test.
   */
  static given: AudioDataInit[] = [];
  state = "unconfigured";
  encodeQueueSize = 0;

  constructor(readonly init: AudioEncoderInit) {}

  configure() {
    this.state = "configured";
  }

  encode({ init }: FakeData) {
    FakeEncoder.given.push(init);
  }

  async flush() {
    this.deliver(FRAME_DURATION);
  }

  /**
   * No metadata comes with the chunk, so `encodeAac` has to derive `asc` from the rate and the
   * channels.
   */
  deliver(duration: number) {
    const chunk = { duration, byteLength: 3, copyTo: (bytes: Uint8Array) => bytes.fill(7) };
    this.init.output(chunk as unknown as EncodedAudioChunk);
  }

  close() {
    this.state = "closed";
  }
}

beforeEach(() => {
  FakeEncoder.given = [];
  vi.useFakeTimers();
  vi.stubGlobal("AudioData", FakeData);
  vi.stubGlobal("AudioEncoder", FakeEncoder);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("the encoder gets the sound early by its delay, and silence at the end", async () => {
  // Each sample has its own value and none is 0, so a shift by even one sample would show.
  const left = Float32Array.from({ length: 20_000 }, (_, k) => k + 1);
  const track = await encodeAac([left, left.map((sample) => -sample)], CONFIG, 2112);
  expect(track).toEqual({
    sampleRate: 48_000,
    channels: 2,
    asc: Uint8Array.of(0x11, 0x90),
    frames: [Uint8Array.of(7, 7, 7)],
  });
  const { given } = FakeEncoder;
  expect(given.map(({ numberOfFrames, timestamp }) => [numberOfFrames, timestamp])).toEqual([
    [8192, 0],
    [8192, 170_667],
    [3616, 341_333],
  ]);
  // The channels lie one after the other within a block, so channel c starts at c times the
  // block's length.
  const channel = (c: number) =>
    given.flatMap(({ data, numberOfFrames }) => [
      ...(data as Float32Array).subarray(c * numberOfFrames, (c + 1) * numberOfFrames),
    ]);
  // The last block reads from 16,384 + 2112 = 18,496, finds only 1504 samples there and leaves its
  // other 2112 at zero.
  const early = [...left.subarray(2112), ...new Float32Array(2112)];
  expect(channel(0)).toEqual(early);
  expect(channel(1).map(Math.abs)).toEqual(early);
});

test.each<[encoder: string, message: string, typeof FakeEncoder]>([
  [
    "fails",
    "Out of memory",
    class extends FakeEncoder {
      /**
       * The error arrives through the callback, not as an exception, and the encoder is closed by
       * then, so `closeCodec` must leave it alone.
       */
      encode() {
        this.init.error(new DOMException("Out of memory"));
        this.close();
      }
    },
  ],
  [
    "never finishes",
    "aac: o codificador não terminou",
    class extends FakeEncoder {
      flush = () => new Promise<void>(() => {});
    },
  ],
  [
    "takes nothing more",
    "aac: o codificador não terminou",
    class extends FakeEncoder {
      /**
       * One more than the four blocks that may wait, and it never sinks, so the wait after the
       * first block lasts until its deadline.
       */
      encodeQueueSize = 5;
    },
  ],
  [
    "makes frames of another length",
    "aac: quadros fora do tamanho",
    class extends FakeEncoder {
      flush = async () => this.deliver(2 * FRAME_DURATION);
    },
  ],
  [
    "makes nothing",
    "aac: nenhum quadro",
    class extends FakeEncoder {
      flush = async () => {};
    },
  ],
])("an encoder that %s is given up with “%s”", async (_, message, encoder) => {
  vi.stubGlobal("AudioEncoder", encoder);
  const silence = new Float32Array(20_000);
  // The expectation is attached before the clock moves; otherwise the promise would be rejected
  // while nothing handles it.
  const refusal = expect(encodeAac([silence, silence], CONFIG, 0)).rejects.toThrow(message);
  await vi.advanceTimersByTimeAsync(31_000);
  await refusal;
});

const CLICK: SoundOrder = { op: "click", id: 1, pan: 0, far: false, seed: 0, level: -6, what: "tick" };
const STOP: SoundOrder = { op: "stop", id: 1 };
const MONO = { length: 100, numberOfChannels: 1, getChannelData: () => new Float32Array(100).fill(0.5) };

// 180 s is still allowed and 180.1 s is not. The second row is as long as the first, so only its
// lack of anything but a stop can refuse it.
test.each<[run: string, sound: boolean, order: SoundOrder, seconds: number, rendering: () => Promise<unknown>]>([
  ["that was heard", true, CLICK, 180, async () => MONO],
  ["in which sounds only end", false, STOP, 180, async () => MONO],
  ["of more than three minutes", false, CLICK, 180.1, async () => MONO],
  ["whose sound can't be rendered", false, CLICK, 1, () => Promise.reject(new Error("No room"))],
  ["whose sound is never ready", false, CLICK, 1, () => new Promise(() => {})],
])("a run %s has a sound track: %s", async (_, sound, order, seconds, rendering) => {
  vi.mocked(renderSoundOffline).mockImplementation(rendering as typeof renderSoundOffline);
  const track = recordSoundTrack([{ at: 0, orders: [order], stretch: 1, stopAll: false }], seconds);
  // For a run of 1 s the rendering may take 20,000 + 1000 · 1 ms, so the limit is reached exactly
  // here.
  await vi.advanceTimersByTimeAsync(21_000);
  expect((await track) !== null).toBe(sound);
  // Both channels get what there is.
  if (sound) expect(FakeEncoder.given.at(-1)?.data).toEqual(new Float32Array(200).fill(0.5));
});

test("a decoder learns rate and channels from two bytes", () => {
  // 44,100 Hz has index 4: 4096 + 4 · 128 + 2 · 8 = 4624, which is 0x1210.
  expect(audioSpecificConfig(44_100, 2)).toEqual(Uint8Array.of(0x12, 0x10));
  expect(() => audioSpecificConfig(47_000, 2)).toThrow("aac: taxa sem índice");
});
