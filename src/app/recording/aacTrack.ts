// Makes the sound track of a frame-exact video: the kept orders are rendered offline and encoded as AAC.
//
// Encoders put their sound out a little late, by a delay that differs between devices. It is measured once, with a
// click, and the encoder then gets the sound that much early.

import { renderSoundOffline, type SoundTrackFrame } from "../../audio/engine/renderSoundOffline";
import { asError, chunkBytes, closeCodec, configurationBytes, inTime, LATE } from "./codecs";
import { AAC_FRAME, type AacTrack, type Bytes } from "./mp4";

/** s */
export const LONGEST_SOUND = 180;
const AAC_CODEC = "mp4a.40.2";
const AAC_BITRATE = 128_000;
/** Hz, the preferred one first. */
const AAC_RATES = [48_000, 44_100];
/** The sampling frequencies that a decoder knows by their index. */
const INDEXED_RATES = [96_000, 88_200, 64_000, 48_000, 44_100, 32_000, 24_000, 22_050, 16_000, 12_000, 11_025, 8000];
/** Samples that the encoder gets at a time. */
const PCM_BLOCK = 8 * AAC_FRAME;
/** Blocks that may wait in the encoder. */
const QUEUE_LIMIT = 4;
const QUEUE_PAUSE_MS = 2;
const ENCODER_TIMEOUT_MS = 30_000;
const DECODER_TIMEOUT_MS = 5000;
/** Relative; a frame of another length is no AAC-LC frame. */
const LENGTH_TOLERANCE = 0.02;

/** In samples. */
const CLICK = { length: 3 * PCM_BLOCK, at: PCM_BLOCK, width: 8 };
const CLICK_LEVEL = 0.9;
/** What must be left of the click after decoding. */
const LEAST_PEAK = 0.2;
/** Samples. */
const SHORTEST_DELAY = 32;
const LONGEST_DELAY = 4096;

interface AacChoice {
  readonly config: AudioEncoderConfig;
  /** Samples. */
  readonly delay: number;
}

/** Null, never an error, where there is nothing to hear or this device can't encode it. */
export async function recordSoundTrack(entries: readonly SoundTrackFrame[], seconds: number): Promise<AacTrack | null> {
  try {
    if (!(seconds > 0 && seconds <= LONGEST_SOUND)) return null;
    if (!entries.some(({ orders }) => orders.some(({ op }) => op !== "stop"))) return null;
    const choice = await aacConfig();
    if (!choice) return null;
    const { config, delay } = choice;
    const sound = await inTime(renderSoundOffline(entries, seconds, config.sampleRate), 20_000 + 1000 * seconds);
    if (!sound || sound === LATE) return null;
    const channels = Array.from({ length: config.numberOfChannels }, (_, c) =>
      sound.getChannelData(Math.min(c, sound.numberOfChannels - 1)),
    );
    return await encodeAac(channels, config, Math.min(delay, sound.length));
  } catch {
    return null;
  }
}

let chosen: Promise<AacChoice | null> | null = null;

/** The page asks its encoder only once. */
export function aacConfig(): Promise<AacChoice | null> {
  chosen ??= chooseAacConfig();
  return chosen;
}

async function chooseAacConfig(): Promise<AacChoice | null> {
  for (const sampleRate of AAC_RATES) {
    const config = { codec: AAC_CODEC, sampleRate, numberOfChannels: 2, bitrate: AAC_BITRATE };
    try {
      const { supported } = await AudioEncoder.isConfigSupported(config);
      if (supported) return { config, delay: await measureAacDelay(config) };
    } catch {
      // The next rate may do.
    }
  }
  return null;
}

/** By how many samples the decoded sound comes late; 0 when that can't be measured. */
async function measureAacDelay(config: AudioEncoderConfig): Promise<number> {
  if (typeof AudioDecoder === "undefined") return 0;
  const click = new Float32Array(CLICK.length);
  for (let k = 0; k < CLICK.width; k++) click[CLICK.at + k] = k % 2 === 0 ? CLICK_LEVEL : -CLICK_LEVEL;
  try {
    const heard = await decodeFirstChannel(await encodeAac(new Array(config.numberOfChannels).fill(click), config, 0));
    let loudest = 0;
    for (let k = 1; k < heard.length; k++) if (Math.abs(heard[k]) > Math.abs(heard[loudest])) loudest = k;
    const delay = loudest - CLICK.at;
    const clear = Math.abs(heard[loudest]) > LEAST_PEAK;
    return clear && delay >= SHORTEST_DELAY && delay <= LONGEST_DELAY ? delay : 0;
  } catch {
    return 0;
  }
}

