// The drafts of a tab's editor, told apart by their names.
import { newGrid } from "../../src/content/pixelSheet";
import { claimDraftKey, DEFAULT_SPEED, loadDraft, saveDraft } from "../../src/editor/session/drafts";

let key = "";

/** The name of the drawing that comes back, or null. */
export async function openEditor(): Promise<string | null> {
  key = await claimDraftKey("target");
  return (await loadDraft(key))?.content.name ?? null;
}

export async function draw(name: string): Promise<void> {
  const settings = { id: null, speed: DEFAULT_SPEED, anchoring: "edges", vehicleHull: false, carried: {} } as const;
  await saveDraft(key, { ...settings, name, art: newGrid(2, 2, 0.005) }, name);
}
