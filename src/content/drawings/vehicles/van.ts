// The forward-control van, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCircle,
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
 * The body panels, the wheel arches and the radiator's wall share this thickness, which also sets
 * how near other parts may come to the floor and the frame.
 */
const PANEL = 0.008;
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");

const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [0.9, 1], reclina: 10 };
/**
 * Suspension and wheel arches build on these hubs, but the wheels at the end of the drawing repeat
 * the coordinates as plain numbers. The distance between the hubs, 3.4 - 1, is the 2.40 m
 * wheelbase.
 */
const FRONT_HUB: Point = [1, 0.315];
const REAR_HUB: Point = [3.4, 0.315];

function vanBenchSeat(x0: number, x1: number, floorY: number, name: string): DrawnShape[] {
  // Underside of the cushion, from which the whole bench is measured. With the floor at 0.48 it
  // lies at 0.84 and the seat's top at 0.95. The last rod ends at the rear face of the leaning
  // backrest and so ties it to the frame.
  const b = floorY + 0.36;
  return [
    drawnRect(x0, b, x1, b + 0.11, "foam_pu", `assento ${name}`),
    drawnRotatedRect(x1 + 0.03, b + 0.38, 0.62, 0.09, 82, "foam_pu", `encosto ${name}`),
    ...drawnPolyline(path([x0, b, x1 + 0.02, b]), 0.01, "steel_mild", `armação ${name}`),
    rod(`pé ${name}`, 0.01, [x0 + 0.05, b, x0 + 0.05, floorY]),
    rod(`pé ${name}`, 0.01, [x1 - 0.02, b, x1 - 0.02, floorY]),
    rod(`armação ${name}`, 0.01, [x1 + 0.02, b, x1 + 0.065, b + 0.3]),
  ];
}

function vanEngine(x0: number): DrawnShape[] {
  // The engine is 0.42 long; placed at 3.77 it ends at 4.19, which leaves 0.21 for the mount to
  // the rear cross member.
  const x1 = x0 + 0.42;
  // Four cylinders at a pitch of 0.088, with equal metal at both ends of the block: 0.078 - 0.0383
  // = 0.0397. The piston is 1 mm narrower than the bore on each side, and about 11 mm of iron
  // remain between neighbouring bores.
  const cylinders = [0, 1, 2, 3].flatMap((k) => {
    const x = x0 + 0.078 + 0.088 * k;
    return [
      drawnRect(x - 0.0383, 0.45, x + 0.0383, 0.62, null, "cilindro"),
      drawnRect(x - 0.0373, 0.5, x + 0.0373, 0.56, "al_6061", "pistão"),
      rod("biela", 0.01, [x, 0.52, x, 0.42]),
    ];
  });
  // The cylinders must follow the block, since their empty rectangles hollow it out and the
  // pistons then fill part of that space. The exhaust pipe ends on top of the silencer at 0.34.
  // The mount runs to a fixed 4.4, the rear cross member, so it stretches or shrinks if the engine
  // is moved.
  return [
    // Closed in front too, or its oil runs out.
    ...drawnPolyline(path([x0, 0.37, x0, 0.3, x1, 0.3, x1, 0.37]), 0.006, "steel_mild", "cárter"),
    drawnRect(x0 + 0.006, 0.303, x1 - 0.006, 0.33, "oil_hydraulic", "óleo do motor"),
    drawnRect(x0, 0.37, x1, 0.62, "cast_iron", "bloco"),
    rod("virabrequim", 0.016, [x0 + 0.02, 0.4, x0 + 0.4, 0.4]),
    ...cylinders,
    drawnRect(x0 - 0.01, 0.62, x1 + 0.01, 0.71, "al_6061", "cabeçote"),
    drawnRect(x0 + 0.01, 0.71, x1 - 0.01, 0.74, "al_6061", "tampa de válvulas"),
    ...drawnPolyline(
      path([x0 + 0.08, 0.72, x0 + 0.1, 0.8, x0 + 0.32, 0.8, x0 + 0.34, 0.72]),
      0.025,
      "polycarbonate",
      "coletor de admissão",
    ),
    rod("cano de escape", 0.016, [x0 + 0.43, 0.66, x0 + 0.5, 0.34]),
    rod("coxim do motor", 0.012, [x1, 0.42, 4.4, 0.42], "rubber"),
  ];
}

