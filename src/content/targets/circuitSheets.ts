// The circuits and devices of the catalogue, painted cell by cell. The network finds them by their materials alone.
// What a shot shall touch first stands at x = 0.

import { mm } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";
import { materialIndex } from "../../sim/state/materials/materials";
import { newGrid } from "../pixelSheet";
import type { PixelsSpec } from "./model";

/** m */
export const CIRCUIT_CELL = mm(4);

/** A sheet under construction. Its rows count from the top. */
export class PixelArtCanvas {
  readonly art: PixelArt;

  constructor(w: number, h: number, cell = CIRCUIT_CELL) {
    this.art = newGrid(w, h, cell);
  }

  /** Fills the cells of a rectangle, its top left one at (x, y), as far as they lie on the sheet. */
  rect(x: number, y: number, w: number, h: number, materialId: string): this {
    const { art } = this;
    const value = materialIndex(materialId) + 1;
    for (let row = Math.max(0, y); row < Math.min(art.h, y + h); row++) {
      const start = (art.h - 1 - row) * art.w;
      art.data.fill(value, start + Math.max(0, x), start + Math.max(0, Math.min(art.w, x + w)));
    }
    return this;
  }
}

/** Paints the lowest row, on which the sheet stands. */
export function pvcBaseStrip(canvas: PixelArtCanvas): PixelArtCanvas {
  return canvas.rect(0, canvas.art.h - 1, canvas.art.w, 1, "pvc");
}

export function pixelSpec(art: PixelArt): PixelsSpec {
  return { kind: "pixels", art };
}

/** Insulated wire along one steel plate, bare copper along the other. */
export function crosstalkCircuit(): PixelArt {
  return new PixelArtCanvas(76, 34)
    .rect(0, 13, 3, 8, "contact_switch")
    .rect(3, 14, 4, 6, "battery")
    .rect(1, 3, 1, 10, "wire_red")
    .rect(1, 3, 52, 1, "wire_red")
    .rect(6, 4, 46, 3, "steel_rha")
    .rect(1, 21, 1, 10, "copper")
    .rect(1, 30, 52, 1, "copper")
    .rect(6, 27, 46, 3, "steel_rha")
    .rect(53, 2, 14, 2, "delay_line")
    .rect(67, 1, 2, 4, "detonator")
    .rect(69, 0, 5, 6, "c4")
    .rect(53, 29, 14, 2, "delay_line")
    .rect(67, 28, 2, 4, "detonator")
    .rect(69, 27, 5, 6, "c4")
    .rect(26, 7, 4, 2, "lamp")
    .rect(26, 25, 4, 2, "lamp").art;
}

/** One switch, three delay lines of different length. */
export function delaysCircuit(): PixelArt {
  return new PixelArtCanvas(30, 42)
    .rect(0, 0, 4, 5, "battery")
    .rect(1, 5, 1, 12, "wire_red")
    .rect(0, 17, 3, 8, "contact_switch")
    .rect(3, 20, 2, 1, "wire_red")
    .rect(5, 3, 1, 36, "wire_red")
    .rect(6, 3, 8, 2, "delay_line")
    .rect(14, 2, 2, 4, "detonator")
    .rect(16, 2, 3, 4, "c4")
    .rect(6, 20, 13, 2, "delay_line")
    .rect(19, 19, 2, 4, "detonator")
    .rect(21, 19, 3, 4, "c4")
    .rect(6, 37, 18, 2, "delay_line")
    .rect(24, 36, 2, 4, "detonator")
    .rect(26, 36, 3, 4, "c4").art;
}

/** An igniter inside a petrol tank. */
export function igniterCircuit(): PixelArt {
  return new PixelArtCanvas(40, 27)
    .rect(0, 8, 3, 8, "contact_switch")
    .rect(3, 9, 4, 6, "battery")
    .rect(1, 3, 1, 5, "wire_red")
    .rect(1, 3, 20, 1, "wire_red")
    .rect(10, 5, 28, 2, "steel_mild")
    .rect(10, 24, 28, 2, "steel_mild")
    .rect(10, 7, 2, 17, "steel_mild")
    .rect(36, 7, 2, 17, "steel_mild")
    .rect(12, 7, 24, 17, "gasoline")
    .rect(20, 4, 1, 9, "wire_red")
    .rect(19, 13, 3, 3, "igniter").art;
}

