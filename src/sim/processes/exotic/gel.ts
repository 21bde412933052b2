// Sticky matter: it clings to what it lies on, runs slowly, and doesn't fly away with the wind.
import { CELL_RANGES, cellRanges } from "../../state/cellRanges";
import { PARTICLE_FLAGS } from "../../state/codes";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { onTuningChange } from "../../state/tuning/liveTuning";

const { ALIVE, BURNING, GRANULAR, LIQUID, SUBSTEPPED } = PARTICLE_FLAGS;

/** Sticky matter feels what is this close, in lattice spacings. */
const GEL_REACH = 1.35;
/** Burning gel gets no hotter, K. */
const BURNING_TEMP = 1473;
/** How fast gas may carry it along what it lies on, m/s. */
const DRIFT_SPEED = 0.15;
const BURNING_DRIFT_SPEED = 1.5;
/** Gas doesn't act on gel for so long after a detonation, s. */
const BLAST_TIME = 0.02;
/** The farthest it is pulled towards its support in one step, in lattice spacings. */
const LONGEST_PULL = 0.05;

/** Time constants by material, s; 0 for what doesn't stick. */
const adhesion = new Float32Array(MATERIALS.length);
const viscosity = new Float32Array(MATERIALS.length);

function refreshMaterials(): void {
  for (const [index, { sticky }] of MATERIALS.entries()) {
    adhesion[index] = sticky ? Math.max(sticky.adhesion, 1e-6) : 0;
    viscosity[index] = sticky ? Math.max(sticky.viscosity, 1e-6) : 0;
  }
}
refreshMaterials();
onTuningChange(refreshMaterials);

export class Gel {
  /** Sticky matter is left. */
  present = false;
  private list = new Int32Array(0);
  /** Detonations that the gel has felt, and when the last of them came, s. */
  private detonationsFelt = 0;
  private lastBlast = Number.NEGATIVE_INFINITY;
  /** What the particle in hand lies on, −1 for nothing, the way there and its length, m. */
  private support = -1;
  private toX = 0;
  private toY = 0;
  private away = 0;
  /** How far the particle in hand has moved in this substep, m. */
  private moveX = 0;
  private moveY = 0;

  setScene({ n, flags, matId }: SimState): void {
    const sticky: number[] = [];
    for (let i = 0; i < n; i++) if ((flags[i] & ALIVE) !== 0 && adhesion[matId[i]] > 0) sticky.push(i);
    this.list = Int32Array.from(sticky);
    this.reset();
  }

  reset(): void {
    this.present = this.list.length > 0;
    this.detonationsFelt = 0;
    this.lastBlast = Number.NEGATIVE_INFINITY;
  }

  /** Takes the number of detonations in this run. */
  noteDetonations(count: number, now: number): void {
    if (count === this.detonationsFelt) return;
    this.detonationsFelt = count;
    this.lastBlast = now;
  }

  feelsBlast(now: number): boolean {
    return now - this.lastBlast < BLAST_TIME;
  }

  /** One substep, after contacts; with `gasActive`, gas is pushing matter. Only positions change. */
  pass(state: SimState, dt: number, gasActive: boolean): void {
    const { posX, posY, prevX, prevY, invMass, temp, flags, matId, chunkOf, chunkActive } = state;
    let left = false;
    for (const i of this.list) {
      if ((flags[i] & ALIVE) === 0) continue;
      left = true;
      if (chunkActive[chunkOf[i]] === 0 || invMass[i] === 0 || (flags[i] & SUBSTEPPED) !== 0) continue;
      this.moveX = posX[i] - prevX[i];
      this.moveY = posY[i] - prevY[i];
      this.feelNeighbours(state, i, 0.5 * (1 - Math.exp(-dt / viscosity[matId[i]])));
      if ((flags[i] & BURNING) !== 0 && temp[i] > BURNING_TEMP) temp[i] = BURNING_TEMP;
      this.cling(state, i, 1 - Math.exp(-dt / adhesion[matId[i]]), gasActive ? dt : Number.POSITIVE_INFINITY);
    }
    this.present = left;
  }

  /** Drags on the sticky matter around a particle, and finds the nearest solid that it may cling to. */
  private feelNeighbours(state: SimState, i: number, drag: number): void {
    const { h, posX, posY, prevX, prevY, invMass, flags, matId, chunkOf, chunkActive, cellEntries } = state;
    const x = posX[i];
    const y = posY[i];
    let nearest = GEL_REACH * h * (GEL_REACH * h);
    const reach2 = nearest;
    this.support = -1;
    const ranges = cellRanges(state, Math.floor(x / h), Math.floor(y / h), 1);
    for (let r = 0; r < ranges; r++) {
      for (let e = CELL_RANGES[2 * r]; e < CELL_RANGES[2 * r + 1]; e++) {
        const other = cellEntries[e];
        if (other === i || (flags[other] & ALIVE) === 0) continue;
        const dx = posX[other] - x;
        const dy = posY[other] - y;
        const distance2 = dx * dx + dy * dy;
        if (distance2 > reach2) continue;
        if (adhesion[matId[other]] > 0) {
          // The particle of lower index has already done it for both.
          if ((other < i && chunkActive[chunkOf[other]] !== 0) || invMass[other] === 0) continue;
          if ((flags[other] & SUBSTEPPED) !== 0) continue;
          const slipX = drag * (this.moveX - (posX[other] - prevX[other]));
          const slipY = drag * (this.moveY - (posY[other] - prevY[other]));
          posX[i] -= slipX;
          posY[i] -= slipY;
          posX[other] += slipX;
          posY[other] += slipY;
          this.moveX -= slipX;
          this.moveY -= slipY;
        } else if ((flags[other] & (LIQUID | GRANULAR)) === 0 && (this.support < 0 || distance2 < nearest)) {
          nearest = distance2;
          this.support = other;
          this.toX = dx;
          this.toY = dy;
        }
      }
    }
    this.away = Math.sqrt(nearest);
  }

  /** Takes a share of the slip over the support back; in `windTime` seconds the wind carries the particle only so far. */
  private cling(state: SimState, i: number, share: number, windTime: number): void {
    const { h, posX, posY, prevX, prevY, flags, invMass, chunkOf, chunkActive } = state;
    const { support, away } = this;
    let slipX = this.moveX;
    let slipY = this.moveY;
    if (support >= 0) {
      slipX -= posX[support] - prevX[support];
      slipY -= posY[support] - prevY[support];
    }
    const sideways = ((flags[i] & BURNING) !== 0 ? BURNING_DRIFT_SPEED : DRIFT_SPEED) * windTime;
    const driftX = Math.min(sideways, Math.max(-sideways, slipX));
    const driftY = Math.min(DRIFT_SPEED * windTime, slipY);
    let backX = slipX - driftX;
    let backY = slipY - driftY;
    let ownShare = 1;
    if (support >= 0) {
      const pull = away > h ? Math.min((away - h) * share, LONGEST_PULL * h) / away : 0;
      backX += share * driftX - pull * this.toX;
      backY += share * driftY - pull * this.toY;
      // What it clings to is held back as much: a crumb would fly off with it, faster and faster.
      if (chunkActive[chunkOf[support]] !== 0) ownShare = invMass[i] / (invMass[i] + invMass[support]);
      posX[support] += (1 - ownShare) * backX;
      posY[support] += (1 - ownShare) * backY;
    }
    posX[i] -= ownShare * backX;
    posY[i] -= ownShare * backY;
  }
}
