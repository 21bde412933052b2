const NO_BREAK_SPACE = "\u00a0";

/** Lets a text that joins several pieces by " · " break its lines only between them. */
export function wholePieces(text: string): string {
  return text.includes(" · ") ? text.replace(/(?<!·) /g, NO_BREAK_SPACE) : text;
}
