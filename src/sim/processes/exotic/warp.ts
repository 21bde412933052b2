// Warp drives, which speed up the whole body that they are built into.
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { DEVICE_KIND } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { kick } from "../kicks";
import { SCIFI_KIND } from "./exoticKinds";
import { liveMembers } from "./matterGroups";

const { ALIVE } = PARTICLE_FLAGS;

/** m/s */
export const WARP_MAX_SPEED = 3e4;
/** A drive multiplies its body's speed by e in this time, s. */
const WARP_RAMP_TIME = 1.5e-4;
/** It starts as if from this speed, m/s. */
const START_SPEED = 50;
/** Once it has been this fast, m/s, it collapses when the body is slowed below a share of its highest speed. */
const FAST = 100;
const COLLAPSE_SHARE = 0.6;

interface WarpDrive {
  /** Device and body. */
  readonly d: number;
  readonly body: number;
  /** All particles of the body. */
  readonly parts: Int32Array;
  /** Unit direction of travel at the start of a run, and now. */
  readonly startX: number;
  readonly startY: number;
  dirX: number;
  dirY: number;
  /** Speed now and the highest one so far, m/s. */
  v: number;
  peak: number;
  on: boolean;
  broken: boolean;
  id: number;
  /** Centre of the body's mass, and how far it reaches from there along its way, m. */
  cx: number;
  cy: number;
  half: number;
}

export class Warp {
  /** The scene has a drive. */
  present = false;
  /** Kinetic energy given to bodies since the run start, J. */
  work = 0;
  /** Fastest playback, simulated seconds per wall-clock second. */
  speedCap = Number.POSITIVE_INFINITY;
  private drives: WarpDrive[] = [];
  private nextId = 1;

  get on(): boolean {
    return this.drives.some(({ on }) => on);
  }

  /** A drive that is on carries the body. */
  carries(body: number): boolean {
    for (const drive of this.drives) if (drive.on && drive.body === body) return true;
    return false;
  }

  setScene(state: SimState): void {
    this.drives = [];
    for (let device = 0; device < state.eDevCount; device++) {
      const body = state.devBody[device];
      if (state.devKind[device] !== DEVICE_KIND.WARP || this.drives.some((drive) => drive.body === body)) continue;
      this.drives.push(newDrive(state, device, body));
    }
    this.present = this.drives.length > 0;
    this.reset();
  }

  reset(): void {
    this.work = 0;
    this.speedCap = Number.POSITIVE_INFINITY;
    for (const drive of this.drives) {
      drive.dirX = drive.startX;
      drive.dirY = drive.startY;
      drive.v = 0;
      drive.peak = 0;
      drive.on = false;
      drive.broken = false;
    }
  }

  /** One substep; `devices` are those that have power. */
  power(state: SimState, devices: readonly number[], dt: number): void {
    this.speedCap = Number.POSITIVE_INFINITY;
    for (const drive of this.drives) {
      if (drive.broken) continue;
      const speed = liveMembers(state, drive.d) > 0 ? follow(state, drive) : -1;
      const slowed = drive.on && drive.peak > FAST && speed < COLLAPSE_SHARE * drive.peak;
      const powered = devices.includes(drive.d);
      if (speed < 0 || slowed || (drive.on && !powered)) {
        drive.on = false;
        drive.broken = true;
        continue;
      }
      if (!powered) continue;
      if (!drive.on) {
        drive.on = true;
        drive.id = this.nextId++;
        state.pushEvent(SIM_EVENT.ELECTRIC_FIRE, drive.cx, drive.cy, DEVICE_KIND.WARP);
      }
      this.drive(state, drive, dt);
    }
  }

  frame(originX: number, originY: number): number[] {
    return this.drives
      .filter(({ on }) => on)
      .flatMap(({ id, cx, cy, dirX, dirY, half, v }) => [
        SCIFI_KIND.WARP,
        cx - originX,
        cy - originY,
        dirX,
        dirY,
        half,
        v / WARP_MAX_SPEED,
        id,
      ]);
  }

  private drive(state: SimState, drive: WarpDrive, dt: number): void {
    const { posX, posY, velX, velY, invMass, flags } = state;
    const { parts, cx, cy, dirX, dirY } = drive;
    const before = drive.v;
    const speed = Math.max(START_SPEED, before);
    const gain = Math.max(0, Math.min(WARP_MAX_SPEED - speed, speed * Math.expm1(dt / WARP_RAMP_TIME)));
    drive.half = 0;
    for (const i of parts) {
      if ((flags[i] & ALIVE) === 0 || (gain > 0 && invMass[i] === 0)) continue;
      drive.half = Math.max(drive.half, Math.abs((posX[i] - cx) * dirX + (posY[i] - cy) * dirY));
      if (gain === 0) continue;
      this.work += kick(state, i, gain * dirX, gain * dirY, 0);
      state.kickV2Max = Math.max(state.kickV2Max, velX[i] * velX[i] + velY[i] * velY[i]);
    }
    drive.v = speed + gain;
    // What counts is the speed that the body really has: it would seem slowed otherwise.
    drive.peak = Math.max(drive.peak, before + gain);
    if (drive.v < WARP_MAX_SPEED) {
      const rise = WARP_RAMP_TIME * Math.log(WARP_MAX_SPEED / START_SPEED);
      this.speedCap = Math.min(this.speedCap, rise / 4);
    }
  }
}

function newDrive({ n, bodyId, velX, velY }: SimState, d: number, body: number): WarpDrive {
  const particles: number[] = [];
  let vx = 0;
  let vy = 0;
  for (let i = 0; i < n; i++) {
    if (bodyId[i] !== body) continue;
    particles.push(i);
    vx += velX[i];
    vy += velY[i];
  }
  const speed = Math.hypot(vx, vy);
  const startX = speed > 0 ? vx / speed : 1;
  const startY = speed > 0 ? vy / speed : 0;
  return {
    d,
    body,
    parts: Int32Array.from(particles),
    startX,
    startY,
    dirX: startX,
    dirY: startY,
    v: 0,
    peak: 0,
    on: false,
    broken: false,
    id: 0,
    cx: 0,
    cy: 0,
    half: 0,
  };
}

/** Takes the body's centre, direction and speed along it; returns its mean speed, −1 when nothing of it can move. */
function follow({ posX, posY, velX, velY, mass, invMass, flags }: SimState, drive: WarpDrive): number {
  let total = 0;
  let px = 0;
  let py = 0;
  let x = 0;
  let y = 0;
  for (const i of drive.parts) {
    if ((flags[i] & ALIVE) === 0 || invMass[i] === 0) continue;
    total += mass[i];
    px += mass[i] * velX[i];
    py += mass[i] * velY[i];
    x += mass[i] * posX[i];
    y += mass[i] * posY[i];
  }
  if (total === 0) return -1;
  drive.cx = x / total;
  drive.cy = y / total;
  const speed = Math.hypot(px, py) / total;
  if (speed > 1) {
    drive.dirX = px / total / speed;
    drive.dirY = py / total / speed;
  }
  drive.v = (px * drive.dirX + py * drive.dirY) / total;
  return speed;
}
