// Drawn sheets outlive changes of the material table: whatever is stored or exported carries a map from its cell values
// to material ids, and is read through that map.
import type { ProjectileDef } from "../../content/projectiles/model";
import type { TargetDef } from "../../content/targets/model";
import { isRecord } from "../../isRecord";
import type { PixelArt } from "../../scene/sceneTypes";
import { MATERIAL_INDEX, MATERIALS } from "../../sim/state/materials/materials";

export type DesignDef = ProjectileDef | TargetDef;

/** A design in memory, on its way into a file or out of one. */
export type DesignEntry =
  { readonly kind: "projectile"; readonly def: ProjectileDef } | { readonly kind: "target"; readonly def: TargetDef };

/** From the cell values of a sheet, as text, to material ids. */
export type MaterialMap = Readonly<Record<string, string>>;

/** A design as the library keeps it. */
export type StoredDesign<Def extends DesignDef> = Def & { __materials?: MaterialMap };

const MATERIAL_IDS = MATERIALS.map(({ id }) => id);

/** What the cell values meant, from 1, before designs carried maps. Never changes. */
const LEGACY_MATERIAL_ORDER: readonly string[] = [
  ...["steel_mild", "steel_rha", "steel_hha", "steel_cast", "steel_304", "al_5083", "al_6061", "titanium", "copper"],
  ...["brass", "lead", "tungsten", "du", "cast_iron", "magnesium", "al_7075", "steel_maraging", "tantalum", "glass"],
  ...["alumina", "sic", "b4c", "concrete", "brick", "granite", "ice", "sand", "soil", "wc", "zirconia", "concrete_hs"],
  ...["sandstone", "gypsum", "asphalt", "polycarbonate", "aramid", "uhmwpe", "fiberglass", "rubber", "foam_pu"],
  ...["wood_oak", "wood_pine", "gelatin", "skin", "fat", "muscle", "organ", "lung", "brain", "bone", "cartilage"],
  ...["heart", "cerebellum", "liver", "spleen", "stomach", "kidney", "intestine", "colon", "blood", "water", "diesel"],
  ...["gasoline", "oil_hydraulic", "mercury", "tnt", "comp_b", "c4", "era_explosive", "hesh_filler", "propellant"],
  ...["black_powder", "primer_poly", "rdx", "petn", "anfo", "thermite", "u235", "pu239", "beryllium"],
  "neutron_initiator",
];

/** The drawn sheet of a design, if it has one. */
export function designSheets(def: DesignDef): readonly PixelArt[] {
  if ("spec" in def) return def.spec.kind === "pixels" ? [def.spec.art] : [];
  return def.family === "pixels" && def.art ? [def.art] : [];
}

function withSheet<Def extends DesignDef>(def: Def, art: PixelArt): Def {
  return "spec" in def ? { ...def, spec: { kind: "pixels", art } } : { ...def, art };
}

/** The map of the values that the sheets use, where value v stands for the id at v − 1. */
export function materialMapFor(sheets: readonly PixelArt[], ids: readonly string[] = MATERIAL_IDS): MaterialMap {
  const met = new Uint8Array(256);
  for (const { data } of sheets) for (let i = 0; i < data.length; i++) met[data[i]] = 1;
  const map: Record<string, string> = {};
  for (let value = 1; value <= ids.length; value++) if (met[value] !== 0) map[value] = ids[value - 1];
  return map;
}

/** The form in which a design is stored. */
export function withMaterialMap<Def extends DesignDef>(def: Def): StoredDesign<Def> {
  const sheets = designSheets(def);
  return sheets.length > 0 ? { ...def, __materials: materialMapFor(sheets) } : def;
}

/** A drawing from before designs carried maps. */
export function needsMaterialMap<Def extends DesignDef>(entry: StoredDesign<Def>): boolean {
  return entry.__materials === undefined && designSheets(entry).length > 0;
}

export function withLegacyMaterialMap<Def extends DesignDef>(entry: StoredDesign<Def>): StoredDesign<Def> {
  if (!needsMaterialMap(entry)) return entry;
  return { ...entry, __materials: materialMapFor(designSheets(entry), LEGACY_MATERIAL_ORDER) };
}

export interface MaterialTable {
  /** The present value of each cell value; 0 where its material is unknown. */
  readonly values: Uint8Array;
  /** Painted cells that were left empty so far, for want of their material. */
  cleared: number;
}

/** From a map of any origin. */
export function readMaterialTable(materials: unknown): MaterialTable {
  const values = new Uint8Array(256);
  if (isRecord(materials)) {
    for (let value = 1; value < 256; value++) {
      const id = Object.hasOwn(materials, value) ? materials[value] : undefined;
      if (typeof id === "string") values[value] = (MATERIAL_INDEX.get(id) ?? -1) + 1;
    }
  }
  return { values, cleared: 0 };
}

/** The sheet in the values of the present material table; the same object when nothing changes. */
export function remapSheet(art: PixelArt, table: MaterialTable): PixelArt {
  const { values } = table;
  if (art.data.every((value) => values[value] === value)) return art;
  const data = art.data.map((value) => values[value]);
  for (let i = 0; i < data.length; i++) if (data[i] === 0 && art.data[i] !== 0) table.cleared++;
  return { ...art, data };
}

/** A stored design as the program uses it, and how many of its painted cells had to be left empty. */
export function remapStoredDesign<Def extends DesignDef>(entry: StoredDesign<Def>): { def: Def; cleared: number } {
  const def = { ...withLegacyMaterialMap(entry) };
  const table = readMaterialTable(def.__materials);
  delete def.__materials;
  const [art] = designSheets(def);
  if (!art) return { def, cleared: 0 };
  const remapped = remapSheet(art, table);
  return { def: remapped === art ? def : withSheet(def, remapped), cleared: table.cleared };
}
