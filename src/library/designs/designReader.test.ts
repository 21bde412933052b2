/*
 * Checks reading design files: what survives a round trip through the writer, what gets a whole
 * file refused, what costs a file one entry, and what is dropped without a word. These outcomes
 * differ in how they show: a refused file throws, a rejected entry leaves a line in `problems`,
 * and a dropped field leaves no trace. The constants describe a small valid bullet, plate and
 * sheet, and the cases spoil one thing at a time by spreading changes over them. Helpers wrap the
 * results into the text of a file, so the tests go through the same entry point as a real import.
 */
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { bytesToBase64 } from "../../base64";
import type { PixelArt } from "../../scene/sceneTypes";
import { materialIndex } from "../../sim/state/materials/materials";
import { cleanText } from "./designFields";
import { countStructuralTokens, parseDesignFile } from "./designReader";
import { serializeDesigns } from "./designWriter";
import type { DesignEntry } from "./materialMaps";

type Fields = Record<string, unknown>;

/**
 * A cell holds the index of its material plus 1, because 0 stands for an empty cell.
 */
const LEAD = materialIndex("lead") + 1;
const TNT = materialIndex("tnt") + 1;

const PARAMS = { caliber: 0.01, length: 0.03, noseFraction: 0.4, pointiness: 0.6, boatTail: 0.1, core: "lead" };
const BULLET = { family: "bullet", id: "dart", name: "Dart", params: PARAMS, defaultSpeed: 800 };
/**
 * A sheet as it stands in a file, with its cells as base64 under `$bytes`; `ART` is a sheet as the
 * program holds it.
 */
const SHEET = { w: 2, h: 2, cell: 0.001, data: { $bytes: "AQEAAg==" } };
const ART: PixelArt = { w: 2, h: 2, cell: 0.001, data: Uint8Array.of(LEAD, LEAD, 0, TNT) };
/**
 * The file's own numbering of materials. The reader goes by the names, so these numbers needn't
 * agree with `LEAD` and `TNT`.
 */
const MATERIALS = { 1: "lead", 2: "tnt" };
const PLATE = {
  id: "wall",
  name: "Wall",
  anchoring: "free",
  spec: { kind: "block", width: 1, height: 2, material: "ice" },
};
const layered = (layers: unknown) => ({ ...PLATE, spec: { kind: "layered", height: 1, layers } });
/**
 * `fields` is spread last and can replace anything in the plate, its `spec` included.
 */
const drawn = (sheet: unknown = SHEET, fields: Fields = {}) => ({
  ...PLATE,
  spec: { kind: "pixels", art: sheet },
  ...fields,
});

/** The text of a file with these entries. */
function fileOf(designs: unknown, fields: Fields = {}): string {
  // `fields` comes last so that a test can replace the format or version. A field set to undefined
  // vanishes from the JSON, which is how the file without a version is made.
  return JSON.stringify({ format: "tarvex/designs", version: 1, designs, ...fields });
}

function entryOf(def: Fields): Fields {
  // The kind follows from the definition: only targets have a `spec`. A case for a target without
  // one must therefore write its entry by hand.
  return { kind: "spec" in def ? "target" : "projectile", materials: MATERIALS, def };
}

/** The definition as it is taken from a file; fails when the file has anything to tell. */
function taken(def: Fields): object {
  // Since no problem may be reported, whatever is missing from the result was dropped silently.
  const { designs, problems } = parseDesignFile(fileOf([entryOf(def)]));
  expect(problems).toEqual([]);
  return designs[0].def;
}

