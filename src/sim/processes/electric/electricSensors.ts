// Sensors close their switches when they notice what they are built for, and squeezed piezo elements give pulses.
import { PARAMETER, STATE } from "../../state/circuits/deviceParams";
import { MAX_NEUTRONS, PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { SQRT3_HALF } from "../../state/lattice";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../state/materials/electricKinds";
import { NEUTRON_SPEED } from "../../state/materials/neutronFacts";
import type { SimState } from "../../state/SimState";
import { chunkMeets, grown, type Region } from "../chunkBox";
import type { GasGrid } from "../gas/gasGrid";
import { type Circuit, DEVICE_FLAGS } from "./electricCircuit";
import { bbox, centroid, maxTemp, pushDeviceEvent } from "./electricDevices";

const { ALIVE, BURNING } = PARTICLE_FLAGS;
/**
 * CLOSED says whether the switch connects now, LATCHED that it has closed for good and feels no
 * more. DEAD overrules both.
 */
const { CLOSED, LATCHED, DEAD, BROADCAST } = DEVICE_FLAGS;

/** What a photocell sees: particles of this temperature (K), lamps of this power (W), gas of this pressure (J/m³). */
const GLOWING = 1000;
const SHINING = 1;
const GLOWING_GAS = 1e6;
/** A magnetic sensor notices magnets from this share of their reference current on. */
const MAGNET_SHARE = 0.1;

/** What the sensors can notice beyond the state. */
interface Surroundings {
  /**
   * Goes into the random draws for neutrons, so that they differ from substep to substep.
   */
  readonly substep: number;
  readonly grid: GasGrid;
  /** The user has pressed the remote button. */
  readonly remote: boolean;
  /** The sensors that look around do so in this substep. */
  readonly fieldTurn: boolean;
}

/** Lets every sensor feel, and opens and closes its switch. */
export function sense(circuit: Circuit, around: Surroundings): void {
  const { state, devRole } = circuit;
  const { eDevCount, devF } = state;
  // One live transmitter or the button is enough for all receivers: neither distance nor direction
  // counts.
  const radio = around.remote || devF.some((marks) => (marks & (BROADCAST | DEAD)) === BROADCAST);
  for (let device = 0; device < eDevCount; device++) {
    if (devRole[device] !== CIRCUIT_ROLE.SWITCH && devRole[device] !== CIRCUIT_ROLE.PULSE) continue;
    // This comes before the check for LATCHED, so that a broken switch opens even if it had closed
    // for good.
    if ((devF[device] & DEAD) !== 0) {
      devF[device] &= ~CLOSED;
      continue;
    }
    // The mark CLOSED stays as it is: a thermal switch that has cooled down remains closed.
    if ((devF[device] & LATCHED) !== 0) continue;
    if (devRole[device] === CIRCUIT_ROLE.PULSE) pulse(circuit, device);
    else setSwitch(circuit, device, around, radio);
  }
}

/**
 * The pulse joins the step in which it is felt: the step clears the old pulses before the sensors
 * feel, and shares out the new ones after that.
 */
function pulse(circuit: Circuit, device: number): void {
  const { state, now, nComp } = circuit;
  const { devP, devS } = state;
  const at = 8 * device;
  // With a refractory time of 2 ms, an element that gave a pulse at 10 ms can give the next from
  // 12 ms on, even if it stays squeezed all the while.
  const rested = now - devS[at + STATE.LAST_TIME] >= devP[at + PARAMETER.REFRACTORY];
  if (!rested || !isSqueezed(state, device, devP[at + PARAMETER.THRESHOLD])) return;
  const joules = devP[at + PARAMETER.PULSE];
  devS[at + STATE.LAST_TIME] = now;
  // Nodes of devices are numbered after the `nComp` nodes of the connected conductors.
  circuit.queuePulse(nComp + device, joules, true);
  pushDeviceEvent(state, SIM_EVENT.PULSE, device, joules);
}

/**
 * A sensor that doesn't hold latches the first time it trips. One that holds moves its deadline
 * ahead whenever it trips: with a hold of 0.1 s and a last trip at 1 s it stays closed through 1.1
 * s. The hold also bridges the substeps in which a sensor doesn't look around.
 */
function setSwitch(circuit: Circuit, device: number, around: Surroundings, radio: boolean): void {
  const { state, now, stats } = circuit;
  const { devKind, devF, devP, devS } = state;
  // Called even while a held switch is closed, because a neutron detector updates its smoothed
  // rate in here.
  const tripped = trips(circuit, device, around, radio);
  let closed = tripped;
  if (!holds(devKind[device])) {
    if (tripped) devF[device] |= LATCHED;
  } else if (tripped) devS[8 * device + STATE.HELD_UNTIL] = now + devP[8 * device + PARAMETER.HOLD];
  else closed = devS[8 * device + STATE.HELD_UNTIL] >= now;

  if (!closed) devF[device] &= ~CLOSED;
  else if ((devF[device] & CLOSED) === 0) {
    // Only the change from open to closed is counted and reported; a switch opens silently.
    devF[device] |= CLOSED;
    stats.tripped++;
    pushDeviceEvent(state, SIM_EVENT.SENSOR, device, devKind[device]);
  }
}

/** Sensors that open again some time after what closed them; the others stay closed for good. */
function holds(kind: number): boolean {
  switch (kind) {
    case DEVICE_KIND.PROXIMITY:
    case DEVICE_KIND.MAGNETIC:
    case DEVICE_KIND.PHOTOCELL:
    case DEVICE_KIND.RADIO_RX:
    case DEVICE_KIND.NEUTRON:
      return true;
    default:
      return false;
  }
}

/**
 * The threshold's meaning depends on the kind: a strain, a temperature in K, a change of speed in
 * m/s, a rate in 1/s or an area in m². Inertia switches and neutron detectors also update their
 * smoothed values here, so call this once per substep.
 */
function trips(circuit: Circuit, device: number, around: Surroundings, radio: boolean): boolean {
  const { state } = circuit;
  const threshold = state.devP[8 * device + PARAMETER.THRESHOLD];
  switch (state.devKind[device]) {
    case DEVICE_KIND.PRESSURE:
      return isSqueezed(state, device, threshold);
    case DEVICE_KIND.CONTACT:
      return isTouched(state, device);
    case DEVICE_KIND.TRIPWIRE:
      return isTorn(state, device);
    case DEVICE_KIND.THERMAL:
      return maxTemp(state, device) >= threshold;
    case DEVICE_KIND.INERTIA:
      return isJolted(circuit, device);
    case DEVICE_KIND.MANUAL:
      return around.remote;
    case DEVICE_KIND.RADIO_RX:
      return radio;
    case DEVICE_KIND.NEUTRON:
      return countNeutrons(circuit, device, around.substep) >= threshold;
    case DEVICE_KIND.PROXIMITY:
    case DEVICE_KIND.MAGNETIC:
    case DEVICE_KIND.PHOTOCELL:
      // Reports nothing between the turns, which is not the same as seeing nothing; `setSwitch`
      // relies on the hold time there.
      return around.fieldTurn && looksAround(state, device, around.grid);
    default:
      return false;
  }
}

/** Some live member is compressed by the strain. Sleeping matter keeps the strains of its last substep. */
function isSqueezed(state: SimState, device: number, strain: number): boolean {
  const { devStart, devList, eList, flags, minStrain, chunkActive, chunkOf } = state;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const i = eList[devList[m]];
    // Compression is negative: with a threshold of 0.01, a strain of −0.02 trips and −0.005
    // doesn't. One member is enough.
    if ((flags[i] & ALIVE) !== 0 && chunkActive[chunkOf[i]] !== 0 && minStrain[i] <= -strain) return true;
  }
  return false;
}

