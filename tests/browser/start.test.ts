/*
 * Starts the app in a real browser under different conditions and checks what it shows, what it
 * stores and how it reacts. The tests open their page through a helper from ./browser, and state
 * that must exist before the app runs goes in through `before`. Functions given to `evaluate` run
 * in the page, so they can't see the test's variables: values go in as arguments and come back as
 * plain data. Steps that the page answers later are awaited through an element or a condition,
 * while a bare `count()` looks only once and must follow such a wait.
 */
import type { Locator } from "playwright-core";
import { expect, test } from "vitest";
import { choosePlate, makeCoarse, openApp, openFirstTime, openStill, showFast } from "./browser";

const TABLET = {
  userAgent: "Mozilla/5.0 (Linux; Android 14; Tablet) AppleWebKit/537.36 Chrome/126.0.0.0 Safari/537.36",
  viewport: { width: 1180, height: 820 },
};

/** What a page says that follows a crash. */
const LIGHT_START = "This time it opened light";

test("a new user comes through splash, menu and introduction, and what was set up stays", async () => {
  const { page, errors } = await openFirstTime("", {
    before: () => {
      // The splash may be gone before the test can look for it, so an observer inside the page
      // notes that it was there.
      const observer = new MutationObserver(() => {
        const shown = Array.from(document.querySelectorAll("[role=status]"), ({ textContent }) => textContent);
        if (shown.some((text) => text?.includes("TARVEX"))) sessionStorage.splash = "seen";
      });
      // The document itself is observed because it exists even before there is a body.
      observer.observe(document, { childList: true, subtree: true });
    },
  });
  const menu = page.getByRole("region", { name: "TARVEX" });
  const dialog = page.getByRole("dialog");
  const hasFocus = (button: Locator) => button.evaluate((element) => element === document.activeElement);
  await menu.waitFor();
  // The note outlives the splash, so it can be read after the menu has come.
  expect(await page.evaluate(() => sessionStorage.splash)).toBe("seen");
  expect(await hasFocus(menu.getByRole("button", { name: "Play" }))).toBe(true);
  await menu.getByRole("button", { name: "Settings" }).click();
  await dialog.getByRole("button", { name: "General" }).click();
  await dialog.getByText("Imperial").click();
  await page.keyboard.press("Escape");
  expect(await dialog.count()).toBe(0);
  // Enter plays, but here it is the button's.
  await page.keyboard.press("Enter");
  // The focus went back to the Settings button when its dialog closed, so Enter opens the settings
  // again.
  await dialog.waitFor();
  await page.keyboard.press("Escape");
  // A click beside the buttons takes the focus off them, so that the next Enter counts for the
  // menu and plays.
  await page.mouse.click(20, 20);
  await page.keyboard.press("Enter");

  await dialog.getByRole("heading", { name: "A laboratory for impacts" }).waitFor();
  expect(await hasFocus(dialog.getByRole("button", { name: "Next" }))).toBe(true);
  // Nobody leaves it by accident.
  await page.keyboard.press("Escape");
  await page.mouse.click(5, 300);
  // As phones do when somebody insists on going back.
  await dialog.evaluate((element: HTMLDialogElement) => element.close());
  // Three times Next and then Start fit only if the introduction is still open at its first step.
  // Had Escape, the click or `close()` ended it or moved it on, a button would be missing here.
  for (const name of ["Next", "Next", "Next", "Start"]) await dialog.getByRole("button", { name }).click();
  expect(await dialog.count()).toBe(0);

  const language = page.locator("header select");
  await language.selectOption("Português");
  // After the reload only what was stored can bring back the language and the units.
  await page.reload();
  await menu.waitFor();
  expect(await page.locator("html").getAttribute("lang")).toBe("pt-BR");
  await page.keyboard.press("Enter");
  // The texts looked for below are English. In Portuguese the count of LIGHT_START would be 0
  // whatever the page said.
  await language.selectOption("English");
  // The scale under the stage.
  await page.getByText(/^\d+ (in|ft)$/).waitFor();
  // No dialog means that the introduction isn't shown twice, and no light start that a plain
  // reload isn't taken for a crash.
  expect([await dialog.count(), await page.getByText(LIGHT_START).count(), errors]).toEqual([0, 0, []]);
});

test("an address that asked for a password loses its mark and nothing else", async () => {
  // Only `auth-retry=1` goes. The parameters on both sides of it keep their order, and the part
  // after # stays.
  const { page } = await openFirstTime("?threads=2&auth-retry=1&perf=1#here");
  await page.locator("main").waitFor();
  expect(await page.evaluate(() => location.search + location.hash)).toBe("?threads=2&perf=1#here");
});

test("after a crash the page starts lightly, and says so", async () => {
  const { page } = await openStill({
    // Leaves the record of a start that reached its scene and never finished, with the present
    // time so that it is fresh.
    before: () => localStorage.setItem("tarvex.unfinished.v1", JSON.stringify({ stage: "scene", at: Date.now() })),
  });
  await page.getByText(LIGHT_START).waitFor();
});

