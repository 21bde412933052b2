// Caudal Mk II: the tank with the spaced front, drawn anew plate by plate.
import { mm } from "../../../../scene/geometry";
import type { Point } from "../../../../scene/sceneTypes";
import { fittingQuad, hollowFittingQuad, layersInMetres, measuredTankSpec } from "../../../tanks/measured";
import { plate, slopedPlate } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { engineCutawayFittings, gearPairFittings } from "./fittings";
import { barThroughPlate, gunSection, lean, onFrontPlate, plateRuns, steelTube } from "./makers";

/**
 * The roof keeps this height from the glacis back to x = 5200. Behind that the deck climbs to 1120
 * over the engine, so 1050 is not the full height of the hull.
 */
const ROOF = 1050;
/**
 * Where the glacis and the lower plate meet. The outline, the spaced plate and the three bars that
 * carry it are all placed from this point, so they move together when it changes.
 */
const NOSE: Point = [0, 470];
/**
 * Degrees from the vertical, so a larger number lays the plate flatter. The spec, the outline, the
 * bars and the spaced plate share it, which keeps the spaced plate in line with the one behind it.
 */
const GLACIS_ANGLE = 70;
/**
 * How far behind the nose the glacis meets the roof: 1050 - 470 = 580 mm of height at 70° gives
 * about 1594 mm. `aim` takes half of it for the middle of the plate. The driver's periscope starts
 * at 1610 as a plain number, so a flatter glacis would run into it.
 */
const GLACIS_TOP = lean(ROOF - NOSE[1], GLACIS_ANGLE);

/**
 * Height of the bore above the turret ring. It also picks the point on the sloping face from which
 * the muzzle is measured, so raising the gun draws the muzzle back a little.
 */
const GUN_AXIS = 330;
/**
 * Length of the gun in front of the turret's face. The sections are not computed from it but must
 * add up to it: 200 + 2250 + 110 + 480 + 110 + 1830 + 300 + 320 = 5600. A new length needs new
 * sections.
 */
const GUN_LENGTH = 5600;
/**
 * Upper edge of the turret's face. From here the face runs down to height 110 and forward by about
 * 110 mm, to x = 1760, so its lower edge stands nearer to the muzzle.
 */
const FACE_TOP: Point = [1650, 470];
/**
 * Lean of the face from the vertical. At the bore, 140 mm below the upper edge, it brings the face
 * to about x = 1693, which puts the muzzle at about 7293.
 */
const FACE_ANGLE = 17;

/**
 * Outer plate first; the 120 mm `gap` lies in front of the second one. The steel comes to 200 mm
 * and the whole stack to 320 mm, measured square to the face.
 */
const TURRET_FRONT: readonly TargetLayer[] = [
  { thickness: 60, material: "steel_hha", label: "chapa de ataque" },
  { thickness: 140, material: "steel_rha", label: "frente", gap: 120 },
];

/**
 * Each run starts where the one before it ended. The hull's last run comes back to its starting
 * point, while the turret's stops at x = 1150, across the ring from its start at -1150.
 */
const run = plateRuns();

/**
 * The 35 mm spaced plate is the first layer of the spec's `glacis`, but the drawing adds it under
 * `appliques`, with a standoff equal to the 100 mm gap; the hull outline holds just the 120 mm
 * plate. `engineDrawn` goes with the engine in `fittings`, which must agree with the spec: 5700 to
 * 6930 is 1.23 m, and its top at 870 is the height of 0.87. The crankshaft, the shaft behind it
 * and the upper gear shaft share an axis at 340. Quads that end in `true` use turret coordinates,
 * the others those of the hull.
 */
