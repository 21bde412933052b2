/*
 * Checks the length, the unit and the text of the scale bar at several zooms, in metric and
 * imperial units.
 */
import { expect, test } from "vitest";
import { scaleBar } from "./scaleBar";

test("the bar has a round length and is at least 120 pixels long", () => {
  // At 1000 pixels a metre, 120 pixels are 0.12 m; the next round length is 0.2 m, which takes 200
  // pixels.
  const cases: [zoom: number, imperial: boolean, width: number, text: string][] = [
    [1000, false, 200, "200 mm"],
    [100, false, 200, "2 m"],
    [60, false, 120, "2 m"],
    [100_000, false, 200, "2.0 mm"],
    [100, true, 152.4, "5 ft"],
    [1000, true, 127, "5 in"],
    [20_000, true, 254, "0.5 in"],
  ];
  for (const [zoom, imperial, width, text] of cases) {
    const bar = scaleBar(zoom, imperial);
    expect(bar.text).toBe(text);
    expect(bar.width).toBeCloseTo(width, 6);
  }
});
