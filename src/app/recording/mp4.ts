// Writes MP4 files: one H.264 track and at most one AAC track, in chunks of about a second that follow each other by
// time. Numbers are big-endian; the movie's own ticks are milliseconds.

export type Bytes = Uint8Array<ArrayBuffer>;

export interface VideoTrackInput {
  readonly width: number;
  readonly height: number;
  readonly fps: number;
  /** The encoder's AVC decoder configuration record. */
  readonly avcC: Bytes;
}

/** Each lasts exactly one frame. */
export interface EncodedVideoFrame {
  /** One access unit, its NAL units preceded by their lengths. */
  readonly data: Bytes;
  readonly key: boolean;
}

export interface AacTrack {
  /** Hz */
  readonly sampleRate: number;
  readonly channels: number;
  /** The AudioSpecificConfig. */
  readonly asc: Bytes;
  /** Without transport headers. */
  readonly frames: readonly Bytes[];
}

/** Samples that lie together in the file. */
interface ChunkRecord {
  readonly audio: boolean;
  /** Which sample of its track comes first. */
  readonly first: number;
  readonly count: number;
  /** When the first one starts, s. */
  readonly time: number;
}

interface TrackSpec {
  readonly id: number;
  readonly audio: boolean;
  /** Ticks per second, and per sample. */
  readonly timescale: number;
  readonly delta: number;
  /** Length of every sample, bytes. */
  readonly sizes: readonly number[];
  /** The key samples, counted from 1; null where every sample is one. */
  readonly keys: readonly number[] | null;
  readonly chunks: readonly ChunkRecord[];
  /** Where in the file each chunk starts. */
  readonly offsets: readonly number[];
  readonly entry: Bytes;
  /** ms */
  readonly movieDuration: number;
  readonly width: number;
  readonly height: number;
}

/** Samples per channel in an AAC frame. */
export const AAC_FRAME = 1024;
/** Ticks per second of the movie. */
const MOVIE_TIMESCALE = 1000;
/** Ticks per frame of the video. */
const VIDEO_DELTA = 1000;
/** Offsets and the length of the samples' box have 32 bits. */
const LARGEST_FILE = 0xffffffff;
/** The length of a descriptor has one byte, of which seven bits count. */
const LARGEST_DESCRIPTOR = 127;
/** The packed language code "und". */
const UNDETERMINED = 21956;
/** 1 as a fixed-point number of 16 + 16 bits. */
const ONE = 0x10000;

type Field = readonly [value: number, width: 1 | 2 | 4];

/** A value keeps only as many low bits as its field has. */
function packFields(fields: readonly Field[]): Bytes {
  const bytes = new Uint8Array(fields.reduce((length, [, width]) => length + width, 0));
  const view = new DataView(bytes.buffer);
  let at = 0;
  for (const [value, width] of fields) {
    if (width === 1) view.setUint8(at, value);
    else if (width === 2) view.setUint16(at, value);
    else view.setUint32(at, value);
    at += width;
  }
  return bytes;
}

function packWords(values: readonly number[]): Bytes {
  return packFields(values.map((value) => [value, 4]));
}

function ascii(text: string): Bytes {
  return Uint8Array.from(text, (letter) => letter.charCodeAt(0));
}

function joined(parts: readonly Bytes[]): Bytes {
  const bytes = new Uint8Array(totalLength(parts));
  let at = 0;
  for (const part of parts) {
    bytes.set(part, at);
    at += part.length;
  }
  return bytes;
}

function totalLength(parts: readonly Bytes[]): number {
  return parts.reduce((length, part) => length + part.length, 0);
}

function mp4Box(type: string, ...payloads: readonly Bytes[]): Bytes {
  return joined([packWords([8 + totalLength(payloads)]), ascii(type), ...payloads]);
}

function mp4FullBox(type: string, version: number, flags: number, ...payloads: readonly Bytes[]): Bytes {
  return mp4Box(type, packWords([version * 2 ** 24 + flags]), ...payloads);
}

function mp4Descriptor(tag: number, ...payloads: readonly Bytes[]): Bytes {
  const length = totalLength(payloads);
  if (length > LARGEST_DESCRIPTOR) throw new Error("mp4: descritor grande demais");
  return joined([Uint8Array.of(tag, length), ...payloads]);
}

/** Reserved bytes, and in which of the `dref` entries the samples are. */
const ENTRY_START = Uint8Array.of(0, 0, 0, 0, 0, 0, 0, 1);
/** Leaves a picture where and as large as it is. */
const UNITY_MATRIX = packWords([ONE, 0, 0, 0, ONE, 0, 0, 0, 0x40000000]);

