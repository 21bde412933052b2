/*
 * Bakes small scenes drawn as letter sheets and checks the electrical network that results: which
 * devices it has, what current can reach and which values the devices start with. `circuit` turns
 * the drawings into shapes of one body and bakes them; `deviceOf` and `joined` then look devices
 * up in the state by material id. The links of a node stand in `eAdjOther`, `eAdjBond` and
 * `eAdjRest` from `eAdjStart[node]` up to but without `eAdjStart[node + 1]`, and `eList` leads
 * from a node to its particle. The last test bakes nothing and only questions `sceneHasElectrics`.
 */
import { expect, test } from "vitest";
import type { PixelArt, Scene, Shape } from "../../../scene/sceneTypes";
import { bakeScene } from "../bake/bakeScene";
import { SQRT3_HALF } from "../lattice";
import { materialIndex } from "../materials/materials";
import type { SimState } from "../SimState";
import { sheet } from "../testSheet";
import { PARAMETER, STATE } from "./deviceParams";
import { sceneHasElectrics } from "./electricBuilder";

interface Part {
  readonly art: PixelArt;
  /** Centre, m. */
  readonly x?: number;
  readonly welded?: boolean;
}

/**
 * All shapes go into one target body. Among the spacings used here, 0.0016 and 0.003 switch
 * `snapWires` on, while 0.0002 and 0.0005 leave it off.
 */
function scene(h: number, shapes: readonly Shape[], angularVelocity = 0): Scene {
  const body = { id: "board", kind: "target" as const, position: [0, 0] as const, shapes, angularVelocity };
  // With no jitter and no rotation the sites fall in the same places at each bake. The corner
  // cases rely on that, as some of them shift the sheet by just 0.0001 m.
  const bodies = [{ ...body, latticeAngle: 0, jitter: 0 }];
  // Wires are as thin as the millimetre cells of the sheets.
  return { id: "circuit", name: "Circuit", h, bodies, snapWires: h > 0.0007 };
}

/** Bakes drawn sheets on a straight lattice. */
function circuit(h: number, parts: readonly Part[], angularVelocity = 0) {
  const shapes = parts.map(({ art, x = 0, welded = true }): Shape => {
    // No site lies on the border of a cell.
    return { geom: { kind: "pixels", x: x - 1e-5, y: -1e-5, ...art }, fill: { type: "empty" }, welded };
  });
  const { state, info } = bakeScene(scene(h, shapes, angularVelocity));
  return { state, electric: info.electric };
}

/** The number of the device of a material that is the only one of its kind. */
function deviceOf(state: SimState, id: string): number {
  // Without this check `indexOf` would quietly return -1 for a missing device, or the first of
  // several.
  expect(state.devMat.filter((material) => material === materialIndex(id))).toHaveLength(1);
  return state.devMat.indexOf(materialIndex(id));
}

/** Whether current can flow from one device to another. */
function joined(state: SimState, from: string, to: string): boolean {
  const { devStart, devList, eAdjStart, eAdjOther, eDev } = state;
  const seen = new Set([devList[devStart[deviceOf(state, from)]]]);
  // A set's iteration also visits what is added during the loop, so this floods the whole network
  // from the first node of `from`. It ends because a node that is already in the set is not added
  // again.
  for (const node of seen) for (let k = eAdjStart[node]; k < eAdjStart[node + 1]; k++) seen.add(eAdjOther[k]);
  return [...seen].some((node) => eDev[node] === deviceOf(state, to));
}

test("a battery, a wire and a lamp make one network with two devices", () => {
  const h = 0.0005;
  const { state, electric } = circuit(h, [{ art: sheet("BBrrrrLL", "BB....LL") }]);
  expect(electric).toEqual({ devices: 2, remote: false, magnets: false });
  expect([state.eCount, state.eDevCount]).toEqual([state.n, 2]);
  expect(joined(state, "battery", "lamp")).toBe(true);

  const battery = deviceOf(state, "battery");
  // Each particle stands for √3/2 · h² of a triangular lattice: about 2.17e-7 m² at this spacing.
  const area = state.matId.filter((material) => material === materialIndex("battery")).length * SQRT3_HALF * h * h;
  // The drawn battery covers about 4e-6 m², so the default tolerance of 0.005 would accept almost
  // anything.
  expect(state.devArea[battery]).toBeCloseTo(area, 15);
  // The battery starts full: each of its particles adds about 0.54 J.
  expect(state.devS[8 * battery + STATE.ENERGY]).toBeCloseTo(2.5e6 * area, 9);
  expect(state.devP[8 * battery + PARAMETER.CONDUCTANCE]).toBeCloseTo(area / 2e-4, 12);

  // Every bond of the network is found from both of its ends, at its place in the state.
  for (let node = 0; node < state.eCount; node++) {
    // `eOf` must undo `eList`, or a particle would lead to the wrong node.
    expect(state.eOf[state.eList[node]]).toBe(node);
    for (let k = state.eAdjStart[node]; k < state.eAdjStart[node + 1]; k++) {
      const bond = state.eAdjBond[k];
      // A link is met from either end, but the bond stores its two particles in one order, so both
      // pairs are sorted. The comparator matters because the default sort compares numbers as
      // text.
      const ends = [state.eList[node], state.eList[state.eAdjOther[k]]].sort((a, b) => a - b);
      if (bond >= 0) expect([state.bI[bond], state.bJ[bond]].sort((a, b) => a - b)).toEqual(ends);
    }
  }
});

