// What the host gives the pixel canvas with every render, and what it hears from it.
import type { PixelArt } from "../../scene/sceneTypes";
import type { EnergyMap } from "../analysis/energyRecords";

export type PaintTool = "brush" | "line" | "rect" | "ellipse" | "fill" | "pick" | "hand";

/** A ready design to be pasted into the sheet. */
export interface Stamp {
  /** Its cells are as large as those of the sheet. */
  readonly art: PixelArt;
  readonly name: string;
}

export interface GrownSheet {
  /** The sheet now in use: grown, or the same. */
  readonly art: PixelArt;
  /** How far the old cells have moved. */
  readonly dc: number;
  readonly dr: number;
  /** The cell lies outside the largest sheet. */
  readonly full: boolean;
}

export interface PixelCanvasProps {
  /** Painted in place: the record stays the same during a stroke, unless the sheet grows. */
  readonly art: PixelArt;
  readonly tool: PaintTool;
  /** The cell value of the selected material: its index + 1. */
  readonly value: number;
  /** Diameter of the brush, cells. */
  readonly size: number;
  readonly erasing: boolean;
  readonly outline: boolean;
  readonly mirrorX: boolean;
  readonly mirrorY: boolean;
  /** How often a stroke stands round the centre; 0 when off. */
  readonly radial: number;
  /** Paints over cells that hold material. */
  readonly replace: boolean;
  readonly showGrid: boolean;
  /** Colours of the circuit check: red, green, blue and alpha of each cell, the highest row first. */
  readonly circuit: Uint8Array | null;
  /** The plan of the drawn circuit, which plays over the sheet. */
  readonly energy: EnergyMap | null;
  /** Makes the sheet reach at least `margin` cells beyond a cell, where it can. */
  readonly onGrow: (col: number, row: number, margin: number) => GrownSheet;
  /** With every change the whole sheet is fitted into the view again. */
  readonly fitToken: number;
  /** The cells are about to change. */
  readonly onBeginStroke: () => void;
  /** The change just begun was taken back. */
  readonly onCancelStroke?: () => void;
  /** At every step of a stroke. */
  readonly onChange: () => void;
  /** A stroke, a fill or a pasted stamp is finished. */
  readonly onStrokeEnd: () => void;
  /** The value of the cell that was picked, 0 for an empty one. */
  readonly onPick: (value: number) => void;
  /** A larger or a smaller brush is wanted. */
  readonly onSizeStep: (step: 1 | -1) => void;
  /** Each new one is placed by the user, who then pastes or drops it. */
  readonly stamp: Stamp | null;
  readonly onStampDone: (placed: boolean) => void;
  /** Height of a bar that the host lays over the top in the compact layout, pixels. */
  readonly insetTop?: number;
  /** The zoom buttons stand on top of each other. */
  readonly zoomStack?: boolean;
}
