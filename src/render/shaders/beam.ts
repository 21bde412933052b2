// Beam weapons, and the sparks, stars and puffs that exotic matter throws out: squares of light laid along their way.
import { FALL, fbm, NOISE, PLACE, SHINE, type ShaderProgramTable } from "./common";

/** Shapes of sparks; in the instance's first value they follow the kinds of beams. */
export const SPARK_SHAPE = { STREAK: 7, STAR: 8, PUFF: 9 } as const;

/**
 * Each number is the row of `STOPS` that the vertex shader picks, so the order here and there must
 * agree. The fragment shader also compares with `ACID`, whose number is pasted into its source.
 */
export const SPARK_PALETTE = { HEAT: 0, ANTIMATTER: 1, STRANGE: 2, ACID: 3, GOLD: 4, ICE: 5 } as const;

/** The colours of a spark's life, by palette: at its birth, a quarter and three fifths into it, and at its end. */
const STOPS = [
  ["1.0, 0.97, 0.85", "1.0, 0.78, 0.3", "1.0, 0.38, 0.08", "0.6, 0.08, 0.02"],
  ["1.0, 0.96, 1.0", "1.0, 0.55, 0.95", "0.78, 0.3, 1.0", "0.3, 0.08, 0.6"],
  ["0.92, 1.0, 0.95", "0.55, 1.0, 0.72", "0.2, 0.9, 0.82", "0.35, 0.25, 0.85"],
  ["0.62, 0.95, 0.32", "0.45, 0.85, 0.16", "0.28, 0.62, 0.08", "0.1, 0.25, 0.03"],
  ["1.0, 0.98, 0.9", "1.0, 0.88, 0.5", "1.0, 0.55, 0.15", "0.55, 0.12, 0.03"],
  ["0.95, 0.98, 1.0", "0.7, 0.85, 1.0", "0.45, 0.6, 1.0", "0.2, 0.15, 0.5"],
] as const;

/**
 * Writes one row of `STOPS` as GLSL assignments to `c0` up to `c3`, the first row beginning with
 * `c0 = vec3(1.0, 0.97, 0.85);`. The names must match the variables declared in `sparkColour`.
 */
const setStops = (stops: readonly string[]) => stops.map((stop, k) => `c${k} = vec3(${stop});`).join(" ");

/** How far the light of a laser and of the mouth of a gamma ray reaches: the squares end there. */
const REACH = `
float laserReach(float halfWidth, float px) { return 21.0 * max(halfWidth, px); }
float mouthReach(float px) { return 40.0 * px; }
`;

/**
 * Kinds are floats, so they are told apart at the halves between them. Below 4.5, `way` holds an
 * end point and becomes a vector by subtracting the place; a star reads an angle from it. The
 * square must cover all the light: for a laser 2 m long with a border of 0.1 m, the middle lies at
 * 1 and half the length is 1.1, so it runs from -0.1 to 2.1. In `sparkColour` the conditions run
 * one after another and the last true one wins: palette 2 passes the first three and keeps row 2.
 * At age 0.425 the colour is halfway between `c1` and `c2`.
 */
const VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Kind, place, and five values of that kind.
layout(location = 1) in vec4 aA;
layout(location = 2) in vec4 aB;
// Metres from the place, along the way and across it.
out vec2 vAt;
flat out vec4 vA;
flat out vec4 vB;
flat out vec3 vColour;
${PLACE}${REACH}
vec3 sparkColour(float palette, float age) {
  vec3 c0; vec3 c1; vec3 c2; vec3 c3;
  ${STOPS.map((stops, k) => `if (palette > ${k - 0.5}) { ${setStops(stops)} }`).join("\n  ")}
  vec3 young = mix(c0, c1, clamp(age / 0.25, 0.0, 1.0));
  vec3 middle = mix(young, c2, clamp((age - 0.25) / 0.35, 0.0, 1.0));
  return mix(middle, c3, clamp((age - 0.6) / 0.4, 0.0, 1.0));
}

