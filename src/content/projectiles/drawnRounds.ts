// The rounds that are drawn part by part.
import { ellipsePoints, mm } from "../../scene/geometry";
import type { Shape } from "../../scene/sceneTypes";
import { circlePart, type Profile, polygonPart, profileAt } from "../sectionParts";
import type { ProjectileDef } from "./model";
import { boxOutline, mirrorOutline, noseRadius, ogiveOutline, rectOutline, shiftOutline, upperSide } from "./outlines";
import {
  bandParts,
  drawnDef,
  noseFuzeShapes,
  ogiveProfile,
  profileBand,
  profileOutline,
  shellWithCharge,
  trapezoidOutline,
} from "./roundParts";

/** Above the axis, below it. */
const SIDES = [1, -1] as const;

/**
 * Lists its parts in metres, with the nose toward +x and the origin halfway along the shell;
 * drawnDef turns them into a sheet. The number at the end of a part is its layer: a higher layer
 * covers a lower one, so a charge can lie in a body that is drawn solid. The four sizes for
 * drawnDef are length, calibre, sheet height and cell. Parts must fit within half the length and
 * half the height on either side of the origin: the band reaches 15.6 mm, so the sheet is 32 mm
 * high and not 30.
 */
export function heShell30(): ProjectileDef {
  // The last argument of the fuze repeats the nose of the body: the radius of 15 is half of 30,
  // and the nose length of 36 is 0.4 × 90. Change both together, or fuze and body follow different
  // curves.
  const parts = [
    ...shellWithCharge(mm(30), mm(90), 0.4, 0.7, mm(4), "comp_b"),
    ...bandParts(mm(-36), mm(-24), mm(12.4), mm(15.6), "copper", 2, "cinta de forçamento"),
    ...noseFuzeShapes(
      mm(45),
      mm(16),
      0,
      0,
      mm(5),
      mm(30),
      { collar: "steel_cast", body: "steel_304", cap: "brass" },
      { r: mm(15), noseLen: mm(36), pointiness: 0.7 },
    ),
  ];
  return drawnDef("he_shell", "30 mm HE shell", 1000, parts, mm(90), mm(30), mm(32), mm(0.25), {
    roundClass: "HE",
    referenceMass: 0.36,
    description:
      "Autocannon shell: a thin steel body full of explosive, a copper driving band and a nose fuze that fires on the first thing it touches.",
    tags: ["autocannon", "explosive"],
  });
}

export function heShell105(): ProjectileDef {
  // Here too the nose matches the body: 0.35 × 300 = 105. The fuze starts at 150 - 40 = 110 mm and
  // the booster ends at 112 mm, so the two overlap by 2 mm.
  const parts = [
    ...shellWithCharge(mm(105), mm(300), 0.35, 0.7, mm(12), "comp_b"),
    ...bandParts(mm(-126), mm(-96), mm(45.5), mm(54), "copper", 2, "cinta de forçamento"),
    ...noseFuzeShapes(
      mm(150),
      mm(40),
      0,
      0,
      mm(35),
      mm(105),
      { collar: "steel_cast", body: "steel_304", cap: "brass", booster: [mm(88), mm(112), mm(13)] },
      { r: mm(52.5), noseLen: mm(105), pointiness: 0.7 },
    ),
  ];
  return drawnDef("he_shell_105", "105 mm HE shell", 800, parts, mm(300), mm(105), mm(109), mm(0.6), {
    roundClass: "HE",
    referenceMass: 15,
    description:
      "High-explosive shell for a tank or a field gun. A booster behind the nose fuze makes sure that the whole charge goes off.",
    tags: ["tank", "artillery", "explosive"],
  });
}

