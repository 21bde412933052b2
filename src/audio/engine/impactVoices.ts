// Things that strike, crack, rattle and tear: recordings where there are some, else bursts of noise and ringing tones.
// Where several values are drawn, they stand in the order of their draws.

import {
  type AcousticProfile,
  acousticClass,
  debrisGrains,
  fractureGrains,
  hitDuration,
  impactLayers,
  METAL_DEBRIS,
  pitchRatio,
  SAMPLE_FAMILY_NAMES,
  tearDuration,
  tearRate,
} from "../acoustics";
import type { DebrisOrder, GrainsOrder, HitOrder, TearOrder } from "../orders";
import { SAMPLE_BOOST } from "./samplePlayer";
import { type Draw, dbToGain, drawBetween, orderRandom, type Synth } from "./synth";
import type { SoundVoice, VoiceKit } from "./voices";

/** The partials of a struck body, relative to its pitch. */
const MODAL_RATIOS = [1, 1.58, 2.24, 2.51, 3.17, 3.93, 4.86] as const;
/** Higher partials are left out, Hz. */
const HIGHEST_PARTIAL = 14_000;

/**
 * A recorded pane of glass is handled wholly by glassHit. Everything else is built from recorded
 * layers or, if none plays, from synthetic ones, with additions on top that depend on the order.
 */
export function hit(kit: VoiceKit, order: HitOrder, t: number): void {
  const { synth, voices } = kit;
  const { timbre, tick, level } = order;
  const voice = voices.voice(order, "hit", t);
  const { out } = voice;
  const gain = dbToGain(level);
  const draw = orderRandom(order.seed);
  // On success glassHit has set voice.end itself, and the extras below are left out. If it fails,
  // glass goes on like any other material.
  if (acousticClass(timbre) === "glass" && glassHit(kit, voice, t, timbre, gain, draw)) return;

  const recorded = recordedHit(kit, out, t, order, gain, draw);
  if (!recorded) syntheticHit(synth, out, t, timbre, gain, draw);
  else {
    const { weight } = timbre;
    // From 45 Hz at weight 1 to 90 Hz at weight 0. The tone under the recording starts at 1.7
    // times this and sinks to it.
    const body = 45 + 45 * (1 - weight);
    // Quiet blows go without the low tone.
    if (level >= -24) {
      synth.tone(out, t, 1.7 * body, gain * (0.15 + 0.45 * weight), 0.002, 0.06 + 0.12 * weight, body, 0.06);
    }
    // syntheticHit adds its own splash for wet bodies, so this one belongs to the recorded branch
    // alone.
    if (timbre.liquid) splash(synth, out, t, gain, draw);
  }
  if (order.hyper) synth.burst(out, t, draw, "highpass", 2500, 0.7, gain, 0.0002, 0.0018);
  // Recordings have the ring of what struck in them.
  if (tick && !recorded) {
    // Both limits matter for high, ringing strikers: a pitch of 4000 would give 10,800 Hz and is
    // held at 9000, and a ring of 0.25 or more reaches the longest decay of 0.06 s.
    synth.tone(out, t, Math.min(2.7 * tick.pitch, 9000), 0.2 * gain, 0.0005, Math.min(0.06, 0.2 * tick.ring + 0.01));
  }
  voice.end = t + hitDuration(timbre) * synth.stretch;
}

/** A pane cracks, and splinters follow. Returns whether there is a recording of it. */
function glassHit(
  { synth, samples }: VoiceKit,
  voice: SoundVoice,
  t: number,
  timbre: AcousticProfile,
  gain: number,
  draw: Draw,
): boolean {
  const crack = samples.pick(SAMPLE_FAMILY_NAMES.glassCrack, draw);
  if (!crack) return false;
  // The root softens the effect of pitch: a ratio of 4 only doubles the rate.
  const rate = Math.sqrt(pitchRatio(timbre)) * wobble(draw, 0.08);
  const loudness = gain * SAMPLE_BOOST;
  const { seconds } = samples.playSample(voice.out, t, crack, { rate, gain: 2.8 * loudness });
  const splinters = samples.pick("glass_light", draw);
  if (splinters) {
    // The splinters follow 20 to 50 ms after the crack. They are optional: without a recording of
    // them the crack still counts as played.
    samples.playSample(voice.out, t + (0.02 + 0.03 * draw()) * synth.stretch, splinters, {
      rate: rate * (0.9 + 0.2 * draw()),
      gain: 0.3 * loudness,
      lowpass: 7000,
    });
  }
  voice.end = t + seconds + 0.2;
  return true;
}

