// Writes designs into files that others can read back.
import { bytesToBase64 } from "../../base64";
import type { PixelArt } from "../../scene/sceneTypes";
import { type DesignEntry, designSheets, type MaterialMap, materialMapFor } from "./materialMaps";

export const DESIGN_FORMAT = "tarvex/designs";
export const DESIGN_VERSION = 1;
/** The most that is read of one file: code units of its text as well as bytes. */
export const MAX_FILE_SIZE = 64 * 1024 * 1024;
export const MAX_FILE_DESIGNS = 500;

/** Every sheet that is written out, whether it is drawn or not. */
function designEntrySheets({ def }: DesignEntry): readonly PixelArt[] {
  return "art" in def && def.art ? [def.art] : designSheets(def);
}

function designEntryMaterials(entry: DesignEntry): MaterialMap {
  return materialMapFor(designEntrySheets(entry));
}

function fileText(entries: readonly DesignEntry[], encode: (bytes: Uint8Array) => string): string {
  const designs = entries.map((entry) => ({
    kind: entry.kind,
    materials: designEntryMaterials(entry),
    def: entry.def,
  }));
  const exported = new Date().toISOString();
  return JSON.stringify(
    { format: DESIGN_FORMAT, version: DESIGN_VERSION, app: "Tarvex", exported, designs },
    (_key, value: unknown) => (value instanceof Uint8Array ? { $bytes: encode(value) } : value),
    1,
  );
}

/** The text of one design file. What may be more than one file holds goes through `designFiles`. */
export function serializeDesigns(entries: readonly DesignEntry[]): string {
  return fileText(entries, bytesToBase64);
}

/** Bytes of a file with this design alone: a little more than it takes among others. */
function fileSize(entry: DesignEntry): number {
  let encoded = 0;
  const text = fileText([entry], ({ length }) => {
    encoded += 4 * Math.ceil(length / 3);
    return "";
  });
  return new Blob([text]).size + encoded;
}

/** A name as a part of file names and ids: a to z, digits and hyphens. May be empty. */
export function fileSlug(name: string, maxLength = 40): string {
  return name
    .normalize("NFD")
    .replace(/[\u0300-\u036f]/g, "")
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, "-")
    .replace(/^-|-$/g, "")
    .slice(0, maxLength);
}

function baseName(entries: readonly DesignEntry[]): string {
  if (entries.length === 1) return fileSlug(entries[0].def.name) || "drawing";
  return `my-designs-${new Date().toISOString().slice(0, 10)}`;
}

export function designFileName(entries: readonly DesignEntry[]): string {
  return `${baseName(entries)}.tarvex.json`;
}

interface DesignFileText {
  readonly name: string;
  readonly text: string;
}

/** Splits a list where one file would hold more than is read back. */
function fileLoads(entries: readonly DesignEntry[]): DesignEntry[][] {
  const loads: DesignEntry[][] = [];
  // The first design opens the first file.
  let size = Number.POSITIVE_INFINITY;
  for (const entry of entries) {
    const entrySize = fileSize(entry);
    if (size + entrySize > MAX_FILE_SIZE || loads[loads.length - 1].length === MAX_FILE_DESIGNS) {
      loads.push([]);
      size = 0;
    }
    loads[loads.length - 1].push(entry);
    size += entrySize;
  }
  return loads;
}

/** One file where one can hold them all, else several with numbers in their names. Each is written when it is asked for. */
export function* designFiles(entries: readonly DesignEntry[]): Generator<DesignFileText> {
  const loads = fileLoads(entries);
  for (const [at, load] of loads.entries()) {
    const name = loads.length === 1 ? designFileName(load) : `${baseName(entries)}-${at + 1}.tarvex.json`;
    yield { name, text: serializeDesigns(load) };
  }
}
