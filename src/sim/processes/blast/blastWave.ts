// One blast wave in air: the charge that joined detonations make, how far its front has come, and the directions around
// it, each of which remembers the nearest matter.
import { SQRT3_HALF } from "../../state/lattice";
import {
  frontSpeed,
  MAX_SCALED_DISTANCE,
  MIN_SCALED_DISTANCE,
  SITE_MOMENT,
  scaledImpulse,
  tntEquivalent,
} from "./airBlastFits";

/** Detonations this close to a charge join it, in lattice spacings. */
const JOIN_MARGIN = 4;
/** Air between a small charge and the matter that its wave loads, m; less around charges of 10 to 100 kg. */
const CHARGE_GAP = 0.25;
/** A charge is complete when nothing has joined it for so long, and at this age at the latest, s. */
const JOIN_PAUSE = 5e-5;
const LONGEST_JOINING = 0.005;
/** What a charge high in the air does, compared to one whose wave the ground throws back. */
const FREE_AIR_SHARE = 5 / 9;
/** Weaker impulses load nothing, Pa·s. */
export const LEAST_IMPULSE = 20;

/** Lengths in m, along the charge's axis and across it. */
export class BlastWave {
  /** Its first detonation; once it is built, the charge's centre. */
  x: number;
  y: number;
  age = 0;
  lastJoin = 0;
  /** How far the front has come, and from where on it loads matter. */
  r = 0;
  rStart = 0;

  /** Kilograms of TNT on the ground that do the same, and their cube root. */
  hemi = 0;
  rh = 0;
  /** Radius that the hot products fill. */
  rGas = 0;
  /** Main axis, half-length and half-width of the charge. */
  axX = 1;
  axY = 0;
  ha = 0;
  hb = 0;
  /** Half the length of the segment that the wave starts from; 0 for a compact charge. */
  core = 0;

  /**
   * The directions run once around the charge: along one side, around one end, back along the other side, around the
   * other end. Bins on each side, around each end, and in all.
   */
  ns = 0;
  nc = 1;
  nb = 0;
  /** Width of a bin on a side. */
  private sw = 1;

  /** What `place` found: distance from the core, direction away from it, and squared sine of the angle to the axis. */
  pd = 0;
  pnx = 0;
  pny = 0;
  pside = 1;
  /** The bin of the place, and those that a particle there covers: the range may run past the last bin. */
  pk = 0;
  pk0 = 0;
  pk1 = 0;

  /** What `scale` found: cube root of the kilograms of TNT that act there, and the distance in that scale. */
  scaledCharge = 0;
  scaledDistance = 0;

  /** Sums over the joined detonations, weighted by energy, of their places relative to the first. */
  private sx = 0;
  private sy = 0;
  private sxx = 0;
  private syy = 0;
  private sxy = 0;
  /** Energy in J, and for each metre of depth. */
  private energy = 0;
  private energyPerDepth = 0;
  private area = 0;
  private x0: number;
  private y0: number;
  private x1: number;
  private y1: number;
  private gap = CHARGE_GAP;

  constructor(x: number, y: number) {
    this.x = x;
    this.y = y;
    this.x0 = x;
    this.y0 = y;
    this.x1 = x;
    this.y1 = y;
  }

  /** The detonation is near enough to join the charge. */
  near(x: number, y: number, h: number): boolean {
    const margin = JOIN_MARGIN * h;
    return x > this.x0 - margin && x < this.x1 + margin && y > this.y0 - margin && y < this.y1 + margin;
  }

  /** Adds a detonated particle of the given depth. */
  join(x: number, y: number, joules: number, depth: number, h: number): void {
    const dx = x - this.x;
    const dy = y - this.y;
    this.sx += joules * dx;
    this.sy += joules * dy;
    this.sxx += joules * dx * dx;
    this.syy += joules * dy * dy;
    this.sxy += joules * dx * dy;
    this.energy += joules;
    this.energyPerDepth += joules / depth;
    this.area += SQRT3_HALF * h * h;
    this.x0 = Math.min(this.x0, x);
    this.x1 = Math.max(this.x1, x);
    this.y0 = Math.min(this.y0, y);
    this.y1 = Math.max(this.y1, y);
    this.lastJoin = this.age;
  }

