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

/** `fbm`: four octaves of `noise`, each finer than the one before by the factor `growth`, a GLSL float. */
export const fbm = (growth: string) => `
float fbm(vec2 p) {
  float sum = 0.0;
  float amplitude = 0.5;
  for (int octave = 0; octave < 4; octave++) {
    sum += amplitude * noise(p);
    amplitude *= 0.5;
    p *= ${growth};
  }
  return sum;
}
`;

/** `luma`: how bright a colour looks. `saturated`: the colour pushed away from its grey. `blackbody`: glow at a temperature. */
export const BLACKBODY = `
float luma(vec3 colour) { return dot(colour, vec3(0.3, 0.59, 0.11)); }
vec3 saturated(vec3 colour, float k) { return clamp(mix(vec3(luma(colour)), colour, k), 0.0, 1.0); }
vec3 blackbody(float kelvin) {
  float t = clamp(kelvin, 1000.0, 40000.0) / 100.0;
  float over = max(t - 60.0, 0.001);
  vec3 cool = vec3(1.0, 0.39008 * log(t) - 0.63184, t <= 19.0 ? 0.0 : 0.54321 * log(t - 10.0) - 1.19625);
  vec3 hot = vec3(1.2929 * pow(over, -0.1332), 1.12989 * pow(over, -0.0755), 1.0);
  return clamp(t <= 66.0 ? cool : hot, 0.0, 1.0);
}
`;

/** Where a point of the world stands, given relative to the frame's origin in metres, and moved by some pixels. */
export const PLACE = `
uniform vec2 uOriginMinusCenter;
uniform float uZoom;
uniform vec2 uViewport;
vec4 place(vec2 metres, vec2 pixels) {
  return vec4(((uOriginMinusCenter + metres) * uZoom + pixels) / (0.5 * uViewport), 0.0, 1.0);
}
const vec4 NOWHERE = vec4(2.0, 2.0, 2.0, 1.0);
`;

/** `shine`: adds light to the picture, which hides nothing behind it, and as much of it as `bloom` says to the glow. */
export const SHINE = `
layout(location = 0) out vec4 oColour;
layout(location = 1) out vec4 oGlow;
void shine(vec3 light, float bloom) {
  oColour = vec4(light, 0.0);
  oGlow = vec4(bloom * light, 0.0);
}
`;

/** `cellHash`: a number from 0 to 1 for each whole point near 0, without integers. */
export const CELL_HASH = `
float cellHash(vec2 p) {
  vec3 q = fract(vec3(p.xyx) * 0.1031);
  q += dot(q, q.yzx + 33.33);
  return fract((q.x + q.y) * q.z);
}
`;

/** `fbm`: four octaves of noise over `cellHash`, for matter that boils and flows. */
export const FLOW_NOISE = `
float noise(vec2 p) {
  vec2 i = floor(p);
  vec2 f = p - i;
  vec2 u = f * f * f * (f * (6.0 * f - 15.0) + 10.0);
  float low = mix(cellHash(i), cellHash(i + vec2(1.0, 0.0)), u.x);
  float high = mix(cellHash(i + vec2(0.0, 1.0)), cellHash(i + vec2(1.0, 1.0)), u.x);
  return mix(low, high, u.y);
}
${fbm("2.03")}`;

/** One triangle that covers the screen, from the number of the vertex alone. */
export const FULLSCREEN_VS = `#version 300 es
precision highp float;
out vec2 vUv;
void main() {
  vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
  vUv = 0.5 * corner + 0.5;
  gl_Position = vec4(corner, 0.0, 1.0);
}
`;

/** The same triangle from a buffer. */
export const ATTRIB_FULLSCREEN_VS = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
out vec2 vUv;
void main() {
  vUv = 0.5 * aCorner + 0.5;
  gl_Position = vec4(aCorner, 0.0, 1.0);
}
`;