test("designs come back from a file as they were", () => {
  const layer = { thickness: 0.01, material: "lead", gap: 0.02, label: "Back", welded: false };
  const part = { thickness: 0.001, material: "copper" };
  const stretch = { length: 0.002, material: "steel_hha" };
  // Several values sit where a careless check would lose them: a damping and a penetration of 0, a
  // negative year, a seat at the origin. Each design is tagged "mine" already, because the reader
  // adds that tag where it is missing and the result would then differ from the input.
  const designs: DesignEntry[] = [
    {
      kind: "projectile",
      def: {
        ...BULLET,
        family: "rod",
        params: {
          ...PARAMS,
          jacket: part,
          sleeve: part,
          tip: stretch,
          windshield: stretch,
          fins: { span: 0.03, chord: 0.01, material: "al_7075", calibre: true },
          filler: { material: "tnt", mass: 0.2 },
          fuze: { delay: 0.001 },
          cavity: 0.5,
          baseCavity: { diameter: 0.5, depth: 0.2 },
          coreSegments: 3,
        },
        roundClass: "APHE",
        gun: 0.02,
        referenceMass: 0.1,
        year: -300,
        origin: "Greece",
        penetrationMm: 0,
        penetrationNote: "at 100 m",
        description: "Heavy.",
        tags: ["historical", "mine"],
        slab: 1.5,
        jet: "heat_jet",
        tandem: { split: -0.01 },
      },
    },
    { kind: "projectile", def: { ...BULLET, family: "pixels", art: ART, tags: ["mine"] } },
    {
      kind: "target",
      def: {
        ...PLATE,
        anchoring: "base",
        spec: { kind: "pixels", art: ART },
        tags: ["mine"],
        aimPoint: [0.001, -0.002],
        seat: [0, 0],
        crewSeat: [0.0005, 0],
        hull: "vehicle",
        damping: 0,
        massScale: 2,
        bending: 3,
      },
    },
    {
      kind: "target",
      def: { ...PLATE, anchoring: "edges", spec: { kind: "layered", height: 1, layers: [layer] }, tags: ["mine"] },
    },
  ];
  const text = serializeDesigns(designs);
  expect(parseDesignFile(text)).toEqual({ designs, problems: [] });
  // The round trip alone would also pass if writer and reader changed their format together. This
  // pins what the file itself looks like, including the names that go with the cell numbers of a
  // sheet.
  expect(JSON.parse(text)).toMatchObject({
    format: "tarvex/designs",
    version: 1,
    designs: [
      { materials: {} },
      { materials: { [LEAD]: "lead", [TNT]: "tnt" }, def: { art: { w: 2, data: {} } } },
      {},
      {},
    ],
  });
});

test.each(["48n6", "aim9", "aim120", "gustavCarbide", "gustavConcrete", "gustavExplosive"])(
  "the built-in design %s is a file like any other",
  (name) => {
    // The path is relative to the working directory, so the tests have to be run from the root of
    // the project.
    const text = readFileSync(`src/content/projectiles/designs/${name}.json`, "utf8");
    expect(parseDesignFile(text)).toMatchObject({ designs: [{ kind: "projectile" }], problems: [] });
  },
);

// The million brackets are no valid JSON either, but their message differs from that of the file
// that was cut off: they are turned away before a parse error could be reported. Version 1.1 and a
// missing version get the same answer.
test.each<[string, string, string]>([
  ["a text that is too long", " ".repeat(64 * 1024 * 1024 + 1), "too large"],
  ["a text that would keep the parser busy", "[".repeat(1_000_001), "not a Tarvex library"],
  ["a file that was cut off", fileOf([entryOf(PLATE)]).slice(0, -9), "not valid JSON"],
  ["a list", "[]", "not a Tarvex library"],
  ["a file of another program", '{"format":"other","version":1}', "not a Tarvex library"],
  ["a file of a newer version", fileOf([], { version: 1.1 }), "newer version"],
  ["a file without a version", fileOf([], { version: undefined }), "newer version"],
])("%s is refused", (_, text, message) => {
  expect(() => parseDesignFile(text)).toThrow(message);
});

test("only what is outside of texts counts as structure", () => {
  // Counted are the opening brace, the opening bracket and four commas, which makes 6; colons and
  // closing signs are not. The escaped quote must not end the first text, and the escaped
  // backslash must not keep the last one open.
  expect(countStructuralTokens('{"a,[\\"{": [1, 2], "b": "\\\\"}, ,', 100)).toBe(6);
  // Counting stops as soon as the limit is passed, so four commas with a limit of 2 give 3.
  expect(countStructuralTokens(",,,,", 2)).toBe(3);
});