/** Returns whether any of its layers has a recording. */
function recordedHit(
  { synth, samples }: VoiceKit,
  out: AudioNode,
  t: number,
  { timbre, level }: HitOrder,
  gain: number,
  draw: Draw,
): boolean {
  let played = false;
  for (const { fam, gain: share, rate, lowpass, delay } of impactLayers(timbre, level)) {
    const sample = samples.pick(fam, draw);
    // A missing layer is passed over and the others still play, so a single recording is enough to
    // keep the synthetic version out.
    if (!sample) continue;
    samples.playSample(out, t + delay * synth.stretch, sample, {
      rate: rate * wobble(draw, 0.08),
      gain: gain * SAMPLE_BOOST * share,
      lowpass,
    });
    played = true;
  }
  return played;
}

/** A factor around 1, so that no two blows sound alike. */
function wobble(draw: Draw, width: number): number {
  // The width is the whole span: 0.08 gives factors from 0.96 to 1.04.
  return 1 + (draw() - 0.5) * width;
}

function syntheticHit(
  synth: Synth,
  out: AudioNode,
  t: number,
  timbre: AcousticProfile,
  gain: number,
  draw: Draw,
): void {
  const { kind, pitch, weight, brittle } = timbre;
  // Brittle bodies click louder and shorter than the rest.
  const [click, clickDecay] = brittle ? [0.9, 0.003] : [0.55, 0.007];
  synth.burst(out, t, draw, "highpass", Math.min(3 * pitch, 7000), 0.7, gain * click, 0.0005, clickDecay);
  // From 50 Hz at weight 1 to 105 Hz at weight 0; heavier bodies also get a stronger and longer
  // thud.
  const body = 50 + 55 * (1 - weight);
  synth.tone(out, t, 1.7 * body, gain * (0.3 + 0.7 * weight), 0.002, 0.05 + 0.13 * weight, body, 0.06);
  // Click and thud are common to all; each kind adds its own character here.
  switch (kind) {
    case "solid":
    case "shatter":
      modes(synth, out, t, timbre, gain, draw);
      break;
    case "crumbly":
      synth.burst(out, t, draw, "lowpass", 220 + 380 * (1 - weight), 0.7, 0.8 * gain, 0.002, 0.11);
      for (let i = 0; i < 10; i++) {
        // Later grains in the loop are weaker, from 0.5 of the gain down to 0.125 for the last.
        // Their moments are drawn freely within 0.31 s, so the fade holds for the loop and not
        // strictly for time.
        grain(synth, out, t + (0.01 + draw() * 0.3) * synth.stretch, timbre, 0.5 * gain * (1 - i / 12), draw);
      }
      break;
    case "wet":
      synth.burst(out, t, draw, "bandpass", 520, 1.1, 0.75 * gain, 0.002, 0.045);
      synth.burst(out, t, draw, "lowpass", 260, 0.7, 0.6 * gain, 0.002, 0.07);
      if (timbre.liquid) splash(synth, out, t, gain, draw);
      break;
    case "granular":
      synth.burst(out, t, draw, "lowpass", 300, 0.7, 0.75 * gain, 0.003, 0.07);
      synth.burst(out, t, draw, "highpass", 3500, 0.7, 0.28 * gain, 0.008, 0.12);
      break;
  }
}

