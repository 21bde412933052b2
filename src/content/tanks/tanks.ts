// The tanks of the catalogue, in its order, and the copies of one of them with a glacis that no factory could cast.
import { TANK_M1A2 } from "../drawings/vehicles/tanks/abrams";
import { TANK_BASILISK } from "../drawings/vehicles/tanks/basilisk";
import { TANK_BMP1 } from "../drawings/vehicles/tanks/bmp1";
import { TANK_CAUDAL_MK2 } from "../drawings/vehicles/tanks/caudal";
import { TANK_CHALLENGER_2 } from "../drawings/vehicles/tanks/challenger2";
import { TANK_IS2 } from "../drawings/vehicles/tanks/is2";
import { TANK_LEOPARD_2A6 } from "../drawings/vehicles/tanks/leopard2";
import { TANK_M60A1 } from "../drawings/vehicles/tanks/m60";
import { TANK_M103 } from "../drawings/vehicles/tanks/m103";
import { TANK_M113 } from "../drawings/vehicles/tanks/m113";
import { TANK_MAUS } from "../drawings/vehicles/tanks/maus";
import { TANK_MERKAVA_4 } from "../drawings/vehicles/tanks/merkava";
import { TANK_OTTER } from "../drawings/vehicles/tanks/otter";
import { TANK_PANTHER_G } from "../drawings/vehicles/tanks/panther";
import { TANK_PZ4H } from "../drawings/vehicles/tanks/panzer4";
import { TANK_RAM_MK2 } from "../drawings/vehicles/tanks/ram";
import { TANK_SHERMAN_M4A3 } from "../drawings/vehicles/tanks/sherman";
import { TANK_T34_85 } from "../drawings/vehicles/tanks/t34";
import { TANK_T55 } from "../drawings/vehicles/tanks/t55";
import { t72Tank } from "../drawings/vehicles/tanks/t72";
import { TANK_TIGER_I } from "../drawings/vehicles/tanks/tiger1";
import { TANK_TIGER_II } from "../drawings/vehicles/tanks/tiger2";
import type { TankSpec } from "./model";

/**
 * The catalogue spreads this list as it stands, so the order here is the order shown. Each entry
 * needs an id of its own, also against the other targets.
 */
export const TANKS: readonly TankSpec[] = [
  TANK_T34_85,
  TANK_PZ4H,
  TANK_TIGER_I,
  TANK_PANTHER_G,
  TANK_SHERMAN_M4A3,
  TANK_IS2,
  TANK_TIGER_II,
  TANK_MAUS,
  TANK_T55,
  TANK_M103,
  TANK_M60A1,
  t72Tank(false),
  t72Tank(true),
  TANK_M1A2,
  TANK_MERKAVA_4,
  TANK_LEOPARD_2A6,
  TANK_CHALLENGER_2,
  TANK_BMP1,
  TANK_M113,
  TANK_OTTER,
  TANK_BASILISK,
  TANK_CAUDAL_MK2,
  TANK_RAM_MK2,
];

/** The layers of a layered hull plate keep their materials, and the facts stay as they are. */
export function withGlacisMaterial(tank: TankSpec, material: string, id: string, name: string): TankSpec {
  const { glacis, measured } = tank;
  // The plate is found by its exact label, "glacis". A hull without such a run is copied
  // unchanged, and a tank without measured data gives undefined here.
  const runs = measured?.hull.runs.map((run) => (run.label === "glacis" ? { ...run, material } : run));
  // A measured tank holds its glacis twice, in `glacis.layers` and as a run of its hull, and both
  // must change together or the spec would contradict its own drawing. Only the material is
  // replaced, so thickness and gaps stay. The objects on the way are copied, which leaves the
  // source tank untouched for further copies; the rest is shared with it. Without measured data
  // the last spread adds nothing.
  return {
    ...tank,
    id,
    name,
    unlisted: true,
    glacis: { ...glacis, layers: glacis.layers.map((layer) => ({ ...layer, material })) },
    ...(measured && runs && { measured: { ...measured, hull: { ...measured.hull, runs } } }),
  };
}

/**
 * These stand in the catalogue beside the tank that they copy, so each needs a new id.
 */
export const SPECIAL_GLACIS_TANKS: readonly TankSpec[] = [
  withGlacisMaterial(TANK_T34_85, "varnium", "t34_85_varnium", "T-34-85 (varnium glacis)"),
  withGlacisMaterial(TANK_T34_85, "kinetium", "t34_85_kinetium", "T-34-85 (Kinetium glacis)"),
];
