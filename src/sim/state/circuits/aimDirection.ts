// Which way a beam weapon points that was drawn as a blob: away from where it is mounted. The editor's preview of the
// beam follows the same rule.

import type { PixelArt } from "../../../scene/sceneTypes";
import { CIRCUIT_ROLE, ROLE_BY_MATERIAL } from "../materials/electricKinds";

/** From this ratio of length to width on a blob is a barrel. */
const BARREL_RATIO = 1.4;
/** A barrel points along itself when that leads away from the mount to within 60 degrees. */
const BARREL_COSINE = 0.5;

/** The unit direction of a blob of points; `mounted` is 1 for those that touch something else. */
export function aimDirection(
  xs: ArrayLike<number>,
  ys: ArrayLike<number>,
  mounted: ArrayLike<number>,
): readonly [number, number] {
  const count = xs.length;
  let x = 0;
  let y = 0;
  let mountX = 0;
  let mountY = 0;
  let mounts = 0;
  for (let k = 0; k < count; k++) {
    x += xs[k] / count;
    y += ys[k] / count;
    if (!mounted[k]) continue;
    mountX += xs[k];
    mountY += ys[k];
    mounts++;
  }
  if (mounts === 0) return [1, 0];
  const awayX = x - mountX / mounts;
  const awayY = y - mountY / mounts;
  const away = Math.hypot(awayX, awayY);

  let sxx = 0;
  let syy = 0;
  let sxy = 0;
  for (let k = 0; k < count; k++) {
    const dx = xs[k] - x;
    const dy = ys[k] - y;
    sxx += dx * dx;
    syy += dy * dy;
    sxy += dx * dy;
  }
  const mean = (sxx + syy) / 2;
  const spread = Math.sqrt(Math.max(0, mean * mean - (sxx * syy - sxy * sxy)));
  const long = mean + spread;
  const short = Math.max(mean - spread, 1e-12);
  const angle = Math.atan2(2 * sxy, sxx - syy) / 2;
  const axisX = Math.cos(angle);
  const axisY = Math.sin(angle);
  const cosine = away > 1e-12 ? (axisX * awayX + axisY * awayY) / away : 1;
  if (Math.sqrt(long / short) >= BARREL_RATIO && Math.abs(cosine) >= BARREL_COSINE) {
    const sign = Math.sign(cosine);
    return [sign * axisX, sign * axisY];
  }
  return away < 1e-12 ? [1, 0] : [awayX / away, awayY / away];
}

/** The same for a device on a sheet, found from one of its cells: its few particles on a coarse lattice mislead. */
export function drawnDirection({ w, h, data }: PixelArt, from: number): readonly [number, number] {
  const device = new Set([from]);
  const mounted: number[] = [];
  // The set grows on the way.
  for (const cell of device) {
    const col = cell % w;
    const row = Math.floor(cell / w);
    let touches = 0;
    for (let r = Math.max(row - 1, 0); r <= Math.min(row + 1, h - 1); r++) {
      for (let c = Math.max(col - 1, 0); c <= Math.min(col + 1, w - 1); c++) {
        const value = data[r * w + c];
        if (value === data[from]) device.add(r * w + c);
        else if (value > 0 && ROLE_BY_MATERIAL[value - 1] !== CIRCUIT_ROLE.NONE) touches = 1;
      }
    }
    mounted.push(touches);
  }
  const cells = [...device];
  return aimDirection(
    cells.map((cell) => cell % w),
    cells.map((cell) => Math.floor(cell / w)),
    mounted,
  );
}
