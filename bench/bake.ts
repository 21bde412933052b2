// How fast a scene becomes particles and bonds: a steel plate and a tungsten rod at three resolutions.
import type { Scene } from "../src/scene/sceneTypes";
import { bakeScene } from "../src/sim/state/bake/bakeScene";
import { spacingForBudget } from "../src/sim/state/bake/bodyShapes";
import { SimState } from "../src/sim/state/SimState";

const BUDGETS = [110_000, 500_000, 1_000_000];

/**
 * The spacing h is left out because run derives it anew for each budget.
 */
const SHOT: Omit<Scene, "h"> = {
  id: "bench",
  name: "Rod against plate",
  gravity: 9.81,
  bodies: [
    {
      id: "plate",
      kind: "target",
      position: [0, 0],
      anchor: { top: 0.005, bottom: 0.005 },
      shapes: [{ geom: { kind: "rect", x: 0, y: 0, w: 0.2, h: 1 }, fill: { type: "material", material: "steel_rha" } }],
    },
    {
      id: "rod",
      kind: "projectile",
      position: [-0.5, 0],
      velocity: [1600, 0],
      shapes: [
        { geom: { kind: "rect", x: 0, y: 0, w: 0.6, h: 0.025 }, fill: { type: "material", material: "tungsten" } },
      ],
    },
  ],
};

export function run(): void {
  // The first bake also compiles the code.
  bakeScene({ ...SHOT, h: spacingForBudget(SHOT, BUDGETS[0]) });
  // The smallest budget is baked a second time here, and only this second bake is printed.
  for (const budget of BUDGETS) {
    // The budget merely sets the spacing. The figures below use state.n, the number of particles
    // that the bake really made.
    const { state, info } = bakeScene({ ...SHOT, h: spacingForBudget(SHOT, budget) });
    const seconds = info.bakeMs / 1000;
    const rate = Math.round(state.n / seconds).toLocaleString("en");
    // The bytes of the whole state are divided by the particles, so whatever is not stored per
    // particle is spread over them too.
    const bytes = Math.round(SimState.bytes(state.sizes) / state.n);
    console.log(`${state.n.toLocaleString("en")} particles: ${seconds.toFixed(2)} s, ${rate}/s, ${bytes} bytes each`);
  }
}
