// The pictures of a video: what the stage shows, in the size that the video has had from its start, with the watermark.

import { drawWatermark } from "./watermark";

/** Opaque and black; null when the browser has no room for it. */
export function createVideoSurface(width: number, height: number): CanvasRenderingContext2D | null {
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  const surface = canvas.getContext("2d", { alpha: false });
  surface?.fillRect(0, 0, width, height);
  return surface;
}

/** The stage may have changed its shape since the recording began: black bars fill the rest. */
export function drawVideoPicture(surface: CanvasRenderingContext2D, stage: HTMLCanvasElement): void {
  const { width, height } = surface.canvas;
  const scale = Math.min(width / stage.width, height / stage.height);
  const drawnWidth = stage.width * scale;
  const drawnHeight = stage.height * scale;
  surface.fillStyle = "#000";
  surface.fillRect(0, 0, width, height);
  surface.drawImage(stage, (width - drawnWidth) / 2, (height - drawnHeight) / 2, drawnWidth, drawnHeight);
  drawWatermark(surface, width, height);
}
