// Whole runs for tests: small scenes, and what their bodies do.
import type { Scene, SceneBody, Shape } from "../../scene/sceneTypes";
import { blockScene, type TestBlock } from "../processes/testScene";
import { PARTICLE_FLAGS, type SIM_EVENT } from "../state/codes";
import { SimWorld } from "./SimWorld";

const { ALIVE } = PARTICLE_FLAGS;

/** A run of a scene, and what its bodies do in it. */
export class Run {
  readonly world = new SimWorld();
  readonly state;
  /** How often each kind of event was told. */
  private readonly events = new Map<number, number>();

  constructor(scene: Scene) {
    this.world.jetRandom = false;
    this.world.load(scene);
    if (!this.world.state) throw new Error("Nothing was loaded");
    this.state = this.world.state;
  }

  go(seconds: number): void {
    const { time } = this.world;
    const end = time.simTime + seconds;
    while (time.simTime < end) {
      // The clock on the wall goes with the run.
      this.world.wallNowMs = 1000 * time.simTime;
      this.world.substep();
    }
  }

  /** Sets a body of explosive off, or some particles, as a fuze does it within a substep: the next one is short. */
  fire(of: number | readonly number[]): void {
    const { time } = this.world;
    this.world.substep();
    for (const i of typeof of === "number" ? this.of(of) : of) this.world.detonate(i);
    time.reacting = true;
    time.updateDt(time.vRef, time.vMax, 1e-7);
  }

  /** Simulated time, ms, of the last event that playback slows down for; negative when there was none. */
  get slowedAt(): number {
    return this.world.time.lastEventWall;
  }

  /** The live particles of a body, or those of them that a test picks by their place. */
  of(body: number, isMeant: (x: number, y: number) => boolean = () => true): number[] {
    const { n, bodyId, flags, posX, posY } = this.state;
    return [...Array(n).keys()].filter(
      (i) => bodyId[i] === body && (flags[i] & ALIVE) !== 0 && isMeant(posX[i], posY[i]),
    );
  }

  /** Place, velocity and temperature of a body or of some particles, by mass. */
  mean(of: number | readonly number[]) {
    const { mass, posX, posY, velX, velY, temp } = this.state;
    const particles = typeof of === "number" ? this.of(of) : of;
    const total = particles.reduce((sum, i) => sum + mass[i], 0);
    const by = (values: ArrayLike<number>) => particles.reduce((sum, i) => sum + mass[i] * values[i], 0) / total;
    return { x: by(posX), y: by(posY), vx: by(velX), vy: by(velY), temp: by(temp) };
  }

  /** How often an event was told since the start. */
  told(code: (typeof SIM_EVENT)[keyof typeof SIM_EVENT]): number {
    const events = this.world.drainEvents();
    for (let at = 0; at < events.length; at += 4) this.events.set(events[at], (this.events.get(events[at]) ?? 0) + 1);
    return this.events.get(code) ?? 0;
  }
}

export function blocks(h: number, bodies: readonly TestBlock[], options: Partial<Scene> = {}): Scene {
  return blockScene(h, bodies, { gravity: 0, ...options });
}

/** The scene with its first body changed. */
export function withFirst(scene: Scene, change: Partial<SceneBody>): Scene {
  return { ...scene, bodies: scene.bodies.map((body, index) => (index === 0 ? { ...body, ...change } : body)) };
}

export function shot(material: string, box: TestBlock["box"], vx: number, vy = 0): TestBlock {
  return { material, box, velocity: [vx, vy], kind: "projectile" };
}

/** The scene with glass jars of water, 4 cm wide and 3 cm high, in the air at y = 0. */
export function withJars(scene: Scene, jars: readonly { x: number; vy: number }[]): Scene {
  const part = (material: string, w: number, h: number): Shape => ({
    geom: { kind: "rect", x: 0, y: 0, w, h },
    fill: { type: "material", material },
  });
  const shapes = [part("glass", 0.04, 0.03), part("water", 0.028, 0.018)];
  const bodies = jars.map(
    ({ x, vy }, k): SceneBody => ({
      id: `jar${k}`,
      kind: "target",
      position: [x, 0],
      velocity: [0, vy],
      latticeAngle: 0,
      shapes,
    }),
  );
  return { ...scene, bodies: [...scene.bodies, ...bodies] };
}
