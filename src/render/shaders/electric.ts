// What circuits show: small lights where current flows and devices work, and sparks, rings and lightning when they act.
import { ELECTRIC_QUAD_KIND } from "../../sim/processes/electric/electricQuads";
import { FALL, PLACE, SHINE, type ShaderProgramTable } from "./common";

/** Short-lived lights; the simulation's own kinds of marker come before them. */
export const ELECTRIC_EFFECT = {
  SPARK: 10,
  FIRED: 11,
  SENSOR: 12,
  RADIO: 13,
  PULSE: 14,
  NEUTRONS: 15,
  BOLT: 16,
} as const;

/**
 * The shaders tell markers from effects by "kind < SPARK", so a marker's code has to stay below
 * 10. SIZES is keyed by these names, so a kind without a size doesn't compile.
 */
const KINDS = { ...ELECTRIC_QUAD_KIND, ...ELECTRIC_EFFECT };

/** Radius in lattice spacings, and by how much it grows over the life of an effect. */
const SIZES: Record<keyof typeof KINDS, readonly [number, number]> = {
  PATH: [1.25, 0],
  LAMP: [1.9, 0],
  DELAY: [1.3, 0],
  SWITCH: [0.9, 0],
  CHARGE: [1.1, 0],
  MAGNET: [1.4, 0],
  SPARK: [0.55, 0],
  FIRED: [2, 7],
  SENSOR: [1.5, 7],
  RADIO: [2, 40],
  PULSE: [1.2, 3],
  NEUTRONS: [1, 2.5],
  BOLT: [0.75, 0],
};

/**
 * SPARK becomes "const float SPARK = 10.0;". GLSL ES doesn't turn integers into floats by itself,
 * hence the added ".0", which works only for whole codes.
 */
const KIND_CONSTANTS = Object.entries(KINDS)
  .map(([name, code]) => `const float ${name} = ${code}.0;`)
  .join("\n");

/**
 * RADIO becomes "if (kind == RADIO) return 2.00 + 40.0 * age;". toFixed guarantees the decimal
 * point a float needs, but it also rounds: radii keep two places, growth one. Markers need a
 * growth of 0, since their phase isn't an age.
 */
const SIZE_LINES = Object.entries(SIZES)
  .map(([name, [radius, growth]]) => `if (kind == ${name}) return ${radius.toFixed(2)} + ${growth.toFixed(1)} * age;`)
  .join("\n  ");

/**
 * The third instance value packs two things: 11.5 is FIRED at intensity 0.5. Intensity must stay
 * below 1, or 11 + 1 would be read as SENSOR. Small marks are widened to 1.6 pixels, effects to
 * 2.5. A marker other than PATH pays for that in brightness: one of 0.8 pixels drawn at 1.6 keeps
 * a quarter, so its total light stays the same.
 */
const VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Place, kind + intensity, and phase: the age of an effect from 0 to 1, or what the kind of marker says.
layout(location = 1) in vec4 aInst;
uniform float uH;
out vec2 vPos;
// Kind, intensity and phase.
flat out vec3 vMark;
// How much of its light a marker keeps that is drawn larger than it is: a part is full of them.
flat out float vShare;
${KIND_CONSTANTS}
${PLACE}
float sizeOf(float kind, float age) {
  ${SIZE_LINES}
  return 0.0;
}

void main() {
  float kind = floor(aInst.z);
  float ownRadius = sizeOf(kind, aInst.w) * uH * uZoom;
  float radius = max(ownRadius, kind < SPARK ? 1.6 : 2.5);
  vPos = aCorner;
  vMark = vec3(kind, aInst.z - kind, aInst.w);
  vShare = kind > PATH && kind < SPARK ? ownRadius * ownRadius / (radius * radius) : 1.0;
  gl_Position = place(aInst.xy, radius * aCorner);
}
`;

/**
 * Kinds without a branch fall through: the last line of "markerLight" serves the remaining
 * markers, and NEUTRONS keeps the first ring colour in "effectLight". Those rings sit at 0.8 of
 * the quad's radius, so they widen as the vertex shader enlarges it. For PATH the phase is a
 * distance: pulses repeat every 12 "uH" and move 12 * 1.3 = 15.6 "uH" per unit of time towards
 * larger phases. DELAY is brightest at phase 0 or below and sinks towards 0.18. Effects fade with
 * age, but their intensity counts as at least 0.35.
 */
const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vPos;
flat in vec3 vMark;
flat in float vShare;
uniform float uH;
uniform float uGain;
uniform float uTime;
${KIND_CONSTANTS}
${FALL}${SHINE}
vec3 markerLight(float kind, float intensity, float phase, float soft, float d2) {
  if (kind == PATH) {
    // Pulses run away from the source.
    float p = fract(phase / (12.0 * uH) - 1.3 * uTime);
    float pulse = smoothstep(0.72, 1.0, p) * fall(0.97, 1.0, p);
    vec3 colour = mix(vec3(0.30, 1.0, 0.82), vec3(0.85, 1.0, 0.95), 0.6 * pulse);
    return colour * intensity * (0.42 + 0.85 * pulse) * soft;
  }
  if (kind == LAMP) return vec3(1.0, 0.88, 0.62) * intensity * (0.55 * soft + 0.45 * exp(-1.2 * d2));
  if (kind == DELAY) return vec3(1.0, 0.6, 0.14) * (0.18 + 0.82 * exp(-max(phase, 0.0) / (5.0 * uH))) * soft;
  if (kind == SWITCH) return vec3(0.95, 0.82, 0.3) * 0.08 * intensity * soft;
  if (kind == CHARGE) return vec3(0.62, 0.5, 1.0) * 0.12 * intensity * (0.75 + 0.25 * sin(2.2 * uTime)) * soft;
  return vec3(0.78, 0.56, 1.0) * (0.25 + 0.6 * intensity) * soft;
}

vec3 effectLight(float kind, float fade, float soft, float d2) {
  if (kind == SPARK) return vec3(0.92, 0.86, 1.0) * fade * fade * soft * 1.2;
  if (kind == FIRED) return vec3(1.0, 0.95, 0.8) * fade * fade * fade * soft * 1.4;
  if (kind == BOLT) return vec3(0.84, 0.8, 1.0) * fade * (0.55 * soft + 0.45) * 1.7;
  vec3 colour = vec3(0.7, 1.0, 0.45);
  if (kind == SENSOR) colour = vec3(1.0, 0.78, 0.3);
  if (kind == RADIO) colour = vec3(0.45, 1.0, 0.75);
  if (kind == PULSE) colour = vec3(0.85, 0.7, 1.0);
  float off = (sqrt(d2) - 0.8) / 0.12;
  return colour * exp(-off * off) * fade * (kind == RADIO ? 0.45 : 0.8);
}

void main() {
  float d2 = dot(vPos, vPos);
  if (d2 > 1.0) discard;
  float kind = vMark.x;
  float intensity = vMark.y;
  float soft = exp(-3.2 * d2);
  vec3 light = kind < SPARK
    ? markerLight(kind, intensity, vMark.z, soft, d2)
    : effectLight(kind, 1.0 - vMark.z, soft, d2) * max(intensity, 0.35);
  shine(light * vShare * uGain, 1.2);
}
`;

/**
 * Both stages declare "uH", and the program links only while its type and precision agree in the
 * two. The same goes for the types of "vPos", "vMark" and "vShare".
 */
export const ELECTRIC_SHADERS = { main: { vs: VERTEX, fs: FRAGMENT } } satisfies ShaderProgramTable;
