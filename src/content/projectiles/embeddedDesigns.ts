// The projectiles that were drawn cell by cell. They are stored as design files, as users export theirs.
import { base64ToBytes } from "../../base64";
import type { PixelArt } from "../../scene/sceneTypes";
import { materialIndex } from "../../sim/state/materials/materials";
import DESIGN_48N6 from "./designs/48n6.json";
import DESIGN_AIM9 from "./designs/aim9.json";
import DESIGN_AIM120 from "./designs/aim120.json";
import DESIGN_GUSTAV_WC from "./designs/gustavCarbide.json";
import DESIGN_GUSTAV_CP from "./designs/gustavConcrete.json";
import DESIGN_GUSTAV_HE from "./designs/gustavExplosive.json";
import type { MissileFacts, ProjectileDef, ProjectileExtra, ProjectileParams } from "./model";

/**
 * The cell values in `art` have a meaning only through the `materials` of the same entry, so the
 * two must stay together.
 */
interface DesignEntry {
  /** The material id of each cell value: the drawing outlives changes of the material table. */
  readonly materials: Readonly<Record<string, string>>;
  readonly def: {
    readonly defaultSpeed: number;
    readonly params: ProjectileParams;
    /**
     * JSON has no byte arrays, so the cells are base64 text: one byte a cell, w × h of them once
     * decoded.
     */
    readonly art: Omit<PixelArt, "data"> & { readonly data: { readonly $bytes: string } };
  };
}

/** What the program reads of a design file. */
export interface EmbeddedDesign {
  /**
   * Must hold at least one design; those after the first are ignored.
   */
  readonly designs: readonly DesignEntry[];
}

/** The first design of a file, its cells in the values of the present material table. */
export function readEmbeddedDesign(
  design: EmbeddedDesign,
  id: string,
): Pick<ProjectileDef, "defaultSpeed" | "params"> & { readonly art: PixelArt } {
  const { materials, def } = design.designs[0];
  // One entry for each value a byte can have. Values that the file doesn't list stay 0, which the
  // palette check below relies on.
  const newValues = new Uint8Array(256);
  // Cell value 0 means empty, hence the + 1: a material at index 7 becomes cell value 8. Index 255
  // would wrap round to 0 in a byte.
  for (const [value, material] of Object.entries(materials)) newValues[Number(value)] = materialIndex(material) + 1;
  // This comes after the loop, so that an empty cell stays empty even if the file lists a material
  // for 0.
  newValues[0] = 0;

  const { w, h, cell } = def.art;
  const cells = base64ToBytes(def.art.data.$bytes);
  // A cell is known only by its place in the array, so the count must fit exactly: a sheet of 120
  // × 30 needs 3600 bytes.
  if (cells.length !== w * h) throw new Error(`${id}: the sheet is not ${w}×${h}`);
  // This makes a new array; `cells` keeps the file's values for the comparison that follows.
  const data = cells.map((value) => newValues[value]);
  // A filled cell that comes out as 0 has a value absent from the palette. Without this check it
  // would silently become a hole in the drawing.
  if (data.some((value, at) => value === 0 && cells[at] !== 0)) {
    throw new Error(`${id}: a cell with no material in the palette`);
  }
  // Only the drawing is fired, but the card looks the core up.
  materialIndex(def.params.core);
  // The imported JSON object is shared, so `params` is copied, one level deep.
  return { defaultSpeed: def.defaultSpeed, params: { ...def.params }, art: { w, h, cell, data } };
}

/**
 * `extra` is spread last, so a field in it wins over the same field from the design.
 */
function pixelDefFromDesign(design: EmbeddedDesign, id: string, name: string, extra: ProjectileExtra): ProjectileDef {
  return { id, name, family: "pixels", ...readEmbeddedDesign(design, id), ...extra };
}

interface MissileSpec {
  readonly id: string;
  readonly name: string;
  readonly roundClass: string;
  readonly facts: MissileFacts;
  readonly meta: Pick<ProjectileDef, "jet" | "year" | "origin" | "tags" | "description">;
}