/** The ringing of a struck body. */
function modes(synth: Synth, out: AudioNode, t: number, timbre: AcousticProfile, peak: number, draw: Draw): void {
  const { kind, pitch, ring, dull } = timbre;
  const shatters = kind === "shatter";
  // A shattering body rings with the first five partials only, on a base 1.6 times higher.
  const ratios = shatters ? MODAL_RATIOS.slice(0, 5) : MODAL_RATIOS;
  const base = pitch * (shatters ? 1.6 : 1) * wobble(draw, 0.12);
  // Higher partials weigh less, and chance varies each weight by a quarter either way, so repeated
  // blows differ in colour.
  const weights = ratios.map((ratio) => (0.75 + 0.5 * draw()) / ratio ** 0.8);
  // Dividing by the sum makes the peaks of all partials add up to 0.55 of the given peak, however
  // the weights were drawn.
  const sum = weights.reduce((total, weight) => total + weight, 0);
  ratios.forEach((ratio, k) => {
    const frequency = base * ratio * wobble(draw, 0.02);
    // This leaves out one partial, not the rest. With a base of 5000 Hz, 2.51 gives about 12,550
    // Hz and stays, while 3.17 gives 15,850 Hz and goes. Its share isn't handed to the others, so
    // high bodies ring more softly.
    if (frequency > HIGHEST_PARTIAL) return;
    // Dull bodies lose their high partials sooner. With dull 0.5 and ratio 2.24 the divisor is 1 +
    // 2 * 1.24 = 3.48; the lowest partial always keeps the full ring. The floor of 8 ms keeps very
    // short ones audible.
    const decay = Math.max(0.008, ring / (1 + 4 * dull * (ratio - 1)));
    synth.tone(out, t, frequency, (weights[k] / sum) * 0.55 * peak, 0.0008, decay);
  });
}

/** One of the many small sounds of something that breaks. */
function grain(synth: Synth, out: AudioNode, t: number, timbre: AcousticProfile, peak: number, draw: Draw): void {
  const { kind, pitch, ring } = timbre;
  switch (kind) {
    case "solid":
      // Seven in ten are short tones, the others bursts of noise around the pitch.
      if (draw() < 0.7) {
        const frequency = Math.min(pitch * (2 + 3 * draw()), 9000);
        synth.tone(out, t, frequency, peak, 0.0005, 0.006 + (0.01 + 0.03 * draw()) * (0.3 + ring));
      } else synth.burst(out, t, draw, "bandpass", pitch * (1 + 2 * draw()), 4, peak, 0.0003, 0.008);
      break;
    case "shatter":
      synth.tone(out, t, Math.min(pitch * (3 + 5 * draw()), 11_000), 0.8 * peak, 0.0003, 0.012 + 0.035 * draw());
      // About a third of the splinters get a burst of hiss on top of their tone.
      if (draw() < 0.35) synth.burst(out, t, draw, "highpass", 3200, 0.7, 0.6 * peak, 0.0002, 0.003);
      break;
    case "crumbly":
      if (draw() < 0.85) {
        // A pitch of 560 leaves the range at 280 to 1380 Hz; a pitch of 2240 doubles it.
        const frequency = (280 + 1100 * draw()) * Math.sqrt(pitch / 560);
        synth.burst(out, t, draw, "bandpass", frequency, 1.4, peak, 0.001, 0.008 + 0.025 * draw());
      } else synth.burst(out, t, draw, "lowpass", 280, 0.7, 1.2 * peak, 0.002, 0.04);
      break;
    case "wet":
      synth.burst(out, t, draw, "bandpass", 240 + 460 * draw(), 2.2, 0.8 * peak, 0.002, 0.02 + 0.02 * draw());
      if (timbre.liquid && draw() < 0.5) bubble(synth, out, t, 400 + 500 * draw(), 0.5 * peak);
      break;
    case "granular":
      synth.burst(out, t, draw, "highpass", 2500 + 2500 * draw(), 0.7, 0.45 * peak, 0.002, 0.012 + 0.015 * draw());
      break;
  }
}

function bubble(synth: Synth, out: AudioNode, t: number, frequency: number, peak: number): void {
  // The pitch rises to 2.4 times its start within 25 ms: 400 Hz ends at 960 Hz.
  synth.tone(out, t, frequency, peak, 0.001, 0.012, 2.4 * frequency, 0.025);
}

function splash(synth: Synth, out: AudioNode, t: number, gain: number, draw: Draw): void {
  // Three bubbles rise between 10 and 130 ms after the blow, each at a moment of its own.
  for (let i = 0; i < 3; i++) {
    bubble(synth, out, t + (0.01 + draw() * 0.12) * synth.stretch, 350 + 400 * draw(), 0.35 * gain);
  }
}

