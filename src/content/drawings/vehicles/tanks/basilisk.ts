// Basilisk: a heavy tank that was never built, with ceramic behind hard faces.
import { mm } from "../../../../scene/geometry";
import { fittingQuad, hollowFittingQuad, layersInMetres, measuredTankSpec } from "../../../tanks/measured";
import { plate, slopedPlate } from "../../../tanks/model";
import type { TargetLayer } from "../../../targets/model";
import { gunSection, lean, neraLayers, plateRuns, steelTube } from "./makers";

/**
 * Height of the hull roof above the floor line, in millimetres. It is not the highest line of the
 * hull: the engine deck stands at 1140 and drops back to this level at the bulkhead, x = 5150.
 */
const ROOF = 1020;
/**
 * Height of the point at x = 0 where the two front plates meet. The lower one runs from here down
 * to the floor and leans 48° from the vertical, so its foot lies about 722 mm back. `noseFraction`
 * comes to 650 / 1020, about 0.64.
 */
const NOSE = 650;

/**
 * Layers from the outside in, in millimetres. A `gap` is the space in front of the layer that
 * holds it, so 40 mm lie between the aramid and the first rolled plate. The hull outline takes
 * this list as it is and the spec takes it through `layersInMetres`, so an edit here changes both.
 */
const NOSE_ARRAY: readonly TargetLayer[] = [
  { thickness: 40, material: "steel_hha", label: "face" },
  { thickness: 50, material: "alumina", label: "cerâmica" },
  { thickness: 20, material: "aramid", label: "aramida" },
  { thickness: 30, material: "steel_rha", label: "placa", gap: 40 },
  ...neraLayers(35),
  ...neraLayers(35),
  { thickness: 80, material: "steel_rha", label: "placa traseira", gap: 30 },
];

/**
 * The 150 mm rotor is left out here because it is a part of its own in the drawing, the quad from
 * x = 1330 to 1480 in `solids`. The spec adds it as the last layer of the turret's front instead,
 * so its thickness stands in two places.
 */
const GUN_SHIELD: readonly TargetLayer[] = [
  { thickness: 30, material: "steel_hha", label: "face" },
  { thickness: 40, material: "sic", label: "cerâmica" },
  { thickness: 20, material: "aramid", label: "aramida" },
  ...neraLayers(30),
  ...neraLayers(25),
  { thickness: 30, material: "steel_rha", label: "placa traseira" },
];

/**
 * Each run gives only its end point and starts where the one before it ended, so the order of the
 * runs is the shape of the outline.
 */
const run = plateRuns();

/**
 * Lengths are metres in the first object and millimetres in the second, where x grows to the rear
 * in the hull but towards the muzzle in the turret. The ring of 2200 around 3350 must match the
 * run of zero thickness, 4450 to 2250. The gun sections, listed from the muzzle back, add up to
 * 5110: that is `gun.length`, and the way from the muzzle at 6830 to the shield at 1720. The
 * spec's `glacis` is the layered lower plate, where `aim` points; its `lowerFront` is the 60 mm
 * plate above.
 */
