// A hardened aircraft shelter, cut across its width, with a fighter parked sideways in it.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnPolyline,
  drawnRect,
  drawnShape,
  mirrorDrawn,
  path,
  translateDrawn,
} from "../drawnKit";
import { F16_MAIN_HUB, F16_NOSE_HUB, f16Shapes } from "../vehicles/f16";
import { type DrawnStructure, drawnTrapezoid, steelBar, uprightPair } from "./record";

/** The lines of the section, m. */
const SHELTER_LAYOUT = {
  /** Inner and outer end of the footings, on both sides. */
  footing: [10.1, 11.8],
  footingTop: 0.9,
  /** Surface of the floor. */
  floor: 0.4,
  /** The liner's inner face: half its span at the floor, and its rise above it. */
  linerSpan: 10.5,
  linerRise: 8,
  archThickness: 0.4,
  /** The fighter's thinnest sheets and bars, and the walls of tanks. */
  skin: 0.045,
  /** Where the fighter's frame stands. */
  fighter: [-8, 0.4],
} as const;

const { footingTop, floor, linerSpan, linerRise, archThickness, skin } = SHELTER_LAYOUT;
const [footingInner, footingOuter] = SHELTER_LAYOUT.footing;
const [fighterX, fighterY] = SHELTER_LAYOUT.fighter;

/** Half an ellipse over the floor, from the right foot to the left. */
function shelterArchPoints(rx: number, ry: number, steps = 64): Point[] {
  return Array.from({ length: steps + 1 }, (_, k) => {
    const angle = (Math.PI * k) / steps;
    return [rx * Math.cos(angle), floor + ry * Math.sin(angle)];
  });
}

/** Height of such an ellipse above x. */
function archHeight(x: number, rx: number, ry: number): number {
  return floor + ry * Math.sqrt(Math.max(0, 1 - (x / rx) ** 2));
}

/** Height of the liner's inner face above x. */
function shelterLinerHeight(x: number): number {
  return archHeight(x, linerSpan, linerRise);
}

function hangingLampShapes(x: number): DrawnShape[] {
  const ceiling = shelterLinerHeight(x);
  return [
    steelBar(x, ceiling + 0.03, x, ceiling - 1, 0.022, "corrente da luminária"),
    drawnTrapezoid(x, ceiling - 1.35, ceiling - 1, 0.7, 0.36, "al_6061", "luminária"),
    drawnRect(x - 0.3, ceiling - 1.4, x + 0.3, ceiling - 1.35, "glass", "vidro da luminária"),
  ];
}

function shelterArchShapes(): DrawnShape[] {
  const [traySpan, trayRise] = [10.38, 7.88];
  const tray = shelterArchPoints(traySpan, trayRise).filter(([x]) => Math.abs(x) < 8.5);
  const airHose = path([-10, 1.65, -9.7, 1.5, -9.75, 1.2, -9.95, 1.1]);
  return [
    drawnRect(-footingOuter, 0, -footingInner, footingTop, "concrete", "sapata do arco"),
    drawnRect(footingInner, 0, footingOuter, footingTop, "concrete", "sapata do arco"),
    drawnRect(-footingInner, 0, footingInner, floor, "concrete", "piso de concreto"),
    steelBar(-9.9, 0.1, 9.9, 0.1, 0.022, "armadura do piso"),
    drawnRect(-footingInner, floor - 0.03, footingInner, floor, "asphalt", "pintura epóxi do piso"),

    ...drawnPolyline(shelterArchPoints(10.525, 8.025), 0.05, "steel_mild", "forro de chapa ondulada"),
    ...drawnPolyline(shelterArchPoints(10.75, 8.25), archThickness, "concrete", "arco de concreto armado"),
    ...drawnPolyline(shelterArchPoints(10.63, 8.13), 0.04, "steel_mild", "armadura de dentro do arco"),
    ...drawnPolyline(shelterArchPoints(10.87, 8.37), 0.04, "steel_mild", "armadura de fora do arco"),

    drawnRect(-0.5, 8.85, 0.5, 8.95, "steel_mild", "base do respiro"),
    drawnRect(-0.25, 8.95, 0.25, 9.5, "steel_mild", "respiro"),
    drawnRect(-0.21, 9, 0.21, 9.4, "aramid", "tela do respiro"),
    drawnShape([-0.45, 9.5, 0.45, 9.5, 0, 9.75], "steel_mild", "chapéu do respiro"),

    ...[-4.2, 0, 4.2].flatMap(hangingLampShapes),
    ...drawnPolyline(tray, 0.05, "steel_mild", "calha de cabos"),
    ...[-7.5, -2.5, 2.5, 7.5].map((x) =>
      steelBar(x, shelterLinerHeight(x) + 0.03, x, archHeight(x, traySpan, trayRise), 0.022, "suporte da calha"),
    ),

    drawnCapsule(-10, floor, -10, shelterLinerHeight(-10) + 0.03, 0.03, "copper", "tubo de ar comprimido"),
    drawnRect(-10.06, 1.6, -9.94, 1.8, "brass", "registro do ar"),
    ...drawnPolyline(catmullRom(airHose, 4), 0.04, "rubber", "mangueira de ar"),
  ];
}

