// Lists the materials that drawings can name: npm run materials
import { MATERIALS } from "../src/sim/state/materials/materials";

for (const { id, name, category } of MATERIALS) console.log(`${id.padEnd(24)}${category.padEnd(14)}${name}`);
