// The mid-engined supercar, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCapsule,
  drawnLoop,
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
 * Thickness of the aluminium skins, including the wheel arches that use it directly. The
 * description quotes 8 mm as text.
 */
const PANEL = 0.008;
const { panel, curvedPanel } = panelMaker(PANEL, "al_6061");
/** Tub and roof: carbon fibre in the real car. */
const { panel: tubPanel, curvedPanel: curvedTubPanel } = panelMaker(0.012, "fiberglass");

/**
 * The lowest and most reclined of the three car drivers here. The cushion and backrest are fitted
 * to this same object, so they follow it; the seat shell and rails at y = 0.196 do not.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2.33, 0.3], reclina: 30 };
/**
 * The wheelShapes calls repeat these hub heights, 0.3305 in front and 0.3545 behind, and have to
 * stay equal to them.
 */
const FRONT_HUB: Point = [1.17, 0.3305];
const REAR_HUB: Point = [3.87, 0.3545];

/** One bank of the V12. */
function supercarEngine(x0: number): DrawnShape[] {
  // The bank is 0.78 m long. The casing parts are measured inwards from both ends, but the
  // cylinders only from x0, so a shorter bank would not pull them in.
  const x1 = x0 + 0.78;
  const cylinders = [0, 1, 2, 3, 4, 5].flatMap((k) => {
    // Bores stand 126 mm apart. With x0 = 3.06 the centres run from 3.135 to 3.765, and the last
    // water jacket ends at 3.821, inside the block's end at 3.84. Jackets are 112 mm wide, so 14
    // mm of block stays between neighbours.
    const x = x0 + 0.075 + 0.126 * k;
    // Even cylinders have the piston 40 mm higher, its crown at 0.58 against 0.54. The connecting
    // rod's top end moves with it while the lower end stays on the crankshaft line at 0.32.
    const lift = k % 2 === 0 ? 0.04 : 0;
    // The parts nest from outside in, so the order has to hold: water 56 mm to each side, liner
    // 52.5, empty bore 47.5, piston 46. Placed earlier, the piston would be covered by the bore.
    return [
      // The block closes the jacket below, or its water runs into the crankcase.
      drawnRect(x - 0.056, 0.41, x + 0.056, 0.6, "water", "água do motor"),
      drawnRect(x - 0.0525, 0.4, x + 0.0525, 0.6, "cast_iron", "camisa"),
      drawnRect(x - 0.0475, 0.4, x + 0.0475, 0.6, null, "cilindro"),
      drawnRect(x - 0.046, 0.48 + lift, x + 0.046, 0.54 + lift, "al_6061", "pistão"),
      rod("biela", 0.011, [x, 0.5 + lift, x, 0.32]),
      drawnShape([x - 0.04, 0.6, x + 0.04, 0.6, x + 0.025, 0.625, x - 0.025, 0.625], null, "câmara"),
      rod("válvula", 0.004, [x - 0.02, 0.625, x - 0.03, 0.69]),
      rod("válvula", 0.004, [x + 0.02, 0.625, x + 0.03, 0.69]),
    ];
  });
  // The crankcase air is cut from the block before the crankshaft and cylinders go in, so both
  // remain visible in the hollow. The bores open into it at y = 0.4. The mounts end at 0.165, the
  // height of the rear frame's lower rail.
  return [
    ...drawnPolyline(
      path([x0 + 0.02, 0.26, x0 + 0.03, 0.205, x1 - 0.03, 0.205, x1 - 0.02, 0.26]),
      0.01,
      "al_6061",
      "cárter",
    ),
    drawnRect(x0 + 0.04, 0.21, x1 - 0.04, 0.235, "oil_hydraulic", "óleo do motor"),
    drawnRect(x0, 0.26, x1, 0.6, "al_6061", "bloco"),
    drawnShape([x0 - 0.02, 0.6, x1 + 0.02, 0.6, x1, 0.73, x0, 0.73], "al_6061", "cabeçote"),
    drawnRect(x0 + 0.03, 0.73, x1 - 0.03, 0.765, "al_6061", "tampa de válvulas"),
    drawnRect(x0 + 0.02, 0.27, x1 - 0.02, 0.4, null, "cárter (ar)"),
    rod("virabrequim", 0.022, [x0 + 0.03, 0.32, x1 - 0.03, 0.32]),
    ...cylinders,
    rod("comando", 0.014, [x0 + 0.03, 0.705, x1 - 0.03, 0.705]),
    ...drawnPolyline(
      path([x0 + 0.06, 0.765, x0 + 0.08, 0.86, x1 - 0.08, 0.86, x1 - 0.06, 0.765]),
      0.012,
      "polycarbonate",
      "coletor de admissão",
    ),
    rod("coxim", 0.012, [x0 + 0.1, 0.205, x0 + 0.1, 0.165], "rubber"),
    rod("coxim", 0.012, [x1 - 0.1, 0.205, x1 - 0.1, 0.165], "rubber"),
  ];
}

