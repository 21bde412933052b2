// Force fields: round barriers that hold off matter, and shield what is inside them from the other processes.
import { fieldRadius } from "../../state/circuits/deviceParams";
import { PARTICLE_FLAGS, SIM_EVENT } from "../../state/codes";
import { DEVICE_KIND } from "../../state/materials/electricKinds";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { centroid } from "../electric/electricDevices";
import { MatterBox } from "../matterBox";
import { bondedAt } from "../penetration/bonded";
import type { Shield } from "../types";
import { SCIFI_KIND } from "./exoticKinds";
import { coveredArea, liveMembers } from "./matterGroups";
import type { Warp } from "./warp";

const { ALIVE } = PARTICLE_FLAGS;

/** Share of its speed that matter keeps at the shell. */
const FIELD_RESTITUTION = 0.1;
/** Deepest dent, in radii, and the energy of a blow that comes near it, J. */
const FIELD_DENT_MAX = 0.07;
const FIELD_DENT_ENERGY = 3e5;
/** A dent reaches this far to either side, rad, and relaxes in this time, s. */
const DENT_WIDTH = 0.5;
const DENT_TIME = 0.002;
/** Time constant with which matter just outside the shell is slowed, s. */
const BAND_TIME = 5e-5;
/** What is slower, m/s, has been stopped and may fall. */
const FALL_SPEED = 3;
/** Energy of hits that makes a field light up, J. */
const HIT_ENERGY = 400;
/** Broken fields are shown with this in the place of their dent. */
const BREAK_MARK = 2;

/** 1 for what breaks a field as it gets through. */
const BREAKS_FIELDS = Uint8Array.from(MATERIALS, ({ exotic }) =>
  exotic?.kind === "dense" && exotic.breaksFields ? 1 : 0,
);

interface FieldUnit {
  /** Its device. */
  readonly d: number;
  id: number;
  x: number;
  y: number;
  /** m */
  readonly R: number;
  up: boolean;
  /** 1 for the particles that were inside when it rose; null while it is down. */
  inside: Uint8Array | null;
  /** It never rises again in this run. */
  broken: boolean;
  /** Hits since the last frame: sum of each one's energy times its place, and of the energies, J. */
  hitX: number;
  hitY: number;
  hitE: number;
  /** The dent: the same with directions, fading. */
  dentX: number;
  dentY: number;
  dentE: number;
  /** Direction of the place where it broke, rad, and whether that is still to be shown. */
  breakA: number;
  breakNew: boolean;
}

/** What a field starts a run with. */
const UNHURT = {
  hitX: 0,
  hitY: 0,
  hitE: 0,
  dentX: 0,
  dentY: 0,
  dentE: 0,
  breakA: 0,
  breakNew: false,
} as const;

export class ForceField implements Shield {
  /** The scene has a generator. */
  present = false;
  /** Kinetic energy taken from matter since the run start, J. */
  absorbed = 0;
  /** The scene's warp drives; what they carry breaks a field. */
  warp: Warp | null = null;
  private fields: FieldUnit[] = [];
  private nextId = 1;
  /** The shares of the gas's push with which the scene began; empty without fields. */
  private pushSaved = new Float32Array(0);
  private readonly box = new MatterBox();

  get on(): boolean {
    for (const { up } of this.fields) if (up) return true;
    return false;
  }

  setScene(state: SimState, h: number): void {
    this.fields = [];
    for (let d = 0; d < state.eDevCount; d++) {
      if (state.devKind[d] !== DEVICE_KIND.FIELD) continue;
      const area = coveredArea(state.devStart[d + 1] - state.devStart[d], h);
      const R = Math.max(20 * h, fieldRadius(area));
      this.fields.push({ d, id: 0, x: 0, y: 0, R, up: false, inside: null, broken: false, ...UNHURT });
    }
    this.present = this.fields.length > 0;
    this.pushSaved = this.present ? state.gasPush.slice() : new Float32Array(0);
    this.reset(state);
  }

  reset(state: SimState): void {
    this.absorbed = 0;
    for (const field of this.fields) Object.assign(field, { up: false, inside: null, broken: false, ...UNHURT });
    state.gasPush.set(this.pushSaved);
  }

  /** Raises and lowers the fields; `devices` are those that have power. */
  power(state: SimState, devices: readonly number[]): void {
    for (const field of this.fields) {
      const powered = !field.broken && devices.includes(field.d) && findCentre(state, field);
      if (powered && !field.up) this.raise(state, field);
      else if (!powered && field.up) this.drop(state, field);
    }
  }

