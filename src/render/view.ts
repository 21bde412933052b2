// The view that every layer draws with.
import type { UniformLocations } from "./gpu/gpuGuard";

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

/** The uniforms of the shader snippet PLACE. */
export const PLACE_UNIFORMS = ["uOriginMinusCenter", "uZoom", "uViewport"] as const;

/** Lets a program place points that are given relative to (`ox`, `oy`), or in world metres. */
export function setPlace(
  gl: WebGL2RenderingContext,
  u: UniformLocations<(typeof PLACE_UNIFORMS)[number]>,
  camera: Camera2D,
  ox = 0,
  oy = 0,
): void {
  gl.uniform2f(u.uOriginMinusCenter, ox - camera.x, oy - camera.y);
  gl.uniform1f(u.uZoom, camera.zoom);
  gl.uniform2f(u.uViewport, camera.width, camera.height);
}
