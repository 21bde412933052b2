// Everything that moves a design into the editor or out of it.

import { cloneGrid, rasterizeWhole } from "../../content/pixelSheet";
import { allProjectiles, isBuiltinProjectile } from "../../content/projectiles/registry";
import { isVehicleLike } from "../../content/targets/model";
import { allTargets, isBuiltinTarget } from "../../content/targets/registry";
import { projectileName, targetName } from "../../i18n/contentTexts";
import { translate } from "../../i18n/translate";
import { shapeListBounds } from "../../library/catalogue/thumbnails";
import { type ParsedDesigns, parseDesignFile } from "../../library/designs/designReader";
import { designFileName, serializeDesigns } from "../../library/designs/designWriter";
import type { DesignEntry } from "../../library/designs/materialMaps";
import { pickDesignFile } from "../../library/designs/pickDesignFile";
import { deleteProjectile, deleteTarget, saveProjectile, saveTarget } from "../../library/designs/userLibrary";
import { gridBounds } from "../../scene/geometry";
import { shareJsonFile } from "../../ui/saveFile";
import { type DesignKind, useAppStore } from "../../ui/state/store";
import {
  buildDefinition,
  carriedProps,
  cropArt,
  entryShapes,
  MAX_RASTER_CELLS,
  newDesignId,
  sheetOfDesign,
} from "./designs";
import { defaultName, type Editor, type EditorState } from "./editor";

export interface ListedDesign {
  readonly id: string;
  /** In the current language. */
  readonly name: string;
  /** Drawn or imported by the user. */
  readonly mine: boolean;
}

/** The designs of a kind, the built-in ones first. */
export function listDesigns(kind: DesignKind): ListedDesign[] {
  return kind === "projectile"
    ? allProjectiles()
        .filter(({ unlisted }) => !unlisted)
        .map((def) => ({ id: def.id, name: projectileName(def), mine: !isBuiltinProjectile(def.id) }))
    : allTargets()
        .filter(({ unlisted }) => !unlisted)
        .map((def) => ({ id: def.id, name: targetName(def), mine: !isBuiltinTarget(def.id) }));
}

/** Undefined for a design that has been deleted meanwhile. */
export function findDesign(kind: DesignKind, id: string): DesignEntry | undefined {
  // The user's own come last, and win.
  if (kind === "target") {
    const def = allTargets().findLast((target) => target.id === id);
    return def && { kind, def };
  }
  const def = allProjectiles().findLast((projectile) => projectile.id === id);
  return def && { kind, def };
}

function displayName(entry: DesignEntry): string {
  return entry.kind === "projectile" ? projectileName(entry.def) : targetName(entry.def);
}

/** The settings that an editor of the same kind takes over from a design. */
function settingsOf(entry: DesignEntry): Partial<EditorState> {
  if (entry.kind === "projectile") return { speed: entry.def.defaultSpeed };
  const vehicleHull = isVehicleLike(entry.def);
  return { anchoring: entry.def.anchoring, vehicleHull, carried: vehicleHull ? {} : carriedProps(entry.def) };
}

/** Says so when there is nothing that could be saved. */
function isEmpty(editor: Editor): boolean {
  if (gridBounds(editor.state.art)) return false;
  editor.set({ notice: () => translate("paint.emptyWarning") });
  return true;
}

/** Opens a design of the library: a built-in one as a copy, the user's own for editing. */
export function startFrom(editor: Editor, id: string): void {
  const { kind } = editor;
  const entry = findDesign(kind, id);
  const art = entry && sheetOfDesign(entry);
  if (!art) return;
  const isBuiltin = kind === "projectile" ? isBuiltinProjectile(id) : isBuiltinTarget(id);
  editor.replaceDrawing(() => {
    editor.libraryCopy = entry.def;
    editor.loadArt(art, {
      ...settingsOf(entry),
      name: isBuiltin ? translate("paint.copySuffix", { name: displayName(entry) }) : entry.def.name,
      designId: isBuiltin ? null : id,
      dirty: false,
      notice: null,
    });
  });
}

/** Brings in a design of either kind for the user to place. */
export function importAsStamp(editor: Editor, id: string, kind: DesignKind): void {
  const entry = findDesign(kind, id);
  const shapes = entry ? entryShapes(entry) : [];
  if (!entry || shapes.length === 0) return;
  const { cell } = editor.state.art;
  const name = displayName(entry);
  const bounds = shapeListBounds(shapes);
  const [x0, y0, x1, y1] = bounds;
  if (Math.max(x1 - x0, y1 - y0) / cell > MAX_RASTER_CELLS) {
    editor.set({ notice: () => translate("paint.importTooBig", { name }) });
    return;
  }
  const art = cropArt(rasterizeWhole(shapes, bounds, cell, MAX_RASTER_CELLS));
  if (art) editor.set({ notice: null, stamp: { art, name }, drawerOpen: false });
  else editor.set({ notice: () => translate("paint.importTooSmall", { name }) });
}

/** Designs on their way into the library, by editor. */
const saving = new WeakSet<Editor>();