function mp4Chunks(samples: number, perChunk: number, secondsPerSample: number, audio: boolean): ChunkRecord[] {
  const chunks: ChunkRecord[] = [];
  for (let first = 0; first < samples; first += perChunk) {
    chunks.push({ audio, first, count: Math.min(perChunk, samples - first), time: first * secondsPerSample });
  }
  return chunks;
}

/** Tells only where the number of samples per chunk changes. */
function stscBox(chunks: readonly ChunkRecord[]): Bytes {
  const entries: number[] = [];
  for (const [k, { count }] of chunks.entries()) {
    if (count !== chunks[k - 1]?.count) entries.push(k + 1, count, 1);
  }
  return mp4FullBox("stsc", 0, 0, packWords([entries.length / 3, ...entries]));
}

function avc1Entry({ width, height, avcC }: VideoTrackInput): Bytes {
  const head = packFields([
    [width, 2],
    [height, 2],
    // 72 dots per inch, twice.
    [0x480000, 4],
    [0x480000, 4],
    [0, 4],
    // Pictures per sample.
    [1, 2],
  ]);
  const compressorName = new Uint8Array(32);
  const depth = packFields([
    [24, 2],
    [0xffff, 2],
  ]);
  return mp4Box("avc1", ENTRY_START, new Uint8Array(16), head, compressorName, depth, mp4Box("avcC", avcC));
}

function mp4AudioEntry({ sampleRate, channels, asc, frames }: AacTrack, seconds: number): Bytes {
  const largest = frames.reduce((most, { length }) => Math.max(most, length), 0);
  const bitRate = Math.round((totalLength(frames) * 8) / Math.max(seconds, 0.001));
  const head = packFields([
    [channels, 2],
    // Bits per sample.
    [16, 2],
    [0, 2],
    [0, 2],
    [sampleRate * ONE, 4],
  ]);
  const decoder = packFields([
    // MPEG-4 audio, as an audio stream.
    [0x40, 1],
    [0x15, 1],
    [largest >> 16, 1],
    [largest, 2],
    // At most, and on average.
    [bitRate, 4],
    [bitRate, 4],
  ]);
  const stream = mp4Descriptor(
    3,
    Uint8Array.of(0, 0, 0),
    mp4Descriptor(4, decoder, mp4Descriptor(5, asc)),
    mp4Descriptor(6, Uint8Array.of(2)),
  );
  return mp4Box("mp4a", ENTRY_START, new Uint8Array(8), head, mp4FullBox("esds", 0, 0, stream));
}

function mp4Track(track: TrackSpec): Bytes {
  const { id, audio, timescale, delta, sizes, keys, chunks, offsets, entry, movieDuration, width, height } = track;
  const header = packFields([
    [0, 4],
    [0, 4],
    [id, 4],
    [0, 4],
    [movieDuration, 4],
    [0, 4],
    [0, 4],
    // Layer and alternate group.
    [0, 2],
    [0, 2],
    // Volume, with 8 + 8 bits.
    [audio ? 0x100 : 0, 2],
    [0, 2],
  ]);
  const mediaHeader = packFields([
    [0, 4],
    [0, 4],
    [timescale, 4],
    [sizes.length * delta, 4],
    [UNDETERMINED, 2],
    [0, 2],
  ]);
  const handler = [new Uint8Array(4), ascii(audio ? "soun" : "vide"), new Uint8Array(12), ascii("Tarvex\0")];
  const kindHeader = audio ? mp4FullBox("smhd", 0, 0, new Uint8Array(4)) : mp4FullBox("vmhd", 0, 1, new Uint8Array(8));
  // The samples are in this file.
  const dataReference = mp4FullBox("dref", 0, 0, packWords([1]), mp4FullBox("url ", 0, 1));
  const samples = mp4Box(
    "stbl",
    mp4FullBox("stsd", 0, 0, packWords([1]), entry),
    mp4FullBox("stts", 0, 0, packWords([1, sizes.length, delta])),
    ...(keys ? [mp4FullBox("stss", 0, 0, packWords([keys.length, ...keys]))] : []),
    stscBox(chunks),
    mp4FullBox("stsz", 0, 0, packWords([0, sizes.length, ...sizes])),
    mp4FullBox("stco", 0, 0, packWords([offsets.length, ...offsets])),
  );
  return mp4Box(
    "trak",
    // Enabled, and part of the movie.
    mp4FullBox("tkhd", 0, 3, header, UNITY_MATRIX, packWords([width * ONE, height * ONE])),
    mp4Box(
      "mdia",
      mp4FullBox("mdhd", 0, 0, mediaHeader),
      mp4FullBox("hdlr", 0, 0, ...handler),
      mp4Box("minf", kindHeader, mp4Box("dinf", dataReference), samples),
    ),
  );
}

