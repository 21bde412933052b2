// What mouse and keys do in the editor, and the keys of the tools to be changed.
import { type KeyboardEvent, useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import type { TextKey } from "../../i18n/translate";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { Modal } from "../../ui/controls/modal";
import { PanelHeader } from "../../ui/controls/PanelHeader";
import {
  keyLabel,
  normaliseKey,
  PAINT_ACTIONS,
  PAINT_KEY_DEFAULTS,
  type PaintAction,
  type PaintKeyMap,
  rebindPaintKey,
} from "../session/paintKeys";
import styles from "./PaintControlsDialog.module.css";

/**
 * Shows what the pointer and the fixed keys do, beside a list of actions whose keys can be changed
 * here. The dialog holds no copy of the key map: it reads `keys` and hands a whole new map to
 * `onChange`, so a new key appears once the parent passes the map back. Its only state is the
 * action that is listening. A press on an action's button sets it, and an accepted key, Escape or
 * the loss of focus clears it again.
 */
const PAINT_POINTER_HELP = ["left", "right", "middle", "wheel", "ctrlWheel", "altWheel", "shift"] as const;

const PAINT_FIXED_KEYS = [
  ["Ctrl + Z", "paint.key.undo"],
  ["Ctrl + Y", "paint.key.redo"],
  ["Esc", "paint.key.escape"],
  ["Enter · Esc", "paint.key.paste"],
] as const;

/**
 * Eraser, smaller and bigger have texts of their own, while the other actions borrow the name of
 * their tool: "eraser" gives `paint.key.eraser`, "brush" gives `paint.tool.brush`.
 */
function actionKey(action: PaintAction): TextKey {
  return action === "eraser" || action === "smaller" || action === "bigger"
    ? `paint.key.${action}`
    : `paint.tool.${action}`;
}

interface PaintControlsDialogProps {
  readonly keys: PaintKeyMap;
  /**
   * Receives the complete map, both after one key has changed and after a reset.
   */
  readonly onChange: (keys: PaintKeyMap) => void;
  readonly onClose: () => void;
}

export function PaintControlsDialog({ keys, onChange, onClose }: PaintControlsDialogProps) {
  const t = useTranslate();
  /** The action that waits for its new key. */
  const [listening, setListening] = useState<PaintAction | null>(null);
  const stop = () => setListening(null);
  // Listening ends as soon as a key is bound, so the next key press is an ordinary one again.
  const bind = (action: PaintAction, key: string) => {
    onChange(rebindPaintKey(keys, action, key));
    stop();
  };
  // Sits on each action's button, which is why that button must have the focus while it listens.
  const hearKey = (event: KeyboardEvent) => {
    // Must come before `preventDefault`: a button that isn't listening still needs Enter to press
    // it and Tab to leave it.
    if (listening === null) return;
    event.preventDefault();
    const { key, ctrlKey, metaKey, altKey } = event;
    // Handled before `normaliseKey` and whatever modifiers are held, so these two never become the
    // key of an action themselves.
    if (key === "Backspace" || key === "Delete") {
      bind(listening, "");
      return;
    }
    // A press with Ctrl, Meta or Alt is ignored and the button goes on listening, as it does when
    // `normaliseKey` returns null. Shift is not ruled out here.
    const character = ctrlKey || metaKey || altKey ? null : normaliseKey(key);
    if (character !== null) bind(listening, character);
  };
  return (
    <Modal
      label={t("paint.controls")}
      className={styles.panel}
      onCancel={onClose}
      onEscape={listening === null ? onClose : stop}
    >
      <PanelHeader title={t("paint.controls")} close={t("library.close")} onClose={onClose} />
      <div className={styles.columns}>
        <div>
          <h3 className={controls.heading}>{t("paint.controlsMouse")}</h3>
          <dl className={styles.help}>
            {PAINT_POINTER_HELP.map((id) => (
              <div key={id}>
                <dt>{t(`paint.ctl.${id}`)}</dt>
                <dd>{t(`paint.ctl.${id}Do`)}</dd>
              </div>
            ))}
          </dl>
          <h3 className={controls.heading}>{t("paint.controlsFixed")}</h3>
          <dl className={styles.help}>
            {PAINT_FIXED_KEYS.map(([caption, text]) => (
              <div key={text}>
                <dt>
                  <kbd>{caption}</kbd>
                </dt>
                <dd>{t(text)}</dd>
              </div>
            ))}
          </dl>
        </div>
        <div>
          <h3 className={controls.heading}>{t("paint.controlsKeys")}</h3>
          <p className={classNames(controls.note, styles.hint)}>{t("paint.controlsKeysHint")}</p>
          {PAINT_ACTIONS.map((action) => {
            const label = t(actionKey(action));
            const isListening = action === listening;
            return (
              <div key={action} className={styles.binding}>
                {label}
                <button
                  type="button"
                  className={classNames(controls.button, isListening && styles.listening)}
                  aria-label={t("paint.controlsChange", { action: label })}
                  onClick={({ currentTarget }) => {
                    // Not every browser does so by itself.
                    currentTarget.focus();
                    // Pressing the listening button again gives up. This has to follow the focus
                    // call: if the focus leaves another button that was listening, its blur clears
                    // the state first, and this later update wins.
                    setListening(isListening ? null : action);
                  }}
                  onBlur={stop}
                  onKeyDown={hearKey}
                >
                  {isListening ? t("paint.controlsPress") : keyLabel(keys[action])}
                </button>
              </div>
            );
          })}
          <button
            type="button"
            className={classNames(controls.button, styles.reset)}
            onClick={() => onChange({ ...PAINT_KEY_DEFAULTS })}
          >
            {t("paint.controlsReset")}
          </button>
        </div>
      </div>
    </Modal>
  );
}
