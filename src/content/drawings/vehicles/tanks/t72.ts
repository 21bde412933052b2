// The T-72, plain and covered in reactive bricks.
import { mm } from "../../../../scene/geometry";
import type { Point } from "../../../../scene/sceneTypes";
import { layersInMetres, type MeasuredTankDrawing, measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, slopedPlate, type TankSpec } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { barThroughPlate, gunSection, lean, onFrontPlate, plateRuns, steelTube } from "./makers";

/**
 * Heights count in millimetres up from the floor line at y = 0. The test expects a hull height of
 * 978, so neither the driver's tub at -70 nor the engine deck at 1050 counts towards it.
 */
const ROOF = 978;
/**
 * Middle of the turret ring, measured back from the nose. The opening in the roof runs from 2174
 * to 4336: its midpoint is 3255 and its width is the 2162 given as `ring`, so these four numbers
 * must change together.
 */
const AXIS = 3255;
/**
 * Here the glacis meets the lower plate. The bricks are placed from this point too, so they follow
 * the glacis when it moves.
 */
const NOSE: Point = [0, 330];
const GLACIS_ANGLE = 68;
const DRIVER_ROOF = 1000;
/**
 * The glacis rises past ROOF up to the driver's roof, so the height to lean is 1000 - 330 = 670.
 * The angle is taken from the vertical, which puts the top 670 × tan 68°, about 1658 mm, behind
 * the nose.
 */
const GLACIS_TOP = lean(DRIVER_ROOF - NOSE[1], GLACIS_ANGLE);

/**
 * Listed from the outside in. The sum 80 + 105 + 20 is the 205 mm that the test expects, and the
 * same list feeds both the glacis figures and the drawn outline.
 */
const GLACIS: readonly TargetLayer[] = [
  { thickness: 80, material: "steel_rha", label: "steel" },
  { thickness: 105, material: "fiberglass", label: "textolite" },
  { thickness: 20, material: "steel_rha", label: "steel" },
];

/**
 * Also from the outside in. A `gap` is the air in front of the layer that carries it, so 19 mm
 * separate the two inner 3 mm plates. In all the brick is 5 + 6 + 3 + 19 + 3 + 6 + 5 = 47 mm deep.
 */
const BRICK: readonly TargetLayer[] = [
  { thickness: 5, material: "steel_rha", label: "tampa" },
  { thickness: 6, material: "era_explosive", label: "explosivo" },
  { thickness: 3, material: "steel_rha", label: "placa" },
  { thickness: 3, material: "steel_rha", label: "placa", gap: 19 },
  { thickness: 6, material: "era_explosive", label: "explosivo" },
  { thickness: 5, material: "steel_rha", label: "fundo" },
];

/**
 * Each call describes one plate by label, thickness and end point. The plate starts where the
 * previous one ended, so the order of the calls is the shape of the outline. A fourth argument
 * gives that one plate another material.
 */
const hull = plateRuns();
const cast = plateRuns("steel_cast");

/** Where the bricks on the glacis begin, up along it. */
const BRICKS = [0, 1, 2, 3, 4].map((k) => 100 + 302 * k);

/**
 * With 15 mm of air behind it, the outer face stands 15 + 47 = 62 mm off the armour, which is
 * where the test starts its shot. The 57 of the side walls is that distance less the 5 mm outer
 * plate.
 */
const brick = { standoff: 15, layers: BRICK, label: "reactive" };

/**
 * A glacis brick covers 262 mm of its 302 mm pitch, leaving 40 mm bare before the next. It runs
 * from its upper end to its lower, the way the outline descends the glacis. The test's shot lands
 * 335 / cos 68°, about 894 mm up the plate, inside the third brick (704 to 966) and between its
 * walls, so a new spacing can break that test. The turret brick, in turret coordinates, is also
 * 262 mm long at about 68°.
 */
const REACTIVE_ARMOUR: NonNullable<MeasuredTankDrawing["appliques"]> = [
  ...BRICKS.map((up) => ({
    ...brick,
    from: onFrontPlate(NOSE, GLACIS_ANGLE, up + 262),
    to: onFrontPlate(NOSE, GLACIS_ANGLE, up),
  })),
  { ...brick, turret: true, from: [1480, 482], to: [1723, 384] },
];

/** Side walls hold the layers of a brick together, and the brick to the armour. The last two are those on the turret. */
const BRICK_WALLS = [
  ...BRICKS.flatMap((up) => [up, up + 248]).map((up) => barThroughPlate(NOSE, GLACIS_ANGLE, up, 14, 10, 57)),
  ...[124, 248].map((up) => barThroughPlate([AXIS - 1723, ROOF + 384], GLACIS_ANGLE, up, 14, 45, 57)),
].map((points) => ({ points, material: "steel_rha", label: "reactive: parede" }));

const PLAIN = {
  id: "t72",
  name: "T-72",
  year: 1973,
  description:
    "The glacis is a sandwich of steel, fibreglass and steel, 205 mm at 68°, on a very low hull. The charges lie in a carousel on the floor, right under the crew. When they go off, the turret takes flight.",
  tags: ["vehicles", "cold-war"],
};

const REACTIVE = {
  id: "t72_era",
  name: "T-72 with reactive armour",
  year: 1985,
  description:
    "A T-72 under a coat of explosive bricks. A shaped-charge jet sets them off, and the plates that fly apart cut it to pieces. A heavy dart passes almost undisturbed.",
  tags: ["vehicles", "reactive"],
  era: true,
};