  /** Pushes back what comes from outside. */
  barrier(state: SimState, dt: number): void {
    const fade = Math.exp(-dt / DENT_TIME);
    let farthest = 0;
    for (const field of this.fields) {
      if (!field.up) continue;
      if (!findCentre(state, field)) {
        this.drop(state, field);
        continue;
      }
      field.dentE *= fade;
      field.dentX *= fade;
      field.dentY *= fade;
      farthest = Math.max(farthest, this.holdOff(state, field, dt));
    }
    state.chunkBoxDrift += farthest;
  }

  blocks(x1: number, y1: number, x2: number, y2: number): boolean {
    for (const { up, x, y, R } of this.fields) {
      if (up && distance2(x1 - x, y1 - y) < R * R && distance2(x2 - x, y2 - y) >= R * R) return true;
    }
    return false;
  }

  ray(x: number, y: number, dx: number, dy: number, maxT: number): number {
    let nearest = maxT;
    for (const field of this.fields) {
      const ox = x - field.x;
      const oy = y - field.y;
      const c = distance2(ox, oy) - field.R * field.R;
      if (!field.up || c <= 0) continue;
      const along = ox * dx + oy * dy;
      if (along * along < c) continue;
      const t = -along - Math.sqrt(along * along - c);
      if (t >= 0 && t < nearest) nearest = t;
    }
    return nearest;
  }

  hit(x: number, y: number, joules: number): void {
    if (!(joules > 0)) return;
    let struck: FieldUnit | null = null;
    let nearest = Number.POSITIVE_INFINITY;
    for (const field of this.fields) {
      const away = Math.abs(Math.sqrt(distance2(x - field.x, y - field.y)) - field.R);
      if (!field.up || away >= nearest) continue;
      nearest = away;
      struck = field;
    }
    if (struck) addHit(struck, x, y, joules);
  }

  tear(state: SimState, x: number, y: number, r: number): void {
    for (const field of this.fields) {
      const dx = x - field.x;
      const dy = y - field.y;
      const away = Math.sqrt(distance2(dx, dy));
      if (!field.up || away >= field.R + r) continue;
      const central = away < 1e-9;
      const shellX = field.x + (central ? field.R : (field.R * dx) / away);
      const shellY = field.y + (central ? 0 : (field.R * dy) / away);
      this.breach(state, field, shellX, shellY);
    }
  }

  /** Records of all fields; hits and breaks are shown once. */
  frame(originX: number, originY: number): number[] {
    const records: number[] = [];
    for (const field of this.fields) {
      const { id, x, y, R, up, hitX, hitY, hitE, dentX, dentY } = field;
      if (field.breakNew) {
        records.push(SCIFI_KIND.FIELD, x - originX, y - originY, R, BREAK_MARK, field.breakA, 1, id);
        field.breakNew = false;
      }
      if (up) {
        const depth = dentDepth(field);
        const hitAt = hitE > 0 ? Math.atan2(hitY / hitE - y, hitX / hitE - x) : 0;
        const direction = depth > 1e-4 ? Math.atan2(dentY, dentX) : hitAt;
        const level = 1 - Math.exp(-hitE / HIT_ENERGY);
        records.push(SCIFI_KIND.FIELD, x - originX, y - originY, R, 1 + depth, direction, level, id);
      }
      field.hitX = 0;
      field.hitY = 0;
      field.hitE = 0;
    }
    return records;
  }

