// Bundles a TypeScript program and runs it in Node.js: node scripts/run.mjs FILE [arguments]
// A bundle, not a module runner: benchmarks then measure the code as the browser runs it.
import { basename, extname, resolve } from "node:path";
import { pathToFileURL } from "node:url";
import { build } from "vite";

const [entry, ...rest] = process.argv.slice(2);
if (!entry) {
  console.error("Usage: node scripts/run.mjs FILE [arguments]");
  process.exit(2);
}
const name = basename(entry, extname(entry));
const outDir = resolve(".cache/run", name);
await build({
  logLevel: "warn",
  build: {
    ssr: entry,
    outDir,
    emptyOutDir: true,
    copyPublicDir: false,
    target: "node20",
    rolldownOptions: { output: { entryFileNames: "program.mjs" } },
  },
});
process.argv = [process.argv[0], entry, ...rest];
await import(pathToFileURL(resolve(outDir, "program.mjs")).href);
