// An outdoor power substation, cut along its incoming line.
import type { Point } from "../../../scene/sceneTypes";
import { type DrawnShape, drawnCapsule, drawnCircle, drawnEllipse, drawnPolyline, drawnRect, path } from "../drawnKit";
import { type DrawnStructure, hollowBox, rebarBar, steelBar, uprightPair } from "./record";
import { controlHouseShapes, controlWiringShapes } from "./substationHouse";
import { porcelainInsulatorShapes, SUBSTATION_LAYOUT } from "./substationLayout";
import { powerTransformerShapes } from "./substationTransformer";

const { soil, gravel, footing, thin, gantryArm, line, lineY, currentTransformer, firewallTop } = SUBSTATION_LAYOUT;
const [yardLeft, yardRight] = SUBSTATION_LAYOUT.yard;
const [gantryLeft, gantryRight] = SUBSTATION_LAYOUT.gantry;
const [switchLeft, switchRight] = SUBSTATION_LAYOUT.disconnect;
const [breakerLeft, breakerRight] = SUBSTATION_LAYOUT.breaker;
const [wallFront, wallBack] = SUBSTATION_LAYOUT.firewall;

/** The steel stand of one piece of switchgear, earthed to the grid. */
function equipmentStandShapes(x: number, top: number, span = 0.24): DrawnShape[] {
  // Outer faces of the two legs; the cross struts run between the inner faces, one sheet thickness
  // further in. A stand at -5.05 with a span of 0.3 has its legs at -5.2 and -4.9.
  const [left, right] = [x - span / 2, x + span / 2];
  // The top plate adds 0.05 to the given height, so the equipment has to start there: the arrester
  // asks for 2.55 and its flange begins at 2.6. The earth strap ends at y = 0.2, the height of the
  // earthing grid, and x + 0.5 must lie between the ends of that grid.
  return [
    drawnRect(x - 0.4, 0.15, x + 0.4, footing, "concrete", "base de concreto"),
    drawnRect(x - 0.22, footing, x + 0.22, 0.69, "steel_mild", "placa de base"),
    ...uprightPair(left, right, 0.69, top, "steel_mild", "suporte de aço", thin),
    ...[1.25, 1.95, top - 0.4].map((y) =>
      drawnRect(left + thin, y, right - thin, y + 0.04, "steel_mild", "travessa do suporte"),
    ),
    drawnRect(x - 0.2, top, x + 0.2, top + 0.05, "steel_mild", "chapa de topo"),
    drawnCapsule(right, 0.8, x + 0.5, 0.2, 0.022, "copper", "cordoalha de terra"),
  ];
}

/**
 * The callers choose end points that lie on or in the metal they join, since nothing here checks
 * for contact.
 */
function aluminiumConductor(from: Point, to: Point, label = "cabo de alumínio"): DrawnShape {
  return drawnCapsule(...from, ...to, 0.0275, "al_6061", label);
}

function substationGroundShapes(): DrawnShape[] {
  // Soil and gravel stop at -0.1 and the soil resumes at 4.9, which are the outer faces of the
  // transformer's basin. The grid therefore comes in two runs. The left one ends at -0.3, just
  // where the earthing cable of the tank arrives. The rods reach up to y = 0.2, so they meet the
  // grid, and their x values must stay within one of its two runs.
  return [
    drawnRect(yardLeft, 0, -0.1, soil, "soil", "solo"),
    drawnRect(4.9, 0, yardRight, soil, "soil", "solo"),
    drawnRect(yardLeft, soil, -0.1, gravel, "granite", "brita"),
    drawnRect(wallBack, soil, 5.6, gravel, "granite", "brita"),
    drawnCapsule(-11.4, 0.2, -0.3, 0.2, 0.022, "copper", "malha de terra"),
    drawnCapsule(5.1, 0.2, 11.4, 0.2, 0.022, "copper", "malha de terra"),
    ...[-9, -6.3, -4, -2, 6.4, 10.6].map((x) =>
      drawnRect(x - 0.025, 0.04, x + 0.025, 0.2, "ground", "haste de aterramento"),
    ),
  ];
}

