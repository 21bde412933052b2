// What the drawing is, the sheet it stands on, and where it comes from and goes to.
import { type ReactNode, useEffect, useEffectEvent, useMemo, useRef, useState } from "react";
import type { Anchoring } from "../../content/targets/model";
import { useLanguage, useTranslate } from "../../i18n/hooks";
import type { TextKey } from "../../i18n/translate";
import { CommunityLink } from "../../library/CommunityLink";
import { NAME_LENGTH } from "../../library/designs/designFields";
import { trimNumber } from "../../numbers";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { PanelHeader } from "../../ui/controls/PanelHeader";
import { Select } from "../../ui/controls/Select";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { useDesktopLayout } from "../../ui/device/layout";
import { useAppStore } from "../../ui/state/store";
import { formatSpeed, useImperial } from "../../ui/units";
import {
  exportDrawing,
  type ListedDesign,
  listDesigns,
  openDesignFile,
  saveAndTest,
  saveDesign,
  sendToOtherEditor,
  startFrom,
} from "../session/designExchange";
import { type Editor, useEditor } from "../session/editor";
import { applyCellSize, applyPreset, openResize } from "../session/sheetEdits";
import { SHEET_PRESETS } from "../session/sheetPresets";
import { CRITICAL_RATIO, circuitMessages, criticalityMessage, NEAR_RATIO } from "./messages";
import styles from "./SettingsColumn.module.css";

/**
 * Lays out the settings of one editor: name, findings, speed or anchoring, sheet, sources, saving
 * and files. Each section subscribes through `useEditor` to the parts of the state it shows, and
 * writes back through the editor or the session functions. Values that describe the design, such
 * as name, speed and anchoring, go through `editor.change`, while passing things such as dialogs,
 * the drawer and the notice go through `editor.set`. The list of designs is made once at the top
 * and shared by the sections that offer them.
 */
const ANCHORINGS: readonly Anchoring[] = ["edges", "base", "block", "free"];

/** A cell size counts when nothing has been typed for so long, ms. */
const CELL_ENTRY_PAUSE = 900;

interface ColumnProps {
  readonly editor: Editor;
}

/**
 * The kind decides which section follows the findings: the speed for a projectile, anchoring and
 * hull for a target. The whole list of designs goes to `Sources`, but only those marked `mine` go
 * to `OwnDesigns`.
 */
export function SettingsColumn({ editor, className }: ColumnProps & { readonly className?: string }) {
  const t = useTranslate();
  const language = useLanguage();
  // In the wide layout the header gets no close handler. In the narrow one, closing shuts the
  // drawer and clears the notice in one step.
  const wide = useDesktopLayout();
  // Its value is never shown. It is read so that the list of designs is made again when the
  // library changes.
  const libraryVersion = useAppStore((state) => state.libraryVersion);
  // Taken straight from the editor and not through `useEditor`, so it is treated as fixed for the
  // life of that editor.
  const { kind } = editor;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the registries change with the version, names with the language
  const designs = useMemo(() => listDesigns(kind), [kind, libraryVersion, language]);
  const title = t(kind === "projectile" ? "paint.projectile" : "paint.target");
  return (
    <aside className={classNames(styles.column, className)} aria-label={title}>
      <PanelHeader
        title={title}
        close={t("paint.closeSettings")}
        // The notice has been read by now.
        onClose={wide ? undefined : () => editor.set({ drawerOpen: false, notice: null })}
      />
      <NameField editor={editor} />
      <Findings editor={editor} />
      {kind === "projectile" ? <SpeedSlider editor={editor} /> : <TargetSettings editor={editor} />}
      <SheetSettings editor={editor} />
      <Sources editor={editor} designs={designs} />
      <button
        type="button"
        className={classNames(controls.primary, styles.test)}
        title={t("paint.saveAndTestHint")}
        onClick={() => saveAndTest(editor)}
      >
        ✓ {t("paint.saveAndTest")}
      </button>
      <SaveButtons editor={editor} />
      <FileButtons editor={editor} />
      <OwnDesigns editor={editor} designs={designs.filter(({ mine }) => mine)} />
    </aside>
  );
}

/**
 * The field has no state of its own: each keystroke goes to the editor and comes back as `name`.
 * `NAME_LENGTH` limits what can be typed here, not what other code puts into the state.
 */
