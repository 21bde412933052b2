// The bar over the sheet, where there is room for one.

import { useTranslate } from "../../i18n/hooks";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { useDesktopLayout } from "../../ui/device/layout";
import type { Editor } from "../session/editor";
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
import styles from "./TopBar.module.css";

/**
 * Passes the editor on to each group of buttons and keeps no state of its own. The layout hook
 * decides both ends of the bar: a narrow layout starts with the toggle for the tools, a wide one
 * ends with the ⌨ button, which opens its dialog by writing `dialog: "controls"` into the editor's
 * state. `NudgeButtons` draws its arrows in the order given here.
 */
export function TopBar({ editor }: { readonly editor: Editor }) {
  const t = useTranslate();
  const wide = useDesktopLayout();
  return (
    <div className={styles.bar}>
      {!wide && (
        <>
          <ToolsToggle editor={editor} />
          <hr />
        </>
      )}
      <HistoryButtons editor={editor} />
      <hr />
      <CommandButtons editor={editor} commands={SHAPE_COMMANDS} />
      <NudgeButtons editor={editor} order={["←", "→", "↑", "↓"]} />
      <hr />
      <CommandButtons editor={editor} commands={CLEAR_COMMANDS} />
      <div className={styles.end}>
        <WarningsBadge editor={editor} />
        <SheetFacts editor={editor} />
        {wide && (
          <SymbolButton symbol="⌨" title={t("paint.controls")} onClick={() => editor.set({ dialog: "controls" })} />
        )}
      </div>
    </div>
  );
}
