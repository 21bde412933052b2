// Beam weapons: lasers, gamma emitters and plasma guns that a circuit has switched on.
import type { Box } from "../../../scene/sceneTypes";
import { aimDirection } from "../../state/circuits/aimDirection";
import { PARAMETER } from "../../state/circuits/deviceParams";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { type BeamWeapon, DEVICE_KIND, isBeamWeapon } from "../../state/materials/electricKinds";
import type { SimState } from "../../state/SimState";
import { BEAM_KIND } from "../exotic/exoticKinds";
import type { BeamHooks } from "../types";
import { BeamScene, type Emitter } from "./beamMatter";
import { GAMMA_HALF_ANGLE, irradiate } from "./gammaRays";
import { BEAM_MODE_SPEED, BEAM_MODE_WIDTH, cut } from "./laser";
import { fly, type Packet, PLASMA_SPEED } from "./plasma";

const { LASER, GAMMA, PLASMA } = DEVICE_KIND;

const NEVER = -1e9;
/** An emitter works for so many turns after it was switched on, and shows for one more. */
const ON_TURNS = 2;
const SHOWN_TURNS = 3;
/** Beams work once in so many turns, over the time of all of them. */
const WORK_TURNS = 2;
/** A dead packet fades for this long, s. */
const PLASMA_FADE_TIME = 0.003;
/** The gamma cone is drawn so far at most, m. */
const SHOWN_REACH = 40;
/** Energy that plasma leaves in the air for each kilogram of its gun, J; steel that it could vaporise for each particle. */
const BLAST_PER_KG = 1e8;
const BUDGET_PER_PARTICLE = 20;

/** Playback speeds while a laser cuts and while a beam is on otherwise. */
const CUTTING_SPEED = 8e-4;
const SHINING_SPEED = 0.004;
/** In a substep, a laser cuts so many lattice spacings at most, by mode, and the other beams work for this long, s. */
const CUT_SPACINGS = [0, 1, 4] as const;
const SHINING_TIME = 2e-4;
/** Gamma emitters that work at once: each floods the whole scene. */
const MOST_GAMMA = 32;

export class Beams extends BeamScene {
  /** The scene has an emitter. */
  present = false;
  /** Some emitter is on or a plasma packet flies. */
  active = false;
  /** Energy that the gas grid took from plasma since the run start, J: counted by whoever hands it over. */
  blastJ = 0;
  /** Longest next time step, s. */
  dtCap = Number.POSITIVE_INFINITY;
  /** Fastest playback, simulated seconds per wall-clock second. */
  speedCap = Number.POSITIVE_INFINITY;
  /** A packet was fired; whoever takes note clears it. */
  born = false;

  private emitters: Emitter[] = [];
  private packets: Packet[] = [];
  /** Time since the beams worked last, s. */
  private gathered = 0;

  /** Finds the emitters of a new scene. */
  setScene(state: SimState, h: number, bounds: Box): void {
    const [x0, y0, x1, y1] = bounds;
    this.h = h;
    this.diag = Math.hypot(x1 - x0, y1 - y0) + 1;
    this.emitters = [];
    for (let device = 0; device < state.eDevCount; device++) {
      const kind = state.devKind[device];
      if (isBeamWeapon(kind)) this.emitters.push(newEmitter(state, device, kind));
    }
    this.present = this.emitters.length > 0;
    this.reset();
  }

  reset(): void {
    this.packets = [];
    this.work = 0;
    this.blastJ = 0;
    this.turn = 0;
    this.gathered = 0;
    this.born = false;
    for (const emitter of this.emitters) {
      emitter.on = NEVER;
      fallSilent(emitter);
    }
    this.stop();
  }

  /** Nothing is left to do: the caps would slow the run down for good. */
  private stop(): void {
    this.active = false;
    this.dtCap = Number.POSITIVE_INFINITY;
    this.speedCap = Number.POSITIVE_INFINITY;
  }

