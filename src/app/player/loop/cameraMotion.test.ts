/*
 * Checks how the camera closes in on a first contact, when the origin of positions must move, and
 * how a shake is laid on and taken off. The cases share a view of 900 by 600 pixels.
 */
import { expect, test } from "vitest";
import { SIM_EVENT } from "../../../sim/state/codes";
import { Camera2D } from "../stage/camera";
import { CameraShake, contactView, isOriginFar } from "./cameraMotion";

function cameraAt(zoom: number): Camera2D {
  return Object.assign(new Camera2D(), { zoom, width: 900, height: 600 });
}

test("the camera goes to the first contact, comes closer but never goes back", () => {
  // Each event takes four floats, so the first four hold only the spark and give no view.
  const events = Float32Array.of(SIM_EVENT.SPARK, 9, 9, 1, SIM_EVENT.FIRST_CONTACT, 2, 3, 0);
  // Ninety spacings of 1 mm fill this view at 10,000 pixels a metre.
  expect(contactView({ events }, cameraAt(8000), 0.001)).toEqual({ x: 2, y: 3, zoom: 10_000 });
  expect(contactView({ events }, cameraAt(1000), 0.001)?.zoom).toBe(6000);
  expect(contactView({ events }, cameraAt(20_000), 0.001)?.zoom).toBe(20_000);
  expect(contactView({ events: events.subarray(0, 4) }, cameraAt(1000), 0.001)).toBeNull();
});

test("the origin of positions follows once floats would be off by a fiftieth of a pixel", () => {
  // Distance times zoom decides: 84 × 2000 is 168,000 pixels, and a float's step of one part in
  // 2^23 makes that just over 0.02.
  expect([83.8, 84].map((x) => isOriginFar(0, x, 2000))).toEqual([false, true]);
  expect([167_000, 168_000].map((x) => isOriginFar(0, x, 1))).toEqual([false, true]);
});

test("a shake moves the camera for one picture only, and ends", () => {
  const camera = cameraAt(1000);
  const shake = new CameraShake();
  shake.raise(1);
  shake.apply(camera, 100, 16);
  expect(Math.hypot(camera.x, camera.y)).toBeGreaterThan(0.001);
  shake.undo(camera);
  expect(camera.x).toBeCloseTo(0, 12);
  // Each picture undoes its own offset before the next.
  for (let t = 0; t < 2000; t += 16) {
    shake.apply(camera, t, 16);
    shake.undo(camera);
  }
  expect(shake.active).toBe(false);
});
