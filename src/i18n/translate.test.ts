/*
 * Checks how a template is filled and where the text of a key is taken from. `formatMessage` gets
 * its templates directly and depends only on the locale of the current language, which decides
 * both how a written number is read and which plural form it takes. `translate` runs against two
 * tiny tables that replace the real interface texts, so rewording those cannot break the tests.
 */
import { afterEach, expect, test, vi } from "vitest";
import { type LanguageId, setLanguage } from "./language";
import { formatMessage, type MessageParams, translate } from "./translate";

// Vitest moves this call above the imports, so `translate.ts` already receives these tables.
// Russian lacks "player.fire" on purpose, and neither table has "player.step".
vi.mock("./ui", () => ({
  UI_STRINGS: { en: { "player.fire": "Fire {name}", "player.pause": "Pause" }, ru: { "player.pause": "Пауза" } },
}));

afterEach(() => setLanguage("en"));

const changes = "{n} {n|change|changes}";

// A count given as text is read by the locale's separators: "1.500" in Portuguese is 1500 and
// plural, "1,5" is 1.5 and singular. "a few" is no number and takes the last form. Names without
// an own parameter stay as written, "constructor" included. A value that itself holds "$&" or
// "{n}" goes in literally and is not filled again.
test.each<[LanguageId, string, MessageParams | undefined, string]>([
  ["en", changes, { n: 1 }, "1 change"],
  ["en", changes, { n: 0 }, "0 changes"],
  ["en", changes, { n: "1,000" }, "1,000 changes"],
  ["en", changes, { n: "a few" }, "a few changes"],
  ["en", changes, undefined, changes],
  ["en", changes, {}, changes],
  ["en", "{v} {n|b|c} {constructor}", { v: 0.5 }, "0.5 {n|b|c} {constructor}"],
  ["en", "“{name}” {n}", { name: "$& {n}", n: 2 }, "“$& {n}” 2"],
  ["pt", "{n|item|itens}", { n: 0 }, "item"],
  ["pt", "{n|item|itens}", { n: "1,5" }, "item"],
  ["pt", "{n|item|itens}", { n: "1.500" }, "itens"],
  ["es", "{n|cambio|cambios}", { n: 0 }, "cambios"],
  ["es", "{n|cambio|cambios}", { n: 1 }, "cambio"],
  ["zh", "{n} 个核心", { n: 3 }, "3 个核心"],
])("in %s, %j with %j reads %j", (language, template, params, expected) => {
  setLanguage(language);
  expect(formatMessage(template, params)).toBe(expected);
});

test.each<[string, (number | string)[]]>([
  ["материал", [1, 21]],
  ["материала", [2, 4, 22, 1.5, "2,5"]],
  ["материалов", [0, 5, 11, 12, 25, "12\u00a0345"]],
])("Russian writes %s after %j", (form, counts) => {
  setLanguage("ru");
  for (const n of counts) {
    // The count is printed just as it was passed, so 1.5 keeps its point even in Russian.
    expect(formatMessage("{n} {n|материал|материала|материалов}", { n })).toBe(`${n} ${form}`);
  }
});

test("a text missing from a language shows in English, one missing there too as its key", () => {
  setLanguage("ru");
  // One key for each step of the fallback: found in Russian, found only in English, and found in
  // neither. The English text still gets its parameter filled in.
  const texts = [translate("player.pause"), translate("player.fire", { name: "Dart" }), translate("player.step")];
  expect(texts).toEqual(["Пауза", "Fire Dart", "player.step"]);
});
