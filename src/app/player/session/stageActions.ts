// What the user does to the items on the stage, whether by pointer, by key or by a control.

import { aimShot, placeTargetAt } from "../../../content/placement";
import { getProjectile } from "../../../content/projectiles/registry";
import { getTarget } from "../../../content/targets/registry";
import { clamp } from "../../../numbers";
import { fromDisplaySpeed } from "../../../ui/units";
import { copyItem } from "../compose/pickedItems";
import {
  changeShot,
  findItem,
  type ItemKind,
  MAX_SHOTS,
  MAX_TARGETS,
  type StageItem,
  toggleLock,
  withItem,
  withoutItem,
} from "../stage/compositionEdits";
import { keepInSight } from "./runControls";
import type { PickerRequest, PlayerSession } from "./session";

/** m/s */
const MIN_SHOT_SPEED = 1;
export const MAX_SHOT_SPEED = 20_000;

/** Adds an item and selects it. */
function addItem(session: PlayerSession, item: StageItem): void {
  const composition = withItem(session.state.composition, item);
  const { length } = item.kind === "shot" ? composition.shots : composition.targets;
  session.edit(composition, { selection: { kind: item.kind, index: length - 1 } });
  keepInSight(session);
}

export function addCopy(session: PlayerSession, item: StageItem): void {
  addItem(session, copyItem(session.state.composition, item));
}

export function duplicateItem(session: PlayerSession, kind: ItemKind, index: number): void {
  const item = findItem(session.state.composition, kind, index);
  if (item) addCopy(session, item);
}

export function deleteItem(session: PlayerSession, kind: ItemKind, index: number): void {
  session.edit(withoutItem(session.state.composition, kind, index), { selection: null });
}

export function toggleItemLock(session: PlayerSession, kind: ItemKind, index: number): void {
  session.edit(toggleLock(session.state.composition, kind, index));
}

/** The speed that a shot gets from an entry in the units shown, m/s. */
export function enteredSpeed(shown: number): number {
  return clamp(fromDisplaySpeed(shown), MIN_SHOT_SPEED, MAX_SHOT_SPEED);
}

/** Takes a speed as the user typed it; what is no speed counts as 1. */
export function setShotSpeed(session: PlayerSession, index: number, text: string): void {
  const speed = enteredSpeed(Number(text) || 1);
  session.edit(changeShot(session.state.composition, index, { speed }), { speedEditor: null });
}

/** Asks what to add at a point of the stage. A run waits meanwhile. */
export function openAddMenu(session: PlayerSession, x: number, y: number, touch: boolean): void {
  const { camera, state } = session;
  if (state.building) return;
  const [wx, wy] = camera.screenToWorld(x, y);
  session.set({
    probe: null,
    speedEditor: null,
    addMenu: { x, y, wx, wy, vw: camera.width, vh: camera.height, touch },
  });
  if (!state.playing) return;
  session.setPlaying(false);
  session.pausedByAddMenu = true;
}

function resumeAfterAddMenu(session: PlayerSession): void {
  if (!session.pausedByAddMenu) return;
  session.pausedByAddMenu = false;
  if (session.state.mode === "sim") session.setPlaying(true);
}

export function closeAddMenu(session: PlayerSession): void {
  session.set({ addMenu: null });
  resumeAfterAddMenu(session);
}

/** Goes on from the menu to the catalogue, which takes the item for the same point. */
export function pickFromCatalogue(session: PlayerSession, kind: PickerRequest["kind"]): void {
  const { addMenu } = session.state;
  if (addMenu) session.set({ addMenu: null, picker: { kind, wx: addMenu.wx, wy: addMenu.wy } });
}

export function closePicker(session: PlayerSession): void {
  session.set({ picker: null });
  resumeAfterAddMenu(session);
}

/** Adds what was picked for a point of the world, if there is room for one more. */
export function addItemAt(session: PlayerSession, kind: PickerRequest["kind"], id: string, x: number, y: number): void {
  session.pausedByAddMenu = false;
  const { composition } = session.state;
  if (kind === "projectile") {
    if (composition.shots.length >= MAX_SHOTS) return;
    addItem(session, { kind: "shot", placement: aimShot(composition, getProjectile(id), x, y) });
  } else {
    if (composition.targets.length >= MAX_TARGETS) return;
    addItem(session, { kind: "target", placement: placeTargetAt(composition, getTarget(id), x, y) });
  }
}