export const TANK_CAUDAL_MK2 = measuredTankSpec(
  {
    id: "x_caudal_mk2",
    name: "Caudal Mk II (experimental)",
    year: 0,
    origin: "Experimental",
    description:
      "The first experimental tank, drawn anew plate by plate. The hull is long and low, and the small turret carries a 120 mm gun that an autoloader feeds from the bustle. The front is spaced steel without any ceramic.",
    tags: ["vehicles", "experimental"],
    noseFraction: NOSE[1] / ROOF,
    glacis: {
      layers: [
        { ...plate(35, "steel_hha"), label: "chapa espaçada" },
        { ...plate(120), label: "glacis", gap: mm(100) },
      ],
      angle: GLACIS_ANGLE,
    },
    lowerFront: slopedPlate(90, 55),
    rear: slopedPlate(35, 12),
    roof: plate(40),
    belly: plate(35),
    turret: { front: { layers: layersInMetres(TURRET_FRONT), angle: FACE_ANGLE }, rear: plate(30), roof: plate(35) },
    gun: { calibre: mm(120), length: mm(GUN_LENGTH) },
    engine: { length: 1.23, height: 0.87, fuel: "diesel", fuelVolume: 0.8 },
    ammo: { kind: "bustle", rounds: 18, calibre: mm(120), roundLength: mm(980), blowout: true },
  },
  {
    roof: ROOF,
    axis: 3900,
    ring: 2200,
    firewall: 5200,
    engineAt: 5700,
    engineDrawn: true,
    fuelBox: [5250, 35, 5600, 1000],
    bustle: [-1320, 180, -2440, 590],
    readyRack: false,
    aim: [GLACIS_TOP / 2, (NOSE[1] + ROOF) / 2],
    hull: {
      from: [lean(NOSE[1], 55), 0],
      runs: [
        run("assoalho", 35, [3200, 0]),
        run("assoalho", 25, [7950, 0]),
        run("traseira inferior", 35, [8400, 360]),
        run("traseira", 35, [8238.5, 1120]),
        run("grade do motor", 25, [5380, 1120]),
        run("teto do casco", 30, [5200, ROOF]),
        run("teto do casco", 40, [5000, ROOF]),
        run("anel da torre", 0, [2800, ROOF]),
        run("teto do casco", 40, [GLACIS_TOP, ROOF]),
        run("glacis", 120, NOSE),
        run("placa inferior", 90, [lean(NOSE[1], 55), 0]),
      ],
    },
    turret: {
      from: [-1150, 0],
      runs: [
        run("traseira da torre", 30, [-1150, 150]),
        run("fundo do nicho", 25, [-2450, 150]),
        run("traseira do nicho", 30, [-2600, 420]),
        run("traseira do nicho", 25, [-2500, 610]),
        { ...run("painel de alívio", 25, [-1250, 610]), welded: false },
        run("teto da torre", 35, [-450, 650]),
        run("teto da torre", 35, [1150, 620]),
        run("teto da torre", 50, FACE_TOP),
        {
          label: "frente espaçada",
          layers: TURRET_FRONT,
          to: [FACE_TOP[0] + lean(FACE_TOP[1] - 110, FACE_ANGLE), 110],
        },
        run("frente da torre", 60, [1450, 40]),
        run("frente da torre", 60, [1150, 0]),
      ],
    },
    solids: [
      ...[140, 820, 1500].map((up) => ({
        points: barThroughPlate(NOSE, GLACIS_ANGLE, up, 60, 40, 120),
        material: "steel_rha",
        label: "suporte da chapa espaçada",
      })),
      fittingQuad(-90, 430, 60, 490, "steel_rha", "gancho de reboque"),
      fittingQuad(1770, 1045, 2110, 1075, "steel_rha", "escotilha do motorista"),
      fittingQuad(1610, 1040, 1740, 1160, "steel_rha", "periscópio do motorista"),
      fittingQuad(1610, 1095, 1645, 1145, "glass", "visor do motorista"),
      fittingQuad(7250, 1115, 7850, 1145, "steel_mild", "grade do escapamento"),
      {
        points: [
          [8260, 1010],
          [8600, 1010],
          [8600, 680],
          [8330, 680],
          [8325, 705],
          [8575, 705],
          [8575, 985],
          [8265, 985],
        ],
        material: "steel_mild",
        label: "caixa de bagagem",
      },
      fittingQuad(1260, 190, 1440, 470, "steel_rha", "berço", true),
      fittingQuad(750, 600, 980, 770, "steel_rha", "mira do atirador", true),
      fittingQuad(940, 680, 980, 745, "glass", "janela da mira", true),
      fittingQuad(300, 615, 470, 720, "steel_mild", "lançador de fumaça", true),
      fittingQuad(-700, 620, -600, 740, "steel_rha", "reparo da metralhadora", true),
      fittingQuad(-750, 740, -550, 775, "steel_rha", "reparo da metralhadora", true),
      fittingQuad(-800, 775, 250, 810, "steel_rha", "metralhadora", true),
      fittingQuad(-200, 615, -20, 750, "steel_rha", "periscópio do comandante", true),
      fittingQuad(-60, 680, -20, 735, "glass", "visor do comandante", true),
      {
        turret: true,
        points: [
          [-2585, 430],
          [-2950, 430],
          [-2950, 620],
          [-2925, 620],
          [-2925, 455],
          [-2570, 455],
        ],
        material: "steel_mild",
        label: "cesto de bagagem",
      },
    ],
    appliques: [
      {
        from: onFrontPlate(NOSE, GLACIS_ANGLE, 1600),
        to: onFrontPlate(NOSE, GLACIS_ANGLE, 90),
        standoff: 100,
        layers: [{ thickness: 35, material: "steel_hha" }],
        label: "chapa espaçada",
      },
    ],
    gun: {
      v: GUN_AXIS,
      // The tube ends at the face of the turret.
      muzzle: FACE_TOP[0] + lean(FACE_TOP[1] - GUN_AXIS, FACE_ANGLE) + GUN_LENGTH,
      bore: 120,
      sections: [
        gunSection("colar do sensor", 200, 220),
        gunSection("capa térmica", 2250, 205, { material: "fiberglass", core: 185 }),
        gunSection("evacuador", 110, 270, { core: 195 }),
        gunSection("evacuador", 480, 310, { core: 195, chambers: [[20, 440, 285]] }),
        gunSection("evacuador", 110, 270, { core: 195 }),
        gunSection("capa térmica", 1830, 225, { material: "fiberglass", core: 205 }),
        gunSection("luva", 300, 300, { core: 240 }),
        gunSection("mantelete", 320, 440, { material: "steel_cast", core: 260 }),
      ],
      inside: steelTube(300),
    },
    fittings: [
      fittingQuad(-1330, 300, -200, 330, "steel_mild", "trilho do carregador", true),
      fittingQuad(-1250, 330, -1000, 410, "steel_rha", "soquete", true),
      fittingQuad(-250, 330, -220, 640, "steel_mild", "suporte do carregador", true),
      fittingQuad(-720, 545, -680, 625, "steel_mild", "suporte do rádio", true),
      fittingQuad(640, 450, 1270, 480, "steel_rha", "berço", true),
      ...engineCutawayFittings(5700, 6930, 1, 150, 195, [560, 450, 510, 510, 450, 560]),
      ...hollowFittingQuad(5720, 865, 6100, 1050, 22, "steel_mild", "turbocompressor"),
      fittingQuad(5720, 945, 6100, 970, "steel_rha", "eixo do turbo"),
      fittingQuad(5840, 900, 5980, 1015, "steel_rha", "rotor do turbo"),
      ...hollowFittingQuad(6300, 865, 6900, 1060, 25, "steel_mild", "filtro de ar"),
      fittingQuad(6930, 170, 7000, 540, "steel_rha", "volante"),
      fittingQuad(7000, 320, 7120, 360, "steel_rha", "eixo"),
      ...hollowFittingQuad(7080, -20, 7850, 700, 40, "steel_cast", "transmissão"),
      ...gearPairFittings(7080, 7850, 40, 200, [90, 70], [7280, 7650]),
      ...hollowFittingQuad(7100, 760, 8150, 1100, 28, "al_6061", "radiador"),
      fittingQuad(7110, 860, 8140, 905, "steel_mild", "ventilador"),
    ],
  },
);
