// The particle program: every particle slot is a soft-edged disc, drawn straight from its 16-byte render record.
//
// `main` and `safe` draw the same picture and share all of their code but the reading of the record. The FX build,
// made by defining FX, adds animated finishes of some materials and the smoke of burning napalm.
import { FALL, NOISE, PLACE, type ShaderPair } from "./common";

/**
 * The version line must be the very first thing in a shader, so this piece leads each program and
 * a define for FX can only go in after that line. Integers are highp because the record uses all
 * 32 bits of its words, and the default in a fragment shader may hold just 16. The pieces that
 * follow start with a line break, which their own #define lines depend on.
 */
const HEADER = `#version 300 es
precision highp float;
precision highp int;
precision highp sampler2D;
${FALL}`;

/** The two words of a record as integers. */
const INTEGER_RECORD = `
#define Record uvec2
#define Count int
float materialOf(Record r) { return float(r.x & 255u); }
float damageOf(Record r) { return float((r.x >> 8) & 15u) / 15.0; }
float bondsOf(Record r) { return float((r.x >> 12) & 7u); }
bool isReacting(Record r) { return (r.x & 32768u) != 0u; }
float kelvinOf(Record r) { return float(r.x >> 16); }
bool isAlive(Record r) { return (r.y & 1u) != 0u; }
bool isLiquid(Record r) { return (r.y & 4u) != 0u; }
bool isBurning(Record r) { return (r.y & 32u) != 0u; }
float fadeStepOf(Record r) { return float(((r.y >> 1) & 1u) | ((r.y >> 2) & 6u) | ((r.y >> 3) & 8u)); }
float seedByteOf(Record r) { return float((r.y >> 8) & 255u); }
float headingOf(Record r) { return float((r.y >> 16) & 255u); }
float speedCodeOf(Record r) { return float(r.y >> 24); }
`;

/** The same from the four halves of the words, for drivers that stumble over integers. */
const FLOAT_RECORD = `
#define Record vec4
#define Count float
float bitOf(float word, float bit) { return mod(floor(word / bit), 2.0); }
float materialOf(Record r) { return mod(r.x, 256.0); }
float damageOf(Record r) { return mod(floor(r.x / 256.0), 16.0) / 15.0; }
float bondsOf(Record r) { return mod(floor(r.x / 4096.0), 8.0); }
bool isReacting(Record r) { return r.x >= 32768.0; }
float kelvinOf(Record r) { return r.y; }
bool isAlive(Record r) { return bitOf(r.z, 1.0) > 0.5; }
bool isLiquid(Record r) { return bitOf(r.z, 4.0) > 0.5; }
bool isBurning(Record r) { return bitOf(r.z, 32.0) > 0.5; }
float fadeStepOf(Record r) {
  return bitOf(r.z, 2.0) + 2.0 * bitOf(r.z, 8.0) + 4.0 * bitOf(r.z, 16.0) + 8.0 * bitOf(r.z, 64.0);
}
float seedByteOf(Record r) { return floor(r.z / 256.0); }
float headingOf(Record r) { return mod(r.w, 256.0); }
float speedCodeOf(Record r) { return floor(r.w / 256.0); }
`;

/** The worker stores speeds on a logarithmic scale. */
const SPEED = `
float speedOf(Record r) { return pow(10.0, 4.0 * speedCodeOf(r) / 255.0) - 1.0; }
`;

/**
 * What the vertex shaders of all three builds share. It must follow a record piece, which defines
 * Record. The far fade measures how far a particle lies outside the box given by its lower and
 * upper corners: 3 m beyond one side and 4 m beyond another make 5 m, and anything inside makes 0.
 * An end distance of 0 or less turns the fade off. Sizes are kept in radii until clipPosition
 * turns them into pixels, so the minimum radius holds for each shape drawn through it.
 */
const PARTICLE = `
layout(location = 0) in vec2 aCorner;
layout(location = 1) in vec2 aPos;
layout(location = 2) in Record aRecord;
uniform float uRadius;
uniform vec4 uFarBox;
uniform vec2 uFarFade;
${PLACE}
// Particles fade out far from the scene.
float farFade() {
  if (uFarFade.y <= 0.0) return 1.0;
  vec2 outside = max(max(uFarBox.xy - aPos, aPos - uFarBox.zw), 0.0);
  return fall(uFarFade.x, uFarFade.y, length(outside));
}
// A particle never gets so small that it flickers.
float pixelRadius() { return max(uRadius * uZoom, 0.8); }
// corner in radii, from the middle of the particle.
vec4 clipPosition(vec2 corner) { return place(aPos, corner * pixelRadius()); }
`;

