// Electromagnets pull steel, and are pulled back just as hard.
import { PARAMETER } from "../../state/circuits/deviceParams";
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { kick } from "../kicks";
import { MatterBox } from "../matterBox";
import type { Circuit } from "./electricCircuit";
import { centroid } from "./electricDevices";

const { ALIVE } = PARTICLE_FLAGS;

/** In one substep the strongest pull moves matter from rest no further than about this, in lattice spacings. */
const STEP_SHARE = 0.05;

/** Speeds up steel near a magnet that carries a current, A. */
export function pull(circuit: Circuit, magnet: number, current: number): void {
  const { state, report, stats, dt } = circuit;
  const { devP } = state;
  const at = 8 * magnet;
  const share = current / devP[at + PARAMETER.REFERENCE_CURRENT];
  const strength = devP[at + PARAMETER.FORCE] * share * share;
  if (!(strength > 0 && devP[at + PARAMETER.REACH] > 0)) return;
  const stableTime = Math.sqrt((STEP_SHARE * state.h) / strength);
  const speedUp = strength * Math.min(dt, stableTime);
  state.chunkBoxDrift += speedUp * dt;
  pullSteel(state, magnet, speedUp, dt);
  if (given.px === 0 && given.py === 0) return;
  recoil(state, magnet, dt);
  stats.work += given.work;
  report.dtCap = Math.min(report.dtCap, stableTime);
}

/** What the current magnet has given: momentum to the steel, kg·m/s, and kinetic energy, J. */
const given = { px: 0, py: 0, work: 0 };

const inReach = new MatterBox();

/** Draws the steel of other bodies toward the magnet: by `speedUp` m/s close to it, and less further away. */
function pullSteel(state: SimState, magnet: number, speedUp: number, dt: number): void {
  const { numChunks, chunkStart, chunkBody, posX, posY, flags, invMass, invHeatCap, mass, matId, matEFerro } = state;
  const reach = state.devP[8 * magnet + PARAMETER.REACH];
  const { x, y } = centroid(state, magnet);
  inReach.around(x, y, reach);
  given.px = 0;
  given.py = 0;
  given.work = 0;
  for (let chunk = 0; chunk < numChunks; chunk++) {
    if (chunkBody[chunk] === state.devBody[magnet] || !chunkMeets(state, chunk, inReach)) continue;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      if ((flags[i] & ALIVE) === 0 || invMass[i] === 0 || matEFerro[matId[i]] === 0) continue;
      const dx = x - posX[i];
      const dy = y - posY[i];
      const distance2 = dx * dx + dy * dy;
      if (distance2 < 1e-12 || distance2 >= reach * reach) continue;
      const falloff = 1 - distance2 / (reach * reach);
      // A particle may weigh more than the matter that it stands for: the pull doesn't grow with that.
      const matter = 1 / (invHeatCap[i] * MATERIALS[matId[i]].specificHeat);
      const speed = speedUp * falloff * falloff * Math.min(1, matter / mass[i]);
      const toward = speed / Math.sqrt(distance2);
      given.work += kick(state, i, toward * dx, toward * dy, dt);
      given.px += mass[i] * toward * dx;
      given.py += mass[i] * toward * dy;
    }
  }
}

/** The magnet takes the opposite momentum as a whole. */
function recoil(state: SimState, magnet: number, dt: number): void {
  const { devStart, devList, eList, flags, invMass, mass } = state;
  let total = 0;
  for (let m = devStart[magnet]; m < devStart[magnet + 1]; m++) {
    const i = eList[devList[m]];
    if ((flags[i] & ALIVE) !== 0 && invMass[i] > 0) total += mass[i];
  }
  if (total === 0) return;
  const vx = -given.px / total;
  const vy = -given.py / total;
  state.chunkBoxDrift += Math.sqrt(vx * vx + vy * vy) * dt;
  for (let m = devStart[magnet]; m < devStart[magnet + 1]; m++) {
    const i = eList[devList[m]];
    if ((flags[i] & ALIVE) !== 0 && invMass[i] > 0) given.work += kick(state, i, vx, vy, dt);
  }
}
