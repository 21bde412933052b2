// The built-in targets, in catalogue order.
import { CIRCUIT_TARGETS } from "./circuitTargets";
import type { TargetDef } from "./model";
import { NUCLEAR_TARGETS } from "./nuclearTargets";
import { BUNKER, PLAIN_TARGETS } from "./plainTargets";

export const TARGETS: readonly TargetDef[] = [...PLAIN_TARGETS, BUNKER, ...NUCLEAR_TARGETS, ...CIRCUIT_TARGETS];
