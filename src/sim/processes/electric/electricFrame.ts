// What the circuits show in a frame: current on its way, lamps, charges, closed switches, magnets and burning delay lines.
import { PARAMETER, STATE } from "../../state/circuits/deviceParams";
import { PARTICLE_FLAGS } from "../../state/codes";
import { CIRCUIT_ROLE, DEVICE_KIND } from "../../state/materials/electricKinds";
import { type Circuit, DEVICE_FLAGS } from "./electricCircuit";
import { front } from "./electricDelays";
import { CurrentPaths } from "./electricPaths";
import { ELECTRIC_QUAD_KIND, ELECTRIC_QUAD_SIZE } from "./electricQuads";

const { CLOSED, DEAD, LIT } = DEVICE_FLAGS;

/** Nodes that deliver less show no path, W. */
const LEAST_POWER = 1e-4;
/** Brightness of a lamp at which its marker is brightest, and what a pulse of this energy (J) adds to it. */
const FULL_BRIGHTNESS = 1.5;
const FLASH = 0.35;
const FLASH_ENERGY = 0.02;
/** Weaker markers are left out. */
const LEAST_GLOW = 0.02;
const LEAST_CHARGE = 0.05;
const HV_CHARGE = 0.6;
const SWITCH_GLOW = 0.6;

/** The markers of devices that are no switch. */
const QUAD_BY_DEVICE: ReadonlyMap<number, number> = new Map([
  [DEVICE_KIND.LAMP, ELECTRIC_QUAD_KIND.LAMP],
  [DEVICE_KIND.CAPACITOR, ELECTRIC_QUAD_KIND.CHARGE],
  [DEVICE_KIND.HV, ELECTRIC_QUAD_KIND.CHARGE],
  [DEVICE_KIND.MAGNET, ELECTRIC_QUAD_KIND.MAGNET],
]);

export class ElectricFrames {
  private readonly paths: CurrentPaths;
  /** Each slot has room for two: that of a path, and that of its device. */
  private readonly quads: Float32Array<ArrayBuffer>;
  private count = 0;
  private originX = 0;
  private originY = 0;

  constructor(private readonly circuit: Circuit) {
    this.paths = new CurrentPaths(circuit);
    this.quads = new Float32Array(2 * ELECTRIC_QUAD_SIZE * circuit.state.eCount);
  }

  /** The markers relative to an origin, null when there are none. */
  build(originX: number, originY: number, now: number): Float32Array<ArrayBuffer> | null {
    const { eDevCount } = this.circuit.state;
    this.originX = originX;
    this.originY = originY;
    this.count = 0;
    this.paths.update(now);
    this.addPaths();
    for (let device = 0; device < eDevCount; device++) this.addDevice(device, now);
    return this.count === 0 ? null : this.quads.slice(0, ELECTRIC_QUAD_SIZE * this.count);
  }

  /** Adds a marker at the particle of a slot, if it lives. */
  private add(slot: number, kind: number, intensity: number, phase: number): void {
    const { eList, flags, posX, posY } = this.circuit.state;
    const i = eList[slot];
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) return;
    const at = ELECTRIC_QUAD_SIZE * this.count++;
    this.quads[at] = posX[i] - this.originX;
    this.quads[at + 1] = posY[i] - this.originY;
    this.quads[at + 2] = kind + Math.min(Math.max(intensity, 0), 0.999);
    this.quads[at + 3] = phase;
  }

  private addPaths(): void {
    const { pathSlot, pathRoot, pathPhase } = this.paths;
    const { nodePower } = this.circuit.nodes;
    for (let k = 0; k < pathSlot.length; k++) {
      const power = nodePower[pathRoot[k]];
      if (power > LEAST_POWER) this.add(pathSlot[k], ELECTRIC_QUAD_KIND.PATH, powerIntensity(power), pathPhase[k]);
    }
  }

  private addDevice(device: number, now: number): void {
    const { state, devRole, devPulseFlash } = this.circuit;
    const { devStart, devList, devF } = state;
    if (devRole[device] === CIRCUIT_ROLE.DELAY) {
      if ((devF[device] & LIT) !== 0) this.addBurnt(device, front(state, device, now));
      return;
    }
    if ((devF[device] & DEAD) !== 0) return;
    const intensity = intensityOf(this.circuit, device);
    if (intensity === 0) return;
    const kind = QUAD_BY_DEVICE.get(state.devKind[device]) ?? ELECTRIC_QUAD_KIND.SWITCH;
    for (let m = devStart[device]; m < devStart[device + 1]; m++) this.add(devList[m], kind, intensity, 0);
    devPulseFlash[device] = 0;
  }

  private addBurnt(device: number, burnt: number): void {
    const { devStart, devList, eDist } = this.circuit.state;
    for (let m = devStart[device]; m < devStart[device + 1]; m++) {
      const way = eDist[devList[m]];
      if (way >= 0 && way <= burnt) this.add(devList[m], ELECTRIC_QUAD_KIND.DELAY, 1, burnt - way);
    }
  }
}

/** How strongly a device shows, 0 for not at all. */
function intensityOf({ state, devRole, devPulseFlash }: Circuit, device: number): number {
  const { devKind, devF, devP, devS } = state;
  const at = 8 * device;
  switch (devKind[device]) {
    case DEVICE_KIND.LAMP: {
      const flash = FLASH * Math.min(1, devPulseFlash[device] / FLASH_ENERGY);
      return ifAtLeast(LEAST_GLOW, Math.min(1, devS[at + STATE.BRIGHTNESS] / FULL_BRIGHTNESS + flash));
    }
    case DEVICE_KIND.CAPACITOR:
      return ifAtLeast(LEAST_CHARGE, shareOf(devP[at + PARAMETER.VOLTAGE], Math.abs(devS[at + STATE.VOLTAGE]))) / 2;
    case DEVICE_KIND.HV: {
      const charge = Math.min(1, shareOf(devP[at + PARAMETER.CAPACITY], devS[at + STATE.ENERGY]));
      return ifAtLeast(LEAST_CHARGE, HV_CHARGE * Math.sqrt(charge));
    }
    case DEVICE_KIND.MAGNET:
      return ifAtLeast(LEAST_GLOW, Math.min(1, devS[at + STATE.CURRENT] / devP[at + PARAMETER.REFERENCE_CURRENT]));
    default:
      return devRole[device] === CIRCUIT_ROLE.SWITCH && (devF[device] & CLOSED) !== 0 ? SWITCH_GLOW : 0;
  }
}

function shareOf(full: number, value: number): number {
  return full > 0 ? value / full : 0;
}

function ifAtLeast(least: number, value: number): number {
  return value >= least ? value : 0;
}

/** 0.25 at a milliwatt, 1 from 100 W on. */
function powerIntensity(power: number): number {
  return Math.min(1, Math.max(0.12, 0.25 + 0.15 * Math.log10(Math.max(power, 1e-6) / 0.001)));
}
