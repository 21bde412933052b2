/*
 * Checks how tanks are put together in section, from single runs of plates up to whole tanks with
 * crew, gun and added armour. The tests build an outline or a spec, turn it into shapes and ask
 * which material lies at chosen points, where null means that nothing is there. Shapes and specs
 * count in metres while the probes take millimetres, hence the factors of 1000. Several tests
 * spread the drawing of the test tank and change one part of it, so its numbers can be followed by
 * hand.
 */
import { expect, test } from "vitest";
import type { Point } from "../../scene/sceneTypes";
import { BODY_TARGETS } from "../people/dummies";
import { shapeOutlinePoints } from "../people/fittingFigures";
import { targetShapes } from "../targets/model";
import { largestPiece, materialAt, probeSection } from "../testSection";
import { EXPERIMENTAL_TANKS } from "./experimental";
import { fittingQuad, measuredTankSpec } from "./measured";
import type { ArmourRun } from "./model";
import { layeredPlateShapes, plateRunShapes } from "./plates";
import { tankSectionShapes, tankTarget } from "./section";
import { TANKS, withGlacisMaterial } from "./tanks";
import { TEST_TANK, TEST_TANK_DRAWING, TEST_TANK_PART } from "./testTank";

/**
 * Mitres are computed crossings of lines, so tiny floating-point errors are rounded off before the
 * exact comparison.
 */
const rounded = (points: readonly Point[]) => points.map((point) => point.map((v) => Math.round(v * 1e6) / 1e6));

/**
 * `extra` is spread last, so it can replace the material and the label as well as add layers.
 */
function run(to: Point, thickness: number, extra: Partial<ArmourRun> = {}): ArmourRun {
  return { to, thickness, material: "steel_rha", label: "chapa", ...extra };
}

test("plates meet in a mitre, an opening stays open, and a needle-sharp corner stays square", () => {
  // The corners run counter-clockwise with y upward, so the inside lies to the left of each run.
  // The right wall is 0.2 thick, which puts its inner face at 2 - 0.2 = 1.8.
  const box = plateRunShapes(
    { from: [0, 0], runs: [run([2, 0], 0.1), run([2, 1], 0.2), run([0, 1], 0), run([0, 0], 0.1)] },
    true,
  );
  // Four runs give three plates: the one of zero thickness is an opening, and there the inner line
  // stays on the outer one at y = 1.
  expect(box.plates).toHaveLength(3);
  expect(rounded(box.inside)).toEqual([
    [0.1, 0.1],
    [1.8, 0.1],
    [1.8, 1],
    [0.1, 1],
    [0.1, 0.1],
  ]);
  // The two runs close at less than 6 degrees, so a mitre would meet some 2 m back, the whole
  // length of the plate. The inner corner stays 0.1 straight above the outer one instead.
  const needle = plateRunShapes({ from: [0, 0], runs: [run([2, 0], 0.1), run([0, 0.2], 0.1)] }, false);
  expect(rounded(needle.inside)[1]).toEqual([2, 0.1]);
});

test("a turret stands on level ground, and no plate of it reaches out through another", () => {
  // The third run is only about 0.064 long but 0.12 thick and sits beside a plate of 0.45, so
  // plain mitres there could run past the neighbouring plates. The heights below must keep within
  // the outline, 0 to 0.5.
  const runs = [run([1.1, 0.5], 0.05), run([-0.9, 0.5], 0.05), run([-0.95, 0.46], 0.12), run([-0.95, 0], 0.45)];
  const { plates } = plateRunShapes({ from: [1, 0], runs }, false);
  const heights = shapeOutlinePoints(plates).map(([, y]) => y);
  expect([Math.min(...heights), Math.max(...heights)]).toEqual([0, 0.5]);
  // The inner corner of its rear foot.
  expect(materialAt(plates, 960, 2)).toBe("steel_rha");
});

