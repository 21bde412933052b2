/*
 * Checks the layout for lying, standing and small videos, where the font meets its limits of 46
 * and 14.
 */
import { expect, test } from "vitest";
import { watermarkLayout } from "./watermark";

test.each([
  [1920, 1080, { font: 32, pad: 29, top: 29, mark: 48, gap: 11.2 }],
  [1080, 1920, { font: 46, pad: 41, top: 116, mark: 69, gap: 16.1 }],
  [640, 360, { font: 14, pad: 13, top: 13, mark: 21, gap: 4.9 }],
])("on %i × %i pixels the watermark stays readable and clear of the edge", (width, height, expected) => {
  const layout = watermarkLayout(width, height);
  // Rounding hides floating-point noise in 0.35 × font.
  expect({ ...layout, gap: Number(layout.gap.toFixed(6)) }).toEqual(expected);
});
