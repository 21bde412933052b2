/*
 * Checks how a composition becomes a scene: the lattice spacing chosen for it, the bodies of shots
 * and jets, the caps on quality, and the size estimated before baking. The cases start from a
 * small composition with one target and at most one shot, and change single options of it.
 * Expected spacings are mostly worked out from the area of a plain wall, so its sides and the
 * formula for the spacing belong together.
 */
import { describe, expect, test } from "vitest";
import type { Composition, ShotPlacement } from "../scene/sceneTypes";
import { bakeScene } from "../sim/state/bake/bakeScene";
import { shapesBounds } from "../sim/state/bake/bodyShapes";
import { capCompositionQuality, composeScene, rpmToRadPerSec, shotBody } from "./composer";
import { defaultShot, placeNewTarget } from "./placement";
import { getProjectile } from "./projectiles/registry";
import { capQuality, getQualityPreset, withQuality } from "./quality";
import { sceneSizeEstimate, sceneTooLarge } from "./sceneSize";
import { blockTarget } from "./targets/makers";
import { getTarget, registerUserTarget } from "./targets/registry";

// Has to run while the module loads: the tables of `test.each` build compositions of the wall
// before the first test starts. Its 2 by 3 m are the 6 m² in `spacing`.
registerUserTarget(blockTarget("wall", "Wall", 2, 3, "steel_mild"));

/**
 * Without a projectile id there are no shots, so the calibre counts as infinite and no round
 * refines the lattice. `options` come last and override the defaults.
 */
function composition(targetId: string, projectileId = "", options: Partial<Composition> = {}): Composition {
  const shots = projectileId ? [defaultShot(getTarget(targetId), getProjectile(projectileId))] : [];
  const targets = [{ targetId, x: 0, y: 0, rotation: 0 }];
  return { targets, shots, quality: "medium", seed: 7, gravity: true, ...options };
}

test("an empty stage makes an empty scene", () => {
  const empty = { ...composition("wall"), targets: [], gravity: false };
  const { scene, ...rest } = composeScene(empty);
  expect(scene).toEqual({ id: "comp_empty", name: "Scene", seed: 7, h: 0.001, bodies: [], gravity: 0, ground: null });
  expect(rest).toEqual({ h: 0.001, projectileWidthInParticles: 0, warnings: [] });
  expect(sceneTooLarge(sceneSizeEstimate(scene))).toBe(false);
});

describe("the lattice", () => {
  /** The spacing at which so many particles fill the wall. */
  const spacing = (particles: number) => Math.sqrt(6 / ((Math.sqrt(3) / 2) * particles));

  // A particle of a hexagonal lattice takes √3/2·h² of area, so 45,000 of them fill the wall at h
  // ≈ 12.4 mm and 5000 at 37.2 mm. In the last row the 6 mm pane is the thinnest thing, and the
  // preset wants 26 particles across it: h ≈ 0.23 mm.
  test.each<[string, Composition, number]>([
    ["follows the preset", composition("wall"), spacing(45_000)],
    ["follows a budget", composition("wall", "", { budget: 5000 }), spacing(5000)],
    ["is as fine as told, however small the round", composition("wall", "9mm_fmj", { resolution: 0.04 }), 0.04],
    ["gets no finer than a thin target needs", composition("glass6", "9mm_fmj"), 0.006 / 26],
  ])("%s", (_, composed, h) => {
    expect(composeScene(composed).h).toBeCloseTo(h, 12);
  });

  // A sixth of the calibre would be finer still, but refining ends at 1.8 times the particles, so
  // h shrinks by √1.8 from 12.4 to about 9.2 mm. The round stays under 4 particles wide, which
  // gives the one warning.
  test("is refined a little for a round much smaller than the target", () => {
    const { h, projectileWidthInParticles, warnings } = composeScene(composition("wall", "9mm_fmj"));
    expect(h / spacing(45_000)).toBeCloseTo(1 / Math.sqrt(1.8), 3);
    expect(projectileWidthInParticles).toBeLessThan(4);
    expect(warnings).toHaveLength(1);
  });

  // Left to itself, the spacing shrinks towards half a wire, by √2 at most. A resolution or budget
  // set by hand is kept, and wires snap once h exceeds 0.7 of the thinnest wire or part. For the
  // substation at low quality even the refined lattice is too coarse.
  test("thins out for wires only when nothing is set by hand, and then snaps to those that are still too thin", () => {
    const of = (options: Partial<Composition>) => composeScene(composition("circuit_crosstalk", "", options));
    const fine = of({ quality: "low" });
    expect(fine.h).toBeLessThanOrEqual(0.002);
    expect(fine.scene.snapWires).toBeUndefined();
    expect(of({ resolution: 0.003 })).toMatchObject({ h: 0.003, scene: { snapWires: true } });
    expect(of({ budget: 100 }).scene.snapWires).toBe(true);
    const structure = (quality: string) => composeScene(composition("power_substation", "", { quality })).scene;
    expect([structure("low").snapWires, structure("high").snapWires]).toEqual([true, undefined]);
  });

  // Seated targets are left out when particles are shared out, so h must be exactly equal, not
  // just close. They remain among the bodies, which raises the estimate.
  test("doesn't get coarser because somebody sits in the vehicle, who still counts in the size", () => {
    const empty = composition("x_caudal");
    const manned = { ...empty, targets: [...empty.targets, placeNewTarget(empty, getTarget("dummy_sitting"))] };
    const [a, b] = [empty, manned].map((composed) => composeScene(composed).scene);
    expect(b.h).toBe(a.h);
    expect(sceneSizeEstimate(b).particles).toBeGreaterThan(sceneSizeEstimate(a).particles);
  });
});

