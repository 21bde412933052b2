// The player's video recorder: starts and ends recordings, saves them, and tells the user what became of them.

import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { translate } from "../../i18n/translate";
import { HAS_DESKTOP_SHELL } from "../../ui/device/platform";
import type { ShareOutcome } from "../../ui/saveFile";
import { useAppStore } from "../../ui/state/store";
import type { PlayerSession } from "../player/session/session";
import { fixRecordedDuration } from "./mp4Durations";
import { saveCapture } from "./saveCapture";
import { createSmoothRecorder, type SmoothRecorder } from "./smoothRecorder";
import {
  pickRecorderMime,
  type StreamedVideo,
  type StreamRecorder,
  startStreamRecorder,
  type VideoSize,
} from "./streamRecorder";
import { isIosLike, smoothRecordingAllowed, VIDEO_FPS } from "./videoConfig";
import { preloadLogo } from "./watermark";

const COUNTER_MS = 250;
/** How long the user may read what became of a video. */
const MESSAGE_MS = 5000;

interface RecorderState {
  readonly active: boolean;
  /** Whole seconds since the recording started. */
  readonly seconds: number;
  /** Whole seconds of video so far. */
  readonly videoSeconds: number;
  /** Set while every picture of the video is exactly one step of the run. */
  readonly smooth: SmoothRecorder | null;
  /** What becomes of the last recording. */
  readonly status: string | null;
  /** Offers the video again after the user has closed the share sheet. */
  readonly shareAgain: (() => Promise<void>) | null;
  /** There is a video that only this page has. */
  readonly unsaved: boolean;
}

/** What the controls see of the recorder. */
export interface RecorderHandle extends RecorderState {
  /** This device can record. */
  readonly supported: boolean;
  /** Starts a recording, or ends the one that runs. */
  toggle(stage: HTMLCanvasElement | null, smooth: boolean): void;
  dismiss(): void;
}

export function savedMessage(outcome: ShareOutcome, size: string, inGallery = false, inPhotos = false): string {
  const shared = outcome === "shared";
  if (inPhotos && shared) return translate("recorder.photos", { size });
  if (inGallery) return translate(shared ? "recorder.galleryShared" : "recorder.galleryReady", { size });
  const keys = { shared: "recorder.shared", downloaded: "recorder.saved", cancelled: "recorder.ready" } as const;
  return translate(keys[outcome], { size });
}

function sizeText(bytes: number): string {
  return bytes >= 1e6 ? `${(bytes / 1e6).toFixed(1)} MB` : `${Math.round(bytes / 1000)} kB`;
}

