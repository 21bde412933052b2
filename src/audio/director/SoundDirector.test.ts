/*
 * Feeds a `SoundDirector` made-up frames of a simulation and checks the orders that it gives back:
 * which sounds start, change, stop or are held back. Events travel as one flat array, four numbers
 * to an event: code, x, y and a value whose meaning depends on the code. `listen` builds a
 * director and a `hear` function that share one set of readings, so the calls within a test build
 * on each other and their order matters. Each test makes its own director, so nothing passes from
 * one test to the next.
 */
import { expect, test } from "vitest";
import { SIM_EVENT } from "../../sim/state/codes";
import { materialIndex } from "../../sim/state/materials/materials";
import type { SoundFrameInput, SoundOrder } from "../orders";
import { SoundDirector } from "./SoundDirector";

const { FIRST_CONTACT, FRACTURE, IMPACT, IGNITE, DETONATE, VAPORIZE, SPARK, ARC, ARC_END, PULSE, ELECTRIC_FIRE } =
  SIM_EVENT;
const STEEL = materialIndex("steel_rha");
const TNT = 5e6;

/**
 * The view reaches from -1 to 1 both ways, so an x is also its share of the half width. `dt` stays
 * at 1/60 even when a test lets `now` jump.
 */
const QUIET: SoundFrameInput = {
  events: [],
  readings: { keInitial: 1e4, reactionEnergy: 0, fissionEnergy: 0, burning: 0 },
  now: 0,
  dt: 1 / 60,
  view: { cx: 0, cy: 0, halfW: 1, halfH: 1 },
  mergeDist: 0.15,
  // Both sides of a contact are steel unless a test brings its own `material`.
  material: () => STEEL,
};

interface Moment extends Partial<Omit<SoundFrameInput, "readings">> {
  readonly readings?: Partial<SoundFrameInput["readings"]>;
}

/** A director that hears one frame after another; each begins where the last one left the readings. */
function listen(always: Partial<SoundFrameInput> = {}) {
  // A fixed draw makes seeds and other random choices repeatable; the first test finds this 0.5
  // again as the seed of its hit.
  const director = new SoundDirector({ random: () => 0.5 });
  let readings = QUIET.readings;
  const hear = (moment: Moment = {}): SoundOrder[] => {
    // A reading stays until a moment changes it. An energy named once is therefore no new release
    // in the frame after, and a fire burns on until `burning` is lowered.
    readings = { ...readings, ...moment.readings };
    return director.frame({ ...QUIET, ...always, ...moment, readings });
  };
  // A silent frame with energies of zero comes first, so that what a test then gives counts as
  // released during the run. The last test shows that energy already there in the first frame
  // after a reset stays unheard.
  hear();
  return { director, hear };
}

function ops(orders: readonly SoundOrder[]): string[] {
  return orders.map(({ op }) => op);
}

/**
 * The type predicate narrows the orders to one kind, so callers can read `n`, `rate` or `level`
 * without a cast.
 */
function only<Op extends SoundOrder["op"]>(orders: readonly SoundOrder[], op: Op) {
  return orders.filter((order): order is Extract<SoundOrder, { op: Op }> => order.op === op);
}

test("the first contact is one blow, and what breaks and rattles around it is part of it", () => {
  const { hear } = listen({ material: (_x, _y, which) => (which === "projectile" ? materialIndex("lead") : STEEL) });
  const events = [
    FIRST_CONTACT,
    0,
    0,
    0,
    FIRST_CONTACT,
    0.5,
    0,
    0,
    FRACTURE,
    0.1,
    0,
    50,
    IMPACT,
    0.2,
    0,
    9,
    IMPACT,
    0.9,
  ];
  const orders = hear({ events, hitSpeed: 2500 });
  expect(ops(orders)).toEqual(["hit", "grains"]);
  expect(orders[0]).toMatchObject({ level: -12, pan: 0, far: false, hyper: true, seed: 0.5 });
  // The tick belongs to the projectile: lead, at about 11.34 times the density of water, weighs
  // log10(11.34) / log10(19) = 0.82.
  expect(orders[0]).toMatchObject({ timbre: { kind: "solid" }, tick: { weight: expect.closeTo(0.82) } });
});

