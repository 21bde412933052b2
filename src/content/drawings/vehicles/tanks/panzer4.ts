// Panzer IV Ausf. H.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, hollowFittingQuad, measuredTankSpec } from "../../../tanks/measured";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Top of the driver's plate and level of the deck. The 425 used for that plate and for the rear
 * one is 1225 - 800, typed as a number, so a new roof height means changing both, along with the
 * 1012.5 in aim.
 */
const ROOF = 1225;
/**
 * The nose plate rises from 150 to 600 and leans back 14°, so its top edge sits about 112 mm
 * behind the foremost point at x = 0.
 */
const NOSE_TOP = lean(450, 14);
/**
 * The thin glacis climbs only 200 mm, from 600 to 800, but at 72° that carries it some 616 mm
 * back, to about 728.
 */
const DRIVER_PLATE_FOOT = NOSE_TOP + lean(200, 72);
/**
 * Third step of the chain: 425 mm of rise at 10° adds about 75 mm, giving roughly 803. Each of
 * these offsets builds on the one before, so changing the nose angle shifts everything above it.
 */
const DRIVER_PLATE_TOP = DRIVER_PLATE_FOOT + lean(425, 10);

/**
 * Default material for the thin plates; the nose and the driver's plate name steel_hha themselves
 * to match the armour data.
 */
const run = plateRuns();

/** The outer face of the turret's rear plate. */
const turretRearAt = (y: number) => -850 + lean(y, 15);

/**
 * Here the glacis entry in the armour data is the 80 mm driver's plate at 10°, not the 20 mm plate
 * drawn with that label, and aim is the middle of that driver's plate, about [765, 1012.5]. The
 * luggage box is two 20 mm strips and an end plate. The strips start from turretRearAt at their
 * lower and upper edges so that they meet the sloping turret: about -834 at y = 60 and -748 at y =
 * 380. The gun sections sum to 3040 and end at 960, inside the mantlet, whose front is at 995.
 */
export const TANK_PZ4H = measuredTankSpec(
  {
    id: "pz4h",
    name: "Panzer IV Ausf. H",
    year: 1943,
    origin: "Germany",
    description:
      "Only the nose and the driver's plate are strong: 80 mm of hardened steel, but nearly upright. Everywhere else the armour is thin. There is petrol under the floor, and the rounds are racked round the crew.",
    tags: ["vehicles", "ww2"],
    noseFraction: 600 / ROOF,
    glacis: { layers: [plate(80, "steel_hha")], angle: 10 },
    lowerFront: slopedPlate(80, 14, "steel_hha"),
    rear: slopedPlate(20, 11),
    roof: plate(16),
    belly: plate(16),
    turret: {
      front: { layers: rhaLayers(mm(50)), angle: 10 },
      rear: plate(30),
      roof: plate(16),
      mantlet: { ...plate(50), height: 0.3 },
    },
    gun: { calibre: mm(75), length: 3.04 },
    engine: { length: 1.15, height: 0.88, fuel: "gasoline", fuelVolume: 0.47 },
    ammo: { kind: "floor", rounds: 87, calibre: mm(75), roundLength: mm(730) },
  },
  {
    roof: ROOF,
    axis: 2700,
    ring: 1600,
    firewall: 3600,
    engineAt: 3700,
    fuelBox: [3380, 16, 3570, 640],
    ammoAt: 2950,
    readyRack: false,
    aim: [(DRIVER_PLATE_FOOT + DRIVER_PLATE_TOP) / 2, 1012.5],
    hull: {
      from: [lean(150, 64), 0],
      runs: [
        run("assoalho", 16, [4880, 0]),
        run("traseira inferior", 20, [5100, 380]),
        run("traseira inferior", 20, [5040, 800]),
        run("traseira", 20, [5040 - lean(425, 11), ROOF]),
        run("teto do motor", 16, [3500, ROOF]),
        run("anel da torre", 0, [1900, ROOF]),
        run("teto do casco", 16, [DRIVER_PLATE_TOP, ROOF]),
        run("chapa do motorista", 80, [DRIVER_PLATE_FOOT, 800], "steel_hha"),
        run("glacis", 20, [NOSE_TOP, 600]),
        run("nariz", 80, [0, 150], "steel_hha"),
        run("placa de baixo do nariz", 30, [lean(150, 64), 0]),
      ],
    },
    turret: {
      from: [-850, 0],
      runs: [
        run("traseira da torre", 30, [turretRearAt(570), 570]),
        run("teto da torre", 16, [600, 570]),
        run("teto da torre", 16, [780, 480]),
        run("frente da torre", 50, [900, 0]),
      ],
    },
    solids: [
      {
        turret: true,
        points: [
          [970, 440],
          [995, 300],
          [970, 160],
          [890, 150],
          [890, 450],
        ],
        material: "steel_rha",
        label: "mantelete",
      },
      fittingQuad(-245, 550, -150, 800, "steel_cast", "cúpula", true),
      fittingQuad(-243, 690, -152, 740, "glass", "visor", true),
      fittingQuad(-695, 550, -600, 800, "steel_cast", "cúpula", true),
      fittingQuad(-693, 690, -602, 740, "glass", "visor", true),
      {
        turret: true,
        points: [
          [-695, 800],
          [-150, 800],
          [-205, 860],
          [-640, 860],
        ],
        material: "steel_cast",
        label: "escotilha da cúpula",
      },
      ...[60, 380].map((y) => ({
        turret: true,
        points: [
          [turretRearAt(y), y],
          [-1250, y],
          [-1250, y + 20],
          [turretRearAt(y + 20), y + 20],
        ] as const,
        material: "steel_mild",
        label: "caixa de bagagem",
      })),
      fittingQuad(-1250, 60, -1230, 400, "steel_mild", "caixa de bagagem", true),
    ],
    gun: {
      v: 300,
      muzzle: 4000,
      bore: 75,
      sections: [
        gunSection("freio de boca", 330, 200, {
          chambers: [
            [50, 100, 160],
            [190, 100, 160],
          ],
        }),
        gunSection("tubo", 1600, 115),
        gunSection("tubo", 560, 150, { core: 115 }),
        gunSection("luva do recuo", 550, 210, { core: 150 }),
      ],
      inside: steelTube(200),
    },
    fittings: [
      ...hollowFittingQuad(3720, 960, 4900, 1240, 25, "al_6061", "radiador"),
      ...hollowFittingQuad(870, 1000, 1250, 1240, 20, "steel_mild", "rádio"),
    ],
  },
);
