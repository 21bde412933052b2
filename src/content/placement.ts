// Where new targets and shots go on the stage, who sits in which seat, and the room that a composition takes.
import { clamp } from "../numbers";
import { degToRad, distance, rotatePoint } from "../scene/geometry";
import type { Box, Composition, Point, Shape, ShotPlacement, TargetPlacement } from "../scene/sceneTypes";
import { shapesBounds } from "../sim/state/bake/bodyShapes";
import { fieldRadius } from "../sim/state/circuits/deviceParams";
import { materialIndex } from "../sim/state/materials/materials";
import { clearStartX, floorBetween, nearestClearX } from "./clearStart";
import { rotateShapes, translateShapes } from "./people/outlineKit";
import type { ProjectileDef } from "./projectiles/model";
import { getProjectile } from "./projectiles/registry";
import { projectileShapes } from "./projectiles/shapes";
import { boxPart } from "./sectionParts";
import {
  type CrewMember,
  isVehicleLike,
  type TargetDef,
  targetHeight,
  targetShapes,
  targetWidth,
} from "./targets/model";
import { getTarget } from "./targets/registry";

/** A dummy so close to a seat sits in it, m. */
const SEAT_MATCH_DISTANCE = 0.03;
/** A body that would touch a vehicle stands so far beside it, m. */
const ELBOW_ROOM = 0.05;
/** A body that is dropped in a room or beside a car steps so far up or down to stand, m. */
const STEP_UP = 0.45;
const STEP_DOWN = 0.8;

/** As sheets write a force field generator. */
const FIELD_CELL = materialIndex("field_generator") + 1;

export function halfDiagonal(def: TargetDef): number {
  return Math.hypot(targetWidth(def), targetHeight(def)) / 2;
}

/** In the target's own frame, whose origin may lie anywhere: that of a drawn vehicle lies under its nose. */
function targetMiddle(def: TargetDef): Point {
  const [x0, y0, x1, y1] = shapesBounds(targetShapes(def));
  return [(x0 + x1) / 2, (y0 + y1) / 2];
}

/** A point of a placed target's own frame. */
export function localToWorld({ x, y, rotation }: TargetPlacement, px: number, py: number): Point {
  const [dx, dy] = rotatePoint(px, py, 0, 0, rotation);
  return [x + dx, y + dy];
}

/** The dummy with its seat point on a seat of the vehicle. */
export function seatDummy(
  vehicle: TargetPlacement,
  dummy: TargetDef,
  seatX: number,
  seatY: number,
  reclineDeg = 0,
): TargetPlacement {
  const lean = -degToRad(reclineDeg);
  const [sx, sy] = dummy.seat ?? [0, 0];
  const [dx, dy] = rotatePoint(sx, sy, 0, 0, lean);
  const [x, y] = localToWorld(vehicle, seatX - dx, seatY - dy);
  return { targetId: dummy.id, x, y, rotation: vehicle.rotation + lean };
}

interface CrewSeat {
  readonly vehicle: TargetPlacement;
  readonly member: CrewMember;
  /** In the world. */
  readonly at: Point;
}

function crewSeats({ targets }: Composition): CrewSeat[] {
  return targets.flatMap((vehicle) =>
    (getTarget(vehicle.targetId).crew ?? []).map((member) => ({
      vehicle,
      member,
      at: localToWorld(vehicle, member.x, member.y),
    })),
  );
}

/** Where a placed target would touch a seat; null when it is none that sits. */
function seatPoint(placement: TargetPlacement): Point | null {
  const { seat } = getTarget(placement.targetId);
  return seat ? localToWorld(placement, ...seat) : null;
}

/** One for each placed target: whether it sits in a crew seat. */
export function seatedTargets(composition: Composition): boolean[] {
  const seats = crewSeats(composition);
  return composition.targets.map((placement) => {
    const point = seats.length > 0 ? seatPoint(placement) : null;
    return point !== null && seats.some(({ at }) => distance(at, point) < SEAT_MATCH_DISTANCE);
  });
}

/** The free seats that fit a dummy. */
function freeSeats(composition: Composition, { id }: TargetDef): CrewSeat[] {
  const sitters = composition.targets.map(seatPoint).filter((point) => point !== null);
  return crewSeats(composition).filter(
    ({ member, at }) => member.dummyId === id && sitters.every((point) => distance(at, point) >= SEAT_MATCH_DISTANCE),
  );
}

/** Leans as the seat does. */
function sitDown({ vehicle, member: { x, y, recline } }: CrewSeat, dummy: TargetDef): TargetPlacement {
  return seatDummy(vehicle, dummy, x, y, recline);
}

function isInside([x0, y0, x1, y1]: Box, x: number, y: number): boolean {
  return x >= x0 && x <= x1 && y >= y0 && y <= y1;
}

function isBody({ tags }: TargetDef): boolean {
  return tags?.[0] === "bodies";
}

