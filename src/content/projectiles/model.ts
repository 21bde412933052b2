// What can be fired: the record of a projectile, and the makers that the catalogue is written with.
// SI units. A projectile lies along the x axis, nose toward +x, centred on its length.
import { envKnob } from "../../envKnob";
import { mm } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";

export type ProjectileFamily = "bullet" | "rod" | "cylinder" | "sphere" | "pixels";

/** A layer of a material round or under another one. */
interface MaterialLayer {
  /** m */
  readonly thickness: number;
  readonly material: string;
}

/** A stretch of a material along the axis. */
interface MaterialStretch {
  /** m */
  readonly length: number;
  readonly material: string;
}

interface ProjectileFins {
  /** From tip to tip, m. */
  readonly span: number;
  /** m */
  readonly chord: number;
  readonly material: string;
  /** Short fins, about as wide as the gun: they are swept less. */
  readonly calibre?: boolean;
}

interface ProjectileFiller {
  readonly material: string;
  /** kg */
  readonly mass: number;
}

/** The section of a round in numbers. The body is the length less the ballistic cap. */
export interface ProjectileParams {
  /** Diameter, m. */
  readonly caliber: number;
  /** Ballistic cap included, m. */
  readonly length: number;
  /** Nose length as a share of the body. */
  readonly noseFraction: number;
  /** Exponent of the nose: 0 is blunt, 0.5 an ellipse, more is slimmer. */
  readonly pointiness: number;
  /** Share of the body over which the base narrows; 0 for none. */
  readonly boatTail: number;
  /** Material of the body, or of the core in a jacket. */
  readonly core: string;
  /** The jacket of a bullet, the shell of a sphere, the carrier of a sub-calibre core, the sleeve of a long rod. */
  readonly jacket?: MaterialLayer;
  readonly tip?: MaterialStretch;
  /** Ballistic cap. */
  readonly windshield?: MaterialStretch;
  readonly fins?: ProjectileFins;
  /** A band of another material just under the surface. */
  readonly sleeve?: MaterialLayer;
  readonly filler?: ProjectileFiller;
  /** Base fuze; its delay is in seconds. */
  readonly fuze?: { readonly delay: number };
  /** Depth of a hollow point as a share of the nose. */
  readonly cavity?: number;
  /** A hollow in the base: shares of the calibre and of the body length. */
  readonly baseCavity?: { readonly diameter: number; readonly depth: number };
  /** Pieces that the core of a sleeved rod is cut into; 1 when absent. */
  readonly coreSegments?: number;
}

/** What the card of a missile shows in place of the gun facts. */
export interface MissileFacts {
  readonly lengthM: number;
  readonly diameterMm: number;
  readonly massKg: number;
  readonly role: "air-to-air" | "surface-to-air";
}

export interface ProjectileDef {
  /** Catalogue key, and key of the translated texts. */
  readonly id: string;
  /** English name. */
  readonly name: string;
  readonly family: ProjectileFamily;
  /** m/s */
  readonly defaultSpeed: number;
  /** Of a drawn projectile only the nominal size counts. */
  readonly params: ProjectileParams;
  /** The drawing of a projectile of the family "pixels". */
  readonly art?: PixelArt;
  /** Short class word, such as "HEAT" or "APFSDS". */
  readonly roundClass?: string;
  /** Bore of the gun of a round that is narrower than it, m. */
  readonly gun?: number;
  /** Mass of the real round, kg. */
  readonly referenceMass?: number;
  readonly year?: number;
  /** English country name. */
  readonly origin?: string;
  /** Millimetres of armour; 0 for a round that makes no hole. */
  readonly penetrationMm?: number;
  /** The conditions of that figure. */
  readonly penetrationNote?: string;
  readonly description?: string;
  readonly tags?: readonly string[];
  /** Found by id, but left out of the lists. */
  readonly unlisted?: boolean;
  /** Fixed depth factor, 1 to 2; it marks a shaped-charge jet. */
  readonly slab?: number;
  /** Id of the jet record that the jet of this round is modelled on. */
  readonly jet?: string;
  /** A tandem charge: the liner behind x = split (m) belongs to the main charge, the one in front to the precursor. */
  readonly tandem?: { readonly split: number };
  readonly missile?: MissileFacts;
}

export const DEFAULT_PROJECTILE_PARAMS: ProjectileParams = {
  caliber: mm(7.62),
  length: mm(28),
  noseFraction: 0.45,
  pointiness: 0.6,
  boatTail: 0,
  core: "lead",
};

/** Drawn filler of a capped shell over the real one: in a flat section a real charge would hardly burst the shell. */
const FILLER_SCALE = envKnob("TARVEX_FILLER", 15);
/** Muzzle speed of a capped shell with a filler over the real one. */
const HE_SPEED_BOOST = envKnob("TARVEX_BOOST", 1.1);
/** Base fuze of a capped shell, s. */
const FUZE_DELAY = 0.00097;

export function withDefaultParams(params: Partial<ProjectileParams>): ProjectileParams {
  return { ...DEFAULT_PROJECTILE_PARAMS, ...params };
}

/** Facts and texts of a record; they win over what a maker sets. */
export type ProjectileExtra = Partial<ProjectileDef>;

