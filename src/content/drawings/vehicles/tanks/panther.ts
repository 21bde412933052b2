// Panther Ausf. G.
import { mm } from "../../../../scene/geometry";
import { measuredTankSpec } from "../../../tanks/measured";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * The rear plate climbs from the floor to this height in one piece, so its literal end points
 * depend on it: 1340 × tan 30° is about 773.6, the step from 5734.4 to 6508.
 */
const ROOF = 1340;
/**
 * Height of the front tip, where the 80 mm and 50 mm plates meet. Both lean back 55° from it, and
 * noseFraction becomes 530 / 1340, about 0.40.
 */
const NOSE = 530;
/**
 * 810 mm of rise at 55° gives about 1157 mm. The thicker 40 mm strip of roof starts here and ends
 * at 1457, so this value has to stay below that.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 55);

/**
 * Called without a material, so these runs take the maker's default.
 */
const run = plateRuns();

/**
 * Hull runs go round in order: floor, rear, roof, glacis, lower plate. Each starts where the last
 * one ended, and the final point repeats from to close the outline. The zero-thickness run is the
 * ring opening, 4255 - 2605 = 1650, centred on axis 3430. Turret x is measured from that axis and
 * grows forward, against the hull's direction. The barrel sections total 3924, so from the muzzle
 * at 5330 they end at 1406, the mantlet's foremost point at gun height 405.
 */
export const TANK_PANTHER_G = measuredTankSpec(
  {
    id: "panther_g",
    name: "Panther Ausf. G",
    year: 1944,
    origin: "Germany",
    description:
      "The sloped front, 80 mm at 55°, kept out most guns of its day, but the thin sides gave way to nearly all of them. The tall turret is the weak spot. The engine runs on petrol, and the rounds lie in the sponsons.",
    tags: ["vehicles", "ww2"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: rhaLayers(mm(80)), angle: 55 },
    lowerFront: slopedPlate(50, 55),
    rear: slopedPlate(40, 30),
    roof: plate(16),
    belly: plate(25),
    turret: {
      front: { layers: rhaLayers(mm(110)), angle: 11 },
      rear: plate(45),
      roof: plate(16),
      mantlet: { ...plate(100, "steel_cast"), height: 0.66 },
    },
    gun: { calibre: mm(75), length: 3.92 },
    engine: { length: 1.3, height: 1, fuel: "gasoline", fuelVolume: 0.73 },
    ammo: { kind: "sponson", rounds: 82, calibre: mm(75), roundLength: mm(890) },
  },
  {
    roof: ROOF,
    axis: 3430,
    ring: 1650,
    firewall: 4343,
    fuelBox: [5720, 600, 6045, 1150],
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 55), 0],
      runs: [
        run("assoalho", 25, [4050, 0]),
        run("assoalho", 16, [5734.4, 0]),
        run("traseira", 40, [6508, ROOF]),
        run("teto do motor", 16, [4255, ROOF]),
        run("anel da torre", 0, [2605, ROOF]),
        run("teto do casco", 16, [1457, ROOF]),
        run("teto do casco", 40, [GLACIS_TOP, ROOF]),
        run("glacis", 80, [0, NOSE]),
        run("placa inferior", 50, [lean(NOSE, 55), 0]),
      ],
    },
    turret: {
      from: [-1313, 0],
      runs: [
        run("traseira da torre", 45, [-902, 812]),
        run("teto da torre", 16, [530, 805]),
        run("teto da torre", 16, [1162, 728]),
        run("frente da torre", 110, [1300, 0]),
      ],
    },
    solids: [
      {
        turret: true,
        points: [
          [1167, 703],
          [1280, 703],
          [1360, 640],
          [1400, 520],
          [1406, 405],
          [1400, 300],
          [1395, 250],
          [1395, 45],
          [1291, 45],
          [1223, 405],
        ],
        material: "steel_cast",
        label: "mantelete",
      },
    ],
    gun: {
      v: 405,
      muzzle: 5330,
      bore: 75,
      sections: [
        gunSection("freio de boca", 400, 193, {
          chambers: [
            [40, 120, 150],
            [200, 120, 150],
          ],
        }),
        gunSection("tubo", 750, 137),
        gunSection("tubo", 750, 147),
        gunSection("tubo", 960, 155),
        gunSection("tubo", 962, 170),
        gunSection("colar do mantelete", 102, 317, { material: "steel_cast" }),
      ],
      inside: steelTube(200),
    },
  },
);
