// Draws every live neutron as a short streak behind it.

import { DEFAULT_GUARD_SESSION } from "../gpu/gpuGuard";
import { NEUTRON_SHADERS } from "../shaders/neutron";
import type { Camera2D } from "../view";
import { FrameLights } from "./frameLights";

export class NeutronRenderer extends FrameLights<"uLength" | "uWidth"> {
  /** Size of a streak, m. */
  length = 0.006;
  width = 0.0012;

  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    super(gl, gpu, "neutron", NEUTRON_SHADERS.main, ["uLength", "uWidth"], 1, 4096);
  }

  draw(camera: Camera2D, ox: number, oy: number): void {
    this.drawWith(camera, ox, oy, (u) => {
      this.gl.uniform1f(u.uLength, this.length);
      this.gl.uniform1f(u.uWidth, this.width);
    });
  }
}