/** Where a target stands clear of all others. Half its diagonal is room enough, unless it isn't drawn about its origin. */
function clearX({ targets }: Composition, def: TargetDef): number {
  let taken = 0;
  for (const placement of targets) {
    const right = targetWorldBounds(placement)[2];
    taken = Math.max(taken, placement.x + halfDiagonal(getTarget(placement.targetId)), right);
  }
  return taken + Math.max(halfDiagonal(def), -shapesBounds(targetShapes(def))[0]) + 0.15;
}

function isBuilding({ targetId }: TargetPlacement): boolean {
  const def = getTarget(targetId);
  return def.aimPoint !== undefined && !isVehicleLike(def);
}

/** People, and vehicles and buildings, which tell where to aim. Plates and blocks hang in the line of fire. */
function standsOnGround(def: TargetDef): boolean {
  return isBody(def) || def.aimPoint !== undefined;
}

/** The height at which a target stands on the same ground as the first one that does; undefined where one of them hangs. */
function standingY(composition: Composition, def: TargetDef): number | undefined {
  const seated = seatedTargets(composition);
  const first = composition.targets.find(({ targetId }, n) => !seated[n] && standsOnGround(getTarget(targetId)));
  if (!first || !standsOnGround(def)) return undefined;
  const { ground } = getTarget(first.targetId);
  const groundY = ground === undefined ? targetWorldBounds(first)[1] : localToWorld(first, 0, ground)[1];
  return groundY - (def.ground ?? shapesBounds(targetShapes(def))[1]);
}

function placedShapes({ targetId, x, y, rotation }: TargetPlacement): readonly Shape[] {
  return translateShapes(rotateShapes(targetShapes(getTarget(targetId)), 0, 0, rotation), x, y);
}

/** Where a body that is dropped has its middle: its feet stand on the floor or the ground, if one is near. */
function settledY(composition: Composition, def: TargetDef, x: number, y: number): number {
  const foot = shapesBounds(targetShapes(def))[1];
  const [low, high] = [y + foot - STEP_DOWN, y + foot + STEP_UP];
  const floors = composition.targets.filter(isBuilding).map((room) => floorBetween(placedShapes(room), x, low, high));
  const floor = floors.find((height) => height !== undefined);
  if (floor !== undefined) return floor - foot;
  const ground = standingY(composition, def);
  return ground !== undefined && y < ground + STEP_DOWN ? ground : y;
}

/**
 * A body where it was dropped, or beside another that is there; where it would touch a vehicle or its crew, beside that
 * on the ground.
 */
function placeBodyAt(composition: Composition, def: TargetDef, x: number, droppedY: number): TargetPlacement {
  const { targets } = composition;
  const seated = seatedTargets(composition);
  const isManned = (placement: TargetPlacement, n: number) => isVehicleLike(getTarget(placement.targetId)) || seated[n];
  const vehicles = targets.filter(isManned).map(placedShapes);
  const body = targetShapes(def);
  const y = settledY(composition, def, x, droppedY);
  const dropped = { targetId: def.id, x, y, rotation: 0 };
  if (nearestClearX(vehicles, body, [x, y], ELBOW_ROOM) === x) {
    const people = targets.filter(({ targetId }) => isBody(getTarget(targetId))).map(placedShapes);
    return { ...dropped, x: nearestClearX([...vehicles, ...people], body, [x, y], ELBOW_ROOM) };
  }
  const others = targets.filter((placement, n) => !isManned(placement, n));
  const rooms = others.map((placement) => [boxPart(targetWorldBounds(placement), "steel_mild", placement.targetId)]);
  const ground = standingY(composition, def) ?? 0;
  return { ...dropped, x: nearestClearX([...vehicles, ...rooms], body, [x, ground], ELBOW_ROOM), y: ground };
}

/** A dummy takes a free seat of its own kind; everything else stands to the right of what is there, on its ground. */
export function placeNewTarget(composition: Composition, def: TargetDef): TargetPlacement {
  const seat = freeSeats(composition, def)[0];
  if (seat) return sitDown(seat, def);
  const x = composition.targets.length === 0 ? 0 : clearX(composition, def);
  return { targetId: def.id, x, y: standingY(composition, def) ?? 0, rotation: 0 };
}

/** A copy of a target takes a free seat, or stands to the right of what is there as the first one does. */
export function placeCopy(composition: Composition, placement: TargetPlacement): TargetPlacement {
  const def = getTarget(placement.targetId);
  const seat = freeSeats(composition, def)[0];
  return seat ? sitDown(seat, def) : { ...placement, x: clearX(composition, def) };
}

/** A dummy dropped on a vehicle takes the nearest free seat of its own kind. */
export function placeTargetAt(composition: Composition, def: TargetDef, x: number, y: number): TargetPlacement {
  const away = ({ at }: CrewSeat) => distance(at, [x, y]);
  const [seat] = freeSeats(composition, def)
    .filter(({ vehicle }) => isInside(targetWorldBounds(vehicle), x, y))
    .sort((a, b) => away(a) - away(b));
  if (seat) return sitDown(seat, def);
  return isBody(def) ? placeBodyAt(composition, def, x, y) : { targetId: def.id, x, y, rotation: 0 };
}

