// IS-2.
import { mm } from "../../../../scene/geometry";
import { measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Height of the roof over the floor. The tail reaches furthest back at height 522, and from there
 * the upper rear plate leans forward to meet the roof at x = 5967.
 */
const ROOF = 1220;
/**
 * Height of the bow's edge at x = 0. The lower plate leans 30° and so meets the floor about 335 mm
 * behind it; that point both starts and ends the hull outline.
 */
const NOSE = 580;
/**
 * 640 mm of height at 60° gives about 1109 mm. The roof ends and the glacis begins at this point,
 * and `aim` takes half of it, about 554, for the middle of the plate.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 60);

/**
 * Hull plates are hard steel unless a run says otherwise; the two front plates name `steel_cast`
 * as a fourth argument.
 */
const hull = plateRuns("steel_hha");
/**
 * Turret plates are cast by default, and the three mantlet runs name rolled steel instead.
 */
const cast = plateRuns("steel_cast");

/**
 * The mantlet runs go from height 577 down to 231, which is the 0.35 m in the spec. The ring of
 * 1800 around 2575 must match the run of zero thickness from 3475 to 1675, and the turret outline
 * starts and ends at 900 on either side of the axis. The chambers of the muzzle brake are start,
 * length and diameter: the first spans 40 to 180 and the second 225 to 390, so 45 mm of steel stay
 * between them and 40 mm behind.
 */
export const TANK_IS2 = measuredTankSpec(
  {
    id: "is2",
    name: "IS-2",
    year: 1944,
    origin: "Soviet Union",
    description:
      "The 122 mm gun hits hard but fires slowly, because it is loaded in two goes: first the shell, then the charge. The two are stowed apart, on the floor. In front stands cast steel, 120 mm at 60°; the engine is a diesel.",
    tags: ["vehicles", "ww2"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: castLayers(mm(120)), angle: 60 },
    lowerFront: slopedPlate(100, 30, "steel_cast"),
    rear: slopedPlate(60, 49, "steel_hha"),
    roof: plate(30, "steel_hha"),
    belly: plate(20, "steel_hha"),
    turret: {
      front: { layers: castLayers(mm(100)), angle: 0 },
      rear: plate(90, "steel_cast"),
      roof: plate(30, "steel_cast"),
      mantlet: { ...plate(100), height: 0.35 },
    },
    gun: { calibre: mm(122), length: 3.9 },
    engine: { length: 1.5, height: 0.95, fuel: "diesel", fuelVolume: 0.46 },
    ammo: { kind: "floor", rounds: 28, calibre: mm(122), roundLength: mm(1200), separateCharge: true },
  },
  {
    roof: ROOF,
    axis: 2575,
    ring: 1800,
    firewall: 3550,
    fuelBox: [5130, 40, 5700, 900],
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 30), 0],
      runs: [
        hull("assoalho", 20, [6316.2, 0]),
        hull("traseira inferior", 60, [6770, 522]),
        hull("traseira superior", 60, [5967, ROOF]),
        hull("teto do casco", 30, [3475, ROOF]),
        hull("anel da torre", 0, [1675, ROOF]),
        hull("teto do casco", 30, [GLACIS_TOP, ROOF]),
        hull("glacis", 120, [0, NOSE], "steel_cast"),
        hull("placa inferior", 100, [lean(NOSE, 30), 0], "steel_cast"),
      ],
    },
    turret: {
      from: [-900, 0],
      runs: [
        cast("colar do anel", 30, [-900, 160]),
        cast("fundo do nicho", 30, [-1200, 200]),
        cast("fundo do nicho", 30, [-1452, 289]),
        cast("traseira da torre", 90, [-1452, 590]),
        cast("traseira da torre", 90, [-1400, 710]),
        cast("traseira da torre", 90, [-1299, 811]),
        cast("teto da torre", 30, [-1126, 857]),
        cast("teto da torre", 30, [29, 860]),
        cast("teto da torre", 30, [895, 823]),
        cast("teto da torre", 30, [1241, 840]),
        cast("frente da torre", 60, [1397, 794]),
        cast("frente da torre", 80, [1457, 750]),
        cast("frente da torre", 100, [1521, 620]),
        cast("frente da torre", 100, [1602, 577]),
        cast("mantelete", 100, [1666, 500], "steel_rha"),
        cast("mantelete", 100, [1666, 300], "steel_rha"),
        cast("mantelete", 100, [1605, 231], "steel_rha"),
        cast("frente da torre", 100, [1504, 188]),
        cast("frente da torre", 100, [1290, 101]),
        cast("frente da torre", 100, [1149, 58]),
        cast("frente da torre", 30, [900, 160]),
        cast("colar do anel", 30, [900, 0]),
      ],
    },
    solids: [
      {
        turret: true,
        points: [
          [-1452, 375],
          [-1512, 420],
          [-1512, 545],
          [-1452, 590],
        ],
        material: "steel_cast",
        label: "rótula da metralhadora",
      },
    ],
    gun: {
      v: 400,
      muzzle: 5575,
      bore: 122,
      sections: [
        gunSection("freio de boca", 430, 320, {
          chambers: [
            [40, 140, 200],
            [225, 165, 200],
          ],
        }),
        gunSection("freio de boca", 120, 232),
        gunSection("freio de boca", 65, 213),
        gunSection("tubo", 1100, 180),
        gunSection("tubo", 1100, 205),
        gunSection("tubo", 1008, 230),
        gunSection("luva", 190, 245),
      ],
      inside: steelTube(240),
    },
  },
);
