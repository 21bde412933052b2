// All catalogue texts in Portuguese.
import { COUNTRY_NAMES_PT } from "../../countries";
import type { ContentTables } from "../../tables";
import { MATERIAL_INFO_PT } from "./articles";
import { EXPERIMENT_TEXTS_PT } from "./experiments";
import { MATERIAL_TEXTS_PT } from "./materials";
import { PROJECTILE_TEXTS_PT } from "./projectiles";
import { TARGET_TEXTS_PT } from "./targets";

/**
 * Gathers six Portuguese text tables under the keys that ContentTables asks for, so a caller needs
 * one import; it holds references, not copies, and the country names come from outside this
 * folder.
 */
export const CONTENT_PT: ContentTables = {
  materials: MATERIAL_TEXTS_PT,
  materialInfo: MATERIAL_INFO_PT,
  projectiles: PROJECTILE_TEXTS_PT,
  targets: TARGET_TEXTS_PT,
  experiments: EXPERIMENT_TEXTS_PT,
  countries: COUNTRY_NAMES_PT,
};
