// What an editor does besides answering its controls.

import { keyNames } from "../../ui/controls/keyNames";
import { takesKeys } from "../../ui/controls/takesKeys";
import { useAppStore } from "../../ui/state/store";
import { findDesign, followOpenDesign, takeHandOffs } from "./designExchange";
import type { Editor } from "./editor";
import { followSheet } from "./followSheet";
import { keepDraft } from "./keepDraft";
import { actionForKey, usePaintKeys } from "./paintKeys";

/** Keeps the draft and the analysis up to date and takes what other screens send, until the returned function is called. */
export function runEditor(editor: Editor): () => void {
  const endings = [followSheet(editor)];
  const listenToApp = () => {
    // An unsaved drawing is back on the sheet by now, and nothing replaces it unasked.
    const { designId } = editor.state;
    editor.libraryCopy = designId === null ? undefined : findDesign(editor.kind, designId)?.def;
    takeHandOffs(editor);
    const leaveApp = useAppStore.subscribe(({ libraryVersion }, before) => {
      if (libraryVersion !== before.libraryVersion) followOpenDesign(editor);
      takeHandOffs(editor);
    });
    endings.push(leaveApp);
  };
  endings.push(keepDraft(editor, listenToApp));
  return () => {
    for (const end of endings) end();
  };
}

function pressKey(editor: Editor, event: KeyboardEvent): void {
  const { key, target, ctrlKey, metaKey, shiftKey, repeat } = event;
  if (takesKeys(target)) return;
  if (ctrlKey || metaKey) {
    const names = keyNames(event);
    const isZ = names.includes("z");
    if (!isZ && !names.includes("y")) return;
    event.preventDefault();
    if (isZ && !shiftKey) editor.undo();
    else editor.redo();
    return;
  }
  if (key === "Escape") {
    editor.set({ tool: "hand" });
    return;
  }
  const action = actionForKey(usePaintKeys.getState(), keyNames(event));
  if (action === "eraser") {
    if (!repeat) editor.set({ erasing: !editor.state.erasing });
  } else if (action === "smaller") editor.stepNib(-1);
  else if (action === "bigger") editor.stepNib(1);
  else if (action) editor.set({ tool: action });
}

/** Listens until the returned function is called. */
export function listenToKeys(editor: Editor): () => void {
  const press = (event: KeyboardEvent) => pressKey(editor, event);
  window.addEventListener("keydown", press);
  return () => window.removeEventListener("keydown", press);
}
