// The second half of a substep: what the physical processes do to matter that has just moved.
import { envText } from "../../envKnob";
import type { ElectricNetwork } from "../processes/electric/electricNetwork";
import { conductHeat, phaseStep } from "../processes/fire/heat";
import { fuzePass, reactStep } from "../processes/fire/reactions";
import { FIREBALL_LIFETIME } from "../processes/nuclear/fireballs";
import { spallPass } from "../processes/penetration/spall";
import type { BakeInfo } from "../state/bakeInfo";
import type { SimState } from "../state/SimState";
import { spallSpeedFor } from "../state/spallRules";
import type { SimWorld } from "./SimWorld";
import { ANTIMATTER_VCAP, fireballGain } from "./worldParams";

/** Shock heating: "nodet" leaves out the detonations, "0" vapour bursts too. */
const shockHeating = envText("TARVEX_SHOCK", "1");
const plumesOn = envText("TARVEX_PLASMA", "1") !== "0";

/** The gas moves once in so many substeps, or after this much time, s. */
const GAS_SUBSTEPS = 4;
const GAS_TIME = 2e-5;
/** Up to this energy, J, there is no gas that could move. */
const NO_GAS = 1e-9;
/** Share of the speed cap that the gas may give matter in one of its steps. */
const GAS_KICK = 0.2;
/** Vapour flashes below this energy are no blast, J. */
const LEAST_FLASH = 1e3;
/** Slices of heat conduction in one substep, and how much longer than planned each may be. */
const MOST_HEAT_SLICES = 40;
const LONGEST_HEAT_SLICE = 5;
/** Playback speed while a black hole is open, simulated seconds per wall-clock second. */
const HOLE_SPEED_CAP = 0.006;

/** Circuits, and everything they switch on. */
export function runDevices(world: SimWorld, state: SimState, dt: number): void {
  const { time, electric, exotic, kinetic, field, warp, vacuum, unstable, beams, triggers, wallNowMs } = world;
  const now = time.simTime;
  electric.step(state, dt, now, world.substepCount, world.grid, world.reactAcc, world.electricAcc);
  if (electric.born.length > 0) exotic.spawn(state, electric.born, now);
  if (exotic.active) exotic.pull(state, dt, now, triggers.remove);
  if (kinetic.present) {
    kinetic.step(state, dt, now);
    world.lastKe += kinetic.stepWork - kinetic.stepAbsorbed;
    if (kinetic.born) time.markEvent(wallNowMs);
  }
  if (exotic.merged.length > 0) {
    for (const { x, y, r } of exotic.merged) unstable.openMerger(state, x, y, r, triggers);
    exotic.merged.length = 0;
    time.markEvent(wallNowMs);
    world.vCap = Math.max(world.vCap, ANTIMATTER_VCAP);
  }
  if (field.present) {
    field.power(state, electric.fields);
    if (field.on) field.barrier(state, dt);
  }
  if (warp.present) warp.power(state, electric.warps, dt);
  if (electric.vacuums.length > 0) {
    vacuum.spawn(state, electric.vacuums);
    time.markEvent(wallNowMs);
  }
  if (vacuum.active) vacuum.step(state, now, triggers.remove, (x, y, r) => exotic.eraseInside(x, y, r));
  if (electric.fusions.length > 0) {
    unstable.fuse(state, electric.fusions, now, triggers);
    if (unstable.born) time.markEvent(wallNowMs);
  }
  if (electric.beams.length > 0) beams.power(state, electric.beams);
  emptyOrders(electric);
  if (beams.active) beams.step(state, dt, now, triggers);
}

/** The devices that came on have been told on. */
function emptyOrders({ born, fields, warps, vacuums, fusions, beams }: ElectricNetwork): void {
  born.length = 0;
  fields.length = 0;
  warps.length = 0;
  vacuums.length = 0;
  fusions.length = 0;
  beams.length = 0;
}

/** Fuzes, flakes, fire, detonations and fission, with the blasts they feed. */
export function runReactions(world: SimWorld, state: SimState, info: BakeInfo, dt: number): void {
  const { time, params, reactAcc, nuclearAcc, fireballs, unstable, shock, wallNowMs } = world;
  const now = time.simTime;
  fuzePass(state, dt, now, reactAcc);
  if (params.spalling !== 0) world.spalled += spallPass(state, params.spallTemp, spallSpeedFor(params.spallAmount));

  const consumed = reactAcc.consumedKE;
  reactAcc.blasts = world.blastSink;
  reactStep(state, dt, now, world.grid, world.reactParams, reactAcc);
  if (world.blastSink.length > 0) spreadDetonations(world, state, info);
  world.lastKe -= reactAcc.consumedKE - consumed;

  const hadFireballs = fireballs.active;
  world.nuclear.step(state, dt, world.substepCount, nuclearAcc, reactAcc, fireballs);
  world.neutronRange = world.nuclear.range;
  if (fireballs.active && !hadFireballs) time.markEvent(wallNowMs);
  fireballs.shockGain = fireballGain(params.nukeShock);
  fireballs.heatGain = fireballGain(params.nukeHeat);
  fireballs.step(state, dt, reactAcc);
  if (unstable.bursting) unstable.burst(state, dt, world.triggers);
  if (shock.active) shock.step(state, dt);
  const fissioning = nuclearAcc.burst > 0;
  if (fissioning && !world.wasFissioning) time.markEvent(wallNowMs);
  world.wasFissioning = fissioning;

  const reacting = reactAcc.fastLeft > 0 || reactAcc.burning > 0;
  if (reacting && !world.wasReacting) time.markEvent(wallNowMs);
  world.wasReacting = reacting;
}

