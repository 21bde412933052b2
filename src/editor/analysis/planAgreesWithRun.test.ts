// What the editor says of a drawing is what the simulation then does with it.
import { expect, test } from "vitest";
import { rasterizeShapes } from "../../content/pixelSheet";
import { CIRCUIT_CELL } from "../../content/targets/circuitSheets";
import { CIRCUIT_TARGETS } from "../../content/targets/circuitTargets";
import { targetShapes } from "../../content/targets/model";
import { NUCLEAR_TARGETS } from "../../content/targets/nuclearTargets";
import type { PixelArt, SceneBody } from "../../scene/sceneTypes";
import { type Circuit, DEVICE_FLAGS } from "../../sim/processes/electric/electricCircuit";
import { centroid } from "../../sim/processes/electric/electricDevices";
import { shapesBounds } from "../../sim/state/bake/bodyShapes";
import { STATE } from "../../sim/state/circuits/deviceParams";
import { CIRCUIT_ROLE, DEVICE_KIND, ROLE_BY_MATERIAL } from "../../sim/state/materials/electricKinds";
import { MATERIALS } from "../../sim/state/materials/materials";
import type { SimState } from "../../sim/state/SimState";
import { sheet } from "../../sim/state/testSheet";
import { SimWorld } from "../../sim/world/SimWorld";
import { checkCircuit } from "./circuitCheck";
import type { CircuitGraph } from "./circuitGraph";
import { checkCriticality, criticalRadii } from "./criticality";
import { buildEnergyMap } from "./energyMap";
import { REACTION } from "./energyParts";
import { DEVICE_STATE, type EnergyDevice } from "./energyRecords";

/**
 * Greater than every real time, so `time < NEVER` asks whether something happens at all.
 */
const NEVER = Number.POSITIVE_INFINITY;

/** Loads that go off once, and tell so; others work while they have power. */
const ONE_SHOTS: ReadonlySet<number> = new Set([
  DEVICE_KIND.DETONATOR,
  DEVICE_KIND.EBW,
  DEVICE_KIND.IGNITER,
  DEVICE_KIND.BLACKHOLE,
  DEVICE_KIND.PLASMA,
  DEVICE_KIND.FUSION,
  DEVICE_KIND.VACUUM,
]);

/**
 * These can get energy and still not go off; the plan then gives them no reaction, and
 * `plannedTime` counts that as never.
 */
const ELECTRIC_CHARGES: ReadonlySet<number> = new Set([DEVICE_KIND.DETONATOR, DEVICE_KIND.EBW, DEVICE_KIND.IGNITER]);

/** Sensors that notice a load of the same drawing. Without one, as all other sensors, they are tripped from outside. */
const NOTICED_LOADS: ReadonlyMap<number, number> = new Map([
  [DEVICE_KIND.RADIO_RX, DEVICE_KIND.RADIO_TX],
  [DEVICE_KIND.PHOTOCELL, DEVICE_KIND.LAMP],
  [DEVICE_KIND.MAGNETIC, DEVICE_KIND.MAGNET],
]);

/**
 * Sets the drawing as a target at the origin, without gravity, next to any other bodies. It throws
 * if no state comes of it, so callers need not check.
 */
function load(art: PixelArt, h: number, ...others: SceneBody[]): { world: SimWorld; state: SimState } {
  const geom = { kind: "pixels", x: 0, y: 0, ...art } as const;
  const board = { id: "board", kind: "target", position: [0, 0], shapes: [{ geom, fill: { type: "empty" } }] } as const;
  const world = new SimWorld();
  world.load({ id: "drawing", name: "Drawing", h, gravity: 0, bodies: [board, ...others] });
  if (!world.state) throw new Error("nothing is loaded");
  return { world, state: world.state };
}

/** When a device does its work by the plan, s. */
function plannedTime({ kind, state, at, react, click }: EnergyDevice, role: number): number {
  if (state === DEVICE_STATE.DEAD || (ELECTRIC_CHARGES.has(kind) && react === REACTION.NONE)) return NEVER;
  if (state === DEVICE_STATE.NOW) return 0;
  // A switch has done its work when it closes, not when energy reaches it; `hasWorked` looks for
  // the same event in the run.
  return role === CIRCUIT_ROLE.SWITCH ? click : at;
}

function hasWorked(world: SimWorld, { devKind, devMat, devF, devS }: SimState, device: number): boolean {
  switch (ROLE_BY_MATERIAL[devMat[device]]) {
    case CIRCUIT_ROLE.SWITCH:
      return (devF[device] & DEVICE_FLAGS.CLOSED) !== 0;
    case CIRCUIT_ROLE.DELAY:
      return (devF[device] & DEVICE_FLAGS.LIT) !== 0;
    case CIRCUIT_ROLE.PULSE:
      // Each device has a block of 8 numbers in `devS`, so those of device 2 start at 16.
      return devS[8 * device + STATE.LAST_TIME] > 0;
    default: {
      if (ONE_SHOTS.has(devKind[device])) return (devF[device] & DEVICE_FLAGS.FIRED) !== 0;
      // Not every load shows from outside that it takes energy.
      const run: { readonly circuit: Circuit } | null = Reflect.get(world.electric, "run");
      // Energy of either sort counts. The compiler doesn't check the lookup of `run` by its name,
      // so the field of the simulation has to keep that name.
      return run !== null && run.circuit.etot[device] + run.circuit.devPulse[device] > 0;
    }
  }
}

