/*
 * Drives a drawing canvas in a real browser with mouse, touch and key events, then checks the
 * cells, the picture and the log. The tests share one page: `beforeEach` sets a few tool settings
 * and brings a new sheet, so a test that changes anything else has to put it back. Gestures go
 * through `drag` and `touch`, which take screen points from `at`, where negative or large cell
 * numbers lie outside the sheet. Functions of the page module, run through `call`, set the canvas
 * up and read the results.
 */
import type { CDPSession, Page } from "playwright-core";
import { beforeAll, beforeEach, expect, test } from "vitest";
import { materialIndex } from "../../src/sim/state/materials/materials";
import { callInPage, openBlank } from "./browser";
import type { HostInputs, SheetReading } from "./pixelCanvas.page";

const FILE = "tests/browser/pixelCanvas.page.tsx";

type Screen = readonly [x: number, y: number];

let page: Page;
let errors: string[];
let touchScreen: CDPSession;

const call = <Result>(name: string, argument?: unknown) => callInPage<Result>(page, FILE, name, argument);
const set = (changes: HostInputs) => call<void>("set", changes);
/**
 * Taking the log empties it, so a reading tells only what came since the last one, and a bare
 * `await log()` throws away what the preparation left.
 */
const log = () => call<string[]>("takeLog");
/**
 * With a value, only cells of that value count; with null, every painted cell. Bounds are left,
 * bottom, right and top, both ends included.
 */
const read = (value: number | null = null) => call<SheetReading>("readSheet", value);

/** The middle of a cell of the fitted sheet of 300 × 200: four pixels a cell, from (120, 37) on. */
const at = (col: number, row: number): Screen => [122 + 4 * col, 39 + 4 * (199 - row)];

async function drag(points: readonly Screen[], button: "left" | "middle" | "right" = "left"): Promise<void> {
  await page.mouse.move(...points[0]);
  await page.mouse.down({ button });
  for (const point of points.slice(1)) await page.mouse.move(...point);
  await page.mouse.up({ button });
}

/** The fingers that are on the screen from now on. */
async function touch(
  type: "touchStart" | "touchMove" | "touchEnd" | "touchCancel",
  ...fingers: Screen[]
): Promise<void> {
  // A finger's id is its place in the list, so the order has to stay the same during a gesture. An
  // end or a cancel names no finger and lifts them all.
  const touchPoints = fingers.map(([x, y], id) => ({ x, y, id }));
  await touchScreen.send("Input.dispatchTouchEvent", { type, touchPoints });
}

beforeAll(async () => {
  ({ page, errors } = await openBlank({ viewport: { width: 1440, height: 900 }, hasTouch: true }));
  touchScreen = await page.context().newCDPSession(page);
  await call("show", { w: 300, h: 200 });
});

// `at` holds only for a sheet of this size in its first view, so the new sheet also has to undo
// any zooming and moving.
beforeEach(async () => {
  await set({ tool: "brush", value: 1, size: 1, replace: false, stamp: null });
  await call("newSheet", { w: 300, h: 200 });
});

test("a shape drawn over the edge lets the sheet grow, and nothing moves on the screen", async () => {
  await set({ tool: "rect" });
  await drag([at(40, 100), at(10, 100), at(-20, 110), at(-15, 105), at(-10, 104)]);
  const { w, h, cells, bounds } = await read();
  // The edge stays 26 cells away from the pointer at its farthest.
  expect([w, h]).toEqual([300 + 2 * 46, 200]);
  // Column -20 decides the growth, 20 + 26 = 46 on either side, but the rectangle ends where the
  // pointer did, at -10. Old column 0 is now 46.
  expect(bounds).toEqual([46 - 10, 100, 46 + 40, 104]);
  expect(cells).toBe(51 * 5);

  // The same places on the screen are the same cells.
  await set({ tool: "pick" });
  for (const [col, value] of [
    [-10, 1],
    [-11, 0],
    [40, 1],
    [41, 0],
  ]) {
    await page.mouse.click(...at(col, 102));
    expect((await log()).at(-1)).toBe(`pick ${value}`);
  }
  await call("undo");
  expect(await read()).toMatchObject({ w: 300, h: 200, cells: 0 });
});

