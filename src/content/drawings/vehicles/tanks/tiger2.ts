// Tiger II.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, hollowFittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { roundEndFittings } from "./fittings";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Turret heights count from this level, so the turret roof at 950 stands 2360 mm above the floor
 * line.
 */
const ROOF = 1410;
/**
 * Height at which the glacis and the lower plate meet, at x = 0. Both lean 50° from the vertical,
 * so the outline's start and its last point use the same `lean(NOSE, 50)`; if they differed, the
 * hull would not close.
 */
const NOSE = 570;
/**
 * The glacis climbs 840 mm, and 840 × tan 50° puts its upper edge about 1001 mm behind the nose.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 50);

/**
 * One maker serves hull and turret alike; the cast parts name their own material among the solids.
 */
const run = plateRuns();

/**
 * The ring opening from 2734.5 to 4725.5 fixes `ring` at 1991 and the axis at 3730. The turret
 * base is open from -985.5 to 985.5, leaving 10 mm to the ring on either side. The two mantlet
 * halves mirror each other about the gun's height of 340, and the gun sections total 4530 mm,
 * which takes them from the muzzle at 6630 back to the mantlet's front at 2100. The fuel box
 * stands between firewall and engine. Fittings that end in `true` use turret coordinates, the
 * others those of the hull. The bustle holds three columns of three rounds, above shelves whose
 * tops lie at 50, 215 and 365.
 */
export const TANK_TIGER_II = measuredTankSpec(
  {
    id: "tiger2",
    name: "Tiger II",
    year: 1944,
    origin: "Germany",
    description:
      "The King Tiger. Its sloped glacis is a hundred and fifty millimetres thick, its turret front a hundred and eighty, and the long 8.8 cm gun reaches far. The gearbox stands in the nose, and rounds lie in the turret bustle behind the crew.",
    tags: ["vehicles", "ww2"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: rhaLayers(mm(150)), angle: 50 },
    lowerFront: slopedPlate(100, 50),
    rear: slopedPlate(80, 30),
    roof: plate(40),
    belly: plate(40),
    turret: {
      front: { layers: rhaLayers(mm(180)), angle: 10 },
      rear: plate(80),
      roof: plate(40),
      mantlet: { ...plate(120, "steel_cast"), height: 0.69 },
    },
    gun: { calibre: mm(88), length: 4.53 },
    engine: { length: 1.05, height: 1, fuel: "gasoline", fuelVolume: 0.86 },
    ammo: { kind: "sponson", rounds: 86, calibre: mm(88), roundLength: mm(1125) },
  },
  {
    roof: ROOF,
    axis: 3730,
    ring: 1991,
    firewall: 5100,
    engineAt: 5370,
    fuelBox: [5130, 40, 5340, 1000],
    ammoAt: 4150,
    readyRack: false,
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 50), 0],
      runs: [
        run("assoalho", 40, [5100, 0]),
        run("assoalho", 25, [6535.9, 0]),
        run("traseira", 80, [7350, ROOF]),
        run("teto do motor", 40, [4725.5, ROOF]),
        run("anel da torre", 0, [2734.5, ROOF]),
        run("teto do casco", 40, [GLACIS_TOP, ROOF]),
        run("glacis", 150, [0, NOSE]),
        run("placa inferior", 100, [lean(NOSE, 50), 0]),
      ],
    },
    turret: {
      from: [-985.5, 0],
      runs: [
        run("fundo do nicho", 40, [-2045.8, 0]),
        run("traseira da torre", 80, [-1700, 950]),
        run("teto da torre", 40, [700, 950]),
        run("teto da torre", 40, [1418.9, 800]),
        run("frente da torre", 180, [1560, 0]),
        run("base da torre", 40, [985.5, 0]),
      ],
    },
    solids: [
      {
        turret: true,
        points: [
          [1440, 685],
          [2100, 490],
          [2100, 380],
          [1440, 565],
        ],
        material: "steel_cast",
        label: "mantelete",
      },
      {
        turret: true,
        points: [
          [1440, -5],
          [2100, 190],
          [2100, 300],
          [1440, 115],
        ],
        material: "steel_cast",
        label: "mantelete",
      },
      fittingQuad(-400, 930, -300, 1150, "steel_cast", "cúpula", true),
      fittingQuad(-400, 1040, -300, 1110, "glass", "bloco de visão", true),
      fittingQuad(-950, 930, -850, 1150, "steel_cast", "cúpula", true),
      fittingQuad(-950, 1040, -850, 1110, "glass", "bloco de visão", true),
      fittingQuad(-950, 1150, -300, 1190, "steel_cast", "escotilha da cúpula", true),
    ],
    gun: {
      v: 340,
      muzzle: 6630,
      bore: 88,
      sections: [
        gunSection("freio de boca", 597, 230, {
          chambers: [
            [70, 190, 170],
            [330, 190, 170],
          ],
        }),
        gunSection("tubo", 2400, 140),
        gunSection("tubo", 1533, 180, { core: 120 }),
      ],
      inside: steelTube(230),
    },
    fittings: [
      ...hollowFittingQuad(5370, 1090, 6380, 1420, 25, "al_6061", "ventiladores"),
      ...hollowFittingQuad(1100, 1150, 1500, 1420, 20, "steel_mild", "rádio"),
      fittingQuad(-1700, 30, -1000, 50, "steel_mild", "estante do nicho", true),
      ...[-1150, -1310, -1470].flatMap((x) => [112, 280, 430].flatMap((y) => roundEndFittings(x, y, 68, 52))),
      fittingQuad(-1580, 200, -1050, 215, "steel_mild", "estante do nicho", true),
      fittingQuad(-1580, 350, -1050, 365, "steel_mild", "estante do nicho", true),
      fittingQuad(-1070, 30, -1050, 520, "steel_mild", "estante do nicho", true),
    ],
  },
);
