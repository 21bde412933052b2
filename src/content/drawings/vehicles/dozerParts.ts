// What the two bulldozers are built on: track, chassis with its engine, blade, and the operator's sprung seat.
import {
  arcPoints,
  catmullRom,
  type DrawnCrewSeat,
  type DrawnShape,
  drawnCapsule,
  drawnCircle,
  drawnPolyline,
  drawnRect,
  drawnRotatedRect,
  drawnShape,
  path,
  polarPoint,
  translateDrawn,
} from "../drawnKit";
import { fittedBackrest, fittedSeatCushion } from "../fittedSeats";
import { crossedRods, panelMaker, type StraightSix, straightSix } from "./parts";

/**
 * Panels are given by their centreline, so callers allow for half of this gauge, 0.0125, wherever
 * a face must land on a given height. A new gauge means shifting those coordinates too.
 */
export const { panel: dozerPanel } = panelMaker(0.025, "steel_mild");

const IDLER = [2, 0.68] as const;
const SPROCKET = [5.4, 0.73] as const;

export function crawlerTrack(): DrawnShape[] {
  // The points run from the top of the idler round its front to the bottom, then from the bottom
  // of the sprocket round to its top. Joining the two arcs gives the lower run at y 0.13. The
  // upper run appears only when the first point is repeated at the end.
  const belt = [...arcPoints(...IDLER, 0.55, 90, 270, 12), ...arcPoints(...SPROCKET, 0.6, -90, 90, 12)];
  const grousers: DrawnShape[] = [];
  // Gives 14 grousers, the last at x 5.33, since the next step would pass 5.45. Each stands on the
  // ground at y 0 and reaches 0.08, a centimetre into the belt, whose lower face is at 0.13 - 0.06
  // = 0.07.
  for (let x = 1.95; x <= 5.45; x += 0.26) {
    const outline = [x - 0.06, 0, x + 0.06, 0, x + 0.09, 0.08, x - 0.09, 0.08];
    grousers.push(drawnShape(outline, "steel_hha", "garra da sapata"));
  }
  const rollers = [0, 1, 2, 3, 4, 5, 6].flatMap((k) => {
    // Seven rollers from x 2.42 to 4.94. Their lowest point, 0.32 - 0.13 = 0.19, rests on the
    // inner face of the belt, and their brackets rise to 0.52, just into the track frame that
    // starts at 0.5.
    const x = 2.42 + 0.42 * k;
    return [
      drawnCircle(x, 0.32, 0.13, "steel_cast", "rolete", 24),
      drawnRect(x - 0.05, 0.32, x + 0.05, 0.52, "steel_mild", "suporte do rolete"),
    ];
  });
  // Thirteen teeth.
  const teeth = Array.from({ length: 26 }, (_, k) =>
    polarPoint(...SPROCKET, k % 2 === 0 ? 0.56 : 0.49, (360 * k) / 26),
  );
  // Order matters: a shape with null material clears what was drawn before it. The idler is a
  // disc, then a void, then spokes and a hub inside that void. The spokes reach 0.38, past the
  // void's 0.36, so they hold on to the rim.
  return [
    ...drawnPolyline([...belt, belt[0]], 0.12, "steel_mild", "esteira"),
    ...grousers,
    drawnRect(2.1, 0.5, 5.25, 0.95, "steel_mild", "quadro da esteira"),
    ...rollers,
    drawnCircle(3.7, 1.12, 0.1, "steel_cast", "rolete de cima"),
    drawnRect(3.66, 0.94, 3.74, 1.12, "steel_mild", "suporte do rolete"),
    drawnCircle(...IDLER, 0.48, "steel_cast", "roda-guia", 40),
    drawnCircle(...IDLER, 0.36, null, "roda-guia (vão)"),
    ...[45, 135, 225, 315].map((deg) =>
      drawnCapsule(...IDLER, ...polarPoint(...IDLER, 0.38, deg), 0.045, "steel_cast", "raio da roda-guia"),
    ),
    drawnCircle(...IDLER, 0.12, "steel_mild", "cubo da roda-guia"),
    drawnShape(teeth, "steel_hha", "roda motriz"),
    drawnCircle(...SPROCKET, 0.38, null, "roda motriz (vão)"),
    drawnCircle(...SPROCKET, 0.3, "steel_cast", "cubo da redução final", 32),
    drawnCircle(...SPROCKET, 0.12, "steel_mild", "eixo da motriz"),
  ];
}

