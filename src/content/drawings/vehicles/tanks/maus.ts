// Panzer VIII Maus: a diesel amidships drives two generators, all drawn in section.
import { mm } from "../../../../scene/geometry";
import type { Point } from "../../../../scene/sceneTypes";
import { fittingQuad, hollowFittingQuad, measuredTankSpec, type TankFitting } from "../../../tanks/measured";
import type { ArmourSolid } from "../../../tanks/model";
import { plate, rhaLayers, slopedPlate } from "../../../tanks/model";
import { roundEndFittings } from "./fittings";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Composes a very detailed side section out of plain quads and pairs it with compact figures in
 * metres. Three helpers return parts that the final spec spreads into its lists: the mantlet bell
 * goes to the solids, the engine and the two generators to the fittings. The engine helper has its
 * hull positions written in, while the generator helper is called twice with different ends.
 * Shafts, bulkheads and a coupling in the spec join these groups, so their x values must agree
 * with those in the helpers.
 */
const ROOF = 1520;
const NOSE = 730;
/**
 * 790 × tan 55° is about 1128 mm behind the tip. The driver's roof ends there and the upper front
 * plate begins.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 55);
/**
 * Height of the bore above the turret base. The gun, the bell and the foremost point of the turret
 * front share it, so they move together; the other turret points are literals and stay.
 */
const GUN_AXIS = 660;

const run = plateRuns();

/** Half of the bell that covers the mantlet: above the gun for side 1, below it for -1. */
function mantletBell(side: number): ArmourSolid {
  // Nine points, k from 0 to 8, give eight straight pieces. The Point return type makes each pair
  // a tuple instead of a number array.
  const curve = Array.from({ length: 9 }, (_, k): Point => {
    // Runs from 0 at the turret to 1 at the front rim, both ends included.
    const r = k / 8;
    // The half-height falls as a parabola that flattens at the rim: 470 mm at r 0, 225 + 245 ×
    // 0.25 = 286.25 at r 0.5, and 225 at r 1. For side 1 the outer edge so goes from y 1130 down
    // to 885.
    return [1950 + 1050 * r, GUN_AXIS + side * (225 + 245 * (1 - r) ** 2)];
  });
  // The curve goes forwards, so the inner edge must come back from 3000 to 1950, or the polygon
  // would cross itself. That edge lies 150 mm from the axis, the radius of the 300 mm tube inside.
  return {
    points: [...curve, [3000, GUN_AXIS + side * 150], [1950, GUN_AXIS + side * 150]],
    material: "steel_cast",
    label: "sino do mantelete",
  };
}

/**
 * Lists the engine from outer parts to the parts within them: the block comes before the cylinder
 * spaces, which have null as material, and these come before the rods and pistons that stand in
 * them.
 */
function engineFittings(): TankFitting[] {
  // Heights of the piston undersides, mirrored about the middle: first and last, second and fifth,
  // third and fourth stand level.
  const pistons = [700, 560, 640, 640, 560, 700];
  // A pitch of 225 mm with 185 mm bores leaves 40 mm of block between neighbours. The last bore
  // runs from 3460 to 3645, inside the block's end at 3720.
  const cylinders = pistons.map((piston, k) => ({ piston, left: 2335 + 225 * k }));
  // Counterweight, rod and valve are all centred on left + 92.5, half a bore. The rod reaches 20
  // mm into its piston, so it follows the piston height without a gap.
  return [
    fittingQuad(2360, 20, 2440, 210, "steel_rha", "apoio do motor"),
    fittingQuad(3580, 20, 3660, 210, "steel_rha", "apoio do motor"),
    ...hollowFittingQuad(2320, 150, 3700, 330, 25, "cast_iron", "cárter de óleo"),
    { ...fittingQuad(2345, 175, 3675, 240, "oil_hydraulic", "óleo"), welded: false },
    ...hollowFittingQuad(2300, 305, 3720, 500, 35, "cast_iron", "cárter do virabrequim"),
    fittingQuad(2250, 380, 3800, 430, "steel_rha", "virabrequim"),
    ...cylinders.map(({ left }) => fittingQuad(left + 55, 345, left + 130, 380, "steel_rha", "contrapeso")),
    fittingQuad(2300, 480, 3720, 820, "cast_iron", "bloco do motor"),
    ...cylinders.flatMap(({ piston, left }) => [
      fittingQuad(left, 520, left + 185, 800, null, "cilindro"),
      fittingQuad(left + 78.5, 425, left + 106.5, piston + 20, "steel_rha", "biela"),
      fittingQuad(left, piston, left + 185, piston + 110, "al_6061", "pistão"),
      fittingQuad(left + 83.5, 780, left + 101.5, 975, "steel_rha", "válvula"),
    ]),
    fittingQuad(2300, 820, 3720, 950, "al_6061", "cabeçote"),
    ...hollowFittingQuad(2290, 940, 3730, 1055, 30, "steel_mild", "tampa das válvulas"),
    fittingQuad(2300, 980, 3720, 1015, "steel_rha", "comando de válvulas"),
    fittingQuad(2320, 1045, 3340, 1145, "al_6061", "coletor de admissão"),
    ...hollowFittingQuad(3330, 1045, 3700, 1290, 25, "al_6061", "compressor"),
    fittingQuad(3310, 1150, 3720, 1185, "steel_rha", "eixo do compressor"),
    fittingQuad(3420, 1095, 3610, 1240, "steel_rha", "rotor do compressor"),
    ...hollowFittingQuad(2320, 1135, 3200, 1420, 30, "steel_mild", "filtro de ar"),
    fittingQuad(3720, 190, 3800, 620, "steel_rha", "volante"),
  ];
}

