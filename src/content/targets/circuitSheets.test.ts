/*
 * Tests the circuit sheets from their pixels up to their effect in the simulation. First it checks
 * how a canvas stores and clips its rectangles, then it loads whole sheets, lets a steel ball
 * touch them and reads from the device state what went off. The last test runs a composed
 * experiment and tells a fuze fired by current from one set off by the blow.
 */
import { expect, test } from "vitest";
import type { SceneBody } from "../../scene/sceneTypes";
import { DEVICE_FLAGS } from "../../sim/processes/electric/electricCircuit";
import { STATE } from "../../sim/state/circuits/deviceParams";
import { MATERIALS, materialIndex } from "../../sim/state/materials/materials";
import { SimWorld } from "../../sim/world/SimWorld";
import { composeScene } from "../composer";
import { getExperiment } from "../experiments";
import { PixelArtCanvas, pvcBaseStrip } from "./circuitSheets";
import { targetToBody } from "./model";
import { getTarget } from "./registry";

test("a canvas counts its rows from the top and clips what goes beyond it", () => {
  // A cell holds the material's index plus one, since 0 means an empty cell.
  const [s, p] = [materialIndex("steel_mild") + 1, materialIndex("pvc") + 1];
  // The data starts with the bottom row, so the top row of this 3 by 2 canvas fills the last three
  // places.
  expect([...new PixelArtCanvas(3, 2).rect(0, 0, 2, 1, "steel_mild").art.data]).toEqual([0, 0, 0, s, s, 0]);
  expect([...new PixelArtCanvas(3, 2).rect(2, -5, 9, 6, "steel_mild").art.data]).toEqual([0, 0, 0, 0, 0, s]);
  expect([...new PixelArtCanvas(2, 2).rect(5, 0, 1, 1, "steel_mild").art.data]).toEqual([0, 0, 0, 0]);
  // The strip takes the whole bottom row and replaces the steel that was there.
  const based = pvcBaseStrip(new PixelArtCanvas(2, 2).rect(0, 0, 1, 2, "steel_mild"));
  expect([...based.art.data]).toEqual([p, p, s, 0]);
});

/** What has fired or shines shortly after a steel ball has touched the target's left side. */
function setOff(id: string): string[] {
  const def = getTarget(id);
  if (def.spec.kind !== "pixels") throw new Error(`${id} is no sheet`);
  const { w, cell } = def.spec.art;
  // The ball's edge starts 0.5 mm from the sheet, so at 60 m/s it touches after about 8
  // microseconds, well within the 100 that are simulated.
  const ball: SceneBody = {
    id: "ball",
    kind: "projectile",
    position: [(-w * cell) / 2 - 0.0105, 0],
    velocity: [60, 0],
    shapes: [{ geom: { kind: "circle", x: 0, y: 0, r: 0.01 }, fill: { type: "material", material: "steel_mild" } }],
  };
  const world = new SimWorld();
  world.load({ id, name: id, h: cell / 2, bodies: [targetToBody(def, [0, 0], 0), ball] });
  while (world.time.simTime < 1e-4) world.substep();
  const { state } = world;
  if (!state) throw new Error("Nothing was loaded");
  const { eDevCount, devMat, devF, devS } = state;
  return Array.from({ length: eDevCount }, (_, device) => device)
    .filter((device) => {
      // A lamp counts by its present brightness, the other devices by their fired flag. The state
      // of each device takes eight places in `devS`.
      const isLamp = MATERIALS[devMat[device]].id === "lamp";
      return isLamp ? devS[8 * device + STATE.BRIGHTNESS] > 0.01 : (devF[device] & DEVICE_FLAGS.FIRED) !== 0;
    })
    .map((device) => MATERIALS[devMat[device]].id);
}

test.each([
  // Only the lamp on the bare wire's plate.
  ["circuit_crosstalk", ["lamp"]],
  ["circuit_mine", ["detonator"]],
  ["circuit_piezo", ["detonator"]],
  ["circuit_igniter", ["igniter"]],
  // Not the one on the battery.
  ["circuit_ebw", ["ebw_detonator"]],
  ["circuit_radio", ["detonator"]],
  ["circuit_eye", ["detonator", "lamp"]],
  ["circuit_blackhole", ["bh_generator"]],
])("a touch on %s sets off its %j", (id, parts) => {
  // Sorted, so the parts in the table must stand in alphabetical order.
  expect(setOff(id).sort()).toEqual(parts);
});

test("the bullet fires the contact fuze through its circuit, not by its blow", () => {
  const world = new SimWorld();
  world.load(composeScene(getExperiment("elec_fuze").comp).scene);
  // Stops at the first detonation or after 0.3 ms. Had the blow alone set off the charge, the loop
  // would end with nothing fired electrically, and the check below would fail.
  while (world.time.simTime < 3e-4 && world.reactAcc.detonations === 0) world.substep();
  expect(world.electricAcc.fired).toBe(1);
});
