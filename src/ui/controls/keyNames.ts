// What a key may be bound as, on keyboards of all scripts.

/** What stands on keys that have letters in other scripts, besides the Latin letters. */
const SIGNS: Readonly<Record<string, string>> = {
  Backquote: "`",
  BracketLeft: "[",
  BracketRight: "]",
  Semicolon: ";",
  Quote: "'",
  Comma: ",",
  Period: ".",
};

/**
 * In lower case, the first that is bound counts: what the key writes, and where that is no Latin letter, what stands in
 * its place on a Latin keyboard.
 */
export function keyNames({ key, code }: Pick<KeyboardEvent, "key" | "code">): readonly string[] {
  const name = key.toLowerCase();
  // Signs and digits are common to all scripts, and named keys are written in Latin letters.
  if (/^[\p{Script=Latin}\p{Script=Common}]/u.test(key)) return [name];
  const place = /^Key[A-Z]$/.test(code) ? code.slice(3).toLowerCase() : SIGNS[code];
  return place ? [name, place] : [name];
}
