// Plays recorded videos, as their users would.
import type { Page } from "playwright-core";

const address = (file: Buffer) => `data:video/mp4;base64,${file.toString("base64")}`;

/** Tells how long a video is, and how much is to be seen behind the plate in its first and in its last picture. */
export function watchVideo(page: Page, file: Buffer) {
  return page.evaluate(async (source) => {
    const video = document.createElement("video");
    video.muted = true;
    video.src = source;
    await new Promise((resolve, reject) => {
      video.oncanplaythrough = resolve;
      video.onerror = () => reject(new Error(video.error?.message));
    });
    const { duration, videoWidth: width, videoHeight: height } = video;
    const behindPlate: number[] = [];
    for (const time of [0, duration - 0.01]) {
      // The picture may change only after the seek has ended.
      const shown = new Promise((resolve) => video.requestVideoFrameCallback(resolve));
      await new Promise((resolve) => {
        video.onseeked = resolve;
        video.currentTime = time;
      });
      await shown;
      const context = new OffscreenCanvas(width, height).getContext("2d");
      context?.drawImage(video, 0, 0);
      const { data = [] } = context?.getImageData(0.56 * width, 0.3 * height, 0.4 * width, 0.5 * height) ?? {};
      behindPlate.push(data.filter((value, k) => k % 4 === 1 && value > 90).length);
    }
    return { duration, size: [width, height], behindPlate };
  }, address(file));
}

/** The loudest moment of a video, from 0 to 1. */
export function hearVideo(page: Page, file: Buffer): Promise<number> {
  return page.evaluate(async (source) => {
    const bytes = await (await fetch(source)).arrayBuffer();
    const sound = await new OfflineAudioContext(1, 1, 48_000).decodeAudioData(bytes);
    return sound.getChannelData(0).reduce((most, point) => Math.max(most, Math.abs(point)), 0);
  }, address(file));
}
