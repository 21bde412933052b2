/*
 * Checks the electric network on small boards drawn as rows of letters, where each letter stands
 * for a material and a dot leaves a gap. A test builds a TestBoard, runs it for some substeps,
 * sometimes of a given length in seconds, and reads what the devices, the statistics or the frame
 * say then. Several tests change the state by hand between two runs, so the order of runs and
 * changes matters. Most boards have one row of wire and no way back, because sources and loads
 * lead to ground by themselves.
 */
import { expect, test } from "vitest";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { ELECTRIC_QUAD_KIND } from "./electricQuads";
import { TestBoard } from "./testBoard";

function isLit(board: TestBoard): boolean {
  return board.value("lamp", "BRIGHTNESS") > 0.01;
}

// The second value tells whether the lamp must light. The lower rows add a second layer to some
// parts but no return wire, so only the upper row decides whether the battery reaches the lamp.
test.each<[string, boolean, string[]]>([
  ["a wire", true, ["BBrrrrLL", "BB....LL"]],
  ["wires of two colours", false, ["BBrrbbLL", "BB....LL"]],
  ["wires of two colours with a terminal between them", true, ["BBrtbbLL", "BB....LL"]],
  ["steel", true, ["BBssssLL", "BB....LL"]],
  ["an insulated wire against steel", false, ["BBrrssLL", "BB....LL"]],
  ["mercury", true, ["BBmmmmLL", "BBmmmmLL"]],
  ["an open switch", false, ["BBrSSrLL", "BB.SS.LL"]],
  ["a fuse", true, ["BBrffrLL", "BB.ff.LL"]],
])("through %s a battery lights the lamp: %s", (_, lit, rows) => {
  expect(isLit(new TestBoard(...rows).run(3))).toBe(lit);
});

test("wires that lose their insulation join what they touch", () => {
  const board = new TestBoard("BBrrbbLL", "BB....LL").run(3);
  const { temp, damage, chunkThermal } = board.state;
  for (const i of board.particles("wire_red")) temp[i] = 430;
  // The temperatures were set by hand, so the chunks are marked as thermal by hand too.
  chunkThermal.fill(1);
  // One bare wire isn't enough, since the blue one still has its insulation. On a board this small
  // the topology is checked at most in every second substep, so a run of 4 leaves time to notice
  // the change.
  expect(isLit(board.run(4))).toBe(false);
  for (const i of board.particles("wire_blue")) damage[i] = 0.5;
  expect(isLit(board.run(4))).toBe(true);
  // Copper that melts runs away.
  for (const i of board.particles("wire_red")) board.state.flags[i] |= PARTICLE_FLAGS.LIQUID;
  // A wire particle flagged as liquid fails `conducts`, because its material isn't a liquid by
  // nature as mercury is.
  expect(isLit(board.run(4))).toBe(false);
});

test("what a battery loses is what its loads and its own resistance took", () => {
  const board = new TestBoard("BBrrrrLL", "BB....LL");
  const before = board.value("battery", "ENERGY");
  board.run(2000);
  const spent = before - board.value("battery", "ENERGY");
  // This holds only because the lamp's power stays steady: the last value stands for the whole
  // run.
  const light = board.value("lamp", "POWER") * board.now;
  // Four fifths of what the lamp takes leaves as something other than heat. The rest of it, and
  // all that the resistances take, must turn up in the heat statistics.
  const heat = spent - 0.8 * light;
  expect(light).toBeGreaterThan(0.05);
  // A ratio makes the tolerance relative: two digits allow an error of half a percent.
  expect(board.stats.heat / heat).toBeCloseTo(1, 2);
  // In short substeps too, although each heats by less than a temperature can tell.
  const brief = new TestBoard("BBrrrrLL", "BB....LL").run(20_000, 1e-6);
  // The runs last different times, so heat per second is compared. The brief one covers 20,000 · 1
  // µs = 0.02 s.
  expect(brief.stats.heat / brief.now / (board.stats.heat / board.now)).toBeCloseTo(1, 1);
});

