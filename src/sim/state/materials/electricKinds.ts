// How a material takes part in electric circuits: its device kind, its circuit role, which conductors join, and how
// the interface groups the parts. The codes are shared by every thread.
import { type ElectricKind, isSolid, type Material } from "./material";
import { MATERIALS } from "./materials";

export const DEVICE_KIND = {
  NONE: 0,
  /** Bare conductive material. */
  METAL: 1,
  WIRE: 2,
  TERMINAL: 3,
  INSULATOR: 4,
  FUSE: 5,
  BATTERY: 6,
  CAPACITOR: 7,
  HV: 8,
  PIEZO: 9,
  PRESSURE: 10,
  TRIPWIRE: 11,
  CONTACT: 12,
  THERMAL: 13,
  INERTIA: 14,
  PROXIMITY: 15,
  MAGNETIC: 16,
  RADIO_RX: 17,
  PHOTOCELL: 18,
  NEUTRON: 19,
  DELAY: 20,
  DETONATOR: 21,
  EBW: 22,
  IGNITER: 23,
  HEATER: 24,
  LAMP: 25,
  MAGNET: 26,
  RADIO_TX: 27,
  GROUND: 28,
  MANUAL: 29,
  BLACKHOLE: 30,
  LASER: 31,
  PLASMA: 32,
  GAMMA: 33,
  FIELD: 34,
  FUSION: 35,
  VACUUM: 36,
  WARP: 37,
} as const;

type DeviceKind = (typeof DEVICE_KIND)[keyof typeof DEVICE_KIND];
export type BeamWeapon = (typeof DEVICE_KIND)["LASER" | "GAMMA" | "PLASMA"];

export function isBeamWeapon(kind: number): kind is BeamWeapon {
  return kind === DEVICE_KIND.LASER || kind === DEVICE_KIND.GAMMA || kind === DEVICE_KIND.PLASMA;
}

/** The order matters: CONDUCTOR to FUSE conduct, SOURCE and all after it are components. */
export const CIRCUIT_ROLE = {
  NONE: 0,
  CONDUCTOR: 1,
  /** Insulated, on a colour channel. */
  WIRE: 2,
  /** The bridge between a wire and bare metal. */
  TERMINAL: 3,
  SOURCE: 4,
  FUSE: 5,
  SWITCH: 6,
  DELAY: 7,
  /** Makes its own pulse. */
  PULSE: 8,
  /** A load. */
  SINK: 9,
} as const;

type CircuitRole = (typeof CIRCUIT_ROLE)[keyof typeof CIRCUIT_ROLE];

/** What the interface shows a material as. */
export const ELECTRIC_CLASS = {
  NONE: 0,
  INSULATOR: 1,
  CONDUCTOR: 2,
  WIRE: 3,
  SOURCE: 4,
  SENSOR: 5,
  ACTUATOR: 6,
} as const;

type ElectricClass = (typeof ELECTRIC_CLASS)[keyof typeof ELECTRIC_CLASS];

/** The paint editor's groups of electrical parts, in their order. */
export const PALETTE_GROUP = { WIRING: 0, SOURCES: 1, SENSORS: 2, CONTROL: 3, ACTUATORS: 4 } as const;

type PaletteGroup = (typeof PALETTE_GROUP)[keyof typeof PALETTE_GROUP];

interface PartKind {
  readonly device: DeviceKind;
  readonly role: CircuitRole;
  readonly group: PaletteGroup;
}

function part(
  device: keyof typeof DEVICE_KIND,
  role: keyof typeof CIRCUIT_ROLE,
  group: keyof typeof PALETTE_GROUP,
): PartKind {
  return { device: DEVICE_KIND[device], role: CIRCUIT_ROLE[role], group: PALETTE_GROUP[group] };
}

/** What each kind of electrical part is to a circuit and where the palette shows it. */
const PARTS: Readonly<Record<ElectricKind, PartKind>> = {
  wire: part("WIRE", "WIRE", "WIRING"),
  terminal: part("TERMINAL", "TERMINAL", "WIRING"),
  insulator: part("INSULATOR", "NONE", "WIRING"),
  fuse: part("FUSE", "FUSE", "WIRING"),
  battery: part("BATTERY", "SOURCE", "SOURCES"),
  capacitor: part("CAPACITOR", "SOURCE", "SOURCES"),
  hv: part("HV", "SOURCE", "SOURCES"),
  piezo: part("PIEZO", "PULSE", "SOURCES"),
  pressure: part("PRESSURE", "SWITCH", "SENSORS"),
  tripwire: part("TRIPWIRE", "SWITCH", "SENSORS"),
  contact: part("CONTACT", "SWITCH", "SENSORS"),
  thermal: part("THERMAL", "SWITCH", "SENSORS"),
  inertia: part("INERTIA", "SWITCH", "SENSORS"),
  proximity: part("PROXIMITY", "SWITCH", "SENSORS"),
  magnetic: part("MAGNETIC", "SWITCH", "SENSORS"),
  radio_rx: part("RADIO_RX", "SWITCH", "CONTROL"),
  photocell: part("PHOTOCELL", "SWITCH", "SENSORS"),
  neutron: part("NEUTRON", "SWITCH", "SENSORS"),
  delay: part("DELAY", "DELAY", "CONTROL"),
  detonator: part("DETONATOR", "SINK", "ACTUATORS"),
  ebw: part("EBW", "SINK", "ACTUATORS"),
  igniter: part("IGNITER", "SINK", "ACTUATORS"),
  heater: part("HEATER", "SINK", "ACTUATORS"),
  lamp: part("LAMP", "SINK", "ACTUATORS"),
  magnet: part("MAGNET", "SINK", "ACTUATORS"),
  radio_tx: part("RADIO_TX", "SINK", "CONTROL"),
  ground: part("GROUND", "SINK", "ACTUATORS"),
  manual: part("MANUAL", "SWITCH", "CONTROL"),
  blackhole: part("BLACKHOLE", "SINK", "ACTUATORS"),
  laser: part("LASER", "SINK", "ACTUATORS"),
  plasma_gun: part("PLASMA", "SINK", "ACTUATORS"),
  gamma: part("GAMMA", "SINK", "ACTUATORS"),
  field: part("FIELD", "SINK", "ACTUATORS"),
  fusion: part("FUSION", "SINK", "ACTUATORS"),
  vacuum: part("VACUUM", "SINK", "ACTUATORS"),
  warp: part("WARP", "SINK", "ACTUATORS"),
};