/**
 * The tub is a closed cell: floor, front wall, firewall and roof share corners, with the
 * windscreen filling the gap from [1.37, 0.82] to [2.11, 1.112]. The outer skins join it at those
 * same points, so a corner moved in one list must move in the others. The engine window lies along
 * the lid's own line and follows it in the list, so that the glass replaces the metal there.
 */
function bodyAndTub(): DrawnShape[] {
  const frontArch = arcPoints(...FRONT_HUB, 0.4, 168, 15, 10);
  const rearArch = arcPoints(...REAR_HUB, 0.42, 165, 12, 10);
  return [
    ...curvedPanel("capô", 6, [0.03, 0.5, 0.09, 0.565, 0.5, 0.675, 0.95, 0.77, 1.2, 0.8, 1.37, 0.82]),
    ...curvedTubPanel("teto (carbono)", 6, [2.11, 1.112, 2.44, 1.132, 2.75, 1.125, 2.99, 1.1]),
    ...curvedPanel("tampa do motor", 6, [2.99, 1.1, 3.5, 1.005, 3.87, 0.955, 4.36, 0.905, 4.7, 0.865]),
    ...curvedPanel(
      "para-choque dianteiro",
      5,
      [0.03, 0.5, 0, 0.44, 0.01, 0.32, 0.025, 0.21, 0.1, 0.17, 0.4, 0.17, 0.7, 0.2],
      "polycarbonate",
    ),
    ...curvedPanel(
      "para-choque traseiro",
      5,
      [4.7, 0.865, 4.77, 0.8, 4.78, 0.55, 4.76, 0.32, 4.7, 0.19, 4.45, 0.17, 4.27, 0.23],
      "polycarbonate",
    ),
    ...panel("para-brisa", [1.37, 0.82, 2.11, 1.112], "glass"),
    ...panel("vidro do motor", [3.12, 1.078, 3.44, 1.016], "glass"),
    ...drawnPolyline([[0.7, 0.2], ...frontArch, [1.57, 0.36]], PANEL, "al_6061", "caixa de roda dianteira"),
    ...drawnPolyline([[3.4, 0.3], ...rearArch, [4.27, 0.23]], PANEL, "al_6061", "caixa de roda traseira"),
    ...tubPanel("assoalho (carbono)", [1.57, 0.142, 2.98, 0.142]),
    ...tubPanel("parede dianteira (carbono)", [1.57, 0.142, 1.57, 0.6, 1.44, 0.79, 1.37, 0.82]),
    ...tubPanel("parede corta-fogo (carbono)", [2.98, 0.142, 2.98, 0.7, 2.99, 1.1]),
    drawnShape([0.09, 0.51, 0.1, 0.565, 0.4, 0.645, 0.38, 0.6], "polycarbonate", "farol"),
    drawnShape([4.71, 0.7, 4.778, 0.7, 4.77, 0.79, 4.71, 0.79], "polycarbonate", "lanterna"),
  ];
}

/**
 * The front frame runs level at y = 0.3 from the bumper beam to the tub's front wall at x = 1.57,
 * and the front arms end on it.
 */
function frontStructure(): DrawnShape[] {
  return [
    rod("quadro dianteiro", 0.014, [0.12, 0.3, 1.57, 0.3], "al_6061"),
    drawnRect(0.03, 0.24, 0.12, 0.38, "foam_pu", "absorvedor"),
    drawnRect(0.12, 0.22, 0.15, 0.4, "al_6061", "travessa do para-choque"),
    rod("suporte do para-choque", 0.012, [0.135, 0.23, 0.135, 0.17], "al_6061"),
    // Ends under the bonnet on both sides.
    ...panel("porta-malas", [0.153, 0.58, 0.17, 0.33, 0.66, 0.33, 0.72, 0.72], "polycarbonate"),
    rod("barra da torre", 0.012, [1.2, 0.715, 1.5, 0.71], "al_6061"),
  ];
}

/**
 * Lower rail, upper rail and rear cross-member form a frame open only at the firewall. The engine
 * starts at 3.06 and its head ends at 3.86, where the exhaust begins, so a new x0 also means
 * moving the exhaust. The tailpipe is laid down in steel before the empty capsule hollows it.
 */
