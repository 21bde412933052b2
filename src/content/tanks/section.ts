// A tank cut open from the side, and the target that it becomes.

import { degToRad, mm } from "../../scene/geometry";
import type { Point, Shape } from "../../scene/sceneTypes";
import { shapesBounds } from "../../sim/state/bake/bodyShapes";
import { polygonPart, rectPart } from "../sectionParts";
import {
  type CrewMember,
  customSpec,
  layersDepth,
  type TankFacts,
  type TargetDef,
  type TargetLayer,
  VEHICLE_BODY,
} from "../targets/model";
import { crewSeatShapes, tankCrew } from "./crew";
import { measuredGunShapes, plainGunShapes } from "./gun";
import { internalShapes } from "./internals";
import {
  type Applique,
  type ArmourOutline,
  hullFrame,
  type TankMeasurement,
  type TankPlate,
  type TankSpec,
} from "./model";
import { besideLine, layeredPlateShapes, outlineCorners, platePolygon, plateRunShapes, stackShapes } from "./plates";
import { bustleBox } from "./stowage";

/** Reactive brick: explosive between two thin plates, standing off the armour. */
const BRICK_LAYERS: readonly TargetLayer[] = [
  { thickness: mm(3), material: "steel_hha", label: "placa" },
  { thickness: mm(10), material: "era_explosive", label: "explosivo" },
  { thickness: mm(3), material: "steel_hha", label: "placa" },
];
/**
 * In metres, from the armour's outer face to the middle of a brick, not to its near side.
 */
const BRICK_DISTANCE = 0.05;

/** The collar that holds the turret in the hull roof. */
function ringCollar(x: number, { hullHeight, roof }: TankSpec): Shape {
  // The height follows the roof plate, so a 30 mm roof gets a collar 72 mm high.
  return rectPart(x, hullHeight / 2, mm(45), 2.4 * roof.thickness, roof.material, "anel da torre");
}

/**
 * With a standoff of 100 mm and layers of 10 and 20 mm without gaps, the outer face lies at 130 mm
 * and the last layer ends at 100 mm, so the standoff is the clear space behind the whole stack.
 */
function appliqueShapes({ from, to, standoff, layers, label }: Applique): Shape[] {
  // Armour stands to the left of a stack's line, and an applique to the right of its own.
  return stackShapes(to, from, layers, label, standoff + layersDepth(layers));
}

/**
 * The hull is mitred as a closed loop, while the turret stays open so that its two feet end level
 * on the roof. The order counts where parts overlap: a later one wins.
 */
function measuredArmour(spec: TankSpec, measured: TankMeasurement, gunner: CrewMember): Shape[] {
  const { hull, turret, ring, solids, appliques } = measured;
  return [
    ...plateRunShapes(hull, true).plates,
    ...ring.map((x) => ringCollar(x, spec)),
    ...plateRunShapes(turret, false).plates,
    ...solids.map(({ points, material, label }) => polygonPart(points, material, label)),
    ...appliques.flatMap(appliqueShapes),
    ...measuredGunShapes(spec, measured, gunner),
  ];
}

/**
 * Unlike the runs of a measured outline, the plate is centred on its line, so half its thickness
 * lies outside the nominal hull.
 */
function plate(from: Point, to: Point, { thickness, material }: TankPlate, label: string, welded = true): Shape {
  return platePolygon(from, to, thickness, material, label, welded);
}

