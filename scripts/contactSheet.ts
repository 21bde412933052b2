// Draws the sections of projectiles and targets into one picture.
// node scripts/run.mjs scripts/contactSheet.ts FILE.png [projectiles | targets | ID …] [--size=400] [--columns=4]
import { allProjectiles, getProjectile } from "../src/content/projectiles/registry";
import { projectileShapes } from "../src/content/projectiles/shapes";
import { targetShapes } from "../src/content/targets/model";
import { allTargets, getTarget } from "../src/content/targets/registry";
import { type Section, writeSections } from "./sectionPictures";

const words = process.argv.slice(2);
const [file, ...wanted] = words.filter((word) => !word.startsWith("--"));
if (!file) throw new Error("Name the picture to write, such as sheet.png");

function option(name: string): number | undefined {
  const word = words.find((candidate) => candidate.startsWith(`--${name}=`));
  return word === undefined ? undefined : Number(word.slice(name.length + 3));
}

const projectiles = new Set(allProjectiles().map(({ id }) => id));

function sectionOf(id: string): Section {
  return { name: id, shapes: projectiles.has(id) ? projectileShapes(getProjectile(id)) : targetShapes(getTarget(id)) };
}

const ids = (wanted.length > 0 ? wanted : ["projectiles", "targets"]).flatMap((word) => {
  if (word === "projectiles") return [...projectiles];
  return word === "targets" ? allTargets().map(({ id }) => id) : [word];
});
writeSections(file, ids.map(sectionOf), option("size"), option("columns"));
