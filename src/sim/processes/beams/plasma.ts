// A packet of plasma: it flies straight, swells, burns and pushes what it meets, and leaves its blast in the air.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { kick } from "../kicks";
import { MatterBox } from "../matterBox";
import type { BeamHooks } from "../types";
import { type BeamScene, deviceOf, heatCost, heatTo, MELTING_POINT, trigger, vaporTemp } from "./beamMatter";

/** m/s */
export const PLASMA_SPEED = 1200;
/** Acceleration of what lies in the core, m/s². */
const PLASMA_PUSH = 9e5;
/** How much the core grows for each metre of its way, and the way after which half of the energy is left, m. */
const SWELLING = 0.12;
const HALF_WAY = 1.2;
const MOST_WAY = 6;
/** The heat reaches so many core radii. */
const HALO = 2.2;
/** At this depth in the core and below, 0 to 1, matter turns into vapour; further out it melts. */
const VAPOR_DEPTH = 0.45;
const CORE_MELT = 1.05;
const HALO_MELT = 0.9;
/** A packet is spent at this share of its budget. */
const SPENT = 0.01;
/** Speed of the blast that it leaves on its way, and that a force field throws back, as shares of its own. */
const BLAST_DRIFT = 0.5;
const BLAST_REBOUND = -0.2;
/** J */
const FIELD_BLOW = 2000;

export interface Packet {
  readonly device: number;
  readonly dx: number;
  readonly dy: number;
  /** J that it leaves in the air, and how much steel it could vaporise, in particles: now and at first. */
  readonly blast0: number;
  readonly budget0: number;
  blast: number;
  budget: number;
  x: number;
  y: number;
  /** Core radius and the way since its birth, m. */
  r: number;
  travelled: number;
  /** Simulated time of its end, −1 while it flies. */
  died: number;
}

/** Moves a packet for a time (s) within a substep of length `dt`. */
export function fly(
  beams: BeamScene,
  state: SimState,
  packet: Packet,
  time: number,
  dt: number,
  now: number,
  hooks: BeamHooks,
): void {
  const { shield } = beams;
  const way = PLASMA_SPEED * time;
  const x = packet.x + packet.dx * way;
  const y = packet.y + packet.dy * way;
  if (shield?.on && shield.blocks(x, y, packet.x, packet.y)) {
    releaseBlast(packet, packet.blast, BLAST_REBOUND, hooks);
    shield.hit(x, y, FIELD_BLOW);
    packet.budget = 0;
    packet.died = now;
    return;
  }
  packet.x = x;
  packet.y = y;
  packet.travelled += way;
  packet.r += SWELLING * way;
  const kept = 0.5 ** (way / HALF_WAY);
  packet.budget *= kept;
  packet.blast *= kept;

  const before = packet.budget;
  burn(beams, state, packet, time, dt, hooks);
  const spent = before - packet.budget;
  if (spent > 0) {
    releaseBlast(packet, Math.min(packet.blast, (packet.blast0 * spent) / packet.budget0), BLAST_DRIFT, hooks);
  }
  if (packet.budget > SPENT * packet.budget0 && packet.travelled <= MOST_WAY) return;
  releaseBlast(packet, packet.blast, BLAST_DRIFT, hooks);
  packet.died = now;
}

function releaseBlast(packet: Packet, joules: number, drift: number, hooks: BeamHooks): void {
  if (!(joules > 0)) return;
  const speed = drift * PLASMA_SPEED;
  hooks.blast(packet.x, packet.y, joules, speed * packet.dx, speed * packet.dy);
  packet.blast -= joules;
}

const halo = new MatterBox();

/** Burns everything around a packet, until its budget is spent. */
function burn(beams: BeamScene, state: SimState, packet: Packet, time: number, dt: number, hooks: BeamHooks): void {
  const { numChunks, chunkStart, posX, posY, flags } = state;
  const { x, y, r } = packet;
  const reach = HALO * r;
  halo.around(x, y, reach);
  state.chunkBoxDrift += PLASMA_PUSH * time * 1.3 * dt;
  for (let chunk = 0; chunk < numChunks; chunk++) {
    if (!chunkMeets(state, chunk, halo)) continue;
    for (let i = chunkStart[chunk]; i < chunkStart[chunk + 1]; i++) {
      if (!(packet.budget > 0)) return;
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) === 0) continue;
      const distance = Math.hypot(posX[i] - x, posY[i] - y);
      if (distance > reach || deviceOf(state, i) === packet.device) continue;
      if (beams.shield?.on && beams.shield.blocks(posX[i], posY[i], x, y)) continue;
      state.disturb(i);
      if (distance > r) scorch(beams, state, packet, i, distance);
      else consume(beams, state, packet, i, distance, time, dt, hooks);
    }
  }
}

/** Heats a particle outside the core. */
function scorch(beams: BeamScene, state: SimState, packet: Packet, i: number, distance: number): void {
  const closeness = 1 - (distance - packet.r) / ((HALO - 1) * packet.r);
  const target = HALO_MELT * MELTING_POINT[state.matId[i]] * closeness * closeness;
  const cost = heatCost(state, i, target);
  if (!(cost > 0 && cost < packet.budget)) return;
  packet.budget -= cost;
  heatTo(beams, state, i, target);
}

/** Melts or vaporises a particle in the core, sets it off, and sweeps it along. */
function consume(
  beams: BeamScene,
  state: SimState,
  packet: Packet,
  i: number,
  distance: number,
  time: number,
  dt: number,
  hooks: BeamHooks,
): void {
  const { posX, posY, temp, matId, invMass } = state;
  const depth = 1 - distance / packet.r;
  const target = depth > VAPOR_DEPTH ? vaporTemp(matId[i]) : CORE_MELT * MELTING_POINT[matId[i]];
  const cost = heatCost(state, i, target);
  if (cost > 0) {
    const paid = Math.min(1, packet.budget / cost);
    packet.budget -= paid * cost;
    heatTo(beams, state, i, temp[i] + paid * (target - temp[i]));
  }
  trigger(state, i, hooks);
  if (invMass[i] === 0) return;
  const speed = PLASMA_PUSH * time * (0.3 + depth);
  const outward = distance > 0 ? 0.6 / distance : 0;
  const dvx = speed * (packet.dx + outward * (posX[i] - packet.x));
  const dvy = speed * (packet.dy + outward * (posY[i] - packet.y));
  beams.work += kick(state, i, dvx, dvy, dt);
}
