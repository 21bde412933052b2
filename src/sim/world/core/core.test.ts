/*
 * Runs pairs of worlds with the same scene, one on the script kernels and one in WebAssembly, and
 * demands that they stay the same. The pairs go through ready scenes, through matter disturbed at
 * random places and through a restart. Whatever a test does to one world between two comparisons
 * it must do to the other as well, except for the switch under test. The last test needs no world
 * and looks at the module's bytes for shared memory.
 */
import { expect, test } from "vitest";
import type { Scene } from "../../../scene/sceneTypes";
import { hash2Unit } from "../../processes/exotic/exoticHash";
import { blockScene } from "../../processes/testScene";
import { openPass } from "../../state/chunkPasses";
import { FREE_FLAG } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { buildContactIndex, gatherCandidates } from "../kernels/contactIndex";
import { solveStripsColoured } from "../kernels/contactStrips";
import { flushImpacts } from "../kernels/impacts";
import { SimWorld } from "../SimWorld";
import { compareRuns } from "../worker/coreCheck";
import { warmupScenes } from "../worker/warmup";
import { embeddedWasmBytes, shareWasmMemory } from "./coreModule";

const GRAVITY = { gravity: 9.81, ground: -0.05 };
/**
 * Taken by position: another order of `warmupScenes` would put these scenes under the wrong names.
 */
const [metal, structure, charge] = warmupScenes;

/** Substeps, and whether bonds break in them. */
const SCENES: [name: string, scene: Scene, substeps: number, breaks: boolean][] = [
  ["a dart in steel", metal, 240, true],
  ["a ball on aluminium, ceramic and steel", structure, 240, true],
  ["a charge between fuel and steel", charge, 400, true],
  [
    "a hammer on masonry",
    blockScene(
      0.004,
      [
        { material: "brick", box: [0, -0.05, 0.06, 0.1], anchored: false },
        { material: "concrete", box: [0.0605, -0.05, 0.1, 0.1] },
        { material: "steel_mild", box: [-0.041, 0.02, -0.001, 0.05], velocity: [25, 0], kind: "projectile" },
      ],
      GRAVITY,
    ),
    400,
    true,
  ],
  [
    "a stone in water and a pane behind it",
    blockScene(
      0.001,
      [
        { material: "water", box: [0, -0.02, 0.03, 0.01] },
        { material: "glass", box: [0.0305, -0.02, 0.034, 0.01], anchored: true },
        { material: "granite", box: [-0.011, -0.01, -0.001, 0], velocity: [120, -5], kind: "projectile" },
      ],
      GRAVITY,
    ),
    400,
    false,
  ],
  [
    "rubber that long steps would throw back faster than it came",
    blockScene(
      0.001,
      [
        { material: "steel_hha", box: [0, -0.015, 0.01, 0.015], anchored: true },
        { material: "rubber", box: [-0.031, -0.0015, -0.001, 0.0015], velocity: [2, 0], kind: "projectile" },
      ],
      { gravity: 0 },
    ),
    400,
    false,
  ],
];

/** A world that runs in the core when it may. */
function load(scene: Scene, compiled: boolean): SimWorld {
  const world = new SimWorld();
  world.wasmWanted = compiled;
  world.load(scene);
  return world;
}

/** Solves the contacts of a moment once more, in strip order. */
function solveStrips({ state, time }: SimWorld): void {
  if (!state) return;
  // The order matters: the index sorts the candidates just gathered, and the strips are solved
  // from that index.
  openPass(state, time.dt).heatBudget = 1;
  gatherCandidates(state);
  buildContactIndex(state, true);
  solveStripsColoured(state);
  flushImpacts(state);
}

/** Runs both on and compares them. */
function expectSame(scripted: SimWorld, compiled: SimWorld, done: number): void {
  const check = compareRuns(scripted, compiled);
  let last = check.next();
  // `compareRuns` is a generator whose verdict is its return value, so it is run to its end and
  // what it yields is dropped.
  while (!last.done) last = check.next();
  // `done` is added to both sides so that a failure tells after how many substeps or in which
  // round the runs parted.
  expect({ ...last.value, done }).toMatchObject({ same: true, done });
}

