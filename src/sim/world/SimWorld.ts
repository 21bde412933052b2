// The simulation of one loaded scene. The substep, the events and the statistics are files of their own over its fields.

import { envKnob, envText } from "../../envKnob";
import { SIM_DEFAULTS } from "../../scene/geometry";
import type { Box, Scene } from "../../scene/sceneTypes";
import { Beams } from "../processes/beams/beams";
import { AirShock } from "../processes/blast/airShock";
import { ElectricNetwork } from "../processes/electric/electricNetwork";
import { Exotic } from "../processes/exotic/exotic";
import { ForceField } from "../processes/exotic/forceField";
import { Gel } from "../processes/exotic/gel";
import { Kinetic } from "../processes/exotic/kinetic";
import { Unstable } from "../processes/exotic/unstable";
import { Vacuum } from "../processes/exotic/vacuum";
import { WARP_MAX_SPEED, Warp } from "../processes/exotic/warp";
import type { HeatParams } from "../processes/fire/heat";
import { detonateNow, ignite, REACTION_DEFAULTS, type ReactionParams } from "../processes/fire/reactions";
import { ShockField } from "../processes/fire/shockField";
import { GasGrid } from "../processes/gas/gasGrid";
import { GAS_DEFAULTS, type GasParams } from "../processes/gas/gasParams";
import { Fireballs } from "../processes/nuclear/fireballs";
import { Nuclear } from "../processes/nuclear/nuclear";
import { PinRelease } from "../processes/penetration/pinRelease";
import { PlateRing } from "../processes/penetration/plateRing";
import { RodVent } from "../processes/penetration/rodVent";
import { AirWave } from "../processes/shown/airWave";
import { BlastShadow } from "../processes/shown/blastShadow";
import { GlowTracker } from "../processes/shown/glowTracker";
import { Plumes } from "../processes/shown/plumes";
import { SmokeWalls } from "../processes/shown/smokeWalls";
import { type BeamHooks, GAS_KIND, type ProcessModule } from "../processes/types";
import { bakeScene } from "../state/bake/bakeScene";
import { DEFAULT_CONFINEMENT, DEFAULT_DUCTILITY } from "../state/bake/bondMaterial";
import type { BakeInfo } from "../state/bakeInfo";
import { PARTICLE_FLAGS } from "../state/codes";
import { MAX_BODIES } from "../state/limits";
import { DEVICE_KIND } from "../state/materials/electricKinds";
import type { SimState, StateScalars, StateSizes } from "../state/SimState";
import { SimClock } from "./clock";
import { createWasmState, wasmUnavailableReason } from "./core/coreModule";
import { EventCollector } from "./events";
import { findJets, type JetWorld, markJetParticles, ShapedJets } from "./jets";
import { FlightList } from "./kernels/flightList";
import { firstBudget } from "./kernels/rebound";
import { Debris, type DebrisWorld } from "./pieces/debris";
import { FreeFragments } from "./pieces/freeFragments";
import { markGrounded, markPieces, markStoneChunks } from "./pieces/grounding";
import { RigidBodies } from "./pieces/rigidBodies";
import { SlowRigid } from "./pieces/slowRigid";
import { findVessels } from "./pieces/vessels";
import type { BondCoreReason } from "./protocol";
import type { FrameScalars, RunStats } from "./runReadings";
import { RunRecord } from "./runRecord";
import { buildRunStats, readScalars } from "./runStats";
import { type StepResult, stepWorld } from "./stepLoop";
import { runSubstep } from "./substep";
import type { BondPool } from "./threads/BondPool";
import { ANTIMATTER_VCAP, EXOTIC_VCAP, LEAST_VCAP, WORLD_PARAMS, type WorldParams } from "./worldParams";

/** Pins never tear. */
const pinsHold = envText("TARVEX_PREGO_FIXO", "") === "1";

