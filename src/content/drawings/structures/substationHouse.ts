// The control house of the power substation, and the lighting circuit that its batteries feed.
import type { Point } from "../../../scene/sceneTypes";
import { type DrawnShape, drawnCapsule, drawnCircle, drawnPolyline, drawnRect, drawnShape, path } from "../drawnKit";
import { rebarBar, steelBar, uprightPair } from "./record";
import { SUBSTATION_LAYOUT } from "./substationLayout";

const { thin, houseFloor: floor, ceiling, batteryWall } = SUBSTATION_LAYOUT;
/**
 * These are the outer faces, 5.55 and 11.6; the parapet and the slab use them too.
 */
const [front, back] = SUBSTATION_LAYOUT.house;
/** Inner faces of the outer walls, and the top of the roof's waterproofing. */
const [innerFront, innerBack] = [front + 0.2, back - 0.2];
/**
 * The slab ends at 4.3 and the asphalt adds 0.05. The pads of the condenser, the mast and its stay
 * start from here.
 */
const deck = 4.35;

function houseShellShapes(): DrawnShape[] {
  const [fanBottom, fanTop] = [3.3, 3.65];
  // The floor is laid in two pieces to leave the cable trench from 9 to 10, which the steel cover
  // closes flush with the floor. The front wall is drawn whole, and the null shape after it opens
  // the fan's hole from 3.3 to 3.65. The floodlight wire passes into that hole at y = 3.55, so the
  // hole and the wire belong together. At the back, brick starts only above the door, at 2.9.
  return [
    drawnRect(front, 0.25, back, 0.6, "concrete", "baldrame e contrapiso"),
    drawnRect(front, 0.6, 9, floor, "concrete", "piso da casa de comando"),
    drawnRect(10, 0.6, back, floor, "concrete", "piso da casa de comando"),
    drawnRect(9, 0.76, 10, floor, "steel_mild", "tampa da canaleta de cabos"),
    drawnRect(9.1, 0.6, 9.9, 0.68, "rubber", "cabos na canaleta"),
    drawnRect(innerFront, floor, batteryWall, 0.84, "alumina", "piso antiácido"),
    drawnRect(front, floor, innerFront, ceiling, "brick", "parede"),
    drawnRect(batteryWall, floor, 7.9, ceiling, "brick", "parede da sala de baterias"),
    drawnRect(innerBack, floor, back, 2.9, "steel_mild", "porta de aço"),
    drawnRect(innerBack, 2.9, back, ceiling, "brick", "parede"),
    drawnRect(front, ceiling, back, 4.3, "concrete", "laje"),
    rebarBar(5.65, 4.15, 11.5, 4.15, "armadura da laje"),
    drawnRect(innerFront, 4.3, innerBack, deck, "asphalt", "impermeabilização"),
    ...uprightPair(front, back, 4.3, 4.8, "brick", "platibanda", 0.2),

    drawnRect(front, fanBottom, innerFront, fanTop, null, "vão do exaustor"),
    drawnRect(5.57, fanBottom, 5.62, fanTop, "polycarbonate", "hélice do exaustor"),
    drawnRect(front, fanTop, innerFront, fanTop + thin, "steel_mild", "moldura do exaustor"),
    drawnRect(front, fanBottom - thin, innerFront, fanBottom, "steel_mild", "moldura do exaustor"),
  ];
}

/** Two rows of cells on their shelves: the source of the lighting circuit. */
function batteryBankShapes(): DrawnShape[] {
  // The inner faces of the shelf's legs, which stand at 6 and 7.5 and are 0.06 thick.
  const [x0, x1] = [6.06, 7.44];
  // Five cells share 1.38, so each is 0.276 wide and touches its neighbours. The first runs from
  // 6.06 to 6.336.
  const cell = (x1 - x0) / 5;
  const row = (y: number) =>
    Array.from({ length: 5 }, (_, k) =>
      drawnRect(x0 + cell * k, y, x0 + cell * (k + 1), y + 0.4, "battery", "bateria"),
    );
  // The copper link runs from the top of the lower row, 0.9 + 0.4 = 1.3, to the bottom of the
  // upper row, 1.81, and comes after the shelf that it passes through. Without it no drawn metal
  // joins the rows. The upper row ends at 2.21, just above the point where the feed wire starts.
  return [
    drawnRect(6, 0.84, 7.5, 0.9, "fiberglass", "prateleira das baterias"),
    ...uprightPair(6, 7.5, 0.9, 1.75, "fiberglass", "pé da prateleira", 0.06),
    ...row(0.9),
    drawnRect(6, 1.75, 7.5, 1.81, "fiberglass", "prateleira das baterias"),
    ...row(1.81),
    drawnRect(7.38, 1.3, 7.43, 1.81, "copper", "elo entre as fileiras"),
  ];
}