function isTouched(state: SimState, device: number): boolean {
  const { devStart, devList, eList, flags, contactCount, chunkActive, chunkOf } = state;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const i = eList[devList[m]];
    // Contacts are skipped in sleeping chunks, just as strains are.
    if ((flags[i] & ALIVE) !== 0 && chunkActive[chunkOf[i]] !== 0 && contactCount[i] > 0) return true;
  }
  return false;
}

/** A member is gone or has lost a bond since the bake. */
function isTorn({ devStart, devList, eList, eBond0, flags, bondCount }: SimState, device: number): boolean {
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const slot = devList[m];
    // Mind the two indices: `eBond0` goes by slot, `bondCount` by particle.
    if ((flags[eList[slot]] & ALIVE) === 0 || bondCount[eList[slot]] < eBond0[slot]) return true;
  }
  return false;
}

/** The mean velocity has left its smoothed value, which follows it. */
function isJolted({ state, dt }: Circuit, device: number): boolean {
  const { devStart, devList, devP, devS, eList, flags, velX, velY } = state;
  let vx = 0;
  let vy = 0;
  let live = 0;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const i = eList[devList[m]];
    if ((flags[i] & ALIVE) === 0) continue;
    vx += velX[i];
    vy += velY[i];
    live++;
  }
  // The smoothed velocity stays as it was when no member is left to follow.
  if (live === 0) return false;
  const at = 8 * device;
  const dx = vx / live - devS[at + STATE.VELOCITY_X];
  const dy = vy / live - devS[at + STATE.VELOCITY_Y];
  // Tends to 1 for long substeps, so the smoothed value never overshoots. The lower limit keeps a
  // smoothing time of zero from dividing by zero.
  const follow = 1 - Math.exp(-dt / Math.max(devP[at + PARAMETER.SMOOTHING], 1e-9));
  devS[at + STATE.VELOCITY_X] += follow * dx;
  devS[at + STATE.VELOCITY_Y] += follow * dy;
  // Judges the gap as it was before this substep's follow-up. With 10 ms of smoothing and substeps
  // of 1 ms, a jump from rest to 6 m/s counts as 6 at first; the smoothed value then moves to
  // 0.57, and the next gap is 5.43. Gentle acceleration leaves only a small gap.
  return Math.sqrt(dx * dx + dy * dy) >= devP[at + PARAMETER.THRESHOLD];
}

