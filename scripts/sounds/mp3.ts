// Recordings as MP3 files.
import { createMp3Encoder } from "wasm-media-encoders";
import { add, RATE, type Sound, silence } from "./synthesis";

/** The encoder smears an attack that has no silence before it, and the impact would sound late, s. */
const SILENCE = 0.1;
const FADE = 0.01;
/** Samples of one frame, which is decoded whole or not at all. */
const FRAME = 1152;
/** So many samples later everything comes out of a decoder. */
const DELAY = 1105;
/** Bytes of a frame at this bit rate; some have one more. */
const FRAME_BYTES = 313;

const encoder = await createMp3Encoder();

function begin(sound: Sound): Uint8Array {
  encoder.configure({ sampleRate: RATE, channels: 1, bitrate: 96 });
  return encoder.encode([sound]).slice();
}

export function encodeOnce(sound: Sound): Uint8Array {
  const padded = add(silence(SILENCE + sound.length / RATE), sound, SILENCE);
  const fade = FADE * RATE;
  for (let k = 0; k < fade; k++) padded[padded.length - 1 - k] *= k / fade;
  const start = begin(padded);
  return Buffer.concat([start, encoder.finalize()]);
}

/** The length next to this one at which the file of a loop ends just where the loop does, s. */
export function loopSeconds(seconds: number): number {
  const before = SILENCE * RATE + DELAY;
  return (Math.round((before + seconds * RATE) / FRAME) * FRAME - before) / RATE;
}

/** The file has no end that fades into silence: the loop has begun anew when it is cut off. */
export function encodeLoop(sound: Sound): Uint8Array {
  const seconds = sound.length / RATE;
  const padded = add(silence(SILENCE + seconds + 0.2), sound, SILENCE);
  const file = begin(add(padded, sound, SILENCE + seconds));
  const frames = Math.round((SILENCE * RATE + DELAY + sound.length) / FRAME);
  let end = 0;
  for (let k = 0; k < frames; k++) end += FRAME_BYTES + ((file[end + 2] >> 1) & 1);
  return file.subarray(0, end);
}
