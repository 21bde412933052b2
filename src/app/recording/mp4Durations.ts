// Writes the measured length into MP4 files that a browser has recorded: it often leaves the durations at zero.

import { clamp } from "../../numbers";

/** What has durations, or holds what does. */
const CONTAINERS = ["moov", "trak", "mdia"];
/** All bits set would mean "unknown". */
const LONGEST = 0xfffffffe;

function boxType(bytes: Uint8Array, offset: number): string {
  return String.fromCharCode(...bytes.subarray(offset + 4, offset + 8));
}

/** Works in place, and returns the number of durations that were written. */
export function patchMp4Durations(bytes: Uint8Array, seconds: number): number {
  if (!(seconds > 0) || bytes.length < 16) return 0;
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  let movieTimescale = 0;
  let written = 0;

  const write = (at: number, end: number, wide: boolean, timescale: number) => {
    if (timescale === 0 || at + (wide ? 8 : 4) > end) return;
    const ticks = Math.round(seconds * timescale);
    if (wide) view.setBigUint64(at, BigInt(ticks));
    else view.setUint32(at, clamp(ticks, 0, LONGEST));
    written++;
  };

  const patchLevel = (start: number, levelEnd: number) => {
    let end = start;
    for (let at = start; levelEnd - at >= 8; at = end) {
      const size = view.getUint32(at);
      // The last box of a level may leave its size open.
      end = size === 0 ? levelEnd : at + size;
      if (end - at < 8 || end > levelEnd) return;
      const type = boxType(bytes, at);
      // Version 1 has times of 64 bits.
      const wide = bytes[at + 8] === 1;
      if (type === "mvhd" || type === "mdhd") {
        const timescaleAt = at + (wide ? 28 : 20);
        if (timescaleAt + 4 > end) continue;
        const timescale = view.getUint32(timescaleAt);
        if (type === "mvhd") movieTimescale = timescale;
        write(timescaleAt + 4, end, wide, timescale);
      } else if (type === "tkhd") {
        write(at + (wide ? 36 : 28), end, wide, movieTimescale);
      } else if (CONTAINERS.includes(type)) {
        patchLevel(at + 8, end);
      }
    }
  };

  patchLevel(0, bytes.length);
  return written;
}

/** What is no MP4 file, or can't be mended, comes back as it is. */
export async function fixRecordedDuration(file: Blob, seconds: number): Promise<Blob> {
  if (!file.type.includes("mp4")) return file;
  try {
    const bytes = new Uint8Array(await file.arrayBuffer());
    return patchMp4Durations(bytes, seconds) > 0 ? new Blob([bytes], { type: file.type }) : file;
  } catch {
    return file;
  }
}