test("a freehand stroke goes on without a gap while the sheet grows under it", async () => {
  await drag([at(150, 150), at(150, 190), at(150, 215), at(150, 240)]);
  const { h, cells, bounds } = await read();
  // Row 240 is 41 beyond the top row 199, and 41 + 26 = 67 rows are added above and below.
  expect(h).toBe(200 + 2 * 67);
  expect(bounds).toEqual([150, 67 + 150, 150, 67 + 240]);
  expect(cells).toBe(91);
  expect(await log()).toEqual(["begin", "change", "end"]);
});

test("a stroke ends as it was begun, whatever keys are pressed meanwhile", async () => {
  for (const tool of ["brush", "rect"] as const) {
    await set({ tool, size: 1, erasing: false });
    await call("newSheet", { w: 300, h: 200 });
    await page.mouse.move(...at(100, 100));
    await page.mouse.down();
    await page.mouse.move(...at(110, 100));
    // Tool, size and eraser change while the button is down; the running stroke has to go on with
    // what it had at its start.
    await set({ tool: "line", size: 9, erasing: true });
    await page.keyboard.down("Shift");
    await page.mouse.move(...at(110, 110));
    await page.mouse.move(...at(100, 110));
    await page.keyboard.up("Shift");
    await page.mouse.up();
    // The brush follows the path: 11 cells right, 10 up and 10 back make 31. The rectangle's first
    // and last points span only 1 × 11 cells, but Shift, held at the last move, makes it a square
    // of 11 × 11 = 121.
    expect((await read()).cells).toBe(tool === "brush" ? 31 : 121);
  }
  // `beforeEach` does not set `erasing`, so the next test would begin with the eraser.
  await set({ erasing: false });
});

test("the picture follows every change of the cells", async () => {
  await set({ value: materialIndex("bedrock") + 1, size: 10 });
  await drag([at(50, 40), at(150, 130), at(250, 60)]);
  await set({ tool: "ellipse", value: 5 });
  await drag([at(40, 160), at(200, 100), at(100, 150)]);
  await drag([at(40, 160), at(90, 60)], "right");
  await set({ tool: "fill" });
  await page.mouse.click(...at(200, 150));
  // The outline of the brush goes with the pointer.
  await page.getByRole("button", { name: "Zoom in" }).hover();
  expect(await call("looksAfresh")).toBe(true);
  // These take back the fill, the ellipse that rubbed out and the ellipse of value 5. The bedrock
  // stroke stays, so only cells of value 5 are counted.
  for (let step = 0; step < 3; step++) await call("undo");
  expect((await read(5)).cells).toBe(0);
  expect(await call("looksAfresh")).toBe(true);
});

test("the canvas fills its place when the browser's own zoom is changed", async () => {
  const metrics = { width: 720, height: 450, deviceScaleFactor: 2, mobile: false };
  await touchScreen.send("Emulation.setDeviceMetricsOverride", metrics);
  const size = () => page.locator("canvas").evaluate(({ clientWidth, clientHeight }) => [clientWidth, clientHeight]);
  await expect.poll(size).toEqual([720, 450]);
  // Later tests need the old window again, as `at` counts on 1440 × 900.
  await touchScreen.send("Emulation.setDeviceMetricsOverride", {
    ...metrics,
    width: 1440,
    height: 900,
    deviceScaleFactor: 1,
  });
  await expect.poll(size).toEqual([1440, 900]);
});