/**
 * Everything is placed from the two ends, so the length may change, but the rotor coils need x1 -
 * x0 above 340 to keep a positive width. The calls use 890, which makes them 550 mm long.
 */
function generatorFittings(x0: number, x1: number): TankFitting[] {
  // Heights mirror about the shaft centre at 490. The stators touch the casing's 30 mm walls, and
  // the rotor coils lie against the inside of the rotor's 35 mm shell.
  return [
    ...hollowFittingQuad(x0, 20, x1, 960, 30, "steel_mild", "carcaça do gerador"),
    fittingQuad(x0 + 30, 840, x1 - 30, 930, "steel_mild", "estator"),
    fittingQuad(x0 + 30, 50, x1 - 30, 140, "steel_mild", "estator"),
    fittingQuad(x0 + 70, 780, x1 - 70, 840, "copper", "bobinas do estator"),
    fittingQuad(x0 + 70, 140, x1 - 70, 200, "copper", "bobinas do estator"),
    ...hollowFittingQuad(x0 + 100, 300, x1 - 170, 680, 35, "steel_mild", "rotor"),
    fittingQuad(x0 + 135, 335, x1 - 205, 380, "copper", "bobina do rotor"),
    fittingQuad(x0 + 135, 600, x1 - 205, 645, "copper", "bobina do rotor"),
    fittingQuad(x0 - 20, 465, x1 + 20, 515, "steel_rha", "eixo do gerador"),
    fittingQuad(x1 - 150, 400, x1 - 90, 580, "copper", "comutador"),
    fittingQuad(x1 - 140, 575, x1 - 100, 785, "steel_mild", "escovas"),
    fittingQuad(x0 + 40, 340, x0 + 70, 640, "al_6061", "ventilador do gerador"),
  ];
}

/**
 * The generator shafts stick out 20 mm, to 6160 and from 6170, and the coupling from 6120 to 6210
 * bridges the 10 mm between them. In the transmission the gear pairs meet at 320, with shafts
 * through their centres at 210 and 430. The gun sections total 3750 mm, so the barrel starts at
 * 6750 - 3750 = 3000, the bell's rim. The crankshaft ends at 3800, where the first drive shaft
 * takes over at the same height.
 */
