// The scale of the picture: a bar of a round length, between 120 and 300 pixels long.
import type { TextKey } from "../../../i18n/translate";
import { niceStep } from "../../../numbers";
import { formatQuantity, isImperial, METRES_PER_FOOT, METRES_PER_INCH, withUnit } from "../../../ui/units";
import type { HudSlots } from "../session/session";

const SHORTEST_BAR = 120;

interface ScaleBar {
  /** CSS pixels. */
  readonly width: number;
  readonly text: string;
}

/** `zoom` is in CSS pixels a metre. */
export function scaleBar(zoom: number, imperial: boolean): ScaleBar {
  const least = SHORTEST_BAR / zoom;
  return imperial ? imperialBar(least, zoom) : metricBar(least, zoom);
}

/** A round number of units, at least `units` of them. */
function roundLength(units: number): number {
  return niceStep(Math.max(units, 1e-9), 1);
}

function metricBar(least: number, zoom: number): ScaleBar {
  const length = roundLength(least);
  const text =
    length >= 1
      ? formatQuantity(length, Number.isInteger(length) ? 0 : 1, "unit.m")
      : formatQuantity(length * 1000, length < 0.01 ? 1 : 0, "unit.mm");
  return { width: length * zoom, text };
}

function imperialBar(least: number, zoom: number): ScaleBar {
  const [unit, key]: [number, TextKey] =
    least >= METRES_PER_FOOT ? [METRES_PER_FOOT, "unit.ft"] : [METRES_PER_INCH, "unit.in"];
  const length = roundLength(least / unit);
  const text = withUnit(length >= 1 ? length.toFixed(0) : length.toPrecision(1), key);
  return { width: length * unit * zoom, text };
}

export function updateScaleBar({ scaleBar: bar, scaleText }: HudSlots, zoom: number): void {
  if (!bar || !scaleText) return;
  const { width, text } = scaleBar(zoom, isImperial());
  bar.style.width = `${width.toFixed(1)}px`;
  scaleText.textContent = text;
}
