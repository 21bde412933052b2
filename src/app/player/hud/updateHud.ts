// Writes the readings of every frame straight into the elements that show them.

import { translate } from "../../../i18n/translate";
import { FREEZING_POINT } from "../../../numbers";
import type { SimFrame } from "../../../sim/world/protocol";
import type { FrameScalars, RunStats } from "../../../sim/world/runReadings";
import { wholePieces } from "../../../ui/controls/wholePieces";
import { formatQuantity, formatSpeed, formatTemperatureC, isImperial, METRES_PER_INCH } from "../../../ui/units";
import type { HudSlot, HudSlots } from "../session/session";
import {
  formatEnergy,
  formatSimTime,
  formatTimeScale,
  formatTntEquivalent,
  formatVolts,
  formatWatts,
} from "./formatters";

/**
 * A slot that is missing here keeps the text it has.
 */
type Texts = Partial<Record<HudSlot, string>>;

/** Readings that nobody shows have no element. */
export function writeHud(hud: HudSlots, texts: Texts): void {
  // Declared outside the loop for its type: a variable declared in a for-in loop is a plain
  // string, which can't index the slots.
  let slot: HudSlot;
  for (slot in texts) {
    const element = hud[slot];
    if (element) element.textContent = wholePieces(texts[slot] ?? "-");
  }
}

/** `speed`: how fast the run is played, in simulated seconds per second. */
export function updateHud(hud: HudSlots, frame: SimFrame, speed: number): void {
  // The speed is added here because it depends on the device as well as on the frame.
  writeHud(hud, { ...frameTexts(frame), speed: formatTimeScale(speed) });
  // Frames without statistics leave the last ones standing.
  if (frame.stats) writeHud(hud, statsTexts(frame.stats));
}

/** What every frame tells. */
export function frameTexts({ scalars, count }: Pick<SimFrame, "scalars" | "count">): Texts {
  // The time of first contact is negative until something has struck. From then on the time since
  // is told: at 60 µs, after a contact at 25 µs, it reads "t + 35.0 µs".
  const { simTime, firstContactTime, activeParticles, brokenBonds, totalBonds } = scalars;
  return {
    time: formatSimTime(simTime),
    active: `${activeParticles} / ${count}`,
    broken: `${brokenBonds} / ${totalBonds}`,
    contact: firstContactTime >= 0 ? `t + ${formatSimTime(simTime - firstContactTime)}` : translate("hud.notYet"),
    phase: phaseText(scalars),
    reaction: reactionText(scalars),
    fission: fissionText(scalars),
    electric: electricText(scalars),
  };
}

function phaseText({ melted, vaporized }: FrameScalars): string {
  // One kind is enough for both numbers to be shown, the other then being 0.
  return melted + vaporized > 0 ? translate("hud.phase.value", { melted, vaporised: vaporized }) : "-";
}

function reactionText({ detonations, ignitions, burning }: FrameScalars): string {
  const any = detonations + ignitions + burning > 0;
  return any ? translate("hud.reaction.value", { detonations, ignitions, burning }) : "-";
}

function fissionText({ fissions, neutrons, fissionEnergy }: FrameScalars): string {
  if (fissions > 0) {
    return translate("hud.fission.value", { fissions, neutrons, tnt: formatTntEquivalent(fissionEnergy) });
  }
  // Neutrons that have split nothing yet get a text of their own, without an energy.
  return neutrons > 0 ? translate("hud.fission.noFission", { neutrons }) : "-";
}

function electricText(scalars: FrameScalars): string {
  const { electricNets: nets, electricFired: fired, electricTripped, electricVoltage, electricPower } = scalars;
  // Tripped parts have no place in the text, but they count here: a run with nothing else electric
  // still shows its values instead of a dash.
  if (nets + fired + electricTripped === 0) return "-";
  const volts = formatVolts(electricVoltage);
  return translate("hud.electric.value", { nets, volts, watts: formatWatts(electricPower), fired });
}

/** What only the full statistics tell; they come while the readings are looked at. */
export function statsTexts(stats: RunStats): Texts {
  // The first projectile stands for all of them. If there is none, the speed, energy and depth are
  // dashes.
  const projectile = stats.bodies.find(({ kind }) => kind === "projectile");
  return {
    projSpeed: projectile ? formatSpeed(projectile.coreSpeed) : "-",
    projKe: projectile ? formatEnergy(projectile.ke) : "-",
    pen: projectile && stats.firstContactTime >= 0 ? formatDepth(projectile.penetration) : "-",
    maxT: formatTemperatureC(stats.maxTemp - FREEZING_POINT),
    energy: energyText(stats),
    pressure: pressureText(stats),
  };
}

/** What is left of a shot may lie short of the point where it struck: that is no depth. */
function formatDepth(penetration: number): string {
  // A penetration of -0.03277 m is written as 0.00 mm.
  const metres = Math.max(0, penetration);
  if (isImperial()) return formatQuantity(metres / METRES_PER_INCH, 2, "unit.in");
  return formatQuantity(metres * 1000, 2, "unit.mm");
}

function energyText(stats: RunStats): string {
  const { ke, thermal, blastEnergy, plasticWork, frictionWork, fractureEnergy } = stats;
  // The work done in the last line of the text isn't part of this sum.
  const total = ke + thermal + blastEnergy;
  // The run's books leave out what falling matter gains.
  const received = Math.max(stats.received, total);
  // As `received` is at least the total, the share stays within 100%. Before any energy is there
  // both are 0, and the division would give NaN.
  const percent = received === 0 ? 100 : (total / received) * 100;
  return [
    translate("hud.energy.kinetic", { ke: formatEnergy(ke), heat: formatEnergy(thermal) }),
    translate("hud.energy.sum", {
      total: formatEnergy(total),
      received: formatEnergy(received),
      pct: percent.toFixed(0),
    }),
    translate("hud.energy.work", {
      plastic: formatEnergy(plasticWork),
      friction: formatEnergy(frictionWork),
      fracture: formatEnergy(fractureEnergy),
    }),
  ].join("\n");
}

function pressureText({ blastEnergy, peakPressure, reactionEnergy }: RunStats): string {
  // Up to 1 J of blast counts as none. Written as a negation, the test also turns NaN into a dash.
  if (!(blastEnergy > 1)) return "-";
  // From Pa to MPa: 250,000,000 becomes 250.
  const mpa = (peakPressure / 1e6).toFixed(0);
  const released = formatEnergy(reactionEnergy);
  return translate("hud.pressure.value", { mpa, gas: formatEnergy(blastEnergy), released });
}
