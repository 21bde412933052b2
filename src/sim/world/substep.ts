// One substep of a run: every pass once, in one fixed order. Changing the order changes the results.
import { envText } from "../../envKnob";
import type { BakeInfo } from "../state/bakeInfo";
import { openPass } from "../state/chunkPasses";
import { SIM_EVENT } from "../state/codes";
import type { VelocityReport } from "../state/kernelRecords";
import type { SimState } from "../state/SimState";
import { speedPercentile } from "../state/speedBins";
import type { SimClock } from "./clock";
import { energyCeiling, heatBudget } from "./energyBooks";
import { BOND_COLOURS, relaxBonds, solveBondDirection } from "./kernels/bonds";
import { prepareBonds } from "./kernels/bondTables";
import { anyActiveIn, buildContactIndex, gatherCandidates } from "./kernels/contactIndex";
import { solveStripsColoured } from "./kernels/contactStrips";
import { bookContacts, noteFirstContact, solveContacts } from "./kernels/contacts";
import { sweepFlights } from "./kernels/flights";
import { flushImpacts } from "./kernels/impacts";
import { bondedSpeedBound, groundConstraint, integrateChunks } from "./kernels/integrate";
import { STEP_LIMIT } from "./kernels/lawNumbers";
import { holdRebound, lessHeat } from "./kernels/rebound";
import { updateVelocities } from "./kernels/velocities";
import { dampLoosePieces } from "./pieces/loosePieces";
import { readCaps, runDevices, runGas, runHeat, runReactions } from "./processPasses";
import type { SimWorld } from "./SimWorld";
import { strainedStep } from "./strainedStep";
import type { BondPool } from "./threads/BondPool";

/** Contacts are solved strip by strip, also without a pool. */
const stripOrder = envText("TARVEX_CONTATOS_FAIXAS", "") === "1";

const GROUND_FRICTION = 0.5;
/** Loose pieces are damped once in so many substeps. */
const DAMP_PERIOD = 4;
/** Old overlaps part at up to this share of the speed cap. */
const RELAX_SHARE = 0.02;
/** Bond passes that a substep may take, and with an open black hole. */
const MOST_PASSES = 4;
const MOST_PASSES_AT_HOLE = 3;
/** Bonds count as loaded above this share of the peak of their elastic energy, which sinks by this factor per substep. */
const LOADED_SHARE = 0.03;
const PEAK_DECAY = 0.9995;
/** The fastest matter up to this share of the mass doesn't set the time step. */
const TAIL_FRACTION = 0.005;
/** Breaks in one substep that are worth slowing down for. */
const NOTABLE_BREAKS = 5;

/** The passes that several threads can share. Each leaves exactly what the pass of one thread leaves. */
type Solver = Pick<BondPool, "strips" | "solveBonds" | "contacts">;

const ONE_THREAD: Solver = {
  strips: stripOrder,
  solveBonds: solveBondDirection,
  contacts: stripOrder ? solveStripsColoured : solveContacts,
};

export function runSubstep(world: SimWorld): void {
  const { state, info, debris, time, jets, free } = world;
  if (!state || !info || !debris) return;
  const { gravity } = world.params;
  jets.swapJets(state);
  const gate = rigidGate(world, state);
  world.rigid.settle(state, gate);
  time.dt = stepLength(state, time, gravity);
  state.kickV2Max = 0;
  const { dt } = time;
  if (world.substepCount % DAMP_PERIOD === 0) dampLoosePieces(state, DAMP_PERIOD * dt, gravity);
  setParams(world, state, info, dt);
  const ceiling = energyCeiling(world);

  const solver = world.bondPool ?? ONE_THREAD;
  state.crew = world.bondPool;
  world.rigid.move(state, dt, 0, -gravity);
  world.rigid.holdSpin(state, dt);
  if (free.shiftN > 0) free.shed(state, dt);
  integrateChunks(state, dt, 0, -gravity, world.flight);
  const passes = solveBonds(world, solver, state, info, dt);
  world.slowRigid.pass(state, info.h, dt, passes);
  cutExotic(world, state, dt);
  solveTouch(world, solver, state, dt);
  holdPlates(world, state, info, dt);
  world.reboundBudget = holdRebound(state, dt, world.reboundBudget);
  if (free.shiftN > 0) free.carry(state, dt);

  world.freeNow = carriesFragments(world, state);
  const { vCap, away, groundY } = world;
  const report = updateVelocities(state, dt, vCap, ceiling, away, world.freeNow ? free : null);
  const fastest = report.vMax;
  world.rigid.report(state, report);
  world.rigid.decide(state, dt, fastest, groundY, info.ambientTemp, gate && !world.freeNow);
  time.simTime += dt;
  book(world, state, report);

  runDevices(world, state, dt);
  runReactions(world, state, info, dt);
  debris.countSubstep(info.ambientTemp);
  runGas(world, state, dt);
  runHeat(world, state, info, dt);

  readCaps(world);
  chooseStep(world, state, dt, report);
  jets.holdJets(state);
  jets.revealJets(state);
  reportEvents(world, state);
}

