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

/** `fall`: 1 up to `start`, 0 from `end` on. GLSL's own smooth step is undefined when it runs backwards. */
export const FALL = `
float fall(float start, float end, float x) { return 1.0 - smoothstep(start, end, x); }
`;

/** `hash`: a number from 0 to 1 for each point. `noise`: runs smoothly between the hashes of whole points. */
export const NOISE = `
float hash(vec2 p) {
  return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453);
}
float noise(vec2 p) {
  vec2 i = floor(p);
  vec2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  float low = mix(hash(i), hash(i + vec2(1.0, 0.0)), f.x);
  float high = mix(hash(i + vec2(0.0, 1.0)), hash(i + vec2(1.0, 1.0)), f.x);
  return mix(low, high, f.y);
}
`;
