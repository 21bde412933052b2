// The gate of a military base, cut along its road. Traffic, like the shots, comes from the left.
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
  path,
} from "../drawnKit";
import { type DrawnStructure, hollowBox, placesEvery, steelBar, uprightPair } from "./record";

/** The lines of the section, m. */
const CHECKPOINT_LAYOUT = {
  groundEnds: [-9.6, 10.2],
  soilTop: 0.25,
  /** Top of the road and of the gravel. */
  road: 0.35,
  roadEnd: -1,
  /** Boards, fabric, mesh, and the walls of cans. */
  sheet: 0.04,
  /** Outer faces of the guard booth. */
  boothFront: -2.6,
  boothBack: -0.3,
  boothFloor: 0.5,
  boothWallTop: 3.1,
  /** Centres of the watchtower's footings. */
  towerLegs: [2, 4.6],
  /** Top of the platform's beam. */
  platform: 4.55,
} as const;

/**
 * Many shapes below use plain numbers that agree with these, such as 0.49 for 0.45 plus sheet, so
 * a changed value has to be followed through the functions that stand on it.
 */
const { soilTop, road, roadEnd, sheet, boothFront, boothBack, boothFloor, boothWallTop, platform } = CHECKPOINT_LAYOUT;
const [groundLeft, groundRight] = CHECKPOINT_LAYOUT.groundEnds;
const [leftLeg, rightLeg] = CHECKPOINT_LAYOUT.towerLegs;

/** How far sandbags sink into those beside and below them, m. */
const SANDBAG_OVERLAP = 0.02;

/** One bag lying on y. */
function sandbagShapes(x: number, y: number, w = 0.5, h = 0.2): DrawnShape[] {
  // The bag is drawn first and its sand second, smaller by sheet on every side: a 0.5 by 0.2 bag
  // holds sand 0.42 by 0.12. Both w and h must be more than twice sheet, or the sand has no size
  // left.
  return [
    drawnEllipse(x, y + h / 2, w / 2, h / 2, "aramid", "saco de areia", 24),
    drawnEllipse(x, y + h / 2, w / 2 - sheet, h / 2 - sheet, "sand", "areia do saco", 20),
  ];
}

/** Rows of bags between x0 and x1, every other one half a bag further on. */
function sandbagWallShapes(x0: number, x1: number, y0: number, rows: number, w = 0.5, h = 0.2): DrawnShape[] {
  return Array.from({ length: rows }, (_, row) => {
    // Rows rise by 0.18 for bags 0.2 high, so five rows from the road at 0.35 end at 1.27, below
    // the booth's window.
    const y = y0 + row * (h - SANDBAG_OVERLAP);
    const first = row % 2 === 0 ? x0 + w / 2 : x0 + w;
    // A bag is kept only if it ends by x1, and the small margin saves one that ends exactly there.
    // On the booth roof, from -2.7 to -0.2, the first row has centres from -2.45 to -0.53, five
    // bags, and the shifted row has four. A span too short for a bag gives an empty row.
    return placesEvery(first, w - SANDBAG_OVERLAP, x1 - w / 2 + 1e-6).flatMap((x) => sandbagShapes(x, y, w, h));
  }).flat();
}

function checkpointGroundShapes(): DrawnShape[] {
  // The soil runs the full length and the surface layer on it is 0.1 m thick, changing from
  // asphalt to gravel at -1. Footings that reach down to 0.05 are listed after these layers.
  return [
    drawnRect(groundLeft, 0, groundRight, soilTop, "soil", "solo compactado"),
    drawnRect(groundLeft, soilTop, roadEnd, road, "asphalt", "asfalto da estrada"),
    drawnRect(roadEnd, soilTop, groundRight, road, "granite", "cascalho"),
  ];
}

/**
 * This is handed straight to flatMap, which also passes the index and the array. They are ignored
 * only because there is one parameter; a second one would receive the index.
 */