function fencePostShapes(): DrawnShape[] {
  const post = -11.3;
  // The barbed wires sit on the slanted arm: it rises 0.37 over 0.35, a slope of about 1.06. The
  // wire at d = 0.22 thus lies at x = -11.52, y = 3.213. If the end of the arm moves, the factor
  // has to follow. The earth cable goes down to y = 0.2, where the grid begins a little further
  // left.
  return [
    drawnRect(-11.5, 0.1, -11.1, 0.6, "concrete", "base do mourão"),
    steelBar(post, 0.6, post, 3, 0.04, "mourão da cerca"),
    ...drawnPolyline(path([post, 2.98, -11.65, 3.35]), 0.04, "steel_mild", "braço do arame farpado"),
    ...[0.1, 0.22, 0.34].map((d) => drawnCircle(post - d, 2.98 + 1.06 * d, 0.022, "steel_mild", "arame farpado", 12)),
    drawnRect(-11.26, 0.65, -11.215, 2.8, "steel_mild", "tela da cerca (de lado)"),
    drawnRect(-11.215, 1.8, -11.17, 2.25, "al_6061", 'placa "perigo: alta tensão"'),
    drawnCapsule(post, 0.8, post, 0.2, 0.02, "copper", "aterramento da cerca"),
  ];
}

/** Struts between the legs, and a diagonal from each to the next. */
function gantryLatticeShapes(): DrawnShape[] {
  const [left, right] = [gantryLeft + thin, gantryRight - thin];
  // Eleven struts stand 0.9 apart, from y = 0.7 to 9.7, the last one just below the arm at 9.9.
  // Even steps lean to the right and odd ones to the left, so the diagonals form one zigzag.
  return Array.from({ length: 11 }, (_, k) => {
    const y = 0.7 + 0.9 * k;
    const [from, to] = k % 2 === 0 ? [left, right] : [right, left];
    const strut = drawnRect(left, y, right, y + 0.04, "steel_mild", "montante");
    // A diagonal starts on top of its strut and ends at the underside of the next: for k = 0 from
    // 0.74 to 1.6. The last strut has no next one, hence no diagonal.
    return k < 10 ? [strut, steelBar(from, y + 0.04, to, y + 0.9, 0.02, "diagonal")] : [strut];
  }).flat();
}

