// The springs of the lattice: bonds pull their particles to their rest lengths, flow, take damage and break.
import { envKnob } from "../../envKnob";
import type { BondParams, BondStats } from "../state/kernelRecords";
import type { SimState } from "../state/SimState";

export function newBondStats(): BondStats {
  return {
    breaks: 0,
    bx: 0,
    by: 0,
    plasticWork: 0,
    fractureEnergy: 0,
    elastic: 0,
    breaksDuct: 0,
    breaksDmg: 0,
  };
}

/** Solves the bonds of one colour (0 to 5) over the awake chunks; `final` marks the last pass of the substep. */
export function solveBondDirection(
  _state: SimState,
  _dt: number,
  _colour: number,
  _stats: BondStats,
  _params: BondParams,
  _final: boolean,
): void {}

/** Growth of the tensile damage threshold of ductile bonds with their ductility. */
export const BOND_SPALL = 8.5;

/** Growth, per extra pass, of the correction below which masonry chunks sit the pass out. */
export const STONE_STEP = envKnob("TARVEX_DEGRAU", 2);
