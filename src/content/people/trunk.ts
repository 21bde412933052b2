// The trunk in section, cut through the middle: organs, spine, ribs and pelvis. Metres; the chest looks toward −x.
import { mm } from "../../scene/geometry";
import type { Point, Shape } from "../../scene/sceneTypes";
import { type Profile, polygonPart, profileAt, turnedRectPart } from "../sectionParts";
import { airwayShape, NECK_X, SKIN_THICKNESS } from "./head";
import {
  ellipseShape,
  type InsetOutline,
  ribbonShape,
  segmentRibbon,
  smoothOffsetter,
  softPolygon,
  tissueBands,
} from "./outlineKit";

/** Profiles are rows of (height fraction, x). */
export const TRUNK_FRONT_PROFILE: Profile = [
  [0, -0.072],
  [0.05, -0.1],
  [0.11, -0.116],
  [0.19, -0.126],
  [0.28, -0.13],
  [0.37, -0.127],
  [0.45, -0.119],
  [0.53, -0.117],
  [0.61, -0.121],
  [0.7, -0.128],
  [0.78, -0.128],
  [0.86, -0.123],
  [0.92, -0.111],
  [0.965, -0.093],
];

export const TRUNK_BACK_PROFILE: Profile = [
  [0, 0.1],
  [0.03, 0.111],
  [0.08, 0.116],
  [0.15, 0.116],
  [0.23, 0.108],
  [0.3, 0.099],
  [0.38, 0.095],
  [0.46, 0.099],
  [0.55, 0.106],
  [0.64, 0.113],
  [0.74, 0.117],
  [0.83, 0.115],
  [0.9, 0.107],
  [0.95, 0.097],
];

/**
 * Takes the place of TRUNK_BACK_PROFILE when seated. The hollow of the waist is nearly gone: at
 * about 0.4 of the height the back lies at 0.116 instead of some 0.096. The spine profile is the
 * same for both.
 */
const SEATED_BACK_PROFILE: Profile = [
  [0, 0.115],
  [0.1, 0.12],
  [0.26, 0.12],
  [0.4, 0.116],
  [0.52, 0.113],
  [0.66, 0.112],
  [0.8, 0.106],
  [0.92, 0.096],
  [0.95, 0.09],
];

/** Middle of the vertebral bodies. */
const SPINE_PROFILE: Profile = [
  [0.07, 0.074],
  [0.16, 0.062],
  [0.24, 0.047],
  [0.31, 0.034],
  [0.37, 0.026],
  [0.44, 0.022],
  [0.52, 0.028],
  [0.6, 0.04],
  [0.7, 0.052],
  [0.8, 0.057],
  [0.9, 0.054],
  [1, 0.044],
];

/**
 * COVER includes this layer but is a separate number in millimetres, so a change here has to be
 * carried over to it by hand.
 */
const TRUNK_FAT = mm(12);
/** Skin and fat over the muscles, mm. */
const COVER = 16.5;

/** A point of the trunk's front, back or spine at a height fraction, moved by millimetres, or taken to another height. */
type TrunkPoint = (f: number, offset?: number, heightFraction?: number) => Point;

interface Trunk {
  readonly tall: number;
  readonly height: (f: number) => number;
  readonly at: (x: number, f: number) => Point;
  readonly front: TrunkPoint;
  readonly back: TrunkPoint;
  readonly spine: TrunkPoint;
}

/**
 * Sets up the coordinates that the organ functions share. Heights stretch with the trunk, depths
 * do not: from -0.015 to 0.555 the trunk is 0.57 m tall and height(0.5) is 0.27, while a profile
 * gives the same x for a trunk of another length.
 */
function trunkFrame(bottomY: number, topY: number, backProfile: Profile): Trunk {
  const tall = topY - bottomY;
  const height = (f: number) => bottomY + f * tall;
  // The profile is read at f, but the point is placed at heightFraction: spine(0.66, 8, 0.64)
  // takes the spine's x at 0.66, goes 8 mm toward the back and lands at height 0.64. Positive
  // offsets point to +x, so parts inside the body use positive ones from the front and negative
  // ones from the back.
  const along =
    (profile: Profile): TrunkPoint =>
    (f, offset = 0, heightFraction = f) => [profileAt(profile, f) + mm(offset), height(heightFraction)];
  return {
    tall,
    height,
    at: (x, f) => [x, height(f)],
    front: along(TRUNK_FRONT_PROFILE),
    back: along(backProfile),
    spine: along(SPINE_PROFILE),
  };
}

