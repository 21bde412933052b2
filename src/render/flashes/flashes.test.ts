/*
 * Plays short runs, frame by frame, into `Flashes` and checks which flashes come out, with their
 * place, energy, strength and brightness. Detonations open flashes, blasts bring energy with a
 * place, and what the run's total holds beyond the blasts goes to the newest flash that is young
 * enough. The frames of a run must stand in order of time, since ages and released energy are
 * taken from one frame to the next.
 */
import { expect, test } from "vitest";
import { SIM_EVENT } from "../../sim/state/codes";
import { Flashes } from "./flashes";

const { DETONATE, BLAST } = SIM_EVENT;
/** J/kg: an explosive that flashes, and one that only burns. */
const TNT = 4e6;
const POWDER = 5e5;

/**
 * The energy is a running total, not that of the frame: 900 and then 5900 means that 5000 J came
 * in the second frame.
 */
type Event = [code: number, x: number, value: number];
/** Wall time, what happens, and the reaction energy of the run so far. */
type Frame = [t: number, events: Event[], joules: number];

function feed(frames: readonly Frame[], mergeDist = 0.1): Flashes {
  const flashes = new Flashes({ gain: 1 });
  for (const [t, events, joules] of frames) {
    const records = events.flatMap(([code, x, value]) => [code, x, 0, value]);
    flashes.feed(Float32Array.from(records), joules, t, mergeDist);
  }
  return flashes;
}

// Expected flashes stand brightest first. Blasts pull a flash to their centre of energy: (600 * 0
// + 200 * 0.0625) / 800 = 0.015625, exact in binary, so that `toEqual` can compare it. Energy
// without a blast moves nothing and makes no flash strong, as the 1600 J show. When high explosive
// follows powder the flash starts over, so the powder's 900 J are gone and 5000 remain. A total
// that falls, from 5000 to 400, counts as a new run and adds all 400.
test.each<[string, Frame[], [x: number, joules: number, strong: boolean][]]>([
  [
    "detonations side by side",
    [
      [
        0,
        [
          [DETONATE, 0, TNT],
          [DETONATE, 0.0625, TNT],
        ],
        1e6,
      ],
    ],
    [[0, 1e6, true]],
  ],
  [
    "detonations one after the other",
    [
      [0, [[DETONATE, 0, TNT]], 3e6],
      [0.65, [[DETONATE, 0.0625, TNT]], 7e6],
    ],
    [
      [0.0625, 4e6, true],
      [0, 3e6, true],
    ],
  ],
  ["powder", [[0, [[DETONATE, 0, POWDER]], 900]], [[0, 900, false]]],
  [
    "powder that sets off high explosive",
    [
      [0, [[DETONATE, 0, POWDER]], 900],
      [0.1, [[DETONATE, 0.0625, TNT]], 5900],
    ],
    [[0, 5000, true]],
  ],
  [
    "high explosive that goes off together with powder",
    [
      [0, [[DETONATE, 0, POWDER]], 900],
      [
        0.1,
        [
          [BLAST, 0.0625, 5000],
          [DETONATE, 0.0625, TNT],
        ],
        5900,
      ],
    ],
    [[0.0625, 5000, true]],
  ],
  [
    "blasts",
    [
      [
        0,
        [
          [BLAST, 0, 600],
          [BLAST, 0.0625, 200],
        ],
        800,
      ],
    ],
    [[0.015625, 800, false]],
  ],
  [
    "blasts of more than 1000 J",
    [
      [
        0,
        [
          [BLAST, 0, 600],
          [BLAST, 0.0625, 600],
        ],
        1200,
      ],
    ],
    [[0.03125, 1200, true]],
  ],
  [
    "blasts far apart",
    [
      [
        0,
        [
          [BLAST, 0, 900],
          [BLAST, 1, 600],
        ],
        1500,
      ],
    ],
    [
      [0, 900, false],
      [1, 600, false],
    ],
  ],
  [
    "energy that comes without a blast",
    [
      [
        0,
        [
          [BLAST, 0, 900],
          [BLAST, 1, 600],
        ],
        1500,
      ],
      [0.1, [], 2500],
    ],
    [
      [1, 1600, false],
      [0, 900, false],
    ],
  ],
  [
    "energy that comes too late",
    [
      [0, [[BLAST, 0, 5e6]], 5e6],
      [0.6, [], 9e6],
    ],
    [[0, 5e6, true]],
  ],
  [
    "a run after another",
    [
      [0, [[BLAST, 0, 5000]], 5000],
      [0.1, [], 400],
    ],
    [[0, 5400, true]],
  ],
  ["a blast nowhere", [[0, [[BLAST, Number.NaN, 5000]], 0]], []],
])("%s: the flashes have their place and energy", (_, frames, expected) => {
  const [last] = frames[frames.length - 1];
  // At the moment of its birth a flash has level 0 and would be left out; 0.05 s later it has
  // risen by 1 - exp(-2.5), about 0.92.
  const seen = feed(frames).visible(last + 0.05);
  expect(seen.map(({ x, energy, strong }) => [x, energy, strong])).toEqual(expected);
});

test("a flash stays up while energy comes, but only at its beginning", () => {
  // 4e6 J already reaches the top of the energy scale, so further blasts can't make the flash
  // brighter, only hold it up. The third one comes at 0.3 s, but holding ends 0.12 s after birth.
  const levels = [[0], [0, 0.1], [0, 0.1, 0.3]].map((times) => {
    const frames = times.map((t): Frame => [t, [[BLAST, 0, 4e6]], 0]);
    return feed(frames).lights(0.35)[0].level;
  });
  expect(levels[1] / levels[0]).toBeCloseTo(Math.exp(0.1 / 0.16));
  expect(levels[2] / levels[0]).toBeCloseTo(Math.exp(0.12 / 0.16));
});

test("flashes go once they have faded or no energy came", () => {
  const flashes = feed([
    [
      0,
      [
        [DETONATE, 0, TNT],
        [BLAST, 1, 5000],
      ],
      0,
    ],
  ]);
  // The times must rise, as `expire` really drops flashes. At 0.55 s the detonation goes because
  // no energy came within 0.5 s, though its level of about 0.006 could still be seen; the blast
  // goes by 1 s, when it has faded below 0.004.
  const counts = [0.05, 0.45, 0.55, 1].map((t) => {
    flashes.expire(t);
    return flashes.count;
  });
  expect(counts).toEqual([2, 2, 1, 0]);
});
