/*
 * Checks sections by probing them: each case pairs a projectile with points and the material
 * expected there, and one runner draws the projectile and looks up the same points. The origin is
 * the middle of the length and the nose points to +x, so a shell of 295 mm runs from -147.5 to
 * 147.5. Two close points with different materials pin the edge between two parts.
 */
import { expect, test } from "vitest";
import { mm } from "../../scene/geometry";
import { materialAt } from "../testSection";
import { apfsdsDef, bulletDef, cappedApShell, type ProjectileDef, withDefaultParams } from "./model";
import { projectileShapes } from "./shapes";

/**
 * Thickness in millimetres. On the 9 mm bullet, 0.5 leaves a core 4 mm in half-height, so y = 4.2
 * at the base is copper.
 */
const copper = (thickness: number) => ({ thickness: mm(thickness), material: "copper" });
/**
 * The charge is half as wide as the calibre: 18.75 mm on each side of the axis for 75 mm, hence
 * explosive at y = 18 and steel at 20.
 */
const charge = { material: "explosive_d", mass: 0.018 };

/** What lies at points of the section, in millimetres. */
type Section = [x: number, y: number, material: string | null][];

/**
 * Null stands for a void as well as for a point outside the body. In the sleeved rod the gap
 * between core pieces is twice the 4 mm sleeve, which is why x = -54 is copper between tungsten at
 * -59 and -49.
 */
const CASES: [string, ProjectileDef, Section][] = [
  [
    "a capped shell holds its charge behind the caps, and a delay between the fuze and the charge",
    cappedApShell("shell", "", mm(75), mm(295), 750, { filler: charge }),
    [
      [-145, 0, "steel_hha"],
      [-130, 0, "fuze_inertia"],
      [-100, 0, "delay_pellet"],
      [-78, 0, "explosive_d"],
      [-78, 18, "explosive_d"],
      [-78, 20, "steel_hha"],
      [-78, 30, "steel_maraging"],
      [-4, 0, "steel_hha"],
      [85, 0, "steel_maraging"],
      [95, 0, "al_6061"],
      [147, 0, "al_6061"],
    ],
  ],
  [
    "a charge that is too long stops before the nose",
    cappedApShell("shell", "", mm(75), mm(295), 750, { filler: { ...charge, mass: 1 }, cap: 0 }),
    [
      [8, 0, "explosive_d"],
      [10, 0, "steel_hha"],
    ],
  ],
  [
    "a charge without room is left out with its fuze",
    cappedApShell("shell", "", mm(75), mm(120), 750, { filler: charge }),
    [
      [-48, 0, "steel_hha"],
      [-30, 0, "steel_hha"],
      [0, 0, "steel_hha"],
    ],
  ],
  [
    "the core of a jacketed bullet is bare at the base, and a hollow point is open",
    bulletDef("bullet", "", 370, { caliber: mm(9), length: mm(15), jacket: copper(0.5), cavity: 0.7 }),
    [
      [-7.4, 0, "lead"],
      [-7.4, 4.2, "copper"],
      [2.5, 0, "lead"],
      [3, 0, null],
      [7, 0, null],
    ],
  ],
  [
    "a cylinder is closed at both ends",
    {
      ...bulletDef("cylinder", "", 1, { caliber: mm(10), length: mm(20), jacket: copper(1), boatTail: 0.2 }),
      family: "cylinder",
    },
    [
      [-9.5, 0, "copper"],
      [-9.5, 4.9, "copper"],
      [0, 3.9, "lead"],
      [9.5, 4.9, "copper"],
    ],
  ],
  [
    "a sleeved rod has its core in pieces",
    apfsdsDef("rod", "", mm(31), mm(574), 1700, "tungsten", {}, { jacket: copper(4), coreSegments: 2 }),
    [
      [-285, 0, "copper"],
      [-282, 11, "tungsten"],
      [-282, 12, "copper"],
      [-59, 0, "tungsten"],
      [-54, 0, "copper"],
      [-49, 0, "tungsten"],
      [205, 0, "al_7075"],
      [-280, 49, "al_7075"],
      [-280, -49, "al_7075"],
      [-200, 25, null],
    ],
  ],
  [
    "a shell as thick as its sphere leaves one solid ball",
    { ...bulletDef("ball", "", 1, { caliber: mm(10), jacket: copper(5) }), family: "sphere" },
    [
      [4.9, 0, "lead"],
      [5.1, 0, null],
    ],
  ],
];

test.each(CASES)("%s", (_, def, section) => {
  const shapes = projectileShapes(def);
  // The coordinates stay in the result, so a failure shows which points differ and what lies there
  // instead.
  expect(section.map(([x, y]) => [x, y, materialAt(shapes, x, y)])).toEqual(section);
});

test("a drawn projectile without a drawing has no shapes", () => {
  const def: ProjectileDef = { id: "", name: "", family: "pixels", defaultSpeed: 1, params: withDefaultParams({}) };
  expect(projectileShapes(def)).toEqual([]);
});
