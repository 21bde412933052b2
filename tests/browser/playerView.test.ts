/*
 * Checks the player's controls against states that no simulation has produced. The page module
 * renders the view over a session; `set` and `edit` change that session, and the tests then wait
 * for the page to show what follows from it. Most tests share one page and prepare the state they
 * need at their start, while those for a phone open another through `openPlayer`.
 */
import type { Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import type { PlayerChanges } from "../../src/app/player/session/session";
import { getExperiment } from "../../src/content/experiments";
import type { Composition } from "../../src/scene/sceneTypes";
import { callInPage, openBlank, type PageOptions, PHONE } from "./browser";

const FILE = "tests/browser/playerView.page.tsx";

const SHOT = { projectileId: "9mm_fmj", x: -0.1, y: 0, speed: 360, angle: 0 };
const PLATE = { targetId: "steel6", x: 0, y: 0, rotation: 0 };

async function openPlayer(options?: PageOptions): Promise<Page> {
  const { page } = await openBlank(options);
  await callInPage(page, FILE, "show");
  return page;
}

let page: Page;

beforeAll(async () => {
  page = await openPlayer();
});

const set = (changes: PlayerChanges) => callInPage(page, FILE, "set", changes);
/**
 * The changes are laid over the present composition, so whatever a test leaves out stays as an
 * earlier edit made it.
 */
const edit = (changes: Partial<Composition>) => callInPage(page, FILE, "edit", changes);

test("the button that fires says what it waits for, and what it does next", async () => {
  const stages: [Partial<Composition>, title: string, enabled: boolean][] = [
    [{ targets: [], shots: [SHOT] }, "Add a target", false],
    [{ targets: [PLATE], shots: [] }, "Run with no shot: the target is the experiment", true],
    [{ targets: [PLATE], shots: [SHOT] }, "Fire (space)", true],
  ];
  const fire = page.getByRole("button", { name: "▶ Fire" });
  for (const [composition, title, enabled] of stages) {
    await edit(composition);
    await expect.poll(() => fire.getAttribute("title")).toBe(title);
    expect(await fire.isEnabled()).toBe(enabled);
  }

  // Each row builds on the one before: the last is still paused in the simulation, and being at
  // the start is what turns Resume into Fire.
  const runs: [PlayerChanges, text: string][] = [
    [{ mode: "sim", playing: true, atStart: false }, "❚❚ Pause"],
    [{ playing: false }, "▶ Resume"],
    [{ atStart: true }, "▶ Fire"],
  ];
  for (const [changes, text] of runs) {
    await set(changes);
    await expect.poll(() => page.getByTitle("Play/Pause").innerText()).toBe(text);
  }
});

test("the selector names an experiment until the stage is changed, and then offers it again", async () => {
  const { id, name, comp } = getExperiment("burst");
  const experiments = page.getByRole("combobox", { name: "Ready-made experiments" });
  await set({ experimentId: id });
  // Another target or a moved one makes the stage differ from the experiment, but quality and
  // budget do not count. The third row spreads `comp` again to bring the original targets back
  // after the second.
  const stages: [Partial<Composition>, shown: string][] = [
    [comp, name],
    [{ targets: [...comp.targets, { ...PLATE, x: 1 }] }, "Ready-made experiments"],
    [{ ...comp, quality: "low", budget: 5000 }, name],
    [{ targets: comp.targets.map((target) => ({ ...target, y: 0.01 })) }, "Ready-made experiments"],
  ];
  for (const [composition, shown] of stages) {
    await edit(composition);
    await expect.poll(() => experiments.locator("span").first().innerText()).toBe(shown);
  }
});

test("Space presses what the keyboard has reached, and elsewhere it plays; letters are shortcuts unless a list is open", async () => {
  await edit({ targets: [PLATE], shots: [SHOT] });
  await set({ mode: "sim", playing: false, atStart: false });
  const run = page.getByTitle("Play/Pause");
  const manual = page.getByRole("button", { name: "Manual" });
  // A mouse click does not count as reaching the button by keyboard, so the Space that follows
  // plays. Tab then goes on to Manual, where Space presses the button and leaves the run alone.
  await page.getByRole("button", { name: "Auto" }).click();
  await page.keyboard.press("Space");
  await expect.poll(() => run.innerText()).toBe("❚❚ Pause");
  await page.keyboard.press("Tab");
  await page.keyboard.press("Space");
  await expect.poll(() => manual.getAttribute("aria-pressed")).toBe("true");
  expect(await run.innerText()).toBe("❚❚ Pause");

  const experiments = page.getByRole("combobox", { name: "Ready-made experiments" });
  await experiments.click();
  // With the list open the letter must do nothing. As a shortcut it leads to the layout, as the
  // end of this test shows, and there would be no Play/Pause button for the Space below.
  await page.keyboard.press("e");
  await page.keyboard.press("Escape");
  await page.keyboard.press("Space");
  await expect.poll(() => run.innerText()).toBe("▶ Resume");
  // A closed list of the browser would go to the first entry with that letter.
  const colours = page.getByRole("combobox", { name: "Colours" });
  await colours.focus();
  await page.keyboard.press("e");
  await page.getByTitle("Fire (space)").waitFor();
  expect(await colours.inputValue()).toBe("0");
});

test("the back button of an Android phone closes the side drawer", async () => {
  const phone = await openPlayer({
    ...PHONE,
    before: () => Object.assign(globalThis, { TarvexShell: { platform: "android" } }),
  });
  const back = () => phone.evaluate(() => globalThis.__tarvexBack?.());
  await callInPage(phone, FILE, "openDrawer");
  const drawer = phone.getByRole("complementary");
  await drawer.waitFor();
  // True says that the press was used up, here by closing the drawer; false says that nothing was
  // left to close.
  expect(await back()).toBe(true);
  await drawer.waitFor({ state: "detached" });
  expect(await back()).toBe(false);
});

test("an entry in the speed field holds however the field is left, but for Escape", async () => {
  await edit({ targets: [PLATE], shots: [SHOT] });
  // The order matters, as Escape has to leave the speed of the row before. 70000 is cut to the
  // upper limit of 20,000, and an empty field becomes 1. In the last row the session closes the
  // field, not a key, and the entry still holds.
  const entries: [text: string, leave: () => Promise<unknown>, speed: number][] = [
    ["70000", () => page.keyboard.press("Enter"), 20_000],
    ["500", () => page.keyboard.press("Escape"), 20_000],
    ["", () => page.keyboard.press("Tab"), 1],
    ["800", () => set({ speedEditor: null }), 800],
  ];
  for (const [text, leave, speed] of entries) {
    await set({ mode: "compose", speedEditor: { index: 0, x: 200, y: 200 } });
    const field = page.getByTitle("Speed in metres per second");
    await field.waitFor();
    // One Backspace has to empty the field, which needs its text to be selected on opening. If
    // only a digit went, the row with no text would turn 20000 into 2000 instead of 1.
    await page.keyboard.press("Backspace");
    await page.keyboard.type(text);
    await leave();
    await field.waitFor({ state: "detached" });
    expect(await callInPage(page, FILE, "firstSpeed")).toBe(speed);
  }
});

test("the record button is in a phone's header; elsewhere it shows in full screen, and for as long as one runs", async () => {
  const start = { name: "Record the simulation, without the interface" };
  const stop = { name: "Stop and save the video" };
  const phone = await openPlayer(PHONE);
  await phone.locator("header").getByRole("button", start).waitFor();

  expect(await page.getByRole("button", start).count()).toBe(0);
  await callInPage(page, FILE, "setImmersive", true);
  await page.getByRole("button", start).click();
  // The clock shows that recording has begun; the text fits its first ten seconds.
  await page.getByRole("button", stop).getByText("00:0").waitFor();
  // Leaving full screen would hide the button if nothing were running. It has to stay until the
  // video is stopped.
  await callInPage(page, FILE, "setImmersive", false);
  await page.getByRole("button", stop).click();
  await page.getByRole("button", start).waitFor({ state: "detached" });
});
