// A steel water tower with its pump house, cut down the middle.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnEllipse,
  drawnPolyline,
  drawnRect,
  drawnShape,
  offsetPolyline,
  path,
} from "../drawnKit";
import { type DrawnStructure, placesEvery, steelBar, uprightPair } from "./record";

/** The lines of the section, m. The tower stands on x = 0. */
const TOWER_LAYOUT = {
  /** Of leg tubes, tank shell and pipes, and the least of anything drawn here. */
  wall: 0.045,
  ground: 0.15,
  /** Top of the piers under the legs. */
  pier: 1,
  /** Distance of the legs from the axis, at the pier and at the tank. */
  legFoot: 2.6,
  tankRadius: 1.8,
  tankBottom: 13.6,
  tankTop: 16.8,
  coneApex: 12.9,
  roofApex: 17.45,
  waterLevel: 16.3,
  bracing: [4, 7, 10],
} as const;

/**
 * The helpers below read these names, so a changed layout value moves whatever is computed from
 * it. Many coordinates further down are plain metres fitted to the same layout, such as 13.55 for
 * the balcony floor under tankBottom 13.6, and have to be moved by hand.
 */
const { wall, ground, pier, legFoot, tankRadius, tankBottom, tankTop, coneApex, roofApex, waterLevel, bracing } =
  TOWER_LAYOUT;
/**
 * Signs for the left and right halves. The literal types let flatMap hand an entry to a parameter
 * of type -1 | 1. It also passes the index and the array, so a second parameter added to
 * balconyShapes would receive the index.
 */
const SIDES = [-1, 1] as const;
/** Outer face of the tank's shell. */
const shellFace = tankRadius + wall / 2;

/** Distance from the axis to the centre line of a leg. */
function legHalfSpread(y: number): number {
  // A straight line between two distances, 2.6 at y = 1 and 1.8 at y = 13.6, so y = 7 gives 2.6 -
  // 0.8 × 6 / 12.6 ≈ 2.219. Nothing clamps y, and the ladder relies on that: its foot at 0.15 lies
  // on the same line extended below the pier, about 2.654 before its own offset.
  return legFoot - ((legFoot - tankRadius) * (y - pier)) / (tankBottom - pier);
}

/**
 * Height of the roof's centre line at x, the same on both sides through Math.abs. It falls from
 * 17.45 at the axis to 16.8 at ±1.8, so x = 0.45 gives 17.2875.
 */
function roofHeight(x: number): number {
  return roofApex - ((roofApex - tankTop) * Math.abs(x)) / tankRadius;
}

/** A bar as thick as the walls. */
function towerBar(x0: number, y0: number, x1: number, y1: number, label: string, r = wall / 2): DrawnShape {
  // steelBar takes the radius before the label; here it comes last so that callers can leave it
  // out. The default is half a wall because r is counted from the bar's centre line.
  return steelBar(x0, y0, x1, y1, r, label);
}

function towerFoundationShapes(): DrawnShape[] {
  // The apron has to reach under everything beside the tower: the overflow's drop block extends to
  // about x = -4.06 and the pump house ends at 7.4. In the pit the flange, the valve body and the
  // riser stack up, meeting at 0.92 and 1.12.
  return [
    drawnRect(-4.2, 0, 7.4, ground, "concrete", "calçada de concreto"),
    ...SIDES.flatMap((side) => {
      // Half-widths are added after the sign, so the left corner stays left on both sides: the
      // right footing spans 1.85 to 3.35. The bolts at ±0.16 pass through the leg's base plate,
      // which reaches ±0.22 and ends at 1.05, where the nuts begin.
      const x = side * legFoot;
      return [
        drawnRect(x - 0.75, 0, x + 0.75, 0.6, "concrete", "sapata"),
        drawnRect(x - 0.35, 0.6, x + 0.35, pier, "concrete", "pilarete"),
        ...[x - 0.16, x + 0.16].map((bolt) => towerBar(bolt, 0.3, bolt, 1.1, "chumbador", 0.018)),
        ...[x - 0.16, x + 0.16].map((bolt) => drawnRect(bolt - 0.035, 1.05, bolt + 0.035, 1.1, "steel_mild", "porca")),
      ];
    }),

    drawnRect(-0.95, ground, 0.95, 0.3, "concrete", "fundo da caixa de registros"),
    ...uprightPair(-0.95, 0.95, 0.3, 1.2, "concrete", "parede da caixa de registros", 0.15),
    ...uprightPair(-0.95, 0.95, 1.2, 1.28, "concrete", "tampa da caixa de registros", 0.65),
    ...uprightPair(-0.3, 0.3, 1.2, 1.28, "cast_iron", "tampão de ferro", 0.12),
    drawnRect(-0.2, 0.3, 0.2, 0.42, "concrete", "berço da curva"),
    ...drawnPolyline(arcPoints(0, 0.6, 0.27, 0, 360, 24), wall, "cast_iron", "curva do tubo (de ponta)"),
    drawnCircle(0, 0.6, 0.24, "water", "água na curva"),
    drawnRect(-0.18, 0.86, 0.18, 0.92, "cast_iron", "flange"),
    drawnRect(-0.16, 0.92, 0.16, 1.12, "cast_iron", "corpo do registro de gaveta"),
    drawnRect(0.16, 0.96, 0.26, 1.08, "cast_iron", "castelo do registro"),
    drawnRect(0.26, 0.9975, 0.56, 1.0425, "steel_mild", "haste do registro"),
    drawnRect(0.56, 0.88, 0.605, 1.16, "cast_iron", "volante do registro"),
    drawnRect(0.605, 0.98, 0.655, 1.06, "cast_iron", "cubo do volante"),
  ];
}