export function heShell155(): ProjectileDef {
  // ogiveOutline is centred on 0, so the 605 mm body shifted by -42.5 runs from -345 to 260 mm.
  // The charge runs from -310 to 190 mm, which leaves 35 mm of steel at the base and (155 - 115) /
  // 2 = 20 mm at the sides.
  const body = shiftOutline(ogiveOutline(mm(155), mm(605), mm(235), 0.6, 0.07), mm(-42.5));
  const charge = shiftOutline(ogiveOutline(mm(115), mm(500), mm(190), 0.6, 0), mm(-60));
  // The fuze starts at 345 - 105 = 240 mm, 20 mm inside the nose of the body, so that no gap opens
  // between them.
  const parts = [
    polygonPart(body, "steel_mild", "corpo"),
    polygonPart(charge, "tnt", "carga", 1),
    ...bandParts(mm(-293), mm(-253), mm(68.5), mm(79.5), "copper", 2, "cinta de forçamento"),
    polygonPart(rectOutline(mm(-345), mm(-338), mm(62)), "steel_cast", "tampa da base", 2),
    ...noseFuzeShapes(mm(345), mm(105), mm(31), mm(12), mm(60), mm(155), {
      collar: "steel_304",
      body: "brass",
      cap: "brass",
    }),
  ];
  // The cell of 1 mm is a request: at this length the sheet gets 600 columns, and the cells grow
  // to 1.15 mm.
  return drawnDef("he_155_m107", "155 mm M107 HE", 684, parts, mm(690), mm(155), mm(155), mm(1), {
    roundClass: "HE",
    referenceMass: 43.2,
    year: 1959,
    origin: "United States",
    description:
      "For decades the standard shell of Western howitzers: a steel body filled with TNT. It bursts into about two thousand fragments.",
    tags: ["artillery", "explosive"],
  });
}

export function heFragShell125(): ProjectileDef {
  // Only the upper fin is written out, as pairs of x and y. Its root at 30 mm lies on the surface
  // of the tail tube, and the hub with its radius of 37 mm covers the joint.
  const fin = [mm(-335), mm(30), mm(-265), mm(30), mm(-290), mm(125), mm(-335), mm(125)];
  // The body runs from -165 to 255 mm and the charge from -140 to 190 mm. The tail tube ends at
  // -145 mm, 20 mm inside the body, but on a lower layer, so the body covers that end.
  const body = shiftOutline(ogiveOutline(mm(125), mm(420), mm(170), 0.6, 0.08), mm(45));
  const charge = shiftOutline(ogiveOutline(mm(92), mm(330), mm(120), 0.6, 0), mm(25));
  const parts = [
    polygonPart(rectOutline(mm(-335), mm(-145), mm(30)), "steel_mild", "tubo da cauda"),
    polygonPart(fin, "steel_mild", "aleta"),
    polygonPart(mirrorOutline(fin), "steel_mild", "aleta"),
    polygonPart(rectOutline(mm(-335), mm(-265), mm(37)), "steel_hha", "cubo do estabilizador", 1),
    ...SIDES.map((side) => circlePart(mm(-321), side * mm(46), mm(6), "steel_304", "pino da aleta", 2)),
    polygonPart(body, "steel_mild", "corpo", 1),
    polygonPart(charge, "rdx", "carga", 2),
    ...bandParts(mm(-105), mm(-73), mm(54.5), mm(64), "copper", 3, "cinta de obturação"),
    ...noseFuzeShapes(mm(335), mm(100), mm(26), mm(11), mm(55), mm(125), {
      collar: "steel_hha",
      body: "steel_304",
      cap: "steel_mild",
    }),
  ];
  // The sheet is twice as high as the calibre because the fins reach 125 mm from the axis on both
  // sides.
  return drawnDef("he_125_3of26", "125 mm 3OF26 HE-FRAG", 850, parts, mm(670), mm(125), mm(250), mm(1), {
    roundClass: "HE",
    referenceMass: 23,
    year: 1975,
    origin: "Soviet Union",
    description:
      "High-explosive shell for the smooth-bore gun of the T-72. Without rifling to spin it, it needs fins to fly nose first.",
    tags: ["tank", "explosive"],
  });
}

