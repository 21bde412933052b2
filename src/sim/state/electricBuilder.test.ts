/*
 * Draws small circuits as sheets of letters, lays a lattice of particles over them and checks the
 * network that the builder writes into a fresh state. The shared helper takes the builder through
 * its fixed order: the body first, then the measuring, then a state of the measured sizes, and the
 * writing last. Most tests then read the state's arrays back, either directly or by following the
 * adjacency entries from one device to another. The last test needs no lattice, since it asks only
 * whether a scene holds a device.
 */
import { expect, test } from "vitest";
import { gridValueAt } from "../../content/geometry";
import type { PixelArt, Shape } from "../../content/sceneTypes";
import { ElectricNetworkBuilder, sceneHasElectrics } from "./electricBuilder";
import { FORWARD_DIRECTIONS, findLatticeSite, SQRT3_HALF } from "./lattice";
import { isSolid } from "./material";
import { MATERIALS, materialIndex } from "./materials";
import { SimState } from "./SimState";
import { sheet } from "./testSheet";

interface Part {
  readonly art: PixelArt;
  /** Centre, m. */
  readonly x?: number;
  /**
   * True when left out. Particles of two parts are bonded only if both parts are welded.
   */
  readonly welded?: boolean;
}

/** Fills the sheets with a straight lattice, bonds it and builds its network; the state holds the bonds in reverse. */
function circuit(h: number, parts: Part[], velocity: (x: number) => number = () => 0) {
  const shapes = parts.map(({ art, x = 0, welded = true }) => ({
    welded,
    pix: { ...art, kind: "pixels" as const, x, y: 0 },
  }));
  const q: number[] = [];
  const r: number[] = [];
  const x: number[] = [];
  const y: number[] = [];
  const material: number[] = [];
  const shape: number[] = [];
  const rowStart: number[] = [];
  // Covers at least 10 mm above and below the centre: a spacing of 0.5 mm gives 0.01 / 0.000433 =
  // 23.1, so 24 rows each way.
  const rows = Math.ceil(0.01 / (h * SQRT3_HALF));
  for (let row = -rows; row <= rows; row++) {
    rowStart.push(q.length);
    // Each row is shifted by half a spacing against the one before, so the columns reach twice as
    // far as the rows. At row 24 the shift is 12 columns, and 36 of the 48 still lie on the
    // shorter side.
    for (let column = -2 * rows; column <= 2 * rows; column++) {
      // Off the borders of the cells.
      const px = h * (column + row / 2) + 1e-5;
      const py = row * h * SQRT3_HALF + 1e-5;
      // Where sheets overlap, the first one in the list gets the site.
      const at = shapes.findIndex(({ pix }) => gridValueAt(pix, px, py) >= 0);
      if (at < 0) continue;
      q.push(column);
      r.push(row);
      x.push(px);
      y.push(py);
      material.push(gridValueAt(shapes[at].pix, px, py));
      shape.push(at);
    }
  }
  // Closes the last row, as each row ends where the next one starts. Empty rows have an entry too.
  rowStart.push(q.length);
  const lattice = {
    rmin: -rows,
    H: 2 * rows + 1,
    q: Int32Array.from(q),
    rowStart: Int32Array.from(rowStart),
    cursor: new Int32Array(2 * rows + 1),
  };
  const bonds: [number, number][] = [];
  for (const e of q.keys()) {
    for (const [dq, dr] of FORWARD_DIRECTIONS) {
      const s = findLatticeSite(lattice, q[e] + dq, r[e] + dr);
      if (s < 0 || !isSolid(MATERIALS[material[e]]) || !isSolid(MATERIALS[material[s]])) continue;
      // Has to agree with the rule by which the builder tells bonded neighbours. Otherwise a pair
      // could get both a bond and an extra link, or neither.
      if (shape[e] === shape[s] || (shapes[shape[e]].welded && shapes[shape[s]].welded)) bonds.push([e, s]);
    }
  }

  const builder = new ElectricNetworkBuilder(h);
  // Sites serve as particles unchanged, so the positions and materials returned below can be
  // indexed by particle.
  builder.addBody({ ...lattice, count: q.length, r, x, y, material, shape, particle: [...q.keys()], shapes });
  const sizes = builder.measure(
    Uint16Array.from(material),
    new Int32Array(q.length),
    new Int32Array(q.length),
    Float64Array.from(x, velocity),
    new Float64Array(q.length),
    Int32Array.from(bonds, ([i]) => i),
    Int32Array.from(bonds, ([, j]) => j),
    1,
  );
  // Without a network the sizes are null, and spreading null adds nothing.
  const state = new SimState({
    N: q.length,
    B: Math.max(1, bonds.length),
    BIN: 1,
    C: 1,
    BM: 1,
    hashSize: 4096,
    ...sizes,
  });
  // The bond counts must stand before the builder writes, because it copies them for each node.
  // With five bonds, bond 0 goes to place 4, so mistaking the order of creation for the place in
  // the state would show.
  if (sizes) {
    const last = bonds.length - 1;
    for (const [b, [i, j]] of bonds.entries()) {
      state.bI[last - b] = i;
      state.bJ[last - b] = j;
      state.bondCount[i]++;
      state.bondCount[j]++;
    }
    builder.write(
      state,
      Int32Array.from(bonds, (_, b) => last - b),
    );
  }
  return { state, sizes, info: builder.info, x, y, material };
}

