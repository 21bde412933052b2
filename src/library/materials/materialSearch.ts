// Which materials the lab lists, and in which order.
import { materialName } from "../../i18n/contentTexts";
import { getLocale } from "../../i18n/language";
import { translate } from "../../i18n/translate";
import type { Material, MaterialCategory } from "../../sim/state/materials/material";
import { MATERIALS } from "../../sim/state/materials/materials";
import { foldForSearch } from "../searchText";

export interface ListedMaterial {
  readonly material: Material;
  /** Its position in the material table. */
  readonly index: number;
  /** In the current language. */
  readonly name: string;
}

interface MaterialGroup {
  readonly category: MaterialCategory;
  readonly materials: readonly ListedMaterial[];
}

/**
 * The materials whose name, id or category holds the text, of those that `included` lets through. Categories come in
 * the order of the material table, materials in that of the alphabet.
 */
export function findMaterials(text: string, included: (id: string) => boolean): MaterialGroup[] {
  const wanted = foldForSearch(text.trim());
  const groups = new Map<MaterialCategory, ListedMaterial[]>();
  for (const [index, material] of MATERIALS.entries()) {
    const { id, category } = material;
    // Also for a category of which nothing is found: the others keep their places while the user types.
    const group = groups.get(category) ?? [];
    groups.set(category, group);
    const name = materialName(material);
    const texts = [name, id, translate(`cat.${category}`)];
    if (included(id) && texts.some((held) => foldForSearch(held).includes(wanted))) {
      group.push({ material, index, name });
    }
  }
  const { compare } = new Intl.Collator(getLocale());
  return Array.from(groups, ([category, materials]) => ({
    category,
    materials: materials.sort((a, b) => compare(a.name, b.name)),
  })).filter(({ materials }) => materials.length > 0);
}
