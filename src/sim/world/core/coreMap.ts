// Where things lie in the memory of the compiled core, in bytes. The core reads this file, too. A pool of bond threads comes
// behind the state.

/** The first page is the core's own: each thread has so much of it. */
export const SCRATCH_BYTES = 4096;
export const LANES = 16;
/** The addresses of the state's arrays, then those of the pool's: unsigned 32-bit, with room for 512 each. */
export const STATE_POINTERS_AT = 65536;
export const POOL_POINTERS_AT = 67584;
/** The same for what each thread has to itself, with room for 64. */
export const LANE_POINTERS_AT = 69632;
export const LANE_POINTERS_STRIDE = 256;
export const STATE_AT = 131072;
