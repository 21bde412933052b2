// The driver and the gunner of a tank: where they fit, and their seats.

import { clamp } from "../../numbers";
import { degToRad, mm } from "../../scene/geometry";
import type { Box, Point, Shape } from "../../scene/sceneTypes";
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
import { boxPart, rectPart, turnedRectPart } from "../sectionParts";
import { type CrewMember, layersDepth } from "../targets/model";
import { hullFrame, type TankSpec } from "./model";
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

/** The x up to which the gunner leaves all free that lies above a height. */
export function gunnerFace({ x, y }: CrewMember, height: number): number {
  const above = DUMMY_TOP_PROFILES.sitting.filter(({ top }) => y + top + CREW_CLEARANCE > height);
  return x - CREW_CLEARANCE + Math.min(...above.map(({ x0 }) => x0));
}

function hullInnerRoof({ hullHeight, roof }: TankSpec): number {
  return hullHeight / 2 - roof.thickness;
}

function turretInnerRoof({ hullHeight, turret }: TankSpec): number {
  return hullHeight / 2 + turret.height - turret.roof.thickness;
}

/** The height of the ceiling at each x: under the turret as it is drawn, and under the hull roof elsewhere. */
export function ceilingOf(spec: TankSpec): (x: number) => number {
  const { measured } = spec;
  if (!measured) return () => turretInnerRoof(spec);
  const { turret, ring } = measured;
  const hullRoof = hullInnerRoof(spec);
  const sideways = plateRunShapes(turret, false).inside.map(([x, y]): Point => [y, x]);
  return (x) => {
    const heights = x > ring[0] && x < ring[1] ? crossingsAtHeight(sideways, x) : [];
    return heights.length > 0 ? Math.max(...heights) : hullRoof;
  };
}

/** The height that a foot reaches down to at each x: a little into the floor, which may have steps. */
export function footingOf(spec: TankSpec): (x: number) => number {
  const { belly, floor } = hullFrame(spec);
  if (!spec.measured) return () => belly;
  const sideways = plateRunShapes(spec.measured.hull, true).inside.map(([x, y]): Point => [y, x]);
  return (x) => Math.min(floor, ...crossingsAtHeight(sideways, x)) - mm(10);
}

/** x of the inner faces of the hull's front and rear at each height. */
export function hullSpanAt(spec: TankSpec): (y: number) => [front: number, rear: number] {
  if (spec.measured) {
    const { inside } = plateRunShapes(spec.measured.hull, true);
    const closed = [...inside, inside[0]];
    return (y) => {
      const faces = crossingsAtHeight(closed, y);
      return [Math.min(...faces), Math.max(...faces)];
    };
  }
  const { belly, nose, roof, noseFoot, glacisTop, rearTop } = hullFrame(spec);
  const lower = spec.lowerFront.thickness;
  const footX = noseFoot + lower;
  const noseX = -spec.hullLength / 2 + 1.4 * lower;
  const topX = glacisTop + 0.7 * layersDepth(spec.glacis.layers);
  const between = (y: number, y0: number, y1: number, x0: number, x1: number) =>
    x0 + ((x1 - x0) * (y - y0)) / Math.max(y1 - y0, 1e-6);
  return (y) => [
    y <= nose ? between(y, belly, nose, footX, noseX) : between(y, nose, roof, noseX, topX),
    between(y, belly, roof, spec.hullLength / 2, rearTop) - spec.rear.thickness,
  ];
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
  const spanAt = hullSpanAt(spec);
  const bounds = DRIVER_FRONT.map(
    ({ y0, y1, ahead }) => Math.max(spanAt(y + y0)[0], spanAt(y + y1)[0], bulkhead) + ahead + CREW_CLEARANCE,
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
  const roofAt = ceilingOf(spec);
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

/** The room of a seated figure and its seat, down to the floor. */
function crewSpace({ floor }: { readonly floor: number }, { x, y }: CrewMember, posture: SeatedPosture): Box {
  const { ahead, behind, above } = DUMMY_EXTENTS[posture];
  return [x - ahead - CREW_CLEARANCE, floor, x + behind + CREW_CLEARANCE, y + above + CREW_CLEARANCE];
}

/** That of the driver, then that of the gunner. */
export function crewSpaces(spec: TankSpec, [driver, gunner]: readonly [CrewMember, CrewMember]): [Box, Box] {
  const frame = hullFrame(spec);
  return [crewSpace(frame, driver, "reclined"), crewSpace(frame, gunner, "sitting")];
}

interface Station {
  readonly name: string;
  /** Lean of the backrest, radians. */
  readonly recline: number;
  readonly drop: number;
  readonly reach: number;
}

function fittedStation(name: string, posture: SeatedPosture, reclineDegrees: number): Station {
  const recline = degToRad(reclineDegrees);
  return {
    name,
    recline,
    drop: seatDrop(posture),
    reach: backrestReach(posture, recline, BACKREST_LENGTH),
  };
}

const DRIVER = fittedStation("motorista", "reclined", DRIVER_RECLINE);
const GUNNER = fittedStation("artilheiro", "sitting", 0);

/** A seat on a pedestal. Its backrest leans along the figure's back, down to the pan. */
function seatShapes(spec: TankSpec, { x, y }: CrewMember, { name, recline, drop, reach }: Station): Shape[] {
  const top = y - drop - 0.006;
  const bottom = top - SEAT_PAN_DEPTH;
  const behind = reach + 0.02;
  const s = Math.sin(recline);
  const c = Math.cos(recline);
  // Along the backrest from the height of the seat point.
  const low = (behind * s + top - y) / c;
  const middle = (low + BACKREST_LENGTH) / 2;
  const rear = x + low * s + behind * c + BACKREST_DEPTH / 2;
  const panX = rear - SEAT_PAN_LENGTH / 2;
  const foot = footingOf(spec)(panX);
  return [
    rectPart(panX, (bottom + foot) / 2, 0.07, bottom - foot, "steel_mild", `${name}: pedestal`),
    rectPart(panX, (top + bottom) / 2, SEAT_PAN_LENGTH, SEAT_PAN_DEPTH, "steel_mild", `${name}: assento`),
    turnedRectPart(
      x + middle * s + behind * c,
      y + middle * c - behind * s,
      BACKREST_DEPTH,
      BACKREST_LENGTH - low,
      -recline,
      "steel_mild",
      `${name}: encosto`,
    ),
  ];
}

/** A fitting may reach into a seat: each is cleared first. */
export function crewSeatShapes(spec: TankSpec, crew: readonly [CrewMember, CrewMember]): Shape[] {
  const spaces = crewSpaces(spec, crew);
  return [DRIVER, GUNNER].flatMap((station, k) => [
    boxPart(spaces[k], null, `${station.name}: espaço`),
    ...seatShapes(spec, crew[k], station),
  ]);
}
