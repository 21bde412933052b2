// The one form in which every search compares what is typed with what is listed.

/** Lower case, and е for ё: Russian writes the two dots only now and then. Fold both sides of a search. */
export function foldForSearch(text: string): string {
  return text.normalize("NFC").toLowerCase().replaceAll("ё", "е");
}
