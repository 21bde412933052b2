// Draws a program over the whole target: one triangle that reaches beyond it has no seam.
import type { GpuGuardSession } from "./gpuGuard";
import type { GuardedProgram } from "./guardLevels";
import { cornerArray } from "./instancedSquares";

/** For programs with FULLSCREEN_VS or ATTRIB_FULLSCREEN_VS. */
export class FullscreenTriangle {
  private readonly gl: WebGL2RenderingContext;
  private readonly gpu: GpuGuardSession;
  private readonly vao: WebGLVertexArrayObject;

  constructor(gl: WebGL2RenderingContext, gpu: GpuGuardSession) {
    this.gl = gl;
    this.gpu = gpu;
    this.vao = cornerArray(gl, [-1, -1, 3, -1, -1, 3]);
    gl.bindVertexArray(null);
  }

  /** Draws the program in use, which the guard knows as `name` and `variant`. */
  draw(name: GuardedProgram, variant = ""): void {
    const { gl, gpu } = this;
    gl.bindVertexArray(this.vao);
    gpu.drawing(gl, name, variant);
    gl.drawArrays(gl.TRIANGLES, 0, 3);
    gpu.drew(gl, name, variant);
    gl.bindVertexArray(null);
  }
}