// `toString` and `__proto__` are names that plain objects inherit, so a careless lookup would take
// them for a known family or material. The two layers of 60 m are each within the 100 m allowed
// for a length; only their sum of 120 m is not. Too many layers are reported in the same words as
// none. The name "Hill" shows that messages use the cleaned text, without the blanks and the mark
// that turns the direction.
test.each<[string, unknown, string]>([
  ["an entry that is none", 3, "design 1: the entry came empty."],
  ["an entry of no kind", { kind: "map", def: { name: " Hill\u202e " } }, "“Hill”: the entry is neither"],
  ["an unknown family", entryOf({ ...BULLET, family: "toString" }), "unknown family: toString"],
  ["no id", entryOf({ ...BULLET, id: "\u0007 " }), "the id is missing"],
  ["a text for a number", entryOf({ ...BULLET, defaultSpeed: "800" }), "the speed is not a number"],
  ["no size", entryOf({ ...BULLET, params: { ...PARAMS, length: 0 } }), "the length has an impossible value"],
  ["a bullet of 101 m", entryOf({ ...BULLET, params: { ...PARAMS, length: 101 } }), "the length has an impossible"],
  ["no params", entryOf({ ...BULLET, params: null }), "the calibre is not a number"],
  ["a share above 1", entryOf({ ...BULLET, params: { ...PARAMS, boatTail: 1.1 } }), "the boat tail is out of range"],
  ["no material", entryOf({ ...BULLET, params: { ...PARAMS, core: "__proto__" } }), "“__proto__” does not exist"],
  ["a filler of nothing", entryOf({ ...BULLET, params: { ...PARAMS, filler: { mass: 1 } } }), "filler is missing"],
  ["an unknown anchoring", entryOf({ ...PLATE, anchoring: "glue" }), "unknown anchoring: glue"],
  ["no spec", { kind: "target", def: { ...PLATE, spec: undefined } }, "does not say what it is made of"],
  ["vector shapes", entryOf({ ...PLATE, spec: { kind: "custom", shapes: [] } }), "vector shapes are not imported"],
  ["an unknown target kind", entryOf({ ...PLATE, spec: { kind: "fog" } }), "unknown target kind: fog"],
  ["no layers", entryOf(layered([])), "the layers are missing"],
  ["too many layers", entryOf(layered(Array(65).fill({ thickness: 0.01, material: "ice" }))), "the layers are missing"],
  ["an empty layer", entryOf(layered([{ thickness: 1, material: "ice" }, null])), "layer 2 is empty"],
  [
    "a stack of 120 m",
    entryOf(layered(Array(2).fill({ thickness: 60, material: "ice" }))),
    "total thickness of the layers",
  ],
  ["no sheet", entryOf(drawn(null)), "the drawing is missing"],
  ["half a column", entryOf(drawn({ ...SHEET, w: 2.5 })), "the sheet has an impossible size"],
  ["more cells than a sheet has", entryOf(drawn({ ...SHEET, h: 2049 })), "the sheet has an impossible size"],
  ["cells too small", entryOf(drawn({ ...SHEET, cell: 0.0000099 })), "the cell has an impossible size"],
  [
    "fewer bytes than cells",
    entryOf(drawn({ ...SHEET, data: { $bytes: "AQEA" } })),
    "bytes of the drawing do not match",
  ],
  [
    "one byte more than cells",
    entryOf(drawn({ ...SHEET, data: { $bytes: "AQEAAgE=" } })),
    "bytes of the drawing do not match",
  ],
  ["no base64", entryOf(drawn({ ...SHEET, data: { $bytes: "AQE\nAg==" } })), "bytes of the drawing do not match"],
  ["no known material", { ...entryOf(drawn()), materials: { 1: "phlogiston" } }, "only of materials that do not exist"],
  ["no material map", { ...entryOf(drawn()), materials: undefined }, "only of materials that do not exist"],
])("a design with %s is left out, and the others are taken", (_, entry, problem) => {
  // The spoiled entry comes first, so the wall is only found if reading goes on after a failure.
  const { designs, problems } = parseDesignFile(fileOf([entry, entryOf(PLATE)]));
  expect(designs).toMatchObject([{ def: { id: "wall" } }]);
  // The list must hold exactly this one problem: an entry is given up at its first fault, and the
  // good one adds nothing.
  expect(problems).toEqual([expect.stringContaining(problem)]);
});

