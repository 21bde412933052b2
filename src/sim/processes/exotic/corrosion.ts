// What acid leaves behind: tissue dies around a bite, and rust creeps through metal and stone until they crack. Bonds that
// break here add no damage: that follows from how far a particle is eaten up.
import { PARTICLE_FLAGS } from "../../state/codes";
import type { SimState } from "../../state/SimState";
import { kick } from "../kicks";
import { BondRings } from "./bondRings";
import { grain, hash2Unit } from "./exoticHash";
import { GLINT_KIND } from "./exoticKinds";
import { CORRODED, IS_EDIBLE, IS_METAL, IS_ORGANIC, NECROTIC, RESIST } from "./unstableMaterials";
import type { UnstableRun } from "./unstableRun";

const { ALIVE, LIQUID } = PARTICLE_FLAGS;

/** Levels of corrosion, 1 being dissolved: tissue dies and crumbles; metal rusts; bonds crack; below the last it ends. */
const NECROTIC_LEVEL = 0.2;
const CRUMBLING_LEVEL = 0.55;
const RUST_LEVEL = 0.3;
const CRACK_LEVEL = 0.42;
const LEAST_LEVEL = 0.06;
/** Way in which creeping corrosion loses a factor of e, m. */
const CREEP_LENGTH = 0.015;
/** Share of a neighbour's level that is left to be caught up. */
const CAUGHT_UP = 0.97;
/** Mean life of a bond between corroded and sound matter, s, and share of the bonds within rust that crack too. */
const CRACK_TIME = 0.01;
const INNER_CRACKS = 0.3;
/** Speed of a flake away from the crack and downwards, m/s. */
const FLAKE_SPEED = 2.4;
const FLAKE_FALL = 1.6;
const CRACK_GLINTS = 0.35;
/** Size of the patches that rust sooner or later than others, in lattice spacings. */
const PATCH = 7;
/** Tissue is harmed so many bonds around a bite; in the first ones it dies. */
const HARMED_RINGS = 4;
const DEAD_RINGS = 2;
const MOST_HARM = 0.45;

export class Corrosion {
  /** How far each particle is eaten up. */
  rot = new Float32Array(0);
  /** Tissue that has lost a bond to the acid. */
  private crumbled = new Uint8Array(0);
  /** Particles from which corrosion creeps on, and 1 for each of them. */
  private corr = new Int32Array(0);
  private corrN = 0;
  private inCorr = new Uint8Array(0);
  private readonly rings = new BondRings();

  constructor(private readonly run: UnstableRun) {}

  get creeping(): boolean {
    return this.corrN > 0;
  }

  /** Makes room for `n` particles. */
  resize(n: number): void {
    this.rot = new Float32Array(n);
    this.crumbled = new Uint8Array(n);
    this.corr = new Int32Array(n);
    this.inCorr = new Uint8Array(n);
  }

  reset(): void {
    this.rot.fill(0);
    this.crumbled.fill(0);
    this.inCorr.fill(0);
    this.corrN = 0;
  }

