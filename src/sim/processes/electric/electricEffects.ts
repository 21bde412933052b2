// What the solved circuit does: sources run down, loads take their energy and act, fuses blow.
import { PARAMETER, STATE } from "../../state/circuits/deviceParams";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { detonateNow, ignite } from "../fire/reactions";
import type { HighVoltage } from "./electricArcs";
import { type Circuit, DEVICE_FLAGS } from "./electricCircuit";
import { heatDevice, maxTemp, meanDamage, pushDeviceEvent } from "./electricDevices";
import { pull } from "./electricMagnets";
import { integralV2, sourceVoltage } from "./electricSolve";

const { ALIVE } = PARTICLE_FLAGS;
const { FIRED, DEAD, BROADCAST, SHORTED } = DEVICE_FLAGS;

/** Heat below this isn't booked when capacitors share their charge; a rupture above this shows as an arc. J */
const LEAST_SHARING_LOSS = 1e-9;
const SHOWN_RUPTURE = 0.001;
/** A bridge wire forgets what it got within this time, s. */
const BRIDGE_WIRE_TIME = 1e-5;
/**
 * Brightness is the square root of power over nominal power, so the cap is reached at 2.25 times
 * the nominal power.
 */
const MOST_BRIGHTNESS = 1.5;
/** Magnets with less current do nothing, A. */
const LEAST_CURRENT = 0.001;
/** A time that belongs to the next substep, s from now. */
const JUST_AFTER = 1e-12;
/** Playback speed while something goes on in the circuits. */
const SPEED_CAP = 0.25;

/** Lets every device do what the solved circuit makes it do. */
export function runDevices(circuit: Circuit, highVoltage: HighVoltage): void {
  const { state, devRole } = circuit;
  const { eDevCount, devF, devKind } = state;
  for (let device = 0; device < eDevCount; device++) {
    if (devRole[device] === CIRCUIT_ROLE.SOURCE && (devF[device] & DEAD) === 0) runSource(circuit, device);
  }
  // Fills the sums per load that runLoad reads and the node currents that runFuse reads, so it has
  // to come before both loops.
  feedLoads(circuit);
  for (let device = 0; device < eDevCount; device++) {
    // FIRED keeps a load that acts once from acting again in a later substep. Heaters, lamps and
    // magnets don't set it and run each time until they are dead.
    if (devRole[device] === CIRCUIT_ROLE.SINK && (devF[device] & (DEAD | FIRED)) === 0) runLoad(circuit, device);
  }
  for (let device = 0; device < eDevCount; device++) {
    if (devKind[device] === DEVICE_KIND.FUSE && (devF[device] & DEAD) === 0) runFuse(circuit, device);
  }
  setCaps(circuit, highVoltage);
}

/**
 * Any source that is neither a capacitor nor a battery is read as a generator, so a new kind of
 * source needs its own branch here.
 */
function runSource(circuit: Circuit, device: number): void {
  const kind = circuit.state.devKind[device];
  if (kind === DEVICE_KIND.CAPACITOR) runCapacitor(circuit, device);
  else if (kind === DEVICE_KIND.BATTERY) runBattery(circuit, device);
  else readGenerator(circuit, device);
}

/**
 * Takes the capacitor's voltage back from the solved nodes, books its part of the sharing loss as
 * heat, and lets go of the stored energy once the device is damaged enough.
 */
