// The drawn structures, in catalogue order.
import type { TargetDef } from "../../targets/model";
import { BUILDING_3STOREY } from "./building";
import { BUNKER_CASEMATE } from "./casemate";
import { MILITARY_CHECKPOINT } from "./checkpoint";
import { HOUSE_FURNISHED } from "./house";
import { OFFICE_GLASS_6 } from "./office";
import { GAS_STATION } from "./petrolStation";
import { drawnStructureTarget } from "./record";
import { SAFE_VAULT } from "./safe";
import { AIRCRAFT_SHELTER } from "./shelter";
import { POWER_SUBSTATION } from "./substation";
import { WATER_TOWER } from "./waterTower";

/**
 * The order here is the order of the result, so a new structure goes where it should be listed.
 * Since map also passes the index and the array, drawnStructureTarget must not gain an optional
 * second parameter without a wrapper here.
 */
export const DRAWN_STRUCTURES: readonly TargetDef[] = [
  BUNKER_CASEMATE,
  HOUSE_FURNISHED,
  BUILDING_3STOREY,
  SAFE_VAULT,
  GAS_STATION,
  POWER_SUBSTATION,
  WATER_TOWER,
  OFFICE_GLASS_6,
  AIRCRAFT_SHELTER,
  MILITARY_CHECKPOINT,
].map(drawnStructureTarget);
