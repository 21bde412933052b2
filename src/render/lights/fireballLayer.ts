// Draws nuclear fireballs: shock ring, flash, and a ball that boils, opens and turns to smoke.

import { DEFAULT_GUARD_SESSION } from "../gpu/gpuGuard";
import { FIREBALL_SHADERS } from "../shaders/fireball";
import type { Camera2D } from "../view";
import { FrameLights, flow } from "./frameLights";

export class FireballRenderer extends FrameLights<"uFlowRoll" | "uFlowBoil" | "uFlowWob"> {
  constructor(gl: WebGL2RenderingContext, gpu = DEFAULT_GUARD_SESSION) {
    const variant = gpu.rung("fireball") === "safe" ? "safe" : "main";
    super(gl, gpu, "fireball", FIREBALL_SHADERS[variant], ["uFlowRoll", "uFlowBoil", "uFlowWob"], 2, 1024);
  }

  /** `t` is the display clock, s: the clouds move on while the simulation is paused. */
  draw(camera: Camera2D, ox: number, oy: number, t: number): void {
    const [x, y] = flow(t, 0.35, 0.27);
    this.drawWith(camera, ox, oy, (u) => {
      this.gl.uniform2fv(u.uFlowRoll, flow(t, 0.45, 0.33));
      this.gl.uniform2fv(u.uFlowBoil, flow(t, -0.9, 0.7));
      this.gl.uniform2f(u.uFlowWob, x, -y);
    });
  }
}