/**
 * The shape is settled in steps, and later ones overrule earlier ones: a spark stretches the disc
 * along its heading, then a motion streak replaces that corner and resets trail, or the tail would
 * be darkened twice. At 100 m/s, 0.016 s, 10 pixels a metre and a radius of 2 pixels, the tail is
 * 12 - 5 = 7 pixels, or 3.5 radii. Heading 0 gets no streak. blastLight maps direction to 0 to 4
 * without trigonometry, so (1, 1) gives 0.5, and reads the first surface from one row of uShadow
 * for each light.
 */
const VERTEX = `
uniform Count uViewMode;
uniform float uBlurDt;
uniform float uBlurMax;
uniform Count uLightCount;
uniform vec4 uLight[2];
uniform vec4 uLightCol[2];
uniform sampler2D uShadow;
#ifdef FX
uniform float uSmokeMat;
#endif

flat out Record vRecord;
flat out vec2 vPos;
flat out vec3 vLight;
// Spark or not, length of the streak in radii, far fade, smoke or not.
flat out vec4 vShape;
// Place within the disc in radii, and from tail (-1) to head (1) of a spark.
out vec3 vUv;

// The light of an explosion that reaches p past the first surface in its way. light: place, lamp radius, level.
// colour: its last value is the depth behind a surface over which the light fades.
vec3 blastLight(vec2 p, vec4 light, vec4 colour, float row) {
  vec2 away = p - light.xy;
  float d = length(away);
  float s = abs(away.x) + abs(away.y) + 1e-12;
  float turn;
  if (away.y >= 0.0) turn = away.x >= 0.0 ? away.y / s : 1.0 - away.x / s;
  else turn = away.x < 0.0 ? 2.0 - away.y / s : 3.0 + away.x / s;
  float first = texture(uShadow, vec2(0.25 * turn, row)).r;
  float lit = fall(first, first + colour.w, d);
  float reach = fall(3.0 * light.z, 4.0 * light.z, d);
  float q = d * d / (light.z * light.z);
  return colour.rgb * light.w * lit * reach / ((1.0 + q) * (1.0 + q));
}

void main() {
  float fade = farFade();
  if (!isAlive(aRecord) || fade <= 0.0) {
    gl_Position = NOWHERE;
    return;
  }
  bool plainView = float(uViewMode) == 0.0;
  bool burning = isBurning(aRecord);
  float speed = speedOf(aRecord);
  float heading = headingOf(aRecord);
  float angle = (heading / 255.0 * 2.0 - 1.0) * 3.14159265;
  vec2 along = vec2(cos(angle), sin(angle));
  mat2 toHeading = mat2(along, vec2(-along.y, along.x));

  vec2 uv = aCorner;
  vec2 corner = aCorner;
  float trail = 1.0;
  bool looseAndHot = bondsOf(aRecord) == 0.0 && kelvinOf(aRecord) > 900.0;
  bool spark = plainView && (burning || looseAndHot) && speed > 10.0;
  if (spark) {
    float stretch = 1.0 + 2.4 * clamp(speed / 260.0, 0.0, 1.0);
    corner = toHeading * (1.25 * vec2(stretch, 1.0) * aCorner);
    trail = aCorner.x;
  }
  bool smoke = false;
#ifdef FX
  // About one burning drop in five smokes.
  bool smokes = materialOf(aRecord) == uSmokeMat && fract(seedByteOf(aRecord) * 0.0731) < 0.2;
  smoke = plainView && !spark && burning && smokes;
  if (smoke) {
    corner = 3.6 * aCorner + vec2(0.0, 2.8);
    uv = corner;
  }
#endif

  // What moves far between two frames is drawn as a streak behind its head.
  float streak = 0.0;
  if (plainView && !smoke && uBlurDt > 0.0 && heading > 0.0) {
    float radius = pixelRadius();
    float tail = min(0.75 * speed * uBlurDt * uZoom - (1.5 * radius + 2.0), min(uBlurMax, max(48.0 * radius, 72.0)));
    if (tail > 0.0) {
      streak = tail / radius;
      uv.x = aCorner.x > 0.0 ? 1.0 : -1.0 - streak;
      corner = toHeading * uv;
      trail = 1.0;
    }
  }

  vec3 light = vec3(0.0);
  if (plainView && float(uLightCount) > 0.5) light += blastLight(aPos, uLight[0], uLightCol[0], 0.25);
  if (plainView && float(uLightCount) > 1.5) light += blastLight(aPos, uLight[1], uLightCol[1], 0.75);

  vRecord = aRecord;
  vPos = aPos;
  vLight = light;
  vShape = vec4(spark ? 1.0 : 0.0, streak, fade, smoke ? 1.0 : 0.0);
  vUv = vec3(uv, trail);
  gl_Position = clipPosition(corner);
}
`;