function towerLegShapes(side: -1 | 1): DrawnShape[] {
  // The line starts on top of the base plate and ends at the tank's radius. Two walls 0.045 thick,
  // set 0.0775 to either side of it, make a tube 0.2 wide with a 0.11 hollow.
  const centre = path([side * legFoot, 1.05, side * tankRadius, tankBottom]);
  return [
    ...[-0.0775, 0.0775].flatMap((d) => drawnPolyline(offsetPolyline(centre, d), wall, "steel_mild", "perna tubular")),
    drawnRect(side * legFoot - 0.22, pier, side * legFoot + 0.22, 1.05, "steel_mild", "placa de base da perna"),
    ...[1.25, ...bracing].map((y) => {
      // The plate follows the leaning leg. Its half-width of 0.09 ends inside the tube's walls,
      // which lie about 0.055 to 0.1 from the centre line, so it ties them together.
      const x = side * legHalfSpread(y);
      return drawnRect(x - 0.09, y - 0.02, x + 0.09, y + 0.02, "steel_mild", "diafragma da perna");
    }),
  ];
}

function towerBracingShapes(): DrawnShape[] {
  // 0.1 is half the width of the leg tube and is not derived from it: a thicker leg needs a new
  // number here.
  const innerFace = (y: number) => legHalfSpread(y) - 0.1;
  // The bays lie between neighbouring entries, so the heights have to rise in order. Five of them
  // give four bays; the first and last add a foot and a head where no beam is drawn.
  const nodes = [1.25, ...bracing, 13.45];
  return [
    ...bracing.flatMap((y) => {
      // uprightPair measures its width inwards from the two outer edges. At y = 7 the beam ends at
      // 2.119 and the right plate spans about 1.854 to 2.154, with 35 mm of it over the leg's
      // wall.
      const x = innerFace(y);
      return [
        drawnRect(-x, y - 0.06, x, y + 0.06, "steel_mild", "viga de travamento"),
        // The gusset plates lie over the inner walls of the legs.
        ...uprightPair(-x - 0.035, x + 0.035, y - 0.11, y + 0.11, "steel_mild", "chapa de nó", 0.3),
      ];
    }),
    ...nodes.slice(1).flatMap((above, k) => {
      // slice(1) shifts the index by one, so nodes[k] is the node below: the first bay runs from
      // 1.35 to 3.9. The 0.1 stops the ties within the gusset plates, which reach 0.11 above and
      // below a beam.
      const [y0, y1] = [nodes[k] + 0.1, above - 0.1];
      const [x0, x1] = [innerFace(y0), innerFace(y1)];
      // One third of the way up the tie that climbs from right to left; the mirrored x lies on the
      // other tie. In the first bay that is about (0.88, 2.2). At half height both discs would
      // crowd the crossing on the axis, over the riser.
      const third: Point = [x0 - (x0 + x1) / 3, y0 + (y1 - y0) / 3];
      return [
        towerBar(-x0, y0, x1, y1, "tirante", 0.025),
        towerBar(x0, y0, -x1, y1, "tirante", 0.025),
        ...[third[0], -third[0]].map((x) => drawnCircle(x, third[1], 0.06, "steel_mild", "esticador", 12)),
      ];
    }),
  ];
}