/** Bodies may move as one only while nothing violent goes on. */
function rigidGate(world: SimWorld, state: SimState): boolean {
  const { grid, shock, fireballs, time, reactAcc, nuclear, free, exotic, beams, unstable, field, warp, kinetic } =
    world;
  return (
    !(grid.total > 0 || shock.active || fireballs.active) &&
    !(time.reacting || reactAcc.burning > 0 || reactAcc.fastLeft > 0) &&
    !(nuclear.chainRunning || nuclear.hotFlying || state.neutronAlive > 0) &&
    !(world.freeNow || free.shiftN > 0 || world.jets.jets.length > 0) &&
    !(exotic.active || beams.active || unstable.active || field.on || warp.on || kinetic.pulsing)
  );
}

/**
 * The length of this substep, s: as the last one chose it (`chooseStep`), but shorter after a kick, so that no bonded matter
 * loses speed to the step limit.
 */
function stepLength(state: SimState, { dt, dtMin }: SimClock, gravity: number): number {
  const kick = Math.sqrt(state.kickV2Max);
  const limit = STEP_LIMIT * state.h;
  if (kick === 0 || (kick + Math.abs(gravity) * dt) * dt <= limit) return dt;
  const speed = bondedSpeedBound(state, dt, 0, -gravity);
  return speed > 0 ? Math.min(dt, Math.max((limit / speed) * (1 - 1e-6), dtMin)) : dt;
}

/** Tells the passes what they need to know of this substep. */
function setParams(world: SimWorld, state: SimState, { ambientTemp }: BakeInfo, dt: number): void {
  const { params, heatParams, reactParams } = world;
  const pass = openPass(state, dt);
  pass.ambient = ambientTemp;
  pass.gravity = params.gravity;
  pass.trackStrain = world.strainSensed ? 1 : 0;
  pass.heatBoost = params.heatBoost;
  pass.heatBudget = heatBudget(world, pass.forceConf) * params.heatBoost;
  pass.contactHeat = params.contactHeat * params.heatBoost;
  pass.relaxSpeed = RELAX_SHARE * world.vCap;
  pass.cohesionSpeed = params.cohesionSpeed;
  pass.viscosity = params.viscosity;
  heatParams.ambient = ambientTemp;
  heatParams.coolingGain = params.coolingGain;
  heatParams.gas = world.grid;
  world.fireballs.ambient = ambientTemp;
  world.gasParams.ambient = ambientTemp;
  reactParams.ambient = ambientTemp;
  reactParams.yieldScale = params.yieldScale;
}

/** Solves the bonds in as many passes as the fastest wave needs; returns their number. */
function solveBonds(world: SimWorld, solver: Solver, state: SimState, info: BakeInfo, dt: number): number {
  const { elasticEnergy } = world;
  const { pass, bondStats } = state;
  state.bondsVisited = 0;
  bondStats.numbers.fill(0);
  world.elasticPeak = world.elasticPeak < elasticEnergy ? elasticEnergy : world.elasticPeak * PEAK_DECAY;
  let passes = 1;
  if (elasticEnergy > LOADED_SHARE * world.elasticPeak) {
    const most = world.exotic.holeOpen ? MOST_PASSES_AT_HOLE : MOST_PASSES;
    passes = Math.min(most, Math.max(1, Math.round((info.maxSoundSpeed * dt) / info.h)));
  }
  const covered = (passes * info.h) / info.maxSoundSpeed;
  pass.damageDt = Math.min(dt, covered);
  pass.forceConf = covered >= dt ? 1 : covered / dt;
  prepareBonds(state);
  for (let extra = 0; extra < passes - 1; extra++) relaxBonds(state, extra);
  for (let colour = 0; colour < BOND_COLOURS; colour++) solver.solveBonds(state, colour);
  if (bondStats.breaks > 0) state.topology++;
  return passes;
}

/** Dense matter cuts and unstable matter reacts to what it touches. */
function cutExotic(world: SimWorld, state: SimState, dt: number): void {
  const { ctx, exotic, unstable, time, triggers } = world;
  ctx.simTime = time.simTime;
  const touch = exotic.active ? exotic.cut(state, triggers.remove, triggers) : null;
  // What is destroyed before it is touched has been hit all the same.
  if (touch && !ctx.firstContact) {
    const { posX, posY, bodyId } = state;
    const { dense, struck } = touch;
    noteFirstContact(state, ctx, bodyId[dense], bodyId[struck], posX[struck], posY[struck]);
  }
  if (!unstable.active) return;
  unstable.gravity = world.params.gravity;
  unstable.stepDt = dt;
  unstable.touch(state, time.simTime, triggers, world.fireballs.active);
  if (unstable.born) time.markEvent(world.wallNowMs);
}

