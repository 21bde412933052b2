// The decoded recordings by family. A family that is empty, still or for good, is a normal state: whoever asks for a
// recording has an answer to getting none.

import { SAMPLE_FILES, type SampleFile } from "./sampleFiles";

export interface BankSample {
  readonly buf: AudioBuffer;
  /** Where its sound begins, s. */
  readonly offset: number;
  /** Where it has faded away, s. */
  readonly tail: number;
}

export class SampleBank {
  private readonly families = new Map<string, BankSample[]>();
  private loading: Promise<unknown> | null = null;

  family(name: string): readonly BankSample[] {
    return this.families.get(name) ?? [];
  }

  /** Fetches and decodes everything, once; settles when every file has been tried. */
  load(ctx: BaseAudioContext): Promise<unknown> {
    this.loading ??= Promise.allSettled(SAMPLE_FILES.map((file) => this.add(file, ctx)));
    return this.loading;
  }

  private async add({ family, url }: SampleFile, ctx: BaseAudioContext): Promise<void> {
    // The page and its scripts go first.
    const response = await fetch(url, { priority: "low" });
    const buf = await ctx.decodeAudioData(await response.arrayBuffer());
    const sample = { buf, offset: sampleOnset(buf), tail: sampleTail(buf) };
    const samples = this.families.get(family);
    if (samples) samples.push(sample);
    else this.families.set(family, [sample]);
  }
}

/** A little before the first point that is no longer quiet: played from there, all recordings strike at once. */
export function sampleOnset(buffer: AudioBuffer): number {
  const points = buffer.getChannelData(0);
  const peak = points.reduce((highest, point) => Math.max(highest, Math.abs(point)), 0);
  const first = points.findIndex((point) => Math.abs(point) >= 0.03 * peak);
  return Math.max(0, first / buffer.sampleRate - 0.001);
}

export function sampleTail(buffer: AudioBuffer): number {
  const points = buffer.getChannelData(0);
  let last = points.length - 3;
  while (last >= 0 && Math.abs(points[last]) < 0.0001) last--;
  return (last + 1) / buffer.sampleRate;
}