function balconyShapes(side: -1 | 1): DrawnShape[] {
  // The outer post stands its own radius inside the floor's edge: 2.65 - 0.025. For side -1 the
  // products reverse the order of the corners, so drawnRect gets the larger x first.
  const [outer, inner] = [side * 2.625, side * 2.2];
  // The bracket starts on the tank's cone, whose centre line at x = 1.4 is 12.9 + 0.7 × 1.4 / 1.8
  // ≈ 13.444; 13.4244 lies 0.02 below that, still within the plate.
  return [
    drawnRect(side * shellFace, 13.55, side * 2.65, tankBottom, "steel_mild", "piso de grade do balcão"),
    ...drawnPolyline(path([side * 1.4, 13.4244, outer, 13.56]), 0.05, "steel_mild", "mão-francesa do balcão"),
    ...[outer, inner].map((x) => towerBar(x, tankBottom, x, 14.7, "montante do guarda-corpo", 0.025)),
    towerBar(inner, 14.7, outer, 14.7, "corrimão", 0.025),
    towerBar(inner, 14.15, outer, 14.15, "travessa do guarda-corpo", 0.025),
    drawnRect(inner, tankBottom, side * 2.65, 13.7, "steel_mild", "rodapé do balcão"),
  ];
}

function roofFittingShapes(): DrawnShape[] {
  // Measured straight up from the roof line, so the hatch, its lid and the handrail keep the
  // roof's slope. The vent and the fittings at the apex use plain heights instead and do not
  // follow roofApex.
  const onRoof = (x: number, above: number): Point => [x, roofHeight(x) + above];
  return [
    drawnShape(
      [onRoof(0.45, 0), onRoof(0.95, 0), onRoof(0.95, 0.08), onRoof(0.45, 0.08)],
      "steel_mild",
      "moldura do alçapão",
    ),
    ...drawnPolyline([onRoof(0.4, 0.1), onRoof(1, 0.1)], wall, "steel_mild", "tampa do alçapão"),
    drawnCircle(...onRoof(0.97, 0.07), 0.035, "steel_mild", "dobradiça", 12),
    ...[1.2, 0.2].map((x) => towerBar(...onRoof(x, 0), ...onRoof(x, 1), "guarda-corpo do teto")),
    towerBar(...onRoof(0.2, 1), ...onRoof(1.2, 1), "corrimão do teto"),

    drawnRect(-0.8, 17.17, -0.5, 17.45, "steel_mild", "respiro"),
    drawnRect(-0.75, 17.31, -0.55, 17.4, "aramid", "tela do respiro"),
    drawnShape([-0.9, 17.45, -0.4, 17.45, -0.65, 17.6], "steel_mild", "chapéu do respiro"),

    drawnRect(-0.08, 17.4, 0.08, 17.7, "steel_mild", "pináculo"),
    drawnCapsule(0, 17.7, 0, 18.95, 0.02, "copper", "captor do para-raios"),
    drawnRect(-0.1, 17.7, 0.1, 17.76, "steel_mild", "base da luz de balizamento"),
    drawnEllipse(0, 17.87, 0.11, 0.12, "glass", "cúpula vermelha da luz de balizamento", 20),
  ];
}

/** A float in the tank moves a pointer down the outside of the shell: the fuller the tank, the lower it hangs. */
function levelGaugeShapes(): DrawnShape[] {
  // The cable hangs from the left edge of the second pulley, -1.9 - 0.08, and the rope crosses
  // both pulleys at their tops, 16.9 + 0.08 = 16.98. The pointer's 15 and the float's 16.32 are
  // plain numbers, so a new waterLevel moves neither.
  const [cable, board] = [-1.98, -shellFace - wall];
  return [
    drawnEllipse(-1.3, 16.32, 0.18, 0.1, "uhmwpe", "boia"),
    towerBar(-1.3, 16.4, -1.3, roofHeight(-1.3), "cabo da boia"),
    drawnCircle(-1.3, 16.9, 0.08, "steel_mild", "polia", 16),
    drawnCircle(-1.9, 16.9, 0.08, "steel_mild", "polia", 16),
    towerBar(-1.3, 16.98, -1.9, 16.98, "cabo da boia"),
    towerBar(cable, 16.9, cable, 15, "cabo do ponteiro"),
    drawnRect(board, 13.9, -shellFace, 16.65, "al_6061", "régua de nível"),
    drawnShape([cable, 15, board, 15.05, cable, 15.1], "steel_mild", "ponteiro do nível"),
    drawnRect(cable - wall / 2, 14.94, board, 14.985, "steel_mild", "guia do ponteiro"),
  ];
}

