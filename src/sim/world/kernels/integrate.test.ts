/*
 * Checks integration and the ground on small lattices whose numbers can be followed by hand. With
 * these constants a speed of 1000 m/s covers one spacing in a substep, so speeds above 400 m/s run
 * into the cut at 0.4 spacings.
 */
import { expect, test } from "vitest";
import { FREE_FLAG, PARTICLE_FLAGS } from "../../state/codes";
import { makeTestState } from "../testState";
import { FlightList } from "./flightList";
import { bondedSpeedBound, groundConstraint, integrateChunks } from "./integrate";

const H = 0.001;
const DT = 1e-6;
const { SUBSTEPPED, COMPRESSED, ALIVE } = PARTICLE_FLAGS;

test("only loose and carried particles keep what is cut of a move longer than 0.4 spacings", () => {
  const fast = 800;
  // A row of three: its ends have one bond each, its middle has two.
  const { state } = makeTestState([{ columns: 3, rows: 1, velocity: [fast, 0] }]);
  const flight = new FlightList();
  integrateChunks(state, DT, 0, 0, flight);
  // At 0.8 spacings all three moves are cut in half, but only the ends are listed for a later
  // flight.
  expect([...flight.idx.subarray(0, flight.count)]).toEqual([0, 2]);
  expect(flight.frac[1]).toBeCloseTo(0.5, 6);
  expect(flight.ex[1]).toBe(state.posX[2]);
  // The middle loses the speed that its cut move can't show, 800 to 400; the ends keep theirs for
  // the flight.
  expect([...state.velX]).toEqual([fast, expect.closeTo(400, 3), fast]);
  for (let i = 0; i < 3; i++) expect(state.posX[i] - state.prevX[i]).toBeCloseTo(0.4 * H, 12);
  expect(state.flags[0] & SUBSTEPPED).toBe(SUBSTEPPED);
  expect(state.flags[1] & SUBSTEPPED).toBe(0);
  // The bound covers the uncut move, 2 + 0.8 spacings, though the particle itself stands at 2.4.
  expect(state.chunkMaxX[0]).toBeCloseTo(2.8 * H, 8);

  state.velX.fill(fast);
  // Marked as carried, the middle is now treated like a loose particle in spite of its two bonds.
  state.flags[1] |= FREE_FLAG | COMPRESSED;
  integrateChunks(state, DT, 0, 0, flight);
  // Three and not five: each integration starts the list afresh.
  expect(flight.count).toBe(3);
  expect(state.flags[1]).toBe(ALIVE | SUBSTEPPED | PARTICLE_FLAGS.CAND_STATIC);
  expect(state.velX[1]).toBe(fast);
});

test("the flight list keeps what it holds while it grows", () => {
  // 200 entries outgrow the first 64 places twice, to 128 and then to 256.
  const { state } = makeTestState([{ columns: 200, rows: 1, bonded: false, velocity: [800, 0] }]);
  // A different `velY` for each particle exposes entries that get mixed up while the arrays are
  // copied.
  for (let i = 0; i < state.n; i++) state.velY[i] = i;
  const flight = new FlightList();
  integrateChunks(state, DT, 0, 0, flight);
  expect(flight.count).toBe(200);
  for (let i = 0; i < 200; i++) {
    expect([flight.vx[i], flight.vy[i]]).toEqual([800, flight.idx[i]]);
    expect(flight.ex[i]).toBe(state.posX[flight.idx[i]]);
  }
});

test("gravity pulls what doesn't hang on a pin, and whatever rises; damping spares loose grains and what has come loose", () => {
  const { state } = makeTestState([{ columns: 4, rows: 4, velocity: [10, 0] }]);
  const middle = 5;
  const vx = () => {
    state.velX.fill(10);
    state.velY.fill(0);
    integrateChunks(state, DT, 0, -1e4, null);
    return state.velX[middle];
  };
  state.damp.fill(1e6);
  // Damping times the substep is 1, which halves the speed. Gravity adds -0.01 m/s, halved to
  // -0.005.
  expect(vx()).toBeCloseTo(5, 6);
  expect(state.velY[middle]).toBeCloseTo(-0.005, 6);
  state.grounded[middle] = 1;
  vx();
  expect(state.velY[middle]).toBe(0);
  // Still grounded but rising, the particle feels gravity again: (1 - 0.01) / 2 = 0.495.
  state.velY.fill(1);
  integrateChunks(state, DT, 0, -1e4, null);
  expect(state.velY[middle]).toBeCloseTo(0.495, 6);

  state.undamped[middle] = 1;
  expect(vx()).toBe(10);
  state.undamped[middle] = 0;
  expect(vx()).toBeCloseTo(5, 6);
  // A single bond counts as loose, so damping stops without the `undamped` mark.
  state.bondCount[middle] = 1;
  expect(vx()).toBe(10);
});

test("the speed bound names the step that cuts no bonded particle's move", () => {
  const { state } = makeTestState([{ columns: 4, rows: 4, velocity: [300, 0] }]);
  // 300 m/s makes 0.3 spacings, below the cut, so there is nothing to bound.
  expect(bondedSpeedBound(state, DT, 0, -10)).toBe(0);
  state.velX[5] = 900;
  const bound = bondedSpeedBound(state, DT, 0, -10);
  expect(bound).toBeGreaterThan(900);
  // Slightly shorter than the bound asks, so that rounding can't push the move over the limit.
  const dt = ((0.4 * H) / bound) * (1 - 1e-6);
  integrateChunks(state, dt, 0, -10, null);
  expect(state.velX[5]).toBe(900);
  expect(bondedSpeedBound(state, dt, 0, -10)).toBe(0);
});

test("the ground lifts particles and friction holds them back by at most its share of the lift", () => {
  // A lift of 0.2 spacings lets friction of 0.5 take back at most 0.1: a slide of 0.3 keeps 0.2,
  // and one of 0.05 stops without turning round.
  const cases = [
    { fall: 0.2, slide: 0.3, left: 0.2 },
    { fall: 0.2, slide: -0.3, left: -0.2 },
    { fall: 0.2, slide: 0.05, left: 0 },
  ];
  for (const { fall, slide, left } of cases) {
    const { state } = makeTestState([{ columns: 1, rows: 1, at: [0, 0.5 * H], velocity: [1, 0] }]);
    state.posX[0] += slide * H;
    state.posY[0] -= fall * H;
    groundConstraint(state, 0, 0.5);
    expect(state.posY[0]).toBeCloseTo(0.5 * H, 12);
    expect(state.posX[0]).toBeCloseTo(left * H, 12);
  }
});
