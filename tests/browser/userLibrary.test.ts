/*
 * Checks how designs are saved, deleted, imported and kept from damage, in two tabs that share one
 * object store. `call` runs a function of userLibrary.page.tsx in either tab. The store is common,
 * but each tab has its own registry in memory, so the second one must `load` and then `follow`
 * before the first changes something that it is to notice. The tabs live on from test to test,
 * which is why both are emptied before each.
 */
import type { Page } from "playwright-core";
import { beforeAll, beforeEach, expect, test } from "vitest";
import type { DesignEntry } from "../../src/library/designs/materialMaps";
import { callInPage, type OpenPage, openBlank } from "./browser";
import type * as library from "./userLibrary.page";

const FILE = "tests/browser/userLibrary.page.tsx";

// Two tabs of one browser for all: to load the catalogue takes longer than most tests.
let tab: OpenPage;
let page: Page;
let second: Page;

/** Calls a function of the test page; argument and result are plain data. */
function call<Name extends keyof typeof library>(
  name: Name,
  argument?: Parameters<(typeof library)[Name]>[0],
  where = page,
): Promise<Awaited<ReturnType<(typeof library)[Name]>>> {
  return callInPage(where, FILE, name, argument);
}

const PARAMS = { caliber: 0.01, length: 0.03, noseFraction: 0.4, pointiness: 0.6, boatTail: 0, core: "lead" };

/**
 * Without a name the id serves as one, so `dart("b")` is listed as "b b".
 */
function dart(id: string, name = id): DesignEntry {
  return { kind: "projectile", def: { id, name, family: "bullet", params: PARAMS, defaultSpeed: 800 } };
}

function wall(id: string, name = id, width = 1): DesignEntry {
  const spec = { kind: "block", width, height: 1, material: "ice" } as const;
  return { kind: "target", def: { id, name, anchoring: "base", spec } };
}

beforeAll(async () => {
  tab = await openBlank();
  page = tab.page;
  // The second tab comes from the same context, since another context would have a store of its
  // own.
  second = await page.context().newPage();
  await second.goto(page.url());
  // Chromium lets a page behind another one wait.
  await page.bringToFront();
});

beforeEach(async () => {
  // Clearing the store in one tab wouldn't empty the registry of the other, so both forget.
  await Promise.all([call("forgetAll"), call("forgetAll", undefined, second)]);
  // Vitest calls the returned function after each test.
  return () => expect(tab.errors).toEqual([]);
});

test("designs that two tabs save at the same time are all kept", async () => {
  const designs = (name: string) => Array.from({ length: 10 }, (_, n) => wall(`${name} ${n}`));
  await Promise.all([call("together", designs("first")), call("together", designs("second"), second)]);
  const { targets } = await call("load");
  // 10 from each tab. If a tab wrote back a list that it had read before the other's change, some
  // would be missing.
  expect(targets).toHaveLength(20);
});

test("what one tab saves is known in the other, where all else stays the object that it was", async () => {
  await call("together", [wall("a"), wall("b")]);
  await call("load", undefined, second);
  // Remembers the present objects and starts to listen, so it has to come before the change.
  await call("follow", undefined, second);
  await call("together", [wall("b", "again")]);
  // `a` isn't named because it is still the very object that `follow` remembered.
  expect(await call("changedElsewhere", undefined, second)).toEqual(["b again"]);
});

test("what one tab deletes is in no list of the other, where the stage may still hold it", async () => {
  await call("together", [wall("a"), wall("b")]);
  await call("load", undefined, second);
  await call("follow", undefined, second);
  await call("together", [{ remove: "a" }]);
  // `b` is the same object as before and `a` is in the list no more, so nothing counts as changed.
  expect(await call("changedElsewhere", undefined, second)).toEqual([]);
  expect(await call("registered", undefined, second)).toEqual({ projectiles: [], targets: ["b b"] });
  expect(await call("nameOnStage", "a", second)).toBe("a");
});

test("an import replaces nothing that another tab has stored meanwhile", async () => {
  await call("together", [wall("a")]);
  await call("together", [wall("b", "of the other tab")], second);
  // `a` is this tab's own and is replaced. `b` was stored by the other tab, so the arriving one
  // gets a new name although `keepBoth` is false.
  expect(await call("bringIn", { designs: [wall("a", "A"), wall("b", "B")], keepBoth: false })).toMatchObject({
    renamed: 1,
  });
  expect(await call("kept", "targets")).toMatchObject([
    { id: "a", name: "A" },
    { id: "b", name: "of the other tab" },
    { name: "B (imported)" },
  ]);
});

