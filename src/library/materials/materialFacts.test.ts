/*
 * Pins the texts and figures that are told about materials, in the short facts as well as in the
 * sections of the info dialog. Most records are made up: a case adds a few fields to a common
 * base, a define function completes it, and the resulting rows are compared as "label: value"
 * strings. The expected texts are the English ones, so a new wording or another default in the
 * define functions shows up here as a failure. Records from the real table are used where the
 * answer depends on the particular material. Hints are dropped from the comparisons and have a
 * test of their own at the end.
 */
import { expect, test } from "vitest";
import {
  defineElectrical,
  defineLiquid,
  defineMaterial,
  defineMetal,
  type MaterialFields,
} from "../../sim/state/materials/material";
import { materialById } from "../../sim/state/materials/materials";
import { type FactPair, materialFacts, materialInfoSections } from "./materialFacts";

/**
 * Gives only what the cases have in common. Figures such as 250 MPa or 1538 °C are set nowhere
 * here: they are defaults of the define functions.
 */
const STUFF = { id: "stuff", name: "Stuff", density: 7800 };

/**
 * Has no jolt, so the short facts tell of the impact. The fuze case adds a jolt, which takes the
 * place of that row.
 */
const EXPLOSIVE: MaterialFields["energetic"] = {
  mode: "detonate",
  energyPerKg: 4.184e6,
  frontSpeed: 6900,
  tempSensitivity: 513.15,
  shockSensitivity: 1500,
};

/**
 * Leaves out the hint, so a row with a missing explanation still passes the comparisons that use
 * this.
 */
const lines = (rows: readonly FactPair[]) => rows.map(([label, value]) => `${label}: ${value}`);

/**
 * Looks a section up by its text key, not by the translated title. A section without rows is left
 * out of the dialog and comes back as an empty list, as the warp case expects.
 */
function section(fields: MaterialFields, title: string): string[] {
  const found = materialInfoSections(defineMaterial(fields)).find((candidate) => candidate.title === title);
  return lines(found?.rows ?? []);
}

// The lists are compared whole, so a row too many or in another place fails as well. The explosive
// is given nuclear data just to show that these are not told. A ductility of 0.02 lies right on
// the limit and must hide both the yield and the elongation.
test.each([
  [
    "a metal that can be bent",
    defineMetal({ ...STUFF, ductility: 0.25 }),
    [
      "dens.: 7.8 g/cm³",
      "Electricity: conducts",
      "yields: 250 MPa",
      "breaks: 400 MPa",
      "compr.: 1.2 GPa",
      "elongates: 25 %",
      "melts: 1538 °C",
    ],
  ],
  [
    "what stretches by 2 % counts as brittle",
    defineMaterial({ ...STUFF, category: "polymer", density: 950, ductility: 0.02 }),
    ["dens.: 0.95 g/cm³", "breaks: 400 MPa", "compr.: 1.2 GPa", "melts: 1538 °C"],
  ],
  [
    "a liquid fuel",
    defineLiquid({
      ...STUFF,
      density: 740,
      boilingPoint: 370.15,
      flammable: { ignitionTemp: 553.15, burnDuration: 1, heatOfCombustion: 4.6e7, spreadFactor: 1 },
    }),
    ["dens.: 0.74 g/cm³", "boils: 97 °C", "ignites: 280 °C"],
  ],
  [
    "an explosive tells what sets it off, and nothing else",
    defineMaterial({ ...STUFF, category: "energetic", energetic: EXPLOSIVE, nuclear: { fissionSigma: 1 } }),
    ["dens.: 7.8 g/cm³", "energy: 4.2 MJ/kg", "front: 6.9 km/s", "heat: 240 °C", "impact: 1500 m/s"],
  ],
  [
    "a fuze and its slow front",
    defineMaterial({ ...STUFF, category: "energetic", energetic: { ...EXPLOSIVE, frontSpeed: 20, jolt: 40 } }),
    ["dens.: 7.8 g/cm³", "energy: 4.2 MJ/kg", "front: 0.02 km/s", "heat: 240 °C", "jolt: 40 m/s"],
  ],
])("the short facts of %s", (_, material, expected) => {
  expect(lines(materialFacts(material))).toEqual(expected);
});