/**
 * The pan is measured from the engine's own origin, with y counted from the crankshaft. Its floor
 * at -0.42 lands at 1.20 when the crankshaft is placed at 1.62.
 */
const TURBO_DIESEL: StraightSix = {
  length: 1.32,
  pan: { gauge: 0.03, run: [0.1, -0.16, 0.13, -0.42, 1.17, -0.42, 1.2, -0.16], oil: [0.15, -0.4, 1.15, -0.31] },
  levels: [-0.17, 0.1, 0.56, 0.74, 0.82],
  wall: 0.04,
  crankshaft: { r: 0.05, from: -0.1, to: 1.36 },
  cylinders: [0.185, 0.19, 0.15],
  pistons: [0.144, 0.11, 0.15, 0.25],
  rods: [0.02, 0.03, 0.1],
};

function inlineSixTurboDiesel(x0: number, yCrank: number): DrawnShape[] {
  // Centre of the turbo. With x0 at 2.5 it is 3.424, which puts the turbo under the exhaust pipe
  // that dozerChassis() draws from x 3.36 to 3.46. Moving the engine means moving that pipe as
  // well.
  const x = x0 + 0.924;
  // The upper run of the track passes behind the oil pan. What the oil leaves of it would be loose crumbs.
  const pan = drawnShape(TURBO_DIESEL.pan.run, null, "cárter (vão)");
  // The void goes first so that it clears the track but leaves the engine whole. The turbo's lower
  // edge is at 0.85 above the crankshaft, and its bracket spans 0.82 to 0.86 to tie it to the
  // engine below.
  return [
    ...translateDrawn([pan], x0, yCrank),
    ...straightSix(TURBO_DIESEL, x0, yCrank),
    drawnCircle(x, yCrank + 0.98, 0.13, "steel_304", "turbo"),
    drawnCircle(x, yCrank + 0.98, 0.05, "cast_iron", "rotor do turbo"),
    drawnRect(x - 0.03, yCrank + 0.82, x + 0.03, yCrank + 0.86, "steel_304", "suporte do turbo"),
  ];
}

export function dozerChassis(): DrawnShape[] {
  const grille: DrawnShape[] = [];
  // Nine bars, the last from 2.58 to 2.63, which stays below the bonnet's front edge at 2.68. They
  // cross the front panel at x 1.82 and are held by it.
  for (let y = 1.3; y < 2.6; y += 0.16) grille.push(drawnRect(1.75, y, 1.85, y + 0.05, "steel_mild", "grade"));
  // The cross members follow the chassis void, or it would erase them. They span 0.62 to 1.11 and
  // so bite into the rails left above 1.05 and below 0.68. The engine mounts end at 1.21, a
  // centimetre inside the oil pan.
  return [
    drawnRect(1.75, 0.58, 6.15, 1.15, "steel_mild", "chassi principal"),
    drawnRect(1.85, 0.68, 6.05, 1.05, null, "chassi (vão)"),
    drawnRect(3.2, 0.62, 3.4, 1.11, "steel_mild", "travessa do chassi"),
    drawnRect(5, 0.62, 5.2, 1.11, "steel_mild", "travessa do chassi"),
    ...dozerPanel("frente do capô", [1.82, 1.15, 1.82, 2.68]),
    ...grille,
    drawnRect(1.95, 1.2, 2.12, 2.55, "al_6061", "radiador"),
    drawnRect(2.28, 1.35, 2.33, 2.4, "polycarbonate", "ventoinha"),
    drawnCapsule(2.33, 1.87, 2.5, 1.87, 0.03, "steel_mild", "eixo da ventoinha"),
    ...dozerPanel("capô", [1.82, 2.68, 2.4, 2.76, 4.15, 2.84]),
    ...inlineSixTurboDiesel(2.5, 1.62),
    drawnCapsule(2.7, 1.15, 2.7, 1.21, 0.05, "rubber", "coxim do motor"),
    drawnCapsule(3.6, 1.15, 3.6, 1.21, 0.05, "rubber", "coxim do motor"),
    drawnRect(3.86, 1.15, 4.6, 2.15, "cast_iron", "conversor de torque e câmbio"),
    drawnRect(3.92, 1.25, 4.54, 2.05, null, "conversor (vão)"),
    drawnCircle(4.1, 1.65, 0.2, "steel_mild", "turbina do conversor"),
    drawnCircle(4.38, 1.5, 0.12, "steel_mild", "engrenagem"),
    drawnCapsule(3.82, 1.62, 4.1, 1.65, 0.04, "steel_mild", "eixo de saída"),
    drawnCapsule(4.54, 1.45, 5.3, 1.2, 0.05, "steel_mild", "cardã"),
    drawnRect(3.36, 2.66, 3.46, 3.55, "steel_mild", "escapamento"),
    drawnCapsule(3.41, 3, 3.41, 3.3, 0.11, "steel_mild", "silencioso"),
    drawnRotatedRect(3.43, 3.57, 0.22, 0.045, 15, "steel_mild", "tampa de chuva"),
    drawnRect(2.75, 2.78, 2.85, 3.05, "steel_mild", "tubo do filtro"),
    drawnRect(2.65, 3.05, 2.95, 3.25, "polycarbonate", "pré-filtro de ar"),
  ];
}

