// A question that must be answered before a drawing or a design is lost.
import { useId } from "react";
import { classNames } from "../../app/ui/classNames";
import controls from "../../app/ui/controls.module.css";
import { firstFocus, Modal } from "../../app/ui/modal";
import styles from "./Question.module.css";

interface QuestionProps {
  readonly title: string;
  readonly text: string;
  /** The answer that changes nothing. */
  readonly keep: string;
  readonly lose: string;
  readonly onKeep: () => void;
  readonly onLose: () => void;
  /** Also answers `onKeep` to Escape and to a press outside. */
  readonly dismissible?: boolean;
}

export function Question({ title, text, keep, lose, onKeep, onLose, dismissible = false }: QuestionProps) {
  const textId = useId();
  return (
    <Modal
      role="alertdialog"
      label={title}
      describedBy={textId}
      className={styles.panel}
      onCancel={dismissible ? onKeep : () => {}}
    >
      <h2>{title}</h2>
      <p id={textId}>{text}</p>
      <div className={styles.answers}>
        <button type="button" className={controls.button} ref={firstFocus} onClick={onKeep}>
          {keep}
        </button>
        <button type="button" className={classNames(controls.button, styles.danger)} onClick={onLose}>
          {lose}
        </button>
      </div>
    </Modal>
  );
}
