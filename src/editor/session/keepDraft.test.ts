/*
 * Runs keepDraft, once by way of runEditor, on a real Editor whose draft storage is mocked, and
 * checks which storage call each change of state leads to. Each test sets what loadDraft yields,
 * lets the read finish, then edits the editor, moves the fake clock or fires page events. The
 * editor, the page and the stop function are shared between the tests, so the hooks set them up
 * and end the following after each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useAppStore } from "../../ui/state/store";
import { deleteDraft, type LoadedDraft, loadDraft, saveDraft } from "./drafts";
import { Editor } from "./editor";
import { keepDraft } from "./keepDraft";
import { runEditor } from "./runEditor";

vi.mock(import("./drafts"), async (original) => ({
  ...(await original()),
  // The key is fixed, so a test can name it when it checks what was deleted.
  claimDraftKey: async () => "draft",
  saveDraft: vi.fn(),
  loadDraft: vi.fn(),
  deleteDraft: vi.fn(),
}));

const STORED: LoadedDraft = {
  content: {
    art: { w: 7, h: 5, cell: 0.001, data: new Uint8Array(35).fill(1) },
    name: "",
    id: "meu_dart",
    speed: 900,
    anchoring: "edges",
    vehicleHull: false,
    carried: {},
  },
  at: "2026-05-04T10:00:00.000Z",
};

/**
 * One target serves as both document and window, so both of keepDraft's listeners hang on it.
 */
const page = Object.assign(new EventTarget(), { visibilityState: "" });

let editor: Editor;
let stop = () => {};

/** Opens the editor; `before` happens while the stored draft is being read. */
async function open(draft: LoadedDraft | null, before = () => {}): Promise<void> {
  vi.mocked(loadDraft).mockResolvedValue(draft);
  // Settles when keepDraft calls onRead. Since the read awaits the key first, `before` runs while
  // no draft has been applied yet.
  await new Promise<void>((resolve) => {
    stop = keepDraft(editor, resolve);
    before();
  });
}

function paint(): void {
  editor.applyTransform(({ data }) => data.fill(1));
}

beforeEach(() => {
  vi.useFakeTimers();
  page.visibilityState = "visible";
  vi.stubGlobal("document", page);
  vi.stubGlobal("window", page);
  vi.mocked(saveDraft).mockReset().mockResolvedValue();
  vi.mocked(deleteDraft).mockReset().mockResolvedValue();
  editor = new Editor("projectile");
});

afterEach(() => {
  // Has to come before the globals are restored, because it removes listeners from the stubbed
  // document and window.
  stop();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test("an unsaved drawing comes back, and its draft goes once it is saved", async () => {
  await open(STORED);
  const { art, id: designId } = STORED.content;
  expect(editor.state).toMatchObject({ art, designId, speed: 900, name: "My projectile", dirty: true });
  editor.set({ dirty: false });
  expect(deleteDraft).toHaveBeenCalledWith("draft", STORED.at);
  // Restoring the draft started the 700 ms timer as well; these 5000 ms would run it if the change
  // of `dirty` had not cleared it.
  vi.advanceTimersByTime(5000);
  expect(saveDraft).not.toHaveBeenCalled();
});

test("an empty sheet comes back as it was left, but is no unsaved drawing", async () => {
  const art = { ...STORED.content.art, data: new Uint8Array(35) };
  await open({ ...STORED, content: { ...STORED.content, art } });
  expect(editor.state).toMatchObject({ art, notice: null });
});

test("who has begun to draw keeps that, and the draft on the device is left alone", async () => {
  await open(STORED, paint);
  // 300 is the width of the first preset; the stored sheet is 7 cells wide.
  expect(editor.state.art.w).toBe(300);
  editor.set({ dirty: false });
  // The stored draft was neither restored nor written by this editor, so writtenAt is still null
  // and nothing is deleted.
  expect(deleteDraft).not.toHaveBeenCalled();
});

test("what the library sends waits for the draft, and doesn't take its place unasked", async () => {
  vi.mocked(loadDraft).mockResolvedValue(STORED);
  useAppStore.getState().editItem("projectile", "9mm_fmj");
  stop = runEditor(editor);
  expect(useAppStore.getState().pendingEdit).not.toBeNull();
  // Moves no time on, but lets the pending promises of the read settle, after which runEditor
  // takes the hand-off.
  await vi.advanceTimersByTimeAsync(0);
  expect(useAppStore.getState().pendingEdit).toBeNull();
  expect(editor.state).toMatchObject({ designId: "meu_dart", dialog: { replace: expect.any(Function) } });
});

test("a drawing is kept when the user pauses, and at once when the page is hidden or about to be left", async () => {
  await open(null);
  paint();
  vi.advanceTimersByTime(699);
  editor.change({ name: "Dart" });
  // By now 1398 ms have passed since the painting but only 699 since the renaming, which restarted
  // the delay.
  vi.advanceTimersByTime(699);
  expect(saveDraft).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(vi.mocked(saveDraft).mock.lastCall?.[1]).toMatchObject({ name: "Dart" });
  editor.change({ speed: 1000 });
  page.visibilityState = "hidden";
  page.dispatchEvent(new Event("visibilitychange"));
  // No time passes before this check: write calls saveDraft before its first await.
  expect(vi.mocked(saveDraft).mock.lastCall?.[1]).toMatchObject({ speed: 1000 });
  editor.change({ speed: 1100 });
  page.dispatchEvent(new Event("beforeunload"));
  expect(vi.mocked(saveDraft).mock.lastCall?.[1]).toMatchObject({ speed: 1100 });
});

test("a device that refuses the draft is told of", async () => {
  vi.mocked(saveDraft).mockRejectedValue(new Error("full"));
  await open(null);
  paint();
  // The asynchronous form also lets the rejection reach the catch that sets the notice.
  await vi.advanceTimersByTimeAsync(700);
  expect(editor.state.notice?.()).toContain("failed");
});
