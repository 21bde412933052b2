// A warp drive's bubble: space ahead arrives squeezed and blue, behind it is stretched and red.
import type { ScreenEffect } from "./tools";

/** b: direction, speed from 0 to 1, and phase: 0 to 1 as it opens, 2 to 3 as it collapses. */
export const WARP: ScreenEffect = {
  source: `
// Half lengths of the bubble, along its way and across.
vec2 warpSize(vec4 a) {
  float along = max(1.35 * a.z, 12.0 * px);
  return vec2(along, max(0.42 * along, 7.0 * px));
}

float warpOpen(vec4 b) { return b.w > 1.5 ? clamp(3.0 - b.w, 0.0, 1.0) : clamp(b.w, 0.0, 1.0); }

// Three crests that leave a collapsing bubble and die.
float warpRipple(float r, float size, float phase) {
  float z = (r - size * (0.9 + 9.0 * pow(phase, 0.75))) / (size * (0.45 + 0.9 * phase));
  float crests = sin(TAU * z) * bell((z + 1.2) / 1.4) * pow(1.0 - phase, 1.4);
  return z > 0.6 || z < -3.2 ? 0.0 : crests;
}

vec2 warpLens(vec4 a, vec4 b, vec2 d, float r) {
  vec2 axis = b.xy;
  vec2 normal = vec2(-axis.y, axis.x);
  vec2 size = warpSize(a);
  vec2 q = vec2(dot(d, axis), dot(d, normal));
  float e = length(q / size) + 1e-6;
  float bow = q.x / (e * size.x);
  float power = (0.25 + 0.75 * sqrt(clamp(b.z, 0.0, 1.0))) * warpOpen(b);
  float shell = smoothstep(0.85, 1.0, e) * exp(-1.3 * (e - 1.0));
  // Ahead space is squeezed more than it is stretched behind; in between it must not tear.
  float pull = mix(0.7 + 0.3 * bow, 1.0 + 0.6 * bow, smoothstep(-0.2, 0.2, bow));
  vec2 shift = axis * size.x * 0.55 * power * shell * pull;
  // The wall bends light like glass.
  shift -= normal * q.y * 0.12 * power * bell((e - 1.0) / 0.25);
  if (b.w > 1.5) shift += d / r * size.x * 0.16 * warpRipple(r, size.x, min(b.w - 2.0, 1.0));
  return shift;
}

vec3 warpLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  vec2 size = warpSize(a);
  vec2 q = vec2(dot(d, b.xy), dot(d, vec2(-b.y, b.x)));
  float e = length(q / size) + 1e-6;
  float bow = clamp(q.x / (e * size.x), -1.0, 1.0);
  float speed = clamp(b.z, 0.0, 1.0);
  float open = warpOpen(b);
  float power = (0.3 + 0.7 * sqrt(speed)) * open;
  float ahead = smoothstep(-0.1, 0.9, bow);
  float behind = fall(-0.9, 0.1, bow);
  float near = exp(-max(e - 1.0, 0.0) / 1.6) * smoothstep(0.55, 0.95, e) * power;

  vec3 blue = colour * vec3(0.55, 0.85, 1.7) * (1.25 + 0.9 * speed) + vec3(0.02, 0.05, 0.12) * speed;
  vec3 red = colour * vec3(1.15, 0.45, 0.3) * (0.55 - 0.2 * speed);
  colour = mix(colour, blue, clamp(1.2 * ahead * near, 0.0, 1.0));
  colour = mix(colour, red, clamp(1.1 * behind * near, 0.0, 1.0));
  colour = mix(colour, colour * vec3(0.85, 0.95, 1.15), fall(0.85, 1.0, e) * 0.4 * open);

  float wobble = 0.025 * sin(9.0 * angleOf(q / size) - 14.0 * uTime);
  wobble += 0.02 * (noise(3.0 * q / size.y + 3.0 * uTime) - 0.5);
  float frontWall = bell((e - 1.0 - wobble) / (0.035 + 0.02 * (1.0 - ahead)));
  float backWall = bell((e - 1.03 - wobble) / 0.09);
  colour += vec3(0.55, 0.8, 1.0) * frontWall * ahead * (0.9 + 1.6 * speed) * open;
  colour += WHITE * sq(sq(frontWall)) * ahead * ahead * ahead * (0.6 + 1.4 * speed) * open;
  colour += vec3(0.75, 0.12, 0.05) * backWall * behind * 0.45 * open;

  float flash = bell((q.x - 1.02 * size.x) / (0.12 * size.x)) * bell(q.y / (0.55 * size.y));
  colour += vec3(0.5, 0.75, 1.0) * flash * (0.5 + 1.2 * speed) * (0.85 + 0.15 * sin(40.0 * uTime)) * open;

  if (q.x < 0.0) {
    float lane = noise(vec2(9.0 * q.y / size.y, 0.0));
    float flow = noise(vec2(9.0 * q.y / size.y, 0.8 * q.x / size.x + 12.0 * uTime));
    float streak = smoothstep(0.62, 0.95, 0.6 * lane + 0.6 * flow) * exp(q.x / (size.x * (2.0 + 4.0 * speed)));
    streak *= bell(q.y / (1.3 * size.y)) * 0.5 * power * smoothstep(0.9, 1.1, e);
    colour += mix(vec3(0.8, 0.25, 0.15), vec3(0.45, 0.6, 1.0), exp(q.x / size.x)) * streak;
  }

  if (b.w > 1.5) {
    float phase = min(b.w - 2.0, 1.0);
    float ripple = warpRipple(r, size.x, phase);
    colour += vec3(0.45, 0.65, 1.0) * 0.38 * max(ripple, 0.0) + vec3(0.6, 0.12, 0.25) * 0.16 * max(-ripple, 0.0);
    colour = mix(colour, colour * vec3(0.8, 0.9, 1.2), 0.3 * clamp(abs(ripple), 0.0, 1.0));
    float left = 1.0 - phase;
    colour += vec3(0.75, 0.88, 1.0) * exp(-r / (0.5 * size.x)) * left * left * left * 1.6;
  }
  return colour;
}
`,
  lens: "sight.at += warpLens(a, b, d, r);",
  light: "colour = warpLight(colour, a, b, d, r);",
};
