// Films the stage as it moves on the screen, with the browser's own recorder and the sound that is heard.

import { soundEngine } from "../../audio/engine/SoundEngine";
import type { PlayerSession } from "../player/session/session";
import { inTime, LATE } from "./codecs";
import { fixRecordedDuration } from "./mp4Durations";
import { createVideoSurface, drawVideoPicture } from "./videoPicture";

interface RecorderMime {
  readonly mime: string;
  /** Of the file's name. */
  readonly ext: string;
}

/** What a recorder may be able to write, the best first. */
const RECORDER_MIME_VIDEO: readonly RecorderMime[] = [
  { mime: "video/mp4;codecs=avc1.42E01E", ext: "mp4" },
  { mime: "video/mp4", ext: "mp4" },
  { mime: "video/webm;codecs=vp9", ext: "webm" },
  { mime: "video/webm;codecs=vp8", ext: "webm" },
  { mime: "video/webm", ext: "webm" },
];
const RECORDER_MIME_AV: readonly RecorderMime[] = [
  { mime: "video/mp4;codecs=avc1.42E01E,mp4a.40.2", ext: "mp4" },
  { mime: "video/mp4;codecs=avc1,mp4a.40.2", ext: "mp4" },
  { mime: "video/mp4;codecs=avc1,opus", ext: "mp4" },
  { mime: "video/webm;codecs=vp9,opus", ext: "webm" },
  { mime: "video/webm;codecs=vp8,opus", ext: "webm" },
  { mime: "video/mp4", ext: "mp4" },
  { mime: "video/webm", ext: "webm" },
];

/** Pictures per second. */
const CAPTURE_RATE = 60;
/** bit/s */
const VIDEO_RATE = 12_000_000;
const SOUND_RATE = 128_000;
/** Headphones may take a moment to wake. */
const SOUND_WAIT_MS = 1000;
/** Slow devices take seconds for a picture; one without graphics never draws any. */
const PICTURE_WAIT_MS = 5000;
/** Browsers drop the pictures that their encoder still has to do when the recorder is stopped. */
const ENCODER_REST_MS = 1000;
/** A recorder that hasn't delivered its video this long after the end won't do so any more. */
const DELIVERY_TIMEOUT_MS = 20_000;

/** Null when this browser records nothing. */
export function pickRecorderMime(withSound = false): RecorderMime | null {
  if (typeof MediaRecorder === "undefined") return null;
  const candidates = withSound ? RECORDER_MIME_AV : RECORDER_MIME_VIDEO;
  return candidates.find(({ mime }) => MediaRecorder.isTypeSupported(mime)) ?? null;
}

/** The text that says why nothing is recorded. */
type Refusal = "recorder.unsupported" | "recorder.noCanvas" | "recorder.failed";

type FilmedSession = Pick<PlayerSession, "filming">;

/** In pixels. */
interface VideoSize {
  readonly width: number;
  readonly height: number;
}

export async function startStreamRecorder(
  session: FilmedSession,
  stage: HTMLCanvasElement,
  size: VideoSize,
): Promise<StreamRecorder | Refusal> {
  const silent = pickRecorderMime();
  if (!silent) return "recorder.unsupported";
  const sound = soundEngine.streamOut()?.getAudioTracks().at(0) ?? null;
  if (sound) await soundRuns();
  let film: MediaStream | null = null;
  try {
    const canvas = await inTime(filmStage(session, stage, size), PICTURE_WAIT_MS);
    if (canvas !== LATE) film = canvas.captureStream(CAPTURE_RATE);
  } catch {
    // Refused below.
  }
  if (!film) {
    release(session, film);
    return "recorder.noCanvas";
  }
  try {
    return new StreamRecorder(session, (sound && recorderWithSound(film, sound)) ?? silentRecorder(film, silent));
  } catch {
    release(session, film);
    return "recorder.failed";
  }
}

/** Lets go of the stage and of the sound. */
function release(session: FilmedSession, film: MediaStream | null): void {
  session.filming = null;
  for (const track of film?.getTracks() ?? []) track.stop();
  soundEngine.endStream();
}

/** A film that begins before its sound has it too early throughout. */
async function soundRuns(): Promise<void> {
  const latest = performance.now() + SOUND_WAIT_MS;
  while (!soundEngine.running && performance.now() < latest) await new Promise((resolve) => setTimeout(resolve, 10));
}

/**
 * Gives what the frame loop draws from now on, once it has drawn a picture: until then the stage may be empty. Without a
 * surface for it, gives the stage itself.
 */
function filmStage(
  session: FilmedSession,
  stage: HTMLCanvasElement,
  { width, height }: VideoSize,
): Promise<HTMLCanvasElement> {
  const surface = createVideoSurface(width, height);
  return new Promise((resolve) => {
    session.filming = (shown) => {
      if (shown && surface) drawVideoPicture(surface, shown);
      // While the stage is hidden its last picture stays. The film would end with it if it weren't drawn again.
      else surface?.drawImage(surface.canvas, 0, 0);
      resolve(surface?.canvas ?? stage);
    };
  });
}

interface RecorderChoice extends RecorderMime {
  readonly recorder: MediaRecorder;
}

/** Null when this browser records no sound. */
function recorderWithSound(film: MediaStream, sound: MediaStreamTrack): RecorderChoice | null {
  const choice = pickRecorderMime(true);
  if (!choice) return null;
  const rates = { videoBitsPerSecond: VIDEO_RATE, audioBitsPerSecond: SOUND_RATE };
  film.addTrack(sound);
  try {
    return { ...choice, recorder: new MediaRecorder(film, { mimeType: choice.mime, ...rates }) };
  } catch {
    film.removeTrack(sound);
    return null;
  }
}

function silentRecorder(film: MediaStream, choice: RecorderMime): RecorderChoice {
  soundEngine.endStream();
  const options = { mimeType: choice.mime, videoBitsPerSecond: VIDEO_RATE };
  return { ...choice, recorder: new MediaRecorder(film, options) };
}

export class StreamRecorder {
  readonly ext: string;
  private readonly recorder: MediaRecorder;
  private readonly mime: string;
  private readonly pieces: Blob[] = [];
  private readonly stopped: Promise<void>;
  private readonly startedAt = performance.now();
  /** How long was recorded until `stop`, s. */
  private seconds = 0;

  constructor(
    private readonly session: FilmedSession,
    { recorder, mime, ext }: RecorderChoice,
  ) {
    this.recorder = recorder;
    this.mime = mime;
    this.ext = ext;
    recorder.ondataavailable = ({ data }) => this.pieces.push(data);
    this.stopped = new Promise((resolve) => {
      recorder.onstop = () => resolve();
    });
    recorder.start();
  }

  /** A recorder that fails delivers what it has, and stops. */
  ended(): boolean {
    return this.recorder.state === "inactive";
  }

  /** Settles when the browser has delivered the video, or won't do so any more. */
  async stop(): Promise<void> {
    const { recorder, session } = this;
    this.seconds = (performance.now() - this.startedAt) / 1000;
    session.filming = null;
    for (const track of recorder.stream.getAudioTracks()) track.stop();
    if (!this.ended()) await new Promise((resolve) => setTimeout(resolve, ENCODER_REST_MS));
    if (!this.ended()) recorder.stop();
    await inTime(this.stopped, DELIVERY_TIMEOUT_MS);
    release(session, recorder.stream);
  }

  /** Null when nothing was delivered. */
  async video(): Promise<Blob | null> {
    const file = new Blob(this.pieces, { type: this.mime });
    return file.size > 0 ? fixRecordedDuration(file, this.seconds) : null;
  }
}
