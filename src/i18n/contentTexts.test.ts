/*
 * Checks how catalogue texts are looked up in the current language and what shows when a
 * translation is absent. The tests set the language, which is state of the `language` module
 * shared by the whole file, and then call the lookups, which read it at each call. One test writes
 * into a live translation table and the country test walks the real catalogues, so these tests
 * depend on the actual content.
 */
import { afterEach, expect, onTestFinished, test } from "vitest";
import { PROJECTILES } from "../content/projectiles/catalogue";
import { TARGETS } from "../content/targets/catalogue";
import {
  countryName,
  currentContent,
  groupName,
  penetrationNote,
  projectileDescription,
  projectileName,
} from "./contentTexts";
import { type LanguageId, setLanguage } from "./language";

afterEach(() => setLanguage("en"));

const dart = { id: "test_dart", name: "Dart", description: "A rod.", penetrationNote: "At 0 degrees" };

test("a translated record keeps the English texts that its translation lacks; other records keep all of theirs", () => {
  setLanguage("es");
  // This is the Spanish table itself, not a copy, and it is read-only by type alone; the wider
  // type lets the test write to it. A missing table gives an empty object, and the expectations
  // below then fail.
  const translations: Record<string, object> = currentContent()?.projectiles ?? {};
  // Without a description, so that one field has to come from the record while its neighbours are
  // translated.
  translations.test_dart = { name: "Dardo", penetrationNote: "A 0 grados" };
  // Takes the entry out again even when an expectation fails, since the table outlives this test.
  onTestFinished(() => void delete translations.test_dart);
  const show = (record: typeof dart) => [
    projectileName(record),
    projectileDescription(record),
    penetrationNote(record),
  ];
  expect(show(dart)).toEqual(["Dardo", "A rod.", "A 0 grados"]);
  // A design of the user may carry any id.
  expect(show({ ...dart, id: "constructor" })).toEqual(["Dart", "A rod.", "At 0 degrees"]);
  // The Spanish entry is still in place here: English has no table, so the record's own texts must
  // win.
  setLanguage("en");
  expect(show(dart)).toEqual(["Dart", "A rod.", "At 0 degrees"]);
});

// Lookup goes by the exact English name: "germany" in lower case finds no entry and comes back as
// it was given, as does a country that no table knows.
test.each<[LanguageId, string | undefined, string]>([
  ["ru", "Soviet Union", "СССР"],
  ["en", "Soviet Union", "Soviet Union"],
  ["es", "Atlantis", "Atlantis"],
  ["pt", "germany", "germany"],
  ["zh", undefined, ""],
])("in %s, the origin %s shows as %j", (language, origin, expected) => {
  setLanguage(language);
  expect(countryName(origin)).toBe(expected);
});

test.each<LanguageId>(["pt", "ru", "es", "zh"])("every country of the catalogue has its name in %s", (language) => {
  setLanguage(language);
  // A target with neither `vehicle` nor `cut` yields an empty array, which `flatMap` drops; the
  // same trick leaves out records without an origin below.
  const facts = TARGETS.flatMap(({ vehicle, cut }) => vehicle ?? cut ?? []);
  const origins = [...PROJECTILES, ...facts].flatMap(({ origin }) => origin ?? []);
  // Asks the table directly, because `countryName` would hide a gap by returning the English name.
  // Comparing with an empty list makes a failure print the countries that lack a name.
  expect(origins.filter((origin) => !Object.hasOwn(currentContent()?.countries ?? {}, origin))).toEqual([]);
});

test("a group without a label is called by its id", () => {
  expect([groupName("small-arms"), groupName("submarines")]).toEqual(["small arms", "submarines"]);
});
