/*
 * Checks how readDraft turns a stored record into a draft. Cell values go by material name,
 * through the table stored with them, into the present numbering. Damage beside the sheet is
 * replaced field by field, whereas a damaged sheet makes the whole record null.
 */
import { expect, test } from "vitest";
import { MATERIALS, materialIndex } from "../../sim/state/materials/materials";
import { readDraft } from "./drafts";

const ART = { w: 2, h: 1, cell: 0.005, data: Uint8Array.of(7, 9) };
const DRAFT = {
  art: ART,
  name: " Dart\n",
  id: "meu_dart_ab12",
  speed: 900,
  anchoring: "base",
  vehicleHull: true,
  carried: { massScale: 2, bending: -1 },
  materials: { 7: "copper", 9: "unobtainium" },
  at: "2026-05-04T10:00:00.000Z",
};

// Value 7 is stored as copper and becomes copper's present index + 1; value 9 names a material
// that isn't known, so its cell becomes 0, empty. The bending of -1 is dropped without losing
// massScale.
test("a draft outlives a change of the material table", () => {
  const { content, at } = readDraft(DRAFT) ?? {};
  expect(content?.art.data).toEqual(Uint8Array.of(materialIndex("copper") + 1, 0));
  expect(content).toMatchObject({ name: "Dart", id: DRAFT.id, speed: 900, anchoring: "base", vehicleHull: true });
  expect(content?.carried).toEqual({ massScale: 2 });
  expect(at).toBe(DRAFT.at);
});

test("one from before there were material maps is read in the old order", () => {
  const data = readDraft({ ...DRAFT, materials: undefined })?.content.art.data ?? [];
  expect(Array.from(data, (value) => MATERIALS[value - 1].id)).toEqual(["al_6061", "copper"]);
});

test("what is damaged beside the sheet falls back", () => {
  const damaged = { art: ART, name: 5, id: 7, speed: 0, anchoring: "wall", vehicleHull: "yes", carried: null };
  expect(readDraft(damaged)?.content).toMatchObject({
    name: "",
    id: null,
    speed: 800,
    anchoring: "edges",
    vehicleHull: false,
    carried: {},
  });
  expect(readDraft({ ...DRAFT, speed: 100_001 })?.content.speed).toBe(800);
});

// The wide sheet has as many cells as w × h asks for, so its width alone is what gets it refused.
test.each([
  ["nothing", undefined],
  ["a list", [DRAFT]],
  ["a sheet that is too wide", { ...DRAFT, art: { ...ART, w: 2049, data: new Uint8Array(2049) } }],
  ["missing cells", { ...DRAFT, art: { ...ART, h: 2 } }],
  ["cells without a size", { ...DRAFT, art: { ...ART, cell: 0 } }],
])("%s is no draft", (_, record) => {
  expect(readDraft(record)).toBeNull();
});
