// Hyper-acid: drops eat into the solids beside them, dissolve them into sludge and run down what they lie on.
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { chunkMeets } from "../chunkBox";
import { kick } from "../kicks";
import { TouchCells } from "../touchCells";
import type { MatterHooks } from "../types";
import { Corrosion } from "./corrosion";
import { hash2, hash2Unit } from "./exoticHash";
import { BURST_KIND, GLINT_KIND } from "./exoticKinds";
import { CORRODED, IS_EDIBLE, IS_METAL, IS_ORGANIC, KIND_OF, MATTER_KIND, RESIST } from "./unstableMaterials";
import { TOUCH_REACH, type UnstableRun } from "./unstableRun";

const { ALIVE, LIQUID } = PARTICLE_FLAGS;

/** The acid acts once in so many substeps. */
const PERIOD = 2;
/** Most that a drop eats of a particle at once, and how much slower it eats tissue that it doesn't dig into. */
const LARGEST_BITE = 0.5;
const TISSUE_BITE = 0.07;
/** Chance that a drop starts to dig as it bites into tissue, and its speed then, m/s. */
const DIGGER_CHANCE = 0.06;
const DIGGER_SPEED = 3;
/** What dissolving a particle costs a drop, in parts of its dose. */
const DIGGING_COST = 0.05;
const TISSUE_COST = 0.5;
/** After a meal a drop turns by up to half of this, rad, away from the others, and down. */
const TURN = 0.8;
const SPREADING = 0.12;
const SINKING = 0.4;
/** Mean life of sludge, s; that of metal lasts longer. */
const SLUDGE_LIFE = 0.006;
const METAL_LIFE = 3;
/** Speed of running down a slope, m/s, and how much of it holds a drop under an overhang. */
const FLOW_SPEED = 3;
const OVERHANG_SLIDE = 0.4;
/** Falling drops tend to this speed unless they are faster than the other one, m/s. */
const FALL_SPEED = 8;
const FLYING_SPEED = 24;
/** Time constants of clinging and falling, s. */
const CLING_TIME = 3e-4;
const FALL_TIME = 0.002;
/** So long after a bite the playback stays slow enough for the front to cross the scene in 4 s. */
const EATING_TIME = 0.001;
const LEAST_SPEED_CAP = 1e-4;
/** Drops and sludge that a frame shows. */
const SHOWN_DROPS = 40;
const SHOWN_SLUDGE = 24;

export class Acid {
  /** The drops of the start. */
  private drops = new Int32Array(0);
  private acidAlive = 0;
  /** Speed of the eating front, m/s, and particles that a drop can eat. */
  private speed = 30;
  private dose = 6;
  /** Of each drop: what it can still eat, its heading, and whether it digs. */
  private acidLeft = new Float32Array(0);
  private dirX = new Float32Array(0);
  private dirY = new Float32Array(0);
  private digger = new Uint8Array(0);
  /** What each drop eats next and how well that suits it; what each liquid particle lies on and its squared distance. */
  private bestI = new Int32Array(0);
  private bestS = new Float32Array(0);
  private stickI = new Int32Array(0);
  private stickD = new Float32Array(0);
  /** Dissolved matter, and since when it is that, s. */
  private sludge = new Int32Array(0);
  private sludgeN = 0;
  private sludgeAt = new Float64Array(0);
  /** Times of the last pass and the last bite, s. */
  private acidT = 0;
  private acidEating = Number.NEGATIVE_INFINITY;
  /** Middle of the live drops. */
  private midX = 0;
  private midY = 0;
  private readonly cells = new TouchCells();
  private readonly corrosion: Corrosion;

  constructor(private readonly run: UnstableRun) {
    this.corrosion = new Corrosion(run);
  }

  /** The scene began with acid. */
  get present(): boolean {
    return this.drops.length > 0;
  }

  get active(): boolean {
    return this.acidAlive > 0 || this.sludgeN > 0 || this.corrosion.creeping;
  }

