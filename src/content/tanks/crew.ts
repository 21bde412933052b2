// The driver and the gunner of a tank: where they fit, and their seats.

import { clamp } from "../../numbers";
import { degToRad, mm } from "../geometry";
import {
  backrestReach,
  DUMMY_EXTENTS,
  DUMMY_ID_BY_POSTURE,
  DUMMY_TOP_PROFILES,
  dummyFrontProfile,
  type FigureExtents,
  type SeatedPosture,
  seatDrop,
} from "../people/fittingFigures";
import type { Box, Point, Shape } from "../sceneTypes";
import { rectPart, turnedRectPart } from "../sectionParts";
import { type CrewMember, layersDepth } from "../targets/model";
import { FUEL_TANK_WALL, hullFrame, type TankMeasurement, type TankSpec } from "./model";
import { crossingsAtHeight, plateRunShapes } from "./plates";

/** Free space round a seated figure. */
const CREW_CLEARANCE = 0.03;
const SEAT_PAN_LENGTH = 0.44;
const SEAT_PAN_DEPTH = 0.034;
const BACKREST_LENGTH = 0.46;
const BACKREST_DEPTH = 0.028;
/** Seat points above the floor, where the roof allows them. */
const DRIVER_SEAT_HEIGHT = 0.13;
const GUNNER_SEAT_HEIGHT = 0.46;
/** Degrees. */
const DRIVER_RECLINE = 40;

const DRIVER_FRONT = dummyFrontProfile("reclined");

function hullInnerRoof({ hullHeight, roof }: TankSpec): number {
  return hullHeight / 2 - roof.thickness;
}

function turretInnerRoof({ hullHeight, turret }: TankSpec): number {
  return hullHeight / 2 + turret.height - turret.roof.thickness;
}

/** The height of the ceiling at each x: under the turret as it is drawn, and under the hull roof elsewhere. */
export function turretInnerRoofAt(spec: TankSpec, { turret, ring }: TankMeasurement): (x: number) => number {
  const hullRoof = hullInnerRoof(spec);
  const sideways = plateRunShapes(turret, false).inside.map(([x, y]): Point => [y, x]);
  return (x) => {
    const heights = x > ring[0] && x < ring[1] ? crossingsAtHeight(sideways, x) : [];
    return heights.length > 0 ? Math.max(...heights) : hullRoof;
  };
}

/** x of the inner face of the hull's front at each height; infinite where there is none. */
function hullInnerFrontAt(spec: TankSpec): (y: number) => number {
  if (spec.measured) {
    const { inside } = plateRunShapes(spec.measured.hull, true);
    const closed = [...inside, inside[0]];
    return (y) => Math.min(...crossingsAtHeight(closed, y));
  }
  const { belly, nose, roof, noseFoot, glacisTop } = hullFrame(spec);
  const lower = spec.lowerFront.thickness;
  const footX = noseFoot + lower;
  const noseX = -spec.hullLength / 2 + 1.4 * lower;
  const topX = glacisTop + 0.7 * layersDepth(spec.glacis.layers);
  const between = (y: number, y0: number, y1: number, x0: number, x1: number) =>
    x0 + ((x1 - x0) * (y - y0)) / Math.max(y1 - y0, 1e-6);
  return (y) => (y <= nose ? between(y, belly, nose, footX, noseX) : between(y, nose, roof, noseX, topX));
}

/** The preferred height, lowered to keep clear of the ceiling, but never so low that the figure sinks into the floor. */
function seatHeight(floorY: number, ceilingY: number, extents: FigureExtents, preferred: number): number {
  const lowest = floorY + extents.below;
  const highest = ceilingY - extents.above - CREW_CLEARANCE;
  return clamp(floorY + preferred, lowest, highest);
}

/** As far forward as the hull lets the reclined figure sit, at every height that it takes up. */
function driverPosition(spec: TankSpec): Point {
  const y = seatHeight(hullFrame(spec).floor, hullInnerRoof(spec), DUMMY_EXTENTS.reclined, DRIVER_SEAT_HEIGHT);
  const bulkhead = spec.measured?.engineAhead ? spec.measured.firewall + mm(4) : Number.NEGATIVE_INFINITY;
  const innerFrontAt = hullInnerFrontAt(spec);
  const bounds = DRIVER_FRONT.map(
    ({ y0, y1, ahead }) => Math.max(innerFrontAt(y + y0), innerFrontAt(y + y1), bulkhead) + ahead + CREW_CLEARANCE,
  );
  return [Math.max(...bounds), y];
}