test("a hit takes the room of the one that has faded most, and only of one that it drowns", () => {
  const { hear } = listen();
  const hit = (now: number, keInitial: number) =>
    hear({ now, readings: { keInitial }, events: [FIRST_CONTACT, 0, 0, 0, IMPACT, 0.1, 0, 5] });
  // Three hits at full level fill the room. The levels here rise by 4 dB for each tenfold energy:
  // 1e5 J gives -8 dB, and 1 J would give -28.
  const ids = [0, 0.5, 1].map((now) => hit(now, 1e7)[0].id);
  // Even unheard it silences the small impact beside it.
  expect(hit(1.1, 1)).toEqual([]);
  expect(hit(1.2, 1e5)).toMatchObject([
    { op: "stop", id: ids[0] },
    { op: "hit", level: -8 },
  ]);
});

test("a sound beyond the edge of the view is duller, and no farther aside than one on it", () => {
  const { hear } = listen();
  const click = (x: number, y = 0) => hear({ events: [ELECTRIC_FIRE, x, y, 0] })[0];
  // The pan is 0.7 times the share of the half width, held at 0.7 beyond the edge. Being `far`
  // costs 6 dB more, and leaving the view by y alone is enough for it.
  expect(click(1)).toMatchObject({ op: "click", what: "pop", pan: 0.7, far: false, level: -18 });
  expect(click(-1.01)).toMatchObject({ pan: -0.7, far: true, level: -24 });
  expect(click(0.5, 1.01)).toMatchObject({ pan: 0.35, far: true });
});

test("twelve bonds that break at once crack, fewer only crackle", () => {
  // Each call has a director of its own, so the eleven bonds can't add to the twelve.
  const break_ = (bonds: number) => listen().hear({ events: [FRACTURE, 0, 0, bonds] });
  expect(ops(break_(11))).toEqual(["grains"]);
  const [crack, grains] = break_(12);
  expect(crack).toMatchObject({ op: "hit", level: expect.closeTo(-24.9, 1), tick: null });
  expect(grains).toMatchObject({ op: "grains", n: 1, window: 1 / 60 });
});

test("however much breaks, sixty grains a second are heard, and none once it is over", () => {
  const { director, hear } = listen();
  // The places lie 0.6 apart, well over `mergeDist`, so each keeps its own cloud.
  const events = [-0.9, -0.3, 0.3, 0.9].flatMap((x) => [FRACTURE, x, 0, 1e5]);
  let grains = 0;
  for (let k = 1; k <= 120; k++) {
    for (const { n } of only(hear({ now: k / 60, events }), "grains")) grains += n;
  }
  // Two seconds at sixty a second make 120 grains; the bounds leave a little room for the start.
  expect(grains).toBeGreaterThanOrEqual(119);
  expect(grains).toBeLessThanOrEqual(124);
  expect(director.activeOf("cloud")).toBe(4);
  // Clouds run out by themselves: the voices are freed without a stop order.
  expect(hear({ now: 3.1 })).toEqual([]);
  expect(director.activeOf("cloud")).toBe(0);
});

test("a place that breaks falls silent when a louder one takes its room", () => {
  const { hear } = listen();
  const breaking = [-0.9, -0.45, 0, 0.45].flatMap((x) => [FRACTURE, x, 0, 10]);
  const [first] = hear({ events: breaking });
  // Four places already fill the room for clouds. The fifth breaks one bond more, so one of the
  // others must go, and it gets no grains although it is still breaking in this frame.
  const orders = hear({ now: 1 / 60, events: [...breaking, FRACTURE, 0.9, 0, 11] });
  expect(orders[0]).toEqual({ op: "stop", id: first.id });
  expect(only(orders, "grains").map(({ id }) => id)).not.toContain(first.id);
});

test("small impacts rattle thirty times a second, and each place keeps its voice", () => {
  const { hear } = listen();
  const counts = [];
  const ids = new Set();
  for (let k = 0; k < 60; k++) {
    // All five impacts lie within 0.04 of each other, less than `mergeDist`, and so count as one
    // place.
    const debris = only(
      hear({ now: k / 60, events: [0.01, 0.02, 0.03, 0.04, 0.05].flatMap((x) => [IMPACT, x, 0, 1]) }),
      "debris",
    );
    counts.push(debris.reduce((sum, { n }) => sum + n, 0));
    for (const { id } of debris) ids.add(id);
  }
  expect(counts[0]).toBe(3);
  // A precision of -1 allows a difference of just under 5, so the sum may lie between 27 and 37.
  expect(counts.reduce((sum, n) => sum + n)).toBeCloseTo(32, -1);
  expect(ids.size).toBe(1);
});