function parkedFighterShapes(): DrawnShape[] {
  const closedRim = (hub: Point, r: number) => drawnCircle(...hub, r, "al_6061", "aro", 32);
  const fighter = [
    ...f16Shapes(skin),
    closedRim(F16_NOSE_HUB, 0.11),
    closedRim(F16_MAIN_HUB, 0.19),
    drawnRect(4.55, 0.95, 4.8, 1, "steel_mild", "bocal de abastecimento"),
  ];
  return translateDrawn(fighter, fighterX, fighterY);
}

/** Before and behind a tyre of the fighter. */
function wheelChockShapes([hubX, r]: Point): DrawnShape[] {
  const axle = fighterX + hubX;
  const [near, far, top] = [axle + 0.7 * r, axle + r, floor + 0.16];
  const outline = [near, floor, far + 0.22, floor, far + 0.1, top, near, top];
  const behind = drawnShape(outline, "rubber", "calço");
  return [...mirrorDrawn([behind], axle), behind];
}

function fuelCartShapes(): DrawnShape[] {
  const tank = [...arcPoints(-6.9, 1.155, 0.375, -90, 90, 8), ...arcPoints(-7.4, 1.155, 0.375, 90, 270, 8)];
  const axles = [-7.5, -6.25];
  return [
    ...axles.flatMap((x) => [
      drawnCircle(x, 0.6, 0.2, "rubber", "roda do carrinho", 24),
      drawnCircle(x, 0.6, 0.08, "steel_mild", "cubo", 12),
    ]),
    drawnRect(-7.75, 0.72, -6, 0.78, "steel_mild", "chassi do carrinho"),
    ...axles.map((x) => drawnRect(x - 0.03, 0.6, x + 0.03, 0.72, "steel_mild", "eixo do carrinho")),

    drawnShape(tank, "diesel", "querosene de aviação"),
    drawnRect(-7.65, 1.33, -6.65, 1.53, null, "ar do tanque"),
    ...drawnPolyline([...tank, tank[0]], skin, "al_6061", "tanque do carrinho"),
    drawnRect(-7.27, 1.53, -7.03, 1.61, "al_6061", "tampa do tanque"),

    drawnRect(-6.48, 0.78, -6.26, 0.98, "cast_iron", "bomba de combustível"),
    drawnRect(-6.6, 0.86, -6.48, 0.91, "steel_mild", "cano"),
    drawnRect(-6.4, 0.98, -6.31, 1.12, "steel_mild", "filtro"),
    drawnCircle(-6.18, 1.23, 0.2, "steel_mild", "carretel da mangueira", 24),
    drawnCircle(-6.18, 1.23, 0.13, "rubber", "mangueira enrolada", 20),
    drawnRect(-6.12, 0.78, -6.07, 1.08, "steel_mild", "suporte do carretel"),
    steelBar(-7.75, 0.75, -8.35, 0.65, 0.03, "cambão"),
    drawnCircle(-8.4, 0.65, 0.06, "steel_mild", "olhal do cambão", 12),
  ];
}

function toolTrolleyShapes(): DrawnShape[] {
  const [left, right] = [4.3, 5.3];
  const shelf = (y: number) => drawnRect(left + skin, y, right - skin, y + 0.05, "steel_mild", "gaveta");
  return [
    ...[4.4, 5.2].map((x) => drawnCircle(x, 0.48, 0.08, "rubber", "rodízio", 16)),
    drawnRect(left, 0.54, right, 0.59, "steel_mild", "fundo do carrinho"),
    ...uprightPair(left, right, 0.54, 1.35, "steel_mild", "lateral do carrinho", skin),
    ...[0.82, 1.08].map(shelf),
    drawnRect(4.45, 0.87, 4.95, 0.92, "steel_mild", "chaves"),
    drawnRect(4.5, 1.13, 5.05, 1.2, "cast_iron", "soquetes"),
    drawnRect(left, 1.35, right, 1.4, "steel_mild", "tampo do carrinho"),
    drawnRect(4.5, 1.4, 5, 1.45, "steel_mild", "torquímetro"),
    steelBar(right, 1.22, right + 0.13, 1.22, 0.02, "alça"),
  ];
}

function oxygenCartShapes(): DrawnShape[] {
  return [
    drawnCircle(7.9, 0.52, 0.12, "rubber", "roda do carrinho", 16),
    drawnRect(7.7, 0.57, 8.6, 0.63, "steel_mild", "base do carrinho de oxigênio"),
    // The cart leans on the foot of its upright.
    drawnRect(8.5, floor, 8.55, 2, "steel_mild", "haste do carrinho"),
    drawnRect(8.5, 2, 8.7, 2.05, "steel_mild", "pegador"),
    ...[7.88, 8.25].flatMap((x) => [
      steelBar(x, 0.7, x, 1.75, 0.13, "cilindro de oxigênio"),
      drawnRect(x - 0.04, 1.88, x + 0.04, 2, "brass", "válvula do cilindro"),
    ]),
    drawnRect(7.75, 1.3, 8.5, 1.35, "steel_mild", "corrente do carrinho"),
  ];
}

