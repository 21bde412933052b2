// Otter: a light tank that was never built, with a hard plate bolted on in front of an aluminium glacis.
import { mm } from "../../../../scene/geometry";
import type { Point } from "../../../../scene/sceneTypes";
import { fittingQuad, hollowFittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { barThroughPlate, gunSection, lean, onFrontPlate, plateRuns, steelTube } from "./makers";

/**
 * Millimetres from the floor line at y = 0 up to the hull roof. It also divides the nose height to
 * give noseFraction, here 430 / 1000 = 0.43. The rear plate's end point, 5997.7, holds only for
 * this height: 6100 less 580 × tan 10°.
 */
const ROOF = 1000;
/**
 * Hull x is zero at this tip and grows toward the rear, so both front plates run back from here.
 */
const NOSE: Point = [0, 430];
/**
 * Degrees from upright. The armour data, the drawn glacis, the brackets and the bolted plate share
 * it, which keeps them parallel. At 68° the 45 mm aluminium plate measures about 120 mm along a
 * level line.
 */
const GLACIS_ANGLE = 68;
/**
 * Where the glacis meets the roof: 570 mm of rise × tan 68° is about 1411 mm back from the tip. It
 * must stay below 1950, where the turret ring starts, or the short roof run between them would
 * fold back on itself.
 */
const GLACIS_TOP = lean(ROOF - NOSE[1], GLACIS_ANGLE);

/**
 * Runs are 5083 aluminium unless a fourth argument names another material, as the steel turret
 * face does.
 */
const run = plateRuns("al_5083");

/**
 * The first object is in metres, though plate and slopedPlate take millimetres; the second is in
 * millimetres throughout. The bolted plate's 20 mm and its 70 mm gap are typed in both, so change
 * them together. Its ends, 80 and 1450, are distances along the slope, which is 570 / cos 68° or
 * about 1522 mm long. The engine fills 4320 to 5320, just ahead of the fuel box at 5360. The gun
 * sections add up to 4900, matching length 4.9, and 6150 - 4900 = 1250 puts the barrel's root on
 * the turret face.
 */
export const TANK_OTTER = measuredTankSpec(
  {
    id: "x_lontra",
    name: "Otter (experimental)",
    year: 0,
    origin: "Experimental",
    description:
      "A light tank that was never built. Its aluminium hull is light enough to travel by air, so the 105 mm gun needs a long recoil and a muzzle brake. Hard steel plates are bolted on with air behind them, and the rounds stand in a water jacket under the turret floor.",
    tags: ["vehicles", "experimental"],
    noseFraction: NOSE[1] / ROOF,
    glacis: {
      layers: [
        { ...plate(20, "steel_hha"), label: "chapa parafusada" },
        { ...plate(45, "al_5083"), label: "alumínio", gap: mm(70) },
      ],
      angle: GLACIS_ANGLE,
    },
    lowerFront: slopedPlate(45, 55, "al_5083"),
    rear: slopedPlate(30, 10, "al_5083"),
    roof: plate(30, "al_5083"),
    belly: plate(35, "al_5083"),
    turret: {
      front: { layers: rhaLayers(mm(60), "face"), angle: 0 },
      rear: plate(25, "al_5083"),
      roof: plate(25, "al_5083"),
    },
    gun: { calibre: mm(105), length: 4.9 },
    engine: { length: 1, height: 0.85, fuel: "diesel", fuelVolume: 0.55 },
    ammo: { kind: "floor", rounds: 30, calibre: mm(105), roundLength: mm(950), wet: true },
  },
  {
    roof: ROOF,
    axis: 2850,
    ring: 1800,
    firewall: 4250,
    engineAt: 4320,
    fuelBox: [5360, 35, 5640, 720],
    aim: [GLACIS_TOP / 2, (NOSE[1] + ROOF) / 2],
    hull: {
      from: [lean(NOSE[1], 55), 0],
      runs: [
        run("assoalho", 35, [5800, 0]),
        run("traseira inferior", 30, [6100, 420]),
        run("traseira", 30, [5997.7, ROOF]),
        run("grade do motor", 25, [4250, ROOF]),
        run("teto do casco", 30, [3750, ROOF]),
        run("anel da torre", 0, [1950, ROOF]),
        run("teto do casco", 30, [GLACIS_TOP, ROOF]),
        run("glacis", 45, NOSE),
        run("placa inferior", 45, [lean(NOSE[1], 55), 0]),
      ],
    },
    turret: {
      from: [-950, 0],
      runs: [
        run("traseira da torre", 25, [-950, 230]),
        run("fundo do nicho", 20, [-1750, 230]),
        run("traseira do nicho", 25, [-1850, 480]),
        run("traseira do nicho", 25, [-1700, 640]),
        run("teto da torre", 25, [700, 640]),
        run("teto da torre", 40, [1250, 520], "steel_rha"),
        run("face da torre", 60, [1250, 120], "steel_rha"),
        run("frente da torre", 40, [950, 0]),
      ],
    },
    solids: [
      fittingQuad(1040, 190, 1200, 470, "steel_rha", "berço", true),
      ...[240, 1130].map((up) => ({
        points: barThroughPlate(NOSE, GLACIS_ANGLE, up, 60, 40, 85),
        material: "steel_rha",
        label: "suporte",
      })),
      fittingQuad(-520, 625, -150, 790, "al_5083", "cúpula", true),
      fittingQuad(-490, 720, -180, 770, "glass", "periscópios", true),
      fittingQuad(-1700, 630, -1250, 700, "steel_mild", "cesto", true),
    ],
    appliques: [
      {
        from: onFrontPlate(NOSE, GLACIS_ANGLE, 1450),
        to: onFrontPlate(NOSE, GLACIS_ANGLE, 80),
        standoff: 70,
        layers: [{ thickness: 20, material: "steel_hha" }],
        label: "chapa parafusada",
      },
    ],
    gun: {
      v: 330,
      muzzle: 6150,
      bore: 105,
      sections: [
        gunSection("freio de boca", 520, 270, {
          chambers: [
            [50, 110, 200],
            [205, 110, 200],
            [360, 110, 200],
          ],
        }),
        gunSection("tubo", 2600, 160),
        gunSection("evacuador", 560, 225, { core: 170, chambers: [[15, 530, 205]] }),
        gunSection("tubo", 900, 185),
        gunSection("colar do berço", 320, 280, { core: 200 }),
      ],
      inside: steelTube(260),
    },
    fittings: [
      ...hollowFittingQuad(5660, -20, 5960, 600, 35, "steel_cast", "transmissão"),
      fittingQuad(5720, 0, 5900, 380, "steel_rha", "engrenagens"),
      ...hollowFittingQuad(4400, 870, 5300, 1000, 25, "al_6061", "radiador"),
      ...hollowFittingQuad(-1650, 230, -1250, 470, 20, "steel_mild", "rádio", true),
      fittingQuad(-1220, 230, -1000, 400, "lead", "baterias", true),
    ],
  },
);
