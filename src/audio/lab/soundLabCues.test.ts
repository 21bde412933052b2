/*
 * Steps a cue player through time by hand and checks the orders it gives back, without playing any
 * sound. Random numbers come from a fixed seed, so two players given the same cues and times draw
 * the same sequence.
 */
import { expect, test } from "vitest";
import { materialIndex } from "../../sim/state/materials/materials";
import { SeededRandom } from "../../sim/state/random";
import { acousticClass } from "../acoustics";
import type { SoundOrder } from "../orders";
import { type Cue, type CueKind, CuePlayer } from "./soundLabCues";

const FRAME = 1 / 60;
const CUE: Cue = { kind: "impact", start: 1, mat: materialIndex("steel_rha"), strength: 6, x: 0, hyper: false };

function seededPlayer(): CuePlayer {
  const random = new SeededRandom(7);
  return new CuePlayer(() => random.next());
}

/** All orders of some seconds from the first on. */
function heard(player: CuePlayer, seconds: number): SoundOrder[] {
  // Time starts at 1 on every call, the moment at which `CUE` starts; one second makes 60 frames.
  return Array.from({ length: seconds / FRAME }, (_, k) => player.frame(1 + k * FRAME, 1)).flat();
}

test.each<[CueKind, SoundOrder["op"]]>([
  ["impact", "hit"],
  ["fracture", "grains"],
  ["debris", "debris"],
  ["blast", "boom"],
  ["initiator", "boom"],
  ["nuclear", "boom"],
  ["ignite", "whoomp"],
  ["fire", "bed"],
  ["melt", "bed"],
  ["vaporize", "bed"],
  ["arc", "arc"],
  ["sensor", "click"],
  ["detonator", "click"],
  ["pulse", "click"],
  ["geiger", "geiger"],
])("the cue %s is heard as %s", (kind, op) => {
  const player = seededPlayer();
  player.add({ ...CUE, kind });
  // Other orders may come along with the expected one, so only its presence is checked.
  expect(heard(player, 1).map((order) => order.op)).toContain(op);
});

test("everything is made of the material of the cue that started last", () => {
  const player = seededPlayer();
  player.add({ ...CUE, kind: "fracture" });
  // Both cues start at the same time, so the one added later counts, and the fracture must sound
  // of glass too.
  player.add({ ...CUE, kind: "debris", mat: materialIndex("glass") });
  const classes = heard(player, 1).flatMap((order) => ("timbre" in order ? [acousticClass(order.timbre)] : []));
  expect(new Set(classes)).toEqual(new Set(["glass"]));
});

test("a cue off screen is heard from the right, and quieter", () => {
  const [near, far] = [0, 3].map((x) => {
    const player = seededPlayer();
    player.add({ ...CUE, x });
    const [hit] = heard(player, 0.1);
    // Fails early if the first order is something else, and narrows its type so that `level` can
    // be read below.
    if (hit?.op !== "hit") throw new Error("Nothing is hit");
    return hit;
  });
  expect(far).toMatchObject({ far: true, pan: 0.7 });
  expect(far.level).toBeLessThan(near.level);
});

test("a stop silences every voice, and cues that wait", () => {
  const player = seededPlayer();
  player.add({ ...CUE, kind: "fire" });
  player.add({ ...CUE, kind: "blast" });
  // Starts after the 0.1 s that are played before the stop, so it is still waiting then. The
  // second hearing runs past 1.2 and would reveal it.
  player.add({ ...CUE, start: 1.2 });
  const voices = new Set(heard(player, 0.1).map(({ id }) => id));
  expect(voices.size).toBe(2);
  expect(new Set(player.stop())).toEqual(new Set([...voices].map((id) => ({ op: "stop", id }))));
  expect(heard(player, 1)).toEqual([]);
});
