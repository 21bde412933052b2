// The arrays of the state as the core sees them, known in all its files: bare addresses that read and write like the
// arrays of the script kernels. Everything counts in 64-bit floats and 32-bit integers, whatever an array stores.

@global
@unmanaged
export class F64s {
  @inline @operator("[]") get(at: i32): f64 {
    return load<f64>(changetype<usize>(this) + ((<usize>at) << 3));
  }
  @inline @operator("[]=") set(at: i32, value: f64): void {
    store<f64>(changetype<usize>(this) + ((<usize>at) << 3), value);
  }
  /** An element and the one after it, as one vector. */
  @inline
  next(at: i32): v128 {
    return v128.load(changetype<usize>(this) + ((<usize>at) << 3));
  }
  @inline
  setNext(at: i32, values: v128): void {
    v128.store(changetype<usize>(this) + ((<usize>at) << 3), values);
  }
  /** Any two elements. */
  @inline
  pair(a: i32, b: i32): v128 {
    const values = v128.load64_zero(changetype<usize>(this) + ((<usize>a) << 3));
    return v128.load64_lane(changetype<usize>(this) + ((<usize>b) << 3), values, 1);
  }
  @inline
  setPair(a: i32, b: i32, values: v128): void {
    v128.store64_lane(changetype<usize>(this) + ((<usize>a) << 3), values, 0);
    v128.store64_lane(changetype<usize>(this) + ((<usize>b) << 3), values, 1);
  }
}

@global
@unmanaged
export class F32s {
  @inline @operator("[]") get(at: i32): f64 {
    return <f64>load<f32>(changetype<usize>(this) + ((<usize>at) << 2));
  }
  @inline @operator("[]=") set(at: i32, value: f64): void {
    store<f32>(changetype<usize>(this) + ((<usize>at) << 2), <f32>value);
  }
  @inline
  pair(a: i32, b: i32): v128 {
    const values = v128.load32_zero(changetype<usize>(this) + ((<usize>a) << 2));
    return f64x2.promote_low_f32x4(v128.load32_lane(changetype<usize>(this) + ((<usize>b) << 2), values, 1));
  }
  /** An element and the one after it. */
  @inline
  next(at: i32): v128 {
    return f64x2.promote_low_f32x4(v128.load64_zero(changetype<usize>(this) + ((<usize>at) << 2)));
  }
  @inline
  setNext(at: i32, values: v128): void {
    v128.store64_lane(changetype<usize>(this) + ((<usize>at) << 2), f32x4.demote_f64x2_zero(values), 0);
  }
}

@global
@unmanaged
export class I32s {
  @inline @operator("[]") get(at: i32): i32 {
    return load<i32>(changetype<usize>(this) + ((<usize>at) << 2));
  }
  @inline @operator("[]=") set(at: i32, value: i32): void {
    store<i32>(changetype<usize>(this) + ((<usize>at) << 2), value);
  }
  /** For a value whose four bytes are alike: 0 or −1. */
  @inline
  fill(value: i32, from: i32, to: i32): void {
    memory.fill(changetype<usize>(this) + ((<usize>from) << 2), <u8>value, (<usize>(to - from)) << 2);
  }
  /** Copies eight elements of another array, from `from` on, to `at`. */
  @inline
  copy8(at: i32, source: I32s, from: i32): void {
    const to = changetype<usize>(this) + ((<usize>at) << 2);
    const origin = changetype<usize>(source) + ((<usize>from) << 2);
    v128.store(to, v128.load(origin));
    v128.store(to, v128.load(origin, 16), 16);
  }
}

@global
@unmanaged
export class U16s {
  /** An element in the low half, the next in the high one. */
  @inline
  next(at: i32): u32 {
    return load<u32>(changetype<usize>(this) + ((<usize>at) << 1));
  }
  @inline @operator("[]") get(at: i32): i32 {
    return load<u16>(changetype<usize>(this) + ((<usize>at) << 1));
  }
  @inline @operator("[]=") set(at: i32, value: i32): void {
    store<u16>(changetype<usize>(this) + ((<usize>at) << 1), <u16>value);
  }
}

@global
@unmanaged
export class U8s {
  /** An element in the low byte, the next in the high one. */
  @inline
  next(at: i32): i32 {
    return load<u16>(changetype<usize>(this) + <usize>at);
  }
  @inline @operator("[]") get(at: i32): i32 {
    return load<u8>(changetype<usize>(this) + <usize>at);
  }
  @inline @operator("[]=") set(at: i32, value: i32): void {
    store<u8>(changetype<usize>(this) + <usize>at, <u8>value);
  }
}
