// Stretches the drawing to another size, typed or dragged.
import { useMemo, useState } from "react";
import { fitCell } from "../../content/pixelSheet";
import { useTranslate } from "../../i18n/hooks";
import type { TextKey } from "../../i18n/translate";
import { gridBounds } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { firstFocus, Modal } from "../../ui/controls/modal";
import { PanelHeader } from "../../ui/controls/PanelHeader";
import { formatMillimetres, parseLooseNumber } from "./looseNumbers";
import styles from "./ResizeDialog.module.css";
import { ResizePreview } from "./ResizePreview";
import {
  isSameFactor,
  type PaintedSize,
  type Stretch,
  stretchEvenly,
  stretchHeight,
  stretchWidth,
  UNCHANGED,
} from "./resizeFactors";

/**
 * Turns a typed size, a percentage or a dragged corner into two factors, `sx` and `sy`, and passes
 * them to `onApply` when the form is submitted. `stretch` is what everything hangs on: the fields,
 * the warnings and the preview are worked out from it and from the size of the painted part. The
 * text being typed is kept apart in `entry`, so that formatting doesn't overwrite a half-typed
 * number. While the lock is on, width and height are stretched together.
 */
type Field = "width" | "height" | "percent";

const FIELDS: readonly (readonly [Field, label: TextKey])[] = [
  ["width", "paint.resizeWidth"],
  ["height", "paint.resizeHeight"],
  ["percent", "paint.resizePercent"],
];

/**
 * The bounds include both ends, hence the added one: columns 3 to 7 are 5 columns, and with a cell
 * of 0.002 m they measure 10 mm. Without bounds the size falls back to a single cell, which keeps
 * the later divisions by width and height away from zero.
 */
function paintedSize(art: PixelArt): PaintedSize {
  const { c0, r0, c1, r1 } = gridBounds(art) ?? { c0: 0, r0: 0, c1: 0, r1: 0 };
  const cols = c1 - c0 + 1;
  const rows = r1 - r0 + 1;
  return { cols, rows, widthMm: cols * art.cell * 1000, heightMm: rows * art.cell * 1000 };
}

interface ResizeDialogProps {
  /** Something is painted on it. */
  readonly art: PixelArt;
  /**
   * Called only when at least one factor differs from 1; otherwise applying just closes the
   * dialog.
   */
  readonly onApply: (sx: number, sy: number) => void;
  readonly onClose: () => void;
}

export function ResizeDialog({ art, onApply, onClose }: ResizeDialogProps) {
  const t = useTranslate();
  const size = useMemo(() => paintedSize(art), [art]);
  // Both factors refer to the drawing as it was handed in, not to the previous entry, so typing
  // several sizes in a row doesn't multiply them.
  const [stretch, setStretch] = useState(UNCHANGED);
  const [locked, setLocked] = useState(true);
  /** What the user is typing. */
  const [entry, setEntry] = useState<{ readonly field: Field; readonly text: string } | null>(null);
  const { widthMm, heightMm } = size;
  const { sx, sy } = stretch;

  // The texts of the fields that aren't being typed in. A 40 mm width with `sx` 1.5 shows as 60.
  // Two different factors have no common percentage, so that field then gives way to its dash.
  const shown: Readonly<Record<Field, string>> = {
    width: formatMillimetres(widthMm * sx, false),
    height: formatMillimetres(heightMm * sy, false),
    percent: isSameFactor(sx, sy) ? formatMillimetres(sx * 100, false) : "",
  };
  // Each field is measured against its present value: 60 typed for a width of 40 mm gives the
  // factor 1.5, and so does 150 typed as a percentage.
  const stretched = (field: Field, typed: number): Stretch => {
    const factor = typed / { width: widthMm, height: heightMm, percent: 100 }[field];
    // With the lock on, whichever field was typed in drives both directions. Without it, width
    // changes only `sx`, height only `sy`, and percent both.
    if (locked) return stretchEvenly(size, factor);
    return {
      sx: field === "height" ? sx : stretchWidth(size, factor),
      sy: field === "width" ? sy : stretchHeight(size, factor),
    };
  };
  const type = (field: Field, text: string) => {
    setEntry({ field, text });
    const typed = parseLooseNumber(text);
    // Text that is no number, zero or below leaves the last valid stretch standing. The field
    // still shows what was typed until it loses the focus, then returns to the size in force.
    if (Number.isFinite(typed) && typed > 0) setStretch(stretched(field, typed));
  };
  const apply = () => {
    // Compared with `isSameFactor` rather than `===`, as the factors come from divisions and may
    // miss 1 by a rounding error.
    if (isSameFactor(sx, 1) && isSameFactor(sy, 1)) onClose();
    else onApply(sx, sy);
  };

  // The cell size for the stretched drawing. If it's larger than the present one, a warning names
  // both sizes in millimetres.
  const cell = fitCell(art, sx, sy);
  // The small margin keeps a factor such as 0.9999999999, which is only rounding, from raising the
  // warning about shrinking.
  const shrinks = sx < 1 - 1e-9 || sy < 1 - 1e-9;
  return (
    <Modal label={t("paint.resizeTitle")} className={styles.panel} onCancel={onClose}>
      <PanelHeader title={t("paint.resizeTitle")} close={t("library.close")} onClose={onClose} />
      <form
        className={styles.form}
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and load the page anew. Enter in
          // one of the text fields also arrives here.
          event.preventDefault();
          apply();
        }}
      >
        <div className={styles.fields}>
          {FIELDS.map(([field, label]) => (
            <label key={field} className={styles.field}>
              {t(label)}
              <input
                type="text"
                inputMode="decimal"
                className={controls.field}
                placeholder={field === "percent" ? "—" : undefined}
                value={entry?.field === field ? entry.text : shown[field]}
                onChange={({ target }) => type(field, target.value)}
                onBlur={() => setEntry(null)}
              />
            </label>
          ))}
          <label className={classNames(controls.check, styles.lock)}>
            <input
              type="checkbox"
              checked={locked}
              onChange={({ target }) => {
                setLocked(target.checked);
                // Locking makes the width the leader: with `sx` 2 and `sy` 1.5 both are stretched
                // anew from 2. Unlocking leaves the factors as they are.
                if (target.checked) setStretch(stretchEvenly(size, sx));
              }}
            />
            {t("paint.resizeLock")}
          </label>
          {shrinks && <p className={classNames(controls.note, styles.warning)}>{t("paint.resizeShrink")}</p>}
          {cell > art.cell && (
            <p className={classNames(controls.note, styles.warning)}>
              {t("paint.resizeCoarser", {
                from: formatMillimetres(art.cell * 1000),
                to: formatMillimetres(cell * 1000),
              })}
            </p>
          )}
        </div>
        <div className={styles.picture}>
          <p className={controls.note}>
            {t("paint.resizeNow", { w: formatMillimetres(widthMm), h: formatMillimetres(heightMm) })}
          </p>
          <div className={styles.frame}>
            <ResizePreview
              art={art}
              size={size}
              stretch={stretch}
              locked={locked}
              onGrab={() => setEntry(null)}
              onStretch={setStretch}
            />
            <span className={styles.drag}>{t("paint.resizeDrag")}</span>
          </div>
        </div>
        <div className={classNames(controls.answers, styles.answers)}>
          <button type="button" className={controls.button} onClick={onClose}>
            {t("library.cancel")}
          </button>
          <button type="submit" className={controls.primary} ref={firstFocus}>
            {t("paint.resizeApply")}
          </button>
        </div>
      </form>
    </Modal>
  );
}
