// Office furniture that stands on several floors: a piece has its left end at x on the floor.
import { type DrawnShape, drawnEllipse, drawnRect, drawnShape, mirrorDrawn, translateDrawn } from "../drawnKit";
import { OFFICE_LAYOUT } from "./officeLayout";
import { placesEvery, uprightPair } from "./record";

/**
 * Turns pieces of office furniture into lists of flat shapes that a floor of the building places
 * by x and floor level. Each function lays its piece out from a local origin at floor level, then
 * shifts the whole list with translateDrawn, so figures inside a list are measured from the piece
 * and not from the building. Later shapes lie over earlier ones, so a filling or a hollow follows
 * the body that holds it.
 */
const { sheet } = OFFICE_LAYOUT;

/** A seat without a back. */
export function officeStoolShapes(x: number, floor: number): DrawnShape[] {
  const parts = [
    drawnRect(0, 0, 0.45, sheet, "steel_mild", "base da cadeira"),
    drawnRect(0.195, sheet, 0.255, 0.45, "steel_mild", "coluna da cadeira"),
    drawnRect(0, 0.45, 0.45, 0.53, "foam_pu", "assento"),
  ];
  return translateDrawn(parts, x, floor);
}

/** The top begins at x and is 1.2 m long. With side 1 the chair is on its right and the partition on its left. */
export function openPlanDeskShapes(x: number, floor: number, side: 1 | -1): DrawnShape[] {
  // Height of the working surface, 0.72 + 0.055 = 0.775; what stands on the desk is measured from
  // here.
  const top = 0.72 + sheet;
  const parts = [
    ...uprightPair(0, 1.2, 0, 0.72, "steel_mild", "pé da mesa", sheet),
    drawnRect(-0.03, 0.72, 1.23, top, "wood_pine", "tampo da mesa"),
    drawnRect(0.1, top, 0.4, top + sheet, "polycarbonate", "pé do monitor"),
    drawnRect(0.22, top + sheet, 0.28, top + 0.15, "polycarbonate", "haste do monitor"),
    drawnRect(0.21, top + 0.15, 0.29, top + 0.55, "polycarbonate", "monitor"),
    drawnRect(0.29, top + 0.17, 0.29 + sheet, top + 0.53, "glass", "tela"),
    drawnRect(0.5, top, 0.85, top + sheet, "polycarbonate", "teclado"),
    drawnRect(sheet, 0, sheet + 0.24, 0.45, "steel_mild", "gabinete do computador"),
    drawnRect(0.92, top, 1.17, top + 0.12, "wood_pine", "papéis"),

    drawnRect(1.35, 0, 1.95, sheet, "steel_mild", "base da cadeira"),
    drawnRect(1.62, sheet, 1.68, 0.45, "steel_mild", "coluna da cadeira"),
    drawnRect(1.4, 0.45, 1.95, 0.53, "foam_pu", "assento"),
    drawnRect(1.87, 0.53, 1.95, 1.1, "foam_pu", "encosto"),

    drawnRect(-0.03 - sheet, 0.06, -0.03, 1.36, "aramid", "divisória de tecido"),
    drawnRect(-0.06 - sheet, 0, 0, 0.06, "al_6061", "pé da divisória"),
  ];
  // Mirroring comes before the shift because 0.6 is the middle of the top in local figures. The
  // top stays over 0 to 1.2, while the chair goes from 1.35 to 1.95 over to -0.75 to -0.15, so
  // side -1 needs 0.75 free to the left of x.
  return translateDrawn(side > 0 ? parts : mirrorDrawn(parts, 0.6), x, floor);
}

export function filingCabinetShapes(x: number, floor: number, height = 1.3): DrawnShape[] {
  const [left, right] = [sheet, 0.5 - sheet];
  const parts = [
    drawnRect(0, 0, 0.5, sheet, "steel_mild", "arquivo"),
    ...uprightPair(0, 0.5, 0, height, "steel_mild", "arquivo", sheet),
    drawnRect(0, height, 0.5, height + sheet, "steel_mild", "arquivo"),
    ...placesEvery(sheet, 0.42, height - 0.3).flatMap((y, k) => {
      // The upper edge is tied to y and not to bottom, so files on a drawer lose its thickness:
      // 0.245 tall, against 0.3 for the lowest.
      const files = (bottom: number) => drawnRect(left, bottom, right - 0.04, y + 0.3, "wood_pine", "pastas");
      // The lowest files stand on the bottom of the cabinet.
      if (k === 0) return [files(y)];
      return [drawnRect(left, y, right, y + sheet, "steel_mild", "gaveta"), files(y + sheet)];
    }),
  ];
  return translateDrawn(parts, x, floor);
}

export function waterCoolerShapes(x: number, floor: number): DrawnShape[] {
  const top = 0.95;
  // The null hollow has to follow the steel body and precede the compressor, or it would cover the
  // compressor too.
  const parts = [
    drawnRect(0, 0, 0.35, top, "steel_mild", "bebedouro"),
    drawnRect(sheet, 0.1, 0.35 - sheet, top - 0.1, null, "dentro do bebedouro"),
    drawnRect(0.1, 0.1, 0.25, 0.28, "cast_iron", "compressor"),
    drawnRect(-0.06, 0.72, 0, 0.78, "polycarbonate", "torneira"),
    drawnRect(0.03, top, 0.32, top + 0.5, "polycarbonate", "galão"),
    drawnRect(0.03 + sheet, top + sheet, 0.32 - sheet, top + 0.45, "water", "água do galão"),
  ];
  return translateDrawn(parts, x, floor);
}

export function pottedPlantShapes(x: number, floor: number): DrawnShape[] {
  // The rim overhangs the foot by 0.05 and the foliage spans -0.175 to 0.525, so the plant needs
  // more room than its foot.
  const parts = [
    drawnShape([0, 0, 0.35, 0, 0.4, 0.45, -0.05, 0.45], "alumina", "vaso de cerâmica"),
    drawnRect(0.01, 0.35, 0.34, 0.42, "soil", "terra do vaso"),
    drawnRect(0.15, 0.42, 0.2, 1.2, "wood_oak", "tronco da planta"),
    drawnEllipse(0.175, 1.35, 0.35, 0.25, "wood_pine", "folhagem"),
  ];
  return translateDrawn(parts, x, floor);
}
