// A nuclear fireball: a blue-white shock ring runs ahead of a ball of heat cells, white first, ember red and smoke last.
import { CELL_HASH, FALL, FLOW_NOISE, PLACE, SHINE, type ShaderPair } from "./common";

/**
 * The quad must cover what the fragment shader lights. Its half size is the largest of 1.7 radii,
 * 0.35 of the largest radius and 1.08 shock radii, plus 0.12 of the largest radius: with radius
 * and largest radius 10 and shock 20 that is 21.6 + 1.2 = 22.8. At this margin the ring's Gaussian
 * has faded to nothing, so no straight edge shows.
 */
const VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Centre, radius and largest radius.
layout(location = 1) in vec4 aBall;
// Radius of the shock, age as a share of the life, strength, and 1 for a compact ball, less for an open one.
layout(location = 2) in vec4 aLife;
out vec2 vPos;
flat out vec4 vBall;
flat out vec4 vLife;
${PLACE}
void main() {
  float shock = aLife.x;
  float extent = max(max(1.7 * aBall.z, 0.35 * aBall.w), 1.08 * shock) + 0.12 * aBall.w;
  vPos = extent * aCorner;
  vBall = aBall;
  vLife = aLife;
  gl_Position = place(aBall.xy + vPos, vec2(0.0));
}
`;

/** Gives the same numbers on every GPU. */
const INTEGER_HASH = `
float cellHash(vec2 p) {
  uvec2 q = uvec2(ivec2(p)) * uvec2(1597334677u, 3812015801u);
  uint h = q.x ^ q.y;
  h = (h ^ (h >> 16)) * 2246822519u;
  h ^= h >> 13;
  return float(h) / 4294967295.0;
}
`;

/**
 * Needs a header and a hash put before it. The cell noise is costly, so it runs only near the
 * ball: within 2.3 radii while the flash exceeds 0.01, which lasts to an age of about 0.21, then
 * within 1.4. The fine noise is skipped at a "compact" of 0.3 or less, exactly where its
 * smoothstep weight reaches 0, so no jump is seen. The last smoothstep dims everything to black
 * over the final quarter of the life.
 */
const FRAGMENT = `
in vec2 vPos;
flat in vec4 vBall;
flat in vec4 vLife;
uniform vec2 uFlowRoll;
uniform vec2 uFlowBoil;
uniform vec2 uFlowWob;
uniform float uGain;
${FALL}${SHINE}${FLOW_NOISE}
// Ember, red, orange, yellow, white.
vec3 ramp(float heat) {
  float x = 4.0 * clamp(heat, 0.0, 1.0);
  vec3 colour = mix(vec3(0.30, 0.05, 0.02), vec3(0.90, 0.20, 0.05), clamp(x, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.55, 0.12), clamp(x - 1.0, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.88, 0.45), clamp(x - 2.0, 0.0, 1.0));
  return mix(colour, vec3(1.0, 0.98, 0.94), clamp(x - 3.0, 0.0, 1.0));
}

void main() {
  float largest = vBall.w;
  float radius = max(vBall.z, 0.02 * largest);
  float shock = vLife.x;
  float age = vLife.y;
  float life = max(1.0 - age, 0.0);
  float d = length(vPos);

  float fromRing = (d - shock) / (0.025 * largest + 0.012 * shock);
  float ring = life * life * clamp(pow(largest / max(shock, 1e-6), 0.6), 0.0, 1.0);
  vec3 light = vec3(0.72, 0.86, 1.0) * exp(-fromRing * fromRing) * ring * 0.95;

  float flash = exp(-22.0 * age);
  float compact = pow(clamp(vLife.w, 0.0, 1.0), 0.7);
  if (d < radius * (flash > 0.01 ? 2.3 : 1.4) || d < 0.4 * largest) {
    // The edge varies with the direction, so it has the same number of waves at any size.
    float wobble = fbm(2.6 * vPos / max(d, 1e-9) + uFlowWob + 1.5 * age) - 0.5;
    float x = d / max(radius * (1.0 + 0.22 * wobble), 1e-7);
    // The heat cells open with the ball.
    vec2 q = vPos / max(max(radius, 0.6 * largest), 1e-7);
    float roll = fbm(q * (4.0 - 1.2 * age) + uFlowRoll);
    // An open ball tends to fill the screen: it does without the fine noise, which fades as the ball opens.
    float boil = roll;
    if (compact > 0.3) boil = mix(roll, fbm(11.0 * q + uFlowBoil + 2.0 * roll), smoothstep(0.3, 0.4, compact));
    float cells = smoothstep(0.30, 0.80, 0.6 * roll + 0.4 * boil);

    float core = (0.55 + 0.52 * sqrt(life)) * (0.7 + 0.3 * compact);
    float heat = clamp(core - 0.45 * x * x, 0.0, 1.0) * (0.75 + 0.40 * cells);
    float body = fall(0.82, 1.08, x);
    float toSmoke = max(fall(0.15, 0.6, life), fall(0.2, 0.6, compact));
    float smoke = mix(1.0, 0.35 + 0.65 * cells, toSmoke);
    float power = (0.55 + 0.60 * life) * smoke * (0.25 + 0.75 * compact);
    // What glows weakly is red: a dim yellow looks olive.
    light += ramp(heat * min(sqrt(power), 1.0)) * body * power;
    light += mix(vec3(0.72, 0.62, 1.0), vec3(1.0), fall(0.0, 1.4, x)) * flash * fall(0.0, 2.2, x) * 1.3;
  }
  shine(light * vLife.z * uGain * smoothstep(0.0, 0.25, life), 1.25);
}
`;

/**
 * GLSL accepts the version line only at the very start, so nothing may precede it, not even a line
 * break. Fragment shaders have no default float precision, hence the second line.
 */
const HEADER = `#version 300 es
precision highp float;
`;

/**
 * Both variants share all but the hash, which stands before the code that uses it because GLSL
 * wants functions declared first. The integer hash needs "highp int": fragment integers default to
 * mediump, which may hold too few bits for its 32-bit products and shifts.
 */
export const FIREBALL_SHADERS = {
  main: { vs: VERTEX, fs: `${HEADER}precision highp int;${INTEGER_HASH}${FRAGMENT}` },
  safe: { vs: VERTEX, fs: `${HEADER}${CELL_HASH}${FRAGMENT}` },
} satisfies Record<string, ShaderPair>;