  setScene(state: SimState): void {
    const { n, flags, matId } = state;
    const drops: number[] = [];
    for (let i = 0; i < n; i++) {
      if ((flags[i] & ALIVE) !== 0 && KIND_OF[matId[i]] === MATTER_KIND.ACID) drops.push(i);
    }
    this.drops = Int32Array.from(drops);
    const size = drops.length > 0 ? n : 0;
    this.acidLeft = new Float32Array(size);
    this.dirX = new Float32Array(size);
    this.dirY = new Float32Array(size);
    this.digger = new Uint8Array(size);
    this.bestI = new Int32Array(size);
    this.bestS = new Float32Array(size);
    this.stickI = new Int32Array(size);
    this.stickD = new Float32Array(size);
    this.sludge = new Int32Array(size);
    this.sludgeAt = new Float64Array(size);
    this.corrosion.resize(size);
    if (size === 0) return;
    const { exotic } = MATERIALS[matId[drops[0]]];
    if (exotic?.kind !== "acid") return;
    this.speed = exotic.speed;
    this.dose = exotic.dose;
  }

  reset(): void {
    this.corrosion.reset();
    this.digger.fill(0);
    for (const i of this.drops) {
      const angle = -Math.PI / 2 + (hash2Unit(i, 4421) - 0.5) * 2.4;
      this.acidLeft[i] = this.dose;
      this.dirX[i] = Math.cos(angle);
      this.dirY[i] = Math.sin(angle);
    }
    this.acidAlive = this.drops.length;
    this.sludgeN = 0;
    this.acidT = 0;
    this.acidEating = Number.NEGATIVE_INFINITY;
  }

  pass(state: SimState, hooks: MatterHooks): void {
    const { run } = this;
    if (this.active && run.turn % PERIOD === 0) this.act(state, hooks);
    if (run.now - this.acidEating >= EATING_TIME) return;
    run.speedCap = Math.min(run.speedCap, Math.max(LEAST_SPEED_CAP, run.diag / (4 * this.speed)));
  }

  /** Adds a few drops and some sludge, others in every frame. */
  addRecords(state: SimState, records: number[], originX: number, originY: number, frame: number): void {
    const { posX, posY, flags } = state;
    const show = (i: number, kind: number) => {
      if ((flags[i] & ALIVE) === 0) return;
      records.push(BURST_KIND.GLINT, posX[i] - originX, posY[i] - originY, kind, 0, 0, 0, 0);
    };
    for (let k = 0; k < SHOWN_DROPS && this.acidAlive > 0; k++) {
      show(this.drops[hash2(k, frame) % this.drops.length], GLINT_KIND.ACID);
    }
    for (let k = 0; k < SHOWN_SLUDGE && this.sludgeN > 0; k++) {
      show(this.sludge[hash2(k + 977, frame) % this.sludgeN], GLINT_KIND.SLUDGE);
    }
  }

  private act(state: SimState, hooks: MatterHooks): void {
    const elapsed = Math.max(0, this.run.now - this.acidT);
    this.acidT = this.run.now;
    if (elapsed === 0) return;
    this.dryUp(state, hooks);
    if (!this.active) return;
    const way = (this.speed * elapsed) / state.h;
    this.place(state);
    if (this.acidAlive > 0 || this.sludgeN > 0) {
      this.findSolids(state);
      for (const drop of this.drops) this.eat(state, drop, way, hooks);
      for (const drop of this.drops) if (this.digger[drop] === 0) this.flow(state, drop, elapsed);
      for (let k = 0; k < this.sludgeN; k++) this.flow(state, this.sludge[k], elapsed);
    }
    this.corrosion.creep(state, way);
  }

  /** Old sludge evaporates. */
  private dryUp(state: SimState, hooks: MatterHooks): void {
    const { flags, matId } = state;
    const { run, sludge, sludgeAt } = this;
    let kept = 0;
    for (let k = 0; k < this.sludgeN; k++) {
      const i = sludge[k];
      if ((flags[i] & ALIVE) === 0) continue;
      const life = SLUDGE_LIFE * (0.6 + 0.8 * hash2Unit(i, 31)) * (IS_METAL[matId[i]] === 1 ? METAL_LIFE : 1);
      if (run.now - sludgeAt[i] <= life) {
        sludge[kept++] = i;
        continue;
      }
      run.pushGlint(state, i, GLINT_KIND.DISSOLVED);
      hooks.remove(i);
    }
    this.sludgeN = kept;
  }

