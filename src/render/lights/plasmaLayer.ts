// Draws the glowing plumes of matter that has turned to vapour.

import { DEFAULT_GUARD_SESSION } from "../gpu/gpuGuard";
import { PLASMA_SHADERS } from "../shaders/plasma";
import type { Camera2D } from "../view";
import { FrameLights, flow } from "./frameLights";

export class PlasmaRenderer extends FrameLights<"uFlow"> {
  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    super(gl, gpu, "plasma", PLASMA_SHADERS.main, ["uFlow"], 4, 2048);
  }

  /** `t` is the display clock, s: the vapour moves on while the simulation is paused. */
  draw(camera: Camera2D, ox: number, oy: number, t: number): void {
    this.drawWith(camera, ox, oy, (u) => this.gl.uniform2fv(u.uFlow, flow(t, 0.6, 0.45)));
  }
}