function NameField({ editor }: ColumnProps) {
  const t = useTranslate();
  const name = useEditor(editor, (state) => state.name);
  return (
    <input
      className={controls.field}
      placeholder={t("paint.name")}
      aria-label={t("paint.name")}
      maxLength={NAME_LENGTH}
      value={name}
      onChange={({ target }) => editor.change({ name: target.value })}
    />
  );
}

/** The size of the drawing, and what the analysis says about it. */
function Findings({ editor }: ColumnProps) {
  const t = useTranslate();
  // These describe what is painted, not the sheet. With no cells there is nothing to measure, so a
  // text about the empty sheet replaces both the size and the link that opens the resize dialog.
  const { cells, widthMm, heightMm } = useEditor(editor, ({ stats }) => stats);
  const criticality = useEditor(editor, (state) => state.criticality);
  const circuit = useEditor(editor, (state) => state.circuit);
  const formsJet = useEditor(editor, (state) => state.formsJet);
  // A request that is used up once: other code sets it to bring the findings into view, and the
  // effect below takes it back.
  const wanted = useEditor(editor, (state) => state.findingsWanted);
  const findings = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!wanted) return;
    // "nearest" scrolls only as far as needed, and not at all if the findings are already in full
    // view.
    findings.current?.scrollIntoView({ block: "nearest" });
    // Must be reset, since the effect runs again only when the value changes; a second request
    // would otherwise find it still true and do nothing.
    editor.set({ findingsWanted: false });
  }, [editor, wanted]);
  // One decimal below 20 mm and none from there on: 12.34 becomes "12.3" and 45.6 becomes "46".
  const length = (mm: number) => mm.toFixed(mm < 20 ? 1 : 0);
  const { ratio } = criticality;
  // The critical limit is tested first, so a ratio that reaches both limits gets the critical
  // style. A ratio above zero that reaches neither is still reported, but without a style.
  const alarm = ratio >= CRITICAL_RATIO ? styles.critical : ratio >= NEAR_RATIO ? styles.warn : undefined;
  return (
    <div ref={findings} className={styles.findings}>
      <p className={controls.numeric}>
        {cells === 0 ? (
          t("paint.emptySheet")
        ) : (
          <>
            {t("paint.drawnSize", { w: length(widthMm), h: length(heightMm) })}{" "}
            <button
              type="button"
              className={styles.link}
              title={t("paint.resizeHint")}
              onClick={() => openResize(editor)}
            >
              {t("paint.resize")}
            </button>
          </>
        )}
      </p>
      {ratio > 0 && <p className={alarm}>{criticalityMessage(criticality)}</p>}
      {circuitMessages(circuit).map(({ text, tone }) => (
        <p key={text} className={tone === "ok" ? undefined : styles[tone]}>
          {text}
        </p>
      ))}
      {formsJet && <p className={styles.warn}>{t("paint.formsJet")}</p>}
    </div>
  );
}

/**
 * Only the caption beside the slider follows the choice of units. The slider and the state share
 * one number, so switching to imperial units doesn't change the design.
 */
function SpeedSlider({ editor }: ColumnProps) {
  const t = useTranslate();
  const imperial = useImperial();
  // The slider moves in steps of 10 from 10 to 5000 and writes `valueAsNumber`, which keeps a
  // number in the state rather than the input's text.
  const speed = useEditor(editor, (state) => state.speed);
  return (
    <label className={styles.speed}>
      {t("paint.speed")}
      <input
        type="range"
        min={10}
        max={5000}
        step={10}
        value={speed}
        onChange={({ target }) => editor.change({ speed: target.valueAsNumber })}
      />
      <output className={controls.numeric}>{formatSpeed(speed, 0, imperial)}</output>
    </label>
  );
}

/**
 * The four anchorings exclude one another: a press replaces the one in the state, and pressing the
 * active one again doesn't switch it off. The hull is a separate flag that goes with any of them.
 */