export function mortarBomb81(): ProjectileDef {
  // Lower half of the body, from tail to nose. The cone widens from 15 to 40.5 mm, then 16 steps
  // lead to x = -15 + 165 = 150 mm. The nose curve is scaled so that 14 + 26.5 gives the same 40.5
  // mm; change one of these numbers alone and a step appears at x = -15 mm.
  const lower = [mm(-90), mm(-15), mm(-15), mm(-40.5)];
  for (let k = 1; k <= 16; k++) lower.push(mm(-15 + (165 * k) / 16), -mm(14 + 26.5 * noseRadius(k / 16, 0.55)));
  const fin = [mm(-250), mm(15), mm(-190), mm(15), mm(-200), mm(38), mm(-250), mm(38)];
  // The charge spans 45 ± 105 mm and so ends at 150 mm together with the body. The booster, from
  // 122 to 146 mm, lies in its front end, where the fuze begins at 250 - 110 = 140 mm.
  const parts = [
    polygonPart(rectOutline(mm(-250), mm(-80), mm(15)), "al_7075", "tubo da cauda"),
    polygonPart(fin, "al_7075", "aleta"),
    polygonPart(mirrorOutline(fin), "al_7075", "aleta"),
    polygonPart(rectOutline(mm(-240), mm(-190), mm(18)), "al_6061", "cubo das aletas", 1),
    polygonPart(rectOutline(mm(-250), mm(-240), mm(11)), "brass", "cartucho de ignição", 2),
    polygonPart([...lower, ...upperSide(lower)], "steel_mild", "corpo", 1),
    polygonPart(ellipsePoints(mm(45), 0, mm(105), mm(32.5), 40), "comp_b", "carga", 2),
    ...bandParts(mm(-23), mm(-7), mm(35.5), mm(40.5), "rubber", 3, "anel de obturação"),
    ...noseFuzeShapes(mm(250), mm(110), mm(17), mm(8), mm(40), mm(81), {
      collar: "steel_304",
      body: "al_6061",
      cap: "al_6061",
      booster: [mm(122), mm(146), mm(9)],
    }),
  ];
  return drawnDef("mortar_81_m821", "81 mm M821 mortar bomb", 250, parts, mm(500), mm(81), mm(81), mm(0.6), {
    roundClass: "HE",
    referenceMass: 4.14,
    year: 1996,
    origin: "United States",
    description:
      "Finned bomb that is dropped down the barrel and comes back out at up to 250 m/s. It falls steeply, behind walls and into trenches, and the nose fuze fires it on landing.",
    tags: ["artillery", "explosive"],
  });
}

export function handGrenadeF1(): ProjectileDef {
  const parts = [polygonPart(ellipsePoints(mm(-15), 0, mm(46), mm(27.5), 48), "cast_iron", "corpo")];
  // Six grooves, 21.6° apart from 36° to 144°, which keeps them off the rear tip and behind the
  // fuze. For k = 0 the groove sits at x = -52.2 and y = 16.2 mm.
  for (let k = 0; k < 6; k++) {
    const angle = Math.PI * (0.2 + (0.6 * k) / 5);
    const x = mm(-15 - 46 * Math.cos(angle));
    const y = mm(27.5 * Math.sin(angle));
    // The material null cuts a hole. The groove starts 1 mm outside the surface, so that it is
    // open, and goes 3.5 mm deep, short of the charge.
    const groove = boxOutline(x - mm(1.3), x + mm(1.3), y - mm(3.5), y + mm(1));
    parts.push(polygonPart(groove, null, "ranhura", 5), polygonPart(mirrorOutline(groove), null, "ranhura", 5));
  }
  // The detonator runs from inside the charge, which ends at 14 mm, to the front face at 61 mm,
  // where an impact reaches it directly. Its layer is above charge and fuze body, so it passes
  // through both.
  parts.push(
    polygonPart(ellipsePoints(mm(-15), 0, mm(29), mm(17.5), 40), "tnt", "carga", 1),
    polygonPart(rectOutline(mm(27), mm(61), mm(10)), "steel_mild", "espoleta", 2),
    polygonPart(rectOutline(mm(-21), mm(61), mm(3.2)), "primer_poly", "detonador", 4),
  );
  return drawnDef("grenade_f1", "F-1 hand grenade", 20, parts, mm(122), mm(55), mm(60), mm(0.4), {
    roundClass: "HE",
    referenceMass: 0.6,
    year: 1939,
    origin: "Soviet Union",
    description:
      "Notched cast iron round a charge of TNT. The real fuze burns for three or four seconds; this one goes off as soon as it hits something.",
    tags: ["explosive", "grenade"],
  });
}

