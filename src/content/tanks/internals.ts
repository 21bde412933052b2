// What every tank holds inside: engine, fuel, gun mounting, turret basket, batteries, radio and rounds.
import { mm } from "../geometry";
import type { Shape } from "../sceneTypes";
import { rectPart } from "../sectionParts";
import { turretInnerRoofAt } from "./crew";
import { FUEL_TANK_WALL, hullFrame, type TankSpec } from "./model";
import { outlineCorners, platePolygon } from "./plates";
import { readyRackShapes, stowageShapes } from "./stowage";

/** Height of the gun's axis. */
export function gunAxisY({ measured, hullHeight, turret }: TankSpec): number {
  return measured ? measured.gun.y : hullHeight / 2 + 0.5 * turret.height;
}

/** Length of the breech block. */
export function breechLength({ gun }: TankSpec): number {
  return Math.max(0.34, 3.2 * gun.calibre);
}

/** x of the engine's middle. */
function engineX({ engine, measured, hullLength, rear }: TankSpec): number {
  if (!measured) return hullLength / 2 - engine.length / 2 - 2 * rear.thickness;
  if (measured.engineAt !== undefined) return measured.engineAt + engine.length / 2;
  return measured.firewall + (measured.engineAhead ? -1 : 1) * (0.04 + engine.length / 2);
}

/** Four cylinders in line. */
function engineShapes(spec: TankSpec): Shape[] {
  const { length, height } = spec.engine;
  const x = engineX(spec);
  const y = hullFrame(spec).floor + height / 2;
  const wall = Math.min(mm(30), 0.1 * height);
  const headHeight = 0.24 * height;
  const blockHeight = height - headHeight;
  const blockY = y - headHeight / 2;
  const bore = (length - 5 * wall) / 4;
  const cylinders = [0, 1, 2, 3].flatMap((k) => {
    const cylinderX = x - length / 2 + wall + bore / 2 + k * (bore + wall);
    return [
      rectPart(cylinderX, blockY + 0.12 * blockHeight, bore, 0.52 * blockHeight, null, "cilindro"),
      rectPart(cylinderX, blockY + 0.3 * blockHeight, 0.86 * bore, 0.16 * blockHeight, "al_6061", "pistão"),
    ];
  });
  const sunk = FUEL_TANK_WALL;
  return [
    rectPart(x, blockY - sunk / 2, length, blockHeight + sunk, "cast_iron", "bloco"),
    ...cylinders,
    rectPart(x, blockY - 0.3 * blockHeight, length - 2 * wall, 0.24 * blockHeight, null, "cárter"),
    rectPart(x, blockY - 0.36 * blockHeight, length - 2.4 * wall, 0.1 * blockHeight, "oil_hydraulic", "óleo", false),
    rectPart(x, y + blockHeight / 2, 0.94 * length, headHeight, "al_6061", "cabeçote"),
  ];
}

/** The tank, its fuel, and the bulkhead between the engine and the crew. */
function fuelShapes(spec: TankSpec): Shape[] {
  const { engine, measured, hullLength } = spec;
  const { belly, floor, roof } = hullFrame(spec);
  const wall = FUEL_TANK_WALL;
  const x = engineX(spec);
  const fuel = (fx: number, fy: number, w: number, h: number) =>
    rectPart(fx, fy, w, h, engine.fuel, "combustível", false);
  const firewall = (fx: number) => platePolygon([fx, belly], [fx, roof], mm(8), "steel_mild", "antepara");

  if (measured?.fuelBox) {
    const [x0, y0, x1, y1] = measured.fuelBox;
    const middle = (x0 + x1) / 2;
    return [
      rectPart(middle, (y0 - wall + y1) / 2, x1 - x0, y1 - y0 + wall, "steel_mild", "tank"),
      fuel(middle, (y0 + y1) / 2, x1 - x0 - 2 * wall, y1 - y0 - 2 * wall),
      firewall(measured.firewall),
    ];
  }
  if (measured) {
    // On top of the engine.
    const depth = engine.fuelVolume / 2 / engine.length;
    const height = depth + 2 * wall;
    const y = floor + engine.height - mm(20) + height / 2;
    return [
      rectPart(x, y, engine.length, height, "steel_mild", "tank"),
      fuel(x, y, engine.length - 2 * wall, depth),
      firewall(measured.firewall),
    ];
  }
  // In front of the engine.
  const depth = 0.6 * engine.height;
  const length = Math.min(engine.fuelVolume / 2 / depth, 0.22 * hullLength);
  const tankX = x - engine.length / 2 - length / 2 - 0.04;
  const fuelY = floor + engine.height / 2;
  const top = fuelY + depth / 2;
  const foot = floor - wall;
  return [
    rectPart(tankX, (top + foot) / 2, length, top - foot, "steel_mild", "tank"),
    fuel(tankX, fuelY, length - 2 * wall, depth - 2 * wall),
    firewall(x - engine.length / 2 - length - 0.09),
  ];
}

