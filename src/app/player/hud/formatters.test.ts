/*
 * Runs each formatter on values to either side of the limits between its units, and compares the
 * whole text, decimals and unit included.
 */
import { expect, test } from "vitest";
import {
  formatEnergy,
  formatSimTime,
  formatTimeScale,
  formatTntEquivalent,
  formatVolts,
  formatWatts,
} from "./formatters";

test("quantities are written in the unit that suits their size", () => {
  // Some cases sit where rounding decides. 1 / 0.97 is 1.03 and rounds to 1, so it reads as real
  // time; 1 / 0.0010004 is 999.6 and rounds to 1000, so it is told in thousands.
  const cases: [(value: number) => string, number, string][] = [
    [formatSimTime, 0.0005, "500.0 µs"],
    [formatSimTime, 0.25, "250.00 ms"],
    [formatSimTime, 2, "2.000 s"],
    [formatTimeScale, 0.97, "1.0× real time"],
    [formatTimeScale, 10, "10.0× real time"],
    [formatTimeScale, 0.0034, "294× slow"],
    [formatTimeScale, 0.0010004, "1.0 thousand× slow"],
    [formatTimeScale, 0.0025, "400× slow"],
    [formatTntEquivalent, 4184, "1 g of TNT"],
    [formatTntEquivalent, 4.184e7, "10.0 kg of TNT"],
    [formatTntEquivalent, 4.184e9, "1.0 t of TNT"],
    [formatTntEquivalent, 4.184e12, "1.00 kt of TNT"],
    [formatEnergy, -0.5, "-500.0 mJ"],
    [formatEnergy, 999, "999.0 J"],
    [formatEnergy, 1500, "1.50 kJ"],
    [formatVolts, 5, "5.0 V"],
    [formatVolts, 230, "230 V"],
    [formatVolts, 1500, "1.5 kV"],
    [formatVolts, 20_000, "20 kV"],
    [formatWatts, 0.5, "500 mW"],
    [formatWatts, 5, "5.0 W"],
    [formatWatts, 2500, "2.5 kW"],
    [formatWatts, 3e6, "3.0 MW"],
  ];
  for (const [format, value, text] of cases) expect(format(value)).toBe(text);
});
