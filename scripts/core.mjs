// Compiles the solver's core and hands it to whatever Vite builds, serves or tests: npm run core
// The result is kept in .cache/ until a source of the core changes.
import { createHash } from "node:crypto";
import { mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { basename, join } from "node:path";
import { fileURLToPath } from "node:url";

const ROOT = fileURLToPath(new URL("..", import.meta.url));
const SOURCES = "src/sim/world/core/assembly";
const KEPT = join(ROOT, ".cache/core.json");
/** The import of the core's base64 text names its sources, with this at the end. */
const QUERY = "?compiled";

// The core lives in memory that the program makes: it brings no memory, runtime or checks of its own.
const OPTIONS = [
  ...["--optimizeLevel", "3", "--noAssert", "--runtime", "stub", "--enable", "simd"],
  ...["--importMemory", "--noExportMemory", "--initialMemory", "1"],
];

function sources() {
  const files = readdirSync(join(ROOT, SOURCES)).filter((name) => name.endsWith(".ts"));
  return files.sort().map((name) => join(ROOT, SOURCES, name));
}

/** Changes with everything that the core is made from. */
function sourceKey() {
  const hash = createHash("sha256").update(OPTIONS.join(" "));
  const lock = JSON.parse(readFileSync(join(ROOT, "package-lock.json"), "utf8"));
  hash.update(lock.packages["node_modules/assemblyscript"].version);
  for (const file of sources()) hash.update(basename(file)).update(readFileSync(file));
  return hash.digest("hex");
}

/** @param {string} key @returns {string | null} */
function keptCore(key) {
  try {
    const kept = JSON.parse(readFileSync(KEPT, "utf8"));
    return kept.key === key ? kept.base64 : null;
  } catch {
    return null;
  }
}

async function compile() {
  const { default: asc } = await import("assemblyscript/asc");
  /** @type {Uint8Array | string} */
  let output = "";
  const { error, stderr } = await asc.main(["index.ts", "--outFile", "core.wasm", ...OPTIONS], {
    readFile: readSource,
    writeFile: (_name, contents) => {
      output = contents;
    },
    listFiles: () => [],
  });
  if (error) throw new Error(`The solver's core does not compile.\n${stderr.toString()}`);
  return Buffer.from(output).toString("base64");
}

/** @param {string} name */
function readSource(name) {
  try {
    return readFileSync(join(ROOT, SOURCES, name), "utf8");
  } catch {
    return null;
  }
}

/** The compiled core as base64 text. */
async function freshCore() {
  const key = sourceKey();
  const kept = keptCore(key);
  if (kept !== null) return kept;
  const base64 = await compile();
  // Renamed into place, since several builds may run at once.
  mkdirSync(join(ROOT, ".cache"), { recursive: true });
  const draft = `${KEPT}.${process.pid}`;
  writeFileSync(draft, JSON.stringify({ key, base64 }));
  renameSync(draft, KEPT);
  return base64;
}

/** @returns {import("vite").Plugin} */
export function compiledCore() {
  return {
    name: "compiled-core",
    async load(id) {
      if (!id.endsWith(QUERY)) return null;
      for (const file of sources()) this.addWatchFile(file);
      return { code: `export default ${JSON.stringify(await freshCore())};`, map: null };
    },
  };
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const start = performance.now();
  const bytes = Buffer.from(await freshCore(), "base64").length;
  console.log(`The solver's core: ${bytes} bytes, ${((performance.now() - start) / 1000).toFixed(1)} s`);
}
