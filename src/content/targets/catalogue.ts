// The built-in targets, in catalogue order.
import { BODY_TARGETS } from "../people/dummies";
import { CIRCUIT_TARGETS } from "./circuitTargets";
import type { TargetDef } from "./model";
import { NUCLEAR_TARGETS } from "./nuclearTargets";
import { BUNKER, PLAIN_TARGETS } from "./plainTargets";

export const TARGETS: readonly TargetDef[] = [
  ...PLAIN_TARGETS,
  ...BODY_TARGETS,
  BUNKER,
  ...NUCLEAR_TARGETS,
  ...CIRCUIT_TARGETS,
];
