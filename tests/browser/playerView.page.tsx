// The player's controls without a simulation behind them: what they show follows from the state that a test sets.
import { createRoot } from "react-dom/client";
import { installShortcuts } from "../../src/app/player/input/shortcuts";
import { planScene } from "../../src/app/player/session/scenePlan";
import { type PlayerChanges, PlayerSession } from "../../src/app/player/session/session";
import { PlayerView } from "../../src/app/player/view/PlayerView";
import type { Composition } from "../../src/scene/sceneTypes";
import { ISLAND_REC_SLOT } from "../../src/ui/device/layout";
import { useAppStore } from "../../src/ui/state/store";
import "../../src/ui/controls/theme.css";

const session = new PlayerSession(useAppStore.getState().settings);
const plan = planScene(session.state.composition, 0);

export function show(): void {
  const header = document.createElement("header");
  header.id = ISLAND_REC_SLOT;
  const root = document.createElement("div");
  root.id = "root";
  document.body.append(header, root);
  createRoot(root).render(<PlayerView session={session} plan={plan} />);
  useAppStore.setState({ screen: "game" });
  installShortcuts(session);
  drawFrames();
}

/** In place of the frame loop: a film begins with a picture that is drawn for it. */
function drawFrames(): void {
  session.filming?.(session.surface);
  requestAnimationFrame(drawFrames);
}

export function set(changes: PlayerChanges): void {
  session.set(changes);
}

export function edit(changes: Partial<Composition>): void {
  session.edit({ ...session.state.composition, ...changes });
}

export function openDrawer(): void {
  session.set({ drawerMode: true });
  useAppStore.getState().setPanelOpen(true);
}

export function setImmersive(immersive: boolean): void {
  useAppStore.getState().setImmersive(immersive);
}

export function firstSpeed(): number {
  return session.state.composition.shots[0].speed;
}
