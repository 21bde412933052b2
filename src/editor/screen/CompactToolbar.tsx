// On a phone: undo and redo under the thumb, and all else that changes the sheet in a menu.
import { useEffect, useEffectEvent, useRef } from "react";
import { useTranslate } from "../../i18n/hooks";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { type Editor, useEditor } from "../session/editor";
import styles from "./CompactToolbar.module.css";
import {
  CLEAR_COMMANDS,
  CommandButtons,
  HistoryButtons,
  NudgeButtons,
  SHAPE_COMMANDS,
  SheetFacts,
  ToolsToggle,
  WarningsBadge,
} from "./sheetCommands";

/**
 * The toolbar keeps no state of its own: whether the menu is open stands in the editor as
 * `moreOpen`.
 */
interface CompactToolbarProps {
  readonly editor: Editor;
  readonly className?: string;
}

export function CompactToolbar({ editor, className }: CompactToolbarProps) {
  const t = useTranslate();
  const block = useRef<HTMLDivElement>(null);
  const open = useEditor(editor, ({ moreOpen }) => moreOpen);
  const close = () => editor.set({ moreOpen: false });

  // `block` holds the menu and also the button that opens it. If that button counted as outside, a
  // press on it would close the menu and the click that follows would open it again.
  const pressOutside = useEffectEvent(({ target }: PointerEvent) => {
    if (!(target instanceof Node && block.current?.contains(target))) close();
  });
  // Listens only while the menu is open. The capture phase lets it see presses whose propagation
  // is stopped further down; the removal has to pass the same `true`, or the listener would stay.
  useEffect(() => {
    if (!open) return;
    window.addEventListener("pointerdown", pressOutside, true);
    return () => window.removeEventListener("pointerdown", pressOutside, true);
  }, [open]);

  // Shape and clear commands are given `close` as `onDone`. The nudge buttons are not, so the menu
  // can stay open for several steps in a row.
  return (
    <div ref={block} className={classNames(styles.block, className)}>
      <div className={classNames(controls.floating, styles.row)}>
        <ToolsToggle editor={editor} />
        <HistoryButtons editor={editor} />
        <SymbolButton
          symbol="⋯"
          title={t("paint.more")}
          aria-expanded={open}
          onClick={() => editor.set({ moreOpen: !open })}
        />
      </div>
      <WarningsBadge editor={editor} />
      {open && (
        <div className={classNames(controls.popup, styles.menu)}>
          <CommandButtons editor={editor} commands={SHAPE_COMMANDS} onDone={close} />
          <div className={styles.nudges}>
            <NudgeButtons editor={editor} order={["←", "↑", "↓", "→"]} />
          </div>
          <CommandButtons editor={editor} commands={CLEAR_COMMANDS} onDone={close} />
          <SheetFacts editor={editor} />
        </div>
      )}
    </div>
  );
}
