/*
 * Composes scenes and fires them the way a user does: by mouse, by touch and by keys alone. The
 * first test is written once against a Hand, which turns its presses into clicks or taps, and runs
 * on the desk page and on a phone page. The desk page is opened before all tests and keeps its
 * state from one to the next, so the two later tests begin with choosePlate to get a known scene.
 * Each test ends by checking that the page has logged no errors.
 */
import type { Locator, Page } from "playwright-core";
import { beforeAll, expect, test } from "vitest";
import { ICONS } from "../../src/app/player/stage/shapes";
import { choosePlate, type OpenPage, openApp, PHONE, showFast } from "./browser";

/**
 * What the shared test needs of a pointing device, so that its steps needn't know which one they
 * use.
 */
interface Hand {
  press(control: Locator): Promise<void>;
  pressAt(x: number, y: number): Promise<void>;
  /** Asks what to add at a point. */
  ask(x: number, y: number): Promise<void>;
}

function mouse(page: Page): Hand {
  return {
    press: (control) => control.click(),
    pressAt: (x, y) => page.mouse.click(x, y),
    ask: (x, y) => page.mouse.click(x, y, { button: "right" }),
  };
}

function finger(page: Page): Hand {
  return {
    press: (control) => control.tap(),
    pressAt: (x, y) => page.touchscreen.tap(x, y),
    ask: async (x, y) => {
      const session = await page.context().newCDPSession(page);
      // The finger goes down and stays there until the menu has come; a tap would lift it at once.
      // The empty list of points at the end means that no finger is left on the glass.
      await session.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
      await page.getByRole("menu").waitFor();
      await session.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
    },
  };
}

/** Where the mark lies on the stage, which takes its presses. */
async function middleOf(mark: Locator): Promise<[x: number, y: number]> {
  const box = await mark.boundingBox();
  if (!box) throw new Error("The stage doesn't show the mark");
  return [box.x + box.width / 2, box.y + box.height / 2];
}

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name });

async function pick(page: Page, { press }: Hand, name: string): Promise<void> {
  const catalogue = page.getByRole("dialog");
  await catalogue.getByRole("searchbox").fill(name);
  // The name has to match exactly, since the search may leave entries that merely contain it.
  // Waiting until the dialog is gone keeps the next press from landing on it.
  await press(catalogue.getByRole("button", { name, exact: true }));
  await catalogue.waitFor({ state: "detached" });
}

// One page for all that is done at a desk.
let desk: OpenPage;

beforeAll(async () => {
  desk = await openApp("", { viewport: { width: 1280, height: 600 } });
});

// The pages come from functions because this table is built before beforeAll has set desk.
test.each([
  ["with the mouse", () => desk, mouse],
  ["by touch on a phone", () => openApp("", PHONE), finger],
] as const)("a user empties the stage, composes a shot of their own and fires it, %s", async (_, open, handOf) => {
  const { page, errors } = await open();
  await showFast(page);
  const hand = handOf(page);
  const { press } = hand;
  // On the phone the panel has to be opened to reach the settings and closed to reach the stage.
  // With the mouse this does nothing.
  const togglePanel = async (name: string) => {
    if (handOf === finger) await press(button(page, name));
  };
  await togglePanel("Open the panel");
  await press(button(page, "Remove this target"));
  await press(button(page, "Projectiles 1"));
  await press(button(page, "Remove this projectile"));
  expect(await button(page, "▶ Fire").isEnabled()).toBe(false);

  await press(button(page, "Targets 0"));
  await press(button(page, "+ add target"));
  await pick(page, hand, "Mild steel plate 6 mm");
  await togglePanel("Close the panel");
  const stage = await page.locator("canvas").boundingBox();
  if (!stage) throw new Error("The stage has no room");
  await hand.ask(stage.x + 0.3 * stage.width, stage.y + 0.5 * stage.height);
  await press(page.getByRole("menuitem", { name: "Add projectile" }));
  await pick(page, hand, "9×19 mm FMJ");

  await togglePanel("Open the panel");
  await press(button(page, /9×19 mm FMJ/));
  await pick(page, hand, ".50 BMG M2");
  await page.getByRole("spinbutton", { name: "Speed (m/s)" }).fill("1200");
  await page.keyboard.press("Enter");
  await page.getByRole("slider", { name: "Direction" }).fill("5");
  await page.getByRole("slider", { name: "Yaw" }).fill("-20");
  await press(page.getByRole("checkbox", { name: "Spin" }));
  const settings = page.getByRole("listitem").filter({ hasText: ".50 BMG M2" });
  expect(await settings.getByRole("status").allInnerTexts()).toEqual(["5°", "-20°"]);
  expect(await settings.getByRole("spinbutton", { name: "Spin" }).inputValue()).toBe("3000");
  const marks = page.locator("canvas + svg");
  await marks.getByText("1200 m/s").waitFor();

  // The marks have no names to find them by, so the path data of their icons serves instead. They
  // are pressed by position, through the stage that lies there.
  const pressMark = async (icon: string) =>
    hand.pressAt(...(await middleOf(marks.locator(`path[d="${icon}"]:visible`))));
  await pressMark(ICONS.duplicate);
  await button(page, "Projectiles 2").waitFor();
  // The buttons go to the copy with the frame that writes its speed.
  await marks.getByText("1200 m/s").nth(1).waitFor();
  await pressMark(ICONS.unlocked);
  await marks.locator(`path[d="${ICONS.locked}"]:visible`).first().waitFor();
  // The count goes from 2 back to 1, so a single projectile is left to fire.
  await pressMark(ICONS.remove);
  await button(page, "Projectiles 1").waitFor();

  await press(page.getByRole("switch", { name: "Particles" }));
  await page.getByRole("spinbutton", { name: "Particles" }).fill("1000");
  await togglePanel("Close the panel");
  await press(button(page, "▶ Fire"));
  await press(button(page, handOf === finger ? "Open the panel" : "Readings"));
  // The value stands in the first dd after its dt. It takes the form "t + …" only in the course of
  // the run, hence the poll.
  const sinceImpact = page.locator("dt", { hasText: "Since impact" }).locator("xpath=following-sibling::dd[1]");
  await expect.poll(() => sinceImpact.textContent()).toMatch(/^t \+ /);
  expect(errors).toEqual([]);
});

