/*
 * Checks the names of design files and how a long list is split over several of them. The files
 * are read back with the real `parseDesignFile`, so the limits of writer and reader are tested
 * against each other.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import type { TargetDef } from "../../content/targets/model";
import { parseDesignFile } from "./designReader";
import { designFileName, designFiles } from "./designWriter";
import type { DesignEntry } from "./materialMaps";

const PLATE: TargetDef = {
  id: "wall",
  name: "Wall",
  anchoring: "base",
  spec: { kind: "block", width: 1, height: 2, material: "ice" },
};
const entryOf = (changes: Partial<TargetDef>): DesignEntry => ({ kind: "target", def: { ...PLATE, ...changes } });

// Accents are split off and removed, other foreign characters become hyphens, and a name with
// nothing left falls back to "drawing". In the last case the cut at 40 comes after hyphens are
// trimmed, so one stays at the end.
test.each([
  ["Ação 1", "acao-1.tarvex.json"],
  ["--Tiger // Ⅱ--", "tiger.tarvex.json"],
  ["★ 弾", "drawing.tarvex.json"],
  [`${"a".repeat(39)} b`, `${"a".repeat(39)}-.tarvex.json`],
])("a file with the design %j is called %s", (name, file) => {
  expect(designFileName([entryOf({ name })])).toBe(file);
});

test("one file holds as many designs as are read back, and the rest goes into more", () => {
  // One design more than MAX_FILE_DESIGNS, so the second file holds just that one.
  const files = [...designFiles(Array(501).fill(entryOf({})))];
  expect(files.map(({ name }) => name)).toEqual([
    expect.stringMatching(/^my-designs-\d{4}-\d\d-\d\d-1\.tarvex\.json$/),
    expect.stringMatching(/^my-designs-\d{4}-\d\d-\d\d-2\.tarvex\.json$/),
  ]);
  expect(files.map(({ text }) => parseDesignFile(text).designs.length)).toEqual([500, 1]);
  expect([...designFiles([entryOf({}), entryOf({})])]).toMatchObject([{ name: designFileName([]) }]);
});

test("large drawings are shared out so that every file can be read back", () => {
  // Those of Node.js take a second for each.
  vi.stubGlobal("btoa", (text: string) => Buffer.from(text, "latin1").toString("base64"));
  vi.stubGlobal("atob", (text: string) => Buffer.from(text, "base64").toString("latin1"));
  onTestFinished(() => void vi.unstubAllGlobals());
  const art = { w: 2048, h: 2048, cell: 0.001, data: new Uint8Array(2048 * 2048).fill(7) };
  // Each sheet takes 5,592,408 characters of base64, so twelve come to 67,108,896: 32 more than
  // the limit of 67,108,864, even before names and braces.
  const sheets = Array.from({ length: 12 }, (_, n) => entryOf({ name: `壁 ${n}`, spec: { kind: "pixels", art } }));
  const names: string[] = [];
  for (const { text } of designFiles(sheets)) {
    expect(new Blob([text]).size).toBeLessThanOrEqual(64 * 1024 * 1024);
    names.push(...parseDesignFile(text).designs.map(({ def }) => def.name));
  }
  expect(names).toEqual(sheets.map(({ def }) => def.name));
});