/** Writes over the open design, or creates one. Resolves to its id, or to null when nothing was saved. */
export async function saveDesign(editor: Editor, asCopy: boolean): Promise<string | null> {
  if (saving.has(editor) || isEmpty(editor)) return null;
  const { name, designId } = editor.state;
  const id = (!asCopy && designId) || newDesignId(name);
  const entry = buildDefinition(editor, id);
  const { revision, drawing } = editor;
  saving.add(editor);
  // What comes of it is news, also when it is the same as last time.
  editor.set({ notice: null });
  try {
    await (entry.kind === "projectile" ? saveProjectile(entry.def) : saveTarget(entry.def));
  } catch {
    editor.set({ notice: () => translate("storage.writeFailed") });
    return null;
  } finally {
    saving.delete(editor);
  }
  // The user may have gone on drawing meanwhile, even on another sheet.
  editor.savedNotice = () => translate("paint.savedAs", { name: entry.def.name });
  if (editor.drawing === drawing) editor.libraryCopy = entry.def;
  editor.set({
    ...(editor.drawing === drawing && { designId: id }),
    ...(editor.revision === revision && { dirty: false }),
    notice: editor.savedNotice,
  });
  useAppStore.getState().bumpLibrary();
  return id;
}

export async function saveAndTest(editor: Editor): Promise<void> {
  const id = await saveDesign(editor, false);
  if (id !== null) useAppStore.getState().testInPlayer(editor.kind, id);
}

export async function deleteOwnDesign(editor: Editor, id: string): Promise<void> {
  try {
    await (editor.kind === "projectile" ? deleteProjectile(id) : deleteTarget(id));
  } catch {
    editor.set({ notice: () => translate("storage.writeFailed") });
    return;
  }
  editor.set({ notice: () => translate("paint.removed") });
  useAppStore.getState().bumpLibrary();
}

/**
 * The library's copy of the open design was deleted or replaced, by an import or in another tab. The editor shows the new
 * one; where it has unsaved changes, only the sheet has them, and saving them writes over nothing.
 */
export function followOpenDesign(editor: Editor): void {
  const { designId, dirty } = editor.state;
  if (designId === null) return;
  const entry = findDesign(editor.kind, designId);
  if (entry && entry.def === editor.libraryCopy) return;
  if (entry && !dirty) startFrom(editor, designId);
  else editor.change({ designId: null });
}

export async function exportDrawing(editor: Editor): Promise<void> {
  if (isEmpty(editor)) return;
  const entry = buildDefinition(editor, editor.state.designId ?? newDesignId(editor.state.name));
  try {
    const outcome = await shareJsonFile(designFileName([entry]), serializeDesigns([entry]));
    if (outcome === "cancelled") return;
    const told = outcome === "shared" ? "library.sent" : "library.downloaded";
    const { name } = entry.def;
    editor.set({ notice: () => translate(told, { what: translate("library.oneDesign", { name }) }) });
  } catch {
    editor.set({ notice: () => translate("library.exportFailed") });
  }
}

/** Lets the user choose a file. Must be called while a click is handled. */
export async function openDesignFile(editor: Editor): Promise<void> {
  const file = await pickDesignFile();
  if (!file) return;
  if (file.tooBig || file.text === null) {
    const told = file.tooBig ? "xchg.tooBig" : "library.readFailed";
    editor.set({ notice: () => translate(told) });
    return;
  }
  let parsed: ParsedDesigns;
  try {
    parsed = parseDesignFile(file.text);
  } catch (error) {
    editor.set({ notice: () => (error instanceof Error && error.message) || translate("library.readFailed") });
    return;
  }
  const { designs, problems } = parsed;
  const entry = designs.find(({ kind }) => kind === editor.kind) ?? designs.at(0);
  const art = entry && sheetOfDesign(entry);
  if (!art) {
    const reasons = entry ? "" : problems.join(" ");
    editor.set({ notice: () => reasons || translate("library.readFailed") });
    return;
  }
  const { name } = entry.def;
  editor.replaceDrawing(() =>
    editor.loadArt(art, {
      ...(entry.kind === editor.kind && settingsOf(entry)),
      name,
      designId: null,
      dirty: true,
      notice: () => translate("paint.fileOpened", { name }),
    }),
  );
}

/** Hands a copy of the sheet to the editor of the other kind, and shows that one. */
export function sendToOtherEditor(editor: Editor): void {
  if (isEmpty(editor)) return;
  const { kind, state } = editor;
  const other = kind === "projectile" ? "target" : "projectile";
  const name = state.name.trim() === defaultName(kind) ? defaultName(other) : state.name;
  useAppStore.getState().sendArt(other, cloneGrid(state.art), name);
}

/** Takes what the library or the other editor has sent here. */
export function takeHandOffs(editor: Editor): void {
  const { pendingEdit, pendingArt, consumeEdit, consumeArt } = useAppStore.getState();
  if (pendingEdit?.kind === editor.kind) {
    consumeEdit();
    startFrom(editor, pendingEdit.id);
  }
  if (pendingArt?.kind !== editor.kind) return;
  consumeArt();
  const { name } = pendingArt;
  const isTarget = editor.kind === "target";
  const art = cloneGrid(pendingArt.art);
  editor.replaceDrawing(() =>
    editor.loadArt(art, {
      ...(isTarget && { vehicleHull: false, carried: {} }),
      name,
      designId: null,
      dirty: true,
      notice: () => translate(isTarget ? "paint.convertedFromProjectile" : "paint.convertedFromTarget"),
    }),
  );
}