function TargetSettings({ editor }: ColumnProps) {
  const t = useTranslate();
  const anchoring = useEditor(editor, (state) => state.anchoring);
  const vehicleHull = useEditor(editor, (state) => state.vehicleHull);
  return (
    <section>
      <h3 className={controls.heading}>{t("paint.anchoring")}</h3>
      <div className={styles.pairs}>
        {ANCHORINGS.map((id) => (
          <button
            key={id}
            type="button"
            className={classNames(controls.button, styles.choice)}
            title={t(`paint.anchor.${id}Hint`)}
            aria-pressed={id === anchoring}
            onClick={() => editor.change({ anchoring: id })}
          >
            {t(`paint.anchor.${id}`)}
          </button>
        ))}
      </div>
      <label className={styles.hull} title={t("paint.vehicleHullHint")}>
        <input
          type="checkbox"
          checked={vehicleHull}
          onChange={({ target }) => editor.change({ vehicleHull: target.checked })}
        />
        <span>
          {t("paint.vehicleHull")}
          <small>{t("paint.vehicleHullHint")}</small>
        </span>
      </label>
    </section>
  );
}

/**
 * A preset is not applied directly. It is wrapped in a function and given to
 * `editor.replaceDrawing`, so a new button here that discards the drawing should take the same
 * way.
 */
function SheetSettings({ editor }: ColumnProps) {
  const t = useTranslate();
  return (
    <section>
      <h3 className={controls.heading}>{t("paint.sheet")}</h3>
      <div className={styles.pairs}>
        {SHEET_PRESETS.map((preset) => (
          <button
            key={preset.id}
            type="button"
            className={controls.button}
            title={t(`paint.preset.${preset.id}Hint`)}
            onClick={() => editor.replaceDrawing(() => applyPreset(editor, preset))}
          >
            {t(`paint.preset.${preset.id}`)}
          </button>
        ))}
      </div>
      <CellField editor={editor} />
    </section>
  );
}

/**
 * The typed text stays local until Enter, the loss of focus or a pause in typing applies it. The
 * sheet is thus not changed for every half-typed number.
 */
function CellField({ editor }: ColumnProps) {
  const t = useTranslate();
  // Kept in metres and shown in millimetres: 0.0025 appears as 2.5.
  const cell = useEditor(editor, ({ art }) => art.cell);
  /** What is being typed. */
  const [entry, setEntry] = useState<string | null>(null);
  const apply = () => {
    // Null means that nothing is waiting. Enter and the later blur both call this function, and
    // the guard keeps the second call from applying the same text again.
    if (entry === null) return;
    // From here on the field shows the cell size of the state again, whatever `applyCellSize`
    // makes of the text.
    setEntry(null);
    applyCellSize(editor, entry);
  };
  // Lets the timer call the newest `apply`, with the current text and editor, without making it a
  // dependency. As a plain dependency it would be a new function on each render and restart the
  // pause.
  const applyAfterPause = useEffectEvent(apply);
  // Each change of the text clears the old timer and starts another: "2" followed within the pause
  // by "2.5" applies only 2.5. Enter or blur sets the text to null, which also stops the timer.
  useEffect(() => {
    if (entry === null) return;
    const timer = setTimeout(applyAfterPause, CELL_ENTRY_PAUSE);
    return () => clearTimeout(timer);
  }, [entry]);
  return (
    <label className={styles.cell} title={t("paint.cellHint")}>
      {t("paint.cell")}
      <input
        inputMode="decimal"
        className={controls.field}
        value={entry ?? trimNumber(cell * 1000, 2)}
        onChange={({ target }) => setEntry(target.value)}
        onKeyDown={({ key }) => {
          // Applies at once and leaves the focus where it is, so that another size can be typed
          // straight away.
          if (key === "Enter") apply();
        }}
        onBlur={apply}
      />
      {t("unit.mm")}
    </label>
  );
}

/** The library's designs, to begin with or to paste in. */
function Sources({ editor, designs }: ColumnProps & { readonly designs: readonly ListedDesign[] }) {
  // The select works as a menu and not as a setting: its value is a constant, so it doesn't keep
  // the design that was picked. Pasting in goes another way, through the "picker" dialog, which is
  // only opened here.
  const t = useTranslate();
  const options = [
    { value: "", label: t("paint.startFromPlaceholder") },
    ...designs.map(({ id, name }) => ({ value: id, label: name })),
  ];
  return (
    <section>
      <h3 className={controls.heading}>{t("paint.startFrom")}</h3>
      <Select title={t("paint.startFromHint")} options={options} value="" onChange={(id) => startFrom(editor, id)} />
      <h3 className={controls.heading}>{t("paint.importFrom")}</h3>
      <button
        type="button"
        className={controls.button}
        title={t("paint.importFromHint")}
        onClick={() => editor.set({ dialog: "picker" })}
      >
        ⊕ {t("paint.importPick")}
      </button>
      <p className={controls.note}>{t("paint.importFromHint")}</p>
    </section>
  );
}

