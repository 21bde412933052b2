// Force fields: a shell of hexagons that lights up where it is hit, and folds into its centre once it is torn.
import type { ScreenEffect } from "./tools";

/** b: share to which it is open, angle and age of the last hit, and dent in thousandths of a radius plus strength. */
export const FIELD: ScreenEffect = {
  source: `
const vec3 FIELD_BLUE = vec3(0.35, 0.72, 1.0);
const vec3 FIELD_CYAN = vec3(0.6, 0.95, 1.0);

// From the centre of the hexagon that "p" lies in.
vec2 inHexagon(vec2 p) {
  vec2 period = vec2(1.0, 1.7320508);
  vec2 one = mod(p, period) - 0.5 * period;
  vec2 other = mod(p - 0.5 * period, period) - 0.5 * period;
  return dot(one, one) < dot(other, other) ? one : other;
}
// "pixel" is the size of one in cells: an edge that is finer spreads out over it, or a small field would break into dots.
float hexagonEdge(vec2 inCell, float pixel) {
  vec2 to = abs(inCell);
  float width = max(0.06, pixel);
  return fall(0.0, width, 0.5 - max(dot(to, vec2(0.5, 0.8660254)), to.x)) * 0.06 / width;
}

float fieldRadius(vec4 a, vec4 b, vec2 d) {
  float dent = floor(b.w) / 1000.0;
  float off = apart(angleOf(d), b.y);
  float dented = off < 0.5 ? 1.0 - dent * (0.5 + 0.5 * cos(PI * off / 0.5)) : 1.0;
  return max(a.z * b.x * dented, 1e-6);
}

float hitRipple(vec4 b, float fromHit) {
  return sin(22.0 * fromHit - 18.0 * b.z) * exp(-2.0 * fromHit) * fract(b.w) * exp(-2.2 * b.z);
}

vec2 fieldLens(vec4 a, vec4 b, vec2 d, float r) {
  float radius = fieldRadius(a, b, d);
  float q = r / radius;
  float glass = smoothstep(0.7, 1.0, q) * fall(1.0, 1.08, q);
  float ripple = hitRipple(b, distance(d / radius, towards(b.y)));
  return q < 1.1 ? -d / r * radius * (0.03 * glass - 0.012 * ripple) : vec2(0.0);
}

vec3 fieldLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float radius = fieldRadius(a, b, d);
  float q = r / radius;
  if (q < 1.25) {
    vec2 u = d / radius;
    float edge = hexagonEdge(inHexagon(9.0 * u), 9.0 * px / radius);
    float inner = fall(0.985, 1.0, q);
    float fresnel = pow(min(q, 1.0), 5.0);
    float flow = fbm(2.5 * u + vec2(0.35, -0.25) * uTime);
    float scan = pow(0.5 + 0.5 * sin(3.0 * u.y - 1.8 * uTime), 8.0);
    float fromHit = distance(u, towards(b.y));
    float ripple = max(0.0, hitRipple(b, fromHit));
    float hit = exp(-9.0 * fromHit) * fract(b.w) * exp(-4.0 * b.z);
    hit += exp(-4.0 * fromHit) * floor(b.w) / 1000.0 * 6.0;
    // Where all this ends, no edge may be seen.
    hit *= fall(1.05, 1.25, q);
    float rim = bell((q - 1.0) / max(0.012, px / radius));

    colour *= 1.0 - 0.08 * inner;
    colour += FIELD_BLUE * inner * (0.035 + 0.35 * fresnel) * (0.8 + 0.4 * flow);
    colour += FIELD_CYAN * edge * inner * (0.04 + 0.45 * fresnel + 0.12 * scan + 2.5 * ripple + 2.0 * hit);
    colour += vec3(0.85, 0.97, 1.0) * rim * (0.9 + 0.3 * flow + 2.0 * hit + 3.0 * (1.0 - b.x));
    colour += WHITE * 1.2 * hit;
  }
  return colour;
}
`,
  lens: "sight.at += fieldLens(a, b, d, r);",
  light: "colour = fieldLight(colour, a, b, d, r);",
};