function towerTankShapes(): DrawnShape[] {
  // Alternating x and y, from the cone's apex up the right side and over the roof to the left
  // eave. The polyline below adds the two points that close the loop.
  const shell = [0, coneApex, tankRadius, tankBottom, tankRadius, tankTop, 0, roofApex, -tankRadius, tankTop];
  // Both stiles lie within the hatch, which spans 0.45 to 0.95, and each hangs from the roof line
  // at its own x.
  const [left, right] = [0.55, 0.85];
  // The water's half-width of 1.755 stops 22.5 mm short of the plate's inner face at 1.7775. The
  // sludge's surface uses the cone's slope: 12.96 + 0.35 × 0.7 / 1.8 ≈ 13.096.
  return [
    drawnShape([0, 12.96, 1.755, 13.63, 1.755, waterLevel, -1.755, waterLevel, -1.755, 13.63], "water", "água"),
    drawnShape([0, 12.96, 0.35, 13.0961, -0.35, 13.0961], "sand", "lodo do fundo"),
    ...drawnPolyline(
      path([...shell, -tankRadius, tankBottom, 0, coneApex]),
      wall,
      "steel_mild",
      "casco do reservatório",
    ),
    ...[13.65, 15.2, 16.75].flatMap((y) => [
      drawnRect(shellFace, y - 0.04, shellFace + 0.08, y + 0.04, "steel_mild", "anel de reforço"),
      drawnRect(-shellFace - 0.08, y - 0.04, -shellFace, y + 0.04, "steel_mild", "anel de reforço"),
    ]),
    ...SIDES.flatMap(balconyShapes),
    ...roofFittingShapes(),
    ...levelGaugeShapes(),

    towerBar(left, roofHeight(left), left, 13.5, "escada de dentro"),
    ...placesEvery(13.7, 0.35, roofHeight(left) - 0.1).map((y) =>
      towerBar(left, y, right, y, "degrau de dentro", 0.018),
    ),
    towerBar(right, roofHeight(right), right, 13.65, "escada de dentro"),
  ];
}

function riserPipeShapes(): DrawnShape[] {
  // Half the inner width: the pipe's 0.15 less one wall of 0.045. It has to be changed along with
  // wall.
  const bore = 0.105;
  // The joint is one block of rubber across the whole pipe, so the water is drawn again after it;
  // without that the column would be interrupted from 2.2 to 2.55.
  return [
    drawnRect(-bore, 1.12, bore, 12.98, "water", "água do tubo de subida"),
    ...uprightPair(-0.15, 0.15, 1.12, 13, "steel_mild", "tubo de subida", wall),
    drawnRect(-0.21, 2.2, 0.21, 2.55, "rubber", "junta de dilatação"),
    drawnRect(-bore, 2.2, bore, 2.55, "water", "água do tubo de subida"),
    drawnRect(-0.2, 1.12, 0.2, 1.17, "steel_mild", "flange do tubo"),
    ...bracing.flatMap((y) => uprightPair(-0.23, 0.23, y - 0.12, y + 0.12, "steel_mild", "braçadeira do tubo", 0.08)),
    drawnRect(-0.19, 12.98, 0.19, 13.15, "steel_mild", "boca de saída"),
    drawnRect(-0.145, 12.98, 0.145, 13.15, "water", "água da boca"),
    drawnRect(-0.19, 13.15, 0.19, 13.195, "steel_304", "grade da boca"),
  ];
}

