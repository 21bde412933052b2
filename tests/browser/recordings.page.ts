// Decodes the recordings of the program as the sound engine does.
import { sampleOnset, sampleTail } from "../../src/audio/engine/sampleBank";
import { SAMPLE_FILES } from "../../src/audio/engine/sampleFiles";
import { loudest, RATE } from "./sound.page";

async function hear(url: string) {
  const ctx = new OfflineAudioContext(1, 1, RATE);
  const buffer = await ctx.decodeAudioData(await (await fetch(url)).arrayBuffer());
  return {
    onset: sampleOnset(buffer),
    peak: loudest(buffer.getChannelData(0)),
    /** How long it is silent at its end, s. */
    rest: buffer.duration - sampleTail(buffer),
  };
}

export function hearAll() {
  return Promise.all(SAMPLE_FILES.map(async ({ family, url }) => ({ family, url, ...(await hear(url)) })));
}
