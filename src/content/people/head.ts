// Head and neck in section, cut through the middle. Metres; the face looks toward −x.
import { mm } from "../../scene/geometry";
import type { Point, Shape } from "../../scene/sceneTypes";
import { capsulePart, polygonPart, turnedRectPart } from "../sectionParts";
import {
  chaikinSmooth,
  ellipseOutline,
  ellipseShape,
  evenWeights,
  ribbonShape,
  ringPolygon,
  segmentRibbon,
  smoothOffsetter,
  tissueBands,
} from "./outlineKit";

/** x of the neck's axis over the hip line. */
export const NECK_X = 0.012;
/**
 * Used for the neck's bands; the skin of the head has its own depth in headShapes.
 */
export const SKIN_THICKNESS = mm(4.5);

/** Rows of (x, y, weight) from the crown over the back, the cut at the neck and up the face; the size is 0.115. */
const HEAD_OUTLINE: readonly (readonly [number, number, number])[] = [
  [0.005, 0.115, 1],
  [0.045, 0.11, 1],
  [0.08, 0.088, 1],
  [0.098, 0.052, 1],
  [0.104, 0.012, 1],
  [0.098, -0.028, 1],
  [0.084, -0.054, 1],
  [0.068, -0.076, 0.5],
  [0.045, -0.092, 0],
  [0.012, -0.09, 0],
  [-0.008, -0.088, 0.5],
  [-0.036, -0.1, 1],
  [-0.062, -0.111, 1],
  [-0.079, -0.104, 1],
  [-0.083, -0.09, 1],
  [-0.077, -0.079, 1],
  [-0.086, -0.068, 1],
  [-0.083, -0.056, 1],
  [-0.089, -0.046, 1],
  [-0.087, -0.036, 1],
  [-0.097, -0.031, 1],
  [-0.111, -0.021, 1],
  [-0.104, -0.004, 1],
  [-0.092, 0.024, 1],
  [-0.097, 0.04, 1],
  [-0.095, 0.06, 1],
  [-0.085, 0.082, 1],
  [-0.065, 0.1, 1],
  [-0.034, 0.112, 1],
];
const HEAD_SIZE = 0.115;
/** The back of the head is a little flatter than its outline. */
const HEAD_BACK_SQUEEZE = 0.88;

/**
 * In the same frame as the head outline and running the same way round: up the forehead, over the
 * crown, down the back and forward along the base. Neither bone nor brain is drawn on this line
 * itself; both are inset from it.
 */
const SKULL_OUTLINE: readonly Point[] = [
  [-0.08, 0.045],
  [-0.076, 0.072],
  [-0.057, 0.093],
  [-0.026, 0.102],
  [0.006, 0.103],
  [0.04, 0.096],
  [0.067, 0.078],
  [0.084, 0.048],
  [0.089, 0.012],
  [0.083, -0.022],
  [0.067, -0.046],
  [0.042, -0.054],
  [0.02, -0.042],
  [-0.004, -0.014],
  [-0.03, -0.002],
  [-0.058, 0.012],
  [-0.075, 0.026],
];

const NASAL_CAVITY: readonly Point[] = [
  [-0.088, -0.01],
  [-0.066, -0.006],
  [-0.038, -0.01],
  [-0.02, -0.016],
  [-0.018, -0.023],
  [-0.05, -0.021],
  [-0.082, -0.02],
];

/**
 * Places the tabulated outlines round (cx, cy), scales them to the size, and cuts the soft layers
 * and the skull from them by inward offsets. The offsets are fixed depths, whereas the positions
 * and sizes of the inner parts scale with k.
 */
