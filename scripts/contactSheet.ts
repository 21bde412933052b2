// The sections of projectiles and targets in one picture:
// node scripts/run.mjs scripts/contactSheet.ts FILE.png [projectiles | targets | ID | TAG]... [--columns=4]
import { allProjectiles } from "../src/content/projectiles/registry";
import { projectileShapes } from "../src/content/projectiles/shapes";
import { targetShapes } from "../src/content/targets/model";
import { allTargets } from "../src/content/targets/registry";
import { drawSections } from "./sectionPicture";

const COLUMNS = "--columns=";

const words = process.argv.slice(2);
const columns = words.find((word) => word.startsWith(COLUMNS))?.slice(COLUMNS.length);
/**
 * The option may stand anywhere among the words; the first word that is not the option is the
 * file, and the rest choose sections.
 */
const [file, ...wanted] = words.filter((word) => !word.startsWith(COLUMNS));
if (!file) throw new Error("Name the picture to write, such as sheet.png");

/**
 * The shapes stay behind a function, so they are built only for the sections that pass the filter.
 */
const sections = [
  ...allProjectiles().map((def) => ({ kind: "projectiles", def, shapes: () => projectileShapes(def) })),
  ...allTargets().map((def) => ({ kind: "targets", def, shapes: () => targetShapes(def) })),
]
  .filter(({ kind, def }) => {
    const names = [kind, def.id, ...(def.tags ?? [])];
    // A word must equal a kind, an ID or a tag in full. Several words add up: a section stays if
    // one of them fits.
    return wanted.length === 0 || wanted.some((word) => names.includes(word));
  })
  .map(({ def, shapes }) => ({ name: def.id, shapes: shapes() }));
if (sections.length === 0) throw new Error(`Nothing is called ${wanted.join(" or ")}`);
// Undefined lets drawSections choose the number of columns itself.
drawSections(file, sections, columns === undefined ? undefined : Number(columns));