export function dozerBlade(): DrawnShape[] {
  // Listed from bottom to top, because the outline below continues down the back of the blade.
  // Reversing either half would make the outline cross itself. The same holds for the cavity.
  const face = catmullRom(path([0.05, 0.05, 0.24, 0.55, 0.32, 1.05, 0.26, 1.6, 0.02, 2.05]), 6);
  const inside = catmullRom(path([0.22, 0.3, 0.37, 0.6, 0.45, 1.05, 0.39, 1.55, 0.22, 1.8]), 6);
  // The three level ribs begin inside the front wall and end at x 0.56, beyond the cavity's edge
  // at 0.54, so they tie the front to the back. They are drawn after the cavity to survive it.
  const ribs = [
    [0.5, 0.32, 0.5, 1.78],
    [0.3, 0.5, 0.56, 0.5],
    [0.4, 1.05, 0.56, 1.05],
    [0.33, 1.58, 0.56, 1.58],
  ];
  return [
    drawnShape([...face, ...path([0.62, 1.95, 0.62, 0.2, 0.42, 0.05])], "steel_mild", "lâmina"),
    drawnShape([...inside, ...path([0.54, 1.78, 0.54, 0.32])], null, "lâmina (caixa)"),
    ...ribs.flatMap((rib) => drawnPolyline(path(rib), 0.05, "steel_mild", "nervura da lâmina")),
    drawnShape([-0.03, 0, 0.13, 0, 0.16, 0.24, 0.05, 0.24], "steel_hha", "borda cortante"),
    drawnShape([0, 1.92, 0.1, 1.92, 0.08, 2.12, -0.06, 2.12], "steel_mild", "aba de cima"),
    drawnCapsule(0.6, 0.45, 3, 0.72, 0.1, "steel_cast", "braço de empurre"),
    drawnCapsule(0.6, 1.5, 1.5, 0.6, 0.06, "steel_mild", "escora de inclinação"),
    drawnCapsule(1.95, 2.45, 1.15, 1.9, 0.09, "steel_mild", "cilindro de levante"),
    drawnCapsule(1.15, 1.9, 0.6, 1.55, 0.05, "steel_304", "haste do cilindro"),
    drawnRect(1.8, 2.3, 1.98, 2.55, "steel_mild", "suporte do cilindro"),
  ];
}

export function suspensionSeat(seat: DrawnCrewSeat, floorY: number): DrawnShape[] {
  // Only the horizontal position is read here. Heights are built up from floorY, so the seat
  // passed in has to suit that floor.
  const [x] = seat.assento;
  const pan = floorY + 0.265;
  // The stack closes from the floor up: the base dips 5 mm into the floor, the scissor rods start
  // inside the base, and they end at 0.25, just under the pan centred at 0.265. For a floor at
  // 2.36 the pan lies at 2.625.
  return [
    fittedSeatCushion(seat, x - 0.3, x + 0.16, 0.1, 0.012, floorY + 0.27),
    ...dozerPanel("bacia do banco", [x - 0.3, pan, x + 0.16, pan]),
    drawnRect(x - 0.2, floorY - 0.005, x + 0.06, floorY + 0.06, "steel_mild", "base do banco"),
    ...crossedRods(x - 0.17, floorY + 0.05, x + 0.03, floorY + 0.25, 0.018, "steel_mild", "tesoura do banco"),
    ...fittedBackrest(seat, { ancora: [x + 0.14, floorY + 0.27], apoioDeCabeca: false }),
  ];
}
