import { readdirSync, readFileSync } from "node:fs";
import react from "@vitejs/plugin-react";
import { configDefaults, defineConfig } from "vitest/config";
import { compiledCore } from "./scripts/core.mjs";

// Shared memory exists only on an isolated page.
const headers = {
  "Cross-Origin-Opener-Policy": "same-origin",
  "Cross-Origin-Embedder-Policy": "require-corp",
};

// Unit tests share the modules that they load, which takes half the time; those that replace modules or load them anew
// have their own.
const reloadingTests = readdirSync("src", { recursive: true, encoding: "utf8" })
  .filter((file) => /\.test\.tsx?$/.test(file))
  .map((file) => `src/${file.replaceAll("\\", "/")}`)
  .filter((file) => /\bvi\.(mock|resetModules)\(/.test(readFileSync(file, "utf8")));

export default defineConfig({
  // Relative addresses let the finished page run from any folder and inside the phone and desktop shells.
  base: "./",
  plugins: [react(), compiledCore()],
  envPrefix: ["VITE_", "TARVEX_"],
  server: { headers },
  preview: { headers },
  worker: { format: "es", plugins: () => [compiledCore()] },
  // The catalogue is part of the program from the first moment; packed, the whole page is under half a megabyte.
  build: {
    target: "es2023",
    chunkSizeWarningLimit: 2500,
    // The page reads in it what it needs offline.
    manifest: "files.json",
    rolldownOptions: {
      input: { index: "index.html", sw: "src/app/offline/sw.ts" },
      // Browsers look for a new service worker under the old one's name.
      output: { entryFileNames: ({ name }) => (name === "sw" ? "sw.js" : "assets/[name]-[hash].js") },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: "unit",
          include: ["src/**/*.test.{ts,tsx}", "scripts/**/*.test.ts"],
          exclude: [...configDefaults.exclude, ...reloadingTests],
          isolate: false,
          setupFiles: "src/ui/state/testReset.ts",
          // Some tests run whole scenes, and machines may be busy.
          testTimeout: 240_000,
        },
      },
      { extends: true, test: { name: "unitReloading", include: reloadingTests, testTimeout: 240_000 } },
      {
        extends: true,
        test: {
          name: "browser",
          include: ["tests/browser/**/*.test.ts"],
          globalSetup: "tests/browser/servers.ts",
          setupFiles: "tests/browser/closing.ts",
          // The files that a worker runs share its browser.
          isolate: false,
          // Busy machines take their time, and nothing is tried again.
          testTimeout: 240_000,
          hookTimeout: 120_000,
          expect: { poll: { timeout: 60_000, interval: 100 } },
          // Chromium draws in software here: more pages at once only slow each other down.
          maxWorkers: 4,
        },
      },
    ],
  },
});
