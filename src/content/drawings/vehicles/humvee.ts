// The up-armoured Humvee, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  path,
  steeringWheelShapes,
  wheelShapes,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { panelMaker, rectFrame, rod } from "./parts";

/**
 * Draws an armoured truck in side section, in metres, with separate panel makers for the aluminium
 * body, the armour plate and the mild steel sheet. Floor and roof heights are shared constants,
 * while most other joints rely on coordinates repeated between the builder functions. The armoured
 * floor bridges two separate frame boxes, the cab stands on it, and the turret ring fills the
 * edges of the roof opening. The exported target adds the radiator itself, places the engine by
 * its front x and puts the suspension after the wheels, so that the arms lie over them.
 */
const PANEL = 0.01;
const { panel, curvedPanel } = panelMaker(PANEL, "al_6061");
const { panel: armour } = panelMaker(0.016, "steel_rha");
/** Engine pan and seat. */
const { panel: sheet } = panelMaker(0.012, "steel_mild");

const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2, 0.9], reclina: 10 };
/**
 * Stands at x = 2.62, midway between the two cut faces of the turret ring at 2.24 and 3, and
 * between the driver's seat and the fuel tank. Moving the ring or the roof opening means moving
 * this point too.
 */
const GUNNER: DrawnCrewSeat = { postura: "standing", assento: [2.62, 0.962] };
const FRONT_HUB: Point = [0.62, 0.47];
const REAR_HUB: Point = [3.92, 0.47];
const FLOOR = 0.51;
/**
 * Sets the roof plates and the upper ends of the rear panel and wall. The windscreen and the
 * turret ring have their own numbers and must be adjusted with it.
 */
const ROOF = 1.865;

/** One bank of the V8. */
function humveeEngine(x0: number): DrawnShape[] {
  const x1 = x0 + 0.68;
  // Four cylinders 0.16 apart, alternately raised and lowered. Each is nested from the outside in,
  // with half widths of 0.074 for water, 0.064 for the liner, 0.0515 for the bore and 0.05 for the
  // piston; another order would bury the inner parts. A lift moves the piston and the top of its
  // rod, while the lower end stays at the crank height of 0.75.
  const cylinders = [0.05, 0, 0.05, 0].flatMap((lift, k) => {
    const x = x0 + 0.1 + 0.16 * k;
    return [
      drawnRect(x - 0.074, 0.85, x + 0.074, 1.02, "water", "água do motor"),
      drawnRect(x - 0.064, 0.83, x + 0.064, 1.02, "cast_iron", "camisa"),
      drawnRect(x - 0.0515, 0.83, x + 0.0515, 1.02, null, "cilindro"),
      drawnRect(x - 0.05, 0.9 + lift, x + 0.05, 0.96 + lift, "al_6061", "pistão"),
      rod("biela", 0.013, [x, 0.92 + lift, x, 0.75]),
      rod("válvula", 0.005, [x - 0.025, 1.02, x - 0.03, 1.08]),
      rod("válvula", 0.005, [x + 0.025, 1.02, x + 0.03, 1.08]),
    ];
  });
  // Block, head and crankcase air precede the cylinders so that bores and valves show on top of
  // them. The crankcase air ends at 0.83, exactly where the bores begin. The oil starts at 0.651,
  // the inner face of a pan line drawn at 0.645 and 0.012 thick.
  return [
    ...sheet("cárter", [x0 + 0.04, 0.7, x0 + 0.06, 0.645, x1 - 0.06, 0.645, x1 - 0.04, 0.7]),
    drawnRect(x0 + 0.07, 0.651, x1 - 0.07, 0.675, "oil_hydraulic", "óleo do motor"),
    drawnRect(x0, 0.7, x1, 1.02, "cast_iron", "bloco"),
    drawnRect(x0 - 0.01, 1.02, x1 + 0.01, 1.11, "cast_iron", "cabeçote"),
    drawnRect(x0 - 0.01, 1.11, x1 + 0.01, 1.14, "al_6061", "tampa de válvulas"),
    drawnRect(x0 + 0.02, 0.71, x1 - 0.02, 0.83, null, "cárter (ar)"),
    rod("virabrequim", 0.03, [x0 + 0.03, 0.75, x1 - 0.03, 0.75]),
    ...cylinders,
    ...sheet("coletor de admissão", [x0 + 0.1, 1.14, x0 + 0.12, 1.2, x1 - 0.12, 1.2, x1 - 0.1, 1.14], "al_6061"),
    drawnRotatedRect(x1 + 0.03, 1.08, 0.1, 0.12, 0, "steel_304", "turbina"),
    rod("coxim", 0.014, [x0 + 0.1, 0.645, x0 + 0.1, 0.6], "rubber"),
    rod("coxim", 0.014, [x1 - 0.1, 0.645, x1 - 0.1, 0.6], "rubber"),
  ];
}

