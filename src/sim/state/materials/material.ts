// The record of a material, the builders that the material table is made with, and what follows from one record.
// SI units throughout; every temperature is in kelvin.
import { FREEZING_POINT } from "../../../numbers";

export type MaterialCategory =
  "metal" | "ceramic" | "mineral" | "polymer" | "organic" | "liquid" | "energetic" | "nuclear" | "electrical" | "scifi";

type MaterialPhase = "solid" | "liquid" | "granular";

/** It burns. */
export interface FlammableProps {
  /** K */
  ignitionTemp: number;
  /** How long a burning particle lasts, s. */
  burnDuration: number;
  /** J/kg */
  heatOfCombustion: number;
  /** How eagerly fire passes to the neighbours, 0 to 1. */
  spreadFactor: number;
  /** How fast a flame runs through a body of liquid fuel, m/s. */
  flameSpeed?: number;
}

/** It is an explosive, a propellant or a fuze charge. */
export interface EnergeticProps {
  readonly mode: "detonate" | "deflagrate";
  /** J/kg */
  energyPerKg: number;
  /** Speed of the detonation or burn front through the charge, m/s. */
  frontSpeed: number;
  /** Temperature at which it goes off by itself, K. */
  tempSensitivity: number;
  /** Impact speed that sets it off, m/s. */
  shockSensitivity: number;
  /** Pressure at which a burn would turn into a detonation, Pa: shown and tunable, no pass reads it. */
  ddtPressure?: number;
  /** An inertia fuze: the sudden change of speed that fires it, m/s. */
  jolt?: number;
  /** A delay train. */
  readonly train?: boolean;
  /** It leads from a drawn round's fuze to its charge, so a coarse lattice keeps it whole. */
  readonly lead?: boolean;
  /** How long it must stay past its trigger temperature, s. */
  cookOff?: number;
}

/** It takes part in neutron transport. */
interface NuclearProps {
  /** Fission chance per metre of neutron path; 0 for what does not fission. */
  fissionSigma: number;
  /** New neutrons of each fission. */
  neutronYield?: number;
  /** J/kg */
  energyPerKg?: number;
  /** Neutrons given off unasked, per kg and second. */
  spontaneous?: number;
  /** How many times denser than built it must be squeezed before it can set itself off. */
  armDensity?: number;
  /** An initiator: the impact speed that crushes it, m/s. */
  crushSpeed?: number;
  /** 1/m */
  reflectSigma?: number;
  /** 1/m */
  absorbSigma?: number;
}

export type ElectricKind =
  | "wire"
  | "terminal"
  | "insulator"
  | "fuse"
  | "battery"
  | "capacitor"
  | "hv"
  | "piezo"
  | "pressure"
  | "tripwire"
  | "contact"
  | "thermal"
  | "inertia"
  | "proximity"
  | "magnetic"
  | "radio_rx"
  | "photocell"
  | "neutron"
  | "delay"
  | "detonator"
  | "ebw"
  | "igniter"
  | "heater"
  | "lamp"
  | "magnet"
  | "radio_tx"
  | "ground"
  | "manual"
  | "blackhole"
  | "laser"
  | "plasma_gun"
  | "gamma"
  | "field"
  | "fusion"
  | "vacuum"
  | "warp";

/** It is an electrical part. What a kind uses and the record leaves out is filled in as the network is built. */
export interface ElectricProps {
  readonly kind: ElectricKind;
  /** Colour channel of an insulated wire. */
  readonly channel?: 0 | 1;
  /** Temperature that a wire's insulation, or an insulator, stands, K. */
  insulationLimit?: number;
  /** Field that an insulator holds before a spark gets through, V/m. */
  dielectric?: number;
  /** Ω */
  resistance?: number;
  /** Internal resistance × drawn area, Ω·m²: the bigger a source is drawn, the more current it gives. */
  resistanceArea?: number;
  /** Source voltage; of a capacitor, the voltage it starts charged to. */
  voltage?: number;
  /** Energy stored per drawn area, J/m². */
  energyPerArea?: number;
  /** F/m² */
  capacitancePerArea?: number;
  /** Heating of a short-circuited battery per drawn area, W/m². */
  shortPower?: number;
  /** Mean damage at which the part ruptures, 0 to 1. */
  ruptureDamage?: number;
  /**
   * Trigger level: K for fuse and thermostat, compressive strain for piezo and pressure plate, m/s for the inertia
   * switch, m² of what it looks for in range for proximity, magnetic and photo sensors, counts per second for the
   * neutron detector, W for the radio transmitter.
   */
  threshold?: number;
  /** How long a sensor stays closed after its stimulus; for high voltage, the time in which its arc energy returns. s */
  hold?: number;
  /** Sensing distance, m. */
  range?: number;
  /** Reach of an electromagnet in equivalent radii of its drawn area. */
  rangeFactor?: number;
  /** Energy of each pulse, J. */
  pulse?: number;
  /** Shortest time between two pulses, s. */
  refractory?: number;
  /** Time constant of the smoothed reading, s. */
  smoothing?: number;
  /** Neutron detector: counting chance per metre of path. */
  sigma?: number;
  /** Signal speed along a delay line, m/s. */
  speed?: number;
  /** Time constant with which a detonator or igniter loses gathered energy, s. */
  leakTime?: number;
  /** Electrical energy that fires the part, J. */
  fireEnergy?: number;
  /** Power that must arrive at once to fire the part, W. */
  firePower?: number;
  /** Flame temperature of an igniter, K. */
  fireTemp?: number;
  /** Power at which a lamp is at full brightness, W. */
  nominalPower?: number;
  /** Share of the electrical power that heats the part, 0 to 1. */
  heatShare?: number;
  /** Pull of an electromagnet on steel at its reference current, m/s². */
  force?: number;
  /** A */
  referenceCurrent?: number;
}