function rearStructure(): DrawnShape[] {
  return [
    rod("quadro traseiro", 0.014, [2.98, 0.165, 4.45, 0.165], "al_6061"),
    rod("quadro de cima", 0.012, [2.99, 0.95, 4.5, 0.86], "al_6061"),
    rod("travessa traseira", 0.012, [4.45, 0.165, 4.5, 0.86], "al_6061"),
    drawnRotatedRect(3.03, 0.62, 0.36, 0.035, 72, "al_6061", "radiador"),
    ...supercarEngine(3.06),
    ...drawnPolyline(path([3.86, 0.64, 3.98, 0.58, 4.12, 0.5]), 0.03, "steel_mild", "coletor de escape"),
    ...rectFrame(4.12, 0.36, 4.45, 0.6, 0.01, "steel_mild", "silencioso"),
    rod("ponteira", 0.03, [4.45, 0.48, 4.74, 0.48]),
    drawnCapsule(4.45, 0.48, 4.7, 0.48, 0.022, null, "ponteira (vão)"),
  ];
}

/**
 * The petrol repeats the tank's slanted front with its own points, a little inside the wall. At y
 * = 0.4 the wall line is at x = 2.71 and the petrol starts at 2.72; the space from there up to
 * 0.48 stays empty.
 */
function cabin(): DrawnShape[] {
  return [
    drawnShape([1.4, 0.815, 1.8, 0.94, 1.92, 0.9, 1.95, 0.8, 1.8, 0.74, 1.48, 0.74], "foam_pu", "painel"),
    ...steeringWheelShapes(2.04, 0.8, 105, 0.16, [1.89, 0.82]),
    rod("braço do pedal", 0.007, [1.57, 0.56, 1.62, 0.42]),
    rod("pedal", 0.01, [1.615, 0.43, 1.64, 0.37]),
    fittedSeatCushion(DRIVER, 2.12, 2.4, 0.06, 0.012, 0.2),
    ...drawnPolyline(path([2.12, 0.196, 2.4, 0.196]), 0.01, "fiberglass", "concha do banco"),
    rod("trilho do banco", 0.009, [2.16, 0.196, 2.16, 0.142]),
    rod("trilho do banco", 0.009, [2.36, 0.196, 2.36, 0.142]),
    ...fittedBackrest(DRIVER, { ancora: [2.37, 0.2] }),
    // Its front wall leans behind the seat.
    ...drawnLoop(path([2.62, 0.16, 2.96, 0.16, 2.96, 0.48, 2.74, 0.48]), 0.01, "steel_mild", "tanque"),
    drawnShape([2.63, 0.167, 2.953, 0.167, 2.953, 0.4, 2.72, 0.4], "gasoline", "gasolina"),
  ];
}

/**
 * The front arms end at the frame height of 0.3 and the rear ones on the lower rail at 0.165.
 * Moving a rail leaves their ends in the air.
 */
function suspension(): DrawnShape[] {
  return [
    rod("amortecedor dianteiro", 0.016, [...FRONT_HUB, 1.2, 0.7]),
    rod("braço dianteiro", 0.014, [...FRONT_HUB, 1.57, 0.3], "al_6061"),
    rod("braço dianteiro", 0.014, [...FRONT_HUB, 0.7, 0.3], "al_6061"),
    rod("amortecedor traseiro", 0.016, [...REAR_HUB, 4.1, 0.86]),
    rod("braço traseiro", 0.014, [...REAR_HUB, 3.4, 0.165], "al_6061"),
    rod("braço traseiro", 0.014, [...REAR_HUB, 4.4, 0.165], "al_6061"),
  ];
}

/**
 * The wheels come after the body and the suspension after the wheels, so that the arms and struts
 * stay visible where they start at the hubs.
 */
export const CAR_SUPERCAR: DrawnTarget = {
  id: "car_supercar",
  name: "Mid-engine V12 supercar",
  description:
    "A two-seat wedge, cut through the driver's seat. It is 4.78 m long and only 1.14 m tall: the driver lies low in the tub, the 6.5 L V12 sits behind him and the petrol tanks are between the two. The carbon-fibre tub is drawn in fibreglass and the panels are 8 mm thick, so the shell is stiffer than that of the real car.",
  kind: "cars",
  facts: { year: 2011, origin: "Italy", lengthM: 4.78, massKg: 1730, fuel: "petrol", topSpeedKmh: 350 },
  formas: [
    ...bodyAndTub(),
    ...frontStructure(),
    ...rearStructure(),
    ...cabin(),
    ...wheelShapes(FRONT_HUB[0], 0.3305, 0.2415, { raios: 10 }),
    ...wheelShapes(REAR_HUB[0], 0.3545, 0.254, { raios: 10 }),
    ...suspension(),
  ],
  tripulacao: [DRIVER],
  mira: [1.83, 1],
};