  /** Switches emitters on for this substep: pairs of device and mode, in the order of the devices. */
  power(state: SimState, pairs: readonly number[]): void {
    let gamma = 0;
    for (let k = 0; k < pairs.length; k += 2) {
      const emitter = this.emitters.find(({ device }) => device === pairs[k]);
      if (!emitter || (emitter.kind === GAMMA && ++gamma > MOST_GAMMA)) continue;
      const wasOn = this.isOn(emitter, ON_TURNS);
      emitter.on = this.turn;
      emitter.mode = pairs[k + 1];
      point(state, emitter, this.h);
      if (!wasOn) state.pushEvent(SIM_EVENT.ARC, emitter.x, emitter.y, emitter.kind === PLASMA ? 50 : 5);
      if (emitter.kind === PLASMA) this.shoot(state, emitter);
    }
    if (pairs.length > 0) this.active = true;
  }

  private isOn(emitter: Emitter, turns: number): boolean {
    return this.turn - emitter.on <= turns;
  }

  /** Fires a packet of plasma. */
  private shoot(state: SimState, { device, members, x, y, dx, dy, across }: Emitter): void {
    const blast = BLAST_PER_KG * members.reduce((sum, i) => sum + state.mass[i], 0);
    const budget = BUDGET_PER_PARTICLE * members.length;
    const r = Math.max(3 * this.h, across / 2);
    const energy = { blast, blast0: blast, budget, budget0: budget };
    this.packets.push({ device, x, y, dx, dy, r, ...energy, travelled: 0, died: -1 });
    this.born = true;
  }

  step(state: SimState, dt: number, now: number, hooks: BeamHooks): void {
    if (!this.active) return;
    this.setCaps();
    this.turn++;
    // The substep that switched a beam on may have been far longer than a beam allows.
    this.gathered += Math.min(dt, this.dtCap);
    if (this.turn % WORK_TURNS !== 0) return;
    const time = this.gathered;
    this.gathered = 0;
    let working = false;
    for (const emitter of this.emitters) {
      if (!this.isOn(emitter, ON_TURNS)) {
        fallSilent(emitter);
        continue;
      }
      working = true;
      point(state, emitter, this.h);
      if (emitter.kind === LASER) cut(this, state, emitter, time, hooks);
      else if (emitter.kind === GAMMA) irradiate(this, state, emitter, time, hooks);
    }
    for (const packet of this.packets) if (packet.died < 0) this.move(state, packet, time, dt, now, hooks);
    this.packets = this.packets.filter(({ died }) => died < 0 || now - died < PLASMA_FADE_TIME);
    if (!working && this.packets.length === 0) this.stop();
  }

  /** Moves a packet so that it skips nothing. */
  private move(state: SimState, packet: Packet, time: number, dt: number, now: number, hooks: BeamHooks): void {
    const flight = Math.min(time, packet.r / PLASMA_SPEED);
    const moves = Math.max(1, Math.min(64, Math.ceil((PLASMA_SPEED * flight) / (packet.r / 2))));
    for (let k = 0; k < moves && packet.died < 0; k++) fly(this, state, packet, flight / moves, dt, now, hooks);
  }

  private setCaps(): void {
    this.dtCap = Number.POSITIVE_INFINITY;
    this.speedCap = Number.POSITIVE_INFINITY;
    for (const emitter of this.emitters) {
      if (!this.isOn(emitter, SHOWN_TURNS)) continue;
      const { kind, mode, cutting } = emitter;
      const longest = kind === LASER ? (CUT_SPACINGS[mode] * this.h) / BEAM_MODE_SPEED[mode] : SHINING_TIME;
      this.dtCap = Math.min(this.dtCap, longest);
      this.speedCap = Math.min(this.speedCap, kind === LASER && cutting ? CUTTING_SPEED : SHINING_SPEED);
    }
    for (const { r, travelled, died } of this.packets) {
      if (died >= 0) continue;
      // The shot is slowest to watch right after it has left the muzzle.
      const away = Math.min(1, travelled / 0.5);
      const speed = Math.max(3e-4, this.diag / 3600) * (0.15 + 0.85 * away * away);
      this.dtCap = Math.min(this.dtCap, r / (2 * PLASMA_SPEED));
      this.speedCap = Math.min(this.speedCap, speed);
    }
  }

