// Which way a beam weapon points that was drawn as a blob: away from where it is mounted. The editor's preview of the
// beam follows the same rule.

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
  let axisX = sxy;
  let axisY = long - sxx;
  if (Math.abs(axisX) + Math.abs(axisY) < 1e-12) {
    axisX = sxx >= syy ? 1 : 0;
    axisY = 1 - axisX;
  }
  const length = Math.hypot(axisX, axisY);
  const cosine = away > 1e-12 ? (axisX * awayX + axisY * awayY) / (length * away) : 1;
  if (Math.sqrt(long / short) >= BARREL_RATIO && Math.abs(cosine) >= BARREL_COSINE) {
    const sign = Math.sign(cosine);
    return [(sign * axisX) / length, (sign * axisY) / length];
  }
  return away < 1e-12 ? [1, 0] : [awayX / away, awayY / away];
}
