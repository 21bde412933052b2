// The compiled core: the solver's hot loops over a state that lies in its memory. Every function leaves the bytes that
// the script kernel of the same job would leave. Several threads run this module over one memory, so it has no stack,
// strings or static data there: what it remembers are numbers in globals of its own, and each thread has a scratch list.
import "./arrays";

export { coolBlocks as cool_blocks } from "../../../processes/fire/cooling";
export { pushBlocks as push_blocks } from "../../../processes/gas/gasPush";
export { listPressed as list_pressed, placeCandidates as place_candidates } from "../../kernels/candidates";
export { boundStrip as bound_strip, sortCandidates as sort_candidates } from "../../kernels/contactSort";
export { limitRebound as limit_rebound, weighRebound as weigh_rebound } from "../../kernels/reboundPasses";
export { heatBonds as heat_ranges, replayBonds as replay_ranges, sliceBonds as slice_ranges } from "./bondRecords";
export { relaxBonds as relax_bonds, solveBonds as solve_ranges } from "./bonds";
export { sliceStrip as slice_strip } from "./contactRecords";
export { solveStrip as solve_strip } from "./contactStrips";
export { solveContacts as solve_contacts } from "./contacts";
export { integrateBlocks as integrate_blocks } from "./integrate";
export { useLane as use_lane } from "./layout";
export { updateVelocities as update_velocities } from "./velocities";
