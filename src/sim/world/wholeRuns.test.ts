// Small whole runs, each with an outcome that a user would see. Nearly every pass of the substep has one here that goes
// wrong without it: a new pass gets its own. The limits leave room for tuning: they tell outcomes apart, not digits.
import { expect, test } from "vitest";
import { composeScene } from "../../content/composer";
import type { Scene } from "../../scene/sceneTypes";
import type { TestBlock } from "../processes/testScene";
import { PARTICLE_FLAGS, SIM_EVENT } from "../state/codes";
import { STEP_LIMIT } from "./kernels/lawNumbers";
import { markGrounded } from "./pieces/grounding";
import { blocks, Run, shot, withFirst } from "./testRun";

const { PINNED } = PARTICLE_FLAGS;

/**
 * A charge of 4 by 4 cm whose right side is at x = 0.04: bodies that start at 0.0405 all but touch
 * it.
 */
const TNT: TestBlock = { material: "tnt", box: [0, -0.02, 0.04, 0.02] };
/** Sets it off from above, out of the way of what stands to its sides. */
const SPARK = shot("steel_mild", [0.016, 0.021, 0.024, 0.035], 0, -1500);

/**
 * A check gets its run at the start and moves it on by itself, so the order of its lines counts:
 * what is read before `go` is the reference for what comes after. In scenes made by `blocks`, the
 * number given to `mean`, `of` and `fire` is the place of the body in the list, from 0.
 */