export function moabBomb(): ProjectileDef {
  const wall = mm(60);
  const step = mm(50);
  const tail = -4.535;
  const bulkhead = -2.695;
  const front = 4.595;
  // Pairs of x and radius in metres, from tail to nose. Skin, tail compartment and charge are all
  // cut from this one profile, each with its own range and wall, so a change here moves them
  // together. The nose values 1.4, 0.515 and 0.5 return in the fuze below and must agree with it.
  const profile: Profile = [[tail, 0.33], [bulkhead, 0.515], ...ogiveProfile(front - 1.4, 1.4, 0.515, 0.5)];
  // The tail compartment needs a layer above the skin, to hollow it, and below the guidance kit,
  // shaft and actuators, which fill it again. The bulkhead's radius of 485 mm goes 30 mm into the
  // skin, whose inner side is at 515 - 60 = 455 mm. The charge ends at 4.295, where the fuze of
  // 300 mm begins.
  const parts = [
    polygonPart(profileOutline(profile, tail, front, 0, step), "al_6061", "casca"),
    polygonPart(profileOutline(profile, tail + wall, bulkhead, wall, step), null, "compartimento da cauda", 1),
    polygonPart(rectOutline(bulkhead, -2.605, mm(485)), "steel_mild", "antepara", 2),
    polygonPart(profileOutline(profile, -2.605, 4.295, wall, step), "comp_b", "carga (H6)", 2),
    polygonPart(rectOutline(-3.515, -2.815, mm(210)), "al_7075", "kit de guiagem (GPS/INS)", 3),
    polygonPart(rectOutline(-3.435, -2.895, mm(130)), "fiberglass", "eletrônica", 4),
    polygonPart(rectOutline(tail, -3.515, mm(90)), "steel_304", "eixo", 3),
    polygonPart(rectOutline(-4.435, -3.975, mm(170)), "steel_304", "atuadores das aletas", 3),
    ...SIDES.flatMap((side) => gridFin(profile, -4.515, -4.035, side)),
    ...noseFuzeShapes(
      front,
      mm(300),
      0,
      0,
      mm(600),
      1.03,
      { collar: "steel_304", body: "steel_304", cap: "al_6061", booster: [3.875, 4.255, mm(120)] },
      { r: 0.515, noseLen: 1.4, pointiness: 0.5 },
    ),
  ];
  return drawnDef("moab", "GBU-43/B MOAB", 250, parts, 9.19, 1.03, 2.02, mm(16), {
    roundClass: "HE",
    referenceMass: 9800,
    year: 2003,
    origin: "United States",
    description:
      'The "Mother Of All Bombs": eight and a half tonnes of explosive in a thin aluminium case, steered by grid fins. It has been dropped once in war, in Afghanistan in 2017.',
    tags: ["bomb", "explosive", "modern"],
  });
}

/** A frame with three columns of four openings, on its hinge. */
function gridFin(profile: Profile, from: number, to: number, side: number): Shape[] {
  const bar = mm(70);
  // Four bars and three openings share the length: (0.48 - 4 × 0.07) / 3 = 0.067 m. Five bars and
  // four openings share the span from 420 to 1000 mm: (0.58 - 5 × 0.07) / 4 = 0.0575 m. A bar must
  // stay below 116 mm, or no height is left for the openings.
  const width = (to - from - 4 * bar) / 3;
  const height = (mm(1000) - mm(420) - 5 * bar) / 4;
  // The root lies 50 mm under the surface, within the 60 mm wall, so the fin holds in the skin
  // without reaching into the compartment. In the frame, side alone serves as the outer edge,
  // since ±1 is also ±1 m.
  const root = (x: number) => side * (profileAt(profile, x) - mm(50));
  const frame = [from, root(from), to, root(to), to, side, from, side];
  const shapes = [polygonPart(frame, "al_7075", "aleta em grade", 5)];
  for (let column = 0; column < 3; column++) {
    for (let row = 0; row < 4; row++) {
      const x = from + bar + column * (width + bar);
      // The first opening starts one bar above 420 mm. The last one ends at 490 + 3 × 127.5 + 57.5
      // = 930 mm, one bar short of the edge.
      const y = mm(490) + row * (height + bar);
      shapes.push(polygonPart(boxOutline(x, x + width, side * y, side * (y + height)), null, "célula da grade", 6));
    }
  }
  // The hinge reaches out to 380 + 75 = 455 mm and so stays clear of the first opening at 490 mm.
  shapes.push(circlePart((from + to) / 2, side * mm(380), mm(75), "steel_304", "dobradiça da aleta", 7));
  return shapes;
}