/** Breech, recoil gear, and the basket that turns with the turret. */
function mountingShapes(spec: TankSpec): Shape[] {
  const { turret, gun } = spec;
  const { calibre } = gun;
  const { floor } = hullFrame(spec);
  const { length, offset } = turret;
  const breech = breechLength(spec);
  const breechX = offset + 0.06 * length;
  const y = gunAxisY(spec);
  const basket = 0.8 * length;
  const foot = floor - FUEL_TANK_WALL;
  const basketY = floor + mm(60);
  return [
    rectPart(breechX, y, breech, 2.1 * calibre, "steel_hha", "culatra"),
    rectPart(breechX, y, 0.55 * breech, 0.9 * calibre, null, "câmara"),
    rectPart(breechX + 0.62 * breech, y - 0.4 * calibre, 0.5 * breech, mm(26), "steel_mild", "protetor de recuo"),
    rectPart(offset - 0.22 * length, y + 1.5 * calibre, 0.9 * breech, 0.6 * calibre, "steel_mild", "freio de recuo"),
    rectPart(offset, basketY, basket, mm(14), "steel_mild", "cesto da torre"),
    ...[-0.36, 0, 0.36].map((k) =>
      rectPart(offset + k * basket, (foot + basketY) / 2, mm(18), basketY - foot, "steel_mild", "coluna do cesto"),
    ),
  ];
}

/** Batteries behind the driver's hatch, and what hangs under the turret roof. */
function equipmentShapes(spec: TankSpec): Shape[] {
  const { turret, measured } = spec;
  const { floor, roof, glacisTop } = hullFrame(spec);
  const { length, height, offset } = turret;
  const roofPoints = measured && outlineCorners(measured.hull).filter(([, y]) => y >= roof - 1e-9);
  const batteryX = (roofPoints ? Math.min(...roofPoints.map(([x]) => x)) : glacisTop) + 0.95;
  const batteryY = floor + 0.11;

  const ceilingAt = measured && turretInnerRoofAt(spec, measured);
  const radioX = offset + 0.3 * length;
  const radioY = Math.min(
    roof + 0.72 * height,
    ceilingAt ? ceilingAt(radioX) - 0.09 - mm(10) : Number.POSITIVE_INFINITY,
  );

  const periscopes = [-1, 0, 1].map((k) => {
    const x = offset + k * 0.22 * length;
    const top = ceilingAt ? ceilingAt(x) + turret.roof.thickness : roof + height;
    return rectPart(x, top - mm(30), mm(90), mm(50), "glass", "periscópio");
  });

  const oilX = offset - 0.34 * length;
  const oilY = roof + 0.3 * height;
  return [
    rectPart(batteryX, batteryY - mm(20), 0.34, 0.24, "steel_mild", "caixa de baterias"),
    rectPart(batteryX, batteryY, 0.32, 0.18, "lead", "baterias"),
    rectPart(radioX, radioY, 0.3, 0.18, "steel_mild", "rádio"),
    rectPart(offset + 0.45 * length, radioY, mm(40), 0.14, "steel_mild", "suporte do rádio"),
    ...periscopes,
    rectPart(oilX, oilY, 0.18, 0.16, "steel_mild", "reservatório"),
    rectPart(offset - 0.46 * length, oilY, mm(50), 0.12, "steel_mild", "suporte"),
    rectPart(oilX, oilY, 0.16, 0.14, "oil_hydraulic", "óleo", false),
  ];
}

export function internalShapes(spec: TankSpec): Shape[] {
  return [
    ...(spec.measured?.engineDrawn ? [] : engineShapes(spec)),
    ...fuelShapes(spec),
    ...mountingShapes(spec),
    ...equipmentShapes(spec),
    ...readyRackShapes(spec),
    ...stowageShapes(spec),
    ...(spec.measured?.fittings ?? []),
  ];
}
