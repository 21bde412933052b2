// The user's own designs: two lists in the browser's object store, and in memory the registries where the catalogue, the
// player and the editors find them.
//
// The store is changed before the registries, and in one transaction each time. The browser runs such transactions one
// after another, also those of other tabs, and takes back whatever one that fails has written: no change gets lost
// under another one, and none is done by halves.
import { promisifyRequest } from "idb-keyval";
import { bytesToBase64 } from "../../base64";
import type { ProjectileDef } from "../../content/projectiles/model";
import {
  isBuiltinProjectile,
  listUserProjectiles,
  registerUserProjectile,
  unregisterUserProjectile,
} from "../../content/projectiles/registry";
import { projectileShapes } from "../../content/projectiles/shapes";
import { type TargetDef, targetShapes } from "../../content/targets/model";
import {
  isBuiltinTarget,
  listUserTargets,
  registerUserTarget,
  unregisterUserTarget,
} from "../../content/targets/registry";
import { translate } from "../../i18n/translate";
import { isRecord } from "../../isRecord";
import { onStoredElsewhere, storeText } from "../../keyValueStore";
import { openStore } from "../../objectStore";
import type { Shape } from "../../scene/sceneTypes";
import { prepareShapes } from "../../sim/state/bake/bodyShapes";
import { isPixelSheet } from "./designFields";
import { fileSlug } from "./designWriter";
import {
  type DesignDef,
  type DesignEntry,
  needsMaterialMap,
  remapStoredDesign,
  type StoredDesign,
  withLegacyMaterialMap,
  withMaterialMap,
} from "./materialMaps";

/** Where the designs of one kind are kept. */
interface Shelf<Def extends DesignDef> {
  readonly key: string;
  readonly holds: (entry: unknown) => entry is StoredDesign<Def>;
  readonly shapes: (def: Def) => readonly Shape[];
  readonly registered: () => readonly Def[];
  readonly register: (def: Def) => void;
  readonly unregister: (id: string) => void;
  /** Begins the ids of imports that can't keep their own. */
  readonly idPrefix: string;
}

const PROJECTILES: Shelf<ProjectileDef> = {
  key: "tarvex.projectiles.v1",
  holds: isStoredProjectile,
  shapes: projectileShapes,
  registered: listUserProjectiles,
  register: registerUserProjectile,
  unregister: unregisterUserProjectile,
  idPrefix: "meu",
};
const TARGETS: Shelf<TargetDef> = {
  key: "tarvex.targets.v1",
  holds: isStoredTarget,
  shapes: targetShapes,
  registered: listUserTargets,
  register: registerUserTarget,
  unregister: unregisterUserTarget,
  idPrefix: "alvo",
};
/** The lists as they were before old entries got their material maps, for a rescue by hand. */
const BACKUP_KEY = "tarvex.library-backup.v1";
/** Another text after every change, since the object store tells other tabs of none. */
const CHANGE_KEY = "tarvex.library-change.v1";

const SHOWN_TEXTS = ["name", "description", "roundClass", "origin", "penetrationNote"];

/** A stored list is damaged, and must not be written over. */
export class StorageUnreadableError extends Error {
  override readonly name = "StorageUnreadableError";

  constructor(readonly key: string) {
    super(`storage unreadable: ${key}`);
  }
}

function storedId(entry: unknown): unknown {
  return isRecord(entry) ? entry.id : undefined;
}

// What is damaged stays stored, but out of the registries: the catalogue would fail on it.
function isListable(entry: unknown): entry is Record<string, unknown> {
  if (!isRecord(entry) || typeof entry.id !== "string") return false;
  const areTexts = SHOWN_TEXTS.every((key) => typeof (entry[key] ?? "") === "string");
  return areTexts && (entry.tags === undefined || Array.isArray(entry.tags));
}

function isStoredProjectile(entry: unknown): entry is StoredDesign<ProjectileDef> {
  if (!isListable(entry) || !isRecord(entry.params)) return false;
  if (entry.family !== "pixels") return Number.isFinite(entry.params.caliber);
  return entry.art === undefined || isPixelSheet(entry.art, Number.POSITIVE_INFINITY);
}

function isStoredTarget(entry: unknown): entry is StoredDesign<TargetDef> {
  if (!isListable(entry) || !isRecord(entry.spec)) return false;
  if (entry.aimPoint !== undefined && !Array.isArray(entry.aimPoint)) return false;
  return entry.spec.kind !== "pixels" || isPixelSheet(entry.spec.art, Number.POSITIVE_INFINITY);
}

