// Lasting sounds: fire, the roar of what burns off fast, and the sizzle of what melts and boils.

import { clamp } from "../../numbers";
import { FIRE_BED_SAMPLE } from "../acoustics";
import type { BedKind, BedOrder } from "../orders";
import { SAMPLE_BOOST } from "./samplePlayer";
import { type Draw, dbToGain, gainStage, holdParam, orderRandom, poissonCount, type Synth } from "./synth";
import { type BedState, release, type SoundVoice, type VoiceKit } from "./voices";

/** Brings the endless recordings to the loudness of what is synthesised. */
const LOOP_LEVEL = 2.5;
const FIRE_LEVEL = 2;
const ROAR_LEVEL = 1.6;

/**
 * Starts, feeds or releases the bed with the order's id. Each further order with a level only
 * glides the same sources towards new values, so nothing restarts; a null level lets the bed go.
 */
export function bed(kit: VoiceKit, order: BedOrder, t: number): void {
  const { synth, samples, voices } = kit;
  const held = voices.get(order.id);
  if (order.level === null) {
    // An unknown id or a bed already released is left alone, and no voice is made just to be
    // ended.
    if (held?.bed && !held.released) release(held, t, 0.12, t + 0.9);
    return;
  }
  const draw = orderRandom(order.seed);
  const voice = held?.bed ? held : voices.voice(order, "fire", t);
  if (voice === held) voices.place(voice, order, t);
  // Built only once for a voice, and before the loop below, which needs the sources that it adds.
  voice.bed ??= makeBed(kit, voice, order.bed, t, draw);
  // A bed fed again after its release is taken back: its output returns to 1, and the cleared flag
  // lets a later null level release it again.
  if (voice.released) {
    holdParam(voice.out.gain, t);
    voice.out.gain.setTargetAtTime(1, t, 0.05);
    voice.released = false;
  }
  voice.end = Number.POSITIVE_INFINITY;
  voice.touched = t;
  for (const source of voice.sources) {
    // At a stretch of 2, the most that the player gives a bed, a source runs at half its base
    // rate.
    source.playbackRate.setTargetAtTime((samples.baseRate.get(source) ?? 1) / synth.stretch, t, 0.2);
  }
  feedBed(kit, voice, voice.bed, order, t, order.level, draw);
}

function feedBed(
  kit: VoiceKit,
  { out }: SoundVoice,
  state: BedState,
  order: BedOrder,
  t: number,
  decibels: number,
  draw: Draw,
): void {
  const { synth } = kit;
  const { bright } = order;
  const gain = dbToGain(decibels);
  const level = state.level.gain;
  switch (order.bed) {
    case "fire":
      if (state.recorded) level.setTargetAtTime(gain * LOOP_LEVEL * FIRE_LEVEL, t, 0.25);
      else {
        level.setTargetAtTime(gain, t, 0.15);
        // The cracks go straight to the voice's output, past the level stage, so they get the
        // decibels and scale their own peaks.
        crackle(synth, out, t, order.window, decibels, draw);
      }
      break;
    case "roar":
      // The same factors hold for the roar's noise, unlike the fire's and the sizzle's.
      level.setTargetAtTime(gain * LOOP_LEVEL * ROAR_LEVEL, t, 0.12);
      break;
    case "sizzle":
      if (state.recorded) {
        level.setTargetAtTime(gain * LOOP_LEVEL, t, 0.15);
        // The brighter, the more hiss and the less boil: at 0.5 the boil goes to 0.7 and the hiss
        // to 0.575.
        state.boil?.gain.setTargetAtTime(1 - 0.6 * bright, t, 0.2);
        state.hiss?.gain.setTargetAtTime(0.15 + 0.85 * bright, t, 0.2);
        quench(kit, out, state, bright, t, gain, draw);
      } else {
        // Each order draws a new factor from 0.65 to 1.15, which makes the plain noise flicker.
        level.setTargetAtTime(gain * (0.65 + 0.5 * draw()), t, 0.04);
        state.hp?.frequency.setTargetAtTime((2400 + 3600 * bright) / synth.stretch, t, 0.1);
      }
      break;
  }
}

