// A stamp lies over the sheet until the user pastes it where it is, or drops it.
import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { cloneGrid } from "../../content/pixelSheet";
import { useTranslate } from "../../i18n/hooks";
import type { PixelArt } from "../../scene/sceneTypes";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { takesKeys } from "../../ui/controls/takesKeys";
import { useAppStore } from "../../ui/state/store";
import type { Board } from "./board";
import type { Stamp } from "./canvasInputs";
import type { Placement } from "./draw";
import { flipArtX } from "./raster";
import { artToCanvas } from "./sheetImage";
import styles from "./stamp.module.css";

/** In the middle of the view. */
function placeStamp({ art: sheet, view, box }: Board, stamp: PixelArt): Placement {
  // `art` is cloned because flip later mirrors the placement's art in place, and the stamp that
  // was handed in must not turn with it.
  const { w, h } = stamp;
  const art = cloneGrid(stamp);
  // The middle of the box is turned into cells: with a box 1440 wide, `view.x` 120 and zoom 4 it
  // is (720 - 120) / 4 = 150, so a stamp 10 wide starts at column 145. A box without width has no
  // middle, so the middle of the sheet stands in.
  const cx = box.width > 0 ? (box.width / 2 - view.x) / view.zoom : sheet.w / 2;
  const cy = box.width > 0 ? (box.height / 2 - view.y) / view.zoom : sheet.h / 2;
  // `cy` counts from the top but rows count from below, hence the subtraction from `sheet.h - 1`.
  // `col` and `row` name the stamp's lower left cell.
  return { art, image: artToCanvas(art), col: Math.round(cx - w / 2), row: Math.round(sheet.h - 1 - cy - h / 2) };
}

/** Writes the stamp into the sheet, which grows round it; its empty cells change nothing. */
function commitStamp(board: Board, { art: stamp, col, row }: Placement): void {
  const { props } = board;
  props.onBeginStroke();
  const middle = [col + Math.floor(stamp.w / 2), row + Math.floor(stamp.h / 2)] as const;
  // The reach covers half the longer side and one cell more, so a stamp of 10 by 4 asks for 6
  // cells round its middle. The returned shift must be added to every position worked out before
  // the call.
  const [dc, dr] = board.growNear(middle, Math.ceil(Math.max(stamp.w, stamp.h) / 2) + 1);
  // Read only after `growNear`, as size and data may be different ones from then on.
  const { w, h, data } = board.art;
  for (let r = 0; r < stamp.h; r++) {
    const toRow = row + dr + r;
    if (toRow < 0 || toRow >= h) continue;
    for (let c = 0; c < stamp.w; c++) {
      const value = stamp.data[r * stamp.w + c];
      const toCol = col + dc + c;
      // Without the column check, a cell just past the right edge would land in the first column
      // of the next row.
      if (value === 0 || toCol < 0 || toCol >= w) continue;
      const cell = toRow * w + toCol;
      // Unless `replace` is set, painted cells win and the stamp fills only empty ones.
      if (props.replace || data[cell] === 0) data[cell] = value;
    }
  }
  props.onChange();
  props.onStrokeEnd();
}

interface StampControls {
  readonly bar: RefObject<HTMLDivElement | null>;
  readonly placing: boolean;
  readonly flip: () => void;
  readonly cancel: () => void;
  readonly paste: () => void;
}

/** Places each new stamp, and lets keys paste and drop it. */
export function useStamp(board: Board, stamp: Stamp | null, cell: number): StampControls {
  const bar = useRef<HTMLDivElement>(null);
  // React doesn't notice changes to `board.placement`, so this state repeats whether there is one
  // and makes the bar render.
  const [placing, setPlacing] = useState(false);

  // The placement is cleared before the redraw, or the stamp would still be drawn. `placed` tells
  // the owner whether it was pasted or dropped.
  const finish = (placed: boolean) => {
    board.placement = null;
    setPlacing(false);
    board.redrawCanvas();
    board.props.onStampDone(placed);
  };
  const cancel = () => finish(false);
  const paste = () => {
    if (!board.placement) return;
    commitStamp(board, board.placement);
    finish(true);
  };
  const flip = () => {
    if (!board.placement) return;
    const { art } = board.placement;
    flipArtX(art);
    // The old image still shows the art unflipped, so a new one is made; the position stays.
    board.placement = { ...board.placement, image: artToCanvas(art) };
    board.redrawCanvas();
  };

  // As a layout effect it runs before the browser paints. A stamp that becomes null clears the
  // placement as well.
  useLayoutEffect(() => {
    board.placement = stamp && placeStamp(board, stamp.art);
    setPlacing(stamp !== null);
    board.redrawCanvas();
  }, [board, stamp]);

  // A stamp whose `cell` differs from the sheet's is dropped when the sheet's value changes.
  const dropMisfit = useEffectEvent((sheetCell: number) => {
    if (board.placement && board.placement.art.cell !== sheetCell) cancel();
  });
  useLayoutEffect(() => dropMisfit(cell), [cell]);

  const pressKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, repeat, target } = event;
    if ((key !== "Enter" && key !== "Escape") || !hearsKeys(board, target)) return;
    // A button of the bar has the focus only if it was reached with the keyboard, which then presses it, too.
    if (key === "Enter" && target instanceof Node && bar.current?.contains(target)) return;
    // Comes before the check for repeats, so that a held key does nothing else either.
    event.preventDefault();
    if (key === "Escape") event.stopImmediatePropagation();
    // A key held since before the stamp came has done its work.
    if (repeat) return;
    if (key === "Enter") paste();
    else cancel();
  });
  useEffect(() => {
    if (!placing) return;
    // Before the editor's own keys.
    window.addEventListener("keydown", pressKey, true);
    return () => window.removeEventListener("keydown", pressKey, true);
  }, [placing]);

  return { bar, placing, flip, cancel, paste };
}

/** Another tab, a dialog or a field may want them. */
function hearsKeys({ box }: Board, target: EventTarget | null): boolean {
  return (
    box.width > 0 &&
    useAppStore.getState().settingsTab === null &&
    document.querySelector("dialog[open]") === null &&
    !takesKeys(target)
  );
}

interface StampBarProps {
  readonly name: string;
  readonly stamp: StampControls;
}

/**
 * Preventing the default of mousedown keeps the focus where it was when a button is clicked. The
 * Enter check in `useStamp` relies on this, and on `bar` being the outermost element.
 */
export function StampBar({ name, stamp: { bar, cancel, flip, paste } }: StampBarProps) {
  const t = useTranslate();
  const hint = t("paint.placeHint", { name });
  return (
    <div
      ref={bar}
      role="toolbar"
      aria-label={hint}
      className={classNames(controls.floating, styles.bar)}
      onMouseDown={(event) => event.preventDefault()}
    >
      <span className={styles.hint}>{hint}</span>
      <button
        type="button"
        className={controls.button}
        title={t("paint.placeCancel")}
        aria-label={t("paint.placeCancel")}
        onClick={cancel}
      >
        ✕<span className={styles.word}>{t("paint.placeCancel")}</span>
      </button>
      <button
        type="button"
        className={controls.button}
        title={t("paint.placeFlipHint")}
        aria-label={t("paint.placeFlip")}
        onClick={flip}
      >
        ⇋<span className={styles.word}>{t("paint.placeFlip")}</span>
      </button>
      <button type="button" className={controls.primary} onClick={paste}>
        ✓ {t("paint.placeConfirm")}
      </button>
    </div>
  );
}
