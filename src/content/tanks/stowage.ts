// The rounds of a tank in section, the racks that they lie in, and where each kind of tank keeps them.
import { clamp } from "../../numbers";
import { mm } from "../../scene/geometry";
import type { Box, Shape } from "../../scene/sceneTypes";
import { boxPart, circlePart, rectPart } from "../sectionParts";
import { footingOf } from "./crew";
import { hullFrame, type TankAmmo, type TankSpec } from "./model";

const SHELF = mm(12);
/** Height of the ready rounds above the floor, at the loader's hand. */
const READY_HEIGHT = 0.3;

/** Where a rack can stand. */
interface RackRoom {
  readonly front: number;
  readonly rear: number;
  readonly floor: number;
  /** How deep its feet reach. */
  readonly foot: number;
}

const GAP = mm(15);
/** Thickness of the door before the bustle. */
const FIRE_DOOR = mm(30);
/** Thickness of the water round wet stowage. */
const WATER_JACKET = mm(40);

/** Behind the gunner, before the engine. */
function hullRoom(spec: TankSpec, [, , gunnerRear]: Box, firewall: number): RackRoom {
  const { fuelBox, engineAhead, ring } = spec.measured ?? {};
  const front = gunnerRear + GAP;
  // With the engine ahead of them, the crew have the fuel behind them, and the rounds lie on its tank.
  if (engineAhead && fuelBox) return roomOn([Math.max(front, fuelBox[0]), fuelBox[1], fuelBox[2], fuelBox[3]]);
  // Behind an engine amidships there is room up to the rear of the turret.
  const end = firewall > front ? firewall : (ring?.[1] ?? firewall);
  const rear = (fuelBox && fuelBox[0] > front ? Math.min(end, fuelBox[0]) : end) - GAP;
  return { front, rear, floor: hullFrame(spec).floor, foot: footingOf(spec)((front + rear) / 2) };
}

function roomOn([front, , rear, top]: Box): RackRoom {
  return { front, rear, floor: top, foot: top - mm(5) };
}

/** A round that lies along x, its shell toward +x. */
function roundShapes(x: number, y: number, { roundLength, calibre, separateCharge }: TankAmmo): Shape[] {
  const caseLength = roundLength * (separateCharge ? 0.42 : 0.58);
  const gap = separateCharge ? 0.08 * roundLength : 0;
  const shellLength = 0.42 * roundLength;
  const base = x - (caseLength + gap + shellLength) / 2;
  const caseX = base + caseLength / 2;
  const shellX = base + caseLength + gap + shellLength / 2;
  return [
    rectPart(caseX, y, caseLength, calibre, "brass", "estojo"),
    rectPart(caseX, y, 0.8 * caseLength, 0.72 * calibre, "propellant", "propelente"),
    rectPart(shellX, y, shellLength, calibre, "steel_mild", "granada"),
    rectPart(shellX, y, 0.72 * shellLength, 0.66 * calibre, "comp_b", "carga"),
  ];
}

/** A round that lies across the tank, cut through its case or through its shell. */
function roundEndShapes(x: number, y: number, { calibre }: TankAmmo, throughShell: boolean): Shape[] {
  return throughShell
    ? [circlePart(x, y, calibre / 2, "steel_mild", "granada"), circlePart(x, y, 0.33 * calibre, "comp_b", "carga")]
    : [circlePart(x, y, calibre / 2, "brass", "estojo"), circlePart(x, y, 0.36 * calibre, "propellant", "propelente")];
}

function rackWidth({ roundLength }: TankAmmo): number {
  return roundLength + mm(40);
}

function roundPitch({ calibre }: TankAmmo): number {
  return calibre + SHELF;
}

interface Rack {
  readonly shapes: readonly Shape[];
  readonly box: Box;
}

function fitsLengthwise(ammo: TankAmmo, { front, rear }: RackRoom): boolean {
  return rackWidth(ammo) <= rear - front + 1e-6;
}

/**
 * Rows of rounds on shelves from `bottom` up, between uprights that stand on the floor. A row is one round, or as many
 * as fit where they are too long for the room and lie across it.
 */
function rack(ammo: TankAmmo, room: RackRoom, wishedX: number, bottom: number, rows: number): Rack {
  const { front, rear, foot } = room;
  const lengthwise = fitsLengthwise(ammo, room);
  const width = lengthwise ? rackWidth(ammo) : rear - front;
  const x = clamp(wishedX, front + width / 2, rear - width / 2);
  const pitch = roundPitch(ammo);
  const perRow = Math.floor((width - 2 * SHELF) / pitch);
  const top = bottom + rows * pitch;
  const upright = (side: number) =>
    rectPart(x + (side * (width - SHELF)) / 2, (foot + top) / 2, SHELF, top - foot, "steel_mild", "montante");
  const shapes = Array.from({ length: rows }, (_, row) => {
    const shelf = bottom + row * pitch;
    const y = shelf + SHELF + ammo.calibre / 2;
    const ends = Array.from({ length: perRow }, (__, k) =>
      roundEndShapes(x + (k - (perRow - 1) / 2) * pitch, y, ammo, (k + row) % 2 === 1),
    );
    return [
      rectPart(x, shelf + SHELF / 2, width, SHELF, "steel_mild", "prateleira"),
      ...(lengthwise ? roundShapes(x, y, ammo) : ends.flat()),
    ];
  });
  return { shapes: [upright(-1), upright(1), ...shapes.flat()], box: [x - width / 2, bottom, x + width / 2, top] };
}

