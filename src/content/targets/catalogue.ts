// The built-in targets, in catalogue order.
import { DRAWN_STRUCTURES } from "../drawings/structures";
import { DRAWN_VEHICLES } from "../drawings/vehicles/list";
import { BODY_TARGETS } from "../people/dummies";
import { EXPERIMENTAL_TANKS } from "../tanks/experimental";
import { tankTarget } from "../tanks/section";
import { SPECIAL_GLACIS_TANKS, TANKS } from "../tanks/tanks";
import { CIRCUIT_TARGETS } from "./circuitTargets";
import type { TargetDef } from "./model";
import { NUCLEAR_TARGETS } from "./nuclearTargets";
import { BUNKER, PLAIN_TARGETS } from "./plainTargets";

/** Plain matter, tanks, drawn vehicles, people, drawn structures, the bunker, cores, circuits. */
export const TARGETS: readonly TargetDef[] = [
  ...PLAIN_TARGETS,
  ...[...TANKS, ...EXPERIMENTAL_TANKS, ...SPECIAL_GLACIS_TANKS].map(tankTarget),
  ...DRAWN_VEHICLES,
  ...BODY_TARGETS,
  ...DRAWN_STRUCTURES,
  BUNKER,
  ...NUCLEAR_TARGETS,
  ...CIRCUIT_TARGETS,
];
