// How the positions of a slider stand for the values of a setting.

/** What a slider moves over: evenly by a step, from one listed value to the next, or by equal factors. */
export type SliderSteps = number | readonly number[] | "logarithmic";

const LOGARITHMIC_POSITIONS = 200;

interface SliderScale {
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly valueAt: (position: number) => number;
  readonly positionOf: (value: number) => number;
}

export function sliderScale(
  [least, greatest]: readonly [number, number],
  steps: SliderSteps,
  factory: number,
): SliderScale {
  if (typeof steps === "number") {
    return { min: least, max: greatest, step: steps, valueAt: (position) => position, positionOf: (value) => value };
  }
  if (steps === "logarithmic") {
    const ratio = greatest / least;
    const positionOf = (value: number) =>
      Math.round((LOGARITHMIC_POSITIONS * Math.log(value / least)) / Math.log(ratio));
    // The factory value lies between two positions; the nearer one stands for it.
    const valueAt = (position: number) =>
      position === positionOf(factory) ? factory : least * ratio ** (position / LOGARITHMIC_POSITIONS);
    return { min: 0, max: LOGARITHMIC_POSITIONS, step: 1, valueAt, positionOf };
  }
  return {
    min: 0,
    max: steps.length - 1,
    step: 1,
    valueAt: (position) => steps[position],
    // A value between two listed ones stands at the greater.
    positionOf: (value) => (steps.includes(value) ? steps.indexOf(value) : steps.findIndex((step) => step > value)),
  };
}