function newJerseyBarrierShapes(x: number): DrawnShape[] {
  // The points go up the right side and down the left, so the two halves must stay mirror images
  // about x. The foot is 0.61 m wide and the top 0.15 m.
  const outline = [
    ...[x - 0.305, road, x + 0.305, road, x + 0.305, 0.425, x + 0.1, 0.68],
    ...[x + 0.075, 1.16, x - 0.075, 1.16, x - 0.1, 0.68, x - 0.305, 0.425],
  ];
  // The bars stay inside the outline: the lower one reaches 0.15 to each side at 0.45, where the
  // concrete is still more than 0.28 wide on each side.
  return [
    drawnShape(outline, "concrete", "barreira New Jersey"),
    steelBar(x - 0.15, 0.45, x + 0.15, 0.45, 0.018, "armadura da barreira"),
    steelBar(x, 0.5, x, 1.05, 0.018, "armadura da barreira"),
    drawnRect(x - 0.06, 1.16, x + 0.06, 1.21, "steel_mild", "alça de içamento"),
  ];
}

/** The sign, the barriers, the spikes and the boom gate. */
function checkpointRoadShapes(): DrawnShape[] {
  // The gate's box is hollow, with walls as thick as sheet, so its motor stands at 0.49 on the
  // inner floor. The box has to come before the motor, counterweight and lever that are placed in
  // it.
  return [
    drawnRect(-9.5, 0.05, -9.2, road, "concrete", "base da placa"),
    steelBar(-9.35, road, -9.35, 2.95, 0.035, "poste da placa"),
    drawnRect(-9.315, 2.25, -9.275, 3, "al_6061", "placa de PARE"),
    ...[2.35, 2.8].map((y) => drawnRect(-9.37, y, -9.315, y + 0.06, "steel_mild", "abraçadeira")),

    ...[-8.3, -6.4].flatMap(newJerseyBarrierShapes),

    drawnRect(-6, road, -5.1, 0.4, "steel_mild", "base dos dentes de tigre"),
    // The points lean toward the traffic.
    ...Array.from({ length: 6 }, (_, k) => {
      // Each tooth has a base 0.08 wide and a tip 0.04 to the left of that base. The first stands
      // on -5.92 to -5.84 with its tip at -5.96, 0.15 above the plate.
      const x = -5.92 + 0.15 * k;
      return drawnShape([x, 0.4, x + 0.08, 0.4, x - 0.04, 0.55], "steel_hha", "dente de tigre");
    }),
    drawnShape([-4.95, road, -4.25, road, -4.4, 0.42, -4.6, 0.44, -4.8, 0.42], "rubber", "lombada"),

    drawnRect(-4.25, 0.05, -3.65, 0.45, "concrete", "base da cancela"),
    ...hollowBox(-4.15, 0.45, -3.75, 1.35, "steel_mild", "caixa da cancela", "dentro da caixa", sheet),
    drawnRect(-4.05, 0.49, -3.85, 0.75, "cast_iron", "motor da cancela"),
    drawnRect(-3.93, 0.95, -3.79, 1.15, "cast_iron", "contrapeso"),
    steelBar(-3.84, 1.15, -3.95, 1.35, 0.02, "alavanca"),
    drawnCircle(-3.95, 1.4, 0.07, "steel_mild", "eixo da cancela", 16),
    ...Array.from({ length: 8 }, (_, k) => {
      // The arm is upright, so the gate is open. Eight pieces of 0.45 m, alternating in material,
      // stack from 1.45 to 5.05, and the lowest one overlaps the pivot.
      const y = 1.45 + 0.45 * k;
      return drawnRect(-4, y, -3.9, y + 0.45, k % 2 === 0 ? "polycarbonate" : "al_6061", "braço da cancela");
    }),
  ];
}

