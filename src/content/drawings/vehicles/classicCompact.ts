// The rear-engined compact car, cut through the driver's seat.
import type { Point } from "../../../scene/sceneTypes";
import {
  arcPoints,
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  drawnCapsule,
  drawnCircle,
  drawnEllipse,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  offsetPolyline,
  path,
  placeDrawn,
  polarPoint,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { panelMaker, rectFrame, rod, SIX_MM_PANELS } from "./parts";

/**
 * Thickness of the body sheet, in metres. It also serves the fenders and the roof lining, while
 * many smaller parts carry widths of their own.
 */
const PANEL = 0.006;
/**
 * Steel unless a run names something else, as the windows and the floor mat do.
 */
const { panel, curvedPanel } = panelMaker(PANEL, "steel_mild");

/**
 * The cushion, the backrest and the crew entry all take this record. The seat's pan, feet and rail
 * are plain coordinates below and have to follow by hand.
 */
const DRIVER: DrawnCrewSeat = { postura: "sitting", assento: [2.33, 0.47], reclina: 22 };
/**
 * Has to agree with the rear wheel, which is placed separately at x = 3.2 with its centre at 0.29.
 * The crown gear and the half shaft are drawn about this point.
 */
const REAR_HUB: Point = [3.2, 0.29];

/** A full turn about a point. */
function ring(label: string, [x, y]: Point, r: number, width: number, steps: number): DrawnShape[] {
  // The width is laid half to either side of r: the rim at 0.184 with a width of 0.014 covers
  // 0.177 to 0.191 and so closes on the tyre's inner edge at 0.19.
  return drawnPolyline(arcPoints(x, y, r, 0, 360, steps), width, "steel_mild", label);
}

function classicCarWheel(x: number): DrawnShape[] {
  // Equal to the tyre's radius, so the wheel rests on y = 0.
  const y = 0.29;
  const hub: Point = [x, y];
  // One groove for each 10 degrees, starting at 5. Centred at 0.287 and 14 mm long along the
  // radius, a groove reaches from 0.28 to 0.294, so it opens through the tread at 0.29 and cuts 10
  // mm deep.
  const grooves = Array.from({ length: 36 }, (_, k) => {
    const deg = 5 + 10 * k;
    return drawnRotatedRect(...polarPoint(x, y, 0.287, deg), 0.014, 0.008, deg, null, "sulco do pneu");
  });
  // Four arms run from 0.06 to 0.18, joining the hub to the rim. The added 45 degrees sets a hole
  // midway between two arms.
  const disc = [45, 135, 225, 315].flatMap((deg) => [
    drawnCapsule(...polarPoint(x, y, 0.06, deg), ...polarPoint(x, y, 0.18, deg), 0.022, "steel_mild", "disco da roda"),
    drawnCircle(...polarPoint(x, y, 0.152, deg + 45), 0.016, null, "furo de ventilação", 16),
  ]);
  // The tyre is a full disc and the null disc empties its middle, so both have to come before the
  // rim and the arms. The brake drum follows the arms and covers their inner ends.
  return [
    drawnCircle(x, y, 0.29, "rubber", "pneu", 72),
    drawnCircle(x, y, 0.19, null, "vão da roda", 64),
    ...grooves,
    ...ring("aro", hub, 0.184, 0.014, 36),
    ...ring("disco da roda", hub, 0.122, 0.01, 28),
    ...disc,
    drawnCircle(x, y, 0.075, "cast_iron", "tambor de freio", 32),
    ...ring("calota", hub, 0.092, 0.008, 28),
    drawnCircle(x, y, 0.03, "steel_mild", "emblema da calota", 20),
  ];
}

/** Cut across its axis, about the origin. */
function classicSpareWheel(): DrawnShape[] {
  // The same section on both sides of the axle. The air is 20 mm smaller than the rubber all
  // round, which leaves the tyre's wall, and the null ellipse must follow the one it hollows.
  // Half-widths are added after the sign, so the bead's corners stay in order.
  const tyre = [-1, 1].flatMap((side) => [
    drawnEllipse(0.255 * side, 0, 0.07, 0.0825, "rubber", "estepe", 32),
    drawnEllipse(0.255 * side, 0, 0.05, 0.0625, null, "ar do estepe", 28),
    drawnRect(0.19 * side - 0.012, -0.045, 0.19 * side + 0.012, 0.045, "rubber", "talão do estepe"),
  ]);
  // The rim's two sides reach 0.19, the middle of the beads, so tyre and wheel join. Being drawn
  // about the origin lets luggageSpace tilt the assembled wheel by 23 degrees and set it down in
  // one step.
  return [
    ...tyre,
    drawnRect(-0.19, -0.006, 0.19, 0.006, "steel_mild", "roda do estepe"),
    drawnRect(-0.19, -0.045, -0.176, 0.045, "steel_mild", "aro do estepe"),
    drawnRect(0.176, -0.045, 0.19, 0.045, "steel_mild", "aro do estepe"),
    drawnRect(-0.05, -0.025, 0.05, 0.025, "steel_mild", "cubo do estepe"),
  ];
}

/** A thin shell between two curves. */
function fenderShapes(outer: readonly number[], inner: readonly number[], label: string): DrawnShape[] {
  // The smoothed curves pass through the listed points, so the first and last entries are the true
  // ends of the fender's edges.
  const a = catmullRom(path(outer), 6);
  const b = catmullRom(path(inner), 6);
  // The last two runs close the ends. They expect the inner curve to be listed the opposite way to
  // the outer: on the front fender the outer goes from x = 0.37 to 1.36 and the inner from 1.17
  // back to 0.42. Listed the same way, the closing lines would cross the fender diagonally.
  const runs = [a, b, [a[0], b[b.length - 1]], [b[0], a[a.length - 1]]];
  return runs.flatMap((run) => drawnPolyline(run, PANEL, "steel_mild", label));
}

/** With a horn ring inside its rim. */
function classicSteeringWheel(x: number, y: number, deg: number): DrawnShape[] {
  // A negative reach lands on the opposite side of the hub, so one angle places both halves of the
  // wheel.
  const at = (reach: number) => polarPoint(x, y, reach, deg);
  return [
    drawnRotatedRect(x, y, 0.1, 0.05, deg, "polycarbonate", "cubo do volante"),
    drawnCapsule(...at(0.05), ...at(0.2), 0.0045, "steel_mild", "raio do volante"),
    drawnCapsule(...at(-0.05), ...at(-0.2), 0.0045, "steel_mild", "raio do volante"),
    drawnCircle(...at(0.2), 0.013, "polycarbonate", "aro do volante", 20),
    drawnCircle(...at(-0.2), 0.013, "polycarbonate", "aro do volante", 20),
    drawnCircle(...at(0.135), 0.007, "steel_mild", "aro da buzina", 12),
    drawnCircle(...at(-0.135), 0.007, "steel_mild", "aro da buzina", 12),
  ];
}

/** Seen end-on. */
function flatFourCylinder(x: number, y: number): DrawnShape[] {
  // Each disc covers the middle of the one before, so the order is fixed. The bore of 0.041 around
  // a piston of 0.0385 leaves a gap of 2.5 mm.
  return [
    drawnCircle(x, y, 0.058, "cast_iron", "aletas do cilindro", 32),
    drawnCircle(x, y, 0.041, null, "camisa", 28),
    drawnCircle(x, y, 0.0385, "al_6061", "pistão", 28),
    drawnCircle(x, y, 0.011, "steel_mild", "pino do pistão", 12),
  ];
}

function runningGear(): DrawnShape[] {
  // A circular arc stretched 1.75 times in height about the lamp's centre, giving half-axes of
  // 0.034 and 0.0595 around a lens of 0.03 and 0.055. From 95 to 265 degrees it covers the forward
  // side, towards negative x.
  const lampRim = arcPoints(0.4, 0.635, 0.034, 95, 265, 12).map(([x, y]): Point => [x, 0.635 + 1.75 * (y - 0.635)]);
  // Six corners smoothed into the outline that is filled as the tail lamp.
  const tailLamp = catmullRom(
    path([3.66, 0.64, 3.71, 0.62, 3.77, 0.53, 3.785, 0.47, 3.74, 0.465, 3.68, 0.56]),
    4,
    true,
  );
  // Wheels come before the fenders so that the sheet metal is drawn over the tyres. The running
  // board spans 1.33 to 2.79 and overlaps the fenders' ends at 1.36 and 2.76 by 30 mm each.
  return [
    ...classicCarWheel(0.8),
    ...classicCarWheel(3.2),
    ...fenderShapes(
      [
        0.37, 0.44, 0.36, 0.53, 0.4, 0.63, 0.5, 0.71, 0.62, 0.76, 0.75, 0.785, 0.9, 0.775, 1.02, 0.71, 1.14, 0.58, 1.26,
        0.42, 1.33, 0.28, 1.36, 0.2,
      ],
      [1.17, 0.21, 1.15, 0.4, 1.08, 0.53, 0.96, 0.61, 0.8, 0.645, 0.64, 0.61, 0.52, 0.52, 0.45, 0.42, 0.42, 0.33],
      "para-lama dianteiro",
    ),
    ...fenderShapes(
      [
        2.76, 0.21, 2.76, 0.4, 2.82, 0.56, 2.92, 0.69, 3.05, 0.77, 3.21, 0.8, 3.38, 0.78, 3.52, 0.7, 3.64, 0.58, 3.74,
        0.44, 3.84, 0.32, 3.9, 0.25,
      ],
      [3.58, 0.27, 3.56, 0.34, 3.48, 0.47, 3.36, 0.57, 3.19, 0.605, 3, 0.57, 2.88, 0.49, 2.81, 0.38, 2.8, 0.23],
      "para-lama traseiro",
    ),
    drawnEllipse(0.4, 0.635, 0.03, 0.055, "glass", "farol", 28),
    ...drawnPolyline(lampRim, 0.008, "steel_mild", "aro do farol"),
    drawnShape(tailLamp, "polycarbonate", "lanterna"),
    drawnRect(1.33, 0.198, 2.79, 0.213, "steel_mild", "estribo"),
    drawnRect(1.33, 0.213, 2.79, 0.222, "rubber", "borracha do estribo"),
  ];
}

function bodyShell(): DrawnShape[] {
  // Kept as a curve because the lining is offset from it. The distance of 0.0065 between centre
  // lines, with both layers 6 mm thick, leaves half a millimetre between them.
  const roof = catmullRom(path([1.82, 1.4, 2.05, 1.47, 2.45, 1.5, 2.85, 1.47, 3.08, 1.38]), 7);
  // The four seals repeat the corner points of the windscreen and the rear window and hide the
  // joints there. A moved corner needs its seal moved as well.
  const seal = (x: number, y: number, label: string) => drawnCircle(x, y, 0.011, "rubber", label, 14);
  // The runs share their end points: bonnet, cowl, windscreen, roof, rear window and engine lid
  // follow one another from (0.1, 0.62) to (4, 0.56). The floor begins where the front apron ends,
  // at (0.14, 0.3), and ends at the foot of the engine wall, at (3.28, 0.42).
  return [
    ...curvedPanel("capô", 6, [0.1, 0.62, 0.22, 0.74, 0.45, 0.84, 0.85, 0.91, 1.2, 0.95, 1.5, 0.97]),
    ...curvedPanel("avental dianteiro", 5, [0.1, 0.62, 0.04, 0.55, 0.02, 0.46, 0.05, 0.37, 0.14, 0.3]),
    ...panel("torpedo", [1.5, 0.97, 1.565, 0.99]),
    ...drawnPolyline(roof, PANEL, "steel_mild", "teto"),
    ...drawnPolyline(offsetPolyline(roof, 0.0065), PANEL, "foam_pu", "forro do teto"),
    ...curvedPanel("tampa do motor", 5, [3.45, 1.12, 3.7, 0.98, 3.92, 0.78, 4, 0.56]),
    ...curvedPanel("avental traseiro", 3, [4, 0.56, 3.99, 0.47, 3.94, 0.42]),
    ...panel("para-brisa", [1.565, 0.99, 1.82, 1.4], "glass"),
    ...panel("vidro traseiro", [3.08, 1.38, 3.45, 1.12], "glass"),
    seal(1.565, 0.99, "borracha do para-brisa"),
    seal(1.82, 1.4, "borracha do para-brisa"),
    seal(3.08, 1.38, "borracha do vidro traseiro"),
    seal(3.45, 1.12, "borracha do vidro traseiro"),
    rod("limpador", 0.0045, [1.567, 1.007, 1.713, 1.239]),
    drawnRotatedRect(0.16, 0.688, 0.06, 0.012, 47, "steel_mild", "puxador do capô"),
    drawnRotatedRect(3.965, 0.655, 0.1, 0.012, -76, "steel_mild", "placa"),
    drawnRotatedRect(3.947, 0.728, 0.04, 0.016, -70, "polycarbonate", "luz de placa"),
    ...drawnPolyline(
      path([0.06, 0.345, -0.025, 0.34, -0.035, 0.385, -0.025, 0.43, 0.06, 0.43]),
      0.008,
      "steel_mild",
      "para-choque dianteiro",
    ),
    rod("garra do para-choque", 0.009, [-0.03, 0.33, -0.03, 0.5]),
    rod("suporte do para-choque", 0.007, [-0.03, 0.385, 0.06, 0.385]),
    ...drawnPolyline(
      path([3.94, 0.405, 4.06, 0.4, 4.075, 0.445, 4.06, 0.49, 3.98, 0.49]),
      0.008,
      "steel_mild",
      "para-choque traseiro",
    ),
    rod("garra do para-choque", 0.009, [4.08, 0.39, 4.08, 0.56]),
    rod("suporte do para-choque", 0.007, [4.07, 0.445, 3.97, 0.445]),
    ...panel("assoalho", [0.14, 0.3, 0.47, 0.3, 0.51, 0.44, 1.44, 0.44, 1.6, 0.24, 2.84, 0.24, 2.87, 0.42, 3.28, 0.42]),
    ...panel("parede do painel", [1.44, 0.44, 1.46, 0.7, 1.5, 0.97]),
    ...panel("tapete", [1.62, 0.249, 2.82, 0.249], "rubber"),
    ...panel("parede do motor", [3.28, 0.42, 3.28, 0.92, 3.46, 0.92, 3.46, 1.12]),
    ...panel("travessa do motor", [3.28, 0.42, 3.28, 0.3, 3.42, 0.3]),
  ];
}

function luggageSpace(): DrawnShape[] {
  // The tank's pads start at 0.443, the upper face of the 6 mm floor whose centre line is at 0.44,
  // and reach the tank at 0.47. The petrol is inset from the tank's outline and stops at 0.71,
  // with empty space above it.
  return [
    ...placeDrawn(classicSpareWheel(), [0.47, 0.525], 23),
    rod("cinta do estepe", 0.007, [0.3, 0.46, 0.3, 0.3]),
    ...drawnPolyline(
      path([1.03, 0.47, 1.42, 0.47, 1.42, 0.82, 1.08, 0.775, 1.03, 0.47]),
      0.008,
      "steel_mild",
      "tanque",
    ),
    drawnShape([1.041, 0.478, 1.412, 0.478, 1.412, 0.71, 1.079, 0.71], "gasoline", "gasolina"),
    drawnRect(1.06, 0.443, 1.12, 0.47, "rubber", "coxim do tanque"),
    drawnRect(1.33, 0.443, 1.39, 0.47, "rubber", "coxim do tanque"),
    ...drawnPolyline(path([1.12, 0.78, 1.15, 0.85]), 0.012, "steel_mild", "bocal do tanque"),
    drawnRotatedRect(1.152, 0.855, 0.05, 0.014, -23, "polycarbonate", "tampa do tanque"),
    rod("cinta do tanque", 0.006, [1.42, 0.76, 1.467, 0.76]),
    ...rectFrame(0.93, 0.58, 0.99, 0.68, 0.006, "polycarbonate", "reservatório de freio"),
    drawnRect(0.935, 0.585, 0.985, 0.645, "oil_hydraulic", "fluido de freio"),
    rod("suporte do reservatório", 0.006, [0.99, 0.6, 1.05, 0.6]),
    rod("cano do freio", 0.005, [0.96, 0.58, 0.96, 0.44]),
  ];
}

function frontAxle(): DrawnShape[] {
  // The bar is drawn after its tube, because the tube is a full disc and would hide it.
  const tubes = [0.25, 0.375].flatMap((y) => [
    drawnCircle(0.6, y, 0.032, "steel_mild", "tubo da barra de torção", 24),
    drawnCircle(0.6, y, 0.012, "steel_maraging", "barra de torção", 12),
  ]);
  // Both arms start at a tube's centre and end at x = 0.8, the front wheel's centre line, where
  // the knuckle joins them from 0.25 to 0.34, on either side of the hub at 0.29. Moving the front
  // wheel means moving these ends too.
  return [
    ...tubes,
    rod("chapa lateral do eixo", 0.012, [0.6, 0.25, 0.6, 0.375]),
    rod("torre do amortecedor", 0.012, [0.6, 0.375, 0.62, 0.44]),
    rod("braço inferior", 0.014, [0.6, 0.25, 0.8, 0.25]),
    rod("braço superior", 0.014, [0.6, 0.375, 0.8, 0.34]),
    rod("manga de eixo", 0.016, [0.8, 0.25, 0.8, 0.34]),
    rod("amortecedor dianteiro", 0.011, [0.73, 0.275, 0.64, 0.43]),
    drawnRotatedRect(0.53, 0.41, 0.07, 0.05, 0, "cast_iron", "caixa de direção"),
  ];
}

function cabin(): DrawnShape[] {
  // In the speedometer the null rectangle empties the cup before the dial and glass go in. The
  // driver's seat is stacked by hand: the rail begins at 0.252, the mat's upper face, the feet
  // rise from it to 0.37, and the pan and cushion share that height.
  return [
    ...drawnPolyline(path([1.5, 0.965, 1.66, 0.945, 1.7, 0.9, 1.7, 0.78, 1.66, 0.7]), 0.007, "steel_mild", "painel"),
    drawnRect(1.59, 0.79, 1.7, 0.895, "steel_mild", "caneca do velocímetro"),
    drawnRect(1.6, 0.8, 1.69, 0.885, null, "dentro do velocímetro"),
    drawnRect(1.665, 0.8, 1.675, 0.885, "polycarbonate", "ponteiro e mostrador"),
    drawnRect(1.69, 0.8, 1.7, 0.885, "glass", "vidro do velocímetro"),
    rod("coluna de direção", 0.012, [1.46, 0.665, 1.9, 0.97]),
    ...classicSteeringWheel(1.9, 0.97, 115),
    rod("pedal de freio", 0.007, [1.458, 0.62, 1.56, 0.42]),
    drawnRotatedRect(1.566, 0.408, 0.06, 0.016, 117, "rubber", "sapata do pedal"),
    drawnRotatedRect(1.546, 0.32, 0.11, 0.012, -51, "steel_mild", "acelerador"),
    rod("haste do quebra-sol", 0.005, [1.86, 1.41, 1.875, 1.385]),
    drawnRotatedRect(1.94, 1.375, 0.16, 0.02, -6, "foam_pu", "quebra-sol"),
    fittedSeatCushion(DRIVER, 1.98, 2.44, 0.08, 0.012, 0.37),
    ...drawnPolyline(path([1.98, 0.37, 2.46, 0.37]), 0.008, "steel_mild", "bacia do banco"),
    rod("pé do banco", 0.008, [2.04, 0.37, 2.04, 0.255]),
    rod("pé do banco", 0.008, [2.4, 0.37, 2.4, 0.255]),
    drawnRect(2, 0.252, 2.44, 0.264, "steel_mild", "trilho do banco"),
    ...fittedBackrest(DRIVER, { espessura: 0.09, ancora: [2.45, 0.375], apoioDeCabeca: false }),
    drawnShape([2.88, 0.425, 3.27, 0.425, 3.27, 0.545, 2.88, 0.525], "foam_pu", "assento traseiro"),
    drawnRotatedRect(3.225, 0.735, 0.44, 0.09, 82, "foam_pu", "encosto traseiro"),
  ];
}

function transaxle(): DrawnShape[] {
  // The casing is a solid block hollowed by a null rectangle 15 mm smaller all round; oil and
  // gears come after it, or they would vanish. The gear shaft ends at 3.13, which is the crown
  // gear's centre line at 3.2 - 0.07. The mounts bridge the casing's top at 0.415 and the floor at
  // 0.42.
  return [
    drawnRect(2.89, 0.25, 3.27, 0.415, "magnesium", "carcaça do câmbio"),
    drawnRect(2.905, 0.265, 3.255, 0.4, null, "dentro do câmbio"),
    drawnRect(2.905, 0.265, 3.255, 0.31, "oil_hydraulic", "óleo do câmbio"),
    drawnCircle(2.97, 0.345, 0.045, "steel_mild", "engrenagem"),
    drawnCircle(3.06, 0.345, 0.04, "steel_mild", "engrenagem"),
    ...ring("coroa", REAR_HUB, 0.07, 0.012, 24),
    rod("eixo do câmbio", 0.01, [2.905, 0.345, 3.13, 0.345]),
    drawnCircle(...REAR_HUB, 0.035, "steel_mild", "semieixo"),
    rod("coxim do câmbio", 0.012, [2.95, 0.415, 2.95, 0.425]),
    rod("coxim do câmbio", 0.012, [3.24, 0.415, 3.24, 0.425]),
    drawnCircle(2.87, 0.3, 0.03, "steel_mild", "tubo da barra de torção", 22),
    drawnCircle(2.87, 0.3, 0.012, "steel_maraging", "barra de torção"),
    rod("placa da mola", 0.013, [2.87, 0.3, 3.2, 0.27]),
    rod("amortecedor traseiro", 0.011, [3.24, 0.26, 3.27, 0.415]),
  ];
}

function engine(): DrawnShape[] {
  // The crankcase and the silencer are hollowed like the gearbox, so their contents follow the
  // null shape. The two cylinders stand 0.12 apart and their fins are 0.116 across, which leaves 4
  // mm. The belt's two runs join the sides of the pulleys: 3.75 ± 0.045 above and roughly 3.77 ±
  // 0.055 below.
  return [
    drawnRect(3.4, 0.3, 3.76, 0.47, "magnesium", "cárter"),
    drawnRect(3.415, 0.315, 3.745, 0.455, null, "dentro do cárter"),
    drawnRect(3.415, 0.315, 3.745, 0.355, "oil_hydraulic", "óleo do motor"),
    rod("virabrequim", 0.013, [3.43, 0.4, 3.73, 0.4]),
    drawnRotatedRect(3.335, 0.36, 0.13, 0.13, 0, "magnesium", "capa da embreagem"),
    ...flatFourCylinder(3.52, 0.52),
    ...flatFourCylinder(3.64, 0.52),
    ...curvedPanel("capa da ventoinha", 5, [3.44, 0.6, 3.52, 0.67, 3.66, 0.69, 3.78, 0.62]),
    rod("suporte do dínamo", 0.01, [3.58, 0.47, 3.58, 0.74]),
    drawnRect(3.52, 0.735, 3.72, 0.835, "steel_mild", "dínamo"),
    drawnRect(3.545, 0.755, 3.695, 0.815, "copper", "enrolamento do dínamo"),
    drawnRotatedRect(3.51, 0.785, 0.026, 0.15, 0, "steel_mild", "ventoinha"),
    drawnCircle(3.75, 0.785, 0.045, "steel_mild", "polia do dínamo"),
    drawnCircle(3.77, 0.4, 0.055, "cast_iron", "polia do virabrequim"),
    rod("correia", 0.005, [3.705, 0.785, 3.715, 0.4], "rubber"),
    rod("correia", 0.005, [3.795, 0.785, 3.825, 0.4], "rubber"),
    rod("coletor de admissão", 0.012, [3.475, 0.7, 3.495, 0.56], "al_6061"),
    drawnRect(3.455, 0.7, 3.495, 0.77, "al_6061", "carburador"),
    ...rectFrame(3.43, 0.77, 3.56, 0.88, 0.006, "steel_mild", "filtro de ar"),
    drawnRect(3.433, 0.773, 3.557, 0.8, "oil_hydraulic", "óleo do filtro"),
    drawnRect(3.44, 0.27, 3.72, 0.3, "steel_mild", "trocador de calor"),
    ...drawnPolyline(path([3.7, 0.285, 3.81, 0.29]), 0.012, "steel_mild", "cano do escapamento"),
    drawnRect(3.8, 0.27, 3.93, 0.4, "steel_mild", "silencioso"),
    drawnRect(3.815, 0.285, 3.915, 0.385, null, "dentro do silencioso"),
    rod("escape", 0.011, [3.925, 0.285, 4.05, 0.275]),
    rod("escape", 0.011, [3.925, 0.33, 4.03, 0.32]),
  ];
}

/**
 * Both wheels already rest on y = 0, so shapes, driver and mira are used as drawn, without any
 * turn. The running gear comes first so that the body and the machinery are drawn over the wheels.
 * The figures in the text are typed: the wheelbase has to match the wheels at 0.8 and 3.2, and the
 * height the roof's top at 1.5.
 */
export const CAR_CLASSIC_COMPACT: DrawnTarget = {
  id: "car_classic_compact",
  name: "Classic rear-engine compact",
  description: `A two-door people's car of the 1970s with an air-cooled flat-four behind the rear axle, cut through the driver's seat. It is 4.07 m long and 1.50 m tall on a 2.40 m wheelbase. The spare wheel and the 41 L petrol tank lie under the front bonnet, the dashboard is steel without padding, and the gearbox and the crankcase are magnesium. ${SIX_MM_PANELS}`,
  kind: "cars",
  facts: { year: 1967, origin: "Brazil", lengthM: 4.07, massKg: 780, fuel: "petrol", topSpeedKmh: 120 },
  formas: [
    ...runningGear(),
    ...bodyShell(),
    ...luggageSpace(),
    ...frontAxle(),
    ...cabin(),
    ...transaxle(),
    ...engine(),
  ],
  tripulacao: [DRIVER],
  mira: [1.66, 1.2],
};
