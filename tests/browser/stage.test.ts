/*
 * Drives the stage in a browser with mouse, keyboard and touch input, and compares the state that
 * look returns with values worked out from pixels. All tests share one page, so each begins by
 * letting a second pass on the page's halted clock and putting the same shot and plate back. World
 * y points up while page y points down, which flips the sign of vertical moves.
 */
import type { CDPSession, Page } from "playwright-core";
import { beforeAll, beforeEach, expect, test } from "vitest";
import type { Composition } from "../../src/scene/sceneTypes";
import { callInPage, type OpenPage, openBlank } from "./browser";
import type { look } from "./stage.page";

const PAGE = "tests/browser/stage.page.ts";

/** On the page: the shot at (300, 350) with its tip at (426, 350), the plate at (700, 350) with its handle at (700, 160). */
const ITEMS: Pick<Composition, "targets" | "shots"> = {
  targets: [{ targetId: "steel6", x: 0.1, y: 0, rotation: 0 }],
  shots: [{ projectileId: "9mm_fmj", x: -0.1, y: 0, speed: 360, angle: 0 }],
};
/**
 * The viewport is 1000 by 700 pixels, with the origin in its middle and 2000 pixels to the metre,
 * so x = -0.1 gives 500 - 200 = 300.
 */
const SHOT = [300, 350] as const;
const TIP = [426, 350] as const;
const LABEL = [426, 373] as const;
const PLATE = [700, 400] as const;
const HANDLE = [700, 160] as const;
const NOTHING = [500, 600] as const;

let stage: OpenPage;
let page: Page;
let touch: CDPSession;

beforeAll(async () => {
  stage = await openBlank({ viewport: { width: 1000, height: 700 }, hasTouch: true });
  page = stage.page;
  // Playwright's own touchscreen only taps; fingers that are held, moved or paired need raw
  // protocol events.
  touch = await page.context().newCDPSession(page);
  // Time passes only when a test lets it: how long a press lasts, and how soon the next one follows, counts here.
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 3_600_000);
  // The stage is opened after the clock is replaced, so that its timers run on the halted one.
  await callInPage(page, PAGE, "openStage");
});

beforeEach(async () => {
  // Without this second, the last press of one test and the first of the next could count as a
  // double tap.
  await page.clock.runFor(1000);
  await callInPage(page, PAGE, "place", ITEMS);
  // Vitest runs a returned function after the test, so page errors are charged to the test in
  // which they appear.
  return () => expect(stage.errors).toEqual([]);
});

const state = () => callInPage<ReturnType<typeof look>>(page, PAGE, "look");

async function drag(from: readonly [number, number], to: readonly [number, number]): Promise<void> {
  await page.mouse.move(...from);
  await page.mouse.down();
  await page.mouse.move(...to, { steps: 3 });
  await page.mouse.up();
}

type Fingers = readonly (readonly [number, number])[];

async function touchAt(type: "touchStart" | "touchMove" | "touchEnd", fingers: Fingers): Promise<void> {
  // A finger's id is its place in the list, so it must keep that place through a gesture; an empty
  // list lifts them all.
  const touchPoints = fingers.map(([x, y], id) => ({ x, y, id }));
  await touch.send("Input.dispatchTouchEvent", { type, touchPoints });
}

test("shots and targets are dragged, aimed and turned", async () => {
  await drag(TIP, [300, 100]);
  await drag(SHOT, [340, 310]);
  // From above the plate to its right is a quarter turn clockwise, hence -PI / 2. Afterwards the
  // plate lies flat, so the next drag can grip it at (750, 350).
  await drag(HANDLE, [900, 350]);
  await drag([750, 350], [770, 370]);
  const { shots, targets, selection } = await state();
  expect(shots).toEqual([
    { ...ITEMS.shots[0], x: expect.closeTo(-0.08), y: expect.closeTo(0.02), angle: expect.closeTo(Math.PI / 2) },
  ]);
  expect(targets).toEqual([
    { targetId: "steel6", x: expect.closeTo(0.11), y: expect.closeTo(-0.01), rotation: expect.closeTo(-Math.PI / 2) },
  ]);
  expect(selection).toEqual({ kind: "target", index: 0 });
});

test("a locked item can be selected, but dragging it moves the view", async () => {
  await page.mouse.click(...SHOT);
  await page.keyboard.press("l");
  await drag(SHOT, [320, 350]);
  const { shots, selection, camera } = await state();
  expect(shots).toEqual([{ ...ITEMS.shots[0], locked: true }]);
  expect(selection).toEqual({ kind: "shot", index: 0 });
  // Dragging 20 pixels to the right at 2000 per metre takes the camera 0.01 to the left.
  expect(camera.x).toBeCloseTo(-0.01);
});

test("the buttons beside the selected item act when they are released over themselves", async () => {
  await page.mouse.click(...SHOT);
  const [lock, duplicate, remove] = [264, 300, 336].map((x) => [x, 305] as const);
  await drag(remove, NOTHING);
  await drag(remove, lock);
  expect((await state()).shots).toEqual(ITEMS.shots);

  await page.mouse.click(...lock);
  await page.mouse.click(...duplicate);
  // The copy lies 27 pixels higher, 27 / 2000 = 0.0135, and doesn't take over the lock.
  const copy = { ...ITEMS.shots[0], y: expect.closeTo(0.0135) };
  expect((await state()).shots).toEqual([{ ...ITEMS.shots[0], locked: true }, copy]);
  // The buttons have followed the copy.
  await page.mouse.click(remove[0], remove[1] - 27);
  expect(await state()).toMatchObject({ shots: [{ locked: true }], selection: null });
});