test("a design that only another version of the program can build stays stored, and out of sight", async () => {
  const block = { kind: "block", width: 1, height: 1, material: "ice" };
  // Only the last spec can be built, hence `wall4` below. The others have an unknown kind, an
  // unknown material or lack their measures.
  const specs = [{ kind: "fog" }, { ...block, material: "phlogiston" }, { kind: "layered" }, { kind: "block" }, block];
  const value = specs.map((spec, n) => ({ id: `wall${n}`, name: "Wall", anchoring: "base", spec }));
  // Its spec could be built, but its name is no text.
  const nameless = { ...value[4], id: "nameless", name: {} };
  await call("keep", { list: "targets", value: [nameless, ...value] });
  expect(await call("load")).toEqual({ projectiles: [], targets: ["wall4 Wall"] });
  await call("together", [{ remove: "wall4" }, wall("new")]);
  // Saving and deleting leave the hidden entries as they are and in their order, with the new one
  // behind them.
  expect(await call("kept", "targets")).toMatchObject([nameless, ...value.slice(0, 4), { id: "new" }]);
});

test("a design is saved at the end of its list, and a failed change leaves everything as it was", async () => {
  await call("together", [wall("a"), wall("b"), wall("a", "again")]);
  // The second save of `a` takes its first entry away and puts the new one at the end, so `b` is
  // now in front.
  expect(await call("kept", "targets")).toMatchObject([{ id: "b" }, { id: "a", name: "again" }]);

  await call("fillStore");
  // The import writes both lists. The first write goes through and the second aborts the
  // transaction, which must undo the first as well.
  await expect(call("bringIn", { designs: [dart("new"), wall("b", "new")], keepBoth: false })).rejects.toThrow();
  expect(await call("kept", "projectiles")).toBeUndefined();
  expect(await call("kept", "targets")).toMatchObject([{ name: "b" }, { name: "again" }]);
  // The registry has to match the store again, with neither of the arriving designs in it.
  expect(await call("registered")).toEqual({ projectiles: [], targets: ["a again", "b b"] });

  // The store works again after the abort, and the failure mustn't block later changes.
  expect(await call("together", [{ remove: "a" }, wall("c")])).toEqual(["done", "done"]);
  expect(await call("kept", "targets")).toMatchObject([{ id: "b" }, { id: "c" }]);
});

test("a damaged list is never written over, and the other one is there", async () => {
  await call("together", [dart("dart")]);
  await call("keep", { list: "targets", value: { wall: 1 } });
  // Empties the registry, so that what `load` returns can only come from the store.
  await page.reload();
  expect(await call("load")).toEqual({ projectiles: ["dart dart"], targets: [] });
  const unreadable = "StorageUnreadableError: storage unreadable: tarvex.targets.v1";
  // Each list stands for itself when a single design is saved: the damaged one refuses, the other
  // takes its dart.
  expect(await call("together", [wall("a"), dart("b")])).toEqual([unreadable, "done"]);
  // An import is refused as a whole, even if it brings only projectiles and their list is sound.
  await expect(call("bringIn", { designs: [dart("c")], keepBoth: true })).rejects.toThrow("storage unreadable");
  expect(await call("kept", "targets")).toEqual({ wall: 1 });
  expect(await call("kept", "projectiles")).toMatchObject([{ id: "dart" }, { id: "b" }]);
});

test("drawings from before there were material maps get theirs, once, and what is damaged stays stored", async () => {
  await call("keepOldDrawings");
  // The empty entry and `torn` stay out of the registry. `torn` claims 3 × 1 cells but has data
  // for 2.
  expect(await call("load")).toEqual({ projectiles: [], targets: ["old Old"] });
  const maps = await call("keptMaps");
  // Only the cell value 23 gets a material, 0 gets none. The backup holds the three entries as
  // they were before, without maps.
  expect(maps).toEqual({ targets: [null, { 23: "concrete" }, null], backup: [null, null, null] });
  // A mark in place of the backup: if the next load converted the drawings again, it would be
  // overwritten.
  await call("keep", { list: "library-backup", value: "untouched" });
  await call("load");
  expect(await call("kept", "library-backup")).toBe("untouched");
});