/** Looks for enough of what the sensor is built for within its range. */
function looksAround(state: SimState, device: number, grid: GasGrid): boolean {
  const box = bbox(state, device);
  if (!box) return false;
  const range = state.devP[8 * device + PARAMETER.RANGE];
  const kind = state.devKind[device];
  // For a proximity sensor this is the whole test. The other two kinds have further ways to notice
  // something.
  if (seesMatter(state, device, box, range)) return true;
  if (kind === DEVICE_KIND.PHOTOCELL) return seesLamp(state, box, range) || seesGas(grid, box);
  return kind === DEVICE_KIND.MAGNETIC && feelsMagnet(state, box, range);
}

function seesMatter(state: SimState, device: number, box: Region, range: number): boolean {
  const { h, numChunks, chunkStart, chunkBody, chunkThermal, posX, posY, flags, temp, matId, matEFerro } = state;
  const threshold = state.devP[8 * device + PARAMETER.THRESHOLD];
  const kind = state.devKind[device];
  const body = state.devBody[device];
  // The grown box only sorts out chunks; the exact distance, which rounds off its corners, is
  // checked for each particle.
  const reach = grown(box, range);
  let area = 0;
  for (let chunk = 0; chunk < numChunks; chunk++) {
    // A photocell sees its own body glow too.
    const visible = kind === DEVICE_KIND.PHOTOCELL ? chunkThermal[chunk] !== 0 : chunkBody[chunk] !== body;
    if (!visible || !chunkMeets(state, chunk, reach)) continue;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      if ((flags[i] & ALIVE) === 0 || distanceTo(box, posX[i], posY[i]) > range) continue;
      if (kind === DEVICE_KIND.MAGNETIC && matEFerro[matId[i]] === 0) continue;
      // Burning matter counts as glowing even below that temperature.
      if (kind === DEVICE_KIND.PHOTOCELL && temp[i] < GLOWING && (flags[i] & BURNING) === 0) continue;
      // Each particle adds its cell of the triangular lattice. With a spacing of 1 mm that is
      // 0.866 mm², so a threshold of 3 mm² is met by the fourth particle, at 3.46 mm².
      area += SQRT3_HALF * h * h;
      if (area >= threshold) return true;
    }
  }
  return false;
}

