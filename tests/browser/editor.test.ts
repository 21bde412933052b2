/*
 * Drives the whole app as a user would: controls are found by role and visible text, and mouse,
 * keys and touch paint on the sheet. Points are given from the middle of the sheet and turned into
 * places on the page just before they are used. The tests share one page and one list of errors,
 * so each starts from what the last one left, such as the drawing, the tool and the window's size,
 * and an error in one fails those after it, too. Tests that fire a run pause it before they end.
 */
import { readFile } from "node:fs/promises";
import type { Locator, Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { choosePlate, openApp, showFast } from "./browser";

type Place = readonly [x: number, y: number];

// One page for all: to open the app takes longer than most tests.
let page: Page;
let errors: string[];

beforeAll(async () => {
  ({ page, errors } = await openApp("", { viewport: { width: 1280, height: 800 }, hasTouch: true }));
});

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
/**
 * Playwright refuses to act on a locator with several matches, so canvases that are in the page
 * but hidden are filtered out.
 */
const sheet = () => page.getByRole("main").locator("canvas").filter({ visible: true });
const facts = () =>
  page
    .getByText(/^[\d,]+ cells$/)
    .filter({ visible: true })
    .innerText();
const size = () =>
  page
    .getByText(/^\d+ × \d+ mm$/)
    .filter({ visible: true })
    .innerText();

/** The page's place of a point given in pixels from the middle of the sheet. */
async function place([x, y]: Place): Promise<Place> {
  // Measured anew for each point, because the sheet can grow or move between two actions. The box
  // is null while the sheet isn't visible.
  const box = await sheet().boundingBox();
  if (!box) throw new Error("The sheet has no room");
  return [box.x + box.width / 2 + x, box.y + box.height / 2 + y];
}

async function pick(material: string): Promise<void> {
  // The search narrows the list first; the exact name then keeps "Lamp" from matching a longer
  // name that contains it.
  await page.getByRole("searchbox", { name: "Search material…" }).fill(material);
  await press(material);
}

async function drag(from: Place, to: Place): Promise<void> {
  await page.mouse.move(...(await place(from)));
  await page.mouse.down();
  // The end is measured only after the button is down. The steps send moves in between, so the
  // stroke arrives as several events.
  await page.mouse.move(...(await place(to)), { steps: 4 });
  await page.mouse.up();
}

/** Red, green and blue of the sheet's picture. */
async function colourAt([x, y]: Place): Promise<number[]> {
  return sheet().evaluate(
    (canvas: HTMLCanvasElement, at) => {
      // Counts in the canvas's own pixels, not in those of the page. Both agree with the places of
      // drag only while one canvas pixel takes one page pixel.
      const middle = [canvas.width / 2 + at[0], canvas.height / 2 + at[1]] as const;
      const pixel = canvas.getContext("2d")?.getImageData(...middle, 1, 1).data ?? [];
      return Array.from(pixel).slice(0, 3);
    },
    [x, y],
  );
}

/** A run that went on would keep the next test waiting. */
const pause = () => page.getByRole("button", { name: "Pause" }).click();

/** Fires what stands on the stage, made of few particles, and in a low window: without a graphics card pixels cost, too. */
async function fire(particles: number): Promise<void> {
  // The low window stays after the test, so a later one that depends on the height has to set it
  // itself.
  await page.setViewportSize({ width: 1093, height: 525 });
  await page.getByRole("switch", { name: "Particles" }).check();
  await page.getByRole("spinbutton", { name: "Particles" }).fill(String(particles));
  await page.keyboard.press("Enter");
  await page.getByRole("button", { name: "Fire" }).click();
}

test("tools hear the keys that the user gives them, and none while a dialog is open", async () => {
  const isPressed = (name: string) => page.getByRole("button", { name, exact: true }).getAttribute("aria-pressed");
  // The name of this button tells the action, and its text the key that is set now.
  const keyOf = (action: string) => page.getByRole("button", { name: `Change the key of “${action}”` });
  await press("Builder");
  await press("Rectangle");
  await page.keyboard.press("l");
  expect(await isPressed("Line")).toBe("true");

  await press("Controls and shortcuts");
  await keyOf("Brush").click();
  // Control+e isn't taken as a key, so the dialog goes on waiting and Shift+X becomes the brush's
  // key. A key serves one action: the eraser is left with none, shown as "-".
  await page.keyboard.press("Control+e");
  await page.keyboard.press("Shift+X");
  expect([await keyOf("Brush").innerText(), await keyOf("Eraser on and off").innerText()]).toEqual(["X", "-"]);
  await keyOf("Rectangle").click();
  // The first Escape only ends the wait for a key, and Rectangle keeps its R. The dialog stays
  // open until the second one.
  await page.keyboard.press("Escape");
  expect(await keyOf("Rectangle").innerText()).toBe("R");
  // Pressed while the dialog is still open, so it must not reach the tools: Line is expected to be
  // chosen still after the dialog has closed.
  await page.keyboard.press("e");
  await page.keyboard.press("Escape");
  expect(await page.getByRole("dialog").count()).toBe(0);
  expect(await isPressed("Line")).toBe("true");
  await page.keyboard.press("x");
  expect([await isPressed("Brush"), await isPressed("eraser")]).toEqual(["true", "false"]);
  expect(errors).toEqual([]);
});

test("a drawing is resized by its corner, and a stamp is pasted beside it", async () => {
  await press("Builder");
  await press("Rectangle");
  await drag([-40, -20], [39, 19]);
  const drawn = page.getByText(/mm drawn/);
  const [width, height] = (await drawn.innerText()).match(/\d+/g)?.map(Number) ?? [];

  await page.getByRole("button", { name: "resize" }).first().click();
  const dialog = page.getByRole("dialog", { name: "Resize" });
  const field = (name: string) => dialog.getByRole("textbox", { name });
  // With the box unchecked the width is doubled on its own. No single percentage fits both sides
  // any more, so Size turns empty.
  await dialog.getByRole("checkbox").uncheck();
  await field("Width").fill(String(2 * width));
  expect(await field("Size").inputValue()).toBe("");
  // The corner goes back to where it was, and no other way up.
  const preview = await dialog.locator("canvas").boundingBox();
  if (!preview) throw new Error("There is no preview");
  // Pixels per millimetre: the preview has a margin of 14 pixels on each side, and the doubled
  // width fills the rest. With a width of 100 mm and a preview of 428 pixels that is 400 / 200 =
  // 2; the corner lies 414 pixels from the left, and a drag by 200 to the left brings back 100 mm.
  const scale = (preview.width - 28) / (2 * width);
  const corner = [preview.x + 14 + 2 * width * scale, preview.y + 14 + height * scale] as const;
  await page.mouse.move(...corner);
  await page.mouse.down();
  await page.mouse.move(corner[0] - width * scale, corner[1], { steps: 3 });
  await page.mouse.up();
  const dragged = Number(await field("Width").inputValue());
  // A pixel of the preview can stand for more than a millimetre, hence the tolerance of 2 %.
  expect(Math.abs(dragged / width - 1)).toBeLessThan(0.02);
  await field("Size").fill("50");
  await page.keyboard.press("Enter");
  await page.getByText(/^Resized to/).waitFor();
  // Half of the drawing as it was before the dialog, not of the doubled width: 80 mm have to
  // become "40 × ".
  expect(await drawn.innerText()).toContain(`${width / 2} × `);

  const cells = await facts();
  await press("⊕ Choose an item…");
  const picker = page.getByRole("dialog", { name: "Import into the drawing" });
  await picker.getByRole("button", { name: "Projectiles" }).click();
  await picker.getByRole("searchbox").fill("9 mm hollow");
  await picker.getByRole("button", { name: "9 mm hollow point" }).click();
  await drag([0, 0], [0, 120]);
  await press("✓ Paste here");
  await page.getByText("pasted into the drawing").waitFor();
  expect(await facts()).not.toBe(cells);
  expect(errors).toEqual([]);
});

test("a drawn circuit outlives a reload, lights its lamp in the plan and in the run, and goes through a file", async () => {
  await press("Builder");
  await press("Targets");
  await press("Rectangle");
  await pick("Battery");
  // Each part begins one pixel to the right of the last one's end, -90 and then -89, so that the
  // four touch in a row and make one circuit.
  await drag([-150, -20], [-90, 20]);
  await pick("Manual switch");
  await drag([-89, -20], [-40, 20]);
  await pick("Red wire");
  await drag([-39, -10], [40, 10]);
  await pick("Lamp");
  await drag([41, -20], [100, 20]);
  await page.getByText("Circuit: 1 live, 1 behind a switch").waitFor();
  // Its own colour is a yellow.
  await expect.poll(async () => (await colourAt([70, 0]))[2]).toBeGreaterThan(240);

  // Over the edge, and back.
  const drawn = await facts();
  expect(await size()).toBe("1500 × 1000 mm");
  // The stroke leaves the sheet at the bottom, which makes the sheet grow. A single undo has to
  // take back both the cells and the growth.
  await drag([-150, 100], [-150, 340]);
  expect(await size()).not.toBe("1500 × 1000 mm");
  await page.keyboard.press("Control+z");
  expect([await size(), await facts()]).toEqual(["1500 × 1000 mm", drawn]);

  // Two fingers move the sheet and paint nothing.
  const touchScreen = await page.context().newCDPSession(page);
  // Each event names all fingers that are down, and their index serves as id, so the first finger
  // keeps id 0 when the second joins. An end comes without points.
  const touch = async (type: "touchStart" | "touchMove" | "touchEnd", ...fingers: Place[]) => {
    const places = await Promise.all(fingers.map((finger) => place(finger)));
    await touchScreen.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: places.map(([x, y], id) => ({ x, y, id })),
    });
  };
  // One finger begins a stroke before the second comes down; what it has painted until then must
  // be gone in the end.
  await touch("touchStart", [-100, 100]);
  await touch("touchMove", [-80, 120]);
  await touch("touchStart", [-80, 120], [80, 120]);
  await touch("touchMove", [-120, 120], [120, 120]);
  await touch("touchEnd");
  expect(await facts()).toBe(drawn);

  await page.getByRole("textbox", { name: "Name" }).fill("Night light");
  await page.reload();
  // A round that doesn't break the whole circuit.
  await choosePlate(page);
  await press("Builder");
  await press("Targets");
  await page.getByText("Your unsaved drawing is back.").filter({ visible: true }).waitFor();
  // Nothing takes its place unasked.
  await press("Plate");
  const question = page.getByRole("alertdialog", { name: "Replace the drawing open here?" });
  await question.waitFor();
  // Escape must not answer the question: the button in it is still there to be clicked.
  await page.keyboard.press("Escape");
  await question.getByRole("button", { name: "Keep it" }).click();
  expect(await facts()).toBe(drawn);

  await press("Save as new");
  // However long the column of settings is.
  const told = page.getByText("Saved as “Night light”.");
  // The window is 800 pixels high, so the message has to begin inside it without scrolling.
  await expect.poll(async () => (await told.boundingBox())?.y).toBeLessThan(780);
  // The wait begins before the click, or the event could pass unheard. The file chooser below is
  // handled in the same way.
  const download = page.waitForEvent("download");
  await press("↥ Export to a file");
  const file = await (await download).path();
  await press("clear all");
  await expect.poll(() => facts()).toBe("0 cells");
  const chooser = page.waitForEvent("filechooser");
  await press("↧ Open a file");
  // Playwright stores a download under a random name, so the bytes are handed over with a file
  // name of their own.
  const buffer = await readFile(file);
  await (await chooser).setFiles({ name: "night-light.tarvex.json", mimeType: "application/json", buffer });
  await page.getByText("“Night light” opened from the file.").waitFor();
  expect(await facts()).toBe(drawn);

  await press("✓ Save and test in the simulator");
  await showFast(page);
  await fire(3000);
  // The lamp's circuit is behind the manual switch, so there is no power to read before this
  // click.
  await page.getByTitle("like a remote firing button").click();
  await page.getByRole("button", { name: "Readings" }).click();
  const electrical = page.locator("dt", { hasText: "Electrical" }).locator("xpath=following-sibling::dd[1]");
  // Asks for a digit other than zero before the unit: "12 W" and "0.5 W" match, "0 W" doesn't.
  await expect.poll(() => electrical.innerText()).toMatch(/[1-9]\d*\sW/);
  await pause();
  await press("Close the panel");
  expect(errors).toEqual([]);
});