function lineGantryShapes(): DrawnShape[] {
  const [tip, chord, top] = [-6.6, gantryArm + 0.05, 10.35];
  // Halfway between the outer faces of the legs, -10.6 and -10.05.
  const rod = -10.325;
  return [
    drawnRect(-10.95, 0.05, -9.7, footing, "concrete", "base do pórtico"),
    ...uprightPair(gantryLeft, gantryRight, footing, top, "steel_mild", "cantoneira do pórtico", thin),
    drawnCapsule(gantryRight, 0.85, -9.65, 0.2, 0.022, "copper", "cordoalha de terra"),
    ...gantryLatticeShapes(),

    drawnRect(gantryLeft, gantryArm, tip, chord, "steel_mild", "banzo de baixo do braço"),
    drawnRect(gantryLeft, 10.3, tip, top, "steel_mild", "banzo de cima do braço"),
    ...Array.from({ length: 7 }, (_, k) => {
      // Even diagonals rise from the lower chord and odd ones fall back to it, so each starts
      // where the one before it ended.
      const x = gantryRight + 0.5 * k;
      const [from, to] = k % 2 === 0 ? [chord, 10.3] : [10.3, chord];
      // The seventh diagonal starts at -7.05 and would end at -6.55, so it is cut off at the tip,
      // -6.6.
      return steelBar(x, from, Math.min(x + 0.5, tip), to, 0.02, "diagonal do braço");
    }),
    drawnRect(tip - thin, gantryArm, tip, top, "steel_mild", "ponta do braço"),
    ...drawnPolyline(path([gantryRight, 8.5, -8.85, gantryArm]), 0.06, "steel_mild", "mão-francesa"),
    steelBar(rod, top, rod, 11.5, 0.03, "haste do para-raios do pórtico"),
    drawnCircle(rod, 10.9, 0.035, "steel_mild", "cabo-guarda (de ponta)", 12),

    drawnRect(line - 0.03, 9.7, line + 0.03, gantryArm, "steel_mild", "olhal da cadeia"),
    ...Array.from({ length: 6 }, (_, k) => {
      // The discs sit at 9.6, 9.44 and so on down to 8.8. A pin hangs 0.13 below its disc and so
      // just enters the next one, whose top is at 9.475; the last pin, down to 8.67, enters the
      // clamp. This unbroken column of alumina is what holds the live clamp and cable away from
      // the steel eye.
      const y = 9.6 - 0.16 * k;
      return [
        drawnEllipse(line, y, 0.15, 0.035, "alumina", "disco da cadeia de isoladores", 20),
        drawnRect(line - 0.025, y - 0.13, line + 0.025, y, "alumina", "pino do disco"),
      ];
    }).flat(),
    drawnRect(line - 0.025, 9.6, line + 0.025, 9.7, "alumina", "pino do disco"),
    drawnRect(line - 0.09, 8.59, line + 0.09, 8.79, "al_6061", "grampo de ancoragem"),
    drawnCircle(line, lineY, 0.075, "al_6061", "cabo da linha de 69 kV (de ponta)", 20),
  ];
}

function lineTrapShapes(): DrawnShape[] {
  const trap = "bobina de bloqueio (a linha viva: o gerador de alta tensão do jogo)";
  // The pieces touch end to end: cable down to 7.75, cap, generator from 7.68 to 6.98, cap, then
  // cable from 6.91 into the arrester's terminal. The cables follow the shared line position, but
  // the caps and the generator are typed around x = -7.3, so they have to be moved together.
  return [
    aluminiumConductor([line, 8.49], [line, 7.75], "descida da linha"),
    drawnRect(-7.63, 7.68, -6.97, 7.75, "al_6061", "tampa da bobina de bloqueio"),
    drawnRect(-7.6, 6.98, -7, 7.68, "hv_generator", trap),
    drawnRect(-7.63, 6.91, -6.97, 6.98, "al_6061", "tampa da bobina de bloqueio"),
    aluminiumConductor([line, 6.91], [line, 4.83], "descida até o para-raios"),
  ];
}

function surgeArresterShapes(): DrawnShape[] {
  // The live terminal, from 4.75 to 4.87, catches the end of the trap's cable at 4.83. Below it,
  // alumina from 2.68 to 4.67 parts the upper cap from the lower flange, which rests on the steel
  // stand.
  return [
    ...equipmentStandShapes(line, 2.55),
    drawnRect(-7.43, 2.6, -7.17, 2.68, "al_6061", "flange de baixo do para-raios"),
    ...porcelainInsulatorShapes(line, 2.68, 4.67, 0.1, 0.17, "corpo de porcelana do para-raios"),
    drawnRect(-7.35, 2.75, -7.25, 4.6, "alumina", "blocos de óxido de zinco"),
    drawnRect(-7.43, 4.67, -7.17, 4.75, "al_6061", "tampa do para-raios"),
    drawnRect(-7.34, 4.75, -7.26, 4.87, "al_6061", "terminal de linha"),
    drawnRect(-7.18, 1.7, -6.95, 1.95, "steel_mild", "contador de descargas"),
    drawnRect(-7.1, 1.78, -7.02, 1.87, "glass", "visor do contador"),
  ];
}

