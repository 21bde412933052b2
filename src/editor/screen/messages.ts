// What the analysis of a drawing tells, in words.
import { materialName } from "../../i18n/contentTexts";
import { translate } from "../../i18n/translate";
import { MATERIALS } from "../../sim/state/materials/materials";
import { formatQuantity } from "../../ui/units";
import type { CircuitCheck, CircuitWarning } from "../analysis/circuitCheck";
import type { CriticalityResult } from "../analysis/criticality";

/** From these shares of the critical size on, the message is another one. */
export const CRITICAL_RATIO = 1;
export const NEAR_RATIO = 0.85;
const APPROACHING_RATIO = 0.45;

/**
 * One decimal below 0.02 m, none from there on: 0.0196 gives 19.6 mm, 0.052 gives 52 mm.
 */
function lengthText(metres: number): string {
  return formatQuantity(metres * 1000, metres < 0.02 ? 1 : 0, "unit.mm");
}

/**
 * Compares the ratio with the limits from the highest down, so the order of the tests matters: a
 * ratio of 1 would also pass the later ones.
 */
export function criticalityMessage({ ratio, material, span, criticalSpan }: CriticalityResult): string {
  const sizes = {
    span: lengthText(span),
    name: material ? materialName(material) : translate("paint.crit.material"),
    crit: lengthText(criticalSpan),
  };
  // Rounded for display only; the choice below uses the exact ratio. So 0.846 reads 85% but still
  // gets the approaching text.
  const pct = `${Math.round(ratio * 100)}%`;
  if (ratio >= CRITICAL_RATIO) return translate("paint.crit.critical", sizes);
  if (ratio >= NEAR_RATIO) {
    return translate("paint.crit.near", { ...sizes, pct, gap: lengthText(criticalSpan - span) });
  }
  return translate(ratio >= APPROACHING_RATIO ? "paint.crit.approaching" : "paint.crit.sub", { ...sizes, pct });
}

interface CircuitMessage {
  readonly text: string;
  readonly tone: "ok" | "bad" | "warn";
}

function warningMessage(warning: CircuitWarning): CircuitMessage {
  // This kind brings a number of cells and no use of a material, so it has to leave before the
  // lookup.
  if (warning.kind === "structure") {
    return { text: translate("circuit.warn.structure", { n: warning.cells }), tone: "warn" };
  }
  const name = materialName(MATERIALS[warning.material]);
  // The kind is part of the key, so a new kind needs a text of its own.
  return { text: translate(`circuit.warn.${warning.kind}`, { name }), tone: "bad" };
}

/** None where nothing is wired. */
export function circuitMessages({ overlay, tooLarge, live, potential, warnings }: CircuitCheck): CircuitMessage[] {
  // Comes before the test of `overlay`, so that it is told even without one.
  if (tooLarge) return [{ text: translate("circuit.tooLarge"), tone: "warn" }];
  if (!overlay) return [];
  return [{ text: translate("circuit.summary", { live, potential }), tone: "ok" }, ...warnings.map(warningMessage)];
}
