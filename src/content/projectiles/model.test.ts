/*
 * Checks the numbers and optional parts that the makers derive from a few arguments. The first
 * test steps through a capped shell with a filler, without one, and with a carrier, since these
 * decide which parts appear. The second checks that the extra facts, spread last, replace what a
 * maker has set.
 */
import { expect, test } from "vitest";
import { mm } from "../../scene/geometry";
import { apdsDef, cappedApShell, jetDef } from "./model";

test("a capped shell with a charge is faster, fuzed and hard all over; without one it is a plain shot", () => {
  const filler = { material: "explosive_d", mass: 0.018 };
  const { defaultSpeed, params, year } = cappedApShell("shell", "", mm(75), mm(295), 750, { filler, year: 1942 });
  // 750 * 1.1, rounded; the filler below is scaled as well, 0.018 * 15 = 0.27 kg.
  expect([defaultSpeed, year]).toEqual([825, 1942]);
  expect(params.filler?.mass).toBeCloseTo(0.27);
  expect(params).toMatchObject({
    core: "steel_hha",
    fuze: { delay: 0.00097 },
    tip: { length: mm(44.25), material: "steel_maraging" },
    sleeve: { thickness: mm(11.25), material: "steel_maraging" },
  });

  const shot = cappedApShell("shot", "", mm(75), mm(295), 750, {});
  expect(shot).toMatchObject({ defaultSpeed: 750, params: { tip: { material: "steel_mild" } } });
  expect([shot.params.filler, shot.params.fuze, shot.params.sleeve]).toEqual([undefined, undefined, undefined]);

  const carrier = { thickness: mm(25), material: "steel_mild" };
  // A carrier rules out the hard sleeve even with a filler, and a cap of length 0 drops the tip.
  const cored = cappedApShell("cored", "", mm(75), mm(200), 750, { filler, carrier, cap: 0, windshield: false });
  expect(cored.params.jacket).toBe(carrier);
  expect([cored.params.tip, cored.params.sleeve, cored.params.windshield]).toEqual([undefined, undefined, undefined]);
});

test("what the catalogue says of a round wins over its maker", () => {
  expect(jetDef("jet", "", 0.1, 2800, { roundClass: "EFP" })).toMatchObject({ roundClass: "EFP", slab: 1 });
  // Core and calibre are both 18 mm, which would leave no carrier, so its thickness is raised to
  // the 1 mm minimum.
  const sabot = apdsDef("sabot", "", mm(30), mm(18), mm(90), 1175, "tungsten", mm(18), "al_7075", { gun: mm(25) });
  expect(sabot).toMatchObject({ gun: mm(25), params: { jacket: { thickness: mm(1) } } });
});
