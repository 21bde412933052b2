// The view that every layer draws with.

/** A layer reads the camera and never moves it. */
export interface Camera2D {
  /** The point of the world at the centre of the view, in metres, y up. */
  readonly x: number;
  readonly y: number;
  /** CSS pixels a metre. */
  readonly zoom: number;
  /** Size of the view in CSS pixels. */
  readonly width: number;
  readonly height: number;
}
