import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type ShareResult, saveOrShareFile } from "../../ui/saveFile";
import { DEFAULT_SETTINGS } from "../../ui/state/settings";
import { PlayerSession } from "../player/session/session";
import { createSmoothRecorder, type SmoothRecorder } from "./smoothRecorder";
import { savedMessage, VideoRecorder } from "./useRecorder";

vi.mock(import("../../ui/saveFile"), async (original) => ({ ...(await original()), saveOrShareFile: vi.fn() }));
vi.mock(import("./smoothRecorder"), () => ({ createSmoothRecorder: vi.fn() }));

const DOWNLOADED: ShareResult = { outcome: "downloaded", again: null };

/** The browser's recorder that was made last, and what it shall do. */
let browserRecorder: FakeMediaRecorder;
let recorded: Blob;
let startFails: boolean;

class FakeMediaRecorder {
  static isTypeSupported = (type: string) => type.startsWith("video/webm");
  state = "inactive";
  ondataavailable = (_: { data: Blob }) => {};
  onstop: (() => void) | null = null;
  onerror = () => {};

  constructor(readonly stream: MediaStream) {
    browserRecorder = this;
  }

  start() {
    if (startFails) throw new DOMException("No encoder", "NotSupportedError");
    this.state = "recording";
  }

  stop() {
    this.state = "inactive";
    this.ondataavailable({ data: recorded });
    this.onstop?.();
  }
}

const STAGE = { width: 320, height: 180 } as HTMLCanvasElement;

const filmTrack = { stop: vi.fn() };
/** The canvas that the film was taken from. */
let filmed: object;

let session: PlayerSession;
let recorder: VideoRecorder;

const status = () => recorder.store.getState().status;

beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2026, 11, 26, 9, 5, 7, 999) });
  recorded = new Blob([new Uint8Array(2_345_000)]);
  startFails = false;
  filmTrack.stop.mockReset();
  vi.mocked(saveOrShareFile).mockReset().mockResolvedValue(DOWNLOADED);
  vi.mocked(createSmoothRecorder).mockReset().mockResolvedValue(null);
  const draw = () => {};
  const film = { getTracks: () => [filmTrack], getAudioTracks: () => [] };
  const createElement = () => {
    const captureStream = () => {
      filmed = canvas;
      return film;
    };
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

async function press(smooth = false, stage = STAGE) {
  const pressed = recorder.toggle(stage, smooth);
  await vi.advanceTimersByTimeAsync(16);
  await pressed;
}

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function allowSmooth(changes: Partial<SmoothRecorder>) {
  vi.stubGlobal("VideoEncoder", class {});
  vi.stubGlobal("VideoFrame", class {});
  const smooth = {
    frames: () => 90,
    full: () => false,
    broken: () => false,
    finish: async () => recorded,
    cancel: vi.fn(),
    ...changes,
  };
  vi.mocked(createSmoothRecorder).mockResolvedValue(smooth as unknown as SmoothRecorder);
  return smooth;
}

test("a filmed run is saved under the moment's name, and its message goes by itself", async () => {
  await press();
  expect(session.filming).not.toBeNull();
  await vi.advanceTimersByTimeAsync(2600);
  expect(recorder.store.getState()).toMatchObject({ active: true, seconds: 2, videoSeconds: 2, status: null });
  await press();
  expect(recorder.store.getState()).toMatchObject({ active: false, status: "Finishing the video…" });
  // Another press doesn't disturb the browser, which still works on the last pictures.
  await press();
  await vi.advanceTimersByTimeAsync(1000);
  expect(saveOrShareFile).toHaveBeenCalledExactlyOnceWith(
    "tarvex-2026-12-26-09-05-11.webm",
    expect.any(Blob),
    "video/webm;codecs=vp9",
  );
  expect(status()).toBe("Video saved to downloads · 2.3 MB");
  expect([session.filming, filmTrack.stop.mock.calls.length]).toEqual([null, 1]);
  await vi.advanceTimersByTimeAsync(5000);
  expect(status()).toBeNull();
});

test("a video that is saved while the next one runs leaves that one unsaved", async () => {
  vi.mocked(saveOrShareFile).mockImplementationOnce(async () => {
    await new Promise((resolve) => setTimeout(resolve, 1000));
    return DOWNLOADED;
  });
  await press();
  browserRecorder.stop();
  await vi.advanceTimersByTimeAsync(100);
  await press();
  await vi.advanceTimersByTimeAsync(7000);
  expect(recorder.store.getState()).toMatchObject({ active: true, unsaved: true });
  await press();
  await vi.advanceTimersByTimeAsync(1000);
  expect(recorder.store.getState().unsaved).toBe(false);
});

test("a recorder that fails saves nothing, says so, and leaves the way free for the next", async () => {
  const failures: [() => Promise<void>, string][] = [
    [
      async () => {
        startFails = true;
        await press();
      },
      "The video could not be saved.",
    ],
    [
      async () => {
        startFails = false;
        await press();
        browserRecorder.onerror();
        browserRecorder.stop();
      },
      "The video could not be saved.",
    ],
    [
      async () => {
        recorded = new Blob();
        await press();
        browserRecorder.stop();
      },
      "The recording came out empty.",
    ],
    [
      async () => {
        await press();
        browserRecorder.stop = () => {};
        await press();
        await vi.advanceTimersByTimeAsync(20_000);
      },
      "The video could not be saved.",
    ],
  ];
  for (const [k, [fail, message]] of failures.entries()) {
    await fail();
    await vi.advanceTimersByTimeAsync(0);
    expect(recorder.store.getState()).toMatchObject({ active: false, status: message });
    expect([session.filming, filmTrack.stop.mock.calls.length]).toEqual([null, k + 1]);
  }
  expect(saveOrShareFile).not.toHaveBeenCalled();
});

test("a stage that is never drawn isn't filmed", async () => {
  vi.clearAllTimers();
  const pressed = recorder.toggle(STAGE);
  await vi.advanceTimersByTimeAsync(5000);
  await pressed;
  expect(recorder.store.getState()).toMatchObject({ active: false, status: "Could not capture the canvas." });
  expect(session.filming).toBeNull();
});

test("a frame-exact recording ends by itself when its encoder breaks, and is saved", async () => {
  const finish = vi.fn(async () => recorded);
  const smooth = allowSmooth({ broken: () => performance.now() - startedAt > 3000, finish });
  const startedAt = performance.now();
  await press(true);
  expect(session.recorder).toBe(smooth);
  await vi.advanceTimersByTimeAsync(3000);
  expect(recorder.store.getState()).toMatchObject({ active: true, seconds: 3, videoSeconds: 1 });
  await vi.advanceTimersByTimeAsync(250);
  expect(session.recorder).toBeNull();
  expect(saveOrShareFile).toHaveBeenCalledOnce();

  finish.mockRejectedValue(new Error("h264"));
  await press(true);
  await press(true);
  expect(status()).toBe("The video could not be saved.");
});

test("a frame-exact recording without a picture is dropped", async () => {
  const smooth = allowSmooth({ frames: () => 0 });
  await press(true);
  await press(true);
  expect(smooth.cancel).toHaveBeenCalledOnce();
  expect(status()).toBe("The recording came out empty.");
});

test("without an encoder for single pictures the stage is filmed, in the size that it had when the user asked", async () => {
  allowSmooth({});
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

test("a video whose share sheet was closed stays on offer until it is shared", async () => {
  const again = vi.fn<() => Promise<"shared" | "cancelled">>().mockResolvedValue("cancelled");
  vi.mocked(saveOrShareFile).mockResolvedValue({ outcome: "cancelled", again, inGallery: true });
  await press();
  browserRecorder.stop();
  await vi.advanceTimersByTimeAsync(60_000);
  await recorder.store.getState().shareAgain?.();
  expect(status()).toBe("Video saved to the gallery · 2.3 MB · tap to share");
  again.mockResolvedValue("shared");
  await recorder.store.getState().shareAgain?.();
  expect(recorder.store.getState()).toMatchObject({
    status: "Video saved to the gallery and sent · 2.3 MB",
    shareAgain: null,
  });
});

test("the message tells the best that became of a video", () => {
  const outcomes: [Parameters<typeof savedMessage>, string][] = [
    [["shared", "9 kB", true, true], "Video saved to Photos · 9 kB"],
    [["cancelled", "9 kB", false, true], "Video ready · 9 kB · tap to share"],
    [["shared", "9 kB"], "Video sent · 9 kB"],
  ];
  for (const [result, message] of outcomes) expect(savedMessage(...result)).toBe(message);
});