/** The tag "missile", by which the catalogue and the composer know missiles, comes first. */
function missileFromDesign(design: EmbeddedDesign, { id, name, roundClass, facts, meta }: MissileSpec): ProjectileDef {
  const tags = ["missile", ...(meta.tags ?? [])];
  // `tags` must follow `meta`, or the list in `meta` would replace the one that begins with
  // "missile".
  return pixelDefFromDesign(design, id, name, { roundClass, missile: facts, ...meta, tags });
}

/**
 * Built once, when the module loads, so a design that fails its checks throws at import. The first
 * two name their jet; the third names none, so `jetFor` looks for a liner in its drawing.
 */
export const MISSILES: readonly ProjectileDef[] = [
  missileFromDesign(DESIGN_AIM9, {
    id: "missile_aim9",
    name: "AIM-9 Sidewinder",
    roundClass: "HE",
    facts: { lengthM: 3.02, diameterMm: 127, massKg: 85, role: "air-to-air" },
    meta: {
      jet: "heat_jet",
      year: 1956,
      origin: "United States",
      description:
        "Heat-seeking missile, in service since 1956. The proximity sensor in its nose fires the warhead just before it hits.",
      tags: ["air-to-air", "cold-war", "modern"],
    },
  }),
  missileFromDesign(DESIGN_AIM120, {
    id: "missile_aim120",
    name: "AIM-120 AMRAAM",
    roundClass: "HE",
    facts: { lengthM: 3.65, diameterMm: 178, massKg: 152, role: "air-to-air" },
    meta: {
      jet: "heat_jet",
      year: 1991,
      origin: "United States",
      description:
        "Air-to-air missile with a radar of its own, so that the pilot can turn away after the shot. In service since 1991, with a proximity fuze.",
      tags: ["air-to-air", "modern"],
    },
  }),
  missileFromDesign(DESIGN_48N6, {
    id: "missile_48n6",
    name: "S-400 48N6 missile",
    roundClass: "HE",
    facts: { lengthM: 7.5, diameterMm: 519, massKg: 1835, role: "surface-to-air" },
    meta: {
      year: 2007,
      origin: "Russia",
      description:
        "Seven and a half metres and 1.8 tonnes, fired upright from the launcher of the S-400. The proximity fuze bursts a warhead full of fragments beside the aircraft.",
      tags: ["surface-to-air", "modern"],
    },
  }),
];

/**
 * Each call decodes the design again and returns a new object. Jets are cached by definition
 * object, so one from a second call is measured afresh.
 */
export function gustavConcretePiercing(): ProjectileDef {
  return pixelDefFromDesign(DESIGN_GUSTAV_CP, "gustav_800", "800 mm Schwerer Gustav concrete-piercing shell", {
    roundClass: "APHE",
    referenceMass: 7100,
    year: 1942,
    origin: "Germany",
    penetrationMm: 1000,
    penetrationNote: "steel; or 7 m of reinforced concrete",
    description:
      "Seven tonnes against forts, with a base fuze that waits until the shell is inside. Its railway gun fired 48 shells at Sevastopol in 1942.",
    tags: ["artillery", "explosive", "historical"],
  });
}

export function gustavHighExplosive(): ProjectileDef {
  return pixelDefFromDesign(DESIGN_GUSTAV_HE, "gustav_800_he", "800 mm Schwerer Gustav high-explosive shell", {
    roundClass: "HE",
    referenceMass: 4800,
    year: 1942,
    origin: "Germany",
    description:
      "The lighter shell of the same gun, at 4.8 tonnes. It carries far more explosive and bursts on the surface.",
    tags: ["artillery", "explosive", "historical"],
  });
}

export function gustavCarbidePenetrator(): ProjectileDef {
  return pixelDefFromDesign(
    DESIGN_GUSTAV_WC,
    "gustav_800_wc",
    "800 mm Gustav tungsten-carbide penetrator (experimental)",
    {
      roundClass: "APCR",
      // What a round body with this section would weigh.
      referenceMass: 10800,
      origin: "Germany",
      description:
        "Never built: a core of solid tungsten carbide in a light-alloy shell, for the same gun. There is no charge in it, and none is missed.",
      tags: ["artillery", "armour-piercing", "experimental"],
    },
  );
}
