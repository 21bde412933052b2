// The compositor's programs: the glow is made small and blurred, then one pass puts the whole picture together.
import { ATTRIB_FULLSCREEN_VS, FALL, FULLSCREEN_VS, type ShaderPair, type ShaderProgramTable } from "./common";

/**
 * GLSL ES accepts the version directive only at the very start of a source, so the text begins
 * right after the backtick and each fragment source here puts it first.
 */
const HEADER = `#version 300 es
precision highp float;
`;

/**
 * Takes a single sample, so any change of size comes from the size of the target and the filter
 * set on the texture. Alpha is copied too.
 */
const COPY_FS = `${HEADER}
in vec2 vUv;
uniform sampler2D uTex;
out vec4 oColour;
void main() { oColour = texture(uTex, vUv); }
`;

/**
 * Nine samples along one line, so a round blur takes two passes with "uDir" turned between them.
 * "uDir" is one step in texture coordinates. The weights add up to 1 (0.227027 + 2 * 0.3864862),
 * which keeps an even area as bright as it was. The alpha of the source is dropped.
 */
const BLUR_FS = `${HEADER}
in vec2 vUv;
uniform sampler2D uTex;
uniform vec2 uDir;
out vec4 oColour;
vec3 pair(float steps) {
  return texture(uTex, vUv + steps * uDir).rgb + texture(uTex, vUv - steps * uDir).rgb;
}
void main() {
  vec3 sum = 0.227027 * texture(uTex, vUv).rgb;
  sum += 0.1945946 * pair(1.0) + 0.1216216 * pair(2.0) + 0.054054 * pair(3.0) + 0.016216 * pair(4.0);
  oColour = vec4(sum, 1.0);
}
`;

/**
 * Has to come first in a source because it carries the version line, and before PICTURE, whose
 * function reads "uBg" and "uGlow".
 */
const INPUTS = `${HEADER}
in vec2 vUv;
uniform sampler2D uScene;
uniform sampler2D uBloom;
uniform float uGlow;
uniform vec3 uBg;
out vec4 oColour;
`;

/** Background with the grid, scene and glow at a point of the world. */
const PICTURE = `
uniform vec2 uCenter;
// Screen pixels a metre.
uniform float uZoomPx;
uniform vec2 uViewport;
uniform float uSpacing;
uniform float uGridAlpha;
${FALL}
vec2 worldPoint() { return uCenter + (gl_FragCoord.xy - 0.5 * uViewport) / uZoomPx; }

// 1 on a line of the grid, up to 0 from "end" pixels beside it.
float gridLine(vec2 world, float spacing, float start, float end) {
  vec2 d = abs(fract(world / spacing - 0.5) - 0.5) * spacing * uZoomPx;
  return fall(start, end, min(d.x, d.y));
}

vec3 picture(vec4 scene, vec3 bloom, vec2 world) {
  float minor = gridLine(world, uSpacing, 0.4, 1.2);
  float major = gridLine(world, 5.0 * uSpacing, 0.5, 1.6);
  vec3 behind = uBg + vec3(0.22, 0.27, 0.36) * max(0.45 * minor, major) * uGridAlpha;
  return behind * (1.0 - scene.a) + scene.rgb + bloom * uGlow;
}
`;

/**
 * The scene's colour counts as already multiplied by its alpha: over a background of 0.4, an alpha
 * of 0.25 leaves 0.3 and the scene's colour is added whole. Light with alpha 0 therefore hides
 * nothing. The grid is placed by gl_FragCoord but the textures by "vUv", so "uViewport" must be
 * the target's size in pixels or the two drift apart.
 */
const COMPOSITE_FS = `${INPUTS}${PICTURE}
void main() {
  oColour = vec4(picture(texture(uScene, vUv), texture(uBloom, vUv).rgb, worldPoint()), 1.0);
}
`;

/** Without the grid. */
const COMPOSITE_FS_BASIC = `${INPUTS}
void main() {
  vec4 scene = texture(uScene, vUv);
  oColour = vec4(uBg * (1.0 - scene.a) + scene.rgb + texture(uBloom, vUv).rgb * uGlow, 1.0);
}
`;