function eyewashShapes(): DrawnShape[] {
  const [x0, x1] = [7.58, 7.72];
  // x0 and x1 bound the water, and the walls of the bottle lie outside them, so the outer faces
  // are one thickness further out. The water stops at 2.7 and leaves 0.04 free under the lid.
  return [
    drawnRect(x0 - thin, 2.395, batteryWall, 2.44, "steel_mild", "suporte do lava-olhos"),
    ...uprightPair(x0 - thin, x1 + thin, 2.44, 2.74, "uhmwpe", "frasco do lava-olhos", thin),
    drawnRect(x0, 2.44, x1, 2.7, "water", "água do lava-olhos"),
    drawnRect(x0 - thin, 2.74, x1 + thin, 2.785, "uhmwpe", "tampa do lava-olhos"),
  ];
}

function panelCabinetShapes(x0: number, x1: number, name: string): DrawnShape[] {
  // The front and back sheets lie inside x0 and x1, so the free width is 2 * thin less than their
  // distance: 0.81 for a cabinet of 0.9.
  return [
    drawnRect(x0, floor, x1, 0.9, "steel_mild", `base do ${name}`),
    drawnRect(x0, 0.9, x0 + thin, 3, "steel_mild", `porta do ${name}`),
    drawnRect(x1 - thin, 0.9, x1, 3, "steel_mild", `fundo do ${name}`),
    drawnRect(x0, 3, x1, 3.06, "steel_mild", `teto do ${name}`),
  ];
}

function panelShapes(): DrawnShape[] {
  // A row is given by the underside of its rail, and the devices stand 0.04 higher, on the rail.
  // For y = 1.4 the relay reaches from 1.44 to 1.72, clear of the next rail at 1.85. The rails
  // span from the mounting plate at 9.35 to the inner face of the back sheet, 9.95 - 0.045 =
  // 9.905. Meter and switch sit outside the door, which starts at 9.05.
  return [
    ...panelCabinetShapes(7.9, 8.6, "painel de serviços auxiliares"),
    ...panelCabinetShapes(9.05, 9.95, "painel de proteção"),
    ...[1.4, 1.85, 2.3].flatMap((y) => [
      drawnRect(9.35, y, 9.905, y + 0.04, "steel_mild", "trilho do painel"),
      drawnRect(9.4, y + 0.04, 9.65, y + 0.32, "polycarbonate", "relé de proteção"),
      drawnRect(9.7, y + 0.04, 9.8, y + 0.2, "polycarbonate", "bornes"),
    ]),
    drawnRect(9.3, 0.9, 9.35, 3, "steel_mild", "placa de montagem"),
    drawnRect(9, 1.8, 9.05, 2.1, "glass", "medidor"),
    drawnRect(9, 1.5, 9.05, 1.6, "polycarbonate", "chave de comando"),
  ];
}

