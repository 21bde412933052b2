// The editor in which a projectile or a target is drawn cell by cell. Each kind has its own, which stays alive unseen
// once it has been opened.
import { useEffect, useState } from "react";
import { useShallow } from "zustand/react/shallow";
import { useTranslate } from "../i18n/hooks";
import { translate } from "../i18n/translate";
import { CataloguePicker } from "../library/catalogue/CataloguePicker";
import { NoticeBar } from "../library/NoticeBar";
import { classNames } from "../ui/controls/classNames";
import controls from "../ui/controls/controls.module.css";
import { Question } from "../ui/controls/Question";
import { useCompactLayout, useDesktopLayout } from "../ui/device/layout";
import { type DesignKind, useAppStore } from "../ui/state/store";
import { PixelCanvas } from "./canvas/PixelCanvas";
import styles from "./PaintEditor.module.css";
import { CompactToolbar } from "./screen/CompactToolbar";
import { MaterialPalette } from "./screen/MaterialPalette";
import { PaintControlsDialog } from "./screen/PaintControlsDialog";
import { ResizeDialog } from "./screen/ResizeDialog";
import { SettingsColumn } from "./screen/SettingsColumn";
import { ToolColumn } from "./screen/ToolColumn";
import { TopBar } from "./screen/TopBar";
import { deleteOwnDesign, importAsStamp } from "./session/designExchange";
import { Editor, type EditorDialog, useEditor } from "./session/editor";
import { setPaintKeys, usePaintKeys } from "./session/paintKeys";
import { listenToKeys, runEditor } from "./session/runEditor";
import { applyResize } from "./session/sheetEdits";

/**
 * Both kinds are offered whichever kind the editor draws, so a projectile can be stamped onto a
 * target and the other way round.
 */
const EDITOR_IMPORT_KINDS: readonly DesignKind[] = ["target", "projectile"];

/** Height of the app's bar over a phone's screen, pixels. */
const COMPACT_BAR = 56;

interface PaintEditorProps {
  /** Stays the same. */
  readonly kind: DesignKind;
  /** Its tab is shown. */
  readonly active?: boolean;
}

/**
 * Being inactive does not unmount anything here: the editor keeps its state and its subscriptions,
 * and only the keys and the energy passed to the canvas depend on `active`.
 */
export function PaintEditor({ kind, active = true }: PaintEditorProps) {
  // The initializer makes one Editor per mount, so a later change of `kind` would have no effect
  // on it.
  const [editor] = useState(() => new Editor(kind));
  // What runEditor returns serves as the cleanup. The effect depends on the editor alone, so
  // hiding the tab does not stop it.
  useEffect(() => runEditor(editor), [editor]);
  // Two editors can be mounted at once; without the check on `active`, the hidden one would react
  // to keys as well.
  useEffect(() => (active ? listenToKeys(editor) : undefined), [editor, active]);

  const t = useTranslate();
  const wide = useDesktopLayout();
  const compact = useCompactLayout();
  const immersive = useAppStore((state) => state.immersive);
  // The selector builds a new object on each call, so without useShallow it would look changed
  // every time. The stamp is reduced to a boolean, because the layout needs to know only whether
  // there is one.
  const { toolsShown, drawerOpen, isPlacing, dialog } = useEditor(
    editor,
    useShallow((state) => ({
      toolsShown: state.toolsShown,
      drawerOpen: state.drawerOpen,
      isPlacing: state.stamp !== null,
      dialog: state.dialog,
    })),
  );
  // A wide layout shows tools, palette and settings side by side. Otherwise the palette gets a
  // column of its own, and the settings become a drawer that the ✓ button opens. In the compact
  // layout the toolbar is docked in the tool column while that is shown and floats over the sheet
  // while it is not, so there are never two; during placing it is gone from both.
  return (
    <div className={classNames(styles.editor, compact && styles.compact, immersive && !compact && styles.immersive)}>
      {(wide || toolsShown) && (
        <ToolColumn editor={editor} className={styles.tools}>
          {compact && !isPlacing && <CompactToolbar editor={editor} className={styles.docked} />}
          {wide && <MaterialPalette editor={editor} className={styles.palette} />}
        </ToolColumn>
      )}
      <div className={styles.main}>
        {!compact && <TopBar editor={editor} />}
        <div className={styles.sheet}>
          <Sheet editor={editor} active={active} compact={compact} />
          {compact && !isPlacing && !toolsShown && <CompactToolbar editor={editor} className={styles.floating} />}
          {!wide && !drawerOpen && !isPlacing && (
            <button
              type="button"
              className={classNames(controls.primary, styles.finish)}
              title={t("paint.finish")}
              aria-label={t("paint.finish")}
              onClick={() => editor.set({ drawerOpen: true })}
            >
              ✓
            </button>
          )}
        </div>
        {!wide && !drawerOpen && <Notice editor={editor} />}
      </div>
      {!wide && <MaterialPalette editor={editor} className={styles.paletteColumn} />}
      {(wide || drawerOpen) && (
        <SettingsColumn editor={editor} className={classNames(styles.settings, !wide && styles.drawer)} />
      )}
      {dialog && <OpenDialog editor={editor} dialog={dialog} />}
    </div>
  );
}

