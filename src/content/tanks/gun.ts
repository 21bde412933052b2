// The gun of a tank in section: its tube with the bore, what keeps the two halves of a sectioned tube together, and the
// breech that closes it.
import { mm } from "../../scene/geometry";
import type { Box, Shape } from "../../scene/sceneTypes";
import { polygonPart, rectPart } from "../sectionParts";
import type { CrewMember } from "../targets/model";
import { gunnerFace } from "./crew";
import type { TankMeasurement, TankSpec } from "./model";
import { turretRoomEnd } from "./stowage";

/** Height of the gun's axis. */
function gunAxisY({ measured, hullHeight, turret }: TankSpec): number {
  return measured ? measured.gun.y : hullHeight / 2 + 0.5 * turret.height;
}

/** A gun on top of its turret brings its own breech, and has no recoil gear. */
export function hasOpenGun(spec: TankSpec): boolean {
  return gunAxisY(spec) > spec.hullHeight / 2 + spec.turret.height;
}

/** Between the breech and the gunner's face, where he sits behind it. */
const FACE_ROOM = 0.12;
/** Between the breech and a fire door behind it. */
const DOOR_ROOM = 0.25;

/** The breech block: as far back as the gunner's face and the fire door of the bustle let it. */
function breechBox(spec: TankSpec, gunner: CrewMember): Box {
  const { turret, gun } = spec;
  const y = gunAxisY(spec);
  const half = 1.05 * gun.calibre;
  const length = Math.max(0.34, 3.2 * gun.calibre);
  const rear = Math.min(
    turret.offset + 0.06 * turret.length + length / 2,
    gunnerFace(gunner, y - half) - FACE_ROOM,
    turretRoomEnd(spec) - DOOR_ROOM,
  );
  return [rear - length, y - half, rear, y + half];
}

/** The room that the gun takes inside the turret. */
export function gunSpace(spec: TankSpec, gunner: CrewMember): Box {
  const [, y0, x1, y1] = breechBox(spec, gunner);
  return [-spec.hullLength / 2, y0, x1, y1];
}

function breechShapes(spec: TankSpec, gunner: CrewMember): Shape[] {
  const [x0, y0, x1, y1] = breechBox(spec, gunner);
  const length = x1 - x0;
  const y = (y0 + y1) / 2;
  const { calibre } = spec.gun;
  const guard = 0.4 * length;
  return [
    rectPart((x0 + x1) / 2, y, length, y1 - y0, "steel_hha", "culatra"),
    rectPart(x0 + 0.35 * length, y, 0.7 * length, calibre, null, "câmara"),
    ...(x1 + guard < gunnerFace(gunner, y0)
      ? [rectPart(x1 + guard / 2, y - 0.4 * calibre, guard, mm(26), "steel_mild", "protetor de recuo")]
      : []),
  ];
}

/** On top of the tube, right ahead of the breech. */
export function recoilBrakeShapes(spec: TankSpec, gunner: CrewMember): Shape[] {
  if (hasOpenGun(spec)) return [];
  const [x0, y0, x1, y1] = breechBox(spec, gunner);
  const width = 0.9 * (x1 - x0);
  const height = 0.6 * spec.gun.calibre;
  const radius = spec.measured ? spec.measured.gun.inside.diameter / 2 : 0.675 * spec.gun.calibre;
  return [rectPart(x0 - width / 2, (y0 + y1) / 2 + radius + height / 2, width, height, "steel_mild", "freio de recuo")];
}

/** A part of the tube between two x; the parts follow each other from the muzzle backward. */
interface TubePart {
  readonly to: number;
  /** Absent where chambers open the tube. */
  readonly material?: string;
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
      const rise = (side * bore) / 2;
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

export function measuredGunShapes(spec: TankSpec, measured: TankMeasurement, gunner: CrewMember): Shape[] {
  const { y, muzzle, bore, sections, inside } = measured.gun;
  const shapes: Shape[] = [];
  const tube: TubePart[] = [];
  let x = muzzle;
  for (const { length, diameter, material, label, chambers = [], core } of sections) {
    const middle = x + length / 2;
    shapes.push(rectPart(middle, y, length, diameter, material, label));
    for (const chamber of chambers) {
      const chamberX = x + chamber.from + chamber.length / 2;
      shapes.push(rectPart(chamberX, y, chamber.length, chamber.height, null, `${label}: câmara`));
    }
    const open = chambers.filter((chamber) => chamber.length >= length).map(({ height }) => height);
    if (open.length > 0) shapes.push(...endWallShapes(x, x + length, y, Math.max(...open), material));
    if (core) shapes.push(rectPart(middle, y, length, core.diameter, core.material, "tubo"));
    x += length;
    tube.push({ to: x, material: core ? core.material : chambers.length > 0 ? undefined : material });
  }
  if (hasOpenGun(spec)) {
    // Its last section is its breech, which closes the bore.
    const breech = sections[sections.length - 1];
    return [...shapes, ...boreShapes(muzzle, x - breech.length, y, bore, tube)];
  }

  const end = Math.max(x, breechBox(spec, gunner)[0]);
  if (end > x) {
    shapes.push(rectPart((x + end) / 2, y, end - x, inside.diameter, inside.material, "tubo"));
    tube.push({ to: end, material: inside.material });
  }
  return [...shapes, ...breechShapes(spec, gunner), ...boreShapes(muzzle, end, y, bore, tube)];
}

/** A plain tube from the breech to far ahead of the turret. */
export function plainGunShapes(spec: TankSpec, gunner: CrewMember): Shape[] {
  const { turret, gun } = spec;
  const muzzle = turret.offset - turret.length / 2 - gun.length;
  const end = breechBox(spec, gunner)[0];
  const y = gunAxisY(spec);
  return [
    rectPart((muzzle + end) / 2, y, end - muzzle, 1.35 * gun.calibre, "steel_hha", "tubo"),
    ...breechShapes(spec, gunner),
    ...boreShapes(muzzle, end, y, gun.calibre, [{ to: end, material: "steel_hha" }]),
  ];
}
