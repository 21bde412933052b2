/*
 * Runs the finished page in a browser against a small local file server, then breaks or stops that
 * server to see what the service worker has kept. Each test starts a server of its own with
 * `serveFiles`, whose `answer` callback reads variables of the test, so a test changes the
 * server's behaviour by assigning to them. Wherever a test relies on the kept page, it first polls
 * `isKept`, since the worker stores files at its own pace. Servers not stopped by their test are
 * stopped after it.
 */
import { readFile } from "node:fs/promises";
import { createServer, type ServerResponse } from "node:http";
import { extname } from "node:path";
import type { Page } from "playwright-core";
import { afterEach, expect, inject, test } from "vitest";
import { gotoApp } from "../../scripts/headless";
import { makeCoarse, openBlank, showFast } from "./browser";

const WITH_WORKER = { serviceWorkers: "allow" } as const;

/** For a test that looks at the service worker alone: the player, which needs threads of its own, stays out. */
const WITHOUT_PLAYER = { ...WITH_WORKER, before: () => Reflect.deleteProperty(globalThis, "Worker") };

/**
 * Browsers refuse to run a module script that lacks a JavaScript type, so the types must be right;
 * other extensions are sent as plain bytes.
 */
const TYPES: Record<string, string> = { ".html": "text/html", ".js": "text/javascript", ".css": "text/css" };

/**
 * Returns true when it has dealt with the response itself, which must then not be written again,
 * and false to have the file served.
 */
type Answer = (response: ServerResponse, url: URL) => boolean;

const stops: (() => Promise<void>)[] = [];
afterEach(async () => {
  // `splice(0)` empties the list as it hands it over, so no stop is carried into the next test.
  for (const stop of stops.splice(0)) await stop();
});

/** Serves the finished page as any file server does: without the headers that isolate it. `answer` may come first. */
async function serveFiles(folder: string, answer: Answer = () => false) {
  const server = createServer(async (request, response) => {
    // `request.url` is only path and query, so a host is put before it for parsing. In the folder
    // "/games/tarvex/", a request for "/games/tarvex/?threads=2" leaves an empty file name, which
    // stands for index.html.
    const url = new URL(`http://localhost${request.url}`);
    if (answer(response, url)) return;
    const file = url.pathname.slice(folder.length) || "index.html";
    try {
      const content = await readFile(`${inject("builtFolder")}/${file}`);
      // With `Vary`, a cache lookup also compares the Origin header of the two requests, unless it
      // is told to ignore that.
      response.writeHead(200, { "Content-Type": TYPES[extname(file)] ?? "application/octet-stream", Vary: "Origin" });
      response.end(content);
    } catch {
      response.writeHead(404).end("Not found");
    }
  });
  // Port 0 lets the system choose a free one. On the loopback address browsers allow service
  // workers without HTTPS.
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  const address = server.address();
  if (!address || typeof address === "string") throw new Error("The server has no port");
  // May run twice, from the test and from `afterEach`: closing a closed server reports only to a
  // callback, and none is given. Open connections are cut as well, or the browser could go on
  // using them.
  const stop = async () => {
    server.close();
    server.closeAllConnections();
  };
  stops.push(stop);
  return { url: `http://127.0.0.1:${address.port}${folder}`, stop };
}

/**
 * The server sends no isolating headers, so true means that they were added on the way to the
 * page.
 */
const isIsolated = (page: Page) => page.evaluate(() => crossOriginIsolated);

/** The page itself is what is kept last. */
const isKept = (page: Page) => page.evaluate(async () => (await caches.match("./")) !== undefined);

async function fire(page: Page): Promise<void> {
  await makeCoarse(page);
  await showFast(page);
  await page.getByRole("button", { name: "Fire" }).click();
  // Waits for a first digit other than zero: "t = 0.4" is not enough, "t = 12" is.
  await expect.poll(() => page.getByText("t =").innerText()).toMatch(/t =\s*[1-9]/);
}

test("one visit, to any file server, is enough to open the page offline with all that is in it", async () => {
  const { page, errors } = await openBlank(WITH_WORKER);
  const server = await serveFiles("/games/tarvex/");
  await gotoApp(page, server.url);
  await fire(page);
  expect(await isIsolated(page)).toBe(false);
  await expect.poll(() => isKept(page)).toBe(true);
  expect(errors).toEqual([]);

  await server.stop();
  // The query is new, so the kept page has to be found in spite of it.
  await page.goto(`${server.url}?threads=2`);
  await fire(page);
  expect(await isIsolated(page)).toBe(true);
  // With the server gone, whatever these views load must come from what was kept.
  await page.getByRole("button", { name: "Library", exact: true }).click();
  await page.getByRole("searchbox").waitFor();
  await page.getByRole("button", { name: "Builder", exact: true }).click();
  await page.getByRole("searchbox", { name: "Search material…" }).waitFor();
  expect(await page.getByRole("alert").count()).toBe(0);
});

