/*
 * Checks the formatters against tables of a function, a value and the expected text. The tables
 * run once with imperial units and once with metric ones, switched through the store that the
 * formatters read.
 */
import { afterEach, expect, test } from "vitest";
import { useAppStore } from "./state/store";
import * as units from "./units";

// The store is shared by the tests here, so the choice of units goes back to metric after each.
afterEach(() => useAppStore.getState().patchSettings({ imperial: false }));

type Case = readonly [formatted: (value: number) => string, value: number, text: string];

/**
 * Many rows sit on either side of a switch of unit: 0.6 m is 23.6 in and stays in inches, while
 * 0.61 m is just over 24 in and turns to feet. Likewise 45 kg keeps two decimals below 100 lb, and
 * 46 kg has none.
 */
const imperialCases: readonly Case[] = [
  [units.formatCardLength, 0.02, "0.79 in"],
  [units.formatCardLength, 0.6, "23.6 in"],
  [units.formatCardLength, 0.61, "2.0 ft"],
  [units.formatCardLength, 3.048, "10 ft"],
  [units.formatCardMass, 0.028, "432 gr"],
  [units.formatCardMass, 0.0284, "1.0 oz"],
  [units.formatCardMass, 45, "99.21 lb"],
  [units.formatCardMass, 46, "101 lb"],
  [units.formatSpeed, 1650, "5413 ft/s"],
  [units.formatTopSpeed, 72, "45 mph"],
  [units.formatTemperatureC, 170, "338 °F"],
  [units.formatPenetration, 600, "23.6 in RHA"],
];

const metricCases: readonly Case[] = [
  [units.formatCardLength, 0.0055, "5.5 mm"],
  [units.formatCardLength, 0.012, "12 mm"],
  [units.formatCardLength, 1, "1 m"],
  [units.formatCardLength, 1.2, "1.20 m"],
  [units.formatCardMass, 0.0005, "500 mg"],
  [units.formatCardMass, 0.0095, "9.5 g"],
  [units.formatCardMass, 12.5, "12.50 kg"],
  [units.formatSpeed, 1649.6, "1650 m/s"],
  [units.formatTopSpeed, 72.5, "72.5 km/h"],
  [units.formatTemperatureC, -0.4, "0 °C"],
  [units.formatPenetration, 1650, "1650 mm RHA"],
];

/**
 * Unit and decimals are chosen before rounding, so 9.99e9 Pa reads "10.0 GPa" but 1e10 Pa reads
 * "10 GPa", and 999,999 Pa stays in kPa.
 */
const panelCases: readonly Case[] = [
  [units.formatPressure, 1e10, "10 GPa"],
  [units.formatPressure, 9.99e9, "10.0 GPa"],
  [units.formatPressure, 2.5e8, "250 MPa"],
  [units.formatPressure, 5e6, "5.0 MPa"],
  [units.formatPressure, 999_999, "1000 kPa"],
  [units.formatShortLength, 0.005, "5.0 mm"],
  [units.formatShortLength, 0.05, "50 mm"],
  [units.formatShortLength, 0.5, "50.0 cm"],
  [units.formatShortLength, 2, "2.00 m"],
  [units.formatBigMass, 0.005, "5.0 g"],
  [units.formatBigMass, 0.05, "50 g"],
  [units.formatBigMass, 5, "5.00 kg"],
  [units.formatBigMass, 52, "52.0 kg"],
  [units.formatBigMass, 2500, "2.5 t"],
  [units.formatCount, 5, "5.0"],
  [units.formatCount, 500, "500"],
  [units.formatCount, 2500, "2.5k"],
  [units.formatCount, 12345, "12k"],
  [units.formatCount, 2.5e7, "25M"],
  [units.formatCount, 3e9, "3.0B"],
  [units.formatFewDigits, 0.5, "0.50"],
  [units.formatFewDigits, 5, "5.0"],
  [units.formatFewDigits, 50, "50"],
  [units.formatKelvinAsCelsius, 293.15, "20 °C"],
  [units.formatKelvinAsCelsius, 273, "0 °C"],
  [units.formatKelvinAsCelsius, Number.NaN, "0 °C"],
  [units.formatSpecificEnergy, 4.184e6, "4.2 MJ/kg"],
  [units.formatSpecificEnergy, 5e4, "0.05 MJ/kg"],
  [units.formatSpecificEnergy, 5000, "0.005 MJ/kg"],
];

// The panel cases are in both runs, since the user's choice must not change them.
test.each([
  ["in imperial units when the user wants them", true, [...imperialCases, ...panelCases]],
  ["in metric units otherwise", false, [...metricCases, ...panelCases]],
])("quantities are written %s", (_name, imperial, cases) => {
  useAppStore.getState().patchSettings({ imperial });
  // Each formatter gets the value alone, so its default for imperial is read from the store at
  // this moment. That is why the patch comes first.
  expect(cases.map(([format, value]) => format(value))).toEqual(cases.map(([, , text]) => text));
});

test("a speed that is typed as it is shown stays the same", () => {
  // Dividing and multiplying by the same factor can leave a rounding error, hence closeness
  // instead of equality.
  expect(units.fromDisplaySpeed(units.toDisplaySpeed(1650, true), true)).toBeCloseTo(1650, 9);
});
