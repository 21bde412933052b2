// Whole shaped-charge rounds: each flies as one body, and its copper cone becomes a jet when the charge goes off.
import { mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { rasterizeShapes } from "../pixelSheet";
import { polygonPart } from "../sectionParts";
import { type ProjectileDef, type ProjectileExtra, withDefaultParams } from "./model";
import { delayPelletLength, mirrorOutline, rectOutline } from "./outlines";
import { bandParts, DRAWN_CELLS } from "./roundParts";

/** Millimetres, except where said. */
export interface HeatRoundSpec {
  readonly length: number;
  /** Of the warhead. */
  readonly diameter: number;
  /** Length of the warhead case. */
  readonly warhead: number;
  /** Length of the nose in front of it. */
  readonly nose: number;
  /** Depth of the copper cone as a share of the diameter; 0.7 when absent. */
  readonly linerDepth?: number;
  readonly tail: {
    readonly diameter: number;
    readonly material: string;
    /** The span is from tip to tip. */
    readonly fins: { readonly span: number; readonly chord: number; readonly material: string };
  };
  /** A small charge in the nose; the main charge fires `delay` seconds after its base fuze. */
  readonly precursor?: { readonly diameter: number; readonly delay: number };
}

/** Width of the strips and thickness of the discs that carry the detonation round a charge. */
const PRIMER = mm(6);
/** Half height of the nose's tip. */
const NOSE_TIP = mm(6);
/** The charge overlaps its primer by this much, or they would not light each other. */
const OVERLAP = mm(2);

/** A box across the axis. */
function disc(x0: number, x1: number, halfHeight: number, material: string, z: number, label: string): Shape {
  return polygonPart(rectOutline(x0, x1, halfHeight), material, label, z);
}

function mirrored(points: readonly number[], material: string, z: number, label: string): Shape[] {
  return [polygonPart(points, material, label, z), polygonPart(mirrorOutline(points), material, label, z)];
}

/** A solid cone with its apex toward the charge. */
function liner(face: number, depth: number, halfHeight: number, z: number): Shape {
  return polygonPart([face, halfHeight, face, -halfHeight, face - depth, 0], "copper", "revestimento", z);
}

/** The main warhead, along the axis from its rear bulkhead to the front of its case. */
interface Warhead {
  readonly diameter: number;
  readonly wall: number;
  readonly rear: number;
  readonly front: number;
  /** Where the room for the charge begins. */
  readonly inside: number;
  /** Radius of that room. */
  readonly innerRadius: number;
  readonly fuzeTo: number;
  readonly chargeFrom: number;
  readonly chargeRadius: number;
  /** The open end of the copper cone. */
  readonly linerFace: number;
  readonly linerDepth: number;
}

function layOutWarhead(
  { diameter, warhead, nose, linerDepth = 0.7, precursor }: HeatRoundSpec,
  front: number,
): Warhead {
  const width = mm(diameter);
  const wall = Math.max(mm(4), 0.03 * width);
  const caseFront = front - mm(nose);
  const rear = caseFront - mm(warhead);
  const inside = rear + wall;
  const innerRadius = width / 2 - wall;
  const fuzeTo = inside + Math.max(mm(8), 0.08 * width);
  return {
    diameter: width,
    wall,
    rear,
    front: caseFront,
    inside,
    innerRadius,
    fuzeTo,
    chargeFrom: precursor ? fuzeTo + delayPelletLength(precursor.delay) : inside,
    chargeRadius: innerRadius - PRIMER + OVERLAP,
    linerFace: caseFront - PRIMER - 0.35 * width,
    linerDepth: linerDepth * width,
  };
}

/** A charge that the base fuze and the nose fuze light at once, through primer along its walls and across its front. */
function directCharge({ inside, innerRadius, fuzeTo, chargeFrom, chargeRadius, linerFace, front }: Warhead): Shape[] {
  return [
    disc(chargeFrom, linerFace, chargeRadius, "c4", 1, "carga"),
    ...bandParts(inside, front, innerRadius - PRIMER, innerRadius, "primer_poly", 2, "iniciador"),
    disc(front - PRIMER, front, innerRadius, "primer_poly", 4, "iniciador"),
    disc(inside, fuzeTo, chargeRadius, "fuze_inertia", 2, "espoleta de base"),
  ];
}

/** A charge that must outlast the precursor's blast: it lies in steel and waits for the delay of its own fuze. */
function delayedCharge(warhead: Warhead): Shape[] {
  const { diameter, inside, innerRadius, fuzeTo, chargeFrom, chargeRadius, linerFace } = warhead;
  return [
    disc(inside, linerFace, innerRadius, "steel_mild", 0, "corpo"),
    disc(inside, fuzeTo, 0.15 * diameter, "fuze_inertia", 2, "espoleta de base"),
    // The pellet reaches into the charge, or it would not light it.
    disc(fuzeTo, chargeFrom + mm(0.5), 0.1 * diameter, "delay_pellet", 2, "retardo"),
    disc(chargeFrom, linerFace, chargeRadius, "c4", 1, "carga"),
  ];
}

/** The nose is a thin cone from the edge of the case to a blunt tip. */
function nosePanels({ diameter, wall, front }: Warhead, tipX: number): Shape[] {
  const radius = diameter / 2;
  const dx = tipX - front;
  const dy = NOSE_TIP - radius;
  const length = Math.sqrt(dx * dx + dy * dy);
  const ox = (dy / length) * wall;
  const oy = (-dx / length) * wall;
  const panel = [front, radius, tipX, NOSE_TIP, tipX + ox, NOSE_TIP + oy, front + ox, radius + oy];
  return mirrored(panel, "al_6061", 4, "ogiva");
}

/** The small charge in the nose, behind which a shield protects the main one; with the x where it ends. */
function precursorCharge(id: string, warhead: Warhead, diameter: number, tipX: number): [parts: Shape[], end: number] {
  const from = warhead.front;
  const mainRadius = warhead.diameter / 2;
  const radius = diameter / 2;
  const chargeFrom = from + Math.max(mm(8), 0.08 * warhead.diameter);
  const fuzeTo = chargeFrom + Math.max(mm(8), 0.08 * diameter);
  const linerDepth = 0.7 * diameter;
  const linerFace = fuzeTo + 0.3 * diameter + linerDepth;
  const end = linerFace + 0.35 * diameter + PRIMER;
  const room = mainRadius + ((NOSE_TIP - mainRadius) * (end - from)) / (tipX - from) - warhead.wall;
  if (end >= tipX || room < radius) throw new Error(`${id}: no room for the precursor in the nose`);

  const inner = radius - Math.max(mm(4), 0.03 * diameter);
  const chargeRadius = inner - PRIMER + OVERLAP;
  if (chargeRadius < mm(6)) throw new Error(`${id}: precursor too narrow for its primer strips`);
  const parts = [
    disc(from, chargeFrom, mainRadius, "steel_mild", 5, "escudo"),
    ...bandParts(from, end, inner, radius, "steel_mild", 5, "corpo"),
    disc(chargeFrom, linerFace, chargeRadius, "c4", 5, "carga"),
    ...bandParts(chargeFrom, end, inner - PRIMER, inner, "primer_poly", 6, "iniciador"),
    disc(chargeFrom, fuzeTo, 0.6 * chargeRadius, "fuze_inertia", 6, "espoleta de base"),
    liner(linerFace, linerDepth, chargeRadius, 6),
    disc(end - PRIMER, end, inner, "primer_poly", 6, "iniciador"),
  ];
  return [parts, end];
}

/** The tail tube, which runs into the warhead, and its fins. */
function tailParts({ diameter, material, fins }: HeatRoundSpec["tail"], rear: number, front: number): Shape[] {
  const radius = mm(diameter) / 2;
  const halfSpan = mm(fins.span) / 2;
  const chord = mm(fins.chord);
  const fin = [rear, radius, rear, halfSpan, rear + 0.55 * chord, halfSpan, rear + chord, radius];
  return [disc(rear, front, radius, material, 0, "cauda"), ...mirrored(fin, fins.material, 0, "aleta")];
}

/** Draws a whole round; a tandem round when the spec has a precursor. */
export function wholeHeatRound(
  id: string,
  name: string,
  spec: HeatRoundSpec,
  speed: number,
  extra: ProjectileExtra = {},
): ProjectileDef {
  const length = mm(spec.length);
  const front = length / 2;
  const warhead = layOutWarhead(spec, front);
  const { diameter, inside, linerFace, linerDepth, chargeFrom, chargeRadius, innerRadius } = warhead;
  if (linerFace - linerDepth - chargeFrom < mm(10)) throw new Error(`${id}: no room for the charge`);

  const radius = diameter / 2;
  const tipX = front - Math.max(mm(10), 0.2 * diameter);
  const parts = [
    ...tailParts(spec.tail, -front, inside),
    disc(warhead.rear, inside, radius, "steel_mild", 0, "corpo"),
    ...bandParts(warhead.rear, warhead.front, innerRadius, radius, "steel_mild", 0, "corpo"),
    ...(spec.precursor ? delayedCharge(warhead) : directCharge(warhead)),
    liner(linerFace, linerDepth, chargeRadius, 3),
    ...nosePanels(warhead, tipX),
  ];
  let chargesEnd = warhead.front;
  if (spec.precursor) {
    const [precursor, end] = precursorCharge(id, warhead, mm(spec.precursor.diameter), tipX);
    parts.push(...precursor);
    chargesEnd = end;
  }
  parts.push(disc(chargesEnd - PRIMER, front, mm(3), "primer_poly", 7, "espoleta"));

  const halfHeight = Math.max(radius, mm(spec.tail.fins.span) / 2);
  return {
    id,
    name,
    family: "pixels",
    defaultSpeed: speed,
    params: withDefaultParams({ caliber: diameter, length, core: "copper" }),
    art: rasterizeShapes(parts, [-front, -halfHeight, front, halfHeight], mm(1), DRAWN_CELLS),
    roundClass: "HEAT",
    ...(spec.precursor && { tandem: { split: warhead.front } }),
    ...extra,
  };
}

const SIMULATED_JET = "On impact the simulation fires the charge, and the copper cone becomes the jet.";
const SIMULATED_TANDEM = "The precursor charge clears the way, and a moment later the main charge fires its jet.";
const STATIC = "static, 0 degrees";

/** In the order of the catalogue. */
export function wholeHeatRounds(): ProjectileDef[] {
  return [
    wholeHeatRound(
      "panzerfaust_full",
      "Panzerfaust 60 (whole round)",
      {
        length: 500,
        diameter: 149,
        warhead: 200,
        nose: 45,
        linerDepth: 0.4,
        tail: { diameter: 40, material: "wood_oak", fins: { span: 100, chord: 110, material: "steel_mild" } },
      },
      45,
      {
        jet: "panzerfaust",
        referenceMass: 2.9,
        year: 1944,
        origin: "Germany",
        penetrationMm: 200,
        penetrationNote: STATIC,
        description: `Big warhead on a wooden tail, lobbed at 45 m/s from a tube that is thrown away afterwards. ${SIMULATED_JET}`,
        tags: ["anti-tank", "ww2", "shaped-charge"],
      },
    ),
    wholeHeatRound(
      "bazooka_full",
      "Bazooka M6A3 (whole rocket)",
      {
        length: 546,
        diameter: 60,
        warhead: 130,
        nose: 90,
        tail: { diameter: 38, material: "steel_mild", fins: { span: 60, chord: 60, material: "steel_mild" } },
      },
      81,
      {
        jet: "bazooka",
        referenceMass: 1.54,
        year: 1944,
        origin: "United States",
        penetrationMm: 100,
        penetrationNote: STATIC,
        description: `The 2.36-inch rocket of the American infantry, fired from the shoulder at 81 m/s. ${SIMULATED_JET}`,
        tags: ["anti-tank", "ww2", "shaped-charge"],
      },
    ),
    wholeHeatRound(
      "heat_105_m456_full",
      "105 mm M456 HEAT (whole shell)",
      {
        length: 647,
        diameter: 105,
        warhead: 230,
        nose: 120,
        tail: { diameter: 45, material: "steel_mild", fins: { span: 105, chord: 70, material: "al_7075" } },
      },
      1173,
      {
        jet: "heat_105_m456",
        referenceMass: 10.2,
        year: 1962,
        origin: "United States",
        penetrationMm: 400,
        penetrationNote: STATIC,
        description: `Finned shell for the 105 mm tank gun, which it leaves at 1173 m/s. ${SIMULATED_JET}`,
        tags: ["tank", "cold-war", "shaped-charge"],
      },
    ),
    wholeHeatRound(
      "rpg7_full",
      "RPG-7 PG-7VL (whole grenade)",
      {
        length: 980,
        diameter: 93,
        warhead: 200,
        nose: 150,
        tail: { diameter: 50, material: "steel_mild", fins: { span: 90, chord: 60, material: "steel_mild" } },
      },
      115,
      {
        jet: "rpg7",
        referenceMass: 2.6,
        year: 1977,
        origin: "Soviet Union",
        penetrationMm: 500,
        penetrationNote: STATIC,
        description: `Grenade that leaves the launcher at 115 m/s; in service a rocket motor then takes over. ${SIMULATED_JET}`,
        tags: ["anti-tank", "cold-war", "shaped-charge"],
      },
    ),
    wholeHeatRound(
      "rpg29_full",
      "RPG-29 Vampir PG-29V (whole grenade)",
      {
        length: 950,
        diameter: 105,
        warhead: 230,
        nose: 170,
        tail: { diameter: 65, material: "steel_mild", fins: { span: 105, chord: 70, material: "steel_mild" } },
        precursor: { diameter: 40, delay: 0.001 },
      },
      280,
      {
        jet: "rpg29",
        referenceMass: 6.7,
        year: 1989,
        origin: "Soviet Union",
        penetrationMm: 750,
        penetrationNote: STATIC,
        description: `Rocket grenade against reactive armour, with a 40 mm precursor charge in its nose. ${SIMULATED_TANDEM}`,
        tags: ["anti-tank", "modern", "shaped-charge"],
      },
    ),
    wholeHeatRound(
      "javelin_full",
      "Javelin (whole missile)",
      {
        length: 1100,
        diameter: 127,
        warhead: 260,
        nose: 180,
        tail: { diameter: 127, material: "al_6061", fins: { span: 190, chord: 80, material: "al_7075" } },
        precursor: { diameter: 45, delay: 0.001 },
      },
      140,
      {
        jet: "javelin",
        referenceMass: 11.8,
        year: 1996,
        origin: "United States",
        penetrationMm: 750,
        penetrationNote: "behind the precursor charge",
        description: `Guided missile that in service climbs and falls on the roof of the tank, with a 45 mm precursor charge in its nose. ${SIMULATED_TANDEM}`,
        tags: ["anti-tank", "modern", "shaped-charge"],
      },
    ),
    wholeHeatRound(
      "heat_mp_120_full",
      "120 mm M830 HEAT (whole shell)",
      {
        length: 780,
        diameter: 120,
        warhead: 260,
        nose: 160,
        tail: { diameter: 50, material: "steel_mild", fins: { span: 120, chord: 80, material: "al_7075" } },
      },
      1140,
      {
        jet: "heat_mp_120",
        referenceMass: 13.5,
        year: 1985,
        origin: "United States",
        penetrationMm: 480,
        penetrationNote: STATIC,
        description: `Finned shell of the Abrams, fired at 1140 m/s at whatever needs no dart: light armour, bunkers, walls. ${SIMULATED_JET}`,
        tags: ["tank", "modern", "shaped-charge"],
      },
    ),
  ];
}
