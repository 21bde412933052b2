// Matter that a black hole has swallowed: each streak spirals in, first in the colour of its material, then white-hot.
import { FALL, PLACE, type ShaderProgramTable } from "./common";

/**
 * The radius shrinks from the starting distance to 0.85 of the horizon, slowly at first, while the
 * angle grows as the radius falls: a streak that starts at four times the inner radius has turned
 * by 1.3 * (2 - 1) = 1.3 radians at the end. Outside its life it stays at `NOWHERE`, so old
 * instances may remain in the buffer. The way comes from a second point 0.035 later in life; at
 * the very end both points coincide, hence the fallback direction. The other fallback keeps `atan`
 * from getting two zeros.
 */
const VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Centre of the fall, radius of the horizon, time of birth.
layout(location = 1) in vec4 aA;
// Where it begins, how long it takes, half its width.
layout(location = 2) in vec4 aB;
// Colour of the material, temperature.
layout(location = 3) in vec4 aC;
uniform float uTime;
out vec2 vCorner;
flat out vec3 vColour;
flat out float vCover;
flat out float vGlow;
${FALL}${PLACE}
// Where it is at "a", from 0 at its birth to 1 at its end.
vec2 pathPoint(float a) {
  vec2 source = aB.xy - aA.xy;
  float start = length(source);
  float inner = 0.85 * aA.z;
  float radius = inner + max(start - inner, 0.0) * (1.0 - pow(a, 1.8));
  float turn = atan(source.y, start > 0.0 ? source.x : 1.0) + 1.3 * (sqrt(start / max(radius, inner)) - 1.0);
  return radius * vec2(cos(turn), sin(turn));
}

vec3 heatColour(float kelvin) {
  vec3 colour = mix(vec3(1.0, 0.25, 0.05), vec3(1.0, 0.62, 0.16), clamp((kelvin - 800.0) / 800.0, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.92, 0.6), clamp((kelvin - 1600.0) / 1600.0, 0.0, 1.0));
  return mix(colour, vec3(0.85, 0.9, 1.0), clamp((kelvin - 3200.0) / 4000.0, 0.0, 1.0));
}

void main() {
  vCorner = aCorner;
  vColour = vec3(0.0);
  vCover = 0.0;
  vGlow = 0.0;
  gl_Position = NOWHERE;
  float a = (uTime - aA.w) / aB.z;
  if (a >= 0.0 && a <= 1.0) {
    vec2 at = pathPoint(a);
    vec2 step_ = pathPoint(min(a + 0.035, 1.0)) - at;
    float stepLength = length(step_);
    vec2 way = stepLength > 0.0 ? step_ / stepLength : vec2(1.0, 0.0);
    float width = max(aB.w * (1.0 - 0.55 * a), 1.3 / uZoom);
    vec2 size = vec2(max(width, 1.6 * stepLength), width) * aCorner;
    gl_Position = place(aA.xy + at + size.x * way + size.y * vec2(-way.y, way.x), vec2(0.0));

    float kelvin = aC.w;
    vec3 cool = aC.rgb + heatColour(max(kelvin, 900.0)) * clamp((kelvin - 900.0) / 2500.0, 0.0, 1.0);
    vColour = mix(cool, heatColour(mix(max(kelvin, 700.0), 7500.0, a * a)), smoothstep(0.08, 0.55, a));
    vCover = mix(0.95, 0.55, smoothstep(0.0, 0.5, a)) * fall(0.9, 1.0, a);
    vGlow = 0.15 + 1.3 * pow(a, 1.6);
  }
}
`;

/**
 * The factor 1.25 is capped at 1, which gives the streak a solid core before it thins out. At a
 * corner of the square the cover is about 0.003, so the fragment is discarded. Both outputs are
 * multiplied by the cover, so a blend must not multiply by alpha again.
 */
const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vCorner;
flat in vec3 vColour;
flat in float vCover;
flat in float vGlow;
layout(location = 0) out vec4 oColour;
layout(location = 1) out vec4 oGlow;
void main() {
  float d2 = 0.6 * vCorner.x * vCorner.x + 2.2 * vCorner.y * vCorner.y;
  float cover = min(1.0, 1.25 * exp(-2.2 * d2)) * vCover;
  if (cover < 0.004) discard;
  // They lie over each other: thousands of them keep their colours where light would add up to white.
  oColour = vec4(min(vColour * (0.75 + 0.6 * vGlow), 1.0) * cover, cover);
  oGlow = vec4(vColour * vGlow, 1.0) * cover;
}
`;

/**
 * The sources already contain the shared snippets, so a change to `FALL` or `PLACE` also changes
 * this program's fingerprint.
 */
export const ACCRETION_SHADERS: ShaderProgramTable = { main: { vs: VERTEX, fs: FRAGMENT } };