test("a shot that bounces is heard at each new place, ever softer, five times at most", () => {
  const { hear } = listen({ shotSize: 0.01 });
  hear({ events: [FIRST_CONTACT, 0, 0, 0, IMPACT, 0.001, 0, 100] });
  // The shot scrapes along where it has hit.
  expect(ops(hear({ now: 0.5, events: [IMPACT, 0.02, 0, 100] }))).not.toContain("hit");
  const levels = [];
  for (let k = 1; k <= 7; k++) {
    const events = [IMPACT, 0.1 * k, 0, 100];
    // Each new place is 0.1 from the last and comes half a second later. The sixth and seventh are
    // silent because the five bounces are used up.
    levels.push(...only(hear({ now: 0.5 * k + 0.5, events }), "hit").map(({ level }) => level));
    // Too soon after the last one.
    expect(ops(hear({ now: 0.5 * k + 0.6, events: [IMPACT, 0.1 * k, 0.5, 100] }))).not.toContain("hit");
  }
  expect(levels).toHaveLength(5);
  // Each bounce sounds as if 0.4 of the energy were left, which at 4 dB for a tenfold energy is
  // about 1.6 dB softer.
  for (let k = 1; k < 5; k++) expect(levels[k] - levels[k - 1]).toBeCloseTo(4 * Math.log10(0.4), 6);
  // Without a `shotSize`, an impact elsewhere in the frame of the first contact only rattles.
  expect(ops(listen().hear({ events: [FIRST_CONTACT, 0, 0, 0, IMPACT, 0.8, 0, 100] }))).toEqual(["hit", "debris"]);
});

// A `deep` of null means that no tear is heard: glass and concrete don't sound like metal.
// Otherwise it runs from 0 to 1, the range within which `tearRate` slows the blow.
test.each([
  ["steel_rha", 0.001, 0],
  ["steel_rha", 0.2, 1],
  ["lead", 0.003, 0],
  ["glass", 0.01, null],
  ["concrete", 0.1, null],
])("a torn plate of %s, %s m thick", (id, thickness, deep) => {
  const tears = [{ x: 0, y: 0, mat: materialIndex(id), thickness }];
  const orders = listen().hear({ tears });
  expect(orders).toEqual(deep === null ? [] : [expect.objectContaining({ op: "tear", level: -15, deep })]);
});

test("a projectile is heard from launch to impact: higher as it comes, lower as it goes, released once", () => {
  const { director, hear } = listen();
  const fly = (x: number, vx = 800) => hear({ flights: [{ id: 0, x, y: 0, vx, vy: 0, caliber: 0.02 }] });
  const [coming, going] = [-0.9, 0.9].map((x) => only(fly(x), "fly")[0]);
  expect(going.id).toBe(coming.id);
  // Both points are equally far from the middle of the view, so the level is the same and only the
  // direction of flight changes the rate.
  expect(coming.rate).toBeGreaterThan(1.2 * going.rate);
  expect(coming.level).toBeCloseTo(going.level ?? 0, 9);
  // A projectile that stands still gets no new order but keeps its voice. The release, a level of
  // null, comes only once it is missing from `flights`.
  expect(fly(1, 0)).toEqual([]);
  expect(director.activeOf("flight")).toBe(1);
  expect(hear()).toMatchObject([{ op: "fly", id: coming.id, level: null }]);
  expect(hear()).toEqual([]);
});

test("an explosion grows with the energy that it releases, in steps that can be heard", () => {
  const { hear } = listen();
  const shot = [DETONATE, 0, 0, TNT];
  const [boom] = hear({ events: shot, readings: { reactionEnergy: 1e4 } });
  // The size is (log10(1e4) - 2) / 5 = 0.4.
  expect(boom).toMatchObject({ op: "boom", level: -12, size: 0.4, weak: false, nuclear: false });
  // 2 dB more: too soon after the start, and in time half a second later.
  expect(hear({ now: 0.1, readings: { reactionEnergy: 3.2e4 } })).toEqual([]);
  expect(hear({ now: 0.3, events: shot })).toEqual([]);
  const [swell] = hear({ now: 0.6, events: shot, readings: { reactionEnergy: 3.3e4 } });
  // The level follows the energy: -12 + 4 * log10(3.3) = -9.93 dB.
  expect(swell).toMatchObject({ op: "swell", id: boom.id, level: expect.closeTo(-9.93, 2) });
  // A step of almost 6 dB is passed on after only 0.1 s, where one of 2 dB had to wait.
  expect(hear({ now: 0.7, readings: { reactionEnergy: 1e6 } })).toMatchObject([{ op: "swell", level: -4 }]);
});