  /** Works out what the joined detonations amount to. */
  weigh(h: number, ground: number | null): void {
    const mx = this.sx / this.energy;
    const my = this.sy / this.energy;
    const varX = this.sxx / this.energy - mx * mx;
    const varY = this.syy / this.energy - my * my;
    const covXY = this.sxy / this.energy - mx * my;
    const tnt = tntEquivalent(this.energyPerDepth, varX, varY, covXY, h, this.area);
    const height = ground === null ? Number.POSITIVE_INFINITY : (this.y + my - ground) / Math.cbrt(tnt);
    const reflected = Math.min(1, Math.max(0, (1.5 - height) / 1.2));
    this.hemi = tnt * (FREE_AIR_SHARE + (1 - FREE_AIR_SHARE) * reflected);
    this.rh = Math.cbrt(this.hemi);

    const mean = (varX + varY) / 2;
    const spread = Math.sqrt(((varX - varY) / 2) ** 2 + covXY * covXY);
    const site = SITE_MOMENT * h * h;
    const angle = Math.atan2(2 * covXY, varX - varY) / 2;
    this.axX = Math.cos(angle);
    this.axY = Math.sin(angle);
    this.ha = Math.sqrt(3 * (mean + spread + site));
    this.hb = Math.sqrt(3 * (Math.max(0, mean - spread) + site));
    this.rGas = Math.max(3 * Math.sqrt(this.area / Math.PI), 2 * h);
    const large = Math.min(1, Math.max(0, (tnt - 10) / 90));
    this.gap = Math.max(2 * h, CHARGE_GAP + (2 * h - CHARGE_GAP) * large * large * (3 - 2 * large));
    this.rStart = Math.max(2 * h, Math.min(this.rGas, this.hb + this.gap));
  }

  advanceFront(dt: number): void {
    this.r += frontSpeed(this.rh, this.r) * dt;
  }

  /** More detonations may join, or the front has yet to leave the charge. */
  get waiting(): boolean {
    const joining = this.age - this.lastJoin < JOIN_PAUSE && this.age < LONGEST_JOINING;
    return joining || this.r < this.rStart;
  }

  /** Completes the charge: from now on distances count from its centre. */
  centre(): void {
    this.x += this.sx / this.energy;
    this.y += this.sy / this.energy;
    this.core = Math.max(0, this.ha - this.hb);
  }

  /** The distance at which the wave has become too weak to load anything. */
  reach(): number {
    let near = MIN_SCALED_DISTANCE;
    let far = MAX_SCALED_DISTANCE;
    if (this.rh * scaledImpulse(far) >= LEAST_IMPULSE) return far * this.rh;
    for (let round = 0; round < 40; round++) {
      const middle = Math.sqrt(near * far);
      if (this.rh * scaledImpulse(middle) >= LEAST_IMPULSE) near = middle;
      else far = middle;
    }
    return near * this.rh;
  }

  /** Lays the directions for matter up to `rEnd` away. */
  layBins(rEnd: number, h: number): void {
    this.sw = h / 2;
    this.ns = this.core > 0 ? Math.max(1, Math.ceil((2 * this.core) / this.sw)) : 0;
    this.nc = Math.min(8192, Math.max(128, Math.ceil((Math.PI * rEnd) / (h / 2))));
    this.nb = 2 * this.ns + 2 * this.nc;
  }

  /** The bin of a place in a range that may run past either end. */
  wrap(k: number): number {
    return (k + this.nb) % this.nb;
  }

  coreDistance(x: number, y: number): number {
    const dx = x - this.x;
    const dy = y - this.y;
    const along = Math.max(0, Math.abs(dx * this.axX + dy * this.axY) - this.core);
    const across = dy * this.axX - dx * this.axY;
    return Math.sqrt(along * along + across * across);
  }