test("the plan of a circuit plays by itself, but not for those who want nothing to move", async () => {
  const showCircuit = () => call("showCircuit", true);
  const isMoving = () => call("isMoving");
  await showCircuit();
  expect(await isMoving()).toBe(true);
  await set({ energy: null, circuit: null });
  expect(await isMoving()).toBe(false);

  await page.emulateMedia({ reducedMotion: "reduce" });
  await call("looksAfresh");
  await showCircuit();
  expect(await isMoving()).toBe(false);
  await set({ energy: null, circuit: null });
  await page.emulateMedia({ reducedMotion: null });
});

test("each button of the mouse has its work, and the wheel its keys", async () => {
  await drag([at(100, 100), at(110, 100)]);
  await drag([at(105, 100), at(120, 100)], "right");
  expect((await read()).bounds).toEqual([100, 100, 104, 100]);
  // The sheet goes along by 10 columns and -10 rows: the painted cells 100 to 104 of row 100 now
  // show at columns 110 to 114 of row 90.
  await drag([at(50, 50), at(60, 40)], "middle");
  // The drawing has followed the pointer.
  await set({ tool: "pick" });
  await log();
  await page.mouse.click(...at(112, 90));
  await page.keyboard.down("Alt");
  await page.mouse.wheel(0, -100);
  await page.keyboard.up("Alt");
  expect(await log()).toEqual(["pick 1", "size 1"]);

  // Eight pixels of wheel are two cells. The painted cells now show at columns 112 to 116 of row
  // 88, so 117 meets the empty cell 105.
  await page.mouse.wheel(-8, 0);
  await page.mouse.wheel(0, -8);
  await page.mouse.click(...at(116, 88));
  await page.mouse.click(...at(117, 88));
  expect(await log()).toEqual(["pick 1", "pick 0"]);
  // Five pixels a cell, seen from the pointer.
  await page.keyboard.down("Control");
  await page.mouse.wheel(0, -1000);
  await page.keyboard.up("Control");
  const [x, y] = at(117, 88);
  // The pointer is still in the middle of cell 105, now 2.5 pixels from its left edge. Going left,
  // 4 pixels reach cell 104, 24 reach cell 100 and 29 the empty cell 99. At four pixels a cell, 24
  // would already have met cell 99.
  for (const left of [4, 24, 29]) await page.mouse.click(x - left, y);
  expect(await log()).toEqual(["pick 1", "pick 1", "pick 0"]);
});

test("a second finger takes the stroke back and pinches; a third starts nothing", async () => {
  const one = at(100, 100);
  const two = at(150, 100);
  await touch("touchStart", one);
  await touch("touchMove", at(110, 100));
  expect((await read()).cells).toBe(11);
  // The 11 cells have to go as soon as the second finger is down, before it moves.
  await touch("touchStart", one, two);
  expect(await read()).toMatchObject({ cells: 0 });
  expect(await log()).toEqual(["begin", "change", "cancel", "change"]);

  // Apart by 200 pixels, and then by 400 about the same middle: a cell becomes twice as wide.
  await touch("touchMove", at(75, 100), at(175, 100));
  await touch("touchStart", at(75, 100), at(175, 100), at(20, 20));
  await touch("touchEnd");
  expect(await log()).toEqual([]);
  await touch("touchStart", at(100, 100));
  // At eight pixels a cell, the 200 pixels between these points are 25 cells, so the stroke covers
  // 26.
  await touch("touchMove", at(150, 100));
  await touch("touchEnd");
  expect((await read()).cells).toBe(26);
});

test("a stroke that is taken back leaves the sheet as large as it has grown", async () => {
  await touch("touchStart", at(40, 100));
  await touch("touchMove", at(-20, 100));
  await touch("touchStart", at(-20, 100), at(60, 100));
  await touch("touchEnd");
  // The cancel removes the paint but not the 46 columns on either side. Unlike in the pinch
  // without growth, the log closes with `end`.
  expect(await read()).toMatchObject({ w: 300 + 2 * 46, cells: 0 });
  expect(await log()).toEqual(["begin", "change", "cancel", "change", "end"]);
});