function runCapacitor(circuit: Circuit, device: number): void {
  const { state, nodes, srcStart, srcComp, srcFrac } = circuit;
  const { devP, devS, devF } = state;
  const { nodeC, nodeQ, nodeE, nodeV1 } = nodes;
  const at = 8 * device;
  const capacitance = devP[at + PARAMETER.CAPACITANCE];
  let voltage = 0;
  let loss = 0;
  for (let k = srcStart[device]; k < srcStart[device + 1]; k++) {
    const root = circuit.root(srcComp[k]);
    // A device may lie in several components: its voltage is the mean of theirs, weighted by its
    // share in each.
    voltage += srcFrac[k] * nodeV1[root];
    if (!(nodeC[root] > 0)) continue;
    // Capacitors that even out their voltages lose energy on the way.
    const shared = nodeE[root] - (nodeQ[root] * nodeQ[root]) / (2 * nodeC[root]);
    // The loss of a group is split by capacitance. With 50 J and 10 C on 2 F, 50 - 100 / 4 = 25 J
    // are lost, and a capacitor of 1 F that lies wholly in the group takes 12.5 J of it.
    if (shared > LEAST_SHARING_LOSS) loss += (shared * srcFrac[k] * capacitance) / nodeC[root];
  }
  devS[at + STATE.VOLTAGE] = voltage;
  heatDevice(circuit, device, loss);
  if (meanDamage(state, device) < devP[at + PARAMETER.RUPTURE_DAMAGE]) return;
  // Uses the voltage after sharing: what was lost on the way has been booked above and must not be
  // released twice.
  const released = (capacitance * voltage * voltage) / 2;
  heatDevice(circuit, device, released);
  if (released > SHOWN_RUPTURE) pushDeviceEvent(state, SIM_EVENT.ARC, device, released);
  // The stored energy has become heat. Zero voltage and DEAD together keep it from being released
  // again in the next substep.
  devS[at + STATE.VOLTAGE] = 0;
  devF[device] |= DEAD;
}

function runBattery(circuit: Circuit, device: number): void {
  const { state, nodes, srcStart, srcComp, srcFrac, dt } = circuit;
  const { devP, devS, devF } = state;
  const { nodeJ1, nodeJ2 } = nodes;
  const at = 8 * device;
  const emf = sourceVoltage(state, device);
  let drawn = 0;
  let loss = 0;
  for (let k = srcStart[device]; k < srcStart[device + 1]; k++) {
    const root = circuit.root(srcComp[k]);
    const conductance = srcFrac[k] * devP[at + PARAMETER.CONDUCTANCE];
    // The battery gives emf times current, and its inner conductance turns the square of the
    // voltage drop into heat, both integrated over the substep. With 10 V, 2 S and a node held at
    // 8 V for 0.1 s, J1 is 0.8 and J2 is 6.4: 4 J are drawn, and 0.8 J of them stay in the battery
    // as heat.
    drawn += conductance * (emf * emf * dt - emf * nodeJ1[root]);
    loss += conductance * (emf * emf * dt - 2 * emf * nodeJ1[root] + nodeJ2[root]);
  }
  // The mark is only set here, not taken back, so a battery once shorted goes on burning until its
  // energy is used up.
  if (meanDamage(state, device) >= devP[at + PARAMETER.RUPTURE_DAMAGE]) devF[device] |= SHORTED;
  const held = devS[at + STATE.ENERGY];
  if ((devF[device] & SHORTED) !== 0 && held > 0) {
    // Burns no more than is left. The amount counts both as drawn and as heat, since it doesn't
    // leave the battery through the circuit.
    const burnt = Math.min(devP[at + PARAMETER.SHORT_POWER] * dt, held);
    drawn += burnt;
    loss += burnt;
  }
  // A node above the emf makes the drawn energy negative. That counts as nothing drawn, so a
  // battery is not charged.
  devS[at + STATE.ENERGY] = Math.max(0, held - Math.max(0, drawn));
  heatDevice(circuit, device, loss);
}

/** The voltage that a generator holds decides on its next arcs. */
function readGenerator(circuit: Circuit, device: number): void {
  const { state, nodes, srcStart, srcComp } = circuit;
  let voltage = 0;
  for (let k = srcStart[device]; k < srcStart[device + 1]; k++) {
    // Takes the largest voltage by size among the components; its sign is lost.
    voltage = Math.max(voltage, Math.abs(nodes.nodeV1[circuit.root(srcComp[k])]));
  }
  state.devS[8 * device + STATE.VOLTAGE] = voltage;
}

