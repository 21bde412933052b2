// Catalogue texts in the current language. Records carry their English texts; what a language lacks shows in English.
// A user's own design is in no table, so its own texts show in every language.
import { MATERIAL_INFO_EN } from "./content/en/articles";
import { CONTENT_ES } from "./content/es";
import { CONTENT_PT } from "./content/pt";
import { CONTENT_RU } from "./content/ru";
import { CONTENT_ZH } from "./content/zh";
import { getLanguage, type LanguageId } from "./language";
import { type ContentTables, type ContentTranslation, type MaterialInfo, ownEntry } from "./tables";
import { isTextKey, translate } from "./translate";

/** What the lookups read of a material, a projectile or a target. */
interface CatalogueRecord {
  readonly id: string;
  readonly name: string;
  readonly description?: string;
}

type TranslatedKind = "materials" | "projectiles" | "targets";

/** English needs none. */
const CONTENT_BY_LANG: Readonly<Partial<Record<LanguageId, ContentTables>>> = {
  pt: CONTENT_PT,
  ru: CONTENT_RU,
  es: CONTENT_ES,
  zh: CONTENT_ZH,
};

/** Undefined in English. */
export function currentContent(): ContentTables | undefined {
  return CONTENT_BY_LANG[getLanguage()];
}

function translationOf(kind: TranslatedKind, { id }: CatalogueRecord): ContentTranslation | undefined {
  return ownEntry(currentContent()?.[kind], id);
}

/** The record's name and description in the current language; the record itself when it has no translation. */
function localizedRecord(kind: TranslatedKind, record: CatalogueRecord): Pick<CatalogueRecord, "name" | "description"> {
  const entry = translationOf(kind, record);
  return entry ? { name: entry.name, description: entry.description ?? record.description } : record;
}

export function materialName(material: CatalogueRecord): string {
  return localizedRecord("materials", material).name;
}

export function materialDescription(material: CatalogueRecord): string | undefined {
  return localizedRecord("materials", material).description;
}

export function materialInfo({ id }: Pick<CatalogueRecord, "id">): MaterialInfo | undefined {
  return ownEntry(currentContent()?.materialInfo, id) ?? ownEntry(MATERIAL_INFO_EN, id);
}

/** The id itself when no material has it. */
export function materialNameById(id: string, materials: readonly CatalogueRecord[]): string {
  const material = materials.find((candidate) => candidate.id === id);
  return material ? materialName(material) : id;
}

export function projectileName(projectile: CatalogueRecord): string {
  return localizedRecord("projectiles", projectile).name;
}

export function projectileDescription(projectile: CatalogueRecord): string | undefined {
  return localizedRecord("projectiles", projectile).description;
}

export function penetrationNote(
  projectile: CatalogueRecord & { readonly penetrationNote?: string },
): string | undefined {
  return translationOf("projectiles", projectile)?.penetrationNote ?? projectile.penetrationNote;
}

export function targetName(target: CatalogueRecord): string {
  return localizedRecord("targets", target).name;
}

export function targetDescription(target: CatalogueRecord): string | undefined {
  return localizedRecord("targets", target).description;
}

export function experimentName({ id, name }: Pick<CatalogueRecord, "id" | "name">): string {
  return ownEntry(currentContent()?.experiments, id)?.name ?? name;
}

/** Empty without an origin. */
export function countryName(origin: string | undefined): string {
  return ownEntry(currentContent()?.countries, origin) ?? origin ?? "";
}

/** The id itself for a group without a label. */
export function groupName(id: string): string {
  const key = `group.${id}`;
  return isTextKey(key) ? translate(key) : id;
}