export function bulletDef(
  id: string,
  name: string,
  speed: number,
  params: Partial<ProjectileParams>,
  extra: ProjectileExtra = {},
): ProjectileDef {
  return { id, name, family: "bullet", defaultSpeed: speed, params: withDefaultParams(params), ...extra };
}

interface CappedShellOptions extends Omit<ProjectileExtra, "params"> {
  /** "steel_hha" when absent. */
  readonly core?: string;
  /** The real charge. */
  readonly filler?: ProjectileFiller;
  /** The body round a sub-calibre core. */
  readonly carrier?: MaterialLayer;
  /** Length of the armour-piercing cap, m: 15 % of the shell when absent, 0 for none. */
  readonly cap?: number;
  /** Ballistic cap; true when absent. */
  readonly windshield?: boolean;
  readonly pointiness?: number;
  /** s */
  readonly fuzeDelay?: number;
}

/** An armour-piercing shell with or without caps, charge and carrier. */
export function cappedApShell(
  id: string,
  name: string,
  caliber: number,
  length: number,
  speed: number,
  options: CappedShellOptions,
): ProjectileDef {
  const {
    core = "steel_hha",
    filler,
    carrier,
    cap = 0.15 * length,
    windshield = true,
    pointiness = 0.55,
    fuzeDelay = FUZE_DELAY,
    ...extra
  } = options;
  const hardCap = cap > 0 && filler !== undefined && carrier === undefined;
  const params = withDefaultParams({
    caliber,
    length,
    noseFraction: 0.34,
    pointiness,
    core,
    ...(carrier && { jacket: carrier }),
    ...(filler && {
      filler: { material: filler.material, mass: filler.mass * FILLER_SCALE },
      fuze: { delay: fuzeDelay },
    }),
    ...(cap > 0 && { tip: { length: cap, material: hardCap ? "steel_maraging" : "steel_mild" } }),
    ...(hardCap && { sleeve: { thickness: 0.15 * caliber, material: "steel_maraging" } }),
    ...(windshield && { windshield: { length: 0.2 * length, material: "al_6061" } }),
  });
  const defaultSpeed = filler ? Math.round(speed * HE_SPEED_BOOST) : speed;
  return { id, name, family: "bullet", defaultSpeed, params, ...extra };
}

/** A long rod with fins and a ballistic cap. */
export function apfsdsDef(
  id: string,
  name: string,
  caliber: number,
  length: number,
  speed: number,
  core: string,
  extra: ProjectileExtra = {},
  paramOverrides: Partial<ProjectileParams> = {},
): ProjectileDef {
  const params = withDefaultParams({
    caliber,
    length,
    noseFraction: 0.12,
    pointiness: 0.85,
    core,
    windshield: { length: 2.8 * caliber, material: "al_7075" },
    fins: { span: 3.2 * caliber, chord: Math.max(2.6 * caliber, 0.1 * length), material: "al_7075" },
    ...paramOverrides,
  });
  return { id, name, family: "rod", defaultSpeed: speed, params, roundClass: "APFSDS", ...extra };
}

/** A hard core in a light carrier, narrower than its gun. */
export function apdsDef(
  id: string,
  name: string,
  gun: number,
  caliber: number,
  length: number,
  speed: number,
  core: string,
  coreDiameter: number,
  carrierMaterial: string,
  extra: ProjectileExtra = {},
): ProjectileDef {
  const params = withDefaultParams({
    caliber,
    length,
    noseFraction: 0.22,
    pointiness: 0.5,
    core,
    jacket: { thickness: Math.max((caliber - coreDiameter) / 2, mm(1)), material: carrierMaterial },
    windshield: { length: 0.28 * length, material: "al_7075" },
  });
  return { id, name, family: "bullet", defaultSpeed: speed, params, gun, roundClass: "APDS", ...extra };
}

/** Calibre and length of a jet, in diameters of the cone that makes it. */
export const JET_CALIBRE = 0.13;
export const JET_LENGTH = 4;

/** The jet that a shaped charge with a cone of this diameter makes. */
export function jetDef(
  id: string,
  name: string,
  coneDiameter: number,
  speed: number,
  extra: ProjectileExtra = {},
): ProjectileDef {
  const params = withDefaultParams({
    caliber: JET_CALIBRE * coneDiameter,
    length: JET_LENGTH * coneDiameter,
    noseFraction: 0.1,
    pointiness: 0.9,
    core: "copper",
  });
  return { id, name, family: "rod", defaultSpeed: speed, params, roundClass: "HEAT", slab: 1, ...extra };
}

/** A thin shell full of plastic explosive. */
export function heshDef(
  id: string,
  name: string,
  caliber: number,
  length: number,
  speed: number,
  extra: ProjectileExtra = {},
): ProjectileDef {
  const params = withDefaultParams({
    caliber,
    length,
    noseFraction: 0.42,
    pointiness: 0.3,
    core: "hesh_filler",
    jacket: { thickness: 0.04 * caliber, material: "steel_mild" },
  });
  return { id, name, family: "bullet", defaultSpeed: speed, params, roundClass: "HESH", ...extra };
}
