// How large a scene will be, from areas and boxes alone: scenes that the bake would refuse are never sent.

import { SIM_DEFAULTS } from "../scene/geometry";
import type { Box, Scene } from "../scene/sceneTypes";
import { bodiesArea, bodyBounds, bodyLatticeSites } from "../sim/state/bake/bodyShapes";
import { SQRT3_HALF } from "../sim/state/lattice";
import { gasGridFor, MAX_CHUNKS, MAX_GAS_CELLS, MAX_LATTICE_SITES, MAX_PARTICLES } from "../sim/state/limits";
import { placedBounds, unionBounds } from "./placement";

export interface SceneSizeEstimate {
  readonly particles: number;
  /** Of the body with the most. */
  readonly latticeSites: number;
  readonly gasCells: number;
  readonly chunks: number;
}

export function sceneParticleEstimate({ bodies, h }: Scene): number {
  // Each particle stands for one lattice cell of √3/2·h²: with h = 1, an area of 100 gives 115
  // particles.
  return Math.round(bodiesArea(bodies) / (SQRT3_HALF * h * h));
}

export function sceneSizeEstimate(scene: Scene): SceneSizeEstimate {
  const { bodies, h } = scene;
  const particles = sceneParticleEstimate(scene);
  const boxes: Box[] = [];
  let latticeSites = 0;
  for (const body of bodies) {
    const box = bodyBounds(body);
    // A body without bounds adds nothing to the lattice or the room.
    if (box === null) continue;
    // The largest single body counts here, not the sum, and its box is still unplaced; the room
    // below needs the placed one.
    latticeSites = Math.max(latticeSites, bodyLatticeSites(body, h, box));
    boxes.push(placedBounds(box, body.position, body.rotation ?? 0));
  }
  const [x0, y0, x1, y1] = unionBounds(boxes);
  const margin = 11 * h;
  // Without particles or with endless bounds, a fixed box of 2 by 2 stands in, so the gas grid
  // gets finite edges.
  const room: Box =
    particles > 0 && Number.isFinite(x1 - x0 + y1 - y0)
      ? [x0 - margin, y0 - margin, x1 + margin, y1 + margin]
      : [-1, -1, 1, 1];
  const { nx, ny } = gasGridFor(room, h);
  return { particles, latticeSites, gasCells: nx * ny, chunks: Math.ceil(particles / SIM_DEFAULTS.chunkSize ** 2) };
}

/** Also when a value is no number. */
export function sceneTooLarge({ particles, latticeSites, gasCells, chunks }: SceneSizeEstimate): boolean {
  // Every comparison with NaN is false, so the negated "all within limits" refuses it. Turned into
  // "any above its limit", the test would let NaN pass.
  return !(
    particles <= MAX_PARTICLES &&
    latticeSites <= MAX_LATTICE_SITES &&
    gasCells <= MAX_GAS_CELLS &&
    chunks <= MAX_CHUNKS
  );
}
