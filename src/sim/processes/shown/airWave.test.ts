/*
 * Exercises `AirWave` through `Blast`, which bakes a scene, keeps the simulated time and hands it
 * to the wave with every frame. The tests note energies at a point, let frames pass, then read the
 * pressure with `probe` or look at the returned frames. The constructor already asks for one frame
 * at time 0, before anything is noted.
 */
import { expect, test } from "vitest";
import { bakeBlocks, type TestBlock } from "../testScene";
import { AirWave, type AirWaveFrame } from "./airWave";

const KILOGRAM = 4.184e6;
/** Far away, so that the scene is large. */
const CORNERS: TestBlock[] = [
  { material: "concrete", box: [-6, -6, -5.8, -5.8] },
  { material: "concrete", box: [5.8, 5.8, 6, 6] },
];

class Blast {
  readonly wave = new AirWave();
  time = 0;
  private readonly state;

  constructor(...blocks: TestBlock[]) {
    const { state, info } = bakeBlocks(0.02, [...blocks, ...CORNERS]);
    this.state = state;
    this.wave.setScene(info.bounds, info.h);
    this.frame(0);
  }

  frame(dt: number): AirWaveFrame | null {
    this.time += dt;
    return this.wave.frame(this.state, this.time);
  }

  /**
   * Rounding keeps the count right when the division falls just short of a whole number; 0.003 s
   * at the usual step makes 150 frames.
   */
  run(seconds: number, dt = 2e-5): (AirWaveFrame | null)[] {
    return Array.from({ length: Math.round(seconds / dt) }, () => this.frame(dt));
  }

  /** Distance of the strongest pressure from the middle towards +x. */
  crest(): number {
    // Samples every centimetre from 0 to 4.99 m; places without positive pressure drop out, and
    // with none left the result is 0.
    const places = Array.from({ length: 500 }, (_, k) => 0.01 * k).filter((x) => this.wave.probe(x, 0) > 0);
    return places.reduce((best, x) => (this.wave.probe(x, 0) > this.wave.probe(best, 0) ? x : best), 0);
  }
}

test("a blast sends out a ring of pressure at the speed of sound and more", () => {
  const blast = new Blast();
  blast.wave.note(0, 0, KILOGRAM, blast.time);
  blast.run(0.003);
  const near = blast.crest();
  blast.run(0.002);
  // One sampling step of 0.01 m shifts this speed by 5 m/s, well inside the limits below.
  const speed = (blast.crest() - near) / 0.002;
  expect(speed).toBeGreaterThan(330);
  expect(speed).toBeLessThan(600);
  const r = blast.crest();
  const ahead = blast.wave.probe(r, 0);
  for (const pressure of [blast.wave.probe(0, r), blast.wave.probe(-r, 0), blast.wave.probe(0, -r)]) {
    // One decimal means a difference below 0.05, so the ring may be uneven by up to 5 %.
    expect(pressure / ahead).toBeCloseTo(1, 1);
  }
});

test("a wall keeps the pressure off what stands behind it", () => {
  const behind = (...walls: TestBlock[]) => {
    const blast = new Blast(...walls);
    blast.wave.note(0, 0, KILOGRAM, blast.time);
    let most = 0;
    for (let k = 0; k < 200; k++) {
      blast.frame(2e-5);
      // A NaN reading counts as 0 here, since `Math.max` would otherwise carry it through to the
      // end.
      most = Math.max(most, blast.wave.probe(1.6, 0) || 0);
    }
    return most;
  };
  const open = behind();
  expect(open).toBeGreaterThan(0.3);
  expect(behind({ material: "concrete", box: [1.1, -1.5, 1.4, 1.5] })).toBeLessThan(0.2 * open);
});

test("a wave is shown from the first to the last frame in which it can be seen, and ends once", () => {
  const blast = new Blast();
  blast.wave.note(0, 0, KILOGRAM, blast.time);
  expect([blast.frame(0), blast.wave.active]).toEqual([null, true]);
  const frames = [...blast.run(0.005), ...blast.run(0.06, 2e-4)];
  // Null becomes -1, which sets it apart from the closing frame of width 0. The checks below thus
  // need real widths up to that frame and nothing but nulls after it.
  const widths = frames.map((frame) => frame?.w ?? -1);
  const end = widths.indexOf(0);
  expect(end).toBeGreaterThan(50);
  expect(widths.slice(0, end).every((w) => w >= 16 && w <= 160)).toBe(true);
  expect(widths.slice(end + 1).every((w) => w === -1)).toBe(true);
  expect(blast.wave.active).toBe(false);
  expect(frames.every((frame) => frame === null || frame.data.every((value) => Math.abs(value) < 0.6))).toBe(true);
});

test("small blasts make a wave only together", () => {
  const blast = new Blast();
  for (let k = 0; k < 2; k++) blast.wave.note(0.01 * k, 0, 6e4, blast.time);
  expect(blast.frame(1e-5)).toBeNull();
  blast.wave.note(0, 0, 6e4, blast.time);
  expect(blast.frame(1e-5)?.w).toBeGreaterThan(0);
  blast.run(0.001);
  const alone = new Blast();
  // The same three energies as above, but with a frame of 0.1 ms after each, don't add up to a
  // wave; the third one above came only 0.01 ms after the others.
  for (let k = 0; k < 3; k++) {
    alone.wave.note(0, 0, 6e4, alone.time);
    expect(alone.frame(1e-4)).toBeNull();
  }
});

test("a run that starts anew ends the wave that was shown", () => {
  const blast = new Blast();
  blast.wave.note(0, 0, KILOGRAM, blast.time);
  blast.run(1e-3);
  blast.wave.reset();
  expect([blast.frame(0)?.w, blast.frame(1e-5)]).toEqual([0, null]);
});
