// All catalogue texts in Spanish.
import { COUNTRY_NAMES_ES } from "../../countries";
import type { ContentTables } from "../../tables";
import { MATERIAL_INFO_ES } from "./articles";
import { EXPERIMENT_TEXTS_ES } from "./experiments";
import { MATERIAL_TEXTS_ES } from "./materials";
import { PROJECTILE_TEXTS_ES } from "./projectiles";
import { TARGET_TEXTS_ES } from "./targets";

/**
 * Joins the six Spanish text tables into one object keyed by content kind. The ContentTables
 * annotation has the compiler check the object's shape, and the texts themselves are edited in the
 * imported modules.
 */
export const CONTENT_ES: ContentTables = {
  materials: MATERIAL_TEXTS_ES,
  materialInfo: MATERIAL_INFO_ES,
  projectiles: PROJECTILE_TEXTS_ES,
  targets: TARGET_TEXTS_ES,
  experiments: EXPERIMENT_TEXTS_ES,
  countries: COUNTRY_NAMES_ES,
};
