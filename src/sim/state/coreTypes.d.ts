// The types that files have in common with the compiled core, which imports them: there, they are the core's own.

/** A whole number: it counts, or tells a place in an array. */
type i32 = number;

type U8s = Uint8Array;
type I32s = Int32Array;
type F64s = Float64Array;