test.each(SCENES)("the compiled core leaves the bytes of the script kernels: %s", (_name, scene, substeps, breaks) => {
  const scripted = load(scene, false);
  const compiled = load(scene, true);
  // Without this check, a core that failed to start would leave two scripted worlds, which agree
  // without proving anything.
  expect([scripted.bondCore, compiled.bondCore, compiled.bondCoreWhy]).toEqual(["ts", "wasm", "on"]);
  for (let done = 0; done < substeps; done += 80) {
    expectSame(scripted, compiled, done);
    // Both worlds get the extra strip pass, so a difference that it leaves can show in the next
    // comparison.
    solveStrips(scripted);
    solveStrips(compiled);
  }
  // Guards against a scene in which nothing happens: equal bytes mean little if nothing touched
  // or, where expected, broke.
  expect(scripted.ctx.firstContact).toBe(true);
  if (breaks) expect(scripted.brokenBonds).toBeGreaterThan(0);
});

/** Strains, cracks, heats and kicks matter here and there, carries some of it away and lets some of it sleep. */
function shakeUp({ n, nb, numChunks, h, velX, temp, flags, bRest, bDmg, chunkActive }: SimState, round: number): void {
  const speeds = [0, 30, 800, 40_000];
  for (let i = 0; i < n; i++) {
    const luck = hash2Unit(i, round);
    // Particle 6 with a luck of 0.03 gets 6 % 4 = 2, thus a speed of 800, and leftwards, as 0.03
    // is not below 0.02.
    if (luck < 0.05) velX[i] = speeds[i % 4] * (luck < 0.02 ? 1 : -1);
    if (luck < 0.02) flags[i] |= FREE_FLAG;
    if (luck > 0.9) temp[i] = 300 + 1500 * hash2Unit(round, i);
  }
  for (let b = 0; b < nb; b++) {
    const luck = hash2Unit(b, -round);
    // Shifts the rest length by up to 0.02 h either way: a luck of 0.05 gives 0.2 * h * -0.05 =
    // -0.01 h.
    if (luck < 0.2) bRest[b] += 0.2 * h * (luck - 0.1);
    if (luck > 0.9) bDmg[b] = hash2Unit(-round, b);
  }
  // Flips the chunk between awake and asleep, so sleeping ones are woken too.
  for (let c = 0; c < numChunks; c++) if (hash2Unit(c, round) < 0.3) chunkActive[c] ^= 1;
}

test("the compiled core leaves the bytes of the script kernels whatever has happened to the matter", () => {
  const scene = blockScene(
    0.002,
    [
      { material: "cast_iron", box: [0, 0, 0.03, 0.02], velocity: [0, -20] },
      { material: "ice", box: [0, -0.02, 0.015, -0.001] },
      { material: "water", box: [0.016, -0.02, 0.03, -0.001] },
      { material: "steel_mild", box: [0, -0.03, 0.03, -0.021], anchored: true },
    ],
    GRAVITY,
  );
  const worlds = [load(scene, false), load(scene, true)] as const;
  for (let round = 1; round <= 5; round++) {
    for (const { state } of worlds) if (state) shakeUp(state, round);
    expectSame(...worlds, round);
  }
});

test("the compiled core repeats a run after a restart, and leaves contacts to the script kernels when told to", () => {
  const scripted = load(structure, false);
  const compiled = load(structure, true);
  expectSame(scripted, compiled, 0);
  // Read before the restart, as the count of the first run is what the second must reach.
  const { brokenBonds } = compiled;
  for (const world of [scripted, compiled]) {
    world.restart();
    world.strainSensed = true;
  }
  // Set for the compiled world only; the comparison must hold with its contacts back in the script
  // kernels.
  compiled.wasmContacts = false;
  expectSame(scripted, compiled, 0);
  expect(compiled.brokenBonds).toBe(brokenBonds);
  expect(compiled.state?.wasm?.contactsOn).toBe(false);
});

test("the core has a variant for shared memory, another module has none", () => {
  // If there is no module, the empty array makes `WebAssembly.Module` throw below, and the test
  // fails.
  const bytes = embeddedWasmBytes() ?? new Uint8Array(0);
  const shared = shareWasmMemory(bytes) ?? new Uint8Array(0);
  expect(WebAssembly.Module.imports(new WebAssembly.Module(shared))).toEqual([
    { module: "env", name: "memory", kind: "memory" },
  ]);
  const memory = new WebAssembly.Memory({ initial: 2, maximum: 4, shared: true });
  // Linking fails if a module that declares unshared memory is given a shared one, so success
  // shows that the variant declares it shared.
  expect(() => new WebAssembly.Instance(new WebAssembly.Module(shared), { env: { memory } })).not.toThrow();
  // A copy, so that the embedded bytes stay whole; the next line turns the first "y" in it into
  // "z".
  const other = bytes.slice();
  other[bytes.indexOf("y".charCodeAt(0))]++;
  expect(shareWasmMemory(other)).toBeNull();
});
