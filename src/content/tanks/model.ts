// How a tank is described: plates, turret, gun, engine and ammunition, with the measured outline where there is one.
// Metres, and degrees from the vertical. A tank faces −x; its hull is centred on the origin.

import { degToRad, mm } from "../../scene/geometry";
import type { Box, Point, Shape } from "../../scene/sceneTypes";
import type { StowageKind, TargetLayer } from "../targets/model";

export interface TankPlate {
  readonly thickness: number;
  readonly material: string;
}

interface SlopedPlate extends TankPlate {
  readonly angle: number;
}

/** The outermost layer comes first. */
interface ArmourStack {
  readonly layers: readonly TargetLayer[];
  readonly angle: number;
}

export interface TankTurret {
  readonly length: number;
  readonly height: number;
  /** x of its centre. It stands on the hull roof. */
  readonly offset: number;
  readonly front: ArmourStack;
  readonly rear: TankPlate;
  readonly roof: TankPlate;
  readonly mantlet?: TankPlate & { readonly height: number };
}

interface TankEngine {
  readonly length: number;
  readonly height: number;
  /** Material of the fuel. */
  readonly fuel: string;
  /** m³ */
  readonly fuelVolume: number;
}

export interface TankAmmo {
  readonly kind: StowageKind;
  readonly rounds: number;
  readonly calibre: number;
  readonly roundLength: number;
  /** Shell and charge are loaded one after the other: the case is short. */
  readonly separateCharge?: boolean;
  /** Floor stowage stands in a water jacket. */
  readonly wet?: boolean;
  /** The turret roof is a loose panel that lets a fire out. */
  readonly blowout?: boolean;
}

export interface TankSpec {
  readonly id: string;
  readonly name: string;
  /** 0 for a tank that was never built. */
  readonly year: number;
  /** A country, or "Experimental". */
  readonly origin: string;
  readonly description: string;
  readonly tags: readonly string[];
  /** Kept out of the lists. */
  readonly unlisted?: boolean;
  /** Reactive bricks on a glacis and turret front without a measured outline. */
  readonly era?: boolean;
  readonly hullLength: number;
  readonly hullHeight: number;
  /** Height of the nose as a share of the hull's; 0.45 when absent. */
  readonly noseFraction?: number;
  readonly glacis: ArmourStack;
  readonly lowerFront: SlopedPlate;
  readonly rear: TankPlate & { readonly angle?: number };
  readonly roof: TankPlate;
  readonly belly: TankPlate;
  readonly turret: TankTurret;
  readonly gun: { readonly calibre: number; readonly length: number };
  readonly engine: TankEngine;
  readonly ammo: TankAmmo;
  readonly measured?: TankMeasurement;
}

/** One plate of an outline; it lies on the inner side of its line. */
export interface ArmourRun {
  /** From the end of the run before to here. */
  readonly to: Point;
  /** 0 leaves an opening. */
  readonly thickness: number;
  readonly material: string;
  readonly label: string;
  /** They fill the thickness, the outermost first. */
  readonly layers?: readonly TargetLayer[];
  /** False for a loose panel. */
  readonly welded?: boolean;
}

/** Counter-clockwise: the armour lies to the left of the way. */
export interface ArmourOutline {
  readonly from: Point;
  readonly runs: readonly ArmourRun[];
}

export interface ArmourSolid {
  readonly points: readonly Point[];
  readonly material: string;
  readonly label: string;
}

/** Armour that stands off the right-hand side of a line. */
export interface Applique {
  readonly from: Point;
  readonly to: Point;
  readonly standoff: number;
  readonly layers: readonly TargetLayer[];
  readonly label: string;
}

export interface GunTube {
  readonly diameter: number;
  readonly material: string;
}

export interface GunSection extends GunTube {
  readonly length: number;
  readonly label: string;
  /** Voids, measured from the section's front end. */
  readonly chambers?: readonly { readonly from: number; readonly length: number; readonly height: number }[];
  /** The tube proper inside a jacket. */
  readonly core?: GunTube;
}

interface MeasuredGun {
  /** Height of the axis. */
  readonly y: number;
  /** x of the muzzle. */
  readonly muzzle: number;
  readonly bore: number;
  /** From the muzzle backward. */
  readonly sections: readonly GunSection[];
  /** The tube inside the turret. */
  readonly inside: GunTube;
}

/** A tank as it was measured, in the frame of its hull. */
export interface TankMeasurement {
  readonly hull: ArmourOutline;
  /** Open: from its rear foot on the hull roof over the top to its front foot. */
  readonly turret: ArmourOutline;
  readonly solids: readonly ArmourSolid[];
  readonly appliques: readonly Applique[];
  readonly gun: MeasuredGun;
  /** x of the front and the rear edge of the turret ring. */
  readonly ring: readonly [number, number];
  /** x of the engine bulkhead. */
  readonly firewall: number;
  readonly fuelBox?: Box;
  readonly bustle?: Box;
  /** The engine stands in front of the crew. */
  readonly engineAhead?: boolean;
  /** x of the engine's front end. */
  readonly engineAt?: number;
  /** The fittings show the engine. */
  readonly engineDrawn?: boolean;
  /** x of the ready rack, where there is room; false for none. */
  readonly readyRack?: number | false;
  /** x of the main stowage, where there is room. */
  readonly ammoAt?: number;
  readonly fittings?: readonly Shape[];
  readonly aim: Point;
}

/** Thickness in millimetres. */
export function plate(thickness: number, material = "steel_rha"): TankPlate {
  return { thickness: mm(thickness), material };
}

/** Thickness in millimetres. */
export function slopedPlate(thickness: number, angle: number, material?: string): SlopedPlate {
  return { ...plate(thickness, material), angle };
}

/** Rolled armour of one piece. */
export function rhaLayers(thickness: number, label?: string): TargetLayer[] {
  return [{ thickness, material: "steel_rha", ...(label !== undefined && { label }) }];
}

/** Cast armour of one piece. */
export function castLayers(thickness: number, label?: string): TargetLayer[] {
  return [{ thickness, material: "steel_cast", ...(label !== undefined && { label }) }];
}

/** The lines of a hull that its plates and its contents are placed by. */
interface HullFrame {
  /** Heights: the belly, the floor inside, the nose and the roof line. */
  readonly belly: number;
  readonly floor: number;
  readonly nose: number;
  readonly roof: number;
  /** x: the foot of the lower nose plate, the top of the glacis, and the top of the rear plate. */
  readonly noseFoot: number;
  readonly glacisTop: number;
  readonly rearTop: number;
}

/** A glacis runs over at most this share of the hull. */
const LONGEST_GLACIS = 0.45;

export function hullFrame(spec: TankSpec): HullFrame {
  const { hullLength: length, hullHeight: height, noseFraction = 0.45, glacis, lowerFront, rear } = spec;
  const belly = -height / 2;
  const roof = height / 2;
  const nose = belly + height * noseFraction;
  const front = -length / 2;
  return {
    belly,
    floor: belly + spec.belly.thickness,
    nose,
    roof,
    noseFoot: front + (nose - belly) * Math.tan(degToRad(lowerFront.angle)),
    glacisTop: front + Math.min((roof - nose) * Math.tan(degToRad(glacis.angle)), LONGEST_GLACIS * length),
    rearTop: length / 2 - height * Math.tan(degToRad(rear.angle ?? 0)),
  };
}