test("layers fill a plate from the outside in, with the air in front of each", () => {
  const layers = [
    { thickness: 0.02, material: "steel_hha", label: "dura" },
    { thickness: 0.05, material: "steel_rha", gap: 0.03 },
  ];
  // The layers and their air add up to the thickness of the run: 0.02 + 0.03 + 0.05 = 0.1.
  const outline = { from: [0, 0], runs: [run([1, 0], 0.1, { layers })] } as const;
  const { plates } = plateRunShapes(outline, false);
  expect(plates.map(({ label }) => label)).toEqual(["chapa: dura", "chapa"]);
  const depths = [10, 30, 60, 110];
  // Depth counts up from the outer face at y = 0: hard steel to 20 mm, air to 50, the second layer
  // to 100, then nothing.
  expect(depths.map((y) => materialAt(plates, 500, y))).toEqual(["steel_hha", null, "steel_rha", null]);
  // A stack by itself is centred on its line, and its outer side is the left one.
  const stack = layeredPlateShapes([0, 0], [1, 0], layers, "glacis");
  // Here the 100 mm reach from y = 50 down to -50, with the first layer on top. In the outline
  // above, the outer side was the right one.
  expect([45, 25, -10, -55].map((y) => materialAt(stack, 500, y))).toEqual(["steel_hha", null, "steel_rha", null]);
});

test("a drawing in millimetres becomes a tank centred on its hull", () => {
  const { hullLength, hullHeight, turret, measured } = TEST_TANK;
  // The hull is drawn from 0 to 6000 and from 0 to 1200, so its centre at (3000, 600) becomes the
  // origin of the spec.
  expect([hullLength, hullHeight, turret.height].map((v) => Math.round(v * 1000))).toEqual([6000, 1200, 700]);
  // The turret counts from the firewall to where its front crosses the gun.
  expect([turret.length, turret.offset].map((v) => Math.round(v * 1000))).toEqual([2050, -425]);
  // With the engine ahead, the firewall no longer bounds the turret, which then reaches to its own
  // drawn rear: from -1450 to 1450, so 2900 long about 0.
  const whole = measuredTankSpec(TEST_TANK_PART, { ...TEST_TANK_DRAWING, engineAhead: true }).turret;
  expect([whole.length, whole.offset].map((v) => Math.round(v * 1000))).toEqual([2900, 0]);
  // Turret points count forward from the axis at 2550 and up from the roof at 1200. The bustle's
  // -1100 becomes 2550 + 1100 - 3000 = 650, and its 140 becomes 140 + 1200 - 600 = 740.
  expect(measured?.bustle?.map((v) => Math.round(v * 1000))).toEqual([650, 740, 1400, 1260]);
  expect(measured?.ring.map((v) => Math.round(v * 1000))).toEqual([-1300, 400]);
});

/**
 * The order matters: the rows of facts in the last test follow it, with the test tank first.
 */
const PLAIN_TANKS = [TEST_TANK, ...EXPERIMENTAL_TANKS].map(tankTarget);

test.each([...PLAIN_TANKS, ...TANKS.map(tankTarget)])(
  "the crew of $id fits between its armour and its seats",
  (tank) => {
    const materialAt = probeSection(targetShapes(tank));
    for (const { dummyId, x, y } of tank.crew ?? []) {
      const dummy = BODY_TARGETS.find(({ id }) => id === dummyId);
      const [seatX, seatY] = dummy?.seat ?? [0, 0];
      const body = dummy ? shapeOutlinePoints(targetShapes(dummy)) : [];
      // Moves each outline point of the body so that its seat falls on the crew member's place,
      // then probes there. A point that meets any material means that the body touches something.
      const touched = body.map(([px, py]) => materialAt(1000 * (x + px - seatX), 1000 * (y + py - seatY)));
      // An unknown dummy gives no points, and an empty list would pass the next check without
      // testing anything.
      expect(touched.length, dummyId).toBeGreaterThan(0);
      expect(touched.filter((material) => material !== null)).toEqual([]);
    }
  },
);

const tube = { material: "steel_rha", label: "tubo" };

