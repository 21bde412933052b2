// The crawler bulldozer: ripper, glass cab and the machine under them.
import {
  cabCrewSeat,
  type DrawnShape,
  type DrawnTarget,
  dieselTankShapes,
  drawnCapsule,
  drawnCircle,
  drawnRect,
  drawnShape,
} from "../drawnKit";
import { crawlerTrack, dozerBlade, dozerChassis, dozerPanel, suspensionSeat } from "./dozerParts";

/**
 * Height of the floor's top face, not of its centreline: the floor panel runs at 2.3475, half of
 * the 0.025 gauge lower. Both walls and the seat start from here, so that panel has to move along
 * with this value.
 */
const CAB_FLOOR = 2.36;
/**
 * One seat object feeds both the drawn seat in cab() and the crew list of the target, which keeps
 * the two in step.
 */
const OPERATOR = cabCrewSeat(5.25, CAB_FLOOR);

function dozerRipper(): DrawnShape[] {
  // Parts join by overlapping. The arms start at x 6.4, inside the bracket that ends at 6.45, and
  // finish at 8.2, inside the crossbeam that starts at 8.1. The bracket begins at 6.1, 5 cm within
  // the end of the chassis.
  return [
    drawnRect(6.1, 0.58, 6.45, 1.75, "steel_cast", "suporte do ríper"),
    drawnCapsule(6.4, 0.75, 8.2, 0.9, 0.08, "steel_mild", "braço do ríper"),
    drawnCapsule(6.4, 1.6, 8.2, 1.55, 0.07, "steel_mild", "braço do ríper"),
    drawnRect(8.1, 0.75, 8.42, 1.7, "steel_cast", "travessa do ríper"),
    drawnShape([8.15, 0.8, 8.4, 0.8, 8.75, 0.2, 8.95, 0.04, 8.72, 0.04, 8.2, 0.45], "steel_hha", "haste do ríper"),
    drawnShape([8.66, 0, 9.05, 0, 8.96, 0.1, 8.68, 0.12], "steel_hha", "dente do ríper"),
    drawnCapsule(6.3, 2.1, 7.7, 1.62, 0.08, "steel_mild", "cilindro do ríper"),
    drawnCapsule(7.7, 1.62, 8.15, 1.45, 0.045, "steel_304", "haste do cilindro"),
    drawnRect(6.15, 1.75, 6.4, 2.2, "steel_mild", "suporte do cilindro"),
  ];
}

function cab(): DrawnShape[] {
  // The walls stand half a gauge inside the floor's ends: 4.2 + 0.0125 gives 4.2125, and 5.9 -
  // 0.0125 gives 5.8875. Their glass stops at 4.045, exactly where the roof begins.
  return [
    drawnCapsule(4.32, 2.15, 4.32, 2.34, 0.04, "rubber", "coxim da cabine"),
    drawnRect(5.55, 1.15, 5.72, 2.34, "steel_mild", "pedestal da cabine"),
    drawnCapsule(5.63, 2.31, 5.63, 2.35, 0.04, "rubber", "coxim da cabine"),
    ...dozerPanel("piso da cabine", [4.2, 2.3475, 5.9, 2.3475]),
    ...dozerPanel("painel da frente", [4.2125, CAB_FLOOR, 4.2125, 2.85]),
    ...dozerPanel("para-brisa", [4.2125, 2.85, 4.2125, 4.045], "glass"),
    ...dozerPanel("parede de trás", [5.8875, CAB_FLOOR, 5.8875, 2.95]),
    ...dozerPanel("vidro de trás", [5.8875, 2.95, 5.8875, 4.045], "glass"),
    drawnRect(4.14, 4.045, 5.96, 4.125, "steel_mild", "teto antiqueda"),
    drawnRect(4.225, 2.78, 4.48, 3.02, "polycarbonate", "painel de instrumentos"),
    drawnRect(4.44, 2.84, 4.48, 2.98, "glass", "mostradores"),
    drawnCapsule(4.4, 2.38, 4.5, 2.52, 0.018, "steel_mild", "pedal de desaceleração"),
    ...suspensionSeat(OPERATOR, CAB_FLOOR),
    drawnRect(4.7, 4.125, 5.45, 4.345, "steel_mild", "ar-condicionado"),
    drawnCircle(5.07, 4.235, 0.07, "polycarbonate", "ventilador do ar"),
    drawnRect(4.14, 4.125, 4.28, 4.245, "steel_mild", "farol de serviço"),
    drawnRect(4.1, 4.145, 4.14, 4.225, "glass", "lente do farol"),
  ];
}

/**
 * The track has to come before the chassis, because the engine clears a gap for its oil pan out of
 * shapes already drawn.
 */
export const CRAWLER_DOZER: DrawnTarget = {
  id: "crawler_dozer",
  name: "Crawler bulldozer",
  description:
    "A forty-tonne machine of the largest class, cut where the operator sits. Behind the 2 m U-blade, a 15.5 L straight-six and a torque converter stand between the tracks. The glass cab rests on rubber mounts, with the fuel tank and the ripper behind it. The panels are drawn 25 mm thick so that they hold together at this size.",
  kind: "trucks",
  facts: { year: 1981, origin: "Japan", lengthM: 9.2, massKg: 40000, fuel: "diesel", topSpeedKmh: 11 },
  formas: [
    ...crawlerTrack(),
    ...dozerChassis(),
    ...dieselTankShapes(6.3, 7, 2.2, 3.15),
    ...dozerRipper(),
    ...dozerBlade(),
    ...cab(),
  ],
  tripulacao: [OPERATOR],
  mira: [4.2, 3.55],
};
