// The sheet that a design is drawn on, with its zoom buttons and the bar of a stamp that is being placed.
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { useTranslate } from "../../i18n/hooks";
import { classNames } from "../../ui/controls/classNames";
import controls from "../../ui/controls/controls.module.css";
import { FitIcon } from "../../ui/controls/icons";
import { SymbolButton } from "../../ui/controls/SymbolButton";
import { Board } from "./board";
import type { PixelCanvasProps } from "./canvasInputs";
import styles from "./PixelCanvas.module.css";
import { CanvasPointers } from "./pointer";
import { StampBar, useStamp } from "./stamp";

/**
 * Zooming out multiplies by the reciprocal, so from zoom 4 one press asks for 5.6 or about 2.86.
 */
const ZOOM_STEP = 1.4;

export function PixelCanvas(props: PixelCanvasProps) {
  const { art, tool, energy, stamp, zoomStack = false } = props;
  const container = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const pointers = useRef<CanvasPointers>(null);
  // The initializer runs at mount, so the view outlives renders; later props reach the board
  // through `setProps`.
  const [board] = useState(() => new Board(props));

  // Stands before the effect that calls `show`, as effects run in order: at mount the board then
  // already has its canvas. Detaching also cancels a frame still waiting.
  useLayoutEffect(() => {
    if (!container.current || !canvas.current) return;
    const listening = new AbortController();
    board.attach(container.current, canvas.current);
    pointers.current = new CanvasPointers(board, canvas.current);
    pointers.current.listen(listening.signal);
    // The controller serves as the options object: its `signal` property is read, so `abort`
    // removes this listener too.
    canvas.current.addEventListener("contextrestored", () => board.restore(), listening);
    const resizes = new ResizeObserver(() => board.show());
    resizes.observe(container.current);
    return () => {
      resizes.disconnect();
      listening.abort();
      board.attach(null, null);
    };
  }, [board]);

  // After every render: the cells change in place, so nothing tells whether they have.
  useLayoutEffect(() => {
    // `setProps` comes first, because `show` fits the sheet and compares the `fitToken` that it
    // has just taken over.
    if (board.setProps(props)) pointers.current?.leaveSheet();
    board.show();
  });

  // A boolean as dependency keeps the loop running when one energy map replaces another; each
  // drawing reads the current one from the board.
  const isAnimated = energy !== null && !board.calm;
  useEffect(() => (isAnimated ? board.animate() : undefined), [board, isAnimated]);

  const placement = useStamp(board, stamp, art.cell);
  const cursor = placement.placing ? "move" : tool === "pick" ? "crosshair" : tool === "hand" ? "grab" : "default";
  return (
    <div ref={container} className={styles.container}>
      <canvas ref={canvas} className={styles.canvas} style={{ cursor }} />
      <ZoomControls board={board} stacked={zoomStack} />
      {placement.placing && stamp && <StampBar name={stamp.name} stamp={placement} />}
    </div>
  );
}

interface ZoomControlsProps {
  readonly board: Board;
  readonly stacked: boolean;
}

function ZoomControls({ board, stacked }: ZoomControlsProps) {
  const t = useTranslate();
  // The box is read at each press, so the middle follows resizes: 800 × 600 gives [400, 300].
  const zoom = (factor: number) => board.zoomAt([board.box.width / 2, board.box.height / 2], factor);
  // The keys let React move the buttons instead of rebuilding them when `stacked` reverses their
  // order.
  const zoomOut = <SymbolButton key="out" symbol="−" title={t("paint.zoomOut")} onClick={() => zoom(1 / ZOOM_STEP)} />;
  const zoomIn = <SymbolButton key="in" symbol="+" title={t("paint.zoomIn")} onClick={() => zoom(ZOOM_STEP)} />;
  return (
    <div className={classNames(controls.floating, styles.zoom, stacked && styles.stacked)}>
      {stacked ? [zoomIn, zoomOut] : [zoomOut, zoomIn]}
      <SymbolButton symbol={<FitIcon />} title={t("paint.fit")} onClick={() => board.fit()} />
    </div>
  );
}