// The limit of 4500 m/s is inclusive. The jet is fast enough but excluded by its kind, and a scene
// without the flash lacks the key, hence undefined instead of false.
test.each([
  ["9mm_fmj", 4500, true],
  ["9mm_fmj", 4499, undefined],
  ["heat_jet", 10_000, undefined],
])("the impact of %s at %i m/s is a flash of vapour: %s", (id, speed, flash) => {
  const plain = composition("wall", id);
  const shots = plain.shots.map((shot) => ({ ...shot, speed }));
  expect(composeScene({ ...plain, shots }).scene.ultraImpact).toBe(flash);
});

test("a shot flies along its angle, turned by its yaw, and spins as fast as is allowed", () => {
  const shot: ShotPlacement = { projectileId: "9mm_fmj", x: 1, y: 2, speed: 100, angle: 0, yaw: 0.3, spin: 2e5 };
  expect(shotBody(shot, 3)).toMatchObject({ id: "shot3", velocity: [100, 0], rotation: 0.3, position: [1, 2] });
  // 2e5 rad/s is held to 100,000 rpm, which is 100,000·2π/60 ≈ 10,471.98 rad/s. A spin that is no
  // number counts as 0, and then the body gets no angular velocity at all.
  expect(shotBody(shot, 0).angularVelocity).toBeCloseTo(10_471.98, 2);
  expect(shotBody({ ...shot, spin: Number.NaN }, 0).angularVelocity).toBeUndefined();
  expect(shotBody({ ...shot, projectileId: "javelin_full" }, 0).angularVelocity).toBeUndefined();
  expect([Number.NaN, -250_000].map(rpmToRadPerSec)).toEqual([0, expect.closeTo(-10_471.98, 2)]);
});

test("jets wait behind the bodies that people have placed, as thick as the lattice needs", () => {
  const [round] = composition("wall", "rpg29_full").shots;
  // Only the first shot carries jets, yet they come after both shots. Index 3 below relies on this
  // order.
  const { scene } = composeScene({ ...composition("wall"), shots: [round, { ...round, projectileId: "9mm_fmj" }] });
  const ids = ["target0", "shot0", "shot1", "shot0-jet", "shot0-precursor"];
  expect(scene.bodies.map(({ id }) => id)).toEqual(ids);
  const [, bottom, , top] = shapesBounds(scene.bodies[3].shapes);
  expect((top - bottom) / scene.h).toBeCloseTo(3, 6);
});

// Level 0 allows 18,000 particles, as the next test shows: 8000 fit and stay, 30,000 don't and are
// dropped, not lowered.
test.each([
  [8000, 0, 8000],
  [30_000, 0, undefined],
  [8000, 1, undefined],
])("of %i particles of its own a scene keeps, at level %i, %s", (budget, level, kept) => {
  expect(withQuality(composition("wall", "", { quality: "high", budget }), level).budget).toBe(kept);
});

test("a cap lowers preset, budget and resolution, and leaves alone what is below it", () => {
  const high = composition("wall", "", { quality: "ultra", budget: 200_000, resolution: 0.001 });
  const capped = capCompositionQuality(high, 0);
  // The resolution of 1 mm is finer than 18,000 particles allow, so it becomes the spacing at
  // which they fill the wall, about 19.6 mm.
  expect(capped).toMatchObject({
    quality: "low",
    budget: 18_000,
    resolution: composeScene(composition("wall", "", { quality: "low" })).h,
  });
  // `toBe` asks for the same object: a composition already within the cap, or without a cap, must
  // not be copied.
  expect(capCompositionQuality(capped, 0)).toBe(capped);
  expect(capCompositionQuality(high, null)).toBe(high);
  // NaN fails every comparison, so the cap replaces it with the level's own budget instead of
  // letting it through.
  expect(capCompositionQuality({ ...high, budget: Number.NaN }, 5).budget).toBe(1_000_000);
  const unknown = composition("wall", "", { quality: "cinema" });
  expect(capQuality(unknown, 0)).toBe(unknown);
  expect(getQualityPreset("cinema").id).toBe("medium");
});

test("the size of a scene is known before it is baked", () => {
  const { scene } = composeScene(composition("rha50", "9mm_fmj", { quality: "low" }));
  const estimate = sceneSizeEstimate(scene);
  const { state } = bakeScene(scene);
  // One decimal place means that estimate and baked count may differ by less than 5 %.
  expect(estimate.particles / state.n).toBeCloseTo(1, 1);
  expect(sceneTooLarge(estimate)).toBe(false);
  expect(sceneTooLarge({ ...estimate, gasCells: Number.NaN })).toBe(true);
  // Only estimated, never baked: at 0.01 mm the particles would be far too many.
  expect(sceneTooLarge(sceneSizeEstimate({ ...scene, h: 1e-5 }))).toBe(true);
});