/** Works out what each load takes from the nodes that it is attached to. */
function feedLoads(circuit: Circuit): void {
  const { state, report, nodes, attDev, attRoot, attCount, etot, lump, pinf, devHp, dt } = circuit;
  const { devKind, devP } = state;
  const { nodeSrc, nodeV0, nodeVinf, nodeC, nodeG, nodeI, nodeJ2, nodePower, nodeCurrent } = nodes;
  etot.fill(0);
  lump.fill(0);
  pinf.fill(0);
  report.power = 0;
  for (let a = 0; a < attCount; a++) {
    const root = attRoot[a];
    // Groups without a source deliver nothing, so their loads keep the zeros from above.
    if (nodeSrc[root] === 0) continue;
    const load = attDev[a];
    const conductance = devP[8 * load + PARAMETER.CONDUCTANCE];
    const joules = conductance * nodeJ2[root];
    const steady = nodeVinf[root] * nodeVinf[root];
    // Splits the energy into a lump at the start and the steady power that the node settles to.
    // With 2 S, J2 = 5, a final 3 V and 0.1 s, the lump is 8.2 J and the power 18 W, which again
    // add up to 10 J. A node that gives less than its final voltage would has no lump, and its
    // energy is spread evenly over the substep.
    if (nodeJ2[root] >= steady * dt) {
      lump[load] += conductance * (nodeJ2[root] - steady * dt);
      pinf[load] += conductance * steady;
    } else pinf[load] += joules / dt;
    etot[load] += joules;
    nodePower[root] += joules / dt;
    // The effective current follows from power and conductance: 8 W at 2 S are 4 A. Clamping the
    // energy at zero keeps the root from giving NaN.
    nodeCurrent[root] += Math.sqrt((Math.max(joules, 0) * conductance) / dt);
    report.power += joules / dt;
    if (devKind[load] === DEVICE_KIND.EBW) {
      const least = devP[8 * load + PARAMETER.FIRE_POWER];
      devHp[load] += ebwDriveEnergy(nodeV0[root], nodeC[root], nodeG[root], nodeI[root], dt, conductance, least);
    }
  }
}

function runLoad(circuit: Circuit, device: number): void {
  const { state, report, etot, lump, pinf, devPulse, devHp, devStrong, dt } = circuit;
  const { devKind, devP, devS, devF } = state;
  const at = 8 * device;
  const kind = devKind[device];
  // Power leaves out queued pulses while energy includes them: a pulse warms a lamp or magnet but
  // changes neither its stored brightness nor its current.
  const power = etot[device] / dt;
  const energy = etot[device] + devPulse[device];
  const strong = devStrong[device] === 1;
  switch (kind) {
    case DEVICE_KIND.DETONATOR:
    case DEVICE_KIND.IGNITER:
      // A pulse goes in with the lump, so it counts in full against the firing energy before
      // anything leaks away.
      devS[at + STATE.ENERGY] = leakyIntegrate(
        devS[at + STATE.ENERGY],
        lump[device] + devPulse[device],
        pinf[device],
        dt,
        devP[at + PARAMETER.LEAK_TIME],
        devP[at + PARAMETER.FIRE_ENERGY],
      );
      if (strong || devS[at + STATE.ENERGY] >= devP[at + PARAMETER.FIRE_ENERGY]) fire(circuit, device);
      return;
    case DEVICE_KIND.EBW:
      // What was gathered earlier fades, to 37 % after 10 µs, while the energy of this substep is
      // added in full. Pulses and the strong mark have no effect on this kind.
      devS[at + STATE.ENERGY] = devS[at + STATE.ENERGY] * Math.exp(-dt / BRIDGE_WIRE_TIME) + devHp[device];
      if (devS[at + STATE.ENERGY] >= devP[at + PARAMETER.FIRE_ENERGY]) fire(circuit, device);
      return;
    case DEVICE_KIND.HEATER:
    case DEVICE_KIND.GROUND:
      heatDevice(circuit, device, energy);
      return;
    case DEVICE_KIND.LAMP:
      devS[at + STATE.BRIGHTNESS] = Math.min(
        MOST_BRIGHTNESS,
        Math.sqrt(Math.max(power, 0) / devP[at + PARAMETER.NOMINAL_POWER]),
      );
      devS[at + STATE.POWER] = power;
      heatDevice(circuit, device, energy * devP[at + PARAMETER.HEAT_SHARE]);
      if (meanDamage(state, device) >= devP[at + PARAMETER.RUPTURE_DAMAGE]) devF[device] |= DEAD;
      return;
    case DEVICE_KIND.MAGNET:
      // setCaps reads this current later in the same substep, so loads have to run before it.
      devS[at + STATE.CURRENT] = Math.sqrt(Math.max(power, 0) * devP[at + PARAMETER.CONDUCTANCE]);
      heatDevice(circuit, device, energy * devP[at + PARAMETER.HEAT_SHARE]);
      return;
    case DEVICE_KIND.RADIO_TX:
      if (power >= devP[at + PARAMETER.THRESHOLD]) devF[device] |= BROADCAST;
      else devF[device] &= ~BROADCAST;
      return;
    case DEVICE_KIND.BLACKHOLE:
      if (strong) startOnce(circuit, device, report.born);
      return;
    case DEVICE_KIND.VACUUM:
      if (strong) startOnce(circuit, device, report.vacuums);
      return;
    case DEVICE_KIND.FUSION:
      if (strong) startOnce(circuit, device, report.fusions);
      return;
    case DEVICE_KIND.FIELD:
      // Fields and warps are reported anew in every substep in which they are fed, unlike the
      // devices that go through startOnce.
      if (strong || hvFeeds(circuit, device)) report.fields.push(device);
      return;
    case DEVICE_KIND.WARP:
      if (strong || hvFeeds(circuit, device)) report.warps.push(device);
      return;
    case DEVICE_KIND.LASER:
    case DEVICE_KIND.GAMMA:
    case DEVICE_KIND.PLASMA: {
      const fed = hvFeeds(circuit, device);
      if (!strong && !fed) return;
      // Both branches push the device, and the push below adds how it is fed: 2 by high voltage, 1
      // by a strong pulse alone. The list therefore holds pairs, and a reader must step by two.
      if (kind === DEVICE_KIND.PLASMA) startOnce(circuit, device, report.beams);
      else report.beams.push(device);
      report.beams.push(fed ? 2 : 1);
    }
  }
}