function bodyShell(): DrawnShape[] {
  const lamp = catmullRom(path([0.03, 0.83, 0.012, 0.87, 0.012, 0.95, 0.035, 0.98, 0.045, 0.9]), 4, true);
  // The arc has a radius of 0.345 against a hub height of 0.315. It runs from 172° down to 8°,
  // front to back over the top, so that the straight lips added later at 0.36 join its ends
  // without crossing.
  const frontArch = arcPoints(...FRONT_HUB, 0.345, 172, 8, 10);
  const rearArch = arcPoints(...REAR_HUB, 0.37, 172, 8, 10);
  // The front and rear curves, the roof and the two windows meet at shared end points, such as
  // [0.075, 1.15] at the foot of the windscreen; change such a point in both places or the shell
  // opens. The floor is one line on three levels: 0.655 under the cab, 0.48 in the passenger room
  // and 1 over the engine. The benches take 0.48 as their floor, and the tank's straps hang from
  // the deck at 1.
  return [
    ...curvedPanel("frente", 5, [0.075, 1.15, 0.045, 1, 0.032, 0.82, 0.038, 0.64, 0.065, 0.52, 0.12, 0.45]),
    ...curvedPanel(
      "teto",
      6,
      [0.3, 1.8, 0.36, 1.925, 0.5, 2.005, 0.75, 2.035, 2.4, 2.04, 4.05, 2.03, 4.3, 1.99, 4.42, 1.9],
    ),
    ...curvedPanel(
      "traseira e tampa do motor",
      5,
      [4.47, 1.45, 4.49, 1.15, 4.5, 0.85, 4.495, 0.62, 4.47, 0.5, 4.4, 0.45],
    ),
    ...panel("para-brisa", [0.075, 1.15, 0.3, 1.8], "glass"),
    ...panel("vidro traseiro", [4.42, 1.9, 4.47, 1.45], "glass"),
    ...drawnPolyline(path([0.028, 0.58, 0.024, 0.7, 0.026, 0.8]), 0.014, "polycarbonate", "grade"),
    drawnShape(lamp, "glass", "farol"),
    ...panel("para-choque dianteiro", [0.12, 0.4, 0, 0.4, -0.01, 0.46, 0, 0.52, 0.06, 0.52]),
    ...drawnPolyline(path([-0.004, 0.41, -0.014, 0.46, -0.004, 0.51]), 0.012, "polycarbonate", "capa do para-choque"),
    rod("suporte do para-choque", 0.012, [0.005, 0.46, 0.11, 0.46]),
    ...panel("para-choque traseiro", [4.4, 0.4, 4.5, 0.4, 4.512, 0.46, 4.5, 0.52, 4.45, 0.52]),
    rod("suporte do para-choque", 0.012, [4.43, 0.46, 4.5, 0.46]),
    drawnShape([4.495, 0.7, 4.52, 0.7, 4.52, 0.9, 4.495, 0.9], "polycarbonate", "lanterna"),
    ...drawnPolyline(path([0.12, 0.36, 4.4, 0.36]), 0.012, "steel_mild", "longarina"),
    ...panel("travessa da frente", [0.12, 0.36, 0.12, 0.45]),
    ...panel("travessa de trás", [4.4, 0.36, 4.4, 0.45]),
    ...panel("assoalho", [0.04, 0.6, 0.1, 0.655, 1.5, 0.655, 1.56, 0.48, 3.56, 0.48, 3.56, 1, 4.48, 1]),
    ...panel("travessa do salão", [1.56, 0.36, 1.56, 0.48]),
    ...panel("travessa do motor", [3.56, 0.36, 3.56, 0.48]),
    ...drawnPolyline(path([0.12, 0.663, 1.48, 0.663]), 0.006, "rubber", "tapete da cabine"),
    ...drawnPolyline([[0.62, 0.36], ...frontArch, [1.38, 0.36]], PANEL, "steel_mild", "caixa de roda dianteira"),
    ...drawnPolyline([[3, 0.36], ...rearArch, [3.8, 0.36]], PANEL, "steel_mild", "caixa de roda traseira"),
  ];
}

