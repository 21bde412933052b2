// Projectiles in flight: short grains of a recorded rush that overlap, as fast and as bright as the projectile.

import { clamp } from "../../numbers";
import type { FlyOrder } from "../orders";
import type { SamplePlayer } from "./samplePlayer";
import { dbToGain, gainStage, orderRandom } from "./synth";
import { type FlightState, type GrainLayer, release, type VoiceKit } from "./voices";

const FLIGHT_LEVEL = 3.2;
const HEAVY_LEVEL = 1.2;
/** The length of a grain in the recording, s. */
const FLIGHT_GRAIN = { flight: 0.3, flight_heavy: 0.1 } as const;
/** Grains are scheduled ahead, since the next frame may come late, s. */
const GRAIN_AHEAD = 0.12;
/**
 * Each grain's rate is off by up to 5 percent either way, and it keeps that factor for as long as
 * it sounds.
 */
const RATE_JITTER = 0.05;
/** How a grain swells and fades. */
const GRAIN_WINDOW = Float32Array.from({ length: 64 }, (_, i) => Math.sin((Math.PI * i) / 63));

/**
 * Called again and again for the same id while the projectile flies: the first order starts the
 * voice, later ones steer it, and a null level lets it fade. Each call also tops up the grains, so
 * calls further apart than GRAIN_AHEAD can leave gaps.
 */
export function fly(kit: VoiceKit, order: FlyOrder, t: number): void {
  const { synth, samples, voices } = kit;
  const { stretch } = synth;
  const voice = voices.get(order.id);
  if (order.level === null) {
    // A voice already released is left alone, so that repeated null orders don't start the fade
    // anew. The end lies seven times the fade value of 0.15 after t.
    if (voice?.fly && !voice.released) release(voice, t, 0.15 * stretch, t + 1.05 * stretch);
    return;
  }
  const level = dbToGain(order.level) * FLIGHT_LEVEL;
  // Slow motion lowers the rate: an order of 1 at stretch 4 plays at 0.25. The lower limit also
  // keeps grains from growing without bound, since their length is divided by the rate.
  const rate = clamp(order.rate / stretch, 0.1, 4);
  let flight = voice?.fly;
  if (voice && flight) {
    voices.place(voice, order, t);
    voice.touched = t;
    // Changes glide with short time constants, as a jump with each order would be heard as a
    // crackle.
    flight.level.gain.setTargetAtTime(level, t, 0.05);
  } else {
    flight = startFlight(kit, order, t, rate);
    // A new flight fades in from silence.
    flight.level.gain.setValueAtTime(0, t).setTargetAtTime(level, t, 0.06);
  }
  // A flight has either the noise source or the heavy gain, never both, so one of these two calls
  // is skipped.
  flight.synth?.playbackRate.setTargetAtTime(rate, t, 0.05);
  flight.heavy?.gain.setTargetAtTime(order.heavy * HEAVY_LEVEL, t, 0.1);
  flight.lp.frequency.setTargetAtTime(clamp(order.bright / stretch, 200, 18_000), t, 0.05);
  for (const layer of flight.layers) flyGrains(samples, synth.ctx, layer, rate, t);
}

function startFlight({ synth, samples, voices }: VoiceKit, order: FlyOrder, t: number, rate: number): FlightState {
  const { ctx } = synth;
  const voice = voices.voice(order, "boom", t);
  // How long a flight lasts isn't known at its start. The voice stays open until a null level
  // releases it.
  voice.end = Number.POSITIVE_INFINITY;
  const level = ctx.createGain();
  const lp = synth.filter("lowpass", order.bright, 0.7);
  lp.connect(level).connect(voice.out);
  const draw = flightRandom(order.id);

  // The choice between recording and noise is made once per flight and isn't looked at again while
  // it lasts.
  if (samples.has("flight")) {
    const heavy = gainStage(ctx, order.heavy * HEAVY_LEVEL);
    heavy.connect(synth.filter("lowpass", 1400, 0.7)).connect(lp);
    const layers: GrainLayer[] = [{ fam: "flight", dest: lp, draw, next: t, live: [] }];
    if (samples.has("flight_heavy")) {
      // The shifted id gives this layer draws of its own, so that its grains don't mirror those of
      // the other layer.
      layers.push({ fam: "flight_heavy", dest: heavy, draw: flightRandom(order.id + 7919), next: t, live: [] });
    }
    voice.fly = { level, lp, layers, heavy, synth: null };
  } else {
    // One noise source feeds two bands: a broad one at 600 Hz, and a narrow one at 1900 Hz that
    // adds a quieter whistle. Both pass the common lowpass.
    const noise = synth.noiseSrc(t, draw);
    noise.playbackRate.value = rate;
    noise.connect(synth.filter("bandpass", 600, 0.6)).connect(lp);
    noise
      .connect(synth.filter("bandpass", 1900, 9))
      .connect(gainStage(ctx, 0.35))
      .connect(lp);
    voice.sources.push(noise);
    voice.fly = { level, lp, layers: [], heavy: null, synth: noise };
  }
  return voice.fly;
}

/** Orders of flights have no seed: their chance hangs on the voice. */
function flightRandom(id: number) {
  // An id from 0 up to but not including 2 ** 32 becomes a number from 0 up to but not including
  // 1. The same id starts the same sequence.
  return orderRandom(id / 2 ** 32);
}

function flyGrains(samples: SamplePlayer, ctx: BaseAudioContext, layer: GrainLayer, rate: number, t: number): void {
  const { fam, dest, draw } = layer;
  // Finished grains are dropped first, so that the list stays short and only sources still in use
  // are retuned.
  layer.live = layer.live.filter(({ end }) => end > t);
  for (const { source, jitter } of layer.live) source.playbackRate.setTargetAtTime(rate * jitter, t, 0.05);
  // After a late call the next start may lie in the past. Grains that were missed are skipped
  // rather than started all at once.
  layer.next = Math.max(layer.next, t);
  // At rate 1 without jitter, a 0.3 s grain moves next by 0.15 s, so one covers the 0.12 s ahead.
  // The 0.1 s heavy grains move it by 0.05 s, so three are needed.
  while (layer.next < t + GRAIN_AHEAD) {
    const sample = samples.pick(fam, draw);
    if (!sample) return;
    const { buf, offset, tail } = sample;
    const jitter = 1 + (2 * draw() - 1) * RATE_JITTER;
    // Very short recordings still give a grain of 0.03 s, which avoids a zero length and with it a
    // loop that never advances.
    const length = Math.min(FLIGHT_GRAIN[fam], Math.max(0.03, tail - offset));
    // The grain begins anywhere it still fits before the tail; if there is no room, it begins at
    // the offset.
    const start = offset + draw() * Math.max(0, tail - offset - length);
    const seconds = length / (rate * jitter);
    // The window has closed after one grain length, so the further half is silent and the stop
    // can't be heard.
    const end = layer.next + 1.5 * seconds;
    const source = ctx.createBufferSource();
    source.buffer = buf;
    source.playbackRate.value = rate * jitter;
    const swell = ctx.createGain();
    swell.gain.setValueAtTime(0, layer.next).setValueCurveAtTime(GRAIN_WINDOW, layer.next, seconds);
    source.connect(swell).connect(dest);
    source.start(layer.next, start);
    source.stop(end);
    layer.live.push({ source, end, jitter });
    // Each grain starts halfway through the one before. With sine windows the squares of two
    // overlapping gains add up to 1, so the loudness stays even as long as the rate does.
    layer.next += seconds / 2;
  }
}