function disconnectSwitchShapes(): DrawnShape[] {
  const poles = [switchLeft, switchRight];
  // The stand's centre, -5.05, is the middle of the two poles. On each pole insulator, contact,
  // blade and terminal are stacked without a gap, at 4.81, 4.9 and 4.95. The blade reaches from
  // pole to pole, so the switch is drawn closed and the copper is continuous.
  return [
    ...equipmentStandShapes(-5.05, 2.95, 0.3),
    drawnRect(-5.7, 3, -4.4, 3.08, "steel_mild", "base da seccionadora"),
    ...poles.flatMap((x) => porcelainInsulatorShapes(x, 3.08, 4.81)),
    ...poles.map((x) => drawnRect(x - 0.1, 4.81, x + 0.1, 4.9, "copper", "contato da seccionadora")),
    drawnRect(switchLeft, 4.9, switchRight, 4.95, "copper", "lâmina da seccionadora"),
    ...poles.map((x) => drawnRect(x - 0.04, 4.95, x + 0.04, 4.99, "copper", "terminal")),
    steelBar(-4.43, 3, -4.43, 1.3, 0.02, "haste de comando"),
    drawnRect(-4.5, 1, -4.2, 1.3, "steel_mild", "caixa do comando manual"),
    drawnRect(-4.2, 1.13, -4.08, 1.175, "steel_mild", "manivela"),
  ];
}

function breakerShapes(): DrawnShape[] {
  const x = -2.85;
  // Enclosing parts come before what they hold: the steel spring before its empty middle, the
  // porcelain chamber before the gas space, and that before the contacts. The contacts leave a gap
  // from -2.88 to -2.82, right above the insulating rod, which has the same width.
  return [
    ...equipmentStandShapes(x, 2.35, 0.3),
    ...hollowBox(-3.27, 2.4, -2.43, 3.2, "steel_mild", "armário do mecanismo", "dentro do armário", 0.06),
    drawnCircle(-3, 2.75, 0.12, "steel_mild", "mola do mecanismo"),
    drawnCircle(-3, 2.75, 0.07, null, "mola (dentro)"),
    drawnRect(-2.8, 2.46, -2.56, 2.64, "cast_iron", "motor de carregamento"),
    drawnRect(-2.72, 2.8, -2.56, 3.14, "polycarbonate", "bobinas de abertura e fechamento"),
    drawnRect(-3.0225, 2.46, -2.9775, 2.66, "steel_mild", "haste da mola"),
    drawnRect(-3.315, 2.9, -3.27, 3.05, "steel_mild", "visor de posição"),
    ...porcelainInsulatorShapes(x, 3.2, 4.65, 0.11, 0.18, "coluna de porcelana do disjuntor"),
    drawnRect(-2.88, 3.3, -2.82, 4.6, "fiberglass", "haste isolante de manobra"),

    drawnRect(-3.5, 4.65, -2.2, 4.73, "al_6061", "flange da câmara"),
    drawnRect(breakerLeft, 4.73, breakerRight, 4.97, "alumina", "câmara de extinção (porcelana)"),
    drawnRect(-3.37, 4.79, -2.33, 4.91, null, "gás SF6 da câmara"),
    drawnRect(-3.37, 4.83, -2.88, 4.87, "copper", "contato fixo"),
    drawnRect(-2.82, 4.83, -2.33, 4.87, "copper", "contato móvel"),
    drawnRect(-3.55, 4.73, breakerLeft, 5.15, "al_6061", "terminal do disjuntor"),
    drawnRect(breakerRight, 4.73, -2.15, 5.15, "al_6061", "terminal do disjuntor"),
  ];
}

function currentTransformerShapes(): DrawnShape[] {
  const x = currentTransformer;
  // The copper bar is 0.02 longer than the porcelain head at both ends, so it shows outside. The
  // oil leaves a porcelain wall of 0.06 all round.
  return [
    ...equipmentStandShapes(x, 2.4),
    drawnRect(-1.35, 2.45, -0.95, 2.75, "steel_mild", "base do TC (caixa de ligação)"),
    ...porcelainInsulatorShapes(x, 2.75, 4.45, 0.1, 0.17, "coluna de porcelana do TC"),
    drawnRect(-1.39, 4.45, -0.91, 4.87, "alumina", "cabeça do TC (porcelana)"),
    drawnRect(-1.33, 4.51, -0.97, 4.81, "oil_hydraulic", "óleo do TC"),
    drawnRect(-1.41, 4.71, -0.89, 4.76, "copper", "barra do primário"),
    drawnRect(-1.19, 4.87, -1.11, 4.95, "al_6061", "terminal do TC"),
  ];
}

