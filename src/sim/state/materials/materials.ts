// The material table: the records of all families, in one fixed order.

import { ELECTRICAL } from "./electrical";
import { ENERGETIC } from "./energetic";
import { EXOTIC } from "./exotic";
import { LIQUIDS } from "./liquids";
import { isSolid, type Material } from "./material";
import { METALS } from "./metals";
import { MINERALS } from "./minerals";
import { NUCLEAR } from "./nuclear";
import { ORGANIC } from "./organic";
import { POLYMERS } from "./polymers";

/** A material's place here is its number in every thread, in the state and in pixel sheets: new ones go to the end. */
const ORDER = `
  steel_mild steel_rha steel_hha steel_cast steel_304 al_5083 al_6061 titanium copper brass lead tungsten du
  cast_iron magnesium al_7075 steel_maraging tantalum glass alumina sic b4c concrete brick granite ice sand soil wc
  zirconia concrete_hs sandstone gypsum asphalt polycarbonate aramid uhmwpe fiberglass rubber foam_pu wood_oak
  wood_pine gelatin skin fat muscle organ lung brain bone cartilage heart cerebellum liver spleen stomach kidney
  intestine colon blood water diesel gasoline oil_hydraulic mercury tnt comp_b c4 era_explosive hesh_filler
  propellant black_powder primer_poly rdx petn anfo thermite u235 pu239 beryllium neutron_initiator wire_red
  wire_blue terminal pvc mica fuse_link battery capacitor hv_generator piezo pressure_switch tripwire contact_switch
  thermal_switch inertia_switch proximity_sensor magnetic_sensor photocell neutron_detector delay_line radio_rx
  radio_tx detonator ebw_detonator igniter heater lamp electromagnet ground impact_initiator fuze_inertia
  delay_pellet fuze_heavy explosive_d manual_switch bh_generator neutronium degenerate_matter laser_generator
  plasma_generator gamma_generator antimatter elemental_stabilizer hyper_acid corroded_metal necrotic_tissue
  field_generator fusion_core vacuum_generator warp_generator strange_matter gold diamond napalm varnium kinetium
  aegis_metal bedrock`;

export const MATERIAL_INDEX: ReadonlyMap<string, number> = new Map(
  ORDER.trim()
    .split(/\s+/)
    .map((id, index) => [id, index]),
);

export const MATERIALS: readonly Material[] = [
  ...METALS,
  ...MINERALS,
  ...POLYMERS,
  ...ORGANIC,
  ...LIQUIDS,
  ...ENERGETIC,
  ...NUCLEAR,
  ...ELECTRICAL,
  ...EXOTIC,
].sort((a, b) => materialIndex(a.id) - materialIndex(b.id));

/** The records as built: tuning writes to `MATERIALS` of its thread, never to these. */
export const FACTORY_MATERIALS: readonly Readonly<Material>[] = structuredClone(MATERIALS);

/** 1 for each material index that is solid: only solids bond. */
export const IS_SOLID = Uint8Array.from(MATERIALS, (material) => (isSolid(material) ? 1 : 0));

export function materialIndex(id: string): number {
  const index = MATERIAL_INDEX.get(id);
  if (index === undefined) throw new Error(`Unknown material: ${id}`);
  return index;
}

export function materialById(id: string): Material {
  return MATERIALS[materialIndex(id)];
}
