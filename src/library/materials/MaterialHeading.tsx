/*
 * Shows a material's swatch beside its translated name and category. It keeps no state: whoever
 * renders it decides whether the material counts as edited.
 */
import type { ReactNode } from "react";
import { materialName } from "../../i18n/contentTexts";
import { useTranslate } from "../../i18n/hooks";
import type { Material } from "../../sim/state/materials/material";
import controls from "../../ui/controls/controls.module.css";
import styles from "./MaterialHeading.module.css";
import { MaterialSwatch } from "./materialSwatch";

interface MaterialHeadingProps {
  readonly material: Material;
  /** Its position in the material table. */
  readonly index: number;
  /** Says that the user has changed it. */
  readonly edited?: ReactNode;
}

/** Texture, name and kind of a material. */
export function MaterialHeading({ material, index, edited }: MaterialHeadingProps) {
  const t = useTranslate();
  // A falsy `edited`, such as the `false` that MaterialInfoDialog passes for an untuned material,
  // leaves out the separating dot together with the mark.
  return (
    <div className={styles.heading}>
      <MaterialSwatch material={material} index={index} size={40} />
      <div>
        <h2 className={controls.title}>{materialName(material)}</h2>
        <p className={controls.note}>
          {t(`cat.${material.category}`)}
          {edited && <span className={styles.edited}> · {edited}</span>}
        </p>
      </div>
    </div>
  );
}