function operatorDeskShapes(): DrawnShape[] {
  const top = 1.59;
  // What lies on the desk starts from its top, but the upper parts of the monitor have fixed
  // heights: stem up to 1.76, then the screen. If the top moves, they have to move as well.
  return [
    ...uprightPair(10.24, 11.18, floor, 1.54, "steel_mild", "pé da mesa", thin),
    drawnRect(10.2, 1.54, 11.25, top, "wood_oak", "tampo da mesa"),
    drawnRect(10.6, top, 10.86, top + thin, "polycarbonate", "pé do monitor"),
    drawnRect(10.73, top + thin, 10.775, 1.76, "polycarbonate", "haste do monitor"),
    drawnRect(10.72, 1.76, 10.785, 2.12, "polycarbonate", "monitor"),
    drawnRect(10.675, 1.78, 10.72, 2.1, "glass", "tela do monitor"),
    drawnRect(10.3, top, 10.5, top + thin, "wood_pine", "livro de ocorrências"),
    drawnRect(10.95, top, 11.1, 1.67, "polycarbonate", "telefone"),
    drawnRect(10.85, 0.85, 11.09, 1.3, "steel_mild", "computador"),
    drawnRect(10.87, floor, 11.07, 0.85, "rubber", "pés do computador"),

    drawnRect(10.08, 0.85, 10.125, 1.25, "steel_mild", "coluna da cadeira"),
    drawnRect(9.98, floor, 10.22, 0.85, "steel_mild", "base da cadeira"),
    drawnRect(9.98, 1.25, 10.22, 1.32, "foam_pu", "assento"),
    drawnRect(9.98, 1.32, 10.035, 1.75, "foam_pu", "encosto"),

    drawnRect(11.32, 1.6, innerBack, 1.65, "steel_mild", "suporte do extintor"),
    steelBar(11.28, 1.3, 11.28, 1.95, 0.09, "extintor de CO2"),
    drawnRect(11.25, 2.03, 11.31, 2.11, "brass", "válvula do extintor"),
    drawnRect(11.18, 3.3, innerBack, 3.6, "polycarbonate", "ar-condicionado (evaporadora)"),
  ];
}

function houseLampShapes(): DrawnShape[] {
  // The undersides of the ceiling lamps, at 3.94, are where the wires end, at x = 6.6 and 10.6.
  // The wire to the door lamp stops at 11.74, just inside its edge at 11.72. Moving a lamp without
  // its wire leaves it dark.
  return [
    ...[6.6, 10.6].flatMap((x) => [
      drawnRect(x - 0.3, 4.02, x + 0.3, ceiling, "al_6061", "luminária"),
      drawnRect(x - 0.22, 3.94, x + 0.22, 4.02, "lamp", "lâmpada do teto"),
    ]),
    drawnRect(back, 3.1, 11.8, 3.16, "steel_mild", "braço da arandela"),
    drawnRect(11.72, 3.16, 11.9, 3.32, "lamp", "lâmpada da porta"),
    drawnRect(11.7, 3.32, 11.9, 3.37, "steel_mild", "chapéu da arandela"),
  ];
}

function houseRoofShapes(): DrawnShape[] {
  const [x0, x1, y0, y1] = [6.95, 7.95, 4.47, 5.14];
  // The pads fill the 0.12 between the roof and the condenser's base. The lightning rod stands on
  // the parapet at 11.52 and the down conductor runs outside the wall at 11.63, so the short
  // copper connector at 4.8 has to bridge them. Below, the cable goes back to 11.2 and overlaps
  // the yard's earthing grid, which ends at 11.4.
  return [
    ...uprightPair(x0 + 0.1, x1 - 0.1, deck, y0, "rubber", "calço", 0.12),
    drawnRect(x0, y0, x1, y0 + thin, "steel_mild", "base da condensadora"),
    ...uprightPair(x0, x1, y0 + thin, y1 - thin, "steel_mild", "condensadora", thin),
    drawnRect(x0, y1 - thin, x1, y1, "steel_mild", "tampa da condensadora"),
    drawnCircle(7.45, 4.81, 0.24, "polycarbonate", "hélice"),
    drawnCircle(7.45, 4.81, 0.07, "cast_iron", "motor da hélice"),
    drawnRect(7.4275, y0 + thin, 7.4725, 4.76, "steel_mild", "suporte do motor"),

    steelBar(9.6, deck, 9.6, 7.55, 0.035, "mastro da antena"),
    ...drawnPolyline(path([9.6, 6.55, 9.1, deck]), 0.03, "steel_mild", "estai da antena"),
    drawnShape([9.6, 7.05, 10.3, 7.25, 10.3, 7.35, 9.6, 7.2], "al_6061", "antena de telecomando"),

    drawnCapsule(11.52, 4.8, 11.52, 5.7, 0.02, "copper", "captor do para-raios"),
    drawnCapsule(11.63, 4.8, 11.63, 0.2, 0.02, "copper", "descida do para-raios"),
    drawnCapsule(11.63, 0.2, 11.2, 0.2, 0.022, "copper", "malha de terra"),
    drawnRect(11.52, 4.76, 11.65, 4.82, "copper", "conector do para-raios"),
  ];
}

