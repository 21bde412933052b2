import { expect, test } from "vitest";
import { openApp, openFirstTime } from "./browser";

const TABLET = {
  userAgent: "Mozilla/5.0 (Linux; Android 14; Tablet) AppleWebKit/537.36 Chrome/126.0.0.0 Safari/537.36",
  viewport: { width: 1180, height: 820 },
};

test("an address that asked for a password loses its mark and nothing else", async () => {
  const { page } = await openFirstTime("?threads=2&auth-retry=1&perf=1#here");
  await page.getByRole("heading", { name: "Tarvex" }).waitFor();
  expect(await page.evaluate(() => location.search + location.hash)).toBe("?threads=2&perf=1#here");
});

test("after a crash the page starts lightly, and says so", async () => {
  const { page } = await openApp();
  const notice = page.getByText("This time it opened light");
  await page.getByRole("heading", { name: "Tarvex" }).waitFor();
  expect(await notice.count()).toBe(0);
  await page.addInitScript(() => {
    localStorage.setItem("tarvex.unfinished.v1", JSON.stringify({ stage: "scene", at: Date.now() }));
  });
  await page.reload();
  await notice.waitFor();
});

test("full screen hides the header until it is left, by whatever way", async () => {
  const { page, errors } = await openApp("", TABLET);
  const header = page.getByRole("heading", { name: "Tarvex" });
  const enter = page.getByRole("button", { name: /^Full screen/ });
  const leave = page.getByRole("button", { name: "Leave full screen" });
  const isFull = () => page.evaluate(() => document.fullscreenElement !== null);
  await enter.click();
  await leave.waitFor();
  expect([await header.count(), await isFull()]).toEqual([0, true]);
  // Not every browser can turn the screen.
  await page.evaluate(() => Reflect.deleteProperty(ScreenOrientation.prototype, "unlock"));
  await leave.click();
  await header.waitFor();
  await page.waitForFunction(() => document.fullscreenElement === null);

  await enter.click();
  await leave.waitFor();
  await page.evaluate(() => document.exitFullscreen());
  await header.waitFor();

  // A tablet that is turned upright gets the phone's layout, which has no such mode.
  await enter.click();
  await leave.waitFor();
  await page.setViewportSize({ width: 820, height: 1180 });
  await page.waitForFunction(() => document.fullscreenElement === null);
  await page.setViewportSize(TABLET.viewport);
  await header.waitFor();
  expect(errors).toEqual([]);
});

test("on an iPhone the styles learn on which side the camera is", async () => {
  const { page } = await openFirstTime();
  await page.addInitScript(() => {
    Object.assign(globalThis, { TarvexShell: { platform: "ios" } });
    Object.defineProperty(globalThis, "orientation", { value: 90, writable: true });
  });
  await page.reload();
  const classes = () => page.evaluate(() => document.documentElement.className);
  const turn = (orientation: number) =>
    page.evaluate((value) => {
      Object.assign(globalThis, { orientation: value });
      dispatchEvent(new Event("orientationchange"));
    }, orientation);
  expect(await classes()).toBe("ios-app ios-island-left");
  await turn(-90);
  expect(await classes()).toBe("ios-app ios-island-right");
  await turn(0);
  expect(await classes()).toBe("ios-app");
  // Once the phone itself has told, its orientation doesn't count.
  await page.evaluate(() => globalThis.__tarvexIsland?.("right"));
  await turn(90);
  expect(await classes()).toBe("ios-app ios-island-right");
});
