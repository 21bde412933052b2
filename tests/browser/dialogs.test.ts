/*
 * Tests how dialogs and the drop-down list deal with keys, focus and clicks, on one page that all
 * tests share. The page logs each choice and each key that gets through to it, and taken returns
 * this log and empties it. Each test therefore has to end with everything closed and the log
 * taken, or the next one finds leftovers.
 */
import { beforeAll, expect, test } from "vitest";
import { callInPage, type OpenPage, openBlank } from "./browser";

const FILE = "tests/browser/dialogs.page.tsx";

let page: OpenPage["page"];
const taken = () => callInPage<string[]>(page, FILE, "taken");
const hasFocus = (name: string) =>
  page.getByRole("button", { name }).evaluate((element) => element === document.activeElement);

beforeAll(async () => {
  ({ page } = await openBlank());
  await callInPage(page, FILE, "show");
});

test("an open dialog hears every key alone, and gives the focus back when Escape cancels it", async () => {
  await page.getByRole("button", { name: "Fire" }).click();
  expect(await hasFocus("Lighter")).toBe(true);
  await page.keyboard.press("a");
  // A press on the text takes the focus from every control.
  await page.getByText("This is heavy.").click();
  await page.keyboard.press("b");
  await page.keyboard.press("Escape");
  expect(await page.getByRole("alertdialog").count()).toBe(0);
  expect(await hasFocus("Fire")).toBe(true);
  await page.keyboard.press("c");
  // The keys a, b and Escape are missing because the dialog kept them; c came after it had closed.
  expect(await taken()).toEqual(["heavy cancelled", "page hears c"]);
});

test("a key that is still held when a dialog opens doesn't answer it", async () => {
  await page.getByRole("button", { name: "Fire" }).focus();
  // The key going down already clicks the button and opens the dialog. The second down, without an
  // up between, is the repeat of a held key: it must neither choose "Lighter", which has the
  // focus, nor reach the page.
  await page.keyboard.down("Enter");
  await page.getByRole("alertdialog").waitFor();
  await page.keyboard.down("Enter");
  await page.keyboard.up("Enter");
  expect(await taken()).toEqual(["page hears Enter"]);
  await page.keyboard.press("Enter");
  expect(await taken()).toEqual(["lighter"]);
});

test("a click cancels a dialog only when it begins and ends outside", async () => {
  await page.getByRole("button", { name: "Fire" }).click();
  await page.getByText("This is heavy.").hover();
  await page.mouse.down();
  // The press began on the text and ends outside, as when a user selects text and slips off the
  // dialog.
  await page.mouse.move(5, 300);
  await page.mouse.up();
  expect(await page.getByRole("alertdialog").count()).toBe(1);
  await page.mouse.click(5, 300);
  expect(await page.getByRole("alertdialog").count()).toBe(0);
  expect(await taken()).toEqual(["heavy cancelled"]);
});

test("of two dialogs the newer one is cancelled first", async () => {
  await page.getByRole("button", { name: "Fire" }).click();
  // With this box checked, "Lighter" opens the second dialog over the first instead of closing it.
  await page.getByRole("checkbox", { name: "Don't ask" }).check();
  await page.getByRole("button", { name: "Lighter" }).click();
  expect(await hasFocus("Use it")).toBe(true);
  await page.keyboard.press("Escape");
  await page.keyboard.press("Escape");
  expect(await taken()).toEqual(["risk cancelled", "heavy cancelled"]);
});

test("a list is chosen from with the keys or the pointer, and tells of changes only", async () => {
  const fruit = page.getByRole("combobox", { name: "Fruit" });
  const rows = page.getByRole("option");
  // The first ArrowDown just opens the list at Pear, the chosen row; the second moves to Quince,
  // and Enter takes it.
  await fruit.press("ArrowDown");
  expect(await rows.allInnerTexts()).toEqual(["Apple", "Pear", "Quince"]);
  await fruit.press("ArrowDown");
  await fruit.press("Enter");
  expect(await rows.count()).toBe(0);
  expect(await fruit.evaluate((element) => element === document.activeElement)).toBe(true);

  await fruit.click();
  // Beside the rows, as on a scroll bar: the keys still go to the list.
  await page.getByRole("listbox").click({ position: { x: 1, y: 1 } });
  // End leads to Quince, which is chosen already, so Enter closes the list and logs nothing.
  await page.keyboard.press("End");
  await page.keyboard.press("Enter");
  await fruit.press(" ");
  await rows.filter({ hasText: "Apple" }).click();
  await fruit.press("Enter");
  await fruit.press("Home");
  await fruit.press("Escape");
  await fruit.press("Enter");
  await page.mouse.click(5, 300);
  expect(await rows.count()).toBe(0);
  // Of five openings two are logged: Quince by key and Apple by click. The others chose the same
  // value again, were left with Escape, or ended with a click outside.
  expect((await taken()).filter((entry) => !entry.startsWith("page hears"))).toEqual(["quince", "apple"]);
});
