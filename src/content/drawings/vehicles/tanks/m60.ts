// M60A1 Patton.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, hollowFittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Puts together the figures and the side section of a tank with cast armour, then fills the
 * section with separate parts. Outline runs make the closed hull and the turret shell; solids add
 * what stands on the turret, and fittings what sits inside. Parts marked as turret parts use
 * coordinates from the ring centre, positive forwards, and the others use hull coordinates from
 * the nose backwards. The constants tie the front outline to the aim point.
 */
const ROOF = 1200;
/**
 * Height of the foremost edge, where two cast plates meet at x 0. The lower one runs back at 55°
 * to lean(500, 55), about 714 mm.
 */
const NOSE = 500;
/**
 * 700 × tan 65° is about 1501 mm. Half of it, with the mean of NOSE and ROOF, aims at the middle
 * of the glacis: about (751, 850).
 */
const GLACIS_TOP = lean(ROOF - NOSE, 65);

/**
 * Rolled steel by default; the glacis and the lower front plate override it with steel_cast.
 */
const hull = plateRuns();
/**
 * Same writer with cast steel as the default, so the turret runs need no fourth argument.
 */
const cast = plateRuns("steel_cast");

/**
 * The cupola is two separate walls with a hatch across them, which leaves the space from -860 to
 * -380 open. The walls start at 935, below the outer roof line (about 948 at x -380), so no slit
 * shows at their foot, and the hatch starts at 1210 where they end. The vision blocks fit within
 * the sloping walls. Along the hull, the tank from 3990 to 4250 fits between firewall (3950) and
 * engineAt (4300). The gun sections total 3690 mm and end at 1699, beside the shield's foremost
 * point at 1700.
 */
export const TANK_M60A1 = measuredTankSpec(
  {
    id: "m60a1",
    name: "M60A1 Patton",
    year: 1962,
    origin: "United States",
    description:
      "Hull and turret are cast, and the glacis is 109 mm at 65°. The commander has a cupola of his own above the 105 mm gun. The rounds are racked in the crew's compartment, with nothing between the two; the engine is a diesel.",
    tags: ["vehicles", "cold-war"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: castLayers(mm(109)), angle: 65 },
    lowerFront: slopedPlate(143, 55, "steel_cast"),
    rear: slopedPlate(41, 30),
    roof: plate(36),
    belly: plate(19),
    turret: {
      front: { layers: castLayers(mm(127)), angle: 60 },
      rear: plate(57, "steel_cast"),
      roof: plate(25, "steel_cast"),
    },
    gun: { calibre: mm(105), length: 3.69 },
    engine: { length: 1.6, height: 1, fuel: "diesel", fuelVolume: 1.457 },
    ammo: { kind: "floor", rounds: 63, calibre: mm(105), roundLength: mm(990) },
  },
  {
    roof: ROOF,
    axis: 2900,
    ring: 2159,
    firewall: 3950,
    engineAt: 4300,
    fuelBox: [3990, 19, 4250, 980],
    ammoAt: 3400,
    readyRack: false,
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 55), 0],
      runs: [
        hull("assoalho", 19, [3950, 0]),
        hull("assoalho", 13, [6650, 0]),
        hull("traseira inferior", 41, [6947, 560]),
        hull("portas da grade", 25, [6947, 1050]),
        hull("traseira", 30, [6820, ROOF]),
        hull("teto do motor", 30, [3980, ROOF]),
        hull("anel da torre", 0, [1820, ROOF]),
        hull("teto do casco", 36, [GLACIS_TOP, ROOF]),
        hull("glacis", 109, [0, NOSE], "steel_cast"),
        hull("placa inferior", 143, [lean(NOSE, 55), 0], "steel_cast"),
      ],
    },
    turret: {
      from: [-1150, 0],
      runs: [
        cast("traseira da torre", 57, [-1150, 180]),
        cast("fundo do nicho", 25, [-2150, 180]),
        cast("traseira do nicho", 57, [-2260, 700]),
        cast("traseira do nicho", 57, [-2100, 900]),
        cast("teto da torre", 25, [-600, 950]),
        cast("teto da torre", 25, [700, 940]),
        cast("frente da torre", 100, [1250, 760]),
        cast("escudo do canhão", 127, [1640, 590]),
        cast("escudo do canhão", 127, [1700, 300]),
        cast("frente da torre", 160, [1350, 120]),
        cast("frente da torre", 120, [1120, 0]),
      ],
    },
    solids: [
      {
        turret: true,
        points: [
          [-380, 935],
          [-290, 935],
          [-310, 1210],
          [-380, 1210],
        ],
        material: "steel_cast",
        label: "cúpula",
      },
      {
        turret: true,
        points: [
          [-970, 935],
          [-860, 935],
          [-860, 1210],
          [-945, 1210],
        ],
        material: "steel_cast",
        label: "cúpula",
      },
      {
        turret: true,
        points: [
          [-960, 1210],
          [-300, 1210],
          [-390, 1290],
          [-870, 1290],
        ],
        material: "steel_cast",
        label: "escotilha da cúpula",
      },
      fittingQuad(-378, 1080, -307, 1160, "glass", "bloco de visão", true),
      fittingQuad(-945, 1080, -862, 1160, "glass", "bloco de visão", true),
      fittingQuad(-320, 1130, 350, 1165, "steel_rha", "metralhadora .50", true),
      fittingQuad(-2420, 600, -2180, 620, "steel_mild", "cesto", true),
      fittingQuad(-2420, 600, -2400, 880, "steel_mild", "cesto", true),
    ],
    gun: {
      v: 440,
      muzzle: 5389,
      bore: 105,
      sections: [
        gunSection("tubo", 1690, 150),
        gunSection("evacuador", 1000, 235, { core: 165, chambers: [[20, 960, 215]] }),
        gunSection("tubo", 1000, 200),
      ],
      inside: steelTube(270),
    },
    fittings: [
      ...hollowFittingQuad(5970, -20, 6720, 820, 40, "steel_cast", "transmissão"),
      fittingQuad(6080, 0, 6560, 560, "steel_rha", "engrenagens"),
      ...hollowFittingQuad(4350, 1030, 5950, 1210, 25, "al_6061", "ventiladores"),
      ...hollowFittingQuad(-2080, 180, -1500, 520, 20, "steel_mild", "rádios", true),
      ...hollowFittingQuad(-1450, 180, -1200, 420, 20, "steel_mild", "ventilador", true),
      ...hollowFittingQuad(500, 780, 760, 960, 25, "steel_mild", "telêmetro", true),
    ],
  },
);
