// The unsaved drawing of each editor, kept on the device so that a closed tab or a killed app loses nothing.
import { get, keys, promisifyRequest } from "idb-keyval";
import type { Anchoring, TargetDef } from "../../content/targets/model";
import { isRecord } from "../../isRecord";
import {
  type CarriedProps,
  cleanText,
  isAnchoring,
  isPixelSheet,
  MAX_SPEED,
  NAME_LENGTH,
  readCarriedProps,
} from "../../library/designs/designFields";
import {
  type MaterialMap,
  readMaterialTable,
  remapSheet,
  withLegacyMaterialMap,
  withMaterialMap,
} from "../../library/designs/materialMaps";
import { openStore } from "../../objectStore";
import type { PixelArt } from "../../scene/sceneTypes";
import { holdLock } from "../../ui/device/pageLock";
import type { DesignKind } from "../../ui/state/store";

/** m/s */
export const DEFAULT_SPEED = 800;

/** What a draft brings back. */
export interface DraftContent {
  readonly art: PixelArt;
  readonly name: string;
  /** Of the design in the library that the drawing belongs to. */
  readonly id: string | null;
  readonly speed: number;
  readonly anchoring: Anchoring;
  readonly vehicleHull: boolean;
  readonly carried: CarriedProps;
}

interface EditorDraft extends DraftContent {
  readonly materials: MaterialMap;
  /** When it was written, as ISO text; tells the drafts of two tabs apart where they share a key. */
  readonly at: string;
}

export interface LoadedDraft {
  readonly content: DraftContent;
  readonly at: unknown;
}

/**
 * The key that this tab of the browser alone keeps its draft under: after a reload the same one, else that of a draft
 * whose tab is closed, which is taken over. Where the browser has no locks, all tabs share one.
 */
export async function claimDraftKey(kind: DesignKind): Promise<string> {
  const shared = `tarvex.draft.${kind}.v1`;
  try {
    const stored = (await keys<string>(openStore)).filter((key) => key.startsWith(shared));
    for (const key of [sessionStorage.getItem(shared), ...stored, shared, `${shared}.${crypto.randomUUID()}`]) {
      if (key === null || !(await holdLock(key))) continue;
      sessionStorage.setItem(shared, key);
      return key;
    }
  } catch {
    // Then it is shared.
  }
  return shared;
}

/** The sheet as a design, which the library knows how to store. */
function sheetDesign(art: PixelArt): TargetDef {
  return { id: "draft", name: "draft", anchoring: "edges", spec: { kind: "pixels", art } };
}

/** Rejects when the device refuses. */
export async function saveDraft(key: string, content: DraftContent, at: string): Promise<void> {
  const { __materials: materials = {} } = withMaterialMap(sheetDesign(content.art));
  const draft: EditorDraft = { ...content, materials, at };
  await openStore("readwrite", (store) => {
    store.put(draft, key);
    // A page that is being left has no time to end the transaction by itself.
    store.transaction.commit();
    return promisifyRequest(store.transaction);
  });
}

/** Null when there is no draft that could be restored. */
export async function loadDraft(key: string): Promise<LoadedDraft | null> {
  try {
    return readDraft(await get<unknown>(key, openStore));
  } catch {
    return null;
  }
}

/** From a record of any origin. */
export function readDraft(record: unknown): LoadedDraft | null {
  if (!isRecord(record) || !isPixelSheet(record.art, Number.POSITIVE_INFINITY)) return null;
  const { art, materials, name, id, speed, anchoring, vehicleHull, carried, at } = record;
  // One without a map is as old as the library's oldest drawings.
  const { __materials: legacy } = withLegacyMaterialMap<TargetDef>(sheetDesign(art));
  const content = {
    art: remapSheet(art, readMaterialTable(isRecord(materials) ? materials : legacy)),
    name: typeof name === "string" ? cleanText(name, NAME_LENGTH) : "",
    id: typeof id === "string" ? id : null,
    speed: typeof speed === "number" && speed > 0 && speed <= MAX_SPEED ? speed : DEFAULT_SPEED,
    anchoring: isAnchoring(anchoring) ? anchoring : "edges",
    vehicleHull: vehicleHull === true,
    carried: isRecord(carried) ? readCarriedProps(carried) : {},
  };
  return { content, at };
}

/** Deletes the draft if it was written at the given time: another tab that shares the key may have put its own there. */
export async function deleteDraft(key: string, at: unknown): Promise<void> {
  try {
    await openStore("readwrite", (store) => {
      const request = store.get(key);
      request.onsuccess = () => {
        if (isRecord(request.result) && request.result.at === at) store.delete(key);
      };
      return promisifyRequest(store.transaction);
    });
  } catch {
    // It comes back with the next visit, marked as unsaved.
  }
}