/** From the nose of a round to what it aims at. */
function standOff({ roundClass, tags, params }: ProjectileDef): number {
  if (roundClass === "HEAT") return params.length / 3;
  if (tags?.includes("missile")) return clamp(params.caliber, 0.1, 0.5);
  return 1.6 * params.length;
}

/** How far the force fields that rise at the start reach from a target, m: shots at it start outside. */
function fieldReach({ spec }: TargetDef): number {
  if (spec.kind !== "pixels") return 0;
  const { data, cell } = spec.art;
  const cells = data.filter((value) => value === FIELD_CELL).length;
  return fieldRadius(cells * cell * cell);
}

/** The first shot flies straight at the aim point, the others ever farther above and below: past the target only last. */
function shotHeight(aimY: number, step: number, [, low, , high]: Box, n: number): number {
  if (n === 0) return aimY;
  const heights = Array.from({ length: 12 }, (_, k) => [aimY + (k + 1) * step, aimY - (k + 1) * step]).flat();
  const meets = (y: number) => y > low && y < high;
  const order = [...heights.filter(meets), ...heights.filter((y) => !meets(y))];
  return order[(n - 1) % order.length];
}

/**
 * The n-th shot at a target that stands at the origin, turned or not.
 * Where the aim point lies so deep that the round would start in matter, it keeps its distance from what is in front.
 */
export function defaultShot(target: TargetDef, projectile: ProjectileDef, n = 0, rotation = 0): ShotPlacement {
  const upright = targetShapes(target);
  const shapes = rotateShapes(upright, 0, 0, rotation);
  const bounds = placedBounds(shapesBounds(upright), [0, 0], rotation);
  const [aimX, aimY] = target.aimPoint ? rotatePoint(...target.aimPoint, 0, 0, rotation) : [bounds[0], 0];
  const { length } = projectile.params;
  const away = Math.max(standOff(projectile) + length / 2, 0.02) + fieldReach(target);
  const y = shotHeight(aimY, 0.12 * targetHeight(target), bounds, n);
  return {
    projectileId: projectile.id,
    x: clearStartX(shapes, projectileShapes(projectile), [aimX - away, y], away - length / 2),
    y,
    speed: projectile.defaultSpeed,
    angle: 0,
  };
}

/** A shot from a point toward the aim point of the nearest target. */
export function aimShot(
  { targets }: Pick<Composition, "targets">,
  projectile: ProjectileDef,
  x: number,
  y: number,
): ShotPlacement {
  let angle = 0;
  let least = Number.POSITIVE_INFINITY;
  for (const placement of targets) {
    const def = getTarget(placement.targetId);
    const aim = localToWorld(placement, ...(def.aimPoint ?? targetMiddle(def)));
    const away = distance(aim, [x, y]);
    if (away <= 1e-9 || away >= least) continue;
    least = away;
    angle = Math.atan2(aim[1] - y, aim[0] - x);
  }
  return { projectileId: projectile.id, x, y, speed: projectile.defaultSpeed, angle };
}

/** The smallest box round some boxes. */
export function unionBounds(boxes: readonly Box[]): Box {
  return [
    Math.min(...boxes.map(([x0]) => x0)),
    Math.min(...boxes.map(([, y0]) => y0)),
    Math.max(...boxes.map(([, , x1]) => x1)),
    Math.max(...boxes.map(([, , , y1]) => y1)),
  ];
}

/** The upright box round a box that was turned and moved. */
export function placedBounds([x0, y0, x1, y1]: Box, [x, y]: Point, rotation: number): Box {
  const corners = [
    [x0, y0],
    [x1, y0],
    [x1, y1],
    [x0, y1],
  ].map(([px, py]) => rotatePoint(px, py, 0, 0, rotation));
  return unionBounds(corners.map(([dx, dy]) => [x + dx, y + dy, x + dx, y + dy]));
}

/** With a twentieth of the longer side as a margin. */
function withMargin([x0, y0, x1, y1]: Box): Box {
  const margin = 0.05 * Math.max(x1 - x0, y1 - y0);
  return [x0 - margin, y0 - margin, x1 + margin, y1 + margin];
}

export function targetWorldBounds({ targetId, x, y, rotation }: TargetPlacement): Box {
  return placedBounds(shapesBounds(targetShapes(getTarget(targetId))), [x, y], rotation);
}

function shotBounds({ projectileId, x, y }: ShotPlacement): Box {
  const { caliber, length } = getProjectile(projectileId).params;
  const half = Math.max(caliber, length) / 2;
  return [x - half, y - half, x + half, y + half];
}

/** The room of the targets and the shots. */
export function compositionBounds({ targets, shots }: Composition): Box {
  const stage: Box[] = targets.length > 0 ? targets.map(targetWorldBounds) : [[-0.1, -0.1, 0.1, 0.1]];
  return withMargin(unionBounds([...stage, ...shots.map(shotBounds)]));
}

/** The room of the targets alone, if there are any. */
export function targetsBounds(composition: Composition): Box {
  const { targets } = composition;
  return targets.length > 0 ? withMargin(unionBounds(targets.map(targetWorldBounds))) : compositionBounds(composition);
}
