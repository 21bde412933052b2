/*
 * Checks that drawn cells keep their meaning when they are read through a map of materials,
 * through the old fixed order where there is no map, and without copying when the values already
 * fit.
 */
import { expect, test } from "vitest";
import type { TargetDef } from "../../content/targets/model";
import { materialIndex } from "../../sim/state/materials/materials";
import { remapStoredDesign, withMaterialMap } from "./materialMaps";

function drawing(...cells: number[]): TargetDef {
  const art = { w: cells.length, h: 1, cell: 0.001, data: Uint8Array.from(cells) };
  return { id: "wall", name: "Wall", anchoring: "edges", spec: { kind: "pixels", art } };
}
const cellOf = (id: string) => materialIndex(id) + 1;

test("a stored drawing keeps its materials when the table of materials changes", () => {
  // Value 2 has an unknown material and 9 isn't in the map, so both are emptied and counted. The 0
  // was empty before and doesn't count.
  const stored = { ...drawing(1, 0, 2, 3, 9), __materials: { 1: "tnt", 2: "phlogiston", 3: "lead" } };
  expect(remapStoredDesign(stored)).toEqual({ def: drawing(cellOf("tnt"), 0, 0, cellOf("lead"), 0), cleared: 2 });
});

test("a drawing from before there were maps is read in the old order", () => {
  // The old order has 81 entries, so 82 stands for nothing.
  const { def, cleared } = remapStoredDesign(drawing(23, 81, 82));
  expect(def).toEqual(drawing(cellOf("concrete"), cellOf("neutron_initiator"), 0));
  expect(cleared).toBe(1);
});

test("what needs no change comes back as it was stored, without a copy of its cells", () => {
  const wall = drawing(cellOf("tnt"), 0, cellOf("lead"));
  const stored = withMaterialMap(wall);
  expect(stored).toMatchObject({ __materials: { [cellOf("tnt")]: "tnt", [cellOf("lead")]: "lead" } });
  const { def } = remapStoredDesign(stored);
  expect(def).toEqual(wall);
  // `toBe` compares identity, which a copied sheet would fail.
  expect(def.spec).toBe(wall.spec);
});
