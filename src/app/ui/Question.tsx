// A question that must be answered before a drawing or a design is lost.
import { type ReactNode, useId } from "react";
import { classNames } from "./classNames";
import controls from "./controls.module.css";
import { firstFocus, Modal } from "./modal";
import styles from "./Question.module.css";

interface QuestionProps {
  readonly title: string;
  /** The answer that changes nothing. */
  readonly keep: string;
  readonly lose: string;
  readonly onKeep: () => void;
  readonly onLose: () => void;
  /** Also answers `onKeep` to Escape and to a press outside. */
  readonly dismissible?: boolean;
  /** What will be lost, in paragraphs. */
  readonly children: ReactNode;
}

export function Question({ title, keep, lose, onKeep, onLose, dismissible = false, children }: QuestionProps) {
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
      <div id={textId}>{children}</div>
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
