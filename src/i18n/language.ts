// The interface language: found when the program loads, changed by the user, kept between visits.
import { readStoredText, storeText } from "../keyValueStore";

export type LanguageId = "en" | "pt" | "ru" | "es" | "zh";

interface Language {
  readonly id: LanguageId;
  /** The language's own name for itself. */
  readonly label: string;
}

/** In the order of the selector. */
export const LANGUAGES: readonly Language[] = [
  { id: "en", label: "English" },
  { id: "pt", label: "Português" },
  { id: "ru", label: "Русский" },
  { id: "es", label: "Español" },
  { id: "zh", label: "简体中文" },
];

/** What the page says it is written in. */
const HTML_LANG: Readonly<Record<LanguageId, string>> = {
  en: "en",
  pt: "pt-BR",
  ru: "ru",
  es: "es",
  zh: "zh-CN",
};

/** What plural rules and number formats go by. */
const INTL_LOCALES: Readonly<Record<LanguageId, string>> = {
  en: "en-US",
  pt: "pt-BR",
  ru: "ru-RU",
  es: "es-419",
  zh: "zh-CN",
};

const LANGUAGE_STORAGE_KEY = "tarvex.lang.v1";

export function isLanguageId(value: unknown): value is LanguageId {
  return LANGUAGES.some(({ id }) => id === value);
}

/** The user's languages by preference; none outside a browser. */
function preferredLanguages(): readonly unknown[] {
  if (typeof navigator === "undefined") return [];
  return [navigator.language, ...(navigator.languages ?? [])];
}

/** The stored choice, else the first preferred language that has a translation, else English. */
function detectLanguage(): LanguageId {
  const stored = readStoredText(LANGUAGE_STORAGE_KEY);
  if (isLanguageId(stored)) return stored;
  for (const preferred of preferredLanguages()) {
    if (typeof preferred !== "string") continue;
    // English matches nothing here: whoever lists another of our languages behind it gets that one.
    const match = LANGUAGES.find(({ id }) => id !== "en" && preferred.toLowerCase().startsWith(id));
    if (match) return match.id;
  }
  return "en";
}

function labelPage(id: LanguageId): void {
  if (typeof document !== "undefined") document.documentElement.lang = HTML_LANG[id];
}

const languageListeners = new Set<() => void>();
let language = detectLanguage();
labelPage(language);

export function getLanguage(): LanguageId {
  return language;
}

export function getLocale(): string {
  return INTL_LOCALES[language];
}

export function setLanguage(id: LanguageId): void {
  if (id === language) return;
  language = id;
  storeText(LANGUAGE_STORAGE_KEY, id);
  labelPage(id);
  for (const listener of languageListeners) listener();
}

/** Calls the listener after every change; the result ends that. */
export function onLanguageChange(listener: () => void): () => void {
  languageListeners.add(listener);
  return () => {
    languageListeners.delete(listener);
  };
}
