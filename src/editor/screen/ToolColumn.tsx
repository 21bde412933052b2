// The tools and how they paint.
import type { ReactNode } from "react";
import { useTranslate } from "../../i18n/hooks";
import type { HintedKey, KeyEnd } from "../../i18n/translate";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { useDesktopLayout } from "../../ui/device/layout";
import { useAppStore } from "../../ui/state/store";
import type { PaintTool } from "../canvas/canvasInputs";
import { type Editor, type EditorState, MAX_NIB, useEditor } from "../session/editor";
import { keyLabel, usePaintKeys } from "../session/paintKeys";
import { formatWithSpans } from "./formatWithSpans";
import styles from "./ToolColumn.module.css";
import { ToolIcon } from "./toolIcons";

/**
 * Offers the tools, the width of the nib and the switches that shape a stroke, and writes each
 * choice into the state of the editor. One tool is active at a time, while erasing and the
 * switches are separate flags that combine with it. Choices go through `editor.set`, and the
 * buttons show what comes back through `useEditor`, so a change made elsewhere, for instance by a
 * key, appears here too. The key bindings are read for the hints and the mouse help only; no key
 * is handled in this column.
 */
const PAINT_TOOLS: readonly PaintTool[] = ["brush", "line", "rect", "ellipse", "fill", "pick", "hand"];

/**
 * The two limits only disable the buttons in `Copies`. They don't correct a count that other code
 * puts into the state.
 */
const LEAST_COPIES = 2;
const MOST_COPIES = 24;

interface ToolColumnProps {
  readonly editor: Editor;
  readonly className?: string;
  /** Stands under the settings of the tools. */
  readonly children: ReactNode;
}

/**
 * The children stand between the tool settings and the mouse help, and the help is left out in the
 * narrow layout.
 */
export function ToolColumn({ editor, className, children }: ToolColumnProps) {
  const wide = useDesktopLayout();
  return (
    <aside className={classNames(styles.column, className)}>
      <KindSwitch kind={editor.kind} />
      <ToolGrid editor={editor} />
      <ToolSettings editor={editor} />
      {children}
      {wide && <MouseHelp />}
    </aside>
  );
}

/**
 * A press doesn't alter this editor: it changes the tab in the app's store. Which button looks
 * pressed follows the `kind` handed in.
 */
function KindSwitch({ kind }: Pick<Editor, "kind">) {
  const t = useTranslate();
  // Read once without subscribing, since only the function is needed and no change of the store
  // has to redraw the switch.
  const { setTab } = useAppStore.getState();
  return (
    // biome-ignore lint/a11y/useSemanticElements: a field set would bring a frame and a caption
    <div role="group" aria-label={t("paint.buildKind")} className={classNames(controls.segments, styles.kinds)}>
      <button type="button" aria-pressed={kind === "projectile"} onClick={() => setTab("projectiles")}>
        {t("app.tab.projectiles")}
      </button>
      <button type="button" aria-pressed={kind === "target"} onClick={() => setTab("targets")}>
        {t("app.tab.targets")}
      </button>
    </div>
  );
}

/** The keys of a tool, in brackets after a space; empty where it has none. */
export function keyHint(key: string, fixedKey?: string): string {
  // The key is tested before `keyLabel` is called, and whatever is missing is filtered out. A tool
  // labelled H with the fixed key Esc gives " (H · Esc)", and with the fixed key alone " (Esc)".
  const keys = [key && keyLabel(key), fixedKey].filter(Boolean);
  return keys.length > 0 ? ` (${keys.join(" · ")})` : "";
}

/**
 * The hand is the resting state: pressing the active tool returns to it, and pressing the hand
 * while it is active leaves it in place. It is also the one tool whose hint names Esc besides its
 * own key.
 */
function ToolGrid({ editor }: { readonly editor: Editor }) {
  const t = useTranslate();
  const keys = usePaintKeys();
  const current = useEditor(editor, ({ tool }) => tool);
  // Kept apart from the tool, so switching the eraser on or off leaves the chosen tool as it was,
  // and more than one button can look pressed.
  const erasing = useEditor(editor, (state) => state.erasing);
  return (
    <div className={styles.tools}>
      {PAINT_TOOLS.map((tool) => (
        <button
          key={tool}
          type="button"
          title={t(`paint.tool.${tool}Hint`) + keyHint(keys[tool], tool === "hand" ? "Esc" : undefined)}
          aria-pressed={tool === current}
          // A second press lets go of the tool.
          onClick={() => editor.set({ tool: tool === current ? "hand" : tool })}
        >
          <ToolIcon tool={tool} />
          <span>{t(`paint.tool.${tool}`)}</span>
        </button>
      ))}
      <button
        type="button"
        className={styles.eraser}
        title={t("paint.eraserHint") + keyHint(keys.eraser)}
        aria-pressed={erasing}
        onClick={() => editor.set({ erasing: !erasing })}
      >
        <ToolIcon tool="eraser" />
        <span>{t("paint.eraser")}</span>
      </button>
    </div>
  );
}

