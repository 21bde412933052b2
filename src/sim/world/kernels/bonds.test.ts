/*
 * Exercises the bond solver on tiny lattices, mostly a single bond between two particles.
 * stretched() places the pair, a test may then alter the material arrays, and solve() opens a
 * pass, derives the bond tables from those arrays and sweeps all six colours once, which stands
 * for one substep. Nothing moves the particles between solves but the tests themselves, so a
 * lasting load has to be set up again before each solve. The last tests use larger bodies to cover
 * breaking, waking, extra passes and conservation.
 */
import { expect, test } from "vitest";
import { openPass } from "../../state/chunkPasses";
import type { BondStats, Pass } from "../../state/passes";
import type { SimState } from "../../state/SimState";
import { makeTestState, type TestBody } from "../testState";
import { relaxBonds, solveBondDirection } from "./bonds";
import { prepareBonds } from "./bondTables";
import { integrateChunks } from "./integrate";

const H = 0.001;
const DT = 1e-7;
/**
 * Full confidence switches off the allowances for lagging passes, and the huge heat budget never
 * runs short, so a test overrides just what it is about.
 */
const TOLD = { ambient: 293.15, heatBoost: 1, heatBudget: 1e9, damageDt: DT, forceConf: 1 };

/** Two bonded particles, so far apart since the start of the substep, in lattice spacings. */
function stretched(length: number, body: Partial<TestBody> = {}): SimState {
  // The velocity is there to have the chunk awake: the solver lists no bonds for sleeping chunks.
  const { state } = makeTestState([{ columns: 2, rows: 1, velocity: [1, 0], ...body }]);
  stretch(state, length);
  return state;
}

function stretch(state: SimState, length: number): void {
  // The load is read from the previous positions and the pull from the current ones, so both must
  // show the same opening.
  state.posX[0] = state.prevX[0] = 0;
  state.posX[1] = state.prevX[1] = length * H;
}

function tell(state: SimState, told: Partial<Pass> = {}): void {
  // The order matters: `told` overrides the defaults, and prepareBonds reads dt, ambient and
  // forceConf from the finished pass. Material changes made by a test count from here on.
  Object.assign(openPass(state, DT), TOLD, told);
  prepareBonds(state);
}

function solve(state: SimState, told: Partial<Pass> = {}): BondStats {
  tell(state, told);
  // Elastic energy is carried on from colour to colour, so the numbers are cleared before the
  // first colour and not between them.
  state.bondStats.numbers.fill(0);
  for (let colour = 0; colour < 6; colour++) solveBondDirection(state, colour);
  return state.bondStats;
}

/** Makes the state's only bond material brittle: it never yields. */
function makeBrittle(state: SimState, kind: 1 | 2): void {
  state.bmBrittle[0] = kind;
  state.bmFy[0] = 1e30;
  state.bmDuct[0] = 0;
}

test("a bond pulls its particles together, the fixed one not at all, by at most 0.4 spacings", () => {
  const even = stretched(1.001);
  solve(even);
  expect(even.posX[0]).toBeGreaterThan(0);
  // Equal masses move equally far in opposite directions, which leaves the sum of the positions as
  // it was.
  expect(even.posX[0] + even.posX[1]).toBeCloseTo(1.001 * H, 12);

  const held = stretched(3, { pinned: (column) => column === 0 });
  // Without damping the capped pull arrives whole: 3 - 0.4 = 2.6 spacings.
  held.bmDamp[0] = 0;
  solve(held);
  expect(held.posX[0]).toBe(0);
  expect(held.posX[1]).toBeCloseTo(2.6 * H, 12);
});

test("beyond its yield force a bond lengthens for good and heats its ends while there is heat to give", () => {
  const yieldOpening = stretched(1).bmFy[0] / stretched(1).bmK[0];
  // Of the opening of 0.005 spacings the bond keeps the elastic part, yield force over stiffness;
  // the rest becomes permanent length.
  const grown = 0.005 * H - yieldOpening;
  for (const heatBudget of [1, 0]) {
    const state = stretched(1.005);
    const stats = solve(state, { heatBudget });
    // Nine tenths of the plastic work turn into heat, half for each end. With no budget the bond
    // flows just as far but books no work.
    const heat = heatBudget * 0.9 * state.bmFy[0] * grown;
    expect(state.bRest[0]).toBeCloseTo(H + grown, 9);
    expect(state.bPlastic[0]).toBeCloseTo(grown / H, 6);
    expect(stats.plasticWork).toBeCloseTo(heat, 6);
    expect(state.temp[1] - 293.15).toBeCloseTo(0.5 * heat * state.invHeatCap[1], 2);
    expect(stats.breaks).toBe(0);
  }
});