/** Two layers of rounds in the tray of an autoloader. */
function carouselShapes({ ammo, turret, measured }: TankSpec, { front, rear, floor }: RackRoom): Shape[] {
  const pitch = roundPitch(ammo);
  const columns = clamp(Math.floor((rear - front) / rackWidth(ammo)), 1, 4);
  const width = columns * rackWidth(ammo);
  const height = 2 * pitch + SHELF;
  const middle = measured ? (measured.ring[0] + measured.ring[1]) / 2 : turret.offset;
  const x = clamp(middle, front + width / 2, rear - width / 2);
  const rounds = Array.from({ length: 2 * columns }, (_, k) =>
    roundShapes(
      x + ((k % columns) - (columns - 1) / 2) * rackWidth(ammo),
      floor + SHELF + (Math.floor(k / columns) + 0.5) * pitch,
      ammo,
    ),
  );
  return [rectPart(x, floor + height / 2, width, height, "steel_mild", "carrossel", false), ...rounds.flat()];
}

/** The room for rounds in the rear of a turret. */
export function bustleBox({ ammo, turret, measured, hullHeight, roof }: TankSpec): Box {
  // On the plate of the hull's roof.
  const floor = (hullHeight + roof.thickness) / 2;
  const rear = turret.offset + turret.length / 2 - turret.rear.thickness;
  return measured?.bustle ?? [rear - 1.2 * ammo.roundLength, floor, rear, hullHeight / 2 + turret.height - mm(30)];
}

/** How far back the crew's part of the turret reaches: up to the fire door, if there is one. */
export function turretRoomEnd(spec: TankSpec): number {
  return spec.ammo.kind === "bustle" ? bustleBox(spec)[0] - FIRE_DOOR / 2 : Number.POSITIVE_INFINITY;
}

/** The rounds in the turret's bustle, behind a fire door. */
function bustleShapes(spec: TankSpec): Shape[] {
  const { ammo } = spec;
  const [x0, y0, x1, y1] = bustleBox(spec);
  const rows = clamp(Math.floor((y1 - y0) / roundPitch(ammo)), 1, 3);
  const room = { front: x0 + FIRE_DOOR / 2, rear: x1, floor: y0, foot: y0 - mm(40) };
  return [
    ...rack(ammo, room, (x0 + x1) / 2, y0, rows).shapes,
    // From plate to plate.
    boxPart([x0 - FIRE_DOOR / 2, y0 - mm(30), x0 + FIRE_DOOR / 2, y1 + mm(30)], "steel_rha", "porta corta-chamas"),
  ];
}

/** The few rounds at the loader's hand, or on top of the main stowage where there is no room beside it. */
function readyRackShapes({ ammo, turret, measured }: TankSpec, room: RackRoom, stowage?: Box): readonly Shape[] {
  if (measured?.readyRack === false) return [];
  const x = measured?.readyRack ?? turret.offset + 0.36 * turret.length;
  if (fitsLengthwise(ammo, room)) return rack(ammo, room, x, room.floor + READY_HEIGHT, 2).shapes;
  // Rounds that lie across are all at hand.
  const top = stowage && roomOn(stowage);
  return top && fitsLengthwise(ammo, top) ? rack(ammo, top, x, top.floor, 2).shapes : [];
}

export function stowageShapes(spec: TankSpec, gunnerSpace: Box, firewall: number): Shape[] {
  const { ammo, turret, measured, hullHeight } = spec;
  const room = hullRoom(spec, gunnerSpace, firewall);
  const fitting = (space: number, most: number) => clamp(Math.floor(space / roundPitch(ammo)), 1, most);

  switch (ammo.kind) {
    case "floor": {
      const rows = fitting(0.55 * hullHeight, Math.max(2, Math.round(ammo.rounds / 10)));
      const jacket = ammo.wet ? WATER_JACKET : 0;
      const dry = { ...room, front: room.front + jacket, rear: room.rear - jacket };
      const { shapes, box } = rack(ammo, dry, measured?.ammoAt ?? turret.offset, room.floor, rows);
      const [x0, y0, x1, y1] = box;
      const [left, right] = [x0 - jacket, x1 + jacket];
      const waterJacket = [
        boxPart([left, y0, right, y1], "steel_mild", "cofre"),
        boxPart([left + SHELF, y0 + SHELF, right - SHELF, y1], "water", "camisa de água", false),
      ];
      const beside = { ...room, front: right + GAP };
      return [...(ammo.wet ? waterJacket : []), ...shapes, ...readyRackShapes(spec, beside, box)];
    }
    case "sponson": {
      const rows = fitting(0.42 * hullHeight, 3);
      const bottom = hullHeight / 2 - spec.roof.thickness - rows * roundPitch(ammo) - mm(30);
      const x = measured?.ammoAt ?? turret.offset + 0.6 * ammo.roundLength;
      return [...rack(ammo, room, x, bottom, rows).shapes, ...readyRackShapes(spec, room)];
    }
    case "carousel":
      return carouselShapes(spec, room);
    case "bustle":
      return [...bustleShapes(spec), ...readyRackShapes(spec, room)];
  }
}
