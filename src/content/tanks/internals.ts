// What every tank holds inside: engine, fuel, rounds, and what finds room between them.

import { mm } from "../../scene/geometry";
import type { Box, Shape } from "../../scene/sceneTypes";
import { shapesBounds } from "../../sim/state/bake/bodyShapes";
import { boxPart, rectPart } from "../sectionParts";
import type { CrewMember } from "../targets/model";
import { ceilingOf, crewSpaces, footingOf, hullSpanAt } from "./crew";
import { freePlace } from "./freePlace";
import { gunSpace, hasOpenGun, recoilBrakeShapes } from "./gun";
import { hullFrame, type TankSpec } from "./model";
import { outlineCorners, platePolygon } from "./plates";
import { stowageShapes, turretRoomEnd } from "./stowage";

const FUEL_TANK_WALL = mm(40);

/** x of the engine's middle. */
function engineX(spec: TankSpec): number {
  const { engine, measured } = spec;
  // Before the rear plate, which leans in over it.
  if (!measured) return hullSpanAt(spec)(hullFrame(spec).floor + engine.height)[1] - 0.04 - engine.length / 2;
  if (measured.engineAt !== undefined) return measured.engineAt + engine.length / 2;
  // The engine keeps 0.04 from the bulkhead on whichever side it stands: with a length of 1.6 its
  // middle is 0.84 away.
  return measured.firewall + (measured.engineAhead ? -1 : 1) * (0.04 + engine.length / 2);
}

/** Four cylinders in line. */
function engineShapes(spec: TankSpec): Shape[] {
  const { length, height } = spec.engine;
  const x = engineX(spec);
  const { floor } = hullFrame(spec);
  const y = floor + height / 2;
  const wall = Math.min(mm(30), 0.1 * height);
  const headHeight = 0.24 * height;
  const blockHeight = height - headHeight;
  const blockY = y - headHeight / 2;
  // Four bores and five walls fill the length: 1.5 with walls of 0.03 leaves (1.5 - 0.15) / 4 =
  // 0.3375 for a bore.
  const bore = (length - 5 * wall) / 4;
  const cylinders = [0, 1, 2, 3].flatMap((k) => {
    const cylinderX = x - length / 2 + wall + bore / 2 + k * (bore + wall);
    return [
      rectPart(cylinderX, blockY + 0.12 * blockHeight, bore, 0.52 * blockHeight, null, "cilindro"),
      rectPart(cylinderX, blockY + 0.3 * blockHeight, 0.86 * bore, 0.16 * blockHeight, "al_6061", "pistão"),
    ];
  });
  // Where the hull bottom lies below the floor, the block grows down to it. Its middle drops by
  // half of that, so its top stays under the head.
  const sunk = floor - footingOf(spec)(x);
  // The order matters: the block comes first, the cylinders and the crankcase are cut out of it,
  // and pistons and oil are then laid into those hollows.
  return [
    rectPart(x, blockY - sunk / 2, length, blockHeight + sunk, "cast_iron", "bloco"),
    ...cylinders,
    rectPart(x, blockY - 0.3 * blockHeight, length - 2 * wall, 0.24 * blockHeight, null, "cárter"),
    rectPart(x, blockY - 0.36 * blockHeight, length - 2.4 * wall, 0.1 * blockHeight, "oil_hydraulic", "óleo", false),
    rectPart(x, y + blockHeight / 2, 0.94 * length, headHeight, "al_6061", "cabeçote"),
  ];
}

/** x of the bulkhead between the engine and the crew. */
function firewallX(spec: TankSpec): number {
  // Unmeasured tanks chain their places from the rear: hull rear, engine, fuel tank, then this
  // bulkhead 0.05 ahead of the tank.
  return spec.measured?.firewall ?? frontFuelBox(spec)[0] - 0.05;
}