test.each([
  ["breaks", FRACTURE, 50],
  ["explodes", DETONATE, TNT],
  ["sparks", ARC, 1],
])("what %s in thousands of places at once is a few dozen sounds, however close the view", (_what, code, value) => {
  // The events form a grid of 64 by 64 places one unit apart, too far for `mergeDist` to join
  // neighbours, so something else has to limit the orders.
  const events = Array.from({ length: 4096 }, (_, k) => [code, k % 64, Math.floor(k / 64), value]).flat();
  const orders = listen().hear({ events, readings: { reactionEnergy: 1e6 } });
  expect(orders.length).toBeGreaterThan(1);
  expect(orders.length).toBeLessThan(130);
});

test("a fuze that pops and sets off its charge is heard as a blast", () => {
  const { hear } = listen();
  const [pop] = hear({ events: [DETONATE, 0, 0, 1e5], readings: { reactionEnergy: 10 } });
  expect(pop).toMatchObject({ op: "boom", weak: true });
  // The weak pop lasts 0.5 s and is still sounding. It is stopped and replaced, not swelled, since
  // a swell would keep the voice of a pop.
  const orders = hear({ now: 0.02, events: [DETONATE, 0.01, 0, TNT], readings: { reactionEnergy: 1e5 } });
  expect(orders).toMatchObject([
    { op: "stop", id: pop.id },
    { op: "boom", weak: false },
  ]);
});

test("a charge is one explosion however large it is, what goes off far from it another", () => {
  const { hear } = listen();
  // The charge covers 0.39 by 0.09, wider than `mergeDist`, and its second half goes off a frame
  // later. Both must still join into one explosion.
  const charge = Array.from({ length: 400 }, (_, k) => [DETONATE, 0.01 * (k % 40), 0.01 * Math.floor(k / 40), TNT]);
  expect(ops(hear({ events: charge.slice(0, 200).flat() }))).toEqual(["boom"]);
  expect(ops(hear({ now: 0.02, events: charge.slice(200).flat() }))).toEqual([]);
  // This point is 0.16 from the edge of the charge, just over the `mergeDist` of 0.15.
  expect(ops(hear({ now: 0.2, events: [DETONATE, 0.39 + 0.16, 0.09, TNT] }))).toEqual(["boom"]);
});

test.each([
  ["a black hole that opens", SIM_EVENT.HOLE],
  ["antimatter that meets matter", SIM_EVENT.ANNIHILATE],
])("%s is heard as a blast, though the run counts no energy for it", (_what, code) => {
  const [boom, ...others] = only(listen().hear({ events: [code, 0, 0, 1e-4] }), "boom");
  expect(others).toEqual([]);
  expect(boom.weak).toBe(false);
  expect(boom.level).toBeGreaterThan(-12);
});

test("charges of the same energy burn or blast by what they are", () => {
  const burnsLeft: SoundFrameInput["material"] = (x) => materialIndex(x < 0 ? "thermite" : "explosive_d");
  const { hear } = listen({ material: burnsLeft });
  const readings = { reactionEnergy: 1e5 };
  expect(ops(hear({ events: [DETONATE, 0.5, 0, 4e6], readings }))).toEqual(["boom"]);
  // A fresh director is needed: in the first one the energy already stands at 1e5 and would not
  // rise again.
  const burning = listen({ material: burnsLeft });
  const orders = burning.hear({ events: [DETONATE, -0.5, 0, 4e6], readings });
  expect(orders).toMatchObject([{ op: "bed", bed: "roar", pan: -0.35 }, { op: "whoomp" }]);
  // It roars on for a moment, and is released once.
  expect(ops(burning.hear({ now: 0.5, readings: { reactionEnergy: 2e5 } }))).toEqual(["bed"]);
  // The energy has not risen since the last frame, so the roar is released; the next frame has
  // nothing left to release.
  expect(burning.hear({ now: 0.7 })).toMatchObject([{ op: "bed", level: null, pan: 0, far: false }]);
  expect(burning.hear({ now: 0.8 })).toEqual([]);
});

