// Arithmetic on two 64-bit floats at a time, one for each of two bonds. Comparisons give masks: all bits of a lane, or none.

/** The same number for both. */
export function both(value: f64): v128 {
  return f64x2.splat(value);
}

export function add(a: v128, b: v128): v128 {
  return f64x2.add(a, b);
}

export function sub(a: v128, b: v128): v128 {
  return f64x2.sub(a, b);
}

export function mul(a: v128, b: v128): v128 {
  return f64x2.mul(a, b);
}

export function div(a: v128, b: v128): v128 {
  return f64x2.div(a, b);
}

export function neg(a: v128): v128 {
  return f64x2.neg(a);
}

export function abs2(a: v128): v128 {
  return f64x2.abs(a);
}

export function sqrt2(a: v128): v128 {
  return f64x2.sqrt(a);
}

/** `b` where it is greater, else `a`. */
export function greater(a: v128, b: v128): v128 {
  return f64x2.pmax(a, b);
}

/** `b` where it is less, else `a`. */
export function lesser(a: v128, b: v128): v128 {
  return f64x2.pmin(a, b);
}

export function isLess(a: v128, b: v128): v128 {
  return f64x2.lt(a, b);
}

/** Neither greater nor not a number. */
export function isAtMost(a: v128, b: v128): v128 {
  return f64x2.le(a, b);
}

export function and(a: v128, b: v128): v128 {
  return v128.and(a, b);
}

export function or(a: v128, b: v128): v128 {
  return v128.or(a, b);
}

export function maskOf(a: bool, b: bool): v128 {
  return i64x2.replace_lane(i64x2.splat(-(<i64>a)), 1, -(<i64>b));
}

/** `a` where the mask is set, else `b`. */
export function pick(mask: v128, a: v128, b: v128): v128 {
  return v128.bitselect(a, b, mask);
}

export function some(mask: v128): bool {
  return i64x2.bitmask(mask) !== 0;
}

export function every(mask: v128): bool {
  return i64x2.bitmask(mask) === 3;
}

export function first(a: v128): f64 {
  return f64x2.extract_lane(a, 0);
}

export function second(a: v128): f64 {
  return f64x2.extract_lane(a, 1);
}
