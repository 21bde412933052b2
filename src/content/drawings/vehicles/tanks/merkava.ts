// Merkava Mk 4: the engine stands in front, and rounds in fireproof canisters behind the crew.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, hollowFittingQuad, layersInMetres, measuredTankSpec } from "../../../tanks/measured";
import { plate, slopedPlate } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { ammoRackFittings } from "./fittings";
import { gunSection, lean, neraLayers, plateRuns, steelTube } from "./makers";

/**
 * Describes a tank with its engine ahead of the crew, as figures in metres and as a section in
 * millimetres. Layer arrays for glacis and turret front are written once in millimetres; the
 * figures take them through layersInMetres and the outline runs use them as they are. The other
 * constants place the corners of the hull front, from which the outline, the nose fraction and the
 * aim point follow.
 */
const ROOF = 1370;
/**
 * The foremost point, at x 0. Below it a short, steep plate drops to (40, 560) before the lower
 * plate turns back.
 */
const NOSE = 850;
/**
 * The lower plate starts 40 mm behind the tip and falls 560 mm at 50°, so its foot is at 40 + 667,
 * about 707 mm. The hull outline starts and closes here.
 */
const NOSE_FOOT = 40 + lean(560, 50);
/**
 * 520 × tan 76° is about 2086 mm; at so flat an angle, a small change in height moves the roof
 * edge by four times as much.
 */
const GLACIS_TOP = lean(ROOF - NOSE, 76);

/**
 * 30 + 2 × 68 + 40 + 50 = 256 mm through the plates, of which 120 is air. Along a level line at
 * 76° that becomes 256 / cos 76°, about 1058 mm.
 */
const GLACIS: readonly TargetLayer[] = [
  { thickness: 30, material: "steel_hha", label: "módulo" },
  ...neraLayers(40),
  ...neraLayers(40),
  { thickness: 50, material: "steel_rha", label: "chapa do casco", gap: 40 },
];

/**
 * 30 + 3 × 63 + 30 + 70 = 319 mm, outermost layer first. The compact front sets it at 72°, which
 * makes about 1032 mm on a level path.
 */
const TURRET_WEDGE: readonly TargetLayer[] = [
  { thickness: 30, material: "steel_hha", label: "módulo" },
  ...neraLayers(35),
  ...neraLayers(35),
  ...neraLayers(35),
  { thickness: 70, material: "steel_rha", label: "estrutura", gap: 30 },
];

/**
 * 30 + 80 + 30 = 140 mm from the outer face to the inner one, the same depth as the belly in the
 * compact figures; keep the two in step.
 */
const BELLY: readonly TargetLayer[] = [
  { thickness: 30, material: "steel_rha", label: "placa em V" },
  { thickness: 30, material: "steel_rha", label: "piso", gap: 80 },
];

const run = plateRuns();

/**
 * The relief panel spreads a normal run and then sets welded to false, since run has no argument
 * for it. The solid at the nose has a corner on the glacis line, 850 + 300 / tan 76° = 924.8, so
 * it must follow NOSE and the angle. The chain balls are 36 mm high at a spacing of 35, so they
 * overlap into one strand below the bustle. The gun sections total 3340 mm and end at 5040 - 3340
 * = 1700, the face of the mantlet.
 */
