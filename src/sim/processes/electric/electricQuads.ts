// The markers of the electric frame: what the circuits write and the page draws.

/** Values of a marker: x and y from the frame's origin (m), code + intensity, phase (m). */
export const ELECTRIC_QUAD_SIZE = 4;

/** The whole part of a marker's third value; the fraction is its intensity. */
export const ELECTRIC_QUAD_KIND = {
  /** Carries power; the phase is the way from the source. */
  PATH: 1,
  LAMP: 2,
  /** A burnt part of a delay line; the phase is how far behind the fire it lies. */
  DELAY: 3,
  /** A closed switch. */
  SWITCH: 4,
  /** A charged capacitor or high-voltage generator. */
  CHARGE: 5,
  /** An electromagnet with current. */
  MAGNET: 6,
} as const;
