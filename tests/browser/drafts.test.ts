/*
 * Opens several tabs in one browser context and checks which draft each gets back. The page keeps
 * its claimed key in a variable, so draw needs an openEditor before it in the same tab, and a
 * reloaded tab has to claim anew.
 */
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";

const openEditor = (page: Page) => callInPage<string | null>(page, "tests/browser/drafts.page.ts", "openEditor");
const draw = (page: Page, name: string) => callInPage(page, "tests/browser/drafts.page.ts", "draw", name);

async function openTab(beside: Page): Promise<Page> {
  const page = await beside.context().newPage();
  await page.goto(beside.url());
  return page;
}

test("a tab's own drawing comes back to it, and that of a closed tab to a new one", async () => {
  const { page } = await openBlank();
  const [first, second] = [await openTab(page), await openTab(page)];
  expect([await openEditor(first), await openEditor(second)]).toEqual([null, null]);
  await draw(first, "one");
  await draw(second, "two");
  await first.close();
  await second.reload();
  expect(await openEditor(second)).toBe("two");
  await second.close();
  expect([await openEditor(await openTab(page)), await openEditor(await openTab(page))]).toEqual(["one", "two"]);
  // The two drafts are held by the tabs just opened, so the blank page finds none left.
  expect(await openEditor(page)).toBe(null);
});

test("tabs share one draft where the browser has no locks", async () => {
  // Deleted from the prototype, because the navigator object only inherits locks from there.
  const { page } = await openBlank({ before: () => Reflect.deleteProperty(Navigator.prototype, "locks") });
  await openEditor(page);
  await draw(page, "one");
  expect(await openEditor(await openTab(page))).toBe("one");
});