function overflowPipeShapes(): DrawnShape[] {
  // Negative because the pipe follows the left leg. With a radius of 0.05 against the leg's
  // half-width of 0.1, the 0.28 leaves about 0.13 between them.
  const pipeX = (y: number) => -legHalfSpread(y) - 0.28;
  const end = pipeX(1.3) - 0.9;
  // The mouth is inside the tank at 16.52, above the water at 16.3. The pipe leaves through the
  // left shell, runs down beside the leg and turns outwards at 1.3 to end near x = -3.76.
  const run = path([-1.55, 16.52, -2.15, 16.52, pipeX(tankBottom), 13.7, pipeX(1.3), 1.3, end, 0.5]);
  // slice(1) drops the first point, so run[k] is the one before the bar's end. The clamps run from
  // the pipe's centre to 20 mm inside the leg's outer face and so touch both.
  return [
    drawnRect(-1.6, 16.45, -1.5, 16.61, "steel_mild", "boca do extravasor"),
    ...run.slice(1).map((to, k) => towerBar(...run[k], ...to, "extravasor", 0.05)),
    drawnRect(end - 0.3, ground, end + 0.2, ground + 0.15, "concrete", "bloco de queda"),
    drawnRect(end - 0.08, 0.34, end - 0.035, 0.54, "steel_mild", "válvula de retenção (portinhola)"),
    ...[3, 6, 9, 12].map((y) =>
      drawnRect(
        pipeX(y),
        y - wall / 2,
        -legHalfSpread(y) - 0.08,
        y + wall / 2,
        "steel_mild",
        "abraçadeira do extravasor",
      ),
    ),
  ];
}

function towerLadderShapes(): DrawnShape[] {
  /** On a line parallel to the leg, so far outside its centre line. */
  const beside = (y: number, d: number): Point => [legHalfSpread(y) + d, y];
  const [inner, outer] = [0.32, 0.77];
  // At y = 2.95 this offset puts the cage's strip at about x = 3.846. With its radius of 0.0225 it
  // passes some 30 mm from the pump house slab, which begins at 3.9.
  const cage = outer + 0.6;
  // An x, not an offset from the leg like the values above: this ladder is vertical, and its rungs
  // start on the shell's centre line at 1.8.
  const shellLadder = 2;
  // The hoops' limit of 12.1 lies just past the last wanted height, 2.4 + 8 × 1.2 = 12, where the
  // strip also ends. The exit handle finishes 0.3 above the roof line: 16.8722 at x = 1.6 becomes
  // 17.1722.
  return [
    ...[inner, outer].map((d) => towerBar(...beside(0.15, d), ...beside(13.55, d), "banzo da escada", 0.022)),
    ...placesEvery(0.45, 0.3, 13.45).map((y) => towerBar(...beside(y, inner), ...beside(y, outer), "degrau", 0.018)),
    ...placesEvery(2.4, 1.2, 12.1).map((y) => towerBar(...beside(y, outer), ...beside(y, cage), "aro da gaiola", 0.02)),
    towerBar(...beside(2.4, cage), ...beside(12, cage), "tira da gaiola"),
    ...placesEvery(1.6, 2, 12).map((y) => towerBar(...beside(y, 0.1), ...beside(y, inner), "braço da escada")),

    towerBar(shellLadder, 13.7, shellLadder, 17.05, "escada do costado"),
    ...placesEvery(13.95, 0.3, 17).map((y) => towerBar(tankRadius, y, shellLadder, y, "degrau do costado", 0.018)),
    ...drawnPolyline(path([shellLadder, 17.05, 1.6, 17.1722]), 0.04, "steel_mild", "alça de saída para o teto"),
  ];
}

