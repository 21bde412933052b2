// Quantities as text.
//
// Lengths, masses, speeds and temperatures follow the user's choice of units; the material panels are always metric.

import { type TextKey, translate } from "../i18n/translate";
import { FREEZING_POINT } from "../numbers";
import { useAppStore } from "./state/store";

export const METRES_PER_INCH = 0.0254;
export const METRES_PER_FOOT = 0.3048;
/**
 * A pound is 16 ounces or 7000 grains, and the three constants agree exactly on that.
 */
const KG_PER_POUND = 0.45359237;
const KG_PER_OUNCE = 0.028349523125;
const KG_PER_GRAIN = 6.479891e-5;
const KM_PER_MILE = 1.609344;

const MM_PER_INCH = 25.4;

/** Reads the choice once; a component that shows units uses `useImperial`. */
export function isImperial(): boolean {
  return useAppStore.getState().settings.imperial;
}

/** Draws the component again when the user changes the units. */
export function useImperial(): boolean {
  // The selector picks out this one boolean, so changes of other settings don't draw the component
  // again.
  return useAppStore(({ settings }) => settings.imperial);
}

/**
 * With no decimals, −0.4 becomes "-0", then the number −0, then 0 by the addition, and so "0". The
 * second toFixed restores trailing zeros that the number has lost.
 */
function fixed(value: number, decimals: number): string {
  // Adding 0 takes the sign off a value that rounds to −0.
  return (Number(value.toFixed(decimals)) + 0).toFixed(decimals);
}

/** The value as it is given. */
export function withUnit(value: number | string, unitKey: TextKey): string {
  return `${value} ${translate(unitKey)}`;
}

export function formatQuantity(value: number, decimals: number, unitKey: TextKey): string {
  return withUnit(fixed(value, decimals), unitKey);
}

/**
 * Inches below two feet, feet from there on. Size is judged without the sign, so a negative length
 * gets the same unit and decimals as its positive twin.
 */
export function formatImperialLength(metres: number): string {
  const inches = metres / METRES_PER_INCH;
  if (Math.abs(inches) < 24) return formatQuantity(inches, Math.abs(inches) < 1 ? 2 : 1, "unit.in");
  const feet = metres / METRES_PER_FOOT;
  return formatQuantity(feet, Math.abs(feet) < 10 ? 1 : 0, "unit.ft");
}

/**
 * Expects a mass of zero or more, as the steps compare the plain value. 0.028 kg is just under an
 * ounce and gives 432 gr; 0.0284 kg gives 1.0 oz.
 */
export function formatImperialMass(kg: number): string {
  if (kg < KG_PER_OUNCE) return formatQuantity(kg / KG_PER_GRAIN, 0, "unit.gr");
  if (kg < KG_PER_POUND) return formatQuantity(kg / KG_PER_OUNCE, 1, "unit.oz");
  const pounds = kg / KG_PER_POUND;
  return formatQuantity(pounds, pounds < 100 ? 2 : 0, "unit.lb");
}

/** ft/s or m/s, as shown and typed. */
export function toDisplaySpeed(metresPerSecond: number, imperial = isImperial()): number {
  return imperial ? metresPerSecond / METRES_PER_FOOT : metresPerSecond;
}

/**
 * Undoes toDisplaySpeed, provided that both get the same choice of units.
 */
export function fromDisplaySpeed(shown: number, imperial = isImperial()): number {
  return imperial ? shown * METRES_PER_FOOT : shown;
}

export function speedUnitLabel(imperial = isImperial()): string {
  return translate(imperial ? "unit.fps" : "unit.mps");
}

/**
 * The one choice goes to both the conversion and the label, so number and unit can't disagree:
 * 1650 m/s is 5413 ft/s.
 */
export function formatSpeed(metresPerSecond: number, decimals = 0, imperial = isImperial()): string {
  return `${fixed(toDisplaySpeed(metresPerSecond, imperial), decimals)} ${speedUnitLabel(imperial)}`;
}

/**
 * Metric speeds keep their decimals, as 72.5 km/h does; miles are rounded, so 72 km/h gives 45
 * mph.
 */
export function formatTopSpeed(kmh: number, imperial = isImperial()): string {
  return imperial ? formatQuantity(kmh / KM_PER_MILE, 0, "unit.mph") : withUnit(kmh, "unit.kmh");
}

export function formatTemperatureC(celsius: number, imperial = isImperial()): string {
  return imperial ? `${fixed((celsius * 9) / 5 + 32, 0)} °F` : `${fixed(celsius, 0)} °C`;
}