void main() {
  float kind = aA.x;
  vec2 way = vec2(aA.w, aB.x);
  float px = 1.0 / uZoom;
  // Along the way: where the middle of the square lies, and half its length; and half its width.
  float middle = 0.0;
  vec2 size;
  if (kind < 4.5) {
    way -= aA.yz;
    float border = laserReach(aB.y, px);
    middle = 0.5 * length(way);
    size = vec2(middle + border, border);
  } else if (kind < 5.5) {
    float border = mouthReach(px);
    middle = 0.5 * (aB.y - border);
    size = vec2(0.5 * (aB.y + border), aB.y * tan(aB.z) * 1.2 + border);
  } else if (kind < 6.5) {
    float radius = max(aB.y, 3.0 * px);
    middle = -0.6 * radius;
    size = vec2(2.4, 1.9) * radius;
  } else if (kind < 7.5) {
    float tail = max(0.03 * length(way), 3.0 * px);
    float width = aB.z * px;
    middle = -0.5 * tail;
    size = vec2(0.5 * tail + width, 2.0 * width);
  } else if (kind < 8.5) {
    way = vec2(cos(aA.w), sin(aA.w));
    size = vec2(4.0 * aB.z * px);
  } else {
    way = vec2(1.0, 0.0);
    size = vec2(aB.z * px * (1.0 + 2.2 * aB.y) * 2.5);
  }
  float reach = length(way);
  way = reach > 0.0 ? way / reach : vec2(1.0, 0.0);
  vAt = vec2(middle, 0.0) + size * aCorner;
  vA = aA;
  vB = aB;
  vColour = kind < 6.5 ? vec3(0.0) : sparkColour(aB.w, aB.y);
  gl_Position = place(aA.yz + vAt.x * way + vAt.y * vec2(-way.y, way.x), vec2(0.0));
}
`;

/**
 * `main` sets `px` before it calls any shape, because they all read it. Laser and mouth fade by
 * the same reach functions that size their squares, so no edge shows. A laser measures its
 * distance to the nearest point of the segment, which rounds its ends. Behind a plasma ball
 * distances count 0.45 times, so the 3 radii that its square extends backwards count as 1.35. The
 * age is clamped because `pow` needs a base that is not negative. A star is dark at birth and
 * death and brightest halfway; a puff has gone at age 1 / 1.4, about 0.71.
 */
const FRAGMENT = `#version 300 es
precision highp float;
in vec2 vAt;
flat in vec4 vA;
flat in vec4 vB;
flat in vec3 vColour;
uniform float uZoom;
uniform float uTime;
${FALL}${SHINE}${REACH}${NOISE}${fbm("2.07")}
const float PI = 3.14159265;
float px;
float bell(float x) { return exp(-x * x); }

vec3 laser() {
  float width = max(vB.y, 0.6 * px);
  float reach = distance(vec2(vA.w, vB.x), vA.yz);
  float d = distance(vAt, vec2(clamp(vAt.x, 0.0, reach), 0.0));
  vec3 hue = vB.z > 1.5 ? vec3(0.32, 0.62, 1.0) : vec3(1.0, 0.13, 0.08);
  float flicker = 0.82 + 0.18 * noise(vec2(vAt.x / (6.0 * width) - 40.0 * uTime, 13.0 * uTime));
  float glow = 0.55 * exp(-d / (2.2 * width)) + 0.18 * exp(-d / (7.0 * width));
  vec3 light = (vec3(1.0, 0.95, 0.95) * 1.6 * bell(d / (0.55 * width)) + hue * 1.8 * glow) * flicker;
  // It flares where it ends.
  vec2 atEnd = vAt - vec2(reach, 0.0);
  float r = length(atEnd);
  float size = 7.0 * width;
  float rays = pow(0.5 + 0.5 * sin(9.0 * atan(atEnd.y, r > 0.0 ? atEnd.x : 1.0) + 6.0 * uTime), 6.0);
  float flare = exp(-r / (0.5 * size)) * (0.9 + 0.5 * noise(vec2(25.0 * uTime, 0.0)));
  light += (0.6 + 1.2 * hue) * (flare + 0.5 * rays * exp(-r / size));
  return light * fall(0.6, 1.0, d / laserReach(vB.y, px));
}