test("an import replaces the user's own designs or stands beside them, and never touches a built-in one", async () => {
  await call("together", [wall("a"), wall("b"), dart("c")]);
  // The first replaces `a`. The dart `b` keeps its id, as only a target has it. `steel6` is built
  // in and the last `a` is taken by the first, so these two are renamed.
  const arriving = [wall("a", "A"), dart("b", "B"), wall("steel6", "Steel"), wall("a", "twin")];
  expect(await call("bringIn", { designs: arriving, keepBoth: false })).toEqual({ saved: 4, renamed: 2 });
  expect(await call("kept", "projectiles")).toMatchObject([{ name: "c" }, { id: "b", name: "B" }]);
  // An import replaces in place: `a` stays in front of `b`, whereas a single save would move it to
  // the end.
  expect(await call("kept", "targets")).toMatchObject([
    { id: "a", name: "A" },
    { name: "b" },
    { id: expect.stringMatching(/^alvo:steel-[0-9a-z]{4}$/), name: "Steel (imported)" },
    { id: expect.stringMatching(/^alvo:twin-[0-9a-z]{4}$/), name: "twin (imported)" },
  ]);

  // The name has no letter or digit to form an id from, so "item" takes its place. All three still
  // need ids of their own.
  const twice = [dart("b", "★"), dart("b", "★"), dart("b", "★")];
  expect(await call("bringIn", { designs: twice, keepBoth: true })).toEqual({ saved: 3, renamed: 3 });
  const { projectiles } = await call("registered");
  // `c` and `b` were there, and three copies came.
  expect(projectiles).toHaveLength(5);
  expect(projectiles[4]).toMatch(/^meu:item-[0-9a-z]{4} ★ \(imported\)$/);
});

test("a file is brought in by a button, which asks when designs are here already", async () => {
  await call("showButton");
  const button = page.getByRole("button", { name: /^Import/ });
  const choose = async (text: string) => {
    // The wait begins before the click, or the event could be missed.
    const chooser = page.waitForEvent("filechooser");
    await button.click();
    await (await chooser).setFiles({ name: "a.json", mimeType: "application/json", buffer: Buffer.from(text) });
  };
  const file = (...designs: unknown[]) => JSON.stringify({ format: "tarvex/designs", version: 1, designs });
  const notice = async () => {
    const told: string[] = [];
    // `told` hands out each notice once, so they are gathered over the polls. `push` returns the
    // new length, which must be exactly 1.
    await expect.poll(async () => told.push(...(await call("told")))).toBe(1);
    return told[0];
  };

  await choose("{");
  expect(await notice()).toContain("not valid JSON");
  await choose(file({ kind: "target", def: { name: "Fog" } }));
  expect(await notice()).toBe("“Fog”: the anchoring is missing.");
  await choose(file(wall("a"), null));
  // The sound design is saved although its neighbour is empty, which is named by its place in the
  // file.
  expect(await notice()).toBe("1 design imported. design 2: the entry came empty.");

  await page.evaluate(() => {
    const { text } = Blob.prototype;
    // Puts the real function back before it fails, so only the next read is affected.
    Blob.prototype.text = () => {
      Blob.prototype.text = text;
      return Promise.reject(new Error("Out of reach"));
    };
  });
  await choose("{}");
  expect(await notice()).toBe("The file could not be read.");

  const dialog = page.getByRole("alertdialog", { name: "2 designs in the file" });
  await choose(file(wall("a", "A"), wall("b")));
  await dialog.getByText("One design already exists here.").waitFor();
  // Cancelling gives no notice. One would be counted by the next `notice()`, which would then find
  // two.
  await dialog.getByRole("button", { name: "Cancel" }).click();
  await choose(file(wall("a", "A"), wall("b")));
  await dialog.getByRole("button", { name: "Keep both" }).click();
  // `a` is here since the third file and gets a new name, while `b` is new and keeps its own.
  expect(await notice()).toBe("2 designs imported, 1 under a new name.");
  expect(await dialog.count()).toBe(0);
  expect(await button.innerText()).toBe("Import, 2 so far");
  expect((await call("registered")).targets).toEqual(["a a", expect.stringMatching(/^alvo:a-.... A /), "b b"]);

  // Whoever leaves while the file is read can't be asked.
  await call("leaveWhileReading");
  await choose(file(wall("b", "B")));
  // Without an answer the import keeps both, so the stored `b` isn't lost.
  expect(await notice()).toBe("1 design imported, 1 under a new name.");
});
