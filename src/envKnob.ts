// The one reader of build-time tuning switches: TARVEX_… variables of the build environment.
// A delivered build has none, so every switch takes its default. Read a switch once, into a constant.

/** The text of a switch, or the default when it is absent or empty. */
export function envText(name: string, fallback: string): string {
  const value: unknown = import.meta.env[name];
  return typeof value === "string" && value !== "" ? value : fallback;
}

/** The number of a switch, or the default when it is absent or empty. */
export function envKnob(name: string, fallback: number): number {
  const text = envText(name, "");
  return text === "" ? fallback : Number(text);
}