/** The same picture through air that a blast wave bends and shades. */
const WAVE_COMPOSITE_FS = `${INPUTS}${PICTURE}
uniform sampler2D uWave;
// Lower left corner and size of the pressure field.
uniform vec4 uWaveRect;
// The step between the samples of a difference, as a share of the field.
uniform vec2 uWaveTexel;
// Metres of displacement for a step in pressure, and how much of it shades.
uniform float uWaveLens;
uniform float uWaveShade;
// The most pixels of displacement, the step in pressure that counts as a front, and the most shade.
uniform float uWavePx;
uniform float uWaveG0;
uniform float uWaveShadeMax;

float pressure(vec2 at, float stepsX, float stepsY) { return texture(uWave, at + vec2(stepsX, stepsY) * uWaveTexel).r; }

void main() {
  vec2 world = worldPoint();
  vec2 at = (world - uWaveRect.xy) / uWaveRect.zw;
  vec2 bend = vec2(0.0);
  float shade = 0.0;
  if (min(at.x, at.y) > 0.0 && max(at.x, at.y) < 1.0) {
    float here = pressure(at, 0.0, 0.0);
    float east = pressure(at, 1.0, 0.0);
    float west = pressure(at, -1.0, 0.0);
    float north = pressure(at, 0.0, 1.0);
    float south = pressure(at, 0.0, -1.0);
    // The lens dies out towards the edge of the field.
    vec2 toEdge = min(at, 1.0 - at) / (2.0 * uWaveTexel);
    float fade = clamp(min(toEdge.x, toEdge.y), 0.0, 1.0);
    // Only steep fronts bend light.
    vec2 slope = 0.5 * vec2(east - west, north - south);
    float steep = dot(slope, slope);
    float front = fade * steep / (steep + uWaveG0 * uWaveG0);
    vec2 pixels = slope * uWaveLens * uZoomPx * front;
    bend = pixels / sqrt(1.0 + dot(pixels, pixels) / (uWavePx * uWavePx));
    // Matter stays firm.
    float cover = max(texture(uScene, vUv).a, texture(uScene, vUv + bend / uViewport).a);
    bend *= 1.0 - 0.75 * smoothstep(0.6, 0.95, cover);
    float bulge = east + west + north + south - 4.0 * here;
    shade = clamp(-uWaveShade * bulge * front, -uWaveShadeMax, uWaveShadeMax);
  }
  vec2 uv = vUv + bend / uViewport;
  vec3 colour = picture(texture(uScene, uv), texture(uBloom, uv).rgb, world + bend / uZoomPx);
  oColour = vec4(colour * (1.0 + shade), 1.0);
}
`;

/**
 * Both take their corners from gl_VertexID, so they are drawn as three vertices and read no
 * attribute.
 */
export const BLOOM_SHADERS = {
  copy: { vs: FULLSCREEN_VS, fs: COPY_FS },
  blur: { vs: FULLSCREEN_VS, fs: BLUR_FS },
} satisfies Record<string, ShaderPair>;

/**
 * "safe" differs from "main" only in reading its corners from a buffer at location 0. "basic" also
 * lacks the grid, so the uniforms of PICTURE, such as "uCenter", don't exist in it.
 */
export const COMPOSITE_SHADERS = {
  main: { vs: FULLSCREEN_VS, fs: COMPOSITE_FS },
  safe: { vs: ATTRIB_FULLSCREEN_VS, fs: COMPOSITE_FS },
  basic: { vs: ATTRIB_FULLSCREEN_VS, fs: COMPOSITE_FS_BASIC },
} satisfies ShaderProgramTable;

/**
 * Outside the pressure field bend and shade stay 0, which leaves the plain composite. A slope
 * equal to "uWaveG0" counts half as a front. The bend nears "uWavePx" but never reaches it: with a
 * limit of 10, a raw 10 pixels becomes 7.1. Where the scene's alpha is 0.95 or more, a quarter of
 * the bend remains. Scene, glow and grid are moved by the same pixels, so they stay together.
 */
export const WAVE_SHADERS: ShaderProgramTable = { main: { vs: ATTRIB_FULLSCREEN_VS, fs: WAVE_COMPOSITE_FS } };
