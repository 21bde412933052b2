// The gun of a tank in section: its tube with the bore, and what keeps the two halves of a sectioned tube together.
import { mm } from "../geometry";
import type { Shape } from "../sceneTypes";
import { polygonPart, rectPart } from "../sectionParts";
import type { CrewMember } from "../targets/model";
import { crewSpace } from "./crew";
import { breechLength, gunAxisY } from "./internals";
import type { TankMeasurement, TankSpec } from "./model";

/** A part of the tube between two x; the parts follow each other from the muzzle backward. */
interface TubePart {
  readonly to: number;
  /** Absent where chambers open the tube. */
  readonly material?: string;
  /** Room between the walls: the bore, or more. */
  readonly clear: number;
}

/**
 * A sectioned tube is two strips on either side of its bore. Hidden diagonal struts from wall to wall keep them bonded,
 * as the round of the real tube does.
 */
function boreStrutShapes(x0: number, x1: number, y: number, bore: number, tube: readonly TubePart[]): Shape[] {
  const pitch = 2 * bore;
  const width = Math.max(mm(16), 0.12 * bore);
  const half = (width * Math.hypot(pitch, bore)) / bore / 2;
  const struts: Shape[] = [];
  let side = 1;
  for (let x = x0 + half; x + pitch + half <= x1; x += pitch) {
    const middle = x + pitch / 2;
    const part = tube.find(({ to }) => middle < to);
    if (part?.material !== undefined) {
      const rise = (side * part.clear) / 2;
      const next = x + pitch;
      const strut = polygonPart(
        [
          [x - half, y - rise],
          [x + half, y - rise],
          [next + half, y + rise],
          [next - half, y + rise],
        ],
        part.material,
        "alma: escora",
      );
      struts.push({ ...strut, hidden: true });
    }
    side = -side;
  }
  return struts;
}

/** Hidden walls in both ends of a hollow section: its neighbours may be so narrow that they would pass through it. */
function endWallShapes(x0: number, x1: number, y: number, clear: number, material: string): Shape[] {
  const width = Math.min(mm(16), x1 - x0);
  return [x0 + width / 2, x1 - width / 2].map((x) => ({
    ...rectPart(x, y, width, clear, material, "alma: escora"),
    hidden: true,
  }));
}

function boreShapes(muzzle: number, end: number, y: number, bore: number, tube: readonly TubePart[]): Shape[] {
  return [
    rectPart((muzzle + end) / 2, y, 1.001 * (end - muzzle), bore, null, "alma"),
    ...boreStrutShapes(muzzle, end, y, bore, tube),
  ];
}

/** Where the tube would end inside the turret: at the breech, or where the gunner's space begins. */
function tubeEnd(spec: TankSpec, { gun }: TankMeasurement, gunner: CrewMember): number {
  const { offset, length } = spec.turret;
  const breechFace = offset + 0.06 * length - breechLength(spec) / 2;
  const [front, bottom, , top] = crewSpace(spec, gunner, "sitting");
  const radius = gun.inside.diameter / 2;
  const inTheWay = gun.y + radius > bottom && gun.y - radius < top;
  return inTheWay ? Math.min(breechFace, front) : breechFace;
}

export function measuredGunShapes(spec: TankSpec, measured: TankMeasurement, gunner: CrewMember): Shape[] {
  const { y, muzzle, bore, sections, inside } = measured.gun;
  const wall = Math.max(mm(14), 0.18 * bore);
  const shapes: Shape[] = [];
  const tube: TubePart[] = [];
  let x = muzzle;
  for (const { length, diameter, material, label, chambers = [], core } of sections) {
    const middle = x + length / 2;
    const hollow = chambers.length > 0 || core ? bore : Math.max(bore, diameter - 2 * wall);
    shapes.push(rectPart(middle, y, length, diameter, material, label));
    if (hollow > bore) shapes.push(rectPart(middle, y, length, hollow, null, "alma"));
    for (const chamber of chambers) {
      const chamberX = x + chamber.from + chamber.length / 2;
      shapes.push(rectPart(chamberX, y, chamber.length, chamber.height, null, `${label}: câmara`));
    }
    const throughout = chambers.filter((chamber) => chamber.length >= length);
    const clear = Math.max(hollow, ...throughout.map(({ height }) => height));
    if (clear > bore) shapes.push(...endWallShapes(x, x + length, y, clear, material));
    if (core) shapes.push(rectPart(middle, y, length, core.diameter, core.material, "tubo"));
    x += length;
    tube.push({ to: x, material: core ? core.material : chambers.length > 0 ? undefined : material, clear: hollow });
  }

  const end = Math.max(x, tubeEnd(spec, measured, gunner));
  if (end > x) {
    shapes.push(rectPart((x + end) / 2, y, end - x, inside.diameter, inside.material, "tubo"));
    tube.push({ to: end, material: inside.material, clear: bore });
  }
  return [...shapes, ...boreShapes(muzzle, end, y, bore, tube)];
}

/** A plain tube in front of the turret. */
export function plainGunShapes(spec: TankSpec): Shape[] {
  const { turret, gun } = spec;
  const root = turret.offset - turret.length / 2;
  const y = gunAxisY(spec);
  return [
    rectPart(root - gun.length / 2, y, gun.length, 1.35 * gun.calibre, "steel_hha", "tubo"),
    ...boreShapes(root - gun.length, root, y, gun.calibre, [{ to: root, material: "steel_hha", clear: gun.calibre }]),
  ];
}
