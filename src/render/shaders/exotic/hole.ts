// A black hole: it bends the light behind it, swallows what comes near, and wears a disk of glowing matter.
import type { ScreenEffect } from "./tools";

/** The smallest horizon that is drawn, in device pixels. */
const MIN_EXOTIC_RADIUS_PX = 26;

/** b: age in seconds, flash of its birth, spin, and how well it is fed. */
export const HOLE: ScreenEffect = {
  source: `
float horizonOf(vec4 a) { return max(a.z, ${MIN_EXOTIC_RADIUS_PX.toFixed(1)} * px); }

void holeLens(inout Sight sight, vec4 a, vec4 b, vec2 d, float r) {
  float horizon = horizonOf(a);
  vec2 shift = vec2(0.0);
  float reach = 10.0 * horizon;
  if (r > horizon && r < reach) {
    float fade = 1.0 - sq(sq(r / reach));
    // Near the horizon it is negative: there one sees what lies on the other side.
    float seen = r - sq(2.3 * horizon) / r * fade;
    float twist = b.z * 0.7 * sq(horizon / r) * fade * (1.0 + 0.2 * sin(0.8 * uTime));
    shift = turned(d / r, twist) * seen - d;
    sight.open *= mix(0.2, 1.0, smoothstep(0.5 * horizon, 1.3 * horizon, abs(seen)));
  }
  if (b.x < 1.2) {
    float front = horizon * (2.0 + 55.0 * b.x);
    shift += d / r * horizon * 0.55 * bump((r - front) / (1.6 * horizon)) * (1.0 - b.x / 1.2);
  }
  sight.at += shift;
}

vec3 diskColour(float heat) {
  vec3 colour = mix(vec3(0.45, 0.06, 0.02), vec3(1.0, 0.38, 0.08), clamp(heat / 0.33, 0.0, 1.0));
  colour = mix(colour, vec3(1.0, 0.78, 0.38), clamp((heat - 0.33) / 0.33, 0.0, 1.0));
  return mix(colour, vec3(1.0, 0.97, 0.9), clamp((heat - 0.66) / 0.34, 0.0, 1.0));
}

// Radians a second at this distance.
float orbit(float rho, float spin) { return spin * 4.5 / pow(rho, 1.5); }

float orbitingRow(float row, float rho, float angle, float spin, float cells) {
  float x = (angle - uTime * orbit(rho, spin)) / TAU * cells;
  float i = floor(x);
  float f = x - i;
  float left = hash(vec2(row, floor(mod(i + 0.5, cells))));
  return mix(left, hash(vec2(row, floor(mod(i + 1.5, cells)))), f * f * (3.0 - 2.0 * f));
}

// Noise that circles the hole, "grain" cells to a radius and to a radian. It lies in rows that each turn at their own
// pace: in one piece it would be wound up until nothing is left but snow.
float orbitingFbm(float rho, float angle, float spin, vec2 grain) {
  float sum = 0.0;
  float amplitude = 0.5;
  for (int octave = 0; octave < 4; octave++) {
    float cells = floor(TAU * grain.y + 0.5);
    float row = floor(rho * grain.x);
    float f = rho * grain.x - row;
    float low = orbitingRow(row, row / grain.x, angle, spin, cells);
    float high = orbitingRow(row + 1.0, (row + 1.0) / grain.x, angle, spin, cells);
    sum += amplitude * mix(low, high, f * f * (3.0 - 2.0 * f));
    amplitude *= 0.5;
    grain *= 2.03;
  }
  return sum;
}

// The disk from above, q in radii of the horizon.
vec3 disk(vec2 q, float spin, float feed) {
  float rho = length(q);
  vec3 colour = vec3(0.0);
  if (rho >= 1.5 && rho <= 7.0) {
    float angle = angleOf(q);
    // The arms are waves: they turn as one.
    float arms = 0.5 + 0.5 * sin(3.0 * (angle - uTime * orbit(3.0, spin)) + 5.0 * log(rho));
    float turbulence = orbitingFbm(rho, angle, spin, vec2(2.6, 2.5));
    float fine = orbitingFbm(rho, angle, spin, vec2(9.0));
    float spots = 0.0;
    for (int k = 0; k < 5; k++) {
      float at = 1.9 + 0.75 * float(k);
      float turn = 2.4 * float(k) + uTime * orbit(at, spin);
      spots += exp(-sq((rho - at) / 0.22) - sq(apart(angle, turn) * at / 0.55));
    }
    float flicker = 0.8 + 0.32 * noise(vec2(7.0 * uTime, 2.0 * rho + floor(3.0 * angle)));
    float heat = clamp(pow(1.6 / rho, 1.2), 0.0, 1.0);
    float edge = smoothstep(1.5, 1.75, rho) * fall(5.0, 7.0, rho);
    // What comes towards the eye is brighter and bluer.
    float coming = -q.x / rho;
    float light = (0.25 + 0.9 * turbulence * (0.6 + 0.8 * arms) + 0.5 * fine * fine + 1.6 * spots) * flicker;
    light *= (0.55 + 1.7 * heat) * (1.0 + 0.8 * feed);
    light += 2.5 * bell((rho - 1.62) / 0.06) * flicker;
    colour = diskColour(clamp(heat * (0.65 + 0.6 * turbulence) + 0.25 * spots, 0.0, 1.0));
    colour = mix(colour, colour * vec3(0.7, 0.88, 1.3), 0.55 * clamp(coming, 0.0, 1.0));
    colour = mix(colour, colour * vec3(1.25, 0.75, 0.55), 0.5 * clamp(-coming, 0.0, 1.0));
    colour *= edge * pow(1.0 + 0.6 * coming, 2.2) * light;
  }
  return colour;
}

vec3 holeLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float horizon = horizonOf(a);
  vec2 p = d / horizon;
  float rho = r / horizon;
  float soft = 1.5 * px / horizon;
  float outside = smoothstep(1.0 - soft, 1.0, rho);
  // The far half of the disk is seen bent over and under the shadow, the whole disk almost from its edge.
  float up = abs(p.y);
  float arc = smoothstep(1.0, 1.08, rho) * fall(1.35, 1.75, rho) * (0.55 + 0.45 * up / max(rho, 1e-3));
  vec3 halo = disk(vec2(1.6 * p.x, 2.4 + 1.5 * up), b.z, b.w) * arc;
  vec3 front = disk(vec2(p.x, p.y / 0.24), b.z, b.w);
  float ring = bell((rho - 1.04) / max(0.035, soft)) * (0.8 + 0.2 * sin(2.3 * uTime));
  colour = (colour + halo) * outside + 1.4 * vec3(1.0, 0.86, 0.62) * ring;
  // The near half of the disk passes before the shadow.
  colour += front * (p.y >= 0.0 ? outside : 1.0);
  colour += vec3(1.0, 0.55, 0.25) * 0.1 * exp(-rho / 3.0) * outside;
  return colour + vec3(0.85, 0.8, 1.0) * b.y * 1.4 * exp(-rho / 1.6);
}
`,
  lens: "holeLens(sight, a, b, d, r);",
  light: "colour = holeLight(colour, a, b, d, r);",
};
