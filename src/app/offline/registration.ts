// Registers the service worker, and has it keep the whole page, so that one visit is enough to open it offline.
import { HAS_DESKTOP_SHELL } from "../../ui/device/platform";

/** What the build lists of its own files in files.json. */
interface BuiltFile {
  readonly file: string;
  readonly css?: readonly string[];
  readonly assets?: readonly string[];
}

const FIXED_FILES = [
  "logo-mark.png",
  "icon-192.png",
  "icon-512.png",
  "icon-maskable.png",
  "manifest.webmanifest",
  "privacy.html",
];

/** The worker keeps what is fetched through it; what it has already, it answers by itself. */
async function fetchEverything(): Promise<void> {
  try {
    const list: Record<string, BuiltFile> = await (await fetch("./files.json")).json();
    const built = Object.values(list).flatMap(({ file, css = [], assets = [] }) => [file, ...css, ...assets]);
    // The page itself comes last: without its files it would open empty.
    for (const file of new Set([...built, ...FIXED_FILES, "index.html", ""])) {
      // One after another, out of the way of what the user does.
      await (await fetch(`./${file}`)).arrayBuffer();
    }
    const addresses = built.map((file) => new URL(file, location.href).href);
    // A page that was open when a new version came still needs the files of its own.
    if (addresses.includes(import.meta.url)) navigator.serviceWorker.controller?.postMessage(addresses);
  } catch {
    // Without a network nothing is missing that could be had. The next visit goes on.
  }
}

async function register(): Promise<void> {
  try {
    const { serviceWorker } = navigator;
    // Also when a new version of the worker takes over: it may have dropped what the old one kept.
    serviceWorker.addEventListener("controllerchange", fetchEverything);
    if (serviceWorker.controller) fetchEverything();
    const registration = await serviceWorker.register("./sw.js", { scope: "./" });
    await registration.update();
  } catch {
    // Not every browser has or allows one. The page works without it, as long as there is a network.
  }
}

export function registerServiceWorker(): void {
  const served = location.protocol === "http:" || location.protocol === "https:";
  // While the program is being worked on, nobody wants yesterday's files.
  if (served && !HAS_DESKTOP_SHELL && !import.meta.env.DEV) addEventListener("load", register);
}