  /** Sorts the live drops and the sludge into cells, and finds the middle of the drops. */
  private place(state: SimState): void {
    const { h, posX, posY, flags } = state;
    const { cells, drops, sludge, bestI, bestS, stickI, stickD } = this;
    cells.begin(TOUCH_REACH * h);
    cells.addLive(state, sludge, this.sludgeN);
    cells.addLive(state, drops, drops.length);
    let alive = 0;
    let x = 0;
    let y = 0;
    for (const i of drops) {
      if ((flags[i] & ALIVE) === 0) continue;
      bestI[i] = -1;
      bestS[i] = Number.NEGATIVE_INFINITY;
      stickI[i] = -1;
      stickD[i] = Number.POSITIVE_INFINITY;
      alive++;
      x += posX[i];
      y += posY[i];
    }
    for (let k = 0; k < this.sludgeN; k++) {
      stickI[sludge[k]] = -1;
      stickD[sludge[k]] = Number.POSITIVE_INFINITY;
    }
    this.acidAlive = alive;
    this.midX = x / alive;
    this.midY = y / alive;
  }

  /** Finds what the drops eat next, and what they and the sludge lie on. */
  private findSolids(state: SimState): void {
    const { numChunks, chunkStart, posX, posY, flags, matId } = state;
    const { cells } = this;
    for (let c = 0; c < numChunks; c++) {
      if (!chunkMeets(state, c, cells)) continue;
      for (let i = chunkStart[c]; i < chunkStart[c + 1]; i++) {
        if ((flags[i] & (ALIVE | LIQUID)) !== ALIVE || IS_EDIBLE[matId[i]] === 0) continue;
        if (!cells.holds(posX[i], posY[i])) continue;
        const count = cells.listTouching(state, i);
        for (let k = 0; k < count; k++) this.offer(state, cells.found[k], i);
      }
    }
  }

  /** A drop or some sludge touches a solid. */
  private offer({ posX, posY, matId }: SimState, liquid: number, solid: number): void {
    const { run, dirX, dirY, bestI, bestS, stickI, stickD } = this;
    const dx = posX[solid] - posX[liquid];
    const dy = posY[solid] - posY[liquid];
    const distance2 = dx * dx + dy * dy;
    if (distance2 < stickD[liquid]) {
      stickD[liquid] = distance2;
      stickI[liquid] = solid;
    }
    if (KIND_OF[matId[liquid]] !== MATTER_KIND.ACID) return;
    const ahead = (dx * dirX[liquid] + dy * dirY[liquid]) / Math.max(Math.sqrt(distance2), 1e-12);
    const score = ahead + 0.5 * hash2Unit(solid, liquid + run.turn);
    if (score <= bestS[liquid]) return;
    bestS[liquid] = score;
    bestI[liquid] = solid;
  }

  /** A drop bites into its solid; `way` is how far the eating front comes in this pass, in lattice spacings. */
  private eat(state: SimState, drop: number, way: number, hooks: MatterHooks): void {
    const { flags, matId } = state;
    const { run, corrosion, digger } = this;
    const solid = this.bestI[drop];
    if ((flags[drop] & ALIVE) === 0 || solid < 0) return;
    // Another drop may have dissolved it just now.
    if ((flags[solid] & (ALIVE | LIQUID)) !== ALIVE || run.shields(state, solid, drop)) return;
    const tissue = IS_ORGANIC[matId[solid]] === 1;
    if (tissue && hash2Unit(drop, run.turn ^ 20979) < DIGGER_CHANCE) digger[drop] = 1;
    const digs = tissue && digger[drop] === 1;
    const share = way * RESIST[matId[solid]] * (tissue && !digs ? TISSUE_BITE : 1);
    run.pushGlint(state, solid, GLINT_KIND.ACID);
    corrosion.bite(state, solid, Math.min(LARGEST_BITE, share * (0.7 + 0.6 * hash2Unit(solid, run.turn))));
    this.acidEating = run.now;
    if (corrosion.rot[solid] < 1) return;
    run.pushGlint(state, solid, GLINT_KIND.DISSOLVED);
    if (digs) this.digInto(state, drop, solid, hooks);
    else this.dissolve(state, solid);
    this.turn(state, drop);
    this.acidLeft[drop] -= digs ? DIGGING_COST : tissue ? TISSUE_COST : 1;
    if (this.acidLeft[drop] > 0) return;
    hooks.remove(drop);
    this.acidAlive--;
  }

