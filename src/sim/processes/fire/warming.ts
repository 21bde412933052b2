// Heat that a process gives to single particles, with its energy in the books.
import type { SimState } from "../../state/SimState";
import type { ReactionStats } from "./reactions";

/** Brings a colder particle nearer to a temperature by a share of the way; returns the heat that this takes, J. */
export function warmToward(
  state: SimState,
  particle: number,
  target: number,
  share: number,
  stats: ReactionStats,
): number {
  const { temp, invHeatCap, chunkOf, chunkThermal } = state;
  if (!(target > temp[particle] && invHeatCap[particle] > 0)) return 0;
  const rise = share * (target - temp[particle]);
  const joules = rise / invHeatCap[particle];
  temp[particle] += rise;
  chunkThermal[chunkOf[particle]] = 1;
  stats.released += joules;
  stats.heated += joules;
  return joules;
}
