/*
 * Builds whole shaped-charge rounds and probes their drawn sections point by point, in millimetres
 * from the middle of the round. A tandem and a single round share one set of measures, so their
 * sections differ only through the precursor. The last test shrinks one measure at a time until
 * the layout refuses it.
 */
import { expect, test } from "vitest";
import { mm } from "../../scene/geometry";
import { materialAt } from "../testSection";
import { type HeatRoundSpec, wholeHeatRound } from "./heatRounds";
import { projectileShapes } from "./shapes";

const TANDEM: HeatRoundSpec = {
  length: 950,
  diameter: 105,
  warhead: 230,
  nose: 170,
  tail: { diameter: 65, material: "steel_mild", fins: { span: 105, chord: 70, material: "steel_mild" } },
  precursor: { diameter: 40, delay: 0.001 },
};
const SINGLE: HeatRoundSpec = { ...TANDEM, precursor: undefined };

test("the main charge of a tandem round lies in steel behind a delay, and a shield parts it from the precursor", () => {
  const round = wholeHeatRound("tandem", "", TANDEM, 280, { jet: "rpg29" });
  expect(round).toMatchObject({ art: { w: 600, h: 66 }, params: { caliber: mm(105) }, jet: "rpg29" });
  expect(round.tandem?.split).toBeCloseTo(0.305);
  const shapes = projectileShapes(round);
  // The front is at 950 / 2 = 475, so the case ends at 475 - 170 = 305 and begins at 75. The main
  // cone runs from its apex at 188.75 to 262.25: hence explosive at 185 and copper at 192.
  const section: [number, number, string | null][] = [
    [83, 0, "fuze_inertia"],
    [90, 0, "delay_pellet"],
    [125, 0, "delay_pellet"],
    [130, 0, "c4"],
    [130, 46, "steel_mild"],
    [185, 0, "c4"],
    [192, 0, "copper"],
    [260, 40, "copper"],
    [280, 0, null],
    [308, 0, "steel_mild"],
    [317, 0, "fuze_inertia"],
    [350, 0, "copper"],
    [379, 0, "primer_poly"],
    [384, 5, null],
    [470, 0, "primer_poly"],
  ];
  expect(section.map(([x, y]) => [x, y, materialAt(shapes, x, y)])).toEqual(section);
});

test("a single charge is lit from both ends, through primer along its walls", () => {
  const round = wholeHeatRound("single", "", SINGLE, 280);
  expect(round.tandem).toBeUndefined();
  const shapes = projectileShapes(round);
  const section: [number, number, string][] = [
    [83, 40, "fuze_inertia"],
    [90, 0, "c4"],
    [200, 46, "primer_poly"],
    [200, -46, "primer_poly"],
    [302, 30, "primer_poly"],
    [400, 0, "primer_poly"],
  ];
  expect(section.map(([x, y]) => [x, y, materialAt(shapes, x, y)])).toEqual(section);
});

// A nose of 100 leaves 3.5 mm beside the axis for a precursor of radius 20. A precursor of 25 gets
// a charge radius of 12.5 - 4 - 6 + 2 = 4.5, below the 6 required.
test.each<[string, HeatRoundSpec]>([
  ["no room for the charge", { ...TANDEM, warhead: 165 }],
  ["no room for the precursor in the nose", { ...TANDEM, nose: 100 }],
  ["precursor too narrow for its primer strips", { ...TANDEM, precursor: { diameter: 25, delay: 0.001 } }],
])("a round with %s is refused", (reason, spec) => {
  expect(() => wholeHeatRound("tandem", "", spec, 280)).toThrow(`tandem: ${reason}`);
});
