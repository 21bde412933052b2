/*
 * Builds tiny MP4 files by hand, runs them through the patcher and reads the durations back from
 * the bytes. The offsets used for building count from the payload and those for reading from the
 * start of the box, so they differ by the header's 8 bytes. The patcher works in place, so a test
 * that needs the earlier bytes copies them first.
 */
import { expect, test } from "vitest";
import { fixRecordedDuration, patchMp4Durations } from "./mp4Durations";

function box(type: string, ...payloads: Uint8Array[]): Uint8Array {
  const size = payloads.reduce((sum, { length }) => sum + length, 8);
  // Only the low 16 bits of the size are written, so a box must stay below 65,536 bytes.
  return new Uint8Array(Buffer.concat([Buffer.from([0, 0, size >> 8, size]), Buffer.from(type), ...payloads]));
}

/** A payload with a number of 32 bits here and there. */
function fields(length: number, words: Record<number, number>): Uint8Array {
  const bytes = Buffer.alloc(length);
  for (const [at, word] of Object.entries(words)) bytes.writeUInt32BE(word, Number(at));
  return bytes;
}

/** The headers of a recording whose durations are all zero, with times of 32 or 64 bits. */
function headers(wide: boolean, movieTimescale = 1000): Uint8Array {
  // The version is the top byte of the first word, which the patcher finds 8 bytes into the box.
  const version = wide ? 1 << 24 : 0;
  const timescaleAt = wide ? 20 : 12;
  return box(
    "moov",
    box("mvhd", fields(wide ? 108 : 96, { 0: version, [timescaleAt]: movieTimescale })),
    box(
      "trak",
      box("tkhd", fields(wide ? 92 : 80, { 0: version })),
      box("mdia", box("mdhd", fields(wide ? 32 : 20, { 0: version, [timescaleAt]: 30_000 }))),
    ),
  );
}

/** Of the movie, the track and its media, in ticks. */
function durations(file: Uint8Array, wide: boolean): number[] {
  const bytes = Buffer.from(file);
  const read = (type: string, at: number) => {
    // The name stands 4 bytes into its box, after the size.
    const start = bytes.indexOf(type) - 4 + at;
    return wide ? Number(bytes.readBigUInt64BE(start)) : bytes.readUInt32BE(start);
  };
  return wide
    ? [read("mvhd", 32), read("tkhd", 36), read("mdhd", 32)]
    : [read("mvhd", 24), read("tkhd", 28), read("mdhd", 24)];
}

test.each([false, true])("the measured length is written into all headers (64-bit times: %s)", (wide) => {
  const file = Buffer.concat([box("ftyp", new Uint8Array(8)), headers(wide), box("mdat", new Uint8Array(50))]);
  expect(patchMp4Durations(file, 2.5)).toBe(3);
  // The track header has no timescale and uses the movie's: 2.5 s × 1000 = 2500, while the media
  // has 2.5 × 30,000 = 75,000.
  expect(durations(file, wide)).toEqual([2500, 2500, 75_000]);
});

test("a length that has no room stays below the mark for “unknown”", () => {
  // 3 s × 4,000,000,000 ticks don't fit into 32 bits; the media's own timescale still gives
  // 90,000.
  const file = headers(false, 4_000_000_000);
  patchMp4Durations(file, 3);
  expect(durations(file, false)).toEqual([0xfffffffe, 0xfffffffe, 90_000]);
});

test("nothing is written past the end of a header that is too short", () => {
  // This header ends after 20 bytes, just where its timescale would begin. The ones in the next
  // box would show a stray write.
  const file = box("moov", box("mvhd", new Uint8Array(12)), box("free", new Uint8Array(40).fill(1)));
  const before = file.slice();
  expect(patchMp4Durations(file, 1)).toBe(0);
  expect(file).toEqual(before);
});

test("a recording keeps its type, and what is no MP4 file comes back as it is", async () => {
  const type = "video/mp4;codecs=avc1";
  const fixed = await fixRecordedDuration(new Blob([headers(false).slice()], { type }), 2);
  expect(fixed.type).toBe(type);
  expect(durations(new Uint8Array(await fixed.arrayBuffer()), false)).toEqual([2000, 2000, 60_000]);

  // The bytes could be patched, so only the type keeps them as they are.
  const film = new Blob([headers(false).slice()], { type: "video/webm" });
  expect(await fixRecordedDuration(film, 2)).toBe(film);
});