export function headShapes(cx: number, cy: number, size: number): Shape[] {
  const k = size / HEAD_SIZE;
  // Only the half behind the centre is squeezed, and the test is on the table's x, before cx is
  // added. At size 0.115, x = 0.104 becomes 0.0915, while the nose at −0.111 stays as it is.
  const at = (x: number, y: number): Point => [cx + (x > 0 ? x * HEAD_BACK_SQUEEZE : x) * k, cy + y * k];
  const outline = smoothOffsetter(
    HEAD_OUTLINE.map(([x, y]) => at(x, y)),
    HEAD_OUTLINE.map(([, , weight]) => weight),
    1,
  );
  // The skull is a closed shape without a neck cut, so it passes no weights.
  const skull = smoothOffsetter(
    SKULL_OUTLINE.map(([x, y]) => at(x, y)),
    undefined,
    1,
  );
  const underScalp = outline(mm(10));
  // Skin fills the first 10 mm under the outline and fat the next 2.5 mm; muscle starts here.
  const muscles = outline(mm(12.5));
  const cavity = NASAL_CAVITY.map(([x, y]) => at(x, y));
  // The order matters, because muscles, skull and brain are filled outlines nested in each other:
  // the narrower one has to follow the wider one that encloses it. The skull is inset by 3 mm and
  // the brain by 8, which leaves 5 mm of bone between them. The cavities follow the tissue they
  // are cut into, and the rings of fat and skin close the list.
  return [
    polygonPart(muscles, "muscle", "músculos da cabeça"),
    polygonPart(skull(mm(3)), "bone", "crânio"),
    polygonPart(skull(mm(8)), "brain", "cérebro"),
    ellipseShape(...at(0.052, -0.026), mm(30) * k, mm(19) * k, "cerebellum", "cerebelo", 0.25),
    ribbonShape([at(0.01, 0.004), at(0.02, -0.028), at(0.028, -0.056)], mm(8) * k, "brain", "tronco encefálico"),
    segmentRibbon(at(0.028, -0.056), at(0.032, -0.092), mm(5.5) * k, "brain", "medula"),
    polygonPart(ellipseOutline(...at(-0.083, 0.036), mm(5) * k, mm(8) * k, 12), null, "seio frontal"),
    ellipseShape(...at(-0.07, 0.02), mm(13) * k, mm(12) * k, "organ", "olho"),
    segmentRibbon(at(-0.083, 0.004), at(-0.05, 0.002), mm(3.5) * k, "bone", "assoalho da órbita"),
    segmentRibbon(at(-0.09, 0.022), at(-0.097, 0.004), mm(3.5) * k, "bone", "osso nasal"),
    segmentRibbon(at(-0.097, 0.004), at(-0.104, -0.018), mm(5) * k, "cartilage", "cartilagem nasal"),
    polygonPart(chaikinSmooth(cavity, evenWeights(cavity), 2).points, null, "cavidade nasal"),
    segmentRibbon(at(-0.08, -0.029), at(-0.026, -0.029), mm(3.5) * k, "bone", "palato"),
    segmentRibbon(at(-0.074, -0.039), at(-0.054, -0.041), mm(4) * k, "bone", "dentes"),
    ellipseShape(...at(-0.046, -0.058), mm(30) * k, mm(13) * k, "muscle", "língua", -0.12),
    segmentRibbon(at(-0.073, -0.054), at(-0.054, -0.058), mm(4) * k, "bone", "dentes"),
    ribbonShape(
      [at(-0.07, -0.097), at(-0.048, -0.09), at(-0.02, -0.082), at(-0.002, -0.074)],
      mm(5) * k,
      "bone",
      "mandíbula",
    ),
    segmentRibbon(at(-0.002, -0.074), at(0.008, -0.03), mm(5) * k, "bone", "mandíbula"),
    ellipseShape(...at(-0.068, -0.092), mm(8) * k, mm(8) * k, "bone", "queixo"),
    segmentRibbon(at(-0.034, -0.096), at(-0.022, -0.098), mm(3) * k, "bone", "hioide"),
    ringPolygon(underScalp, muscles, "fat", "gordura do rosto"),
    ringPolygon(outline(0), underScalp, "skin", "couro cabeludo"),
  ];
}

/** A stretch of the windpipe's void. */
export function airwayShape(from: Point, to: Point): Shape {
  // A null material makes this a void. Capsules have round ends, so stretches that share an end
  // point join without a gap.
  return capsulePart(from, to, mm(5), null, "via aérea");
}

/** From the nose down to a point in the neck. */
export function headAirway(cx: number, cy: number, neckPoint: Point): Shape[] {
  const nose: Point = [cx - 0.016, cy - 0.02];
  const palate: Point = [cx - 0.012, cy - 0.042];
  const throat: Point = [cx - 0.014, cy - 0.075];
  // Each stretch starts where the one before ends, which keeps the passage open from nose to neck.
  // The offsets above are plain metres from the head's centre and do not scale with a head size.
  return [airwayShape(nose, palate), airwayShape(palate, throat), airwayShape(throat, neckPoint)];
}

