// Tells of the particle under the pointer while a scene is shown.
import { materialName } from "../../../i18n/contentTexts";
import { translate } from "../../../i18n/translate";
import { formatSpeed, formatTemperatureC, toDisplaySpeed } from "../../../library/units";
import { PARTICLE_FLAGS } from "../../../sim/state/codes";
import { MATERIALS } from "../../../sim/state/materials/materials";
import type { PlayerSession, ProbeCopy } from "../session/session";

/** How far from the pointer a particle may be, in pixels and in drawn radii. */
const REACH_PIXELS = 6;
const REACH_RADII = 0.6;
/** The highest speed code stands for everything above it too. */
const TOP_SPEED_CODE = 255;

/** The record nearest to a point that is given relative to the copy's origin, or −1. */
export function nearestRecord({ floats, count }: ProbeCopy, x: number, y: number, reach: number): number {
  let nearest = -1;
  let least = reach * reach;
  for (let i = 0; i < count; i++) {
    const dx = floats[4 * i] - x;
    const dy = floats[4 * i + 1] - y;
    const away = dx * dx + dy * dy;
    if (away >= least) continue;
    least = away;
    nearest = i;
  }
  return nearest;
}

/** What the two words of a particle's record say: its material, heat and speed, and what holds it. */
export function particleLines(first: number, second: number, speed = speedOf(second)): string[] {
  const material = MATERIALS[first & 255];
  const celsius = (first >>> 16) - 273.15;
  const bonds = (first >>> 12) & 7;
  const decimals = toDisplaySpeed(speed) < 10 ? 1 : 0;
  let held = translate("probe.bonds", { n: bonds });
  if ((second & PARTICLE_FLAGS.LIQUID) !== 0) held = translate("probe.liquid");
  else if (bonds === 0) held = translate("probe.fragment");
  return [
    material ? materialName(material) : "?",
    `${formatTemperatureC(celsius)} · ${formatSpeed(speed, decimals)}`,
    held,
  ];
}

/** m/s */
function speedOf(second: number): number {
  return 10 ** (((second >>> 24) * 4) / 255) - 1;
}

export function probeAt(session: PlayerSession, x: number, y: number): void {
  const { camera, probeCopy, layers, client } = session;
  if (!probeCopy) return;
  const [wx, wy] = camera.screenToWorld(x, y);
  const reach = Math.max(REACH_PIXELS / camera.zoom, REACH_RADII * (layers?.particles.radius ?? 0));
  const index = nearestRecord(probeCopy, wx - probeCopy.originX, wy - probeCopy.originY, reach);
  const second = index < 0 ? 0 : probeCopy.words[4 * index + 3];
  if ((second & PARTICLE_FLAGS.ALIVE) === 0) {
    if (session.state.probe) session.set({ probe: null });
    return;
  }
  const first = probeCopy.words[4 * index + 2];
  const probe = { x, y, lines: particleLines(first, second) };
  session.set({ probe });
  if (second >>> 24 < TOP_SPEED_CODE) return;
  client?.probeSpeed(index, (speed) => {
    // The pointer may have gone on meanwhile.
    if (Number.isFinite(speed) && session.state.probe === probe) {
      session.set({ probe: { ...probe, lines: particleLines(first, second, speed) } });
    }
  });
}
