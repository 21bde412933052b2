/*
 * Runs the ways a design enters and leaves the editor against real editors, the real registries
 * and the real app store; only the writes to the library and the file picker are mocked. A test
 * usually draws a steel rectangle, calls one of the exchange functions and then looks at the
 * editor's state, the store or the built definition. Because the mocked saves register nothing,
 * tests that need a design in the library register it themselves. The store's hand-offs and the
 * mocks are reset before each test, but registered designs stay for the tests that follow.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { ProjectileDef } from "../../content/projectiles/model";
import { registerUserProjectile } from "../../content/projectiles/registry";
import type { TargetDef } from "../../content/targets/model";
import { registerUserTarget } from "../../content/targets/registry";
import { serializeDesigns } from "../../library/designs/designWriter";
import { pickDesignFile } from "../../library/designs/pickDesignFile";
import { saveProjectile, saveTarget } from "../../library/designs/userLibrary";
import { materialIndex } from "../../sim/state/materials/materials";
import { useAppStore } from "../../ui/state/store";
import {
  followOpenDesign,
  importAsStamp,
  openDesignFile,
  saveAndTest,
  saveDesign,
  sendToOtherEditor,
  startFrom,
  takeHandOffs,
} from "./designExchange";
import { buildDefinition, newDesignId } from "./designs";
import { Editor, measureDrawing } from "./editor";

// Vitest lifts these calls above the imports, so `designExchange` gets the mocks too. Each factory
// stands for the whole module and holds only the functions these tests need.
vi.mock(import("../../library/designs/userLibrary"), () => ({ saveProjectile: vi.fn(), saveTarget: vi.fn() }));
vi.mock(import("../../library/designs/pickDesignFile"), () => ({ pickDesignFile: vi.fn() }));

/**
 * A cell holds the material's index plus one, because 0 means an empty cell.
 */
const STEEL = materialIndex("steel_mild") + 1;

/** A rectangle off the middle of a sheet of 1 mm cells. */
function drawn(kind: "projectile" | "target", w = 40, h = 10): Editor {
  const editor = new Editor(kind);
  const data = new Uint8Array(100 * 50);
  // Fills from the first cell of each row, so the rectangle lies in a corner: by default 40
  // columns by 10 rows, which is 40 × 10 mm.
  for (let row = 0; row < h; row++) data.fill(STEEL, row * 100, row * 100 + w);
  editor.loadArt({ w: 100, h: 50, cell: 0.001, data }, { dirty: true });
  return editor;
}

/**
 * Plays the user who agrees to lose the drawing. `dialog` can also be null or a plain name;
 * throwing then makes the test fail if no question was put.
 */
function answer(editor: Editor): void {
  const { dialog } = editor.state;
  if (dialog === null || typeof dialog === "string" || !("replace" in dialog)) throw new Error("Nothing was asked");
  dialog.replace();
}

beforeEach(() => {
  // The reset also drops calls and behaviour left by an earlier test, which the count of calls and
  // the failing save below rely on.
  vi.mocked(saveProjectile).mockReset().mockResolvedValue([]);
  vi.mocked(saveTarget).mockReset().mockResolvedValue([]);
  useAppStore.setState({ pendingArt: null, pendingEdit: null, pendingProjectile: null });
});

test("ids are made of the name, and none is given twice", () => {
  expect(newDesignId("Évora Dart #2")).toMatch(/^meu_evora_dart_2_[0-9a-z]{4}$/);
  // The repeated 0.5 lets the second id come out like the first, which is registered by then; 0.6
  // gives it a way out. Both names lack Latin letters, so both fall back to `item`.
  const random = vi.spyOn(Math, "random").mockReturnValueOnce(0.5).mockReturnValueOnce(0.5).mockReturnValueOnce(0.6);
  const id = newDesignId("щит");
  registerUserProjectile({ ...(buildDefinition(drawn("projectile"), id).def as ProjectileDef) });
  expect(id).toMatch(/^meu_item_/);
  expect(newDesignId("盾")).not.toBe(id);
  random.mockRestore();
});

