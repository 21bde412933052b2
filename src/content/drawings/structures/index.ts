// The drawn structures, in catalogue order.
import type { TargetDef } from "../../targets/model";
import { BUILDING_3STOREY } from "./building";
import { BUNKER_CASEMATE } from "./casemate";
import { HOUSE_FURNISHED } from "./house";
import { drawnStructureTarget } from "./record";
import { SAFE_VAULT } from "./safe";

export const DRAWN_STRUCTURES: readonly TargetDef[] = [
  BUNKER_CASEMATE,
  HOUSE_FURNISHED,
  BUILDING_3STOREY,
  SAFE_VAULT,
].map(drawnStructureTarget);
