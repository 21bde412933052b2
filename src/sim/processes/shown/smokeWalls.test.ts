/*
 * Puts smoke into a street between a brick and a steel wall, and checks what the maps hold, how
 * far they extend and when they come. The scene must be set before smoke is noted, because smoke
 * clipped to an empty scene is dropped. Each frame in which time passes counts towards the next
 * map and the end of the smoke.
 */
import { expect, test } from "vitest";
import type { SimState } from "../../state/SimState";
import { bakeBlocks } from "../testScene";
import { SmokeWalls } from "./smokeWalls";

const H = 0.02;
/** Exploded matter, m². */
const AREA = 0.001;

function street(): { state: SimState; walls: SmokeWalls } {
  const { state, info } = bakeBlocks(H, [
    { material: "brick", box: [1, 0, 1.4, 2] },
    { material: "steel_mild", box: [-1.4, 0, -1, 2] },
    { material: "steel_mild", box: [-6, 0, -5.9, 0.1] },
    { material: "steel_mild", box: [5.9, 0, 6, 0.1] },
  ]);
  const walls = new SmokeWalls();
  walls.setScene(info.bounds, info.h);
  return { state, walls };
}

test("the map tells where matter stands, what dust it makes and how it shakes", () => {
  const { state, walls } = street();
  // Brick above 1 m moves at 2 m/s, which is 40 steps of 0.05 m/s in the map.
  for (let i = 0; i < state.n; i++) if (state.bodyId[i] === 0 && state.posY[i] > 1) state.velX[i] = 2;
  expect(walls.frame(state, true)).toBeNull();
  walls.note(0, 0.5, AREA);
  const map = walls.frame(state, true);
  if (!map) throw new Error("no map");
  const at = (x: number, y: number) => {
    const cell = Math.floor((y - map.y0) / map.cell) * map.w + Math.floor((x - map.x0) / map.cell);
    // In cells of 0.04 m a particle adds about 55, so four (221) pass 180 and three (166) don't.
    return [map.data[cell] > 180, map.dust[cell], map.shake[cell]];
  };
  expect(at(1.2, 0.5)).toEqual([true, 2, 0]);
  expect(at(1.2, 1.5)).toEqual([true, 2, 40]);
  expect(at(-1.2, 0.5)).toEqual([true, 0, 0]);
  expect(at(0, 0.5)).toEqual([false, 0, 0]);
});

test("a second blast enlarges the map to hold both", () => {
  const { state, walls } = street();
  walls.note(-4, 0.5, AREA);
  const first = walls.frame(state, true);
  expect(walls.frame(state, true)).toBeNull();
  walls.note(4, 0.5, AREA);
  // Growth makes a map due at once, without the wait of six frames.
  const both = walls.frame(state, true);
  expect(first && first.x0 + first.w * first.cell).toBeLessThan(0);
  expect(both && [both.x0 <= -4, both.x0 + both.w * both.cell >= 4, both.w <= 160]).toEqual([true, true, true]);
});

test("maps come every sixth frame in which time passes, and end 1500 frames after the last smoke", () => {
  const { state, walls } = street();
  walls.note(0, 0.5, AREA);
  const frames = Array.from({ length: 1600 }, () => walls.frame(state, true) !== null);
  expect(frames.indexOf(true, 1)).toBe(6);
  // Maps fall on multiples of 6, and index 1499 is the last within 1500 counted frames.
  expect(frames.lastIndexOf(true)).toBe(1494);
  walls.note(0, 0.5, AREA);
  const paused = Array.from({ length: 10 }, () => walls.frame(state, false) !== null);
  expect(paused.lastIndexOf(true)).toBe(0);
});
