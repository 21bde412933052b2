// The drawing as large as it will be, beside its present outline, with a corner to drag.
import { type PointerEvent, useLayoutEffect, useMemo, useRef, useState } from "react";
import type { PixelArt } from "../../scene/sceneTypes";
import { artToCanvas } from "../canvas/sheetImage";
import { cropArt } from "../session/designs";
import styles from "./ResizeDialog.module.css";
import { type PaintedSize, type Stretch, stretchEvenly, stretchHeight, stretchWidth } from "./resizeFactors";

/** The drawing may grow so far before it is shown smaller. */
const RESIZE_PREVIEW_HEADROOM = 1.4;
/** From here on: pixels. */
const RESIZE_PREVIEW_INSET = 14;
const HANDLE_SIZE = 12;
/**
 * Counted from the corner to each side, so the area that can be grabbed is 44 pixels wide around a
 * square of 12.
 */
const HANDLE_REACH = 22;

const PRESENT_OUTLINE = "rgba(160,170,185,0.7)";
const NEW_OUTLINE = "rgba(245,158,11,0.95)";
const HANDLE_COLOUR = "rgb(245,158,11)";

interface ResizePreviewProps {
  readonly art: PixelArt;
  readonly size: PaintedSize;
  readonly stretch: Stretch;
  readonly locked: boolean;
  /**
   * Told when a drag begins. The dialog drops its typed text then, so that its fields follow the
   * corner.
   */
  readonly onGrab: () => void;
  readonly onStretch: (stretch: Stretch) => void;
}

/**
 * The stretch belongs to the parent: dragging only calls `onStretch`, and the corner moves when
 * the new factors come back as props. What is kept here is the measured box and the scale held
 * during a drag.
 */
export function ResizePreview({ art, size, stretch, locked, onGrab, onStretch }: ResizePreviewProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  // Cropped to the painted part, because the outlines measure that part and not the whole grid. It
  // depends on the drawing alone, so a drag reuses the same image.
  const image = useMemo(() => artToCanvas(cropArt(art) ?? art), [art]);
  const [box, setBox] = useState({ width: 320, height: 220 });
  /** While the corner is dragged nothing else may change its place. */
  const [heldScale, setHeldScale] = useState<number | null>(null);

  const { widthMm, heightMm } = size;
  const { sx, sy } = stretch;
  // The inset is taken off on both sides: a box of 320 by 220 leaves 292 by 192.
  const room = { width: box.width - 2 * RESIZE_PREVIEW_INSET, height: box.height - 2 * RESIZE_PREVIEW_INSET };
  /** Pixels per millimetre. */
  const scale =
    heldScale ??
    Math.min(
      room.width / (widthMm * Math.max(RESIZE_PREVIEW_HEADROOM, sx)),
      room.height / (heightMm * Math.max(RESIZE_PREVIEW_HEADROOM, sy)),
    );
  // A drawing of 100 by 50 mm at factor 1 in a room of 292 by 192 gets the smaller of 292 / 140
  // and 192 / 70, about 2.09, and so is about 209 pixels wide.
  const present = { width: widthMm * scale, height: heightMm * scale };
  const corner = { x: present.width * sx, y: present.height * sy };

  // Watches the parent rather than the canvas, whose own size is set from `box`. The lower limits
  // of 160 and 140 keep the room inside the insets positive even in a collapsed frame.
  useLayoutEffect(() => {
    const element = canvas.current;
    const frame = element?.parentElement;
    if (!frame) return;
    const measure = () =>
      setBox({ width: Math.max(160, frame.clientWidth), height: Math.max(140, frame.clientHeight) });
    const resizes = new ResizeObserver(measure);
    resizes.observe(frame);
    // Measures at once, before the browser paints, so that the initial box isn't seen first.
    measure();
    return () => resizes.disconnect();
  }, []);

  useLayoutEffect(() => {
    const element = canvas.current;
    const context = element?.getContext("2d");
    if (!element || !context) return;
    const ratio = window.devicePixelRatio || 1;
    // Setting the size clears the canvas and resets its context. The scaling, the shift and the
    // smoothing must therefore be set after it, and they don't add up from one drawing to the
    // next.
    element.width = Math.round(box.width * ratio);
    element.height = Math.round(box.height * ratio);
    context.scale(ratio, ratio);
    context.translate(RESIZE_PREVIEW_INSET, RESIZE_PREVIEW_INSET);
    // Keeps the edges of the cells sharp when the small image is enlarged.
    context.imageSmoothingEnabled = false;
    context.drawImage(image, 0, 0, corner.x, corner.y);
    // The half pixel puts a line one pixel wide onto whole pixels, and taking one off keeps it
    // inside: a width of 209 runs from 0.5 to 208.5.
    const outline = (width: number, height: number) =>
      context.strokeRect(0.5, 0.5, Math.round(width) - 1, Math.round(height) - 1);
    context.strokeStyle = PRESENT_OUTLINE;
    context.setLineDash([4, 4]);
    outline(present.width, present.height);
    context.strokeStyle = NEW_OUTLINE;
    // An empty list makes the line solid again after the dashes of the present outline.
    context.setLineDash([]);
    outline(corner.x, corner.y);
    context.fillStyle = HANDLE_COLOUR;
    context.fillRect(corner.x - HANDLE_SIZE / 2, corner.y - HANDLE_SIZE / 2, HANDLE_SIZE, HANDLE_SIZE);
  }, [image, box, present.width, present.height, corner.x, corner.y]);

  /** From the drawing's upper left corner. */
  const place = ({ clientX, clientY, currentTarget }: PointerEvent) => {
    const { left, top } = currentTarget.getBoundingClientRect();
    return { x: clientX - left - RESIZE_PREVIEW_INSET, y: clientY - top - RESIZE_PREVIEW_INSET };
  };
  const grab = (event: PointerEvent) => {
    const { x, y } = place(event);
    if (Math.abs(x - corner.x) > HANDLE_REACH || Math.abs(y - corner.y) > HANDLE_REACH) return;
    // Keeps the moves and the release coming to the canvas when the pointer leaves it during the
    // drag.
    event.currentTarget.setPointerCapture(event.pointerId);
    // Freezes the scale in use. Otherwise a factor above the headroom would shrink the picture and
    // pull the corner away from the pointer.
    setHeldScale(scale);
    onGrab();
  };
  const drag = (event: PointerEvent) => {
    // No held scale means that no drag is under way, so mere hovering changes nothing.
    if (heldScale === null) return;
    const { x, y } = place(event);
    const { width, height } = present;
    if (locked) {
      // The nearest point of the diagonal.
      const along = (x * width + y * height) / (width * width + height * height);
      // The pointer is projected onto the diagonal: with a present size of 200 by 100, the point
      // (300, 100) gives (60000 + 10000) / 50000 = 1.4.
      onStretch(stretchEvenly(size, along));
    } else {
      onStretch({ sx: stretchWidth(size, x / width), sy: stretchHeight(size, y / height) });
    }
  };
  // Also runs when the browser cancels the pointer. The scale is worked out afresh from then on,
  // so the picture may change its size to fit.
  const release = () => setHeldScale(null);

  return (
    <canvas
      ref={canvas}
      className={styles.preview}
      style={{ width: box.width, height: box.height }}
      onPointerDown={grab}
      onPointerMove={drag}
      onPointerUp={release}
      onPointerCancel={release}
    />
  );
}
