// M103.
import { mm } from "../../../../scene/geometry";
import { measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Gives the compact figures and the millimetre side section of a tank with a mostly cast front and
 * turret. The three constants fix the front of the hull, and the outline, the nose fraction and
 * the aim point are all worked out from them. Two plate writers supply the runs, one for each
 * usual material, and measuredTankSpec takes both halves together.
 */
const ROOF = 1250;
/**
 * The upper and lower front plates meet at this height, at x 0. The lower one slopes back at 50°
 * to lean(610, 50), about 727 mm, where the hull outline both starts and ends.
 */
const NOSE = 610;
/**
 * Where the 60° glacis meets the roof: 640 × tan 60° is about 1109 mm. Deriving it keeps the drawn
 * slope equal to the angle in the figures.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 60);

/**
 * Writes rolled steel unless told otherwise, so the two front plates have to name steel_cast
 * themselves.
 */
const hull = plateRuns();
/**
 * For the turret, where the whole outline is cast.
 */
const cast = plateRuns("steel_cast");

/**
 * The five gun sections add up to 5670 mm, and 7360 - 5670 = 1690, the foremost point of the gun
 * shield at the height of the bore (460). Move the shield or change a section and the barrel no
 * longer starts at its face. The evacuator's chamber leaves 40 mm at either end: 40 + 480 + 40 =
 * 560.
 */
export const TANK_M103 = measuredTankSpec(
  {
    id: "m103",
    name: "M103",
    year: 1957,
    origin: "United States",
    description:
      "A heavy tank was there to kill other heavy tanks from far away, while lighter ones did the rest. Its long 120 mm gun takes shell and charge in two pieces and needs two loaders. Nose and turret are cast, and the engine burns petrol.",
    tags: ["vehicles", "cold-war"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: castLayers(mm(127)), angle: 60 },
    lowerFront: slopedPlate(114, 50, "steel_cast"),
    rear: slopedPlate(38, 30),
    roof: plate(25),
    belly: plate(38),
    turret: {
      front: { layers: castLayers(mm(127)), angle: 50 },
      rear: plate(51, "steel_cast"),
      roof: plate(38, "steel_cast"),
      mantlet: { ...plate(254, "steel_cast"), height: 0.45 },
    },
    gun: { calibre: mm(120), length: 7.2 },
    engine: { length: 1.9, height: 1, fuel: "gasoline", fuelVolume: 0.71 },
    ammo: { kind: "floor", rounds: 34, calibre: mm(120), roundLength: mm(1400), separateCharge: true },
  },
  {
    roof: ROOF,
    axis: 2960,
    ring: 2160,
    firewall: 4400,
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 50), 0],
      runs: [
        hull("fundo da frente", 38, [3500, 0]),
        hull("fundo de trás", 32, [5933.4, 0]),
        hull("traseira de baixo", 25, [6990, NOSE]),
        hull("traseira de cima", 38, [6620.5, ROOF]),
        hull("teto do casco", 25, [4040, ROOF]),
        hull("anel da torre", 0, [1880, ROOF]),
        hull("teto do casco", 25, [GLACIS_TOP, ROOF]),
        hull("glacis", 127, [0, NOSE], "steel_cast"),
        hull("placa inferior", 114, [lean(NOSE, 50), 0], "steel_cast"),
      ],
    },
    turret: {
      from: [-1080, 0],
      runs: [
        cast("colar do anel", 60, [-1080, 60]),
        cast("fundo do nicho", 51, [-2150, 260]),
        cast("traseira da torre", 51, [-2410, 480]),
        cast("traseira da torre", 51, [-2380, 980]),
        cast("traseira da torre", 51, [-2150, 1170]),
        cast("teto da torre", 38, [300, 1190]),
        cast("teto da torre", 38, [700, 1150]),
        cast("frente da torre", 127, [1480, 780]),
        cast("escudo do canhão", 254, [1660, 650]),
        cast("escudo do canhão", 254, [1690, 460]),
        cast("escudo do canhão", 254, [1640, 260]),
        cast("frente da torre", 127, [1420, 90]),
        cast("fundo da torre", 100, [1080, 60]),
        cast("colar do anel", 60, [1080, 0]),
      ],
    },
    gun: {
      v: 460,
      muzzle: 7360,
      bore: 120,
      sections: [
        gunSection("boca", 80, 240),
        gunSection("evacuador", 560, 300, { core: 215, chambers: [[40, 480, 270]] }),
        gunSection("tubo", 2400, 215),
        gunSection("tubo", 1900, 240),
        gunSection("reforço", 730, 280),
      ],
      inside: steelTube(300),
    },
  },
);