/** When each device of a drawn circuit first does its work in a run, s. */
function runTimes(graph: CircuitGraph, devices: readonly EnergyDevice[], planned: readonly number[]): number[] {
  const { art, devMat } = graph;
  const { world, state } = load(
    art,
    art.cell / 3,
    ...(devices.some(({ kind }) => kind === DEVICE_KIND.PIEZO) ? [hammer(art)] : []),
  );
  // The simulation numbers devices in its own way, so each device of the plan is paired with the
  // nearest one of the same material. Centroids are measured from the middle of the sheet: in one
  // 12 cells wide, x = 0 is column 6.
  const deviceOf = devices.map(({ cx, cy }, index) => {
    const away = (device: number) => {
      const { x, y } = centroid(state, device);
      return Math.hypot(x / art.cell + art.w / 2 - cx, y / art.cell + art.h / 2 - cy);
    };
    const alike = [...Array(state.eDevCount).keys()].filter((device) => state.devMat[device] === devMat[index]);
    // Without a starting value, `reduce` throws on an empty list, so a device that the simulation
    // lacks fails the test.
    return alike.reduce((nearest, device) => (away(device) < away(nearest) ? device : nearest));
  });
  for (const [index, { kind }] of devices.entries()) {
    const load = NOTICED_LOADS.get(kind);
    // A sensor whose load is in the drawing must be closed by the run itself. For all other
    // switches, `load` is missing or matches no device, and they are closed by hand below, before
    // the first substep.
    if (ROLE_BY_MATERIAL[devMat[index]] !== CIRCUIT_ROLE.SWITCH || devices.some((other) => other.kind === load))
      continue;
    state.devF[deviceOf[index]] |= DEVICE_FLAGS.CLOSED | DEVICE_FLAGS.LATCHED;
  }

  const times = devices.map(() => NEVER);
  // Devices that the plan expects never to work are not waited for.
  const isDone = () => times.every((time, index) => time < NEVER || planned[index] === NEVER);
  // Takes at least 10 substeps even when all expected work is done, so that a device which should
  // stay idle has a chance to show otherwise. The limit of 0.01 s of simulated time ends runs in
  // which something expected never happens.
  for (let substep = 0; world.time.simTime < 0.01 && (substep < 10 || !isDone()); substep++) {
    world.substep();
    for (const [index, device] of deviceOf.entries()) {
      // Keeps the first time only, even if the sign of work goes away later.
      if (times[index] === NEVER && hasWorked(world, state, device)) times[index] = world.time.simTime;
    }
  }
  return times;
}

/** Steel that strikes the left side of a sheet. */
function hammer({ w, cell }: PixelArt): SceneBody {
  // The centre is 3.5 cells from the left edge and the radius is 3, so the steel starts half a
  // cell away. For a sheet 5 cells wide the centre lies at -6 cells, the rim at -3 and the edge at
  // -2.5.
  const geom = { kind: "circle", x: 0, y: 0, r: 3 * cell } as const;
  return {
    id: "hammer",
    kind: "projectile",
    position: [-(w / 2 + 3.5) * cell, 0],
    velocity: [200, 0],
    shapes: [{ geom, fill: { type: "material", material: "steel_mild" } }],
  };
}

/** Cells of the usual size: smaller sources would be too weak for their loads. */
function drawn(...rows: string[]): PixelArt {
  // `cell` comes last to win over the size that the sheet brings along.
  return { ...sheet(...rows), cell: CIRCUIT_CELL };
}

const DRAWN: readonly (readonly [name: string, art: PixelArt])[] = [
  [
    "a magnet closes a sensor once a switch turns it on",
    drawn("BBBBrSSrMMMM", "BBBB.SS.MMMM", "BBBB........", "BBBB........", "............", "....BBraarLL"),
  ],
  [
    "a transmitter and a lamp hold switches closed from the start",
    drawn("BBrTT...", "BBrLL...", "........", "BBrRRrLL", "........", "BBreerhh"),
  ],
  ["a generator feeds the lamp on its wire and no other", drawn("HHrLL..LL", "HH.LL..LL")],
  [
    "wires of two colours touch without meeting",
    drawn("BBrrrbrrLL", "BB...b..LL", ".....b....", "CCbbbbSSLL", "CC....SSLL"),
  ],
  ["corners conduct, but not between insulators", drawn("BBBBr...rLL", "BBBB.rLLpr.", "BBBBrp.rprL", "BBBBprLL..L")],
  ["a terminal takes the wire's energy to metal", drawn("BBBBrtssLL", "BBBB....LL", "BBBB......", "BBBBrsssLL")],
  ["a crystal fires a detonator", drawn("zzrLL", "zzr..", "zzrDD")],
];