/** The number of the device of a material that is the only one of its kind. */
function deviceOf(state: SimState, id: string): number {
  // Fails for no device as well as for two, so the index below is unambiguous.
  expect(state.devMat.filter((material) => material === materialIndex(id))).toHaveLength(1);
  return state.devMat.indexOf(materialIndex(id));
}

/** Whether current can flow from one device to another. */
function joined(state: SimState, from: string, to: string): boolean {
  const { devStart, devList, eAdjStart, eAdjOther, eDev } = state;
  const seen = new Set([devList[devStart[deviceOf(state, from)]]]);
  // A set hands out members added during the loop, and adding a known one changes nothing, so this
  // visits everything within reach and ends. It follows bonds and extra links alike.
  for (const node of seen) for (let k = eAdjStart[node]; k < eAdjStart[node + 1]; k++) seen.add(eAdjOther[k]);
  return [...seen].some((node) => eDev[node] === deviceOf(state, to));
}

test("a battery, a wire and a lamp make one network with two devices", () => {
  const h = 0.0005;
  const { state, info, material } = circuit(h, [{ art: sheet("BBrrrrLL", "BB....LL") }]);
  expect(info).toEqual({ devices: 2, remote: false, magnets: false });
  expect([state.eCount, state.eDevCount]).toEqual([material.length, 2]);
  expect(joined(state, "battery", "lamp")).toBe(true);

  const battery = deviceOf(state, "battery");
  // Each particle stands for √3/2 · h² of area, about 2.17e-7 m² at this spacing.
  const area = material.filter((mat) => mat === materialIndex("battery")).length * SQRT3_HALF * h * h;
  expect(state.devArea[battery]).toBeCloseTo(area, 15);
  expect(state.devS[8 * battery]).toBeCloseTo(2.5e6 * area, 9);
  expect(state.devP[8 * battery + 1]).toBeCloseTo(area / 2e-4, 12);

  // Every bond of the network is found from both of its ends, at its place in the state.
  for (let node = 0; node < state.eCount; node++) {
    expect(state.eOf[state.eList[node]]).toBe(node);
    for (let k = state.eAdjStart[node]; k < state.eAdjStart[node + 1]; k++) {
      const bond = state.eAdjBond[k];
      // Sorted, because the entry at the other end names the same two particles in reverse.
      const ends = [state.eList[node], state.eList[state.eAdjOther[k]]].sort((a, b) => a - b);
      if (bond >= 0) expect([state.bI[bond], state.bJ[bond]].sort((a, b) => a - b)).toEqual(ends);
    }
  }
});