function body(): DrawnShape[] {
  // Runs over the wheel from front to back, matching the foot points joined to it below. The
  // radius of 0.56 leaves 0.09 around a tyre of 0.47.
  const frontArch = arcPoints(...FRONT_HUB, 0.56, 165, 15, 10);
  const rearArch = arcPoints(...REAR_HUB, 0.56, 165, 15, 10);
  // The windscreen is two slabs at the same angle. Their centres are 0.037 apart, about half of
  // 0.06 plus half of 0.016, so the plastic layer lies against the back of the glass. The roof
  // plates stop at 2.22 and resume at 3.02, which leaves the gunner's opening.
  return [
    ...curvedPanel("capô", 6, [0.1, 1.165, 0.5, 1.235, 0.9, 1.29, 1.32, 1.34, 1.46, 1.355], "fiberglass"),
    ...panel("grade", [0.1, 1.165, 0.13, 0.82], "steel_mild"),
    ...rectFrame(0, 0.58, 0.12, 0.84, 0.016, "steel_mild", "para-choque"),
    drawnRotatedRect(1.49, 1.612, 0.517, 0.06, 83.4, "glass", "para-brisa blindado"),
    drawnRotatedRect(1.527, 1.612, 0.517, 0.016, 83.4, "polycarbonate", "para-brisa blindado (policarbonato)"),
    ...armour("moldura do para-brisa", [1.42, 1.352, 1.55, 1.352]),
    ...armour("teto blindado", [1.5, ROOF, 2.22, ROOF]),
    ...armour("teto blindado", [3.02, ROOF, 3.41, ROOF]),
    ...panel("traseira", [3.41, ROOF, 4.66, 1.4, 4.69, 1.36, 4.69, 0.78, 4.66, 0.74]),
    ...drawnPolyline([[0.12, 0.62], ...frontArch, [1.22, 0.62]], PANEL, "al_6061", "caixa de roda dianteira"),
    ...drawnPolyline([[3.3, 0.62], ...rearArch, [4.5, 0.66]], PANEL, "al_6061", "caixa de roda traseira"),
    drawnRect(0.07, 0.96, 0.12, 1.09, "polycarbonate", "farol"),
    drawnRect(4.69, 1.1, 4.72, 1.22, "polycarbonate", "lanterna"),
  ];
}

/**
 * The frame has no middle section: its boxes end at 1.3 and resume at 3.4. The armoured floor,
 * from 1.22 to 3.45, overlaps both and is what ties front and rear together.
 */
function chassis(): DrawnShape[] {
  return [
    ...rectFrame(0.12, 0.5, 1.3, 0.62, PANEL, "steel_mild", "longarina"),
    ...rectFrame(3.4, 0.5, 4.72, 0.62, PANEL, "steel_mild", "longarina"),
    rod("gancho de reboque", 0.025, [4.72, 0.68, 4.88, 0.68]),
    rod("suporte do gancho", 0.02, [4.7, 0.62, 4.72, 0.68]),
    ...drawnPolyline(path([1.22, FLOOR, 3.45, FLOOR]), 0.02, "steel_hha", "assoalho blindado"),
    ...panel("parede corta-fogo", [1.225, FLOOR, 1.225, 1.26, 1.43, 1.35], "steel_mild"),
    ...armour("parede blindada da caçamba", [3.45, FLOOR, 3.5, 0.91, 3.46, ROOF]),
    ...panel("assoalho da caçamba", [3.5, 0.91, 4.69, 0.91]),
    rod("suporte da caçamba", 0.012, [4.6, 0.62, 4.6, 0.91]),
    rod("suporte da grade", 0.012, [0.13, 0.84, 0.16, 0.62]),
  ];
}

/**
 * The rear seat uses the tank as its base: the tank's top line is at 0.84 and the cushion begins
 * at 0.846, on its upper face. Diesel reaches 0.76, so there is air above it. The driver's pan is
 * carried by a pedestal folded down to FLOOR.
 */
