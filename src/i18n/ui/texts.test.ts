import { describe, expect, test } from "vitest";
import { PROJECTILES } from "../../content/projectiles/catalogue";
import { LANGUAGES } from "../language";
import { isTextKey } from "../translate";
import { UI_STRINGS } from ".";

const english = UI_STRINGS.en;
const keys = Object.keys(english);

/** How many forms a plural group has. */
const PLURAL_FORMS = { en: 2, pt: 2, ru: 3, es: 2, zh: 0 };

/** The names that a text takes values for. */
function parameters(text: string): string[] {
  return [...new Set(Array.from(text.matchAll(/\{(\w+)[|}]/g), ([, name]) => name))].sort();
}

/** What is left once every placeholder and every plural group with the right number of forms is taken out. */
function plainText(text: string, forms: number): string {
  return text.replace(/\{\w+((?:\|[^|{}]*)*)\}/g, (group, options: string) => {
    const count = options.split("|").length - 1;
    return count === 0 || count === forms ? "" : group;
  });
}

describe.each(LANGUAGES)("the texts in $label", ({ id }) => {
  const table = UI_STRINGS[id];

  test("are complete and in the order of the English ones", () => {
    expect(Object.keys(table)).toEqual(keys);
  });

  test("are single lines with the placeholders of the English ones", () => {
    for (const [key, text] of Object.entries(table)) {
      expect(text.trim(), key).not.toBe("");
      expect(plainText(text, PLURAL_FORMS[id]), key).not.toMatch(/[{}\n]/);
      expect(parameters(text), key).toEqual(parameters(english[key]));
    }
  });
});

test("every class of the built-in rounds is explained", () => {
  const classes = new Set(PROJECTILES.flatMap(({ roundClass }) => roundClass ?? []));
  expect([...classes].filter((name) => !isTextKey(`class.${name}`))).toEqual([]);
});
