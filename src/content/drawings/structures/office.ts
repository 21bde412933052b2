// A six-storey office building of steel and glass, cut through its lift core. The underside of its raft is y = 0.
import { type DrawnShape, drawnCapsule, drawnCircle, drawnPolyline, drawnRect, drawnShape, path } from "../drawnKit";
import { GLAZING, OFFICE_LAYOUT } from "./officeLayout";
import {
  boardroomShapes,
  meetingRoomShapes,
  officeKitchenShapes,
  receptionDeskShapes,
  serverRoomShapes,
  washroomShapes,
} from "./officeRooms";
import { type DrawnStructure, hollowBox, placesEvery, steelBar, uprightPair } from "./record";

const { front, back, sheet, floors, roof, slab, trussDepth, spans, coreWall } = OFFICE_LAYOUT;
const { machineRoom, coreTop, coreRoof, carRope, counterweightRope } = OFFICE_LAYOUT;
/**
 * Two spans of floor, with the lift core in the gap between leftEnd and rightStart. The pattern
 * expects exactly these two; a third would be ignored here but still drawn by the loops over
 * spans.
 */
const [[leftStart, leftEnd], [rightStart, rightEnd]] = spans;
/**
 * The empty slots skip two floors, so thirdFloor is index 3, the fourth storey counting from the
 * ground.
 */
const [groundFloor, , , thirdFloor] = floors;
const [sheaveX, sheaveY, sheaveRadius] = OFFICE_LAYOUT.sheave;
/** The floor or roof above each floor. */
const nextFloors = [...floors.slice(1), roof];

/** Under the slab with its top at this height. */
function trussShapes(top: number, x0: number, x1: number): DrawnShape[] {
  // Underside of the steel sheet beneath the slab, where the diagonals meet the deck. The chord
  // below is the lowest edge of the truss.
  const deck = top - slab - sheet;
  const chord = deck - trussDepth;
  // Panels are about 0.45 wide, rounded so that a whole number fills the span, and at least two. A
  // span of 4 gives 4 / 0.45 = 8.9, so 9 panels with a pitch of 0.444.
  const panels = Math.max(2, Math.round((x1 - x0) / 0.45));
  const pitch = (x1 - x0) / panels;
  // Even joints lie on the bottom chord and odd ones at the deck, which makes the zigzag.
  // Neighbouring bars ask for the same joint, so they meet. With an odd number of panels the last
  // bar ends at the top, where the end post takes it.
  const heightAt = (k: number) => (k % 2 === 0 ? chord + sheet : deck);
  return [
    drawnRect(x0, chord, x1, chord + sheet, "steel_mild", "banzo de baixo da viga"),
    ...Array.from({ length: panels }, (_, k) =>
      steelBar(x0 + pitch * k, heightAt(k), x0 + pitch * (k + 1), heightAt(k + 1), 0.025, "diagonal da viga"),
    ),
    ...uprightPair(x0, x1, chord + sheet, deck, "steel_mild", "montante da viga", sheet),
  ];
}

/**
 * Slabs and trusses are made once per upper level and span, so they stop at the core. The core
 * walls fill coreWall on the inner side of each span end. The landing doors come after the left
 * wall because they take the place of its concrete up to 2.1 above each floor.
 */