test("a double tap duplicates an item, unless it becomes a drag", async () => {
  await page.mouse.dblclick(...PLATE);
  expect((await state()).targets).toEqual([ITEMS.targets[0], { ...ITEMS.targets[0], x: expect.any(Number) }]);
  await page.mouse.click(...SHOT);
  // The clock stands still between the click and this press, so only the movement keeps the two
  // from being a double tap.
  await drag(SHOT, [330, 350]);
  expect((await state()).shots).toHaveLength(1);
});

test("a press on a shot's speed opens the field that edits it", async () => {
  await page.mouse.click(...LABEL);
  const { speedEditor, selection, shots } = await state();
  expect(selection).toEqual({ kind: "shot", index: 0 });
  expect(speedEditor).toEqual({ index: 0, x: expect.closeTo(LABEL[0], 0), y: expect.closeTo(LABEL[1], 0) });
  expect(shots).toEqual(ITEMS.shots);
});

test("the wheel zooms at the pointer, a trackpad pinch by a limited step", async () => {
  await page.mouse.move(0, 350);
  await page.mouse.wheel(0, 100);
  const turned = (await state()).camera;
  expect(turned.zoom).toBeCloseTo(2000 * Math.exp(-0.15));
  expect(turned.x - 500 / turned.zoom).toBeCloseTo(-0.25);
  await page.keyboard.down("Control");
  // A wheel turn with Control held is how browsers report a trackpad pinch. Large as this delta
  // is, the zoom grows only by exp(0.15), which just undoes the turn before.
  await page.mouse.wheel(0, -500);
  await page.keyboard.up("Control");
  expect((await state()).camera.zoom).toBeCloseTo(2000);
});

test.each([
  ["a shot", SHOT],
  ["its speed", LABEL],
])("two fingers zoom and move the view, and do nothing to %s under the first", async (_, [x, y]) => {
  await touchAt("touchStart", [[x, y]]);
  await touchAt("touchStart", [
    [x, y],
    [x + 100, y],
  ]);
  // The fingers go from 100 to 200 pixels apart, which doubles the zoom from 2000 to 4000; the
  // shift after that keeps their distance and only moves the view.
  for (let apart = 110; apart <= 200; apart += 10) {
    await touchAt("touchMove", [
      [x, y],
      [x + apart, y],
    ]);
  }
  await touchAt("touchMove", [
    [x + 20, y + 20],
    [x + 220, y + 20],
  ]);
  await touchAt("touchEnd", []);
  const { shots, speedEditor, camera } = await state();
  expect([shots, speedEditor]).toEqual([ITEMS.shots, null]);
  expect(camera.zoom).toBeCloseTo(4000);
  // What lay under the first finger still does.
  expect(camera.x + (x + 20 - 500) / camera.zoom).toBeCloseTo((x - 500) / 2000);
  expect(camera.y - (y + 20 - 350) / camera.zoom).toBeCloseTo(-(y - 350) / 2000);
});

test("a finger held still on the empty stage asks what to add there", async () => {
  const rings = () => page.locator("#ring.press-ring-on").count();
  await touchAt("touchStart", [NOTHING]);
  await page.clock.runFor(1999);
  expect([await rings(), (await state()).addMenu]).toEqual([1, null]);
  await page.clock.runFor(1);
  const { addMenu } = await state();
  expect(await rings()).toBe(0);
  await touchAt("touchEnd", []);
  // In the world the finger is at (500 - 500) / 2000 = 0 and (350 - 600) / 2000 = -0.125.
  expect(addMenu).toMatchObject({ x: 500, y: 600, wx: 0, wy: -0.125, vw: 1000, vh: 700, touch: true });
});

test("a finger that strays, leaves or holds an item asks for nothing", async () => {
  await touchAt("touchStart", [NOTHING]);
  await touchAt("touchMove", [[500, 612]]);
  await page.clock.runFor(2200);
  await touchAt("touchEnd", []);
  await touchAt("touchStart", [NOTHING]);
  await touchAt("touchEnd", []);
  await touchAt("touchStart", [SHOT]);
  // These 2200 ms would also set off a timer left running by the finger that was lifted just
  // before.
  await page.clock.runFor(2200);
  await touchAt("touchEnd", []);
  expect((await state()).addMenu).toBeNull();
});

test("the right mouse button asks what to add as soon as it is released", async () => {
  await page.mouse.click(...NOTHING, { button: "right" });
  expect((await state()).addMenu).toMatchObject({ x: 500, y: 600, touch: false });
});

test("keys copy, paste and remove what is selected, while the player is shown", async () => {
  await page.mouse.click(...SHOT);
  await page.keyboard.press("Control+c");
  await page.keyboard.press("Control+v");
  // An empty object matches any shot, so this checks that there are two and that the pasted one is
  // selected.
  expect(await state()).toMatchObject({ shots: [{}, {}], selection: { kind: "shot", index: 1 } });
  await callInPage(page, PAGE, "showTab", "projectiles");
  await page.keyboard.press("Delete");
  expect((await state()).shots).toHaveLength(2);
  await callInPage(page, PAGE, "showTab", "player");
  await page.keyboard.press("Delete");
  expect((await state()).shots).toHaveLength(1);
});
