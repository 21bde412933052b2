// What is told of how a run stands: a little with every frame, the full statistics while somebody looks at them.

/** SI units; energies in J. */
export interface FrameScalars {
  simTime: number;
  dt: number;
  vRef: number;
  vMax: number;
  /** Simulated seconds per wall-clock second. */
  speed: number;
  activeChunks: number;
  activeParticles: number;
  /** Contact candidates, and pairs in contact. */
  candidates: number;
  contactPairs: number;
  /** Bonds broken in the run, and bonds of the scene. */
  brokenBonds: number;
  totalBonds: number;
  plasticWork: number;
  frictionWork: number;
  fractureEnergy: number;
  /** Particles. */
  melted: number;
  vaporized: number;
  /** All energy that the run has received so far: motion, and what charges, fire, fission and devices have released. */
  received: number;
  burning: number;
  detonations: number;
  ignitions: number;
  reactionEnergy: number;
  /** Energy of the hot gas. */
  blastEnergy: number;
  neutrons: number;
  fissions: number;
  fissionEnergy: number;
  electricNets: number;
  electricVoltage: number;
  electricPower: number;
  electricFired: number;
  electricTripped: number;
  /** −1 before the first contact. */
  firstContactTime: number;
}

export interface BodyReading {
  readonly id: string;
  readonly name: string;
  readonly kind: "target" | "projectile";
  /** Live particles and their mass, kg. */
  alive: number;
  mass: number;
  /** The core: what still holds together, or the whole body when nothing does. */
  coreVx: number;
  coreVy: number;
  coreSpeed: number;
  coreMass: number;
  ke: number;
  /** Centre of mass. */
  cx: number;
  cy: number;
  /** How far the core's tip has come past the point of the first contact, m; negative while it lies short of it. */
  penetration: number;
}

export interface RunStats extends FrameScalars {
  /** Highest temperature of live matter, K. */
  maxTemp: number;
  /** Kinetic energy of live matter, and its heat above ambient. */
  ke: number;
  thermal: number;
  /** Highest gas pressure, Pa. */
  peakPressure: number;
  /** In the scene's order. */
  bodies: BodyReading[];
}