  /** A digging drop takes the place of what it has eaten. */
  private digInto(state: SimState, drop: number, solid: number, hooks: MatterHooks): void {
    const { posX, posY, prevX, prevY, velX, velY } = state;
    hooks.remove(solid);
    posX[drop] = posX[solid];
    posY[drop] = posY[solid];
    prevX[drop] = posX[solid];
    prevY[drop] = posY[solid];
    velX[drop] = DIGGER_SPEED * this.dirX[drop];
    velY[drop] = DIGGER_SPEED * this.dirY[drop];
    state.disturb(drop);
  }

  private dissolve(state: SimState, solid: number): void {
    const { flags, matId, damage } = state;
    state.breakAllBonds(solid);
    if (IS_METAL[matId[solid]] === 1) matId[solid] = CORRODED;
    flags[solid] |= LIQUID;
    damage[solid] = 1;
    state.topology++;
    this.sludge[this.sludgeN++] = solid;
    this.sludgeAt[solid] = this.run.now;
    this.stickI[solid] = -1;
  }

  /** A drop that has eaten heads on a little aside, away from the others, and down. */
  private turn({ posX, posY }: SimState, drop: number): void {
    const { run, dirX, dirY, midX, midY } = this;
    const angle = (hash2Unit(drop, run.turn ^ 11291) - 0.5) * TURN;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const awayX = posX[drop] - midX;
    const awayY = posY[drop] - midY;
    const away = Math.max(Math.sqrt(awayX * awayX + awayY * awayY), 1e-12);
    const x = cos * dirX[drop] - sin * dirY[drop] + (SPREADING * awayX) / away;
    const y = sin * dirX[drop] + cos * dirY[drop] + (SPREADING * awayY) / away - SINKING;
    const length = Math.max(Math.sqrt(x * x + y * y), 1e-12);
    dirX[drop] = x / length;
    dirY[drop] = y / length;
  }

  /** Lets liquid run along what it lies on, or fall. */
  private flow(state: SimState, i: number, elapsed: number): void {
    const { posX, posY, velX, velY, invMass, flags } = state;
    const { run } = this;
    if ((flags[i] & ALIVE) === 0 || invMass[i] === 0) return;
    const solid = this.stickI[i];
    let dvx = 0;
    let dvy = 0;
    if (solid >= 0 && (flags[solid] & ALIVE) !== 0) {
      const dx = posX[i] - posX[solid];
      const dy = posY[i] - posY[solid];
      const away = Math.max(Math.sqrt(dx * dx + dy * dy), 1e-12);
      const nx = dx / away;
      const ny = dy / away;
      // Down along the surface, and under an overhang a little away from it.
      const aside = ny < 0 ? -OVERHANG_SLIDE * ny : 0;
      const speed = run.gravity > 0 ? FLOW_SPEED : 0;
      const share = 1 - Math.exp(-elapsed / CLING_TIME);
      dvx = share * (velX[solid] + speed * (nx * ny + aside * nx) - velX[i]);
      dvy = share * (velY[solid] + speed * (ny * ny - 1 + aside * ny) - velY[i]);
    } else if (run.gravity > 0 && velY[i] > -FALL_SPEED && state.contained[i] !== 1) {
      if (velX[i] * velX[i] + velY[i] * velY[i] >= FLYING_SPEED * FLYING_SPEED) return;
      dvy = (1 - Math.exp(-elapsed / FALL_TIME)) * (-FALL_SPEED - velY[i]);
    }
    if (dvx !== 0 || dvy !== 0) run.work += Math.max(0, kick(state, i, dvx, dvy, run.stepDt));
  }
}
