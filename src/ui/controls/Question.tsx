// Questions that the user has to answer before something goes on.
import { type ReactNode, useId } from "react";
import { classNames } from "./classNames";
import controls from "./controls.module.css";
import { firstFocus, Modal } from "./modal";
import styles from "./Question.module.css";

interface AlertProps {
  readonly title: string;
  readonly onCancel: () => void;
  /** Buttons. */
  readonly answers: ReactNode;
  readonly className?: string;
  /** What it is about, in paragraphs. */
  readonly children: ReactNode;
}

export function Alert({ title, onCancel, answers, className, children }: AlertProps) {
  const textId = useId();
  return (
    <Modal
      role="alertdialog"
      label={title}
      describedBy={textId}
      className={classNames(styles.panel, className)}
      onCancel={onCancel}
    >
      <h2 className={controls.title}>{title}</h2>
      <div id={textId}>{children}</div>
      <div className={classNames(controls.answers, styles.answers)}>{answers}</div>
    </Modal>
  );
}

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

/** Must be answered before a drawing or a design is lost. */
export function Question({ title, keep, lose, onKeep, onLose, dismissible = false, children }: QuestionProps) {
  const answers = (
    <>
      <button type="button" className={controls.button} ref={firstFocus} onClick={onKeep}>
        {keep}
      </button>
      <button type="button" className={classNames(controls.button, controls.danger)} onClick={onLose}>
        {lose}
      </button>
    </>
  );
  return (
    <Alert title={title} answers={answers} onCancel={dismissible ? onKeep : () => {}}>
      {children}
    </Alert>
  );
}
