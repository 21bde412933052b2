// Small scenes for tests of the processes: blocks of one material each, baked on a straight lattice.
import type { Box, Scene } from "../../scene/sceneTypes";
import { type BakeResult, bakeScene } from "../state/bake/bakeScene";

export interface TestBlock {
  readonly material: string;
  /** Left, bottom, right and top, m. */
  readonly box: Box;
  readonly velocity?: readonly [number, number];
  readonly kind?: "target" | "projectile";
  /** Held in place. */
  readonly anchored?: boolean;
  /** A battery of the same size hangs under it, so that a machine is part of a circuit. */
  readonly battery?: boolean;
}

export function bakeBlocks(h: number, blocks: readonly TestBlock[], options: Partial<Scene> = {}): BakeResult {
  return bakeScene(blockScene(h, blocks, options));
}

export function blockScene(h: number, blocks: readonly TestBlock[], options: Partial<Scene> = {}): Scene {
  const bodies = blocks.map((block, index) => {
    const { material, box, velocity, kind = "target", anchored, battery = false } = block;
    const [x0, y0, x1, y1] = box;
    const part = (of: string, y: number) => ({
      geom: { kind: "rect", x: 0, y, w: x1 - x0, h: y1 - y0 } as const,
      fill: { type: "material", material: of } as const,
      anchored,
    });
    return {
      id: `block${index}`,
      kind,
      position: [(x0 + x1) / 2, (y0 + y1) / 2] as const,
      velocity,
      latticeAngle: 0,
      jitter: 0,
      shapes: battery ? [part(material, 0), part("battery", y0 - y1)] : [part(material, 0)],
    };
  });
  return { id: "test", name: "Test", h, bodies, ...options };
}