export function foabBomb(): ProjectileDef {
  const wall = mm(60);
  const step = mm(40);
  const tail = -2.75;
  const bulkhead = -1.45;
  const fuelFrom = -1.37;
  const fuelTo = 2.94;
  const front = 3.2;
  // The nose length 0.8, the radius 0.6 and the pointiness 0.42 are given again to the nose fuze
  // below; keep them equal.
  const profile: Profile = [[tail, 0.38], [bulkhead, 0.6], ...ogiveProfile(front - 0.8, 0.8, 0.6, 0.42)];
  const mixers: Shape[] = [];
  // Two rings of explosive in the fuel, each drawn as a band on both sides of the axis. On the
  // straight part the room ends at 600 - 60 = 540 mm, so the ring from 500 to 600 mm is only 40 mm
  // thick. It also stops earlier in the nose than the inner ring.
  for (const inner of [mm(300), mm(500)]) {
    for (const side of SIDES) {
      const band = profileBand(profile, fuelFrom, fuelTo, wall, inner, inner + mm(100), side, step);
      // profileBand returns null where the body has no room for the band, and then there is
      // nothing to draw.
      if (band) mixers.push(polygonPart(band, "rdx", "explosivo da mistura", 3));
    }
  }
  // The dispersing charge starts 60 mm after its tube and has a radius 60 mm smaller, so steel
  // closes it behind and at the sides. In front both end at 2.88, and the booster reaches back to
  // 2.58, 0.3 m into the charge.
  const parts = [
    polygonPart(profileOutline(profile, tail, front, 0, step), "steel_mild", "casca"),
    polygonPart(profileOutline(profile, tail + wall, bulkhead, wall, step), null, "cone da cauda", 1),
    polygonPart(rectOutline(bulkhead, fuelFrom, mm(570)), "steel_mild", "antepara", 2),
    polygonPart(profileOutline(profile, fuelFrom, fuelTo, wall, step), "gasoline", "combustível (óxido de etileno)", 2),
    ...mixers,
    polygonPart(rectOutline(fuelFrom, 2.88, mm(200)), "steel_304", "tubo do dispersor", 3),
    polygonPart(rectOutline(-1.31, 2.88, mm(140)), "rdx", "carga dispersora", 4),
    polygonPart(rectOutline(-3.2, -2.71, mm(300)), "al_6061", "contêiner do paraquedas", 3),
    polygonPart(rectOutline(-3.15, -2.77, mm(230)), "aramid", "paraquedas (dobrado)", 4),
    polygonPart(rectOutline(tail, bulkhead, mm(80)), "steel_304", "haste do paraquedas", 3),
    ...SIDES.flatMap((side) => ringFin(profile, -2.71, -1.6, side)),
    ...noseFuzeShapes(
      front,
      mm(260),
      0,
      0,
      mm(400),
      1.2,
      { collar: "steel_cast", body: "steel_mild", cap: "steel_mild", booster: [2.58, 2.9, mm(110)] },
      { r: 0.6, noseLen: 0.8, pointiness: 0.42 },
    ),
  ];
  // The parachute container starts at -3.2, behind the skin at -2.75, and sets the length: 2 × 3.2
  // = 6.4. The ring sets the height: 2 × 0.97 = 1.94.
  return drawnDef("foab", 'ATBIP "FOAB"', 180, parts, 6.4, 1.2, 1.94, mm(12), {
    roundClass: "HE",
    referenceMass: 7100,
    year: 2007,
    origin: "Russia",
    description:
      'The "Father Of All Bombs", dropped on a parachute from a Tu-160. It is thermobaric: one charge spreads the fuel, and the cloud burns all at once.',
    tags: ["bomb", "explosive", "modern"],
  });
}

/** A fin with the section of the ring that joins all fins. */
function ringFin(profile: Profile, from: number, to: number, side: number): Shape[] {
  // The root stays within the 60 mm wall. The fin has the same layer as the hollow of the tail
  // cone, so a root deeper than the wall would compete with it for the same cells.
  const root = (x: number) => side * (profileAt(profile, x) - mm(20));
  // The fin is as long as the ring at its outer edge, from -2.71 to -2.06, and slopes down to the
  // body at -1.6. It ends at 950 mm, inside the ring that spans 880 to 970 mm, so the two are
  // joined.
  const ringTo = from + mm(650);
  const fin = [from, root(from), to, root(to), ringTo, side * mm(950), from, side * mm(950)];
  return [
    polygonPart(fin, "steel_mild", "aleta", 1),
    polygonPart(boxOutline(from, ringTo, side * mm(880), side * mm(970)), "steel_cast", "anel estabilizador", 5),
  ];
}

