// The figures of the compose panel: how its sliders stand for angles and spins, and how it writes sizes.
import { formatCardLength, isImperial } from "../../../ui/units";

/** rpm at the end of the spin slider. */
const SLIDER_RPM = 20_000;
/** Positions of the spin slider to either side of the middle. */
export const SPIN_STEPS = 1000;
/** Degrees. */
const SNAP = 3;

/** A finger seldom hits a slider's zero. */
export function snapAngle(degrees: number, coarse: boolean): number {
  return coarse && Math.abs(degrees) <= SNAP ? 0 : degrees;
}

/** Slow spins take up more of the slider than fast ones. */
export function spinToSlider(rpm: number): number {
  return Math.round(Math.sign(rpm) * SPIN_STEPS * Math.sqrt(Math.min(1, Math.abs(rpm) / SLIDER_RPM)));
}

export function sliderToSpin(position: number): number {
  return Math.sign(position) * SLIDER_RPM * (position / SPIN_STEPS) ** 2;
}

export function roundSpin(rpm: number): number {
  return Math.abs(rpm) >= 100 ? Math.round(rpm) : Math.round(rpm * 10) / 10;
}

/** Like the catalogue's cards, but to the centimetre also for whole metres. */
export function formatComposeLength(metres: number): string {
  return metres < 1 || isImperial() ? formatCardLength(metres) : `${metres.toFixed(2)} m`;
}