test("a touch that the system breaks off keeps its stroke, but fills nothing", async () => {
  for (const [tool, told, cells] of [
    ["brush", ["begin", "change", "end"], 11],
    ["fill", [], 11],
  ] as const) {
    await set({ tool });
    await touch("touchStart", at(100, 100));
    await touch("touchMove", at(110, 100));
    await touch("touchCancel");
    expect(await log()).toEqual(told);
    expect((await read()).cells).toBe(cells);
  }
});

test("a press whose end got lost is over with the next one", async () => {
  const loseEnd = () =>
    page.evaluate(() => {
      // A capturing listener on the window runs before handlers on the canvas, so the event stops
      // there. With `once`, only the first press loses its end.
      const stop = (event: Event) => event.stopImmediatePropagation();
      window.addEventListener("pointerup", stop, { capture: true, once: true });
    });
  // Both kinds are tried because a new touch gets another pointer id, while the mouse keeps its
  // own.
  for (const press of [
    async (...points: Screen[]) => {
      await touch("touchStart", points[0]);
      await touch("touchMove", points[1]);
      await touch("touchEnd");
    },
    async (...points: Screen[]) => drag(points),
  ]) {
    await call("newSheet", { w: 300, h: 200 });
    await loseEnd();
    await press(at(100, 100), at(110, 100));
    await press(at(100, 50), at(110, 50));
    expect((await read()).cells).toBe(22);
    expect(await log()).toEqual(["begin", "change", "end", "begin", "change", "end"]);
  }
});

test("with the hand, the finger that stays after a pinch goes on moving the sheet", async () => {
  await set({ tool: "hand" });
  // The browser can be told to lift all fingers, but not one of them.
  for (const [type, pointerId, [clientX, clientY]] of [
    ["pointerdown", 71, at(100, 100)],
    ["pointerdown", 72, at(150, 100)],
    ["pointerup", 72, at(150, 100)],
    ["pointermove", 71, at(90, 90)],
    ["pointerup", 71, at(90, 90)],
  ] as const) {
    await page.locator("canvas").dispatchEvent(type, { pointerId, clientX, clientY, buttons: 1 });
  }
  await set({ tool: "brush" });
  // The finger that stayed went 10 columns left and 10 rows down, so cell (100, 100) now shows
  // where (90, 90) was.
  await page.mouse.click(...at(90, 90));
  expect((await read()).bounds).toEqual([100, 100, 100, 100]);
});

test("a finger fills where it came down, once it is lifted, unless another joins it", async () => {
  await set({ tool: "fill" });
  await touch("touchStart", at(100, 100));
  await touch("touchStart", at(100, 100), at(150, 100));
  await touch("touchEnd");
  expect(await log()).toEqual([]);
  await touch("touchStart", at(100, 100));
  expect(await log()).toEqual([]);
  await touch("touchEnd");
  expect(await log()).toEqual(["begin", "change", "end"]);
  expect((await read()).cells).toBe(300 * 200);
});

test("when another sheet comes in, a stroke is over, and the pointer paints no further", async () => {
  await page.mouse.move(...at(100, 100));
  await page.mouse.down();
  await page.mouse.move(...at(110, 100));
  await log();
  await call("newSheet", { w: 300, h: 200 });
  expect(await log()).toEqual(["change", "end"]);
  // The button is still down, but without a new press this move must not paint on the new sheet.
  await page.mouse.move(...at(130, 100));
  await page.mouse.up();
  expect(await read()).toMatchObject({ cells: 0 });
  expect(await log()).toEqual([]);
});

