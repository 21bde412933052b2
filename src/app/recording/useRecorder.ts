// The player's video recorder: starts and ends recordings, saves them, and tells the user what became of them.

import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { translate } from "../../i18n/translate";
import { HAS_DESKTOP_SHELL } from "../../ui/device/platform";
import type { ShareOutcome, ShareResult } from "../../ui/saveFile";
import { useAppStore } from "../../ui/state/store";
import type { PlayerSession } from "../player/session/session";
import { saveCapture } from "./saveCapture";
import { createSmoothRecorder, type SmoothRecorder } from "./smoothRecorder";
import { pickRecorderMime, type StreamRecorder, startStreamRecorder } from "./streamRecorder";
import { isIosLike, smoothRecordingAllowed, VIDEO_FPS } from "./videoConfig";
import { preloadLogo } from "./watermark";

const COUNTER_MS = 250;
/** How long the user may read what became of a video. */
const MESSAGE_MS = 5000;

interface RecordingState {
  readonly active: boolean;
  /** Whole seconds since the recording started. */
  readonly seconds: number;
  /** Whole seconds of video so far. */
  readonly videoSeconds: number;
  /** Set while every picture of the video is exactly one step of the run. */
  readonly smooth: SmoothRecorder | null;
}

/** A video that the user hasn't taken yet. */
interface Offer {
  readonly text: string;
  readonly share: () => Promise<void>;
}

interface RecorderState extends RecordingState {
  /** What becomes of the last recording. */
  readonly news: string | null;
  /** The newest last. */
  readonly offers: readonly Offer[];
  /** How many videos only this page has. */
  readonly unsaved: number;
}

/** What the controls see of the recorder. */
export interface RecorderHandle extends RecordingState {
  /** The news, or else what is on offer. */
  readonly status: string | null;
  /** Takes up what is on offer. */
  readonly shareAgain: (() => Promise<void>) | null;
  /** This device can record. */
  readonly supported: boolean;
  /** Starts a recording, or ends the one that runs. */
  toggle(stage: HTMLCanvasElement | null, smooth: boolean): void;
  /** Declines what is on offer. */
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
    news: null,
    offers: [],
    unsaved: 0,
  }));
  private recorder: SmoothRecorder | StreamRecorder | null = null;
  /** A recording is being set up, or its last pictures are on their way. */
  private busy = false;
  private counter: ReturnType<typeof setInterval> | undefined;
  private hiding: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly session: PlayerSession) {}

  readonly toggle = async (stage: HTMLCanvasElement | null, smooth = false): Promise<void> => {
    if (this.busy) return;
    if (this.recorder) await this.end(this.recorder);
    else if (stage) await this.start(stage, smooth);
  };

  readonly dismiss = (): void => {
    this.store.setState(({ offers, unsaved }) => ({ offers: offers.slice(0, -1), unsaved: unsaved - 1 }));
  };

  private async start(stage: HTMLCanvasElement, smooth: boolean): Promise<void> {
    this.busy = true;
    preloadLogo();
    // Until all is ready the user may have left the player, which shrinks the stage to nothing.
    const { width, height } = stage;
    const exact = smooth && smoothRecordingAllowed(isIosLike());
    const frames = exact ? await createSmoothRecorder(width, height).catch(() => null) : null;
    const recorder = frames ?? (await startStreamRecorder(this.session, stage, { width, height }));
    this.busy = false;
    if (typeof recorder === "string") {
      this.announce(translate(recorder));
      return;
    }
    this.recorder = recorder;
    this.session.recorder = frames;
    this.tell(null);
    this.startCounting(recorder, frames);
  }

  private startCounting(recorder: SmoothRecorder | StreamRecorder, smooth: SmoothRecorder | null): void {
    const startedAt = performance.now();
    this.store.setState(({ unsaved }) => ({
      active: true,
      seconds: 0,
      videoSeconds: 0,
      smooth,
      unsaved: unsaved + 1,
    }));
    this.counter = setInterval(() => {
      if (recorder.ended()) {
        void this.end(recorder);
        return;
      }
      const seconds = Math.floor((performance.now() - startedAt) / 1000);
      this.store.setState({ seconds, videoSeconds: smooth ? Math.floor(smooth.frames() / VIDEO_FPS) : seconds });
    }, COUNTER_MS);
  }

  /** Whatever can be played is a video, however the recording has ended. */
  private async end(recorder: SmoothRecorder | StreamRecorder): Promise<void> {
    const endsEarly = recorder.ended();
    clearInterval(this.counter);
    this.busy = true;
    this.session.recorder = null;
    this.store.setState({ active: false, seconds: 0, smooth: null });
    this.tell(translate("recorder.finishing"));
    await recorder.stop();
    this.recorder = null;
    this.busy = false;
    const file = await recorder.video(() => this.tell(translate("recorder.sound"))).catch(() => undefined);
    if (!file) {
      this.conclude(translate(file === null ? "recorder.empty" : "recorder.failed"));
      return;
    }
    const size = endsEarly ? translate("recorder.endsEarly", { size: sizeText(file.size) }) : sizeText(file.size);
    this.tell(translate("recorder.preparing", { size }));
    await this.handOver(() => saveCapture(file, recorder.ext), size);
  }

  /** What the user doesn't take stays on offer. */
  private async handOver(share: () => Promise<ShareResult>, size: string): Promise<void> {
    const failed: ShareResult = { outcome: "cancelled", again: share };
    const { outcome, again, inGallery, inPhotos } = await share().catch(() => failed);
    const text = savedMessage(outcome, size, inGallery, inPhotos);
    if (outcome !== "cancelled") {
      this.conclude(text);
      return;
    }
    const offer: Offer = {
      text,
      share: () => {
        this.store.setState(({ offers }) => ({ offers: offers.filter((other) => other !== offer) }));
        return this.handOver(again, size);
      },
    };
    this.tell(null);
    this.store.setState(({ offers }) => ({ offers: [...offers, offer] }));
  }

  private tell(news: string | null): void {
    clearTimeout(this.hiding);
    this.store.setState({ news });
  }

  /** Tells what goes by itself once it is read. */
  private announce(news: string): void {
    this.tell(news);
    this.hiding = setTimeout(() => this.tell(null), MESSAGE_MS);
  }

  /** The last word on a video. */
  private conclude(news: string): void {
    this.store.setState(({ unsaved }) => ({ unsaved: unsaved - 1 }));
    this.announce(news);
  }
}

export function useRecorder(session: PlayerSession): RecorderHandle {
  const [recorder] = useState(() => new VideoRecorder(session));
  const { news, offers, unsaved, ...state } = useStore(recorder.store);
  const offer = news === null ? offers.at(-1) : undefined;
  const status = offer?.text ?? news;
  const shown = state.active || status !== null;
  useEffect(() => {
    const { setRecording } = useAppStore.getState();
    setRecording(shown);
    return () => setRecording(false);
  }, [shown]);
  const asks = unsaved > 0 && !HAS_DESKTOP_SHELL;
  useEffect(() => {
    // The desktop app's window has no such question, and would just stay open.
    if (!asks) return;
    const askFirst = (event: BeforeUnloadEvent) => event.preventDefault();
    addEventListener("beforeunload", askFirst);
    return () => removeEventListener("beforeunload", askFirst);
  }, [asks]);
  const { toggle, dismiss } = recorder;
  return { ...state, status, shareAgain: offer?.share ?? null, supported: canRecord(), toggle, dismiss };
}

function canRecord(): boolean {
  return pickRecorderMime() !== null || smoothRecordingAllowed(isIosLike());
}
