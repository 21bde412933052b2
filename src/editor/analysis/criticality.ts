// How close the fissile material of a drawing comes to a critical size: each cluster counts as a disc of the same area.

import type { PixelArt } from "../../scene/sceneTypes";
import type { Material } from "../../sim/state/materials/material";
import { MATERIALS } from "../../sim/state/materials/materials";
import { criticalSize } from "../../sim/state/materials/neutronFacts";
import { type MaterialTuning, tunedMaterial } from "../../sim/state/tuning/tuning";
import { useAppStore } from "../../ui/state/store";

/** Of the worst cluster. */
export interface CriticalityResult {
  /** Its radius as a disc over the critical radius; 0 without fissile cells. */
  readonly ratio: number;
  /** The material of most of its cells. */
  readonly material: Material | null;
  /** Diameters, m. */
  readonly span: number;
  readonly criticalSpan: number;
}

export const NO_CRITICALITY: CriticalityResult = { ratio: 0, material: null, span: 0, criticalSpan: 0 };

let radii = new Float64Array(0);
let radiiTuning: MaterialTuning | null = null;

/** The critical disc radius of each material as the user has tuned it, m; 0 for what can't go critical. */
export function criticalRadii(): Float64Array {
  const { materialTuning } = useAppStore.getState();
  if (radiiTuning !== materialTuning) {
    radii = Float64Array.from(
      MATERIALS,
      (material) => criticalSize(tunedMaterial(material, materialTuning))?.discRadius ?? 0,
    );
    radiiTuning = materialTuning;
  }
  return radii;
}

function holdsFissile(data: Uint8Array, radiusOf: Float64Array): boolean {
  for (let cell = 0; cell < data.length; cell++) if (radiusOf[data[cell]] > 0) return true;
  return false;
}

export function checkCriticality({ w, h, cell, data }: PixelArt): CriticalityResult {
  /** By cell value. */
  const radiusOf = new Float64Array(256);
  radiusOf.set(criticalRadii(), 1);
  if (!holdsFissile(data, radiusOf)) return NO_CRITICALITY;

  const visited = new Uint8Array(w * h);
  const queue = new Int32Array(w * h);
  let queued = 0;
  const offer = (at: number) => {
    if (visited[at] === 1) return;
    visited[at] = 1;
    if (radiusOf[data[at]] > 0) queue[queued++] = at;
  };

  let worst = NO_CRITICALITY;
  const counts = new Int32Array(256);
  for (let start = 0; start < data.length; start++) {
    queued = 0;
    offer(start);
    if (queued === 0) continue;
    const met: number[] = [];
    let criticalRadius = Number.POSITIVE_INFINITY;
    for (let next = 0; next < queued; next++) {
      const at = queue[next];
      const value = data[at];
      if (counts[value]++ === 0) met.push(value);
      if (radiusOf[value] < criticalRadius) criticalRadius = radiusOf[value];
      const col = at % w;
      if (col > 0) offer(at - 1);
      if (col < w - 1) offer(at + 1);
      if (at >= w) offer(at - w);
      if (at < data.length - w) offer(at + w);
    }

    const radius = Math.sqrt((queued * cell * cell) / Math.PI);
    if (radius / criticalRadius > worst.ratio) {
      const main = met.reduce((most, value) => (counts[value] > counts[most] ? value : most));
      worst = {
        ratio: radius / criticalRadius,
        material: MATERIALS[main - 1],
        span: 2 * radius,
        criticalSpan: 2 * criticalRadius,
      };
    }
    for (const value of met) counts[value] = 0;
  }
  return worst;
}