export function formatCardLength(metres: number): string {
  if (isImperial()) return formatImperialLength(metres);
  const mm = metres * 1000;
  // Whole metres go without decimals: 1 m stays "1 m", while 1.2 m leaves 200 mm over and reads
  // "1.20 m".
  if (mm >= 1000) return `${fixed(mm / 1000, mm % 1000 === 0 ? 0 : 2)} m`;
  return formatQuantity(mm, mm < 10 ? 1 : 0, "unit.mm");
}

export function formatCardMass(kg: number): string {
  if (isImperial()) return formatImperialMass(kg);
  // Below one gram the factor is a million, from kg to mg: 0.0005 kg gives 500 mg.
  if (kg < 0.001) return `${fixed(kg * 1e6, 0)} mg`;
  return kg < 1 ? `${fixed(kg * 1000, 1)} g` : `${fixed(kg, 2)} kg`;
}

/**
 * Takes millimetres, not metres as the length formatters do. The metric text gets the number
 * unrounded.
 */
export function formatPenetration(mm: number, imperial = isImperial()): string {
  return imperial
    ? translate("card.penetrationValueIn", { v: fixed(mm / MM_PER_INCH, 1) })
    : translate("card.penetrationValue", { mm });
}

// From here on: the material panels, in metric units only.

export function formatPressure(pascals: number): string {
  // The comparisons use the value before rounding. In GPa and MPa, one decimal is kept below ten
  // of the unit and none from ten on.
  if (pascals >= 1e9) return formatQuantity(pascals / 1e9, pascals >= 1e10 ? 0 : 1, "unit.GPa");
  if (pascals >= 1e6) return formatQuantity(pascals / 1e6, pascals >= 1e7 ? 0 : 1, "unit.MPa");
  return formatQuantity(pascals / 1000, 0, "unit.kPa");
}

/**
 * Millimetres up to 10 cm, centimetres up to 1 m, then metres; 0.05 m gives 50 mm and 0.5 m gives
 * 50.0 cm.
 */
export function formatShortLength(metres: number): string {
  if (metres < 0.1) return formatQuantity(metres * 1000, metres < 0.01 ? 1 : 0, "unit.mm");
  return metres < 1 ? `${fixed(metres * 100, 1)} cm` : `${fixed(metres, 2)} m`;
}

/**
 * Grams below 1 kg and tonnes from 1000 kg. Decimals shrink as the number grows within a unit: 5
 * kg reads "5.00 kg", 52 kg reads "52.0 kg".
 */
export function formatBigMass(kg: number): string {
  if (kg < 1) return `${fixed(kg * 1000, kg < 0.01 ? 1 : 0)} g`;
  return kg < 1000 ? `${fixed(kg, kg < 10 ? 2 : 1)} kg` : `${fixed(kg / 1000, 1)} t`;
}

/** In thousands, millions or billions where it is that large. */
export function formatCount(count: number): string {
  if (count < 1000) return fixed(count, count < 10 ? 1 : 0);
  const [size, key]: [number, TextKey] =
    count < 1e6
      ? [1e3, "unit.count.thousand"]
      : count < 1e9
        ? [1e6, "unit.count.million"]
        : [1e9, "unit.count.billion"];
  // One decimal below ten of the chosen size: 2500 gives 2.5 thousand, 12345 gives 12. Billions
  // are the last step, so larger counts just get more digits.
  return translate(key, { v: fixed(count / size, count < 10 * size ? 1 : 0) });
}

export function formatFewDigits(value: number): string {
  return fixed(value, value < 1 ? 2 : value < 10 ? 1 : 0);
}

/**
 * 273 K is −0.15 °C, which Math.round turns into −0. Both −0 and NaN are falsy, so the fallback
 * makes them 0.
 */
export function formatKelvinAsCelsius(kelvin: number): string {
  // Neither "−0" nor "NaN" is a temperature.
  return `${Math.round(kelvin - FREEZING_POINT) || 0} °C`;
}

export function formatSpecificEnergy(joulesPerKg: number): string {
  // Small values get more decimals so that they don't vanish: 5000 J/kg would read 0.0 with one
  // decimal, but reads 0.005 with three.
  return formatQuantity(joulesPerKg / 1e6, joulesPerKg < 1e4 ? 3 : joulesPerKg < 1e5 ? 2 : 1, "unit.MJkg");
}
