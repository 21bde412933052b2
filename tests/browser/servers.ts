// Serves the built page, and the sources one by one for tests that drive a single module, while the browser tests run.
import { preview } from "vite";
import type { TestProject } from "vitest/node";
import { addressOf, serveSources } from "../../scripts/headless";

declare module "vitest" {
  interface ProvidedContext {
    /** The address of the finished page. */
    builtUrl: string;
    /** The address under which every source file can be imported by a page. */
    sourceUrl: string;
  }
}

export default async function startServers(project: TestProject) {
  const built = await preview({ logLevel: "warn", preview: { port: 0, host: "127.0.0.1" } });
  const sources = await serveSources();
  project.provide("builtUrl", addressOf(built));
  project.provide("sourceUrl", addressOf(sources));
  return async () => {
    await Promise.all([built.close(), sources.close()]);
  };
}