test("a fuse blows when its load draws too much, and the circuit stays open", () => {
  // One row of fuse stands between a battery and a lamp that are ten rows high.
  const board = new TestBoard("BBBBBrffrLL", ...Array(9).fill("BBBBB....LL")).run(3);
  expect(isLit(board)).toBe(true);
  // The fuse needs time to blow: the lamp is lit after 3 substeps, and 1000 more of 1 ms give it a
  // second.
  board.run(1000, 1e-3);
  expect(board.is("fuse_link", "DEAD")).toBe(true);
  expect(isLit(board)).toBe(false);
});

test.each<[string, string, number, string[]]>([
  ["a battery", "detonator", 1, ["BBrrDD", "BB..DD"]],
  ["a high-voltage generator, which is slow,", "detonator", 0, ["HHttDD", "HH..DD"]],
  ["a battery", "ebw_detonator", 0, ["BBrrEE", "BB..EE"]],
  ["a capacitor", "ebw_detonator", 1, ["CCCCrrEE", "CCCC..EE"]],
])("%s fires the %s: %i", (_, part, fired, rows) => {
  // A single substep of 1 µs must be enough for the parts that fire.
  const board = new TestBoard(...rows).run(1, 1e-6);
  expect(board.is(part, "FIRED")).toBe(fired === 1);
  // Twenty more substeps must not fire the part again, nor let a source that was too weak at first
  // catch up.
  expect(board.run(20, 1e-6).stats.fired).toBe(fired);
  expect(board.reactions.detonations).toBe(fired * board.particles(part).length);
});

test("the remote button closes a manual switch for good and a radio receiver for a moment", () => {
  const manual = new TestBoard("BBrSSrLL", "BB.SS.LL").run(3);
  const radio = new TestBoard("BBrRRrLL", "BB.RR.LL").run(3);
  for (const board of [manual, radio]) {
    expect(isLit(board)).toBe(false);
    // The button only sets a mark, which the next step hands to the sensors and clears. So the
    // press lasts one step, and what happens after that is up to the switch.
    board.network.pressRemote();
    expect(isLit(board.run(1))).toBe(true);
    board.run(300);
  }
  expect([isLit(manual), isLit(radio)]).toEqual([true, false]);
});

test("a transmitter with power closes the receivers a step later, until it breaks", () => {
  // The gap of two cells parts the transmitter's circuit from the receiver's, so no wire can carry
  // the signal.
  const board = new TestBoard(...Array(6).fill("BBBBTT..BBrRRrLL")).run(1);
  expect(isLit(board)).toBe(false);
  // Sensors feel near the start of a step, before the devices run, so a broadcast that begins in
  // one step is first noticed in the next.
  expect(isLit(board.run(1))).toBe(true);
  for (const i of board.particles("radio_tx")) board.state.flags[i] &= ~PARTICLE_FLAGS.ALIVE;
  // The receiver stays closed for its hold time after the last signal, hence the long run.
  expect(isLit(board.run(300))).toBe(false);
});

test("a delay line passes the signal on once it has burnt through", () => {
  // Ten millimetres at 25 m/s.
  const board = new TestBoard("BBrrddddddddddrrLL", "BB..............LL").run(35, 1e-5);
  expect(board.is("delay_line", "LIT")).toBe(true);
  expect(board.network.busy).toBe(true);
  expect(isLit(board)).toBe(false);
  expect(isLit(board.run(6, 1e-5))).toBe(true);
  expect(board.network.busy).toBe(false);
});

