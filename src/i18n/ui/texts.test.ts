import { describe, expect, test } from "vitest";
import { PROJECTILES } from "../../content/projectiles/catalogue";
import { QUALITY_PRESETS } from "../../content/quality";
import { TARGETS } from "../../content/targets/catalogue";
import { MATERIALS } from "../../sim/state/materials/materials";
import { MATERIAL_TUNABLES } from "../../sim/state/tuning/tunables";
import { LANGUAGES } from "../language";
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

test("every key that the sources name has a text", () => {
  const sources = import.meta.glob<string>(["../../**/*.{ts,tsx}", "!../../**/*.test.*", "!./*"], {
    query: "?raw",
    import: "default",
    eager: true,
  });
  const families = [...new Set(keys.map((key) => key.slice(0, key.indexOf("."))))];
  const named = new RegExp(`"((?:${families.join("|")})\\.[\\w.@-]*[\\w])"`, "g");
  const unknown = Object.entries(sources).flatMap(([file, source]) =>
    Array.from(source.matchAll(named), ([, key]) => key)
      .filter((key) => !Object.hasOwn(english, key))
      .map((key) => `${file}: ${key}`),
  );
  expect(unknown).toEqual([]);
});

test("whatever the catalogues list has its texts", () => {
  const built = [
    ...MATERIALS.flatMap(({ category, phase, electric }) => [
      `cat.${category}`,
      `info.state.${phase}`,
      ...(electric ? [`elec.use.${electric.kind}`] : []),
    ]),
    ...MATERIAL_TUNABLES.flatMap(({ key, group }) => [`tune.prop.${key}`, `tune.hint.${key}`, `tune.group.${group}`]),
    ...QUALITY_PRESETS.flatMap(({ id }) => [`quality.${id}`, `quality.${id}.note`]),
    ...PROJECTILES.flatMap(({ roundClass, missile }) => [
      ...(roundClass ? [`class.${roundClass}`] : []),
      ...(missile ? [`role.${missile.role}`] : []),
    ]),
    ...TARGETS.flatMap(({ vehicle, cut }) => [
      ...(vehicle ? [`ammo.${vehicle.ammo}`] : []),
      ...(cut ? [`fuel.${cut.fuel}`] : []),
    ]),
  ];
  expect(built.filter((key) => !Object.hasOwn(english, key))).toEqual([]);
});
