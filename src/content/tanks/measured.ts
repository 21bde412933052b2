// Side drawings of real tanks, in millimetres, and their way into the records that sections are built from.
// The hull frame runs rearward and up from the belly line, the turret frame forward from the turret's axis and up from
// the hull roof.

import { mm } from "../../scene/geometry";
import type { Box, Point } from "../../scene/sceneTypes";
import { polygonPart } from "../sectionParts";
import { layersDepth, type TargetLayer } from "../targets/model";
import type {
  Applique,
  ArmourOutline,
  ArmourSolid,
  GunSection,
  GunTube,
  TankMeasurement,
  TankSpec,
  TankTurret,
} from "./model";
import { crossingsAtHeight, outlineCorners } from "./plates";

/** One plate of an outline, from the end of the one before; it lies to the left of its way. */
export interface PlateRun {
  readonly to: Point;
  /** Thickness; an opening when absent. */
  readonly t?: number;
  /** They make up the thickness, the outermost first. */
  readonly layers?: readonly TargetLayer[];
  /** That of the first layer when absent, else "steel_rha". */
  readonly material?: string;
  readonly label: string;
  /** False for a loose panel. */
  readonly welded?: false;
}

interface PlateOutline {
  readonly from: Point;
  readonly runs: readonly PlateRun[];
}

/** Whether the points are in the turret frame. */
interface InFrame {
  readonly turret?: boolean;
}

export interface TankFitting extends InFrame {
  readonly points: readonly Point[];
  /** Null for a void. */
  readonly material: string | null;
  readonly label: string;
  /** True when absent. */
  readonly welded?: boolean;
}

export interface MeasuredTankDrawing {
  /** Height of the hull roof. */
  readonly roof: number;
  /** Closed and counter-clockwise: along the floor, up the rear, forward over the roof and down the front. */
  readonly hull: PlateOutline;
  /** Where the axis of the turret stands on the hull. */
  readonly axis: number;
  /** From the rear foot over the roof to the front foot. */
  readonly turret: PlateOutline;
  readonly solids?: readonly (ArmourSolid & InFrame)[];
  /** Each stands off the right-hand side of its line. */
  readonly appliques?: readonly (Applique & InFrame)[];
  readonly gun: {
    /** Height of the axis, and the muzzle's x, both in the turret frame. */
    readonly v: number;
    readonly muzzle: number;
    readonly bore: number;
    /** From the muzzle backward. */
    readonly sections: readonly GunSection[];
    readonly inside: GunTube;
  };
  /** Diameter of the turret ring. */
  readonly ring: number;
  readonly firewall: number;
  readonly fuelBox?: Box;
  /** In the turret frame. */
  readonly bustle?: Box;
  /** The engine stands in front of the crew. */
  readonly engineAhead?: boolean;
  /** The engine stands between the driver and the turret. */
  readonly midEngine?: boolean;
  readonly engineAt?: number;
  readonly engineDrawn?: boolean;
  readonly readyRack?: number | false;
  readonly ammoAt?: number;
  readonly fittings?: readonly TankFitting[];
  readonly aim: Point;
}

/** What is written beside a drawing: the facts, and what the drawing doesn't say. */
export interface MeasuredTankPart extends Omit<TankSpec, "hullLength" | "hullHeight" | "turret" | "measured"> {
  readonly turret: Omit<TankTurret, "length" | "height" | "offset">;
}

type PointMap = (point: Point) => Point;

export function layersInMetres(layers: readonly TargetLayer[]): TargetLayer[] {
  return layers.map((layer) => ({
    ...layer,
    thickness: mm(layer.thickness),
    ...(layer.gap !== undefined && { gap: mm(layer.gap) }),
  }));
}

function outlineInMetres({ from, runs }: PlateOutline, place: PointMap): ArmourOutline {
  return {
    from: place(from),
    runs: runs.map(({ to, t = 0, layers, material, label, welded }) => {
      const stack = layers && layersInMetres(layers);
      return {
        to: place(to),
        thickness: stack ? layersDepth(stack) : mm(t),
        material: material ?? layers?.[0].material ?? "steel_rha",
        label,
        ...(stack && { layers: stack }),
        ...(welded === false && { welded }),
      };
    }),
  };
}

function tubeInMetres({ diameter, material }: GunTube): GunTube {
  return { diameter: mm(diameter), material };
}

function sectionInMetres(section: GunSection): GunSection {
  const { length, diameter, chambers, core } = section;
  return {
    ...section,
    length: mm(length),
    diameter: mm(diameter),
    ...(chambers && {
      chambers: chambers.map((chamber) => ({
        from: mm(chamber.from),
        length: mm(chamber.length),
        height: mm(chamber.height),
      })),
    }),
    ...(core && { core: tubeInMetres(core) }),
  };
}

