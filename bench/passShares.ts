// Where the time of a run goes, by the passes of a substep: samples of the call stack, so that the program needs no probes.
import { readFileSync } from "node:fs";
import { type Profiler, Session } from "node:inspector/promises";
import { fileURLToPath } from "node:url";

/** The functions that only call passes. */
const CALLERS = [
  "runSubstep",
  "solveBonds",
  "solveTouch",
  "holdPlates",
  "runDevices",
  "runReactions",
  "runGas",
  "runHeat",
  "conduct",
  "chooseStep",
];
/** Passes below this share are left out. */
const LEAST_SHARE = 0.005;

/** The bundle that holds the benchmark and all that it runs. */
const program = readFileSync(fileURLToPath(import.meta.url), "utf8").split("\n");

/** Runs the work and returns the shares of its passes, largest first. A pass is what one of the callers calls. */
export async function passShares(
  work: () => void,
  callers: readonly string[] = CALLERS,
): Promise<[pass: string, share: number][]> {
  const session = new Session();
  session.connect();
  await session.post("Profiler.enable");
  await session.post("Profiler.setSamplingInterval", { interval: 500 });
  await session.post("Profiler.start");
  work();
  const { profile } = await session.post("Profiler.stop");
  session.disconnect();
  return summarize(profile, callers);
}

function summarize({ nodes }: Profiler.Profile, callers: readonly string[]): [string, number][] {
  const byId = new Map(nodes.map((node) => [node.id, node]));
  const hits = new Map<string, number>();
  let total = 0;
  const visit = (node: Profiler.ProfileNode, pass: string) => {
    const name = fullName(node.callFrame);
    const inside = pass !== "" && !callers.includes(pass) ? pass : callers.includes(name) || pass !== "" ? name : "";
    if (inside !== "") {
      hits.set(inside, (hits.get(inside) ?? 0) + (node.hitCount ?? 0));
      total += node.hitCount ?? 0;
    }
    for (const id of node.children ?? []) {
      const child = byId.get(id);
      if (child) visit(child, inside);
    }
  };
  visit(nodes[0], "");
  return [...hits]
    .map(([pass, count]): [string, number] => [pass, count / total])
    .filter(([, share]) => share >= LEAST_SHARE)
    .sort((a, b) => b[1] - a[1]);
}

/** The name of a function; a method gets that of its class in front, which stands above it in the program. */
function fullName({ functionName, url, lineNumber }: Profiler.ProfileNode["callFrame"]): string {
  if (url !== import.meta.url || !/^\s/.test(program[lineNumber])) return functionName.replace(/\$\d+$/, "");
  const owner = program.slice(0, lineNumber).findLast((line) => /^\S.*\bclass\b/.test(line));
  return `${owner
    ?.match(/(\w+) = class|class (\w+)/)
    ?.slice(1)
    .join("")}.${functionName}`;
}