function boothWallsShapes(): DrawnShape[] {
  // The inner face of the front wall, at -2.45. The three window layers, 0.05, 0.04 and 0.04
  // thick, end flush with it and begin 0.02 behind the outer face.
  const front = boothFront + 0.15;
  // The front wall is built in pieces around the window, brick below 1.5 and above 2.46, so no
  // opening has to be cut. At the back the steel door fills the height up to 2.6 and only the part
  // above it is brick.
  return [
    drawnRect(-2.7, 0.05, -0.2, boothFloor, "concrete", "base da guarita"),

    drawnRect(boothFront, boothFloor, front, 1.5, "brick", "parede da guarita"),
    drawnRect(boothFront, 1.5, front, 1.56, "steel_mild", "caixilho"),
    drawnRect(-2.58, 1.56, -2.53, 2.4, "glass", "vidro blindado (camada de vidro)"),
    drawnRect(-2.53, 1.56, -2.49, 2.4, "polycarbonate", "vidro blindado (camada de policarbonato)"),
    drawnRect(-2.49, 1.56, front, 2.4, "glass", "vidro blindado (camada de vidro)"),
    drawnRect(boothFront, 2.4, front, 2.46, "steel_mild", "caixilho"),
    drawnRect(boothFront, 2.46, front, boothWallTop, "brick", "parede da guarita"),

    drawnRect(-0.45, boothFloor, -0.41, 2.6, "steel_mild", "porta de aço"),
    drawnRect(-0.41, 1.5, -0.35, 1.55, "steel_mild", "maçaneta"),
    drawnRect(-0.45, 2.6, boothBack, boothWallTop, "brick", "parede da guarita"),
  ];
}

function boothRoofShapes(): DrawnShape[] {
  // Top of the slab, 3.25. The sandbags, the aerial and the flagpole all start from it, so a
  // thicker slab lifts their feet, but the tops of the aerial and the pole are fixed heights.
  const roof = boothWallTop + 0.15;
  return [
    drawnRect(-2.75, boothWallTop, -0.15, roof, "concrete", "laje da guarita"),
    steelBar(-2.65, 3.14, -0.25, 3.14, 0.018, "armadura da laje"),
    ...sandbagWallShapes(-2.7, -0.2, roof, 2),
    steelBar(-0.5, roof, -0.5, 5.5, 0.022, "antena do rádio"),
    drawnCapsule(-2.35, roof, -2.35, 6.1, 0.03, "al_6061", "mastro da bandeira"),
    drawnRect(-2.32, 5.45, -2.28, 6.05, "aramid", "bandeira (de lado)"),
  ];
}

/** The radio desk under the window, the bench, and the rifle in its rack by the door. */
function boothRoomShapes(): DrawnShape[] {
  // The pieces are stacked by height: the desk top ends at 1.26, where the radio and the book
  // begin, and the rifle goes from butt to receiver at 0.8 and to barrel at 1.25. The lamp hangs
  // from the underside of the roof slab.
  return [
    drawnRect(-2.4, 1.22, -1.55, 1.26, "wood_pine", "tampo da mesa"),
    drawnRect(-1.6, boothFloor, -1.56, 1.22, "wood_pine", "pé da mesa"),
    drawnRect(-2.45, 1.1, -2.36, 1.24, "wood_pine", "mão-francesa da mesa"),
    drawnRect(-2.35, 1.26, -2.05, 1.45, "polycarbonate", "rádio"),
    steelBar(-2.1, 1.45, -2.1, 1.8, 0.02, "antena do rádio de mesa"),
    drawnRect(-1.9, 1.26, -1.65, 1.3, "wood_pine", "livro de registro"),

    ...uprightPair(-1.42, -1.03, boothFloor, 0.95, "steel_mild", "perna do banco", sheet),
    drawnRect(-1.45, 0.95, -1, 1, "wood_pine", "banco"),

    drawnRect(-0.87, boothFloor, -0.45, 0.56, "steel_mild", "base do suporte"),
    drawnRect(-0.51, boothFloor, -0.45, 1.75, "steel_mild", "suporte do fuzil"),
    drawnShape([-0.83, 0.56, -0.67, 0.56, -0.65, 0.8, -0.72, 0.85, -0.81, 0.8], "wood_oak", "coronha do fuzil"),
    drawnRect(-0.79, 0.8, -0.69, 1.25, "steel_mild", "caixa da culatra"),
    drawnRect(-0.87, 0.96, -0.79, 1.12, "steel_mild", "carregador"),
    drawnRect(-0.77, 1.25, -0.71, 1.7, "steel_hha", "cano do fuzil"),
    drawnRect(-0.71, 1.42, -0.51, 1.46, "aramid", "bandoleira"),

    drawnRect(-2.1, 3.02, -1.8, boothWallTop, "al_6061", "luminária"),
    drawnRect(-2.07, 2.98, -1.83, 3.02, "glass", "lâmpada"),
  ];
}