function officeFrameShapes(): DrawnShape[] {
  return [
    drawnRect(front, 0, back, groundFloor, "concrete", "radier"),
    ...[0.08, 0.32].map((y) => steelBar(-5.2, y, 5.2, y, 0.025, "armadura do radier")),

    ...nextFloors.flatMap((top) =>
      spans.flatMap(([x0, x1]) => [
        drawnRect(x0, top - slab, x1, top, "concrete", "laje"),
        drawnRect(x0, top - slab - sheet, x1, top - slab, "steel_mild", "fôrma de aço da laje"),
        ...trussShapes(top, x0 + 0.25, x1 - 0.05),
      ]),
    ),

    ...OFFICE_LAYOUT.columns.flatMap((x) => [
      ...uprightPair(x - 0.16, x + 0.16, groundFloor, 23, "steel_mild", "pilar de aço", sheet),
      drawnRect(x - 0.3, groundFloor, x + 0.3, groundFloor + 0.05, "steel_mild", "placa de base do pilar"),
    ]),

    ...[leftEnd, rightStart - coreWall].flatMap((x) => [
      drawnRect(x, groundFloor, x + coreWall, coreTop, "concrete", "parede do núcleo"),
      steelBar(x + coreWall / 2, 0.5, x + coreWall / 2, 26.1, 0.022, "armadura do núcleo"),
    ]),
    ...floors.flatMap((floor) => [
      drawnRect(leftEnd, floor, leftEnd + coreWall, floor + 2.1, "steel_304", "porta de pavimento do elevador"),
      drawnRect(-1.46, floor + 2.1, leftEnd, floor + 2.2, "steel_304", "moldura da porta"),
      drawnRect(-1.46, floor + 1, leftEnd, floor + 1.25, "polycarbonate", "botoeira"),
    ]),
  ];
}

/** Between the ceiling and the slab over it, in both rooms. */
function floorServicesShapes(nextLevel: number): DrawnShape[] {
  // Heights here are measured from the level above, so the services keep their distance from the
  // slab even if storeys differ in height.
  const ceiling = nextLevel - OFFICE_LAYOUT.ceilingDrop;
  const above = ceiling + sheet;
  // The duct starts 0.1 above the ceiling line, and the sprinkler pipe runs over it at 0.35. The
  // sprinkler heads go down from the pipe to the top of the ceiling board, past the duct.
  const [ductBottom, ductTop, pipe] = [ceiling + 0.1, ceiling + 0.25 + sheet, ceiling + 0.35];
  // The same sum as in trussShapes, and it must stay so: the ceiling hangers end 0.02 above this
  // line, inside the bottom chord. If the two drift apart, the hangers stop short or run into the
  // truss.
  const chord = nextLevel - slab - sheet - trussDepth;
  return spans.flatMap(([x0, x1]) => {
    const [duct, ductEnd] = [x0 + 0.25, x1 - 0.25];
    const middle = (x0 + x1) / 2;
    // The lamps follow the ceiling board in the list because they replace a piece of it, 0.6 wide
    // and reaching 0.02 below it. The diffuser bridges the space between the board and the duct.
    return [
      drawnRect(x0, ceiling, x1, above, "gypsum", "forro mineral"),
      ...placesEvery(x0 + 0.4, 1.2, x1 - 0.2).map((x) =>
        steelBar(x, above, x, chord + 0.02, 0.022, "tirante do forro"),
      ),
      ...placesEvery(x0 + 0.9, 1.6, x1 - 0.5).flatMap((x) => [
        drawnRect(x - 0.3, ceiling - 0.02, x + 0.3, above, GLAZING, "luminária"),
        drawnRect(x - 0.3, above, x + 0.3, above + 0.06, "al_6061", "corpo da luminária"),
      ]),

      drawnRect(duct, ductBottom, ductEnd, ductBottom + sheet, "steel_mild", "duto de ar"),
      drawnRect(duct, ductTop - sheet, ductEnd, ductTop, "steel_mild", "duto de ar"),
      drawnRect(duct, ductBottom, duct + sheet, ductTop, "steel_mild", "tampa do duto"),
      drawnRect(middle - 0.2, above, middle + 0.2, ductBottom, "al_6061", "difusor"),
      ...placesEvery(duct + 0.6, 1.8, ductEnd).map((x) =>
        drawnRect(x, ductBottom + sheet, x + sheet, ductTop - sheet, "steel_mild", "suporte do duto"),
      ),

      steelBar(duct, pipe, ductEnd, pipe, 0.03, "tubo do sprinkler"),
      ...placesEvery(duct + 0.5, 1.4, ductEnd).map((x) =>
        drawnCapsule(x, pipe, x, above, 0.025, "brass", "bico de sprinkler"),
      ),
      steelBar(ductEnd - 0.1, pipe, ductEnd - 0.1, ductTop, 0.025, "suporte do sprinkler"),
    ];
  });
}

