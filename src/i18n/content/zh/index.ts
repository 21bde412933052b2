// All catalogue texts in Chinese.
import { COUNTRY_NAMES_ZH } from "../../countries";
import type { ContentTables } from "../../tables";
import { MATERIAL_INFO_ZH } from "./articles";
import { EXPERIMENT_TEXTS_ZH } from "./experiments";
import { MATERIAL_TEXTS_ZH } from "./materials";
import { PROJECTILE_TEXTS_ZH } from "./projectiles";
import { TARGET_TEXTS_ZH } from "./targets";

/**
 * Joins the Chinese tables under the section keys that ContentTables prescribes, holding
 * references to the imported objects. The texts are therefore edited in their own modules, while
 * country names live in the shared countries module outside this folder.
 */
export const CONTENT_ZH: ContentTables = {
  materials: MATERIAL_TEXTS_ZH,
  materialInfo: MATERIAL_INFO_ZH,
  projectiles: PROJECTILE_TEXTS_ZH,
  targets: TARGET_TEXTS_ZH,
  experiments: EXPERIMENT_TEXTS_ZH,
  countries: COUNTRY_NAMES_ZH,
};
