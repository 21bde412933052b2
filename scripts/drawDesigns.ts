// Draws the stored projectiles and writes their design files: node scripts/run.mjs scripts/drawDesigns.ts
import { writeDesign } from "./designs/designKit";
import { MISSILE_DESIGNS } from "./designs/missiles";
import { SHELL_DESIGNS } from "./designs/shells";

for (const [file, draw] of Object.entries({ ...MISSILE_DESIGNS, ...SHELL_DESIGNS })) writeDesign(file, draw());