test.each([
  ["where its tube is wider than the bore", TEST_TANK_DRAWING.gun.sections],
  [
    "where a tube ends inside a wider one",
    [
      { ...tube, length: 2000, diameter: 140 },
      { ...tube, length: 900, diameter: 400 },
    ],
  ],
  [
    "under a jacket that only touches its neighbours",
    [
      { ...tube, length: 1000, diameter: 140 },
      {
        ...tube,
        length: 1000,
        diameter: 300,
        core: { diameter: 150, material: "steel_rha" },
        chambers: [{ from: 0, length: 1000, height: 260 }],
      },
      { ...tube, length: 900, diameter: 140 },
    ],
  ],
])("a barrel cut open is of one piece, also %s", (_, sections) => {
  // Each set of sections adds up to 2900, from the muzzle at 4000 back to 1100, where the foot of
  // the turret's front is drawn.
  const spec = measuredTankSpec(TEST_TANK_PART, { ...TEST_TANK_DRAWING, gun: { ...TEST_TANK_DRAWING.gun, sections } });
  // Picks by label and place the shapes that must hold together. The bore and the chambers count
  // too, since the cut tube lies in halves on either side of them.
  const barrel = tankSectionShapes(spec).filter(({ label, geom }) => {
    if (label?.startsWith("alma") || label === "tubo: câmara") return true;
    // Not the tube inside the turret, which would hold the halves by itself.
    return label === "tubo" && geom.kind === "rect" && geom.x < -2;
  });
  expect(largestPiece(barrel, 0.008)).toBeGreaterThan(0.98);
});

test("what stands inside a tank doesn't reach out through its armour", () => {
  // Drawn from 5500 to 6400, the gearbox would stick out 400 mm behind the hull, which ends at
  // 6000.
  const gearbox = fittingQuad(5500, 100, 6400, 600, "cast_iron", "transmissão");
  const spec = measuredTankSpec(TEST_TANK_PART, { ...TEST_TANK_DRAWING, fittings: [gearbox] });
  const materialAt = probeSection(tankSectionShapes(spec));
  // The rear plate is 40 mm thick, so it fills 2960 to 3000: iron before it, steel within it, and
  // nothing behind it.
  expect([2900, 2980, 3100].map((x) => materialAt(x, -300))).toEqual(["cast_iron", "steel_rha", null]);
});

test("armour that stands off lies outside its line, with its first layer outermost", () => {
  const brick = [
    { thickness: 10, material: "steel_hha" },
    { thickness: 20, material: "era_explosive", gap: 5 },
  ];
  const applique = { from: [1500, 1200], to: [0, 400], standoff: 100, layers: brick, label: "reactive" } as const;
  const shapes = tankSectionShapes(measuredTankSpec(TEST_TANK_PART, { ...TEST_TANK_DRAWING, appliques: [applique] }));
  // From the middle of the glacis outward.
  const outward = (distance: number) => materialAt(shapes, -2250 - distance * (8 / 17), 200 + distance * (15 / 17));
  expect([-40, 50, 110, 122, 130, 140].map(outward)).toEqual([
    "steel_rha",
    null,
    "era_explosive",
    null,
    "steel_hha",
    null,
  ]);
});

test("another glacis changes the plate, but not the facts", () => {
  const copy = withGlacisMaterial(TEST_TANK, "varnium", "test_varnium", "Varnium");
  // This point lies about 35 mm inside the outer face of the 80 mm glacis, near its middle.
  const glacis = (tank: typeof copy) => materialAt(tankSectionShapes(tank), -2232, 170);
  expect([TEST_TANK, copy].map(glacis)).toEqual(["steel_rha", "varnium"]);
  expect(tankTarget(copy)).toMatchObject({
    id: "test_varnium",
    unlisted: true,
    vehicle: tankTarget(TEST_TANK).vehicle,
  });
});

test("the card of a tank tells its armour without the air in it", () => {
  const facts = PLAIN_TANKS.map(({ vehicle }) => [
    vehicle?.glacisMm,
    vehicle?.glacisAngle,
    vehicle?.turretFrontMm,
    vehicle?.gunMm,
    vehicle?.ammo,
    vehicle?.fuel,
  ]);
  // The test tank's turret front is drawn as 60 mm, 80 mm of air and 60 mm, and its card says 120.
  // Its "gasoline" is told as "petrol".
  expect(facts).toEqual([
    [80, 55, 120, 90, "bustle", "petrol"],
    [155, 70, 300, 120, "bustle", "diesel"],
    [75, 70, 200, 105, "bustle", "diesel"],
    [250, 60, 420, 130, "floor", "diesel"],
    [80, 72, 70, 76, "sponson", "diesel"],
  ]);
});
