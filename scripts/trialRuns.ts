// Runs everything in the catalogues for a moment: each experiment, each projectile at a steel plate, and each target
// alone and awake. Prints what breaks, and fails when a scene can't be built or its matter gets lost:
// node scripts/run.mjs scripts/trialRuns.ts [experiments | projectiles | targets | ID]...
import { composeScene } from "../src/content/composer";
import { EXPERIMENTS } from "../src/content/experiments";
import type { ProjectileDef } from "../src/content/projectiles/model";
import { allProjectiles } from "../src/content/projectiles/registry";
import { targetWidth } from "../src/content/targets/model";
import { allTargets, getTarget } from "../src/content/targets/registry";
import type { Composition, ShotPlacement } from "../src/scene/sceneTypes";
import { PARTICLE_FLAGS } from "../src/sim/state/codes";
import type { SimState } from "../src/sim/state/SimState";
import { SimWorld } from "../src/sim/world/SimWorld";

const SUBSTEPS = 200;
const QUALITY = "medium";
const PLATE = getTarget("rha25");

function stage(targetId: string, shots: readonly ShotPlacement[]): Composition {
  return { targets: [{ targetId, x: 0, y: 0, rotation: 0 }], shots, quality: QUALITY, seed: 7, gravity: true };
}

/** The run starts a millimetre before the hit. */
function atPlate({ id, params, defaultSpeed }: ProjectileDef): Composition {
  const x = -(targetWidth(PLATE) + params.length) / 2 - 0.001;
  return stage(PLATE.id, [{ projectileId: id, x, y: 0, speed: defaultSpeed, angle: 0 }]);
}

/** The largest speed, m/s; throws when a particle has no place any more. */
function fastest({ n, flags, posX, posY, velX, velY }: SimState): number {
  let largest = 0;
  for (let i = 0; i < n; i++) {
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    const speed = Math.hypot(velX[i], velY[i]);
    if (!Number.isFinite(posX[i] + posY[i] + speed)) throw new Error(`particle ${i} is nowhere`);
    largest = Math.max(largest, speed);
  }
  return largest;
}

/** Matter at rest sleeps until something hits it; `awake`, it has to hold together by itself. */
function run(comp: Composition, awake: boolean): string {
  const world = new SimWorld();
  const { particleCount } = world.load(composeScene(comp).scene);
  const { state, time } = world;
  if (!state) throw new Error("nothing is loaded");
  for (let c = 0; awake && c < state.numChunks; c++) state.wakeChunk(c);
  const start = performance.now();
  for (let k = 0; k < SUBSTEPS; k++) world.substep();
  const cost = ((performance.now() - start) / SUBSTEPS).toFixed(1);
  return (
    `${particleCount} particles, ${cost} ms a substep, ${world.brokenBonds} bonds broken, ` +
    `up to ${fastest(state).toFixed(1)} m/s after ${(1000 * time.simTime).toFixed(3)} ms`
  );
}

const trials = [
  ...EXPERIMENTS.map(({ id, comp }) => ({ kind: "experiments", id, comp: { ...comp, quality: QUALITY } })),
  ...allProjectiles().map((def) => ({ kind: "projectiles", id: def.id, comp: atPlate(def) })),
  ...allTargets().map(({ id }) => ({ kind: "targets", id, comp: stage(id, []) })),
];
const wanted = process.argv.slice(2);
for (const { kind, id, comp } of trials) {
  if (wanted.length > 0 && !wanted.includes(kind) && !wanted.includes(id)) continue;
  try {
    console.log(`${id}: ${run(comp, kind === "targets")}`);
  } catch (error) {
    console.error(`${id}: ${error}`);
    process.exitCode = 1;
  }
}
