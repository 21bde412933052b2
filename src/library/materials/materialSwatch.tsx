// The look of a material as a small square: its colour under a texture of its own.
import { bedrockTone, cellHash, picturePngUrl } from "../../content/sheetColours";
import type { Material } from "../../sim/state/materials/material";
import { MATERIALS } from "../../sim/state/materials/materials";
import styles from "./materialSwatch.module.css";

/** Pixels on a side of the texture. */
export const SWATCH_SIZE = 14;

/** By material index: data addresses of pictures. */
const finished = new Map<number, string>();

/** Gold shines along a diagonal. */
function glint(x: number, y: number): number {
  return 0.28 * Math.exp(-(((x + y - 12) / 3) ** 2));
}

/** Writes the texture of the material at `index` as red, green, blue and alpha; the array clamps and rounds. */
export function paintSwatch(pixels: Uint8ClampedArray, index: number): void {
  const { id, category, color, variation, alpha } = MATERIALS[index];
  // Fibres run from side to side.
  const streak = category === "organic" || id.startsWith("wood") ? 3 : 1;
  for (let y = 0; y < SWATCH_SIZE; y++) {
    for (let x = 0; x < SWATCH_SIZE; x++) {
      const offset = 4 * (y * SWATCH_SIZE + x);
      if (id === "bedrock") {
        const tone = bedrockTone(x, y);
        pixels.set([tone, tone, tone + 3, 255], offset);
        continue;
      }
      const noise = cellHash(Math.floor(x / streak), y, index) - 0.5;
      const factor = 1 + 2 * variation * noise + (id === "gold" ? glint(x, y) : 0);
      pixels.set([color[0] * factor, color[1] * factor, color[2] * factor, 255 * alpha], offset);
    }
  }
}

/** The texture as a PNG data address; the empty text for an unknown index and where there is no page to draw on. */
function materialSwatch(index: number): string {
  const known = finished.get(index);
  if (known !== undefined) return known;
  if (MATERIALS[index] === undefined) return "";
  const url = picturePngUrl(SWATCH_SIZE, SWATCH_SIZE, ({ data }) => paintSwatch(data, index));
  finished.set(index, url);
  return url;
}

interface MaterialSwatchProps {
  readonly material: Material;
  readonly index: number;
  /** Pixels on a side. */
  readonly size: number;
}

export function MaterialSwatch({ material, index, size }: MaterialSwatchProps) {
  const texture = materialSwatch(index);
  return (
    <span
      aria-hidden
      className={styles.swatch}
      style={{
        width: size,
        height: size,
        backgroundColor: `rgb(${material.color.join(" ")})`,
        backgroundImage: texture && `url(${texture})`,
      }}
    />
  );
}
