// What the player shows of a recording: the button, how far it is, and what became of it.
import { useTranslate } from "../../../i18n/hooks";
import { classNames } from "../../../ui/controls/classNames";
import controls from "../../../ui/controls/controls.module.css";
import { SymbolButton } from "../../../ui/controls/SymbolButton";
import { wholePieces } from "../../../ui/controls/wholePieces";
import { useCompactLayout } from "../../../ui/device/layout";
import { useAppStore } from "../../../ui/state/store";
import type { RecorderHandle } from "../../recording/useRecorder";
import type { PlayerSession } from "../session/session";
import styles from "./FloatingControls.module.css";

/**
 * What the components of this module share: they read the recorder's handle and keep no state of
 * their own about the recording.
 */
interface RecorderProps {
  readonly recorder: RecorderHandle;
}

/** Minutes and seconds. */
function formatClock(seconds: number): string {
  const twoDigits = (value: number) => String(value).padStart(2, "0");
  // There is no part for hours: 75 seconds become 01:15, and 3600 become 60:00. Nothing is rounded
  // here, so the count is expected in whole seconds.
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
}

/**
 * The setting for smooth recording is handed to toggle together with the surface. Whether the
 * button looks pressed and shows a clock depends on what the recorder reports, not on the click.
 */
export function RecordButton({ recorder, session }: RecorderProps & { readonly session: PlayerSession }) {
  const t = useTranslate();
  const smooth = useAppStore(({ settings }) => settings.smoothRecording);
  const { active, seconds } = recorder;
  const title = t(active ? "recorder.stop" : "recorder.start");
  return (
    <button
      type="button"
      className={classNames(controls.button, styles.record)}
      title={title}
      aria-label={title}
      aria-pressed={active}
      onClick={() => recorder.toggle(session.surface, smooth)}
    >
      <span className={styles.recordDot} />
      {active && <span className={controls.numeric}>{formatClock(seconds)}</span>}
    </button>
  );
}

/** While pictures are recorded one by one, the screen may lag behind the video. */
export function SmoothNote({ recorder }: RecorderProps) {
  const t = useTranslate();
  // This asks the recorder and not the setting, so changing the setting alone doesn't bring up the
  // note.
  if (!recorder.smooth) return null;
  const videoTime = t("recorder.videoTime", { time: formatClock(recorder.videoSeconds) });
  return (
    <p role="status" className={classNames(controls.note, controls.numeric, styles.smoothNote)}>
      {wholePieces(`${t("recorder.smoothNote")} · ${videoTime}`)}
    </p>
  );
}

export function RecorderStatus({ recorder }: RecorderProps) {
  const t = useTranslate();
  // The layout hook sits inside the argument list and has to stay above the return for a null
  // status, because React needs the same hooks in the same order at every drawing.
  const place = classNames(controls.floating, styles.status, useCompactLayout() && styles.underHeader);
  const { status, shareAgain, dismiss } = recorder;
  // Null alone hides the line. With shareAgain the text itself becomes the button that calls it,
  // with × beside it for dismiss; without it the status is plain text.
  if (status === null) return null;
  return (
    <div role="status" className={place}>
      {shareAgain ? (
        <>
          <button type="button" className={controls.quiet} onClick={shareAgain}>
            {status}
          </button>
          <SymbolButton symbol="×" title={t("recorder.dismiss")} onClick={dismiss} />
        </>
      ) : (
        status
      )}
    </div>
  );
}
