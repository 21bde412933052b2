// For tests: what is at a point of a section, and whether it holds together.

import type { Shape } from "../scene/sceneTypes";
import { bakeScene } from "../sim/state/bake/bakeScene";
import { prepareShapes, shapeMaterialAt, shapesBounds, topShape } from "../sim/state/bake/bodyShapes";
import { joinSets, rootOf } from "../sim/state/disjointSets";
import { MATERIALS } from "../sim/state/materials/materials";
import { rasterizeShapes } from "./pixelSheet";

/** Tells the material at a point, in millimetres; null in the air. */
export function probeSection(shapes: readonly Shape[]): (x: number, y: number) => string | null {
  const prepared = prepareShapes({ shapes });
  return (x, y) => {
    const top = topShape(prepared, prepared.length - 1, 0, null, x / 1000, y / 1000);
    return top < 0 ? null : (MATERIALS[shapeMaterialAt(prepared[top], x / 1000, y / 1000)]?.id ?? null);
  };
}

/** The material at one point; see `probeSection`. */
export function materialAt(shapes: readonly Shape[], x: number, y: number): string | null {
  return probeSection(shapes)(x, y);
}

/** Share of the solid cells of a fine drawing that touch each other in one piece, be they welded or loose. */
export function touchingShare(shapes: readonly Shape[]): number {
  const cells = 2000;
  const bounds = shapesBounds(shapes);
  const cell = Math.max(bounds[2] - bounds[0], bounds[3] - bounds[1]) / cells;
  const { w, data } = rasterizeShapes(
    shapes.map((shape) => ({ ...shape, hidden: false })),
    bounds,
    cell,
    cells + 1,
  );
  const piece = Int32Array.from(data, (_, i) => i);
  const isSolid = (i: number) => data[i] > 0 && MATERIALS[data[i] - 1].phase === "solid";
  let solids = 0;
  for (let i = 0; i < data.length; i++) {
    if (!isSolid(i)) continue;
    solids++;
    const col = i % w;
    // Over a gap of one cell, too: no one sees a part sink by that little onto what carries it.
    for (const d of [1, 2]) {
      const below = i - d * w;
      const before = [col >= d ? i - d : -1, below, col >= d ? below - d : -1, col + d < w ? below + d : -1];
      for (const other of before) if (other >= 0 && isSolid(other)) joinSets(piece, i, other);
    }
  }
  const sizes = new Uint32Array(data.length);
  for (let i = 0; i < data.length; i++) if (isSolid(i)) sizes[rootOf(piece, i)]++;
  return sizes.reduce((largest, size) => Math.max(largest, size), 0) / solids;
}

/** Share of the solid particles that belong to the largest bonded piece, at a lattice spacing in metres. */
export function largestPiece(shapes: readonly Shape[], h: number): number {
  const body = { id: "body", kind: "target", shapes, position: [0, 0] } as const;
  const { state } = bakeScene({ id: "section", name: "Section", h, bodies: [body] });
  const piece = Int32Array.from({ length: state.n }, (_, i) => i);
  for (const bond of state.nbrBond) if (bond >= 0) joinSets(piece, state.bI[bond], state.bJ[bond]);
  const sizes = new Uint32Array(state.n);
  let solids = 0;
  for (let i = 0; i < state.n; i++) {
    if (MATERIALS[state.matId[i]].phase !== "solid") continue;
    sizes[rootOf(piece, i)]++;
    solids++;
  }
  return sizes.reduce((largest, size) => Math.max(largest, size), 0) / solids;
}