test("fission crackles until it runs away", () => {
  const { hear } = listen();
  const spark = [SPARK, 0.5, 0, 1];
  expect(hear({ events: spark, readings: { fissionEnergy: 9e5 } })).toMatchObject([{ op: "click", what: "pop" }]);
  const [boom] = hear({ now: 0.1, readings: { fissionEnergy: 1.9e6 } });
  // The level counts the rise since the last frame, 1.9e6 - 9e5 = 1e6, which gives -4 dB. No event
  // comes with it, so the pan is that of the earlier spark: 0.7 * 0.5.
  expect(boom).toMatchObject({ op: "boom", nuclear: true, level: -4, pan: 0.35 });
  // Once the blast sounds, sparks no longer click, and its level stops at 0 dB.
  expect(hear({ now: 0.2, events: spark, readings: { fissionEnergy: 2e7 } })).toMatchObject([
    { op: "swell", id: boom.id, level: 0 },
  ]);
});

test("a fire starts with a thump when much catches at once, and burns as long as 300 particles do", () => {
  const { hear } = listen();
  const ignite = (n: number) => Array(n).fill([IGNITE, 0, 0, 900]).flat();
  expect(hear({ now: 5, events: ignite(24), readings: { burning: 299 } })).toEqual([]);
  expect(hear({ now: 6, events: ignite(25), readings: { burning: 300 } })).toMatchObject([
    { op: "whoomp", level: expect.closeTo(-17.8, 1) },
    { op: "bed", bed: "fire", level: -34 },
  ]);
  // A second batch of 25 gives no new thump; the bed goes on because `burning` is still 300.
  expect(ops(hear({ now: 9, events: ignite(25) }))).toEqual(["bed"]);
  expect(hear({ now: 9.1, readings: { burning: 0 } })).toMatchObject([{ op: "bed", level: null }]);
});

test("what boils sizzles more brightly than what melts", () => {
  const boiling = listen();
  const [bed] = boiling.hear({ events: Array(40).fill([VAPORIZE, 0, 0, 1800]).flat() });
  expect(bed).toMatchObject({ op: "bed", bed: "sizzle", bright: expect.closeTo(0.0645, 3) });
});

test("an arc sounds in its middle, and once for all its sparks of a moment", () => {
  const { hear } = listen();
  const events = [ARC, 0, 0, 1e4, ARC_END, 1, 0, 1e4];
  // The arc runs from x = 0 to x = 1, so its middle at 0.5 gives a pan of 0.35.
  expect(hear({ events })).toMatchObject([{ op: "arc", level: expect.closeTo(-6.2, 6), size: 1, pan: 0.35 }]);
  expect(hear({ now: 0.04, events })).toEqual([]);
  expect(ops(hear({ now: 0.06, events }))).toEqual(["arc"]);
});

test("a counter clicks as fast as one can hear", () => {
  const { director, hear } = listen();
  const count = (now: number) => only(hear({ now, events: [PULSE, 0, 0, -10] }), "geiger").map(({ n }) => n);
  // The first pulse gives a burst of four clicks in one order. After that they are rationed, so
  // one frame may pass without any.
  expect([count(1), count(1 + 1 / 60), count(1 + 2 / 60)]).toEqual([[4], [], [1]]);
  director.reset();
  expect(count(1.05)).toEqual([]);
});

test("a new run begins in silence, with nothing left over from the last", () => {
  const { director, hear } = listen();
  const started = hear({
    events: [FIRST_CONTACT, 0, 0, 0, DETONATE, 0.5, 0, TNT],
    readings: { reactionEnergy: 1e6, burning: 1000 },
  });
  // The three voices are the hit, the explosion and the bed of the fire.
  expect(director.activeVoices).toBe(3);
  expect(director.reset()).toEqual(started.map(({ id }) => ({ op: "stop", id })));
  expect(director.activeVoices).toBe(0);
  // The energy was released before the run was heard.
  expect(hear({ readings: { reactionEnergy: 5e6, fissionEnergy: 5e6, burning: 0 } })).toEqual([]);
  // Totals that fall back to zero are no release, so a drop in energy must stay silent too.
  expect(hear({ readings: { reactionEnergy: 0, fissionEnergy: 0 } })).toEqual([]);
});