test("a squeezed piezo element fires a detonator by itself, once in its refractory time", () => {
  const board = new TestBoard("zzrrrrDD", "zz.LL.DD");
  // Strain in sleeping chunks is ignored, so they are woken before the squeeze is set.
  board.state.chunkActive.fill(1);
  board.state.minStrain.fill(-0.01);
  expect(board.run(1).is("detonator", "FIRED")).toBe(true);
  const flash = () => board.network.frame(board.state, 0, 0, board.now);
  const shown = flash();
  expect(shown).toHaveLength(4 * board.particles("lamp").length);
  // The third value is the kind plus the intensity: 2 for a lamp, and more than 0.02 of
  // brightness.
  expect(shown?.[2]).toBeGreaterThan(2.02);
  board.run(18);
  expect(flash()).toBeNull();
  board.run(2);
  // The strain is still set, so the element gives its next pulse as soon as the refractory time is
  // over.
  expect(flash()).not.toBeNull();
});

test("a part shows whole, of however many particles it is made", () => {
  // The lamp has 91 · 100 = 9100 particles, more than the 8192 slots that the current paths keep.
  const board = new TestBoard(`BBrr${"L".repeat(100)}`, ...Array(90).fill(`BB..${"L".repeat(100)}`)).run(3);
  const markers = board.network.frame(board.state, 0, 0, board.now) ?? [];
  const ofLamp = markers.filter((kind, at) => at % 4 === 2 && Math.floor(kind) === ELECTRIC_QUAD_KIND.LAMP);
  expect(ofLamp).toHaveLength(board.particles("lamp").length);
});

test("arcs leap to bare metal within reach, each with the energy that its gap needs", () => {
  const gap = (cells: number) => ["HHHHH", `HHHHHss${".".repeat(cells)}ssL`, "HHHHH"].map((row) => row.padEnd(20, "."));
  const arcs = (cells: number, bar = "") => {
    const board = new TestBoard(...gap(cells).map((row) => bar + row)).run(100);
    const { eventCount, events } = board.state;
    // An event takes four values: its code comes first, and an arc's energy last.
    const codes = Array.from({ length: eventCount }, (_, k) => [events[4 * k], events[4 * k + 3]]);
    return codes.filter(([code]) => code === SIM_EVENT.ARC).map(([, joules]) => joules);
  };
  const near = arcs(2);
  const far = arcs(4);
  // A wider gap needs more energy for each arc, so the same generator gives fewer of them in the
  // same time.
  expect(near.length).toBeGreaterThan(far.length);
  expect(far.length).toBeGreaterThan(0);
  expect(far[0] / near[0]).toBeGreaterThan(2);
  expect(arcs(8)).toEqual([]);
  // However much metal hangs on the generator.
  expect(arcs(2, "s".repeat(300))).toHaveLength(near.length);
});

test("in a scene with machines of the future a battery that falls apart is lost", () => {
  const broken = (...rows: string[]) => {
    const board = new TestBoard(...rows).run(3);
    for (const i of board.particles("battery")) if (board.state.posX[i] < -0.002) board.state.breakAllBonds(i);
    return board.run(3).is("battery", "DEAD");
  };
  expect(broken("BBBBrrLL", "BBBB..LL")).toBe(false);
  expect(broken("BBBBrrFF", "BBBB..FF")).toBe(true);
});

test("a run starts afresh after a reset, and a scene without devices costs nothing", () => {
  const board = new TestBoard("BBrrrrLL", "BB....LL").run(5);
  expect(board.network.frame(board.state, 0, 0, board.now)).not.toBeNull();
  // The reset drops the run but leaves the state alone, so the frame has nothing to build from
  // until the next step.
  board.network.reset();
  expect(board.network.frame(board.state, 0, 0, board.now)).toBeNull();
  expect(board.network).toMatchObject({ liveNets: 0, maxVoltage: 0, power: 0 });
  // Without devices a step returns at once, and the report keeps its first values. An infinite
  // `dtCap` sets no limit on the substep.
  const plain = new TestBoard("ssss").run(3);
  expect(plain.network).toMatchObject({ liveNets: 0, maxVoltage: 0, dtCap: Number.POSITIVE_INFINITY });
});
