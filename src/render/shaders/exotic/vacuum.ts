// A bubble of true vacuum: nothing is left inside, the space around it is drawn in, and the picture near it breaks up
// like that of a failing screen.
import type { ScreenEffect } from "./tools";

/** b: radius at birth in metres in its second value, flash of its birth in its third. */
export const VACUUM: ScreenEffect = {
  source: `
// The damage changes 14 times a second.
float damageClock() { return mod(floor(14.0 * uTime), 97.0); }

// Small bubbles do less damage.
float damageBySize(float radius) { return mix(0.2, 1.0, smoothstep(10.0, 220.0, radius / px)); }

// By how many pixels this row is torn to the side.
float tear(float amount, float clock) {
  float coarse = floor(pixel.y / 41.0);
  float height = mix(2.0, 26.0, hash(vec2(coarse, clock)));
  float row = floor(pixel.y / height) + 97.0 * coarse;
  float shift = (hash(vec2(row, clock + 9.1)) - 0.5) * 220.0 * amount;
  return hash(vec2(row, clock + 0.5)) < 0.75 * amount ? shift : 0.0;
}

void breakUp(inout Sight sight, float amount, float band, vec2 across) {
  float clock = damageClock();
  float spike = hash(vec2(mod(floor(6.0 * uTime), 89.0), 3.7)) >= 0.78 ? 1.0 : 0.0;
  amount = min(1.0, amount * (0.7 + 0.3 * noise(vec2(5.0 * uTime, 1.3)) + 0.6 * spike));
  sight.at.x += tear(amount, clock) * px;

  // Blocks that lie in the wrong place.
  float blockSize = mix(10.0, 52.0, hash(floor(pixel / 96.0) + 0.13 * clock));
  vec2 block = floor(pixel / blockSize);
  if (hash(block + vec2(1.7, 0.3) * clock) < 0.45 * amount) {
    sight.at += (vec2(hash(block + 4.1 + clock), hash(block + 8.3 - clock)) - 0.5) * 3.0 * blockSize * px;
  }
  // Columns that melt into one colour.
  vec2 world = uCenter + sight.at;
  float width = mix(2.0, 9.0, hash(vec2(floor(pixel.x / 37.0), clock + 6.0)));
  float column = floor(pixel.x / width);
  if (hash(vec2(column, clock + 3.3)) < 0.3 * amount) {
    float run = (0.1 + 0.3 * hash(vec2(column, clock + 5.5))) * band;
    world.y = (floor(world.y / run) + 1.0) * run;
  }
  if (amount > 0.25) {
    float coarse = mix(1.0, 13.0, amount * amount) * px;
    world = (floor(world / coarse) + 0.5) * coarse;
  }
  sight.split += (across * (0.5 + hash(block + clock + 2.0)) + vec2(1.0, 0.0)) * 10.0 * amount * px;
  if (hash(1.31 * block + clock) < 0.22 * amount * amount) sight.lost = 1.0;
  sight.damage = max(sight.damage, amount);
  sight.at = world - uCenter;
}

void vacuumLens(inout Sight sight, vec4 a, vec4 b, vec2 d, float r) {
  float radius = max(a.z, 1e-6);
  float off = r - radius;
  float x = off / max(0.1 * radius, 30.0 * px);
  if (x > 0.0 && x < 4.0) {
    float tremble = 1.0 + 0.25 * sin(23.0 * uTime + 40.0 * r / radius);
    sight.at -= d / r * min(0.05 * radius, 22.0 * px) * exp(-x) * tremble;
  }
  float band = clamp(0.6 * radius, 24.0 * px, 380.0 * px);
  float amount = off < band ? pow(1.0 - clamp(off / band, 0.0, 1.0), 1.6) * damageBySize(radius) : 0.0;
  amount = max(amount, 0.35 * b.z * exp(-max(off, 0.0) / band));
  if (amount > 0.001) breakUp(sight, amount, band, vec2(-d.y, d.x) / r);
}

// What the damage does to the colour of the picture.
vec3 damaged(vec3 colour, float damage, float lost) {
  float clock = damageClock();
  float steps = mix(24.0, 3.0, damage);
  colour = floor(colour * steps + 0.5) / steps;
  float kind = hash(floor(pixel / 24.0) + 0.71 * clock);
  if (kind < 0.08 * damage) colour = 1.0 - colour;
  else if (kind < 0.2 * damage) colour = colour.brg * vec3(0.6, 1.4, 1.7);
  float bar = hash(vec2(floor(pixel.y / 6.0), clock + 4.0));
  if (bar < 0.05 * damage) colour = mix(colour, rainbow(hash(vec2(floor(pixel.x / 90.0), 50.0 * bar))), 0.8);
  if (fract(0.5 * pixel.y) >= 0.5) colour *= 1.0 - 0.3 * damage;
  float dead = hash(floor(pixel / 2.0) + 1.13 * clock);
  if (dead > 1.0 - 0.04 * damage) colour = fract(91.0 * dead) >= 0.5 ? vec3(1.0, 0.2, 0.9) : vec3(0.3, 1.0, 1.0);
  return colour * (1.0 - lost);
}

// The wall, and the nothing behind it.
vec3 vacuumWall(vec3 colour, vec4 a, vec4 b, vec2 d, float r) {
  float radius = max(a.z, 1e-6);
  float near = exp(-abs(r - radius) / clamp(0.12 * radius, 25.0 * px, 120.0 * px));
  d.x += tear(near * damageBySize(radius), damageClock()) * px;
  r = length(d) + 1e-9;
  float angle = angleOf(d);

  float blockSize = max(0.012 * radius, 5.0 * px) * mix(1.0, 3.0, hash(floor(pixel / 64.0) + damageClock()));
  vec2 block = floor(d / blockSize);
  float jag = (hash(block + 0.37 * damageClock()) - 0.25) * 3.0 * blockSize;
  float eaten = length((block + 0.5) * blockSize) <= radius + jag ? 1.0 : 0.0;
  float rough = 1.0 + 0.012 * (ringFbm(angle, 5.0, vec2(0.0, 1.3 * uTime)) - 0.5);
  rough += 0.004 * sin(31.0 * angle - 9.0 * uTime);
  float width = max(0.006 * radius, 2.2 * px);
  float x = (r - radius * rough) / width;
  colour *= 1.0 - max(fall(-2.0, 0.0, x), eaten);

  float shade = ringFbm(angle, 3.0, vec2(0.7 * uTime, 6.0 * r / radius - 2.0 * uTime));
  vec3 film = rainbow(0.55 + 0.22 * sin(3.0 * angle + 2.3 * uTime) + 0.35 * shade + 0.04 * x);
  float flicker = 0.85 + 0.15 * sin(37.0 * uTime + 13.0 * angle);
  flicker += 0.25 * (ringNoise(vec2(126.0 / TAU * angle, 18.0 * uTime), 126.0) - 0.5);
  float core = exp(-0.9 * x * x);
  float outer = x > 0.0 ? exp(-x / 9.0) : 0.0;
  float wide = x > 0.0 ? exp(-x * width / max(0.06 * radius, 18.0 * px)) : 0.0;
  float inner = x < 0.0 ? exp(x / 3.5) : 0.0;
  colour += WHITE * 1.5 * core * flicker + film * (1.1 * core + 0.55 * outer) * flicker;
  colour += mix(vec3(0.2, 0.9, 1.0), vec3(1.0, 0.25, 0.8), 0.5 + 0.5 * sin(2.0 * angle - uTime)) * 0.22 * wide;
  colour += vec3(0.45, 0.15, 1.0) * 0.6 * inner;
  float birth = max(b.y, 4.0 * px);
  return colour + (WHITE * 2.5 * exp(-r / birth) + vec3(0.6, 0.35, 1.0) * exp(-r / (5.0 * birth))) * b.z;
}
`,
  lens: "vacuumLens(sight, a, b, d, r);",
  cover: "colour = vacuumWall(colour, a, b, d, r);",
};
