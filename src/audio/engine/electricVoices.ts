// Arcs, the clicks of switches and igniters, and radiation.

import { arcDuration, VOICE_DURATIONS } from "../acoustics";
import type { ArcOrder, ClickOrder, GeigerOrder } from "../orders";
import { dbToGain, orderRandom } from "./synth";
import type { VoiceKit } from "./voices";

/** A snap, a buzz and a zap. */
export function arc({ synth, voices }: VoiceKit, order: ArcOrder, t: number): void {
  // The snap and the zap have fixed lengths; size sets only how long the buzz lasts here and,
  // through arcDuration, when the voice ends.
  const { size } = order;
  const { stretch } = synth;
  const voice = voices.voice(order, "electric", t);
  const { out } = voice;
  const gain = dbToGain(order.level);
  const draw = orderRandom(order.seed);
  // Size 0 gives 0.02 s, size 0.5 gives 0.06 s and size 1 gives 0.1 s.
  const decay = 0.02 + 0.08 * size;
  synth.burst(out, t, draw, "bandpass", 3200, 0.8, gain, 0.0002, 0.0025);
  const buzz = synth.oscillator(t, 95 + 60 * draw(), "sawtooth");
  buzz
    .connect(synth.filter("highpass", 300, 0.7))
    .connect(synth.env(t, 0.45 * gain, 0.0008, decay))
    .connect(out);
  // The oscillator outlasts its envelope by a wide margin: at size 1 and stretch 1 it stops 0.71 s
  // after t, seven decays and 10 ms later.
  buzz.stop(t + 7 * decay * stretch + 0.01);
  synth.tone(out, t, 3600, 0.3 * gain, 0.0005, 0.018, 700, 0.03);
  voice.end = t + arcDuration(size) * stretch;
}

export function click({ synth, voices }: VoiceKit, order: ClickOrder, t: number): void {
  const { stretch } = synth;
  const voice = voices.voice(order, "electric", t);
  const { out } = voice;
  const gain = dbToGain(order.level);
  const draw = orderRandom(order.seed);
  switch (order.what) {
    case "relay":
      // Contacts bounce.
      synth.burst(out, t, draw, "bandpass", 2800, 3, gain, 0.0002, 0.0012);
      // The second contact comes 6 ms after the first at 0.55 of its strength. The gap is
      // stretched, so in slow motion the bounce spreads out too.
      synth.burst(out, t + 0.006 * stretch, draw, "bandpass", 2800, 3, 0.55 * gain, 0.0002, 0.0012);
      synth.tone(out, t, 900, 0.25 * gain, 0.0005, 0.004);
      break;
    case "pop":
      synth.burst(out, t, draw, "bandpass", 1100, 1, gain, 0.0003, 0.004);
      synth.thump(out, t, draw, 220, 4.2 * gain, 0.001, 0.025);
      break;
    case "tick":
      synth.burst(out, t, draw, "bandpass", 4500, 2, 0.8 * gain, 0.0001, 0.0007);
      break;
  }
  // One fixed duration covers all three cases, so a longer sound added to a case needs a longer
  // VOICE_DURATIONS.click.
  voice.end = t + VOICE_DURATIONS.click * stretch;
}

export function geiger({ synth, samples, voices }: VoiceKit, order: GeigerOrder, t: number): void {
  const { n, window } = order;
  const { stretch } = synth;
  const voice = voices.fedVoice(order, "electric", t);
  const { out } = voice;
  const gain = dbToGain(order.level);
  const draw = orderRandom(order.seed);
  // The moments are drawn independently and are not sorted, so clicks may coincide or be scheduled
  // out of order. With a window of 0.1 s, a draw of 0.25 puts a click at t + 0.025.
  for (let i = 0; i < n; i++) {
    const at = t + draw() * window;
    const sample = samples.pick("geiger", draw);
    if (sample) {
      // Times the stretch: a counter clicks alike in slow motion.
      samples.playSample(out, at, sample, { rate: (0.97 + 0.06 * draw()) * stretch, gain: 1.8 * gain });
    } else {
      synth.burst(out, at, draw, "highpass", 1200, 0.7, 1.5 * gain, 0.0001, 0.0012);
      synth.tone(out, at, 3200, 0.4 * gain, 0.0001, 0.002);
    }
  }
  // A fed voice may already have a later end, which must not be brought forward. The extra 0.2 s
  // lets a click at the very end of the window die away.
  voice.end = Math.max(voice.end, t + window + 0.2 * stretch);
}
