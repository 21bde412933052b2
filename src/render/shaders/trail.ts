// A segment of the glowing trail behind a hot fragment: bright and wide near it, thinner, cooler and fainter behind.
import { BLACKBODY, PLACE, SHINE, type ShaderProgramTable } from "./common";

/**
 * A segment is skipped once its newer end has reached age 1, as the older end has then faded too.
 * Widening to 0.6 pixels would make thin trails too bright, so vShape.x takes the gain back: a
 * width of 0.2 pixels keeps a third of its light. The quad runs half a width past both ends to
 * make room for the blend with its neighbours. The 1e-12 limits keep a segment of no length from
 * dividing by zero.
 */
const VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// The older end and the newer one.
layout(location = 1) in vec4 aSeg;
// Their ages from 0 to 1, and their temperatures.
layout(location = 2) in vec4 aAge;
uniform float uH;
// Along the segment from 0 to 1, and across it from -1 to 1.
out vec2 vPlace;
flat out vec4 vAge;
// How much of its light a trail keeps that is drawn wider than it is, and half its width in lengths of the segment.
flat out vec2 vShape;
${PLACE}
void main() {
  if (aAge.y >= 1.0) {
    gl_Position = NOWHERE;
    return;
  }
  vec2 way = aSeg.zw - aSeg.xy;
  float len = length(way);
  vec2 axis = len > 1e-12 ? way / len : vec2(1.0, 0.0);
  float ownWidth = uH * mix(0.38, 0.1, min(aAge.x, aAge.y));
  // At least 0.6 pixels.
  float width = max(ownWidth, 0.6 / uZoom);
  float along = mix(-0.5 * width, len + 0.5 * width, 0.5 * (aCorner.x + 1.0));
  vec2 across = vec2(-axis.y, axis.x) * aCorner.y * width * 1.6;
  vPlace = vec2(along / max(len, 1e-12), aCorner.y);
  vAge = aAge;
  vShape = vec2(ownWidth / width, 0.5 * width / max(len, 1e-12));
  gl_Position = place(aSeg.xy + along * axis + across, vec2(0.0));
}
`;

/**
 * At a shared end both segments have edge 0.5, so the joint is neither dark nor doubly bright.
 * Light falls faster than temperature: 1500 at age 0.5 cools to 1260, which gives hot 0.315 and
 * power of about 0.04.
 */
const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vPlace;
flat in vec4 vAge;
flat in vec2 vShape;
uniform float uGain;
${SHINE}${BLACKBODY}
void main() {
  float s = clamp(vPlace.x, 0.0, 1.0);
  float age = mix(vAge.x, vAge.y, s);
  if (age >= 1.0) discard;
  // Where two segments meet, their shares add up to 1.
  float over = vShape.y;
  float edge = smoothstep(-over, over, vPlace.x) * (1.0 - smoothstep(1.0 - over, 1.0 + over, vPlace.x));
  float profile = exp(-6.0 * vPlace.y * vPlace.y);
  float kelvin = mix(vAge.z, vAge.w, s) * (1.0 - 0.32 * age);
  float hot = clamp((kelvin - 850.0) / 1300.0, 0.0, 1.0);
  float power = hot * hot * (1.0 - age) * (1.0 - age) * 1.55;
  shine(saturated(blackbody(kelvin), 1.5) * profile * edge * power * vShape.x * uGain, 0.5);
}
`;

export const TRAIL_SHADERS: ShaderProgramTable = { main: { vs: VERTEX, fs: FRAGMENT } };