/** The glass stands at x; the transoms reach from the slab to the outer face. */
function facadeShapes(mullion: number, glass: number, transom: readonly [number, number]): DrawnShape[] {
  const [paneBottom, paneTop] = OFFICE_LAYOUT.glazing;
  // Top of the mullion and of the cladding above the roof. It is an absolute height, so it has to
  // be raised if the roof is.
  const parapet = 23.1;
  return [
    drawnRect(mullion, groundFloor, mullion + sheet, parapet, "al_6061", "montante da fachada"),
    ...floors.flatMap((floor, storey) => {
      // The glazing limits are offsets from the floor. Each storey stacks lower transom, glass, a
      // transom of 0.08 and an opaque panel up to the next level, where the following storey
      // starts, so the facade has no gaps. The storey index works for nextFloors because that list
      // is floors moved up by one.
      const [bottom, top] = [floor + paneBottom, floor + paneTop];
      return [
        drawnRect(glass, bottom, glass + sheet, top, GLAZING, "vidro laminado da fachada"),
        drawnRect(transom[0], floor, transom[1], bottom, "al_6061", "travessa"),
        drawnRect(transom[0], top, transom[1], top + 0.08, "al_6061", "travessa"),
        drawnRect(glass, top + 0.08, glass + sheet, nextFloors[storey], "al_6061", "painel opaco (spandrel)"),
      ];
    }),
    drawnRect(glass, roof, glass + sheet, parapet, "al_6061", "revestimento da platibanda"),
  ];
}

function glassFacadeShapes(): DrawnShape[] {
  // On the left the glass starts at front and the mullion stands right behind it, one sheet
  // further in. The door fills that same thickness, so it is listed after the facade whose
  // ground-floor glass it replaces.
  const pane = front + sheet;
  return [
    ...facadeShapes(pane, front, [front, leftStart]),
    // On this side the glass hangs clear of the mullion, on the transoms alone.
    ...facadeShapes(rightEnd - sheet, back - sheet, [rightEnd, back]),

    drawnRect(front, 0.48, pane, 2.8, GLAZING, "porta automática de vidro"),
    drawnRect(pane, 2.8, -5.1, 2.95, "al_6061", "caixa do motor da porta"),
    drawnRect(-7.1, 3.1, front, 3.16, "steel_mild", "viga da marquise"),
    drawnRect(-7.1, 3.16, front, 3.16 + sheet, GLAZING, "vidro da marquise"),
    steelBar(-7, 3.16, front, 4.1, 0.022, "tirante da marquise"),
    drawnRect(-7.1, 2.98, -7.05, 3.1, "steel_mild", "pingadeira"),
  ];
}

