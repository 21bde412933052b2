/*
 * Runs the finished page in a real browser under hard conditions: a screen that cannot start or
 * cannot be fetched, a crashed graphics process, and a narrow upright phone. Each test opens its
 * own page, through openStill where no shot is fired and through openApp where one is. Checks that
 * read the page just once come after a wait for something on the newly opened screen.
 */
import { expect, test } from "vitest";
import { choosePlate, makeCoarse, openApp, openStill, showFast } from "./browser";

test("a screen that fails says so in its place, and the others go on", async () => {
  // The deletion runs before the page's own scripts, so the screen finds no Worker from the start.
  const { page } = await openStill({ before: () => Reflect.deleteProperty(globalThis, "Worker") });
  const failure = page.getByRole("alert").getByText("This screen could not be loaded");
  await failure.waitFor();
  await page.getByRole("button", { name: "Library", exact: true }).click();
  await page.getByRole("searchbox").first().waitFor();
  expect(await failure.isVisible()).toBe(false);
});

test("run and drawing have their pictures again after the graphics driver has crashed", async () => {
  const { page, errors } = await openApp();
  const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
  const surface = page.locator("main canvas").filter({ visible: true });
  /** Of a line across the picture, at a share of its height. */
  const brightest = (height: number) =>
    surface.evaluate((canvas: HTMLCanvasElement, height) => {
      const { width } = canvas;
      const line = new OffscreenCanvas(width, 1).getContext("2d");
      line?.drawImage(canvas, 0, Math.round(height * canvas.height), width, 1, 0, 0, width, 1);
      const colours = line?.getImageData(0, 0, width, 1).data ?? [];
      // Each fourth byte is opacity, which is 255 on opaque black too and would hide a lost
      // picture. Without a context the list is empty and the maximum is -Infinity, so the polls
      // fail.
      return Math.max(...colours.filter((_, n) => n % 4 < 3));
    }, height);
  const showsPlate = () => expect.poll(() => brightest(0.25)).toBeGreaterThan(100);
  const showsDrawing = () => expect.poll(() => brightest(0.52)).toBeGreaterThan(100);

  await choosePlate(page);
  await makeCoarse(page);
  await showFast(page);
  await press("▶ Fire");
  await press("❚❚ Pause");
  await showsPlate();
  await press("Builder");
  await press("Rectangle");
  const sheet = await surface.boundingBox();
  if (!sheet) throw new Error("The sheet has no room");
  const [x, y] = [sheet.x + sheet.width / 2, sheet.y + sheet.height / 2];
  // The drag spans 40 pixels above and below the middle, so the line at 0.52 of the height, 8
  // pixels below the middle on a sheet of 400, crosses the rectangle.
  await page.mouse.move(x - 60, y - 40);
  await page.mouse.down();
  await page.mouse.move(x + 60, y + 40);
  await page.mouse.up();
  await showsDrawing();

  // The listener has to be in place before the crash. The promise is wrapped in an object because
  // evaluateHandle would otherwise wait for it here, with nothing crashed yet.
  const loss = await surface.evaluateHandle((canvas) => ({
    seen: new Promise((resolve) => canvas.addEventListener("contextlost", resolve)),
  }));
  const driver = await page.context().browser()?.newBrowserCDPSession();
  await driver?.send("Browser.crashGpuProcess");
  await loss.evaluate(({ seen }) => seen.then(() => {}));
  await showsDrawing();
  await press("Simulation");
  await showsPlate();
  expect(errors).toEqual([]);
});

test("a screen that can't be loaded says so in its place, and the others go on", async () => {
  const { page } = await openStill();
  await page.route("**/LibraryScreen-*.js", (route) => route.abort());
  await page.getByRole("button", { name: "Library", exact: true }).click();
  await page.getByRole("alert").getByText("This screen could not be loaded").waitFor();
  await page.getByRole("button", { name: "Simulation", exact: true }).click();
  await page.getByRole("button", { name: "Fire" }).waitFor();
  expect(await page.getByRole("alert").count()).toBe(0);
});

test("an upright phone has room for all controls of the header, and for a sheet to draw on", async () => {
  const { page } = await openStill({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });
  for (const button of await page.getByRole("banner").or(page.locator("header + div")).getByRole("button").all()) {
    // A trial makes all the checks of a tap without tapping: a button that is covered or out of
    // reach lets it time out.
    await button.tap({ trial: true });
  }
  await page.getByRole("button", { name: "Builder" }).tap();
  await page.getByRole("slider", { name: "nib" }).waitFor();
  const sheet = await page.locator("main canvas:visible").first().boundingBox();
  // Half of the viewport's 390 pixels.
  expect(sheet?.width).toBeGreaterThan(195);
  await page.getByRole("searchbox", { name: "Search material" }).tap({ trial: true });
});