vec3 gammaCone() {
  float r = length(vAt);
  float reach = vB.y;
  float angle = atan(vAt.y, max(vAt.x, 1e-6));
  float edge = vAt.x > 0.0 ? fall(0.35, 1.15, abs(angle) / vB.z) : 0.0;
  float born = smoothstep(4.0 * px, 70.0 * px, r);
  float haze = fbm(vec2(14.0 * r - 6.0 * uTime, 9.0 * angle + 0.7 * uTime));
  float wander = 5.0 * fbm(vec2(20.0 * angle, 6.0 * r - 4.0 * uTime));
  float rays = pow(0.5 + 0.5 * sin(110.0 * angle + wander), 5.0);
  float waves = pow(0.5 + 0.5 * sin(70.0 * r - 40.0 * uTime + 2.0 * haze), 3.0);
  float weaker = fall(0.6 * reach, reach, r) / (1.0 + 3.0 * r);
  vec3 hue = mix(vec3(0.3, 1.0, 0.6), vec3(0.55, 1.0, 0.9), haze);
  float power = (0.06 + 0.45 * haze * haze + 0.18 * rays + 0.05 * waves) * (0.9 + 0.1 * sin(17.0 * uTime));
  float mouth = 0.35 * exp(-r / (18.0 * px)) + 0.35 * exp(-r / (5.0 * px));
  mouth *= fall(0.6, 1.0, r / mouthReach(px));
  return hue * edge * born * weaker * power + vec3(0.6, 1.0, 0.78) * mouth;
}

vec3 plasmaBall() {
  vec2 q = vAt / max(vB.y, 3.0 * px);
  // It trails a tail.
  if (q.x < 0.0) q.x *= 0.45;
  float r = length(q);
  float threads = fbm(3.0 * q + vec2(-7.0, 2.0) * uTime);
  float fine = fbm(8.0 * q + vec2(11.0, -5.0) * uTime);
  float body = fall(0.2, 1.15, r + 0.35 * (threads - 0.5));
  float core = exp(-4.0 * r * r);
  vec3 colour = mix(vec3(0.42, 0.22, 1.0), vec3(0.75, 0.45, 1.0), smoothstep(0.2, 0.8, body));
  colour = mix(colour, vec3(0.95, 0.9, 1.0), core);
  float power = (0.06 + 0.94 * pow(max(vB.z, 0.0), 0.6)) * (1.0 - vB.w);
  return 1.4 * colour * (body * (0.55 + 0.8 * fine) + 1.6 * core) * power;
}

float streak(float age, float size) {
  float tail = max(0.03 * length(vec2(vA.w, vB.x)), 3.0 * px);
  float along = vAt.x > 0.0 ? bell(vAt.x / size) : 1.0 - clamp(-vAt.x / tail, 0.0, 1.0);
  return bell(vAt.y / size) * along * pow(1.0 - age, 1.3) * 2.2;
}

float star(float age, float size) {
  vec2 q = abs(vAt / size);
  float light = exp(-1.6 * dot(q, q));
  light += 0.8 * exp(-1.1 * q.x - 22.0 * q.y * q.y) + 0.8 * exp(-1.1 * q.y - 22.0 * q.x * q.x);
  // Acid only glistens.
  bool dull = vB.w > ${SPARK_PALETTE.ACID - 0.5} && vB.w < ${SPARK_PALETTE.ACID + 0.5};
  return light * sin(PI * age) * (dull ? 0.55 : 1.5);
}

float puff(float age, float size) {
  vec2 q = vAt / (size * (1.0 + 2.2 * age));
  float cloud = exp(-2.2 * dot(q, q)) * (0.75 + 0.5 * noise(2.0 * q + vec2(0.7, -0.5) * uTime));
  return cloud * sin(PI * min(1.0, 1.4 * age)) * (1.0 - age) * 0.32;
}

void main() {
  px = 1.0 / uZoom;
  float kind = vA.x;
  float age = clamp(vB.y, 0.0, 1.0);
  float size = vB.z * px;
  vec3 light;
  if (kind < 4.5) light = laser();
  else if (kind < 5.5) light = gammaCone();
  else if (kind < 6.5) light = plasmaBall();
  else if (kind < 7.5) light = vColour * streak(age, size);
  else if (kind < 8.5) light = vColour * star(age, size);
  else light = vColour * puff(age, size);
  shine(light, 1.0);
}
`;

/**
 * The colour stops, the number of `ACID` and the reach functions are all pasted into these sources
 * when the module loads. Editing one of them therefore changes the shader text, and with it the
 * fingerprint of the `beam` program, even if neither template is touched. The size of a puff is
 * different: its growth factor, 1 + 2.2 times the age, is written out in both shaders, and the two
 * must change together or the square no longer fits the cloud. The tail of a streak is computed
 * twice in the same way.
 */
export const BEAM_SHADERS: ShaderProgramTable = { main: { vs: VERTEX, fs: FRAGMENT } };