/** Two EBW detonators: one on a battery, one on a capacitor. */
export function ebwCircuit(): PixelArt {
  return pvcBaseStrip(
    new PixelArtCanvas(36, 34)
      .rect(0, 11, 3, 6, "contact_switch")
      // Set back, or a ball that hits here rests on it and touches only one of the switches.
      .rect(1, 17, 2, 1, "pvc")
      .rect(0, 18, 3, 6, "contact_switch")
      .rect(3, 12, 4, 4, "battery")
      .rect(3, 19, 4, 4, "capacitor")
      .rect(1, 3, 1, 8, "wire_red")
      .rect(1, 3, 24, 1, "wire_red")
      .rect(25, 2, 2, 3, "ebw_detonator")
      .rect(27, 1, 6, 5, "c4")
      .rect(1, 24, 1, 6, "wire_red")
      .rect(1, 30, 24, 1, "wire_red")
      .rect(25, 29, 2, 3, "ebw_detonator")
      .rect(27, 28, 6, 5, "c4"),
  ).art;
}

/** A transmitter and a receiver, with no conductor between them. */
export function radioCircuit(): PixelArt {
  return pvcBaseStrip(
    new PixelArtCanvas(56, 22)
      .rect(0, 7, 3, 8, "contact_switch")
      .rect(3, 8, 4, 7, "battery")
      .rect(0, 15, 7, 6, "pvc")
      .rect(1, 2, 1, 5, "wire_red")
      .rect(1, 2, 12, 1, "wire_red")
      .rect(13, 1, 3, 3, "radio_tx")
      .rect(14, 4, 1, 17, "pvc")
      .rect(38, 10, 4, 6, "battery")
      .rect(42, 11, 3, 4, "radio_rx")
      .rect(45, 12, 4, 1, "wire_red")
      .rect(49, 11, 2, 3, "detonator")
      .rect(51, 9, 5, 7, "c4")
      .rect(38, 16, 18, 5, "pvc"),
  ).art;
}

/** High voltage over one empty cell, above an open pan of petrol. */
export function sparkGapCircuit(): PixelArt {
  return pvcBaseStrip(
    new PixelArtCanvas(44, 28)
      .rect(0, 10, 3, 8, "contact_switch")
      .rect(0, 18, 3, 9, "pvc")
      .rect(1, 3, 1, 7, "wire_red")
      .rect(1, 3, 32, 1, "wire_red")
      .rect(33, 1, 4, 6, "hv_generator")
      .rect(34, 7, 2, 20, "pvc")
      .rect(2, 6, 1, 4, "wire_blue")
      .rect(2, 6, 18, 1, "wire_blue")
      .rect(19, 6, 1, 7, "wire_blue")
      .rect(10, 7, 1, 20, "pvc")
      .rect(19, 13, 1, 1, "terminal")
      .rect(19, 14, 1, 1, "copper")
      .rect(14, 19, 13, 1, "pvc")
      .rect(14, 14, 1, 5, "pvc")
      .rect(26, 14, 1, 5, "pvc")
      .rect(15, 15, 11, 4, "gasoline")
      .rect(14, 20, 1, 7, "pvc")
      .rect(26, 20, 1, 7, "pvc")
      .rect(21, 14, 1, 8, "copper")
      .rect(20, 22, 3, 2, "ground")
      .rect(20, 24, 3, 3, "pvc"),
  ).art;
}

/** A lamp that shines on a photocell. */
export function electricEyeCircuit(): PixelArt {
  return pvcBaseStrip(
    new PixelArtCanvas(60, 24)
      .rect(0, 8, 3, 8, "contact_switch")
      .rect(3, 9, 4, 7, "battery")
      .rect(0, 16, 7, 7, "pvc")
      .rect(1, 3, 1, 5, "wire_red")
      .rect(1, 3, 14, 1, "wire_red")
      .rect(15, 2, 3, 3, "lamp")
      .rect(16, 5, 1, 18, "pvc")
      .rect(34, 0, 3, 3, "battery")
      .rect(34, 3, 3, 3, "photocell")
      .rect(37, 4, 8, 1, "wire_red")
      .rect(45, 3, 2, 3, "detonator")
      .rect(47, 1, 6, 7, "c4")
      .rect(35, 6, 1, 17, "pvc")
      .rect(47, 8, 6, 15, "pvc"),
  ).art;
}

/** A pressure plate that fires a charge. */
export function mineCircuit(): PixelArt {
  return new PixelArtCanvas(30, 22)
    .rect(0, 4, 3, 16, "pressure_switch")
    .rect(4, 0, 4, 4, "battery")
    .rect(3, 2, 1, 4, "wire_red")
    .rect(3, 12, 17, 1, "wire_red")
    .rect(20, 11, 2, 4, "detonator")
    .rect(22, 6, 7, 13, "tnt").art;
}

