/*
 * Pins down how materials map to circuits. The first table follows single materials from device
 * kind to role, interface class and palette group, and the counts then guard the whole catalogue
 * against unnoticed changes. The last two tables cover the rule for joining touching conductors
 * and the test for plain solids.
 */
import { expect, test } from "vitest";
import {
  CIRCUIT_ROLE,
  canJoin,
  circuitRoleOf,
  DEVICE_KIND,
  DEVICE_KIND_BY_MATERIAL,
  ELECTRIC_CLASS,
  electricClassOf,
  IS_ELECTRICAL_PART,
  isFerromagnetic,
  isPlainSolid,
  PALETTE_GROUP,
  paletteGroupOf,
} from "./electricKinds";
import { MATERIALS, materialById, materialIndex } from "./materials";

const { CONDUCTOR, WIRE, TERMINAL, SOURCE, FUSE, SWITCH, SINK } = CIRCUIT_ROLE;

// Role and class can differ: a fuse has a role of its own but is shown as a conductor, and pvc has
// no role yet is shown as an insulator, because `electricClassOf` looks at the device kind first.
// A palette group of −1 means that the record has no `electric` part.
test.each([
  ["mercury", DEVICE_KIND.METAL, CONDUCTOR, ELECTRIC_CLASS.CONDUCTOR, -1],
  ["beryllium", DEVICE_KIND.METAL, CONDUCTOR, ELECTRIC_CLASS.CONDUCTOR, -1],
  ["wc", DEVICE_KIND.METAL, CONDUCTOR, ELECTRIC_CLASS.CONDUCTOR, -1],
  ["b4c", DEVICE_KIND.NONE, CIRCUIT_ROLE.NONE, ELECTRIC_CLASS.NONE, -1],
  ["water", DEVICE_KIND.NONE, CIRCUIT_ROLE.NONE, ELECTRIC_CLASS.NONE, -1],
  ["pvc", DEVICE_KIND.INSULATOR, CIRCUIT_ROLE.NONE, ELECTRIC_CLASS.INSULATOR, PALETTE_GROUP.WIRING],
  ["fuse_link", DEVICE_KIND.FUSE, FUSE, ELECTRIC_CLASS.CONDUCTOR, PALETTE_GROUP.WIRING],
  ["piezo", DEVICE_KIND.PIEZO, CIRCUIT_ROLE.PULSE, ELECTRIC_CLASS.SENSOR, PALETTE_GROUP.SOURCES],
  ["radio_rx", DEVICE_KIND.RADIO_RX, SWITCH, ELECTRIC_CLASS.SENSOR, PALETTE_GROUP.CONTROL],
  ["radio_tx", DEVICE_KIND.RADIO_TX, SINK, ELECTRIC_CLASS.ACTUATOR, PALETTE_GROUP.CONTROL],
  ["plasma_generator", DEVICE_KIND.PLASMA, SINK, ELECTRIC_CLASS.ACTUATOR, PALETTE_GROUP.ACTUATORS],
])("%s takes its part in circuits", (id, kind, role, electricClass, group) => {
  const material = materialById(id);
  expect(DEVICE_KIND_BY_MATERIAL[materialIndex(id)]).toBe(kind);
  expect(circuitRoleOf(material)).toBe(role);
  expect(electricClassOf(material)).toBe(electricClass);
  expect(paletteGroupOf(material)).toBe(group);
});

test("the table holds as many conductors, parts and magnetic metals as the circuits know", () => {
  const classes = MATERIALS.map(electricClassOf);
  const counts = Object.values(ELECTRIC_CLASS).map((wanted) => classes.filter((found) => found === wanted).length);
  // The counts follow the order of `ELECTRIC_CLASS`, from NONE to ACTUATOR, so a new material
  // changes one of them.
  expect(counts).toEqual([74, 2, 29, 2, 3, 13, 16]);
  // Wires, sources, sensors and actuators alone make 34; only 28 parts remain because the flag
  // also demands the category "electrical".
  expect(IS_ELECTRICAL_PART.filter((isPart) => isPart === 1)).toHaveLength(28);
  expect(MATERIALS.filter(isFerromagnetic)).toHaveLength(6);
});

// Each side gives role, channel and bareness. The channel matters only between two wires, and
// differing channels join only when both wires are bare. Switches and loads fail at once, as their
// roles lie outside CONDUCTOR to FUSE.
test.each([
  ["wires of two channels", WIRE, 0, false, WIRE, 1, false, false],
  ["wires of one channel", WIRE, 1, false, WIRE, 1, false, true],
  ["wires of two channels, one bare", WIRE, 0, true, WIRE, 1, false, false],
  ["wires of two channels, both bare", WIRE, 0, true, WIRE, 1, true, true],
  ["insulated wire and metal", WIRE, 0, false, CONDUCTOR, 0, false, false],
  ["bare wire and metal", WIRE, 0, true, CONDUCTOR, 0, false, true],
  ["insulated wire and a terminal", WIRE, 1, false, TERMINAL, 0, false, true],
  ["insulated wire and a source", WIRE, 1, false, SOURCE, 0, false, true],
  ["metal and a fuse", CONDUCTOR, 0, false, FUSE, 0, false, true],
  ["metal and a switch", CONDUCTOR, 0, false, SWITCH, 0, false, false],
  ["a source and a load", SOURCE, 0, false, SINK, 0, false, false],
])("%s", (_, roleA, channelA, bareA, roleB, channelB, bareB, join) => {
  expect(canJoin(roleA, channelA, bareA, roleB, channelB, bareB)).toBe(join);
  // Swapping the sides must not change the answer, which exercises the separate branches for a
  // wire on either side.
  expect(canJoin(roleB, channelB, bareB, roleA, channelA, bareA)).toBe(join);
});

// Pvc passes because an insulator has no circuit role; mild steel fails by its role and water by
// its phase.
test.each([
  ["pvc", true],
  ["concrete", true],
  ["steel_mild", false],
  ["water", false],
])("%s is a plain solid: %s", (id, plain) => {
  expect(isPlainSolid(materialById(id))).toBe(plain);
});
