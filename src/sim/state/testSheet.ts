// Pixel sheets for tests, drawn with letters.
import type { PixelArt } from "../../scene/sceneTypes";
import { materialIndex } from "./materials/materials";

/**
 * Turns rows of letters into the pixel data of a scene, so that a test can draw its set-up as
 * text. The map gives each letter a material id, and case matters: "b" and "B" are different
 * materials. A letter that is not in the map becomes an empty cell, just as the dot does.
 */
const MATERIAL_OF: ReadonlyMap<string, string> = new Map([
  ["r", "wire_red"],
  ["b", "wire_blue"],
  ["B", "battery"],
  ["L", "lamp"],
  ["s", "steel_mild"],
  ["p", "pvc"],
  ["i", "inertia_switch"],
  ["m", "mercury"],
  ["g", "bh_generator"],
  ["t", "terminal"],
  ["f", "fuse_link"],
  ["C", "capacitor"],
  ["H", "hv_generator"],
  ["z", "piezo"],
  ["S", "manual_switch"],
  ["c", "contact_switch"],
  ["w", "tripwire"],
  ["k", "thermal_switch"],
  ["n", "pressure_switch"],
  ["q", "proximity_sensor"],
  ["a", "magnetic_sensor"],
  ["e", "photocell"],
  ["N", "neutron_detector"],
  ["d", "delay_line"],
  ["R", "radio_rx"],
  ["T", "radio_tx"],
  ["D", "detonator"],
  ["E", "ebw_detonator"],
  ["I", "igniter"],
  ["h", "heater"],
  ["M", "electromagnet"],
  ["G", "ground"],
  ["F", "field_generator"],
  ["W", "laser_generator"],
  ["P", "plasma_generator"],
  ["Y", "gamma_generator"],
]);

/** A sheet of millimetre cells from its highest row down; a dot is an empty cell. */
export function sheet(...rows: string[]): PixelArt {
  // Rows are reversed because the data starts with the lowest one. The width comes from the first
  // row alone, so all rows must be equally long.
  const cells = rows.toReversed().flatMap((row) => Array.from(row, (letter) => MATERIAL_OF.get(letter)));
  // Zero means empty, hence material indices are stored shifted by one.
  const data = Uint8Array.from(cells, (id) => (id === undefined ? 0 : materialIndex(id) + 1));
  return { w: rows[0].length, h: rows.length, cell: 0.001, data };
}
