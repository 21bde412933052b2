// What bonds and contacts do to chunks and candidates alike.
import { PARTICLE_FLAGS } from "../../../state/codes";
import { StateViews } from "../../../state/stateViews";
import { BondPass } from "../../kernels/passes";

export function addStaticCandidate(state: StateViews, params: BondPass, particle: i32): void {
  const flags = state.flags;
  const listed = PARTICLE_FLAGS.CAND_STATIC;
  if ((flags[particle] & listed) !== 0 || params.candStaticCount >= params.candCapacity) return;
  flags[particle] |= listed;
  state.candStatic[<i32>params.candStaticCount] = particle;
  params.candStaticCount += 1;
}