/** b: age of the breach in seconds, and its angle. */
export const TORN_FIELD: ScreenEffect = {
  source: `
// When all of the shell has reached the centre.
const float FIELD_FOLD_END = 1.06;

// Radius of the shell in this direction as a share of the whole one: it folds from the breach on.
float foldRadius(float angle, float breach, float age) {
  float p = clamp((age - 0.08 - 0.28 * apart(angle, breach) / PI) / 0.7, 0.0, 1.0);
  return 1.0 - p * p * (3.0 - 2.0 * p);
}

// Radius of the soft wave of light that leaves the centre then.
float afterglowRadius(float since) { return 1.5 * (1.0 - exp(-2.4 * since)); }

vec2 tornFieldLens(vec4 a, vec4 b, vec2 d, float r) {
  float age = b.x;
  float whole = max(a.z, 1e-6);
  float share = foldRadius(angleOf(d), b.y, age);
  float radius = whole * share;
  float folded = 1.0 - share;
  float fold = 4.0 * folded * share;
  vec2 shift = -d / r * whole * 0.06 * fold * bell((r - radius) / (0.18 * whole));
  // Inside, space runs out as through a drain.
  if (r < radius) shift += turned(d, 0.7 * folded * (1.0 - r / max(radius, 1e-6))) - d;
  float since = age - FIELD_FOLD_END;
  if (since > 0.0) {
    float x = (r - afterglowRadius(since) * whole) / ((0.1 + 0.15 * since) * whole);
    shift += d / r * whole * 0.018 * bump(x) * exp(-2.8 * since);
  }
  return shift;
}

vec3 tornFieldLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float age = b.x;
  float whole = max(a.z, 1e-6);
  if (r < 2.6 * whole) {
    vec2 u = d / whole;
    float q = r / whole;
    float share = foldRadius(angleOf(d), b.y, age);
    float fold = 4.0 * (1.0 - share) * share;
    float alive = fall(0.94, 1.06, age);

    // Each hexagon flares up as the fold passes it.
    vec2 inCell = inHexagon(9.0 * u);
    float edge = hexagonEdge(inCell, 9.0 * px / whole);
    vec2 cell = 9.0 * u - inCell;
    float foldHere = foldRadius(angleOf(cell), b.y, age) + 0.08 * (hash(floor(cell + 0.5)) - 0.5);
    float cellRadius = length(cell) / 9.0;
    float left = cellRadius <= foldHere ? alive : 0.0;
    float burn = bell((cellRadius - foldHere) / 0.06) * smoothstep(0.05, 0.15, age);

    float fromBreach = distance(u, towards(b.y));
    float cracks = edge * fall(6.0 * age - 0.3, 6.0 * age + 0.05, fromBreach) * exp(-2.2 * age);
    cracks *= q <= 1.02 * share ? 1.0 : 0.0;
    float breach = exp(-10.0 * fromBreach) * exp(-7.0 * age);
    float rim = bell((q - share) / max(0.012 + 0.03 * fold, px / whole)) * alive;

    float since = age - FIELD_FOLD_END;
    float core = bell(since / 0.09) * (1.6 * exp(-q / 0.04) + 0.45 * exp(-q / 0.25));
    float glow = 0.0;
    float glints = 0.0;
    if (since > 0.0) {
      float x = (q - afterglowRadius(since)) / (0.06 + 0.14 * since);
      float front = x > 0.0 ? exp(-3.0 * x * x) : 0.55 * exp(0.9 * x);
      float patches = 0.55 + 0.45 * fbm(2.2 * u + vec2(0.8, -0.5) * since + 11.0);
      glow = front * patches * exp(-2.6 * since) * smoothstep(0.0, 0.06, since) * 0.55;
      vec2 grid = 14.0 * u;
      if (hash(floor(grid) + vec2(0.31 * floor(6.0 * uTime), 3.0)) >= 0.975) {
        vec2 inGrid = fract(grid) - 0.5;
        glints = exp(-22.0 * dot(inGrid, inGrid)) * bell(x / 1.6) * exp(-3.2 * since);
      }
    }

    vec3 white = vec3(0.9, 0.97, 1.0);
    colour *= 1.0 - 0.08 * left;
    colour += FIELD_BLUE * left * 0.05;
    colour += FIELD_CYAN * left * (edge * (0.06 + 1.6 * burn) + 0.35 * burn);
    colour += white * (rim * (1.0 + 3.0 * fold) + 2.2 * cracks + core + 0.6 * glints);
    colour += WHITE * 2.5 * breach + mix(FIELD_CYAN, white, 0.35) * glow;
  }
  return colour;
}
`,
  lens: "sight.at += tornFieldLens(a, b, d, r);",
  light: "colour = tornFieldLight(colour, a, b, d, r);",
};
