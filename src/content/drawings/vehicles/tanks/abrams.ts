// M1A2 Abrams.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, layersInMetres, measuredTankSpec } from "../../../tanks/measured";
import { plate, slopedPlate } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { gunSection, lean, neraLayers, plateRuns, steelTube } from "./makers";

/**
 * Height of the hull roof over the fighting compartment, in millimetres like the rest of the
 * outline. The engine deck is higher, at 1310.
 */
const ROOF = 995;
/**
 * Height at which the sloping armour meets the upper glacis. The simple spec takes it as a share
 * of the roof, 790 / 995 = 0.794.
 */
const NOSE = 790;

/**
 * Listed from the outer face inwards; a gap is the space in front of its layer. The spec and the
 * hull outline share this list, so both stay in step.
 */
const HULL_ARRAY: readonly TargetLayer[] = [
  { thickness: 30, material: "steel_hha", label: "face" },
  ...neraLayers(35),
  ...neraLayers(35),
  ...neraLayers(35),
  { thickness: 60, material: "steel_rha", label: "suporte", gap: 32 },
  { thickness: 140, material: "steel_rha", label: "placa traseira", gap: 33 },
];

/**
 * The spec adds the rotor as one more layer, 160 mm behind. The outline leaves it out and places
 * it as a solid, or it would count twice.
 */
const GUN_SHIELD: readonly TargetLayer[] = [
  { thickness: 30, material: "steel_hha", label: "face" },
  ...neraLayers(25),
  ...neraLayers(25),
  { thickness: 25, material: "steel_rha", label: "placa traseira" },
];

/**
 * Makes one plate run from a label, a thickness and an end point; it starts where the previous run
 * ended. Layered armour is written out as an object instead.
 */
const run = plateRuns();

/**
 * The hull outline goes back along the floor, up the rear, forward over the roof and down to its
 * start. Turret x counts from the axis, positive towards the gun. The zero-thickness run leaves
 * the ring open: 3580 plus and minus 1080 gives 4660 and 2500. The gun sections add up to 3330 mm,
 * the stated length, and reach from the shield's tip at 1870 to the muzzle at 5200. In the glacis
 * corner, the 60 mm plate measures 60.6 mm vertically on its 8 degree slope, hence 825.1 and 764.5
 * at x = 250.
 */
export const TANK_M1A2 = measuredTankSpec(
  {
    id: "m1a2",
    name: "M1A2 Abrams",
    year: 1992,
    origin: "United States",
    description:
      "Composite arrays cover the front; those in the turret cheeks hold depleted uranium. The rounds lie in the rear bustle, behind a fire door and under blow-out panels: when they burn, the fire goes up and not in.",
    tags: ["vehicles", "modern"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: layersInMetres(HULL_ARRAY), angle: 42 },
    lowerFront: slopedPlate(60, 82),
    rear: slopedPlate(30, 0),
    roof: plate(32),
    belly: plate(31),
    turret: {
      front: {
        layers: layersInMetres([...GUN_SHIELD, { thickness: 120, material: "steel_rha", label: "rotor", gap: 160 }]),
        angle: 38,
      },
      rear: plate(30),
      roof: plate(40),
    },
    gun: { calibre: mm(120), length: 3.33 },
    engine: { length: 1.6, height: 0.8, fuel: "diesel", fuelVolume: 1.9 },
    ammo: { kind: "bustle", rounds: 40, calibre: mm(120), roundLength: mm(980), blowout: true },
  },
  {
    roof: ROOF,
    axis: 3580,
    ring: 2159,
    firewall: 4780,
    fuelBox: [6460, 40, 7000, 900],
    bustle: [-1300, 385, -2450, 900],
    aim: [lean(NOSE, 42) / 2, NOSE / 2],
    hull: {
      from: [lean(NOSE, 42), 0],
      runs: [
        run("assoalho", 31, [4780, 0]),
        run("assoalho", 12.5, [7105, 0]),
        run("traseira inferior", 30, [7565, 540]),
        run("traseira", 30, [7565, 1310]),
        run("teto do motor", 30, [4780, 1310]),
        run("antepara", 30, [4780, ROOF]),
        run("teto do casco", 32, [4660, ROOF]),
        run("anel da torre", 0, [2500, ROOF]),
        run("teto do casco", 50, [1460, ROOF]),
        run("glacis", 110, [1100, 944.5]),
        run("glacis", 60, [0, NOSE]),
        { label: "blindagem especial", layers: HULL_ARRAY, to: [lean(NOSE, 42), 0] },
      ],
    },
    turret: {
      from: [-1120, 0],
      runs: [
        run("porta do nicho", 25, [-1120, 355]),
        run("fundo do nicho", 25, [-2510, 355]),
        run("traseira do nicho", 30, [-2700, 675]),
        run("traseira do nicho", 30, [-2520, 965]),
        { ...run("painel de alívio", 25, [-1320, 935]), welded: false },
        run("teto da torre", 40, [-720, 900]),
        run("teto da torre", 40, [1630, 765]),
        { label: "escudo do canhão", layers: GUN_SHIELD, to: [1870, 455] },
        { label: "escudo do canhão", layers: GUN_SHIELD, to: [1650, 175] },
        run("frente da torre", 50, [1510, 175]),
        run("frente da torre", 50, [1100, 0]),
      ],
    },
    solids: [
      fittingQuad(1380, 230, 1500, 680, "steel_rha", "rotor", true),
      // Roof and floor taper off behind the face of the special armour: these corners hold it.
      {
        points: [
          [0, NOSE],
          [48.4, 736.2],
          [250, 764.5],
          [250, 825.1],
        ],
        material: "steel_rha",
        label: "glacis",
      },
      {
        points: [
          [lean(NOSE, 42), 0],
          [950, 0],
          [950, 31],
          [lean(NOSE - 31, 42), 31],
        ],
        material: "steel_rha",
        label: "assoalho",
      },
    ],
    gun: {
      v: 455,
      muzzle: 5200,
      bore: 120,
      sections: [
        gunSection("colar do sensor", 290, 220),
        gunSection("capa térmica", 1530, 205, { material: "fiberglass", core: 185 }),
        gunSection("evacuador", 90, 280),
        gunSection("evacuador", 430, 320, { core: 195, chambers: [[0, 430, 290]] }),
        gunSection("evacuador", 120, 280),
        gunSection("capa térmica", 255, 225, { material: "fiberglass", core: 200 }),
        gunSection("colar", 85, 280),
        gunSection("capa térmica", 220, 280, { material: "fiberglass", core: 210 }),
        gunSection("luva", 310, 290),
      ],
      inside: steelTube(290),
    },
  },
);
