// Leopard 2A6: an arrowhead of spaced plates hangs in front of the upright turret face.
import { mm } from "../../../../scene/geometry";
import { layersInMetres, measuredTankSpec } from "../../../tanks/measured";
import { plate, slopedPlate } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { gunSection, lean, neraLayers, plateRuns, steelTube } from "./makers";

/**
 * Describes one tank twice for measuredTankSpec: first as compact figures in metres, with slabs
 * and their angles, then as a side section in millimetres. The three layer arrays feed both
 * halves, so a changed thickness reaches the figures and the drawing together. Hull x grows from
 * the nose towards the rear, while turret x counts from the ring centre and grows towards the
 * muzzle. A run gives just its end point and starts where the one before it stopped, so the order
 * of the runs makes the shape.
 */
const ROOF = 1130;
/**
 * Height of the foremost point. At 50° the foot of the nose lies lean(560, 50), about 667 mm,
 * further back; halving both values puts the aim point mid-plate at about (334, 280).
 */
const NOSE = 560;

/**
 * Listed from the outside in. One neraLayers(40) takes 40 + 10 + 8 + 10 = 68 mm, so the array is
 * 50 + 5 × 68 + 10 + 50 = 450 mm deep.
 */
const NOSE_ARRAY: readonly TargetLayer[] = [
  { thickness: 50, material: "steel_rha", label: "placa inferior" },
  ...neraLayers(40),
  ...neraLayers(40),
  ...neraLayers(40),
  ...neraLayers(40),
  ...neraLayers(40),
  { thickness: 50, material: "steel_rha", label: "parede de trás", gap: 10 },
];

/**
 * 30 + 5 × 76 + 35 = 445 mm deep. Counted forwards from the mantlet face at x 1610 this reaches
 * 2055, which is also where the barrel sections end: 6600 - 4545. A new depth here means new
 * section lengths too.
 */
const WEDGE: readonly TargetLayer[] = [
  { thickness: 30, material: "steel_hha", label: "face" },
  ...neraLayers(48),
  ...neraLayers(48),
  ...neraLayers(48),
  ...neraLayers(48),
  ...neraLayers(48),
  { thickness: 35, material: "steel_rha", label: "placa traseira" },
];

/**
 * 50 + 4 × 68 + 28 + 100 = 450 mm. The compact turret front puts WEDGE before this array, 895 mm
 * in all, because a shot meets the wedge first.
 */
const MANTLET: readonly TargetLayer[] = [
  { thickness: 50, material: "steel_rha", label: "face" },
  ...neraLayers(40),
  ...neraLayers(40),
  ...neraLayers(40),
  ...neraLayers(40),
  { thickness: 100, material: "steel_rha", label: "placa traseira", gap: 28 },
];

const run = plateRuns();

/**
 * The last hull run returns to the starting point, which closes the outline. The zero-thickness
 * run spans the turret opening from 4340 to 2360, which is ring (1980) wide and centred on axis
 * (3350); the turret outline starts and ends at ±990 to match.
 */
export const TANK_LEOPARD_2A6 = measuredTankSpec(
  {
    id: "leopard2a6",
    name: "Leopard 2A6",
    year: 2001,
    origin: "Germany",
    description:
      "A flat arrowhead of spaced plates forms the turret face, and a very long 120 mm gun gives its darts more speed. Some of the rounds lie in the bustle under blow-out panels, the others in the hull, where nothing lets a fire out.",
    tags: ["vehicles", "modern"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: layersInMetres(NOSE_ARRAY), angle: 50 },
    lowerFront: slopedPlate(60, 81),
    rear: slopedPlate(40, 0),
    roof: plate(30),
    belly: plate(60),
    turret: { front: { layers: layersInMetres([...WEDGE, ...MANTLET]), angle: 0 }, rear: plate(40), roof: plate(40) },
    gun: { calibre: mm(120), length: 4.55 },
    engine: { length: 1.9, height: 1, fuel: "diesel", fuelVolume: 1.2 },
    ammo: { kind: "bustle", rounds: 42, calibre: mm(120), roundLength: mm(980), blowout: true },
  },
  {
    roof: ROOF,
    axis: 3350,
    ring: 1980,
    firewall: 4650,
    fuelBox: [6630, 40, 6930, 1000],
    bustle: [-1320, 230, -2850, 770],
    aim: [lean(NOSE, 50) / 2, NOSE / 2],
    hull: {
      from: [lean(NOSE, 50), 0],
      runs: [
        run("assoalho", 60, [1900, 0]),
        run("assoalho", 20, [6950, 0]),
        run("traseira inferior", 25, [7590, 430]),
        run("traseira", 40, [7590, 1300]),
        run("teto do motor", 20, [4650, 1300]),
        run("antepara", 25, [4650, ROOF]),
        run("teto do casco", 30, [4340, ROOF]),
        run("anel da torre", 0, [2360, ROOF]),
        run("teto do casco", 40, [2210, ROOF]),
        run("glacis", 60, [130, 765]),
        { label: "blindagem do nariz", layers: NOSE_ARRAY, to: [0, NOSE] },
        { label: "blindagem do nariz", layers: NOSE_ARRAY, to: [lean(NOSE, 50), 0] },
      ],
    },
    turret: {
      from: [-990, 0],
      runs: [
        run("fundo da torre", 30, [-1280, 0]),
        run("fundo do nicho", 30, [-1280, 200]),
        run("fundo do nicho", 25, [-2910, 200]),
        run("traseira do nicho", 40, [-3010, 765]),
        run("teto do nicho", 40, [-2370, 820]),
        run("teto da torre", 40, [210, 820]),
        run("teto da torre", 120, [1090, 670]),
        run("teto da torre", 120, [1560, 650]),
        run("teto da torre", 120, [1610, 615]),
        { label: "mantelete", layers: MANTLET, to: [1610, 0] },
        run("fundo da torre", 30, [990, 0]),
      ],
    },
    appliques: [{ turret: true, from: [1610, 600], to: [1610, 0], standoff: 0, layers: WEDGE, label: "mantelete 2A6" }],
    gun: {
      v: 360,
      muzzle: 6600,
      bore: 120,
      sections: [
        gunSection("colar do sensor", 125, 195),
        gunSection("capa térmica", 1060, 185, { material: "fiberglass", core: 165 }),
        gunSection("capa térmica", 1060, 200, { material: "fiberglass", core: 180 }),
        gunSection("capa térmica", 1055, 220, { material: "fiberglass", core: 200 }),
        gunSection("evacuador", 800, 330, { material: "fiberglass", core: 220, chambers: [[60, 680, 300]] }),
        gunSection("luva", 445, 300),
      ],
      inside: steelTube(300),
    },
  },
);
