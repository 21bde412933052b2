// Challenger 2.
import { mm } from "../../../../scene/geometry";
import { layersInMetres, measuredTankSpec } from "../../../tanks/measured";
import { plate, slopedPlate } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { gunSection, neraLayers, plateRuns, steelTube } from "./makers";

/**
 * Highest line of the hull: the crew's roof and the engine deck both lie on it, and the glacis
 * falls away from it at x = 1500.
 */
const ROOF = 1150;
/**
 * Height of the bow's tip. From here the glacis rises just 330 mm over 1500 mm, about 78° from the
 * vertical, and the lower plate drops 820 mm over 560 mm, about 34°. The spec states both angles
 * as plain numbers, so they have to be changed along with this height.
 */
const NOSE = 820;

/**
 * Outermost layer first, with 185 mm of material and 30 mm of gaps. At 78° a level path through a
 * sheet is about 4.8 times its thickness, so the 40 mm face alone is some 192 mm long on that
 * path.
 */
const GLACIS: readonly TargetLayer[] = [
  { thickness: 40, material: "steel_hha", label: "face" },
  { thickness: 60, material: "alumina", label: "cerâmica", gap: 15 },
  { thickness: 25, material: "rubber", label: "camada elástica" },
  { thickness: 10, material: "steel_rha", label: "steel" },
  { thickness: 40, material: "steel_rha", label: "placa de base", gap: 15 },
  { thickness: 10, material: "aramid", label: "anti-estilhaço" },
];

/**
 * These layers serve the drawing alone. The spec describes the same plate with one figure,
 * `slopedPlate(270, 34)`, so an edit here does not reach it.
 */
const LOWER_PLATE: readonly TargetLayer[] = [
  { thickness: 50, material: "steel_rha", label: "face" },
  ...neraLayers(30, 10),
  ...neraLayers(15, 10),
  ...neraLayers(15, 10),
  { thickness: 40, material: "steel_rha", label: "placa de base", gap: 25 },
  { thickness: 10, material: "aramid", label: "anti-estilhaço" },
];

/**
 * Material and gap come to 100 + 150 + 50 + 50 + 150 = 500 mm. The outline leaves just that depth:
 * the face stands at x = 2100 and the run below it goes back to 1600.
 */
const MANTLET: readonly TargetLayer[] = [
  { thickness: 100, material: "steel_cast", label: "face" },
  { thickness: 150, material: "alumina", label: "cerâmica" },
  { thickness: 50, material: "rubber", label: "camada elástica" },
  { thickness: 150, material: "steel_rha", label: "berço", gap: 50 },
];

const run = plateRuns();

/**
 * The ring of 2160 around 3200 must match the run of zero thickness from 4280 to 2120. `aim` is
 * the middle of the glacis, written out as half of 1500 and the mean of 820 and 1150, so it has to
 * follow by hand. A chamber in a gun section is its start, length and diameter: [20, 607, 265]
 * leaves 20 mm closed at each end of the 647 mm evacuator, while the one in the bellows runs the
 * full 526 mm.
 */
export const TANK_CHALLENGER_2 = measuredTankSpec(
  {
    id: "challenger2",
    name: "Challenger 2",
    year: 1998,
    origin: "United Kingdom",
    description:
      "The gun is loaded in two parts, first the shell and then the charge. The charges lie in water-jacketed boxes below the turret ring. There are no blow-out panels: what the water fails to put out burns inside.",
    tags: ["vehicles", "modern"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: layersInMetres(GLACIS), angle: 78 },
    lowerFront: slopedPlate(270, 34),
    rear: slopedPlate(40, 19),
    roof: plate(30),
    belly: plate(30),
    turret: { front: { layers: layersInMetres(MANTLET), angle: 0 }, rear: plate(40), roof: plate(40) },
    gun: { calibre: mm(120), length: 4.69 },
    engine: { length: 1.45, height: 0.9, fuel: "diesel", fuelVolume: 1.6 },
    ammo: { kind: "floor", rounds: 50, calibre: mm(120), roundLength: mm(700), separateCharge: true, wet: true },
  },
  {
    roof: ROOF,
    axis: 3200,
    ring: 2160,
    firewall: 4800,
    fuelBox: [6330, 40, 7200, 900],
    aim: [750, 985],
    hull: {
      from: [560, 0],
      runs: [
        run("assoalho", 30, [2500, 0]),
        run("assoalho", 20, [7350, 0]),
        run("traseira inferior", 30, [7620, 470]),
        run("traseira superior", 40, [7850, ROOF]),
        run("teto do motor", 20, [4800, ROOF]),
        run("teto do casco", 30, [4280, ROOF]),
        run("anel da torre", 0, [2120, ROOF]),
        run("teto do casco", 30, [1900, ROOF]),
        run("escotilha do motorista", 50, [1500, ROOF]),
        { label: "glacis", layers: GLACIS, to: [0, NOSE] },
        { label: "placa inferior", layers: LOWER_PLATE, to: [560, 0] },
      ],
    },
    turret: {
      from: [-1080, 0],
      runs: [
        run("anel", 60, [-1080, 112]),
        run("fundo do nicho", 25, [-1100, 229]),
        run("fundo do nicho", 25, [-3029, 229]),
        run("traseira do nicho", 40, [-3029, 840]),
        run("teto da torre", 40, [1420, 845]),
        run("caixa da mira térmica", 40, [2100, 850]),
        run("caixa da mira térmica", 40, [2100, 533]),
        { label: "mantelete", layers: MANTLET, to: [2100, 168] },
        run("mantelete", 40, [1600, 168]),
        run("base da torre", 60, [1460, 112]),
        run("base da torre", 60, [1080, 112]),
        run("anel", 60, [1080, 0]),
      ],
    },
    gun: {
      v: 403,
      muzzle: 6800,
      bore: 120,
      sections: [
        gunSection("boca", 303, 195),
        gunSection("luva térmica", 1376, 185, { material: "fiberglass", core: 165 }),
        gunSection("evacuador", 647, 285, { core: 200, chambers: [[20, 607, 265]] }),
        gunSection("luva térmica", 920, 215, { material: "fiberglass", core: 195 }),
        gunSection("luva térmica", 920, 235, { material: "fiberglass", core: 210 }),
        gunSection("sanfona", 526, 270, { material: "rubber", core: 230, chambers: [[0, 526, 250]] }),
      ],
      inside: steelTube(280),
    },
  },
);
