/*
 * Checks how stored designs are read and how the finished missiles behave. The first two tests
 * send a tiny sheet through readEmbeddedDesign and compare its cells or the error message. The
 * others use MISSILES: each one runs twice in the same world, first flying at a plate and then
 * fired by the remote button, and its wires are measured on the sheet.
 */
import { expect, test } from "vitest";
import type { SceneBody } from "../../scene/sceneTypes";
import { materialIndex } from "../../sim/state/materials/materials";
import { SimWorld } from "../../sim/world/SimWorld";
import { wireFeatureCells } from "../wireFeatures";
import { type EmbeddedDesign, MISSILES, readEmbeddedDesign } from "./embeddedDesigns";
import { DEFAULT_PROJECTILE_PARAMS, type ProjectileDef } from "./model";
import { projectileShapes } from "./shapes";

/**
 * Packs each cell into one byte of base64, so values must stay within 0 to 255. The size is fixed
 * at 2×2, which makes a list of any other length a damaged sheet.
 */
function design(cells: number[], materials: Record<string, string>, core = "lead"): EmbeddedDesign {
  const data = { $bytes: btoa(String.fromCharCode(...cells)) };
  const params = { ...DEFAULT_PROJECTILE_PARAMS, core };
  return { designs: [{ materials, def: { defaultSpeed: 5, params, art: { w: 2, h: 2, cell: 0.1, data } } }] };
}

test("the cells of a stored design name materials, whatever their values meant when it was drawn", () => {
  const { art } = readEmbeddedDesign(design([0, 7, 200, 7], { 7: "copper", 200: "steel_hha" }), "d");
  // A cell holds the material index plus one, because 0 marks an empty cell.
  const copper = materialIndex("copper") + 1;
  expect([...art.data]).toEqual([0, copper, materialIndex("steel_hha") + 1, copper]);
});

test("a damaged design says what is wrong with it", () => {
  // The last two sheets are empty: an unknown name must fail even if no cell uses it, in the
  // palette as well as for the core.
  const cases: [EmbeddedDesign, string][] = [
    [design([7, 7, 7], { 7: "copper" }), "d: the sheet is not 2×2"],
    [design([0, 7, 200, 7], { 7: "copper" }), "d: a cell with no material in the palette"],
    [design([0, 0, 0, 0], { 7: "unobtainium" }), "Unknown material: unobtainium"],
    [design([0, 0, 0, 0], {}, "unobtainium"), "Unknown material: unobtainium"],
  ];
  for (const [damaged, message] of cases) expect(() => readEmbeddedDesign(damaged, "d")).toThrow(message);
});

/** A missile that flies at an aluminium plate, with its nose 8 cm away. */
function flight(missile: ProjectileDef): { readonly world: SimWorld; readonly gap: () => number } {
  const round: SceneBody = {
    id: "shot0",
    kind: "projectile",
    shapes: projectileShapes(missile),
    position: [0, 0],
    velocity: [missile.defaultSpeed, 0],
  };
  const plate = { kind: "rect", x: 0, y: 0, w: 0.1, h: 0.4 } as const;
  // Position of the plate's near face. The plate is centred on its own position, hence the 0.05
  // added below, half its thickness.
  const front = missile.params.length / 2 + 0.08;
  const target: SceneBody = {
    id: "target0",
    kind: "target",
    shapes: [{ geom: plate, fill: { type: "material", material: "al_6061" } }],
    position: [front + 0.05, 0],
  };
  // The wires are three cells wide.
  const h = 2.5 * (missile.art?.cell ?? 0);
  const world = new SimWorld();
  world.load({ id: "flight", name: "Flight", h, gravity: 0, snapWires: true, bodies: [round, target] });
  // Reckoned from speed and time, not measured on the particles: it starts at 0.08 m and shrinks
  // evenly, so it is meaningful only before contact.
  const gap = () => front - missile.params.length / 2 - missile.defaultSpeed * world.time.simTime;
  return { world, gap };
}

test.each(MISSILES.map((missile) => [missile.id, missile] as const))(
  "%s fires its warhead a hand's breadth before it hits, and at the press of the remote button",
  (_, missile) => {
    const { world, gap } = flight(missile);
    while (world.electricAcc.fired === 0 && gap() > 0) world.substep();
    expect(gap()).toBeGreaterThan(0);
    // Less than 0.06 m means at least 2 cm of flight, so a warhead that fires right at the start
    // fails too.
    expect(gap()).toBeLessThan(0.06);
    expect(world.reactAcc.detonations).toBeGreaterThan(0);

    world.restart();
    // The count below must be exactly 1, so the restart has to clear the firing of the first run.
    world.pressRemote();
    world.substep();
    expect(world.electricAcc.fired).toBe(1);
  },
);

test("the wires of the missiles stand a coarse lattice", () => {
  // A missile without a sheet yields undefined and fails as well.
  for (const { id, art } of MISSILES) expect(art && wireFeatureCells(art), id).toBeGreaterThanOrEqual(2);
});