/** A crystal in front, a detonator at the back of the charge. */
export function piezoCircuit(): PixelArt {
  return new PixelArtCanvas(36, 20)
    .rect(0, 6, 3, 8, "piezo")
    .rect(3, 2, 26, 16, "comp_b")
    .rect(3, 9, 26, 1, "wire_red")
    .rect(29, 7, 2, 6, "detonator")
    .rect(31, 2, 4, 16, "comp_b").art;
}

/** A charge that waits for steel to come near. */
export function magMineCircuit(): PixelArt {
  return pvcBaseStrip(
    new PixelArtCanvas(70, 30)
      .rect(44, 22, 8, 6, "c4")
      .rect(52, 23, 2, 4, "detonator")
      .rect(54, 24, 4, 1, "wire_red")
      .rect(58, 22, 3, 5, "magnetic_sensor")
      .rect(61, 22, 5, 6, "battery")
      .rect(43, 28, 24, 1, "pvc"),
  ).art;
}

/** Two copper sheets that whatever goes through both joins. */
export function fuzeCircuit(): PixelArt {
  return pvcBaseStrip(
    new PixelArtCanvas(30, 26, mm(2))
      .rect(0, 0, 4, 4, "capacitor")
      .rect(4, 3, 1, 22, "copper")
      .rect(5, 3, 2, 22, "pvc")
      .rect(7, 3, 1, 22, "copper")
      .rect(8, 3, 14, 22, "c4")
      .rect(8, 12, 3, 3, "detonator"),
  ).art;
}

/** A black hole generator behind a short delay. */
export function timedBlackHoleCircuit(): PixelArt {
  return new PixelArtCanvas(22, 12)
    .rect(0, 3, 4, 6, "battery")
    .rect(4, 6, 6, 1, "delay_line")
    .rect(10, 0, 12, 12, "bh_generator").art;
}

/** A black hole generator behind a switch. */
export function blackHoleCircuit(): PixelArt {
  return new PixelArtCanvas(40, 20)
    .rect(0, 4, 3, 12, "contact_switch")
    .rect(3, 4, 6, 5, "battery")
    .rect(3, 12, 24, 1, "wire_red")
    .rect(26, 5, 12, 12, "bh_generator").art;
}

/** A battery shorted to ground through a copper bar. */
export function shortCircuit(withFuse: boolean): PixelArt {
  const canvas = new PixelArtCanvas(30, 14).rect(2, 4, 4, 3, "battery").rect(6, 5, 18, 1, "copper");
  if (withFuse) canvas.rect(14, 5, 1, 1, "fuse_link");
  canvas.rect(24, 4, 3, 3, "ground").rect(2, 7, 4, 6, "pvc").rect(24, 7, 3, 6, "pvc");
  return pvcBaseStrip(canvas).art;
}

/** A device that faces +x, behind a short delay. Lead in front shades the lower part of its beam. */
export function deviceCircuit(device: string, source = "battery", length = 20, thickness = 3, lead = false): PixelArt {
  const canvas = new PixelArtCanvas(10 + length + 8 + (lead ? 8 : 0), 12)
    .rect(0, 4, 4, 6, source)
    .rect(4, 7, 6, 1, "delay_line")
    .rect(10, 7 - Math.floor(thickness / 2), length, thickness, device);
  if (lead) canvas.rect(10 + length + 4, 7, 3, 5, "lead");
  return canvas.art;
}

/** Matter that only a stabilizer holds, in a jar of it. */
export function stabilizedJar(core: string, w = 14, h = 14): PixelArt {
  return new PixelArtCanvas(w, h).rect(0, 0, w, h, "elemental_stabilizer").rect(2, 2, w - 4, h - 4, core).art;
}

export function fieldCircuit(size: number): PixelArt {
  return new PixelArtCanvas(4 + size, size).rect(0, size - 6, 4, 6, "battery").rect(4, 0, size, size, "field_generator")
    .art;
}

export function fusionCircuit(size: number): PixelArt {
  const middle = Math.floor(size / 2);
  return new PixelArtCanvas(18 + size, size)
    .rect(0, middle - 3, 4, 6, "battery")
    .rect(4, middle, 14, 1, "delay_line")
    .rect(18, 0, size, size, "fusion_core").art;
}

/** The longer the delay line, the later the bubble. */
export function vacuumCircuit(length: number): PixelArt {
  return new PixelArtCanvas(14 + length, 10)
    .rect(0, 2, 4, 6, "battery")
    .rect(4, 5, length, 1, "delay_line")
    .rect(4 + length, 0, 10, 10, "vacuum_generator").art;
}

export function fusionBlock(size: number): PixelArt {
  return new PixelArtCanvas(size, size).rect(0, 0, size, size, "fusion_core").art;
}