function seesLamp(state: SimState, box: Region, range: number): boolean {
  const { eDevCount, devKind, devF, devS } = state;
  for (let lamp = 0; lamp < eDevCount; lamp++) {
    // Written as a negation so that a power that is NaN is skipped too.
    if (devKind[lamp] !== DEVICE_KIND.LAMP || (devF[lamp] & DEAD) !== 0 || !(devS[8 * lamp + STATE.POWER] >= SHINING))
      continue;
    const { x, y } = centroid(state, lamp);
    // The lamp counts by its middle, not its nearest edge, and nothing in between blocks the
    // light.
    if (distanceTo(box, x, y) <= range) return true;
  }
  return false;
}

/** Hot gas at the middle of the sensor. */
function seesGas(grid: GasGrid, { x0, y0, x1, y1 }: Region): boolean {
  // The range plays no part here: the gas has to be at the sensor itself. Outside the grid the
  // index is negative, and nothing is seen.
  const cell = grid.indexAt((x0 + x1) / 2, (y0 + y1) / 2);
  return cell >= 0 && grid.energy[cell] / grid.cellVolume >= GLOWING_GAS;
}

/** Some magnet within its own reach beyond the range carries enough current. */
function feelsMagnet(state: SimState, box: Region, range: number): boolean {
  const { eDevCount, devKind, devF, devP, devS } = state;
  for (let magnet = 0; magnet < eDevCount; magnet++) {
    const at = 8 * magnet;
    if (
      devKind[magnet] !== DEVICE_KIND.MAGNET ||
      (devF[magnet] & DEAD) !== 0 ||
      !(devS[at + STATE.CURRENT] >= MAGNET_SHARE * devP[at + PARAMETER.REFERENCE_CURRENT])
    )
      continue;
    const { x, y } = centroid(state, magnet);
    // With a range of 10 mm and a magnet that reaches 30 mm, the magnet's middle may lie up to 40
    // mm from the box.
    if (distanceTo(box, x, y) <= range + devP[at + PARAMETER.REACH]) return true;
  }
  return false;
}

/** 0 inside the box. */
function distanceTo({ x0, y0, x1, y1 }: Region, x: number, y: number): number {
  // Each axis gives the overshoot beyond the nearer side. For a box from (0, 0) to (2, 1) and the
  // point (5, 5) that is 3 and 4, so the distance is 5.
  const dx = x < x0 ? x0 - x : x > x1 ? x - x1 : 0;
  const dy = y < y0 ? y0 - y : y > y1 ? y - y1 : 0;
  return Math.sqrt(dx * dx + dy * dy);
}

/** Counts the neutrons that a detector catches in this substep; returns its smoothed rate, 1/s. */
function countNeutrons({ state, dt }: Circuit, device: number, substep: number): number {
  const { devP, devS } = state;
  const at = 8 * device;
  const count = state.neutronAlive > 0 ? caughtNeutrons(state, device, substep, dt) : 0;
  const smoothing = Math.max(devP[at + PARAMETER.SMOOTHING], 1e-6);
  // Each catch adds 1/smoothing, which then fades exponentially. With 1 ms of smoothing, 5
  // neutrons add 5000 per second, of which some 1840 are left 1 ms later. The old rate has to fade
  // in substeps without neutrons too.
  devS[at + STATE.COUNT_RATE] = devS[at + STATE.COUNT_RATE] * Math.exp(-dt / smoothing) + count / smoothing;
  // The minus sign tells a count of neutrons from the joules of a piezo pulse, which has the same
  // event code.
  if (count > 0) pushDeviceEvent(state, SIM_EVENT.PULSE, device, -count);
  return devS[at + STATE.COUNT_RATE];
}