/** Something is breaking: one voice for as long as it breaks. */
export function grains(kit: VoiceKit, order: GrainsOrder, t: number): void {
  const { synth, samples, voices } = kit;
  const { timbre, n, window } = order;
  const voice = voices.fedVoice(order, "fracture", t);
  const { out } = voice;
  const gain = dbToGain(order.level);
  const draw = orderRandom(order.seed);
  const material = acousticClass(timbre);
  const spec = fractureGrains(timbre);
  for (let i = 0; i < n; i++) {
    const at = t + draw() * window;
    // Drawn for every grain, even one that ends up synthetic, which then draws its own loudness
    // without SAMPLE_BOOST, a factor for recordings.
    const loudness = gain * SAMPLE_BOOST * 0.8 * (0.5 + 0.6 * draw());
    if (material === "glass" && crackGrain(kit, out, at, timbre, loudness, draw)) continue;
    if (samples.sampleGrain(out, at, spec, loudness, draw)) continue;
    grain(synth, out, at, timbre, gain * (0.6 + 0.8 * draw()), draw);
  }
  // Asked once per order, after the grains. The voice decides whether it is time for another
  // groan.
  if (material === "metal" || material === "dullMetal") groan(kit, voice, t, gain, draw);
  // Further orders may feed the same voice, so its end only moves later. The added second leaves
  // room for the last grain to fade.
  voice.end = Math.max(voice.end, t + window + synth.stretch);
}

/** A slice of crackling glass. Returns whether there is a recording of it. */
function crackGrain(
  { samples }: VoiceKit,
  out: AudioNode,
  t: number,
  timbre: AcousticProfile,
  gain: number,
  draw: Draw,
): boolean {
  const sample = samples.pick(SAMPLE_FAMILY_NAMES.glassCrackle, draw);
  if (!sample) return false;
  // Drawn over a wide range, from 0.7 to 1.25, so that slices of the same recording are hard to
  // recognise.
  const rate = Math.sqrt(pitchRatio(timbre)) * (0.7 + 0.55 * draw());
  const maxDur = 0.03 + 0.09 * draw();
  // The slice starts anywhere that leaves room for maxDur: in a buffer of 1 s with an offset of
  // 0.1, a slice of 0.05 s may start up to 0.85 s further on. Half of the slices also lose their
  // lows.
  samples.playSample(out, t, sample, {
    rate,
    gain: 2.8 * gain,
    maxDur,
    lowpass: 4500 + 7500 * draw(),
    offset: draw() * Math.max(0, sample.buf.duration - sample.offset - maxDur),
    highpass: draw() < 0.5 ? 0 : 200 + 700 * draw(),
  });
  return true;
}

/** Metal that bends groans, now and then. */
function groan({ samples }: VoiceKit, voice: SoundVoice, t: number, gain: number, draw: Draw): void {
  // The time is kept on the voice, so each breaking body has its own pause, however often its
  // orders come.
  if (t < voice.nextGroan) return;
  const sample = samples.pick(SAMPLE_FAMILY_NAMES.metalGroan, draw);
  if (!sample) return;
  const rate = 0.8 + 0.3 * draw();
  const maxDur = 0.5 + 0.6 * draw();
  const { seconds } = samples.playSample(voice.out, t, sample, {
    rate,
    gain: gain * SAMPLE_BOOST * 7,
    lowpass: 3000,
    offset: draw() * Math.max(0, sample.buf.duration - sample.offset - maxDur),
    maxDur,
  });
  // The next groan may come after 0.8 to 1.7 times the length of this one, so two can overlap
  // slightly. For 2 s that means 1.6 to 3.4 s.
  voice.nextGroan = t + seconds * (0.8 + 0.9 * draw());
  voice.end = Math.max(voice.end, t + seconds + 0.1);
}