test("full screen hides the header until it is left, by whatever way", async () => {
  const { page, errors } = await openStill(TABLET);
  const header = page.getByRole("heading", { name: "Tarvex" });
  const enter = page.getByRole("button", { name: /^Full screen/ });
  const leave = page.getByRole("button", { name: "Leave full screen" });
  // Asks the browser and not the page's own buttons, since the two could disagree.
  const isFull = () => page.evaluate(() => document.fullscreenElement !== null);
  await enter.click();
  await leave.waitFor();
  expect([await header.count(), await isFull()]).toEqual([0, true]);
  // Not every browser can turn the screen.
  await page.evaluate(() => Reflect.deleteProperty(ScreenOrientation.prototype, "unlock"));
  // Leaving has to work although `unlock` is gone: an unguarded call to it would throw.
  await leave.click();
  await header.waitFor();
  // The browser leaves full screen asynchronously, so the end of it is waited for.
  await page.waitForFunction(() => document.fullscreenElement === null);

  await enter.click();
  await leave.waitFor();
  // Here the browser ends the mode without the page's button, so the page must notice it by itself
  // to bring the header back.
  await page.evaluate(() => document.exitFullscreen());
  await header.waitFor();

  // A tablet that is turned upright gets the phone's layout, which has no such mode.
  await enter.click();
  await leave.waitFor();
  await page.setViewportSize({ width: 820, height: 1180 });
  await page.waitForFunction(() => document.fullscreenElement === null);
  // Full screen has ended already. Turning back shows that the wide layout returns with its
  // header, and not in the former mode.
  await page.setViewportSize(TABLET.viewport);
  await header.waitFor();
  expect(errors).toEqual([]);
});

test("on an iPhone the styles learn on which side the camera is", async () => {
  const { page } = await openFirstTime("", {
    before: () => {
      Object.assign(globalThis, { TarvexShell: { platform: "ios" } });
      // Has to be writable, because `turn` assigns further values to it.
      Object.defineProperty(globalThis, "orientation", { value: 90, writable: true });
    },
  });
  const classes = () => page.evaluate(() => document.documentElement.className);
  const turn = (orientation: number) =>
    page.evaluate((value) => {
      // The value comes before the event, as a listener reads it while the event is dispatched.
      Object.assign(globalThis, { orientation: value });
      dispatchEvent(new Event("orientationchange"));
    }, orientation);
  expect(await classes()).toBe("ios-app ios-island-left");
  await turn(-90);
  // The whole class name is compared, so the class of the former side must have been removed as
  // well.
  expect(await classes()).toBe("ios-app ios-island-right");
  await turn(0);
  expect(await classes()).toBe("ios-app");
  // Once the phone itself has told, its orientation doesn't count.
  await page.evaluate(() => globalThis.__tarvexIsland?.("right"));
  await turn(90);
  // An orientation of 90 gave the left side at the start. That it stays right shows that the
  // phone's word counts for more.
  expect(await classes()).toBe("ios-app ios-island-right");
});

test("a user who knows the phone app well is asked for a rating after a run", async () => {
  const { page, errors } = await openApp("", {
    before: () => {
      const asked = { requests: 0 };
      // Counts the calls in an object that the test can read later, and reports each as granted:
      // the first makes 0 into 1, and 1 > 0 is true.
      const request = async () => ({ requested: ++asked.requests > 0 });
      Object.assign(globalThis, {
        asked,
        TarvexShell: { platform: "android" },
        TarvexPlugins: { StoreReview: { request } },
      });
      // A user of two days' standing (2 × 86,400,000 ms) with 8 sessions and 30 runs, who
      // according to `never` hasn't been asked yet.
      const regular = { sessions: 8, sims: 30, days: 3, lastDay: "", firstSeen: Date.now() - 2 * 86_400_000 };
      const never = { asks: 0, lastAskAt: 0, lastAskSessions: 0, lastAskSims: 0 };
      localStorage.setItem("tarvex.review.v1", JSON.stringify({ ...regular, ...never }));
    },
  });
  const requests = () => page.evaluate(() => Reflect.get(globalThis, "asked").requests);
  await choosePlate(page);
  await makeCoarse(page);
  await showFast(page);
  await page.getByRole("button", { name: "Fire" }).click();
  await page.getByRole("button", { name: "Pause" }).waitFor();
  // The run has been watched for a while. From here on the clock goes by the page's timers, however busy the machine is.
  await page.evaluate(() => {
    // The page's clock jumps 3.5 seconds ahead and then gains 500 ms with each tick of the timer.
    let time = Date.now() + 3500;
    Date.now = () => time;
    setInterval(() => {
      time += 500;
    }, 500);
  });
  await page.getByRole("button", { name: "Pause" }).click();
  // The request may follow the pause with a delay, so it is polled for.
  await expect.poll(requests).toBe(1);
  const { asks, sims } = await page.evaluate(() => JSON.parse(localStorage.getItem("tarvex.review.v1") ?? "{}"));
  // The stored counts have each grown by one: asks from 0 to 1, runs from 30 to 31.
  expect([asks, sims, errors]).toEqual([1, 31, []]);
});
