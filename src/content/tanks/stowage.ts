// The rounds of a tank in section, the racks that they lie in, and where each kind of tank keeps them.
import { clamp } from "../../numbers";
import { mm } from "../geometry";
import type { Point, Shape } from "../sceneTypes";
import { rectPart } from "../sectionParts";
import { FUEL_TANK_WALL, hullFrame, type TankAmmo, type TankSpec } from "./model";
import { platePolygon } from "./plates";

/** Distance of stacked rounds over their calibre. */
const ROUND_PITCH = 1.25;

/** A round that lies along x, its shell toward +x. */
function roundShapes(x: number, y: number, { roundLength, calibre, separateCharge }: TankAmmo): Shape[] {
  const caseLength = roundLength * (separateCharge ? 0.42 : 0.58);
  const gap = separateCharge ? 0.08 * roundLength : 0;
  const shellLength = 0.42 * roundLength;
  const base = x - roundLength / 2;
  const caseX = base + caseLength / 2;
  const shellX = base + caseLength + gap + shellLength / 2;
  return [
    rectPart(caseX, y, caseLength, 0.95 * calibre, "brass", "estojo"),
    rectPart(caseX, y, 0.8 * caseLength, 0.72 * calibre, "propellant", "propelente"),
    rectPart(shellX, y, shellLength, calibre, "steel_mild", "granada"),
    rectPart(shellX, y, 0.72 * shellLength, 0.66 * calibre, "comp_b", "carga"),
  ];
}

/** Rounds on top of each other, centred on y. */
function roundColumn(ammo: TankAmmo, x: number, y: number, count: number): Shape[] {
  const pitch = ROUND_PITCH * ammo.calibre;
  return Array.from({ length: count }, (_, k) => roundShapes(x, y + (k - (count - 1) / 2) * pitch, ammo)).flat();
}

/** A shelf on two uprights; none where the rounds lie close to the floor. */
function ammoShelf(x: number, topY: number, floorY: number, width: number): Shape[] {
  if (topY - floorY <= FUEL_TANK_WALL) return [];
  const foot = floorY - FUEL_TANK_WALL;
  const upright = (side: number) =>
    rectPart(x + side * (width / 2 - mm(8)), (foot + topY) / 2, mm(16), topY - foot, "steel_mild", "montante");
  return [rectPart(x, topY, width, mm(10), "steel_mild", "prateleira"), upright(-1), upright(1)];
}

/** The few rounds at the loader's hand. */
export function readyRackShapes(spec: TankSpec): Shape[] {
  const { ammo, turret, gun, measured } = spec;
  if (measured?.readyRack === false) return [];
  const { floor } = hullFrame(spec);
  const width = 1.1 * ammo.roundLength;
  const y = floor + 0.34;
  let x = turret.offset + 0.36 * turret.length;
  if (measured?.fuelBox) {
    const [fuelFront, , fuelRear] = measured.fuelBox;
    const clearX = fuelFront - mm(20) - width / 2;
    if (x > clearX && x - width / 2 < fuelRear) x = clearX;
  }
  if (measured?.readyRack !== undefined) x = measured.readyRack;
  return [...ammoShelf(x, y - 0.7 * gun.calibre, floor, width), ...roundColumn(ammo, x, y, 2)];
}

function fireDoor(foot: Point, top: Point): Shape {
  return platePolygon(foot, top, mm(30), "steel_rha", "porta corta-chamas");
}

export function stowageShapes(spec: TankSpec): Shape[] {
  const { ammo, turret, gun, measured, hullHeight } = spec;
  const { floor, roof } = hullFrame(spec);
  const width = 1.1 * ammo.roundLength;
  const pitch = ROUND_PITCH * gun.calibre;
  const fitting = (space: number, most: number) => clamp(Math.floor(space / pitch), 1, most);
  const rack = (x: number, y: number, count: number, floorY: number) => [
    ...ammoShelf(x, y - (count * pitch) / 2, floorY, width),
    ...roundColumn(ammo, x, y, count),
  ];

  switch (ammo.kind) {
    case "floor": {
      const count = fitting(0.55 * hullHeight, Math.max(2, Math.round(ammo.rounds / 10)));
      const height = count * pitch;
      const x = measured?.ammoAt ?? turret.offset;
      const y = floor + height / 2;
      const jacket = rectPart(x, y, 1.12 * ammo.roundLength, height + mm(40), "water", "camisa de água", false);
      return [...(ammo.wet ? [jacket] : []), ...roundColumn(ammo, x, y, count)];
    }
    case "sponson": {
      const count = fitting(0.42 * hullHeight, 3);
      const y = roof - spec.roof.thickness - (count * pitch) / 2 - mm(30);
      const columns =
        measured?.ammoAt === undefined
          ? [turret.offset + 0.6 * ammo.roundLength, turret.offset - 0.6 * ammo.roundLength]
          : [measured.ammoAt];
      return columns.flatMap((x) => rack(x, y, count, floor));
    }
    case "carousel": {
      const y = floor + 0.9 * gun.calibre;
      const [front, rear] = measured?.ring ?? [
        turret.offset - 0.21 * spec.hullLength,
        turret.offset + 0.21 * spec.hullLength,
      ];
      const x = (front + rear) / 2;
      const count = clamp(Math.floor((rear - front) / width), 2, 4);
      const tray = rectPart(x, y, width * count + mm(60), 2.2 * gun.calibre, "steel_mild", "carrossel", false);
      const rounds = Array.from({ length: count }, (_, k) => roundShapes(x + (k - (count - 1) / 2) * width, y, ammo));
      return [tray, ...rounds.flat()];
    }
    case "bustle": {
      if (measured?.bustle) {
        const [x0, y0, x1, y1] = measured.bustle;
        const count = fitting(y1 - y0 - mm(60), 3);
        return [...rack((x0 + x1) / 2 + mm(15), (y0 + y1) / 2, count, y0), fireDoor([x0, y0], [x0, y1])];
      }
      const x = turret.offset + 0.28 * turret.length;
      const doorX = x - 0.75 * ammo.roundLength;
      return [
        ...rack(x, roof + 0.5 * turret.height, fitting(0.7 * turret.height, 3), roof),
        fireDoor([doorX, roof], [doorX, roof + turret.height]),
      ];
    }
  }
}