/** Cut at the hip and at the neck, where other parts go on. */
function trunkOutline({ at }: Trunk, backProfile: Profile): InsetOutline {
  // One closed loop: up the front, over the neck, down the back and along the hip. The weights are
  // 1 along most of the skin, 0 on the inner points of both cuts and 0.5 or 0.6 near their
  // corners. toReversed makes a copy; reversing in place would upset the shared profile for later
  // calls.
  const rows: (readonly [x: number, f: number, weight: number])[] = [
    [-0.045, 0, 0],
    ...TRUNK_FRONT_PROFILE.map(([f, x]) => [x, f, f === 0 ? 0.5 : 1] as const),
    [-0.074, 0.99, 1],
    [-0.052, 1, 0.6],
    [-0.02, 1.02, 0],
    [0.02, 1.03, 0],
    [0.058, 1.015, 0.6],
    [0.08, 0.985, 1],
    ...backProfile.toReversed().map(([f, x]) => [x, f, 1] as const),
    [0.09, 0, 0.6],
    [0.05, 0, 0],
    [0, 0, 0],
  ];
  // Points and weights are matched by index, so both lists have to come from the same rows in the
  // same order.
  return smoothOffsetter(
    rows.map(([x, f]) => at(x, f)),
    rows.map(([, , weight]) => weight),
    1,
  );
}

function fasciae({ front, back }: Trunk): Shape[] {
  const sheet = (label: string, ...points: Point[]) => ribbonShape(points, mm(1.8), "fat", label);
  return [
    sheet("fáscia toracolombar", back(0.3, -46), back(0.5, -44), back(0.7, -40), back(0.9, -34)),
    sheet("bainha do reto", front(0.1, 30), front(0.3, 30), front(0.5, 29), front(0.6, 28)),
    sheet("fáscia peitoral", front(0.66, 24), front(0.78, 26), front(0.9, 24)),
    sheet("borda do glúteo", back(0.3, -18), back(0.18, -30), back(0.08, -36), back(0.02, -30, 0.01)),
  ];
}

