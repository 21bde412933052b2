// Opens the material lab, and tells how much is tuned.

import { useTranslate } from "../../i18n/hooks";
import { tuningCount } from "../../sim/state/tuning/tuning";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { FLASK, TabIcon } from "../../ui/controls/icons";
import { useAppStore } from "../../ui/state/store";
import styles from "./MaterialLabButton.module.css";

/**
 * The button holds no state of its own. It reads how much is tuned from the app store, and its
 * click only sets a flag there.
 */
export function MaterialLabButton() {
  const t = useTranslate();
  // The selector hands back a number, not the tuning, so an edit that leaves the count as it was
  // does not draw the button again.
  const changes = useAppStore(({ materialTuning }) => tuningCount(materialTuning));
  return (
    <button
      type="button"
      className={classNames(controls.button, controls.tall)}
      title={t("tune.openHint")}
      onClick={() => useAppStore.getState().setMaterialLab(true)}
    >
      <TabIcon shape={FLASK} />
      <span>
        {t("tune.open")}
        <small className={changes > 0 ? styles.edited : undefined}>
          {changes > 0 ? t("tune.openEdited", { n: changes }) : t("tune.openFactory")}
        </small>
      </span>
    </button>
  );
}