/** Rear and front of the turret in its own frame: the fighting compartment, not a bustle over the engine deck. */
function turretExtent({ turret, gun, axis, firewall, engineAhead, midEngine }: MeasuredTankDrawing): Point {
  const points = outlineCorners(turret);
  const xs = points.map(([x]) => x);
  const rear = Math.min(...xs);
  const atGun = crossingsAtHeight(points, gun.v);
  return [
    engineAhead || midEngine ? rear : Math.max(rear, axis - firewall),
    Math.max(...(atGun.length > 0 ? atGun : xs)),
  ];
}

export function measuredTankSpec(part: MeasuredTankPart, drawing: MeasuredTankDrawing): TankSpec {
  const { roof, hull, axis, turret, gun, ring, fuelBox, bustle, readyRack, engineAt, ammoAt, fittings } = drawing;
  const hullXs = outlineCorners(hull).map(([x]) => x);
  const nose = Math.min(...hullXs);
  const length = Math.max(...hullXs) - nose;
  const onHull: PointMap = ([x, y]) => [mm(x - nose - length / 2), mm(y - roof / 2)];
  const onTurret: PointMap = ([x, y]) => onHull([axis - x, roof + y]);
  const frame = (part: InFrame) => (part.turret ? onTurret : onHull);
  const hullX = (x: number) => onHull([x, 0])[0];

  const measured: TankMeasurement = {
    hull: outlineInMetres(hull, onHull),
    turret: outlineInMetres(turret, onTurret),
    solids: (drawing.solids ?? []).map((solid) => ({
      points: solid.points.map(frame(solid)),
      material: solid.material,
      label: solid.label,
    })),
    appliques: (drawing.appliques ?? []).map((applique) => ({
      from: frame(applique)(applique.from),
      to: frame(applique)(applique.to),
      standoff: mm(applique.standoff),
      layers: layersInMetres(applique.layers),
      label: applique.label,
    })),
    gun: {
      y: onTurret([0, gun.v])[1],
      muzzle: onTurret([gun.muzzle, gun.v])[0],
      bore: mm(gun.bore),
      sections: gun.sections.map(sectionInMetres),
      inside: tubeInMetres(gun.inside),
    },
    ring: [onTurret([ring / 2, 0])[0], onTurret([-ring / 2, 0])[0]],
    firewall: hullX(drawing.firewall),
    ...(fuelBox && { fuelBox: [...onHull([fuelBox[0], fuelBox[1]]), ...onHull([fuelBox[2], fuelBox[3]])] }),
    ...(bustle && { bustle: orderedBox(onTurret([bustle[0], bustle[1]]), onTurret([bustle[2], bustle[3]])) }),
    ...(drawing.engineAhead && { engineAhead: true }),
    ...(drawing.engineDrawn && { engineDrawn: true }),
    ...(engineAt !== undefined && { engineAt: hullX(engineAt) }),
    ...(readyRack !== undefined && { readyRack: readyRack === false ? false : hullX(readyRack) }),
    ...(ammoAt !== undefined && { ammoAt: hullX(ammoAt) }),
    ...(fittings && {
      fittings: fittings.map((fitting) =>
        polygonPart(fitting.points.map(frame(fitting)), fitting.material, fitting.label, 0, fitting.welded),
      ),
    }),
    aim: onHull(drawing.aim),
  };

  const [rear, front] = turretExtent(drawing);
  return {
    ...part,
    hullLength: mm(length),
    hullHeight: mm(roof),
    turret: {
      ...part.turret,
      length: mm(front - rear),
      height: mm(Math.max(...outlineCorners(turret).map(([, y]) => y))),
      offset: onTurret([(front + rear) / 2, 0])[0],
    },
    measured,
  };
}

function orderedBox([ax, ay]: Point, [bx, by]: Point): Box {
  return [Math.min(ax, bx), Math.min(ay, by), Math.max(ax, bx), Math.max(ay, by)];
}

export function fittingQuad<Material extends string | null>(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  material: Material,
  label: string,
  turret = false,
): TankFitting & { readonly material: Material } {
  const points: Point[] = [
    [x0, y0],
    [x1, y0],
    [x1, y1],
    [x0, y1],
  ];
  return { points, material, label, ...(turret && { turret }) };
}

/** A box with walls: the solid and, over it, its void. */
export function hollowFittingQuad(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  wall: number,
  material: string,
  label: string,
  turret = false,
): TankFitting[] {
  return [
    fittingQuad(x0, y0, x1, y1, material, label, turret),
    fittingQuad(x0 + wall, y0 + wall, x1 - wall, y1 - wall, null, `${label}: vão`, turret),
  ];
}
