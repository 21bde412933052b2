// Serves the built page, and the sources one by one for tests that drive a single module, while the browser tests run.
import { cpSync, rmSync } from "node:fs";
import { preview } from "vite";
import type { TestProject } from "vitest/node";
import { addressOf, serveSources } from "../../scripts/headless";

declare module "vitest" {
  interface ProvidedContext {
    /** The finished page's files. */
    builtFolder: string;
    /** Its address. */
    builtUrl: string;
    /** The address under which every source file can be imported by a page. */
    sourceUrl: string;
  }
}

export default async function startServers(project: TestProject) {
  // Whoever builds the page meanwhile doesn't change it under the tests.
  const folder = `.cache/built/${process.pid}`;
  cpSync("dist", folder, { recursive: true });
  process.once("exit", () => rmSync(folder, { recursive: true, force: true }));
  const built = await preview({
    logLevel: "warn",
    build: { outDir: folder },
    preview: { port: 0, host: "127.0.0.1" },
  });
  const sources = await serveSources();
  project.provide("builtFolder", folder);
  project.provide("builtUrl", addressOf(built));
  project.provide("sourceUrl", addressOf(sources));
  return async () => {
    await Promise.all([built.close(), sources.close()]);
  };
}
