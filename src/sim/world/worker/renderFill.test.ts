/*
 * Fills render buffers from small scenes and reads the packed records back bit by bit. The first
 * tests look at single records, speed codes, headings and glow offers. The last two hand a filled
 * buffer back together with its stamp and epoch, so that only the chunks stamped since then are
 * rewritten, and check both the contents and the ranges reported. For that to work, a test that
 * changes a particle must also stamp its chunk with the current `renderFrame`.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS } from "../../state/codes";
import { SeededRandom } from "../../state/random";
import { RECORD_BYTES } from "../../state/renderRecord";
import { makeTestState, type TestBody } from "../testState";
import { RenderFill, speedCode } from "./renderFill";

const { ALIVE, PINNED, CAND_STATIC, COMPRESSED, EXPOSED, LIQUID, BURNING, REACTING, HIDDEN } = PARTICLE_FLAGS;

/** A scene and the world that its fills see. */
function drawn(bodies: readonly TestBody[], chunkSize = 14) {
  const { state } = makeTestState(bodies, { chunkSize });
  // Emptied by `begin` at the start of a fill, so it holds what the latest fill offered.
  const glowing: number[] = [];
  const world = {
    fillEpoch: 1,
    glow: { begin: () => glowing.splice(0), offer: (particle: number) => glowing.push(particle) },
    debris: { fadeOf: new Uint8Array(state.n) },
  };
  const newBuffer = () => new ArrayBuffer(RECORD_BYTES * state.n);
  return { state, world, glowing, newBuffer };
}

const PLAIN = { flags: Number(ALIVE), velocity: [0, 0], kelvin: 300, bonds: 2, damage: 0, fade: 0 };

// Each case overrides parts of PLAIN, and only the fields named in its expectation are compared.
// Fade level 5 is 1 + 4, which sets PINNED and COMPRESSED in place of the flags that were there.
// At 8 m/s the code is ⌊63.75 · log10(9)⌋ = 60, just enough for a burning particle to streak; 7
// m/s gives 57. Straight up is three quarters of the heading scale, ⌊0.75 · 255⌋ = 191. A heading
// that would round down to 0 becomes 255, because 0 means none.
test.each<[string, Partial<typeof PLAIN>, object]>([
  ["at rest", {}, { flags: ALIVE, bonds: 2, damage: 0, reacts: 0, kelvin: 300, heading: 0, speed: 0 }],
  ["past the scales", { kelvin: 70_000, damage: 1.2 }, { kelvin: 65535, damage: 15 }],
  ["reacting", { flags: ALIVE | REACTING }, { reacts: 1, flags: ALIVE }],
  ["hidden", { flags: ALIVE | HIDDEN | LIQUID }, { flags: LIQUID }],
  ["held and squeezed", { flags: ALIVE | PINNED | CAND_STATIC | COMPRESSED }, { flags: ALIVE }],
  ["fading", { flags: ALIVE | CAND_STATIC | EXPOSED, fade: 5 }, { flags: ALIVE | PINNED | COMPRESSED }],
  ["cold and fast", { bonds: 0, velocity: [10_000, 0] }, { speed: 255, heading: 0 }],
  ["burning and fast", { flags: ALIVE | BURNING, velocity: [0, 8] }, { speed: 60, heading: 191 }],
  ["burning and slow", { flags: ALIVE | BURNING, velocity: [0, 7] }, { heading: 0 }],
  ["loose and hot", { bonds: 0, kelvin: 901, velocity: [100, 0] }, { heading: 127 }],
  ["bonded and hot", { kelvin: 901, velocity: [100, 0] }, { heading: 0 }],
  ["flying left, where headings begin", { bonds: 0, kelvin: 901, velocity: [-100, -1e-6] }, { heading: 255 }],
])("a record tells how a particle looks: %s", (_, particle, expected) => {
  const { state, world, newBuffer } = drawn([{ columns: 1, rows: 1, at: [5, 7], material: 138 }]);
  const { flags, velocity, kelvin, bonds, damage, fade } = { ...PLAIN, ...particle };
  state.flags[0] = flags;
  state.velX[0] = velocity[0];
  state.velY[0] = velocity[1];
  state.temp[0] = kelvin;
  state.bondCount[0] = bonds;
  state.damage[0] = damage;
  state.seed[0] = 201;
  world.debris.fadeOf[0] = fade;
  const buffer = newBuffer();
  new RenderFill(world).fill(state, buffer, 4, 8);
  const [x, y] = new Float32Array(buffer);
  // The same bytes read as integers: the third word describes the matter, the fourth its look and
  // motion.
  const [, , matter, look] = new Uint32Array(buffer);
  expect({ x, y, material: matter & 255, seed: (look >>> 8) & 255 }).toEqual({ x: 1, y: -1, material: 138, seed: 201 });
  expect({
    damage: (matter >>> 8) & 15,
    bonds: (matter >>> 12) & 7,
    reacts: (matter >>> 15) & 1,
    kelvin: matter >>> 16,
    flags: look & 255,
    heading: (look >>> 16) & 255,
    speed: look >>> 24,
  }).toMatchObject(expected);
});

