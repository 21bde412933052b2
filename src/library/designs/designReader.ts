// Reads design files. They come from strangers: no field is trusted, and every design is built afresh from the fields
// that are known here. What can't be taken is told in the user's language.
import { base64ToBytes } from "../../base64";
import type { ProjectileDef, ProjectileFamily, ProjectileParams } from "../../content/projectiles/model";
import { getProjectile, isBuiltinProjectile } from "../../content/projectiles/registry";
import { layersDepth, type TargetDef, type TargetLayer, type TargetSpec } from "../../content/targets/model";
import { translate } from "../../i18n/translate";
import { isRecord } from "../../isRecord";
import { gridBounds } from "../../scene/geometry";
import type { PixelArt } from "../../scene/sceneTypes";
import {
  ABOVE_ZERO,
  cleanText,
  fieldPhrase,
  isAnchoring,
  isCellSize,
  isSheetSide,
  MAX_LENGTH,
  MAX_SPEED,
  readCarriedProps,
  readFraction,
  readMaterialId,
  readNumber,
  readOptionalInteger,
  readOptionalNumber,
  readOptionalText,
  readPoint,
  readPositive,
  readRequiredText,
  readSize,
  readTags,
  refusal,
  withoutGaps,
} from "./designFields";
import { DESIGN_FORMAT, DESIGN_VERSION, MAX_FILE_DESIGNS, MAX_FILE_SIZE } from "./designWriter";
import { type DesignEntry, type MaterialTable, readMaterialTable, remapSheet } from "./materialMaps";

/**
 * Values stay `unknown`, so the compiler makes each field go through a reader or a type check
 * before it can be used.
 */
type Fields = Readonly<Record<string, unknown>>;

/** More commas and brackets than any library has: they could keep the parser busy for minutes. */
const MAX_TOKENS = 1_000_000;
/**
 * With 23 problems the first 20 are kept and a line after them tells of 3 more, so the list has at
 * most 21 lines.
 */
const MAX_PROBLEMS = 20;
const MAX_LAYERS = 64;
const PROJECTILE_FAMILIES: readonly ProjectileFamily[] = ["bullet", "rod", "sphere", "cylinder", "pixels"];

/**
 * A design can be in `designs` and still have a line in `problems`: that happens when some of its
 * painted cells were cleared.
 */
export interface ParsedDesigns {
  /** What can be used, with the cells of drawings in the values of the present material table. */
  readonly designs: readonly DesignEntry[];
  /** What the user should know about the rest. */
  readonly problems: readonly string[];
}

/** Throws an error with a message for the user when the text is no design file at all. */
export function parseDesignFile(text: string): ParsedDesigns {
  // Stands outside the `try` below, so a fault of the file as a whole reaches the caller, while a
  // fault of one design costs just that design.
  const entries = readEntries(text);
  const designs: DesignEntry[] = [];
  const problems: string[] = [];
  // A file with 503 designs gives 3 here: the first 500 are read and the message names the rest.
  // It is pushed first, so the cut at MAX_PROBLEMS can't remove it.
  const left = entries.length - MAX_FILE_DESIGNS;
  if (left > 0) problems.push(translate("xchg.tooManyDesigns", { limit: MAX_FILE_DESIGNS, n: left }));

  for (const [at, entry] of entries.slice(0, MAX_FILE_DESIGNS).entries()) {
    // The name is worked out before the check for an empty entry, because that message needs it
    // too. An entry without a usable name is called by its place, counted from 1.
    const def = isRecord(entry) && isRecord(entry.def) ? entry.def : null;
    const name = cleanText(typeof def?.name === "string" ? def.name : "", 60);
    const named = name ? `“${name}”` : translate("xchg.nthDrawing", { n: at + 1 });
    if (!isRecord(entry) || !def) {
      problems.push(translate("xchg.cameEmpty", { named }));
      continue;
    }
    try {
      // The table has to be a new one for each design, since its `cleared` is a running count that
      // `remapSheet` raises.
      const table = readMaterialTable(entry.materials);
      designs.push(readDesign(entry.kind, def, table));
      // Has meaning only after `readDesign`, which does the counting. When that throws, this line
      // is skipped and the reason for the refusal is told instead.
      if (table.cleared > 0) problems.push(translate("xchg.clearedCells", { named, n: table.cleared }));
    } catch (error) {
      // Whatever was thrown ends up as one line for the user. An error with an empty message, or a
      // value that is no Error, gets the general reason.
      const reason = (error instanceof Error && error.message) || translate("xchg.couldNotRead");
      problems.push(translate("xchg.problem", { named, reason }));
    }
  }
  // Reached with both lists empty only when the file has no entries, as each entry leaves either a
  // design or a problem.
  if (designs.length === 0 && problems.length === 0) problems.push(translate("xchg.noDesigns"));
  if (problems.length > MAX_PROBLEMS) {
    // `splice` with one argument cuts off everything from that place on and returns it, so one
    // step both shortens the list and gives the number left out.
    const more = problems.splice(MAX_PROBLEMS).length;
    problems.push(translate("xchg.moreProblems", { n: more }));
  }
  return { designs, problems };
}

