// Burning gas, drawn over the scene from the grid that it flows on.
import { ATTRIB_FULLSCREEN_VS, CELL_HASH, FALL, FLOW_NOISE, FULLSCREEN_VS, type ShaderProgramTable } from "./common";

/**
 * Builds a whole shader around two pieces of GLSL. The functions in boiling are put in after gasAt
 * because they call it, and heat is an expression that main evaluates where world and at are in
 * scope. In a grid whose shorter side is 100 cells, gas fades over the last 12; a torn of 1 moves
 * full strength in to 24 cells. The veil stops at 0.75, reached at t = 0.58, so a quarter of the
 * scene shows through even the hottest fire.
 */
const fragment = (boiling: string, heat: string) => `#version 300 es
precision highp float;
uniform vec2 uCenter;
// Screen pixels a metre.
uniform float uZoomPx;
uniform vec2 uViewport;
uniform sampler2D uGas;
// Lower left corner and size of the gas grid.
uniform vec4 uGasRect;
uniform float uGasGain;
// How far the noise has drifted.
uniform vec2 uFlow;
// How far flames eat into the gas, and how large they are, m.
uniform float uLick;
uniform float uFlame;
layout(location = 0) out vec4 oColour;
layout(location = 1) out vec4 oGlow;
${FALL}
// Soot, deep red, orange, yellow, white.
vec3 fireColour(float t) {
  vec3 colour = mix(vec3(0.10, 0.09, 0.10), vec3(0.55, 0.10, 0.02), clamp(t / 0.25, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.42, 0.06), clamp((t - 0.25) / 0.25, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.85, 0.35), clamp((t - 0.5) / 0.28, 0.0, 1.0));
  return mix(colour, vec3(1.0, 0.98, 0.92), clamp((t - 0.78) / 0.22, 0.0, 1.0));
}

// The gas flies on where its grid ends: over the last cells its picture dies out, around wide corners, or a blast would be
// a box. "torn" moves this end inwards, in shares of those cells.
float gasAt(vec2 at, float torn) {
  vec2 cells = vec2(textureSize(uGas, 0));
  float side = min(cells.x, cells.y);
  float corner = 0.5 * side;
  float inside = corner - length(max(corner - min(at, 1.0 - at) * cells, 0.0));
  float beyond = 1.0 + torn - inside / (0.12 * side);
  float gas = texture(uGas, at).r;
  // Thin gas hardly burns: its outline shows the grid's directions.
  return gas * smoothstep(0.01, 0.15, gas) * fall(0.0, 1.0, beyond);
}

${boiling}
void main() {
  vec2 world = uCenter + (gl_FragCoord.xy - 0.5 * uViewport) / uZoomPx;
  vec2 at = (world - uGasRect.xy) / uGasRect.zw;
  float t = clamp(${heat}, 0.0, 1.0);
  vec3 fire = fireColour(t);
  float veil = min(1.3 * t, 0.75);
  oColour = vec4((veil + 0.45 * t * t) * fire, veil);
  oGlow = vec4(0.25 * t * t * t * fire, veil);
}
`;

/**
 * The clouds are worked out first and then shift the place where the second noise is read, which
 * curls the flames. Their drifts have opposite signs, so the two layers slide past each other. The
 * gas is also read at 0.6, 1 and 1.7 times the lick, and the largest value counts, so one read can
 * land beyond a thin wall. The minimum with the gas at the spot itself keeps fire from appearing
 * where there is none. The square root lifts weak gas: a heat of 0.09 becomes 0.3.
 */
const BOILING = `${CELL_HASH}${FLOW_NOISE}
const mat2 TURN = mat2(0.8, 0.6, -0.6, 0.8);

// Round clouds of size 1 with dark folds where they meet, and smaller ones on them. All are turned against each other, or
// the folds would run along the noise's own grid.
float billows(vec2 p) {
  float sum = 0.0;
  float amplitude = 0.5;
  for (int octave = 0; octave < 5; octave++) {
    float height = 2.0 * noise(p) - 1.0;
    sum += amplitude * sqrt(height * height + 0.03);
    amplitude *= 0.5;
    p = 2.0 * TURN * p + 3.1;
  }
  return sum;
}

float boilingHeat(vec2 world, vec2 at) {
  vec2 q = TURN * world / uFlame;
  float clouds = billows(TURN * q + 7.3 - uFlow);
  vec2 swirl = vec2(billows(q + uFlow + vec2(1.0, -0.6) * clouds), clouds) - 0.45;
  // Flames eat into the edge of the gas. They never lick out of it: there may be a wall.
  float torn = 3.0 * length(swirl);
  // The gap that a thin wall leaves in the gas is no edge: there is gas before it, or behind it.
  vec2 lick = uLick / uGasRect.zw * swirl;
  float around = max(gasAt(at + lick, torn), max(gasAt(at + 0.6 * lick, torn), gasAt(at + 1.7 * lick, torn)));
  float gas = min(gasAt(at, torn), around);
  float heat = min(gas * uGasGain, 1.0);
  // Weak gas is still seen to burn.
  return sqrt(heat) * (0.82 + 1.4 * swirl.x + 0.9 * swirl.y);
}
`;

/**
 * A curve that nears 1 but doesn't reach it: a heat of 0.3 gives 0.5, 1 gives 0.77 and 2.7 gives
 * 0.9. It reads the gas once and needs no noise, and with torn at 0 the edge stays smooth.
 */
const CALM = `
float calmHeat(vec2 at) {
  float heat = gasAt(at, 0.0) * uGasGain;
  return heat / (0.3 + heat);
}
`;

/**
 * The second argument is GLSL text, not a call in TypeScript. It must name a function from the
 * first argument and locals of main, so renaming world, at or either heat function means changing
 * it here too, and the type checker won't notice.
 */
export const GAS_FIRE_SHADERS = {
  main: { vs: FULLSCREEN_VS, fs: fragment(BOILING, "boilingHeat(world, at)") },
  /** It doesn't boil: only the densest gas is nearly white, or it would be a slab. */
  safe: { vs: ATTRIB_FULLSCREEN_VS, fs: fragment(CALM, "calmHeat(at)") },
} satisfies ShaderProgramTable;