function chestOrgans({ height, at, front, spine }: Trunk): Shape[] {
  const windpipe = NECK_X - mm(27);
  const fork = spine(0.8, -44);
  const bronchus = (offset: number, f: number): Point => at(fork[0] + mm(offset), f);
  // 52 mm is also the heart's longer half-axis. However the ellipse is tilted, its front edge
  // therefore stays at least COVER behind the skin at this height.
  const [heartX] = front(0.68, COVER + 52);
  const heartY = height(0.685);
  // The aorta rises from the heart, bends over and runs down before the spine.
  const archFrom = heartX + mm(8);
  const [archTo, archY] = [spine(0.82, -26)[0], height(0.8)];
  // The angle falls from π to 0, so the arch starts at archFrom, above the heart, and ends at
  // archTo, the x where the descending aorta begins. With `half` at about 40 mm it rises some 32
  // mm above archY.
  const arch = Array.from({ length: 9 }, (_, j): Point => {
    const angle = Math.PI - (Math.PI * j) / 8;
    const half = (archTo - archFrom) / 2;
    return [(archFrom + archTo) / 2 + half * Math.cos(angle), archY + 0.8 * half * Math.sin(angle)];
  });
  return [
    softPolygon(
      [
        front(0.62, COVER + 14),
        front(0.72, COVER + 16),
        front(0.84, COVER + 14),
        front(0.93, COVER + 16, 0.95),
        at(-0.03, 1.005),
        at(0.02, 1),
        spine(0.93, 4),
        spine(0.8, 10),
        spine(0.66, 8, 0.64),
        spine(0.58, 2, 0.555),
        spine(0.58, -20, 0.565),
        at(-0.02, 0.64),
        front(0.6, COVER + 12),
      ],
      "lung",
      "pulmão",
    ),
    segmentRibbon(at(windpipe, 0.995), fork, mm(10), "cartilage", "traqueia"),
    airwayShape(at(windpipe, 1.01), spine(0.81, -44)),
    segmentRibbon(fork, bronchus(28, 0.74), mm(6.5), "cartilage", "brônquio"),
    segmentRibbon(fork, bronchus(-30, 0.73), mm(6), "cartilage", "brônquio"),
    segmentRibbon(at(NECK_X - mm(5), 0.995), spine(0.58, -24), mm(7), "organ", "esôfago"),
    ellipseShape(heartX, heartY, mm(52), mm(40), "heart", "coração", -0.55),
    ellipseShape(heartX - mm(8), heartY - mm(6), mm(26), mm(15), "blood", "ventrículo", -0.55),
    ellipseShape(heartX + mm(22), heartY + mm(16), mm(15), mm(11), "blood", "átrio", -0.55),
    ribbonShape(
      [[heartX + mm(6), heartY + mm(26)], [archFrom, archY - mm(10)], ...arch, spine(0.82, -26)],
      mm(7),
      "blood",
      "arco aórtico",
    ),
    ribbonShape([spine(0.82, -26), spine(0.66, -26), spine(0.5, -26)], mm(7), "blood", "aorta"),
    ribbonShape(
      [
        front(0.585, COVER + 4),
        front(0.62, 60, 0.625),
        at(-0.04, 0.64),
        at(-0.005, 0.635),
        spine(0.6, -24, 0.59),
        spine(0.55, -6, 0.535),
      ],
      mm(5),
      "muscle",
      "diafragma",
    ),
  ];
}

function bellyOrgans({ tall, at, front, spine }: Trunk): Shape[] {
  const loops = [0, 1, 2].flatMap((row) =>
    [0, 1, 2].map((column) => {
      // Rows lie at fractions 0.4, 0.315 and 0.23, and the middle column hangs 0.03 lower so that
      // the loops interlock. Columns are 34 mm apart and a loop is about 48 mm wide, so neighbours
      // overlap.
      const f = 0.4 - 0.085 * row - (column === 1 ? 0.03 : 0);
      const centre = front(f, COVER + 30 + 34 * column);
      return ellipseShape(...centre, mm(24), 0.04 * tall, "intestine", "intestino delgado", 0.4 * (column - 1));
    }),
  );
  const bowel = (label: string, halfWidth: number, ...points: Point[]) =>
    ribbonShape(points, mm(halfWidth), "colon", label);
  return [
    ...loops,
    bowel("cólon transverso", 17, front(0.45, COVER + 22), at(-0.04, 0.465), spine(0.46, -40)),
    bowel("cólon descendente", 12, spine(0.44, -40), spine(0.3, -42), spine(0.2, -44, 0.19)),
    bowel("cólon ascendente", 14, front(0.15, COVER + 26), front(0.28, COVER + 22, 0.3), front(0.42, COVER + 22, 0.44)),
    bowel("reto", 13, spine(0.2, -44, 0.19), spine(0.16, -40, 0.12), spine(0.1, -34, 0.04)),
    ellipseShape(...front(0.1, COVER + 34, 0.105), mm(32), 0.045 * tall, "organ", "bexiga"),
    ellipseShape(...front(0.06, COVER + 48, 0.045), mm(14), mm(11), "organ", "próstata"),
    softPolygon(
      [
        front(0.58, COVER + 6),
        front(0.6, 55, 0.615),
        at(-0.05, 0.628),
        at(-0.01, 0.62),
        at(-0.002, 0.56),
        at(-0.02, 0.505),
        front(0.47, COVER + 20),
        front(0.5, COVER + 4),
      ],
      "liver",
      "fígado",
    ),
    ellipseShape(...at(0.006, 0.545), mm(30), 0.05 * tall, "stomach", "estômago", 0.3),
    ellipseShape(...spine(0.49, -46, 0.495), mm(28), mm(8), "organ", "pâncreas", 0.25),
    ellipseShape(...spine(0.58, -34, 0.575), mm(19), 0.032 * tall, "spleen", "baço"),
    ellipseShape(...spine(0.45, -35, 0.445), mm(17), 0.048 * tall, "kidney", "rim"),
  ];
}