function guardBoothShapes(): DrawnShape[] {
  // The outer sandbags fill the space between the boom gate's footing, which ends at -3.65, and
  // the booth's front wall. Only 1.05 m is free there, so the rows alternate between two bags and
  // one.
  return [
    ...boothWallsShapes(),
    ...boothRoofShapes(),
    ...boothRoomShapes(),
    ...sandbagWallShapes(-3.65, boothFront, road, 5),
  ];
}

/** A wire basket full of soil. */
function gabionBoxShapes(x0: number, x1: number, y0: number, y1: number): DrawnShape[] {
  // From the outside in, a side is 0.04 of mesh, 0.04 of fabric, then soil. The fabric is listed
  // after the soil because it lies over the soil's outer edge. The short wires cross the mesh at
  // 0.3 m intervals, starting 0.08 above the base, and stick out by 0.02.
  return [
    drawnRect(x0 + sheet, y0, x1 - sheet, y1, "soil", "terra do gabião"),
    ...uprightPair(x0 + sheet, x1 - sheet, y0, y1, "aramid", "manta do gabião", sheet),
    ...uprightPair(x0, x1, y0, y1, "steel_mild", "tela soldada", sheet),
    ...placesEvery(y0 + 0.08, 0.3, y1).flatMap((y) => [
      steelBar(x0 - 0.02, y, x0 + sheet + 0.02, y, 0.02, "arame da tela"),
      steelBar(x1 - sheet - 0.02, y, x1 + 0.02, y, 0.02, "arame da tela"),
    ]),
    drawnRect(x0, y1 - sheet, x1, y1, "steel_mild", "amarração de cima"),
  ];
}

/** Two gabions under two coils of razor wire. */
function gabionWallShapes(): DrawnShape[] {
  // The coil centres are 0.5 apart with a radius of 0.28, so the coils overlap by 0.06. Their
  // lowest point is 3.47, and each staple runs from there to 3.43, just into the top of the upper
  // gabion at 3.45.
  const [left, right] = [0.35, 0.85];
  return [
    ...gabionBoxShapes(0, 1.2, road, 2.45),
    ...gabionBoxShapes(0.1, 1.1, 2.45, 3.45),
    ...[left, right].flatMap((x) => [
      ...drawnPolyline(arcPoints(x, 3.75, 0.28, 0, 360, 20), 0.035, "steel_mild", "concertina"),
      steelBar(x, 3.47, x, 3.43, 0.02, "grampo da concertina"),
    ]),
    steelBar(left, 3.75, right, 3.75, 0.018, "arame que liga as espiras"),
  ];
}

/** Where the centre lines of the watchtower's legs pass a height. */
function towerLegsAt(y: number): Point {
  // Zero at the top of the footings, 0.55, and 0.25 at the platform. Halfway, at 2.55, it is
  // 0.125, which puts the legs at 2.125 and 4.475. The height is not limited, so a value above the
  // platform keeps leaning inward.
  const lean = (0.25 * (y - 0.55)) / (platform - 0.55);
  // The pair holds two x values, left leg then right leg, not an x and a y.
  return [leftLeg + lean, rightLeg - lean];
}

/** One bay: two crossing braces, and the beam under them. */
function towerBracingShapes(bottom: number, top: number): DrawnShape[] {
  // Both ends are asked of towerLegsAt, so braces and beam follow the lean. The braces stop 0.06
  // short of the centre lines, still within legs that are 0.16 wide.
  const [left, right] = towerLegsAt(bottom);
  const [topLeft, topRight] = towerLegsAt(top);
  return [
    drawnCapsule(left + 0.06, bottom, topRight - 0.06, top, 0.04, "wood_pine", "mão-francesa"),
    drawnCapsule(right - 0.06, bottom, topLeft + 0.06, top, 0.04, "wood_pine", "mão-francesa"),
    drawnRect(left, bottom - 0.04, right, bottom + 0.04, "wood_pine", "travessa"),
  ];
}

