/*
 * Checks the records that `internBondMaterial` keeps for pairs of materials: their strength,
 * ductility and brittleness, and how equal inputs come to share one. `bondOf` interns a single
 * pair into a fresh table and returns its record for the tests of material behaviour. The later
 * tests keep one table over many calls, because there the numbering of the records is what counts.
 */
import { expect, test } from "vitest";
import { MATERIALS, materialById, materialIndex } from "../materials/materials";
import { SeededRandom } from "../random";
import { BondMaterialTable, cohesiveLength, internBondMaterial, isSoftTissue } from "./bondMaterial";

const H = 0.001;
/** Cross-section of a bond two spacings deep, m². */
const AREA = (Math.sqrt(3) / 2) * H * H * 2;

/** The record of a bond in a target with the settings of a new world. */
function bondOf(a: string, b: string, grain = 1) {
  const table = new BondMaterialTable();
  internBondMaterial(table, H, materialIndex(a), materialIndex(b), 1.6, 1, 2, 2, 2, 1.5, 1, 1, 2, 2, grain);
  // The table holds its records in columns, and the only one interned so far stands at 0.
  const { keys, fy, ft, fc, duct, dc, brittle } = table;
  return {
    key: [...keys.keys()].join(),
    fy: fy[0],
    ft: ft[0],
    fc: fc[0],
    duct: duct[0],
    dc: dc[0],
    brittle: brittle[0],
  };
}

test("armour steel tears at its confined strength and stretches as far as its hardness allows", () => {
  const bond = bondOf("steel_rha", "steel_rha");
  // 1.6 × 1.732e-6 m² × 1.15e9 Pa is about 3187 N.
  expect(bond.ft).toBeCloseTo(1.6 * AREA * 1.15e9, 6);
  expect(bond.duct).toBeCloseTo(0.18, 12);
  expect(bond.brittle).toBe(0);
  expect(bond.dc).toBe(0);
  expect(bondOf("steel_mild", "steel_mild").key).toBe("0|0|1600|2000|2000|2000|150|1000|1000|10000");
});

test("a brittle partner makes the bond brittle", () => {
  // A yield force of 1e30 is out of reach, so the bond can only break, not flow.
  expect(bondOf("glass", "steel_mild")).toMatchObject({ fy: 1e30, duct: 0, brittle: 1, dc: 0 });
  expect(bondOf("glass", "steel_mild").ft).toBeCloseTo(1.6 * AREA * 50e6, 6);
  expect(bondOf("cast_iron", "steel_mild").brittle).toBe(2);
  // Of the two kinds of brittleness, 1 wins over 2 when both meet in a bond.
  expect(bondOf("cast_iron", "glass").brittle).toBe(1);
});

test("steel grips masonry, and tungsten holds together", () => {
  const concrete = bondOf("concrete", "concrete");
  // In a ratio the area and the common factor of 1.6 cancel, which leaves just the extra grip: 2.5
  // for steel, none for aluminium.
  expect(bondOf("concrete", "steel_mild").ft / concrete.ft).toBeCloseTo(2.5, 9);
  expect(bondOf("al_6061", "concrete").ft / concrete.ft).toBeCloseTo(1, 9);
  const { tensileStrength, compressiveStrength } = materialById("tungsten");
  const tungsten = bondOf("tungsten", "tungsten");
  expect(tungsten.ft).toBeCloseTo(1.25 * 1.6 * AREA * tensileStrength, 6);
  expect(tungsten.fc).toBeCloseTo(1.25 * 1.6 * AREA * compressiveStrength, 6);
});

test("grains change how far a brittle bond opens, up to half a spacing", () => {
  const concrete = materialById("concrete");
  const plain = cohesiveLength(concrete, concrete);
  expect(plain).toBeGreaterThan(0);
  // The opening grows with the square of the grain: 1.08^−6 leaves 1.08^−12, about 0.4 of the
  // plain length. The cap of half a spacing holds at the other end.
  expect(bondOf("concrete", "concrete", 1.08 ** -6).dc).toBeCloseTo(plain * 1.08 ** -12, 12);
  expect(bondOf("concrete", "concrete", 1.08 ** 23).dc).toBe(H / 2);
});

test("a thinned particle's bond loses stiffness but not strength", () => {
  const table = new BondMaterialTable();
  internBondMaterial(table, H, 0, 0, 1, 1, 2, 2, 2, 1, 1, 1);
  // Only the last two arguments differ from the call before, yet they must give a record of their
  // own, at index 1.
  internBondMaterial(table, H, 0, 0, 1, 1, 2, 2, 2, 1, 1, 1, 1, 1);
  expect(table.k[1]).toBeCloseTo(table.k[0] / 2, 3);
  expect(table.ft[1]).toBe(table.ft[0]);
});

test("equal inputs share a record, whichever end comes first and whatever was asked in between", () => {
  const table = new BondMaterialTable();
  const random = new SeededRandom(2);
  const known = new Map<string, number>();
  for (let k = 0; k < 20_000; k++) {
    const [a, b] = [random.int(12), random.int(12)];
    const [depthA, depthB] = [1 + random.int(3), 1 + random.int(3)];
    const grain = 1.08 ** random.int(5);
    const index = internBondMaterial(table, H, a, b, 1.6, 1, depthA, depthB, 2, 1.5, 1, 1, depthA, depthB, grain);
    // The name puts the lower material first and swaps the depths along with it. Two ends of the
    // same material keep their depths in the order given, so 1, 2 and 2, 1 are separate names.
    const ends = a < b ? [a, b, depthA, depthB] : [b, a, depthB, depthA];
    const name = [...ends, grain].join();
    // A name seen for the first time is compared with itself; each later sight must return the
    // first index.
    expect(known.get(name) ?? index).toBe(index);
    known.set(name, index);
  }
  // The other direction: different names must not share a record, and the table may hold no more
  // records than names.
  expect(new Set(known.values()).size).toBe(known.size);
  expect(table.k.length).toBe(known.size);
});

test("a scene with more bond materials than a bond can name is too large", () => {
  const table = new BondMaterialTable();
  const intern = (k: number) => internBondMaterial(table, H, 0, 0, 1 + k / 1000, 1, 2, 2, 2, 1, 1, 1);
  for (let k = 0; k < 65_536; k++) intern(k);
  expect(() => intern(65_536)).toThrow("scene too large: over 65536 bond materials");
  // Inputs already known are still found in a full table; only a new record is refused.
  expect(intern(65_535)).toBe(65_535);
});

test("soft tissue is flesh, not wood or bone", () => {
  const soft = MATERIALS.filter(isSoftTissue).map(({ id }) => id);
  // The order counts too: it is that of the material table.
  expect(soft).toEqual(
    "gelatin skin fat muscle organ lung brain cartilage heart cerebellum liver spleen stomach kidney intestine colon necrotic_tissue".split(
      " ",
    ),
  );
});
