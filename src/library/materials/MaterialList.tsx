// The materials that can be tuned: searched, grouped, and marked with how much of each is changed.
import { memo, useEffect, useMemo, useRef, useState } from "react";
import { useLanguage, useTranslate } from "../../i18n/hooks";
import type { MaterialTuning } from "../../sim/state/tuning/tuning";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { SearchField } from "../../ui/controls/SearchField";
import styles from "./MaterialList.module.css";
import { findMaterials, type ListedMaterial } from "./materialSearch";
import { MaterialSwatch } from "./materialSwatch";

/**
 * The draft and the chosen id belong to the parent; only the search text and the filter live in
 * the list, and they are gone once it is taken away.
 */
interface MaterialListProps {
  /**
   * Keyed by material id, then by property. The filter for edited materials goes by the presence
   * of an id alone, the number beside an entry by how many properties stand under it.
   */
  readonly draft: MaterialTuning;
  /** Id of the material that is shown beside the list. */
  readonly chosen: string | null;
  /**
   * Handed on to every entry as it is, so it should stay the same function between renders; a new
   * one each time would draw all entries again.
   */
  readonly onChoose: (id: string) => void;
  readonly className?: string;
}

export function MaterialList({ draft, chosen, onChoose, className }: MaterialListProps) {
  const t = useTranslate();
  const language = useLanguage();
  const [text, setText] = useState("");
  const [onlyEdited, setOnlyEdited] = useState(false);
  // A string compares by value, so the search below runs again only when a material joins or
  // leaves the edited ones, not at each new draft. Sorting makes the order of edits irrelevant:
  // copper and steel_rha always give "copper,steel_rha". Null means that the filter is off.
  const edited = onlyEdited ? Object.keys(draft).sort().join() : null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: names and their order follow the language
  const groups = useMemo(() => {
    // With the filter on and nothing edited, the split gives one empty id, which fits no material,
    // so the list is empty. Undefined lets every material through.
    const ids = edited?.split(",");
    return findMaterials(text, (id) => ids === undefined || ids.includes(id));
  }, [text, edited, language]);
  const count = groups.reduce((sum, { materials }) => sum + materials.length, 0);

  // What the lab opens on may stand far down.
  const list = useRef<HTMLDivElement>(null);
  // Runs once, after the first draw. A later choice does not scroll, so the list stays still under
  // the pointer, and without a chosen entry nothing happens.
  useEffect(() => {
    list.current?.querySelector("[aria-current]")?.scrollIntoView({ block: "center" });
  }, []);

  return (
    <div className={classNames(styles.column, className)}>
      <SearchField label={t("tune.search")} text={text} onChange={setText} />
      <div className={styles.filter}>
        <label className={controls.check}>
          <input type="checkbox" checked={onlyEdited} onChange={({ target }) => setOnlyEdited(target.checked)} />
          {t("tune.onlyEdited")}
        </label>
        <span role="status" className={controls.numeric}>
          {t("tune.count", { n: count })}
        </span>
      </div>
      <div ref={list} className={styles.list}>
        {count === 0 && <p className={styles.none}>{t("tune.noMatch")}</p>}
        {groups.map(({ category, materials }) => (
          <section key={category}>
            <h3 className={controls.heading}>{t(`cat.${category}`)}</h3>
            {materials.map((listed) => (
              <Entry
                key={listed.index}
                listed={listed}
                changes={Object.keys(draft[listed.material.id] ?? {}).length}
                chosen={listed.material.id === chosen}
                onChoose={onChoose}
              />
            ))}
          </section>
        ))}
      </div>
    </div>
  );
}

/**
 * Entries are compared property by property to skip drawing. That works because the changes come
 * as a count, the choice as a boolean, and the listed object stays the same while the groups are
 * kept.
 */
interface EntryProps {
  readonly listed: ListedMaterial;
  readonly changes: number;
  readonly chosen: boolean;
  readonly onChoose: (id: string) => void;
}

/** Every move of a slider draws the list again, but for the entries that stay as they are. */
const Entry = memo(function Entry({ listed: { material, index, name }, changes, chosen, onChoose }: EntryProps) {
  return (
    <button
      type="button"
      className={styles.entry}
      title={name}
      aria-current={chosen || undefined}
      onClick={() => onChoose(material.id)}
    >
      <MaterialSwatch material={material} index={index} size={20} />
      <span className={styles.name}>{name}</span>
      {changes > 0 && <span className={classNames(styles.changes, controls.numeric)}>{changes}</span>}
    </button>
  );
});
