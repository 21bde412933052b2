// Which metals can throw flakes off the back of a plate, where, and how fast they must leave: shared by the bake and
// the spall pass.
import type { Material } from "./materials/material";
import type { SimState } from "./SimState";

/** Temperature of fresh flakes, K. */
export const SPALL_TEMP = 443.15;
/** 0 to 1: how readily plates spall. */
export const SPALL_AMOUNT = 0.3;

/** Intact plate that must lie behind a flake, m. */
const PLATE_DEPTH = 0.015;

type Strength = Pick<Material, "tensileStrength" | "density" | "youngModulus">;

/** Speed of a free surface at which the reflected wave tears the material, m/s. */
function tearingSpeed({ tensileStrength, density, youngModulus }: Strength): number {
  return (2 * tensileStrength) / (density * Math.sqrt(youngModulus / density));
}

/** Armour steel, the measure of the others, m/s. */
const REFERENCE_SPEED = tearingSpeed({ tensileStrength: 1.15e9, density: 7850, youngModulus: 205e9 });

/** How much harder than armour steel the material is to spall. */
export function spallVelocityRatio(material: Material): number {
  return tearingSpeed(material) / REFERENCE_SPEED;
}

/** Whether an unbroken chain of bonds leads deep enough into the plate, against the outward unit normal. */
export function hasPlateBehind(state: SimState, particle: number, nx: number, ny: number): boolean {
  const { h, nbrBond, bState, bI, bJ, posX, posY } = state;
  const steps = Math.ceil(PLATE_DEPTH / h);
  let current = particle;
  for (let step = 0; step < steps; step++) {
    let next = -1;
    let deepest = 0.5 * h;
    for (let slot = 6 * current; slot < 6 * current + 6; slot++) {
      const bond = nbrBond[slot];
      if (bond < 0 || bState[bond] === 0) continue;
      const other = bI[bond] === current ? bJ[bond] : bI[bond];
      const depth = -((posX[other] - posX[current]) * nx + (posY[other] - posY[current]) * ny);
      if (depth > deepest) {
        deepest = depth;
        next = other;
      }
    }
    if (next < 0) return false;
    current = next;
  }
  return true;
}

/** Whether the particle lies outside the corridor around the shot axis, where the shot itself does the damage. */
export function outsideSpallClear(state: SimState, particle: number): boolean {
  const { spallDirX, spallDirY, spallAxisX, spallAxisY, spallClear, posX, posY } = state;
  const offset = -(posX[particle] - spallAxisX) * spallDirY + (posY[particle] - spallAxisY) * spallDirX;
  return offset > spallClear || offset < -spallClear;
}

/** Outward speed at which a flake tears off, m/s: 300 at amount 0, 100 at the default, 15 at 1. */
export function spallSpeedFor(amount: number): number {
  const t = Math.min(1, Math.max(0, amount));
  return t <= 0.3 ? 100 * 3 ** ((0.3 - t) / 0.3) : 100 * 0.15 ** ((t - 0.3) / 0.7);
}