  /** What is inside stays free, and the gas leaves it alone: also the jet that still waits in its charge. */
  private raise(state: SimState, field: FieldUnit): void {
    const { n, posX, posY, gasPush, grounded } = state;
    const { x, y, R, d } = field;
    const inside = new Uint8Array(n);
    const free: number[] = [];
    for (let i = 0; i < n; i++) {
      if (distance2(posX[i] - x, posY[i] - y) >= R * R) continue;
      inside[i] = 1;
      gasPush[i] = 0;
      if (grounded[i] === 0) free.push(i);
    }
    // A loose piece that reaches in stays free as a whole: the shell would cut it in two.
    for (const i of free) {
      for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
        const other = bondedAt(state, i, slot);
        if (other < 0 || inside[other] === 1) continue;
        inside[other] = 1;
        free.push(other);
      }
    }
    field.up = true;
    field.inside = inside;
    field.id = this.nextId++;
    state.pushEvent(SIM_EVENT.ELECTRIC_FIRE, x, y, state.devKind[d]);
  }

  private drop(state: SimState, field: FieldUnit): void {
    const { inside } = field;
    field.up = false;
    field.inside = null;
    if (!inside) return;
    for (let i = 0; i < inside.length; i++) {
      // Another field may still cover it.
      if (inside[i] === 0 || this.fields.some((other) => other.inside?.[i] === 1)) continue;
      state.gasPush[i] = this.pushSaved[i];
    }
  }

  private breach(state: SimState, field: FieldUnit, x: number, y: number): void {
    if (!field.up) return;
    this.drop(state, field);
    field.broken = true;
    field.breakA = Math.atan2(y - field.y, x - field.x);
    field.breakNew = true;
    field.dentE = 0;
    field.dentX = 0;
    field.dentY = 0;
    state.pushEvent(SIM_EVENT.ELECTRIC_FIRE, field.x, field.y, state.devKind[field.d]);
  }

  /** Stops and pushes back what comes near one field; returns the farthest that something was moved, m. */
  private holdOff(state: SimState, field: FieldUnit, dt: number): number {
    const { h, numChunks, chunkStart, posX, posY, invMass, flags, matId, bodyId } = state;
    const { x, y, R, inside } = field;
    if (!inside) return 0;
    const warp = this.warp?.on ? this.warp : null;
    const band = R + Math.max(0.2 * R, 4 * h);
    const kept = Math.exp(-dt / BAND_TIME);
    const depth = dentDepth(field);
    const dentAngle = Math.atan2(field.dentY, field.dentX);
    let farthest = 0;
    this.box.around(x, y, band);
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, this.box)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if (inside[i] === 1 || (flags[i] & ALIVE) === 0 || invMass[i] === 0) continue;
        const dx = posX[i] - x;
        const dy = posY[i] - y;
        const away = Math.sqrt(distance2(dx, dy));
        if (away >= band) continue;
        if (BREAKS_FIELDS[matId[i]] === 1 || warp?.carries(bodyId[i])) {
          if (away >= R) continue;
          this.breach(state, field, posX[i], posY[i]);
          return farthest;
        }
        const shell = depth > 0 ? R * (1 - depth * dentShare(Math.atan2(dy, dx) - dentAngle)) : R;
        if (away >= shell) this.slow(state, i, kept);
        else farthest = Math.max(farthest, this.repel(state, field, i, shell));
      }
    }
    return farthest;
  }

  private slow(state: SimState, i: number, kept: number): void {
    const { velX, velY, mass } = state;
    const speed2 = distance2(velX[i], velY[i]);
    if (speed2 <= FALL_SPEED * FALL_SPEED) return;
    velX[i] *= kept;
    velY[i] *= kept;
    this.absorbed += 0.5 * mass[i] * speed2 * (1 - kept * kept);
    state.disturb(i);
  }

  /** Sets a particle outside the shell, with little left of its speed; returns how far it was moved, m. */
  private repel(state: SimState, field: FieldUnit, i: number, shell: number): number {
    const { h, posX, posY, velX, velY, mass } = state;
    const { x, y } = field;
    const away = Math.max(1e-12, Math.sqrt(distance2(posX[i] - x, posY[i] - y)));
    const nx = (posX[i] - x) / away;
    const ny = (posY[i] - y) / away;
    const outward = velX[i] * nx + velY[i] * ny;
    if (outward < 0) {
      const speed2 = distance2(velX[i], velY[i]);
      velX[i] = FIELD_RESTITUTION * (velX[i] - 2 * outward * nx);
      velY[i] = FIELD_RESTITUTION * (velY[i] - 2 * outward * ny);
      const joules = 0.5 * mass[i] * (speed2 - distance2(velX[i], velY[i]));
      this.absorbed += joules;
      addHit(field, posX[i], posY[i], joules);
      field.dentE += joules;
      field.dentX += nx * joules;
      field.dentY += ny * joules;
    }
    const place = shell + 0.05 * h;
    posX[i] = x + nx * place;
    posY[i] = y + ny * place;
    state.disturb(i);
    return place - away;
  }
}

/** Moves a field to the middle of its generator; false when nothing is left of that. */
function findCentre(state: SimState, field: FieldUnit): boolean {
  if (liveMembers(state, field.d) === 0) return false;
  const { x, y } = centroid(state, field.d);
  field.x = x;
  field.y = y;
  return true;
}

function addHit(field: FieldUnit, x: number, y: number, joules: number): void {
  field.hitX += x * joules;
  field.hitY += y * joules;
  field.hitE += joules;
}

/** Depth of a field's dent, in radii. */
function dentDepth({ dentE }: FieldUnit): number {
  return FIELD_DENT_MAX * (1 - Math.exp(-dentE / FIELD_DENT_ENERGY));
}

/** Share of the depth at an angle from the middle of the dent. */
function dentShare(angle: number): number {
  const turned = Math.abs(angle);
  const aside = Math.min(turned, 2 * Math.PI - turned);
  return aside < DENT_WIDTH ? 0.5 + 0.5 * Math.cos((Math.PI * aside) / DENT_WIDTH) : 0;
}

function distance2(dx: number, dy: number): number {
  return dx * dx + dy * dy;
}