/** The tank of an unmeasured one stands before its engine. */
function frontFuelBox(spec: TankSpec): Box {
  const { engine, hullLength } = spec;
  const { floor } = hullFrame(spec);
  const depth = 0.6 * engine.height;
  // Half the fuel volume over the depth, capped by the hull's length. For a volume of 0.8 and an
  // engine 0.86 high, the depth is 0.516 and the length 0.4 / 0.516 = 0.78.
  const length = Math.min(engine.fuelVolume / 2 / depth, 0.22 * hullLength);
  const rear = engineX(spec) - engine.length / 2 - 0.04;
  return [rear - length, floor + engine.height / 2 - depth / 2, rear, floor + engine.height / 2 + depth / 2];
}

/** On top of the engine, under the roof. */
function upperFuelBox(spec: TankSpec): Box {
  const { length, height, fuelVolume } = spec.engine;
  const { floor, roof } = hullFrame(spec);
  // One wall is added because `fuelShapes` lowers the steel by one wall again; the tank then
  // starts 20 mm below the engine's top and leaves no slit.
  const bottom = floor + height - mm(20) + FUEL_TANK_WALL;
  const top = Math.min(bottom + fuelVolume / 2 / length + FUEL_TANK_WALL, roof - spec.roof.thickness);
  const front = engineX(spec) - length / 2;
  return [front, bottom, front + length, top];
}

function fuelShapes(spec: TankSpec, [, , gunnerRear]: Box): Shape[] {
  const { measured, engine } = spec;
  const { belly, floor, roof } = hullFrame(spec);
  const [front, low, x1, y1] = measured ? (measured.fuelBox ?? upperFuelBox(spec)) : frontFuelBox(spec);
  // Behind the gunner it starts at his back: his seat would cut it open.
  const x0 = x1 > gunnerRear ? Math.max(front, gunnerRear) : front;
  // It stands on the inner plate of a double floor.
  const y0 = Math.max(low, floor);
  // A measured tank's steel goes one wall below its box, but no deeper than the footing at its
  // front end; an unmeasured one goes down to the belly.
  const bottom = measured ? Math.max(y0 - FUEL_TANK_WALL, footingOf(spec)(x0)) : belly;
  const firewall = firewallX(spec);
  return [
    boxPart([x0, bottom, x1, y1], "steel_mild", "tank"),
    boxPart(
      [x0 + FUEL_TANK_WALL, y0 + FUEL_TANK_WALL, x1 - FUEL_TANK_WALL, y1 - FUEL_TANK_WALL],
      engine.fuel,
      "combustível",
      false,
    ),
    platePolygon([firewall, belly], [firewall, roof], mm(8), "steel_mild", "antepara"),
  ];
}

function periscopeShapes(spec: TankSpec, ceilingAt: (x: number) => number): Shape[] {
  const { offset, length, roof } = spec.turret;
  // For a turret 2.6 long at 0.1 they fall at -0.472, 0.1 and 0.672; one at or past the end of the
  // turret room is left out.
  return [-1, 0, 1]
    .map((k) => offset + k * 0.22 * length)
    .filter((x) => x < turretRoomEnd(spec))
    .map((x) => rectPart(x, ceilingAt(x) + roof.thickness - mm(30), mm(90), mm(50), "glass", "periscópio"));
}

/** Batteries on the hull floor, as near behind the driver's hatch as there is room; an engine in front stays the first. */
function batteryShapes(spec: TankSpec, taken: readonly Box[]): Shape[] {
  const { measured } = spec;
  const { floor, roof, glacisTop } = hullFrame(spec);
  const roofPoints = measured && outlineCorners(measured.hull).filter(([, y]) => y >= roof - 1e-9);
  const wished = (roofPoints ? Math.min(...roofPoints.map(([x]) => x)) : glacisTop) + 0.95;
  const [low, high] = [floor + mm(1), floor + 0.21];
  // The hull's faces may lean, so the span is taken at the bottom and at the top of the box, and
  // the tighter limit counts at either end.
  const [below, above] = [low, high].map(hullSpanAt(spec));
  const front = measured?.engineAhead ? measured.firewall : Math.max(below[0], above[0]);
  const rear = Math.min(below[1], above[1]);
  const x = freePlace(wished, [front, rear], taken, (middle) => [middle - 0.17, low, middle + 0.17, high]);
  if (x === undefined) return [];
  return [
    boxPart([x - 0.17, footingOf(spec)(x), x + 0.17, high], "steel_mild", "caixa de baterias"),
    rectPart(x, floor + 0.11, 0.32, 0.18, "lead", "baterias"),
  ];
}

