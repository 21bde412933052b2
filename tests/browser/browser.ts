// Opens pages of the program in headless Chromium and collects what the console complains about.
import type { Browser, BrowserContextOptions, Page } from "playwright-core";
import { afterAll, inject } from "vitest";
import { launchChromium } from "../../scripts/headless";

let browser: Promise<Browser> | null = null;

function startedBrowser(): Promise<Browser> {
  browser ??= launchChromium();
  return browser;
}

afterAll(async () => {
  await (await browser)?.close();
  browser = null;
});

export interface OpenPage {
  readonly page: Page;
  /** Console errors and uncaught exceptions so far: a test that expects none compares this with []. */
  readonly errors: string[];
}

async function open(url: string, options: BrowserContextOptions): Promise<OpenPage> {
  const context = await (await startedBrowser()).newContext({ viewport: { width: 1440, height: 900 }, ...options });
  const page = await context.newPage();
  const errors: string[] = [];
  page.on("console", (message) => {
    if (message.type() === "error") errors.push(message.text());
  });
  page.on("pageerror", (error) => errors.push(error.stack ?? error.message));
  await page.goto(url);
  return { page, errors };
}

/** Opens the finished page as a user does; `query` is the part of the address from the question mark on. */
export function openApp(query = "", options: BrowserContextOptions = {}): Promise<OpenPage> {
  return open(inject("builtUrl") + query, options);
}

/** Opens an empty page on which `callInPage` can run modules of the sources. */
export function openBlank(options: BrowserContextOptions = {}): Promise<OpenPage> {
  return open(`${inject("sourceUrl")}tests/browser/blank.html`, options);
}

/**
 * Calls an exported function of a source file inside the page and returns its result; argument and result are plain
 * data. Files made for this are named `….page.ts` and stand beside their test.
 */
export function callInPage<Result>(page: Page, file: string, name: string, argument: unknown = null): Promise<Result> {
  return page.evaluate(
    `import("/${file}").then((module) => module[${JSON.stringify(name)}](${JSON.stringify(argument)}))`,
  );
}
