/*
 * Checks who gets room in a full voice table and how voices age, on a clock that the tests set by
 * hand. One test fills the table to its limit and then admits rivals in turn; the other stretches
 * time. The order of the calls matters, since each admission changes which voice is next to go.
 */
import { expect, test } from "vitest";
import { VoiceTable, type VoiceType } from "./voiceTable";

const FULL: readonly VoiceType[] = [
  ...["hit", "hit", "hit", "tear", "tear", "cloud", "cloud", "cloud", "cloud", "debris", "debris", "debris"],
  ...["flight", "flight", "flight", "arc", "arc", "arc", "fire", "sizzle"],
] as VoiceType[];

function fullTable(): VoiceTable {
  const table = new VoiceTable(() => 0);
  // Fire and sizzle share the lowest priority here, 2, so the quieter sizzle is the first to go.
  for (const type of FULL) table.admit(type, type === "sizzle" ? -30 : -20, 10);
  expect(table.voices).toHaveLength(20);
  return table;
}

test("with twenty voices only what matters more, or is louder among its equals, gets in", () => {
  const table = fullTable();
  const [sizzle] = table.voices.slice(-1);
  expect(table.admit("click", 0, 1)).toBeNull();
  expect(table.orders).toEqual([]);
  const boom = table.admit("boom", -60, 1);
  expect(table.orders).toEqual([{ op: "stop", id: sizzle.id }]);
  expect(table.has(boom)).toBe(true);
  expect(table.has(sizzle)).toBe(false);
  // The fire goes next; then the debris, which fades.
  table.now = 1;
  table.admit("nuke", -60, 1);
  const [debris] = table.voices.filter(({ type }) => type === "debris");
  // After one second the debris is heard at -20 - 12 = -32 dB, so a whoomp of the same priority
  // fails at -33 and gets in at -31.
  expect(table.admit("whoomp", -33, 1)).toBeNull();
  expect(table.admit("whoomp", -31, 1)).not.toBeNull();
  expect(table.has(debris)).toBe(false);
  expect(table.voices).toHaveLength(20);
});

test("slow motion draws out how long a voice lives and how slowly it fades", () => {
  const table = new VoiceTable(() => 0);
  const view = { cx: 0, cy: 0, halfW: 1, halfH: 1 };
  table.beginFrame(0, 3, view);
  const hit = table.admit("hit", 0, 2);
  const fire = table.admit("fire", 0, Number.POSITIVE_INFINITY);
  if (!hit || !fire) throw new Error("There is room for both");
  table.beginFrame(6, 3, view);
  // The hit has lost 12 * 6 / 3 = 24 dB, and its end, 2 * 3 = 6, is not yet past.
  expect([table.heard(hit), table.heard(fire)]).toEqual([-24, 0]);
  table.beginFrame(6.01, 3, view);
  expect(table.voices).toEqual([fire]);
});
