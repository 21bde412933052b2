// A neutron is a streak with a small bright head: pale blue when cold, violet-white and stronger when hot.
import { PLACE, SHINE, type ShaderProgramTable } from "./common";

/**
 * The quad runs from the tail to half a width beyond the head, which leaves room for the round
 * cap. A streak that would be 3 by 0.5 pixels grows to 7 by 1.2, so it spans -7 to 0.6 along and
 * 0.6 to either side.
 */
const VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Place, heading, and the share of life that is left, plus 2 for a hot neutron.
layout(location = 1) in vec4 aNeutron;
uniform float uLength;
uniform float uWidth;
// Pixels along the streak, 0 at its head, and half widths across it.
out vec2 vPos;
// Length and half width, in pixels.
flat out vec2 vSize;
flat out float vLife;
${PLACE}
void main() {
  vec2 dir = vec2(cos(aNeutron.z), sin(aNeutron.z));
  vec2 side = vec2(-dir.y, dir.x);
  // In pixels: a streak never gets too small to see.
  vec2 size = max(vec2(uLength, uWidth) * uZoom, vec2(7.0, 1.2));
  float radius = 0.5 * size.y;
  vec2 fromHead = vec2(aCorner.x > 0.0 ? radius : -size.x, radius * aCorner.y);
  vPos = vec2(fromHead.x, aCorner.y);
  vSize = vec2(size.x, radius);
  vLife = aNeutron.w;
  gl_Position = place(aNeutron.xy, dir * fromHead.x + side * fromHead.y);
}
`;

/**
 * The two powers of along part head from body: a tenth of the way back the body keeps 0.69 and the
 * head only 0.06. Since life lies within 0 to 1, testing at 1.5 tells hot from cold: 2.4 means hot
 * with 0.4 left, and a power of (0.28 + 0.72 * 0.4) * 1.5 = 0.85 times the gain.
 */
const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vPos;
flat in vec2 vSize;
flat in float vLife;
uniform float uGain;
${SHINE}
void main() {
  float along = clamp(1.0 + vPos.x / vSize.x, 0.0, 1.0);
  // The head is round.
  float across = max(1.0 - length(vec2(max(vPos.x, 0.0) / vSize.y, vPos.y)), 0.0);
  float body = pow(along, 3.5) * pow(across, 1.6);
  float head = pow(along, 26.0) * pow(across, 0.8);
  float hot = step(1.5, vLife);
  float life = vLife - 2.0 * hot;
  vec3 bodyColour = mix(vec3(0.38, 0.68, 1.0), vec3(0.92, 0.74, 1.0), hot);
  vec3 headColour = mix(vec3(0.85, 0.95, 1.0), vec3(1.0, 0.95, 1.0), hot);
  float power = uGain * (0.28 + 0.72 * life) * (1.0 + 0.5 * hot);
  shine((0.55 * body * bodyColour + head * headColour) * power, 1.15);
}
`;

export const NEUTRON_SHADERS: ShaderProgramTable = { main: { vs: VERTEX, fs: FRAGMENT } };
