// The largest scene that the simulator takes. Whoever meets a limit raises `SceneTooLargeError`.
import { clamp } from "../../numbers";
import type { Box } from "../../scene/sceneTypes";
import { SceneTooLargeError } from "./SceneTooLargeError";

/** Particles a scene. */
export const MAX_PARTICLES = 20_000_000;
/** Bodies a scene: particles hold the index of their body in 16 bits. */
export const MAX_BODIES = 65_536;
/** Chunks a scene: chunk numbers are 16-bit. */
export const MAX_CHUNKS = 65_536;
/** Estimated lattice sites a body. */
export const MAX_LATTICE_SITES = 6.4e8;
/** Cells of a body's chunk grid. */
export const MAX_CHUNK_CELLS = 2 ** 31 - 1;
/** Bond materials a scene: bonds store a 16-bit index. */
export const MAX_BOND_MATERIALS = 65_536;
/** Cells of the gas grid. */
export const MAX_GAS_CELLS = 2 ** 28;
/** Cells of the gas grid around the scene, on each side. */
const GAS_ROOM = [4, 128] as const;

interface GasGridSize {
  /** Side of a cell, m. */
  readonly cell: number;
  /** Room around the scene, m. */
  readonly margin: number;
  /** Cells. */
  readonly nx: number;
  readonly ny: number;
}

/** The gas grid of a scene with the box [x0, y0, x1, y1] and the lattice spacing `h`. */
export function gasGridFor(bounds: Box, h: number): GasGridSize {
  const [x0, y0, x1, y1] = bounds;
  const cell = Math.max(3 * h, 1e-4);
  // As much as the scene's smaller side: a fireball in the open needs room. Whole cells lie the same way however many.
  const margin = clamp(Math.ceil(Math.min(x1 - x0, y1 - y0) / cell), ...GAS_ROOM) * cell;
  const nx = Math.max(4, Math.ceil((x1 - x0 + 2 * margin) / cell));
  const ny = Math.max(4, Math.ceil((y1 - y0 + 2 * margin) / cell));
  return { cell, margin, nx, ny };
}

/** How many cells it has; an error when these are too many. */
export function gasCellsFor(bounds: Box, h: number): number {
  const { nx, ny } = gasGridFor(bounds, h);
  if (nx * ny > MAX_GAS_CELLS) throw new SceneTooLargeError(`${nx}×${ny} gas cells`);
  return nx * ny;
}