  /** The particle lies so near to the charge that the wave doesn't load it. */
  excludes(x: number, y: number, h: number): boolean {
    const dx = x - this.x;
    const dy = y - this.y;
    const away = Math.max(1e-9, Math.sqrt(dx * dx + dy * dy));
    const along = (dx * this.axX + dy * this.axY) / away / this.ha;
    const across = (dy * this.axX - dx * this.axY) / away / this.hb;
    const charge = 1 / Math.sqrt(along * along + across * across);
    return away < Math.max(2 * h, Math.min(this.rGas, charge + this.gap));
  }

  /** Finds where a particle of the given size stands, in the fields `pd` to `pk1`. */
  place(x: number, y: number, size: number): void {
    const { core, axX, axY, nc } = this;
    const dx = x - this.x;
    const dy = y - this.y;
    if (core === 0) {
      this.setNormal(dx, dy, Math.sqrt(dx * dx + dy * dy));
      this.pside = 1;
      const turn = Math.atan2(dy, dx) + Math.PI;
      const half = size / (2 * this.pd);
      this.pk = Math.min(2 * nc - 1, Math.max(0, Math.floor((turn * nc) / Math.PI)));
      this.pk0 = Math.floor(((turn - half) * nc) / Math.PI);
      this.pk1 = Math.floor(((turn + half) * nc) / Math.PI);
      return;
    }
    const along = dx * axX + dy * axY;
    const across = dy * axX - dx * axY;
    if (Math.abs(along) <= core) this.placeBeside(along, across, size);
    else this.placeBeyond(along, across, size);
  }

  /** Finds, for the place found last, how strong the charge is in its direction and how far it lies in its scale. */
  scale(x: number, y: number): void {
    const { core, rh, pd, pside, ha, hb } = this;
    if (core === 0) {
      this.scaledCharge = rh;
      this.scaledDistance = pd / rh;
      return;
    }
    // Beside a long charge only the part near by counts; ahead of its ends it acts as a point.
    const beside = Math.cbrt(this.hemi * Math.min(1, (pd + hb) / ha));
    const dx = x - this.x;
    const dy = y - this.y;
    const away = Math.sqrt(dx * dx + dy * dy);
    this.scaledCharge = beside ** pside * rh ** (1 - pside);
    this.scaledDistance = (pd / beside) ** pside * (away / rh) ** (1 - pside);
  }

  private placeBeside(along: number, across: number, size: number): void {
    const { axX, axY, core, ns, nc, sw } = this;
    const up = across >= 0;
    this.setNormal(up ? -axY : axY, up ? axX : -axX, 1);
    this.pd = Math.max(1e-9, Math.abs(across));
    this.pside = 1;
    const middle = binAt((along + core) / sw, ns);
    const first = binAt((along + core - size / 2) / sw, ns);
    const last = binAt((along + core + size / 2) / sw, ns);
    // The other side is walked backwards.
    const start = ns + nc + ns - 1;
    this.pk = up ? middle : start - middle;
    this.pk0 = up ? first : start - last;
    this.pk1 = up ? last : start - first;
  }

  private placeBeyond(along: number, across: number, size: number): void {
    const { axX, axY, core, ns, nc } = this;
    const ahead = along > 0;
    const past = ahead ? along - core : along + core;
    this.setNormal(past * axX - across * axY, past * axY + across * axX, Math.sqrt(past * past + across * across));
    this.pside = (across * across) / (this.pd * this.pd);
    let turn = (ahead ? Math.PI / 2 : -Math.PI / 2) - Math.atan2(across, past);
    if (turn < 0) turn += 2 * Math.PI;
    turn = Math.min(Math.PI, turn);
    const half = size / (2 * this.pd);
    const start = ahead ? ns : 2 * ns + nc;
    this.pk = start + binAt((turn * nc) / Math.PI, nc);
    this.pk0 = start + binAt(((turn - half) * nc) / Math.PI, nc);
    this.pk1 = start + binAt(((turn + half) * nc) / Math.PI, nc);
  }

  private setNormal(dx: number, dy: number, length: number): void {
    this.pd = Math.max(1e-9, length);
    this.pnx = dx / this.pd;
    this.pny = dy / this.pd;
  }
}

function binAt(place: number, bins: number): number {
  return Math.min(bins - 1, Math.max(0, Math.floor(place)));
}
