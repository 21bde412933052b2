// The forms of the text tables, and the safe way to read one.

/** Interface texts by dotted key. A text may hold placeholders, {name}, and plural groups, {n|change|changes}. */
export type UiStringTable = Readonly<Record<string, string>>;

/** A record's texts in another language than English. */
export interface ContentTranslation {
  readonly name: string;
  readonly description?: string;
  /** The conditions of a projectile's penetration figure. */
  readonly penetrationNote?: string;
}

/** An experiment shows its name alone. */
export type ExperimentTranslation = Pick<ContentTranslation, "name">;

/** The article of a material. */
export interface MaterialInfo {
  /** One paragraph: what it is and where it is met. */
  readonly about: string;
  /** How it behaves in the simulation and how to use it in a drawing: two to five short statements. */
  readonly points: readonly string[];
}

/** The catalogue texts of one language, by the id of the record; countries by their English name. */
export interface ContentTables {
  readonly materials: Readonly<Record<string, ContentTranslation>>;
  readonly materialInfo: Readonly<Record<string, MaterialInfo>>;
  readonly projectiles: Readonly<Record<string, ContentTranslation>>;
  readonly targets: Readonly<Record<string, ContentTranslation>>;
  readonly experiments: Readonly<Record<string, ExperimentTranslation>>;
  readonly countries: Readonly<Record<string, string>>;
}

/** The table's own entry for a key: "constructor" is no text. */
export function ownEntry<T>(table: Readonly<Record<string, T>> | undefined, key: string | undefined): T | undefined {
  return table !== undefined && key !== undefined && Object.hasOwn(table, key) ? table[key] : undefined;
}