  /** Acid takes a share of a particle. */
  bite(state: SimState, i: number, share: number): void {
    const { matId } = state;
    const { rot } = this;
    if (rot[i] === 0) this.necrose(state, i);
    this.corrode(state, i, rot[i] + share);
    if (IS_ORGANIC[matId[i]] === 0) {
      this.join(i);
      return;
    }
    if (rot[i] > NECROTIC_LEVEL) matId[i] = NECROTIC;
    if (rot[i] <= CRUMBLING_LEVEL || this.crumbled[i] === 1) return;
    this.crumbled[i] = 1;
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) if (state.breakBond(i, slot, 0)) return;
  }

  /** Lets corrosion creep over bonds by `way` lattice spacings. */
  creep(state: SimState, way: number): void {
    const { corr, inCorr } = this;
    const kept = Math.exp(-state.h / CREEP_LENGTH);
    // It creeps in every second substep.
    const cracking = 1 - Math.exp((-2 * this.run.stepDt) / CRACK_TIME);
    for (let at = 0; at < this.corrN; ) {
      const i = corr[at];
      if (this.creepFrom(state, i, way / 2, kept, cracking)) {
        at++;
        continue;
      }
      inCorr[i] = 0;
      corr[at] = corr[--this.corrN];
    }
  }

  /** Raises a particle to a level and shows it. */
  private corrode(state: SimState, i: number, level: number): void {
    const { damage, matId, chunkOf, chunkStamp } = state;
    this.rot[i] = level;
    damage[i] = Math.max(damage[i], Math.min(1, level));
    if (IS_METAL[matId[i]] === 1 && level > RUST_LEVEL) matId[i] = CORRODED;
    chunkStamp[chunkOf[i]] = state.renderFrame;
  }

  private join(i: number): void {
    if (this.inCorr[i] === 1) return;
    this.inCorr[i] = 1;
    this.corr[this.corrN++] = i;
  }

  /** Harms what is bonded to a particle that is bitten for the first time. */
  private necrose(state: SimState, i: number): void {
    const { damage, matId, chunkOf, chunkStamp } = state;
    const { found, ends } = this.rings;
    this.rings.walk(state, i, HARMED_RINGS, IS_EDIBLE);
    for (let ring = 1; ring <= HARMED_RINGS; ring++) {
      const harm = MOST_HARM * (1 - ring / (HARMED_RINGS + 1));
      for (let k = ends[ring - 1]; k < ends[ring]; k++) {
        const other = found[k];
        damage[other] = Math.max(damage[other], harm);
        if (ring <= DEAD_RINGS && IS_ORGANIC[matId[other]] === 1) matId[other] = NECROTIC;
        chunkStamp[chunkOf[other]] = state.renderFrame;
      }
    }
  }

  /** Corrodes and cracks the neighbours of a particle; false when nothing is left to do there. */
  private creepFrom(state: SimState, i: number, way: number, kept: number, cracking: number): boolean {
    const { h, posX, posY, flags, matId, nbrBond, bState, bI, bJ } = state;
    const { rot, run } = this;
    const level = kept * rot[i];
    if ((flags[i] & (ALIVE | LIQUID)) !== ALIVE || level < LEAST_LEVEL) return false;
    let busy = false;
    for (let slot = 6 * i; slot < 6 * i + 6; slot++) {
      const bond = nbrBond[slot];
      if (bond < 0 || bState[bond] === 0) continue;
      const other = bI[bond] === i ? bJ[bond] : bI[bond];
      const material = matId[other];
      if ((flags[other] & ALIVE) === 0 || IS_EDIBLE[material] === 0 || IS_ORGANIC[material] === 1) continue;
      if (rot[other] < CAUGHT_UP * level) {
        const patch = grain(posX[other], posY[other], PATCH * h);
        const more = way * RESIST[material] * (0.2 + 1.8 * patch * patch);
        this.corrode(state, other, Math.min(level, rot[other] + more));
        if (rot[other] > LEAST_LEVEL) this.join(other);
        busy = true;
      } else if (this.mayCrack(i, other, bond)) {
        if (hash2Unit(bond, run.turn ^ 15377) < cracking) this.crack(state, i, other, slot);
        busy = true;
      }
    }
    return busy;
  }

  /** Bonds crack where corroded matter ends, and some of them within it. */
  private mayCrack(i: number, other: number, bond: number): boolean {
    const here = this.rot[i] > CRACK_LEVEL;
    const there = this.rot[other] > CRACK_LEVEL;
    return here !== there || (here && hash2Unit(bond, 32586) < INNER_CRACKS);
  }

  /** Breaks a bond; the more corroded end flakes off. */
  private crack(state: SimState, i: number, other: number, slot: number): void {
    const { posX, posY, invMass, nbrBond } = state;
    const { rot, run } = this;
    state.breakBond(i, slot, 0);
    const flake = rot[other] > rot[i] ? other : i;
    const rest = flake === i ? other : i;
    const dx = posX[flake] - posX[rest];
    const dy = posY[flake] - posY[rest];
    const away = Math.sqrt(dx * dx + dy * dy);
    if (run.gravity > 0 && invMass[flake] > 0 && away > 0) {
      const vx = (FLAKE_SPEED * dx) / away;
      const vy = (FLAKE_SPEED * dy) / away - FLAKE_FALL;
      run.work += Math.max(0, kick(state, flake, vx, vy, run.stepDt));
    }
    if (hash2Unit(nbrBond[slot], run.turn) < CRACK_GLINTS) run.pushGlint(state, other, GLINT_KIND.ACID);
  }
}
