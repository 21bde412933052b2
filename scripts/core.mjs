// Compiles the solver's core and hands it to whatever Vite builds, serves or tests: npm run core
// The result is kept in .cache/ until a source of the core changes.
import { createHash } from "node:crypto";
import { mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";

const ROOT = fileURLToPath(new URL("..", import.meta.url));
const ENTRY = "src/sim/world/core/assembly/index.ts";
const KEPT = join(ROOT, ".cache/core.json");
/** The import of the core's base64 text names its sources, with this at the end. */
const QUERY = "?compiled";

// The core lives in memory that the program makes: it brings no memory, runtime or checks of its own.
const OPTIONS = [
  ...["--optimizeLevel", "3", "--noAssert", "--runtime", "stub", "--enable", "simd"],
  ...["--importMemory", "--noExportMemory", "--initialMemory", "1"],
];

/** @typedef {{ key: string, files: string[], base64: string }} Core */

/** Changes with everything that the core is made from. @param {readonly string[]} files */
function keyOf(files) {
  const hash = createHash("sha256").update(OPTIONS.join(" "));
  const lock = JSON.parse(readFileSync(join(ROOT, "package-lock.json"), "utf8"));
  hash.update(lock.packages["node_modules/assemblyscript"].version);
  hash.update(readFileSync(fileURLToPath(import.meta.url)));
  for (const file of files) hash.update(file).update(readFileSync(join(ROOT, file)));
  return hash.digest("hex");
}

/** @returns {Core | null} */
function keptCore() {
  try {
    const kept = JSON.parse(readFileSync(KEPT, "utf8"));
    return kept.key === keyOf(kept.files) ? kept : null;
  } catch {
    return null;
  }
}

/** @returns {Promise<Core>} */
async function compile() {
  const { default: asc } = await import("assemblyscript/asc");
  /** @type {string[]} */
  const files = [];
  /** @type {Uint8Array | string} */
  let output = "";
  const { error, stderr } = await asc.main([ENTRY, "--outFile", "core.wasm", ...OPTIONS], {
    readFile: (name) => {
      const source = readSource(name);
      if (source !== null) files.push(name);
      return source;
    },
    writeFile: (_name, contents) => {
      output = contents;
    },
    listFiles: () => [],
  });
  if (error) throw new Error(`The solver's core does not compile.\n${stderr.toString()}`);
  return { key: keyOf(files), files, base64: Buffer.from(output).toString("base64") };
}

/** @param {string} name */
function readSource(name) {
  try {
    return inCoreTerms(readFileSync(join(ROOT, name), "utf8"));
  } catch {
    return null;
  }
}

/**
 * The core shares files with the program. It has no imports of types alone; and where the program lays arrays out in
 * memory, the core sees a table of their addresses.
 * @param {string} source
 */
function inCoreTerms(source) {
  const arrays = [...source.matchAll(/^ {2}readonly (\w+) = this\.arena\.(\w+)\((\w*)/gm)];
  if (arrays.length === 0) return source.replaceAll(/^import type /gm, "import ");
  const name = /^export class (\w+)/m.exec(source)?.[1];
  const records = /^import \{.*\} from ".*\/passes";$/m.exec(source) ?? "";
  const fields = arrays.map(
    ([, field, type, kind]) => `${field}: ${type === "record" ? kind : `${type.toUpperCase()}s`};`,
  );
  return `${records} @unmanaged export class ${name} { ${fields.join(" ")} }`;
}

/** The compiled core. */
async function freshCore() {
  const kept = keptCore();
  if (kept !== null) return kept;
  const core = await compile();
  // Renamed into place, since several builds may run at once.
  mkdirSync(join(ROOT, ".cache"), { recursive: true });
  const draft = `${KEPT}.${process.pid}`;
  writeFileSync(draft, JSON.stringify(core));
  renameSync(draft, KEPT);
  return core;
}

/** @returns {import("vite").Plugin} */
export function compiledCore() {
  return {
    name: "compiled-core",
    async load(id) {
      if (!id.endsWith(QUERY)) return null;
      const { files, base64 } = await freshCore();
      for (const file of files) this.addWatchFile(join(ROOT, file));
      return { code: `export default ${JSON.stringify(base64)};`, map: null };
    },
  };
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const start = performance.now();
  const bytes = Buffer.from((await freshCore()).base64, "base64").length;
  console.log(`The solver's core: ${bytes} bytes, ${((performance.now() - start) / 1000).toFixed(1)} s`);
}
