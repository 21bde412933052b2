// Explosions, which can grow while they are heard, and the thump with which something catches fire.

import { BOOM_FAMILIES, BOOM_KINDS, boomDuration, boomEnvelope, boomRateFactor, VOICE_DURATIONS } from "../acoustics";
import type { BoomOrder, SwellOrder, WhoompOrder } from "../orders";
import type { BankSample } from "./sampleBank";
import { SAMPLE_BOOST } from "./samplePlayer";
import { type Draw, dbToGain, holdParam, orderRandom } from "./synth";
import type { SoundVoice, SwellPart, VoiceKit } from "./voices";

const SUB_LEVEL = 6;
/**
 * Used both when the rumble starts and when swell renews it, so that a nuclear explosion that
 * grows fades at the same pace as before.
 */
const RUMBLE_DECAY = 2.4;

/**
 * Weak explosions take a short path of two sounds. The others draw a kind, then play a recording
 * or the synthetic version; both of these fill voice.swell, through which a later swell order
 * reaches the running sound.
 */
export function boom(kit: VoiceKit, order: BoomOrder, t: number): void {
  const { synth, samples, voices } = kit;
  const { size, nuclear } = order;
  const voice = voices.voice(order, "boom", t);
  const gain = dbToGain(order.level);
  const draw = orderRandom(order.seed);
  // No swell state is stored on this path, so a later swell order for this voice does nothing.
  if (order.weak) {
    synth.burst(voice.out, t, draw, "lowpass", 600, 0.7, 0.8 * gain, 0.002, 0.02);
    synth.thump(voice.out, t, draw, 200, 3.6 * gain, 0.001, 0.035);
    voice.end = t + boomDuration(size, nuclear, true) * synth.stretch;
    return;
  }
  // Set before the sound is built, because recordedBoom only extends this end if its recording
  // runs longer.
  voice.end = t + boomDuration(size, nuclear) * synth.stretch;
  const kind = drawExplosion(kit, draw);
  // The kind "old" has no recording by design. A kind whose family yields no sample ends up on the
  // same synthetic path.
  const sample = kind === "old" ? null : samples.pick(BOOM_FAMILIES[kind], draw);
  if (sample) recordedBoom(kit, voice, order, t, sample, gain, draw);
  else syntheticBoom(kit, voice, order, t, gain, draw);
}

/** Never the same kind twice in a row. */
function drawExplosion(kit: VoiceKit, draw: Draw): (typeof BOOM_KINDS)[number] {
  const kinds = BOOM_KINDS.length;
  let position = Math.floor(draw() * kinds);
  // A repeat is moved on by 1 up to kinds - 1 places, which can't lead back to itself. With four
  // kinds and a repeated 2, the steps 1, 2 and 3 give 3, 0 and 1.
  if (position === kit.lastExplosion) position = (position + 1 + Math.floor(draw() * (kinds - 1))) % kinds;
  // The memory belongs to the kit, so the kind depends on the explosion before as well as on the
  // seed.
  kit.lastExplosion = position;
  return BOOM_KINDS[position];
}

function recordedBoom(
  kit: VoiceKit,
  voice: SoundVoice,
  order: BoomOrder,
  t: number,
  sample: BankSample,
  gain: number,
  draw: Draw,
): void {
  const { size, nuclear, level } = order;
  const base = gain * SAMPLE_BOOST;
  // The size sets the rate, and chance shifts it by up to 4 percent either way.
  const rate = boomRateFactor(size) * (1 + (draw() - 0.5) * 0.08);
  const recording = kit.samples.playSample(voice.out, t, sample, { rate, gain: base });
  // The low parts are added under the recording with a smaller sub and tail than the synthetic
  // version has. The base gain and the level are kept because swell works out the growth from
  // these starting values.
  voice.swell = {
    parts: lowParts(kit, voice, order, t, gain, draw, 0.5, 0.6),
    filter: null,
    nuclear,
    recording: { gain: recording.gain, base, level },
  };
  // A slowly played recording can outlast boomDuration; the later end wins, with 0.1 s to spare.
  voice.end = Math.max(voice.end, t + recording.seconds + 0.1);
}

