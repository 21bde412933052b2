// When the draft of an editor is read, written and deleted.

import { translate } from "../../i18n/translate";
import { gridBounds } from "../../scene/geometry";
import { claimDraftKey, type DraftContent, deleteDraft, loadDraft, saveDraft } from "./drafts";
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
    notice: gridBounds(art) && (() => translate("paint.draftRestored")),
  });
}

/**
 * Brings back the drawing that was left unsaved, and then keeps the present one until the returned function is called.
 * `onRead` is called once the stored draft has been read.
 */
export function keepDraft(editor: Editor, onRead: () => void): () => void {
  /** Where the draft is kept; null until the stored one has been read. */
  let key: string | null = null;
  /** When the draft that this editor last wrote or restored was written; it deletes no other. */
  let writtenAt: unknown = null;
  let ended = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const write = async () => {
    clearTimeout(timer);
    if (key === null || !editor.state.dirty) return;
    const { art, name, designId: id, speed, anchoring, vehicleHull, carried } = editor.state;
    const at = new Date().toISOString();
    writtenAt = at;
    try {
      await saveDraft(key, { art, name, id, speed, anchoring, vehicleHull, carried }, at);
    } catch {
      editor.set({ notice: () => translate("storage.writeFailed") });
    }
  };

  const leaveEditor = editor.store.subscribe((state, before) => {
    if (key === null || DRAFT_FIELDS.every((field) => state[field] === before[field])) return;
    clearTimeout(timer);
    if (state.dirty) timer = setTimeout(write, DRAFT_DELAY);
    else if (writtenAt !== null) void deleteDraft(key, writtenAt);
  });
  const writeWhenHidden = () => {
    if (document.visibilityState === "hidden") void write();
  };
  document.addEventListener("visibilitychange", writeWhenHidden);
  // A page that is reloaded or closed is gone soon after it is hidden, and the browser may drop what it still writes.
  window.addEventListener("beforeunload", write);

  const read = async () => {
    const claimed = await claimDraftKey(editor.kind);
    const draft = await loadDraft(claimed);
    if (ended) return;
    key = claimed;
    if (draft && !editor.edited) {
      writtenAt = draft.at;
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
    window.removeEventListener("beforeunload", write);
  };
}