/**
 * The flag changes three things: the identifying texts, the brick walls among the solids and the
 * bricks among the appliques. Plates, turret and gun stay the same, which is why the test expects
 * equal measures for both tanks.
 */
export function t72Tank(withEra: boolean): TankSpec {
  // The hull outline runs back along the floor, up the rear, forward over the roof and down the
  // glacis, and must end at its starting point. The zero-thickness run is the ring opening. Turret
  // points count forward from AXIS and up from ROOF. The gun sections, muzzle first, add up to
  // 4746 mm against the stated length of 4.75 m.
  return measuredTankSpec(
    {
      ...(withEra ? REACTIVE : PLAIN),
      origin: "Soviet Union",
      noseFraction: NOSE[1] / ROOF,
      glacis: { layers: layersInMetres(GLACIS), angle: GLACIS_ANGLE },
      lowerFront: slopedPlate(80, 61.5),
      rear: slopedPlate(40, 30),
      roof: plate(20),
      belly: plate(20, "steel_mild"),
      turret: {
        front: { layers: castLayers(mm(350)), angle: 0 },
        rear: plate(65, "steel_cast"),
        roof: plate(45, "steel_cast"),
      },
      gun: { calibre: mm(125), length: 4.75 },
      engine: { length: 0.95, height: 0.85, fuel: "diesel", fuelVolume: 0.7 },
      ammo: { kind: "carousel", rounds: 22, calibre: mm(125), roundLength: mm(700), separateCharge: true },
    },
    {
      roof: ROOF,
      axis: AXIS,
      ring: 2162,
      firewall: 4550,
      engineAt: 4960,
      fuelBox: [4380, 35, 4535, 452],
      aim: [GLACIS_TOP / 2, (NOSE[1] + DRIVER_ROOF) / 2],
      hull: {
        from: [lean(NOSE[1], 61.5), 0],
        runs: [
          hull("assoalho", 20, [893, -70], "steel_mild"),
          hull("banheira do motorista", 20, [2352, -70], "steel_mild"),
          hull("assoalho", 20, [2387, 0], "steel_mild"),
          hull("assoalho", 20, [6090, 0], "steel_mild"),
          hull("traseira inferior", 30, [6360, 270]),
          hull("traseira inferior", 30, [6436.2, 555]),
          hull("traseira", 40, [6670, 960]),
          hull("teto do casco", 20, [6243, 960]),
          hull("teto do casco", 20, [6208, ROOF]),
          hull("teto do motor", 20, [5478, ROOF]),
          hull("teto do motor", 20, [5360, 1050]),
          hull("painel do motor", 20, [4645, 1050]),
          hull("teto do casco", 20, [4645, ROOF]),
          hull("teto do casco", 20, [4336, ROOF]),
          hull("anel da torre", 0, [2174, ROOF]),
          hull("teto do casco", 20, [1747, ROOF]),
          hull("teto do casco", 30, [1747, DRIVER_ROOF]),
          hull("teto do motorista", 30, [GLACIS_TOP, DRIVER_ROOF]),
          { label: "glacis", layers: GLACIS, to: NOSE },
          hull("placa inferior", 80, [lean(NOSE[1], 61.5), 0]),
        ],
      },
      turret: {
        from: [-1216, 0],
        runs: [
          cast("traseira da torre", 65, [-1262, 110]),
          cast("traseira da torre", 65, [-1362, 382]),
          cast("traseira da torre", 65, [-1362, 528]),
          cast("traseira da torre", 65, [-1216, 632]),
          cast("teto da torre", 45, [-903, 632]),
          cast("teto da torre", 45, [-680, 742]),
          cast("teto da torre", 45, [-300, 742]),
          cast("teto da torre", 45, [521, 700]),
          cast("teto da torre", 45, [729, 628]),
          cast("testa da torre", 90, [1633, 410]),
          cast("frente da torre", 60, [1424, 202]),
          cast("frente da torre", 120, [1285, 0]),
        ],
      },
      solids: [
        {
          turret: true,
          points: [
            [1633, 410],
            [1424, 202],
            [1074, 202],
            [1283, 410],
          ],
          material: "steel_cast",
          label: "frente da torre",
        },
        ...[150, 510].map((up) => ({
          points: barThroughPlate([lean(NOSE[1], 61.5), 0], -61.5, up, 30, 20, 50),
          material: "steel_rha",
          label: "braço da lâmina",
        })),
        ...(withEra ? BRICK_WALLS : []),
      ],
      appliques: [
        {
          from: [lean(NOSE[1] - 300, 61.5), 300],
          to: [lean(NOSE[1] - 40, 61.5), 40],
          standoff: 40,
          layers: [{ thickness: 20, material: "steel_rha" }],
          label: "lâmina",
        },
        ...(withEra ? REACTIVE_ARMOUR : []),
      ],
      gun: {
        v: 275,
        muzzle: 6115,
        bore: 125,
        sections: [
          gunSection("tubo", 310, 175),
          gunSection("capa térmica", 662, 230, { material: "al_6061", core: 185, chambers: [[0, 662, 220]] }),
          gunSection("capa térmica", 662, 235, { material: "al_6061", core: 190, chambers: [[0, 662, 225]] }),
          gunSection("evacuador", 870, 250, { core: 200, chambers: [[15, 840, 234]] }),
          gunSection("capa térmica", 866, 245, { material: "al_6061", core: 205, chambers: [[0, 866, 235]] }),
          gunSection("capa térmica", 836, 252, { material: "al_6061", core: 210, chambers: [[0, 836, 242]] }),
          gunSection("tubo", 540, 230),
        ],
        inside: steelTube(240),
      },
    },
  );
}