function radiator(): DrawnShape[] {
  // The water goes inside the loop, inset to leave the wall showing. The radiator leans 0.03 over
  // a height of 0.14, about 12°, and the fan is turned by the same angle to stay parallel. One
  // support goes up to the cab floor, the other down to the panel below.
  return [
    ...drawnLoop(path([0.1, 0.47, 0.13, 0.61, 0.17, 0.61, 0.14, 0.47]), PANEL, "al_6061", "radiador"),
    drawnShape([0.105, 0.474, 0.133, 0.606, 0.165, 0.606, 0.137, 0.474], "water", "água do radiador"),
    rod("suporte do radiador", 0.01, [0.15, 0.615, 0.15, 0.65]),
    rod("suporte do radiador", 0.01, [0.12, 0.465, 0.12, 0.45]),
    drawnRotatedRect(0.21, 0.54, 0.02, 0.13, 12, "polycarbonate", "ventoinha"),
    rod("eixo da ventoinha", 0.01, [0.165, 0.54, 0.21, 0.54]),
  ];
}

function frontAxle(): DrawnShape[] {
  // Two tubes, one above the other, each with a torsion bar drawn after it so that the harder
  // steel replaces the middle of the tube.
  const tubes = [0.44, 0.56].flatMap((y) => [
    drawnCircle(0.78, y, 0.035, "steel_mild", "tubo da barra de torção", 24),
    drawnCircle(0.78, y, 0.013, "steel_maraging", "barra de torção"),
  ]);
  // A plate joins the two tubes, a post ties them to the cab floor at 0.655 and a foot to the
  // frame at 0.36. The arms trail from x = 0.78 back to the front hub's x of 1, where the upright
  // between 0.285 and 0.375 spans the hub height of 0.315.
  return [
    ...tubes,
    rod("chapa do eixo", 0.014, [0.78, 0.44, 0.78, 0.56]),
    rod("torre do eixo", 0.014, [0.78, 0.56, 0.78, 0.655]),
    rod("pé do eixo", 0.014, [0.78, 0.44, 0.78, 0.36]),
    rod("braço inferior", 0.015, [0.78, 0.44, 1, 0.285]),
    rod("braço superior", 0.015, [0.78, 0.56, 1, 0.375]),
    rod("manga de eixo", 0.018, [1, 0.285, 1, 0.375]),
    rod("amortecedor dianteiro", 0.012, [1.06, 0.335, 1.12, 0.645]),
    drawnRotatedRect(0.66, 0.5, 0.08, 0.06, 0, "cast_iron", "caixa de direção"),
  ];
}

function cab(): DrawnShape[] {
  // The cushion, its pan and the pedestal's upper ends all meet at 0.92, and the pedestal stands
  // on the cab floor at 0.655. If the driver's seat is raised, these heights have to follow.
  return [
    drawnShape([0.085, 1.16, 0.36, 1.17, 0.38, 1.13, 0.3, 1.1, 0.07, 1.1], "foam_pu", "painel"),
    ...panel("painel (parte de baixo)", [0.07, 1.1, 0.3, 1.1, 0.31, 1.04, 0.05, 1.03]),
    ...steeringWheelShapes(0.38, 1.42, 140, 0.19, [0.1, 0.9]),
    rod("pedal", 0.008, [0.04, 0.86, 0.16, 0.76]),
    drawnRotatedRect(0.166, 0.752, 0.07, 0.016, 60, "rubber", "sapata do pedal"),
    fittedSeatCushion(DRIVER, 0.66, 1.1, 0.08, 0.012, 0.92),
    ...drawnPolyline(path([0.66, 0.92, 1.12, 0.92]), 0.01, "steel_mild", "bacia do banco"),
    ...panel("pedestal do banco", [0.72, 0.92, 0.74, 0.655, 1.12, 0.655, 1.12, 0.92]),
    ...fittedBackrest(DRIVER, { espessura: 0.09, ancora: [1.11, 0.925], apoioDeCabeca: false }),
  ];
}

