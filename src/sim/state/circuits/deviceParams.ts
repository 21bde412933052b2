// What the circuit knows of each device: eight parameters, fixed by its material and its drawn area, and the eight
// state values it starts with.
import { DEVICE_KIND } from "../materials/electricKinds";
import type { ElectricProps, Material } from "../materials/material";

type Parameter = (part: ElectricProps, area: number, material: Readonly<Material>) => number;

interface DeviceRow {
  readonly kinds: readonly (keyof typeof DEVICE_KIND)[];
  readonly parameters: readonly Parameter[];
  /** The first state values, from the parameters; zeros when absent. */
  readonly start?: (parameters: readonly number[]) => readonly number[];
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

/** The time of what never happened yet, s. */
const NEVER = -1e9;

const DEVICES: readonly DeviceRow[] = [
  {
    kinds: ["BATTERY"],
    parameters: [
      value("voltage", 12),
      innerConductance(2e-4),
      stored("energyPerArea", 2.5e6),
      stored("shortPower", 0),
      value("ruptureDamage", 1),
    ],
    start: ([, , energy]) => [energy, 0, -1],
  },
  {
    kinds: ["CAPACITOR"],
    parameters: [value("voltage", 0), stored("capacitancePerArea", 0), value("ruptureDamage", 1)],
    start: ([voltage]) => [voltage],
  },
  {
    kinds: ["HV"],
    parameters: [value("voltage", 0), innerConductance(1), stored("energyPerArea", 0), value("hold", 0.002)],
    start: () => [0, 0, NEVER],
  },
  {
    kinds: ["PIEZO"],
    parameters: [value("pulse", 0), value("threshold", 0.002), value("refractory", 0.002)],
    start: () => [NEVER],
  },
  { kinds: ["DELAY"], parameters: [value("speed", 25), value("pulse", 0)], start: () => [-1] },
  {
    kinds: ["FUSE"],
    parameters: [value("resistance", 0.05), (part, _, material) => part.threshold ?? material.meltingPoint],
  },
  {
    kinds: ["DETONATOR", "IGNITER"],
    parameters: [conductance(1), value("fireEnergy", 0.003), value("leakTime", 0.005), value("fireTemp", 0)],
  },
  { kinds: ["EBW"], parameters: [conductance(0.1), value("firePower", 2e4), value("fireEnergy", 0.05)] },
  { kinds: ["HEATER", "GROUND"], parameters: [conductance(1)] },
  {
    kinds: ["BLACKHOLE", "LASER", "PLASMA", "GAMMA", "FIELD", "FUSION", "VACUUM", "WARP"],
    parameters: [conductance(0.5)],
  },
  { kinds: ["RADIO_TX"], parameters: [conductance(20), value("threshold", 1)] },
  {
    kinds: ["LAMP"],
    parameters: [conductance(6), value("nominalPower", 10), value("heatShare", 0.2), value("ruptureDamage", 0.3)],
  },
  {
    kinds: ["MAGNET"],
    parameters: [
      conductance(0.5),
      value("force", 500),
      value("referenceCurrent", 50),
      // Reach in metres: so many radii of a disc of the drawn area.
      (part, area) => (part.rangeFactor ?? 3) * Math.sqrt(area / Math.PI),
      value("heatShare", 0.3),
    ],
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
    parameters: [
      value("threshold", 0),
      value("range", 0),
      value("hold", 0),
      value("smoothing", 0.001),
      value("sigma", 0),
    ],
    start: () => [-1],
  },
];

const ROW_BY_KIND: ReadonlyMap<number, DeviceRow> = new Map(
  DEVICES.flatMap((row) => row.kinds.map((kind) => [DEVICE_KIND[kind], row] as const)),
);

/** Fills the eight parameters and the eight state values of a device; `area` in m². */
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
  const values = row.parameters.map((parameter) => parameter(part, area, material));
  parameters.set(values, 8 * device);
  if (row.start) states.set(row.start(values), 8 * device);
}
