// When the draft of an editor is read, written and deleted.

import { translate } from "../../i18n/translate";
import { gridBounds } from "../../scene/geometry";
import { type DraftContent, deleteDraft, loadDraft, saveDraft } from "./drafts";
import type { Editor, EditorState } from "./editor";

/** From the last change to the writing, ms. */
const DRAFT_DELAY = 700;

/** With any change of these the draft is out of date. */
const DRAFT_FIELDS = [
  "dirty",
  "art",
  "edits",
  "name",
  "designId",
  "speed",
  "anchoring",
  "vehicleHull",
  "carried",
] as const satisfies readonly (keyof EditorState)[];

function restoreDraft(editor: Editor, { id, name, art, ...content }: DraftContent): void {
  editor.loadArt(art, {
    ...content,
    ...(name && { name }),
    designId: id,
    dirty: true,
    notice: gridBounds(art) && translate("paint.draftRestored"),
  });
}

/**
 * Brings back the drawing that was left unsaved, and then keeps the present one until the returned function is called.
 * `onRead` is called once the stored draft has been read.
 */
export function keepDraft(editor: Editor, onRead: () => void): () => void {
  const { kind } = editor;
  /** Times of the drafts that this editor wrote or restored; it deletes no others. */
  const own = new Set<unknown>();
  let hasRead = false;
  let ended = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const write = async () => {
    clearTimeout(timer);
    const { art, name, designId: id, speed, anchoring, vehicleHull, carried } = editor.state;
    const at = new Date().toISOString();
    own.add(at);
    try {
      await saveDraft(kind, { art, name, id, speed, anchoring, vehicleHull, carried }, at);
    } catch {
      editor.set({ notice: translate("storage.writeFailed") });
    }
  };

  const leaveEditor = editor.store.subscribe((state, before) => {
    if (!hasRead || DRAFT_FIELDS.every((field) => state[field] === before[field])) return;
    clearTimeout(timer);
    if (state.dirty) timer = setTimeout(write, DRAFT_DELAY);
    else if (own.size > 0) void deleteDraft(kind, own);
  });
  const writeWhenHidden = () => {
    if (hasRead && editor.state.dirty && document.visibilityState === "hidden") void write();
  };
  document.addEventListener("visibilitychange", writeWhenHidden);

  const read = async () => {
    const draft = await loadDraft(kind);
    if (ended) return;
    hasRead = true;
    if (draft && !editor.edited) {
      own.add(draft.at);
      restoreDraft(editor, draft.content);
    } else if (editor.state.dirty) {
      timer = setTimeout(write, DRAFT_DELAY);
    }
    onRead();
  };
  void read();

  return () => {
    ended = true;
    clearTimeout(timer);
    leaveEditor();
    document.removeEventListener("visibilitychange", writeWhenHidden);
  };
}