export function controlHouseShapes(): DrawnShape[] {
  // The shell comes first because the fittings lie within or against it. The wires are kept in a
  // function of their own, which the caller places after all of these shapes.
  return [
    ...houseShellShapes(),
    ...batteryBankShapes(),
    ...eyewashShapes(),
    ...panelShapes(),
    ...operatorDeskShapes(),
    ...houseLampShapes(),
    ...houseRoofShapes(),
  ];
}

function redWireShapes(points: readonly Point[]): DrawnShape[] {
  // After slice(1), index k still points at the previous corner in the full list, so neighbouring
  // pieces share a corner and the wire stays whole. Four points give three pieces; a single point
  // gives none.
  return points.slice(1).map((to, k) => drawnCapsule(...points[k], ...to, 0.025, "wire_red", "fio vermelho"));
}

/** One fuse feeds the lamps inside and at the door, the other the floodlights; their wires never touch. */
export function controlWiringShapes(): DrawnShape[] {
  /** The line under the ceiling. */
  const high = 3.85;
  // The feed climbs from the battery to 3.4 and drops onto a short bar at 2.75, which touches the
  // tops of both fuses, at x = 8.1 and 8.4. Below the fuses the branches part: the inner one rises
  // at 8.52, beyond the feed's end at 8.25, and the outer one goes down at 7.96 into the floor. A
  // fuse is the sole link between the bar and its branch, so removing it darkens that branch
  // alone. The signal lamps hang on one vertical wire at 9.17 that crosses all three.
  return [
    ...redWireShapes(path([7.4, 2.19, 7.4, 3.4, 8.25, 3.4, 8.25, 2.75])),
    ...redWireShapes(path([8.1, 2.75, 8.4, 2.75])),
    drawnRect(8.07, 2.4, 8.13, 2.73, "fuse_link", "fusível do ramo de fora"),
    drawnRect(8.37, 2.4, 8.43, 2.73, "fuse_link", "fusível do ramo de dentro"),
    drawnRect(8.02, 2.34, 8.48, 2.38, "polycarbonate", "base dos fusíveis"),
    drawnRect(8.2, 2.38, 8.3, 2.73, "polycarbonate", "separador dos fusíveis"),
    drawnRect(8.5, 2.38, 8.56, 2.73, "polycarbonate", "suporte da base"),

    ...redWireShapes(path([8.4, 2.4, 8.4, 2.1, 8.52, 2.1, 8.52, high, 10.6, high, 10.6, 3.94])),
    ...redWireShapes(path([8.52, high, 6.9, high])),
    ...redWireShapes(path([6.9, high, 6.6, high, 6.6, 3.94])),
    ...[2.75, 2.65, 2.55].map((y) => drawnRect(9, y - 0.03, 9.21, y + 0.03, "lamp", "lâmpada de sinalização")),
    ...redWireShapes(path([9.5, high, 9.5, 3, 9.17, 3, 9.17, 2.52])),
    ...redWireShapes(path([10.6, high, 11.5, high, 11.5, 3.24, 11.74, 3.24])),

    // To the floodlights: under the battery bank, clear of its feed.
    ...redWireShapes(
      path([
        ...[8.1, 2.4, 8.1, 2.1, 7.96, 2.1, 7.96, 0.7, 5.87, 0.7, 5.87, 3.55, 5.65, 3.55],
        ...[5.65, 4.55, 5.27, 4.55, 5.27, 6.3, 4.93, 6.3, 4.93, 5.25],
      ]),
    ),
    ...redWireShapes(path([4.93, 6.3, 4.93, 6.05, 4.39, 6.05])),
    ...redWireShapes(path([4.93, 5.25, 4.39, 5.25])),
  ];
}