/** Solid shots from this speed on bend what they strike unless steps are short, m/s; slower ones only slide and roll. */
const BENDING_SPEED = 5;

/** Liquids and grains. */
const POURING = PARTICLE_FLAGS.LIQUID | PARTICLE_FLAGS.GRANULAR;

export class SimWorld extends RunRecord implements DebrisWorld, JetWorld {
  /** The loaded scene, its baked state and what the bake reported; all three or none. */
  scene: Scene | null = null;
  state: SimState | null = null;
  info: BakeInfo | null = null;
  /** Copy of the state's buffer and its counters at load, to which a restart returns. */
  private snapshot = new Uint8Array(0);
  private snapScalars: Partial<StateScalars> = {};

  readonly time = new SimClock();
  readonly params: WorldParams = { ...WORLD_PARAMS };
  readonly ventFraction = envKnob("TARVEX_VAZAO", 0.5);
  /** Length of a slice of heat conduction, s. */
  dtHeat = 0.001;
  /** Speed cap, m/s: the scene's at the start of a run, which may only raise it. */
  vCap = 3000;
  /** Height of the ground line, m. */
  groundY: number | null = null;
  /** The scene's box and a little more: what lies outside has left it. */
  away: Box = [0, 0, 0, 0];
  ultraImpact = false;
  /** Some device senses strain. */
  strainSensed = true;
  /** 1 at the index of every projectile body. */
  shotBody = new Uint8Array(MAX_BODIES);
  /** Draw the speeds of shaped-charge jets; otherwise each takes the middle of its range. */
  jetRandom = true;
  /** Neutron range after the last substep, m. */
  neutronRange = 1;
  /** The last substep ended with something reacting, or with a burst of fissions. */
  wasReacting = false;
  wasFissioning = false;

  /** Wall-clock time of the current step, ms: notable events are marked at it. */
  wallNowMs = 0;
  /** The same of the last step, negative before the first. */
  lastWall = -1;
  /** Running mean cost of a substep, ms. */
  substepCostMs = 0.5;
  /** The visible box [x0, y0, x1, y1], m, when it is known. */
  view: Box | null = null;
  /** Raised by every start of a run: what was drawn from an earlier run is stale. */
  fillEpoch = 0;

  /** The compiled core is wanted for bonds, and for contacts too. */
  wasmWanted = envText("TARVEX_WASM", "") === "1";
  contactsWanted = envText("TARVEX_WASM_CONTATOS", "") !== "0";
  wasmOffWhy: BondCoreReason = "off";
  bondCore: "ts" | "wasm" = "ts";
  bondCoreWhy: BondCoreReason = "off";

  /** Shares the heavy passes with other threads. */
  bondPool: BondPool | null = null;

  readonly rigid = new RigidBodies();
  readonly flight = new FlightList();
  readonly collector = new EventCollector();

  /** The process modules that every scene has, in the order in which the energy books add them up. */
  private readonly lasting: ProcessModule[] = [];
  readonly electric = this.enlist(new ElectricNetwork());
  readonly exotic = this.enlist(new Exotic());
  readonly beams = this.enlist(new Beams());
  /** The hot gas of explosions, fires and vapour, cell by cell. */
  readonly grid = this.enlist(new GasGrid());
  readonly fireballs = this.enlist(new Fireballs());
  /** The shock waves that detonations send through the air. */
  readonly shock = this.enlist(new AirShock());
  readonly unstable = this.enlist(new Unstable());
  readonly warp = this.enlist(new Warp());
  readonly kinetic = this.enlist(new Kinetic());
  /** The force fields of the scene's generators. */
  readonly field = this.enlist(new ForceField());
  readonly vacuum = this.enlist(new Vacuum());
  readonly gel = this.enlist(new Gel());
  readonly nuclear = this.enlist(new Nuclear());
  readonly shockField = this.enlist(new ShockField());
  readonly plumes = this.enlist(new Plumes());
  /** Carries the fragments that a blast has thrown out of the scene. */
  readonly free = this.enlist(new FreeFragments());
  readonly smokeWalls = this.enlist(new SmokeWalls());
  readonly glow = this.enlist(new GlowTracker());
  readonly blastShadow = this.enlist(new BlastShadow());
  readonly airWave = this.enlist(new AirWave());
  /** Each scene gets its own of these. */
  ring = new PlateRing();
  slowRigid = new SlowRigid();
  vent = new RodVent();
  debris: Debris | null = null;
  jets = new ShapedJets([], this);
  /** All modules of the loaded scene. */
  modules: readonly ProcessModule[] = this.lasting;

