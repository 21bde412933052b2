// Serves the built page, and an empty one that can run modules of the sources, while the browser tests run.
import { cpSync, rmSync } from "node:fs";
import { build, preview } from "vite";
import type { TestProject } from "vitest/node";
import { addressOf } from "../../scripts/headless";

declare module "vitest" {
  interface ProvidedContext {
    /** The finished page's files. */
    builtFolder: string;
    /** Its address. */
    builtUrl: string;
    /** The address of the empty page and all that it may run. */
    pagesUrl: string;
  }
}

function serve(outDir: string) {
  return preview({ logLevel: "warn", build: { outDir }, preview: { port: 0, host: "127.0.0.1" } });
}

export default async function startServers(project: TestProject) {
  const folder = `.cache/built/${process.pid}`;
  process.once("exit", () => rmSync(folder, { recursive: true, force: true }));
  // Whoever builds the page meanwhile doesn't change it under the tests.
  const builtFolder = `${folder}/app`;
  cpSync("dist", builtFolder, { recursive: true });
  // Served one by one, the sources would be hundreds of requests for each page.
  const pagesFolder = `${folder}/pages`;
  await build({
    base: "/",
    logLevel: "error",
    build: { outDir: pagesFolder, minify: false, rolldownOptions: { input: "tests/browser/blank.html" } },
  });
  const [built, pages] = await Promise.all([serve(builtFolder), serve(pagesFolder)]);
  project.provide("builtFolder", builtFolder);
  project.provide("builtUrl", addressOf(built));
  project.provide("pagesUrl", addressOf(pages));
  return async () => {
    await Promise.all([built.close(), pages.close()]);
  };
}
