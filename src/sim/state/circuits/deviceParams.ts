// What the circuit knows of each device: parameters that its material and its drawn area fix, and state values that
// change as it runs. Each has eight places for either, from `8 * device` on.
import { DEVICE_KIND } from "../materials/electricKinds";
import type { ElectricProps, Material } from "../materials/material";

/**
 * Places in `devP`. Two names may share one where no kind of device has both. The units are those of `ElectricProps`;
 * what grows with the drawn area is that of the whole device.
 */
export const PARAMETER = {
  VOLTAGE: 0,
  /** Of a load, or inside a source, S. */
  CONDUCTANCE: 1,
  /** F */
  CAPACITANCE: 2,
  /** What a full source holds, J. */
  CAPACITY: 2,
  SHORT_POWER: 3,
  RUPTURE_DAMAGE: 4,

  THRESHOLD: 0,
  RANGE: 1,
  SMOOTHING: 2,
  HOLD: 3,
  SIGMA: 4,

  SPEED: 0,
  PULSE: 1,
  REFRACTORY: 2,
  RESISTANCE: 1,

  FIRE_ENERGY: 2,
  FIRE_POWER: 3,
  LEAK_TIME: 3,
  FIRE_TEMP: 4,
  NOMINAL_POWER: 2,
  HEAT_SHARE: 5,
  FORCE: 2,
  REFERENCE_CURRENT: 3,
  /** How far a magnet reaches, m. */
  REACH: 4,
  /** Direction in which a beam weapon was drawn, as it stands in the scene; 0, 0 for one that is on no sheet. */
  AIM_X: 2,
  AIM_Y: 3,
} as const;

/** Radius of the force field of a generator with this drawn area, m². */
export function fieldRadius(area: number): number {
  return 16 * Math.sqrt(area / Math.PI);
}

/** Places in `devS`, shared in the same way. */
export const STATE = {
  /** What a source still holds, or a one-shot load has gathered, J. */
  ENERGY: 0,
  /** V */
  VOLTAGE: 1,
  /** When a generator struck or a piezo element gave its pulse last, s. */
  LAST_TIME: 2,
  /** When a delay line was lit, s; −1 before. */
  LIT_AT: 0,
  /** Until when a sensor stays closed, s. */
  HELD_UNTIL: 0,
  /** Smoothed velocity of an inertia switch, m/s. */
  VELOCITY_X: 1,
  VELOCITY_Y: 2,
  /** Smoothed counts of a neutron detector, 1/s. */
  COUNT_RATE: 1,
  /** Of a lamp, 1 at its nominal power. */
  BRIGHTNESS: 0,
  /** What a lamp takes, W. */
  POWER: 1,
  /** In a magnet, A. */
  CURRENT: 0,
} as const;

type Parameter = (part: ElectricProps, area: number, material: Readonly<Material>) => number;

interface DeviceRow {
  readonly kinds: readonly (keyof typeof DEVICE_KIND)[];
  /** By their places; 0 for the others. */
  readonly parameters: Readonly<Record<number, Parameter>>;
  /** The state values that don't start at 0, by their places. */
  readonly start?: Readonly<Record<number, Parameter>>;
}

function value(key: Exclude<keyof ElectricProps, "kind">, fallback: number): Parameter {
  return (part) => part[key] ?? fallback;
}

/** What grows with the drawn area. */
function stored(key: Exclude<keyof ElectricProps, "kind">, fallback: number): Parameter {
  return (part, area) => (part[key] ?? fallback) * area;
}

/** S, of a load */
function conductance(resistance: number): Parameter {
  return (part) => 1 / (part.resistance ?? resistance);
}

/** S, of a source: the bigger it is drawn, the more current it gives. */
function innerConductance(resistanceArea: number): Parameter {
  return (part, area) => area / (part.resistanceArea ?? resistanceArea);
}

/** J */
const batteryCapacity = stored("energyPerArea", 2.5e6);
/** A capacitor starts charged, V. */
const capacitorVoltage = value("voltage", 0);

/** The time of what never happened yet, s. */
const NEVER = -1e9;