test("a material's article leads to its properties, and the run is another one once they are changed", async () => {
  /** Of the drawn projectile in the run, g. */
  const mass = async () => {
    const body = page.getByRole("listitem").filter({ hasText: "My projectile" });
    // The mass is the part after the first dot: "My projectile · 12.3 g" gives 12.3, as parseFloat
    // stops at the unit.
    return Number.parseFloat((await body.innerText()).split("·")[1]);
  };
  await press("Builder");
  await press("Projectiles");
  await press("clear all");
  await press("Rectangle");
  await drag([-20, -5], [20, 5]);
  await press("✓ Save and test in the simulator");
  await fire(1000);
  await page.getByRole("button", { name: "Readings" }).click();
  const before = await mass();

  await press("Builder");
  await press("About this material");
  await page.getByRole("button", { name: "Adjust" }).click();
  await page.getByRole("slider", { name: "Density", exact: true }).fill("1000");
  await page.getByRole("dialog").getByRole("button", { name: "Save" }).click();
  await page.keyboard.press("Escape");
  await press("Simulation");
  await page.getByRole("button", { name: "Back to the layout" }).click();
  await page.getByRole("button", { name: "Fire" }).click();
  // As a ratio the check doesn't depend on the size of the drawing. One decimal place allows 0.05,
  // so 1.96 passes and 1.94 doesn't; it is polled because the new run needs time to appear.
  await expect.poll(async () => (await mass()) / before).toBeCloseTo(2, 1);
  await pause();
  expect(errors).toEqual([]);
});

