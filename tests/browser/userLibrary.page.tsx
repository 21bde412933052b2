// The user's library in a real object store, and a page with its import button, which logs the notices.
import { clear, get, set } from "idb-keyval";
import { createRoot, type Root } from "react-dom/client";
import "../../src/ui/controls/theme.css";
import { listUserProjectiles, unregisterUserProjectile } from "../../src/content/projectiles/registry";
import { getTarget, listUserTargets, unregisterUserTarget } from "../../src/content/targets/registry";
import type { DesignEntry } from "../../src/library/designs/materialMaps";
import { useDesignImport } from "../../src/library/designs/useDesignImport";
import {
  deleteTarget,
  followLibrary,
  loadLibrary,
  saveImportedDesigns,
  saveProjectile,
  saveTarget,
} from "../../src/library/designs/userLibrary";

/** Nothing is stored, and nothing known to this page. */
export async function forgetAll(): Promise<void> {
  await clear();
  for (const { id } of listUserProjectiles()) unregisterUserProjectile(id);
  for (const { id } of listUserTargets()) unregisterUserTarget(id);
}

type KeptList = "projectiles" | "targets" | "library-backup";

/** Writes past the library, as other versions of the program or a damaged disk would. */
export async function keep({ list, value }: { list: KeptList; value: unknown }): Promise<void> {
  await set(`tarvex.${list}.v1`, value);
}

export function kept(list: KeptList): Promise<unknown> {
  return get(`tarvex.${list}.v1`);
}

/** A drawing from before there were material maps, between two entries that are none. */
export async function keepOldDrawings(): Promise<void> {
  const art = { w: 2, h: 1, cell: 0.001, data: Uint8Array.of(23, 0) };
  const old = { id: "old", name: "Old", anchoring: "base", spec: { kind: "pixels", art } };
  await set("tarvex.targets.v1", [null, old, { ...old, id: "torn", spec: { kind: "pixels", art: { ...art, w: 3 } } }]);
}

/** The material maps of the stored targets and of their backup. */
export async function keptMaps() {
  const maps = (list: readonly ({ readonly __materials?: object } | null)[]) =>
    list.map((entry) => entry?.__materials ?? null);
  const backup = await get("tarvex.library-backup.v1");
  return { targets: maps((await get("tarvex.targets.v1")) ?? []), backup: maps(backup?.targets ?? []) };
}

export async function load() {
  await loadLibrary();
  return registered();
}

export function registered() {
  return {
    projectiles: listUserProjectiles().map(({ id, name }) => `${id} ${name}`),
    targets: listUserTargets().map(({ id, name }) => `${id} ${name}`),
  };
}

export function nameOnStage(targetId: string): string {
  return getTarget(targetId).name;
}

let known: readonly object[] = [];
let followed: Promise<void> | null = null;

export function follow(): void {
  known = listUserTargets();
  followed = new Promise((resolve) => followLibrary(resolve));
}

/** The targets that are other objects since another tab has changed something. */
export async function changedElsewhere(): Promise<string[]> {
  await followed;
  return listUserTargets().flatMap((def) => (known.includes(def) ? [] : `${def.id} ${def.name}`));
}

export function bringIn({ designs, keepBoth }: { designs: DesignEntry[]; keepBoth: boolean }) {
  return saveImportedDesigns(designs, keepBoth);
}

/** What each operation came to. All are under way at once. */
export async function together(operations: readonly (DesignEntry | { readonly remove: string })[]): Promise<string[]> {
  const outcomes = operations.map((operation) => {
    if ("remove" in operation) return deleteTarget(operation.remove);
    return operation.kind === "projectile" ? saveProjectile(operation.def) : saveTarget(operation.def);
  });
  const settled = await Promise.allSettled(outcomes);
  return settled.map((outcome) => (outcome.status === "fulfilled" ? "done" : String(outcome.reason)));
}

/** The store takes one more value, and is full when the next one comes. */
export function fillStore(): void {
  const { put } = IDBObjectStore.prototype;
  let left = 1;
  IDBObjectStore.prototype.put = function (...value) {
    const request = put.apply(this, value);
    if (left === 0) {
      IDBObjectStore.prototype.put = put;
      this.transaction.abort();
    }
    left--;
    return request;
  };
}

const notices: string[] = [];

function ImportButton() {
  const { bringIn, dialog, showMine } = useDesignImport((notice) => notices.push(notice()));
  return (
    <>
      <button type="button" onClick={bringIn}>
        Import, {showMine} so far
      </button>
      {dialog}
    </>
  );
}

let screen: Root | null = null;

export function showButton(): void {
  const root = document.createElement("div");
  root.id = "root";
  document.body.append(root);
  screen = createRoot(root);
  screen.render(<ImportButton />);
}

/** The user leaves the screen while the next file is read. */
export function leaveWhileReading(): void {
  const { text } = Blob.prototype;
  Blob.prototype.text = async function () {
    screen?.unmount();
    await new Promise((resolve) => setTimeout(resolve, 50));
    return text.call(this);
  };
}

/** What the user was told since the last call. */
export function told(): string[] {
  return notices.splice(0);
}