function readStoredList(store: IDBObjectStore, key: string): Promise<readonly unknown[]> {
  return new Promise((resolve, reject) => {
    const request = store.get(key);
    request.onsuccess = () => {
      const { result: list = [] } = request;
      if (Array.isArray(list)) resolve(list);
      else reject(new StorageUnreadableError(key));
    };
    request.onerror = () => reject(new StorageUnreadableError(key));
  });
}

/** Reads and writes as one step that nothing comes between; a failure leaves the store as it was. */
function runLibraryOp<Result>(operation: (store: IDBObjectStore) => Promise<Result>): Promise<Result> {
  return openStore("readwrite", async (store) => {
    const stored = promisifyRequest(store.transaction);
    const result = await operation(store).catch((error: unknown) => {
      stored.catch(() => {});
      store.transaction.abort();
      throw error;
    });
    await stored;
    storeText(CHANGE_KEY, String(Math.random()));
    return result;
  });
}

async function requestPersistentStorage(): Promise<void> {
  try {
    await navigator.storage.persist();
  } catch {
    // Then the browser may clear the store when the device is full, as it does for any page.
  }
}

/** Not for what another version of the program made of kinds or materials that don't exist here. It stays stored, too. */
function canBeBuilt<Def extends DesignDef>({ shapes }: Shelf<Def>, def: Def): boolean {
  try {
    return prepareShapes({ shapes: shapes(def) }).every(({ poly }) => Number.isFinite(poly.maxX - poly.minX));
  } catch {
    return false;
  }
}

/** Tells whether two copies of a design are the same. */
function designText(def: DesignDef): string {
  return JSON.stringify(def, (_key, value: unknown) => (value instanceof Uint8Array ? bytesToBase64(value) : value));
}

interface LoadedList<Def extends DesignDef> {
  readonly defs: readonly Def[];
  /** Some drawings are from before designs carried maps. */
  readonly outdated: boolean;
}

async function loadStoredList<Def extends DesignDef>(shelf: Shelf<Def>): Promise<LoadedList<Def>> {
  const entries = (await openStore("readonly", (store) => readStoredList(store, shelf.key))).filter(shelf.holds);
  const defs = entries.map((entry) => remapStoredDesign(entry).def).filter((def) => canBeBuilt(shelf, def));
  const known = new Map(shelf.registered().map((def) => [def.id, def]));
  for (const def of defs) {
    const before = known.get(def.id);
    // Who shows or edits a design that hasn't changed finds the same object.
    if (!before || designText(before) !== designText(def)) shelf.register(def);
    known.delete(def.id);
  }
  // What another tab has deleted may still stand on the stage here.
  for (const def of known.values()) shelf.register({ ...def, unlisted: true });
  return { defs, outdated: entries.some(needsMaterialMap) };
}

function withLegacyMaps<Def extends DesignDef>({ holds }: Shelf<Def>, list: readonly unknown[]): unknown[] {
  return list.map((entry) => (holds(entry) ? withLegacyMaterialMap(entry) : entry));
}

/** Gives old entries the maps that they are read through, so that they outlive the old order of materials. */
function migrateLibrary(): Promise<void> {
  return runLibraryOp(async (store) => {
    const projectiles = await readStoredList(store, PROJECTILES.key);
    const targets = await readStoredList(store, TARGETS.key);
    store.put({ at: new Date().toISOString(), projectiles, targets }, BACKUP_KEY);
    store.put(withLegacyMaps(PROJECTILES, projectiles), PROJECTILES.key);
    store.put(withLegacyMaps(TARGETS, targets), TARGETS.key);
  });
}

interface UserLibrary {
  readonly projectiles: readonly ProjectileDef[];
  readonly targets: readonly TargetDef[];
}

/** Puts all stored designs into the registries. What can't be read stays stored, and the rest is loaded. */
export async function loadLibrary(): Promise<UserLibrary> {
  void requestPersistentStorage();
  const unreadable = { defs: [], outdated: false };
  const projectiles = await loadStoredList(PROJECTILES).catch(() => unreadable);
  const targets = await loadStoredList(TARGETS).catch(() => unreadable);
  // Where that fails, the next start tries again.
  if (projectiles.outdated || targets.outdated) await migrateLibrary().catch(() => {});
  return { projectiles: projectiles.defs, targets: targets.defs };
}

/** Calls the listener once the registries list what another tab of the browser has left in the store. */
export function followLibrary(listener: () => void): void {
  onStoredElsewhere(CHANGE_KEY, async () => {
    await Promise.allSettled([loadStoredList(PROJECTILES), loadStoredList(TARGETS)]);
    listener();
  });
}