function liftCarShapes(): DrawnShape[] {
  // The car is centred on -0.3, the same x as the first buffer in the shaft. Its right side stays
  // 0.22 clear of the counterweight, which starts at 0.72.
  const [left, right] = [-1.1, 0.5];
  // The car stands level with the landing at thirdFloor, but its ceiling, frame and underside are
  // absolute heights. Stopping it elsewhere means shifting them too, along with the end of the
  // travelling cable and the start of the ropes at 14.3, the top of the rope spring.
  const [floor, ceiling] = [thirdFloor, 13.5];
  const wall = right - sheet;
  return [
    drawnRect(left, 11.05, right, floor, "steel_mild", "plataforma da cabine"),
    drawnRect(left, 10.95, right, 11.05, "steel_mild", "travessa de baixo"),
    drawnRect(-1.06, floor, -1.005, ceiling, "steel_304", "porta da cabine"),
    drawnRect(wall, floor, right, ceiling, "steel_304", "fundo da cabine"),
    drawnRect(left, ceiling, right, ceiling + sheet, "steel_mild", "teto da cabine"),
    drawnRect(left, 10.95, left + sheet, 13.95, "steel_mild", "montante do arcabouço"),
    drawnRect(wall, ceiling, right, 13.95, "steel_mild", "montante do arcabouço"),
    drawnRect(left, 13.85, right, 13.95, "steel_mild", "travessa de cima"),
    drawnRect(-1.005, floor, wall, floor + 0.085, "granite", "piso de granito da cabine"),
    drawnRect(wall - 0.06, floor + 0.9, wall, floor + 0.96, "steel_304", "corrimão"),
    drawnRect(wall - sheet, floor + 1.1, wall, floor + 2, GLAZING, "espelho"),
    drawnRect(-1.005, floor + 0.95, -0.945, floor + 1.35, "polycarbonate", "painel de botões"),
    drawnRect(-0.6, ceiling - sheet, 0, ceiling, GLAZING, "luz da cabine"),

    drawnRect(0.2, 13.95, 0.4, 14.1, "steel_mild", "amarrador dos cabos"),
    drawnRect(0.24, 14.1, 0.36, 14.3, "steel_mild", "mola do cabo"),
  ];
}

function liftShaftShapes(): DrawnShape[] {
  // Inner faces of the two core walls. The guides stand against them and stop at 23.4, where the
  // machine-room floor begins.
  const [shaftLeft, shaftRight] = [leftEnd + coreWall, rightStart - coreWall];
  // Flat pairs of x and y. The cable leaves the right side of the shaft at 6.3, sags to 4.7 and
  // climbs to 10.95, the underside of the car, so its last point has to follow the car.
  const travellingCable = [1.23, 6.3, 0.1, 6, -0.2, 5.1, -0.4, 4.7, -0.6, 5.1, -0.7, 10.2, -0.7, 10.95];
  return [
    drawnRect(shaftLeft, groundFloor, shaftLeft + 0.08, 23.4, "steel_mild", "guia da cabine"),
    drawnRect(shaftRight - 0.08, groundFloor, shaftRight, 23.4, "steel_mild", "guia do contrapeso"),
    ...[
      [-0.3, 0.15],
      [0.9, 0.12],
    ].flatMap(([x, half]) => [
      drawnRect(x - half, groundFloor, x + half, 0.5, "steel_mild", "base do para-choque"),
      drawnRect(x - 0.06, 0.5, x + 0.06, 0.95, "cast_iron", "para-choque"),
      drawnRect(x - 0.08, 0.95, x + 0.08, 1.02, "rubber", "batente do para-choque"),
    ]),

    ...liftCarShapes(),
    ...drawnPolyline(path(travellingCable), 0.065, "rubber", "cabo de manobra"),

    ...uprightPair(0.72, 1.08, 6.6, 8.8, "steel_mild", "arcabouço do contrapeso", sheet),
    drawnRect(0.72, 8.8, 1.08, 8.92, "steel_mild", "travessa do contrapeso"),
    drawnRect(0.72, 6.48, 1.08, 6.6, "steel_mild", "travessa do contrapeso"),
    ...Array.from({ length: 12 }, (_, k) => {
      // Blocks of 0.15 at a pitch of 0.18 leave gaps of 0.03. The twelfth starts at 6.6 + 0.18 *
      // 11 = 8.58 and ends at 8.73, under the top crosspiece at 8.8; a thirteenth would not fit.
      const y = 6.6 + 0.18 * k;
      return drawnRect(0.775, y, 1.025, y + 0.15, "cast_iron", "bloco do contrapeso");
    }),
    drawnRect(0.8, 8.92, 1, 9.1, "steel_mild", "amarrador do contrapeso"),

    steelBar(carRope, 14.3, carRope, sheaveY, 0.03, "cabos de aço da cabine"),
    steelBar(counterweightRope, 9.1, counterweightRope, sheaveY, 0.03, "cabos de aço do contrapeso"),
  ];
}