test("where waves outrun the passes, a ductile bond flows by no more than its pull leaves open", () => {
  const flowed = (forceConf: number, damping: number) => {
    const state = stretched(1.01);
    state.bmDamp[0] = damping;
    solve(state, { dt: 1e-5, forceConf });
    return state.bRest[0] / H - 1;
  };
  // At full confidence the opening at the start counts whole, 0.01 spacings less the elastic part.
  // At 0.5 only what the pull leaves counts, and in this long substep an undamped pull closes
  // nearly everything.
  expect(flowed(1, 0)).toBeGreaterThan(0.007);
  expect(flowed(0.5, 0)).toBeCloseTo(0, 6);
  // Strong damping gives back two thirds of the pull.
  expect(flowed(0.5, 1e9)).toBeGreaterThan(0.003);
  // prepareBonds caps damping at 2, a drag of 2 / (1 + 2). A third of the pull remains, so of 0.01
  // spacings about 0.0067 stay open, the most that can flow.
  expect(flowed(0.5, 1e9)).toBeLessThan(0.0067);
});

test("where waves outrun the passes, a brittle bond still cracks under its whole opening", () => {
  const state = stretched(1.05);
  makeBrittle(state, 1);
  state.bmDamp[0] = 0;
  solve(state, { dt: 1e-5, forceConf: 0.5, damageDt: 1 });
  // One substep's worth of damage for a brittle bond, in line with the 4 substeps it takes to
  // break below. Had the opening been cut to what the pull leaves, there would be hardly any load.
  expect(state.bDmg[0]).toBe(0.25);
});

test("heat softens a bond", () => {
  const state = stretched(1.001);
  solve(state);
  expect(state.bRest[0]).toBeCloseTo(H, 9);
  // The yield force shrinks by (1700 - 293.15) / (bmTm - ambient), so the stretch that was elastic
  // before now makes the bond flow.
  state.temp.fill(1700);
  stretch(state, 1.001);
  solve(state);
  expect(state.bRest[0]).toBeGreaterThan(1.0005 * H);
});

test.each([
  ["ductile", 0],
  ["brittle", 2],
] as const)("however hard it is pressed, a bond of %s metal shortens to 0.65 spacings and holds", (_, kind) => {
  const state = stretched(0.3);
  if (kind === 2) makeBrittle(state, kind);
  for (let n = 0; n < 200; n++) {
    // Each solve pushes the ends apart, so they are pressed together anew.
    stretch(state, 0.3);
    solve(state);
  }
  expect(state.bRest[0]).toBeCloseTo(0.65 * H, 9);
  expect(state.bState[0]).toBe(1);
  // Shortening counts as negative plastic strain and stops at half the ductility; makeBrittle sets
  // that to 0, so the brittle bond must show none.
  expect(state.bPlastic[0]).toBeCloseTo(-0.5 * state.bmDuct[0], 6);
});

test("damage needs its substeps, however great the load: 17 in a ductile bond, 4 in a brittle one", () => {
  const ductile = stretched(2);
  // A bond that could yield would grow longer and shed its load instead of taking damage.
  ductile.bmFy[0] = 1e30;
  const brittle = stretched(2);
  makeBrittle(brittle, 1);
  const crushed = stretched(0.5);
  makeBrittle(crushed, 1);
  const cohesive = stretched(2);
  makeBrittle(cohesive, 1);
  cohesive.bmDc[0] = 0.1 * H;
  const cases: [SimState, number, number][] = [
    [ductile, 2, 17],
    [brittle, 2, 4],
    [crushed, 0.5, 4],
    [cohesive, 2, 4],
  ];
  for (const [state, length, substeps] of cases) {
    let taken = 0;
    // The bound ends the loop, and fails the test, should a bond never break.
    while (state.bState[0] === 1 && taken < 100) {
      stretch(state, length);
      solve(state, { damageDt: 1 });
      taken++;
    }
    expect(taken).toBe(substeps);
  }
});

test("the traction of a cohesive bond falls in a straight line over its opening", () => {
  const state = stretched(1);
  makeBrittle(state, 1);
  state.bmDc[0] = 0.1 * H;
  const elastic = state.bmFt[0] / state.bmK[0];
  // Midway between the elastic and the critical opening. Half the traction there means a damage of
  // bmDc / (elastic + bmDc).
  const half = 0.5 * (elastic + state.bmDc[0]);
  // Damage is limited per substep, so it gets several to arrive, and must then stay put while the
  // opening does.
  for (let n = 0; n < 10; n++) {
    stretch(state, 1 + half / H);
    solve(state);
  }
  // Half of the way from the elastic to the critical opening, half of the traction is left.
  expect((1 - state.bDmg[0]) * state.bmK[0] * half).toBeCloseTo(0.5 * state.bmFt[0], 1);
  expect(state.bState[0]).toBe(1);
});