test("speed codes follow their logarithm", () => {
  // This step makes 1 + v grow by 1 %, about 0.28 of a code, so no code is skipped; the end lies
  // beyond 9999 m/s, where the top code 255 is reached.
  for (let v = 0; v < 12_000; v = 1.01 * v + 0.01) {
    expect(speedCode(v)).toBe(Math.min(255, Math.floor(63.75 * Math.log10(1 + v))));
  }
  expect([Number.NaN, Number.POSITIVE_INFINITY].map(speedCode)).toEqual([0, 0]);
});

test("streaks start at the speed that the view asks for, glowing trails need loose hot matter", () => {
  const { state, world, glowing, newBuffer } = drawn([{ columns: 3, rows: 1, bonded: false, velocity: [30, 0] }]);
  state.temp[1] = 950;
  state.temp[2] = 949;
  const fill = new RenderFill(world);
  const streaks = (speed: number) => {
    fill.setBlurSpeed(speed);
    const buffer = newBuffer();
    fill.fill(state, buffer, 0, 0);
    const words = new Uint32Array(buffer);
    // The fourth word of each record holds the heading, and 0 there means no streak.
    return [3, 7, 11].map((word) => ((words[word] >>> 16) & 255) !== 0);
  };
  // 30 m/s has code 95 and 29 m/s has 94, so speed alone is enough for all three.
  expect(streaks(29)).toEqual([true, true, true]);
  // 40 m/s has code 102, out of reach here: the two particles above 900 K streak by their heat.
  expect(streaks(40)).toEqual([false, true, true]);
  expect(streaks(0)).toEqual([false, true, true]);
  // A glow needs 950 K, so the particle at 949 K streaks without being offered.
  expect(glowing).toEqual([1]);
});

test("a returned buffer is brought up to date whatever happened since, and its news are told", () => {
  const { state, world, newBuffer } = drawn([{ columns: 24, rows: 20 }], 4);
  const random = new SeededRandom(7);
  const fill = new RenderFill(world);
  const reference = new RenderFill(world);
  const spares = Array.from({ length: 10 }, () => ({ buffer: newBuffer(), stamp: -1, epoch: -1 }));
  let renewed = 0;
  for (let frame = 0; frame < 300; frame++) {
    for (let change = random.int(4); change > 0; change--) {
      const i = random.int(state.n);
      state.posX[i] += 0.001;
      state.temp[i] += 1;
      // Without this stamp a renewed buffer would keep the old record, as `fill` looks at chunk
      // stamps and not at the particles.
      state.chunkStamp[state.chunkOf[i]] = state.renderFrame;
    }
    if (random.int(12) === 0) {
      // Another scene: its stamps start afresh, so that old buffers may carry any of them.
      world.fillEpoch++;
      state.renderFrame = 0;
      state.posX.fill(0.5);
      state.chunkStamp.fill(0);
    }
    const originX = random.int(30) === 0 ? 1 : 0;
    // Mostly the buffers that were filled last, now and then one from long ago.
    const [spare] = spares.splice(random.int(8) === 0 ? 0 : spares.length - 1 - random.int(2), 1);
    const before = new Uint32Array(spare.buffer.slice(0));
    const expected = newBuffer();
    // Given no stamp, this fill writes every particle and so shows what the renewed buffer must
    // equal.
    reference.fill(state, expected, originX, 0);
    fill.fill(state, spare.buffer, originX, 0, spare.stamp, spare.epoch);
    expect(Buffer.from(spare.buffer).equals(Buffer.from(expected))).toBe(true);

    const ranges = fill.rewritten();
    if (ranges) {
      renewed++;
      expect(fill.since).toBe(spare.stamp);
      const after = new Uint32Array(spare.buffer);
      // Comparing x is enough, since every change above moves its particle along x.
      const changed = [...Array(state.n).keys()].filter((i) => after[4 * i] !== before[4 * i]);
      const told = (i: number) => ranges.some((start, at) => at % 2 === 0 && i >= start && i < ranges[at + 1]);
      expect(changed.every(told)).toBe(true);
    }
    spares.push({ buffer: spare.buffer, stamp: fill.stamp, epoch: world.fillEpoch });
  }
  // Full writes report no ranges, so this makes sure that the checks on them really ran.
  expect(renewed).toBeGreaterThan(100);
});

test("a fill tells of at most 256 changed ranges, and writes them all the same", () => {
  const { state, world, newBuffer } = drawn([{ columns: 600, rows: 1 }], 1);
  const fill = new RenderFill(world);
  const buffer = newBuffer();
  fill.fill(state, buffer, 0, 0);
  const renew = (changed: number) => {
    // Every second chunk is left alone, as changed neighbours would merge into one range.
    for (let k = 0; k < changed; k++) state.chunkStamp[2 * k] = state.renderFrame;
    for (let k = 0; k < changed; k++) state.temp[state.chunkStart[2 * k]] = 1000 + changed;
    fill.fill(state, buffer, 0, 0, fill.stamp, world.fillEpoch);
    return fill.rewritten()?.length;
  };
  // Nothing changed gives an empty list, which is not the null of a full write.
  expect(renew(0)).toBe(0);
  expect(renew(256)).toBe(512);
  expect(renew(257)).toBeUndefined();
  // Chunk 512 is the 257th one changed, past the limit of the report, yet it holds its new 1000 +
  // 257 K.
  expect(new Uint32Array(buffer)[4 * state.chunkStart[512] + 2] >>> 16).toBe(1257);
});