function machineRoomShapes(): DrawnShape[] {
  // Top of the machine's base, on which the motor and the sheave bearing stand. Beam, rubber pads
  // and base stack up to it through 23.72 and 23.79.
  const bed = 23.86;
  // The floor pieces leave 0.2–0.4 and 0.8–1 open, and carRope and counterweightRope have to fall
  // in those gaps. The sheave is three circles about one centre, listed from the rim inwards so
  // that the grooves and the axle show on top of it. The winding likewise follows the motor body
  // it lies in.
  return [
    // The floor leaves a hole around each rope.
    ...[
      [-1.25, 0.2],
      [0.4, 0.8],
      [1, 1.25],
    ].map(([x0, x1]) => drawnRect(x0, 23.4, x1, machineRoom, "concrete", "laje da casa de máquinas")),
    drawnRect(leftEnd, coreTop, rightStart, coreRoof, "concrete", "teto da casa de máquinas"),

    drawnRect(-0.6, machineRoom, 1.2, 23.72, "steel_mild", "viga da máquina"),
    drawnRect(-0.5, 23.72, 0.95, 23.79, "rubber", "coxim"),
    drawnRect(-0.5, 23.79, 0.95, bed, "steel_mild", "base da máquina"),
    drawnRect(0.52, bed, 0.68, sheaveY, "cast_iron", "mancal da polia"),
    drawnCircle(sheaveX, sheaveY, sheaveRadius, "cast_iron", "polia de tração"),
    drawnCircle(sheaveX, sheaveY, 0.24, "steel_mild", "sulcos dos cabos"),
    drawnCircle(sheaveX, sheaveY, 0.07, "steel_mild", "eixo da polia"),
    drawnRect(-0.45, bed, 0.15, 24.46, "steel_mild", "motor da máquina"),
    drawnRect(-0.36, bed + 0.1, 0.06, 24.36, "copper", "enrolamento do motor"),
    drawnRect(0.15, 24.02, 0.24, 24.38, "cast_iron", "freio"),
    steelBar(0.15, sheaveY, sheaveX, sheaveY, 0.05, "eixo do motor"),

    ...hollowBox(
      -1.25,
      machineRoom,
      -0.85,
      25.5,
      "steel_mild",
      "quadro de comando do elevador",
      "dentro do quadro",
      sheet,
    ),
    drawnRect(-1.195, 24.6, -0.905, 24.6 + sheet, "steel_mild", "trilho do quadro"),
    drawnRect(-1.14, 24.6 + sheet, -0.96, 24.85, "polycarbonate", "contatores"),
    drawnRect(1.02, 23.72, 1.08, 25.1, "steel_mild", "suporte do limitador"),
    drawnCircle(1.05, 25.22, 0.15, "cast_iron", "limitador de velocidade", 24),
  ];
}

/** On the machine room. */
function rooftopTankShapes(): DrawnShape[] {
  // The tank stands on the roof of the machine room: bottom is the upper face of its floor and lid
  // the lower face of its cover. The water reaches 27.35, which leaves 0.25 of air below the lid.
  const [bottom, lid] = [coreRoof + sheet, 27.6];
  // The mast stands on the tank's lid, not on the roof. Its foot follows lid, while the antenna,
  // the beacon and the lightning rod above have fixed heights.
  const mast = 1;
  return [
    drawnRect(-1.3, coreRoof, 1.3, bottom, "fiberglass", "fundo da caixa d'água"),
    ...uprightPair(-1.3, 1.3, coreRoof, lid, "fiberglass", "parede da caixa d'água", sheet),
    drawnRect(-1.3 + sheet, bottom, 1.3 - sheet, 27.35, "water", "água da caixa"),
    drawnRect(-1.35, lid, 1.35, lid + sheet, "fiberglass", "tampa da caixa d'água"),

    steelBar(mast, lid + sheet, mast, 30.4, 0.035, "mastro da antena"),
    drawnShape([mast, 29.6, 1.9, 29.8, 1.9, 29.9, mast, 29.75], "al_6061", "antena de micro-ondas"),
    drawnCapsule(mast, 30.4, mast, 31.3, 0.022, "copper", "captor do para-raios"),
    drawnCircle(mast, 30.4, 0.1, GLAZING, "luz de balizamento", 16),
  ];
}