export const TANK_MERKAVA_4 = measuredTankSpec(
  {
    id: "merkava4",
    name: "Merkava Mk 4",
    year: 2004,
    origin: "Israel",
    description:
      "Its 1,500 hp diesel stands in front and protects the crew: a shot through the nose first has to pass the glacis, the fuel and the engine. In the rear compartment the rounds stand in fireproof canisters.",
    tags: ["vehicles", "modern"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: layersInMetres(GLACIS), angle: 76 },
    lowerFront: slopedPlate(40, 50),
    rear: slopedPlate(40, 0),
    roof: plate(40),
    belly: plate(140),
    turret: { front: { layers: layersInMetres(TURRET_WEDGE), angle: 72 }, rear: plate(30), roof: plate(40) },
    gun: { calibre: mm(120), length: 3.34 },
    engine: { length: 1.49, height: 0.74, fuel: "diesel", fuelVolume: 1.4 },
    ammo: { kind: "bustle", rounds: 48, calibre: mm(120), roundLength: mm(980), blowout: true },
  },
  {
    roof: ROOF,
    axis: 3600,
    ring: 2200,
    firewall: 2500,
    engineAhead: true,
    fuelBox: [720, 30, 960, 820],
    bustle: [-1130, 190, -2210, 790],
    readyRack: false,
    aim: [GLACIS_TOP / 2, (NOSE + ROOF) / 2],
    hull: {
      from: [NOSE_FOOT, 0],
      runs: [
        { label: "assoalho em V", layers: BELLY, to: [7300, 0] },
        run("traseira inferior", 40, [7600, 420]),
        run("porta traseira", 40, [7600, 1300]),
        run("teto traseiro", 30, [4750, 1300]),
        run("teto do casco", 30, [4750, ROOF]),
        run("teto do casco", 40, [4700, ROOF]),
        run("anel da torre", 0, [2500, ROOF]),
        run("teto do casco", 40, [GLACIS_TOP, ROOF]),
        { label: "glacis", layers: GLACIS, to: [0, NOSE] },
        run("nariz", 60, [40, 560]),
        run("placa inferior", 40, [NOSE_FOOT, 0]),
      ],
    },
    turret: {
      from: [-1100, 0],
      runs: [
        run("divisória do nicho", 30, [-1100, 160]),
        run("fundo do nicho", 25, [-2250, 160]),
        run("traseira do nicho", 30, [-2350, 620]),
        run("traseira do nicho", 30, [-2200, 800]),
        { ...run("painel de alívio", 25, [-1200, 840]), welded: false },
        run("teto da torre", 40, [450, 840]),
        { label: "cunha da torre", layers: TURRET_WEDGE, to: [1700, 470] },
        run("mantelete", 120, [1700, 190]),
        run("frente da torre", 80, [1120, 0]),
      ],
    },
    solids: [
      {
        points: [
          [0, NOSE],
          [300, 924.8],
          [360, 640],
          [60, 580],
        ],
        material: "steel_rha",
        label: "nariz",
      },
      fittingQuad(1370, 180, 1600, 480, "steel_rha", "berço", true),
      fittingQuad(-1000, 820, -450, 1010, "steel_rha", "cúpula", true),
      fittingQuad(-970, 930, -480, 990, "glass", "periscópios", true),
      fittingQuad(-350, 830, 150, 900, "steel_rha", "morteiro de 60 mm", true),
      fittingQuad(-2100, 25, -2080, 170, "steel_mild", "cortina de correntes", true),
      ...[150, 115, 80, 45].map((y) =>
        fittingQuad(-2110, y - 18, -2070, y + 18, "steel_mild", "bola da corrente", true),
      ),
    ],
    gun: {
      v: 330,
      muzzle: 5040,
      bore: 120,
      sections: [
        gunSection("colar do sensor", 250, 250, { core: 195 }),
        gunSection("capa térmica", 2000, 215, { material: "fiberglass", core: 195 }),
        gunSection("evacuador", 950, 320, { core: 205, chambers: [[20, 910, 290]] }),
        gunSection("colar", 140, 280),
      ],
      inside: steelTube(280),
    },
    fittings: [
      ...hollowFittingQuad(1750, 860, 2450, 1080, 25, "steel_mild", "filtro de ar"),
      ...ammoRackFittings(5000, 140, 4, 980, 120, "estojos à prova de fogo"),
      ...hollowFittingQuad(6900, 950, 7560, 1300, 20, "steel_mild", "rádios"),
    ],
  },
);
