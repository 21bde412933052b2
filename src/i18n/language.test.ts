import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";

let stored: Map<string, string>;
let log: string[];

/** Loads the module as a start of the program does. */
function start(languages: unknown[] = ["en-US"]): Promise<typeof import("./language")> {
  // Without this the import would return the copy already loaded, with its language and listeners,
  // and detection would not run again.
  vi.resetModules();
  // Has to precede the import, as the preferences are read during loading.
  vi.stubGlobal("navigator", { language: languages[0], languages });
  return import("./language");
}

beforeEach(() => {
  stored = new Map();
  log = [];
  vi.stubGlobal("localStorage", {
    // A key that was not stored gives null, as in a browser.
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => {
      log.push(`store ${value}`);
      stored.set(key, value);
    },
  });
  vi.stubGlobal("document", {
    documentElement: {
      // A setter alone, so that each labelling of the page leaves a line in the log.
      set lang(value: string) {
        log.push(`page ${value}`);
      },
    },
  });
});
afterEach(() => vi.unstubAllGlobals());

describe("the program starts in", () => {
  // English is passed over in the preferences: with en-GB, pt-PT and ru-RU the match is "pt".
  // Codes are compared in lower case by their beginning, so "ZH-TW" gives "zh". An unknown stored
  // "de" is ignored, and so is a preference that is no string.
  test.each<[string, string | null, unknown[], string]>([
    ["the first language with a translation", null, ["en-GB", "pt-PT", "ru-RU"], "pt"],
    ["English when none has one", null, ["de-DE", "fr-FR"], "en"],
    ["simplified Chinese for any Chinese", null, ["ZH-TW"], "zh"],
    ["the stored language before all others", "ru", ["es-ES"], "ru"],
    ["a preferred language when the stored one is unknown", "de", [undefined, "es-ES"], "es"],
    ["English without any preference", null, [], "en"],
  ])("%s", async (_, choice, languages, expected) => {
    // Stored before `start`, which reads it; the key must equal the one in `language.ts`.
    if (choice) stored.set("tarvex.lang.v1", choice);
    expect((await start(languages)).getLanguage()).toBe(expected);
  });
});

test("a new language is stored, labels the page and then reaches the listeners in their order", async () => {
  const { getLocale, onLanguageChange, setLanguage } = await start();
  // Reads the locale inside the listener to prove that the new language already holds when
  // listeners run.
  onLanguageChange(() => log.push(`first ${getLocale()}`));
  const stop = onLanguageChange(() => log.push("second"));
  setLanguage("es");
  // Setting the current language again returns at once: the log below has one "store es".
  setLanguage("es");
  stop();
  setLanguage("pt");
  // The first line comes from loading, which labels the page but stores nothing. The page and the
  // number formats may go by different tags: Spanish is "es" for the one and "es-419" for the
  // other. "second" is absent after "pt" because its listener was stopped.
  expect(log).toEqual([
    "page en",
    "store es",
    "page es",
    "first es-419",
    "second",
    "store pt",
    "page pt-BR",
    "first pt-BR",
  ]);
});

test("without storage the language still changes", async () => {
  // Replaces the storage that `beforeEach` set up, before the module loads, so both the read at
  // the start and the later write have to cope with its absence.
  vi.stubGlobal("localStorage", undefined);
  const { getLanguage, setLanguage } = await start(["ru"]);
  expect(getLanguage()).toBe("ru");
  setLanguage("zh");
  expect(getLanguage()).toBe("zh");
});