function pumpHouseShapes(): DrawnShape[] {
  // Order matters where shapes overlap: the water and the rotor follow the volute, and the null
  // rectangle that empties the control box comes before the rail and contactor inside it. The
  // right wall is split into sill, door and lintel at 0.45 and 2.45.
  return [
    drawnRect(4, ground, 7.4, 0.25, "concrete", "piso da casa de bombas"),
    drawnRect(4, 0.25, 4.15, 2.95, "brick", "parede"),
    drawnRect(7.25, 0.25, 7.4, 0.45, "brick", "parede"),
    drawnRect(7.3, 0.45, 7.345, 2.45, "steel_mild", "porta de veneziana"),
    drawnRect(7.25, 2.45, 7.4, 2.95, "brick", "parede"),
    drawnRect(3.9, 2.95, 7.5, 3.1, "concrete", "laje"),
    drawnRect(3.9, 3.1, 7.5, 3.145, "asphalt", "impermeabilização"),

    drawnRect(4.5, 0.25, 6.35, 0.45, "concrete", "base da bomba"),
    drawnRect(4.55, 0.45, 6.3, 0.5, "steel_mild", "base metálica"),
    ...drawnPolyline(arcPoints(4.95, 0.97, 0.32, 0, 360, 24), 0.06, "cast_iron", "voluta da bomba"),
    drawnCircle(4.95, 0.97, 0.26, "water", "água na bomba"),
    drawnCircle(4.95, 0.97, 0.16, "steel_304", "rotor"),
    drawnRect(4.8, 0.5, 5.1, 0.66, "cast_iron", "pé da bomba"),
    drawnRect(4.95, 0.9475, 5.55, 0.9925, "steel_mild", "eixo"),
    drawnRect(5.36, 0.89, 5.46, 1.05, "steel_mild", "acoplamento"),
    drawnRect(5.55, 0.67, 6.15, 1.27, "steel_mild", "motor elétrico"),
    drawnRect(5.65, 0.77, 6.05, 1.17, "copper", "enrolamento do motor"),
    drawnRect(5.6, 0.5, 6.1, 0.67, "steel_mild", "pé do motor"),
    ...placesEvery(5.6, 0.1, 6.12).map((x) => drawnRect(x, 1.27, x + wall, 1.33, "steel_mild", "aleta do motor")),

    drawnRect(4.84, 1.25, 5.06, 2.3, "steel_mild", "tubo de recalque"),
    drawnRect(4.885, 1.25, 5.015, 2.3, "water", "água do recalque"),
    drawnRect(4.8, 1.7, 5.1, 1.85, "cast_iron", "válvula de retenção"),
    drawnRect(5.06, 2, 5.2, 2.045, "brass", "tomada do manômetro"),
    drawnCircle(5.26, 2.0225, 0.08, "brass", "manômetro", 16),
    drawnCircle(5.26, 2.0225, 0.05, "glass", "visor do manômetro"),
    drawnRect(4.78, 2.3, 5.12, 2.345, "steel_mild", "flange"),
    drawnCircle(4.95, 2.48, 0.16, "steel_mild", "curva para fora do plano"),
    drawnCircle(4.95, 2.48, 0.115, "water", "água da curva"),

    ...drawnPolyline(arcPoints(4.38, 0.97, 0.13, 0, 360, 16), wall, "cast_iron", "tubo de sucção (de ponta)"),
    drawnCircle(4.38, 0.97, 0.1, "water", "água da sucção"),
    drawnRect(4.52, 0.9, 4.62, 1.04, "cast_iron", "bocal de sucção"),
    drawnRect(4.3575, 0.25, 4.4025, 0.83, "steel_mild", "suporte da sucção"),

    drawnRect(6.55, 1.3, 6.95, 2.1, "steel_mild", "quadro de comando da bomba"),
    drawnRect(6.7275, 0.25, 6.7725, 1.3, "steel_mild", "suporte do quadro"),
    drawnRect(6.55 + wall, 1.3 + wall, 6.95 - wall, 2.1 - wall, null, "dentro do quadro"),
    drawnRect(6.55 + wall, 1.65, 6.95 - wall, 1.65 + wall, "steel_mild", "trilho"),
    drawnRect(6.7, 1.695, 6.85, 1.85, "polycarbonate", "contator"),
    drawnRect(6.55, 1.8, 6.595, 1.95, "glass", "visor do horímetro"),
    drawnRect(5.4, 2.75, 6, 2.795, "glass", "luminária"),
    drawnRect(5.6775, 2.795, 5.7225, 2.95, "steel_mild", "haste da luminária"),
  ];
}

/**
 * The order of formas puts the riser after the bracing and the tank, so its pipe covers the beams
 * and its mouth opens through the cone. The figures in the text are typed, not computed: up to
 * tankTop the layout holds π × 1.8² × (3.2 + 0.7 / 3) ≈ 34.9 m³, and up to waterLevel 29.9 m³, or
 * 85%.
 */
export const WATER_TOWER: DrawnStructure = {
  id: "water_tower",
  name: "Elevated water tank",
  description:
    "A steel water tower, cut down the middle, with a 35,000-litre tank that is 85% full. It stands on two braced legs, and between them the riser is full of water, with an expansion joint and a gate valve in its pit. A caged ladder leads to the balcony, and another up the shell to the roof hatch, the vent, the lightning rod and the beacon. An overflow runs down a leg, a float gauge shows the level, and the pump house stands beside the tower.",
  formas: [
    ...towerFoundationShapes(),
    ...towerLegShapes(-1),
    ...towerLegShapes(1),
    ...towerBracingShapes(),
    ...towerTankShapes(),
    ...riserPipeShapes(),
    ...overflowPipeShapes(),
    ...towerLadderShapes(),
    ...pumpHouseShapes(),
  ],
  mira: [-legHalfSpread(6), 6],
  chao: ground,
};
