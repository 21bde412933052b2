// BMP-1: the engine stands ahead of the crew, and the rear doors are fuel tanks.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { gunSection, plateRuns, steelTube } from "./makers";

/**
 * Height of the flat roof over the floor. The bow climbs to it in three stretches: from 826 to
 * 900, on to 1107, and to this height at x = 2515.
 */
const ROOF = 1198;
/**
 * Height of the bow's tip at x = 0. The plate below it reaches the floor at x = 1243, which makes
 * about 56° from the vertical, close to the 57° in the spec. `aim` is the middle of that plate,
 * but half of 1243 is written out as 621.5 and does not follow an edit of the hull.
 */
const NOSE = 826;

/**
 * A fourth argument names the metal where a plate departs from the default, as the floor, the
 * engine cover and the lower bow plate do.
 */
const run = plateRuns();

/**
 * The spec's `glacis` is the 19 mm plate under the nose, where `aim` points; the 7 mm slope above
 * it is given as `lowerFront`. The ring of 1380 around 3920 must match the run of zero thickness
 * from 4610 to 3230. In the door, 16 + 144 + 10 mm make a wall 170 mm deep with diesel in the
 * middle. The gun sections add up to 1495, so from the muzzle at 2385 they end at 890, the front
 * of the gun's mask.
 */
export const TANK_BMP1 = measuredTankSpec(
  {
    id: "bmp1",
    name: "BMP-1",
    year: 1966,
    origin: "Soviet Union",
    description:
      "This carrier swims, and pays for it with its armour: nineteen millimetres at best stop splinters and rifle fire, nothing more. Try the autocannon rounds on it.",
    tags: ["vehicles", "light"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: [plate(19, "steel_hha")], angle: 57 },
    lowerFront: slopedPlate(7, 80),
    rear: slopedPlate(16, 17),
    roof: plate(6),
    belly: plate(7, "steel_mild"),
    turret: { front: { layers: rhaLayers(mm(23)), angle: 42 }, rear: plate(13), roof: plate(6) },
    gun: { calibre: mm(73), length: 1.5 },
    engine: { length: 0.85, height: 0.67, fuel: "diesel", fuelVolume: 0.462 },
    ammo: { kind: "carousel", rounds: 40, calibre: mm(73), roundLength: mm(500) },
  },
  {
    roof: ROOF,
    axis: 3920,
    ring: 1380,
    firewall: 2500,
    engineAhead: true,
    fuelBox: [4535, 40, 5660, 970],
    aim: [621.5, NOSE / 2],
    hull: {
      from: [1243, 0],
      runs: [
        run("assoalho", 7, [6158, 0], "steel_mild"),
        run("traseira inferior", 16, [6341, 153]),
        run("porta", 10, [6454, 153]),
        {
          label: "porta-tanque",
          layers: [
            { thickness: 16, material: "steel_rha", label: "porta" },
            { thickness: 144, material: "diesel", label: "combustível" },
            { thickness: 10, material: "steel_rha", label: "porta" },
          ],
          to: [6735, 1078],
        },
        run("porta", 10, [6500, 1078]),
        run("traseira superior", 16, [6434, ROOF]),
        run("teto do casco", 6, [4610, ROOF]),
        run("anel da torre", 0, [3230, ROOF]),
        run("teto do casco", 6, [2515, ROOF]),
        run("glacis", 7, [1900, 1107]),
        run("tampa do motor", 15, [500, 900], "al_5083"),
        {
          label: "glacis",
          layers: [
            { thickness: 7, material: "steel_rha", label: "quebra-ondas" },
            { thickness: 7, material: "steel_rha", label: "glacis" },
          ],
          to: [0, NOSE],
        },
        run("placa inferior", 19, [1243, 0], "steel_hha"),
      ],
    },
    turret: {
      from: [-823, 0],
      runs: [
        run("traseira da torre", 13, [-646, 311]),
        run("teto da torre", 6, [590, 311]),
        run("frente da torre", 23, [820, 0]),
      ],
    },
    solids: [
      fittingQuad(860, 20, 890, 272, "steel_rha", "máscara do canhão", true),
      // The lid and the bottom of the tank in the doors.
      {
        points: [
          [6500, 1068],
          [6732, 1068],
          [6735, 1078],
          [6500, 1078],
        ],
        material: "steel_rha",
        label: "porta",
      },
      {
        points: [
          [6270, 153],
          [6454, 153],
          [6457, 163],
          [6270, 163],
        ],
        material: "steel_rha",
        label: "porta",
      },
    ],
    gun: {
      v: 157,
      muzzle: 2385,
      bore: 73,
      sections: [
        gunSection("boca", 45, 108),
        gunSection("tubo", 855, 90),
        gunSection("porca", 60, 126),
        gunSection("luva", 200, 108),
        gunSection("recuperador", 335, 135),
      ],
      inside: steelTube(120),
    },
  },
);
