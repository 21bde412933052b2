// The armoured bulldozer: the crawler dozer under walls of steel and concrete.
import { direction } from "../../../scene/geometry";
import type { Point } from "../../../scene/sceneTypes";
import {
  cabCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  dieselTankShapes,
  drawnCapsule,
  drawnCircle,
  drawnRect,
  drawnShape,
  path,
} from "../drawnKit";
import { crawlerTrack, dozerBlade, dozerChassis, suspensionSeat } from "./dozerParts";
import { rod } from "./parts";

/**
 * Builds the side section of an armoured bulldozer as one flat list of shapes, in metres. Armour
 * outlines are shrunk inward step by step into nested layers of steel and concrete, which join the
 * shared dozer track, chassis and blade. Later shapes lie over earlier ones, so the cab fittings
 * must follow the armour that hollows out their room. One operator seat feeds both the drawn chair
 * and the crew list.
 */
const CAB_FLOOR = 2.4;
/**
 * The floor at 2.4 is the cab outline's lower edge, 2.1, plus 0.3 of wall, so it has to move with
 * either number.
 */
const OPERATOR = cabCrewSeat(5.4, CAB_FLOOR);

/** A counter-clockwise outline with every edge moved inward. No two neighbouring edges may be parallel. */
function insetPolygon(points: readonly Point[], distance: number): Point[] {
  const count = points.length;
  const edges = points.map((from, i) => {
    // For a counter-clockwise outline the inside lies to the left of the edge, along (-uy, ux). A
    // clockwise one would grow instead of shrink.
    const [ux, uy] = direction(from, points[(i + 1) % count]);
    return { x: from[0] - uy * distance, y: from[1] + ux * distance, ux, uy };
  });
  return edges.map((b, i) => {
    const a = edges[(i + count - 1) % count];
    // Distance along the previous edge to where it crosses this one, which gives the moved corner.
    // Parallel edges make the divisor zero. With an inset of 0.03 the cab corner (3.95, 2.1)
    // becomes (3.98, 2.13).
    const along = ((b.x - a.x) * b.uy - (b.y - a.y) * b.ux) / (a.ux * b.uy - a.uy * b.ux);
    return [a.x + a.ux * along, a.y + a.uy * along];
  });
}

/** Two walls of steel with concrete between them and room inside, or a steel skin round solid concrete. */
function sandwichArmour(outline: readonly Point[], name: string, withInner: boolean): DrawnShape[] {
  const layers = [
    drawnShape(outline, "steel_mild", `${name} (aço de fora)`),
    drawnShape(insetPolygon(outline, 0.03), "concrete", `${name} (concreto)`),
  ];
  // The engine and radiator plates are about 0.3 thick, so insets of 0.27 or 0.3 would turn them
  // inside out. They stop at 0.03 of steel round 0.24 of concrete.
  if (!withInner) return layers;
  return [
    ...layers,
    drawnShape(insetPolygon(outline, 0.27), "steel_mild", `${name} (aço de dentro)`),
    drawnShape(insetPolygon(outline, 0.3), null, `${name} (vão)`),
  ];
}

/**
 * The plates overlap by a centimetre or two where they meet, so no gap opens between them. The
 * exhaust comes after the engine plate because it passes up through it.
 */
function armour(): DrawnShape[] {
  return [
    drawnRect(5.55, 1.15, 5.75, 2.12, "steel_mild", "pedestal da caixa"),
    ...sandwichArmour(path([3.95, 2.1, 6.25, 2.1, 6.25, 4.5, 4.35, 4.5, 3.95, 4.1]), "blindagem da cabine", true),
    ...sandwichArmour(path([1.5, 2.8, 3.97, 2.88, 3.97, 3.18, 1.5, 3.1]), "blindagem do motor", false),
    ...sandwichArmour(path([1.45, 1.15, 1.75, 1.15, 1.75, 2.82, 1.45, 2.8]), "blindagem do radiador", false),
    drawnRect(3.36, 2.66, 3.46, 3.75, "steel_mild", "escapamento"),
    drawnCapsule(3.41, 3.4, 3.41, 3.62, 0.11, "steel_mild", "silencioso"),
    drawnRect(2.75, 3.1, 2.85, 3.36, "steel_mild", "tubo do filtro"),
    drawnRect(2.62, 3.35, 2.98, 3.52, "steel_mild", "filtro de ar blindado"),
    drawnRect(3.78, 3.75, 3.96, 3.95, "steel_mild", "câmera da frente"),
    drawnRect(3.7, 3.77, 3.78, 3.93, "polycarbonate", "escudo da câmera"),
    drawnRect(4.9, 4.5, 5.1, 4.68, "steel_mild", "câmera de cima"),
    drawnRect(4.82, 4.52, 4.9, 4.66, "polycarbonate", "escudo da câmera"),
    drawnRect(6.25, 3.9, 6.43, 4.1, "steel_mild", "câmera de trás"),
    drawnRect(6.43, 3.92, 6.51, 4.08, "polycarbonate", "escudo da câmera"),
  ];
}

/**
 * Fittings are set against the room left by the 0.3 m walls: x from 4.25 to 5.95 and y from 2.4 to
 * 4.2. Moving the cab outline means moving these numbers too.
 */
function cab(): DrawnShape[] {
  return [
    drawnRect(4.25, 3, 4.33, 3.32, "polycarbonate", "monitor"),
    drawnRect(4.33, 3.03, 4.36, 3.29, "glass", "tela"),
    drawnRect(4.25, 3.38, 4.33, 3.7, "polycarbonate", "monitor"),
    drawnRect(4.33, 3.41, 4.36, 3.67, "glass", "tela"),
    drawnRect(4.25, 2.8, 4.47, 3.02, "polycarbonate", "painel de instrumentos"),
    rod("pedal de desaceleração", 0.018, [4.55, CAB_FLOOR, 4.65, 2.54]),
    ...suspensionSeat(OPERATOR, CAB_FLOOR),
    drawnRect(5.62, 3.55, 5.95, 4.2, "steel_mild", "ar-condicionado"),
    drawnCircle(5.78, 3.88, 0.12, "polycarbonate", "ventilador do ar"),
    drawnRect(5.7, 3.12, 5.95, 3.15, "steel_mild", "prateleira"),
    drawnRect(5.66, 3.15, 5.9, 3.42, "uhmwpe", "galão de água"),
  ];
}

/**
 * The aim point in mira lies on the front face of the cab, at x 3.95.
 */
export const KILLDOZER: DrawnTarget = {
  id: "killdozer",
  name: "Killdozer",
  description:
    "The armoured bulldozer that broke through Granby, Colorado, in 2004. Steel plates with concrete between them, over 30 cm thick in places, close in the cab, the engine and the radiator. It has no windows: the driver sat in a sealed, air-conditioned cab and watched three shielded cameras. Rifle fire and explosive charges did it no harm.",
  kind: "trucks",
  facts: { year: 2004, origin: "United States", lengthM: 6.6, massKg: 60000, fuel: "diesel", topSpeedKmh: 10 },
  formas: [
    ...crawlerTrack(),
    ...dozerChassis(),
    ...dieselTankShapes(5.8, 6.55, 1.15, 2.08),
    ...dozerBlade(),
    ...armour(),
    ...cab(),
  ],
  tripulacao: [OPERATOR],
  mira: [3.95, 3.5],
};
