// Plays orders through the sound engine, and measures what is heard.
import { acousticProfile } from "../../src/audio/acoustics";
import { renderSoundOffline, type SoundTrackFrame } from "../../src/audio/engine/renderSoundOffline";
import { SoundEngine, soundEngine } from "../../src/audio/engine/SoundEngine";
import type { SoundOrder } from "../../src/audio/orders";
import { materialById } from "../../src/sim/state/materials/materials";

export const RATE = 48_000;
export const FRAME = 1 / 60;

export const loudest = (points: Float32Array) => points.reduce((peak, point) => Math.max(peak, Math.abs(point)), 0);

export const rms = (points: Float32Array) =>
  Math.sqrt(points.reduce((sum, point) => sum + point * point, 0) / points.length);

/** The frequency around which the energy lies, Hz. */
export function brightness(points: Float32Array): number {
  const steps = points.map((point, k) => point - (points[k - 1] ?? 0));
  return (rms(steps) / rms(points)) * (RATE / (2 * Math.PI));
}

export function loadRecordings(): Promise<unknown> {
  return soundEngine.bankFor(new OfflineAudioContext(1, 1, RATE));
}

export async function render(entries: readonly SoundTrackFrame[], seconds: number): Promise<Float32Array> {
  // The program doesn't wait for them for long.
  await loadRecordings();
  const sound = await renderSoundOffline(entries, seconds, RATE);
  if (!sound) throw new Error("There is nothing to render");
  return sound.getChannelData(0);
}

const PLACED = { id: 1, pan: 0.3, far: false, seed: 0.4, level: -6 };
const STEEL = acousticProfile(materialById("steel_rha"));

const ORDERS = {
  hit: { ...PLACED, op: "hit", timbre: STEEL, tick: null, hyper: true },
  click: { ...PLACED, op: "click", what: "tick" },
  tear: { ...PLACED, op: "tear", timbre: STEEL, deep: 0.5 },
} as const satisfies Record<string, SoundOrder>;

export interface Take {
  readonly op: keyof typeof ORDERS;
  readonly at: number;
  readonly stretch: number;
}

/** By how much two takes of an order differ, as a share of their peak; each is heard from its own start on. */
export async function compareTakes([a, b]: readonly [Take, Take]): Promise<number> {
  const heard = async ({ op, at, stretch }: Take) => {
    const points = await render([{ at, orders: [ORDERS[op]], stretch, stopAll: false }], 1.5);
    return points.subarray(Math.round(at * RATE), Math.round((at + 1) * RATE));
  };
  const [first, second] = [await heard(a), await heard(b)];
  return loudest(first.map((point, k) => point - second[k])) / loudest(first);
}

/** When a fire dies away that burns for a second, and then is stopped or just not fed any more, s. */
export async function fireEnd(stopped: boolean): Promise<number> {
  const bed = { ...PLACED, op: "bed", bed: "fire", bright: 0, window: FRAME } as const;
  const frame = (at: number, order: SoundOrder) => ({ at, orders: [order], stretch: 1, stopAll: false });
  const entries = Array.from({ length: 60 }, (_, k) => frame(k * FRAME, bed));
  if (stopped) entries.push(frame(1, { op: "stop", id: bed.id }));
  const points = await render(entries, 3);
  return points.findLastIndex((point) => Math.abs(point) > 0.001) / RATE;
}

/** A recording with a tone that starts after a tenth of a second. */
function toneFile(frequency: number): ArrayBuffer {
  const samples = Int16Array.from({ length: RATE / 2 }, (_, k) =>
    k < RATE / 10 ? 0 : 20_000 * Math.sin((2 * Math.PI * frequency * k) / RATE),
  );
  const header = new DataView(new ArrayBuffer(44));
  const text = (at: number, letters: string) => {
    for (const [k, letter] of [...letters].entries()) header.setUint8(at + k, letter.charCodeAt(0));
  };
  text(0, "RIFF");
  header.setUint32(4, 36 + samples.byteLength, true);
  text(8, "WAVEfmt ");
  header.setUint32(16, 16, true);
  header.setUint16(20, 1, true);
  header.setUint16(22, 1, true);
  header.setUint32(24, RATE, true);
  header.setUint32(28, 2 * RATE, true);
  header.setUint16(32, 2, true);
  header.setUint16(34, 16, true);
  text(36, "data");
  header.setUint32(40, samples.byteLength, true);
  const file = new Uint8Array(44 + samples.byteLength);
  file.set(new Uint8Array(header.buffer));
  file.set(new Uint8Array(samples.buffer), 44);
  return file.buffer;
}

/**
 * Four blows on steel and a radiation click, where only the heavy blows can be had: five tones, one damaged. Returns
 * how soon each is heard, s, and how bright, Hz.
 */
