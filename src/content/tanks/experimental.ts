// Tanks that exist to isolate one idea of protection each. They have no drawing: their sections follow from the numbers.
import { mm } from "../../scene/geometry";
import type { TargetLayer } from "../targets/model";
import { plate, slopedPlate, type TankSpec } from "./model";

/**
 * Spread first in the four specs, so a field that a tank states itself would win over the shared
 * one. The spread is shallow: the tanks hold the same `tags` array, and a change to it at run time
 * would show in all four, though `as const` makes the type checker refuse one.
 */
const EXPERIMENTAL = {
  year: 0,
  origin: "Experimental",
  tags: ["vehicles", "experimental"],
  unlisted: true,
} as const;

/** `gap` is the air in front of the layer. */
function layer(thickness: number, material: string, label: string, gap?: number): TargetLayer {
  // Here `label` follows the spread, so it replaces one that `plate` might bring. The thickness is
  // handed on as it is, while the gap is converted from millimetres here. Without a gap the spread
  // gets `false` and adds nothing, so this step gives the layer no `gap` key; a gap of 0 would
  // still add one. In `layer(120, "steel_rha", "steel", 100)` the 100 mm of air lie between this
  // plate and the layer listed before it.
  return { ...plate(thickness, material), label, ...(gap !== undefined && { gap: mm(gap) }) };
}

/**
 * Hull, turret and engine sizes are plain metres, while calibres and round lengths pass through
 * `mm`. Layers run from the outside inward. The hull's middle is x = 0 and its front has negative
 * x, so a turret `offset` of 0.95 lies toward the rear and one of -0.25 toward the front. With no
 * `measured`, the gun follows from these numbers: the first tank's axis is at 1.12 / 2 + 0.5 ×
 * 0.64 = 0.88, and its muzzle at 0.1 - 2.6 / 2 - 5.6 = -6.8, which is 2.6 ahead of the hull.
 */
export const EXPERIMENTAL_TANKS: readonly TankSpec[] = [
  {
    ...EXPERIMENTAL,
    id: "x_caudal",
    name: "Caudal (experimental)",
    description:
      "A spaced glacis on its own, with a hard face, air and thick steel, on a long, low hull under a very small turret.",
    hullLength: 8.4,
    hullHeight: 1.12,
    noseFraction: 0.42,
    glacis: {
      layers: [layer(35, "steel_hha", "chapa de ataque"), layer(120, "steel_rha", "steel", 100)],
      angle: 70,
    },
    lowerFront: slopedPlate(90, 55),
    rear: slopedPlate(35, 15),
    roof: plate(40),
    belly: plate(35),
    turret: {
      length: 2.6,
      height: 0.64,
      offset: 0.1,
      front: {
        layers: [layer(60, "steel_hha", "chapa de ataque"), layer(240, "steel_rha", "steel", 120)],
        angle: 40,
      },
      rear: plate(45),
      roof: plate(35),
      mantlet: { ...plate(260, "steel_cast"), height: 0.42 },
    },
    gun: { calibre: mm(120), length: 5.6 },
    engine: { length: 1.5, height: 0.86, fuel: "diesel", fuelVolume: 0.8 },
    ammo: { kind: "bustle", rounds: 18, calibre: mm(120), roundLength: mm(980), blowout: true },
  },
  {
    ...EXPERIMENTAL,
    id: "x_ferrolho",
    name: "Bolt (experimental)",
    description:
      "It protects its crew by layout: they sit at the rear, behind a front deck with nothing in it. The price is a vehicle much longer than its contents.",
    hullLength: 7.6,
    hullHeight: 1.35,
    noseFraction: 0.5,
    glacis: { layers: [layer(75, "steel_rha", "steel")], angle: 70 },
    lowerFront: slopedPlate(65, 45),
    rear: slopedPlate(60, 10),
    roof: plate(30),
    belly: plate(25),
    turret: {
      length: 2.9,
      height: 0.95,
      offset: 0.95,
      front: { layers: [layer(200, "steel_cast", "fundido")], angle: 25 },
      rear: plate(80, "steel_cast"),
      roof: plate(40, "steel_cast"),
      mantlet: { ...plate(180, "steel_cast"), height: 0.5 },
    },
    gun: { calibre: mm(105), length: 5.2 },
    engine: { length: 1.6, height: 1, fuel: "diesel", fuelVolume: 0.62 },
    ammo: { kind: "bustle", rounds: 24, calibre: mm(105), roundLength: mm(940), blowout: true },
  },
  {
    ...EXPERIMENTAL,
    id: "x_ariete",
    name: "Ram (experimental)",
    description:
      "Plain thick steel, the reference against which spaced and sloped armour is judged. Its rounds lie on the floor, and no blow-out panel lets a fire out.",
    hullLength: 7.2,
    hullHeight: 1.3,
    noseFraction: 0.46,
    glacis: {
      layers: [layer(60, "steel_hha", "chapa dura"), layer(190, "steel_rha", "steel")],
      angle: 60,
    },
    lowerFront: slopedPlate(140, 50),
    rear: slopedPlate(70, 20),
    roof: plate(55),
    belly: plate(45),
    turret: {
      length: 3.1,
      height: 1.02,
      offset: -0.25,
      front: { layers: [layer(420, "steel_cast", "fundido")], angle: 20 },
      rear: plate(120, "steel_cast"),
      roof: plate(60, "steel_cast"),
      mantlet: { ...plate(340, "steel_cast"), height: 0.58 },
    },
    gun: { calibre: mm(130), length: 6 },
    engine: { length: 1.7, height: 1, fuel: "diesel", fuelVolume: 0.9 },
    ammo: { kind: "floor", rounds: 30, calibre: mm(130), roundLength: mm(1050) },
  },
  {
    ...EXPERIMENTAL,
    id: "x_vespa",
    name: "Wasp (experimental)",
    description:
      "An aluminium hull with a thin hard plate spaced ahead of it, and rounds in the sponsons. Aluminium tears and heats in its own way: compare it with steel.",
    hullLength: 5.8,
    hullHeight: 1.22,
    noseFraction: 0.5,
    glacis: {
      layers: [layer(20, "steel_hha", "chapa dura"), layer(60, "al_5083", "alumínio", 90)],
      angle: 72,
    },
    lowerFront: slopedPlate(45, 45, "al_5083"),
    rear: slopedPlate(25, 15, "al_5083"),
    roof: plate(20, "al_5083"),
    belly: plate(30, "al_5083"),
    turret: {
      length: 2,
      height: 0.7,
      offset: 0.15,
      front: { layers: [layer(70, "steel_rha", "steel")], angle: 35 },
      rear: plate(25, "al_5083"),
      roof: plate(18, "al_5083"),
      mantlet: { ...plate(110), height: 0.32 },
    },
    gun: { calibre: mm(76), length: 3.4 },
    engine: { length: 1.2, height: 0.78, fuel: "diesel", fuelVolume: 0.42 },
    ammo: { kind: "sponson", rounds: 34, calibre: mm(76), roundLength: mm(700), wet: true },
  },
];
