/*
 * Drives a VideoRecorder on a PlayerSession through presses of the record button, while fakes
 * stand in for the browser's recorder, the canvas, the frame-exact recorder and the saving. The
 * fakes and a fake clock are set up anew before every test; a test then changes variables such as
 * `recorded` or `startFails` ahead of the step that shall feel them. Frames, the counter and
 * messages move only when a test advances the clock. What came of it is read from the recorder's
 * store and from the calls to `saveOrShareFile`.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type ShareResult, saveOrShareFile } from "../../ui/saveFile";
import { DEFAULT_SETTINGS } from "../../ui/state/settings";
import { PlayerSession } from "../player/session/session";
import { createSmoothRecorder, type SmoothRecorder } from "./smoothRecorder";
import { savedMessage, VideoRecorder } from "./useRecorder";

// Vitest lifts these mocks above the imports, so useRecorder gets the fakes as soon as it loads.
// The rest of saveFile stays real.
vi.mock(import("../../ui/saveFile"), async (original) => ({ ...(await original()), saveOrShareFile: vi.fn() }));
vi.mock(import("./smoothRecorder"), () => ({ createSmoothRecorder: vi.fn() }));

const DOWNLOADED: ShareResult = { outcome: "downloaded", again: async () => DOWNLOADED };
const DISMISSED: ShareResult = { outcome: "cancelled", again: async () => DISMISSED };

/** The browser's recorder that was made last, and what it shall do. */
let browserRecorder: FakeMediaRecorder;
let recorded: Blob;
let startFails: boolean;

class FakeMediaRecorder {
  static isTypeSupported = (type: string) => type.startsWith("video/webm");
  state = "inactive";
  ondataavailable = (_: { data: Blob }) => {};
  onstop = () => {};

  constructor(readonly stream: MediaStream) {
    browserRecorder = this;
  }

  start() {
    if (startFails) throw new DOMException("No encoder", "NotSupportedError");
    this.state = "recording";
  }

  /**
   * Hands over the data before it reports the stop, as browsers do, but all within this one call.
   * `recorded` is read only now, not when the recording starts.
   */
  stop() {
    this.state = "inactive";
    this.ondataavailable({ data: recorded });
    this.onstop();
  }
}

const STAGE = { width: 320, height: 180 } as HTMLCanvasElement;

const filmTrack = { stop: vi.fn() };
/** The canvas that the film was taken from. */
let filmed: object;

let session: PlayerSession;
let recorder: VideoRecorder;

const news = () => recorder.store.getState().news;

beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2026, 11, 26, 9, 5, 7, 999) });
  recorded = new Blob([new Uint8Array(2_345_000)]);
  startFails = false;
  filmTrack.stop.mockReset();
  // The reset also drops one-time answers that an earlier test left unused.
  vi.mocked(saveOrShareFile).mockReset().mockResolvedValue(DOWNLOADED);
  vi.mocked(createSmoothRecorder).mockReset().mockResolvedValue(null);
  const draw = () => {};
  const film = { getTracks: () => [filmTrack], getAudioTracks: () => [] };
  const createElement = () => {
    const captureStream = () => {
      filmed = canvas;
      return film;
    };
    // drawVideoPicture takes the size of the video from `surface.canvas`, so the context must
    // point back at its own canvas.
    const canvas = { width: 0, height: 0, captureStream, getContext: () => ({ ...surface, canvas }) };
    return canvas;
  };
  const surface = { fillRect: draw, drawImage: draw, save: draw, restore: draw, fillText: draw };
  vi.stubGlobal("document", { createElement });
  vi.stubGlobal("MediaRecorder", FakeMediaRecorder);
  session = new PlayerSession(DEFAULT_SETTINGS);
  recorder = new VideoRecorder(session);
  // The frame loop.
  setInterval(() => session.filming?.(STAGE), 16);
});

/**
 * The toggle isn't awaited: filming needs a drawn frame, and frames come only once the clock
 * moves. The 16 ms let the frame loop run once.
 */
async function press(smooth = false, stage = STAGE) {
  void recorder.toggle(stage, smooth);
  await vi.advanceTimersByTimeAsync(16);
}

