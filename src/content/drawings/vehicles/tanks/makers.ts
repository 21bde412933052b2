// What the drawings of tanks are written with: sloped lines, plates, layers and gun sections. Millimetres, and degrees
// from the vertical.
import { degToRad } from "../../../../scene/geometry";
import type { Point } from "../../../../scene/sceneTypes";
import type { PlateRun } from "../../../tanks/measured";
import type { GunSection, GunTube } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";

/** How far a plate of this height leans over. */
export function lean(height: number, deg: number): number {
  return height * Math.tan(degToRad(deg));
}

/** A point on a front plate: so far up along it from its foot, and so far out of its surface. */
export function onFrontPlate([x, y]: Point, deg: number, up: number, out = 0): Point {
  const sin = Math.sin(degToRad(deg));
  const cos = Math.cos(degToRad(deg));
  return [x + up * sin - out * cos, y + up * cos + out * sin];
}

/** A bar across a front plate, `width` wide: from `inside` its surface to `out` in front of it. */
export function barThroughPlate(
  foot: Point,
  deg: number,
  up: number,
  width: number,
  inside: number,
  out: number,
): Point[] {
  return [
    onFrontPlate(foot, deg, up, -inside),
    onFrontPlate(foot, deg, up, out),
    onFrontPlate(foot, deg, up + width, out),
    onFrontPlate(foot, deg, up + width, -inside),
  ];
}

/** Writes plates of one usual material: what they are, how thick, and where they end. */
export function plateRuns(usual = "steel_rha") {
  return (label: string, t: number, to: Point, material = usual): PlateRun => ({ to, t, material, label });
}

/** Rubber between two steel plates, which move apart when a jet passes; `gap` is the air in front. */
export function neraLayers(gap: number, rubber = 8): TargetLayer[] {
  return [
    { thickness: 10, material: "steel_rha", label: "NERA", gap },
    { thickness: rubber, material: "rubber", label: "NERA" },
    { thickness: 10, material: "steel_rha", label: "NERA" },
  ];
}

export function steelTube(diameter: number): GunTube {
  return { diameter, material: "steel_rha" };
}

interface SectionOptions {
  /** "steel_rha" when absent. */
  readonly material?: string;
  /** Diameter of the steel tube inside a jacket. */
  readonly core?: number;
  /** Voids: where each begins behind the front end, its length and its height. */
  readonly chambers?: readonly (readonly [number, number, number])[];
}

export function gunSection(
  label: string,
  length: number,
  diameter: number,
  { material = "steel_rha", core, chambers }: SectionOptions = {},
): GunSection {
  return {
    label,
    length,
    diameter,
    material,
    ...(chambers && { chambers: chambers.map(([from, long, height]) => ({ from, length: long, height })) }),
    ...(core !== undefined && { core: steelTube(core) }),
  };
}