  /** What the processes are told; the substep fills in what changes. */
  readonly heatParams: HeatParams = {
    ambient: SIM_DEFAULTS.ambientTemp,
    coolingGain: 1,
    gas: null,
    stillVapor: null,
    windless: false,
    shockSink: null,
    flashSink: null,
    vaporSink: null,
  };
  readonly gasParams: GasParams = { ...GAS_DEFAULTS };
  readonly reactParams: ReactionParams = { ...REACTION_DEFAULTS };

  /** How exotic matter, beams and bursts set off ordinary matter. */
  readonly triggers: BeamHooks = {
    detonate: (i) => {
      this.detonate(i);
    },
    ignite: (i) => {
      if (!this.state) return;
      const { temp, matIgnition, matId } = this.state;
      ignite(this.state, i, Math.max(temp[i], matIgnition[matId[i]] + 200), this.reactAcc);
    },
    neutrons: (x, y, count) => {
      if (this.state) this.nuclear.inject(this.state, x, y, count);
    },
    remove: (i) => {
      this.debris?.ventOut(i);
    },
    blast: (x, y, joules, vx, vy) => {
      if (this.grid.deposit(x, y, joules, vx, vy, GAS_KIND.BLAST)) this.beams.blastJ += joules;
    },
  };

  /** From now on a module starts anew with each run, and its energies and its limit of the time step count. */
  private enlist<Module extends ProcessModule>(module: Module): Module {
    this.lasting.push(module);
    return module;
  }

  /** Sets off an explosive particle; false when it can't react. */
  detonate(particle: number): boolean {
    return this.state !== null && detonateNow(this.state, particle, this.time.simTime, this.reactAcc);
  }

  /** Bakes a scene and starts its run. When it fails, the scene loaded before runs on. */
  load(scene: Scene): BakeInfo {
    const pooled = this.bondPool !== null;
    const reason = this.wasmWanted ? (wasmUnavailableReason(pooled) ?? "on") : this.wasmOffWhy;
    const inCore = reason === "on" ? (sizes: StateSizes) => createWasmState(sizes, pooled) : undefined;
    const strength = { target: this.params.strength, projectile: this.params.projectileStrength };
    const { state, info } = bakeScene(scene, strength, DEFAULT_CONFINEMENT, DEFAULT_DUCTILITY, inCore);
    if (state.wasm) state.wasm.contactsOn = this.contactsWanted;
    findVessels(state);
    markPieces(state, scene);
    markGrounded(state);
    markStoneChunks(state);
    const releases = scene.bodies.map((body) => body.pinRelease === true);
    state.pinRelease = pinsHold ? null : PinRelease.build(state, releases);
    // All that is large comes before the first change to the world: memory may run out.
    const snapshot = new Uint8Array(state.buffer).slice();
    const debris = new Debris(state, info, snapshot, this);
    const jets = new ShapedJets(findJets(state, info, scene), this);
    const stillVapor = markJetParticles(jets.jets, state.n);
    const shotBody = markShots(info);
    const ring = new PlateRing();
    ring.setScene(state, info);
    const slowRigid = new SlowRigid();
    slowRigid.setScene(state, shotBody);
    const vent = new RodVent();
    vent.setScene(state, info, new Set(jets.jets.map(({ host }) => host.index)));
    this.grid.resize(info.bounds, info.h, state.gasEnergy);

    this.scene = scene;
    this.state = state;
    this.info = info;
    this.snapshot = snapshot;
    this.snapScalars = state.scalars();
    this.debris = debris;
    this.jets = jets;
    this.heatParams.stillVapor = stillVapor;
    this.shotBody = shotBody;
    this.ring = ring;
    this.slowRigid = slowRigid;
    this.vent = vent;
    this.modules = [...this.lasting, ring, slowRigid, vent, debris, jets];
    this.bondCore = state.wasm ? "wasm" : "ts";
    this.bondCoreWhy = reason === "on" && !state.wasm ? "memory" : reason;
    this.readScene(scene, state, info);
    this.sizeModules(state, info);
    this.resetRun(state, info);
    return info;
  }