test("a low window leaves room for materials and commands, and the badge leads to the warnings", async () => {
  await page.setViewportSize({ width: 1093, height: 525 });
  // Tests the middle of the element: false if something covers it there or if it is scrolled away.
  // Outside the window elementFromPoint gives null, which no element contains.
  const isInSight = (part: Locator) =>
    part.evaluate((element) => {
      const { left, top, width, height } = element.getBoundingClientRect();
      return element.contains(document.elementFromPoint(left + width / 2, top + height / 2));
    });
  await press("Builder");
  await press("Targets");
  await page.getByRole("searchbox", { name: "Search material…" }).clear();
  expect(await isInSight(page.getByRole("button", { name: "RHA steel", exact: true }))).toBe(true);
  const [undo, clear] = ["Undo", "clear all"].map((name) => page.getByRole("button", { name }));
  // Focus scrolls a button into view. The row is too narrow for both, so each focus pushes the
  // other end out.
  await clear.focus();
  await expect.poll(() => isInSight(clear)).toBe(true);
  await undo.focus();
  await expect.poll(() => isInSight(clear)).toBe(false);
  // The wheel acts on what lies under the pointer, so the pointer has to be over the row first.
  await undo.hover();
  await page.mouse.wheel(500, 0);
  await expect.poll(() => isInSight(clear)).toBe(true);
  await press("clear all");
  await page.keyboard.press("r");
  await pick("Battery");
  await drag([-60, -20], [-1, 20]);
  await pick("Electric detonator");
  await drag([0, -20], [60, 20]);
  // Scrolls the column away from the warning. Waiting for it below still succeeds, since
  // Playwright calls an element visible even when it is scrolled out of sight.
  await page.getByRole("button", { name: "↧ Open a file" }).scrollIntoViewIfNeeded();
  const warning = page.getByText(/it fires the moment/);
  await warning.waitFor();
  expect(await isInSight(warning)).toBe(false);
  await page.getByRole("button", { name: /^1 circuit warning/ }).click();
  await expect.poll(() => isInSight(warning)).toBe(true);
  expect(errors).toEqual([]);
});
