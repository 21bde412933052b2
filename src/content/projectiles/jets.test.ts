/*
 * Follows a jet from the liner it is measured from to the body that waits in a shot. Small drawn
 * charges show when a liner counts as one, and rounds from the registry show linked, missing and
 * tandem jets. The later tests check that the metal's area survives each step: measuring the
 * liner, drawing the jet and thickening it for a coarse lattice.
 */
import { expect, test } from "vitest";
import { mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { bodiesArea, shapesBounds } from "../../sim/state/bake/bodyShapes";
import { polygonPart } from "../sectionParts";
import { jetBodies, jetFor, jetOfArea, measureLiner, precursorJetFor, resizeJetBody } from "./jets";
import type { ProjectileDef, ProjectileExtra } from "./model";
import { rectOutline } from "./outlines";
import { getProjectile } from "./registry";
import { drawnDef } from "./roundParts";
import { projectileShapes } from "./shapes";

function area(shapes: readonly Shape[]): number {
  return bodiesArea([{ id: "jet", kind: "projectile", shapes, position: [0, 0] }]);
}

/** A steel case with a charge, a liner of 4 × 34 mm and free space in front of it; the band lies round the base. */
function hollowCharge(charge: string, liner: string, band: string, extra: ProjectileExtra = {}): ProjectileDef {
  const disc = (from: number, to: number, radius: number) => rectOutline(mm(from), mm(to), mm(radius));
  // The base covers the band up to radius 12, so the band's metal shows as a ring from 12 to 20
  // mm, away from the charge and the free space.
  const parts = [
    polygonPart(disc(-50, 50, 20), "steel_mild", "case"),
    polygonPart(disc(-50, -44, 20), band, "band"),
    polygonPart(disc(-50, -44, 12), "steel_mild", "base"),
    polygonPart(disc(-40, 0, 17), charge, "charge"),
    polygonPart(disc(0, 4, 17), liner, "liner"),
    polygonPart(disc(4, 40, 17), null, "space"),
  ];
  return drawnDef("round", "Round", 300, parts, mm(100), mm(40), mm(40), mm(1), extra);
}

test("a liner becomes a jet of its own metal when explosive drives it", () => {
  // The last column is the metal of the jet, undefined for none. A valid link gives a jet even
  // without a liner, while a broken one gives none although the copper liner is there.
  const cases: [string, ProjectileDef, string | undefined][] = [
    ["a copper liner", hollowCharge("tnt", "copper", "steel_mild"), "copper"],
    ["a tantalum liner behind a copper band", hollowCharge("tnt", "tantalum", "copper"), "tantalum"],
    ["a charge that only burns", hollowCharge("propellant", "copper", "steel_mild"), undefined],
    ["no liner metal", hollowCharge("tnt", "steel_mild", "steel_mild"), undefined],
    ["a copper band alone", hollowCharge("tnt", "steel_mild", "copper"), undefined],
    ["a link to a jet", hollowCharge("tnt", "steel_mild", "steel_mild", { jet: "rpg7" }), "copper"],
    ["a broken link", hollowCharge("tnt", "copper", "steel_mild", { jet: "none" }), undefined],
  ];
  for (const [name, def, core] of cases) expect(jetFor(def)?.params.core, name).toBe(core);
  // Driving bands and incendiaries of real rounds are no liners either.
  for (const id of ["he_155_m107", "gustav_800", "gustav_800_he", "50bmg_mk211"]) {
    expect(jetFor(getProjectile(id)), id).toBe(null);
  }
});

test("a jet has as much metal as its liner", () => {
  const liner = measureLiner(hollowCharge("tnt", "copper", "steel_mild"), true);
  // The liner is counted in lattice sites, each worth √3/2 · h², so its 136 mm² are met only
  // roughly.
  expect(liner?.area).toBeGreaterThan(0.9 * mm(4) * mm(34));
  expect(liner?.area).toBeLessThan(1.1 * mm(4) * mm(34));
  // `jetOfArea` draws the jet twice: the second time its diameter is scaled by the root of wanted
  // over drawn area, which makes up for the pointed nose.
  for (const size of [1e-5, 1e-3]) expect(area(projectileShapes(jetOfArea(size)))).toBeCloseTo(size, 8);

  // Identity, speed and slab come from the linked jet; the liner gives only size and metal.
  const linked = jetFor(getProjectile("rpg7_full"));
  expect(linked).toMatchObject({ id: "rpg7", defaultSpeed: 4200, slab: 1 });
});

test("the jets of a tandem round lie in it, nose at nose, each with its own charge", () => {
  const round = getProjectile("rpg29_full");
  const shot = { projectileId: round.id, x: 2, y: 1, speed: 280, angle: Math.PI / 2, yaw: 0.1 };
  const turn = shot.angle + shot.yaw;
  const [main, precursor] = jetBodies(shot, 3);
  // The zones of the two jets meet at the split, 0.305 m ahead of the middle, so each sleeper
  // answers to its own charge.
  expect(main).toMatchObject({ id: "shot3-jet", dormant: { host: "shot3", zone: [-1e9, round.tandem?.split] } });
  expect(precursor).toMatchObject({
    id: "shot3-precursor",
    dormant: { zone: [round.tandem?.split, 1e9], arms: "shot3-jet" },
  });
  for (const [body, jet] of [
    [main, jetFor(round)],
    [precursor, precursorJetFor(round)],
  ] as const) {
    // Positions are those of the middles, so half the difference in length brings the noses
    // together: a jet of 0.35 m in a round of 0.95 m moves 0.3 m ahead.
    const toNose = (round.params.length - (jet?.params.length ?? 0)) / 2;
    expect(body.position[0]).toBeCloseTo(2 + toNose * Math.cos(turn), 9);
    expect(body.position[1]).toBeCloseTo(1 + toNose * Math.sin(turn), 9);
    // The jet's own speed, whatever the 280 m/s of the shot.
    expect(body.velocity?.[1]).toBeCloseTo(8000 * Math.sin(turn), 6);
  }
  expect(jetBodies({ ...shot, projectileId: "762x51" }, 0)).toEqual([]);
});

test("a jet too thin for the lattice gets thicker and keeps its metal", () => {
  const [jet] = jetBodies({ projectileId: "bazooka_full", x: 0, y: 0, speed: 81, angle: 0 }, 0);
  // A jet that is wide enough comes back as the same object, not a copy.
  expect(resizeJetBody(jet, mm(0.5))).toBe(jet);
  const coarse = resizeJetBody(jet, mm(4));
  const [x0, y0, x1, y1] = shapesBounds(coarse.shapes);
  // Three particles of 4 mm across. The liner's roughly 924 mm² then give a length of about 77 mm.
  expect(y1 - y0).toBeCloseTo(mm(12), 9);
  expect(area(coarse.shapes)).toBeCloseTo(area(jet.shapes), 6);
  expect(x1 - x0).toBeLessThan(getProjectile("bazooka_full").params.length);
  // It never gets shorter than thick.
  const [left, , right] = shapesBounds(resizeJetBody(jet, mm(20)).shapes);
  // At 60 mm thick the same metal would be only some 15 mm long, so the length is held at the
  // calibre and the area grows.
  expect(right - left).toBeCloseTo(mm(60), 9);
});