const RUNS: readonly [what: string, scene: Scene, check: (run: Run) => void][] = [
  [
    "a bullet flies as one without the solver, falls on its way and strikes",
    blocks(
      0.001,
      [{ material: "steel_mild", box: [0.25, -0.01, 0.27, 0.01] }, shot("lead", [-0.01, -0.005, 0, 0.005], 500)],
      {
        gravity: 9.81,
      },
    ),
    (run) => {
      const { time } = run.world;
      // Taken before the first step, as both the way flown and the fall are measured from here.
      const start = run.mean(1);
      run.go(4e-4);
      const { x, y, vx } = run.mean(1);
      // Has to be looked at before the strike: until then no bond may have been visited.
      expect(run.state.bondsVisited).toBe(0);
      // Divides by the time that has really passed, not by the 4e-4 asked for. The nose has flown
      // 500 × 4e-4 = 0.2 m by then, and the plate begins at 0.25, so this is still free flight.
      expect((x - start.x) / (500 * time.simTime)).toBeCloseTo(1, 3);
      // The fall is less than a thousandth of a millimetre: 0.5 × 9.81 × 0.0004² ≈ 7.8e-7 m. One
      // decimal allows an error of 5 % here; the sign is negative because y points up.
      expect((y - start.y) / (0.5 * 9.81 * time.simTime ** 2)).toBeCloseTo(-1, 1);
      expect(vx).toBeCloseTo(500, 3);
      // The missing 5 cm take 0.1 ms, which leaves 0.2 ms for the blow to set the plate moving.
      run.go(3e-4);
      expect(run.mean(0).vx).toBeGreaterThan(40);
    },
  ],
  [
    "what is thrown up comes down again",
    blocks(0.002, [{ material: "steel_mild", box: [0, 0, 0.02, 0.02], velocity: [0, 2] }], { gravity: 9.81 }),
    (run) => {
      // The middle starts at y = 0.01. After 0.2 s it should be at 0.01 + 0.4 − 0.196 ≈ 0.21, and
      // after 0.5 s in all at 0.01 + 1 − 1.226 ≈ −0.22. Both limits lie a little short of these.
      run.go(0.2);
      expect(run.mean(0).y).toBeGreaterThan(0.2);
      run.go(0.3);
      expect(run.mean(0).y).toBeLessThan(-0.15);
    },
  ],
  [
    "what breaks off a structure falls, also when a splinter lands on it",
    withFirst(
      blocks(
        0.002,
        [
          { material: "steel_mild", box: [0, 0, 0.08, 0.01] },
          { material: "steel_mild", box: [0.05, 0.0102, 0.06, 0.0202], velocity: [0, -0.05] },
        ],
        { gravity: 9.81 },
      ),
      { anchor: { left: 0.01 }, structuralDamping: 1800 },
    ),
    (run) => {
      // Cuts the bar between 2 and 3 cm. Its held end reaches only to 1 cm, so what lies to the
      // right of the cut has lost its hold.
      for (const i of run.of(0, (x) => x > 0.02 && x < 0.03)) run.world.triggers.remove(i);
      const loose = run.of(0, (x) => x > 0.03);
      // Comes after the cut, so that the marks are made from the bar as it is now, and before the
      // loose part is disturbed.
      markGrounded(run.state);
      for (const i of loose) run.state.disturb(i);
      const start = run.mean(loose).y;
      run.go(0.1);
      // Free fall over 0.1 s is 4.9 cm, so little may be lost to damping or to the splinter. That
      // one starts 0.2 mm above the bar and comes down at 0.05 m/s.
      expect(start - run.mean(loose).y).toBeGreaterThan(0.04);
    },
  ],
  [
    "a loose vehicle slides over held ground, and comes to rest",
    withFirst(
      blocks(
        0.002,
        [
          { material: "steel_mild", box: [0, 0.0102, 0.04, 0.0302], velocity: [1, 0] },
          { material: "steel_mild", box: [0, 0, 0.2, 0.01], anchored: true },
        ],
        { gravity: 9.81 },
      ),
      { structuralDamping: 1800 },
    ),
    (run) => {
      const start = run.mean(0);
      run.go(0.3);
      const end = run.mean(0);
      // At 1 m/s and with a friction coefficient µ, a body slides for 0.102/µ seconds and 0.051/µ
      // metres. So the two limits together admit a µ between about 0.34 and 1: neither a floor of
      // ice nor one of glue passes.
      expect(end.x - start.x).toBeGreaterThan(0.05);
      expect(Math.abs(end.vx)).toBeLessThan(0.005);
    },
  ],
  [
    "what lies with more than half of it over an edge tips and falls",
    withFirst(
      blocks(
        0.002,
        [
          { material: "steel_mild", box: [0, 0, 0.04, 0.02] },
          { material: "steel_mild", box: [-0.1, -0.012, 0.01, -0.002], anchored: true },
        ],
        { gravity: 9.81 },
      ),
      { structuralDamping: 1800 },
    ),
    (run) => {
      // The block reaches from 0 to 4 cm and its support ends at 1 cm, so the middle at 2 cm hangs
      // free. Nothing moves at the start, hence each particle is disturbed by hand.
      for (const i of run.of(0)) run.state.disturb(i);
      run.go(0.2);
      // The support's underside is at −0.012, so the block must have left it altogether; a mere
      // tilt isn't enough.
      expect(run.mean(0).y).toBeLessThan(-0.05);
    },
  ],
  [
    "a bar in flight keeps its way when a charge goes off beside it",
    blocks(0.002, [
      TNT,
      { material: "steel_mild", box: [0.15, -0.01, 0.17, 0.01], velocity: [60, 0] },
      shot("steel_mild", [0.016, 0.33, 0.024, 0.35], 0, -1500),
    ]),
    (run) => {
      run.go(3e-4);
      // Makes sure that the charge has gone off; otherwise the bar would keep its way for no
      // reason. The shot needs about 0.2 ms for the 31 cm down to the charge, which leaves 0.1 ms.
      expect(run.of(0)).toHaveLength(0);
      // The middle starts at 0.16 and moves 60 × 3e-4 = 1.8 cm. Three decimals allow an error of
      // half a millimetre.
      expect(run.mean(1).x).toBeCloseTo(0.16 + 60 * run.world.time.simTime, 3);
    },
  ],
  [
    "a spinning disc keeps its spin beside something that it could touch",
    withFirst(
      blocks(0.001, [
        { material: "steel_mild", box: [-0.01, -0.01, 0.01, 0.01] },
        { material: "steel_mild", box: [-0.01, 0.02, 0.01, 0.03] },
      ]),
      { angularVelocity: 1e4 },
    ),
    (run) => {
      // At 1e4 radians a second this is a turn by 10 radians, more than one and a half rounds. The
      // corners reach 1.41 cm from the middle and the other body begins at 2 cm: near, but out of
      // touch.
      run.go(1e-3);
      expect(run.world.lastKe / run.world.keInitial).toBeGreaterThan(0.9);
      // The energy may not grow either: a contact or bond that adds spin is as wrong as one that
      // brakes it.
      expect(run.world.lastKe / run.world.keInitial).toBeLessThan(1.05);
    },
  ],
  [
    "a plate stops a soft bullet, which dents and warms it",
    blocks(0.001, [
      { material: "steel_mild", box: [0, -0.04, 0.01, 0.04] },
      shot("lead", [-0.021, -0.0035, -0.001, 0.0035], 800),
    ]),
    (run) => {
      const { world } = run;
      // Both lists are picked by where the particles are before the blow, and then follow the same
      // particles.
      const middle = run.of(0, (_, y) => Math.abs(y) < 0.003);
      const rim = run.of(0, (_, y) => Math.abs(y) > 0.03);
      run.go(1.5e-4);
      // The rim is taken off, so a plate that is only pushed away as a whole has no dent.
      const dent = run.mean(middle).x - run.mean(rim).x;
      expect(dent).toBeGreaterThan(0.01);
      // 115 of 800 m/s is about 2 % of the bullet's kinetic energy.
      expect(run.mean(1).vx).toBeLessThan(115);
      expect(world.heatReleased / world.keInitial).toBeGreaterThan(0.5);
      expect(run.told(SIM_EVENT.IMPACT)).toBeGreaterThan(0);
      expect(run.told(SIM_EVENT.FRACTURE)).toBeGreaterThan(0);
    },
  ],
  [
    "a long rod goes through armour: the plate around the hole stays, flakes fly off its back, and the rod sheds its loose head",
    blocks(0.002, [
      { material: "steel_rha", box: [0, -0.08, 0.04, 0.08] },
      shot("tungsten", [-0.101, -0.005, -0.001, 0.005], 1500),
    ]),
    (run) => {
      // The rod is 1 cm thick, so this ring begins half a centimetre outside its edge: plate that
      // should stay when the rod goes through.
      const ring = run.of(0, (_, y) => Math.abs(y) > 0.01 && Math.abs(y) < 0.03);
      const rim = run.of(0, (_, y) => Math.abs(y) > 0.06);
      // Counted before the run, as `of` finds only what is still there: the rod has to lose
      // particles on its way.
      const rod = run.of(1).length;
      run.go(2.5e-4);
      expect(run.of(1).length).toBeLessThan(rod);
      expect(run.mean(1).vx).toBeGreaterThan(700);
      // Measured against the rim, so that a push on the whole plate doesn't count as a torn-out
      // ring.
      expect(run.mean(ring).x - run.mean(rim).x).toBeLessThan(0.03);
      expect(run.world.spalled).toBeGreaterThan(0);
    },
  ],
  [
    "a slug clears its channel and goes deep",
    blocks(0.002, [
      { material: "steel_rha", box: [0, -0.06, 0.08, 0.06] },
      shot("tungsten", [-0.041, -0.01, -0.001, 0.01], 1500),
    ]),
    (run) => {
      run.go(1.5e-4);
      // The foremost particle counts, not the mean: the block is 8 cm deep, and the slug has to
      // get through more than three quarters of it. With no particle left the maximum is
      // −Infinity, which fails as well.
      expect(Math.max(...run.of(1).map((i) => run.state.posX[i]))).toBeGreaterThan(0.062);
      expect(run.slowedAt).toBeGreaterThan(0.03);
    },
  ],
  [
    "the wave of a fast blow has run through 28 cm of steel after 0.13 ms",
    blocks(0.002, [
      { material: "steel_rha", box: [0, -0.03, 0.3, 0.03] },
      shot("steel_rha", [-0.0605, -0.01, -0.0005, 0.01], 900),
    ]),
    (run) => {
      // A slice of 1 cm around x = 0.28. To be there after 0.13 ms the wave needs at least 0.28 /
      // 1.3e-4 ≈ 2150 m/s, while the shot itself could come only 12 cm far. Bonds that pass a blow
      // on too slowly leave the slice at rest.
      const end = run.of(0, (x) => x > 0.275 && x < 0.285);
      run.go(1.3e-4);
      expect(run.mean(end).vx).toBeGreaterThan(0.5);
    },
  ],
  [
    "a blow at one end of a glass bar doesn't crumble the other",
    withFirst(
      blocks(0.002, [
        { material: "glass", box: [0, -0.01, 0.4, 0.01] },
        shot("steel_mild", [-0.0085, -0.004, -0.0005, 0.004], 300),
      ]),
      { jitter: 0.05 },
    ),
    (run) => {
      const end = run.of(0, (x) => x > 0.2);
      // Reads the counts anew at each call, for the same particles: once before the blow, and once
      // after it.
      const bonds = () => end.reduce((sum, i) => sum + run.state.bondCount[i], 0);
      const whole = bonds();
      run.go(4e-4);
      // A quarter may break, as glass does crack; a limit near the whole would test the pattern of
      // the cracks instead.
      expect(bonds()).toBeGreaterThan(0.75 * whole);
    },
  ],
  [
    "a hard blow tears a wall off its footing, but not all of it",
    withFirst(
      blocks(0.002, [
        { material: "concrete", box: [0, 0, 0.16, 0.1] },
        shot("steel_mild", [-0.041, 0, -0.001, 0.04], 500),
      ]),
      { pinRelease: true, anchor: { bottom: 0.01 } },
    ),
    (run) => {
      // The pinned particles are remembered now, because a pin that gives way loses its flag and
      // couldn't be found later.
      const pins = run.of(0).filter((i) => (run.state.flags[i] & PINNED) !== 0);
      run.go(3e-4);
      // The share of the first pins that still hold. Without any pins it would be 0 / 0, and NaN
      // fails both limits.
      const held = pins.filter((i) => (run.state.flags[i] & PINNED) !== 0).length / pins.length;
      expect(held).toBeGreaterThan(0.2);
      expect(held).toBeLessThan(0.7);
      expect(run.world.brokenBonds).toBeGreaterThan(100);
      expect(run.world.brokenBonds).toBeLessThan(run.state.bState.length);
    },
  ],
  [
    "what breaks off a building falls, and comes to rest where it lands",
    withFirst(
      blocks(
        0.004,
        [
          { material: "concrete", box: [0, 0, 0.1, 0.2] },
          { material: "steel_mild", box: [-0.1, -0.2, 0.3, -0.15], anchored: true },
        ],
        { gravity: 9.81 },
      ),
      { structuralDamping: 200, anchor: { top: 0.05 } },
    ),
    (run) => {
      const { state } = run;
      // Picked before the cut, and used for all that follows: the part below 10 cm, while the
      // building hangs from its upper 5 cm.
      const lower = run.of(0, (_, y) => y < 0.1);
      // Breaks the bonds of a band 1 cm high, more than two particles at a spacing of 4 mm, so
      // that no bond reaches across it. `topology` is raised once, after the whole band.
      for (const i of run.of(0, (_, y) => y >= 0.1 && y < 0.11)) state.breakAllBonds(i);
      state.topology++;
      for (const i of lower) {
        // A push to the side, so that the piece also slides when it lands. The fall of 15 cm takes
        // about 0.175 s; the right edge then is near x = 0.275, still above the floor, which ends
        // at 0.3.
        state.velX[i] = 1;
        state.disturb(i);
      }
      run.go(0.12);
      // After 0.12 s it is still in the air, where free fall gives −1.18 m/s. The damping that is
      // set for the structure must not hold up a piece that has come off.
      expect(run.mean(lower).vy).toBeLessThan(-0.9);
      run.go(0.2);
      const { vx, vy } = run.mean(lower);
      expect(Math.hypot(vx, vy)).toBeLessThan(0.2);
    },
  ],
  [
    "the ground holds what falls on it",
    blocks(0.002, [{ material: "steel_mild", box: [0, 0.002, 0.03, 0.03], velocity: [0, -3] }], {
      gravity: 9.81,
      ground: 0,
    }),
    (run) => {
      // The block starts 2 mm above the ground at 3 m/s and strikes within 0.7 ms; the rest of the
      // 20 ms presses it down. The lowest particle is looked at, as a mean would hide a few that
      // sink in.
      run.go(0.02);
      expect(Math.min(...run.of(0).map((i) => run.state.posY[i]))).toBeGreaterThan(0);
    },
  ],
  [
    "a few fast grains go as far as their speed takes them, in steps that are made for slower matter",
    blocks(0.001, [
      { material: "steel_mild", box: [0, 0, 0.04, 0.04], velocity: [10, 0] },
      shot("sand", [0, 0.05, 0.002, 0.0515], 800),
    ]),
    (run) => {
      const { x } = run.mean(1);
      run.go(1e-4);
      // The grains should fly 8 cm, and pass 1 cm above the steel. If each step let them go only
      // as far as suits slower matter, the ratio would fall below 1; one decimal allows 5 %.
      expect((run.mean(1).x - x) / (800 * run.world.time.simTime)).toBeCloseTo(1, 1);
    },
  ],
  [
    "propellant that burns in a closed box stays inside, however hard its gas pushes",
    blocks(0.002, [
      { material: "propellant", box: [-0.009, -0.009, 0.009, 0.009] },
      ...[-0.021, 0.015].flatMap((side): TestBlock[] => [
        { material: "steel_rha", box: [side, -0.021, side + 0.006, 0.021], anchored: true },
        { material: "steel_rha", box: [-0.015, side, 0.015, side + 0.006], anchored: true },
      ]),
    ]),
    (run) => {
      // Lights a single particle, so the fire has to spread through the rest by itself.
      run.fire(run.of(0).slice(0, 1));
      run.go(1.4e-4);
      // Some propellant must be left, or the next check would find nobody outside just because all
      // has burnt.
      expect(run.of(0).length).toBeGreaterThan(20);
      // The walls reach from 15 to 21 mm, so 18 mm is the middle of a wall: a particle beyond it
      // is on its way out.
      expect(run.of(0, (x, y) => Math.max(Math.abs(x), Math.abs(y)) > 0.018)).toEqual([]);
    },
  ],
  [
    "a shell's casing bursts into fragments",
    composeScene({
      targets: [],
      shots: [{ projectileId: "he_155_m107", x: 0, y: 0, speed: 0, angle: 0 }],
      quality: "low",
      seed: 1,
      gravity: false,
    }).scene,
    (run) => {
      run.fire(0);
      run.go(3e-4);
      // Counts particles that have lost all their bonds, the finest fragments.
      expect(run.of(0).filter((i) => run.state.bondCount[i] === 0).length).toBeGreaterThan(40);
    },
  ],
  [
    "a charge presses its plate away, heats what stands near, and tells of its blast and its front",
    blocks(0.002, [
      TNT,
      { material: "lead", box: [0.045, -0.02, 0.053, 0.02] },
      { material: "steel_mild", box: [0.3, -0.05, 0.304, 0.05] },
      SPARK,
    ]),
    (run) => {
      // The spark starts 1 mm above the charge and strikes after 0.7 µs. The lead is 5 mm from the
      // charge, so it has to be hot almost at once.
      run.go(6e-6);
      expect(run.mean(1).temp).toBeGreaterThan(420);
      // Now 20 µs have passed: to cross the 26 cm to the steel, something would need 13 km/s.
      run.go(1.4e-5);
      // The gas can't have come that far yet.
      expect(run.mean(2).vx).toBe(0);
      run.go(1e-4);
      expect(run.of(0)).toHaveLength(0);
      expect(run.mean(1).vx).toBeGreaterThan(100);
      expect(run.told(SIM_EVENT.BLAST)).toBeGreaterThan(0);
      expect(run.told(SIM_EVENT.FRONT)).toBeGreaterThan(0);
    },
  ],
  [
    "a blast throws a casing out of the scene, faster in one step than the solver could move it",
    blocks(0.002, [
      TNT,
      { material: "steel_mild", box: [0.0405, -0.02, 0.0465, 0.02] },
      { material: "steel_mild", box: [-0.15, -0.06, -0.0005, -0.02], anchored: true },
      { material: "steel_mild", box: [-0.15, 0.02, -0.02, 0.06] },
      SPARK,
    ]),
    (run) => {
      const { world, state } = run;
      run.go(2.5e-4);
      const { x, vx } = run.mean(1);
      // Speed, place and time are taken at the same moment, after the push, so that the next
      // stretch tests nothing but free flight.
      const from = world.time.simTime;
      expect(vx).toBeGreaterThan(400);
      run.go(3e-4);
      expect((run.mean(1).x - x) / (vx * (world.time.simTime - from))).toBeCloseTo(1, 1);
      // The way of one step is longer than the limit by a fifth or more. This shows that the step
      // wasn't cut short for the casing, without which the check above would prove little.
      expect(vx * world.time.dt).toBeGreaterThan(1.2 * STEP_LIMIT * state.h);
    },
  ],
  [
    "a charge leaves no body inside another, however slow the shot was",
    blocks(0.002, [
      TNT,
      { material: "steel_mild", box: [0.0405, -0.02, 0.0485, 0.02] },
      { material: "lead", box: [0.05, -0.03, 0.07, 0.03] },
      { material: "steel_mild", box: [0.071, -0.06, 0.091, 0.06], anchored: true },
      shot("steel_mild", [0, 0.2, 0.02, 0.22], 2),
    ]),
    (run) => {
      const { posX, posY, h } = run.state;
      // Sets the charge off directly: the shot at 2 m/s is 18 cm above it and moves only 2 mm in
      // this run. It is there to make the scene a slow one.
      run.fire(0);
      run.go(1e-3);
      // The lead lies between the casing, which is thrown at it, and a held plate: it is squeezed
      // from both sides.
      const [lead, steel] = [run.of(2), [...run.of(1), ...run.of(3)]];
      // Looks at each pair of lead and steel. Closer than 0.7 of the spacing means inside, as
      // bodies that merely touch stay further apart; a few particles are let pass below.
      const inside = lead.filter((i) => steel.some((j) => Math.hypot(posX[i] - posX[j], posY[i] - posY[j]) < 0.7 * h));
      expect(lead.length).toBeGreaterThan(0);
      expect(inside.length).toBeLessThan(5);
    },
  ],
  [
    "an impact fuze goes off when it strikes",
    blocks(0.001, [
      { material: "steel_mild", box: [0, -0.02, 0.01, 0.02], anchored: true },
      shot("fuze_inertia", [-0.011, -0.003, -0.001, 0.003], 100),
    ]),
    (run) => {
      // The gap of 1 mm takes 10 µs at 100 m/s, so there is ample time for the fuze to work. That
      // nothing of it is left shows that it went off.
      run.go(2e-4);
      expect(run.of(1)).toHaveLength(0);
    },
  ],
  [
    "a shaped charge shoots its jet through a plate",
    composeScene({
      targets: [{ targetId: "rha100", x: 0, y: 0, rotation: 0 }],
      shots: [{ projectileId: "panzerfaust_full", x: -0.302, y: 0, speed: 300, angle: 0 }],
      quality: "low",
      budget: 3000,
      seed: 1,
      gravity: false,
    }).scene,
    (run) => {
      run.go(1.5e-4);
      const jet = run.of(2, (x) => x > 0.06);
      expect(jet.length).toBeGreaterThan(0);
      // The shell flies at 300 m/s, so only matter driven by the charge can be this fast behind
      // the plate.
      expect(run.mean(jet).vx).toBeGreaterThan(4000);
    },
  ],
  [
    "an impact at 12 km/s is a flash of vapour, whose shock heats what nothing has touched",
    blocks(
      0.004,
      [
        { material: "steel_mild", box: [0, -0.06, 0.05, 0.06] },
        { material: "lead", box: [-0.045, 0.03, -0.005, 0.045] },
        shot("al_5083", [-0.053, -0.024, -0.001, 0.024], 12000),
      ],
      { ultraImpact: true },
    ),
    (run) => {
      run.go(4e-6);
      // The lead lies 6 mm above the path of the shot, so its warmth can't come from being struck.
      expect(run.mean(1).temp).toBeGreaterThan(310);
      expect(run.told(SIM_EVENT.VAPORIZE)).toBeGreaterThan(0);
      expect(run.told(SIM_EVENT.BLAST)).toBeGreaterThan(0);
      const plume = run.world.plumes.frame(0, 0, true);
      // Without a plume the chain gives `undefined`, and the comparison fails instead of passing
      // silently.
      expect(plume?.[2]).toBeGreaterThan(0.006);
    },
  ],
  [
    "heat spreads through copper",
    blocks(0.001, [{ material: "copper", box: [0, 0, 0.02, 0.006] }]),
    (run) => {
      const { temp, chunkThermal, chunkOf } = run.state;
      const far = run.of(0, (x) => x > 0.01);
      for (const i of run.of(0, (x) => x <= 0.01)) {
        temp[i] = 600;
        // The temperatures are written by hand, so the thermal mark of each chunk concerned is set
        // by hand too.
        chunkThermal[chunkOf[i]] = 1;
      }
      run.go(0.3);
      // The far half got no heat from the test itself: whatever it has gained came through the
      // copper.
      expect(run.mean(far).temp).toBeGreaterThan(350);
    },
  ],
  [
    "a blow on its initiator sets off a bare core, whose fireball throws steel away",
    blocks(0.003, [
      { material: "u235", box: [0, 0, 0.06, 0.06] },
      { material: "impact_initiator", box: [-0.0155, 0.02, -0.0005, 0.04] },
      { material: "steel_mild", box: [0.2, 0, 0.23, 0.06] },
      shot("steel_mild", [-0.04, 0.02, -0.018, 0.04], 300),
    ]),
    (run) => {
      run.go(5e-4);
      expect(run.world.nuclearAcc.fissions).toBeGreaterThan(100);
      expect(run.mean(2).vx).toBeGreaterThan(150);
    },
  ],
  [
    "a shock wave through the air pushes a plate that no gas has reached",
    blocks(0.004, [TNT, { material: "steel_mild", box: [1.2, -0.1, 1.208, 0.1] }, SPARK]),
    (run) => {
      // Has to be set before the run. The front must cover 1.16 m in 3 ms, a mean of about 390
      // m/s, which is faster than sound in air.
      run.world.setParam("airShock", 1);
      run.go(3e-3);
      expect(run.mean(1).vx).toBeGreaterThan(0.5);
    },
  ],
  [
    "a black hole opens once, tears and swallows what it reaches and pulls at the rest",
    blocks(0.002, [
      { material: "bh_generator", box: [-0.02, -0.02, 0.02, 0.02], battery: true },
      { material: "steel_mild", box: [0.06, -0.03, 0.09, 0.03], anchored: true },
      { material: "lead", box: [0.4, -0.02, 0.44, 0.02] },
    ]),
    (run) => {
      run.go(3e-3);
      expect(run.of(1)).toHaveLength(0);
      // The lead is to the right of the hole, so a negative speed is a pull towards it.
      expect(run.mean(2).vx).toBeLessThan(-5);
      // Exactly one: a generator that opened a hole again in a later step would tell of it twice.
      expect(run.told(SIM_EVENT.HOLE)).toBe(1);
    },
  ],
  [
    "two black holes become one with a burst that throws away what they pulled in",
    blocks(0.004, [
      { material: "bh_generator", box: [-0.04, -0.01, -0.02, 0.01], battery: true },
      { material: "bh_generator", box: [0.02, -0.01, 0.04, 0.01], battery: true },
      { material: "steel_mild", box: [4, -0.04, 4.04, 0.04] },
    ]),
    (run) => {
      run.go(0.035);
      // The holes lie around x = 0 and the steel 4 m to the right. Their pull alone would make
      // this negative, so the burst must have outdone it.
      expect(run.mean(2).vx).toBeGreaterThan(0);
      expect(run.slowedAt).toBeGreaterThanOrEqual(0);
    },
  ],
  [
    "antimatter bursts where it touches steel",
    blocks(0.002, [
      { material: "steel_mild", box: [0, -0.03, 0.03, 0.03] },
      shot("antimatter", [-0.009, -0.004, -0.001, 0.004], 100),
    ]),
    (run) => {
      run.go(1e-4);
      expect(run.of(1)).toHaveLength(0);
      expect(run.mean(0).vx).toBeGreaterThan(300);
      expect(run.slowedAt).toBeGreaterThanOrEqual(0);
    },
  ],
  [
    "neutronium cuts through armour without losing speed",
    blocks(0.002, [
      { material: "steel_rha", box: [0, -0.03, 0.02, 0.03] },
      shot("neutronium", [-0.013, -0.006, -0.001, 0.006], 300),
    ]),
    (run) => {
      run.go(2e-4);
      // Within half a metre per second. After 6 cm even the tail is clear of the plate, which is 2
      // cm thick, so the whole way through is covered.
      expect(run.mean(1).vx).toBeCloseTo(300, 0);
      expect(Math.abs(run.mean(0).vx)).toBeLessThan(10);
    },
  ],
  [
    "a force field stops a bullet",
    blocks(0.002, [
      { material: "field_generator", box: [-0.004, -0.004, 0.004, 0.004], battery: true },
      shot("lead", [-0.2, -0.004, -0.19, 0.004], 500),
    ]),
    (run) => {
      run.go(5e-4);
      // Unhindered, the bullet would fly 25 cm and end up beyond the generator, at x = 0.055. The
      // next limit has no lower bound, so it may also be thrown back.
      expect(run.mean(1).x).toBeLessThan(-0.05);
      expect(run.mean(1).vx).toBeLessThan(20);
    },
  ],
  [
    "a warp drive speeds its body up, also from a slow start in long steps",
    blocks(0.001, [{ material: "warp_generator", box: [0, 0, 0.01, 0.01], velocity: [3, 0], battery: true }]),
    (run) => {
      run.go(4e-4);
      // From 3 m/s in 0.4 ms: the drive has to push from the start, though so slow a body allows
      // long steps.
      expect(run.mean(0).vx).toBeGreaterThan(230);
    },
  ],
  [
    "false vacuum erases even bedrock",
    blocks(0.002, [
      { material: "vacuum_generator", box: [-0.01, -0.01, 0.01, 0.01], battery: true },
      { material: "bedrock", box: [0.06, -0.02, 0.1, 0.02] },
    ]),
    (run) => {
      run.go(0.012);
      expect(run.of(1)).toHaveLength(0);
      expect(run.slowedAt).toBeGreaterThanOrEqual(0);
    },
  ],
  [
    "a fusion core tears up what stands beside it",
    blocks(0.002, [
      { material: "fusion_core", box: [0, 0, 0.01, 0.01], battery: true },
      { material: "steel_mild", box: [0.1, -0.02, 0.14, 0.02] },
    ]),
    (run) => {
      run.go(1.2e-3);
      expect(run.mean(1).vx).toBeGreaterThan(300);
      expect(run.slowedAt).toBeGreaterThanOrEqual(0);
    },
  ],
  [
    "a laser cuts steel",
    blocks(0.001, [
      { material: "laser_generator", box: [-0.004, 0, 0.004, 0.006], battery: true },
      { material: "steel_mild", box: [-0.01, 0.03, 0.01, 0.05] },
    ]),
    (run) => {
      const before = run.of(1).length;
      run.go(2e-3);
      // `of` finds only what is left, so the difference is what the laser has cut away.
      expect(before - run.of(1).length).toBeGreaterThan(30);
    },
  ],
  [
    "kinetium soaks up a blow and throws back what struck it",
    blocks(0.002, [
      { material: "kinetium", box: [0, -0.02, 0.02, 0.02] },
      shot("lead", [-0.013, -0.006, -0.001, 0.006], 400),
    ]),
    (run) => {
      run.go(1.2e-3);
      // Negative is back to where the shot came from: being stopped isn't enough.
      expect(run.mean(1).vx).toBeLessThan(-10);
      expect(run.slowedAt).toBeGreaterThan(0.3);
    },
  ],
  [
    "napalm sticks to the floor that it slides on",
    blocks(
      0.002,
      [
        { material: "steel_mild", box: [0, 0, 0.08, 0.01], anchored: true },
        { material: "napalm", box: [0.002, 0.01, 0.03, 0.0134], velocity: [0.6, 0] },
      ],
      {
        gravity: 9.81,
      },
    ),
    (run) => {
      run.go(0.06);
      // Even without friction the front would get only from 3 to 6.6 cm, and the floor is 8 cm
      // long: it's the floor that has to take three quarters of the speed.
      expect(Math.abs(run.mean(1).vx)).toBeLessThan(0.15);
    },
  ],
];

test.each(RUNS)("%s", (_, scene, check) => {
  // Each test gets a run of its own, so no check sees what another has done to its world.
  check(new Run(scene));
});