function syntheticBoom(kit: VoiceKit, voice: SoundVoice, order: BoomOrder, t: number, gain: number, draw: Draw): void {
  const { synth } = kit;
  const { stretch } = synth;
  const { size, nuclear } = order;
  // Sizes above 1 no longer change the filters or the length of the first burst, which keeps the
  // frequencies positive. The envelope still gets the full size.
  const o = Math.min(size, 1);
  synth.burst(voice.out, t, draw, "lowpass", 7500 - 3500 * o, 0.7, gain, 0.0003, 0.004 + 0.01 * o);

  const filter = synth.filter("lowpass", 2400 - 1400 * o);
  // An exponential ramp starts from the event before it, so the present value is pinned at t
  // first. At stretch 1, size 0 falls from 2400 to 240 Hz in 0.25 s, and size 1 from 1000 to 110
  // Hz in 0.7 s.
  filter.frequency
    .setValueAtTime(filter.frequency.value, t)
    .exponentialRampToValueAtTime((240 - 130 * o) / stretch, t + (0.25 + 0.45 * o) * stretch);
  const body = synth.env(t, 0.9 * gain, 0.004, boomEnvelope(size, nuclear).body);
  openNoise(kit, voice, t, draw).connect(filter).connect(body).connect(voice.out);

  // The body's share of 0.9 repeats the factor of its envelope above. The two must change
  // together, or a swell would shift the body's loudness relative to the order's level. The filter
  // is handed over too, so that swell can open it again.
  voice.swell = {
    parts: [{ phase: "body", gain: body.gain, share: 0.9 }, ...lowParts(kit, voice, order, t, gain, draw, 1, 1)],
    filter,
    nuclear,
    recording: null,
  };
}

/** The deep parts that recorded and synthetic explosions share: a blow, a long tail, and a rumble if it is nuclear. */
function lowParts(
  kit: VoiceKit,
  voice: SoundVoice,
  { size, nuclear }: BoomOrder,
  t: number,
  gain: number,
  draw: Draw,
  subShare: number,
  tailFactor: number,
): SwellPart[] {
  const { synth } = kit;
  const { out } = voice;
  const o = Math.min(size, 1);
  const envelope = boomEnvelope(size, nuclear);

  const sub = synth.env(t, SUB_LEVEL * subShare * gain, 0.006, envelope.sub);
  // Without the nuclear flag the cutoff falls from 120 Hz at size 0 to 70 Hz at size 1 and above;
  // a nuclear explosion has 70 Hz at every size.
  const subFilter = synth.filter("lowpass", nuclear ? 70 : 120 - 50 * o, 0.7);
  openNoise(kit, voice, t, draw).connect(subFilter).connect(sub).connect(out);

  // Kept in a variable because the envelope and the swell part need the same number: 0.5 for an
  // ordinary synthetic explosion, 0.5 * 0.6 = 0.3 under a recording.
  const tailShare = tailFactor * (nuclear ? 0.7 : 0.5);
  // The tail comes up more slowly the larger the explosion: 0.06 s at size 0, 0.18 s from size 1,
  // and 0.3 s more if it is nuclear.
  const tail = synth.env(t, tailShare * gain, 0.06 + 0.12 * o + (nuclear ? 0.3 : 0), envelope.tail);
  const tailFilter = synth.filter("lowpass", nuclear ? 180 : 340 - 190 * o, 0.5);
  openNoise(kit, voice, t, draw).connect(tailFilter).connect(tail).connect(out);

  const parts: SwellPart[] = [
    { phase: "sub", gain: sub.gain, share: subShare },
    { phase: "tail", gain: tail.gain, share: tailShare },
  ];
  if (nuclear) {
    const rumble = synth.env(t, 0.8 * gain, 0.35, RUMBLE_DECAY);
    openNoise(kit, voice, t, draw)
      .connect(synth.filter("bandpass", 110, 0.6))
      .connect(rumble)
      .connect(out);
    parts.push({ phase: "rumble", gain: rumble.gain, share: 0.8 });
  }
  return parts;
}