/** The small cracks of burning wood: 3 a second in a small fire, 15 in a large one. */
function crackle(synth: Synth, out: AudioNode, t: number, window: number, decibels: number, draw: Draw): void {
  const gain = dbToGain(decibels);
  // At -21 dB this is 3 + 12 * 0.5 = 9 a second, so a window of 0.1 s gets 0.9 cracks on average.
  const rate = 3 + 12 * clamp((decibels + 30) / 18, 0, 1);
  for (let n = poissonCount(rate * window, draw); n > 0; n--) {
    const at = t + draw() * window;
    const peak = gain * (0.35 + 0.85 * draw());
    synth.burst(out, at, draw, "bandpass", 450 + 1250 * draw(), 1.1, peak, 0.0008, 0.006 + 0.016 * draw());
    // About a third of the cracks are followed by a weaker one, 12 to 42 ms later before the
    // stretch.
    if (draw() >= 0.35) continue;
    const second = at + (0.012 + 0.03 * draw()) * synth.stretch;
    const frequency = 600 + 1100 * draw();
    synth.burst(
      out,
      second,
      draw,
      "bandpass",
      frequency,
      1.1,
      peak * (0.4 + 0.4 * draw()),
      0.0008,
      0.005 + 0.01 * draw(),
    );
  }
}

/** Once each time that something begins to boil. */
function quench(
  { samples }: VoiceKit,
  out: AudioNode,
  state: BedState,
  bright: number,
  t: number,
  gain: number,
  draw: Draw,
): void {
  // Two thresholds keep a wavering value from repeating the sound: after 0.4 has set it off, 0.25
  // and then 0.35 stay silent, until the value has been below 0.1.
  if (bright < 0.1) state.quenchArmed = true;
  if (!state.quenchArmed || bright <= 0.3) return;
  // Disarmed before the pick, so a missing sample uses up the turn too.
  state.quenchArmed = false;
  const sample = samples.pick("quench", draw);
  if (!sample) return;
  samples.playSample(out, t, sample, { rate: 0.95 + 0.1 * draw(), gain: gain * SAMPLE_BOOST, lowpass: 5000 });
}

/**
 * Builds the sources of a bed behind one level stage that starts at 0; it is silent until feedBed
 * raises it.
 */
function makeBed({ synth, samples }: VoiceKit, voice: SoundVoice, kind: BedKind, t: number, draw: Draw): BedState {
  const { ctx } = synth;
  const level = gainStage(ctx, 0);
  level.connect(voice.out);
  const noise = (type: BiquadFilterType, frequency: number, q: number, gain = 1) => {
    const source = synth.noiseSrc(t, draw);
    const filter = synth.filter(type, frequency, q);
    source.connect(filter).connect(gainStage(ctx, gain)).connect(level);
    voice.sources.push(source);
    return filter;
  };
  const loop = (family: string, lowpass: number, gain: number, rate = 1) => {
    const stage = gainStage(ctx, gain);
    stage.connect(level);
    const source = samples.loopSrc(stage, t, family, draw, lowpass, rate);
    if (source) voice.sources.push(source);
    // Returned even when no source was found, so that the caller has a gain to steer in either
    // case.
    return stage;
  };

  // Settled once for the life of the bed: one that begins as noise stays noise, even if recordings
  // arrive later.
  const recorded = kind === "fire" ? samples.has(FIRE_BED_SAMPLE.fam) : samples.loopReady();
  const bed: BedState = { level, recorded, hp: null, boil: null, hiss: null, quenchArmed: true };
  switch (kind) {
    case "fire":
      if (recorded) loop(FIRE_BED_SAMPLE.fam, 12_000, FIRE_BED_SAMPLE.gain);
      else {
        noise("bandpass", 700, 0.4);
        noise("lowpass", 220, 0.7, 0.7);
      }
      return bed;
    case "roar":
      if (recorded) {
        loop("hiss", 2800, 1, 0.5);
        loop("boil", 1200, 0.5, 0.6);
      } else noise("bandpass", 700, 0.5);
      return bed;
    case "sizzle":
      // Both loops start at 0, and feedBed sets their balance from the brightness.
      if (recorded) return { ...bed, boil: loop("boil", 5000, 0), hiss: loop("hiss", 5500, 0) };
      return { ...bed, hp: noise("highpass", 2400, 0.9) };
  }
}
