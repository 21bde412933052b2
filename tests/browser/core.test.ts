import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";

test("once it has proved itself, the compiled core runs the next shot; when it fails, the script kernels do", async () => {
  const { page, errors } = await openBlank();
  expect(await callInPage(page, "tests/browser/core.page.ts", "loseCore")).toEqual([
    "bonds ts, contacts ts: pending",
    "bonds ts, contacts ts: next",
    "bonds wasm, contacts wasm: on",
    "bonds ts, contacts ts: fault",
    "runs on",
  ]);
  expect(errors).toEqual([]);
});