/** Noise that lasts as long as the voice: the explosion may still grow. */
function openNoise({ synth }: VoiceKit, voice: SoundVoice, t: number, draw: Draw): AudioNode {
  // No length is passed, unlike in whoomp. The source is listed with the voice instead, so that
  // its end can follow a voice.end that swell moves.
  const noise = synth.noiseSrc(t, draw);
  voice.sources.push(noise);
  return noise;
}

/** An explosion that is being heard grows: it opens up, then darkens again. */
export function swell({ synth, voices }: VoiceKit, { id, level, size }: SwellOrder, t: number): void {
  // The voice may be gone by the time the order comes, or may be one without swell state, such as
  // a weak explosion.
  const voice = voices.get(id);
  if (!voice?.swell) return;
  const { stretch } = synth;
  const { parts, filter, nuclear, recording } = voice.swell;
  const gain = dbToGain(level);
  // A time constant, not a duration: when the fall begins at 0.2 s, 1 - e^(-0.2 / 0.06), about 96
  // percent of the way, has been covered.
  const rise = 0.06 * stretch;
  const fall = t + 0.2 * stretch;
  // The envelope for the new size gives the other phases their decays; the rumble's is added so
  // that every phase in parts finds an entry.
  const decays = { ...boomEnvelope(size, nuclear), rumble: RUMBLE_DECAY };
  for (const { phase, gain: param, share } of parts) {
    // An earlier swell may have left a fall scheduled in the future, so the parameter has to be
    // held at t before new targets are set. The same goes for the filter below.
    holdParam(param, t);
    param.setTargetAtTime(gain * share, t, rise).setTargetAtTime(0, fall, decays[phase] * stretch);
  }
  if (recording) {
    // A recording is never made quieter.
    const growth = Math.min(10, dbToGain(level - recording.level));
    // Growth is measured against the level at the start, not the last swell, so repeated orders
    // don't multiply. A recording gets no scheduled fall, since it dies away by itself.
    if (growth > 1) {
      holdParam(recording.gain, t);
      recording.gain.setTargetAtTime(recording.base * growth, t, rise);
    }
  }
  if (filter) {
    const o = Math.min(size, 1);
    holdParam(filter.frequency, t);
    // At size 1 and stretch 1 the cutoff heads for 400 Hz, then sinks towards 110 Hz, the same
    // floor that syntheticBoom's ramp reaches.
    filter.frequency
      .setTargetAtTime((900 - 500 * o) / stretch, t, rise)
      .setTargetAtTime((240 - 130 * o) / stretch, fall, 0.4 * stretch);
  }
  voice.touched = t;
  // Growth can only lengthen the voice; a small late swell must not cut off a long tail.
  voice.end = Math.max(voice.end, t + boomDuration(size, nuclear) * stretch);
}

export function whoomp({ synth, voices }: VoiceKit, order: WhoompOrder, t: number): void {
  const { stretch } = synth;
  const voice = voices.voice(order, "fire", t);
  const gain = dbToGain(order.level);
  const draw = orderRandom(order.seed);
  const filter = synth.filter("lowpass", 140, 0.9);
  // At stretch 1 the cutoff climbs from 140 to 900 Hz in a quarter of a second and is back at 280
  // Hz after 0.8 s. Pinning the start gives the first ramp a point to begin from.
  filter.frequency
    .setValueAtTime(filter.frequency.value, t)
    .exponentialRampToValueAtTime(900 / stretch, t + 0.25 * stretch)
    .exponentialRampToValueAtTime(280 / stretch, t + 0.8 * stretch);
  // This noise has a fixed length, because a whoomp has no swell state and can't grow.
  synth
    .noiseSrc(t, draw, 2 * stretch)
    .connect(filter)
    .connect(synth.env(t, gain, 0.18, 0.3))
    .connect(voice.out);
  synth.tone(voice.out, t, 55, 0.5 * gain, 0.15, 0.3);
  voice.end = t + VOICE_DURATIONS.whoomp * stretch;
}
