/*
 * Checks the drawing kit with small shapes whose coordinates can be worked out by hand. Flat
 * outlines are turned back into rounded points before they are compared. The seat test instead
 * asks, through the frame of the fitting figure, whether points of the drawn seat lie inside the
 * body. The last test follows a drawing into a finished target.
 */
import { expect, test } from "vitest";
import { pointInPolygon, polygonOf } from "../../scene/geometry";
import type { Point } from "../../scene/sceneTypes";
import {
  cabCrewSeat,
  catmullRom,
  type DrawnTarget,
  drawnCapsule,
  drawnCrewToCrew,
  drawnPolyline,
  drawnRect,
  drawnVehicleTarget,
  mirrorDrawn,
  offsetPolyline,
  placeDrawn,
  wheelShapes,
} from "./drawnKit";
import { fittedBackrest, fittedSeatCushion, fittingDummyFrame } from "./fittedSeats";

/** The pairs of a flat list, with rounding noise taken off. */
function pointsOf({ pontos }: { readonly pontos: readonly number[] }): Point[] {
  // Adding 0 turns −0 into 0, because toEqual tells the two apart.
  const rounded = pontos.map((value) => Math.round(value * 1e9) / 1e9 + 0);
  return Array.from({ length: rounded.length / 2 }, (_, i) => [rounded[2 * i], rounded[2 * i + 1]]);
}

test("a thick line has a piece for each stretch and a disc at each joint", () => {
  const line = drawnPolyline(
    [
      [0, 0],
      [1, 0],
      [1, 0],
      [1, 2],
    ],
    0.1,
    "steel_mild",
    "viga",
  );
  // The repeated point gives a stretch of no length, which is skipped, yet it still gets its disc:
  // two rectangles of 4 points, then two discs of 16.
  expect(line.map(({ pontos }) => pontos.length / 2)).toEqual([4, 4, 16, 16]);
  expect(pointsOf(line[1])).toEqual([
    [1.05, 0],
    [1.05, 2],
    [0.95, 2],
    [0.95, 0],
  ]);
});

test("a curve runs through its points", () => {
  const bend: Point[] = [
    [0, 0],
    [1, 1],
    [2, 0],
  ];
  // With fewer than three points there is nothing to bend, so they come back as they are.
  expect(catmullRom(bend.slice(1))).toEqual(bend.slice(1));
  const open = catmullRom(bend);
  // Two stretches of 8 steps and the last point make 17; a closed curve has three stretches and
  // does not repeat its start, hence 24.
  expect(open).toHaveLength(17);
  expect([open[0], open[8], open[16]]).toEqual(bend);
  expect(catmullRom(bend, 8, true)).toHaveLength(24);
});

test("parts are turned, moved and mirrored as they are told", () => {
  const bar = [drawnRect(0, 0, 2, 1, "steel_mild", "barra")];
  // The turn comes before the move: (2, 0) goes to (0, 2), then to (10, 2).
  expect(pointsOf(placeDrawn(bar, [10, 0], 90)[0])).toEqual([
    [10, 0],
    [10, 2],
    [9, 2],
    [9, 0],
  ]);
  expect(pointsOf(mirrorDrawn(bar, 1)[0])).toEqual([
    [2, 0],
    [0, 0],
    [0, 1],
    [2, 1],
  ]);
  expect(
    offsetPolyline(
      [
        [0, 0],
        [1, 0],
        [2, 0],
      ],
      0.1,
    ),
  ).toEqual([
    [0, -0.1],
    [1, -0.1],
    [2, -0.1],
  ]);
  const rod = pointsOf(drawnCapsule(0, 0, 1, 0, 0.1, "steel_mild", "haste"));
  // Each round end has 11 points, so index 11 opens the second one.
  expect([rod.length, rod[0], rod[11]]).toEqual([22, [1, -0.1], [0, 0.1]]);
});

test("a small wheel keeps a rim, spokes and a hub that hold", () => {
  // At this rim radius the spokes and the rim fall back on their least sizes: 0.07 × 0.1 = 0.007
  // is below both 0.008 and 0.012.
  const wheel = wheelShapes(0, 0.2, 0.1);
  const hub = polygonOf(wheel[wheel.length - 1].pontos);
  expect(hub.maxX).toBeCloseTo(0.03, 9);
  // The sixth part from the end is the first spoke. It stands upright, so its width is twice
  // 0.008.
  const spoke = polygonOf(wheel[wheel.length - 6].pontos);
  expect(spoke.maxX - spoke.minX).toBeCloseTo(0.016, 9);
  const [[x0, y0], , , [x1, y1]] = pointsOf(wheel[2]);
  expect(Math.hypot(x1 - x0, y1 - y0)).toBeCloseTo(0.012, 6);
});

test("an unknown material stops the drawing", () => {
  expect(() => drawnRect(0, 0, 1, 1, "adamant", "placa")).toThrow(
    /^Material desconhecido: "adamant"\. A lista sai de: /,
  );
});

test.each([cabCrewSeat(1, 0), { postura: "reclined", assento: [0.5, 0.3], reclina: 10 } as const])(
  "a seat fits its figure closely and never cuts into it: %j",
  (seat) => {
    const [x, y] = seat.assento;
    const { polys, paraDentro } = fittingDummyFrame(seat);
    const isBody = (px: number, py: number) => polys.some((poly) => pointInPolygon(poly, ...paraDentro(px, py)));
    const parts = [fittedSeatCushion(seat, x - 0.25, x + 0.05), ...fittedBackrest(seat, { apoioDeCabeca: false })];
    for (const part of parts) for (const point of pointsOf(part)) expect(isBody(...point), part.rotulo).toBe(false);
    const [cushion] = parts;
    // The top and the bottom have equally many points of two numbers each, so a quarter of the
    // numbers counts the points of the top.
    const top = pointsOf(cushion).slice(0, cushion.pontos.length / 4);
    // The gap is 0.012, so 0.02 above the cushion must already be inside the body.
    for (const [px, py] of top) expect(isBody(px, py + 0.02), `${px - x}, ${py - y}`).toBe(true);
  },
);

test("a drawn vehicle keeps its coordinates, and has a crew only if it has seats", () => {
  const drawn: DrawnTarget = {
    id: "cart",
    name: "Cart",
    description: "",
    kind: "cars",
    facts: { year: 1900, origin: "Italy", lengthM: 2, massKg: 300, fuel: "petrol", topSpeedKmh: 20 },
    formas: [drawnRect(1, 0, 3, 1, "steel_mild", "caixa"), drawnRect(1.5, 0.5, 2, 1, null, "vão")],
    tripulacao: [],
    mira: [1, 0.5],
  };
  const empty = drawnVehicleTarget(drawn);
  expect(empty.spec).toMatchObject({ width: 2, height: 1, shapes: [{ z: 0 }, { z: 1, fill: { type: "empty" } }] });
  // The keys must be absent, not merely undefined.
  expect("crew" in empty || "crewSeat" in empty).toBe(false);
  const driven = drawnVehicleTarget({ ...drawn, tripulacao: [cabCrewSeat(2, 0)] });
  expect(driven).toMatchObject({ crewSeat: [2, 0.42], crew: [{ dummyId: "dummy_sitting", recline: 6 }] });
  expect(drawnCrewToCrew([{ postura: "standing", assento: [0, 0], reclina: 0 }])).toEqual([
    { dummyId: "dummy_standing", x: 0, y: 0 },
  ]);
});
