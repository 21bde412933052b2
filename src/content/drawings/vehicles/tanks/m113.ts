// M113: an aluminium box with a steel cupola, whose machine gun stands on a pedestal.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { barThroughPlate, gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Draws a boxy aluminium hull and a small steel cupola, and pairs the drawing with compact figures
 * for the same plates. Hull parts use x from the nose backwards; cupola, pedestal and gun use x
 * forwards from the ring centre.
 */
const ROOF = 1420;
const NOSE = 511;
/**
 * Set by hand, not by lean. Over the 909 mm between NOSE and ROOF it gives a slope of atan(955 /
 * 909), about 46.4°, the angle the hinge bars are drawn with, while the compact figures say 45°.
 */
const GLACIS_TOP = 955;

const hull = plateRuns("al_5083");
const cupola = plateRuns();

/**
 * Both ends of the applique lie on the glacis line: at x 540 the height is 511 + 540 × 909 / 955 =
 * 1025. The hinge bars start from the same foot, [0, NOSE], so these literals must follow any
 * change to the slope. The pedestal stops at 490 because the breech casing, 180 mm high around
 * 580, has its underside there.
 */
export const TANK_M113 = measuredTankSpec(
  {
    id: "m113",
    name: "M113",
    year: 1964,
    origin: "United States",
    description:
      "Its hull is a box welded from aluminium plate, 38 mm thick. Aluminium does not spall like steel: it comes off the inner face in broad flakes.",
    tags: ["vehicles", "light"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: [plate(38, "al_5083")], angle: 45 },
    lowerFront: slopedPlate(38, 30, "al_5083"),
    rear: slopedPlate(38, 8, "al_5083"),
    roof: plate(38, "al_5083"),
    belly: plate(28.6, "al_5083"),
    turret: { front: { layers: rhaLayers(mm(15)), angle: 0 }, rear: plate(15), roof: plate(15) },
    gun: { calibre: mm(12.7), length: 1.14 },
    engine: { length: 0.85, height: 1.05, fuel: "diesel", fuelVolume: 0.36 },
    ammo: { kind: "floor", rounds: 20, calibre: mm(30), roundLength: mm(290) },
  },
  {
    roof: ROOF,
    axis: 2370,
    ring: 860,
    firewall: 1900,
    engineAhead: true,
    fuelBox: [3800, 40, 4450, 900],
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 30), 0],
      runs: [
        hull("assoalho", 28.6, [4556, 0]),
        hull("rampa", 38, [4768.2, ROOF]),
        hull("teto do casco", 38, [2800, ROOF]),
        hull("anel da cúpula", 0, [1940, ROOF]),
        hull("teto do casco", 38, [GLACIS_TOP, ROOF]),
        hull("glacis", 38, [0, NOSE]),
        hull("placa inferior", 38, [lean(NOSE, 30), 0]),
      ],
    },
    turret: {
      from: [-430, 0],
      runs: [cupola("cúpula", 15, [-430, 220]), cupola("escotilha", 15, [430, 220]), cupola("cúpula", 15, [430, 0])],
    },
    solids: [
      fittingQuad(415, 205, 455, 490, "steel_rha", "pedestal", true),
      ...[60, 690].map((up) => ({
        points: barThroughPlate([0, NOSE], 46.4, up, 25, 10, 20),
        material: "al_5083",
        label: "dobradiça",
      })),
    ],
    appliques: [
      {
        from: [540, 1025],
        to: [20, 530],
        standoff: 15,
        layers: [{ thickness: 10, material: "al_5083" }],
        label: "quebra-ondas",
      },
    ],
    gun: {
      v: 580,
      muzzle: 1700,
      bore: 12.7,
      sections: [
        gunSection("cano", 1040, 40),
        gunSection("luva do cano", 100, 70),
        gunSection("caixa da culatra", 460, 180),
      ],
      inside: steelTube(60),
    },
  },
);
