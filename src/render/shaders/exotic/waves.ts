// What sends waves through space itself: two black holes that circle each other, their merger, and kinetic pulses.
import type { ScreenEffect } from "./tools";

/** b: angle of the pair, and progress of its inspiral, 1 at the merger. */
export const BINARY: ScreenEffect = {
  source: `
// Two arms that turn with the pair.
float pairWave(vec4 b, vec2 d, float r, float separation) {
  return sin(2.0 * (angleOf(d) - b.x) + TAU / (2.4 * separation) * r);
}

vec2 binaryLens(vec4 a, vec4 b, vec2 d, float r) {
  float separation = max(a.z, 2.0 * px);
  float reach = smoothstep(0.5 * separation, 1.4 * separation, r) * exp(-r / (30.0 * separation));
  float strength = reach * (0.35 + 2.2 * b.y * b.y) * min(0.07 * separation, 30.0 * px);
  return d / r * pairWave(b, d, r, separation) * strength;
}

vec3 binaryLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float separation = max(a.z, 2.0 * px);
  float reach = smoothstep(0.5 * separation, 1.4 * separation, r) * exp(-r / (22.0 * separation));
  float crest = pow(max(pairWave(b, d, r, separation), 0.0), 8.0) * reach * (0.25 + 1.8 * b.y * b.y);
  float glow = exp(-r / (1.2 * separation)) * 0.12 * (0.3 + b.y);
  return colour + vec3(0.55, 0.62, 1.0) * crest * 0.22 + vec3(0.75, 0.6, 1.0) * glow;
}
`,
  lens: "sight.at += binaryLens(a, b, d, r);",
  light: "colour = binaryLight(colour, a, b, d, r);",
};

/** b: as for bursts. */
export const MERGER: ScreenEffect = {
  source: `
// Waves that follow the shock: their height, and how far they have died down at this distance behind it.
vec2 waveTrain(float blast, float behind) {
  float wavelength = max(0.18 * blast, 12.0 * px);
  return vec2(sin(TAU * behind / wavelength), wake(behind, 3.0 * wavelength));
}

vec2 mergerLens(vec4 a, vec4 b, vec2 d, float r) {
  float blast = max(a.z, 20.0 * px);
  vec2 train = waveTrain(blast, b.y - r);
  return d / r * train.x * train.y * exp(-b.x / 16.0) * b.w * min(0.06 * blast, 26.0 * px);
}

vec3 mergerLight(vec3 colour, vec4 a, vec4 b, float r) {
  float age = b.x;
  float blast = max(a.z, 20.0 * px);
  float flash = exp(-0.9 * age);
  float fade = exp(-age / 16.0);
  vec2 train = waveTrain(blast, b.y - r);
  float crests = sq(sq(max(train.x, 0.0))) * train.y * fade;
  float shock = bell((r - b.y) / max(0.02 * blast + 0.02 * b.y, 2.0 * px)) * fade;
  // The new horizon rings like a bell.
  float horizon = 0.12 * blast * (1.0 + 0.25 * sin(40.0 * uTime) * exp(-age / 6.0));
  float ringdown = bell((r - horizon) / (0.02 * blast)) * exp(-age / 10.0);

  vec3 light = WHITE * 3.0 * exp(-r / (0.08 * blast)) * flash;
  light += vec3(0.6, 0.7, 1.0) * 0.7 * exp(-r / (0.8 * blast)) * flash;
  light += vec3(0.85, 0.9, 1.0) * shock;
  light += vec3(0.55, 0.6, 1.0) * 0.35 * crests;
  light += vec3(0.9, 0.85, 1.0) * 1.2 * ringdown;
  light += vec3(0.85, 0.9, 1.0) * 0.45 * exp(-2.5 * age) * (0.4 + 0.6 * b.z);
  return colour + light * b.w;
}
`,
  lens: "sight.at += mergerLens(a, b, d, r);",
  light: "colour = mergerLight(colour, a, b, r);",
};

/** b: radius of the front in metres, strength, and that radius in pulse radii. */
export const PULSE: ScreenEffect = {
  source: `
vec2 pulseLens(vec4 a, vec4 b, vec2 d, float r) {
  float wave = bump((r - b.x) / max(0.08 * a.z, 6.0 * px));
  return d / r * min(0.06 * a.z, 16.0 * px) * wave * b.y * clamp(1.6 - b.z, 0.0, 1.0);
}

vec3 pulseLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float fade = b.y * clamp(1.6 - b.z, 0.0, 1.0) * (0.5 + 0.5 * clamp(6.0 * b.z, 0.0, 1.0));
  float x = (r - b.x) / max(0.012 * a.z, 1.5 * px);
  float behind = b.x - r;
  float trail = (0.5 + 0.5 * cos(TAU * behind / (0.12 * a.z))) * wake(behind, 0.35 * a.z);
  float twinkle = 0.75 + 0.25 * sin(14.0 * angleOf(d) + 6.0 * uTime);
  vec3 light = vec3(0.8, 0.95, 1.0) * 0.9 * exp(-x * x);
  light += vec3(0.55, 0.25, 1.0) * 0.45 * exp(-x * x / 16.0) * twinkle;
  return colour + (light + vec3(0.4, 0.2, 0.9) * 0.14 * trail) * fade;
}
`,
  lens: "sight.at += pulseLens(a, b, d, r);",
  light: "colour = pulseLight(colour, a, b, d, r);",
};
