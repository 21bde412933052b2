// What the effects of the full-screen pass share.
//
// Weak compilers of phones stumble over functions that return early, so none does.
import { FALL, fbm, NOISE } from "../common";

/**
 * An effect of the full-screen pass. Its GLSL statements find the item's two vectors "a" (place, size and type) and "b"
 * (what its type needs), the way "d" from the item to the pixel, and the length "r" of that way.
 */
export interface ScreenEffect {
  /** The functions that the statements call. */
  readonly source: string;
  /** Changes "sight", which tells what is seen at the pixel. */
  readonly lens?: string;
  /** Lays the effect over the "colour" found there. */
  readonly light?: string;
  /** The same once all effects have shone. */
  readonly cover?: string;
}

export const TOOLS = `
uniform vec2 uCenter;
// Device pixels a metre.
uniform float uZoomPx;
uniform vec2 uViewport;
uniform float uTime;

const float PI = 3.14159265;
const float TAU = 6.28318531;
const vec3 WHITE = vec3(1.0);

// The pixel, counted from the lower left corner, and its size in metres.
vec2 pixel;
float px;

struct Sight {
  // Where the point that is seen lies, in metres from the centre of the view.
  vec2 at;
  // Share of its light that reaches the eye.
  float open;
  // How broken the picture is here, from 0 to 1, how far its colours lie apart in metres, and whether it is lost.
  float damage;
  vec2 split;
  float lost;
};

${FALL}${NOISE}${fbm("2.03")}
// Noise around a circle: it closes after so many cells.
float ringNoise(vec2 p, float cells) {
  vec2 i = floor(p);
  vec2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  float left = floor(mod(i.x + 0.5, cells));
  float right = floor(mod(i.x + 1.5, cells));
  float low = mix(hash(vec2(left, i.y)), hash(vec2(right, i.y)), f.x);
  float high = mix(hash(vec2(left, i.y + 1.0)), hash(vec2(right, i.y + 1.0)), f.x);
  return mix(low, high, f.y);
}
// The same as "fbm" with "grain" times the angle plus "drift.x", and "drift.y".
float ringFbm(float angle, float grain, vec2 drift) {
  float sum = 0.0;
  float amplitude = 0.5;
  for (int octave = 0; octave < 4; octave++) {
    float cells = floor(TAU * grain + 0.5);
    sum += amplitude * ringNoise(vec2(angle / TAU * cells, 0.0) + drift, cells);
    amplitude *= 0.5;
    grain *= 2.03;
    drift *= 2.03;
  }
  return sum;
}

float sq(float x) { return x * x; }
float bell(float x) { return exp(-x * x); }
// One smooth wave from -1 to 1.
float bump(float x) { return abs(x) < 1.0 ? sin(PI * x) * (1.0 - x * x) : 0.0; }
// What a front leaves behind it; nothing runs ahead.
float wake(float behind, float length) { return behind > 0.0 ? exp(-behind / length) : 0.0; }
vec2 turned(vec2 v, float angle) {
  float c = cos(angle);
  float s = sin(angle);
  return vec2(c * v.x - s * v.y, s * v.x + c * v.y);
}
vec2 towards(float angle) { return vec2(cos(angle), sin(angle)); }
// The angle of no direction at all is 0.
float angleOf(vec2 v) { return atan(v.y, dot(v, v) > 0.0 ? v.x : 1.0); }
float apart(float angle, float other) { return abs(mod(angle - other + PI, TAU) - PI); }
vec3 rainbow(float hue) { return 0.5 + 0.5 * cos(TAU * (hue + vec3(0.0, 0.33, 0.67))); }
`;