/** Destroys what it touches and pulls at the rest. */
interface DenseProps {
  readonly kind: "dense";
  /** Strength of its pull on walls and debris, scaled by the body's size. */
  readonly gravity: number;
  /** Temperature left at the edge of what it destroys, K. */
  readonly cutTemp: number;
  /** Share of a destroyed particle's momentum that it loses. */
  readonly drag: number;
  /** Least relative speed at which it destroys, m/s; 0 for always. */
  readonly minSpeed: number;
  /** Force fields break as it gets through. */
  readonly breaksFields?: true;
}

/** Annihilates with ordinary matter. */
interface AntiProps {
  readonly kind: "anti";
  /** Radius of the burst in equivalent radii of the annihilated patch; 18 when absent. */
  readonly blast?: number;
}

/** Antimatter, strange matter and hyper-acid leave it alone. */
interface StabilizerProps {
  readonly kind: "stabilizer";
}

interface AcidProps {
  readonly kind: "acid";
  /** Speed of the eating front, m/s. */
  readonly speed: number;
  /** Particles that one acid particle eats before it is spent. */
  readonly dose: number;
}

/** Turns matter into itself. */
interface StrangeProps {
  readonly kind: "strange";
  /** Speed at which the conversion spreads, m/s. */
  readonly speed: number;
}

/** Stores the energy of blows and throws it out in one pulse. */
interface KineticProps {
  readonly kind: "kinetic";
  /** Time constant with which blows are drawn into the store, s. */
  readonly absorb: number;
  /** Share of the stored energy in the pulse, 0 to 1. */
  readonly release: number;
  /** Time from the last blow to the pulse, s. */
  readonly delay: number;
}

type ExoticProps = DenseProps | AntiProps | StabilizerProps | AcidProps | StrangeProps | KineticProps;

/** It is a sticky gel. */
interface StickyProps {
  /** Time constant with which it takes on the motion of what it touches, s. */
  adhesion: number;
  /** Time constant with which two touching blobs move together, s. */
  viscosity: number;
}

/** Kinds of dust: the smoke gives each its colour. */
export const DUST = {
  NONE: 0,
  CONCRETE: 1,
  BRICK: 2,
  ROCK: 3,
  SANDSTONE: 4,
  SAND: 5,
  SOIL: 6,
  GYPSUM: 7,
  ASPHALT: 8,
} as const;
export type DustKind = (typeof DUST)[keyof typeof DUST];