/** While the settings, which show it too, are out of sight. */
function Notice({ editor }: Pick<SheetProps, "editor">) {
  const notice = useEditor(editor, (state) => state.notice);
  return <NoticeBar notice={notice} onClose={() => editor.set({ notice: null })} />;
}

interface SheetProps {
  readonly editor: Editor;
  readonly active: boolean;
  readonly compact: boolean;
}

function Sheet({ editor, active, compact }: SheetProps) {
  // `edits` is taken out so that it does not reach the canvas: its change is what makes this
  // component render again. Whatever is not named here goes on to PixelCanvas under its own name,
  // so a field added to the selector becomes a prop there unless it is taken out too.
  const { value, nib, radial, copies, circuit, showCircuit, energy, stamp, edits, ...inputs } = useEditor(
    editor,
    useShallow((state) => ({
      art: state.art,
      // Cells change in place: with each edit the canvas is to look at them again.
      edits: state.edits,
      fitToken: state.fitToken,
      tool: state.tool,
      value: state.value,
      nib: state.nib,
      erasing: state.erasing,
      outline: state.outline,
      replace: state.replace,
      mirrorX: state.mirrorX,
      mirrorY: state.mirrorY,
      radial: state.radial,
      copies: state.copies,
      showGrid: state.showGrid,
      circuit: state.circuit,
      showCircuit: state.showCircuit,
      energy: state.energy,
      stamp: state.stamp,
    })),
  );
  const finishStamp = (placed: boolean) => {
    // For a cancelled stamp this is false, and spreading false adds nothing, so a notice already
    // shown stays. The text is a function, so it is translated when it is read and not when it is
    // stored.
    const notice = placed && stamp && { notice: () => translate("paint.imported", { name: stamp.name }) };
    editor.set({ ...notice, stamp: null });
  };
  // Modes that are off are passed as empty values: with `copies` at 6 but `radial` off, the canvas
  // gets 0. Picking a colour also returns to the brush, so that the next stroke paints with it.
  return (
    <PixelCanvas
      {...inputs}
      value={value}
      size={nib}
      radial={radial ? copies : 0}
      circuit={showCircuit ? circuit.overlay : null}
      energy={active ? energy : null}
      onBeginStroke={() => editor.beginStroke()}
      onCancelStroke={() => editor.cancelStroke()}
      onChange={() => editor.followStroke()}
      onStrokeEnd={() => editor.endStroke()}
      onPick={(picked) => editor.set({ value: picked, tool: "brush" })}
      onSizeStep={(step) => editor.stepNib(step)}
      onGrow={(col, row, margin) => editor.growSheet(col, row, margin)}
      stamp={stamp}
      onStampDone={finishStamp}
      insetTop={compact ? COMPACT_BAR : 0}
      zoomStack={compact}
    />
  );
}

interface OpenDialogProps {
  readonly editor: Editor;
  readonly dialog: EditorDialog;
}

function OpenDialog({ editor, dialog }: OpenDialogProps) {
  // The hooks stand before the switch because its cases return early, and React needs the same
  // hooks in each render.
  const t = useTranslate();
  const keys = usePaintKeys();
  const libraryVersion = useAppStore((state) => state.libraryVersion);
  const close = () => editor.set({ dialog: null });
  switch (dialog) {
    case "controls":
      return <PaintControlsDialog keys={keys} onChange={setPaintKeys} onClose={close} />;
    case "resize":
      return <ResizeDialog art={editor.state.art} onApply={(sx, sy) => applyResize(editor, sx, sy)} onClose={close} />;
    case "picker":
      return (
        <CataloguePicker
          kind={editor.kind}
          kinds={EDITOR_IMPORT_KINDS}
          libraryVersion={libraryVersion}
          title={t("paint.importFrom")}
          onPick={(id, kind) => importAsStamp(editor, id, kind)}
          onClose={close}
        />
      );
  }
  // The string dialogs have returned by now. That matters, since `in` throws on a string.
  if ("replace" in dialog) {
    return (
      <Question
        title={t("paint.replaceTitle")}
        keep={t("paint.replaceCancel")}
        lose={t("paint.replaceConfirm")}
        onKeep={close}
        onLose={() => {
          // Closing comes first: if the replacement opens a dialog of its own, a later close would
          // shut that one.
          close();
          dialog.replace();
        }}
      >
        <p>{t("paint.replaceBody")}</p>
      </Question>
    );
  }
  // What remains is the deletion, the one dialog that carries `doomed`.
  const { id, name } = dialog.doomed;
  return (
    <Question
      title={t("library.deleteTitle", { name })}
      keep={t("library.cancel")}
      lose={t("library.delete")}
      onKeep={close}
      onLose={() => {
        close();
        // Not awaited: the question is gone before the deletion ends. The id was read during
        // rendering, so closing does not lose it.
        void deleteOwnDesign(editor, id);
      }}
      dismissible
    >
      <p>{t("library.deleteBody")}</p>
    </Question>
  );
}
