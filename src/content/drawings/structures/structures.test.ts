/*
 * Checks the drawn structures by their geometry alone, without firing a shot. Most tests look a
 * target up by its id, turn it into shapes and then measure connection, size, the material at a
 * point or the number of parts with a label. The furniture tests call the drawing functions
 * directly and compare a plain piece with its mirrored twin. Shapes from targetShapes carry label,
 * while those straight from the drawing functions carry rotulo and pontos. Sizes are in metres,
 * but points of a section are in millimetres.
 */
import { expect, test } from "vitest";
import { polygonOf } from "../../../scene/geometry";
import { spacingForBudget } from "../../../sim/state/bake/bodyShapes";
import { defaultShot } from "../../placement";
import { allProjectiles } from "../../projectiles/registry";
import { DEFAULT_QUALITY, getQualityPreset } from "../../quality";
import { targetHeight, targetShapes, targetToBody, targetWidth } from "../../targets/model";
import { getTarget } from "../../targets/registry";
import { largestPiece, materialAt, probeSection, touchingShare } from "../../testSection";
import type { DrawnShape } from "../drawnKit";
import { BUILDING_3STOREY } from "./building";
import {
  bedShapes,
  bookshelfShapes,
  chairShapes,
  fridgeShapes,
  paintingShapes,
  sofaShapes,
  stoveShapes,
  toiletShapes,
  tvRackShapes,
} from "./furniture";
import { DRAWN_STRUCTURES } from "./index";

// Runs over the whole list, so a structure added to DRAWN_STRUCTURES is covered without a new row
// here.
test.each(DRAWN_STRUCTURES)("nothing of $id falls off before a shot", (def) => {
  // The spacing follows from the particle budget of the default quality with this target as the
  // only body, so a change of that preset can change the result.
  const spacing = spacingForBudget(
    { bodies: [targetToBody(def, [0, 0], 0)] },
    getQualityPreset(DEFAULT_QUALITY).budget,
  );
  // A share of exactly 1 means that a single loose part is enough to fail.
  expect(largestPiece(targetShapes(def), spacing)).toBe(1);
  // This check takes no spacing, so it judges the contacts in the drawing itself, whatever the
  // quality.
  expect(touchingShare(targetShapes(def))).toBeGreaterThan(0.9999);
});

test.each([
  ["bunker_casemate", 14.6, 5.75],
  ["house_furnished", 12.2, 5.17],
  ["building_3storey", 16.3, 12.3],
  ["safe_vault", 0.906, 1.5],
  ["gas_station", 24.3, 9.64],
  ["power_substation", 23.564529, 11.53],
  ["water_tower", 11.7, 18.97],
  ["office_glass_6", 12.6, 31.322],
  ["aircraft_shelter", 23.6, 9.75],
  ["military_checkpoint", 19.8, 7.136901],
])("%s is %f m long and %f m high", (id, width, height) => {
  const def = getTarget(id);
  // Six digits allow a difference below 0.0000005 m. The 24.3 of the petrol station equals its
  // layout's back minus street, 11.7 + 12.6, so moving either line means a new number in the
  // table.
  expect(targetWidth(def)).toBeCloseTo(width, 6);
  expect(targetHeight(def)).toBeCloseTo(height, 6);
});

