// Reads single fields of a design that comes from outside. Each reader gives back a clean value or throws an error whose
// message tells the user, in the present language, what is wrong.

import { MAX_GRID } from "../../content/pixelSheet";
import type { Anchoring, TargetDef } from "../../content/targets/model";
import { type KeyEnd, type MessageParams, translate } from "../../i18n/translate";
import { isRecord } from "../../isRecord";
import type { PixelArt, Point } from "../../scene/sceneTypes";
import { MATERIAL_INDEX } from "../../sim/state/materials/materials";

/** As the least value of a range: all that is above 0. */
export const ABOVE_ZERO = Number.MIN_VALUE;
/** Of anything, m. */
export const MAX_LENGTH = 100;
/** Of a projectile, m/s. */
export const MAX_SPEED = 100_000;
/** Sides of a sheet's cell, m. */
const MIN_CELL = 0.00001;
const MAX_CELL = 1;
/** Characters of a design's name. */
export const NAME_LENGTH = 120;
const MAX_TAGS = 12;
/** Tells the user's own designs from the built-in ones. */
const OWN_TAG = "mine";

/** An error that tells the user why a design, or a whole file, is not taken. */
export function refusal(reason: KeyEnd<"xchg.">, params?: MessageParams): Error {
  return new Error(translate(`xchg.${reason}`, params));
}

/** What messages call a field. */
export function fieldPhrase(field: KeyEnd<"xchg.field.">, params?: MessageParams): string {
  return translate(`xchg.field.${field}`, params);
}

/** One line of text without invisible characters, cut to a length in code units. */
export function cleanText(text: string, maxLength: number): string {
  const clean = text
    .slice(0, 4 * maxLength + 16)
    .replace(/[\t-\r\u0085]/g, " ")
    // Control characters, and marks that turn the direction of what follows.
    .replace(/[\p{Cc}\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/gu, "")
    .trim();
  if (clean.length <= maxLength) return clean;
  const splitsPair = /[\ud800-\udbff]/.test(clean[maxLength - 1]);
  return clean.slice(0, splitsPair ? maxLength - 1 : maxLength).trimEnd();
}

export function readRequiredText(value: unknown, what: string): string {
  const text = readOptionalText(value, NAME_LENGTH);
  if (text === undefined) throw refusal("missing", { what });
  return text;
}

export function readOptionalText(value: unknown, maxLength = 400): string | undefined {
  return (typeof value === "string" && cleanText(value, maxLength)) || undefined;
}

function isWithin(value: number, least: number, greatest: number): boolean {
  return value >= least && value <= greatest;
}

export function readNumber(value: unknown, what: string): number {
  if (typeof value === "number" && Number.isFinite(value)) return value;
  throw refusal("notANumber", { what });
}

/** Nothing where the value is no number of the range. */
export function readOptionalNumber(value: unknown, least: number, greatest: number): number | undefined {
  return typeof value === "number" && isWithin(value, least, greatest) ? value : undefined;
}

export function readOptionalInteger(value: unknown, least: number, greatest: number): number | undefined {
  return Number.isInteger(value) ? readOptionalNumber(value, least, greatest) : undefined;
}

export function readPositive(value: unknown, what: string, greatest: number): number {
  const number = readNumber(value, what);
  if (!isWithin(number, ABOVE_ZERO, greatest)) throw refusal("impossible", { what });
  return number;
}

/** A length in metres. */
export function readSize(value: unknown, what: string): number {
  return readPositive(value, what, MAX_LENGTH);
}

export function readFraction(value: unknown, what: string, greatest = 1): number {
  const number = readNumber(value, what);
  if (!isWithin(number, 0, greatest)) throw refusal("outOfRange", { what });
  return number;
}

export function readMaterialId(value: unknown, what: string): string {
  const id = readRequiredText(value, what);
  if (!MATERIAL_INDEX.has(id)) throw refusal("noSuchMaterial", { id });
  return id;
}

export function readTags(value: unknown): string[] {
  const tags: string[] = [];
  for (const item of Array.isArray(value) ? value : []) {
    const tag = readOptionalText(item, 40);
    if (tag !== undefined) tags.push(tag);
    if (tags.length === MAX_TAGS) break;
  }
  return tags.includes(OWN_TAG) ? tags : [OWN_TAG, ...tags.slice(0, MAX_TAGS - 1)];
}

/** Nothing where the value is no point, or one farther off than `extent`. */
export function readPoint(value: unknown, extent: number): Point | undefined {
  if (!Array.isArray(value) || value.length !== 2) return undefined;
  const x = readOptionalNumber(value[0], -extent, extent);
  const y = readOptionalNumber(value[1], -extent, extent);
  return x === undefined || y === undefined ? undefined : [x, y];
}

const VALID_ANCHORINGS: readonly Anchoring[] = ["edges", "block", "free", "base"];

export function isAnchoring(value: unknown): value is Anchoring {
  return VALID_ANCHORINGS.some((anchoring) => anchoring === value);
}

/** What a target may carry along from the design that it was made of; values that can't be are left out. */
export type CarriedProps = Pick<TargetDef, "massScale" | "damping" | "bending">;

export function readCarriedProps(record: Readonly<Record<string, unknown>>): CarriedProps {
  return withoutGaps({
    massScale: readOptionalNumber(record.massScale, ABOVE_ZERO, 100),
    damping: readOptionalNumber(record.damping, 0, 100000),
    bending: readOptionalNumber(record.bending, ABOVE_ZERO, 100),
  });
}

/** Takes out the fields that hold nothing. */
export function withoutGaps<Fields extends object>(fields: Fields): Fields {
  for (const [name, value] of Object.entries(fields)) if (value === undefined) Reflect.deleteProperty(fields, name);
  return fields;
}

export function isSheetSide(value: unknown): boolean {
  return readOptionalInteger(value, 1, MAX_GRID) !== undefined;
}

export function isCellSize(value: unknown, greatest = MAX_CELL): boolean {
  return Number.isFinite(value) && readOptionalNumber(value, MIN_CELL, greatest) !== undefined;
}

/** Drafts and stored designs may have larger cells than a file. */
export function isPixelSheet(value: unknown, largestCell = MAX_CELL): value is PixelArt {
  if (!isRecord(value)) return false;
  const { w, h, cell, data } = value;
  return (
    isSheetSide(w) &&
    isSheetSide(h) &&
    isCellSize(cell, largestCell) &&
    data instanceof Uint8Array &&
    data.length === Number(w) * Number(h)
  );
}