/** Long enough for a recording to end, however it does. */
const settle = () => vi.advanceTimersByTimeAsync(1500);

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Both globals must exist, or smoothRecordingAllowed refuses and createSmoothRecorder isn't even
 * called. The 90 frames make 1.5 s at 60 per second, which the store shows as 1.
 */
function allowSmooth(changes: Partial<SmoothRecorder> = {}) {
  vi.stubGlobal("VideoEncoder", class {});
  vi.stubGlobal("VideoFrame", class {});
  const smooth = {
    ext: "mp4",
    frames: () => 90,
    ended: () => false,
    stop: async () => {},
    video: async () => recorded,
    ...changes,
  };
  vi.mocked(createSmoothRecorder).mockResolvedValue(smooth as unknown as SmoothRecorder);
  return smooth;
}

test("a filmed run is saved under the moment's name, and its message goes by itself", async () => {
  await press();
  expect(session.filming).not.toBeNull();
  await vi.advanceTimersByTimeAsync(2600);
  expect(recorder.store.getState()).toMatchObject({ active: true, seconds: 2, videoSeconds: 2, news: null });
  await press();
  expect(recorder.store.getState()).toMatchObject({ active: false, news: "Finishing the video…" });
  // Another press doesn't disturb the browser, which still works on the last pictures.
  await press();
  await vi.advanceTimersByTimeAsync(1000);
  // The clock began at 09:05:07.999 and the second press came at about 09:05:10.6, so it reaches
  // the 11 of this name only while the video is being finished.
  expect(saveOrShareFile).toHaveBeenCalledExactlyOnceWith(
    "tarvex-2026-12-26-09-05-11.webm",
    expect.any(Blob),
    "video/webm;codecs=vp9",
  );
  expect(news()).toBe("Video saved to downloads · 2.3 MB");
  expect([session.filming, filmTrack.stop.mock.calls.length]).toEqual([null, 1]);
  await vi.advanceTimersByTimeAsync(5000);
  expect(news()).toBeNull();
});

// `end` frees the recorder once the last pictures are in, before the file is saved. So a new
// recording may start during these 2 s, and `unsaved` counts both until the first is concluded.
test("a video that is saved while the next one runs leaves that one unsaved", async () => {
  vi.mocked(saveOrShareFile).mockImplementationOnce(async () => {
    await new Promise((resolve) => setTimeout(resolve, 2000));
    return DOWNLOADED;
  });
  await press();
  await press();
  await settle();
  await press();
  expect(recorder.store.getState()).toMatchObject({ active: true, unsaved: 2 });
  await vi.advanceTimersByTimeAsync(7000);
  expect(recorder.store.getState()).toMatchObject({ active: true, unsaved: 1 });
  await press();
  await settle();
  expect(recorder.store.getState().unsaved).toBe(0);
});

test("a browser that records nothing says so, and leaves the way free for the next try", async () => {
  startFails = true;
  await press();
  // A recording that never started isn't counted, so `unsaved` stays 0 instead of being taken down
  // below it.
  expect(recorder.store.getState()).toMatchObject({ active: false, news: "The video could not be saved.", unsaved: 0 });
  startFails = false;
  recorded = new Blob();
  await press();
  await press();
  await settle();
  expect(news()).toBe("The recording came out empty.");
  await press();
  // Now neither data nor a stop event will come, and the recorder has to give up waiting. A
  // message lasts 5 s, so the one still shown after 21 s belongs to this try, not to the one
  // before.
  browserRecorder.stop = () => {};
  await press();
  await vi.advanceTimersByTimeAsync(21_000);
  expect(recorder.store.getState()).toMatchObject({ news: "The recording came out empty.", unsaved: 0 });
  // Three tries, three stops: the film track is also released when the start itself fails.
  expect([session.filming, filmTrack.stop.mock.calls.length]).toEqual([null, 3]);
  expect(saveOrShareFile).not.toHaveBeenCalled();
});

test("a stage that is never drawn isn't filmed", async () => {
  // This removes the frame loop that beforeEach started, so nothing ever calls `session.filming`.
  vi.clearAllTimers();
  const pressed = recorder.toggle(STAGE);
  await vi.advanceTimersByTimeAsync(5000);
  await pressed;
  expect(recorder.store.getState()).toMatchObject({ active: false, news: "Could not capture the canvas." });
  expect(session.filming).toBeNull();
});