export const TANK_MAUS = measuredTankSpec(
  {
    id: "maus",
    name: "Panzer VIII Maus",
    year: 1944,
    origin: "Germany",
    description:
      "One hundred and eighty-eight tonnes: no heavier tank was ever built. The diesel drives two generators, and electric motors turn the tracks. Behind the thick front the driver sits shut away in the nose, far from the crew of the 128 mm gun.",
    tags: ["vehicles", "ww2"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: rhaLayers(mm(200)), angle: 55 },
    lowerFront: slopedPlate(200, 35),
    rear: slopedPlate(153, 40),
    roof: plate(60),
    belly: plate(100),
    turret: {
      front: { layers: rhaLayers(mm(220)), angle: 0 },
      rear: plate(205),
      roof: plate(60),
      mantlet: { ...plate(250, "steel_cast"), height: 0.9 },
    },
    gun: { calibre: mm(128), length: 3.75 },
    engine: { length: 1.45, height: 1.05, fuel: "diesel", fuelVolume: 2.7 },
    ammo: { kind: "sponson", rounds: 68, calibre: mm(128), roundLength: mm(1420), separateCharge: true },
  },
  {
    roof: ROOF,
    axis: 5700,
    ring: 2959,
    firewall: 2030,
    midEngine: true,
    engineAt: 2280,
    engineDrawn: true,
    fuelBox: [2050, 100, 2260, 1100],
    ammoAt: 6165,
    readyRack: false,
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 35), 0],
      runs: [
        run("assoalho", 100, [2030, 0]),
        run("assoalho", 50, [8457.8, 0]),
        run("traseira inferior", 153, [8810, 610]),
        run("traseira", 153, [8046.4, ROOF]),
        run("teto do casco", 60, [7179.5, ROOF]),
        run("anel da torre", 0, [4220.5, ROOF]),
        run("teto do casco", 60, [3850, ROOF]),
        run("capô do motor", 60, [3700, 1670]),
        run("grade do motor", 60, [2200, 1670]),
        run("capô do motor", 60, [2050, ROOF]),
        run("teto do motorista", 103, [GLACIS_TOP, ROOF]),
        run("chapa de cima", 200, [0, NOSE]),
        run("chapa de baixo", 200, [lean(NOSE, 35), 0]),
      ],
    },
    turret: {
      from: [-1469.5, 0],
      runs: [
        run("fundo da torre", 60, [-2200, 0]),
        run("traseira da torre", 205, [-1981.4, 1240]),
        run("teto da torre", 60, [1500, 1240]),
        run("frente da torre", 220, [1850, 1150]),
        run("frente da torre", 220, [2040, 910]),
        run("frente da torre", 220, [2090, GUN_AXIS]),
        run("frente da torre", 220, [2030, 330]),
        run("frente da torre", 220, [1850, 120]),
        run("frente da torre", 220, [1650, 0]),
        run("fundo da torre", 60, [1469.5, 0]),
      ],
    },
    solids: [
      { ...mantletBell(1), turret: true },
      { ...mantletBell(-1), turret: true },
      fittingQuad(1050, 1220, 1300, 1440, "steel_rha", "periscópio do atirador", true),
      fittingQuad(1070, 1360, 1280, 1420, "glass", "visor", true),
      fittingQuad(350, 1220, 600, 1440, "steel_rha", "periscópio do comandante", true),
      fittingQuad(370, 1360, 580, 1420, "glass", "visor", true),
    ],
    gun: {
      v: GUN_AXIS,
      muzzle: 6750,
      bore: 128,
      sections: [gunSection("tubo", 1900, 240, { core: 200 }), gunSection("tubo", 1850, 255, { core: 200 })],
      inside: steelTube(300),
    },
    fittings: [
      fittingQuad(3905, 10, 3935, 1560, "steel_mild", "antepara"),
      fittingQuad(7120, 30, 7150, 1300, "steel_mild", "antepara"),
      ...engineFittings(),
      fittingQuad(3800, 380, 3905, 430, "steel_rha", "eixo"),
      fittingQuad(3935, 380, 5250, 430, "steel_rha", "eixo"),
      ...hollowFittingQuad(3815, 10, 3895, 760, 15, "steel_mild", "extintor"),
      fittingQuad(-1360, 970, -1320, 1190, "steel_mild", "suporte do rádio", true),
      fittingQuad(-2050, 40, -1520, 70, "steel_mild", "estante de prontidão", true),
      fittingQuad(-2050, 270, -1520, 295, "steel_mild", "estante de prontidão", true),
      fittingQuad(-1545, 40, -1520, 520, "steel_mild", "estante de prontidão", true),
      ...[143, 368].flatMap((y) => [-1640, -1810].flatMap((x) => roundEndFittings(x, y, 80, 62))),
      ...generatorFittings(5250, 6140),
      ...generatorFittings(6190, 7080),
      fittingQuad(6120, 430, 6210, 550, "steel_rha", "acoplamento"),
      ...hollowFittingQuad(7200, 30, 8300, 780, 40, "steel_cast", "transmissão"),
      fittingQuad(7200, 195, 8300, 225, "steel_rha", "eixo da transmissão"),
      fittingQuad(7150, 415, 8300, 445, "steel_rha", "eixo da transmissão"),
      ...[7450, 7750, 8050].flatMap((x) => [
        fittingQuad(x - 110, 100, x + 110, 320, "steel_rha", "engrenagem"),
        fittingQuad(x - 80, 320, x + 80, 540, "steel_rha", "engrenagem"),
      ]),
    ],
  },
);
