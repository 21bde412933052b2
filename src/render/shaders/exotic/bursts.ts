// Antimatter that annihilates and hydrogen that fuses: a shock runs ahead of a ball of plasma or of a small star.
import type { ScreenEffect } from "./tools";

/** b: age in blast radii, radius of the shock in metres, strength, and how much of it is still to be seen. */
export const ANTI_BURST: ScreenEffect = {
  source: `
vec2 burstLens(vec4 a, vec4 b, vec2 d, float r) {
  float blast = max(a.z, 20.0 * px);
  float wave = bump((r - b.y) / max(0.09 * blast, 5.0 * px));
  vec2 shift = d / r * min(0.05 * blast, 18.0 * px) * wave * exp(-b.x / 10.0) * b.w;
  if (r < 1.6 * blast) {
    vec2 q = 3.0 * d / blast;
    float haze = exp(-b.x / 6.0) * b.w * (1.0 - r / (1.6 * blast));
    vec2 air = vec2(noise(q + vec2(4.0 * uTime, 0.0)), noise(q + vec2(0.0, 4.0 * uTime) + 7.0)) - 0.5;
    shift += air * 0.03 * blast * haze;
  }
  return shift;
}

// The front, and the second one that follows it "gap" widths behind.
vec2 doubleFront(float r, float shock, float blast, float gap) {
  float x = (r - shock) / max(0.03 * blast + 0.03 * shock, 2.5 * px);
  return vec2(bell(x), bell(x + gap));
}

vec3 antiBurstLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float age = b.x;
  float blast = max(a.z, 20.0 * px);
  float flash = exp(-0.9 * age);

  vec2 q = d / (blast * (0.25 + 0.95 * (1.0 - exp(-age / 1.2))));
  float boil = fbm(2.2 * q + vec2(0.9, -0.7) * uTime) + 0.5 * fbm(5.0 * q - vec2(1.6 * uTime, 0.0));
  float rim = length(q);
  float ball = fall(0.35, 1.05, rim + 0.45 * (boil - 0.75)) * (0.25 + 0.85 * boil * boil) * exp(-age / 7.0) * 1.1;
  float cool = clamp(age / 10.0 + 0.55 * rim, 0.0, 1.0);
  vec3 ballColour = mix(vec3(1.0, 0.92, 1.0), vec3(1.0, 0.4, 0.88), smoothstep(0.0, 0.3, cool));
  ballColour = mix(ballColour, vec3(0.6, 0.16, 0.95), smoothstep(0.3, 0.65, cool));
  ballColour = mix(ballColour, vec3(0.32, 0.03, 0.2), smoothstep(0.65, 1.0, cool));

  float needles = pow(ringFbm(angleOf(d), 22.0, vec2(0.05, 0.08) * age), 3.2) * exp(-r / (2.5 * blast)) * 2.0;
  vec2 fronts = doubleFront(r, b.y, blast, 1.8) * exp(-age / 14.0);

  vec3 light = WHITE * 2.2 * exp(-r / (0.1 * blast)) * flash;
  light += vec3(1.0, 0.32, 0.88) * 0.5 * exp(-r / (0.7 * blast)) * flash;
  light += ballColour * ball;
  light += vec3(0.9, 0.6, 1.0) * needles * flash;
  light += vec3(1.0, 0.4, 0.92) * 0.95 * fronts.x + vec3(0.4, 0.92, 1.0) * 0.6 * fronts.y;
  light += vec3(1.0, 0.92, 1.0) * 0.35 * exp(-2.5 * age) * (0.4 + 0.6 * b.z);
  return colour + light * (0.65 + 0.35 * b.z) * b.w;
}
`,
  lens: "sight.at += burstLens(a, b, d, r);",
  light: "colour = antiBurstLight(colour, a, b, d, r);",
};

