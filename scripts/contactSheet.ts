// The sections of rounds and targets in one picture:
// node scripts/run.mjs scripts/contactSheet.ts FILE.png [rounds | targets | ID | TAG]...
import { allProjectiles } from "../src/content/projectiles/registry";
import { projectileShapes } from "../src/content/projectiles/shapes";
import { targetShapes } from "../src/content/targets/model";
import { allTargets } from "../src/content/targets/registry";
import { drawSections } from "./sectionPicture";

const [file, ...wanted] = process.argv.slice(2);
if (!file) {
  console.error("Usage: node scripts/run.mjs scripts/contactSheet.ts FILE.png [rounds | targets | ID | TAG]...");
  process.exit(2);
}
const entries = [
  ...allProjectiles().map((def) => ({ kind: "rounds", def, shapes: () => projectileShapes(def) })),
  ...allTargets().map((def) => ({ kind: "targets", def, shapes: () => targetShapes(def) })),
];
const shown = entries.filter(({ kind, def }) => {
  const words = [kind, def.id, ...(def.tags ?? [])];
  return wanted.length === 0 || wanted.some((word) => words.includes(word));
});
if (shown.length === 0) {
  console.error(`Nothing is called ${wanted.join(" or ")}`);
  process.exit(1);
}
drawSections(
  file,
  shown.map(({ def, shapes }) => ({ name: def.id, shapes: shapes() })),
);