/**
 * Shared by the full and the basic fragment shaders. The soft edge lies inside radius 1, so a quad
 * with corners at 1 holds all of it. It is 1.2 pixels wide, which is 0.06 radii on a particle of
 * 20 pixels, but never more than 0.16 radii, the value for anything up to 7.5 pixels, or small
 * particles would be nothing but edge. heatOf divides by the distance between its two
 * temperatures, so these must differ; half way between them it gives 0.5.
 */
const LOOK = `
uniform sampler2D uMatLut;
uniform sampler2D uHeatLut;
uniform float uPixelRadius;
uniform float uHeatT0;
uniform float uHeatT1;
uniform float uEmissive;
layout(location = 0) out vec4 oColour;
layout(location = 1) out vec4 oGlow;

// 1 within a disc of radius 1, with an edge about a pixel wide.
float disc(float d) {
  float edge = min(1.2 / max(uPixelRadius, 1.0), 0.16);
  return fall(1.0 - edge, 1.0, d);
}
// 0 for cold matter, 1 for matter that is white with heat.
float heatOf(float kelvin) { return clamp((kelvin - uHeatT0) / (uHeatT1 - uHeatT0), 0.0, 1.0); }
`;

/**
 * Row 0 holds a material's colour and opacity, row 1 its traits. texelFetch takes whole texel
 * indices and ignores the filter of the texture, so neighbouring materials can't bleed into each
 * other. Material and row are floats only to give this function the same signature as the one
 * below, which lets FRAGMENT call either.
 */
const INTEGER_TEXEL = `
vec4 materialTexel(float material, float row) { return texelFetch(uMatLut, ivec2(int(material), int(row)), 0); }
`;

/**
 * Aims at the middle of a texel, where even a linear filter returns that texel alone: row 0 lands
 * on 0.25 and row 1 on 0.75, and material 3 on 3.5 / 256. This fixes the table at 256 by 2 texels;
 * a table of another size needs new numbers here, while the integer version would go on working.
 */
const FLOAT_TEXEL = `
vec4 materialTexel(float material, float row) {
  return texture(uMatLut, vec2((material + 0.5) / 256.0, 0.25 + 0.5 * row));
}
`;

