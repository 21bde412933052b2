// All about one material: its article, and its properties with an explanation of each number.
import { useId, useState } from "react";
import { materialInfo, materialName } from "../../i18n/contentTexts";
import { useTranslate } from "../../i18n/hooks";
import type { Material } from "../../sim/state/materials/material";
import { tunedMaterial } from "../../sim/state/tuning/tuning";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { FLASK, TabIcon, WordIcon } from "../../ui/controls/icons";
import { Modal } from "../../ui/controls/modal";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { useAppStore } from "../../ui/state/store";
import { MaterialHeading } from "./MaterialHeading";
import styles from "./MaterialInfoDialog.module.css";
import { type FactPair, materialInfoSections } from "./materialFacts";

interface MaterialInfoDialogProps {
  readonly material: Material;
  /** Its position in the material table. */
  readonly index: number;
  /**
   * Runs for the ✕, for the modal's own cancel and before the change to the material lab, so the
   * owner has to take the dialog away in all three cases.
   */
  readonly onClose: () => void;
}

/** The material is shown as the user has tuned it. */
export function MaterialInfoDialog({ material, index, onClose }: MaterialInfoDialogProps) {
  const t = useTranslate();
  // The mark for edited materials below compares objects, not values: it stays away only when
  // `tunedMaterial` hands back the very object it was given. Subscribing to the tuning keeps the
  // numbers current while the dialog is open.
  const shown = tunedMaterial(
    material,
    useAppStore(({ materialTuning }) => materialTuning),
  );
  const name = materialName(material);
  // Closes this dialog first, then opens the lab with this material's id, since the lab takes its
  // first choice from the store.
  const adjust = () => {
    onClose();
    useAppStore.getState().setMaterialLab(true, material.id);
  };
  return (
    <Modal label={name} className={styles.panel} onCancel={onClose}>
      <div className={styles.header}>
        <MaterialHeading
          material={material}
          index={index}
          edited={
            shown !== material && (
              <>
                <WordIcon shape={FLASK} /> {t("tune.infoEdited")}
              </>
            )
          }
        />
        <button type="button" className={controls.button} aria-label={t("tune.adjust")} onClick={adjust}>
          <TabIcon shape={FLASK} />
          <span className={styles.word}>{t("tune.adjust")}</span>
        </button>
        <SymbolButton symbol="✕" title={t("info.close")} onClick={onClose} />
      </div>
      <div className={styles.body}>
        <Article material={material} />
        <Properties material={shown} />
      </div>
    </Modal>
  );
}

function Article({ material }: { readonly material: Material }) {
  const t = useTranslate();
  // Not every material has an article. Without one the dialog shows the properties alone.
  const article = materialInfo(material);
  if (!article) return null;
  return (
    <article className={styles.article}>
      <h3 className={controls.heading}>{t("info.about")}</h3>
      <p>{article.about}</p>
      <h3 className={controls.heading}>{t("info.points")}</h3>
      <ul>
        {article.points.map((point) => (
          <li key={point}>{point}</li>
        ))}
      </ul>
    </article>
  );
}

function Properties({ material }: { readonly material: Material }) {
  // A single id is remembered for all sections, so opening one row closes the one that was open
  // before, and pressing the open row sets null and closes it.
  const t = useTranslate();
  /** The row whose explanation is open, by section and label. */
  const [open, setOpen] = useState<string | null>(null);
  return (
    <div className={styles.properties}>
      {materialInfoSections(material).map(({ title, rows }) => (
        <section key={title}>
          <h3 className={controls.heading}>{t(title)}</h3>
          {rows.map((row) => {
            // The section title comes first so that a label used in two sections still gives two
            // ids. Within one section labels must differ, or two rows would share a React key and
            // open together.
            const id = `${title} ${row[0]}`;
            return (
              <PropertyRow key={id} row={row} open={id === open} onPress={() => setOpen(id === open ? null : id)} />
            );
          })}
        </section>
      ))}
      <p className={controls.note}>{t("info.tapHint")}</p>
    </div>
  );
}

interface PropertyRowProps {
  readonly row: FactPair;
  readonly open: boolean;
  readonly onPress: () => void;
}

/**
 * A row without a hint can't be pressed: its button is disabled, shows no sign and leaves out
 * `aria-expanded`, so it isn't announced as something that unfolds.
 */
function PropertyRow({ row: [label, value, hint], open, onPress }: PropertyRowProps) {
  // Links the button to its explanation for screen readers. `aria-controls` is set only while the
  // row is open, because the paragraph with this id doesn't exist otherwise.
  const hintId = useId();
  return (
    <div className={styles.row}>
      <button
        type="button"
        disabled={hint === undefined}
        aria-expanded={hint === undefined ? undefined : open}
        aria-controls={open ? hintId : undefined}
        onClick={onPress}
      >
        <span className={styles.label}>
          {label}
          {hint !== undefined && (
            <span className={styles.sign} aria-hidden>
              {open ? "−" : "+"}
            </span>
          )}
        </span>
        <span className={classNames(styles.value, controls.numeric)}>{value}</span>
      </button>
      {open && (
        <p id={hintId} className={styles.hint}>
          {hint}
        </p>
      )}
    </div>
  );
}
