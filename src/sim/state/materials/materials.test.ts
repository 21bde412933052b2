/*
 * Checks the shared material table: ids keep their fixed places, lookups refuse unknown ids, and
 * groups picked by their properties have the expected members. The group tests go through `idsOf`,
 * which returns ids in table order, so lists written by hand in another order are sorted before
 * they are compared. All tests read the same `MATERIALS` records, so the one that writes to a
 * record puts the old value back.
 */
import { expect, test } from "vitest";
import { celsiusToKelvin, isBrittle, isNuclearActive, isSolid, type Material } from "./material";
import { FACTORY_MATERIALS, MATERIALS, materialById, materialIndex } from "./materials";

function idsOf(holds: (material: Material) => boolean): string[] {
  return MATERIALS.filter(holds).map(({ id }) => id);
}

test("stored ids, pixel sheets and threads find every material at its place", () => {
  // A set drops duplicates, so a repeated id would make it smaller than 139. With `bedrock` at
  // 138, the last place is pinned too.
  expect(new Set(MATERIALS.map(({ id }) => id)).size).toBe(139);
  const places = {
    steel_mild: 0,
    wood_pine: 41,
    gelatin: 42,
    blood: 59,
    tnt: 65,
    beryllium: 79,
    wire_red: 81,
    ground: 109,
    impact_initiator: 110,
    explosive_d: 114,
    manual_switch: 115,
    bh_generator: 116,
    hyper_acid: 124,
    varnium: 135,
    bedrock: 138,
  };
  for (const [id, index] of Object.entries(places)) {
    expect(materialIndex(id), id).toBe(index);
    expect(MATERIALS[index].id).toBe(id);
  }
});

// "constructor" would be found on a plain object through its prototype; the `Map` behind the
// lookup knows only its own keys.
test.each(["unobtainium", "constructor", ""])("%j is an unknown material", (id) => {
  expect(() => materialIndex(id)).toThrow(`Unknown material: ${id}`);
  expect(() => materialById(id)).toThrow(`Unknown material: ${id}`);
});

test("tuning a record leaves the factory copy alone", () => {
  const tnt = materialById("tnt");
  const factory = FACTORY_MATERIALS[materialIndex("tnt")];
  if (!tnt.energetic) throw new Error("TNT has no energetic block");
  // This write goes into a nested block, so the factory record keeps its value only because the
  // copy is deep.
  tnt.energetic.tempSensitivity = 400;
  expect(factory.energetic?.tempSensitivity).toBe(celsiusToKelvin(240));
  tnt.energetic.tempSensitivity = celsiusToKelvin(240);
});

test("the brittle, the unyielding and the strengthless are the ones the bond law counts on", () => {
  const unyielding = `glass alumina sic b4c concrete brick granite ice zirconia concrete_hs sandstone gypsum asphalt
    mica piezo magnetic_sensor photocell lamp neutronium degenerate_matter diamond bedrock`.split(/\s+/);
  const strengthless = "sand blood water diesel gasoline oil_hydraulic mercury hyper_acid napalm".split(" ");
  // Brittle are both groups above and four more, which have a yield strength that is neither zero
  // nor as high as 1e12.
  const brittle = [...unyielding, ...strengthless, "cast_iron", "rdx", "petn", "elemental_stabilizer"];
  expect(idsOf((m) => m.yieldStrength >= 1e12).sort()).toEqual(unyielding.sort());
  expect(idsOf((m) => m.yieldStrength === 0 && m.tensileStrength === 0).sort()).toEqual(strengthless.sort());
  expect(idsOf(isBrittle).sort()).toEqual(brittle.sort());
  expect(idsOf(isNuclearActive)).toHaveLength(7);
});

test("soft tissue is weak and damped, and wood and bone are not soft", () => {
  const soft = idsOf((m) => m.category === "organic" && isSolid(m) && m.yieldStrength < 5e6);
  expect(soft).toHaveLength(17);
  expect(soft).not.toContain("wood_pine");
  expect(soft).not.toContain("bone");
  for (const id of soft) expect(materialById(id).damping, id).toBeGreaterThanOrEqual(0.3);
  // The sound and the grain of loose ground follow from these two.
  expect(isBrittle(materialById("soil"))).toBe(false);
  expect(materialById("soil").youngModulus).toBeLessThan(1e9);
});

test("every solid holds heat and melts before it boils", () => {
  for (const m of MATERIALS.filter(isSolid)) {
    // The least of the three is positive only if all of them are.
    expect(Math.min(m.density, m.specificHeat, m.thermalConductivity), m.id).toBeGreaterThan(0);
    expect(m.meltingPoint, m.id).toBeGreaterThanOrEqual(celsiusToKelvin(0));
    if (!m.flammable && !m.energetic) expect(m.boilingPoint - m.meltingPoint, m.id).toBeGreaterThanOrEqual(25);
  }
  const fuse = materialById("fuse_link");
  expect(fuse.meltingPoint - (fuse.electric?.threshold ?? 0)).toBeGreaterThanOrEqual(5);
});

test("organs can be told apart by their colour", () => {
  const organs = ["liver", "spleen", "stomach", "kidney", "intestine", "colon", "cerebellum", "brain", "heart"];
  const colors = organs.map((id) => materialById(id).color);
  for (const [i, a] of colors.entries()) {
    // Pairs each organ with those before it, so nine organs give 36 pairs and none meets itself. A
    // difference of 24 in all three channels is a distance of 41.6 and passes; 23 gives 39.8 and
    // fails.
    for (const [j, b] of colors.slice(0, i).entries()) {
      expect(Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]), `${organs[i]}, ${organs[j]}`).toBeGreaterThan(40);
    }
  }
});

test("devices, exotic matter and whatever needs explaining have a description", () => {
  const described = idsOf((m) => m.description !== undefined);
  // From `u235` to the end of the table everything needs a description, and so does a new
  // material, as it is added at the end.
  const explained = MATERIALS.slice(materialIndex("u235")).map(({ id }) => id);
  expect(described).toEqual(["primer_poly", ...explained]);
  expect(idsOf((m) => m.description?.endsWith(" It needs a power source.") ?? false)).toHaveLength(10);
});
