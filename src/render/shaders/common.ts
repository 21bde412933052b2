// What the shader sources of several layers share.

/** The GLSL ES 3.00 sources of one program. */
export interface ShaderPair {
  readonly vs: string;
  readonly fs: string;
}

/** One guarded program in its variants. */
export interface ShaderProgramTable {
  readonly main: ShaderPair;
  /** The same picture without integer attributes, integer arithmetic and tricks with the vertex index. */
  readonly safe?: ShaderPair;
  /** The simplest drawing that still shows the scene. */
  readonly basic?: ShaderPair;
  /** The detonation fronts that the flash layer draws with a program of their own. */
  readonly front?: ShaderPair;
}