/** The rattle of pieces that fall: one voice for each place. */
export function debris(kit: VoiceKit, order: DebrisOrder, t: number): void {
  const { synth, samples, voices } = kit;
  const { timbre, n, window } = order;
  const isMetal = acousticClass(timbre) === "metal";
  // Metal debris goes to the bus of hits, which in the mix also feeds echo and reverb; other
  // debris goes to the drier fracture bus.
  const voice = voices.fedVoice(order, isMetal ? "hit" : "fracture", t);
  const gain = dbToGain(order.level) * SAMPLE_BOOST;
  const draw = orderRandom(order.seed);
  const spec = debrisGrains(timbre);
  for (let i = 0; i < n; i++) {
    const at = t + draw() * window;
    // Unlike in grains, nothing is synthesized in place of a missing recording.
    if (isMetal) metalStrike(kit, voice.out, at, gain * METAL_DEBRIS.gain, draw);
    else samples.sampleGrain(voice.out, at, spec, gain * (0.6 + 0.5 * draw()), draw);
  }
  voice.end = Math.max(voice.end, t + window + synth.stretch);
}

/** A piece of metal strikes, and some bounce. */
function metalStrike({ synth, samples }: VoiceKit, out: AudioNode, t: number, gain: number, draw: Draw): void {
  const { fams, bounce, bounceGap, bounceGain } = METAL_DEBRIS;
  const first = samples.pickAny(fams, draw);
  // Without any recording in these families the piece stays silent.
  if (!first) return;
  const rate = drawBetween(METAL_DEBRIS.rate, draw);
  const loudness = gain * (0.5 + 0.6 * draw());
  samples.playSample(out, t, first, { rate, gain: loudness, ...strikeShape(draw) });
  // The bounce value is a probability, and a piece bounces once at most.
  if (draw() >= bounce) return;
  // The bounce may be another recording; if none is picked, the first is used again. Its rate and
  // loudness derive from the first strike, so that both sound like the same piece.
  const second = samples.pickAny(fams, draw) ?? first;
  samples.playSample(out, t + drawBetween(bounceGap, draw) * synth.stretch, second, {
    rate: rate * (0.9 + 0.2 * draw()),
    gain: loudness * drawBetween(bounceGain, draw),
    ...strikeShape(draw),
  });
}

/**
 * Drawn afresh for each strike. The properties are evaluated in the order written, so moving them
 * would change what a seed sounds like.
 */
function strikeShape(draw: Draw) {
  return {
    lowpass: drawBetween(METAL_DEBRIS.lowpass, draw),
    maxDur: drawBetween(METAL_DEBRIS.maxDur, draw),
    highpass: drawBetween(METAL_DEBRIS.highpass, draw),
  };
}

/** A metal plate is torn through: a heavy slow blow with shards in it. The thicker the plate, the lower. */
export function tear({ synth, samples, voices }: VoiceKit, order: TearOrder, t: number): void {
  const voice = voices.voice(order, "hit", t);
  const { out } = voice;
  const gain = dbToGain(order.level);
  const draw = orderRandom(order.seed);
  const rate = tearRate(order.deep);
  const body = samples.pick("impact_heavy", draw);
  if (body) {
    // The heavy blow lands 15 ms after the start. If there is no recording of it, the shards and
    // the low tone still play.
    samples.playSample(out, t + 0.015 * synth.stretch, body, {
      rate: rate * wobble(draw, 0.06),
      gain: gain * SAMPLE_BOOST * 0.95,
      lowpass: 1700,
      maxDur: 2.2,
    });
  }
  let at = t;
  for (let i = 0; i < 9; i++) {
    const shard = samples.pickAny(["plate_heavy", "metal_heavy", "plate_medium"], draw);
    if (!shard) break;
    // The gaps widen as the tear slows down: 6 to 18 ms before the first shard, 38 to 50 ms before
    // the ninth. At stretch 1 the last one falls between about 0.2 and 0.31 s.
    at += (0.006 + 0.004 * i + 0.012 * draw()) * synth.stretch;
    samples.playSample(out, at, shard, {
      rate: rate * (1.1 + 0.35 * draw()),
      gain: gain * SAMPLE_BOOST * 0.5 * (1 - i / 11),
      lowpass: 1700,
    });
  }
  // This low tone needs no recording, so a tear can be heard even if none is loaded.
  synth.tone(out, t, 85, 0.4 * gain, 0.004, 0.22, 42, 0.25);
  voice.end = t + tearDuration(order.deep) * synth.stretch;
}
