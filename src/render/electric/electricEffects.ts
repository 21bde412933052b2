// What is seen for a moment when a circuit acts: flashes, rings, sparks and lightning. All times are wall time, s.
import { clamp } from "../../numbers";
import { SIM_EVENT } from "../../sim/state/codes";
import { DEVICE_KIND } from "../../sim/state/materials/electricKinds";
import { ELECTRIC_EFFECT } from "../shaders/electric";

const { SPARK, FIRED, SENSOR, RADIO, PULSE, NEUTRONS, BOLT } = ELECTRIC_EFFECT;

type EffectKind = (typeof ELECTRIC_EFFECT)[keyof typeof ELECTRIC_EFFECT];

export const ELECTRIC_EFFECT_LIFE: Readonly<Record<EffectKind, number>> = {
  [SPARK]: 0.35,
  [FIRED]: 0.28,
  [SENSOR]: 0.45,
  [RADIO]: 0.9,
  [PULSE]: 0.3,
  [NEUTRONS]: 0.18,
  [BOLT]: 0.13,
};

/** The oldest effect makes room for a new one. */
const MAX_ELECTRIC_EFFECTS = 1000;
const MAX_BOLTS_PER_FRAME = 2;

interface ElectricEffect {
  readonly kind: EffectKind;
  /** World metres. */
  x: number;
  y: number;
  /** m/s */
  readonly vx: number;
  readonly vy: number;
  /** 0 to 1. */
  readonly intensity: number;
  readonly born: number;
}

export class ElectricEffects {
  /** Oldest first. */
  effects: ElectricEffect[] = [];
  /** Spacing of the lattice, m. */
  h = 0.001;

  clear(): void {
    this.effects = [];
  }

  spawnFromEvents(events: Float32Array, t: number): void {
    let bolts = 0;
    for (let at = 0; at + 4 <= events.length; at += 4) {
      const x = events[at + 1];
      const y = events[at + 2];
      const value = events[at + 3];
      switch (events[at]) {
        case SIM_EVENT.ELECTRIC_FIRE:
          this.add(FIRED, x, y, 1, t);
          this.sparks(x, y, 8, t);
          break;
        case SIM_EVENT.SENSOR:
          this.add(value === DEVICE_KIND.RADIO_RX ? RADIO : SENSOR, x, y, 0.8, t);
          break;
        case SIM_EVENT.PULSE:
          if (value < 0) {
            // The number of neutrons that a sensor has counted, negated.
            this.add(NEUTRONS, x, y, Math.min(1, 0.3 - 0.1 * value), t);
          } else {
            this.add(PULSE, x, y, 0.9, t);
            this.sparks(x, y, 3, t);
          }
          break;
        case SIM_EVENT.ARC:
          if (events[at + 4] === SIM_EVENT.ARC_END) {
            if (bolts++ < MAX_BOLTS_PER_FRAME) this.bolt(x, y, events[at + 5], events[at + 6], value, t);
            at += 4;
          } else {
            // A device broke down.
            this.add(PULSE, x, y, 1, t);
            this.sparks(x, y, 6, t);
          }
      }
    }
  }

  private add(kind: EffectKind, x: number, y: number, intensity: number, born: number, vx = 0, vy = 0): void {
    if (this.effects.length === MAX_ELECTRIC_EFFECTS) this.effects.shift();
    this.effects.push({ kind, x, y, vx, vy, intensity, born });
  }

  private sparks(x: number, y: number, n: number, t: number): void {
    for (let k = 0; k < n; k++) {
      const heading = 2 * Math.PI * Math.random();
      const speed = this.h * (8 + 18 * Math.random());
      this.add(SPARK, x, y, 0.6 + 0.4 * Math.random(), t, speed * Math.cos(heading), speed * Math.sin(heading));
    }
  }

  /** Lightning of an energy in joules. */
  private bolt(x0: number, y0: number, x1: number, y1: number, joules: number, t: number): void {
    const dx = x1 - x0;
    const dy = y1 - y0;
    const length = Math.hypot(dx, dy);
    if (!(length > 0)) return;
    const steps = clamp(Math.ceil(length / (0.55 * this.h)), 4, 48);
    const intensity = clamp(0.6 + 0.12 * Math.log10(Math.max(joules, 1e-5) / 0.001), 0.45, 0.999);
    // It wanders off to the sides, as a share of its length, but meets both ends.
    const widest = 0.16;
    let aside = 0;
    for (let k = 0; k <= steps; k++) {
      const along = k / steps;
      aside += (Math.random() - 0.5) * widest * 0.9;
      aside = clamp(aside, -widest, widest);
      const off = aside * Math.sin(Math.PI * along);
      this.add(BOLT, x0 + along * dx - off * dy, y0 + along * dy + off * dx, intensity, t);
    }
    this.add(PULSE, x0, y0, 0.7, t);
    this.add(PULSE, x1, y1, 0.9, t);
    this.sparks(x1, y1, 4, t);
  }

  /** Drops what is over and moves the rest on by `dt`. */
  advance(t: number, dt: number): void {
    this.effects = this.effects.filter(({ kind, born }) => t - born <= ELECTRIC_EFFECT_LIFE[kind]);
    for (const effect of this.effects) {
      effect.x += effect.vx * dt;
      effect.y += effect.vy * dt;
    }
  }
}
