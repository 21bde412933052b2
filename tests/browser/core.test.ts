import { expect, test } from "vitest";
import { callInPage, openBlank } from "./browser";

test("once it has proved itself, the compiled core runs the next shot; when it fails, the script kernels do", async () => {
  const { page, errors } = await openBlank();
  const told = await callInPage<string[]>(page, "tests/browser/core.page.ts", "loseCore");
  // On a busy machine it may have done so before the first frame comes.
  expect(told.filter((text) => !text.endsWith("pending"))).toEqual([
    "bonds ts, contacts ts: next",
    "bonds wasm, contacts wasm: on",
    "bonds ts, contacts ts: fault",
    "runs on",
  ]);
  expect(errors).toEqual([]);
});
