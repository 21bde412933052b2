// What follows from a material's neutron cross-sections: for the simulation, the facts card and the design analysis.
import type { Material } from "./material";

/** Speed of a simulated neutron, m/s. */
export const NEUTRON_SPEED = 2500;

/** Hot neutrons release more than the table's yield. */
const CRITICAL_YIELD_FACTOR = 1.5;

/** The smallest piece that keeps a chain reaction going. */
interface CriticalSize {
  /** m */
  readonly discRadius: number;
  /** m */
  readonly sphereRadius: number;
  /** kg */
  readonly sphereMass: number;
}

/** Null when no piece of the material can go critical. */
export function criticalSize({ nuclear, density }: Material): CriticalSize | null {
  if (!nuclear || nuclear.fissionSigma <= 0) return null;
  const neutrons = (nuclear.neutronYield ?? 0) * CRITICAL_YIELD_FACTOR;
  if (neutrons <= 1) return null;
  const path = -Math.log(1 - 1 / neutrons) / nuclear.fissionSigma;
  const sphereRadius = (4 / 3) * path;
  return {
    discRadius: ((9 * Math.PI) / 16) * path,
    sphereRadius,
    sphereMass: (4 / 3) * Math.PI * sphereRadius ** 3 * density,
  };
}

/** How far a neutron flies on average through a macroscopic cross-section of `sigma` 1/m, m. */
export function meanFreePath(sigma: number): number {
  return sigma > 0 ? 1 / sigma : Number.POSITIVE_INFINITY;
}
