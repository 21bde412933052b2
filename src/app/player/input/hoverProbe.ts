// Tells of the particle under the pointer while a scene is shown.

import { materialName } from "../../../i18n/contentTexts";
import { translate } from "../../../i18n/translate";
import { FREEZING_POINT } from "../../../numbers";
import { PARTICLE_FLAGS } from "../../../sim/state/codes";
import { MATERIALS } from "../../../sim/state/materials/materials";
import {
  type FrameRecords,
  MATTER_WORD,
  MOTION_WORD,
  RECORD_WORDS,
  recordBonds,
  recordKelvin,
  recordMaterial,
  recordSpeed,
  recordSpeedCode,
  TOP_SPEED_CODE,
} from "../../../sim/state/renderRecord";
import { formatSpeed, formatTemperatureC, toDisplaySpeed } from "../../../ui/units";
import type { PlayerSession } from "../session/session";

/** How far from the pointer a particle may be, in pixels and in drawn radii. */
const REACH_PIXELS = 6;
const REACH_RADII = 0.6;

/** The record nearest to a point that is given relative to the copy's origin, or −1. */
export function nearestRecord({ floats, count }: FrameRecords, x: number, y: number, reach: number): number {
  let nearest = -1;
  let least = reach * reach;
  for (let i = 0; i < count; i++) {
    const dx = floats[RECORD_WORDS * i] - x;
    const dy = floats[RECORD_WORDS * i + 1] - y;
    const away = dx * dx + dy * dy;
    if (away >= least) continue;
    least = away;
    nearest = i;
  }
  return nearest;
}

/** What the two words of a particle's record say: its material, heat and speed, and what holds it. */
export function particleLines(matter: number, motion: number, speed = recordSpeed(motion)): string[] {
  const material = MATERIALS[recordMaterial(matter)];
  const celsius = recordKelvin(matter) - FREEZING_POINT;
  const bonds = recordBonds(matter);
  const decimals = toDisplaySpeed(speed) < 10 ? 1 : 0;
  let held = translate("probe.bonds", { n: bonds });
  if ((motion & PARTICLE_FLAGS.LIQUID) !== 0) held = translate("probe.liquid");
  else if (bonds === 0) held = translate("probe.fragment");
  return [
    material ? materialName(material) : "?",
    `${formatTemperatureC(celsius)} · ${formatSpeed(speed, decimals)}`,
    held,
  ];
}

export function probeAt(session: PlayerSession, x: number, y: number): void {
  const { camera, probeCopy, layers, client } = session;
  if (!probeCopy) return;
  const [wx, wy] = camera.screenToWorld(x, y);
  const reach = Math.max(REACH_PIXELS / camera.zoom, REACH_RADII * (layers?.particles.radius ?? 0));
  const index = nearestRecord(probeCopy, wx - probeCopy.originX, wy - probeCopy.originY, reach);
  const motion = index < 0 ? 0 : probeCopy.words[RECORD_WORDS * index + MOTION_WORD];
  if ((motion & PARTICLE_FLAGS.ALIVE) === 0) {
    if (session.state.probe) session.set({ probe: null });
    return;
  }
  const matter = probeCopy.words[RECORD_WORDS * index + MATTER_WORD];
  const probe = { x, y, lines: particleLines(matter, motion) };
  session.set({ probe });
  if (recordSpeedCode(motion) < TOP_SPEED_CODE) return;
  client?.probeSpeed(index, (speed) => {
    // The pointer may have gone on meanwhile.
    if (Number.isFinite(speed) && session.state.probe === probe) {
      session.set({ probe: { ...probe, lines: particleLines(matter, motion, speed) } });
    }
  });
}