function towerStairShapes(): DrawnShape[] {
  // Must equal platform minus road, 4.55 - 0.35, because the stringers use those two while the
  // treads use this number.
  const rise = 4.2;
  return [
    ...drawnPolyline(path([5.5, road, 4.7, platform]), 0.07, "wood_pine", "banzo da escada"),
    ...drawnPolyline(path([5.8, road, 5, platform]), 0.07, "wood_pine", "banzo da escada"),
    ...Array.from({ length: 12 }, (_, k) => {
      // Thirteen equal parts give twelve treads, leaving out the ground and the platform. The
      // first is at about 5.44, 0.67 and the last at a height of about 4.23. The 0.8 is the
      // stringers' run from 5.5 to 4.7, and the second stringer is 0.3 further right, the length
      // of a tread.
      const up = (k + 1) / 13;
      const [x, y] = [5.5 - 0.8 * up, road + rise * up];
      return drawnCapsule(x, y, x + 0.3, y, 0.025, "wood_pine", "degrau");
    }),
  ];
}

function machineGunShapes(floor: number): DrawnShape[] {
  // Only the feet and the bottom of the ammunition box follow floor. The gun at 5.4, the box lid
  // at 4.9 and the rounds are fixed heights that fit a floor at 4.6, so a change to the platform
  // has to reach them as well.
  const foot = floor + 0.02;
  return [
    steelBar(3.35, foot, 3.05, foot, 0.02, "perna do tripé"),
    steelBar(3.35, foot, 3.35, 5.4, 0.025, "coluna do tripé"),
    steelBar(3.35, foot, 3.65, foot, 0.02, "perna do tripé"),
    drawnRect(3.1, 5.4, 3.6, 5.55, "steel_mild", "caixa da culatra"),
    drawnRect(2.35, 5.44, 3.1, 5.5, "steel_hha", "cano da metralhadora"),
    drawnRect(3.6, 5.42, 3.82, 5.52, "wood_oak", "coronha"),

    drawnRect(3.55, floor, 3.85, floor + sheet, "steel_mild", "caixa de munição"),
    ...uprightPair(3.55, 3.85, floor, 4.9, "steel_mild", "caixa de munição", sheet),
    drawnRect(3.59, 4.64, 3.81, 4.75, "propellant", "pólvora dos cartuchos"),
    drawnRect(3.59, 4.75, 3.81, 4.86, "brass", "estojos de latão"),
    drawnRect(3.55, 4.9, 3.85, 4.94, "steel_mild", "tampa da caixa"),
    ...drawnPolyline(path([3.65, 4.94, 3.45, 5.25, 3.35, 5.4]), 0.04, "brass", "fita de munição"),
  ];
}

function watchtowerShapes(): DrawnShape[] {
  // The boards are 0.05 thick, so the floor is at 4.6. The sandbags, the roof posts and the gun
  // start from here.
  const floor = platform + 0.05;
  const [topLeft, topRight] = towerLegsAt(platform);
  // The legs start at 0.55, the top of the footings and the height where towerLegsAt has no lean.
  // The first bay's upper end is the second bay's beam at 2.55, and the second bay ends at 4.4
  // under the platform's beam. Four rows of bags on the left end at 5.34, leaving 0.1 below the
  // gun barrel.
  return [
    ...[leftLeg, rightLeg].map((x) => drawnRect(x - 0.3, 0.05, x + 0.3, 0.55, "concrete", "sapata da torre")),
    ...drawnPolyline(path([leftLeg, 0.55, topLeft, platform]), 0.16, "wood_oak", "pilar da torre"),
    ...drawnPolyline(path([rightLeg, 0.55, topRight, platform]), 0.16, "wood_oak", "pilar da torre"),
    ...towerBracingShapes(0.85, 2.55),
    ...towerBracingShapes(2.55, 4.4),
    ...[0.85, 2.55].flatMap((y) => towerLegsAt(y).map((x) => drawnCircle(x, y, 0.04, "steel_mild", "parafuso", 12))),
    drawnRect(1.9, 4.4, 4.7, platform, "wood_oak", "viga da plataforma"),
    drawnRect(1.9, platform, 4.7, floor, "wood_pine", "assoalho"),
    ...towerStairShapes(),

    // The machine gun fires over the left ones. On the right there is no room beside a bag: they lie on each other.
    ...sandbagWallShapes(1.9, 2.85, floor, 4),
    ...[0, 1, 2, 3, 4].flatMap((row) => sandbagShapes(4.25, floor + row * (0.2 - SANDBAG_OVERLAP))),
    ...machineGunShapes(floor),

    drawnRect(1.99, floor, 2.11, 6.95, "wood_oak", "montante do telhado"),
    // The roof rises to the right, and so does its post.
    drawnRect(4.49, floor, 4.61, 7.07, "wood_oak", "montante do telhado"),
    ...drawnPolyline(path([1.65, 6.9, 4.95, 7.1]), 0.04, "steel_mild", "telha de zinco"),
    ...drawnPolyline(path([1.65, 6.93, 1.4, 6.25]), 0.04, "aramid", "rede de camuflagem"),
    ...drawnPolyline(path([4.95, 7.13, 5.2, 6.45]), 0.04, "aramid", "rede de camuflagem"),

    drawnRect(4.19, 6.45, 4.49, 6.5, "steel_mild", "braço do holofote"),
    drawnRect(3.95, 6.3, 4.19, 6.65, "al_6061", "holofote"),
    drawnRect(3.91, 6.33, 3.95, 6.62, "glass", "vidro do holofote"),
    drawnRect(4.25, 5.75, 4.49, 6.02, "polycarbonate", "rádio de campanha"),
  ];
}

