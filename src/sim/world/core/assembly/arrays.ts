// The arrays of the state as the core sees them: bare addresses that read and write like the arrays of the script
// kernels. Everything counts in 64-bit floats and 32-bit integers, whatever an array stores.

@unmanaged
export class F64s {
  @inline @operator("[]") get(at: i32): f64 {
    return load<f64>(changetype<usize>(this) + ((<usize>at) << 3));
  }
  @inline @operator("[]=") set(at: i32, value: f64): void {
    store<f64>(changetype<usize>(this) + ((<usize>at) << 3), value);
  }
}

@unmanaged
export class F32s {
  @inline @operator("[]") get(at: i32): f64 {
    return <f64>load<f32>(changetype<usize>(this) + ((<usize>at) << 2));
  }
  @inline @operator("[]=") set(at: i32, value: f64): void {
    store<f32>(changetype<usize>(this) + ((<usize>at) << 2), <f32>value);
  }
}

@unmanaged
export class I32s {
  @inline @operator("[]") get(at: i32): i32 {
    return load<i32>(changetype<usize>(this) + ((<usize>at) << 2));
  }
  @inline @operator("[]=") set(at: i32, value: i32): void {
    store<i32>(changetype<usize>(this) + ((<usize>at) << 2), value);
  }
}

@unmanaged
export class U16s {
  @inline @operator("[]") get(at: i32): i32 {
    return load<u16>(changetype<usize>(this) + ((<usize>at) << 1));
  }
  @inline @operator("[]=") set(at: i32, value: i32): void {
    store<u16>(changetype<usize>(this) + ((<usize>at) << 1), <u16>value);
  }
}

@unmanaged
export class U8s {
  @inline @operator("[]") get(at: i32): i32 {
    return load<u8>(changetype<usize>(this) + <usize>at);
  }
  @inline @operator("[]=") set(at: i32, value: i32): void {
    store<u8>(changetype<usize>(this) + <usize>at, <u8>value);
  }
}
