/*
 * Drives the shared store through its own actions and checks the state that comes out. The
 * hand-off tests put something in with one action and take it out twice, as the second take has to
 * come back empty. The tuning test also watches the stubbed storage from a subscriber, so that it
 * sees the order of saving and publishing.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { PixelArt } from "../../scene/sceneTypes";
import { stubStorage } from "../device/testDevice";
import { useAppStore } from "./store";

const START = useAppStore.getState();
const state = () => useAppStore.getState();

// With true the snapshot replaces the state instead of merging into it. START holds the actions
// too, so they survive the reset.
beforeEach(() => useAppStore.setState(START, true));
afterEach(() => vi.unstubAllGlobals());

test("a design is tested in the player once", () => {
  state().setTab("library");
  state().testInPlayer("target", "wall");
  expect(state().tab).toBe("player");
  expect(state().consumePending()).toEqual({ projectile: null, target: "wall" });
  expect(state().consumePending()).toEqual({ projectile: null, target: null });
});

test("designs and drawings go to the editor of their kind, which the builder's button then leads back to", () => {
  state().editItem("target", "wall");
  expect(state()).toMatchObject({ tab: "targets", builder: "targets" });
  expect(state().consumeEdit()).toEqual({ kind: "target", id: "wall" });
  expect(state().consumeEdit()).toBeNull();

  const art: PixelArt = { w: 1, h: 1, cell: 0.001, data: new Uint8Array(1) };
  state().sendArt("projectile", art, "Dot");
  // The library isn't an editor, so this changes the tab and leaves builder on the editor that
  // sendArt chose.
  state().setTab("library");
  expect(state()).toMatchObject({ tab: "library", builder: "projectiles" });
  expect(state().consumeArt()).toEqual({ kind: "projectile", art, name: "Dot" });
  expect(state().consumeArt()).toBeNull();
});

test("the settings dialog opens on a tab, and forgets the material when it closes", () => {
  state().setMaterialLab(true, "steel_rha");
  expect(state()).toMatchObject({ settingsTab: "materials", materialLabFocus: "steel_rha" });
  state().closeSettings();
  expect(state()).toMatchObject({ settingsTab: null, materialLabFocus: null });
  state().openSettings();
  expect(state().settingsTab).toBe("visual");
});

test("a material's tuning is made safe and stored before anyone sees it; an empty one leaves no trace", () => {
  const stored = stubStorage();
  const storedAtChange: number[] = [];
  // Subscribers run during set, so the size noted here tells whether storage was written first: 1
  // after the first change, 0 after the second, which removes the key.
  const stop = useAppStore.subscribe(() => storedAtChange.push(stored.size));
  state().setMaterialTuning({ steel_rha: { density: 8000, colour: 3 }, unobtainium: { density: 1 } });
  expect(state().materialTuning).toEqual({ steel_rha: { density: 8000 } });
  state().setMaterialTuning({ unobtainium: { density: 1 } });
  expect(state().materialTuning).toEqual({});
  stop();
  expect(storedAtChange).toEqual([1, 0]);
});
