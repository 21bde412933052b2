// The layer that every dialog of the app is drawn in: over everything, and alone in hearing keys. The browser keeps
// the focus inside and gives it back at the end. Escape, a click outside and the phone's back button cancel.
import { type KeyboardEvent, type ReactNode, useEffectEvent, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
import { pushBackHandler } from "./backStack";
import { classNames } from "./classNames";
import styles from "./modal.module.css";

/** The newest is last; a dialog over another one has the say. */
const openDialogs: HTMLDialogElement[] = [];

/** Where dialogs and open lists belong, wherever in the app they were asked for. */
export function appRoot(): HTMLElement {
  return document.getElementById("root") ?? document.body;
}

/** As the `ref` of a control: it has the focus when the dialog opens. */
export function firstFocus(control: HTMLElement | null): void {
  // The browser looks for the attribute, which React keeps to itself.
  control?.setAttribute("autofocus", "");
}

interface ModalProps {
  readonly onCancel: () => void;
  /** Takes the place of `onCancel` for the key: what lies deeper in the dialog may close first. */
  readonly onEscape?: () => void;
  readonly role?: "dialog" | "alertdialog";
  readonly label?: string;
  /** Id of the element that tells what the dialog is about. */
  readonly describedBy?: string;
  /** Of the panel. */
  readonly className?: string;
  readonly children: ReactNode;
}

export function Modal({ onCancel, onEscape = onCancel, role, label, describedBy, className, children }: ModalProps) {
  const dialog = useRef<HTMLDialogElement>(null);
  const pressedOutside = useRef(false);
  const cancel = useEffectEvent(onCancel);
  const answerEscape = useEffectEvent(onEscape);

  useLayoutEffect(() => {
    const element = dialog.current;
    if (!element) return;
    element.showModal();
    openDialogs.push(element);
    let removeBackHandler = () => {};
    // A press uses the handler up, and the dialog may stay to ask something first.
    const followBackButton = () => {
      removeBackHandler = pushBackHandler(() => {
        followBackButton();
        cancel();
      });
    };
    followBackButton();
    // Keys land outside when nothing has the focus.
    const catchKey = (event: globalThis.KeyboardEvent) => {
      const inside = event.target instanceof Node && element.contains(event.target);
      if (inside || openDialogs.at(-1) !== element) return;
      event.stopImmediatePropagation();
      if (event.key !== "Escape") return;
      event.preventDefault();
      answerEscape();
    };
    window.addEventListener("keydown", catchKey, true);
    return () => {
      window.removeEventListener("keydown", catchKey, true);
      removeBackHandler();
      openDialogs.splice(openDialogs.indexOf(element), 1);
      element.close();
    };
  }, []);

  const keepKey = (event: KeyboardEvent) => {
    const { key, repeat, target } = event;
    event.stopPropagation();
    if (key === "Escape") {
      event.preventDefault();
      onEscape();
    } else if (repeat && (key === "Enter" || key === " ") && target instanceof HTMLButtonElement) {
      // Held since before the dialog came: it must not answer a question that nobody has read.
      event.preventDefault();
    }
  };

  return createPortal(
    <dialog
      ref={dialog}
      role={role}
      aria-label={label}
      aria-describedby={describedBy}
      className={styles.dialog}
      onKeyDown={keepKey}
      onCancel={(event) => {
        // The back gesture of a phone's browser; a file chooser in the dialog reports its own cancelling here too.
        if (event.target !== event.currentTarget) return;
        event.preventDefault();
        onCancel();
      }}
      onClose={({ target, currentTarget }) => {
        // A second gesture closes the dialog whatever its owner says. As long as that one keeps it, it has to be seen.
        if (target === currentTarget && currentTarget.isConnected && !currentTarget.open) currentTarget.showModal();
      }}
      onPointerDown={(event) => {
        pressedOutside.current = event.target === event.currentTarget;
      }}
      onClick={(event) => {
        // Selecting text may end outside; that is no click there.
        if (event.target === event.currentTarget && pressedOutside.current) onCancel();
      }}
    >
      <div className={classNames(styles.panel, className)}>{children}</div>
    </dialog>,
    appRoot(),
  );
}
