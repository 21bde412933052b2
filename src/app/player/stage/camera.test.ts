/*
 * Checks the 2D camera's mapping between world metres and screen pixels, and the moves built on
 * it. The tests compare where known world points land on screen before and after zooming, panning
 * or fitting, so both directions of the mapping are exercised together. Every test makes its own
 * camera, because the camera is changed in place.
 */
import { expect, test } from "vitest";
import { Camera2D } from "./camera";

function viewOf(width: number, height: number): Camera2D {
  const camera = new Camera2D();
  camera.width = width;
  camera.height = height;
  return camera;
}

test("what lies under the pointer stays there while zooming, also at the limits of the zoom", () => {
  const camera = viewOf(1000, 600);
  const pointer = [830, 120] as const;
  const [wx, wy] = camera.screenToWorld(...pointer);
  for (const [factor, zoom] of [
    [1.5, 3000],
    [1e9, 2_000_000],
    [1e-9, 5],
  ]) {
    // The factors act one after another on the same camera: 2000 becomes 3000, then is held at the
    // upper limit, then at the lower one. The anchor must survive a clamped zoom too, so the shift
    // has to come from the zoom reached, not from the factor.
    camera.zoomAt(...pointer, factor);
    expect(camera.zoom).toBe(zoom);
    const [sx, sy] = camera.worldToScreen(wx, wy);
    expect(sx).toBeCloseTo(pointer[0], 6);
    expect(sy).toBeCloseTo(pointer[1], 6);
  }
});

test("the picture follows a pointer that pans", () => {
  const camera = viewOf(1000, 600);
  const [wx, wy] = camera.screenToWorld(100, 100);
  camera.pan(30, -20);
  const [sx, sy] = camera.worldToScreen(wx, wy);
  expect([sx, sy].map(Math.round)).toEqual([130, 80]);
});

// The box is wide in the first two, so that the width decides; square in the others.
test.each([
  ["the margin is at most 8 % of the smaller side", 1000, 600, [0, 0, 1, 0.01], 70, 904],
  ["but 12 pixels are always allowed", 100, 100, [0, 0, 1, 0.01], 70, 76],
  ["half of a low view stays for the picture", 200, 40, [0, 0, 1, 1], 40, 20],
  ["a point fills the view with a micrometre", 1000, 600, [2, 3, 2, 3], 0, 600e6],
  ["a huge box can't zoom out for ever", 1000, 600, [-1e9, -1e9, 1e9, 1e9], 40, 0.001],
] as const)("fitting: %s", (_, width, height, box, margin, zoom) => {
  const camera = viewOf(width, height);
  camera.fit(box, margin);
  // In the first case 8 % of 600 is 48, which is less than the margin of 70, so 1000 - 2 * 48 =
  // 904 pixels show one metre.
  expect(camera.zoom).toBeCloseTo(zoom, 3);
  expect([camera.x, camera.y]).toEqual([(box[0] + box[2]) / 2, (box[1] + box[3]) / 2]);
});

test("fitting keeps clear of what covers the view, unless that is most of it", () => {
  const camera = viewOf(800, 700);
  camera.covered = 100;
  camera.coveredRight = 300;
  // World y points up, so (0, 1) is the upper left corner of the box and (1, 0) the lower right
  // one.
  const corners = () => [camera.worldToScreen(0, 1), camera.worldToScreen(1, 0)].map((at) => at.map(Math.round));
  camera.fit([0, 0, 1, 1], 30);
  expect(corners()).toEqual([
    [30, 180],
    [470, 620],
  ]);
  // 500 is more than half of 800, so the drawer is ignored and the box is centred across the full
  // width.
  camera.coveredRight = 500;
  camera.fit([0, 0, 1, 1], 30);
  expect(corners()).toEqual([
    [130, 130],
    [670, 670],
  ]);
  // Of the 50 pixels above the box the margin already gives 30; the other 20 count as covered, so
  // the top moves to 100 + 50 = 150.
  camera.fit([0, 0, 1, 1], 30, 50);
  expect(corners()).toEqual([
    [140, 150],
    [660, 670],
  ]);
});

test("a view that isn't laid out counts as collapsed", () => {
  expect([viewOf(1, 1), viewOf(800, 2), viewOf(3, 3)].map(({ collapsed }) => collapsed)).toEqual([true, true, false]);
});
