// What a charge of TNT on the ground does to the air at a distance: fits to measured blasts, over the scaled distance in
// metres for each cube root of a kilogram.

/** J/kg */
export const TNT_ENERGY = 4.184e6;
/** Nearer than this the fits don't hold. */
export const MIN_SCALED_DISTANCE = 0.06;
export const MAX_SCALED_DISTANCE = 238;
/** Second moment of one lattice site along each axis, in square lattice spacings. */
export const SITE_MOMENT = 5 / 72;

/** Coefficients of polynomials of ln z, whose value is the logarithm of the quantity. */
const IMPULSE_FIT = [6.78536, -1.34654, 0.10105, -0.01123];
const OVERPRESSURE_FIT_NEAR = [9.00178, -2.68104, -0.54254, 0.14121, 0.15765, 0.00414, -0.0118];
const OVERPRESSURE_FIT_MID = [8.94402, -2.14524, -2.05822, 1.89885, -0.68439, 0.11795, -0.00818];
const OVERPRESSURE_FIT_FAR = [6.0536, -1.4066];

const SOUND_SPEED = 343;
const MAX_FRONT_SPEED = 6000;
const MAX_WIND = 3000;

function logPoly(coefficients: readonly number[], z: number): number {
  const logarithm = Math.log(z);
  let sum = 0;
  for (let k = coefficients.length - 1; k >= 0; k--) sum = sum * logarithm + coefficients[k];
  return Math.exp(sum);
}

/** Impulse on a surface, Pa·s for each cube root of a kilogram. */
export function scaledImpulse(z: number): number {
  return logPoly(IMPULSE_FIT, Math.min(MAX_SCALED_DISTANCE, Math.max(MIN_SCALED_DISTANCE, z)));
}

/** Peak overpressure on a surface, Pa. */
export function peakOverpressure(z: number): number {
  const far = Math.max(MIN_SCALED_DISTANCE, z);
  if (far < 2) return 1000 * logPoly(OVERPRESSURE_FIT_NEAR, far);
  if (far < 40) return 1000 * logPoly(OVERPRESSURE_FIT_MID, far);
  return 2000 * logPoly(OVERPRESSURE_FIT_FAR, Math.min(far, 198.5));
}

/** Speed of a front that has come `radius` m far, m/s; `scale` is the cube root of the charge in kg of TNT. */
export function frontSpeed(scale: number, radius: number): number {
  const scaled = scale / Math.max(radius, 0.05 * scale, 0.001);
  return Math.min(MAX_FRONT_SPEED, SOUND_SPEED * (1 + 3 * scaled ** 1.5));
}

/** Speed of the air behind the front, m/s: nothing is blown away faster. */
export function blastWindSpeed(z: number): number {
  const t = Math.max(z, 0.001);
  const fall = Math.sqrt((1 + (t / 0.048) ** 2) * (1 + (t / 0.32) ** 2) * (1 + (t / 1.35) ** 2));
  const overpressure = (808 * (1 + (t / 4.5) ** 2)) / fall;
  const front = SOUND_SPEED * Math.sqrt(1 + (2.4 / 2.8) * overpressure);
  return Math.min(MAX_WIND, (2 / 2.4) * (front - (SOUND_SPEED * SOUND_SPEED) / front));
}

/**
 * Kilograms of TNT that do what a drawn charge does: its energy for each metre of depth, J/m, over a depth that follows
 * from its width. `area` in m², with the variances and the covariance of its matter.
 */
export function tntEquivalent(
  energyPerDepth: number,
  varX: number,
  varY: number,
  covXY: number,
  h: number,
  area: number,
): number {
  const site = SITE_MOMENT * h * h;
  const mean = (varX + varY) / 2 + site;
  const narrow = mean - Math.sqrt(((varX - varY) / 2) ** 2 + covXY * covXY);
  const width = Math.min(Math.sqrt(12 * Math.max(narrow, site)), Math.sqrt((3 * area) / Math.PI));
  return (energyPerDepth * (Math.PI / 4) * width) / TNT_ENERGY;
}