/** Pushes apart what touches, and finishes the moves that were too long for one step. */
function solveTouch(world: SimWorld, solver: Solver, state: SimState, dt: number): void {
  const { ctx, time, flight, groundY } = world;
  const { pass, bondStats } = state;
  gatherCandidates(state);
  buildContactIndex(state, solver.strips);
  if (state.pinRelease) {
    state.pinRelease.now = time.simTime;
    state.pinRelease.struck(state, dt);
  }
  pass.heatBudget = Math.max(0, pass.heatBudget - bondStats.plasticWork);
  solver.contacts(state);
  bookContacts(state, ctx);
  if (groundY !== null) groundConstraint(state, groundY, GROUND_FRICTION);
  if (flight.count === 0) return;
  const left = pass.heatBudget - (ctx.contactHeat - world.lastContactHeat);
  const away = world.fireballs.pushWork > 0 ? world.away : null;
  sweepFlights(state, dt, flight, ctx, left, groundY, GROUND_FRICTION, away);
}

/** Gel sticks, plates hold their rings, and rods shed what they have used up. */
function holdPlates(world: SimWorld, state: SimState, info: BakeInfo, dt: number): void {
  const { params, gel, ring, ctx } = world;
  if (gel.present) {
    const now = world.time.simTime;
    gel.noteDetonations(world.reactAcc.detonations, now);
    const blast = gel.feelsBlast(now) || world.fireballs.active || world.unstable.bursting;
    gel.pass(state, dt, !blast && world.grid.total > 0);
  }
  const rods = params.rodRing !== 0;
  const plates = params.ring !== 0;
  if (plates) ring.pass(state, info, dt);
  if (rods || plates) ring.passRod(state, info, dt, ctx.firstContact, rods, plates);
  if (world.ventFraction > 0) world.vent.pass(state, info, ctx.firstContact, world.ventFraction, world.triggers.remove);
}

/** Fragments outside the scene may be carried in a strong blast and once it is over, but never during a chain reaction. */
function carriesFragments(world: SimWorld, state: SimState): boolean {
  const { grid, nuclear, reactAcc, fireballs, away } = world;
  if (nuclear.chainRunning) return false;
  if (grid.strongNow || fireballs.pushWork > 0) return true;
  return grid.everStrong && (reactAcc.detonations > 0 || !anyActiveIn(state, away));
}

/** Adds the substep to the run's totals and energy books. */
function book(world: SimWorld, state: SimState, report: VelocityReport): void {
  const { ctx } = world;
  const { bondStats } = state;
  world.substepCount++;
  world.lastActiveChunks = report.activeChunks;
  world.lastActiveParticles = report.activeParticles;
  world.brokenBonds += bondStats.breaks;
  world.breaksDuct += bondStats.breaksDuct;
  world.breaksDmg += bondStats.breaksDmg;
  world.plasticWork += bondStats.plasticWork;
  world.fractureEnergy += bondStats.fractureEnergy;
  const heat = bondStats.plasticWork + ctx.contactHeat - world.lastContactHeat;
  world.lastContactHeat = ctx.contactHeat;
  const released = heat / Math.max(world.params.heatBoost, 1e-9);
  world.heatReleased += released;
  world.reboundBudget = lessHeat(world.reboundBudget, released);
  world.lastKe = report.ke;
  world.elasticEnergy = bondStats.elastic;
}

/**
 * Chooses which fragments are carried through the next substep, and its length: what the speeds and bounds allow
 * (`longestStep`), less where bonds are strained (`strainedStep`), and hardly longer than this one (`updateDt`).
 */
function chooseStep(world: SimWorld, state: SimState, dt: number, report: VelocityReport): void {
  const { time, free, grid, groundY, away } = world;
  let reference = speedPercentile(state.speedHist, report.vMaxBonded, TAIL_FRACTION);
  let outside = 0;
  if (world.freeNow) {
    outside = Math.sqrt(free.fastBonded2);
    const fastest = Math.max(report.vMax, Math.sqrt(state.kickV2Max));
    const gas = grid.total > 0 ? grid : null;
    reference = Math.max(reference, free.decide(state, reference, dt, groundY, fastest, away, gas));
  }
  const quiet = report.activeChunks === 0;
  const longest = time.longestStep(reference, quiet);
  time.updateDt(reference, report.vMax, quiet ? longest : strainedStep(world, longest, reference));
  world.stretch = 1;
  if (outside > reference) {
    const unaided = Math.max((time.cfl * time.h) / outside, time.dtMin);
    if (unaided < time.dt) world.stretch = time.dt / unaided;
  }
}

function reportEvents(world: SimWorld, state: SimState): void {
  const { ctx, time, wallNowMs } = world;
  const { breaks, bx, by } = state.bondStats;
  if (breaks > 0) state.pushEvent(SIM_EVENT.FRACTURE, bx / breaks, by / breaks, breaks);
  if (breaks >= NOTABLE_BREAKS) time.markEvent(wallNowMs);
  flushImpacts(state);
  if (ctx.firstContact && ctx.fcTime === ctx.simTime) time.markEvent(wallNowMs);
}
