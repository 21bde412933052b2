// The catalogue over the whole screen, wherever a projectile or a target must be chosen.
import { useTranslate } from "../../i18n/hooks";
import controls from "../../ui/controls/controls.module.css";
import { Modal } from "../../ui/controls/modal";
import { useDesktopLayout } from "../../ui/device/layout";
import type { DesignKind } from "../../ui/state/store";
import { useDesignImport } from "../designs/useDesignImport";
import { NoticeBar, useNotice } from "../NoticeBar";
import { CatalogueBrowser } from "./CatalogueBrowser";
import styles from "./CataloguePicker.module.css";

/**
 * Wraps CatalogueBrowser in a modal and turns it into a picker by passing onPick. A press on a
 * card reports the item's id and kind to the owner and then closes the picker. An import runs
 * through useDesignImport, whose notices appear in the picker's own bar and whose showMine goes to
 * the browser.
 */
interface CataloguePickerProps {
  /** Shown first. */
  readonly kind: DesignKind;
  /** What can be chosen from; the kind alone when absent. */
  readonly kinds?: readonly DesignKind[];
  /** The present choice, one of `kind`. */
  readonly selectedId?: string | null;
  /**
   * The kind is reported too, because `kinds` may offer more than the one shown first.
   */
  readonly onPick: (id: string, kind: DesignKind) => void;
  /**
   * Called after a pick as well as when the user leaves without one, so it must not be taken for a
   * cancellation.
   */
  readonly onClose: () => void;
  readonly libraryVersion: number;
  readonly title?: string;
  /** Offers to bring in a design file. */
  readonly importable?: boolean;
  readonly initialGroup?: string;
}

export function CataloguePicker(props: CataloguePickerProps) {
  // Without `kinds` the list holds `kind` alone, and the browser then shows no tabs for kinds.
  const { kind, kinds = [kind], selectedId, onPick, onClose, importable = false } = props;
  const t = useTranslate();
  const wide = useDesktopLayout();
  const [notice, notify] = useNotice();
  const { bringIn, dialog, showMine } = useDesignImport(notify);
  const title = props.title ?? t(kind === "projectile" ? "library.projectiles" : "library.targets");
  return (
    <Modal className={styles.picker} label={title} onCancel={onClose}>
      <CatalogueBrowser
        kinds={kinds}
        initialKind={kind}
        initialGroup={props.initialGroup}
        libraryVersion={props.libraryVersion}
        selected={selectedId ? { kind, id: selectedId } : null}
        onPick={(item) => {
          // The owner hears of the choice before the picker closes, so its onPick needn't close
          // anything itself.
          onPick(item.id, item.kind);
          onClose();
        }}
        onClose={onClose}
        title={title}
        showMine={showMine}
        headerTool={
          importable && (
            <button type="button" className={controls.button} title={t("library.importHint")} onClick={bringIn}>
              {t(wide ? "library.importFile" : "library.import")}
            </button>
          )
        }
      />
      <NoticeBar notice={notice} onClose={() => notify(null)} />
      {dialog}
    </Modal>
  );
}