/** Animated finishes and napalm smoke. */
const FX = `
#ifdef FX
uniform float uTime;
uniform vec2 uOrigin;
uniform vec4 uKin;
${NOISE}
// A band of light that wanders over a body; the power makes it narrow.
float band(float phase, float narrowness) {
  return pow(clamp(0.5 + 0.5 * sin(phase), 0.0, 1.0), narrowness);
}

void applyFinish(float finish, float d, inout vec3 colour, inout float opacity, inout vec3 shine) {
  vec2 at = vPos + uOrigin;
  float seed = seedByteOf(vRecord) / 255.0;
  float core = 1.0 - d * d;
  if (finish < 1.5) {
    // Gold
    float sheen = band(22.0 * dot(at, vec2(0.8, 0.6)) - 1.7 * uTime, 6.0);
    float glint = pow(fract(7.31 * seed + 0.21 * uTime), 24.0);
    vec3 bright = vec3(1.0, 0.93, 0.62);
    colour *= 0.74 + 0.36 * core;
    colour = mix(colour, bright, clamp(0.5 * sheen + 0.7 * glint, 0.0, 0.9));
    shine += bright * (0.18 * sheen + 1.1 * glint) * uEmissive;
  } else if (finish < 2.5) {
    // Diamond: clear, frosted where it is cracked, and graphite once it got too hot.
    float broken = clamp(2.2 * damageOf(vRecord) + 0.22 * (6.0 - bondsOf(vRecord)), 0.0, 1.0);
    float crack = smoothstep(0.55, 1.0, broken) * (0.7 + 0.3 * hash(floor(520.0 * at)));
    vec3 clear = vec3(0.6, 0.84, 1.0) * (0.8 + 0.2 * core);
    vec3 frost = mix(vec3(0.82, 0.9, 0.98), vec3(1.0), crack);
    float graphite = smoothstep(1000.0, 1700.0, kelvinOf(vRecord));
    colour = mix(mix(clear, frost, broken), vec3(0.14, 0.14, 0.15), graphite);
    opacity = mix(mix(0.45, 1.0, broken), 1.0, graphite);
  } else if (finish < 3.5) {
    // Napalm
    if (isBurning(vRecord)) return;
    colour = colour * (0.68 + 0.45 * core) + vec3(0.2, 0.11, 0.02) * (core * core * core * core);
    colour += vec3(0.08, 0.05, 0.01) * sin(1.3 * uTime + 20.0 * seed + 40.0 * at.y);
  } else if (finish < 4.5) {
    // Varnium
    float sheen = band(16.0 * dot(at, vec2(0.6, -0.8)) - 1.2 * uTime, 8.0);
    float glint = pow(fract(5.13 * seed + 0.17 * uTime), 30.0);
    colour *= 0.72 + 0.4 * core;
    colour = mix(colour, vec3(1.0, 0.62, 0.55), 0.5 * sheen);
    colour = mix(colour, vec3(1.0, 0.84, 0.35), 0.8 * glint);
    shine += (vec3(1.0, 0.25, 0.18) * 0.16 * sheen + vec3(1.0, 0.8, 0.3) * glint) * uEmissive;
  } else if (finish > 6.5) {
    // Aegis metal
    float sheen = band(14.0 * dot(at, vec2(0.7, -0.7)) - 0.9 * uTime, 10.0);
    colour *= 0.78 + 0.32 * core;
    colour = mix(colour, vec3(0.86, 0.92, 1.0), 0.45 * sheen);
    shine += vec3(0.6, 0.75, 1.0) * 0.12 * sheen * uEmissive;
  } else if (finish > 5.5) {
    // Bedrock: blots of four greys, in cells of 4 mm.
    vec2 cell = floor(250.0 * at);
    float blot = 0.6 * hash(floor(cell / 2.0)) + 0.4 * hash(cell);
    float grey = blot < 0.3 ? 0.1 : blot < 0.5 ? 0.23 : blot < 0.7 ? 0.36 : 0.52;
    colour = vec3(grey, grey, grey + 0.012) * (0.9 + 0.15 * core);
  } else {
    // Kinetium: veins that beat faster and brighter the more it has stored.
    vec2 q = 85.0 * at;
    float across = abs(sin(q.x + 1.7 * sin(0.61 * q.y)));
    float down = abs(sin(0.93 * q.y + 1.3 * sin(0.73 * q.x)));
    float vein = fall(0.0, 0.16, min(across, down));
    float charge = uKin.w > 0.0 ? uKin.w * exp(-distance(vPos, uKin.xy) / max(uKin.z, 1e-4)) : 0.0;
    float beat = 0.5 + 0.5 * sin(uTime * (2.0 + 9.0 * charge) - dot(at, vec2(25.0, 18.0)));
    float power = 0.16 + 0.1 * beat + charge * (1.4 + 0.8 * beat);
    vec3 veinColour = mix(vec3(0.62, 0.28, 1.0), vec3(0.55, 0.95, 1.0), clamp(charge, 0.0, 1.0));
    colour = colour * (0.7 + 0.35 * core) + veinColour * vein * power * 0.7;
    shine += veinColour * (1.3 * vein * power + 0.25 * charge) * uEmissive;
  }
}

// A burning drop at 0 with its smoke above, q in radii: colour times opacity, opacity, and the glow apart.
vec4 napalmSmoke(vec2 q, out vec3 glow) {
  float seed = seedByteOf(vRecord) / 255.0;
  float flicker = 0.82 + 0.18 * sin(17.0 * uTime + 40.0 * seed);
  vec2 inFlame = q - vec2(0.0, 0.2);
  // The flame is drawn out upwards.
  float d = length(vec2(inFlame.x, inFlame.y * (inFlame.y > 0.0 ? 0.62 / flicker : 1.0)));
  float flame = fall(0.72, 1.05, d);
  float core = clamp(1.0 - d * d, 0.0, 1.0);
  vec3 flameColour = mix(vec3(0.92, 0.26, 0.04), vec3(1.0, 0.82, 0.42), clamp(core * core * flicker, 0.0, 1.0));

  vec2 inSmoke = q - vec2(0.0, 3.0);
  float billow = 0.65 * noise(vec2(0.8 * q.x + 23.0 * seed, 0.55 * q.y - 2.0 * uTime)) +
    0.35 * noise(vec2(1.9 * q.x - 11.0 * seed, 1.4 * q.y - 3.1 * uTime));
  float shape = fall(0.25, 1.0, length(vec2(inSmoke.x / (1.4 + 0.3 * inSmoke.y), inSmoke.y / 2.4)));
  float smoke = clamp(shape * (0.35 + 0.65 * billow) * 0.85, 0.0, 1.0);
  vec3 smokeColour = mix(vec3(0.17, 0.16, 0.15), vec3(0.3, 0.28, 0.26), billow) +
    vec3(0.42, 0.16, 0.03) * fall(-2.2, -0.6, inSmoke.y);

  glow = flameColour * flame * (0.8 + core) * uEmissive;
  return vec4(flameColour * flame + smokeColour * smoke * (1.0 - flame), flame + smoke * (1.0 - flame));
}
#endif
`;