/** What hangs under the turret roof. */
function hangingShapes(spec: TankSpec, ceilingAt: (x: number) => number, taken: readonly Box[]): Shape[] {
  const { turret, measured } = spec;
  const { offset, length } = turret;
  const [front, rear] = measured?.ring ?? [
    offset - 0.34 * length,
    Math.min(offset + 0.34 * length, turretRoomEnd(spec)),
  ];
  const place = (wished: number, width: number, height: number, others: readonly Box[]): Box | undefined => {
    const boxAt = (x: number): Box => {
      // The higher end sets the level, and the box runs on up by the roof's thickness, so that it
      // meets a sloping roof at both ends.
      const ceiling = Math.max(ceilingAt(x - width / 2), ceilingAt(x + width / 2));
      return [x - width / 2, ceiling - height, x + width / 2, ceiling + turret.roof.thickness];
    };
    const x = freePlace(wished, [front + mm(10), rear - mm(10)], [...taken, ...others], boxAt);
    return x === undefined ? undefined : boxAt(x);
  };
  const radio = place(offset + 0.3 * length, 0.3, 0.18, []);
  // The radio is placed first and the reservoir has to keep clear of it. If the radio finds no
  // room, the reservoir is still tried.
  const oil = hasOpenGun(spec) ? undefined : place(offset - 0.1 * length, 0.18, 0.16, radio ? [radio] : []);
  const shapes = radio ? [boxPart(radio, "steel_mild", "rádio")] : [];
  if (!oil) return shapes;
  const [x0, y0, x1, y1] = oil;
  const wall = mm(15);
  const inside: Box = [x0 + wall, y0 + wall, x1 - wall, y1 - wall];
  return [...shapes, boxPart(oil, "steel_mild", "reservatório"), boxPart(inside, "oil_hydraulic", "óleo", false)];
}

/** Some are drawn down through the floor. No one sees that, but the tank would stand on them. */
function fittingShapes({ measured }: TankSpec): Shape[] {
  if (!measured?.fittings) return [];
  const lowest = Math.min(...outlineCorners(measured.hull).map(([, y]) => y));
  return measured.fittings.map((part) => {
    if (part.geom.kind !== "polygon") return part;
    // Points are a flat list of x and y in turn, so odd indexes are heights. They are raised to
    // the hull's lowest corner in a copy; the measured part stays as it was.
    const points = Array.from(part.geom.points, (v, k) => (k % 2 === 1 ? Math.max(v, lowest) : v));
    return { ...part, geom: { kind: "polygon", points } };
  });
}

/**
 * Works in two passes: what has a set place is built first, and its bounds then limit the search
 * for batteries, radio and reservoir. A new shape with a set place belongs in `fixed`, or the
 * search will not see it.
 */
export function internalShapes(spec: TankSpec, crew: readonly [CrewMember, CrewMember]): Shape[] {
  const [, gunner] = crew;
  const spaces = crewSpaces(spec, crew);
  const [, gunnerSpace] = spaces;
  const ceilingAt = ceilingOf(spec);
  const fixed = [
    ...(spec.measured?.engineDrawn ? [] : engineShapes(spec)),
    ...fuelShapes(spec, gunnerSpace),
    ...recoilBrakeShapes(spec, gunner),
    ...periscopeShapes(spec, ceilingAt),
    ...stowageShapes(spec, gunnerSpace, firewallX(spec)),
    ...fittingShapes(spec),
  ];
  const solid = fixed.filter(({ fill }) => fill.type === "material");
  // Crew and gun room count as taken although they are not solid. A slanted part blocks its whole
  // bounding box, so a free corner beside it is not used.
  const taken = [...spaces, gunSpace(spec, gunner), ...solid.map((part) => shapesBounds([part]))];
  return [...fixed, ...batteryShapes(spec, taken), ...hangingShapes(spec, ceilingAt, taken)];
}