function cab(): DrawnShape[] {
  return [
    drawnShape([1.23, 1.255, 1.43, 1.342, 1.54, 1.342, 1.55, 1.22, 1.42, 1.15, 1.23, 1.15], "polycarbonate", "painel"),
    ...steeringWheelShapes(1.6, 1.34, 110, 0.17, [1.47, 1.28]),
    rod("braço do pedal", 0.01, [1.23, 0.92, 1.31, 0.76]),
    rod("pedal", 0.012, [1.31, 0.77, 1.33, 0.69]),
    fittedSeatCushion(DRIVER, 1.66, 2.06, 0.08, 0.012, 0.8),
    ...sheet("bacia do banco", [1.66, 0.8, 2.06, 0.8]),
    ...sheet("pedestal do banco", [1.72, 0.8, 1.74, FLOOR, 2, FLOOR, 2.02, 0.8]),
    ...fittedBackrest(DRIVER, { ancora: [2.05, 0.8] }),
    ...rectFrame(2.86, 0.53, 3.4, 0.84, 0.012, "steel_mild", "tanque"),
    drawnRect(2.868, 0.538, 3.392, 0.76, "diesel", "diesel"),
    drawnRect(2.86, 0.846, 3.4, 0.94, "foam_pu", "assento traseiro"),
    drawnRotatedRect(3.4, 1.25, 0.6, 0.1, 83, "foam_pu", "encosto traseiro"),
    rod("suporte do encosto", 0.012, [3.42, 1.1, 3.5, 1.1]),
  ];
}

/**
 * The ring starts at 1.855, just below the roof line, and laps the plate edges on both sides of
 * the opening so that the turret is attached. The front shield is broken between 2.02 and 2.18;
 * the window there is 0.005 longer at either end and so grips both parts. The barrel runs at 2.33,
 * above the shield's top at 2.27.
 */
function turret(): DrawnShape[] {
  return [
    drawnRect(2.16, 1.855, 2.24, 1.96, "steel_rha", "anel da torreta"),
    drawnRect(3, 1.855, 3.08, 1.96, "steel_rha", "anel da torreta"),
    ...armour("escudo da torreta", [2.2, 1.96, 2.2, 2.02], "steel_hha"),
    ...armour("escudo da torreta", [2.2, 2.18, 2.2, 2.27], "steel_hha"),
    drawnRect(2.17, 2.015, 2.23, 2.185, "glass", "janela blindada"),
    drawnRect(2.225, 2.015, 2.24, 2.185, "polycarbonate", "janela blindada (policarbonato)"),
    ...armour("escudo de trás", [3.04, 1.96, 3.04, 2.25], "steel_hha"),
    rod("suporte da metralhadora", 0.016, [2.2, 2.26, 2.3, 2.31]),
    drawnRect(2.24, 2.29, 2.44, 2.37, "steel_mild", "metralhadora"),
    rod("cano", 0.016, [1.1, 2.33, 2.24, 2.33]),
    drawnRotatedRect(1.18, 2.33, 0.1, 0.05, 0, "steel_mild", "quebra-chamas"),
  ];
}

/**
 * The lower arms spread 0.32 to either side of a hub and end at 0.54, inside the frame boxes,
 * which span 0.5 to 0.62. Their inner ends are literals, so a moved hub needs new ones.
 */
function suspension(): DrawnShape[] {
  return [
    rod("amortecedor dianteiro", 0.02, [...FRONT_HUB, 0.75, 1.02]),
    rod("braço dianteiro", 0.018, [...FRONT_HUB, 0.3, 0.54]),
    rod("braço dianteiro", 0.018, [...FRONT_HUB, 0.94, 0.54]),
    rod("amortecedor traseiro", 0.02, [...REAR_HUB, 3.8, 1.02]),
    rod("braço traseiro", 0.018, [...REAR_HUB, 3.6, 0.54]),
    rod("braço traseiro", 0.018, [...REAR_HUB, 4.24, 0.54]),
  ];
}

export const HUMVEE_M1151: DrawnTarget = {
  id: "humvee_m1151",
  name: "M1151 Humvee",
  description:
    "The up-armoured gun truck, cut through the driver's seat. It is 4.93 m long and 1.87 m tall to the roof, with a 6.5 L diesel V8 in front. The windscreen is thick armoured glass, floor and roof are armour steel, and the gunner stands in the roof ring with the .50 machine gun behind its shield. The aluminium body is drawn 10 mm thick, which makes it stiffer than the real one.",
  kind: "military",
  facts: { year: 2006, origin: "United States", lengthM: 4.93, massKg: 3697, fuel: "diesel", topSpeedKmh: 113 },
  formas: [
    ...body(),
    ...chassis(),
    drawnRect(0.18, 0.66, 0.23, 1.1, "al_6061", "radiador"),
    rod("suporte do radiador", 0.012, [0.205, 0.67, 0.205, 0.62]),
    ...humveeEngine(0.42),
    ...cab(),
    ...turret(),
    ...wheelShapes(FRONT_HUB[0], 0.47, 0.2096, { aro: "steel_mild", raios: 8 }),
    ...wheelShapes(REAR_HUB[0], 0.47, 0.2096, { aro: "steel_mild", raios: 8 }),
    ...suspension(),
  ],
  tripulacao: [DRIVER, GUNNER],
  mira: [1.49, 1.62],
};