  private readScene(scene: Scene, state: SimState, info: BakeInfo): void {
    const { time } = this;
    const { h, bounds } = info;
    this.away = [bounds[0] - 2 * h, bounds[1] - 2 * h, bounds[2] + 2 * h, bounds[3] + 2 * h];
    this.params.gravity = info.gravity;
    this.groundY = info.ground;
    this.ultraImpact = scene.ultraImpact === true;
    this.dtHeat = info.dtHeat;
    time.reset(h);
    time.dtMaxGravity = info.maxGravityDt;
    time.dtMaxReaction = info.maxReactionDt;
    time.dtMaxNeutron = info.maxNeutronDt;
    const kinds = state.devKind.subarray(0, state.eDevCount);
    this.strainSensed = kinds.includes(DEVICE_KIND.PRESSURE) || kinds.includes(DEVICE_KIND.PIEZO);
  }

  /** Fits the process modules to the scene. */
  private sizeModules(state: SimState, info: BakeInfo): void {
    const { bounds, h, ambientTemp, ground } = info;
    this.grid.noteMaterials(state);
    this.smokeWalls.setScene(bounds, h);
    this.airWave.setScene(bounds, h);
    this.fireballs.setScene(bounds);
    this.shock.ground = ground;
    this.exotic.setScene(state, h, ambientTemp);
    this.beams.setScene(state, h, bounds);
    this.unstable.setScene(state, h, ambientTemp, bounds, ground);
    this.field.setScene(state, h);
    this.vacuum.setScene(state, bounds);
    this.warp.setScene(state);
    this.gel.setScene(state);
    this.kinetic.setScene(state, h);

    const shield = this.field.present ? this.field : null;
    this.field.warp = this.warp.present ? this.warp : null;
    this.unstable.shield = shield;
    this.beams.shield = shield;
    this.exotic.shield = shield;
    this.fireballs.shield = shield;
  }

  /** The speed cap that a run of the scene starts with, m/s. */
  private speedCap({ maxLaunchSpeed, blastDriveSpeed, electricDriveSpeed }: BakeInfo): number {
    return Math.max(
      3 * maxLaunchSpeed,
      blastDriveSpeed,
      electricDriveSpeed,
      LEAST_VCAP,
      this.exotic.present || this.beams.present ? EXOTIC_VCAP : 0,
      this.warp.present ? 1.2 * WARP_MAX_SPEED : 0,
      this.unstable.hasAnti ? ANTIMATTER_VCAP : 0,
    );
  }