/**
 * Names, types and flat must agree with what VERTEX puts out. The record has to be flat: GLSL
 * allows no interpolated integers, and blending packed floats would garble their bits. These lines
 * come before FX because its functions read vRecord and vPos. uViewMode appears in both stages and
 * must have one type in both, which holds as long as both take Count from the same record piece.
 * Each flash is a place, a reach in metres and a level.
 */
const FRAGMENT_INPUTS = `
flat in Record vRecord;
flat in vec2 vPos;
flat in vec3 vLight;
flat in vec4 vShape;
in vec3 vUv;
uniform Count uViewMode;
uniform float uAmbient;
uniform float uSpeedScale;
uniform Count uFlashCount;
uniform vec4 uFlash[4];
`;

/**
 * Layers go on in a fixed order: material and finish, heat, burning, reaction, flashes, light of
 * explosions. Each later one may hide those before it, so a detonating particle looks the same hot
 * or cold. Views 1 to 5 replace all of this by a measured colour; flashes and explosions show in
 * view 0 only. A streak is folded back onto the disc: with a length of 3 radii, x = -1.5 counts as
 * 0 and keeps half its strength, while x = -3.5 counts as -0.5. Colours leave multiplied by their
 * opacity. Fade step 4 keeps 12/16 of it.
 */
