// Tiger I: its nose stands ahead of x = 0, the foot of the driver's plate.
import { mm } from "../../../../scene/geometry";
import { measuredTankSpec } from "../../../tanks/measured";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * The hull height is this figure, but the front and rear plates are carried above it as separate
 * solids, up to 1385 and 1355.
 */
const ROOF = 1330;
/**
 * Follows from the 60 mm plate that falls from the foot of the driver's plate: 784 mm forward at
 * 80° from the vertical drops 138.24, and 954 - 138.24 = 815.76.
 */
const NOSE_TOP = 815.76;
/**
 * The driver's plate climbs 376 mm at 9°, so its top lies about 59.6 mm behind its foot.
 */
const DRIVER_PLATE_TOP = lean(ROOF - 954, 9);

const run = plateRuns();

/** A front or rear plate carried up over the roof; `x` is its outer face at roof height, `depth` its level thickness. */
function plateOverRoof(x: number, depth: number, rise: number, label: string) {
  // Both plates lean backwards as they rise, so the top edge shifts by the same sum: about 8.7 mm
  // for a rise of 55.
  const top = x + lean(rise, 9);
  // The shape spans from `x` to `x + depth`. For the rear plate the outer face is the far edge, so
  // its caller passes 5070.6 - 81. The depth is the thickness divided by cos 9°: 80 becomes 81.
  return {
    points: [
      [x, ROOF],
      [x + depth, ROOF],
      [top + depth, ROOF + rise],
      [top, ROOF + rise],
    ] as const,
    material: "steel_rha",
    label,
  };
}

/**
 * The `glacis` figures describe the 100 mm driver's plate, not the 60 mm run labelled "glacis",
 * and `aim` is the middle of that same plate. The ring opening from 1371 to 3251 gives the 1880 of
 * `ring` and the axis at 2311. The gun sections total 3872 mm, so from the muzzle at 5207 they end
 * at 1335, the front of the mantlet. That casting is symmetrical about the gun's height of 385;
 * move one and the other must follow.
 */
export const TANK_TIGER_I = measuredTankSpec(
  {
    id: "tiger_i",
    name: "Tiger I",
    year: 1942,
    origin: "Germany",
    description:
      "A hundred millimetres of upright steel, and no slope to help it: the Tiger paid for its armour in weight. Petrol feeds the engine, and the rounds fill the sponsons on both sides of the crew.",
    tags: ["vehicles", "ww2"],
    noseFraction: NOSE_TOP / ROOF,
    glacis: { layers: rhaLayers(mm(100)), angle: 9 },
    lowerFront: slopedPlate(100, 25),
    rear: slopedPlate(80, 9),
    roof: plate(25),
    belly: plate(25),
    turret: {
      front: { layers: rhaLayers(mm(100)), angle: 5 },
      rear: plate(80),
      roof: plate(25),
      mantlet: { ...plate(200), height: 0.55 },
    },
    gun: { calibre: mm(88), length: 3.872 },
    engine: { length: 1.1, height: 0.95, fuel: "gasoline", fuelVolume: 0.54 },
    ammo: { kind: "sponson", rounds: 92, calibre: mm(88), roundLength: mm(930) },
  },
  {
    roof: ROOF,
    axis: 2311,
    ring: 1880,
    firewall: 3500,
    aim: [DRIVER_PLATE_TOP / 2, 1142],
    hull: {
      from: [-108.8, 0],
      runs: [
        run("assoalho", 25, [4702.9, 0]),
        run("traseira inferior", 60, [4884, 152]),
        run("traseira", 80, [5070.6, ROOF]),
        run("teto do casco", 25, [3251, ROOF]),
        run("anel da torre", 0, [1371, ROOF]),
        run("teto do casco", 25, [DRIVER_PLATE_TOP, ROOF]),
        run("chapa do motorista", 100, [0, 954]),
        run("glacis", 60, [-784, NOSE_TOP]),
        run("nariz", 100, [-495.5, 197]),
        run("placa inferior do nariz", 60, [-108.8, 0]),
      ],
    },
    turret: {
      from: [-1161, 0],
      runs: [
        run("traseira da torre", 80, [-1161, 815]),
        run("teto da torre", 25, [325, 815]),
        run("teto da torre", 25, [1088, 694.2]),
        run("frente da torre", 100, [1148.7, 0]),
      ],
    },
    solids: [
      {
        turret: true,
        points: [
          [1255, 660],
          [1310, 525],
          [1335, 385],
          [1310, 245],
          [1255, 110],
          [1145, 110],
          [1135, 385],
          [1145, 660],
        ],
        material: "steel_rha",
        label: "mantelete",
      },
      plateOverRoof(DRIVER_PLATE_TOP, 101.2, 55, "chapa do motorista"),
      plateOverRoof(5070.6 - 81, 81, 25, "traseira"),
    ],
    gun: {
      v: 385,
      muzzle: 5207,
      bore: 88,
      sections: [
        gunSection("freio de boca", 417, 282, {
          chambers: [
            [40, 150, 190],
            [235, 140, 190],
          ],
        }),
        gunSection("tubo", 1533, 131),
        gunSection("tubo", 850, 193),
        gunSection("tubo", 656, 282),
        gunSection("colar do mantelete", 208, 350),
        gunSection("colar do mantelete", 208, 405),
      ],
      inside: steelTube(200),
    },
  },
);
