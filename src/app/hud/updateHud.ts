// Writes the readings of every frame straight into the elements that show them.
import { translate } from "../../i18n/translate";
import { formatSpeed, formatTemperatureC, isImperial, METRES_PER_INCH } from "../../library/units";
import type { SimFrame } from "../../sim/world/protocol";
import type { FrameScalars, RunStats } from "../../sim/world/runStats";
import type { HudSlot, HudSlots } from "../player/session";
import {
  formatEnergy,
  formatSimTime,
  formatTimeScale,
  formatTntEquivalent,
  formatVolts,
  formatWatts,
} from "./formatters";

/** K at 0 °C. */
const FREEZING_POINT = 273.15;

/**
 * A slot without an element is skipped, so callers can write every reading whether or not it is
 * shown. The text goes in as plain text and replaces whatever the element held.
 */
export function writeSlot(hud: HudSlots, slot: HudSlot, text: string): void {
  const element = hud[slot];
  if (element) element.textContent = text;
}

/**
 * The scalars are written with each frame, the statistics only when the frame carries them.
 * Between two such frames, the slots of updateStatsHud keep their last text.
 */
export function updateHud(hud: HudSlots, { scalars, stats, count }: SimFrame): void {
  const { simTime, firstContactTime, activeParticles, brokenBonds, totalBonds } = scalars;
  writeSlot(hud, "time", formatSimTime(simTime));
  writeSlot(hud, "speed", formatTimeScale(scalars.speed));
  writeSlot(hud, "active", `${activeParticles} / ${count}`);
  writeSlot(hud, "broken", `${brokenBonds} / ${totalBonds}`);
  // A negative contact time means that nothing has touched yet; 0 already counts as a contact.
  // With a contact at 20 µs and the clock at 50 µs, the slot shows the 30 µs since.
  const contact = firstContactTime >= 0 ? `t + ${formatSimTime(simTime - firstContactTime)}` : translate("hud.notYet");
  writeSlot(hud, "contact", contact);
  writeSlot(hud, "phase", phaseText(scalars));
  writeSlot(hud, "reaction", reactionText(scalars));
  writeSlot(hud, "fission", fissionText(scalars));
  writeSlot(hud, "electric", electricText(scalars));
  if (stats) updateStatsHud(hud, stats);
}

function phaseText({ melted, vaporized }: FrameScalars): string {
  return melted + vaporized > 0 ? translate("hud.phase.value", { melted, vaporised: vaporized }) : "-";
}

function reactionText({ detonations, ignitions, burning }: FrameScalars): string {
  const any = detonations + ignitions + burning > 0;
  return any ? translate("hud.reaction.value", { detonations, ignitions, burning }) : "-";
}

/**
 * Neutrons without a fission have a text of their own: 0 fissions and 12 neutrons give the
 * "noFission" message, while 3 fissions give the full one even with 0 neutrons.
 */
function fissionText({ fissions, neutrons, fissionEnergy }: FrameScalars): string {
  if (fissions > 0) {
    return translate("hud.fission.value", { fissions, neutrons, tnt: formatTntEquivalent(fissionEnergy) });
  }
  return neutrons > 0 ? translate("hud.fission.noFission", { neutrons }) : "-";
}

/**
 * The tripped count only decides whether there is anything to show: with 0 nets, 0 fired and 1
 * tripped, the text still appears, but the count isn't passed to it.
 */
function electricText(scalars: FrameScalars): string {
  const { electricNets: nets, electricFired: fired, electricTripped, electricVoltage, electricPower } = scalars;
  if (nets + fired + electricTripped === 0) return "-";
  const volts = formatVolts(electricVoltage);
  return translate("hud.electric.value", { nets, volts, watts: formatWatts(electricPower), fired });
}

/** What only the full statistics tell; they come while the readings are looked at. */
export function updateStatsHud(hud: HudSlots, stats: RunStats): void {
  // The first projectile in the list stands for all: with several, speed, energy and depth are
  // those of this one.
  const projectile = stats.bodies.find(({ kind }) => kind === "projectile");
  writeSlot(hud, "projSpeed", projectile ? formatSpeed(projectile.coreSpeed) : "-");
  writeSlot(hud, "projKe", projectile ? formatEnergy(projectile.ke) : "-");
  // Both parts are constants, so TypeScript knows from hasHit alone that the projectile exists
  // where its depth is read.
  const hasHit = projectile && stats.firstContactTime >= 0;
  writeSlot(hud, "pen", hasHit ? formatDepth(projectile.penetration) : "-");
  writeSlot(hud, "maxT", formatTemperatureC(stats.maxTemp - FREEZING_POINT));
  writeSlot(hud, "energy", energyText(stats));
  writeSlot(hud, "pressure", pressureText(stats));
}

/**
 * Takes metres: 0.0254 becomes 25.40 in millimetres, or 1.00 in inches.
 */
function formatDepth(metres: number): string {
  if (isImperial()) return `${(metres / METRES_PER_INCH).toFixed(2)} ${translate("unit.in")}`;
  return `${(metres * 1000).toFixed(2)} ${translate("unit.mm")}`;
}

function energyText({ ke, thermal, keInitial, plasticWork, frictionWork, fractureEnergy }: RunStats): string {
  const total = ke + thermal;
  // A run that starts without kinetic energy would divide by zero, so it reads 100. The figure
  // isn't capped: 300 J kinetic and 900 J thermal from an initial 1000 J give 120.
  const percent = keInitial === 0 ? 100 : (total / keInitial) * 100;
  return [
    translate("hud.energy.kinetic", { ke: formatEnergy(ke), heat: formatEnergy(thermal) }),
    translate("hud.energy.sum", {
      total: formatEnergy(total),
      initial: formatEnergy(keInitial),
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
  // Written as a negation so that NaN also ends in the dash; a test for "at most 1" would let it
  // through.
  if (!(blastEnergy > 1)) return "-";
  const mpa = (peakPressure / 1e6).toFixed(0);
  const released = formatEnergy(reactionEnergy);
  return translate("hud.pressure.value", { mpa, gas: formatEnergy(blastEnergy), released });
}
