// Reads MP4 files with a reader that isn't ours.
import { createFile, MP4BoxBuffer } from "mp4box";

/**
 * The buffer is given to the reader as starting at file position 0, so the sample offsets it
 * reports index straight into `bytes`.
 */
export async function readMp4(file: Blob) {
  const bytes = await file.arrayBuffer();
  const reader = createFile();
  const errors: string[] = [];
  reader.onError = (_, message) => errors.push(message);
  reader.appendBuffer(MP4BoxBuffer.fromArrayBuffer(bytes, 0));
  reader.flush();
  // The reader reports trouble through its callback, so the gathered messages are thrown before
  // anything is read.
  if (errors.length > 0) throw new Error(errors.join("; "));
  const movie = reader.getInfo();
  const tracks = movie.tracks.map((track) => {
    const samples = reader.getTrackSamplesInfo(track.id).map((sample) => ({
      ...sample,
      bytes: new Uint8Array(bytes, sample.offset, sample.size),
    }));
    return { ...track, samples };
  });
  return { ...movie, tracks };
}