const FRAGMENT = `
// Dark blue, cyan, yellow, red.
vec3 ramp(float x) {
  vec3 low = mix(vec3(0.05, 0.08, 0.35), vec3(0.1, 0.7, 0.9), clamp(x / 0.33, 0.0, 1.0));
  vec3 middle = mix(low, vec3(0.98, 0.9, 0.2), clamp((x - 0.33) / 0.33, 0.0, 1.0));
  return mix(middle, vec3(0.95, 0.15, 0.1), clamp((x - 0.66) / 0.34, 0.0, 1.0));
}

// By part that the material plays in circuits.
vec3 electricColour(float part, vec3 own) {
  if (part < 0.5) return own * 0.18 + 0.03;
  if (part < 1.5) return vec3(0.36, 0.3, 0.34);
  if (part < 2.5) return vec3(0.42, 0.52, 0.62);
  if (part < 3.5) return own * 1.15;
  if (part < 4.5) return vec3(0.3, 0.85, 0.45);
  if (part < 5.5) return vec3(0.95, 0.74, 0.25);
  return vec3(1.0, 0.45, 0.25);
}

vec3 measureColour(float mode, vec3 own, float part) {
  if (mode < 1.5) return ramp((kelvinOf(vRecord) - uAmbient) / max(uHeatT1 - uAmbient, 1.0));
  if (mode < 2.5) return ramp(speedOf(vRecord) / uSpeedScale);
  if (mode < 3.5) return mix(vec3(0.2, 0.25, 0.3), vec3(1.0, 0.3, 0.1), damageOf(vRecord));
  if (mode < 4.5) return own;
  return electricColour(part, own) * (1.0 - 0.5 * damageOf(vRecord));
}

float flashAt(vec4 flash) {
  float near = 1.0 - clamp(distance(vPos, flash.xy) / flash.z, 0.0, 1.0);
  return flash.w * near * near;
}

float flashLight() {
  float count = float(uFlashCount);
  float lit = 0.0;
  if (count > 0.5) lit += flashAt(uFlash[0]);
  if (count > 1.5) lit += flashAt(uFlash[1]);
  if (count > 2.5) lit += flashAt(uFlash[2]);
  if (count > 3.5) lit += flashAt(uFlash[3]);
  return lit;
}

void main() {
  float streak = vShape.y;
  // Loose debris fades in 16 steps before it goes.
  float fade = vShape.z * (1.0 - fadeStepOf(vRecord) / 16.0);
#ifdef FX
  if (vShape.w > 0.5) {
    vec3 smokeGlow;
    vec4 smoke = napalmSmoke(vUv.xy, smokeGlow);
    if (smoke.a * fade <= 0.002) discard;
    oColour = smoke * fade;
    oGlow = vec4(smokeGlow, smoke.a) * fade;
    return;
  }
#endif
  vec2 uv = vUv.xy;
  float tail = 1.0;
  if (streak > 0.0) {
    tail = 1.0 - clamp(-uv.x / streak, 0.0, 1.0);
    uv.x -= clamp(uv.x, -streak, 0.0);
  }
  float d = length(uv);
  float alpha = disc(d) * tail * mix(0.12, 1.0, clamp(0.5 * vUv.z + 0.5, 0.0, 1.0));
  if (alpha <= 0.002) discard;

  float material = materialOf(vRecord);
  vec4 body = materialTexel(material, 0.0);
  vec4 traits = materialTexel(material, 1.0);
  float mode = float(uViewMode);
  vec3 colour;
  float opacity = 1.0;
  vec3 glow = vec3(0.0);
  vec3 shine = vec3(0.0);
  if (mode > 0.5 && mode < 5.5) {
    colour = measureColour(mode, body.rgb, floor(traits.g * 255.0 + 0.5));
  } else {
    opacity = body.a;
    float core = 1.0 - d * d;
    bool burning = isBurning(vRecord);
    float seed = seedByteOf(vRecord) / 255.0;
    // The grain would flicker on particles smaller than a few pixels.
    float grain = traits.r * 2.0 * (seed - 0.5) * smoothstep(0.9, 2.6, uPixelRadius);
    colour = body.rgb * (1.0 + grain) * (1.0 - 0.4 * damageOf(vRecord));
#ifdef FX
    float finish = floor(traits.a * 255.0 + 0.5);
    if (finish < 250.0) applyFinish(finish, d, colour, opacity, shine);
#endif
    float heat = heatOf(kelvinOf(vRecord));
    if (heat > 0.0) {
      vec3 hot = texture(uHeatLut, vec2(heat, 0.5)).rgb;
      float share = pow(heat, 0.45);
      colour = mix(colour, hot, share) + 0.16 * share * hot;
      opacity = mix(opacity, 1.0, share);
      glow = hot * share * uEmissive * (0.9 + 1.1 * vShape.x);
    }
    if (isLiquid(vRecord) && !burning) colour += vec3(0.1, 0.15, 0.25) * core;
    if (burning) {
      vec3 flame = mix(vec3(1.0, 0.35, 0.05), vec3(1.0, 0.92, 0.6), core * core);
      colour = mix(colour, flame, 0.82 + 0.18 * core);
      glow += flame * (0.7 + core) * uEmissive;
      opacity = 1.0;
#ifdef FX
      if (finish == 3.0) {
        colour *= vec3(1.0, 0.68, 0.42);
        glow *= vec3(1.0, 0.62, 0.35);
      }
#endif
    }
    if (isReacting(vRecord)) {
      float reaction = floor(traits.b * 255.0 + 0.5);
      if (reaction == 1.0) {
        // The detonation front is passing.
        vec3 front = mix(vec3(1.0, 0.72, 0.3), vec3(1.0, 0.97, 0.86), core);
        colour = mix(colour, front, 0.85);
        glow += front * (1.4 + 1.6 * core) * uEmissive;
        opacity = 1.0;
      } else if (reaction == 0.0) {
        vec3 fission = mix(vec3(0.55, 0.8, 1.0), vec3(1.0), core);
        colour = mix(colour, fission, 0.6 + 0.4 * core);
        glow += fission * (1.6 + 2.2 * core) * uEmissive;
        opacity = 1.0;
      }
    }
  }
  if (mode == 0.0) {
    float lit = flashLight();
    vec3 warm = vec3(1.0, 0.88, 0.7);
    colour = mix(colour, warm, clamp(0.75 * lit, 0.0, 0.85));
    glow += warm * lit * 0.9 * uEmissive;
  }
  colour += colour * vLight;
  glow += colour * vLight * 0.35 * uEmissive + shine;
  alpha *= fade;
  oColour = vec4(colour * opacity, opacity) * alpha;
  oGlow = vec4(glow, 1.0) * alpha;
}
`;

