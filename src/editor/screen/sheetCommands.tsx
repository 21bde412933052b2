// The buttons that change the whole sheet, as the bar over it and the menu of phones show them.

import { useTranslate } from "../../i18n/hooks";
import { getLocale } from "../../i18n/language";
import type { HintedKey } from "../../i18n/translate";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { useDesktopLayout } from "../../ui/device/layout";
import { centreArt, flipArtX, flipArtY, shiftArt } from "../canvas/raster";
import { type Editor, useEditor } from "../session/editor";
import { clearAll, clearMaterial, openResize } from "../session/sheetEdits";
import styles from "./sheetCommands.module.css";

/**
 * `text` is the label, the React key and, with `Hint` added, the tooltip. It must therefore be a
 * key that has a hint, and occur once in its list.
 */
interface SheetCommand {
  readonly text: HintedKey;
  readonly run: (editor: Editor) => void;
}

/**
 * The flips and the centring hand a function on the art to `applyTransform`; resizing only passes
 * the editor to `openResize`.
 */
export const SHAPE_COMMANDS: readonly SheetCommand[] = [
  { text: "paint.flipX", run: (editor) => editor.applyTransform(flipArtX) },
  { text: "paint.flipY", run: (editor) => editor.applyTransform(flipArtY) },
  { text: "paint.centre", run: (editor) => editor.applyTransform(centreArt) },
  { text: "paint.resize", run: openResize },
];

export const CLEAR_COMMANDS: readonly SheetCommand[] = [
  { text: "paint.clearMaterial", run: clearMaterial },
  { text: "paint.clearAll", run: clearAll },
];

/**
 * The characters are the keys of `NUDGES` and also what the buttons show.
 */
type Arrow = "←" | "→" | "↑" | "↓";

/** Columns and rows that a press moves the drawing by; rows are counted upwards. */
const NUDGES: Readonly<Record<Arrow, readonly [cols: number, rows: number]>> = {
  "←": [-1, 0],
  "→": [1, 0],
  "↑": [0, 1],
  "↓": [0, -1],
};

interface EditorProps {
  readonly editor: Editor;
}

interface CommandButtonsProps extends EditorProps {
  readonly commands: readonly SheetCommand[];
  readonly onDone?: () => void;
}

/**
 * Returns the buttons without an element around them, so the parent lays them out among its own
 * children.
 */
export function CommandButtons({ editor, commands, onDone }: CommandButtonsProps) {
  const t = useTranslate();
  return commands.map(({ text, run }) => (
    <button
      key={text}
      type="button"
      className={controls.quiet}
      title={t(`${text}Hint`)}
      onClick={() => {
        run(editor);
        // Runs as soon as `run` has returned, and not at all if that throws. It waits for nothing
        // that `run` may have started.
        onDone?.();
      }}
    >
      {t(text)}
    </button>
  ));
}

/**
 * The pair from `NUDGES` is spread into columns and rows, so "↑" calls `shiftArt(art, 0, 1)`. The
 * tooltip is the same for each arrow; the label for screen readers adds the arrow to tell them
 * apart.
 */
export function NudgeButtons({ editor, order }: EditorProps & { readonly order: readonly Arrow[] }) {
  const t = useTranslate();
  return order.map((arrow) => (
    <button
      key={arrow}
      type="button"
      className={classNames(controls.quiet, styles.nudge)}
      title={t("paint.nudge")}
      aria-label={`${t("paint.nudge")} ${arrow}`}
      onClick={() => editor.applyTransform((art) => shiftArt(art, ...NUDGES[arrow]))}
    >
      {arrow}
    </button>
  ));
}

/**
 * The arrow functions keep `editor` as `this` for undo and redo, and keep the click event from
 * reaching them. `as const` keeps the texts as literal keys for `t`.
 */
export function HistoryButtons({ editor }: EditorProps) {
  const t = useTranslate();
  const buttons = [
    { symbol: "↶", text: "paint.undo", run: () => editor.undo() },
    { symbol: "↷", text: "paint.redo", run: () => editor.redo() },
  ] as const;
  return buttons.map(({ symbol, text, run }) => (
    <SymbolButton key={text} symbol={symbol} title={t(text)} onClick={run} />
  ));
}

/** Shows and hides the column of tools. */
export function ToolsToggle({ editor }: EditorProps) {
  const t = useTranslate();
  // Symbol, tooltip, `aria-expanded` and the value that a click writes all come from this one
  // flag, so they agree.
  const shown = useEditor(editor, (state) => state.toolsShown);
  return (
    <SymbolButton
      className={shown ? undefined : styles.hidden}
      symbol={shown ? "«" : "»"}
      title={t(shown ? "paint.hideTools" : "paint.showTools")}
      aria-expanded={shown}
      onClick={() => editor.set({ toolsShown: !shown })}
    />
  );
}

/** Leads to what the circuit check has found. */
export function WarningsBadge({ editor }: EditorProps) {
  // A click makes one change of state that shows the circuit and asks for the findings. It opens
  // the drawer on a narrow layout and closes it on a wide one.
  const t = useTranslate();
  const wide = useDesktopLayout();
  const n = useEditor(editor, ({ circuit }) => circuit.warnings.length);
  // Has to stay below the hooks, since React needs the same hooks in the same order on each
  // render.
  if (n === 0) return null;
  return (
    <button
      type="button"
      className={classNames(controls.button, styles.badge)}
      title={t("circuit.badge", { n })}
      aria-label={t("circuit.badge", { n })}
      onClick={() => editor.set({ showCircuit: true, drawerOpen: !wide, findingsWanted: true })}
    >
      ⚠ {n}
    </button>
  );
}

/** How large the sheet is, and how much of it is painted. */
export function SheetFacts({ editor }: EditorProps) {
  // A cell's size is in metres, so a side is count × cell × 1000: 100 cells of 0.001 m read as 100
  // mm. The number of painted cells is grouped by the locale, the sides are not.
  const t = useTranslate();
  const { w, h, cell } = useEditor(editor, ({ art }) => art);
  const cells = useEditor(editor, ({ stats }) => stats.cells);
  const side = (count: number) => (count * cell * 1000).toFixed(0);
  return (
    <span className={classNames(styles.facts, controls.numeric)}>
      <span>
        {side(w)} × {side(h)} {t("unit.mm")}
      </span>
      <span>{t("paint.cells", { n: cells.toLocaleString(getLocale()) })}</span>
    </span>
  );
}