test("a break tells where it happened and leaves both ends free to touch others", () => {
  const { state } = makeTestState([{ columns: 20, rows: 20, velocity: [1, 0] }], { chunkSize: 40 });
  const inside = 20 * 10 + 10;
  const bond = state.nbrBond[6 * inside];
  const other = state.bJ[bond];
  const candidates = state.pass.candStaticCount;
  state.bDmg[bond] = 0.95;
  // A shorter rest length loads this one bond by about 3% without moving a particle; with 0.95
  // damage already done, one solve breaks it.
  state.bRest[bond] *= 0.97;
  const stats = solve(state, { damageDt: 1 });
  expect(stats).toMatchObject({ breaks: 1, breaksDmg: 1, breaksDuct: 0 });
  // Within 0.005 spacings, so the place is that of the bond's first particle and not its middle.
  expect(stats.bx).toBeCloseTo(state.posX[inside], 5);
  expect(stats.by).toBeCloseTo(state.posY[inside], 5);
  expect(stats.fractureEnergy).toBeCloseTo((0.5 * state.bmFt[0] ** 2) / state.bmK[0], 9);
  expect([...state.candStatic.subarray(candidates, state.pass.candStaticCount)]).toEqual([inside, other]);
  for (const end of [inside, other]) {
    expect(state.bondCount[end]).toBe(5);
    expect(state.damage[end]).toBeCloseTo(1 / 6, 6);
  }
});

test("a pull wakes the sleeping chunk next door, whichever of the two holds the bond", () => {
  for (const awake of [0, 1]) {
    const { state } = makeTestState([{ columns: 8, rows: 1 }], { chunkSize: 4 });
    state.chunkActive[awake] = 1;
    // Particle 3 is the last of the first chunk. When only the second chunk is awake, the solver
    // finds this bond through the list of those that reach in.
    const bond = state.nbrBond[6 * 3];
    expect(state.chunkOf[state.bI[bond]]).not.toBe(state.chunkOf[state.bJ[bond]]);
    solve(state);
    expect(state.chunkActive[1 - awake]).toBe(0);
    // The awake chunk moves away as a whole, so only the bond across the border is stretched.
    for (let i = 4 * awake; i < 4 * awake + 4; i++) state.posX[i] += (awake === 0 ? -0.01 : 0.01) * H;
    solve(state);
    expect(state.chunkActive[1 - awake]).toBe(1);
  }
});

test("extra passes visit what moved most, masonry less and less", () => {
  const { state } = makeTestState([{ columns: 12, rows: 1, velocity: [1, 0] }], { chunkSize: 4 });
  // The threshold is 0.02 of the largest correction, 2e-7: the first two chunks pass and the third
  // stays out.
  state.chunkMaxCorr.set([1e-5, 3e-7, 1e-7]);
  // Hands the corrections over as those of the substep before, which relaxBonds goes by.
  integrateChunks(state, DT, 0, 0, null);
  const visited = (level: number) => {
    state.bondsVisited = 0;
    tell(state);
    relaxBonds(state, level);
    return state.bondsVisited;
  };
  // Of its 11 bonds, 4 begin in each of the first two chunks, and each but the first is reached by one more.
  expect(visited(0)).toBe(4 + 5);
  state.stoneChunk[1] = 1;
  expect(visited(0)).toBe(4 + 5);
  // One level up, masonry needs 2e-7 * 2 = 4e-7 at the default STONE_STEP, so the second chunk
  // with its 3e-7 sits out.
  expect(visited(1)).toBe(4);
});

test("a ringing block keeps its momentum and loses energy only", () => {
  const { state } = makeTestState([{ columns: 16, rows: 16, velocity: [3, 1] }], { chunkSize: 5 });
  for (let i = 0; i < state.n; i++) state.velX[i] += 5 * Math.sin(i);
  const momentum = (v: Float32Array) => v.reduce((sum, vi, i) => sum + vi * state.mass[i], 0);
  const before = momentum(state.velX);
  let last = Number.POSITIVE_INFINITY;
  for (let n = 0; n < 300; n++) {
    integrateChunks(state, DT, 0, 0, null);
    const { elastic } = solve(state, { heatBudget: 0 });
    let kinetic = 0;
    for (let i = 0; i < state.n; i++) {
      // The solver moves positions only; its pulls reach the next substep through these
      // velocities.
      state.velX[i] = (state.posX[i] - state.prevX[i]) / DT;
      state.velY[i] = (state.posY[i] - state.prevY[i]) / DT;
      kinetic += 0.5 * state.mass[i] * (state.velX[i] ** 2 + state.velY[i] ** 2);
    }
    // Elastic energy belongs to the start of the substep and kinetic energy to its end, so the sum
    // is compared over long spans, not from one substep to the next.
    if (n % 50 === 0) {
      expect(kinetic + elastic).toBeLessThan(last);
      last = kinetic + elastic;
    }
  }
  expect(momentum(state.velX)).toBeCloseTo(before, 6);
});