test("a saved projectile is as large as its drawing, and lies in the middle of its sheet", () => {
  const editor = drawn("projectile");
  editor.change({ name: "  " });
  const { def } = buildDefinition(editor, "id");
  expect(def).toMatchObject({ name: "My projectile", family: "pixels", tags: ["mine"], defaultSpeed: 800 });
  expect((def as ProjectileDef).params).toMatchObject({ caliber: 0.01, length: 0.04 });
  // The middle of the 100 × 50 sheet leaves (50 − 10) / 2 = 20 rows and (100 − 40) / 2 = 30
  // columns before the first painted cell. The editor's own sheet keeps its drawing in the corner,
  // as the next check shows.
  expect((def as ProjectileDef).art?.data.indexOf(STEEL)).toBe(20 * 100 + 30);
  expect(editor.state.art.data.indexOf(STEEL)).toBe(0);
});

test("a vehicle's hull takes the place of what a target carries", () => {
  const editor = drawn("target");
  editor.change({ carried: { massScale: 0.5 } });
  expect(buildDefinition(editor, "id").def).toMatchObject({ massScale: 0.5 });
  // `carried` is still set in the state; the definition leaves it out once the hull is on.
  editor.change({ vehicleHull: true });
  const { def } = buildDefinition(editor, "id");
  expect(def).toMatchObject({ hull: "vehicle" });
  expect(def).not.toHaveProperty("massScale");
});

test("saving again writes over the design, and a copy becomes the open one", async () => {
  const editor = drawn("projectile");
  const first = await saveDesign(editor, false);
  expect(editor.state).toMatchObject({ designId: first, dirty: false });
  expect(await saveDesign(editor, false)).toBe(first);
  const copy = await saveDesign(editor, true);
  expect(copy).not.toBe(first);
  expect(editor.state.designId).toBe(copy);
  // Saves without asking for a copy, so it writes to the design that is open now, which is the
  // copy.
  await saveAndTest(editor);
  expect(useAppStore.getState()).toMatchObject({ tab: "player", pendingProjectile: copy });
});

test("what is drawn while a save runs stays unsaved, and another sheet doesn't take its place", async () => {
  const editor = drawn("projectile");
  // Each call of the mock puts its own `resolve` here, so the test decides when a save ends.
  // `saveDesign` reaches the mock before its first wait, so `finish` is set once the call returns.
  let finish = (_: readonly unknown[]) => {};
  vi.mocked(saveProjectile).mockImplementation(() => new Promise((resolve) => (finish = resolve)));
  const saved = saveDesign(editor, false);
  // The first save is still running, so this one gives up at once.
  expect(await saveDesign(editor, false)).toBeNull();
  // Changes the revision but not which drawing is open: the finished save may set the id, yet must
  // leave `dirty` on.
  editor.applyTransform(({ data }) => data.fill(STEEL));
  finish([]);
  const id = await saved;
  expect(editor.state).toMatchObject({ designId: id, dirty: true });

  const again = saveDesign(editor, false);
  // Now another drawing is open when the save ends, so it must not receive the id either.
  editor.loadArt(drawn("projectile").state.art, { designId: null, dirty: true });
  finish([]);
  await again;
  expect(editor.state).toMatchObject({ designId: null, dirty: true });
});

test("a design that was replaced under the editor is shown anew, or else never written over", async () => {
  const editor = drawn("projectile");
  // Acts like an import: registers a design of the given width under the id, then lets the editor
  // notice.
  const replace = (w: number, id: string) => {
    const { def } = buildDefinition(drawn("projectile", w), id);
    registerUserProjectile(def as ProjectileDef);
    followOpenDesign(editor);
  };
  const id = String(await saveDesign(editor, false));
  replace(12, id);
  expect(measureDrawing(editor.state.art).widthMm).toBeCloseTo(12, 9);
  expect(editor.state).toMatchObject({ designId: id, dirty: false });
  // The registered definition is the very object the editor last loaded, so nothing happens.
  followOpenDesign(editor);
  editor.applyTransform(({ data }) => data.fill(STEEL));
  // Another design's id doesn't concern the open one, even with unsaved changes.
  replace(14, "meu_other");
  expect(editor.state.designId).toBe(id);
  // With unsaved changes the sheet stays as it is, wider than the new 13 mm, and gives up its id,
  // so the next save creates a design.
  replace(13, id);
  expect(measureDrawing(editor.state.art).widthMm).toBeGreaterThan(13);
  expect(editor.state).toMatchObject({ designId: null, dirty: true });
});

test("a save that fails changes nothing", async () => {
  const editor = drawn("projectile");
  vi.mocked(saveProjectile).mockRejectedValue(new Error("full"));
  expect(await saveDesign(editor, false)).toBeNull();
  expect(editor.state).toMatchObject({ designId: null, dirty: true });
  expect(editor.state.notice?.()).toContain("failed");
  // An empty sheet is turned away before any write, so the count stays at the one failed save.
  expect(await saveDesign(new Editor("projectile"), false)).toBeNull();
  expect(saveProjectile).toHaveBeenCalledOnce();
});

