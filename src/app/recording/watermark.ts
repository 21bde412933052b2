// The program's name and mark, stamped into the top right corner of every recorded video.

import { clamp } from "../../numbers";

const WATERMARK_TEXT = "Tarvex Game";
const OPACITY = 0.6;
const FONT_FAMILIES = "system-ui, -apple-system, Segoe UI, Roboto, sans-serif";
/** Of the logo, where the picture doesn't tell. */
const USUAL_ASPECT = 666 / 256;

let logoPicture: HTMLImageElement | null = null;

/** Until the logo is there, videos carry the text alone. */
export function preloadLogo(): void {
  if (logoPicture || typeof Image === "undefined") return;
  const picture = new Image();
  picture.onload = () => {
    logoPicture = picture;
  };
  picture.src = "./logo-mark.png";
}

function loadedLogo(): HTMLImageElement | null {
  return logoPicture?.complete && logoPicture.naturalWidth > 0 ? logoPicture : null;
}

/** All in pixels; `mark` is the height of the logo, `gap` what lies between it and the text. */
export function watermarkLayout(width: number, height: number) {
  const font = clamp(Math.min(Math.round(0.03 * height), Math.floor(0.045 * width)), 14, 46);
  const pad = Math.round(0.9 * font);
  // Phones show standing videos with their own controls along the top.
  const top = height > width ? Math.max(pad, Math.ceil(0.06 * height)) : pad;
  return { font, pad, top, mark: 1.5 * font, gap: 0.35 * font };
}

export function drawWatermark(
  context: CanvasRenderingContext2D,
  width: number,
  height: number,
  logo: HTMLImageElement | null = loadedLogo(),
): void {
  if (!(width > 0 && height > 0)) return;
  const { font, pad, top, mark, gap } = watermarkLayout(width, height);
  const right = width - pad;
  context.save();
  context.globalAlpha = OPACITY;
  context.font = `600 ${font}px ${FONT_FAMILIES}`;
  context.textAlign = "right";
  context.textBaseline = "alphabetic";
  context.shadowColor = "rgba(0, 0, 0, 0.7)";
  context.shadowBlur = 0.5 * font;
  context.shadowOffsetX = 0;
  context.shadowOffsetY = Math.max(1, 0.05 * font);
  context.fillStyle = "#fff";
  context.fillText(WATERMARK_TEXT, right, top + (logo ? mark + gap : 0) + 0.95 * font);
  if (logo) {
    const aspect = logo.naturalWidth / logo.naturalHeight;
    const logoWidth = mark * (Number.isFinite(aspect) && aspect > 0 ? aspect : USUAL_ASPECT);
    const block = Math.max(context.measureText(WATERMARK_TEXT).width, logoWidth);
    context.drawImage(logo, right - block + (block - logoWidth) / 2, top, logoWidth, mark);
  }
  context.restore();
}
