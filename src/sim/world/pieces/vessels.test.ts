/*
 * Bakes small jars and heaps, runs each in a `SimWorld` and compares the mean height of the
 * filling before and after. A whole jar must keep its filling still and its bonds unbroken. A
 * cracked jar, a heap without sides and tossed water must let the filling move. Every run goes
 * through `runAwake`, whose `prepare` hook disturbs the loaded state before the first substep.
 */
import { expect, test } from "vitest";
import type { Box, Scene, Shape } from "../../../scene/sceneTypes";
import { materialIndex } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { SimWorld } from "../SimWorld";

const H = 0.002;

function part(material: string, [x0, y0, x1, y1]: Box): Shape {
  const geom = { kind: "rect", x: (x0 + x1) / 2, y: (y0 + y1) / 2, w: x1 - x0, h: y1 - y0 } as const;
  return { geom, fill: { type: "material", material } };
}

/** A jar 8 cm wide that stands on the ground, with walls of 6 mm. Its filling reaches up to `level`. */
function jar(wall: string, height: number, filling: string, level: number): Scene {
  // The room ends 6 mm below the top, so the jar is closed: at height 0.2 a level of 0.194 fills
  // it to the lid.
  const room: Box = [0.006, 0.006, 0.074, height - 0.006];
  const shapes: Shape[] = [
    part(wall, [0, 0, 0.08, height]),
    { ...part(wall, room), fill: { type: "empty" } },
    part(filling, [room[0], room[1], room[2], level]),
  ];
  return scene(shapes);
}

function scene(shapes: readonly Shape[]): Scene {
  const body = { id: "jar", kind: "target", position: [0, 0], shapes, anchor: { bottom: 1.5 * H } } as const;
  return { id: "jar", name: "Jar", h: H, gravity: 9.81, bodies: [body] };
}

/** Runs the scene awake for a while; tells how far its filling has sunk, in lattice spacings, and how many bonds broke. */
function runAwake(
  of: Scene,
  filling: string,
  seconds: number,
  prepare: (state: SimState, filling: number[]) => void = () => {},
) {
  const world = new SimWorld();
  world.load(of);
  const { state } = world;
  if (!state) throw new Error("no scene");
  // `watchVessels` passes over a vessel whose chunks are all inactive.
  for (let chunk = 0; chunk < state.numChunks; chunk++) state.wakeChunk(chunk);
  // Picked by material, so the filling must differ from the wall.
  const particles = [...Array(state.n).keys()].filter((i) => state.matId[i] === materialIndex(filling));
  const height = () => particles.reduce((sum, i) => sum + state.posY[i], 0) / particles.length;
  const start = height();
  prepare(state, particles);
  while (world.time.simTime < seconds) world.substep();
  return { sunk: (start - height()) / H, broken: world.brokenBonds };
}

test.each<[filling: string, wall: string, height: number, level: number]>([
  ["water", "glass", 0.2, 0.194],
  ["gasoline", "polycarbonate", 0.04, 0.02],
  ["mercury", "concrete", 0.2, 0.1],
  ["mercury", "alumina", 0.2, 0.194],
  ["sand", "glass", 0.2, 0.194],
  ["hyper_acid", "elemental_stabilizer", 0.1, 0.05],
])("%s rests in a jar of %s that wakes", (filling, wall, height, level) => {
  const { sunk, broken } = runAwake(jar(wall, height, filling, level), filling, 0.04);
  // Free fall over 0.04 s would be about 7.8 mm, nearly 4 spacings; 0.01 allows 0.02 mm.
  expect(Math.abs(sunk)).toBeLessThan(0.01);
  expect(broken).toBe(0);
});

const HALF_FULL = jar("steel_mild", 0.06, "water", 0.03);

test("a filling falls when its jar has a crack, and when it could run off", () => {
  // One wall particle is enough: its lost bonds lower the sum that `holdOf` compares.
  const crack = (state: SimState) => state.breakAllBonds(state.vessels[0].walls[0]);
  expect(runAwake(HALF_FULL, "water", 0.04, crack).sunk).toBeGreaterThan(0.2);
  // The outermost water has no neighbour on one side, so `isHeld` fails and no vessel is made.
  const heap = scene([part("steel_mild", [0, 0, 0.08, 0.01]), part("water", [0.02, 0.01, 0.06, 0.03])]);
  expect(runAwake(heap, "water", 0.04).sunk).toBeGreaterThan(0.2);
});

test("water that is thrown up in its jar comes down again", () => {
  const toss = (state: SimState, water: number[]) => {
    // At 0.2 m/s water rises about 2.04 mm, just over the one spacing that counts as stirred, and
    // is back after some 0.041 s.
    for (const i of water) state.velY[i] = 0.2;
  };
  expect(runAwake(HALF_FULL, "water", 0.08, toss).sunk).toBeGreaterThan(-0.5);
});
