// The materials to paint with, and what is worth knowing about the selected one.
import { memo, useMemo, useState } from "react";
import { materialDescription, materialName } from "../../i18n/contentTexts";
import { useLanguage, useTranslate } from "../../i18n/hooks";
import type { TextKey } from "../../i18n/translate";
import { MaterialInfoDialog } from "../../library/materials/MaterialInfoDialog";
import { MaterialLabButton } from "../../library/materials/MaterialLabButton";
import { electricUseText, materialFacts } from "../../library/materials/materialFacts";
import { MaterialSwatch } from "../../library/materials/materialSwatch";
import { scifiIconStyle } from "../../library/materials/scifiIcons";
import { foldForSearch } from "../../library/searchText";
import { paletteGroupOf } from "../../sim/state/materials/electricKinds";
import type { Material, MaterialCategory } from "../../sim/state/materials/material";
import { MATERIALS } from "../../sim/state/materials/materials";
import { tunedMaterial } from "../../sim/state/tuning/tuning";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { SearchField } from "../../ui/controls/SearchField";
import { useAppStore } from "../../ui/state/store";
import { type Editor, useEditor } from "../session/editor";
import { COLLAPSIBLE_CATEGORIES, loadCollapsed, saveCollapsed } from "../session/paintKeys";
import styles from "./MaterialPalette.module.css";

/** By `PALETTE_GROUP`. */
const ELECTRIC_GROUP_LABELS: readonly TextKey[] = [
  "ecat.wiring",
  "ecat.sources",
  "ecat.sensors",
  "ecat.control",
  "ecat.actuators",
];

/**
 * `index` is kept beside the material because filtering and sorting lose the place in the table,
 * and the editor's `value` is built from it: `index + 1`, with 0 for empty.
 */
interface PaletteItem {
  readonly material: Material;
  /** Its position in the material table. */
  readonly index: number;
}

interface PaletteGroup {
  readonly category: MaterialCategory;
  readonly items: readonly PaletteItem[];
}

/** The materials whose name or id holds the text, by category; electrical parts by what they are for. */
export function paletteGroups(search: string): PaletteGroup[] {
  // Names, ids and the search text are folded alike before they are compared. If nothing is left
  // to look for, `includes` holds for every text and all materials stay.
  const wanted = foldForSearch(search.trim());
  // A Map keeps the order of insertion, so categories come in the order in which their first
  // matching material stands in `MATERIALS`; one without a match gets no entry.
  const groups = new Map<MaterialCategory, PaletteItem[]>();
  for (const [index, material] of MATERIALS.entries()) {
    const texts = [materialName(material), material.id];
    if (!texts.some((text) => foldForSearch(text).includes(wanted))) continue;
    const items = groups.get(material.category) ?? [];
    // Setting a category again doesn't move it, and the array may be filled afterwards because the
    // Map holds the same one.
    groups.set(material.category, items);
    items.push({ material, index });
  }
  // Sorting is stable, so parts of one group keep the order of the table. `PaletteCategory` needs
  // groups in one piece: it opens a subheading wherever the group changes.
  groups.get("electrical")?.sort((a, b) => paletteGroupOf(a.material) - paletteGroupOf(b.material));
  return Array.from(groups, ([category, items]) => ({ category, items }));
}