  /** Records of the beams and packets to show. */
  frame(originX: number, originY: number, now: number): number[] {
    const records: number[] = [];
    // Turns are counted only while a beam is on: the last one would show for good.
    if (!this.active) return records;
    for (const emitter of this.emitters) {
      if (!this.isOn(emitter, SHOWN_TURNS)) continue;
      const { kind, mode, dx, dy, reach, cutting } = emitter;
      const x = emitter.x - originX;
      const y = emitter.y - originY;
      if (kind === LASER) {
        const halfWidth = BEAM_MODE_WIDTH[mode] * this.h;
        records.push(BEAM_KIND.LASER, x, y, x + dx * reach, y + dy * reach, halfWidth, mode, cutting ? 1 : 0);
      } else if (kind === GAMMA) {
        records.push(BEAM_KIND.GAMMA, x, y, dx, dy, Math.min(this.diag, SHOWN_REACH), GAMMA_HALF_ANGLE, 1);
      }
    }
    for (const { x, y, dx, dy, r, budget, budget0, died } of this.packets) {
      const fade = died < 0 ? 0 : Math.min(1, (now - died) / PLASMA_FADE_TIME);
      records.push(BEAM_KIND.PLASMA, x - originX, y - originY, dx, dy, r, budget / budget0, fade);
    }
    return records;
  }
}

function newEmitter(state: SimState, device: number, kind: BeamWeapon): Emitter {
  const { devStart, devList, devP, eList, posX, posY } = state;
  const members = Int32Array.from(devList.subarray(devStart[device], devStart[device + 1]), (slot) => eList[slot]);
  const startX = Float64Array.from(members, (i) => posX[i]);
  const startY = Float64Array.from(members, (i) => posY[i]);
  const drawn = [devP[8 * device + PARAMETER.AIM_X], devP[8 * device + PARAMETER.AIM_Y]] as const;
  const aim = Math.hypot(...drawn) > 0 ? drawn : aimDirection(startX, startY, mountsOf(state, device));
  const still = { on: NEVER, mode: 1, reach: 0, across: 0, cutting: false, shone: 0 };
  return { device, kind, members, startX, startY, aim, x: 0, y: 0, dx: 1, dy: 0, ...still };
}

/** 1 for each particle of a device that touches something else. */
function mountsOf({ devStart, devList, eDev, eAdjStart, eAdjOther }: SimState, device: number): Uint8Array {
  return Uint8Array.from(devList.subarray(devStart[device], devStart[device + 1]), (slot) => {
    const others = eAdjOther.subarray(eAdjStart[slot], eAdjStart[slot + 1]);
    return others.some((other) => eDev[other] !== device) ? 1 : 0;
  });
}

function fallSilent(emitter: Emitter): void {
  emitter.reach = 0;
  emitter.cutting = false;
  emitter.shone = 0;
}

/** Positions in `members` of the live particles of the emitter that is being aimed. */
const live: number[] = [];

/** Turns an emitter with its particles; one without a live particle stays as it was. */
function point({ posX, posY, flags }: SimState, emitter: Emitter, h: number): void {
  const { members, startX, startY, aim } = emitter;
  live.length = 0;
  let x = 0;
  let y = 0;
  let x0 = 0;
  let y0 = 0;
  for (let k = 0; k < members.length; k++) {
    const i = members[k];
    if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
    live.push(k);
    x += posX[i];
    y += posY[i];
    x0 += startX[k];
    y0 += startY[k];
  }
  if (live.length === 0) return;
  x /= live.length;
  y /= live.length;
  x0 /= live.length;
  y0 /= live.length;

  // Cosine and sine of the turn that brings the particles closest from where they were to where they are.
  let cos = 0;
  let sin = 0;
  for (const k of live) {
    const px = posX[members[k]] - x;
    const py = posY[members[k]] - y;
    cos += (startX[k] - x0) * px + (startY[k] - y0) * py;
    sin += (startX[k] - x0) * py - (startY[k] - y0) * px;
  }
  const length = Math.hypot(cos, sin);
  cos = length > 0 ? cos / length : 1;
  sin = length > 0 ? sin / length : 0;
  const dx = aim[0] * cos - aim[1] * sin;
  const dy = aim[0] * sin + aim[1] * cos;

  let ahead = 0;
  let left = 0;
  let right = 0;
  for (const k of live) {
    const px = posX[members[k]] - x;
    const py = posY[members[k]] - y;
    const across = py * dx - px * dy;
    ahead = Math.max(ahead, px * dx + py * dy);
    left = Math.min(left, across);
    right = Math.max(right, across);
  }
  emitter.dx = dx;
  emitter.dy = dy;
  emitter.x = x + dx * (ahead + h);
  emitter.y = y + dy * (ahead + h);
  emitter.across = right - left + h;
}