/** The designs of a file, still to be read. */
function readEntries(text: string): readonly unknown[] {
  if (text.length > MAX_FILE_SIZE) throw refusal("tooBig");
  // Has to come before `JSON.parse`, which is the work that it limits. The count stops at one
  // above the limit, which is enough for this comparison.
  if (countStructuralTokens(text, MAX_TOKENS) > MAX_TOKENS) throw refusal("notOurFile");
  let file: unknown;
  try {
    file = JSON.parse(text);
  } catch {
    throw refusal("notJson");
  }
  if (!isRecord(file) || file.format !== DESIGN_FORMAT) throw refusal("notOurFile");
  // Any number up to DESIGN_VERSION passes. A version that is missing or is no number gets the
  // same refusal as a newer one.
  if (typeof file.version !== "number" || file.version > DESIGN_VERSION) throw refusal("newerVersion");
  // Without a list the file counts as empty, and `parseDesignFile` then says that it has no
  // designs.
  return Array.isArray(file.designs) ? file.designs : [];
}

/** Commas and opening brackets outside of texts, counted until there are more than the limit. */
export function countStructuralTokens(json: string, limit: number): number {
  // For `{"a,b":[1,2]}` the result is 3: the brace, the bracket and the comma between the numbers.
  // The comma in the key is passed over.
  let count = 0;
  let inText = false;
  // Stops as soon as the limit is passed, so the result is never more than one above a limit of
  // zero or more.
  for (let i = 0; i < json.length && count <= limit; i++) {
    const char = json[i];
    // A quote opens or closes a text. Within one, a backslash also skips the character after it,
    // so that an escaped quote doesn't end the text and turn the rest of the count inside out.
    if (char === '"') inText = !inText;
    else if (inText) i += char === "\\" ? 1 : 0;
    else if (char === "," || char === "[" || char === "{") count++;
  }
  return count;
}

function readDesign(kind: unknown, def: Fields, table: MaterialTable): DesignEntry {
  if (kind === "projectile") return { kind, def: readProjectileDesign(def, table) };
  if (kind === "target") return { kind, def: readTargetDesign(def, table) };
  throw refusal("neitherKind");
}

/**
 * The longer side in units of `cell`: 2048 by 1024 cells of 0.001 give 2.048.
 */
function sheetExtent({ w, h, cell }: PixelArt): number {
  return Math.max(w, h) * cell;
}

function readProjectileDesign(def: Fields, table: MaterialTable): ProjectileDef {
  const familyName = readRequiredText(def.family, fieldPhrase("family"));
  // `find` gives back the known family itself, which has the narrow type that a text from the file
  // lacks.
  const family = PROJECTILE_FAMILIES.find((known) => known === familyName);
  if (!family) throw refusal("unknownFamily", { family: familyName });
  // Art is read for the "pixels" family alone. On another family it is dropped without a message,
  // and its cells don't add to `table.cleared`.
  const art = family === "pixels" ? readPixelSheet(def.art, table) : undefined;
  // Read ahead of the object because `tandem` depends on the result: without an accepted jet it is
  // dropped as well.
  const jet = readJet(def.jet);
  // Fields that aren't named here are lost. The readers run from top to bottom and the first that
  // throws ends the design, so the user is told of one fault at a time. For a drawn projectile the
  // limit on calibre and length grows with its sheet; for others `art &&` passes undefined, and
  // the default of `readProjectileParams` applies.
  return withoutGaps<ProjectileDef>({
    family,
    art,
    id: readRequiredText(def.id, fieldPhrase("id")),
    name: readRequiredText(def.name, fieldPhrase("name")),
    params: readProjectileParams(def.params, art && Math.max(MAX_LENGTH, sheetExtent(art))),
    defaultSpeed: readPositive(def.defaultSpeed, fieldPhrase("speed"), MAX_SPEED),
    description: readOptionalText(def.description, 1000),
    tags: readTags(def.tags),
    roundClass: readOptionalText(def.roundClass, 10),
    gun: readOptionalNumber(def.gun, ABOVE_ZERO, 100),
    referenceMass: readOptionalNumber(def.referenceMass, ABOVE_ZERO, 1_000_000),
    year: readOptionalInteger(def.year, -9999, 9999),
    origin: readOptionalText(def.origin, 60),
    penetrationMm: readOptionalNumber(def.penetrationMm, 0, 1_000_000),
    penetrationNote: readOptionalText(def.penetrationNote),
    slab: readOptionalNumber(def.slab, 1, 2),
    jet,
    tandem: jet === undefined ? undefined : readTandem(def.tandem),
  });
}

