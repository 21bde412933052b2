/*
 * Writes small films with `muxMp4` and reads them back with `readMp4`, so that samples, times and
 * the layout of the file are checked from a reader's side. The pictures and sounds are made-up
 * bytes, which suffices because the muxer copies them without decoding. The last test covers input
 * that has to be refused.
 */
import { expect, test } from "vitest";
import { type AacTrack, type EncodedVideoFrame, muxMp4, type VideoTrackInput } from "./mp4";
import { readMp4 } from "./testMp4";

/** Constrained Baseline, level 3.1, with a sequence and a picture parameter set. */
const AVC_C = Uint8Array.of(1, 0x42, 0xe0, 0x1f, 0xff, 0xe1, 0, 4, 0x67, 0x42, 0xe0, 0x1f, 1, 0, 2, 0x68, 0xce);
const VIDEO: VideoTrackInput = { width: 1280, height: 720, fps: 60, avcC: AVC_C };

/** Every frame has its own length and bytes. */
function film(length: number): EncodedVideoFrame[] {
  // Lengths run from 5 to 11 bytes, so a wrong size or offset would give other bytes. Frames 0,
  // 40, 80 and so on are keys.
  return Array.from({ length }, (_, k) => ({ data: new Uint8Array(5 + (k % 7)).fill(k), key: k % 40 === 0 }));
}

function sound(length: number, changes: Partial<AacTrack> = {}): AacTrack {
  const frames = Array.from({ length }, (_, k) => new Uint8Array(20 + (k % 5)).fill(100 + k));
  return { sampleRate: 48_000, channels: 2, asc: Uint8Array.of(0x11, 0x90), frames, ...changes };
}

test("a reader finds every picture and sound, and when it comes", async () => {
  const frames = film(61);
  const audio = sound(100);
  const { duration, timescale, tracks } = await readMp4(muxMp4(VIDEO, frames, audio));
  // The longer track decides: 100 · 1024 / 48,000 s is 2133 ms, while 61 pictures at 60 per second
  // last 1017 ms.
  expect([duration, timescale]).toEqual([2133, 1000]);
  const [pictures, sounds] = tracks;

  expect(pictures).toMatchObject({ codec: "avc1.42e01f", video: { width: 1280, height: 720 }, movie_duration: 1017 });
  expect(pictures.samples.map(({ bytes }) => bytes)).toEqual(frames.map(({ data }) => data));
  expect(pictures.samples.map((sample) => sample.is_sync)).toEqual(frames.map(({ key }) => key));
  expect(pictures.samples.map(({ dts }) => dts / pictures.timescale)).toEqual(frames.map((_, k) => k / 60));

  expect(sounds).toMatchObject({ codec: "mp4a.40.2", audio: { sample_rate: 48_000, channel_count: 2 } });
  expect(sounds.samples.map(({ bytes }) => bytes)).toEqual(audio.frames);
  expect(sounds.samples.at(-1)).toMatchObject({ dts: 99 * 1024, duration: 1024, timescale: 48_000 });
});

test("what is played together lies together, so that a player needs to read only on", async () => {
  const { tracks } = await readMp4(muxMp4(VIDEO, film(130), sound(100)));
  // A sample starts a chunk where its predecessor has another chunk index or there is none. Video
  // chunks hold 60 pictures; sound chunks hold 47 frames, 48,000 / 1024 rounded, so the third
  // starts at 94 · 1024 / 48,000 = 2.005 s.
  const chunks = tracks.flatMap(({ type, samples }) =>
    samples
      .filter((sample, k) => sample.chunk_index !== samples[k - 1]?.chunk_index)
      .map(({ offset, dts, timescale }) => ({ type, offset, time: dts / timescale })),
  );
  // The list comes track by track; only sorting by offset shows how the chunks alternate in the
  // file.
  chunks.sort((a, b) => a.offset - b.offset);
  expect(chunks.map(({ type, time }) => `${type} ${time.toFixed(2)}`)).toEqual([
    "video 0.00",
    "audio 0.00",
    "video 1.00",
    "audio 1.00",
    "video 2.00",
    "audio 2.01",
  ]);
});

test("a single picture makes a video", async () => {
  const { duration, tracks } = await readMp4(muxMp4(VIDEO, film(1)));
  // 1000 ticks of 60,000 per second are 16.7 ms, rounded to the movie's whole milliseconds.
  expect(duration).toBe(17);
  expect(tracks).toMatchObject([{ duration: 1000, timescale: 60_000, nb_samples: 1 }]);
});

// In the last row the 120 bytes fit a descriptor of their own, but the one around it would need 13
// + 2 + 120 = 135, more than 127. The rate 65,536 is one too many for the 16 whole bits of its
// field.
test.each<[message: string, frames: EncodedVideoFrame[], audio?: AacTrack | null, fps?: number]>([
  ["mp4: nenhum quadro", []],
  ["mp4: o primeiro quadro tem de ser chave", film(2).slice(1)],
  ["mp4: ritmo inválido", film(1), null, 29.97],
  ["mp4: ritmo inválido", film(1), null, 241],
  ["mp4: som inválido", film(1), sound(0)],
  ["mp4: som inválido", film(1), sound(1, { sampleRate: 65_536 })],
  ["mp4: som inválido", film(1), sound(1, { channels: 9 })],
  ["mp4: som inválido", film(1), sound(1, { asc: new Uint8Array() })],
  ["mp4: descritor grande demais", film(1), sound(1, { asc: new Uint8Array(120) })],
])("refuses with “%s”", (message, frames, audio, fps = 60) => {
  // An Error is compared by its whole message, where a string would also match a part of it.
  expect(() => muxMp4({ ...VIDEO, fps }, frames, audio)).toThrow(new Error(message));
});