  private resetRun(state: SimState, info: BakeInfo): void {
    const { time } = this;
    Object.assign(this, new RunRecord());
    this.vCap = this.speedCap(info);
    this.fillEpoch++;
    for (const module of this.modules) module.reset(state);
    state.pinRelease?.reset(state);
    this.rigid.setup(state, info.bodies, this.jets.jets.length > 0);
    this.flight.count = 0;
    state.kickV2Max = 0;
    state.chunkBoxDrift = 0;
    state.vMaxSeen = 0;
    state.hottest = 0;
    state.eventCount = 0;
    this.collector.reset(time.simTime);

    const { n, mass, flags, velX, velY, numChunks, chunkActive, chunkStart } = state;
    for (let i = 0; i < n; i++) {
      const v2 = velX[i] * velX[i] + velY[i] * velY[i];
      this.keInitial += 0.5 * mass[i] * v2;
      if (v2 >= BENDING_SPEED * BENDING_SPEED && (flags[i] & POURING) === 0) this.solidsThrown = true;
    }
    this.lastKe = this.keInitial;
    this.reboundBudget = firstBudget(this.keInitial);
    for (let c = 0; c < numChunks; c++) {
      if (chunkActive[c] === 0) continue;
      this.lastActiveChunks++;
      this.lastActiveParticles += chunkStart[c + 1] - chunkStart[c];
    }
    time.vRef = info.maxLaunchSpeed;
    time.vMax = info.maxLaunchSpeed;
    time.dt = Math.min(time.dtMax, (time.cfl * info.h) / Math.max(info.maxLaunchSpeed, 1e-9));
  }

  /** Returns to the moment after the last load. */
  restart(): void {
    const { state, info } = this;
    if (!state || !info) return;
    // What the compiled core keeps in front of the state isn't of the run: it has the addresses of the bond threads' pool.
    new Uint8Array(state.buffer, state.base).set(this.snapshot.subarray(state.base));
    state.setScalars(this.snapScalars);
    this.time.reset(info.h);
    markGrounded(state);
    this.resetRun(state, info);
  }

  /** Lets the compiled core solve contacts too, or not; also those of the scene that runs. */
  set wasmContacts(on: boolean) {
    this.contactsWanted = on;
    if (this.state?.wasm) this.state.wasm.contactsOn = on;
  }

  /** Loads the last scene again after the compiled core has failed, with the user's gravity; false when there is none. */
  reloadAfterWasmFault(): boolean {
    if (!this.scene) return false;
    const { gravity } = this.params;
    this.load(this.scene);
    this.params.gravity = gravity;
    return true;
  }

  setParam(key: keyof WorldParams, value: number): void {
    const { params } = this;
    if (params[key] === value) return;
    params[key] = value;
    if (key === "debrisLife" && !(value > 0)) this.debris?.forget();
    if (key === "impactBrake") this.time.setImpactBrake(value);
  }

  /** Takes the visible box; one that is missing or has no area counts as unknown. */
  setView(view: Box | null): void {
    this.view = view?.every(Number.isFinite) && view[2] > view[0] && view[3] > view[1] ? view : null;
  }

  /** Presses the scene's remote trigger. */
  pressRemote(): void {
    this.electric.pressRemote();
  }

  /** Runs one substep of the loaded scene. */
  substep(): void {
    runSubstep(this);
  }

  /** Runs substeps until they cover `advance` simulated seconds, or a limit is reached. */
  step(advance: number, budgetMs: number, maxSubsteps: number, wallNowMs: number): StepResult {
    return stepWorld(this, advance, budgetMs, maxSubsteps, wallNowMs);
  }

  statsScalars(): FrameScalars {
    return readScalars(this);
  }

  /** The readings and what every particle adds to them; null without a scene. */
  stats(): RunStats | null {
    if (!this.state || !this.info) return null;
    return buildRunStats(this.state, this.info, this.ctx, this.statsScalars(), this.grid.peakPressure());
  }

  /** Hands over all events since the last call, four values each. */
  drainEvents(): Float32Array<ArrayBuffer> {
    return this.state ? this.collector.drain(this.state, this.time.simTime, this) : new Float32Array(0);
  }
}

/** 1 at the index of every projectile body. */
function markShots({ bodies }: BakeInfo): Uint8Array<ArrayBuffer> {
  const marks = new Uint8Array(MAX_BODIES);
  for (const { kind, index } of bodies) if (kind === "projectile") marks[index] = 1;
  return marks;
}