/** Switches on a device that acts once in a run. */
function startOnce({ state, stats }: Circuit, device: number, list: number[]): void {
  state.devF[device] |= FIRED;
  stats.fired++;
  list.push(device);
  pushDeviceEvent(state, SIM_EVENT.ELECTRIC_FIRE, device, state.devKind[device]);
}

/** Sets off a detonator, or lights an igniter. */
function fire({ state, stats, reactions, now }: Circuit, device: number): void {
  const { devStart, devList, devKind, devF, devP, eList, flags } = state;
  devF[device] |= FIRED;
  stats.fired++;
  // What lies around sleeping matter is known in the next substep: only then does the charge beside it catch on.
  const time = wake(state, device) ? now + JUST_AFTER : now;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const i = eList[devList[m]];
    if ((flags[i] & ALIVE) === 0) continue;
    if (devKind[device] === DEVICE_KIND.IGNITER) ignite(state, i, devP[8 * device + PARAMETER.FIRE_TEMP], reactions);
    else detonateNow(state, i, time, reactions);
  }
  pushDeviceEvent(state, SIM_EVENT.ELECTRIC_FIRE, device, devKind[device]);
}

/** Wakes the chunks of a device; false when all were awake. */
function wake(state: SimState, device: number): boolean {
  const { devStart, devList, eList, chunkOf, chunkActive } = state;
  let slept = false;
  for (let m = devStart[device]; m < devStart[device + 1]; m++) {
    const particle = eList[devList[m]];
    // Looked up before the particle is disturbed, as its chunk may be awake afterwards. One
    // sleeping chunk is enough for the result.
    if (chunkActive[chunkOf[particle]] === 0) slept = true;
    state.disturb(particle);
  }
  return slept;
}

/** A live high-voltage generator feeds one of the nodes that a load is attached to. */
function hvFeeds(circuit: Circuit, load: number): boolean {
  const { state, hasHV, attDev, attRoot, attCount } = circuit;
  if (!hasHV) return false;
  for (let a = 0; a < attCount; a++) {
    if (attDev[a] !== load) continue;
    for (let source = 0; source < state.eDevCount; source++) {
      const live = state.devKind[source] === DEVICE_KIND.HV && (state.devF[source] & DEAD) === 0;
      if (live && circuit.shareIn(source, attRoot[a]) >= 0) return true;
    }
  }
  return false;
}

