// The tools as small line drawings, in a box of 24 × 24.
import type { PaintTool } from "../canvas/canvasInputs";

/**
 * Path data in units of the 24 × 24 box, one path for each tool. The paths are stroked and not
 * filled, so closed shapes such as `rect` appear as outlines. The `Record` type demands an entry
 * for each `PaintTool` and for the eraser.
 */
const SHAPES: Readonly<Record<PaintTool | "eraser", string>> = {
  brush: "M4 20l1-4.5L16 4.5a2 2 0 0 1 2.8 0l.7.7a2 2 0 0 1 0 2.8L8.5 19 4 20ZM14 6.5l3.5 3.5",
  line: "M4.5 19.5l15-15",
  rect: "M3.5 6.5h17v11h-17Z",
  ellipse: "M12 5.5c5 0 8.5 2.9 8.5 6.5s-3.5 6.5-8.5 6.5S3.5 15.6 3.5 12 7 5.5 12 5.5Z",
  fill: "M10.5 3.5l8.5 8.5-7 7a2 2 0 0 1-2.8 0l-5.7-5.7a2 2 0 0 1 0-2.8l7-7ZM3.2 12H19M20.5 15.5s1.5 2 1.5 3a1.5 1.5 0 0 1-3 0c0-1 1.5-3 1.5-3Z",
  pick: "M13 7l4 4M14.5 5.5l1.6-1.6a2.3 2.3 0 0 1 3.2 0l.8.8a2.3 2.3 0 0 1 0 3.2L18.5 9.5ZM14 8l-8.5 8.5L4.5 19.5l3-1L16 10",
  hand: "M8 12.5V6a1.5 1.5 0 0 1 3 0v5M11 10.5V4.5a1.5 1.5 0 0 1 3 0v6M14 10.5V6a1.5 1.5 0 0 1 3 0v7M17 10a1.5 1.5 0 0 1 3 0v4.5a6 6 0 0 1-6 6h-1.5a6 6 0 0 1-4.7-2.3L4 13.8a1.5 1.5 0 0 1 2.3-1.9L8 13.5",
  eraser:
    "M8.5 19.5l-5-5a1.5 1.5 0 0 1 0-2.1l8.4-8.4a1.5 1.5 0 0 1 2.1 0l6 6a1.5 1.5 0 0 1 0 2.1l-7.4 7.4ZM7.5 8.5l8 8M8 19.5h12",
};

/**
 * The stroke takes the text colour of the surrounding element. Screen readers skip the drawing, so
 * the control around it must carry the name.
 */
export function ToolIcon({ tool }: { readonly tool: PaintTool | "eraser" }) {
  return (
    <svg
      width="22"
      height="22"
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.6"
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden
    >
      <path d={SHAPES[tool]} />
    </svg>
  );
}