function switchgearShapes(): DrawnShape[] {
  // The cables between the devices end at typed heights that match the terminals: 4.97 lies within
  // the switch terminal, 4.95 to 4.99, and 5.15 is the top of the breaker's terminals. A new
  // height for a device needs the same change here.
  return [
    ...lineTrapShapes(),
    ...surgeArresterShapes(),
    aluminiumConductor([-7.28, 4.83], [switchLeft, 4.97]),
    ...disconnectSwitchShapes(),
    aluminiumConductor([switchRight, 4.99], [breakerLeft, 5.15]),
    ...breakerShapes(),
    aluminiumConductor([-2.2, 5.15], [currentTransformer, 4.95]),
    ...currentTransformerShapes(),
  ];
}

function firewallShapes(): DrawnShape[] {
  // The reinforcement keeps 0.08 of concrete to either face, at 5.03 and 5.17 in a wall from 4.95
  // to 5.25. A floodlight's lamp is centred 0.05 above its y, so the two lie at 6.05 and 5.25, the
  // heights at which the wires of the control house arrive.
  return [
    drawnRect(4.65, 0, 5.55, soil, "concrete", "sapata da parede corta-fogo"),
    drawnRect(wallFront, soil, wallBack, firewallTop, "concrete", "parede corta-fogo"),
    ...[5.03, 5.17].map((x) => rebarBar(x, 0.45, x, 6.4, "armadura da parede")),
    drawnRect(4.9, firewallTop, 5.3, 6.56, "steel_mild", "rufo da parede"),
    ...[6, 5.2].flatMap((y) => [
      drawnRect(4.65, y, wallFront, y + 0.05, "steel_mild", "braço do holofote"),
      drawnRect(4.43, y - 0.12, 4.65, y + 0.22, "steel_mild", "carcaça do holofote"),
      drawnRect(4.35, y - 0.08, 4.43, y + 0.18, "lamp", "lâmpada do holofote"),
      drawnRect(4.305, y - 0.1, 4.35, y + 0.2, "glass", "vidro do holofote"),
    ]),
  ];
}

/**
 * The ground comes first and the wiring last, so wires that cross a wall or slab are listed after
 * it. The copper busbar links two devices from different functions: it starts on the current
 * transformer's terminal at 4.95 and ends at the top of the high bushing's terminal, 6.3.
 */
export const POWER_SUBSTATION: DrawnStructure = {
  id: "power_substation",
  name: "Power substation",
  description:
    "A 69 kV distribution substation, cut along the line. The line comes in over the gantry and its insulator string, and the line trap keeps it live. It passes the surge arrester, the disconnect switch, the breaker and the current transformer on their steel stands. The 10 MVA transformer, with its oil, core, windings, radiators, conservator and Buchholz relay, stands in front of a firewall. In the control house a real battery bank lights the panel lamps, the ceiling and the floodlights through two fuses, and the whole yard rests on its earthing grid.",
  formas: [
    ...substationGroundShapes(),
    ...fencePostShapes(),
    ...lineGantryShapes(),
    ...switchgearShapes(),
    ...powerTransformerShapes(),
    drawnCapsule(currentTransformer, 4.95, SUBSTATION_LAYOUT.highBushing, 6.3, 0.03, "copper", "barramento de cobre"),
    ...firewallShapes(),
    ...controlHouseShapes(),
    ...controlWiringShapes(),
  ],
  mira: [-7.4, 3.6],
  chao: gravel,
};
