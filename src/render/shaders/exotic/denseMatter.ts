// Matter of a star's core: it bends light like a rod, and wears a broken ring of light with knots that run along it.
import type { ScreenEffect } from "./tools";

/**
 * b: direction of its axis, half its length, and the tint (0 blue-white, 1 gold) plus a quarter of its thickness in
 * sizes.
 */
export const DENSE: ScreenEffect = {
  source: `
// How much weaker a rod of this half length pulls at a distance than the same matter in one point.
float densePull(float halfLength, float r) { return sqrt(PI * r / (2.0 * halfLength + PI * r)); }

float denseSeed(vec4 a) { return 53.0 * fract(1371.3 * a.z); }

// The pull of a rod along x; of a point when the rod is short.
vec2 rodLens(vec2 q, float halfLength, float size) {
  vec2 point = q / max(dot(q, q), 1e-12);
  float extent = max(halfLength, 0.01 * size);
  float y = abs(q.y) < 1e-6 * size ? 1e-6 * size : q.y;
  float right = q.x + extent;
  float left = q.x - extent;
  float along = 0.5 * log((right * right + y * y) / (left * left + y * y));
  vec2 rod = vec2(along, atan(y, left) - atan(y, right)) / (2.0 * extent);
  return halfLength < 0.01 * size ? point : rod;
}

vec2 denseLens(vec4 a, vec4 b, vec2 d) {
  float size = max(a.z, 14.0 * px);
  vec2 axis = b.xy;
  vec2 normal = vec2(-axis.y, axis.x);
  vec2 q = vec2(dot(d, axis), dot(d, normal));
  float halfLength = b.z;
  vec2 nearest = vec2(clamp(q.x, -halfLength, halfLength), 0.0);
  float off = distance(q, nearest);
  float thickness = 2.0 * fract(b.w) * a.z;
  float radius = 0.5 * size;
  float pull = densePull(halfLength, radius);
  float inner = max(0.35 * size * pull, halfLength > 0.0 ? thickness : 0.0);
  vec2 shift = vec2(0.0);
  if (off > inner && off < 3.5 * size) {
    float fade = 1.0 - pow(off / (3.5 * size), 3.0);
    float shimmer = noise(5.0 * q / size + vec2(1.1, -0.7) * uTime + denseSeed(a));
    vec2 seen = q - rodLens(q, halfLength, size) * (radius * radius / pull) * fade * (0.9 + 0.2 * (shimmer - 0.5));
    // Where the light would come from the body itself, it comes from its far side.
    float body = 1.3 * thickness + 3.0 * px;
    vec2 inside = vec2(clamp(seen.x, -halfLength, halfLength), 0.0);
    float depth = distance(seen, inside);
    if (depth < body) seen = inside - (q - nearest) / off * (2.0 * body - depth);
    shift = (seen.x - q.x) * axis + (seen.y - q.y) * normal;
  }
  return shift;
}

// The way along a ring at distance "r" around the rod: over its upper side, around its left end, and back below.
float alongRing(vec2 q, float halfLength, float r) {
  float s = q.y >= 0.0 ? halfLength - q.x : 3.0 * halfLength + PI * r + q.x;
  if (q.x < -halfLength) s = 2.0 * halfLength + r * atan(-q.x - halfLength, q.y);
  if (q.x > halfLength) s = 4.0 * halfLength + r * (PI + atan(q.x - halfLength, -q.y));
  return s;
}

vec3 denseLight(vec3 colour, vec4 a, vec4 b, vec2 d) {
  float halfLength = b.z;
  float size = max(a.z * densePull(halfLength, 0.5 * a.z), 14.0 * px);
  vec2 q = vec2(dot(d, b.xy), dot(d, vec2(-b.y, b.x)));
  float off = distance(q, vec2(clamp(q.x, -halfLength, halfLength), 0.0));
  float seed = denseSeed(a);
  vec2 p = q / size + seed;
  float slow = fbm(1.3 * p + vec2(0.35, -0.22) * uTime);
  float fast = noise(4.0 * p - vec2(0.9, 0.6) * uTime);
  float gaps = smoothstep(0.3, 0.7, fbm(0.9 * p + vec2(-0.18, 0.12) * uTime));

  float glow = 0.3 * exp(-off / (0.9 * size * (0.6 + 0.8 * slow))) * (0.55 + 0.9 * slow);
  glow += 0.16 * exp(-off / (0.12 * size)) * (0.75 + 0.5 * fast);

  float ringRadius = 0.9 * size * (1.0 + 0.08 * (slow - 0.5));
  float width = max(0.06 * size * (0.55 + 0.9 * fast), px);
  float ring = bell((off - ringRadius) / width) * 0.4 * (0.15 + 1.1 * gaps);

  float perimeter = 4.0 * halfLength + TAU * ringRadius;
  float s = alongRing(q, halfLength, ringRadius);
  float knots = 0.0;
  for (int j = 0; j < 3; j++) {
    float k = float(j);
    float pace = (0.07 + 0.05 * k) * (j == 1 ? -1.0 : 1.0);
    float away = abs(s / perimeter - fract(0.37 * k + fract(913.7 * a.z) + uTime * pace));
    away = min(away, 1.0 - away) * perimeter / size;
    knots += exp(-2.0 * away * away) * (0.6 + 0.4 * sin(uTime * (2.0 + k) + 2.1 * k));
  }
  ring *= 1.0 + 2.2 * knots;

  vec2 grid = 10.0 * vec2(s, off - ringRadius) / size;
  if (hash(floor(grid) + vec2(0.37 * floor(5.0 * uTime), seed)) >= 0.965) {
    vec2 inCell = fract(grid) - 0.5;
    ring += 0.5 * exp(-18.0 * dot(inCell, inCell)) * bell((off - ringRadius) / (0.35 * size));
  }
  vec3 tint = mix(vec3(0.55, 0.7, 1.0), vec3(1.0, 0.82, 0.5), floor(b.w));
  return colour + tint * (glow + ring) * (0.88 + 0.24 * (fast - 0.5));
}
`,
  lens: "sight.at += denseLens(a, b, d);",
  light: "colour = denseLight(colour, a, b, d);",
};
