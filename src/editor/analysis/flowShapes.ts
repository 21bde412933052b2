// What an energy plan shows beyond its cells: rings of clicks and radio, magnetic fields, blasts, light and arcs.
import { clamp, smoothstep } from "../../numbers";
import { DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import type { CanvasView } from "../canvas/view";
import { REACTION } from "./energyParts";
import { DEVICE_STATE, ENERGY_TIMING, type EnergyBeam, type EnergyDevice, type EnergyMap } from "./energyRecords";
import { GLOW_COLOURS, type GlowColour, type PlanMoment } from "./glow";

/** Where the sheet is seen. */
export type SheetView = Readonly<Pick<CanvasView, "zoom" | "x" | "y">>;

/** Seconds between the rings of a transmitter. */
const RING_INTERVAL = 1.1;
/**
 * A transmitter that is on from the start repeats its rings every 4 × 1.1 = 4.4 s. One that the
 * plan turns on sends these four and no more, the last 3.3 s after it came on.
 */
const RINGS = 4;
/** How long a click shows, and the blast of a load that goes off, s. */
const CLICK_TIME = 0.45;
const BLAST_TIME = 0.7;
/** An arc flashes for so long, once in so long, s. */
const ARC_FLASH = 0.16;
const ARC_INTERVAL = 0.6;

/** A canvas colour. */
function rgbaString([red, green, blue]: GlowColour, alpha: number): string {
  // Parts from 0 to 1 become whole bytes, so 0.82 gives 209, while alpha stays a fraction.
  const byte = (part: number) => Math.round(part * 255);
  return `rgba(${byte(red)},${byte(green)},${byte(blue)},${alpha.toFixed(3)})`;
}

/** Draws with lines of round ends, in cells of the sheet. */
export function drawFlowShapes(
  context: CanvasRenderingContext2D,
  view: SheetView,
  map: EnergyMap,
  moment: PlanMoment,
): void {
  const pen = new Pen(context, view, map.h);
  context.lineCap = "round";
  context.lineJoin = "round";
  // Later shapes cover earlier ones: arcs lie over beams, and beams over the rings and fields of
  // devices.
  for (const device of map.devices) if (device.state !== DEVICE_STATE.DEAD) drawDevice(pen, map, device, moment);
  for (const beam of map.beams) drawBeam(pen, map, beam, moment);
  drawArcs(pen, map, moment);
}

class Pen {
  readonly zoom: number;

  constructor(
    readonly context: CanvasRenderingContext2D,
    private readonly view: SheetView,
    private readonly rows: number,
  ) {
    this.zoom = view.zoom;
  }

  x(col: number): number {
    return this.view.x + col * this.zoom;
  }

  /**
   * Rows count upwards but canvas pixels downwards, hence the flip. With 10 rows, a zoom of 8 and
   * the view at y = 20, row 3 lies at 20 + 7 × 8 = 76.
   */
  y(row: number): number {
    return this.view.y + (this.rows - row) * this.zoom;
  }

  /** A radius in cells, a width in pixels. */
  ring(device: EnergyDevice, radius: number, colour: GlowColour, alpha: number, width: number): void {
    const { context, zoom } = this;
    context.strokeStyle = rgbaString(colour, alpha);
    context.lineWidth = width;
    context.beginPath();
    context.arc(this.x(device.cx), this.y(device.cy), radius * zoom, 0, 2 * Math.PI);
    context.stroke();
  }
}

/** A disc of light that fades to its rim, in pixels. */
function drawGlare(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  radius: number,
  colour: GlowColour,
  alpha: number,
  rim = colour,
): void {
  const light = context.createRadialGradient(x, y, 0, x, y, radius);
  light.addColorStop(0, rgbaString(colour, alpha));
  // The rim colour has alpha 0, so it only shifts the hue on the way out.
  light.addColorStop(1, rgbaString(rim, 0));
  context.fillStyle = light;
  fillDisc(context, x, y, radius);
}

function fillDisc(context: CanvasRenderingContext2D, x: number, y: number, radius: number): void {
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
  context.fill();
}

function drawDevice(pen: Pen, map: EnergyMap, device: EnergyDevice, moment: PlanMoment): void {
  const { T, P } = moment;
  const { click, kind, radius, state, react } = device;
  if (click >= 0 && P >= click && P < click + CLICK_TIME) {
    // Halfway through, q is 0.5: the ring is 2.85 cells outside the device and its alpha has
    // dropped from 0.65 to 0.16.
    const q = (P - click) / CLICK_TIME;
    const colour = kind === DEVICE_KIND.PIEZO ? GLOW_COLOURS.highVoltageCore : GLOW_COLOURS.spark;
    pen.ring(device, radius + 0.6 + 4.5 * q, colour, 0.65 * (1 - q) ** 2, clamp(0.3 * pen.zoom, 1.2, 3));
  }
  // Devices that are on from the start follow T, so they move even before the plan begins and
  // don't jump when it loops. Others count from their own time, and a negative age means that
  // there is nothing to show yet.
  const age = state === DEVICE_STATE.NOW ? T : P >= 0 ? P - device.at : -1;
  if (age < 0) return;
  if (react === REACTION.RADIO) drawRadio(pen, map, device, age, moment);
  else if (react === REACTION.MAGNET) drawField(pen, device, age, moment);
  else if (react === REACTION.FIRE || react === REACTION.FLAME) drawBlast(pen, device, moment);
}

function drawRadio(pen: Pen, map: EnergyMap, device: EnergyDevice, age: number, { F }: PlanMoment): void {
  const isNow = device.state === DEVICE_STATE.NOW;
  const speed = map.speed * ENERGY_TIMING.RADIO_SPEED;
  // The time a ring takes from the rim of the device to its reach. The minimum keeps rings of a
  // short reach visible and the division below away from zero.
  const life = Math.max(0.3, (device.reach - device.radius) / speed);
  for (let ring = 0; ring < RINGS; ring++) {
    // At an age of 5 s, a transmitter on from the start has rings aged 0.6, 1.7, 2.8 and 3.9 s,
    // and the remainder brings them round for ever. One turned on by the plan has 5, 3.9, 2.8 and
    // 1.7 s, and a negative value is a ring not yet sent.
    const since = isNow ? (age + RING_INTERVAL * ring) % (RING_INTERVAL * RINGS) : age - RING_INTERVAL * ring;
    if (since < 0 || since > life) continue;
    const alpha = 0.5 * (1 - since / life) ** 2 * (isNow ? 1 : F);
    pen.ring(device, device.radius + since * speed, GLOW_COLOURS.radio, alpha, clamp(0.35 * pen.zoom, 1.2, 3));
  }
}

function drawField(pen: Pen, device: EnergyDevice, age: number, { T, F }: PlanMoment): void {
  const { context, zoom } = pen;
  const { c0, r0, c1, r1 } = device;
  const strength = device.state === DEVICE_STATE.NOW ? 1 : F * smoothstep(age, 0, 0.2);
  // The dashes must not leak into the rings, beams and arcs drawn later with the same context.
  context.save();
  context.setLineDash([Math.max(2, 0.6 * zoom), Math.max(3, zoom)]);
  // The dashes creep along the ellipse by 24 pixels a second, whatever the zoom.
  context.lineDashOffset = -24 * T;
  context.lineWidth = clamp(0.25 * zoom, 1, 2.5);
  for (const t of [1, 2]) {
    // The last column and row belong to the device, hence the + 1. Around 4 by 2 cells the inner
    // ellipse has half axes of 3.4 and 2 cells, the outer one 4.8 and 3.
    const width = ((c1 - c0 + 1) / 2 + 1.4 * t) * zoom;
    const height = ((r1 - r0 + 1) / 2 + t) * zoom;
    context.strokeStyle = rgbaString(GLOW_COLOURS.magnet, (0.4 / t) * strength);
    context.beginPath();
    context.ellipse(pen.x(device.cx), pen.y(device.cy), width, height, 0, 0, 2 * Math.PI);
    context.stroke();
  }
  context.restore();
}

function drawBlast(pen: Pen, device: EnergyDevice, { P }: PlanMoment): void {
  const { context, zoom } = pen;
  const { fire, radius, react } = device;
  const since = P - fire;
  // A blast counts from `fire`, not from the time at which energy arrived; a negative `fire` shows
  // none.
  if (fire < 0 || since < 0 || since > BLAST_TIME) return;
  const isDetonation = react === REACTION.FIRE;
  const colour = isDetonation ? GLOW_COLOURS.flash : GLOW_COLOURS.short;
  const size = (radius + (isDetonation ? 5 : 3)) * zoom;
  drawGlare(context, pen.x(device.cx), pen.y(device.cy), size, colour, 0.85 * Math.exp(-since / 0.08));
  if (!isDetonation) return;
  const q = since / BLAST_TIME;
  const width = Math.max(1.5, 0.5 * zoom * (1 - q));
  // The front runs outwards at 22 cells a second. It outlasts the glare, which is down to a
  // twentieth after 0.24 s.
  pen.ring(device, radius + 1 + 22 * since, GLOW_COLOURS.flash, 0.7 * (1 - q) ** 2, width);
}

/** Light on its way from a lamp to a photocell. */
function drawBeam(pen: Pen, map: EnergyMap, { lamp, eye }: EnergyBeam, { T, P, F }: PlanMoment): void {
  const { context, zoom } = pen;
  const from = map.devices[lamp];
  const to = map.devices[eye];
  const isNow = from.state === DEVICE_STATE.NOW;
  const age = isNow ? T : P - from.at;
  if (!isNow && (P < 0 || age < 0)) return;
  // The light of a flash lamp falls below the limit of 0.02 after about 1 s, and the beam is then
  // skipped.
  const strength = isNow ? 1 : from.react === REACTION.FLASH ? Math.exp(-age / 0.25) : F;
  if (strength < 0.02) return;

  const x = pen.x(from.cx);
  const y = pen.y(from.cy);
  const dx = pen.x(to.cx) - x;
  const dy = pen.y(to.cy) - y;
  const light = context.createLinearGradient(x, y, x + dx, y + dy);
  light.addColorStop(0, rgbaString(GLOW_COLOURS.lamp, 0.3 * strength));
  light.addColorStop(1, rgbaString(GLOW_COLOURS.lamp, 0.05 * strength));
  context.strokeStyle = light;
  context.lineWidth = clamp(1.1 * zoom, 2, 10);
  context.beginPath();
  context.moveTo(x, y);
  context.lineTo(x + dx, y + dy);
  context.stroke();

  // Measured in cells, so that the dots keep their pace along the beam at every zoom; at least 1,
  // as it is a divisor.
  const distance = Math.max(1, Math.hypot(to.cx - from.cx, to.cy - from.cy));
  const ways = (age * map.speed * ENERGY_TIMING.LIGHT_SPEED) / distance;
  for (let dot = 0; dot < 3; dot++) {
    // After half a way, a lamp on from the start has dots at 0.5, 0.83 and 0.17. For one just lit
    // they leave in turn: 0.5, 0.17, and a third still waiting at -0.17.
    const way = isNow ? ways + dot / 3 : ways - dot / 3;
    if (way < 0) continue;
    const q = way % 1;
    // The sine is 0 at both ends, which hides the jump of a dot from the photocell back to the
    // lamp.
    context.fillStyle = rgbaString(GLOW_COLOURS.flash, 0.8 * strength * Math.sin(Math.PI * q));
    fillDisc(context, x + q * dx, y + q * dy, clamp(0.3 * zoom, 1.5, 4));
  }
}

function drawArcs(pen: Pen, { arcs }: EnergyMap, { T, P, F }: PlanMoment): void {
  for (const [index, { x0, y0, x1, y1, at, now }] of arcs.entries()) {
    if (!now && (P < 0 || P < at)) continue;
    // Arcs present from the start are shifted by their index so that they don't flash together.
    // Others flash first at the very moment they begin.
    const phase = (now ? T + 0.37 * index : P - at) % ARC_INTERVAL;
    if (phase > ARC_FLASH) continue;
    const alpha = (1 - phase / ARC_FLASH) * (now ? 1 : F);
    // The path holds for 1/22 s and then jumps to another; the index gives each arc a path of its
    // own.
    const seed = Math.floor(22 * T) + 131 * index;
    drawArcBolt(pen.context, pen.x(x0), pen.y(y0), pen.x(x1), pen.y(y1), pen.zoom, seed, alpha);
  }
}

/** One jagged arc between two points of the screen; the same seed gives the same path. */
function drawArcBolt(
  context: CanvasRenderingContext2D,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  zoom: number,
  seed: number,
  alpha: number,
): void {
  const dx = x1 - x0;
  const dy = y1 - y0;
  const length = Math.hypot(dx, dy);
  // Ends that nearly coincide give no direction, and the offsets below divide by the length.
  if (length < 1) return;
  const segments = clamp(Math.round(length / 9), 4, 14);
  const amplitude = Math.min(0.22 * length, 4 + 0.8 * zoom);
  let random = seed;
  context.beginPath();
  context.moveTo(x0, y0);
  for (let i = 1; i < segments; i++) {
    // Multiplies in 32 bits and makes the result unsigned, so that dividing by 2 ** 32 gives a
    // number from 0 to just under 1.
    random = (Math.imul(random, 1664525) + 1013904223) >>> 0;
    const q = i / segments;
    // Offsets go to either side at right angles to the straight line, and the sine narrows them
    // towards the ends, so the bolt meets both points.
    const offset = ((random / 2 ** 32) * 2 - 1) * amplitude * Math.sin(Math.PI * q);
    context.lineTo(x0 + q * dx - (offset * dy) / length, y0 + q * dy + (offset * dx) / length);
  }
  context.lineTo(x1, y1);
  const { highVoltage, highVoltageCore } = GLOW_COLOURS;
  // One path is stroked twice, first as a wide halo and then as a thin bright core. The glares
  // have to come after both, because they begin paths of their own.
  context.strokeStyle = rgbaString(highVoltage, 0.55 * alpha);
  context.lineWidth = clamp(0.9 * zoom, 3, 12);
  context.stroke();
  context.strokeStyle = rgbaString(highVoltageCore, 0.95 * alpha);
  context.lineWidth = clamp(0.22 * zoom, 1, 3);
  context.stroke();

  const size = Math.max(4, 1.2 * zoom);
  drawGlare(context, x0, y0, size, highVoltageCore, 0.8 * alpha, highVoltage);
  drawGlare(context, x1, y1, size, highVoltageCore, 0.8 * alpha, highVoltage);
}
