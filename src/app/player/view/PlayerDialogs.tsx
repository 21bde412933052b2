// What the player asks before it builds more than the device may bear.
import { useId, useState } from "react";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { firstFocus, Modal } from "../../../ui/controls/modal";
import styles from "./PlayerDialogs.module.css";

/**
 * Texts arrive translated: the dialog looks up none itself.
 */
interface QualityRiskProps {
  readonly text: string;
  readonly use: string;
  readonly cancel: string;
  readonly onUse: () => void;
  readonly onCancel: () => void;
}

/**
 * Keeps no state and doesn't close itself: it stays until the caller stops rendering it, so both
 * callbacks have to see to that. The cancel button and the Modal's own way of cancelling share one
 * callback.
 */
export function QualityRiskModal({ text, use, cancel, onUse, onCancel }: QualityRiskProps) {
  const textId = useId();
  return (
    <Modal role="alertdialog" describedBy={textId} className={styles.panel} onCancel={onCancel}>
      <p id={textId}>{text}</p>
      <div className={controls.answers}>
        <button type="button" className={controls.button} onClick={onCancel}>
          {cancel}
        </button>
        <button type="button" className={controls.primary} ref={firstFocus} onClick={onUse}>
          {use}
        </button>
      </div>
    </Modal>
  );
}

/**
 * Both answers carry the state of the checkbox; cancelling carries nothing.
 */
interface HeavySceneProps {
  readonly text: string;
  readonly lighter: string;
  readonly anyway: string;
  readonly dontAsk: string;
  readonly onLighter: (dontAsk: boolean) => void;
  readonly onAnyway: (dontAsk: boolean) => void;
  readonly onCancel: () => void;
}

export function HeavySceneModal({ text, lighter, anyway, dontAsk, onLighter, onAnyway, onCancel }: HeavySceneProps) {
  // Ties the text to the dialog as its description, with an id that no other dialog on the page
  // shares.
  const textId = useId();
  // Lives only as long as the dialog is mounted, so the box starts unchecked each time. A tick has
  // no effect by itself: it is handed over with an answer and lost on cancelling.
  const [checked, setChecked] = useState(false);
  return (
    <Modal role="alertdialog" describedBy={textId} className={styles.panel} onCancel={onCancel}>
      <p id={textId}>{text}</p>
      <div className={styles.column}>
        <button type="button" className={controls.primary} ref={firstFocus} onClick={() => onLighter(checked)}>
          {lighter}
        </button>
        <button type="button" className={controls.button} onClick={() => onAnyway(checked)}>
          {anyway}
        </button>
      </div>
      <label className={classNames(controls.check, styles.check)}>
        <input type="checkbox" checked={checked} onChange={(event) => setChecked(event.target.checked)} />
        {dontAsk}
      </label>
    </Modal>
  );
}
