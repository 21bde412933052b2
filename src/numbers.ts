// The little arithmetic that every room of the program needs.

/** 0 °C in kelvin. */
export const FREEZING_POINT = 273.15;

/** What is no number stays so; where the bounds cross, `low` holds. */
export function clamp(value: number, low: number, high: number): number {
  return Math.max(low, Math.min(high, value));
}

/** Rises from 0 at `low` to 1 at `high`, level at both ends. */
export function smoothstep(value: number, low: number, high: number): number {
  const t = clamp((value - low) / (high - low), 0, 1);
  return t * t * (3 - 2 * t);
}

/** Spacing of a grid whose lines stay at least `factor` apart: a round 1, 2 or 5 from `value` × `factor` on. */
export function niceStep(value: number, factor: number): number {
  const least = value * factor;
  const decade = 10 ** Math.floor(Math.log10(least));
  return [1, 2, 5].map((digit) => digit * decade).find((step) => step >= least) ?? 10 * decade;
}

/** Without zeros that say nothing. */
export function trimNumber(value: number, decimals: number): string {
  const text = value.toFixed(decimals);
  const trimmed = text.includes(".") ? text.replace(/\.?0+$/, "") : text;
  return trimmed === "-0" ? "0" : trimmed;
}