/** A steel can of live rounds, each layer of powder under its cases. */
function ammoCanShapes(x0: number, x1: number, y: number): DrawnShape[] {
  // The inner faces of the can's walls; powder and cases fill the width between them.
  const [left, right] = [x0 + sheet, x1 - sheet];
  // y is the bottom of the crate, not of the can: the can starts 0.04 higher, on the crate's floor
  // board. Its lid ends at y + 0.42, where the crate's lid begins.
  return [
    drawnRect(x0, y + 0.04, x1, y + 0.08, "steel_mild", "lata de munição"),
    ...uprightPair(x0, x1, y + 0.04, y + 0.42, "steel_mild", "lata de munição", sheet),
    drawnRect(left, y + 0.08, right, y + 0.24, "propellant", "pólvora dos cartuchos"),
    drawnRect(left, y + 0.24, right, y + 0.38, "brass", "estojos de latão"),
    drawnRect(x0, y + 0.38, x1, y + 0.42, "steel_mild", "tampa da lata"),
  ];
}

/** A crate standing on y, with two cans in it. */
function ammoCrateShapes(x: number, y: number): DrawnShape[] {
  // Inside its 0.04 walls the crate has 0.6 m, filled by cans 0.3 and 0.26 wide with 0.04 left
  // over. With its lid a crate is 0.46 high, which is the step between layers on the pallet.
  const right = x + 0.68;
  return [
    drawnRect(x, y, right, y + sheet, "wood_pine", "caixote de munição"),
    ...uprightPair(x, right, y, y + 0.42, "wood_pine", "caixote de munição", sheet),
    drawnRect(x, y + 0.42, right, y + 0.46, "wood_pine", "tampa do caixote"),
    ...ammoCanShapes(x + 0.04, x + 0.34, y),
    ...ammoCanShapes(x + 0.34, x + 0.6, y),
  ];
}

function generatorShapes(): DrawnShape[] {
  // The tank is put together from a floor, two sides and a lid, and the fuel is drawn between
  // them. It fills 0.89 to 1.1, leaving 0.1 of space under the lid. The copper winding comes after
  // the steel alternator that surrounds it.
  return [
    drawnRect(8.95, road, 10.15, 0.45, "steel_mild", "base do gerador"),
    drawnRect(9, 0.45, 9.3, 0.85, "cast_iron", "motor do gerador"),
    drawnRect(9.3, 0.5, 10.1, 0.8, "steel_mild", "alternador"),
    drawnRect(9.42, 0.56, 9.98, 0.74, "copper", "enrolamento do alternador"),
    drawnRect(9, 0.85, 10.1, 0.89, "steel_mild", "fundo do tanque"),
    ...uprightPair(9, 10.1, 0.85, 1.2, "steel_mild", "tanque de diesel", sheet),
    drawnRect(9.04, 0.89, 10.06, 1.1, "diesel", "diesel do gerador"),
    drawnRect(9, 1.2, 10.1, 1.24, "steel_mild", "tampa do tanque"),
    steelBar(9.1, 1.2, 9.1, 1.95, 0.035, "escapamento"),
    drawnRect(9.02, 1.96, 9.18, 2, "steel_mild", "chapéu do escapamento"),
  ];
}