export function efpSlug(): ProjectileDef {
  // The slug runs from -23 to 39 mm. The skirt narrows to the slug's radius of 12.5 mm and ends at
  // -21 mm, so they overlap by 2 mm and make one piece of copper.
  const slug = shiftOutline(ogiveOutline(mm(25), mm(62), mm(14), 0.45, 0), mm(8));
  const parts = [
    polygonPart(slug, "copper", "lesma", 1),
    polygonPart(trapezoidOutline(mm(-39), mm(18), mm(-21), mm(12.5)), "copper", "saia"),
  ];
  return drawnDef("efp_skeet", "EFP slug (Skeet)", 2000, parts, mm(78), mm(25), mm(38), mm(0.4), {
    roundClass: "EFP",
    referenceMass: 0.4,
    year: 1997,
    origin: "United States",
    penetrationMm: 90,
    penetrationNote: "estimated",
    description:
      "Copper dish that the blast has folded into a slug. Unlike a jet it stays in one piece over dozens of metres, so the Skeet fires it from the air at the thin roof of a tank.",
    tags: ["anti-tank"],
  });
}

export function warpShell(): ProjectileDef {
  // Battery, delay line and generator meet end to end at -230 and -180 mm; a gap there would be
  // filled by the alumina, which lies one layer below. The alumina also keeps 20 mm between the
  // generator and the tungsten.
  const parts = [
    polygonPart(ogiveOutline(mm(150), mm(640), mm(160), 0.7, 0), "tungsten", "haste"),
    polygonPart(rectOutline(mm(-305), mm(-30), mm(52)), "alumina", "isolante", 1),
    polygonPart(rectOutline(mm(-285), mm(-230), mm(30)), "battery", "bateria", 2),
    polygonPart(rectOutline(mm(-230), mm(-180), mm(12)), "delay_line", "retardo", 2),
    polygonPart(rectOutline(mm(-180), mm(-50), mm(32)), "warp_generator", "gerador Alcubierre", 2),
  ];
  return drawnDef("warp_shell", "Alcubierre shell", 600, parts, mm(640), mm(150), mm(150), mm(4), {
    description:
      "Battery, delay line and warp generator in a tungsten body. The drive starts two milliseconds into the flight.",
    tags: ["exotic"],
  });
}

export function laserShell(): ProjectileDef {
  // The three inner parts touch at -110 and -80 mm. The alumina ends at 110 mm, so the last 150 mm
  // of the laser stand bare, up to the front edge of the sheet at 260 mm.
  const parts = [
    polygonPart(rectOutline(mm(-260), mm(110), mm(65)), "alumina", "invólucro"),
    polygonPart(rectOutline(mm(-240), mm(-110), mm(45)), "hv_generator", "alta tensão", 2),
    polygonPart(rectOutline(mm(-110), mm(-80), mm(12)), "delay_line", "retardo", 2),
    polygonPart(rectOutline(mm(-80), mm(260), mm(22)), "laser_generator", "gerador de laser", 2),
  ];
  return drawnDef("laser_shell", "Laser shell", 60, parts, mm(520), mm(130), mm(130), mm(4), {
    description:
      "Laser on high voltage that shines out of the nose. Give the shell some spin, and the beam sweeps through everything around it.",
    tags: ["exotic"],
  });
}

export function buckshotLoad(): ProjectileDef {
  const radius = mm(4.19);
  // 1.1 mm between neighbours, more than three cells of 0.3 mm, keeps the balls apart on the
  // sheet. The pitch is 9.48 mm, so three of them make a square of 28.44 mm with half a gap as its
  // margin.
  const pitch = 2 * radius + mm(1.1);
  const balls: Shape[] = [];
  for (let i = -1; i <= 1; i++) {
    for (let j = -1; j <= 1; j++) balls.push(circlePart(i * pitch, j * pitch, radius, "lead", "bolinha"));
  }
  const size = 3 * pitch;
  return drawnDef("buckshot_00", "12-gauge 00 buckshot", 404, balls, size, mm(18.5), size, mm(0.3), {
    referenceMass: 0.031,
    origin: "United States",
    description: "Nine lead balls that leave the barrel as one load.",
    tags: ["small-arms", "shotgun"],
  });
}