/** A fuse carries all that its nodes deliver, and blows when that has made it hot enough. */
function runFuse(circuit: Circuit, device: number): void {
  const { state, nodes, srcStart, srcComp, dt } = circuit;
  const { devP, devF } = state;
  let current = 0;
  for (let k = srcStart[device]; k < srcStart[device + 1]; k++) {
    const root = circuit.root(srcComp[k]);
    // Several entries of a fuse may have been joined into one group. Only the entry that shareIn
    // names adds the current, so 5 A in a group with two entries count as 5 A and not 10.
    if (circuit.shareIn(device, root) === k) current += nodes.nodeCurrent[root];
  }
  const heat = current * current * devP[8 * device + PARAMETER.RESISTANCE] * dt;
  heatDevice(circuit, device, heat);
  // The test is on temperature, not on current, so a fire beside the fuse can blow it too.
  if (maxTemp(state, device) < devP[8 * device + PARAMETER.THRESHOLD]) return;
  devF[device] |= DEAD;
  circuit.dirty = true;
  pushDeviceEvent(state, SIM_EVENT.ARC, device, heat);
}

function setCaps(circuit: Circuit, highVoltage: HighVoltage): void {
  const { state, report } = circuit;
  const { eDevCount, devKind, devF, devS } = state;
  report.dtCap = highVoltage.dtCap;
  // Set before the loop, because a working magnet may raise it to true but nothing below lowers
  // it.
  report.busy = highVoltage.busy;
  report.speedCap = SPEED_CAP;
  for (let device = 0; device < eDevCount; device++) {
    const current = devS[8 * device + STATE.CURRENT];
    // The negated comparison also skips a current that is NaN.
    if (devKind[device] !== DEVICE_KIND.MAGNET || (devF[device] & DEAD) !== 0 || !(current > LEAST_CURRENT)) continue;
    pull(circuit, device, current);
    report.busy = true;
  }
}

/**
 * What a load that forgets with a time constant has gathered, J: a lump at once, then a steady power (W) over `dt`. It
 * stops where it reaches the threshold.
 */
export function leakyIntegrate(
  gathered: number,
  lump: number,
  power: number,
  dt: number,
  timeConstant: number,
  threshold: number,
): number {
  const start = gathered + lump;
  // Returned without any leak, so a lump that reaches the threshold fires even when the substep is
  // long against the time constant: 1 J gathered and a lump of 2 J give 3 J at a threshold of 2.5
  // J.
  if (start >= threshold) return start;
  const kept = Math.exp(-dt / timeConstant);
  // Exact for constant power, whatever the length of the substep. The sum levels off at power
  // times time constant: 10 W with 0.01 s never gather more than 0.1 J, so a higher threshold
  // isn't reached by steady power alone.
  return start * kept + power * timeConstant * (1 - kept);
}

/**
 * Energy that a load takes from a relaxing node (see `rcRelax`) while it gets at least `leastPower` W: only that heats a
 * bridge wire faster than it cools.
 */
export function ebwDriveEnergy(
  start: number,
  capacitance: number,
  conductance: number,
  current: number,
  dt: number,
  load: number,
  leastPower: number,
): number {
  if (!(load > 0 && leastPower > 0)) return 0;
  // The voltage at which the load takes just the least power: 8 W at 2 S need 2 V.
  const least = Math.sqrt(leastPower / load);
  if (!(conductance > 0 && capacitance > 0)) {
    // Without both capacitance and conductance nothing relaxes and the voltage is constant: set by
    // the current if there is conductance, left at its start if there is only capacitance.
    const held = conductance > 0 ? current / conductance : capacitance > 0 ? start : 0;
    return Math.abs(held) >= least ? load * held * held * dt : 0;
  }
  const end = current / conductance;
  const time = capacitance / conductance;
  const all = integralV2(start, end, time, dt);
  const startsAbove = Math.abs(start) >= least;
  const endsAbove = Math.abs(end) >= least;
  if (startsAbove && endsAbove) return load * all;
  // Both ends are too low here, and equal ends would divide by zero below.
  if (start === end) return 0;
  // The part of the way to the final voltage that is still left at the crossing, which is also
  // exp(-t / time) there. From 10 V towards 0 V with 5 V as the least it is 0.5, so the crossing
  // comes after 0.69 time constants.
  const crossing = ((start < 0 ? -least : least) - end) / (start - end);
  if (!(crossing > 0 && crossing < 1)) return startsAbove ? load * all : 0;
  // A crossing later than the substep is cut to dt. Then a falling voltage counts for the whole
  // substep, and a rising one gives all minus all, which is nothing.
  const before = integralV2(start, end, time, Math.min(dt, -time * Math.log(crossing)));
  if (startsAbove) return load * before;
  return endsAbove ? load * (all - before) : 0;
}
