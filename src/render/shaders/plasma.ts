// A plume: a ragged ball of metal vapour, coloured by its element and turning blue-white as it ionises, in hot air that
// glows violet.
import { BLACKBODY, CELL_HASH, FALL, FLOW_NOISE, PLACE, SHINE, type ShaderProgramTable } from "./common";

/**
 * The quad reaches 1.3 radii out, as the ragged edge and the glow of the front spill past the
 * radius. At 4 pixels a metre the smallest radius is 0.5 m. That widened radius is also what goes
 * into vBall, so a tiny plume keeps its whole structure. vPos is in metres from the centre.
 */
const VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Centre, radius, temperature.
layout(location = 1) in vec4 aA;
// Ionised share, fade (part of the opacity already), speed of the front, seed.
layout(location = 2) in vec4 aB;
// Colour of the element's lines, opacity.
layout(location = 3) in vec4 aC;
// The last value is the share of air in what the front pushes.
layout(location = 4) in vec4 aD;
out vec2 vPos;
flat out vec2 vBall;
flat out vec4 vB;
flat out vec4 vC;
flat out float vAir;
${PLACE}
void main() {
  // At least 2 pixels.
  float radius = max(aA.z, 2.0 / uZoom);
  vPos = 1.3 * radius * aCorner;
  vBall = vec2(radius, aA.w);
  vB = aB;
  vC = aC;
  vAir = aD.w;
  gl_Position = place(aA.xy + vPos, vec2(0.0));
}
`;

/**
 * One ragged radius shapes the metal, the hot air and the front, so their outlines stay together.
 * With vAir at 1 the metal shrinks to 0.72 of it. A plume of 10000 K with coarse at 0.5 has 11200
 * K in its middle and 8000 K at the edge of the metal, which sets colour and power there. The tiny
 * minimum under d keeps the direction finite at the centre. At the end one factor scales all three
 * channels, so the hue survives: a luma of 1 becomes 0.44, one of 5 becomes 0.8, and none gets
 * past 1 before the gain.
 */
const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vPos;
flat in vec2 vBall;
flat in vec4 vB;
flat in vec4 vC;
flat in float vAir;
uniform vec2 uFlow;
uniform float uGain;
${FALL}${SHINE}${BLACKBODY}${CELL_HASH}${FLOW_NOISE}
float bell(float x) { return exp(-x * x); }

void main() {
  float kelvin = vBall.y;
  float ionised = vB.x;
  float speed = vB.z;
  float seed = vB.w;
  float opacity = vC.a;
  float d = length(vPos);
  float x = d / vBall.x;
  vec2 dir = vPos / max(d, 1e-9);
  vec2 q = vPos / vBall.x;

  // By direction, so the edge has the same number of fingers at any size.
  float edge = fbm(2.2 * dir + vec2(31.0 * seed, 0.35 * uFlow.x)) - 0.5;
  float ragged = x / (1.0 + 0.16 * edge);

  // Atoms boil in rolls, plasma streams out in threads.
  float roll = fbm(3.2 * q + vec2(5.0 * seed + 0.4 * uFlow.y, -0.3 * uFlow.x));
  float thread = fbm(5.0 * dir + 1.5 * q + vec2(13.0 * seed, -0.5 * uFlow.y));
  float fineThread = fbm(13.0 * dir + 3.0 * q + vec2(-7.0 * seed, 0.8 * uFlow.x));
  float fineRoll = fbm(7.5 * q + 1.5 * roll + vec2(0.6 * uFlow.x, 3.0 * seed));
  float coarse = mix(roll, thread, ionised);
  float fine = mix(fineRoll, fineThread, ionised);
  float grain = 0.3 + smoothstep(0.32, 0.78, 0.55 * coarse + 0.45 * fine);

  float body = fall(0.86, 1.02, ragged);
  float rim = bell((ragged - 0.93) / 0.07);

  // The metal stays behind the front once that pushes air.
  float inMetal = ragged / mix(1.0, 0.72, vAir);
  float metalBody = fall(0.78, 1.02, inMetal) * grain;
  float local = kelvin * (1.12 - 0.32 * inMetal * inMetal) * (0.92 + 0.16 * coarse);
  float power = smoothstep(1300.0, 4500.0, local) * (0.5 + 0.5 * smoothstep(4500.0, 16000.0, local));
  vec3 glow = saturated(blackbody(local), 1.6);
  vec3 vapour = mix(glow, 0.2 * glow + vC.rgb, 0.85 * (1.0 - ionised));
  vec3 light = mix(vapour, vec3(0.86, 0.9, 1.0), ionised) * metalBody * opacity * power;
  light += smoothstep(9000.0, 30000.0, kelvin) * fall(0.0, 0.5, ragged) * (1.0 - vAir) * opacity * 0.3;

  vec3 airColour = mix(vec3(0.85, 0.88, 1.0), vec3(0.6, 0.5, 1.0), smoothstep(0.4, 1.0, ragged));
  float airBody = body * mix(0.3, 0.08, vAir) * grain + rim * (0.2 + 0.3 * vAir) * (0.7 + 0.5 * fine);
  light += airColour * smoothstep(5500.0, 11000.0, kelvin) * opacity * airBody;

  float front = smoothstep(2500.0, 8000.0, speed) * bell((ragged - 1.0) / 0.045);
  light += vec3(0.68, 0.78, 1.0) * front * 0.3 * opacity;

  // Colour rather than white, and what lies behind stays visible.
  light *= 0.8 / (1.0 + 0.8 * luma(light));
  shine(light * uGain, 1.25);
}
`;

/**
 * A single program covers cold vapour and full plasma, because the ionised share blends the two
 * looks for each plume on its own.
 */
export const PLASMA_SHADERS: ShaderProgramTable = { main: { vs: VERTEX, fs: FRAGMENT } };
