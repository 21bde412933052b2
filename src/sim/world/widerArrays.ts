// Scratch arrays that grow: a longer copy with the old content at its start.

export function widerI32(old: Int32Array, length: number): Int32Array {
  const wider = new Int32Array(length);
  wider.set(old);
  return wider;
}

export function widerF64(old: Float64Array, length: number): Float64Array {
  const wider = new Float64Array(length);
  wider.set(old);
  return wider;
}

export function widerU8(old: Uint8Array, length: number): Uint8Array {
  const wider = new Uint8Array(length);
  wider.set(old);
  return wider;
}
