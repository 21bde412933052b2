// Makes the recordings of the program: node scripts/run.mjs scripts/sounds/main.ts [FOLDER] [FAMILY…]
// They are made anew only when a sound changes, since every version of them stays in the repository's history.
import { mkdirSync, writeFileSync } from "node:fs";
import { basename, join } from "node:path";
import { SAMPLE_FILES } from "../../src/audio/engine/sampleFiles";
import { SeededRandom } from "../../src/sim/state/random";
import { encodeLoop, encodeOnce, loopSeconds } from "./mp3";
import { RECORDINGS, record } from "./recordings";

const [folder = "public/sfx", ...families] = process.argv.slice(2);
mkdirSync(folder, { recursive: true });
for (const [k, { family, url }] of SAMPLE_FILES.entries()) {
  if (families.length > 0 && !families.includes(family)) continue;
  const recording = RECORDINGS[family];
  const random = new SeededRandom(k + 1);
  const file = recording.loops
    ? encodeLoop(record(random, recording, loopSeconds(recording.seconds)))
    : encodeOnce(record(random, recording));
  writeFileSync(join(folder, basename(url)), file);
}