/** What this substep's detonations do around them. */
function spreadDetonations(world: SimWorld, state: SimState, { h, ambientTemp }: BakeInfo): void {
  const { blastSink, reactAcc, collector } = world;
  if (shockHeating === "1") {
    const uncoupled = 1 - world.reactParams.blastFraction;
    const heat = world.shockField.applyDetonations(state, blastSink, h, ambientTemp, uncoupled);
    reactAcc.uncoupled -= heat;
    reactAcc.shockHeat += heat;
  }
  if (world.params.airShock !== 0) world.shock.collect(state, blastSink);
  collector.collectBlasts(state, blastSink);
  collector.collectFront(state, blastSink);
  blastSink.length = 0;
}

/** The hot gas moves in longer steps than the matter. */
export function runGas(world: SimWorld, state: SimState, dt: number): void {
  const { grid, hadGas } = world;
  world.hadGas = grid.total > NO_GAS || grid.strongNow;
  if (!hadGas) {
    // The substeps before a blast are long: they must not count as time for which its gas has pushed.
    startGasTime(world);
    return;
  }
  world.gasAccum += dt;
  world.gasPace += world.stretch;
  world.gasCount++;
  if (world.gasCount < GAS_SUBSTEPS && world.gasAccum <= GAS_TIME) return;
  const kick = (GAS_KICK * world.vCap) / world.gasAccum;
  const strong = !world.nuclear.chainRunning;
  grid.step(state, world.gasAccum, world.gasParams, kick, strong, world.gasPace / GAS_SUBSTEPS);
  world.lastKe += grid.lastKick;
  startGasTime(world);
}

function startGasTime(world: SimWorld): void {
  world.gasAccum = 0;
  world.gasPace = 0;
  world.gasCount = 0;
}

/** Cools, melts, boils and conducts. */
export function runHeat(world: SimWorld, state: SimState, info: BakeInfo, dt: number): void {
  const { heatParams, heatAcc, vaporFlash, shockSources, plumeSources, plumes, grid } = world;
  const { h, ambientTemp } = info;
  const time = dt * world.params.heatRate;
  heatParams.flashSink = world.ultraImpact ? vaporFlash : null;
  heatParams.windless = world.ultraImpact;
  heatParams.shockSink = shockHeating === "0" ? null : shockSources;
  heatParams.vaporSink = plumesOn && !grid.chainScene ? plumeSources : null;
  const vapour = heatAcc.vaporKE;
  phaseStep(state, time, heatParams, heatAcc);
  world.lastKe -= heatAcc.vaporKE - vapour;

  if (vaporFlash.length > 0) {
    let joules = 0;
    for (let at = 1; at < vaporFlash.length; at += 2) joules += vaporFlash[at];
    if (joules >= LEAST_FLASH) world.collector.collectBlasts(state, vaporFlash);
    vaporFlash.length = 0;
  }
  if (shockSources.length > 0) {
    world.shockField.applyVapor(state, shockSources, h, ambientTemp, grid);
    shockSources.length = 0;
  }
  if (plumeSources.length > 0) {
    plumes.ambient = ambientTemp;
    plumes.feed(state, plumeSources, h);
    plumeSources.length = 0;
  }
  plumes.step(dt);
  conduct(world, state, time);
}

/** Conducts in even slices; heat time beyond the longest slices is dropped. */
function conduct(world: SimWorld, state: SimState, time: number): void {
  const { dtHeat } = world;
  world.heatAccum += time;
  if (world.heatAccum < dtHeat) return;
  const slices = Math.min(MOST_HEAT_SLICES, Math.ceil(world.heatAccum / dtHeat));
  const slice = Math.min(world.heatAccum / slices, LONGEST_HEAT_SLICE * dtHeat);
  for (let k = 0; k < slices; k++) conductHeat(state, slice);
  world.heatAccum = 0;
}

/** Tells the clock what the processes ask of the time step and the playback speed. */
export function readCaps(world: SimWorld): void {
  const { time, nuclear, electric, exotic, beams, unstable } = world;
  time.reacting = world.reactAcc.fastLeft > 0;
  time.fissioning = nuclear.chainRunning || nuclear.hotFlying;
  time.dtMaxModules = Number.POSITIVE_INFINITY;
  for (const { dtCap = time.dtMaxModules } of world.modules) time.dtMaxModules = Math.min(time.dtMaxModules, dtCap);
  time.electricBusy = electric.busy;
  time.electricSpeedCap = electric.speedCap;
  time.fireballSpeedCap = world.fireballs.active ? FIREBALL_LIFETIME / 10 : Number.POSITIVE_INFINITY;
  const holeCap = exotic.holeOpen ? HOLE_SPEED_CAP : Number.POSITIVE_INFINITY;
  time.exoticSpeedCap = Math.min(holeCap, beams.speedCap, unstable.speedCap, world.warp.speedCap);
}