/**
 * Passes the bare corner, so a particle stays a round disc without streak, spark or light from
 * explosions. Unlike VERTEX it writes its outputs before it decides on the position, so they are
 * set even for a dead slot. Dead and fully faded particles share one way out, NOWHERE, and the
 * fragment shader need not test for either.
 */
const BASIC_VERTEX = `
flat out Record vRecord;
flat out float vFade;
out vec2 vUv;

void main() {
  vRecord = aRecord;
  vFade = farFade();
  vUv = aCorner;
  gl_Position = isAlive(aRecord) && vFade > 0.0 ? clipPosition(aCorner) : NOWHERE;
}
`;

/**
 * The heat blend of FRAGMENT without its finishes, flames, flashes and views. The power lifts weak
 * heat: 0.2 already gives a share of 0.48, and full damage leaves 0.6 of the material's colour.
 * These factors, and the 16 steps of the fade, are written out in both shaders, so a change to one
 * has to be made in the other for the builds to look alike. Alpha in the glow output is the cover
 * of the particle, so a cold one in front also hides glow behind it under a premultiplied blend.
 */
const BASIC_FRAGMENT = `
flat in Record vRecord;
flat in float vFade;
in vec2 vUv;

void main() {
  float alpha = disc(length(vUv));
  if (alpha <= 0.002) discard;
  vec4 body = materialTexel(materialOf(vRecord), 0.0);
  float heat = heatOf(kelvinOf(vRecord));
  // No power of 0: some drivers make nothing sensible of it.
  float share = heat > 0.0 ? pow(heat, 0.45) : 0.0;
  vec3 hot = texture(uHeatLut, vec2(heat, 0.5)).rgb;
  vec3 colour = mix(body.rgb * (1.0 - 0.4 * damageOf(vRecord)), hot, share);
  float opacity = mix(body.a, 1.0, share);
  alpha *= vFade * (1.0 - fadeStepOf(vRecord) / 16.0);
  oColour = vec4(colour * opacity, opacity) * alpha;
  oGlow = vec4(hot * share * uEmissive, 1.0) * alpha;
}
`;

/**
 * Puts the same record piece into both stages, which is what makes them link: vRecord passes
 * between them as a Record, and that is uvec2 in one build and vec4 in the other. The texel reader
 * is a separate argument because only the fragment shader looks up materials. The two must offer
 * the same function names, since all the shared code calls them blindly.
 */
function fullPair(record: string, texel: string): ShaderPair {
  // The order is that of GLSL, where a name must be declared before it is used. SPEED calls
  // speedCodeOf from the record, the texel reader needs uMatLut from LOOK, and FX needs the inputs
  // as well as uEmissive. FRAGMENT comes last since it calls into all of them. FX is always in the
  // text, but compiles to nothing unless the macro is defined.
  return {
    vs: HEADER + record + SPEED + PARTICLE + VERTEX,
    fs: HEADER + record + SPEED + FRAGMENT_INPUTS + LOOK + texel + FX + FRAGMENT,
  };
}

/**
 * Attribute locations are the same in all three, but location 2 isn't fed alike. main reads two
 * unsigned 32-bit integers, which WebGL takes only through an integer attribute pointer; safe and
 * basic read the same 8 bytes as four unsigned 16-bit values, not normalised. The low half of each
 * word comes first, so kelvin, the upper 16 bits of the first word, is r.x >> 16 in one and r.y in
 * the others. basic leaves out SPEED because nothing in it depends on how fast a particle moves.
 */
export const PARTICLE_SHADERS = {
  main: fullPair(INTEGER_RECORD, INTEGER_TEXEL),
  safe: fullPair(FLOAT_RECORD, FLOAT_TEXEL),
  basic: {
    vs: HEADER + FLOAT_RECORD + PARTICLE + BASIC_VERTEX,
    fs: HEADER + FLOAT_RECORD + LOOK + FLOAT_TEXEL + BASIC_FRAGMENT,
  },
} as const;
