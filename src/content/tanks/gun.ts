// The gun of a tank in section: its tube with the bore, and what keeps the two halves of a sectioned tube together.
import { mm } from "../geometry";
import type { Shape } from "../sceneTypes";
import { crewSpace, gunnerPosition } from "./crew";
import { breechLength, gunAxisY } from "./internals";
import type { TankMeasurement, TankSpec } from "./model";
import { polygonPart, rectPart } from "./plates";

/**
 * A sectioned barrel is two strips on either side of its bore. Hidden diagonal struts across the bore keep them
 * bonded, as the ring of the real tube does.
 */
function boreStrutShapes(
  x0: number,
  x1: number,
  y: number,
  bore: number,
  materialAt: (x: number) => string | undefined,
): Shape[] {
  const pitch = 2 * bore;
  const width = Math.max(mm(16), 0.12 * bore);
  const half = (width * Math.sqrt(pitch * pitch + bore * bore)) / bore / 2;
  const struts: Shape[] = [];
  let rise = bore / 2;
  for (let x = x0 + half; x + pitch + half <= x1; x += pitch) {
    const material = materialAt(x + pitch / 2);
    if (material !== undefined) {
      const next = x + pitch;
      const strut = polygonPart(
        [
          [x - half, y - rise],
          [x + half, y - rise],
          [next + half, y + rise],
          [next - half, y + rise],
        ],
        material,
        "alma: escora",
      );
      struts.push({ ...strut, hidden: true });
    }
    rise = -rise;
  }
  return struts;
}

function boreShapes(
  muzzle: number,
  end: number,
  y: number,
  bore: number,
  materialAt: (x: number) => string | undefined,
): Shape[] {
  return [
    rectPart((muzzle + end) / 2, y, 1.001 * (end - muzzle), bore, null, "alma"),
    ...boreStrutShapes(muzzle, end, y, bore, materialAt),
  ];
}

/** Where the tube ends inside the turret: at the breech, or short of the gunner's space. */
function tubeEnd(spec: TankSpec, { gun }: TankMeasurement, sectionsEnd: number): number {
  const { offset, length } = spec.turret;
  const breechFace = offset + 0.06 * length - breechLength(spec) / 2;
  const [front, bottom, , top] = crewSpace(spec, gunnerPosition(spec), "sitting");
  const radius = gun.inside.diameter / 2;
  const inTheWay = gun.y + radius > bottom && gun.y - radius < top && front < breechFace;
  return inTheWay ? Math.max(sectionsEnd, front) : breechFace;
}

export function measuredGunShapes(spec: TankSpec, measured: TankMeasurement): Shape[] {
  const { y, muzzle, bore, sections, inside } = measured.gun;
  const wall = Math.max(mm(14), 0.18 * bore);
  const shapes: Shape[] = [];
  /** The material of the struts, section by section. */
  const tubes: { readonly to: number; readonly material: string | undefined }[] = [];
  let x = muzzle;
  for (const { length, diameter, material, label, chambers, core } of sections) {
    const middle = x + length / 2;
    shapes.push(rectPart(middle, y, length, diameter, material, label));
    if (!chambers && !core && diameter - 2 * wall > bore) {
      shapes.push(rectPart(middle, y, length, diameter - 2 * wall, null, "alma"));
    }
    for (const chamber of chambers ?? []) {
      shapes.push(
        rectPart(x + chamber.from + chamber.length / 2, y, chamber.length, chamber.height, null, `${label}: câmara`),
      );
    }
    if (core) shapes.push(rectPart(middle, y, length, core.diameter, core.material, "tubo"));
    x += length;
    tubes.push({ to: x, material: core ? core.material : chambers ? undefined : material });
  }

  const end = tubeEnd(spec, measured, x);
  if (end > x) {
    shapes.push(rectPart((x + end) / 2, y, end - x, inside.diameter, inside.material, "tubo"));
    tubes.push({ to: end, material: inside.material });
  }
  const materialAt = (at: number) => tubes.find(({ to }) => at < to)?.material;
  return [...shapes, ...boreShapes(muzzle, Math.max(x, end), y, bore, materialAt)];
}

/** A plain tube in front of the turret. */
export function plainGunShapes(spec: TankSpec): Shape[] {
  const { turret, gun } = spec;
  const root = turret.offset - turret.length / 2;
  const y = gunAxisY(spec);
  return [
    rectPart(root - gun.length / 2, y, gun.length, 1.35 * gun.calibre, "steel_hha", "tubo"),
    ...boreShapes(root - gun.length, root, y, gun.calibre, () => "steel_hha"),
  ];
}
