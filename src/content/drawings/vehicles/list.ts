// The drawn vehicles, in catalogue order: small cars first, then trucks and machines, then aircraft.

import type { TargetDef } from "../../targets/model";
import { drawnVehicleTarget } from "../drawnKit";
import { HELI_AH64D } from "./ah64";
import { CAR_CLASSIC_COMPACT } from "./classicCompact";
import { CRAWLER_DOZER } from "./dozer";
import { JET_F16C } from "./f16";
import { TRACTOR_FARM } from "./farmTractor";
import { CAR_FORMULA } from "./formula";
import { CAR_COMPACT_HATCH } from "./hatchback";
import { HUMVEE_M1151 } from "./humvee";
import { KILLDOZER } from "./killdozer";
import { PLANE_LIGHT } from "./lightPlane";
import { HELI_MI24V } from "./mi24";
import { MOTORCYCLE_STANDARD } from "./motorcycle";
import { SUV_OFFROAD } from "./offroad";
import { PICKUP_MIDSIZE } from "./pickup";
import { BUS_SCHOOL } from "./schoolBus";
import { CAR_SEDAN } from "./sedan";
import { CAR_SPORTS_COUPE } from "./sportsCoupe";
import { CAR_SUPERCAR } from "./supercar";
import { TRUCK_TRACTOR } from "./truckTractor";
import { VAN_CLASSIC } from "./van";

/**
 * Turns the drawn vehicles into catalogue targets by passing each drawing through the same
 * converter, once, when the module loads. The array order is kept in the result and is set by
 * hand: nothing here sorts by kind or name, so a new vehicle appears where it is inserted. Because
 * map also hands over the index and the array, the converter must not take an optional second
 * parameter that these could fill by accident.
 */
export const DRAWN_VEHICLES: readonly TargetDef[] = [
  CAR_CLASSIC_COMPACT,
  CAR_COMPACT_HATCH,
  CAR_SEDAN,
  VAN_CLASSIC,
  PICKUP_MIDSIZE,
  SUV_OFFROAD,
  CAR_SPORTS_COUPE,
  CAR_SUPERCAR,
  CAR_FORMULA,
  MOTORCYCLE_STANDARD,
  BUS_SCHOOL,
  TRUCK_TRACTOR,
  TRACTOR_FARM,
  CRAWLER_DOZER,
  KILLDOZER,
  PLANE_LIGHT,
  HUMVEE_M1151,
  JET_F16C,
  HELI_AH64D,
  HELI_MI24V,
].map(drawnVehicleTarget);
