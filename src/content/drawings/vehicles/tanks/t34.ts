// T-34-85: its sloped glacis is also cast anew in materials that don't exist, so those plates are labelled "glacis".
import { mm } from "../../../../scene/geometry";
import { fittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Roof height at the ring and the glacis, but not the hull's highest point: the engine cover rises
 * to 1314 between 4475 and 3400 and comes back down to this level at 3215.
 */
const ROOF = 1184;
/**
 * Both front plates slope back 60° from this height. The lower one reaches the floor 330 × tan
 * 60°, about 572 mm, behind the tip.
 */
const NOSE = 330;
/**
 * 854 mm of rise at 60° gives about 1479 mm, which leaves only some 76 mm of roof before the ring
 * opens at 1555.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 60);

/**
 * Hard steel for the whole hull, matching the steel_hha plates in the armour data.
 */
const hull = plateRuns("steel_hha");
/**
 * Cast steel for the turret walls; the roof run overrides it with steel_rha.
 */
const cast = plateRuns("steel_cast");

/**
 * The ring opening spans 1555 to 3155, which is the 1600 of ring centred on axis 2355, so these
 * values move together. The upper rear plate's end, 5115.3, is 5885 less 693 × tan 48°, with the
 * 48° taken from rear. The gun mask is a box of three 40 mm pieces: a front wall from 1495 to
 * 1535, and a top and bottom reaching back to the turret at 1300. Its height, 621 - 271 = 350,
 * matches the mantlet's 0.35. The tube's 2770 mm ends at 1535, on the mask's front.
 */
export const TANK_T34_85 = measuredTankSpec(
  {
    id: "t34_85",
    name: "T-34-85",
    year: 1944,
    origin: "Soviet Union",
    description:
      "Slope made this tank famous: its front plate, 45 mm at 60°, is as much steel to get through as 90 mm upright, and light shot glances off it. The engine burns diesel, and the rounds lie on the floor under the crew.",
    tags: ["vehicles", "ww2"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: [plate(45, "steel_hha")], angle: 60 },
    lowerFront: slopedPlate(45, 60, "steel_hha"),
    rear: slopedPlate(45, 48, "steel_hha"),
    roof: plate(20, "steel_hha"),
    belly: plate(20, "steel_hha"),
    turret: {
      front: { layers: castLayers(mm(90)), angle: 0 },
      rear: plate(52, "steel_cast"),
      roof: plate(20),
      mantlet: { ...plate(40, "steel_cast"), height: 0.35 },
    },
    gun: { calibre: mm(85), length: 2.77 },
    engine: { length: 1.3, height: 0.9, fuel: "diesel", fuelVolume: 0.545 },
    ammo: { kind: "floor", rounds: 55, calibre: mm(85), roundLength: mm(930) },
  },
  {
    roof: ROOF,
    axis: 2355,
    ring: 1600,
    firewall: 3140,
    fuelBox: [4520, 40, 5000, 800],
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 60), 0],
      runs: [
        hull("assoalho", 20, [1500, 0]),
        hull("assoalho", 13, [5394, 0]),
        hull("traseira inferior", 45, [5885, 491]),
        hull("traseira superior", 45, [5115.3, ROOF]),
        hull("teto da transmissão", 20, [4660, ROOF]),
        hull("tampa do motor", 20, [4475, 1314]),
        hull("tampa do motor", 20, [3400, 1314]),
        hull("tampa do motor", 20, [3215, ROOF]),
        hull("teto do casco", 20, [3155, ROOF]),
        hull("anel da torre", 0, [1555, ROOF]),
        hull("teto do casco", 20, [GLACIS_TOP, ROOF]),
        hull("glacis", 45, [0, NOSE]),
        hull("placa inferior", 45, [lean(NOSE, 60), 0]),
      ],
    },
    turret: {
      from: [-800, 0],
      runs: [
        cast("colar do anel", 30, [-800, 100]),
        cast("fundo do nicho", 30, [-1130, 130]),
        cast("fundo do nicho", 30, [-1466, 214]),
        cast("traseira da torre", 52, [-1525, 430]),
        cast("traseira da torre", 52, [-1460, 660]),
        cast("traseira da torre", 52, [-1336, 865]),
        cast("teto da torre", 20, [512, 865], "steel_rha"),
        cast("frente da torre", 60, [822, 803]),
        cast("frente da torre", 60, [1070, 747]),
        cast("frente da torre", 75, [1194, 648]),
        cast("frente da torre", 90, [1256, 558]),
        cast("frente da torre", 90, [1300, 540]),
        cast("frente da torre", 90, [1296, 384]),
        cast("frente da torre", 80, [1224, 260]),
        cast("frente da torre", 80, [1150, 167]),
        cast("frente da torre", 80, [942, 105]),
        cast("frente da torre", 80, [800, 100]),
        cast("colar do anel", 30, [800, 0]),
      ],
    },
    solids: [
      fittingQuad(1495, 271, 1535, 621, "steel_cast", "máscara do canhão", true),
      fittingQuad(1300, 581, 1495, 621, "steel_cast", "máscara do canhão", true),
      fittingQuad(1300, 271, 1495, 311, "steel_cast", "máscara do canhão", true),
    ],
    gun: {
      v: 436,
      muzzle: 4305,
      bore: 85,
      sections: [gunSection("tubo", 925, 132), gunSection("tubo", 925, 142), gunSection("tubo", 920, 152)],
      inside: steelTube(170),
    },
  },
);