/** Millimetres, in the drawing's own coordinates. */
test.each([
  [
    "bunker_casemate",
    "the barrel, with air around it, in the slot of the armour",
    -2450,
    [2250, 2300, 2350],
    ["steel_hha", null, "steel_rha"],
  ],
  [
    "bunker_casemate",
    "the periscope above and below the earth on the roof",
    -1300,
    [5000, 5300, 5700],
    ["steel_mild", "soil", "steel_mild"],
  ],
  [
    "bunker_casemate",
    "a bar of the front wall that ends at the embrasure",
    -4380,
    [1400, 2320, 3000],
    ["steel_mild", null, "steel_mild"],
  ],
  [
    "house_furnished",
    "the pane in its opening, between sill and lintel",
    -5300,
    [980, 1600, 2300],
    ["granite", "glass", "concrete"],
  ],
  ["house_furnished", "an empty water tank on the slab", -1200, [3160, 3300, 3910], ["fiberglass", null, "fiberglass"]],
  [
    "building_3storey",
    "a column chord that runs through every floor",
    2170,
    [100, 3400, 6600, 9840],
    ["steel_mild", "steel_mild", "steel_mild", "steel_mild"],
  ],
  ["building_3storey", "no floor in the stairwell, but a roof", 2000, [3400, 6600, 9805], [null, null, "concrete"]],
  [
    "safe_vault",
    "the upper bolt in its frame, over the gap of the door",
    -310,
    [1300, 1408, 1450, 1485],
    ["steel_304", "steel_304", "steel_304", "concrete_hs"],
  ],
  [
    "gas_station",
    "petrol below its level, and air between the two walls of the tank",
    -6800,
    [490, 540, 592, 700, 1880, 1920],
    ["fiberglass", null, "steel_mild", "gasoline", "gasoline", null],
  ],
  [
    "gas_station",
    "sand and slab inside the spill bucket",
    -7350,
    [2880, 2910, 2950, 3040, 3100],
    ["fiberglass", "sand", "concrete", "steel_mild", "cast_iron"],
  ],
  [
    "gas_station",
    "goods at the spine of a shelf, lower than those in front of them",
    3500,
    [3300, 3385, 3400],
    ["uhmwpe", "uhmwpe", null],
  ],
  [
    "power_substation",
    "no oil right under the lid of the transformer",
    380,
    [1500, 3900, 4050, 4140],
    ["cast_iron", "oil_hydraulic", null, "steel_mild"],
  ],
  [
    "power_substation",
    "the open gap between the contacts of the breaker",
    -2850,
    [4500, 4690, 4760, 4850, 4940],
    ["fiberglass", "al_6061", "alumina", null, "alumina"],
  ],
  [
    "water_tower",
    "one column of water from the riser into the tank",
    0,
    [1000, 1300, 2400, 12900, 13100, 13170, 16200, 16400],
    ["cast_iron", "water", "water", "water", "water", "steel_304", "water", null],
  ],
  [
    "office_glass_6",
    "a landing door in the core wall of each floor, and none of the machine room",
    -1380,
    [1400, 2600, 5000, 19400, 20600, 24000],
    ["steel_304", "concrete", "steel_304", "steel_304", "concrete", "concrete"],
  ],
  [
    "office_glass_6",
    "the mullion right behind the left glass",
    -5420,
    [440, 1500, 3500],
    ["al_6061", "al_6061", "al_6061"],
  ],
  [
    "office_glass_6",
    "air behind the right glass, which hangs on transoms",
    5420,
    [440, 1500, 3500],
    ["al_6061", null, null],
  ],
  [
    "aircraft_shelter",
    "the liner, and two layers of bars in the arch",
    100,
    [8380, 8425, 8480, 8530, 8650, 8770, 8820],
    [null, "steel_mild", "concrete", "steel_mild", "concrete", "steel_mild", "concrete"],
  ],
  [
    "aircraft_shelter",
    "air over the fuel of the cart",
    -6800,
    [790, 1000, 1320, 1340, 1450, 1520],
    ["al_6061", "diesel", "diesel", null, null, "al_6061"],
  ],
  [
    "military_checkpoint",
    "the powder of live rounds under their cases, in a can in a crate",
    7560,
    [530, 570, 660, 820, 910, 950],
    ["wood_pine", "steel_mild", "propellant", "brass", "steel_mild", "wood_pine"],
  ],
] as const)("a section shows what a shot meets: %s, %s", (id, _, x, heights, materials) => {
  const shapes = targetShapes(getTarget(id));
  // Heights and materials pair up by position, and null stands for air. For the petrol station at
  // x = 3500, the bottles at the spine of the first shelf unit start at 3280 and end at 3392, so
  // 3385 still meets uhmwpe and 3400 meets nothing.
  expect(heights.map((y) => materialAt(shapes, x, y))).toEqual(materials);
});

/** Without its supports, at least this share of the structure is loose. */
test.each([
  [
    "office_glass_6",
    "the lift car hangs on its ropes and its cable",
    0.015,
    ["cabos de aço da cabine", "cabo de manobra"],
  ],
  ["office_glass_6", "the counterweight hangs on its ropes", 0.009, ["cabos de aço do contrapeso"]],
  [
    "aircraft_shelter",
    "the fighter stands on its tyres, between chocks, hose and earthing cable",
    0.15,
    ["pneu", "calço", "mangueira de abastecimento", "cabo de aterramento"],
  ],
])("in %s %s, and touches nothing else", (id, _, loose, supports) => {
  // Takes the named supports away and keeps all else; a shape without a label counts as "" and
  // stays.
  const shapes = targetShapes(getTarget(id)).filter(({ label = "" }) => !supports.includes(label));
  // If the hanging or standing part touched anything besides its supports, it would still belong
  // to the largest piece and the share would stay near 1. For the lift car it has to fall below 1
  // - 0.015 = 0.985.
  expect(largestPiece(shapes, 0.03)).toBeLessThan(1 - loose);
});

