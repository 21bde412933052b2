// The pass that draws the screen from the finished picture: it bends the picture and lays the effects of imaginary
// physics over it.
import { ATTRIB_FULLSCREEN_VS, type ShaderProgramTable } from "./common";
import { BURSTS } from "./exotic/bursts";
import { DENSE } from "./exotic/denseMatter";
import { FIELD, TORN_FIELD } from "./exotic/field";
import { CHARGE, HELD } from "./exotic/held";
import { HOLE } from "./exotic/hole";
import { TOOLS } from "./exotic/tools";
import { VACUUM } from "./exotic/vacuum";
import { WARP } from "./exotic/warp";
import { BINARY, MERGER, PULSE } from "./exotic/waves";

/** Most effects in one picture. */
export const ITEM_SLOTS = 8;

/** The types of effects, as the fourth value of an item's first vector. */
export const EXOTIC_ITEM = {
  HOLE: 1,
  DENSE: 2,
  HELD: 3,
  ANTI_BURST: 4,
  FUSION_BURST: 5,
  FIELD: 6,
  BINARY: 7,
  MERGER: 8,
  VACUUM: 9,
  WARP: 10,
  PULSE: 11,
  CHARGE: 12,
} as const;

const FRAGMENT = `#version 300 es
precision highp float;
precision highp int;
uniform sampler2D uScene;
uniform int uCount;
uniform vec4 uA[${ITEM_SLOTS}];
uniform vec4 uB[${ITEM_SLOTS}];
out vec4 fragColor;
${TOOLS}${HOLE}${DENSE}${HELD}${CHARGE}${BURSTS}${BINARY}${MERGER}${PULSE}${FIELD}${TORN_FIELD}${WARP}${VACUUM}
vec3 picture(vec2 at) { return textureLod(uScene, clamp(at, 0.0, 1.0), 0.0).rgb; }

vec2 bend(vec2 seen, vec4 a, vec4 b, vec2 d) {
  float r = length(d) + 1e-9;
  if (a.w < 1.5) seen += holeLens(a, b, d, r);
  else if (a.w < 2.5) seen += denseLens(a, b, d);
  else if (a.w < 3.5) seen += vec2(0.0);
  else if (a.w < 5.5) seen += burstLens(a, b, d, r);
  else if (a.w < 6.5) seen += b.x < 0.0 ? tornFieldLens(a, b, d, r) : fieldLens(a, b, d, r);
  else if (a.w < 7.5) seen += binaryLens(a, b, d, r);
  else if (a.w < 8.5) seen += mergerLens(a, b, d, r);
  else if (a.w < 9.5) seen = vacuumLens(seen, a, b, d, r);
  else if (a.w < 10.5) seen += warpLens(a, b, d, r);
  else if (a.w < 11.5) seen += pulseLens(a, b, d, r);
  return seen;
}

vec3 lit(vec3 colour, vec4 a, vec4 b, vec2 d) {
  float r = length(d) + 1e-9;
  if (a.w < 1.5) colour = holeLight(colour, a, b, d, r);
  else if (a.w < 2.5) colour = denseLight(colour, a, b, d);
  else if (a.w < 3.5) colour = heldLight(colour, a, b, d, r);
  else if (a.w < 4.5) colour = antiBurstLight(colour, a, b, d, r);
  else if (a.w < 5.5) colour = fusionBurstLight(colour, a, b, d, r);
  else if (a.w < 6.5) colour = b.x < 0.0 ? tornFieldLight(colour, a, b, d, r) : fieldLight(colour, a, b, d, r);
  else if (a.w < 7.5) colour = binaryLight(colour, a, b, d, r);
  else if (a.w < 8.5) colour = mergerLight(colour, a, b, r);
  else if (a.w < 9.5) colour += 0.0;
  else if (a.w < 10.5) colour = warpLight(colour, a, b, d, r);
  else if (a.w < 11.5) colour = pulseLight(colour, a, b, d, r);
  else colour = chargeLight(colour, a, b, r);
  return colour;
}

void main() {
  pixel = gl_FragCoord.xy;
  px = 1.0 / uZoomPx;
  // All points are relative to the centre of the view: far from the origin, floats can't tell pixels apart.
  vec2 here = (pixel - 0.5 * uViewport) * px;

  vec2 seen = here;
  for (int k = 0; k < ${ITEM_SLOTS}; k++) {
    if (k < uCount) seen = bend(seen, uA[k], uB[k], here + (uCenter - uA[k].xy));
  }

  vec2 at = 0.5 + seen * uZoomPx / uViewport;
  vec3 colour = picture(at);
  if (damage > 0.001) {
    vec2 split = colourSplit * uZoomPx / uViewport;
    colour = damaged(vec3(picture(at + split).r, colour.g, picture(at - split).b) * unswallowed);
  } else {
    colour *= unswallowed;
  }

  for (int k = 0; k < ${ITEM_SLOTS}; k++) {
    if (k < uCount) colour = lit(colour, uA[k], uB[k], here + (uCenter - uA[k].xy));
  }
  // Nothing shines out of a vacuum bubble.
  for (int k = 0; k < ${ITEM_SLOTS}; k++) {
    if (k < uCount && uA[k].w > 8.5 && uA[k].w < 9.5) {
      vec2 d = here + (uCenter - uA[k].xy);
      colour = vacuumWall(colour, uA[k], uB[k], d, length(d) + 1e-9);
    }
  }
  fragColor = vec4(colour, 1.0);
}
`;

export const EXOTIC_SHADERS: ShaderProgramTable = { main: { vs: ATTRIB_FULLSCREEN_VS, fs: FRAGMENT } };
