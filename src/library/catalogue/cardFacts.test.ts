/*
 * Compares the figures and summaries of the cards with the exact text a user reads. The designs
 * are altered copies of registry entries, so the registry itself is left as it was. Most tests
 * turn a list of facts into a record of values and compare that. Language and units are shared
 * state outside the tests, so the hook puts both back after each one.
 */
import { afterEach, expect, test } from "vitest";
import type { ProjectileDef } from "../../content/projectiles/model";
import { getProjectile } from "../../content/projectiles/registry";
import type { TargetDef } from "../../content/targets/model";
import { getTarget } from "../../content/targets/registry";
import { setLanguage } from "../../i18n/language";
import { useAppStore } from "../../ui/state/store";
import { type Fact, projectileFacts, projectileSummary, targetFacts, targetSummary } from "./cardFacts";

afterEach(() => {
  setLanguage("en");
  useAppStore.getState().patchSettings({ imperial: false });
});

/**
 * Shortens "card.speed" to "speed" and drops notes, widths and order. Compared with toEqual, the
 * record also shows that no further row is there.
 */
function values(facts: readonly Fact[]): Record<string, string> {
  return Object.fromEntries(facts.map(({ key, value }) => [key.replace("card.", ""), value]));
}

const MISSILE = getProjectile("missile_aim120");
/**
 * The gun is given in metres: 0.0762 is the 76 mm on the card.
 */
const SHELL: ProjectileDef = {
  ...getProjectile("apds_17pdr"),
  defaultSpeed: 1203.5,
  gun: 0.0762,
  referenceMass: 2.5,
  penetrationMm: 233,
  penetrationNote: "at 500 m",
};
/**
 * The family takes away calibre and tip, the missing gun the rod row. A penetration of 0 keeps its
 * row with a dash.
 */
const DRAWN: ProjectileDef = { ...SHELL, family: "pixels", gun: undefined, penetrationMm: 0 };
const TANK: TargetDef = {
  ...getTarget("rha25"),
  vehicle: {
    year: 1942,
    origin: "Germany",
    glacisMm: 100,
    glacisAngle: 9,
    turretFrontMm: 120,
    gunMm: 88,
    ammo: "sponson",
    fuel: "petrol",
  },
};
/**
 * Still holds the tank's record beside its own, so it shows which of the two a card prefers.
 */
const CAR: TargetDef = {
  ...TANK,
  cut: { year: 0, origin: "Italy", lengthM: 3.5, massKg: 499.6, fuel: "petrol", topSpeedKmh: 95 },
};
/**
 * Three layers of 10 mm, each with a gap of 2 mm, give the 36 mm expected below. Steel occurs
 * twice but is named once.
 */
const PLATE: TargetDef = {
  ...getTarget("rha25"),
  spec: {
    kind: "layered",
    height: 1,
    layers: ["steel_rha", "alumina", "steel_rha"].map((material) => ({ material, thickness: 0.01, gap: 0.002 })),
  },
};

test("a missile's card is metric as its record is written, or imperial", () => {
  expect(values(projectileFacts(MISSILE))).toEqual({
    speed: "1360 m/s (Mach 4)",
    diameter: "178 mm",
    length: "3.65 m",
    mass: "152 kg",
    role: "air-to-air",
  });
  setLanguage("pt");
  expect(values(projectileFacts(MISSILE)).length).toBe("3,65 m");
  setLanguage("en");
  useAppStore.getState().patchSettings({ imperial: true });
  // 25.4 mm is exactly one inch. The Mach number is a ratio and stays at 4 in either system.
  expect(values(projectileFacts({ ...MISSILE, penetrationMm: 25.4 }))).toEqual({
    speed: "4462 ft/s (Mach 4)",
    diameter: "7.0 in",
    length: "12 ft",
    mass: "335 lb",
    role: "air-to-air",
    penetration: "1.0 in RHA",
  });
  expect(projectileSummary(MISSILE)).toBe("7.0 in · 4462 ft/s (Mach 4)");
});

test("a round that is narrower than its gun shows both, and its known mass", () => {
  const facts = projectileFacts(SHELL);
  expect(values(facts)).toMatchObject({
    speed: "1203.5 m/s",
    calibre: "76 mm",
    rod: expect.stringMatching(/^\d\d mm$/),
    mass: "2.50 kg",
    penetration: "233 mm RHA",
  });
  expect(facts.at(-1)?.note).toBe("at 500 m");
  expect(projectileSummary(SHELL)).toBe("76 mm · 1203.5 m/s");
});

test("a drawn round has neither calibre nor tip, and none makes no hole", () => {
  expect(values(projectileFacts(DRAWN))).toEqual({
    speed: "1203.5 m/s",
    calibre: "-",
    mass: "2.50 kg",
    tip: "-",
    penetration: "-",
  });
  expect(projectileSummary(DRAWN)).toBe("1203.5 m/s");
});

test("a design of a material that is no more still has its card", () => {
  // Without a reference mass the card has to compute one, which fails for the unknown core and
  // gives a dash. Without a tip the core is named instead, by its bare id.
  const old = { ...SHELL, referenceMass: undefined, params: { ...SHELL.params, core: "unobtainium", tip: undefined } };
  expect(values(projectileFacts(old))).toMatchObject({ mass: "-", tip: "unobtainium" });
});

test("a target shows the facts of a drawn vehicle before those of a tank, and otherwise what it is made of", () => {
  expect(values(targetFacts(CAR))).toEqual({ length: "3.50 m", mass: "500 kg", topSpeed: "95 km/h", fuel: "petrol" });
  expect(values(targetFacts(TANK))).toMatchObject({ glacis: "100 mm at 9°", turretFront: "120 mm", gun: "88 mm" });
  expect(values(targetFacts(PLATE))).toEqual({
    thickness: "36 mm",
    layers: "2",
    materials: "RHA steel (rolled homogeneous armour) + Alumina (Al₂O₃)",
  });
  // The tank's record supplies country and year here, although the facts above come from the drawn
  // vehicle.
  expect([CAR, PLATE].map(targetSummary)).toEqual([
    "Germany · 1942",
    "36 mm · RHA steel (rolled homogeneous armour) +1",
  ]);
});
