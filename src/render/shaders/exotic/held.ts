// Matter that is full of power and still held: antimatter and fusion cores in their fields, and bodies that have stored
// the blows they took.
import type { ScreenEffect } from "./tools";

/** b: the tint (0 antimatter, 1 fusion core) in its last value. */
export const HELD: ScreenEffect = {
  source: `
vec3 heldLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float size = max(a.z, 12.0 * px);
  float angle = angleOf(d);
  float pulse = 0.72 + 0.2 * sin(6.5 * uTime + 31.0 * a.x) + 0.16 * noise(vec2(14.0 * uTime, 5.0 * r / size));
  float glow = 0.45 * exp(-r / (0.9 * size)) + 0.4 * exp(-r / (0.3 * size));
  float crackle = 5.0 * ringFbm(angle, 2.0, vec2(0.0, 1.7 * uTime));
  float arcs = pow(0.5 + 0.5 * sin(7.0 * angle + 3.1 * uTime + crackle), 10.0);
  arcs *= exp(-abs(r - 0.95 * size) / max(0.1 * size, 1.5 * px));
  arcs *= 0.4 + 0.6 * ringNoise(vec2(19.0 / TAU * angle, 22.0 * uTime), 19.0);
  vec3 tint = mix(vec3(1.0, 0.28, 0.82), vec3(1.0, 0.78, 0.32), b.w);
  vec3 arcColour = mix(vec3(0.55, 0.8, 1.0), vec3(1.0, 0.96, 0.85), b.w);
  return colour + tint * glow * pulse + arcColour * arcs * 0.8;
}
`,
  light: "colour = heldLight(colour, a, b, d, r);",
};

/** b: how much is stored. */
export const CHARGE: ScreenEffect = {
  source: `
vec3 chargeLight(vec3 colour, vec4 a, vec4 b, float r) {
  float q = r / max(a.z, 4.0 * px);
  float beat = 0.75 + 0.25 * sin(uTime * (3.0 + 8.0 * b.x));
  return colour + vec3(0.5, 0.25, 1.0) * b.x * beat * 0.3 * exp(-2.0 * q * q);
}
`,
  light: "colour = chargeLight(colour, a, b, r);",
};
