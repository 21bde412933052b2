// T-55: its cast turret thins from 200 mm at the gun to 30 mm on top.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * At this height the upper rear plate ends at 5716.2, a literal that rests on it: 6002 less 165 ×
 * tan 60°.
 */
const ROOF = 1005;
/**
 * Height of the tip where the two 100 mm plates meet. They lean differently, 60° above and 55°
 * below, so the lower plate's foot is worked out separately, about 528 mm back.
 */
const NOSE = 370;
/**
 * 635 mm of rise at 60° comes to about 1100 mm, half of which gives the x of aim.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 60);

/**
 * The floor run overrides the default with steel_mild, in step with the belly plate.
 */
const hull = plateRuns();
/**
 * The turret's curve is made of short straight cast runs, each with its own thickness.
 */
const cast = plateRuns("steel_cast");

/**
 * Turret runs start at the rear of the ring and go over the top to the front, so their order sets
 * the shape as well as the armour. The 22° given for the turret front is the slope of the first
 * 200 mm run, from [1156, 439] to [1253, 198]: 97 back for 241 up. The ring opening, 2022 to 3838,
 * equals ring 1816 around axis 2930. Gun sections are listed from the muzzle inward and total
 * 4088, so they end at 1642, 2 mm in front of the mask. Adding or resizing one shifts that root
 * unless muzzle changes too.
 */
export const TANK_T55 = measuredTankSpec(
  {
    id: "t55",
    name: "T-55",
    year: 1958,
    origin: "Soviet Union",
    description:
      "With the T-54, from which it grew, about a hundred thousand were built: no tank has been more common. The hull is low, and shots glance off the round cast turret. Rounds are spread through the fighting compartment and stand even in the fuel tanks.",
    tags: ["vehicles", "cold-war"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: rhaLayers(mm(100)), angle: 60 },
    lowerFront: slopedPlate(100, 55),
    rear: slopedPlate(45, 17),
    roof: plate(30),
    belly: plate(20, "steel_mild"),
    turret: {
      front: { layers: castLayers(mm(200)), angle: 22 },
      rear: plate(65, "steel_cast"),
      roof: plate(30, "steel_cast"),
    },
    gun: { calibre: mm(100), length: 4.09 },
    engine: { length: 0.93, height: 0.75, fuel: "diesel", fuelVolume: 0.68 },
    ammo: { kind: "floor", rounds: 43, calibre: mm(100), roundLength: mm(930) },
  },
  {
    roof: ROOF,
    axis: 2930,
    ring: 1816,
    firewall: 3775,
    fuelBox: [4790, 40, 5300, 800],
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 55), 0],
      runs: [
        hull("assoalho", 20, [5305, 0], "steel_mild"),
        hull("traseira inferior", 20, [5799.5, 180]),
        hull("traseira", 45, [6002, 840]),
        hull("traseira superior", 30, [5716.2, ROOF]),
        hull("teto do motor", 15, [3838, ROOF]),
        hull("anel da torre", 0, [2022, ROOF]),
        hull("teto do casco", 30, [GLACIS_TOP, ROOF]),
        hull("glacis", 100, [0, NOSE]),
        hull("placa inferior", 100, [lean(NOSE, 55), 0]),
      ],
    },
    turret: {
      from: [-1288, 0],
      runs: [
        cast("traseira da torre", 65, [-1268, 313]),
        cast("traseira da torre", 65, [-1172, 522]),
        cast("traseira da torre", 50, [-1075, 647]),
        cast("traseira da torre", 50, [-978, 742]),
        cast("teto da torre", 30, [-881, 783]),
        cast("teto da torre", 30, [-396, 747]),
        cast("teto da torre", 30, [186, 715]),
        cast("teto da torre", 30, [768, 647]),
        cast("teto da torre", 30, [962, 616]),
        cast("frente da torre", 70, [1059, 533]),
        cast("frente da torre", 110, [1156, 439]),
        cast("frente da torre", 200, [1253, 198]),
        cast("frente da torre", 200, [1369, 0]),
      ],
    },
    solids: [fittingQuad(1600, 95, 1640, 545, "steel_cast", "máscara do canhão", true)],
    gun: {
      v: 320,
      muzzle: 5730,
      bore: 100,
      sections: [
        gunSection("tubo", 71, 137),
        gunSection("tubo", 13, 130),
        gunSection("evacuador", 706, 188),
        gunSection("tubo", 48, 160),
        gunSection("tubo", 1410, 148),
        gunSection("tubo", 625, 170),
        gunSection("tubo", 625, 205),
        gunSection("tubo", 590, 240),
      ],
      inside: steelTube(240),
    },
  },
);
