// Lattice cells in the numbers of JavaScript: a coordinate may be too large for 32 bits, or not a number.

/** What a cell's column and row add to its hash. */
export const HASH_X: i32 = 73856093;
export const HASH_Y: i32 = 19349663;

/** The 32 bits that JavaScript's integer operations take of a whole number. */
export function toInt32(whole: f64): i32 {
  if (Math.abs(whole) < 9e18) return <i32>(<i64>whole);
  return <i32>(<i64>(whole - Math.floor(whole / 4294967296) * 4294967296));
}

/** The hashed table's key of a cell. Different cells may share one. */
export function gridHash(cx: f64, cy: f64, mask: i32): i32 {
  return cellHash(toInt32(cx), toInt32(cy), mask);
}

/** The same for a cell in whole numbers. */
export function cellHash(cx: i32, cy: i32, mask: i32): i32 {
  return (cx * HASH_X + cy * HASH_Y) & mask;
}
