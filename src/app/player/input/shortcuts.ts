// The player's keys.
import { keyNames } from "../../../ui/controls/keyNames";
import { takesKeys } from "../../../ui/controls/takesKeys";
import { isPlayerShown } from "../session/fire";
import { backToCompose, fitView, playPause, restartRun, stepRun, triggerRemote } from "../session/runControls";
import type { PlayerSession } from "../session/session";
import { addCopy, deleteItem, toggleItemLock } from "../session/stageActions";
import { findItem } from "../stage/compositionEdits";

interface Shortcut {
  /** As `keyNames` gives them. */
  readonly keys: readonly string[];
  /** Acts with Ctrl or Cmd, and not without; the others the other way round. */
  readonly command?: true;
  /** Acts again and again while the key is held. */
  readonly repeats?: true;
  /** Always when absent. */
  readonly when?: (session: PlayerSession) => boolean;
  readonly run: (session: PlayerSession) => void;
}

const inRun = ({ state }: PlayerSession) => state.mode === "sim";
const onStage = ({ state }: PlayerSession) => state.mode === "compose";
const onItem = (session: PlayerSession) => onStage(session) && session.state.selection !== null;

const SHORTCUTS: readonly Shortcut[] = [
  { keys: [" "], run: playPause },
  { keys: ["r"], when: inRun, run: restartRun },
  { keys: ["e"], when: inRun, run: backToCompose },
  {
    keys: ["t"],
    when: (session) => inRun(session) && session.state.bakeInfo?.electric?.remote === true,
    run: triggerRemote,
  },
  { keys: ["."], repeats: true, run: (session) => stepRun(session, "visual") },
  { keys: [","], repeats: true, run: (session) => stepRun(session, "substep") },
  { keys: ["c"], command: true, run: copySelected },
  { keys: ["v"], command: true, when: (session) => onStage(session) && session.clipboard !== null, run: paste },
  { keys: ["l"], when: onItem, run: (session) => withSelected(session, toggleItemLock) },
  { keys: ["delete", "backspace"], when: onItem, run: (session) => withSelected(session, deleteItem) },
  { keys: ["f"], run: fitView },
];

function withSelected(session: PlayerSession, act: typeof deleteItem): void {
  const { selection } = session.state;
  if (selection) act(session, selection.kind, selection.index);
}

function copySelected(session: PlayerSession): void {
  withSelected(session, (_, kind, index) => {
    session.clipboard = findItem(session.state.composition, kind, index) ?? session.clipboard;
  });
}

function paste(session: PlayerSession): void {
  if (session.clipboard) addCopy(session, session.clipboard);
}

function pressKey(session: PlayerSession, event: KeyboardEvent): void {
  const { target, ctrlKey, metaKey, altKey, repeat } = event;
  // Whoever draws in an editor must not lose what stands on the stage.
  if (!isPlayerShown() || takesKeys(target)) return;
  const command = ctrlKey || metaKey;
  const names = keyNames(event);
  const shortcut = SHORTCUTS.find(
    (candidate) =>
      candidate.keys.some((key) => names.includes(key)) &&
      (candidate.command ? command : !command && !altKey) &&
      (candidate.when?.(session) ?? true),
  );
  if (!shortcut) return;
  // The page would scroll, or a closed list choose by its first letter. Marked text is copied along with the item.
  if (!command) event.preventDefault();
  if (!repeat || shortcut.repeats) shortcut.run(session);
}

const PRESSED_BY_SPACE = 'button, select, [type="checkbox"]';

/** Listens until the returned function is called. */
export function installShortcuts(session: PlayerSession): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  /** The keyboard has moved the focus since a pointer was last used: Space is for the control that has it. */
  let tabbed = false;
  let kept: string | null = null;
  const press = (event: KeyboardEvent) => {
    const { key, target } = event;
    if (key === "Tab") tabbed = true;
    const pressesControl = key === " " && tabbed && target instanceof Element && target.matches(PRESSED_BY_SPACE);
    if (!pressesControl) pressKey(session, event);
    kept = event.defaultPrevented ? key : null;
  };
  // Firefox clicks the focused button when Space is released, whatever became of the press.
  const release = (event: KeyboardEvent) => {
    if (event.key === kept) event.preventDefault();
    kept = null;
  };
  const point = () => {
    tabbed = false;
  };
  window.addEventListener("keydown", press, { signal });
  window.addEventListener("keyup", release, { signal });
  window.addEventListener("pointerdown", point, { signal, capture: true });
  return () => listening.abort();
}