/** In the front of the turret, but clear of the driver. */
function gunnerPosition(spec: TankSpec, driver = driverPosition(spec)): Point {
  const { turret, measured } = spec;
  const { sitting, reclined } = DUMMY_EXTENTS;
  const x = Math.max(
    turret.offset - 0.22 * turret.length,
    driver[0] + reclined.behind + CREW_CLEARANCE + sitting.ahead,
  );
  const { floor } = hullFrame(spec);
  if (!measured) return [x, seatHeight(floor, turretInnerRoof(spec), sitting, GUNNER_SEAT_HEIGHT)];
  const roofAt = turretInnerRoofAt(spec, measured);
  const room = DUMMY_TOP_PROFILES.sitting.flatMap(({ x0, x1, top }) =>
    [x0, x1].map((edge) => roofAt(x + edge) - top - CREW_CLEARANCE),
  );
  return [x, Math.max(floor + sitting.below, Math.min(floor + GUNNER_SEAT_HEIGHT, ...room))];
}

/** The driver first, then the gunner. */
export function tankCrew(spec: TankSpec): [CrewMember, CrewMember] {
  const driver = driverPosition(spec);
  const gunner = gunnerPosition(spec, driver);
  return [
    { dummyId: DUMMY_ID_BY_POSTURE.reclined, x: driver[0], y: driver[1] },
    { dummyId: DUMMY_ID_BY_POSTURE.sitting, x: gunner[0], y: gunner[1] },
  ];
}

/** The space that a seated figure needs, down to the floor. */
export function crewSpace(spec: TankSpec, { x, y }: CrewMember, posture: SeatedPosture): Box {
  const { ahead, behind, below, above } = DUMMY_EXTENTS[posture];
  return [
    x - ahead - CREW_CLEARANCE,
    Math.min(hullFrame(spec).floor, y - below - CREW_CLEARANCE),
    x + behind + CREW_CLEARANCE,
    y + above + CREW_CLEARANCE,
  ];
}

interface Station {
  readonly name: string;
  readonly posture: SeatedPosture;
  /** Lean of the backrest, radians. */
  readonly recline: number;
  readonly drop: number;
  readonly reach: number;
}

function fittedStation(name: string, posture: SeatedPosture, reclineDegrees: number): Station {
  const recline = degToRad(reclineDegrees);
  return {
    name,
    posture,
    recline,
    drop: seatDrop(posture),
    reach: backrestReach(posture, recline, BACKREST_LENGTH),
  };
}

const DRIVER = fittedStation("motorista", "reclined", DRIVER_RECLINE);
const GUNNER = fittedStation("artilheiro", "sitting", 0);

/** A void for the figure, and the seat in it. */
function stationShapes(spec: TankSpec, member: CrewMember, station: Station): Shape[] {
  const { x, y } = member;
  const { name, posture, recline, drop, reach } = station;
  const { floor } = hullFrame(spec);
  const [x0, y0, x1, y1] = crewSpace(spec, member, posture);
  const seatTop = y - drop - 0.006;
  const seatBottom = seatTop - SEAT_PAN_DEPTH;
  const foot = floor - FUEL_TANK_WALL;
  const shapes = [rectPart((x0 + x1) / 2, (y0 + y1) / 2, x1 - x0, y1 - y0, null, `${name}: espaço`)];
  if (seatBottom - floor > FUEL_TANK_WALL) {
    const height = seatBottom - foot - FUEL_TANK_WALL;
    shapes.push(rectPart(x, (seatBottom + foot) / 2, 0.07, height, "steel_mild", `${name}: pedestal`));
  }
  const behind = reach + 0.02;
  const s = Math.sin(recline);
  const c = Math.cos(recline);
  const backrest = turnedRectPart(
    x + (BACKREST_LENGTH / 2) * s + behind * c,
    y + (BACKREST_LENGTH / 2) * c - behind * s,
    BACKREST_DEPTH,
    BACKREST_LENGTH,
    -recline,
    "steel_mild",
    `${name}: encosto`,
  );
  const pan = rectPart(
    x,
    seatTop - SEAT_PAN_DEPTH / 2,
    SEAT_PAN_LENGTH,
    SEAT_PAN_DEPTH,
    "steel_mild",
    `${name}: assento`,
  );
  return [...shapes, pan, backrest];
}

export function crewStationShapes(spec: TankSpec, [driver, gunner]: readonly [CrewMember, CrewMember]): Shape[] {
  return [...stationShapes(spec, driver, DRIVER), ...stationShapes(spec, gunner, GUNNER)];
}
