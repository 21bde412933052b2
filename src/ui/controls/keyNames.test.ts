import { expect, test } from "vitest";
import { keyNames } from "./keyNames";

test.each([
  ["Russian", "Я", "KeyZ", ["я", "z"]],
  ["Russian", "ю", "Period", ["ю", "."]],
  // Its point stands elsewhere.
  ["Russian", ".", "Slash", ["."]],
  ["Arabic", "لا", "KeyB", ["لا", "b"]],
  ["Thai", "ิ", "KeyB", ["ิ", "b"]],
  // Latin letters count as they are written, wherever they stand.
  ["French", "w", "KeyZ", ["w"]],
  ["German", "Ü", "BracketLeft", ["ü"]],
  ["any", "Escape", "Escape", ["escape"]],
  ["any", " ", "Space", [" "]],
])("on a keyboard that is %s, %o on %s is bound as %o", (_, key, code, names) => {
  expect(keyNames({ key, code })).toEqual(names);
});
