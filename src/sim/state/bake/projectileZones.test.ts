/*
 * Checks how projectiles are rated by shape, which of them get a zone, and how much mass a target
 * keeps inside one. Rods and shots come from `bar`, whose sites each cover the area the production
 * code assumes per particle. `zonesOf` turns such a bar into a two-body scene for
 * `projectileZones`, while the last test feeds a handmade zone to `zoneMassFactor`. The expected
 * numbers rest on the default knob settings.
 */
import { expect, test } from "vitest";
import { materialById, materialIndex } from "../materials/materials";
import { projectilePlanarFactor, projectileZones, type ZoneBody, zoneMassFactor } from "./projectileZones";

const H = 0.001;
const ROW = (H * Math.sqrt(3)) / 2;

/** A bar of lattice sites around the origin, turned by an angle. */
function bar(columns: number, rows: number, angle = 0) {
  const xs: number[] = [];
  const ys: number[] = [];
  for (let r = 0; r < rows; r++) {
    for (let q = 0; q < columns; q++) {
      const x = (q - (columns - 1) / 2) * H;
      const y = (r - (rows - 1) / 2) * ROW;
      xs.push(x * Math.cos(angle) - y * Math.sin(angle));
      ys.push(x * Math.sin(angle) + y * Math.cos(angle));
    }
  }
  return { xs, ys };
}

// Elongation is length² over area, here columns / (rows × 0.866). 80 × 10 gives 9.24, so the
// factor is 1 + 2.24 / 3 = 1.75; 50 × 10 gives 5.77, below 7, and 100 × 10 gives 11.5, which is
// capped at 2. Propellant returns 1 for being energetic, 7 × 1 for having fewer than 8 particles.
test("a long rod is as deep as its target, a compact shot half as deep, whichever way it lies", () => {
  const cases: [number, number, string, number][] = [
    [80, 10, "tungsten", 1 + (80 / (10 * (Math.sqrt(3) / 2)) - 7) / 3],
    [50, 10, "tungsten", 1],
    [100, 10, "tungsten", 2],
    [100, 10, "propellant", 1],
    [7, 1, "tungsten", 1],
  ];
  for (const [columns, rows, material, factor] of cases) {
    for (const angle of [0, 0.7, Math.PI / 2]) {
      const { xs, ys } = bar(columns, rows, angle);
      const materials = xs.map(() => materialIndex(material));
      expect(projectilePlanarFactor(xs, ys, materials, xs.length, H), `${columns} × ${rows}`).toBeCloseTo(factor, 6);
    }
  }
});

interface Shot {
  speed?: number;
  material?: string;
  /** Material of the first of its 40 rows. */
  filler?: string;
  body?: Partial<ZoneBody>;
}

/** The zones of one 40 × 40 shot that flies along +y. */
function zonesOf({ speed = 800, material = "steel_rha", filler = material, body = {} }: Shot) {
  const { xs, ys } = bar(40, 40);
  const particles = xs.length;
  // The empty target comes first, so the shot's zone must report body 1. The filler takes 240 of
  // 1600 equal masses, 15 %, just above the 12 % of detonating mass that a zone tolerates.
  return projectileZones(
    [
      { kind: "target", start: 0, end: 0, dormant: false, jetOrHost: false, planar: 2 },
      { kind: "projectile", start: 0, end: particles, dormant: false, jetOrHost: false, planar: 1, ...body },
    ],
    xs,
    ys,
    xs.map(() => 0),
    xs.map(() => speed),
    xs.map((_, i) => materialIndex(i < 240 ? filler : material)),
    () => 1,
    H,
    2,
  );
}

test("a fast compact shot gets a zone as wide as itself", () => {
  const [zone] = zonesOf({});
  expect(zone).toMatchObject({ ux: 0, uy: 1, share: 1, body: 1 });
  expect(zone.cal).toBeCloseTo(39 * H, 12);
  expect(zone.front).toBeCloseTo(19.5 * ROW, 12);
  // With a limit of 2, a depth factor of 1.5 leaves (2 − 1.5) / (2 − 1) = 0.5.
  expect(zonesOf({ body: { planar: 1.5 } })[0].share).toBeCloseTo(0.5, 12);
});

test("slow, slender, explosive and nuclear shots and jets get no zone", () => {
  // Speed 0 has no direction of flight; 100 has a 64th of the energy at 800 and misses the
  // minimum.
  const cases: Shot[] = [
    { speed: 0 },
    { speed: 100 },
    { body: { planar: 2 } },
    { body: { dormant: true } },
    { body: { jetOrHost: true } },
    { body: { kind: "target" } },
    { filler: "tnt" },
    { filler: "pu239" },
  ];
  for (const shot of cases) expect(zonesOf(shot), JSON.stringify(shot)).toEqual([]);
  expect(zonesOf({ filler: "copper" })).toHaveLength(1);
});

test("the zone fades as the shot itself begins to flow", () => {
  const { density, yieldStrength } = materialById("steel_rha");
  // Inverts ρv²/strength. The share is (12 − pressure) / 4, clamped to 0 to 1, so 10 gives 0.5.
  const speedAt = (pressure: number) => Math.sqrt((pressure * yieldStrength) / density);
  expect(zonesOf({ speed: speedAt(7.9) })[0].share).toBe(1);
  expect(zonesOf({ speed: speedAt(10) })[0].share).toBeCloseTo(0.5, 9);
  expect(zonesOf({ speed: speedAt(12.1) })).toEqual([]);
});

test("the target is thinned ahead of the shot, less and less to the sides", () => {
  const zone = { cx: 0, cy: 0, ux: 1, uy: 0, cal: 1, front: 2, share: 0.8, body: 0 };
  // Full thinning keeps 1 − 0.8 × 0.5 = 0.6. At 1.375 calibres aside the fall-off is 0.625 / 1.25
  // = 0.5, which gives 0.8. Along the flight the zone starts at front − cal = 1.
  const cases: [number, number, number][] = [
    [5, 0, 0.6],
    [5, -0.75, 0.6],
    [5, 1.375, 0.8],
    [5, -2, 1],
    [1.01, 0, 0.6],
    [0.99, 0, 1],
  ];
  for (const [x, y, factor] of cases) expect(zoneMassFactor([zone], x, y, 0.5), `${x}, ${y}`).toBeCloseTo(factor, 12);
  // Overlapping zones don't multiply: the lower of 0.6 and 0.5 holds.
  expect(zoneMassFactor([zone, { ...zone, share: 1 }], 5, 0, 0.5)).toBe(0.5);
});