function airConditionerShapes(): DrawnShape[] {
  // The stack starts on the roofing at 22.06: pads to 22.16, base to 22.26, then the casing up to
  // lid. The fan blades sit one sheet above their rings and stop 0.05 short of the ring's ends on
  // both sides.
  const [left, right, base, lid] = [2.2, 4.9, 22.26, 23.86];
  return [
    ...[2.3, 4.5].map((x) => drawnRect(x, 22.06, x + 0.3, 22.16, "steel_mild", "calço do equipamento")),
    drawnRect(left, 22.16, right, base, "steel_mild", "base do equipamento"),
    ...uprightPair(left, right, base, lid, "steel_mild", "gabinete do ar-condicionado", sheet),
    drawnRect(left, lid, right, lid + sheet, "steel_mild", "teto do ar-condicionado"),
    drawnRect(left + sheet, 22.9, left + 0.2, 23.7, "copper", "serpentina"),
    drawnRect(3.5, base, 4, 22.8, "cast_iron", "compressor"),
    ...[2.9, 4.2].flatMap((x) => [
      drawnRect(x - 0.4, lid + sheet, x + 0.4, lid + 2 * sheet, "steel_mild", "anel do ventilador"),
      drawnRect(x - 0.35, lid + 2 * sheet, x + 0.35, lid + 3 * sheet, "polycarbonate", "pás do ventilador"),
    ]),
    drawnRect(2.5, 21.85, 3, 22.16, "steel_mild", "duto que desce à laje"),
  ];
}

/** The crane that carries the window cleaners over the edge of the roof. */
function facadeCraneShapes(): DrawnShape[] {
  const [tip, tower] = [-6.5, -4.3];
  // Facing edges of the two boom chords, which leaves 0.2 between them for the braces. The
  // underside of the boom is lower - 0.1 = 24.36, where the cradle's ropes begin.
  const [lower, upper] = [24.46, 24.66];
  return [
    drawnRect(-5, 22.06, -1.7, 22.16, "steel_mild", "trilho da máquina de fachada"),
    drawnRect(-4.7, 22.28, -2.7, 22.46, "steel_mild", "carro da máquina"),
    ...[-4.5, -2.9].map((x) => drawnCircle(x, 22.23, 0.1, "steel_mild", "roda do carro", 16)),
    drawnRect(-3.38, 22.46, -2.75, 22.95, "cast_iron", "contrapeso do carro"),
    drawnRect(-4.5, 22.46, tower, 24.56, "steel_mild", "torre do braço"),
    drawnRect(tip, lower - 0.1, tower, lower, "steel_mild", "braço da máquina"),
    drawnRect(tip, upper, tower, upper + 0.1, "steel_mild", "braço da máquina"),
    ...Array.from({ length: 5 }, (_, k) => {
      // The braces start at -6.5, -6.05, -5.6, -5.15 and -4.7. The last would end at -4.25, past
      // the tower, so it is cut at -4.4, inside the tower's width.
      const x = tip + 0.45 * k;
      // Alternating directions join the braces into a zigzag: one ends on the lower chord at the x
      // where the next begins.
      const [from, to] = k % 2 === 0 ? [upper, lower] : [lower, upper];
      return steelBar(x, from, Math.min(x + 0.45, -4.4), to, 0.022, "diagonal do braço");
    }),
    drawnRect(tip, lower, tip + 0.08, upper, "steel_mild", "ponta do braço"),
  ];
}