/** Stores a design at the end of its list, in place of the one with its id. Gives back the list. */
async function saveDesign<Def extends DesignDef>(shelf: Shelf<Def>, def: Def): Promise<readonly unknown[]> {
  const list = await runLibraryOp(async (store) => {
    const others = (await readStoredList(store, shelf.key)).filter((entry) => storedId(entry) !== def.id);
    const changed = [...others, withMaterialMap(def)];
    store.put(changed, shelf.key);
    return changed;
  });
  shelf.register(def);
  return list;
}

async function deleteDesign<Def extends DesignDef>(shelf: Shelf<Def>, id: string): Promise<readonly unknown[]> {
  const list = await runLibraryOp(async (store) => {
    const others = (await readStoredList(store, shelf.key)).filter((entry) => storedId(entry) !== id);
    store.put(others, shelf.key);
    return others;
  });
  shelf.unregister(id);
  return list;
}

// Whoever changes the library tells the interface with `bumpLibrary` of the app's store. A failure rejects, and then
// nothing has changed.
export const saveProjectile = (def: ProjectileDef) => saveDesign(PROJECTILES, def);
export const saveTarget = (def: TargetDef) => saveDesign(TARGETS, def);
export const deleteProjectile = (id: string) => deleteDesign(PROJECTILES, id);
export const deleteTarget = (id: string) => deleteDesign(TARGETS, id);

function isBuiltin(id: string): boolean {
  return isBuiltinProjectile(id) || isBuiltinTarget(id);
}

/** The designs whose ids are in use here. */
export function findClashes(designs: readonly DesignEntry[]): DesignEntry[] {
  const own = new Set([...listUserProjectiles(), ...listUserTargets()].map(({ id }) => id));
  return designs.filter(({ def: { id } }) => own.has(id) || isBuiltin(id));
}

/** The time in ms tells imports of one name apart. */
function importedDesignId(prefix: string, name: string, time: number): string {
  return `${prefix}:${fileSlug(name, 28) || "item"}-${time.toString(36).slice(-4)}`;
}

export interface ImportSummary {
  readonly saved: number;
  /** How many of them got a new id and name. */
  readonly renamed: number;
}

/** Stores designs from a file. One whose id is in use replaces the user's own, or with `keepBoth` gets a new id. */
export async function saveImportedDesigns(designs: readonly DesignEntry[], keepBoth: boolean): Promise<ImportSummary> {
  const registrations: (() => void)[] = [];
  let renamed = 0;
  await runLibraryOp(async (store) => {
    const projectiles = [...(await readStoredList(store, PROJECTILES.key))];
    const targets = [...(await readStoredList(store, TARGETS.key))];
    const taken = new Set([...projectiles, ...targets].map(storedId));
    const ownProjectiles = new Set(listUserProjectiles().map(({ id }) => id));
    const ownTargets = new Set(listUserTargets().map(({ id }) => id));

    const place = <Def extends DesignDef>(shelf: Shelf<Def>, list: unknown[], own: Set<string>, def: Def) => {
      const at = list.findIndex((entry) => storedId(entry) === def.id);
      // Replacing is meant for what the user was asked about: not for what another tab has stored meanwhile, or what
      // can't be shown here, nor for another design of the same file.
      const wasAsked = own.delete(def.id);
      const isNew = isBuiltin(def.id) || (keepBoth ? taken.has(def.id) : at >= 0 && !wasAsked);
      const placed = isNew ? withNewId(shelf, def, taken) : def;
      const entry = withMaterialMap(placed);
      if (isNew) renamed++;
      if (isNew || at < 0) list.push(entry);
      else list[at] = entry;
      taken.add(placed.id);
      registrations.push(() => shelf.register(placed));
    };
    for (const design of designs) {
      if (design.kind === "projectile") place(PROJECTILES, projectiles, ownProjectiles, design.def);
      else place(TARGETS, targets, ownTargets, design.def);
    }
    store.put(projectiles, PROJECTILES.key);
    store.put(targets, TARGETS.key);
  });
  for (const register of registrations) register();
  return { saved: designs.length, renamed };
}

function withNewId<Def extends DesignDef>({ idPrefix }: Shelf<Def>, def: Def, taken: ReadonlySet<unknown>): Def {
  let id: string;
  let time = Date.now();
  do id = importedDesignId(idPrefix, def.name, time++);
  while (taken.has(id));
  return { ...def, id, name: translate("library.importedSuffix", { name: def.name }) };
}
