// The service worker: it keeps what it has fetched, so that the page opens without a network, and isolates the page,
// so that the simulation's threads can share memory. It imports nothing: browsers run it as a plain script.

/** What a service worker has and a page lacks. */
interface WorkerScope {
  readonly location: Location;
  readonly clients: {
    claim(): Promise<void>;
    /** The open pages that this worker serves. */
    matchAll(): Promise<readonly unknown[]>;
  };
  skipWaiting(): Promise<void>;
  addEventListener(type: "install" | "activate", listener: (event: ExtendableEvent) => void): void;
  addEventListener(type: "fetch", listener: (event: FetchEvent) => void): void;
  addEventListener(type: "message", listener: (event: FilesEvent) => void): void;
}

interface ExtendableEvent extends Event {
  /** Keeps the worker alive until the work is done. */
  waitUntil(work: Promise<unknown>): void;
}

interface FetchEvent extends ExtendableEvent {
  readonly request: Request;
  respondWith(answer: Promise<Response>): void;
}

/** A page names the built files of its version. */
interface FilesEvent extends ExtendableEvent {
  readonly data: readonly string[];
}

declare const self: WorkerScope;

// Makes this file a module of its own, with names of its own.
export {};

/** What all versions of the worker name their caches with. Other programs on the same server have caches of their own. */
const CACHE_PREFIX = "tarvex-";

/** A new version of the worker that can't use what this one has kept carries a new name. */
const CACHE = `${CACHE_PREFIX}v5`;

/** Marks the load of a page that the browser does by itself: only then does it ask for a password. */
const AUTH_RETRY = "auth-retry";

const ISOLATION = [
  ["Cross-Origin-Opener-Policy", "same-origin"],
  ["Cross-Origin-Embedder-Policy", "require-corp"],
] as const;

const INDEX = new URL("index.html", self.location.href).href;
const ASSETS = new URL("assets/", self.location.href).href;

async function keep(address: string, response: Response): Promise<void> {
  try {
    const cache = await caches.open(CACHE);
    // Under the address alone: with the request's headers, a `Vary` would leave several copies, and old ones among them.
    await cache.put(address, response);
  } catch {
    // The storage is full, or the response can't be kept: the next visit needs the network.
  }
}

async function findKept(address: string): Promise<Response | undefined> {
  try {
    const cache = await caches.open(CACHE);
    return await cache.match(address, { ignoreVary: true });
  } catch {
    return undefined;
  }
}

function isolate(response: Response): Response {
  // Nothing of an opaque response can be read.
  if (response.status === 0) return response;
  try {
    const { body, status, statusText } = response;
    const headers = new Headers(response.headers);
    for (const [name, value] of ISOLATION) headers.set(name, value);
    return new Response(body, { status, statusText, headers });
  } catch {
    return response;
  }
}

/** Sends the page to its own address once more, marked so that the browser loads it by itself. */
function retryPage(address: string): Response {
  const target = new URL(address);
  target.searchParams.set(AUTH_RETRY, "1");
  // A path that begins with two slashes would name another host.
  const path = target.pathname.replace(/^\/+/, "/") + target.search;
  const script = `location.replace(${JSON.stringify(path).replaceAll("<", "\\u003c")})`;
  return new Response(`<!doctype html><meta charset="utf-8"><title>Tarvex</title><script>${script}</script>`, {
    headers: { "Content-Type": "text/html; charset=utf-8", "Cache-Control": "no-store" },
  });
}

/** What comes here isn't kept: until the page has fetched all its files, the version before is the one that opens offline. */
async function answerPageLoad(request: Request): Promise<Response> {
  try {
    const response = await fetch(request, { cache: "no-store" });
    return response.status === 401 ? retryPage(request.url) : isolate(response);
  } catch {
    const address = new URL(request.url);
    address.search = "";
    const kept = (await findKept(address.href)) ?? (await findKept(INDEX));
    return kept ? isolate(kept) : Response.error();
  }
}

/** A file whose name carries a hash of its content never changes; all others are asked for anew. */
async function answerFile(event: FetchEvent): Promise<Response> {
  const { request } = event;
  const hashed = new URL(request.url).pathname.includes("/assets/");
  const kept = hashed ? await findKept(request.url) : undefined;
  if (kept) return isolate(kept);
  let response: Response;
  try {
    response = await fetch(request, { cache: hashed ? "default" : "no-cache" });
  } catch (error) {
    const older = await findKept(request.url);
    if (older) return isolate(older);
    throw error;
  }
  // Many servers send their start page in place of a missing file. Kept as a script, it would break the page for good.
  const misplaced = hashed && response.headers.get("Content-Type")?.startsWith("text/html");
  if (response.ok && !misplaced) event.waitUntil(keep(request.url, response.clone()));
  return isolate(response);
}

async function takeOver(): Promise<void> {
  for (const name of await caches.keys()) {
    if (name.startsWith(CACHE_PREFIX) && name !== CACHE) await caches.delete(name);
  }
  await self.clients.claim();
}

/** Earlier versions are of no more use once this one is here whole, unless another page still runs one of them. */
async function dropOldFiles(files: readonly string[]): Promise<void> {
  const pages = await self.clients.matchAll();
  const cache = await caches.open(CACHE);
  const kept = (await cache.keys()).map(({ url }) => url);
  if (pages.length > 1 || !files.every((file) => kept.includes(file))) return;
  for (const url of kept) {
    if (url.startsWith(ASSETS) && !files.includes(url)) await cache.delete(url, { ignoreVary: true });
  }
}

self.addEventListener("install", (event) => event.waitUntil(self.skipWaiting()));

self.addEventListener("activate", (event) => event.waitUntil(takeOver()));

self.addEventListener("message", (event) => event.waitUntil(dropOldFiles(event.data)));

// What is not answered here, the browser fetches as if there were no worker.
self.addEventListener("fetch", (event) => {
  const { method, url, mode, headers } = event.request;
  const { origin, searchParams } = new URL(url);
  if (method !== "GET" || origin !== self.location.origin) return;
  if (mode === "navigate") {
    if (!searchParams.has(AUTH_RETRY)) event.respondWith(answerPageLoad(event.request));
  } else if (!headers.has("Range")) {
    event.respondWith(answerFile(event));
  }
});
