// Ram Mk II: the all-steel tank that the other designs are measured by, drawn anew plate by plate.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, hollowFittingQuad, layersInMetres, measuredTankSpec } from "../../../tanks/measured";
import { castLayers, plate, slopedPlate } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { engineCutawayFittings, gearPairFittings } from "./fittings";
import { gunSection, lean, plateRuns, steelTube } from "./makers";

/**
 * Hull height in millimetres. The hatches and the driver's periscope are placed by literal heights
 * around it, such as 1295 to 1325 for the hatch, and would not follow a change. The rear plate's
 * end, 6890.6, also depends on it: 7200 less 850 × tan 20°.
 */
const ROOF = 1300;
/**
 * Where the glacis and the 140 mm lower plate meet at x = 0. The lower plate's foot is derived
 * from it, 600 × tan 50° or about 715 mm back, and is used both to open and to close the hull
 * outline, so the two ends stay equal.
 */
const NOSE = 600;
/**
 * 700 mm of rise at 60° gives about 1212 mm. The periscope at 1270 and the hatch at 1480 to 1900
 * fit on the roof between this edge and the ring opening at 1950.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 60);

/**
 * Outermost layer first, in millimetres. The drawing uses the list as it stands, while the armour
 * data passes it through layersInMetres, so one edit serves both. The layers total 250 mm, and at
 * 60° a level line crosses twice that, 500 mm, because cos 60° is one half.
 */
const GLACIS: readonly TargetLayer[] = [
  { thickness: 60, material: "steel_hha", label: "chapa dura" },
  { thickness: 190, material: "steel_rha", label: "glacis" },
];

/**
 * Maker for hull pieces in the default material. The glacis doesn't go through it, since it needs
 * two layers and a run made here takes a single thickness.
 */
const hull = plateRuns();
/**
 * Turret pieces, all cast steel, in line with the castLayers front and the cast rear and roof
 * plates in the armour data.
 */
const cast = plateRuns("steel_cast");

/**
 * The headlight's lower corners lie on the glacis: at x = 760 its height is 600 + 760 / tan 60° =
 * 1038.8, and at 900 it is 1119.6. They are literals, so work them out again if the nose or the
 * slope changes. The power train is packed end to end: fuel 4700 to 5000, engine 5050 to 6450 as
 * its 1.4 m length requires, flywheel to 6520, then shaft and gearbox. engineDrawn goes with the
 * detailed engine among the fittings. A trailing true on a fitting means turret coordinates. The
 * gun's 6000 mm of sections end at 1650, the turret's front.
 */
