/*
 * Plays through the whole app in a browser as a user would, by its buttons, keys and stage, and
 * reads the results from the page. The first three tests share one page and run in order: the
 * sound lab is closed in the first, and window size and experiment carry over from one to the
 * next. The last test opens a page of its own, because it tampers with WebGL before the app
 * starts.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { choosePlate, glimpse, makeCoarse, type OpenPage, openApp } from "./browser";

// One page for all that goes well.
let opened: OpenPage;

beforeAll(async () => {
  opened = await openApp("?perf=1&som=1");
});

/** The text beside a label in the readings. */
function reading(page: Page, label: string): Promise<string | null> {
  // Playwright wants exactly one match, and `hasText` is content with part of the text, so the
  // label may occur in one `dt` only. The index picks the nearest `dd` after it.
  return page.locator("dt", { hasText: label }).locator("xpath=following-sibling::dd[1]").textContent();
}

/** Simulated time, as the strip on the stage shows it. */
async function simTime(page: Page): Promise<string> {
  const strip = await page.getByText("t =").innerText();
  return strip.replace("t =", "").trim();
}

/** Whether the stage shows all that stands on it, and in its middle. */
function isFitted(page: Page): Promise<boolean> {
  return page.locator("canvas + svg").evaluate((overlay) => {
    const stage = overlay.getBoundingClientRect();
    const marks = Array.from(overlay.querySelectorAll("path"), (mark) => mark.getBoundingClientRect());
    // The marks of a selected item wait there without a place.
    const shown = marks.filter(({ width }) => width > 0);
    // Both margins have to be positive and may differ by less than a tenth of the width: on a
    // stage of 600 pixels, 100 and 150 pass, 100 and 170 do not. With no marks shown, both are
    // infinite, their difference is NaN and the answer is false.
    const left = Math.min(...shown.map((mark) => mark.left)) - stage.left;
    const right = stage.right - Math.max(...shown.map((mark) => mark.right));
    return left > 0 && right > 0 && Math.abs(left - right) < 0.1 * stage.width;
  });
}

test("the sound lab plays what it is asked for, and is gone once it is closed", async () => {
  const { page, errors } = opened;
  const lab = page.getByRole("region", { name: "Sound lab" });
  await lab.getByLabel("Material").selectOption("Glass (soda-lime)");
  await lab.getByLabel("Strength").fill("60");
  // The watch begins before the click, as the voice may be over by the time the status has been
  // read.
  const voice = glimpse(page, /Voices: 1 of 20/);
  await lab.getByRole("button", { name: "Fracture" }).click();
  expect(await lab.getByRole("status").innerText()).toBe("Fracture · Glass (soda-lime)");
  await voice;
  expect(await lab.getByRole("alert").count()).toBe(0);
  await lab.getByRole("button", { name: "Close" }).click();
  expect(await lab.count()).toBe(0);
  expect(errors).toEqual([]);
});

test("a new user picks an experiment, fires, watches, steps, restarts, moves the target and fires again", async () => {
  const { page, errors } = opened;
  await choosePlate(page);
  await makeCoarse(page);
  await page.getByRole("button", { name: "Fire" }).click();

  await page.getByRole("button", { name: "Readings" }).click();
  await expect.poll(() => reading(page, "Since impact")).toMatch(/^t \+ /);
  await page.getByRole("button", { name: "Pause" }).click();
  // Resume shows that the run has stopped; a time read earlier could differ from the next one
  // without any step.
  await page.getByRole("button", { name: "Resume" }).waitFor();
  const paused = await simTime(page);
  await page.getByRole("button", { name: "100 µs" }).click();
  await expect.poll(() => simTime(page)).not.toBe(paused);

  await page.getByRole("button", { name: "Restart" }).click();
  await expect.poll(() => simTime(page)).toBe("0.0 µs");
  expect(await reading(page, "Since impact")).toBe("not yet");

  await page.getByRole("button", { name: "Back to the layout" }).click();
  const stage = await page.locator("canvas").boundingBox();
  if (!stage) throw new Error("The stage has no room");
  const marks = () => page.locator("canvas + svg").innerHTML();
  const before = await marks();
  // The plate stands where its rotate handle hangs from.
  const handle = await page.locator("canvas + svg circle").first().boundingBox();
  if (!handle) throw new Error("The target has no handle");
  const x = handle.x + handle.width / 2;
  const y = stage.y + stage.height / 2;
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + 40, y, { steps: 4 });
  await page.mouse.up();
  await expect.poll(marks).not.toBe(before);

  await page.keyboard.press("Space");
  // A time that begins with 0 does not count yet, so this waits until the run has really moved on
  // from "0.0 µs".
  await expect.poll(() => simTime(page)).toMatch(/^[1-9]/);

  // The panel that comes back beside the stage hides nothing of what is chosen, and neither does another window.
  await page.getByRole("combobox", { name: "Ready-made experiments" }).click();
  await page.getByRole("option", { name: "RPG-7 against a T-72" }).click();
  await expect.poll(() => isFitted(page)).toBe(true);
  await page.setViewportSize({ width: 600, height: 700 });
  await expect.poll(() => isFitted(page)).toBe(true);
  expect(errors).toEqual([]);
});

test("a paused run costs the graphics nothing, and can still be saved as a picture", async () => {
  const { page, errors } = opened;
  await page.setViewportSize({ width: 1024, height: 600 });
  // Nothing burns here: a fireball flickers on in a pause.
  await choosePlate(page);
  await makeCoarse(page);
  await page.getByRole("button", { name: "Fire" }).click();
  const performance = page.getByText("Pictures drawn");
  // Waits for a rate above zero first. Otherwise the zero expected after the pause could be one
  // from before the run began.
  await expect.poll(() => performance.innerText()).toMatch(/drawn: .*[1-9]/);
  await page.getByRole("button", { name: "Pause" }).click();
  await expect.poll(() => performance.innerText()).toContain("drawn: 0.0/s");
  const download = page.waitForEvent("download");
  await page.getByRole("button", { name: "Save an image" }).click();
  expect((await download).suggestedFilename()).toMatch(/^tarvex-\d{4}(-\d\d){5}\.png$/);
  expect(errors).toEqual([]);
});

test("a driver that refuses shaders gets simpler ones, and without any the page says so", async () => {
  const { page } = await openApp("?perf=1", {
    before: () => {
      // Session storage outlives a reload, and `??=` leaves a number that is already there. So the
      // first load refuses twice, and the reload further down finds 99.
      sessionStorage.refusals ??= 2;
      let left = Number(sessionStorage.refusals);
      const { getShaderParameter } = WebGL2RenderingContext.prototype;
      WebGL2RenderingContext.prototype.getShaderParameter = function (shader, name) {
        // False in answer to the compile status reads as a failed shader. The real method was
        // taken out beforehand, and it needs the context as `this`.
        return left-- > 0 ? false : getShaderParameter.call(this, shader, name);
      };
    },
  });
  const warnings = async () =>
    (await page.consoleMessages({ filter: "since-navigation" })).filter((entry) => entry.text().startsWith("[gpu]"))
      .length;
  expect(await warnings()).toBe(2);
  await expect.poll(() => page.evaluate(() => globalThis.__tarvexParticles !== undefined)).toBe(true);
  await page.evaluate(() => {
    sessionStorage.refusals = 99;
  });
  await page.reload();
  await page.getByRole("alert").getByText("graphics driver").waitFor();
  // Only messages since the reload are counted. Although 99 refusals are in store, the app gives
  // up after three warnings and shows the alert.
  expect(await warnings()).toBe(3);
});