/** The wall, and the ammunition and the generator behind it. */
function tWallShapes(): DrawnShape[] {
  // The crates sit on the pallet boards at 0.51 in layers at 0.51, 0.97 and 1.43. The lower ones
  // meet at 8.05, and the top one starts half a crate in, at 7.71. The tarpaulin follows that
  // outline, stepping in at 1.45 and passing over the top lid, which ends at 1.89, at 1.92.
  return [
    drawnRect(5.95, road, 7.25, 0.65, "concrete", "base do muro T"),
    drawnShape([6.47, 0.65, 6.73, 0.65, 6.7, 3.95, 6.5, 3.95], "concrete", "alma do muro T"),
    steelBar(6.1, 0.45, 7.1, 0.45, 0.018, "armadura do muro"),
    steelBar(6.6, 0.5, 6.6, 3.8, 0.018, "armadura do muro"),
    drawnRect(6.54, 3.95, 6.66, 4, "steel_mild", "alça de içamento"),

    ...[7.35, 8, 8.65].map((x) => drawnRect(x, road, x + 0.1, 0.47, "wood_pine", "pé do palete")),
    drawnRect(7.35, 0.47, 8.75, 0.51, "wood_pine", "tábuas do palete"),
    ...ammoCrateShapes(7.37, 0.51),
    ...ammoCrateShapes(8.05, 0.51),
    ...ammoCrateShapes(7.37, 0.97),
    ...ammoCrateShapes(8.05, 0.97),
    ...ammoCrateShapes(7.71, 1.43),
    ...drawnPolyline(
      path([7.35, 0.49, 7.35, 1.45, 7.71, 1.92, 8.39, 1.92, 8.75, 1.45, 8.75, 0.49]),
      0.04,
      "aramid",
      "lona",
    ),

    ...generatorShapes(),
  ];
}

/** On the foot of the wall. */
function jerryCanShapes(): DrawnShape[] {
  // The can stands at 0.65 on the wall's foot, between the stem and the foot's right end at 7.25.
  // Its fuel stops at 1.03, 0.07 below the top plate.
  return [
    drawnRect(6.8, 0.65, 7.04, 0.69, "steel_mild", "galão"),
    ...uprightPair(6.8, 7.04, 0.65, 1.1, "steel_mild", "galão", sheet),
    drawnRect(6.8, 1.1, 7.04, 1.14, "steel_mild", "galão"),
    drawnRect(6.84, 0.69, 7, 1.03, "diesel", "diesel do galão"),
    drawnRect(6.86, 1.14, 6.98, 1.2, "steel_mild", "alça do galão"),
  ];
}

/**
 * The ground has to lead the list because the footings are set into it. The point in mira lies on
 * the first barrier's centre line, between its foot and its top, so moving that barrier means
 * moving this point too.
 */
export const MILITARY_CHECKPOINT: DrawnStructure = {
  id: "military_checkpoint",
  name: "Military checkpoint",
  description:
    "The gate of a military base, cut along its road. Traffic meets a stop sign, two concrete New Jersey barriers in a chicane, tyre spikes, a speed bump and a raised boom gate. The brick guard booth has a layered bulletproof window, a radio desk and a rifle rack behind its sandbags, and beside it stands a soil-filled gabion wall topped with razor wire. The timber watchtower carries a sandbag parapet, a machine gun, a searchlight and a camouflage net. Behind the concrete T-wall wait crates of real rifle rounds and a diesel generator with its jerry can, so mind where the splinters go.",
  formas: [
    ...checkpointGroundShapes(),
    ...checkpointRoadShapes(),
    ...guardBoothShapes(),
    ...gabionWallShapes(),
    ...watchtowerShapes(),
    ...tWallShapes(),
    ...jerryCanShapes(),
  ],
  mira: [-8.3, 0.95],
  chao: road,
};
