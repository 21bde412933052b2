/*
 * Checks the tank models against fixed figures in two ways. The first test turns each spec into
 * its target and compares hull size, armour and calibre with a table. The second sends a straight
 * probe through the drawn section of a few tanks and records which material it meets and for how
 * long, so it catches errors in layer order, air gaps and placement that the table cannot show.
 * Both start from the same TANKS list, and both round to whole millimetres.
 */
import { expect, test } from "vitest";
import { degToRad } from "../../../../scene/geometry";
import type { Point } from "../../../../scene/sceneTypes";
import { tankSectionShapes, tankTarget } from "../../../tanks/section";
import { TANKS } from "../../../tanks/tanks";
import { probeSection } from "../../../testSection";

/** Length and height of the hull, then as on the card: glacis and its angle, turret front, calibre. */
const MEASURES: Readonly<Record<string, readonly number[]>> = {
  t34_85: [5885, 1184, 45, 60, 90, 85],
  pz4h: [5100, 1225, 80, 10, 50, 75],
  tiger_i: [5855, 1330, 100, 9, 100, 88],
  panther_g: [6508, 1340, 80, 55, 110, 75],
  sherman_m4a3: [6225, 1528, 63, 47, 89, 76],
  is2: [6770, 1220, 120, 60, 100, 122],
  tiger2: [7350, 1410, 150, 50, 180, 88],
  maus: [8810, 1520, 200, 55, 220, 128],
  t55: [6002, 1005, 100, 60, 200, 100],
  m103: [6990, 1250, 127, 60, 127, 120],
  m60a1: [6947, 1200, 109, 65, 127, 105],
  t72: [6670, 978, 205, 68, 350, 125],
  t72_era: [6670, 978, 205, 68, 350, 125],
  m1a2: [7565, 995, 314, 42, 231, 120],
  merkava4: [7600, 1370, 136, 76, 184, 120],
  leopard2a6: [7590, 1130, 240, 50, 467, 120],
  challenger2: [7850, 1150, 185, 78, 450, 120],
  bmp1: [6735, 1198, 19, 57, 23, 73],
  m113: [4768, 1420, 38, 45, 15, 13],
  x_lontra: [6100, 1000, 65, 68, 60, 105],
  x_basilisco: [7400, 1020, 276, 48, 326, 130],
  x_caudal_mk2: [8400, 1050, 155, 70, 200, 120],
  x_ariete_mk2: [7200, 1300, 250, 60, 420, 130],
};

test("the tanks have the measures of their models", () => {
  const measures = TANKS.map((spec) => {
    const { glacisMm, glacisAngle, turretFrontMm, gunMm } = tankTarget(spec).vehicle ?? {};
    const size = [spec.hullLength, spec.hullHeight].map((metres) => Math.round(1000 * metres));
    return [spec.id, [...size, glacisMm, glacisAngle, turretFrontMm, gunMm]];
  });
  expect(measures).toEqual(Object.entries(MEASURES));
});

const NERA = ["steel_rha 10", "rubber 8", "steel_rha 10"];

/** Where a shot square to the armour meets it (millimetres behind the nose and above the belly), and how it falls. */
const SHOTS: readonly [id: string, what: string, start: Point, degrees: number, layers: readonly string[]][] = [
  [
    "t72_era",
    "brick and glacis",
    [829.2 - 62 * Math.cos(degToRad(68)), 665 + 62 * Math.sin(degToRad(68))],
    68,
    [
      ...["steel_rha 5", "era_explosive 6", "steel_rha 3", "19", "steel_rha 3", "era_explosive 6", "steel_rha 5", "15"],
      ...["steel_rha 80", "fiberglass 105", "steel_rha 20"],
    ],
  ],
  [
    "m1a2",
    "special armour",
    [355.7, 395],
    -42,
    ["steel_hha 30", "35", ...NERA, "35", ...NERA, "35", ...NERA, "32", "steel_rha 60", "33", "steel_rha 140"],
  ],
  [
    "challenger2",
    "glacis",
    [750, 985],
    77.6,
    ["steel_hha 40", "15", "alumina 60", "rubber 25", "steel_rha 10", "15", "steel_rha 40", "aramid 10"],
  ],
  [
    "leopard2a6",
    "arrowhead and mantlet",
    [1295, 1280],
    0,
    [
      "steel_hha 30",
      ...new Array(4).fill(["48", ...NERA]).flat(),
      // The last plates of the wedge lie against the face of the mantlet.
      ...["48", "steel_rha 10", "rubber 8", "steel_rha 95"],
      ...new Array(4).fill(["40", ...NERA]).flat(),
      ...["28", "steel_rha 100"],
    ],
  ],
];

// Start points count from the nose and the belly, while the section has its origin at the middle
// of the hull, hence the shift by half the length and height (500 × metres gives millimetres). A
// positive angle falls, a negative one rises.
test.each(SHOTS)("a shot at %s passes its %s layer by layer", (id, _, [x, y], degrees, layers) => {
  const spec = TANKS.find((tank) => tank.id === id);
  if (!spec) throw new Error(`No tank ${id}`);
  const materialAt = probeSection(tankSectionShapes(spec));
  const passed: { material: string; depth: number }[] = [];
  const step = 0.1;
  // Sampling begins half a step in, so that samples avoid the plate faces. The loop runs until one
  // entry more than expected has begun, because only then is the last expected layer measured to
  // its end.
  for (let way = step / 2; way < 1000 && passed.length <= layers.length; way += step) {
    const material =
      materialAt(
        x - 500 * spec.hullLength + way * Math.cos(degToRad(degrees)),
        y - 500 * spec.hullHeight - way * Math.sin(degToRad(degrees)),
      ) ?? "";
    const last = passed.at(-1);
    // Touching plates of one material merge into a single entry, which is how the Leopard's last
    // wedge plate and its mantlet read as 95.
    if (last?.material === material) last.depth += step;
    else passed.push({ material, depth: step });
  }
  // Air has an empty material name, so trimming leaves just its depth, such as "19".
  const told = passed.slice(0, layers.length).map(({ material, depth }) => `${material} ${Math.round(depth)}`.trim());
  expect(told).toEqual(layers);
});