/** What stands in brackets is left to the tooltip. */
export function shortName(name: string): string {
  // Cuts from the first bracket, plain or full-width, to the end, along with the space before it:
  // "Lamp (red)" becomes "Lamp". The `s` flag lets the cut run across line breaks.
  return name.replace(/\s*[(（].*$/s, "");
}

interface MaterialPaletteProps {
  readonly editor: Editor;
  readonly className?: string;
}

export function MaterialPalette({ editor, className }: MaterialPaletteProps) {
  const t = useTranslate();
  const language = useLanguage();
  const value = useEditor(editor, (state) => state.value);
  const [search, setSearch] = useState("");
  // `loadCollapsed` is passed, not called, so React runs it for the first render's state and not
  // at each keystroke in the search field.
  const [collapsed, setCollapsed] = useState(loadCollapsed);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the names follow the language
  const groups = useMemo(() => paletteGroups(search), [search, language]);
  const toggle = (category: string) => {
    // A copy, since React skips an update that hands it the same Set again.
    const changed = new Set(collapsed);
    // `delete` returns false when the category was not in the Set, which is the case in which it
    // has to be added.
    if (!changed.delete(category)) changed.add(category);
    saveCollapsed(changed);
    setCollapsed(changed);
  };
  // With `value` 0 the selected position is -1, which matches no item, and no card is shown. While
  // there is a search text each category is open, so that matches don't hide in a folded one; the
  // remembered folds stay as they are.
  return (
    <section className={classNames(styles.palette, className)}>
      <SearchField className={styles.search} label={t("paint.searchMaterial")} text={search} onChange={setSearch} />
      <div className={styles.list}>
        <button
          type="button"
          className={styles.item}
          aria-pressed={value === 0}
          onClick={() => editor.set({ value: 0 })}
        >
          <span className={styles.empty} aria-hidden />
          <span className={styles.name}>{t("paint.empty")}</span>
        </button>
        {groups.map(({ category, items }) => (
          <PaletteCategory
            key={category}
            editor={editor}
            category={category}
            items={items}
            selected={value - 1}
            open={!collapsed.has(category) || search.trim() !== ""}
            onToggle={toggle}
          />
        ))}
        <MaterialLabButton />
      </div>
      {value > 0 && <MaterialCard index={value - 1} />}
    </section>
  );
}

interface PaletteCategoryProps extends PaletteGroup {
  readonly editor: Editor;
  /** The position of the selected material. */
  readonly selected: number;
  /**
   * Already takes the search into account, so it can be true for a category that is remembered as
   * folded.
   */
  readonly open: boolean;
  readonly onToggle: (category: string) => void;
}

/**
 * Only categories in `COLLAPSIBLE_CATEGORIES` get a button as heading. Folded, it adds the number
 * of items, which are not rendered then.
 */
function PaletteCategory({ editor, category, items, selected, open, onToggle }: PaletteCategoryProps) {
  const t = useTranslate();
  const label = t(`cat.${category}`);
  return (
    <section>
      <h3 className={controls.heading}>
        {COLLAPSIBLE_CATEGORIES.includes(category) ? (
          <button type="button" className={styles.fold} aria-expanded={open} onClick={() => onToggle(category)}>
            <span className={styles.triangle} aria-hidden>
              ▸
            </span>
            {open ? label : `${label} (${items.length})`}
          </button>
        ) : (
          label
        )}
      </h3>
      {open && (
        <div className={styles.items}>
          {items.map(({ material, index }, place) => {
            const group = paletteGroupOf(material);
            // -1 before the first item, so that group 0 gets its subheading as well.
            const before = place > 0 ? paletteGroupOf(items[place - 1].material) : -1;
            // Groups 0, 0, 2 put subheadings before the first and the third item. A negative group
            // has no label and opens none.
            const opensGroup = category === "electrical" && group >= 0 && group !== before;
            // An array keeps subheading and item as siblings in one container. Its parts need keys
            // of their own, and React leaves out the `false` that stands in where no group opens.
            return [
              opensGroup && (
                <h4 key={group} className={styles.subheading}>
                  {t(ELECTRIC_GROUP_LABELS[group])}
                </h4>
              ),
              <Item
                key={material.id}
                editor={editor}
                index={index}
                name={materialName(material)}
                selected={index === selected}
              />,
            ];
          })}
        </div>
      )}
    </section>
  );
}

/**
 * `memo` compares these one by one. Position, name and selection are plain values that compare
 * equal from render to render; a function created in the parent's render would differ each time
 * and have every item drawn again.
 */
interface ItemProps {
  readonly editor: Editor;
  readonly index: number;
  readonly name: string;
  readonly selected: boolean;
}

/** A choice draws only two of them again. */
const Item = memo(function Item({ editor, index, name, selected }: ItemProps) {
  const material = MATERIALS[index];
  const description = materialDescription(material);
  const pick = () => {
    // Read at the moment of the click; subscribing to the tool would draw all items again whenever
    // it changes.
    const { tool } = editor.state;
    // Choosing a material also ends erasing and swaps the "pick" tool for the brush, so the next
    // stroke paints with it. Other tools stay.
    editor.set({ value: index + 1, erasing: false, tool: tool === "pick" ? "brush" : tool });
  };
  // The tooltip carries the full name, as the label may have lost its brackets.
  return (
    <button
      type="button"
      className={styles.item}
      title={description ? `${name}: ${description}` : name}
      aria-pressed={selected}
      onClick={pick}
    >
      <MaterialChip material={material} index={index} />
      <span className={styles.name}>{shortName(name)}</span>
    </button>
  );
});

/**
 * A material without an icon of its own falls back to a swatch.
 */
function MaterialChip({ material, index }: PaletteItem) {
  const icon = scifiIconStyle(material.id);
  return icon ? (
    <span className={styles.icon} style={icon} aria-hidden />
  ) : (
    <MaterialSwatch material={material} index={index} size={20} />
  );
}

function MaterialCard({ index }: { readonly index: number }) {
  const t = useTranslate();
  const [articleOpen, setArticleOpen] = useState(false);
  // Selects only the tuning, so the card follows changes to it but not to the rest of the store.
  const tuning = useAppStore(({ materialTuning }) => materialTuning);
  const material = MATERIALS[index];
  const use = electricUseText(material);
  const description = materialDescription(material);
  // The facts come from the tuned material, while name, colour and description are those of the
  // table. Use and description are left out where they are empty.
  return (
    <div className={styles.card}>
      <header>
        <span className={styles.colour} style={{ background: `rgb(${material.color.join(" ")})` }} aria-hidden />
        <strong>{materialName(material)}</strong>
        <button
          type="button"
          className={styles.about}
          title={t("info.open")}
          aria-label={t("info.open")}
          onClick={() => setArticleOpen(true)}
        >
          i
        </button>
      </header>
      {use && <p>{use}</p>}
      <dl className={controls.numeric}>
        {materialFacts(tunedMaterial(material, tuning)).map(([label, fact, hint]) => (
          <div key={label} title={hint}>
            <dt>{label}</dt>
            <dd>{fact}</dd>
          </div>
        ))}
      </dl>
      {description && <p className={styles.description}>{description}</p>}
      {articleOpen && <MaterialInfoDialog material={material} index={index} onClose={() => setArticleOpen(false)} />}
    </div>
  );
}