export class VideoRecorder {
  readonly store = createStore<RecorderState>(() => ({
    active: false,
    seconds: 0,
    videoSeconds: 0,
    smooth: null,
    status: null,
    shareAgain: null,
    unsaved: false,
  }));
  /** Also while its browser finishes the video. */
  private stream: StreamRecorder | null = null;
  /** A recording is being set up. */
  private starting = false;
  private counter: ReturnType<typeof setInterval> | undefined;
  private hiding: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly session: PlayerSession) {}

  readonly toggle = async (stage: HTMLCanvasElement | null, smooth = false): Promise<void> => {
    const running = this.store.getState().smooth;
    if (this.stream) this.stopStream(this.stream);
    else if (running) await this.finishSmooth(running);
    else if (stage && !this.starting) await this.start(stage, smooth);
  };

  readonly dismiss = (): void => {
    this.settle();
    this.tell(null);
  };

  private async start(stage: HTMLCanvasElement, smooth: boolean): Promise<void> {
    this.starting = true;
    this.tell(this.store.getState().status);
    preloadLogo();
    // Until all is ready the user may have left the player, which shrinks the stage to nothing.
    const size = { width: stage.width, height: stage.height };
    const exact = smooth && smoothRecordingAllowed(isIosLike());
    const recorder = exact ? await createSmoothRecorder(size.width, size.height).catch(() => null) : null;
    if (recorder) {
      this.session.recorder = recorder;
      this.startCounting(recorder);
    } else {
      await this.startStream(stage, size);
    }
    this.starting = false;
  }

  private async startStream(stage: HTMLCanvasElement, size: VideoSize): Promise<void> {
    const stream = await startStreamRecorder(this.session, stage, size, (video) => this.takeStream(video));
    if (typeof stream === "string") {
      this.conclude(translate(stream));
      return;
    }
    this.stream = stream;
    this.startCounting(null);
  }

  private stopStream(stream: StreamRecorder): void {
    stream.stop();
    this.stopCounting();
    this.tell(translate("recorder.finishing"));
  }

  private async takeStream(video: StreamedVideo | null): Promise<void> {
    this.stream = null;
    this.stopCounting();
    if (video) await this.save(await fixRecordedDuration(video.file, video.seconds), video.ext);
    else this.conclude(translate("recorder.failed"));
  }

  private async finishSmooth(recorder: SmoothRecorder): Promise<void> {
    this.session.recorder = null;
    this.stopCounting();
    if (recorder.frames() === 0) {
      recorder.cancel();
      this.conclude(translate("recorder.empty"));
      return;
    }
    this.tell(translate("recorder.finishing"));
    try {
      const file = await recorder.finish(() => this.tell(translate("recorder.sound")));
      await this.save(file, "mp4");
    } catch {
      this.conclude(translate("recorder.failed"));
    }
  }

  private startCounting(smooth: SmoothRecorder | null): void {
    const startedAt = performance.now();
    this.store.setState({ active: true, seconds: 0, videoSeconds: 0, smooth, status: null, unsaved: true });
    this.counter = setInterval(() => {
      if (smooth?.full() || smooth?.broken()) {
        void this.finishSmooth(smooth);
        return;
      }
      const seconds = Math.floor((performance.now() - startedAt) / 1000);
      this.store.setState({ seconds, videoSeconds: smooth ? Math.floor(smooth.frames() / VIDEO_FPS) : seconds });
    }, COUNTER_MS);
  }

  private stopCounting(): void {
    clearInterval(this.counter);
    this.store.setState({ active: false, seconds: 0, smooth: null });
  }

  private async save(file: Blob, ext: string): Promise<void> {
    if (file.size === 0) {
      this.conclude(translate("recorder.empty"));
      return;
    }
    const size = sizeText(file.size);
    this.tell(translate("recorder.preparing", { size }));
    try {
      const { outcome, again, inGallery, inPhotos } = await saveCapture(file, ext);
      const message = savedMessage(outcome, size, inGallery, inPhotos);
      if (outcome === "cancelled" && again) this.offer(message, again, (next) => savedMessage(next, size, inGallery));
      else this.conclude(message);
    } catch {
      this.conclude(translate("recorder.failed"));
    }
  }

  /** The message stays until the user has shared the video or closes it. */
  private offer(message: string, share: () => Promise<ShareOutcome>, messageFor: (outcome: ShareOutcome) => string) {
    const shareAgain = async () => {
      const outcome = await share().catch(() => "cancelled" as const);
      const stillOffered = this.store.getState().shareAgain === shareAgain;
      if (stillOffered && outcome !== "cancelled") this.conclude(messageFor(outcome));
    };
    this.tell(message, shareAgain);
  }

  /** What becomes of the video, until there is more to tell. */
  private tell(status: string | null, shareAgain: RecorderState["shareAgain"] = null): void {
    clearTimeout(this.hiding);
    this.store.setState({ status, shareAgain });
  }

  /** Nothing is left to do for a video. The next one may be under way already. */
  private settle(): void {
    this.store.setState(({ active }) => ({ unsaved: active }));
  }

  /** The last word on a video. */
  private conclude(status: string): void {
    this.settle();
    this.tell(status);
    this.hiding = setTimeout(this.dismiss, MESSAGE_MS);
  }
}

export function useRecorder(session: PlayerSession): RecorderHandle {
  const [recorder] = useState(() => new VideoRecorder(session));
  const state = useStore(recorder.store);
  const shown = state.active || state.status !== null;
  useEffect(() => {
    const { setRecording } = useAppStore.getState();
    setRecording(shown);
    return () => setRecording(false);
  }, [shown]);
  const { unsaved } = state;
  useEffect(() => {
    // The desktop app's window has no such question, and would just stay open.
    if (!unsaved || HAS_DESKTOP_SHELL) return;
    const askFirst = (event: BeforeUnloadEvent) => event.preventDefault();
    addEventListener("beforeunload", askFirst);
    return () => removeEventListener("beforeunload", askFirst);
  }, [unsaved]);
  const { toggle, dismiss } = recorder;
  return { ...state, supported: canRecord(), toggle, dismiss };
}

function canRecord(): boolean {
  return pickRecorderMime() !== null || smoothRecordingAllowed(isIosLike());
}