/** Where the airway of a neck ends under the throat. */
export function airwayPoint(x: number, bottomY: number, topY: number): Point {
  // neckShapes ends its own airway at this point too, so a change here moves both sides of the
  // joint together.
  return [x - mm(28), bottomY + 0.8 * (topY - bottomY)];
}

export function neckShapes(x: number, bottomY: number, topY: number): Shape[] {
  // f is 0 at the bottom of the neck and 1 at the top, and it is not clamped: values outside that
  // range run on into the trunk or the head. For a neck from −0.18 to −0.055, f = 1.22 lies 27.5
  // mm above the top. Only heights stretch with the neck; offsets in x are fixed.
  const height = (f: number) => bottomY + f * (topY - bottomY);
  const at = (offset: number, f: number): Point => [x + offset, height(f)];
  /** The cervical spine curves a little forward. */
  const spine = (f: number, offset = 0): Point => at(mm(14 - 4 * f - 4 * Math.sin(Math.PI * f)) + offset, f);
  // The points go up the front, over the top and down the back. Weights belong to points by
  // position, so a point added or removed needs the same change in the list of weights.
  const outline = smoothOffsetter(
    [
      at(-0.05, -0.1),
      at(-0.052, 0.2),
      at(-0.05, 0.55),
      at(-0.044, 0.9),
      at(-0.036, 1.1),
      at(0, 1.22),
      at(0.05, 1.2),
      at(0.06, 0.95),
      at(0.06, 0.55),
      at(0.064, 0.15),
      at(0.068, -0.1),
      at(0.01, -0.18),
    ],
    [0, 1, 1, 1, 0.5, 0, 0.5, 1, 1, 1, 0, 0],
    1,
  );
  // The core opens the returned list and the bands close it, with the organs and bones between
  // them.
  const { core, bands } = tissueBands(outline, "pescoço", SKIN_THICKNESS, mm(5));
  // Six vertebrae sit at f = 0.03, 0.20 and so on up to 0.88. The curve puts them about 14 mm
  // behind x at the bottom, 14 − 2 − 4 = 8 mm at mid-height and 10 mm at the top. In each, the
  // marrow comes after the bone that surrounds it.
  const vertebrae = [0, 1, 2, 3, 4, 5].flatMap((k) => {
    const f = 0.03 + 0.17 * k;
    // The tip lies 38 mm behind the curve and is then lowered by 7 mm, so the process slopes down
    // and back from its root at 22 mm.
    const [processX, processY] = spine(f, mm(38));
    return [
      turnedRectPart(...spine(f), mm(19), mm(12), 0.05, "bone", "vértebra cervical"),
      turnedRectPart(...spine(f), mm(13), mm(6), 0.05, "fat", "vértebra cervical: medula"),
      segmentRibbon(spine(f, mm(22)), [processX, processY - mm(7)], mm(3.5), "bone", "processo espinhoso"),
    ];
  });
  // The discs are one unbroken ribbon, and the vertebrae after it leave cartilage showing only
  // between them. In the same way the airway follows the larynx and windpipe it passes through,
  // and the cord follows the vertebrae so that it runs on behind them without a break.
  return [
    core,
    ribbonShape([at(mm(18), 0.95), at(-mm(6), 0.55)], mm(1.8), "fat", "pescoço: fáscia"),
    turnedRectPart(...at(-mm(28), 0.62), mm(22), mm(42), -0.12, "cartilage", "laringe"),
    segmentRibbon(at(-mm(26), -0.05), at(-mm(28), 0.62), mm(10), "cartilage", "traqueia"),
    airwayShape(at(-mm(26), -0.1), airwayPoint(x, bottomY, topY)),
    segmentRibbon(at(-mm(6), -0.05), at(-mm(4), 0.95), mm(7), "organ", "esôfago"),
    ellipseShape(...at(-mm(38), 0.18), mm(8), mm(16), "organ", "tireoide"),
    segmentRibbon(at(-mm(16), -0.05), at(-mm(12), 1), mm(5), "blood", "carótida"),
    ribbonShape([spine(-0.05), spine(0.5), spine(1.05)], mm(9), "cartilage", "discos cervicais"),
    ...vertebrae,
    ribbonShape([spine(-0.1, mm(20)), spine(0.5, mm(20)), spine(1.1, mm(20))], mm(5), "brain", "medula"),
    ...bands,
  ];
}
