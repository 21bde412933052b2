// A long rod against an armour plate: how fast the run is, where its time goes, and whether its energy stays in its books.
import type { Scene } from "../src/scene/sceneTypes";
import { spacingForBudget } from "../src/sim/state/bake/bodyShapes";
import { availableEnergy } from "../src/sim/world/energyBooks";
import { SimWorld } from "../src/sim/world/SimWorld";
import { passShares } from "./passShares";

/** Particles, and the substeps to measure after as many to warm up. */
const SIZES = [
  [18_000, 400],
  [110_000, 300],
  [500_000, 80],
] as const;

export async function run(): Promise<void> {
  for (const [particles, substeps] of SIZES) await measure(particles, substeps);
}

async function measure(particles: number, substeps: number): Promise<void> {
  const world = new SimWorld();
  const info = world.load(rodAgainstPlate(particles));
  // The warm-up is as long as the measured part. It stays out of the rates and shares, but the
  // simulated time and the energies printed below include it.
  for (let k = 0; k < substeps; k++) world.substep();
  let bonds = 0;
  const start = performance.now();
  // passShares does not wait for a promise, so the work must be synchronous. The clock around it
  // also counts starting and stopping the profiler.
  const shares = await passShares(() => {
    for (let k = 0; k < substeps; k++) {
      world.substep();
      // The count is read after every substep and summed, which gives the bonds per second below.
      bonds += world.state?.bondsVisited ?? 0;
    }
  });
  const seconds = (performance.now() - start) / 1000;
  console.log(
    `\n${info.particleCount} particles, ${info.bondCount} bonds, baked in ${info.bakeMs.toFixed(0)} ms, now at ` +
      `${(1e6 * world.time.simTime).toFixed(1)} µs`,
  );
  console.log(`${(substeps / seconds).toFixed(1)} substeps/s, ${(bonds / seconds / 1e6).toFixed(1)} million bonds/s`);
  // The shares need not add up to 100 %, as passShares drops passes below 0.5 %.
  for (const [pass, share] of shares) console.log(`  ${(100 * share).toFixed(1).padStart(5)} %  ${pass}`);
  printBooks(world);
}

/** Energies as shares of what the run started with. */
function printBooks(world: SimWorld): void {
  // The rod alone has a velocity at the start, so its kinetic energy is the whole that the shares
  // refer to.
  const { keInitial, lastKe, elasticEnergy, ctx } = world;
  const books = {
    kinetic: lastKe,
    elastic: elasticEnergy,
    plastic: world.plasticWork,
    fracture: world.fractureEnergy,
    "contact heat": ctx.contactHeat,
    "left with particles": world.farKE,
    available: availableEnergy(world),
  };
  const shares = Object.entries(books).map(([name, joules]) => `${name} ${((100 * joules) / keInitial).toFixed(1)} %`);
  console.log(`  of ${keInitial.toPrecision(4)} J: ${shares.join(", ")}`);
}

/**
 * The capsule reaches 0.05 + 0.005 m ahead of the rod's position, which puts its nose at x =
 * -0.0315 m, shortly before the plate.
 */
function rodAgainstPlate(particles: number): Scene {
  const bodies: Scene["bodies"] = [
    {
      id: "plate",
      kind: "target",
      position: [0, 0],
      shapes: [
        { geom: { kind: "rect", x: 0, y: 0, w: 0.06, h: 0.2 }, fill: { type: "material", material: "steel_rha" } },
      ],
      anchor: { top: 0.01, bottom: 0.01 },
      absorb: { top: 0.02, bottom: 0.02 },
    },
    {
      id: "rod",
      kind: "projectile",
      position: [-0.0865, 0],
      velocity: [1500, 0],
      shapes: [
        {
          geom: { kind: "capsule", x1: -0.05, y1: 0, x2: 0.05, y2: 0, r: 0.005 },
          fill: { type: "material", material: "tungsten" },
        },
      ],
    },
  ];
  // Without gravity, no work done by weight enters the energy shares. The spacing follows from the
  // bodies and the wanted number of particles.
  return { id: "bench", name: "bench", seed: 7, h: spacingForBudget({ bodies }, particles), bodies, gravity: 0 };
}