/** b: as for antimatter. */
export const FUSION_BURST: ScreenEffect = {
  source: `
vec3 fusionBurstLight(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float age = b.x;
  float blast = max(a.z, 24.0 * px);
  float flash = exp(-0.7 * age);
  float life = exp(-age / 16.0);
  float cool = clamp(age / 22.0, 0.0, 1.0);

  // The star rises and keeps swelling.
  float late = min(age, 40.0);
  vec2 fromStar = d - vec2(0.0, 0.012 * blast * late);
  vec2 q = fromStar / (blast * (0.1 + 0.42 * (1.0 - exp(-age / 1.2)) + 0.011 * late));
  float angle = angleOf(fromStar);

  vec2 flow = vec2(
    fbm(1.7 * q + vec2(0.9 * uTime, 0.05 * age)),
    fbm(1.7 * q + vec2(3.1 - 0.7 * uTime, -0.05 * age))
  ) - 0.5;
  vec2 surface = q + 0.6 * flow;
  float grains = 0.6 * fbm(4.0 * surface + vec2(1.3, -0.8) * uTime);
  grains += 0.4 * fbm(11.0 * surface - vec2(2.1, 0.4) * uTime);

  float edge = length(q) - 0.16 * (ringFbm(angle, 3.0, vec2(0.0, 0.6 * uTime + 0.08 * age)) - 0.5);
  float outside = max(edge - 1.0, 0.0);
  float limb = sqrt(max(0.0, 1.0 - min(edge * edge, 1.0)));
  // Once it is cool the surface tears.
  float body = fall(0.92, 1.03, edge) * smoothstep(-0.06, 0.1, grains - clamp((age - 10.0) / 28.0, 0.0, 0.55));
  float flicker = 0.86 + 0.1 * sin(9.0 * uTime + 0.7 * age) + 0.1 * noise(vec2(13.0 * uTime, age));

  vec3 starColour = mix(vec3(1.0, 0.97, 0.86), vec3(1.0, 0.66, 0.2), clamp(1.6 * cool + 0.6 * (1.0 - limb), 0.0, 1.0));
  starColour = mix(starColour, vec3(0.8, 0.22, 0.05), smoothstep(0.45, 1.0, cool));
  vec3 star = starColour * (0.45 + 0.85 * limb) * (0.35 + 1.15 * grains) * 1.3 * flicker;

  float tongue = sq(max(0.0, ringFbm(angle, 7.0, vec2(0.0, 2.0 * length(q) - 1.6 * uTime)) - 0.42)) * 7.0;
  tongue *= exp(-3.5 * outside) * smoothstep(0.85, 1.0, edge);
  star += starColour * tongue * (1.0 - body);
  body = max(body, min(1.0, 0.6 * tongue));

  vec3 coronaColour = mix(vec3(0.82, 0.9, 1.0), vec3(1.0, 0.96, 0.78), smoothstep(0.0, 0.2, cool));
  coronaColour = mix(coronaColour, vec3(1.0, 0.68, 0.22), smoothstep(0.2, 0.55, cool));
  coronaColour = mix(coronaColour, vec3(0.75, 0.2, 0.05), smoothstep(0.55, 1.0, cool));
  float stream = ringFbm(angle, 4.0, vec2(0.0, 1.2 * outside - 0.35 * uTime));
  float corona = exp(-1.8 * outside) * (0.25 + 1.1 * stream * stream) * (1.0 - body);

  float bend = 3.0 * ringFbm(angle, 1.5, vec2(0.0, 0.15 * uTime));
  float loops = pow(0.5 + 0.5 * sin(5.0 * angle + 0.4 * uTime + bend), 7.0);
  loops *= 0.4 + 1.2 * ringFbm(angle, 2.5, vec2(7.0, 0.2 * uTime));
  float prominences = loops * bell((edge - 1.0 - 0.22 * loops) / 0.05);

  float needles = sq(sq(ringFbm(angleOf(d), 36.0, vec2(0.0, 0.04 * age)))) * exp(-r / (4.0 * blast)) * flash * 2.6;
  vec2 fronts = doubleFront(r, b.y, blast, 2.2) * exp(-age / 18.0);

  vec3 light = star * body * life;
  light += coronaColour * corona * 1.3 * life;
  light += vec3(1.0, 0.55, 0.18) * prominences * 1.6 * life;
  light += vec3(0.75, 0.88, 1.0) * needles;
  light += WHITE * 3.0 * exp(-r / (0.07 * blast)) * flash;
  light += vec3(0.7, 0.85, 1.0) * 0.6 * exp(-r / (0.9 * blast)) * flash;
  light += vec3(1.0, 0.97, 0.92) * fronts.x + vec3(1.0, 0.72, 0.3) * 0.7 * fronts.y;
  light += vec3(0.9, 0.95, 1.0) * 0.45 * exp(-2.0 * age) * (0.4 + 0.6 * b.z);
  // The star hides what is behind it.
  return colour * (1.0 - body * 0.85 * life * b.w) + light * (0.7 + 0.3 * b.z) * b.w;
}
`,
  lens: "sight.at += burstLens(a, b, d, r);",
  light: "colour = fusionBurstLight(colour, a, b, d, r);",
};
