// The interface texts of every language.
import type { LanguageId } from "../language";
import type { UiStringTable } from "../tables";
import { UI_STRINGS_EN } from "./en";
import { UI_STRINGS_ES } from "./es";
import { UI_STRINGS_PT } from "./pt";
import { UI_STRINGS_RU } from "./ru";
import { UI_STRINGS_ZH } from "./zh";

/**
 * Gathers the text tables under their language ids; the Record type makes a LanguageId that has no
 * entry here a compile error.
 */
export const UI_STRINGS: Readonly<Record<LanguageId, UiStringTable>> = {
  en: UI_STRINGS_EN,
  pt: UI_STRINGS_PT,
  ru: UI_STRINGS_RU,
  es: UI_STRINGS_ES,
  zh: UI_STRINGS_ZH,
};
