// The numbers of the solver's laws. The compiled core reads this file, too: it holds plain constants only. In the core, a
// number without a point is a whole one, and `1 / 6` would be 0.

/** The farthest a particle moves in one go, in lattice spacings: less than half of the way to its neighbour. */
export const STEP_LIMIT = 0.4;
/** Particles closer than this, m, have no direction to each other: the square of that. */
export const LEAST_DISTANCE2 = 1e-24;
/** Squared speed, m²/s², below which a particle counts as still and stays out of the histogram. */
export const STILL2 = 1e-8;

// Sleep

/** Matter slower than this, m/s, for so many substeps and seconds is at rest. */
export const SLEEP_SPEED = 0.02;
export const SLEEP_SUBSTEPS = 10;
export const SLEEP_TIME = 5e-5;

// Bonds

/** Corrections and extensions below this share of the lattice spacing don't matter. */
export const TOLERANCE = 1e-4;
/** Strain below which both particles count as compressed. */
export const COMPRESSED_STRAIN = -0.15;
/** A rest length never flows below this share of the lattice spacing. */
export const REST_FLOOR = 0.65;
/** Least stiffness share of a damaged cohesive bond in tension. */
export const COHESIVE_FLOOR = 0.05;
/** The critical opening of a cohesive bond is at least this many times its elastic opening. */
export const COHESIVE_MIN_SPAN = 1.5;
/**
 * Below this confidence in the force, the passes of a substep lag behind the waves. Bonds are then open wider than their
 * load opens them, so ductile ones feel only a share of the force.
 */
export const SLOW_PHASE_CONF = 0.6;
/** Least confidence in the force that limits are divided by. */
export const LEAST_CONF = 1e-3;
/** Each broken bond damages both its particles by a sixth: they have six at most. */
export const BREAK_DAMAGE = 1.0 / 6;
/** Compression banks at most this share of the ductility for a later pull. */
export const COMPRESSION_BANK = 0.5;
/** Flow raises the yield force by this share for each unit of plastic strain. */
export const HARDENING = 2;
/** Blend of applied and yield force in the heat of compressive flow. */
export const COMPRESSION_HEAT_BLEND = 0.5;
/** Share of the plastic work that turns into heat. */
export const PLASTIC_HEAT = 0.9;
/** Heat leaves a bond at least this share of its yield force. */
export const SOFTENING_FLOOR = 0.02;

// Contacts

// Distances in lattice spacings. Liquid particles push each other below the first, rest up to the second and pull each
// other up to the third.
export const LIQUID_CONTACT = 0.9;
export const LIQUID_REST = 1.06;
export const LIQUID_REACH = 1.22;
/** A particle that its own pairs have moved farther than 0.2 lattice spacings is measured anew: the square of that. */
export const CROWDED2 = 0.04;
/** A push farther than this share of the lattice spacing wakes a sleeping chunk. */
export const WAKE_PUSH = 1e-4;
/** Two liquids by nature relax an old overlap at this speed, and a liquid and a solid at least so fast, m/s. */
export const LIQUID_RELAX_SPEED = 10;
/** Share of their relative motion that two such liquids lose when pressed together. */
export const PRESSED_BLEND = 0.25;
/** Share of `viscosity` that other liquid pairs lose. */
export const BLEND = 0.25;
/** Friction that slips takes back a little less than its limit. */
export const SLIP = 0.8;
/** Blows faster than this are impacts, m/s. */
export const IMPACT_SPEED = 20;
/** Blows within 16 lattice spacings of each other are one impact: the square of that. */
export const IMPACT_MERGE2 = 256;

// Contact strips

/** Strips of one colour never share a particle. */
export const COLOURS = 3;
/** A contact reaches one column further: strips this wide and three apart never meet. */
export const MIN_COLUMNS = 8;
