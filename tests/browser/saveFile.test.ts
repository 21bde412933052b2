/*
 * Checks in a browser page that a file's base64 text carries no trace of its type.
 */
import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";

test("the bytes of a file become text, whatever its type is called", async () => {
  const { page } = await openBlank();
  const texts = await callInPage(page, "tests/browser/saveFile.page.ts", "filesAsText");
  expect(texts).toEqual([btoa("film"), ""]);
});