export const TANK_RAM_MK2 = measuredTankSpec(
  {
    id: "x_ariete_mk2",
    name: "Ram Mk II (experimental)",
    year: 0,
    origin: "Experimental",
    description:
      "The all-steel reference tank, drawn anew: a hard-faced glacis, a thick cast turret and a 130 mm gun with a muzzle brake. The rounds lie unprotected on the hull floor. It is the yardstick for the other designs.",
    tags: ["vehicles", "experimental"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: layersInMetres(GLACIS), angle: 60 },
    lowerFront: slopedPlate(140, 50),
    rear: slopedPlate(70, 20),
    roof: plate(55),
    belly: plate(45),
    turret: {
      front: { layers: castLayers(mm(420), "fundido"), angle: 0 },
      rear: plate(120, "steel_cast"),
      roof: plate(60, "steel_cast"),
    },
    gun: { calibre: mm(130), length: 6 },
    engine: { length: 1.4, height: 1.05, fuel: "diesel", fuelVolume: 0.9 },
    ammo: { kind: "floor", rounds: 30, calibre: mm(130), roundLength: mm(1050) },
  },
  {
    roof: ROOF,
    axis: 3100,
    ring: 2300,
    firewall: 4650,
    engineAt: 5050,
    engineDrawn: true,
    fuelBox: [4700, 45, 5000, 1150],
    ammoAt: 3950,
    readyRack: false,
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [lean(NOSE, 50), 0],
      runs: [
        hull("assoalho", 45, [3000, 0]),
        hull("assoalho", 35, [6900, 0]),
        hull("traseira inferior", 60, [7200, 450]),
        hull("traseira", 70, [6890.6, ROOF]),
        hull("grade do motor", 30, [4700, ROOF]),
        hull("teto do casco", 55, [4250, ROOF]),
        hull("anel da torre", 0, [1950, ROOF]),
        hull("teto do casco", 55, [GLACIS_TOP, ROOF]),
        { label: "glacis", layers: GLACIS, to: [0, NOSE] },
        hull("placa inferior", 140, [lean(NOSE, 50), 0]),
      ],
    },
    turret: {
      from: [-1200, 0],
      runs: [
        cast("traseira da torre", 120, [-1350, 130]),
        cast("fundo do nicho", 90, [-1850, 230]),
        cast("traseira do nicho", 110, [-2050, 520]),
        cast("traseira do nicho", 110, [-1880, 820]),
        cast("teto da torre", 60, [-1300, 980]),
        cast("teto da torre", 60, [300, 1020]),
        cast("teto da torre", 80, [1100, 920]),
        cast("frente da torre", 250, [1450, 760]),
        cast("frente da torre", 420, [1650, 560]),
        cast("frente da torre", 420, [1650, 300]),
        cast("frente da torre", 300, [1450, 120]),
        cast("frente da torre", 200, [1200, 0]),
      ],
    },
    solids: [
      fittingQuad(-100, 560, 60, 630, "steel_rha", "gancho de reboque"),
      {
        points: [
          [760, 1038.8],
          [900, 1119.6],
          [900, 1250],
          [760, 1250],
        ],
        material: "steel_mild",
        label: "farol",
      },
      fittingQuad(760, 1110, 790, 1220, "glass", "lente do farol"),
      fittingQuad(1480, 1295, 1900, 1325, "steel_rha", "escotilha do motorista"),
      fittingQuad(1270, 1285, 1400, 1400, "steel_rha", "periscópio do motorista"),
      fittingQuad(1270, 1335, 1305, 1385, "glass", "visor do motorista"),
      fittingQuad(5900, 1295, 6500, 1325, "steel_mild", "grade do escapamento"),
      {
        points: [
          [6965, 1100],
          [7350, 1100],
          [7350, 760],
          [7080, 760],
          [7070, 785],
          [7325, 785],
          [7325, 1075],
          [6970, 1075],
        ],
        material: "steel_mild",
        label: "caixa de bagagem",
      },
      fittingQuad(-850, 960, -350, 1180, "steel_cast", "cúpula", true),
      fittingQuad(-820, 1080, -380, 1140, "glass", "blocos de visão", true),
      fittingQuad(-800, 1180, -400, 1215, "steel_cast", "escotilha da cúpula", true),
      fittingQuad(-640, 1215, -580, 1290, "steel_rha", "reparo da metralhadora", true),
      fittingQuad(-700, 1290, 250, 1325, "steel_rha", "metralhadora", true),
      fittingQuad(350, 985, 500, 1130, "steel_rha", "periscópio do atirador", true),
      fittingQuad(460, 1060, 500, 1110, "glass", "visor", true),
      fittingQuad(830, 920, 990, 1100, "steel_mild", "holofote", true),
      fittingQuad(990, 960, 1020, 1080, "glass", "lente do holofote", true),
      {
        turret: true,
        points: [
          [-2010, 570],
          [-2380, 570],
          [-2380, 770],
          [-2355, 770],
          [-2355, 595],
          [-2000, 595],
        ],
        material: "steel_mild",
        label: "cesto de bagagem",
      },
    ],
    gun: {
      v: 460,
      muzzle: 7650,
      bore: 130,
      sections: [
        gunSection("freio de boca", 420, 300, {
          chambers: [
            [50, 130, 230],
            [240, 130, 230],
          ],
        }),
        gunSection("tubo", 2700, 176),
        gunSection("evacuador", 600, 290, { core: 210, chambers: [[15, 570, 265]] }),
        gunSection("tubo", 1900, 176),
        gunSection("mantelete", 380, 560, { material: "steel_cast", core: 280 }),
      ],
      inside: steelTube(330),
    },
    fittings: [
      fittingQuad(-930, 810, -890, 960, "steel_mild", "suporte do rádio", true),
      fittingQuad(560, 590, 1300, 625, "steel_rha", "berço", true),
      fittingQuad(-1640, 550, -1600, 880, "steel_mild", "suporte do rádio", true),
      ...hollowFittingQuad(-1800, 260, -1450, 560, 20, "steel_mild", "rádio", true),
      ...engineCutawayFittings(5050, 6450, 1.2, 175, 230, [560, 450, 510, 510, 450, 560]),
      ...hollowFittingQuad(5070, 1040, 5470, 1255, 22, "steel_mild", "turbocompressor"),
      fittingQuad(5070, 1135, 5470, 1165, "steel_rha", "eixo do turbo"),
      fittingQuad(5200, 1085, 5340, 1215, "steel_rha", "rotor do turbo"),
      ...hollowFittingQuad(5650, 1040, 6430, 1260, 25, "steel_mild", "filtro de ar"),
      fittingQuad(6450, 200, 6520, 650, "steel_rha", "volante"),
      fittingQuad(6520, 385, 6590, 430, "steel_rha", "eixo"),
      ...hollowFittingQuad(6550, -20, 6840, 780, 40, "steel_cast", "transmissão"),
      ...gearPairFittings(6550, 6840, 105, 200, [70, 70], [6695]),
      ...hollowFittingQuad(6480, 770, 6820, 1280, 28, "al_6061", "radiador"),
      fittingQuad(6485, 930, 6815, 975, "steel_mild", "ventilador"),
    ],
  },
);