const ROLE_BY_DEVICE = new Map<number, CircuitRole>([
  [DEVICE_KIND.METAL, CIRCUIT_ROLE.CONDUCTOR],
  ...Object.values(PARTS).map(({ device, role }) => [device, role] as const),
]);

/** The role of a device kind; NONE for a code without one. */
export function circuitRole(kind: number): CircuitRole {
  return ROLE_BY_DEVICE.get(kind) ?? CIRCUIT_ROLE.NONE;
}

export function deviceKindOf(material: Material): DeviceKind {
  const { electric, category, conductive = category === "metal" && isSolid(material) } = material;
  if (electric) return PARTS[electric.kind].device;
  return conductive ? DEVICE_KIND.METAL : DEVICE_KIND.NONE;
}

export function circuitRoleOf(material: Material): CircuitRole {
  return circuitRole(deviceKindOf(material));
}

export function isConductiveRole(role: number): boolean {
  return role >= CIRCUIT_ROLE.CONDUCTOR && role <= CIRCUIT_ROLE.FUSE;
}

export function isComponentRole(role: number): boolean {
  return role >= CIRCUIT_ROLE.SOURCE;
}

export function isDeviceRole(role: number): boolean {
  return role >= CIRCUIT_ROLE.SOURCE && role !== CIRCUIT_ROLE.FUSE;
}

/**
 * Whether two touching conductive particles join into one conductor. The channel counts for wires only; a bare wire
 * is one whose insulation has failed.
 */
export function canJoin(
  roleA: number,
  channelA: number,
  bareA: boolean,
  roleB: number,
  channelB: number,
  bareB: boolean,
): boolean {
  if (!isConductiveRole(roleA) || !isConductiveRole(roleB)) return false;
  const wireA = roleA === CIRCUIT_ROLE.WIRE;
  const wireB = roleB === CIRCUIT_ROLE.WIRE;
  if (wireA && wireB) return channelA === channelB || (bareA && bareB);
  if (wireA) return bareA || roleB !== CIRCUIT_ROLE.CONDUCTOR;
  if (wireB) return bareB || roleA !== CIRCUIT_ROLE.CONDUCTOR;
  return true;
}

/** A solid without a part in circuits; insulators count. */
export function isPlainSolid(material: Material): boolean {
  return isSolid(material) && circuitRoleOf(material) === CIRCUIT_ROLE.NONE;
}

export function isFerromagnetic({ magnetic = false }: Material): boolean {
  return magnetic;
}

const CLASS_BY_ROLE: Readonly<Record<CircuitRole, ElectricClass>> = {
  [CIRCUIT_ROLE.NONE]: ELECTRIC_CLASS.NONE,
  [CIRCUIT_ROLE.CONDUCTOR]: ELECTRIC_CLASS.CONDUCTOR,
  [CIRCUIT_ROLE.WIRE]: ELECTRIC_CLASS.WIRE,
  [CIRCUIT_ROLE.TERMINAL]: ELECTRIC_CLASS.CONDUCTOR,
  [CIRCUIT_ROLE.SOURCE]: ELECTRIC_CLASS.SOURCE,
  [CIRCUIT_ROLE.FUSE]: ELECTRIC_CLASS.CONDUCTOR,
  [CIRCUIT_ROLE.SWITCH]: ELECTRIC_CLASS.SENSOR,
  [CIRCUIT_ROLE.DELAY]: ELECTRIC_CLASS.SENSOR,
  [CIRCUIT_ROLE.PULSE]: ELECTRIC_CLASS.SENSOR,
  [CIRCUIT_ROLE.SINK]: ELECTRIC_CLASS.ACTUATOR,
};

export function electricClassOf(material: Material): ElectricClass {
  const kind = deviceKindOf(material);
  return kind === DEVICE_KIND.INSULATOR ? ELECTRIC_CLASS.INSULATOR : CLASS_BY_ROLE[circuitRole(kind)];
}

/** The palette group of an electrical part, −1 for any other material. */
export function paletteGroupOf(material: Material): PaletteGroup | -1 {
  return material.electric ? PARTS[material.electric.kind].group : -1;
}

/** By material index; no tuning changes what these follow from. */
export const DEVICE_KIND_BY_MATERIAL = Uint8Array.from(MATERIALS, deviceKindOf);
export const ROLE_BY_MATERIAL = Uint8Array.from(DEVICE_KIND_BY_MATERIAL, circuitRole);
/** 1 for the parts that a drawn wire snaps to. */
export const IS_ELECTRICAL_PART = Uint8Array.from(MATERIALS, (material, index) => {
  const kind = DEVICE_KIND_BY_MATERIAL[index];
  return material.category === "electrical" && kind !== DEVICE_KIND.NONE && kind !== DEVICE_KIND.INSULATOR ? 1 : 0;
});