test("a right press dragged onto an entry of the menu picks it, unless the scene is full", async () => {
  const { page, errors } = desk;
  await choosePlate(page);
  await button(page, "Projectiles 1").click();
  await button(page, "Remove this projectile").focus();
  await page.keyboard.press("Control+c");
  // Seven pastes on top of the one projectile make eight, at which the scene takes no more and the
  // button is disabled.
  for (let copies = 1; copies < 8; copies++) await page.keyboard.press("Control+v");
  expect(await button(page, "+ add projectile").isDisabled()).toBe(true);

  await page.mouse.move(300, 200);
  await page.mouse.down({ button: "right" });
  const dragTo = async (name: string) => page.mouse.move(...(await middleOf(page.getByRole("menuitem", { name }))));
  // The button is released over an entry that must do nothing while there are eight projectiles.
  // The second drag, to the entry for targets, has to open the catalogue.
  await dragTo("Add projectile");
  await page.mouse.up({ button: "right" });
  await page.mouse.down({ button: "right" });
  await dragTo("Add target");
  await page.mouse.up({ button: "right" });
  await page.getByRole("dialog").getByRole("button", { name: "Mild steel plate 6 mm", exact: true }).waitFor();
  // Closes the catalogue, which would otherwise still cover the shared page in the next test.
  await page.keyboard.press("Escape");
  expect(errors).toEqual([]);
});

test("keys alone compose and fire, and the focus is always on what comes next", async () => {
  const { page, errors } = desk;
  await choosePlate(page);
  // Each key goes to whatever has the focus at that moment, so the numbers of Tabs below fix the
  // order of the controls. A control added between them changes what the later keys do.
  const type = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  const focused = page.locator(":focus");
  await button(page, "Targets 1").press("Enter");
  await type("Tab", "Tab", "Tab", "Tab", "Enter");
  await button(page, "Targets 0").waitFor();
  await type("Tab", "Tab", "Tab", "Enter");
  // Typed without choosing a field first: this works only if the opened catalogue has put the
  // focus into its search.
  await page.keyboard.type("Mild steel plate 6 mm");
  await button(page, "Mild steel plate 6 mm").press("Enter");
  await page.getByRole("dialog").waitFor({ state: "detached" });
  // Going backwards, the arrow key turns a slider to 1°, the digits replace the content of
  // Position y with 40, and the last step ends on Position x. The three checks below read this
  // back.
  await type("Shift+Tab", "ArrowRight", "Shift+Tab", "4", "0", "Shift+Tab");
  expect(await focused.getAttribute("aria-label")).toBe("Position x (mm)");
  await page.getByRole("status").getByText("1°").waitFor();
  expect(await page.getByRole("spinbutton", { name: "Position y (mm)" }).inputValue()).toBe("40");
  await page.getByRole("switch", { name: "Particles" }).press("Space");
  await page.getByRole("spinbutton", { name: "Particles" }).fill("1000");

  const fire = button(page, "▶ Fire");
  const place = await fire.boundingBox();
  await fire.press("Enter");
  await button(page, "Pause").waitFor();
  expect(await focused.innerText()).toContain("Pause");
  // Pause has to take over the place and the size of Fire exactly, so that neither the focus nor
  // the pointer has to move.
  expect(await focused.boundingBox()).toEqual(place);
  const lastControl = await button(page, "Save an image").boundingBox();
  expect(lastControl && lastControl.x + lastControl.width).toBeLessThan(1280);
  await button(page, "Back to the layout").press("Enter");
  await expect.poll(() => focused.innerText()).toContain("Fire");
  expect(errors).toEqual([]);
});
