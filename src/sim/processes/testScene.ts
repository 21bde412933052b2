// Small scenes for tests of the processes: blocks of one material each, baked on a straight lattice.
import type { Scene } from "../../content/sceneTypes";
import { type BakeResult, bakeScene } from "../state/bakeScene";

export interface TestBlock {
  readonly material: string;
  /** Left, bottom, right and top, m. */
  readonly box: readonly [number, number, number, number];
  readonly velocity?: readonly [number, number];
  readonly kind?: "target" | "projectile";
  /** Held in place. */
  readonly anchored?: boolean;
}

export function bakeBlocks(h: number, blocks: readonly TestBlock[], options: Partial<Scene> = {}): BakeResult {
  return bakeScene(blockScene(h, blocks, options));
}

export function blockScene(h: number, blocks: readonly TestBlock[], options: Partial<Scene> = {}): Scene {
  const bodies = blocks.map(({ material, box: [x0, y0, x1, y1], velocity, kind = "target", anchored }, index) => ({
    id: `block${index}`,
    kind,
    position: [(x0 + x1) / 2, (y0 + y1) / 2] as const,
    velocity,
    latticeAngle: 0,
    jitter: 0,
    shapes: [
      {
        geom: { kind: "rect", x: 0, y: 0, w: x1 - x0, h: y1 - y0 } as const,
        fill: { type: "material", material } as const,
        anchored,
      },
    ],
  }));
  return { id: "test", name: "Test", h, bodies, ...options };
}