// Each row gives a name, whether current flows, the lattice spacing and the parts. Cells are 1 mm
// wide, so at 0.0016 or 0.003 a bond can span a whole cell of insulator or gap, and must then not
// conduct.
test.each<[string, boolean, number, Part[]]>([
  ["wires that touch at a corner", true, 0.0002, [{ art: sheet("...rLL", "BBr..."), x: 0.0001 }]],
  ["wires that touch at a corner between insulators", false, 0.0002, [{ art: sheet("..prLL", "BBrp.."), x: 0.0001 }]],
  ["wires that touch at a corner beside one insulator", true, 0.0002, [{ art: sheet("...rLL", "BBrp.."), x: 0.0001 }]],
  ["a bond across a corner between insulators", false, 0.0002, [{ art: sheet("..prLL", "BBrp..") }]],
  ["a bond across an insulator", false, 0.0016, [{ art: sheet("BBBpLLL", "BBBpLLL", "BBBpLLL", "BBBpLLL") }]],
  ["a bond across a gap", false, 0.0016, [{ art: sheet("BBB.LLL", "BBB.LLL", "BBB.LLL", "BBB.LLL") }]],
  ["bonds across a bend", true, 0.0016, [{ art: sheet("BBBr...", "BBBr...", "...rrLL", "....rLL") }]],
  [
    "a thin wire in an insulator",
    true,
    0.003,
    [{ art: sheet(...Array(3).fill("ppppppppp"), "BBrrrrrLL", "BBpppppLL", ...Array(4).fill("ppppppppp")) }],
  ],
  [
    "wires that run side by side",
    false,
    0.003,
    [{ art: sheet("BBrrrrrrrrrr", "BBpppppppppp", "pppppppppppp", "bbbbbbbbbbLL", "pppppppppLLL") }],
  ],
  ["liquid metal", true, 0.0005, [{ art: sheet("BBmmLL", "BBmmLL") }]],
  [
    "parts that touch without being welded",
    true,
    0.0005,
    [
      { art: sheet("BBB"), x: -0.0015, welded: false },
      { art: sheet("LLL"), x: 0.0015, welded: false },
    ],
  ],
  [
    "parts that do not touch",
    false,
    0.0005,
    [
      { art: sheet("BBB"), x: -0.0025 },
      { art: sheet("LLL"), x: 0.0015 },
    ],
  ],
])("through %s, current flows: %s", (_, flows, h, parts) => {
  const { state } = circuit(h, parts);
  expect(joined(state, "battery", "lamp")).toBe(flows);
});

test("an extra link knows its rest length and stands for no bond", () => {
  const { state } = circuit(0.0005, [
    { art: sheet("BBB"), x: -0.0015, welded: false },
    { art: sheet("LLL"), x: 0.0015, welded: false },
  ]);
  const lengths: number[] = [];
  for (let node = 0; node < state.eCount; node++) {
    for (let k = state.eAdjStart[node]; k < state.eAdjStart[node + 1]; k++) {
      // There is no wire here, so a link between different devices is one that crosses from
      // battery to lamp.
      if (state.eDev[node] === state.eDev[state.eAdjOther[k]]) continue;
      const a = state.eList[node];
      const b = state.eList[state.eAdjOther[k]];
      expect(state.eAdjBond[k]).toBe(-1);
      const distance = Math.hypot(state.posX[a] - state.posX[b], state.posY[a] - state.posY[b]);
      expect(state.eAdjRest[k]).toBeCloseTo(distance, 9);
      lengths.push(state.eAdjRest[k]);
    }
  }
  // Without this the test would pass even if the two parts were not linked at all.
  expect(lengths.length).toBeGreaterThan(0);
});

test("an inertia switch starts at its own velocity", () => {
  // The spin gives the particles velocities that differ from place to place, so the switch has to
  // take the mean of its own.
  const { state } = circuit(0.0005, [{ art: sheet("BBiiLL", "BB..LL") }], 1000);
  const own = [...state.matId.keys()].filter((p) => state.matId[p] === materialIndex("inertia_switch"));
  const mean = (velocity: Float32Array) => own.reduce((sum, p) => sum + velocity[p], 0) / own.length;
  const first = 8 * deviceOf(state, "inertia_switch");
  // If the mean were 0, a state value left at 0 would pass as well.
  expect(mean(state.velY)).not.toBe(0);
  expect(state.devS[first + STATE.VELOCITY_X]).toBeCloseTo(mean(state.velX), 5);
  expect(state.devS[first + STATE.VELOCITY_Y]).toBeCloseTo(mean(state.velY), 5);
});

test("a generator without any electrical part makes no network", () => {
  const { state, electric } = circuit(0.0005, [{ art: sheet("sggs") }]);
  expect([state.eCount, electric]).toEqual([0, null]);
});

test("only devices make a scene electrical", () => {
  const isElectrical = (...shapes: Shape[]) => sceneHasElectrics(scene(0.001, shapes));
  const block = (material: string): Shape => ({
    geom: { kind: "rect", x: 0, y: 0, w: 1, h: 1 },
    fill: { type: "material", material },
  });
  const drawing = (row: string): Shape => ({
    geom: { kind: "pixels", x: 0, y: 0, ...sheet(row) },
    fill: { type: "empty" },
  });
  // Conductors alone don't count, and neither does a fuse link.
  expect(isElectrical(block("steel_mild"), block("fuse_link"), drawing("srbp"))).toBe(false);
  expect(isElectrical(block("steel_mild"), block("battery"))).toBe(true);
  expect(isElectrical(drawing("..rL"))).toBe(true);
  // Plain objects inherit a property called `constructor`, so a careless lookup by id would find
  // something instead of failing.
  expect(() => isElectrical(block("constructor"))).toThrow("Unknown material: constructor");
});
