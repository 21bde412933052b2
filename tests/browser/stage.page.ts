// A stage by itself, on which tests edit a composition with real pointers.
import "../../src/ui/controls/theme.css";
import { installPointerInput } from "../../src/app/player/input/pointerInput";
import { installShortcuts } from "../../src/app/player/input/shortcuts";
import { PlayerSession, type PlayerState } from "../../src/app/player/session/session";
import { CompositionOverlay } from "../../src/app/player/stage/CompositionOverlay";
import type { Composition } from "../../src/scene/sceneTypes";
import { DEFAULT_SETTINGS } from "../../src/ui/state/settings";
import { type Tab, useAppStore } from "../../src/ui/state/store";

/**
 * Lasts as long as the page does, so openStage, place and look can be called one by one and still
 * act on the same stage.
 */
const session = new PlayerSession(DEFAULT_SETTINGS);

/** Fills the page with a stage on which a pixel is half a millimetre, with the world's origin in the middle. */
export function openStage(): void {
  const fill = "position: fixed; inset: 0; width: 100%; height: 100%";
  // Turning touch-action off keeps the browser from panning or zooming by itself, which would cut
  // a touch gesture short; the ring lets presses through to the canvas.
  document.body.innerHTML = `<canvas style="${fill}; touch-action: none"></canvas>
    <svg style="${fill}"></svg>
    <div id="ring" style="position: fixed; visibility: hidden; pointer-events: none"></div>`;
  const surface = document.querySelector("canvas");
  const layer = document.querySelector("svg");
  if (!surface || !layer) throw new Error("The page has no stage");
  const overlay = new CompositionOverlay(layer);
  session.overlay = overlay;
  session.pressRing = document.getElementById("ring");
  useAppStore.getState().setScreen("game");
  installPointerInput(session, surface);
  installShortcuts(session);

  const show = ({ composition, selection }: PlayerState) => {
    overlay.setComposition(composition);
    overlay.setSelected(selection?.kind ?? null, selection?.index ?? -1);
    overlay.sync(session.camera);
  };
  session.store.subscribe(show);
  overlay.setVisible(true);
}

export function place(items: Pick<Composition, "targets" | "shots">): void {
  // The camera is set before the edit, because show lines the overlay up with it when the state
  // changes. At 2000 pixels per metre, x = 0.1 lies 200 pixels right of the middle.
  Object.assign(session.camera, { width: innerWidth, height: innerHeight, x: 0, y: 0, zoom: 2000 });
  // Selection, speed field and add menu are cleared too, so that nothing one test left open
  // reaches the next.
  session.edit({ ...session.state.composition, ...items }, { selection: null, speedEditor: null, addMenu: null });
}

export function showTab(tab: Tab): void {
  useAppStore.getState().setTab(tab);
}

/** What the pointers and keys have done so far. */
export function look() {
  // Only plain data is returned, as the result has to cross from the page to the test process.
  const { composition, selection, speedEditor, addMenu } = session.state;
  const { x, y, zoom } = session.camera;
  const { targets, shots } = composition;
  return { targets, shots, selection, speedEditor, addMenu, camera: { x, y, zoom } };
}