test("a recording that ends by itself is saved, and the message says that it ends early", async () => {
  await press();
  // As it does when it fails.
  browserRecorder.stop();
  await settle();
  expect(news()).toBe("Video saved to downloads · 2.3 MB, ends early");

  const startedAt = performance.now();
  // The counter looks for the end every 250 ms. At 3000 ms the limit isn't exceeded yet, so the
  // tick at 3250 ms ends the recording, within the 2900 + 350 ms that the test waits after the
  // press.
  const smooth = allowSmooth({ ended: () => performance.now() - startedAt > 3000 });
  await press(true);
  expect(session.recorder).toBe(smooth);
  await vi.advanceTimersByTimeAsync(2900);
  expect(recorder.store.getState()).toMatchObject({ active: true, seconds: 2, videoSeconds: 1 });
  await vi.advanceTimersByTimeAsync(350);
  expect(session.recorder).toBeNull();
  expect(news()).toBe("Video saved to downloads · 2.3 MB, ends early");
  expect(saveOrShareFile).toHaveBeenCalledTimes(2);
});

test("without an encoder for single pictures the stage is filmed, in the size that it had when the user asked", async () => {
  allowSmooth({});
  // A copy, because the mock below shrinks it, and STAGE is shared by all tests. `start` reads the
  // size before it waits for the encoder, so the film keeps 320 × 180.
  const stage = { ...STAGE };
  vi.mocked(createSmoothRecorder).mockImplementation(async () => {
    // The user has gone to another screen.
    Object.assign(stage, { width: 1, height: 1 });
    throw new Error("No encoder");
  });
  await press(true, stage);
  expect(recorder.store.getState()).toMatchObject({ active: true, smooth: null });
  expect(browserRecorder.state).toBe("recording");
  expect(filmed).toMatchObject({ width: 320, height: 180 });
});

test("videos that the user hasn't taken stay on offer, whatever comes after them, until they are declined", async () => {
  const offers = () => recorder.store.getState().offers.map(({ text }) => text);
  const takeUp = () => recorder.store.getState().offers.at(-1)?.share();
  const again = vi.fn(async () => DISMISSED);
  // One-time answers are used up in order: the first video is dismissed but already in the
  // gallery, the second fails to save. Both become offers, and the failed one is retried with the
  // same saving call.
  vi.mocked(saveOrShareFile).mockResolvedValueOnce({ outcome: "cancelled", again, inGallery: true });
  vi.mocked(saveOrShareFile).mockRejectedValueOnce(new Error("No room"));
  for (const size of [1_000_000, 3_000_000]) {
    recorded = new Blob([new Uint8Array(size)]);
    await press();
    await press();
    await settle();
  }
  await vi.advanceTimersByTimeAsync(60_000);
  const [first, second] = ["Video saved to the gallery · 1.0 MB · tap to share", "Video ready · 3.0 MB · tap to share"];
  expect(offers()).toEqual([first, second]);

  // The newest offer goes first. Its retry gets the usual answer, a download, which concludes that
  // video; the older offer is left alone.
  await takeUp();
  expect([news(), offers()]).toEqual(["Video saved to downloads · 3.0 MB", [first]]);
  // `again` is dismissed too, this time without `inGallery`, so the video returns as a new offer
  // with another text and still counts as unsaved.
  await takeUp();
  expect(offers()).toEqual(["Video ready · 1.0 MB · tap to share"]);
  expect(recorder.store.getState().unsaved).toBe(1);
  recorder.dismiss();
  expect(recorder.store.getState()).toMatchObject({ offers: [], unsaved: 0 });
});

test("the message tells the best that became of a video", () => {
  // Photos wins over the gallery, but only if the video was shared: a cancelled one is merely
  // ready, even with `inPhotos` set.
  const outcomes: [Parameters<typeof savedMessage>, string][] = [
    [["shared", "9 kB", true, true], "Video saved to Photos · 9 kB"],
    [["cancelled", "9 kB", false, true], "Video ready · 9 kB · tap to share"],
    [["shared", "9 kB"], "Video sent · 9 kB"],
  ];
  for (const [result, message] of outcomes) expect(savedMessage(...result)).toBe(message);
});
