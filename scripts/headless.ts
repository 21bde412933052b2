// Pages in headless Chromium, for the browser tests and the benchmarks.
import { rmSync } from "node:fs";
import { type Browser, chromium, type Page } from "playwright-core";
import type { ViteDevServer } from "vite";
import { findChromium } from "./chromium.mjs";

// WebGL2 without a graphics card. What puts the page together is many times faster without the like of one.
const SOFTWARE_GL = [
  "--use-angle=swiftshader",
  "--enable-unsafe-swiftshader",
  "--ignore-gpu-blocklist",
  "--disable-gpu-compositing",
];

// Every page would start two more for the address bar that nobody sees, which takes as long as a small page itself.
const ADDRESS_BAR = ["WebUIOmniboxPopup", "WebUIOmniboxAimPopup", "WebUIOmniboxFullPopup"];

// What Playwright turns off: Chromium only hears the last list.
const TURNED_OFF = [
  ...["AvoidUnnecessaryBeforeUnloadCheckSync", "DestroyProfileOnBrowserClose", "HttpsUpgrades"],
  ...["HttpsFirstBalancedModeAutoEnable", "LensOverlay", "MediaRouter", "PaintHolding"],
  ...["SuppressFullscreenFromUnfocusedView", "ThirdPartyStoragePartitioning", "AvoidCorsURLLoaderRestartOnRedirect"],
  ...["TcpPortRandomizationWin", "OptimizationHints", "NetworkTimeServiceQuerying", "AimEnabled", "PreconnectToSearch"],
];

export function launchChromium(): Promise<Browser> {
  const features = `--disable-features=${[...TURNED_OFF, ...ADDRESS_BAR].join(",")}`;
  return chromium.launch({ executablePath: findChromium() ?? undefined, args: [...SOFTWARE_GL, features] });
}

/** Serves the sources one by one, so that a page can import any of them. */
export async function serveSources(): Promise<ViteDevServer> {
  // Only here: every test would wait for it.
  const { createServer } = await import("vite");
  // Two servers with one cache pull the packages out from under each other.
  const cacheDir = `.cache/sources/${process.pid}`;
  process.once("exit", () => rmSync(cacheDir, { recursive: true, force: true }));
  const server = await createServer({
    logLevel: "warn",
    cacheDir,
    // A package that is found late makes the server refuse the pages that it has served so far.
    optimizeDeps: { entries: ["index.html", "bench/*.page.{ts,tsx}"] },
    // Nothing reloads a page in the middle of its work.
    server: { port: 0, host: "127.0.0.1", hmr: false, watch: null },
  });
  return server.listen();
}

/** The address that a started server answers at. */
export function addressOf({ resolvedUrls }: Pick<ViteDevServer, "resolvedUrls">): string {
  const [local] = resolvedUrls?.local ?? [];
  if (!local) throw new Error("The server has no address");
  return local;
}

/** Runs in the page before its own scripts: its clock is slow until the splash has begun, which is then nearly over. */
function shortenSplash(): void {
  const { now } = Performance.prototype;
  performance.now = () => now.call(performance) - 2400;
  const observer = new MutationObserver(() => {
    if (!document.querySelector("[role=status]")) return;
    observer.disconnect();
    setTimeout(() => Reflect.deleteProperty(performance, "now"), 100);
  });
  observer.observe(document, { childList: true, subtree: true });
}

/**
 * Opens the app as a user who knows it, and goes past splash and main menu. After a reload, the first click or entry
 * does so again by itself.
 */
export async function gotoApp(page: Page, url: string): Promise<void> {
  await page.addInitScript(() => localStorage.setItem("tarvex.seen-intro.v1", "1"));
  await page.addInitScript(shortenSplash);
  await page.addLocatorHandler(page.getByRole("region", { name: "TARVEX" }), () => page.keyboard.press("Enter"));
  await page.goto(url);
  // It gets through once nothing covers the app any more; how long that may take is for the caller to say.
  await page.getByRole("main").click({ trial: true, timeout: 0 });
}