/**
 * Whether a saved design is open decides the wording and the number of buttons. The first button
 * passes `false` to `saveDesign` in either case; the second, which passes `true` to make a copy,
 * appears only while a design is open.
 */
function SaveButtons({ editor }: ColumnProps) {
  const t = useTranslate();
  const isOpen = useEditor(editor, ({ designId }) => designId !== null);
  const dirty = useEditor(editor, (state) => state.dirty);
  // Holds a function and not a text. It is called while rendering, so the words are made at that
  // moment rather than when the notice was set.
  const notice = useEditor(editor, (state) => state.notice);
  const line = useRef<HTMLParagraphElement>(null);
  // The column may be longer than the window.
  useEffect(() => {
    // Runs when the function changes, not its words: a new notice that reads the same scrolls into
    // view again, while the same function set twice doesn't.
    if (notice !== null) line.current?.scrollIntoView({ block: "nearest" });
  }, [notice]);
  return (
    <section>
      <div className={styles.row}>
        <button
          type="button"
          className={controls.button}
          title={t(isOpen ? "paint.saveOverHint" : "paint.saveNewHint")}
          onClick={() => saveDesign(editor, false)}
        >
          {t(isOpen ? "paint.save" : "paint.saveAsNew")}
        </button>
        {isOpen && (
          <button
            type="button"
            className={controls.button}
            title={t("paint.copyHint")}
            onClick={() => saveDesign(editor, true)}
          >
            {t("paint.copy")}
          </button>
        )}
      </div>
      <p className={controls.note}>{t(isOpen ? "paint.savesOver" : "paint.savesNew")}</p>
      {dirty && <p className={styles.warn}>{t("paint.unsaved")}</p>}
      <p ref={line} role="status" className={styles.notice}>
        {notice?.()}
      </p>
    </section>
  );
}

function FileButtons({ editor }: ColumnProps) {
  const t = useTranslate();
  // A plain helper that is called, not a component, so it must not use hooks. Each `run` receives
  // the editor, which lets the session functions be passed by name.
  const button = (text: TextKey, hint: TextKey, run: (editor: Editor) => void): ReactNode => (
    <button type="button" className={controls.button} title={t(hint)} onClick={() => run(editor)}>
      {t(text)}
    </button>
  );
  // Names the kind the drawing would be sent to, which is the opposite of this editor's own.
  const convert = editor.kind === "projectile" ? "paint.toTarget" : "paint.toProjectile";
  return (
    <section>
      <h3 className={controls.heading}>{t("paint.file")}</h3>
      {button("paint.exportFile", "paint.exportFileHint", exportDrawing)}
      {button("paint.openFile", "paint.openFileHint", openDesignFile)}
      <CommunityLink />
      {button(convert, "paint.convertHint", sendToOtherEditor)}
    </section>
  );
}

/**
 * Expects a list already narrowed to the user's own designs and does no filtering itself. A name
 * starts from that design just as the select in `Sources` does. The cross deletes nothing yet: it
 * opens the dialog with the id and name of the doomed design.
 */
function OwnDesigns({ editor, designs }: ColumnProps & { readonly designs: readonly ListedDesign[] }) {
  const t = useTranslate();
  // Without designs the heading is left out too. The return stands after the hook, as hooks must
  // run on every render.
  if (designs.length === 0) return null;
  return (
    <section>
      <h3 className={controls.heading}>{t("paint.myItems")}</h3>
      {designs.map(({ id, name }) => (
        <div key={id} className={styles.own}>
          <button type="button" className={controls.quiet} onClick={() => startFrom(editor, id)}>
            <span>{name}</span>
          </button>
          <SymbolButton
            symbol="✕"
            title={t("paint.deleteItem")}
            onClick={() => editor.set({ dialog: { doomed: { id, name } } })}
          />
        </div>
      ))}
    </section>
  );
}
