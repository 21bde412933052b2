/*
 * Loads the drawn substation into a simulated world, runs one substep and reads back the
 * electrical state. The first group of tests counts the lamps that shine, with both fuses and with
 * either one taken out. The last test walks from the generator through its electrical neighbours
 * and lists the materials it meets. Parts are found by their label or material in the drawing, so
 * a renamed fuse or floodlight label changes what the tests see.
 */
import { expect, test } from "vitest";
import { pointInPolygon, polygonOf } from "../../../scene/geometry";
import { STATE } from "../../../sim/state/circuits/deviceParams";
import { MATERIALS, materialIndex } from "../../../sim/state/materials/materials";
import type { SimState } from "../../../sim/state/SimState";
import { SimWorld } from "../../../sim/world/SimWorld";
import { targetToBody } from "../../targets/model";
import { drawnStructureTarget } from "./record";
import { POWER_SUBSTATION } from "./substation";

/** The substation under current, without the parts of one label. */
function switchedOn(removed?: string): SimState {
  // Without an argument this compares with undefined, so the labelled shapes all stay.
  const formas = POWER_SUBSTATION.formas.filter(({ rotulo }) => rotulo !== removed);
  const world = new SimWorld();
  const body = targetToBody(drawnStructureTarget({ ...POWER_SUBSTATION, formas }), [0, 0], 0);
  world.load({ id: "substation", name: "Substation", h: 0.024, bodies: [body] });
  world.substep();
  if (!world.state) throw new Error("no scene");
  return world.state;
}

/** How many of the drawn lamps shine: floodlights, and all others. */
function shiningLamps({ eDevCount, devMat, devS, devStart, devList, eList, posX, posY }: SimState): number[] {
  const counts = [0, 0];
  for (const { material, pontos, rotulo } of POWER_SUBSTATION.formas) {
    if (material !== "lamp") continue;
    const outline = polygonOf(pontos);
    for (let device = 0; device < eDevCount; device++) {
      // The first particle in a device's list stands for the place of the device.
      const particle = eList[devList[devStart[device]]];
      if (devMat[device] !== materialIndex("lamp") || !(devS[8 * device + STATE.BRIGHTNESS] > 0)) continue;
      if (!pointInPolygon(outline, posX[particle], posY[particle])) continue;
      counts[rotulo === "lâmpada do holofote" ? 0 : 1]++;
      // A drawn lamp counts once, however many shining devices lie in its outline.
      break;
    }
  }
  return counts;
}

// The six other lamps are two on the ceiling, three signal lamps and the one at the door.
test.each([
  ["With both fuses all lamps shine", undefined, [2, 6]],
  ["Without the outer fuse only the floodlights are dark", "fusível do ramo de fora", [0, 6]],
  ["Without the inner fuse only the floodlights shine", "fusível do ramo de dentro", [2, 0]],
])("%s", (_, removed, shining) => {
  expect(shiningLamps(switchedOn(removed))).toEqual(shining);
});

test("the live line reaches no steel and no earth", () => {
  const { matId, eOf, eList, eAdjStart, eAdjOther } = switchedOn();
  const reached = new Set([eOf[matId.indexOf(materialIndex("hv_generator"))]]);
  // A set also walks through what joins it on the way.
  for (const node of reached) {
    for (let k = eAdjStart[node]; k < eAdjStart[node + 1]; k++) reached.add(eAdjOther[k]);
  }
  const materials = new Set(Array.from(reached, (node) => MATERIALS[matId[eList[node]]].id));
  expect([...materials].sort()).toEqual(["al_6061", "copper", "hv_generator"]);
});
