// Four steps that tell a new user what this is; shown until somebody has finished or skipped them.
import { useId, useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import { LogoMark } from "../../ui/controls/brand";
import controls from "../../ui/controls/controls.module.css";
import { firstFocus, Modal } from "../../ui/controls/modal";
import { useAppStore } from "../../ui/state/store";
import styles from "./IntroDialog.module.css";
import { introSeen, markIntroSeen } from "./usage";

/**
 * The numbers are parts of text keys, while the state below counts from 0: at 0 shows
 * intro.1.title, and at 3 shows intro.4.title.
 */
const INTRO_STEPS = [1, 2, 3, 4] as const;

/** Neither Escape nor a press outside ends it. */
function stay(): void {}

export function IntroDialog() {
  const t = useTranslate();
  const bodyId = useId();
  // The function form asks introSeen only on mounting. Marking the intro as seen therefore doesn't
  // close it by itself, and finish has to set the state too.
  const [open, setOpen] = useState(() => !introSeen());
  const [at, setAt] = useState(0);
  // All hooks stand above this line, so their order is the same whether the dialog shows or not.
  if (!open) return null;

  // Skipping and finishing are treated alike: both are remembered, and both lead to the player.
  const finish = () => {
    markIntroSeen();
    setOpen(false);
    useAppStore.getState().setTab("player");
  };
  // On the last step the button calls finish instead of counting on, which keeps the index within
  // INTRO_STEPS.
  const isLast = at === INTRO_STEPS.length - 1;
  const step = INTRO_STEPS[at];
  const title = t(`intro.${step}.title`);
  return (
    <Modal role="dialog" label={title} describedBy={bodyId} className={styles.panel} onCancel={stay}>
      <p className={styles.brand}>
        <LogoMark size={24} />
        Tarvex
      </p>
      <div className={styles.text} aria-live="polite">
        <h2>{title}</h2>
        <p id={bodyId}>{t(`intro.${step}.body`)}</p>
      </div>
      <div className={styles.row}>
        <div className={styles.marks} aria-hidden>
          {INTRO_STEPS.map((mark) => (
            <span key={mark} data-current={mark === step || undefined} />
          ))}
        </div>
        <button type="button" className={controls.quiet} onClick={finish}>
          {t("intro.skip")}
        </button>
        <button
          type="button"
          ref={firstFocus}
          className={controls.primary}
          onClick={isLast ? finish : () => setAt(at + 1)}
        >
          {t(isLast ? "intro.start" : "intro.next")}
        </button>
      </div>
    </Modal>
  );
}