/** In front of the fourth floor. */
function cradleShapes(): DrawnShape[] {
  // The cradle hangs free of the crane's own coordinates: its ropes start at a written 24.36, so
  // raising the boom or moving its tip means changing them here too. The water follows the bucket
  // in the list and ends at the same height, which leaves the bucket open.
  const [left, right, floor] = [-6.5, -5.65, 15.6];
  const [deck, rail] = [floor + sheet, 16.75];
  return [
    steelBar(-6.45, 24.36, -6.45, rail, 0.025, "cabo do balancim"),
    steelBar(-6.4, 24.36, -5.75, rail, 0.025, "cabo do balancim"),
    drawnRect(left, floor, right, deck, "al_6061", "piso do balancim"),
    ...uprightPair(left, right, floor, rail, "al_6061", "guarda-corpo do balancim", sheet),
    drawnRect(left, rail - sheet, right, rail, "al_6061", "corrimão do balancim"),
    drawnRect(left, 16.2, right, 16.2 + sheet, "al_6061", "travessa do balancim"),
    drawnRect(left + sheet, deck, -6.26, deck + 0.22, "steel_mild", "guincho do balancim"),
    drawnRect(-6.12, deck, -5.86, deck + 0.3, "uhmwpe", "balde com água e sabão"),
    drawnRect(-6.12 + sheet, deck + sheet, -5.86 - sheet, deck + 0.3, "water", "água com sabão"),
    drawnCapsule(-5.8, deck + 0.02, -5.72, rail + 0.2, 0.022, "aramid", "rodo de vidro (no cabo)"),
  ];
}

/**
 * The roofing is laid per span and so leaves out the core, which has its own roof under the tank.
 * It comes before the air conditioner, whose duct goes down through it to 21.85.
 */
function officeRoofShapes(): DrawnShape[] {
  return [
    ...machineRoomShapes(),
    ...rooftopTankShapes(),
    ...spans.map(([x0, x1]) => drawnRect(x0, roof, x1, 22.06, "asphalt", "manta")),
    ...airConditionerShapes(),
    ...facadeCraneShapes(),
    ...cradleShapes(),
  ];
}

/**
 * The frame goes first because later parts lie in or against it, such as the facade and the shaft.
 * nextFloors gives one set of services per storey; flatMap also passes an index, which
 * floorServicesShapes ignores, so a second parameter there would receive it. The mira point lies
 * on the outer face of the front glass.
 */
export const OFFICE_GLASS_6: DrawnStructure = {
  id: "office_glass_6",
  name: "Glass office building",
  description:
    "A six-storey office building cut through its lift core, with composite slabs on trussed beams, box columns and floor-to-ceiling glass on aluminium mullions. Every floor has its ceiling, air duct and sprinkler pipe. From the bottom up there are a reception with a security corner, open offices, a meeting room, a kitchen, a server room with a raised floor and fire-suppression gas, a boardroom with a safe, and washrooms. The lift car hangs on steel ropes from the traction sheave, with the counterweight on the other side: cut the ropes and the car drops down the shaft. The roof carries the air-conditioning unit, the lift machine room, the water tank and the façade-cleaning crane, whose cradle hangs in front of the fourth floor.",
  formas: [
    ...officeFrameShapes(),
    ...nextFloors.flatMap(floorServicesShapes),
    ...glassFacadeShapes(),
    ...receptionDeskShapes(),
    ...meetingRoomShapes(),
    ...officeKitchenShapes(),
    ...serverRoomShapes(),
    ...boardroomShapes(),
    ...washroomShapes(),
    ...liftShaftShapes(),
    ...officeRoofShapes(),
  ],
  mira: [front, 5.4],
};