/** Only the user's tuning in the simulation worker writes to a record, and only to the numbers. */
export interface Material {
  /** Unique, lower-case snake case: the name of the material in files and tables. */
  readonly id: string;
  /** English name. */
  readonly name: string;
  readonly category: MaterialCategory;
  readonly phase: MaterialPhase;
  /** Red, green and blue, 0 to 255. */
  readonly color: readonly [number, number, number];
  /** Opacity, 0 to 1. */
  readonly alpha: number;
  /** Amplitude of the brightness differences between particles. */
  readonly variation: number;
  /** kg/m³ */
  density: number;
  /** Pa */
  youngModulus: number;
  /** Stress at which a bond deforms for good, Pa; 1e12 and more never yields. */
  yieldStrength: number;
  /** Pa */
  tensileStrength: number;
  /** Pa */
  compressiveStrength: number;
  /** Plastic strain that a bond takes before it snaps; below 0.02 the material is brittle. */
  ductility: number;
  /** Weibull modulus of the random strength of the bonds: low means scattered weak spots. */
  weibullModulus: number;
  /** How fast damage runs through the material, m/s. */
  crackSpeed: number;
  friction: number;
  readonly restitution: number;
  /** Damping ratio of its bonds. */
  damping: number;
  /** J/(kg·K) */
  specificHeat: number;
  /** W/(m·K) */
  thermalConductivity: number;
  /** K; 0 for what is liquid from the start. */
  meltingPoint: number;
  /** K */
  boilingPoint: number;
  /** Heat still to be taken in at the boiling point, J/kg. */
  vaporizationHeat?: number;
  /** Pa·√m */
  fractureToughness?: number;
  /** A magnetic sensor notices it, and an electromagnet pulls it. */
  readonly magnetic?: boolean;
  /** It conducts as bare metal does; solids of the category "metal" do by themselves. */
  readonly conductive?: boolean;
  /** Size of its grains, which crack along their boundaries, against those of concrete; without it, it has none. */
  readonly grain?: number;
  /** What it falls to dust as. */
  readonly dust?: DustKind;
  /** English description, one paragraph. */
  readonly description?: string;
  /** It never breaks: in a target its particles are pinned, and exotic matter leaves it alone. */
  readonly indestructible?: boolean;
  readonly flammable?: FlammableProps;
  readonly energetic?: EnergeticProps;
  readonly nuclear?: NuclearProps;
  readonly electric?: ElectricProps;
  readonly exotic?: ExoticProps;
  readonly sticky?: StickyProps;
}

/** What a record of the table gives itself; the rest comes from its builder and the base record. */
export type MaterialFields = Partial<Material> & Pick<Material, "id" | "name">;

/** Plain structural steel: every record starts from it. */
const BASE_MATERIAL: Readonly<Material> = {
  id: "base",
  name: "base",
  category: "metal",
  phase: "solid",
  color: [128, 128, 128],
  alpha: 1,
  variation: 0.08,
  density: 7850,
  youngModulus: 2e11,
  yieldStrength: 2.5e8,
  tensileStrength: 4e8,
  compressiveStrength: 1.2e9,
  ductility: 0.25,
  weibullModulus: 10,
  crackSpeed: 1500,
  friction: 0.4,
  restitution: 0.05,
  damping: 0.04,
  specificHeat: 470,
  thermalConductivity: 50,
  meltingPoint: 1811,
  boilingPoint: 3134,
};

export function defineMaterial(fields: MaterialFields): Material {
  return { ...BASE_MATERIAL, ...fields };
}

export function defineMetal(fields: MaterialFields): Material {
  return defineMaterial({ category: "metal", ...fields });
}

export function defineCeramic(fields: MaterialFields): Material {
  return defineMaterial({
    category: "ceramic",
    ductility: 0,
    weibullModulus: 4,
    restitution: 0.3,
    damping: 0.02,
    yieldStrength: 1e12,
    ...fields,
  });
}

export function definePolymer(fields: MaterialFields): Material {
  return defineMaterial({ category: "polymer", weibullModulus: 8, damping: 0.15, ...fields });
}

export function defineElectrical(fields: MaterialFields): Material {
  return defineMaterial({ category: "electrical", weibullModulus: 8, damping: 0.1, ...fields });
}

export function defineLiquid(fields: MaterialFields): Material {
  return defineMaterial({
    category: "liquid",
    phase: "liquid",
    youngModulus: 2e9,
    yieldStrength: 0,
    tensileStrength: 0,
    compressiveStrength: 1e9,
    ductility: 0,
    friction: 0.02,
    restitution: 0,
    damping: 0.3,
    alpha: 0.7,
    variation: 0.05,
    meltingPoint: 0,
    ...fields,
  });
}

export function celsiusToKelvin(celsius: number): number {
  return celsius + FREEZING_POINT;
}

export function isBrittle(material: Material): boolean {
  return material.ductility < 0.02;
}

export function isSolid(material: Material): boolean {
  return material.phase === "solid";
}

/** It fissions, reflects or absorbs neutrons. */
export function isNuclearActive({ nuclear }: Material): boolean {
  if (!nuclear) return false;
  return nuclear.fissionSigma > 0 || (nuclear.reflectSigma ?? 0) > 0 || (nuclear.absorbSigma ?? 0) > 0;
}

/** m/s */
export function soundSpeed(material: Material): number {
  return Math.sqrt(material.youngModulus / material.density);
}
