/*
 * Checks how the quality level follows from the hardware and the graphics chip, and how the pixel
 * ratio follows from plain facts. Device and storage are stubbed as globals, which are taken back
 * after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { androidMajor, autoMaxQuality, devicePixelRatioFor, gpuQualityCap, saveGpuRenderer } from "./deviceCaps";
import { ANDROID_AGENT, IPHONE_AGENT, MAC_AGENT, stubDevice, stubStorage, type TestDevice } from "./testDevice";

afterEach(() => vi.unstubAllGlobals());

// What a browser doesn't tell counts as 4 cores and 8 GB, which gives a computer level 1. On a
// phone the same four cores mean level 0.
test.each<[string, TestDevice, number]>([
  ["a strong computer", { cores: 16, memory: 16 }, 5],
  ["a computer with eight cores", { cores: 8, memory: 16 }, 2],
  ["a computer with little memory", { cores: 16, memory: 4 }, 1],
  ["a computer with two cores", { cores: 2, memory: 16 }, 0],
  ["a browser that tells nothing", {}, 1],
  ["a strong phone", { userAgent: ANDROID_AGENT, cores: 16, memory: 16 }, 2],
  ["a phone with 4 GB", { userAgent: ANDROID_AGENT, cores: 8, memory: 4 }, 1],
  ["a phone with four cores", { userAgent: IPHONE_AGENT, cores: 4 }, 0],
  ["an iPad that passes for a Macintosh", { userAgent: MAC_AGENT, touchPoints: 5, cores: 16 }, 2],
  ["a Macintosh", { userAgent: MAC_AGENT, cores: 16 }, 5],
  ["an Android tablet that calls itself no phone", { userAgent: ANDROID_AGENT, mobile: false, cores: 16 }, 5],
])("%s is trusted with a quality level", (_name, device, level) => {
  stubDevice(device);
  expect(autoMaxQuality("")).toBe(level);
});

test("the graphics chip of the last start lowers the level of the next", () => {
  stubDevice({ cores: 16, memory: 16 });
  stubStorage();
  expect(autoMaxQuality()).toBe(5);
  // Only the first 120 characters are stored, so the padding is cut while the chip's name in front
  // survives. Its 618 allows level 1, and the lower of the two caps wins.
  saveGpuRenderer("ANGLE (Qualcomm, Adreno (TM) 618, OpenGL ES 3.2)".padEnd(200, "x"));
  expect(autoMaxQuality()).toBe(1);
});

// The order of the patterns matters: MC1 has to meet its own entry before the general one for G52,
// which would give it level 1.
test.each([
  ["PowerVR Rogue GE8320", 0],
  ["PowerVR SGX 544", 0],
  ["Mali-G52 MC1", 0],
  ["Mali-G52 MC2", 1],
  ["Mali-T830", 0],
  ["Mali-G78", 5],
  ["Adreno (TM) 512", 0],
  ["Adreno (TM) 620", 1],
  ["Adreno (TM) 660", 5],
  ["PowerVR Rogue GM9446", 1],
  ["PowerVR B-Series BXM-8-256", 1],
  ["NVIDIA GeForce RTX 3060", 5],
])("the graphics chip %s allows level %i", (renderer, level) => {
  expect(gpuQualityCap(renderer)).toBe(level);
});

const COMPUTER = {
  android: false,
  androidMajor: 0,
  weakGpu: false,
  safeStart: false,
  deviceRatio: 3,
  cssWidth: 1600,
  cssHeight: 720,
};
/**
 * Version 14 is the first that doesn't count as old; 1 to 13 do, and 0 means unknown.
 */
const PHONE = { ...COMPUTER, android: true, androidMajor: 14 };

// The strong phone has 1,152,000 layout pixels, so its ratio falls to about 1.32. With a weak chip
// the budget of 900,000 would give about 0.88, which is raised to 1. The two small screens stay
// within their budgets, so the fixed limits of 2 and 1.5 decide.
test.each([
  ["a computer", COMPUTER, 2],
  ["a strong phone keeps to two million pixels", PHONE, Math.sqrt(2_000_000 / (1600 * 720))],
  ["a small strong phone", { ...PHONE, cssWidth: 800, cssHeight: 360 }, 2],
  ["a phone with a weak chip never goes below one", { ...PHONE, weakGpu: true }, 1],
  ["a small phone with an old Android", { ...PHONE, androidMajor: 13, cssWidth: 600, cssHeight: 300 }, 1.5],
  ["a safe start", { ...PHONE, safeStart: true }, 1],
  ["a safe start on a zoomed-out page", { ...COMPUTER, safeStart: true, deviceRatio: 0.75 }, 0.75],
  ["a browser without a ratio", { ...COMPUTER, deviceRatio: Number.NaN }, 1],
])("drawn pixels per layout pixel: %s", (_name, facts, ratio) => {
  expect(devicePixelRatioFor(facts)).toBeCloseTo(ratio, 12);
});

test("the version of Android is read from what the browser calls itself", () => {
  expect(androidMajor(ANDROID_AGENT)).toBe(14);
  expect(androidMajor(IPHONE_AGENT)).toBe(0);
});
