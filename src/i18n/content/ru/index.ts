// All catalogue texts in Russian.
import { COUNTRY_NAMES_RU } from "../../countries";
import type { ContentTables } from "../../tables";
import { MATERIAL_INFO_RU } from "./articles";
import { EXPERIMENT_TEXTS_RU } from "./experiments";
import { MATERIAL_TEXTS_RU } from "./materials";
import { PROJECTILE_TEXTS_RU } from "./projectiles";
import { TARGET_TEXTS_RU } from "./targets";

/**
 * Gathers the separately kept Russian tables into one object without copying them. Country names
 * come from the shared countries module, not this folder, and the ContentTables annotation makes
 * the compiler reject a missing or misnamed section.
 */
export const CONTENT_RU: ContentTables = {
  materials: MATERIAL_TEXTS_RU,
  materialInfo: MATERIAL_INFO_RU,
  projectiles: PROJECTILE_TEXTS_RU,
  targets: TARGET_TEXTS_RU,
  experiments: EXPERIMENT_TEXTS_RU,
  countries: COUNTRY_NAMES_RU,
};
