// Serves the built page, and the sources one by one for tests that drive a single module, while the browser tests run.
import { createServer, preview } from "vite";
import type { TestProject } from "vitest/node";

declare module "vitest" {
  interface ProvidedContext {
    /** The address of the finished page. */
    builtUrl: string;
    /** The address under which every source file can be imported by a page. */
    sourceUrl: string;
  }
}

/** The address that a started server answers at. */
function addressOf(urls: { local: string[] } | null): string {
  const [local] = urls?.local ?? [];
  if (!local) throw new Error("The test server has no address");
  return local;
}

export default async function startServers(project: TestProject) {
  const built = await preview({ logLevel: "warn", preview: { port: 0, host: "127.0.0.1" } });
  const sources = await createServer({
    logLevel: "warn",
    // Nothing reloads a page in the middle of a test.
    server: { port: 0, host: "127.0.0.1", hmr: false, watch: null },
  });
  await sources.listen();
  project.provide("builtUrl", addressOf(built.resolvedUrls));
  project.provide("sourceUrl", addressOf(sources.resolvedUrls));
  return async () => {
    await Promise.all([built.close(), sources.close()]);
  };
}