test.each([
  ["gas_station", "montante", 14],
  ["gas_station", "terça", 8],
  ["power_substation", "saia do isolador", 65],
  ["power_substation", "aleta do radiador", 6],
  ["power_substation", "óleo do radiador", 5],
  ["water_tower", "degrau", 44],
  ["water_tower", "degrau de dentro", 10],
  ["water_tower", "degrau do costado", 11],
  ["water_tower", "aro da gaiola", 9],
  ["office_glass_6", "diagonal da viga", 96],
  ["office_glass_6", "tirante do forro", 36],
  ["office_glass_6", "luminária", 24],
  ["office_glass_6", "suporte do duto", 24],
  ["office_glass_6", "bico de sprinkler", 36],
  ["military_checkpoint", "saco de areia", 26],
  ["military_checkpoint", "arame da tela", 22],
])("%s has as many parts of a row as fit: %s", (id, part, count) => {
  // Labels are compared whole, so the 44 of "degrau" in the water tower do not include "degrau de
  // dentro" or "degrau do costado", which have rows of their own.
  expect(targetShapes(getTarget(id)).filter(({ label }) => label === part)).toHaveLength(count);
});

// Counts the diagonals of the entire building, 48 in all; it does not look at how they are spread
// over the columns.
test("each column is laced all the way up", () => {
  const lacing = BUILDING_3STOREY.formas.filter(({ rotulo }) => rotulo === "armadura do pilar (diagonal)");
  expect(lacing).toHaveLength(2 * 24);
});

test("a round of any length starts in the open, not in the concrete of the shelter that it is aimed into", () => {
  const shelter = getTarget("aircraft_shelter");
  // One lookup is built from the shapes and then used again for each round.
  const materialOf = probeSection(targetShapes(shelter));
  for (const round of allProjectiles()) {
    const { x, y } = defaultShot(shelter, round);
    const half = round.params.length / 2;
    // Tests both ends and the middle of the round along its axis, since a long one could have its
    // centre in the open and an end in the concrete. A round 0.8 m long is probed at x - 0.4, x
    // and x + 0.4; the factor 1000 turns metres into the millimetres of the section. The id names
    // the round when the check fails.
    for (const place of [x - half, x, x + half]) expect(materialOf(1000 * place, 1000 * y), round.id).toBeNull();
  }
});

/** Left and right end of the parts with one of these labels, or of all parts. */
function extent(parts: readonly DrawnShape[], ...labels: readonly string[]): number[] {
  const chosen = parts.filter(({ rotulo }) => labels.length === 0 || labels.includes(rotulo));
  const { minX, maxX } = polygonOf(chosen.flatMap(({ pontos }) => pontos));
  // Rounded to a millionth, so that ends reached by different sums can be compared with toEqual.
  return [minX, maxX].map((x) => Math.round(x * 1e6) / 1e6);
}

// Each piece is drawn at x = 3. The label names a part that sits off-centre, and the last number
// is the width over which the piece is mirrored; the painting has 0 and turns about x = 3 itself.
test.each([
  ["sofa", sofaShapes(3, 0), sofaShapes(3, 0, true), "estrutura do encosto", 0.9],
  ["chair", chairShapes(3, 0), chairShapes(3, 0, true), "pé e encosto da cadeira", 0.42],
  ["bed", bedShapes(3, 0, 2), bedShapes(3, 0, 2, true), "cabeceira", 2],
  ["TV", tvRackShapes(3, 0, 1.2), tvRackShapes(3, 0, 1.2, true), "tela da TV", 1.2],
  ["fridge", fridgeShapes(3, 0), fridgeShapes(3, 0, true), "puxador", 0.7],
  ["stove", stoveShapes(3, 0), stoveShapes(3, 0, true), "vidro do forno", 0.6],
  ["toilet", toiletShapes(3, 0), toiletShapes(3, 0, true), "caixa acoplada", 0.68],
  ["painting", paintingShapes(3, 0), paintingShapes(3, 0, true), "moldura", 0],
])("a mirrored %s keeps its place and faces the other way", (_, plain, mirrored, side, width) => {
  // Mirrors about the middle, 3 + width / 2, which sends x to 6 + width - x. For the sofa, 0.9
  // wide, 3 becomes 3.9 and 3.9 becomes 3; reverse then puts the smaller end first again.
  const turned = (ends: readonly number[]) => ends.map((x) => Math.round((6 + width - x) * 1e6) / 1e6).reverse();
  expect(extent(mirrored, side)).toEqual(turned(extent(plain, side)));
  expect(extent(mirrored)).toEqual(turned(extent(plain)));
  // Guards the choice of part: one that lies symmetrically would pass the checks above even if the
  // mirror flag did nothing.
  expect(extent(mirrored, side)).not.toEqual(extent(plain, side));
});

test.each([
  [1, 2],
  [2.2, 5],
])("a bookshelf %f m high has %i rows of books", (height, rows) => {
  // A row of books is one shape, so counting the label counts the rows: 2 at a height of 1 m and 5
  // at 2.2 m.
  expect(bookshelfShapes(0, 0, 0.35, height).filter(({ rotulo }) => rotulo === "livros")).toHaveLength(rows);
});
