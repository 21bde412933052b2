// For tests: a small measured tank.
import { mm } from "../../scene/geometry";
import { type MeasuredTankDrawing, type MeasuredTankPart, measuredTankSpec } from "./measured";
import { rhaLayers } from "./model";

/**
 * Shared by every plain plate of the part below; the lower front only adds its angle.
 */
const plate = { thickness: mm(20), material: "steel_rha" };

/**
 * Lengths here are in metres, through `mm` where that reads better, while the drawing below is in
 * bare millimetres. The card takes its glacis angle of 55 from here, though the drawn glacis runs
 * 1500 along for 800 up. Thicknesses that appear in both, such as the 80 of the glacis, have to be
 * kept in step by hand.
 */
export const TEST_TANK_PART: MeasuredTankPart = {
  id: "test_tank",
  name: "Test tank",
  year: 1950,
  origin: "Nowhere",
  description: "",
  tags: ["vehicles"],
  glacis: { layers: rhaLayers(mm(80)), angle: 55 },
  lowerFront: { ...plate, angle: 45 },
  rear: plate,
  roof: plate,
  belly: plate,
  turret: { front: { layers: rhaLayers(mm(120)), angle: 10 }, rear: plate, roof: plate },
  gun: { calibre: mm(90), length: 3 },
  engine: { length: 1.2, height: 0.8, fuel: "gasoline", fuelVolume: 0.4 },
  ammo: { kind: "bustle", rounds: 30, calibre: mm(90), roundLength: mm(800) },
};

/** A box with a sloped front; the turret overhangs the engine. */
export const TEST_TANK_DRAWING: MeasuredTankDrawing = {
  roof: 1200,
  hull: {
    from: [500, 0],
    runs: [
      { to: [6000, 0], t: 20, label: "assoalho" },
      { to: [6000, 1200], t: 40, label: "traseira" },
      { to: [3400, 1200], t: 20, label: "teto do motor" },
      { to: [1700, 1200], label: "anel da torre" },
      { to: [1500, 1200], t: 20, label: "teto do casco" },
      { to: [0, 400], t: 80, label: "glacis" },
      { to: [500, 0], t: 60, material: "steel_cast", label: "placa inferior" },
    ],
  },
  axis: 2550,
  turret: {
    from: [-850, 0],
    runs: [
      { to: [-1900, 100], t: 30, label: "fundo do nicho" },
      { to: [-1900, 700], t: 30, label: "traseira da torre" },
      { to: [-850, 700], t: 20, label: "painel de alívio", welded: false },
      { to: [900, 700], t: 20, label: "teto da torre" },
      {
        to: [1100, 0],
        layers: [
          { thickness: 60, material: "steel_hha", label: "chapa dura" },
          { thickness: 60, material: "steel_rha", gap: 80 },
        ],
        label: "frente da torre",
      },
    ],
  },
  gun: {
    v: 350,
    muzzle: 4000,
    bore: 90,
    sections: [
      {
        length: 300,
        diameter: 200,
        material: "steel_rha",
        label: "freio de boca",
        chambers: [{ from: 50, length: 100, height: 160 }],
      },
      { length: 2600, diameter: 160, material: "steel_rha", label: "tubo" },
    ],
    inside: { diameter: 180, material: "steel_rha" },
  },
  ring: 1700,
  firewall: 3600,
  bustle: [-1100, 140, -1850, 660],
  aim: [750, 800],
};

/**
 * Built once, when the module loads, and shared by the tests, so a test that needs another shape
 * should pass a changed copy of the drawing to `measuredTankSpec`. Several tests expect numbers
 * worked out from this drawing, such as the turret length of 2050, and moving a point above
 * changes them.
 */
export const TEST_TANK = measuredTankSpec(TEST_TANK_PART, TEST_TANK_DRAWING);
