// Where new targets and shots go on the stage, who sits in which seat, and the room that a composition takes.
import { clamp } from "../numbers";
import { shapesBounds } from "../sim/state/bake/bodyShapes";
import { clearStartX } from "./clearStart";
import { degToRad, distance, rotatePoint } from "./geometry";
import type { ProjectileDef } from "./projectiles/model";
import { getProjectile } from "./projectiles/registry";
import { projectileShapes } from "./projectiles/shapes";
import type { Box, Composition, Point, ShotPlacement, TargetPlacement } from "./sceneTypes";
import { type CrewMember, type TargetDef, targetHeight, targetShapes, targetWidth } from "./targets/model";
import { getTarget } from "./targets/registry";

/** A dummy so close to a seat sits in it, m. */
const SEAT_MATCH_DISTANCE = 0.03;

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

function freeSeats(composition: Composition): CrewSeat[] {
  const sitters = composition.targets.map(seatPoint).filter((point) => point !== null);
  return crewSeats(composition).filter(({ at }) =>
    sitters.every((point) => distance(at, point) >= SEAT_MATCH_DISTANCE),
  );
}

/** Gelatin and loose body parts are bodies too, but they don't sit. */
function seeksSeat({ tags, seat }: TargetDef): boolean {
  return tags?.[0] === "bodies" && seat !== undefined;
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

/** A dummy takes a free seat, its own kind of seat first; everything else stands to the right of what is there. */
export function placeNewTarget(composition: Composition, def: TargetDef): TargetPlacement {
  if (seeksSeat(def)) {
    const seats = freeSeats(composition);
    const chosen = seats.find(({ member }) => member.dummyId === def.id) ?? seats[0];
    if (chosen) {
      const { x, y, recline } = chosen.member;
      return seatDummy(chosen.vehicle, def, x, y, recline);
    }
  }
  return { targetId: def.id, x: composition.targets.length === 0 ? 0 : clearX(composition, def), y: 0, rotation: 0 };
}

/** A dummy dropped on a vehicle takes the nearest free seat, upright. */
export function placeTargetAt(composition: Composition, def: TargetDef, x: number, y: number): TargetPlacement {
  let nearest: CrewSeat | null = null;
  let least = Number.POSITIVE_INFINITY;
  for (const seat of seeksSeat(def) ? freeSeats(composition) : []) {
    const { vehicle, at } = seat;
    const vehicleDef = getTarget(vehicle.targetId);
    if (distance(localToWorld(vehicle, ...targetMiddle(vehicleDef)), [x, y]) > halfDiagonal(vehicleDef)) continue;
    const away = distance(at, [x, y]);
    if (away >= least) continue;
    nearest = seat;
    least = away;
  }
  if (nearest === null) return { targetId: def.id, x, y, rotation: 0 };
  return seatDummy(nearest.vehicle, def, nearest.member.x, nearest.member.y);
}

/** From the nose of a round to what it aims at. */
function standOff({ roundClass, tags, params }: ProjectileDef): number {
  if (roundClass === "HEAT") return params.length / 3;
  if (tags?.includes("missile")) return clamp(params.caliber, 0.1, 0.5);
  return 1.6 * params.length;
}

/**
 * The n-th shot at a target that stands at the origin: the first straight at its aim point, the others above and below.
 * Where the aim point lies so deep that the round would start in matter, it keeps its distance from what is in front.
 */
export function defaultShot(target: TargetDef, projectile: ProjectileDef, n = 0): ShotPlacement {
  const shapes = targetShapes(target);
  const [aimX, aimY] = target.aimPoint ?? [shapesBounds(shapes)[0], 0];
  const { length } = projectile.params;
  const away = Math.max(standOff(projectile) + length / 2, 0.02);
  const shift = Math.ceil(n / 2) * 0.12 * targetHeight(target);
  const y = n % 2 === 1 ? aimY + shift : aimY - shift;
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
