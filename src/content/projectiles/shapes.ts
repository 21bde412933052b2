// The section of a projectile: one shape for each part, in the projectile's own frame.
import { envKnob } from "../../envKnob";
import { mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { materialById } from "../../sim/state/materials/materials";
import { gridShape } from "../pixelSheet";
import { circlePart, polygonPart } from "../sectionParts";
import type { ProjectileDef, ProjectileParams } from "./model";
import {
  fuzeLayout,
  mirrorOutline,
  noseLength,
  noseOutline,
  ogiveOutline,
  rectOutline,
  shiftOutline,
  windshieldLength,
} from "./outlines";
import { bandParts } from "./roundParts";

/** Wall of a hollow ballistic cap as a share of the calibre; 0 keeps the cap solid. */
const HOLLOW_CAP = envKnob("TARVEX_COIFA", 0);

/**
 * The family decides first: a drawn projectile uses its art and ignores the parameters. A rod
 * without fins or ballistic cap is built like any other round.
 */
export function projectileShapes(def: ProjectileDef): Shape[] {
  const { family, params, art } = def;
  if (family === "pixels") return art ? [gridShape(art, 0, 0, def.name)] : [];
  if (family === "sphere") return sphereShapes(params);
  if (family === "rod" && (params.fins || params.windshield)) return finnedRodShapes(params);
  return roundShapes(params, family === "cylinder");
}

function sphereShapes({ caliber, core, jacket }: ProjectileParams): Shape[] {
  const radius = caliber / 2;
  // A shell that would leave no core gives a solid ball of the core's material, not of the
  // jacket's.
  if (!jacket || jacket.thickness <= 0 || jacket.thickness >= radius) {
    return [circlePart(0, 0, radius, core, "corpo")];
  }
  return [
    circlePart(0, 0, radius, jacket.material, "casca"),
    circlePart(0, 0, radius - jacket.thickness, core, "núcleo", 1),
  ];
}

/** The body of a round as its parts see it. */
interface RoundBody {
  readonly params: ProjectileParams;
  readonly isCylinder: boolean;
  /** Length without the ballistic cap. */
  readonly length: number;
  /**
   * The x of the rear end; `front` is where the body stops and the ballistic cap goes on alone, so
   * front - base equals `length`.
   */
  readonly base: number;
  readonly front: number;
  /**
   * Length of the nose, 0 for a cylinder, which therefore never gets a hollow point.
   */
  readonly nose: number;
  readonly pointiness: number;
  /** Thickness of the jacket; 0 without one. */
  readonly jacket: number;
}

function roundShapes(params: ProjectileParams, isCylinder: boolean): Shape[] {
  const cap = windshieldLength(params);
  const length = params.length - cap;
  const body: RoundBody = {
    params,
    isCylinder,
    length,
    base: -params.length / 2,
    front: params.length / 2 - cap,
    nose: isCylinder ? 0 : Math.max(params.noseFraction, 0) * length,
    pointiness: isCylinder ? 0.5 : params.pointiness,
    jacket: Math.max(params.jacket?.thickness ?? 0, 0),
  };
  // The order counts, because at equal `z` the later part wins. The ballistic cap must precede the
  // body, the charge must precede the tip that covers its front end, and the cavities come last to
  // cut whatever they meet.
  return [
    ...ballisticCap(params, cap + body.nose, 0.8),
    ...bodyAndCore(body),
    ...sleeveBands(body),
    ...charge(body),
    ...tip(body),
    ...cavities(body),
  ];
}

/** A cap that is all nose: the body covers it wherever they overlap. */
function ballisticCap(params: ProjectileParams, length: number, pointiness: number): Shape[] {
  // Callers pass the cap plus the body's nose as `length`, so the outline starts where that nose
  // starts and ends at the very front. With a round of 300 mm and a length of 100, the shift of
  // 100 puts it from 50 to 150.
  const { windshield, caliber } = params;
  if (!windshield || windshieldLength(params) <= 0) return [];
  const outline = shiftOutline(ogiveOutline(caliber, length, length, pointiness, 0), (params.length - length) / 2);
  return [polygonPart(outline, windshield.material, "capa balística")];
}

function bodyAndCore({ params, isCylinder, length, base, front, nose, pointiness, jacket }: RoundBody): Shape[] {
  const { caliber, boatTail, core } = params;
  const middle = (base + front) / 2;
  const outline = isCylinder
    ? rectOutline(base, front, caliber / 2)
    : shiftOutline(ogiveOutline(caliber, length, nose, pointiness, boatTail), middle);
  // The thickness was clamped at 0 before, so a negative one also ends here as a body of core
  // material.
  if (!params.jacket || jacket === 0) return [polygonPart(outline, core, "corpo")];

  // However thick the jacket, the core keeps a fifth of the calibre. A 9 mm bullet of 15 mm with a
  // 0.5 mm jacket has a core 8 mm wide from -7.5 to 7: flush with the base, one jacket short of
  // the front.
  const coreWidth = Math.max(caliber - 2 * jacket, 0.2 * caliber);
  const coreNose = Math.max(nose - jacket, 0.1 * length);
  // The base of a jacketed bullet is open; a cylinder is closed at both ends.
  const coreOutline = isCylinder
    ? rectOutline(base + jacket, front - jacket, coreWidth / 2)
    : shiftOutline(ogiveOutline(coreWidth, length - jacket, coreNose, pointiness, boatTail), middle - jacket / 2);
  return [polygonPart(outline, params.jacket.material, "jaqueta"), polygonPart(coreOutline, core, "núcleo", 1)];
}

function sleeveBands({ params, isCylinder, length, base, front, nose, jacket }: RoundBody): Shape[] {
  const { sleeve, caliber, boatTail } = params;
  // A jacket rules out a sleeve, and so does a cylinder.
  if (!sleeve || sleeve.thickness <= 0 || jacket > 0 || isCylinder) return [];
  const radius = caliber / 2;
  // At most half the radius. The bands start in front of the boat tail, where the body has its
  // full width.
  const thickness = Math.min(sleeve.thickness, 0.5 * radius);
  const from = base + boatTail * length;
  // Where there is a tip, the sleeve runs under it without a gap.
  const to = Math.min(front - nose, params.tip ? front - 2 * params.tip.length + mm(1) : front);
  return to > from ? bandParts(from, to, radius - thickness, radius, sleeve.material, 1, "faixa") : [];
}

/** The charge, with its base fuze and delay, and the metal between the charge and the tip. */
function charge({ params, length, base, front, nose }: RoundBody): Shape[] {
  const { caliber, core, filler, fuze, tip } = params;
  if (!filler || filler.mass <= 0) return [];
  // Without a delay no fuze is drawn, and the charge starts behind solid metal: a quarter of the
  // calibre or 8% of the length, whichever is more.
  const layout = fuze && fuze.delay > 0 ? fuzeLayout(caliber, length, fuze.delay) : null;
  const from = base + (layout ? layout.chargeFrom : Math.max(0.25 * caliber, 0.08 * length));
  const limit = tip ? front - 2 * tip.length : front - nose;
  const plug = tip ? 0.1 * caliber : 0;
  const width = 0.5 * caliber;
  const volume = filler.mass / materialById(filler.material).density;
  // The mass sets the length: volume over the cross-section. At 75 mm calibre the charge is 37.5
  // mm wide, about 1104 mm², so 22,090 mm³ takes 20 mm. What would pass the limit is cut off.
  const to = Math.min(from + volume / ((Math.PI * width * width) / 4), limit - plug);
  // Returning here drops the fuze and the delay too, so a shell too short for its charge stays
  // solid.
  if (to <= from) return [];

  const shapes = [polygonPart(rectOutline(from, to, width / 2), filler.material, "carga", 2)];
  // The extra millimetre reaches under the tip, which has the same `z` but comes later and hides
  // the overlap.
  if (plug > 0) shapes.push(polygonPart(rectOutline(to, limit + mm(1), width / 2), core, "corpo", 2));
  if (layout) {
    const pelletFrom = base + layout.pelletFrom;
    const fuzeBody = rectOutline(base + layout.fuzeFrom, pelletFrom, layout.fuzeWidth / 2);
    // The pellet reaches into the charge, or it would not light it.
    const pellet = rectOutline(pelletFrom, from + mm(0.5), layout.pelletWidth / 2);
    // Both come after the charge at the same `z`, so the pellet replaces the explosive where they
    // overlap.
    shapes.push(
      polygonPart(fuzeBody, "fuze_inertia", "espoleta", 2),
      polygonPart(pellet, "delay_pellet", "retardo", 2),
    );
  }
  return shapes;
}

/** The tip covers the core's nose over twice its length. Over a charge it is a cap with the core's metal inside. */
function tip({ params, length, front, nose, pointiness, jacket }: RoundBody): Shape[] {
  const { caliber, core, tip, filler } = params;
  if (!tip || tip.length <= 0) return [];
  const end = front - jacket;
  const width = Math.max(caliber - 2 * jacket, 0.2 * caliber);
  const coreNose = Math.max(nose - jacket, 0.1 * length);
  const covered = 2 * tip.length;
  // A tip of 20 mm covers 40. Over a core nose of 30 that takes in 10 mm of the straight body, so
  // a whole ogive is drawn; over a nose of 50 it is just the front 40 mm of that nose.
  const outline =
    covered >= coreNose
      ? shiftOutline(ogiveOutline(width, covered, coreNose, pointiness, 0), end - tip.length)
      : noseOutline(width / 2, coreNose, pointiness, covered, end);
  const shapes = [polygonPart(outline, tip.material, "ponta", 2)];

  const wall = 0.15 * caliber;
  const plugWidth = width - 2 * wall;
  const plugLength = covered - wall;
  // The metal inside ends one wall behind the tip's point and flush with its rear, which leaves a
  // cap open to the back. Its higher `z` lets it replace the tip's material.
  if (filler && filler.mass > 0 && plugWidth > 0 && plugLength > 0) {
    const plug = ogiveOutline(plugWidth, plugLength, Math.max(nose - jacket - wall, 0.1 * length), pointiness, 0);
    shapes.push(polygonPart(shiftOutline(plug, end - wall - plugLength / 2), core, "nariz", 3));
  }
  return shapes;
}

function cavities({ params, length, base, front, nose }: RoundBody): Shape[] {
  const { caliber, baseCavity, cavity = 0 } = params;
  const shapes: Shape[] = [];
  if (baseCavity && baseCavity.depth > 0) {
    // Starting a little behind the base makes the void break through the surface. Depth is a share
    // of the body's length and diameter one of the calibre, both at most 0.9.
    const from = base - mm(0.2);
    const to = from + Math.min(baseCavity.depth, 0.9) * length;
    const radius = (caliber * Math.min(baseCavity.diameter, 0.9)) / 2;
    shapes.push(polygonPart(rectOutline(from, to, radius), null, "cavidade", 3));
  }
  if (cavity > 0 && nose > 0) {
    // Half the height of the opening, which narrows to a quarter at the bottom: for 9 mm, from
    // 1.98 to about 0.5. The depth is a share of the nose, at most 0.95.
    const mouth = 0.22 * caliber;
    const bottom = front - Math.min(cavity, 0.95) * nose;
    const lip = front + mm(0.2);
    const hollow = [lip, -mouth, bottom, -0.25 * mouth, bottom, 0.25 * mouth, lip, mouth];
    shapes.push(polygonPart(hollow, null, "cavidade", 3));
  }
  return shapes;
}

/** A long rod with fins, a ballistic cap or both. */
function finnedRodShapes(params: ProjectileParams): Shape[] {
  const { caliber, core, fins, windshield, jacket, tip } = params;
  const radius = caliber / 2;
  const cap = windshieldLength(params);
  const length = params.length - cap;
  const nose = noseLength(params, length);
  const pointiness = windshield ? 0.4 : params.pointiness;
  const base = -params.length / 2;
  const front = base + length;
  const shapes: Shape[] = [];

  if (fins) {
    // At least 1.3 radii, so that the fins stand out from the rod however small their span.
    const halfSpan = Math.max(fins.span / 2, 1.3 * radius);
    const chord = Math.min(fins.chord, 0.4 * length);
    // The fins begin inside the rod, whose higher `z` hides their roots and leaves no gap.
    const root = 0.4 * radius;
    const outline = [base, root, base + chord, root, base + chord, radius];
    // The front edge slopes back: a chord of 50 at the rod becomes 20 at the outer edge, or 14
    // with `calibre`.
    outline.push(base + chord * (fins.calibre ? 0.28 : 0.4), halfSpan, base, halfSpan);
    shapes.push(
      polygonPart(outline, fins.material, "aleta"),
      polygonPart(mirrorOutline(outline), fins.material, "aleta"),
    );
  }

  // The void lies at 0.5, between the cap at 0 and the rod at 1, so it empties the cap without
  // cutting the rod's nose.
  shapes.push(...ballisticCap(params, cap + nose, 0.75), ...capHollow(params, cap + nose));

  const outline = shiftOutline(ogiveOutline(caliber, length, nose, pointiness, 0), base + length / 2);
  if (jacket && jacket.thickness > 0) {
    shapes.push(
      polygonPart(outline, jacket.material, "camisa", 1),
      ...sleevedCore(params, jacket.thickness, base, front, nose),
    );
  } else {
    shapes.push(polygonPart(outline, core, "corpo", 1));
  }

  if (tip && tip.length > 0) {
    // Here the tip covers its length once, not twice, and at most half the rod. It has the full
    // calibre and replaces the jacket as well.
    const covered = Math.min(tip.length, 0.5 * length);
    const point = ogiveOutline(caliber, covered, Math.min(nose, covered), pointiness, 0);
    shapes.push(polygonPart(shiftOutline(point, front - covered / 2), tip.material, "ponta", 3));
  }
  return shapes;
}

function capHollow(params: ProjectileParams, capLength: number): Shape[] {
  if (HOLLOW_CAP <= 0 || windshieldLength(params) <= 0) return [];
  // A share of 0.1 at 30 mm calibre gives a wall of 3 mm and a void 24 mm wide. The wall is never
  // under 1.5 mm, and a cap too small for a void stays solid.
  const wall = Math.max(HOLLOW_CAP * params.caliber, mm(1.5));
  const length = capLength - wall;
  const width = params.caliber - 2 * wall;
  if (length <= 0 || width <= 0) return [];
  const outline = shiftOutline(ogiveOutline(width, length, length, 0.75, 0), params.length / 2 - wall - length / 2);
  return [polygonPart(outline, null, "capa balística (oca)", 0.5)];
}

/** The pieces of a core in the sleeve of a long rod. */
function sleevedCore(params: ProjectileParams, sleeve: number, base: number, front: number, nose: number): Shape[] {
  const { caliber, core, coreSegments = 1 } = params;
  const pieces = Math.max(1, Math.round(coreSegments));
  const from = base + sleeve;
  const to = front - Math.max(nose, sleeve);
  // Each gap is two sleeves wide and shows the jacket below. Between 0 and 208 with a sleeve of 4,
  // two pieces are 100 long and lie at 0 to 100 and 108 to 208.
  const gap = pieces > 1 ? 2 * sleeve : 0;
  const length = (to - from - gap * (pieces - 1)) / pieces;
  const halfHeight = Math.max(caliber / 2 - sleeve, 0.15 * caliber);
  return Array.from({ length: pieces }, (_, k) => {
    const start = from + k * (length + gap);
    return polygonPart(rectOutline(start, start + length, halfHeight), core, "núcleo", 2);
  });
}