test("a new version that is cut off on its way leaves the one before to open offline", async () => {
  const { page } = await openBlank(WITHOUT_PLAYER);
  let cutOff = false;
  const server = await serveFiles("/", (response, { pathname }) => {
    if (!cutOff) return false;
    // The new start page arrives whole, but the connection breaks at the script it names.
    if (pathname === "/") response.end('<!doctype html><script type="module" src="assets/newer.js"></script>');
    else response.destroy();
    return true;
  });
  await page.goto(server.url);
  await expect.poll(() => isKept(page)).toBe(true);
  cutOff = true;
  await page.goto(`${server.url}?perf=1`);
  await page.goto(server.url);
  await server.stop();
  // Both addresses were opened during the cut-off. The new start page holds nothing but a script,
  // so an element with the role "status" shows that the earlier one was opened.
  for (const query of ["", "?perf=1"]) {
    await page.goto(server.url + query);
    await page.getByRole("status").first().waitFor({ timeout: 20_000 });
  }
});

test("the files of earlier versions go once no other page is open that may need them", async () => {
  const { page } = await openBlank(WITHOUT_PLAYER);
  const server = await serveFiles("/tarvex/");
  // One file that is to go, and two that are to stay: a sound, and a file from another folder of
  // the same origin.
  const old = ["/tarvex/assets/old.js", "/tarvex/sfx/old.ogg", "/another/assets/old.js"];
  const oldKept = () =>
    page.evaluate(async (files) => {
      const kept = await Promise.all(files.map((file) => caches.match(file)));
      return files.filter((_, n) => kept[n]);
    }, old);
  // Caches belong to an origin, so a page of this server must be open before the old files can be
  // planted.
  await page.goto(`${server.url}privacy.html`);
  await page.evaluate(async (files) => {
    const cache = await caches.open("tarvex-v5");
    for (const file of files) await cache.put(file, new Response("old"));
  }, old);
  const other = await page.context().newPage();
  await other.goto(`${server.url}privacy.html`);
  await page.goto(server.url);
  await expect.poll(() => isKept(page)).toBe(true);
  expect(await oldKept()).toEqual(old);
  await other.close();
  await page.reload();
  // Only the first file goes, and only after the other page has closed. Polled, as the removal may
  // end after the reload.
  await expect.poll(oldKept).toEqual(old.slice(1));
});

test("what the server refuses, or sends in place of something else, is not kept", async () => {
  const { page } = await openBlank(WITHOUT_PLAYER);
  let status = 200;
  // Taken from the end: the first request gets "text/html", the second "text/javascript". The body
  // repeats the type, so the text shows which answer arrived.
  const sent = ["text/javascript", "text/html"];
  const server = await serveFiles("/", (response, { pathname, searchParams }) => {
    if (pathname === "/assets/new.js") {
      const type = sent.pop();
      response.writeHead(200, { "Content-Type": type }).end(type);
      return true;
    }
    // The browser's own question for the password, answered.
    if (status === 200 || searchParams.has("auth-retry")) return false;
    response.writeHead(status, { "Content-Type": "text/html" }).end("Out of order");
    return true;
  });
  const cacheNames = () => page.evaluate(() => caches.keys());
  await page.goto(`${server.url}privacy.html`);
  await page.evaluate(() => Promise.all(["tarvex-v4", "another-program"].map((name) => caches.open(name))));
  await page.goto(server.url);
  await expect.poll(() => isKept(page)).toBe(true);
  // The cache of the earlier version is gone, and the one of another program on the same origin is
  // left alone.
  expect((await cacheNames()).sort()).toEqual(["another-program", "tarvex-v5"]);

  // Until a new version is uploaded whole, many servers send their start page in place of a script.
  const fetchScript = () => page.evaluate(async () => (await fetch("assets/new.js")).text());
  // The fetches run one after the other. Had the first answer been kept, it would come back the
  // second time.
  expect([await fetchScript(), await fetchScript()]).toEqual(["text/html", "text/javascript"]);

  status = 401;
  await page.goto(`${server.url}?threads=2&said=</script>#here`);
  await page.locator("main").waitFor();
  // The address ends without the retry mark and the fragment. A browser leaves a slash in a query
  // as it is, so "%2F" shows that the query was written anew.
  expect(page.url()).toBe(`${server.url}?threads=2&said=%3C%2Fscript%3E`);
  // Written out, the path alone would be the address of another host.
  await page.goto(`${server.url}/example.org/`);
  // The doubled slash has become one, so the retry stays on this host.
  await page.waitForURL(`${server.url}example.org/?auth-retry=1`);

  status = 500;
  const failed = await page.goto(server.url);
  // Unlike the 401, a 500 is shown as the server sent it, yet isolated.
  expect([failed?.status(), await page.getByText("Out of order").count(), await isIsolated(page)]).toEqual([
    500,
    1,
    true,
  ]);
  // The page opens again without a server, so the error has not replaced the kept one.
  await server.stop();
  await page.goto(server.url);
  await page.locator("main").waitFor();
});