function workbenchShapes(): DrawnShape[] {
  const [left, right] = [8.92, 9.88];
  return [
    ...uprightPair(left + 0.04, right - 0.04, floor, 1.28, "steel_mild", "pé da bancada", 0.05),
    drawnRect(left + 0.04, 0.72, right - 0.04, 0.77, "steel_mild", "prateleira"),
    drawnRect(9.1, 0.77, 9.6, 1.03, "wood_pine", "caixas de peças"),
    drawnRect(left, 1.28, right, 1.35, "wood_oak", "tampo da bancada"),
    drawnRect(9, 1.35, 9.25, 1.5, "cast_iron", "morsa"),
    steelBar(9, 1.43, 8.86, 1.38, 0.02, "alavanca da morsa"),
    drawnRect(9.4, 1.35, 9.76, 1.5, "steel_mild", "caixa de ferramentas"),
    drawnRect(9.5, 1.5, 9.66, 1.55, "steel_mild", "alça da caixa"),
  ];
}

function extinguisherShapes(): DrawnShape[] {
  const hose = path([-8.92, 1.9, -8.6, 2, -8.45, 1.3, -8.63, 0.9]);
  return [
    drawnCircle(-9, 0.62, 0.22, "rubber", "roda do extintor", 24),
    steelBar(-8.95, 0.85, -8.95, 1.55, 0.24, "extintor sobre rodas"),
    drawnRect(-9, 1.78, -8.9, 1.92, "brass", "válvula do extintor"),
    steelBar(-9.14, 1.6, -9.3, 1.85, 0.022, "alça do extintor"),
    ...drawnPolyline(catmullRom(hose, 4), 0.04, "rubber", "mangueira do extintor"),
  ];
}

function oilDrumShapes(): DrawnShape[] {
  const [left, right] = [-9.9, -9.35];
  const bottom = floor + skin;
  return [
    drawnRect(left, floor, right, bottom, "steel_mild", "fundo do tambor"),
    ...uprightPair(left, right, floor, 1.28, "steel_mild", "tambor", skin),
    drawnRect(left, 1.28, right, 1.325, "steel_mild", "tampa do tambor"),
    // The hose of the air pipe hangs behind the drum.
    drawnRect(left + skin, bottom, right - skin, 1.28, null, "dentro do tambor"),
    drawnRect(left + skin, bottom, right - skin, 1.15, "oil_hydraulic", "óleo hidráulico"),
    ...[0.7, 1].map((y) => drawnRect(-9.93, y, -9.32, y + 0.04, "steel_mild", "aro do tambor")),
  ];
}

function groundEquipmentShapes(): DrawnShape[] {
  const earthingCable = path([1.09, 0.95, 1.49, 0.75, 1.89, 0.48, 2.19, 0.43]);
  const fuelHose = path([-6.05, 1.18, -5.75, 0.8, -5.3, 0.43, -4.07, 0.43, -3.6, 0.8, -3.32, 1.35]);
  return [
    ...[F16_NOSE_HUB, F16_MAIN_HUB].flatMap(wheelChockShapes),
    ...drawnPolyline(catmullRom(earthingCable, 4), 0.035, "copper", "cabo de aterramento"),
    drawnRect(2.14, floor, 2.29, 0.52, "brass", "pino de aterramento"),
    ...fuelCartShapes(),
    ...drawnPolyline(catmullRom(fuelHose, 5), 0.05, "rubber", "mangueira de abastecimento"),
    ...toolTrolleyShapes(),
    ...oxygenCartShapes(),
    ...workbenchShapes(),
    ...extinguisherShapes(),
    ...oilDrumShapes(),
  ];
}

export const AIRCRAFT_SHELTER: DrawnStructure = {
  id: "aircraft_shelter",
  name: "Aircraft shelter with a fighter",
  description:
    "A hardened aircraft shelter, cut across its width, with an F-16C parked sideways on its concrete floor. The arch is 40 cm of reinforced concrete on a corrugated steel liner. The fighter shows its radar, its cockpit with an empty ejection seat, the S-shaped intake, the afterburning engine, the landing gear and fuselage tanks of jet fuel, for which diesel stands in. A fuel cart under the nose has its hose at the refuelling point, with chocks at the wheels and an earthing cable to the floor. Around them stand the tool trolley, the oxygen cart, a workbench with its vice, a wheeled extinguisher and a drum of hydraulic oil, and lamps hang from the arch.",
  formas: [...shelterArchShapes(), ...parkedFighterShapes(), ...groundEquipmentShapes()],
  mira: [-9.3, 2],
  chao: floor,
};