function plainHull(spec: TankSpec): Shape[] {
  const { hullLength, turret, roof } = spec;
  const { belly, nose, roof: roofY, noseFoot, glacisTop, rearTop } = hullFrame(spec);
  const front: Point = [-hullLength / 2, nose];
  const rear: Point = [hullLength / 2, belly];
  const top: Point = [glacisTop, roofY];
  const { layers } = spec.glacis;
  // The stack is centred on the glacis line, so the middle of its last layer lies inward by half
  // the difference of the two depths. For 60, 100 and 40 mm that is (40 - 200) / 2 = -80 mm. At
  // least one layer is required.
  const innermost = layers[layers.length - 1].thickness;
  const [, glacisEnd] = besideLine(front, top, (innermost - layersDepth(layers)) / 2);
  // The opening takes 68% of the turret's length: a turret 4 m long at offset 0 leaves -1.36 to
  // 1.36 open.
  const ring = [turret.offset - 0.34 * turret.length, turret.offset + 0.34 * turret.length];
  // A long glacis can reach past the front edge of the ring. The front piece then gets a negative
  // length and is dropped along with mere slivers, and the rear piece never starts ahead of the
  // glacis top.
  const roofPieces = [
    [glacisTop, Math.min(ring[0], rearTop)],
    [Math.max(ring[1], glacisTop), rearTop],
  ].filter(([from, to]) => to - from > mm(20));
  return [
    ...layeredPlateShapes(front, top, layers, "glacis"),
    // The innermost layer ends below the roof.
    ...(layers.length > 1 ? [plate(top, glacisEnd, roof, "teto do casco")] : []),
    plate([noseFoot, belly], front, spec.lowerFront, "placa inferior"),
    plate(rear, [rearTop, roofY], spec.rear, "traseira"),
    ...roofPieces.map(([from, to]) => plate([from, roofY], [to, roofY], roof, "teto do casco")),
    ...ring.filter((x) => x > glacisTop && x < rearTop).map((x) => ringCollar(x, spec)),
    plate([noseFoot, belly], rear, spec.belly, "assoalho"),
  ];
}

/** The line of the turret's front plate, from its foot to its top. */
function turretFront({ turret, hullHeight }: TankSpec): [Point, Point] {
  const x = turret.offset - turret.length / 2;
  // The cap keeps at least 40% of the length for the roof. A turret 2 m long and 0.8 m high at 75°
  // would run back 2.99 m; it gets 1.2 m, so its plate is drawn steeper than the stated angle.
  const run = Math.min(turret.height * Math.tan(degToRad(turret.front.angle)), 0.6 * turret.length);
  return [
    [x, hullHeight / 2],
    [x + run, hullHeight / 2 + turret.height],
  ];
}

function plainTurret(spec: TankSpec): Shape[] {
  const { turret, ammo } = spec;
  const { mantlet } = turret;
  const [foot, top] = turretFront(spec);
  const rearX = turret.offset + turret.length / 2;
  const rearTop: Point = [rearX, top[1]];
  // With a blowout panel the fixed roof stops at the front edge of the bustle, and an unwelded
  // plate of the same thickness covers the rest.
  const roofEnd: Point = ammo.blowout ? [bustleBox(spec)[0], top[1]] : rearTop;
  const shapes = [
    ...layeredPlateShapes(foot, top, turret.front.layers, "frente da torre"),
    plate([rearX, foot[1]], rearTop, turret.rear, "traseira da torre"),
    plate(top, roofEnd, turret.roof, "teto da torre"),
    ...(ammo.blowout ? [plate(roofEnd, rearTop, turret.roof, "painel de alívio", false)] : []),
  ];
  if (mantlet) {
    const { thickness, height, material } = mantlet;
    // Forward is −x, so this shifts the mantlet ahead of the front plate's middle by half its own
    // thickness.
    const x = (foot[0] + top[0]) / 2 - thickness / 2;
    shapes.push(rectPart(x, (foot[1] + top[1]) / 2, thickness, height, material, "mantelete"));
  }
  return shapes;
}

function reactiveBricks(spec: TankSpec): Shape[] {
  const { turret, glacis, hullLength } = spec;
  const { nose, roof, glacisTop } = hullFrame(spec);
  const [[frontX], top] = turretFront(spec);
  // For 200 mm of armour the offset is 150 mm; with 8 mm of brick to either side, 42 mm stay open
  // behind it.
  const bricks = (from: Point, to: Point, armour: readonly TargetLayer[]) =>
    layeredPlateShapes(from, to, BRICK_LAYERS, "reactive", layersDepth(armour) / 2 + BRICK_DISTANCE);
  return [
    ...bricks([-hullLength / 2, nose], [glacisTop, roof], glacis.layers),
    ...bricks([frontX, roof + 0.12 * turret.height], top, turret.front.layers),
  ];
}

