// Interface texts: the text of a key in the current language, its placeholders and plural groups filled.
import { getLanguage, getLocale } from "./language";
import { ownEntry } from "./tables";
import { UI_STRINGS } from "./ui";
import type { UI_STRINGS_EN } from "./ui/en";

export type TextKey = keyof typeof UI_STRINGS_EN;
/** What follows, in the keys, a beginning that several share. */
export type KeyEnd<Start extends string, Key = TextKey> = Key extends `${Start}${infer End}` ? End : never;
/** A text that another one explains, whose key is the same with "Hint" behind it. */
export type HintedKey<Key = TextKey> = Key extends `${infer Text}Hint` ? Extract<TextKey, Text> : never;

/** Numbers are written plainly; a caller who wants the locale's separators passes text. */
export type MessageParams = Readonly<Record<string, number | string>>;

const PLURAL_GROUP = /\{(\w+)\|([^}]*)\}/g;
const PLACEHOLDER = /\{(\w+)\}/g;

const pluralRulesCache = new Map<string, Intl.PluralRules>();

function pluralRules(locale: string): Intl.PluralRules {
  let rules = pluralRulesCache.get(locale);
  if (!rules) {
    rules = new Intl.PluralRules(locale);
    pluralRulesCache.set(locale, rules);
  }
  return rules;
}

/** Two forms are singular and plural; three are one, few and many. What is no number takes the last. */
function pickPluralForm(value: number, forms: readonly string[]): string {
  const last = forms.length - 1;
  switch (Number.isFinite(value) ? pluralRules(getLocale()).select(value) : "many") {
    case "one":
      return forms[0];
    case "few":
    case "other":
      // Russian fractions are "other" and take the second of three forms.
      return forms[Math.min(1, last)];
    default:
      return forms[last];
  }
}

/** Reads a number that was written with the separators of the current locale; NaN when it is none. */
function parseLocaleNumber(value: number | string): number {
  if (typeof value === "number") return value;
  const parts = new Intl.NumberFormat(getLocale()).formatToParts(12345.6);
  const group = parts.find(({ type }) => type === "group")?.value ?? "";
  const decimal = parts.find(({ type }) => type === "decimal")?.value ?? ".";
  // White space goes first: it is the group separator of some locales.
  const digits = value.replace(/\s/g, "").replaceAll(group, "").replaceAll(decimal, ".");
  return Number(digits);
}

/** Names without a parameter stay as written. */
export function formatMessage(template: string, params?: MessageParams): string {
  if (!params) return template;
  // Replaced by functions: in a text, "$&" would be read as a pattern, and a design may be called that.
  return template
    .replace(PLURAL_GROUP, (group, name: string, forms: string) => {
      const value = ownEntry(params, name);
      return value === undefined ? group : pickPluralForm(parseLocaleNumber(value), forms.split("|"));
    })
    .replace(PLACEHOLDER, (placeholder, name: string) => String(ownEntry(params, name) ?? placeholder));
}

/** For a key that is made of data: some have no text. */
export function isTextKey(key: string): key is TextKey {
  return Object.hasOwn(UI_STRINGS.en, key);
}

/** A key missing from the current language gives the English text, one missing there too gives the key itself. */
export function translate(key: TextKey, params?: MessageParams): string {
  const template = ownEntry(UI_STRINGS[getLanguage()], key) ?? ownEntry(UI_STRINGS.en, key) ?? key;
  return formatMessage(template, params);
}
