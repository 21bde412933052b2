// Jars of stabilizer that were drawn round acid. Acid rests in a whole jar: what makes drops fall is far stronger than
// gravity and would burst it.
import { PARTICLE_FLAGS } from "../../state/codes";
import { joinSets, rootOf } from "../../state/disjointSets";
import { MATERIALS } from "../../state/materials/materials";
import type { SimState } from "../../state/SimState";
import { kick } from "../kicks";
import { TouchCells } from "../touchCells";
import { TOUCH_REACH } from "./unstableRun";

const IS_STABILIZER = Uint8Array.from(MATERIALS, ({ exotic }) => (exotic?.kind === "stabilizer" ? 1 : 0));
/** What holds a drop on one side lies at least so far over there, in lattice spacings. */
const ASIDE = 0.4;
/** Acid that lags behind its jar by less than this is at rest in it, m/s. */
const AT_REST = 0.1;

interface AcidJar {
  readonly drops: number[];
  /** Its particles, and their bonds at the start. */
  readonly walls: number[];
  bonds: number;
  whole: boolean;
}

export class AcidJars {
  private jars: AcidJar[] = [];
  /** The jar round each drop. */
  private readonly around = new Map<number, AcidJar>();

  /** Acid and stabilizer of one body that touch make up one jar, unless some of the acid could run off. */
  setScene(state: SimState, drops: Int32Array): void {
    const { n, h, posX, posY, flags, matId, bondCount } = state;
    this.jars = [];
    this.around.clear();
    if (drops.length === 0) return;
    const walls: number[] = [];
    for (let i = 0; i < n; i++) {
      if ((flags[i] & PARTICLE_FLAGS.ALIVE) !== 0 && IS_STABILIZER[matId[i]] === 1) walls.push(i);
    }
    if (walls.length === 0) return;

    const cells = new TouchCells();
    cells.begin(TOUCH_REACH * h);
    for (const i of walls) cells.add(i, posX[i], posY[i]);
    for (const i of drops) cells.add(i, posX[i], posY[i]);
    const parent = Int32Array.from({ length: n }, (_, i) => i);
    for (const i of walls) joinTouching(state, cells, parent, i);
    const loose = drops.filter((i) => !joinTouching(state, cells, parent, i));
    const leaking = new Set(Array.from(loose, (i) => rootOf(parent, i)));

    const jarOf = new Map<number, AcidJar>();
    for (const i of walls) {
      const root = rootOf(parent, i);
      const jar = jarOf.get(root) ?? { drops: [], walls: [], bonds: 0, whole: true };
      jar.walls.push(i);
      jar.bonds += bondCount[i];
      jarOf.set(root, jar);
    }
    for (const i of drops) {
      const root = rootOf(parent, i);
      const jar = jarOf.get(root);
      if (!jar || leaking.has(root)) continue;
      jar.drops.push(i);
      this.around.set(i, jar);
    }
    this.jars = [...new Set(this.around.values())];
  }

  reset(): void {
    for (const jar of this.jars) jar.whole = true;
  }

  /** Looks for cracks, and lets what rests in a whole jar move with it; returns the kinetic energy given, J. */
  hold(state: SimState, dt: number): number {
    const { flags, bondCount, velX, velY, invMass } = state;
    let work = 0;
    for (const jar of this.jars) {
      if (!jar.whole) continue;
      let bonds = 0;
      let vx = 0;
      let vy = 0;
      for (const i of jar.walls) {
        if ((flags[i] & PARTICLE_FLAGS.ALIVE) !== 0) bonds += bondCount[i];
        vx += velX[i] / jar.walls.length;
        vy += velY[i] / jar.walls.length;
      }
      jar.whole = bonds === jar.bonds;
      for (const i of jar.whole ? jar.drops : []) {
        if (invMass[i] === 0) continue;
        const dvx = vx - velX[i];
        const dvy = vy - velY[i];
        const lag2 = dvx * dvx + dvy * dvy;
        if (lag2 > 0 && lag2 < AT_REST * AT_REST) work += kick(state, i, dvx, dvy, dt);
      }
    }
    return work;
  }

  /** The drop is in a jar that nothing has cracked. */
  isWhole(drop: number): boolean {
    return this.around.get(drop)?.whole === true;
  }
}

/** Joins a particle with what it touches of its body; tells whether that holds it on both sides and from below. */
function joinTouching(state: SimState, cells: TouchCells, parent: Int32Array, i: number): boolean {
  const { h, posX, posY, bodyId } = state;
  const far = ASIDE * h;
  const count = cells.listTouching(state, i);
  let left = false;
  let right = false;
  let below = false;
  for (let k = 0; k < count; k++) {
    const other = cells.found[k];
    if (bodyId[other] !== bodyId[i]) continue;
    joinSets(parent, i, other);
    left ||= posX[other] < posX[i] - far;
    right ||= posX[other] > posX[i] + far;
    below ||= posY[other] < posY[i] - far;
  }
  return left && right && below;
}