test("a stamp is dragged and mirrored, and pasted round what is there; the sheet grows for it", async () => {
  await drag([at(140, 99), at(160, 99)]);
  await log();
  // The stamp comes up on columns 130 to 169 and rows 86 to 105, its left half painted in value 2.
  // The drag takes it to columns 270 to 309 and rows 181 to 200, past the right edge by ten
  // columns and past the top by one row.
  await call("placeStamp", { w: 40, h: 20 });
  // From the middle of the view into the upper right corner.
  await drag([
    [720, 450],
    [720 + 4 * 140, 450 - 4 * 95],
  ]);
  await page.getByRole("button", { name: "Mirror" }).click();
  expect(await read(2)).toMatchObject({ w: 300, h: 200, cells: 0 });
  await page.keyboard.press("Enter");
  expect(await log()).toEqual(["begin", "change", "end", "pasted"]);
  const grown = await read(2);
  expect(grown.cells).toBe(20 * 20);
  expect([grown.w, grown.h]).toEqual([300 + 2 * 12, 200 + 2 * 13]);
  // Its right half is the painted one now.
  expect(grown.bounds).toEqual([12 + 290, 13 + 181, 12 + 309, 13 + 200]);
  expect(await page.getByRole("button", { name: "Paste here" }).count()).toBe(0);

  await call("newSheet", { w: 300, h: 200 });
  await drag([at(140, 99), at(160, 99)]);
  await call("placeStamp", { w: 40, h: 20 });
  await page.getByRole("button", { name: "Paste here" }).focus();
  await page.keyboard.press("Enter");
  // The painted half, columns 130 to 149, meets the line on 140 to 149. With `replace` off, those
  // ten cells keep value 1.
  expect([(await read(1)).cells, (await read(2)).cells]).toEqual([21, 20 * 20 - 10]);
});

test("a stamp stays where it is while undo makes the sheet smaller under it", async () => {
  await drag([at(40, 100), at(-20, 100)]);
  await call("placeStamp", { w: 40, h: 20 });
  // On the grown sheet the stamp's first column was number 176. Undo removes 46 columns on its
  // left, so its place has to be counted down to 130.
  await call("undo");
  await page.keyboard.press("Enter");
  // Half of it is painted, left of the middle of the view.
  expect(await read()).toMatchObject({ w: 300, bounds: [130, 86, 149, 105] });
});

test("Escape drops a stamp and reaches nobody else; other controls keep their keys", async () => {
  await page.evaluate(() => {
    document.body.insertAdjacentHTML("beforeend", "<input><dialog></dialog>");
    window.addEventListener("keydown", ({ key }) => document.body.setAttribute("data-heard", key));
  });
  const heard = () => page.locator("body").getAttribute("data-heard");
  const root = page.locator("#root");
  await call("placeStamp", { w: 40, h: 20 });

  // Enter is pressed in a field, then with a dialog open, then with the canvas hidden. None of
  // these may paste, though the window's listener hears the key.
  await page.locator("input").focus();
  await page.keyboard.press("Enter");
  await page.locator("input").blur();
  await page.evaluate(() => document.querySelector("dialog")?.show());
  await page.keyboard.press("Enter");
  await page.evaluate(() => document.querySelector("dialog")?.close());
  await root.evaluate((element) => element.style.setProperty("display", "none"));
  await page.keyboard.press("Enter");
  await root.evaluate((element) => element.style.removeProperty("display"));
  expect(await log()).toEqual([]);
  expect(await heard()).toBe("Enter");

  await page.keyboard.press("Escape");
  expect(await log()).toEqual(["dropped"]);
  // Still the earlier key: the Escape that dropped the stamp did not get as far as the window's
  // listener. With no stamp left, the next one does.
  expect(await heard()).toBe("Enter");
  await page.keyboard.press("Escape");
  expect(await heard()).toBe("Escape");
});

test("a stamp is dropped when the cells get another size, as it would no longer fit", async () => {
  await call("placeStamp", { w: 40, h: 20 });
  await call("newSheet", { w: 300, h: 200 });
  expect(await log()).toEqual([]);
  await call("newSheet", { w: 300, h: 200, cell: 0.001 });
  expect(await log()).toEqual(["dropped"]);
  // The list was handed out once, when the shared page was opened, so this check belongs in the
  // last test.
  expect(errors).toEqual([]);
});
