/*
 * Checks the pure sizing rules against worked tables, then the probing of encoders with one that
 * never answers. That last test needs its own copy of the module, because what encoders have shown
 * is remembered there.
 */
import { afterEach, expect, test, vi } from "vitest";
import { fitVideoSize, h264Codecs, isIosLike, videoBitrate } from "./videoConfig";

afterEach(() => vi.unstubAllGlobals());

// 2400 × 1080 shrinks by 0.8 to 1920 × 864, which is 120 × 54 = 6480 macroblocks or 388,800 per
// second. Level 28 has room for the picture but not for the rate, so the list begins at 2A. Small
// videos are lifted to 3,000,000 bit/s, and odd sides are rounded down to even ones.
test.each([
  { canvas: [2400, 1080], video: [1920, 864], bitrate: 8_957_952, levels: ["2A", "32", "33", "34"] },
  { canvas: [1080, 2400], video: [864, 1920], bitrate: 8_957_952, levels: ["2A", "32", "33", "34"] },
  { canvas: [1280, 720], video: [1280, 720], bitrate: 4_976_640, levels: ["20", "28", "2A", "32", "33", "34"] },
  { canvas: [1001, 601], video: [1000, 600], bitrate: 3_240_000, levels: ["20", "28", "2A", "32", "33", "34"] },
  { canvas: [800, 450], video: [800, 450], bitrate: 3_000_000, levels: ["1F", "20", "28", "2A", "32", "33", "34"] },
  { canvas: [3840, 2160], video: [1920, 1080], bitrate: 11_197_440, levels: ["2A", "32", "33", "34"] },
  { canvas: [1, 0], video: [2, 2], bitrate: 3_000_000, levels: ["1F", "20", "28", "2A", "32", "33", "34"] },
])("a canvas of $canvas becomes a video of $video", ({ canvas: [width, height], video, bitrate, levels }) => {
  const size = fitVideoSize(width, height);
  expect([size.width, size.height]).toEqual(video);
  expect(videoBitrate(size.width, size.height)).toBe(bitrate);
  expect(h264Codecs(size.width, size.height)).toEqual(levels.map((level) => `avc1.42E0${level}`));
});

test.each([
  ["an iPhone", { userAgent: "Mozilla/5.0 (iPhone; CPU iPhone OS 17_0)", maxTouchPoints: 5 }, true],
  ["an iPad that passes for a Macintosh", { userAgent: "Mozilla/5.0 (Macintosh)", maxTouchPoints: 5 }, true],
  ["a Macintosh", { userAgent: "Mozilla/5.0 (Macintosh)", maxTouchPoints: 0 }, false],
  ["an Android phone", { userAgent: "Mozilla/5.0 (Linux; Android 14)", maxTouchPoints: 5 }, false],
  ["no browser at all", undefined, false],
])("%s is told apart", (_, navigator, iosLike) => {
  vi.stubGlobal("navigator", navigator);
  expect(isIosLike()).toBe(iosLike);
});

test("an encoder that holds back its first picture is waited for once, for as long as the page lives", async () => {
  // A fresh import starts with no remembered probes and no silent encoder.
  vi.resetModules();
  const { chooseVideoConfig } = await import("./videoConfig");
  vi.useFakeTimers();
  const configure = vi.fn();
  class SilentEncoder {
    static isConfigSupported = async () => ({ supported: true });
    configure = configure;
    encode() {}
    close() {}
  }
  vi.stubGlobal("VideoEncoder", SilentEncoder);
  vi.stubGlobal("VideoFrame", SilentEncoder);
  const choose = (height: number) => chooseVideoConfig({ width: 640, height } as HTMLCanvasElement);
  const first = choose(360);
  await vi.advanceTimersByTimeAsync(6000);
  expect(await first).toBeNull();
  // Another size has no remembered probe, so only the silent encoder's mark can answer here,
  // without a new wait.
  expect(await choose(480)).toBeNull();
  expect(configure).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