/** The id of a built-in jet. */
function readJet(value: unknown): string | undefined {
  const id = readOptionalText(value, 40);
  // An id that isn't built in makes the jet go missing, not the design fail. The check also keeps
  // unknown ids away from `getProjectile`.
  if (id === undefined || !isBuiltinProjectile(id)) return undefined;
  const { roundClass, slab } = getProjectile(id);
  return roundClass === "HEAT" && slab === 1 ? id : undefined;
}

function readTandem(value: unknown): ProjectileDef["tandem"] {
  // The split is all that a tandem holds, so without a usable one there is no tandem.
  const split = isRecord(value) ? readOptionalNumber(value.split, -100, 100) : undefined;
  return split === undefined ? undefined : { split };
}

/** Reads a part that a round may have. */
function readPart<Part>(value: unknown, read: (part: Fields) => Part): Part | undefined {
  // Anything but a record counts as a missing part. Within a record the decision is up to `read`:
  // it may throw, which refuses the design, or return undefined, which drops the part.
  return isRecord(value) ? read(value) : undefined;
}

/**
 * `maxLength` holds for calibre and length alone; the sizes of the parts are read without it.
 */
function readProjectileParams(value: unknown, maxLength = MAX_LENGTH): ProjectileParams {
  // Stands in for missing params, so that the readers below meet undefined fields and answer for
  // them one by one.
  const params: Fields = isRecord(value) ? value : {};
  return withoutGaps<ProjectileParams>({
    caliber: readPositive(params.caliber, fieldPhrase("caliber"), maxLength),
    length: readPositive(params.length, fieldPhrase("length"), maxLength),
    noseFraction: readFraction(params.noseFraction, fieldPhrase("nose")),
    pointiness: readFraction(params.pointiness, fieldPhrase("pointiness"), 4),
    boatTail: readFraction(params.boatTail, fieldPhrase("boatTail")),
    core: readMaterialId(params.core, fieldPhrase("core")),
    jacket: readPart(params.jacket, ({ thickness, material }) => ({
      thickness: readSize(thickness, fieldPhrase("jacket")),
      material: readMaterialId(material, fieldPhrase("jacketMaterial")),
    })),
    tip: readPart(params.tip, ({ length, material }) => ({
      length: readSize(length, fieldPhrase("hardTip")),
      material: readMaterialId(material, fieldPhrase("tipMaterial")),
    })),
    cavity: params.cavity === undefined ? undefined : readFraction(params.cavity, fieldPhrase("cavity")),
    windshield: readPart(params.windshield, ({ length, material }) => ({
      length: readSize(length, fieldPhrase("windshield")),
      material: readMaterialId(material, fieldPhrase("windshield")),
    })),
    fins: readPart(params.fins, ({ span, chord, material, calibre }) => ({
      span: readSize(span, fieldPhrase("fins")),
      chord: readSize(chord, fieldPhrase("fins")),
      material: readMaterialId(material, fieldPhrase("fins")),
      ...(calibre === true && { calibre }),
    })),
    coreSegments: readOptionalInteger(params.coreSegments, 1, 8),
    filler: readPart(params.filler, ({ mass, material }) => {
      // A filler without a usable mass is dropped before its material is read, so that material
      // can't get the design refused.
      const kilograms = readOptionalNumber(mass, ABOVE_ZERO, 1_000_000);
      if (kilograms === undefined) return undefined;
      return { material: readMaterialId(material, fieldPhrase("filler")), mass: kilograms };
    }),
    fuze: readPart(params.fuze, (fuze) => {
      const delay = readOptionalNumber(fuze.delay, ABOVE_ZERO, 0.01);
      return delay === undefined ? undefined : { delay };
    }),
    baseCavity: readPart(params.baseCavity, ({ diameter, depth }) => ({
      diameter: readFraction(diameter, fieldPhrase("baseCavity")),
      depth: readFraction(depth, fieldPhrase("baseCavity")),
    })),
    sleeve: readPart(params.sleeve, ({ thickness, material }) => ({
      thickness: readSize(thickness, fieldPhrase("sleeve")),
      material: readMaterialId(material, fieldPhrase("sleeve")),
    })),
  });
}