// Each row gives a name, whether current flows, the spacing and the parts. At a corner, insulators
// on both sides block the current, while one alone does not. The spacing of 1.6 mm is coarse
// enough for a bond to step over the single insulating column. Sheets of three cells touch with
// centres 3 mm apart and leave a gap at 4 mm.
test.each<[string, boolean, number, Part[]]>([
  ["wires that touch at a corner", true, 0.0002, [{ art: sheet("...rLL", "BBr..."), x: 0.0001 }]],
  ["wires that touch at a corner between insulators", false, 0.0002, [{ art: sheet("..prLL", "BBrp.."), x: 0.0001 }]],
  ["wires that touch at a corner beside one insulator", true, 0.0002, [{ art: sheet("...rLL", "BBrp.."), x: 0.0001 }]],
  ["a bond across an insulator", false, 0.0016, [{ art: sheet("BBBpLLL", "BBBpLLL", "BBBpLLL", "BBBpLLL") }]],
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
  const { state, x, y } = circuit(0.0005, [
    { art: sheet("BBB"), x: -0.0015, welded: false },
    { art: sheet("LLL"), x: 0.0015, welded: false },
  ]);
  const lengths: number[] = [];
  for (let node = 0; node < state.eCount; node++) {
    for (let k = state.eAdjStart[node]; k < state.eAdjStart[node + 1]; k++) {
      // Unwelded sheets share no bond, so whatever joins the two devices must be an extra link.
      if (state.eDev[node] === state.eDev[state.eAdjOther[k]]) continue;
      const a = state.eList[node];
      const b = state.eList[state.eAdjOther[k]];
      expect(state.eAdjBond[k]).toBe(-1);
      expect(state.eAdjRest[k]).toBeCloseTo(Math.hypot(x[a] - x[b], y[a] - y[b]), 9);
      lengths.push(state.eAdjRest[k]);
    }
  }
  // Without this, the test would pass even if no link had been found.
  expect(lengths.length).toBeGreaterThan(0);
});

test("an inertia switch starts at its own velocity", () => {
  // The speed grows with x, 0.5 m/s at 0.5 mm, so the mean over the switch differs from the mean
  // over the whole body unless the switch sits centred.
  const { state, x, material } = circuit(0.0005, [{ art: sheet("BBiiLL") }], (at) => 1000 * at);
  const own = x.filter((_, p) => material[p] === materialIndex("inertia_switch"));
  const mean = own.reduce((sum, at) => sum + 1000 * at, 0) / own.length;
  const first = 8 * deviceOf(state, "inertia_switch");
  expect([...state.devS.subarray(first, first + 3)]).toEqual([-1, expect.closeTo(mean, 9), 0]);
});

test("a generator without any electrical part makes no network", () => {
  // Measuring returns before it sets the info, so both stay null.
  const { sizes, info } = circuit(0.0005, [{ art: sheet("sggs") }]);
  expect([sizes, info]).toEqual([null, null]);
});

test("only devices make a scene electrical", () => {
  const scene = (...shapes: Shape[]) => ({
    id: "scene",
    name: "Scene",
    h: 0.001,
    bodies: [{ id: "body", kind: "target" as const, position: [0, 0] as const, shapes }],
  });
  const block = (material: string): Shape => ({
    geom: { kind: "rect", x: 0, y: 0, w: 1, h: 1 },
    fill: { type: "material", material },
  });
  const drawing = (row: string): Shape => ({
    geom: { kind: "pixels", x: 0, y: 0, ...sheet(row) },
    fill: { type: "empty" },
  });
  expect(sceneHasElectrics(scene(block("steel_mild"), block("fuse_link"), drawing("srbp")))).toBe(false);
  expect(sceneHasElectrics(scene(block("steel_mild"), block("battery")))).toBe(true);
  expect(sceneHasElectrics(scene(drawing("..rL")))).toBe(true);
  // Plain objects inherit a property of this name, so a careless look-up would find something
  // instead of failing.
  expect(() => sceneHasElectrics(scene(block("constructor")))).toThrow("Unknown material: constructor");
});