// The tags show the limit of 12. The number and the empty text are skipped and " a " is trimmed,
// so reading stops after a to l. "mine" is not among them and goes in front, which leaves room for
// 11: a to k. The length of 150 m is kept for a drawn projectile, whereas a bullet of 101 m is
// refused in the table above.
test.each<[string, Fields, Fields]>([
  ["unknown fields", { ...PLATE, spec: PLATE.spec, crew: [], onclick: "x" }, { crew: undefined, onclick: undefined }],
  [
    "facts that can't be",
    { ...BULLET, gun: 0, year: 1.5, slab: 3 },
    { gun: undefined, year: undefined, slab: undefined },
  ],
  [
    "parts that are none",
    { ...BULLET, params: { ...PARAMS, fuze: { delay: 1 }, coreSegments: 9, jacket: 1 } },
    { params: PARAMS },
  ],
  ["a filler without a mass", { ...BULLET, params: { ...PARAMS, filler: { material: "tnt" } } }, { params: PARAMS }],
  ["a jet that is no jet", { ...BULLET, jet: "9mm_fmj", tandem: { split: 0 } }, { jet: undefined, tandem: undefined }],
  [
    "points out of reach",
    { ...PLATE, aimPoint: [2.1, 0], seat: [0], crewSeat: [1, 1] },
    { aimPoint: undefined, seat: undefined, crewSeat: [1, 1] },
  ],
  ["tags of all kinds", { ...PLATE, tags: [1, " a ", "", ..."bcdefghijklmn"] }, { tags: ["mine", ..."abcdefghijk"] }],
  ["tags that are no list", { ...PLATE, tags: "mine, yours" }, { tags: ["mine"] }],
  ["odd texts", { ...PLATE, id: "__proto__", name: "<b>{reason}</b>\n" }, { id: "__proto__", name: "<b>{reason}</b>" }],
  [
    "a length beyond 100 m, drawn",
    {
      ...BULLET,
      family: "pixels",
      params: { ...PARAMS, length: 150 },
      art: { w: 150, h: 1, cell: 1, data: { $bytes: bytesToBase64(new Uint8Array(150)) } },
    },
    { params: { ...PARAMS, length: 150 } },
  ],
])("%s are cleaned away, or harmless", (_, def, expected) => {
  const design = taken(def);
  // Only the fields named in a case are compared. An expected undefined means that the field is
  // gone, since reading a missing property gives undefined too.
  for (const [name, value] of Object.entries(expected)) expect(Reflect.get(design, name)).toEqual(value);
});

test("cells of a material that doesn't exist here are left empty, and the user is told", () => {
  // One known material is enough to keep the design. With none left, the entry would be rejected,
  // as in the table of spoiled designs.
  const { designs, problems } = parseDesignFile(
    fileOf([{ ...entryOf(drawn()), materials: { 1: "phlogiston", 2: "tnt" } }]),
  );
  // The design is taken and a problem is reported as well, so an entry in `problems` doesn't
  // always mean that a design was left out.
  expect(designs).toMatchObject([{ def: { spec: { art: { data: Uint8Array.of(0, 0, 0, TNT) } } } }]);
  expect(problems).toEqual([expect.stringMatching(/^“Wall”: .*\(2\)/)]);
});

test("a file may hold 500 designs, and tells of 20 problems", () => {
  // All 501 entries have the same id, and 500 are still kept: the reader doesn't merge duplicates.
  const many = parseDesignFile(fileOf(Array(501).fill(entryOf(PLATE))));
  expect(many.designs).toHaveLength(500);
  expect(many.problems).toEqual(["Only the first 500 designs of a file are read; 1 was left out."]);
  const bad = parseDesignFile(fileOf(Array(30).fill(null)));
  // Of 30 problems 20 are told in full, and one more line sums up the other 10.
  expect(bad.problems).toHaveLength(21);
  expect(bad.problems[20]).toBe("…and 10 more.");
  // Designs that are no list don't make the reader throw; the file counts as one without any.
  expect(parseDesignFile(fileOf("none")).problems).toEqual(["The file holds no design."]);
});

// Tab, carriage return and line feed each become a blank, hence the two blanks before "line two";
// other control characters go without a replacement. The rocket takes two code units, so a cut at
// 5 would split it and the text ends at 4 instead. A cut that leaves a blank at the end is trimmed
// again. In the last case only the first 4 × 1 + 16 = 20 characters are looked at, all of them
// control characters, so "late" is never reached.
test.each<[string, number, string]>([
  ["line\tone\r\nline two", 40, "line one  line two"],
  ["\u0000a\u202eb\u2066c\u200f\u007f", 40, "abc"],
  ["\ufeff\u00a0x\u2003", 40, "x"],
  [`abcd\u{1f680}`, 5, "abcd"],
  ["abc def", 4, "abc"],
  [`${"\u0007".repeat(20)}late`, 1, ""],
])("the text %j is cleaned", (text, length, expected) => {
  expect(cleanText(text, length)).toBe(expected);
});