export const TANK_BASILISK = measuredTankSpec(
  {
    id: "x_basilisco",
    name: "Basilisk (experimental)",
    year: 0,
    origin: "Experimental",
    description:
      "No army ever built this heavy tank. Ceramic behind a hard face breaks up what hits it. Every round for the 130 mm gun lies in the bustle, away from the crew, behind a door and under blow-out panels.",
    tags: ["vehicles", "experimental"],
    noseFraction: NOSE / ROOF,
    glacis: { layers: layersInMetres(NOSE_ARRAY), angle: 48 },
    lowerFront: slopedPlate(60, 77),
    rear: slopedPlate(40, 0),
    roof: plate(40),
    belly: plate(30),
    turret: {
      front: {
        layers: layersInMetres([...GUN_SHIELD, { thickness: 150, material: "steel_rha", label: "rotor" }]),
        angle: 0,
      },
      rear: plate(30),
      roof: plate(45),
    },
    gun: { calibre: mm(130), length: 5.11 },
    engine: { length: 1.2, height: 0.95, fuel: "diesel", fuelVolume: 1.6 },
    ammo: { kind: "bustle", rounds: 24, calibre: mm(130), roundLength: mm(1200), blowout: true },
  },
  {
    roof: ROOF,
    axis: 3350,
    ring: 2200,
    firewall: 5150,
    engineAt: 5250,
    fuelBox: [6500, 30, 6950, 700],
    bustle: [-1180, 360, -2580, 740],
    aim: [lean(NOSE, 48) / 2, NOSE / 2],
    hull: {
      from: [lean(NOSE, 48), 0],
      runs: [
        run("assoalho", 30, [5150, 0]),
        run("assoalho", 20, [7150, 0]),
        run("traseira inferior", 30, [7400, 380]),
        run("traseira", 40, [7400, 950]),
        run("traseira", 30, [7250, 1140]),
        run("grade do motor", 25, [5150, 1140]),
        run("antepara", 30, [5150, ROOF]),
        run("teto do casco", 40, [4450, ROOF]),
        run("anel da torre", 0, [2250, ROOF]),
        run("teto do casco", 50, [lean(ROOF - NOSE, 77), ROOF]),
        run("glacis", 60, [0, NOSE]),
        { label: "blindagem especial", layers: NOSE_ARRAY, to: [lean(NOSE, 48), 0] },
      ],
    },
    turret: {
      from: [-1150, 0],
      runs: [
        run("porta do nicho", 30, [-1150, 330]),
        run("fundo do nicho", 25, [-2600, 330]),
        run("traseira do nicho", 30, [-2750, 600]),
        run("traseira do nicho", 30, [-2630, 760]),
        { ...run("painel de alívio", 25, [-1250, 760]), welded: false },
        run("teto da torre", 45, [-650, 760]),
        run("teto da torre", 45, [1250, 700]),
        run("teto da torre", 60, [1720, 590]),
        { label: "escudo do canhão", layers: GUN_SHIELD, to: [1720, 170] },
        run("frente da torre", 60, [1450, 110]),
        run("frente da torre", 60, [1150, 0]),
      ],
    },
    solids: [
      fittingQuad(1330, 200, 1480, 620, "steel_rha", "rotor", true),
      fittingQuad(-640, 730, -540, 850, "steel_rha", "reparo da metralhadora", true),
      fittingQuad(-690, 850, -490, 885, "steel_rha", "reparo da metralhadora", true),
      fittingQuad(-740, 885, 350, 920, "steel_rha", "metralhadora", true),
      fittingQuad(-250, 715, -50, 860, "steel_rha", "periscópio do comandante", true),
      fittingQuad(-90, 785, -50, 840, "glass", "visor do comandante", true),
      fittingQuad(850, 680, 1100, 850, "steel_rha", "mira do atirador", true),
      fittingQuad(1060, 750, 1100, 825, "glass", "janela da mira", true),
    ],
    gun: {
      v: 400,
      muzzle: 6830,
      bore: 130,
      sections: [
        gunSection("colar do sensor", 220, 240),
        gunSection("capa térmica", 2100, 225, { material: "fiberglass", core: 205 }),
        gunSection("evacuador", 120, 300, { core: 215 }),
        gunSection("evacuador", 520, 340, { core: 215, chambers: [[20, 480, 310]] }),
        gunSection("evacuador", 120, 300, { core: 215 }),
        gunSection("capa térmica", 1700, 245, { material: "fiberglass", core: 225 }),
        gunSection("luva", 330, 320, { core: 260 }),
      ],
      inside: steelTube(320),
    },
    fittings: [
      ...hollowFittingQuad(6990, -20, 7340, 700, 40, "steel_cast", "transmissão"),
      fittingQuad(7060, 0, 7270, 420, "steel_rha", "engrenagens"),
      ...hollowFittingQuad(6500, 760, 7330, 1150, 30, "al_6061", "radiador"),
      fittingQuad(6510, 850, 7320, 900, "steel_mild", "ventilador"),
      ...hollowFittingQuad(5300, 960, 5900, 1150, 25, "steel_mild", "filtro de ar"),
    ],
  },
);