/** Sizes in mm; `process` is the spinous process, which drops as it leaves the body. */
const VERTEBRAE = [
  { count: 5, from: 0.345, step: 0.048, w: 30, h: 23, process: { length: 22, drop: 6, halfWidth: 4.5 } },
  { count: 12, from: 0.585, step: 0.0345, w: 26, h: 17, process: { length: 18, drop: 12, halfWidth: 3.5 } },
];

function vertebrae({ spine, back }: Trunk): Shape[] {
  // The first group ends at 0.345 + 4 * 0.048 = 0.537, and one more such step gives 0.585, where
  // the second begins. The two have to be changed together to keep the column even.
  return VERTEBRAE.flatMap(({ count, from, step, w, h, process }) =>
    Array.from({ length: count }, (_, k) => from + step * k).flatMap((f) => {
      const [x, y] = spine(f);
      const [x0, y0] = spine(Math.max(0, f - 0.01));
      const [x1, y1] = spine(Math.min(1.05, f + 0.01));
      // The spine's direction over a short stretch round f, less a quarter turn: an upright
      // stretch gives 0, and one that moves back as it rises gives a negative tilt. This keeps the
      // bodies square to the curve.
      const tilt = Math.atan2(y1 - y0, x1 - x0) - Math.PI / 2;
      const behind = (distance: number, drop: number): Point => [
        x + mm(distance) * Math.cos(tilt),
        y + mm(distance) * Math.sin(tilt) - mm(drop),
      ];
      const body = [
        turnedRectPart(x, y, mm(w), mm(h), tilt, "bone", "vértebra"),
        turnedRectPart(x, y, mm(w - 7), mm(h - 7), tilt, "fat", "vértebra: medula"),
      ];
      // At the neck the back slopes in: its skin covers the process, or there is none.
      const length = Math.min(process.length, 1000 * (back(f, -14)[0] - x) - 30);
      // At f = 0.93 the standing back leaves about 101 - 14 - 51 = 36 mm, so 6 mm of process
      // remain after the 30 mm up to its root. The seated back leaves 94 - 14 - 51 = 29 mm, the
      // length becomes -1 and the vertebra gets no process.
      if (length < 5) return body;
      // The root lies 30 mm behind the middle of the body, clear of the cord, which backbone draws
      // from 16 to 26 mm behind it.
      const ends = [behind(30, 0), behind(30 + length, process.drop)] as const;
      return [...body, segmentRibbon(...ends, mm(process.halfWidth), "bone", "processo espinhoso")];
    }),
  );
}

function backbone(trunk: Trunk): Shape[] {
  const { spine } = trunk;
  const discs = Array.from({ length: 23 }, (_, k) => spine(0.33 + 0.03 * k));
  const cord = Array.from({ length: 12 }, (_, k) => spine(0.4 + 0.05 * k, 21));
  // The discs are one unbroken ribbon, and the vertebrae listed after it leave it in view only
  // between them. The marrow of the sacrum follows its bone, being 5 mm narrower on either side
  // and shorter at both ends.
  return [
    ribbonShape(discs, mm(12), "cartilage", "discos"),
    ...vertebrae(trunk),
    ribbonShape([...cord, spine(0.99, 21)], mm(5), "brain", "medula"),
    ribbonShape([spine(0.32), spine(0.24, 4), spine(0.16, 8), spine(0.08, 6)], mm(15), "bone", "sacro"),
    ribbonShape([spine(0.31), spine(0.24, 4), spine(0.16, 8), spine(0.09, 6)], mm(10), "fat", "sacro: medula"),
    segmentRibbon(spine(0.08, 6), spine(0.05, 0, 0.045), mm(7), "bone", "cóccix"),
  ];
}