const DEVICES: readonly DeviceRow[] = [
  {
    kinds: ["BATTERY"],
    parameters: {
      [PARAMETER.VOLTAGE]: value("voltage", 12),
      [PARAMETER.CONDUCTANCE]: innerConductance(2e-4),
      [PARAMETER.CAPACITY]: batteryCapacity,
      [PARAMETER.SHORT_POWER]: stored("shortPower", 0),
      [PARAMETER.RUPTURE_DAMAGE]: value("ruptureDamage", 1),
    },
    start: { [STATE.ENERGY]: batteryCapacity },
  },
  {
    kinds: ["CAPACITOR"],
    parameters: {
      [PARAMETER.VOLTAGE]: capacitorVoltage,
      [PARAMETER.CAPACITANCE]: stored("capacitancePerArea", 0),
      [PARAMETER.RUPTURE_DAMAGE]: value("ruptureDamage", 1),
    },
    start: { [STATE.VOLTAGE]: capacitorVoltage },
  },
  {
    kinds: ["HV"],
    parameters: {
      [PARAMETER.VOLTAGE]: value("voltage", 0),
      [PARAMETER.CONDUCTANCE]: innerConductance(1),
      [PARAMETER.CAPACITY]: stored("energyPerArea", 0),
      [PARAMETER.HOLD]: value("hold", 0.002),
    },
    start: { [STATE.LAST_TIME]: () => NEVER },
  },
  {
    kinds: ["PIEZO"],
    parameters: {
      [PARAMETER.THRESHOLD]: value("threshold", 0.002),
      [PARAMETER.PULSE]: value("pulse", 0),
      [PARAMETER.REFRACTORY]: value("refractory", 0.002),
    },
    start: { [STATE.LAST_TIME]: () => NEVER },
  },
  {
    kinds: ["DELAY"],
    parameters: { [PARAMETER.SPEED]: value("speed", 25), [PARAMETER.PULSE]: value("pulse", 0) },
    start: { [STATE.LIT_AT]: () => -1 },
  },
  {
    kinds: ["FUSE"],
    parameters: {
      [PARAMETER.RESISTANCE]: value("resistance", 0.05),
      [PARAMETER.THRESHOLD]: (part, _, material) => part.threshold ?? material.meltingPoint,
    },
  },
  {
    kinds: ["DETONATOR", "IGNITER"],
    parameters: {
      [PARAMETER.CONDUCTANCE]: conductance(1),
      [PARAMETER.FIRE_ENERGY]: value("fireEnergy", 0.003),
      [PARAMETER.LEAK_TIME]: value("leakTime", 0.005),
      [PARAMETER.FIRE_TEMP]: value("fireTemp", 0),
    },
  },
  {
    kinds: ["EBW"],
    parameters: {
      [PARAMETER.CONDUCTANCE]: conductance(0.1),
      [PARAMETER.FIRE_ENERGY]: value("fireEnergy", 0.05),
      [PARAMETER.FIRE_POWER]: value("firePower", 2e4),
    },
  },
  { kinds: ["HEATER", "GROUND"], parameters: { [PARAMETER.CONDUCTANCE]: conductance(1) } },
  {
    kinds: ["BLACKHOLE", "LASER", "PLASMA", "GAMMA", "FIELD", "FUSION", "VACUUM", "WARP"],
    parameters: { [PARAMETER.CONDUCTANCE]: conductance(0.5) },
  },
  {
    kinds: ["RADIO_TX"],
    parameters: { [PARAMETER.CONDUCTANCE]: conductance(20), [PARAMETER.THRESHOLD]: value("threshold", 1) },
  },
  {
    kinds: ["LAMP"],
    parameters: {
      [PARAMETER.CONDUCTANCE]: conductance(6),
      [PARAMETER.NOMINAL_POWER]: value("nominalPower", 10),
      [PARAMETER.HEAT_SHARE]: value("heatShare", 0.2),
      [PARAMETER.RUPTURE_DAMAGE]: value("ruptureDamage", 0.3),
    },
  },
  {
    kinds: ["MAGNET"],
    parameters: {
      [PARAMETER.CONDUCTANCE]: conductance(0.5),
      [PARAMETER.FORCE]: value("force", 500),
      [PARAMETER.REFERENCE_CURRENT]: value("referenceCurrent", 50),
      // So many radii of a disc of the drawn area.
      [PARAMETER.REACH]: (part, area) => (part.rangeFactor ?? 3) * Math.sqrt(area / Math.PI),
      [PARAMETER.HEAT_SHARE]: value("heatShare", 0.3),
    },
  },
  {
    kinds: [
      "PRESSURE",
      "TRIPWIRE",
      "CONTACT",
      "THERMAL",
      "INERTIA",
      "PROXIMITY",
      "MAGNETIC",
      "RADIO_RX",
      "PHOTOCELL",
      "NEUTRON",
      "MANUAL",
    ],
    parameters: {
      [PARAMETER.THRESHOLD]: value("threshold", 0),
      [PARAMETER.RANGE]: value("range", 0),
      [PARAMETER.HOLD]: value("hold", 0),
      [PARAMETER.SMOOTHING]: value("smoothing", 0.001),
      [PARAMETER.SIGMA]: value("sigma", 0),
    },
    start: { [STATE.HELD_UNTIL]: () => -1 },
  },
];

const ROW_BY_KIND: ReadonlyMap<number, DeviceRow> = new Map(
  DEVICES.flatMap((row) => row.kinds.map((kind) => [DEVICE_KIND[kind], row] as const)),
);

/** Fills the parameters and the state values of a device; `area` in m². */
export function setDeviceParams(
  parameters: Float64Array,
  states: Float64Array,
  device: number,
  kind: number,
  material: Readonly<Material>,
  area: number,
): void {
  const row = ROW_BY_KIND.get(kind);
  const part = material.electric;
  if (!row || !part) return;
  const fill = (places: Float64Array, values: Readonly<Record<number, Parameter>> = {}) => {
    for (const [place, of] of Object.entries(values)) places[8 * device + Number(place)] = of(part, area, material);
  };
  fill(parameters, row.parameters);
  fill(states, row.start);
}
