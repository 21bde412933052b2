// Kinds of the records that tell the page what exotic matter shows. Both threads use these tables. A record has eight
// numbers: the kind, a position relative to the frame's origin, and five values whose meaning depends on the kind.

export const EXOTIC_RECORD_SIZE = 8;

/** Black holes and dense matter. */
export const EXOTIC_KIND = { HOLE: 1, MASS: 2, STREAM: 3, BINARY: 13, CUT: 17 } as const;

/** Beam weapons. */
export const BEAM_KIND = { LASER: 4, GAMMA: 5, PLASMA: 6 } as const;

/** Unstable matter and its bursts. */
export const BURST_KIND = { ANTI: 8, BURST: 9, GLINT: 10, FUSION: 11, MERGE: 14 } as const;

/** Force fields, warp drives and vacuum bubbles. */
export const SCIFI_KIND = { FIELD: 12, WARP: 15, VACUUM: 16 } as const;

/** Kinetic absorbers. */
export const KINETIC_KIND = { CHARGE: 30, PULSE: 31 } as const;

/** What a GLINT record shows. */
export const GLINT_KIND = { CONVERTED: 0, STRANGE: 1, ANTI: 2, DISSOLVED: 3, ACID: 4, SLUDGE: 5 } as const;