/** `offsets` belong to the chunks of both tracks, in the order of the file. */
function mp4Movie(
  video: VideoTrackInput,
  frames: readonly EncodedVideoFrame[],
  audio: AacTrack | null,
  chunks: readonly ChunkRecord[],
  offsets: readonly number[],
): Bytes {
  const { fps, width, height } = video;
  const placed = (sound: boolean) => ({
    chunks: chunks.filter((chunk) => chunk.audio === sound),
    offsets: offsets.filter((_, k) => chunks[k].audio === sound),
  });
  const videoDuration = Math.round((frames.length * MOVIE_TIMESCALE) / fps);
  const tracks = [
    mp4Track({
      id: 1,
      audio: false,
      timescale: fps * VIDEO_DELTA,
      delta: VIDEO_DELTA,
      sizes: frames.map(({ data }) => data.length),
      keys: frames.flatMap(({ key }, k) => (key ? [k + 1] : [])),
      ...placed(false),
      entry: avc1Entry(video),
      movieDuration: videoDuration,
      width,
      height,
    }),
  ];
  let duration = videoDuration;
  if (audio) {
    const { sampleRate, frames: sounds } = audio;
    const audioDuration = Math.round((sounds.length * AAC_FRAME * MOVIE_TIMESCALE) / sampleRate);
    duration = Math.max(videoDuration, audioDuration);
    tracks.push(
      mp4Track({
        id: 2,
        audio: true,
        timescale: sampleRate,
        delta: AAC_FRAME,
        sizes: sounds.map(({ length }) => length),
        keys: null,
        ...placed(true),
        entry: mp4AudioEntry(audio, audioDuration / MOVIE_TIMESCALE),
        movieDuration: audioDuration,
        width: 0,
        height: 0,
      }),
    );
  }
  const header = packFields([
    [0, 4],
    [0, 4],
    [MOVIE_TIMESCALE, 4],
    [duration, 4],
    // Speed and volume.
    [ONE, 4],
    [0x100, 2],
    [0, 2],
    [0, 4],
    [0, 4],
  ]);
  const nextTrack = packWords([tracks.length + 1]);
  return mp4Box("moov", mp4FullBox("mvhd", 0, 0, header, UNITY_MATRIX, new Uint8Array(24), nextTrack), ...tracks);
}

function checkInput({ fps }: VideoTrackInput, frames: readonly EncodedVideoFrame[], audio: AacTrack | null): void {
  if (frames.length === 0) throw new Error("mp4: nenhum quadro");
  if (!frames[0].key) throw new Error("mp4: o primeiro quadro tem de ser chave");
  if (!isWholeWithin(fps, 1, 240)) throw new Error("mp4: ritmo inválido");
  if (!audio) return;
  const { sampleRate, channels, asc, frames: sounds } = audio;
  const valid = isWholeWithin(sampleRate, 8000, 65535) && isWholeWithin(channels, 1, 8);
  if (!valid || sounds.length === 0 || asc.length === 0) throw new Error("mp4: som inválido");
}

function isWholeWithin(value: number, low: number, high: number): boolean {
  return Number.isInteger(value) && value >= low && value <= high;
}

/** The frames are in the order in which they are shown. */
export function muxMp4(
  video: VideoTrackInput,
  frames: readonly EncodedVideoFrame[],
  audio: AacTrack | null = null,
): Blob {
  checkInput(video, frames, audio);
  const { fps } = video;
  const chunks = mp4Chunks(frames.length, fps, 1 / fps, false);
  if (audio) {
    const perSecond = Math.max(1, Math.round(audio.sampleRate / AAC_FRAME));
    chunks.push(...mp4Chunks(audio.frames.length, perSecond, AAC_FRAME / audio.sampleRate, true));
  }
  // Of two that start together the video's comes first, as it does here already.
  chunks.sort((a, b) => a.time - b.time);

  const videoData = frames.map(({ data }) => data);
  const chunkData = chunks.map(({ audio: sound, first, count }) =>
    (sound && audio ? audio.frames : videoData).slice(first, first + count),
  );
  const chunkSizes = chunkData.map(totalLength);
  const dataSize = chunkSizes.reduce((sum, size) => sum + size, 0);

  const fileType = mp4Box("ftyp", ascii("isom"), packWords([512]), ascii("isomiso2avc1mp41"));
  // Offsets have a fixed length, so that a first draft tells where the data starts.
  const draft = mp4Movie(video, frames, audio, chunks, new Array(chunks.length).fill(0));
  let end = fileType.length + draft.length + 8;
  if (end + dataSize > LARGEST_FILE) throw new Error("mp4: grande demais");
  const offsets = chunkSizes.map((size) => {
    end += size;
    return end - size;
  });
  const movie = mp4Movie(video, frames, audio, chunks, offsets);
  const dataHeader = joined([packWords([dataSize + 8]), ascii("mdat")]);
  return new Blob([fileType, movie, dataHeader, ...chunkData.flat()], { type: "video/mp4" });
}