export async function hearRecordings() {
  window.fetch = async (url) => {
    const number = /impact_heavy_(\d)/.exec(String(url))?.[1];
    if (!number) return new Response("<!doctype html>", { status: 404 });
    return new Response(number === "3" ? new ArrayBuffer(900) : toneFile(400 * 2 ** Number(number)));
  };
  soundEngine.setReverb(false);
  // Quiet enough to be the recording alone.
  const blow = { ...ORDERS.hit, level: -25, hyper: false };
  const click: SoundOrder = { ...PLACED, id: 9, op: "geiger", n: 1, window: 0 };
  const orders = [blow, { ...blow, id: 2 }, { ...blow, id: 3 }, { ...blow, id: 4 }, click];
  const entries = orders.map((order, k) => ({ at: 0.1 + k, orders: [order], stretch: 1, stopAll: false }));
  const points = await render(entries, orders.length);
  return entries.map(({ at }) => {
    const sound = points.subarray(Math.round(at * RATE), Math.round((at + 0.08) * RATE));
    return { delay: sound.findIndex((point) => Math.abs(point) > 0.0005) / RATE, brightness: brightness(sound) };
  });
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Records a second of fire, and then two seconds of a pause, with the speakers off. */
export async function recordPause() {
  const engine = new SoundEngine();
  engine.setEnabled(false);
  const stream = engine.streamOut();
  if (!stream) throw new Error("There is no stream");
  // A busy machine takes a while to start the sound.
  while (!engine.running) await wait(10);
  const recorder = new MediaRecorder(stream);
  const pieces: Blob[] = [];
  recorder.ondataavailable = ({ data }) => pieces.push(data);
  recorder.start(100);
  let recorded = new Float32Array();
  /** Goes on until the recording has become so much longer, however long that takes. */
  const recordOn = async (seconds: number) => {
    const start = recorded.length;
    while (recorded.length < start + seconds * RATE) {
      await wait(50);
      const file = await new Blob(pieces).arrayBuffer();
      // The first pieces may not make a file yet.
      const sound = await new OfflineAudioContext(1, 1, RATE).decodeAudioData(file).catch(() => null);
      if (sound) recorded = sound.getChannelData(0);
    }
    return rms(recorded.subarray(-0.5 * RATE));
  };
  // Decoding takes long on a busy machine: meanwhile the fire would go out.
  const feeding = setInterval(() => engine.play([{ ...PLACED, op: "bed", bed: "roar", bright: 0, window: 0.05 }]), 50);
  const before = await recordOn(1);
  clearInterval(feeding);
  engine.setPaused(true);
  const paused = await recordOn(2);
  recorder.stop();
  engine.endStream();
  return { before, paused, runsOn: engine.running };
}

/** Attaches the page's engine while the run is paused. */
export function attachPaused() {
  soundEngine.attach();
  soundEngine.setPaused(true);
}

/** Whether an impact is heard once the run goes on. */
export async function playOn(): Promise<boolean> {
  soundEngine.setPaused(false);
  while (!soundEngine.running) await wait(10);
  soundEngine.play([ORDERS.hit]);
  return soundEngine.liveVoices === 1;
}

/** Hears what goes to the speakers. */
let ear: AnalyserNode | null = null;

/** Attaches the page's engine, with an ear at the speakers. */
export function attachEar() {
  const connect: (this: AudioNode, to: AudioNode) => AudioNode = AudioNode.prototype.connect;
  Object.assign(AudioNode.prototype, {
    connect(this: AudioNode, to: AudioNode) {
      if (to instanceof AudioDestinationNode && to.context instanceof AudioContext) {
        ear ??= to.context.createAnalyser();
        connect.call(this, ear);
      }
      return connect.call(this, to);
    },
  });
  soundEngine.attach();
}

/** The loudest point while so many seconds of sound go to the speakers, however long that takes. */
async function listen(seconds: number): Promise<number> {
  if (!ear) throw new Error("Nothing goes to the speakers");
  const points = new Float32Array(ear.fftSize);
  const { context } = ear;
  let peak = 0;
  for (const end = context.currentTime + seconds; context.currentTime < end; await wait(10)) {
    ear.getFloatTimeDomainData(points);
    peak = Math.max(peak, loudest(points));
  }
  return peak;
}

/**
 * Lets something explode, and starts the run anew, from a pause or while it plays: how loud it is before, when it falls
 * silent, and once the run goes on.
 */
export async function restOfBoom(fromPause: boolean) {
  const boom = { ...PLACED, op: "boom", size: 1, weak: false, nuclear: false, level: 0 } as const;
  const halted = async () => {
    soundEngine.setPaused(true);
    while (soundEngine.running) await wait(10);
  };
  while (!soundEngine.running) await wait(10);
  soundEngine.play([boom]);
  const before = await listen(0.3);
  if (fromPause) await halted();
  soundEngine.stopAll();
  await halted();
  const points = new Float32Array(ear?.fftSize ?? 0);
  ear?.getFloatTimeDomainData(points);
  const end = loudest(points.subarray(-100));
  soundEngine.setPaused(false);
  while (!soundEngine.running) await wait(10);
  // The ear still holds what it heard last.
  await listen(0.1);
  return { before, end, after: await listen(0.5) };
}

/** Uses an engine in every way on a page whose browser has no sound, or refuses it. */
export function useWithoutSound(refusing: boolean) {
  const refuse = class {
    constructor() {
      throw new Error("No sound here");
    }
  };
  Object.assign(window, { AudioContext: refusing ? refuse : undefined });
  soundEngine.attach();
  soundEngine.unlock();
  soundEngine.setVolume(0.5);
  soundEngine.setPaused(true);
  soundEngine.setPaused(false);
  soundEngine.play([ORDERS.hit]);
  soundEngine.stopAll();
  return { stream: soundEngine.streamOut(), running: soundEngine.running };
}