/**
 * Each name must also be an on/off field of the editor's state, because `SwitchButton` reads and
 * writes the field by this name.
 */
type Switch = "outline" | "replace" | "mirrorX" | "mirrorY" | "radial" | "showGrid" | "showCircuit";

function ToolSettings({ editor }: { readonly editor: Editor }) {
  const t = useTranslate();
  const nib = useEditor(editor, (state) => state.nib);
  // The switch for the circuit appears only while there is an overlay to show. Hiding it leaves
  // `showCircuit` untouched, so the earlier choice holds when an overlay returns.
  const hasCircuit = useEditor(editor, ({ circuit }) => circuit.overlay !== null);
  return (
    <div className={styles.settings}>
      <label className={styles.nib} title={t("paint.nibHint")}>
        {t("paint.nib")}
        <input
          type="range"
          min={1}
          max={MAX_NIB}
          value={nib}
          onChange={({ target }) => editor.set({ nib: target.valueAsNumber })}
        />
        <output className={controls.numeric}>{nib}</output>
      </label>
      <div className={styles.switches}>
        <SwitchButton editor={editor} of="outline" text="paint.outline" />
        <SwitchButton editor={editor} of="replace" text="paint.replace" />
        <SwitchButton editor={editor} of="mirrorX" text="paint.mirrorX" />
        <SwitchButton editor={editor} of="mirrorY" text="paint.mirrorY" />
        <SwitchButton editor={editor} of="radial" text="paint.radial" />
        <Copies editor={editor} />
        <SwitchButton editor={editor} of="showGrid" text="paint.grid" />
        {hasCircuit && <SwitchButton editor={editor} of="showCircuit" text="circuit.toggle" />}
      </div>
    </div>
  );
}

interface SwitchButtonProps {
  readonly editor: Editor;
  readonly of: Switch;
  /**
   * Needs a second text under the same key with "Hint" added, which becomes the tooltip:
   * `paint.grid` goes with `paint.gridHint`.
   */
  readonly text: HintedKey;
}

function SwitchButton({ editor, of, text }: SwitchButtonProps) {
  const t = useTranslate();
  const on = useEditor(editor, (state) => state[of]);
  // Holds just the one field, so the other switches stay as they are: for "mirrorX" while it is
  // off this is `{ mirrorX: true }`.
  const flip: Partial<EditorState> = { [of]: !on };
  return (
    <button
      type="button"
      className={styles.switch}
      title={t(`${text}Hint`)}
      aria-pressed={on}
      onClick={() => editor.set(flip)}
    >
      {t(text)}
    </button>
  );
}

/** How many times a radial stroke stands round the centre. */
function Copies({ editor }: { readonly editor: Editor }) {
  const t = useTranslate();
  // Zero stands for "not radial" and hides the control. The count itself stays in the state, so it
  // is back when radial is switched on again.
  const copies = useEditor(editor, (state) => (state.radial ? state.copies : 0));
  if (copies === 0) return null;
  return (
    <span className={styles.copies}>
      <button
        type="button"
        title={t("paint.copiesLess")}
        aria-label={t("paint.copiesLess")}
        disabled={copies <= LEAST_COPIES}
        onClick={() => editor.set({ copies: copies - 1 })}
      >
        −
      </button>
      <output className={controls.numeric} title={t("paint.copies")} aria-label={t("paint.copies")}>
        {copies}
      </output>
      <button
        type="button"
        title={t("paint.copiesMore")}
        aria-label={t("paint.copiesMore")}
        disabled={copies >= MOST_COPIES}
        onClick={() => editor.set({ copies: copies + 1 })}
      >
        +
      </button>
    </span>
  );
}

/**
 * Puts the names of the buttons and keys into two sentences of help. The keys for a smaller and a
 * bigger nib come from the user's bindings, so the text names the keys in force and not the
 * defaults.
 */
function MouseHelp() {
  const t = useTranslate();
  const { smaller, bigger } = usePaintKeys();
  // Builds a record from short names to their translated texts: `named("left")` gives `{ left:
  // t("paint.mouse.left") }`. The names serve as the keys of the values passed to
  // `formatWithSpans`, so they have to match what the sentences ask for.
  const named = (...names: KeyEnd<"paint.mouse.">[]) =>
    Object.fromEntries(names.map((name) => [name, t(`paint.mouse.${name}`)]));
  const brackets = `${keyLabel(smaller)} ${keyLabel(bigger)}`;
  return (
    <div className={styles.help}>
      <p>{formatWithSpans("paint.mouse.1", named("left", "right", "shift"))}</p>
      <p>{formatWithSpans("paint.mouse.2", { ...named("wheel", "ctrlWheel", "twoFingers"), brackets })}</p>
    </div>
  );
}
