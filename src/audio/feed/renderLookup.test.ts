/*
 * Builds small frames by hand and checks what the lookups read from them: the material nearest to
 * a point, and the plates ahead of a shot. Positions, materials and the alive flag go through the
 * real packing functions, so the record layout is exercised along with the searches.
 */
import { expect, test } from "vitest";
import { type FrameRecords, packMatter, packMotion, RECORD_WORDS } from "../../sim/state/renderRecord";
import { materialNear, platesAlongShot } from "./renderLookup";

interface Particle {
  readonly x: number;
  readonly y: number;
  readonly material?: number;
  readonly gone?: boolean;
}

function recordsOf(particles: readonly Particle[], originX = 0): FrameRecords {
  const floats = new Float32Array(RECORD_WORDS * particles.length);
  const words = new Uint32Array(floats.buffer);
  particles.forEach(({ x, y, material = 1, gone = false }, i) => {
    floats.set([x - originX, y], RECORD_WORDS * i);
    words.set([packMatter(material, 0, 0, 0, 300), packMotion(gone ? 0 : 1, 0, 0, 0)], RECORD_WORDS * i + 2);
  });
  return { floats, words, count: particles.length, originX, originY: 0 };
}

test("the nearest particle that is left tells the material, in a large scene too", () => {
  // A row of 20,000 particles, each of its own material within a stretch of 200.
  const row = Array.from({ length: 20_000 }, (_, i) => ({ x: i, y: 0, material: i % 200, gone: i === 7042 }));
  // With 20,000 particles and a cap of 6,000 the stride is 4. For 7042.2 the coarse pass picks
  // 7044, then the fine pass skips the dead 7042 and finds 7043, whose material is 43.
  const records = recordsOf(row, 5000);
  expect(materialNear(records, 7041, 3, null)).toBe(41);
  expect(materialNear(records, 7042.2, 3, null)).toBe(43);
  expect(materialNear(records, 7041, 3, [{ start: 0, end: 100 }])).toBe(99);
  expect(materialNear(records, 7041, 3, [{ start: 7042, end: 7043 }])).toBe(-1);
  expect(materialNear(records, 0, 0, [{ start: 20_000, end: 30_000 }])).toBe(-1);
  expect(materialNear(records, 0, 0, [])).toBe(-1);
});

test("a gap on the way of the shot parts two plates, however they are listed", () => {
  const column = (x: number, material: number) => [-2, -1, 0, 1, 2].map((y) => ({ x, y, material }));
  const particles = [...column(12, 7), ...column(5, 3), ...column(6, 4), ...column(7, 4), ...column(-3, 9)];
  const ranges = [{ start: 0, end: particles.length }];
  // Columns 5, 6 and 7 lie within the gap of 3, while 7 to 12 leaves 5 and parts the plates.
  // Material 4 wins by six particles to three.
  const { plates, near } = platesAlongShot(recordsOf(particles), ranges, 0, 0, [1, 0], 1, 3, 1.5);
  expect(plates).toEqual([
    { a: 5, b: 7, mat: 4 },
    { a: 12, b: 12, mat: 7 },
  ]);
  expect(near).toHaveLength(12);
});