function readTargetDesign(def: Fields, table: MaterialTable): TargetDef {
  const anchoring = readRequiredText(def.anchoring, fieldPhrase("anchoring"));
  if (!isAnchoring(anchoring)) throw refusal("unknownAnchoring", { anchoring });
  const id = readRequiredText(def.id, fieldPhrase("id"));
  const name = readRequiredText(def.name, fieldPhrase("name"));
  const spec = readTargetSpec(def.spec, table);
  // The points below are measured against this extent, so the spec has to be read before them.
  const extent = specExtent(spec);
  return withoutGaps<TargetDef>({
    anchoring,
    id,
    name,
    spec,
    description: readOptionalText(def.description, 1000),
    tags: readTags(def.tags),
    aimPoint: readPoint(def.aimPoint, extent),
    seat: readPoint(def.seat, extent),
    crewSeat: readPoint(def.crewSeat, extent),
    ...readCarriedProps(def),
    hull: def.hull === "vehicle" ? def.hull : undefined,
  });
}

/** How far from the centre the points of a target may lie, m. */
function specExtent(spec: TargetSpec): number {
  if (spec.kind === "pixels") return sheetExtent(spec.art);
  // A block 1 wide and 2 high gives 2. For layers the depth of the whole stack takes the place of
  // the width.
  return Math.max(spec.height, spec.kind === "layered" ? layersDepth(spec.layers) : spec.width);
}

function readTargetSpec(spec: unknown, table: MaterialTable): TargetSpec {
  if (!isRecord(spec)) throw refusal("noSpec");
  const kind = readRequiredText(spec.kind, fieldPhrase("targetKind"));
  switch (kind) {
    case "pixels":
      return { kind, art: readPixelSheet(spec.art, table) };
    case "block":
      return {
        kind,
        width: readSize(spec.width, fieldPhrase("width")),
        height: readSize(spec.height, fieldPhrase("height")),
        material: readMaterialId(spec.material, fieldPhrase("material")),
      };
    case "layered": {
      const height = readSize(spec.height, fieldPhrase("height"));
      const layers = readLayers(spec.layers);
      // The limits on single layers say nothing about their sum, so the stack is measured once
      // more as a whole.
      if (layersDepth(layers) > MAX_LENGTH) throw refusal("impossible", { what: fieldPhrase("totalThickness") });
      return { kind, height, layers };
    }
    // A known kind that can't be taken from a file, with a message of its own instead of the one
    // for unknown kinds.
    case "custom":
      throw refusal("vectorTarget");
    default:
      throw refusal("unknownTargetKind", { kind });
  }
}

function readLayers(value: unknown): TargetLayer[] {
  if (!Array.isArray(value) || value.length === 0 || value.length > MAX_LAYERS) throw refusal("noLayers");
  // One bad layer throws out of `map` and refuses the whole target, because leaving it out would
  // change the rest of the stack. Messages count layers from 1.
  return value.map((layer: unknown, at) => {
    const n = at + 1;
    if (!isRecord(layer)) throw refusal("emptyLayer", { n });
    return withoutGaps<TargetLayer>({
      thickness: readSize(layer.thickness, fieldPhrase("layerThickness", { n })),
      material: readMaterialId(layer.material, fieldPhrase("layerMaterial", { n })),
      gap: readOptionalNumber(layer.gap, 0, MAX_LENGTH),
      welded: typeof layer.welded === "boolean" ? layer.welded : undefined,
      label: readOptionalText(layer.label, 40),
    });
  });
}

function readPixelSheet(value: unknown, table: MaterialTable): PixelArt {
  if (!isRecord(value)) throw refusal("noDrawing");
  const w = readNumber(value.w, fieldPhrase("sheetWidth"));
  const h = readNumber(value.h, fieldPhrase("sheetHeight"));
  // Both sides must pass before `w * h` is used as the number of bytes to expect.
  if (!isSheetSide(w) || !isSheetSide(h)) throw refusal("badSheet");
  const cell = readNumber(value.cell, fieldPhrase("cellSize"));
  if (!isCellSize(cell)) throw refusal("badCell");
  const art = remapSheet({ w, h, cell, data: readBytesBox(value.data, w * h) }, table);
  // Refuses a drawing when clearing has left `gridBounds` nothing to find. A sheet that was blank
  // from the start has no cleared cells and passes.
  if (table.cleared > 0 && gridBounds(art) === null) throw refusal("allUnknownMaterials");
  return art;
}

function readBytesBox(value: unknown, count: number): Uint8Array {
  const text = isRecord(value) ? value.$bytes : null;
  // Base64 takes 4 characters for each 3 bytes begun, so 4 cells need exactly 8 characters.
  // Comparing lengths first keeps a text of the wrong size from being decoded at all.
  const isWhole = typeof text === "string" && text.length === 4 * Math.ceil(count / 3);
  if (isWhole && !/[^A-Za-z0-9+/=]/.test(text)) {
    try {
      const bytes = base64ToBytes(text);
      // Still needed after the check on the text: 8 characters without padding decode to 6 bytes,
      // though they also have the right length for 4 cells.
      if (bytes.length === count) return bytes;
    } catch {
      // Not base64 after all.
    }
  }
  throw refusal("bytesMismatch");
}
