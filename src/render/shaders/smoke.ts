// A puff of smoke, dust or fire: noise that turns, drifts and eats into its edge.
import { FALL, PLACE, type ShaderProgramTable } from "./common";

/**
 * Each puff is a square whose half side is 1.35 times its drawn radius; the fragment shader
 * discards at the same 1.35, and SmokeRenderer counts cover with it too, so the three must agree.
 * At 10 pixels a metre the least radius is 0.3 m, so a puff of 0.1 m gets a square reaching 0.405
 * m from its centre. vWall may run outside 0 to 1, which the fragment shader takes as open air.
 * The three vec4 attributes are filled in the order in which SmokeRenderer.pack writes its twelve
 * floats.
 */
const SMOKE_VS = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aCorner;
// Centre in metres, radius, opacity or brightness.
layout(location = 1) in vec4 aA;
// Age in seconds, seed, heat (below 0 for dust), spin.
layout(location = 2) in vec4 aB;
// Colour, age from 0 to 1.
layout(location = 3) in vec4 aC;
// Corner of the map of walls in metres, and 1 over its sides.
uniform vec4 uWallBox;
// In radii of the puff.
out vec2 vLocal;
// From 0 to 1 inside the map.
out vec2 vWall;
flat out float vOpacity;
flat out vec4 vB;
flat out vec4 vC;
${PLACE}
void main() {
  if (aA.w <= 0.002) {
    gl_Position = NOWHERE;
    return;
  }
  // At least 3 pixels; the noise reaches beyond the radius.
  vec2 world = aA.xy + aCorner * max(aA.z, 3.0 / uZoom) * 1.35;
  vLocal = aCorner * 1.35;
  vWall = (world - uWallBox.xy) * uWallBox.zw;
  vOpacity = aA.w;
  vB = aB;
  vC = aC;
  gl_Position = place(world, vec2(0.0));
}
`;

/**
 * Noise is added to the distance from the centre before the falloff, so it moves the rim itself.
 * With noise 0.7 at 0.8 radii, a newborn smoke puff gets edge 0.99 and still shows, while at the
 * end of its life it gets 1.06, past the limit of 1.05. The seed gives each puff its own angle and
 * place in the noise. Colours leave multiplied by their opacity; flames write alpha 0, since they
 * only add light. Dust arrives with heat -1, which is cut to 0, so it has no glow.
 */
const SMOKE_FS = `#version 300 es
precision highp float;
in vec2 vLocal;
in vec2 vWall;
flat in float vOpacity;
flat in vec4 vB;
flat in vec4 vC;
uniform sampler2D uNoise;
uniform sampler2D uWalls;
uniform float uWallOn;
uniform float uGain;
uniform float uFire;
layout(location = 0) out vec4 oColour;
layout(location = 1) out vec4 oGlow;
${FALL}
// 0 inside matter, 1 in the air.
float openness() {
  if (uWallOn < 0.5 || vWall != clamp(vWall, 0.0, 1.0)) return 1.0;
  return fall(0.1, 0.32, texture(uWalls, vWall).r);
}

// From the embers' colour over the puff's own to nearly white.
vec3 flameColour(float heat) {
  vec3 cool = vC.rgb * vec3(0.55, 0.16, 0.06);
  vec3 hot = min(vC.rgb + vec3(0.0, 0.32, 0.5), 1.0);
  return heat < 0.55 ? mix(cool, vC.rgb, heat / 0.55) : mix(vC.rgb, hot, (heat - 0.55) / 0.45);
}

// Fire seen through smoke.
vec3 emberColour(float heat) {
  const vec3 middle = vec3(1.0, 0.38, 0.05);
  return heat < 0.5
    ? mix(vec3(0.45, 0.07, 0.01), middle, heat / 0.5)
    : mix(middle, vec3(1.0, 0.78, 0.32), (heat - 0.5) / 0.5);
}

void main() {
  float away = length(vLocal);
  if (away >= 1.35) discard;
  float open = openness();
  if (open <= 0.001) discard;

  float age = vB.x;
  float seed = vB.y;
  bool dust = vB.z < -0.5;
  float heat = max(vB.z, 0.0);
  float turn = vB.w * age + seed * 6.2831;
  vec2 turned = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * vLocal;
  vec2 base = 0.3 * turned + vec2(3.7, 1.9) * seed - vec2(0.0, 0.06 * age);
  vec2 warp = texture(uNoise, 0.6 * base + vec2(0.017, -0.023) * age).ba - 0.5;
  vec2 at = base + 0.46 * warp;
  float coarse = texture(uNoise, at).r;
  float fine = texture(uNoise, 2.3 * at + vec2(0.31, 0.17 - 0.05 * age)).g;
  float noise = 0.62 * coarse + 0.38 * fine;

  if (uFire > 0.5) {
    float licks = texture(uNoise, 4.7 * at - vec2(0.0, 0.22 * age)).r;
    float edge = away + 1.5 * (noise - 0.5) + 0.45 * (licks - 0.5) - 0.22 * vLocal.y * fine;
    float body = fall(0.32, 1.0, edge);
    if (body <= 0.001) discard;
    float folds = 0.45 + 1.1 * licks * licks + 0.35 * fine;
    float hot = clamp(heat * (1.15 - 0.55 * edge) * (0.5 + 0.8 * noise), 0.0, 1.0);
    vec3 light = flameColour(hot) * body * folds * vOpacity * (0.3 + 0.85 * hot) * uGain * open;
    oColour = vec4(light, 0.0);
    oGlow = vec4(1.3 * light, 0.0);
    return;
  }

  // The older a puff, the more ragged it is.
  float edge = away + (noise - 0.5) * (0.95 + 0.35 * vC.a);
  float body = dust ? fall(-0.25, 1.15, edge) : fall(0.15, 1.05, edge);
  if (body <= 0.001) discard;
  float thickness = dust ? 0.5 + 0.5 * noise : 0.2 + noise * noise;
  float alpha = clamp(vOpacity * body * body * thickness, 0.0, 1.0) * open * uGain;
  // Daylight comes from above.
  float lit = clamp(0.5 + 0.5 * vLocal.y + 0.9 * (fine - 0.5), 0.0, 1.0);
  vec3 colour = vC.rgb * (0.7 + 0.5 * lit) * (0.88 + 0.24 * coarse);
  float core = heat * fall(0.0, 1.0, edge) * (0.6 + 0.4 * clamp(0.5 - 0.7 * vLocal.y, 0.0, 1.0));
  vec3 glow = emberColour(clamp(core * (0.5 + 0.7 * noise), 0.0, 1.0)) * core * 0.45;
  oColour = vec4((colour + glow) * alpha, alpha);
  oGlow = vec4(0.9 * glow * alpha, alpha);
}
`;

/**
 * One program serves both passes: SmokeRenderer sets uFire to 0 for smoke and dust, then to 1 for
 * flames.
 */
export const SMOKE_SHADERS: ShaderProgramTable = { main: { vs: SMOKE_VS, fs: SMOKE_FS } };
