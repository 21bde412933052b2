// Writes what a run measures: times, energies, voltages and powers in the unit that suits their size.
import { translate } from "../../../i18n/translate";
import { formatQuantity } from "../../../ui/units";

/** J in a kilogram of TNT. */
const TNT_ENERGY = 4_184_000;

export function formatSimTime(seconds: number): string {
  // 0.00006 s becomes 60.0 µs.
  if (seconds < 1e-3) return formatQuantity(seconds * 1e6, 1, "unit.us");
  return seconds < 1 ? formatQuantity(seconds * 1e3, 2, "unit.ms") : formatQuantity(seconds, 3, "unit.s");
}

/** How fast a run is played, in simulated seconds per second. */
export function formatTimeScale(speed: number): string {
  // Rounded before the limits are tried, so that 999.6 is written as 1.0 thousand and not as 1000.
  // Speeds down to about 0.67 still round to 1 and are given as a multiple of real time: 0.7 reads
  // 0.7×.
  const slowness = Math.round(1 / speed);
  if (slowness <= 1) return translate("speed.timesRealtime", { v: speed.toFixed(1) });
  if (slowness < 1000) return translate("speed.slow", { v: slowness });
  return translate("speed.thousandSlow", { v: (slowness / 1000).toFixed(1) });
}

export function formatTntEquivalent(joules: number): string {
  // 41,840,000 J are 10 kg. Each limit below is a thousand times the one before.
  const kg = joules / TNT_ENERGY;
  if (kg < 1) return translate("unit.tnt.g", { v: (kg * 1000).toFixed(0) });
  if (kg < 1000) return translate("unit.tnt.kg", { v: kg.toFixed(1) });
  if (kg < 1e6) return translate("unit.tnt.t", { v: (kg / 1000).toFixed(1) });
  return translate("unit.tnt.kt", { v: (kg / 1e6).toFixed(2) });
}

export function formatEnergy(joules: number): string {
  // Only the size picks the unit, and the sign stays with the value: -0.5 J becomes -500.0 mJ.
  const size = Math.abs(joules);
  if (size < 1) return formatQuantity(joules * 1000, 1, "unit.mJ");
  return size < 1000 ? formatQuantity(joules, 1, "unit.J") : formatQuantity(joules / 1000, 2, "unit.kJ");
}

export function formatVolts(volts: number): string {
  // The decimal goes once there are two digits before the point: 1.5 kV, but 20 kV.
  if (volts >= 1000) return formatQuantity(volts / 1000, volts >= 10_000 ? 0 : 1, "unit.kV");
  return formatQuantity(volts, volts < 10 ? 1 : 0, "unit.V");
}

export function formatWatts(watts: number): string {
  if (watts >= 1e6) return formatQuantity(watts / 1e6, 1, "unit.MW");
  if (watts >= 1000) return formatQuantity(watts / 1000, 1, "unit.kW");
  return watts >= 1 ? formatQuantity(watts, watts < 10 ? 1 : 0, "unit.W") : formatQuantity(watts * 1000, 0, "unit.mW");
}