/**
 * Targets that are not drawn as pixels are left out, and so are drawings in which the check finds
 * no circuit.
 */
const circuits = [
  ...CIRCUIT_TARGETS.flatMap(({ id, spec }) => (spec.kind === "pixels" ? [[id, spec.art] as const] : [])),
  ...DRAWN,
].flatMap(([name, art]) => {
  const { graph } = checkCircuit(art);
  return graph ? [{ name, graph }] : [];
});

test.each(circuits)("$name, by the plan and in the run", ({ graph }) => {
  const devices = buildEnergyMap(graph)?.devices ?? [];
  const planned = devices.map((device, index) => plannedTime(device, ROLE_BY_MATERIAL[graph.devMat[index]]));
  const times = runTimes(graph, devices, planned);
  const name = (index: number) => `${MATERIALS[graph.devMat[index]].id} ${index}`;
  const working = (of: readonly number[]) => [...of.keys()].filter((index) => of[index] < NEVER).map(name);
  // Both must agree on which devices work before their order is compared. The names carry material
  // and index, so that a failure tells which device differs.
  expect(working(times)).toEqual(working(planned));
  // Compares the order, not the times themselves: the run is over after about 0.01 s, while gaps
  // in the plan count only above 0.02 s. If the plan says 0 for a and 0.1 for b, but the run 0.003
  // and 0.001, "b before a" is reported. With 0 and 0.015 either order will do.
  const swapped = planned.flatMap((first, a) =>
    planned.flatMap((second, b) =>
      first < second - 0.02 && times[a] > times[b] ? [`${name(b)} before ${name(a)}`] : [],
    ),
  );
  expect(swapped).toEqual([]);
});

/** Sources and what fires at once on some of them, as letters of a sheet. */
const SOURCES = ["B", "C", "H", "HB"];
const FIRING = ["D", "E", "I", "g", "W", "P", "Y"];

test.each(SOURCES.flatMap((source) => FIRING.map((load) => [source, load] as const)))(
  "the editor warns of %s wired to %s if, and only if, it fires as the run starts",
  (source, load) => {
    // Every source fills four columns, whatever its length: "B" with "D" gives BBBBrrDDDD, and
    // "HB" gives HBHBrrDDDD, in four equal rows.
    const rows = Array(4).fill(`${source.repeat(4 / source.length)}rr${load.repeat(4)}`);
    const { graph, warnings } = checkCircuit({ ...sheet(...rows), cell: CIRCUIT_CELL });
    if (!graph) throw new Error("no circuit");
    // Only the first device matters here. Its planned time of 0 makes the run wait for it until
    // the time limit.
    const [time] = runTimes(graph, buildEnergyMap(graph)?.devices ?? [], [0]);
    expect(time < NEVER).toBe(warnings.some(({ kind }) => kind === "directFire"));
  },
);

/** Lets hot neutrons into the fissile matter of a drawing: how many fissions follow from each, and is there a fireball? */
function trigger(art: PixelArt): { readonly gain: number; readonly bursts: boolean } {
  const { world, state } = load(art, art.cell);
  // Fissile cells are those whose material has a critical radius above 0; the neutrons start at
  // the one halfway through their list.
  const fissile = [...state.matId.keys()].filter((i) => criticalRadii()[state.matId[i]] > 0);
  const middle = fissile[Math.floor(fissile.length / 2)];
  world.substep();
  const neutrons = world.nuclear.inject(state, state.posX[middle], state.posY[middle], 50);
  for (let substep = 0; substep < 200; substep++) world.substep();
  // Divides by the number that `inject` returns, not by the 50 asked for. A fireball counts once
  // it has done work by pushing.
  return { gain: world.nuclearAcc.fissions / neutrons, bursts: world.fireballs.pushWork > 0 };
}

test.each(NUCLEAR_TARGETS)("$id is large enough to go off by the editor, and does", (target) => {
  const shapes = targetShapes(target);
  const art = rasterizeShapes(shapes, shapesBounds(shapes), 0.0015);
  expect(checkCriticality(art).ratio).toBeGreaterThan(1);
  expect(trigger(art).bursts).toBe(true);
});

test.each(["u235", "pu239"])(
  "a chain in %s grows above the size that the editor tells, and dies out below",
  (material) => {
    const disc = { geom: { kind: "circle", x: 0, y: 0, r: 20 }, fill: { type: "material", material } } as const;
    // The disc has a radius of 20 cells of size 1 and serves only to find the ratio at that scale.
    const art = rasterizeShapes([disc], [-20, -20, 20, 20], 1);
    const { ratio } = checkCriticality(art);
    // The shape stays the same while its cells are resized, taking the ratio to grow in step with
    // the cell. If it is 40 at size 1, cells of 0.7 / 40 = 0.0175 put the disc 30% below the
    // limit, and the next line puts it 30% above. The distance leaves room for chance near the
    // limit itself.
    expect(trigger({ ...art, cell: 0.7 / ratio }).gain).toBeLessThan(5);
    expect(trigger({ ...art, cell: 1.3 / ratio }).gain).toBeGreaterThan(10);
  },
);