function ribCage({ front, back }: Trunk): Shape[] {
  const ribs = [0, 1, 2, 3, 4, 5, 6].flatMap((k) => {
    const f = 0.61 + 0.047 * k;
    // Cartilage and bone share this point, so they meet without a gap. The cartilage runs from
    // 24.5 to 42.5 mm behind the front skin and drops by 0.024 of the trunk's height on the way.
    const joint = front(f, COVER + 26, f - 0.024);
    return [
      segmentRibbon(front(f, COVER + 8), joint, mm(4), "cartilage", "cartilagem costal"),
      segmentRibbon(joint, front(f, COVER + 38, f - 0.034), mm(4), "bone", "costela"),
      segmentRibbon(back(f, -COVER - 6, f + 0.012), back(f, -COVER - 22, f - 0.018), mm(4.5), "bone", "costela"),
    ];
  });
  return [
    ...ribs,
    ribbonShape(
      [
        front(0.62, COVER + 6, 0.625),
        front(0.75, COVER + 6, 0.76),
        front(0.86, COVER + 6, 0.87),
        front(0.95, COVER + 10, 0.955),
      ],
      mm(7),
      "bone",
      "esterno",
    ),
    segmentRibbon(front(0.955, COVER + 12, 0.97), front(0.955, 70, 0.99), mm(8), "bone", "clavícula"),
    softPolygon(
      [
        back(0.7, -COVER - 2),
        back(0.86, -COVER + 2),
        back(0.96, -COVER, 0.965),
        back(0.95, -COVER - 26, 0.955),
        back(0.84, -COVER - 14, 0.82),
      ],
      "bone",
      "escápula",
    ),
  ];
}

function pelvis({ height, at, front, spine }: Trunk, hipX: number): Shape[] {
  // A fraction, so it depends on the trunk's height: in the standing figure, 0.615 m tall, it
  // gives 0.114 * 0.615 = 0.07 m, the distance by which the trunk begins below the hip joint.
  const hipY = height(0.114);
  const fromHip = (x: number, y: number): Point => [hipX + mm(x), hipY + mm(y)];
  // The socket is open below.
  const arc = (r: number) =>
    Array.from({ length: 13 }, (_, j) => {
      // Thirteen points from -27° to 207° in steps of 19.5°, which leaves 126° open at the bottom.
      const angle = Math.PI * (-0.15 + (1.3 * j) / 12);
      return fromHip(r * Math.cos(angle), r * Math.sin(angle));
    });
  // For the socket the inner arc is reversed so that the outline runs out along 35 mm and back
  // along 27 mm, a horseshoe 8 mm thick. Without that, the polygon would cross itself.
  return [
    ribbonShape([spine(0.28, 10, 0.29), spine(0.22, 2, 0.21), fromHip(30, 22)], mm(7), "bone", "ílio"),
    polygonPart([...arc(35), ...arc(27).reverse()], "bone", "acetábulo"),
    segmentRibbon(fromHip(-26, -16), front(0.03, COVER + 16, 0.035), mm(8), "bone", "púbis"),
    segmentRibbon(fromHip(20, -22), at(hipX + mm(40), 0.02), mm(9), "bone", "ísquio"),
    ellipseShape(...at(hipX + mm(42), 0.025), mm(13), mm(10), "bone", "túber isquiático"),
  ];
}

/**
 * The chosen back profile has to go to both trunkFrame and trunkOutline, or ribs and spinous
 * processes would be measured from another back than the skin. hipX moves only the pelvis. The
 * core comes first and the bands last, with the inner parts between them.
 */
export function torsoShapes(bottomY: number, topY: number, hipX = 0, seated = false): Shape[] {
  const backProfile = seated ? SEATED_BACK_PROFILE : TRUNK_BACK_PROFILE;
  const trunk = trunkFrame(bottomY, topY, backProfile);
  const { core, bands } = tissueBands(trunkOutline(trunk, backProfile), "tronco", SKIN_THICKNESS, TRUNK_FAT);
  return [
    core,
    ...fasciae(trunk),
    ...chestOrgans(trunk),
    ...bellyOrgans(trunk),
    ...backbone(trunk),
    ...ribCage(trunk),
    ...pelvis(trunk, hipX),
    ...bands,
  ];
}
