// The halo of an explosion, and what its front leaves behind: embers, and sparks that fly off.
import { BLACKBODY, FALL, PLACE, SHINE, type ShaderProgramTable } from "./common";

/** What a point left by a front is. */
export const FRONT_KIND = { BURNING: 0, DETONATION: 1, SPARK: 2 } as const;

/**
 * The corner goes to the fragment shader unscaled, so distances there count in radii of the halo
 * and its picture is the same at every size. The radius is handed to place as an offset in pixels,
 * apart from the centre in metres, so it must already hold the size wanted on screen.
 */
const HALO_VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Place in world metres, radius in pixels, level.
layout(location = 1) in vec4 aHalo;
out vec2 vPos;
flat out float vLevel;
${PLACE}
void main() {
  vPos = aCorner;
  vLevel = aHalo.w;
  gl_Position = place(aHalo.xy, aHalo.z * aCorner);
}
`;

/**
 * The factor 1 - d2 takes the halo to exactly 0 at the rim. The exponential alone would still be
 * 0.018 there and show the edge of the disc. At the centre the colour weight is 0.42 + 0.9 = 1.32;
 * half way out the core is gone and 0.42 * 0.276 = 0.12 remains. Both outputs carry an alpha of 0,
 * which under a premultiplied blend adds light without covering anything.
 */
const HALO_FRAGMENT = `#version 300 es
precision highp float;
in vec2 vPos;
flat in float vLevel;
${SHINE}
void main() {
  float d2 = dot(vPos, vPos);
  if (d2 >= 1.0) discard;
  float halo = exp(-4.0 * d2) * (1.0 - d2);
  float core = exp(-60.0 * d2);
  vec3 warm = vec3(1.0, 0.86, 0.66) * vLevel;
  oColour = vec4(warm * (0.42 * halo + 0.9 * core), 0.0);
  oGlow = vec4(warm * (0.25 * halo + 1.2 * core), 0.0);
}
`;

/**
 * Nothing is stored between frames: a spark's place follows from its age alone. A velocity of 100
 * m/s with a drag of 0.5 s gives a way of 50 m, of which 31.6 m are flown after 0.5 s. The streak
 * runs back to where the spark was uTrail earlier, never to before its birth. Points too small for
 * the screen are widened and dimmed to match, a spark by its width, an ember by its area: one of
 * 0.4 pixels drawn at 0.8 keeps a quarter. Drag and life must be above 0.
 */
const FRONT_VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Place in world metres, birth on the clock, and life.
layout(location = 1) in vec4 aPoint;
// The kind, and then of a spark: how long its drag takes to slow it, and its velocity. Of an ember: how near the front
// was when the frame ended, and how many particles it stands for.
layout(location = 2) in vec4 aKind;
uniform float uClock;
// The time whose way a spark shows as a streak.
uniform float uTrail;
uniform float uH;
out vec2 vPos;
// Kind, age as a share of the life, lead, and a number of its own.
flat out vec4 vPoint;
// How much of its light a point keeps that is drawn larger than it is.
flat out float vShare;
${PLACE}${FALL}
void main() {
  float time = uClock - aPoint.z;
  float age = time / aPoint.w;
  if (age < 0.0 || age >= 1.0) {
    gl_Position = NOWHERE;
    return;
  }
  vec2 centre = aPoint.xy;
  vec2 axis = vec2(1.0, 0.0);
  vec2 size;
  float lead = 0.0;
  if (aKind.x > 1.5) {
    float drag = aKind.y;
    vec2 way = aKind.zw * drag;
    vec2 head = way * (1.0 - exp(-time / drag));
    vec2 streak = head - way * (1.0 - exp(-max(time - uTrail, 0.0) / drag));
    float len = length(streak);
    if (len > 1e-12) axis = streak / len;
    float ownWidth = 0.4 * uH;
    float width = max(ownWidth, 0.55 / uZoom);
    // At most 18 pixels long.
    float reach = min(0.5 * len, 9.0 / uZoom);
    centre += head - axis * reach;
    size = vec2(reach + width, width);
    vShare = ownWidth / width;
  } else {
    lead = aKind.y * fall(0.0, 0.3, age);
    float ownRadius = uH * 0.8 * sqrt(clamp(aKind.z, 1.0, 16.0)) * (1.0 + 0.3 * lead);
    float radius = max(ownRadius, 0.8 / uZoom);
    size = vec2(radius);
    vShare = ownRadius * ownRadius / (radius * radius);
  }
  float seed = fract(sin(dot(aPoint.xyz, vec3(127.1, 311.7, 17.3))) * 43758.5453);
  vPos = aCorner;
  vPoint = vec4(aKind.x, age, lead, seed);
  gl_Position = place(centre + mat2(axis, vec2(-axis.y, axis.x)) * (size * aCorner), vec2(0.0));
}
`;

/**
 * Kinds arrive as floats and are told apart at 0.5 and 1.5, so the order of FRONT_KIND matters.
 * Powers of age below 1 make points cool fast at first: a spark falls from 4200 K to about 2750 K
 * in a quarter of its life. Flicker grows with age and is held back by lead, so a fresh ember
 * burns steadily.
 */
const FRONT_FRAGMENT = `#version 300 es
precision highp float;
in vec2 vPos;
flat in vec4 vPoint;
flat in float vShare;
uniform float uClock;
uniform float uGain;
${SHINE}${BLACKBODY}
void main() {
  float kind = vPoint.x;
  float age = vPoint.y;
  float lead = vPoint.z;
  if (kind > 1.5) {
    float d = vPos.y * vPos.y + 0.35 * vPos.x * vPos.x;
    if (d >= 1.0) discard;
    float head = 0.5 + 0.5 * smoothstep(-1.0, 1.0, vPos.x);
    vec3 colour = saturated(blackbody(mix(4200.0, 1100.0, pow(age, 0.55))), 1.6);
    shine(colour * exp(-2.2 * d) * (1.0 - d) * head * 3.0 * (1.0 - age) * vShare * uGain, 0.45);
    return;
  }
  float d2 = dot(vPos, vPos);
  if (d2 >= 1.0) discard;
  // Takes a new value 40 times a second.
  float flicker = 0.75 + 0.5 * fract(sin((vPoint.w * 13.1 + floor(uClock * 40.0) * 0.137) * 91.7) * 4375.85);
  float detonation = mix(mix(4600.0, 7000.0, lead), 1100.0, pow(age, 0.45));
  float kelvin = kind > 0.5 ? detonation : mix(2600.0, 1000.0, age);
  float power = (0.2 + 1.1 * lead) * (1.0 - age) * (1.0 - age) * mix(1.0, flicker, age * (1.0 - lead));
  shine(saturated(blackbody(kelvin), 1.5) * exp(-3.0 * d2) * (1.0 - d2) * power * vShare * uGain, 0.9);
}
`;

/**
 * Both programs read location 1 as four floats but with other meanings, and front needs location 2
 * as well, so their buffers can't be exchanged.
 */
export const FLASH_SHADERS = {
  main: { vs: HALO_VERTEX, fs: HALO_FRAGMENT },
  front: { vs: FRONT_VERTEX, fs: FRONT_FRAGMENT },
} satisfies ShaderProgramTable;
