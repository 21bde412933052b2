// Opens pages of the program in headless Chromium and collects what the console complains about.
import type { Browser, BrowserContext, BrowserContextOptions, Page } from "playwright-core";
import { inject } from "vitest";
import { gotoApp, launchChromium } from "../../scripts/headless";

/** A phone on its side. */
export const PHONE = {
  viewport: { width: 844, height: 390 },
  hasTouch: true,
  isMobile: true,
  userAgent: "Mozilla/5.0 (Linux; Android 14; Phone) AppleWebKit/537.36 Chrome/126.0.0.0 Mobile Safari/537.36",
} satisfies BrowserContextOptions;

/** Without a graphics card the app takes its time. `expect.poll` has as much. */
const PATIENCE_MS = 60_000;

/** All test files of a worker share it. */
let browser: Promise<Browser> | null = null;

function startedBrowser(): Promise<Browser> {
  browser ??= launchChromium();
  return browser;
}

const contexts: BrowserContext[] = [];

export function openCount(): number {
  return contexts.length;
}

/** Closes all pages but the oldest ones. */
export async function closePages(kept: number): Promise<void> {
  for (const context of contexts.splice(kept)) await context.close();
}

export interface OpenPage {
  readonly page: Page;
  /** Console errors and uncaught exceptions so far: a test that expects none compares this with []. */
  readonly errors: string[];
}

export interface PageOptions extends BrowserContextOptions {
  /** Runs at every start of the page, before its own scripts, and knows nothing of the test around it. */
  readonly before?: () => void;
}

async function newPage({ before, ...options }: PageOptions): Promise<OpenPage> {
  const context = await (await startedBrowser()).newContext({
    viewport: { width: 1024, height: 600 },
    // It would fetch the whole program once more for every page.
    serviceWorkers: "block",
    ...options,
  });
  contexts.push(context);
  context.setDefaultTimeout(PATIENCE_MS);
  if (before) await context.addInitScript(before);
  const page = await context.newPage();
  const errors: string[] = [];
  page.on("console", (message) => {
    if (message.type() === "error") errors.push(message.text());
  });
  page.on("pageerror", (error) => errors.push(error.stack ?? error.message));
  return { page, errors };
}

/**
 * Opens the finished page as on the very first visit: splash, main menu and introduction lie ahead. `query` is the part
 * of the address from the question mark on.
 */
export async function openFirstTime(query = "", options: PageOptions = {}): Promise<OpenPage> {
  const opened = await newPage(options);
  await opened.page.goto(inject("builtUrl") + query);
  return opened;
}

/** Opens the finished page for a user who knows it, past splash and main menu. */
export async function openApp(query = "", options: PageOptions = {}): Promise<OpenPage> {
  const opened = await newPage(options);
  await gotoApp(opened.page, inject("builtUrl") + query);
  return opened;
}

/** The same for a test that fires nothing: the page needs half the time without a check of the core and without sound. */
export async function openStill(options: PageOptions = {}): Promise<OpenPage> {
  const opened = await newPage(options);
  await opened.page.addInitScript(() => Reflect.deleteProperty(globalThis, "AudioContext"));
  await gotoApp(opened.page, `${inject("builtUrl")}?wasm=0`);
  return opened;
}

/** Puts a small plate on the stage, and a bullet that flies at it. */
export async function choosePlate(page: Page): Promise<void> {
  await page.getByRole("combobox", { name: "Ready-made experiments" }).click();
  await page.getByRole("option", { name: "9 mm × 3 mm plate" }).click();
}

/** Without a graphics card every particle takes its time: the next shots are of few. */
export async function makeCoarse(page: Page): Promise<void> {
  await page.getByRole("switch", { name: "Particles" }).check();
  await page.getByRole("spinbutton", { name: "Particles" }).fill("1000");
  await page.keyboard.press("Enter");
}

/** Ten pictures a second, each of a good piece of the run: drawn by the processor, more would only keep others waiting. */
export async function showFast(page: Page): Promise<void> {
  await page.getByRole("slider", { name: "Pace" }).press("End");
  await page.evaluate(() => {
    const { requestAnimationFrame } = globalThis;
    globalThis.requestAnimationFrame = (draw) => Number(setTimeout(() => requestAnimationFrame(draw), 80));
    globalThis.cancelAnimationFrame = clearTimeout;
  });
}

/** Settles once a text has been on the page, and presses a button at that very moment, if there is one to press. */
function react(page: Page, text: RegExp, button: string | null): Promise<void> {
  return page.evaluate(
    ([text, button]) =>
      new Promise<void>((resolve) => {
        const observer = new MutationObserver(() => {
          if (!text.test(document.body.textContent ?? "")) return;
          observer.disconnect();
          if (button) document.querySelector<HTMLElement>(button)?.click();
          resolve();
        });
        observer.observe(document.body, { childList: true, characterData: true, subtree: true });
      }),
    [text, button] as const,
  );
}

/** Sees a text however soon it goes again. Ask before you do what brings it. */
export function glimpse(page: Page, text: RegExp): Promise<void> {
  return react(page, text, null);
}

/**
 * Pauses the run that is about to be fired 200 µs after its start, when a round has come through a plate: a test that
 * looks and presses may come seconds late, and find it gone.
 */
export function pauseBehindPlate(page: Page): Promise<void> {
  return react(page, /t =\s*([2-9]\d\d\.\d\sµs|[\d.]+\sm?s)/, "[title^='Play/Pause']");
}

/** Opens an empty page on which `callInPage` can run modules of the sources. */
export async function openBlank(options: PageOptions = {}): Promise<OpenPage> {
  const opened = await newPage(options);
  await opened.page.goto(`${inject("pagesUrl")}tests/browser/blank.html`);
  return opened;
}

/**
 * Calls an exported function of a file inside the page and returns its result; argument and result are plain data. The
 * files are named `….page.ts` and stand beside their test.
 */
export function callInPage<Result>(page: Page, file: string, name: string, argument: unknown = null): Promise<Result> {
  return page.evaluate(([file, name, argument]) => callExport(file, name, argument) as Result, [
    file,
    name,
    argument,
  ] as const);
}
