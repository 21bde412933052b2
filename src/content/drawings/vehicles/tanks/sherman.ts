// M4A3 (76) W Sherman: its nose is the cast housing of the differential.
import { mm } from "../../../../scene/geometry";
import { measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { gunSection, plateRuns, steelTube } from "./makers";

/**
 * The deck slopes up to this height from 1017 at the rear, so 1528 is reached only at the ring's
 * rear edge, x = 4070. noseFraction is 381 / 1528, about 0.25, where 381 is the top of the
 * housing's upright face.
 */
const ROOF = 1528;

/**
 * Used for the floor, rear, deck and glacis, in the default material.
 */
const hull = plateRuns();
/**
 * Serves two places: the turret, and the three nose runs of the differential housing inside the
 * hull outline. Both makers return the same kind of run, so they can be mixed in one list.
 */
const cast = plateRuns("steel_cast");

/**
 * No slope helper is used here, so every corner is a literal. The glacis runs from [667, 813] to
 * [1434, 1528], 767 back for 715 up, which is 47° and has to agree with the angle in the armour
 * data. aim is its midpoint, [1050.5, 1170.5], and needs changing by hand with either end. The gun
 * shield is 1139 - 1050 = 89 mm thick and 575 - 75 = 500 mm high, the same as the mantlet entry.
 * The barrel sections add up to 3355, and 4494 - 3355 = 1139 sets the barrel against the shield's
 * front.
 */
export const TANK_SHERMAN_M4A3 = measuredTankSpec(
  {
    id: "sherman_m4a3",
    name: "M4A3 (76) W Sherman",
    year: 1944,
    origin: "United States",
    description:
      "The W stands for wet stowage: the rounds moved from the sponsons into water-jacketed boxes on the floor. Before, most Shermans that were hit burned; afterwards few did. The glacis is 63 mm at 47°, and the engine burns petrol.",
    tags: ["vehicles", "ww2"],
    noseFraction: 381 / ROOF,
    glacis: { layers: rhaLayers(mm(63)), angle: 47 },
    lowerFront: slopedPlate(51, 56, "steel_cast"),
    rear: slopedPlate(38, 22),
    roof: plate(19),
    belly: plate(25),
    turret: {
      front: { layers: castLayers(mm(89)), angle: 0 },
      rear: plate(64, "steel_cast"),
      roof: plate(25, "steel_cast"),
      mantlet: { ...plate(89, "steel_cast"), height: 0.5 },
    },
    gun: { calibre: mm(76), length: 3.36 },
    engine: { length: 1.4, height: 1, fuel: "gasoline", fuelVolume: 0.636 },
    ammo: { kind: "floor", rounds: 71, calibre: mm(76), roundLength: mm(880), wet: true },
  },
  {
    roof: ROOF,
    axis: 3194,
    ring: 1753,
    firewall: 4070,
    fuelBox: [5550, 40, 5950, 750],
    aim: [1050.5, 1170.5],
    hull: {
      from: [430, 0],
      runs: [
        hull("assoalho", 25, [1900, 0]),
        hull("assoalho", 13, [6160, 0]),
        hull("traseira inferior", 38, [6225, 360]),
        hull("traseira superior", 38, [5950, 1017]),
        hull("teto do motor", 19, [4070, ROOF]),
        hull("anel da torre", 0, [2318, ROOF]),
        hull("teto do casco", 19, [1434, ROOF]),
        hull("glacis", 63, [667, 813]),
        cast("caixa do diferencial", 51, [0, 381]),
        cast("caixa do diferencial", 108, [0, 300]),
        cast("caixa do diferencial", 57, [430, 0]),
      ],
    },
    turret: {
      from: [-876, 0],
      runs: [
        cast("colar do anel", 25, [-876, 100]),
        cast("fundo do nicho", 25, [-1341, 100]),
        cast("traseira da torre", 64, [-1341, 700]),
        cast("traseira da torre", 64, [-1256, 740]),
        cast("teto da torre", 25, [694, 740]),
        cast("frente da torre", 64, [864, 575]),
        cast("frente da torre", 64, [864, 75]),
        cast("frente da torre", 64, [900, 0]),
      ],
    },
    solids: [
      {
        turret: true,
        points: [
          [1139, 540],
          [1110, 575],
          [1050, 575],
          [1050, 75],
          [1110, 75],
          [1139, 110],
        ],
        material: "steel_cast",
        label: "escudo do canhão",
      },
    ],
    gun: {
      v: 323,
      muzzle: 4494,
      bore: 76,
      sections: [
        gunSection("freio de boca", 340, 165, { chambers: [[40, 230, 130]] }),
        gunSection("tubo", 110, 120),
        gunSection("tubo", 2300, 100),
        gunSection("tubo", 605, 112),
      ],
      inside: steelTube(150),
    },
  },
);