test("a built-in target opens as a copy of about 200 cells", () => {
  const editor = new Editor("target");
  startFrom(editor, "steel3");
  const { art, name, designId, dirty } = editor.state;
  // `dirty` is false because a fresh copy holds nothing of the user's that could be lost.
  expect({ name, designId, dirty }).toEqual({ name: expect.stringMatching(/\(copy\)$/), designId: null, dirty: false });
  expect(Math.max(art.w, art.h)).toBeGreaterThan(200);
  expect(Math.max(art.w, art.h)).toBeLessThan(240);
});

test("an unsaved drawing is replaced only when the user agrees", () => {
  const own: TargetDef = {
    id: "meu_wall",
    name: "Wall",
    anchoring: "block",
    massScale: 0.5,
    spec: { kind: "pixels", art: drawn("target", 3, 3).state.art },
  };
  registerUserTarget(own);
  const editor = drawn("target");
  const { art } = editor.state;
  useAppStore.getState().editItem("target", own.id);
  takeHandOffs(editor);
  // The request is consumed before the user answers, so it can't come up a second time. Until then
  // the sheet is still the same object.
  expect(useAppStore.getState().pendingEdit).toBeNull();
  expect(editor.state.art).toBe(art);
  answer(editor);
  expect(editor.state).toMatchObject({
    name: "Wall",
    designId: own.id,
    anchoring: "block",
    carried: { massScale: 0.5 },
  });
  expect(editor.state.dirty).toBe(false);
  // Nothing would be lost now.
  startFrom(editor, "steel3");
  expect(editor.state.designId).toBeNull();
});

test("a drawing goes to the other editor under a fitting name", () => {
  const from = drawn("projectile");
  const to = new Editor("target");
  // Set beforehand to show that the incoming drawing clears them.
  to.set({ vehicleHull: true, designId: "meu_wall" });
  sendToOtherEditor(from);
  // The art is meant for the target editor, so this call must leave it in the store for the next
  // one.
  takeHandOffs(from);
  takeHandOffs(to);
  expect(to.state).toMatchObject({ name: "My target", designId: null, vehicleHull: false, dirty: true });
  expect(to.state.art).toEqual(from.state.art);
  // Equal cells in a separate buffer: drawing in one editor must not change the other.
  expect(to.state.art.data).not.toBe(from.state.art.data);
  expect(useAppStore.getState().tab).toBe("targets");
});

test("a file with a design of the other kind gives its drawing", async () => {
  // The file holds no projectile, so its first design is taken instead. Only the drawing and name
  // come over; the speed of 1234 stays, since settings pass between designs of one kind only.
  const target = drawn("target", 5, 5);
  target.change({ name: "Tile" });
  const text = serializeDesigns([buildDefinition(target, "meu_tile")]);
  vi.mocked(pickDesignFile).mockResolvedValue({ name: "tile.tarvex.json", text });
  const editor = new Editor("projectile");
  editor.set({ speed: 1234 });
  await openDesignFile(editor);
  expect(editor.state).toMatchObject({ name: "Tile", speed: 1234, designId: null, dirty: true });
  vi.mocked(pickDesignFile).mockResolvedValue({ name: "a.json", text: "{}" });
  await openDesignFile(editor);
  // A file without a usable design leaves the open drawing and its name alone.
  expect(editor.state.name).toBe("Tile");
  expect(editor.state.notice?.()).toContain("not a Tarvex");
  vi.mocked(pickDesignFile).mockResolvedValue({ name: "a.json", text: null });
  await openDesignFile(editor);
  expect(editor.state.notice?.()).toBe("The file could not be read.");
});

test("a stamp has the sheet's cells, or none if these don't suit it", () => {
  const editor = drawn("target");
  importAsStamp(editor, "9mm_fmj", "projectile");
  const { art } = editor.state.stamp ?? {};
  // The shapes are rasterised with the sheet's 1 mm cells, so a calibre of 9 mm gives 9 rows.
  expect(art?.cell).toBe(0.001);
  expect(art?.h).toBe(9);
  // Cleared first, so that null afterwards proves the second import placed nothing.
  editor.set({ stamp: null });
  importAsStamp(editor, "tiger_i", "target");
  expect(editor.state.stamp).toBe(null);
  expect(editor.state.notice?.()).toContain("too big");
});
