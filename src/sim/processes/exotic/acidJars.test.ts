/*
 * Loads small scenes of acid in or on a stabilizer block, steps each for 0.03 simulated seconds
 * and checks whether everything stayed at rest and bonded.
 */
import { expect, test } from "vitest";
import type { Box, Shape } from "../../../content/sceneTypes";
import { materialIndex } from "../../state/materials/materials";
import { SimWorld } from "../../world/SimWorld";

function part(material: string, [x0, y0, x1, y1]: Box): Shape {
  const geom = { kind: "rect", x: (x0 + x1) / 2, y: (y0 + y1) / 2, w: x1 - x0, h: y1 - y0 } as const;
  return { geom, fill: { type: "material", material } };
}

/**
 * A solid block; acid drawn inside it leaves walls 0.006 / 0.002 = 3 spacings thick, while the
 * heap starts at its top, y = 0.03.
 */
const JAR = part("elemental_stabilizer", [0, 0, 0.04, 0.03]);

test.each<[string, boolean, boolean, Shape[]]>([
  ["a jar", true, false, [JAR, part("hyper_acid", [0.006, 0.006, 0.034, 0.024])]],
  ["an open jar", true, false, [JAR, part("hyper_acid", [0.006, 0.006, 0.034, 0.03])]],
  ["a cracked jar", false, true, [JAR, part("hyper_acid", [0.006, 0.006, 0.034, 0.024])]],
  ["a heap on a slab", false, false, [JAR, part("hyper_acid", [0.01, 0.03, 0.03, 0.05])]],
])("acid rests in %s: %s", (_, rests, cracked, shapes) => {
  const world = new SimWorld();
  const body = { id: "jar", kind: "target", position: [0, 0], shapes, anchor: { bottom: 0.003 } } as const;
  world.load({ id: "jar", name: "Jar", h: 0.002, gravity: 9.81, bodies: [body] });
  const { state } = world;
  if (!state) throw new Error("no scene");
  for (let chunk = 0; chunk < state.numChunks; chunk++) state.wakeChunk(chunk);
  // Comes after loading because a jar counts as whole only while its bonds match the count taken
  // at the start; one particle's bonds suffice.
  if (cracked) state.breakAllBonds(state.matId.indexOf(materialIndex("elemental_stabilizer")));
  let fastest = 0;
  while (world.time.simTime < 0.03) {
    world.substep();
    fastest = Math.max(fastest, world.time.vMax);
  }
  // Compared as a pair, so a case that doesn't rest must both exceed 0.01 m/s and break bonds.
  expect([fastest < 0.01, world.brokenBonds === 0]).toEqual([rests, rests]);
});
