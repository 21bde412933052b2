import type { ReactNode } from "react";
import { type TextKey, translate } from "../../i18n/translate";

/** A text whose values are set off from its words; a placeholder without a value stays as written. */
export function formatWithSpans(key: TextKey, values: Readonly<Record<string, string>>): ReactNode[] {
  // Split with a group, so every second piece is the name of a placeholder.
  return translate(key)
    .split(/\{(\w+)\}/)
    .map((piece, place) => {
      if (place % 2 === 0) return piece;
      // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text keep their places
      return Object.hasOwn(values, piece) ? <b key={place}>{values[piece]}</b> : `{${piece}}`;
    });
}