// Several cases leave fields out on purpose to test the fallbacks: the battery its 12 V, the jolt
// sensor its 5 m/s, the photocell its 0.3 m. The insulator has no limit of its own and takes the
// melting point.
test.each<[MaterialFields["electric"], string[]]>([
  [{ kind: "battery" }, ["Voltage: 12 V", "Short circuit: 60 A per 10 cm²"]],
  [{ kind: "capacitor", voltage: 400, capacitancePerArea: 1 }, ["Voltage: 400 V", "Stored energy: 80.0 J per 10 cm²"]],
  [{ kind: "hv", voltage: 25_000 }, ["Voltage: 25 kV"]],
  [
    { kind: "insulator", dielectric: 1.18e8 },
    ["Conducts electricity: no", "Dielectric strength: 118 kV/mm", "Insulates up to: 1538 °C"],
  ],
  [{ kind: "fuse", threshold: 500 }, ["Conducts electricity: yes", "Blows at: 227 °C"]],
  [{ kind: "terminal" }, ["Conducts electricity: yes"]],
  [{ kind: "inertia" }, ["Trigger: a jolt of 5 m/s"]],
  [{ kind: "photocell" }, ["Trigger: light within 30 cm"]],
  [{ kind: "neutron", threshold: 2000 }, ["Trigger: 2.0k/s"]],
  [{ kind: "detonator", fireEnergy: 0.004 }, ["Firing energy: 4 mJ"]],
  [{ kind: "warp" }, []],
])("the dialog tells of the electrical part %o", (electric, expected) => {
  expect(section(defineElectrical({ ...STUFF, electric }), "info.electric")).toEqual(expected);
});

// Takes real records, because whether a metal is magnetic is decided by the material itself and
// not by a field these tests set.
test("only iron is pulled by a magnet", () => {
  const ofMetal = (id: string) => section(materialById(id), "info.electric");
  expect(ofMetal("steel_rha")).toEqual(["Conducts electricity: yes", "Attracted by a magnet: yes"]);
  expect(ofMetal("copper")).toEqual(["Conducts electricity: yes", "Attracted by a magnet: no"]);
});

// The shown rows may stand anywhere among others; the hidden ones are given by label only, so no
// value can slip through. Here 0.02 still counts as ductile, while the short facts already treat
// it as brittle.
test.each<[string, Partial<MaterialFields>, shown: string[], hidden: string[]]>([
  ["2 % of ductility is still some", { ductility: 0.02 }, ["Yields at: 250 MPa", "Elongation: 2 %"], []],
  ["less is none", { ductility: 0.019 }, ["Elongation: brittle"], ["Yields at"]],
  ["some metal never yields", { yieldStrength: 1e11 }, ["Elongation: 25 %"], ["Yields at"]],
  ["loose grains have no strength", { phase: "granular" }, ["Melts at: 1538 °C"], ["Stiffness", "Speed of sound"]],
  ["a liquid has melted", { phase: "liquid" }, ["Speed of sound: 5064 m/s"], ["Tears at", "Melts at"]],
])("the dialog's properties: %s", (_, fields, shown, hidden) => {
  const rows = section({ ...STUFF, ...fields }, "info.properties");
  expect(rows).toEqual(expect.arrayContaining(shown));
  // Comparing the rows found with an empty list, instead of testing a boolean, makes a failure
  // print the row that should not be there.
  expect(rows.filter((row) => hidden.some((label) => row.startsWith(label)))).toEqual([]);
});

// Both metals fission alike and differ only in the neutrons they return. The scattering stays the
// same, so its row must appear in either case: 1/20 m is 50 mm.
test("a fissile metal tells its critical size, and one that returns too few neutrons that it has none", () => {
  const ofMetal = (neutronYield: number) =>
    section(
      { ...STUFF, density: 18_700, nuclear: { fissionSigma: 50, neutronYield, reflectSigma: 20 } },
      "info.nuclear",
    );
  // 1.5 × 2 neutrons a fission: the chain needs a path of ln(1.5) / 50 m.
  expect(ofMetal(2)).toEqual(["critical size: ⌀ 29 mm", "crit. sphere: 99 g", "scatters: 50 mm"]);
  // 1.5 × 0.6 gives 0.9 neutrons a fission, fewer than the one that was used up, so no size is
  // enough. The row for the sphere goes away with it.
  expect(ofMetal(0.6)).toEqual(["critical size: never", "scatters: 50 mm"]);
});

test("no number stands without its explanation, but for the state and the electrical ratings", () => {
  // Relies on the properties coming first. That section is never empty, as it begins with the
  // state.
  const [properties, ...others] = materialInfoSections(materialById("pu239"));
  expect(properties.rows.filter(([, , hint]) => !hint)).toEqual([["State", "solid"]]);
  // Besides a missing hint, this catches one with braces left, where a number was not filled in,
  // and one that holds the word Hint, which points to a key shown in place of its text.
  expect(others.flatMap(({ rows }) => rows).filter(([, , hint]) => !hint || /[{}]|Hint/.test(hint))).toEqual([]);
});