/** Leaves out the first `skip` samples and ends with as much silence. */
export async function encodeAac(
  channels: readonly Float32Array[],
  config: AudioEncoderConfig,
  skip: number,
): Promise<AacTrack> {
  const { sampleRate, numberOfChannels } = config;
  const frameDuration = (AAC_FRAME * 1e6) / sampleRate;
  const frames: Bytes[] = [];
  const failures: Error[] = [];
  let asc: Bytes | null = null;
  let otherLength = false;
  const encoder = new AudioEncoder({
    output: (chunk, metadata) => {
      const duration = chunk.duration ?? frameDuration;
      if (Math.abs(duration - frameDuration) > LENGTH_TOLERANCE * frameDuration) otherLength = true;
      asc ??= configurationBytes(metadata?.decoderConfig);
      frames.push(chunkBytes(chunk));
    },
    error: (reason) => failures.push(reason),
  });
  try {
    encoder.configure(config);
    for (let start = 0; start < channels[0].length && failures.length === 0; start += PCM_BLOCK) {
      const block = pcmBlock(channels, config, start, skip);
      try {
        encoder.encode(block);
      } finally {
        block.close();
      }
      await queueTakesMore(encoder);
    }
    if (failures.length === 0 && (await inTime(encoder.flush(), ENCODER_TIMEOUT_MS)) === LATE) throw unfinished();
  } catch (reason) {
    failures.push(asError(reason));
  } finally {
    closeCodec(encoder);
  }
  if (failures.length > 0) throw failures[0];
  if (otherLength) throw new Error("aac: quadros fora do tamanho");
  if (frames.length === 0) throw new Error("aac: nenhum quadro");
  asc ??= audioSpecificConfig(sampleRate, numberOfChannels);
  return { sampleRate, channels: numberOfChannels, asc, frames };
}

function unfinished(): Error {
  return new Error("aac: o codificador não terminou");
}

function pcmBlock(
  channels: readonly Float32Array[],
  { sampleRate, numberOfChannels }: AudioEncoderConfig,
  start: number,
  skip: number,
): AudioData {
  const length = Math.min(PCM_BLOCK, channels[0].length - start);
  const data = new Float32Array(length * numberOfChannels);
  for (const [c, samples] of channels.entries()) {
    data.set(samples.subarray(start + skip, start + skip + length), c * length);
  }
  const timestamp = Math.round((start * 1e6) / sampleRate);
  return new AudioData({ format: "f32-planar", sampleRate, numberOfChannels, numberOfFrames: length, timestamp, data });
}

/** An encoder that has failed is closed, and its queue is empty. */
async function queueTakesMore(encoder: AudioEncoder): Promise<void> {
  const deadline = performance.now() + ENCODER_TIMEOUT_MS;
  while (encoder.encodeQueueSize > QUEUE_LIMIT) {
    if (performance.now() > deadline) throw unfinished();
    await new Promise((resolve) => setTimeout(resolve, QUEUE_PAUSE_MS));
  }
}

async function decodeFirstChannel({ sampleRate, channels, asc, frames }: AacTrack): Promise<Float32Array> {
  const samples: number[] = [];
  const failures: Error[] = [];
  const decoder = new AudioDecoder({
    output: (data) => {
      const piece = new Float32Array(data.numberOfFrames);
      try {
        data.copyTo(piece, { planeIndex: 0, format: "f32-planar" });
        samples.push(...piece);
      } catch (reason) {
        failures.push(asError(reason));
      } finally {
        data.close();
      }
    },
    error: (reason) => failures.push(reason),
  });
  try {
    decoder.configure({ codec: AAC_CODEC, sampleRate, numberOfChannels: channels, description: asc });
    for (const [k, data] of frames.entries()) {
      const timestamp = Math.round((k * AAC_FRAME * 1e6) / sampleRate);
      decoder.decode(new EncodedAudioChunk({ type: "key", timestamp, data }));
    }
    if ((await inTime(decoder.flush(), DECODER_TIMEOUT_MS)) === LATE)
      throw new Error("aac: o decodificador não terminou");
  } finally {
    closeCodec(decoder);
  }
  if (failures.length > 0) throw failures[0];
  return Float32Array.from(samples);
}

/** AAC-LC: type 2 in five bits, the index of the rate in four, the channels in four. */
export function audioSpecificConfig(sampleRate: number, channels: number): Bytes {
  const index = INDEXED_RATES.indexOf(sampleRate);
  if (index < 0) throw new Error("aac: taxa sem índice");
  const bits = 4096 | (index * 128) | (channels * 8);
  return Uint8Array.of(bits >> 8, bits & 255);
}