function caughtNeutrons(state: SimState, device: number, substep: number, dt: number): number {
  const { h, devArea, devP, nKind, nX, nY, nVX, nVY } = state;
  const members = bbox(state, device);
  if (!members) return 0;
  // Members are points at their centres, so half a spacing more takes in their outer halves.
  const box = grown(members, h / 2);
  const boxArea = Math.max((box.x1 - box.x0) * (box.y1 - box.y0), 1e-12);
  // The box may hold gaps between the members. They thin out the absorption evenly, instead of
  // being traced one by one.
  const filled = Math.min(1, devArea[device] / boxArea);
  const sigma = devP[8 * device + PARAMETER.SIGMA] * filled;
  const way = NEUTRON_SPEED * dt;
  let count = 0;
  // Empty slots may lie between used ones, so the whole ring is walked.
  for (let n = 0; n < MAX_NEUTRONS; n++) {
    if (nKind[n] === 0) continue;
    // The ring holds headings of length 1.
    const inside = clipLength(box, nX[n], nY[n], nVX[n] * way, nVY[n] * way);
    // The chance of a catch grows with the way through the box: for a sigma of 50 per metre and 10
    // mm it is 1 − exp(−0.5), about 0.39. The neutron itself isn't changed here.
    if (inside > 0 && electricRandom(n, substep, device) < 1 - Math.exp(-sigma * inside)) count++;
  }
  return count;
}

/** Length within the box of the way from (x, y) by (dx, dy). */
function clipLength({ x0, y0, x1, y1 }: Region, x: number, y: number, dx: number, dy: number): number {
  // `from` and `to` are shares of the way, narrowed by each axis in turn. For a box from (0, 0) to
  // (2, 1), a way from (−1, 0.5) by (4, 0) lies inside between 0.25 and 0.75, which gives a length
  // of 2. An axis without movement would divide by zero, so there the start alone decides.
  let from = 0;
  let to = 1;
  if (dx !== 0) {
    from = Math.max(from, Math.min((x0 - x) / dx, (x1 - x) / dx));
    to = Math.min(to, Math.max((x0 - x) / dx, (x1 - x) / dx));
  } else if (x < x0 || x > x1) return 0;
  if (dy !== 0) {
    from = Math.max(from, Math.min((y0 - y) / dy, (y1 - y) / dy));
    to = Math.min(to, Math.max((y0 - y) / dy, (y1 - y) / dy));
  } else if (y < y0 || y > y1) return 0;
  return to > from ? (to - from) * Math.sqrt(dx * dx + dy * dy) : 0;
}

/** A draw from [0, 1) that three whole numbers decide. */
function electricRandom(a: number, b: number, c: number): number {
  // Each input is mixed in its own way, so swapping two of them changes the draw. The same
  // neutron, substep and device give the same draw again, and `Math.imul` keeps the products to 32
  // bits.
  let r =
    Math.imul(a ^ 2654435769, 2246822507) ^ Math.imul(b + 668265263, 3266489909) ^ Math.imul(c + 374761393, 668265261);
  r ^= r >>> 15;
  r = Math.imul(r, 739982445);
  r ^= r >>> 12;
  r = Math.imul(r, 695872825);
  r ^= r >>> 15;
  // The shift by zero makes the number unsigned; the largest, 2³² − 1, still gives less than 1.
  return (r >>> 0) / 2 ** 32;
}