function rear(): DrawnShape[] {
  // Liquids begin 0.005 inside their frames, half of the 0.01 wall: the gearbox oil at 3.065 in a
  // case at 3.06, the petrol at 3.605 in a tank at 3.6. The petrol stops at 0.9, below the tank's
  // top at 0.97. The silencer is a solid block hollowed by an empty rectangle drawn after it,
  // which leaves walls of 12 mm. The clutch cover fills the space between the gearbox and the
  // engine at 3.77.
  return [
    ...rectFrame(3.06, 0.26, 3.62, 0.56, 0.01, "al_6061", "carcaça do câmbio"),
    drawnRect(3.065, 0.265, 3.615, 0.33, "oil_hydraulic", "óleo do câmbio"),
    ...drawnPolyline(arcPoints(...REAR_HUB, 0.09, 0, 360, 24), 0.014, "steel_mild", "coroa"),
    drawnCircle(...REAR_HUB, 0.035, "steel_mild", "semieixo"),
    drawnCircle(3.18, 0.44, 0.05, "steel_mild", "engrenagem"),
    rod("eixo do câmbio", 0.016, [3.1, 0.44, 3.6, 0.44]),
    rod("coxim do câmbio", 0.012, [3.05, 0.42, 3, 0.37]),
    drawnRotatedRect(3.69, 0.44, 0.15, 0.24, 0, "al_6061", "capa da embreagem"),
    rod("braço arrastado", 0.016, [...REAR_HUB, 2.95, 0.36]),
    rod("amortecedor traseiro", 0.013, [3.45, 0.315, 3.56, 0.7]),
    ...vanEngine(3.77),
    drawnRect(4.24, 0.24, 4.38, 0.34, "steel_mild", "silencioso"),
    drawnRect(4.252, 0.252, 4.368, 0.328, null, "dentro do silencioso"),
    rod("escape", 0.012, [4.375, 0.27, 4.48, 0.26]),
    rod("suporte do silencioso", 0.01, [4.35, 0.335, 4.35, 0.36]),
    ...rectFrame(3.6, 0.7, 3.95, 0.97, 0.01, "steel_mild", "tanque"),
    drawnRect(3.605, 0.705, 3.945, 0.9, "gasoline", "gasolina"),
    rod("cinta do tanque", 0.008, [3.68, 0.97, 3.68, 1]),
    rod("cinta do tanque", 0.008, [3.88, 0.97, 3.88, 1]),
  ];
}

/**
 * The wheels come first, so the shell, axle parts and gearbox lie over them. Both benches are
 * given the passenger floor's height, 0.48; a change to that floor has to be repeated here.
 */
export const VAN_CLASSIC: DrawnTarget = {
  id: "van_classic",
  name: "Classic van",
  description:
    "A nine-seat forward-control van: the driver sits above the front axle behind a flat nose, and the engine is at the back. It is 4.51 m long and 2.04 m tall on a 2.40 m wheelbase. A water-cooled 1.4 L four-cylinder and the gearbox lie behind the rear bench under the luggage deck, with the 45 L tank ahead of the engine and the radiator in the nose. The panels are drawn 8 mm thick against under 1 mm in the real van, to hold together on a phone, so its shell is stiffer here.",
  kind: "cars",
  facts: { year: 1976, origin: "Brazil", lengthM: 4.51, massKg: 1260, fuel: "petrol", topSpeedKmh: 130 },
  formas: [
    ...wheelShapes(1, 0.315, 0.178, { aro: "steel_mild", raios: 4 }),
    ...wheelShapes(3.4, 0.315, 0.178, { aro: "steel_mild", raios: 4 }),
    ...bodyShell(),
    ...radiator(),
    ...frontAxle(),
    ...cab(),
    ...vanBenchSeat(1.95, 2.42, 0.48, "do meio"),
    ...vanBenchSeat(2.98, 3.44, 0.48, "de trás"),
    ...rear(),
  ],
  tripulacao: [DRIVER],
  mira: [0.24, 1.72],
};