/** Internals are placed by numbers alone, and some would reach out through the armour: this void cuts that off. */
function outsideShape({ hull, turret }: TankMeasurement, internals: readonly Shape[]): Shape {
  // One path draws the box and both outlines, returning to the same corner between them so that
  // the bridges cancel out. The outlines run the same way round as the box, so they are holes only
  // under an even-odd fill.
  const [x0, y0, x1, y1] = shapesBounds(internals);
  const corner: Point = [x0, y0];
  const hole = (outline: ArmourOutline) => [...outlineCorners(outline), outline.from, corner];
  return polygonPart(
    [corner, [x1, y0], [x1, y1], [x0, y1], corner, ...hole(hull), ...hole(turret)],
    null,
    "fora da blindagem",
  );
}

/** Later parts win: nothing clears the armour and the gun. */
export function tankSectionShapes(spec: TankSpec, crew = tankCrew(spec)): Shape[] {
  const armour = spec.measured
    ? measuredArmour(spec, spec.measured, crew[1])
    : [
        ...plainHull(spec),
        ...plainTurret(spec),
        ...plainGunShapes(spec, crew[1]),
        ...(spec.era ? reactiveBricks(spec) : []),
      ];
  // Both lists take the same crew, so seats and internals agree on where everyone sits.
  const internals = [...internalShapes(spec, crew), ...crewSeatShapes(spec, crew)];
  const outside = spec.measured ? [outsideShape(spec.measured, internals)] : [];
  // The void has to stand between the two: after the internals to trim them, before the armour to
  // spare it.
  return [...internals, ...outside, ...armour];
}

/** Where default shots aim: at the middle of the glacis, unless the drawing tells. */
function aimPoint(spec: TankSpec): Point {
  // The x is the hull's foremost point, not a point on the sloped plate.
  const { nose, roof } = hullFrame(spec);
  return spec.measured?.aim ?? [-spec.hullLength / 2, (nose + roof) / 2];
}

/**
 * Gaps between layers don't count, nor does the slope: 100 and 50 mm with air between them give
 * 150.
 */
function armourMm(layers: readonly TargetLayer[]): number {
  return Math.round(1000 * layers.reduce((sum, { thickness }) => sum + thickness, 0));
}

/**
 * The armour figures come from the written stacks even when a measured outline is drawn. Any fuel
 * but diesel is listed as petrol.
 */
function tankFacts({ year, origin, glacis, turret, gun, ammo, engine }: TankSpec): TankFacts {
  return {
    year,
    origin,
    glacisMm: armourMm(glacis.layers),
    glacisAngle: glacis.angle,
    turretFrontMm: armourMm(turret.front.layers),
    gunMm: Math.round(1000 * gun.calibre),
    ammo: ammo.kind,
    fuel: engine.fuel === "diesel" ? "diesel" : "petrol",
  };
}

/**
 * The crew is worked out once and handed on, so the drawn figures, the listed crew and the seat,
 * which is the gunner's, match.
 */
export function tankTarget(spec: TankSpec): TargetDef {
  const { id, name, description, tags, unlisted } = spec;
  const crew = tankCrew(spec);
  const [, gunner] = crew;
  return {
    id,
    name,
    spec: customSpec(tankSectionShapes(spec, crew)),
    anchoring: "base",
    crewSeat: [gunner.x, gunner.y],
    crew,
    massScale: VEHICLE_BODY.massScale,
    bending: VEHICLE_BODY.yieldScale,
    damping: VEHICLE_BODY.structuralDamping,
    description,
    tags,
    ...(unlisted && { unlisted }),
    aimPoint: aimPoint(spec),
    vehicle: tankFacts(spec),
  };
}