export function multipurposeRound50(): ProjectileDef {
  // Shifted, the penetrator runs from -25 to 3 mm and the front incendiary from 16 to 26 mm. The
  // two blocks between them, 3 to 8 and 8 to 16 mm, fill the space exactly; move one part and its
  // neighbours must follow.
  const penetrator = shiftOutline(ogiveOutline(mm(8.5), mm(28), mm(9), 0.75, 0), mm(-11));
  const nose = shiftOutline(ogiveOutline(mm(6.2), mm(10), mm(8), 0.7, 0), mm(21));
  // The cup is 1.8 mm smaller than the jacket in diameter and in length, which leaves 0.9 mm of
  // copper all round.
  const parts = [
    polygonPart(ogiveOutline(mm(12.95), mm(58), mm(26), 0.7, 0.1), "copper", "jaqueta"),
    polygonPart(ogiveOutline(mm(11.15), mm(56.2), mm(25.1), 0.7, 0.1), "steel_rha", "copo", 1),
    polygonPart(penetrator, "tungsten", "penetrador", 2),
    polygonPart(rectOutline(mm(3), mm(8), mm(3.6)), "magnesium", "incendiário", 2),
    polygonPart(rectOutline(mm(8), mm(16), mm(3.4)), "petn", "explosivo", 2),
    polygonPart(nose, "magnesium", "incendiário", 2),
  ];
  return drawnDef("50bmg_mk211", ".50 BMG Mk 211 Raufoss", 915, parts, mm(58), mm(12.95), mm(12.95), mm(0.15), {
    referenceMass: 0.0435,
    year: 1991,
    origin: "Norway",
    penetrationMm: 22,
    penetrationNote: "100 m",
    description:
      "Steel cup with a tungsten penetrator, and explosive between two incendiary charges in the nose. There is no fuze: the impact lights it.",
    tags: ["small-arms", "machine-gun", "armour-piercing"],
  });
}

export function sledgehammer(): ProjectileDef {
  // Head and handle, mm: the head strikes with its face toward +x, and the handle hangs below it.
  const handle = [-16, -320, -16, 30, 16, 30, 16, -320, 19, -360, -19, -360].map(mm);
  const head = [-80, -25, -75, -30, 75, -30, 80, -25, 80, 25, 75, 30, -75, 30, -80, 25].map(mm);
  const parts = [polygonPart(handle, "wood_oak", "cabo"), polygonPart(head, "steel_mild", "cabeça", 1)];
  // The sheet is centred on the axis of the head, so the handle's reach of 360 mm counts twice:
  // 720 mm and a small margin, though the handle hangs on one side only.
  return drawnDef("hammer", "Sledgehammer", 20, parts, mm(164), mm(60), mm(728), mm(2), {
    referenceMass: 5,
    description: "Steel head on an oak handle, at 20 m/s. No licence needed.",
    tags: ["exotic", "test"],
  });
}

export function neutroniumDart(): ProjectileDef {
  // The fins start 12 mm from the axis, 1 mm inside the body's radius of 13 mm, so they hang
  // together with it. They reach back to -58 mm, past the body's end at -55 mm, hence a length of
  // 118 mm. The second fin mirrors the first by hand: change both.
  const parts = [
    polygonPart(ogiveOutline(mm(26), mm(110), mm(42), 0.9, 0), "neutronium", "corpo"),
    polygonPart([-25, 12, -48, 26, -58, 26, -55, 12].map(mm), "neutronium", "aleta", 1),
    polygonPart([-25, -12, -55, -12, -58, -26, -48, -26].map(mm), "neutronium", "aleta", 1),
  ];
  return drawnDef("neutronium_slug", "Neutronium slug", 1500, parts, mm(118), mm(26), mm(56), mm(1), {
    description: "Dart of neutron-star matter. It goes through anything and hardly slows down.",
    tags: ["exotic"],
  });
}
