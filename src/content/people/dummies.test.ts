/*
 * Probes the detailed figures of the catalogue at chosen points and compares the simpler fitting
 * figures with fixed measures. A target is centred on its own bounds and its seat point moves with
 * it, so the tissue and vest probes are given from the seat and shifted by it before the material
 * is looked up. The measures are taken on a separate set of figures, so reshaping a detailed body
 * does not change them.
 */
import { expect, test } from "vitest";
import { degToRad } from "../../scene/geometry";
import { targetShapes } from "../targets/model";
import { largestPiece, materialAt } from "../testSection";
import { BODY_TARGETS } from "./dummies";
import { backrestReach, DUMMY_EXTENTS, seatDrop } from "./fittingFigures";

function dummy(id: string) {
  const found = BODY_TARGETS.find((target) => target.id === id);
  if (!found) throw new Error(`No dummy is called ${id}`);
  return found;
}

/** Millimetres from the seat point: among them the windpipe, a vertebra with its marrow, and a kneecap. */
const TISSUES: [string, [x: number, y: number, material: string | null][]][] = [
  [
    "dummy_standing",
    [
      [10, 1270, "brain"],
      [-7, 994, null],
      [-63, 856, "heart"],
      [-60, 745, "liver"],
      [22, 681, "fat"],
      [35, 681, "bone"],
      [-128, 582, "skin"],
      [5, 260, "fat"],
      [17, 260, "bone"],
    ],
  ],
  [
    "dummy_sitting",
    [
      [10, 800, "brain"],
      [-200, 62, "fat"],
      [-463, 103, "bone"],
    ],
  ],
  [
    "dummy_reclined",
    [
      [470, 600, "brain"],
      [-20, 50, "bone"],
    ],
  ],
];

test.each(TISSUES)("%s has its tissues where they belong", (id, tissues) => {
  const target = dummy(id);
  const [seatX, seatY] = target.seat ?? [0, 0];
  // Seats are in metres and probes in millimetres, hence the factor 1000. Each row keeps its own x
  // and y, so a failed comparison shows which point has the wrong material.
  const found = tissues.map(([x, y]) => [x, y, materialAt(targetShapes(target), x + 1000 * seatX, y + 1000 * seatY)]);
  expect(found).toEqual(tissues);
});

// Blood is loose, and the airway cuts the front of the isolated neck off.
test.each([
  ["dummy_standing", 0.006, 0.96],
  ["dummy_sitting", 0.006, 0.96],
  ["dummy_reclined", 0.006, 0.96],
  ["dummy_torso", 0.005, 0.94],
  ["dummy_head", 0.003, 0.9],
])("%s is of one piece", (id, h, share) => {
  expect(largestPiece(targetShapes(dummy(id)), h)).toBeGreaterThan(share);
});

test("the plates of the vest cover the chest and the back, from the fibre on the body to the cover", () => {
  const vest = dummy("dummy_vest");
  const [seatX, seatY] = vest.seat ?? [0, 0];
  const across = (x: number) => materialAt(targetShapes(vest), x + 1000 * seatX, 770 + 1000 * seatY);
  expect([-149, -146, -138, -131].map(across)).toEqual([null, "aramid", "alumina", "uhmwpe"]);
  // Behind the body x grows outwards, so the layers come in the reverse of the order in front.
  expect([120, 128, 134, 138].map(across)).toEqual(["uhmwpe", "alumina", "aramid", null]);
});

test("seats are fitted round figures of these measures", () => {
  const { sitting, reclined } = DUMMY_EXTENTS;
  const recline = degToRad(40);
  const measures = [
    [
      sitting.ahead,
      sitting.behind,
      sitting.below,
      sitting.above,
      seatDrop("sitting"),
      backrestReach("sitting", 0, 0.46),
    ],
    [reclined.ahead, reclined.behind, reclined.below, reclined.above, seatDrop("reclined")],
    [backrestReach("reclined", recline, 0.46), seatDrop("standing")],
  ].map((row) => row.map((value) => Math.round(value * 1000)));
  // Seated height is 429 + 872 = 1301 mm. At angle 0 the backrest reach is plain x, so it matches
  // the 120 mm behind the seat.
  expect(measures).toEqual([
    [599, 120, 429, 872, 16, 120],
    [724, 551, 90, 679, 90],
    [93, 429],
  ]);
});
